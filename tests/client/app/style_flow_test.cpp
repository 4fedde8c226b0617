// Translation styles from their making to their use, in the whole editor.
#include "client/frames/style_box.h"
#include "client/opt/window/option_sheet.h"
#include "client/tool/window/style_dialog.h"
#include "client/tool/window/style_preview.h"
#include "platform/window/command_ids.h"
#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"
#include "tests/client/app/editor_fixture.h"

#include <QLineEdit>
#include <QRadioButton>
#include <QTabWidget>
#include <gmock/gmock.h>

using platform::control;
using platform::Dialog;
using platform::ReportList;
using testing::HasSubstr;
using testing::Not;

namespace {

// Drives the style dialog of the running editor with scripted answers, then compares the settings
// of the open documents, the list of styles they share and the style files. Answers are queued
// before the step that raises their dialog: openStyles queues the user's lambda and runs the
// command, and the lambda in turn queues answers for the settings dialog and message boxes before
// the click that needs them. The lambda's return value confirms or leaves the dialog. Later checks
// read through settings() and styles(), so they see the live state and no copy.
class StyleFlowTest : public EditorTest
{
protected:
    // New and Change count on from StyleList, so they are 6448 and 6449; Delete and Copy are given
    // outright because 6451 lies between them.
    enum : int { StyleList = 6447, New, Change, Delete = 6450, Copy = 6452 };

    StyleFlowTest() : document(&openText("a.txt", "One.\n")) {}

    CdataDocParam& settings() const { return *document->frame()->documentSettings(); }
    CdataStyleInfoList& styles() const { return application->settings.styles; }
    static void press(QWidget& window, int id) { control<QAbstractButton>(window, id)->click(); }
    // Goes by the text in the first column, so a test doesn't depend on the order of rows. With
    // equal names the first row wins. FAIL ends just this helper, and the test goes on with the
    // old selection.
    static void select(Dialog& dialog, const QString& name)
    {
        auto* list = control<ReportList>(dialog, StyleList);
        for (int row = 0; row < list->model()->rowCount(); ++row) {
            if (list->model()->index(row, 0).data().toString() == name)
                return list->setCurrentRow(row);
        }
        FAIL() << name.toStdString();
    }
    static QString selected(const Dialog& dialog)
    {
        const auto* list = control<ReportList>(dialog, StyleList);
        return list->model()->index(list->currentRow(), 0).data().toString();
    }
    // Plain text leaves the markup out, and UTF-8 lets the result be compared with the Japanese
    // literals in the tests.
    static std::string page(const Dialog& dialog)
    {
        return dialog.findChild<CtoolTrsStyleHtmlDlg*>()->toPlainText().toStdString();
    }
    // The settings dialog: checks grammar too, under these names one after the other.
    void answerSettings(const QStringList& names, bool grammar, bool isConfirmed = true)
    {
        // The lambda runs later, when dialog 900 opens, so it captures by copy: the arguments of
        // this call are gone by then.
        script.answerDialog(900, [=](Dialog& dialog) {
            auto* pages = dialog.findChild<QTabWidget*>();
            // Counted from the end: with five pages this is index 4.
            pages->setCurrentIndex(pages->count() - 1);
            // 6124 stands for spelling with grammar, 6123 for spelling alone.
            control<QRadioButton>(dialog, grammar ? 6124 : 6123)->setChecked(true);
            for (const QString& name : names) {
                control<QLineEdit>(dialog, CoptOptionPropertySheet::StyleNameBox)->setText(name);
                // Every name but the last is confirmed here and must be refused, or the dialog
                // would close before the next is typed. The last one is confirmed by the return
                // value. For "a/b" and "契約", OK is pressed once, after "a/b". An empty list
                // presses nothing.
                if (name != names.back())
                    press(dialog, Dialog::ok);
            }
            return isConfirmed;
        });
    }
    void openStyles(std::function<bool(Dialog&)> user, CommandId command = CommandId::TranslationStyles)
    {
        // Has to come before run, which doesn't return until the dialog has been answered.
        script.answerDialog(796, std::move(user));
        EXPECT_TRUE(run(*document, command));
    }

