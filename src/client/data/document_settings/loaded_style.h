// What becomes of the style that a work file brings. Who has opened the file himself is asked when this
// computer lacks it: see CdataDocParam::CheckStyleAvailable().
#pragma once

#include "client/data/document_settings/doc_param.h"

// Where nobody is to be asked: a style that is not known here counts as none.
void KeepAvailableStyle(CdataDocParam& settings);
