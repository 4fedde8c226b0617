/*
 * Turns files in several encodings into UTF-8 a block at a time, and UTF-8 into the encodings that
 * can be written. TextSource settles on one encoding when it is constructed, from the first block
 * or, if need be, from the whole file. After that read() tops up the waiting bytes through fill(),
 * decodes them and keeps a character that the block's end has cut for the next call. TextSink
 * writes to an AtomicFile, so commit() must come last; its losses are counted in writable(), not
 * in write().
 */
#include "engine/exchange/encoding.h"

#include "engine/exception.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <iconv.h>
#include <sys/stat.h>

namespace mvtm {

namespace {

constexpr std::size_t BlockSize = 1 << 16;
constexpr std::string_view Utf8Mark = "\xEF\xBB\xBF", LittleMark = "\xFF\xFE", BigMark = "\xFE\xFF";

// 0x80 to 0x9F of the western Windows code page, which files marked as ISO-8859-1 use too.
constexpr std::u16string_view WesternPunctuation =
    u"\u20AC\u0081\u201A\u0192\u201E\u2026\u2020\u2021\u02C6\u2030\u0160\u2039\u0152\u008D\u017D\u008F"
    u"\u0090\u2018\u2019\u201C\u201D\u2022\u2013\u2014\u02DC\u2122\u0161\u203A\u0153\u009D\u017E\u0178";
// The index is the byte less 0x80, so all 32 places must be there; bytes without a sign of their
// own, such as 0x81, stand for themselves.
static_assert(WesternPunctuation.size() == 32);

// How many bytes of `text` form whole characters; the rest begins one.
std::size_t wholeUtf8(std::string_view text)
{
    // Looks back for the last byte that begins a character. If the text ends in E3 81, the E3 is
    // found at 2 from the end but announces 3 bytes, so both wait for the next block.
    for (std::size_t back = 1; back <= 3 && back <= text.size(); ++back) {
        const auto byte = static_cast<unsigned char>(text[text.size() - back]);
        if ((byte & 0xC0) == 0x80)
            continue;
        const std::size_t length = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : byte >= 0xC0 ? 2 : 1;
        return length > back ? text.size() - back : text.size();
    }
    // Only continuation bytes were seen: they end a character of four bytes or are invalid, and
    // waiting for more would help neither.
    return text.size();
}

std::size_t wholeCp932(std::string_view text)
{
    // Without its last byte the text is cut before it exactly when that byte ends a character of two.
    if (text.empty() || !platform::isLeadByte(static_cast<unsigned char>(text.back())))
        return text.size();
    // A byte in the lead range can also be the second of a pair, so the last byte alone does not
    // decide.
    const std::size_t before = platform::cutText(text, text.size() - 1).size();
    return before == text.size() - 1 ? before : text.size();
}

std::u16string decodeUtf16(std::string_view bytes, bool big)
{
    // An odd last byte is not decoded; read() keeps it for the next block, or drops it at the end
    // of the file.
    std::u16string text(bytes.size() / 2, 0);
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto first = static_cast<unsigned char>(bytes[2 * i]),
                   second = static_cast<unsigned char>(bytes[2 * i + 1]);
        text[i] = static_cast<char16_t>(big ? first << 8 | second : second << 8 | first);
    }
    return text;
}

std::string decodeWestern(std::string_view bytes)
{
    std::u16string text;
    for (const char byte : bytes) {
        const auto code = static_cast<unsigned char>(byte);
        // Outside the table a byte equals its code point: 0x80 becomes U+20AC, but 0xE9 stays
        // U+00E9.
        text += code >= 0x80 && code < 0xA0 ? WesternPunctuation[code - 0x80] : static_cast<char16_t>(code);
    }
    return platform::toUtf8(text);
}

// The encoding that an XML declaration at the beginning names; none without one.
std::string declaredEncoding(std::string_view beginning)
{
    if (!beginning.starts_with("<?xml"))
        return {};
    const std::string_view declaration = beginning.substr(0, beginning.find('>'));
    const std::size_t name = declaration.find("encoding");
    // The quote that opens the name must also close it, so single and double ones both work. A
    // part that is not found passes npos on to the next step, and the name comes out empty.
    const std::size_t open = name == declaration.npos ? name : declaration.find_first_of("\"'", name);
    const std::size_t close = open == declaration.npos ? open : declaration.find(declaration[open], open + 1);
    return close == declaration.npos ? std::string()
                                     : std::string(declaration.substr(open + 1, close - open - 1));
}

// Null when the system does not know the encoding either. Its EUC-JP proper lacks the signs that Japanese
// systems have added.
void* openConverter(const std::string& name)
{
    const bool isEuc =
        platform::equalIgnoringCase(name, "euc-jp") || platform::equalIgnoringCase(name, "x-euc-jp");
    const iconv_t opened = iconv_open("UTF-8", isEuc ? "EUC-JP-MS" : name.c_str());
    // iconv_open() reports failure as -1, which a unique_ptr would try to close; null it leaves
    // alone.
    return opened == iconv_t(-1) ? nullptr : opened;
}

} // namespace

