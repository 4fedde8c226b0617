// Boxes in which the user types or chooses from a list.
#pragma once

#include <QComboBox>
#include <QLineEdit>

namespace platform {

// activated() tells only of what the user chooses. Of itself it also comes when the box is left with a typed
// text that stands in the list. After setEditable().
inline void tellOnlyChoices(QComboBox& box)
{
    QObject::disconnect(box.lineEdit(), &QLineEdit::editingFinished, &box, nullptr);
}

} // namespace platform
