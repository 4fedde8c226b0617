// Asks which sentences are registered in the translation memory at once: of what part of the document, and
// with which locks and bookmarks.
#pragma once

#include "client/cmd/memory_batch.h"
#include "client/data/bookmark_category.h"
#include "platform/window/dialog.h"

#include <map>

class QAbstractButton;
class QCheckBox;

namespace platform {
class ReportList;
}

class CtrmCollectEntryDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CtrmCollectEntryDlg(QWidget* owner, const DtrmEntryCounts& counts,
                        const std::vector<BookmarkCategory>& categories);

    BatchChoice choice() const; // after OK
    void accept() override;

private:
    // A row of the list: a category that the scope has bookmarks of.
    struct DtrmBookmarkItem
    {
        QString name;
        int bit = 0;
    };

    void makeScopes(QLayout& column);
    void makeConditions(QLayout& column);
    void showScope(BatchScope scope);
    void updateBookmarks();
    void checkAll(bool on);

    const DtrmEntryCounts counts;
    std::vector<DtrmBookmarkItem> names; // of all categories
    BatchScope scope = BatchScope::All;
    std::map<BatchScope, model::BookmarkMask> checked; // categories, as the user left them
    std::vector<DtrmBookmarkItem> rows;
    QCheckBox *withoutLock, *translationLock, *userLock, *bookmarks;
    platform::ReportList* list;
    QAbstractButton *all, *none;
};
