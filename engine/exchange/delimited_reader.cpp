#include "engine/exchange/delimited.h"

#include "engine/exchange/encoding.h"
#include "engine/exchange/entry_reader.h"
#include "engine/exchange/names.h"
#include "engine/store/data_file.h"

#include <algorithm>
#include <deque>
#include <optional>

namespace mvtm {

namespace {

constexpr std::size_t MaximumFieldBytes = DataFile::MaximumTextLength * 3;
constexpr std::size_t RecordsForDirection = 20;

struct Record
{
    std::vector<std::string> fields;
    int problem = Ok;
    std::uint64_t line = 0;
    std::string raw;
};

// Cuts the text into records.
class RecordReader
{
public:
    RecordReader(TextSource& source, char separator) : source(source), separator(separator) {}
    std::optional<Record> next();

private:
    enum class State { FieldStart, Plain, Quoted, QuoteSeen, AfterQuoted, Broken };

    bool peek(char& c);
    void take(char c);
    bool isPadding(char c) const { return c == '\r' || (separator != '\t' && (c == ' ' || c == '\t')); }
    void append(char c);
    void endField();

    TextSource& source;
    const char separator;
    std::string part;
    std::size_t position = 0;
    std::uint64_t line = 1;

    State state = State::FieldStart;
    Record record;
    std::string field, padding;
};

bool RecordReader::peek(char& c)
{
    while (position == part.size()) {
        position = 0;
        if (!source.read(part))
            return false;
    }
    c = part[position];
    return true;
}

void RecordReader::append(char c)
{
    if (field.size() + padding.size() >= MaximumFieldBytes) {
        record.problem = TextTooLong;
        return;
    }
    field += padding;
    padding.clear();
    field += c;
}

void RecordReader::endField()
{
    if (record.fields.size() < DelimitedColumns)
        record.fields.push_back(std::move(field));
    field.clear();
    padding.clear();
}

std::optional<Record> RecordReader::next()
{
    record = {};
    record.line = line;
    state = State::FieldStart;
    char c = 0;
    while (peek(c)) {
        ++position;
        line += c == '\n';
        if (c == '\0')
            continue;
        if (c == '\n' && state != State::Quoted) {
            const bool empty = record.fields.empty() && field.empty() && state == State::FieldStart;
            if (empty) {
                record.line = line;
                record.raw.clear();
                continue;
            }
            if (state != State::AfterQuoted)
                endField();
            return std::move(record);
        }
        if (record.raw.size() < MaximumFieldBytes)
            record.raw += c;
        take(c);
    }
    if (state == State::FieldStart && record.fields.empty())
        return std::nullopt;
    if (state == State::Quoted)
        record.problem = DataDamaged; // the closing quote is missing
    if (state != State::AfterQuoted)
        endField();
    return std::move(record);
}

void RecordReader::take(char c)
{
    if (state == State::QuoteSeen) {
        if (c == '"') {
            append(c);
            state = State::Quoted;
            return;
        }
        endField();
        state = State::AfterQuoted;
    }
    switch (state) {
    case State::Quoted:
        if (c == '"')
            state = State::QuoteSeen;
        else
            append(c);
        break;
    case State::FieldStart:
        if (c == separator) {
            endField();
        } else if (c == '"') {
            state = State::Quoted;
        } else if (!isPadding(c)) {
            append(c);
            state = State::Plain;
        }
        break;
    case State::Plain:
        if (c == separator) {
            endField();
            state = State::FieldStart;
        } else if (isPadding(c)) {
            padding += c;
        } else if (c == '"' && separator == ',') {
            state = State::Broken;
        } else {
            append(c);
        }
        break;
    case State::AfterQuoted:
        if (c == separator)
            state = State::FieldStart;
        else if (!isPadding(c))
            state = State::Broken;
        break;
    default: // the rest of a broken line
        record.problem = DataDamaged;
    }
    if (state == State::Broken)
        record.problem = DataDamaged;
}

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

    TextSource source;
    RecordReader records;
    EntryRecord model;
    int languages[2] = {English, Japanese}; // of the first two columns
    std::deque<Record> ahead;               // read to find the direction
    Record current;
};

// The columns are in the order of the languages unless the first of them holds the Japanese texts.
void DelimitedReader::findDirection()
{
    if ((languages[0] == Japanese) == (languages[1] == Japanese))
        return;
    int balance = 0; // above 0: the first column is Japanese more often
    while (ahead.size() < RecordsForDirection) {
        auto record = records.next();
        if (!record)
            break;
        if (record->fields.size() >= 2)
            balance += isJapanese(platform::fromUtf8(record->fields[FirstText])) -
                       isJapanese(platform::fromUtf8(record->fields[SecondText]));
        ahead.push_back(std::move(*record));
    }
    if (balance != 0 && (balance > 0) != (languages[0] == Japanese))
        std::swap(languages[0], languages[1]);
}

bool DelimitedReader::read(EntryRecord& entry)
{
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
    const auto field = [&](DelimitedColumn column) {
        return column < static_cast<int>(current.fields.size()) ? current.fields[column] : std::string();
    };
    for (const DelimitedColumn column : {FirstText, SecondText})
        if (const std::string text = field(column); !text.empty())
            entry.segments.push_back({languages[column], platform::fromUtf8(text)});
    if (const std::string origin = field(Origin); !origin.empty())
        entry.info = origin[0] == 'M' || origin[0] == 'm' ? MachineTranslation : HumanTranslation;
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
