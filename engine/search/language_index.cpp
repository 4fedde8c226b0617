/*
 * Brings the index of one language up to the present state of an entry source. updatedIndex hands
 * back the known index while its token still fits; otherwise withChanges derives one from the
 * reported changes, or madeAnew reads the texts from the start. Both collect texts in an
 * IndexBuilder, which appendPart turns into the last part of the list. Older rows are shared and
 * stay as they are: a deleted or changed entry is listed in a part's `removed`, and its row goes
 * when that part is merged.
 */
#include "engine/search/language_index.h"

#include "engine/search/index_builder.h"
#include "engine/search/search_listener.h"
#include "engine/text/language.h"

#include <algorithm>

namespace mvtm {

namespace {

constexpr std::size_t batchSize = 1000; // entries read in one step of the source

// A part whose block lies in memory.
struct OwnPart
{
    // `part` is made from `block`, so `block` has to be declared first: members are initialized in
    // the order of their declaration, whatever this list says.
    OwnPart(IndexBuilder& builder, SearchListener& listener) : block(builder.finish(listener)), part(block) {}

    const std::vector<std::byte> block;
    const IndexPart part;
};

// Adds the builder's texts as a new part. It takes in the parts that are not larger than itself: so there are
// never many parts, and no text is moved often. Entries that are `removed` from the builder can be in another
// part, so that one stays alone.
void appendPart(LanguageIndex& index, IndexBuilder& builder, SearchListener& listener,
                std::vector<std::int64_t> removed = {})
{
    // The builder grows with each part it takes in, and its new size decides about the next one.
    // With parts of 1000, 300 and 50 rows and a builder of 60, the 50 are taken in; 300 is more
    // than the 110 now there, so the list ends as 1000, 300, 110.
    while (removed.empty() && !index.parts.empty() && index.parts.back().rows->size() <= builder.size()) {
        const LanguageIndex::Part& last = index.parts.back();
        for (Row row = 0; row < last.rows->size(); ++row)
            if (!last.isRemoved(row))
                builder.add({last.rows->id(row), last.rows->text(row).unpacked(), last.rows->info(row),
                             last.rows->date(row)});
        index.parts.pop_back();
    }
    if (builder.size() == 0)
        return;
    const auto own = std::make_shared<OwnPart>(builder, listener);
    // The pointer leads to `part` but owns the whole OwnPart, so the block lives as long as anyone
    // holds the part.
    index.parts.push_back({std::shared_ptr<const IndexPart>(own, &own->part), std::move(removed)});
}

std::shared_ptr<LanguageIndex> withChanges(const LanguageIndex& known, const EntryChanges& changes,
                                           const EntrySource& source, const LanguageInfo& language,
                                           SearchListener& listener, IndexBuilder* prepared)
{
    const auto index = std::make_shared<LanguageIndex>(changes.token);
    index->parts = known.parts;
    index->highestId = known.highestId;
    index->changesNotInFile = known.changesNotInFile + changes.added.size() + changes.deleted.size();

    // With a highest id of 50, added 40 and 51 and deleted 7, this gives 7 and 40: no part can
    // hold 51 yet. It is sorted because set_union below and the binary search in isRemoved need
    // ascending ids.
    std::vector<std::int64_t> removed = changes.deleted;
    std::ranges::copy_if(changes.added, std::back_inserter(removed), [&](std::int64_t id) {
        return id <= known.highestId;
    }); // known, and read again below
    std::ranges::sort(removed);
    if (!removed.empty())
        for (LanguageIndex::Part& part : index->parts) {
            std::vector<std::int64_t> all;
            std::ranges::set_union(part.removed, removed, std::back_inserter(all));
            part.removed = std::move(all);
        }

    IndexBuilder builder = prepared ? std::move(*prepared) : IndexBuilder(language);
    const std::vector<std::int64_t> preparedIds = builder.ids();
    // Both inputs must be ascending. If 51 and 52 were added and the builder holds 52 and 53, then
    // 51 is still to be read, and 53 is `gone`: its text is in the builder but must not count in
    // the new part.
    std::vector<std::int64_t> added, gone;
    std::ranges::set_difference(changes.added, preparedIds, std::back_inserter(added));
    std::ranges::set_difference(preparedIds, changes.added, std::back_inserter(gone));
    for (std::size_t done = 0; done < added.size(); done += batchSize) {
        for (EntryRecord& entry :
             source.entries(std::span(added).subspan(done, std::min(batchSize, added.size() - done))))
            for (SegmentRecord& segment : entry.segments)
                if (segment.language == language.id && !segment.text.empty())
                    builder.add({entry.id, std::move(segment.text), entry.info, entry.date});
        listener.reached(done, added.size());
    }
    if (!changes.added.empty())
        index->highestId = std::max(index->highestId, changes.added.back());
    if (builder.size() > 0)
        appendPart(*index, builder, listener, std::move(gone));
    return index;
}

std::shared_ptr<LanguageIndex> madeAnew(const EntrySource& source, const LanguageInfo& language,
                                        SearchListener& listener)
{
    // The token is taken before the first text is read, so that updatedIndex can ask for what
    // changed meanwhile; a later token would hide those changes.
    const auto index = std::make_shared<LanguageIndex>(source.token());
    const std::size_t total = source.entryCount();
    IndexBuilder builder(language);
    for (std::size_t done = 0;;) {
        const std::vector<StoredText> texts = source.texts(language.id, index->highestId, batchSize);
        if (texts.empty())
            break;
        for (const StoredText& text : texts)
            builder.add(text);
        index->highestId = texts.back().id;
        done += texts.size();
        listener.reached(std::min(done, total), total);
    }
    appendPart(*index, builder, listener);
    index->changesNotInFile = index->size();
    return index;
}

} // namespace

bool LanguageIndex::Part::isRemoved(Row row) const
{
    return !removed.empty() && std::ranges::binary_search(removed, rows->id(row));
}

std::size_t LanguageIndex::size() const
{
    std::size_t total = 0;
    for (const Part& part : parts)
        total += part.rows->size();
    return total;
}

std::shared_ptr<const LanguageIndex> updatedIndex(std::shared_ptr<const LanguageIndex> known,
                                                  const EntrySource& source, const LanguageInfo& language,
                                                  SearchListener& listener, IndexBuilder* prepared)
{
    if (known && known->token == source.token())
        return known;
    std::optional<EntryChanges> changes = known ? source.changesSince(known->token) : std::nullopt;
    if (!changes) {
        known = madeAnew(source, language, listener);
        changes = source.changesSince(known->token); // entries came and went while it was made
        if (!changes || changes->token == known->token)
            return known;
        prepared = nullptr; // its texts have been read with the others
    }
    return withChanges(*known, *changes, source, language, listener, prepared);
}

} // namespace mvtm
