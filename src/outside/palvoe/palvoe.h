// The browser of user dictionaries: all words of one, to find, add, change and delete.
#pragma once

#include "outside/palvoe/browsed_dictionary.h"

class QWidget;

// Shows the dialog and waits. 1, or 0 when no dictionary can be read.
[[nodiscard]] int CallPalvoeDlg(QWidget* owner, int direction,
                                const std::vector<BrowsedDictionary>& dictionaries);
