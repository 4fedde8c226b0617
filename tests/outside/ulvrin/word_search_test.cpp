/*
 * Checks the dictionary search against the basic dictionary and a small one made on the spot.
 * find() gets a text, a direction and the list of dictionaries, and its articles are compared by
 * headword, reading, translation and source. The fixture's list starts with the basic dictionary
 * alone, and a test may put others before it.
 */
#include "outside/ulvrin/search/word_search.h"

#include "outside/dictionary/dictionary_file.h"
#include "places.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

namespace ulvrin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

CMorvaneDataDict dictionary(DictionaryKind kind, const platform::Path& path = {})
{
    CMorvaneDataDict entry;
    entry.SetKind(kind);
    entry.SetPathName(path);
    return entry;
}

class WordSearchTest : public testing::Test
{
protected:
    WordSearchTest() { dictionaries.Add(dictionary(DictionaryKind::Basic)); }

    std::vector<std::string> headwords(const char* text, int direction)
    {
        std::vector<std::string> words;
        for (const Article& article : search.find(text, direction, dictionaries))
            words.push_back(article.headword);
        return words;
    }

    WordSearch search{EDITOR_STAGE};
    CMorvaneDataDictList dictionaries;
};

TEST_F(WordSearchTest, TellsHowEachMeaningIsRead)
{
    const auto readingOf = [&](const char* word, const char* translation) {
        for (const Article& article : search.find(word, DirectionJE, dictionaries))
            for (const Article::Sense& sense : article.senses)
                if (std::ranges::count(sense.translations, translation))
                    return article.reading;
        // Tells a translation that no article has from an article without a reading.
        return std::string("not found");
    };
    EXPECT_EQ(readingOf("眠る", "sleep"), "ねむる"); // also ねぶる, which is old
    EXPECT_EQ(readingOf("今日", "today"), "きょう");
    EXPECT_EQ(readingOf("今日", "nowadays"), "こんにち");
    EXPECT_EQ(readingOf("私", "I"), "わたし");
}

TEST_F(WordSearchTest, FindsWhatStandsInATextUnderItsHeadwords)
{
    // The whole list is compared, so an extra article or another order fails too. "took care"
    // gives the phrase alone, without "take" and "care", while 行きました gives both 行く and 行き.
    const struct
    {
        const char* text;
        int direction;
        std::vector<std::string> headwords;
    } cases[] = {
        {"dictionary", DirectionEJ, {"dictionary"}},
        {"took care", DirectionEJ, {"take care"}},
        {"lazy dog", DirectionEJ, {"lazy", "dog"}},
        {"行きました", DirectionJE, {"行く", "行き"}},
        {"辞書を引いた。", DirectionJE, {"辞書を引く"}},
        {"新しい辞書を", DirectionJE, {"新しい", "辞書"}},
        {"xqzzt", DirectionEJ, {}},
        {"", DirectionJE, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(headwords(c.text, c.direction), c.headwords) << c.text;
}

TEST_F(WordSearchTest, AsksTheDocumentsDictionariesInTheirOrderAndLeavesThemFree)
{
    const platform::TemporaryFolder folder;
    const platform::Path own = folder.path() / "own";
    const std::string file = own.string() + ".udc";
    auto made = dictionary::DictionaryFile::create(file, "My words", true);
    ASSERT_TRUE(made && made->put({"Dog", WordClass::Noun, "番犬", "", 0}));
    // The writer has to let go of the file first, or the look at the open files below would find
    // its handle instead of one left by the search.
    made.reset();
    // This dictionary has no file although it comes first: the search has to pass over it and go
    // on with the next.
    dictionaries.Insert(0, dictionary(DictionaryKind::UserWritable, folder.path() / "missing"));
    dictionaries.Insert(1, dictionary(DictionaryKind::UserWritable, own));

    const std::vector<Article> articles = search.find("dogs", DirectionEJ, dictionaries);
    ASSERT_GE(articles.size(), 2u);
    EXPECT_EQ(articles[0].dictionary, "My words");
    EXPECT_THAT(articles[0].senses.at(0).translations, ElementsAre("番犬"));
    EXPECT_THAT(articles[1].senses.at(0).translations, Contains("犬"));

    std::filesystem::remove(file);
    // On Linux the link of an open descriptor gets " (deleted)" at its end once the file is
    // removed, so a handle that the search kept would show up here by name.
    for (const auto& open : std::filesystem::directory_iterator("/proc/self/fd")) {
        std::error_code closed;
        EXPECT_NE(std::filesystem::read_symlink(open, closed).string(), file + " (deleted)");
    }
}

} // namespace
} // namespace ulvrin
