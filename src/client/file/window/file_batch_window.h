// Shows how far a batch of files has come and what became of each, beside the editor's other windows. Closing
// it stops the batch; after its end the window stays until the user has read it.
#pragma once

#include "platform/files/path.h"
#include "platform/window/dialog.h"

#include <vector>

class QLabel;
class QProgressBar;
class QPushButton;

namespace platform {
class ReportList;
}

class FileBatchWindow : public platform::Dialog
{
    Q_OBJECT
public:
    enum Control { Progress = 901, Bar = 902, List = 6300 };

    FileBatchWindow(QWidget* owner, const QString& title, const std::vector<platform::Path>& files);

    struct Result
    {
        QString text;
        bool isProblem = false;
    };
    void begin(std::size_t file);
    void end(std::size_t file, Result result);
    void finish(const QString& summary);
    const Result& result(std::size_t file) const { return rows.at(file).result; }

    void reject() override;

signals:
    void stopped();

private:
    struct Row
    {
        platform::Path file;
        Result result;
    };
    std::vector<Row> rows;
    platform::ReportList* list;
    QLabel* progress;
    QProgressBar* bar;
    QPushButton* button;
    bool isOn = true;
};
