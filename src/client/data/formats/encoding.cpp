// Conversion between encodings, with UTF-16 in the middle.
//
// EUC-JP and ISO-2022-JP hold the same rows of characters as code page 932 in another arrangement, so they go
// through it. That gives the Windows mapping with its extended rows.
#include "client/data/formats/encoding.h"

#include "client/data/model/sjis.h"
#include "platform/files/file.h"
#include "platform/text/surrogates.h"

#include <iconv.h>

#include <algorithm>
#include <map>

namespace {

// The decoders do not stop at damaged bytes but put this character in their place. Whether it then
// counts as lost is up to the encoder of the target.
constexpr char16_t Invalid = 0xFFFD;

// A character of the rows 1 to 94 that the Japanese encodings share; both numbers begin with 0x21.
struct Cell
{
    unsigned char row, column;
};

// Two rows share one lead byte: odd rows take the trail bytes 0x40 to 0x9E without 0x7F, even rows
// 0x9F to 0xFC. For あ, row 0x24 and column 0x22, the lead is 3 / 2 + 0x81 = 0x82 and the trail
// 0x22 + 0x7E = 0xA0.
std::string toShiftJis(Cell cell)
{
    const int lead = (cell.row - 0x21) / 2 + 0x81;
    const int trail = cell.row % 2 ? cell.column + (cell.column < 0x60 ? 0x1F : 0x20) : cell.column + 0x7E;
    // Leads after 0x9F continue at 0xE0, since the bytes between are half-width katakana: row 0x5F
    // comes to 0xA0 and becomes 0xE0.
    return {static_cast<char>(lead > 0x9F ? lead + 0x40 : lead), static_cast<char>(trail)};
}

// The inverse of toShiftJis, for leads up to 0xEF, which holds the last rows 0x7D and 0x7E. For 82
// A0, row is 0x23; the trail is at least 0x9F, so the cell is row 0x24, column 0x22.
Cell toCell(unsigned char lead, unsigned char trail)
{
    const int row = (lead - (lead >= 0xE0 ? 0xC1 : 0x81)) * 2 + 0x21;
    if (trail >= 0x9F)
        return {static_cast<unsigned char>(row + 1), static_cast<unsigned char>(trail - 0x7E)};
    return {static_cast<unsigned char>(row),
            static_cast<unsigned char>(trail - (trail > 0x7E ? 0x20 : 0x1F))};
}

// Characters that code page 932 prefers to hold outside the 94 rows have a second place inside them.
Cell cellOf(unsigned char lead, unsigned char trail)
{
    // Built once by decoding each cell of rows 0x79 to 0x7C, which are the leads 0xED and 0xEE,
    // and keyed by the resulting character.
    static const std::map<char16_t, Cell> inside = [] {
        std::map<char16_t, Cell> cells;
        for (int row = 0x79; row <= 0x7C; ++row)
            for (int column = 0x21; column <= 0x7E; ++column) {
                const Cell cell{static_cast<unsigned char>(row), static_cast<unsigned char>(column)};
                const platform::WideText wide = platform::decodeCp932(toShiftJis(cell));
                if (!wide.invalid)
                    cells.emplace(wide.text[0], cell);
            }
        return cells;
    }();
    // From 0xF0 on, toCell would give rows beyond 0x7E, so these characters are looked up by what
    // they mean. For example, 纊 is FA 5C in code page 932 and is found at row 0x79, column 0x21.
    if (lead < 0xF0)
        return toCell(lead, trail);
    const auto found = inside.find(platform::fromCp932(std::string{char(lead), char(trail)})[0]);
    // Row 0 means that there is no cell, as real rows begin at 0x21; rearrange relies on this to
    // count a loss.
    return found == inside.end() ? Cell{0, 0} : found->second;
}

char16_t characterAt(Cell cell)
{
    // Damaged text can bring any two bytes here, and 0 stands for one missing at the end. Outside
    // this range the arithmetic of toShiftJis would yield unrelated bytes.
    if (cell.row < 0x21 || cell.row > 0x7E || cell.column < 0x21 || cell.column > 0x7E)
        return Invalid;
    const platform::WideText wide = platform::decodeCp932(toShiftJis(cell));
    return wide.invalid ? Invalid : wide.text[0];
}

// The supplementary character set, which code page 932 does not have.
char16_t supplementaryCharacter(Cell cell)
{
    // In EUC-JP a character of this set is 0x8F and two bytes with the high bit set. Setting the
    // bit here lets fromEuc and fromJis both pass 7-bit numbers.
    char bytes[] = {'\x8F', static_cast<char>(cell.row | 0x80), static_cast<char>(cell.column | 0x80)};
    char16_t character = Invalid;
    char *in = bytes, *out = reinterpret_cast<char*>(&character);
    std::size_t inLeft = sizeof bytes, outLeft = sizeof character;
    // If the converter cannot be opened, the character stays Invalid. An opened one is closed on
    // success and failure alike.
    if (const iconv_t converter = iconv_open("UTF-16LE", "EUC-JP"); converter != iconv_t(-1)) {
        if (iconv(converter, &in, &inLeft, &out, &outLeft) == std::size_t(-1))
            character = Invalid;
        iconv_close(converter);
    }
    return character;
}

std::u16string fromUtf16(std::string_view bytes, bool bigEndian)
{
    std::u16string text;
    text.reserve(bytes.size() / 2 + 1);
    // Units are copied without looking at surrogates. An odd last byte is not read here but
    // becomes one Invalid below. The bytes 42 30 make U+3042 in little-endian order.
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const auto first = static_cast<unsigned char>(bytes[i]),
                   second = static_cast<unsigned char>(bytes[i + 1]);
        text += static_cast<char16_t>(bigEndian ? first << 8 | second : second << 8 | first);
    }
    if (bytes.size() % 2)
        text += Invalid;
    return text;
}

