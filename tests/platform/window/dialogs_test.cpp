/*
 * Exercises the window layer without a person at the screen: dialogs, file choosers, message
 * boxes, fonts and palette. Most tests put a ScriptedDialogs on the stack first; while it lives it
 * supplies the prepared answers and records the dialogs and boxes that came up. A test then drives
 * controls through their numbers or Qt object names and compares results with that record. File
 * tests work in a TemporaryFolder, so their lists contain what the test itself created. Where a
 * real modal box or another thread is involved, the test relies on the event loop running while it
 * waits.
 */
#include "platform/files/file.h"
#include "platform/system/network_paths.h"
#include "platform/window/dialog.h"
#include "platform/window/fonts.h"
#include "platform/window/message_presenter.h"
#include "platform/window/screen_fit.h"
#include "platform/window/scripted_dialogs.h"

#include <QApplication>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QFileDialog>
#include <QFontInfo>
#include <QKeyEvent>
#include <QLineEdit>
#include <QListView>
#include <QPushButton>
#include <QScreen>
#include <QScrollArea>
#include <QTimer>
#include <QVBoxLayout>
#include <gmock/gmock.h>
#include <qtestsupport_core.h>

#include <thread>

using namespace platform;
using testing::ElementsAre;

namespace {

// Refuses OK while its field is empty, so a test can tell an answer that was given from one that
// was accepted. The field is numbered 6001 and the dialog 700, the numbers by which a script finds
// them.
class NameDialog : public Dialog
{
public:
    NameDialog() : Dialog(nullptr, 700, u"名前"_qs), name(numbered(6001, new QLineEdit(this)))
    {
        addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}});
    }
    // Leaving out the base call is the refusal: the dialog then gets no accepted result, and run()
    // gives false.
    void accept() override
    {
        if (!name->text().isEmpty())
            Dialog::accept();
    }
    QLineEdit* name;
};

TEST(Dialogs, OnASmallScreenControlsScrollAboveTheButtons)
{
    class LongDialog : public Dialog
    {
    public:
        explicit LongDialog(int lines) : Dialog(nullptr, 701, u"x"_qs)
        {
            auto* column = new QVBoxLayout(this);
            for (int i = 0; i < lines; ++i)
                column->addWidget(numbered(100 + i, new QLineEdit));
            // Hidden before the dialog is fitted, to show that moving the fields into a scroll
            // area doesn't make a hidden one visible again.
            control<QLineEdit>(*this, 101)->hide();
            column->addWidget(addButtons({{ok, u"OK"_qs}}));
            // Larger than the 500 by 400 space in both directions, so that even the short dialog
            // has to shrink.
            resize(900, 700);
        }
    };
    const QSize space(500, 400);
    // Three fields fit above the buttons as they are; forty don't, and only then is a scroll area
    // expected.
    for (const int lines : {3, 40}) {
        LongDialog dialog(lines);
        // The focus is set before fitting because rearranging the controls could lose it. Field
        // 102 exists in both rounds.
        control<QLineEdit>(dialog, 102)->setFocus();
        fitInto(dialog, space);
        dialog.show();
        QApplication::processEvents();
        EXPECT_EQ(dialog.size(), space);
        EXPECT_EQ(dialog.findChild<QScrollArea*>() != nullptr, lines == 40);
        EXPECT_EQ(dialog.focusWidget(), control<QLineEdit>(dialog, 102));
        EXPECT_FALSE(control<QLineEdit>(dialog, 101)->isVisible());
        auto* last = control<QLineEdit>(dialog, 99 + lines);
        last->setFocus();
        EXPECT_TRUE(last->isVisible());
        auto* button = control<QPushButton>(dialog, Dialog::ok);
        // The button's corner is translated into dialog coordinates, so this fails if the button
        // row is scrolled or pushed even partly outside the dialog.
        EXPECT_TRUE(dialog.rect().contains(QRect(button->mapTo(&dialog, QPoint()), button->size())));
        button->click();
        EXPECT_EQ(dialog.result(), QDialog::Accepted);
    }
}

