#include "client/file/window/file_batch_window.h"

#include "platform/window/command_ids.h"
#include "platform/window/report_list.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>
#include <QVBoxLayout>

using platform::numbered;

FileBatchWindow::FileBatchWindow(QWidget* owner, const QString& title,
                                 const std::vector<platform::Path>& files)
    : Dialog(owner, commandNumber(CommandId::TranslateFiles), title),
      list(numbered(List, new platform::ReportList(this))), progress(numbered(Progress, new QLabel(this))),
      bar(numbered(Bar, new QProgressBar(this)))
{
    setAttribute(Qt::WA_DeleteOnClose);
    for (const platform::Path& file : files)
        rows.push_back({file, {}});
    list->addColumn({.title = u"ファイル"_qs,
                     .cell =
                         [this](int row) {
                             const platform::Path& file = rows[std::size_t(row)].file;
                             return platform::ReportCell{
                                 .text = QString::fromStdString(file.filename().string())};
                         },
                     .share = 2});
    list->addColumn({.title = u"結果"_qs,
                     .cell =
                         [this](int row) {
                             const Result& result = rows[std::size_t(row)].result;
                             return platform::ReportCell{.text = result.text,
                                                         .colour = result.isProblem ? Qt::red : QColor()};
                         },
                     .share = 5});
    list->setRows(int(rows.size()));
    bar->setRange(0, int(rows.size()));
    auto* column = new QVBoxLayout(this);
    column->addWidget(progress);
    column->addWidget(bar);
    column->addWidget(list);
    column->addWidget(addButtons({{cancel, u"中止(&S)"_qs}}));
    button = platform::control<QPushButton>(*this, cancel);
    resize(720, 360);
}

void FileBatchWindow::begin(std::size_t file)
{
    progress->setText(u"%1 / %2 ファイル"_qs.arg(file + 1).arg(rows.size()));
    rows[file].result = {u"翻訳中..."_qs};
    list->setRows(int(rows.size()));
    list->scrollTo(list->model()->index(int(file), 0));
}

void FileBatchWindow::end(std::size_t file, Result result)
{
    rows[file].result = std::move(result);
    bar->setValue(int(file) + 1);
    list->setRows(int(rows.size()));
}

void FileBatchWindow::finish(const QString& summary)
{
    isOn = false;
    progress->setText(summary);
    button->setText(u"閉じる"_qs);
    button->setEnabled(true);
}

void FileBatchWindow::reject()
{
    if (!isOn) {
        Dialog::reject(); // close() would only ask here again
        return;
    }
    button->setEnabled(false);
    emit stopped();
}
