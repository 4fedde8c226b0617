// The user's own dictionaries at work, in the whole editor with the shipped engine.
#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/option_dialogs.h"
#include "client/opt/window/dictionary_name_dialogs.h"
#include "client/opt/window/dictionary_page.h"
#include "client/opt/window/dictionary_properties.h"
#include "client/opt/window/option_sheet.h"
#include "outside/dictionary/dictionary_file.h"
#include "outside/grenvo/combine_dialog.h"
#include "outside/palvoe/browser_dialog.h"
#include "outside/quess/frequency_dialog.h"
#include "outside/tovrax/word_dialog.h"
#include "outside/ulvrin/ulvrin.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog_items.h"
#include "tests/client/app/editor_fixture.h"

#include <QComboBox>
#include <QListWidget>
#include <QPushButton>
#include <gmock/gmock.h>

using namespace model;
using enum CommandId;
using platform::DlgGetItemText;
using platform::DlgSetItemText;
using testing::HasSubstr;

namespace {

// Puts words into the user's dictionaries in several ways, by a dialog, from a filled-in list, in
// the browser or straight into the file, and checks what the next translation and the written
// files make of them. The tests translate, change a dictionary through the editor's commands and
// translate again, so that a difference comes from the change. Answers to dialogs, file dialogs
// and questions must be waiting in script before the step that asks for them. Where a dictionary
// file is opened directly, its counts are compared with what the dialogs were told to do.
bool accepted(platform::Dialog&)
{
    return true;
}

class DictionaryFlowTest : public EditorTest
{
protected:
    // A disabled button would ignore click() without a sign, so its state is checked first. The
    // failure message names the button's number.
    static void press(const QWidget& window, int id)
    {
        auto* button = platform::control<QPushButton>(window, id);
        ASSERT_TRUE(button->isEnabled()) << id;
        button->click();
    }
    // Translates the whole document, so the place of the caret does not matter, but returns only
    // the first sentence. It is converted to UTF-8 for comparison with ordinary literals.
    static std::string translated(CqvDeskDoc& document)
    {
        EXPECT_TRUE(run(document, TranslateAll));
        EXPECT_TRUE(isDone(document));
        return platform::toUtf8(
            platform::fromCp932(text(document).GetDisplayText(atSentence(1), Side::Target)));
    }
};

TEST_F(DictionaryFlowTest, TheNextTranslationUsesARegisteredWord)
{
    const struct
    {
        const char* file;
        const char16_t *sentence, *word, *translation;
    } cases[] = {
        {"a.txt", u"The frobnicator is new.", u"frobnicator", u"調整装置"},
        {"b.txt", u"鬼瓦装置は新しい。", u"鬼瓦装置", u"gargoyle device"},
        // A word that the basic dictionary has, too
        {"c.txt", u"The engine is new.", u"engine", u"翻訳エンジン"},
    };
    for (const auto& c : cases) {
        CqvDeskDoc& document = openText(c.file, platform::toCp932(c.sentence).text);
        const std::string wanted = platform::toUtf8(c.translation);
        // The wanted translation must be missing at first, or finding it after the registration
        // would show nothing.
        EXPECT_THAT(translated(document), testing::Not(testing::HasSubstr(wanted)));
        script.answerDialog(WordDialog::Number, [&](platform::Dialog& dialog) {
            DlgSetItemText(&dialog, WordDialog::HeadwordBox, QString::fromUtf16(c.word));
            DlgSetItemText(&dialog, WordDialog::TranslationBox, QString::fromUtf16(c.translation));
            return true;
        });
        ASSERT_TRUE(run(document, RegisterWord)) << c.file;
        EXPECT_THAT(translated(document), testing::HasSubstr(wanted));
    }
    // No box is expected in this whole test, so each one is reported as a failure together with
    // its text.
    for (const auto& box : script.boxes)
        ADD_FAILURE() << box.text.toStdString();
}

TEST_F(DictionaryFlowTest, UnknownWordsAreFilledInAndComeBackFromTheDictionary)
{
    const struct
    {
        const char* file;
        const char16_t* text;
        const char *list, *unfilled, *filled, *translation;
    } cases[] = {
        {"a.txt", u"The grozzle is new. A blivet has a grozzle.", "words.opt", "grozzle:\r\nblivet:\r\n",
         "grozzle:調整装置\nblivet:[固有名詞]ブリベット\n", "調整装置"},
        {"b.txt", u"ホゲラッチョは新しい。", "words.dic", "*ホゲラッチョ = \r\n",
         "*ホゲラッチョ = [固有名詞]gizmotron\n", "gizmotron"},
    };
    for (const auto& c : cases) {
        CqvDeskDoc& document = openText(c.file, platform::toCp932(c.text).text);
        // The slash binds tighter than +=, so the extension is added to the finished path:
        // words.opt leads to again.opt and words.dic to again.dic. The dictionary is thus written
        // back in the notation of the list it was filled from.
        const Path list = folder.path() / c.list, again = folder.path() / "again" += list.extension();
        script.answerFiles({list});
        script.answerBox(platform::BoxButton::No); // not to be opened
        ASSERT_TRUE(run(document, WriteUnknownWords));
        // "grozzle" occurs twice in the first text but is listed once, and both words stand
        // without a translation.
        EXPECT_EQ(platform::toUtf8(platform::fromCp932(read(list))), c.unfilled);

        // Takes the place of the list just written, as if the user had filled it in. Its lines end
        // in a plain line feed where the editor wrote CR and LF, and both must be readable.
        write(c.list, c.filled);
        script.answerDialog(CombineDialog::Number, [&](platform::Dialog& dialog) {
            // The file dialog opens from within the combine dialog, so its answer is queued there,
            // before the button is pressed.
            script.answerFiles({list});
            press(dialog, CombineDialog::AddButton);
            return true;
        });
        ASSERT_TRUE(run(document, RegisterWordsInBatch));
        EXPECT_THAT(translated(document), HasSubstr(c.translation));

        script.answerDialog(950, accepted);
        script.answerFiles({again});
        ASSERT_TRUE(run(document, WriteDictionarySource));
        EXPECT_THAT(platform::toUtf8(platform::fromCp932(read(again))), HasSubstr(c.translation));
    }
    // Other boxes are allowed, since the question answered with No above is one of them; only
    // warnings count as failures.
    for (const auto& box : script.boxes)
        EXPECT_NE(box.icon, platform::BoxIcon::Warning) << box.text.toStdString();
}

TEST_F(DictionaryFlowTest, ASourceIsConvertedToTheOtherDirection)
{
    CqvDeskDoc& document = openText("a.txt", "The file is new.");
    // Each notation protects its own separator. The colon parts the two sides in the .opt file, so
    // "ratio 3:2" needs a backslash there and none in the .dic file; for the equals sign in 比=率 it
    // is the other way round.
    const Path english = write("terms.opt", platform::toCp932(u"ratio 3\\:2:比=率\r\nrun:[動詞 v5r]走る\r\n"
                                                              u"blivet:\r\n")
                                                .text),
               japanese = folder.path() / "terms.dic", again = folder.path() / "again.opt";
    // The source is asked for first and the target second, so the two answers are queued in this
    // order. The boxes are cleared so that the single message belongs to this conversion.
    const auto convert = [&](const Path& from, const Path& to) {
        script.boxes.clear();
        script.answerFiles({from});
        script.answerFiles({to});
        ASSERT_TRUE(run(document, ConvertDictionaryDirection));
        ASSERT_EQ(script.boxes.size(), 1u);
    };
    convert(english, japanese);
    EXPECT_TRUE(script.boxes.front().text.contains(u"訳語のない見出し語が 1 件"_qs));
    EXPECT_EQ(platform::toUtf8(platform::fromCp932(read(japanese))),
              "*比\\=率 = ratio 3:2\r\n*走る = [動詞 v5r]run\r\n");
    // The way back gives the first file again without "blivet", which had no translation and was
    // already left out and counted on the way there.
    convert(japanese, again);
    EXPECT_EQ(platform::toUtf8(platform::fromCp932(read(again))),
              "ratio 3\\:2:比=率\r\nrun:[動詞 v5r]走る\r\n");
    // With no translated word there is nothing to write. The target still holds the result of the
    // first conversion and must keep it.
    convert(write("empty.opt", "blivet:\r\n"), japanese);
    EXPECT_EQ(script.boxes.front().icon, platform::BoxIcon::Warning);
    EXPECT_FALSE(read(japanese).empty()) << "nothing to convert must not empty the file";
}

TEST_F(DictionaryFlowTest, TheBrowserFindsChangesAndDeletesWords)
{
    CqvDeskDoc& document = openText("a.txt", "The sprocketeer is new.");
    const auto path =
        document.frame()->documentSettings()->dictionaries.active.GetWriteUserDicInfo()->GetFile(DirectionEJ);
    std::vector<dictionary::Entry> words;
    // Numbers run from 0 to 99999, so the filter "word 99999" used below fits one entry, while
    // "word 9999" would fit eleven, itself and 99990 to 99999.
    for (int i = 0; i < 100'000; ++i)
        words.push_back({.headword = "word " + std::to_string(i), .translation = "語"});
    words.push_back({.headword = "sprocketeer", .translation = "装置"});
    int before = 0;
    {
        // The block closes the file before the browser works on it. The count is taken after the
        // words are put in, so it includes whatever the dictionary held already.
        const auto file =
            dictionary::DictionaryFile::open(path.string(), dictionary::DictionaryFile::Access::Write);
        ASSERT_TRUE(file && file->put(words));
        before = file->translations();
    }
    script.answerDialog(BrowserDialog::Number, [&](platform::Dialog& dialog) {
        auto* list = platform::control<platform::ReportList>(dialog, BrowserDialog::WordList);
        // The filter is in capitals and the word is not, so case must not matter.
        DlgSetItemText(&dialog, BrowserDialog::FilterBox, u"SPROCK"_qs);
        EXPECT_EQ(list->model()->rowCount(), 1);
        list->setCurrentRow(0);
        script.answerDialog(WordDialog::Number, [](platform::Dialog& word) {
            DlgSetItemText(&word, WordDialog::TranslationBox, u"歯車技師"_qs);
            return true;
        });
        press(dialog, BrowserDialog::ChangeButton);
        // Filtering again changes the list, so the row has to be selected anew before the
        // deletion.
        DlgSetItemText(&dialog, BrowserDialog::FilterBox, u"word 99999"_qs);
        list->setCurrentRow(0);
        script.answerBox(platform::BoxButton::Yes);
        press(dialog, BrowserDialog::DeleteButton);
        EXPECT_EQ(list->model()->rowCount(), 0);
        return true;
    });
    ASSERT_TRUE(run(document, UserDictionaryBrowser));
    EXPECT_THAT(translated(document), HasSubstr("歯車技師"));
    const auto file =
        dictionary::DictionaryFile::open(path.string(), dictionary::DictionaryFile::Access::Read);
    // Changing a translation leaves the number as it was and the deletion takes one away, hence
    // before - 1.
    EXPECT_EQ(file->translations(), before - 1);
}

TEST_F(DictionaryFlowTest, FrequenciesCountDictionaryForms)
{
    CqvDeskDoc& document = openText("a.txt", "The file contains files. Open the file.");
    script.answerDialog(FrequencyDialog::Number, accepted);
    script.answerBox(platform::BoxButton::No);
    ASSERT_TRUE(run(document, WriteWordFrequencies));
    // "file", "files" and "file" are counted under one form, which makes 3, and "The" and "the"
    // together make 2. The words after them are not checked.
    EXPECT_THAT(read(folder.path() / "a_Quess.txt"), testing::StartsWith("file\t3\r\nthe\t2\r\n"));

    CqvDeskDoc& japanese = openText("b.txt", platform::toCp932(u"猫が走る。猫は走った。").text);
    script.answerDialog(FrequencyDialog::Number, accepted);
    script.answerBox(platform::BoxButton::No);
    ASSERT_TRUE(run(japanese, WriteWordFrequencies));
    // The whole file is compared: 走る and 走った count as one verb, and the particles が and は are not
    // listed at all.
    EXPECT_EQ(platform::toUtf8(platform::fromCp932(read(folder.path() / "b_Quess.txt"))),
              "猫\t2\r\n走る\t2\r\n");
}

TEST_F(DictionaryFlowTest, TheDictionaryPaneLeadsToTheSettingsOfTheSelectedOne)
{
    CqvDeskDoc& document = openText("a.txt", "The file is new.");
    // Lets waiting events run before the pane is looked for.
    QTest::qWait(0);
    auto* pane = document.frame()->mainFrame().findChild<CUlvrinSubWnd*>();
    auto* names = platform::control<QListWidget>(*pane, CUlvrinSubWnd::DictionaryBox);
    ASSERT_GT(names->count(), 1);
    // The last row is chosen, and there are at least two, so a sheet that merely starts at its
    // first row would fail.
    const int last = names->count() - 1;
    names->setCurrentRow(last);
    bool wasShown = false;
    script.answerDialog(CoptOptionPropertySheet::Number, [&](platform::Dialog& dialog) {
        const auto* used = platform::control<CoptDictList>(dialog, CoptDictPage::ActiveList);
        EXPECT_EQ(used->currentRow(), last);
        EXPECT_EQ(used->model()->rowCount(), names->count());
        // Assigns and returns true at once. Without wasShown, checks inside a sheet that never
        // opened would go unnoticed.
        return wasShown = true;
    });
    // The button has to be enabled here, as press() fails on a disabled one.
    pane->enableSettings(true);
    press(*pane, CUlvrinSubWnd::SettingsButton);
    EXPECT_TRUE(wasShown);
}

TEST_F(DictionaryFlowTest, ANewDictionaryIsMadeUsedAndGetsTheWords)
{
    using Page = CoptDictPage;
    CqvDeskDoc& document = openText("a.txt", "The frobnicator is new.");
    script.answerDialog(CoptOptionPropertySheet::Number, [&](platform::Dialog& dialog) {
        script.answerDialog(CoptDictCreateDlg::Number, [&](platform::Dialog& create) {
            // The spaces around the name are meant to be there, as a user may type them.
            DlgSetItemText(&create, CoptDictCreateDlg::NameBox, u" 医学 "_qs);
            DlgSetItemText(&create, CoptDictCreateDlg::FileBox, u"medical.txt"_qs);
            return true;
        });
        press(dialog, Page::NewButton);
        press(dialog, Page::AddButton);
        auto* active = platform::control<CoptDictList>(dialog, Page::ActiveList);
        // The dictionary just added stands at row 0 and is the current one, so the buttons pressed
        // next work on it.
        EXPECT_EQ(active->currentRow(), 0);
        EXPECT_EQ(DlgGetItemText(&dialog, Page::WriteButton), u"書込辞書(&W)"_qs);
        press(dialog, Page::WriteButton);
        // The layout is recalculated by a posted event. It is delivered now, or the sizes compared
        // below could be those from before the button was pressed.
        QApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
        EXPECT_GE(dialog.minimumSizeHint().width(),
                  platform::control<QWidget>(dialog, Page::Number)->minimumSizeHint().width())
            << "its controls are cut off";
        script.answerDialog(CoptDictPropSheet::Number, accepted);
        press(dialog, Page::ActivePropertiesButton);
        script.answerDialog(CoptDictRenameDlg::Number, [](platform::Dialog& rename) {
            DlgSetItemText(&rename, CoptDictRenameDlg::NameBox, u"医学用語"_qs);
            return true;
        });
        press(dialog, Page::RenameActiveButton);
        return true;
    });
    document.frame()->mainFrame().options().editTranslation(true);
    const CMorvaneDataDict* writable =
        document.frame()->documentSettings()->dictionaries.active.GetWriteUserDicInfo();
    ASSERT_TRUE(writable);
    // The ending is added to the name that was typed and does not replace .txt.
    EXPECT_EQ(writable->GetFile(DirectionEJ).filename(), "medical.txt.udc");
    EXPECT_EQ(writable->GetDictName(), platform::toCp932(u"医学用語").text);
    script.answerDialog(WordDialog::Number, [](platform::Dialog& dialog) {
        DlgSetItemText(&dialog, WordDialog::HeadwordBox, u"frobnicator"_qs);
        DlgSetItemText(&dialog, WordDialog::TranslationBox, u"調整装置"_qs);
        return true;
    });
    ASSERT_TRUE(run(document, RegisterWord));
    EXPECT_THAT(translated(document), HasSubstr("調整装置"));
    const auto file = dictionary::DictionaryFile::open(writable->GetFile(DirectionEJ).string(),
                                                       dictionary::DictionaryFile::Access::Read);
    // A single headword shows that the word went into the new dictionary and that it was empty
    // before.
    EXPECT_EQ(file->headwords(), 1);
}

} // namespace
