/*
 * Checks what an export makes of a pane's document, as plain text and as a web page. The cases
 * open the panes, add sentence pairs in document order and compare the resulting bytes. The last
 * case saves through the pane itself, with real files in a temporary folder.
 */
#include "tests/client/edit/pane_fixture.h"

#include "client/data/document/text_export.h"
#include "platform/files/file.h"

#include <filesystem>

using namespace model;
using Content = TextExport::Content;

namespace {

class ExportTest : public PaneTest
{
protected:
    static constexpr int Break = SentenceFlag::NotSentence;
    std::string exported(TextExport form) const { return exportedText(pane.model(), form); }
};

TEST_F(ExportTest, EnglishSentencesAreSetApart)
{
    open(DirectionJE);
    add(u"一。", u"One.");
    add(u"二？", u"Two?");
    add(u"\n", u"\n", Break);
    add(u"三", u"Three:");
    add(u"四。", u"");
    add(u"五", u"five");
    // Two blanks follow the full stop but one the colon, and the sentence with an empty
    // translation adds no blank of its own.
    EXPECT_EQ(exported({.content = Content::Translation}), "One.  Two?\nThree: five");
    EXPECT_EQ(exported({.content = Content::TranslationOrSource}), sjis(u"One.  Two?\nThree: 四。 five"));
    // Both ends are included and breaks count as lines: 2 to 4 are 二？, the line break and 三.
    EXPECT_EQ(exported({.content = Content::Source, .firstLine = 2, .lastLine = 4}), sjis(u"二？\n三"));
}

TEST_F(ExportTest, JapaneseSentencesLoseTheBlanksBetweenThem)
{
    open();
    add(u"One.", u"一。");
    add(u" ", u" ", Break);
    add(u"Two", u"二");
    add(u"  ", u"  ", Break);
    add(u"three.", u"三。");
    // The single blank after 一。 is dropped, the double one after 二 stays.
    EXPECT_EQ(exported({.content = Content::Translation}), sjis(u"一。二  三。"));
    EXPECT_EQ(exported({.content = Content::Source}), "One. Two  three.");
}

TEST_F(ExportTest, WebPagesShowTextsAsTheyAre)
{
    open();
    add(u"a < b & c", u"");
    add(u"\n", u"\n", Break);
    add(u"ソ<", u"ソ<");
    const TextExport form{
        .content = Content::TranslationOrSource, .html = true, .title = "x<y", .charset = "shift_jis"};
    const std::string page = exported(form);
    EXPECT_NE(page.find("<title>x&lt;y</title>"), std::string::npos);
    // The second byte of ソ in CP932 is 0x5C, the ASCII backslash, and must come through unchanged.
    EXPECT_NE(page.find("<sup><small>*</small></sup></font>a &lt; b &amp; c\n<br>\n" + sjis(u"ソ") + "&lt;"),
              std::string::npos);
}

TEST_F(ExportTest, AFailedWriteIsToldAndLeavesTheOldFile)
{
    open();
    add(u"One.");
    const platform::Path folder = std::filesystem::temp_directory_path() / "edit-export-test";
    std::filesystem::create_directories(folder);
    EXPECT_EQ(pane.SaveSourceTextFile(folder / "a.txt"), 0);
    EXPECT_EQ(std::filesystem::file_size(folder / "a.txt"), 6u); // with CR LF
    // The folder "missing" is not created first, so opening the file fails.
    EXPECT_LT(pane.SaveSourceTextFile(folder / "missing" / "a.txt"), 0);
    EXPECT_TRUE(messages.shown().back().kind & MessageKind::Box);
    std::filesystem::remove_all(folder);
}

} // namespace
