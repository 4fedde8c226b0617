/*
 * Looks up the terms of the caret's sentence with two engine requests, lists them in the
 * equivalent-word pane and marks them in the text. The term chosen in that pane can then be put
 * into the translation or highlighted there. Its places are positions in the text as it was at the
 * lookup, so an insertion is followed by a new lookup.
 */
#include "client/cmd/term_commands.h"

#include "client/cmd/sentence_result.h"
#include "outside/kelpra/message_ids.h"
#include "outside/oskarn/equivalent_pane.h"
#include "platform/text/cp932.h"

#include <algorithm>

using namespace model;

namespace {

struct Replacement
{
    int start = 0, length = 0;
    std::string text;
};

// The term stands where its translation began; what else belonged to that goes.
std::vector<Replacement> replacementsFor(const EquivalentPane::Term& term)
{
    std::vector<Replacement> steps;
    for (const EquivRecord& place : term.places) {
        std::vector<EquivRecord::Word> words(place.translation().begin(), place.translation().end());
        // In order of start, words that touch become neighbours, and the leftmost one gets the
        // term.
        std::ranges::sort(words, {}, &EquivRecord::Word::start);
        const std::size_t first = steps.size();
        for (const EquivRecord::Word& word : words) {
            // Touching words become one step. Words at 2 (length 3), 5 (length 1) and 9 (length 2)
            // give a step at 2 of length 4 with the term and one at 9 of length 2 with an empty
            // text, which only deletes. The comparison with first keeps a step from growing into
            // the words of another place.
            if (steps.size() > first && steps.back().start + steps.back().length == word.start)
                steps.back().length += word.length;
            else
                steps.push_back({word.start, word.length, steps.size() == first ? term.translation : ""});
        }
    }
    // From the end, so that the places before it stay right.
    std::ranges::sort(steps, std::ranges::greater(), &Replacement::start);
    return steps;
}

} // namespace

bool TermCommands::canWork() const
{
    return context.engine() && !pane.IsTranslating() && !pane.SpansSentences();
}

void TermCommands::show(bool showPane)
{
    if (!canWork())
        return;
    // Cleared before the checks below, so that a sentence without a lookup does not keep the marks
    // of the last one.
    pane.ClearTermMarks();
    const CdataDocParam* settings = context.settings();
    const LineAddress line = pane.GetCaretPos().line;
    const std::string source = pane.model().GetDisplayText(line, Side::Source);
    if (!settings || !settings->HasTermDictionary() || platform::trimText(source).empty())
        return;
    if (showPane) {
        context.services.showEquivalentPane();
        context.services.equivalentPane().ActiveTab(EquivalentPane::Tab::Terms);
    }

    const CMorvaneDataDictList& dictionaries = settings->dictionaries.active;
    const std::string ids = dictionaries.CreateYougoDicIDs();
    CMorvaneBase& engine = *context.engine();
    // The first request finds the terms that the dictionaries have for the source; the second
    // finds where they stand in the sentence pair. The pane gets both results, the marks come from
    // the second.
    CMorvaneParam found, places;
    found.SetSentenceSearchDictionary(source, ids);
    if (!engine.Request(EngineRequest::SearchDictionary, &found)) {
        context.show(EditContext::StatusError, MessageId::TermSearchFailed, {engine.GetResultCode()});
        return;
    }
    std::string info;
    (void)pane.model().GetSentExtraData(line, info);
    places.SetGuessAllEquiv(source, pane.model().GetDisplayText(line, Side::Target), std::move(info), ids);
    if (!engine.Request(EngineRequest::GuessEquivalents, &places)) {
        context.show(EditContext::StatusError, MessageId::TermMatchFailed, {engine.GetResultCode()});
        return;
    }
    context.services.equivalentPane().SetYougoSearchResult(found, places);
    std::vector<TermMark> marks;
    for (const DictionaryEquiv& term : places.GetEquivArray()) {
        const CMorvaneDataDict* dictionary = dictionaries.GetAtByID(term.dictionary);
        // An ID that is not among the active dictionaries gives null, and the mark's second value
        // is then false.
        marks.push_back({term.place, dictionary && dictionary->IsYougo()});
    }
    pane.SetTermMarks(std::move(marks));
}

void TermCommands::insertChosen()
{
    const auto term = context.services.equivalentPane().GetSelectedYougoSearchResult();
    if (!term || !canWork())
        return;
    const std::vector<Replacement> steps = replacementsFor(*term);
    // No steps means that the term has no place with words in the translation, so there is nothing
    // to replace.
    if (steps.empty()) {
        context.show(MessageKind::StatusLine | MessageKind::Warning, MessageId::NoCorrespondingWord);
        return;
    }
    const int sentence = pane.GetCaretSentence();
    // Notifications wait until all steps are done, so that the pane does not report a
    // half-replaced sentence.
    pane.SuspendNotify();
    // Only the first step is New; the rest continue it, and one Undo takes back the whole
    // insertion.
    Action action = Action::New;
    for (const Replacement& step : steps) {
        replaceInTranslation(pane.model(), sentence, step.start, step.length, step.text, action);
        action = Action::Continued;
    }
    pane.ClearHighlights(true);
    pane.ResumeNotify();
    show(false);
}

void TermCommands::highlightChosen()
{
    const auto term = context.services.equivalentPane().GetSelectedYougoSearchResult();
    if (!term || !canWork() || term->places.empty())
        return;
    const EquivRecord& place = term->places.front();
    // Only the first place is shown. Where it has no words in the translation, the source side is
    // used instead.
    context.view.word = {};
    pane.HighlightRanges(pane.GetCaretSentence(), place,
                         place.translation().empty() ? Side::Source : Side::Target);
}
