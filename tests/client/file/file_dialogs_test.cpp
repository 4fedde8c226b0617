/*
 * Runs the dialogs for files, page setup, properties, web addresses and batches without a user,
 * and checks what they return and remember. For the file dialogs a test hands choose() a function
 * that plays the user: it is queued first, runs while the dialog is open, and returns the chosen
 * files. The settings last for one test, so a later call to choose() sees the filters, types and
 * folders that an earlier one left. Questions that a dialog asks need an answer prepared
 * beforehand.
 */
#include "client/data/formats/encoding.h"
#include "client/file/window/file_batch_window.h"
#include "client/file/window/file_dialogs.h"
#include "client/file/window/page_setup_dialog.h"
#include "client/file/window/pre_open_dialog.h"
#include "client/file/window/property_dialog.h"
#include "client/file/window/url_dialog.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"
#include "platform/window/scripted_dialogs.h"
#include "tests/client/data/settings/settings_fixture.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QCoreApplication>
#include <QLineEdit>
#include <QPointer>
#include <QSpinBox>

using namespace platform;

namespace {

class FileDialogsTest : public SettingsTest
{
protected:
    FileDialogsTest() : settings(start()) {}

    // The answer is queued before choose() opens the dialog, as that call returns when the dialog
    // is closed. A direction of -1 leaves the language to be told from the file. The result is
    // empty when the choice does not go through, as when a question is answered with No.
    std::optional<FileChoice> choose(CommandId command, int direction, const Path& proposal,
                                     std::function<std::vector<Path>(FileDialog&)> user)
    {
        script.answerFileDialog(std::move(user));
        return CfileCustomOpenDlg(command, direction, proposal, *settings, scripts, nullptr).choose();
    }
    static void typeName(FileDialog& dialog, const Path& file)
    {
        dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs)->setText(QString::fromStdString(file.string()));
    }

    std::unique_ptr<CdataAppParam> settings;
    ToolScripts scripts;
    ScriptedDialogs script;
};

TEST_F(FileDialogsTest, AChosenFileTellsItsDirectionAndEncoding)
{
    const Path file = folder.path() / "a.txt";
    write(file, "日本語の文書です。\n");
    const auto choice = choose(CommandId::Open, -1, {}, [&](FileDialog& dialog) {
        // The box shows the direction from Japanese: clear at first, and set as soon as the name
        // of a Japanese file is entered, before the dialog is closed.
        EXPECT_FALSE(DlgGetCheck(&dialog, 6001));
        typeName(dialog, file);
        EXPECT_TRUE(DlgGetCheck(&dialog, 6001));
        return std::vector{file};
    });
    ASSERT_TRUE(choice);
    EXPECT_EQ(choice->direction, DirectionJE);
    EXPECT_EQ(choice->type, OpenType::Text);
    EXPECT_EQ(choice->codePage, CodePage::Utf8);
    EXPECT_EQ(lastFolder(CommandId::Open, *settings), folder.path());
}

TEST_F(FileDialogsTest, ADocumentThatMustBeConvertedTellsItsDirectionWithoutDelay)
{
    const Path file = folder.path() / "a.rtf";
    write(file, "{\\rtf1\\ansi\\ansicpg932 \\'93\\'fa\\'96\\'7b\\'8c\\'ea\\'82\\'c5\\'82\\'b7\\'81\\'42}");
    const auto choice = choose(CommandId::Open, DirectionEJ, {}, [&](FileDialog& dialog) {
        typeName(dialog, file);
        return std::vector{file};
    });
    ASSERT_TRUE(choice);
    EXPECT_EQ(choice->direction, DirectionJE);
}

TEST_F(FileDialogsTest, TheFilterListBelongsToTheDirection)
{
    std::filesystem::create_directories(settings->GetUserSubPath(DirectionJE) / "prefilter");
    write(settings->GetUserSubPath(DirectionJE) / "prefilter" / "rules", "x");
    choose(CommandId::Open, DirectionEJ, {}, [&](FileDialog& dialog) {
        // The one entry is the choice of no filter. The box turns the direction round, and the
        // list then adds the file found in that direction's folder.
        auto* filters = control<QComboBox>(dialog, 6569);
        EXPECT_EQ(filters->count(), 1);
        control<QAbstractButton>(dialog, 6001)->click();
        EXPECT_EQ(filters->count(), 2);
        return std::vector<Path>();
    });
}

