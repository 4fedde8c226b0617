/*
 * Brings the texts of defined words into the form the lists allow and splits lines into their
 * fields. The two Correct functions change a text in place and return what they had to correct as
 * bits of DefwordFault, 0 for none. Which rules apply depends on the direction, as headword and
 * translation swap languages with it.
 */
#include "client/tdic/defined_words/word_texts.h"

#include "client/data/model/sjis.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

constexpr std::size_t EnglishHeadwordBytes = 100, JapaneseHeadwordCharacters = 50;
constexpr std::size_t JapaneseTranslationBytes = 100, EnglishTranslationBytes = 200;

bool removeLeadingSpace(std::string& text)
{
    constexpr std::string_view wide = "\x81\x40";
    const std::size_t before = text.size();
    // A text of nothing but blanks is emptied, as npos then stands for its whole length.
    text.erase(0, text.find_first_not_of(' '));
    while (text.starts_with(wide))
        text.erase(0, wide.size());
    return text.size() != before;
}

bool removeControlCodes(std::string& text)
{
    const std::size_t before = text.size();
    // In code page 932 the byte of a backslash can be the second half of a character, so a plain
    // byte search could hit the wrong place. The search starts over after each removal, because
    // the rest may join into a new code: "\\||" first becomes "\|" and then nothing.
    for (const char* const code : {"\\|", "\\[", "\\]", "\\{", "\\}"})
        for (std::size_t at; (at = platform::findText(text, code)) != std::string::npos;)
            text.erase(at, 2);
    return text.size() != before;
}

using model::IsHalfWidthKana;

bool hasHalfWidthKana(std::string_view text)
{
    // Goes by characters, since the second byte of a wide one can have the value of a half-width
    // kana.
    for (std::size_t at = 0; at < text.size(); at += platform::characterLength(text, at))
        if (IsHalfWidthKana(static_cast<unsigned char>(text[at])))
            return true;
    return false;
}

bool widenKana(std::string& text)
{
    if (!hasHalfWidthKana(text))
        return false;
    model::NormalizeKanaInString(text);
    return true;
}

bool cutBytes(std::string& text, std::size_t most)
{
    const std::size_t before = text.size();
    text.resize(platform::cutText(text, most).size());
    return text.size() != before;
}

bool cutHeadword(std::string& text, int direction)
{
    if (direction == DirectionEJ)
        return cutBytes(text, EnglishHeadwordBytes);
    // Turns the limit in characters into bytes: 60 characters of two bytes give an end of 100, and
    // the last ten are cut off.
    std::size_t end = 0;
    for (std::size_t i = 0; i < JapaneseHeadwordCharacters && end < text.size(); ++i)
        end += platform::characterLength(text, end);
    return cutBytes(text, end);
}

unsigned correctEnglishStart(std::string& text, int direction)
{
    if (direction != DirectionEJ)
        return 0;
    unsigned faults = removeLeadingSpace(text) ? unsigned(DefwordFault::LeadingSpace) : 0;
    return removeControlCodes(text) ? faults | DefwordFault::ControlCode : faults;
}

} // namespace

unsigned CorrectDefwordHeadword(std::string& text, int direction)
{
    unsigned faults = correctEnglishStart(text, direction);
    // Before the cut, because kana take two bytes instead of one once widened, and a text that
    // fitted may then be too long.
    if (widenKana(text))
        faults |= DefwordFault::HalfWidthKana;
    return cutHeadword(text, direction) ? faults | DefwordFault::TooLong : faults;
}

unsigned CorrectDefwordTranslation(std::string& text, int direction)
{
    const unsigned faults = widenKana(text) ? unsigned(DefwordFault::HalfWidthKana) : 0;
    const std::size_t most = direction == DirectionEJ ? JapaneseTranslationBytes : EnglishTranslationBytes;
    return cutBytes(text, most) ? faults | DefwordFault::TooLong : faults;
}

// Tries the corrections on a copy and accepts a text that needs none. Half-width kana are not
// looked at here.
bool IsDefwordCandidate(const std::string& text, int direction)
{
    std::string copy = text;
    return !correctEnglishStart(copy, direction) && !cutHeadword(copy, direction);
}

// The result is a view into text and is valid only as long as that is.
std::string_view TrimDefwordText(std::string_view text, std::string_view characters)
{
    const std::size_t first = text.find_first_not_of(characters);
    return first == std::string_view::npos
               ? std::string_view()
               : text.substr(first, text.find_last_not_of(characters) - first + 1);
}

DefwordFields SplitDefwordLine(std::string_view line, char separator)
{
    std::string clean(TrimDefwordText(line, {&separator, 1}));
    const std::size_t first = clean.find(separator);
    // The character after first exists, since the trimmed text cannot end with a separator. This
    // has to be noted before runs of separators are merged below, which loses the empty field.
    const bool isSecondEmpty = first != std::string::npos && clean[first + 1] == separator;
    const auto doubled = std::ranges::unique(
        clean, [separator](char left, char right) { return left == separator && right == separator; });
    clean.erase(doubled.begin(), doubled.end());

    std::string_view rest = clean;
    const auto next = [&rest, separator] {
        const std::size_t end = std::min(rest.find(separator), rest.size());
        const std::string_view field = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        return field;
    };
    const auto withBlanks = [](std::string_view field) {
        std::string text(field);
        std::ranges::replace(text, '\t', ' ');
        return std::string(TrimDefwordText(text));
    };
    // The first two fields are taken off in this order, and rest keeps everything behind them.
    // With tabs, "a", "b", "c", "d" give the third field "c d".
    const std::string_view headword = next(), translation = next();
    DefwordFields fields{std::string(TrimDefwordText(headword, separator == ',' ? " \t" : " ")),
                         withBlanks(translation), withBlanks(rest)};
    // With an empty second field the third has moved up into its place. If it is the name for no
    // feature, it is taken as that and not as a translation.
    if (isSecondEmpty && fields.translation == NoDefwordFeature)
        fields.translation.clear();
    return fields;
}
