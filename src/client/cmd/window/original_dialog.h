// Shows a sentence as it was read in, before it becomes the source again.
#pragma once

#include "platform/window/dialog.h"

class CeditSetOriginalDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CeditSetOriginalDlg(QWidget* owner, const QString& text);
};
