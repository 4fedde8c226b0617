// Reads or writes the keys of one section. A group names its keys once, in a function that takes either of
// the two and calls it for every key with the value that belongs to it. Missing keys leave the value as it
// is.
#pragma once

#include "client/data/settings/setting_text.h"
#include "common/settings_accessor.h"

class KeyReader
{
public:
    KeyReader(const mavoretix::RegIniAccessor& store, std::string_view section)
        : store(store), section(section)
    {}

    void operator()(std::string_view key, int& value) const { value = store.GetInt(section, key, value); }
    void operator()(std::string_view key, bool& value) const
    {
        value = store.GetInt(section, key, value) != 0;
    }
    void operator()(std::string_view key, std::uint32_t& colour) const
    {
        colour = static_cast<std::uint32_t>(store.GetInt(section, key, static_cast<int>(colour)));
    }
    void operator()(std::string_view key, std::string& text) const
    {
        text = store.GetString(section, key, text);
    }
    void operator()(std::string_view key, platform::FontRecord& font) const
    {
        LogFontFromText(font, store.GetString(section, key, {}));
    }

private:
    const mavoretix::RegIniAccessor& store;
    const std::string section;
};

class KeyWriter
{
public:
    KeyWriter(mavoretix::RegIniAccessor& store, std::string_view section) : store(store), section(section) {}

    void operator()(std::string_view key, int value) const { store.WriteInt(section, key, value); }
    void operator()(std::string_view key, std::uint32_t colour) const
    {
        store.WriteInt(section, key, static_cast<int>(colour));
    }
    void operator()(std::string_view key, const std::string& text) const
    {
        store.WriteString(section, key, text);
    }
    void operator()(std::string_view key, const platform::FontRecord& font) const
    {
        store.WriteString(section, key, textFromLogFont(font));
    }

private:
    mavoretix::RegIniAccessor& store;
    const std::string section;
};
