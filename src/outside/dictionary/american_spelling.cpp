/*
 * Turns British spellings into American ones by plain, case-sensitive replacement in a string of
 * words. A helper rewrites the string in place for one pair; the public function runs it over two
 * tables, first fragments that may stand inside longer words, then words that must stand alone.
 */
#include "outside/dictionary/american_spelling.h"

#include <string_view>
#include <utility>

namespace dictionary {

static void replaceParts(std::string& words, std::string_view british, std::string_view american,
                         bool isWhole)
{
    // Only a blank or either end of the text bounds a word, so "grey-blue" keeps its spelling.
    const auto isEdge = [&](std::size_t at) { return at >= words.size() || words[at] == ' '; };
    for (std::size_t at = words.find(british); at != words.npos; at = words.find(british, at + 1))
        if (!isWhole || ((at == 0 || isEdge(at - 1)) && isEdge(at + british.size())))
            words.replace(at, british.size(), american);
}

std::string inAmericanSpelling(std::string words)
{
    using Pair = std::pair<std::string_view, std::string_view>;
    // Order matters: "centred" must precede "centre", which it contains, or it would become
    // "centerd". Fragments also cover longer forms: "kilometres" gives "kilometers".
    static constexpr Pair parts[] = {
        {"colour", "color"},      {"centred", "centered"},   {"centre", "center"},
        {"metre", "meter"},       {"litre", "liter"},        {"theatre", "theater"},
        {"fibre", "fiber"},       {"neighbour", "neighbor"}, {"behaviour", "behavior"},
        {"favour", "favor"},      {"honour", "honor"},       {"labour", "labor"},
        {"humour", "humor"},      {"flavour", "flavor"},     {"harbour", "harbor"},
        {"rumour", "rumor"},      {"vapour", "vapor"},       {"armour", "armor"},
        {"odour", "odor"},        {"endeavour", "endeavor"}, {"catalogue", "catalog"},
        {"licence", "license"},   {"defence", "defense"},    {"offence", "offense"},
        {"jewellery", "jewelry"}, {"aluminium", "aluminum"}, {"mould", "mold"},
        {"enquir", "inquir"},     {"pyjama", "pajama"},      {"practise", "practice"},
        {"travell", "travel"}};
    // Inside longer words these would do harm: "programmer" would become "programr". Plurals
    // therefore need their own pairs.
    static constexpr Pair whole[] = {
        {"grey", "gray"},           {"cheque", "check"}, {"cheques", "checks"}, {"programme", "program"},
        {"programmes", "programs"}, {"tyre", "tire"},    {"tyres", "tires"}};
    for (const auto& [british, american] : parts)
        replaceParts(words, british, american, false);
    for (const auto& [british, american] : whole)
        replaceParts(words, british, american, true);
    return words;
}

} // namespace dictionary
