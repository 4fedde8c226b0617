// How strongly each clue speaks for or against something, as examples taught it during the build.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

namespace translation {

// A clue as one number, put together from its parts without making a text of them.
class Clue
{
public:
    explicit Clue(std::string_view kind) { *this << kind; }
    Clue& operator<<(std::string_view part)
    {
        constexpr std::uint64_t Prime = 0x100000001b3;
        for (const char c : part)
            number = (number ^ static_cast<unsigned char>(c)) * Prime;
        number = (number ^ ' ') * Prime;
        return *this;
    }
    std::uint64_t value() const { return number; }

private:
    std::uint64_t number = 0xcbf29ce484222325;
};

class ClueWeights
{
public:
    ClueWeights() = default;
    explicit ClueWeights(std::string_view text);
    static std::string text(const std::unordered_map<std::uint64_t, double>& learnt);

    bool isEmpty() const { return weights.empty(); }
    double of(std::uint64_t clue) const
    {
        const auto known = weights.find(clue);
        return known == weights.end() ? 0 : static_cast<double>(known->second);
    }

private:
    std::unordered_map<std::uint64_t, float> weights;
};

} // namespace translation
