/*
 * Keeps a weight for each pair of clue and answer, and turns the clues of a case into a share for
 * each answer by adding up their weights. Weights come either from text, one line per clue, or
 * from learn, which replaces all that were there; text() writes them in the form that the
 * constructor reads. Learning and asking both go through toShares, so weights are fitted to the
 * same formula that later uses them.
 */
#include "outside/translation_server/experience.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <map>
#include <string_view>

namespace translation {

namespace {

// A weight of 0.537 is written as 54 and read back as 0.54, so saving rounds what learn found.
constexpr float Precision = 100; // steps that a stored weight has

// An example as the numbers of its clues
struct Numbered
{
    // Indices into the tables that learn builds; clues that are too rare are left out.
    std::vector<std::size_t> clues;
    std::size_t answer;
};

// In place: how likely each is, from the sums of what speaks for them
void toShares(Experience::Shares& sums)
{
    // Taking off the largest sum keeps exp from overflowing and makes the largest term 1, so the
    // total is never zero. Sums of 1000 and 999 become 1 and about 0.37.
    const double most = *std::ranges::max_element(sums);
    double all = 0;
    for (double& sum : sums)
        all += sum = std::exp(sum - most);
    for (double& sum : sums)
        sum /= all;
}

} // namespace

Experience::Experience(const std::string& text)
{
    const std::string_view all = text;
    weights.reserve(static_cast<std::size_t>(std::ranges::count(all, '\n')));
    // Only lines that end in a newline are read, so a last line without one is dropped.
    for (std::size_t from = 0, end = 0; (end = all.find('\n', from)) != all.npos; from = end + 1) {
        const std::string_view line = all.substr(from, end - from);
        const std::size_t tab = line.find('\t');
        if (tab == line.npos)
            continue;
        // A clue that comes twice keeps the weights of its later line.
        auto& clue = weights[std::string(line.substr(0, tab))];
        const char* at = line.data() + tab;
        for (float& weight : clue) {
            int steps = 0;
            // Steps over one separator, but never past the line's end. On a line with too few
            // numbers nothing is parsed, steps stays 0 and the remaining weights are 0.
            at =
                std::from_chars(std::min(at + 1, line.data() + line.size()), line.data() + line.size(), steps)
                    .ptr;
            weight = static_cast<float>(steps) / Precision;
        }
    }
}

std::string Experience::text() const
{
    std::string text;
    // Sorted because the order of a hash map is unspecified; equal weights thus give equal text.
    const std::map<std::string, std::array<float, Answers>> sorted(weights.begin(), weights.end());
    for (const auto& [clue, values] : sorted) {
        std::string line = clue;
        for (std::size_t i = 0; i < values.size(); ++i)
            line += (i ? ' ' : '\t') + std::to_string(std::lround(values[i] * Precision));
        text += line + '\n';
    }
    return text;
}

Experience::Shares Experience::sharesOf(const std::vector<std::string>& clues) const
{
    // Unknown clues add nothing. If none is known, all sums stay 0 and every answer gets the same
    // share.
    Shares shares{};
    for (const std::string& clue : clues)
        if (const auto known = weights.find(clue); known != weights.end())
            for (std::size_t i = 0; i < shares.size(); ++i)
                shares[i] += static_cast<double>(known->second[i]);
    toShares(shares);
    return shares;
}

// Logistic regression with small weights, all examples at once and until hardly anything moves: there is one
// best answer, which depends neither on their order nor much on any single one. Each step goes on where the
// last one led, which is much faster.
void Experience::learn(const std::vector<Example>& examples, int leastUses)
{
    constexpr int Rounds = 150;
    constexpr double Smallness = 1;
    std::unordered_map<std::string, int> counts;
    for (const Example& example : examples)
        for (const std::string& clue : example.clues)
            ++counts[clue];
    std::unordered_map<std::string, std::size_t> numbers;
    std::vector<double> uses;
    std::vector<Numbered> numbered;
    std::size_t mostClues = 1;
    for (const Example& example : examples) {
        Numbered& known = numbered.emplace_back(Numbered{{}, example.answer});
        for (const std::string& clue : example.clues) {
            // Rare clues get no number and no weight, so sharesOf later treats them as unknown.
            if (counts[clue] < leastUses)
                continue;
            // The size counts only if the clue is new, which numbers the clues from 0 without
            // gaps.
            const std::size_t number = numbers.emplace(clue, numbers.size()).first->second;
            uses.resize(numbers.size());
            ++uses[number];
            known.clues.push_back(number);
        }
        mostClues = std::max(mostClues, known.clues.size());
    }
    std::vector<Shares> learnt(numbers.size(), Shares{}), ahead = learnt, slopes = learnt;
    double pace = 1;
    for (int round = 0; round < Rounds; ++round) {
        // Starts each slope afresh with the pull towards zero, which keeps weights small.
        for (std::size_t clue = 0; clue < learnt.size(); ++clue)
            for (std::size_t i = 0; i < Answers; ++i)
                slopes[clue][i] = Smallness * ahead[clue][i];
        for (const Numbered& example : numbered) {
            Shares errors{};
            for (const std::size_t clue : example.clues)
                for (std::size_t i = 0; i < Answers; ++i)
                    errors[i] += ahead[clue][i];
            toShares(errors);
            // What remains is share minus truth: a right answer with share 0.7 gives -0.3, which
            // raises its weights below. The answer must be less than Answers.
            errors[example.answer] -= 1;
            for (const std::size_t clue : example.clues)
                for (std::size_t i = 0; i < Answers; ++i)
                    slopes[clue][i] += errors[i];
        }
        // The first round has pace 1 and so no swing; the second has about 0.28, and it grows from
        // there.
        const double next = (1 + std::sqrt(1 + 4 * pace * pace)) / 2, swing = (pace - 1) / next;
        pace = next;
        for (std::size_t clue = 0; clue < learnt.size(); ++clue) {
            // Frequent clues gather larger slopes and so take shorter steps: 20 uses with at most
            // 4 clues per example give 1/11.
            const double step = 1 / (Smallness + uses[clue] * static_cast<double>(mostClues) / 8);
            for (std::size_t i = 0; i < Answers; ++i) {
                const double weight = ahead[clue][i] - step * slopes[clue][i];
                // Must come before learnt is overwritten, since it needs the previous round's
                // weight.
                ahead[clue][i] = weight + swing * (weight - learnt[clue][i]);
                learnt[clue][i] = weight;
            }
        }
    }
    weights.clear();
    for (const auto& [clue, number] : numbers)
        std::ranges::transform(learnt[number], weights[clue].begin(),
                               [](double weight) { return static_cast<float>(weight); });
}

std::vector<std::string> exampleLines(const std::filesystem::path& folder)
{
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".txt")
            files.push_back(file.path());
    // Directory order is unspecified; sorting gives the lines a repeatable order.
    std::ranges::sort(files);
    std::vector<std::string> lines;
    for (const std::filesystem::path& path : files) {
        std::ifstream file(path);
        for (std::string line; std::getline(file, line);)
            if (!line.empty() && line[0] != '#')
                lines.push_back(line);
    }
    return lines;
}

} // namespace translation
