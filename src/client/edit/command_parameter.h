// What a command gets beside its number. Which of it counts is the command's own matter.
#pragma once

#include "client/data/model/positions.h"

#include <optional>
#include <string>

struct CcmdParam
{
    int value = 0; // an index in a list; for a range of commands it is counted from the command's place there
    std::string word; // code page 932
    std::optional<model::TextPosition> position;
    bool activateTab = false, showPane = false; // of the pane that shows the result
};
