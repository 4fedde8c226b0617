#include "client/file/window/page_setup_dialog.h"

#include "common/editor_tables.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"
#include "platform/window/dialog_items.h"
#include "platform/window/stored_text.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QFontDatabase>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QRadioButton>
#include <QSpinBox>
#include <QToolButton>

#include <cstring>

using platform::control;
using platform::numbered;

namespace {

constexpr int MaximumDistance = 9999; // millimetres
constexpr int ShareOfPaper = 7;       // of ten: what margins may take

enum Control : int {
    Pairs = 6330,
    SourceOnly = 6331,
    TranslationOnly = 6332,
    Numbers = 6657,
    Border = 6335,
    Top = 6264,
    Bottom = 6269,
    Left = 6265,
    Right = 6267,
    Header = 6333,
    Footer = 6334,
    HeaderMenu = 6659,
    FooterMenu = 6660,
    HeaderDistance = 6271,
    FooterDistance = 6273,
    Face = 6655,
    Size = 6656,
    PrinterSetup = 6039,
    Reset = 6175,
};

struct Distance
{
    int id;
    int DdataAppParamPrint::*value;
};
constexpr Distance distances[] = {
    {Top, &DdataAppParamPrint::marginTop},
    {Bottom, &DdataAppParamPrint::marginBottom},
    {Left, &DdataAppParamPrint::marginLeft},
    {Right, &DdataAppParamPrint::marginRight},
    {HeaderDistance, &DdataAppParamPrint::headerDistance},
    {FooterDistance, &DdataAppParamPrint::footerDistance},
};

struct LayoutButton
{
    int id;
    DdataAppParamPrint::Layout layout;
    const char16_t* text;
};
constexpr LayoutButton layoutButtons[] = {
    {Pairs, DdataAppParamPrint::Pairs, u"対訳(&T)"},
    {SourceOnly, DdataAppParamPrint::SourceOnly, u"原文のみ(&O)"},
    {TranslationOnly, DdataAppParamPrint::TranslationOnly, u"訳文のみ(&D)"},
};

// Beside each code of EditorTables::printCodes; an empty text stands for a line between them.
constexpr const char16_t* codeTexts[] = {
    u"文書名",
    u"ファイル名",
    u"フルパス名",
    u"ページ",
    u"総ページ",
    u"印刷日付1",
    u"印刷日付2",
    u"印刷時刻1",
    u"印刷時刻2",
    u"ファイル更新日付1",
    u"ファイル更新日付2",
    u"ファイル更新時刻1",
    u"ファイル更新時刻2",
};

QMenu* makeCodeMenu(QLineEdit& edit)
{
    auto* menu = new QMenu(&edit);
    const auto add = [&](const QString& code, const QString& text) {
        QString shown = code;
        menu->addAction(shown.replace(u'&', u"&&"_qs) + u' ' + text, &edit, [&edit, code] {
            edit.insert(code);
            edit.setFocus();
        });
    };
    for (std::size_t i = 0; i < std::size(EditorTables::printCodes); ++i) {
        add(QString::fromLatin1(EditorTables::printCodes[i].data()), QString::fromUtf16(codeTexts[i]));
        if (i == 4 || i == 8)
            menu->addSeparator();
    }
    menu->addSeparator();
    add(QChar(EditorTables::printFieldSeparator), u"区切り記号"_qs);
    return menu;
}

bool sameFont(const platform::FontRecord& left, const platform::FontRecord& right)
{
    return std::memcmp(&left, &right, sizeof left) == 0;
}

bool sameSettings(const DdataAppParamPrint& left, const DdataAppParamPrint& right)
{
    for (const Distance& distance : distances) {
        if (left.*distance.value != right.*distance.value)
            return false;
    }
    return left.layout == right.layout && left.header == right.header && left.footer == right.footer &&
           left.sentenceNumbers == right.sentenceNumbers && left.border == right.border &&
           sameFont(left.font, right.font);
}

// Without a printer the paper is taken to be A4.
CdataAppParam::Margins checkMargins(CdataAppParam& settings)
{
    using Margins = CdataAppParam::Margins;
    const Margins result = settings.ComputePrintMargins();
    if (result != Margins::NoPrinter)
        return result;
    const DdataAppParamPrint& print = settings.print;
    const DesktopPort::Printer usual;
    if (print.marginLeft + print.marginRight >= usual.width * ShareOfPaper / 10)
        return Margins::TooWide;
    return print.marginTop + print.marginBottom >= usual.height * ShareOfPaper / 10 ? Margins::TooTall
                                                                                    : Margins::Good;
}

} // namespace

