/*
 * Checks how a document is examined before it is opened, and how whole files change their
 * encoding. The fixture writes bytes to a temporary file, PrepareOpenFile reports code page and
 * language or shows a message, and a recording presenter catches that message. ConvertTextEncoding
 * works from file to file and tells by its outcome whether anything was written, lost or not
 * needed. The tests that convert text files use check merely to fill the source file.
 */
#include "client/data/opening/document_text.h"
#include "outside/kelpra/message_ids.h"

#include "client/data/formats/encoding.h"
#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <fstream>

using platform::Path;

namespace {

std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

class DocumentText : public testing::Test
{
protected:
    // The presenter is global, so the former one is kept and put back by the destructor. Members
    // are initialised in the order of their declaration: messages has to stand before the pointer,
    // and folder before source.
    DocumentText() : before(CmsgApi::instance().setPresenter(&messages)) {}
    ~DocumentText() override { CmsgApi::instance().setPresenter(before); }
    DocumentCheck check(std::string_view content, OpenType type = OpenType::Text)
    {
        // The temporary stream is closed at the end of this statement, so the content is on disk
        // before it is examined. Each call overwrites the file of the one before.
        std::ofstream(source, std::ios::binary) << content;
        return PrepareOpenFile(source, type, ProductKind::Ruk);
    }
    platform::TemporaryFolder folder;
    const Path source = folder.path() / "source";
    RecordingPresenter messages;
    MessagePresenter* before;
};

} // namespace

TEST_F(DocumentText, LanguageAndEncodingAreFound)
{
    const std::string japanese = narrow(u"これは日本語の文章です。\n");
    // The language follows the text a reader sees. 20,000 bytes of script must not hide a short
    // Japanese body, nor may one link named 日本語 turn an English page into a Japanese one. In pair
    // files the source side decides, so English with Japanese translations is not Japanese. The
    // UTF-16 case has no byte order mark and needs its explicit length because of the zero bytes.
    // In the case of 4095 letters the carriage return is byte 4096 and the line feed follows it,
    // so the pair straddles a 4096-byte boundary.
    struct
    {
        std::string content;
        OpenType type;
        int codePage;
        bool japanese;
    } const cases[] = {
        {"test", OpenType::Text, CodePage::Ascii, false},
        {japanese, OpenType::Text, CodePage::ShiftJis, true},
        {platform::toUtf8(platform::fromCp932(japanese)), OpenType::Text, CodePage::Utf8, true},
        {std::string("t\0e\0s\0t\0", 8), OpenType::Text, CodePage::Utf16, false},
        {"<p>The page with the results of Dr. Smith\xE2\x80\x99s \xE2\x80\x9Ctests\xE2\x80\x9D \xE2\x80\x94 "
         "80 \xC2\xB0"
         "C</p>",
         OpenType::Html, CodePage::Utf8, false},
        {"<p>A long page with one " + narrow(u"語句です") + "</p>", OpenType::Html, CodePage::ShiftJis, true},
        {"<html><head><script>" + std::string(20000, 'x') + "</script><style>p{}</style><title>猫</title>" +
             "<body><p class='long'>吾輩は猫である。</p>",
         OpenType::Html, CodePage::Utf8, true},
        {"<html><head><script>" + std::string(20000, 'x') + "</script><body>" +
             "<p>An English page that can also be read in other languages, among them: <a "
             "href=ja>日本語</a>.</p>",
         OpenType::Html, CodePage::Utf8, false},
        {std::string(4095, 'a') + "\r\nb", OpenType::Text, CodePage::Ascii, false},
        {"--/ marker\nEnglish source.\n" + japanese + "--/\nMore.\n" + japanese, OpenType::PairFile,
         CodePage::ShiftJis, false},
        {"English," + japanese, OpenType::CsvPairFile, CodePage::ShiftJis, false},
    };
    for (const auto& c : cases) {
        const DocumentCheck found = check(c.content, c.type);
        EXPECT_TRUE(found) << c.content;
        EXPECT_EQ(found.codePage, c.codePage) << c.content;
        EXPECT_EQ(found.japanese, c.japanese) << c.content;
    }
    // None of these files gives the user a message, not even those with mixed languages.
    EXPECT_THAT(messages.shown(), testing::IsEmpty());
}

