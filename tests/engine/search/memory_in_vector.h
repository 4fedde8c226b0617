// A memory without a data file, for tests and benchmarks of the search.
#pragma once

#include "engine/patterns/pattern_tags.h"
#include "engine/search/text_keys.h"
#include "engine/store/entry_source.h"

#include <algorithm>
#include <random>
#include <unordered_map>

namespace mvtm {

// Entry id n lies at all[n - 1]. Removed entries keep their place with the id -1, so the ids of
// the others stay valid and no id is given twice. Each change also goes to the log, from which an
// index catches up.
class MemoryInVector : public EntrySource
{
public:
    explicit MemoryInVector(std::vector<int> languages = {English, Japanese})
        : allLanguages(std::move(languages))
    {}

    std::int64_t add(EntryRecord entry)
    {
        entry.id = static_cast<std::int64_t>(all.size()) + 1;
        // The keys have to be made before the entry is moved away. Tags are taken out here and in
        // equalTexts() alike, or the two keys would not meet.
        for (const SegmentRecord& segment : entry.segments)
            byText.emplace(contentKey(textWithoutTags(segment.text)), entry.id);
        all.push_back(std::move(entry));
        log.push_back({++lastToken, all.back().id, 0});
        ++count;
        return all.back().id;
    }
    std::int64_t add(std::u16string_view english, std::u16string_view japanese)
    {
        return add({.segments = {{English, std::u16string(english)}, {Japanese, std::u16string(japanese)}}});
    }
    // The id must be that of an entry still present, as neither the range nor an earlier removal
    // is checked. The keys in byText stay and are passed over when looked up.
    void remove(std::int64_t id)
    {
        all[id - 1].id = -1;
        log.push_back({++lastToken, 0, id});
        --count;
    }
    // As when another copy takes the place of the data file.
    void forgetChanges()
    {
        log.clear();
        // The gap makes old tokens unknown: after token base + 5 the next change gets base +
        // 1,000,006, so base + 6 is never found in the log and changesSince() gives no answer.
        lastToken += 1'000'000;
    }
    const std::vector<EntryRecord>& records() const { return all; } // removed ones have the id -1

    std::string path() const override { return {}; }
    std::vector<int> languages() const override { return allLanguages; }
    MemoryType type() const override { return memoryType; }
    std::int64_t entryCount() const override { return count; }
    ChangeToken token() const override { return lastToken; }

    std::optional<EntryChanges> changesSince(ChangeToken known) const override
    {
        EntryChanges changes{lastToken, {}, {}};
        // Must come before the lookup, which would find no later change and report the state as
        // unknown.
        if (known == lastToken)
            return changes;
        // Tokens in the log follow each other without gaps, so the first unseen change has the
        // token known + 1. With 6, 7 and 8 in the log and 6 known, 7 and 8 are reported. No result
        // means that the caller can't catch up by changes.
        const auto first = std::ranges::find(log, known + 1, &Change::token);
        if (first == log.end())
            return std::nullopt;
        for (const Change& change : std::span(first, log.end())) {
            // Ids start at 1, so 0 marks the field that is not in use.
            if (change.added != 0)
                changes.added.push_back(change.added);
            else
                changes.deleted.push_back(change.removed);
        }
        return changes;
    }

    // Gives a page of texts in the order of their ids; the last id of one page is the afterId of
    // the next.
    std::vector<StoredText> texts(int language, std::int64_t afterId, std::size_t limit) const override
    {
        // Counts calls and not entries, so reading in pages raises it more than once.
        ++fullReads;
        std::vector<StoredText> result;
        // Index afterId is the place of id afterId + 1: after id 2 it starts at all[2], which is
        // entry 3. Removed entries and those without the language don't count towards the limit.
        for (std::size_t i = afterId; i < all.size() && result.size() < limit; ++i)
            if (const SegmentRecord* segment = all[i].id > 0 ? all[i].find(language) : nullptr)
                result.push_back({all[i].id, segment->text, all[i].info, all[i].date});
        return result;
    }

    // Keeps the order of the ids asked for but leaves out removed entries, so the result can be
    // shorter than the request. The ids must have been given by add().
    std::vector<EntryRecord> entries(std::span<const std::int64_t> ids) const override
    {
        std::vector<EntryRecord> result;
        for (const std::int64_t id : ids)
            if (all[id - 1].id > 0)
                result.push_back(all[id - 1]);
        return result;
    }

    std::vector<std::int64_t> equalTexts(int language, std::u16string_view text) const override
    {
        std::vector<std::int64_t> ids;
        const auto [begin, end] = byText.equal_range(contentKey(textWithoutTags(std::u16string(text))));
        // An entry needs a text in the asked language and must not have been removed, which byText
        // doesn't know.
        for (auto found = begin; found != end; ++found)
            if (all[found->second - 1].id > 0 && all[found->second - 1].find(language))
                ids.push_back(found->second);
        return ids;
    }

    MemoryType memoryType = UserMemory;
    // Mutable because texts() is const and still has to count.
    mutable int fullReads = 0;

private:
    struct Change
    {
        // One of the two ids is set in each change and the other is 0.
        ChangeToken token;
        std::int64_t added, removed;
    };
    const std::vector<int> allLanguages;
    std::vector<EntryRecord> all;
    std::unordered_multimap<std::uint32_t, std::int64_t> byText;
    std::vector<Change> log;
    // The random upper half keeps the tokens of different memories apart, so an index file of an
    // earlier run isn't taken for current by chance. The lower half starts at zero and leaves room
    // for counting.
    ChangeToken lastToken = ChangeToken{std::random_device{}()} << 32;
    std::int64_t count = 0;
};

} // namespace mvtm
