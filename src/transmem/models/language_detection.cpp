#include "platform/text/cp932.h"
#include "transmem/models/languages.h"
#include "transmem/text/pattern_analyzer.h"

namespace mavo {

namespace {

// Punctuation and symbols, which English texts have too, make a text Japanese only from this share on.
constexpr std::size_t LargestSymbolPercentage = 29;

bool isOnlyJapanese(unsigned char lead, unsigned char trail)
{
    const bool isHiragana = lead == 0x82 && trail >= 0x9F && trail <= 0xF1;
    const bool isKatakana = lead == 0x83 && trail >= 0x40 && trail <= 0x96;
    const bool isKanji = (lead == 0x88 && trail >= 0x9F) || lead >= 0x89;
    return isHiragana || isKatakana || isKanji;
}

bool isJapanese(std::string_view text)
{
    std::size_t characters = 0, symbols = 0;
    for (std::size_t i = 0; i < text.size(); ++i, ++characters) {
        const auto lead = static_cast<unsigned char>(text[i]);
        if (lead <= 0x80)
            continue;
        const auto trail = static_cast<unsigned char>(++i < text.size() ? text[i] : 0);
        if (isOnlyJapanese(lead, trail))
            return true;
        ++symbols;
    }
    return characters > 0 && symbols * 100 / characters > LargestSymbolPercentage;
}

} // namespace

namespace TmLanguageUtil {

TmLanguage DetectLanguage(std::u16string_view text, bool removesTags)
{
    return IsJapaneseText(text, removesTags) ? TmLanguage::Japanese : TmLanguage::English;
}

bool IsJapaneseText(std::u16string_view text, bool removesTags)
{
    std::string narrow = platform::toCp932(text).text;
    if (removesTags)
        PatternAnalyzer().StripTags(narrow);
    return isJapanese(narrow);
}

} // namespace TmLanguageUtil

} // namespace mavo
