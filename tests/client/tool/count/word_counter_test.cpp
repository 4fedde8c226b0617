/*
 * Checks how English words are counted, first in plain strings and then in files read through a
 * WordCounter. The file tests write their content to a temporary folder and load it from there, so
 * the choice of reader by extension, the decoding and the choice of the English side are all
 * exercised together. Files that cannot be read have to end in an exception, not in a count of
 * zero.
 */
#include "client/tool/count/word_counter.h"

#include "client/project/models/exception.h"
#include "outside/morvane/dictionary_list.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using mavo::countEnglishWords;
using mavo::WordCounts;

namespace {

TEST(WordCounterTest, WordsAreCountedAsByHand)
{
    // Marks inside a word do not split it: "translator's", "well-known", "doesn’t" and "1,000.5"
    // are one word each, which makes 8 in the third case. A comma or slash between letters does
    // split, so "One,two and/or three" gives 5, and "e.g." and "four" bring it to 7. Japanese
    // characters count for nothing but separate what stands between them, hence 2 for ABC and 123.
    const struct
    {
        const char16_t* text;
        int words;
    } cases[] = {
        {u"", 0},
        {u" - ... ", 0},
        {u"The translator's well-known memory doesn’t forget 1,000.5 words.", 8},
        {u"One,two and/or three -- (e.g. \"four\")...", 7},
        {u"Version 2 of ＡＢＣ: naïve café", 6},
        {u"日本語のABCと123", 2},
    };
    for (const auto& [text, words] : cases)
        EXPECT_EQ(countEnglishWords(text), words) << platform::toUtf8(text);
}

class WordCountFileTest : public testing::Test
{
protected:
    mavo::WordCounts count(const char* name, std::string_view content, int direction = -1) const
    {
        const platform::Path file = folder.path() / name;
        // replaceFile returns an error value, so false means that the file was written.
        EXPECT_FALSE(platform::replaceFile(file, content));
        return counter.LoadText({.file = file, .direction = direction});
    }
    platform::TemporaryFolder folder;
    const mavo::WordCounter counter{ProductKind::Ruk, EDITOR_STAGE};
};

TEST_F(WordCountFileTest, TheEnglishSideOfEveryKindOfFileCounts)
{
    // The line break separates "four" from "five" just as a blank would, which gives the 5 words.
    EXPECT_EQ(count("a.txt", "One two. Three four\nfive.\n"), (WordCounts{2, 5, 24}));
    EXPECT_EQ(count("utf8.txt", "Caf\xC3\xA9 one. It\xE2\x80\x99s two.\n").words, 4);
    EXPECT_EQ(
        count("a.html", "<html><body><p>One <b>bold</b> word.</p><p title='not this'>Two.</p></body></html>")
            .words,
        4);
    // The text is held as CP932 bytes, so it can be written to the files below as it is.
    const std::string japanese = platform::toCp932(u"これは日本語の文章です。").text;
    EXPECT_EQ(count("j.txt", japanese).words, 0);
    // With the direction JE the English is in the second column; only "This is English." counts, 3
    // words.
    EXPECT_EQ(count("j.csv", japanese + ",This is English.\r\n", DirectionJE).words, 3);
    EXPECT_EQ(count("a.tmx", "<tmx version='1.1'><body><tu><tuv lang='en'><seg>One two</seg></tuv>"
                             "<tuv lang='ja'><seg>a</seg></tuv></tu></body></tmx>")
                  .words,
              2);
}

TEST_F(WordCountFileTest, FailuresAreReasons)
{
    // The three failures differ: a file that is not there, and two whose content does not fit
    // their extension.
    EXPECT_THROW((void)counter.LoadText({.file = folder.path() / "missing.txt"}), mavo::Exception);
    EXPECT_THROW((void)count("broken.erh", "no work file"), mavo::Exception);
    EXPECT_THROW((void)count("broken.docx", "no document"), mavo::Exception);
}

} // namespace
