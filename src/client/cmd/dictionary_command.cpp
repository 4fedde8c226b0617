#include "client/cmd/dictionary_command.h"

#include "client/data/formats/word_extent.h"
#include "client/edit/desk_edit.h"
#include "client/frames/dictionary_pane.h"

namespace {

using model::Side;

// `picksWord`: a selection is only the word that was clicked.
std::string wordOf(const CqvDeskEdit& pane, Side side, bool picksWord)
{
    const std::string selected = pane.GetSelectedText(side);
    const model::Selection selection = pane.GetSelection();
    const bool isJapanese = (side == Side::Source) == (pane.direction() == DirectionJE);
    const bool isClear = selection.flags && (!picksWord || selection.flags & model::SelectionFlag::Highlight);
    if (selected.empty() || !isJapanese || isClear)
        return selected;
    const model::TextPosition at = selection.flags ? selection.first : pane.GetCaretPos();
    const std::string text = pane.model().GetDisplayText(at.line, side);
    const WordExtent word = GetInflectedWord(text, std::size_t(at.unit));
    return text.substr(word.start, word.end - word.start);
}

} // namespace

int CcmdTdic::Exec(CommandId, const CcmdParam& parameter)
{
    ShowWordInDictionaryPane(parameter.word, parameter.showPane, parameter.activateTab);
    if (CommandView* view = GetView())
        view->takeFocus();
    return 0;
}

void CcmdTdic::ShowWordInDictionaryPane(const std::string& word, bool showPane, bool activateTab)
{
    DictionaryPane* dictionaries = services.dictionaryPane();
    CqvDeskEdit* pane = GetEdit();
    if (!dictionaries || !pane)
        return;
    if (GetView() != services.activeView())
        dictionaries->setUpFor(GetView()->translationWindow());
    const bool inTranslation = pane->GetCaretPos().side == Side::Target;
    int direction = pane->direction();
    std::string sourceWord = word, secondWord = word;
    if (word.empty()) {
        sourceWord = secondWord = wordOf(*pane, Side::Source, !showPane);
        if (inTranslation) {
            secondWord = wordOf(*pane, Side::Target, !showPane);
            direction = direction == DirectionEJ ? DirectionJE : DirectionEJ;
        }
    }
    if (showPane)
        dictionaries->show();
    const bool hasSecondMode = dictionaries->hasSecondMode();
    if (activateTab)
        dictionaries->activate(hasSecondMode && inTranslation ? DictionaryPane::Tab::Translation
                                                              : DictionaryPane::Tab::Source);
    if (!sourceWord.empty())
        dictionaries->lookUp(sourceWord);
    if (hasSecondMode && !secondWord.empty())
        dictionaries->lookUpSecond(direction, secondWord);
}
