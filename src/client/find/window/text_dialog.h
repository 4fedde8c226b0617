// The find dialog of a translation window or of a web page. It stays open beside the window, which searches
// when it is asked to.
#pragma once

#include "client/data/settings/app_param.h"
#include "platform/window/dialog.h"

class QCheckBox;
class QRadioButton;
class SearchBox;

class CfindTextDlg : public platform::Dialog
{
    Q_OBJECT
public:
    enum class For { Translation, WebPage }; // regular expressions, or whole words
    // `history` is what was searched last, with its options.
    CfindTextDlg(QWidget* window, For, const std::string& text, const FindHistory& history);

signals:
    void searchWanted(const FindHistory& wanted);

private:
    void search();
    void updateControls();

    const For kind;
    SearchBox* box;
    QCheckBox *matchCase, *regularExpression, *wholeWords;
    QRadioButton *up, *down;
    QWidget* findNext;
};
