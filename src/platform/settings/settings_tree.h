// The settings in memory, and the text form of their changes.
//
// A change is one line of UTF-8 with tabs between its fields; the settings file is a list of changes, of
// which the later ones count, and an exported tree has the same form:
//
//     key      HKEY_CURRENT_USER\Software\…\FONT           the key exists
//     number   HKEY_CURRENT_USER\Software\…\FONT   Size   12
//     text     HKEY_CURRENT_USER\Software\…\FONT   Face   メイリオ
//     -value   HKEY_CURRENT_USER\Software\…\FONT   Size   the value is removed
//     -key     HKEY_CURRENT_USER\Software\…\FONT           the key is removed with its values
//
// %XX is a byte that cannot stand in such a line. Lines that begin with "#" are for the reader.
#pragma once

#include "platform/settings/settings_store.h"

#include <unordered_map>
#include <variant>

namespace platform {

struct SettingsChange
{
    enum Kind { CreateKey, SetNumber, SetText, RemoveValue, RemoveKey };
    Kind kind = CreateKey;
    SettingsTree tree = SettingsTree::CurrentUser;
    std::string key, name; // code page 932
    std::uint32_t number = 0;
    std::string text;
};

std::string formatChange(const SettingsChange& change); // with its line end
std::optional<SettingsChange> parseChange(std::string_view line);

class SettingsContent
{
public:
    struct Value
    {
        std::string name;
        std::variant<std::uint32_t, std::string> content;
    };
    struct Key
    {
        std::string path; // as first written
        std::vector<Value> values;
        std::vector<std::string> subKeys; // their names, in the order they were made
    };

    void apply(const SettingsChange& change);
    // Whether apply() would change anything.
    bool changes(const SettingsChange& change) const;
    const Key* find(SettingsTree tree, std::string_view key) const;
    const Value* find(SettingsTree tree, std::string_view key, std::string_view name) const;
    // The changes that make this key and all below it.
    std::string format(SettingsTree tree, std::string_view key) const;
    std::string format() const;
    std::size_t size() const; // lines that format() would write, about

private:
    Key& makeKey(SettingsTree tree, std::string_view key);
    void removeKey(SettingsTree tree, std::string_view key);
    std::unordered_map<std::string, Key> keys; // by tree and path in lower case
    std::size_t valueCount = 0;
};

} // namespace platform
