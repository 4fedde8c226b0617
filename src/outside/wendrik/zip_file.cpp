/*
 * Reads single files out of a zip archive, and writes archives whose files are not packed. The
 * constructor reads the directory near the end of the archive and keeps an entry for each name it
 * reaches. After that, read() looks up a name, fetches its bytes through bytes(), unpacks them and
 * holds the result against the size and checksum in the entry. All reading goes through one
 * stream, whose position moves with the calls.
 */
#include "outside/wendrik/zip_file.h"

#include <zlib.h>

#include <algorithm>

namespace {

constexpr std::size_t LocalHeader = 30, DirectoryHeader = 46, EndRecord = 22, LongestComment = 0xFFFF;
constexpr std::size_t LargestDirectory = 16 << 20;
constexpr std::string_view LocalMark("PK\3\4"), DirectoryMark("PK\1\2"), EndMark("PK\5\6");
constexpr std::uint16_t Stored = 0, Deflated = 8, Encrypted = 1;

// Numbers are little-endian; those beyond the end are 0.
std::uint32_t number(std::string_view record, std::size_t place, std::size_t size)
{
    // The lowest byte comes first: 2E 01 gives 46 + 256 = 302. A record that is too short reads as
    // zeros and is no error, so callers check lengths where they matter.
    std::uint32_t value = 0;
    for (std::size_t i = 0; i < size && place + i < record.size(); ++i)
        value |= static_cast<std::uint32_t>(static_cast<unsigned char>(record[place + i])) << (8 * i);
    return value;
}

void append(std::string& record, std::uint64_t value, std::size_t size)
{
    for (std::size_t i = 0; i < size; ++i)
        record += static_cast<char>(value >> (8 * i));
}

std::uint32_t checkOf(std::string_view content)
{
    return static_cast<std::uint32_t>(
        crc32_z(crc32(0, nullptr, 0), reinterpret_cast<const Bytef*>(content.data()), content.size()));
}

// False when it is damaged or doesn't have exactly `size` bytes.
bool unpack(std::string& packed, std::string& content, std::size_t size)
{
    constexpr std::size_t Step = 1 << 20; // the size that an archive claims costs no memory before it is true
    z_stream stream{};
    // Negative window bits mean raw deflate data, as a zip has no zlib header around them.
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK)
        return false;
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    int result = Z_OK;
    // The content never grows past size + Step. The loop goes on at equality, because inflate()
    // can fill the buffer before it has seen the end of the data: with a `size` of exactly 1 MiB
    // the first round may give Z_OK and only the second Z_STREAM_END. Input that stops too early
    // gives Z_BUF_ERROR, which ends the loop as well.
    while (result == Z_OK && content.size() <= size) {
        const std::size_t had = content.size();
        content.resize(had + Step);
        stream.next_out = reinterpret_cast<Bytef*>(content.data() + had);
        stream.avail_out = Step;
        result = inflate(&stream, Z_NO_FLUSH);
        content.resize(had + Step - stream.avail_out);
    }
    inflateEnd(&stream);
    return result == Z_STREAM_END && content.size() == size;
}

} // namespace

// When the file cannot be opened or measured, entries stays empty and read() finds no name.
ZipFile::ZipFile(const platform::Path& path) : file(path, std::ios::binary)
{
    std::error_code error;
    fileSize = std::filesystem::file_size(path, error);
    if (!error && file)
        readDirectory();
}

std::string ZipFile::bytes(std::uint64_t place, std::size_t count)
{
    // The first test keeps the subtraction from wrapping. In a file of 100 bytes, place 90 and
    // count 20 give an empty string, not the 10 bytes that are there.
    if (place > fileSize || count > fileSize - place)
        return {};
    std::string content(count, '\0');
    // A short read leaves the stream in a failed state, in which seekg() does nothing.
    file.clear();
    file.seekg(static_cast<std::streamoff>(place));
    file.read(content.data(), static_cast<std::streamsize>(count));
    content.resize(static_cast<std::size_t>(file.gcount()));
    return content;
}

