/*
 * Turns a text into the form in which two texts are compared, and keeps for each character the
 * place it came from. The text is folded with its case intact, look-alike marks are unified, then
 * the blanks and marks that the options ignore are taken out, and capitals are lowered last. Some
 * of what is ignored still counts where it carries meaning, as in 1.5, 5" or we're, and some
 * capitals survive, as in MW behind a number. Those decisions look at neighbouring characters, so
 * they work on the whole text and not on single words.
 */
#include "engine/text/comparable.h"

#include "engine/text/text.h"

#include <algorithm>
#include <optional>

namespace mvtm {

namespace {

constexpr std::u16string_view doubleQuotes = u"\"“”„‟«»「」『』〝〟", singleQuotes = u"'‘’‚‛";
constexpr std::u16string_view stopsAndCommas = u".。,、・·";

bool isOneOf(std::u16string_view characters, char16_t c)
{
    return characters.find(c) != characters.npos;
}

bool isAlphabetic(char16_t c)
{
    constexpr char16_t firstKana = 0x3040;
    // CharClassOf calls kana and ideographs letters as well; the limit leaves them out, so a blank
    // dropped between two of them leaves no trace.
    return c < firstKana && CharClassOf(c) == CharClass::Letter;
}

// Marks that look different from one program to the next, and mean the same. Folding makes both the yen and
// the won sign a backslash, so the character as it was written tells those apart.
char16_t plainMark(char16_t folded, char16_t written)
{
    switch (written) {
    case u'‐':
    case u'‑':
    case u'‒':
    case u'–':
    case u'−':
        return u'-';
    case u'—':
        return u'―';
    case u'〜':
        return u'~';
    case u'≤':
        return u'≦';
    case u'≥':
        return u'≧';
    case u'￠':
        return u'¢';
    case u'￡':
        return u'£';
    case u'￢':
        return u'¬';
    case u'₩':
    case u'￦':
        return u'₩';
    default:
        return folded;
    }
}

// Takes out of a folded text what the options ignore.
class Reduction
{
public:
    // All the work happens here, in one pass from left to right. Only references to `whole` are
    // kept, so it has to outlive this object.
    Reduction(const FoldedText& whole, std::uint32_t searchOptions)
        : whole(whole), text(whole.text), ignoresBlanks((searchOptions & IgnoreSpaces) != 0),
          ignoresMarks((searchOptions & IgnorePunctuation) != 0)
    {
        for (std::size_t i = 0; i < text.size(); ++i) {
            const bool counts = IsSpace(text[i])           ? !ignoresBlanks
                                : isIgnorableMark(text[i]) ? !ignoresMarks || countsHere(i)
                                                           : true;
            if (counts)
                keep(i);
            else if (!isThousandsSeparator(i) && !gap)
                gap = i;
        }
    }

    FoldedText result;

private:
    // Index 0 minus 1 wraps round to the largest number and so fails the same test as an index
    // behind the end.
    char16_t at(std::size_t i) const { return i < text.size() ? text[i] : u'\0'; } // also for -1

    void keep(std::size_t i)
    {
        char16_t c = text[i];
        if (ignoresMarks && isOneOf(singleQuotes, c))
            c = u'\'';
        const char16_t last = result.text.empty() ? u'\0' : result.text.back();
        // One blank stands for all that was left out where two numbers or two words would
        // otherwise run together: "a, b" becomes "a b" when blanks and marks are ignored, but "3
        // mm" becomes "3mm". It takes the place of the first character left out.
        if (gap && ((IsDigit(last) && IsDigit(c)) || (isAlphabetic(last) && isAlphabetic(c)))) {
            result.text += u' ';
            result.places.push_back(whole.places[*gap]);
        }
        gap.reset();
        result.text += c;
        result.places.push_back(whole.places[i]);
    }

    bool countsHere(std::size_t i)
    {
        const char16_t c = text[i], before = at(i - 1), next = at(i + 1);
        if (isOneOf(singleQuotes, c) && isContent(before) && isContent(next) && !IsDigit(before))
            return true; // we're, not were
        if (isOneOf(doubleQuotes, c) || isOneOf(singleQuotes, c))
            return isMeasure(i);
        // A point behind a word and before a digit does not count, so "v.5" becomes "v5", while
        // ".5" keeps its point.
        if (c == u'.')
            return before == u'.' || next == u'.' || (IsDigit(next) && !isAlphabetic(before)) ||
                   (isAlphabetic(before) && isAlphabetic(next)); // Save As..., 1.5, U.S
        std::size_t behind = i + 1;
        while (IsSpace(at(behind)))
            ++behind;
        // A comma between numbers separates them even with blanks behind it: "1, 5" keeps it.
        return c != u'。' && IsDigit(before) && IsDigit(at(behind)) && !isThousandsSeparator(i);
    }

    // 5" and 5' are inches and feet, unless the quotation began before.
    bool isMeasure(std::size_t i)
    {
        if (!isOneOf(u"\"“”'‘’", text[i]))
            return false;
        // Each quotation mark that gets here may turn the flag, so marks must be asked about once
        // and in order. In "size 5" within quotation marks the first one opens, and the one behind
        // the 5 closes instead of meaning inches.
        bool& isOpen = isOneOf(doubleQuotes, text[i]) ? isDoubleOpen : isSingleOpen;
        if (!isOpen && IsDigit(at(i - 1)))
            return true;
        isOpen = !isOpen;
        return false;
    }

