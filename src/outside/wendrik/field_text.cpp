/*
 * Works out the text that a field shows from its instruction. The first word names the kind of
 * field, and what follows is read as a formula, a sign with its font, or a button's caption; other
 * kinds give an empty text. Formulas are read by recursion: read() collects text and calls
 * readSwitch() at a switch, which reads each part in the brackets with read() again.
 */
#include "outside/wendrik/field_text.h"

#include "outside/wendrik/letter_forms.h"
#include "platform/text/cp932.h"

#include <cstdlib>
#include <vector>

namespace {

bool isLetter(char16_t c)
{
    return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z');
}

// Takes the next word, or text in quotation marks, off the instruction.
std::u16string_view takeWord(std::u16string_view& rest)
{
    // Every cut is limited to what is left, so an empty instruction gives an empty word and a
    // missing closing quotation mark takes all the rest. The blank or mark that ends the word is
    // removed with it.
    rest.remove_prefix(std::min(rest.find_first_not_of(u' '), rest.size()));
    const bool isQuoted = rest.starts_with(u'"');
    rest.remove_prefix(isQuoted);
    const std::size_t end = std::min(rest.find(isQuoted ? u'"' : u' '), rest.size());
    const std::u16string_view word = rest.substr(0, end);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    return word;
}

// Formulas like "\f(1,2)" or "\o\ad(\s\up 9(reading),word)": switches of a backslash and letters, some with
// options, and what they arrange in brackets.
class Formula
{
public:
    explicit Formula(std::u16string_view text) : rest(text) {}

    std::u16string read(bool isPart = false)
    {
        constexpr int Deepest = 20;
        std::u16string text;
        int brackets = 0;
        // Emptying the rest ends all the outer levels as well, so formulas nested too deeply are
        // cut off there and cannot exhaust the stack.
        if (++depth > Deepest)
            rest = {};
        while (!rest.empty()) {
            const char16_t c = rest.front();
            // A part ends at a separator or bracket of its own level and leaves that character to
            // readSwitch(). Inside further brackets a comma is plain text: "\f((a,b),2)" becomes
            // "(a,b)/2".
            if (isPart && brackets == 0 && (c == u')' || isSeparator(c)))
                break;
            rest.remove_prefix(1);
            if (c == u'\\' && !rest.empty() && (isLetter(rest.front()) || rest.front() == u'*')) {
                text += readSwitch();
                continue;
            }
            if (c == u'\\' && !rest.empty()) { // a sign that would mean something otherwise
                text += rest.front();
                rest.remove_prefix(1);
                continue;
            }
            brackets += (c == u'(') - (c == u')');
            text += c;
        }
        --depth;
        return text;
    }

private:
    static bool isSeparator(char16_t c) { return c == u',' || c == u';'; }

    std::u16string readSwitch()
    {
        if (rest.front() == u'*') { // the format of the result
            rest.remove_prefix(1);
            takeWord(rest);
            return {};
        }
        const char16_t kind = rest.front() | 0x20;
        const std::size_t bracket = std::min(rest.find(u'('), rest.size());
        const std::u16string_view options = rest.substr(0, bracket);
        rest.remove_prefix(std::min(bracket + 1, rest.size()));
        std::vector<std::u16string> parts{read(true)};
        while (!rest.empty() && isSeparator(rest.front())) {
            rest.remove_prefix(1);
            parts.push_back(read(true));
        }
        rest.remove_prefix(!rest.empty());
        return arranged(kind, options, parts);
    }

    static std::u16string arranged(char16_t kind, std::u16string_view options,
                                   const std::vector<std::u16string>& parts)
    {
        switch (kind) {
        case u'o': // on top of each other
            return parts.back();
        case u's':
            return options.find(u"up") != options.npos ? raised(parts.front()) : parts.front();
        case u'f':
            return parts.front() + u"/" + parts.back();
        case u'r':
            return u"√" + parts.back();
        case u'b':
            return u"(" + parts.front() + u")";
        default:
            break;
        }
        std::u16string text;
        for (const std::u16string& part : parts)
            text += (text.empty() ? u"" : u" ") + part;
        return text;
    }

    std::u16string_view rest;
    int depth = 0;
};

std::u16string shownSign(std::u16string_view rest)
{
    const std::string number = platform::toUtf8(takeWord(rest));
    // Base 0 lets the number be decimal or, with 0x in front, hexadecimal.
    std::u16string sign(1, static_cast<char16_t>(std::strtol(number.c_str(), nullptr, 0)));
    // Other switches are passed over word by word until "\f", whose next word is the font that
    // decides what the code looks like. Without it the code stands for itself.
    while (!rest.empty())
        if (takeWord(rest) == u"\\f")
            return signsOf(sign, signFontOf(takeWord(rest)));
    return sign;
}

} // namespace

std::u16string shownByField(std::u16string_view instruction)
{
    const std::string kind = platform::toLowerAscii(platform::toUtf8(takeWord(instruction)));
    if (kind == "eq")
        return platform::fromUtf8(platform::trimText(platform::toUtf8(Formula(instruction).read())));
    if (kind == "symbol")
        return shownSign(instruction);
    if (kind == "macrobutton" || kind == "gotobutton") {
        // Drops the name of the macro or target; the caption is all that follows, blanks included.
        takeWord(instruction);
        return std::u16string(instruction);
    }
    return {};
}
