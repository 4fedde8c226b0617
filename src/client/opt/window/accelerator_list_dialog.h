// All keys with their commands, menu by menu, to read and to write into a file.
#pragma once

#include "client/opt/data/accelerator_list.h"
#include "platform/window/dialog.h"

class CoptAccelListDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CoptAccelListDlg(QWidget* owner, const CoptAccelData& keys, const CoptAccelMenuData& names);

private:
    void writeText();

    const std::vector<KeyListRow> rows;
};
