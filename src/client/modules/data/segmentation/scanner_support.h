// What the longest-match scanners of the import share: the stack of their modes and the counting of lines.
#pragma once

#include <cstddef>
#include <stdexcept>
#include <string_view>
#include <vector>

// A scan that cannot go on: the user was told why, and the parse that uses the scanner ends in order.
struct ScanAborted : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// The modes of one scan; the last one pushed is in force. Pushing too many modes or removing the first one
// shows a message and throws ScanAborted.
class ScanModeStack
{
public:
    static constexpr std::size_t Limit = 100;

    explicit ScanModeStack(int initialMode) : modes{initialMode} {}
    int mode() const { return modes.back(); }
    void push(int mode);
    void pop();
    // Removes modes until one equal to `mode` has been removed.
    void popTo(int mode);

private:
    std::vector<int> modes;
};

// Line breaks of any kind: CR LF counts as one.
std::size_t countLines(std::string_view text);
// The CR and LF bytes directly before `position`.
std::size_t countTrailingLineBreaks(std::string_view text, std::size_t position);
