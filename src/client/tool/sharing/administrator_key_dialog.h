// Shows the user's own administrator key, to be handed to an administrator of a shared file.
#pragma once

#include "platform/window/dialog.h"

class CtoolAdminKeyDlg : public platform::Dialog
{
    Q_OBJECT
public:
    explicit CtoolAdminKeyDlg(QWidget* owner);
};
