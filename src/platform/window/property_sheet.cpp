/*
 * A dialog with tabs whose pages are built when first shown. run() opens the start page; later
 * choices arrive in tabChosen(), which asks the current page before showPage() makes another one
 * active. `active` is the index of the current page in both `pages` and the tabs, and negative
 * while there is none. accept() asks the current page once more and then lets the built pages
 * store their values.
 */
#include "platform/window/property_sheet.h"

#include "platform/window/screen_fit.h"

#include <QDialogButtonBox>
#include <QHBoxLayout>
#include <QLabel>
#include <QPointer>
#include <QPushButton>
#include <QScreen>
#include <QSignalBlocker>
#include <QTabBar>
#include <QTabWidget>
#include <QVBoxLayout>

#include <algorithm>

namespace platform {

PropertyPage::PropertyPage(int number, const QString& title)
{
    setObjectName(QString::number(number));
    setWindowTitle(title);
}

// Builds the page once; a filled `form` marks it as built. The hidden numbers are applied last
// because the controls they name do not exist before build().
void PropertyPage::prepare()
{
    if (form)
        return;
    build(form.emplace(*this));
    form->show();
    for (const int number : hidden)
        if (auto* part = findChild<QWidget*>(QString::number(number)))
            hide(*part);
}

// Hides a control with the labels that have it as buddy, then its container if nothing but labels
// is left there. For a group box with one field and its label, hiding the field removes all three.
// The climb ends at the page itself.
void PropertyPage::hide(QWidget& part)
{
    part.hide();
    QWidget* around = part.parentWidget();
    const auto isLabel = [](const QWidget* each) { return qobject_cast<const QLabel*>(each) != nullptr; };
    // Asks isHidden() and not isVisible(), which would be false for every control while the page
    // itself is not on the screen.
    const auto isSeen = [&](const QWidget* each) { return !each->isHidden() && !isLabel(each); };
    const QList<QWidget*> all = around->findChildren<QWidget*>(Qt::FindDirectChildrenOnly);
    for (QWidget* each : all)
        if (auto* label = qobject_cast<QLabel*>(each); label && label->buddy() == &part)
            label->hide();
    if (around != this && std::ranges::none_of(all, isSeen))
        hide(*around);
}

void PropertyPage::refresh() const
{
    if (form)
        form->show();
}

PropertySheet::PropertySheet(QWidget* owner, int number, const QString& title)
    : Dialog(owner, number, title), tabs(new QTabWidget(this)), foot(new QHBoxLayout),
      buttons(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}))
{
    foot->addWidget(buttons, 1);
    auto* column = new QVBoxLayout(this);
    column->addWidget(tabs, 1);
    column->addLayout(foot);
    connect(tabs, &QTabWidget::currentChanged, this, &PropertySheet::tabChosen);
}

void PropertySheet::addPage(PropertyPage* page)
{
    // Must come in step with addTab(), since a tab's index is used to find its page.
    pages.push_back(page);
    tabs->addTab(page, page->windowTitle());
}

PropertyPage* PropertySheet::activePage() const
{
    return active < 0 ? nullptr : pages[std::size_t(active)];
}

QPushButton* PropertySheet::addButton(int id, const QString& text)
{
    auto* button = numbered(id, new QPushButton(text, this));
    // Otherwise the button would become the default one on getting the focus, and Enter would
    // press it.
    button->setAutoDefault(false);
    foot->addWidget(button);
    return button;
}

void PropertySheet::addBeside(QWidget* control)
{
    foot->insertWidget(foot->indexOf(buttons), control);
}

bool PropertySheet::run()
{
    // No title is out of sight. A minimum of the tabs themselves would replace that of their pages.
    static_cast<QBoxLayout*>(layout())->addStrut(tabs->tabBar()->sizeHint().width());
    // A start index out of range falls back to the first page.
    if (!pages.empty())
        showPage(start >= 0 && start < pageCount() ? start : 0);
    return Dialog::run();
}

// The tab has changed already; it goes back while the page is asked.
void PropertySheet::tabChosen(int index)
{
    // The tabs also signal when the first page is added and when showPage() switches them; neither
    // is a choice of the user's, and both end here.
    if (active < 0 || index == active)
        return;
    {
        const QSignalBlocker quiet(tabs);
        tabs->setCurrentIndex(active);
    }
    if (mayLeavePage())
        return showPage(index);
    // Until the closed message has given the focus back, the tabs take it for nobody's, and so for their own.
    if (const QPointer<QWidget> box = focusWidget())
        QMetaObject::invokeMethod(
            this,
            [box] {
                if (box)
                    box->setFocus();
            },
            Qt::QueuedConnection);
}

void PropertySheet::showPage(int index)
{
    // Set before the tabs are switched, so that tabChosen() finds the index already active and
    // does not ask the new page whether it may be left.
    active = index;
    activePage()->prepare();
    tabs->setCurrentIndex(index);
    // Only grows: a window of 400 by 300 with a hint of 350 by 420 becomes 400 by 420.
    resize(size().expandedTo(sizeHint()));
    if (isVisible()) {
        fitInto(*this, spaceFor(*this));
        stayOnScreen();
    }
    emit pageShown(activePage());
}

// Having grown to the right and downwards.
void PropertySheet::stayOnScreen()
{
    const QRect frame = frameGeometry(), area = screen()->availableGeometry();
    // On an area from 0 to 1919, a frame 600 wide at 1500 moves to 1920 - 600 = 1320. The 1 is
    // added because QRect::right() is the last column inside. The outer max() wins for a frame
    // larger than the area, so its top left corner stays in view.
    move(std::max(area.left(), std::min(frame.left(), area.right() + 1 - frame.width())),
         std::max(area.top(), std::min(frame.top(), area.bottom() + 1 - frame.height())));
}

void PropertySheet::accept()
{
    // Asking the active page is enough, as the others were asked when the user left them. A
    // refusal keeps the sheet open with nothing stored.
    if (active >= 0 && !mayLeavePage())
        return;
    for (PropertyPage* page : pages) {
        // A page that was never shown has no controls to read from.
        if (page->isBuilt())
            page->store();
    }
    Dialog::accept();
}

} // namespace platform
