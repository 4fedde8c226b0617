/*
 * Reads, fills and checks the controls of a dialog by number. The functions look their control up
 * through itemOf, which yields null for a missing window or control, and then do nothing or return
 * a neutral value. The checks build on DlgGetItemText; when they refuse an entry, they show a
 * message first and then put the user back at the item through returnTo.
 */
#include "platform/window/dialog_items.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/time.h"
#include "platform/text/cp932.h"
#include "platform/window/dialog.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QDateTime>
#include <QLineEdit>
#include <QLocale>
#include <QPlainTextEdit>
#include <QSpinBox>

#include <algorithm>

namespace platform {

namespace {

template <class Control> Control* itemOf(const QWidget* window, int id)
{
    return window ? control<Control>(*window, id) : nullptr;
}

// The name of the Qt property that holds the text, so that one pair of functions serves all these
// kinds. In a combo box that cannot be edited, setting "currentText" selects the matching item and
// changes nothing when there is none.
const char* textProperty(const QWidget& item)
{
    if (qobject_cast<const QComboBox*>(&item))
        return "currentText";
    return qobject_cast<const QPlainTextEdit*>(&item) ? "plainText" : "text";
}

// Selects the whole text as well, so that typing replaces the refused entry. The result is always
// false, which lets a check return it directly.
bool returnTo(QWidget& window, int id)
{
    DlgSetFocusItem(&window, id);
    DlgEditSelectAll(&window, id);
    return false;
}

bool refuse(QWidget& window, int id, MessageId message, std::initializer_list<MessageArgument> arguments)
{
    CmsgApi::instance().Display(&window, MessageKind::Box | MessageKind::Warning, message, arguments);
    return returnTo(window, id);
}

} // namespace

void DlgSetItemText(QWidget* window, int id, const QString& text)
{
    if (auto* item = itemOf<QWidget>(window, id))
        item->setProperty(textProperty(*item), text);
}

QString DlgGetItemText(const QWidget* window, int id)
{
    const auto* item = itemOf<QWidget>(window, id);
    return item ? item->property(textProperty(*item)).toString() : QString();
}

void DlgEnableItem(QWidget* window, int id, bool enable)
{
    if (auto* item = itemOf<QWidget>(window, id))
        item->setEnabled(enable);
}

void DlgShowItem(QWidget* window, int id, bool show)
{
    if (auto* item = itemOf<QWidget>(window, id))
        item->setVisible(show);
}

// The distances are added to the present position, so repeated calls add up.
void DlgMoveItem(QWidget* window, int id, int right, int down)
{
    if (auto* item = itemOf<QWidget>(window, id))
        item->move(item->pos() + QPoint(right, down));
}

void DlgSetFocusItem(QWidget* window, int id)
{
    if (auto* item = itemOf<QWidget>(window, id))
        item->setFocus();
}

void DlgEditSelectAll(QWidget* window, int id)
{
    if (auto* line = itemOf<QLineEdit>(window, id))
        line->selectAll();
    else if (auto* text = itemOf<QPlainTextEdit>(window, id))
        text->selectAll();
    else if (auto* number = itemOf<QSpinBox>(window, id))
        number->selectAll();
    else if (auto* box = itemOf<QComboBox>(window, id); box && box->lineEdit())
        box->lineEdit()->selectAll();
}

void DlgSetCheck(QWidget* window, int id, bool checked)
{
    if (auto* button = itemOf<QAbstractButton>(window, id))
        button->setChecked(checked);
}

bool DlgGetCheck(const QWidget* window, int id)
{
    const auto* button = itemOf<QAbstractButton>(window, id);
    return button && button->isChecked();
}

void DlgSetRadio(QWidget* window, int first, int count, int index)
{
    if (index >= 0 && index < count)
        DlgSetCheck(window, first + index, true); // the others of the group go out
}

int DlgGetRadio(const QWidget* window, int first, int count)
{
    // The first checked button counts. With `first` 100 and `count` 3, a checked 102 gives 2; a
    // result of 0 can mean button 100 or none at all.
    for (int i = 0; i < count; ++i)
        if (DlgGetCheck(window, first + i))
            return i;
    return 0;
}

void DlgComboFillStrings(QWidget* window, int id, const QStringList& texts)
{
    if (auto* box = itemOf<QComboBox>(window, id)) {
        box->clear();
        box->addItems(texts);
    }
}

void DlgComboFillNumbers(QWidget* window, int id, const std::vector<int>& numbers)
{
    QStringList texts;
    for (const int number : numbers)
        texts += QString::number(number);
    DlgComboFillStrings(window, id, texts);
}

void DlgComboSetCurSel(QWidget* window, int id, int index)
{
    if (auto* box = itemOf<QComboBox>(window, id))
        box->setCurrentIndex(index);
}

int DlgComboGetCurSel(const QWidget* window, int id)
{
    const auto* box = itemOf<QComboBox>(window, id);
    // Qt reports -1 when nothing is selected; this becomes 0, the same as for the first item.
    return box ? std::max(box->currentIndex(), 0) : 0;
}

QString DlgComboGetCurText(const QWidget* window, int id)
{
    const auto* box = itemOf<QComboBox>(window, id);
    // The text of the selected list item. What was typed into an editable box comes from
    // DlgGetItemText instead.
    return box && box->currentIndex() >= 0 ? box->itemText(box->currentIndex()) : QString();
}

bool DlgComboSelectString(QWidget* window, int id, const QString& text)
{
    auto* box = itemOf<QComboBox>(window, id);
    if (!box)
        return false;
    // findText gives -1 for an unknown text, and setting that index clears the earlier selection.
    box->setCurrentIndex(box->findText(text, Qt::MatchExactly | Qt::MatchCaseSensitive));
    return box->currentIndex() >= 0;
}

void SetSpinRange(QWidget* window, int id, int lower, int upper)
{
    if (auto* box = itemOf<QSpinBox>(window, id))
        box->setRange(lower, upper);
}

// True does not mean that `value` was set: an empty item leaves it alone, and so does a wrong one
// when `show` is false. The caller therefore gives `value` a meaningful content beforehand.
bool DlgGetNumber(QWidget& window, int id, int minimum, int maximum, int& value, bool show)
{
    const QString text = DlgGetItemText(&window, id);
    if (text.isEmpty())
        return true;
    // Only the ASCII digits count, so a sign, a space or a full-width digit makes the entry not a
    // number.
    const auto isDigit = [](QChar c) { return c >= u'0' && c <= u'9'; };
    if (!std::ranges::all_of(text, isDigit))
        return !show || refuse(window, id, MessageId::NotANumber, {});
    bool fits = false; // a number too long for an int is out of range too
    const int number = text.toInt(&fits);
    // With limits 1 and 99, "007" passes and stores 7, while "100" is refused and `value` keeps
    // what it had.
    if (!fits || number < minimum || number > maximum)
        return !show || refuse(window, id, MessageId::NumberOutOfRange, {minimum, maximum});
    value = number;
    return true;
}

bool DlgCheckTextLength(QWidget& window, int id, int maximum, bool show)
{
    const std::string text = toCp932(DlgGetItemText(&window, id).toStdU16String()).text;
    // A kana takes two bytes in this code page, so "Aあ" counts as 3: it fits a maximum of 3 but
    // not of 2. A negative maximum is raised to 0 before the cast, which would otherwise turn it
    // into a huge limit.
    return text.size() <= static_cast<std::size_t>(std::max(maximum, 0)) || !show ||
           refuse(window, id, MessageId::TextTooLong, {maximum});
}

bool DlgCheckCharacters(QWidget& window, int id)
{
    // Zero means that nothing was lost. The character is held as a whole code point, so the
    // message can show one outside the basic plane undivided.
    const char32_t lost = toCp932(DlgGetItemText(&window, id).toStdU16String()).firstLost;
    if (!lost)
        return true;
    CmsgApi::instance().Display(&window, MessageKind::Box | MessageKind::Warning,
                                u"この文字は登録できません: " + QString::fromUcs4(&lost, 1).toStdU16String());
    return returnTo(window, id);
}

QString FormatSystemTime(const LocalTime& time)
{
    // The date follows the default locale, but the time has a fixed 24-hour pattern without a
    // leading zero for the hour, as in 9:05:07.
    const QLocale user;
    return user.toString(QDate(time.year, time.month, time.day), QLocale::LongFormat) + u' ' +
           user.toString(QTime(time.hour, time.minute, time.second), u"H:mm:ss"_qs);
}

} // namespace platform
