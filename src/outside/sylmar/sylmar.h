// The thesaurus dialog: shows words of a like meaning and lets the user choose one.
#pragma once

#include "platform/files/path.h"

#include <string>

class QWidget;

class Cthes
{
public:
    // Shows the dialog over `view` with the meanings of `text` (code page 932, may be empty) and waits. 1:
    // the user chose a word; 0: nothing was chosen. `installation` is the folder around the program's "bin".
    [[nodiscard]] int createSylmar(QWidget* view, const platform::Path& installation,
                                   const std::string& text);
    const std::string& GetWord() const { return word; } // the chosen one, code page 932

private:
    std::string word;
};
