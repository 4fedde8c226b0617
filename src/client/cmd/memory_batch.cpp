/*
 * Counts the sentences that could go into the memory, by scope and lock, and decides whether one
 * sentence fits the user's choice.
 */
#include "client/cmd/memory_batch.h"

#include "client/edit/edit_base.h"

using namespace model;

namespace {

// The translation lock goes first, so a sentence with both locks is counted once, under
// translationLock.
int& classOf(DtrmEntryCounts::Scope& scope, std::uint16_t flags)
{
    if (flags & SentenceFlag::TranslationLock)
        return scope.translationLock;
    return flags & SentenceFlag::UserLock ? scope.userLock : scope.withoutLock;
}

} // namespace

DtrmEntryCounts DtrmEntryCounts::count(const CeditNEditBase& pane)
{
    DtrmEntryCounts counts;
    const CdataNBase& text = pane.model();
    const int caret = pane.GetCaretSentence();
    const bool hasSelection =
        (pane.GetSelectionFlags() & ~(SelectionFlag::ReadOnly | SelectionFlag::Highlight)) != 0;
    const auto [first, last] = pane.GetSelectedSentences();
    for (int sentence = 1; sentence <= text.GetSentCount(); ++sentence) {
        const LineAddress line = atSentence(sentence);
        if (text.GetTextLength(line, Side::Source) == 0 || text.GetTextLength(line, Side::Target) == 0)
            continue;
        // In the order of BatchScope. With the caret in 4 and sentences 2 to 5 selected, sentence
        // 4 counts in all three scopes, 3 in Selected and All, and 9 in All.
        const bool holds[] = {sentence == caret, hasSelection && first <= sentence && sentence <= last, true};
        const BookmarkMask bookmarks = text.GetBookmarkBits(line);
        for (std::size_t i = 0; i < counts.scopes.size(); ++i) {
            if (!holds[i])
                continue;
            Scope& scope = counts.scopes[i];
            ++classOf(scope, text.GetSentFlags(line));
            scope.bookmarked += bookmarks != 0;
            scope.categories |= bookmarks;
        }
    }
    return counts;
}

bool BatchChoice::matches(std::uint16_t sentenceFlags, BookmarkMask bookmarks) const
{
    // Unlike in the counts, a sentence with both locks matches the choice of either, and a shared
    // bookmark category is enough whatever the locks are.
    const bool hasTranslationLock = sentenceFlags & SentenceFlag::TranslationLock;
    const bool hasUserLock = sentenceFlags & SentenceFlag::UserLock;
    return (withoutLock && !hasTranslationLock && !hasUserLock) || (translationLock && hasTranslationLock) ||
           (userLock && hasUserLock) || (categories & bookmarks) != 0;
}