    // 1,000 is 1000; 1,5 and 0,500 are something else.
    bool isThousandsSeparator(std::size_t i) const
    {
        constexpr std::size_t groupLength = 3;
        if (text[i] != u',')
            return false;
        std::size_t start = i;
        // Goes back to the start of the whole row of digits and commas, since one comma cannot be
        // judged by itself.
        while (start > 0 && (IsDigit(text[start - 1]) || text[start - 1] == u','))
            --start;
        const std::size_t firstGroup = CountDigits(text, start);
        if (firstGroup == 0 || firstGroup > groupLength || text[start] == u'0' ||
            (start > 0 && text[start - 1] == u'.'))
            return false;
        std::size_t end = start + firstGroup;
        while (at(end) == u',' && CountDigits(text, end + 1) == groupLength)
            end += 1 + groupLength;
        // The comma must lie within the complete groups, and no broken group may follow. In
        // 1,000,5 the groups end behind 1,000, but a comma and a digit come next, so neither comma
        // is a separator.
        return i < end && !(at(end) == u',' && IsDigit(at(end + 1)));
    }

    const FoldedText& whole;
    const std::u16string& text;
    const bool ignoresBlanks, ignoresMarks;
    bool isDoubleOpen = false, isSingleOpen = false;
    std::optional<std::size_t> gap; // the first character left out since the last one kept
};

// Units that are others in capitals: m is 10^-3 and M 10^6, b a bit and B a byte, nm a length and nM a
// concentration.
bool isUnitWithCase(std::u16string word)
{
    constexpr std::u16string_view alone[] = {u"b", u"g", u"k", u"m", u"s", u"t"};
    constexpr std::u16string_view behindM[] = {u"w", u"wh", u"v", u"va",  u"a", u"pa", u"hz", u"j",
                                               u"n", u"s",  u"b", u"bps", u"ω", u"m",  u"k",  u"t"};
    // The copy is lowered for the search only, so mW and MW are both recognised, both keep their
    // case and stay different.
    NormalizeAndLower(word);
    if (word.size() < 2)
        return std::ranges::find(alone, word) != std::end(alone);
    const std::u16string_view unit = std::u16string_view(word).substr(1);
    // "MW" is found by its "w" behind the m, and "KB" by its "b" behind the k; "KM" is not found,
    // so it is lowered like any word.
    return word[0] == u'm' ? std::ranges::find(behindM, unit) != std::end(behindM)
                           : (isOneOf(u"kgt", word[0]) && (unit == u"b" || unit == u"bps")) ||
                                 (isOneOf(u"nµμpf", word[0]) && unit == u"m");
}

// "Ask IT." is not "Ask it.": in capitals these pronouns are names, and stand where a pronoun can stand as
// well.
bool isNameInCapitals(std::u16string_view word)
{
    return word == u"IT" || word == u"US" || word == u"WHO";
}

void lowerWords(std::u16string& text)
{
    // In a text without small letters capitals tell nothing, so "ASK IT" is lowered completely.
    const bool hasSmallLetters = std::ranges::any_of(text, [](char16_t c) { return c >= u'a' && c <= u'z'; });
    for (std::size_t start = 0, end; start < text.size(); start = end) {
        end = start + 1;
        if (!isAlphabetic(text[start]))
            continue;
        while (end < text.size() && isAlphabetic(text[end]))
            ++end;
        // Steps back over blanks, so that "5 MB" and "5MB" are treated alike.
        const std::size_t behindNumber = start - CountSpacesBefore(text, start);
        if (behindNumber > 0 && IsDigit(text[behindNumber - 1]) &&
            isUnitWithCase(text.substr(start, end - start)))
            continue;
        if (hasSmallLetters && isNameInCapitals(std::u16string_view(text).substr(start, end - start)))
            continue;
        std::transform(text.begin() + start, text.begin() + end, text.begin() + start, LowerChar);
    }
}

} // namespace

bool isIgnorableMark(char16_t c)
{
    // Question marks, colons and parentheses are in none of these lists and count whatever the
    // options say.
    return isOneOf(stopsAndCommas, c) || isOneOf(doubleQuotes, c) || isOneOf(singleQuotes, c);
}

FoldedText comparableText(std::u16string_view text, std::uint32_t searchOptions)
{
    FoldedText folded = foldText(text, 0);
    // A folded character need not have the same index as the written one, so its place leads back
    // to it.
    for (std::size_t i = 0; i < folded.text.size(); ++i)
        folded.text[i] = plainMark(folded.text[i], text[folded.places[i].offset]);
    if (std::ranges::none_of(text, isContent))
        searchOptions &= ~IgnorePunctuation; // or all such texts would be equal
    if ((searchOptions & (IgnoreSpaces | IgnorePunctuation)) != 0)
        folded = Reduction(folded, searchOptions).result;
    if ((searchOptions & IgnoreCase) != 0)
        lowerWords(folded.text);
    return folded;
}

} // namespace mvtm
