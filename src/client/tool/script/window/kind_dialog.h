// Asks for the direction of a translation that nothing else tells.
#pragma once

#include "platform/files/path.h"
#include "platform/window/dialog.h"

class QRadioButton;

class CfileOpenTypeDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // The caption names the file, if there is one.
    CfileOpenTypeDlg(const platform::Path& file, QWidget* owner);
    int direction() const; // -1: none chosen
    void accept() override;

private:
    QRadioButton *english, *japanese;
};
