/*
 * Turns the program's arguments into a CommandLine, and a CommandLine back into arguments. Parsing
 * sorts the known switches from the other words, takes the printer out of these if "pt" was given,
 * and makes the rest absolute paths. The way back writes only the printing switch, files and
 * printer, in the order that parsing expects.
 */
#include "client/app/command_line.h"

#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

// The whole word behind the "/" or "-" must match, in any case: "/PT" and "-pt" are the same
// switch, while "/print/a.txt" remains a path.
bool isSwitch(std::string_view word, std::initializer_list<const char*> names)
{
    return (word.starts_with('/') || word.starts_with('-')) &&
           std::ranges::any_of(
               names, [&](const char* name) { return platform::equalIgnoringCase(word.substr(1), name); });
}

// Also a document of a share, as a colleague names it.
platform::Path fileNamed(std::string word, const platform::Path& currentFolder)
{
    // An absolute word replaces the current folder in this join. The result is also the fallback
    // for a share without a local path, so it is formed before the backslashes are replaced.
    const platform::Path plain = (currentFolder / word).lexically_normal();
    if (!word.starts_with("\\\\"))
        return plain;
    std::ranges::replace(word, '\\', '/');
    const platform::Path local = platform::localPath(word);
    return local.empty() ? plain : local;
}

} // namespace

CommandLine parseCommandLine(const std::vector<std::string>& arguments, const platform::Path& currentFolder)
{
    CommandLine line;
    bool namesPrinter = false;
    std::vector<std::string> words;
    for (const std::string& word : arguments) {
        if (isSwitch(word, {"Embedding", "Automation"}))
            line.isAutomated = true;
        else if (isSwitch(word, {"Register", "Regserver"}))
            line.registration = CommandLine::Registration::Register;
        else if (isSwitch(word, {"Unregister", "Unregserver"}))
            line.registration = CommandLine::Registration::Unregister;
        else if (isSwitch(word, {"pt"}))
            line.prints = namesPrinter = true;
        else if (isSwitch(word, {"p"}))
            line.prints = true;
        else if (!isSwitch(word, {"dde"}))
            words.push_back(word);
    }
    // Behind the file stand the printer, its driver and its port.
    if (namesPrinter && words.size() > 1) {
        // From "/pt a.txt Laser driver port" the printer is "Laser" and only a.txt stays a file.
        // With a single word the printer stays empty, which means the usual one.
        line.printer = words[1];
        words.resize(1);
    }
    for (const std::string& word : words)
        line.files.push_back(fileNamed(word, currentFolder));
    return line;
}

std::vector<std::string> argumentsOf(const CommandLine& line)
{
    std::vector<std::string> arguments;
    if (line.prints)
        arguments.push_back(line.printer.empty() ? "/p" : "/pt");
    for (const platform::Path& file : line.files)
        arguments.push_back(file.string());
    // The printer goes behind the file, where parseCommandLine looks for it as the second word.
    if (!line.printer.empty())
        arguments.push_back(line.printer);
    return arguments;
}
