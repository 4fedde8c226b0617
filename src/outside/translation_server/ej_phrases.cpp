#include "outside/translation_server/ej_phrases.h"

#include "formula_phrases.h"
#include "outside/translation_server/wording_pattern.h"
#include "platform/text/cp932.h"

#include <sstream>
#include <string>
#include <vector>

namespace translation::ej {

namespace {

struct Formulas
{
    std::vector<std::pair<Text, Text>> all;
    std::vector<std::unordered_set<char16_t>> firsts; // characters that each can begin with
    std::vector<bool> standAlone;                     // "^": only when the text says nothing else
    Formulas()
    {
        std::istringstream text{std::string(formulaPhrases)};
        for (std::string line; std::getline(text, line);)
            if (const std::size_t end = line.find(" = "); !line.starts_with('#') && end != line.npos) {
                standAlone.push_back(line.starts_with('^'));
                const std::size_t start = standAlone.back() ? 1 : 0;
                const auto& [pattern, japanese] =
                    all.emplace_back(platform::fromUtf8(line.substr(start, end - start)),
                                     platform::fromUtf8(line.substr(end + 3)));
                addFirstCharacters(pattern, firsts.emplace_back());
            }
    }
};

// A sentence goes on behind a formula only with a condition; "I don't know if he …" tells none.
bool endsClause(std::u16string_view formula, std::u16string_view behind)
{
    const bool isNumbered =
        behind.size() > 2 && behind.starts_with(u". ") && behind[2] >= u'0' && behind[2] <= u'9';
    if (isNumbered) // "No. 4711"
        return false;
    return behind.empty() || behind[0] == u'.' || behind[0] == u',' || behind[0] == u'!' ||
           behind[0] == u'?' || behind[0] == u':' || behind[0] == u';' ||
           (behind.starts_with(u" when ") && !formula.ends_with(u"idea") && !formula.ends_with(u"clue") &&
            !formula.ends_with(u"know") && !formula.ends_with(u"sure")) ||
           (behind.starts_with(u" if ") && !formula.ends_with(u"know") && !formula.ends_with(u"see"));
}

// "Right, I forgot": what opens a sentence before a comma; but "Right, left, up" is a list.
bool opensSentence(std::u16string_view behind)
{
    if (!behind.starts_with(u' '))
        return false;
    const std::size_t end = behind.find_first_of(u" ,'’.", 1);
    constexpr std::u16string_view first[] = {
        u"i",     u"you",    u"we",    u"he",     u"she",  u"it",    u"they", u"that",  u"this",
        u"there", u"let",    u"so",    u"but",    u"then", u"what",  u"how",  u"where", u"when",
        u"who",   u"why",    u"can",   u"could",  u"will", u"do",    u"does", u"did",   u"is",
        u"are",   u"don",    u"thank", u"thanks", u"see",  u"just",  u"now",  u"if",    u"my",
        u"your",  u"please", u"and",   u"stop",   u"come", u"would", u"the",  u"we"};
    return end != behind.npos && std::ranges::find(first, behind.substr(1, end - 1)) != std::end(first);
}

// Nothing but marks follows.
bool endsText(std::u16string_view behind)
{
    return behind.find_first_not_of(u".!?… ") == behind.npos;
}

// A text whose numbers are "#", as formulas have them: "page # of #"
struct Counted
{
    Text text;
    std::vector<std::size_t> ends; // where what stands before each character ended in the text
    std::vector<Text> numbers;
};

Counted countedText(std::u16string_view text)
{
    constexpr std::size_t LongestLabel = 80;
    const auto isDigit = [&](std::size_t i) { return i < text.size() && text[i] >= u'0' && text[i] <= u'9'; };
    Counted counted;
    for (std::size_t i = 0; i < std::min(text.size(), LongestLabel);) {
        counted.ends.push_back(i);
        if (!isDigit(i)) {
            counted.text += text[i++];
            continue;
        }
        const std::size_t start = i;
        while (isDigit(i) || (isDigit(i + 1) && (text[i] == u'.' || text[i] == u',' || text[i] == u':')))
            ++i;
        counted.text += u'#';
        counted.numbers.emplace_back(text.substr(start, i - start));
    }
    counted.ends.push_back(std::min(text.size(), LongestLabel));
    return counted;
}

// 10ページ中3ページ: "{2}" is the second number, "#" the next one
Text withNumbers(const Text& japanese, const std::vector<Text>& numbers)
{
    Text said;
    std::size_t next = 0;
    for (std::size_t i = 0; i < japanese.size(); ++i)
        if (japanese[i] == u'#' && next < numbers.size())
            said += numbers[next++];
        else if (japanese[i] == u'時' && said.size() > 2 && said[said.size() - 3] == u':')
            continue; // "open from 8:30"
        else if (japanese[i] == u'{' && i + 2 < japanese.size() &&
                 std::size_t(japanese[i + 1] - u'1') < numbers.size()) {
            said += numbers[std::size_t(japanese[i + 1] - u'1')];
            i += 2;
        } else
            said += japanese[i];
    return said;
}

} // namespace

Formula formulaAt(std::u16string_view text, bool isFirst)
{
    static const Formulas formulas;
    const Counted counted = countedText(text.substr(0, text.find_first_of(u"!?;\n")));
    Formula best;
    for (std::size_t i = 0; i < formulas.all.size() && !text.empty(); ++i) {
        const auto& [pattern, japanese] = formulas.all[i];
        if (formulas.standAlone[i] && !isFirst)
            continue;
        if (!counted.numbers.empty() && formulas.firsts[i].contains(counted.text[0]) &&
            pattern.find(u'#') != Text::npos) {
            const std::size_t covered = lengthCovered(pattern, counted.text);
            if (covered != Text::npos && counted.ends[covered] > best.length &&
                (formulas.standAlone[i]
                     ? endsText(text.substr(counted.ends[covered]))
                     : endsClause(text.substr(0, counted.ends[covered]), text.substr(counted.ends[covered]))))
                best = {counted.ends[covered], withNumbers(japanese, counted.numbers)};
            continue;
        }
        if (!formulas.firsts[i].contains(text[0]))
            continue;
        std::size_t length = lengthCovered(pattern, text);
        if (length != Text::npos && pattern.ends_with(u',') && !opensSentence(text.substr(length--)))
            continue;
        if (length != Text::npos && japanese.ends_with(u"ください")) // "Be quiet, please"
            for (const std::u16string_view asking : {u", please", u" please"})
                if (text.substr(length).starts_with(asking))
                    length += asking.size();
        if (length != Text::npos && length >= best.length + !pattern.ends_with(u',') &&
            (formulas.standAlone[i] ? endsText(text.substr(length))
                                    : endsClause(text.substr(0, length), text.substr(length))))
            best = {length, japanese};
    }
    return best;
}

} // namespace translation::ej
