/*
 * Puts together a look-up page for each direction and, between them, a list of the dictionaries in
 * use. SetupUlvrin() hands the dictionaries to both pages, fills the list and orders the tabs by
 * the direction of the document; ResetUlvrin() empties all of this and disables the pages. Words
 * from outside go to the page of their direction, and a click on a translation passes the word to
 * the opposite page.
 */
#include "outside/ulvrin/ulvrin.h"

#include "outside/ulvrin/look_up_page.h"
#include "platform/window/dialog.h"
#include "platform/window/fonts.h"
#include "platform/window/stored_text.h"

#include <QListWidget>
#include <QPushButton>
#include <QVBoxLayout>

using platform::numbered;

CUlvrinSubWnd::CUlvrinSubWnd(const platform::Path& installation, bool tabsFlat, bool tabsOnTop)
    : pages{new LookUpPage(DirectionEJ, installation), new LookUpPage(DirectionJE, installation)}
{
    setDocumentMode(tabsFlat);
    setTabPosition(tabsOnTop ? North : South);
    setMinimumSize(200, 80);
    addTab(pages[DirectionEJ], u"英和"_qs);
    addTab(makeDictionaryPage(), u"使用辞書"_qs);
    addTab(pages[DirectionJE], u"和英"_qs);
    for (LookUpPage* page : pages)
        connect(page, &LookUpPage::otherDirectionWanted, this, [this, page](const QString& word) {
            LookUpPage* other = pages[page == pages[DirectionEJ] ? DirectionJE : DirectionEJ];
            setCurrentWidget(other);
            other->lookUp(word);
        });
    // Must stay behind addTab() for the dictionaries, because it clears the list that
    // makeDictionaryPage() creates.
    ResetUlvrin();
}

QWidget* CUlvrinSubWnd::makeDictionaryPage()
{
    auto* page = new QWidget;
    list = numbered(DictionaryBox, new QListWidget);
    auto* change = numbered(SettingsButton, new QPushButton(u"辞書の設定(&S)..."_qs));
    auto* column = new QVBoxLayout(page);
    column->setContentsMargins(2, 2, 2, 2);
    column->setSpacing(2);
    column->addWidget(list, 1);
    column->addWidget(change, 0, Qt::AlignRight);
    connect(change, &QPushButton::clicked, this, &CUlvrinSubWnd::settingsWanted);
    // Goes through the button and not straight to the signal: click() does nothing while the
    // button is disabled, so enableSettings() governs both ways.
    connect(list, &QListWidget::itemActivated, change, &QPushButton::click);
    return page;
}

void CUlvrinSubWnd::SetupUlvrin(int direction, const std::array<CMorvaneDataDictList, 2>& dictionaries)
{
    if (direction != documentDirection) {
        // The first tab is that of the document's source.
        const int shown = currentIndex();
        // With the pages called A and B and the list D, the first move turns A D B into B A D, the
        // second gives B D A. The position is restored afterwards, so somebody on the source tab
        // is still on the source tab, now with the other page.
        tabBar()->moveTab(TargetWords, SourceWords);
        tabBar()->moveTab(Dictionaries, TargetWords);
        setCurrentIndex(shown);
        documentDirection = direction;
    }
    for (const int each : {DirectionEJ, DirectionJE})
        pages[std::size_t(each)]->setDictionaries(&dictionaries[std::size_t(each)]);
    const int selected = list->currentRow();
    list->clear();
    for (const CMorvaneDataDict& dictionary : dictionaries[std::size_t(direction)]) {
        auto* item = new QListWidgetItem(platform::toQString(dictionary.GetDictName()), list);
        const QString kind = platform::toQString(dictionary.GetKindName());
        item->setToolTip(dictionary.GetPathName().empty()
                             ? kind
                             : kind + u'\n' + QString::fromStdString(dictionary.GetFile(direction).string()));
        if (dictionary.GetColor()) // the one of its words in a translation
            item->setForeground(platform::toQColor(dictionary.GetColor()));
    }
    // The selection stays on its row, or on the last row when the list has become shorter. An
    // empty list gives -1, which selects nothing.
    list->setCurrentRow(std::min(selected, list->count() - 1));
}

void CUlvrinSubWnd::ResetUlvrin()
{
    for (LookUpPage* page : pages)
        page->setDictionaries(nullptr);
    list->clear();
}

void CUlvrinSubWnd::SetWordRef(const QString& word)
{
    pages[std::size_t(documentDirection)]->lookUp(word);
}

void CUlvrinSubWnd::SetWordSecondMode(int direction, const QString& word)
{
    // Words for the document's own direction are dropped here, or they would be looked up twice.
    if (direction != documentDirection)
        pages[std::size_t(direction)]->lookUp(word);
}

void CUlvrinSubWnd::enableSettings(bool on)
{
    platform::control<QPushButton>(*this, SettingsButton)->setEnabled(on);
}

int CUlvrinSubWnd::GetListIndex() const
{
    return list->currentRow();
}
