// Splitting and joining sentences, whole or on one side.
#include "client/data/model/text_model.h"

#include "outside/kelpra/kelpra.h"

#include <algorithm>
#include <vector>

using namespace model;

namespace {

// A gap line between two sentences gets this text when SplitSentence() cuts by sentence numbers.
constexpr std::string_view ParagraphBreak = "\n";

// Both sides get the same text, since what stands between sentences reads alike in source and
// target.
Sentence lineBetween(std::string_view text)
{
    Sentence line;
    line.source.setText(text, Attributes::Raw);
    line.target.setText(text, Attributes::Raw);
    line.flags = SentenceFlag::NotSentence;
    return line;
}

// Line breaks with nothing but blanks around them.
bool isParagraphBreak(const Sentence& line)
{
    // Blanks alone are not enough: without a line break in it, a line of mere spaces is kept when
    // lines are joined.
    const auto isBreak = [](std::string_view text) {
        return text.find('\n') != text.npos && platform::trimSpaces(text).empty();
    };
    return !line.isSentence() && (isBreak(line.source.text()) || isBreak(line.target.text()));
}

// Takes the text from `byte` on away. A phrase over the cut stays with the first part.
SideText cutOff(SideText& text, int byte)
{
    SideText rest = text;
    // Must come before the erase() below, while positions still count from the beginning of the
    // whole text. With a cut at 5, a phrase from 3 to 8 is dropped here, and one that starts at 5
    // goes along with the rest.
    std::erase_if(rest.editPhrases(), [byte](const Phrase& phrase) { return phrase.start < byte; });
    rest.erase(0, byte);
    text.erase(byte, text.size() - byte);
    arrange(text.editPhrases());
    return rest;
}

// The part of `original` behind `first`, the beginning of a source that was read from it. Each half of a text
// has its own; only where the original can't be cut there, both halves keep all of it.
std::string cutOriginal(std::string& original, std::string_view first, ImportPort* import)
{
    // A place is right when the bytes before it are the text itself or, with an import, read as
    // it. Without an import only one place is tried, the length of `first`.
    const auto isCutAt = [&](std::size_t place) {
        const std::string_view start = std::string_view(original).substr(0, place);
        return start == first || (import && import->ReadableText(start) == first);
    };
    constexpr std::size_t LongestReference = 10; // for one byte of the text, as "&#12354;"
    // The search runs from the length of the text to ten times that: a beginning of 3 bytes is
    // looked for between 3 and 30, or up to the end of a shorter original.
    std::size_t place = first.size();
    const std::size_t most = std::min(original.size(), first.size() * LongestReference);
    for (std::size_t end = most; import && !isCutAt(place) && place < end;) {
        const std::size_t middle = place + (end - place) / 2;
        if (import->ReadableText(std::string_view(original).substr(0, middle)).size() < first.size())
            place = middle + 1;
        else
            end = middle;
    }
    // Half a reference reads longer than a whole one, so the search can end a little early.
    const std::size_t last = std::min(original.size(), place + LongestReference);
    while (import && place < last && !isCutAt(place))
        ++place;
    // An original shorter than the text, such as an empty one, must be turned away here, because
    // substr() and erase() throw for a place behind the end. The full copy makes both halves
    // equal, by which joinedOriginal() recognizes them.
    if (place > original.size() || !isCutAt(place))
        return original;
    std::string rest = original.substr(place);
    original.erase(place);
    return rest;
}

// Bytes that are no units are passed over at the edge. A side without units gives false, which
// keeps append() from putting a blank before or behind it.
bool isSingleByte(const SideView& view, bool last)
{
    const auto begin = view.attributes.begin(), end = begin + view.size();
    if (last) {
        const auto word = std::find_if(std::reverse_iterator(end), std::reverse_iterator(begin), isUnit);
        return word != std::reverse_iterator(begin) && classOf(*word) == Attribute::Single;
    }
    const auto word = std::find_if(begin, end, isUnit);
    return word != end && classOf(*word) == Attribute::Single;
}

// Returns the byte where the appended text begins. Two words do not run together.
int append(SideText& text, const SideText& more)
{
    // The old size tells a caller who compares it with the joint that no blank was added.
    if (!more.size())
        return text.size();
    if (isSingleByte(text, true) && isSingleByte(more, false))
        text.insert(text.size(), " ");
    // Taken after the blank went in: "cat" and "dog" give "cat dog" with the joint at 4. Two
    // Japanese texts meet without a blank, and the joint is the old size.
    const int joint = text.size();
    text.insert(joint, more.text(), more.attributes());
    return joint;
}

// What stood in the file for two sentences that are joined. Both halves of a split one can have all of it.
std::string joinedOriginal(const Sentence& first, const Sentence& second, bool hasBlankBetween)
{
    if (first.original.empty() && second.original.empty())
        return {};
    // When only one of the two has an original, the source text of the other fills in, so the
    // result covers both.
    const auto originalOf = [](const Sentence& sentence) {
        return sentence.original.empty() ? sentence.source.text() : sentence.original;
    };
    std::string original = originalOf(first);
    const std::string more = originalOf(second);
    // Equal originals under different texts are halves that both kept everything, so one copy is
    // enough. Two neighbouring sentences "Yes." have equal texts as well, and both are written.
    if (original == more && first.source.text() != second.source.text())
        return original;
    if (hasBlankBetween) {
        // For an original of nothing but blanks find_last_not_of() returns npos; adding 1 makes
        // that 0, and all of it is erased.
        original.erase(original.find_last_not_of(' ') + 1);
        original += ' ';
    }
    return original + more;
}

// Takes over the phrases of an appended text, moved by the joint: with an offset of 4, one from 0
// to 3 becomes 4 to 7. Tag phrases are left out because hideTags() sets them anew. The end is
// checked before the casts, as a position too large for 16 bits would turn into a wrong one.
void movePhrasesTo(PhraseTable& table, const PhraseTable& more, int offset, int textSize)
{
    for (Phrase phrase : more) {
        if (isTagPhrase(phrase) || !isValid(phrase) || phrase.end + offset > MaxPhrasePosition ||
            table.size() >= MaxPhrases)
            continue;
        phrase.start = static_cast<std::int16_t>(phrase.start + offset);
        phrase.end = static_cast<std::int16_t>(phrase.end + offset);
        if (phraseFits(phrase, textSize))
            table.push_back(phrase);
    }
}

// A side that moved to another sentence takes along what was said of it there.
void receive(Sentence& to, const Sentence& from, Side side, const SideText& text)
{
    to.side(side) = text;
    // The original belongs to the source, so it stays where it is when only the target moves.
    if (side == Side::Source)
        to.original = from.original;
    // Phrases of both sides and the engine result go, because the side that stayed has another
    // partner now.
    to.clearPhrases(Side::Source);
    to.clearPhrases(Side::Target);
    to.engineResult.reset();
    to.flags = from.flags;
    if (to.target.size())
        to.flags |= SentenceFlag::TranslationLock;
}

// Whether a sentence may end before `byte`: not between a mark and what it belongs to, nor in "1,000".
bool mayCutAt(std::string_view text, std::size_t byte)
{
    // In "1,000" the cut before the comma fails because a comma is in `closing`, and the cut
    // behind it because a digit follows.
    constexpr std::u16string_view closing = u",.:;!?)]}\"'、。，．：；？！”’）］｝」』】〉》〕ー",
                                  opening = u"([{“‘（［｛「『【〈《〔", inNumbers = u",.:";
    const auto characterAt = [&](std::size_t place) {
        const std::u16string wide =
            platform::fromCp932(text.substr(place, platform::characterLength(text, place)));
        // What can't be converted counts as NUL, which is in none of the lists and so does not
        // prevent a cut.
        return wide.empty() ? u'\0' : wide[0];
    };
    const char16_t before = characterAt(platform::previousCharacter(text, byte)), after = characterAt(byte);
    const bool isInNumber = inNumbers.find(before) != inNumbers.npos && after >= u'0' && after <= u'9';
    return closing.find(after) == closing.npos && opening.find(before) == opening.npos && !isInNumber;
}

// The end of a piece that begins at the byte `from` and has at most so many units: behind a word if possible.
int cutBehind(const SideView& view, int from, int mostUnits)
{
    // The search ends this many units before the limit. With a limit of 10 it sees six units, or
    // three kanji; if "。" comes next, mayCutAt() refuses byte 6 and the edge stays at 4. With a
    // limit of 4 or less it sees nothing, and the last line decides.
    constexpr int Margin = 4;
    int edge = from, units = 0;
    for (int i = from; i < view.size() && units < mostUnits - Margin; ++i) {
        const AttributeWord word = view.attributes[i];
        if (!isUnit(word))
            continue;
        ++units;
        const bool endsWord =
            classOf(word) == Attribute::Trail ||
            (classOf(word) != Attribute::Lead && IsWordDelimiter(static_cast<unsigned char>(view.text[i])));
        if (endsWord && mayCutAt(view.text, static_cast<std::size_t>(i) + 1))
            edge = i + 1;
    }
    // Bytes that are no units were not counted, so the edge can lie more than `mostUnits` bytes
    // away. It is given up then.
    if (edge > from && edge <= from + mostUnits)
        return edge;
    // Counts bytes and steps back to the start of a character. A limit of 1 on a double-byte
    // character gives `from` itself, which SplitAtByte() takes as no cut.
    return static_cast<int>(platform::characterStart(view.text, static_cast<std::size_t>(from + mostUnits)));
}

void refuse(const char16_t* text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine | MessageKind::Beep, text);
}

} // namespace

