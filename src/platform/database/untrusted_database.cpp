#include "platform/database/untrusted_database.h"

#include <sys/stat.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <fstream>
#include <string_view>

namespace platform {

namespace {

constexpr std::string_view JournalMagic("\xd9\xd5\x05\xf9\x20\xa1\x63\xd7", 8);

// A file that SQLite has open. Reading behind its end gives zeros.
class OpenFile
{
public:
    explicit OpenFile(sqlite3_file* file) : file(file) {}

    std::int64_t size() const
    {
        sqlite3_int64 bytes = 0;
        return file->pMethods->xFileSize(file, &bytes) == SQLITE_OK ? bytes : 0;
    }
    template <std::size_t Count> std::array<char, Count> read(std::int64_t offset) const
    {
        std::array<char, Count> bytes{};
        const int result = file->pMethods->xRead(file, bytes.data(), Count, offset);
        return result == SQLITE_OK || result == SQLITE_IOERR_SHORT_READ ? bytes : std::array<char, Count>{};
    }
    std::uint32_t number(std::int64_t offset) const // big-endian
    {
        std::uint32_t value = 0;
        for (const char byte : read<4>(offset))
            value = value << 8 | static_cast<unsigned char>(byte);
        return value;
    }
    bool hasMagic(std::int64_t offset) const
    {
        const auto bytes = read<8>(offset);
        return std::string_view(bytes.data(), bytes.size()) == JournalMagic;
    }

private:
    sqlite3_file* file;
};

// Places in the first page of a database.
constexpr std::int64_t WriteVersion = 18, ChangeCounter = 24;

// How often the database had been changed before the unfinished change. The journal holds the old pages, each
// behind its number; -1 when the first page is not among them.
std::int64_t changesBefore(const OpenFile& journal)
{
    constexpr std::int64_t PageCount = 8, OldSize = 16, SectorSize = 20, PageSize = 24;
    constexpr std::int64_t NumberAndChecksum = 8;
    if (journal.number(OldSize) == 0)
        return 0; // it was just being made
    const std::int64_t record = journal.number(PageSize) + NumberAndChecksum;
    const std::int64_t first = journal.number(SectorSize);
    const std::int64_t count =
        std::min<std::int64_t>(journal.number(PageCount), (journal.size() - first) / record);
    for (std::int64_t i = 0; i < count; ++i)
        if (const std::int64_t page = first + i * record; journal.number(page) == 1)
            return journal.number(page + 4 + ChangeCounter);
    return -1;
}

bool belongsTo(const OpenFile& journal, const OpenFile& database)
{
    constexpr std::int64_t PageSize = 24;
    constexpr std::uint32_t SmallestPage = 512;
    if (!journal.hasMagic(0) || journal.number(PageSize) < SmallestPage)
        return false;
    const std::int64_t before = changesBefore(journal), now = database.number(ChangeCounter);
    return before < 0 || now == before || now == before + 1;
}

// Behind the pages of a change to several databases stands the name of a file that SQLite deletes at the end.
bool namesAnotherFile(const OpenFile& journal)
{
    constexpr std::int64_t Ending = 16; // length of the name, checksum, magic
    const std::int64_t size = journal.size();
    return size >= Ending && journal.hasMagic(size - 8) && journal.number(size - Ending) != 0;
}

bool isPlainFile(const char* path)
{
    struct stat status
    {};
    if (lstat(path, &status) != 0)
        return true; // there is none
    return S_ISREG(status.st_mode) && status.st_nlink <= 1;
}

bool isPipeOrDevice(const char* path)
{
    struct stat status
    {};
    return stat(path, &status) == 0 && !S_ISREG(status.st_mode);
}

// SQLite deletes what is called the journal of an empty file without a look at it. One that is just being
// written begins with a zero.
bool hasForeignJournalWhileEmpty(const char* path)
{
    const std::string journal = std::string(path) + "-journal";
    struct stat status
    {};
    if (stat(path, &status) != 0 || status.st_size > 0 || lstat(journal.c_str(), &status) != 0)
        return false;
    char first = 0;
    return !isPlainFile(journal.c_str()) ||
           (std::ifstream(journal).get(first) && first != 0 && first != JournalMagic[0]);
}

bool mayOpen(const char* path, int flags)
{
    if (flags & SQLITE_OPEN_MAIN_DB)
        return !isPipeOrDevice(path) && (flags & SQLITE_OPEN_CREATE || !hasForeignJournalWhileEmpty(path));
    if (flags & SQLITE_OPEN_MAIN_JOURNAL)
        return isPlainFile(path);
    if (flags & SQLITE_OPEN_WAL) {
        const std::string database(path, std::strlen(path) - std::strlen("-wal"));
        return isPlainFile(path) && isPlainFile((database + "-shm").c_str());
    }
    return !(flags & SQLITE_OPEN_SUPER_JOURNAL);
}

// SQLite has locked the database at this moment, so nobody else's change is just going on.
bool mayUse(const char* path, int flags, sqlite3_file* file)
{
    const OpenFile opened(file);
    if (flags & SQLITE_OPEN_WAL) {
        constexpr char WriteAheadLog = 2;
        return opened.size() == 0 ||
               OpenFile(sqlite3_database_file_object(path)).read<1>(WriteVersion)[0] == WriteAheadLog;
    }
    const bool isPlayedBack = (flags & SQLITE_OPEN_MAIN_JOURNAL) && (flags & SQLITE_OPEN_READWRITE) &&
                              !(flags & SQLITE_OPEN_CREATE);
    return !isPlayedBack || opened.size() == 0 ||
           (!namesAnotherFile(opened) && belongsTo(opened, OpenFile(sqlite3_database_file_object(path))));
}

// SQLite's own access to files, with a look at each before it is used.
class CheckedFiles
{
public:
    static const char* name() { return instance().checked.zName; }

private:
    CheckedFiles() : system(sqlite3_vfs_find(nullptr)), checked(*system)
    {
        checked.pNext = nullptr;
        checked.zName = "checked";
        checked.xOpen = open;
        sqlite3_vfs_register(&checked, false);
    }

