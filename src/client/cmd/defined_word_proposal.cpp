/*
 * Builds the proposal in two stages. The chosen text goes in first, on the side where it was
 * chosen; then the engine's word correspondence is asked for the other side. The pair is returned
 * when one source word matches one translated word, the chosen text is exactly that word, and the
 * engine takes it for a noun. When one of these fails, the user still gets the half that was
 * chosen.
 */
#include "client/cmd/defined_word_proposal.h"

#include "client/cmd/word_correspondence.h"
#include "platform/text/cp932.h"

using namespace model;

namespace {

using Messages = WordCorrespondence::Messages;

struct ChosenText
{
    TextPosition start;
    std::string text;
};

ChosenText chosenText(const CqvDeskEdit& pane)
{
    const Selection selection = pane.GetSelection();
    TextPosition start = pane.GetCaretPos();
    const WordHighlight& words = pane.GetHighlight(CeditNEditBase::HighlightKind::Correspondence);
    // The highlight counts before the selection's own start, and the first highlighted word on the
    // caret's side gives the position. With neither highlight nor selection, the caret moves back
    // to the edge of its word.
    if (selection.flags & SelectionFlag::Highlight && !words.of(start.side).empty())
        start = {atSentence(words.sentence), words.of(start.side).front().start, start.side};
    else if (selection.flags)
        start = selection.first;
    else
        start.unit =
            pane.model().FindWordEdge(start.line, start.side, start.unit, CdataNBase::Direction::Backward);
    return {start, pane.GetSelectedText(start.side)};
}

bool isNoun(const EditContext& context, int word)
{
    const WritableDictionaries open(context);
    // The first entry alone decides: a word that can also be a noun, but is listed first as
    // something else, does not count. No answer or an empty list means no.
    const auto parts = askForChoices(*context.engine(), EngineRequest::PartsOfSpeech, {.number = word});
    return parts && !parts->GetWordList().empty() &&
           platform::fromCp932(parts->GetWordList().front().word) == u"名詞";
}

} // namespace

DefinedWordProposal proposeDefinedWord(const EditContext& context)
{
    const CqvDeskEdit& pane = context.pane;
    if (pane.SpansSentences())
        return {};
    const auto [start, text] = chosenText(pane);
    const bool inSource = start.side == Side::Source;
    DefinedWordProposal proposal;
    (inSource ? proposal.headword : proposal.translation) = text;

    WordCorrespondence correspondence(context);
    EquivRecord words;
    if (!correspondence.isTranslatedByEngine(start.line) ||
        !correspondence.SetEquivToEngine(start.line.n, Messages::Hidden))
        return proposal;
    const auto number = correspondence.GetEquivAt(start, words, Messages::Hidden);
    if (!number || words.source().size() != 1 || words.translation().size() != 1)
        return proposal;
    // substr() throws when the start lies beyond the end, so the start is limited to the size:
    // start 12 in a sentence of 10 gives an empty string. A length that runs past the end is cut
    // by substr() itself.
    const auto textOf = [&](Side side, EquivRecord::Word word) {
        const std::string sentence = pane.model().GetDisplayText(start.line, side);
        return sentence.substr(std::min(std::size_t(word.start), sentence.size()), std::size_t(word.length));
    };
    const std::string source = textOf(Side::Source, words.source().front());
    const std::string target = textOf(Side::Target, words.translation().front());
    // More or less than this word was selected: its counterpart is unknown.
    if ((inSource ? source : target) != text || !isNoun(context, *number))
        return proposal;
    return {source, target};
}
