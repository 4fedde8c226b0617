/*
 * Opens fake documents in the real main frame and switches between them, to see that engine,
 * menus, style box and focus follow the active document. Much of this goes through posted events,
 * so the tests call settle() before they look at such results. Style names entered in the option
 * sheet and the progress display are checked here too. Directions are plain numbers: 0 and 1 have
 * styles and an engine in these tests, while 2 brings the menu for web pages.
 */
#include "platform/window/command_ids.h"
#include "tests/client/frames/frames_fixture.h"

#include "client/frames/translation_settings.h"
#include "client/opt/window/option_sheet.h"
#include "platform/system/system.h"

#include <QLineEdit>

#include <fstream>

namespace {

TEST_F(FramesTest, TheEngineFollowsTheUser)
{
    CqvDeskChildFrame& english = open(0);
    settle();
    ASSERT_NE(english.connection(), nullptr);
    EXPECT_GT(engineOf(english).count(EngineRequest::Attributes), 0); // it has the document's settings
    EXPECT_TRUE(engine->IsActivate(&english));
    CqvDeskChildFrame& japanese = open(1);
    EXPECT_FALSE(engine->IsActivate(&english));
    EXPECT_TRUE(engine->IsActivate(&japanese));
    // frameActivated() gets the direction of the frame before, or -1 when there was none. The
    // second document therefore hears 0, the direction of the first.
    EXPECT_EQ(viewOf(english).told, (std::vector<std::string>{"from -1", "left"}));
    EXPECT_EQ(viewOf(japanese).told, std::vector<std::string>{"from 0"});
    EXPECT_EQ(app->windows.active(), &japanese);

    // A document that is being translated keeps its engine, and gets no other settings meanwhile.
    viewOf(japanese).translating = true;
    frame->activateSheet(english);
    EXPECT_TRUE(engine->IsActivate(&english));
    settle();
    // Counted after settle(), so that requests still on their way from the last switch are not
    // taken for new ones.
    const std::size_t requests = engineOf(japanese).seen.size();
    frame->activateSheet(japanese);
    settle();
    EXPECT_EQ(engineOf(japanese).seen.size(), requests);
}

TEST_F(FramesTest, OnlyOneWindowWorksWhileItKeepsTheOnlyEngine)
{
    // The constructor has opened a frame with several servers already; this call replaces it
    // together with its engine.
    openFrame(CMorvaneManage::Servers::One);
    CqvDeskChildFrame& first = open(0);
    CqvDeskChildFrame& second = open(0);
    frame->activateSheet(first);
    // Marks the first document as busy. Both documents have direction 0 and share one engine, so
    // the switch to the second is turned back.
    engine->SetAction(0, &first, true);
    frame->activateSheet(second);
    EXPECT_EQ(frame->GetActiveChildFrame(), &first);
    EXPECT_EQ(app->windows.active(), &first);
    // The other direction has an engine of its own.
    CqvDeskChildFrame& japanese = open(1);
    EXPECT_EQ(frame->GetActiveChildFrame(), &japanese);

    engine->SetAction(0, &first, false);
    // The same switch succeeds once the action has ended.
    frame->activateSheet(second);
    EXPECT_EQ(frame->GetActiveChildFrame(), &second);
}

TEST_F(FramesTest, MenusAndStylesFollowTheDocument)
{
    app->styles.Add("plain", 0, StyleFlag::User);
    // One name is the beginning of the other, so the box has to look for the whole name. A search
    // by prefix could stop at the wrong entry.
    app->styles.Add("plain text", 0, StyleFlag::User);
    app->styles.Add("letters", 1, StyleFlag::User);
    CqvDeskChildFrame& english = open(0);
    auto* box = platform::control<QComboBox>(*frame, 6434);
    ASSERT_NE(box, nullptr);
    frame->FillStyleCombo("plain text", 0);
    EXPECT_EQ(box->currentText(), u"plain text"_qs);
    frame->FillStyleCombo("plain", 0);
    EXPECT_EQ(box->currentText(), u"plain"_qs);

    // The user's choice.
    emit box->activated(box->findText(u"plain text"_qs));
    // Qt emits activated() for a choice by the user, not for a change made in code, so the test
    // emits it by hand. The choice reaches both the document and the program's style for that
    // direction.
    EXPECT_EQ(english.documentSettings()->GetStyleInfoName(), "plain text");
    EXPECT_EQ(app->GetStyleName(0), "plain text");

    open(1);
    EXPECT_EQ(box->findText(u"plain"_qs), -1);
    EXPECT_NE(box->findText(u"letters"_qs), -1);
    // No style was added for direction 2, so the list is empty.
    open(2);
    EXPECT_EQ(box->count(), 0);
    EXPECT_EQ(frame->menuBar()->actions().size(), qsizetype(edition.menu(MenuNumber::WebPage).size()));
    frame->runCommand(CommandId::CloseAllTabs);
    // Closed windows may be deleted later through the event queue, so the menu is counted after
    // that.
    settle();
    EXPECT_EQ(frame->menuBar()->actions().size(), qsizetype(edition.menu(MenuNumber::NoDocument).size()));
    EXPECT_FALSE(box->isEnabled());
    open(0);
    EXPECT_TRUE(box->isEnabled());
    // The style chosen before all tabs were closed is used for the new document of the same
    // direction.
    EXPECT_EQ(box->currentText(), u"plain text"_qs);
}

TEST_F(FramesTest, AClosedListOfStylesLeadsBackToTheDocument)
{
    app->styles.Add("plain", 0, StyleFlag::User);
    const CqvDeskChildFrame& english = open(0);
    auto* box = platform::control<QComboBox>(*frame, 6434);
    box->setFocus();
    box->showPopup();
    box->hidePopup();
    settle();
    // The fake view passes its focus on to its text box, so that box is what has to hold it.
    EXPECT_EQ(frame->focusWidget(), viewOf(english).focusProxy());
}

TEST_F(FramesTest, SettingsOfADocumentBecomeANewStyleUnderAFreeName)
{
    TranslationSettings port;
    port.setFrame(frame.get());
    CqvDeskChildFrame& english = open(0);
    // The style exists as a file alone and was not added to app->styles, so the name is refused
    // because of what is on the disk.
    const platform::Path taken = app->styles.GetStyleFilePath("taken", 0);
    ASSERT_TRUE(platform::makeFolder(taken.parent_path()));
    std::ofstream(taken.string()) << "[MODE]\n";
    const auto name = [&](const char* typed) {
        // The answer has to be in place before editSettings() opens the dialog, because that call
        // returns after the dialog has closed.
        script.answerDialog(CoptOptionPropertySheet::Number, [typed](platform::Dialog& dialog) {
            platform::control<QLineEdit>(dialog, CoptOptionPropertySheet::StyleNameBox)
                ->setText(QString::fromUtf8(typed));
            return true;
        });
        std::string result = "proposal";
        return port.editSettings(*english.documentSettings(), result, true) ? result : "refused";
    };
    // Spaces around the name are cut off.
    EXPECT_EQ(name(" new "), "new");
    EXPECT_TRUE(script.boxes.empty());
    // A name in use, a path that leads out of the folder, and Hangul, which code page 932 does not
    // have.
    for (const char* bad : {"taken", "../up", "한글"})
        EXPECT_EQ(name(bad), "refused") << bad;
    // The temporary string lives until the full expression ends, so the pointer kept by the answer
    // is still valid when the dialog reads it.
    EXPECT_EQ(name(std::string(129, 'a').c_str()), "refused");
    // One message box for each of the four refused names, and none for the good one.
    EXPECT_EQ(script.boxes.size(), 4u);
}

TEST_F(FramesTest, TheStyleBoxHearsOfNewStyles)
{
    TranslationSettings windows;
    windows.showStyle(0, "early"); // before there is a window
    windows.setFrame(frame.get());
    CqvDeskChildFrame& english = open(0);
    const auto* box = platform::control<QComboBox>(*frame, 6434);
    app->styles.Add("new", 0, StyleFlag::User);
    app->styles.Add("other", 1, StyleFlag::User);
    windows.showStyle(0, "new");
    EXPECT_EQ(box->currentText(), u"new"_qs);
    windows.showStyle(1, "other"); // no document of that direction is active
    EXPECT_EQ(box->currentText(), u"new"_qs);

    CqvDeskChildFrame* changed = nullptr;
    QObject::connect(frame.get(), &CqvDeskMainFrame::documentSettingsChanged,
                     [&](CqvDeskChildFrame* child) { changed = child; });
    // The caller passes settings, not a window; the signal has to name the document they belong
    // to.
    windows.dictionariesChanged(*english.documentSettings());
    EXPECT_EQ(changed, &english);
}

TEST_F(FramesTest, ProgressTellsTheTimeAndGoesAway)
{
    CqvDeskChildFrame& child = open(0);
    // Joins the texts of all labels in the child, so a label left over from an earlier step would
    // show up in the comparison.
    const auto text = [&] {
        QStringList texts;
        for (const QLabel* label : child.findChildren<QLabel*>())
            texts += label->text();
        return texts.join(u'|');
    };
    EXPECT_EQ(child.ShowProgress(0, 4, u"翻訳中"_qs), 0);
    child.ShowProgress(3, 4, u"翻訳中"_qs, true);
    EXPECT_TRUE(text().startsWith(u"翻訳中(0.")) << text().toStdString();
    // Three steps of four are 75 percent.
    EXPECT_EQ(child.findChild<QProgressBar*>()->value(), 75);
    child.ShowProgress(4, 4, u"完了"_qs, false, 0);
    EXPECT_EQ(text(), u"完了"_qs);
    EXPECT_TRUE(child.findChild<QProgressBar*>()->isHidden());
    // With 0 as the last argument the closing text is still there right after the call and goes
    // once the events have run.
    settle();
    EXPECT_EQ(text(), QString());
}

} // namespace
