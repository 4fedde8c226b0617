/*
 * Translates paths between the stored CP932 form and UTF-8, and finds files without regard to
 * case. fromStored() and toStored() share escapedByte(), so both follow one rule on what an escape
 * is. resolveCase() goes up to a folder that exists and comes down again through findEntry(),
 * which compares with equalNames(). Errors of the file system are not reported: they count as "not
 * there" or end a listing early.
 */
#include "platform/files/path.h"

#include "platform/text/cp932.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <clocale>
#include <cwctype>

namespace platform {

namespace fs = std::filesystem;

namespace {

constexpr std::size_t LongestFileName = 255;

// Small letters are no digits here: appendEscaped() writes capitals only, so "%e3" stays plain
// text.
int hexDigit(char digit)
{
    if (digit >= '0' && digit <= '9')
        return digit - '0';
    return digit >= 'A' && digit <= 'F' ? digit - 'A' + 10 : -1;
}

// The byte that the escape at `position` stands for, or -1. Only bytes that toStored() has to escape count,
// so that a name such as "my%20file" stays what it is.
int escapedByte(std::string_view text, std::size_t position)
{
    if (position + 2 >= text.size() || text[position] != '%')
        return -1;
    const int high = hexDigit(text[position + 1]), low = hexDigit(text[position + 2]);
    if (high < 0 || low < 0)
        return -1;
    const int byte = high * 16 + low;
    // "%E3" gives 0xE3, while "%20" and "%00" give -1 and are kept as written.
    return byte >= 0x80 || (byte > 0 && byte < 0x20) || byte == '%' || byte == '\\' ? byte : -1;
}

void appendEscaped(std::string& text, std::string_view bytes)
{
    static constexpr char digits[] = "0123456789ABCDEF";
    for (const char c : bytes) {
        const auto byte = static_cast<unsigned char>(c);
        text += {'%', digits[byte >> 4], digits[byte & 15]};
    }
}

// A lead byte with the continuation bytes behind it, whether they form a character or not; else one byte.
std::string_view takeBytes(std::string_view text, std::size_t position)
{
    const bool isLead = static_cast<unsigned char>(text[position]) >= 0xC0;
    std::size_t end = position + 1;
    while (isLead && end < text.size() && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80)
        ++end;
    return text.substr(position, end - position);
}

bool isSharedFolder(std::string_view path)
{
    return path.size() > 2 && path.starts_with("//") && path[2] != '/';
}

bool isThere(const Path& path)
{
    std::error_code ignored;
    return fs::exists(path, ignored);
}

// The first entry of the folder, by name, that equals `name` without case; `name` itself when there is none.
Path findEntry(const Path& folder, const Path& name)
{
    // Folders list their entries in no fixed order; taking the smallest match gives the same
    // answer each time when "A.ini" and "a.ini" both fit.
    std::error_code error;
    Path found;
    for (fs::directory_iterator entry(folder.empty() ? "." : folder, error), end; !error && entry != end;
         entry.increment(error)) {
        Path candidate = entry->path().filename();
        if (equalNames(candidate.native(), name.native()) && (found.empty() || candidate < found))
            found = std::move(candidate);
    }
    return found.empty() ? name : found;
}

} // namespace

// Text is gathered in `plain` and converted from CP932 in one go; the bytes of an escape are UTF-8
// already and go straight to `path`. flush() has to come before them to keep the order: "a\%E3"
// first adds "a/", then the byte 0xE3.
Path fromStored(std::string_view cp932)
{
    std::string path, plain;
    const auto flush = [&] {
        path += toUtf8(fromCp932(plain));
        plain.clear();
    };
    for (std::size_t i = 0; i < cp932.size();) {
        const std::size_t length = characterLength(cp932, i);
        if (const int byte = escapedByte(cp932, i); byte >= 0) {
            flush();
            path += static_cast<char>(byte);
            i += 3;
            continue;
        }
        // Only a "\" that is a character of its own separates folders; as the second byte of a
        // longer one it is copied along.
        if (length == 1 && cp932[i] == '\\')
            plain += '/';
        else
            plain += cp932.substr(i, length);
        i += length;
    }
    flush();
    return path;
}

std::string toStored(const Path& path)
{
    const std::string& name = path.native();
    const bool shared = isSharedFolder(name);
    std::string stored;
    for (std::size_t i = 0; i < name.size();) {
        const std::string_view character = takeBytes(name, i);
        // From here on `i` is behind the character, so a "%" just taken lies at i - 1.
        i += character.size();
        if (character == "/") {
            stored += shared ? '\\' : '/';
            continue;
        }
        const std::string narrow = toCp932(fromUtf8(character), Unmappable::QuestionMark).text;
        const auto first = static_cast<unsigned char>(character[0]);
        // The way there and back decides: a character that does not return unchanged from CP932 is
        // escaped byte by byte. Control characters and "\" are escaped in any case: a line feed
        // would break the stored line, and "\" would come back as "/".
        const bool readBack = first >= 0x20 && first != '\\' && toUtf8(fromCp932(narrow)) == character;
        // A "%" is written as it stands unless it would be read as the start of an escape.
        const bool looksEscaped = first == '%' && escapedByte(name, i - 1) >= 0;
        if (readBack && !looksEscaped)
            stored += narrow;
        else
            appendEscaped(stored, character);
    }
    return stored;
}

bool isAbsolute(const Path& path)
{
    const std::string& text = path.native();
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    return text.starts_with('/') || text.starts_with("\\\\") ||
           (text.size() > 2 && isLetter(text[0]) && text[1] == ':' && (text[2] == '/' || text[2] == '\\'));
}

// lexically_normal() can reduce the two leading slashes to one: "//host/a/../b" becomes "/host/b",
// and the missing slash is put back.
Path normalPath(const Path& path)
{
    const Path normal = path.lexically_normal();
    return isSharedFolder(path.native()) && !normal.native().starts_with("//") ? Path("/" + normal.native())
                                                                               : normal;
}

Path resolveCase(const Path& path)
{
    if (path.empty() || isThere(path))
        return path;
    // The root is its own parent; without this the recursion would not end.
    const Path parent = path.parent_path();
    if (parent == path)
        return path;
    const Path folder = resolveCase(parent);
    const Path name = path.filename();
    return folder / (name.empty() || isThere(folder / name) ? name : findEntry(folder, name));
}

bool equalNames(std::string_view left, std::string_view right)
{
    if (left == right)
        return true;
    // Made once and kept until the program ends. If it cannot be made, only equal characters
    // match.
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    const std::u16string a = fromUtf8(left), b = fromUtf8(right);
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char16_t x, char16_t y) {
        return x == y || (unicode && towlower_l(x, unicode) == towlower_l(y, unicode));
    });
}

