/*
 * Asks the user where to save a download, starts it there and reports its progress as text. Until
 * accept() is called nothing is settled: when the user cancels, the request stays unaccepted and
 * the engine drops it.
 */
#include "client/net/window/page_download.h"

#include "platform/window/standard_dialogs.h"

#include <QFileInfo>
#include <QStandardPaths>
#include <QWebEngineDownloadRequest>

using platform::Path;
using Download = QWebEngineDownloadRequest;

namespace {

QString progressOf(const Download& download)
{
    const QString name = download.downloadFileName();
    switch (download.state()) {
    case Download::DownloadCompleted:
        return u"%1 を保存しました。"_qs.arg(name);
    case Download::DownloadCancelled:
    case Download::DownloadInterrupted:
        return u"%1 を保存できませんでした。"_qs.arg(name);
    default:
        // The total is not positive while the size is unknown; then no percentage is shown, which
        // also avoids a division by zero. 300 of 1200 bytes give 25.
        return download.totalBytes() > 0 ? u"%1 を保存しています... %2%"_qs.arg(name).arg(
                                               100 * download.receivedBytes() / download.totalBytes())
                                         : u"%1 を保存しています..."_qs.arg(name);
    }
}

} // namespace

bool saveDownload(Download& download, QWidget& window, std::function<void(const QString&)> tell)
{
    // Of the name that the page proposes only the last part counts.
    const QString name = QFileInfo(download.suggestedFileName()).fileName();
    Path folder = QStandardPaths::writableLocation(QStandardPaths::DownloadLocation).toStdString();
    if (!exists(folder)) // the user has none
        folder = QStandardPaths::writableLocation(QStandardPaths::HomeLocation).toStdString();
    const std::optional<Path> file =
        platform::askFile(&window, {.kind = platform::FileRequest::Kind::Save,
                                    .title = u"ファイルを保存"_qs,
                                    .filters = u"すべてのファイル (*.*)|*.*||"_qs,
                                    .start = folder / name.toStdString()});
    if (!file)
        return false;
    // Folder and name can be set only before accept().
    download.setDownloadDirectory(QString::fromStdString(file->parent_path().string()));
    download.setDownloadFileName(QString::fromStdString(file->filename().string()));
    // Holds the download by reference, which is sound because the connections end with the
    // download, and also with the window.
    const auto report = [&download, tell = std::move(tell)] { tell(progressOf(download)); };
    // Connected before accept(), so that no change of state is missed.
    QObject::connect(&download, &Download::receivedBytesChanged, &window, report);
    QObject::connect(&download, &Download::stateChanged, &window, report);
    download.accept();
    return true;
}