TEST_F(DocumentText, TheUserLearnsWhyAFileCannotBeOpened)
{
    EXPECT_FALSE(check(std::string("\1\2\3\4\5\6 a", 8)));
    EXPECT_EQ(messages.shown().back().text, CmsgApi::LoadString(MessageId::NotShiftJis));
    // Three million bytes are refused here because each of them is a line of its own.
    EXPECT_FALSE(check(std::string(3'000'000, '\n'))) << "every line takes memory";
    EXPECT_EQ(messages.shown().back().text, CmsgApi::LoadString(MessageId::DocumentTooLarge, {source}));
    EXPECT_FALSE(PrepareOpenFile(folder.path() / "missing", OpenType::Text, ProductKind::Ruk));
    EXPECT_FALSE(PrepareOpenFile(source, OpenType::Pdf, ProductKind::Ruk));
    EXPECT_THAT(messages.shown(), testing::SizeIs(4));
    // This call hands the error text back in its result, where the ones above are checked through
    // the presenter.
    EXPECT_EQ(CheckDocumentText(source, OpenType::Word, ProductKind::Corvel).error,
              CmsgApi::LoadString(MessageId::FileTypeUnsupported));
}

TEST_F(DocumentText, RtfIsJudgedByItsText)
{
    // The control words are Latin letters in any language, so they must not take part in the
    // judgement.
    const DocumentCheck found = check(R"({\rtf1\ansi English text only.})", OpenType::Rtf);
    EXPECT_TRUE(found);
    EXPECT_FALSE(found.japanese);
}

TEST_F(DocumentText, WholeFilesChangeTheirEncoding)
{
    const Path target = folder.path() / "target", back = folder.path() / "back";
    const std::string utf8 = "日本語のテキスト。\r\n";
    std::string content;
    (void)check(utf8);
    EXPECT_EQ(ConvertTextEncoding(source, target).outcome, EncodingResult::Converted);
    // readFile returns an error, so false means that the file was read.
    EXPECT_FALSE(platform::readFile(target, content));
    EXPECT_EQ(content, narrow(u"日本語のテキスト。\r\n"));
    // The target is already in Shift-JIS. Nothing is written then, and a caller has to go on with
    // the file it has.
    EXPECT_EQ(ConvertTextEncoding(target, back).outcome, EncodingResult::NotNeeded);
    EXPECT_FALSE(std::filesystem::exists(back));
    EXPECT_EQ(ConvertTextEncoding(target, back, CodePage::Utf8, false).outcome, EncodingResult::Converted);
    EXPECT_FALSE(platform::readFile(back, content));
    // Converted to UTF-8, the text gets a byte order mark in front, and its line ends stay as they
    // were.
    EXPECT_EQ(content, "\uFEFF" + utf8);

    (void)check("日本語と한국어のテキスト。");
    // Hangul has no place in Shift-JIS. The outcome says so, instead of reporting a plain success.
    EXPECT_EQ(ConvertTextEncoding(source, target).outcome, EncodingResult::CharactersLost);
    const EncodingResult failed = ConvertTextEncoding(source, folder.path() / "no/folder");
    EXPECT_EQ(failed.outcome, EncodingResult::Failed);
    EXPECT_FALSE(failed.message.empty());
}

TEST_F(DocumentText, PagesKeepCharactersThatAreMissingInShiftJis)
{
    const Path page = folder.path() / "page.HTM", converted = folder.path() / "converted";
    // The extension in capitals still counts as a page. Characters missing in Shift-JIS become
    // numeric references, such as é as &#233;, so the outcome is Converted where plain text would
    // report a loss. 語 exists there and is written as its two bytes.
    std::ofstream(page, std::ios::binary) << "<p>caf\u00e9 \u2014 \U0001F600 \u8a9e</p>";
    EXPECT_EQ(ConvertTextEncoding(page, converted).outcome, EncodingResult::Converted);
    std::string text;
    ASSERT_FALSE(platform::readFile(converted, text));
    EXPECT_EQ(text, "<p>caf&#233; &#8212; &#128512; " + narrow(u"\u8a9e") + "</p>");
}