// Splitting

// The tags of a sentence that was put together anew. That says nothing of whether it is translated.
void CdataNBase::hideTags(int line)
{
    if (!import || !lines.line(line).isSentence())
        return;
    const std::uint16_t flags = flagsOf(line);
    import->ApplyTagPhrases(atLine(line));
    if (flagsOf(line) != flags)
        SetSentFlags(atLine(line), flags, Action::Continued);
    // The line is read from the list next, so what was just set must have arrived there.
    FlushCurrent();
    Sentence sentence = lines.line(line).unpack();
    if (!sentence.target.phrases().empty()) {
        sentence.target.recomputeAttributes();
        lines.replace(line, CdataNSentList::Line(sentence));
    }
}

// Works on line numbers. The other side stays whole with the first line; the second gets only what
// was cut off. A caller who offers undo must set it afterwards, because ClearUndo() empties it
// here.
int CdataNBase::SplitLineAt(int line, int byte, Side side, bool addParagraphLine)
{
    if (!pane || !LineExists(atLine(line)))
        return -1;
    // Also writes the held line to the list, so that the line unpacked below has the latest edits.
    ClearUndo();
    SetModified();
    side = resolve(line, side);
    Sentence first = lines.line(line).unpack();
    byte = static_cast<int>(
        platform::characterStart(first.side(side).text(), static_cast<std::size_t>(std::max(byte, 0))));

    // At either end the sentence stays whole and an empty one is put behind or before it. An empty
    // side arrives with size 0 and byte 0, so its new line goes behind.
    if (byte >= first.side(side).size()) {
        lines.insert(line, CdataNSentList::Line(Sentence{}));
    } else if (byte <= 0) {
        lines.insert(line - 1, CdataNSentList::Line(Sentence{}));
    } else {
        first.clearTagPhrases();
        first.engineResult.reset();
        Sentence second;
        second.flags = first.flags;
        second.side(side) = cutOff(first.side(side), byte);
        second.original = side == Side::Source
                              ? cutOriginal(first.original, first.source.text(), import.get())
                              : first.original;
        // Neither half of a cut source counts as translated, and the second, which has no target,
        // loses its lock too. After a cut in the target both halves have translated text.
        if (side == Side::Source) {
            first.flags &= ~SentenceFlag::Translated;
            second.flags &= ~(SentenceFlag::Translated | SentenceFlag::TranslationLock);
        } else {
            first.markEdited(Side::Target);
            second.flags |= SentenceFlag::Translated;
        }
        lines.replace(line, CdataNSentList::Line(first));
        lines.insert(line, CdataNSentList::Line(second));
        // Both calls need the two lines side by side: the paragraph line inserted below moves the
        // second to line + 2.
        hideTags(line);
        hideTags(line + 1);
    }
    // Behind `line` is the joint in all three cases, also when an empty line was put before the
    // sentence and took its number.
    if (addParagraphLine)
        lines.insert(line, CdataNSentList::Line(lineBetween(ParagraphBreak)));
    return 0;
}

