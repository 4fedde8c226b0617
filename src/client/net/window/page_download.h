// A file that a page offers for keeping, or that the engine cannot show.
#pragma once

#include <QString>

#include <functional>

class QWebEngineDownloadRequest;
class QWidget;

// Asks the user where it is to lie, and saves it there while he works on. `tell` says how far it is; it is
// called as long as `window` lives. False: the user does not want the file.
bool saveDownload(QWebEngineDownloadRequest& download, QWidget& window,
                  std::function<void(const QString&)> tell);
