// A page of the web, which may have been written by anybody. It works in a process of its own, its scripts
// see nothing but the page, and it leads only to http and https addresses; files of this computer are shown
// when the user opens them. A page from disk has no scripts and shows the files of its folder; it never makes
// room for one from the web, nor the other way round. Questions that it asks keep the editor waiting, so it
// may ask only a few in a row.
#pragma once

#include <QElapsedTimer>
#include <QWebEnginePage>

#include <functional>
#include <optional>

class QAuthenticator;
class QWebEngineDownloadRequest;

class OutsidePage : public QWebEnginePage
{
    Q_OBJECT
public:
    explicit OutsidePage(QWidget* window);

    // Whether a page may bring the user there.
    static bool mayLeadTo(const QUrl& address);
    static QString refusal(const QUrl& address); // for the user
    // For the user himself: also files. The first address decides whether the page is one from disk; those of
    // the other kind open in a new window.
    void open(const QUrl& address);
    // Its window must stay until the user has answered.
    bool isAsking() const { return asking; }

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
    // What the user has answered; false when he is not asked.
    bool ask(const std::function<bool()>& question);
    void askForLogin(const QString& server, QAuthenticator& wanted);
    void takeDownload(QWebEngineDownloadRequest& download);
    void showFilesOfFolder();

    QWidget* const window;
    std::optional<bool> isFromDisk; // once it has an address
    QElapsedTimer sinceQuestion;
    int questions = 0; // in a row
    bool asking = false;
};
