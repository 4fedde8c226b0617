// WordNet's tree of nouns: what kinds of things there are.
#pragma once

#include <filesystem>
#include <string>
#include <unordered_map>
#include <vector>

namespace basic {

class NounTree
{
public:
    explicit NounTree(const std::filesystem::path& wordNet);
    // All nouns whose commonest meaning is a kind of this one, in the meaning of that number: "plant.2". No
    // names. Throws std::runtime_error when WordNet doesn't have it.
    std::vector<std::string> kindsOf(const std::string& noun) const;

private:
    std::unordered_map<std::string, std::vector<std::string>> meanings; // of a noun, the commonest first
    std::unordered_map<std::string, std::vector<std::string>> above;    // of a meaning
};

} // namespace basic
