/*
 * Finds the word at a position together with its counterpart by asking the engine. The order is
 * fixed: SetEquivToEngine() hands over the sentence's stored analysis, and only then can
 * GetEquivAt() and askForChoices() ask about its words. showAtCaret() records the word it finds in
 * context.view.word, and prepareShownWord() later compares that record with the highlight before
 * giving it out. showUnderMouse() leaves the record alone and uses a highlight of its own.
 */
#include "client/cmd/word_correspondence.h"

#include "common/editor_tables.h"
#include "outside/kelpra/message_ids.h"
#include "outside/oskarn/equivalent_pane.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <span>

using namespace model;

namespace {

constexpr unsigned statusWarning = MessageKind::StatusLine | MessageKind::Warning;

// Joins the words with blanks: {0, 4} and {8, 3} in "take it off" give "take off". Words without a
// place are skipped, and so are those starting at or behind the end, where substr() could throw; a
// length that is too long is merely clipped.
std::string textOf(std::string_view sentence, std::span<const EquivRecord::Word> words)
{
    std::string text;
    for (const EquivRecord::Word& word : words)
        if (word.start >= 0 && word.length > 0 && std::size_t(word.start) < sentence.size())
            text += (text.empty() ? "" : " ") + std::string(sentence.substr(word.start, word.length));
    return text;
}

// A caret behind a word, before a blank or at the end, means that word.
int wordUnit(std::string_view text, int unit)
{
    const auto at = std::size_t(std::max(unit, 0));
    // In "red car", unit 3 is the blank and becomes 2; unit 7 is the end and becomes 6. Unit 0
    // stays 0 even in an empty text, so the result never turns negative through the step back.
    const bool isBehind = at >= text.size() || text[at] == ' ';
    return isBehind && unit > 0 ? unit - 1 : unit;
}

} // namespace

bool WordCorrespondence::refuse(unsigned kind, MessageId id, Messages messages) const
{
    if (messages == Messages::Shown)
        context.show(kind, id);
    // Constant, so that a caller can report and fail in one statement.
    return false;
}

bool WordCorrespondence::SetEquivToEngine(int sentence, Messages messages)
{
    const LineAddress line = atSentence(sentence);
    const CdataNBase& text = pane.model();
    CMorvaneBase* engine = context.engine();
    if (!engine || pane.IsTranslating()) // the run's sentence must stay the engine's
        return false;
    std::string block;
    EnginePhrases source, target;
    // The checks run from no translation at all to an analysis of the wrong shape, and the user
    // hears the first reason that applies. Only the check for the engine and a running translation
    // above fails without a message, even with Messages::Shown.
    if (text.GetSentExtraData(line, block, &source, &target) < 0 || text.GetWorkOffset(line) < 0)
        return refuse(EditContext::Refusal, MessageId::NoTranslationResult, messages);
    if (block.empty())
        return refuse(EditContext::Refusal, MessageId::NoTranslationInfo, messages);
    if (block.size() > MaxEngineBlock)
        return refuse(EditContext::Refusal, MessageId::TranslationInfoTooLong, messages);
    // An edited translation has lost its phrases, and with them only the phrases' places.
    if (target.empty())
        target.resize(source.size(), {0, -1, -1});
    // Both lists must have the same number of phrases. An edited translation passes thanks to the
    // filling above: with 3 source phrases, the empty target list gets 3 entries without a place.
    if (source.size() != target.size() || source.size() > MaxEnginePhrases)
        return refuse(EditContext::Refusal, MessageId::PhraseInfoUnusable, messages);

    CMorvaneParam parameter;
    parameter.SetEquivText(text.GetDisplayText(line, Side::Source), text.GetDisplayText(line, Side::Target));
    // From here on the block and the phrase lists are moved away, so their sizes must be checked
    // before.
    parameter.SetEquivTranslateInfo(std::move(block));
    parameter.SetEquivPhraseOrg(std::move(source));
    parameter.SetEquivPhraseTrs(std::move(target));
    if (engine->Request(EngineRequest::SetEquiv, &parameter))
        return true;
    if (messages == Messages::Shown)
        context.showEngineError(EditContext::StatusError);
    return false;
}

