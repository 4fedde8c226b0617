// How the search reads a memory: all texts of a language, what changed since a known state, entries by id,
// and the look-up of equal texts. Every operation is a short step that can be called from any thread and
// leaves no lock behind, so a listener may be called between two of them; each throws TMException when the
// data file cannot be read. Whoever keeps data derived from a memory stores the ChangeToken it was made for.
#pragma once

#include "engine/store/entry_record.h"

#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace mvtm {

// Names one state of a memory's content. It is random, not counted: two copies of one memory that are edited
// apart never reach the same token.
using ChangeToken = std::uint64_t;

struct StoredText
{
    std::int64_t id;
    std::u16string text;
    int info = HumanTranslation; // of the entry: these two decide the order of equally good hits
    std::int64_t date = -1;
};

struct EntryChanges
{
    ChangeToken token; // the state that these changes lead to
    // Entries stored since then, ascending. An entry that was known before is named again when a language was
    // added to it; the texts it had stay as they were. Ids are never used twice.
    std::vector<std::int64_t> added;
    std::vector<std::int64_t> deleted;
};

class EntrySource
{
public:
    virtual ~EntrySource() = default;

    virtual std::string path() const = 0; // of the data file, UTF-8; index files lie beside it
    virtual std::vector<int> languages() const = 0;
    virtual MemoryType type() const = 0;
    virtual std::int64_t entryCount() const = 0;

    virtual ChangeToken token() const = 0;
    // None when that state is unknown or too long ago: read everything again.
    virtual std::optional<EntryChanges> changesSince(ChangeToken known) const = 0;
    // The next texts of a language behind `afterId` (0 to begin), ascending by id; none at the end. To read a
    // whole memory take token() first, read to the end, then apply changesSince() that token: entries may
    // come and go between two calls.
    virtual std::vector<StoredText> texts(int language, std::int64_t afterId, std::size_t limit) const = 0;
    // The entries that still exist, in the order of `ids`.
    virtual std::vector<EntryRecord> entries(std::span<const std::int64_t> ids) const = 0;
    // Every entry whose text in that language is equal to `text` when pattern tags stand for their values and
    // case, width, blanks and punctuation are ignored, newest first. Others with the same key can be among
    // them: compare as strictly as you need.
    virtual std::vector<std::int64_t> equalTexts(int language, std::u16string_view text) const = 0;
};

} // namespace mvtm
