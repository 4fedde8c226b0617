/*
 * Cuts short texts with the English and the Japanese segmenter and compares the pieces with those
 * expected. Most tests go through cut(), which converts UTF-8 to code page 932, lets segments()
 * run the chosen segmenter and turns each returned range back into UTF-8. Where flags, markers,
 * offsets or the result of the call matter, a test reads the segments or the segmenter directly.
 * The English segmenter also needs an abbreviation table, and abbreviations() builds the same
 * small one for each test.
 */
#include "client/data/segmentation/abbreviations.h"
#include "client/data/segmentation/segmenter.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <chrono>

using namespace platform;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

using Texts = std::vector<std::string>;

// The expected pieces depend on these few entries: Mr. does not end a sentence because it is
// listed, while Dr. does because it is not. The first text also mixes a # line with CRLF and LF
// endings, and the second has no line end after its last entry.
std::shared_ptr<const CAbbrevMgr> abbreviations()
{
    return std::make_shared<CAbbrevMgr>("# titles\nMr.\r\nJ.\n", "e.g.\nInc.");
}

// The segments are taken out of the segmenter, which is gone on return. They hold positions in the
// given text and not the text itself, so a caller that wants the words must keep that text.
std::vector<CSegPos> segments(bool english, std::string_view text, SegmentOptions options)
{
    std::unique_ptr<CSegMgrBase> segmenter;
    if (english)
        segmenter = std::make_unique<CSegmentMgr_E>(abbreviations(), options);
    else
        segmenter = std::make_unique<CSegmentMgr_J>(options);
    segmenter->Segment(text);
    return segmenter->takeSegments();
}

Texts cut(bool english, std::string_view utf8, SegmentOptions options = {})
{
    // Start and length count bytes of the converted text, so the pieces have to be cut from this
    // string and not from the UTF-8 argument. A kanji takes two bytes here and three there.
    const std::string text = toCp932(fromUtf8(utf8)).text;
    Texts texts;
    for (const CSegPos& segment : segments(english, text, options))
        texts.push_back(toUtf8(fromCp932(std::string_view(text).substr(segment.start, segment.length))));
    return texts;
}

struct Case
{
    const char* text;
    Texts sentences;
};

TEST(EnglishSegmenter, EndsSentencesAtFinalPunctuationOnly)
{
    // Several cases come in pairs that differ in one detail. "no. Then" ends a sentence but "No.
    // 5" does not; a bracketed [1] stays with the sentence before it, while the bare 2 of "long.2
    // Then" becomes a piece of its own; the 2 of "Step.2 Press" is not cut off at all. A blank
    // more is enough to end a sentence even after the listed Mr.
    const Case cases[] = {
        {"Mr. Smith arrived. He sat.", {"Mr. Smith arrived.", "He sat."}},
        {"He met Dr. Watson.", {"He met Dr.", "Watson."}}, // in no table
        {"We saw J. Smith, J., and U.S., Japan.", {"We saw J. Smith, J., and U.S., Japan."}},
        {"It took 3.5 kg, $1,000 and 10:30 h in 1.2.a at No. 5 of Fig. 3 here.",
         {"It took 3.5 kg, $1,000 and 10:30 h in 1.2.a at No. 5 of Fig. 3 here."}},
        {"He said no. Then he left.", {"He said no.", "Then he left."}},
        {"He said no.[1] Then \"yes.\"[2][13] He [4] left.[5]",
         {"He said no.[1]", "Then \"yes.\"[2][13]", "He [4] left.[5]"}},
        {"It was long.[1]\nThen he left.", {"It was long.[1]", "Then he left."}},
        {"It took long.2 Then it was well-known.13\nHe left.",
         {"It took long.", "2", "Then it was well-known.", "13", "He left."}},
        {"Step.2 Press it for .5 Hours in 12 Cities of Inc.3 Maps.",
         {"Step.2 Press it for .5 Hours in 12 Cities of Inc.3 Maps."}},
        {"It was Mr.  Then he left.", {"It was Mr.", "Then he left."}}, // two blanks
        {"\"Stop!\" he said. \"Why?\" and \"No,\" she said.",
         {"\"Stop!\" he said.", "\"Why?\" and \"No,\" she said."}},
        {"He said \"stop.\" Then he left.", {"He said \"stop.\"", "Then he left."}},
        {"See (a) and [b] at www.example.com for std::map now. Really?! Yes...",
         {"See (a) and [b] at www.example.com for std::map now.", "Really?!", "Yes..."}},
        {"He waited ... and left.", {"He waited ... and left."}},
        {"It costs more\\_. Than that\\|that is clear", {"It costs more\\_. Than that", "that is clear"}},
        {"One \\[x. Y. Z\\] two. Three", {"One \\[x. Y. Z\\] two.", "Three"}},
    };
    // One assertion serves the whole table, so the text is added to the message to tell which case
    // failed.
    for (const Case& c : cases)
        EXPECT_THAT(cut(true, c.text), ElementsAreArray(c.sentences)) << c.text;
}

