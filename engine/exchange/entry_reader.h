// Reads the entries of an exchange file one after the other. One reader for each kind of file;
// openEntryReader() chooses. Readers trust nothing that a file says.
#pragma once

#include "engine/exception.h"
#include "engine/store/entry_record.h"

#include <memory>
#include <string>
#include <vector>

namespace mvtm {

// One unit cannot be taken over, but reading can go on behind it. Any other TMException ends the file.
class DamagedUnit : public TMException
{
public:
    using TMException::TMException;
};

class EntryReader
{
public:
    virtual ~EntryReader() = default;

    // Begins as a copy of the model's properties, which what the file says replaces. False at the end.
    virtual bool read(EntryRecord& entry) = 0;
    virtual int percentage() const = 0;
    virtual std::uint64_t lineNumber() const = 0; // of the line or unit last read, from 1
    virtual std::u16string lineText() const = 0;  // of the same, for reports
};

struct ReadRequest
{
    std::string path;
    int format = FormatAuto;
    std::string encoding;       // a name; empty leaves the choice to the reader
    std::vector<int> languages; // of the columns, for files that do not name them
    EntryRecord model;
};

// Throws BadArgument for a format that cannot be read.
std::unique_ptr<EntryReader> openEntryReader(const ReadRequest& request);

// FormatAuto becomes the format that the path's ending names: FormatUnknown for an unknown one.
int resolveFormat(const std::string& path, int format);

// The texts of an entry in one line, with tabs between them.
std::u16string lineOf(const EntryRecord& entry);

std::unique_ptr<EntryReader> openTmxReader(const ReadRequest& request);
std::unique_ptr<EntryReader> openDelimitedReader(const ReadRequest& request, char separator);
std::unique_ptr<EntryReader> openMemoryReader(const ReadRequest& request);

} // namespace mvtm
