/*
 * Measures how far a written word is from a meant one, as the cheapest sum of slips that leads
 * from one to the other, and makes the spellings that differ in doubled letters. slipCost fills a
 * table from short beginnings to longer ones and asks the helpers for the price of a needless,
 * missing, wrong or swapped letter. doublingsOf works apart from it and weighs nothing.
 */
#include "outside/bexlam/slips.h"

#include <algorithm>

namespace bexlam {

namespace {

// Sums of these are compared with a fixed limit and set against usualness in word_list.cpp, so a
// change here shifts both.
constexpr double doubledConsonant = 0.3, swapped = 0.4, swappedVowels = 0.25, firstVowel = 0.7,
                 laterVowel = 0.5, likeConsonant = 0.7, joinedArticle = 0.1, doubledVowel = 0.7,
                 missingVowel = 0.55, missingConsonant = 0.75, needlessVowel = 0.8, needlessConsonant = 1,
                 otherLetter = 1.2, parted = 1.8, atStart = 0.3;

bool isVowel(char c)
{
    return std::string_view("aeiou").find(c) != std::string_view::npos;
}

bool soundAlike(char a, char b)
{
    // "c" stands in two groups: it is like "s" and like "k", but "s" and "k" are not alike.
    for (const std::string_view group : {"csz", "ckq", "gj", "fv", "td", "mn", "iy"})
        if (group.find(a) != group.npos && group.find(b) != group.npos)
            return true;
    return false;
}

// Of the letter at `i`, which stands in one of the words only.
double extraCost(std::string_view word, std::size_t i, double ofVowel, double ofConsonant)
{
    const char c = word[i];
    const bool isDouble = (i > 0 && word[i - 1] == c) || (i + 1 < word.size() && word[i + 1] == c);
    if (isDouble)
        return isVowel(c) ? doubledVowel : doubledConsonant;
    return (isVowel(c) ? ofVowel : ofConsonant) + (i == 0 ? atStart : 0);
}

double missingCost(std::string_view meant, std::size_t i)
{
    if (meant[i] == '-' || meant.substr(i) == "'s")
        return parted;
    if (meant[i] != ' ')
        return extraCost(meant, i, missingVowel, missingConsonant);
    // "alot", "witha"; "adressed" is none of them
    constexpr std::size_t longest = 3;
    // "a lot" has three letters behind the blank, so leaving it out costs 0.1; "a dress" has five,
    // which makes it 1.8.
    const bool isFirst = i == 1 && meant[0] == 'a' && meant.size() - i - 1 <= longest;
    return isFirst || meant.substr(i) == " a" ? joinedArticle : parted;
}

double otherCost(std::string_view word, char meant, std::size_t i)
{
    const char written = word[i];
    if (written == meant)
        return 0;
    // True as long as no vowel stands before `i`. In "seperate" the wrong e follows another vowel,
    // so it costs 0.5 and not 0.7.
    const bool isFirst = std::none_of(word.begin(), word.begin() + std::ptrdiff_t(i), isVowel);
    const double cost = isVowel(written) && isVowel(meant) ? (isFirst ? firstVowel : laterVowel)
                        : soundAlike(written, meant)       ? likeConsonant
                                                           : otherLetter;
    return cost + (i == 0 ? atStart : 0);
}

double swapCost(std::string_view letters)
{
    return std::ranges::all_of(letters, isVowel) ? swappedVowels : swapped;
}

void addDoublings(const std::string& word, std::vector<std::string>& found)
{
    for (std::size_t i = 0; i < word.size(); ++i) {
        const bool isDouble = i > 0 && word[i - 1] == word[i];
        std::string other = word;
        if (isDouble)
            other.erase(i, 1);
        else
            other.insert(i, 1, word[i]);
        found.push_back(std::move(other));
    }
}

} // namespace

double slipCost(std::string_view written, std::string_view meant)
{
    const std::size_t width = meant.size() + 1;
    std::vector<double> costs((written.size() + 1) * width);
    const auto cost = [&](std::size_t i, std::size_t k) -> double& { return costs[i * width + k]; };
    for (std::size_t i = 0; i <= written.size(); ++i)
        for (std::size_t k = 0; k <= meant.size(); ++k) {
            if (i == 0 && k == 0)
                continue;
            // A start value that is always beaten: no needless or missing letter costs as much as
            // 2.
            double least = double(written.size() + meant.size()) * 2;
            if (i > 0)
                least = std::min(least, cost(i - 1, k) + extraCost(written, i - 1, needlessVowel, needlessConsonant));
            if (k > 0)
                least = std::min(least, cost(i, k - 1) + missingCost(meant, k - 1));
            if (i > 0 && k > 0)
                least = std::min(least, cost(i - 1, k - 1) + otherCost(written, meant[k - 1], i - 1));
            // Two neighbours in reverse order count as one slip: "freind" for "friend" costs 0.25,
            // as both letters are vowels.
            if (i > 1 && k > 1 && written[i - 1] == meant[k - 2] && written[i - 2] == meant[k - 1])
                least = std::min(least, cost(i - 2, k - 2) + swapCost(written.substr(i - 2, 2)));
            cost(i, k) = least;
        }
    return cost(written.size(), meant.size());
}

std::vector<std::string> doublingsOf(const std::string& word)
{
    std::vector<std::string> found;
    addDoublings(word, found);
    // The count is fixed before the loop, so only words of the first pass are changed again. The
    // copy is needed because addDoublings appends to the list the word comes from, which can move
    // its strings.
    for (std::size_t i = 0, count = found.size(); i < count; ++i)
        addDoublings(std::string(found[i]), found);
    std::ranges::sort(found);
    found.erase(std::ranges::unique(found).begin(), found.end());
    // The second pass can undo the first, which brings the word itself back.
    std::erase(found, word);
    return found;
}

} // namespace bexlam