std::u16string fromEuc(std::string_view bytes)
{
    std::u16string text;
    text.reserve(bytes.size());
    // Removes the high bit, which turns EUC bytes into row and column. Past the end it gives 0
    // instead of reading outside the text.
    const auto byte = [&](std::size_t i) {
        return static_cast<unsigned char>(i < bytes.size() ? bytes[i] & 0x7F : 0);
    };
    for (std::size_t i = 0; i < bytes.size();) {
        const auto lead = static_cast<unsigned char>(bytes[i]);
        const bool hasTrail = i + 1 < bytes.size() && static_cast<unsigned char>(bytes[i + 1]) > 0xA0;
        if (lead < 0x80) {
            text += lead;
            ++i;
        } else if (!hasTrail) {
            // Only the lead is consumed, so the byte behind it is read afresh: A4 41 gives Invalid
            // and then "A".
            text += Invalid;
            ++i;
        } else if (lead == 0x8E) {
            // Behind 0x8E stands the same byte that code page 932 uses for the half-width
            // katakana, so 8E B1 is read as B1.
            text += platform::fromCp932(bytes.substr(i + 1, 1));
            i += 2;
        } else if (lead == 0x8F) {
            text += supplementaryCharacter({byte(i + 1), byte(i + 2)});
            i += std::min<std::size_t>(3, bytes.size() - i);
        } else {
            // A4 A2 becomes row 0x24, column 0x22. A lead that is no row, such as 0x90, fails the
            // range check in characterAt.
            text += characterAt({byte(i), byte(i + 1)});
            i += 2;
        }
    }
    return text;
}

std::u16string fromJis(std::string_view bytes)
{
    // The bytes have no meaning without the set chosen by the last escape, so this state lasts
    // across characters.
    enum class Set { Ascii, Kana, Kanji, Supplement } set = Set::Ascii;
    constexpr struct
    {
        std::string_view escape;
        Set set;
    } escapes[] = {{"\x1B(B", Set::Ascii}, {"\x1B(J", Set::Ascii},       {"\x1B(H", Set::Ascii},
                   {"\x1B(I", Set::Kana},  {"\x1B$(D", Set::Supplement}, {"\x1B$@", Set::Kanji},
                   {"\x1B$B", Set::Kanji}, {"\x0E", Set::Kana},          {"\x0F", Set::Ascii}};
    std::u16string text;
    text.reserve(bytes.size());
    for (std::size_t i = 0; i < bytes.size();) {
        const auto* escape = std::find_if(std::begin(escapes), std::end(escapes), [&](const auto& e) {
            return bytes.substr(i).starts_with(e.escape);
        });
        const auto byte = static_cast<unsigned char>(bytes[i]);
        // Escapes are tried first because 0x0E and 0x0F, which also switch sets, would otherwise
        // pass as control characters in the next branch.
        if (escape != std::end(escapes)) {
            set = escape->set;
            i += escape->escape.size();
        } else if (set == Set::Ascii || byte <= 0x20) {
            if (byte == '\n') // every line begins in ASCII, also after a damaged one
                set = Set::Ascii;
            text += byte < 0x80 ? char16_t(byte) : Invalid;
            ++i;
        } else if (set == Set::Kana) {
            // Katakana are stored in seven bits; with the high bit back, 0x31 is the 0xB1 of code
            // page 932.
            text += platform::fromCp932(std::string(1, static_cast<char>(byte | 0x80)));
            ++i;
        } else {
            // A missing second byte is read as 0, and the step below is cut to what is left, so a
            // text ending inside a character ends the loop normally.
            const Cell cell{byte, static_cast<unsigned char>(i + 1 < bytes.size() ? bytes[i + 1] : 0)};
            text += set == Set::Kanji ? characterAt(cell) : supplementaryCharacter(cell);
            i += std::min<std::size_t>(2, bytes.size() - i);
        }
    }
    return text;
}

