// Lets the user choose the script to run; those that serve the editor itself are left out.
#pragma once

#include "client/tool/script/script_data.h"
#include "platform/window/dialog.h"

#include <optional>

class CdataAppParam;
class QComboBox;

class CtoolScriptSelectDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CtoolScriptSelectDlg(std::vector<CtoolScriptData> scripts, CdataAppParam& settings, QWidget* owner);
    // None: cancelled, or there is no script, which the user has been told.
    std::optional<CtoolScriptData> choose();

private:
    CdataAppParam& settings;
    const bool isEmpty;
    std::vector<CtoolScriptData> offered;
    QComboBox* box;
};
