/*
 * Scores a stored text against the query in two stages. compare turns the edit distance of the
 * normal forms into a percentage, and refine then takes off points for numbers, punctuation and
 * case, for which it needs the plain text. The other methods turn a wanted score into bounds on
 * length and edits, so that a caller can pass over hopeless texts first. The query's side is
 * prepared once in the constructor and does not change afterwards.
 */
#include "engine/search/similarity.h"

#include "engine/include/engine_api.h"
#include "engine/text/comparable.h"
#include "engine/text/language.h"
#include "engine/text/text.h"
#include "engine/text/tokenizer.h"

#include <algorithm>

namespace mvtm {

namespace {

constexpr int highestScore = 99, mostPointsOff = 5;

std::optional<WordDistance> wordDistance(std::u16string_view normal, const LanguageInfo& language)
{
    if (!language.tokenizer().WritesBlanks())
        return std::nullopt;
    return WordDistance(normal);
}

} // namespace

// Members are initialised in the order of their declaration, so normal and surface must stay
// declared before those made from them. An empty normal form counts as only numbers, too.
Similarity::Similarity(std::u16string_view plainQuery, const LanguageInfo& language,
                       std::uint32_t searchOptions)
    : normal(mvtm::normalForm(plainQuery, language.tokenizer().WritesBlanks())), queryLetters(normal),
      characters(normal), words(wordDistance(normal, language)),
      surface(surfaceOf(plainQuery, searchOptions)), numbers(surface.numbers),
      punctuation(surface.punctuation), isOnlyNumbers(normal.find_first_not_of(u" #") == normal.npos),
      options(searchOptions)
{}

std::size_t Similarity::shortestFor(int score) const
{
    // Rounded up: of 10 characters a score of 75 needs (750 + 99) / 100 = 8, since 7 would give
    // only 70.
    return (normal.size() * score + 99) / 100;
}

std::size_t Similarity::longestFor(int score) const
{
    // Rounded down: for 10 characters and a score of 75 this is 13, as 10 of 13 give 76 but 10 of
    // 14 only 71. A score of 0 is taken as 1 to avoid dividing by zero.
    return normal.size() * 100 / std::max(score, 1);
}

int Similarity::compare(const PackedText& normalForm, int minimum) const
{
    const int limit = mostEdits(minimum, normalForm.size());
    const int distance = normalForm.visit([&](auto text) {
        // Edits by whole words are edits by characters as well, so the character distance is never
        // the larger one, and the word distance is worked out only if the first is within the
        // limit.
        const int least = characters.within(limit, text);
        return words && least <= limit ? words->within(limit, text) : least;
    });
    const int length = static_cast<int>(std::max(normalForm.size(), normal.size()));
    // With lengths 10 and 8 and a minimum of 70 the limit is 3: a distance of 2 gives 80, a
    // distance of 4 gives 0. Two empty texts give 0, too.
    return distance > limit || length == 0 ? 0 : 100 * (length - distance) / length;
}

int Similarity::refine(int score, std::u16string_view plainText) const
{
    const Surface other = surfaceOf(plainText, options);
    // A number that only one text has is an edit of the normal form already.
    const auto onlyInOne =
        std::abs(static_cast<int>(surface.numbers.size()) - static_cast<int>(other.numbers.size()));
    // Numbers 3, 4, 5 against 3, 7 are two edits apart; one is the missing number, so one point
    // remains. The limit is raised by the same amount that is taken off afterwards.
    int pointsOff = numbers.within(mostPointsOff + onlyInOne, std::u16string_view(other.numbers)) - onlyInOne;
    pointsOff += punctuation.within(mostPointsOff, std::u16string_view(other.punctuation));
    if (pointsOff > 0 && isOnlyNumbers)
        return 0;
    if ((options & IgnoreCase) == 0)
        pointsOff += std::abs(surface.capitalWords - other.capitalWords);
    // Two differences turn 100 into 98 and eight turn it into 95, while none still gives 99. The
    // result can be below the minimum that compare was given, so a caller that needs it must test
    // again.
    return std::min(score - std::min(pointsOff, mostPointsOff), highestScore);
}

Similarity::Surface Similarity::surfaceOf(std::u16string_view plainText, std::uint32_t options)
{
    const std::u16string text = foldText(plainText, 0).text;
    Surface surface;
    bool isInWord = false, isCapitalWord = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (IsDigit(text[i])) {
            std::u16string number;
            // A comma or point belongs to the number only before another digit, and commas are
            // dropped: «1,000» equals «1000», and the point in «3.» is punctuation.
            for (; i < text.size() && (IsDigit(text[i]) || (i + 1 < text.size() && IsDigit(text[i + 1]) &&
                                                            (text[i] == u',' || text[i] == u'.')));
                 ++i)
                if (text[i] != u',')
                    number += text[i];
            // One character for each number makes a different number one edit, however long it is.
            // Numbers whose hashes share these 16 bits count as equal.
            surface.numbers += static_cast<char16_t>(hashText(number));
            // Back to the last digit, as the outer loop steps on by itself.
            --i;
        } else if (!isContent(text[i])) {
            isInWord = false;
            if (!IsSpace(text[i]) && ((options & IgnorePunctuation) == 0 || !isIgnorableMark(text[i])))
                surface.punctuation += text[i];
            continue;
        }
        // A word counts once, wherever its capitals are: «ABC» and «iPhone» add one each.
        isCapitalWord = isInWord && isCapitalWord;
        if (!isCapitalWord && LowerChar(text[i]) != text[i]) {
            isCapitalWord = true;
            ++surface.capitalWords;
        }
        isInWord = true;
    }
    return surface;
}

} // namespace mvtm
