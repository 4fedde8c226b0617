#include "outside/translation_server/place_fit.h"

#include "outside/translation_server/english_tokens.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <initializer_list>
#include <string_view>

namespace translation {

namespace {

using Group = std::initializer_list<std::u16string_view>;

bool isIn(std::u16string_view word, Group group)
{
    return std::ranges::find(group, word) != group.end();
}

bool isKanji(char16_t c)
{
    return (c >= u'一' && c <= u'龥') || c == u'々';
}

char16_t characterAt(const Text& text, int at)
{
    return at >= 0 && at < static_cast<int>(text.size()) ? text[static_cast<std::size_t>(at)] : u'\0';
}

// 30日: one counts with few words. 数日間 counts, too.
bool isCounter(std::u16string_view word)
{
    return isIn(word,
                {u"日",   u"日間", u"人",   u"名",   u"階",     u"部",     u"通",        u"枚",   u"本",
                 u"冊",   u"個",   u"回",   u"度",   u"週",     u"週間",   u"時間",      u"時",   u"分",
                 u"分間", u"秒",   u"秒間", u"年",   u"年間",   u"か月",   u"か月間",    u"ヶ月", u"ページ",
                 u"頁",   u"杯",   u"台",   u"匹",   u"頭",     u"羽",     u"軒",        u"件",   u"歳",
                 u"才",   u"つ",   u"着",   u"足",   u"円",     u"ドル",   u"メートル",  u"キロ", u"行",
                 u"倍",   u"種類", u"箇所", u"か所", u"センチ", u"グラム", u"パーセント"});
}

// だけ stands behind its word, 唯一 doesn't.
bool isParticle(std::u16string_view word)
{
    return isIn(word,
                {u"のみ", u"だけ", u"ばかり", u"しか", u"も", u"さえ", u"すら", u"まで", u"など", u"等"});
}

// まだ終わっていない, but もう終わっていない would say something else.
bool keepsDenial(const Text& text, Range place, std::u16string_view meaning)
{
    static constexpr auto denials = {u"ない", u"なか", u"なく", u"ません", u"ず"};
    static const std::initializer_list<Group> groups = {
        {u"まだ", u"未だ", u"未だに", u"いまだ", u"いまだに"},
        {u"決して", u"けっして", u"絶対に", u"断じて", u"全然", u"一切", u"一度も", u"全く", u"まったく",
         u"少しも", u"ちっとも"},
        {u"ほとんど", u"殆ど", u"ろくに", u"まず", u"めったに", u"滅多に"},
        {u"めったに", u"滅多に", u"ほとんど", u"殆ど", u"たまにしか"}};
    const Text word = sub(text, place), behind = text.substr(static_cast<std::size_t>(place.end()));
    const bool isDenied = std::ranges::any_of(
        denials, [&](const char16_t* denial) { return behind.find(denial) != Text::npos; });
    const auto group = std::ranges::find_if(groups, [&](const Group& each) { return *each.begin() == word; });
    const Group &yet = *groups.begin(), &never = *std::next(groups.begin());
    if (!isDenied) // いつか許す, but 決して許す; もう届いたか, but まだ届いたか
        return !isIn(meaning, never) &&
               (word != u"もう" || !(isIn(meaning, yet) || isIn(meaning, {u"なお", u"これまでで"})));
    return group == groups.end() || isIn(meaning, *group);
}

std::string wordBefore(const Text& text, int at)
{
    const Text before = text.substr(0, static_cast<std::size_t>(std::max(at - 1, 0)));
    return asciiLower(before.substr(before.rfind(u' ') + 1));
}

std::string wordBehind(const Text& text, int end)
{
    if (characterAt(text, end) != u' ')
        return {};
    const auto start = static_cast<std::size_t>(end) + 1;
    return asciiLower(text.substr(start, text.find_first_of(u" ,.?!", start) - start));
}

// "30 days", "2nd floor"
bool isUnit(const std::string& word)
{
    return isOneOf(word,
                   {"day",   "days",   "hour",    "hours",  "minute", "minutes", "second",  "seconds",
                    "week",  "weeks",  "month",   "months", "year",   "years",   "floor",   "floors",
                    "story", "storey", "times",   "copy",   "copies", "degree",  "degrees", "percent",
                    "yen",   "dollar", "dollars", "euro",   "euros",  "meters",  "meter",   "kilometers"});
}

bool asks(const std::string& word)
{
    return isOneOf(word, {"what", "who", "whom", "whose", "which", "when", "where", "why", "how"});
}

} // namespace

bool suitsJapanesePlace(const Text& text, Range place, const Text& meaning)
{
    const Text word = sub(text, place);
    const char16_t before = characterAt(text, place.start - 1), behind = characterAt(text, place.end());
    if ((isDigit(before) || before == u'数') && isCounter(word) && !isCounter(meaning))
        return false;
    const bool isInCompound = word.size() == 1 && isKanji(word[0]) && isKanji(behind) && !isDigit(before);
    if (isInCompound && meaning.size() != 1) // 年末, but 年次末
        return false;
    if (before == u'に' && isIn(meaning, {u"誘う", u"招く"})) // 隣人に頼む, but 隣人を誘う
        return false;
    const bool gainsParticle = // ここは寒い, but ここへ寒い
        meaning.size() == word.size() + 1 && meaning.starts_with(word) &&
        isIn(meaning.substr(word.size()), {u"へ", u"に", u"で"});
    return !gainsParticle && isParticle(word) == isParticle(meaning) && keepsDenial(text, place, meaning);
}

bool suitsEnglishPlace(const Text& text, Range place, const std::string& meaning)
{
    const std::string word = asciiLower(sub(text, place)), before = wordBefore(text, place.start),
                      next = wordBehind(text, place.end());
    const auto isNumber = [](const std::string& each) {
        return !each.empty() && (isDigit(static_cast<unsigned char>(each[0])) || spelledNumber(each) > 0);
    };
    if (isNumber(word) && !isNumber(meaning)) // "ace hour"
        return isOneOf(meaning, {"a", "a single", "single", "first"});
    const bool isQuality =
        isOneOf(before, {"a", "an"}) && !next.empty(); // "a dry cloth", but "a got dry cloth"
    if (isQuality &&
        (meaning.starts_with("get ") || meaning.starts_with("be ") || meaning.starts_with("become ")))
        return false;
    if (word == "good" && next == "at") // "frequent customer at"
        return isOneOf(meaning, {"skilled", "skillful", "skilful", "expert", "great", "excellent", "adept",
                                 "proficient", "clever", "strong", "best", "better"});
    if ((word == "little" && meaning == "few") || (word == "few" && meaning == "little"))
        return false;
    if (before == "per" && meaning.ends_with('s'))
        return false;
    if (isOneOf(before, {"my", "your", "his", "her", "its", "our", "their"}) &&
        (meaning.find(" of a ") != meaning.npos || meaning.starts_with("both "))) // "my members of a family"
        return false;
    if (!next.empty() && next != "of" && word == "first")
        return isOneOf(meaning, {"initial", "original", "very first", "earliest", "opening"});
    const bool isCounted = isNumber(before) || before == "per";
    if (isCounted && isUnit(word) && !isUnit(meaning)) // "30 suns"
        return false;
    const std::string first = word.substr(0, word.find(' '));
    if (first != word && asks(first)) // "what kind of"
        return asks(meaning.substr(0, meaning.find(' ')));
    if (asks(word)) // "how many", "lot of"
        return meaning == word || (asks(meaning) && word != "what") || meaning == "how come";
    if (!next.empty() && next != "of" && isOneOf(word, {"many", "few", "several"}))
        return isOneOf(meaning, {"many", "few", "several", "a lot of", "lots of", "numerous", "a few",
                                 "a large number of", "plenty of", "various", "quite a few"});
    if (!next.empty() && next != "of" &&
        isOneOf(word, {"much", "most", "some", "all", "every", "each", "any"}))
        return isOneOf(meaning,
                       {"much", "most", "some", "all", "every", "each", "any", "a lot of", "plenty of"});
    const std::string last = word.substr(word.rfind(' ') + 1); // "in order to become"
    const bool becomesSomething = last.starts_with("becom") || last == "became";
    return !becomesSomething || !isOneOf(next, {"a", "an", "the"}) || meaning == "turn into";
}

} // namespace translation
