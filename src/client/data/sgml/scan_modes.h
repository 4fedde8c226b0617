// How a scan that cannot go on ends, and the stack of modes of a longest-match scanner.
#pragma once

#include <cstddef>
#include <stdexcept>
#include <string_view>
#include <vector>

namespace sgml {

// The user was told why; what was read before it holds.
struct ScanAborted : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// Shows the message to the user and throws it (as UTF-8).
[[noreturn]] void abortScan(std::u16string_view message);

// The last mode pushed is in force. Pushing too many modes or removing the first one aborts the scan.
class ScanModeStack
{
public:
    explicit ScanModeStack(int initialMode) : modes{initialMode} {}
    int mode() const { return modes.back(); }
    void push(int mode);
    void pop();

private:
    std::vector<int> modes;
};

} // namespace sgml
