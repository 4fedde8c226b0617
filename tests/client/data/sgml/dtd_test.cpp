/*
 * Checks what the parser takes from a DTD: element and entity declarations, marked sections,
 * comments and files named by entities. The definitions are never looked at directly; a small
 * document is parsed with them, and the log and the count of faulty passes tell what was defined.
 * The later tests cover faulty declarations, files that name other files, and expansion that would
 * not end without a limit.
 */
#include "parsed.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Elements a DTD defines can be told by what it does to a document: the tags of an undefined one are a
// warning.
int undefinedTags(std::string_view dtd, std::string_view document)
{
    // The message comes once for each start or end tag, so an undefined element with both counts
    // as two.
    const std::string log = parseDocument(document, dtd).log;
    int count = 0;
    // One step on from each hit is enough, because the message cannot overlap itself.
    for (std::size_t at = 0; (at = log.find("DTDで未定義のタグ", at)) != std::string::npos; ++at)
        ++count;
    return count;
}

constexpr std::string_view twoElements = "<a>1</a><b>2</b>";

} // namespace

TEST(Dtd, DefinesElementsThroughEntitiesAndSections)
{
    // Each of these DTDs must define both a and b. Where x is declared twice the first value
    // counts, so "%x;|b" is "a|b" and not "c|b". In the nested sections the first "]]>" closes
    // only the inner one, so the declaration of x is skipped and the one behind both is read. An
    // undefined entity expands to nothing and is no error.
    const std::string_view complete[] = {
        "<!ELEMENT (a|b) - O (#PCDATA)>",
        "<!ENTITY % all 'a | b'>\n<!ELEMENT (%all;) - - (#PCDATA)>",
        "<!ENTITY % d '<!ELEMENT a - - (#PCDATA)>'> %d; <!ELEMENT b - - (#PCDATA)>",
        "<!ENTITY % x 'a'><!ENTITY % x 'c'><!ENTITY % y '%x;|b'><!ELEMENT (%y) - - (#PCDATA)>",
        "<![ IGNORE [ <![ INCLUDE [ <!ELEMENT x> ]]> ]]><!ELEMENT (a|b) - - (#PCDATA)>",
        "<!ENTITY % on 'INCLUDE'><![ %on; [ <!ELEMENT a - - (#PCDATA)> ]]><!ELEMENT b - - (#PCDATA)>",
        "<!ELEMENT a - - (#pcdata)><!-- <!ELEMENT --><!element b O O EMPTY -- in between -->",
        "<!ATTLIST a x (y|z) #IMPLIED -- why -- n NUMBER 1><!NOTATION n SYSTEM 'x'><!ELEMENT (a|b) 1 - - "
        "ANY>",
        "<!ELEMENT a - - (b, a)* -(c) +(d)> <!ELEMENT b - - ((a|b)?, [b, 'x'], #PCDATA)+ >",
        "<!-- <!ELEMENT a> <!-- inner --> <!ELEMENT a> --><!ELEMENT (a|b) - - (#PCDATA)>",
        "<!-- not <!-- nested --><!ELEMENT (a|b) - - (#PCDATA)><!-- end -->",
        "%undefined; <!ELEMENT (a|b) - - (#PCDATA | %undefined;)*>",
    };
    for (const std::string_view dtd : complete) {
        EXPECT_EQ(undefinedTags(dtd, twoElements), 0) << dtd;
        EXPECT_EQ(parseDocument(twoElements, dtd).faultyPasses, 0) << dtd;
    }
    // A repeated name ends the list it stands in.
    EXPECT_EQ(undefinedTags("<!ELEMENT (a|a|b) - - (#PCDATA)>", twoElements), 2);
    // What cannot be a declaration ends the file.
    EXPECT_EQ(undefinedTags("<!ELEMENT a - - (#PCDATA)> <!ELEMENT b - - (#PCDATA)>", twoElements), 0);
    // Neither element is defined then, so all four tags of the document are counted.
    EXPECT_EQ(undefinedTags("text <!ELEMENT (a|b) - - (#PCDATA)>", twoElements), 4);
}

