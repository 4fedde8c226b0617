// Asks for the file of a frequency list, and for the least frequency in it.
#pragma once

#include "platform/files/path.h"
#include "platform/window/dialog.h"

class QLineEdit;
class QSpinBox;

class FrequencyDialog : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 970, FileBox, BrowseButton, LeastBox };

    FrequencyDialog(QWidget* owner, const platform::Path& proposal);
    platform::Path file() const;
    int least() const;

    void accept() override;

private:
    void browse();

    QLineEdit* fileBox;
    QSpinBox* leastBox;
    platform::Path agreed; // may be written over
};
