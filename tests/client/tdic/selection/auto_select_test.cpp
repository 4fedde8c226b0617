/*
 * Tests the choice of technical dictionaries for a text. An index maps terms to bit masks of
 * dictionaries; the writer builds it, tdicOpenSelectIndex opens it for one direction, and
 * tdicAutoSelect looks up the terms of the sentences and replaces the list of keys by the chosen
 * ones. Open indexes are kept outside the fixture and shared by the process, so the fixture closes
 * them after each test. The last test merges the chosen dictionaries into those already active.
 */
#include "client/tdic/selection/active_dictionaries.h"
#include "client/tdic/selection/auto_select.h"
#include "client/tdic/selection/index/index_writer.h"
#include "client/tdic/selection/index_format.h"
#include "client/tdic/selection/select_index.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/files/path.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using Mode = CtdicSelectIndex::Mode;

namespace {

std::string cp932(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

class AutoSelectTest : public testing::Test
{
protected:
    AutoSelectTest() { std::filesystem::create_directories(folder.path() / "data"); }
    // An index left open would answer for the next test, which may count on there being none. This
    // body runs before the members are destroyed, so the files are closed before their folder
    // goes.
    ~AutoSelectTest() override { tdicCloseSelectIndexes(); }

    platform::Path base(char direction) const
    {
        return folder.path() / "data" / (direction == 'E' ? "edsdb" : "jdsdb");
    }
    void write(char direction, const std::string& content) const
    {
        // The call returns an error, so a false value means that the file was written.
        ASSERT_FALSE(platform::replaceFile(base(direction).string() + ".idp", content));
    }
    // Dictionaries "A" to "H", a bit each.
    void use(char direction, const std::vector<std::pair<std::string, std::uint64_t>>& terms)
    {
        SelectIndexWriter writer;
        // A gets bit 0 and H bit 7, so a term with mask 4 speaks for C and one with mask 8 for D.
        for (char name = 'A'; name <= 'H'; ++name)
            writer.add(SelectIndexFormat::dictionaryKey({name}), 1ull << (name - 'A'));
        for (const auto& [term, mask] : terms)
            writer.add(term, mask);
        write(direction, writer.file(true));
        ASSERT_TRUE(tdicOpenSelectIndex(folder.path(), direction));
    }
    static std::vector<std::string> choose(const std::vector<std::string>& sentences, char direction = 'E',
                                           int limit = -1)
    {
        // The keys come in reverse, with A twice and one that the index does not know, so that a
        // result cannot look right merely because the list was left as it was.
        std::vector<std::string> keys = {"H", "G", "F", "E", "D", "C", "B", "A", "A", "unknown"};
        count = tdicAutoSelect(sentences, direction, keys, limit);
        return keys;
    }

    platform::TemporaryFolder folder;
    static inline int count = 0;
};

TEST_F(AutoSelectTest, EveryKeyIsFoundAndEveryBeginning)
{
    SelectIndexWriter writer;
    std::vector<std::string> keys = {"a", "ab", "abc", "abd", "b", "zebra", std::string(199, 'x')};
    // 100003 is prime and greater than 2000, so the 2000 numbers are all different and come in no
    // sorted order. The largest product stays below 16 million and fits an int.
    for (int i = 0; i < 2000; ++i)
        keys.push_back("key " + std::to_string(i * 7919 % 100003));
    // Each key gets a mask of its own, so a hit on the wrong key shows up.
    for (std::size_t i = 0; i < keys.size(); ++i)
        writer.add(keys[i], (i + 1ull) << 20);
    for (const bool isScrambled : {false, true}) {
        write('E', writer.file(isScrambled));
        CtdicSelectIndex index;
        ASSERT_TRUE(index.Open(base('E')));
        std::vector<CtdicKeyHit> hits;
        for (std::size_t i = 0; i < keys.size(); ++i) {
            hits.clear();
            ASSERT_TRUE(index.LookUp(keys[i], Mode::Exact, hits));
            ASSERT_EQ(hits.size(), 1u) << keys[i];
            EXPECT_EQ(hits[0].mask, (i + 1ull) << 20);
        }
        hits.clear();
        // The beginnings a, ab and abc are keys and come shortest first; abce itself is none.
        ASSERT_TRUE(index.LookUp("abce", Mode::CommonPrefix, hits));
        ASSERT_EQ(hits.size(), 3u);
        EXPECT_EQ(hits[0].length, 1u);
        EXPECT_EQ(hits[2].length, 3u);
        hits.clear();
        // Some of these are mere beginnings of keys, such as "key" and "zebr", and others run past
        // a key, such as "abcd" and "zebras". An exact search must refuse both kinds.
        for (const char* missing : {"", "ac", "abcd", "key", "zebr", "zebras"})
            ASSERT_TRUE(index.LookUp(missing, Mode::Exact, hits));
        EXPECT_TRUE(hits.empty());
        // Finds the key of 199 letters, although 300 were asked for.
        ASSERT_TRUE(index.LookUp(std::string(300, 'x'), Mode::Exact, hits));
        EXPECT_EQ(hits.size(), 1u) << "a query is cut";
    }
}

TEST_F(AutoSelectTest, EnglishTermsEndWithAWord)
{
    use('E', {{"turbine rotor", 1}, {"turbine rot", 2}, {"Wind", 4}, {"wind", 8}, {"rotor", 1}});
    // "Wind" gives C and not D, since the case of the letters counts. The brackets do not hide
    // "rotor", which gives A. "turbine rot" would end inside a word, so B is not chosen.
    EXPECT_THAT(choose({"Wind turbine (rotor)."}), ElementsAre("A", "C"));
    EXPECT_THAT(choose({"a\t\trotor"}), ElementsAre("A"));
    EXPECT_THAT(choose({"windy rotors"}), IsEmpty());
    // The keys that stand for dictionaries lie in the same index as the terms, and a text must not
    // hit one of them.
    EXPECT_THAT(choose({"1.     a list"}), IsEmpty()) << "no dictionary is meant";
}

TEST_F(AutoSelectTest, JapaneseTermsCoverAWholeRun)
{
    use('J', {{cp932(u"メモリ"), 1}, {cp932(u"仮想メモリ"), 2}, {cp932(u"表"), 4}});
    // The longer term covers the whole run, so the メモリ inside it does not count for A.
    EXPECT_THAT(choose({cp932(u"仮想メモリは、大きい。")}, 'J'), ElementsAre("B"));
    EXPECT_THAT(choose({cp932(u"メモリの表")}, 'J'), UnorderedElementsAre("A", "C"));
    // メモリ is only a part of the katakana run, and 表 only a part of 年表, so neither counts.
    EXPECT_THAT(choose({cp932(u"メモリカードと年表")}, 'J'), IsEmpty());
}

TEST_F(AutoSelectTest, PlacesAreSharedUpToThree)
{
    use('E', {{"a", 1}, {"b", 2}, {"c", 4}, {"d", 8}});
    const struct
    {
        std::vector<int> scores;
        std::size_t chosen;
    } cases[] = {{{7, 7, 7, 7}, 4}, {{9, 5, 5}, 3},    {{9, 5, 5, 5}, 1},
                 {{9, 4, 2}, 3},    {{9, 4, 4, 2}, 3}, {{6}, 1}};
    for (const auto& each : cases) {
        std::string text;
        for (std::size_t i = 0; i < each.scores.size(); ++i)
            for (int n = 0; n < each.scores[i]; ++n)
                text += std::string(1, char('a' + i)) + ' ';
        const auto chosen = choose({text});
        EXPECT_EQ(chosen.size(), each.chosen) << text;
        // With equal scores no order is asked for; otherwise the highest score has to come first.
        EXPECT_TRUE(each.scores[0] == each.scores.back() || chosen.front() == "A") << text;
    }
}

TEST_F(AutoSelectTest, TheLimitCountsAfterASentence)
{
    use('E', {{"a", 1}, {"b", 2}});
    // The first sentence is read even with a limit of 0. It finds A, which is more than the limit
    // allows, so the second sentence is not read and B stays out.
    EXPECT_THAT(choose({"a", "b"}, 'E', 0), ElementsAre("A"));
    // The count is that of the sentences read, not of the dictionaries chosen.
    EXPECT_EQ(count, 1);
    EXPECT_EQ(choose({"a", "b"}).size(), 2u);
    EXPECT_EQ(count, 2);
    EXPECT_THAT(choose({}), IsEmpty());
    EXPECT_EQ(count, 0);
}

TEST_F(AutoSelectTest, ADamagedIndexIsAnError)
{
    EXPECT_FALSE(tdicOpenSelectIndex(folder.path(), 'E'));
    std::vector<std::string> keys = {"B", "A", "B"};
    EXPECT_EQ(tdicAutoSelect({"a"}, 'E', keys, -1), -1);
    // Even on failure the keys come back sorted and without duplicates, so a caller cannot count
    // on getting its own list back.
    EXPECT_THAT(keys, ElementsAre("A", "B"));

    SelectIndexWriter writer;
    writer.add("    a", 1);
    writer.add("word", 1);
    const std::string whole = writer.file(true);
    std::string unfinished = whole, circle = whole;
    // Marks the index as one whose writing did not end, which has to be refused on opening.
    unfinished[SelectIndexFormat::stateAt] = 1;
    write('E', unfinished);
    EXPECT_FALSE(tdicOpenSelectIndex(folder.path(), 'E'));
    write('E', "PAIDY" + whole.substr(5));
    EXPECT_FALSE(tdicOpenSelectIndex(folder.path(), 'E'));

    // A value that follows itself, and a file that ends too early.
    const std::size_t cell = circle.size() - SelectIndexFormat::cellSize;
    // Writes the cell's own offset into it, lowest byte first. A search that follows such links
    // without a bound would never end.
    for (int i = 0; i < 4; ++i)
        circle[cell + 4 + std::size_t(i)] = char(cell >> (8 * i));
    for (const std::string& damaged : {circle, whole.substr(0, cell - 12)}) {
        write('E', damaged);
        // Opening does not notice this kind of damage; it shows up during the search, which has to
        // answer -1.
        ASSERT_TRUE(tdicOpenSelectIndex(folder.path(), 'E'));
        EXPECT_EQ(tdicAutoSelect({"word"}, 'E', keys, -1), -1);
    }
}

TEST_F(AutoSelectTest, TheShippedIndexesKnowWhatATextIsAbout)
{
    const struct
    {
        char direction;
        std::u16string text;
        std::vector<std::string> fields;
    } cases[] = {
        {'E', u"The plaintiff filed an appeal against the ruling of the district court.", {"law"}},
        {'E', u"The Lessee shall indemnify the Lessor against any claim arising hereunder.", {"law"}},
        {'E', u"Operating profit rose, and the company will raise its dividend.", {"economy"}},
        {'E', u"The patient was given insulin, and her blood pressure fell.", {"medicine"}},
        {'E', u"The second movement of the concerto opens with a quiet melody.", {"music"}},
        {'E', u"By the theorem, every bounded sequence in a metric space has a limit.", {"mathematics"}},
        {'E', u"Hydrogen reacts with oxygen, and each molecule gives off heat.", {"science"}},
        {'E', u"Put the plates into the cupboard and close the door.", {}},
        {'J', u"被告は、原告に対し、損害賠償を支払え。", {"law"}},
        {'J', u"営業利益は増えたが、株価は下がった。", {"economy"}},
        {'J', u"患者の血圧が高いため、薬を投与した。", {"medicine"}},
        {'J', u"交響曲の旋律を弾く。", {"music"}},
        {'J', u"この定理により、素数は無限に存在する。", {"mathematics"}},
        {'J', u"水素を燃やすと、水の分子ができる。", {"science"}},
        {'J', u"皿を棚に入れ、扉を閉めてください。", {}},
    };
    for (const auto& each : cases) {
        const std::string folder = std::string(EDITOR_STAGE) + (each.direction == 'E' ? "/ej" : "/je");
        ASSERT_TRUE(tdicOpenSelectIndex(folder, each.direction));
        std::vector<std::string> keys = {"law",     "economy",     "computing", "medicine",
                                         "cooking", "mathematics", "science",   "music"};
        // One sentence was read, also where no field fits the text.
        EXPECT_EQ(tdicAutoSelect({cp932(each.text)}, each.direction, keys, -1), 1);
        EXPECT_EQ(keys, each.fields) << cp932(each.text);
    }
}

CMorvaneDataDict dictionary(const char* path, DictionaryKind kind, std::uint32_t colour = 0, bool used = true)
{
    CMorvaneDataDict entry;
    entry.SetPathName(path);
    entry.SetKind(kind);
    entry.SetColor(colour);
    entry.SetUsed(used);
    return entry;
}

TEST(ActiveDictionariesTest, ChosenOnesComeBeforeTheOthersAndKeepTheirSettings)
{
    using enum DictionaryKind;
    CMorvaneDataDictList active;
    for (const auto& entry : {dictionary("/own", UserWritable), dictionary("/kept", Technical, 5),
                              dictionary("/gone", Technical), dictionary("/unused", System, 0, false),
                              dictionary("/second", UserReadOnly), dictionary("", Basic)})
        active.Add(entry);
    // /new comes without a colour and unused, so it takes the 7 and is switched on; /kept is
    // already active and keeps its 5.
    const auto list = withTechnicalDictionaries(
        active, {dictionary("/new", Technical, 0, false), dictionary("/kept", Technical)}, 7);
    std::vector<std::pair<std::string, std::uint32_t>> found;
    for (const CMorvaneDataDict& entry : list) {
        found.emplace_back(entry.GetPathName().string(), entry.GetColor());
        EXPECT_TRUE(entry.IsUsed());
    }
    using Pair = std::pair<std::string, std::uint32_t>;
    // The writable user dictionary stays in front, then come the chosen ones in the order given,
    // then the rest. /gone was not chosen again and /unused was not in use, so both are dropped.
    EXPECT_THAT(found, ElementsAre(Pair("/own", 0), Pair("/new", 7), Pair("/kept", 5), Pair("/second", 0),
                                   Pair("", 0)));
}

} // namespace
