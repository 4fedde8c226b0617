/*
 * Carries typed reads and writes of settings to one of two backends, the platform's settings store
 * or an ini file. The base class's public functions choose the section, the current or a named
 * one, and hand it to the private virtual functions implemented here. The store side builds a full
 * key path from base key and section for each call and does nothing without a root; the ini side
 * passes section and key straight to its file. Both substitute the caller's default on reads, but
 * they treat empty texts differently.
 */
#include "common/settings_accessor.h"

#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <utility>

namespace mavoretix {

using platform::SettingsStore;
using platform::SettingsTree;

// JoinPath("Software", {"A", "B"}) gives Software\A\B. With {"", "B"} it gives Software alone,
// since the parts after an empty one are dropped too.
std::string JoinPath(std::string_view first, std::initializer_list<std::string_view> parts)
{
    std::string path(first);
    for (const std::string_view part : parts) {
        if (part.empty())
            break;
        // The last byte may be the second one of a character.
        const std::size_t last = platform::previousCharacter(path, path.size());
        // In code page 932 the character 表 is the bytes 95 5C, and 5C alone is the backslash.
        // Comparing the whole last character gives such a name its separator, while a path that
        // really ends in a backslash gets no second one.
        if (path.empty() || path.substr(last) != "\\")
            path += '\\';
        path += part;
    }
    return path;
}

// Handing the result back to a later call restores the earlier section.
std::string RegIniAccessor::SetSection(std::string_view section)
{
    return std::exchange(current, std::string(section));
}

RegistryAccessor::RegistryAccessor(SettingsTree root, std::string_view baseKey, std::string_view section)
    : RegIniAccessor(section), root(root), baseKey(baseKey)
{}

void RegistryAccessor::SetKey(std::string_view rootName, std::string_view newBaseKey,
                              std::string_view section)
{
    static constexpr struct
    {
        std::string_view name;
        SettingsTree tree;
    } roots[] = {{"HKCR", SettingsTree::ClassesRoot},  {"HKEY_CLASSES_ROOT", SettingsTree::ClassesRoot},
                 {"HKCU", SettingsTree::CurrentUser},  {"HKEY_CURRENT_USER", SettingsTree::CurrentUser},
                 {"HKLM", SettingsTree::LocalMachine}, {"HKEY_LOCAL_MACHINE", SettingsTree::LocalMachine},
                 {"HKEY_USERS", SettingsTree::Users},  {"HKEY_CURRENT_CONFIG", SettingsTree::CurrentConfig}};
    // The comparison is exact, so "hkcu" is an unknown name. Base key and section are replaced
    // even then, but with no root the reads give their defaults and the writes answer false.
    const auto known = std::ranges::find(roots, rootName, [](const auto& entry) { return entry.name; });
    root = known == std::end(roots) ? std::nullopt : std::optional(known->tree);
    baseKey = newBaseKey;
    SetSection(section);
}

// For an empty section JoinPath stops at once and the result is the base key itself. Creating or
// removing without a section therefore addresses the whole base key.
std::string RegistryAccessor::pathOf(std::string_view section) const
{
    return JoinPath(baseKey, {section});
}

int RegistryAccessor::readInt(std::string_view section, std::string_view key, int missing) const
{
    const auto value = root ? SettingsStore::instance().integer(*root, pathOf(section), key) : std::nullopt;
    return value ? static_cast<int>(*value) : missing;
}

// Only an absent value gives `missing`; a stored empty text comes back empty, unlike in
// IniAccessor.
std::string RegistryAccessor::readString(std::string_view section, std::string_view key,
                                         std::string_view missing) const
{
    auto value = root ? SettingsStore::instance().text(*root, pathOf(section), key) : std::nullopt;
    return value ? std::move(*value) : std::string(missing);
}

// The store takes unsigned numbers: -1 goes in as 0xFFFFFFFF, and the cast in readInt makes it -1
// again.
bool RegistryAccessor::writeInt(std::string_view section, std::string_view key, int value)
{
    return root && SettingsStore::instance().setInteger(*root, pathOf(section), key,
                                                        static_cast<std::uint32_t>(value));
}

bool RegistryAccessor::writeString(std::string_view section, std::string_view key, std::string_view value)
{
    return root && SettingsStore::instance().setText(*root, pathOf(section), key, value);
}

bool RegistryAccessor::createSection(std::string_view section)
{
    return root && SettingsStore::instance().createKey(*root, pathOf(section));
}

bool RegistryAccessor::removeSection(std::string_view section)
{
    return root && SettingsStore::instance().removeKey(*root, pathOf(section));
}

bool RegistryAccessor::removeValue(std::string_view section, std::string_view key)
{
    return root && SettingsStore::instance().removeValue(*root, pathOf(section), key);
}

RegistryAccessorHKLM::RegistryAccessorHKLM(std::string_view baseKey, std::string_view section)
    : RegistryAccessor(SettingsTree::LocalMachine, baseKey, section)
{}

IniAccessor::IniAccessor(const platform::Path& file, std::string_view section)
    : RegIniAccessor(section), file(file)
{}

// Changes file and section together, so that a section chosen for the old file does not stay
// current for the new one.
void IniAccessor::SetFilePath(const platform::Path& newFile, std::string_view section)
{
    file = platform::IniFile(newFile);
    SetSection(section);
}

std::vector<std::string> IniAccessor::GetSectionNames() const
{
    return file.sections();
}

std::vector<std::string> IniAccessor::GetKeyNames(std::string_view section) const
{
    return file.keys(section.empty() ? std::string_view(currentSection()) : section);
}

int IniAccessor::readInt(std::string_view section, std::string_view key, int missing) const
{
    return file.integer(section, key, missing);
}

// An empty value counts as missing. After writing "", a read gives the caller's default, not the
// empty text.
std::string IniAccessor::readString(std::string_view section, std::string_view key,
                                    std::string_view missing) const
{
    auto value = file.text(section, key);
    return value && !value->empty() ? std::move(*value) : std::string(missing);
}

bool IniAccessor::writeInt(std::string_view section, std::string_view key, int value)
{
    return file.setText(section, key, std::to_string(value));
}

bool IniAccessor::writeString(std::string_view section, std::string_view key, std::string_view value)
{
    return file.setText(section, key, value);
}

bool IniAccessor::createSection(std::string_view section)
{
    return file.createSection(section);
}

bool IniAccessor::removeSection(std::string_view section)
{
    return file.removeSection(section);
}

bool IniAccessor::removeValue(std::string_view section, std::string_view key)
{
    return file.removeKey(section, key);
}

// Starts with an empty current section, so reads have to name theirs, as GetProductKeyPath does,
// or call SetSection first.
DefaultSettingsAccessor::DefaultSettingsAccessor(const platform::Path& file) : IniAccessor(file, "") {}

std::string DefaultSettingsAccessor::GetProductKeyPath() const
{
    const std::string company = GetString("RegistryKey", "Company", "");
    const std::string product = GetString("RegistryKey", "Product", "");
    // Both names are checked because JoinPath ends at an empty part: without a product it would
    // give Software\company, a key above the product's own.
    return company.empty() || product.empty() ? std::string() : JoinPath("Software", {company, product});
}

platform::Path DefaultSettingsAccessor::GetDefaultSettingsPath(const platform::Path& folder)
{
    return platform::resolveCase((folder.empty() ? platform::programFolder() : folder) /
                                 "DefaultSettings.ini");
}

} // namespace mavoretix