int CdataNBase::SplitSentence(LineAddress address, int unit, Side side)
{
    const int line = lineOf(address);
    if (!pane || !line)
        return -1;
    side = resolve(line, side);
    const bool bySentence = address.numbering == Numbering::Sentence;
    const SideView view = sideView(address, side);
    int byte = unit;
    // In sentence numbering `unit` counts visible bytes and must be converted; in line numbering
    // it is a byte already.
    if (bySentence && unit > 0)
        byte = unit >= view.unitCount() ? view.size() : view.byteOfUnit(unit, Snap::TagPhrase);

    // The held edits go to the list first, so that the snapshot has them.
    FlushCurrent();
    Snapshot before = snapshot(line, line);
    pane->LockRedraw();
    const int result = SplitLineAt(line, byte, side, bySentence);
    // restore() erases up to `last` before it puts the old line back, so this must be the last
    // line the split has made: sentence, paragraph line and second sentence are line to line + 2.
    before.last = bySentence ? line + 2 : line + 1;
    // Set only now, since SplitLineAt() has cleared the undo.
    undo = {UndoKind::Split, {}, std::move(before), {address, unit, side}, 0};
    const LineAddress next{address.n + 1, address.numbering};
    pane->SetCaretPos({next, 0, bySentence ? side : resolve(lineOf(next), Side::Shown)});
    pane->ScrollToCaret();
    pane->UnlockRedraw();
    return result;
}

