/*
 * Takes a finished PDF to a printer queue, to a file or to a preview window. printPdf() chooses by
 * the printer's output file name: without one the bytes go through a temporary file to the queue,
 * with one they are written there. PagePreview writes a temporary file of its own and loads it
 * into a web view whose page does not leave that document.
 */
#include "client/net/window/page_printing.h"

#include "client/file/window/print_queue.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

#include <QDialogButtonBox>
#include <QPrinter>
#include <QVBoxLayout>
#include <QWebEnginePage>
#include <QWebEngineSettings>
#include <QWebEngineView>

using platform::Path;

namespace {

bool isSent(const QByteArray& pdf, const QPrinter& printer)
{
    platform::TemporaryFolder folder;
    const Path file = folder.newFile("page", ".pdf");
    // replaceFile() gives a true value on failure, hence the negation: the queue is asked only
    // once the PDF is written.
    return !platform::replaceFile(file, std::string_view(pdf.data(), std::size_t(pdf.size()))) &&
           sendToQueue(file, printer);
}

// Links in the document lead nowhere here.
class PdfPage : public QWebEnginePage
{
public:
    PdfPage(const QUrl& document, QObject* owner) : QWebEnginePage(owner), document(document)
    {
        settings()->setAttribute(QWebEngineSettings::PluginsEnabled, true); // the viewer of PDF files is one
    }

protected:
    bool acceptNavigationRequest(const QUrl& address, NavigationType, bool isMainFrame) override
    {
        // The preview loads the document with a fragment behind it, so a plain comparison would
        // refuse it.
        return !isMainFrame || address.matches(document, QUrl::RemoveFragment);
    }

private:
    const QUrl document;
};

} // namespace

void printPdf(QWidget* owner, const QByteArray& pdf, const QPrinter& printer)
{
    CmsgApi& messages = CmsgApi::instance();
    const Path file = printer.outputFileName().toStdString();
    if (file.empty()) {
        if (pdf.isEmpty() || !isSent(pdf, printer))
            messages.Display(owner, MessageKind::Box | MessageKind::Error,
                             u"印刷できませんでした。プリンタの状態を確認してください。");
    } else if (pdf.isEmpty() ||
               platform::replaceFile(file, std::string_view(pdf.data(), std::size_t(pdf.size())))) {
        messages.Display(owner, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved, {file});
    }
}

PagePreview::PagePreview(QWidget* owner, const QByteArray& pdf) : Dialog(owner, 0, u"印刷プレビュー"_qs)
{
    const Path file = folder.newFile("preview", ".pdf");
    (void)platform::replaceFile(file, std::string_view(pdf.data(), std::size_t(pdf.size())));
    QUrl address = QUrl::fromLocalFile(QString::fromStdString(file.string()));
    auto* view = new QWebEngineView(this);
    view->setPage(new PdfPage(address, view));
    view->setContextMenuPolicy(Qt::NoContextMenu);
    view->setAcceptDrops(false);
    // PdfPage already has the address without this fragment, which asks the viewer to leave its
    // side pane closed.
    address.setFragment(u"navpanes=0"_qs);
    view->load(address);
    auto* column = new QVBoxLayout(this);
    column->addWidget(view, 1);
    column->addWidget(addButtons({{ok, u"印刷(&P)..."_qs}, {cancel, u"閉じる(&C)"_qs}}));
    resize(owner ? owner->size() * 0.9 : QSize(900, 700));
}
