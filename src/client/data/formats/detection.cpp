// Recognises the encoding of a text by what its bytes can mean.
#include "client/data/formats/encoding.h"

#include <algorithm>

namespace {

bool isHigh(unsigned char byte)
{
    return byte >= 0x80;
}

// Bytes that no text has, but binary data and UTF-16 do.
bool hasControls(std::string_view sample)
{
    constexpr std::string_view allowed = "\t\n\f\r\x1A\x1B";
    return std::any_of(sample.begin(), sample.end(), [&](unsigned char byte) {
        return (byte < 0x20 && allowed.find(static_cast<char>(byte)) == allowed.npos) || byte == 0x7F;
    });
}

bool hasJisEscapes(std::string_view sample)
{
    for (const char* escape : {"\x1B$@", "\x1B$B", "\x1B(J", "\x1B(I", "\x1B$(D"})
        if (sample.find(escape) != sample.npos)
            return true;
    return false;
}

// Without the sequence that the sample's end has cut.
bool isUtf8(std::string_view sample)
{
    std::size_t end = sample.size();
    while (end > 0 && sample.size() - end < 3 && (sample[end - 1] & 0xC0) == 0x80)
        --end;
    if (end > 0 && (sample[end - 1] & 0xC0) == 0xC0 && !platform::isValidUtf8(sample.substr(end - 1)))
        return platform::isValidUtf8(sample.substr(0, end - 1));
    return platform::isValidUtf8(sample);
}

bool isShiftJis(std::string_view sample)
{
    for (std::size_t i = 0; i < sample.size(); i += platform::characterLength(sample, i)) {
        const auto byte = static_cast<unsigned char>(sample[i]);
        const bool isCut = i + 1 == sample.size();
        if (platform::characterLength(sample, i) == 2)
            continue;
        if (byte == 0x80 || byte == 0xA0 || byte > 0xFC || (platform::isLeadByte(byte) && !isCut))
            return false;
    }
    return true;
}

// The bytes of EUC-JP overlap with half-width katakana and some kanji of Shift-JIS. A text without hiragana,
// full-width katakana and high bytes is taken for half-width katakana.
bool isEuc(std::string_view sample)
{
    std::size_t kana = 0, characters = 0;
    bool isBeyondKana = false;
    for (std::size_t i = 0; i < sample.size(); ++i) {
        const auto byte = static_cast<unsigned char>(sample[i]);
        if (!isHigh(byte))
            continue;
        const std::size_t length = byte == 0x8F ? 3 : 2;
        if (byte != 0x8E && byte != 0x8F && (byte < 0xA1 || byte == 0xFF))
            return false;
        for (std::size_t k = 1; k < length && i + k < sample.size(); ++k) {
            const auto trail = static_cast<unsigned char>(sample[i + k]);
            if (trail < 0xA1 || trail == 0xFF)
                return false;
            isBeyondKana = isBeyondKana || trail > 0xDF;
        }
        isBeyondKana = isBeyondKana || byte > 0xDF;
        kana += byte == 0xA4 || byte == 0xA5;
        ++characters;
        i += length - 1;
    }
    return isBeyondKana || kana * 4 >= characters;
}

} // namespace

std::vector<int> DetectCodePages(std::string_view sample)
{
    if (sample.empty())
        return {};
    if (sample.starts_with("\xEF\xBB\xBF"))
        return {CodePage::Utf8};
    if (sample.starts_with("\xFF\xFE"))
        return {CodePage::Utf16};
    if (sample.starts_with("\xFE\xFF"))
        return {CodePage::Utf16BigEndian};
    if (std::none_of(sample.begin(), sample.end(), isHigh))
        return {hasJisEscapes(sample) ? CodePage::Jis : CodePage::Ascii};
    std::vector<int> found;
    if (!hasControls(sample)) {
        if (isUtf8(sample))
            found.push_back(CodePage::Utf8);
        if (isEuc(sample))
            found.push_back(CodePage::EucJp);
        if (isShiftJis(sample))
            found.push_back(CodePage::ShiftJis);
    }
    if (found.size() < 2)
        found.push_back(CodePage::Western);
    found.resize(std::min<std::size_t>(found.size(), 2));
    return found;
}