void ZipFile::readDirectory()
{
    // The end record has 22 bytes and up to 65535 bytes of comment behind it, so it begins within
    // the last 65557 bytes.
    const std::size_t tailSize = std::min<std::uint64_t>(fileSize, EndRecord + LongestComment);
    const std::string tail = bytes(fileSize - tailSize, tailSize);
    const std::size_t end = tail.rfind(EndMark);
    if (end == tail.npos)
        return;
    const std::uint32_t size = number(tail, end + 12, 4), place = number(tail, end + 16, 4);
    if (size > LargestDirectory)
        return;
    const std::string directory = bytes(place, size);
    for (std::size_t at = 0; directory.compare(at, DirectoryMark.size(), DirectoryMark) == 0;) {
        const std::string_view record = std::string_view(directory).substr(at);
        const std::size_t nameSize = number(record, 28, 2);
        if (record.size() < DirectoryHeader + nameSize)
            return;
        // The first of a name counts.
        entries.try_emplace(std::string(record.substr(DirectoryHeader, nameSize)),
                            Entry{.place = number(record, 42, 4),
                                  .packedSize = number(record, 20, 4),
                                  .size = number(record, 24, 4),
                                  .check = number(record, 16, 4),
                                  .method = static_cast<std::uint16_t>(number(record, 10, 2)),
                                  .flags = static_cast<std::uint16_t>(number(record, 8, 2))});
        // Further fields and a comment of variable length follow the name: a name of 17 bytes with
        // neither moves on by 63. The test below is needed because compare() throws when `at` is
        // past the end.
        at += DirectoryHeader + nameSize + number(record, 30, 2) + number(record, 32, 2);
        if (at > directory.size())
            return;
    }
}

std::error_code ZipFile::read(const std::string& name, std::string& content, std::size_t limit)
{
    content.clear();
    const auto found = entries.find(name);
    if (found == entries.end())
        return std::make_error_code(std::errc::no_such_file_or_directory);
    const Entry& entry = found->second;
    if (entry.size > limit || entry.packedSize > limit)
        return std::make_error_code(std::errc::file_too_large);
    const std::error_code damaged = std::make_error_code(std::errc::illegal_byte_sequence);
    const std::string header = bytes(entry.place, LocalHeader);
    if (!header.starts_with(LocalMark) || entry.flags & Encrypted)
        return damaged;
    // The lengths come from the local header, as its further fields can differ from those in the
    // directory. The sum has 64 bits, so a place near 4 GiB does not wrap.
    const std::uint64_t start =
        std::uint64_t(entry.place) + LocalHeader + number(header, 26, 2) + number(header, 28, 2);
    std::string packed = bytes(start, entry.packedSize);
    if (entry.method == Stored)
        content = std::move(packed);
    else if (entry.method != Deflated || !unpack(packed, content, entry.size))
        return damaged;
    return content.size() == entry.size && checkOf(content) == entry.check ? std::error_code() : damaged;
}

std::string zipOf(const std::map<std::string, std::string>& files)
{
    constexpr std::uint16_t Version = 20, FirstDay = 0x21; // of the dates that archives know
    std::string archive, directory;
    for (const auto& [name, content] : files) {
        std::string common;
        // These 26 bytes are the same in a local header and in a directory entry; with the mark
        // they make up the 30 of LocalHeader.
        append(common, Version, 2);
        append(common, 0, 2); // flags
        append(common, Stored, 2);
        append(common, 0, 2); // time
        append(common, FirstDay, 2);
        append(common, checkOf(content), 4);
        append(common, content.size(), 4);
        append(common, content.size(), 4);
        append(common, name.size(), 2);
        append(common, 0, 2); // further fields
        directory += DirectoryMark;
        append(directory, Version, 2);
        // Copied here because the name is joined to `common` further down.
        directory += common;
        directory.append(10, '\0'); // comment, disk, attributes
        // The place where the local header will begin, so this has to run before the archive
        // grows; it is 0 for the first file.
        append(directory, archive.size(), 4);
        directory += name;
        ((archive += LocalMark) += common += name) += content;
    }
    const std::size_t place = archive.size();
    (archive += directory) += EndMark;
    append(archive, 0, 4); // disks
    append(archive, files.size(), 2);
    append(archive, files.size(), 2);
    append(archive, directory.size(), 4);
    append(archive, place, 4);
    append(archive, 0, 2);
    return archive;
}