    static CheckedFiles& instance()
    {
        static CheckedFiles files; // for good: databases stay open until the very end
        return files;
    }

    static int open(sqlite3_vfs* files, const char* path, sqlite3_file* file, int flags, int* outFlags)
    {
        file->pMethods = nullptr;
        if (path && !mayOpen(path, flags))
            return SQLITE_CANTOPEN;
        const int result = instance().system->xOpen(files, path, file, flags, outFlags);
        if (result != SQLITE_OK || !path || mayUse(path, flags, file))
            return result;
        file->pMethods->xClose(file);
        file->pMethods = nullptr;
        return SQLITE_CANTOPEN;
    }

    sqlite3_vfs* const system;
    sqlite3_vfs checked;
};

void distrust(sqlite3* database)
{
    sqlite3_db_config(database, SQLITE_DBCONFIG_DEFENSIVE, 1, nullptr);
    sqlite3_db_config(database, SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, nullptr);
    sqlite3_db_config(database, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);
    sqlite3_db_config(database, SQLITE_DBCONFIG_TRUSTED_SCHEMA, 0, nullptr);
    sqlite3_exec(database, "PRAGMA cell_size_check = ON; PRAGMA ignore_check_constraints = ON", nullptr,
                 nullptr, nullptr);
}

} // namespace

int openUntrusted(const std::string& path, int flags, sqlite3** database)
{
    const int result = sqlite3_open_v2(path.c_str(), database, flags, CheckedFiles::name());
    if (result == SQLITE_OK)
        distrust(*database);
    return result;
}

bool computesValues(sqlite3* database, const char* table, int& result)
{
    // Views and virtual tables have no pages of their own. Column kinds above 1 are generated. Defaults and
    // indexes, which are computed when a row is written, call functions only in brackets of their own.
    constexpr char Query[] =
        "SELECT 1 FROM sqlite_schema AS item WHERE item.type IN ('table', 'view') AND "
        "CASE WHEN ?1 IS NULL THEN item.rootpage <> 0 ELSE item.name = ?1 COLLATE NOCASE END AND "
        "CASE WHEN item.rootpage = 0 THEN 1 ELSE "
        "EXISTS (SELECT 1 FROM pragma_table_xinfo(item.name) WHERE hidden > 1 OR (dflt_value LIKE '%(%' AND "
        "(dflt_value NOT LIKE '''%''' OR trim(dflt_value, '''') LIKE '%''%'))) OR "
        "EXISTS (SELECT 1 FROM sqlite_schema WHERE type = 'index' AND tbl_name = item.name COLLATE NOCASE "
        "AND sql LIKE '%(%(%') END";
    sqlite3_stmt* statement = nullptr;
    result = sqlite3_prepare_v2(database, Query, -1, &statement, nullptr);
    if (result != SQLITE_OK)
        return false;
    sqlite3_bind_text(statement, 1, table, -1, SQLITE_STATIC);
    const bool computes = sqlite3_step(statement) == SQLITE_ROW;
    result = sqlite3_finalize(statement);
    return computes;
}

} // namespace platform
