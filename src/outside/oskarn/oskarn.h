// The equivalent-word pane: what the word at hand can become, as which part of speech the engine took it, and
// the terms of the terminology dictionaries in the caret's sentence. Who owns it fills it through
// EquivalentPane and hears of the user's wishes by notices.
#pragma once

#include "outside/morvane/dictionary_list.h"
#include "outside/oskarn/equivalent_pane.h"

#include <QWidget>

class QTabWidget;
class TermPage;
class WordPage;

class COskarnSubWnd : public QWidget, public EquivalentPane
{
public:
    struct Tabs
    {
        bool flat = false, onTop = true;
    };
    COskarnSubWnd(QWidget* owner, Tabs tabs);

    // Another document, or none: everything listed is forgotten.
    void OskarnSetup(int direction, const CMorvaneDataDictList& dictionaries);
    void closeDocument();
    void allowRegistration(bool on);  // in a user dictionary
    void SetYougoLiveUpdate(bool on); // the terms follow the caret

    void ActiveTab(Tab tab) override;
    void SetWordList(const std::string& word, const CMorvaneParam& answer) override;
    void SetHinshiList(const std::string& word, const CMorvaneParam& answer) override;
    void ClearList() override;
    int GetNextEquivIndex() const override;
    bool EquivIsCanLearn() const override;
    int GetNextHinshiIndex() const override;
    bool HinshiIsCanLearn() const override;
    void SetYougoSearchResult(const CMorvaneParam& found, const CMorvaneParam& places) override;
    void ClearYougoSearchResult() override;
    std::optional<Term> GetSelectedYougoSearchResult() const override;

private:
    QTabWidget* tabs;
    WordPage* equivalents;
    WordPage* partsOfSpeech;
    TermPage* terms;
};
