// Files that other programs wrote.
#include "engine/exchange/entry_reader.h"
#include "engine/exchange/file_reader.h"
#include "platform/text/cp932.h"
#include "tests/engine/test_memory.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <fstream>

namespace mvtm {

// Each test writes the bytes of a foreign file, lets a reader run over it to the end and compares
// what came out. Nothing here looks inside the reader; the tests see entries and codes.
class ReaderTest : public MemoryTest
{
protected:
    // Binary mode keeps line ends and encoded bytes as the test wrote them. The stream is a
    // temporary, so the file is closed before its path is returned. A second call with the same
    // name replaces the content.
    std::string file(const std::string& name, std::string_view content)
    {
        std::ofstream(path(name), std::ios::binary) << content;
        return path(name);
    }

    // Keeps apart the damage that costs one unit and the failure that ends the reading. After a
    // normal end of the file, end is still Ok, even if problems has entries.
    struct Result
    {
        std::vector<EntryRecord> entries;
        std::vector<int> problems; // of damaged units
        int end = Ok;              // why reading stopped
    };
    // Opening stands inside the outer try, so a file that is refused at once gives a code in end
    // and no entries, just as one that breaks off later gives a code and the entries before it.
    Result read(const std::string& path, const std::string& encoding = "", const EntryRecord& model = {})
    {
        Result result;
        try {
            const auto reader = openEntryReader({path, FormatAuto, encoding, {English, Japanese}, model});
            // One record serves for the whole file, so a reader must not let properties of one
            // unit linger in the next. The tests with a model would show that: their later row
            // lacks what the first one has.
            for (EntryRecord entry;;) {
                try {
                    if (!reader->read(entry))
                        return result;
                    result.entries.push_back(entry);
                } catch (const DamagedUnit& damage) {
                    // This catch lies inside the loop, so reading goes on with the next unit. Any
                    // other TMException leaves the loop for the outer catch.
                    result.problems.push_back(damage.code());
                }
            }
        } catch (const TMException& failure) {
            result.end = failure.code();
        }
        return result;
    }
    // A missing language gives a text that no test expects, so a comparison fails readably instead
    // of following a null pointer.
    static std::u16string text(const EntryRecord& entry, int language)
    {
        const SegmentRecord* segment = entry.find(language);
        return segment ? segment->text : u"(none)";
    }
};

// Two units give three entries. The first has two English variants, en-US and en-GB, and each gets
// an entry with the same Japanese text. The second unit comes back in two kinds of Chinese
// although read() names English and Japanese, so for TMX those languages do not act as a filter.
TEST_F(ReaderTest, TmxOfAnotherTool)
{
    const auto result = read(file("other.tmx", R"(<?xml version="1.0"?>
<!DOCTYPE tmx SYSTEM "tmx14.dtd">
<tmx version="1.4"><header srclang="en-US"><prop type="comment">of the file</prop></header><body>
<tu creationdate="20200101T000000Z" changedate="20210203T040506Z" creationid="Anna">
  <note>of the unit</note><prop type="x-project">P1</prop><prop type="info">machine</prop>
  <tuv xml:lang="en-US"><seg>Press <bpt i="1">&lt;b></bpt>OK<ept i="1">&lt;/b></ept> <hi>now</hi><ph>{1}<sub>x</sub></ph>.</seg></tuv>
  <tuv xml:lang="JA-jp"><prop type="part_of_speech">NP</prop><seg>今すぐ「OK」を&#x62BC;す。</seg></tuv>
  <tuv xml:lang="en-GB"><seg>Another variant</seg></tuv>
  <tuv xml:lang="tlh"><seg>not a language of memories</seg></tuv>
</tu>
<tu><prop type="auther">Ken</prop><tuv lang="zh-TW"><seg>檔案</seg></tuv><tuv lang="zh-CN"><seg>文件</seg></tuv></tu>
</body></tmx>)"));
    ASSERT_EQ(result.end, Ok);
    ASSERT_EQ(result.entries.size(), 3u);
    const EntryRecord& entry = result.entries[0];
    // What stands inside bpt, ept and ph is markup of the other tool and is dropped, with the sub
    // inside ph. The content of hi is text and stays: "Press " + "OK" + " " + "now" + "." is left.
    EXPECT_EQ(text(entry, English), u"Press OK now.");
    EXPECT_EQ(text(entry, Japanese), u"今すぐ「OK」を押す。");
    // The unit has four tuv elements, but en-GB went into an entry of its own and tlh is left out
    // without costing the unit.
    EXPECT_EQ(entry.segments.size(), 2u);
    EXPECT_EQ(entry.find(Japanese)->partOfSpeech, 2000);
    // This is 2021-02-03 04:05:06 UTC, the changedate. The creationdate of 2020 gives way to it,
    // while the author can still come from creationid.
    EXPECT_EQ(entry.date, 1612325106);
    EXPECT_EQ(entry.author, u"Anna");
    EXPECT_EQ(entry.info, MachineTranslation);
    // The note of the unit counts; the comment property in the header describes the file and must
    // not reach the entries.
    EXPECT_EQ(entry.comment, u"of the unit");
    EXPECT_EQ(text(result.entries[1], English), u"Another variant");
    EXPECT_EQ(text(result.entries[1], Japanese), u"今すぐ「OK」を押す。");
    EXPECT_EQ(result.entries[1].author, u"Anna");
    // The author comes from a property whose type is spelled "auther", so that spelling has to
    // stay accepted.
    EXPECT_EQ(result.entries[2].author, u"Ken");
    EXPECT_EQ(text(result.entries[2], ChineseTraditional), u"檔案");
    EXPECT_EQ(text(result.entries[2], ChineseSimplified), u"文件");
}

TEST_F(ReaderTest, TmxInAnyEncodingThatItNames)
{
    // Cases and expected run in parallel, so a new row needs its text at the same place below. In
    // iso-2022-jp escape sequences switch the character set and the bytes between them are in the
    // ASCII range; a converter that forgot its state between two parts of the file would give
    // Latin letters.
    const std::pair<std::string, std::string_view> cases[] = {
        {"EUC-JP", "\xC6\xFC\xCB\xDC\xA1\xC1\xAD\xA1"},
        {"iso-2022-jp", "\x1B$BF|K\\\x1B(B"},
        {"windows-1251", "\xC4\xE0"},
    };
    const std::u16string_view expected[] = {u"日本～①", u"日本", u"Да"};
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const auto& [name, word] = cases[i];
        std::string content = "<?xml version='1.0' encoding='" + name + "'?><tmx><body>";
        // A unit takes about 45 to 53 bytes, so each file has roughly 90 to 106 kilobytes.
        constexpr std::size_t Units = 2000; // several parts
        // Zero to four x before the word shift it against the cuts, so that a cut can fall at
        // different places inside a character or an escape sequence.
        for (std::size_t unit = 0; unit < Units; ++unit)
            content.append("<tu><tuv lang='ja'><seg>")
                .append(unit % 5, 'x')
                .append(word)
                .append("</seg></tuv></tu>");
        const auto result = read(file("e.tmx", content + "</body></tmx>"));
        EXPECT_EQ(result.end, Ok) << name;
        ASSERT_EQ(result.entries.size(), Units) << name;
        for (std::size_t unit = 0; unit < Units; ++unit)
            ASSERT_EQ(text(result.entries[unit], Japanese),
                      std::u16string(unit % 5, u'x').append(expected[i]));
    }
    // An encoding that the file itself names must be known; the reader does not fall back to a
    // guess. An unknown name given by the caller is treated more mildly, as
    // EveryEncodingIsRecognised shows.
    EXPECT_EQ(read(file("u.tmx", "<?xml version='1.0' encoding='none-such'?><tmx/>")).end, DataDamaged);
}

TEST_F(ReaderTest, OneReversedLineIsPutRight)
{
    // The order of the columns is judged over the file and then corrected for the third line,
    // which is clearly the other way round. "4" and "4" tell nothing and do no harm, and the last
    // line stays as it is although its English has Japanese characters in it.
    const auto result =
        read(file("r.tsv", "one\tいち\ntwo\tに\nさん\tthree\n4\t4\nthe 日本 file\tファイル\n"));
    ASSERT_EQ(result.entries.size(), 5u);
    EXPECT_EQ(text(result.entries[1], English), u"two");
    EXPECT_EQ(text(result.entries[2], English), u"three");
    EXPECT_EQ(text(result.entries[2], Japanese), u"さん");
    EXPECT_EQ(text(result.entries[4], Japanese), u"ファイル");
}

TEST_F(ReaderTest, DatesAndAuthorsOfVariants)
{
    const std::string start = "<tmx><body>", end = "</body></tmx>";
    const std::string
        english = "<tuv lang='ENG' changedate='20200101T000000Z' changeid='Old'><seg>A</seg></tuv>",
        japanese = "<tuv lang='JP' creationdate='20210203T040506Z' creationid='New'><seg>あ</seg></tuv>";
    // Each unit is left open here and closed where the file is written. What the tu itself says
    // wins, even with a date of 1 second after 1970 against variants from 2020 and 2021. Otherwise
    // the variant with the later date gives both date and author, whichever comes first. The model
    // serves where neither says anything.
    const std::tuple<std::string, std::int64_t, std::u16string> cases[] = {
        {"<tu>" + english + japanese, 1612325106, u"New"},
        {"<tu>" + japanese + english, 1612325106, u"New"},
        {"<tu creationdate='19700101T000001Z' changeid='Unit'>" + english + japanese, 1, u"Unit"},
        {"<tu><tuv lang='en'><seg>A</seg></tuv>", 5, u"Model"}};
    EntryRecord model;
    model.date = 5;
    model.author = u"Model";
    for (const auto& [unit, date, author] : cases) {
        const auto result = read(file("v.tmx", start + unit + "</tu>" + end), "", model);
        ASSERT_EQ(result.entries.size(), 1u) << unit;
        EXPECT_EQ(result.entries[0].date, date) << unit;
        EXPECT_EQ(result.entries[0].author, author) << unit;
    }
}

// Wherever the file is cut into parts.
TEST_F(ReaderTest, ReferencesToForbiddenCharactersCostNothingElse)
{
    // Goes in as references and comes out as "ab😀c&#1;A": 1F and 0 vanish, D83D and DE00 join to
    // one character, and the second D83D vanishes for want of a partner. "&amp;#1;" is resolved
    // once and stays the text "&#1;"; resolving it twice would lose it.
    const std::string repeated = "a&#x1F;b&#0;&#xD83D;&#xDE00;&#xD83D;c&amp;#1;&#65;";
    std::string content = "<tmx><body>";
    // At 91 to 97 bytes a unit the file has about 280 kilobytes. The zero to six x shift the
    // references, so that a cut can fall inside one of them, or between the two halves of the
    // pair.
    constexpr int Units = 3000;
    for (int i = 0; i < Units; ++i)
        content += "<tu><tuv lang='en'><seg>" + std::string(i % 7, 'x') + repeated + "</seg></tuv></tu>";
    const auto result = read(file("r.tmx", content + "</body></tmx>"));
    EXPECT_EQ(result.end, Ok);
    ASSERT_EQ(result.entries.size(), static_cast<std::size_t>(Units));
    for (int i = 0; i < Units; ++i)
        ASSERT_EQ(text(result.entries[i], English), std::u16string(i % 7, u'x') + u"ab😀c&#1;A") << i;
}

TEST_F(ReaderTest, PropertiesOfTheModelFillWhatTheFileLacks)
{
    EntryRecord model;
    model.author = u"Model";
    model.title = u"model.doc";
    model.date = 5;
    model.info = MachineTranslation;
    // The first row has all five columns, the second just the two texts. The model therefore fills
    // the title of the first row and everything but the texts in the second, field by field and
    // row by row.
    const auto result =
        read(file("m.csv", "\"a\",\"あ\",H,20210203T040506Z,Anna\r\n\"b\",\"い\"\r\n"), "", model);
    ASSERT_EQ(result.entries.size(), 2u);
    EXPECT_EQ(result.entries[0].author, u"Anna");
    EXPECT_EQ(result.entries[0].info, HumanTranslation);
    EXPECT_EQ(result.entries[0].date, 1612325106);
    EXPECT_EQ(result.entries[0].title, u"model.doc");
    EXPECT_EQ(result.entries[1].author, u"Model");
    EXPECT_EQ(result.entries[1].info, MachineTranslation);
    EXPECT_EQ(result.entries[1].date, 5);
}

TEST_F(ReaderTest, EveryEncodingIsRecognised)
{
    // In Shift_JIS the second byte of ソ and of 表 is 5C, the code of the backslash, so a reader
    // that looks at bytes instead of characters would spoil them.
    const std::u16string
        tmx = u"<tmx><body><tu><tuv lang='en'><seg>A</seg></tuv><tuv lang='ja'><seg>～ソ表</seg>"
              u"</tuv></tu></body></tmx>",
        csv = u"A,～ソ表\n";
    // Builds the bytes by hand so that the order does not depend on the machine: "A" becomes 00 41
    // if big and 41 00 if not. It adds no byte order mark; the cases that want one put U+FEFF in
    // front.
    const auto utf16 = [](std::u16string_view text, bool big) {
        std::string bytes;
        for (const char16_t c : text) {
            const char high = static_cast<char>(c >> 8), low = static_cast<char>(c);
            bytes += {big ? high : low, big ? low : high};
        }
        return bytes;
    };
    const auto declared = [&](std::u16string_view name) {
        return u"<?xml version=\"1.0\" encoding=\"" + std::u16string(name) + u"\"?>" + tmx;
    };
    // The last field is what the caller claims. For TMX the evidence in the file is stronger: a
    // mark or declaration beats a wrong claim, bytes that are not UTF-8 are not read as such, and
    // an unknown claim does no harm. Even two marks and an empty line before the declaration are
    // passed over. UTF-16 columns without a mark are tried with the claim "UTF16".
    const std::tuple<const char*, std::string, const char*> cases[] = {
        {"tmx", platform::toUtf8(tmx), "UTF-8"},
        {"tmx", platform::toUtf8(tmx), "Shift_JIS-less"},
        {"tmx", "\xEF\xBB\xBF" + platform::toUtf8(declared(u"utf-8")), "Shift_JIS"},
        {"tmx", "\xEF\xBB\xBF\xEF\xBB\xBF\r\n" + platform::toUtf8(declared(u"utf-8")), ""},
        {"tmx", platform::toCp932(declared(u"Shift_JIS")).text, "UTF-8"},
        {"tmx", platform::toCp932(tmx).text, "UTF-8"}, // nothing declared, yet not UTF-8
        {"tmx", utf16(u"\uFEFF" + declared(u"UTF-16"), true), "UTF-8"},
        {"tmx", utf16(declared(u"UTF-16"), false), ""},
        {"csv", platform::toUtf8(csv), ""},
        {"csv", platform::toCp932(csv).text, ""},
        {"csv", platform::toCp932(csv).text, "sjis"},
        {"csv", utf16(u"\uFEFF" + csv, false), ""},
        {"csv", utf16(csv, false), "UTF16"}};
    // Names the failing row, because the endings and the encodings repeat.
    int number = 0;
    for (const auto& [ending, content, encoding] : cases) {
        const auto result = read(file("file." + std::string(ending), content), encoding);
        ASSERT_EQ(result.entries.size(), 1u) << number;
        EXPECT_EQ(text(result.entries[0], Japanese), u"～ソ表") << number;
        ++number;
    }
}

TEST_F(ReaderTest, CharactersAcrossThePartsOfALargeFile)
{
    std::u16string csv;
    // In UTF-8 the lines have 19, 20 or 21 bytes, about 600,000 in the file, so cuts can meet the
    // characters at changing places. 𠮷 is the hardest of them: four bytes in UTF-8 and a surrogate
    // pair in UTF-16.
    for (int i = 0; i < 30000; ++i)
        csv += u"a" + std::u16string(i % 3, u'b') + u",あ表ソ𠮷ア\n";
    for (const char* encoding : {"UTF-8", "Shift_JIS", "UTF-16"}) {
        const std::string name = encoding;
        std::u16string marked = u"\uFEFF" + csv;
        // The UTF-16 bytes are copied in the order of the machine, and the mark in front tells the
        // reader which order that is.
        const std::string bytes =
            name == "UTF-8" ? platform::toUtf8(csv)
            : name == "UTF-16"
                ? std::string(reinterpret_cast<const char*>(marked.data()), marked.size() * sizeof(char16_t))
                : platform::toCp932(csv).text;
        // Shift_JIS has no 𠮷, so the expected text makes the same trip through the code page and
        // holds whatever was put in its place.
        const std::u16string expected =
            name == "Shift_JIS" ? platform::fromCp932(platform::toCp932(u"あ表ソ𠮷ア").text) : u"あ表ソ𠮷ア";
        const auto result = read(file("large.csv", bytes), encoding);
        ASSERT_EQ(result.entries.size(), 30000u) << encoding;
        for (const EntryRecord& entry : result.entries)
            ASSERT_EQ(text(entry, Japanese), expected) << encoding;
    }
}

TEST_F(ReaderTest, SeparatedColumns)
{
    using Pair = std::pair<std::u16string, std::u16string>;
    // A case gives the expected pairs, English first, and the number of damaged rows. In csv,
    // spaces around a field go, empty lines are no problem, and a misplaced or unclosed quote
    // costs its own line: "d,e" after it is still read. In tsv, spaces stay and a quote may be
    // plain text. The two cases with "c 5" differ after the d: followed by H, the quotes enclose a
    // field over two lines; followed by a lone "e, they are text, and that last line is the
    // damaged one.
    const std::tuple<const char*, const char*, std::vector<Pair>, std::size_t> cases[] = {
        {"csv", "\"x\"\"y\", \"1,\r\n2\" ,\"M\"\n", {{u"x\"y", u"1,\r\n2"}}, 0},
        {"csv", "  a b  ,c\r\n\r\n\nd,e", {{u"a b", u"c"}, {u"d", u"e"}}, 0},
        {"csv", "ab\"c,d\ne,f\n", {{u"e", u"f"}}, 1},
        {"csv", "\"ab\" c,d\ne,f\n", {{u"e", u"f"}}, 1},
        {"csv", "alone\ne,f\n", {{u"e", u"f"}}, 1},
        {"csv", "a,b\n\"never closed,c\nd,e\n", {{u"a", u"b"}, {u"d", u"e"}}, 1},
        {"csv", "\"a\n\"\"b\",c\n", {{u"a\n\"b", u"c"}}, 0},
        {"tsv", "\"Go\tb\nc\td\nWe \"go\"\te\n", {{u"\"Go", u"b"}, {u"c", u"d"}, {u"We \"go\"", u"e"}}, 0},
        {"tsv", "\"a\tb\nc 5\"\td\n\"e", {{u"\"a", u"b"}, {u"c 5\"", u"d"}}, 1},
        {"tsv", "\"a\tb\nc 5\"\td\tH\n", {{u"a\tb\nc 5", u"d"}}, 0},
        {"tsv", "a\t\"b\nc\"\r\n", {{u"a", u"b\nc"}}, 0},
        {"tsv", " 5\" disk\tb, c \r\n", {{u" 5\" disk", u"b, c "}}, 0},
        {"tsv", "\"a\tb\"\tc\n", {{u"a\tb", u"c"}}, 0},
        // Japanese first: the columns are the other way round.
        {"csv",
         "日本,Japan\nOK,OK\nはい,Yes\n",
         {{u"Japan", u"日本"}, {u"OK", u"OK"}, {u"Yes", u"はい"}},
         0}};
    for (const auto& [ending, content, pairs, problems] : cases) {
        const auto result = read(file("file." + std::string(ending), content));
        std::vector<Pair> found;
        for (const EntryRecord& entry : result.entries)
            found.emplace_back(text(entry, English), text(entry, Japanese));
        EXPECT_EQ(found, pairs) << content;
        EXPECT_EQ(result.problems.size(), problems) << content;
        EXPECT_EQ(result.end, Ok);
    }
}

TEST_F(ReaderTest, HostileAndDamagedTmxEndsWithACode)
{
    // One good unit stands before the damage, so one entry in a case shows that what was read
    // earlier is kept.
    const std::string unit = "<tu><tuv lang='en'><seg>A</seg></tuv><tuv lang='ja'><seg>B</seg></tuv></tu>";
    const std::string start = "<tmx><body>" + unit;
    // A hundred thousand open elements must end with a code and not use up the stack.
    std::string deep = start;
    for (int i = 0; i < 100000; ++i)
        deep += "<a>";
    const auto unitWith = [](const std::string& text) {
        return "<tu><tuv lang='en'><seg>" + text + "</seg></tuv><tuv lang='ja'><seg>B</seg></tuv></tu>";
    };
    // The numbers are the entries and the damaged units. Entities declared in the file end the
    // reading before the first unit, hence 0 entries. An unknown entity beside an external
    // document type costs its unit alone. Size is treated by place: 5 MB of text in one segment
    // costs that unit and the next is read, while a tag of 20 MB ends everything with TextTooLong.
    const std::tuple<const char*, std::string, int, std::size_t, std::size_t> cases[] = {
        {"truncated", start + "<tu><tuv", DataDamaged, 1, 0},
        {"crossed tags", start + "</tmx>", DataDamaged, 1, 0},
        {"entity bomb", "<!DOCTYPE tmx [<!ENTITY a 'aaaa'><!ENTITY b '&a;&a;'>]>" + start + "</body></tmx>",
         DataDamaged, 0, 0},
        {"outside file", "<!DOCTYPE tmx [<!ENTITY a SYSTEM '/etc/passwd'>]>" + start, DataDamaged, 0, 0},
        {"deep", deep, DataDamaged, 1, 0},
        {"endless tag", start + "<tu a='" + std::string(20 << 20, 'x'), TextTooLong, 1, 0},
        {"endless text", start + unitWith(std::string(5 << 20, 'x')) + unit + "</body></tmx>", Ok, 2, 1},
        {"entity of an unread document type",
         "<!DOCTYPE tmx SYSTEM 'tmx14.dtd'>" + start + unitWith("caf&eacute;") + "</body></tmx>", Ok, 1, 1},
        {"control characters", start + unitWith("A\x01\x1F") + "</body></tmx>", Ok, 2, 0},
        {"another XML", "<html><body/></html>", DataDamaged, 0, 0},
        {"unknown encoding", "<?xml version='1.0' encoding='x-none'?>" + start, DataDamaged, 0, 0},
        {"empty", "", DataDamaged, 0, 0}};
    for (const auto& [name, content, end, entries, problems] : cases) {
        const auto result = read(file("hostile.tmx", content));
        EXPECT_EQ(result.end, end) << name;
        EXPECT_EQ(result.entries.size(), entries) << name;
        EXPECT_EQ(result.problems.size(), problems) << name;
    }
}

TEST_F(ReaderTest, TheReaderObjectTellsDamageFromTheEnd)
{
    const Ref reader(new FileReader);
    TMEntry* entry = nullptr;
    bool atEnd = false;
    EXPECT_EQ(reader->Read(&entry, &atEnd), NotUsable);
    EXPECT_EQ(reader->Open(path("none.tmx").c_str(), FormatTmx11, "UTF-8", nullptr, nullptr, nullptr),
              CannotOpen);
    EXPECT_EQ(reader->Open(path("").c_str(), FormatTmx11, "UTF-8", nullptr, nullptr, nullptr), CannotOpen);
    // Opening a pipe for reading normally waits for a writer, and none comes here. Open has to see
    // that this is no ordinary file first, or the test would hang.
    ASSERT_EQ(mkfifo(path("pipe.tmx").c_str(), 0600), 0);
    EXPECT_EQ(reader->Open(path("pipe.tmx").c_str(), FormatTmx11, "UTF-8", nullptr, nullptr, nullptr),
              CannotOpen);
    // The unit is complete but body and tmx are never closed, so the first Read succeeds and the
    // damage shows at the second.
    const std::string damaged =
        file("d.tmx", "<tmx version='1.4'><body><tu><tuv xml:lang='en'><seg>A</seg></tuv></tu>");
    ASSERT_EQ(reader->Open(damaged.c_str(), FormatTmx11, "UTF-8", nullptr, nullptr, nullptr), Ok);
    ASSERT_EQ(reader->Read(&entry, &atEnd), Ok);
    ASSERT_TRUE(entry);
    EXPECT_FALSE(atEnd);
    EXPECT_EQ(std::u16string(entry->GetText(English)), u"A");
    // The caller owns the entry that Read gave out. It has to be released before the next Read,
    // which overwrites the pointer.
    entry->Release();
    // atEnd becomes true here as well, so a loop that looks at atEnd alone would take a broken
    // file for a complete one. The code makes the difference.
    EXPECT_EQ(reader->Read(&entry, &atEnd), DataDamaged);
    EXPECT_TRUE(atEnd);
    EXPECT_EQ(entry, nullptr);
}

} // namespace mvtm
