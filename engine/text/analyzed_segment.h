// A text taken apart for one language, with the places of its pattern variables. Writing a variable's value
// keeps the places of the others right.
#pragma once

#include "engine/include/engine_api.h"

#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

class AnalyzedSegment
{
public:
    // `variables` holds the place of each variable by its index, in any order of places; they do not overlap.
    explicit AnalyzedSegment(std::u16string text, std::vector<Span> variables = {});

    const std::u16string& text() const { return currentText; }
    const std::vector<Span>& variables() const { return spans; }
    bool isFilled(int index) const { return filled.at(index); }

    // Writes `replacement` in place of the variable and marks it as filled.
    void ReplaceToken(int index, std::u16string_view replacement);

private:
    std::u16string currentText;
    std::vector<Span> spans;
    std::vector<bool> filled;
    std::vector<int> textOrder; // indexes of the variables from left to right: tells apart those at one place
};

} // namespace mvtm
