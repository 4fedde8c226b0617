// Layout, margins, header, footer and font of printed documents. OK stores them in the settings, and is
// refused while the margins leave too little of the paper.
#pragma once

#include "client/data/settings/app_param.h"
#include "platform/window/form.h"

#include <functional>

class CfilePrintPageSetupDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // `setUpPrinter` lets the user choose printer and paper; without it the button for that is disabled.
    CfilePrintPageSetupDlg(CdataAppParam& settings, std::function<void()> setUpPrinter, QWidget* owner);
    // Closes as cancelled when nothing was changed.
    void accept() override;

private:
    void addHeader(platform::Form& group, int id, int menuId, const QString& label, std::string& text);

    CdataAppParam& settings;
    DdataAppParamPrint values;
    bool printerWasSetUp = false;
    platform::Form form;
};
