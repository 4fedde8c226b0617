/*
 * Keeps a web page within its bounds and passes on what it wants. Its window gets signals for
 * addresses that need another window and for texts to show. open() settles whether the page is one
 * from disk, and acceptNavigationRequest() judges by that where it may go. Logins, downloads,
 * confirmations and prompts all pass through ask(), which shows one at a time and limits how many
 * follow each other.
 */
#include "client/net/window/outside_page.h"

#include "client/net/window/login_dialog.h"
#include "client/net/window/page_download.h"
#include "client/net/window/page_folder.h"
#include "platform/window/standard_dialogs.h"

#include <QAuthenticator>
#include <QPointer>
#include <QWebEngineDownloadRequest>
#include <QWebEngineNewWindowRequest>
#include <QWebEngineProfile>
#include <QWebEngineSettings>
#include <QWidget>

namespace {

constexpr int MostQuestions = 5;
constexpr int Pause = 2000; // milliseconds: after it a question counts as the first

} // namespace

OutsidePage::OutsidePage(QWidget* window) : QWebEnginePage(window), window(window)
{
    using Setting = QWebEngineSettings;
    settings()->setAttribute(Setting::LocalContentCanAccessFileUrls, false);
    settings()->setAttribute(Setting::JavascriptCanOpenWindows, false); // unless the user clicks
    settings()->setAttribute(Setting::NavigateOnDropEnabled, false);
    settings()->setAttribute(Setting::PluginsEnabled, true); // the viewer of PDF files is one
    // Such an address is refused below, where the user is told.
    settings()->setUnknownUrlSchemePolicy(Setting::AllowUnknownUrlSchemesFromUserInteraction);
    // Requests such as camera or location are refused at once, without asking the user.
    connect(this, &QWebEnginePage::featurePermissionRequested, this,
            [this](const QUrl& origin, Feature feature) {
                setFeaturePermission(origin, feature, PermissionDeniedByUser);
            });
    // Loaded afresh, the new page shares no process with this one.
    connect(this, &QWebEnginePage::newWindowRequested, this,
            [this](const QWebEngineNewWindowRequest& wanted) {
                if (mayLeadTo(wanted.requestedUrl()))
                    emit newWindowWanted(wanted.requestedUrl());
            });
    connect(this, &QWebEnginePage::authenticationRequired, this,
            [this](const QUrl& address, QAuthenticator* wanted) {
                // Leaves host and port only, so a name written before an @ cannot pass for the
                // server.
                askForLogin(address.adjusted(QUrl::RemoveUserInfo).authority(), *wanted);
            });
    connect(
        this, &QWebEnginePage::proxyAuthenticationRequired, this,
        [this](const QUrl&, QAuthenticator* wanted, const QString& proxy) { askForLogin(proxy, *wanted); });
    connect(profile(), &QWebEngineProfile::downloadRequested, this,
            [this](QWebEngineDownloadRequest* download) {
                // The profile is shared with other pages and announces their downloads here too.
                if (download->page() == this)
                    takeDownload(*download);
            });
}

bool OutsidePage::mayLeadTo(const QUrl& address)
{
    return address.scheme() == u"http" || address.scheme() == u"https";
}

QString OutsidePage::refusal(const QUrl& address)
{
    return u"このアドレスはページから開けません: "_qs + address.toDisplayString();
}

void OutsidePage::open(const QUrl& address)
{
    questions = 0;
    // Must be settled before load(): scripts have to be off before a file is read, and
    // acceptNavigationRequest() looks at the kind.
    if (!isFromDisk) {
        isFromDisk = address.isLocalFile();
        if (*isFromDisk)
            showFilesOfFolder();
    }
    if (*isFromDisk == address.isLocalFile())
        load(address);
    else
        emit newWindowWanted(address);
}

void OutsidePage::showFilesOfFolder()
{
    settings()->setAttribute(QWebEngineSettings::JavascriptEnabled, false);
    settings()->setAttribute(QWebEngineSettings::LocalContentCanAccessFileUrls, true);
    setUrlRequestInterceptor(new PageFolder(this));
}

bool OutsidePage::acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame)
{
    // A page from disk never gives way to one from the web. A click or a sent form opens a new
    // window, while a page that moves on by itself only causes a message.
    if (mayLeadTo(address) && isMainFrame && isFromDisk.value_or(false)) {
        if (type == NavigationTypeLinkClicked || type == NavigationTypeFormSubmitted)
            emit newWindowWanted(address);
        else // it would open one after the other
            emit said(refusal(address));
        return false;
    }
    if (mayLeadTo(address))
        return true;
    if (!isMainFrame) // what a page has written into a frame itself, or has beside it
        return address.scheme() == u"about" || address.scheme() == u"data" || address.scheme() == u"blob" ||
               (isFromDisk.value_or(false) && PageFolder::holds(url(), address));
    // Addresses given to load() arrive as typed, so files from open() pass here. A link to a file
    // does not, not even from a page on disk.
    const bool isUsersWish =
        type == NavigationTypeTyped || type == NavigationTypeBackForward || type == NavigationTypeReload;
    if (isUsersWish && address.isLocalFile())
        return true;
    emit said(refusal(address));
    return false;
}

// Questions

bool OutsidePage::ask(const std::function<bool()>& question)
{
    if (sinceQuestion.isValid() && sinceQuestion.hasExpired(Pause))
        questions = 0;
    // The count rises only when the window is visible and no other question is open. Five in a row
    // are asked; the sixth is refused, and so are later ones until two seconds pass without a
    // request.
    const bool may = window->isVisible() && !asking && ++questions <= MostQuestions;
    // question() runs an event loop, so ask() can be entered again meanwhile. The inner call is
    // refused and must leave the flag set; only the call that set it clears it. Members are used
    // after the answer, so the page must outlive the question.
    asking = asking || may;
    const bool answer = may && question();
    if (may)
        asking = false;
    sinceQuestion.start(); // one that was refused also counts: a page that insists gets nowhere
    return answer;
}

void OutsidePage::askForLogin(const QString& server, QAuthenticator& wanted)
{
    const bool isAnswered = ask([&] {
        LoginDialog dialog(server, wanted, window);
        if (!dialog.run())
            return false;
        dialog.answer(wanted);
        return true;
    });
    // An empty authenticator tells the engine to give up the login.
    if (!isAnswered)
        wanted = QAuthenticator();
}

void OutsidePage::takeDownload(QWebEngineDownloadRequest& download)
{
    ask([&] {
        // The progress reports go on after ask() has returned, perhaps longer than the page lives,
        // hence the guarded pointer.
        return saveDownload(download, *window, [self = QPointer(this)](const QString& text) {
            if (self)
                emit self->said(text);
        });
    });
}

void OutsidePage::javaScriptAlert(const QUrl&, const QString& text)
{
    // Sent as a message, so it neither blocks the page nor counts as a question.
    emit said(text);
}

bool OutsidePage::javaScriptConfirm(const QUrl& origin, const QString& text)
{
    using platform::BoxButton;
    return ask([&] {
        return platform::showBox(window, {.text = origin.host() + u":\n\n"_qs + text,
                                          .icon = platform::BoxIcon::Question,
                                          .buttons = {BoxButton::Ok, BoxButton::Cancel}}) == BoxButton::Ok;
    });
}

bool OutsidePage::javaScriptPrompt(const QUrl& origin, const QString& text, const QString& proposal,
                                   QString* answer)
{
    return ask([&] { return QWebEnginePage::javaScriptPrompt(origin, text, proposal, answer); });
}
