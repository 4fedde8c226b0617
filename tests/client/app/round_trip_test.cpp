// Documents of all names, encodings and kinds go through every way in and out, and come back as they were.
//
// A few cases run each time. ROUND_TRIPS gives another number of them, ROUND_TRIP_SEED other ones.
#include "client/app/automation_server.h"
#include "client/app/file_translation.h"
#include "client/data/formats/encoding.h"
#include "client/file/window/translate_files_dialog.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog_items.h"
#include "tests/client/app/editor_fixture.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>

#include <algorithm>
#include <cstring>
#include <random>
#include <sstream>

using namespace model;
using platform::Path;

namespace {

using Pairs = std::vector<std::pair<std::string, std::string>>; // of a document, in code page 932

// A variable that is set but holds no number counts as 0, so ROUND_TRIPS=abc runs no case at all.
// The usual value applies just when the variable is missing.
int fromEnvironment(const char* name, int usual)
{
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariableIntValue(name) : usual;
}

std::string withoutBlanks(std::string text)
{
    // The byte has to be unsigned: as a signed char the lead bytes of code page 932 would be
    // negative and be erased as blanks. Second bytes start at 0x40, so no double-byte character is
    // damaged. A full-width space stays.
    std::erase_if(text, [](unsigned char c) { return c <= ' '; });
    return text;
}

// One side of a document as a single run of text. Comparing this instead of the pairs leaves open
// where a reader splits sentences and where it puts line breaks.
std::string joined(const Pairs& pairs, Side side)
{
    std::string text;
    for (const auto& [source, target] : pairs)
        text += side == Side::Source ? source : target;
    return withoutBlanks(text);
}

// Sends made-up documents through the editor and compares their text at each stop. writeText() and
// writeOther() create a file along with the text expected from it, and travel() opens it,
// translates it, saves it and exports it in seven forms. openBy() and saveAs() do the work of the
// user. Text is compared in code page 932, as the model gives it. Choices come from one random
// generator, so an added draw changes the cases that follow it for a given seed.
class RoundTripTest : public EditorTest
{
protected:
    enum class Way { Dialog, CommandLine, Script };

    template <class T> const T& anyOf(const std::vector<T>& all)
    {
        // The list may not be empty, because size() - 1 would wrap around to a huge upper bound.
        return all[std::uniform_int_distribution<std::size_t>(0, all.size() - 1)(random)];
    }

    static std::u16string firstLine(bool japanese)
    {
        // The line is fixed and has no comma. travel() uses it for the first translation too, so
        // an exported translation also begins with such a line.
        return japanese ? u"この文書の最初の行です。" : u"This is the first line.";
    }
    // Of text that a document can have: no more than code page 932 and its near equivalents hold.
    std::u16string sentence(bool japanese)
    {
        // The samples carry signs that other formats use for themselves: commas, semicolons and
        // bars of lists, quotes, signs of markup and a backslash.
        static const std::vector<std::u16string> english = {
            u"The contract ends on 31 March.", u"He said \"yes\" to it.", u"Prices, taxes and fees are due.",
            u"Is it <b>bold</b> & true?",      u"Use a;b or a|b here.",   u"It costs 5% more -- at least.",
            u"See C:\\temp for it.",           u"'Quoted' words stay.",   u"Call Mr. Smith now!",
        };
        // The characters 表, 能, ソ and 十 have 0x5C, the code of the backslash, as their second byte
        // in code page 932. Code that looks at single bytes would break them. The circled numbers
        // are outside the standard JIS X 0208 set, which tests the conversions to other encodings.
        static const std::vector<std::u16string> inJapanese = {
            u"契約は三月三十一日に終わる。",
            u"彼は「はい」と言った。",
            u"価格,税金,手数料。",
            u"表示能力ソ十。",
            u"①～⑳の項目。",
            u"＜太字＞＆１２３。",
            u"本当ですか？",
            u"\"引用\"の文。",
        };
        return anyOf(japanese ? inJapanese : english);
    }
    std::string name(const std::string& extension)
    {
        // Names that a shell, a command line, a file dialog or a pattern could misread. Both
        // spellings of é are there, composed and with a separate accent. The long one has 240
        // characters, which leaves room for number and extension below the usual limit of 255
        // bytes.
        static const std::vector<std::string> names = {
            "minutes 2026.12.26",
            "say \"hi\"",
            "a,b;c",
            "見積書（最終）",
            "１２３",
            "50% %41",
            "$draft",
            "#1",
            "-p",
            "a&&b",
            "it's",
            "trailing ",
            " leading",
            "[x]{y}",
            "star*",
            "what?",
            "emoji 😀",
            "caf\u00e9",
            "cafe\u0301",
            "~home",
            "back\\slash",
            "a|b",
            "Smith & Co.Ltd",
            "_ej",
            "x_je_2",
            "<b>",
            "a\"\"b",
            "表.能",
            "tab\there",
            "...",
            "CON",
            std::string(240, 'x'),
            "v1.txt",
            "%1",
        };
        // The running number keeps names apart within a test, so no document overwrites an earlier
        // one: "-p" may become "-p3.txt".
        return anyOf(names) + std::to_string(++count) + extension;
    }

