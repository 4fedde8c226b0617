#include "engine/patterns/value_change.h"

#include "engine/text/comparable.h"
#include "engine/text/language.h"
#include "engine/text/text.h"
#include "engine/text/tokenizer.h"
#include "engine/values/value_generator.h"
#include "engine/values/value_recognizer.h"

#include <algorithm>

namespace mvtm {

namespace {

// A value that is read at a character of the folded text, and how much of the folded text lies behind it.
struct ValueAt
{
    RecognizedValue value;
    Span place;
    std::size_t rest;
};

// 1,000 is a number; 1,5 is a decimal elsewhere, or two numbers. 1:05 is a time; 1:5 is a ratio.
bool hasSoundGroups(std::u16string_view value)
{
    constexpr std::size_t thousands = 3, minutes = 2;
    for (std::size_t i = 0; i < value.size(); ++i) {
        const char16_t mark = FoldChar(value[i]);
        if ((mark == u',' || mark == u':') &&
            CountDigits(value, i + 1) != (mark == u',' ? thousands : minutes))
            return false;
    }
    return true;
}

std::optional<ValueAt> readValue(std::u16string_view text, const FoldedText& folded, std::size_t character,
                                 const LanguageInfo& language)
{
    std::size_t start = folded.places[character].offset, length = text.size() - start;
    ValueAt found;
    if (!language.GetRecognizer().RecognizeAt(found.value, start, length, text) ||
        ((found.value.IsNumber() || found.value.GetKind() == ValueKind::Time) &&
         !hasSoundGroups(text.substr(start, length))))
        return std::nullopt;
    found.place = {static_cast<int>(start), static_cast<int>(length)};
    const auto behind =
        std::ranges::lower_bound(folded.places, static_cast<int>(start + length), {}, &Span::offset);
    found.rest = folded.places.end() - behind;
    return found;
}

bool isSameKind(const RecognizedValue& a, const RecognizedValue& b)
{
    return a.GetKind() == b.GetKind() || (a.IsNumber() && b.IsNumber()); // «999» and «1,000», «3» and «three»
}

// Where a value can begin: at a word, in languages without blanks anywhere.
bool canBegin(const std::vector<Span>& words, Span place, bool writesBlanks)
{
    return !writesBlanks || std::ranges::binary_search(words, place.offset, {}, &Span::offset);
}

bool isNumeral(char16_t c)
{
    constexpr std::u16string_view numerals = u"〇一二三四五六七八九十百千万億兆";
    return IsDigit(c) || numerals.find(c) != numerals.npos;
}

// Whether a number goes on at this place: 10-1 does not hold the value -1, nor 1001 the value 1.
bool isInNumber(std::u16string_view text, std::size_t place)
{
    return place > 0 && isNumeral(text[place - 1]) && (isNumeral(text[place]) || IsNumberSign(text[place]));
}

// Whether two neighbouring characters belong to one word or number, so that a value cannot begin or end
// between them.
bool areJoined(char16_t a, char16_t b)
{
    const auto isAlphabetic = [](char16_t c) {
        constexpr char16_t firstKana = 0x3040;
        return IsDigit(c) || (c < firstKana && CharClassOf(c) == CharClass::Letter);
    };
    return (isNumeral(a) && isNumeral(b)) || (isAlphabetic(a) && isAlphabetic(b));
}

bool isWhole(std::u16string_view text, std::size_t start, std::size_t end)
{
    const auto isPartOfNumber = [&](std::size_t mark, std::size_t digit) {
        return digit < text.size() && (text[mark] == u'.' || text[mark] == u',') && IsDigit(text[digit]);
    };
    const bool beginsAlone = start == 0 || (!areJoined(text[start - 1], text[start]) &&
                                            !(IsDigit(text[start]) && isPartOfNumber(start - 1, start - 2)));
    const bool endsAlone = end == text.size() || (!areJoined(text[end - 1], text[end]) &&
                                                  !(IsDigit(text[end - 1]) && isPartOfNumber(end, end + 1)));
    return beginsAlone && endsAlone;
}

// A numeral in characters is often a part of a word: 一 in 一緒に, 一時 in 一時停止. It counts where
// something is counted behind it, and where no other word goes on.
bool isCounted(std::u16string_view text, std::size_t start, std::size_t end)
{
    constexpr std::u16string_view numerals = u"〇零一二三四五六七八九十百千万億兆两兩",
                                  beforeNumerals = u"第約計各全毎共間年月日前後";
    constexpr std::u16string_view counters[] = {
        u"つ",   u"人",     u"名", u"個", u"本", u"冊", u"枚", u"回", u"匹", u"頭",   u"台",   u"階",
        u"章",   u"条",     u"項", u"節", u"件", u"週", u"年", u"月", u"日", u"か月", u"カ月", u"ヶ月",
        u"時間", u"分間",   u"秒", u"倍", u"割", u"円", u"歳", u"点", u"位", u"号",   u"社",   u"度目",
        u"番目", u"ページ", u"个", u"個", u"次", u"张", u"張", u"天", u"页", u"頁"};
    constexpr std::u16string_view words[] = {u"一日中", u"一本化", u"一人前", u"一個人", u"一回り"};
    const auto isIdeograph = [](char16_t c) { return c >= 0x4E00 && c <= 0x9FFF; };
    if (numerals.find(text[start]) == numerals.npos)
        return true;
    const std::u16string_view rest = text.substr(end), all = text.substr(start);
    if (std::ranges::any_of(words, [&](std::u16string_view word) { return all.starts_with(word); }) ||
        (start > 0 && isIdeograph(text[start - 1]) && beforeNumerals.find(text[start - 1]) == numerals.npos))
        return false;
    const bool isNumeralAlone = text.substr(start, end - start).find_first_not_of(numerals) == text.npos;
    if (isNumeralAlone)
        return std::ranges::any_of(counters,
                                   [&](std::u16string_view counter) { return rest.starts_with(counter); });
    constexpr std::u16string_view behindValues = u"間前後頃以半内中毎";
    return rest.empty() || !isIdeograph(rest[0]) || behindValues.find(rest[0]) != behindValues.npos;
}

struct WrittenValue
{
    Span place;
    std::u16string form; // of the generator's list
};

// Every place where the value stands in a text, in whatever form.
std::vector<WrittenValue> findValue(std::u16string_view text, const RecognizedValue& value,
                                    const LanguageInfo& language)
{
    TextList forms = language.GetGenerator().ListForms(value);
    std::ranges::stable_sort(forms, std::ranges::greater(), &std::u16string::size);
    const FoldedText folded = foldText(text, IgnoreCase);
    std::vector<WrittenValue> found;
    const auto isTaken = [&](Span place) {
        return std::ranges::any_of(found, [&](const WrittenValue& other) {
            return place.offset < other.place.offset + other.place.length &&
                   other.place.offset < place.offset + place.length;
        });
    };
    for (const std::u16string& form : forms) {
        const std::u16string wanted = foldText(form, IgnoreCase).text;
        for (std::size_t at = folded.text.find(wanted); at != folded.text.npos;
             at = folded.text.find(wanted, at + 1)) {
            const std::size_t end = at + wanted.size();
            if (!isWhole(folded.text, at, end) || !isCounted(folded.text, at, end))
                continue;
            Span place = folded.placeOf(at, wanted.size());
            place.length -= static_cast<int>(form.size() - TrimRightSpaces(form).size()); // «Sun »
            const bool isName = IsAsciiCapital(form[0]); // March, not to march
            if (!isTaken(place) && (!isName || IsAsciiCapital(FoldChar(text[place.offset]))))
                found.push_back({place, form});
        }
    }
    return found;
}

// In full-width digits where the text has those.
void adoptWidth(std::u16string& written, std::u16string_view old)
{
    constexpr char16_t firstWide = u'０', lastWide = u'９';
    if (std::ranges::any_of(old, [](char16_t c) { return c >= firstWide && c <= lastWide; }))
        for (char16_t& c : written)
            if (c > u' ' && c <= u'~')
                c += firstWide - u'0';
}

} // namespace

std::optional<ValueChange> findValueChange(std::u16string_view before, std::u16string_view after,
                                           const LanguageInfo& language, std::uint32_t searchOptions)
{
    const FoldedText first = comparableText(before, searchOptions),
                     second = comparableText(after, searchOptions);
    const std::size_t shorter = std::min(first.text.size(), second.text.size());
    if (first.text == second.text)
        return std::nullopt;
    const std::size_t same = std::ranges::mismatch(first.text, second.text).in1 - first.text.begin();
    const auto reversed = [](const std::u16string& text) {
        return std::ranges::subrange(text.rbegin(), text.rend());
    };
    const std::size_t sameAtEnd = std::min<std::size_t>(
        std::ranges::mismatch(reversed(first.text), reversed(second.text)).in1 - first.text.rbegin(),
        shorter - same);

    // The value may begin before the first difference, as in «January 15» and «January 20». The longest is
    // tried first.
    constexpr std::size_t longestBeginning = 40;
    const bool writesBlanks = language.tokenizer().WritesBlanks();
    const std::vector<Span> words = writesBlanks ? language.tokenizer().Split(after) : std::vector<Span>();
    const std::size_t last = std::min(same, shorter - (shorter > 0));
    for (std::size_t i = same - std::min(same, longestBeginning); shorter > 0 && i <= last; ++i) {
        if (!canBegin(words, second.places[i], writesBlanks) || isInNumber(first.text, i) ||
            isInNumber(second.text, i))
            continue;
        const auto old = readValue(before, first, i, language),
                   changed = readValue(after, second, i, language);
        if (!old || !changed || !isSameKind(old->value, changed->value) || old->rest > sameAtEnd ||
            old->rest != changed->rest)
            continue;
        // Were the value there twice, nobody could tell which of them the translation has where.
        const std::vector<WrittenValue> places = findValue(before, old->value, language);
        const bool isElsewhere = std::ranges::any_of(places, [&](const WrittenValue& other) {
            return other.place.offset + other.place.length <= old->place.offset ||
                   other.place.offset >= old->place.offset + old->place.length;
        });
        return isElsewhere ? std::nullopt
                           : std::optional(ValueChange{old->value, changed->value, changed->place});
    }
    return std::nullopt;
}

std::optional<Span> replaceValue(std::u16string& translation, const ValueChange& change,
                                 const LanguageInfo& language)
{
    const ValueGenerator& generator = language.GetGenerator();
    const std::vector<WrittenValue> found = findValue(translation, change.before, language);
    if (found.size() != 1)
        return std::nullopt;
    Span place = found[0].place;
    std::optional<std::u16string> written = generator.FormatLike(found[0].form, change.before, change.after);
    if (!written || written->empty())
        return std::nullopt;
    const bool isNumber = change.before.IsNumber(); // or 2日, which is «2 days» as well
    if (!generator.CanStandFor(isNumber ? change.before.GetNumber() : found[0].form,
                               isNumber ? change.after.GetNumber() : *written, translation, place))
        return std::nullopt;
    written = TrimRightSpaces(*written);
    const bool endsText = place.offset + place.length == static_cast<int>(translation.size());
    if (endsText && found[0].form.ends_with(u'.') && !written->ends_with(u'.'))
        *written += u'.'; // «in Mar.» ends a sentence as well
    const std::u16string old = translation.substr(place.offset, place.length);
    adoptWidth(*written, old);
    if (char16_t& first = written->front(); IsAsciiCapital(old[0]) && first >= u'a' && first <= u'z')
        first -= u'a' - u'A'; // «Three questions» at the beginning of a sentence
    translation.replace(place.offset, place.length, *written);
    place.length = static_cast<int>(written->size());
    return place;
}

} // namespace mvtm
