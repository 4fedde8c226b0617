// The sentences of a document that are marked in its current category, as they are at one moment.
#pragma once

#include <optional>
#include <vector>

class CdataNBase;

class BookmarkList
{
public:
    static constexpr int MaxCount = 10000; // of a document in one category

    explicit BookmarkList(const CdataNBase& document);

    const std::vector<int>& sentences() const { return marked; } // in their order
    std::optional<int> next(int sentence, bool forward) const;   // goes round at the document's ends
    // Whether there would be too many if these sentences had bookmarks too.
    bool isOverLimit(int first, int last) const;

private:
    std::vector<int> marked;
};
