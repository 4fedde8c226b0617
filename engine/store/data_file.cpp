// The file format, version 1. SQLite's application id and user version name it.
//
//   memory   one row: type (MemoryType), languages (their ids, blank between them), description, comment,
//            entries (how many there are), next_id
//   entry    id (never used twice), digest (entryDigest), info, date, author, title, comment
//   segment  place = entry id * 16 + place of the language in the memory's list, key (segmentKey), text,
//            type, part_of_speech, position
//   change   one row for each transaction that changed entries: token (ChangeToken), next_id after it,
//            extended (ids of older entries that got another language), removed (ids of older entries);
//            the last 20,000
//
// The tables are plain on purpose: a translator's work of years can be read with any SQLite tool.
#include "engine/store/data_file.h"

#include "engine/store/segment_key.h"
#include "platform/files/database_file.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <charconv>
#include <cstring>
#include <filesystem>
#include <random>
#include <set>
#include <utility>

#include <unistd.h>

namespace mvtm {

namespace {

constexpr int ApplicationId = 0x54795333; // "TyS3"
constexpr int FormatVersion = 1;
// How many places each entry id spans in the segment table. The SQL in texts() writes the same 16
// out, and existing files hold places made with it, so another number here would be another file
// format.
constexpr std::int64_t Places = DataFile::MaximumLanguages;
// Leaves room for the largest product made from an id, (MaximumId + 1) * 16: INT64_MAX / 16 is
// 2^59 - 1, and 16 times that is 2^63 - 16, which still fits.
constexpr std::int64_t MaximumId = INT64_MAX / Places - 1;
constexpr std::int64_t KeptChanges = 20000;
// Reading everything again is faster than following more changes than this.
constexpr std::size_t MaximumRemovedInChange = 5000;

// The place is the table's rowid, so the texts of one entry lie side by side and a range of ids is
// a range of places. Neither index is unique: several entries may share a digest or a key.
constexpr const char* Schema = R"(
    CREATE TABLE memory (type INTEGER, languages TEXT, description TEXT, comment TEXT, entries INTEGER,
                         next_id INTEGER);
    CREATE TABLE entry (id INTEGER PRIMARY KEY, digest INTEGER, info INTEGER, date INTEGER, author TEXT, title TEXT,
                        comment TEXT);
    CREATE INDEX entry_digest ON entry (digest);
    CREATE TABLE segment (place INTEGER PRIMARY KEY, key INTEGER, text TEXT, type INTEGER, part_of_speech INTEGER,
                          position INTEGER);
    CREATE INDEX segment_key ON segment (key);
    CREATE TABLE change (sequence INTEGER PRIMARY KEY, token INTEGER, next_id INTEGER, extended BLOB, removed BLOB);
)";

// Random instead of counted: two copies of a file that are changed separately practically never
// get the same token, so changesSince() does not take a state of one copy for a state of the
// other. isCommitted() relies on this as well.
ChangeToken newToken()
{
    thread_local std::random_device random;
    return (static_cast<ChangeToken>(random()) << 32) | random();
}

std::string languageList(const std::vector<int>& languages)
{
    std::string list;
    for (const int language : languages)
        list += (list.empty() ? "" : " ") + std::to_string(language);
    return list;
}

// "7 12" gives 7 and 12. Reading stops at the first piece that is no number or does not fit an
// int, and what came before it is kept; readHeader() refuses a list that ends up empty.
std::vector<int> parseLanguages(std::string_view list)
{
    std::vector<int> languages;
    while (!list.empty()) {
        int language = 0;
        const auto [end, error] = std::from_chars(list.data(), list.data() + list.size(), language);
        if (error != std::errc())
            break;
        languages.push_back(language);
        // Drops the number and the one character behind it. Nothing follows the last number, hence
        // the minimum.
        list.remove_prefix(std::min<std::size_t>(end - list.data() + 1, list.size()));
    }
    return languages;
}

// The index in the header's list is what segment places are made of, so reordering that list would
// assign stored texts to other languages. The result is -1 for a language that the memory does not
// have.
int placeOf(const MemoryHeader& header, int language)
{
    const auto found = std::ranges::find(header.languages, language);
    return found == header.languages.end() ? -1 : static_cast<int>(found - header.languages.begin());
}

// Takes the bytes as 64-bit numbers in the machine's own byte order. An incomplete number at the
// end is dropped: 20 bytes give two ids.
std::vector<std::int64_t> idsFrom(std::string_view bytes)
{
    std::vector<std::int64_t> ids(bytes.size() / sizeof(std::int64_t));
    if (!ids.empty())
        std::memcpy(ids.data(), bytes.data(), ids.size() * sizeof(std::int64_t));
    return ids;
}

// The application id comes first, so a foreign database is reported as no memory whatever its user
// version is. Versions below the current one pass.
void checkFormat(Connection& connection)
{
    const auto pragma = [&](const char* sql) {
        Query query(connection, sql);
        return query.next() ? query.number(0) : 0;
    };
    if (pragma("PRAGMA application_id") != ApplicationId)
        throw TMException(NotAMemory, "the file is no memory");
    if (pragma("PRAGMA user_version") > FormatVersion)
        throw TMException(NewerFormat, "the memory was made by a newer version");
}

MemoryHeader readHeader(Connection& connection)
{
    checkFormat(connection);
    connection.refuseComputedValues({"memory", "entry", "segment", "change"});
    Query query(connection, "SELECT type, languages FROM memory");
    if (!query.next())
        throw TMException(DataDamaged, "the memory has no header");
    MemoryHeader header{static_cast<MemoryType>(query.number(0)), parseLanguages(query.utf8(1))};
    // More languages than places would let the texts of one entry run into the places of the next:
    // index 16 of entry 5 would be place 96, which is index 0 of entry 6.
    if (header.languages.empty() || header.languages.size() > DataFile::MaximumLanguages)
        throw TMException(DataDamaged, "the memory's languages are damaged");
    return header;
}

// Fills the texts of entries that are ascending by id, in one pass.
void readSegments(Connection& connection, const MemoryHeader& header, std::span<EntryRecord> entries)
{
    if (entries.empty())
        return;
    // For entries 3 and 5 this reads places 48 to 95. Those of entry 4 are among them and are
    // passed over below.
    Query query(connection,
                "SELECT place, text, type, part_of_speech, position FROM segment WHERE place BETWEEN ? AND ?",
                entries.front().id * Places, entries.back().id * Places + Places - 1);
    auto entry = entries.begin();
    while (query.next()) {
        const std::int64_t id = query.integer(0) / Places;
        const auto place = static_cast<std::size_t>(query.integer(0) % Places);
        while (entry != entries.end() && entry->id < id)
            ++entry;
        if (entry == entries.end())
            break;
        // An index beyond the language list has no language to go with it, so such a row is left
        // out instead of reading past the list.
        if (entry->id == id && place < header.languages.size())
            entry->segments.push_back(
                {header.languages[place], query.text(1), query.number(2), query.number(3), query.number(4)});
    }
}

// Expects the columns id, info, date, author, title, comment in this order, as both callers select
// them. The segments stay empty until readSegments() fills them.
EntryRecord readProperties(const Query& query)
{
    EntryRecord entry;
    entry.id = query.integer(0);
    entry.info = query.number(1);
    entry.date = query.integer(2);
    entry.author = query.text(3);
    entry.title = query.text(4);
    entry.comment = query.text(5);
    return entry;
}

std::optional<EntryRecord> readEntry(Connection& connection, const MemoryHeader& header, std::int64_t id)
{
    Query query(connection, "SELECT id, info, date, author, title, comment FROM entry WHERE id = ?", id);
    // The range is checked before readSegments() multiplies the id by 16, which could overflow
    // otherwise.
    if (id < 0 || id > MaximumId || !query.next())
        return std::nullopt;
    EntryRecord entry = readProperties(query);
    readSegments(connection, header, {&entry, 1});
    return entry;
}

// Compares the texts alone, not the author, date or other properties. With equal counts one
// direction is enough as long as no language comes twice in an entry.
bool sameTexts(const EntryRecord& left, const EntryRecord& right)
{
    return left.segments.size() == right.segments.size() &&
           std::ranges::all_of(left.segments, [&](const SegmentRecord& segment) {
               const SegmentRecord* other = right.find(segment.language);
               return other && other->text == segment.text;
           });
}

// Searches by key and does not compare the texts themselves; mergeTarget() does that with the
// entries it reads. Descending places put the newest entries first.
std::vector<std::int64_t> placesWithText(Connection& connection, int language, std::u16string_view text)
{
    Query query(connection, "SELECT place FROM segment WHERE key = ? ORDER BY place DESC",
                segmentKey(language, text));
    std::vector<std::int64_t> places;
    while (query.next())
        places.push_back(query.integer(0));
    return places;
}

} // namespace

