// What the words of an English sentence are together: of each one's candidates that which suits the others
// best.
#pragma once

#include "outside/translation_server/english_candidates.h"

namespace translation {

struct Row
{
    std::vector<std::size_t> candidates; // for each slot its index
    double cost = 0;
};

// What is added to the costs, the lower the likelier: by slot, for each candidate, and for each candidate
// together with each of the word before.
struct RowCosts
{
    std::vector<std::vector<double>> words, pairs;
};

class RowSearch
{
public:
    explicit RowSearch(const std::vector<Slot>&);
    Row best(const RowCosts* more = nullptr) const; // the row with the lowest cost (Viterbi)

private:
    const std::vector<Slot>& slots;
    std::vector<std::vector<double>> following; // what the rules say of each pair
};

} // namespace translation
