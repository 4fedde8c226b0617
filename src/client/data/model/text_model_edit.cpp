// Changing texts and lines.
#include "client/data/model/text_model.h"
#include "outside/kelpra/message_ids.h"

#include "outside/kelpra/kelpra.h"

#include <algorithm>

using namespace model;

namespace {

// Goes from character to character, because the second byte of a double-byte character can have
// the value of a half-width kana.
bool hasHalfWidthKana(std::string_view text)
{
    for (std::size_t i = 0; i < text.size(); i += platform::characterLength(text, i))
        if (IsHalfWidthKana(static_cast<unsigned char>(text[i])))
            return true;
    return false;
}

// A range of bytes; `end` is behind the last one.
struct Stretch
{
    int first, end;
};

// The range without tags whose counterparts stay: a page must not lose one of two. The last stretch first.
std::vector<Stretch> withoutCutTags(const SideView& view, Stretch range)
{
    std::vector<Stretch> kept;
    const auto position = [](int byte) { return std::int16_t(std::min(byte, MaxPhrasePosition)); };
    // The range in the form of a phrase, for cutsTags. Phrases include their last byte, hence `end
    // - 1`, and their positions have 16 bits, hence the limit before the cast.
    const Phrase erased{.start = position(range.first), .end = position(range.end - 1)};
    for (const Phrase& phrase : view.phrases)
        if (cutsTags(erased, phrase)) {
            // The opening tag covers `start` to `start2` and the closing one `end2` to `end`, both
            // inclusive; one more makes each a Stretch.
            kept.push_back({phrase.start, phrase.start2 + 1});
            kept.push_back({phrase.end2, phrase.end + 1});
        }
    // From the back, so that the loop below can cut pieces off the end of the range. With 0 to 20
    // to be erased and a tag at 5 to 8, it yields 8 to 20, moves the end to 5, and leaves 0 to 5
    // for the last step.
    std::ranges::sort(kept, std::ranges::greater(), &Stretch::first);

    std::vector<Stretch> result;
    for (const Stretch& tag : kept) {
        if (tag.end <= range.first || tag.first >= range.end)
            continue;
        if (tag.end < range.end)
            result.push_back({tag.end, range.end});
        // A tag that begins before the range puts the end before its start; then nothing is left
        // to add.
        range.end = tag.first;
    }
    if (range.first < range.end)
        result.push_back(range);
    return result;
}

void tellLoss(bool isLost)
{
    if (isLost)
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::PhraseLostByDeletion);
}

// Text typed where a link has just lost its own is the link's.
int insideEmptyTags(const SideView& view, int index)
{
    const auto isHidden = [](AttributeWord word) { return !isCounted(word); };
    for (const Phrase& phrase : view.phrases) {
        // `start2 + 1 == end2` means that no byte lies between the tags.
        if (!(phrase.code & PhraseCode::TagPair) || !isValid(phrase) || phrase.start2 + 1 != phrase.end2)
            continue;
        // From the position to the far edge of the phrase, on whichever side of it the position
        // lies. One counted byte in between means that the user is not typing at the link. With
        // tags at 4 to 6 and 7 to 10, both position 4 and position 11 lead to 7, the start of the
        // closing tag.
        const int first = std::min<int>(index, phrase.start), end = std::max<int>(index, phrase.end + 1);
        if (std::all_of(view.attributes.begin() + first, view.attributes.begin() + end, isHidden))
            return phrase.end2;
    }
    return index;
}

// While a link's text is being rewritten, text typed at its end is the link's, too.
int insideChangedTags(const SideView& view, const SideView& before, int index)
{
    const auto contentOf = [](const SideView& side, const Phrase& phrase) {
        return side.text.substr(std::size_t(phrase.start2 + 1), std::size_t(phrase.end2 - phrase.start2 - 1));
    };
    // Phrases are compared by their index in both lists, as far as the shorter one goes.
    const std::size_t count = std::min(view.phrases.size(), before.phrases.size());
    for (std::size_t i = count; i-- > 0;) { // the innermost first
        const Phrase &phrase = view.phrases[i], &old = before.phrases[i];
        // The phrase's closing tag lies before the position, with nothing counted from there on:
        // to the user, the position is the end of the link's text.
        const bool ends = (phrase.code & PhraseCode::TagPair) && isValid(phrase) && phrase.end2 < index &&
                          std::none_of(view.attributes.begin() + phrase.end2, view.attributes.begin() + index,
                                       [](AttributeWord word) { return isCounted(word); });
        // An unchanged link is left alone, so that text typed behind it stays outside. The old
        // phrase is checked before contentOf computes a length from its positions.
        if (ends && isValid(old) && contentOf(view, phrase) != contentOf(before, old))
            return phrase.end2;
    }
    return index;
}

} // namespace