// Builds the whole file under a temporary name and gives it its real name last, so a failure
// midway leaves nothing at `path`. The first entry will get id 1.
void DataFile::create(const std::string& path, const MemoryHeader& header)
{
    std::error_code failure;
    const std::string temporary = path + ".new";
    try {
        std::filesystem::remove(temporary, failure); // of a start that was killed
        Connection connection(temporary, Connection::Access::Create);
        Transaction transaction(connection, Transaction::Kind::Write);
        connection.run(Schema);
        connection.run(("PRAGMA application_id = " + std::to_string(ApplicationId)).c_str());
        connection.run(("PRAGMA user_version = " + std::to_string(FormatVersion)).c_str());
        Query(connection, "INSERT INTO memory VALUES (?, ?, '', '', 0, 1)", static_cast<int>(header.type),
              languageList(header.languages))
            .finish();
        // Even an empty memory has a token this way, and a reader who knows it can follow the very
        // first change.
        Query(connection, "INSERT INTO change (token, next_id) VALUES (?, 1)", newToken()).finish();
        transaction.commit();
    } catch (const TMException& error) {
        std::filesystem::remove(temporary, failure);
        throw TMException(error.code() == OutOfSpace ? OutOfSpace : CannotCreate, error.what());
    }
    // The connection went out of scope with the block above, so the file is closed and complete
    // when it gets its name.
    if (platform::placeNewDatabase(temporary, path)) {
        std::filesystem::remove(temporary, failure);
        throw TMException(CannotCreate, "the memory's file exists or cannot be made");
    }
}

