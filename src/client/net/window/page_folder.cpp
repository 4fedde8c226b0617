/*
 * Keeps a page from disk to its own folder: requests for files pass only as picture, style sheet
 * or frame, and only if holds() finds them there.
 */
#include "client/net/window/page_folder.h"

#include <QDir>
#include <QFileInfo>

bool PageFolder::holds(const QUrl& page, const QUrl& file)
{
    if (!page.isLocalFile() || !file.isLocalFile())
        return false;
    const QString folder = QFileInfo(page.toLocalFile()).dir().canonicalPath(),
                  found = QFileInfo(file.toLocalFile()).canonicalFilePath();
    // The slash keeps /a/bc/x.png out of /a/b. A file that does not exist has an empty canonical
    // path and is refused.
    return !folder.isEmpty() && found.startsWith(folder.endsWith(u'/') ? folder : folder + u'/');
}

void PageFolder::interceptRequest(QWebEngineUrlRequestInfo& request)
{
    using Info = QWebEngineUrlRequestInfo;
    const Info::ResourceType type = request.resourceType();
    if (!request.requestUrl().isLocalFile() || type == Info::ResourceTypeMainFrame)
        return;
    const bool isShown = type == Info::ResourceTypeImage || type == Info::ResourceTypeStylesheet ||
                         type == Info::ResourceTypeSubFrame;
    if (!isShown || !holds(request.firstPartyUrl(), request.requestUrl()))
        request.block(true);
}
