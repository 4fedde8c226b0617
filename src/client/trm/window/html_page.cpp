/*
 * Switches a stack between a plain message and a web view. The view is null until the first
 * WriteHtml calls startEngine, so what touches the selection goes through HasSelection first. Each
 * page is written to the same file in a temporary folder, which lasts as long as the widget, and
 * is loaded from there.
 */
#include "client/trm/window/html_page.h"

#include "platform/window/accelerators.h"
#include "platform/window/command_ids.h"

#include <QFile>
#include <QLabel>
#include <QQuickWindow>
#include <QWebEnginePage>
#include <QWebEngineSettings>
#include <QWebEngineView>

namespace {

// Goes nowhere but to the files that it is given.
class ClosedPage : public QWebEnginePage
{
public:
    using QWebEnginePage::QWebEnginePage;

protected:
    // A load by the program counts as typed. Links, forms, reloads and steps through the history
    // have other types and are refused.
    bool acceptNavigationRequest(const QUrl&, NavigationType type, bool) override
    {
        return type == NavigationTypeTyped;
    }
    void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString&, int, const QString&) override
    {}
};

} // namespace

CqvDeskHtmlDlg::CqvDeskHtmlDlg(QWidget* parent) : QStackedWidget(parent), message(new QLabel(this))
{
    message->setAlignment(Qt::AlignCenter);
    message->setWordWrap(true);
    message->setTextFormat(Qt::PlainText);
    addWidget(message);

    // These would reach the editor's document, which is not what the user looks at.
    using namespace platform;
    constexpr auto control = [](char letter) { return packKey(unsigned(letter), KeyFlag::Control); };
    // F1 + 4 is F5. The entries with None take the key and run nothing; only Ctrl+C has a command
    // here, which commands() leads to CopySelection.
    setAccelerators(this,
                    {{packKey(VirtualKey::F1 + 4), CommandId::None},
                     {control('F'), CommandId::None},
                     {control('N'), CommandId::None},
                     {control('P'), CommandId::None},
                     {control('C'), CommandId::Copy}},
                    [this] { return this; });
}

std::span<const CommandTarget::Entry> CqvDeskHtmlDlg::commands() const
{
    static const Entry table[] = {on(CommandId::Copy, &CqvDeskHtmlDlg::CopySelection)};
    return table;
}

void CqvDeskHtmlDlg::startEngine()
{
    // Has to come before the view, since the graphics interface can only be chosen before the
    // first Qt Quick window exists.
    if (QQuickWindow::sceneGraphBackend() != u"software") // the program has loaded no drivers
        QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    view = new QWebEngineView(this);
    view->setPage(new ClosedPage(view));
    view->settings()->setAttribute(QWebEngineSettings::JavascriptEnabled, false);
    view->setContextMenuPolicy(Qt::NoContextMenu);
    view->setAcceptDrops(false);
    addWidget(view);
}

// By a file: the engine takes a page's text itself only up to two megabytes.
void CqvDeskHtmlDlg::WriteHtml(const QString& page)
{
    if (!view)
        startEngine();
    // Opening it for writing empties it, so nothing of a longer page before remains.
    QFile file(folder.filePath(u"page.html"_qs));
    // The flush is needed because the file is still open when the engine reads it by name. On
    // failure the pane keeps showing what it showed.
    if (!file.open(QFile::WriteOnly) || file.write(page.toUtf8()) < 0 || !file.flush())
        return;
    view->page()->setBackgroundColor(palette().color(QPalette::Window));
    view->load(QUrl::fromLocalFile(file.fileName()));
    setCurrentWidget(view);
}

void CqvDeskHtmlDlg::ShowMessage(const QString& text)
{
    message->setText(text);
    setCurrentWidget(message);
}

bool CqvDeskHtmlDlg::HasSelection() const
{
    // A page behind a message may still have a selection, which does not count.
    return view && currentWidget() == view && view->hasSelection();
}

void CqvDeskHtmlDlg::ClearSelection()
{
    if (HasSelection())
        view->triggerPageAction(QWebEnginePage::Unselect);
}

void CqvDeskHtmlDlg::CopySelection()
{
    if (HasSelection())
        view->triggerPageAction(QWebEnginePage::Copy);
}
