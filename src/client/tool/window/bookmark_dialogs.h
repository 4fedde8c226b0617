// The dialogs that put bookmarks on many sentences at once.
#pragma once

#include "client/edit/edit_base.h"
#include "platform/window/form.h"

class BookmarkCategoryChoice;
class CbookmarkMgr;
class CqvDeskEdit;

// Asks for a range of sentences and the category. The caller sets the bookmarks: there is room for them.
class CbookmarkAddDialog : public platform::Dialog
{
    Q_OBJECT
public:
    using Range = CeditNEditBase::SentenceRange;

    CbookmarkAddDialog(QWidget* owner, CqvDeskEdit& pane, const CbookmarkMgr& bookmarks, Range proposal);

    Range range() const { return chosen; } // after OK
    void accept() override;

private:
    int numberIn(const QString& text) const;
    void takeFirst();
    void takeLast();
    void showNumbers();
    void updateOk();
    bool hasRoom();

    CqvDeskEdit& pane;
    const CbookmarkMgr& bookmarks;
    const int total;
    Range chosen;
    platform::Form form;
    QLineEdit *first, *last;
    BookmarkCategoryChoice* category;
};

// Marks the sentences in which the terms were found, as many as there are.
class CtoolYougoExtractBookmarkDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CtoolYougoExtractBookmarkDlg(QWidget* owner, CqvDeskEdit& pane, std::vector<int> sentences);

    void accept() override;

private:
    CqvDeskEdit& pane;
    const std::vector<int> sentences;
    platform::Form form;
    BookmarkCategoryChoice* category;
};
