// Counts the English words of the open documents, and of any files that the user adds.
#pragma once

#include "client/data/settings/app_param.h"
#include "client/tool/count/word_counter.h"
#include "platform/window/dialog.h"

#include <optional>
#include <vector>

class QAbstractButton;
class ToolScripts;

namespace platform {
class Progress;
class ReportList;
} // namespace platform

class WordCountDialog : public platform::Dialog
{
    Q_OBJECT
public:
    struct Row
    {
        QString name;
        std::optional<mavo::FileToCount> file; // none: an open document
        std::optional<mavo::WordCounts> counts;
        QString result; // why there are none
    };
    // The open documents have been counted.
    WordCountDialog(QWidget* owner, CdataAppParam& settings, ToolScripts& scripts,
                    std::vector<Row> documents);

    enum Control : int { List = 3, Add = 4, Remove = 5, Count = 6, Copy = 7 };

private:
    void addFiles();
    void removeRows();
    void countFiles();
    void count(Row& row, platform::Progress& progress) const;
    void copy() const;
    void showRows();
    QString cell(int row, int column) const; // the last row has the totals
    mavo::WordCounts total() const;

    CdataAppParam& settings;
    ToolScripts& scripts;
    std::vector<Row> rows;
    platform::ReportList* list;
    QAbstractButton *remove, *countButton;
};
