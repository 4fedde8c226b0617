#include "client/net/window/page_printing.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"
#include "platform/system/system.h"

#include <QDialogButtonBox>
#include <QPrintEngine>
#include <QPrinter>
#include <QVBoxLayout>
#include <QWebEnginePage>
#include <QWebEngineSettings>
#include <QWebEngineView>

#include <chrono>

using platform::Path;

namespace {

constexpr std::chrono::seconds LongestSending{60};

// The document has the paper's size and only the wanted pages.
std::vector<std::string> queueOptions(const QPrinter& printer)
{
    std::vector<std::string> options = {"-d", printer.printerName().toStdString()};
    const auto add = [&](const QString& option) {
        options.emplace_back("-o");
        options.push_back(option.toStdString());
    };
    if (!printer.docName().isEmpty())
        options.insert(options.end(), {"-t", printer.docName().toStdString()});
    if (printer.copyCount() > 1) {
        options.insert(options.end(), {"-n", std::to_string(printer.copyCount())});
        add(printer.collateCopies() ? u"collate=true"_qs : u"collate=false"_qs);
    }
    if (printer.duplex() == QPrinter::DuplexNone)
        add(u"sides=one-sided"_qs);
    else if (printer.duplex() == QPrinter::DuplexLongSide)
        add(u"sides=two-sided-long-edge"_qs);
    else if (printer.duplex() == QPrinter::DuplexShortSide)
        add(u"sides=two-sided-short-edge"_qs);
    if (printer.colorMode() == QPrinter::GrayScale)
        add(u"ColorModel=Gray"_qs);
    if (printer.pageOrder() == QPrinter::LastPageFirst)
        add(u"outputorder=reverse"_qs);
    // What else the print dialog offers, as names and values: several pages on a sheet, when to print …
    constexpr auto moreOptions = QPrintEngine::PrintEnginePropertyKey(0xfe00);
    const QStringList more = printer.printEngine()->property(moreOptions).toStringList();
    for (qsizetype i = 0; i + 1 < more.size(); i += 2)
        add(more[i] + u'=' + more[i + 1]);
    return options;
}

bool sendToQueue(const QByteArray& pdf, const QPrinter& printer)
{
    platform::TemporaryFolder folder;
    const Path file = folder.newFile("page", ".pdf");
    if (platform::replaceFile(file, std::string_view(pdf.data(), std::size_t(pdf.size()))))
        return false;
    std::vector<std::string> arguments = queueOptions(printer);
    arguments.insert(arguments.end(), {"--", file.string()});
    return platform::runProgram("lp", arguments, "/dev/null", {LongestSending}) == 0;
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
        if (pdf.isEmpty() || !sendToQueue(pdf, printer))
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
    address.setFragment(u"navpanes=0"_qs);
    view->load(address);
    auto* column = new QVBoxLayout(this);
    column->addWidget(view, 1);
    column->addWidget(addButtons({{ok, u"印刷(&P)..."_qs}, {cancel, u"閉じる(&C)"_qs}}));
    resize(owner ? owner->size() * 0.9 : QSize(900, 700));
}
