// After a text file was written for the user.
#pragma once

#include "platform/files/path.h"

#include <string>

// Asks whether to look at it now, and opens it in the user's editor.
void OfferToOpen(const std::u16string& question, const platform::Path& file);
