/*
 * Checks the help books and the window that shows them. HelpBook::read() turns one file into
 * pages, which can be searched or found by name; the tests use a small book written on the spot
 * and the books of the staged program. The window test goes through HelpWindow::open() and then
 * works the search field and the browser as a reader would.
 */
#include "places.h"
#include "platform/files/file.h"
#include "platform/window/help_window.h"

#include <QApplication>
#include <QLineEdit>
#include <QListWidget>
#include <QTextBrowser>
#include <gtest/gtest.h>

#include <set>

using platform::HelpBook;
using platform::HelpView;
using platform::HelpWindow;

namespace {

const platform::Path Help = EDITOR_STAGE "/common/help";

// Joins the found titles with bars, so that one comparison covers both the hits and their order.
std::string titles(const HelpBook& book, const QString& query)
{
    QStringList all;
    for (const platform::HelpPage* page : book.search(query))
        all += page->title;
    return all.join(u'|').toStdString();
}

TEST(Help, IsFoundByTitleBeforeTextWithoutRegardToWidthAndKana)
{
    platform::TemporaryFolder folder;
    const platform::Path file = folder.newFile("help", ".chm");
    // The new file is still empty and therefore not a book.
    EXPECT_FALSE(HelpBook::read(file));
    ASSERT_FALSE(platform::replaceFile(file,
                                       "<!-- chapter: 一 -->\n"
                                       "<!-- page: a | 辞書 -->\n<h1>甲</h1><p>ＴＭＸを<b>ひらく</b></p>\n"
                                       "<!-- page: b -->\n<h1>ヒラク &amp; tmx</h1>\n"));
    const auto book = HelpBook::read(file);
    ASSERT_TRUE(book);
    // Both words match both pages despite full width letters, a tag and the other kana. The second
    // page comes first because it has them in its title, the first page only in its text.
    EXPECT_EQ(titles(*book, u"tmx ひらく"_qs), "ヒラク & tmx|甲");
    // This word stands only after the bar in the page's comment, so it is found as a keyword.
    EXPECT_EQ(titles(*book, u"辞書"_qs), "甲");
    EXPECT_EQ(titles(*book, u"乙"_qs), "");
    // A query of blanks, one of them full width, has no words and finds nothing rather than
    // everything.
    EXPECT_EQ(titles(*book, u"　 "_qs), "");
}

TEST(Help, EveryLinkLeadsToAPageOfTheSameBook)
{
    const platform::Path programs = EDITOR_STAGE "/bin";
    for (const platform::Path& file :
         {Help / "qvdesk.chm", Help / "qvvorbe.chm", programs / "libOrlam.chm", programs / "libOrlamv.chm"}) {
        const auto book = HelpBook::read(file);
        ASSERT_TRUE(book) << file;
        std::set<QString> names;
        for (const platform::HelpPage& page : book->pages()) {
            // insert() reports false for a name already seen, so a duplicate page name fails here;
            // links could not tell two such pages apart.
            EXPECT_TRUE(names.insert(page.name).second) << file << page.name.toStdString();
            EXPECT_FALSE(page.title.isEmpty()) << page.name.toStdString();
            static const QRegularExpression link(u"href=\"#(.*?)\""_qs);
            for (auto links = link.globalMatch(page.html); links.hasNext();) {
                const QString name = links.next().captured(1);
                EXPECT_TRUE(book->find(name)) << file << name.toStdString();
            }
        }
    }
}

TEST(Help, OneWindowShowsContentsKeywordsAndWhatIsSearched)
{
    ASSERT_TRUE(HelpWindow::open(Help / "qvdesk.chm", HelpView::Contents));
    // The second call must reuse the first window, which the count of top-level help windows
    // confirms, and switch it to the search view.
    ASSERT_TRUE(HelpWindow::open(Help / "qvdesk.chm", HelpView::Search));
    QList<HelpWindow*> windows;
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (auto* help = qobject_cast<HelpWindow*>(window))
            windows += help;
    }
    ASSERT_EQ(windows.size(), 1);
    HelpWindow& window = *windows.front();
    auto* browser = window.findChild<QTextBrowser*>();
    QLineEdit* query = nullptr;
    for (auto* line : window.findChildren<QLineEdit*>()) {
        // The window can hold several line edits; the visible one belongs to the view that was
        // opened last.
        if (line->isVisible())
            query = line;
    }
    ASSERT_TRUE(query);
    query->setText(u"用語抽出"_qs);
    // setText() doesn't emit this signal, so the Return key is imitated.
    emit query->returnPressed();
    EXPECT_TRUE(browser->toPlainText().startsWith(u"用語をそろえる"_qs));
    // The hits are marked in the page as extra selections.
    EXPECT_FALSE(browser->extraSelections().empty());
    window.showPage(u"print"_qs);
    EXPECT_TRUE(browser->toPlainText().startsWith(u"印刷"_qs));
    window.close();
}

} // namespace
