// Phrases of the source by the translator's hand and by the tags of imported documents.
#include "client/data/model/text_model.h"
#include "outside/kelpra/message_ids.h"

#include "outside/kelpra/kelpra.h"

#include <algorithm>

using namespace model;

namespace {

// Returns -1 so that a caller can report the refusal and fail in one statement.
int refuse(MessageId message)
{
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine | MessageKind::Beep | MessageKind::Warning,
                                message);
    return -1;
}

// Both ends are inclusive: a phrase 3 to 5 covers byte 5.
bool covers(const Phrase& phrase, int byte)
{
    return isValid(phrase) && phrase.start <= byte && byte <= phrase.end;
}

// True for partial overlap only. 2 to 6 crosses 4 to 9, and also 6 to 9, because the shared byte 6
// belongs to both. Nested phrases and phrases with a common start or end don't cross.
bool cross(const Phrase& a, const Phrase& b)
{
    return (a.start < b.start && b.start <= a.end && a.end < b.end) ||
           (b.start < a.start && a.start <= b.end && b.end < a.end);
}

// Searches from the back and takes the last covering phrase, so the result is the innermost one
// only while the table lists outer phrases before the inner ones.
int innermostAt(std::span<const Phrase> phrases, int byte)
{
    for (int i = static_cast<int>(phrases.size()) - 1; i >= 0; --i)
        if (covers(phrases[static_cast<std::size_t>(i)], byte))
            return i;
    return -1;
}

// The bytes of units first to last. Hidden bytes at the edges belong to the range, unless that cuts a tag
// phrase.
Phrase rangeOfUnits(const SideView& view, int first, int last)
{
    const int start = view.byteOfUnit(first), end = view.byteOfUnit(last);
    // The widest range starts at the hidden bytes before the first unit and ends just before the
    // unit that follows the last one.
    const int widestStart = view.byteOfUnit(first, SideView::Snap::Before),
              widestEnd = view.byteOfUnit(last + 1) - 1;
    // A range must not start on the trail byte or end on the lead byte of a two-byte character,
    // nor cut a tag phrase.
    const auto isSound = [&](const Phrase& range) {
        const bool wholeCharacters = classOf(view.attributes[range.start]) != Attribute::Trail &&
                                     classOf(view.attributes[range.end]) != Attribute::Lead;
        return wholeCharacters && std::none_of(view.phrases.begin(), view.phrases.end(),
                                               [&](const Phrase& phrase) { return cutsTags(range, phrase); });
    };
    const auto range = [](int start, int end) {
        return Phrase{0, static_cast<std::int16_t>(start), static_cast<std::int16_t>(end), 0, 0};
    };
    // Goes from the widest range to the narrowest and takes the first sound one, with a wide start
    // preferred to a wide end. For a widest range 2 to 9 and a narrowest 4 to 7 the order is 2-9,
    // 2-8, 2-7, 3-9 and so on to 4-7.
    for (int s = widestStart; s <= start; ++s)
        for (int e = widestEnd; e >= end; --e)
            if (isSound(range(s, e)))
                return range(s, e);
    // With no sound range, the plain bytes of the units are used unchecked.
    return range(start, end);
}

} // namespace

PhraseSummary CdataNBase::GetPhraseKindSummary(LineAddress line, Side side) const
{
    return summaryOf(GetPhrases(line, side));
}

bool CdataNBase::HasPhrases(LineAddress line, Side side) const
{
    // A side without visible units counts as having no phrases, whatever its table holds.
    const SideView view = sideView(line, side);
    return view.unitCount() > 0 && summaryOf(view.phrases) != PhraseSummary::None;
}

// Each result pairs the attribute code with the phrase's index in the table, in table order.
std::vector<CdataNBase::PhraseAt> CdataNBase::GetPhrasesAt(LineAddress line, int unit, Side side) const
{
    const SideView view = sideView(line, side);
    const int byte = view.byteOfUnit(unit);
    std::vector<PhraseAt> found;
    for (std::size_t i = 0; i < view.phrases.size(); ++i)
        if (covers(view.phrases[i], byte))
            found.push_back(
                {PhraseCodeToAttrCode(view.phrases[i].code, isEnglishSource()), static_cast<int>(i)});
    return found;
}

