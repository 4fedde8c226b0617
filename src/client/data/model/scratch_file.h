// Where the text model keeps the engine's results: large, rarely read, one for a translated sentence. They
// lie in a file without a name, which the system removes with the process. A record lives as long as
// something refers to it, a line, an undo snapshot, the line being edited or a copy of the lines that another
// thread reads; then its room is used again.
#pragma once

#include "platform/files/path.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace model {
enum FileError { CannotOpen = -2000, ReadError = -2002, WriteError = -2004 };
}

class CdataNWio
{
    struct File; // goes with its last record

public:
    class Record
    {
    public:
        ~Record();
        Record(const Record&) = delete;
        Record& operator=(const Record&) = delete;
        std::int64_t offset() const { return place; }
        std::size_t size() const { return length; }
        // 0, or -2002 when it cannot be read whole.
        [[nodiscard]] int read(std::string& block) const;

    private:
        friend CdataNWio;
        Record(std::shared_ptr<File> file, std::int64_t place, std::size_t capacity, std::size_t length)
            : file(std::move(file)), place(place), capacity(capacity), length(length)
        {}
        std::shared_ptr<File> file;
        std::int64_t place;
        std::size_t capacity, length;
    };
    using RecordPtr = std::shared_ptr<const Record>;

    // In `folder`, else in the system's temporary folder; -2000 when there is no room for a file.
    [[nodiscard]] int Open(const platform::Path& folder);
    // Null when the disk is full or the file not open.
    [[nodiscard]] RecordPtr Write(std::string_view block);

private:
    std::shared_ptr<File> file;
};
