// How a file is read that was not chosen in the open dialog: dropped, named on the command line, or given by
// another program.
#pragma once

#include "client/modules/file/window/preparation_panel.h"
#include "platform/window/dialog.h"

class CfilePreOpenTypeDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CfilePreOpenTypeDlg(int direction, int codePage, CdataAppParam& settings, ToolScripts& scripts,
                        QWidget* owner);
    // What can be chosen depends on the file: see PreparationPanel.
    PreparationPanel& choices() { return panel; }
    void accept() override;

private:
    PreparationPanel panel;
};
