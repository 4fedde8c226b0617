/*
 * Finds dictionaries already on the computer from three sources: the files of a folder, a list
 * file, and the settings store entries of optional dictionaries. Each search returns entries with
 * path, name and kind, and changes no list itself. Finding nothing, or a list file that can't be
 * opened, gives an empty result.
 */
#include "client/data/document_settings/installed_dictionaries.h"

#include "client/data/document_settings/dictionary_selection.h"
#include "platform/files/file.h"
#include "platform/settings/ini_file.h"
#include "platform/settings/settings_store.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace InstalledDictionaries {

namespace {

// Indexed by direction, which must therefore be 0 or 1, with English to Japanese first.
constexpr const char* optionalKeys[] = {"SOFTWARE\\Mavoretix\\OptDic\\DicEJ",
                                        "SOFTWARE\\Mavoretix\\OptDic\\DicJE"};
constexpr const char* fileValues[] = {"File#00", "File#01", "File#02"};

CMorvaneDataDict entryOf(const Path& path, std::string name, DictionaryKind kind)
{
    CMorvaneDataDict entry;
    entry.SetPathName(path);
    entry.SetDictName(std::move(name));
    entry.SetKind(kind);
    return entry;
}

Path listedPath(std::string_view stored, const Path& systemFolder)
{
    // Two leading backslashes mark a network share and stay. A single one is dropped, so "\dic\a"
    // becomes "dic\a" and is placed under the system folder.
    const bool isShare = stored.starts_with("\\\\");
    if (!isShare && stored.starts_with('\\'))
        stored.remove_prefix(1);
    const Path path = platform::fromStored(stored);
    return platform::isAbsolute(path) ? path : systemFolder / path;
}

std::vector<std::string> programKeywords(const Path& programFolder)
{
    std::vector<std::string> keywords;
    for (const Path& file : platform::filesWithExtension(programFolder, ".ods")) {
        const std::string list = platform::IniFile(file).text("AppInfo", "Keyword").value_or("");
        // Splits at commas: "A,,B" gives "A", "" and "B". After the last part end is the size of
        // the list, so start passes it and the loop stops.
        for (std::size_t start = 0; start <= list.size();) {
            const std::size_t end = std::min(platform::findCharacter(list, ',', start), list.size());
            keywords.emplace_back(platform::trimText(std::string_view(list).substr(start, end - start)));
            start = end + 1;
        }
    }
    // Needed for the match in optional(): a store entry without a keyword reads as "" and would
    // otherwise fit any program file that has none.
    std::erase(keywords, "");
    return keywords;
}

} // namespace

std::vector<CMorvaneDataDict> inFolder(const Path& folder, int direction, DictionaryKind kind)
{
    std::vector<CMorvaneDataDict> found;
    for (Path file : platform::filesWithExtension(folder, CMorvaneDataDict().GetDictExt(direction))) {
        // Entries hold the path without its extension, which depends on the direction.
        file.replace_extension();
        found.push_back(entryOf(file, CMorvaneDataDict::GetBaseName(file), kind));
    }
    return found;
}

std::vector<CMorvaneDataDict> inListFile(const Path& file, const Path& systemFolder, int direction)
{
    std::vector<CMorvaneDataDict> found;
    platform::TextReader reader;
    // A true result is an error here, and the list then counts as empty.
    if (reader.open(platform::resolveCase(file)))
        return found;
    for (std::string line; reader.readLine(line);) {
        const std::size_t semicolon = line.find(';');
        // A semicolon wins over an equals sign: "A=B;dic\x" has the name "A=B" and the path
        // "dic\x".
        const std::size_t separator = semicolon == std::string::npos ? line.find('=') : semicolon;
        // Skips comments, lines with an empty name and lines without a separator.
        if (line.starts_with('#') || separator == 0 || separator == std::string::npos)
            continue;
        const std::string_view path = platform::trimText(std::string_view(line).substr(separator + 1));
        // The kind is provisional: RefreshDictionaries recognises listed entries by it and may
        // turn them into System.
        CMorvaneDataDict entry =
            entryOf(listedPath(path, systemFolder), line.substr(0, separator), DictionaryKind::NotYetCreated);
        // An empty path would otherwise stand for the system folder itself.
        if (!path.empty() && DictionaryLists::exists(entry, direction))
            found.push_back(std::move(entry));
    }
    return found;
}

// Offers an optional dictionary only if its keyword is one that the program's own files name and
// its installation is complete.
std::vector<CMorvaneDataDict> optional(const Path& programFolder, int direction)
{
    std::vector<CMorvaneDataDict> found;
    const std::vector<std::string> keywords = programKeywords(programFolder);
    if (keywords.empty())
        return found;
    const platform::SettingsStore& store = platform::SettingsStore::instance();
    constexpr auto tree = platform::SettingsTree::LocalMachine;
    const std::string root = optionalKeys[direction];
    for (const std::string& name : store.subKeys(tree, root)) {
        const auto text = [&](const char* value) {
            return store.text(tree, root + '\\' + name, value).value_or("");
        };
        if (std::ranges::find(keywords, text("Keyword")) == keywords.end())
            continue;
        const Path folder = platform::fromStored(text("InstallLocation"));
        // All three values must be filled in and their files present; one missing file drops the
        // dictionary without a message.
        const bool complete = std::ranges::all_of(fileValues, [&](const char* value) {
            const std::string file = text(value);
            return !file.empty() &&
                   std::filesystem::exists(platform::resolveCase(folder / platform::fromStored(file)));
        });
        if (complete)
            found.push_back(
                entryOf(folder / platform::fromStored(text("ID")), text("Name"), DictionaryKind::Technical));
    }
    return found;
}

} // namespace InstalledDictionaries
