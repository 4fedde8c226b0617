// The page with the list of memories. The user changes a list of the page's own; store() makes it the stored
// one and opens its memories.
#pragma once

#include "transmem/dialogs/memory_list.h"
#include "transmem/dialogs/setting_pages.h"

class CPageDB : public TmSettingPage
{
public:
    CPageDB(); // loads the stored list

    void store() override;
    void ResetPage() override;
    void OnSheetCancelled() override;

protected:
    void build(platform::Form& form) override;

private:
    void AddButton(platform::Form& form, int id, const QString& text, void (CPageDB::*action)());
    template <class Work> void Guarded(const Work& work);
    void UpdateButtons();
    void Add();
    void Remove();
    void MoveUp() { Move(control->currentRow(), control->currentRow() - 1); }
    void MoveDown() { Move(control->currentRow(), control->currentRow() + 1); }
    void Move(int from, int to);
    void SetRegistrationMemory();
    void Rename();
    void RenameInPlace(int row, const QString& name);
    void ChooseColour();
    void RunOperation();

    const std::shared_ptr<mavo::TmMemorySettings> memories;
    mavo::TmMemoryListCtrl* control = nullptr;
};
