/*
 * Turns the text forms of a dictionary into entries and back, and merges entries into a dictionary
 * file. On the way in, readText makes UTF-8 of the file's encoding, isTabTable helps the caller to
 * pick a parser, and both parsers hand their pairs to one helper that splits off the part of
 * speech and counts what is unfilled. On the way out, sourceLine makes a line that parseSource can
 * read, and writeText picks an encoding that readText will recognise. addAll joins new and known
 * entries of a headword before a single write.
 */
#include "outside/grenvo/source/dictionary_source.h"

#include "platform/text/cp932.h"
#include "platform/text/csv_record_reader.h"

#include <algorithm>
#include <unordered_map>

namespace dictionary {

namespace {

constexpr std::string_view Mark = "\xEF\xBB\xBF"; // of a UTF-8 text

std::string_view trim(std::string_view text)
{
    return platform::trimText(text);
}

// A line break inside an entry would split its source line in two. Each character is replaced
// singly, so "\r\n" leaves two blanks.
std::string oneLine(std::string text)
{
    std::ranges::replace_if(
        text, [](char c) { return c == '\n' || c == '\r'; }, ' ');
    return text;
}

char separatorOf(bool englishHeadwords)
{
    return englishHeadwords ? ':' : '=';
}

// Only the backslash and the separator of this direction are marked. With ':' the headword "10:30"
// becomes "10\:30", while "a=b" stays as it is.
std::string escaped(std::string_view headword, char separator)
{
    std::string text;
    for (const char c : headword) {
        if (c == separator || c == '\\')
            text += '\\';
        text += c;
    }
    return text;
}

// Takes the headword off the line, with the separator; false when there is none.
bool takeHeadword(std::string_view& line, char separator, std::string& headword)
{
    // In "10\:30:text" with ':', the backslash at 2 is skipped and the colon at 3 joins the
    // headword; the bare colon at 6 ends it, which gives "10:30" and leaves "text" in the line. A
    // backslash in front of other characters is kept.
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (line[i] == separator) {
            line.remove_prefix(i + 1);
            headword = trim(headword);
            return !headword.empty();
        }
        const bool isEscape =
            line[i] == '\\' && i + 1 < line.size() && (line[i + 1] == separator || line[i + 1] == '\\');
        headword += line[isEscape ? ++i : i];
    }
    return false;
}

// "[動詞 v5r]" in front of a translation. Other brackets belong to the translation.
void takeClass(std::string_view& text, Entry& entry)
{
    const std::size_t end = text.find(']');
    if (!text.starts_with('[') || end == text.npos)
        return;
    const std::string_view inside = text.substr(1, end - 1);
    // Without a blank, find gives npos and the minimum turns that into the whole length: "動詞"
    // leaves the grammar empty, "動詞 v5r" gives "v5r".
    const std::size_t blank = std::min(inside.find(' '), inside.size());
    const WordClass wordClass = wordClassOfName(inside.substr(0, blank));
    // An unknown name means that the bracket belongs to the translation, so text must not have
    // been changed up to here.
    if (wordClass == WordClass::None)
        return;
    entry.wordClass = wordClass;
    entry.grammar = trim(inside.substr(blank));
    text = trim(text.substr(end + 1));
}

// The class is taken off before the test for emptiness, so a line with only "[動詞]" after its
// headword counts as unfilled, too.
void add(SourceText& source, std::string headword, std::string_view translation)
{
    Entry entry;
    entry.headword = std::move(headword);
    translation = trim(translation);
    takeClass(translation, entry);
    entry.translation = translation;
    if (translation.empty())
        ++source.unfilled;
    else
        source.entries.push_back(std::move(entry));
}

// What spreadsheets call Unicode text: the first two bytes tell their order.
std::u16string fromUtf16(std::string_view bytes)
{
    // Place of the high byte in each pair: first after FE FF, second after FF FE. In the latter
    // case the bytes 42 30 give 0x30 << 8 | 0x42, that is U+3042. The loop starts behind the mark
    // and drops an odd byte at the end.
    const std::size_t high = bytes.starts_with("\xFE\xFF") ? 0 : 1;
    std::u16string text;
    for (std::size_t i = 2; i + 1 < bytes.size(); i += 2)
        text += char16_t((bytes[i + high] & 0xFF) << 8 | (bytes[i + 1 - high] & 0xFF));
    return text;
}

} // namespace

