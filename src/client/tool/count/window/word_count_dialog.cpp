/*
 * Shows a table with a row for each document and a last row of sums, and counts the words of files
 * that join it. The vector `rows` is the state behind it all: what changes it ends in showRows(),
 * which sets the length of the list and the buttons, while the list gets its text through cell().
 * Adding files leads straight on to countFiles(), which hands the waiting rows to count() under a
 * progress window. A row waits while it has a file but no counts, so a file that failed is tried
 * again at the next count.
 */
#include "client/tool/count/window/word_count_dialog.h"

#include "client/file/window/file_dialogs.h"
#include "client/project/models/exception.h"
#include "outside/wendrik/wendrik.h"
#include "platform/window/progress.h"
#include "platform/window/report_list.h"

#include <QApplication>
#include <QClipboard>
#include <QDialogButtonBox>
#include <QLocale>
#include <QPushButton>
#include <QVBoxLayout>

#include <algorithm>
#include <ranges>

using platform::control;

namespace {

const QString titles[] = {u"ファイル"_qs, u"文数"_qs, u"英単語数"_qs, u"文字数"_qs, u"結果"_qs};
// Also the last valid index of `titles` and `shares`: loops run up to and including it. The
// columns strictly between 0 and this one hold numbers.
constexpr int ResultColumn = 4;

} // namespace

WordCountDialog::WordCountDialog(QWidget* owner, CdataAppParam& settings, ToolScripts& scripts,
                                 std::vector<Row> documents)
    : Dialog(owner, commandNumber(CommandId::WordCount), u"英文ワードカウント"_qs), settings(settings),
      scripts(scripts), rows(std::move(documents)),
      list(platform::numbered(List, new platform::ReportList(this)))
{
    constexpr int shares[] = {5, 2, 2, 2, 5};
    // `column` is captured by value, since the callback is used long after the loop has ended.
    for (int column = 0; column <= ResultColumn; ++column)
        list->addColumn(
            {.title = titles[column],
             .cell = [this, column](int row) { return platform::ReportCell{.text = cell(row, column)}; },
             .share = shares[column],
             .alignment = column > 0 && column < ResultColumn ? Qt::AlignRight : Qt::AlignLeft});
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    auto* column = new QVBoxLayout(this);
    column->addWidget(list);
    column->addWidget(addButtons({{cancel, u"閉じる"_qs},
                                  {Add, u"ファイルの追加(&A)..."_qs},
                                  {Remove, u"削除(&D)"_qs},
                                  {Count, u"カウント(&W)"_qs},
                                  {Copy, u"コピー(&C)"_qs}}));
    // The buttons can be looked up only now that addButtons() has made them, and showRows() below
    // needs both pointers.
    remove = control<QPushButton>(*this, Remove);
    countButton = control<QPushButton>(*this, Count);
    connect(control<QPushButton>(*this, Add), &QPushButton::clicked, this, &WordCountDialog::addFiles);
    connect(remove, &QPushButton::clicked, this, &WordCountDialog::removeRows);
    connect(countButton, &QPushButton::clicked, this, &WordCountDialog::countFiles);
    connect(control<QPushButton>(*this, Copy), &QPushButton::clicked, this, &WordCountDialog::copy);
    connect(list, &platform::ReportList::selected, this,
            [this] { remove->setEnabled(!list->selectedRows().empty()); });
    resize(720, 360);
    showRows();
}

mavo::WordCounts WordCountDialog::total() const
{
    mavo::WordCounts sum;
    // Rows that were not counted add zeros, so the sums cover just the documents that have counts.
    for (const Row& row : rows)
        sum += row.counts.value_or(mavo::WordCounts());
    return sum;
}

