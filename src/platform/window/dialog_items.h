// Reading and filling the controls of a dialog by their numbers, and checks of what was typed.
//
// A missing window, or a number that no control of the right kind has, is no error: nothing happens, and
// reading gives 0 or an empty text. So a page can serve editions that leave controls out.
#pragma once

#include <QString>
#include <QStringList>

#include <vector>

class QWidget;

namespace platform {

struct LocalTime;

// Of a text box, label, button or combo box.
void DlgSetItemText(QWidget* window, int id, const QString& text);
QString DlgGetItemText(const QWidget* window, int id);
void DlgEnableItem(QWidget* window, int id, bool enable);
void DlgShowItem(QWidget* window, int id, bool show);
void DlgMoveItem(QWidget* window, int id, int right, int down);
void DlgSetFocusItem(QWidget* window, int id);
void DlgEditSelectAll(QWidget* window, int id);

void DlgSetCheck(QWidget* window, int id, bool checked);
bool DlgGetCheck(const QWidget* window, int id);
// Radio buttons with consecutive numbers. An index outside them changes nothing; 0 when none is checked.
void DlgSetRadio(QWidget* window, int first, int count, int index);
int DlgGetRadio(const QWidget* window, int first, int count);

void DlgComboFillStrings(QWidget* window, int id, const QStringList& texts);
void DlgComboFillNumbers(QWidget* window, int id, const std::vector<int>& numbers);
void DlgComboSetCurSel(QWidget* window, int id, int index);
int DlgComboGetCurSel(const QWidget* window, int id); // 0 when nothing is selected
QString DlgComboGetCurText(const QWidget* window, int id);
// Selects the item with exactly this text, or none: false.
bool DlgComboSelectString(QWidget* window, int id, const QString& text);
void SetSpinRange(QWidget* window, int id, int lower, int upper);

// False: the user has been told what is wrong with the number, and is back at the item. An empty item is fine
// and leaves `value`; so does a wrong one when nothing is to be shown.
[[nodiscard]] bool DlgGetNumber(QWidget& window, int id, int minimum, int maximum, int& value,
                                bool show = true);
// The same for a text's length: bytes of code page 932.
[[nodiscard]] bool DlgCheckTextLength(QWidget& window, int id, int maximum, bool show = true);
// The same for characters that code page 932 does not have: they would be stored as question marks.
[[nodiscard]] bool DlgCheckCharacters(QWidget& window, int id);

// The user's long date, and the time.
QString FormatSystemTime(const LocalTime& time);

} // namespace platform
