#include "client/app/command_line.h"

#include "platform/text/cp932.h"

#include <algorithm>

namespace {

bool isSwitch(std::string_view word, std::initializer_list<const char*> names)
{
    return (word.starts_with('/') || word.starts_with('-')) &&
           std::ranges::any_of(
               names, [&](const char* name) { return platform::equalIgnoringCase(word.substr(1), name); });
}

} // namespace

CommandLine parseCommandLine(const std::vector<std::string>& arguments, const platform::Path& currentFolder)
{
    CommandLine line;
    bool namesPrinter = false;
    for (const std::string& word : arguments) {
        if (isSwitch(word, {"Embedding", "Automation"}))
            line.isAutomated = true;
        else if (isSwitch(word, {"Register", "Regserver", "Unregister", "Unregserver"}))
            line.isRegistration = true;
        else if (isSwitch(word, {"pt"}))
            namesPrinter = true;
        else if (!isSwitch(word, {"dde", "p"}))
            line.files.push_back((currentFolder / word).lexically_normal());
    }
    // The other words are the printer, its driver and its port.
    if (namesPrinter && line.files.size() > 1)
        line.files.resize(1);
    return line;
}
