#include "transmem/dialogs/memory_list_setting.h"

#include "transmem/models/net_sharing.h"
#include "transmem/models/tm_setting.h"

namespace mavo {

int TmMemoryListCtrlSetting::Value::defaultValue() const
{
    return NetSharingUtil::GetHostCallbacks() ? missingWhenShared : missing;
}

int TmMemoryListCtrlSetting::read(Value& value)
{
    if (!value.value)
        value.value = static_cast<int>(TmSetting::GetInstance().ReadRegistryDword(
            value.name, static_cast<std::uint32_t>(value.defaultValue())));
    return *value.value;
}

void TmMemoryListCtrlSetting::Reset()
{
    for (auto* values : {&indices, &widths})
        for (Value& value : *values)
            value.value = value.defaultValue();
}

// What says that the sharing column is not shown stays unwritten: it would hide the column for good when
// memories are shared later.
void TmMemoryListCtrlSetting::Save()
{
    for (auto* values : {&indices, &widths})
        for (const Value& value : *values)
            if (value.value && *value.value >= 0)
                TmSetting::GetInstance().WriteRegistryDword(value.name,
                                                            static_cast<std::uint32_t>(*value.value));
}

} // namespace mavo
