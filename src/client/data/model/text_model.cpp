// The model as a whole: its life, the held line, and reading. Changes are in the text_model_*.cpp files.
#include "client/data/model/text_model.h"

#include "client/data/model/clipboard.h"

#include <algorithm>

using namespace model;

CdataNBase::CdataNBase() : clip(std::make_unique<CdataNClip>(*this)) {}

CdataNBase::~CdataNBase() = default;

int CdataNBase::Init(PanePort* pane, std::uint16_t kindWord, const platform::Path& temporaryFolder)
{
    this->pane = pane;
    kind = kindWord;
    return scratch.Open(temporaryFolder);
}

void CdataNBase::SetImporter(std::unique_ptr<ImportPort> importer)
{
    import = std::move(importer);
}

int CdataNBase::ResetContents(bool scroll, bool notify)
{
    // The held line and the undo state are discarded without being written back. The pane is told
    // after the contents are gone, so it lays out the empty document; that happens whatever
    // `notify` and `scroll` say.
    if (import)
        import->Reset();
    held = {};
    undo = {};
    lines.clear();
    colours = {};
    ClearModified();
    if (pane) {
        if (notify)
            pane->ResetDisplay();
        pane->RelayoutDisplay();
        if (scroll)
            pane->Redraw(RedrawPart::Everything);
    }
    return 0;
}

void CdataNBase::SetModified()
{
    if (pane) {
        pane->SetModified();
        pane->ClearMarkedSentence();
    }
}

void CdataNBase::ClearModified()
{
    if (pane)
        pane->ClearModified();
}

// Lines

int CdataNBase::GetLineCount() const
{
    return lines.count();
}

int CdataNBase::GetSentCount() const
{
    return lines.sentenceCount();
}

int CdataNBase::GetLineFromSentNo(int sentence) const
{
    // Numbers below 1 are taken as 1, and a number beyond the last sentence gives the last line.
    // The result is 0 when there are no lines.
    const int line = lines.lineOfSentence(std::max(sentence, 1));
    return line ? line : lines.count();
}

int CdataNBase::GetSentNo(int line, bool* isSentence) const
{
    const bool exists = LineExists(atLine(line));
    if (isSentence)
        *isSentence = exists && !(flagsOf(line) & SentenceFlag::NotSentence);
    return exists ? lines.sentenceOfLine(line) : 0;
}

bool CdataNBase::LineExists(LineAddress line) const
{
    return lineOf(line) != 0;
}

bool CdataNBase::IsEmpty() const
{
    if (!lines.count())
        return true;
    if (lines.count() > 1 || !lines.sentenceCount())
        return false;
    // Counted is added to the words so that bytes outside the visible text count as content too.
    // The last word belongs to the terminator and is left out; an empty side still has that one.
    const auto isBlank = [this](Side side) {
        const auto words = sideView(atLine(1), side).attributes;
        return std::none_of(words.begin(), words.end() - 1,
                            [](AttributeWord word) { return isUnit(word | Attribute::Counted); });
    };
    return isBlank(Side::Source) && isBlank(Side::Target);
}

CdataNSentList CdataNBase::copyOfLines() const
{
    // The copy shares the packed blocks with `lines`. The held line is written into the copy
    // alone, so the edit in progress goes on, and flagsOf() takes out the lock bits.
    CdataNSentList copy = lines;
    if (held.line)
        copy.replace(held.line, CdataNSentList::Line(held.sentence));
    if (isOneSentence())
        for (int line = 1; line <= copy.count(); ++line)
            copy.setFlags(line, flagsOf(line));
    return copy;
}

int CdataNBase::lineOf(LineAddress address) const
{
    // The result 0 stands for a line that does not exist. The list expects valid line indexes, so
    // callers test for 0 before they use it.
    if (address.numbering == Numbering::Sentence)
        return lines.lineOfSentence(address.n);
    return address.n >= 1 && address.n <= lines.count() ? address.n : 0;
}

// The held line

void CdataNBase::hold(int line)
{
    if (isHeld(line))
        return;
    // One line can be held at a time, so the former one is written back first. held.line is set
    // last, and a failure in between leaves no line held.
    FlushCurrent();
    held.sentence = lines.line(line).unpack();
    held.storedFlags = held.sentence.flags;
    held.line = line;
}

int CdataNBase::FlushCurrent()
{
    // Packs the edited sentence into a new block. Clearing the Edit bit below ends the run of
    // edits, so the next select() begins a new one, even on the same line.
    if (held.line)
        lines.replace(held.line, CdataNSentList::Line(held.sentence));
    held.line = 0;
    undo.kind &= ~UndoKind::Edit;
    return 0;
}

void CdataNBase::dropHeld()
{
    // The held copy is abandoned, and the list's entry gets back the flags it had when the line
    // was taken up.
    if (held.line)
        lines.setFlags(held.line, held.storedFlags);
    held.line = 0;
    undo.kind &= ~UndoKind::Edit;
}

