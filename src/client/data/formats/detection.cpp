// Recognises the encoding of a text by what its bytes can mean.
#include "client/data/formats/encoding.h"
#include "client/data/formats/page_text.h"

#include <algorithm>

namespace {

// How well bytes fit an encoding. A long text may have a few damaged characters, and still be read.
struct Fit
{
    std::size_t certain = 0;  // characters as this encoding has them
    std::size_t doubtful = 0; // and those that are as likely something else
    std::size_t bad = 0;      // bytes that it does not have

    // Who says what a text is written in needs less proof.
    bool holds(bool isDeclared) const
    {
        return (certain > 0 && bad * 10 <= certain) || (isDeclared && bad == 0);
    }
};

bool isHigh(unsigned char byte)
{
    return byte >= 0x80;
}

// Bytes that hardly a text has, but binary data and UTF-16 do.
bool hasControls(std::string_view text)
{
    constexpr std::string_view allowed = "\t\n\f\r\x1A\x1B";
    const auto controls = std::count_if(text.begin(), text.end(), [&](unsigned char byte) {
        return (byte < 0x20 && allowed.find(static_cast<char>(byte)) == allowed.npos) || byte == 0x7F;
    });
    return static_cast<std::size_t>(controls) * 200 > text.size();
}

bool hasJisEscapes(std::string_view text)
{
    for (const char* escape : {"\x1B$@", "\x1B$B", "\x1B(J", "\x1B(I", "\x1B$(D"})
        if (text.find(escape) != text.npos)
            return true;
    return false;
}

// The text may end inside a character.

Fit fitOfUtf8(std::string_view text)
{
    Fit fit;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        if (!isHigh(byte))
            continue;
        const std::size_t length = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : 2;
        if (i + length > text.size() && byte >= 0xC0)
            break;
        const bool isCharacter = platform::isValidUtf8(text.substr(i, length));
        ++(isCharacter ? fit.certain : fit.bad);
        i += isCharacter ? length - 1 : 0;
    }
    return fit;
}

// An accent or quotation mark of a Western text makes a kanji together with the letter or mark behind it
// ("it’s", "café’s"). Only characters that begin with the bytes of kana and Japanese signs are beyond doubt.
bool mayBeWestern(unsigned char lead, unsigned char trail)
{
    constexpr unsigned char LastKana = 0x83, Ellipsis = 0x85, FirstQuote = 0x91, LastDash = 0x97;
    const bool isLetter = (trail >= 'A' && trail <= 'Z') || (trail >= 'a' && trail <= 'z');
    return lead > LastKana && (isLetter || trail == Ellipsis || (trail >= FirstQuote && trail <= LastDash));
}

Fit fitOfShiftJis(std::string_view text)
{
    Fit fit;
    const auto isAscii = [&](std::size_t i) {
        return i >= text.size() || !isHigh(static_cast<unsigned char>(text[i]));
    };
    for (std::size_t i = 0, length; i < text.size(); i += length) {
        const auto byte = static_cast<unsigned char>(text[i]);
        length = platform::characterLength(text, i);
        if (!isHigh(byte) || (platform::isLeadByte(byte) && i + 1 == text.size()))
            continue;
        bool isDoubtful = false, isBad = false;
        if (length == 2)
            isDoubtful = mayBeWestern(byte, static_cast<unsigned char>(text[i + 1]));
        else if (byte == 0x80 || byte == 0xA0 || platform::isLeadByte(byte) || byte > 0xFC)
            isBad = true;
        else // half-width katakana, which never stand alone
            isDoubtful = (i == 0 || isAscii(i - 1)) && isAscii(i + 1);
        ++(isBad ? fit.bad : isDoubtful ? fit.doubtful : fit.certain);
    }
    return fit;
}