bool DataFile::isMemory(const std::string& path)
{
    std::error_code failure;
    if (!std::filesystem::is_regular_file(path, failure))
        return false;
    try {
        Connection connection(path, Connection::Access::Read);
        checkFormat(connection);
        return true;
    } catch (const TMException& error) {
        // Only NotAMemory means no. A memory of a newer version, for example, throws NewerFormat
        // and still counts as one.
        return error.code() != NotAMemory;
    }
}

DataFile::DataFile(std::string path) : file(std::move(path))
{
    // Opens the file for reading at once, so a path that is missing, foreign or damaged throws
    // here and not at the first use.
    type();
}

// Called at the start of each step, with the side's lock held. It keeps a connection whose file is
// still in place, and otherwise opens the path again and reads the header anew, because the
// exchanged file may have other languages.
void DataFile::Side::openCurrent(const std::string& path, Connection::Access access)
{
    if (isClosed)
        throw TMException(NotUsable, "the memory is closed");
    if (connection && !connection->hasMoved())
        return;
    connection.reset();
    auto opened = std::make_unique<Connection>(path, access);
    header = readHeader(*opened);
    // Set last: if opening or reading the header throws, the side has no connection and the next
    // step tries again.
    connection = std::move(opened);
}

// Runs `body` in one read transaction, so all its queries see the same state of the file. The lock
// is held throughout and is not recursive: a body must not call another reading method of
// DataFile, which is why the helpers above take the connection. The result is returned by value
// and must not refer to the connection or header.
template <class Body> auto DataFile::read(Body body) const
{
    const std::lock_guard lock(readLock);
    reader.openCurrent(file, Connection::Access::Read);
    Transaction transaction(*reader.connection, Transaction::Kind::Read);
    auto result = body(*reader.connection, std::as_const(reader.header));
    transaction.commit();
    return result;
}

std::vector<int> DataFile::languages() const
{
    return read([](Connection&, const MemoryHeader& header) { return header.languages; });
}

MemoryType DataFile::type() const
{
    return read([](Connection&, const MemoryHeader& header) { return header.type; });
}

// The token of the newest change, or 0 when the log has no row.
ChangeToken DataFile::token() const
{
    return read([](Connection& connection, const MemoryHeader&) {
        Query query(connection, "SELECT token FROM change ORDER BY sequence DESC LIMIT 1");
        return query.next() ? static_cast<ChangeToken>(query.integer(0)) : 0;
    });
}

