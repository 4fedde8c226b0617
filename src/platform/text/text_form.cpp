/*
 * Turns the bytes of a file into text with LF line ends and back. read() finds out the encoding
 * and the line ends and keeps them in the object, and write() uses them, so read() has to come
 * first.
 */
#include "platform/text/text_form.h"

#include "platform/text/cp932.h"

namespace platform {

std::u16string TextForm::read(std::string_view bytes)
{
    std::u16string text = fromUtf8(bytes);
    encoding = Encoding::Utf8;
    // Invalid UTF-8 does not survive the way back, as U+FFFD has other bytes. Pure ASCII counts as
    // UTF-8.
    if (toUtf8(text) != bytes) {
        WideText japanese = decodeCp932(bytes);
        encoding = japanese.invalid ? Encoding::Bytes : Encoding::Cp932;
        text = std::move(japanese.text);
    }
    if (encoding == Encoding::Bytes) {
        text.clear();
        // Each byte becomes the character of the same number, 0 to 255, which write() can turn
        // back exactly.
        for (const char byte : bytes)
            text += char16_t(static_cast<unsigned char>(byte));
    }
    std::u16string lines;
    lines.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != u'\r' || i + 1 == text.size() || text[i + 1] != u'\n')
            lines += text[i];
    }
    // One CR LF is enough for write() to end all lines that way. A CR without LF stays in the
    // text.
    hasCr = lines.size() < text.size();
    return lines;
}

std::string TextForm::write(std::u16string_view text) const
{
    std::u16string lines;
    lines.reserve(text.size());
    for (const char16_t character : text) {
        if (character == u'\n' && hasCr)
            lines += u'\r';
        lines += character;
    }
    if (encoding == Encoding::Utf8)
        return toUtf8(lines);
    if (encoding == Encoding::Cp932)
        return toCp932(lines).text;
    std::string bytes;
    for (const char16_t character : lines)
        bytes += character < 0x100 ? char(character) : '?';
    return bytes;
}

} // namespace platform
