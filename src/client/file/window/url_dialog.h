// Asks for the address of a web page; pages visited before can be picked.
#pragma once

#include "client/data/settings/setting_records.h"
#include "platform/window/dialog.h"

class CfileUrlOpenDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // `visited` is oldest first.
    CfileUrlOpenDlg(const std::vector<WebPage>& visited, QWidget* owner);
    QString address() const;
};
