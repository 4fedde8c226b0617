/*
 * Walks once through sed commands and copies them, but replaces ranges in bracket sets that end
 * beyond ASCII by their characters. It knows just enough of the syntax to tell where an expression
 * starts and ends. copyCommand() chooses how to read each piece, and copySet() finds the ranges.
 */
#include "outside/lumo/ranges.h"

#include <algorithm>

namespace {

constexpr char16_t LastAscii = 0x7E; // that can be seen
constexpr char16_t FirstSurrogate = 0xD800, LastSurrogate = 0xDFFF;

// As in [[:alpha:]].
bool isClassMark(char16_t mark)
{
    return mark == u':' || mark == u'.' || mark == u'=';
}

// What lies before `at` is dealt with and stands in `result`. The viewed text must outlive the
// object, and rewrite() works once, as it moves the result away.
class Commands
{
public:
    explicit Commands(std::u16string_view text) : text(text) {}
    std::u16string rewrite()
    {
        while (at < text.size())
            copyCommand();
        return std::move(result);
    }

private:
    // An address, a command without a text, or what stands between them.
    void copyCommand()
    {
        const char16_t start = text[at];
        // Taking at least one character each time lets the loop in rewrite() end. Line numbers,
        // blanks and braces pass one by one.
        copy(1);
        switch (start) {
        case u'/':
            copyExpression(start);
            break;
        case u'\\': // an address between other marks
        case u's':
        case u'y':
            copyWithMarks(start);
            break;
        // endOf() steps over a backslash together with the line end behind it, so continued lines
        // of inserted text are copied too.
        case u'a':
        case u'c':
        case u'i':
        case u'#':
            copyUpTo(u'\n');
            break;
        case u':':
        case u'b':
        case u't': // labels
            copy(std::min(text.find_first_of(u"\n;}", at), text.size()) - at);
            break;
        }
    }

    void copyWithMarks(char16_t command)
    {
        if (at == text.size())
            return;
        const char16_t mark = text[at];
        copy(1);
        // The lists of y are plain characters, in which "[" opens no set.
        if (command == u'y')
            copyUpTo(mark);
        else
            copyExpression(mark);
        if (command != u'\\')
            copyUpTo(mark);
    }

    void copy(std::size_t length)
    {
        result += text.substr(at, length);
        at = std::min(at + length, text.size());
    }

    std::size_t endOf(char16_t mark) const // behind it
    {
        std::size_t end = at;
        while (end < text.size() && text[end] != mark)
            end += text[end] == u'\\' ? 2 : 1;
        // The step over a backslash can lead past the end of the text.
        return std::min(end + 1, text.size());
    }
    void copyUpTo(char16_t mark) { copy(endOf(mark) - at); }

    void copyExpression(char16_t mark)
    {
        const std::size_t end = endOf(mark);
        while (at < end) {
            const bool isSet = text[at] == u'[';
            copy(text[at] == u'\\' ? 2 : 1);
            if (isSet)
                copySet(end);
        }
    }

    void copySet(std::size_t end)
    {
        if (at < end && text[at] == u'^')
            copy(1);
        // A "]" in first place, also behind "^", is a member and does not close the set.
        for (bool isFirst = true; at < end && (text[at] != u']' || isFirst); isFirst = false) {
            if (text[at] == u'[' && at + 1 < end && isClassMark(text[at + 1])) {
                const char16_t close[] = {text[at + 1], u']'};
                // In "[[:alpha:]]" `at` is 1 and ":]" is found at 8, so nine characters are
                // copied. Without a closing pair the copy stops at `end`.
                copy(std::min(text.find({close, 2}, at + 2), end - 2) + 2 - at);
            } else if (at + 2 < end && text[at + 1] == u'-' && text[at + 2] > LastAscii &&
                       text[at] <= text[at + 2]) {
                writeOut(text[at], text[at + 2]);
                at += 3;
            } else {
                copy(1);
            }
        }
    }

    void writeOut(char16_t first, char16_t last)
    {
        // [a-う] becomes "a-~" and then the characters from 0x7F to う.
        if (first < LastAscii) {
            result += {first, u'-', LastAscii};
            first = LastAscii + 1;
        }
        // The counter is wider than char16_t, which would wrap at 0xFFFF and never pass `last`.
        for (char32_t character = first; character <= last; ++character) {
            if (character < FirstSurrogate || character > LastSurrogate)
                result += char16_t(character);
        }
    }

    const std::u16string_view text;
    std::size_t at = 0;
    std::u16string result;
};

} // namespace

std::u16string writeOutRanges(std::u16string_view commands)
{
    return Commands(commands).rewrite();
}
