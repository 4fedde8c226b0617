// The terms in the caret's sentence, each with the translations that the terminology dictionaries have for
// it.
#pragma once

#include "outside/morvane/dictionary_list.h"
#include "outside/oskarn/equivalent_pane.h"
#include "outside/oskarn/pane_page.h"

#include <functional>

class TermPage : public PanePage
{
public:
    struct Wishes
    {
        std::function<void()> replace, highlight;
        std::function<void(bool)> follow; // the caret
    };
    explicit TermPage(const Wishes& wishes);

    void setDictionaries(CMorvaneDataDictList list) { dictionaries = std::move(list); }
    void follow(bool on) { following->setChecked(on); }
    void fill(const CMorvaneParam& found, const CMorvaneParam& places);
    void clear();
    std::optional<EquivalentPane::Term> chosen() const;

private:
    CMorvaneDataDictList dictionaries;
    std::vector<EquivalentPane::Term> terms; // of the rows
    QAction *insertion, *following;
};
