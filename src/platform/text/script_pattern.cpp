/*
 * Reads a pattern once from left to right and writes the PCRE2 form of each part as it goes. run()
 * calls takePart() until the pattern is used up; each step moves `position`, appends to `result`
 * and returns false for what the dialect forbids, which discards everything written so far.
 * `repeatable` and `openGroups` carry what later parts need to know: whether a repetition may
 * follow, and which groups are still open. Literal characters go through writeCharacter(), so none
 * of them can gain a special meaning in PCRE2.
 */
#include "platform/text/script_pattern.h"

#include <algorithm>
#include <cstdint>
#include <vector>

namespace platform {

namespace {

bool isDigit(char16_t c)
{
    return c >= u'0' && c <= u'9';
}
bool isLetter(char16_t c)
{
    return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z');
}

// The value of a hexadecimal digit in either case, or -1. Setting bit 0x20 turns "A" to "F" into
// small letters.
int hexValue(char16_t c)
{
    if (isDigit(c))
        return c - u'0';
    const char16_t lower = c | 0x20;
    return lower >= u'a' && lower <= u'f' ? lower - u'a' + 10 : -1;
}

// What a "\" and the letters behind it stand for.
struct Escape
{
    enum Kind { Character, Class, Boundary, Reference } kind;
    char16_t value; // the character, the letter of the class or boundary, the group
};

class Translator
{
public:
    // The multiline forms say "no character other than LF before (or behind) this place", which
    // also holds at both ends of the text. countGroups() reads `pattern`, so that member must stay
    // declared before `groupCount`.
    Translator(std::u16string_view pattern, bool multiline)
        : pattern(pattern), lineStart(multiline ? u"(?<![^\\n])" : u"\\A"),
          lineEnd(multiline ? u"(?![^\\n])" : u"\\z"), groupCount(countGroups())
    {}

    std::optional<std::u16string> run()
    {
        while (position < pattern.size())
            if (!takePart())
                return std::nullopt;
        return openGroups.empty() ? std::optional(std::move(result)) : std::nullopt;
    }

private:
    std::u16string_view pattern, lineStart, lineEnd;
    std::size_t position = 0;
    std::u16string result;
    std::vector<bool> openGroups; // whether each may be repeated
    // False at the beginning and after "(", "|", "^", "$" or a repetition, so "*a" and "a**" are
    // refused.
    bool repeatable = false;      // what was written last
    char16_t groupCount;

    bool next(char16_t c) { return position < pattern.size() && pattern[position] == c; }
    bool accept(char16_t c)
    {
        const bool found = next(c);
        position += found;
        return found;
    }

    // Counts the capturing groups before translation starts, because a reference may stand before
    // its group and takeNumber() needs the total. Escaped parentheses and those in classes do not
    // count: "(a)[(](?:b)\(" has one group.
    char16_t countGroups() const
    {
        char16_t count = 0;
        bool inClass = false;
        for (std::size_t i = 0; i < pattern.size(); ++i) {
            if (pattern[i] == u'\\')
                ++i;
            else if (inClass || pattern[i] == u'[')
                inClass = pattern[i] != u']';
            else if (pattern[i] == u'(' && !(i + 1 < pattern.size() && pattern[i + 1] == u'?'))
                ++count;
        }
        return count;
    }

    bool write(std::u16string_view text, bool mayRepeat)
    {
        result += text;
        repeatable = mayRepeat;
        return true;
    }

    // Writes a literal so that it holds inside and outside a class. Control characters get exactly
    // two digits, so LF before "1" becomes "\x0A1" and the "1" stays apart. ASCII punctuation gets
    // a backslash, which PCRE2 takes as the character itself; letters and digits must not get one,
    // as that would make an escape.
    void writeCharacter(char16_t c)
    {
        if (c < 0x20 || c == 0x7F) { // also NUL and line ends
            static constexpr char16_t digits[] = u"0123456789ABCDEF";
            result.append(u"\\x").append({digits[c >> 4], digits[c & 15]});
            return;
        }
        if (c < 0x80 && !isLetter(c) && !isDigit(c))
            result += u'\\';
        result += c;
    }