// Half-width katakana is never stored.
std::string CdataNBase::storedForm(Side side, std::string_view text) const
{
    // Other text is returned as it is, in a copy of its own that outlives changes of the model.
    if (hasHalfWidthKana(text))
        return NormalizeText(text, side == Side::Source && isEnglishSource());
    return std::string(text);
}

int CdataNBase::insertionByte(const TextPosition& at) const
{
    const SideView view = sideView(at.line, at.side);
    if (!LineExists(at.line) || at.unit < 0)
        return -1;
    // Under line numbering a unit is already a byte, and tags are plain text: none of the
    // adjustments below apply.
    if (at.line.numbering == Numbering::Line)
        return at.unit > view.size() ? -1 : at.unit;
    if (at.unit > view.unitCount())
        return -1;
    int index = view.byteOfUnit(at.unit, Snap::TagPhrase);
    // Blanks that do not show at the end stay at the end: text typed there would seem to lose its blank, and
    // get it back some edits later.
    const auto isHiddenBlank = [](AttributeWord word) {
        return classOf(word) == Attribute::Space && !isCounted(word);
    };
    // With "abc" and two hidden blanks behind it, position 5 becomes 3.
    if (index == view.size())
        while (index > 0 && isHiddenBlank(view.attributes[index - 1]))
            --index;
    index = insideEmptyTags(view, index);
    // The list still has the line as it was when it was selected, which shows what this edit has
    // changed. A line that is not held has no such difference.
    if (at.side == Side::Target && isHeld(lineOf(at.line)) && hasTags(summaryOf(view.phrases)))
        index = insideChangedTags(view, lines.line(lineOf(at.line)).content.side(Side::Target), index);
    return index;
}

void CdataNBase::finishEdit(const TextPosition& at, int byte)
{
    Sentence& sentence = held.sentence;
    // Read before markEdited, which may clear it; the comparison below decides whether the origin
    // marks are drawn again.
    const Origin origin = originOf(sentence.flags);
    sentence.markEdited(at.side);
    if (!pane)
        return;
    if (origin != originOf(sentence.flags))
        pane->Redraw(RedrawPart::OriginMarks);
    const int unit =
        at.line.numbering == Numbering::Line ? byte : sentence.side(at.side).view().unitOfByte(byte);
    pane->RedrawEdited(at.line, unit, at.side == Side::Target ? RedrawPart::Target : RedrawPart::Source);
}

int CdataNBase::InsertChar(LineAddress line, int unit, Side side, std::string_view character)
{
    const std::string text = storedForm(side, character);
    // One whole character: neither empty nor NUL, nor a lead byte without its second half.
    const bool isOne = !text.empty() && platform::characterLength(text, 0) == text.size() && text[0] &&
                       (text.size() == 2 || !platform::isLeadByte(static_cast<unsigned char>(text[0])));
    // Typing over a selection that was just deleted continues that deletion, so that one Undo
    // brings the selection back.
    const bool replacesSelection = undo.typingLine && undo.typingLine == lineOf(line);
    return isOne ? InsertTextWithAttrs(line, unit, side, text, {},
                                       replacesSelection ? Action::Continued : Action::New)
                 : -1;
}

int CdataNBase::SetCharPair(LineAddress line, int unit, Side side, DoubleByte character, Action action)
{
    const TextPosition at{line, unit, resolve(lineOf(line), side)};
    const int index = line.numbering == Numbering::Line ? unit : UnitToCharPos(line, at.side, unit);
    // A negative unit is refused before select, which would already have made the line the held
    // one.
    Sentence* sentence = unit < 0 ? nullptr : select(at, action);
    if (!sentence)
        return -1;
    sentence->side(at.side).overwrite(index, character);
    finishEdit(at, index + 2);
    return 0;
}