std::string sourceLine(const Entry& entry, bool englishHeadwords)
{
    const std::string headword = escaped(oneLine(entry.headword), separatorOf(englishHeadwords));
    std::string line = englishHeadwords ? headword + ":" : "*" + headword + " = ";
    // A noun needs no bracket unless its translation begins with one. takeClass could take that
    // for the class, so the noun's own class is written in front and the translation keeps its
    // bracket when read again.
    const bool isPlain =
        entry.wordClass == WordClass::Noun && entry.grammar.empty() && !entry.translation.starts_with('[');
    if (!isPlain)
        line += "[" + std::string(wordClassName(entry.wordClass)) +
                (entry.grammar.empty() ? "" : " " + entry.grammar) + "]";
    return line + oneLine(entry.translation) + "\n";
}

SourceText parseSource(std::string_view text, bool englishHeadwords)
{
    SourceText source;
    platform::TextReader lines{std::string(text)};
    for (std::string line; lines.readLine(line);) {
        std::string_view rest = trim(line);
        if (rest.empty())
            continue;
        // Takes off one star at most, and the star may be missing. sourceLine puts one before each
        // Japanese headword, so "**a = b" still gives the headword "*a".
        if (!englishHeadwords && rest.starts_with('*'))
            rest.remove_prefix(1);
        // On success rest has been moved past the separator and holds just the translation.
        if (std::string headword; takeHeadword(rest, separatorOf(englishHeadwords), headword))
            add(source, std::move(headword), rest);
        else
            ++source.unreadable;
    }
    return source;
}

bool isTabTable(std::string_view text, bool englishHeadwords)
{
    int rows = 0, others = 0;
    platform::TextReader lines{std::string(text)};
    for (std::string line; lines.readLine(line);) {
        if (trim(line).empty())
            continue;
        const std::size_t tab = line.find('\t');
        // A row has no separator before its tab or directly behind it. With ':' "run\t9:00" is a
        // row, tab at 3 and colon at 5; "run\t:走る" has its colon at 4 and is a source line.
        const bool isRow = tab != line.npos && line.find(separatorOf(englishHeadwords)) > tab + 1;
        ++(isRow ? rows : others);
    }
    // A tie, as in an empty text, means no table.
    return rows > others;
}

SourceText parseTable(std::string_view text, char separator)
{
    SourceText source;
    platform::CsvRecordReader rows(text, separator);
    while (!rows.atEnd()) {
        const bool isRead = rows.ReadRecord();
        const auto& fields = rows.fields();
        if (isRead && fields.empty())
            continue; // blank lines at the end
        // Columns after the second are ignored. A single field or an empty first one makes the
        // record unreadable.
        if (isRead && fields.size() > 1 && !fields[0].empty())
            add(source, fields[0], fields[1]);
        else
            ++source.unreadable;
    }
    return source;
}

std::error_code readText(const platform::Path& file, std::string& text)
{
    if (const std::error_code error = platform::readFile(file, text))
        return error;
    // The order matters. UTF-16 usually contains zero bytes, so its marks are looked for before a
    // zero byte rules the file out. UTF-8 is tested before code page 932, because the last branch
    // takes whatever is left.
    if (text.starts_with(Mark))
        text.erase(0, Mark.size());
    else if (text.starts_with("\xFF\xFE") || text.starts_with("\xFE\xFF"))
        text = platform::toUtf8(fromUtf16(text));
    else if (text.find('\0') != text.npos) // no text
        return std::make_error_code(std::errc::illegal_byte_sequence);
    else if (!platform::isValidUtf8(text))
        text = platform::toUtf8(platform::fromCp932(text));
    return {};
}