TEST(Dialogs, ATestWorksTheControlsByTheirNumbers)
{
    ScriptedDialogs script;
    NameDialog dialog;
    EXPECT_FALSE(dialog.run()); // nothing prepared: cancelled
    // A prepared answer serves one run. Returning true asks for OK, which still goes through
    // accept(), so the empty field turns it into a refusal.
    script.answerDialog(700, [](Dialog&) { return true; });
    EXPECT_FALSE(dialog.run()); // refused: the name is empty
    script.answerDialog(700, [](Dialog& shown) {
        control<QLineEdit>(shown, 6001)->setText(u"鈴木"_qs);
        return true;
    });
    EXPECT_TRUE(dialog.run());
    EXPECT_EQ(dialog.name->text(), u"鈴木"_qs);
    // The type must match as well as the number: 6001 is a line edit, so asking for a push button
    // gives null.
    EXPECT_EQ(control<QPushButton>(dialog, 6001), nullptr);
    // Cancelled and refused runs are recorded like the accepted one.
    EXPECT_THAT(script.dialogs, ElementsAre(700, 700, 700));
}

TEST(Dialogs, FilesAreAskedWithWindowsFilters)
{
    const TemporaryFolder folder;
    // Labels and patterns alternate between bars, a double bar ends the list, and semicolons part
    // the patterns of one entry. Brackets inside a label must survive, and *.* becomes the plain *
    // of Qt, which also matches names without a dot.
    const QString filters = u"テキスト (すべて)|*.txt;*.out|全てのファイル|*.*||"_qs;
    FileDialog dialog(nullptr, {.filters = filters, .filter = 1, .start = folder.path()});
    EXPECT_EQ(dialog.nameFilters(),
              QStringList({u"テキスト (すべて) (*.txt *.out)"_qs, u"全てのファイル (*)"_qs}));
    EXPECT_EQ(dialog.chosenFilter(), 1);
    EXPECT_EQ(dialog.directory().absolutePath().toStdString(), folder.path().string());

    ScriptedDialogs script;
    // One answer is prepared for two questions; the second finds none left and counts as
    // cancelled.
    script.answerFiles({"/a/原稿.txt"});
    EXPECT_EQ(askFile(nullptr, {}), Path("/a/原稿.txt"));
    EXPECT_EQ(askFile(nullptr, {}), std::nullopt);
}

TEST(Dialogs, AFileOfAShareCanBeTypedByItsNetworkName)
{
    const TemporaryFolder folder;
    std::filesystem::create_directory(folder.path() / "share");
    ASSERT_TRUE(setNetworkShare("//office/group", folder.path() / "share"));
    ScriptedDialogs script;
    // Types a name and confirms it, giving the chosen path or an empty one if the dialog refused.
    // accept() is protected in QFileDialog, so it is invoked by name through the meta-object.
    const auto type = [&](const QString& name) {
        FileDialog dialog(nullptr, {.start = folder.path(), .mustExist = false});
        dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs)->setText(name);
        QMetaObject::invokeMethod(&dialog, "accept");
        return dialog.result() ? Path(dialog.selectedFiles().value(0).toStdString()) : Path();
    };
    // The file doesn't exist; mustExist is off, so only the translation of the share into its
    // local folder decides the result.
    EXPECT_EQ(type(u"\\\\office\\group\\user.ty3"_qs), folder.path() / "share/user.ty3");
    EXPECT_EQ(type(u"\\\\nobody\\group\\user.ty3"_qs), Path());
    // The known share is taken silently and the unknown one is reported, which makes one box for
    // both calls.
    EXPECT_EQ(script.boxes.size(), 1u);
}

