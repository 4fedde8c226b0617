/*
 * Answers from a BookmarkList made anew over whatever document the callback gives at that moment,
 * and passes changes on as signals. Without a document there are no bookmarks and no limit is
 * exceeded.
 */
#include "client/tool/bookmark_manager.h"

#include "client/data/model/bookmark_list.h"

CbookmarkMgr::CbookmarkMgr(std::function<const CdataNBase*()> document, QObject* parent)
    : QObject(parent), document(std::move(document))
{}

std::vector<int> CbookmarkMgr::bookmarks() const
{
    const CdataNBase* text = document();
    return text ? BookmarkList(*text).sentences() : std::vector<int>();
}

int CbookmarkMgr::GetBookmarkCount() const
{
    return int(bookmarks().size());
}

bool CbookmarkMgr::IsOverLimit(int first, int last) const
{
    const CdataNBase* text = document();
    return text && BookmarkList(*text).isOverLimit(first, last);
}

void CbookmarkMgr::RefreshList()
{
    emit listChanged();
}

void CbookmarkMgr::RefreshItem(int sentence)
{
    emit itemChanged(sentence);
}

void CbookmarkMgr::UpdateCategoryCombo()
{
    RefreshList(); // the current category may be another one
    emit categoriesChanged();
}

// Listeners hear of the new state first, then that the list and the categories are to be read
// again.
void CbookmarkMgr::EnablePane(bool enable)
{
    emit enabledChanged(enable);
    UpdateCategoryCombo();
}