    CqvDeskDoc* document;
};

TEST_F(StyleFlowTest, OnlyWhoOpensAFileHimselfIsAskedAboutItsStyle)
{
    // No style of this name is added to the list, so the saved file names one that this editor
    // doesn't know.
    settings().SetStyleName("theirs");
    const platform::Path file = folder.path() / "b.erh", copy = folder.path() / "c.erh";
    ASSERT_TRUE(document->write(file, OpenType::WorkFileEd));
    // A second file lets the same content be opened both ways: the copy into the existing
    // document, the first file as a user would open it.
    std::filesystem::copy_file(file, copy);
    const FileChoice choice{.file = copy, .direction = DirectionEJ, .type = OpenType::WorkFileEd};
    ASSERT_TRUE(application->files().openInto(*document, choice)); // as scripts and file translations do
    EXPECT_EQ(settings().GetStyleInfoName(), emptyStyleName());
    EXPECT_TRUE(script.boxes.empty());

    script.answerBox(platform::BoxButton::No);
    ASSERT_TRUE(open(file));
    ASSERT_EQ(script.boxes.size(), 2U);
    // Two boxes come up; the first must name the unknown style.
    EXPECT_THAT(script.boxes[0].text.toStdString(), HasSubstr("(theirs)"));
}

TEST_F(StyleFlowTest, AStyleIsMadeRenamedCopiedAndUsedByTwoDocuments)
{
    const int direction = settings().direction;
    openStyles([&](Dialog& dialog) {
        // The slash makes the first name unfit for a file and brings up the one box counted below;
        // the second name is taken.
        answerSettings({u"a/b"_qs, u"契約"_qs}, true);
        press(dialog, New);
        EXPECT_EQ(script.boxes.size(), 1u) << "a name that cannot be a file's";
        EXPECT_EQ(selected(dialog), u"契約"_qs);
        EXPECT_THAT(page(dialog), HasSubstr("スペル＋文法チェック"));

        answerSettings({u"法律"_qs}, true);
        press(dialog, Change);
        EXPECT_EQ(selected(dialog), u"法律"_qs);
        // Copy asks for no name: it adds "のコピー" to the old one and selects the new row.
        press(dialog, Copy);
        EXPECT_EQ(selected(dialog), u"法律のコピー"_qs);
        answerSettings({u"手紙"_qs}, false);
        press(dialog, Change);
        EXPECT_THAT(page(dialog), HasSubstr("スペルのみチェック"));
        // The renamed copy has grammar checking off by now. Going back to the source shows that
        // the two share no settings.
        select(dialog, u"法律"_qs);
        EXPECT_THAT(page(dialog), HasSubstr("スペル＋文法チェック")) << "the copy has settings of its own";
        return true;
    });
    // Style names are kept in CP932, and a file belongs to a direction, so both are needed to look
    // one up.
    const auto exists = [&](const char16_t* name) {
        return styles().StyleFileExists(platform::toCp932(name).text, direction);
    };
    EXPECT_TRUE(exists(u"法律") && exists(u"手紙"));
    // Renaming must take the old file away too: of the four names used, two are left.
    EXPECT_FALSE(exists(u"契約") || exists(u"法律のコピー"));
    const std::string chosen = platform::toCp932(u"法律").text;
    EXPECT_EQ(settings().GetStyleInfoName(), chosen);
    EXPECT_EQ(settings().check.grammar, 1);
    // The box in the main window is found by its number, which serves as its object name.
    EXPECT_EQ(
        application->mainFrame()->findChild<QComboBox*>(QString::number(StyleBox::Number))->currentText(),
        u"法律"_qs);

    const CdataDocParam& other = *openText("b.txt", "Two.\n").frame()->documentSettings();
    // A document opened afterwards starts with the style chosen last, together with its settings.
    EXPECT_EQ(other.GetStyleInfoName(), chosen);
    EXPECT_EQ(other.check.grammar, 1);

    // What one document changes in the style holds for both.
    openStyles([&](Dialog& dialog) {
        answerSettings({u"法務"_qs}, false);
        press(dialog, Change);
        // Leaving the dialog this way doesn't undo the change to the style itself, as the loop
        // below checks for both documents.
        return false;
    });
    const std::string renamed = platform::toCp932(u"法務").text;
    // The cast gives both pointers one type; without it the braced list has none that could be
    // deduced.
    for (const CdataDocParam* each : {&other, static_cast<const CdataDocParam*>(&settings())}) {
        EXPECT_EQ(each->GetStyleInfoName(), renamed);
        EXPECT_EQ(each->check.grammar, 0);
    }
    openStyles([&](Dialog& dialog) {
        script.answerBox(platform::BoxButton::Yes);
        press(dialog, Delete);
        return true;
    });
    EXPECT_EQ(other.GetStyleInfoName(), emptyStyleName());

    start();
    // Looked up after start(), so the style must have outlasted the dialog in which it was made,
    // although neither document uses it.
    EXPECT_TRUE(styles().Find(platform::toCp932(u"手紙").text, direction, StyleFlag::User));
}

TEST_F(StyleFlowTest, CancelLeavesEverythingAsItWas)
{
    const std::string before = settings().GetStyleInfoName();
    const std::size_t count = styles().all().size();
    settings().check.grammar = 1;
    // Puts grammar checking into the style itself, so that the preview has a known text to show.
    ASSERT_TRUE(settings().Save(settings().FindStyleInfo()));
    openStyles([&](Dialog& dialog) {
        // No name is typed and the settings are cancelled after the switch to spelling alone, so
        // the preview must still mention grammar.
        answerSettings({}, false, false);
        press(dialog, New);
        EXPECT_THAT(page(dialog), HasSubstr("スペル＋文法チェック"));
        select(dialog, platform::toQString(emptyStyleName()));
        return false;
    });
    EXPECT_EQ(settings().GetStyleInfoName(), before);
    EXPECT_EQ(settings().check.grammar, 1);
    EXPECT_EQ(styles().all().size(), count);
    // The abandoned New may not leave a file under this name.
    EXPECT_FALSE(styles().StyleFileExists("$$$1", settings().direction));
}

TEST_F(StyleFlowTest, CancelTakesBackTheDictionariesOfStylesThatWereLookedAt)
{
    settings().SelectStyle(platform::toCp932(u"標準").text, false); // says nothing of dictionaries
    // A reference into the live settings: selecting a style in the dialog changes it, with no
    // further call here.
    int& learns = settings().dictionaries.UseLearnDic;
    const int before = learns;
    learns = !before;
    // The file gets the opposite value, for example 1 if the document has 0. The document then
    // returns to its own value, so a difference inside the dialog can come only from the style.
    ASSERT_TRUE(settings().Save(styles().GetStyleFilePath("own", settings().direction)));
    styles().Add("own", settings().direction, StyleFlag::User);
    learns = before;
    openStyles([&](Dialog& dialog) {
        select(dialog, u"own"_qs);
        EXPECT_NE(learns, before);
        return false;
    });
    // Selecting the row was enough to apply the value, so leaving the dialog has to put the old
    // one back.
    EXPECT_EQ(learns, before);
}

TEST_F(StyleFlowTest, DocumentsKeepTheSettingsOfADeletedStyle)
{
    const std::string name = "contracts";
    settings().check.grammar = 1;
    ASSERT_TRUE(settings().Save(styles().GetStyleFilePath(name, DirectionEJ, StyleFlag::None)));
    styles().Add(name, DirectionEJ, StyleFlag::User);
    CqvDeskDoc& other = openText("b.txt", "Two.\n");
    CdataDocParam& otherSettings = *other.frame()->documentSettings();
    // The question must say that documents keep their present settings, whichever answer follows.
    const auto remove = [&](bool confirms) {
        openStyles([&](Dialog& dialog) {
            select(dialog, platform::toQString(name));
            script.answerBox(confirms ? platform::BoxButton::Yes : platform::BoxButton::No);
            press(dialog, Delete);
            EXPECT_THAT(script.boxes.back().text.toStdString(), HasSubstr("現在の設定のまま"));
            return false; // the style has gone all the same
        });
    };
    // First both documents use the style, then only the other one does.
    for (const bool isCurrent : {true, false}) {
        SCOPED_TRACE(isCurrent);
        ASSERT_TRUE(settings().Save(styles().GetStyleFilePath(name, DirectionEJ, StyleFlag::None)));
        // The first round finds the style added above; the second has to add it again because the
        // first deleted it.
        if (!styles().Find(name, DirectionEJ, StyleFlag::Any))
            styles().Add(name, DirectionEJ, StyleFlag::User);
        otherSettings.SelectStyle(name, false);
        const std::string usual = platform::toCp932(u"標準").text;
        settings().SelectStyle(isCurrent ? name : usual, false);
        // Clears what the preparation changed, so that isModified speaks of the deletion alone.
        text(*document).ClearModified();
        text(other).ClearModified();
        // Opening b.txt brought another sheet forward; the command is meant for this document.
        application->mainFrame()->activateSheet(*document->frame());

        remove(false);
        EXPECT_EQ(otherSettings.GetStyleInfoName(), name);
        EXPECT_FALSE(document->isModified() || other.isModified());
        remove(true);
        EXPECT_EQ(otherSettings.GetStyleInfoName(), emptyStyleName());
        EXPECT_EQ(otherSettings.check.grammar, 1);
        EXPECT_TRUE(other.isModified()) << "only its file has them now";
        EXPECT_EQ(settings().GetStyleInfoName(), isCurrent ? emptyStyleName() : usual);
        // Losing its style modifies a document, since its settings now live nowhere else. One with
        // another style stays as it was.
        EXPECT_EQ(document->isModified(), isCurrent);
        if (isCurrent) {
            EXPECT_EQ(settings().check.grammar, 1);
        }
        settings().check.grammar = 1;
    }
}

TEST_F(StyleFlowTest, OnlyTheUsersStylesCanBeDeleted)
{
    openStyles([&](Dialog& dialog) {
        const auto* remove = control<QAbstractButton>(dialog, Delete);
        select(dialog, u"標準"_qs);
        EXPECT_FALSE(remove->isEnabled());
        select(dialog, platform::toQString(emptyStyleName()));
        EXPECT_FALSE(remove->isEnabled());
        // The second copy finds the plain name taken and gets "(2)".
        for (const QString& name : {u"現在の設定のコピー"_qs, u"現在の設定のコピー(2)"_qs}) {
            select(dialog, platform::toQString(emptyStyleName()));
            press(dialog, Copy);
            EXPECT_EQ(selected(dialog), name);
        }
        script.answerBox(platform::BoxButton::No);
        press(dialog, Delete);
        EXPECT_EQ(selected(dialog), u"現在の設定のコピー(2)"_qs);
        script.answerBox(platform::BoxButton::Yes);
        press(dialog, Delete);
        // The selection falls back to the entry without a style, although the first copy is still
        // in the list.
        EXPECT_EQ(selected(dialog), platform::toQString(emptyStyleName()));
        return true;
    });
    const std::string kept = platform::toCp932(u"現在の設定のコピー").text;
    EXPECT_TRUE(styles().StyleFileExists(kept, 0));
    EXPECT_FALSE(styles().StyleFileExists(kept + "(2)", 0));
}

TEST_F(StyleFlowTest, ACopyWithATooLongNameIsRefused)
{
    // The name can be saved as it is, but "のコピー" would add eight bytes in CP932 and make it 133.
    const std::string name(125, 'n');
    ASSERT_TRUE(settings().Save(styles().GetStyleFilePath(name, 0)));
    styles().Add(name, 0, StyleFlag::User);
    openStyles([&](Dialog& dialog) {
        select(dialog, platform::toQString(name));
        press(dialog, Copy);
        // The refused copy leaves the selection on its source.
        EXPECT_EQ(selected(dialog).size(), 125);
        return true;
    });
    EXPECT_EQ(script.boxes.size(), 1u);
}

TEST_F(StyleFlowTest, ThePreviewShowsOneGroupAtATime)
{
    openStyles([&](Dialog& dialog) {
        auto* preview = dialog.findChild<CtoolTrsStyleHtmlDlg*>();
        EXPECT_THAT(page(dialog), HasSubstr("<< 辞書の訳 >>"));
        // The signal that a click on the link would send.
        emit preview->anchorClicked(QUrl(u"#check"_qs));
        EXPECT_THAT(page(dialog), HasSubstr("チェック項目"));
        EXPECT_THAT(page(dialog), Not(HasSubstr("使用中の辞書")));
        emit preview->anchorClicked(QUrl(u"#all"_qs));
        EXPECT_THAT(page(dialog), HasSubstr("使用中の辞書"));
        return true;
    });
}

// The same dialog opens for this command, with its editing buttons off; choosing a style still
// takes effect.
TEST_F(StyleFlowTest, WhoOnlyChoosesCannotChangeStyles)
{
    openStyles(
        [&](Dialog& dialog) {
            for (const int id : {int(New), int(Change), int(Copy), int(Delete)})
                EXPECT_FALSE(control<QWidget>(dialog, id)->isEnabled()) << id;
            select(dialog, platform::toQString(emptyStyleName()));
            return true;
        },
        CommandId::ChooseStyle);
    EXPECT_EQ(settings().GetStyleInfoName(), emptyStyleName());
}

} // namespace
