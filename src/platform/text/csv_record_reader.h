// Reads comma- or tab-separated records: fields with or without double quotes, quotes doubled inside quoted
// ones, which may hold line breaks; one that is never closed ends with its line. Blanks around a field are no
// part of it, and empty lines are no records.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

class CsvRecordReader
{
public:
    // The text must live as long as the reader; its lines end in LF or CR LF.
    explicit CsvRecordReader(std::string_view text, char separator = ',') : text(text), separator(separator)
    {}

    bool atEnd() const { return position == text.size(); }
    std::size_t offset() const { return position; }
    // The next record into fields(); false when it is malformed: its first line is skipped then, as a quote
    // that nobody closed can have taken in many others. Empty lines at the end of the text yield a record
    // without fields.
    bool ReadRecord();
    const std::vector<std::string>& fields() const { return record; }

private:
    bool skipLine();
    void endWithLine(std::string& field, std::size_t quote);

    std::string_view text;
    char separator;
    std::size_t position = 0, start = 0; // of the record
    std::vector<std::string> record;
};

// The text as such a field, in quotes.
std::string quoteCsvField(std::string_view text);

} // namespace platform
