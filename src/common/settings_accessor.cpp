#include "common/settings_accessor.h"

#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <cstdint>
#include <utility>

namespace mavoretix {

using platform::SettingsStore;
using platform::SettingsTree;

std::string JoinPath(std::string_view first, std::initializer_list<std::string_view> parts)
{
    std::string path(first);
    for (const std::string_view part : parts) {
        if (part.empty())
            break;
        // The last byte may be the second one of a character.
        const std::size_t last = platform::previousCharacter(path, path.size());
        if (path.empty() || path.substr(last) != "\\")
            path += '\\';
        path += part;
    }
    return path;
}

RegistryAccessor::RegistryAccessor(SettingsTree root, std::string_view baseKey, std::string_view section)
    : root(root), baseKey(baseKey), section(section)
{}

void RegistryAccessor::SetKey(std::string_view rootName, std::string_view newBaseKey,
                              std::string_view newSection)
{
    static constexpr struct
    {
        std::string_view name;
        SettingsTree tree;
    } roots[] = {{"HKCR", SettingsTree::ClassesRoot},  {"HKEY_CLASSES_ROOT", SettingsTree::ClassesRoot},
                 {"HKCU", SettingsTree::CurrentUser},  {"HKEY_CURRENT_USER", SettingsTree::CurrentUser},
                 {"HKLM", SettingsTree::LocalMachine}, {"HKEY_LOCAL_MACHINE", SettingsTree::LocalMachine},
                 {"HKEY_USERS", SettingsTree::Users},  {"HKEY_CURRENT_CONFIG", SettingsTree::CurrentConfig}};
    root.reset();
    baseKey = newBaseKey;
    section = newSection;
    for (const auto& known : roots)
        if (known.name == rootName)
            root = known.tree;
}

std::string RegistryAccessor::pathOf(std::string_view sectionName) const
{
    return JoinPath(baseKey, {sectionName});
}

std::string RegistryAccessor::SetSection(std::string_view newSection)
{
    return std::exchange(section, std::string(newSection));
}

int RegistryAccessor::GetInt() const
{
    return GetInt(section, "", 0);
}
int RegistryAccessor::GetInt(std::string_view key) const
{
    return GetInt(section, key, 0);
}
int RegistryAccessor::GetInt(std::string_view key, int missing) const
{
    return GetInt(section, key, missing);
}

int RegistryAccessor::GetInt(std::string_view sectionName, std::string_view key, int missing) const
{
    const auto value =
        root ? SettingsStore::instance().integer(*root, pathOf(sectionName), key) : std::nullopt;
    return value ? static_cast<int>(*value) : missing;
}

std::string RegistryAccessor::GetString() const
{
    return GetString(section, "", "");
}
std::string RegistryAccessor::GetString(std::string_view key) const
{
    return GetString(section, key, "");
}

std::string RegistryAccessor::GetString(std::string_view key, std::string_view missing) const
{
    return GetString(section, key, missing);
}

std::string RegistryAccessor::GetString(std::string_view sectionName, std::string_view key,
                                        std::string_view missing) const
{
    auto value = root ? SettingsStore::instance().text(*root, pathOf(sectionName), key) : std::nullopt;
    return value ? std::move(*value) : std::string(missing);
}

bool RegistryAccessor::WriteInt(std::string_view key, int value)
{
    return WriteInt(section, key, value);
}

bool RegistryAccessor::WriteInt(std::string_view sectionName, std::string_view key, int value)
{
    return root && SettingsStore::instance().setInteger(*root, pathOf(sectionName), key,
                                                        static_cast<std::uint32_t>(value));
}

bool RegistryAccessor::WriteString(std::string_view key, std::string_view value)
{
    return WriteString(section, key, value);
}

bool RegistryAccessor::WriteString(std::string_view sectionName, std::string_view key, std::string_view value)
{
    return root && SettingsStore::instance().setText(*root, pathOf(sectionName), key, value);
}

bool RegistryAccessor::CreateSection()
{
    return CreateSection(section);
}

bool RegistryAccessor::CreateSection(std::string_view sectionName)
{
    return root && SettingsStore::instance().createKey(*root, pathOf(sectionName));
}

bool RegistryAccessor::DeleteSection()
{
    return DeleteSection(section);
}

bool RegistryAccessor::DeleteSection(std::string_view sectionName)
{
    return root && SettingsStore::instance().removeKey(*root, pathOf(sectionName));
}

bool RegistryAccessor::DeleteKey(std::string_view key)
{
    return DeleteKey(section, key);
}

bool RegistryAccessor::DeleteKey(std::string_view sectionName, std::string_view key)
{
    return root && SettingsStore::instance().removeValue(*root, pathOf(sectionName), key);
}

RegistryAccessorHKLM::RegistryAccessorHKLM(std::string_view baseKey, std::string_view section)
    : RegistryAccessor(SettingsTree::LocalMachine, baseKey, section)
{}

IniAccessor::IniAccessor(const platform::Path& file, std::string_view section) : file(file), section(section)
{}

void IniAccessor::SetFilePath(const platform::Path& newFile, std::string_view newSection)
{
    file = platform::IniFile(newFile);
    section = newSection;
}

std::string IniAccessor::SetSection(std::string_view newSection)
{
    return std::exchange(section, std::string(newSection));
}

int IniAccessor::GetInt() const
{
    return 0;
}
int IniAccessor::GetInt(std::string_view key) const
{
    return GetInt(section, key, 0);
}
int IniAccessor::GetInt(std::string_view key, int missing) const
{
    return GetInt(section, key, missing);
}

int IniAccessor::GetInt(std::string_view sectionName, std::string_view key, int missing) const
{
    return file.integer(sectionName, key, missing);
}

std::string IniAccessor::GetString() const
{
    return {};
}
std::string IniAccessor::GetString(std::string_view key) const
{
    return GetString(section, key, "");
}

std::string IniAccessor::GetString(std::string_view key, std::string_view missing) const
{
    return GetString(section, key, missing);
}

std::string IniAccessor::GetString(std::string_view sectionName, std::string_view key,
                                   std::string_view missing) const
{
    auto value = file.text(sectionName, key);
    return value && !value->empty() ? std::move(*value) : std::string(missing);
}

bool IniAccessor::WriteInt(std::string_view key, int value)
{
    return WriteInt(section, key, value);
}

bool IniAccessor::WriteInt(std::string_view sectionName, std::string_view key, int value)
{
    return file.setText(sectionName, key, std::to_string(value));
}

bool IniAccessor::WriteString(std::string_view key, std::string_view value)
{
    return WriteString(section, key, value);
}

bool IniAccessor::WriteString(std::string_view sectionName, std::string_view key, std::string_view value)
{
    return file.setText(sectionName, key, value);
}

bool IniAccessor::CreateSection()
{
    return CreateSection(section);
}
bool IniAccessor::CreateSection(std::string_view sectionName)
{
    return file.createSection(sectionName);
}
bool IniAccessor::DeleteSection()
{
    return DeleteSection(section);
}
bool IniAccessor::DeleteSection(std::string_view sectionName)
{
    return file.removeSection(sectionName);
}
bool IniAccessor::DeleteKey(std::string_view key)
{
    return DeleteKey(section, key);
}

bool IniAccessor::DeleteKey(std::string_view sectionName, std::string_view key)
{
    return file.removeKey(sectionName, key);
}

std::vector<std::string> IniAccessor::GetSectionNames() const
{
    return file.sections();
}

std::vector<std::string> IniAccessor::GetKeyNames(std::string_view sectionName) const
{
    return file.keys(sectionName.empty() ? std::string_view(section) : sectionName);
}

DefaultSettingsAccessor::DefaultSettingsAccessor() : IniAccessor(GetDefaultSettingsPath({}), "") {}

std::string DefaultSettingsAccessor::GetProductKeyPath() const
{
    const std::string company = GetString("RegistryKey", "Company", "");
    const std::string product = GetString("RegistryKey", "Product", "");
    return company.empty() || product.empty() ? std::string() : JoinPath("Software", {company, product});
}

platform::Path DefaultSettingsAccessor::GetDefaultSettingsPath(const platform::Path& folder)
{
    return platform::resolveCase((folder.empty() ? platform::programFolder() : folder) /
                                 "DefaultSettings.ini");
}

} // namespace mavoretix