// Leaves a first piece of limited length in the line and the rest in the lines behind it. The
// target stays with the first piece. -1 also means that there was nothing to cut.
int CdataNBase::SplitAtByte(LineAddress address, int byteIndex)
{
    const int line = lineOf(address);
    if (!line || byteIndex <= 0)
        return -1;
    // The rest is copied with every cut. A very long one is halved first, where later cuts would be anyway.
    constexpr int FewPieces = 16;
    std::vector<int> cuts;
    // All cuts are measured in the uncut text, before the first split changes the line.
    const SideView view = sideView(address, Side::Source);
    for (int from = 0; cuts.empty() || view.size() - from > FewPieces * byteIndex; from = cuts.back()) {
        const int cut = cutBehind(view, from, byteIndex);
        if (cut <= from || cut >= view.size())
            break;
        cuts.push_back(cut);
    }
    int result = -1;
    while (!cuts.empty()) {
        // A cut leaves the text before it as it was, so the smaller cuts stay valid and the larger
        // ones are dropped. With 3000 bytes and pieces of exactly 100, the cuts are 100 to 1400,
        // and the line is split at 800, 400, 200 and 100.
        const std::size_t middle = cuts.size() / 2;
        result = SplitLineAt(line, cuts[middle], Side::Source, false);
        cuts.resize(result < 0 ? 0 : middle);
    }
    return result;
}

// Joining

int CdataNBase::JoinLines(int first, int last)
{
    if (!pane || !LineExists(atLine(first)) || last <= first || last > lines.count())
        return -1;
    ClearUndo();
    SetModified();
    Sentence joined = lines.line(first).unpack();
    joined.clearTagPhrases();
    const int targetUnits = joined.target.view().unitCount();
    const bool joinsSentences = joined.isSentence() && lines.line(last).isSentence();
    std::string behind;

    for (int line = first + 1; line <= last; ++line) {
        Sentence next = lines.line(line).unpack();
        if (isParagraphBreak(next))
            continue;
        // The import divides the markup of a gap: one part goes into the joined line, the other is
        // collected and put behind it.
        if (joinsSentences && import && !next.isSentence()) {
            ImportPort::Joint joint = import->JoinedGap(next.source.text());
            behind += joint.behind;
            next.source.setText(import->ReadableText(joint.inside), Attributes::Raw);
            next.target.setText(next.source.text(), Attributes::Raw);
            next.original = std::move(joint.inside);
        }
        next.clearTagPhrases();
        next.flags &= ~SentenceFlag::Translated;
        const bool hasText = next.source.size() || next.target.size();
        // A join that began with a gap becomes a sentence as soon as one turns up, even one
        // without text.
        if (!joined.isSentence() && next.isSentence()) {
            joined.flags = next.flags;
            joined.bookmarks = next.bookmarks;
        }
        if (hasText) {
            // An engine's result fits a joined line only when the other had no text.
            const bool wasEmpty = !joined.source.size() && !joined.target.size();
            joined.engineResult = wasEmpty ? next.engineResult : nullptr;
            if (next.isSentence()) // blank lines between two sentences say nothing of them
                joined.flags = next.flags;
            joined.bookmarks |= next.bookmarks;
        }
        const bool hasMarkup = !next.isSentence() && !next.original.empty(); // "<br>" reads as nothing
        if (next.source.view().unitCount() || hasMarkup) {
            // The copy keeps the old source and original. A joint beyond the old size shows that
            // append() added a blank, and the original then gets one too.
            const Sentence before = joined;
            const int joint = append(joined.source, next.source);
            joined.original = joinedOriginal(before, next, joint > before.source.size());
            movePhrasesTo(joined.source.editPhrases(), next.source.phrases(), joint, joined.source.size());
        } else if (joined.original.empty()) {
            joined.original = next.original;
        }
        // Blanks alone would count as a translation.
        if (next.target.view().unitCount() && (next.isSentence() || joined.target.size()))
            append(joined.target, next.target);
    }
    // With 5 target units before and 12 after, both parts had a target, and the whole counts as
    // translated. If the first had none, the flags stay as the loop left them.
    if (targetUnits > 0 && joined.target.view().unitCount() > targetUnits)
        joined.flags |= SentenceFlag::Translated | SentenceFlag::TranslationLock;
    lines.replace(first, CdataNSentList::Line(joined));
    // From the back, so that the numbers of the lines still to be erased do not shift.
    for (int line = last; line > first; --line)
        lines.erase(line);
    if (!behind.empty())
        lines.insert(first, CdataNSentList::Line(lineBetween(behind)));
    hideTags(first);
    return 0;
}

