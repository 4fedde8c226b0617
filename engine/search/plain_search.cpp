// The methods that need no index: equal texts, which the data file finds by itself, wildcards and machine
// translation.
#include "engine/search/search_run.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/text/comparable.h"
#include "engine/text/language.h"

#include <algorithm>

namespace mvtm {

namespace {

// «*» stands for any text, «?» for one character.
bool matchesWildcard(std::u16string_view text, std::u16string_view pattern)
{
    // A star first takes as little as possible; on a mismatch the last one takes one character
    // more. For «aab» and «*ab», the b fails against the second a, so matching restarts at
    // position 1 and succeeds. Earlier stars need no retry, since what follows them was matched as
    // early as possible.
    std::size_t position = 0, inPattern = 0;
    std::size_t lastStar = pattern.npos,
                retryFrom = 0; // where to go on when what follows the last star does not fit
    while (position < text.size()) {
        // Tested before the comparison of characters: a star in the text would otherwise use up
        // the pattern's star as a plain character.
        if (inPattern < pattern.size() && pattern[inPattern] == u'*') {
            lastStar = inPattern++;
            retryFrom = position;
        } else if (inPattern < pattern.size() &&
                   (pattern[inPattern] == u'?' || pattern[inPattern] == text[position])) {
            ++inPattern;
            ++position;
        } else if (lastStar != pattern.npos) {
            inPattern = lastStar + 1;
            position = ++retryFrom;
        } else {
            return false;
        }
    }
    // The text is used up, so what is left of the pattern may consist of stars alone: «ab» fits
    // «ab**» but not «ab?».
    return pattern.find_first_not_of(u'*', inPattern) == pattern.npos;
}

bool isLearningMemory(const EntrySource& memory)
{
    return memory.type() == LearningMemory || memory.type() == ReadOnlyLearningMemory;
}

} // namespace

void searchEqual(SearchRun& run, std::uint32_t method)
{
    const std::uint32_t folding = run.options & (IgnoreCase | IgnoreSpaces | IgnorePunctuation);
    const auto comparable = [&](std::u16string text) {
        return folding != 0 ? comparableText(text, folding).text : text;
    };
    const std::u16string wanted = comparable(run.query);
    // Folded like `wanted`, but with case kept: under IgnoreCase, «House» and «house» agree in
    // `wanted` and differ here, which makes the hit OtherCase instead of SameCase.
    const std::u16string wantedWithCase = comparableText(run.query, folding & ~IgnoreCase).text;

    std::vector<Candidate> candidates;
    for (int number = 0; number < run.memoryCount(); ++number) {
        const EntrySource& memory = run.memory(number);
        if (method == Learn && !isLearningMemory(memory))
            continue;
        for (const EntryRecord& entry : memory.entries(memory.equalTexts(run.source.id, run.request.query))) {
            const SegmentRecord* text = entry.find(run.source.id);
            run.listener.looked();
            if (!text || run.isFound(number, entry.id))
                continue;
            const std::u16string plain = textWithoutTags(text->text);
            // What equalTexts returns is checked once more: an entry stays if it equals the
            // request's query as it stands, or if its text without tags equals the query after
            // folding.
            if (text->text != run.request.query && comparable(plain) != wanted)
                continue;
            const Likeness likeness =
                text->text == run.request.query || plain == run.query                 ? Likeness::Literal
                : comparableText(plain, folding & ~IgnoreCase).text == wantedWithCase ? Likeness::SameCase
                                                                                      : Likeness::OtherCase;
            candidates.push_back({100, entry.info, number, entry.date, entry.id, likeness});
        }
    }
    // Added after the last memory, so that addBest sees the candidates of all memories together;
    // as they all score 100, their other fields must tell them apart.
    run.addBest(method, std::move(candidates));
}

// Finds entries in the order in which they are stored.
void searchWildcard(SearchRun& run)
{
    constexpr std::size_t batchSize = 1000;
    const std::u16string pattern = foldText(run.query, run.options & IgnoreCase).text;
    for (int number = 0; number < run.memoryCount(); ++number) {
        const EntrySource& memory = run.memory(number);
        const SearchListener::Step step(run.listener, number, run.memoryCount());
        std::size_t done = 0;
        // Pages through the memory by id. A batch is no larger than the room left: with room for
        // 20 hits, 20 texts are asked for, so a batch cannot bring more matches than fit.
        for (std::int64_t lastId = 0; run.room() > 0;) {
            const std::vector<StoredText> texts =
                memory.texts(run.source.id, lastId, std::min(batchSize, run.room()));
            if (texts.empty())
                break;
            std::vector<std::int64_t> ids;
            for (const StoredText& text : texts)
                if (matchesWildcard(foldText(textWithoutTags(text.text), run.options & IgnoreCase).text,
                                    pattern) &&
                    !run.isFound(number, text.id))
                    ids.push_back(text.id);
            for (EntryRecord& entry : memory.entries(ids))
                if (std::optional<Hit> hit = run.makeHit(Wildcard, 100, number, std::move(entry)))
                    run.add(std::move(*hit));
            // Moves on even when nothing matched; otherwise the same batch would be read again.
            lastId = texts.back().id;
            done += texts.size();
            const std::size_t total = memory.entryCount();
            run.listener.reached(std::min(done, total), total);
        }
    }
}

void translateByListener(SearchRun& run)
{
    if (!run.listener.get())
        return;
    // Listeners take the size for one in bytes, so twice the characters that the translation may have are
    // offered.
    const std::size_t size = 2 * std::max<std::size_t>(10 * run.query.size(), 1000);
    // A query of 50 characters gives a size of 2000. The buffer has one character more and starts
    // as zeros, so even a translation of 2000 characters stays terminated.
    std::vector<char16_t> buffer(size + 1);
    int result = 0;
    const int answer =
        run.listener.get()->Translating(run.source.id, run.target.id, 0, run.query.c_str(), 0,
                                        static_cast<std::uint32_t>(size), buffer.data(), 0, 0, &result);
    // Aborted ends the whole search, as searchAll passes EndedByListener on. An answer that is
    // neither this nor Ok, or an empty buffer, just gives no hit.
    if (answer == Aborted)
        throw EndedByListener(answer);
    if (answer != Ok || buffer[0] == 0)
        return;
    Hit hit{.method = Translate, .score = 100};
    hit.texts = {HitText::covered(run.source.id, run.query), HitText::covered(run.target.id, buffer.data())};
    run.add(std::move(hit));
}

} // namespace mvtm
