// The dialog for a text to find, in the pane's text boxes and in its grid.
#pragma once

#include <string>

class QWidget;

struct TmFindOptions
{
    std::string text; // code page 932
    bool matchCase = false, wholeWord = false;
};

// Stands beside `owner`. False: cancelled, and `options` is as it was.
[[nodiscard]] bool AskFindText(QWidget* owner, TmFindOptions& options);
