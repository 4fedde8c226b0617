// Finds and replaces texts in a document, which shows every match behind the dialog.
#pragma once

#include "client/find/find_histories.h"
#include "client/find/replacement_history.h"
#include "platform/window/dialog.h"

class CqvDeskEdit;
class FindControls;
class QComboBox;
class QPushButton;

class CfindReplaceDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CfindReplaceDlg(QWidget* window, CqvDeskEdit& pane, CdataAppParam& settings, FindHistories& histories,
                    const std::string& text);

    void done(int result) override;

private:
    void findNext();
    void replaceOne();
    void replaceAll();
    void updateButtons();
    unsigned storeTerms(); // gives the options
    std::string takeReplacement();
    void fillReplacements();

    CqvDeskEdit& pane;
    CdataAppParam& settings;
    ReplacementHistory replacements;
    int replaced = 0;

    FindControls* find;
    QComboBox* replacement;
    QPushButton* close;
};
