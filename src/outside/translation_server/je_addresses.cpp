// Japanese addresses, which English writes from the house to the town: 東京都港区芝3丁目14番5号 is
// "3-14-5 Shiba, Minato-ku, Tokyo".
#include "outside/translation_server/je_word_reader.h"

#include "outside/translation_server/je_names.h"
#include "outside/translation_server/je_numbers.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::je {

namespace {

// What the kind of a district adds to its name; null for what is no such kind.
const char16_t* districtEnding(std::u16string_view kind)
{
    // Empty differs from null: 都 still closes the name before it but adds nothing, so 東京都 gives
    // "Tokyo" where 港区 gives "Minato-ku".
    static constexpr std::pair<std::u16string_view, const char16_t*> all[] = {
        {u"都", u""},    {u"道", u""},     {u"府", u""},      {u"県", u""},    {u"市", u""},
        {u"区", u"-ku"}, {u"町", u"-cho"}, {u"村", u"-mura"}, {u"郡", u"-gun"}};
    const auto found = std::ranges::find(all, kind, &std::pair<std::u16string_view, const char16_t*>::first);
    return found == std::end(all) ? nullptr : found->second;
}

bool isHouseMark(const Text& text)
{
    return std::ranges::any_of(std::initializer_list<std::u16string_view>{u"丁目", u"番地", u"番", u"号",
                                                                          u"の", u"-", u"－", u"ー", u"−",
                                                                          u"‐", u"–"},
                               [&](std::u16string_view mark) { return mark == text; });
}

} // namespace

bool WordReader::readAddress()
{
    // Suffixes and numbers are kept out so that the name stops before 丁目 or a digit; the reading
    // is required because the English is spelled from it.
    const auto isName = [&](std::size_t i) {
        return peek(i) && peek(i)->is("名詞") && !peek(i)->reading.empty() && !peek(i)->isUsers &&
               !isOneOf(peek(i)->detail, {"接尾", "数", "代名詞", "副詞可能", "非自立"});
    };
    std::vector<Text> districts; // from the largest
    Text name;
    std::size_t end = 0;
    bool isWithinTown = false;
    for (;; ++end) {
        const char16_t* const ending = peek(end) ? districtEnding(peek(end)->surface) : nullptr;
        if (ending && !name.empty()) {
            // 都, 道, 府, 県 and 郡 are too large to count: a prefecture with a number after it is not
            // yet an address.
            isWithinTown =
                isWithinTown || isOneOf(platform::toUtf8(peek(end)->surface), {"市", "区", "町", "村"});
            // The exchange empties `name` for the next district. 京都府 and 京都市 both give "Kyoto",
            // which is kept once.
            if (const Text district = romanized(std::exchange(name, {}), true) + ending;
                std::ranges::find(districts, district) == districts.end()) // 京都府京都市
                districts.push_back(district);
        } else if (isName(end)) {
            name += peek(end)->reading;
        } else {
            break;
        }
    }
    Text house;
    bool isMarked = false;
    // Collects the numbers, joined by hyphens: 3丁目14番5号 becomes "3-14-5". `end` moves only past
    // what surely belongs to the address, so a の after the last number is left for the words that
    // follow.
    for (std::size_t i = end;
         peek(i) && (peek(i)->detail == "数" || isSurface("一番", i) || isHouseMark(peek(i)->surface)); ++i) {
        if (isSurface("一番", i)) { // one word to MeCab
            house += house.empty() ? u"1" : u"-1";
            isMarked = true;
            end = i + 1;
            continue;
        }
        const bool isNumber = peek(i)->detail == "数";
        if (isNumber) {
            Text number;
            // Digits may come as separate words, so a run of them is joined first; the step back
            // makes up for the outer loop's own step.
            for (; peek(i) && peek(i)->detail == "数"; ++i)
                number += peek(i)->surface;
            --i;
            const Text western = westernNumber(number);
            house += (house.empty() ? u"" : u"-") + (western.empty() ? number : western);
            end = i + 1;
        } else if (!isSurface("の", i)) {
            isMarked = true;
            // A kanji mark such as 号 belongs to the address even at its end, while a plain "-"
            // counts only once a number follows it.
            end = peek(i)->surface.back() >= u'一' ? i + 1 : end;
        }
    }
    // 港区3番 is refused, having one district and no name after it; 港区芝3番 passes. So far words were
    // only peeked at, so refusing leaves them all in place.
    if (!isWithinTown || house.empty() || !isMarked || (name.empty() && districts.size() < 2))
        return false;
    Text building;
    std::size_t last = end;
    // A separate index looks ahead, because these names belong to the address only if ビル follows;
    // otherwise `end` stays behind the house number.
    for (; isName(last) && !isSurface("ビル", last); ++last) // 青葉ビル
        building += peek(last)->reading;
    Text address = house + (name.empty() ? Text() : u' ' + romanized(name, true));
    if (!building.empty() && isSurface("ビル", last)) {
        address = romanized(building, true) + u" Building, " + address;
        end = last + 1;
    }
    // From the smallest district to the largest, the reverse of the Japanese order: ", Minato-ku"
    // and then ", Tokyo".
    for (std::size_t i = districts.size(); i-- > 0;)
        address += u", " + districts[i];
    JapaneseWord& word = add(Part::Noun, end, {});
    word.base = platform::toUtf8(word.surface);
    word.choices = {ownChoice(platform::toUtf8(address), WordClass::ProperNoun)};
    // As a place name, an address before a comma is not mistaken for a person spoken to.
    word.name = word.placeName = true;
    readEnding(word);
    return true;
}

} // namespace translation::je
