/*
 * Ends a scan by showing the message and then throwing it, and keeps the stack of modes between
 * one and a hundred entries by aborting before a push or pop would leave that range.
 */
#include "client/data/sgml/scan_modes.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"

namespace sgml {

namespace {

constexpr std::size_t deepestMode = 100;

} // namespace

void abortScan(std::u16string_view message)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, std::u16string(message));
    throw ScanAborted(platform::toUtf8(message));
}

void ScanModeStack::push(int mode)
{
    if (modes.size() == deepestMode)
        abortScan(u"字句解析条件用スタックオーバーフロー\n");
    modes.push_back(mode);
}

void ScanModeStack::pop()
{
    // The first mode stays, so mode() has an entry to read.
    if (modes.size() == 1)
        abortScan(u"字句解析条件用スタックアンダーフロー\n");
    modes.pop_back();
}

} // namespace sgml
