// Learns from example sentences which class of a word its neighbours speak for, during the build:
//
//     learn_classes WORDNET_FOLDER EXAMPLES_FOLDER BASIC_DICTIONARY OUTPUT
//
// WordNet's examples show one word each, whose class is known. In the others "/" and a letter stand behind
// such words: n noun, v verb, a adjective, r adverb, p participle (what was done to a thing, or has been
// done).
#include "outside/translation_server/english_experience.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <list>
#include <random>
#include <set>
#include <sstream>
#include <unordered_map>

using namespace translation;

namespace {

enum class OpenClass { Noun, Verb, Adjective, Adverb, Participle, AnyVerb }; // the last: also what was done

// What a word is shown to be. "Broken" is much the same as a quality, unless something "has broken".
bool isShownAs(const std::vector<Slot>& slots, std::size_t i, const Candidate& word, OpenClass shown)
{
    const auto has = [&](std::size_t at) { return at < i && slots[at].candidates.front().tag == Tag::Have; };
    if (shown == OpenClass::Participle && (has(i - 1) || has(i - 2)))
        return word.tag == Tag::Participle;
    switch (shown) {
    case OpenClass::Noun:
        return word.tag == Tag::Noun;
    case OpenClass::Verb:
        return word.tag == Tag::Verb || word.tag == Tag::Ing;
    case OpenClass::AnyVerb:
        return word.tag == Tag::Verb || word.tag == Tag::Ing || word.tag == Tag::Participle;
    case OpenClass::Adverb:
        return word.tag == Tag::Adverb || word.tag == Tag::Preposition;
    default:
        return word.tag == Tag::Adjective || word.tag == Tag::Participle;
    }
}

// A sentence in which the class of some words is known.
class Example
{
public:
    // `numbers`: of the clues; new ones are added.
    using Numbers = std::unordered_map<std::uint64_t, std::size_t>;
    template <typename Told>
    Example(std::vector<Slot> words, const Told& told, double importance, Numbers& numbers)
        : slots(std::move(words)), search(slots), weight(importance)
    {
        const ClassClues clues(slots);
        for (std::size_t i = 0; i < slots.size(); ++i) {
            const std::size_t before = i > 0 ? slots[i - 1].candidates.size() : 1;
            const bool isPairOpen = clues.isOpen(i) || (i > 0 && clues.isOpen(i - 1));
            auto &ofWords = wordClues.emplace_back(), &ofPairs = pairClues.emplace_back();
            const auto numbered = [&](const ClassClues::Clues& all) {
                std::vector<std::size_t> found;
                for (const std::uint64_t clue : all)
                    found.push_back(numbers.emplace(clue, numbers.size()).first->second);
                return found;
            };
            const std::optional<OpenClass> shown = told(slots[i]);
            std::vector<double>& wrong = wrongness.emplace_back();
            for (std::size_t c = 0; c < slots[i].candidates.size(); ++c) {
                wrong.push_back(shown && !isShownAs(slots, i, slots[i].candidates[c], *shown) ? 1 : 0);
                ofWords.push_back(clues.isOpen(i) ? numbered(clues.ofWord(i, c))
                                                  : std::vector<std::size_t>());
                for (std::size_t p = 0; p < before; ++p)
                    ofPairs.push_back(isPairOpen ? numbered(clues.ofPair(i, p, c))
                                                 : std::vector<std::size_t>());
            }
            if (std::ranges::find(wrong, 0) == wrong.end())
                wrong.assign(wrong.size(), 0); // no dictionary has that class
            knows |= std::ranges::find(wrong, 1) != wrong.end();
        }
        keepUnshownWords(clues);
        for (Slot& slot : slots) // they take much room
            for (Candidate& word : slot.candidates)
                word.choices = {};
    }
    Example(const Example&) = delete;
    Example& operator=(const Example&) = delete;

    bool teaches() const { return knows; }

    // The best row when what is known to be wrong costs this much more.
    Row best(const std::vector<double>& weights, double wrongCost) const
    {
        RowCosts costs;
        const auto sum = [&](const std::vector<std::size_t>& clues) {
            double cost = 0;
            for (const std::size_t clue : clues)
                cost += weights.empty() ? 0 : weights[clue];
            return cost;
        };
        for (std::size_t i = 0; i < slots.size(); ++i) {
            std::ranges::transform(wordClues[i], std::back_inserter(costs.words.emplace_back()), sum);
            std::ranges::transform(pairClues[i], std::back_inserter(costs.pairs.emplace_back()), sum);
            for (std::size_t c = 0; c < wrongness[i].size(); ++c)
                costs.words[i][c] += wrongness[i][c] * wrongCost;
        }
        return search.best(&costs);
    }
    bool isRight(const Row& row) const
    {
        for (std::size_t i = 0; i < slots.size(); ++i)
            if (wrongness[i][row.candidates[i]] > 0)
                return false;
        return true;
    }
    template <typename Use> void forClues(const Row& row, const Use& use) const
    {
        for (std::size_t i = 0; i < slots.size(); ++i) {
            const std::size_t before = i > 0 ? slots[i - 1].candidates.size() : 1;
            const std::size_t pair = row.candidates[i] * before + (i > 0 ? row.candidates[i - 1] : 0);
            std::ranges::for_each(wordClues[i][row.candidates[i]], use);
            std::ranges::for_each(pairClues[i][pair], use);
        }
    }

private:
    // What an example says nothing about stays what the rules take it for beside the words that are known.
    void keepUnshownWords(const ClassClues& clues)
    {
        constexpr double Doubted = 0.25, Never = 1000;
        const auto isState = [](Tag tag) { return tag == Tag::Adjective || tag == Tag::Participle; };
        const Row row = best(std::vector<double>(), Never);
        for (std::size_t i = 0; i < slots.size(); ++i) {
            const Tag usual = slots[i].candidates[row.candidates[i]].tag;
            if (!clues.isOpen(i) || std::ranges::find(wrongness[i], 1) != wrongness[i].end())
                continue;
            for (std::size_t c = 0; c < wrongness[i].size(); ++c) {
                const Tag tag = slots[i].candidates[c].tag;
                wrongness[i][c] = tag == usual || (isState(tag) && isState(usual)) ? 0 : Doubted;
            }
        }
    }

