/*
 * Edits one web search engine in a copy of its own and hands that out through engine(). The boxes
 * start from the engine to change or from a new one with a free title. The two check buttons open
 * the addresses as they stand in the boxes, without storing them. Only accept() moves the texts
 * into the copy, after the title and both addresses have passed its checks, so a cancelled dialog
 * leaves the caller's engines as they were.
 */
#include "client/opt/window/web_engine_dialog.h"

#include "client/net/search_address.h"
#include "common/editor_tables.h"
#include "platform/system/system.h"
#include "platform/window/dialog_items.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QDialogButtonBox>
#include <QPushButton>

#include <algorithm>

namespace {

constexpr const char* newAddress = "http://";

bool isTaken(const std::vector<WebEngine>& engines, const std::string& title)
{
    return std::ranges::count(engines, title, &WebEngine::name) > 0;
}

// Counts up until a title is free: if 新規1 and 新規2 are taken, the new engine is called 新規3. The
// empty name makes the loop run at least once.
WebEngine newEngine(const std::vector<WebEngine>& others)
{
    WebEngine engine{.homePage = newAddress, .searchAddress = newAddress};
    for (int number = 1; engine.name.empty() || isTaken(others, engine.name); ++number)
        engine.name = platform::fromQString(u"新規%1"_qs.arg(number));
    return engine;
}

} // namespace

CoptWebSearchEngineDlg::CoptWebSearchEngineDlg(QWidget* owner, const std::vector<WebEngine>& others,
                                               const WebEngine* changed)
    : Dialog(owner, Number, changed ? u"検索エンジン変更"_qs : u"検索エンジン追加"_qs), others(others),
      titleBefore(changed ? changed->name : std::string()), values(changed ? *changed : newEngine(others)),
      form(*this)
{
    form.text(TitleBox, u"タイトル(&T):"_qs, values.name);
    platform::Form& site = form.line(u"サイト(URL)(&S):"_qs);
    site.text(SiteBox, {}, values.homePage)->setMinimumWidth(320);
    addCheck(site, CheckSite, u"URL確認(&C)"_qs,
             u"入力したサイトのＵＲＬが正しいかブラウザを立ち上げて確認できます。"_qs,
             &CoptWebSearchEngineDlg::checkSite);
    platform::Form& search = form.line(u"キーワード指定(URL)(&K):"_qs);
    search.text(SearchBox, {}, values.searchAddress);
    addCheck(
        search, CheckSearch, u"URL確認(&D)"_qs,
        u"入力したキーワード指定ＵＲＬとキーワードエンコードが正しいかブラウザを立ち上げて確認できます。"_qs,
        &CoptWebSearchEngineDlg::checkSearch);
    QStringList encodings;
    // The names are views with a length, so the size is passed along instead of relying on a
    // closing zero.
    for (const std::string_view name : EditorTables::webEncodings)
        encodings << QString::fromLatin1(name.data(), qsizetype(name.size()));
    form.choice(EncodingBox, u"キーワードエンコード(&N):"_qs, encodings, values.keywordEncoding);
    form.add(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
    form.show();
    platform::DlgEditSelectAll(this, TitleBox); // ready to be typed over
}

void CoptWebSearchEngineDlg::addCheck(platform::Form& line, int id, const QString& text,
                                      const QString& explanation, void (CoptWebSearchEngineDlg::*check)())
{
    auto* button = line.add(id, {}, new QPushButton(text));
    // Otherwise the button would become the default one while it has the focus, and Enter would
    // open a browser instead of confirming the dialog.
    button->setAutoDefault(false);
    button->setToolTip(explanation);
    connect(button, &QPushButton::clicked, this, check);
}

void CoptWebSearchEngineDlg::checkSite()
{
    openPage(platform::fromQString(platform::DlgGetItemText(this, SiteBox).trimmed()));
}

void CoptWebSearchEngineDlg::checkSearch()
{
    // Read from the box, because values keeps the former encoding until accept().
    const int encoding = platform::DlgComboGetCurSel(this, EncodingBox);
    // The encoded sample word goes directly behind the address: one that ends in "q=" is opened
    // with the word as the value of q.
    openPage(platform::fromQString(platform::DlgGetItemText(this, SearchBox).trimmed()) +
             EncodeSearchKeyword(platform::fromQString(u"テスト"_qs), keywordCodePage(encoding)));
}

// The text may come from somebody else's settings file; the desktop would also start programs.
void CoptWebSearchEngineDlg::openPage(const std::string& address)
{
    const QString page = platform::toQString(address);
    const bool isWebPage = page.startsWith(u"http://"_qs, Qt::CaseInsensitive) ||
                           page.startsWith(u"https://"_qs, Qt::CaseInsensitive);
    if (!isWebPage)
        platform::showBox(this, {.text = u"http:// または https:// で始まるURLを入力してください。"_qs});
    else if (platform::openWithDesktop(platform::toUtf8(page.toStdU16String())) !=
             platform::OpenResult::Opened)
        platform::showBox(
            this, {.text = u"ブラウザを起動できませんでした。"_qs, .icon = platform::BoxIcon::Warning});
}

// Closes the dialog only when nothing is wrong. Otherwise it names the first problem, puts the
// focus into the box concerned and stays open.
void CoptWebSearchEngineDlg::accept()
{
    const auto text = [this](int id) {
        return platform::fromQString(platform::DlgGetItemText(this, id).trimmed());
    };
    const std::string title = text(TitleBox);
    // The order is that of the messages. An engine that is changed may keep its title, although it
    // is among the others itself. For a new one titleBefore is empty, and since an empty title is
    // caught first, a taken title is always found.
    const struct
    {
        bool isWrong;
        int box;
        QString problem;
    } checks[] = {
        {title.empty(), TitleBox, u"タイトルを入力してください。"_qs},
        {title != titleBefore && isTaken(others, title), TitleBox,
         u"同じタイトルがあるので、変更してください。"_qs},
        {text(SiteBox).empty(), SiteBox, u"サイト(URL)を入力してください。"_qs},
        {text(SearchBox).empty(), SearchBox, u"キーワード指定(URL)を入力してください。"_qs},
    };
    for (const auto& check : checks) {
        if (!check.isWrong)
            continue;
        platform::showBox(this, {.text = check.problem, .icon = platform::BoxIcon::None});
        platform::DlgSetFocusItem(this, check.box);
        return;
    }
    if (!form.isValid())
        return;
    // Brings the encoding into values, and the texts as typed. The trimmed texts must therefore be
    // written after it.
    form.take();
    // A blank in an address would lead nowhere, and nobody sees one behind a title.
    values.name = title;
    values.homePage = text(SiteBox);
    values.searchAddress = text(SearchBox);
    Dialog::accept();
}