bool CdataNBase::eraseHeld(const TextPosition& at, int first, int end)
{
    // The stretches come last first, so erasing one does not move those still to be erased.
    std::vector<Stretch> stretches{{first, end}};
    if (at.line.numbering == Numbering::Sentence) // else tags are text like any other
        stretches = withoutCutTags(held.sentence.side(at.side), {first, end});
    bool lost = false;
    for (const Stretch& stretch : stretches) {
        const int length = stretch.end - stretch.first;
        const bool lostHere = at.side == Side::Target ? held.sentence.target.erase(stretch.first, length)
                                                      : held.sentence.eraseSource(stretch.first, length);
        // The erasure has been done by now whatever `lost` says; a loss in one stretch is
        // remembered for the whole range.
        lost = lostHere || lost;
    }
    return lost;
}

int CdataNBase::eraseBytes(const TextPosition& at, int first, int end, Action action)
{
    // An empty or reversed range is refused before the line is held. DeleteChars relies on this
    // for positions behind the text.
    Sentence* sentence = first < 0 || end <= first ? nullptr : select(at, action);
    if (!sentence)
        return -1;
    SideText& text = sentence->side(at.side);
    tellLoss(eraseHeld(at, first, end));
    // Blanks that never showed are no text.
    if (!text.view().unitCount() && platform::trimText(text.text()).empty())
        text.clear();
    finishEdit(at, first);
    return 0;
}

int CdataNBase::DeleteChar(LineAddress line, int unit, Side side)
{
    // Both are read before the deletion, which changes the undo state and has the pane redraw with
    // a new position. While an edit of this line is going on, its first caret stays the one to
    // return to.
    const bool goesOn = undo.kind & UndoKind::Edit && isHeld(lineOf(line));
    const std::optional<TextPosition> caret = pane ? std::optional(pane->GetCaretPos()) : std::nullopt;
    const int result = DeleteChars(line, unit, side, 1, Action::New);
    // Undoing leads back to where the user was, which after a Backspace is behind the character.
    if (result >= 0 && !goesOn && caret && caret->line == line)
        held.caret = *caret;
    return result;
}

int CdataNBase::DeleteChars(LineAddress line, int unit, Side side, int count, Action action)
{
    if (pane)
        pane->ClearTermMarks();
    const TextPosition at{line, unit, resolve(lineOf(line), side)};
    const SideView view = sideView(line, at.side);
    if (unit < 0 || count <= 0)
        return -1;
    if (line.numbering == Numbering::Line)
        return eraseBytes(at, unit, std::min(unit + count, view.size()), action);
    // endOfErased rather than byteOfUnit gives the end, as the range goes up to what is erased
    // with its last unit.
    return eraseBytes(at, view.byteOfUnit(unit), view.endOfErased(unit + count), action);
}

int CdataNBase::InsertString(LineAddress line, int unit, Side side, std::string_view text, Action action)
{
    return InsertText(line, unit, side, 0, text, action);
}

int CdataNBase::InsertText(LineAddress line, int unit, Side side, int replacedUnits, std::string_view text,
                           Action action)
{
    if (pane)
        pane->ClearTermMarks();
    const TextPosition at{line, unit, resolve(lineOf(line), side)};
    const std::string stored = storedForm(at.side, text);
    // Determined before select, so that a refusal leaves the held line alone. It is also negative
    // for a missing line, which is why the result of select needs no test below.
    int first = insertionByte(at);
    if (first < 0 || (stored.empty() && replacedUnits <= 0))
        return -1;
    SideText& changed = select(at, action)->side(at.side);
    int oldEnd = first; // of the replaced text
    if (replacedUnits > 0) {
        const bool units = line.numbering == Numbering::Sentence;
        // A replacement starts at the old text itself, not at the place that insertionByte chose
        // for typing.
        first = units ? changed.view().byteOfUnit(unit) : unit;
        oldEnd = units ? changed.view().endOfErased(unit + replacedUnits)
                       : std::min(unit + replacedUnits, changed.size());
    }
    const bool keepsPhrases = hasTags(summaryOf(changed.phrases())); // tags are no text, and stay hidden
    const int end = changed.insert(first, stored); // before the old text goes, so that no tags stand empty
    // The old text now lies behind the new one. With 3 to 7 replaced by five bytes, `end` is 8 and
    // 8 to 12 is erased. A plain insertion has `oldEnd == first` and erases nothing.
    tellLoss(eraseHeld(at, end, end + oldEnd - first));
    if (!keepsPhrases)
        held.sentence.clearPhrases(at.side);
    changed.recomputeAttributes();
    finishEdit(at, end);
    // Replacing text by nothing inserts no byte but has changed the line, so it still answers 1.
    return std::max(end - first, 1);
}