Encoding encodingFromName(std::string_view name)
{
    // UTF-16 without a byte order is taken as little-endian, and US-ASCII as UTF-8, of which it is
    // a part.
    static constexpr std::pair<std::string_view, Encoding> Names[] = {
        {"utf-8", Encoding::Utf8},          {"utf8", Encoding::Utf8},
        {"us-ascii", Encoding::Utf8},       {"utf-16", Encoding::Utf16Little},
        {"utf16", Encoding::Utf16Little},   {"utf-16le", Encoding::Utf16Little},
        {"utf-16be", Encoding::Utf16Big},   {"sjis", Encoding::ShiftJis},
        {"shiftjis", Encoding::ShiftJis},   {"shift_jis", Encoding::ShiftJis},
        {"shift-jis", Encoding::ShiftJis},  {"windows-31j", Encoding::ShiftJis},
        {"ms932", Encoding::ShiftJis},      {"x-sjis", Encoding::ShiftJis},
        {"cp932", Encoding::ShiftJis},      {"iso-8859-1", Encoding::Western},
        {"windows-1252", Encoding::Western}};
    for (const auto& [known, encoding] : Names)
        if (platform::equalIgnoringCase(known, name))
            return encoding;
    return Encoding::Unknown;
}

TextSource::TextSource(const std::string& path, Encoding wanted, Kind kind)
    : file(fdopen(::open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC), "rb")) // a pipe must not hang us
{
    struct stat status
    {};
    // Directories, pipes and devices can be opened too, but finding the encoding may need to seek
    // back, and percentage() needs a size.
    if (!file || fstat(fileno(file.get()), &status) != 0 || !S_ISREG(status.st_mode))
        throw TMException(CannotOpen, "the file cannot be read");
    size = static_cast<std::uint64_t>(status.st_size);
    findEncoding(wanted, kind);
}

TextSource::~TextSource() = default;

void TextSource::CloseConverter::operator()(void* open) const
{
    iconv_close(open);
}

bool TextSource::fill()
{
    // Appends behind what is left, so that a character cut by the last block is joined with its
    // rest.
    const std::size_t old = bytes.size();
    bytes.resize(old + BlockSize);
    const std::size_t got = std::fread(bytes.data() + old, 1, BlockSize, file.get());
    bytes.resize(old + got);
    position += got;
    // An empty read is the end or an error, and an error must not pass for a shorter file.
    if (got == 0 && std::ferror(file.get()))
        throw TMException(CannotRead, "the file cannot be read to its end");
    return got > 0;
}

