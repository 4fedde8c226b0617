/*
 * Finds neighbours by binary search in the marked sentences, which must be in ascending order; the
 * sentence asked about need not be marked.
 */
#include "client/data/model/bookmark_list.h"

#include "client/data/model/text_model.h"

#include <algorithm>

BookmarkList::BookmarkList(const CdataNBase& document) : marked(document.GetBookmarkedSentences()) {}

std::optional<int> BookmarkList::next(int sentence, bool forward) const
{
    if (marked.empty())
        return std::nullopt;
    if (forward) {
        const auto found = std::ranges::upper_bound(marked, sentence);
        return found == marked.end() ? marked.front() : *found;
    }
    const auto found = std::ranges::lower_bound(marked, sentence);
    return found == marked.begin() ? marked.back() : found[-1];
}

bool BookmarkList::isOverLimit(int first, int last) const
{
    const auto among = std::ranges::upper_bound(marked, last) - std::ranges::lower_bound(marked, first);
    // Sentences already marked in the range count once: with 3, 5 and 9 marked, 4 to 6 gives 3 + 3
    // - 1 = 5.
    return last - first + 1 + std::ssize(marked) - among > MaxCount;
}
