// The list of all shared dictionaries and memories: whether somebody else has changed them, and who may. The
// user has them read from here.
//
// What a reading closes stays closed until the dialog ends, so that nothing has to be opened twice.
#pragma once

#include "client/tool/sharing/share_status.h"
#include "platform/window/dialog.h"
#include "platform/window/report_list.h"

#include <vector>

class MemoryFiles;
class OpenDocumentSettings;
class QComboBox;
class QPushButton;
class QTabBar;

class CtoolSharedFilesDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // Without the memory module there are only dictionaries.
    CtoolSharedFilesDlg(QWidget* owner, OpenDocumentSettings& documents, MemoryFiles* memories);

protected:
    void done(int result) override;

private:
    enum Column { Name, Type, Status, Modified, Place, ColumnCount };
    struct Row
    {
        DsharedFileInfo info;
        ShareStatus status = ShareStatus::None;
        bool isModified = false;
    };

    void makeList();
    platform::ReportCell cell(int row, Column) const;
    QWidget* makeFoot();
    void FillList();
    std::vector<DsharedFileInfo> listed() const;
    std::vector<DsharedFileInfo> CollectTargets() const;
    void UpdateDownloadButton();

    void Download();
    bool releaseAll(const std::vector<DsharedFileInfo>&);
    bool isFree(const DsharedFileInfo&) const;
    void tellResult(int code, const platform::Path& last);

    OpenDocumentSettings& documents;
    MemoryFiles* const memories;
    QTabBar* tabs;
    platform::ReportList* list;
    QComboBox* targets;
    QPushButton* download;
    std::vector<Row> rows;
    bool releasedDictionaries = false, closedMemories = false;
};