bool samePath(const Path& left, const Path& right)
{
    // Two links to one file are the same path, and two separate files whose names differ in case
    // alone are not.
    std::error_code error;
    if (isThere(left) && isThere(right))
        return fs::equivalent(left, right, error) && !error;
    return equalNames(normalPath(left).native(), normalPath(right).native());
}

std::vector<Path> filesWithExtension(const Path& folder, std::string_view extension)
{
    std::vector<Path> files;
    std::error_code error;
    // A missing folder gives an empty list, and an error on the way ends it with what was found so
    // far.
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        std::error_code ignored;
        if (equalNames(entry->path().extension().native(), extension) && entry->is_regular_file(ignored))
            files.push_back(entry->path());
    }
    std::sort(files.begin(), files.end());
    return files;
}

bool isPlainFileName(std::string_view utf8)
{
    // The cast matters where char is signed: bytes of 0x80 and above would be negative and pass
    // for control characters.
    const auto forbidden = [](char c) {
        return static_cast<unsigned char>(c) < 0x20 || c == 0x7F || c == '/' || c == '\\' || c == ':';
    };
    return !utf8.empty() && utf8.size() <= LongestFileName && utf8 != "." && utf8 != ".." &&
           std::none_of(utf8.begin(), utf8.end(), forbidden);
}

TemporaryFolder::TemporaryFolder()
{
    std::error_code error;
    const Path parent = fs::temp_directory_path(error);
    std::string name = (error ? Path("/tmp") : parent) / "editor-XXXXXX";
    if (mkdtemp(name.data()))
        folder = name;
}

TemporaryFolder::~TemporaryFolder()
{
    std::error_code ignored;
    if (!folder.empty())
        fs::remove_all(folder, ignored);
}

Path TemporaryFolder::newFile(std::string_view stem, std::string_view extension)
{
    if (folder.empty())
        return {};
    // The X must stand directly before the extension, whose length tells mkostemps() where they
    // end: "page" and ".png" give "page-XXXXXX.png" to fill in. The file stays in the folder and
    // so keeps its name from being given out again.
    std::string name = (folder / stem).native() + "-XXXXXX" + std::string(extension);
    const int file = mkostemps(name.data(), static_cast<int>(extension.size()), O_CLOEXEC);
    if (file < 0)
        return {};
    close(file);
    return name;
}

} // namespace platform
