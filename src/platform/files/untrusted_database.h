// SQLite files come from other people too, and one can hold views and triggers that never end or change what
// they should not.
#pragma once

#include <sqlite3.h>

namespace platform {

// Before anything is read: nothing stored in the database runs from now on, and damaged pages are errors.
inline void distrustDatabase(sqlite3* database)
{
    sqlite3_db_config(database, SQLITE_DBCONFIG_DEFENSIVE, 1, nullptr);
    sqlite3_db_config(database, SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, nullptr);
    sqlite3_db_config(database, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);
    sqlite3_db_config(database, SQLITE_DBCONFIG_TRUSTED_SCHEMA, 0, nullptr);
    sqlite3_exec(database, "PRAGMA cell_size_check = ON", nullptr, nullptr, nullptr);
}

} // namespace platform
