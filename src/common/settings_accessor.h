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

// Without a section a call means the current one.
class RegIniAccessor
{
public:
    virtual ~RegIniAccessor() = default;

    // Gives the section that was current.
    std::string SetSection(std::string_view section);

    // Without a name: the key's own value, which ini files do not have.
    int GetInt(std::string_view key = {}, int missing = 0) const { return readInt(current, key, missing); }
    int GetInt(std::string_view section, std::string_view key, int missing) const
    {
        return readInt(section, key, missing);
    }
    std::string GetString(std::string_view key = {}, std::string_view missing = {}) const
    {
        return readString(current, key, missing);
    }
    std::string GetString(std::string_view section, std::string_view key, std::string_view missing) const
    {
        return readString(section, key, missing);
    }

    bool WriteInt(std::string_view key, int value) { return writeInt(current, key, value); }
    bool WriteInt(std::string_view section, std::string_view key, int value)
    {
        return writeInt(section, key, value);
    }
    bool WriteString(std::string_view key, std::string_view value)
    {
        return writeString(current, key, value);
    }
    bool WriteString(std::string_view section, std::string_view key, std::string_view value)
    {
        return writeString(section, key, value);
    }

    bool CreateSection() { return createSection(current); }
    bool CreateSection(std::string_view section) { return createSection(section); }
    // With its values. In the store a section that has sub-sections is not removed.
    bool DeleteSection() { return removeSection(current); }
    bool DeleteSection(std::string_view section) { return removeSection(section); }
    // Removes one value.
    bool DeleteKey(std::string_view key) { return removeValue(current, key); }
    bool DeleteKey(std::string_view section, std::string_view key) { return removeValue(section, key); }

protected:
    explicit RegIniAccessor(std::string_view section = {}) : current(section) {}
    const std::string& currentSection() const { return current; }

private:
    virtual int readInt(std::string_view section, std::string_view key, int missing) const = 0;
    virtual std::string readString(std::string_view section, std::string_view key,
                                   std::string_view missing) const = 0;
    virtual bool writeInt(std::string_view section, std::string_view key, int value) = 0;
    virtual bool writeString(std::string_view section, std::string_view key, std::string_view value) = 0;
    virtual bool createSection(std::string_view section) = 0;
    virtual bool removeSection(std::string_view section) = 0;
    virtual bool removeValue(std::string_view section, std::string_view key) = 0;

    std::string current;
};

class RegistryAccessor : public RegIniAccessor
{
public:
    // Without a root nothing can be read or written.
    RegistryAccessor() = default;
    RegistryAccessor(platform::SettingsTree root, std::string_view baseKey, std::string_view section);
    // "HKEY_CURRENT_USER" or "HKCU" and so on; an unknown name leaves the accessor without a root.
    void SetKey(std::string_view rootName, std::string_view newBaseKey, std::string_view section);

private:
    int readInt(std::string_view section, std::string_view key, int missing) const override;
    std::string readString(std::string_view section, std::string_view key,
                           std::string_view missing) const override;
    bool writeInt(std::string_view section, std::string_view key, int value) override;
    bool writeString(std::string_view section, std::string_view key, std::string_view value) override;
    bool createSection(std::string_view section) override;
    bool removeSection(std::string_view section) override;
    bool removeValue(std::string_view section, std::string_view key) override;
    std::string pathOf(std::string_view section) const;
    std::optional<platform::SettingsTree> root;
    std::string baseKey;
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
    void SetFilePath(const platform::Path& newFile, std::string_view section);

    // In the order of the file. An empty section means the current one.
    std::vector<std::string> GetSectionNames() const;
    std::vector<std::string> GetKeyNames(std::string_view section = {}) const;

private:
    int readInt(std::string_view section, std::string_view key, int missing) const override;
    std::string readString(std::string_view section, std::string_view key,
                           std::string_view missing) const override;
    bool writeInt(std::string_view section, std::string_view key, int value) override;
    bool writeString(std::string_view section, std::string_view key, std::string_view value) override;
    bool createSection(std::string_view section) override;
    bool removeSection(std::string_view section) override;
    bool removeValue(std::string_view section, std::string_view key) override;
    platform::IniFile file;
};

// The installation's defaults, "DefaultSettings.ini" beside the program.
class DefaultSettingsAccessor : public IniAccessor
{
public:
    explicit DefaultSettingsAccessor(const platform::Path& file = GetDefaultSettingsPath({}));
    // The key below which the product keeps its settings: Software\company\product. Empty when the file names
    // none.
    std::string GetProductKeyPath() const;
    // An empty folder means the program's.
    static platform::Path GetDefaultSettingsPath(const platform::Path& folder);
};

} // namespace mavoretix
