// What a page that was opened from disk may show of the files beside it: pictures, style sheets and frames of
// its own folder and below. A link of the file system that leads out of the folder is outside.
//
// The engine lets the scripts of such a page read whatever the page shows, so the page must have none.
#pragma once

#include <QWebEngineUrlRequestInterceptor>

class PageFolder : public QWebEngineUrlRequestInterceptor
{
    Q_OBJECT
public:
    using QWebEngineUrlRequestInterceptor::QWebEngineUrlRequestInterceptor;

    static bool holds(const QUrl& page, const QUrl& file);
    void interceptRequest(QWebEngineUrlRequestInfo& request) override;
};
