// One value that a dialog keeps in the user's settings: read when it is first asked for, stored by Save()
// when it was read or set.
#pragma once

#include "transmem/models/tm_setting.h"

#include <optional>
#include <string_view>

namespace mavo {

// The empty optional means neither read nor set, and then Save writes nothing. The default is a
// member function of TmSetting, so it is worked out when it is needed and not when the object is
// made.
class TmStoredPath
{
public:
    using Default = platform::Path (TmSetting::*)() const;
    // The name is a view and is not copied: its characters must outlive this object, as those of a
    // literal do.
    TmStoredPath(std::string_view name, Default missing) : name(name), missing(missing) {}

    const platform::Path& Get()
    {
        if (!value)
            value = TmSetting::GetInstance().ReadRegistryPath(name, defaultValue());
        // The reference leads into this object, so a later Set or Reset changes what it shows.
        return *value;
    }
    void Set(platform::Path path) { value = std::move(path); }
    // Counts as setting a value: Save then writes the default over what was stored.
    void Reset() { value = defaultValue(); }
    void Save() const
    {
        if (value)
            TmSetting::GetInstance().WriteRegistryPath(name, *value);
    }

private:
    platform::Path defaultValue() const { return (TmSetting::GetInstance().*missing)(); }
    const std::string_view name;
    const Default missing;
    std::optional<platform::Path> value;
};

template <class Enum> class TmStoredEnum
{
public:
    TmStoredEnum(std::string_view name, Enum missing) : name(name), missing(missing) {}

    Enum Get()
    {
        // The settings hold unsigned numbers, so values pass through a cast both ways: -1 is
        // stored as 0xFFFFFFFF and read back as -1.
        if (!value)
            value = Enum(static_cast<std::int32_t>(TmSetting::GetInstance().ReadRegistryDword(
                name, static_cast<std::uint32_t>(missing.Value()))));
        return *value;
    }
    void Set(Enum chosen) { value = chosen; }
    void Reset() { value = missing; }
    void Save() const
    {
        if (value)
            TmSetting::GetInstance().WriteRegistryDword(name, static_cast<std::uint32_t>(value->Value()));
    }

private:
    const std::string_view name;
    const Enum missing;
    std::optional<Enum> value;
};

} // namespace mavo
