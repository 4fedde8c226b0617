// Groups of integer settings as plain records, each with a table that names the key of every value.
#pragma once

#include "common/settings_accessor.h"

#include <initializer_list>
#include <string>

template <class Record> struct SettingKey
{
    const char* key;
    int Record::*value;
};
template <class Record> using SettingKeys = std::initializer_list<SettingKey<Record>>;

// A missing key leaves the value as it is.
template <class Record>
void readSettings(const mavoretix::RegIniAccessor& accessor, const std::string& section, Record& record)
{
    for (const auto& [key, value] : Record::keys())
        record.*value = accessor.GetInt(section, key, record.*value);
}

template <class Record>
bool writeSettings(mavoretix::RegIniAccessor& accessor, const std::string& section, const Record& record)
{
    bool written = true;
    for (const auto& [key, value] : Record::keys())
        written = accessor.WriteInt(section, key, record.*value) && written;
    return written;
}
