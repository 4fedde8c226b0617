#include "client/net/window/outside_page.h"

#include "platform/window/standard_dialogs.h"

#include <QWebEngineNewWindowRequest>
#include <QWebEngineSettings>
#include <QWidget>

namespace {

constexpr int MostQuestions = 5;

} // namespace

OutsidePage::OutsidePage(QWidget* window) : QWebEnginePage(window), window(window)
{
    using Setting = QWebEngineSettings;
    settings()->setAttribute(Setting::LocalContentCanAccessFileUrls, false);
    settings()->setAttribute(Setting::JavascriptCanOpenWindows, false); // unless the user clicks
    settings()->setAttribute(Setting::NavigateOnDropEnabled, false);
    settings()->setAttribute(Setting::PluginsEnabled, true); // the viewer of PDF files is one
    settings()->setUnknownUrlSchemePolicy(Setting::DisallowUnknownUrlSchemes);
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
}

bool OutsidePage::mayLeadTo(const QUrl& address)
{
    return address.scheme() == u"http" || address.scheme() == u"https";
}

void OutsidePage::open(const QUrl& address)
{
    questions = 0;
    load(address);
}

bool OutsidePage::acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame)
{
    if (mayLeadTo(address))
        return true;
    if (!isMainFrame) // what a page has written into a frame itself
        return address.scheme() == u"about" || address.scheme() == u"data" || address.scheme() == u"blob";
    const bool isUsersWish =
        type == NavigationTypeTyped || type == NavigationTypeBackForward || type == NavigationTypeReload;
    if (isUsersWish && address.isLocalFile())
        return true;
    emit said(u"このアドレスはページから開けません: "_qs + address.toDisplayString());
    return false;
}

// Questions

bool OutsidePage::mayAsk()
{
    return window->isVisible() && ++questions <= MostQuestions;
}

void OutsidePage::javaScriptAlert(const QUrl&, const QString& text)
{
    emit said(text);
}

bool OutsidePage::javaScriptConfirm(const QUrl& origin, const QString& text)
{
    using platform::BoxButton;
    return mayAsk() &&
           platform::showBox(window, {.text = origin.host() + u":\n\n"_qs + text,
                                      .icon = platform::BoxIcon::Question,
                                      .buttons = {BoxButton::Ok, BoxButton::Cancel}}) == BoxButton::Ok;
}

bool OutsidePage::javaScriptPrompt(const QUrl& origin, const QString& text, const QString& proposal,
                                   QString* answer)
{
    return mayAsk() && QWebEnginePage::javaScriptPrompt(origin, text, proposal, answer);
}
