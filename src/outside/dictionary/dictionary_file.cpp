/*
 * Stores and looks up dictionary entries in an SQLite file with two tables, one for entries and
 * one for named properties. Opening or creating builds a State, which holds the connection and the
 * statements used again and again; rarer questions prepare their own. Lookups go by the key that
 * keyOf makes, and callers pass find a key already in that form. Changes run through State::change
 * as one transaction, and a DatabaseError ends here as a null, empty, zero or false result.
 */
#include "outside/dictionary/dictionary_file.h"

#include "outside/dictionary/database.h"

#include <algorithm>
#include <filesystem>

namespace dictionary {

namespace {

// The primary key allows a translation once for each key and class. WITHOUT ROWID stores the rows
// in the order of that key, so entries of one key and keys with one beginning lie side by side.
constexpr char schema[] = R"(
PRAGMA application_id = 0x52756B44;
PRAGMA user_version = 1;
CREATE TABLE property (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;
CREATE TABLE entry (
    key TEXT NOT NULL,
    class INTEGER NOT NULL,
    translation TEXT NOT NULL,
    headword TEXT NOT NULL,
    grammar TEXT NOT NULL,
    rank INTEGER NOT NULL,
    PRIMARY KEY (key, class, translation)
) WITHOUT ROWID;
)";
constexpr std::int64_t ApplicationId = 0x52756B44;
constexpr std::int64_t Version = 1;

bool isDictionary(Database& database)
{
    // SQLite sets both numbers to 0 in a new file, so an ordinary database is turned away, and so
    // is a dictionary of another version.
    Statement id(database, "PRAGMA application_id"), version(database, "PRAGMA user_version");
    return id.next() && id.number(0) == ApplicationId && version.next() && version.number(0) == Version;
}

Entry entryOf(const Statement& row)
{
    // The columns must come in the order headword, class, translation, grammar, rank, as find and
    // forEach select them. The texts are copied and outlive the row.
    return {row.text(0), WordClass(row.number(1)), row.text(2), row.text(3), static_cast<int>(row.number(4))};
}

} // namespace

struct DictionaryFile::State
{
    explicit State(Database opened) : database(std::move(opened)) {}

    // Must stay the first member: the statements below are prepared on it during construction and
    // are finalized before it closes. A file without the expected tables or columns fails there,
    // which open turns into null.
    Database database;
    Statement find{database, "SELECT headword, class, translation, grammar, rank FROM entry WHERE key = ?1"};
    // If any key begins with the text, the first key not below it does, so one row is enough to
    // decide.
    Statement prefix{database, "SELECT key FROM entry WHERE key >= ?1 ORDER BY key LIMIT 1"};
    Statement keys{database, "SELECT key FROM entry WHERE key >= ?1 ORDER BY key"};
    Statement version{database, "PRAGMA data_version"};

