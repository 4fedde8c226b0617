// Texts of unknown encoding, for tools that change them: read as characters with "\n" between lines, and
// written back as they came. UTF-8, code page 932 and Western bytes are told apart by what their bytes allow.
#pragma once

#include <string>
#include <string_view>

namespace platform {

class TextForm
{
public:
    // Learns the form of the text and gives its characters.
    std::u16string read(std::string_view bytes);
    // A text in the form that was read.
    std::string write(std::u16string_view text) const;

private:
    enum class Encoding { Utf8, Cp932, Bytes };
    Encoding encoding = Encoding::Utf8;
    bool hasCr = false;
};

} // namespace platform
