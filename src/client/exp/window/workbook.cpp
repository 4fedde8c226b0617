/*
 * Keeps the worksheets of the main window in order, shows them in an MDI area and lets a strip of
 * tabs follow. The list holds hidden sheets too, while the tabs stand for visible ones only, so
 * tab numbers and places in the list differ. Each activation, by tab, mouse or code, ends in
 * goTo(), which alone changes the current sheet and tells the sheets about it. Changes of order,
 * title or visibility go through updateTabs(), which fits the strip to the list. Steps that could
 * disturb a sheet in the middle of its own work are queued.
 */
#include "client/exp/window/workbook.h"

#include "client/exp/window/sheet_tabs.h"
#include "client/exp/window/worksheet.h"

#include <QGuiApplication>
#include <QMdiArea>
#include <QSignalBlocker>
#include <QVBoxLayout>

#include <algorithm>
#include <cmath>

CexpWorkbook::CexpWorkbook(QWidget* parent)
    : QMainWindow(parent), area(new QMdiArea), tabs(new SheetTabs(nullptr))
{
    auto* centre = new QWidget(this);
    auto* layout = new QVBoxLayout(centre);
    layout->setContentsMargins({});
    layout->setSpacing(0);
    layout->addWidget(tabs);
    layout->addWidget(area);
    setCentralWidget(centre);
    area->setFrameShape(QFrame::NoFrame);
    area->setActivationOrder(
        QMdiArea::ActivationHistoryOrder); // behind a closed sheet lies the one used before
    area->setBackground(palette().brush(QPalette::Mid));
    tabs->hide();

    connect(area, &QMdiArea::subWindowActivated, this, &CexpWorkbook::followActivation);
    connect(tabs, &QTabBar::currentChanged, this, &CexpWorkbook::tabChosen);
    // Turns a tab number into its sheet; placeOf() then gives the place in the full list. With the
    // first of three sheets hidden, tab 0 is place 1.
    const auto sheetAt = [this](int tab) { return visibleSheets().at(std::size_t(tab)); };
    connect(tabs, &SheetTabs::closeWanted, this, [this, sheetAt](int tab) {
        CexpWorksheet* sheet = sheetAt(tab);
        activateSheet(*sheet); // it may ask something
        // The sheet shown before may have refused to go, and then nothing is closed.
        if (activeSheet() == sheet)
            sheet->close();
    });
    connect(tabs, &SheetTabs::menuWanted, this, [this, sheetAt](int tab, QPoint position) {
        CexpWorksheet* sheet = sheetAt(tab);
        activateSheet(*sheet);
        if (activeSheet() == sheet)
            emit sheetMenuWanted(sheet, position);
    });
    tabs->mayMove = [this, sheetAt](int from, int to) {
        const int place = placeOf(sheetAt(to));
        // Only an exact hit counts. With a fixed web page at place 2, a sheet dragged there from 0
        // would be given place 1, so the drop is refused.
        return placeOfMovedSheet(kinds(), placeOf(sheetAt(from)), place, singleWebPage) == place;
    };
    connect(tabs, &SheetTabs::moveWanted, this,
            [this, sheetAt](int from, int to) { MoveSheet(placeOf(sheetAt(from)), placeOf(sheetAt(to))); });
}

CexpWorkbook::~CexpWorkbook()
{
    deleteSheets();
}

void CexpWorkbook::deleteSheets()
{
    // Deleting the active sheet makes the area activate another one, which must no longer reach
    // followActivation().
    area->disconnect(this);
    // A copy, so that removeSheet() may shorten the list while the loop runs.
    const std::vector<CexpWorksheet*> last = order;
    for (CexpWorksheet* sheet : last)
        delete sheet;
}

// Sheets

void CexpWorkbook::addSheet(CexpWorksheet& sheet)
{
    // The list comes before the area, so that a sheet already has its place when the area reports
    // it. Its tab appears with the next updateTabs().
    order.insert(order.begin() + placeOfNewSheet(kinds(), sheet.sheetKind(), singleWebPage), &sheet);
    area->addSubWindow(&sheet);
    connect(&sheet, &QWidget::windowTitleChanged, this, &CexpWorkbook::updateTabs);
}

void CexpWorkbook::removeSheet(CexpWorksheet& sheet)
{
    // Takes the sheet off the list without deleting it.
    std::erase(order, &sheet);
    updateTabs();
}

void CexpWorkbook::sheetShown()
{
    updateTabs();
    followActivation();
}

void CexpWorkbook::sheetHidden()
{
    // Queued, so that a sheet hidden only for a moment is visible again when the search runs and
    // stays the active one.
    QMetaObject::invokeMethod(this, &CexpWorkbook::findActiveSheet, Qt::QueuedConnection);
}