// The kanji of everyday texts whose EUC-JP bytes are half-width katakana in Shift-JIS. Names and words in
// katakana hardly ever make two of them.
constexpr std::u16string_view usualKanji =
    u"人年十本長出三同政自行社見分議前民生連五発間対者党地市業四今新選立開米力学明実円関子動全目表経通外最"
    u"言現調体化田八六下意法不性的要用制治度務強気小七成協都和以機平加思家話世領多県続進正安設保記院北指権"
    u"心界支産百派点教済府原共得名予際査勝面委軍文反元重考判認海参組知案道信集在団別物側任使次半品論計官係"
    u"感特示変打男各始直両朝革価式確村運終果西勢減広容必電歳住談能無再位置真流格有疑局少税検藤町校料裁工営"
    u"職証土与急止供可構木聞身付施切由転食防車優夫研断何石足消境神番規術展態導鮮害配算幹独警宮席輸訪楽起店"
    u"述残想率病農州声質念待族象労衛然張映限親額監環験追審商葉義伝働形景欧担好賞訴辺造英頭技仕姿味閣失移差"
    u"衆個写評課極岡影命含福蔵量望松観察整段横型深製票況音申様港識呼達図絵紹契積納請払扱編討枠頁";

bool isOfUsualKanji(std::string_view euc)
{
    constexpr std::size_t LookedAt = 4096;
    const std::u16string text = platform::fromUtf8(
        CdataMLang::ConvertString(CodePage::EucJp, CodePage::Utf8, euc.substr(0, LookedAt)).text);
    const auto all = std::ranges::count_if(text, [](char16_t c) { return c >= 0x80; });
    const auto usual =
        std::ranges::count_if(text, [](char16_t c) { return usualKanji.find(c) != usualKanji.npos; });
    return usual >= 2 && usual * 4 >= all * 3;
}

// The bytes of EUC-JP overlap with half-width katakana and some kanji of Shift-JIS. A text without hiragana,
// full-width katakana and high bytes is taken for half-width katakana, unless it makes everyday words.
Fit fitOfEuc(std::string_view text)
{
    Fit fit;
    std::size_t kana = 0;
    bool isBeyondKana = false;
    const auto isPart = [&](std::size_t i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        return byte >= 0xA1 && byte != 0xFF;
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        if (!isHigh(byte))
            continue;
        const std::size_t length = byte == 0x8F ? 3 : 2;
        if (i + length > text.size())
            break;
        if ((byte != 0x8E && byte != 0x8F && !isPart(i)) || !isPart(i + 1) || !isPart(i + length - 1)) {
            ++fit.bad;
            continue;
        }
        isBeyondKana = isBeyondKana || byte > 0xDF || static_cast<unsigned char>(text[i + 1]) > 0xDF;
        kana += byte == 0xA4 || byte == 0xA5;
        ++fit.certain;
        i += length - 1;
    }
    if (!isBeyondKana && kana * 4 < fit.certain && !isOfUsualKanji(text))
        std::swap(fit.certain, fit.doubtful);
    return fit;
}

} // namespace

std::vector<int> DetectCodePages(std::string_view text)
{
    if (text.empty())
        return {};
    if (text.starts_with("\xEF\xBB\xBF"))
        return {CodePage::Utf8};
    if (text.starts_with("\xFF\xFE"))
        return {CodePage::Utf16};
    if (text.starts_with("\xFE\xFF"))
        return {CodePage::Utf16BigEndian};
    if (std::none_of(text.begin(), text.end(), isHigh))
        return {hasJisEscapes(text) ? CodePage::Jis : CodePage::Ascii};
    std::vector<int> found;
    if (!hasControls(text)) {
        const int declared = DeclaredCodePage(text);
        if (fitOfUtf8(text).holds(declared == CodePage::Utf8))
            found.push_back(CodePage::Utf8);
        if (fitOfEuc(text).holds(declared == CodePage::EucJp))
            found.push_back(CodePage::EucJp);
        if (fitOfShiftJis(text).holds(declared == CodePage::ShiftJis))
            found.push_back(CodePage::ShiftJis);
        // Valid UTF-8 is no accident, whatever the page says.
        if (found.size() > 1 && found[0] == CodePage::EucJp && declared == CodePage::ShiftJis)
            std::swap(found[0], found[1]);
    }
    if (found.size() < 2)
        found.push_back(CodePage::Western);
    found.resize(std::min<std::size_t>(found.size(), 2));
    return found;
}