TEST_F(FileDialogsTest, TheChosenFilterComesBack)
{
    for (const char* name : {"prefilter", "postfilter"}) {
        std::filesystem::create_directories(settings->GetUserSubPath(DirectionJE) / name);
        write(settings->GetUserSubPath(DirectionJE) / name / "rules", "x");
    }
    const Path file = folder.path() / "a.txt";
    write(file, "日本語の文書です。\n");
    for (const CommandId command : {CommandId::Open, CommandId::SaveAs}) {
        // Returns the index that the list shows on opening, before the user function sets another,
        // so the result tells what an earlier call left.
        const auto filterShown = [&](int direction, std::optional<int> choice) {
            int shown = -1;
            script.answerBox(BoxButton::Yes);
            (void)choose(command, direction, command == CommandId::SaveAs ? file : Path(),
                         [&](FileDialog& dialog) {
                             auto* filters = control<QComboBox>(dialog, 6569);
                             shown = filters->currentIndex();
                             if (choice)
                                 filters->setCurrentIndex(*choice);
                             return std::vector{file};
                         });
            return shown;
        };
        // 1 is chosen, the other direction is visited, and 1 is back: the visit shows 0 but must
        // not overwrite what was kept.
        EXPECT_EQ(filterShown(DirectionJE, 1), 0);
        EXPECT_EQ(filterShown(DirectionEJ, {}), 0) << "this direction has no filters";
        EXPECT_EQ(filterShown(DirectionJE, {}), 1);
    }
}

TEST_F(FileDialogsTest, EachDirectionHasAFilterOfItsOwn)
{
    const auto add = [this](int direction, const char* name) {
        const Path place = settings->GetUserSubPath(direction) / "prefilter";
        std::filesystem::create_directories(place);
        write(place / name, "x");
    };
    add(DirectionEJ, "tidy");
    add(DirectionJE, "remove everything");
    const Path english = folder.path() / "a.txt", japanese = folder.path() / "b.txt";
    write(english, "An English text.\n");
    write(japanese, "日本語の文書です。\n");
    const auto open = [&](const Path& file, const QString& expected, const QString& chosen) {
        EXPECT_TRUE(choose(CommandId::Open, -1, {}, [&](FileDialog& dialog) {
            typeName(dialog, file);
            EXPECT_EQ(DlgGetItemText(&dialog, 6569), expected);
            EXPECT_TRUE(DlgComboSelectString(&dialog, 6569, chosen));
            return std::vector{file};
        }));
    };
    const QString none = u"適用しない"_qs, tidy = u"tidy"_qs;
    // Each call checks the filter left by an earlier one in the same direction, then chooses one.
    // Once "a new one" is added, tidy stands at another index, so the last call passes if the name
    // is what is kept and not the place in the list.
    open(english, none, tidy);
    open(japanese, none, none);
    add(DirectionEJ, "a new one"); // before the other in the list
    open(english, tidy, tidy);
}

TEST_F(FileDialogsTest, SavingProposesANameForEachType)
{
    const Path file = folder.path() / "wind_energy_e.erh";
    write(folder.path() / "text.txt", "old");
    // Answers the question that comes up at the end, as text without a suffix becomes text.txt,
    // which exists.
    script.answerBox(BoxButton::No);
    const auto choice = choose(CommandId::SaveAs, DirectionEJ, file, [&](FileDialog& dialog) {
        const auto* name = dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs);
        // The ending _e of the proposal is dropped for a work file; for the text of the
        // translation the name gets _j instead.
        EXPECT_EQ(name->text(), u"wind_energy.erh"_qs);
        EXPECT_FALSE(control<QWidget>(dialog, 6440)->isEnabled());
        EXPECT_FALSE(control<QWidget>(dialog, 6422)->isEnabled());
        dialog.selectNameFilter(dialog.nameFilters().at(3));
        emit dialog.filterSelected(dialog.selectedNameFilter());
        EXPECT_EQ(name->text(), u"wind_energy_j.txt"_qs);
        EXPECT_TRUE(control<QWidget>(dialog, 6440)->isEnabled());
        return std::vector{folder.path() / "text"};
    });
    EXPECT_FALSE(choice) << "an existing file is replaced only after a question";
    ASSERT_EQ(script.boxes.size(), 1u);
    EXPECT_EQ(script.boxes[0].title, u"名前を付けて保存"_qs);
    EXPECT_EQ(read(folder.path() / "text.txt"), "old");
}

