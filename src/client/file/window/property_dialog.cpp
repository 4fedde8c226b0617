#include "client/file/window/property_dialog.h"

#include "platform/system/time.h"
#include "platform/window/dialog_items.h"

#include <QDateTime>
#include <QDialogButtonBox>
#include <QFileInfo>
#include <QFormLayout>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QTabWidget>
#include <QTreeWidget>

namespace {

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
    auto* form = new QFormLayout(page);
    const auto addLine = [&](int id, const QString& label, const QString& text) {
        auto* field = platform::numbered(id, new QLineEdit(text, page));
        field->setReadOnly(true);
        field->setCursorPosition(0);
        form->addRow(label, field);
    };
    const bool hasFile = details.type != OpenType::None;
    const QFileInfo file(QString::fromStdString(details.file.string()));
    const auto ofFile = [&](const QString& text) { return hasFile ? text : QString(); };
    addLine(6014, u"ファイル名:"_qs, hasFile ? details.title + u'(' + file.fileName() + u')' : u"新規"_qs);
    addLine(6013, u"ファイル種類:"_qs, typeName(details.type));
    addLine(6356, u"場所:"_qs, ofFile(file.path()));
    addLine(6357, u"サイズ:"_qs, ofFile(QString::number(file.size()) + u" バイト"_qs));
    addLine(6358, u"作成日時:"_qs, ofFile(timeText(file.birthTime())));
    addLine(6360, u"更新日時:"_qs, ofFile(timeText(file.lastModified())));
    addLine(6359, u"アクセス日時:"_qs, ofFile(timeText(file.lastRead())));

    auto* list = platform::numbered(6373, new QTreeWidget(page));
    list->setHeaderLabels({u"項目"_qs, u"値"_qs});
    list->setRootIsDecorated(false);
    list->addTopLevelItem(new QTreeWidgetItem({u"文数"_qs, QString::number(details.sentences)}));
    list->addTopLevelItem(new QTreeWidgetItem({u"行数"_qs, QString::number(details.lines)}));
    list->header()->setSectionResizeMode(QHeaderView::Stretch);
    form->addRow(u"詳細情報:"_qs, list);
    return page;
}
