/*
 * Maps the category words of the script list to numbers and builds the arguments for a run.
 * hostArguments() puts the script first, then the switches, then the files; BuildCommandLine()
 * writes the same list as one line. The files must stay last, because their number tells
 * BuildCommandLine() where the switches end.
 */
#include "client/tool/script/script_data.h"

#include "outside/morvane/dictionary_list.h"

using platform::Path;

CtoolScriptData::Category CtoolScriptData::MapCategory(std::string_view word)
{
    // In the order of the enum, whose values serve as indexes here.
    constexpr std::string_view words[] = {"Input", "Output", "Operation", "System"};
    for (int category = Input; category <= System; ++category) {
        if (platform::equalNames(word, words[category]))
            return Category(category);
    }
    return Unknown;
}

std::vector<std::string> CtoolScriptData::hostArguments(int direction, std::string_view programId) const
{
    const char* kind = direction == DirectionEJ ? "EJ" : direction == DirectionJE ? "JE" : "";
    std::vector<std::string> all = {path, "/ST:1", "/PID:" + std::string(programId),
                                    "/TK:" + std::string(kind)};
    for (const auto& [name, value] :
         {std::pair{"/DT:", &dataType}, {"/IF:", &fileType[0]}, {"/OF:", &fileType[1]}}) {
        if (!value->empty())
            all.push_back(name + *value);
    }
    all.insert(all.end(), arguments.begin(), arguments.end());
    return all;
}

std::string CtoolScriptData::BuildCommandLine(int direction, std::string_view programId) const
{
    const std::vector<std::string> all = hostArguments(direction, programId);
    // With a data type, no file types and two files there are 7 entries and `switches` is 5, so
    // entries 0, 5 and 6 are quoted.
    const std::size_t switches = all.size() - arguments.size();
    std::string line = "wscript.exe ";
    for (std::size_t i = 0; i < all.size(); ++i) {
        const bool isFile = i == 0 || i >= switches;
        line += isFile ? '"' + all[i] + "\" " : all[i] + ' ';
    }
    return line;
}
