// The second edition's record, which works on one sentence at a time beside a word processor.
#pragma once

#include "common/edition.h"

Edition secondEdition();

std::map<int, Menu> secondEditionMenus();