    // Runs changes as one; false when any of them failed.
    template <class Changes> bool change(Changes changes)
    {
        try {
            // IMMEDIATE takes the write lock now, so waiting for another writer happens before
            // anything is changed. When this fails, nothing may be rolled back: the connection may
            // be inside the transaction of a Reading, which has to go on.
            database.run("BEGIN IMMEDIATE");
        } catch (const DatabaseError&) {
            return false;
        }
        try {
            // Statements made inside the changes are finalized when this returns, before the
            // COMMIT.
            changes();
            database.run("COMMIT");
            return true;
        } catch (const DatabaseError&) {
            try {
                database.run("ROLLBACK");
            } catch (const DatabaseError&) {
                // SQLite has rolled back by itself.
            }
            return false;
        }
    }
    int count(const char* sql) const
    {
        try {
            Statement query(database, sql);
            return query.next() ? static_cast<int>(query.number(0)) : 0;
        } catch (const DatabaseError&) {
            return 0;
        }
    }
};

// Only the letters A to Z are lowered; the bytes of other UTF-8 characters pass unchanged. "  New
// \t York " becomes "new york".
std::string keyOf(std::string_view headword)
{
    std::string key;
    bool blank = false;
    for (const char c : headword) {
        if (c == ' ' || c == '\t') {
            // A blank is only remembered here and written before the next other character. So
            // leading and trailing ones vanish and several become one.
            blank = !key.empty();
            continue;
        }
        if (blank)
            key += ' ';
        blank = false;
        key += c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
    }
    return key;
}

DictionaryFile::DictionaryFile(std::unique_ptr<State> state) : state(std::move(state)) {}
DictionaryFile::~DictionaryFile() = default;

std::unique_ptr<DictionaryFile> DictionaryFile::open(const std::string& path, Access access)
{
    try {
        Database database(path, access == Access::Write ? Database::Access::Write : Database::Access::Read);
        // Both tables must hold plain stored values; a view or generated columns would have SQLite
        // compute expressions that the file brings along.
        if (!isDictionary(database) || database.computesValues("property") ||
            database.computesValues("entry"))
            return nullptr;
        return std::unique_ptr<DictionaryFile>(
            new DictionaryFile(std::make_unique<State>(std::move(database))));
    } catch (const DatabaseError&) {
        return nullptr;
    }
}

std::unique_ptr<DictionaryFile> DictionaryFile::create(const std::string& path, std::string_view name,
                                                       bool englishHeadwords)
{
    std::error_code error;
    // A doubtful answer counts as existing, because a failure further down removes the file at
    // this path.
    if (std::filesystem::exists(path, error) || error)
        return nullptr;
    try {
        Database database(path, Database::Access::Create);
        // In one transaction, so that another program never sees the tables half made.
        database.run("BEGIN IMMEDIATE");
        database.run(schema);
        database.run("COMMIT");
        auto made =
            std::unique_ptr<DictionaryFile>(new DictionaryFile(std::make_unique<State>(std::move(database))));
        if (made->setProperty("name", name) && made->setProperty("headwords", englishHeadwords ? "en" : "ja"))
            return made;
    } catch (const DatabaseError&) {
        // as below
    }
    // By now the connection is closed, as its owners ended with the try block.
    std::filesystem::remove(path, error);
    return nullptr;
}

DictionaryFile::Reading::Reading(const DictionaryFile& file) : state(*file.state)
{
    try {
        // A plain BEGIN takes no lock yet; the first question does, and it is then held until the
        // COMMIT instead of being taken anew each time. Inside another Reading of the same file
        // BEGIN fails, isOn stays false, and the outer transaction is left to its owner.
        state.database.run("BEGIN");
        isOn = true;
    } catch (const DatabaseError&) {
        // Every question opens the file for itself then.
    }
}

DictionaryFile::Reading::~Reading()
{
    try {
        if (isOn)
            state.database.run("COMMIT");
    } catch (const DatabaseError&) {
        // An error in between has ended it.
    }
}

std::vector<Entry> DictionaryFile::find(std::string_view key) const
{
    std::vector<Entry> found;
    try {
        state->find.bind(1, key);
        while (state->find.next())
            found.push_back(entryOf(state->find));
        // Entries of equal rank keep the order in which SQLite gave them.
        std::ranges::stable_sort(found, {}, &Entry::rank); // much faster than in SQLite
    } catch (const DatabaseError&) {
        // Rows read before the error are dropped, so a caller never gets part of the entries.
        found.clear();
    }
    return found;
}

bool DictionaryFile::hasPrefix(std::string_view key) const
{
    try {
        // With the keys "cab" and "cat", "car" finds "cat", which does not begin so: false. "ca"
        // finds "cab": true.
        const bool found = state->prefix.bind(1, key).next() && state->prefix.view(0).starts_with(key);
        // next() stopped on a row. Without the reset the statement would stay active and go on
        // holding its read lock.
        state->prefix.reset();
        return found;
    } catch (const DatabaseError&) {
        return false;
    }
}

std::vector<std::string> DictionaryFile::keysFrom(std::string_view prefix) const
{
    std::vector<std::string> found;
    try {
        state->keys.bind(1, prefix);
        // The keys come sorted, so the first one without the prefix ends the search, and equal
        // keys follow each other; comparing with the last one found is enough.
        while (state->keys.next() && state->keys.view(0).starts_with(prefix))
            if (found.empty() || found.back() != state->keys.view(0)) // a key has several entries
                found.emplace_back(state->keys.view(0));
        state->keys.reset();
    } catch (const DatabaseError&) {
        found.clear();
    }
    return found;
}

std::vector<std::string> DictionaryFile::headwordsOf(std::string_view translation, char first) const
{
    std::vector<std::string> found;
    try {
        Statement words(state->database, "SELECT DISTINCT headword FROM entry WHERE key >= ?1 AND key < ?2 "
                                         "AND translation = ?3 ORDER BY length(headword), key");
        // For 'a' the range runs from "a" up to but not including "b". It lets SQLite use the
        // primary key, which a translation alone could not. Keys are in lower case, so the
        // character must be too.
        words.bind(1, std::string(1, first)).bind(2, std::string(1, static_cast<char>(first + 1)));
        words.bind(3, translation);
        while (words.next())
            found.push_back(words.text(0));
    } catch (const DatabaseError&) {
        found.clear();
    }
    return found;
}

void DictionaryFile::forEach(const std::function<bool(const Entry&)>& visit) const
{
    try {
        // A statement of its own, so the visitor may call find or hasPrefix meanwhile without
        // disturbing this loop.
        Statement all(state->database,
                      "SELECT headword, class, translation, grammar, rank FROM entry ORDER BY key, rank");
        while (all.next())
            if (!visit(entryOf(all)))
                return;
    } catch (const DatabaseError&) {
        return;
    }
}

bool DictionaryFile::put(const Entry& entry)
{
    return put(std::vector<Entry>{entry});
}

bool DictionaryFile::put(const std::vector<Entry>& entries)
{
    return replace({}, entries);
}

bool DictionaryFile::remove(const Entry& entry)
{
    return replace({entry}, {});
}

bool DictionaryFile::replace(const std::vector<Entry>& old, const std::vector<Entry>& with)
{
    return state->change([&] {
        Statement erase(state->database,
                        "DELETE FROM entry WHERE key = ?1 AND class = ?2 AND translation = ?3");
        // Old entries go first, so one that is in both lists remains, with its new values. Rows
        // are matched by key: an entry "Cat" also removes the one stored as "cat".
        for (const Entry& entry : old)
            erase.bind(1, keyOf(entry.headword))
                .bind(2, std::int64_t(entry.wordClass))
                .bind(3, entry.translation)
                .next();
        Statement insert(state->database,
                         "INSERT OR REPLACE INTO entry (key, class, translation, headword, grammar, rank) "
                         "VALUES (?1, ?2, ?3, ?4, ?5, ?6)");
        for (const Entry& entry : with) {
            insert.bind(1, keyOf(entry.headword)).bind(2, std::int64_t(entry.wordClass));
            insert.bind(3, entry.translation).bind(4, entry.headword).bind(5, entry.grammar);
            // next() runs the statement once and, as no row comes, resets it for the next entry.
            insert.bind(6, entry.rank).next();
        }
    });
}

bool DictionaryFile::putFirst(const Entry& entry)
{
    std::vector<Entry> all = find(keyOf(entry.headword));
    // The entry may be there already; its old place is given up so that it is not listed twice.
    std::erase_if(all, [&](const Entry& other) {
        return other.wordClass == entry.wordClass && other.translation == entry.translation;
    });
    all.insert(all.begin(), entry);
    // Ranks are numbered anew from 0. If A has 0 and B has 1, putting C first gives C 0, A 1, B 2;
    // putting B first gives B 0, A 1.
    for (std::size_t i = 0; i < all.size(); ++i)
        all[i].rank = int(i);
    return put(all);
}

std::string DictionaryFile::property(std::string_view name) const
{
    try {
        Statement query(state->database, "SELECT value FROM property WHERE name = ?1");
        return query.bind(1, name).next() ? query.text(0) : std::string();
    } catch (const DatabaseError&) {
        return {};
    }
}

bool DictionaryFile::setProperty(std::string_view name, std::string_view value)
{
    return state->change([&] {
        Statement(state->database, "INSERT OR REPLACE INTO property VALUES (?1, ?2)")
            .bind(1, name)
            .bind(2, value)
            .next();
    });
}

std::int64_t DictionaryFile::version() const
{
    try {
        // SQLite changes this number when another connection commits, not for changes made through
        // this one. It means something only beside an earlier number from the same connection.
        state->version.next();
        const std::int64_t version = state->version.number(0);
        state->version.reset();
        return version;
    } catch (const DatabaseError&) {
        return 0;
    }
}

int DictionaryFile::headwords() const
{
    // Spellings that share a key, such as "Cat" and "cat", count as one.
    return state->count("SELECT count(DISTINCT key) FROM entry");
}

int DictionaryFile::translations() const
{
    return state->count("SELECT count(*) FROM entry");
}

} // namespace dictionary