bool CdataNBase::IsOutsideHiddenPhrase(LineAddress line, int unit, Side side) const
{
    const SideView view = sideView(line, side);
    const int byte = view.byteOfUnit(unit);
    return std::none_of(view.phrases.begin(), view.phrases.end(), [byte](const Phrase& phrase) {
        return (phrase.code & PhraseCode::HiddenContent) && covers(phrase, byte);
    });
}

int CdataNBase::SetPhrases(LineAddress line, Side side, PhraseTable phrases, Action action)
{
    side = resolve(lineOf(line), side);
    FlushCurrent();
    Sentence* sentence = select({line, 0, side}, action);
    if (!sentence)
        return -1;
    SideText& text = sentence->side(side);
    text.setPhrases(std::move(phrases));
    // The caller may pass source phrases in any order; target phrases keep the order given.
    if (side == Side::Source)
        arrange(text.editPhrases());
    return 0;
}

int CdataNBase::ClearPhrases(LineAddress line, Side side, Action action)
{
    side = resolve(lineOf(line), side);
    FlushCurrent();
    Sentence* sentence = select({line, 0, side}, action);
    if (!sentence)
        return -1;
    sentence->clearPhrases(side);
    if (pane)
        pane->RedrawEdited(line, 0, RedrawPart::Everything);
    return 0;
}

// Returns the 1-based position of the new phrase, 0 for a duplicate in silent mode, or -1 when
// refused. All checks come before the first change, so a refusal leaves the sentence as it was.
int CdataNBase::addPhrase(Sentence& sentence, const Phrase& phrase, bool silent)
{
    PhraseTable& table = sentence.source.editPhrases();
    const auto conflict = [silent](MessageId message) { return silent ? -1 : refuse(message); };
    if (table.size() >= MaxPhrases)
        return conflict(MessageId::TooManyPhrases);
    for (const Phrase& old : table) {
        if (cross(phrase, old))
            return conflict(MessageId::PhrasesOverlap);
        // The range alone decides: the same bytes with another code still count as existing.
        if (phrase.start == old.start && phrase.end == old.end)
            return silent ? 0 : refuse(MessageId::PhraseExists);
        // An untranslated phrase may neither contain another phrase nor lie around one added
        // later, so both directions are tested.
        if ((kindOf(old) == PhraseKind::Untranslated && within(phrase, old)) ||
            (kindOf(phrase) == PhraseKind::Untranslated && within(old, phrase)))
            return conflict(MessageId::PhraseInsideUntranslated);
    }
    table.push_back(phrase);
    arrange(table);
    // The target phrases and the Translated flag belong to the former source phrases and are
    // dropped with the change.
    sentence.clearPhrases(Side::Target);
    sentence.flags &= ~SentenceFlag::Translated;
    // The phrase is looked up by value because arrange may have moved it from the end.
    return static_cast<int>(std::find(table.begin(), table.end(), phrase) - table.begin()) + 1;
}