std::optional<int> WordCorrespondence::GetEquivAt(const TextPosition& position, EquivRecord& words,
                                                  Messages messages)
{
    CMorvaneParam parameter;
    // Only side and unit go to the engine, not the line. The caller must have handed over this
    // very sentence with SetEquivToEngine() before, or the answer concerns another one; that call
    // also makes sure that there is an engine.
    parameter.SetEquivWhichStart(int(position.side), position.unit);
    CMorvaneBase& engine = *context.engine();
    if (engine.Request(EngineRequest::FindEquiv, &parameter))
        return parameter.GetEquiv(words);
    if (messages == Messages::Hidden)
        return std::nullopt;
    const int code = engine.GetResultCode();
    if (code == EngineResult::NoEquiv || code == EngineResult::NoWord)
        context.show(EditContext::StatusError, MessageId::NoCorrespondingWord);
    else
        context.showEngineError(EditContext::StatusError);
    return std::nullopt;
}

bool WordCorrespondence::isFromMemory(LineAddress line) const
{
    // Tests a range, so the enumerators from Exact to Similar must stay together in their order;
    // one inserted between them would count as a memory match too.
    const Origin origin = originOf(pane.model().GetSentFlags(line));
    return origin >= Origin::Exact && origin <= Origin::Similar;
}

bool WordCorrespondence::isTranslatedByEngine(LineAddress line) const
{
    const CdataNBase& text = pane.model();
    // Text on both sides is not enough: a memory match is ruled out, and the work offset that
    // SetEquivToEngine() demands must be there.
    return !isFromMemory(line) && text.GetWorkOffset(line) >= 0 && text.GetTextLength(line, Side::Source) &&
           text.GetTextLength(line, Side::Target);
}

void WordCorrespondence::showAtCaret()
{
    const TextPosition caret = pane.GetCaretPos();
    // Cleared before any check, so that no early end leaves the former word on record.
    context.view.word = {};
    if (!context.engine() || pane.SpansSentences())
        return;
    // Every branch that finds no word falls through to the end, where the list is emptied and the
    // word merely selected. find() has no message here because it reports its own failures.
    if (isFromMemory(caret.line))
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, u"翻訳メモリにマッチしました。");
    else if (!isTranslatedByEngine(caret.line))
        context.show(statusWarning, pane.model().GetTextLength(caret.line, Side::Target)
                                        ? MessageId::NoTranslationInfo
                                        : MessageId::NoTranslationResult);
    else if (find(caret)) {
        listChoices();
        return;
    }
    context.services.equivalentPane().ClearList();
    pane.SelectWordAt(caret);
}

bool WordCorrespondence::find(const TextPosition& caret)
{
    const int sentence = caret.line.n;
    if (!SetEquivToEngine(sentence, Messages::Shown))
        return false;
    const std::string text = pane.model().GetDisplayText(caret.line, caret.side);
    EquivRecord words;
    const auto number =
        GetEquivAt({caret.line, wordUnit(text, caret.unit), caret.side}, words, Messages::Shown);
    if (!number)
        return false;
    pane.HighlightRanges(sentence, words, caret.side);
    // Keeps what later steps need: the number for the engine, and the highlight and toggle to tell
    // whether the record still fits the pane. The text comes from the source even when the caret
    // is in the translation. listChoices() adds the part of speech.
    context.view.word = {.number = *number,
                         .highlight = {sentence, words},
                         .text =
                             textOf(pane.model().GetDisplayText(caret.line, Side::Source), words.source()),
                         .everyPartOfSpeech = pane.correspondenceToggle};
    return true;
}

std::optional<CMorvaneParam> askForChoices(CMorvaneBase& engine, EngineRequest request,
                                           const WordInCorrespondence& word)
{
    CMorvaneParam parameter;
    // The toggle counts for equivalents only; a request for parts of speech goes out without it.
    parameter.SetWord(word.number, request == EngineRequest::Equivalents && word.everyPartOfSpeech);
    return engine.Request(request, &parameter) ? std::optional(std::move(parameter)) : std::nullopt;
}

