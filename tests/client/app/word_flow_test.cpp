// A translator's work on single words, in the whole editor with the shipped translation server.
#include "client/app/application.h"
#include "client/app/first_edition.h"
#include "client/cmd/window/interpretation_dialog.h"
#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "client/frames/equivalent_bar.h"
#include "client/frames/main_frame.h"
#include "outside/dictionary/dictionary_file.h"
#include "outside/oskarn/oskarn.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/scripted_dialogs.h"

#include <QApplication>
#include <QListWidget>
#include <QMenu>
#include <QMouseEvent>
#include <QTreeWidget>
#include <gmock/gmock.h>

using namespace model;
using enum CommandId;
using testing::HasSubstr;

namespace {

// Starts the whole application on a text of three sentences and works on it as a translator would:
// place the caret, run a command, answer what comes up, then read the translation, the open menu
// or the word lists. An answer to a dialog is queued before the command that raises it. Pending
// events are worked off after a command, so that menus and lists show the new state. Caret,
// highlight and learnt words carry over from one step of a test to the next, so the order of the
// steps matters.
class WordFlowTest : public testing::Test
{
protected:
    WordFlowTest()
    {
        EXPECT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
        const platform::Path file = folder.path() / "a.txt";
        EXPECT_FALSE(platform::replaceFile(file, "The folder contains a file. The folder is new. It rains."));
        script.answerDialog(730, [](platform::Dialog&) { return true; });
        document = dynamic_cast<CqvDeskDoc*>(application.OpenDocumentFile(file));
        settle();
    }

    static void settle()
    {
        // Handling one event can post another, so a single round could leave a list half updated.
        for (int i = 0; i < 3; ++i)
            QApplication::processEvents();
    }
    CqvDeskEdit& pane() const { return *document->GetEdit(); }
    COskarnSubWnd& words() const { return application.mainFrame()->equivalentWords().words(); }
    // By the heading of its first column.
    QTreeWidget* listOf(const QString& heading) const
    {
        const auto lists = words().findChildren<QTreeWidget*>();
        // The result is used unchecked, so the heading has to belong to one of the lists.
        return *std::ranges::find(lists, heading,
                                  [](const QTreeWidget* list) { return list->headerItem()->text(0); });
    }
    bool run(CommandId id) const
    {
        const bool ran = document->frame()->view()->runCommand(id);
        settle();
        return ran;
    }
    std::string text(int sentence, Side side = Side::Target) const
    {
        // The model holds CP932, while the expectations are written in UTF-8.
        return platform::toUtf8(
            platform::fromCp932(pane().model().GetDisplayText(atSentence(sentence), side)));
    }
    // By taking one of all interpretations.
    void translate(int sentence, int interpretation = 0)
    {
        // The command works on the sentence with the caret, so the caret goes there first. Row 0
        // of the dialog is the first interpretation, row 1 the second.
        pane().MoveCaret({atSentence(sentence), 0, Side::Source});
        script.answerDialog(735, [interpretation](platform::Dialog& dialog) {
            dialog.findChild<QListWidget*>()->setCurrentRow(interpretation);
            return true;
        });
        run(AlternativeTranslation);
    }
    void goTo(int sentence, const char* word, Side side = Side::Source)
    {
        // The caret counts units of the CP932 text, so the word is converted before it is looked
        // up. The first occurrence counts: "contains" in sentence 1 gives unit 11.
        const std::string wanted = platform::toCp932(platform::fromUtf8(word)).text;
        const std::size_t unit = pane().model().GetDisplayText(atSentence(sentence), side).find(wanted);
        // A failed ASSERT leaves this function but not the test that called it.
        ASSERT_NE(unit, std::string::npos) << text(sentence, side);
        // A highlight left by an earlier step must not be taken for the word at the new caret.
        pane().ClearHighlights(false);
        pane().MoveCaret({atSentence(sentence), int(unit), side});
    }
    // "folder" has two meanings in a terminology dictionary.
    void useTerms()
    {
        const platform::Path path = folder.path() / "terms";
        ASSERT_TRUE(dictionary::DictionaryFile::create(path.string() + ".udc", "IT用語", true));
        auto file = dictionary::DictionaryFile::open(path.string() + ".udc",
                                                     dictionary::DictionaryFile::Access::Write);
        // Two entries for one word, so a sentence with "folder" gives two rows in the list of
        // terms.
        for (const char* translation : {"書類入れ", "紙ばさみ"})
            ASSERT_TRUE(file->put({"folder", WordClass::Noun, translation, {}, 0}));
        CdataDocParam& settings = *document->frame()->documentSettings();
        CMorvaneDataDict terms;
        terms.SetPathName(path);
        terms.SetKind(DictionaryKind::UserReadOnly);
        terms.SetUsed(true);
        terms.SetYougo(true);
        terms.AssignDictID(settings.dictionaryIds);
        settings.dictionaries.active.Add(terms);
        // The entries have to be in the file and the dictionary in the active list before the
        // setup, which hands them to the connection.
        ASSERT_TRUE(settings.SetupDictionaries(document->frame()->connection(), true, false));
    }
    // Null when no popup is open, which is how a test sees that the menu has closed.
    static QMenu* openMenu() { return qobject_cast<QMenu*>(QApplication::activePopupWidget()); }
    // The items of the open menu, without the heading.
    static QStringList choices()
    {
        // Empty when no menu is open. The heading is disabled and so drops out; what follows a tab
        // in an item is cut off, so "a\tb" counts as "a".
        QStringList texts;
        const QMenu* menu = openMenu();
        for (const QAction* action : menu ? menu->actions() : QList<QAction*>())
            if (action->isEnabled() && !action->isSeparator())
                texts += action->text().section(u'\t', 0, 0);
        return texts;
    }
    static void choose(const QString& choice)
    {
        QMenu* menu = openMenu();
        ASSERT_TRUE(menu);
        for (QAction* action : menu->actions())
            if (action->text().section(u'\t', 0, 0) == choice) {
                action->trigger();
                // Triggering an action from code does not close its menu, as a click would.
                menu->close();
                settle();
                return;
            }
        FAIL() << choice.toStdString();
    }

