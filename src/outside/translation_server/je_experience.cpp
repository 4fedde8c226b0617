#include "outside/translation_server/je_experience.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>

namespace translation::je {

namespace {

constexpr double Sure = 0.8;
constexpr float Precision = 100; // steps that a stored weight has

// The same order everywhere, so that every build learns the same.
void shuffle(std::vector<std::size_t>& order, unsigned& state)
{
    for (std::size_t i = order.size(); i > 1; --i) {
        state = state * 1664525u + 1013904223u;
        std::swap(order[i - 1], order[(state >> 8) % i]);
    }
}

struct Clue
{
    SubjectExperience::Shares weight{}, change{};
};

void learnFrom(const std::vector<SubjectExperience::Example>& examples, std::vector<std::size_t> order,
               unsigned& state, std::unordered_map<std::string, Clue>& learnt)
{
    constexpr int Rounds = 10;
    constexpr double Step = 0.2, Decay = 5e-4;
    for (int round = 0; round < Rounds; ++round) {
        shuffle(order, state);
        for (const std::size_t number : order) {
            const SubjectExperience::Example& example = examples[number];
            std::vector<Clue*> clues;
            SubjectExperience::Shares sums{};
            for (const std::string& clue : example.clues)
                if (const auto known = learnt.find(clue); known != learnt.end()) {
                    clues.push_back(&known->second);
                    for (std::size_t i = 0; i < sums.size(); ++i)
                        sums[i] += known->second.weight[i];
                }
            const double most = *std::ranges::max_element(sums);
            double all = 0;
            for (double& sum : sums)
                all += sum = std::exp(sum - most);
            for (std::size_t i = 0; i < sums.size(); ++i) {
                const double error = sums[i] / all - (i == example.subject ? 1 : 0);
                for (Clue* clue : clues) {
                    const double slope = error + Decay * clue->weight[i];
                    clue->change[i] += slope * slope;
                    clue->weight[i] -= Step * slope / std::sqrt(clue->change[i]);
                }
            }
        }
    }
}

} // namespace

SubjectExperience::SubjectExperience(const std::string& text)
{
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        const std::size_t tab = line.find('\t');
        if (tab == line.npos)
            continue;
        std::istringstream numbers(line.substr(tab + 1));
        auto& clue = weights[line.substr(0, tab)];
        for (float& weight : clue) {
            numbers >> weight;
            weight /= Precision;
        }
    }
}

std::string SubjectExperience::text() const
{
    std::string text;
    const std::map<std::string, std::array<float, subjects.size()>> sorted(weights.begin(), weights.end());
    for (const auto& [clue, values] : sorted) {
        std::string line = clue;
        for (std::size_t i = 0; i < values.size(); ++i)
            line += (i ? ' ' : '\t') + std::to_string(std::lround(values[i] * Precision));
        text += line + '\n';
    }
    return text;
}

SubjectExperience::Shares SubjectExperience::sharesOf(const std::vector<std::string>& clues) const
{
    Shares shares{};
    for (const std::string& clue : clues)
        if (const auto known = weights.find(clue); known != weights.end())
            for (std::size_t i = 0; i < shares.size(); ++i)
                shares[i] += static_cast<double>(known->second[i]);
    const double most = *std::ranges::max_element(shares);
    double sum = 0;
    for (double& share : shares)
        sum += share = std::exp(share - most);
    for (double& share : shares)
        share /= sum;
    return shares;
}

std::optional<std::u16string_view>
SubjectExperience::surelyOtherThan(std::u16string_view subject, const std::vector<std::string>& clues) const
{
    if (weights.empty() || std::ranges::find(subjects, subject) == subjects.end())
        return std::nullopt;
    const Shares shares = sharesOf(clues);
    const auto best = std::ranges::max_element(shares);
    const std::u16string_view likely = subjects[static_cast<std::size_t>(best - shares.begin())];
    return *best >= Sure && likely != subject ? std::optional(likely) : std::nullopt;
}

// Logistic regression, each weight with a step of its own that becomes smaller. Each of several runs leaves
// out other examples; their mean hardly depends on any single one.
void SubjectExperience::learn(const std::vector<Example>& examples)
{
    constexpr int FewestUses = 2, Runs = 12;
    std::unordered_map<std::string, int> uses;
    for (const Example& example : examples)
        for (const std::string& clue : example.clues)
            ++uses[clue];
    weights.clear();
    for (unsigned run = 1; run <= Runs; ++run) {
        std::unordered_map<std::string, Clue> learnt;
        for (const auto& [clue, count] : uses)
            if (count >= FewestUses)
                learnt[clue].change.fill(0.01);
        std::vector<std::size_t> order(examples.size());
        for (std::size_t i = 0; i < order.size(); ++i)
            order[i] = i;
        unsigned state = run;
        shuffle(order, state);
        order.resize(order.size() - order.size() / 10);
        learnFrom(examples, std::move(order), state, learnt);
        for (const auto& [clue, values] : learnt)
            for (std::size_t i = 0; i < subjects.size(); ++i)
                weights[clue][i] += static_cast<float>(values.weight[i] / Runs);
    }
}

} // namespace translation::je
