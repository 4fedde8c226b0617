// Makes the translation tables for defined words during the build, from the basic dictionaries:
//
//     build_tables BASIC.udc BASIC.jdc WORDNET_FOLDER DEFWD_EJ.txt DEFWD_JE.txt
//
// A word's semantic feature is what WordNet knows about the English noun.
#include "outside/dictionary/dictionary_file.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <fstream>
#include <iostream>
#include <unordered_map>

using dictionary::DictionaryFile;
using dictionary::Entry;

namespace {

constexpr std::size_t MostTranslations = 5; // of one headword

// By the number of WordNet's file: 03 is what has no file of its own, 04 acts, and so on.
constexpr std::array features = {"",    "",    "",    "N",   "ACT", "ANI", "ART", "ATT", "BOD", "COG",
                                 "COM", "EVE", "FEE", "FOO", "ORG", "LOC", "N",   "NAT", "PER", "EVE",
                                 "PLA", "ATT", "EVE", "QUA", "N",   "ATT", "STA", "SUB", "TIM"};

class Meanings
{
public:
    explicit Meanings(const std::string& folder)
    {
        // "00001740 03 n …": a meaning's place, and the number of its file.
        std::unordered_map<std::string, const char*> ofPlace;
        std::ifstream data(folder + "/data.noun");
        for (std::string line; std::getline(data, line);)
            if (!line.starts_with(' '))
                ofPlace[line.substr(0, 8)] = features.at(std::stoul(line.substr(9, 2)));
        // "server n 4 5 @ ~ #p + ; 4 0 10763383 10582604 …": its meanings' places end the line, and how many
        // they are stands behind the name.
        std::ifstream index(folder + "/index.noun");
        for (std::string line; std::getline(index, line);) {
            const std::size_t name = line.find(' ');
            if (name == 0 || name == std::string::npos)
                continue;
            std::string word = line.substr(0, name);
            std::ranges::replace(word, '_', ' ');
            const std::size_t count = std::stoul(line.substr(name + 3));
            line.erase(line.find_last_not_of(' ') + 1);
            // A word with several kinds of meaning, like "mouse", is only a noun.
            const char* feature = nullptr;
            for (std::size_t at = line.size() + 1 - 9 * count; at < line.size(); at += 9) {
                const char* own = ofPlace.at(line.substr(at, 8));
                feature = !feature || std::string_view(feature) == own ? own : "N";
            }
            ofWord[word] = feature;
        }
    }
    std::string of(const std::string& english) const
    {
        const auto found = ofWord.find(dictionary::keyOf(english));
        return found == ofWord.end() ? "N" : found->second;
    }

private:
    std::unordered_map<std::string, const char*> ofWord;
};

// They mean something else in every field.
bool isAbbreviation(const std::string& headword)
{
    return std::ranges::none_of(headword,
                                [](unsigned char byte) { return byte >= 0x80 || std::islower(byte); });
}

std::string featureOf(const Entry& entry, bool isEnglish, const Meanings& meanings)
{
    switch (entry.wordClass) {
    case WordClass::Noun:
        return meanings.of(isEnglish ? entry.headword : entry.translation);
    case WordClass::ProperNoun:
        return "PRO";
    default:
        return {}; // defined words are terms
    }
}

bool write(const std::string& dictionary, bool isEnglish, const Meanings& meanings, const std::string& output)
{
    const auto words = DictionaryFile::open(dictionary, DictionaryFile::Access::Read);
    std::ofstream table(output, std::ios::binary);
    if (!words || !table)
        return false;
    std::string key;
    std::size_t count = 0;
    words->forEach([&](const Entry& entry) {
        const std::string feature = featureOf(entry, isEnglish, meanings);
        const auto headword = platform::toCp932(platform::fromUtf8(entry.headword));
        const auto translation = platform::toCp932(platform::fromUtf8(entry.translation));
        count = entry.headword == key ? count + 1 : 0;
        key = entry.headword;
        if (!feature.empty() && !isAbbreviation(entry.headword) && headword && translation &&
            count < MostTranslations)
            table << headword.text << '\t' << translation.text << '\t' << feature << "\r\n";
        return true;
    });
    return bool(table.flush());
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 6) {
        std::cerr << "build_tables BASIC.udc BASIC.jdc WORDNET_FOLDER DEFWD_EJ.txt DEFWD_JE.txt\n";
        return 2;
    }
    const Meanings meanings(arguments[3]);
    return write(arguments[1], true, meanings, arguments[4]) &&
                   write(arguments[2], false, meanings, arguments[5])
               ? 0
               : 1;
}
