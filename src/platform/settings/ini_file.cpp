/*
 * Reads and changes INI files as text, so that comment lines, blank lines and the order of entries
 * outlive a change. The helpers find lines, sections and entries by their offsets in the content,
 * and the setters cut and insert there. Within a Batch of the same thread, reading and changing
 * work on its text in memory, which commit() writes. Outside one, reading loads the file anew, and
 * change() makes a Batch of its own that locks the folder, loads, alters and replaces the file.
 */
#include "platform/settings/ini_file.h"

#include "platform/files/file.h"
#include "platform/files/file_lock.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdint>
#include <utility>

namespace platform {

namespace {

// text() cuts longer values when it reads them; setText() writes them in full.
constexpr std::size_t LongestText = 31999;
constexpr std::size_t LargestFile = 64 << 20;
constexpr int LockWait = 10000; // milliseconds

// One line of the file: [start, stop) without its line end, `next` behind it.
struct Line
{
    std::size_t start = 0, stop = 0, next = 0;
    std::string_view text; // without blanks around it
};

// In "a=1\r\nb" the first line has start 0, stop 3 and next 5; the last one, without a line end,
// has stop and next at 6, the size. `text` points into `content` and is void once that changes.
bool takeLine(std::string_view content, std::size_t& position, Line& line)
{
    if (position >= content.size())
        return false;
    line.start = position;
    line.stop = std::min(content.find('\n', position), content.size());
    line.next = position = std::min(line.stop + 1, content.size());
    if (line.stop > line.start && content[line.stop - 1] == '\r')
        --line.stop;
    line.text = trimText(content.substr(line.start, line.stop - line.start));
    return true;
}

// The last "]" counts, so "[a]b] x" names "a]b" and what follows is ignored. Without a "]" the
// line is no header; "[]" is one, with an empty name.
std::optional<std::string_view> sectionName(const Line& line)
{
    if (!line.text.starts_with('['))
        return std::nullopt;
    const std::size_t end = findLastCharacter(line.text, ']');
    return end == std::string_view::npos ? std::nullopt
                                         : std::optional(trimText(line.text.substr(1, end - 1)));
}

struct Entry
{
    Line line;
    std::string_view key, value;
};

// The first "=" divides: "a=b=c" has the key "a" and the value "b=c". Headers are ruled out, as
// "[x=y]" has an "=" too.
std::optional<Entry> entryOf(const Line& line)
{
    const std::size_t equals = line.text.find('='); // never a second byte
    if (equals == std::string_view::npos || line.text.starts_with(';') || sectionName(line))
        return std::nullopt;
    return Entry{line, trimText(line.text.substr(0, equals)), trimText(line.text.substr(equals + 1))};
}

// The lines of a section: from its header at `start`, its first line at `body`, to the next header.
struct Section
{
    std::size_t start = 0, body = 0, end = 0;
};

// Only the first section of the name is found. For "[a]\r\nx=1\r\n[b]" and "a" the result is start
// 0, body 5, end 10; the next header ends it, even one with the same name.
std::optional<Section> findSection(std::string_view content, std::string_view name)
{
    name = trimText(name);
    std::optional<Section> found;
    std::size_t position = 0;
    for (Line line; takeLine(content, position, line);) {
        const auto header = sectionName(line);
        if (found && header)
            return found;
        if (header && equalIgnoringCase(*header, name))
            found = Section{line.start, line.next, line.next};
        else if (found)
            found->end = line.next;
    }
    return found;
}

std::vector<Entry> entriesOf(std::string_view content, const Section& section)
{
    std::vector<Entry> entries;
    std::size_t position = section.body;
    for (Line line; position < section.end && takeLine(content, position, line);)
        if (const auto entry = entryOf(line))
            entries.push_back(*entry);
    return entries;
}

std::optional<Entry> findEntry(std::string_view content, std::string_view sectionName, std::string_view key)
{
    key = trimText(key);
    const auto section = findSection(content, sectionName);
    std::size_t position = section ? section->body : 0;
    for (Line line; section && position < section->end && takeLine(content, position, line);)
        if (const auto entry = entryOf(line); entry && equalIgnoringCase(entry->key, key))
            return entry;
    return std::nullopt;
}

bool isQuoted(std::string_view value)
{
    return value.size() > 1 && (value[0] == '"' || value[0] == '\'') &&
           characterStart(value, value.size() - 1) == value.size() - 1 && value.back() == value[0];
}

bool hasLineBreak(std::string_view text)
{
    return text.find_first_of(std::string_view("\r\n\0", 3)) != std::string_view::npos;
}

bool isSectionName(std::string_view name)
{
    return !trimText(name).empty() && !hasLineBreak(name);
}

// Refuses what entryOf() could not read back as this key: "=" would divide it too early, ";" would
// make the line a comment, and "[a" with the value "b]" would be written as the header "[a=b]".
bool isKeyName(std::string_view name)
{
    name = trimText(name);
    return !name.empty() && !hasLineBreak(name) && name.find('=') == std::string_view::npos &&
           name[0] != ';' && name[0] != '[';
}

// Quotes keep what reading would strip: " x" would lose its blank, and a value in quotes its
// quotes. text() takes off one pair only, so "a" with its quotes is stored in two pairs and comes
// back whole. Line breaks become blanks first, so a value that ends in one is quoted as well.
std::string writtenValue(std::string_view value)
{
    std::string text(value);
    std::replace_if(
        text.begin(), text.end(), [](char c) { return c == '\r' || c == '\n' || c == '\0'; }, ' ');
    return trimText(text).size() != text.size() || isQuoted(text) ? '"' + text + '"' : text;
}

std::size_t appendSection(std::string& content, std::string_view name)
{
    if (!content.empty() && content.back() != '\n')
        content += "\r\n";
    content.append("[").append(trimText(name)).append("]\r\n");
    return content.size();
}

// Behind the section's last line that is not empty, so that the blank lines before the next header stay
// there.
std::size_t endOfEntries(const std::string& content, const Section& section)
{
    std::size_t end = section.body, position = section.body;
    for (Line line; position < section.end && takeLine(content, position, line);)
        if (!line.text.empty())
            end = line.next;
    return end;
}

bool load(const Path& file, std::string& content)
{
    // A missing file counts as an empty one, so that the first change can make it.
    const std::error_code error = readFile(file, content, LargestFile);
    return !error || error == std::errc::no_such_file_or_directory;
}

Path folderOf(const Path& file)
{
    return file.has_parent_path() ? file.parent_path() : Path(".");
}

// One folder can be written in several ways, and reached through links.
bool isSameFolder(const Path& left, const Path& right)
{
    std::error_code error;
    return left == right || std::filesystem::equivalent(left, right, error);
}

bool isSameFile(const Path& left, const Path& right)
{
    return left == right ||
           (left.filename() == right.filename() && isSameFolder(folderOf(left), folderOf(right)));
}

} // namespace

struct IniFile::Batch::State
{
    // The folder is locked, not the file: replaceFile() puts another file in its place, and a lock
    // would stay with the old one.
    explicit State(const Path& path) : file(path), lock(folderOf(path)) {}
    Path file;
    FileLock lock;
    std::string content;
    bool usable = false, changed = false;
    State* outer = nullptr;

