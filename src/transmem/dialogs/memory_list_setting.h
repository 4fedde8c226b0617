// The columns of the memory lists in the user's settings: their order and widths.
#pragma once

#include "client/project/models/setting.h"

#include <array>
#include <optional>
#include <string_view>

namespace mavo {

class TmMemoryListCtrlSetting : public ISettingImpl
{
public:
    enum Column { Name, Type, Sharing, FileName };
    static constexpr std::size_t ColumnCount = 4;

    // The column's place; negative: it is not shown.
    int GetIndex(Column column) { return read(indices[column]); }
    int GetWidth(Column column) { return read(widths[column]); } // negative: as wide as it likes
    bool HasInitialWidth(Column column) { return GetWidth(column) == widths[column].defaultValue(); }
    void SetIndex(Column column, int index) { indices[column].value = index; }
    void SetWidth(Column column, int width) { widths[column].value = width; }

    void Reset() override;
    void Save() override; // what was read or set

private:
    struct Value
    {
        std::string_view name;
        int missing;
        int missingWhenShared; // while the editor shares memories
        std::optional<int> value = {};

        int defaultValue() const;
    };
    static int read(Value& value);

    std::array<Value, ColumnCount> indices = {{{"MemoryListCtrlNameIndex", 0, 0},
                                               {"MemoryListCtrlTypeIndex", 1, 1},
                                               {"MemoryListCtrlSharingIndex", -1, 2},
                                               {"MemoryListCtrlFileNameIndex", 2, 3}}};
    std::array<Value, ColumnCount> widths = {{{"MemoryListCtrlNameWidth", 150, 150},
                                              {"MemoryListCtrlTypeWidth", 150, 150},
                                              {"MemoryListCtrlSharingWidth", -1, 50},
                                              {"MemoryListCtrlFileNameWidth", 400, 350}}};
};

} // namespace mavo
