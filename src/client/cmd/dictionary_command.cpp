/*
 * Serves the commands that look words up and those that work on dictionaries through the
 * dictionary tools. A look-up takes its word from the parameter or, if that is empty, from the
 * selection or caret, and hands it to the dictionary pane. Registering, combining, writing and
 * browsing first check that settings and tools exist, then hold a DictionaryChange until the tool
 * has returned. Registering also needs a writable dictionary and may send the user to the settings
 * for one.
 */
#include "client/cmd/dictionary_command.h"

#include "client/data/document_settings/doc_param.h"
#include "client/edit/desk_edit.h"
#include "client/frames/dictionary_pane.h"
#include "client/tdic/dictionaries/dictionary_change.h"
#include "client/tdic/dictionaries/dictionary_tools.h"
#include "outside/kelpra/message_ids.h"
#include "outside/oskarn/equivalent_pane.h"
#include "platform/text/word_extent.h"

#include <algorithm>

namespace {

using model::Side;

void warn(std::u16string text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, std::move(text));
}

// Those that the user has for this direction, whether the document uses them or not.
DictionaryTools::Dictionaries userDictionaries(const DdataDocParamDictInfo& dictionaries)
{
    DictionaryTools::Dictionaries own;
    for (const CMorvaneDataDict& dictionary : *dictionaries.known)
        if (dictionary.GetKind() == DictionaryKind::UserWritable ||
            dictionary.GetKind() == DictionaryKind::UserReadOnly)
            own.push_back(dictionary);
    return own;
}

// `picksWord`: a selection is only the word that was clicked.
std::string wordOf(const CqvDeskEdit& pane, Side side, bool picksWord)
{
    const std::string selected = pane.GetSelectedText(side);
    const model::Selection selection = pane.GetSelection();
    // Japanese is the source in one direction and the translation in the other. For the
    // translation of an English document both comparisons are false, so they are equal and the
    // side is Japanese.
    const bool isJapanese = (side == Side::Source) == (pane.direction() == DirectionJE);
    // Text that is not Japanese is returned as selected. Japanese text is too when the selection
    // is clear; otherwise the inflected word around the position is cut out of the sentence, so an
    // extent from 4 to 10 gives the 6 units from 4.
    const bool isClear = selection.flags && (!picksWord || selection.flags & model::SelectionFlag::Highlight);
    if (selected.empty() || !isJapanese || isClear)
        return selected;
    const model::TextPosition at = selection.flags ? selection.first : pane.GetCaretPos();
    const std::string text = pane.model().GetDisplayText(at.line, side);
    const platform::WordExtent word = platform::GetInflectedWord(text, std::size_t(at.unit));
    return text.substr(word.start, word.end - word.start);
}

} // namespace

std::span<const CcmdTdic::Operation> CcmdTdic::operations()
{
    using enum CommandId;
    static constexpr Operation table[] = {
        {LookUpWord, LookUpWord,
         [](CcmdTdic& command, const CcmdParam& parameter) {
             command.ShowWordInDictionaryPane(parameter.word, parameter.showPane, parameter.activateTab);
         }},
        {CommandId::RegisterWord, CommandId::RegisterWord,
         [](CcmdTdic& command, const CcmdParam& parameter) { command.RegisterWord(parameter.word); }},
        {RegisterWordsInBatch, RegisterWordsInBatch,
         [](CcmdTdic& command, const CcmdParam&) { command.CombineDictionaries(); }},
        {ConvertDictionaryDirection, ConvertDictionaryDirection,
         [](CcmdTdic& command, const CcmdParam&) {
             // The settings are asked for only as a test: without a view there are none, and
             // GetTranKind() would hand -1 to the tool as the direction.
             if (DictionaryTools* tools = command.services.dictionaryTools(); tools && command.GetDocParam())
                 tools->convertSource(command.GetTranKind());
         }},
        {WriteDictionarySource, WriteDictionarySource,
         [](CcmdTdic& command, const CcmdParam&) { command.WriteSource(); }},
        {CommandId::ChooseTechnicalDictionaries, CommandId::ChooseTechnicalDictionaries,
         [](CcmdTdic& command, const CcmdParam&) { command.ChooseTechnicalDictionaries(); }},
        {UserDictionaryBrowser, UserDictionaryBrowser,
         [](CcmdTdic& command, const CcmdParam&) { command.BrowseDictionaries(); }},
    };
    return table;
}

void CcmdTdic::Exec(CommandId id, const CcmdParam& parameter)
{
    if (const Operation* operation = operationFor(id, operations()))
        operation->run(*this, parameter);
    // Runs even when the operation did nothing. A command bound to a view that is not active
    // leaves the focus alone.
    if (CommandView* view = GetView(); view && view == services.activeView())
        view->takeFocus(); // for a web page the user stays there
}

