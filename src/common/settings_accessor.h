// Typed access to one group of settings, wherever it is kept: in the user's settings store, or in an ini file
// that is exported, imported or holds the installation's defaults. Code that loads or saves a group is
// written once, against RegIniAccessor.
//
// Texts are code page 932. Nothing throws: a read that finds no value of its type gives the default, a write
// that fails answers false. Operations with a section address it below the accessor's base without making it
// current; the others address the current section. Reads are cheap, so callers keep no copies. Code that
// reads or writes hundreds of values of one ini file holds a platform::IniFile::Batch meanwhile.
#pragma once

#include "platform/settings/ini_file.h"
#include "platform/settings/settings_store.h"

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace mavoretix {

// Names of keys and sections joined by "\"; an empty part ends the joining.
std::string JoinPath(std::string_view first, std::initializer_list<std::string_view> parts);

class RegIniAccessor
{
public:
    // Gives the section that was current.
    virtual std::string SetSection(std::string_view section) = 0;

    // Without a name: the key's own value, which ini files do not have.
    virtual int GetInt() const = 0;
    virtual int GetInt(std::string_view key) const = 0;
    virtual int GetInt(std::string_view key, int missing) const = 0;
    virtual int GetInt(std::string_view section, std::string_view key, int missing) const = 0;
    virtual std::string GetString() const = 0;
    virtual std::string GetString(std::string_view key) const = 0;
    virtual std::string GetString(std::string_view key, std::string_view missing) const = 0;
    virtual std::string GetString(std::string_view section, std::string_view key,
                                  std::string_view missing) const = 0;

    virtual bool WriteInt(std::string_view key, int value) = 0;
    virtual bool WriteInt(std::string_view section, std::string_view key, int value) = 0;
    virtual bool WriteString(std::string_view key, std::string_view value) = 0;
    virtual bool WriteString(std::string_view section, std::string_view key, std::string_view value) = 0;

    virtual bool CreateSection() = 0;
    virtual bool CreateSection(std::string_view section) = 0;
    // With its values. In the store a section that has sub-sections is not removed.
    virtual bool DeleteSection() = 0;
    virtual bool DeleteSection(std::string_view section) = 0;
    // Removes one value.
    virtual bool DeleteKey(std::string_view key) = 0;
    virtual bool DeleteKey(std::string_view section, std::string_view key) = 0;

    virtual ~RegIniAccessor() = default;
};

class RegistryAccessor : public RegIniAccessor
{
public:
    // Without a root nothing can be read or written.
    RegistryAccessor() = default;
    RegistryAccessor(platform::SettingsTree root, std::string_view baseKey, std::string_view section);
    // "HKEY_CURRENT_USER" or "HKCU" and so on; an unknown name leaves the accessor without a root.
    void SetKey(std::string_view rootName, std::string_view baseKey, std::string_view section);

    std::string SetSection(std::string_view section) override;
    int GetInt() const override;
    int GetInt(std::string_view key) const override;
    int GetInt(std::string_view key, int missing) const override;
    int GetInt(std::string_view section, std::string_view key, int missing) const override;
    std::string GetString() const override;
    std::string GetString(std::string_view key) const override;
    std::string GetString(std::string_view key, std::string_view missing) const override;
    std::string GetString(std::string_view section, std::string_view key,
                          std::string_view missing) const override;
    bool WriteInt(std::string_view key, int value) override;
    bool WriteInt(std::string_view section, std::string_view key, int value) override;
    bool WriteString(std::string_view key, std::string_view value) override;
    bool WriteString(std::string_view section, std::string_view key, std::string_view value) override;
    bool CreateSection() override;
    bool CreateSection(std::string_view section) override;
    bool DeleteSection() override;
    bool DeleteSection(std::string_view section) override;
    bool DeleteKey(std::string_view key) override;
    bool DeleteKey(std::string_view section, std::string_view key) override;

private:
    std::string pathOf(std::string_view section) const;
    std::optional<platform::SettingsTree> root;
    std::string baseKey, section;
};

class RegistryAccessorHKLM : public RegistryAccessor
{
public:
    RegistryAccessorHKLM(std::string_view baseKey, std::string_view section);
};

class IniAccessor : public RegIniAccessor
{
public:
    IniAccessor() = default;
    IniAccessor(const platform::Path& file, std::string_view section);
    void SetFilePath(const platform::Path& file, std::string_view section);

    std::string SetSection(std::string_view section) override;
    int GetInt() const override;
    int GetInt(std::string_view key) const override;
    int GetInt(std::string_view key, int missing) const override;
    int GetInt(std::string_view section, std::string_view key, int missing) const override;
    std::string GetString() const override;
    std::string GetString(std::string_view key) const override;
    // An empty value reads as `missing`.
    std::string GetString(std::string_view key, std::string_view missing) const override;
    std::string GetString(std::string_view section, std::string_view key,
                          std::string_view missing) const override;
    bool WriteInt(std::string_view key, int value) override;
    bool WriteInt(std::string_view section, std::string_view key, int value) override;
    bool WriteString(std::string_view key, std::string_view value) override;
    bool WriteString(std::string_view section, std::string_view key, std::string_view value) override;
    bool CreateSection() override;
    bool CreateSection(std::string_view section) override;
    bool DeleteSection() override;
    bool DeleteSection(std::string_view section) override;
    bool DeleteKey(std::string_view key) override;
    bool DeleteKey(std::string_view section, std::string_view key) override;

    // In the order of the file. An empty section means the current one.
    virtual std::vector<std::string> GetSectionNames() const;
    virtual std::vector<std::string> GetKeyNames(std::string_view section) const;

private:
    platform::IniFile file;
    std::string section;
};

// The installation's defaults, "DefaultSettings.ini" beside the program.
class DefaultSettingsAccessor : public IniAccessor
{
public:
    DefaultSettingsAccessor();
    // The key below which the product keeps its settings: Software\company\product. Empty when the file names
    // none.
    std::string GetProductKeyPath() const;
    // An empty folder means the program's.
    static platform::Path GetDefaultSettingsPath(const platform::Path& folder);
};

} // namespace mavoretix
