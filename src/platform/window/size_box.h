// A box for font sizes: one to choose, or any other to type. Keys and wheel go on from the size that it
// shows, whether that is in the list or not.
#pragma once

#include <QComboBox>

namespace platform {

class SizeBox : public QComboBox
{
public:
    explicit SizeBox(QWidget* parent = nullptr);
    void showPopup() override;

protected:
    void keyPressEvent(QKeyEvent*) override;
    void wheelEvent(QWheelEvent*) override;

private:
    void chooseNeighbour(bool above); // without changing the text
};

} // namespace platform
