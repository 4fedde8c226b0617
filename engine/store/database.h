// SQLite as the store needs it: a connection that turns every failure into a TMException, and queries that
// are prepared once and leave no lock behind when they go out of scope.
//
// Never open, copy or read a data file in another way while it may be open here: closing such a second handle
// drops the locks of the whole process, and another program could write over what is being written.
#pragma once

#include "engine/exception.h"

#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace mvtm {

class Connection
{
public:
    enum class Access { Read, Write, Create };

    // Read also opens files that cannot be written; Write throws CannotOpen for them.
    Connection(const std::string& path, Access access);
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    void run(const char* sql);
    // Views and generated columns come from elsewhere, and can compute without an end.
    void refuseComputedValues(std::initializer_list<const char*> tables) const;
    // Whether the path names another file by now, or none: what is written here would be lost.
    bool hasMoved() const;
    [[noreturn]] void fail(int result) const;

private:
    friend class Query;
    sqlite3_stmt* prepared(const char* sql);

    sqlite3* database = nullptr;
    // Every query of the store is a literal, so its address names it.
    std::unordered_map<const char*, sqlite3_stmt*> statements;
};

// One run of a query. Parameters are bound in their order; at most one Query with the same text may live at a
// time.
class Query
{
public:
    template <class... Values>
    Query(Connection& connection, const char* sql, const Values&... values)
        : connection(connection), statement(connection.prepared(sql))
    {
        int position = 0;
        (bind(++position, values), ...);
    }
    ~Query();
    Query(const Query&) = delete;
    Query& operator=(const Query&) = delete;

    bool next(); // false behind the last row
    void finish()
    {
        while (next()) {
        }
    }

    std::int64_t integer(int column) const;
    int number(int column) const { return static_cast<int>(integer(column)); }
    std::string_view utf8(int column) const; // valid until the next step
    std::u16string text(int column) const;
    std::string_view bytes(int column) const;

private:
    void bind(int position, std::int64_t value);
    void bind(int position, int value) { bind(position, static_cast<std::int64_t>(value)); }
    void bind(int position, std::uint64_t value) { bind(position, static_cast<std::int64_t>(value)); }
    void bind(int position, std::u16string_view text);
    void bind(int position, const std::u16string& text) { bind(position, std::u16string_view(text)); }
    void bind(int position, std::string_view utf8);
    void bind(int position, std::span<const std::int64_t> numbers); // as bytes

    Connection& connection;
    sqlite3_stmt* statement;
};

// Everything until commit() happens, or nothing.
class Transaction
{
public:
    enum class Kind { Read, Write };
    Transaction(Connection& connection, Kind kind);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;
    void commit();

private:
    Connection& connection;
    bool open = true;
};

} // namespace mvtm