    // Members are built in this order and destroyed in reverse: the edition exists before the
    // application takes it, and the folder with the opened file outlasts the application.
    const Edition edition = firstEdition();
    platform::TemporaryFolder folder;
    platform::ScriptedDialogs script;
    CqvDeskApp application{edition, EDITOR_STAGE};
    CqvDeskDoc* document = nullptr;
};

TEST_F(WordFlowTest, AnotherEquivalentChangesTheSentenceIsLearntAndForgotten)
{
    translate(1);
    const std::string before = text(1);
    goTo(1, "folder");
    run(ShowEquivalents);
    const QStringList all = choices();
    ASSERT_GT(all.size(), 1) << before;
    // The equivalent in use comes first, so the last one is sure to be a change when there are at
    // least two.
    EXPECT_THAT(before, HasSubstr(all.front().toStdString()));
    choose(all.back());
    EXPECT_THAT(text(1), HasSubstr(all.back().toStdString()));
    EXPECT_EQ(pane().GetSelectionFlags(), unsigned(SelectionFlag::Highlight));

    // Sentence 2 is translated only now, so the chosen word can get into it only by having been
    // learnt in sentence 1.
    translate(2);
    EXPECT_THAT(text(2), HasSubstr(all.back().toStdString()));
    goTo(2, "folder");
    run(ShowEquivalents);
    EXPECT_EQ(choices().size(), all.size()) << "what was learnt is listed twice";
    openMenu()->close();

    goTo(2, "folder");
    // Highlights the word, which is then the one to be forgotten. The new translation afterwards
    // shows whether it was.
    run(ShowCorrespondingWord);
    run(ForgetEquivalent);
    translate(2);
    EXPECT_THAT(text(2), testing::Not(HasSubstr(all.back().toStdString())));

    EXPECT_TRUE(run(Undo));
}

TEST_F(WordFlowTest, AWordBecomesAnotherPartOfSpeechAndOneUndoTakesItBack)
{
    translate(1);
    goTo(1, "contains");
    run(ShowPartsOfSpeech);
    // The part of speech the word has in this sentence is listed first, here the verb.
    EXPECT_EQ(choices().front(), u"動詞"_qs);
    openMenu()->close();

    // "right" can be a noun too, which gives the menu something to change to.
    pane().model().SetText(atSentence(1), Side::Source, "The answer is right.", CdataNBase::Action::New);
    translate(1);
    const std::string before = text(1);
    goTo(1, "right");
    run(ShowPartsOfSpeech);
    ASSERT_TRUE(choices().contains(u"名詞"_qs));
    choose(u"名詞"_qs);
    EXPECT_NE(text(1), before);
    // The changed sentence is also locked against translation. The single Undo below has to bring
    // back the whole earlier translation.
    EXPECT_TRUE(pane().model().GetSentFlags(atSentence(1)) & SentenceFlag::TranslationLock);
    run(Undo);
    EXPECT_EQ(text(1), before);
}

// Its first press has opened the menu, when the words under the mouse are highlighted.
TEST_F(WordFlowTest, ADoubleClickOutsideTheMenuMeansTheWord)
{
    translate(1);
    goTo(1, "folder");
    run(ShowEquivalents);
    QMenu* menu = openMenu();
    ASSERT_TRUE(menu);
    // Positions in the display are relative to this widget, the parent of the menu. The local name
    // hides the fixture's text(), hence the this-> below.
    auto* text = qobject_cast<QWidget*>(menu->parent());
    const std::string source = this->text(1, Side::Source);
    // The position of a word can be asked only for text that has been laid out.
    pane().Redraw();
    const auto word = *pane().display().PosToPoint({atSentence(1), int(source.find("file")), Side::Source});
    // Three pixels in from the corner, so that the point lies on the word and not on its edge.
    const QPointF point = text->mapToGlobal(QPointF(word.x + 3, word.y + 3));
    menu->move(point.toPoint() + QPoint(0, 50)); // a small screen may have put it over the word
    // An open popup receives the mouse, so the event goes to the menu, with a local position
    // outside it; the global position is the one on the word.
    QMouseEvent click(QEvent::MouseButtonDblClick, menu->mapFromGlobal(point), point, Qt::LeftButton,
                      Qt::LeftButton, Qt::NoModifier);
    QApplication::sendEvent(menu, &click);
    settle();
    EXPECT_FALSE(openMenu());
    EXPECT_EQ(pane().GetSelectedText(), "file");
}

TEST_F(WordFlowTest, AnotherInterpretationIsUndoneWithItsAnalysis)
{
    translate(1);
    const std::string before = text(1);
    goTo(1, "folder");
    run(ShowCorrespondingWord);
    EXPECT_GT(listOf(u"訳語"_qs)->topLevelItemCount(), 0);
    // The second interpretation replaces the analysis as well, so the equivalents listed for the
    // old one must go.
    translate(1, 1);
    EXPECT_NE(text(1), before);
    EXPECT_EQ(listOf(u"訳語"_qs)->topLevelItemCount(), 0);
    run(Undo);
    EXPECT_EQ(text(1), before);
    goTo(1, "folder");
    run(ShowCorrespondingWord);
    // A filled list whose first entry occurs in the old translation shows that the analysis came
    // back with the text.
    const QTreeWidget* list = listOf(u"訳語"_qs);
    ASSERT_GT(list->topLevelItemCount(), 0);
    EXPECT_THAT(before, HasSubstr(list->topLevelItem(0)->text(0).toStdString()));
    EXPECT_EQ(pane().display().markedSentence, 0);
}

TEST_F(WordFlowTest, TheOriginalTextComesBackAndItsLossesWithUndo)
{
    translate(1);
    const std::string original = text(1, Side::Source);
    pane().MoveCaret({atSentence(1), 0, Side::Source});
    pane().TypeCharacter("X");
    // Without a phrase here, the check that phrases are lost would prove nothing.
    ASSERT_GT(pane().AddPhrase(0), 0);
    // The answers to the dialog and to both boxes are queued before the command runs.
    script.answerDialog(736, [](platform::Dialog&) { return true; });
    script.answerBox(platform::BoxButton::Yes);
    script.answerBox(platform::BoxButton::Yes);
    run(ShowOriginalText);
    EXPECT_EQ(text(1, Side::Source), original);
    EXPECT_FALSE(pane().model().HasPhrases(atSentence(1), Side::Source));
    EXPECT_LT(pane().model().GetWorkOffset(atSentence(1)), 0);

    run(Undo);
    EXPECT_EQ(text(1, Side::Source), "X" + original);
    EXPECT_TRUE(pane().model().HasPhrases(atSentence(1), Side::Source));
    // The undo has to restore more than text and phrases: the list fills only if the word can
    // again be matched with its translation.
    goTo(1, "folder");
    run(ShowCorrespondingWord);
    EXPECT_GT(listOf(u"訳語"_qs)->topLevelItemCount(), 0);
}

TEST_F(WordFlowTest, ThePaneChangesTheHighlightedWordOfTheActiveDocument)
{
    translate(1);
    goTo(1, "folder");
    run(ShowCorrespondingWord);
    QTreeWidget* list = listOf(u"訳語"_qs);
    // With a single entry the last would be the one already in use.
    ASSERT_GT(list->topLevelItemCount(), 1);
    QTreeWidgetItem* last = list->topLevelItem(list->topLevelItemCount() - 1);
    // Copied now, because the list is filled anew after the activation and its items may not
    // survive that.
    const std::string wanted = last->text(0).toStdString();
    list->setCurrentItem(last);
    emit list->itemActivated(last, 0);
    settle();
    EXPECT_THAT(text(1), HasSubstr(wanted));
    EXPECT_EQ(list->topLevelItem(0)->text(0).toStdString(), wanted); // it comes first now

    // The new document becomes the active one, and the pane must not go on showing words of the
    // other.
    application.OpenNewDocument(DirectionEJ);
    settle();
    EXPECT_EQ(list->topLevelItemCount(), 0);
}

TEST_F(WordFlowTest, TermsOfTheSentenceGoIntoTheTranslationInOneStep)
{
    useTerms();
    translate(1);
    const std::string before = text(1);
    // The caret is on another word than the term: the list covers the whole sentence.
    goTo(1, "contains");
    run(ShowTerms);
    QTreeWidget* list = listOf(u"用語"_qs);
    ASSERT_EQ(list->topLevelItemCount(), 2);
    QTreeWidgetItem* term = list->topLevelItem(1);
    // Column 1 holds the translation of the term.
    const std::string wanted = term->text(1).toStdString();
    list->setCurrentItem(term);
    emit list->itemActivated(term, 0);
    settle();
    // The caret is in the source, and the term lands at the start of the translation.
    EXPECT_THAT(text(1), testing::StartsWith(wanted)) << before;
    run(Undo);
    EXPECT_EQ(text(1), before);
}

TEST_F(WordFlowTest, TermsFollowTheCaretWhenTheUserWantsIt)
{
    useTerms();
    pane().MoveCaret({atSentence(1), 0, Side::Source});
    QTreeWidget* list = listOf(u"用語"_qs);
    EXPECT_EQ(list->topLevelItemCount(), 0);
    // The list follows the caret only after this action; until then it stayed empty although
    // sentence 1 has a term.
    for (QAction* action : words().findChildren<QAction*>())
        if (action->text() == u"自動更新"_qs)
            action->trigger();
    settle();
    // Filled at once, without another move of the caret. Sentence 3 has no "folder" and empties
    // the list, sentence 2 fills it again.
    EXPECT_EQ(list->topLevelItemCount(), 2);
    pane().MoveCaret({atSentence(3), 0, Side::Source});
    settle();
    EXPECT_EQ(list->topLevelItemCount(), 0);
    pane().MoveCaret({atSentence(2), 0, Side::Source});
    settle();
    EXPECT_EQ(list->topLevelItemCount(), 2);
}

TEST_F(WordFlowTest, TagsOfAPageStayAroundTheirWords)
{
    const platform::Path file = folder.path() / "a.html";
    EXPECT_FALSE(platform::replaceFile(
        file, "<html><body><p>The <b>new folder</b> contains a file.</p></body></html>"));
    script.answerDialog(730, [](platform::Dialog&) { return true; });
    // The helpers work on this member, so from here on they mean the page.
    document = dynamic_cast<CqvDeskDoc*>(application.OpenDocumentFile(file));
    ASSERT_TRUE(document);
    settle();
    translate(1);
    // Takes the stored text, which includes the tags, where text() takes the displayed one.
    const auto withTags = [&] {
        const std::string_view stored = pane().model().GetText(atSentence(1), Side::Target);
        return platform::toUtf8(platform::fromCp932(std::string(stored)));
    };
    const std::string before = withTags();
    goTo(1, "folder");
    run(ShowEquivalents);
    // Read before choosing, since that closes the menu the choices come from.
    const std::string wanted = choices().back().toStdString();
    choose(choices().back());
    // "folder" is the last word in the bold part, so its new equivalent has to stand directly
    // before the closing tag.
    EXPECT_THAT(withTags(), HasSubstr(wanted + "</b>"));
    run(Undo);
    EXPECT_EQ(withTags(), before);
}

} // namespace
