// The list of a text's words with how often each is used, written to a file.
#pragma once

#include "outside/morvane/dictionary_list.h"

class QWidget;

class CQuessList
{
public:
    // Asks where the list goes, and from which frequency on; `output` is proposed. `text` has a source
    // sentence (code page 932) in each line. 1: done, see GetOutputFile(); 0: the user has stopped.
    [[nodiscard]] int CreateQuessListDlg(QWidget* owner, int direction, const platform::Path& installation,
                                         const CMorvaneDataDictList& dictionaries, const platform::Path& text,
                                         const platform::Path& output);
    const platform::Path& GetOutputFile() const { return output; } // empty when it could not be written

private:
    platform::Path output;
};
