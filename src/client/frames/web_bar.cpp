/*
 * Supplies the web search controls of the tool bars: the keyword box, the list of search engines
 * and the list of visited pages. The constructor registers a maker for each, which builds the
 * widget for the bar it is given. The two lists are filled when their menus open, so they follow
 * the settings without being told of changes. Commands in them are numbered by place, and the
 * ranges of command numbers limit their length.
 */
#include "client/frames/web_bar.h"

#include "client/data/settings/setting_records.h"
#include "client/frames/command_icons.h"
#include "platform/text/cp932.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/editable_list.h"
#include "platform/window/stored_text.h"

#include <QComboBox>
#include <QLineEdit>
#include <QMenu>
#include <QToolBar>
#include <QToolButton>

#include <algorithm>
#include <ranges>

namespace {

constexpr int boxWidth = 200;

} // namespace

WebBar::WebBar(platform::CommandBars& bars, WebSearchRecord& settings, QObject* parent)
    : QObject(parent), bars(bars), settings(settings)
{
    bars.setControl(CommandId::WebKeyword, [this](QToolBar& bar) { return makeBox(bar); });
    bars.setControl(CommandId::SearchEngines, [this](QToolBar& bar) {
        return makeList(bar, CommandId::SearchEngines, u"検索エンジン"_qs, &WebBar::fillEngines);
    });
    bars.setControl(CommandId::WebHistory, [this](QToolBar& bar) {
        QAction* action = makeList(bar, CommandId::WebHistory, u"履歴リスト"_qs, &WebBar::fillHistory);
        history = static_cast<QToolButton*>(bar.widgetForAction(action));
        return action;
    });
    // The menu of web pages has a place for them, too.
    connect(&bars, &platform::CommandBars::menuOpening, this, [this](QMenu* menu) {
        // This signal comes for other menus too; the right one is known by its first command.
        // Without visited pages the menu keeps the items it has. The history button's menu can
        // match as well, which does no harm, as fillHistory() clears it and builds it anew.
        const QList<QAction*> items = menu->actions();
        if (items.size() > 0 && platform::commandOf(*items.front()) == CommandId::FirstVisitedPage &&
            !this->settings.pages.empty()) {
            menu->clear();
            fillPages(*menu);
        }
    });
}

QAction* WebBar::makeBox(QToolBar& bar)
{
    // An upright bar gets no box.
    if (bar.orientation() == Qt::Vertical)
        return nullptr;
    // Read before the new box takes the place of the old one, so that a typed keyword survives the
    // rebuilding of the bar.
    const QString last = box ? keyword() : lastKeyword();
    box = new QComboBox;
    box->setObjectName(QString::number(KeywordBox));
    box->setEditable(true);
    platform::tellOnlyChoices(*box);
    // Enter must not put the text into the list by itself; add() decides that.
    box->setInsertPolicy(QComboBox::NoInsert);
    box->setFixedWidth(boxWidth);
    box->setToolTip(u"検索キーワード"_qs);
    box->lineEdit()->setPlaceholderText(u"検索キーワード"_qs);
    for (const std::string& earlier : settings.keywords)
        box->addItem(platform::toQString(earlier));
    platform::showText(*box, last);
    connect(box->lineEdit(), &QLineEdit::returnPressed, this, [this] {
        // The keyword is trimmed, so a box with nothing but blanks starts no search.
        if (!keyword().isEmpty())
            emit entered(keyword());
    });
    connect(box, &QComboBox::activated, this, &WebBar::chosen);
    return bar.addWidget(box);
}

// Of the last start. One that the history lacks gives way to its newest.
QString WebBar::lastKeyword() const
{
    if (!settings.keepKeywords || settings.keywords.empty())
        return {};
    // With the history "train", "hotel" and the last keyword "taxi", the box starts with "train".
    const bool isKnown =
        std::ranges::find(settings.keywords, settings.lastKeyword) != settings.keywords.end();
    return platform::toQString(isKnown ? settings.lastKeyword : settings.keywords.front());
}

QString WebBar::keyword() const
{
    return box ? box->currentText().trimmed() : QString();
}

void WebBar::add(const QString& text)
{
    if (!box)
        return;
    // Compares with case, so "Polish" and "polish" are two entries. A new one goes to the top, a
    // known one keeps its place, and with keepKeywords off the text is shown without being listed.
    if (settings.keepKeywords && box->findText(text, Qt::MatchExactly | Qt::MatchCaseSensitive) < 0)
        box->insertItem(0, text);
    platform::showText(*box, text);
}

void WebBar::storeLast()
{
    settings.lastKeyword = platform::fromQString(keyword());
}

QAction* WebBar::makeList(QToolBar& bar, CommandId id, const QString& name, void (WebBar::*fill)(QMenu&))
{
    auto* button = new QToolButton;
    auto* menu = new QMenu(button);
    button->setIcon(commandIcon(id));
    button->setToolTip(name);
    button->setMenu(menu);
    button->setPopupMode(QToolButton::InstantPopup);
    bars.fillMenu(*menu, {});
    // The signal names the menu that opens, so each list answers only for its own. The menu is
    // also the context of the connection, which therefore ends when the menu is deleted with its
    // button.
    connect(&bars, &platform::CommandBars::menuOpening, menu, [this, menu, fill](QMenu* opening) {
        if (opening == menu)
            (this->*fill)(*menu);
    });
    return bar.addWidget(button);
}

void WebBar::fillEngines(QMenu& menu)
{
    menu.clear();
    // Both ends of the range count: numbers 500 to 509 would give ten engines. Engines beyond that
    // have no command and are left out.
    constexpr int most = commandOffset(CommandId::LastSearchEngine, CommandId::FirstSearchEngine) + 1;
    for (int i = 0; i < std::min(int(settings.engines.size()), most); ++i) {
        // A single "&" would mark an access key in a menu; doubled, "Q&&A" shows as "Q&A".
        QString name = platform::toQString(settings.engines[std::size_t(i)].name);
        bars.addCommand(menu, commandAt(CommandId::FirstSearchEngine, i), name.replace(u'&', u"&&"_qs));
    }
}

void WebBar::fillPages(QMenu& menu)
{
    constexpr int most = commandOffset(CommandId::LastVisitedPage, CommandId::FirstVisitedPage) + 1;
    int place = 0;
    // Runs from the end of the record: of the pages A, B and C, C gets the first command and A the
    // third. Whoever carries out these commands has to count the same way. The callers clear the
    // menu, not this method.
    for (const WebPage& page : settings.pages | std::views::reverse | std::views::take(most)) {
        QString name = platform::toQString(page.name);
        bars.addCommand(menu, commandAt(CommandId::FirstVisitedPage, place++), name.replace(u'&', u"&&"_qs));
    }
}

void WebBar::fillHistory(QMenu& menu)
{
    menu.clear();
    fillPages(menu);
    // The line is drawn only below pages, so that an empty history does not begin with one.
    if (!menu.isEmpty())
        menu.addSeparator();
    bars.addCommand(menu, CommandId::OpenWebAddress, u"URLを開く(&U)..."_qs);
}

void WebBar::enableHistory(bool on)
{
    // There may be no history button yet; the call then has no effect and is not remembered.
    if (history)
        history->setEnabled(on);
}
