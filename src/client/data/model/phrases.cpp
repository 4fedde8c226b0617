/*
 * Keeps byte ranges on their text while a sentence is edited, and converts the numbers that name
 * their kinds. A caller changes its text and then reports the insertion or deletion here, where
 * each position moves by a rule that depends on whether it is a first or a last byte. A range that
 * loses its text becomes void but keeps its slot until arrange drops it. The code conversions are
 * plain lookups without state.
 */
#include "client/data/model/phrases.h"

#include <algorithm>

namespace model {

namespace {

struct Codes
{
    PhraseKind kind;
    int english, japanese; // 0: the direction does not have the kind
};

constexpr Codes Table[] = {
    {PhraseKind::Phrase, 5, 0},
    {PhraseKind::Untranslated, 4, 12},
    {PhraseKind::Noun, 6, 8},
    {PhraseKind::Verb, 11, 9},
    {PhraseKind::Adverb, 9, 11},
    {PhraseKind::Adjective, 7, 10},
    {PhraseKind::PostpositiveAdjective, 8, 0},
    {PhraseKind::Preposition, 10, 0},
    {PhraseKind::Clause, 12, 0},
};

constexpr int JapaneseTagPair = 15;

// A position at the index itself moves, so text inserted in front of a phrase stays outside it.
// With 3 bytes and a phrase 4 to 7, index 4 gives 7 to 10, index 5 gives 4 to 10 and index 8
// changes nothing.
int positionAfterInsertion(int position, int index, int length)
{
    return position >= index ? position + length : position;
}

// The first byte of something that loses the bytes from `index` on.
int firstAfterDeletion(int position, int index, int length)
{
    return position < index ? position : std::max(index, position - length);
}

// Its last byte; one before its first when all is gone.
int lastAfterDeletion(int position, int index, int length)
{
    // Erasing 4 bytes at 10 takes all of a phrase 10 to 13: its start becomes max(10, 6) = 10, its
    // end max(9, 9) = 9, which isValid rejects.
    return position < index ? position : std::max(index - 1, position - length);
}

} // namespace

void makeVoid(Phrase& phrase)
{
    phrase = {phrase.code, 0, -1, -1, -1};
}

PhraseSummary summaryOf(std::span<const Phrase> phrases)
{
    int summary = 0;
    for (const Phrase& phrase : phrases)
        if (isValid(phrase))
            summary |= isTagPhrase(phrase) ? 2 : 1;
    return PhraseSummary(summary);
}

bool within(const Phrase& inner, const Phrase& outer)
{
    return outer.start <= inner.start && inner.end <= outer.end;
}

bool cutsTags(const Phrase& range, const Phrase& phrase)
{
    const bool apart = range.end < phrase.start || phrase.end < range.start;
    if (apart || !isValid(phrase) || !isTagPhrase(phrase) || within(phrase, range))
        return false;
    if (phrase.code & PhraseCode::HiddenContent)
        return range.start <= phrase.end2 && phrase.start2 <= range.end;
    // The two overlap here, so one comparison for each tag is enough. For a pair 10 to 30 with
    // start2 13 and end2 27, the range 15 to 20 gives false, 12 to 20 true.
    return range.start <= phrase.start2 || range.end >= phrase.end2;
}

void movePhrases(PhraseTable& phrases, int index, int length)
{
    for (Phrase& phrase : phrases) {
        if (!isValid(phrase))
            continue;
        // end2 may lie one byte behind end, so end must stay below the limit for both to fit into
        // 16 bits.
        if (positionAfterInsertion(phrase.end, index, length) >= MaxPhrasePosition) {
            makeVoid(phrase);
            continue;
        }
        const auto move = [&](std::int16_t& position) {
            position = static_cast<std::int16_t>(positionAfterInsertion(position, index, length));
        };
        move(phrase.start);
        move(phrase.end);
        if (isTagPhrase(phrase)) {
            move(phrase.start2);
            move(phrase.end2);
        }
    }
}

bool shrinkPhrases(PhraseTable& phrases, int index, int length)
{
    bool lost = false;
    for (Phrase& phrase : phrases) {
        if (!isValid(phrase))
            continue;
        const auto first = [&](std::int16_t& position) {
            position = static_cast<std::int16_t>(firstAfterDeletion(position, index, length));
        };
        const auto last = [&](std::int16_t& position) {
            position = static_cast<std::int16_t>(lastAfterDeletion(position, index, length));
        };
        first(phrase.start);
        last(phrase.end);
        // In a pair start2 is a last byte and end2 a first one; with hidden content it is the
        // reverse, so the rules swap.
        if (phrase.code & PhraseCode::TagPair) {
            last(phrase.start2);
            first(phrase.end2);
        } else if (phrase.code & PhraseCode::HiddenContent) {
            first(phrase.start2);
            last(phrase.end2);
        }
        if (!isValid(phrase)) {
            makeVoid(phrase);
            lost = true;
        }
    }
    return lost;
}

bool phraseFits(const Phrase& phrase, int textSize)
{
    const int family = phrase.code & PhraseCode::FamilyMask;
    const bool known = !family || family == PhraseCode::TagPair || family == PhraseCode::HiddenContent;
    if (!known || phrase.start < 0 || phrase.end < phrase.start || phrase.end >= textSize)
        return false;
    // Either tag may be empty, hence the one byte of slack at both ends.
    if (phrase.code & PhraseCode::TagPair)
        return phrase.start2 >= phrase.start - 1 && phrase.start2 < phrase.end2 &&
               phrase.end2 <= phrase.end + 1;
    if (phrase.code & PhraseCode::HiddenContent)
        return phrase.start2 >= phrase.start && phrase.end2 >= phrase.start2 - 1 && phrase.end2 <= phrase.end;
    return true;
}

void arrange(PhraseTable& phrases)
{
    std::erase_if(phrases, [](const Phrase& phrase) { return !isValid(phrase); });
    // An outer phrase comes before one with the same start, 3 to 20 before 3 to 8.
    // SideView::byteOfUnit walks the table backwards and relies on it.
    std::stable_sort(phrases.begin(), phrases.end(), [](const Phrase& a, const Phrase& b) {
        return a.start != b.start ? a.start < b.start : a.end > b.end;
    });
}

int PhraseCodeToAttrCode(int phraseCode, bool englishSource)
{
    const int kind = phraseCode & PhraseCode::KindMask;
    if (!englishSource && !kind && (phraseCode & PhraseCode::FamilyMask))
        return JapaneseTagPair;
    for (const Codes& codes : Table)
        if (int(codes.kind) == kind)
            return englishSource ? codes.english : codes.japanese;
    return 0;
}

int AttrCodeToPhraseCode(int attributeCode, bool englishSource)
{
    for (const Codes& codes : Table)
        if (attributeCode && (englishSource ? codes.english : codes.japanese) == attributeCode)
            return int(codes.kind);
    return 0;
}

int AttrCodeToOtherDirection(int attributeCode, bool englishSource)
{
    constexpr int EnglishToJapanese[][2] = {{4, 12}, {6, 8}, {7, 10}, {8, 10}, {9, 11}, {11, 9}};
    constexpr int JapaneseToEnglish[][2] = {{0, 5}, {8, 6}, {9, 11}, {10, 7}, {11, 9}, {12, 4}};
    // Both arrays need the same number of rows, or the conditional would yield a pointer that the
    // loop cannot walk. The way back may differ: 8 gives 10, but 10 gives 7.
    for (const auto& pair : englishSource ? EnglishToJapanese : JapaneseToEnglish)
        if (pair[0] == attributeCode)
            return pair[1];
    return 0;
}

} // namespace model
