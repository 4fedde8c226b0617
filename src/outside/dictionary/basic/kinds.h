// Which kind of thing a noun names, from the list of the senses folder, and what verbs mean beside them.
#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "outside/dictionary/dictionary_file.h"

namespace basic {

// All lines of a list without its remarks. Throws std::runtime_error when the file cannot be read.
std::vector<std::string> linesOf(const std::filesystem::path&);

class Kinds
{
public:
    Kinds(const std::filesystem::path& list, const std::filesystem::path& wordNet);
    // As the dictionaries store them: a noun a line, a tab, its kinds. With Japanese headwords, a noun is
    // also of the kinds of its usual translation.
    std::string forEnglish() const;
    std::string forJapanese(const std::vector<dictionary::Entry>&) const;
    // Throws std::runtime_error for a kind that the list doesn't have.
    std::string sensesFrom(const std::filesystem::path& verbs) const;

private:
    std::set<std::string> names;
    std::map<std::string, std::set<std::string>> kinds; // by noun
};

} // namespace basic
