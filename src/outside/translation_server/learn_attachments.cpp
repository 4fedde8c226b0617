// Learns from examples what a phrase with a preposition belongs to, during the build:
//
//     learn_attachments EXAMPLES_FOLDER KINDS WORDNET_FOLDER FIELDS OUTPUT [HELD_OUT]
//
// `FIELDS` gets where WordNet files each word. Of the lines of the examples every tenth is left out when
// HELD_OUT is given, and is asked afterwards.
//
// An example names verbs, nouns, prepositions, and "n" or "v" with the nouns behind the preposition. It
// stands for some of their combinations, in which each of the words takes part.
#include "outside/translation_server/attachments.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <map>
#include <sstream>

using namespace translation;

namespace {

using Words = std::vector<std::string>;

Words wordsOf(const std::string& list)
{
    Words words;
    std::istringstream all(list);
    for (std::string word; std::getline(all, word, ',');) {
        std::ranges::replace(word, '_', ' ');
        words.push_back(word == "*" ? std::string() : word);
    }
    return words;
}

struct Known
{
    OpenPhrase phrase;
    std::size_t answer;
};

// "open,close door,window in n kitchen,hall v morning"
std::vector<Known> phrasesOf(const std::string& line)
{
    std::istringstream fields(line);
    std::string verbs, nouns, prepositions, mark, places;
    fields >> verbs >> nouns >> prepositions;
    const std::size_t colon = nouns.find(':');
    const std::string before = colon == nouns.npos ? std::string() : nouns.substr(0, colon);
    const Words acts = wordsOf(verbs), things = wordsOf(nouns.substr(colon == nouns.npos ? 0 : colon + 1)),
                joints = wordsOf(prepositions);
    std::vector<Known> all;
    while (fields >> mark >> places) {
        const Words where = wordsOf(places);
        const std::size_t count =
            2 * std::max({acts.size(), things.size(), joints.size(), where.size()}); // each word twice
        for (std::size_t i = 0; i < count; ++i) {
            const std::size_t turn = i / where.size();
            all.push_back({{acts[(i + 3 * turn) % acts.size()], before, things[(i + turn) % things.size()],
                            joints[(i + 2 * turn) % joints.size()], where[i % where.size()]},
                           mark == "n" ? Attachments::ToNoun : Attachments::ToVerb});
        }
    }
    return all;
}

// "refrigerator\tAppliance Fixture", as VerbSenses reads it, from the list of kinds
std::string nounsOf(const std::string& path)
{
    std::map<std::string, std::string> kinds;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        std::istringstream fields(line.substr(0, line.find('#')));
        std::string name, noun;
        fields >> name;
        while (fields >> noun) {
            std::ranges::replace(noun, '_', ' ');
            kinds[noun] += name + ' ';
        }
    }
    std::string text;
    for (const auto& [noun, names] : kinds)
        text += noun + '\t' + names + '\n';
    return text;
}

// The field of each word's commonest meaning
std::string fieldsOf(const std::string& wordNet)
{
    std::map<std::string, std::array<std::string, 2>> fields;
    constexpr const char* classes[] = {"noun", "verb"};
    for (std::size_t i = 0; i < std::size(classes); ++i) {
        std::unordered_map<std::string, std::string> byMeaning;
        std::ifstream data(wordNet + "/data." + classes[i]), index(wordNet + "/index." + classes[i]);
        for (std::string line; std::getline(data, line);)
            if (!line.starts_with(' '))
                byMeaning[line.substr(0, 8)] = line.substr(9, 2);
        for (std::string line; std::getline(index, line);) {
            std::istringstream all(line);
            std::string word, skipped;
            int meanings = 0, pointers = 0;
            if (line.starts_with(' ') || !(all >> word >> skipped >> meanings >> pointers) ||
                word.find_first_of("_.'0123456789") != word.npos)
                continue;
            for (int skip = 0; skip < pointers + 2; ++skip) // and two counts
                all >> skipped;
            all >> skipped;
            fields[word][i] = byMeaning[skipped];
        }
    }
    std::string text;
    for (const auto& [word, numbers] : fields)
        text += word + ' ' + numbers[0] + ' ' + numbers[1] + '\n';
    return text;
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 6 && count != 7) {
        std::cerr
            << "usage: learn_attachments EXAMPLES_FOLDER KINDS WORDNET_FOLDER FIELDS OUTPUT [HELD_OUT]\n";
        return 2;
    }
    const VerbSenses kinds(nounsOf(arguments[2]), {});
    const std::string fields = fieldsOf(arguments[3]);
    const Attachments clues({}, WordFields(fields));
    std::vector<Experience::Example> examples;
    std::vector<std::string> heldOut;
    std::size_t number = 0;
    constexpr std::size_t HeldOut = 10; // every tenth
    for (const std::string& line : exampleLines(arguments[1]))
        if (count == 7 && ++number % HeldOut == 0)
            heldOut.push_back(line);
        else
            for (const Known& known : phrasesOf(line))
                examples.push_back({clues.cluesOf(known.phrase, kinds), known.answer});
    constexpr int Fewest = 2;
    Experience experience;
    experience.learn(examples, Fewest);
    std::cout << examples.size() << " phrases taught what they belong to\n";
    std::ofstream(arguments[4]) << fields;
    std::ofstream output(arguments[5]);
    output << experience.text();
    const Attachments learnt(std::move(experience), WordFields(fields));
    std::size_t right = 0, all = 0;
    for (const std::string& line : heldOut)
        for (const Known& known : phrasesOf(line)) {
            const double share = learnt.nounShare(known.phrase, kinds);
            const bool isRight = (share > 0.5) == (known.answer == Attachments::ToNoun);
            right += isRight ? 1 : 0;
            ++all;
            if (!isRight)
                std::cout << known.phrase.verb << " | " << known.phrase.before << ' ' << known.phrase.noun
                          << " | " << known.phrase.preposition << ' ' << known.phrase.place << ": " << share
                          << '\n';
        }
    if (all)
        std::cout << right << " of " << all << " that were held out are right\n";
    return output.flush() ? 0 : 1;
}