    Path writeText(const std::u16string& text, bool japanese, std::string& what)
    {
        struct Encoding
        {
            int codePage;
            const char* mark;
        };
        // UTF-8 occurs with and without its mark, and both kinds of UTF-16 have one. The others
        // must be recognized from their bytes alone.
        static const std::vector<Encoding> all = {{CodePage::ShiftJis, ""},
                                                  {CodePage::Utf8, ""},
                                                  {CodePage::Utf8, "\xEF\xBB\xBF"},
                                                  {CodePage::Utf16, "\xFF\xFE"},
                                                  {CodePage::Utf16BigEndian, "\xFE\xFF"},
                                                  {CodePage::Jis, ""},
                                                  {CodePage::EucJp, ""}};
        const Encoding& encoding = anyOf(all);
        static const std::vector<std::string> extensions = {".txt", ".TXT", "", ".log", ".text", ".2"};
        what = GetCharsetName(encoding.codePage) + (japanese ? " ja" : " en");
        // The mark is put in front after the conversion, since it is already in the bytes of the
        // target encoding.
        const std::string bytes =
            encoding.mark +
            CdataMLang::ConvertString(CodePage::Utf8, encoding.codePage, platform::toUtf8(text)).text;
        return write(name(anyOf(extensions)).c_str(), bytes);
    }

