// Phrases: marked ranges of a sentence that the translation engine treats as a unit. A translator's phrase
// only covers text; a tag phrase also hides the bytes of its tags. A side holds at most 32, sorted by start,
// the longer first. Positions are bytes; `end` is the last byte of the phrase, not the one behind it.
#pragma once

#include "outside/morvane/engine_phrase.h"

#include <cstdint>
#include <span>
#include <vector>

namespace model {

struct Phrase
{
    std::int16_t code = 0; // PhraseKind and family
    std::int16_t start = 0;
    std::int16_t end = 0;
    // TagPair: last byte of the leading tag, first byte of the trailing one. HiddenContent: first and last
    // hidden byte. Otherwise unused.
    std::int16_t start2 = 0;
    std::int16_t end2 = 0;
    bool operator==(const Phrase&) const = default;
};

using PhraseTable = std::vector<Phrase>;
constexpr std::size_t MaxPhrases = 32;
constexpr int MaxPhrasePosition = 32767;

namespace PhraseCode {
enum : std::int16_t {
    KindMask = 0x0F,
    FamilyMask = 0xF0,
    TagPair = 0x10,
    HiddenContent = 0x20,
};
}

enum class PhraseKind {
    Phrase = 0,
    Untranslated = 1,
    Noun = 2,
    Verb = 3,
    Adverb = 4,
    Adjective = 5,
    PostpositiveAdjective = 6,
    Preposition = 7,
    Clause = 8,
};

constexpr PhraseKind kindOf(const Phrase& phrase)
{
    return PhraseKind(phrase.code & PhraseCode::KindMask);
}
constexpr bool isTagPhrase(const Phrase& phrase)
{
    return phrase.code & PhraseCode::FamilyMask;
}
constexpr bool isValid(const Phrase& phrase)
{
    return phrase.end >= phrase.start;
}

// Bit 0: translator's phrases, bit 1: tag phrases.
enum class PhraseSummary { None = 0, Translators = 1, Tags = 2, Both = 3 };
PhraseSummary summaryOf(std::span<const Phrase> phrases);
constexpr bool hasTags(PhraseSummary summary)
{
    return int(summary) & 2;
}

bool within(const Phrase& inner, const Phrase& outer);
// Whether a range takes a part of the phrase's tags, or one of two.
bool cutsTags(const Phrase& range, const Phrase& phrase);

// Keeping phrases on their text. A phrase whose text is gone stays in the table as a void one: the target's
// table has an entry for every phrase of the source.
void movePhrases(PhraseTable& phrases, int index, int length);   // `length` bytes were inserted at `index`
bool shrinkPhrases(PhraseTable& phrases, int index, int length); // ... or erased; true when a phrase was lost
bool phraseFits(const Phrase& phrase, int textSize);
void makeVoid(Phrase& phrase);
void arrange(PhraseTable& phrases); // the source's table: sorted, without void phrases

// Phrases as the engine and the panes see them: the attribute code of the kind, and counted units.
using ::EnginePhrase;
using ::EnginePhrases;

// Panes, commands and engine name the kinds by codes that differ between the directions. Codes outside the
// table give 0.
int PhraseCodeToAttrCode(int phraseCode, bool englishSource);
int AttrCodeToPhraseCode(int attributeCode, bool englishSource);
// The code of the same kind for a translation in the opposite direction.
int AttrCodeToOtherDirection(int attributeCode, bool englishSource);

} // namespace model
