// Where a sentence is cut that is too much for the engine: near its middle, at a comma or another mark, else
// between words. The engine then translates both parts as phrases of their own.
#pragma once

#include <optional>
#include <string_view>

struct SplitPoint
{
    // Bytes; each end lies behind the last one. What stands between the parts belongs to neither.
    int leftStart = 0, leftEnd = 0;
    int rightStart = 0, rightEnd = 0;
    bool operator==(const SplitPoint&) const = default;
};

// None when the text has no place for a cut between its first and its last quarter.
std::optional<SplitPoint> FindSplitPoint(std::string_view text, bool english);
