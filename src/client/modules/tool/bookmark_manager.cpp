/*
 * Answers questions about bookmarks by walking through the document's sentences each time. No list
 * is kept, so none can go stale, but each call costs a pass over the text. The refresh methods
 * only send signals to whoever shows the bookmarks.
 */
#include "client/modules/tool/bookmark_manager.h"

#include "client/modules/data/model/text_model.h"

#include <algorithm>

CbookmarkMgr::CbookmarkMgr(std::function<const CdataNBase*()> document, QObject* parent)
    : QObject(parent), document(std::move(document))
{}

std::vector<int> CbookmarkMgr::bookmarks() const
{
    std::vector<int> result;
    if (const CdataNBase* text = document()) {
        // Sentences count from 1, and the result is in ascending order, which the binary searches
        // below need.
        for (int sentence = 1; sentence <= text->GetSentCount(); ++sentence) {
            if (text->IsBookmarked(model::atSentence(sentence)))
                result.push_back(sentence);
        }
    }
    return result;
}

int CbookmarkMgr::GetBookmarkCount() const
{
    return int(bookmarks().size());
}

int CbookmarkMgr::GetFirstBookmark() const
{
    const std::vector<int> all = bookmarks();
    return all.empty() ? -1 : all.front();
}

int CbookmarkMgr::GetLastBookmark() const
{
    const std::vector<int> all = bookmarks();
    return all.empty() ? -1 : all.back();
}

// Goes round at either end and never counts the sentence itself unless it is the only bookmark.
// With 3, 7 and 12, forward from 12 gives 3 and backward from 3 gives 12.
int CbookmarkMgr::FindBookmark(int sentence, bool forward) const
{
    const std::vector<int> all = bookmarks();
    if (all.empty())
        return -1;
    if (forward) {
        const auto next = std::ranges::upper_bound(all, sentence);
        return next == all.end() ? all.front() : *next;
    }
    const auto next = std::ranges::lower_bound(all, sentence);
    return next == all.begin() ? all.back() : next[-1];
}

bool CbookmarkMgr::IsOverLimit(int first, int last) const
{
    const std::vector<int> all = bookmarks();
    const auto marked = std::ranges::upper_bound(all, last) - std::ranges::lower_bound(all, first);
    // Sentences of the range that are marked already count once: with 3, 7 and 12 marked, 5 to 8
    // makes 4 + 3 - 1 = 6.
    return last - first + 1 + std::ssize(all) - marked > MaxBookmarks;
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

void CbookmarkMgr::EnablePane(bool enable)
{
    emit enabledChanged(enable);
    UpdateCategoryCombo();
}
