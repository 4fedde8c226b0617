/*
 * Loads WordNet's noun files into two maps and answers from them which nouns are kinds of a given
 * one. The constructor takes the links from each meaning up to broader ones out of the data file,
 * and the meanings of each noun out of the index file. Both maps name a meaning by its offset,
 * kept as text, so the two files must belong together. kindsOf then climbs the links from the
 * nouns' meanings.
 */
#include "outside/dictionary/basic/noun_tree.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace basic {

NounTree::NounTree(const std::filesystem::path& wordNet)
{
    std::ifstream data(wordNet / "data.noun"), index(wordNet / "index.noun");
    for (std::string line; std::getline(data, line);) { // "04567890 06 n 01 chair 0 002 @ 04161981 n 0000 …"
        std::istringstream fields(line.substr(0, line.find('|')));
        std::string meaning, skipped, sign, other;
        int words = 0, pointers = 0;
        // The number of words is in hex, that of the pointers in decimal, hence the switch back.
        if (line.starts_with(' ') ||
            !(fields >> meaning >> skipped >> skipped >> std::hex >> words >> std::dec))
            continue;
        for (int word = 0; word < words; ++word)
            fields >> skipped >> skipped;
        fields >> pointers;
        for (int i = 0; i < pointers && fields >> sign >> other >> skipped >> skipped; ++i)
            if (sign == "@")
                above[meaning].push_back(other);
    }
    for (std::string line; std::getline(index, line);) { // "chair n 4 3 @ ~ + 4 1 04567890 …"
        std::istringstream fields(line);
        std::string noun, skipped, meaning;
        int count = 0, pointers = 0;
        if (line.starts_with(' ') || !(fields >> noun >> skipped >> count >> pointers))
            continue;
        for (int skip = 0; skip < pointers + 2; ++skip) // and two counts
            fields >> skipped;
        while (fields >> meaning)
            meanings[noun].push_back(meaning);
    }
}

std::vector<std::string> NounTree::kindsOf(const std::string& noun) const
{
    const std::size_t dot = noun.find('.');
    const auto found = meanings.find(noun.substr(0, dot));
    // "plant" and "plant.1" give 0, "plant.2" gives 1; "plant.0" wraps round to a huge number and
    // is refused below.
    const std::size_t number = dot == noun.npos ? 0 : std::stoul(noun.substr(dot + 1)) - 1;
    if (found == meanings.end() || number >= found->second.size())
        throw std::runtime_error("WordNet has no noun " + noun);
    // The sought meaning is known from the start, which ends the climb. Other answers are stored
    // after the recursion, so the links must not form a circle.
    std::unordered_map<std::string, bool> isBelow{{found->second[number], true}};
    const auto check = [&](const auto& self, const std::string& meaning) -> bool {
        if (const auto known = isBelow.find(meaning); known != isBelow.end())
            return known->second;
        const auto next = above.find(meaning);
        const bool is =
            next != above.end() &&
            std::ranges::any_of(next->second, [&](const std::string& each) { return self(self, each); });
        return isBelow[meaning] = is;
    };
    std::vector<std::string> kinds;
    for (const auto& [each, senses] : meanings) {
        const auto those =
            std::ranges::count_if(senses, [&](const std::string& meaning) { return check(check, meaning); });
        // More than half of the senses must be below: of four, three.
        if (check(check, senses.front()) && those * 2 > static_cast<std::ptrdiff_t>(senses.size()))
            kinds.push_back(each);
    }
    return kinds;
}

} // namespace basic
