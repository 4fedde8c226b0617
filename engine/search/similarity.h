// How similar sentences are to one query, from 1 to 99 percent.
//
// A score is the share of the longer sentence that stays when one is edited into the other, by their normal
// forms: one other word in ten gives about 90, one other character in three gives 66. What normal forms leave
// out, another number, case or punctuation, lowers it by one for each difference, by five at most. Of numbers
// alone nothing would stay, so «200» is not similar to «3». The score does not depend on which of the two is
// the query, and texts that differ at all never reach 100.
#pragma once

#include "engine/search/letter_counts.h"
#include "engine/search/packed_text.h"
#include "engine/search/word_distance.h"

#include <optional>

namespace mvtm {

struct LanguageInfo;

class Similarity
{
public:
    // `searchOptions` say which differences of case and punctuation do not count.
    Similarity(std::u16string_view plainQuery, const LanguageInfo& language, std::uint32_t searchOptions);

    const std::u16string& normalForm() const { return normal; } // of the query
    std::size_t length() const { return normal.size(); }

    // The lengths of normal forms that can reach a score.
    std::size_t shortestFor(int score) const;
    std::size_t longestFor(int score) const;

    // Whether a text of that length with these letters can reach a score: a quick test that never misses one.
    bool canReach(int score, std::size_t textLength, const LetterCounts& letters) const
    {
        const int difference = std::abs(static_cast<int>(textLength) - static_cast<int>(normal.size()));
        return queryLetters.leastDistance(letters, difference) <= mostEdits(score, textLength);
    }

    // The score by the normal form alone, 0 when it is below `minimum`.
    int compare(const PackedText& normalForm, int minimum) const;
    // The final score, which the differences that normal forms leave out have lowered.
    int refine(int score, std::u16string_view plainText) const;

    // How far a normal form of that length can be from the query's, to reach the score.
    int mostEdits(int score, std::size_t textLength) const
    {
        return static_cast<int>(std::max(textLength, normal.size()) * (100 - score) / 100);
    }

private:
    // What a normal form leaves out.
    struct Surface
    {
        std::u16string numbers; // one character stands for each
        std::u16string punctuation;
        int capitalWords = 0;
    };
    static Surface surfaceOf(std::u16string_view plainText, std::uint32_t searchOptions);

    const std::u16string normal;
    const LetterCounts queryLetters;
    const EditDistance characters;
    const std::optional<WordDistance> words; // for languages that write blanks
    const Surface surface;
    const EditDistance numbers, punctuation;
    const bool isOnlyNumbers;
    const std::uint32_t options;
};

} // namespace mvtm