void WordCorrespondence::listChoices()
{
    WordInCorrespondence& word = context.view.word;
    CMorvaneBase& engine = *context.engine();
    EquivalentPane& lists = context.services.equivalentPane();
    const WritableDictionaries open(context);
    // A refusal or an empty answer is no error here: the equivalents are still listed, and the
    // status line then says that there is no part of speech.
    const auto parts = askForChoices(engine, EngineRequest::PartsOfSpeech, word);
    const bool hasParts = parts && !parts->GetWordList().empty();
    if (hasParts) {
        // The first entry stands for the word's part of speech, here and in the status line. The
        // class is set for both directions, but only DirectionEJ also fills the list of parts of
        // speech.
        word.partOfSpeech = partOfSpeechClass(parts->GetWordList().front().word, pane.direction());
        if (pane.direction() == DirectionEJ)
            lists.SetHinshiList(word.text, *parts);
    }
    const auto words = askForChoices(engine, EngineRequest::Equivalents, word);
    if (!words) {
        context.show(EditContext::StatusError, MessageId::EquivalentListFailed, {engine.GetResultCode()});
        return;
    }
    lists.SetWordList(word.text, *words);
    if (hasParts)
        context.show(MessageKind::StatusLine, MessageId::PartOfSpeechIs, {parts->GetWordList().front().word});
    else
        context.show(MessageKind::StatusLine, MessageId::NoPartOfSpeech);
}

void WordCorrespondence::showUnderMouse(const TextPosition& position)
{
    EquivRecord words;
    // The order of the conditions matters: the engine must exist and have the sentence before it
    // is asked. The position goes in as it is, without the step back that find() makes behind a
    // word. When a condition fails, an existing hover highlight is removed and no reason is given.
    if (context.engine() && isTranslatedByEngine(position.line) &&
        SetEquivToEngine(position.line.n, Messages::Hidden) &&
        GetEquivAt(position, words, Messages::Hidden)) {
        const std::string source = pane.model().GetDisplayText(position.line, Side::Source);
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine,
                                    platform::fromCp932(textOf(source, words.source())));
        pane.HighlightRanges(position.line.n, words, position.side, CeditNEditBase::HighlightKind::Hover);
    } else if (pane.GetHighlight(CeditNEditBase::HighlightKind::Hover).sentence) {
        pane.ClearHighlights(true);
    }
}

std::optional<WordInCorrespondence> WordCorrespondence::prepareShownWord()
{
    const WordInCorrespondence& word = context.view.word;
    // The sentence goes to the engine last, and only if the recorded highlight is still the one in
    // the pane. The caller gets a copy, which stays intact when showAtCaret() resets the record.
    if (word.number < 0 ||
        pane.GetHighlight(CeditNEditBase::HighlightKind::Correspondence) != word.highlight ||
        !SetEquivToEngine(word.highlight.sentence, Messages::Shown))
        return std::nullopt;
    return word;
}

int partOfSpeechClass(const std::string& name, int direction)
{
    // By the place of the name in the direction's table.
    static constexpr int english[] = {0, 1, 1, 1, 1, 1, 1, 1, 2, 3, 3, 3, 4, 5, 6, 7};
    const auto& names =
        direction == DirectionEJ ? EditorTables::englishPartsOfSpeech : EditorTables::japanesePartsOfSpeech;
    const std::u16string wanted = platform::fromCp932(name);
    // A name that is missing gets the table's length as its place. It yields -1 only as long as
    // the tables have at least 16 entries for DirectionEJ and 7 for the other direction.
    const auto place = std::ranges::find(names, std::u16string_view(wanted)) - names.begin();
    // Several places share a class: places 1 to 7 give 1, place 8 gives 2, place 12 gives 4, and
    // from 16 on there is none.
    if (direction == DirectionEJ)
        return place < std::ssize(english) ? english[place] : -1;
    constexpr int japaneseClasses = 7;
    // Here the place is itself the class: 6 stays 6, while 7 gives -1.
    return place < japaneseClasses ? int(place) : -1;
}
