// The first edition, and the parts of its tables, each in a file of its own.
#pragma once

#include "common/edition.h"

Edition firstEdition();

std::map<int, Menu> firstEditionMenus();
std::vector<ToolBarTable> firstEditionToolBars();
std::map<int, std::vector<Accelerator>> firstEditionAccelerators();
std::vector<CommandText> firstEditionTexts();