std::vector<SheetKind> CexpWorkbook::kinds() const
{
    std::vector<SheetKind> result;
    for (const CexpWorksheet* sheet : order)
        result.push_back(sheet->sheetKind());
    return result;
}

std::vector<CexpWorksheet*> CexpWorkbook::visibleSheets() const
{
    std::vector<CexpWorksheet*> result;
    std::ranges::copy_if(order, std::back_inserter(result),
                         [](const CexpWorksheet* sheet) { return !sheet->isHidden(); });
    return result;
}

int CexpWorkbook::placeOf(const CexpWorksheet* sheet) const
{
    const auto found = std::ranges::find(order, sheet);
    // A null or unknown sheet gives -1, which placeOfMovedSheet() answers with no place.
    return found == order.end() ? -1 : int(found - order.begin());
}

bool CexpWorkbook::MoveSheet(int from, int to)
{
    const std::optional<int> place = placeOfMovedSheet(kinds(), from, to, singleWebPage);
    if (!place)
        return false;
    CexpWorksheet* sheet = order[std::size_t(from)];
    order.erase(order.begin() + from);
    // The place counts in the list without the sheet: moving A from 0 to 2 in A B C leaves B C,
    // and inserting at 2 gives B C A.
    order.insert(order.begin() + *place, sheet);
    updateTabs();
    return true;
}

bool CexpWorkbook::canMoveActiveSheet(End end) const
{
    // Without sheets this is -1 for the right end, and no move is possible.
    const int last = end == End::Left ? 0 : int(order.size()) - 1;
    return placeOfMovedSheet(kinds(), placeOf(current), last, singleWebPage).has_value();
}

void CexpWorkbook::moveActiveSheet(End end)
{
    MoveSheet(placeOf(current), end == End::Left ? 0 : int(order.size()) - 1);
}

void CexpWorkbook::CloseAllSheets()
{
    // Queued, because closing a sheet may change the list that is being walked. Qt drops the call
    // if the sheet is gone by then.
    for (CexpWorksheet* sheet : order)
        QMetaObject::invokeMethod(sheet, &QWidget::close, Qt::QueuedConnection);
}

void CexpWorkbook::setSingleWebPage(bool on)
{
    // Only switching it on sorts and closes; setting it again leaves the sheets alone.
    if (on && !singleWebPage) {
        const auto isWebPage = [](const CexpWorksheet* sheet) {
            return sheet->sheetKind() == SheetKind::WebPage;
        };
        // Web pages go to the right end and both groups keep their order. The last web page is
        // then at the back and is the one that stays.
        std::ranges::stable_partition(order, std::not_fn(isWebPage));
        for (CexpWorksheet* sheet : order) {
            if (isWebPage(sheet) && sheet != order.back())
                QMetaObject::invokeMethod(sheet, &QWidget::close, Qt::QueuedConnection);
        }
    }
    singleWebPage = on;
    updateTabs();
}

// Activation

void CexpWorkbook::activateSheet(CexpWorksheet& sheet)
{
    area->setActiveSubWindow(&sheet);
    followActivation();
}

// The area forgets its active window while the program is in the background; here it stays.
void CexpWorkbook::followActivation()
{
    // The cast holds because addSheet() puts the worksheets themselves into the area as its
    // windows.
    auto* next = static_cast<CexpWorksheet*>(area->currentSubWindow());
    if (next && !next->isHidden())
        goTo(next);
    else // closed, or hidden for the moment that a change of its size takes
        QMetaObject::invokeMethod(this, &CexpWorkbook::findActiveSheet, Qt::QueuedConnection);
}

void CexpWorkbook::findActiveSheet()
{
    auto* next = static_cast<CexpWorksheet*>(area->currentSubWindow());
    if (!next || next->isHidden()) {
        const std::vector<CexpWorksheet*> others = visibleSheets();
        // The rightmost visible sheet steps in when the area has none to offer; without any,
        // goTo() gets null.
        next = others.empty() ? nullptr : others.back();
        if (next)
            area->setActiveSubWindow(next);
    }
    // If activating has already led to goTo(), this second call finds the sheet current and
    // returns at once.
    goTo(next);
    updateTabs();
}

void CexpWorkbook::goTo(CexpWorksheet* next)
{
    if (next == current)
        return;
    // With a mouse button down the area has already switched by itself, so a refusal means
    // switching back. That leads here again with the current sheet and ends at the test above.
    if (next && current && QGuiApplication::mouseButtons() != Qt::NoButton && !next->mayActivate()) {
        area->setActiveSubWindow(current);
        return;
    }
    // Guarded, because a sheet may be deleted while it is told that it loses its place.
    const QPointer<CexpWorksheet> left = current;
    // Set before the sheets are told, so that whatever they call sees the new state and a nested
    // goTo() starts from it.
    current = next;
    updateTabs();
    if (left)
        left->OnMDIActivate(next, left);
    if (next && current == next) // leaving the other sheet may have led to a third one
        next->OnMDIActivate(next, left);
    // Also reached when a sheet told above has led to the last one going.
    if (!current)
        emit lastSheetLeft();
}