CfilePrintPageSetupDlg::CfilePrintPageSetupDlg(CdataAppParam& settings, std::function<void()> setUpPrinter,
                                               QWidget* owner)
    : Dialog(owner, 728, u"ページ設定"_qs), settings(settings)
{
    auto* grid = new QGridLayout(this);
    grid->addWidget(makeLayoutGroup(), 0, 0);
    grid->addWidget(makeMarginGroup(), 0, 1);
    grid->addWidget(makeTextGroup(), 1, 0, 1, 2);
    grid->addWidget(makeDistanceGroup(), 2, 0, 1, 2);
    grid->addWidget(makeFontRow(), 3, 0, 1, 2);
    QDialogButtonBox* buttons = addButtons({{ok, u"OK"_qs},
                                            {cancel, u"キャンセル"_qs},
                                            {PrinterSetup, u"プリンタの設定(&P)..."_qs},
                                            {Reset, u"リセット(&X)"_qs}});
    grid->addWidget(buttons, 4, 0, 1, 2);
    auto* printer = control<QPushButton>(*this, PrinterSetup);
    printer->setEnabled(setUpPrinter != nullptr);
    connect(printer, &QPushButton::clicked, this, [this, setUpPrinter = std::move(setUpPrinter)] {
        setUpPrinter();
        printerWasSetUp = true;
    });
    connect(control<QPushButton>(*this, Reset), &QPushButton::clicked, this, [this] {
        const DdataAppParamPrint current = this->settings.print;
        this->settings.LoadPrint();
        show(std::exchange(this->settings.print, current));
    });
    show(settings.print);
}

QWidget* CfilePrintPageSetupDlg::makeLayoutGroup()
{
    auto* group = new QGroupBox(u"印刷形式"_qs, this);
    auto* column = new QVBoxLayout(group);
    for (const LayoutButton& choice : layoutButtons)
        column->addWidget(numbered(choice.id, new QRadioButton(QString::fromUtf16(choice.text), group)));
    auto* numbers = numbered(Numbers, new QCheckBox(u"文番号を描画する(&N)"_qs, group));
    column->addWidget(numbers);
    column->addWidget(numbered(Border, new QCheckBox(u"境界線を描画する(&E)"_qs, group)));
    connect(control<QRadioButton>(*group, Pairs), &QRadioButton::toggled, numbers, &QWidget::setEnabled);
    return group;
}

void CfilePrintPageSetupDlg::addDistance(QGridLayout& grid, int place, int id, const QString& text)
{
    auto* box = numbered(id, new QSpinBox(grid.parentWidget()));
    box->setRange(0, MaximumDistance);
    auto* label = new QLabel(text, grid.parentWidget());
    label->setBuddy(box);
    grid.addWidget(label, place / 2, place % 2 * 2);
    grid.addWidget(box, place / 2, place % 2 * 2 + 1);
}

QWidget* CfilePrintPageSetupDlg::makeMarginGroup()
{
    auto* group = new QGroupBox(u"余白（mm）"_qs, this);
    auto* grid = new QGridLayout(group);
    addDistance(*grid, 0, Top, u"上：(&U)"_qs);
    addDistance(*grid, 1, Bottom, u"下：(&B)"_qs);
    addDistance(*grid, 2, Left, u"左：(&L)"_qs);
    addDistance(*grid, 3, Right, u"右：(&R)"_qs);
    return group;
}

QWidget* CfilePrintPageSetupDlg::makeDistanceGroup()
{
    auto* group = new QGroupBox(u"間隔（mm）"_qs, this);
    auto* grid = new QGridLayout(group);
    addDistance(*grid, 0, HeaderDistance, u"ヘッダー下：(&W)"_qs);
    addDistance(*grid, 1, FooterDistance, u"フッター上：(&C)"_qs);
    return group;
}

QWidget* CfilePrintPageSetupDlg::makeTextGroup()
{
    auto* group = new QGroupBox(u"ヘッダー/フッター"_qs, this);
    auto* grid = new QGridLayout(group);
    int row = 0;
    for (const auto& [id, menuId, text] : {std::tuple{Header, HeaderMenu, u"ヘッダー：(&H)"_qs},
                                           std::tuple{Footer, FooterMenu, u"フッター：(&F)"_qs}}) {
        auto* edit = numbered(id, new QLineEdit(group));
        auto* label = new QLabel(text, group);
        label->setBuddy(edit);
        auto* button = numbered(menuId, new QToolButton(group));
        button->setArrowType(Qt::RightArrow);
        button->setPopupMode(QToolButton::InstantPopup);
        button->setMenu(makeCodeMenu(*edit));
        button->setToolTip(u"印刷時に置き換えられる記号を挿入する"_qs);
        grid->addWidget(label, row, 0);
        grid->addWidget(edit, row, 1);
        grid->addWidget(button, row++, 2);
    }
    return group;
}