// Follows the log from the state the caller knows. Entries from that state's next_id on are taken
// from the entry table as it is now, so the log is needed for older ids only. If next_id was 10
// and the log has extended 4, 7 and 12 and removed 7, then 4 is added and 7 deleted, while 12
// comes from the table if it still exists.
std::optional<EntryChanges> DataFile::changesSince(ChangeToken known) const
{
    return read([&](Connection& connection, const MemoryHeader&) -> std::optional<EntryChanges> {
        Query start(connection,
                    "SELECT sequence, next_id FROM change WHERE token = ? ORDER BY sequence DESC LIMIT 1",
                    known);
        // The token was trimmed from the log or belongs to another copy of the file. Without a
        // common state the caller has to read everything again.
        if (!start.next())
            return std::nullopt;
        const std::int64_t firstNew = start.integer(1);
        EntryChanges changes{known, {}, {}};
        std::set<std::int64_t> extended;
        Query log(connection,
                  "SELECT token, extended, removed FROM change WHERE sequence > ? ORDER BY sequence",
                  start.integer(0));
        while (log.next()) {
            changes.token = static_cast<ChangeToken>(log.integer(0));
            for (const std::int64_t id : idsFrom(log.bytes(1)))
                if (id < firstNew)
                    extended.insert(id);
            // Removals come after the extensions of the same row: an entry may be extended and
            // then removed in one transaction, and must end up as deleted. As ids are never used
            // twice, no later row can extend it again.
            for (const std::int64_t id : idsFrom(log.bytes(2)))
                if (id < firstNew) {
                    extended.erase(id);
                    changes.deleted.push_back(id);
                }
        }
        // The set is sorted and holds ids below firstNew only, so with the newer ones appended the
        // whole list ascends without duplicates.
        changes.added.assign(extended.begin(), extended.end());
        Query newer(connection, "SELECT id FROM entry WHERE id >= ? ORDER BY id", firstNew);
        while (newer.next())
            changes.added.push_back(newer.integer(0));
        return changes;
    });
}

// Gives one page of texts, ascending by id; the caller goes on with the id of the last one. A
// language the memory does not have gives an empty page.
std::vector<StoredText> DataFile::texts(int language, std::int64_t afterId, std::size_t limit) const
{
    return read([&](Connection& connection, const MemoryHeader& header) {
        std::vector<StoredText> found;
        const int place = placeOf(header, language);
        if (place < 0 || afterId > MaximumId)
            return found;
        // CROSS JOIN makes SQLite keep the segment table as the outer loop, so rows come in the
        // order of the places without sorting and reading can stop at the limit. After id 4 it
        // starts at place 80, the first of entry 5.
        Query query(connection,
                    "SELECT place, text, info, date FROM segment CROSS JOIN entry ON id = place / 16 "
                    "WHERE place >= ? AND place % 16 = ? ORDER BY place",
                    (afterId + 1) * Places, place);
        while (found.size() < limit && query.next())
            found.push_back({query.integer(0) / Places, query.text(1), query.number(2), query.integer(3)});
        return found;
    });
}

// Keeps the order of `ids` and leaves out those that do not exist, so the result can be shorter
// than the request and must be matched by id, not by position.
std::vector<EntryRecord> DataFile::entries(std::span<const std::int64_t> ids) const
{
    return read([&](Connection& connection, const MemoryHeader& header) {
        std::vector<EntryRecord> found;
        for (const std::int64_t id : ids)
            if (auto entry = readEntry(connection, header, id))
                found.push_back(std::move(*entry));
        return found;
    });
}

std::vector<std::int64_t> DataFile::equalTexts(int language, std::u16string_view text) const
{
    return read([&](Connection& connection, const MemoryHeader&) {
        std::vector<std::int64_t> ids = placesWithText(connection, language, text);
        for (std::int64_t& id : ids)
            id /= Places;
        return ids;
    });
}

std::vector<EntryRecord> DataFile::entriesAfter(std::int64_t afterId, std::size_t limit) const
{
    return read([&](Connection& connection, const MemoryHeader& header) {
        std::vector<EntryRecord> found;
        Query query(connection,
                    "SELECT id, info, date, author, title, comment FROM entry WHERE id > ? ORDER BY id",
                    afterId);
        while (found.size() < limit && query.next())
            found.push_back(readProperties(query));
        // The ids ascend, so the first and the last stand for all of them. This must come before
        // readSegments(), which multiplies both by 16.
        if (!found.empty() && (found.front().id < 0 || found.back().id > MaximumId))
            throw TMException(DataDamaged, "an entry's id is damaged");
        readSegments(connection, header, found);
        return found;
    });
}

