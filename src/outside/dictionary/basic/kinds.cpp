/*
 * Builds a table from nouns to the kinds they belong to, and writes it out as text for English and
 * for Japanese. The constructor fills the table from a list file, then widens it with WordNet's
 * noun tree and with kinds that include other kinds. The Japanese text borrows kinds through each
 * headword's first noun translation. The list's kind names also serve to check the verb file,
 * whose lines are passed on as they are once they pass.
 */
#include "outside/dictionary/basic/kinds.h"

#include "outside/dictionary/basic/noun_tree.h"
#include "outside/dictionary/basic/sources.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace basic {

std::vector<std::string> linesOf(const std::filesystem::path& path)
{
    std::ifstream file(path);
    if (!file)
        throw std::runtime_error("cannot read " + path.string());
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) {
        // Without a '#', find gives npos and substr keeps the whole line.
        line = trim(line.substr(0, line.find('#')));
        if (!line.empty())
            lines.push_back(std::move(line));
    }
    return lines;
}

static std::string textOf(const std::map<std::string, std::set<std::string>>& kinds)
{
    std::string text;
    for (const auto& [noun, names] : kinds) {
        text += noun + "\t";
        for (const std::string& name : names)
            text += name + " ";
        text += "\n";
    }
    return text;
}

Kinds::Kinds(const std::filesystem::path& list, const std::filesystem::path& wordNet)
{
    struct Others // "<building": all that WordNet files there; "<Shop": all of another kind
    {
        std::string kind, from;
        bool isKind() const { return from.front() >= 'A' && from.front() <= 'Z'; }
    };
    std::vector<Others> others;
    for (const std::string& line : linesOf(list)) {
        std::istringstream fields(line);
        std::string name, noun;
        fields >> name;
        names.insert(name);
        while (fields >> noun)
            if (noun.starts_with('<'))
                others.push_back({name, noun.substr(1)});
            else {
                std::ranges::replace(noun, '_', ' ');
                kinds[noun].insert(name);
            }
    }
    const NounTree tree(wordNet);
    // Kept apart from kinds until the loop ends, so that a noun found under two WordNet entries
    // gets both kinds, while a noun the list names itself keeps only its own.
    std::map<std::string, std::set<std::string>> unlisted;
    for (const auto& other : others)
        if (!other.isKind())
            for (std::string noun : tree.kindsOf(other.from)) {
                std::ranges::replace(noun, '_', ' ');
                if (!kinds.contains(noun))
                    unlisted[noun].insert(other.kind);
            }
    kinds.merge(unlisted);
    // One pass in the list's order: if A draws on B and B on C, B's line must come first, or A
    // misses the nouns that B gains from C.
    for (const auto& other : others)
        if (other.isKind())
            for (auto& [noun, itsKinds] : kinds)
                if (itsKinds.contains(other.from))
                    itsKinds.insert(other.kind);
}

std::string Kinds::forEnglish() const
{
    return textOf(kinds);
}

std::string Kinds::forJapanese(const std::vector<dictionary::Entry>& entries) const
{
    std::map<std::string, std::set<std::string>> all = kinds;
    std::set<std::string> seen;
    for (const dictionary::Entry& entry : entries) { // the best translation of each headword first
        // The class is tested before the insert, so a verb entry doesn't use up the headword. A
        // noun entry does, even if its translation turns out to have no kind.
        if (entry.wordClass != WordClass::Noun || !seen.insert(entry.headword).second ||
            kinds.contains(entry.headword))
            continue;
        const std::string& noun = entry.translation;
        auto known = kinds.find(noun);
        // Falls back on the last word: "railway station" is looked up as "station". For a single
        // word rfind gives npos, and npos + 1 is 0, so the same word is tried again.
        if (known == kinds.end())
            known = kinds.find(noun.substr(noun.rfind(' ') + 1));
        if (known != kinds.end())
            all[entry.headword] = known->second;
    }
    return textOf(all);
}

std::string Kinds::sensesFrom(const std::filesystem::path& verbs) const
{
    std::string senses;
    for (const std::string& line : linesOf(verbs)) {
        if (line.find(" = ") == line.npos)
            throw std::runtime_error(verbs.string() + ": no translation in \"" + line + "\"");
        std::istringstream fields(line);
        std::string field;
        fields >> field;
        // The first field is skipped. In "x:Shop,thing" only "Shop" must be a known name, as
        // "thing" has no capital; a field starting with '-' isn't checked.
        while (fields >> field && field != "=") {
            std::istringstream values(field.substr(field.find(':') + 1));
            for (std::string value; field.front() != '-' && std::getline(values, value, ',');)
                if (value.front() >= 'A' && value.front() <= 'Z' && !names.contains(value))
                    throw std::runtime_error(verbs.string() + ": unknown kind \"" + value + "\" in \"" +
                                             line + "\"");
        }
        senses += line + "\n";
    }
    return senses;
}

} // namespace basic
