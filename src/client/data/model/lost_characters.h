// Tells the user that a text brought into a document held characters that the document cannot hold.
#pragma once

#include "platform/text/cp932.h"

void ReportLostCharacters(const platform::NarrowText& text);
