/*
 * Reads comma- or tab-separated pair files and yields one entry for each record. RecordReader cuts
 * the decoded text into records, looking ahead as far as needed to decide whether a quotation mark
 * opens a quoted field. DelimitedReader turns the records into entries; when it is made, it
 * already reads the first ones to learn which column holds which language, and hands them out
 * later from a queue. A damaged record is still read to its end and reported by an exception, so
 * the next call goes on with the record behind it.
 */
#include "engine/exchange/delimited.h"

#include "engine/exchange/encoding.h"
#include "engine/exchange/entry_reader.h"
#include "engine/exchange/names.h"
#include "engine/store/data_file.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <utility>

namespace mvtm {

namespace {

// A UTF-16 unit takes at most three bytes in UTF-8.
constexpr std::size_t MaximumFieldBytes = DataFile::MaximumTextLength * 3;
constexpr std::size_t RecordsForDirection = 20;

// One record as cut from the file. A problem is only noted here, so that cutting can go on to the
// end of the record. The line is the one where the record begins, and the raw text, cut at the
// greatest field length, is kept for messages.
struct Record
{
    std::vector<std::string> fields;
    int problem = Ok;
    std::uint64_t line = 0;
    std::string raw;
};

// Cuts the text into records. A quotation mark begins a quoted field only when a closing one follows in its
// place: texts that nobody has quoted may begin with one too, and must not swallow the lines behind them.
class RecordReader
{
public:
    RecordReader(TextSource& source, char separator) : source(source), separator(separator) {}
    std::optional<Record> next();

private:
    static constexpr std::size_t None = std::string::npos;

    // This also loads: peek and take may be used only for places that it has confirmed.
    bool has(std::size_t offset = 0); // whether the text goes on so far
    char peek(std::size_t offset = 0) const { return text[position + offset]; }
    char take();
    bool isPadding(char c) const { return c == '\r' || (separator != '\t' && (c == ' ' || c == '\t')); }
    bool endsField(std::size_t offset)
    {
        return !has(offset) || peek(offset) == separator || peek(offset) == '\n';
    }

    std::size_t closingQuote(std::size_t start);
    bool isQuoted(std::size_t end);
    bool hasOriginAt(std::size_t offset);

    bool readField(); // false for the record's last one
    void readQuoted(std::size_t end);
    void readPlain();
    void append(std::string_view part);