// Reads the count that Change::finish() keeps in the header row, which spares counting the
// entries.
std::int64_t DataFile::entryCount() const
{
    return read([](Connection& connection, const MemoryHeader&) {
        Query query(connection, "SELECT entries FROM memory");
        return query.next() ? query.integer(0) : 0;
    });
}

std::u16string DataFile::description() const
{
    return read([](Connection& connection, const MemoryHeader&) {
        Query query(connection, "SELECT description FROM memory");
        return query.next() ? query.text(0) : std::u16string();
    });
}

std::u16string DataFile::comment() const
{
    return read([](Connection& connection, const MemoryHeader&) {
        Query query(connection, "SELECT comment FROM memory");
        return query.next() ? query.text(0) : std::u16string();
    });
}

// Takes both locks together, so it waits for a running step and cannot deadlock with one that
// reads while it changes. The writer is opened again only if it was open before.
void DataFile::reopen()
{
    const std::scoped_lock lock(readLock, writeLock);
    reader.connection.reset();
    reader.openCurrent(file, Connection::Access::Read);
    if (writer.connection) {
        writer.connection.reset();
        writer.openCurrent(file, Connection::Access::Write);
    }
}

void DataFile::close()
{
    const std::scoped_lock lock(readLock, writeLock);
    for (Side* side : {&reader, &writer}) {
        side->connection.reset();
        // Makes openCurrent() throw from now on, where a missing connection alone would just be
        // opened again.
        side->isClosed = true;
    }
}

void DataFile::refuseReadOnly() const
{
    if (const MemoryType kind = type(); kind != UserMemory && kind != LearningMemory)
        throw TMException(ReadOnly, "the memory is read-only");
}

// Opens the writing connection early, so that problems show before the first change. change() does
// not look at the memory's type itself; the refusal happens here.
void DataFile::beginWriting()
{
    refuseReadOnly();
    const std::lock_guard lock(writeLock);
    writer.openCurrent(file, Connection::Access::Write);
    // SQLite finds out with the first change only that the folder does not take its journal.
    if (access(std::filesystem::path(file).parent_path().c_str(), W_OK) != 0)
        throw TMException(CannotOpen, "the memory's folder cannot be written");
}

// Only the connection goes. The side is not closed for good, so the next writing step opens the
// file again.
void DataFile::endWriting()
{
    const std::lock_guard lock(writeLock);
    writer.connection.reset();
}

// One run opens the current file, lets `steps` work in a transaction, writes the log row and
// commits. It is repeated if the file was exchanged meanwhile and the new one lacks the change.
// The lock is not recursive, so `steps` must not call change(), beginWriting() or endWriting().
void DataFile::change(const std::function<void(Change&)>& steps)
{
    constexpr int MaximumRuns = 5;
    const std::lock_guard lock(writeLock);
    for (int run = 0; run < MaximumRuns; ++run) {
        std::optional<ChangeToken> token; // of the change once it is complete
        try {
            writer.openCurrent(file, Connection::Access::Write);
            Transaction transaction(*writer.connection, Transaction::Kind::Write);
            Change change(writer);
            steps(change);
            token = change.finish();
            transaction.commit();
            // The path may name another file by now, and the commit went into the old one.
            if (!writer.connection->hasMoved())
                return;
        } catch (const TMException&) {
            // Without a token the error came before finish() was done, or no entry had changed, so
            // there is nothing to look for in the file. With one, the change counts as made if the
            // file has it, in spite of the error.
            if (!token || !isCommitted(*token))
                throw;
            return;
        }
        // The exchanged file already has the change; running the steps again would apply them
        // twice.
        if (token && isCommitted(*token))
            return;
    }
    throw TMException(Busy, "the memory's file is exchanged again and again");
}

// A commit can fail in its last steps, when the change is in the file already; and whoever exchanged the file
// may have copied the change with it. Only the file itself can tell.
bool DataFile::isCommitted(ChangeToken token)
{
    // Forces the path to be opened anew, so the answer comes from the file that is there now. The
    // caller holds writeLock.
    writer.connection.reset();
    try {
        writer.openCurrent(file, Connection::Access::Write);
        return Query(*writer.connection, "SELECT 1 FROM change WHERE token = ?", token).next();
    } catch (const TMException&) {
        return false;
    }
}

