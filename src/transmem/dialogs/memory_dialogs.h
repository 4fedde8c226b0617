// Small dialogs around the memories of the list: what a new one is called, what another name it gets, and
// what becomes of an entry that it has already.
#pragma once

#include "platform/files/path.h"

#include <string>

class QWidget;

struct TmMemoryInformation
{
    platform::Path file; // shown without its extension
    std::u16string name, comment;
};

// For a memory that is to be made. False: cancelled, and `information` is as it was.
[[nodiscard]] bool AskNewMemory(QWidget* owner, TmMemoryInformation& information);
// For one that there is: its name has at most 32 bytes of code page 932.
[[nodiscard]] bool AskMemoryName(QWidget* owner, TmMemoryInformation& information);

enum class TmOverwriteAnswer { Overwrite = 1, Skip = 2, OverwriteAll = 3, SkipAll = 6 };
// `entry` tells the sentence that is there already. Closing the dialog skips it.
TmOverwriteAnswer AskOverwriteEntry(QWidget* owner, const std::u16string& entry);