std::u16string fromWestern(std::string_view bytes, bool hasWindowsSigns)
{
    // The meanings of 0x80 to 0x9F in Windows-1252, in order. The five bytes without a sign, such
    // as 0x81, keep their own number, so that toWestern can turn them back into the same byte.
    constexpr char16_t signs[] =
        u"\u20AC\u0081\u201A\u0192\u201E\u2026\u2020\u2021\u02C6\u2030\u0160\u2039\u0152\u008D\u017D\u008F"
        u"\u0090\u2018\u2019\u201C\u201D\u2022\u2013\u2014\u02DC\u2122\u0161\u203A\u0153\u009D\u017E\u0178";
    std::u16string text;
    for (const char c : bytes) {
        const auto byte = static_cast<unsigned char>(c);
        text += hasWindowsSigns && byte >= 0x80 && byte < 0xA0 ? signs[byte - 0x80] : char16_t(byte);
    }
    return text;
}

bool decode(int codePage, std::string_view bytes, std::u16string& text)
{
    switch (codePage) {
    case CodePage::ShiftJis:
        text = platform::fromCp932(bytes);
        return true;
    case CodePage::Utf8:
        text = platform::fromUtf8(bytes);
        break;
    case CodePage::Utf16:
    case CodePage::Utf16BigEndian:
        text = fromUtf16(bytes, codePage == CodePage::Utf16BigEndian);
        break;
    case CodePage::EucJp:
        text = fromEuc(bytes);
        return true;
    case CodePage::Jis:
        text = fromJis(bytes);
        return true;
    case CodePage::Ascii:
    case CodePage::Western:
    case CodePage::Latin1:
        // ASCII is read as Windows-1252, so high bytes in a text called ASCII still give
        // characters.
        text = fromWestern(bytes, codePage != CodePage::Latin1);
        return true;
    default:
        return false;
    }
    // Only the Unicode cases leave the switch by break and get here; the others have returned. One
    // mark is removed, a second would stay as text.
    if (text.starts_with(u'\uFEFF'))
        text.erase(0, 1);
    return true;
}

std::string toUtf16(std::u16string_view text, bool bigEndian)
{
    std::string bytes;
    bytes.reserve(text.size() * 2);
    for (const char16_t unit : text) {
        const char low = static_cast<char>(unit), high = static_cast<char>(unit >> 8);
        bytes += bigEndian ? high : low;
        bytes += bigEndian ? low : high;
    }
    return bytes;
}

// Half-width katakana have no place in ISO-2022-JP.
std::string widenKana(std::string_view cp932)
{
    std::string wide;
    // The double-byte character just written, or 0 if there is none to which a voiced mark could
    // be joined. ASCII sets it to 0, so a mark never joins across it.
    model::DoubleByte last = 0;
    const auto append = [&](model::DoubleByte character) {
        wide += static_cast<char>(character >> 8);
        wide += static_cast<char>(character);
        last = character;
    };
    for (std::size_t i = 0; i < cp932.size(); i += platform::characterLength(cp932, i)) {
        const auto byte = static_cast<unsigned char>(cp932[i]);
        if (platform::characterLength(cp932, i) == 2) {
            append(static_cast<model::DoubleByte>(byte << 8 | static_cast<unsigned char>(cp932[i + 1])));
        } else if (!model::IsHalfWidthKana(byte)) {
            wide += cp932[i];
            last = 0;
        } else if (const model::DoubleByte merged = last ? model::MergeVoicedMark(last, byte) : 0) {
            // The merged character replaces the one before: for half-width ｶﾞ, カ was already
            // written, so its two bytes are removed and ガ is appended.
            wide.resize(wide.size() - 2);
            append(merged);
        } else {
            append(model::WidenHalfKana(byte));
        }
    }
    return wide;
}