Sentence* CdataNBase::select(const TextPosition& at, Action action)
{
    const int line = lineOf(at.line);
    if (!line)
        return nullptr;
    const Side side = resolve(line, at.side);
    // hold() must come before the Edit test, since it clears that bit when the line changes. While
    // the bit stays set, further edits of the same line keep the caret and the undo state of the
    // first; a first edit with Action::New discards the older undo state.
    hold(line);
    if (!(undo.kind & UndoKind::Edit)) {
        if (action == Action::New)
            undo = {};
        held.caret = {at.line, at.unit, side};
    }
    undo.kind |= UndoKind::Edit;
    SetModified();
    return &held.sentence;
}

// Reading

std::uint16_t CdataNBase::flagsOf(int line) const
{
    const std::uint16_t flags = isHeld(line) ? held.sentence.flags : lines.line(line).flags;
    return isOneSentence() ? flags & ~SentenceFlag::Locks : flags; // editing locks the others
}

Side CdataNBase::resolve(int line, Side side) const
{
    if (side != Side::Shown)
        return side;
    return line && (flagsOf(line) & SentenceFlag::Translated) ? Side::Target : Side::Source;
}

SideView CdataNBase::sideView(LineAddress address, Side side) const
{
    const int line = lineOf(address);
    // A missing line reads as an empty text with its terminator attribute, so the getters built on
    // this need no test of their own. Otherwise the view points into the held sentence or the
    // stored block and goes stale when that is changed or replaced.
    if (!line)
        return CdataNSentList::Content().side(Side::Source);
    side = resolve(line, side);
    return isHeld(line) ? held.sentence.side(side).view() : lines.line(line).content.side(side);
}

std::uint16_t CdataNBase::GetSentFlags(LineAddress address) const
{
    const int line = lineOf(address);
    return line ? flagsOf(line) : std::uint16_t(0);
}

std::uint16_t CdataNBase::GetSentStatus(LineAddress address) const
{
    const int line = lineOf(address);
    if (!line)
        return 0;
    return isHeld(line) ? held.sentence.status : lines.line(line).status;
}

bool CdataNBase::IsTranslated(LineAddress line) const
{
    return GetSentFlags(line) & SentenceFlag::Translated;
}

std::string_view CdataNBase::GetText(LineAddress line, Side side) const
{
    return sideView(line, side).text;
}

std::span<const AttributeWord> CdataNBase::GetAttrs(LineAddress line, Side side) const
{
    return sideView(line, side).attributes;
}

std::span<const Phrase> CdataNBase::GetPhrases(LineAddress line, Side side) const
{
    return sideView(line, side).phrases;
}

std::string_view CdataNBase::GetOriginalText(LineAddress address) const
{
    const int line = lineOf(address);
    if (!line)
        return "";
    return isHeld(line) ? std::string_view(held.sentence.original) : lines.line(line).content.original();
}

std::string CdataNBase::GetDisplayText(LineAddress line, Side side) const
{
    return sideView(line, side).displayText();
}

int CdataNBase::GetTextLength(LineAddress line, Side side, Counting counting, bool countBreaksTwice) const
{
    const SideView view = sideView(line, side);
    int length = 0;
    for (int i = 0; i < view.size(); ++i) {
        const AttributeWord word = view.attributes[i];
        // Counting bytes adds Counted to the word, which brings in hidden bytes, but markers and
        // control bytes still fail the class test. A double-byte character counts 2, and with
        // countBreaksTwice "a", LF, "b" gives 4.
        if (!isUnit(counting == Counting::Bytes ? word | Attribute::Counted : word))
            continue;
        const bool lineBreak =
            classOf(word) == Attribute::Space && IsLineBreakByte(static_cast<unsigned char>(view.text[i]));
        length += lineBreak && countBreaksTwice ? 2 : 1;
    }
    return length;
}

int CdataNBase::UnitToCharPos(LineAddress line, Side side, int unit, Snap snap) const
{
    return sideView(line, side).byteOfUnit(unit, snap);
}

int CdataNBase::CharToUnitPos(LineAddress line, Side side, int byteIndex) const
{
    return sideView(line, side).unitOfByte(byteIndex);
}

std::optional<CdataNBase::Character> CdataNBase::GetCharAt(LineAddress line, int unit, Side side,
                                                           Counting counting) const
{
    const SideView view = sideView(line, side);
    const int index = counting == Counting::Units && unit >= 0 ? view.byteOfUnit(unit) : unit;
    if (index < 0 || index >= view.size())
        return std::nullopt;
    const AttributeWord word = view.attributes[index];
    const char byte = classOf(word) == Attribute::Space ? ' ' : view.text[index];
    return Character{static_cast<unsigned char>(byte), word};
}

DoubleByte CdataNBase::GetDoubleByteCharAt(LineAddress line, int unit, Side side) const
{
    const SideView view = sideView(line, side);
    // `unit` has to name the second byte, as the lead byte is fetched from the index before it. A
    // negative unit becomes the end of the text and gives 0. The masks below remove the sign bits
    // of a signed char, so 0x83 and 0x4A give 0x834A.
    const int index = unit >= 0 ? view.byteOfUnit(unit) : view.size();
    if (index >= view.size() || classOf(view.attributes[index]) != Attribute::Trail)
        return 0;
    return static_cast<DoubleByte>((view.text[index - 1] & 0xFF) << 8 | (view.text[index] & 0xFF));
}