    // The open batches of a thread form a stack linked through `outer`. The destructor makes
    // `outer` the innermost again, so batches must end in the reverse order of their making.
    static thread_local State* innermost;
    static State* of(const Path& path)
    {
        State* batch = innermost;
        while (batch && !isSameFile(batch->file, path))
            batch = batch->outer;
        return batch;
    }
};

thread_local IniFile::Batch::State* IniFile::Batch::State::innermost = nullptr;

IniFile::Batch::Batch(const Path& file)
{
    // Inside another batch for the same file `state` stays null: changes go to that one, and its
    // commit() writes them.
    if (file.empty() || State::of(file))
        return;
    state = std::make_unique<State>(file);
    // A batch for another file of the same folder already holds the lock.
    bool folderIsLocked = false;
    // flock() sets two separate openings against each other even within one thread, so locking the
    // folder again would wait for itself until LockWait has passed.
    for (const State* outer = State::innermost; outer; outer = outer->outer)
        folderIsLocked = folderIsLocked || isSameFolder(folderOf(outer->file), folderOf(file));
    state->usable = (folderIsLocked || state->lock.acquire(LockWait)) && load(file, state->content);
    state->outer = std::exchange(State::innermost, state.get());
}

IniFile::Batch::~Batch()
{
    if (state)
        State::innermost = state->outer;
}

bool IniFile::Batch::commit()
{
    if (!state)
        return true;
    // replaceFile() returns an error or none, so `changed` stays true after a failure and a later
    // commit() tries again. With nothing changed the file is not touched.
    if (state->usable && state->changed)
        state->changed = static_cast<bool>(replaceFile(state->file, state->content));
    return state->usable && !state->changed;
}

std::string IniFile::content() const
{
    if (const Batch::State* batch = Batch::State::of(file))
        return batch->content;
    std::string text;
    (void)load(file, text); // an unreadable file reads as an empty one
    return text;
}

template <class Change> bool IniFile::change(Change change) const
{
    if (file.empty())
        return false;
    // True means here only that the batch is usable, not that anything is on the disk.
    if (Batch::State* batch = Batch::State::of(file)) {
        const std::string old = batch->content;
        change(batch->content);
        batch->changed = batch->changed || batch->content != old;
        return batch->usable;
    }
    Batch single(file);
    if (!single.state->usable)
        return false;
    const std::string old = single.state->content;
    change(single.state->content);
    single.state->changed = single.state->content != old;
    return single.commit();
}

std::optional<std::string> IniFile::text(std::string_view section, std::string_view key) const
{
    const std::string text = content();
    const auto entry = findEntry(text, section, key);
    if (!entry)
        return std::nullopt;
    std::string_view value = entry->value;
    // The quotes go before the length is cut, so they do not count towards it. A key with nothing
    // behind its "=" gives an empty text, not nullopt.
    if (isQuoted(value))
        value = value.substr(1, value.size() - 2);
    return std::string(cutText(value, LongestText));
}

int IniFile::integer(std::string_view section, std::string_view key, int missing) const
{
    const std::optional<std::string> value = text(section, key);
    if (!value || value->empty())
        return missing;
    const std::string_view digits = trimText(*value);
    std::size_t i = digits.starts_with('-') || digits.starts_with('+');
    // Colours and flags are written with and without a sign: both forms must give the same 32 bits.
    std::uint32_t number = 0;
    // Stops at the first other character: "12px" gives 12, "abc" gives 0. Larger numbers wrap
    // around at 32 bits, so "4294967295" and "-1" both give -1.
    for (; i < digits.size() && digits[i] >= '0' && digits[i] <= '9'; ++i)
        number = number * 10 + static_cast<std::uint32_t>(digits[i] - '0');
    return static_cast<int>(digits.starts_with('-') ? 0 - number : number);
}

std::vector<std::string> IniFile::sections() const
{
    const std::string text = content();
    std::vector<std::string> names;
    std::size_t position = 0;
    for (Line line; takeLine(text, position, line);)
        if (const auto name = sectionName(line))
            names.emplace_back(*name);
    return names;
}

std::vector<std::string> IniFile::keys(std::string_view sectionName) const
{
    const std::string text = content();
    std::vector<std::string> names;
    if (const auto section = findSection(text, sectionName))
        for (const Entry& entry : entriesOf(text, *section))
            names.emplace_back(entry.key);
    return names;
}

bool IniFile::setText(std::string_view sectionName, std::string_view key, std::string_view value) const
{
    if (!isSectionName(sectionName) || !isKeyName(key))
        return false;
    return change([&](std::string& text) {
        const std::string written = std::string(trimText(key)) + '=' + writtenValue(value);
        if (const auto old = findEntry(text, sectionName, key)) {
            // Up to `stop` only, so the line keeps its own line end and its place. The views in
            // `old` are void afterwards.
            text.replace(old->line.start, old->line.stop - old->line.start, written);
            return;
        }
        const auto section = findSection(text, sectionName);
        std::size_t place = section ? endOfEntries(text, *section) : appendSection(text, sectionName);
        if (place > 0 && text[place - 1] != '\n') { // the file's last line had no end
            // Without this, setting y to 2 in "[a]\r\nx=1" would give "x=1y=2".
            text.insert(place, "\r\n");
            place += 2;
        }
        text.insert(place, written + "\r\n");
    });
}

bool IniFile::createSection(std::string_view name) const
{
    return isSectionName(name) && change([&](std::string& text) {
               if (!findSection(text, name))
                   appendSection(text, name);
           });
}

bool IniFile::removeKey(std::string_view section, std::string_view key) const
{
    return change([&](std::string& text) {
        // Up to `next`, so the line end goes too and no blank line stays. A missing key is no
        // failure.
        if (const auto entry = findEntry(text, section, key))
            text.erase(entry->line.start, entry->line.next - entry->line.start);
    });
}

bool IniFile::removeSection(std::string_view name) const
{
    return change([&](std::string& text) {
        // Sections can share a name, and findSection() tells only the first, so it is asked until
        // none is left. Comments inside them go as well.
        while (const auto section = findSection(text, name))
            text.erase(section->start, section->end - section->start);
    });
}

} // namespace platform