void TextSource::findEncoding(Encoding wanted, Kind kind)
{
    fill();
    const auto mark = [&](std::string_view expected, Encoding found) {
        if (!bytes.starts_with(expected))
            return false;
        // Without this the mark would come out as a character at the beginning of the text.
        bytes.erase(0, expected.size());
        encoding = found;
        return true;
    };
    if (mark(Utf8Mark, Encoding::Utf8) || mark(LittleMark, Encoding::Utf16Little) ||
        mark(BigMark, Encoding::Utf16Big))
        return;
    if (kind == Kind::Xml) {
        using namespace std::string_view_literals;
        // The zero byte beside the first sign tells the order: 3C 00 is little-endian, 00 3C
        // big-endian. The literals need their sv, since a plain string would end at the zero.
        if (bytes.starts_with("<\0"sv) || bytes.starts_with("\0<"sv)) {
            encoding = bytes[0] ? Encoding::Utf16Little : Encoding::Utf16Big;
            return;
        }
        if (const std::string name = declaredEncoding(bytes); !name.empty()) {
            encoding = encodingFromName(name);
            if (encoding == Encoding::Unknown) {
                converter.reset(openConverter(name));
                encoding = Encoding::OfSystem;
                if (!converter)
                    throw TMException(DataDamaged, "the file's encoding is not known");
            }
            // The declaration itself is in single bytes, so it cannot be UTF-16.
            if (encoding == Encoding::Utf16Little || encoding == Encoding::Utf16Big)
                encoding = Encoding::Utf8;
            return;
        }
        if (wanted ==
            Encoding::Utf8) // what XML means without a declaration, but some tools write their own code page
            wanted = Encoding::Unknown;
    }
    // The whole file is read only when nothing else has decided. Plain ASCII then counts as UTF-8,
    // while a single invalid sequence anywhere makes the file Shift_JIS.
    encoding = wanted != Encoding::Unknown ? wanted : isValidUtf8() ? Encoding::Utf8 : Encoding::ShiftJis;
}

// Reads to the end and goes back to where the file stood.
bool TextSource::isValidUtf8()
{
    // Only the first block is kept for later; the others are checked and dropped, so memory does
    // not grow with the file.
    const std::string beginning = bytes;
    bool valid = true;
    do {
        const std::size_t whole = wholeUtf8(bytes);
        valid = platform::isValidUtf8(std::string_view(bytes).substr(0, whole));
        bytes.erase(0, whole);
    } while (valid && fill());
    // Bytes left at the end are a character that never got its last ones.
    valid = valid && bytes.empty();
    bytes = beginning;
    // Nothing has been erased from the first block, as a mark would have ended the search before,
    // so its size is also the place in the file where fill() must go on.
    position = bytes.size();
    if (std::fseek(file.get(), static_cast<long>(position), SEEK_SET) != 0)
        throw TMException(CannotRead, "the file cannot be read again");
    return valid;
}

std::string TextSource::convert()
{
    constexpr std::string_view Replacement = "\xEF\xBF\xBD";
    std::string text(4 * bytes.size() + 1, 0); // more than any encoding needs
    char *in = bytes.data(), *out = text.data();
    std::size_t inLeft = bytes.size(), outLeft = text.size();
    // At a byte that it cannot read iconv() stops with EILSEQ; the byte becomes U+FFFD and the
    // conversion goes on behind it. A character cut by the block's end gives EINVAL instead, which
    // ends the loop and leaves its bytes for the next call. The converter keeps its shift state
    // between calls, so they must follow the order of the file.
    while (iconv(converter.get(), &in, &inLeft, &out, &outLeft) == std::size_t(-1) && errno == EILSEQ) {
        out = std::copy(Replacement.begin(), Replacement.end(), out);
        outLeft -= Replacement.size();
        ++in;
        --inLeft;
    }
    text.resize(text.size() - outLeft);
    bytes.erase(0, bytes.size() - inLeft);
    return text;
}

