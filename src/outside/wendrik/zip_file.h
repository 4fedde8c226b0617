// Files of a zip archive, as word processors write them. An archive from outside can claim anything: only
// what is asked for is unpacked, in memory and up to a limit, and nothing is written where its names say.
#pragma once

#include "platform/files/path.h"

#include <cstdint>
#include <fstream>
#include <map>
#include <string>
#include <string_view>
#include <system_error>

class ZipFile
{
public:
    // One that is damaged has no files.
    explicit ZipFile(const platform::Path& path);

    bool has(const std::string& name) const { return entries.contains(name); }
    // std::errc::file_too_large when it has more bytes than `limit`.
    [[nodiscard]] std::error_code read(const std::string& name, std::string& content, std::size_t limit);

private:
    struct Entry
    {
        std::uint32_t place = 0, packedSize = 0, size = 0, check = 0;
        std::uint16_t method = 0, flags = 0;
    };
    std::string bytes(std::uint64_t place, std::size_t count);
    void readDirectory();

    std::ifstream file;
    std::uint64_t fileSize = 0;
    std::map<std::string, Entry> entries;
};

// An archive of these files, not packed.
std::string zipOf(const std::map<std::string, std::string>& files);