TEST(Dialogs, NamesAreReadAsTheyAreTyped)
{
    const TemporaryFolder folder;
    for (const char* name : {"a.txt", "b c.txt", "say \"hi\".txt", "minutes 26.12"})
        EXPECT_FALSE(replaceFile(folder.path() / name, "x"));
    using Kind = FileRequest::Kind;
    // Quotes can enclose a name or belong to it. In the fifth case the outer pairs part two names
    // while the inner pair around hi stays in the second. For saving, .27 and .txt don't count as
    // the wanted ending, so .erh is added, whereas .ERH is accepted in its own case.
    const struct
    {
        Kind kind;
        const char* typed;
        std::vector<Path> chosen; // none: the user is told
    } cases[] = {
        {Kind::Open, "say \"hi\".txt", {"say \"hi\".txt"}},
        {Kind::Open, "\"b c.txt\"", {"b c.txt"}},
        {Kind::Open, "missing.txt", {}},
        {Kind::OpenMany, "say \"hi\".txt", {"say \"hi\".txt"}},
        {Kind::OpenMany, "\"a.txt\" \"say \"hi\".txt\"", {"a.txt", "say \"hi\".txt"}},
        {Kind::OpenMany, "\"b c.txt\" a.txt", {"b c.txt", "a.txt"}},
        {Kind::OpenMany, "a.txt minutes", {}},
        {Kind::OpenMany, "\"a.txt\" \"missing.txt\"", {}},
        {Kind::Save, "minutes 26.12.27", {"minutes 26.12.27.erh"}},
        {Kind::Save, "plan.txt", {"plan.txt.erh"}},
        {Kind::Save, "plan.ERH", {"plan.ERH"}},
        {Kind::Save, "missing/plan", {}},
    };
    ScriptedDialogs script;
    for (const auto& [kind, typed, chosen] : cases) {
        FileDialog dialog(nullptr, {.kind = kind,
                                    .filters = kind == Kind::Save ? u"翻訳|*.erh||"_qs : QString(),
                                    .defaultExtension = kind == Kind::Save ? u"erh"_qs : QString(),
                                    .start = folder.path()});
        // Boxes add up over the script's life; clearing them here lets each case count its own.
        script.boxes.clear();
        dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs)->setText(QString::fromUtf8(typed));
        QMetaObject::invokeMethod(&dialog, "accept");
        std::vector<Path> names;
        // A refused dialog yields no names, which is what an empty chosen list stands for.
        for (const Path& file : dialog.result() ? dialog.chosenFiles() : std::vector<Path>())
            names.push_back(file.filename());
        EXPECT_EQ(names, chosen) << typed;
        EXPECT_EQ(script.boxes.size(), chosen.empty() ? 1u : 0u) << typed;
    }
}

TEST(Dialogs, AnotherTypeChangesOnlyTheEndingOfAName)
{
    const TemporaryFolder folder;
    FileDialog dialog(nullptr, {.kind = FileRequest::Kind::Save,
                                .filters = u"TMX|*.tmx|タブ|*.tsv; *.txt||"_qs,
                                .defaultExtension = u"tmx"_qs,
                                .start = folder.path()});
    auto* name = dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs);
    auto* types = dialog.findChild<QComboBox*>(u"fileTypeCombo"_qs);
    // Switching from the first type to the second gives three outcomes: .12 belongs to no type and
    // stays, .tmx belongs to the type being left and becomes .tsv, and .txt already suits the new
    // type, though it isn't its first pattern.
    for (const auto& [typed, kept] :
         {std::pair(u"minutes 26.12"_qs, u"minutes 26.12"_qs),
          std::pair(u"minutes.tmx"_qs, u"minutes.tsv"_qs), std::pair(u"minutes.txt"_qs, u"minutes.txt"_qs)}) {
        // The type goes back first and the name is typed afterwards, so this switch can't alter
        // the name under test.
        types->setCurrentIndex(0);
        name->setText(typed);
        // A key press makes the combo box emit activated as for a user, which setCurrentIndex()
        // doesn't do.
        QKeyEvent down(QEvent::KeyPress, Qt::Key_Down, Qt::NoModifier);
        QApplication::sendEvent(types, &down);
        EXPECT_EQ(name->text(), kept);
        emit types->activated(types->currentIndex()); // the same one again
        emit types->textActivated(types->currentText());
        EXPECT_EQ(name->text(), kept);
    }
}

