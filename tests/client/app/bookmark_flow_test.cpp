// The bookmark pane and the bookmarks' categories, in the whole editor.
#include "client/data/model/bookmark_list.h"
#include "client/opt/window/bookmark_categories.h"
#include "client/tool/window/bookmark_dialogs.h"
#include "client/tool/window/bookmark_pane.h"
#include "platform/window/command_ids.h"
#include "platform/window/report_list.h"
#include "tests/client/app/editor_fixture.h"

#include <QLineEdit>
#include <gmock/gmock.h>

using namespace model;
using enum CommandId;
using platform::control;
using platform::Dialog;
using platform::ReportList;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Compares bookmarks in the model with what the pane shows, while text is edited, documents change
// and dialogs alter the categories. The fixture opens six sentences with three categories and
// shows the pane. Tests then act through the editor, the pane's buttons or scripted dialogs, and
// look at rows(), the current category as displayed, or marks(), every category in the model.
// Answers to dialogs have to be queued before the click or command that opens them, and are used
// up in that order.
constexpr std::uint32_t red = 0x0000FF, blue = 0xFF0000, green = 0x00FF00;

class BookmarkFlowTest : public EditorTest
{
protected:
    // One sentence a line, so that number and word agree: sentence 2 is "Two."
    BookmarkFlowTest() : document(&openText("a.txt", "One.\nTwo.\nThree.\nFour.\nFive.\nSix.\n"))
    {
        // From here on A, B and C are categories 0, 1 and 2, and A is current.
        text(*document).LoadCategories({{"A", red}, {"B", blue}, {"C", green}});
        application->mainFrame()->showPane(WorkPane::Bookmarks, true);
        settle();
    }
    // An update may set off another one, so a single round of events might leave the pane half
    // way.
    static void settle()
    {
        for (int i = 0; i < 3; ++i)
            QApplication::processEvents();
    }
    CqvDeskEdit& edit() const { return *document->GetEdit(); }
    CbookmarkPane& pane() const { return *application->mainFrame()->findChild<CbookmarkPane*>(); }
    ReportList& list() const { return *control<ReportList>(pane(), 6486); }
    std::vector<std::string> rows() const
    {
        // The pane catches up with the model through events, so it gets time for them before it is
        // read.
        settle();
        std::vector<std::string> texts;
        const QAbstractItemModel& model = *list().model();
        for (int row = 0; row < model.rowCount(); ++row)
            texts.push_back(
                (model.index(row, 0).data().toString() + u' ' + model.index(row, 1).data().toString())
                    .toStdString());
        return texts;
    }
    void mark(std::initializer_list<int> sentences) const
    {
        for (const int sentence : sentences)
            edit().AddBookmark(sentence, sentence, true);
    }
    // The marked sentences of every category.
    std::vector<std::vector<int>> marks() const
    {
        std::vector<std::vector<int>> all;
        CdataNBase& model = edit().model();
        const int current = model.GetBookmarkCategory();
        // Setting a category fails behind the last one, which ends the loop; the result therefore
        // has one entry for each category, empty ones included. The walk changes the current
        // category, so it is put back afterwards.
        for (int category = 0; model.SetBookmarkCategory(category); ++category)
            all.push_back(BookmarkList(model).sentences());
        model.SetBookmarkCategory(current);
        return all;
    }
    static void press(QWidget& window, int id) { control<QAbstractButton>(window, id)->click(); }
    void answerCategory(const char16_t* name, std::uint32_t colour)
    {
        // Red is in the lowest byte and blue in the highest: 0xFF0000 gives QColor(0, 0, 255),
        // which is blue.
        script.answerColour(QColor(int(colour & 0xFF), int(colour >> 8 & 0xFF), int(colour >> 16)));
        script.answerDialog(842, [name](Dialog& dialog) {
            control<QLineEdit>(dialog, 6638)->setText(QString::fromUtf16(name));
            press(dialog, 6650);
            return true;
        });
    }

