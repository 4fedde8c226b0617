/*
 * Collects named texts in the order of addition, equal names included, and reads them back by
 * index through one shared range check; the pointers returned end with the list.
 */
#include "engine/store/properties.h"

#include "engine/store/entry.h"

namespace mvtm {

int Properties::Add(const char* name, const char16_t* value)
{
    return guarded([&] {
        // A null or empty name leaves the list as it was.
        if (!name || !*name)
            return BadArgument;
        list.push_back({name, cleanText(value)});
        return Ok;
    });
}

const Properties::Property* Properties::at(int index) const
{
    return index >= 0 && index < GetCount() ? &list[static_cast<std::size_t>(index)] : nullptr;
}

const char* Properties::GetName(int index) const
{
    const Property* property = at(index);
    return property ? property->name.c_str() : nullptr;
}

const char16_t* Properties::GetValue(int index) const
{
    const Property* property = at(index);
    return property ? property->value.c_str() : nullptr;
}

} // namespace mvtm
