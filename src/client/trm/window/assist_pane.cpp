/*
 * Gives an assist run its place on the screen: a page for results, a row of controls that stacks
 * when narrow, and a timer that drives the work. The button starts the run; once StartRefreshTimer
 * has been called, each tick asks the run for one step until it has no more. The other methods
 * tell the run about the active window and the state of the pane, or write to the page.
 */
#include "client/trm/window/assist_pane.h"

#include "client/edit/window/desktop_palette.h"
#include "client/exp/window/control_bar.h"
#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/trm/window/assist_bar.h"
#include "client/trm/window/html_page.h"
#include "platform/window/command_bars.h"

#include <QEvent>
#include <QHBoxLayout>
#include <QPushButton>

namespace {

// Adds up the width for one line whatever the present direction, so that stacking does not alter
// the answer and make the layout flip back. Margins of 6 and 6, spacing 6 and items of 100 and 80
// give 198.
int widthSideBySide(const QBoxLayout& row)
{
    const QMargins margins = row.contentsMargins();
    int width = margins.left() + margins.right() + row.spacing() * (row.count() - 1);
    for (int i = 0; i < row.count(); ++i) {
        const auto* inner = qobject_cast<QBoxLayout*>(row.itemAt(i)->layout());
        width += inner ? widthSideBySide(*inner) : row.itemAt(i)->sizeHint().width();
    }
    return width;
}

void stackWhereNarrow(QBoxLayout& row, int width)
{
    // An exact fit stays side by side: a row needing 198 is stacked from 197 down. Inner rows then
    // decide for themselves with the width inside the margins.
    row.setDirection(widthSideBySide(row) <= width ? QBoxLayout::LeftToRight : QBoxLayout::TopToBottom);
    const QMargins margins = row.contentsMargins();
    for (int i = 0; i < row.count(); ++i) {
        if (auto* inner = qobject_cast<QBoxLayout*>(row.itemAt(i)->layout()))
            stackWhereNarrow(*inner, width - margins.left() - margins.right());
    }
}

} // namespace

AssistPane::AssistPane(CworkAssistMainCtrlBar& bar, CqvDeskMainFrame& frame, int buttonId,
                       const QString& buttonText)
    : mainFrame(frame), controls(new QHBoxLayout), buttonRow(new QHBoxLayout), bar(bar),
      page(new CqvDeskHtmlDlg), button(new QPushButton(buttonText))
{
    button->setObjectName(QString::number(buttonId));
    controls->setContentsMargins(6, 0, 6, 3);
    buttonRow->addStretch();
    buttonRow->addWidget(button);
    controls->addLayout(buttonRow, 1);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->setSpacing(3);
    layout->addWidget(page, 1);
    layout->addLayout(controls);

    connect(button, &QPushButton::clicked, this, [this] { run().Start(AssistRun::Mode::Interactive); });
    timer.setInterval(AssistRun::StepTime);
    connect(&timer, &QTimer::timeout, this, [this] {
        // The timer stops at the first step that reports no more work. The update of the command
        // bars that follows also makes the bar refresh both run buttons.
        if (run().Step())
            return;
        timer.stop();
        platform::CommandBars::updateSoon();
    });
}

void AssistPane::UpdateRunButton()
{
    // activeWindow() comes first: when it is null, the child frame is not touched.
    button->setEnabled(activeWindow() && !mainFrame.GetActiveChildFrame()->isTranslating() &&
                       !run().isRunning());
}

bool AssistPane::event(QEvent* event)
{
    // A resize changes the width at hand, a layout request the width needed, so both call for a
    // new decision.
    if (event->type() == QEvent::Resize || event->type() == QEvent::LayoutRequest)
        stackWhereNarrow(*controls, width());
    return QWidget::event(event);
}

void AssistPane::changeEvent(QEvent* event)
{
    QWidget::changeEvent(event);
    // The colours handed to the run come from this palette, so the page is refreshed when it
    // changes.
    if (event->type() == QEvent::PaletteChange)
        run().RefreshPane();
}

// The run's surroundings

CdataAppParam& AssistPane::settings() const
{
    return mainFrame.services().settings;
}

DesktopColours AssistPane::colours() const
{
    return systemColoursOf(palette());
}

AssistHost::Document AssistPane::activeDocument() const
{
    const CqvDeskChildFrame* active = mainFrame.GetActiveChildFrame();
    if (!active)
        return Document::None;
    return active->direction() == CqvDeskChildFrame::WebPages ? Document::WebPage : Document::Text;
}

RunFrame* AssistPane::activeWindow()
{
    const FrameView* view = mainFrame.GetActiveView();
    // A view that is printing counts as no window, which also disables the run button.
    return view && !view->isPrinting() ? view->runFrame() : nullptr;
}

bool AssistPane::isScriptRunning() const
{
    return mainFrame.isScriptRunning();
}

bool AssistPane::isBarVisible() const
{
    // Asks whether the pane was hidden, not whether it can be seen: one covered by another pane
    // still counts as visible.
    return !mainFrame.pane(WorkPane::Assist).isHidden();
}

bool AssistPane::isTabActive() const
{
    return isBarVisible() && bar.currentWidget() == this;
}

void AssistPane::showBar()
{
    mainFrame.showPane(WorkPane::Assist, true);
}

void AssistPane::SelectTab()
{
    bar.setCurrentWidget(this);
}

void AssistPane::WriteHtml(const std::u16string& text)
{
    page->WriteHtml(QString::fromStdU16String(text));
}

void AssistPane::ShowMessage(std::u16string_view text)
{
    page->ShowMessage(QStringView(text).toString());
}

void AssistPane::StartRefreshTimer()
{
    // The interval was set in the constructor; starting a running timer begins its interval anew.
    timer.start();
}