    bool takePart()
    {
        const char16_t c = pattern[position++];
        switch (c) {
        case u'^':
            return write(lineStart, false);
        case u'$':
            return write(lineEnd, false);
        case u'.':
            return write(u"[^\\n]", true);
        case u'|':
            return write(u"|", false);
        case u'(':
            return takeGroupStart();
        case u')':
            return takeGroupEnd();
        case u'[':
            return takeClass();
        case u'*':
        case u'+':
        case u'?':
            return takeRepetition(std::u16string_view(&pattern[position - 1], 1));
        case u'{':
            return takeCount();
        case u'\\':
            return takeEscapedPart();
        default:
            writeCharacter(c);
            return repeatable = true;
        }
    }

    bool takeGroupStart()
    {
        if (!accept(u'?')) {
            openGroups.push_back(true);
            return write(u"(", false);
        }
        if (position == pattern.size())
            return false;
        const char16_t kind = pattern[position++];
        // Lookbehinds, named groups and inline options would be valid in PCRE2 but are stopped
        // here.
        if (kind != u':' && kind != u'=' && kind != u'!')
            return false;
        // Remembered until the matching ")", because a lookahead must not be repeated: "(?:a)*"
        // passes, "(?=a)*" does not.
        openGroups.push_back(kind == u':');
        return write({u'(', u'?', kind}, false);
    }

    bool write(std::initializer_list<char16_t> text, bool mayRepeat)
    {
        return write(std::u16string_view(text.begin(), text.size()), mayRepeat);
    }

    bool takeGroupEnd()
    {
        if (openGroups.empty())
            return false;
        const bool mayRepeat = openGroups.back();
        openGroups.pop_back();
        return write(u")", mayRepeat);
    }

    bool takeRepetition(std::u16string_view count)
    {
        if (!repeatable)
            return false;
        // "a++" would be possessive there. Only a "?" may follow, for the shortest match.
        write(count, false); // a second one would mean something else to PCRE2
        if (accept(u'?'))
            result += u'?';
        return true;
    }

    // "{2}", "{2,}" or "{2,3}"; any other "{" stands for itself.
    bool takeCount()
    {
        // Looks ahead without moving `position`, so that after a literal "{" the rest is read as
        // ordinary parts.
        std::size_t end = position;
        const auto skipDigits = [&] {
            const std::size_t start = end;
            while (end < pattern.size() && isDigit(pattern[end]))
                ++end;
            return end > start;
        };
        bool isCount = skipDigits();
        if (isCount && end < pattern.size() && pattern[end] == u',') {
            ++end;
            skipDigits();
        }
        isCount = isCount && end < pattern.size() && pattern[end] == u'}';
        if (!isCount) {
            writeCharacter(u'{');
            return repeatable = true;
        }
        // `position` is one behind the "{" and `end` is at the "}". In "a{2,3}" they are 2 and 5,
        // which gives 5 units from index 1: "{2,3}".
        const std::u16string_view count = pattern.substr(position - 1, end + 2 - position);
        position = end + 1;
        return takeRepetition(count);
    }

    bool takeEscapedPart()
    {
        const std::optional<Escape> escape = takeEscape(false);
        if (!escape)
            return false;
        switch (escape->kind) {
        case Escape::Character:
            writeCharacter(escape->value);
            return repeatable = true;
        case Escape::Class:
            return write({u'\\', escape->value}, true);
        case Escape::Boundary:
            return write({u'\\', escape->value}, false);
        case Escape::Reference:
            // The braces end the number: with one group, "\10" becomes "\g{1}0" and not a
            // reference to group 10.
            result += u"\\g{";
            for (const char digit : std::to_string(escape->value))
                result += static_cast<char16_t>(digit);
            return write(u"}", true);
        }
        return false;
    }

    // Reads what follows a backslash, for both uses. Nothing behind the backslash is an error.
    // Within a class the result is a Character or a Class, never a Boundary or Reference, and
    // takeClass() relies on that.
    std::optional<Escape> takeEscape(bool inClass)
    {
        if (position == pattern.size())
            return std::nullopt;
        const char16_t c = pattern[position++];
        const auto character = [](int value) {
            return Escape{Escape::Character, static_cast<char16_t>(value)};
        };
        switch (c) {
        case u'd':
        case u'D':
        case u'w':
        case u'W':
        case u's':
        case u'S':
            return Escape{Escape::Class, c};
        case u'b':
        case u'B':
            // In a class "\b" is the backspace and "\B" the letter.
            return inClass ? character(c == u'b' ? 0x08 : c) : Escape{Escape::Boundary, c};
        case u'f':
            return character(0x0C);
        case u'n':
            return character(0x0A);
        case u'r':
            return character(0x0D);
        case u't':
            return character(0x09);
        case u'v':
            return character(0x0B);
        case u'x':
            // Without enough hexadecimal digits the escape is the letter and nothing more is
            // consumed: "\xZ1" means "xZ1".
            return character(takeHex(2).value_or(c));
        case u'u':
            return character(takeHex(4).value_or(c));
        case u'c':
            if (position < pattern.size() && isLetter(pattern[position]))
                return character(pattern[position++] & 31);
            return character(c);
        default:
            return isDigit(c) ? takeNumber(c, inClass) : character(c);
        }
    }

