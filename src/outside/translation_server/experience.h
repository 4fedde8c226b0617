// What examples teach about a question that has a few answers.
//
// Whatever a sentence shows are clues, each of which speaks for some answers and against others. How strongly
// is learnt during the build and kept as text.
#pragma once

#include <array>
#include <filesystem>
#include <string>
#include <unordered_map>
#include <vector>

namespace translation {

class Experience
{
public:
    static constexpr std::size_t Answers = 6;   // at most
    using Shares = std::array<double, Answers>; // how likely each of them is

    Experience() = default;
    explicit Experience(const std::string& text);
    std::string text() const;

    struct Example
    {
        std::vector<std::string> clues;
        std::size_t answer = 0;
    };
    // Clues that fewer examples have teach nothing.
    void learn(const std::vector<Example>&, int leastUses = 1);

    bool isEmpty() const { return weights.empty(); }
    Shares sharesOf(const std::vector<std::string>& clues) const;

private:
    std::unordered_map<std::string, std::array<float, Answers>> weights;
};

// The lines of the text files in a folder, without their remarks, in an order that no disk changes.
std::vector<std::string> exampleLines(const std::filesystem::path& folder);

} // namespace translation