// The lambda for firstId also sets count and nextId. That works because they are declared before
// firstId and so are initialized already; declared after it, they would be reset to 0. The numbers
// are read within the write transaction that finish() later stores them in.
DataFile::Change::Change(Side& side)
    : connection(*side.connection), header(side.header), count(0), nextId(0), firstId([&] {
          Query query(connection, "SELECT entries, next_id FROM memory");
          if (!query.next() || query.integer(1) < 1 || query.integer(1) > MaximumId)
              throw TMException(DataDamaged, "the memory's header is damaged");
          count = query.integer(0);
          return nextId = query.integer(1);
      }())
{}

// The texts must stay parallel to the entry's segments, since store() pairs them by index. An
// entry that is altered afterwards has to be prepared again.
PreparedEntry::PreparedEntry(const EntryRecord& entry)
    : digest(entryDigest(entry)), author(platform::toUtf8(entry.author)),
      title(platform::toUtf8(entry.title)), comment(platform::toUtf8(entry.comment))
{
    for (const SegmentRecord& segment : entry.segments)
        texts.push_back({segmentKey(segment.language, segment.text), platform::toUtf8(segment.text)});
}

// Tries three outcomes in turn: an equal entry exists and nothing is stored, one stored entry
// takes up the new texts, or a new entry is made. All checks that can refuse the entry come before
// the first write, so a refused one leaves nothing half stored.
DataFile::Change::Stored DataFile::Change::store(const EntryRecord& entry, const PreparedEntry& prepared)
{
    const auto cannotStay = [&](const SegmentRecord& segment) {
        return segment.text.empty() || placeOf(header, segment.language) < 0;
    };
    // Empty texts and languages the memory lacks are dropped. The rest is prepared anew, because
    // digest and indexes no longer fit; it has no such segment left, so this happens once at most.
    if (std::ranges::any_of(entry.segments, cannotStay)) {
        EntryRecord rest = entry;
        std::erase_if(rest.segments, cannotStay);
        return store(rest);
    }
    if (entry.segments.size() < 2)
        throw TMException(BadArgument, "an entry needs a text in two languages of the memory");
    if (std::ranges::any_of(entry.segments, [](const SegmentRecord& segment) {
            return segment.text.size() > MaximumTextLength;
        }))
        throw TMException(TextTooLong, "a text is too long");
    if (auto equal = equalEntries(entry, prepared.digest); !equal.empty())
        return {true, std::move(equal)};
    // With two languages each entry has both, so there is never a text to add to a stored one.
    if (const std::int64_t target = header.languages.size() > 2 ? mergeTarget(entry, prepared) : -1;
        target >= 0)
        return {false, {target}};

    changed = true;
    ++count;
    // Counted in memory only; finish() writes both numbers to the header row.
    const std::int64_t id = nextId++;
    Query(connection, "INSERT INTO entry VALUES (?, ?, ?, ?, ?, ?, ?)", id, prepared.digest, entry.info,
          entry.date, prepared.author, prepared.title, prepared.comment)
        .finish();
    for (std::size_t i = 0; i < entry.segments.size(); ++i)
        insertSegment(id, entry.segments[i], prepared.texts[i]);
    return {false, {id}};
}

// The digest picks candidates through its index, and comparing the texts decides, since different
// entries can have the same digest.
std::vector<std::int64_t> DataFile::Change::equalEntries(const EntryRecord& entry, std::uint64_t digest)
{
    std::vector<std::int64_t> equal;
    Query query(connection, "SELECT id FROM entry WHERE digest = ?", digest);
    while (query.next())
        if (const auto stored = readEntry(connection, header, query.integer(0));
            stored && sameTexts(*stored, entry))
            equal.push_back(stored->id);
    return equal;
}