    static std::string asMarkup(const std::u16string& text)
    {
        return QString::fromStdU16String(text).toHtmlEscaped().toStdString();
    }
    // Documents that are no plain text, of one sentence a line or entry.
    Path writeOther(bool japanese, std::string& expected, std::string& what, bool withPairs = true)
    {
        // Six lines: the fixed one and five drawn ones.
        std::vector<std::u16string> lines = {firstLine(japanese)};
        for (int n = 0; n < 5; ++n)
            lines.push_back(sentence(japanese));
        struct Kind
        {
            const char *name, *extension;
        };
        static const std::vector<Kind> all = {{"page", ".html"}, {"page", ".HTM"},      {"list", ".csv"},
                                              {"list", ".txt"},  {"pairs", ".out"},     {"pairs", ".txt"},
                                              {"tmx", ".tmx"},   {"document", ".docx"}, {"document", ".rtf"},
                                              {"table", ".tsv"}, {"table", ".txt"},     {"markup", ".sgml"},
                                              {"markup", ".xml"}};
        std::vector<Kind> possible = all;
        if (!withPairs)
            std::erase_if(possible, [](const Kind& each) {
                // The name is looked up inside "list pairs", which removes these two kinds and
                // keeps the rest, as no other name occurs in that text.
                return std::string_view("list pairs").find(each.name) != std::string_view::npos;
            });
        const Kind kind = anyOf(possible);
        const std::string form = kind.name;
        static const std::vector<int> codePages = {CodePage::ShiftJis, CodePage::Utf8, CodePage::Jis,
                                                   CodePage::EucJp, CodePage::Utf16};
        // Documents are made by pandoc, which reads its input as UTF-8.
        int codePage = form == "document" ? int(CodePage::Utf8) : anyOf(codePages);
        if (form == "tmx" && (codePage == CodePage::Jis || codePage == CodePage::EucJp))
            codePage = CodePage::Utf8; // no memory has others
        // The form comes first and is followed by the dot of the extension. travel() searches for
        // " page." and " markup." in this text, so its layout has to stay.
        what = form + kind.extension + " " + GetCharsetName(codePage) + (japanese ? " ja" : " en");
        std::string text;
        const bool isPage = form == "page" || form == "document";
        if (isPage)
            text = "<html><head><meta charset=\"" + GetCharsetName(codePage) + "\"></head><body>\r\n";
        if (form == "tmx")
            text = "<?xml version=\"1.0\" encoding=\"" + GetCharsetName(codePage) +
                   "\"?>\r\n<tmx version=\"1.1\"><header srclang=\"" + (japanese ? "ja-JP" : "en-US") +
                   "\" segtype=\"sentence\"></header><body>\r\n";
        // Files of this kind are expected to be read as plain text, so their tags belong to the
        // expected content.
        if (form == "markup")
            expected = text = "<doc>\r\n";
        for (const std::u16string& line : lines) {
            const std::string plain = platform::toUtf8(line);
            const std::string narrow = platform::toCp932(line).text;
            // A table has the same text in both columns and both are read as source, so it is
            // expected twice.
            expected += form == "table"    ? narrow + narrow
                        : form == "markup" ? "<p>" + narrow + "</p>"
                                           : narrow;
            // How a line is written depends on the form. In a list, quotes are doubled and an
            // empty second column follows: He said "yes" to it. becomes "He said ""yes"" to
            // it.","". Pairs have an empty line where the translation would be. Markup is written
            // without escaping, just as it is expected above.
            if (isPage)
                text += "<p>" + asMarkup(line) + "</p>\r\n";
            else if (form == "list")
                text +=
                    QString::fromStdString(plain).replace(u"\""_qs, u"\"\""_qs).prepend(u'"').toStdString() +
                    "\",\"\"\r\n";
            else if (form == "pairs")
                text += "--/H\r\n" + plain + "\r\n\r\n";
            else if (form == "tmx")
                text += std::string("<tu><tuv lang=\"") + (japanese ? "JA" : "EN") + "\"><seg>" +
                        asMarkup(line) + "</seg></tuv></tu>\r\n";
            else if (form == "table")
                text += plain + "\t" + plain + "\r\n";
            else
                text += "<p>" + plain + "</p>\r\n";
        }
        text += isPage ? "</body></html>\r\n" : form == "tmx" ? "</body></tmx>\r\n" : "";
        if (form == "markup")
            text += "</doc>\r\n", expected += "</doc>";
        // The blanks go, as they do in joined(), with which this text is compared.
        expected = withoutBlanks(expected);
        const std::string bytes = (codePage == CodePage::Utf16 ? "\xFF\xFE" : "") +
                                  CdataMLang::ConvertString(CodePage::Utf8, codePage, text).text;
        // For a document an empty file is written first, which settles its path. pandoc then fills
        // it from a page.
        const Path file = write(name(kind.extension).c_str(), form == "document" ? "" : bytes);
        if (form == "document") {
            const Path page = write("source.html", bytes);
            // The target format is the extension without its dot, docx or rtf. The test needs
            // pandoc to be installed and gives it one minute.
            EXPECT_EQ(platform::runProgram("pandoc",
                                           {"-s", "-f", "html", "-t", std::string(kind.extension).substr(1),
                                            "-o", file.string(), page.string()},
                                           folder.path() / "log", {std::chrono::minutes(1)}),
                      0);
        }
        return file;
    }

    // Opens a file in one of three ways and returns the active document, or null if that is of
    // another type. The direction is passed on just by the script. With the dialog and the command
    // line the editor has to find it out from the content, which travel() checks.
    CqvDeskDoc* openBy(Way way, const Path& file, int direction)
    {
        script.answerDialog(730, [](platform::Dialog&) { return true; });
        if (way == Way::Dialog) {
            script.answerFileDialog([file](platform::FileDialog& dialog) {
                dialog.setDirectory(QString::fromStdString(file.parent_path().string()));
                dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs)
                    ->setText(QString::fromStdString(file.filename().string()));
                // accept() is protected in QFileDialog, so it is called by name.
                QMetaObject::invokeMethod(&dialog, "accept");
                return dialog.chosenFiles();
            });
            application->files().Open();
        } else if (way == Way::CommandLine) {
            // The argument is the bare file name, with the folder given apart. A name such as
            // "-p3.txt" thus reaches the parser in a form that looks like an option. Opening is
            // put off, so the event loop has to turn once.
            application->openLater(parseCommandLine({file.filename().string()}, file.parent_path()));
            QTest::qWait(0);
        } else {
            AutomationServer server(*application);
            // The reply is an array, and its second element is the value asked for.
            const auto ask = [&](const char* operation, const QCborArray& values) {
                return server.answer(QLatin1String("Automation.") + QLatin1String(operation), values)
                    ->toArray()
                    .at(1);
            };
            const QCborValue editor = ask("Create", {u"Rukzem.App.11"_qs});
            // The direction is set before the document loads the file.
            ask("Set", {editor, u"trpKind"_qs, direction == DirectionEJ ? u"ej"_qs : u"je"_qs});
            const QCborValue document = ask("Get", {editor, u"trpDoc"_qs});
            ask("Call", {document, u"trmLoad"_qs, QString::fromStdString(file.string()), QString(), 0});
            QTest::qWait(0);
        }
        return dynamic_cast<CqvDeskDoc*>(application->mainFrame()->GetActiveDocument());
    }