// Code page 932 in the arrangement of EUC-JP or ISO-2022-JP. Characters of the user's own rows are lost.
std::string rearrange(std::string_view cp932, bool isJis, CdataMLang::Text& result)
{
    constexpr std::string_view toKanji = "\x1B$B", toAscii = "\x1B(B";
    std::string bytes;
    bool inKanji = false;
    for (std::size_t i = 0; i < cp932.size(); i += platform::characterLength(cp932, i)) {
        const auto byte = static_cast<unsigned char>(cp932[i]);
        Cell cell{0, 0};
        if (platform::characterLength(cp932, i) == 2) {
            cell = cellOf(byte, static_cast<unsigned char>(cp932[i + 1]));
            // The count goes on from what toCp932 lost, so firstLost is set here only if nothing
            // was lost before.
            if (cell.row == 0 && result.lost++ == 0)
                result.firstLost = platform::fromCp932(cp932.substr(i, 2))[0];
        }
        const bool isKanji = cell.row != 0;
        // Escapes are written only where the set changes: "aあ" becomes a, ESC $ B, 24 22, and the
        // closing ESC ( B. A lost character counts as ASCII here, because a "?" takes its place.
        if (isJis && isKanji != inKanji)
            bytes += isKanji ? toKanji : toAscii;
        inKanji = isKanji;
        // Both encodings use the same cell; EUC-JP adds the high bit, so あ is A4 A2 there and 24
        // 22 in ISO-2022-JP.
        const int high = isJis ? 0 : 0x80;
        if (isKanji) {
            bytes += static_cast<char>(cell.row | high);
            bytes += static_cast<char>(cell.column | high);
        } else if (byte < 0x80) {
            bytes += cp932[i];
        } else if (model::IsHalfWidthKana(byte) && !isJis) {
            bytes += '\x8E';
            bytes += cp932[i];
        } else {
            bytes += '?';
        }
    }
    // A text that ends in kanji is switched back, so that whatever follows it is read as ASCII
    // again.
    return isJis && inKanji ? bytes.append(toAscii) : bytes;
}

std::string toWestern(std::u16string_view text, int codePage, CdataMLang::Text& result)
{
    // The character at each index is what that byte means in Windows-1252, so a search gives the
    // byte. Filling it through fromWestern keeps both directions in agreement.
    static const std::u16string western = [] {
        std::string all;
        for (int byte = 0; byte < 0x100; ++byte)
            all += static_cast<char>(byte);
        return fromWestern(all, true);
    }();
    std::string bytes;
    for (std::size_t i = 0; i < text.size();) {
        // Takes a surrogate pair as one character and moves `i` on, so a pair costs one "?" and
        // counts once.
        const char32_t character = platform::takeCharacter(text, i);
        std::size_t byte = character;
        // For ASCII and Latin1 the character's number is the byte itself; here € is found at 0x80.
        // Without the size check, the cast would cut U+10041 down to "A". A failed search gives
        // npos, which is above both limits below.
        if (codePage == CodePage::Western)
            byte = character < 0x10000 ? western.find(static_cast<char16_t>(character)) : western.npos;
        if (byte < (codePage == CodePage::Ascii ? 0x80u : 0x100u)) {
            bytes += static_cast<char>(byte);
            continue;
        }
        bytes += '?';
        if (result.lost++ == 0)
            result.firstLost = character;
    }
    return bytes;
}

} // namespace

// Everything is decoded to UTF-16 and encoded from there, so a new encoding needs a case in decode
// and one here. `policy` is used only for the three Japanese targets; toWestern puts "?" whatever
// it says.
CdataMLang::Text CdataMLang::ConvertString(int from, int to, std::string_view bytes,
                                           platform::Unmappable policy)
{
    Text result;
    std::u16string text;
    if (!decode(from, bytes, text)) {
        result.error = Error::Conversion;
        return result;
    }
    switch (to) {
    case CodePage::Utf8:
        result.text = platform::toUtf8(text);
        return result;
    case CodePage::Utf16:
    case CodePage::Utf16BigEndian:
        result.text = toUtf16(text, to == CodePage::Utf16BigEndian);
        return result;
    case CodePage::Ascii:
    case CodePage::Western:
    case CodePage::Latin1:
        result.text = toWestern(text, to, result);
        return result;
    case CodePage::ShiftJis:
    case CodePage::EucJp:
    case CodePage::Jis: {
        platform::NarrowText narrow = platform::toCp932(text, policy);
        // These losses must be stored before rearrange runs, as it adds its own to the same
        // result.
        result.lost = narrow.lost;
        result.firstLost = narrow.firstLost;
        if (to == CodePage::ShiftJis)
            result.text = std::move(narrow.text);
        else
            result.text = rearrange(to == CodePage::Jis ? widenKana(narrow.text) : narrow.text,
                                    to == CodePage::Jis, result);
        return result;
    }
    default:
        result.error = Error::Conversion;
        return result;
    }
}