TEST(EnglishSegmenter, UsesTheLayoutOfThePage)
{
    // Here line ends decide. A long line that runs on is joined to the next, and the line end
    // stays inside the piece, as in "inter-\nnational". A short line such as "Chapter One" or
    // "John O'Brien" ends by itself, as do a blank line, a tab between cells and a line that holds
    // just a number. List marks such as "a)" and "-" are split from the text that follows them.
    const Case cases[] = {
        {"A sentence that is wrapped at the end of its line goes\non in the next one. And inter-\nnational "
         "too.",
         {"A sentence that is wrapped at the end of its line goes\non in the next one.",
          "And inter-\nnational too."}},
        {"They went on until they could all see\nit. Then they stopped.",
         {"They went on until they could all see\nit.", "Then they stopped."}},
        {"without an end\n\nof the second\n \t\nof the third",
         {"without an end", "of the second", "of the third"}},
        {"Chapter One\nIt was a bright cold day in the middle of that long and dreadful April.",
         {"Chapter One", "It was a bright cold day in the middle of that long and dreadful April."}},
        {"Dear Mr. Smith,\nThank you for the letter.\n\nYours sincerely,\nJohn O'Brien\nSales Manager",
         {"Dear Mr. Smith,", "Thank you for the letter.", "Yours sincerely,", "John O'Brien",
          "Sales Manager"}},
        {"After all that had been said about it, also by him,\nJohn went home, where,\nMary said, he stayed.",
         {"After all that had been said about it, also by him,\nJohn went home, where,\nMary said, he "
          "stayed."}},
        {"a) the first item\nb) the second item\n- a third\n",
         {"a)", "the first item", "b)", "the second item", "-", "a third"}},
        {"Name\tAge\tHome town\nJohn\t12\tOld York\n",
         {"Name", "Age", "Home town", "John", "12", "Old York"}},
        {"I think so. 12 people came.", {"I think so.", "12 people came."}},
        {"some text that has no end here\n12\nand some more of it here",
         {"some text that has no end here", "12", "and some more of it here"}},
    };
    for (const Case& c : cases)
        EXPECT_THAT(cut(true, c.text), ElementsAreArray(c.sentences)) << c.text;
    // In line mode each of the three lines is one piece, whatever its length or punctuation.
    EXPECT_THAT(cut(true, "one two\nthree \"four!\"\nfive", {.lineMode = true}),
                ElementsAre("one two", "three \"four!\"", "five"));
}

TEST(EnglishSegmenter, TellsWhatIsNotToBeTranslated)
{
    // Five pieces are expected, in this order: the heading, the number "1.", the sentence after
    // it, the row of hyphens and the marked text. The number and the hyphens are the two that
    // carry NotTranslated.
    const std::string text =
        "OVERVIEW\n\n1. A long sentence about something else.\n\n----------\n\n\\A{Marked text is here.\\}\n";
    std::vector<unsigned> flags;
    std::string markers;
    for (const CSegPos& segment : segments(true, text, {})) {
        flags.push_back(segment.flags);
        // A segment without a marker holds zero, which is written as a hyphen. The string then has
        // one character for each segment, and "----A" shows that the fifth alone is marked.
        markers += segment.marker ? segment.marker : '-';
    }
    EXPECT_THAT(flags, ElementsAre(CSegPos::Heading, CSegPos::NotTranslated, 0, CSegPos::NotTranslated, 0));
    EXPECT_EQ(markers, "----A");
}