int CdataNBase::InsertTextWithAttrs(LineAddress line, int unit, Side side, std::string_view text,
                                    std::span<const AttributeWord> attributes, Action action)
{
    if (pane)
        pane->ClearTermMarks();
    const TextPosition at{line, unit, resolve(lineOf(line), side)};
    const int first = insertionByte(at);
    // Empty text is refused, so success returns a positive length.
    if (first < 0 || text.empty())
        return -1;
    // The text goes in as given, without storedForm; InsertChar has converted its character before
    // it comes here.
    const int end = select(at, action)->side(at.side).insert(first, text, attributes);
    finishEdit(at, end);
    return end - first;
}

int CdataNBase::PutText(LineAddress line, Side side, std::string_view text, Attributes attributes,
                        Action action)
{
    side = resolve(lineOf(line), side);
    const std::string stored = storedForm(side, text); // `text` may lie in the line that is flushed
    // Storing the line first makes its present text the one that undoing this change returns to.
    FlushCurrent();
    Sentence* sentence = select({line, 0, side}, action);
    if (!sentence)
        return -1;
    sentence->setText(side, stored, attributes);
    // Steps of a larger action are not drawn here; that is left to the caller.
    if (pane && action == Action::New)
        pane->RedrawEdited(line, 0, RedrawPart::Everything);
    return 0;
}

int CdataNBase::SetText(LineAddress line, Side side, std::string_view text, Action action)
{
    side = resolve(lineOf(line), side);
    const Attributes attributes = side == Side::Source ? Attributes::Recompute : Attributes::Raw;
    if (PutText(line, side, text, attributes, action) < 0)
        return -1;
    // PutText has left this line held, so its flags can be changed directly.
    std::uint16_t& flags = held.sentence.flags;
    flags = side == Side::Target ? flags | SentenceFlag::Translated : flags & ~SentenceFlag::Translated;
    return 0;
}

// Lines

int CdataNBase::insertionLine(LineAddress after) const
{
    // The list takes the line to insert behind, and 0 puts the new one at the top. Numbers beyond
    // the end mean behind the last line.
    if (after.n < 1)
        return 0;
    return after.numbering == Numbering::Sentence ? GetLineFromSentNo(after.n)
                                                  : std::min(after.n, lines.count());
}

int CdataNBase::InsertSent(LineAddress after, const NewSentence& sentence)
{
    // The line is built completely before the document changes, since the views passed in may
    // point into it.
    Sentence line;
    line.source.setText(storedForm(Side::Source, sentence.source), sentence.attributes);
    line.target.setText(storedForm(Side::Target, sentence.target), sentence.attributes);
    line.original = sentence.original.substr(0, sentence.original.find('\0'));
    line.flags = sentence.flags & SentenceFlag::All;
    line.status = sentence.status;
    line.bookmarks = sentence.bookmarks;
    ClearUndo();
    lines.insert(insertionLine(after), CdataNSentList::Line(line));
    return 0;
}

int CdataNBase::InsertSent(LineAddress after, Sentence sentence, std::string_view engineBlock)
{
    // Only a side that the conversion changes is set again; the other keeps the attributes and
    // phrases it came with.
    for (const Side side : {Side::Source, Side::Target})
        if (std::string stored = storedForm(side, sentence.side(side).text());
            stored != sentence.side(side).text())
            sentence.setText(side, stored, Attributes::Recompute);
    arrange(sentence.source.editPhrases());
    sentence.flags &= SentenceFlag::All;
    // The incoming result belongs to another file, so the block is written anew to this document's
    // scratch file. If that fails, neither the lines nor the undo state have been touched.
    sentence.engineResult.reset();
    if (!engineBlock.empty() && !(sentence.engineResult = scratch.Write(engineBlock)))
        return WriteError;
    ClearUndo();
    lines.insert(insertionLine(after), CdataNSentList::Line(sentence));
    return 0;
}

int CdataNBase::DeleteSent(LineAddress address)
{
    ClearUndo();
    const int line = lineOf(address);
    if (!line)
        return -1;
    lines.erase(line);
    return 0;
}

// Selections and pasted text

CdataNBase::Snapshot CdataNBase::snapshot(int first, int last) const
{
    // Both ends are included. The lines come from the list, so what was typed in the held line and
    // is not yet stored is missing.
    Snapshot result{{}, first, last};
    for (int line = first; line <= last; ++line)
        result.lines.push_back(lines.line(line));
    return result;
}