    static Pairs contentOf(CqvDeskDoc& document)
    {
        Pairs pairs;
        const CdataNBase& model = text(document);
        // Sentences are numbered from 1, so the last one is the count itself.
        for (int n = 1; n <= model.GetSentCount(); ++n)
            pairs.emplace_back(model.GetDisplayText(atSentence(n), Side::Source),
                               model.GetDisplayText(atSentence(n), Side::Target));
        return pairs;
    }
    // A sentence of a page has its signs of markup in double width.
    static std::string withoutWidth(const std::string& text)
    {
        // The exchange is done in UTF-16, where a character cannot be mistaken for half of
        // another. It makes the text narrower in one sign only, so both sides of a comparison have
        // to pass through here.
        std::u16string wide = platform::fromCp932(text);
        std::ranges::replace(wide, u'＜', u'<');
        return platform::toUtf8(wide);
    }
    static std::string shown(const Pairs& pairs)
    {
        std::ostringstream out;
        for (const auto& [source, target] : pairs)
            out << "\n  [" << platform::toUtf8(platform::fromCp932(source)) << "] ["
                << platform::toUtf8(platform::fromCp932(target)) << "]";
        return out.str();
    }
    void closeAll()
    {
        for (CqvDeskDoc* document : application->documents()) {
            // An unmodified document closes without asking whether to save it. The wait at the end
            // lets queued work finish before the next file is opened.
            text(*document).ClearModified();
            document->frame()->close();
        }
        QTest::qWait(0);
    }

    // What the box has said since the last call.
    std::string told()
    {
        std::string all;
        for (const auto& box : script.boxes)
            all += "\n  box: " + box.text.toStdString();
        // Emptying the list ties each message to the step after which it is fetched. A call whose
        // result is dropped clears what came before.
        script.boxes.clear();
        return all;
    }

    Path saveAs(CqvDeskDoc& document, int form, int codePage, const Path& file)
    {
        Path saved;
        script.answerFileDialog([&](platform::FileDialog& dialog) {
            dialog.selectNameFilter(dialog.nameFilters().at(form));
            // Selecting a filter from code does not send the signal that a user's choice would, so
            // it is sent by hand for the dialog to adapt to the form.
            emit dialog.filterSelected(dialog.selectedNameFilter());
            // Where the form does not let one choose an encoding, the box is disabled and codePage
            // has no effect.
            if (auto* encodings = platform::control<QComboBox>(dialog, 6440); encodings->isEnabled())
                encodings->setCurrentIndex(FindSupportedCodePage(codePage));
            platform::control<QCheckBox>(dialog, 6422)->setChecked(false);
            dialog.setDirectory(QString::fromStdString(file.parent_path().string()));
            dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs)
                ->setText(QString::fromStdString(file.filename().string()));
            QMetaObject::invokeMethod(&dialog, "accept");
            // The path is read after accepting, as the name goes in without an extension and the
            // dialog can change it. If nothing was accepted, the path stays empty and the caller's
            // check for the file fails.
            if (!dialog.chosenFiles().empty())
                saved = dialog.chosenFiles().front();
            return dialog.chosenFiles();
        });
        run(document, CommandId::SaveAs);
        return saved;
    }

    // The expected text is the source side in code page 932 without blanks. The description is a
    // copy, since it grows here into the message for failures.
    void travel(const Path& file, bool japanese, const std::string& expected, std::string what);

    // The seed is 1 unless the environment names another, and each test starts its own generator.
    // A failure therefore comes back with the same settings.
    std::mt19937 random{unsigned(fromEnvironment("ROUND_TRIP_SEED", 1))};
    int count = 0;
};

