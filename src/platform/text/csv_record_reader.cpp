/*
 * Splits text with a state machine that takes one byte at a time and moves `position` on, so each
 * ReadRecord() goes on where the last one stopped. A quote still open at the end of the text makes
 * endWithLine() go back to the line behind that quote; malformed input makes skipLine() do so from
 * the start of the record. What quoteCsvField() writes is read back as the same text.
 */
#include "platform/text/csv_record_reader.h"

#include <algorithm>

namespace platform {

// No second byte of a double-byte character is a quote, comma or blank, so bytes can be looked at one by one.
bool CsvRecordReader::ReadRecord()
{
    enum class State { FieldStart, Plain, Quoted, QuoteSeen, AfterQuoted } state = State::FieldStart;
    std::string field, blanks;
    std::size_t quote = 0; // the last opening one
    record.clear();
    start = position;
    const auto endField = [&] {
        record.push_back(std::move(field));
        field.clear();
        blanks.clear();
    };
    while (position < text.size()) {
        const char c = text[position++];
        // A tab that separates is no blank. CR is one, so the CR of a CR LF is dropped like other
        // blanks before a line end.
        const bool isBlank = c != separator && (c == ' ' || c == '\t' || c == '\r');
        // Only the byte behind a quote tells whether it closed the field or began a doubled pair.
        // That byte then goes through AfterQuoted below.
        if (state == State::QuoteSeen && c != '"') {
            endField();
            state = State::AfterQuoted;
        }
        switch (state) {
        case State::FieldStart:
            if (c == '"') {
                state = State::Quoted;
                quote = position;
            } else if (c == separator) {
                endField();
            } else if (c == '\n') {
                // Moving `start` makes skipLine() skip the malformed line itself, not an empty one
                // before it.
                if (record.empty()) {
                    start = position;
                    break;
                }
                endField();
                return true;
            } else if (!isBlank) {
                field += c;
                state = State::Plain;
            }
            break;
        case State::Plain:
            if (c == '"')
                return skipLine();
            if (isBlank) {
                blanks += c;
            } else if (c == separator || c == '\n') {
                endField();
                state = State::FieldStart;
                if (c == '\n')
                    return true;
            } else {
                field += blanks + c;
                blanks.clear();
            }
            break;
        case State::Quoted:
            if (c == '"')
                state = State::QuoteSeen;
            else
                field += c;
            break;
        case State::QuoteSeen:
            field += c;
            state = State::Quoted;
            break;
        case State::AfterQuoted:
            if (c == '\n')
                return true;
            if (c == separator)
                state = State::FieldStart;
            else if (!isBlank)
                return skipLine();
            break;
        }
    }
    if (state == State::Quoted)
        endWithLine(field, quote);
    // Behind "a," an empty last field is still due; a closed quoted field followed by blanks was
    // stored already.
    if (state != State::AfterQuoted && !(state == State::FieldStart && record.empty()))
        endField();
    return true;
}

// The field has taken in all that was left of the text.
void CsvRecordReader::endWithLine(std::string& field, std::size_t quote)
{
    const std::size_t lineEnd = text.find('\n', quote);
    if (lineEnd == std::string_view::npos)
        return;
    position = lineEnd + 1;
    // Doubled quotes make the field shorter than its source, so its line end has to be searched
    // anew.
    field.resize(field.find('\n'));
    if (field.ends_with('\r'))
        field.pop_back();
}

bool CsvRecordReader::skipLine()
{
    // Without a line end, npos loses against the last byte and the position becomes the size of
    // the text.
    position = std::min(text.find('\n', start), text.size() - 1) + 1;
    record.clear();
    return false;
}

std::string quoteCsvField(std::string_view text)
{
    std::string quoted = "\"";
    for (const char c : text) {
        if (c == '"')
            quoted += '"';
        quoted += c;
    }
    return quoted += '"';
}

} // namespace platform
