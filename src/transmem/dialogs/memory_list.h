// The list of memories as the user sees it, in the settings and when he chooses one to import into or to
// export. It follows the collection that it shows, takes a memory out of it with the Delete key, and
// remembers its columns. Whoever lets users rename memories in their place sets the edit triggers.
#pragma once

#include "platform/window/report_list.h"
#include "transmem/dialogs/memory_list_setting.h"
#include "transmem/models/tm_memory_settings.h"

namespace mavo {

class TmMemoryListCtrl : public platform::ReportList
{
public:
    explicit TmMemoryListCtrl(QWidget* parent = nullptr);
    ~TmMemoryListCtrl() override; // stores the columns

    void SetItemsSource(std::shared_ptr<TmMemorySettings> memories);
    std::shared_ptr<TmMemorySetting> GetSelectedItem() const; // null when none is selected
    platform::Path GetSelectedFileName() const;
    void SelectItemByFileName(const platform::Path& path);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    int FirstWidth(TmMemoryListCtrlSetting::Column column);
    void AddColumn(TmMemoryListCtrlSetting::Column column, int width);
    platform::ReportCell CellOf(TmMemoryListCtrlSetting::Column column, std::size_t row) const;
    void ShowMemories();

    TmMemoryListCtrlSetting setting;
    std::vector<TmMemoryListCtrlSetting::Column> columns; // in the order of their making
    std::vector<int> firstWidths;                         // theirs, before the user changed them
    std::shared_ptr<TmMemorySettings> memories;
    ScopedConnection changes;
    std::vector<ScopedConnection> entryChanges;
};

} // namespace mavo
