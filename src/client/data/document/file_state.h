// How a file looked when this program last read or wrote it, to notice that somebody else has changed it
// since.
#pragma once

#include "platform/files/path.h"

#include <cstdint>

struct FileState
{
    std::uintmax_t size = 0;
    std::filesystem::file_time_type time;
    bool operator==(const FileState&) const = default;

    // Of a missing file: that of no file.
    static FileState of(const platform::Path& file)
    {
        std::error_code error;
        FileState state{std::filesystem::file_size(file, error),
                        std::filesystem::last_write_time(file, error)};
        return error ? FileState() : state;
    }
};
