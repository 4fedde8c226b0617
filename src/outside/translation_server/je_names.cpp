/*
 * Spells kana in Latin letters and looks up the words that mark a firm or its trade. Kana are read
 * one by one into a UTF-8 string, and small kana rewrite the end of what is already there. A name
 * then has its long vowels cut and its first letter raised, in that order. The lookups for firms
 * compare whole words against fixed lists and share nothing with the spelling.
 */
#include "outside/translation_server/je_names.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>

namespace translation::je {

namespace {

// Sato, not Satou; but Inoue
void shortenVowels(std::string& name)
{
    // Starts at 1 because each test looks one letter back. After an erase, i steps back so that
    // the letter which moved up is tested too.
    for (std::size_t i = 1; i < name.size(); ++i) {
        // In "satou" nothing follows the u, so it goes; in "inoue" an e follows, so the u begins a
        // sound of its own and stays.
        const bool isBeforeVowel =
            i + 1 < name.size() && std::string_view("aiueo").find(name[i + 1]) != std::string_view::npos;
        const bool isLongO = name[i - 1] == 'o' && (name[i] == 'o' || (name[i] == 'u' && !isBeforeVowel));
        // Long u is cut only behind y, h or j: "yuuki" becomes "yuki", but "suu" keeps both. i > 1
        // guards the look two letters back.
        const bool isLongU = i > 1 && name[i - 1] == 'u' && name[i] == 'u' &&
                             std::string_view("yhj").find(name[i - 2]) != std::string_view::npos;
        if (isLongO || isLongU)
            name.erase(i--, 1);
    }
}

} // namespace

Text romanized(const Text& kana, bool isName)
{
    // Holds hiragana alone, since katakana are shifted before the lookup. The long mark ー gives
    // nothing, so ラーメン is "ramen".
    static const std::unordered_map<char16_t, const char*> syllables = {
        {u'あ', "a"},  {u'い', "i"},  {u'う', "u"},  {u'え', "e"},  {u'お', "o"},   {u'か', "ka"},
        {u'き', "ki"}, {u'く', "ku"}, {u'け', "ke"}, {u'こ', "ko"}, {u'さ', "sa"},  {u'し', "shi"},
        {u'す', "su"}, {u'せ', "se"}, {u'そ', "so"}, {u'た', "ta"}, {u'ち', "chi"}, {u'つ', "tsu"},
        {u'て', "te"}, {u'と', "to"}, {u'な', "na"}, {u'に', "ni"}, {u'ぬ', "nu"},  {u'ね', "ne"},
        {u'の', "no"}, {u'は', "ha"}, {u'ひ', "hi"}, {u'ふ', "fu"}, {u'へ', "he"},  {u'ほ', "ho"},
        {u'ま', "ma"}, {u'み', "mi"}, {u'む', "mu"}, {u'め', "me"}, {u'も', "mo"},  {u'や', "ya"},
        {u'ゆ', "yu"}, {u'よ', "yo"}, {u'ら', "ra"}, {u'り', "ri"}, {u'る', "ru"},  {u'れ', "re"},
        {u'ろ', "ro"}, {u'わ', "wa"}, {u'を', "o"},  {u'ん', "n"},  {u'が', "ga"},  {u'ぎ', "gi"},
        {u'ぐ', "gu"}, {u'げ', "ge"}, {u'ご', "go"}, {u'ざ', "za"}, {u'じ', "ji"},  {u'ず', "zu"},
        {u'ぜ', "ze"}, {u'ぞ', "zo"}, {u'だ', "da"}, {u'ぢ', "ji"}, {u'づ', "zu"},  {u'で', "de"},
        {u'ど', "do"}, {u'ば', "ba"}, {u'び', "bi"}, {u'ぶ', "bu"}, {u'べ', "be"},  {u'ぼ', "bo"},
        {u'ぱ', "pa"}, {u'ぴ', "pi"}, {u'ぷ', "pu"}, {u'ぺ', "pe"}, {u'ぽ', "po"},  {u'ゔ', "vu"},
        {u'ー', ""}};
    static const std::unordered_map<char16_t, const char*> small = {
        {u'ゃ', "ya"}, {u'ゅ', "yu"}, {u'ょ', "yo"}};
    static const std::unordered_map<char16_t, char> smallVowels = {
        {u'ぁ', 'a'}, {u'ぃ', 'i'}, {u'ぅ', 'u'}, {u'ぇ', 'e'}, {u'ぉ', 'o'}};
    std::string text;
    // Outlives one turn of the loop: っ sets it and the next full syllable uses it up. A っ at the
    // very end leaves no trace.
    bool doubled = false;
    for (const char16_t written : kana) {
        // The two scripts lie in the same order, 96 code points apart, so ア becomes あ. ー is beyond
        // ヴ and is looked up as it stands.
        const bool isKatakana = written >= u'ァ' && written <= u'ヴ';
        const char16_t c = isKatakana ? static_cast<char16_t>(written - (u'ア' - u'あ')) : written;
        if (c == u'っ') {
            doubled = true;
            continue;
        }
        // Needs an i to replace. Without one, ゃ falls through to the table, isn't found there and
        // stays as kana.
        if (const auto glide = small.find(c); glide != small.end() && text.ends_with('i')) {
            text.pop_back(); // き+ゃ is kya, し+ゃ is sha
            // After sh, ch and j the y is skipped by starting one letter later: しょ goes "shi",
            // "sh", "sho", while きょ goes "ki", "k", "kyo".
            const bool soft = text.ends_with("sh") || text.ends_with("ch") || text.ends_with('j');
            text += glide->second + (soft ? 1 : 0);
            continue;
        }
        if (const auto vowel = smallVowels.find(c); vowel != smallVowels.end() && !text.empty()) {
            text.back() = vowel->second; // フ+ァ is fa
            continue;
        }
        const auto known = syllables.find(c);
        std::string syllable =
            known == syllables.end() ? platform::toUtf8(std::u16string(1, c)) : known->second;
        // がっこう gives "ga", "kko", "u". An empty syllable, as from ー, has no first letter to
        // double.
        if (doubled && !syllable.empty())
            syllable.insert(0, 1, syllable[0]);
        doubled = false;
        text += syllable;
    }
    // Must come before the capital, as it compares small letters only: "oono" becomes "ono" and
    // then "Ono", whereas "Oono" would keep both.
    if (isName)
        shortenVowels(text);
    if (isName && !text.empty() && text[0] >= 'a' && text[0] <= 'z')
        text[0] = static_cast<char>(text[0] - 32);
    return platform::fromUtf8(text);
}

bool isFirmMark(std::string_view word)
{
    return isOneOf(word, {"株式会社", "有限会社", "合同会社", "㈱"});
}

// The word must match an entry in full, so 商事 is found but 東京商事 isn't. The pointer leads into a
// static table: it stays valid, and the caller doesn't free it.
const FirmKind* firmKindOf(std::string_view word)
{
    static constexpr FirmKind kinds[] = {
        {"商事", "Trading", true},        {"商会", "Trading", true},         {"物産", "Trading", true},
        {"工務店", "Construction", true}, {"製作所", "Manufacturing", true}, {"鉄工所", "Ironworks", true},
        {"酒造", "Brewery", true},        {"精機", "Precision", true},       {"商店", "Store", false},
        {"工業", "Industries", false},    {"産業", "Industries", false},     {"食品", "Foods", false},
        {"建設", "Construction", false},  {"電機", "Electric", false},       {"電気", "Electric", false},
        {"不動産", "Real Estate", false}, {"運輸", "Transport", false},      {"運送", "Transport", false},
        {"物流", "Logistics", false},     {"製薬", "Pharmaceutical", false}, {"印刷", "Printing", false},
        {"出版", "Publishing", false},    {"書店", "Bookstore", false},      {"銀行", "Bank", false},
        {"機械", "Machinery", false},     {"化学", "Chemical", false},       {"自動車", "Motors", false},
        {"貿易", "Trading", false},       {"通商", "Trading", false},        {"設備", "Facilities", false},
        {"家具", "Furniture", false},     {"製菓", "Confectionery", false},  {"製紙", "Paper", false},
        {"繊維", "Textile", false},       {"木材", "Lumber", false},         {"金属", "Metals", false},
        {"水産", "Fisheries", false},     {"観光", "Tourism", false},        {"システム", "Systems", false},
        {"デザイン", "Design", false}};
    const auto kind = std::ranges::find(kinds, word, &FirmKind::japanese);
    return kind == std::end(kinds) ? nullptr : &*kind;
}

} // namespace translation::je
