/*
 * Keeps the mode stack of a scanner within its limits and counts line breaks in the scanned text.
 */
#include "client/modules/data/segmentation/scanner_support.h"

#include "outside/kelpra/kelpra.h"

#include <algorithm>

namespace {

[[noreturn]] void abortScan(const char16_t* message, const char* reason)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, message);
    throw ScanAborted(reason);
}

} // namespace

void ScanModeStack::push(int mode)
{
    if (modes.size() == Limit)
        abortScan(u"字句解析条件用スタックオーバーフロー\n", "scan modes nested too deeply");
    modes.push_back(mode);
}

void ScanModeStack::pop()
{
    // The first mode must stay, because mode() reads the last element without checking that there
    // is one.
    if (modes.size() == 1)
        abortScan(u"字句解析条件用スタックアンダーフロー\n", "the first scan mode was removed");
    modes.pop_back();
}

void ScanModeStack::popTo(int mode)
{
    // If `mode` is not on the stack, pop throws at the first mode, which ends the loop.
    while (modes.back() != mode)
        pop();
    pop();
}

std::size_t countLines(std::string_view text)
{
    // The larger of the two counts, so "a\r\nb\r\n" gives 2 and not 4.
    return static_cast<std::size_t>(
        std::max(std::count(text.begin(), text.end(), '\n'), std::count(text.begin(), text.end(), '\r')));
}

std::size_t countTrailingLineBreaks(std::string_view text, std::size_t position)
{
    // Counts bytes, not lines: behind "a\r\n\r\n" the result is 4.
    std::size_t start = position;
    while (start > 0 && (text[start - 1] == '\n' || text[start - 1] == '\r'))
        --start;
    return position - start;
}
