// A file that comes into memory piece by piece, each when it is first needed and only if it still has the
// checksum with which it was written.
//
// The file is never mapped: whoever shortens, overwrites or unplugs it while it is in use causes a
// DamagedIndex exception at most, where a mapping would end the process or change under the reader's hands.
// What has been read stays as it is. Safe for several threads.
#pragma once

#include "engine/exception.h"

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace mvtm {

// What is derived from the data file can be made anew from it.
class DamagedIndex final : public TMException
{
public:
    explicit DamagedIndex(const std::string& message) : TMException(DataDamaged, message) {}
};

class Descriptor
{
public:
    explicit Descriptor(int number) : number(number) {}
    ~Descriptor();
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    operator int() const { return number; }

private:
    const int number;
};

class CheckedFile
{
public:
    // Throws DamagedIndex for a missing file and for one that was not written by a CheckedFileWriter with
    // the same signature.
    CheckedFile(const std::filesystem::path& file, std::uint64_t signature);
    ~CheckedFile();
    CheckedFile(const CheckedFile&) = delete;
    CheckedFile& operator=(const CheckedFile&) = delete;

    // Where the content lies or will lie: need() a stretch before looking at it.
    std::span<const std::byte> content() const { return {memory, size}; }

    void need(const void* first, std::size_t length) const
    {
        if (length == 0)
            return;
        const std::size_t offset = static_cast<const std::byte*>(first) - memory;
        const std::size_t last = (offset + length - 1) / PieceSize;
        for (std::size_t piece = offset / PieceSize; piece <= last; ++piece)
            if (!isRead[piece].load(std::memory_order_acquire))
                read(piece);
    }

    static constexpr std::size_t PieceSize = 1 << 16;

private:
    void read(std::size_t piece) const;

    const Descriptor descriptor;
    std::size_t size = 0;
    std::byte* memory = nullptr;
    std::vector<std::uint64_t> checksums;
    mutable std::unique_ptr<std::atomic<bool>[]> isRead;
    mutable std::mutex reading;
};

// A new file beside the old one, which it replaces at the end; readers of that keep what they have. Its name
// is always the same, so that one left behind by a killed program is used up by the next. Only one writer at
// a time has it. Throws TMException (CannotCreate, CannotWrite), with nothing changed.
class CheckedFileWriter
{
public:
    CheckedFileWriter(const std::filesystem::path& file, std::uint64_t signature);
    ~CheckedFileWriter();
    CheckedFileWriter(const CheckedFileWriter&) = delete;
    CheckedFileWriter& operator=(const CheckedFileWriter&) = delete;

    void write(std::span<const std::byte> bytes);
    void putInPlace();

    // What a new file is called until it is complete.
    static std::filesystem::path temporaryName(const std::filesystem::path& file);

private:
    void writePiece();
    void writeThrough(std::span<const std::byte> bytes);
    [[noreturn]] void fail() const;

    const std::filesystem::path file, temporary;
    const Descriptor descriptor;
    const std::uint64_t signature;
    std::uint64_t size = 0;
    std::vector<std::byte> piece;
    std::vector<std::uint64_t> checksums;
    bool isDone = false;
};

} // namespace mvtm
