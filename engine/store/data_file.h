// The data file of one memory: «name.ty3», an SQLite database that is complete whenever nobody writes to it.
//
// Reading works at any time, from any thread. Changes need beginWriting() and happen in steps: each call of
// change() is one transaction that is on disk when it returns. Other programs may read and change the file
// between two steps, and it may be exchanged for another copy; the next step then works on the new one.
#pragma once

#include "engine/store/database.h"
#include "engine/store/entry_source.h"

#include <functional>
#include <mutex>

namespace mvtm {

struct MemoryHeader
{
    MemoryType type = UserMemory;
    std::vector<int> languages; // their order is part of the file: see data_file.cpp
};

class DataFile final : public EntrySource
{
public:
    static constexpr std::size_t MaximumLanguages = 16;
    static constexpr std::size_t MaximumTextLength = 1 << 20; // of one text, in UTF-16 units

    // A new, empty memory. Throws CannotCreate also when the file exists.
    static void create(const std::string& path, const MemoryHeader& header);
    // Whether the path names a memory, told without disturbing programs that have it open.
    static bool isMemory(const std::string& path);

    explicit DataFile(std::string path);

    std::string path() const override { return file; }
    std::vector<int> languages() const override;
    MemoryType type() const override;
    ChangeToken token() const override;
    std::optional<EntryChanges> changesSince(ChangeToken known) const override;
    std::vector<StoredText> texts(int language, std::int64_t afterId, std::size_t limit) const override;
    std::vector<EntryRecord> entries(std::span<const std::int64_t> ids) const override;
    std::vector<std::int64_t> equalTexts(int language, std::u16string_view text) const override;

    // The next whole entries behind `afterId`, ascending by id.
    std::vector<EntryRecord> entriesAfter(std::int64_t afterId, std::size_t limit) const;
    std::int64_t entryCount() const;
    std::u16string description() const;
    std::u16string comment() const;
    // Opens the file anew at the next step.
    void reopen();
    // Lets go of the file for good: every later step throws NotUsable.
    void close();

    void refuseReadOnly() const; // throws ReadOnly for a memory that is one
    // Throws ReadOnly, or CannotOpen when the file system refuses.
    void beginWriting();
    void endWriting();

    class Change;
    // Runs `steps`, again when another program exchanged the file meanwhile, so they may only change the
    // memory and what they set anew at every run.
    void change(const std::function<void(Change&)>& steps);

private:
    struct Side
    { // one connection with what it read when it opened the file
        std::unique_ptr<Connection> connection;
        MemoryHeader header;
        bool isClosed = false;
        void openCurrent(const std::string& path, Connection::Access access);
    };
    template <class Body> auto read(Body body) const;
    bool isCommitted(ChangeToken token);

    const std::string file;
    mutable std::mutex readLock, writeLock;
    mutable Side reader, writer;
};

// What the file holds of an entry, worked out before: imports do that on another thread.
struct PreparedEntry
{
    PreparedEntry() = default;
    explicit PreparedEntry(const EntryRecord& entry);

    struct Text
    {
        std::uint64_t key;
        std::string utf8;
    };
    std::uint64_t digest = 0;
    std::string author, title, comment;
    std::vector<Text> texts; // in the order of the entry's segments
};

// The steps of one transaction.
class DataFile::Change
{
public:
    struct Stored
    {
        bool equalExists = false;      // nothing was stored: `ids` are the equal entries
        std::vector<std::int64_t> ids; // else the one entry that holds the texts now
    };
    // Throws BadArgument for an entry without texts in two of the memory's languages.
    Stored store(const EntryRecord& entry) { return store(entry, PreparedEntry(entry)); }
    Stored store(const EntryRecord& entry, const PreparedEntry& prepared);
    bool remove(std::int64_t id); // false when there is none
    void setDescription(std::u16string_view text);
    void setComment(std::u16string_view text);

private:
    friend class DataFile;
    explicit Change(Side& side);
    std::optional<ChangeToken> finish(); // none when no entry has changed

    std::vector<std::int64_t> equalEntries(const EntryRecord& entry, std::uint64_t digest);
    std::int64_t mergeTarget(const EntryRecord& entry, const PreparedEntry& prepared);
    void insertSegment(std::int64_t id, const SegmentRecord& segment, const PreparedEntry::Text& text);

    Connection& connection;
    const MemoryHeader& header;
    std::int64_t count, nextId;
    const std::int64_t firstId; // ids from here on are new in this transaction
    std::vector<std::int64_t> extended, removed;
    bool changed = false;
};

} // namespace mvtm
