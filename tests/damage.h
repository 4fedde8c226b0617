// Damages texts and files at random, for tests that give them to every reader of outside data.
//
// The tests do a short run. A long one, in a build with sanitizers:
//
//   cmake -S . -B build-sanitize -G Ninja -DEDITOR_SANITIZE=ON && cmake --build build-sanitize
//   FUZZ_SECONDS=900 FUZZ_SEED=7 build-sanitize/tests/damaged_data_test
#pragma once

#include <chrono>
#include <cstdlib>
#include <optional>
#include <random>
#include <span>
#include <string>
#include <string_view>

class Damage
{
public:
    explicit Damage(int rounds) : rounds(rounds)
    {
        if (const char* seconds = std::getenv("FUZZ_SECONDS"))
            end = Clock::now() + std::chrono::seconds(std::atoi(seconds));
        if (const char* runs = std::getenv("FUZZ_RUNS"))
            this->rounds = std::atoi(runs);
        if (const char* seed = std::getenv("FUZZ_SEED"))
            random.seed(static_cast<unsigned>(std::atoi(seed)));
    }

    bool goesOn() { return end ? Clock::now() < *end : rounds-- > 0; }
    std::size_t number(std::size_t below) { return random() % below; }

    // Changes, copies, removes or repeats a few stretches; `pieces` are what the format gives a meaning to.
    std::string damaged(std::string text, std::span<const std::string_view> pieces)
    {
        for (std::size_t changes = 1 + number(8); changes > 0 && !text.empty(); --changes) {
            const std::size_t at = number(text.size());
            const std::size_t length = number(std::min<std::size_t>(text.size() - at, 64)) + 1;
            switch (number(7)) {
            case 0:
                text[at] = static_cast<char>(random());
                break;
            case 1:
                text.erase(at, length);
                break;
            case 2:
                text.insert(number(text.size()), std::string(text, at, length));
                break;
            case 3:
                text.insert(at, pieces[number(pieces.size())]);
                break;
            case 4:
                text[at] = static_cast<char>(text[at] ^ 1 << number(8));
                break;
            case 5:
                text.replace(at, length, length, number(2) ? '\xFF' : '\0');
                break;
            default:
                text.resize(number(8) ? text.size() : at);
            }
        }
        return text;
    }

private:
    using Clock = std::chrono::steady_clock;
    int rounds;
    std::optional<Clock::time_point> end;
    std::mt19937 random{1};
};
