// Everything that a search knows about the texts of one language in one memory, as of one ChangeToken. It
// never changes: an update makes a new one that shares the old parts, so a search can go on with the one it
// has.
#pragma once

#include "engine/search/index_part.h"
#include "engine/store/entry_source.h"

#include <memory>

namespace mvtm {

struct LanguageInfo;
class SearchListener;
class IndexBuilder;

class LanguageIndex
{
public:
    struct Part
    {
        std::shared_ptr<const IndexPart> rows;
        std::vector<std::int64_t> removed; // entries that no longer count here, ascending

        bool isRemoved(Row row) const;
    };

    explicit LanguageIndex(ChangeToken token) : token(token) {}

    const ChangeToken token;
    std::vector<Part> parts;    // the largest first
    std::int64_t highestId = 0; // that any part ever held
    std::size_t changesNotInFile = 0;

    std::size_t size() const;
};

// The index for the present state of the source: `known` itself when nothing has changed, `known` with the
// changes when it is not null and the source remembers them, else one made from all texts. The file of a new
// one is not written yet. New texts that the builder `prepared` holds already are taken from it.
std::shared_ptr<const LanguageIndex> updatedIndex(std::shared_ptr<const LanguageIndex> known,
                                                  const EntrySource& source, const LanguageInfo& language,
                                                  SearchListener& listener, IndexBuilder* prepared = nullptr);

} // namespace mvtm
