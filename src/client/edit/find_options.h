// How the find dialogs, the find commands and the panes say what to look for. The numbers are stored.
#pragma once

#include "client/data/model/text_model.h"

namespace FindOptions {
enum : unsigned {
    Replace = 0x01, // the selected match, before searching on
    Forward = model::FindOption::Forward,
    MatchCase = model::FindOption::MatchCase,
    WrapAround = 0x08,
    RegularExpression = model::FindOption::RegularExpression, // forward only
    WholeWords = 0x20,                                        // in web pages only
};
}
