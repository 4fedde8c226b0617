// The distances of a page setup on one printer.
#pragma once

#include "client/data/settings/setting_records.h"

// Fills the record's pixels from its millimetres.
void ConvertDistances(DdataAppParamPrint& print, int pixelsPerInchX, int pixelsPerInchY);