    std::vector<Slot> slots;
    RowSearch search;
    std::vector<std::vector<std::vector<std::size_t>>> wordClues, pairClues;
    std::vector<std::vector<double>> wrongness; // of each candidate
    bool knows = false;

public:
    const double weight;
};

struct Examples
{
    std::list<Example> all;
    Example::Numbers numbers;
};

// `told`: the class of a word, or nothing when the example doesn't say.
template <typename Told>
void addExample(Examples& examples, const std::string& sentence, const Lexicon& lexicon, double weight,
                const Told& told)
{
    const Text text = platform::fromUtf8(sentence);
    const auto lasting = lexicon.read(sentence);
    examples.all.emplace_back(possibleWords(text, {0, static_cast<int>(text.size())}, lexicon, {}), told,
                              weight, examples.numbers);
    if (!examples.all.back().teaches())
        examples.all.pop_back();
}

// Whenever the best row is wrong, or hardly better than a wrong one, what speaks for it becomes dearer and
// what speaks for the right one cheaper (a structured perceptron). The mean of all steps depends little on
// their order.
std::unordered_map<std::uint64_t, double> learn(const Examples& examples)
{
    constexpr int Rounds = 12;
    constexpr double Step = 0.003, Margin = 4, Never = 1000;
    std::vector<const Example*> order;
    for (const Example& example : examples.all)
        order.push_back(&example);
    std::vector<double> weights(examples.numbers.size()), past(weights.size());
    double time = 1;
    std::mt19937 dice(1); // the same order in each build
    for (int round = 0; round < Rounds; ++round) {
        for (std::size_t i = order.size(); i > 1; --i)
            std::swap(order[i - 1], order[dice() % i]);
        std::size_t wrong = 0;
        for (const Example* example : order) {
            ++time;
            const Row found = example->best(weights, -Margin);
            if (example->isRight(found))
                continue;
            ++wrong;
            const auto change = [&](double by) {
                return [&, by](std::size_t clue) {
                    weights[clue] += by * example->weight;
                    past[clue] += by * example->weight * time;
                };
            };
            example->forClues(found, change(Step));
            example->forClues(example->best(weights, Never), change(-Step));
        }
        std::cout << wrong << " of " << order.size() << " sentences taught something\n";
    }
    std::unordered_map<std::uint64_t, double> learnt;
    for (const auto& [clue, number] : examples.numbers)
        learnt[clue] = weights[number] - past[number] / time;
    return learnt;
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
    struct File
    {
        const char* name;
        WordClass wordClass;
        OpenClass shown;
    };
    constexpr File files[] = {{"data.noun", WordClass::Noun, OpenClass::Noun},
                              {"data.verb", WordClass::Verb, OpenClass::AnyVerb},
                              {"data.adj", WordClass::Adjective, OpenClass::Adjective},
                              {"data.adv", WordClass::Adverb, OpenClass::Adverb}};
    for (std::size_t openClass = 0; openClass < std::size(files); ++openClass) {
        std::ifstream lines(folder / files[openClass].name);
        for (std::string line; std::getline(lines, line);) {
            const Meaning meaning = meaningOf(line);
            for (const std::string& sentence : meaning.sentences)
                addExample(examples, sentence, lexicon, 1, [&](const Slot& slot) -> std::optional<OpenClass> {
                    const Text written = sub(platform::fromUtf8(sentence), slot.place);
                    if (written.find(u' ') != written.npos)
                        return std::nullopt;
                    const bool isShown = std::ranges::any_of(
                        readingsOf(asciiLower(written)), [&](const EnglishReading& reading) {
                            return reading.wordClass == files[openClass].wordClass &&
                                   meaning.words.contains(reading.lemma);
                        });
                    return isShown ? std::optional(files[openClass].shown) : std::nullopt;
                });
        }
    }
}

void addMarked(Examples& examples, const std::string& line, const Lexicon& lexicon)
{
    constexpr std::string_view letters = "nvarp"; // in the order of the classes
    std::string sentence;
    std::vector<std::pair<int, OpenClass>> marks; // behind the word
    for (std::size_t i = 0; i < line.size(); ++i)
        if (line[i] == '/' && i + 1 < line.size() && letters.find(line[i + 1]) != letters.npos)
            marks.emplace_back(static_cast<int>(platform::fromUtf8(sentence).size()),
                               OpenClass(letters.find(line[++i])));
        else
            sentence += line[i];
    constexpr double Weight = 8; // what people say shows more than what a dictionary quotes
    addExample(examples, sentence, lexicon, Weight, [&](const Slot& slot) -> std::optional<OpenClass> {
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
    std::ofstream output(arguments[4]);
    output << ClueWeights::text(learn(examples));
    return output.flush() ? 0 : 1;
}