// Tabs

void CexpWorkbook::setTabs(bool above, bool flat)
{
    auto* layout = static_cast<QVBoxLayout*>(centralWidget()->layout());
    layout->removeWidget(tabs);
    // An index of -1 appends, which puts the tabs below the area.
    layout->insertWidget(above ? 0 : -1, tabs);
    tabs->setShape(above ? QTabBar::RoundedNorth : QTabBar::RoundedSouth);
    tabs->setDocumentMode(flat);
    tabs->setDrawBase(!flat);
}

void CexpWorkbook::hideTabs()
{
    hasTabs = false;
    tabs->hide();
}

void CexpWorkbook::updateTabs()
{
    // Adding, removing and selecting tabs would emit currentChanged and so start tabChosen() in
    // the middle of the update.
    const QSignalBlocker quiet(tabs);
    const std::vector<CexpWorksheet*> shown = visibleSheets();
    // Tabs are not tied to sheets: only their number is fitted at the right end, and then each one
    // is labelled anew.
    while (tabs->count() > int(shown.size()))
        tabs->removeTab(tabs->count() - 1);
    while (tabs->count() < int(shown.size()))
        tabs->addTab({});
    for (int tab = 0; tab < tabs->count(); ++tab) {
        const CexpWorksheet& sheet = *shown[std::size_t(tab)];
        QString text = sheet.windowTitle();
        // A single ampersand would be taken as a shortcut mark, so "A & B" is set as "A && B".
        tabs->setTabText(tab, text.replace(u'&', u"&&"_qs));
        tabs->setTabIcon(tab, sheet.tabIcon());
        tabs->setTabToolTip(tab, sheet.toolTip());
        if (&sheet == current)
            tabs->setCurrentIndex(tab);
    }
    tabs->setVisible(hasTabs && !shown.empty());
}

void CexpWorkbook::tabChosen(int tab)
{
    CexpWorksheet* sheet = visibleSheets().at(std::size_t(tab));
    if (sheet->mayActivate())
        activateSheet(*sheet);
    // The tab bar has already selected the new tab; this sets it back to the current sheet.
    updateTabs(); // where the sheet did not come
}

// Arrangement

void CexpWorkbook::cascade()
{
    area->cascadeSubWindows();
}

void CexpWorkbook::tile(Qt::Orientation direction)
{
    std::vector<CexpWorksheet*> shown = visibleSheets();
    std::erase_if(shown, [](const CexpWorksheet* sheet) { return sheet->isMinimized(); });
    const int count = int(shown.size());
    if (count == 0)
        return;
    // As many lines as fit a square; the last ones take what is left over.
    const int few = int(std::sqrt(count));
    const bool sideBySide = direction == Qt::Horizontal;
    const QSize room = area->viewport()->size();
    int next = 0;
    for (int line = 0; line < few; ++line) {
        // Seven sheets make 2 lines: 7 / 2 = 3 in the first, and one more in the last because 7 %
        // 2 = 1, so 4.
        const int inLine = count / few + (line >= few - count % few ? 1 : 0);
        for (int place = 0; place < inLine; ++place, ++next) {
            const int across = sideBySide ? inLine : few, down = sideBySide ? few : inLine;
            const int x = sideBySide ? place : line, y = sideBySide ? line : place;
            // Each edge is computed from the full size, so rounding leaves no gaps: 100 over three
            // gives 0, 33, 66 and 100.
            const QPoint from(room.width() * x / across, room.height() * y / down);
            const QPoint to(room.width() * (x + 1) / across, room.height() * (y + 1) / down);
            shown[std::size_t(next)]->showNormal();
            // A QRect made of two points includes the second one, hence the step back by one
            // pixel.
            shown[std::size_t(next)]->setGeometry(QRect(from, to - QPoint(1, 1)));
        }
    }
}

void CexpWorkbook::arrangeIcons()
{
    const QRect room = area->viewport()->rect();
    // y is the lower edge of the line being filled; bottom() is the last pixel inside, so one is
    // added.
    int x = room.left(), y = room.bottom() + 1;
    for (CexpWorksheet* sheet : visibleSheets()) {
        if (!sheet->isMinimized())
            continue;
        // The first test keeps a sheet wider than the area from starting a new line when it
        // already stands at the left.
        if (x > room.left() && x + sheet->width() > room.right()) {
            x = room.left();
            y -= sheet->height();
        }
        sheet->move(x, y - sheet->height());
        x += sheet->width();
    }
}
