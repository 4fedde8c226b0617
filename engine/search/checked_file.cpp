/*
 * Writes a file in pieces with a checksum for each, and reads it back piece by piece into
 * anonymous memory. The writer gathers bytes into pieces under a temporary name; putInPlace adds
 * the checksums and the footer and renames the file over the old one. The reader starts from the
 * footer, checks the table of checksums, and reserves memory for the content. Each piece is then
 * read and checked under a lock when need() first asks for it, and an atomic flag tells other
 * threads that it is there.
 */
#include "engine/search/checked_file.h"

#include <algorithm>
#include <bit>
#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

// The file: the content, a checksum for each piece of it, and a Footer.
namespace mvtm {

namespace {

// Stands at the very end with a fixed size, so the reader can find it from the length of the file
// alone.
struct Footer
{
    std::uint64_t signature, size, checksums; // the last: the checksum of all checksums
};

// Every step is reversible, so no change of a single word goes unnoticed, and others by chance only.
std::uint64_t checksumOf(std::span<const std::byte> bytes)
{
    constexpr std::size_t Lanes = 4;
    constexpr std::uint64_t Factor = 0x9E3779B97F4A7C15;
    const auto mix = [](std::uint64_t state, std::uint64_t word) {
        return std::rotl(state ^ word, 29) * Factor;
    };
    std::uint64_t lanes[Lanes] = {1, 2, 3, 4}, words[Lanes];
    // Starting from the length tells apart contents that differ only in how many bytes they have.
    std::uint64_t sum = bytes.size();
    // Four words go through four independent states per round. Of 70 bytes, two rounds take 64 and
    // the loop below takes the last 6 singly.
    for (; bytes.size() >= sizeof words; bytes = bytes.subspan(sizeof words)) {
        std::memcpy(words, bytes.data(), sizeof words);
        for (std::size_t i = 0; i < Lanes; ++i)
            lanes[i] = mix(lanes[i], words[i]);
    }
    for (const std::byte byte : bytes)
        sum = mix(sum, static_cast<std::uint64_t>(byte));
    for (const std::uint64_t lane : lanes)
        sum = mix(sum, lane);
    return sum ^ sum >> 32;
}

bool readAll(int descriptor, std::uint64_t offset, std::span<std::byte> bytes)
{
    // pread may deliver less than was asked for, so the loop goes on behind what has come. A count
    // of 0 means the file ends too early; an interrupted call is repeated.
    while (!bytes.empty()) {
        const ssize_t count = ::pread(descriptor, bytes.data(), bytes.size(), static_cast<off_t>(offset));
        if (count == 0 || (count < 0 && errno != EINTR))
            return false;
        if (count > 0) {
            bytes = bytes.subspan(count);
            offset += count;
        }
    }
    return true;
}

std::size_t pieceCount(std::uint64_t size)
{
    // Rounds up: 65,536 bytes make one piece, 65,537 make two.
    return (size + CheckedFile::PieceSize - 1) / CheckedFile::PieceSize;
}

// Others may write in the memory's folder. What lies there under an index's name can be a pipe, which opening
// would wait for, or lead to another file, which a new index would take the place of.
constexpr int NeverWait = O_NONBLOCK | O_CLOEXEC;

// A file with a second name is refused, because emptying it would empty it under the other name
// too.
bool isOwnFile(const struct stat& status)
{
    return S_ISREG(status.st_mode) && status.st_nlink <= 1;
}

} // namespace

Descriptor::~Descriptor()
{
    if (number >= 0)
        ::close(number);
}

CheckedFile::CheckedFile(const std::filesystem::path& file, std::uint64_t signature)
    : descriptor(::open(file.c_str(), O_RDONLY | NeverWait))
{
    struct stat status;
    Footer footer;
    if (descriptor < 0 || ::fstat(descriptor, &status) != 0 || !S_ISREG(status.st_mode) ||
        status.st_size < static_cast<off_t>(sizeof footer) ||
        !readAll(descriptor, status.st_size - sizeof footer, std::as_writable_bytes(std::span(&footer, 1))))
        throw DamagedIndex("there is no whole " + file.string());
    const std::uint64_t before = status.st_size - sizeof footer;
    // The size is held against the length first, so that the subtraction cannot wrap around. For
    // 100,000 bytes of content there are two pieces, hence 16 bytes of checksums before the
    // footer.
    if (footer.signature != signature || footer.size == 0 || footer.size > before ||
        before - footer.size != pieceCount(footer.size) * sizeof(std::uint64_t))
        throw DamagedIndex(file.string() + " is of another format or not whole");
    checksums.resize(pieceCount(footer.size));
    const auto sums = std::as_writable_bytes(std::span(checksums));
    // Only the table is verified here; the content is checked against it later, piece by piece.
    if (!readAll(descriptor, footer.size, sums) || checksumOf(sums) != footer.checksums)
        throw DamagedIndex(file.string() + " is damaged");

    isRead = std::make_unique<std::atomic<bool>[]>(checksums.size());
    // Takes no memory before it is written to.
    void* address = ::mmap(nullptr, footer.size, PROT_READ | PROT_WRITE,
                           MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    if (address == MAP_FAILED)
        throw std::bad_alloc();
    // Nothing after the mapping can throw, which matters because a constructor that throws gets no
    // destructor call to unmap it.
    memory = static_cast<std::byte*>(address);
    size = footer.size;
}

CheckedFile::~CheckedFile()
{
    ::munmap(memory, size);
}

void CheckedFile::read(std::size_t piece) const
{
    const std::lock_guard lock(reading);
    // Another thread may have read the piece while this one waited for the lock. The lock already
    // orders the two, so a relaxed load is enough.
    if (isRead[piece].load(std::memory_order_relaxed))
        return;
    const std::size_t offset = piece * PieceSize;
    // The last piece may be shorter than the others.
    const std::span<std::byte> bytes(memory + offset, std::min(PieceSize, size - offset));
    // On failure the flag stays false, so the bytes never count as read and a later need() tries
    // again.
    if (!readAll(descriptor, offset, bytes) || checksumOf(bytes) != checksums[piece])
        throw DamagedIndex("an index file is damaged");
    // Pairs with the acquire in need(): a thread that sees the flag also sees the bytes of the
    // piece.
    isRead[piece].store(true, std::memory_order_release);
}

CheckedFileWriter::CheckedFileWriter(const std::filesystem::path& file, std::uint64_t signature)
    : file(file), temporary(temporaryName(file)),
      descriptor(::open(temporary.c_str(), O_WRONLY | O_CREAT | O_NOFOLLOW | NeverWait, 0666)),
      signature(signature)
{
    // The lock can come from a writer that has just put this very file in place.
    struct stat ours, present;
    // The file is emptied only after the lock is held and the name still leads to the same inode.
    // Emptying it on opening would destroy what another writer is working on. When this throws,
    // the destructor does not run, so the other writer's file is not removed.
    if (descriptor < 0 || ::flock(descriptor, LOCK_EX | LOCK_NB) != 0 || ::fstat(descriptor, &ours) != 0 ||
        !isOwnFile(ours) || ::stat(temporary.c_str(), &present) != 0 || ours.st_ino != present.st_ino ||
        ::ftruncate(descriptor, 0) != 0)
        throw TMException(CannotCreate, "cannot create " + temporary.string());
    piece.reserve(CheckedFile::PieceSize);
}

CheckedFileWriter::~CheckedFileWriter()
{
    // After the rename the temporary name may already belong to the next writer, so it is left
    // alone.
    if (!isDone)
        ::unlink(temporary.c_str());
}

std::filesystem::path CheckedFileWriter::temporaryName(const std::filesystem::path& file)
{
    return file.string() + "~";
}

void CheckedFileWriter::write(std::span<const std::byte> bytes)
{
    while (!bytes.empty()) {
        // Pieces are cut at the same offsets as in the reader, however the calls divide the bytes.
        // After two calls of 40,000 bytes, one piece is written and 14,464 bytes wait.
        const auto part = bytes.first(std::min(bytes.size(), CheckedFile::PieceSize - piece.size()));
        piece.insert(piece.end(), part.begin(), part.end());
        bytes = bytes.subspan(part.size());
        if (piece.size() == CheckedFile::PieceSize)
            writePiece();
    }
}

void CheckedFileWriter::writePiece()
{
    checksums.push_back(checksumOf(piece));
    writeThrough(piece);
    size += piece.size();
    piece.clear();
}

void CheckedFileWriter::writeThrough(std::span<const std::byte> bytes)
{
    // A write may take only a part of the bytes; the rest is offered again.
    while (!bytes.empty()) {
        const ssize_t written = ::write(descriptor, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR)
            fail();
        if (written > 0)
            bytes = bytes.subspan(written);
    }
}

void CheckedFileWriter::putInPlace()
{
    // The shorter last piece must go out before the footer is made, since writePiece still changes
    // the size and the checksums.
    if (!piece.empty())
        writePiece();
    const auto sums = std::as_bytes(std::span(checksums));
    const Footer footer{signature, size, checksumOf(sums)};
    writeThrough(sums);
    writeThrough(std::as_bytes(std::span(&footer, 1)));
    // Nobody waits for the disk: what a power cut leaves incomplete has wrong checksums.
    if (::rename(temporary.c_str(), file.c_str()) != 0)
        fail();
    isDone = true;
}

void CheckedFileWriter::fail() const
{
    throw TMException(CannotWrite, "cannot write " + temporary.string());
}

} // namespace mvtm