    // Stays the first document even when a test opens another, so edit() and mark() do not follow
    // the active window.
    CqvDeskDoc* document;
};

TEST_F(BookmarkFlowTest, ThePaneFollowsTypingSplittingAndJoining)
{
    EXPECT_THAT(rows(), IsEmpty());
    mark({2, 4, 5});
    EXPECT_THAT(rows(), ElementsAre("2 Two.", "4 Four.", "5 Five."));
    edit().MoveCaret({atSentence(2), 0, Side::Source});
    edit().TypeCharacter("X");
    EXPECT_THAT(rows(), ElementsAre("2 XTwo.", "4 Four.", "5 Five."));

    list().setCurrentRow(1);
    // Offset 4 is the end of "One.", so Enter puts an empty sentence behind it and the marks 2, 4
    // and 5 move with their text to 3, 5 and 6.
    edit().MoveCaret({atSentence(1), 4, Side::Source});
    edit().DoEnter();
    EXPECT_THAT(rows(), ElementsAre("3 XTwo.", "5 Four.", "6 Five."));
    EXPECT_EQ(list().currentRow(), 1);
    // Backspace at the start joins the sentence with the empty one before it, and the old numbers
    // return.
    edit().MoveCaret({atSentence(2), 0, Side::Source});
    edit().DoBackspace();
    EXPECT_THAT(rows(), ElementsAre("2 XTwo.", "4 Four.", "5 Five."));

    // Another bookmark above it does not take its selection.
    mark({1});
    EXPECT_THAT(rows(), ElementsAre("1 One.", "2 XTwo.", "4 Four.", "5 Five."));
    // "Four." has moved from row 1 to row 2, and the selection with it.
    EXPECT_EQ(list().currentRow(), 2);

    // One character in the place of several sentences.
    edit().SelectSentences(1, 3);
    edit().TypeCharacter("Y");
    // Only the text is compared, without the one digit before it, since the number depends on how
    // many sentences the typing removed.
    EXPECT_EQ(rows().back().substr(1), " Five.");
    EXPECT_EQ(rows().size(), std::size_t(list().model()->rowCount()));
    // A number and a space alone make two characters, so a longer row has text.
    for (const std::string& row : rows())
        EXPECT_TRUE(row.size() > 2) << "a row of a sentence that is gone";
}

TEST_F(BookmarkFlowTest, ThePaneShowsTheActiveDocument)
{
    mark({2});
    EXPECT_THAT(rows(), ElementsAre("2 Two."));
    CqvDeskDoc& other = openText("b.txt", "Other.\n");
    EXPECT_THAT(rows(), IsEmpty());
    // Hidden, the pane misses both the change of document and a new mark; it has to make up for
    // them when it is shown again.
    application->mainFrame()->showPane(WorkPane::Bookmarks, false);
    application->mainFrame()->activateSheet(*document->frame());
    settle();
    mark({3});
    application->mainFrame()->showPane(WorkPane::Bookmarks, true);
    EXPECT_THAT(rows(), ElementsAre("2 Two.", "3 Three."));
    // Without changes, closing has no reason to ask about saving.
    text(*document).ClearModified();
    text(other).ClearModified();
    application->mainFrame()->CloseAllSheets();
    EXPECT_THAT(rows(), IsEmpty());
    EXPECT_FALSE(control<QWidget>(pane(), 6494)->isEnabled());
}

TEST_F(BookmarkFlowTest, RowsLeadToTheirSentencesAndCanBeDeleted)
{
    mark({2, 4, 6});
    settle();
    list().setCurrentRow(1);
    emit list().doubleClicked(list().currentIndex());
    EXPECT_EQ(edit().GetCaretSentence(), 4);
    // Row 1 was sentence 4. Sentence 6 moves up into its place and is selected, so the button can
    // be pressed again at once.
    press(pane(), 6496);
    EXPECT_THAT(rows(), ElementsAre("2 Two.", "6 Six."));
    EXPECT_EQ(list().currentRow(), 1);
    press(pane(), 6496);
    // The last row had none behind it, so the selection goes to the one above.
    EXPECT_EQ(list().currentRow(), 0);
    press(pane(), 6496);
    EXPECT_THAT(rows(), IsEmpty());
    EXPECT_FALSE(control<QWidget>(pane(), 6496)->isEnabled());
}

