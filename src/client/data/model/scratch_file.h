// Where the text model keeps the engine's results: large, rarely read, one for a translated sentence. They
// lie in a file without a name, which the system removes with the process. A record lives as long as
// something refers to it, a line, an undo snapshot or the line being edited; then its room is used again.
#pragma once

#include "platform/files/path.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace model {
enum FileError { CannotOpen = -2000, ReadError = -2002, WriteError = -2004 };
}

class CdataNWio
{
public:
    class Record
    {
    public:
        ~Record();
        Record(const Record&) = delete;
        Record& operator=(const Record&) = delete;
        std::int64_t offset() const { return place; }
        std::size_t size() const { return length; }

    private:
        friend CdataNWio;
        Record(CdataNWio& file, std::int64_t place, std::size_t capacity, std::size_t length)
            : file(file), place(place), capacity(capacity), length(length)
        {}
        CdataNWio& file;
        std::int64_t place;
        std::size_t capacity, length;
    };
    using RecordPtr = std::shared_ptr<const Record>;

    CdataNWio() = default;
    ~CdataNWio(); // after all its records
    CdataNWio(const CdataNWio&) = delete;
    CdataNWio& operator=(const CdataNWio&) = delete;

    // In `folder`, else in the system's temporary folder; -2000 when there is no room for a file.
    [[nodiscard]] int Open(const platform::Path& folder);
    // Null when the disk is full or the file not open.
    [[nodiscard]] RecordPtr Write(std::string_view block);
    // 0, or -2002 when the record cannot be read whole.
    [[nodiscard]] int Read(const Record& record, std::string& block) const;

private:
    void release(std::int64_t place, std::size_t capacity);

    int file = -1;
    std::int64_t total = 0;
    int records = 0;
    std::multimap<std::size_t, std::int64_t> unused; // capacity and place
};