// Opened, saved, exported in every form and opened again, each time in one way or another.
void RoundTripTest::travel(const Path& file, bool japanese, const std::string& expected, std::string what)
{
    const std::vector<Way> ways = {Way::Dialog, Way::CommandLine, Way::Script};
    const int direction = japanese ? DirectionJE : DirectionEJ;
    const Way way = anyOf(ways);
    what = "way " + std::to_string(int(way)) + " " + what + " " + file.filename().string();
    told();
    CqvDeskDoc* document = openBy(way, file, direction);
    if (!document || !document->GetEdit()) {
        ADD_FAILURE() << "not opened: " << what << told();
        return;
    }
    // Both texts lose the double width, as just one of them may have it. The direction has to be
    // right too, whether it was given or recognized.
    if (withoutWidth(joined(contentOf(*document), Side::Source)) != withoutWidth(expected) ||
        document->direction != direction) {
        ADD_FAILURE() << "other content: " << what << shown(contentOf(*document)) << told();
        closeAll();
        return;
    }

    // Each third sentence stays untranslated, so that empty targets make the journey as well.
    for (int n = 1; n <= text(*document).GetSentCount(); ++n) {
        if (n % 3 != 0)
            text(*document).SetText(
                atSentence(n), Side::Target,
                platform::toCp932(n == 1 ? firstLine(!japanese) : sentence(!japanese)).text,
                CdataNBase::Action::New);
    }
    text(*document).SetModified();
    // The pairs are read back from the model, not collected while setting them. This is the state
    // that the saved files have to reproduce.
    Pairs pairs = contentOf(*document);
    ASSERT_TRUE(run(*document, CommandId::Save)) << what;
    const Path own = document->path();
    EXPECT_FALSE(document->isModified()) << what << told();
    EXPECT_TRUE(std::filesystem::exists(own)) << what << own;

    // The checks at the end show what the forms hold: 0 to 2 both sides, 3 the translation, 4 the
    // source, 5 a page with the translation, and 6 both sides without a note of the direction.
    for (int form = 0; form < 7; ++form) {
        // The result runs from 1 to SupportedCodePageCount - 1, so the entry at 0 is left out.
        const int codePage = GetSupportedCodePage(1 + int(random() % (SupportedCodePageCount - 1)));
        const std::string step = what + " form " + std::to_string(form + 1) + " " + GetCharsetName(codePage);
        // Each round starts again from the saved file, opened in a way drawn anew. In the first
        // round the document from above is still open; later rounds begin with none.
        document = openBy(anyOf(ways), own, direction);
        ASSERT_TRUE(document && document->GetEdit()) << step << told();
        EXPECT_EQ(contentOf(*document), pairs) << step << shown(contentOf(*document));
        const Path saved = saveAs(*document, form, codePage, folder.path() / name(""));
        const std::string before = told();
        EXPECT_TRUE(std::filesystem::exists(saved)) << step << saved << before;
        closeAll();
        const Way back = anyOf(ways);
        const bool isTranslation = form == 3 || form == 5;
        // A translation is in the other language, so it is opened in the opposite direction. The
        // two directions are 0 and 1, which makes 1 - direction the other one.
        document = openBy(back, saved, isTranslation ? 1 - direction : direction);
        if (!document || !document->GetEdit()) {
            ADD_FAILURE() << "not opened again by " << int(back) << ": " << step << saved << before << told();
            closeAll();
            continue;
        }
        const Pairs again = contentOf(*document);
        const std::string boxes = told();
        // A page's text is the page. Lines with commas can be a list, and marked-up lines become a single
        // one.
        if ((form == 3 || form == 4) &&
            (what.find(" page.") != what.npos || what.find(" markup.") != what.npos ||
             boxes.find("カンマ区切り") != boxes.npos)) {
            // Here it is enough that the file was saved and could be opened. The box text searched
            // for is the editor's notice about comma-separated content.
            closeAll();
            continue;
        }
        const std::string details = step + " back " + std::to_string(int(back)) + " " +
                                    saved.filename().string() + shown(pairs) + "\nnow" + shown(again) +
                                    before + boxes;
        // These forms must return the same pairs, with the same blanks and the same division into
        // sentences.
        if (form == 0 || form == 1 || form == 2) {
            EXPECT_EQ(again, pairs) << details;
        } else if (form == 3) {
            EXPECT_EQ(joined(again, Side::Source), joined(pairs, Side::Target)) << details;
        } else if (form == 4) {
            EXPECT_EQ(joined(again, Side::Source), joined(pairs, Side::Source)) << details;
        } else if (form == 5) {
            std::string mixed, page;
            for (const auto& [source, target] : pairs)
                mixed += target.empty() ? source : target;
            for (int n = 1; n <= text(*document).GetSentCount(); ++n)
                page += text(*document).GetDisplayText(atSentence(n), Side::Source);
            const auto plain = [](const std::string& text) {
                // The blanks are removed first, which is why the mark below reads "<fontcolor=".
                // The long mark must come before "*", because erasing the star first would leave a
                // tag that no longer matches. Both sides are treated alike, so a tag from a sample
                // sentence drops out of both.
                std::u16string wide = platform::fromCp932(withoutBlanks(text));
                std::ranges::replace(wide, u'＜', u'<'); // a sentence of a page has no other
                std::string narrow = platform::toUtf8(wide);
                for (const char* mark : // of what is not translated
                     {"<fontcolor=\"red\"><sup><small>*</small></sup></font>", "*", "<b>", "</b>"})
                    for (std::size_t at; (at = narrow.find(mark)) != std::string::npos;)
                        narrow.erase(at, std::strlen(mark));
                return narrow;
            };
            EXPECT_TRUE(plain(page).ends_with(plain(mixed))) << plain(page) << details; // behind the title
        } else if (document->direction != direction) { // nothing in it tells which side was the source
            // When the editor takes the other language for the source, the two sides have changed
            // places, so the old source is looked for on the target side.
            EXPECT_EQ(joined(again, Side::Target), joined(pairs, Side::Source)) << details;
        } else {
            EXPECT_EQ(again, pairs) << details;
        }
        closeAll();
    }
}

