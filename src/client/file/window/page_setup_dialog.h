// Layout, margins, header, footer and font of printed documents. OK stores them in the settings, and is
// refused while the margins leave too little of the paper.
#pragma once

#include "client/data/settings/app_param.h"
#include "platform/window/dialog.h"

#include <functional>

class QGridLayout;
class QLineEdit;
class QMenu;

class CfilePrintPageSetupDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // `setUpPrinter` lets the user choose printer and paper; without it the button for that is disabled.
    CfilePrintPageSetupDlg(CdataAppParam& settings, std::function<void()> setUpPrinter, QWidget* owner);
    // Closes as cancelled when nothing was changed.
    void accept() override;

private:
    QWidget* makeLayoutGroup();
    QWidget* makeMarginGroup();
    QWidget* makeTextGroup();
    QWidget* makeDistanceGroup();
    QWidget* makeFontRow();
    void addDistance(QGridLayout& grid, int place, int id, const QString& label);
    void fillSizes();

    void show(const DdataAppParamPrint& values);
    DdataAppParamPrint shown() const;

    CdataAppParam& settings;
    bool printerWasSetUp = false;
};
