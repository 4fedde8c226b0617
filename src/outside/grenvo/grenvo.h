// Dictionaries in bulk: several texts and dictionaries into one, a dictionary into a text, and a text into
// one for the other direction. source/dictionary_source.h describes the texts.
#pragma once

#include "outside/morvane/dictionary_list.h"

#include <functional>

class QWidget;

class CGrenvoDlgs
{
public:
    // `folder` is where files are looked for first.
    CGrenvoDlgs(QWidget* owner, int direction, platform::Path folder)
        : owner(owner), direction(direction), folder(std::move(folder))
    {}

    // `take` reserves the chosen dictionary for the change; false: the user has been told why that fails.
    void CreateDicCompDlg(const std::vector<CMorvaneDataDict>& dictionaries,
                          const std::function<bool(const CMorvaneDataDict&)>& take);
    void CreateDicDecompDlg(const std::vector<CMorvaneDataDict>& dictionaries);
    void CreateDicConvDlg();

private:
    QWidget* const owner;
    const int direction;
    const platform::Path folder;
};