TEST(Dialogs, PlacesAreThoseOfOneDialogOnly)
{
    const TemporaryFolder folder;
    const QUrl share = QUrl::fromLocalFile(QString::fromStdString(folder.path().string()));
    const QList<QUrl> usual = FileDialog(nullptr, {}).sidebarUrls();
    // If the folder were among the usual places already, the comparisons below would prove
    // nothing.
    ASSERT_FALSE(usual.contains(share));
    using Kind = FileRequest::Kind;
    EXPECT_EQ(FileDialog(nullptr, {.places = {folder.path()}}).sidebarUrls(), usual + QList<QUrl>{share});
    // For choosing a folder the given places replace the usual ones instead of following them.
    EXPECT_EQ(FileDialog(nullptr, {.kind = Kind::Folder, .places = {folder.path()}}).sidebarUrls(),
              QList<QUrl>{share});
    // Qt can keep sidebar places beyond one dialog, so a later dialog is checked for leftovers.
    EXPECT_EQ(FileDialog(nullptr, {}).sidebarUrls(), usual);
}

TEST(Dialogs, SomeFilesCanBeLeftOutOfTheList)
{
    const TemporaryFolder folder;
    for (const char* name : {"$a.txt", "b.txt", "c.txt"})
        EXPECT_FALSE(replaceFile(folder.path() / name, "x"));
    std::filesystem::create_directory(folder.path() / "$folder");
    // The predicate is true for the name $folder as well, yet that folder is expected in the list:
    // leaving out applies to files, here $a.txt.
    FileDialog dialog(
        nullptr, {.filters = u"全て|*.*||"_qs, .start = folder.path(), .leavesOut = [](const Path& file) {
                      return file.filename().string().starts_with('$');
                  }});
    const auto* list = dialog.findChild<QListView*>(u"listView"_qs);
    // Reads the rows under the list's root index, thus what the view shows after filtering and
    // sorting rather than what is on the disk.
    const auto shown = [&] {
        QStringList names;
        for (int row = 0; row < list->model()->rowCount(list->rootIndex()); ++row)
            names += list->model()->index(row, 0, list->rootIndex()).data().toString();
        return names;
    };
    const QStringList wanted = {u"$folder"_qs, u"b.txt"_qs, u"c.txt"_qs};
    (void)QTest::qWaitFor([&] { return shown() == wanted; }); // the files come first, their order later
    EXPECT_EQ(shown(), wanted);
}

TEST(Dialogs, TheButtonsOfALongMessageAreOnTheScreen)
{
    // A box can grow too tall in two ways: through 500 line breaks, or through wrapping a single
    // line of 4500 characters.
    for (const QString& text : {u"line\n"_qs.repeated(500), u"one line "_qs.repeated(500)}) {
        int height = 0;
        // showBox() blocks, so the measuring is queued beforehand and runs inside the box's own
        // event loop. Closing the box there lets the call return.
        QTimer::singleShot(0, [&] {
            QWidget* box = QApplication::activeModalWidget();
            height = box->height();
            box->close();
        });
        EXPECT_EQ(showBox(nullptr, {.text = text}), BoxButton::Ok);
        EXPECT_GT(height, 0);
        EXPECT_LT(height, QApplication::primaryScreen()->availableSize().height());
    }
}

TEST(Dialogs, QtsOwnDialogsSpeakJapanese)
{
    // tr() gives back the source text when no translation is loaded, so a difference proves that
    // one was found.
    for (const char* text : {"Look in:", "Files of type:", "File &name:"})
        EXPECT_NE(QFileDialog::tr(text), text);
    EXPECT_EQ(QCoreApplication::translate("QPlatformTheme", "Cancel"), u"キャンセル"_qs);
}

// The presenter holds a pointer to the window and writes into status, so both are declared before
// it and outlive it.
class Presenter : public testing::Test
{
protected:
    std::vector<QString> status;
    QWidget window;
    WindowPresenter presenter{&window, [this](const QString& text) { status.push_back(text); }};
    ScriptedDialogs script;
};