TEST_F(RoundTripTest, NothingChangesThatTheFormatDoesNotExplain)
{
    for (int i = 0; i < fromEnvironment("ROUND_TRIPS", 6); ++i) {
        const bool japanese = random() % 2;
        std::u16string whole = firstLine(japanese) + u"\r\n"; // without a comma, which could make it a list
        // The six sentences make three lines of two. Between the two stands a blank in English and
        // nothing in Japanese, so the reader has to find the border between sentences itself.
        for (int n = 0; n < 6; ++n)
            whole += sentence(japanese) + (n % 2 ? u"\r\n" : japanese ? u"" : u" ");
        std::string what;
        const Path file = writeText(whole, japanese, what);
        travel(file, japanese, withoutBlanks(platform::toCp932(whole).text), what);
    }
}

TEST_F(RoundTripTest, DocumentsOfOtherKindsKeepTheirText)
{
    for (int i = 0; i < fromEnvironment("ROUND_TRIPS", 6); ++i) {
        const bool japanese = random() % 2;
        std::string what, expected;
        // The expected text is filled in by the call, since it depends on the form drawn there.
        const Path file = writeOther(japanese, expected, what);
        travel(file, japanese, expected, what);
    }
}

// Nobody has said how to read them.
TEST_F(RoundTripTest, WhatAFileIsWrittenInShowsInTheFile)
{
    // The file names no encoding, which means UTF-8 in XML, and gives its language in capitals and
    // single quotes. It is opened from the command line, where no direction is passed, so the
    // direction must come from the header.
    const Path memory =
        write("m.tmx", "<?xml version=\"1.0\"?><tmx version=\"1.1\"><header srclang='JA-JP'/><body>"
                       "<tu><tuv lang=\"JA\"><seg>\u6587\u3002</seg></tuv></tu></body></tmx>");
    closeAll();
    CqvDeskDoc* document = openBy(Way::CommandLine, memory, DirectionJE);
    ASSERT_TRUE(document);
    EXPECT_EQ(document->direction, DirectionJE);
    closeAll();

    // The high bytes are no valid UTF-8 and stand in an otherwise English text. The content equals
    // the bytes of the file only if it was read as code page 932.
    const std::string mixed = "It is called \x95\xB6\x8F\x91 in Japan.";
    document = openBy(Way::Script, write("mixed.txt", mixed + "\r\n"), DirectionEJ);
    ASSERT_TRUE(document);
    EXPECT_EQ(joined(contentOf(*document), Side::Source), withoutBlanks(mixed));
    closeAll();

    auto* batch = dynamic_cast<CqvDeskDoc*>(application->OpenNewDocument(DirectionEJ));
    ASSERT_TRUE(batch);
    // Here the encoding is given by the caller. Code page 932 has no é, so the model is expected
    // to hold a plain e. In the literal, the blank after \xE9 also ends the escape, which a hex
    // digit would prolong.
    ASSERT_TRUE(application->files().openInto(*batch, {.file = write("west.txt", "The caf\xE9 is open.\r\n"),
                                                       .direction = DirectionEJ,
                                                       .type = OpenType::Text,
                                                       .codePage = CodePage::Western}));
    EXPECT_EQ(joined(contentOf(*batch), Side::Source), "Thecafeisopen.");
}