CdataMLang::Text CdataMLang::ReadDocument(std::string_view content, int& codePage, std::size_t most)
{
    // Detection sees the whole content, before `most` shortens it; the part alone might hold only
    // ASCII.
    const std::vector<int> found = DetectCodePages(content);
    codePage = found.empty() ? CodePage::Ascii : found[0];
    content = content.substr(0, most);
    if (codePage == CodePage::Ascii || codePage == CodePage::Western) {
        // Without a byte-order mark, ASCII characters show where the high bytes lie.
        constexpr std::size_t Sample = 8192;
        // Zero bytes are counted at even and odd places. "A" is 41 00 in little-endian order, so
        // there the zeros lie at odd places; in big-endian order they lie at even ones.
        std::size_t zeros[2] = {};
        for (std::size_t i = 0; i < std::min(content.size(), Sample); ++i)
            zeros[i % 2] += content[i] == 0;
        const int utf16 = zeros[0] > zeros[1] ? CodePage::Utf16BigEndian : CodePage::Utf16;
        // Equal counts, none at all included, say nothing for UTF-16. Otherwise the guess stands
        // only if the text converts without loss; if not, the first finding is kept.
        if (zeros[0] != zeros[1])
            if (Text text = ConvertString(utf16, CodePage::ShiftJis, content); text.lost == 0) {
                codePage = utf16;
                return text;
            }
    }
    // Shift-JIS needs no conversion, and ASCII bytes mean the same in it.
    if (codePage == CodePage::ShiftJis || codePage == CodePage::Ascii || codePage == CodePage::Western) {
        Text text;
        text.text = content;
        return text;
    }
    return ConvertString(codePage, CodePage::ShiftJis, content);
}

std::error_code ReadDocumentFile(const platform::Path& path, std::string& content)
{
    const std::error_code error = platform::readFile(path, content, LargestText);
    std::size_t ends = 0;
    // Counts places where a sentence may end, to estimate how many there will be. This works on
    // raw bytes before the encoding is known, so 。 is recognised only in its Shift-JIS form, 81
    // 42. It starts at 1 because it looks back one byte.
    for (std::size_t i = 1; i < content.size(); ++i)
        ends += content[i] == '\n' || (content[i] == ' ' && content[i - 1] == '.') ||
                (content[i] == '\x42' && content[i - 1] == '\x81'); // 。
    if (ends <= MostSentences)
        return error;
    // The text is dropped, so a refused document does not keep its memory.
    content.clear();
    return std::make_error_code(std::errc::file_too_large);
}

bool CdataMLang::Open(const platform::Path& path)
{
    // An error code that is set counts as true, so this branch is the failure.
    if (ReadDocumentFile(path, source))
        return false;
    // Serves firstCodePage() only. The Convert methods do not consult it: the caller names the
    // encoding and may overrule the guess.
    detected = DetectCodePages(source);
    return true;
}

namespace {

CdataMLang::Result writeConverted(const platform::Path& destination, CdataMLang::Text converted, int codePage)
{
    // Copies only the Result part, which keeps the count of lost characters for the caller.
    CdataMLang::Result result = converted;
    // A failed conversion returns before the destination is touched. Lost characters are no error,
    // and the file is still written.
    if (!result)
        return result;
    // ConvertString writes no byte-order mark, so the file gets it here; other encodings get an
    // empty one.
    const std::string_view mark = codePage == CodePage::Utf8             ? "\xEF\xBB\xBF"
                                  : codePage == CodePage::Utf16          ? "\xFF\xFE"
                                  : codePage == CodePage::Utf16BigEndian ? "\xFE\xFF"
                                                                         : "";
    result.cause = platform::replaceFile(destination, converted.text.insert(0, mark));
    if (result.cause)
        result.error = CdataMLang::Error::File;
    return result;
}

} // namespace

CdataMLang::Result CdataMLang::ConvertToShiftJis(const platform::Path& destination, int from,
                                                 platform::Unmappable policy) const
{
    return writeConverted(destination, ConvertString(from, CodePage::ShiftJis, source, policy),
                          CodePage::ShiftJis);
}

CdataMLang::Result CdataMLang::ConvertFromShiftJis(const platform::Path& destination, int to) const
{
    // Takes the opened file as code page 932, whatever was detected.
    return writeConverted(
        destination, ConvertString(CodePage::ShiftJis, to, source, platform::Unmappable::QuestionMark), to);
}
