// Sets and removes phrases wherever a text stands in the document, which shows every match behind the dialog.
#pragma once

#include "client/find/phrase_batch.h"
#include "platform/window/dialog.h"

class FindControls;
class FindHistories;
class QComboBox;

class CattrPhraseCollectDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // Starts with the selected text of the pane, else with the word at the caret.
    CattrPhraseCollectDlg(QWidget* window, CqvDeskEdit& pane, FindHistories& histories);

    void done(int result) override;

private:
    void fillKinds();
    void findNext();
    void showMatch();
    void editOne(bool sets);
    void editAll(bool sets);
    PhraseBatch::Edit edit(bool sets) const;
    void searchChanged();
    void enable(bool set, bool remove);

    CqvDeskEdit& pane;
    PhraseBatch batch;
    FindControls* find;
    QComboBox* kinds;
};
