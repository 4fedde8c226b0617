// The translation styles of one direction: where the user makes, changes, copies and deletes them, sees what
// they set, and chooses the one that the active document uses from now on.
//
// The selected style is loaded into the document's settings, where the preview and the settings dialog find
// it. Its owner applies the settings to the engine afterwards, however the dialog was left.
#pragma once

#include "client/data/settings/style_list.h"
#include "platform/window/dialog.h"

class CdataDocParam;
class CqvDeskMainFrame;
class CtoolTrsStyleHtmlDlg;
class QPushButton;

namespace platform {
class ReportList;
}

class CtoolTrsStyleDlg : public platform::Dialog
{
    Q_OBJECT
public:
    enum class Purpose { Edit, Choose };

    CtoolTrsStyleDlg(CqvDeskMainFrame& frame, CdataDocParam& settings, Purpose purpose);
    ~CtoolTrsStyleDlg() override;

    void accept() override;
    void reject() override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void makeControls();

    const CdataStyleInfo* selected() const; // none: no row
    void fillList(const std::string& select);
    void showSelected();
    void select(const std::string& style);
    void keepOwnSettings();

    void makeStyle();
    void changeStyle();
    void copyStyle();
    void deleteStyle();

    CqvDeskMainFrame& frame;
    CdataDocParam& settings;
    CdataStyleInfoList& styles;
    const Purpose purpose;
    std::string styleBefore;
    const std::unique_ptr<CdataDocParam> settingsBefore;
    std::unique_ptr<CdataDocParam> ownSettings; // the document's, when it has some without a style
    std::vector<CdataStyleInfo> rows;
    platform::ReportList* list;
    QPushButton *changeButton, *copyButton, *deleteButton;
    CtoolTrsStyleHtmlDlg* preview;
};
