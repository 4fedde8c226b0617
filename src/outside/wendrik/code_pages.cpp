/*
 * Turns bytes of a document into UTF-16, with the platform's own converters for Shift-JIS and
 * UTF-8 and iconv for the rest.
 */
#include "outside/wendrik/code_pages.h"

#include "platform/text/cp932.h"

#include <iconv.h>

#include <map>

namespace rtf {

std::u16string decode(std::string_view bytes, int codePage)
{
    if (codePage == ShiftJis)
        return platform::fromCp932(bytes);
    if (codePage == Utf8)
        return platform::fromUtf8(bytes);
    if (codePage == Signs) {
        std::u16string codes;
        // Without the cast a byte from 0x80 up could be negative and become a code like U+FFB7
        // instead of U+00B7.
        for (const char byte : bytes)
            codes += static_cast<unsigned char>(byte);
        return codes;
    }
    const iconv_t converter = iconv_open(
        "UTF-16LE", codePage == Macintosh ? "MACINTOSH" : ("CP" + std::to_string(codePage)).c_str());
    // Western itself must not fall back to Western, or the call would never end.
    if (converter == iconv_t(-1))
        return codePage == Western ? std::u16string() : decode(bytes, Western);
    std::u16string text(bytes.size(), u'\0'); // no character needs more units than bytes
    std::string input(bytes);
    char *from = input.data(), *to = reinterpret_cast<char*>(text.data());
    std::size_t left = input.size(), room = text.size() * sizeof(char16_t);
    while (iconv(converter, &from, &left, &to, &room) == std::size_t(-1) && left > 0 && room > 0) {
        ++from; // no character of this code page
        --left;
    }
    iconv_close(converter);
    // `room` is what was left over, in bytes: 3 bytes with one skipped leave room for 2 of 6, so 3
    // - 1 = 2 units remain.
    text.resize(text.size() - room / sizeof(char16_t));
    return text;
}

int codePageOfCharset(int charset)
{
    static const std::map<int, int> pages = {
        {77, Macintosh}, {128, 932},  {129, 949},  {134, 936},  {136, 950},  {161, 1253}, {162, 1254},
        {163, 1258},     {177, 1255}, {178, 1256}, {186, 1257}, {204, 1251}, {222, 874},  {238, 1250}};
    const auto page = pages.find(charset);
    return page == pages.end() ? 0 : page->second;
}

} // namespace rtf