    TextSource& source;
    const char separator;
    std::string text;
    std::size_t position = 0;
    std::uint64_t line = 1;
    Record record;
    std::string field;
};

bool RecordReader::has(std::size_t offset)
{
    // A loop, since a part may be empty once its zero characters are gone.
    while (position + offset >= text.size()) {
        std::string part;
        if (!source.read(part))
            return false;
        std::erase(part, '\0');
        // Drops what has been taken and sets the position back to 0. Offsets count from the
        // position and stay right, but a view or an index into the text does not survive this
        // call.
        text.erase(0, std::exchange(position, 0));
        text += part;
    }
    return true;
}

char RecordReader::take()
{
    const char c = text[position++];
    line += c == '\n';
    if (record.raw.size() < MaximumFieldBytes)
        record.raw += c;
    return c;
}

std::optional<Record> RecordReader::next()
{
    // With tabs only '\r' is padding, so a line that begins with a tab is kept: its first field is
    // empty.
    while (has() && (isPadding(peek()) || peek() == '\n')) // empty lines are no records
        take();
    if (!has())
        return std::nullopt;
    record = {.line = line};
    while (readField()) {
    }
    return std::move(record);
}

bool RecordReader::readField()
{
    while (has() && isPadding(peek()))
        take();
    const bool hasQuote = has() && peek() == '"';
    const std::size_t end = hasQuote ? closingQuote(0) : None;
    if (hasQuote && isQuoted(end))
        readQuoted(end);
    else
        readPlain();
    // Further columns are read like the others, so that the record ends in the right place, but
    // they are not kept.
    if (record.fields.size() < DelimitedColumns)
        record.fields.push_back(std::move(field));
    field.clear();
    // Takes the character that ended the field: a separator means that another field follows, a
    // line end that the record is complete. So "a,b" gives true and then false, and "a," gives a
    // second, empty field.
    return has() && take() == separator;
}

// The end of a field that begins with a quote at `start`.
std::size_t RecordReader::closingQuote(std::size_t start)
{
    // Limits the search, so that a stray quotation mark does not load the rest of a large file.
    // Four times the greatest length leaves room for a text full of doubled quotes.
    constexpr std::size_t Furthest = 4 * MaximumFieldBytes;
    for (std::size_t at = start + 1; at - start < Furthest && has(at); ++at) {
        if (peek(at) != '"')
            continue;
        // A doubled quote belongs to the text, so both are passed over. In "a""b" the quotes at 2
        // and 3 are skipped and 5 is returned.
        if (has(at + 1) && peek(at + 1) == '"') {
            ++at;
            continue;
        }
        std::size_t behind = at + 1;
        while (has(behind) && isPadding(peek(behind)))
            ++behind;
        // The first single quote decides. If more text follows it, as in "Yes" he said, the mark
        // at the start was part of a plain text.
        return endsField(behind) ? at : None;
    }
    return None;
}

// Between tabs an unquoted text can meet the quote at the end of another one, lines later. Only files like
// our own are believed to hold whole lines with tabs in a text.
bool RecordReader::isQuoted(std::size_t end)
{
    if (end == None || separator != '\t')
        return end != None;
    // Used up before anything calls has() again, which could move the text under the view.
    const std::string_view inside = std::string_view(text).substr(position, end);
    // Only a field with both a line end and a tab is doubtful, since a wrong match that reaches
    // into another line would take in both.
    if (inside.find('\n') == inside.npos || inside.find('\t') == inside.npos)
        return true;
    // Behind the origin column the record has already shown whether it is like our own.
    if (record.fields.size() > Origin)
        return record.fields[Origin] == "H" || record.fields[Origin] == "M";
    std::size_t behind = end + 1;
    // For the first text, the second has to be passed over too, quoted or not, to reach the place
    // of the origin. For the second text that place follows directly.
    if (record.fields.size() == FirstText && has(behind) && peek(behind) == separator) {
        const bool hasQuote = has(behind + 1) && peek(behind + 1) == '"';
        const std::size_t second = hasQuote ? closingQuote(behind + 1) : None;
        behind = second == None ? behind + 1 : second + 1;
        while (!endsField(behind))
            ++behind;
    }
    return hasOriginAt(behind);
}

// Wants a separator, then the single letter H or M, then directly the end of the field.
bool RecordReader::hasOriginAt(std::size_t offset)
{
    return has(offset + 1) && peek(offset) == separator &&
           (peek(offset + 1) == 'H' || peek(offset + 1) == 'M') && endsField(offset + 2);
}

// Expects the offset of the closing quote as closingQuote found it, which also means that all
// characters up to there are loaded. For "a""b" with the end at 5, it takes the opening quote,
// then a, one quote for the two, and b, and leaves a"b in the field.
void RecordReader::readQuoted(std::size_t end)
{
    take();
    for (std::size_t done = 1; done < end; ++done) {
        const char c = take();
        append({&c, 1});
        if (c == '"') { // the first of two
            take();
            ++done;
        }
    }
    take();
    while (has() && isPadding(peek()))
        take();
}

void RecordReader::readPlain()
{
    // Blanks are held back until another character follows them. Those within the text are kept
    // and those at its end dropped: "a b  ," gives "a b".
    std::string padding;
    while (!endsField(0)) {
        const char c = take();
        padding += c;
        if (isPadding(c))
            continue;
        // With commas, texts are written in quotes, so a quote inside a plain field means that the
        // quoting is broken. Between tabs it is an ordinary character.
        if (c == '"' && separator == ',')
            record.problem = DataDamaged;
        append(padding);
        padding.clear();
    }
}

// What would exceed the limit is left out and the record marked, so a field cannot grow without
// end while the rest of it is read.
void RecordReader::append(std::string_view part)
{
    if (field.size() + part.size() > MaximumFieldBytes)
        record.problem = TextTooLong;
    else
        field += part;
}

// A single kana or ideograph is enough, so Japanese sentences with English names in them count as
// Japanese.
bool isJapanese(std::u16string_view text)
{
    return std::ranges::any_of(text, [](char16_t c) {
        return (c >= 0x3041 && c <= 0x30FF) || (c >= 0x4E00 && c <= 0x9FFF) || (c >= 0xFF66 && c <= 0xFF9F);
    });
}

class DelimitedReader final : public EntryReader
{
public:
    DelimitedReader(const ReadRequest& request, char separator)
        : source(request.path, encodingFromName(request.encoding), TextSource::Kind::Plain),
          records(source, separator), model(request.model)
    {
        if (request.languages.size() >= 2)
            std::copy_n(request.languages.begin(), 2, languages);
        // The request's model gives each entry its initial values; the texts come from the file
        // alone.
        model.id = -1;
        model.segments.clear();
        findDirection();
    }

