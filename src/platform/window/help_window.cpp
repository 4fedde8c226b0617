/*
 * Shows a help book in a window with contents, keywords and search on the left and the page on the
 * right. open() reuses the window that already shows the file, or reads the book and makes one.
 * Whichever list or link the user picks from, the choice arrives at showPage() as a page name, and
 * showPage() in turn selects the page in the contents. The selection signals of the lists drive
 * this, so code that changes a current item also changes the page.
 */
#include "platform/window/help_window.h"

#include <QApplication>
#include <QDesktopServices>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QScreen>
#include <QShortcut>
#include <QSplitter>
#include <QTabWidget>
#include <QTextBrowser>
#include <QTreeWidget>
#include <QVBoxLayout>

#include <map>

namespace platform {

namespace {

// Role under which list and tree items carry the name of their page.
constexpr int PageName = Qt::UserRole;
constexpr QSize WindowSize(900, 640);
constexpr int ListWidth = 280;

QString nameOf(const QListWidgetItem* item)
{
    // Null comes when a list loses its current item. The empty name that results, as for an item
    // without a page, finds no page in a book whose pages are all named.
    return item ? item->data(PageName).toString() : QString();
}

QListWidgetItem* entry(const QString& text, const HelpPage& page)
{
    auto* item = new QListWidgetItem(text);
    item->setData(PageName, page.name);
    item->setToolTip(page.title);
    return item;
}

// Down and up in a line of text move through the list below it.
void followKeys(QLineEdit* line, QListWidget* list)
{
    // The shortcuts work only while the line itself has the focus. With nothing chosen the row is
    // -1, so Down goes to row 0; at either end the row stays where it is.
    for (const auto& [key, step] : {std::pair(Qt::Key_Down, 1), std::pair(Qt::Key_Up, -1)}) {
        auto* shortcut = new QShortcut(key, line, nullptr, nullptr, Qt::WidgetShortcut);
        QObject::connect(shortcut, &QShortcut::activated, list, [list, step = step] {
            list->setCurrentRow(std::clamp(list->currentRow() + step, 0, std::max(list->count() - 1, 0)));
        });
    }
}

} // namespace

bool HelpWindow::open(const Path& file, HelpView view)
{
    HelpWindow* window = nullptr;
    for (QWidget* other : QApplication::topLevelWidgets()) {
        // Only windows of this class with the same file count, so two different help files can be
        // open side by side.
        if (auto* help = qobject_cast<HelpWindow*>(other); help && help->file == file)
            window = help;
    }
    if (!window) {
        // The book is read before a window exists, so a file that cannot be used leaves nothing on
        // the screen.
        std::optional<HelpBook> book = HelpBook::read(file);
        if (!book)
            return false;
        window = new HelpWindow(file, std::move(*book)); // deletes itself when closed
        window->show();
    }
    // raise() alone does not bring back a minimized window.
    if (window->isMinimized())
        window->showNormal();
    window->raise();
    window->activateWindow();
    window->choose(view);
    return true;
}

HelpWindow::HelpWindow(const Path& file, HelpBook given) : file(file), book(std::move(given))
{
    setAttribute(Qt::WA_DeleteOnClose);
    // An open help window does not keep the application running once its other windows are closed.
    setAttribute(Qt::WA_QuitOnClose, false);
    setWindowTitle(u"ヘルプ"_qs);
    resize(WindowSize.boundedTo(screen()->availableSize() * 0.9)); // the title bar needs room as well

    browser = new QTextBrowser;
    // Otherwise the browser would try to load the link itself. "#save" is relative, and its
    // fragment "save" is the name of a page; full addresses go to the system's browser.
    browser->setOpenLinks(false);
    browser->document()->setDocumentMargin(16);
    connect(browser, &QTextBrowser::anchorClicked, this, [this](const QUrl& link) {
        if (link.isRelative())
            showPage(link.fragment());
        else
            QDesktopServices::openUrl(link);
    });
    views = new QTabWidget;
    // choose() uses the number of a HelpView as the index of its tab, so the order of the tabs
    // must follow that enumeration.
    views->addTab(makeContents(), u"目次(&C)"_qs);
    views->addTab(makeIndex(), u"キーワード(&N)"_qs);
    views->addTab(makeSearch(), u"検索(&S)"_qs);

    auto* splitter = new QSplitter;
    splitter->addWidget(views);
    splitter->addWidget(browser);
    // When the window grows, the page gets the extra width and the lists keep theirs.
    splitter->setStretchFactor(1, 1);
    splitter->setSizes({ListWidth, WindowSize.width() - ListWidth});
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->addWidget(splitter);
    connect(new QShortcut(Qt::Key_Escape, this), &QShortcut::activated, this, &QWidget::close);
    // Last, as it needs the browser and the contents tree. There is a first page because
    // HelpBook::read() gives no book without one.
    showPage(book.pages().front().name);
}

QWidget* HelpWindow::makeContents()
{
    contents = new QTreeWidget;
    contents->setHeaderHidden(true);
    std::map<QString, QTreeWidgetItem*> chapters;
    for (const HelpPage& page : book.pages()) {
        // A new chapter starts as null in the map and gets its node with its first page, so
        // chapters stand in the order of the book. Pages under the same chapter title share one
        // node, even when they are apart in the file.
        QTreeWidgetItem*& chapter = chapters[page.chapter];
        if (!chapter)
            chapter = new QTreeWidgetItem(contents, {page.chapter});
        (new QTreeWidgetItem(chapter, {page.title}))->setData(0, PageName, page.name);
    }
    contents->expandAll();
    // Connected after the tree is filled, so building it shows no pages. Chapters have no parent
    // and lead nowhere.
    connect(contents, &QTreeWidget::currentItemChanged, this, [this](const QTreeWidgetItem* item) {
        if (item && item->parent())
            showPage(item->data(0, PageName).toString());
    });
    return contents;
}

QWidget* HelpWindow::makeIndex()
{
    keyword = new QLineEdit;
    keyword->setPlaceholderText(u"キーワードの始めの文字"_qs);
    keywords = new QListWidget;
    for (const HelpPage& page : book.pages()) {
        // A page appears once for each of its keywords; its title in the tooltip tells equal
        // keywords apart.
        for (const QString& word : page.keywords)
            keywords->addItem(entry(word, page));
    }
    keywords->sortItems();
    connect(keyword, &QLineEdit::textChanged, this, [this](const QString& start) {
        // The list is sorted by now, so the first match is the topmost. Making it current shows
        // its page; a start that matches nothing leaves the choice as it was.
        const auto found = keywords->findItems(start, Qt::MatchStartsWith);
        if (!start.isEmpty() && !found.empty())
            keywords->setCurrentItem(found.front());
    });
    connect(keywords, &QListWidget::currentItemChanged, this,
            [this](const QListWidgetItem* item) { showPage(nameOf(item)); });
    followKeys(keyword, keywords);

    auto* page = new QWidget;
    auto* layout = new QVBoxLayout(page);
    layout->addWidget(keyword);
    layout->addWidget(keywords);
    return page;
}

QWidget* HelpWindow::makeSearch()
{
    query = new QLineEdit;
    query->setPlaceholderText(u"探す語（空白で区切る）"_qs);
    auto* start = new QPushButton(u"検索開始(&L)"_qs);
    results = new QListWidget;
    connect(query, &QLineEdit::returnPressed, this, &HelpWindow::search);
    connect(start, &QPushButton::clicked, this, &HelpWindow::search);
    connect(results, &QListWidget::currentItemChanged, this, [this](const QListWidgetItem* item) {
        // The page comes first, since new HTML replaces the text in which the words are marked. If
        // it is shown already, showPage() returns early and the marks are still renewed for the
        // present query.
        showPage(nameOf(item));
        markFound();
    });
    followKeys(query, results);

    auto* page = new QWidget;
    auto* layout = new QVBoxLayout(page);
    layout->addWidget(query);
    layout->addWidget(start);
    layout->addWidget(results);
    return page;
}

// Besides turning to the tab, puts the focus where the user can go on at once: in the tree, or in
// the line for typing.
void HelpWindow::choose(HelpView view)
{
    views->setCurrentIndex(int(view));
    if (view == HelpView::Contents)
        contents->setFocus();
    else
        (view == HelpView::Index ? keyword : query)->setFocus();
}

void HelpWindow::search()
{
    results->clear();
    for (const HelpPage* page : book.search(query->text()))
        results->addItem(entry(page->title, *page));
    // Choosing the first row shows the best hit through the list's signal.
    if (results->count() > 0) {
        results->setCurrentRow(0);
    } else if (!query->text().trimmed().isEmpty()) {
        // Without flags the message is greyed out and cannot be selected. A blank query leaves the
        // list empty and gets no message.
        auto* none = new QListWidgetItem(u"見つかりませんでした。"_qs, results);
        none->setFlags(Qt::NoItemFlags);
    }
}

void HelpWindow::markFound()
{
    QList<QTextEdit::ExtraSelection> marks;
    for (const QString& word : query->text().split(QRegularExpression(u"\\s+"_qs), Qt::SkipEmptyParts)) {
        // Each search starts behind the hit before it, and a null cursor ends the loop. Empty
        // words are skipped when splitting.
        for (QTextCursor at = browser->document()->find(word); !at.isNull();
             at = browser->document()->find(word, at)) {
            QTextCharFormat format;
            format.setBackground(palette().highlight());
            format.setForeground(palette().highlightedText());
            marks.append({at, format});
        }
    }
    // Replaces the earlier marks, so an empty list removes them. They lie over the page and leave
    // the document itself as it is.
    browser->setExtraSelections(marks);
}

void HelpWindow::showPage(const QString& name)
{
    const HelpPage* page = book.find(name);
    // An unknown name keeps the present page. The second test also ends the circle with the
    // contents tree, whose selection below calls this method again with the same name; `shown`
    // must therefore be set before that.
    if (!page || name == shown)
        return;
    shown = name;
    browser->setHtml(page->html);
    // Keeps the tree in step when the page came from a link, a keyword or a search.
    for (QTreeWidgetItemIterator item(contents); *item; ++item) {
        if ((*item)->data(0, PageName).toString() == name)
            contents->setCurrentItem(*item);
    }
}

} // namespace platform
