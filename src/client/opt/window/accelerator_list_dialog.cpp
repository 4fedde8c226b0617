/*
 * Shows a table of keys and commands and writes the same rows to a file. The rows are built once,
 * in the constructor, and never change, so the table is told their number a single time and the
 * output matches what is shown.
 */
#include "client/opt/window/accelerator_list_dialog.h"

#include "platform/window/report_list.h"
#include "platform/window/standard_dialogs.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

CoptAccelListDlg::CoptAccelListDlg(QWidget* owner, const CoptAccelData& keys, const CoptAccelMenuData& names)
    : Dialog(owner, 753, u"アクセラレータキーの一覧"_qs), rows(listKeys(keys, names))
{
    auto* list = platform::numbered(6378, new platform::ReportList(this));
    // `value` is both the place in the headings and the one in each row, so the two must have the
    // same order. The cell functions run after the constructor has ended; that is why they copy
    // `value` and reach the rows through `this`.
    const auto addColumn = [&](std::size_t value, int share) {
        list->addColumn({.title = QString::fromStdU16String(keyListHeading[value]),
                         .cell =
                             [=, this](int row) {
                                 return platform::ReportCell{
                                     QString::fromStdU16String(rows[std::size_t(row)][value])};
                             },
                         .share = share});
    };
    // The shares add up to 100, so they read as percentages of the width.
    addColumn(0, 28);
    addColumn(1, 17);
    addColumn(2, 55);
    list->setRows(int(rows.size()));

    auto* label = new QLabel(u"アクセラレーターキーの一覧(&L):"_qs, this);
    label->setBuddy(list);
    auto* write = platform::numbered(6568, new QPushButton(u"テキスト出力(&W)..."_qs, this));
    write->setAutoDefault(false);
    connect(write, &QPushButton::clicked, this, &CoptAccelListDlg::writeText);
    auto* foot = new QHBoxLayout;
    foot->addWidget(write);
    foot->addWidget(addButtons({{ok, u"閉じる"_qs}}), 1);
    auto* column = new QVBoxLayout(this);
    column->addWidget(label);
    column->addWidget(list);
    column->addLayout(foot);
    resize(620, 480);
}

void CoptAccelListDlg::writeText()
{
    const QString title = u"アクセラレータキーの一覧のテキスト出力"_qs;
    const auto file = platform::askFile(
        this, {.kind = platform::FileRequest::Kind::Save,
               .title = title,
               .filters = u"テキストファイル (*.txt)|*.txt|CSVファイル(カンマ区切り) (*.csv)|*.csv|"
                          u"すべてのファイル|*||"_qs,
               .defaultExtension = u"txt"_qs});
    // Without a chosen file nothing is written and no error shown.
    if (file && !WriteKeyList(*file, rows))
        platform::showBox(this, {.text = u"アクセラレータキーの一覧を書き込めません。"_qs,
                                 .icon = platform::BoxIcon::Error,
                                 .title = title});
}