TEST_F(FileDialogsTest, NobodySavesTheOriginalAloneUnawares)
{
    constexpr int workFiles = 0, translations = 3, originals = 4;
    const auto save = [&](std::optional<int> type, const char* name) {
        int proposed = -1;
        const auto choice = choose(CommandId::SaveAs, DirectionEJ, "a.erh", [&](FileDialog& dialog) {
            proposed = dialog.chosenFilter();
            if (type)
                dialog.selectNameFilter(dialog.nameFilters().at(*type));
            typeName(dialog, folder.path() / name);
            // accept() is protected in QFileDialog and public in QDialog, hence the cast.
            static_cast<QDialog&>(dialog).accept();
            return std::vector{folder.path() / name};
        });
        return std::pair(proposed, choice ? choice->type : OpenType::None);
    };
    // The calls build on each other. After the original alone was saved, the next dialog proposes
    // work files and not that type again; the translation, in contrast, is proposed once more. In
    // the last two the suffix decides over the type in the list, tmx over translations and erh
    // over originals.
    EXPECT_EQ(save(originals, "a.txt").second, OpenType::SourceText);
    EXPECT_EQ(save(translations, "a.txt"), std::pair(workFiles, OpenType::TranslationText));
    EXPECT_EQ(save({}, "a.tmx"), std::pair(translations, OpenType::MemoryFile));
    EXPECT_EQ(save(originals, "a.erh").second, OpenType::WorkFileEd) << "the typed name tells what is meant";
}

TEST_F(FileDialogsTest, ATypedNameStaysAsItWasTyped)
{
    constexpr int workFiles = 0, csvFiles = 2, pages = 5;
    // A suffix that belongs to a known type stays and decides the form, in capitals as well. Other
    // endings count as part of the name, so "List 3.TMueller" gets .erh behind it.
    const struct
    {
        int type;
        const char *typed, *saved;
        OpenType form;
    } cases[] = {
        {workFiles, "page.html", "page.html", OpenType::Html},
        {workFiles, "page.HTM", "page.HTM", OpenType::Html},
        {pages, "page.html", "page.html", OpenType::Html},
        {workFiles, "List 3.TMueller", "List 3.TMueller.erh", OpenType::WorkFileEd},
        {csvFiles, "List 3.domestic", "List 3.domestic.csv", OpenType::CsvPairFile},
        {csvFiles, "list.tmx", "list.tmx", OpenType::MemoryFile},
        {csvFiles, "list.erh", "list.erh", OpenType::WorkFileEd},
    };
    for (const auto& [type, typed, saved, form] : cases) {
        const auto choice =
            choose(CommandId::SaveAs, DirectionEJ, folder.path() / "a.erh", [&](FileDialog& dialog) {
                auto* types = dialog.findChild<QComboBox*>(u"fileTypeCombo"_qs);
                // setCurrentIndex() alone does not send the signals of a user's pick, so both are
                // sent after it. The type is picked before and after typing, as the second pick
                // must not touch the name.
                const auto pick = [&] {
                    types->setCurrentIndex(type);
                    emit types->activated(type);
                    emit types->textActivated(types->currentText());
                };
                pick();
                typeName(dialog, folder.path() / typed);
                pick();
                EXPECT_EQ(dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs)->text().toStdString(),
                          (folder.path() / typed).string())
                    << "the same type again";
                static_cast<QDialog&>(dialog).accept();
                return dialog.chosenFiles();
            });
        ASSERT_TRUE(choice) << typed;
        EXPECT_EQ(choice->file.filename(), saved);
        EXPECT_EQ(choice->type, form) << typed;
    }
}

