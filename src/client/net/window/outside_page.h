// A page of the web, which may have been written by anybody. It works in a process of its own, its scripts
// see nothing but the page, and it leads only to http and https addresses; files of this computer are shown
// when the user opens them. Questions that it asks keep the editor waiting, so it may ask only a few.
#pragma once

#include <QWebEnginePage>

class OutsidePage : public QWebEnginePage
{
    Q_OBJECT
public:
    explicit OutsidePage(QWidget* window);

    // Whether a page may bring the user there.
    static bool mayLeadTo(const QUrl& address);
    // For the user himself: also files.
    void open(const QUrl& address);

signals:
    void newWindowWanted(const QUrl& address);
    void said(const QString& text); // what the page tells the user; no answer is expected

protected:
    bool acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame) override;
    void javaScriptAlert(const QUrl& origin, const QString& text) override;
    bool javaScriptConfirm(const QUrl& origin, const QString& text) override;
    bool javaScriptPrompt(const QUrl& origin, const QString& text, const QString& proposal,
                          QString* answer) override;
    void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString&, int, const QString&) override
    {}

private:
    bool mayAsk();

    QWidget* const window;
    int questions = 0; // since the page was opened
};
