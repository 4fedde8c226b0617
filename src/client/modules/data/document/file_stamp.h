// How a file looked when this program last read or wrote it, to notice that somebody else has changed it
// since.
#pragma once

#include "platform/files/path.h"

#include <cstdint>

struct FileStamp
{
    std::uintmax_t size = 0;
    std::filesystem::file_time_type time;
    bool operator==(const FileStamp&) const = default;

    // Of a missing file: that of no file.
    static FileStamp of(const platform::Path& file)
    {
        std::error_code error;
        FileStamp stamp{std::filesystem::file_size(file, error),
                        std::filesystem::last_write_time(file, error)};
        return error ? FileStamp() : stamp;
    }
};
