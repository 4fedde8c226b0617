// Which sentences of a document go into the translation memory at once. Plain values: the dialog shows the
// counts and gives the choice, and the memory commands do the work.
#pragma once

#include "client/data/model/sentence.h"

#include <array>

class CeditNEditBase;

enum class BatchScope { Current, Selected, All };

// The sentences with a text on both sides.
struct DtrmEntryCounts
{
    struct Scope
    {
        int withoutLock = 0, translationLock = 0, userLock = 0; // each sentence is one of them
        int bookmarked = 0;
        model::BookmarkMask categories = 0; // of their bookmarks

        bool isEmpty() const { return withoutLock + translationLock + userLock == 0; }
    };
    std::array<Scope, 3> scopes;
    const Scope& of(BatchScope scope) const { return scopes[std::size_t(scope)]; }

    static DtrmEntryCounts count(const CeditNEditBase& pane);
};

struct BatchChoice
{
    BatchScope scope = BatchScope::All;
    bool withoutLock = false, translationLock = false, userLock = false;
    model::BookmarkMask categories = 0;

    // One condition that holds is enough.
    bool matches(std::uint16_t sentenceFlags, model::BookmarkMask bookmarks) const;
};

// What became of the sentences: those that match are registered, failed, skipped or empty.
struct BatchResult
{
    int matched = 0, registered = 0, failed = 0, skipped = 0, empty = 0;
    int cancelled = 0; // not looked at any more
};
