/*
 * Drives the dictionary pane through its tabs and the browser that shows the articles. A search
 * ends some time after the word is set, so articles() runs the event loop until the browser has
 * text. Before a second result is awaited in the same tab, the browser has to be emptied, or the
 * old text could be taken for the new.
 */
#include "outside/ulvrin/look_up_page.h"
#include "outside/ulvrin/ulvrin.h"
#include "places.h"
#include "platform/window/dialog.h"

#include <QApplication>
#include <QComboBox>
#include <QLineEdit>
#include <QTextBrowser>
#include <QToolButton>
#include <gmock/gmock.h>

using platform::control;

namespace {

class DictionaryPaneTest : public testing::Test
{
protected:
    DictionaryPaneTest()
    {
        CMorvaneDataDict basic;
        basic.SetKind(DictionaryKind::Basic);
        for (CMorvaneDataDictList& list : dictionaries)
            list.Add(basic);
    }
    // What the tab shows once the search is over.
    QString articles()
    {
        auto& shown = *control<QTextBrowser>(*pane.currentWidget(), LookUpPage::Articles);
        // Empty text means that the search still runs, so this may be called only where something
        // is to be shown.
        while (shown.toPlainText().isEmpty())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        return shown.toPlainText();
    }

    CUlvrinSubWnd pane{EDITOR_STAGE, false, true};
    std::array<CMorvaneDataDictList, 2> dictionaries;
};

TEST_F(DictionaryPaneTest, LooksUpInBothDirectionsAndFollowsTheDocument)
{
    EXPECT_FALSE(pane.currentWidget()->isEnabled());
    pane.SetupUlvrin(DirectionEJ, dictionaries);
    pane.ActiveTab(CUlvrinSubWnd::SourceWords);
    pane.SetWordRef(u"dictionaries"_qs);
    EXPECT_TRUE(articles().contains(u"辞書"_qs));

    // A translation leads to its own articles.
    emit control<QTextBrowser>(*pane.currentWidget(), LookUpPage::Articles)
        ->anchorClicked(QUrl(u"word:辞典"_qs));
    EXPECT_EQ(pane.currentIndex(), int(CUlvrinSubWnd::TargetWords));
    EXPECT_TRUE(articles().contains(u"dictionary"_qs));

    pane.SetupUlvrin(DirectionJE, dictionaries);
    pane.ActiveTab(CUlvrinSubWnd::SourceWords);
    EXPECT_EQ(pane.tabText(pane.currentIndex()), u"和英"_qs);
    control<QTextBrowser>(*pane.currentWidget(), LookUpPage::Articles)->clear();
    pane.SetWordRef(u"猫"_qs);
    pane.SetWordSecondMode(DirectionJE, u"犬"_qs); // no other direction: nothing new
    EXPECT_TRUE(articles().contains(u"cat"_qs));

    pane.ResetUlvrin();
    // Read directly, since articles() would wait for ever on the empty text expected here.
    EXPECT_EQ(control<QTextBrowser>(*pane.currentWidget(), LookUpPage::Articles)->toPlainText(), u""_qs);
}

} // namespace