TEST_F(BookmarkFlowTest, WhoChoosesNoCategoryIsBackInTheDocument)
{
    auto* categories = control<QComboBox>(pane(), 6642);
    categories->setFocus();
    categories->showPopup();
    settle();
    // Without this the last check would also hold if the box had never had the focus.
    ASSERT_EQ(application->mainFrame()->focusWidget(), categories);
    categories->hidePopup();
    settle();
    EXPECT_NE(application->mainFrame()->focusWidget(), categories);
}

TEST_F(BookmarkFlowTest, RangesAreMarkedInAnExistingOrNewCategory)
{
    script.answerDialog(807, [](Dialog& dialog) {
        auto* first = control<QLineEdit>(dialog, 6499);
        auto* last = control<QLineEdit>(dialog, 6500);
        // Each case starts from what the one before it left in the boxes. Numbers are kept between
        // 1 and 6, the count of sentences, and the end of the range never lies before its start:
        // with 1 to 3 in the boxes, an enormous first number becomes 6 and pulls the last one up
        // to 6.
        const struct
        {
            QLineEdit* box;
            const char16_t* typed;
            const char16_t *first, *last;
        } cases[] = {
            {first, u"5", u"5", u"5"},  {first, u"0", u"1", u"5"}, {last, u"99", u"1", u"6"},
            {first, u"-3", u"1", u"6"}, {last, u"3", u"1", u"3"},  {first, u"99999999999", u"6", u"6"},
            {first, u"2", u"2", u"6"},  {last, u"3", u"2", u"3"},
        };
        for (const auto& [box, typed, wantedFirst, wantedLast] : cases) {
            box->setText(QString::fromUtf16(typed));
            // setText() does not emit this signal, which stands for typing by the user.
            emit box->textEdited(box->text());
            EXPECT_EQ(first->text(), QString::fromUtf16(wantedFirst))
                << QString::fromUtf16(typed).toStdString();
            EXPECT_EQ(last->text(), QString::fromUtf16(wantedLast))
                << QString::fromUtf16(typed).toStdString();
        }
        press(dialog, 6668);
        EXPECT_FALSE(control<QWidget>(dialog, Dialog::ok)->isEnabled()) << "it has no name yet";
        control<QLineEdit>(dialog, 6670)->setText(u"A"_qs);
        // A is among the document's categories, so the dialog stays open after a message, the only
        // one this test counts.
        press(dialog, Dialog::ok);
        EXPECT_NE(dialog.result(), Dialog::Accepted) << "there is one already";
        control<QLineEdit>(dialog, 6670)->setText(u"D"_qs);
        return true;
    });
    press(pane(), 6494);
    EXPECT_EQ(script.boxes.size(), 1u);
    EXPECT_THAT(rows(), ElementsAre("2 Two.", "3 Three."));
    // D is added behind the three others and gets the range of the last case, 2 to 3.
    EXPECT_THAT(marks(), ElementsAre(IsEmpty(), IsEmpty(), IsEmpty(), ElementsAre(2, 3)));
    EXPECT_EQ(control<QComboBox>(pane(), 6642)->currentText(), u"D"_qs);
}