    bool read(EntryRecord& entry) override;
    int percentage() const override { return source.percentage(); }
    std::uint64_t lineNumber() const override { return current.line; }
    std::u16string lineText() const override { return platform::fromUtf8(current.raw); }

private:
    void findDirection();
    bool isReversed() const;

    // The record reader holds a reference to the source, so the source has to be declared, and
    // thus made, before it.
    TextSource source;
    RecordReader records;
    EntryRecord model;
    int languages[2] = {English, Japanese}; // of the first two columns
    std::deque<Record> ahead;               // read to find the direction
    // Stays in place when read() throws, so the line number and text still describe the record
    // that failed.
    Record current;
};

// The columns are in the order of the languages unless the first of them holds the Japanese texts.
void DelimitedReader::findDirection()
{
    // The script can tell the columns apart only if exactly one of the two languages is Japanese.
    if ((languages[0] == Japanese) == (languages[1] == Japanese))
        return;
    int balance = 0; // above 0: the first column is Japanese more often
    while (ahead.size() < RecordsForDirection) {
        auto record = records.next();
        if (!record)
            break;
        // Adds 1 if only the first text is Japanese, takes away 1 if only the second is, and
        // changes nothing if both or neither are.
        if (record->fields.size() >= 2)
            balance += isJapanese(platform::fromUtf8(record->fields[FirstText])) -
                       isJapanese(platform::fromUtf8(record->fields[SecondText]));
        ahead.push_back(std::move(*record));
    }
    // On a tie the given order stands. With English first and 15 of 20 records Japanese in the
    // first column only, a balance above 0 contradicts the order, and the languages are swapped.
    if (balance != 0 && (balance > 0) != (languages[0] == Japanese))
        std::swap(languages[0], languages[1]);
}

// Whether the current line alone has its texts the other way round.
bool DelimitedReader::isReversed() const
{
    if ((languages[0] == Japanese) == (languages[1] == Japanese))
        return false;
    const bool first = isJapanese(platform::fromUtf8(current.fields[FirstText]));
    const bool second = isJapanese(platform::fromUtf8(current.fields[SecondText]));
    // Needs exactly one Japanese text, and that in the wrong column. A line with Japanese in both
    // texts or in neither follows the order of the file. The caller has to make sure that there
    // are two fields.
    return first != second && first != (languages[0] == Japanese);
}

bool DelimitedReader::read(EntryRecord& entry)
{
    // The records read to find the direction come first, so none is lost and the order of the file
    // is kept.
    if (!ahead.empty()) {
        current = std::move(ahead.front());
        ahead.pop_front();
    } else if (auto record = records.next()) {
        current = std::move(*record);
    } else {
        return false;
    }
    if (current.problem != Ok)
        throw DamagedUnit(current.problem, "the line is damaged");
    if (current.fields.size() < 2 || !platform::isValidUtf8(current.raw))
        throw DamagedUnit(DataDamaged, "the line holds no pair");

    entry = model;
    // Missing columns give an empty text, and below an empty text leaves the value of the model as
    // it is. So a line of two columns is complete.
    const auto field = [&](DelimitedColumn column) {
        return column < static_cast<int>(current.fields.size()) ? current.fields[column] : std::string();
    };
    const bool reversed = isReversed();
    // An empty text adds no segment. In a reversed line, column 0 gets the second language and
    // column 1 the first.
    for (const DelimitedColumn column : {FirstText, SecondText})
        if (const std::string text = field(column); !text.empty())
            entry.segments.push_back({languages[reversed ? 1 - column : column], platform::fromUtf8(text)});
    // Anything that does not begin with M or m counts as human, not only H.
    if (const std::string origin = field(Origin); !origin.empty())
        entry.info = origin[0] == 'M' || origin[0] == 'm' ? MachineTranslation : HumanTranslation;
    // -1 means that the text gave no date; the model's date then stays.
    if (const std::int64_t date = dateFromText(field(Date)); date != -1)
        entry.date = date;
    if (const std::string author = field(Author); !author.empty())
        entry.author = platform::fromUtf8(author);
    if (const std::string title = field(Title); !title.empty())
        entry.title = platform::fromUtf8(title);
    if (const std::string comment = field(Comment); !comment.empty())
        entry.comment = platform::fromUtf8(comment);
    return true;
}

} // namespace

std::unique_ptr<EntryReader> openDelimitedReader(const ReadRequest& request, char separator)
{
    return std::make_unique<DelimitedReader>(request, separator);
}

} // namespace mvtm