void CdataNBase::emptySides(int firstLine, int lastLine, Side side)
{
    for (int line = firstLine; line <= lastLine; ++line) {
        // Paragraph lines stay as they are. Sentences are emptied but not removed, so the
        // numbering does not change.
        if (!lines.line(line).isSentence())
            continue;
        Sentence sentence = lines.line(line).unpack();
        sentence.setText(side, {}, Attributes::Raw);
        sentence.markEdited(side);
        lines.replace(line, CdataNSentList::Line(sentence));
    }
}

int CdataNBase::DeleteRange(const TextPosition& first, const TextPosition& last)
{
    const int firstLine = lineOf(first.line), lastLine = lineOf(last.line);
    if (!pane || !firstLine || !lastLine || lastLine < firstLine)
        return -1;
    // Side::Shown is resolved on both ends first, or two positions on the same side could compare
    // as different.
    const TextPosition start{first.line, first.unit, resolve(firstLine, first.side)};
    const TextPosition end{last.line, last.unit, resolve(lastLine, last.side)};
    if (firstLine == lastLine && start.side == end.side)
        return eraseWithinSide(start, end.unit - start.unit);

    ClearUndo();
    SetModified();
    pane->LockRedraw();
    eraseLines(start, end);
    // The first line may be gone: after deleting sentences 3 to 5 of 5, the caret goes to sentence
    // 2. There is at least one, because eraseLines leaves an empty sentence when it removes the
    // last.
    const int lastNumber =
        start.line.numbering == Numbering::Sentence ? lines.sentenceCount() : lines.count();
    const TextPosition caret{{std::min(start.line.n, lastNumber), start.line.numbering}, 0, start.side};
    undo.kind = UndoKind::Deletion;
    undo.caret = {start.line, 0, start.side};
    // The next character typed here joins the deletion; see InsertChar.
    undo.typingLine = lineOf(caret.line);
    pane->ClearHighlights(false);
    pane->SetCaretPos(caret);
    pane->ScrollToCaret();
    pane->UnlockRedraw();
    return 0;
}

int CdataNBase::eraseWithinSide(const TextPosition& start, int units)
{
    if (units <= 0)
        return -1;
    ClearUndo();
    const int line = lineOf(start.line);
    // Taken before the deletion and put into `undo` only at the end, because editing and storing
    // the line use the undo state themselves.
    Snapshot before = snapshot(line, line);
    if (DeleteChars(start.line, start.unit, start.side, units, Action::Continued) < 0)
        return -1;
    FlushCurrent();
    undo = {UndoKind::Deletion, std::move(before), {}, start, line};
    pane->ClearHighlights(true);
    return 0;
}

void CdataNBase::eraseLines(const TextPosition& start, const TextPosition& end)
{
    int first = lineOf(start.line), last = lineOf(end.line);
    // Paragraph breaks before the first sentence and behind the last go with them.
    if (start.line == atSentence(1))
        first = 1;
    if (end.line == atSentence(lines.sentenceCount()))
        last = lines.count();
    undo.deletion = snapshot(first, last);
    // On one side across several lines only that side's texts go; with different sides at the ends
    // whole lines do.
    if (start.side == end.side) {
        emptySides(first, last, start.side);
        return;
    }
    // From the last line up, so that the numbers of the remaining ones stay right.
    for (int line = last; line >= first; --line)
        lines.erase(line);
    undo.deletion.last = first - 1;
    if (!lines.sentenceCount()) {
        lines.insert(first - 1, CdataNSentList::Line(Sentence{}));
        undo.deletion.last = first;
    }
}

bool CdataNBase::hasRoomForSource(std::size_t length, std::size_t replaced) const
{
    if (!isOneSentence())
        return true;
    const auto held = std::size_t(GetTextLength(atSentence(1), Side::Source));
    // `replaced` is limited to what is there, as the unsigned difference would wrap otherwise.
    // With 1000 held and 50 replaced, 74 more just fit.
    if (held - std::min(held, replaced) + length <= MaxSentenceLength)
        return true;
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, MessageId::SourceTooLong,
                                {MaxSentenceLength});
    return false;
}

