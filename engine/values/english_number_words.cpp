// How the English recogniser reads numbers in words.
#include "engine/values/checked_arithmetic.h"
#include "engine/values/english_value_recognizer.h"
#include "engine/values/english_words.h"

namespace mvtm {

namespace {

constexpr std::int64_t Hundred = 100;
constexpr std::int64_t Thousand = 1000;

// What one reader found: a value, and where it ends in the text.
struct Reading
{
    std::int64_t value = 0;
    std::size_t end = 0;
    bool isOrdinal = false;
    // An end of 0 means that nothing was read. The value cannot tell this, as zero is a number
    // too.
    explicit operator bool() const { return end > 0; }
};

// Tens from 20 up can take a second word, «twenty one». Ten is left out because nothing below ten
// follows it.
bool isTens(std::int64_t value)
{
    return value >= 20 && value % 10 == 0;
}

// A value of one word, where the part before a hyphen is a cardinal of 20 or more and the rest is below 10.
std::optional<std::int64_t> parseWord(std::span<const WordValue> table, std::u16string_view word)
{
    const std::size_t hyphen = word.find(u'-');
    if (hyphen == word.npos)
        return LookUp(table, word);
    // The part before the hyphen is looked up among the cardinals even for an ordinal:
    // «twenty-first» is 20 from CardinalWords plus 1 from the given table.
    const auto tens = LookUp(CardinalWords, word.substr(0, hyphen));
    const auto ones = LookUp(table, word.substr(hyphen + 1));
    if (!tens || *tens < 20 || !ones || *ones > 9)
        return std::nullopt;
    return *tens + *ones;
}

std::optional<std::int64_t> ParseCardinalWord(std::u16string_view word)
{
    return parseWord(CardinalWords, word);
}

std::optional<std::int64_t> ParseOrdinalWord(std::u16string_view word)
{
    return parseWord(OrdinalWords, word);
}

// The word at a position and the one behind it. Only the first must end within the range.
struct WordPair
{
    WordPair(std::u16string_view text, std::size_t position, std::size_t end)
        : first(NextWord(text, position, firstEnd, true)), second(NextWord(text, firstEnd, secondEnd, true))
    {
        // An emptied first word makes the readers find nothing at the end of the range. The second
        // is kept, so that «twenty» at the end of the range can still be seen to belong to
        // «first».
        if (firstEnd > end)
            first.clear();
    }
    // The ends must be declared before the words. Members are initialised in this order, and
    // NextWord writes the ends while the words are initialised; declared later, they would be
    // reset to 0, and the second word would start from an unset position.
    std::size_t firstEnd = 0, secondEnd = 0;
    std::u16string first, second;
};

Reading ReadCardinalBelowHundred(const WordPair& words)
{
    const auto value = ParseCardinalWord(words.first);
    if (!value)
        return {};
    // 15 is complete, and so is 21 from «twenty-one», which ParseCardinalWord has already put
    // together.
    if (!isTens(*value))
        return {*value, words.firstEnd};
    const auto ones = ParseCardinalWord(words.second);
    if (ones && *ones >= 1 && *ones <= 9)
        return {*value + *ones, words.secondEnd};
    // Taking 20 here would cut the ordinal in two. Returning nothing lets readNumberBelowHundred
    // go on to the ordinal reader, which gets 21.
    if (!ones && ParseOrdinalWord(words.second))
        return {}; // «twenty first»
    return {*value, words.firstEnd};
}

Reading ReadOrdinalBelowHundred(const WordPair& words)
{
    // Covers «third» and the hyphenated «twenty-third»; the two separate words «twenty third» are
    // put together below.
    if (const auto value = ParseOrdinalWord(words.first))
        return {*value, words.firstEnd, true};
    const auto tens = ParseCardinalWord(words.first);
    const auto ones = ParseOrdinalWord(words.second);
    if (tens && isTens(*tens) && ones && *ones >= 1 && *ones <= 9)
        return {*tens + *ones, words.secondEnd, true};
    return {};
}

Reading ReadScale(const WordPair& words)
{
    const auto scale = LookUp(ScaleWords, words.first);
    if (!scale)
        return {};
    // «hundred thousand» has to be read as one scale of 100,000. In «two hundred thousand» the
    // loop of readWordNumber would otherwise look for a number below a hundred behind «hundred»,
    // and «thousand» is none.
    if (*scale == Hundred) {
        if (const auto second = LookUp(ScaleWords, words.second))
            return {Hundred * *second, words.secondEnd};
        if (LookUp(OrdinalScaleWords, words.second))
            return {}; // «hundred thousandth»
    }
    return {*scale, words.firstEnd};
}

Reading ReadOrdinalScale(const WordPair& words)
{
    if (const auto scale = LookUp(OrdinalScaleWords, words.first))
        return {*scale, words.firstEnd, true};
    const auto second = LookUp(OrdinalScaleWords, words.second);
    // An empty lookup result is not equal to Hundred, so an unknown first word fails here without
    // a test of its own.
    if (LookUp(ScaleWords, words.first) == Hundred && second)
        return {Hundred * *second, words.secondEnd, true};
    return {};
}

Reading readNumberBelowHundred(const WordPair& words)
{
    // The cardinal is tried first. This works because that reader declines when an ordinal follows
    // the tens.
    const Reading cardinal = ReadCardinalBelowHundred(words);
    return cardinal ? cardinal : ReadOrdinalBelowHundred(words);
}

Reading readAnyScale(const WordPair& words)
{
    const Reading scale = ReadScale(words);
    return scale ? scale : ReadOrdinalScale(words);
}

bool isOrdinalSuffix(char16_t lastDigit, std::u16string_view word)
{
    // «th» is accepted behind any digit, as 11th, 12th and 13th need it; the other suffixes must
    // fit the last digit.
    return word == u"th" || (lastDigit == u'1' && word == u"st") || (lastDigit == u'2' && word == u"nd") ||
           (lastDigit == u'3' && word == u"rd");
}

// 0.5 million is scaled to «0,500,000», which no text would show.
std::u16string withoutLeadingZeros(std::u16string number)
{
    // Sign and fraction are taken off first so that only zeros of the integer part are stripped.
    // The commas go too and are set anew: «0,500,000» becomes «500,000».
    const std::u16string sign = TakeSign(number);
    const std::u16string fraction = TakeFraction(number, true);
    return sign + GroupDigits(StripLeadingZeros(ReplaceAll(number, u",", u""))) + fraction;
}

// A number in words: items below a hundred, each with a scale but for the last, with «,» or «and» between
// them.
struct WordNumber
{
    // Can be without a value after the checked arithmetic; MatchNumberWords then reports no match.
    CheckedInt value;
    std::size_t end = 0;
    bool isOrdinal = false;
};

WordNumber readWordNumber(std::u16string_view text, std::size_t position, std::size_t end)
{
    WordNumber number;
    // The group collects what is below the next large scale, the total what is finished. «two
    // million three hundred five»: 2 × 1,000,000 goes to the total, then the group grows from 3 to
    // 300 to 305, and the sum is 2,000,305.
    CheckedInt total = 0, group = 0;
    const WordPair start(text, position, end);
    // «a» counts as 1, but only with a scale behind it: «a hundred» is a number, «a house» is not.
    Reading item = start.first == u"a" ? Reading{1, start.firstEnd} : readNumberBelowHundred(start);
    const bool needsScale = start.first == u"a";

    while (item) {
        group = Add(group, item.value);
        number.end = item.end;
        number.isOrdinal = item.isOrdinal;
        if (item.isOrdinal)
            break;
        const Reading scale = readAnyScale(WordPair(text, item.end, end));
        if (!scale) {
            // The end is compared because the demand for a scale concerns «a» alone. In «a hundred
            // five» the 5 needs none.
            if (needsScale && item.end == start.firstEnd)
                return {};
            break;
        }
        group = Multiply(group, scale.value);
        // A hundred stays in the group, as more may be added before the thousand: «two hundred
        // five thousand» is 205 × 1,000.
        if (scale.value >= Thousand) {
            total = Add(total, group);
            group = 0;
        }
        number.end = scale.end;
        number.isOrdinal = scale.isOrdinal;
        if (scale.isOrdinal)
            break;
        // Only the reading position steps over «,» or «and». The end of the number moves when
        // another item is found, so «two hundred and» ends behind «hundred».
        std::size_t next = scale.end;
        std::size_t separatorEnd = 0;
        if (const std::u16string word = NextWord(text, next, separatorEnd, true);
            word == u"," || word == u"and")
            next = separatorEnd;
        item = next < end ? readNumberBelowHundred(WordPair(text, next, end)) : Reading{};
    }
    number.value = Add(total, group);
    return number;
}

} // namespace

std::size_t EnglishValueRecognizer::MatchNumberWords(std::u16string& number, bool& isOrdinal,
                                                     std::u16string_view text, std::size_t start,
                                                     std::size_t limit) const
{
    number.clear();
    isOrdinal = false;
    const std::size_t range = ClippedLength(text, start, limit);
    const std::size_t end = start + range;
    // Leading spaces are skipped but belong to the returned length, which is counted from start.
    std::size_t position = start + CountSpaces(text, start, range);
    if (position >= end)
        return 0;

    // Digits are tried before words. They may carry an ordinal suffix, «3rd», or a scale in words,
    // «3 million»; a suffix ends the number, so no scale is looked for behind it.
    if (const std::size_t digits = MatchDecimalNumber(number, text, position, end - position)) {
        position += digits;
        if (position >= end)
            return position - start;
        std::size_t suffixEnd = 0;
        const std::u16string suffix = NextWord(text, position, suffixEnd, true);
        if (isOrdinalSuffix(FoldChar(text[position - 1]), suffix)) {
            isOrdinal = true;
            return suffixEnd - start;
        }
        if (const Reading scale = readAnyScale(WordPair(text, position, end))) {
            isOrdinal = scale.isOrdinal;
            number = withoutLeadingZeros(ScaleNumberText(number, scale.value));
            position = scale.end;
        }
        return position - start;
    }

    const WordNumber words = readWordNumber(text, position, end);
    // The number is still empty here from the clearing above, so a failed match leaves no partial
    // value.
    if (words.end == 0 || !words.value)
        return 0;
    number = FormatInteger(*words.value, true);
    isOrdinal = words.isOrdinal;
    return words.end - start;
}

} // namespace mvtm