TEST_F(BookmarkFlowTest, CategoriesChangeAndEveryBookmarkStaysInItsOwn)
{
    // After these lines A has sentence 1, B has 2 and 3, and C has 3 and 4; sentence 3 is in two
    // categories.
    mark({1});
    text(*document).SetBookmarkCategory(1);
    mark({2, 3});
    text(*document).SetBookmarkCategory(2);
    mark({3, 4});
    edit().ToggleBookmarkCategory(4); // a mark of a category that does not exist
    // So that the change found at the end comes from the dialog and not from the marks.
    text(*document).ClearModified();

    // Used in this order: the first renames C, the second is refused because the name exists by
    // then, the third adds a category.
    answerCategory(u"緑", blue);
    answerCategory(u"緑", red);
    answerCategory(u"new", red);
    script.answerDialog(843, [](Dialog& dialog) {
        auto* categories = control<ReportList>(dialog, 6595);
        categories->setCurrentRow(2);
        press(dialog, 6640);
        press(dialog, 6639); // this name is taken
        press(dialog, 6639);
        // A goes together with its mark, and the categories behind it move up by one.
        categories->setCurrentRow(0);
        press(dialog, 6641);
        // With no row selected, the dialog's list cannot decide which category is current
        // afterwards.
        categories->clearSelection();
        return true;
    });
    EXPECT_TRUE(run(*document, EditBookmarkCategories));
    EXPECT_EQ(script.boxes.size(), 1u);
    const std::string name = platform::toCp932(u"緑").text;
    // The model keeps names in code page 932, so the expected one is converted first.
    EXPECT_EQ(text(*document).GetCategories(),
              (std::vector<BookmarkCategory>{{"B", blue}, {name, blue}, {"new", red}}));
    // The stray mark has not turned up in the new category.
    EXPECT_THAT(marks(), ElementsAre(ElementsAre(2, 3), ElementsAre(3, 4), IsEmpty()));
    // C was current as number 2 and is number 1 now that A is gone.
    EXPECT_EQ(text(*document).GetBookmarkCategory(), 1) << "it was current before";
    EXPECT_TRUE(document->isModified());
    EXPECT_THAT(rows(), ElementsAre("3 Three.", "4 Four."));

    // From the pane
    answerCategory(u"renamed", green);
    // Opens the same dialog for the current category, number 1.
    press(pane(), 6497);
    EXPECT_EQ(text(*document).GetCategories()[1], (BookmarkCategory{"renamed", green}));
    EXPECT_EQ(control<QComboBox>(pane(), 6642)->currentText(), u"renamed"_qs);
}

TEST_F(BookmarkFlowTest, ThereAreBetweenOneAndThirtyTwoCategories)
{
    CbookmarkCategoryList categories(1, {2, {}}, {3, {}}, {4, {}});
    std::vector<BookmarkCategory> all;
    for (int i = 0; i < 32; ++i)
        all.push_back({std::to_string(i)});
    categories.setCategories(all);
    auto* add = control<QAbstractButton>(categories, 2);
    // The list is full with 32; deleting one, below, makes room again.
    EXPECT_FALSE(add->isEnabled());
    control<ReportList>(categories, 1)->setCurrentRow(31);
    press(categories, 4);
    EXPECT_TRUE(add->isEnabled());

    categories.setCategories({{"only"}});
    control<ReportList>(categories, 1)->setCurrentRow(0);
    press(categories, 4);
    // The only category cannot be deleted; a message says so and the list stays as it was.
    EXPECT_EQ(categories.categories().size(), 1u);
    EXPECT_EQ(script.boxes.size(), 1u);
}

TEST_F(BookmarkFlowTest, SentencesOfTermsAreMarkedInTheChosenCategory)
{
    // Sentences count from 1, so 0 marks nothing, and the second 2 adds nothing: 2 and 5 remain.
    CtoolYougoExtractBookmarkDlg dialog(nullptr, edit(), {0, 2, 5, 2});
    control<QComboBox>(dialog, 6669)->setCurrentIndex(1);
    press(dialog, Dialog::ok);
    EXPECT_THAT(marks(), ElementsAre(IsEmpty(), ElementsAre(2, 5), IsEmpty()));
    // A was current before, so marking has also made B the category that the pane shows.
    EXPECT_THAT(rows(), ElementsAre("2 Two.", "5 Five."));
}

} // namespace