int CdataNBase::InsertSentences(const TextPosition& caret, std::string_view text, int flagWord)
{
    const int line = lineOf(caret.line);
    if (!pane || !line || text.empty())
        return -1;
    FlushCurrent();
    // A paste over a selection just deleted keeps that deletion's state, so that one Undo reverts
    // both.
    const bool replacesSelection = undo.kind == UndoKind::Deletion && undo.typingLine == line;
    if (!replacesSelection) {
        undo = {};
        undo.caret = {caret.line, caret.unit, resolve(line, caret.side)};
    }
    if (resolve(line, caret.side) == Side::Source && !hasRoomForSource(text.size()))
        return -1;
    const bool running = flagWord == int(InsertForm::RunningText);
    // A lambda, so that the segments are counted only for running text. Without an importer there
    // is nothing to split it with, and it stays one piece.
    const auto isOnePiece = [&] { return isOneSentence() || !import || import->CountSegments(text) < 2; };
    if (flagWord == PieceOfSentence || (running && isOnePiece()))
        return insertPiece(caret, text);
    // Checked before the cast; an unknown word is treated as running text.
    const bool known = flagWord >= 0 && flagWord <= int(InsertForm::RunningText);
    return insertNewLines(caret, text, known ? InsertForm(flagWord) : InsertForm::RunningText);
}

int CdataNBase::insertPiece(const TextPosition& caret, std::string_view text)
{
    const int line = lineOf(caret.line);
    // A line copied whole brings its end along: unseen behind a sentence, it would break the exported page.
    const std::size_t end = text.find_last_not_of('\n') + 1;
    // At the end of the text "abc\n" is pasted as "abc". Text made of line breaks alone has `end`
    // 0 and is kept whole.
    if (end > 0 && caret.unit >= sideView(caret.line, caret.side).unitCount())
        text = text.substr(0, end);
    // InsertString runs as a New action with an undo state of its own, so the paste's state is set
    // aside and put back after the line is stored.
    UndoState state = std::move(undo);
    state.change = snapshot(line, line);
    undo = {};
    if (InsertString(caret.line, caret.unit, caret.side, text, Action::New) < 0)
        return -1;
    FlushCurrent(); // so that typing goes on as an action of its own
    undo = std::move(state);
    // Added to the kind, not assigned: a Deletion that came before is undone together with the
    // paste.
    undo.kind |= UndoKind::Insertion;
    undo.typingLine = 0;
    pane->ScrollToCaret();
    return 0;
}

int CdataNBase::insertNewLines(const TextPosition& caret, std::string_view text, InsertForm form)
{
    if (!import)
        return -1;
    const int line = lineOf(caret.line);
    const Side side = resolve(line, caret.side);
    const auto isBlank = [&](Side side) { return !GetTextLength(atLine(line), side, Counting::Bytes); };
    // A line that is empty on both sides is replaced by the pasted ones instead of staying as a
    // gap before them.
    const bool takesPlace = isBlank(Side::Source) && isBlank(Side::Target);

    UndoState state = std::move(undo);
    undo = {};
    pane->LockRedraw();
    if (takesPlace) {
        state.change = snapshot(line, line);
        lines.erase(line);
    }
    const int after = takesPlace ? line - 1 : line;
    const int before = lines.count();
    const int result = import->InsertLines(form, text, after, side);
    FlushCurrent();
    // Counted by the growth of the list, after the blank line was taken out; the importer's result
    // is used only as an error code.
    int made = lines.count() - before;
    if (made > 0 && !lines.sentenceCount()) // only paragraph breaks: there must be a place to type
        lines.insert(after + made++, CdataNSentList::Line(Sentence{}));
    if (made <= 0) {
        // Nothing came in, so the blank line goes back to its place.
        if (takesPlace)
            lines.insert(after, state.change.lines.front());
        pane->UnlockRedraw();
        return -1;
    }
    state.change.first = after + 1;
    state.change.last = after + made;
    state.kind |= UndoKind::Insertion;
    state.typingLine = 0;
    undo = std::move(state);
    SetModified();

    const bool bySentence = caret.line.numbering == Numbering::Sentence;
    // The caret goes behind the source of the last new line. Before the first sentence the number
    // would be 0, hence at least 1.
    const LineAddress end =
        bySentence ? atSentence(std::max(lines.sentenceOfLine(after + made), 1)) : atLine(after + made);
    pane->SetCaretPos(
        {end, bySentence ? sideView(end, Side::Source).unitCount() : sideView(end, Side::Source).size(),
         Side::Source});
    pane->ScrollToCaret();
    pane->UnlockRedraw();
    // An importer's error is passed on even though some lines were made; a positive result becomes
    // 0.
    return std::min(result, 0);
}
