/*
 * Checks how similarity scores are made, from the edit distance and the lower bound for single
 * words up to the finished score. The finished scores are compared with a table of fixed cases,
 * the two building blocks with the plain edit distance on random texts. The generators have fixed
 * seeds, so a failure comes back on the next run.
 */
#include "engine/search/similarity.h"
#include "engine/search/word_bounds.h"

#include "engine/include/engine_api.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "tests/engine/search/plain_comparison.h"

#include <gtest/gtest.h>

#include <random>

namespace mvtm {
namespace {

// Scores in two steps, as the search test does: the normal forms are compared first, and the texts
// themselves then refine the result. A 0 from the first step is final, because refining is meant
// for texts that are similar at all.
int score(int language, std::u16string_view query, std::u16string_view text, std::uint32_t options = 0)
{
    const LanguageInfo& info = GetLanguageInfo(language);
    const Similarity similarity(query, info, options);
    const std::u16string normal = normalForm(text, language == English);
    const int byNormalForm = similarity.compare(PackedText(normal), 1);
    return byNormalForm == 0 ? 0 : similarity.refine(byNormalForm, text);
}

TEST(Similarity, ScoresAreThoseThatTranslatorsExpect)
{
    struct Case
    {
        int language;
        std::u16string_view query, text;
        int score;
        std::uint32_t options = 0;
    };
    // The deductions can be followed by hand. "Open File!" against "open file" differs in two
    // capitals and a mark, so 100 becomes 97. The eight capitals of "A B C D E F G H" would cost 8
    // but stop at 5, giving 95. Identical texts still get 99, not 100.
    const Case cases[] = {
        // One word of ten, a missing word, a plural, moved words.
        {English, u"Press the red button to stop the machine at once.",
         u"Press the big button to stop the machine at once.", 93},
        {English, u"Open the file again", u"Open the file", 68},
        {English, u"Close the cat door", u"Close the cats door", 94},
        {English, u"cat", u"dog", 0},
        // What normal forms leave out costs a point each, and never more than five.
        {English, u"Wait 5 minutes.", u"Wait 5 minutes.", 99},
        {English, u"Wait 5 minutes.", u"Wait 10 minutes.", 99},
        {English, u"Wait 5 or 6 minutes.", u"Wait 7 or 8 minutes.", 98},
        {English, u"Wait 1,000 minutes", u"Wait 1000 minutes", 99},
        {English, u"Open File!", u"open file", 97},
        {English, u"Open File!", u"open file", 99, IgnoreCase | IgnorePunctuation},
        {English, u"A B C D E F G H", u"a b c d e f g h", 95},
        {English, u"Don’t go", u"dont go", 98},
        // Japanese is compared by characters; short texts are judged strictly, width does not count.
        {Japanese, u"開く", u"開け", 50},
        {Japanese, u"保存", u"保存", 99},
        {Japanese, u"ﾌｧｲﾙを開く", u"ファイルを開く", 99},
        {Japanese, u"ファイルを開きます。", u"ファイルを閉じます。", 77},
        {Japanese, u"第 3 章", u"第５章", 99},
    };
    for (const Case& c : cases) {
        const auto name = std::u16string(c.query) + u" | " + std::u16string(c.text);
        EXPECT_EQ(score(c.language, c.query, c.text, c.options), c.score) << testing::PrintToString(name);
        // Swapping the query and the text must not change the score.
        EXPECT_EQ(score(c.language, c.text, c.query, c.options), c.score) << testing::PrintToString(name);
    }
}

TEST(Similarity, EditDistanceAgreesWithTheTable)
{
    std::mt19937 random(1);
    // Few different letters make many repetitions, and with them many ways to align two texts.
    // About one character in eight is Japanese.
    const auto text = [&](std::size_t length) {
        std::u16string result;
        while (result.size() < length)
            result += random() % 8 == 0 ? u'あ' + random() % 4 : u'a' + random() % 5;
        return result;
    };
    const auto edited = [&](std::u16string result, std::size_t edits) {
        for (; edits > 0; --edits) {
            // The place may lie just behind the last character, where nothing can be erased and an
            // insertion is made instead. "x" does not occur in the generated texts.
            const std::size_t place = random() % (result.size() + 1);
            if (random() % 2 == 0 && place < result.size())
                result.erase(place, 1);
            else
                result.insert(place, 1, u'x');
        }
        return result;
    };
    // Lengths lie on both sides of 64 and of 128, as well as at 0.
    for (const std::size_t length : {0, 1, 2, 63, 64, 65, 90, 128, 129, 200})
        for (const std::size_t edits : {0, 1, 5, 30, 60}) {
            const std::u16string first = text(length), second = edited(first, edits);
            const EditDistance distance(first);
            const int expected = plain::editDistance(first, second);
            for (const int limit : {0, 1, 4, 31, 32, 60, 400})
                EXPECT_EQ(std::min(distance.within(limit, std::u16string_view(second)), limit + 1),
                          std::min(expected, limit + 1))
                    << length << " characters, " << edits << " edits, limit " << limit;
        }
}

// Were it ever more, similar sentences would be lost.
TEST(Similarity, EachWordCostsAtLeastWhatTheCheapestWayToItCosts)
{
    std::mt19937 random(2);
    const auto word = [&](std::size_t length) {
        std::u16string result;
        while (result.size() < length)
            result += random() % 8 == 0 ? u'あ' + random() % 4 : u'a' + random() % 5;
        return result;
    };
    for (int run = 0; run < 300; ++run) {
        std::vector<std::u16string> words;
        std::u16string sentence;
        for (std::size_t count = 1 + random() % 20; count > 0; --count) {
            // About one word in forty has 60 to 69 characters, the others 1 to 12.
            words.push_back(word(random() % 40 == 0 ? 60 + random() % 10 : 1 + random() % 12));
            sentence += (sentence.empty() ? u"" : u" ") + words.back();
        }
        const QueryWords query(sentence);
        const std::u16string other = word(1 + random() % 14);
        // A word can also be inserted whole, at the price of its letters and one blank: five
        // letters cost 6. Changing a word of the query into it may be cheaper, which the loop
        // tries for each.
        int cheapest = static_cast<int>(other.size()) + 1;
        for (const std::u16string& one : words)
            cheapest = std::min(cheapest, plain::editDistance(one, other));
        EXPECT_EQ(query.leastCost(PackedText(other)), cheapest) << run;
    }
}

} // namespace
} // namespace mvtm
