// Lists the bookmarked sentences of the active document in its current category, goes to them, and changes
// bookmarks and the category. The application makes one and puts it into the main window's bookmark pane.
//
// The list holds only sentence numbers; texts are asked for as they are drawn. It follows CbookmarkMgr's
// signals from the event loop, so that many changes at once cost one look through the document.
#pragma once

#include <QWidget>

#include <vector>

class CbookmarkCategoryComboBox;
class CqvDeskEdit;
class CqvDeskMainFrame;
class QPushButton;
class QTimer;

namespace platform {
class ReportList;
}

class CbookmarkPane : public QWidget
{
    Q_OBJECT
public:
    explicit CbookmarkPane(CqvDeskMainFrame& frame);

    bool eventFilter(QObject* watched, QEvent* event) override;

protected:
    void showEvent(QShowEvent*) override;

private:
    void makeControls();
    void listenTo(CqvDeskMainFrame&);
    CqvDeskEdit* document() const; // none: there is nothing to list
    CqvDeskEdit* editable() const; // none while the document cannot be changed

    void requestUpdate();
    void updateList();
    void updateRow(int sentence);
    void followEdits();
    void selectRow(int row);
    void fillCategoryCombo();
    void updateButtons();

    enum class Focus { Document, List };
    void jumpToSelection(Focus afterwards);
    void returnToDocument();
    void addBookmarks();
    void deleteBookmark();
    void chooseCategory(int category);
    void editCategory();

    CqvDeskMainFrame& frame;
    std::vector<int> sentences; // of the rows
    int sentenceCount = 0;      // of the document, when they were listed
    bool isUpdating = false;    // the list's selection is not the user's
    QTimer* timer;
    platform::ReportList* list;
    CbookmarkCategoryComboBox* categories;
    QPushButton *addButton, *deleteButton, *categoryButton;
};