TEST(Dtd, AnErrorIsToldOnceWithItsPlaceAndDropsTheDefinitions)
{
    const Parsed entity =
        parseDocument(twoElements, "<!ELEMENT (a|b) - - (#PCDATA)>\r\n<!ENTITY x * y * z>\r\n"
                                   "<!ELEMENT c - - (#PCDATA)>");
    EXPECT_EQ(entity.faultyPasses, 1);
    EXPECT_THAT(entity.log, HasSubstr("test.dtd(2行目): 'エラー文字 = *': parse error\r\n"));
    // The first and the last hit are the same, so the message is there only once.
    EXPECT_EQ(entity.log.find("parse error"), entity.log.rfind("parse error"));
    EXPECT_THAT(entity.log, HasSubstr("DTDで未定義のタグ(a)"));
    EXPECT_THAT(entity.stretches, ElementsAre("1", "2"));

    // Among these, exclusions must stand before inclusions, so "+(b) -(c)" is wrong where "-(c)
    // +(d)" was accepted above, and "(b c)" has no connector between its names.
    const std::string_view wrong[] = {"<!ELEMENT x - - cdata>",
                                      "<!ELEMENT x - - (a) +(b) -(c)>",
                                      "<!ELEMENT x - - (a",
                                      "<!ENTITY x 'a",
                                      "<!LINK x>",
                                      "<!ELEMENT a - - (b c)>",
                                      "<!-- no end"};
    for (const std::string_view dtd : wrong)
        EXPECT_EQ(parseDocument("x", dtd).faultyPasses, 1) << dtd;
}

TEST(Dtd, ReadsFilesBesideTheOneThatNamesThem)
{
    // inner.ent is named without a folder inside sub/outer.ent, so it must be looked for in sub
    // and not in the folder given to the parser. The backslash in the first name works as a
    // separator.
    const TestFiles files;
    ASSERT_TRUE(std::filesystem::create_directory(files.path() / "sub"));
    files.write("sub/inner.ent", "<!ELEMENT b - - (#PCDATA)>");
    files.write("sub/outer.ent", "<!ELEMENT a - - (#PCDATA)><!ENTITY % in PUBLIC '-//x' 'inner.ent'> %in;");
    const std::string document = "<!DOCTYPE doc [<!ENTITY % out SYSTEM 'sub\\outer.ent'> %out;\n"
                                 "<!ENTITY % none SYSTEM 'http://example.com/x'> %none;\n"
                                 "<!ENTITY % device SYSTEM '/dev/zero'> %device;]>" +
                                 std::string(twoElements);
    const CSpExtTagTbl none;
    const Parsed parsed = parseDocument(document, files.path(), none, none, {});
    // A file that cannot be opened is logged but does not make the pass faulty. The device has no
    // end, so it must be refused and not read.
    EXPECT_EQ(parsed.faultyPasses, 0);
    EXPECT_THAT(parsed.log, HasSubstr("ファイルオープンエラー(http://example.com/x)"));
    EXPECT_THAT(parsed.log, HasSubstr("ファイルオープンエラー(/dev/zero)"));
    EXPECT_THAT(parsed.log, testing::Not(HasSubstr("未定義")));
}

TEST(Dtd, EntityBombsEndWithAnError)
{
    // e0 has 16 characters and each later entity is twice as long, so e59 would have 16 * 2^59 =
    // 2^63. The limit must stop the expansion long before that.
    std::string doubling = "<!ENTITY % e0 'aaaaaaaaaaaaaaaa'>";
    for (int i = 1; i < 60; ++i)
        doubling += "<!ENTITY % e" + std::to_string(i) + " '%e" + std::to_string(i - 1) + ";%e" +
                    std::to_string(i - 1) + ";'>";
    EXPECT_THAT(parseDocument("x", doubling).log, HasSubstr("展開結果が大きすぎる"));

    const TestFiles files;
    // The file names itself and refers to itself twice, so every reading would start two more. The
    // limit on nested references ends this with one faulty pass.
    const platform::Path loop = files.write("loop.dtd", "<!ENTITY % me SYSTEM 'loop.dtd'> %me; %me;");
    const CSpExtTagTbl none;
    const Parsed parsed = parseDocument("x", files.path(), none, none, {loop});
    EXPECT_EQ(parsed.faultyPasses, 1);
    EXPECT_THAT(parsed.log, HasSubstr("実体参照解析スタックオーバーフロー"));

    // The 200 open parentheses fill another stack, with a message of its own.
    EXPECT_THAT(parseDocument("x", "<!ELEMENT a - - " + std::string(200, '(')).log,
                HasSubstr("字句解析条件用スタックオーバーフロー"));
}