QString WordCountDialog::cell(int row, int column) const
{
    const bool isTotal = row == int(rows.size());
    // The row after the last document is made up here: with 3 documents, row 3 is the total. Both
    // branches give a temporary, which the reference keeps alive until the end of the method.
    const Row& shown = isTotal ? Row{.name = u"合計"_qs, .counts = total()} : rows[std::size_t(row)];
    if (column == 0)
        return shown.name;
    if (column == ResultColumn)
        return shown.result;
    if (!shown.counts)
        return {};
    // In the order of columns 1 to 3, hence `column - 1`. The Japanese locale groups the digits,
    // so 12345 is shown as "12,345".
    const int numbers[] = {shown.counts->sentences, shown.counts->words, shown.counts->characters};
    return QLocale(QLocale::Japanese).toString(numbers[column - 1]);
}

void WordCountDialog::showRows()
{
    list->setRows(int(rows.size()) + 1);
    remove->setEnabled(!list->selectedRows().empty());
    // The same condition as `isOpen` in countFiles(): the button is on just when a count would
    // have something to do.
    countButton->setEnabled(
        std::ranges::any_of(rows, [](const Row& row) { return row.file && !row.counts; }));
}

void WordCountDialog::addFiles()
{
    // The name is read before the file is moved away, because designated initialisers are
    // evaluated in the order in which they stand.
    for (mavo::FileToCount& file : CfileCustomOpenWordCountDlg(settings, scripts, this).chooseFiles())
        rows.push_back(
            {.name = QString::fromStdString(file.file.filename().string()), .file = std::move(file)});
    // Runs even if no file was chosen, and then takes up rows that still wait from before.
    countFiles();
}

void WordCountDialog::removeRows()
{
    // From the bottom up, so that an erased row does not shift those still to go. With rows 1 and
    // 3 chosen, 3 goes first and 1 keeps its place; this relies on selectedRows() being in
    // ascending order.
    for (const int row : std::views::reverse(list->selectedRows())) {
        // The row of totals can be selected too, but has no entry in `rows`.
        if (row < int(rows.size()))
            rows.erase(rows.begin() + row);
    }
    // Comes before showRows(), which sets the delete button by what is selected.
    list->clearSelection();
    showRows();
}

void WordCountDialog::countFiles()
{
    const auto isOpen = [](const Row& row) { return row.file && !row.counts; };
    const auto waiting = std::ranges::count_if(rows, isOpen);
    if (waiting > 0)
        platform::runWithProgress(this, {.title = windowTitle(), .message = u"単語を数えています..."_qs},
                                  [&](platform::Progress& progress) {
                                      // The work holds references to locals of this method, so
                                      // runWithProgress() must not return before it has ended.
                                      int done = 0;
                                      for (Row& row : rows | std::views::filter(isOpen)) {
                                          if (progress.report(done++, waiting, row.name))
                                              count(row, progress);
                                          // A stop does not leave the loop: the rows still to come
                                          // pass here as well and get the note.
                                          if (progress.isStopped())
                                              row.result = u"中止しました。"_qs;
                                      }
                                  });
    showRows();
}

void WordCountDialog::count(Row& row, platform::Progress& progress) const
{
    // Documents of other programs can take long to read.
    if (IsConverterFileType(ClassifyFile(row.file->file).refined) &&
        !WDRK_PrepareText(row.file->file, [&] { return !progress.isStopped(); }))
        return;
    try {
        // Assigned only if LoadText() returns. When it throws, the counts stay empty, the row
        // keeps waiting and the message goes to the result column.
        row.counts = mavo::WordCounter(settings.edition, settings.GetSystemPath()).LoadText(*row.file);
        row.result.clear();
    } catch (const mavo::Exception& failure) {
        row.result = QString::fromStdU16String(failure.Message());
    }
}

void WordCountDialog::copy() const
{
    QString text = QStringList(std::begin(titles), std::end(titles)).join(u'\t') + u'\n';
    for (int row = 0; row <= int(rows.size()); ++row) {
        QStringList cells;
        // Numbers lose their grouping commas, so "12,345" is copied as 12345; names and results
        // keep theirs.
        for (int column = 0; column <= ResultColumn; ++column)
            cells << cell(row, column).remove(column > 0 && column < ResultColumn ? u","_qs : QString());
        text += cells.join(u'\t') + u'\n';
    }
    QApplication::clipboard()->setText(text);
}
