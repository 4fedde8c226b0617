/*
 * Finds the word that is meant in the translation, has the view offer synonyms for it and puts the
 * chosen one in its place, selected. The text is not touched before a choice comes back, so a
 * cancelled one leaves no undo step.
 */
#include "client/cmd/synonym.h"

#include "client/cmd/sentence_result.h"
#include "outside/kelpra/message_ids.h"

using namespace model;

namespace {

// What the user means: the highlighted word, the selected text or the word at the caret. None: it is not in
// the translation.
std::optional<Selection> wordInTranslation(const CqvDeskEdit& pane)
{
    const TextPosition caret = pane.GetCaretPos();
    const WordHighlight& words = pane.GetHighlight(CeditNEditBase::HighlightKind::Correspondence);
    // The highlight goes before caret and selection, so a caret in the source can still lead to
    // the corresponding word. If several target words are highlighted, only the first is taken.
    if (words.sentence && !words.of(Side::Target).empty()) {
        const EquivRecord::Word word = words.of(Side::Target).front();
        const LineAddress line = atSentence(words.sentence);
        return Selection{0, {line, word.start, Side::Target}, {line, word.start + word.length, Side::Target}};
    }
    if (caret.side != Side::Target)
        return std::nullopt;
    // Flags of zero mean that nothing is selected; the word around the caret is then used.
    if (const Selection selection = pane.GetSelection(); selection.flags)
        return selection;
    const auto edge = [&](CdataNBase::Direction direction) {
        return TextPosition{
            caret.line, pane.model().FindWordEdge(caret.line, caret.side, caret.unit, direction), caret.side};
    };
    return Selection{0, edge(CdataNBase::Direction::Backward), edge(CdataNBase::Direction::Forward)};
}

} // namespace

void replaceBySynonym(const EditContext& context)
{
    CqvDeskEdit& pane = context.pane;
    // Text, length and replacement all use the line of the first end, so both ends must lie in one
    // sentence.
    if (pane.SpansSentences() || pane.GetSelectionFlags() & SelectionFlag::SentenceBlock)
        return;
    const std::optional<Selection> word = wordInTranslation(pane);
    if (!word) {
        context.show(MessageKind::StatusLine | MessageKind::Warning, MessageId::NoCorrespondingWord);
        return;
    }
    const TextPosition first = word->first;
    const int length = word->last.unit - first.unit;
    const std::string text =
        pane.model().GetDisplayText(first.line, Side::Target).substr(std::size_t(first.unit), length);
    const std::optional<std::string> synonym = context.view.chooseSynonym(text);
    if (!synonym)
        return;
    replaceInTranslation(pane.model(), first.line.n, first.unit, length, *synonym, Action::New);
    pane.Redraw();
    pane.SetSelection(first, {first.line, first.unit + int(synonym->size()), Side::Target},
                      CeditNEditBase::CaretTo::End);
}
