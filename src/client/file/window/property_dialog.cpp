/*
 * Shows what is known about a document: name, kind, place, size and times of its file, and below
 * them a small table of counts. The constructor puts the page built by makePage() on a tab above
 * an OK button. The facts about the file are looked up from its path while the page is built; the
 * title, type and counts come from the caller in FileDetails.
 */
#include "client/file/window/property_dialog.h"

#include "platform/system/time.h"
#include "platform/window/dialog_items.h"
#include "platform/window/form.h"
#include "platform/window/report_list.h"

#include <QDateTime>
#include <QDialogButtonBox>
#include <QFileInfo>
#include <QTabWidget>
#include <QVBoxLayout>

#include <array>

namespace {

// The value of the type is the index, so the names must keep the order of OpenType. The table
// covers 0 to 15; a value beyond that gives an empty text, and so does a negative one, which
// becomes very large as size_t.
QString typeName(OpenType type)
{
    constexpr const char16_t* names[] = {
        u"",
        u"対訳テキストファイル",
        u"テキストファイル",
        u"ＨＴＭＬファイル",
        u"原文テキストファイル",
        u"訳文テキストファイル",
        u"翻訳ファイル",
        u"翻訳ファイル（特許）",
        u"ＳＧＭＬファイル",
        u"翻訳ファイル",
        u"ワード文書ファイル",
        u"ＰＤＦファイル",
        u"リッチテキストファイル",
        u"訳文テキストファイル（ＣＳＶ）",
        u"ワークファイル",
        u"翻訳メモリファイル（ＴＭＸ）",
    };
    const std::size_t index = std::size_t(type);
    return QString::fromUtf16(index < std::size(names) ? names[index] : u"");
}

QString timeText(const QDateTime& time)
{
    // Not every file system records when a file was created; such an invalid time leaves the field
    // empty.
    return time.isValid() ? platform::FormatSystemTime(platform::localTime(time.toSecsSinceEpoch()))
                          : QString();
}

} // namespace

CfilePropertyDlg::CfilePropertyDlg(const FileDetails& details, QWidget* owner)
    : Dialog(owner, 724, u"ファイルプロパティ"_qs)
{
    auto* tabs = new QTabWidget(this);
    tabs->addTab(makePage(details), u"ファイル概要"_qs);
    auto* column = new QVBoxLayout(this);
    column->addWidget(tabs);
    column->addWidget(addButtons({{ok, u"OK"_qs}}));
}

QWidget* CfilePropertyDlg::makePage(const FileDetails& details)
{
    auto* page = platform::numbered(725, new QWidget(this));
    platform::Form form(*page);
    const bool hasFile = details.type != OpenType::None;
    const QFileInfo file(QString::fromStdString(details.file.string()));
    // Leaves the field blank for a document without a file, where a size of 0 bytes would mislead.
    const auto ofFile = [&](const QString& text) { return hasFile ? text : QString(); };
    // A document titled Report from a.txt shows as Report(a.txt).
    form.fixedText(6014, u"ファイル名:"_qs,
                   hasFile ? details.title + u'(' + file.fileName() + u')' : u"新規"_qs);
    form.fixedText(6013, u"ファイル種類:"_qs, typeName(details.type));
    form.fixedText(6356, u"場所:"_qs, ofFile(file.path()));
    form.fixedText(6357, u"サイズ:"_qs, ofFile(QString::number(file.size()) + u" バイト"_qs));
    form.fixedText(6358, u"作成日時:"_qs, ofFile(timeText(file.birthTime())));
    form.fixedText(6360, u"更新日時:"_qs, ofFile(timeText(file.lastModified())));
    form.fixedText(6359, u"アクセス日時:"_qs, ofFile(timeText(file.lastRead())));

    auto* list = form.add(6373, u"詳細情報:"_qs, new platform::ReportList(page));
    // Row 0 holds the sentences, row 1 the lines. The cell functions below capture the array by
    // value, because the list can call them long after this method has returned.
    const std::array rows = {std::pair(u"文数"_qs, details.sentences), std::pair(u"行数"_qs, details.lines)};
    list->addColumn({.title = u"項目"_qs,
                     .cell = [=](int row) { return platform::ReportCell{rows.at(std::size_t(row)).first}; }});
    list->addColumn({.title = u"値"_qs, .cell = [=](int row) {
                         return platform::ReportCell{QString::number(rows.at(std::size_t(row)).second)};
                     }});
    list->setRows(int(rows.size()));
    return page;
}
