// Writes entries to an exchange file, which takes the place of an older one only when it is finished. One
// writer for each kind of file; openEntryWriter() chooses.
#pragma once

#include "engine/store/entry_record.h"

#include <memory>
#include <string>
#include <vector>

namespace mvtm {

class EntryWriter
{
public:
    virtual ~EntryWriter() = default; // without finish() nothing is written
    virtual void write(const EntryRecord& entry) = 0;
    virtual void finish() = 0;
    // Characters that the file's encoding lacks and for which it has others.
    virtual std::int64_t replacedCharacters() const { return 0; }
};

struct WriteRequest
{
    std::string path;
    int format = FormatAuto;
    std::string encoding;       // a name; anything unknown is UTF-8
    std::vector<int> languages; // what is written of each entry, in this order
    struct Property
    {
        std::string name;
        std::u16string value;
    };
    std::vector<Property> properties; // of the whole file
};

// Throws BadArgument for a format that cannot be written, CannotCreate also for the path of a memory.
std::unique_ptr<EntryWriter> openEntryWriter(const WriteRequest& request);

std::unique_ptr<EntryWriter> openTmxWriter(const WriteRequest& request, bool version14);
std::unique_ptr<EntryWriter> openDelimitedWriter(const WriteRequest& request, char separator);

} // namespace mvtm