int CdataNBase::JoinWithPrevious(LineAddress address, Side side)
{
    const int last = lineOf(address);
    const LineAddress previous{address.n - 1, address.numbering};
    const int first = lineOf(previous);
    if (!pane || !first || !last)
        return -1;
    side = resolve(last, side);
    // Measured before the join, to find the joint from the end afterwards: "Hello" and "World."
    // make 12 units with the blank, less 6 for the second, so the caret goes to 6.
    const int laterUnits = sideView(address, side).unitCount();
    // The user joined from the end of the first or from the start of the second.
    const TextPosition caret = pane->GetCaretPos();
    const TextPosition from = caret.line == previous ? caret : TextPosition{address, 0, side};
    FlushCurrent();
    Snapshot before = snapshot(first, last);
    pane->LockRedraw();
    const int count = lines.count();
    const int result = JoinLines(first, last);
    // Lines that have vanished are subtracted: if 3 to 5 became one line, `last` is 3; if a line
    // of markup was left behind it, 4.
    before.last = last - (count - lines.count());
    undo = {UndoKind::Join, {}, std::move(before), from, 0};
    const SideView joined = sideView(previous, side);
    const int joint = joined.unitCount() - laterUnits;
    pane->SetCaretPos(
        {previous, address.numbering == Numbering::Sentence ? joint : joined.byteOfUnit(joint), side});
    pane->ScrollToCaret();
    pane->UnlockRedraw();
    return result;
}

// Moving one side against the other

bool CdataNBase::askBeforeLosingResults(int firstSentence, int lastSentence, const char16_t* question) const
{
    // Asks at most once, at the first line with a work offset. Without one there is nothing to
    // lose, and the answer is yes.
    for (int line = lineOf(atSentence(firstSentence)); line <= lineOf(atSentence(lastSentence)); ++line) {
        if (GetWorkOffset(atLine(line)) < 0)
            continue;
        CmsgApi::instance().Display(nullptr, MessageKind::Question | MessageKind::Warning, question);
        return CmsgApi::instance().GetResultCode() == MessagePresenter::Answer::Yes;
    }
    return true;
}

int CdataNBase::OneSidedLineBreak(int sentence, int unit, Side side)
{
    const int line = lineOf(atSentence(sentence));
    if (!pane || !line || isOneSentence())
        return -1;
    side = resolve(line, side);
    const int last = lines.sentenceCount();
    // The last sentence has no one to pass its text to, so an empty sentence is added. If that
    // side is empty already, it can simply take the text before it.
    const bool needsSentence = GetTextLength(atSentence(last), side, Counting::Bytes) > 0;
    if (!needsSentence && sentence == last) {
        refuse(u"片側改行挿入はされません。");
        return 0;
    }
    if (!askBeforeLosingResults(sentence, last,
                                u"片側改行挿入を実行すると翻訳情報が失われます。\nよろしいですか？"))
        return 0;
    ClearUndo();
    SetModified();
    pane->LockRedraw();
    if (needsSentence)
        lines.insert(lineOf(atSentence(last)), CdataNSentList::Line(Sentence{}));
    pushDown(sentence, unit, side);
    pane->SetCaretPos({atSentence(sentence + 1), 0, side});
    pane->ScrollToCaret();
    pane->UnlockRedraw();
    return 0;
}