// Units are offsets into the visible text and endUnit is exclusive. The selection is snapped to
// whole characters, trimmed of spaces, widened to word edges unless exact is set, and only then
// turned into bytes.
int CdataNBase::SetPhrase(LineAddress line, int startUnit, int endUnit, int attributeCode, bool exact,
                          Action action)
{
    const SideView view = sideView(line, Side::Source);
    const std::string visible = view.displayText();
    const auto endsPossessive = [&](int end) {
        if (end < 2 || end > static_cast<int>(visible.size()))
            return false;
        return visible.compare(static_cast<std::size_t>(end) - 2, 2, "'s") == 0;
    };
    const auto toCharacter = [&](int unit) {
        const auto inText = static_cast<std::size_t>(std::clamp(unit, 0, static_cast<int>(visible.size())));
        return static_cast<int>(platform::characterStart(visible, inText));
    };
    startUnit = toCharacter(startUnit);
    // The end is rounded up where the start is rounded down. For a character on units 4 and 5, an
    // end of 5 snaps to 4, so unit 6 is tried and the end becomes 6. An end past the text comes
    // back to its length.
    endUnit = toCharacter(endUnit) < endUnit ? toCharacter(endUnit + 1) : endUnit;
    // An empty selection skips the trimming, so that the widening below can still find the word at
    // the caret.
    if (endUnit > startUnit) {
        const std::string_view marked = platform::trimSpaces(std::string_view(visible).substr(
            static_cast<std::size_t>(startUnit), static_cast<std::size_t>(endUnit - startUnit)));
        if (marked.empty())
            return refuse(MessageId::PhraseRangeEmpty);
        // The trimmed view still points into visible, so the pointer difference is the new start
        // unit.
        startUnit = static_cast<int>(marked.data() - visible.data());
        endUnit = startUnit + static_cast<int>(marked.size());
    }
    const bool untranslated =
        isEnglishSource() && AttrCodeToPhraseCode(attributeCode, true) == int(PhraseKind::Untranslated);
    // Taken before the widening, to tell an ending the user selected from one that the word edge
    // brought in.
    const bool selectedPossessive =
        endsPossessive(endUnit) || (endUnit > 0 && visible[static_cast<std::size_t>(endUnit) - 1] == '\'');

    if (!exact) {
        // From the last selected character, so that an end on a word edge stays there.
        const bool hasEnd = endUnit > startUnit;
        const int from =
            hasEnd ? static_cast<int>(platform::previousCharacter(visible, static_cast<std::size_t>(endUnit)))
                   : endUnit;
        startUnit = FindWordEdge(line, Side::Source, startUnit, Direction::Backward);
        endUnit = std::max(endUnit, FindWordEdge(line, Side::Source, from, Direction::Forward));
    }
    // With "dog's" and only "dog" selected, an end widened to 5 goes back to 3, which leaves the
    // ending outside the untranslated phrase.
    if (untranslated && !selectedPossessive && endsPossessive(endUnit))
        endUnit -= 2;
    if (endUnit <= startUnit)
        return refuse(MessageId::PhraseRangeEmpty);

    // Must come before rangeOfUnits, which narrows positions to 16 bits. The byte tested lies just
    // past the widest end that it can choose.
    if (view.byteOfUnit(endUnit) > MaxPhrasePosition) {
        CmsgApi::instance().Display(nullptr,
                                    MessageKind::StatusLine | MessageKind::Beep | MessageKind::Warning,
                                    u"文が長すぎるため、この位置にはフレーズを指定できません。");
        return -1;
    }
    Phrase phrase = rangeOfUnits(view, startUnit, endUnit - 1);
    phrase.code = static_cast<std::int16_t>(AttrCodeToPhraseCode(attributeCode, isEnglishSource()));
    FlushCurrent();
    Sentence* sentence = select({line, startUnit, Side::Source}, action);
    const int result = sentence ? addPhrase(*sentence, phrase, false) : -1;
    if (pane && result > 0) {
        pane->ClearHighlights(false);
        pane->RedrawEdited(line, endUnit, RedrawPart::Everything);
    }
    return result;
}

int CdataNBase::ChangePhraseKind(LineAddress line, int unit, Side side, int attributeCode, Action action)
{
    side = resolve(lineOf(line), side);
    const SideView view = sideView(line, side);
    const int index = innermostAt(view.phrases, view.byteOfUnit(unit));
    // Phrases with hidden content can't change their kind.
    if (index < 0 || (view.phrases[static_cast<std::size_t>(index)].code & PhraseCode::HiddenContent))
        return -1;
    const Phrase old = view.phrases[static_cast<std::size_t>(index)];
    const int kind = AttrCodeToPhraseCode(attributeCode, isEnglishSource());
    const bool hasInner = std::any_of(view.phrases.begin(), view.phrases.end(), [&](const Phrase& phrase) {
        return isValid(phrase) && phrase != old && within(phrase, old);
    });
    // Keeps the rule of addPhrase that nothing lies inside an untranslated phrase.
    if (kind == int(PhraseKind::Untranslated) && hasInner)
        return refuse(MessageId::PhraseInsideUntranslated);
    FlushCurrent();
    Sentence* sentence = select({line, unit, side}, action);
    Phrase& phrase = sentence->side(side).editPhrases()[static_cast<std::size_t>(index)];
    // Only the kind is replaced; the family bits stay.
    phrase.code = static_cast<std::int16_t>((phrase.code & PhraseCode::FamilyMask) | kind);
    if (pane)
        pane->RedrawEdited(line, unit, RedrawPart::Everything);
    return 0;
}

