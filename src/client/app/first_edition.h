// The parts of the first edition's tables, each in a file of its own.
#pragma once

#include "client/app/edition.h"

std::map<int, Menu> firstEditionMenus();
std::vector<ToolBarTable> firstEditionToolBars();
std::map<int, std::vector<Accelerator>> firstEditionAccelerators();
std::vector<CommandText> firstEditionTexts();
