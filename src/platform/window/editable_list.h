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

// Shows a text that need not be in the list. The arrow keys go on from it, and from the list's first entry when
// it is not there: Qt's own call leaves the entry that was chosen before, at first the first one, which they
// would pass over.
inline void showText(QComboBox& box, const QString& text)
{
    box.setCurrentIndex(box.findText(text));
    box.setEditText(text);
}

} // namespace platform