TEST_F(Presenter, ShowsEachKindInItsPlace)
{
    using enum MessagePresenter::Answer;
    EXPECT_EQ(presenter.show(nullptr, {MessageKind::StatusLine, 0, u"保存しました。"}), Ok);
    // An empty text must reach the status line too; it is how the line is cleared.
    EXPECT_EQ(presenter.show(nullptr, {MessageKind::StatusLine, 0, u""}), Ok);
    EXPECT_EQ(presenter.show(nullptr, {MessageKind::Beep, 0, u""}), Ok);
    EXPECT_TRUE(script.boxes.empty());
    EXPECT_THAT(status, ElementsAre(u"保存しました。"_qs, QString()));

    // Used up by the question. The error box after it has no prepared answer and ends with Ok.
    script.answerBox(BoxButton::No);
    EXPECT_EQ(presenter.show(&window, {MessageKind::Question | MessageKind::Warning, 0, u"消しますか？"}),
              No);
    EXPECT_EQ(
        presenter.show(nullptr, {MessageKind::Beep | MessageKind::Box | MessageKind::Error, 0, u"失敗"}), Ok);
    ASSERT_EQ(script.boxes.size(), 2u);
    EXPECT_EQ(script.boxes[1].icon, BoxIcon::Error);
}

TEST_F(Presenter, AWorkersQuestionIsAskedInTheGuiThread)
{
    std::atomic<bool> done = false;
    MessagePresenter::Answer answer{};
    std::thread worker([&] {
        presenter.show(nullptr, {MessageKind::StatusLine, 0, u"検索中"});
        answer = presenter.show(nullptr, {MessageKind::Question, 0, u"続けますか？"});
        done = true;
    });
    // The worker waits for its answer from this thread. Joining at once would block both, so
    // events are processed until it has finished.
    while (!done)
        QApplication::processEvents();
    worker.join();
    EXPECT_EQ(answer, MessagePresenter::Answer::Yes);
    EXPECT_THAT(status, ElementsAre(u"検索中"_qs));
}

TEST(Fonts, WindowsFacesBecomeInstalledOnesOfTheSameKind)
{
    FontRecord record;
    // As in Windows font records, a negative height is the size of the characters and a positive
    // one the height of the whole line. Hence -20 gives 20 pixels here, and 30 below gives a line
    // about 30 high.
    record.height = -20;
    record.characterSet = CharacterSet::Japanese;
    for (const char* face :
         {"MS UI Gothic", "\x82\x6C\x82\x72 \x83\x53\x83\x56\x83\x62\x83\x4E"}) { // ＭＳ ゴシック
        std::strcpy(record.face, face);
        const QFontInfo info(toQFont(record));
        EXPECT_THAT(info.family().toStdString(),
                    testing::AnyOf(testing::HasSubstr("CJK JP"), testing::HasSubstr("Gothic")));
        EXPECT_EQ(info.pixelSize(), 20);
        const QFontMetricsF metrics(toQFont(record));
        // Equal widths of iii and www mean a fixed pitch. That is expected of the second face,
        // whose first byte isn't M, and not of MS UI Gothic.
        EXPECT_EQ(metrics.horizontalAdvance(u"iii"_qs) == metrics.horizontalAdvance(u"www"_qs),
                  face[0] != 'M');
    }
    record.height = 30;
    EXPECT_NEAR(QFontMetricsF(toQFont(record)).height(), 30, 1.5);
    // Red is in the lowest byte: 0x112233 has red 0x33, green 0x22 and blue 0x11.
    EXPECT_EQ(toQColor(0x00112233), QColor(0x33, 0x22, 0x11));
    EXPECT_EQ(fromQColor(toQColor(0x00112233)), 0x00112233u);
}

TEST(Palette, HintsFollowTheColourOfTexts)
{
    QPalette dark;
    dark.setColor(QPalette::Text, Qt::white);
    dark.setColor(QPalette::PlaceholderText, Qt::black);
    QApplication::setPalette(dark);
    QApplication::processEvents();
    EXPECT_EQ(QApplication::palette().color(QPalette::Text), QColor(Qt::white));
    // Black hints must turn white with the text. Comparing the lightness alone leaves the
    // transparency of the hint open.
    EXPECT_EQ(QApplication::palette().color(QPalette::PlaceholderText).lightness(), 255);
    // The palette belongs to the whole application, so it is reset for the tests that follow.
    QApplication::setPalette({});
}

} // namespace
