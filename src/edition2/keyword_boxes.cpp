/*
 * Provides the keyword search boxes of the tool bars and keeps their lists in step with one shared
 * history. Each bar gets its own box; `current` is the one made or confirmed last, and
 * GetKeywordText reads from it. Enter in a box makes it current, records a keyword that is not
 * empty in all boxes and then emits `confirmed`. The editing commands go instead to the box that
 * has the focus.
 */
#include "edition2/keyword_boxes.h"

#include "client/frames/command_icons.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/editable_list.h"
#include "platform/window/stored_text.h"

#include <QComboBox>
#include <QLineEdit>
#include <QMenu>
#include <QToolBar>
#include <QToolButton>
#include <QWidgetAction>

namespace {

constexpr int boxWidth = 150;

void add(QComboBox& box, const std::string& keyword)
{
    const QString text = platform::toQString(keyword);
    if (box.findText(text, Qt::MatchFixedString) < 0) // in whatever case
        box.insertItem(0, text);
}

} // namespace

QAction* KeywordBoxes::makeControl(QToolBar& bar)
{
    // The box ends up owned by the bar, directly or through button, menu and widget action, so it
    // disappears with the bar. That is why `boxes` holds guarded pointers.
    QComboBox* box = makeBox();
    if (bar.orientation() == Qt::Horizontal)
        return bar.addWidget(box);
    // A vertical bar is too narrow for the box's fixed width, so the box sits in a menu that a
    // button opens.
    auto* button = new QToolButton;
    auto* menu = new QMenu(button);
    auto* item = new QWidgetAction(menu);
    item->setDefaultWidget(box);
    menu->addAction(item);
    connect(menu, &QMenu::aboutToShow, box, [box] { box->setFocus(); });
    // Connected after the handler in makeBox, so the keyword is recorded and confirmed before the
    // menu closes.
    connect(box->lineEdit(), &QLineEdit::returnPressed, menu, &QMenu::close);
    button->setIcon(commandIcon(CommandId::MemoryKeyword));
    button->setToolTip(box->toolTip());
    button->setMenu(menu);
    button->setPopupMode(QToolButton::InstantPopup);
    return bar.addWidget(button);
}

QComboBox* KeywordBoxes::makeBox()
{
    auto* box = new QComboBox;
    box->setObjectName(QString::number(Number));
    box->setEditable(true);
    // Enter must not insert the text by itself: record() does it, for all boxes and without
    // duplicates.
    box->setInsertPolicy(QComboBox::NoInsert);
    box->setCompleter(nullptr); // a shorter keyword finds more than the longer one before
    box->setFixedWidth(boxWidth);
    box->setToolTip(u"キーワード検索文字列"_qs);
    box->setStatusTip(u"キーワード検索文字列の入力"_qs);
    box->lineEdit()->setPlaceholderText(u"キーワード"_qs);
    fill(*box);
    // A new box takes over the text of the current one in place of what fill() selected. This has
    // to precede the assignment to `current` below.
    if (current)
        platform::showText(*box, current->currentText());
    connect(box->lineEdit(), &QLineEdit::returnPressed, this, [this, box] {
        // Must come before record(), which reads the keyword from `current`. An empty box becomes
        // current too, but records and confirms nothing.
        current = box;
        if (box->currentText().isEmpty())
            return;
        record();
        emit confirmed();
    });
    connect(box, &QComboBox::currentTextChanged, this, &platform::CommandBars::updateSoon);
    std::erase_if(boxes, [](const QPointer<QComboBox>& old) { return !old; });
    boxes.emplace_back(box);
    current = box;
    return box;
}

void KeywordBoxes::fill(QComboBox& box) const
{
    // add() inserts at the top, so going backwards keeps the history's order: a, b, c are inserted
    // as c, b, a.
    for (auto keyword = history.keywords.rbegin(); keyword != history.keywords.rend(); ++keyword)
        add(box, *keyword);
    const int preferred =
        history.preferredKeyword.empty()
            ? -1
            : box.findText(platform::toQString(history.preferredKeyword), Qt::MatchFixedString);
    // The preferred keyword if the list has it, otherwise the first; an empty list gets -1.
    box.setCurrentIndex(preferred >= 0 || box.count() == 0 ? preferred : 0);
}

std::string KeywordBoxes::GetKeywordText() const
{
    return current ? platform::fromQString(current->currentText()) : std::string();
}

void KeywordBoxes::record()
{
    std::string keyword = GetKeywordText();
    if (!history.AddKeywordHistory(keyword))
        return;
    for (const QPointer<QComboBox>& box : boxes) {
        if (!box)
            continue;
        // Qt selects the first item inserted into an empty combo box and so overwrites its text.
        // What the user typed is put back.
        const QString typed = box->currentText();
        add(*box, keyword);
        platform::showText(*box, typed);
    }
}

// Editing

QComboBox* KeywordBoxes::focused() const
{
    const QWidget* focus = platform::commandFocus();
    // The focus is usually in the line edit inside the box, hence the test for an ancestor.
    for (const QPointer<QComboBox>& box : boxes)
        if (box && focus && (focus == box || box->isAncestorOf(focus)))
            return box;
    return nullptr;
}

// Copy and Cut need selected text, while Paste and SelectAll need only the focus in a box.
bool KeywordBoxes::isEnabled(CommandId id) const
{
    const QComboBox* box = focused();
    switch (id) {
    case CommandId::Copy:
    case CommandId::Cut:
        return box && box->lineEdit()->hasSelectedText();
    case CommandId::Paste:
    case CommandId::SelectAll:
        return box;
    default:
        return false;
    }
}

void KeywordBoxes::run(CommandId id)
{
    const QComboBox* box = focused();
    if (!box)
        return;
    QLineEdit& text = *box->lineEdit();
    if (id == CommandId::Copy)
        text.copy();
    else if (id == CommandId::Cut)
        text.cut();
    else if (id == CommandId::Paste)
        text.paste();
    else if (id == CommandId::SelectAll)
        text.selectAll();
}