QWidget* CfilePrintPageSetupDlg::makeFontRow()
{
    auto* line = new QWidget(this);
    auto* row = new QHBoxLayout(line);
    row->setContentsMargins(0, 0, 0, 0);
    auto* face = numbered(Face, new QComboBox(line));
    auto* size = numbered(Size, new QComboBox(line));
    size->setEditable(true);
    for (const auto& [text, box] :
         {std::pair{u"フォント：(&A)"_qs, face}, {u"フォントサイズ：(&S)"_qs, size}}) {
        auto* label = new QLabel(text, line);
        label->setBuddy(box);
        row->addWidget(label);
        row->addWidget(box, box == face);
    }
    for (const QString& family : QFontDatabase::families(QFontDatabase::Japanese)) {
        if (!family.startsWith(u'@'))
            face->addItem(family);
    }
    connect(face, &QComboBox::currentTextChanged, this, &CfilePrintPageSetupDlg::fillSizes);
    return line;
}

void CfilePrintPageSetupDlg::fillSizes()
{
    auto* box = control<QComboBox>(*this, Size);
    const QString chosen = box->currentText();
    const QString face = platform::DlgComboGetCurText(this, Face);
    QStringList sizes;
    for (int points : QFontDatabase::isSmoothlyScalable(face) || !QFontDatabase::hasFamily(face)
                          ? QFontDatabase::standardSizes()
                          : QFontDatabase::smoothSizes(face, {}))
        sizes << QString::number(points);
    box->clear();
    box->addItems(sizes);
    box->setEditText(chosen);
}

void CfilePrintPageSetupDlg::show(const DdataAppParamPrint& values)
{
    for (const LayoutButton& choice : layoutButtons) {
        if (choice.layout == values.layout)
            control<QRadioButton>(*this, choice.id)->setChecked(true);
    }
    platform::DlgSetCheck(this, Numbers, values.sentenceNumbers != 0);
    platform::DlgEnableItem(this, Numbers, values.layout == DdataAppParamPrint::Pairs);
    platform::DlgSetCheck(this, Border, values.border != 0);
    for (const Distance& distance : distances)
        control<QSpinBox>(*this, distance.id)->setValue(values.*distance.value);
    platform::DlgSetItemText(this, Header, platform::toQString(values.header));
    platform::DlgSetItemText(this, Footer, platform::toQString(values.footer));

    // A face that this computer lacks stays the document's.
    auto* faces = control<QComboBox>(*this, Face);
    const QString face = platform::toQString(values.font.face);
    if (faces->findText(face) < 0)
        faces->insertItem(0, face);
    faces->setCurrentText(face);
    const int points = qRound(std::abs(values.font.height) * 72.0 / logicalDpiY());
    control<QComboBox>(*this, Size)->setEditText(QString::number(points));
}

DdataAppParamPrint CfilePrintPageSetupDlg::shown() const
{
    DdataAppParamPrint values = settings.print;
    for (const LayoutButton& choice : layoutButtons) {
        if (control<QRadioButton>(*this, choice.id)->isChecked())
            values.layout = choice.layout;
    }
    values.sentenceNumbers = platform::DlgGetCheck(this, Numbers);
    values.border = platform::DlgGetCheck(this, Border);
    for (const Distance& distance : distances)
        values.*distance.value = control<QSpinBox>(*this, distance.id)->value();
    values.header = platform::fromQString(platform::DlgGetItemText(this, Header));
    values.footer = platform::fromQString(platform::DlgGetItemText(this, Footer));

    const std::string face = platform::fromQString(platform::DlgComboGetCurText(this, Face));
    if (face != values.font.face) {
        const std::string_view kept = platform::cutText(face, sizeof values.font.face - 1);
        std::memset(values.font.face, 0, sizeof values.font.face);
        kept.copy(values.font.face, kept.size());
    }
    const int height = qRound(control<QComboBox>(*this, Size)->currentText().toInt() * logicalDpiY() / 72.0);
    if (height > 0 && height != std::abs(values.font.height))
        values.font.height = -height;
    return values;
}

void CfilePrintPageSetupDlg::accept()
{
    const DdataAppParamPrint before = settings.print, wanted = shown();
    if (!printerWasSetUp && sameSettings(before, wanted)) {
        reject();
        return;
    }
    settings.print = wanted;
    const CdataAppParam::Margins margins = checkMargins(settings);
    if (margins == CdataAppParam::Margins::Good) {
        Dialog::accept();
        return;
    }
    settings.print = before;
    platform::DlgSetFocusItem(this, margins == CdataAppParam::Margins::TooWide ? Left : Top);
    CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Error, MessageId::MarginsTooLarge);
}
