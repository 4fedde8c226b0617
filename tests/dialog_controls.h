// The controls of a dialog, by their numbers, as a user works them. platform/window/dialog_items.h has the
// rest.
#pragma once

#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"

#include <QComboBox>

namespace platform {

inline void DlgComboSetCurSel(QWidget* window, int id, int index)
{
    control<QComboBox>(*window, id)->setCurrentIndex(index);
}

inline QString DlgComboGetCurText(QWidget* window, int id)
{
    return control<QComboBox>(*window, id)->currentText();
}

// False: there is no such text.
inline bool DlgComboSelectString(QWidget* window, int id, const QString& text)
{
    auto* box = control<QComboBox>(*window, id);
    box->setCurrentIndex(box->findText(text, Qt::MatchExactly | Qt::MatchCaseSensitive));
    return box->currentIndex() >= 0;
}

} // namespace platform
