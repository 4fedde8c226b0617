// The options dialog in the whole editor: what the user changes there can be seen at once, outlives a
// restart, and goes back with a reset.
#include "tests/client/app/editor_fixture.h"
#include "tests/doubled_letters.h"

#include "client/data/document_settings/doc_param_ej.h"
#include "client/data/document_settings/doc_param_je.h"
#include "client/data/settings/setting_text.h"
#include "client/opt/window/colour_button.h"
#include "client/opt/window/dictionary_page.h"
#include "client/opt/window/option_sheet.h"
#include "platform/window/application.h"
#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"
#include "platform/window/web_engine.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QTabWidget>
#include <gmock/gmock.h>

#include <map>

using platform::BoxButton;
using platform::control;
using platform::Dialog;

namespace {

// Works the dialog as a user does.
class Options
{
public:
    explicit Options(Dialog& dialog) : dialog(dialog) {}

    // Looks a page up by the number in its object name, since tab positions shift with the command
    // and with the document. The dialog may refuse to leave the current page; the requested widget
    // is returned even then, so ask isOn() where it matters which page really shows.
    QWidget& page(int number)
    {
        auto* tabs = dialog.findChild<QTabWidget*>();
        for (int tab = 0; tab < tabs->count(); ++tab) {
            if (tabs->widget(tab)->objectName().toInt() == number) {
                tabs->setCurrentIndex(tab);
                return *tabs->widget(tab);
            }
        }
        throw std::runtime_error("no page " + std::to_string(number));
    }
    QStringList titles() const
    {
        const auto* tabs = dialog.findChild<QTabWidget*>();
        QStringList titles;
        for (int tab = 0; tab < tabs->count(); ++tab)
            titles << tabs->tabText(tab);
        return titles;
    }
    // Asks the tab widget itself, because page() returns its page even when the switch to it was
    // refused.
    bool isOn(int pageNumber) const
    {
        return dialog.findChild<QTabWidget*>()->currentWidget()->objectName().toInt() == pageNumber;
    }
    // Goes through page(), so the page is brought to the front before its button is pressed.
    void click(int pageNumber, int id) { control<QAbstractButton>(page(pageNumber), id)->click(); }
    // The number alone does not tell the kind of control, so combo box, spin box and line edit are
    // tried in turn. The text is set as a whole and goes into a spin box through its inner line
    // edit: setValue() would pull a number such as 61 into the range, and wrong input could not be
    // tried.
    void type(int pageNumber, int id, const QString& text)
    {
        QWidget& window = page(pageNumber);
        if (auto* box = control<QComboBox>(window, id))
            box->setEditText(text);
        else if (auto* number = control<QAbstractSpinBox>(window, id))
            number->findChild<QLineEdit*>()->setText(text);
        else
            control<QLineEdit>(window, id)->setText(text);
    }
    // Qt emits activated() only for a choice made by the user, not for setCurrentIndex(), so the
    // signal is sent by hand for the slots that listen to it.
    void choose(int pageNumber, int id, int item)
    {
        auto* box = control<QComboBox>(page(pageNumber), id);
        box->setCurrentIndex(item);
        emit box->activated(item);
    }
    QWidget& window() { return dialog; }
    // The button belongs to the sheet and not to a page, so select the page that is to be reset
    // first.
    void reset() { control<QAbstractButton>(dialog, CoptOptionPropertySheet::ResetButton)->click(); }
    // What the OK button does: the dialog may stay open.
    bool confirm()
    {
        // Clears what an earlier confirmation may have left. If accept() turns the input down, the
        // result stays 0 and confirm() returns false.
        dialog.setResult(0);
        dialog.accept();
        return dialog.result() != 0;
    }

private:
    Dialog& dialog;
};

// Sends one key press per UTF-16 unit, so the box can refuse single characters as it does for a
// user; setText() would go past a validator. The key code is 0 because only the text of the event
// counts here.
void type(QLineEdit& box, const QString& text)
{
    for (const QChar c : text) {
        QKeyEvent press(QEvent::KeyPress, 0, Qt::NoModifier, QString(c));
        QApplication::sendEvent(&box, &press);
    }
}

// Row 36 ends up in specification[3][4]. The text has a plain space in front and a full-width one
// behind, and the tests expect "wan" to be stored without either.
void specifyOne(Options& options)
{
    control<platform::ReportList>(options.page(805), 6232)->setCurrentRow(36); // "one"
    auto* words = control<QComboBox>(options.page(805), 6251);
    words->lineEdit()->clear();
    type(*words->lineEdit(), u" wan　"_qs);
}

class OptionsFlow : public EditorTest
{
protected:
    // The answer has to be prepared before the command runs, because the user's steps are carried
    // out while the dialog is open. What the lambda returns then decides whether the dialog is
    // confirmed or cancelled.
    void edit(CommandId command, const std::function<void(Options&)>& user, bool confirm = true)
    {
        script.answerDialog(CoptOptionPropertySheet::Number, [&](Dialog& dialog) {
            Options options(dialog);
            user(options);
            return confirm;
        });
        // If no dialog came up, the user's steps and the checks inside them would be skipped
        // without notice, so the number of dialogs must have grown. A failed ASSERT leaves only
        // this helper; the test itself runs on.
        const std::size_t before = script.dialogs.size();
        ASSERT_TRUE(application->mainFrame()->commandTarget()->runCommand(command));
        ASSERT_GT(script.dialogs.size(), before);
    }
    void editEnvironment(const std::function<void(Options&)>& user, bool confirm = true)
    {
        edit(CommandId::Settings, user, confirm);
    }
    // Waits with the event loop running until the last child frame is gone, as the frames need not
    // have vanished when CloseAllSheets() returns.
    void closeAll()
    {
        application->mainFrame()->CloseAllSheets();
        ASSERT_TRUE(QTest::qWaitFor([this] { return application->mainFrame()->childFrames().empty(); }));
    }
    CdataAppParam& settings() { return application->settings; }
};

TEST_F(OptionsFlow, AllOpenDocumentsShowNewFontsColoursAndSwitchesAtOnce)
{
    CqvDeskDoc& first = openText("a.txt", "One.\nTwo.\n");
    CqvDeskDoc& second = openText("b.txt", "Three.\n");
    const auto layout = [](CqvDeskDoc& document) { return document.GetEdit()->display().layout(); };
    // Measured before the change, so that the checks compare with these values and need no font
    // metrics of their own. The line height also serves at the end as the value to which the reset
    // must lead.
    const int lineHeight = layout(first).lineHeight, numberWidth = layout(first).numberWidth;
    // Prepared before the dialog opens, since the click on 6397 asks for a colour.
    script.answerColour(QColor(1, 2, 3));
    editEnvironment([](Options& options) {
        EXPECT_EQ(options.titles(), QStringList({u"フォント"_qs, u"配色"_qs, u"書式"_qs, u"ブックマーク"_qs,
                                                 u"Web検索"_qs, u"システム共通"_qs, u"一括設定"_qs}));
        options.type(868, 6635, u"30"_qs);
        options.click(867, 6397);
        options.click(756, 6398);
    });
    // The colour is held with red in the lowest byte: QColor(1, 2, 3) becomes 1 + (2 << 8) + (3 <<
    // 16) = 0x030201.
    constexpr std::uint32_t chosen = 0x030201;
    for (CqvDeskDoc* document : {&first, &second}) {
        EXPECT_GT(layout(*document).lineHeight, lineHeight);
        // The click on 6398 switches the line numbers off, so their column must get narrower.
        EXPECT_LT(layout(*document).numberWidth, numberWidth);
        EXPECT_EQ(document->GetEdit()->colours().text(TextColour::DefinedWord), chosen);
    }

    first.setModified(false);
    second.setModified(false);
    // From here on the values can only come from what was stored, not from the dialog before.
    start();
    EXPECT_EQ(settings().display.editorSize, 30);
    EXPECT_EQ(settings().display.colour(DisplayColour::DefinedWord), chosen);
    EXPECT_EQ(settings().editor.numbers, 0);
    CqvDeskDoc& later = openText("c.txt", "Four.\n");
    editEnvironment([](Options& options) {
        // The three values changed above lie on three pages, so the reset is pressed on each of
        // them in turn.
        for (const int page : {868, 867, 756}) {
            options.page(page);
            options.reset();
        }
    });
    EXPECT_EQ(layout(later).lineHeight, lineHeight);
    EXPECT_EQ(settings().editor.numbers, 1);
    EXPECT_NE(settings().display.colour(DisplayColour::DefinedWord), chosen);
}

// Merely showing the font page and confirming writes its values back. A face that is not installed
// must come through this unchanged and not be replaced by one that the box can offer.
TEST_F(OptionsFlow, FacesThatThisComputerLacksStay)
{
    openText("a.txt", "One.\n");
    const std::string lacking = platform::fromQString(u"ＭＳ 明朝体"_qs);
    setFace(settings().display.japanese, lacking);
    editEnvironment([](Options& options) { options.page(868); });
    EXPECT_EQ(settings().display.japanese.face, lacking);
}

TEST_F(OptionsFlow, WrongInputIsToldAndKeepsThePage)
{
    openText("a.txt", "One.\n");
    const int size = settings().display.editorSize;
    // Box 6635 takes 3 and 30 in other tests but not 73, nor "1２", where a full-width digit
    // follows a plain one. Box 6346 takes 3 but not 61.
    const struct
    {
        int page, box;
        QString wrong;
    } cases[] = {{868, 6635, u"73"_qs}, {868, 6635, u"1２"_qs}, {868, 6722, u"1"_qs}, {755, 6346, u"61"_qs}};
    for (const auto& [page, box, wrong] : cases) {
        // The dialog is cancelled at the end, as the wrong text still stands in its box and a
        // confirmation would be refused again.
        editEnvironment(
            [&](Options& options) {
                const std::size_t told = script.boxes.size();
                options.type(page, box, wrong);
                EXPECT_FALSE(options.confirm());
                // Tries to leave for another page. The switch must be refused, so page() returns
                // page 748 while the wrong one stays in front.
                options.page(748);
                EXPECT_TRUE(options.isOn(page));
                // Two messages per case: one from the attempt to confirm, one from the attempt to
                // change the page.
                EXPECT_EQ(script.boxes.size(), told + 2) << wrong.toStdString();
            },
            false);
    }
    EXPECT_EQ(settings().display.editorSize, size);
    // An empty box is no input.
    editEnvironment([](Options& options) {
        options.type(868, 6635, {});
        options.type(755, 6346, {});
    });
    // Confirming with both boxes empty goes through, and the former size and the interval of 10
    // minutes or whatever unit it has stay as they were.
    EXPECT_EQ(settings().display.editorSize, size);
    EXPECT_EQ(settings().backupInterval, 10);
}

TEST_F(OptionsFlow, BoxesHoldWhatWasTypedAndNoMore)
{
    CqvDeskDoc& document = openText("a.txt", "One.\n");
    // Returns what the box holds after the typing, which is less than the text if the box has
    // refused some of its characters.
    const auto typeInto = [](Options& options, int page, int box, const QString& text) {
        QLineEdit& line = *control<QComboBox>(options.page(page), box)->lineEdit();
        line.setFocus();
        line.clear();
        type(line, text);
        return line.text();
    };
    editEnvironment([&](Options& options) { EXPECT_EQ(typeInto(options, 868, 6635, u"3"_qs), u"3"_qs); });
    EXPECT_EQ(settings().display.editorSize, 3);
    edit(CommandId::TranslationSettings, [&](Options& options) {
        control<platform::ReportList>(options.page(805), 6232)->setCurrentRow(32); // "the"
        // A full-width space alone is not taken, so the box stays empty. Of "そ한" only the kana
        // gets in, and the Hangul letter is dropped at the key press.
        EXPECT_EQ(typeInto(options, 805, 6251, u"　"_qs), QString());
        EXPECT_EQ(typeInto(options, 805, 6251, u"そ한"_qs), u"そ"_qs);
    });
    // Row 32 of the list is stored as specification[3][0], four places before the "one" of row 36.
    EXPECT_EQ(document.frame()->documentSettings()->specification[3][0], platform::fromQString(u"そ"_qs));
}

TEST_F(OptionsFlow, SystemSettings)
{
    // Without an open document the dialog offers three pages in place of the seven seen in the
    // first test.
    closeAll();
    editEnvironment([this](Options& options) {
        EXPECT_EQ(options.titles(), QStringList({u"Web検索"_qs, u"システム共通"_qs, u"一括設定"_qs}));
        options.type(755, 6346, u"3"_qs);
        options.click(755, 6390);
        // Serves the first click on 6344 alone: the question is answered with No and the button
        // springs back. The second click asks again and takes effect, which makes two boxes in
        // all.
        script.answerBox(BoxButton::No);
        options.click(755, 6344);
        EXPECT_FALSE(control<QAbstractButton>(options.page(755), 6344)->isChecked());
        options.click(755, 6344);
    });
    EXPECT_EQ(script.boxes.size(), 2u);
    EXPECT_EQ(settings().backupInterval, 3);
    EXPECT_TRUE(settings().resetWorkspace);
    EXPECT_TRUE(application->runCommand(CommandId::New));
    EXPECT_EQ(application->CountDocuments(DirectionEJ), 1);
    EXPECT_EQ(application->CountDocuments(DirectionJE), 0);

    // The request to reset the layout is carried out by the restart and then cleared, whereas the
    // other settings are kept.
    application->mainFrame()->close();
    start();
    EXPECT_EQ(settings().frame.newType, 1) << "the layout alone is forgotten";
    EXPECT_FALSE(settings().resetWorkspace);
}

// Both the export and the import act on the settings at once. The dialogs are therefore cancelled
// here, so that a changed value cannot stem from a confirmation.
TEST_F(OptionsFlow, SettingsTravelInAFile)
{
    openText("a.txt", "One.\n");
    const Path file = folder.path() / "option.ini";
    // The export also takes what pages show that were not confirmed yet.
    editEnvironment(
        [&](Options& options) {
            options.click(756, 6401);
            script.answerFiles({file});
            options.click(748, 6169);
        },
        false);
    EXPECT_EQ(script.boxes.back().text, u"正常に書き込みました。"_qs);
    EXPECT_EQ(settings().editor.ruledLine, 1);
    // Kept as text, because a damaged copy is cut from it below.
    const std::string exported = read(file);

    editEnvironment([](Options& options) { options.click(748, 6175); }); // all to the defaults
    EXPECT_EQ(settings().editor.ruledLine, 0);

    // Runs one import in a dialog of its own and returns the message that the user saw last.
    const auto import = [&](const Path& from) {
        editEnvironment(
            [&](Options& options) {
                script.answerFiles({from});
                options.click(748, 6166);
            },
            false);
        return script.boxes.back().text;
    };
    editEnvironment(
        [&](Options& options) {
            // Imports twice within one dialog, as the second file dialog must start at the file
            // chosen in the first.
            for (int time = 0; time < 2; ++time) {
                script.answerFiles({file});
                options.click(748, 6166);
            }
        },
        false);
    EXPECT_EQ(script.boxes.back().text, u"正常に読み込みました。"_qs);
    EXPECT_EQ(script.fileDialogs.back().start, file) << "the file of last time is offered";
    EXPECT_EQ(settings().editor.ruledLine, 1);

    // Set back by hand, so that a damaged file that was taken over after all would show as 1.
    settings().editor.ruledLine = 0;
    // Drops what stands before the first "[FONT", so the file lacks its beginning but still has
    // its sections. If the export held no such text, substr() would throw.
    const Path damaged = write("damaged.ini", exported.substr(exported.find("[FONT")));
    EXPECT_TRUE(import(damaged).contains(u"環境設定ファイルではありません。"_qs));
    EXPECT_EQ(settings().editor.ruledLine, 0);
    editEnvironment(
        [&](Options& options) {
            // The folder "missing" does not exist, so the file cannot be created there.
            script.answerFiles({folder.path() / "missing" / "option.ini"});
            options.click(748, 6169);
        },
        false);
    EXPECT_TRUE(script.boxes.back().text.startsWith(u"設定ファイルに書き込めませんでした。"_qs));
}

TEST_F(OptionsFlow, BookmarkCategoriesOfNewDocuments)
{
    openText("a.txt", "One.\n");
    settings().bookmarkCategories = {{"a", 1}, {"b", 2}};
    // Prepares the answer for the next dialog 842 and must be called before the click that opens
    // it. The title is captured by value, because the answer runs after this lambda has returned.
    const auto name = [&](const QString& title) {
        script.answerDialog(842, [=](Dialog& dialog) {
            control<QLineEdit>(dialog, 6638)->setText(title);
            return true;
        });
    };
    editEnvironment([&](Options& options) {
        auto* list = control<platform::ReportList>(options.page(845), 6652);
        // Removes "a" in row 0 and then adds "c", which turns a, b into b, c.
        list->setCurrentRow(0);
        options.click(845, 6654);
        name(u"c"_qs);
        options.click(845, 6653);
    });
    std::vector<std::string> names;
    for (const BookmarkCategory& category : settings().bookmarkCategories)
        names.push_back(category.name);
    EXPECT_THAT(names, testing::ElementsAre("b", "c"));
    // The list is a template for documents opened from now on, so a second document is opened to
    // see it.
    EXPECT_EQ(text(openText("b.txt", "Two.\n")).GetCategoryNames(), names);
}

TEST_F(OptionsFlow, SearchEngines)
{
    // The order is a, b with b in use. After the steps below it must be C, b, a with the first one
    // in use.
    settings().web.engines = {{"a", "http://a", "http://a?q=", 0}, {"b", "http://b", "http://b?q=", 1}};
    settings().web.engineIndex = 1;
    editEnvironment([&](Options& options) {
        // Each call prepares one answer for dialog 853, so it is repeated before every click on
        // 6603 or 6604. The texts are captured by value, as they are used only when the dialog
        // opens.
        const auto name = [&](const QString& title, const QString& site, bool confirmed) {
            script.answerDialog(853, [=](Dialog& dialog) {
                control<QLineEdit>(dialog, 6598)->setText(title);
                control<QLineEdit>(dialog, 6599)->setText(site);
                return confirmed;
            });
        };
        options.click(832, 6601); // b up
        name(u"a"_qs, u"http://c"_qs, true);
        options.click(832, 6603);
        EXPECT_EQ(script.boxes.back().text, u"同じタイトルがあるので、変更してください。"_qs);
        name(u"한"_qs, u"http://c"_qs, true);
        options.click(832, 6603);
        EXPECT_EQ(script.boxes.back().text, u"この文字は登録できません: 한"_qs);
        name(u"c"_qs, u" http://c "_qs, true);
        options.click(832, 6603);
        // The new title differs from the engine's own only in case. Changing it must not be
        // refused as a duplicate of itself.
        name(u"C"_qs, u"http://c"_qs, true);
        options.click(832, 6604);
        options.click(832, 6679);
        options.choose(832, 6606, 0);
    });
    const auto& web = settings().web;
    std::vector<std::string> names;
    for (const WebEngine& engine : web.engines)
        names.push_back(engine.name + " " + engine.homePage);
    EXPECT_THAT(names, testing::ElementsAre("C http://c", "b http://b", "a http://a"));
    EXPECT_EQ(web.engineIndex, 0);
    // Item 0 was chosen but 4 is expected, so the place in the box is not the value that is
    // stored.
    EXPECT_EQ(web.characterSize, 4);
    EXPECT_EQ(web.fixedWindow, 0);
}

TEST_F(OptionsFlow, TranslationSettingsOfAnEnglishDocument)
{
    CqvDeskDoc& document = openText("a.txt", "One.\n");
    // The cast throws std::bad_cast if the text was not taken for English. The reference is to the
    // document's own settings, so the checks below see what the dialog has changed.
    const auto& values = dynamic_cast<const CdataDocParamEJ&>(*document.frame()->documentSettings());
    edit(CommandId::TranslationSettings, [&](Options& options) {
        EXPECT_EQ(options.titles(),
                  QStringList({u"翻訳"_qs, u"訳の指定"_qs, u"辞書"_qs, u"英文チェック"_qs}));
        options.click(745, 6103);
        for (const int source : {6105, 6108}) { // the two that are on
            // Looked at right before the click: a click on one that is already off would switch it
            // on.
            if (control<QAbstractButton>(options.page(745), source)->isChecked())
                options.click(745, source);
        }
        specifyOne(options);
        // Moving on to another row must not lose the text just typed for "one"; both entries are
        // checked below.
        control<platform::ReportList>(options.page(805), 6232)->setCurrentRow(0);
        options.choose(805, 6250, 1);
        options.click(746, 6124);
        options.click(746, 6128);
    });
    EXPECT_EQ(values.options.politeStyle, 1);
    EXPECT_EQ(values.mode.exact, 0);
    EXPECT_EQ(values.mode.machine, 1) << "something must translate";
    // The plain and the full-width space around the typed text are gone.
    EXPECT_EQ(values.specification[3][4], "wan");
    EXPECT_EQ(values.specification[0][0], platform::fromQString(u"～できる"_qs));
    EXPECT_EQ(values.check, (EnglishCheckRecord{.grammar = 1, .level = 2}));

    document.setModified(false);
    start();
    CqvDeskDoc& next = openText("b.txt", "Two.\n");
    // The new document was never touched by the dialog, so its entry can only come from the stored
    // style.
    EXPECT_EQ(next.frame()->documentSettings()->specification[3][4], "wan");
}

TEST_F(OptionsFlow, TranslationSettingsOfAJapaneseDocument)
{
    CqvDeskDoc& document = openText("a.txt", platform::fromQString(u"雨が降る。\n"_qs));
    const auto& values = dynamic_cast<const CdataDocParamJE&>(*document.frame()->documentSettings());
    edit(CommandId::TranslationSettings, [&](Options& options) {
        // The page for specifying translations is missing here, so there are three pages and not
        // four.
        EXPECT_EQ(options.titles(), QStringList({u"翻訳"_qs, u"辞書"_qs, u"英文チェック"_qs}));
        // These are 21 characters, and the box refuses them. The dialog stays open, so the text
        // can be corrected in the steps that follow.
        options.type(750, 6181, u"123456789012345678901"_qs);
        EXPECT_FALSE(options.confirm());
        options.type(750, 6181, u"It"_qs);
        options.type(750, 6192, u"the thing"_qs);
        options.choose(750, 6510, 2);
        options.choose(750, 6205, 2);
    });
    // "It" is found among the given subjects and stored as its index. "the thing" is not among the
    // objects, so the index is 0 and the text itself is kept.
    EXPECT_EQ(values.options.subjectIndex, 3);
    EXPECT_EQ(values.options.objectIndex, 0);
    EXPECT_EQ(values.options.ownObject, "the thing");
    EXPECT_EQ(values.options.progressive, 3);
    EXPECT_EQ(values.specification[0][0], "digit");
}

TEST_F(OptionsFlow, AStyleOfTheUsersOwnCanBeRenamed)
{
    CqvDeskDoc& document = openText("a.txt", "One.\n");
    auto& values = dynamic_cast<CdataDocParamEJ&>(*document.frame()->documentSettings());
    const int politeStyle = values.options.politeStyle;
    // Writes two style files, but only "mine" is added to the list. "taken" exists as a file
    // alone, and that must be enough to refuse the name.
    ASSERT_TRUE(values.Save(settings().styles.GetStyleFilePath("mine", DirectionEJ)));
    ASSERT_TRUE(values.Save(settings().styles.GetStyleFilePath("taken", DirectionEJ)));
    settings().styles.Add("mine", DirectionEJ, StyleFlag::User);
    application->mainFrame()->SelectStyle("mine", true);
    CqvDeskDoc& other = openText("b.txt", "Two.\n"); // has the same style
    // Opening the second document brought it to the front. The command works on the active one, so
    // the first is activated again and pending events are handled before the dialog opens.
    application->mainFrame()->activateSheet(*document.frame());
    QApplication::processEvents();
    edit(CommandId::TranslationSettings, [&](Options& options) {
        auto* name = options.window().findChild<QLineEdit*>(u"7997"_qs);
        // A refused confirmation leaves the dialog open, so the wrong names can be tried one after
        // another in the same one.
        const auto isRefused = [&](const QString& text) {
            name->setText(text);
            return !options.confirm();
        };
        // Names that would lead to another folder, the reserved "#default#", a name whose file
        // exists, characters that are not accepted, and a name of 65 letters.
        for (const QString& wrong : {u"../mine"_qs, u"a/b"_qs, u".."_qs, u"#default#"_qs, u"taken"_qs,
                                     u"é☃"_qs, u"あ"_qs.repeated(65)}) {
            EXPECT_TRUE(isRefused(wrong)) << wrong.toStdString();
            EXPECT_EQ(script.boxes.back().title, u"スタイル名が無効です。"_qs);
        }
        // An empty name is refused too, but here the box gets the old name back.
        EXPECT_TRUE(isRefused({}));
        EXPECT_EQ(name->text(), u"mine"_qs);
        name->setText(u"私の"_qs);
        // A setting changes along with the name, so one confirmation has to rename the style and
        // store its new content.
        options.click(745, 6103);
    });
    const std::string renamed = platform::fromQString(u"私の"_qs);
    EXPECT_EQ(values.GetStyleInfoName(), renamed);
    // The second document uses the style without being edited, and must follow it to the new name.
    EXPECT_EQ(other.frame()->documentSettings()->GetStyleInfoName(), renamed);
    EXPECT_TRUE(settings().styles.Find(renamed, DirectionEJ, StyleFlag::User));
    EXPECT_FALSE(settings().styles.StyleFileExists("mine", DirectionEJ));
    EXPECT_EQ(values.options.politeStyle, !politeStyle);
}

TEST_F(OptionsFlow, WithoutAStyleTheSettingsBelongToTheDocumentAlone)
{
    const std::string none = emptyStyleName();
    CqvDeskDoc& document = openText("a.txt", "One.\n");
    const auto values = [](const CqvDeskDoc& of) -> const CdataDocParamEJ& {
        return dynamic_cast<const CdataDocParamEJ&>(*of.frame()->documentSettings());
    };
    // Picks a style in the main window's box. The signal is emitted by hand, as Qt sends it only
    // for a user's choice.
    const auto choose = [&](const std::string& style) {
        auto* box = control<QComboBox>(*application->mainFrame(), 6434);
        emit box->activated(box->findText(platform::toQString(style)));
    };
    choose(none);
    // Giving up the style is a change of the document itself. Choosing the same again, or
    // confirming the dialog with nothing altered, is none.
    EXPECT_TRUE(document.isModified());
    document.setModified(false);
    choose(none);
    edit(CommandId::TranslationSettings, [](Options& options) { options.page(745); });
    EXPECT_FALSE(document.isModified());
    const int politeStyle = values(document).options.politeStyle;
    edit(CommandId::TranslationSettings, [](Options& options) {
        options.click(745, 6103);
        specifyOne(options);
    });
    EXPECT_TRUE(document.isModified());
    // Choosing no style once more must not throw away the settings that the document already has
    // of its own.
    choose(none);
    EXPECT_EQ(values(document).options.politeStyle, !politeStyle);
    // A new document starts with the former value, which shows that the change has not reached any
    // shared style.
    EXPECT_EQ(values(openText("b.txt", "Two.\n")).options.politeStyle, politeStyle);

    const Path file = folder.path() / "a.kept.erh";
    ASSERT_TRUE(document.saveAs(file));
    start();
    // The settings have no style to come from, so they must have been saved within the document's
    // file.
    const CqvDeskDoc& again = *open(file);
    EXPECT_EQ(again.frame()->documentSettings()->GetStyleInfoName(), none);
    EXPECT_EQ(values(again).options.politeStyle, !politeStyle);
    EXPECT_EQ(values(again).specification[3][4], "wan");
}

TEST_F(OptionsFlow, ASavedDocumentFollowsItsStyle)
{
    CqvDeskDoc& document = openText("a.txt", "One.\n");
    application->mainFrame()->SelectStyle(platform::fromQString(u"標準"_qs), true);
    const Path file = folder.path() / "a.kept.erh";
    ASSERT_TRUE(document.saveAs(file));
    // The file is already saved when this changes the style. The document counts as unmodified,
    // and after the restart it still shows "wan", which its file could not have contained.
    edit(CommandId::TranslationSettings, [](Options& options) { specifyOne(options); });
    EXPECT_FALSE(document.isModified());
    start();
    EXPECT_EQ(open(file)->frame()->documentSettings()->specification[3][4], "wan");
}

TEST_F(OptionsFlow, NoLetterBelongsToTwoControls)
{
    // QByteArray copies the characters, so they outlive the temporary string, and the pointer kept
    // in the table stays valid.
    const QByteArray japanese = platform::fromQString(u"雨が降る。\n"_qs).c_str();
    const struct
    {
        CommandId command;
        const char* document;
    } cases[] = {{CommandId::Settings, "One.\n"},
                 {CommandId::TranslationSettings, "One.\n"},
                 {CommandId::TranslationSettings, japanese.constData()}};
    for (const auto& [command, content] : cases) {
        openText("a.txt", content);
        edit(command, [&](Options& options) {
            EXPECT_EQ(doubledLetters(options.window()), QStringList());
            // Buttons for the user's own dictionary have other texts than those for the basic one.
            if (command == CommandId::TranslationSettings) {
                options.page(CoptDictPage::Number);
                auto* inUse = control<platform::ReportList>(options.window(), CoptDictPage::ActiveList);
                for (int row = 0; row < inUse->model()->rowCount(); ++row) {
                    inUse->setCurrentRow(row);
                    EXPECT_EQ(doubledLetters(options.window()), QStringList()) << row;
                }
            }
        });
    }
}

TEST_F(OptionsFlow, TheDictionariesGoBackToTheDefaults)
{
    CqvDeskDoc& document = openText("a.txt", "One.\n");
    application->mainFrame()->SelectStyle(platform::fromQString(u"標準"_qs), true);
    // A reference into the document's settings, so it shows the state after each of the two
    // dialogs below.
    const DdataDocParamDictInfo& own = document.frame()->documentSettings()->dictionaries;
    std::size_t before = 0;
    // Hides the fixture's edit(), which is why that one is called through this->. It brings the
    // dictionary page to the front first, since the reset button goes by the page that is shown.
    const auto edit = [&](const std::function<void(Options&)>& user) {
        this->edit(CommandId::TranslationSettings, [&](Options& options) {
            options.page(CoptDictPage::Number);
            user(options);
        });
    };
    edit([&](Options& options) {
        // Resets before counting, so that "before" is the length of the default list and the
        // second reset can be held against it.
        options.reset();
        before = std::size_t(
            control<platform::ReportList>(options.window(), CoptDictPage::ActiveList)->model()->rowCount());
        control<platform::ReportList>(options.window(), CoptDictPage::AvailableList)->setCurrentRow(0);
        options.click(CoptDictPage::Number, CoptDictPage::AddButton);
        options.click(CoptDictPage::Number, CoptDictPage::LearnCheck);
    });
    EXPECT_EQ(own.active.GetCount(), before + 1);
    EXPECT_FALSE(own.UseLearnDic);
    edit([](Options& options) { options.reset(); });
    EXPECT_EQ(own.active.GetCount(), before);
    EXPECT_TRUE(own.UseLearnDic);
}

// What a page's controls show, by their numbers.
using State = std::map<int, QString>;

// Colour buttons are asked first, so that their colour counts and not whether they are checked.
// Names that are no number give 0 and are left out for the other kinds, which also drops the inner
// parts of boxes. Plain line edits and lists are not recorded.
State stateOf(const QWidget& page)
{
    State state;
    for (const QWidget* control : page.findChildren<QWidget*>()) {
        const int id = control->objectName().toInt();
        if (const auto* colour = qobject_cast<const CoptColorButton*>(control))
            state[id] = QString::number(colour->GetColor());
        else if (const auto* button = qobject_cast<const QAbstractButton*>(control); button && id)
            state[id] = QString::number(button->isChecked());
        else if (const auto* box = qobject_cast<const QComboBox*>(control); box && id)
            state[id] = box->currentText();
        else if (const auto* number = qobject_cast<const QAbstractSpinBox*>(control); number && id)
            state[id] = number->text();
    }
    return state;
}

// Moves the numbered controls away from their present value. Colours count up from 0x102031, so no
// two buttons get the same one. A combo box goes to its next item and from the last back to the
// first: with three items, 2 becomes (2 + 1) % 3 = 0. Disabled boxes and those with a single item
// stay, and a spin box at its maximum would too.
void changeEverything(QWidget& page)
{
    std::uint32_t colour = 0x102030;
    for (QWidget* control : page.findChildren<QWidget*>()) {
        if (control->objectName().toInt() == 0)
            continue;
        if (auto* button = qobject_cast<CoptColorButton*>(control))
            button->SetColor(++colour);
        else if (auto* check = qobject_cast<QCheckBox*>(control))
            check->click();
        else if (auto* radio = qobject_cast<QRadioButton*>(control))
            radio->click(); // the last of them stays
        else if (auto* number = qobject_cast<QSpinBox*>(control))
            number->setValue(number->value() + 1);
        else if (auto* box = qobject_cast<QComboBox*>(control); box && box->isEnabled() && box->count() > 1) {
            box->setCurrentIndex((box->currentIndex() + 1) % box->count());
            emit box->activated(box->currentIndex());
        }
    }
}

TEST_F(OptionsFlow, WhatEveryControlIsSetToOutlivesARestartUntilTheReset)
{
    const QByteArray japanese = platform::fromQString(u"雨が降る。\n"_qs).c_str();
    const struct
    {
        CommandId command;
        const char* document;
        int page;
    } cases[] = {{CommandId::Settings, "One.\n", 868},
                 {CommandId::Settings, "One.\n", 867},
                 {CommandId::Settings, "One.\n", 756},
                 {CommandId::Settings, "One.\n", 755},
                 {CommandId::TranslationSettings, "One.\n", 745},
                 {CommandId::TranslationSettings, "One.\n", 746},
                 {CommandId::TranslationSettings, japanese.constData(), 750}};
    for (const auto& [command, content, number] : cases) {
        SCOPED_TRACE(number);
        openText("a.txt", content);
        application->mainFrame()->SelectStyle(platform::fromQString(u"標準"_qs), true);
        State before, changed;
        edit(command, [&](Options& options) {
            QWidget& page = options.page(number);
            // Starts from the defaults, so that "before" does not depend on what an earlier case
            // has left behind.
            options.reset();
            before = stateOf(page);
            changeEverything(page);
            // Read after the last change and not along the way, because one switch can alter or
            // close other controls.
            changed = stateOf(page);
        });
        // Radio buttons that end as they were, and what another switch has closed.
        for (const int same : {6123, 6124, 6127, 6179, 6182, 6192, 6390, 6391, 6392, 6677})
            before.erase(same);
        // Without this a control that never changed would pass the comparison after the restart,
        // whether or not its value had been stored.
        for (const auto& [id, text] : before)
            EXPECT_NE(changed[id], text) << id;
        application->mainFrame()->close();
        start();
        openText("a.txt", content);
        edit(command, [&](Options& options) {
            State now = stateOf(options.page(number));
            if (number == 755)
                changed[6344] = u"0"_qs; // the layout was reset once
            EXPECT_EQ(now, changed);
            options.reset();
        });
        // Opens the dialog again, since the reset must have been stored by the confirmation and
        // not just shown on the page.
        edit(command, [&](Options& options) { EXPECT_NE(stateOf(options.page(number)), changed); });
    }
}

} // namespace

// Has its own main() because the tests need a running Qt application. Google Mock takes its
// options out of the arguments before Qt reads them, and Qt WebEngine has to be prepared before
// the QApplication exists.
int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    platform::prepareWebEngine();
    QApplication application(argc, argv);
    platform::setUpApplication(application, u"試験"_qs);
    return RUN_ALL_TESTS();
}