std::error_code writeText(const platform::Path& file, std::string_view text)
{
    const std::u16string wide = platform::fromUtf8(text);
    // readText takes unmarked bytes for UTF-8 when they are valid as such: half-width "ﾃｱ" is C3
    // B1 in code page 932, which would come back as "ñ". Such a text gets the mark; plain ASCII,
    // the same in both, needs none.
    const platform::NarrowText narrow = platform::toCp932(wide, platform::Unmappable::QuestionMark);
    // Half-width katakana can look like UTF-8.
    const bool isClear = narrow && (narrow.text == text || !platform::isValidUtf8(narrow.text));
    return platform::replaceFile(file,
                                 platform::withCrLf(isClear ? narrow.text : std::string(Mark).append(text)));
}

// Gives one entry for each, with headword and translation swapped. Toward Japanese headwords the
// grammar tells the kind of an adjective, or without one the ending: 静か becomes an AdjectivalNoun,
// 高い stays an Adjective.
std::vector<Entry> exchangeLanguages(const std::vector<Entry>& entries, bool toEnglishHeadwords)
{
    std::vector<Entry> exchanged;
    for (const Entry& entry : entries) {
        Entry other{.headword = entry.translation,
                    .wordClass = entry.wordClass,
                    .translation = entry.headword,
                    .grammar = entry.grammar}; // of the Japanese word, whichever side that is on
        // English has one kind of adjective, Japanese two.
        if (toEnglishHeadwords && other.wordClass == WordClass::AdjectivalNoun)
            other.wordClass = WordClass::Adjective;
        else if (!toEnglishHeadwords && other.wordClass == WordClass::Adjective &&
                 (other.grammar.empty() ? !other.headword.ends_with("い") : other.grammar != "adj-i"))
            other.wordClass = WordClass::AdjectivalNoun;
        exchanged.push_back(std::move(other));
    }
    return exchanged;
}

bool addAll(DictionaryFile& file, const std::vector<Entry>& entries, const std::function<bool()>& goesOn)
{
    // Groups stand in the order in which their headwords first appear, and places maps a key to an
    // index here. An index stays right when the vector grows; a reference to an element might not.
    std::vector<std::vector<Entry>> words; // by headword
    std::unordered_map<std::string, std::size_t> places;
    // Equal class and translation make a duplicate. The first one keeps its place and takes over a
    // grammar only when it has none.
    const auto add = [](std::vector<Entry>& word, const Entry& entry) {
        const auto same = std::ranges::find_if(word, [&](const Entry& known) {
            return known.wordClass == entry.wordClass && known.translation == entry.translation;
        });
        if (same == word.end())
            word.push_back(entry);
        else if (same->grammar.empty()) // people rarely write it
            same->grammar = entry.grammar;
    };
    for (const Entry& entry : entries) {
        // words.size() is the index that a new group is about to get; for a key already there the
        // old index stays.
        const auto [place, isNew] = places.try_emplace(keyOf(entry.headword), words.size());
        if (isNew)
            words.emplace_back();
        add(words[place->second], entry);
    }
    // Known entries are added behind the new ones: new C and A with A and B in the file give C, A,
    // B, ranked 0, 1, 2 below. The order of the map does not matter, since place names the group.
    for (const auto& [key, place] : places) {
        if (!goesOn())
            return false;
        for (const Entry& known : file.find(key))
            add(words[place], known);
    }
    std::vector<Entry> all;
    for (std::vector<Entry>& word : words)
        for (std::size_t i = 0; i < word.size(); ++i) {
            word[i].rank = int(i);
            all.push_back(std::move(word[i]));
        }
    // Asked once more before the only write; a stop after that comes too late.
    return goesOn() && file.put(all);
}

} // namespace dictionary