TEST(JapaneseSegmenter, EndsSentences)
{
    // A full stop before a closing 」 cuts at once if the sentence goes on, so 」と言った。 starts with
    // the bracket; at the end of a line the bracket stays with the sentence before it. Inside （）
    // the full stop does not cut. Wide blanks at the start of a line belong to no piece, and two
    // of them in a row separate columns as a tab does.
    const Case cases[] = {
        {"今日は晴れ。明日は雨。", {"今日は晴れ。", "明日は雨。"}},
        {"「はい。」と言った。", {"「はい。", "」と言った。"}},
        {"「はい。行きます。」\n『本当。』そうだ！？でも",
         {"「はい。", "行きます。」", "『本当。』", "そうだ！？", "でも"}},
        {"（注意。）に従う。", {"（注意。）に従う。"}},
        {"約１．５倍と．５倍で、3.5 kgです。Yahoo! Japanです。",
         {"約１．５倍と．５倍で、3.5 kgです。", "Yahoo! Japanです。"}},
        {"この文章は折り返されていますので、二行目に続いているという\nことが分かるはずです。次の文。",
         {"この文章は折り返されていますので、二行目に続いているという\nことが分かるはずです。", "次の文。"}},
        {"　最初の段落の文\n\n　次の段落の文", {"最初の段落の文", "次の段落の文"}},
        {"・りんご\n・みかん\n①終わり", {"・", "りんご", "・", "みかん", "①", "終わり"}},
        {"名前　　年齢\t住所", {"名前", "年齢", "住所"}},
        {"日本語の文章がここにありまして、次の行は英語の行になるので\nThis is English text\n分かれます",
         {"日本語の文章がここにありまして、次の行は英語の行になるので", "This is English text",
          "分かれます"}},
        {"詳しくは、この文書の最新の版が置いてあるウェブページ (https://\nwww.debian.org/ja) を見て。",
         {"詳しくは、この文書の最新の版が置いてあるウェブページ (https://\nwww.debian.org/ja) を見て。"}},
        {"最後まで改行がない文", {"最後まで改行がない文"}},
        {"契約は終わります。[1]次の文。", {"契約は終わります。[1]", "次の文。"}},
    };
    for (const Case& c : cases)
        EXPECT_THAT(cut(false, c.text), ElementsAreArray(c.sentences)) << c.text;
    // A line with Latin text alone is not for translation from Japanese. The converted text is a
    // temporary that ends with this statement, so the checks below look at flags and not at
    // positions.
    const auto mixed = segments(false, toCp932(u"Only English.\n日本語。").text, {});
    ASSERT_EQ(mixed.size(), 2u);
    EXPECT_EQ(mixed[0].flags, CSegPos::NotTranslated);
    EXPECT_EQ(mixed[1].flags, 0u);
}

TEST(Segmenter, TakesTagsForNoText)
{
    const SegmentOptions markup{.markup = true};
    // Tags inside a sentence stay in its piece, but the closing &nbsp;<br> belongs to none. The >
    // within the quoted title must not end the tag, and the line end with its indentation does not
    // split the sentence.
    EXPECT_THAT(
        cut(true, "<p>It is\n    <b title=\"a > b\">done.</b>  Caf&#233; (old) Town is &nbsp;<br>", markup),
        ElementsAre("<p>It is\n    <b title=\"a > b\">done.</b>", "Caf&#233; (old) Town is"));
    // The closing </li> stays with its sentence, while the <br> after it holds no text and yields
    // no piece.
    EXPECT_THAT(cut(false, "<li>これは<b>太い</b>です。</li><br>", markup),
                ElementsAre("<li>これは<b>太い</b>です。</li>"));

    // The mark of a note stands alone; the number of an isotope does not.
    EXPECT_THAT(
        cut(true,
            "It was long.<sup><a href=\"#2\">2</a></sup> Then.<a href=x><sup>[3]</sup></a><sup>[4]</sup> "
            "Then.<sup>14</sup>C decays. <sup>1</sup>/<sub>2</sub> is left.",
            markup),
        ElementsAre("It was long.", "<sup><a href=\"#2\">2</a></sup>", "Then.",
                    "<a href=x><sup>[3]</sup></a><sup>[4]</sup>", "Then.", "<sup>14</sup>C decays.",
                    "<sup>1</sup>/<sub>2</sub> is left."));
    // The Japanese segmenter separates the mark of a note in the same way, though no blank follows
    // it.
    EXPECT_THAT(cut(false, "長い。<sup>2</sup>次の文。", markup),
                ElementsAre("長い。", "<sup>2</sup>", "次の文。"));

    // Pages show program text: marks are none there.
    EXPECT_THAT(cut(true, "Use <code>a\\|b\\}</code> or \\[ c. \\X{d}", markup),
                ElementsAre("Use <code>a\\|b\\}</code> or \\[ c.", "\\X{d}"));

    // SegmentAt() adds to the segments already found and counts from the given base. The blank
    // before 一 is skipped, so the first piece starts at 1000 + 1, and the second call starts at
    // 2000 without dropping the first result.
    CSegmentMgr_J segmenter(markup);
    segmenter.SegmentAt(1000, toCp932(u" 一。").text);
    segmenter.SegmentAt(2000, toCp932(u"二").text);
    ASSERT_EQ(segmenter.segments().size(), 2u);
    EXPECT_EQ(segmenter.segments()[0].start, 1001u);
    EXPECT_EQ(segmenter.segments()[1].start, 2000u);
}

TEST(Segmenter, TellsTheUserOfJisText)
{
    // ESC $ B switches to two-byte JIS characters and ESC ( B back to ASCII. The result reports
    // this, yet the text is still cut into its two pieces.
    CSegmentMgr_E segmenter(abbreviations());
    EXPECT_EQ(segmenter.Segment("One. Two \x1B$B$\"\x1B(B"), CSegMgrBase::Result::JisText);
    EXPECT_EQ(segmenter.segments().size(), 2u);
}

} // namespace
