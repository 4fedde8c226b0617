/*
 * Checks the way of dictionary entries out to text and back: entries become source lines, are
 * written and read in several encodings, parsed and added to a dictionary. Parsing gives the
 * entries it understood and counts the lines that lack a translation or can't be read. Adding must
 * neither double nor lose what the dictionary already holds. Tables from spreadsheets and the
 * exchange of the two languages are tested as well.
 */
#include "outside/grenvo/source/dictionary_source.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace dictionary;
using testing::ElementsAre;

namespace {

// Returning true tells forEach to go on to the next entry.
std::vector<Entry> allOf(const DictionaryFile& file)
{
    std::vector<Entry> entries;
    file.forEach([&](const Entry& entry) {
        entries.push_back(entry);
        return true;
    });
    return entries;
}

// Passed to addAll as the callback that allows it to continue; one that returns false makes addAll
// fail, as a test below shows.
bool always()
{
    return true;
}

// Splits each unit into two bytes: 猫 is U+732B, which gives 73 2B with the high byte first and 2B
// 73 otherwise.
std::string utf16(std::u16string_view text, bool isHighFirst)
{
    std::string bytes;
    for (const char16_t unit : text) {
        const char high = char(unit >> 8), low = char(unit);
        bytes += {isHighFirst ? high : low, isHighFirst ? low : high};
    }
    return bytes;
}

TEST(DictionarySource, TenThousandTermsComeBackUnchanged)
{
    const platform::TemporaryFolder folder;
    for (const bool isEnglish : {true, false}) {
        // These terms contain the signs that the source format uses itself, such as the colon, the
        // backslash and a word class in brackets, so they come back only if they are escaped. In
        // CP932 the second byte of ソ, 能 and 表 is that of a backslash, and é and ☃ don't exist
        // there at all. One headword occurs as verb and as noun, with ranks to keep.
        std::vector<Entry> entries = {
            {"ratio 3:2=x\\y", WordClass::Noun, "[動詞]で始まる訳語", "", 0},
            {"表:=\\", WordClass::Verb, "ソ能 = 表", "v5r", 0},
            {"表:=\\", WordClass::Noun, "café ☃", "", 1},
            {"*star", WordClass::Sentence, "[x] y", "", 0},
        };
        for (int i = 0; i < 10'000; ++i)
            entries.push_back({"term " + std::to_string(i), WordClass::Noun, "用語" + std::to_string(i)});
        const std::string ending = isEnglish ? ".udc" : ".jdc";
        const auto first =
            DictionaryFile::create((folder.path() / "first").string() + ending, "first", isEnglish);
        const auto second =
            DictionaryFile::create((folder.path() / "second").string() + ending, "second", isEnglish);
        ASSERT_TRUE(first && second && first->put(entries));

        std::string text;
        for (const Entry& entry : allOf(*first))
            text += sourceLine(entry, isEnglish);
        const platform::Path file = folder.path() / "terms";
        ASSERT_FALSE(writeText(file, text));
        // Replaces `text` by what the file holds, so that the parser works on what was really
        // stored.
        ASSERT_FALSE(readText(file, text));
        const SourceText source = parseSource(text, isEnglish);
        // Neither count can be negative, so a sum of 0 means that both are 0.
        EXPECT_EQ(source.unreadable + source.unfilled, 0);
        ASSERT_TRUE(addAll(*second, source.entries, always));
        EXPECT_EQ(allOf(*second), allOf(*first));
        // Entries that are there already must keep their place and number.
        ASSERT_TRUE(addAll(*second, source.entries, always)) << "a second time changes nothing";
        EXPECT_EQ(allOf(*second), allOf(*first));
    }
}

TEST(DictionarySource, ReadsWhatPeopleAndOtherProgramsWrite)
{
    const platform::TemporaryFolder folder;
    const platform::Path file = folder.path() / "terms";
    // The same three lines as CP932, as UTF-8 without and with a byte order mark, and as UTF-16 in
    // both byte orders. "cat" is complete, "dog" has no translation and counts as unfilled, and
    // "nonsense" has no colon and counts as unreadable. The empty line in the first version is not
    // counted.
    for (const std::string& content : {platform::toCp932(u"cat : 猫\r\n\r\ndog:\r\nnonsense\r\n").text,
                                       std::string("cat: 猫\ndog:\nnonsense"),
                                       std::string("\xEF\xBB\xBF"
                                                   "cat:猫\ndog:\nnonsense\n"),
                                       utf16(u"\uFEFFcat: 猫\r\ndog:\r\nnonsense\r\n", false),
                                       utf16(u"\uFEFFcat: 猫\r\ndog:\r\nnonsense\r\n", true)}) {
        ASSERT_FALSE(platform::replaceFile(file, content));
        std::string text;
        ASSERT_FALSE(readText(file, text));
        const SourceText source = parseSource(text, true);
        EXPECT_THAT(source.entries,
                    ElementsAre(Entry{.headword = "cat", .wordClass = WordClass::Noun, .translation = "猫"}));
        EXPECT_EQ(source.unfilled, 1);
        EXPECT_EQ(source.unreadable, 1);
    }
    std::string text;
    // UTF-16 without a byte order mark. The length of 6 is needed, because the string would
    // otherwise end at the first zero byte.
    ASSERT_FALSE(platform::replaceFile(file, std::string("c\0a\0t\0", 6)));
    EXPECT_TRUE(readText(file, text)) << "nothing of it gets into a dictionary";
}

TEST(DictionarySource, ReadsTablesOfSpreadsheets)
{
    const auto expected =
        ElementsAre(Entry{.headword = "ratio 3:2", .wordClass = WordClass::Noun, .translation = "比率, 割合"},
                    Entry{.headword = "run", .wordClass = WordClass::Verb, .translation = "走る"});
    // The quotes keep the comma inside the cell, the third column is dropped and the empty row
    // isn't counted. The class in brackets goes into the entry and is cut from the translation.
    const std::string tabs =
        "ratio 3:2\t\"比率, 割合\"\tnote\r\n\r\nrun\t[動詞]走る\r\ndog\t\r\nnonsense\r\n";
    EXPECT_TRUE(isTabTable(tabs, false));
    for (const SourceText& source :
         {parseTable(tabs, '\t'),
          parseTable("ratio 3:2,\"比率, 割合\",note\nrun,[動詞]走る\ndog,\nnonsense\n\n", ',')}) {
        EXPECT_THAT(source.entries, expected);
        EXPECT_EQ(source.unfilled, 1);
        EXPECT_EQ(source.unreadable, 1);
    }
    // A colon inside a term doesn't speak against a table. Tabs next to the colon, as in the line
    // below, belong to the source format.
    EXPECT_TRUE(isTabTable("cat\t猫\nratio 3:2\t比率\ndog\t犬\n", true));
    EXPECT_FALSE(isTabTable("cat:\t猫\ndog\t:犬\nsun:太陽\n", true));
}

TEST(DictionarySource, ImportedTranslationsComeFirstAndLoseNone)
{
    const platform::TemporaryFolder folder;
    const auto file = DictionaryFile::create((folder.path() / "a.udc").string(), "a", true);
    ASSERT_TRUE(file && file->put({"Bank", WordClass::Noun, "土手"}));
    // The refused import must leave nothing behind: "x" is missing from the list checked below.
    EXPECT_FALSE(addAll(*file, {{"bank", WordClass::Noun, "x"}}, [] { return false; }));
    // The same entry twice in one import is stored once. "bank" also meets the stored "Bank",
    // whose translation moves to second place.
    ASSERT_TRUE(
        addAll(*file, {{"bank", WordClass::Noun, "銀行"}, {"bank", WordClass::Noun, "銀行"}}, always));
    std::vector<std::string> translations;
    for (const Entry& entry : file->find("bank"))
        translations.push_back(entry.translation);
    EXPECT_THAT(translations, ElementsAre("銀行", "土手"));

    ASSERT_TRUE(file->put({"run", WordClass::Verb, "走る", "v5r"}));
    // The imported entry has no grammar and must not wipe out the stored one.
    ASSERT_TRUE(addAll(*file, {{"run", WordClass::Verb, "走る"}}, always));
    EXPECT_EQ(file->find("run").front().grammar, "v5r") << "else it inflects wrongly from now on";
}

TEST(DictionarySource, WordsKeepTheirInflectionInTheOtherDirection)
{
    const std::vector<Entry> english = {{"run", WordClass::Verb, "走る", "v5r"},
                                        {"pretty", WordClass::Adjective, "きれい", "adj-na"},
                                        {"new", WordClass::Adjective, "新しい"}};
    const std::vector<Entry> japanese = exchangeLanguages(english, false);
    // Headword and translation change places and the grammar stays with the pair. きれい becomes an
    // adjectival noun on the Japanese side, recognisable by "adj-na", and an adjective again on
    // the way back.
    EXPECT_THAT(japanese, ElementsAre(Entry{"走る", WordClass::Verb, "run", "v5r"},
                                      Entry{"きれい", WordClass::AdjectivalNoun, "pretty", "adj-na"},
                                      Entry{"新しい", WordClass::Adjective, "new"}));
    EXPECT_EQ(exchangeLanguages(japanese, true), english);
}

} // namespace
