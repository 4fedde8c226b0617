/*
 * Estimates from learnt examples whether a phrase with a preposition belongs to the noun before
 * it. WordFields looks up the numbers filed for a word, cluesOf() spells the phrase out as strings
 * from general to particular, and nounShare() weighs the shares that the examples give for those
 * clues.
 */
#include "outside/translation_server/attachments.h"

namespace translation {

WordFields::WordFields(std::string text) : lines(std::move(text))
{
    const std::string_view all = lines;
    // A line is taken only once its line break is found, so the text has to end with one. Of two
    // lines for the same word the first stays.
    for (std::size_t from = 0, end = 0; (end = all.find('\n', from)) != all.npos; from = end + 1) {
        const std::string_view line = all.substr(from, end - from);
        const std::size_t blank = line.find(' ');
        numbers.emplace(line.substr(0, blank), line.substr(blank + 1));
    }
}

std::string_view WordFields::field(std::string_view word, std::size_t column) const
{
    const auto known = numbers.find(word);
    if (known == numbers.end())
        return {};
    const std::size_t blank = known->second.find(' ');
    // Of "6 35", column 0 is "6" and column 1 is "35". An unknown word has given an empty view
    // before this.
    return column == 0 ? known->second.substr(0, blank) : known->second.substr(blank + 1);
}

std::vector<std::string> Attachments::cluesOf(const OpenPhrase& phrase, const VerbSenses& kinds) const
{
    const auto whatIs = [&](const std::string& noun) {
        std::vector<std::string> all = kinds.kindNamesOf(noun);
        // The last word stands for the whole noun: "salad bowl" gives the clue "=bowl" and the
        // field of "bowl".
        const std::string last = noun.substr(noun.rfind(' ') + 1);
        all.push_back("=" + last);
        if (const std::string_view field = fields.ofNoun(last); !field.empty())
            all.emplace_back(field);
        return all;
    };
    const std::string start = phrase.preposition + ' ';
    // For a phrase with "on", the role is "on -" when another preposition precedes the noun and
    // "on " when the noun is the object.
    const std::string role = start + (phrase.before.empty() ? "" : "-");
    const std::vector<std::string> nouns = whatIs(phrase.noun), places = whatIs(phrase.place);
    std::vector<std::string> verbs, clues = {start, role, start + phrase.before + "-"};
    if (!phrase.verb.empty()) {
        // The field is looked up by the first word alone, while the clue with "=" keeps the whole
        // verb.
        const std::string first = phrase.verb.substr(0, phrase.verb.find(' '));
        verbs = {'=' + phrase.verb, 'v' + std::string(fields.ofVerb(first))};
    }
    for (const std::string& verb : verbs) {
        clues.push_back(role + verb);
        // A plus sign joins a place and "<" a noun, so the same word in the two roles gives
        // different clues: "on =put+=table" and "on =put<=table".
        for (const std::string& place : places)
            clues.push_back(role + verb + '+' + place);
        for (const std::string& noun : nouns)
            clues.push_back(role + verb + '<' + noun);
    }
    for (const std::string& noun : nouns) {
        clues.push_back(start + '<' + noun);
        for (const std::string& place : places)
            clues.push_back(start + noun + '+' + place);
    }
    for (const std::string& place : places) {
        clues.push_back(start + '+' + place);
        clues.push_back(role + '+' + place);
    }
    return clues;
}

double Attachments::nounShare(const OpenPhrase& phrase, const VerbSenses& kinds) const
{
    constexpr double Unknown = 0.5;
    if (examples.isEmpty())
        return Unknown;
    const Experience::Shares shares = examples.sharesOf(cluesOf(phrase, kinds));
    // Only the two shares against each other count: 0.3 for the noun and 0.1 for the verb give
    // 0.75.
    return shares[ToNoun] / (shares[ToNoun] + shares[ToVerb]);
}

} // namespace translation
