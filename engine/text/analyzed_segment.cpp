/*
 * Keeps a text and the places of its variables in step while values are written in, one at a time
 * and in any order.
 */
#include "engine/text/analyzed_segment.h"

#include <algorithm>
#include <numeric>

namespace mvtm {

AnalyzedSegment::AnalyzedSegment(std::u16string text, std::vector<Span> variables)
    : currentText(std::move(text)), spans(std::move(variables)), filled(spans.size()), textOrder(spans.size())
{
    std::iota(textOrder.begin(), textOrder.end(), 0);
    std::ranges::stable_sort(textOrder, {}, [this](int index) { return spans[index].offset; });
}

void AnalyzedSegment::ReplaceToken(int index, std::u16string_view replacement)
{
    // A wrong index throws here, before anything has changed.
    Span& span = spans.at(index);
    currentText.replace(span.offset, span.length, replacement);
    const auto growth = static_cast<std::int32_t>(replacement.size()) - span.length;
    span.length += growth;
    filled[index] = true;
    // If 5 characters replace 3, every variable further right moves by 2.
    for (auto next = std::ranges::find(textOrder, index) + 1; next != textOrder.end(); ++next)
        spans[*next].offset += growth;
}

} // namespace mvtm
