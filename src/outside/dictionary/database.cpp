/*
 * Wraps an SQLite connection and its prepared statements so that a failed open, prepare, step or
 * run comes out as a DatabaseError with SQLite's message. A Statement takes the connection from a
 * Database when it is made and keeps only its own handle. Values are bound first, next() then
 * moves from row to row, and the columns are read while it stands on one.
 */
#include "outside/dictionary/database.h"

#include "platform/database/untrusted_database.h"

#include <filesystem>
#include <sqlite3.h>

namespace dictionary {

constexpr int BusyMilliseconds = 2000;

void Database::Close::operator()(sqlite3* database) const
{
    // With statements still open the connection lives on until the last of them is finalized, so
    // the order of destruction does no harm.
    sqlite3_close_v2(database);
}

Database::Database(const std::string& path, Access access)
{
    // Also to read: only then SQLite takes back what a killed program left half done.
    const int flags =
        SQLITE_OPEN_NOMUTEX | SQLITE_OPEN_READWRITE | (access == Access::Create ? SQLITE_OPEN_CREATE : 0);
    sqlite3* opened = nullptr;
    const int code = platform::openUntrusted(path, flags, &opened);
    // Owned before the code is checked: SQLite mostly hands out a connection even when opening
    // fails, and it has to be closed too.
    handle.reset(opened);
    if (code != SQLITE_OK)
        throw DatabaseError(opened ? sqlite3_errmsg(opened) : "out of memory");
    // SQLite opens a write-protected file all the same, to read, or as root even to write.
    using std::filesystem::perms;
    std::error_code ignored;
    // Mode 0444 leaves no bit here and is refused, 0644 leaves owner_write and passes.
    const perms writers = std::filesystem::status(path, ignored).permissions() &
                          (perms::owner_write | perms::group_write | perms::others_write);
    if (access != Access::Read && (writers == perms::none || sqlite3_db_readonly(opened, "main")))
        throw DatabaseError("the file is write-protected");
    sqlite3_busy_timeout(opened, BusyMilliseconds);
    // The connection itself was opened for writing, so this is what keeps a reader from changing
    // the file.
    if (access == Access::Read)
        run("PRAGMA query_only = ON");
}

void Database::run(const char* sql)
{
    if (sqlite3_exec(handle.get(), sql, nullptr, nullptr, nullptr) != SQLITE_OK)
        throw DatabaseError(sqlite3_errmsg(handle.get()));
}

bool Database::computesValues(const char* table) const
{
    int result = SQLITE_OK;
    const bool computes = platform::computesValues(handle.get(), table, result);
    if (result != SQLITE_OK)
        throw DatabaseError(sqlite3_errmsg(handle.get()));
    return computes;
}

void Statement::Finalize::operator()(sqlite3_stmt* statement) const
{
    sqlite3_finalize(statement);
}

Statement::Statement(const Database& database, const char* sql)
{
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v3(database.handle.get(), sql, -1, SQLITE_PREPARE_PERSISTENT, &prepared, nullptr) !=
        SQLITE_OK)
        throw DatabaseError(sqlite3_errmsg(database.handle.get()));
    handle.reset(prepared);
}

Statement& Statement::bind(int index, std::string_view text)
{
    // SQLITE_TRANSIENT makes SQLite copy the text, so a caller may bind a temporary string.
    // Indexes start at 1.
    sqlite3_bind_text64(handle.get(), index, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
    return *this;
}

Statement& Statement::bind(int index, std::int64_t number)
{
    sqlite3_bind_int64(handle.get(), index, number);
    return *this;
}

bool Statement::next()
{
    const int code = sqlite3_step(handle.get());
    if (code == SQLITE_ROW)
        return true;
    // Copied before the reset, which may change the connection's message. The reset lets the
    // statement be bound again.
    const std::string error = code == SQLITE_DONE ? "" : sqlite3_errmsg(sqlite3_db_handle(handle.get()));
    sqlite3_reset(handle.get());
    if (code != SQLITE_DONE)
        throw DatabaseError(error);
    return false;
}

void Statement::reset()
{
    sqlite3_reset(handle.get());
}

std::string_view Statement::view(int column) const
{
    // Text first, then its size: fetching the text may convert the value and so change the number
    // of bytes. NULL gives an empty view.
    const auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(handle.get(), column));
    return bytes
               ? std::string_view(bytes, static_cast<std::size_t>(sqlite3_column_bytes(handle.get(), column)))
               : std::string_view();
}

std::int64_t Statement::number(int column) const
{
    return sqlite3_column_int64(handle.get(), column);
}

} // namespace dictionary
