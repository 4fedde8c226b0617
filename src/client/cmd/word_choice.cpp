/*
 * Changes the equivalent or part of speech of the highlighted word, and has the engine learn the
 * choice or forget it. showMenu() asks the engine for the choices and has the view open them as a
 * menu; choose() hands the picked index to the engine, stores the new translation and highlights
 * the word again. Both work on the word that WordCorrespondence records in context.view.word. They
 * also share pane.learnsChoice, which showMenu() sets and change() obeys.
 */
#include "client/cmd/word_choice.h"

#include "client/cmd/command_classes.h"
#include "client/cmd/sentence_result.h"
#include "outside/kelpra/message_ids.h"
#include "outside/oskarn/equivalent_pane.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"

#include <algorithm>

using namespace model;

namespace {

constexpr std::size_t MostInMenu = 19;

} // namespace

// Menus

bool WordChoice::isOnShownWord() const
{
    // The record counts only if it was made with the present correspondenceToggle, if its
    // highlight is still the one in the pane and if the caret stands within it. Otherwise
    // showMenu() looks up the word at the caret first.
    const WordInCorrespondence& word = context.view.word;
    const TextPosition caret = pane.GetCaretPos();
    return word.number >= 0 && word.everyPartOfSpeech == pane.correspondenceToggle &&
           pane.GetHighlight(CeditNEditBase::HighlightKind::Correspondence) == word.highlight &&
           word.highlight.at(caret.line.n, caret.side, caret.unit);
}

void WordChoice::showMenu(Of kind)
{
    const bool equivalents = kind == Of::Equivalents;
    if (!isOnShownWord())
        correspondence.showAtCaret();
    const auto word = correspondence.prepareShownWord();
    if (!word) {
        context.show(EditContext::Refusal,
                     equivalents ? MessageId::EquivalentUnchangeable : MessageId::NoPartsOfSpeech);
        return;
    }
    const auto choices = choicesFor(*word, kind);
    if (!choices) {
        context.show(EditContext::StatusError, MessageId::EquivalentListFailed,
                     {context.engine()->GetResultCode()});
        return;
    }
    const CMorvaneDataWordList& words = choices->GetWordList();
    // Must be set before menuOf(), which puts it into the title. For parts of speech it becomes
    // false.
    pane.learnsChoice =
        equivalents && pane.owner().canLearnWords() && !word->everyPartOfSpeech && choices->IsCanLearn();
    // A single equivalent with dictionary 0 leaves nothing to choose, so registration is offered
    // instead. Two equivalents, or one with another dictionary value, open the menu.
    if (words.empty())
        context.show(EditContext::Refusal,
                     equivalents ? MessageId::EquivalentUnchangeable : MessageId::NoEquivalents);
    else if (equivalents && words.size() == 1 && words.front().dictionary == 0)
        offerRegistration(words.front().word);
    else
        context.view.showWordMenu(menuOf(words, kind));
}

std::optional<CMorvaneParam> WordChoice::choicesFor(const WordInCorrespondence& word, Of kind)
{
    // Needs a name: an unnamed temporary would be gone before the engine is asked.
    const WritableDictionaries open(context);
    return askForChoices(*context.engine(),
                         kind == Of::Equivalents ? EngineRequest::Equivalents : EngineRequest::PartsOfSpeech,
                         word);
}

void WordChoice::offerRegistration(const std::string& word)
{
    CmsgApi& messages = CmsgApi::instance();
    messages.Display(pane.window().messageOwner(), MessageKind::Question,
                     platform::fromCp932(word) + u" は辞書に登録されていません。ユーザー辞書に登録しますか?");
    // Any answer but Yes ends here. The command gets the word in CP932, as the engine gave it;
    // only the question needed the conversion.
    if (messages.GetResultCode() == MessagePresenter::Answer::Yes)
        runCommandObject(CommandId::RegisterWord, context.services, &context.view, {.word = word});
}

WordMenu WordChoice::menuOf(const CMorvaneDataWordList& words, Of kind) const
{
    const bool equivalents = kind == Of::Equivalents;
    WordMenu menu{.word = pane.GetCaretPos(),
                  .title = platform::fromCp932(context.view.word.text) +
                           (pane.learnsChoice ? u"\t学習 ON" : u"\t学習 OFF"),
                  .first = equivalents ? CommandId::FirstEquivalent : CommandId::FirstPartOfSpeech};
    for (const CMorvaneDataWord& word : words) {
        // The list is cut only at its end, because an entry's place is the index that choose()
        // passes to the engine; leaving out a word in between would shift the later choices. With
        // 19 words all are offered and no note appears; with 25, the first 19, and for equivalents
        // the note points to the pane.
        if (menu.choices.size() == MostInMenu) {
            if (equivalents)
                menu.note = u"他は訳語ペインを参照";
            break;
        }
        std::u16string choice = platform::fromCp932(word.word);
        // The dictionary is named only where it tells something. Words from Basic go without it,
        // and so do parts of speech from LearningReadOnly, whereas an equivalent from there is
        // marked.
        const bool isUsual = word.dictionary == DictionaryId::Basic ||
                             (!equivalents && word.dictionary == DictionaryId::LearningReadOnly);
        if (!word.dictionaryName.empty() && !isUsual)
            choice += u"\t←【" + platform::fromCp932(word.dictionaryName) + u"】";
        menu.choices.push_back(std::move(choice));
    }
    return menu;
}

