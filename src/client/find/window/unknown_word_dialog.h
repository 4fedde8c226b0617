// Goes with the user through the words that the engine does not know: to replace them, or to register them in
// a dictionary.
#pragma once

#include "client/find/unknown_words.h"
#include "platform/window/dialog.h"

#include <functional>

class QCheckBox;
class QLabel;
class QLineEdit;
class QPushButton;

class CfindUnknownWordDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // Without `registerWord` there is no dictionary to register in.
    CfindUnknownWordDlg(QWidget* window, CqvDeskEdit& pane, const PaneOwner::UnknownWord& found,
                        std::function<void(const std::string& word)> registerWord);

private:
    void goOn(bool found);
    void showWord();
    void updateButtons();

    UnknownWords words;
    const std::function<void(const std::string&)> registerWord;
    QLabel* word;
    QLineEdit* replacement;
    QCheckBox* skipKnown;
    QPushButton *replace, *close;
};
