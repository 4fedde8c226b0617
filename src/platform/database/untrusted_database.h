// SQLite files come from other people too. One can hold views, triggers and columns that compute without an
// end; and beside it can lie files with unfinished changes, which SQLite plays into it and deletes. They can
// be pipes, or name files of the user that SQLite would delete with them.
//
// Unfinished changes that a crash left are still taken back. Files beside a database that are links or pipes,
// name other files or come from another database are never used and never deleted: opening, or the first
// question, ends with SQLITE_CANTOPEN. This holds for as long as the database is open.
#pragma once

#include <sqlite3.h>

#include <string>

namespace platform {

// As sqlite3_open_v2, which also says how `database` is to be closed. Nothing stored in the file runs, and
// damaged pages are errors.
[[nodiscard]] int openUntrusted(const std::string& path, int flags, sqlite3** database);

// Whether using the table computes something, because it is a view or because its columns, their defaults or
// its indexes call functions: one row can take hours. Without a name: whether any table does. A table that is
// not there computes nothing. `result` is SQLite's code.
[[nodiscard]] bool computesValues(sqlite3* database, const char* table, int& result);

} // namespace platform
