// Attributes, sentence flags, locks and status.
#include "client/data/model/text_model.h"

#include <algorithm>

using namespace model;

namespace {

// Both lock bits are cleared before one is set, so the result carries at most one lock, and
// LockKind::None leaves none. The other flags pass through unchanged.
std::uint16_t withLock(std::uint16_t flags, LockKind lock)
{
    flags &= ~(SentenceFlag::TranslationLock | SentenceFlag::UserLock);
    if (lock == LockKind::Translation)
        flags |= SentenceFlag::TranslationLock;
    else if (lock == LockKind::User)
        flags |= SentenceFlag::UserLock;
    return flags;
}

} // namespace

int CdataNBase::SetAttrs(LineAddress line, Side side, std::span<const AttributeWord> attributes,
                         Action action)
{
    side = resolve(lineOf(line), side);
    const std::vector<AttributeWord> words(attributes.begin(),
                                           attributes.end()); // may lie in the flushed line
    FlushCurrent();
    Sentence* sentence = select({line, 0, side}, action);
    if (!sentence)
        return -1;
    sentence->side(side).setAttributes(words);
    return 0;
}

// Flags

void CdataNBase::storeFlags(std::uint16_t flags, Action action)
{
    // Works on the held sentence, so callers must select the line first.
    Sentence& sentence = held.sentence;
    const std::uint16_t old = sentence.flags;
    flags &= SentenceFlag::All;
    // Locks are dropped here first, so the translation lock test below can't mark the sentence as
    // translated.
    if (isOneSentence())
        flags &= ~SentenceFlag::Locks;
    // Only a newly set lock counts: with old at 0 and TranslationLock in flags, Translated is
    // added, while a lock already in old leaves Translated as the caller passed it.
    if (action == Action::New && (flags & ~old & SentenceFlag::TranslationLock))
        flags |= SentenceFlag::Translated;
    // A line that becomes a sentence again loses Translated. This runs after the lock rule and so
    // overrides it.
    if (old & ~flags & SentenceFlag::NotSentence)
        flags &= ~SentenceFlag::Translated;
    if (flags == old)
        return;
    sentence.flags = flags;
    // The line table has its own NotSentence bit, which SetLockRange reads. Just that bit is
    // copied over; the table's other flags stay.
    if ((flags ^ old) & SentenceFlag::NotSentence)
        lines.setFlags(held.line, (lines.line(held.line).flags & ~SentenceFlag::NotSentence) |
                                      (flags & SentenceFlag::NotSentence));
    if (!pane || action != Action::New)
        return;
    // After a change of Translated the caret returns to unit 0 of the side now shown.
    if (((flags ^ old) & SentenceFlag::Translated) && held.caret.line.numbering == Numbering::Line) {
        pane->ClearFindHighlight(false);
        pane->SetCaretPos({atLine(held.line), 0, resolve(held.line, Side::Shown)});
    }
    pane->Redraw(RedrawPart::StateMarks);
}

int CdataNBase::SetSentFlags(LineAddress line, std::uint16_t flags, Action action)
{
    if (!select({line, 0, Side::Shown}, action))
        return -1;
    storeFlags(flags, action);
    return 0;
}

int CdataNBase::SetTranslated(LineAddress line, bool translated, Action action)
{
    Sentence* sentence = select({line, 0, translated ? Side::Target : Side::Source}, action);
    if (!sentence)
        return -1;
    storeFlags(translated ? sentence->flags | SentenceFlag::Translated
                          : sentence->flags & ~SentenceFlag::Translated,
               action);
    if (pane && line.numbering == Numbering::Line)
        pane->RedrawEdited(line, 0, RedrawPart::Everything);
    return 0;
}

int CdataNBase::SetSentStatus(LineAddress line, std::uint16_t status, Action action)
{
    Sentence* sentence = select({line, 0, Side::Shown}, action);
    if (!sentence)
        return -1;
    const bool changed = sentence->status != status;
    sentence->status = status;
    if (pane && changed && action == Action::New)
        pane->Redraw(RedrawPart::StateMarks);
    return 0;
}

LockKind CdataNBase::GetLockKind(LineAddress line) const
{
    // If both bits are set, the translation lock wins.
    const std::uint16_t flags = GetSentFlags(line);
    if (flags & SentenceFlag::TranslationLock)
        return LockKind::Translation;
    return flags & SentenceFlag::UserLock ? LockKind::User : LockKind::None;
}

int CdataNBase::SetLock(LineAddress line, LockKind lock, Action action)
{
    return LineExists(line) ? SetSentFlags(line, withLock(GetSentFlags(line), lock), action) : -1;
}

// Writes to the line table directly instead of through storeFlags, so locking a range doesn't set
// Translated. A given kind replaces both lock bits; an empty optional toggles the translation lock
// line by line, so a mixed range stays mixed. Lines marked NotSentence are skipped.
int CdataNBase::SetLockRange(int firstSentence, int lastSentence, std::optional<LockKind> lock)
{
    ClearUndo();
    const int first = lineOf(atSentence(std::max(firstSentence, 1)));
    if (!first || lastSentence < firstSentence)
        return -1;
    const int last = GetLineFromSentNo(lastSentence);
    for (int line = first; line <= last; ++line) {
        const std::uint16_t flags = lines.line(line).flags;
        if (!(flags & SentenceFlag::NotSentence))
            lines.setFlags(line, lock ? withLock(flags, *lock) : flags ^ SentenceFlag::TranslationLock);
    }
    SetModified();
    if (pane)
        pane->Redraw(RedrawPart::StateMarks);
    return 0;
}
