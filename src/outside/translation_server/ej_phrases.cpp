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
    Formulas()
    {
        std::istringstream text{std::string(formulaPhrases)};
        for (std::string line; std::getline(text, line);)
            if (const std::size_t end = line.find(" = "); !line.starts_with('#') && end != line.npos) {
                const auto& [pattern, japanese] = all.emplace_back(platform::fromUtf8(line.substr(0, end)),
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

} // namespace

Formula formulaAt(std::u16string_view text)
{
    static const Formulas formulas;
    Formula best;
    for (std::size_t i = 0; i < formulas.all.size() && !text.empty(); ++i) {
        if (!formulas.firsts[i].contains(text[0]))
            continue;
        const auto& [pattern, japanese] = formulas.all[i];
        std::size_t length = lengthCovered(pattern, text);
        if (length != Text::npos && pattern.ends_with(u',') && !opensSentence(text.substr(length--)))
            continue;
        if (length != Text::npos && japanese.ends_with(u"ください")) // "Be quiet, please"
            for (const std::u16string_view asking : {u", please", u" please"})
                if (text.substr(length).starts_with(asking))
                    length += asking.size();
        if (length != Text::npos && length >= best.length + !pattern.ends_with(u',') &&
            endsClause(text.substr(0, length), text.substr(length)))
            best = {length, japanese};
    }
    return best;
}

} // namespace translation::ej