// The side from `unit` on, and that of every later sentence, goes to the next sentence.
void CdataNBase::pushDown(int sentence, int unit, Side side)
{
    // Each sentence hands its side to the next: a break at the start of A, B, C and an empty one
    // gives an empty one, A, B, C.
    const int line = lineOf(atSentence(sentence));
    Sentence giver = lines.line(line).unpack();
    Sentence changed = giver;
    SideText& text = changed.side(side);
    const SideView view = text;
    const int byte = unit <= 0 ? 0 : unit >= view.unitCount() ? view.size() : view.byteOfUnit(unit);
    SideText moving = cutOff(text, byte);
    const bool atEnd = !moving.size();
    if (!atEnd)
        changed.clearTagPhrases();
    changed.engineResult.reset();
    // The whole side leaves, so bookmarks and, with the source, the original go along instead of
    // staying here too.
    if (byte == 0) {
        changed.bookmarks = 0;
        if (side == Side::Source)
            changed.original.clear();
    }
    lines.replace(line, CdataNSentList::Line(changed));

    for (int number = sentence + 1; number <= lines.sentenceCount(); ++number) {
        const int place = lineOf(atSentence(number));
        Sentence receiver = lines.line(place).unpack();
        const Sentence old = receiver;
        receive(receiver, giver, side, moving);
        receiver.bookmarks = giver.bookmarks;
        // The bookmarks stayed with the first part. The original was copied by receive(), but a
        // source that got no text must not keep it.
        if (number == sentence + 1 && byte > 0) {
            receiver.bookmarks = 0;
            if (side == Side::Source && atEnd)
                receiver.original.clear();
        }
        lines.replace(place, CdataNSentList::Line(receiver));
        // The old content is handed on, not what was just written; otherwise the same text would
        // go down to the end.
        giver = old;
        moving = old.side(side);
    }
}

int CdataNBase::OneSidedJoin(int sentence, Side side, JoinWith mode)
{
    const int line = lineOf(atSentence(sentence));
    if (!pane || !line)
        return -1;
    side = resolve(line, side);
    const Side other = side == Side::Source ? Side::Target : Side::Source;
    const auto isBlank = [this](int number, Side side) {
        return !GetTextLength(atSentence(number), side, Counting::Bytes);
    };
    const int first = mode == JoinWith::Previous ? sentence - 1 : sentence;
    int last = lines.sentenceCount();
    // Sentences at the end that are blank on this side have nothing to move up.
    if (mode == JoinWith::Next)
        while (last > first && isBlank(last, side))
            --last;
    if (first < 1 || last <= first) {
        refuse(u"片側文結合はされません。");
        return 0;
    }
    if (!askBeforeLosingResults(first, last,
                                u"片側文結合を実行すると翻訳情報が失われます。\nよろしいですか？"))
        return 0;
    // Found out before pullUp() changes the sentences. The last one gives its side away, and if
    // the other side is blank too, nothing is left of it.
    const bool dropsLast = mode == JoinWith::Previous && isBlank(last, other);
    ClearUndo();
    SetModified();
    pane->LockRedraw();
    const int joint = pullUp(first, last, side);
    if (dropsLast)
        lines.erase(lineOf(atSentence(last)));
    pane->SetCaretPos({atSentence(first), joint, side});
    pane->ScrollToCaret();
    pane->UnlockRedraw();
    return 0;
}

// The side of the second sentence joins that of the first, and every later one moves up. Returns the unit
// where the joined text begins.
int CdataNBase::pullUp(int first, int last, Side side)
{
    const int firstLine = lineOf(atSentence(first));
    Sentence joined = lines.line(firstLine).unpack();
    Sentence next = lines.line(lineOf(atSentence(first + 1))).unpack();
    // A copy, because joinedOriginal() below still compares the joint with the old size of the
    // source.
    SideText text = joined.side(side);
    const int joint = append(text, next.side(side));
    const int jointUnit = text.view().unitOfByte(joint);
    if (next.side(side).size()) {
        std::string original = joined.original;
        if (side == Side::Source)
            original = joinedOriginal(joined, next, joint > joined.source.size());
        receive(joined, next, side, text);
        joined.original = std::move(original);
        joined.bookmarks |= next.bookmarks;
    }
    lines.replace(firstLine, CdataNSentList::Line(joined));

    next.bookmarks = 0;
    // The next sentence is read before this one is written. With A, B, C, D the first already has
    // AB, and the loop makes the others C, D and an empty one.
    for (int number = first + 1; number <= last; ++number) {
        const int place = lineOf(atSentence(number));
        Sentence giver; // behind the last there is nothing to move up
        // receive() copies the flags of the giver, so the last sentence is given its own back.
        giver.flags = next.flags;
        if (number < last)
            giver = lines.line(lineOf(atSentence(number + 1))).unpack();
        receive(next, giver, side, giver.side(side));
        lines.replace(place, CdataNSentList::Line(next));
        next = std::move(giver);
    }
    return jointUnit;
}