// Without a dictionary pane the equivalent pane stands in: it is shown and brought to its tab as
// asked, but no word is passed to it. With one, the words are worked out before the pane is shown
// or its tab changed, and looked up last.
void CcmdTdic::ShowWordInDictionaryPane(const std::string& word, bool showPane, bool activateTab)
{
    DictionaryPane* dictionaries = services.dictionaryPane();
    CqvDeskEdit* pane = GetEdit();
    // A pane implies a view, so GetView() can be used below without another test.
    if (!pane)
        return;
    if (!dictionaries) {
        if (showPane)
            services.showEquivalentPane();
        if (activateTab)
            services.equivalentPane().ActiveTab(EquivalentPane::Tab::Equivalents);
        return;
    }
    // The pane must have this window's settings before the look-ups below, because the command may
    // be bound to a view that is not the active one.
    if (GetView() != services.activeView())
        dictionaries->setUpFor(GetView()->translationWindow());
    const bool inTranslation = pane->GetCaretPos().side == Side::Target;
    int direction = pane->direction();
    std::string sourceWord = word, secondWord = word;
    // A word that was given serves both look-ups in the document's direction. Otherwise, with the
    // caret in the translation, the second look-up takes the translated word and the reverse
    // direction: Japanese to English in an English to Japanese document. Not showing the pane
    // means that a plain selection counts as a click on a word.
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

// Asks the user to choose one when there is none. Only the active document's settings can be opened.
bool CcmdTdic::hasWritableDictionary()
{
    // A reference, so that the test after the dialog sees the list as the user left it. The caller
    // must have made sure that there are settings.
    const CMorvaneDataDictList& active = GetDocParam()->dictionaries.active;
    if (active.IsWriteUserDic())
        return true;
    if (GetView() != services.activeView()) {
        warn(u"書き込み可能なユーザー辞書が設定されていません。\r\n処理を中断します。");
        return false;
    }
    if (!CmsgApi::instance().Ask(nullptr, MessageId::AskSetWritableDictionary))
        return false;
    // The result is not needed: cancelling and confirming without a writable dictionary both end
    // in the warning below.
    services.editDictionarySettings();
    if (active.IsWriteUserDic())
        return true;
    warn(u"書き込み可能なユーザー辞書が設定されませんでした。\r\n処理を中断します。");
    return false;
}

void CcmdTdic::RegisterWord(std::string word)
{
    const CdataDocParam* settings = GetDocParam();
    CqvDeskEdit* pane = GetEdit();
    DictionaryTools* tools = services.dictionaryTools();
    // The order matters: hasWritableDictionary() uses the settings unchecked and may open a
    // dialog, which would be pointless without a pane or tools.
    if (!settings || !pane || !tools || !hasWritableDictionary())
        return;
    // Read after the dialog, and from the source even if the caret is in the translation. A
    // selection is taken whole.
    if (word.empty())
        word = wordOf(*pane, Side::Source, false);
    // There is a writable dictionary by now, so the result can be dereferenced. The copy keeps the
    // path valid whatever take() does to the document's list.
    const CMorvaneDataDict dictionary = *settings->dictionaries.active.GetWriteUserDicInfo();
    DictionaryChange change(settings->documents, settings->direction);
    if (change.take(dictionary))
        tools->registerWord(settings->direction, dictionary.GetPathName(), word);
    pane->OnCaretMoved(); // the terms that are shown may have changed
}

void CcmdTdic::CombineDictionaries()
{
    const CdataDocParam* settings = GetDocParam();
    DictionaryTools* tools = services.dictionaryTools();
    if (!settings || !tools)
        return;
    DictionaryChange change(settings->documents, settings->direction);
    // The tool gets take() as a callback and so chooses which dictionaries are taken. The callback
    // refers to the local `change` and must not be kept after the call.
    tools->combine(settings->direction, userDictionaries(settings->dictionaries),
                   [&](const CMorvaneDataDict& dictionary) { return change.take(dictionary); });
}

void CcmdTdic::WriteSource()
{
    const CdataDocParam* settings = GetDocParam();
    DictionaryTools* tools = services.dictionaryTools();
    if (!settings || !tools)
        return;
    // Not used again, but it has to stay alive until writeSource() returns.
    const DictionaryChange closed(settings->documents, settings->direction);
    tools->writeSource(settings->direction, userDictionaries(settings->dictionaries));
}

void CcmdTdic::BrowseDictionaries()
{
    const CdataDocParam* settings = GetDocParam();
    DictionaryTools* tools = services.dictionaryTools();
    if (!settings || !tools)
        return;
    DictionaryChange change(settings->documents, settings->direction);
    // Works on the active dictionaries, not on all that are known. If they cannot be taken,
    // nothing is started and no message appears here; the warning is for a browser that failed to
    // run.
    const auto dictionaries = change.takeAll(settings->dictionaries.active);
    if (dictionaries && !tools->browse(settings->direction, *dictionaries))
        warn(u"辞書ブラウザが実行できませんでした。");
}

void CcmdTdic::ChooseTechnicalDictionaries()
{
    const CdataDocParam* settings = GetDocParam();
    if (!settings)
        return;
    // Searches the known dictionaries, so a document that uses no technical one yet can still
    // choose. The error appears when there is none of that kind at all.
    if (std::ranges::find(*settings->dictionaries.known, DictionaryKind::Technical,
                          &CMorvaneDataDict::GetKind) == settings->dictionaries.known->end()) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    u"選択可能な専門語辞書がありません。\r\n処理を中断します。");
        return;
    }
    GetView()->chooseTechnicalDictionaries();
}