int CdataNBase::RemovePhraseAt(LineAddress line, int unit, Side side, Action action)
{
    side = resolve(lineOf(line), side);
    const SideView view = sideView(line, side);
    const int index = innermostAt(view.phrases, view.byteOfUnit(unit));
    if (index < 0)
        return -1;
    // A copy, because the table entry is erased before the message needs it.
    const Phrase phrase = view.phrases[static_cast<std::size_t>(index)];
    FlushCurrent();
    Sentence* sentence = select({line, unit, side}, action);
    SideText& text = sentence->side(side);
    text.showTags(phrase, true);
    text.editPhrases().erase(text.editPhrases().begin() + index);
    sentence->clearPhrases(Side::Target);
    sentence->flags &= ~SentenceFlag::Translated;
    if (pane) {
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine,
                                    isTagPhrase(phrase) ? MessageId::TagPhraseRemoved
                                                        : MessageId::PhraseRemoved);
        pane->RedrawEdited(line, unit, RedrawPart::Everything);
    }
    // The count of phrases left on this side, so 0 means success with none remaining.
    return static_cast<int>(sentence->side(side).phrases().size());
}

int CdataNBase::AddTagPhrase(LineAddress line, const Phrase& phrase, Action action)
{
    const SideView view = sideView(line, Side::Source);
    if (!phraseFits(phrase, view.size()))
        return -1;
    // Looks for old phrases that start or end within the given bytes, both ends included.
    const auto hasEdgeIn = [&](int first, int last) {
        return std::any_of(view.phrases.begin(), view.phrases.end(), [&](const Phrase& old) {
            return (old.start >= first && old.start <= last) || (old.end >= first && old.end <= last);
        });
    };
    const bool pair = phrase.code & PhraseCode::TagPair;
    const bool hidden = phrase.code & PhraseCode::HiddenContent;
    // No old phrase may have an edge inside either tag of a pair or inside hidden content. With
    // tags at 0 to 2 and 8 to 10, an old phrase 1 to 5 blocks the new one, while 3 to 7 fits
    // between them. A blocked phrase is not added, and the current phrase count is returned.
    if ((pair && (hasEdgeIn(phrase.start, phrase.start2) || hasEdgeIn(phrase.end2, phrase.end))) ||
        (hidden && hasEdgeIn(phrase.start, phrase.end)))
        return static_cast<int>(view.phrases.size());

    FlushCurrent();
    Sentence* sentence = select({line, 0, Side::Source}, action);
    const int result = addPhrase(*sentence, phrase, true);
    // Tags are hidden only if the phrase was really added; a duplicate or a conflict leaves the
    // text as it is.
    if (result > 0)
        sentence->source.showTags(phrase, false);
    return result;
}

int CdataNBase::ClearTagPhrases(LineAddress line, Action action, bool untranslate)
{
    FlushCurrent();
    Sentence* sentence = select({line, 0, Side::Source}, action);
    if (!sentence)
        return -1;
    sentence->clearTagPhrases();
    if (untranslate)
        sentence->flags &= ~SentenceFlag::Translated;
    if (pane && action == Action::New)
        pane->RedrawEdited(line, 0, RedrawPart::Everything);
    return static_cast<int>(sentence->source.phrases().size());
}

int CdataNBase::DissolveTagPhrases(LineAddress line)
{
    if (!LineExists(line))
        return -1;
    // With no tags to dissolve, the import is asked straight away to mark them.
    if (!hasTags(GetPhraseKindSummary(line, Side::Source)))
        return import ? import->ApplyTagPhrases(line) : 0;
    FlushCurrent();
    hold(lineOf(line));
    // A full copy, since both the text and the phrases change below and may have to be restored
    // together.
    const Sentence before = held.sentence;
    SideText& source = held.sentence.source;
    source.dissolveEmptyTags();
    for (Phrase& phrase : source.editPhrases())
        if ((phrase.code & PhraseCode::HiddenContent) && phrase.start2 == phrase.start &&
            phrase.end2 == phrase.end) {
            // The hidden bytes become visible units again; the end passed is exclusive. A phrase 4
            // to 9 then becomes 4 to 3, an empty range that covers no byte.
            source.setCounted(phrase.start, phrase.end + 1, true);
            phrase.end = static_cast<std::int16_t>(phrase.start - 1);
        }
    arrange(source.editPhrases());
    // Counted before the import runs, to show whether it added anything. If 3 phrases shrink to 2
    // and there are still 2 afterwards, the saved sentence is put back.
    const std::size_t left = source.phrases().size();
    const int result = import ? import->ApplyTagPhrases(line) : 0;
    // Without the document's tag tables nothing marks the tags again: they must not become text.
    if (result >= 0 && GetPhrases(line, Side::Source).size() == left &&
        left < before.source.phrases().size()) {
        // The line is held again before the restore, so that the copy can't land on another line's
        // sentence.
        hold(lineOf(line));
        held.sentence = before;
    }
    return result;
}
