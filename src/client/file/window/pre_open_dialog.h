// How a file is read that was not chosen in the open dialog: dropped, named on the command line, or given by
// another program.
#pragma once

#include "client/file/file_choice.h"
#include "client/file/window/preparation_panel.h"
#include "platform/window/dialog.h"

class CfilePreOpenTypeDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // Direction and encoding are proposals.
    CfilePreOpenTypeDlg(const FileChoice& file, CdataAppParam& settings, ToolScripts& scripts,
                        QWidget* owner);
    // What can be chosen depends on the file: see PreparationPanel.
    PreparationPanel& choices() { return panel; }
    void accept() override;

private:
    PreparationPanel panel;
};
