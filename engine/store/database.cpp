/*
 * Keeps one SQLite connection with its prepared statements, and the queries and transactions that
 * run on it. A Query borrows its statement from the cache in prepared(), binds the values, is
 * stepped with next() and leaves the statement reset for the next one; the Connection finalizes
 * them when it ends. A Transaction destroyed before commit() rolls back. Failures pass through
 * fail(), which turns SQLite's code into one of the engine's.
 */
#include "engine/store/database.h"

#include "platform/database/untrusted_database.h"
#include "platform/text/cp932.h"

#include <sqlite3.h>

#include <algorithm>
#include <bit>
#include <chrono>
#include <cstring>
#include <thread>

namespace mvtm {

namespace {

// Asks for the lock often: a program that writes all the time leaves it free for moments only, and the
// waiting that SQLite offers would miss them. Gives up after about five seconds.
int waitForLock(void*, int attempts)
{
    constexpr int MaximumAttempts = 2500;
    // Rounds sleep 1, 2, 3, 1, ... milliseconds, 2 on average, so 2500 of them make up the five
    // seconds.
    std::this_thread::sleep_for(std::chrono::milliseconds(1 + attempts % 3));
    return attempts < MaximumAttempts;
}

// Extended codes keep the plain one in their low byte: SQLITE_BUSY_SNAPSHOT is 517, or 0x205, and
// 0x205 & 0xFF is 5, SQLITE_BUSY.
int codeFor(int result)
{
    switch (result & 0xFF) {
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return Busy;
    case SQLITE_CANTOPEN:
    case SQLITE_READONLY:
    case SQLITE_PERM:
    case SQLITE_AUTH:
        return CannotOpen;
    case SQLITE_NOTADB:
        return NotAMemory;
    case SQLITE_FULL:
        return OutOfSpace;
    case SQLITE_CORRUPT:
    case SQLITE_SCHEMA:
    case SQLITE_MISMATCH:
    case SQLITE_ERROR: // a table or column that is not there
        return DataDamaged;
    case SQLITE_NOMEM:
        return OutOfMemory;
    case SQLITE_TOOBIG:
        return TextTooLong;
    default:
        return Unexpected;
    }
}

} // namespace

Connection::Connection(const std::string& path, Access access)
{
    const int mode = SQLITE_OPEN_READWRITE | (access == Access::Create ? SQLITE_OPEN_CREATE : 0);
    // Without SQLite's own mutex, two threads must not use this connection at the same time.
    const int result = platform::openUntrusted(path, mode | SQLITE_OPEN_NOMUTEX, &database);
    try {
        if (result != SQLITE_OK)
            fail(result);
        // SQLite falls back to reading when a file cannot be opened for writing, and still reports
        // success.
        if (access != Access::Read && sqlite3_db_readonly(database, "main"))
            throw TMException(CannotOpen, "the memory's file cannot be written");
        sqlite3_busy_handler(database, waitForLock, nullptr);
        run("PRAGMA temp_store = MEMORY");
        // The folder is flushed as well, so that a finished registration survives a power cut.
        run("PRAGMA synchronous = EXTRA");
        if (access == Access::Read)
            run("PRAGMA query_only = ON");
        else
            run("PRAGMA cache_size = -131072"); // KiB; a spilling cache would lock readers out during an
                                                // import
    } catch (...) {
        for (auto& [sql, statement] : statements)
            sqlite3_finalize(statement);
        sqlite3_close(database);
        throw;
    }
}

Connection::~Connection()
{
    // sqlite3_close refuses while statements are left, so they go first. Null entries, left by a
    // failed prepare, do no harm.
    for (auto& [sql, statement] : statements)
        sqlite3_finalize(statement);
    sqlite3_close(database);
}

void Connection::run(const char* sql)
{
    if (const int result = sqlite3_exec(database, sql, nullptr, nullptr, nullptr); result != SQLITE_OK)
        fail(result);
}

void Connection::refuseComputedValues(std::initializer_list<const char*> tables) const
{
    for (const char* table : tables) {
        int result = SQLITE_OK;
        if (platform::computesValues(database, table, result))
            throw TMException(DataDamaged, "a table of the memory computes its values");
        if (result != SQLITE_OK)
            fail(result);
    }
}

bool Connection::hasMoved() const
{
    int moved = 0;
    sqlite3_file_control(database, "main", SQLITE_FCNTL_HAS_MOVED, &moved);
    return moved;
}

// SQLite's message belongs to the latest call on the connection, so nothing else may be called on
// it before this.
void Connection::fail(int result) const
{
    throw TMException(codeFor(result), database ? sqlite3_errmsg(database) : sqlite3_errstr(result));
}

// The reference points into the map, so a successful prepare fills the cache at once, and after a
// failure the null there makes the next call try again.
sqlite3_stmt* Connection::prepared(const char* sql)
{
    sqlite3_stmt*& statement = statements[sql];
    if (!statement)
        if (const int result =
                sqlite3_prepare_v3(database, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr);
            result != SQLITE_OK)
            fail(result);
    return statement;
}

// Bound values survive a reset, so the next Query with this text must bind all of them anew.
Query::~Query()
{
    sqlite3_reset(statement);
}

// Once it has returned false it must not be called again in the same run: SQLite would start the
// statement over.
bool Query::next()
{
    const int result = sqlite3_step(statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE)
        connection.fail(result);
    return result == SQLITE_ROW;
}

std::int64_t Query::integer(int column) const
{
    return sqlite3_column_int64(statement, column);
}

std::string_view Query::utf8(int column) const
{
    // Ask for the text before its length: the first call may convert the value to UTF-8, and the
    // second counts the bytes of the result.
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string_view(text, static_cast<std::size_t>(sqlite3_column_bytes(statement, column)))
                : std::string_view();
}

std::u16string Query::text(int column) const
{
    return platform::fromUtf8(utf8(column));
}

std::string_view Query::bytes(int column) const
{
    const auto* data = static_cast<const char*>(sqlite3_column_blob(statement, column));
    return data ? std::string_view(data, static_cast<std::size_t>(sqlite3_column_bytes(statement, column)))
                : std::string_view();
}

void Query::bind(int position, std::int64_t value)
{
    sqlite3_bind_int64(statement, position, value);
}

void Query::bind(int position, std::u16string_view text)
{
    bind(position, platform::toUtf8(text));
}

void Query::bind(int position, std::string_view utf8)
{
    // A null pointer would bind NULL, so a view without data binds "" instead. SQLite copies the
    // bytes, as the buffer may be gone before the first step.
    const int result = sqlite3_bind_text64(statement, position, utf8.data() ? utf8.data() : "", utf8.size(),
                                           SQLITE_TRANSIENT, SQLITE_UTF8);
    if (result != SQLITE_OK)
        connection.fail(result);
}

void Query::bind(int position, std::span<const std::int64_t> numbers)
{
    static_assert(std::endian::native == std::endian::little, "the file holds little-endian numbers");
    const int result = sqlite3_bind_blob64(statement, position,
                                           numbers.empty() ? "" : static_cast<const void*>(numbers.data()),
                                           numbers.size_bytes(), SQLITE_TRANSIENT);
    if (result != SQLITE_OK)
        connection.fail(result);
}

Transaction::Transaction(Connection& connection, Kind kind) : connection(connection)
{
    // A write transaction takes its lock here, where waitForLock can wait for it. A lock that is
    // wanted only after reading can fail at once with SQLITE_BUSY.
    connection.run(kind == Kind::Write ? "BEGIN IMMEDIATE" : "BEGIN");
}

Transaction::~Transaction()
{
    if (!open)
        return;
    try {
        connection.run("ROLLBACK");
    } catch (const TMException&) { // SQLite has rolled back by itself after some failures
    }
}

void Transaction::commit()
{
    // When this throws, open stays true and the destructor rolls back.
    connection.run("COMMIT");
    open = false;
}

} // namespace mvtm
