/*
 * Builds the main window from the edition's tables: title, menu bar, tool bars and keys, all for
 * the state without a document. Each tool bar is tied to a number, by which barOf() looks it up
 * for the commands that show, hide and tick it. While the window exists it also presents the
 * program's messages, and its place on the screen is saved when it closes.
 */
#include "client/app/main_frame.h"

#include "platform/window/accelerators.h"
#include "platform/window/dialog.h"

#include <QCloseEvent>
#include <QLabel>
#include <QMdiArea>
#include <QMenuBar>
#include <QStatusBar>
#include <QToolBar>

#include <algorithm>

// Members are initialised in the order of their declaration: the status text has to exist before
// the presenter that writes to it is registered in the last step.
CqvDeskMainFrame::CqvDeskMainFrame(CdataAppParam& settings, CommandTarget& application)
    : settings(settings), edition(settings.edition), application(application),
      bars([this] { return this; }, this), statusText(new QLabel(this)),
      presenter(this, [this](const QString& text) { SetStatusText(text); }),
      earlierPresenter(CmsgApi::instance().setPresenter(&presenter))
{
    setWindowTitle(QString::fromStdU16String(edition.title));
    setCentralWidget(new QMdiArea(this));
    statusBar()->addWidget(statusText, 1);
    SetStatusText(u"レディ"_qs);

    bars.setTexts(edition.commandTexts);
    bars.setKeyText([this](CommandId id) { return keyTextOf(id); });
    bars.fillMenuBar(*menuBar(), edition.menu(MenuNumber::NoDocument));
    for (const ToolBarTable& table : edition.toolBars) {
        QToolBar* bar = addToolBar(QString::fromStdU16String(table.title));
        // The object name carries the number; Qt also goes by it when it saves a window's layout.
        bar->setObjectName(QString::number(table.id));
        bars.fillToolBar(*bar, table.buttons);
        bar->setVisible(bar == barOf(CommandId::ShowStandardBar));
    }
    platform::setAccelerators(this, edition.accelerators.at(MenuNumber::NoDocument), [this] { return this; });
}

CqvDeskMainFrame::~CqvDeskMainFrame()
{
    // The message interface outlives the window and would otherwise keep a pointer to a destroyed
    // presenter.
    CmsgApi::instance().setPresenter(earlierPresenter);
}

void CqvDeskMainFrame::SetStatusText(const QString& text)
{
    statusText->setText(text);
}

void CqvDeskMainFrame::SetPlacement(const WindowPlacement& placement)
{
    const ScreenArea& area = placement.normal;
    // Set before maximising, so that the window has this area to return to.
    setGeometry(area.left, area.top, area.width(), area.height());
    if (placement.show == WindowPlacement::Maximised)
        showMaximized();
    else
        showNormal();
}

WindowPlacement CqvDeskMainFrame::placement() const
{
    // While maximised, geometry() is the enlarged area, so the normal one is asked for.
    const QRect area = isMaximized() ? normalGeometry() : geometry();
    // Right and bottom lie just outside the area: left 100 and width 800 give 900, where
    // QRect::right() would say 899.
    return {.show = isMaximized() ? WindowPlacement::Maximised : WindowPlacement::Normal,
            .normal = {area.left(), area.top(), area.left() + area.width(), area.top() + area.height()}};
}

void CqvDeskMainFrame::closeEvent(QCloseEvent* event)
{
    settings.SaveAtExit(placement());
    QMainWindow::closeEvent(event);
}

std::span<const CommandTarget::Entry> CqvDeskMainFrame::commands() const
{
    // One pair of handlers serves all the bars; the id tells them apart. A new bar needs an entry
    // here and in barOf(), whose at() throws for an unknown command.
    constexpr auto run = &CqvDeskMainFrame::onShowBar;
    constexpr auto update = &CqvDeskMainFrame::updateShowBar;
    static const Entry table[] = {
        on(CommandId::ShowStandardBar, run, update),   on(CommandId::ShowTranslationBar, run, update),
        on(CommandId::ShowMemoryBar, run, update),     on(CommandId::ShowWebBar, run, update),
        on(CommandId::ShowPaneSwitchBar, run, update),
    };
    return table;
}

QToolBar* CqvDeskMainFrame::barOf(CommandId id) const
{
    static const std::map<CommandId, int> numbers = {
        {CommandId::ShowStandardBar, 59392}, {CommandId::ShowTranslationBar, 59396},
        {CommandId::ShowMemoryBar, 59397},   {CommandId::ShowPaneSwitchBar, 59398},
        {CommandId::ShowWebBar, 59399},
    };
    return platform::control<QToolBar>(*this, numbers.at(id));
}

void CqvDeskMainFrame::onShowBar(CommandId id)
{
    QToolBar* bar = barOf(id);
    bar->setVisible(!bar->isVisible());
}

void CqvDeskMainFrame::updateShowBar(CommandId id, CommandState& state)
{
    state.check(barOf(id)->isVisible());
}

// Gives the first key in the table for a command that has several, and an empty text for one
// without a key.
std::string CqvDeskMainFrame::keyTextOf(CommandId id) const
{
    const auto& keys = edition.accelerators.at(MenuNumber::NoDocument);
    const auto key = std::ranges::find(keys, id, &Accelerator::command);
    return key == keys.end() ? std::string() : platform::keyText(key->key);
}