    // Takes exactly `digits` digits, or none at all: `position` moves only when all of them are
    // valid.
    std::optional<int> takeHex(std::size_t digits)
    {
        if (pattern.size() - position < digits)
            return std::nullopt;
        int value = 0;
        for (std::size_t i = 0; i < digits; ++i) {
            const int digit = hexValue(pattern[position + i]);
            if (digit < 0)
                return std::nullopt;
            value = value * 16 + digit;
        }
        position += digits;
        return value;
    }

    // A group, when there are as many; else a character in octal digits, "8" and "9" standing for themselves.
    Escape takeNumber(char16_t first, bool inClass)
    {
        std::size_t end = position;
        unsigned group = first - u'0';
        // Takes digits only while such a group exists. With 12 groups, "\123" is group 12 and then
        // "3".
        while (group > 0 && end < pattern.size() && isDigit(pattern[end]) &&
               group * 10 + (pattern[end] - u'0') <= groupCount)
            group = group * 10 + (pattern[end++] - u'0');
        if (!inClass && group > 0 && group <= groupCount) {
            position = end;
            return {Escape::Reference, static_cast<char16_t>(group)};
        }
        if (first > u'7')
            return {Escape::Character, first};
        unsigned value = first - u'0';
        // At most three octal digits and at most 0xFF: without groups "\101" is "A", while "\400"
        // is "\40", a blank, and then "0".
        for (int digits = 1; digits < 3 && position < pattern.size() && pattern[position] >= u'0' &&
                             pattern[position] <= u'7' && value * 8 + (pattern[position] - u'0') <= 0xFF;
             ++digits)
            value = value * 8 + (pattern[position++] - u'0');
        return {Escape::Character, static_cast<char16_t>(value)};
    }

    // The caller makes sure that the pattern has not ended.
    std::optional<Escape> takeClassMember()
    {
        if (accept(u'\\'))
            return takeEscape(true);
        return Escape{Escape::Character, pattern[position++]};
    }

    bool takeClass()
    {
        const bool negated = accept(u'^');
        // "[]" matches nothing and "[^]" any character, line ends included. PCRE2 would take the
        // "]" as a member instead.
        if (accept(u']'))
            return write(negated ? u"[\\s\\S]" : u"(?!)", true);
        result += negated ? u"[^" : u"[";
        while (position < pattern.size() && !next(u']')) {
            const std::optional<Escape> first = takeClassMember();
            if (!first)
                return false;
            if (first->kind == Escape::Class) {
                write({u'\\', first->value}, false);
                // A class such as "\w" starts no range, so the "-" in "[\w-a]" is read as the next
                // member.
                continue;
            }
            writeCharacter(first->value);
            if (!takeRangeEnd(first->value))
                return false;
        }
        // Fails when the pattern ended before the "]".
        return accept(u']') && write(u"]", true);
    }

    // A "-" before the end of the class or before "\w" and its like stands for itself.
    bool takeRangeEnd(char16_t first)
    {
        const std::size_t start = position;
        if (!accept(u'-') || position == pattern.size() || next(u']')) {
            // Gives the "-" back, so that takeClass() reads it as a member of its own, as in
            // "[a-]".
            position = start;
            return true;
        }
        const std::optional<Escape> last = takeClassMember();
        if (!last)
            return false;
        if (last->kind == Escape::Class) {
            writeCharacter(u'-');
            write({u'\\', last->value}, false);
            return true;
        }
        // Written without a backslash, as here it does make a range.
        result += u'-';
        writeCharacter(last->value);
        // A range that runs backwards, such as "[z-a]", is an error.
        return first <= last->value;
    }
};

} // namespace

std::optional<std::u16string> translateScriptPattern(std::u16string_view pattern, bool multiline)
{
    return Translator(pattern, multiline).run();
}

} // namespace platform
