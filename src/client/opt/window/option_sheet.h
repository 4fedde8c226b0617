// The options dialog: settings of the environment, or of the active document's translation. CoptDataMgr says
// which of the two, and holds what the pages edit:
//
//     CoptDataMgr options(documents, host);
//     options.Load(CoptInfoData::Translation);
//     CoptOptionPropertySheet sheet(owner, options);
//     sheet.setStyle(name, isSystemStyle);           // translation settings only
//     if (sheet.run())
//         options.Apply(styles.GetStyleFilePath(sheet.GetStyleName(), direction));
//
// Nothing holds before Apply(), except what the user imports or exports, and what he does to dictionaries.
// While translation settings are open, the user dictionaries are closed.
#pragma once

#include "client/opt/window/option_page.h"

class QLineEdit;

class CoptOptionPropertySheet : public platform::PropertySheet
{
    Q_OBJECT
public:
    enum : int { Number = 900, StyleNameBox = 7997, ResetButton = 7999 };

    CoptOptionPropertySheet(QWidget* owner, CoptDataMgr& options);

    // The name under which translation settings are kept. One that is not fixed can be changed, and the
    // settings then have no defaults to go back to.
    void setStyle(const std::string& name, bool isFixed);
    const std::string& GetStyleName() const { return styleName; }

    // Instead of the page that it was last left on.
    void startAtDictionaries() { startsAtDictionaries = true; }

    [[nodiscard]] bool run() override;

    // Of all pages together, for the page that has the buttons. Each tells the user how it went.
    void resetAll();
    void importFile(const platform::Path& file);
    void exportFile(const platform::Path& file);

protected:
    bool mayLeavePage() override;

private:
    void addPages();
    void closeDictionaries();
    void reopenDictionaries();
    void addResetButton();
    void resetActivePage();
    bool takeStyleName();

    CoptDataMgr& options;
    std::vector<OptionPage*> pages; // belong to the sheet
    std::string styleName;
    int dictionaryPage = 0;
    bool startsAtDictionaries = false;
    QLineEdit* styleBox = nullptr; // when the name can be changed
};

// Why a new translation style cannot have this name, for the user; empty when it can.
QString styleNameProblem(const CdataStyleInfoList& styles, int direction, const QString& name);
