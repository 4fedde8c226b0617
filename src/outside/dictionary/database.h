// The little of SQLite that dictionary files need.
#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace dictionary {

class DatabaseError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

class Database
{
public:
    enum class Access { Read, Write, Create };
    Database(const std::string& path, Access); // throws, like everything here, DatabaseError
    void run(const char* sql);
    bool computesValues(const char* table) const; // a view, or a table with generated columns

private:
    friend class Statement;
    struct Close
    {
        void operator()(sqlite3*) const;
    };
    std::unique_ptr<sqlite3, Close> handle;
};

// Prepared once, run often: bind all values, then call next() until it is false.
class Statement
{
public:
    Statement(const Database&, const char* sql);
    Statement& bind(int index, std::string_view text);
    Statement& bind(int index, std::int64_t number);
    bool next(); // after false the statement can be bound again
    void reset();
    std::string text(int column) const { return std::string(view(column)); }
    std::string_view view(int column) const; // until the next row
    std::int64_t number(int column) const;

private:
    struct Finalize
    {
        void operator()(sqlite3_stmt*) const;
    };
    std::unique_ptr<sqlite3_stmt, Finalize> handle;
};

} // namespace dictionary