// Adds the texts to the one stored entry that agrees in every language both have, if there is exactly one,
// and gives its id; else -1.
std::int64_t DataFile::Change::mergeTarget(const EntryRecord& entry, const PreparedEntry& prepared)
{
    std::set<std::int64_t> seen;
    std::optional<EntryRecord> target;
    for (const SegmentRecord& segment : entry.segments)
        for (const std::int64_t place : placesWithText(connection, segment.language, segment.text)) {
            // An entry can be reached through several of its languages. Counted twice, it would
            // look like a second target and prevent the merge.
            if (!seen.insert(place / Places).second)
                continue;
            auto stored = readEntry(connection, header, place / Places);
            const bool agrees = stored && std::ranges::all_of(entry.segments, [&](const SegmentRecord& text) {
                                    const SegmentRecord* other = stored->find(text.language);
                                    return !other || other->text == text.text;
                                });
            // The place was found by key alone. Only an entry that has this language, with the
            // same text as `agrees` demands, counts as a match.
            const SegmentRecord* shared = stored ? stored->find(segment.language) : nullptr;
            if (!agrees || !shared)
                continue;
            // With two candidates it is open which one the new texts belong to, so neither is
            // touched and store() makes an entry of its own.
            if (target)
                return -1;
            target = std::move(stored);
        }
    if (!target)
        return -1;
    // If {A, B} is stored and {B, C} comes, only C is inserted. The stored entry keeps its own
    // author, date, title and comment; those of the new one are not used.
    for (std::size_t i = 0; i < entry.segments.size(); ++i)
        if (!target->find(entry.segments[i].language)) {
            insertSegment(target->id, entry.segments[i], prepared.texts[i]);
            // Keeps the copy in step with the file, because the digest below is worked out from
            // it.
            target->segments.push_back(entry.segments[i]);
            changed = true;
        }
    Query(connection, "UPDATE entry SET digest = ? WHERE id = ?", entryDigest(*target), target->id).finish();
    // Entries made in this transaction are not listed, as readers find them by next_id. An id may
    // be listed twice after two merges; changesSince() collects them in a set.
    if (target->id < firstId)
        extended.push_back(target->id);
    return target->id;
}

// The language must be one of the memory's, which store() has made sure of: an index of -1 would
// fall into the last place of the entry before. Index 2 of entry 5 is place 82.
void DataFile::Change::insertSegment(std::int64_t id, const SegmentRecord& segment,
                                     const PreparedEntry::Text& text)
{
    Query(connection, "INSERT INTO segment VALUES (?, ?, ?, ?, ?, ?)",
          id * Places + placeOf(header, segment.language), text.key, text.utf8, segment.type,
          segment.partOfSpeech, segment.position)
        .finish();
}

bool DataFile::Change::remove(std::int64_t id)
{
    if (id < 0 || id > MaximumId)
        return false;
    // RETURNING gives a row only if the entry existed, so one statement both deletes and tells.
    Query entry(connection, "DELETE FROM entry WHERE id = ? RETURNING id", id);
    if (!entry.next())
        return false;
    entry.finish();
    Query(connection, "DELETE FROM segment WHERE place BETWEEN ? AND ?", id * Places,
          id * Places + Places - 1)
        .finish();
    --count;
    changed = true;
    // An entry made and removed within this transaction was never visible to a reader, so the log
    // need not mention it. nextId does not go back, and the id stays unused.
    if (id < firstId)
        removed.push_back(id);
    return true;
}

// Does not set `changed`: a new description or comment alone gives no new token, and readers who
// follow the entries are not disturbed.
void DataFile::Change::setDescription(std::u16string_view text)
{
    Query(connection, "UPDATE memory SET description = ?", text).finish();
}

void DataFile::Change::setComment(std::u16string_view text)
{
    Query(connection, "UPDATE memory SET comment = ?", text).finish();
}

// Must be the last step before the commit: it writes the counters and the log row that make the
// entry changes visible to changesSince().
std::optional<ChangeToken> DataFile::Change::finish()
{
    if (!changed)
        return std::nullopt;
    Query(connection, "UPDATE memory SET entries = ?, next_id = ?", count, nextId).finish();
    // With the log emptied, older tokens are no longer found and their owners read everything
    // again. For example, 3,000 removed and 2,001 extended entries are enough. The new row then
    // starts the log with empty lists.
    if (removed.size() + extended.size() > MaximumRemovedInChange) {
        Query(connection, "DELETE FROM change").finish();
        extended.clear();
        removed.clear();
    }
    const ChangeToken token = newToken();
    Query(connection, "INSERT INTO change (token, next_id, extended, removed) VALUES (?, ?, ?, ?)", token,
          nextId, std::span<const std::int64_t>(extended), std::span<const std::int64_t>(removed))
        .finish();
    // Keeps the newest rows by sequence: with 20,005 as the highest, those up to 5 go and 20,000
    // stay.
    Query(connection, "DELETE FROM change WHERE sequence <= (SELECT max(sequence) FROM change) - ?",
          KeptChanges)
        .finish();
    return token;
}

} // namespace mvtm
