// Where the user names, colours, makes and deletes the categories of a document's bookmarks.
#pragma once

#include "platform/window/dialog.h"

class CbookmarkCategoryList;
class CdataNBase;

class CbookmarkCategoryDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CbookmarkCategoryDlg(QWidget* owner, CdataNBase& document);

    // Every bookmark stays in its category; those of deleted ones are gone.
    void accept() override;

private:
    CdataNBase& document;
    CbookmarkCategoryList* list;
};
