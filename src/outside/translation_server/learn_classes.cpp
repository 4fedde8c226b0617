// Learns from example sentences which class of a word its neighbours speak for, during the build:
//
//     learn_classes WORDNET_FOLDER EXAMPLES_FOLDER BASIC_DICTIONARY OUTPUT
//
// WordNet's examples show one word each, whose class is known. In the others "/" and a letter stand behind
// such words: n noun, v verb, a adjective, r adverb.
#include "outside/translation_server/english_experience.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>
#include <sstream>

using namespace translation;

namespace {

using Examples = std::vector<Experience::Example>;

// `told`: the class of a word, or nothing when the example doesn't say.
template <typename Told>
void addExamples(Examples& examples, const std::string& sentence, const Lexicon& lexicon, const Told& told)
{
    const Text text = platform::fromUtf8(sentence);
    const auto reading = lexicon.read(sentence);
    const std::vector<Slot> slots = possibleWords(text, {0, static_cast<int>(text.size())}, lexicon, {});
    const ClassClues clues(slots);
    for (std::size_t i = 0; i < slots.size(); ++i)
        if (const std::optional<OpenClass> openClass = told(slots[i]))
            examples.push_back({clues.of(i), std::size_t(*openClass)});
}

// The words that share one meaning, and sentences that show one of them with it.
struct Meaning
{
    std::set<std::string> words;
    std::vector<std::string> sentences;
};

// "04567890 29 v 02 cut 0 slice(a) 1 … | what it means; "cut the bread"; "slice an apple""
Meaning meaningOf(const std::string& line)
{
    Meaning meaning;
    const std::size_t explained = line.find(" | ");
    if (line.starts_with(' ') || explained == line.npos)
        return meaning;
    std::istringstream fields(line.substr(0, explained));
    std::string skipped, word;
    int count = 0;
    fields >> skipped >> skipped >> skipped >> std::hex >> count;
    while (count-- > 0 && fields >> word >> skipped)
        meaning.words.insert(asciiLower(platform::fromUtf8(word.substr(0, word.find('(')))));
    std::istringstream quoted(line.substr(explained));
    std::string sentence;
    while (std::getline(quoted, skipped, '"') && std::getline(quoted, sentence, '"')) {
        constexpr std::size_t Longest = 140;
        if (std::ranges::count(sentence, ' ') < 2 || sentence.size() > Longest)
            continue;
        sentence[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(sentence[0])));
        if (std::string_view(".?!").find(sentence.back()) == std::string_view::npos)
            sentence += '.';
        meaning.sentences.push_back(sentence);
    }
    return meaning;
}

void addWordNet(Examples& examples, const std::filesystem::path& folder, const Lexicon& lexicon)
{
    constexpr std::pair<const char*, WordClass> files[] = {{"data.noun", WordClass::Noun},
                                                           {"data.verb", WordClass::Verb},
                                                           {"data.adj", WordClass::Adjective},
                                                           {"data.adv", WordClass::Adverb}};
    for (std::size_t openClass = 0; openClass < std::size(files); ++openClass) {
        std::ifstream lines(folder / files[openClass].first);
        for (std::string line; std::getline(lines, line);) {
            const Meaning meaning = meaningOf(line);
            for (const std::string& sentence : meaning.sentences)
                addExamples(examples, sentence, lexicon, [&](const Slot& slot) -> std::optional<OpenClass> {
                    const Text written = sub(platform::fromUtf8(sentence), slot.place);
                    if (written.find(u' ') != written.npos)
                        return std::nullopt;
                    const bool isShown = std::ranges::any_of(
                        readingsOf(asciiLower(written)), [&](const EnglishReading& reading) {
                            return reading.wordClass == files[openClass].second &&
                                   meaning.words.contains(reading.lemma);
                        });
                    return isShown ? std::optional(OpenClass(openClass)) : std::nullopt;
                });
        }
    }
}

void addMarked(Examples& examples, const std::string& line, const Lexicon& lexicon)
{
    constexpr std::string_view letters = "nvar"; // in the order of the classes
    std::string sentence;
    std::vector<std::pair<int, OpenClass>> marks; // behind the word
    for (std::size_t i = 0; i < line.size(); ++i)
        if (line[i] == '/' && i + 1 < line.size() && letters.find(line[i + 1]) != letters.npos)
            marks.emplace_back(static_cast<int>(sentence.size()), OpenClass(letters.find(line[++i])));
        else
            sentence += line[i];
    constexpr int Weight = 4; // what people say shows more than what a dictionary quotes
    for (int times = 0; times < Weight; ++times)
        addExamples(examples, sentence, lexicon, [&](const Slot& slot) -> std::optional<OpenClass> {
            const auto mark = std::ranges::find(marks, slot.place.end(), &std::pair<int, OpenClass>::first);
            return mark != marks.end() ? std::optional(mark->second) : std::nullopt;
        });
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 5) {
        std::cerr << "usage: learn_classes WORDNET_FOLDER EXAMPLES_FOLDER BASIC_DICTIONARY OUTPUT\n";
        return 2;
    }
    const Lexicon lexicon(arguments[3], true);
    Examples examples;
    addWordNet(examples, arguments[1], lexicon);
    for (const std::string& line : exampleLines(arguments[2]))
        addMarked(examples, line, lexicon);
    Experience experience;
    constexpr int LeastUses = 3;
    experience.learn(examples, LeastUses);
    std::ofstream output(arguments[4]);
    output << experience.text();
    std::cout << examples.size() << " words whose class is known\n";
    return output.flush() ? 0 : 1;
}
