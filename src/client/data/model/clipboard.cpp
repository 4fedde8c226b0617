/*
 * Moves text between the selection of the document's pane and the clipboard. Copy turns the
 * selection into text and a word that tells its form, whole sentences or a piece of one; Cut is
 * Copy followed by a deletion. Paste measures the text before it changes the document, replaces
 * the selection and hands the text to InsertSentences with the form that the word or a guess
 * gives.
 */
#include "client/data/model/clipboard.h"

#include "client/data/model/lost_characters.h"
#include "client/data/model/text_model.h"
#include "outside/kelpra/kelpra.h"

#include <algorithm>

using namespace model;

namespace {

constexpr int PlainForm = int(InsertForm::RunningText);

bool isSentenceBlock(const Selection& selection, const PanePort& pane)
{
    return pane.GetTextSide() == Numbering::Sentence && (selection.flags & SelectionFlag::SentenceBlock) &&
           selection.flags != SelectionFlag::Highlight;
}

bool hasNothing(const Selection& selection)
{
    return !selection.flags || selection.flags == SelectionFlag::ReadOnly;
}

// For text that is to replace the selection.
bool hasRoom(const CdataNBase& model, std::size_t length, const Selection& selection)
{
    const bool isSelected = !hasNothing(selection);
    const TextPosition start = isSelected ? selection.first : model.linkedPane()->GetCaretPos();
    // Only source text is measured against the room of the document; text for a target passes.
    if (start.side == Side::Target)
        return true;
    // What the selection gives up is credited: units 4 to 14 of one line free 10. A selection over
    // several lines or both sides is credited with the whole length of the text that it starts in.
    int replaced = 0;
    if (isSelected && selection.first.line == selection.last.line && selection.last.side == start.side)
        replaced = selection.last.unit - selection.first.unit;
    else if (isSelected)
        replaced = model.GetTextLength(start.line, start.side);
    return model.hasRoomForSource(length, std::size_t(std::max(replaced, 0)));
}

} // namespace

bool CdataNClip::CanPaste() const
{
    const PanePort* pane = model.linkedPane();
    if (!pane)
        return false;
    const Selection selection = pane->GetSelection();
    return !(selection.flags & SelectionFlag::ReadOnly) && !isSentenceBlock(selection, *pane) &&
           pane->ReadClipboard().has_value();
}

int CdataNClip::Copy() const
{
    PanePort* pane = model.linkedPane();
    if (!pane)
        return -1;
    const Selection selection = pane->GetSelection();
    const auto& [flags, first, last] = selection;
    if (hasNothing(selection) || last.line.n < first.line.n)
        return -1;

    std::string text;
    int flagWord = PieceOfSentence;
    if (isSentenceBlock(selection, *pane)) {
        const bool source = flags & SelectionFlag::Source, target = flags & SelectionFlag::Target;
        for (int n = first.line.n; n <= last.line.n; ++n) {
            if (source)
                text += model.GetDisplayText(atSentence(n), Side::Source) + "\r\n";
            if (target)
                text += model.GetDisplayText(atSentence(n), Side::Target) + "\r\n";
        }
        flagWord = int(source && target ? InsertForm::Pairs
                       : source         ? InsertForm::SourceLines
                                        : InsertForm::TargetLines);
    } else {
        if (first.line != last.line || first.side != last.side || last.unit < first.unit)
            return -1;
        const std::string line = model.GetDisplayText(first.line, first.side);
        // The end is not included: units 2 to 5 copy three bytes. A start behind the text copies
        // nothing, which returns 0 and leaves the clipboard as it was.
        if (static_cast<std::size_t>(first.unit) < line.size())
            text = line.substr(static_cast<std::size_t>(first.unit),
                               static_cast<std::size_t>(last.unit - first.unit));
    }
    if (text.empty())
        return 0;
    const WaitCursor wait(pane);
    return pane->WriteClipboard({platform::fromCp932(text), static_cast<std::uint16_t>(flagWord)}) ? 0 : -1;
}

int CdataNClip::Cut()
{
    if (!model.linkedPane())
        return -1;
    model.ClearUndo();
    // Copy comes before the deletion, so that nothing is lost when the clipboard cannot be
    // written.
    if (const int result = Copy(); result < 0)
        return result;
    const Selection selection = model.linkedPane()->GetSelection();
    return hasNothing(selection) ? -1 : model.DeleteRange(selection.first, selection.last);
}

int CdataNClip::Paste(bool useFlagWord)
{
    constexpr std::size_t LongPiece = 1024;
    PanePort* pane = model.linkedPane();
    if (!CanPaste())
        return -1;
    const ClipboardContent content = *pane->ReadClipboard();
    const platform::NarrowText received = platform::toCp932(content.text);
    const Selection selection = pane->GetSelection();
    const std::string stored = NormalizeText(received.text, false);
    if (stored.empty() || !hasRoom(model, stored.size(), selection)) // before the selection goes
        return -1;
    // Stands behind the checks, so a paste that they refuse leaves undo as it was.
    model.ClearUndo();
    if (!hasNothing(selection))
        if (const int result = model.DeleteRange(selection.first, selection.last); result < 0)
            return result;

    const TextPosition caret = pane->GetCaretPos();
    // Normalised a second time, from the received text, because the side where the caret stands is
    // settled only after the deletion.
    std::string text = NormalizeText(received.text, model.isEnglishSource() && caret.side == Side::Source);
    // JoinLines is told whether the caret is on the English side: the source of an English
    // document, or the target of a Japanese one.
    if (model.isOneSentence())
        text = JoinLines(std::move(text), model.isEnglishSource() == (caret.side == Side::Source));
    int flagWord = int(InsertForm::SourceLines);
    // Copy stores the word as a u16, and the way back through an i16 keeps a negative one: -1
    // travels as 65535. Without a word, 300 bytes for a target are a piece of a sentence, while
    // more than 1024, or text for a source, are running text.
    if (useFlagWord && content.flag)
        flagWord = static_cast<std::int16_t>(*content.flag);
    else if (useFlagWord)
        flagWord = text.size() > LongPiece || caret.side != Side::Target ? PlainForm : PieceOfSentence;
    const int result = model.InsertSentences(caret, text, flagWord);
    if (result >= 0 && received.lost)
        ReportLostCharacters(received.lost, received.firstLost);
    return result;
}
