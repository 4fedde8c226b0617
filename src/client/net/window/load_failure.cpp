/*
 * Puts the outcome of loading a page into a sentence for the user. An HTTP error is looked at
 * first, then whether the load failed at all, and only then is the engine's error number explained
 * by reason().
 */
#include "client/net/window/load_failure.h"

#include <QWebEngineLoadingInfo>

namespace {

constexpr int FirstHttpError = 400;

// The engine's numbers; the hundreds are groups.
QString reason(int code)
{
    constexpr int unknownHost = -105, noSuchHost = -137, offline = -106, refused = -102, slow = -118,
                  timedOut = -7, notFound = -6, accessDenied = -10, tooManyRedirects = -310,
                  emptyAnswer = -324, badAddress = -300;
    switch (code) {
    case unknownHost:
    case noSuchHost:
        return u"サーバーが見つかりません。"_qs;
    case offline:
        return u"ネットワークに接続されていません。"_qs;
    case refused:
        return u"サーバーが接続を拒否しました。"_qs;
    case slow:
    case timedOut:
        return u"サーバーから応答がありません。"_qs;
    case notFound:
        return u"ファイルが見つかりません。"_qs;
    case accessDenied:
        return u"ファイルを読み込む権限がありません。"_qs;
    case tooManyRedirects:
        return u"ページの転送が繰り返されています。"_qs;
    case emptyAnswer:
        return u"サーバーから何も送られてきませんでした。"_qs;
    case badAddress:
        return u"URLが正しくありません。"_qs;
    default:
        break;
    }
    // Numbers without a text of their own are explained by their group. The switch has to come
    // first, as -105 and -118 would otherwise get the general text for -100 to -199.
    if (code <= -200 && code > -300)
        return u"サーバーの証明書を信頼できません。"_qs;
    if (code <= -100 && code > -200)
        return u"サーバーに接続できません。"_qs;
    return u"(エラー %1)"_qs.arg(code);
}

} // namespace

QString loadFailure(const QWebEngineLoadingInfo& info)
{
    using Info = QWebEngineLoadingInfo;
    const QString address = info.url().toDisplayString();
    const int code = info.errorCode();
    if (info.errorDomain() == Info::HttpStatusCodeDomain && code >= FirstHttpError)
        return u"%1 のページは見つかりません。(SC=%2)"_qs.arg(address, QString::number(code, 16));
    if (info.status() != Info::LoadFailedStatus)
        return {};
    // One arg() call fills both places at once. With two calls, a %2F in the address would be
    // taken for a place to fill.
    return u"%1 のページを表示できません。%2"_qs.arg(address, reason(code));
}