bool TextSource::read(std::string& part)
{
    part.clear();
    // A block may hold no more than the beginning of a character; going round again spares the
    // caller an empty part.
    while (part.empty()) {
        // The end is known only once fill() finds nothing more. A file of 40000 bytes is thus
        // decoded in the first round as if more could follow, and the next round finds the end.
        const bool atEnd = bytes.size() < BlockSize / 2 && !fill();
        if (atEnd && bytes.empty())
            return false;
        std::size_t whole = bytes.size();
        switch (encoding) {
        case Encoding::Utf16Little:
        case Encoding::Utf16Big: {
            const bool big = encoding == Encoding::Utf16Big;
            std::u16string text = decodeUtf16(bytes, big);
            // The first half of a surrogate pair, such as D83D, waits for the second in the next
            // block. At the end of the file none will come, and it is converted as it stands.
            if (!atEnd && !text.empty() && (text.back() & 0xFC00) == 0xD800)
                text.pop_back();
            // At the end an odd byte must go too, or the loop would find it again for ever.
            whole = atEnd ? bytes.size() : text.size() * 2;
            part = platform::toUtf8(text);
            break;
        }
        case Encoding::ShiftJis:
            whole = atEnd ? whole : wholeCp932(bytes);
            part = platform::toUtf8(platform::fromCp932(std::string_view(bytes).substr(0, whole)));
            break;
        case Encoding::Western:
            part = decodeWestern(bytes);
            break;
        case Encoding::OfSystem:
            part = convert();
            // What was decoded has already left the bytes. At the end an unfinished character is
            // dropped, or the loop would not finish.
            whole = atEnd ? bytes.size() : 0;
            break;
        default:
            // UTF-8 is handed on unchecked, with invalid bytes and cut characters as they are.
            part.swap(bytes);
            whole = 0;
        }
        bytes.erase(0, whole);
    }
    return true;
}

int TextSource::percentage() const
{
    // The position counts bytes read, not decoded, so it runs ahead of the text. A file that grows
    // after it was opened would pass 100, and an empty one would divide by zero.
    return size == 0 ? 100 : static_cast<int>(std::min<std::uint64_t>(position * 100 / size, 100));
}

TextSink::TextSink(const std::string& path, Encoding wanted, bool mark, platform::Unmappable missing)
    : file(path),
      encoding(wanted == Encoding::ShiftJis || wanted == Encoding::Utf16Little ? wanted : Encoding::Utf8),
      missing(missing)
{
    if (file.error())
        throw TMException(CannotCreate, "the file cannot be written");
    if (encoding == Encoding::Utf16Little)
        file.write(LittleMark);
    else if (mark && encoding == Encoding::Utf8)
        file.write(Utf8Mark);
}

std::string TextSink::writable(std::u16string_view text)
{
    if (encoding != Encoding::ShiftJis)
        return platform::toUtf8(text);
    // The way there and back shows which characters the file will really hold.
    const std::u16string written = platform::fromCp932(platform::toCp932(text, missing).text);
    // The count comes from a second conversion with question marks, whatever the sink itself puts
    // in place of missing characters, and is made only for texts that have changed.
    if (written != text)
        replaced +=
            static_cast<std::int64_t>(platform::toCp932(text, platform::Unmappable::QuestionMark).lost);
    return platform::toUtf8(written);
}

void TextSink::write(std::string_view utf8)
{
    if (encoding == Encoding::Utf16Little) {
        // The units are written as they lie in memory, which is the order that the mark promises
        // only on a little-endian machine.
        static_assert(std::endian::native == std::endian::little);
        const std::u16string text = platform::fromUtf8(utf8);
        file.write({reinterpret_cast<const char*>(text.data()), text.size() * sizeof(char16_t)});
    } else if (encoding == Encoding::ShiftJis) {
        file.write(platform::toCp932(platform::fromUtf8(utf8), missing).text);
    } else {
        file.write(utf8);
    }
    if (file.error())
        throw TMException(file.error() == std::errc::no_space_on_device ? OutOfSpace : CannotWrite,
                          "the file cannot be written");
}

void TextSink::commit()
{
    // Some failures show only now, a full disk among them, so the result is told apart as in
    // write().
    if (const std::error_code error = file.commit())
        throw TMException(error == std::errc::no_space_on_device ? OutOfSpace : CannotWrite,
                          "the file cannot be written");
}

} // namespace mvtm