TEST_F(FileDialogsTest, InsertingTheOtherLanguageAsksFirst)
{
    const Path file = folder.path() / "a.txt";
    write(file, "日本語の文書です。\n");
    const auto insert = [&](int type) {
        return choose(CommandId::InsertAtCaret, DirectionEJ, {}, [&](FileDialog& dialog) {
            dialog.selectNameFilter(dialog.nameFilters().at(type));
            typeName(dialog, file);
            return std::vector{file};
        });
    };
    // From English to Japanese a translation is in Japanese, so a Japanese file fits the first
    // type without a question. As a text to be translated it is in the wrong language: the user is
    // asked, and No gives up the choice.
    constexpr int translations = 3, texts = 4;
    ASSERT_TRUE(insert(translations));
    EXPECT_TRUE(messages.shown().empty());
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_FALSE(insert(texts));
}

TEST_F(FileDialogsTest, PageSetupRefusesMarginsThatLeaveNoPaper)
{
    const DdataAppParamPrint before = settings->print;
    // run() gives false both when nothing was changed and when the margins are refused, so the
    // margin kept in the settings is checked besides.
    const auto setUp = [&](int left, int right) {
        script.answerDialog(728, [=](Dialog& dialog) {
            control<QSpinBox>(dialog, 6265)->setValue(left);
            control<QSpinBox>(dialog, 6267)->setValue(right);
            return true;
        });
        return CfilePrintPageSetupDlg(*settings, {}, nullptr).run();
    };
    EXPECT_FALSE(setUp(before.marginLeft, before.marginRight)) << "nothing changed";
    for (const bool hasPrinter : {false, true}) {
        desktop.printer.reset();
        if (hasPrinter)
            desktop.printer.emplace(); // 190 mm wide, like the paper that is taken without a printer
        // Of a width of 190, margins of 60 and 80 leave 50, which is too little; 60 and 72 below
        // leave 58 and are taken.
        EXPECT_FALSE(setUp(60, 80));
        EXPECT_EQ(settings->print.marginRight, before.marginRight);
    }
    EXPECT_TRUE(setUp(60, 72));
    EXPECT_EQ(settings->print.marginRight, 72);
    EXPECT_STREQ(settings->print.font.face, before.font.face) << "also a face that this computer lacks";
}

TEST_F(FileDialogsTest, PropertiesAndVisitedPages)
{
    const CfilePropertyDlg properties({.title = u"無題"_qs, .sentences = 3}, nullptr);
    EXPECT_EQ(DlgGetItemText(&properties, 6014), u"新規"_qs);
    EXPECT_EQ(DlgGetItemText(&properties, 6357), QString());

    // Pages are passed with the oldest first and listed with the newest first, so Down reaches new
    // at index 0, and index 1 is old.
    CfileUrlOpenDlg address({{"old", "http://old"}, {"new", "http://new"}}, nullptr);
    EXPECT_EQ(address.address(), u"http://"_qs);
    auto* list = control<QComboBox>(address, 6565);
    QKeyEvent down(QEvent::KeyPress, Qt::Key_Down, Qt::NoModifier);
    QApplication::sendEvent(list, &down);
    EXPECT_EQ(address.address(), u"http://new"_qs) << "the last visited";
    list->setCurrentIndex(1);
    emit list->activated(1);
    EXPECT_EQ(address.address(), u"http://old"_qs);
    EXPECT_EQ(DlgGetItemText(&address, 6566), u"old"_qs);
    list->setEditText(u"http://https://new/page?from=http://old"_qs);
    EXPECT_EQ(address.address(), u"https://new/page?from=http://old"_qs) << "pasted behind what stood there";
}

TEST_F(FileDialogsTest, TheWindowOfABatchStopsItFirstAndClosesAfterIt)
{
    for (const bool byButton : {true, false}) {
        const QPointer window = new FileBatchWindow(nullptr, u"ファイル翻訳"_qs, {"a.txt"});
        window->show();
        int stops = 0;
        QObject::connect(window, &FileBatchWindow::stopped, [&] { ++stops; });
        const auto leave = [&] {
            if (byButton)
                control<QAbstractButton>(*window, Dialog::cancel)->click();
            else
                window->close();
        };
        // While the batch runs, both the button and closing the window ask for a stop and leave it
        // open. finish() has to come before the same action closes it.
        leave();
        EXPECT_EQ(stops, 1);
        EXPECT_TRUE(window->isVisible());
        window->finish({});
        leave();
        // The window deletes itself through a posted event. No event loop runs here, so the event
        // is delivered by hand, and the QPointer then turns null.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        EXPECT_FALSE(window) << byButton;
    }
}

} // namespace
