/*
 * Shows translation settings as an HTML page made of a bar of links and the sections below it. A
 * click on a link sets the group and builds the page again; refresh() does the same for changed
 * settings. The texts come from the settings each time, so nothing here can be out of date after a
 * refresh().
 */
#include "client/tool/window/style_preview.h"

#include "client/data/document_settings/doc_param.h"

#include <QScrollBar>

#include <algorithm>

namespace {

// Texts keep the colours of the desktop, so that they can be read on a dark one too.
constexpr char16_t pageStyle[] = uR"(
body { font-size: 10pt; margin: 4pt }
td { font-size: 9pt; padding: 2pt }
.TABLE_HEADER td { color: #ffffff; background-color: #4080ff }
.TABLE_TITLE { font-size: 11pt; font-weight: bold }
.CATEGORY { font-size: 9pt }
)";

struct Group
{
    // The id is the fragment of the group's link, and the text is its label in the bar.
    std::u16string_view id, text;
    // Null for the entry that stands for all groups and has no section of its own.
    std::u16string (CdataDocParam::*content)() const;
};

constexpr Group groups[] = {
    {u"all", u"すべて表示", nullptr},
    {u"trans", u"翻訳", &CdataDocParam::GetModeHtml},
    {u"part", u"訳の指定", &CdataDocParam::GetTranSpecHtml}, // only from English
    {u"dict", u"辞書", &CdataDocParam::GetDictHtml},
    {u"check", u"英文チェック", &CdataDocParam::GetSpellHtml},
};

} // namespace

CtoolTrsStyleHtmlDlg::CtoolTrsStyleHtmlDlg(const CdataDocParam& settings, QWidget* parent)
    : QTextBrowser(parent), settings(settings)
{
    // Clicks only report the link; the browser would otherwise try to load it as a document.
    setOpenLinks(false);
    setContextMenuPolicy(Qt::NoContextMenu);
    document()->setDefaultStyleSheet(QString::fromUtf16(pageStyle));
    connect(this, &QTextBrowser::anchorClicked, this, &CtoolTrsStyleHtmlDlg::chooseGroup);
}

void CtoolTrsStyleHtmlDlg::chooseGroup(const QUrl& link)
{
    const auto chosen = std::ranges::find(groups, link.fragment().toStdU16String(), &Group::id);
    // An unknown fragment is found at the end, place 5, and 5 % 5 gives 0, the whole page; "dict"
    // stays 3.
    group = std::size_t(chosen - groups) % std::size(groups);
    refresh();
}

void CtoolTrsStyleHtmlDlg::refresh()
{
    // setHtml() goes back to the top, so the place is kept across it.
    const int place = verticalScrollBar()->value();
    setHtml(page());
    verticalScrollBar()->setValue(place);
}

QString CtoolTrsStyleHtmlDlg::page() const
{
    QString bar, sections;
    for (const Group& each : groups) {
        QString content = each.content ? QString::fromStdU16String((settings.*each.content)()) : QString();
        content.replace(u"<<"_qs, u"&lt;&lt;"_qs); // shown as it is by browsers, but not by Qt
        // A group with nothing to say gets no link either; the entry for all has no content by
        // nature and stays.
        if (each.content && content.isEmpty())
            continue;
        const bool isChosen = &each == &groups[group];
        const QString text = QString::fromStdU16String(std::u16string(each.text));
        const QString id = QString::fromStdU16String(std::u16string(each.id));
        bar += isChosen ? u"<b class=\"CATEGORY\">%1</b>"_qs.arg(text)
                        : u"<a class=\"CATEGORY\" href=\"#%1\">%2</a>"_qs.arg(id, text);
        bar += u"&nbsp;&nbsp;"_qs;
        if (isChosen || group == 0)
            sections += (sections.isEmpty() ? QString() : u"<hr>\n"_qs) + content;
    }
    return u"<body>"_qs + bar + u"\n<hr>\n"_qs + sections + u"</body>"_qs;
}
