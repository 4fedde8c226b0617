#include "platform/window/size_box.h"

#include <QKeyEvent>
#include <QSignalBlocker>
#include <QWheelEvent>

#include <algorithm>

namespace platform {

SizeBox::SizeBox(QWidget* parent) : QComboBox(parent)
{
    setEditable(true);
    setInsertPolicy(QComboBox::NoInsert);
    setCompleter(nullptr); // who types 3 does not want 36
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
}

// The next size in the list above or below the one that stands in the box; that itself where the list has it.
void SizeBox::chooseNeighbour(bool above)
{
    const QString typed = currentText();
    const int size = typed.toInt();
    int place = 0;
    while (place < count() && itemText(place).toInt() < size)
        ++place;
    if (!above && (place == count() || itemText(place).toInt() > size))
        --place;
    const QSignalBlocker quiet(this);
    setCurrentIndex(std::min(place, count() - 1));
    setEditText(typed);
}

void SizeBox::showPopup()
{
    chooseNeighbour(false);
    QComboBox::showPopup();
}

// All other keys are for the text: what is selected in it, and the place to write at, stay.
void SizeBox::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    const bool goesUp = key == Qt::Key_Up || key == Qt::Key_PageUp;
    if (goesUp || key == Qt::Key_Down || key == Qt::Key_PageDown)
        chooseNeighbour(goesUp);
    QComboBox::keyPressEvent(event);
}

void SizeBox::wheelEvent(QWheelEvent* event)
{
    chooseNeighbour(event->angleDelta().y() > 0);
    QComboBox::wheelEvent(event);
}

} // namespace platform
