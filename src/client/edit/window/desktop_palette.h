// The desktop's colours as the edit panes and result pages draw with them.
#pragma once

#include "client/edit/desktop_colours.h"

class QPalette;

SystemColours systemColoursOf(const QPalette& palette);
