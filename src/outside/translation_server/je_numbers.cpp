/*
 * Turns the figures and counters of Japanese text into English. westernNumber tries special words
 * first, then splits compound forms and calls itself on the parts, and leaves plain values to
 * kanjiNumber or mixedNumber. Its result is text, which monthName reads back as a number and which
 * inMillions, ordinal and isOne can take in the same form. writeNumbers works later, on finished
 * pieces of an English sentence, where the words on both sides decide whether a figure may be
 * spelled out. unitOf stands apart as a lookup from a Japanese counter to its English singular,
 * plural and kind.
 */
#include "outside/translation_server/je_numbers.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_map>

namespace translation::je {

namespace {

// Expects bare figures: a comma already in the text would be counted as a digit and shift the
// groups.
void addCommas(Text& digits)
{
    // Going from right to left keeps the places still to come valid after each insertion: 1234567
    // becomes 1234,567 at place 4 and 1,234,567 at place 1. The place is signed so that texts of
    // fewer than three figures start below zero and stay unchanged, and place 0 is left out so
    // that 123 gets no leading comma.
    for (int place = static_cast<int>(digits.size()) - 3; place > 0; place -= 3)
        digits.insert(static_cast<std::size_t>(place), 1, u',');
}

// "二十五" is 25, "二〇二〇" 2020; empty for numbers that are not written in kanji alone.
Text kanjiNumber(const Text& number)
{
    static constexpr std::u16string_view digits = u"〇一二三四五六七八九", tens = u"十百千",
                                         groups = u"万億兆";
    constexpr std::size_t longest = 20; // 九千九百九十九億…
    // Longer text is declined, not cut, and an empty result tells westernNumber to go on with its
    // next reading.
    if (number.empty() || number.size() > longest)
        return {};
    // Three levels are held at once: digit is the run of figures just read, group the value below
    // the next 万, 億 or 兆, and sum the groups already closed. For 二十五, 二 sets digit to 2, 十 moves
    // 20 into group, and 五 stays in digit until the end, which gives 25.
    unsigned long long sum = 0, group = 0, digit = 0;
    // The exponent comes from the sign's position in its list, so the order of tens and groups
    // above is part of the calculation: 百 at index 1 gives 10 to the power 2, 億 at index 1 gives
    // 10000 to the power 2.
    const auto power = [](unsigned base, std::size_t exponent) {
        unsigned long long value = 1;
        for (; exponent; --exponent)
            value *= base;
        return value;
    };
    for (const char16_t c : number) {
        if (const std::size_t value = digits.find(c); value != digits.npos) {
            // Multiplying by ten lets figures follow each other without a size sign, as in 二〇二〇,
            // which grows 2, 20, 202, 2020.
            digit = digit * 10 + value;
        } else if (const std::size_t ten = tens.find(c); ten != tens.npos) {
            // A size sign with no figure before it counts once, so 十 alone is 10 and 百 alone is
            // 100.
            group += std::max(digit, 1ULL) * power(10, ten + 1);
            digit = 0;
        } else if (const std::size_t size = groups.find(c); size != groups.npos) {
            // The group sign multiplies everything gathered since the last one, so 二十五万 is (20 +
            // 5) * 10000 = 250,000. Both lower levels must then start again at zero, or they would
            // be counted a second time.
            sum += std::max(group + digit, 1ULL) * power(10000, size + 1);
            group = digit = 0;
        } else {
            // One foreign character rejects the whole number, so that mixed forms such as 8億 reach
            // mixedNumber instead of being read in part.
            return {};
        }
    }
    sum += group + digit;
    Text western = platform::fromUtf8(std::to_string(sum));
    // Four-figure results stay without a comma because they may be years: 二〇二〇 has to come out as
    // 2020, not 2,020.
    if (sum >= 10000)
        addCommas(western);
    return western;
}

// "850,000,000" for 8億5千万; empty for numbers of another kind
Text mixedNumber(const Text& digits)
{
    static constexpr std::u16string_view tens = u"十百千", groups = u"万億兆";
    unsigned long long sum = 0, group = 0, digit = 0;
    // Remembers whether a size sign was seen. Without one the text is just figures, and
    // westernNumber hands it back as it was typed, with no commas added.
    bool hasSize = false;
    constexpr std::size_t Longest = 16;
    // Figures with a size sign that are too long for this are picked up at the end of
    // westernNumber, which works on the text alone.
    if (digits.size() > Longest)
        return {};
    // The same three levels as in kanjiNumber, but with Western figures. For 8億5千万, 億 closes
    // 800,000,000, 千 puts 5000 into group, and 万 closes 5000 * 10000 = 50,000,000, together
    // 850,000,000.
    for (const char16_t c : digits) {
        if (c >= u'0' && c <= u'9') {
            digit = digit * 10 + (c - u'0');
        } else if (const std::size_t ten = tens.find(c); ten != tens.npos) {
            group += std::max(digit, 1ULL) * (ten == 0 ? 10 : ten == 1 ? 100 : 1000);
            digit = 0;
            hasSize = true;
        } else if (const std::size_t size = groups.find(c); size != groups.npos) {
            sum += std::max(group + digit, 1ULL) * (size == 0   ? 10000ULL
                                                    : size == 1 ? 100000000ULL
                                                                : 1000000000000ULL);
            group = digit = 0;
            // A comma passes without effect, so 1,200万 is read as 1200 * 10000; a decimal point or
            // a dash rejects the text.
            hasSize = true;
        } else if (c != u',') {
            return {};
        }
    }
    if (!hasSize)
        return {};
    Text western = platform::fromUtf8(std::to_string(sum + group + digit));
    // Commas are set from four figures on, unlike in kanjiNumber: a number with a size sign is an
    // amount and not a year, so 5千 becomes 5,000.
    addCommas(western);
    return western;
}

// Splits the number at the largest size that fits and calls itself on both halves: 1234 is "one"
// thousand and 234, which is "two" hundred and "thirty-four". The number must not be negative,
// since what is below 20 is used directly as an index.
std::string spelledOut(long long number)
{
    static constexpr const char* small[] = {"zero",    "one",     "two",       "three",    "four",
                                            "five",    "six",     "seven",     "eight",    "nine",
                                            "ten",     "eleven",  "twelve",    "thirteen", "fourteen",
                                            "fifteen", "sixteen", "seventeen", "eighteen", "nineteen"};
    static constexpr const char* tens[] = {"",      "",      "twenty",  "thirty", "forty",
                                           "fifty", "sixty", "seventy", "eighty", "ninety"};
    // The order from large to small matters, because the loop takes the first size that fits; with
    // hundred in front, 5000 would become "fifty hundred".
    static constexpr std::pair<long long, const char*> sizes[] = {
        {1000000000, "billion"}, {1000000, "million"}, {1000, "thousand"}, {100, "hundred"}};
    for (const auto& [size, name] : sizes)
        if (number >= size)
            return spelledOut(number / size) + " " + name +
                   (number % size ? " " + spelledOut(number % size) : "");
    if (number < 20)
        return small[number];
    // Only 20 to 99 arrive here, so the two empty entries of tens are never used. A zero at the
    // end adds nothing: 40 is "forty", 42 "forty-two".
    return std::string(tens[number / 10]) + (number % 10 ? std::string("-") + small[number % 10] : "");
}

} // namespace

// The checks run from special to general, and the first that fits decides. Each call to itself
// passes a shorter text, so it comes to an end, and an empty number comes back empty.
Text westernNumber(const Text& number)
{
    if (number == u"数") // 数分
        return u"a few";
    if (number == u"もう一")
        return u"one more";
    // The rest is read as a number of its own, so あと3 gives "3 more" and あと数 "a few more". A 1 is
    // written as a word to match もう一, and isOne knows that form.
    if (number.size() > 2 && number.starts_with(u"あと")) { // あと3枚
        const Text more = westernNumber(number.substr(2));
        return (more == u"1" ? Text(u"one") : more) + u" more";
    }
    // Neither form is among the digits of kanjiNumber, which knows zero only as 〇.
    if (number == u"ゼロ" || number == u"零")
        return u"zero";
    if (const std::size_t point = number.find(u'・'); point != number.npos) // 一・五
        return westernNumber(number.substr(0, point)) + u"." + westernNumber(number.substr(point + 1));
    // The match is exact, so the number has to come without its counter. The phrases end in "of"
    // and need the noun right behind them.
    static const std::unordered_map<std::u16string_view, std::u16string_view> vague = {
        {u"数十", u"dozens of"},
        {u"数百", u"hundreds of"},
        {u"数千", u"thousands of"},
        {u"数万", u"tens of thousands of"},
        {u"数十万", u"hundreds of thousands of"},
        {u"数百万", u"millions of"},
        {u"数千万", u"tens of millions of"},
        {u"数億", u"hundreds of millions of"},
        {u"数十億", u"billions of"}};
    if (const auto found = vague.find(number); found != vague.end())
        return Text(found->second);
    // 数 after a number means some more than it: 十数 reads 十 as 10 and gives "more than 10". The
    // lone 数 has been answered at the top, so something is left to read here.
    if (number.size() > 1 && number.ends_with(u'数')) // 十数年
        return u"more than " + westernNumber(number.substr(0, number.size() - 1));
    // The part behind the first comma may hold more of them: 1、2、3 becomes "1 or 2 or 3".
    if (const std::size_t comma = number.find(u'、'); comma != number.npos) // 2、3点
        return westernNumber(number.substr(0, comma)) + u" or " + westernNumber(number.substr(comma + 1));
    static constexpr std::pair<char16_t, int> sizes[] = {
        {u'兆', 12}, {u'億', 8}, {u'万', 4}, {u'千', 3}, {u'百', 2}};
    if (Text western = kanjiNumber(number); !western.empty())
        return western;
    // Full-width forms lie 0xFEE0 above their ASCII counterparts, so one subtraction turns ５ into
    // 5 and ： into a colon. The various tildes and dashes of a range become a hyphen, which makes
    // １０～２０ read 10-20. Everything else is kept, size signs included, for the next step.
    Text digits;
    for (const char16_t c : number)
        digits += (c >= u'０' && c <= u'９') || c == u'．' || c == u'，' || c == u'／' || c == u'：'
                      ? static_cast<char16_t>(c - 0xFEE0)
                  : c == u'～' || c == u'〜' || c == u'－' || c == u'~' || c == u'–' ? u'-'
                                                                                     : c;
    if (Text mixed = mixedNumber(digits); !mixed.empty()) // 8億5千万
        return mixed;
    // Comes into play for one plain run of figures before a size sign when the text is over the
    // length mixedNumber takes.
    const auto size = std::ranges::find(sizes, digits.empty() ? u'\0' : digits.back(),
                                        [](const auto& s) { return s.first; });
    // Plain figures, ranges, times and fractions leave here just as they were converted above.
    if (size == std::end(sizes) || digits.size() < 2 ||
        !std::all_of(digits.begin(), digits.end() - 1, [](char16_t c) { return c >= u'0' && c <= u'9'; }))
        return digits;
    // The sign is replaced by its number of zeros, on the text itself, so no integer type limits
    // the length.
    digits.pop_back();
    digits.append(static_cast<std::size_t>(size->second), u'0');
    addCommas(digits);
    return digits;
}

namespace {

// "12,000" as 12000; empty for what is no whole number
std::string plainFigures(const Text& digits)
{
    // Empty is the sign for "not a whole number", and callers must test for it before converting.
    // 12.5, 10-20 and "a few" all end that way.
    std::string plain;
    for (const char16_t c : digits)
        if (c >= u'0' && c <= u'9')
            plain += static_cast<char>(c);
        else if (c != u',')
            return {};
    return plain;
}

// "Article 3", "May 3" and "Windows 11" name something; "3 days", "in 3" count.
bool isNameBefore(std::u16string_view text)
{
    // Without this the text "Article " would seem to end in an empty word, and the name would be
    // missed.
    while (text.ends_with(u' '))
        text.remove_suffix(1);
    const std::size_t blank = text.find_last_of(u" (\"");
    const std::u16string_view word = blank == text.npos ? text : text.substr(blank + 1);
    // These labels are written small but still take a figure behind them, as in "page 3".
    const bool isLabel = word == u"version" || word == u"page" || word == u"step" || word == u"line";
    // A word that starts with neither a small nor a capital letter, such as another figure or a
    // symbol, is treated like a name too, so the number behind it stays in figures. With no word
    // before it, at the start or after a bracket, the number is free to count.
    return isLabel || (!word.empty() && word[0] >= u'A' && word[0] <= u'Z') ||
           (!word.empty() && !((word[0] >= u'a' && word[0] <= u'z') || (word[0] >= u'A' && word[0] <= u'Z')));
}

// Whether a number stands there that counts something, and is no time, date, share or part of a name
bool isCount(std::u16string_view before, std::u16string_view number, std::u16string_view behind)
{
    // A full stop is accepted only at the very end or before a blank, so the 3 of 3.5 does not
    // stand apart. The emptiness tests come first because the first character is looked at
    // directly.
    const bool isApart = (before.empty() || before.ends_with(u' ') || before.ends_with(u'(')) &&
                         (behind.empty() || behind[0] == u' ' || behind == u"." ||
                          behind.starts_with(u". ") || behind.starts_with(u", ") || behind[0] == u')');
    // All of these begin with a blank and would pass as apart, so they need their own list: "3
    // p.m." and "5 %" keep their figures.
    static constexpr std::u16string_view clock[] = {u" a.m.", u" p.m.", u" o'clock", u" %",
                                                    u" °C",   u" /",    u" ("};
    // Four figures that start with 1 or 2 are taken for a year only after one of these words: "in
    // 2020" stays, while "2020 people" can be spelled out.
    const bool isYear =
        number.size() == 4 && (number[0] == u'1' || number[0] == u'2') &&
        (before.ends_with(u"in ") || before.ends_with(u"of ") || before.ends_with(u"since ") ||
         before.ends_with(u"until ") || before.ends_with(u"from "));
    return isApart && !isYear && !isNameBefore(before) &&
           std::ranges::none_of(clock, [&](std::u16string_view sign) { return behind.starts_with(sign); });
}

// "one cup of coffee": a figure that stands alone looks strange there, but "1 to 3 days" and "1 kg" stay.
void writeSingleOne(Pieces& pieces, const Text& all)
{
    // Exactly one figure may stand in the whole sentence. A second one, as in "1 to 3 days" or
    // "10", would leave a word and figures side by side.
    if (std::ranges::count_if(all, [](char16_t c) { return c >= u'0' && c <= u'9'; }) != 1)
        return;
    std::size_t place = 0;
    for (Piece& piece : pieces.list) {
        // Length and place refer to the text as it was before any change. The length must be read
        // before the piece is rewritten, or later places would no longer fit the text in all.
        const std::size_t length = piece.text.size();
        const std::u16string_view behind = std::u16string_view(all).substr(place + length);
        // The search starts behind the leading blank, and the position found includes that blank.
        // In " kg of" it is 3 and the symbol keeps its figure; in " cup of" it is 4 and the 1
        // becomes "one".
        const std::size_t word = behind.find_first_of(u" .,", 1);
        constexpr std::size_t LongestSymbol = 3;
        const bool isCounting = behind.size() > 1 && behind[0] == u' ' && behind[1] >= u'a' &&
                                behind[1] <= u'z' && (word == behind.npos || word > LongestSymbol);
        if (piece.text == u"1" && isCounting &&
            isCount(std::u16string_view(all).substr(0, place), piece.text, behind))
            piece.text = u"one";
        place += length;
    }
}

} // namespace

void writeNumbers(Pieces& pieces, const Style& style)
{
    // Only the first wording under this key counts; a missing key and an empty list both lead to
    // the default treatment.
    const auto wording = style.wordings.find("NUM");
    const Text wanted =
        wording == style.wordings.end() || wording->second.empty() ? Text() : wording->second.front();
    const Text all = pieces.text();
    if (wanted.empty() || wanted == u"auto")
        writeSingleOne(pieces, all);
    // The default has done its work by now, and any setting other than these two leaves the
    // figures alone.
    if (wanted != u"legal" && wanted != u"spellout")
        return;
    // Twelve figures stay below a thousand billion, the point where spelledOut would run out of
    // size names, and fit easily into the long long it takes.
    constexpr std::size_t MostFigures = 12;
    // Neighbours are looked up in the text taken before the loop, so a number already spelled out
    // does not change how the next one is judged.
    std::size_t place = 0;
    for (Piece& piece : pieces.list) {
        const std::size_t length = piece.text.size();
        const std::string plain = plainFigures(piece.text);
        const std::u16string_view text = all;
        // The test for empty has to come first, since std::stoll throws when it is given no
        // digits.
        if (!plain.empty() && plain.size() <= MostFigures &&
            isCount(text.substr(0, place), piece.text, text.substr(place + length))) {
            const Text words = platform::fromUtf8(spelledOut(std::stoll(plain)));
            // The legal form keeps the figures as they were written: 12,000 becomes "twelve
            // thousand (12,000)".
            piece.text = wanted == u"legal" ? words + u" (" + piece.text + u")" : words;
        }
        place += length;
    }
}

// Shortens large round numbers and returns its input untouched, commas included, when that would
// not be shorter or would need too many figures.
Text inMillions(const Text& digits)
{
    const std::string plain = plainFigures(digits);
    // The first three count places and not values: eight figures begin at 10,000,000 and ten at
    // 1,000,000,000.
    constexpr std::size_t TenMillion = 8, Billion = 10, Million = 6, MostFigures = 5;
    if (plain.size() < TenMillion || plain.size() > 15)
        return digits;
    const bool isBillion = plain.size() >= Billion;
    const std::size_t group = isBillion ? Billion - 1 : Million;
    // Cuts the figures where the decimal point will stand. 1,250,000,000 has ten figures, so nine
    // go to part: whole is 1 and part 250000000.
    std::string whole = plain.substr(0, plain.size() - group), part = plain.substr(plain.size() - group);
    // Zeros at the end say nothing behind a point, so 250000000 shrinks to 25 and gives "1.25
    // billion". If there are only zeros, the search returns npos, which plus one wraps to 0 and
    // empties the part: 850,000,000 is "850 million".
    part.erase(part.find_last_not_of('0') + 1);
    // Nothing is rounded. 12,345,678 would need eight figures as "12.345678 million" and therefore
    // stays as it is.
    if (part.size() + whole.size() > MostFigures)
        return digits;
    Text groups = platform::fromUtf8(whole);
    addCommas(groups);
    return groups + (part.empty() ? Text() : u"." + platform::fromUtf8(part)) +
           (isBillion ? u" billion" : u" million");
}

Text monthName(const Text& number)
{
    static constexpr std::u16string_view months[] = {u"January",   u"February", u"March",    u"April",
                                                     u"May",       u"June",     u"July",     u"August",
                                                     u"September", u"October",  u"November", u"December"};
    // Going through westernNumber makes 十二, １２ and 12 all name December.
    const std::string digits = platform::toUtf8(westernNumber(number));
    // std::atoi gives 0 for text that is no number, and longer results such as "a few" or a range
    // are set to 0 as well, so both end in an empty name.
    const int month = digits.size() <= 2 ? std::atoi(digits.c_str()) : 0;
    return month >= 1 && month <= 12 ? Text(months[month - 1]) : Text();
}

Text ordinal(Text digits)
{
    // A 1 in the tens place overrules the last figure: 11 and 112 take "th", while 21 takes "st".
    const bool isTeen = digits.size() > 1 && digits[digits.size() - 2] == u'1';
    const char16_t last = digits.empty() || isTeen ? u'0' : digits.back();
    return digits + (last == u'1' ? u"st" : last == u'2' ? u"nd" : last == u'3' ? u"rd" : u"th");
}

bool isOne(const Text& digits)
{
    // These are the forms in which westernNumber and writeNumbers can leave a one. A new way of
    // writing it there has to be added here too.
    return digits == u"1" || digits == u"one" || digits == u"one (1)" || digits == u"one more";
}

const Unit* unitOf(std::string_view japanese)
{
    using enum Unit::Kind;
    // Keys are compared byte by byte, with nothing folded, so か所, カ所 and ヶ所 or ml and mL each need
    // a row. Words without a separate plural repeat the singular, so both forms are always filled.
    static const std::unordered_map<std::string_view, Unit> units = {
        {"人", {Thing, "person", "people"}},
        {"名", {Thing, "person", "people"}},
        {"名様", {Thing, "person", "people"}},
        {"つ", {Thing, "item", "items"}},
        {"個", {Thing, "piece", "pieces"}},
        {"色", {Thing, "color", "colors"}},
        {"本", {Thing, "piece", "pieces"}},
        {"枚", {Thing, "sheet", "sheets"}},
        {"台", {Thing, "unit", "units"}},
        {"冊", {Thing, "book", "books"}},
        {"匹", {Thing, "animal", "animals"}},
        {"頭", {Thing, "animal", "animals"}},
        {"羽", {Thing, "bird", "birds"}},
        {"件", {Thing, "case", "cases"}},
        {"通", {Thing, "copy", "copies"}},
        {"部", {Thing, "copy", "copies"}},
        {"軒", {Thing, "house", "houses"}},
        {"点", {Thing, "point", "points"}},
        {"着", {Thing, "suit", "suits"}},
        {"足", {Amount, "pair", "pairs"}},
        {"膳", {Amount, "pair", "pairs"}},
        {"房", {Amount, "bunch", "bunches"}},
        {"丁", {Amount, "block", "blocks"}},
        {"脚", {Thing, "piece", "pieces"}},
        {"便", {Thing, "flight", "flights"}},
        {"社", {Thing, "company", "companies"}},
        {"店", {Thing, "store", "stores"}},
        {"店舗", {Thing, "store", "stores"}},
        {"か所", {Thing, "place", "places"}},
        {"カ所", {Thing, "place", "places"}},
        {"ヶ所", {Thing, "place", "places"}},
        {"箇所", {Thing, "place", "places"}},
        {"ヵ所", {Thing, "place", "places"}},
        {"か国", {Thing, "country", "countries"}},
        {"カ国", {Thing, "country", "countries"}},
        {"ヶ国", {Thing, "country", "countries"}},
        {"校", {Thing, "school", "schools"}},
        {"棟", {Thing, "building", "buildings"}},
        {"隻", {Thing, "ship", "ships"}},
        {"機", {Thing, "machine", "machines"}},
        {"株", {Thing, "share", "shares"}},
        {"票", {Thing, "vote", "votes"}},
        {"種類", {Amount, "kind", "kinds"}},
        {"種", {Thing, "kind", "kinds"}},
        {"項目", {Thing, "item", "items"}},
        {"文字", {Thing, "character", "characters"}},
        {"世帯", {Thing, "household", "households"}},
        {"席", {Thing, "seat", "seats"}},
        {"室", {Thing, "room", "rooms"}},
        {"組", {Thing, "set", "sets"}},
        {"基", {Thing, "unit", "units"}},
        {"口", {Thing, "unit", "units"}},
        {"両", {Thing, "car", "cars"}},
        {"輪", {Thing, "wheel", "wheels"}},
        {"曲", {Thing, "song", "songs"}},
        {"問", {Thing, "question", "questions"}},
        {"錠", {Amount, "tablet", "tablets"}},
        {"粒", {Amount, "grain", "grains"}},
        {"滴", {Amount, "drop", "drops"}},
        {"瓶", {Amount, "bottle", "bottles"}},
        {"皿", {Amount, "plate", "plates"}},
        {"人前", {Amount, "serving", "servings"}},
        {"人分", {Amount, "serving", "servings"}},
        {"片", {Amount, "piece", "pieces"}},
        {"回分", {Amount, "portion", "portions"}},
        {"巻", {Amount, "roll", "rolls"}},
        {"杯", {Amount, "cup", "cups"}},
        {"袋", {Amount, "bag", "bags"}},
        {"パック", {Amount, "pack", "packs"}},
        {"箱", {Amount, "box", "boxes"}},
        {"束", {Amount, "bundle", "bundles"}},
        {"缶", {Amount, "can", "cans"}},
        {"切れ", {Amount, "slice", "slices"}},
        {"セット", {Amount, "set", "sets"}},
        {"リットル", {Amount, "liter", "liters"}},
        {"ミリリットル", {Amount, "milliliter", "milliliters"}},
        {"グラム", {Amount, "gram", "grams"}},
        {"小さじ", {Amount, "teaspoon", "teaspoons"}},
        {"大さじ", {Amount, "tablespoon", "tablespoons"}},
        {"キログラム", {Amount, "kilogram", "kilograms"}},
        {"トン", {Amount, "ton", "tons"}},
        {"g", {Amount, "g", "g"}},
        {"mg", {Amount, "mg", "mg"}},
        {"kg", {Amount, "kg", "kg"}},
        {"ml", {Amount, "ml", "ml"}},
        {"mL", {Amount, "mL", "mL"}},
        {"cc", {Amount, "cc", "cc"}},
        {"dl", {Amount, "dl", "dl"}},
        {"L", {Amount, "L", "L"}},
        {"カップ", {Amount, "cup", "cups"}},
        {"かけ", {Amount, "piece", "pieces"}},
        {"枚分", {Amount, "sheet", "sheets"}},
        {"発", {Thing, "shot", "shots"}},
        {"戸", {Thing, "house", "houses"}},
        {"品", {Measure, "dish", "dishes"}},
        {"玉", {Amount, "head", "heads"}},
        {"斤", {Amount, "loaf", "loaves"}},
        {"把", {Amount, "bunch", "bunches"}},
        {"尾", {Thing, "fish", "fish"}},
        {"包", {Amount, "packet", "packets"}},
        {"畳", {Measure, "tatami mat", "tatami mats"}},
        {"試合", {Measure, "game", "games"}},
        {"議席", {Thing, "seat", "seats"}},
        {"車線", {Measure, "lane", "lanes"}},
        {"拠点", {Thing, "location", "locations"}},
        {"通り", {Thing, "way", "ways"}},
        {"話", {Thing, "episode", "episodes"}},
        {"歳児", {Measure, "year-old", "year-olds"}},
        {"号線", {Label, "Route", "Routes"}},
        {"ダース", {Amount, "dozen", "dozen"}},
        {"分", {Measure, "minute", "minutes"}},
        {"分間", {Measure, "minute", "minutes"}},
        {"秒", {Measure, "second", "seconds"}},
        {"秒間", {Measure, "second", "seconds"}},
        {"時間", {Measure, "hour", "hours"}},
        {"日", {Measure, "day", "days"}},
        {"日間", {Measure, "day", "days"}},
        {"年", {Measure, "year", "years"}},
        {"年間", {Measure, "year", "years"}},
        {"か月", {Measure, "month", "months"}},
        {"ヶ月", {Measure, "month", "months"}},
        {"カ月", {Measure, "month", "months"}},
        {"ヵ月", {Measure, "month", "months"}},
        {"箇月", {Measure, "month", "months"}},
        {"か月間", {Measure, "month", "months"}},
        {"ヶ月間", {Measure, "month", "months"}},
        {"カ月間", {Measure, "month", "months"}},
        {"週間", {Measure, "week", "weeks"}},
        {"週", {Measure, "week", "weeks"}},
        {"営業日", {Measure, "business day", "business days"}},
        {"泊", {Measure, "night", "nights"}},
        {"晩", {Measure, "night", "nights"}},
        {"夜", {Measure, "night", "nights"}},
        {"期", {Measure, "term", "terms"}},
        {"四半期", {Measure, "quarter", "quarters"}},
        {"世代", {Measure, "generation", "generations"}},
        {"円", {Measure, "yen", "yen"}},
        {"ドル", {Measure, "dollar", "dollars"}},
        {"ユーロ", {Measure, "euro", "euros"}},
        {"ポンド", {Measure, "pound", "pounds"}},
        {"元", {Measure, "yuan", "yuan"}},
        {"ウォン", {Measure, "won", "won"}},
        {"セント", {Measure, "cent", "cents"}},
        {"回", {Measure, "time", "times"}},
        {"回線", {Measure, "line", "lines"}},
        {"ページ", {Measure, "page", "pages"}},
        {"頁", {Measure, "page", "pages"}},
        {"パーセント", {Measure, "percent", "percent"}},
        {"ポイント", {Measure, "point", "points"}},
        {"度", {Measure, "degree", "degrees"}},
        {"歳", {Measure, "year old", "years old"}},
        {"才", {Measure, "year old", "years old"}},
        {"メートル", {Measure, "meter", "meters"}},
        {"センチ", {Measure, "centimeter", "centimeters"}},
        {"センチメートル", {Measure, "centimeter", "centimeters"}},
        {"ミリ", {Measure, "millimeter", "millimeters"}},
        {"ミリメートル", {Measure, "millimeter", "millimeters"}},
        {"キロ", {Measure, "kilometer", "kilometers"}},
        {"キロメートル", {Measure, "kilometer", "kilometers"}},
        {"マイル", {Measure, "mile", "miles"}},
        {"インチ", {Measure, "inch", "inches"}},
        {"フィート", {Measure, "foot", "feet"}},
        {"平方メートル", {Measure, "square meter", "square meters"}},
        {"立方メートル", {Measure, "cubic meter", "cubic meters"}},
        {"ヘクタール", {Measure, "hectare", "hectares"}},
        {"坪", {Measure, "tsubo", "tsubo"}},
        {"ボルト", {Measure, "volt", "volts"}},
        {"ワット", {Measure, "watt", "watts"}},
        {"キロワット", {Measure, "kilowatt", "kilowatts"}},
        {"アンペア", {Measure, "ampere", "amperes"}},
        {"ヘルツ", {Measure, "hertz", "hertz"}},
        {"オーム", {Measure, "ohm", "ohms"}},
        {"カロリー", {Measure, "calorie", "calories"}},
        {"キロカロリー", {Measure, "kilocalorie", "kilocalories"}},
        {"馬力", {Measure, "horsepower", "horsepower"}},
        {"気圧", {Measure, "atmosphere", "atmospheres"}},
        {"ビット", {Measure, "bit", "bits"}},
        {"バイト", {Measure, "byte", "bytes"}},
        {"キロバイト", {Measure, "kilobyte", "kilobytes"}},
        {"メガバイト", {Measure, "megabyte", "megabytes"}},
        {"ギガバイト", {Measure, "gigabyte", "gigabytes"}},
        {"テラバイト", {Measure, "terabyte", "terabytes"}},
        {"ドット", {Measure, "dot", "dots"}},
        {"ピクセル", {Measure, "pixel", "pixels"}},
        {"画素", {Measure, "pixel", "pixels"}},
        {"倍", {Measure, "time", "times"}},
        {"桁", {Measure, "digit", "digits"}},
        {"行", {Measure, "line", "lines"}},
        {"列", {Measure, "column", "columns"}},
        {"語", {Measure, "word", "words"}},
        {"字", {Measure, "character", "characters"}},
        {"段", {Measure, "step", "steps"}},
        {"段階", {Measure, "level", "levels"}},
        {"等分", {Measure, "equal part", "equal parts"}},
        {"歩", {Measure, "step", "steps"}},
        {"周", {Measure, "round", "rounds"}},
        {"拍", {Measure, "beat", "beats"}},
        {"票差", {Measure, "vote", "votes"}},
        {"階", {Place, "floor", "floors"}},
        {"階建て", {Measure, "story", "stories"}},
        {"人掛け", {Measure, "seat", "seats"}},
        {"人がけ", {Measure, "seat", "seats"}},
        {"人乗り", {Measure, "seat", "seats"}},
        {"人用", {Measure, "person", "people"}},
        {"位", {Place, "place", "places"}},
        {"世紀", {Place, "century", "centuries"}},
        {"番目", {Place, "one", "ones"}},
        {"か国語", {Thing, "language", "languages"}},
        {"度目", {Place, "time", "times"}},
        {"丁目", {Place, "chome", "chome"}},
        {"級", {Place, "grade", "grades"}},
        {"等", {Place, "class", "classes"}},
        {"号室", {Label, "Room", "Rooms"}},
        {"号車", {Label, "Car", "Cars"}},
        {"号機", {Label, "Unit", "Units"}},
        {"番線", {Label, "Track", "Tracks"}},
        {"番", {Label, "No.", "No."}},
        {"号", {Label, "No.", "No."}},
        {"番ホーム", {Label, "Platform", "Platforms"}},
        {"%", {Suffix, "%", "%"}},
        {"％", {Suffix, "%", "%"}},
        {"℃", {Suffix, "°C", "°C"}},
        {"時", {Suffix, "o'clock", "o'clock"}},
        {"円台", {Suffix, "yen", "yen"}},
        {"年代", {Suffix, "'s", "'s"}}};
    // The pointer leads into the static table and stays valid until the program ends; an unknown
    // counter gives null, which the caller has to test.
    const auto found = units.find(japanese);
    return found == units.end() ? nullptr : &found->second;
}

} // namespace translation::je