// The choice

void WordChoice::choose(Of kind, int index)
{
    const auto word = correspondence.prepareShownWord();
    if (!word) {
        context.show(EditContext::Refusal, MessageId::EquivalentUnchangeable);
        return;
    }
    const WordInCorrespondence shown = *word;
    if (!change(shown, kind, index))
        return;
    showAgain(shown);
    context.show(MessageKind::StatusLine,
                 kind == Of::Equivalents ? MessageId::EquivalentChanged : MessageId::PartOfSpeechChanged);
}

bool WordChoice::change(const WordInCorrespondence& word, Of kind, int index)
{
    using Learn = CMorvaneParam::Learn;
    const bool equivalents = kind == Of::Equivalents;
    // An equivalent looked up across every part of speech is not learnt, even if the pane has
    // learning switched on.
    const bool learns = pane.learnsChoice && !(equivalents && word.everyPartOfSpeech);
    CMorvaneBase& engine = *context.engine();
    const WritableDictionaries open(context);
    CMorvaneParam learning;
    learning.SetLearnWord(learns ? Learn::On : Learn::Off);
    // Sent before the change and for Off as well, so that an earlier setting does not decide about
    // this choice. A refusal stops only the change of an equivalent; a part of speech is changed
    // all the same.
    if (!engine.Request(EngineRequest::Learn, &learning) && equivalents) {
        context.show(EditContext::StatusError, MessageId::LearningFailed, {engine.GetResultCode()});
        return false;
    }
    CMorvaneParam parameter;
    parameter.SetEquivChangeData(word.number, index);
    // The same parameter carries the question in and the new translation out, which is why
    // storeTranslation() reads it below.
    if (!engine.Request(equivalents ? EngineRequest::ChangeEquivalent : EngineRequest::ChangePartOfSpeech,
                        &parameter)) {
        context.showEngineError(EditContext::StatusError);
        return false;
    }
    // A request can succeed without changing anything. The code is therefore checked before
    // storing, or an unchanged sentence would get the translation lock.
    if (engine.GetResultCode() == EngineResult::Unchanged) {
        context.show(EditContext::Refusal, MessageId::ChoiceUnusable);
        return false;
    }
    CdataNBase& text = pane.model();
    // Starts from the sentence's present flags and only adds the lock, so one that is already set
    // survives a learnt choice too.
    std::uint16_t flags = text.GetSentFlags(atSentence(word.highlight.sentence));
    // What is not learnt must not get lost when the document is translated again.
    if (!learns)
        flags |= SentenceFlag::TranslationLock;
    return storeTranslation(text, word.highlight.sentence, parameter, parameter.GetEquivPhraseOrg(), flags);
}

// The word stands elsewhere in the translation now, but not in the source.
void WordChoice::showAgain(const WordInCorrespondence& before)
{
    const int sentence = before.highlight.sentence;
    const Side side = pane.GetCaretPos().side;
    // front() relies on the highlight holding at least one source word.
    const TextPosition inSource{atSentence(sentence), before.highlight.words.source().front().start,
                                Side::Source};
    pane.Redraw();
    EquivRecord words;
    // The stored translation has just been replaced, so the engine needs the sentence anew before
    // it can say where the word stands now. Failures stay hidden here, as showAtCaret() asks again
    // at the caret and reports them.
    if (correspondence.SetEquivToEngine(sentence, WordCorrespondence::Messages::Hidden) &&
        correspondence.GetEquivAt(inSource, words, WordCorrespondence::Messages::Hidden))
        pane.HighlightRanges(sentence, words, side);
    if (pane.owner().showsWordsUnderMouse())
        correspondence.showUnderMouse(pane.GetCaretPos());
    correspondence.showAtCaret();
    pane.OnCaretMoved();
}

void WordChoice::forget()
{
    if (!pane.owner().canLearnWords())
        return;
    const auto word = correspondence.prepareShownWord();
    if (!word) {
        context.show(EditContext::Refusal, MessageId::EquivalentUnchangeable);
        return;
    }
    CMorvaneParam parameter;
    parameter.SetLearnWord(CMorvaneParam::Learn::Cancel);
    parameter.SetWord(word->number, -1);
    CMorvaneBase& engine = *context.engine();
    // The lambda ends the life of the dictionaries object as soon as the engine has answered,
    // before any message is shown or the panes are brought up to date.
    const bool done = [&] {
        const WritableDictionaries open(context);
        return engine.Request(EngineRequest::Learn, &parameter);
    }();
    if (!done) {
        context.show(EditContext::StatusError, MessageId::LearningCancelFailed, {engine.GetResultCode()});
        return;
    }
    // The list was filled before the learning was cancelled and could be out of date.
    context.services.equivalentPane().ClearList();
    pane.OnCaretMoved();
    context.show(MessageKind::StatusLine, MessageId::LearningCancelled);
}
