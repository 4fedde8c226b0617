/*
 * Turns numbers into English words and ordinals and writes a changed number in the manner of the
 * old one. NumberToWords does the basic work, ToOrdinal changes the end of its result, and
 * NumberVariants lists the forms a number can have. FormatLike builds the same forms for the old
 * number, compares them with the text that stood there and writes the new number accordingly.
 * CanStandFor judges by the neighbouring words whether a replacement fits, and AdjustInitialCase
 * settles the first letter where texts are joined. The numbers inside values carry grouping
 * commas, which are removed before digits are counted or spelled.
 */
#include "engine/values/english_value_generator.h"

#include "engine/values/casing.h"

#include <algorithm>
#include <iterator>

namespace mvtm {

namespace {

// Fifteen digits are five groups of three, one for each entry of scaleWords. A longer number would
// have a group without a scale word.
constexpr std::size_t longestSpelledNumber = 15; // digits: up to trillions

constexpr std::u16string_view onesWords[] = {u"zero",    u"one",     u"two",       u"three",    u"four",
                                             u"five",    u"six",     u"seven",     u"eight",    u"nine",
                                             u"ten",     u"eleven",  u"twelve",    u"thirteen", u"fourteen",
                                             u"fifteen", u"sixteen", u"seventeen", u"eighteen", u"nineteen"};
// The two empty entries make the index equal to the tens digit; spellGroup looks here from 20 up.
constexpr std::u16string_view tensWords[] = {u"",      u"",      u"twenty",  u"thirty", u"forty",
                                             u"fifty", u"sixty", u"seventy", u"eighty", u"ninety"};
// Runs from the largest scale to the smallest, matching the order of the digit groups. The spaces
// are part of the words, hence the trimming at the end of NumberToWords.
constexpr std::u16string_view scaleWords[] = {u" trillion ", u" billion ", u" million ", u" thousand ", u""};

// Spells 0 to 999 without «and»: 315 is «three hundred fifteen», 42 is «forty-two». Zero gives an
// empty text, so NumberToWords handles it beforehand.
std::u16string spellGroup(int value)
{
    std::u16string words;
    if (value >= 100) {
        words = onesWords[value / 100];
        words += u" hundred ";
        value %= 100;
    }
    if (value >= 20) {
        words += tensWords[value / 10];
        if (value % 10 != 0)
            (words += u"-") += onesWords[value % 10];
    } else if (value > 0) {
        words += onesWords[value];
    }
    // Even hundreds would otherwise end in the space behind «hundred».
    return TrimRightSpaces(words);
}

// Whether the number is spoken with a vowel at its beginning: an 8, an 11, an 18,000.
bool beginsWithVowel(std::u16string_view digits)
{
    const std::size_t integer = CountDigits(digits);
    // The number of digits before the first comma, 1 to 3. 18000 has 2 and is spoken «eighteen
    // thousand»; 1800 has 1 and begins with «one», so its 18 must not count.
    const std::size_t leadingGroup = integer == 0 ? 0 : (integer - 1) % 3 + 1;
    return digits.starts_with(u"8") ||
           (leadingGroup == 2 && (digits.starts_with(u"11") || digits.starts_with(u"18")));
}

bool isOnlyZeros(std::u16string_view digits)
{
    return digits.find_first_not_of(u'0') == digits.npos;
}

// ToOrdinal writes «nineth», which texts hold now and then.
std::u16string correctOrdinal(std::u16string_view digits)
{
    constexpr std::u16string_view misspelled = u"nineth";
    std::u16string ordinal = EnglishValueGenerator::ToOrdinal(digits, true);
    // «nine» has no entry among the endings of ToOrdinal and just gets «th». Replacing at the end
    // of the text also covers «twenty-nineth».
    if (ordinal.ends_with(misspelled))
        ordinal.replace(ordinal.size() - misspelled.size(), misspelled.size(), u"ninth");
    return ordinal;
}

} // namespace

const EnglishValueGenerator& EnglishValueGenerator::GetInstance()
{
    // Built on first use and shared by all callers; the initialisation of a local static is
    // thread-safe.
    static const EnglishValueGenerator generator;
    return generator;
}

std::u16string EnglishValueGenerator::NumberToWords(std::u16string_view digits, bool spell)
{
    if (digits.empty() || digits.size() > longestSpelledNumber)
        return std::u16string(digits);
    // Zeros alone must leave here: the search for another digit below would find no position, and
    // substr would throw.
    if (isOnlyZeros(digits))
        return std::u16string(spell ? onesWords[0] : digits);

    const std::size_t zeros = digits.find_first_not_of(u'0');
    // Leading zeros are kept in digits and dropped in words: «007» stays «007» or becomes «seven».
    // ToOrdinal relies on this for «05th».
    std::u16string words(digits.substr(0, spell ? 0 : zeros));
    // The list has to line up with scaleWords, as both are read with the same index. 1500 has «1»
    // before « thousand » and «500» before the empty last scale.
    const TextList groups = SplitDigitGroups(digits.substr(zeros), 3, true, std::size(scaleWords));
    for (std::size_t i = 0; i < groups.size(); ++i) {
        // An empty group is skipped together with its scale, so that no «thousand» appears in «1
        // million».
        if (groups[i].empty())
            continue;
        words += spell ? spellGroup(WStringToInt(groups[i])) : groups[i];
        words += scaleWords[i];
    }
    return TrimRightSpaces(words);
}

std::u16string EnglishValueGenerator::ToOrdinal(std::u16string_view digits, bool spell)
{
    std::u16string words = NumberToWords(digits, spell);
    if (words.empty())
        return words;
    if (!spell) {
        // A 1 before the last digit rules out «st», «nd» and «rd»: 112 gives «112th», 122 gives
        // «122nd». The 0 put in place of the last digit leads to «th».
        const bool isTeen = words.size() > 1 && words[words.size() - 2] == u'1';
        const char16_t last = isTeen ? u'0' : words.back();
        return words + (last == u'1' ? u"st" : last == u'2' ? u"nd" : last == u'3' ? u"rd" : u"th");
    }
    // Only the end of the text is exchanged, so longer numbers work too: «twenty-one» becomes
    // «twenty-first», «twelve» «twelfth», «eight» «eighth» and «thirty» «thirtieth». Other words,
    // such as «hundred», get a plain «th».
    constexpr std::pair<std::u16string_view, std::u16string_view> endings[] = {
        {u"one", u"first"}, {u"two", u"second"}, {u"ree", u"ird"},
        {u"ve", u"fth"},    {u"ht", u"hth"},     {u"ty", u"tieth"}};
    for (const auto& [cardinal, ordinal] : endings)
        if (words.ends_with(cardinal))
            return words.replace(words.size() - cardinal.size(), cardinal.size(), ordinal);
    return words + u"th";
}

std::u16string EnglishValueGenerator::FormatSpelledNumber(const std::u16string& number) const
{
    constexpr std::size_t longestSmallNumber = 2;
    constexpr std::size_t shortestRoundNumber = 7; // from a million on: «150 million»
    const std::u16string plain = ReplaceAll(number, u",", u"");
    if (plain.empty() || plain.find(u'.') != plain.npos || plain.size() > longestSpelledNumber)
        return number;
    // One or two digits are written in words, 12 as «twelve». A sign takes one of the two places,
    // and such a number stays in digits.
    if (plain.size() <= longestSmallNumber)
        return IsNumberSign(plain[0]) ? number : NumberToWords(plain, true);
    const std::size_t leadingGroup = (plain.size() - 1) % 3 + 1;
    // Round means that only zeros follow the leading group. 150,000,000 leaves «000000» behind
    // «150» and becomes «150 million»; 1,500,000 leaves «500000» and stays as it is.
    const bool isRound = plain.size() >= shortestRoundNumber && isOnlyZeros(plain.substr(leadingGroup));
    return isRound && number.find(u',') != number.npos ? NumberToWords(plain, false) : number;
}

TextList EnglishValueGenerator::NumberVariants(const std::u16string& groupedNumber) const
{
    std::u16string plain = ReplaceAll(groupedNumber, u",", u"");
    // Both calls cut what they find from the copy, so plain is bare digits afterwards. Numbers
    // with a sign or a fraction have no variants here.
    if (plain.empty() || !TakeSign(plain).empty() || !TakeFraction(plain, true).empty())
        return {};
    // For 9 these are «9», «nine», «9th», «ninth» and «nineth». The last two are equal for most
    // numbers, which is why repeated forms are removed.
    TextList forms{NumberToWords(plain, false), NumberToWords(plain, true), ToOrdinal(plain, false),
                   correctOrdinal(plain), ToOrdinal(plain, true)};
    RemoveDuplicateStrings(forms);
    return forms;
}

std::optional<std::u16string> EnglishValueGenerator::FormatLike(const std::u16string& form,
                                                                const RecognizedValue& before,
                                                                const RecognizedValue& after) const
{
    if (!before.IsNumber() || !after.IsNumber())
        return ValueGenerator::FormatLike(form, before, after);
    const std::u16string old = ReplaceAll(before.GetNumber(), u",", u"");
    const std::u16string& number = after.GetNumber();
    const std::u16string plain = ReplaceAll(number, u",", u"");
    // The form is recognised by writing the old number in the same way and comparing, so a form
    // that differs in a single character is not taken for an ordinal.
    const bool isOrdinal = form == ToOrdinal(old, false),
               isSpelledOrdinal = form == correctOrdinal(old) || form == ToOrdinal(old, true);
    if (!isOrdinal && !isSpelledOrdinal) {
        // Texts have words for small numbers and digits for the others.
        constexpr int largestInWords = 10;
        const bool isSmall = CountDigits(plain) == plain.size() && WStringToInt(plain) <= largestInWords;
        // A form like «3 million» keeps its manner if the new number is round: 4000000 gives «4
        // million», 4500000 gives «4,500,000». The commas are put in because FormatSpelledNumber
        // asks for them.
        if (form.ends_with(u"illion") && form == NumberToWords(old, false))
            return FormatSpelledNumber(GroupDigits(plain)); // «3 million»
        // Words stay words up to ten, «three» to «five». Otherwise the base class receives the old
        // digits in place of the form, so it has no words to imitate.
        return isSmall && form.find_first_of(u"0123456789") == form.npos
                   ? NumberToWords(plain, true)
                   : ValueGenerator::FormatLike(old, before, after);
    }
    if (plain.empty() || CountDigits(plain) != plain.size())
        return std::nullopt; // there is no 1.5th
    if (isOrdinal) {
        // Only the last three digits go through ToOrdinal, which would turn 1234 into «1 thousand
        // 234th». So «1,234» gives «1,» and «234th». The minimum keeps the subtraction from
        // wrapping for shorter numbers.
        const std::size_t lastGroup = number.size() - std::min<std::size_t>(number.size(), 3);
        return number.substr(0, lastGroup) + ToOrdinal(number.substr(lastGroup), false);
    }
    return correctOrdinal(plain);
}

// Only what stands right beside the number is looked at. Behind a name as in «Page 1» everything can follow;
// elsewhere a word behind it is taken for what is counted.
bool EnglishValueGenerator::CanStandFor(const RecognizedValue& before, const RecognizedValue& after,
                                        std::u16string_view text, Span place) const
{
    constexpr std::u16string_view others[] = {u"to", u"and", u"or", u"through", u"by", u"am", u"pm"};
    constexpr std::size_t longestUnit = 3;
    std::size_t start = 0, end = 0;
    const std::u16string previous = PreviousWord(text, place.offset, start, true);
    const std::u16string old = ReplaceAll(before.GetNumber(), u",", u""),
                         number = ReplaceAll(after.GetNumber(), u",", u"");
    // The article is not rewritten, so the new number must begin with the same kind of sound:
    // behind «an», 8 can become 11 but not 5.
    if ((previous == u"a" || previous == u"an") && beginsWithVowel(old) != beginsWithVowel(number))
        return false;
    const std::u16string form(text.substr(place.offset, place.length));
    const bool isOrdinal = form.size() > 1 && (form.ends_with(u"st") || form.ends_with(u"th") ||
                                               form.ends_with(u"nd") || form.ends_with(u"rd"));
    // The counted noun changes between singular and plural only when exactly one of the numbers is
    // 1. From 2 to 5 nothing changes, and an ordinal does not count at all.
    if ((old == u"1") == (number == u"1") || isOrdinal)
        return true;
    const std::u16string next = NextWord(text, place.offset + place.length, end, true);
    const bool isWord = !next.empty() && CharClassOf(next[0]) == CharClass::Letter;
    // Up to three letters without a vowel, such as «km» or «kg», are taken for a unit, which has
    // no plural ending.
    const bool isUnit = next.size() <= longestUnit && next.find_first_of(u"aeiou") == next.npos;
    // A capital at the very start of the text says nothing about a name, as sentences begin with
    // one too; hence the test for start > 0.
    const bool isNamed = start > 0 && IsAsciiCapital(text[start]);
    // From 1 to 5, «1 page» is refused because «page» would need a plural. «1 km», «Page 1 shows»
    // and «1 to» are accepted.
    return !isWord || isUnit || isNamed || std::ranges::find(others, next) != std::end(others);
}

void EnglishValueGenerator::AdjustInitialCase(std::u16string& text, std::size_t position,
                                              const EntryPart& part) const
{
    // ASCII capitals and small letters differ in this one bit, so adding or subtracting it is
    // right only after the letter's case has been tested.
    constexpr char16_t caseBit = 0x20;
    const auto isSmall = [](char16_t c) { return c >= u'a' && c <= u'z'; };
    if (position >= text.size() || part.text.empty())
        return;
    // The beginning of the whole text gets a capital whatever the part looked like; the rules
    // below are for places inside it.
    if (position == 0) {
        if (isSmall(text[0]))
            text[0] -= caseBit;
        return;
    }
    if (!IsAsciiCapital(text[position]))
        return;
    // A capital that the part had merely as the beginning of a sentence is lost inside the text,
    // unless KeepsInitialCapital holds for the word. A part that began with a small letter makes
    // the letter small in any case.
    const bool beganSentence = part.type == Sentence && IsAsciiCapital(part.text[0]);
    if (isSmall(part.text[0]) || (beganSentence && !KeepsInitialCapital(text, position)))
        text[position] += caseBit;
}

} // namespace mvtm