// Translation files of a batch have the whole text, whatever the files are called.
TEST_F(RoundTripTest, ABatchKeepsEveryText)
{
    using Dialog = CtoolTrsFileRunDlg;
    const Path output = folder.path() / "out";
    std::filesystem::create_directory(output);
    for (const int direction : {DirectionEJ, DirectionJE}) {
        // The three lists run in step: the entries at one index belong to the same file. A file
        // added without its text and description would shift the comparison below.
        std::vector<Path> files;
        std::vector<std::string> texts, descriptions;
        for (int i = 0; i < fromEnvironment("ROUND_TRIPS", 6); ++i) {
            const bool japanese = direction == DirectionJE;
            if (i % 2) { // a batch translates lists and pairs as texts
                files.push_back(
                    writeOther(japanese, texts.emplace_back(), descriptions.emplace_back(), false));
                continue;
            }
            const std::u16string whole = firstLine(japanese) + u"\r\n" + sentence(japanese) + u"\r\n";
            files.push_back(writeText(whole, japanese, descriptions.emplace_back()));
            texts.push_back(withoutBlanks(platform::toCp932(whole).text));
        }
        closeAll();
        FrameDocument* window = application->OpenNewDocument(direction);
        // The answer for the file dialog has to be ready before the Add button is clicked inside
        // dialog 764.
        script.answerFiles(files);
        script.answerDialog(764, [=](platform::Dialog& dialog) {
            platform::control<QPushButton>(dialog, Dialog::Add)->click();
            platform::control<QRadioButton>(dialog, Dialog::IntoFolder)->click();
            platform::control<QLineEdit>(dialog, Dialog::OutputFolder)
                ->setText(QString::fromStdString(output.string()));
            platform::control<QComboBox>(dialog, Dialog::OutputForm)->setCurrentIndex(0);
            return true;
        });
        ASSERT_TRUE(window->frame()->view()->runCommand(CommandId::TranslateFiles));
        // The command returns while the batch still runs. The end is reached when no translation
        // is on for this direction, with a generous limit of 500 seconds.
        ASSERT_TRUE(
            QTest::qWaitFor([&] { return !application->fileTranslations().isOn(direction); }, 500'000));
        // The window of the first direction may still be among the children, so the last one is
        // taken.
        const auto* results = application->mainFrame()->findChildren<FileBatchWindow*>().back();
        EXPECT_EQ(application->documents().size(), 1u) << "it works in the empty window";
        for (std::size_t i = 0; i < files.size(); ++i) {
            const std::string result = results->result(i).text.toStdString();
            const std::string details = descriptions[i] + " " + files[i].filename().string() + ": " + result;
            // The result is the path of the output if all went well, and otherwise can be a
            // message. With an error code, exists() does not throw on such a text, and the message
            // ends up in the failure.
            std::error_code error;
            if (!std::filesystem::exists(result, error)) {
                ADD_FAILURE() << details;
                continue;
            }
            CqvDeskDoc* document = openBy(Way::CommandLine, result, direction);
            ASSERT_TRUE(document && document->GetEdit()) << details;
            // The translation is left out of the comparison. What counts is that the source text
            // arrived whole, under whatever name the file had.
            EXPECT_EQ(withoutWidth(joined(contentOf(*document), Side::Source)), withoutWidth(texts[i]))
                << details;
            closeAll();
        }
    }
}

} // namespace
