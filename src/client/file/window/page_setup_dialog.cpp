/*
 * Edits a copy of the print settings and puts it into the settings once the margins leave room on
 * the paper. The form's fields are bound to that copy: show() fills them from it and take() writes
 * them back, so the copy is current only after take(). On OK the new values are stored on trial,
 * because the margin check reads the settings themselves, and the old ones return if the check
 * fails. Choosing a printer counts as a change of its own.
 */
#include "client/file/window/page_setup_dialog.h"

#include "common/editor_tables.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/dialog_items.h"

#include <QDialogButtonBox>
#include <QMenu>
#include <QPushButton>
#include <QToolButton>

#include <tuple>

using platform::control;

namespace {

constexpr int MaximumDistance = 9999; // millimetres
// The products are divided as whole numbers: a width of 210 allows less than 147, a height of 297
// less than 207.
constexpr int ShareOfPaper = 7;       // of ten: what margins may take
enum Control : int { PrinterSetup = 6039, Reset = 6175 };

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

// The menu belongs to the edit field and its actions refer to it, so neither outlives the field.
QMenu* makeCodeMenu(QLineEdit& edit)
{
    auto* menu = new QMenu(&edit);
    const auto add = [&](const QString& code, const QString& text) {
        menu->addAction(text, &edit, [&edit, code] {
            edit.insert(code);
            edit.setFocus();
        });
    };
    for (std::size_t i = 0; i < std::size(EditorTables::printCodes); ++i) {
        // Texts and codes are paired by position. Both tables need the same length and order, or a
        // menu entry inserts another code than it names.
        const QString code = QString::fromLatin1(EditorTables::printCodes[i].data());
        // The ampersand makes the first character of the code the entry's access key.
        add(code, u'&' + code + u' ' + QString::fromUtf16(codeTexts[i]));
        // Lines follow the fifth and the ninth entry, which sets the document's names and pages,
        // the print times and the file times apart.
        if (i == 4 || i == 8)
            menu->addSeparator();
    }
    menu->addSeparator();
    add(QChar(EditorTables::printFieldSeparator), u"｜　区切り記号"_qs);
    return menu;
}

// Decides whether OK has anything to store. A new print setting must be added here, or changing it
// alone would close the dialog as cancelled. The font is compared byte by byte over its full size,
// zeros included.
auto compared(const DdataAppParamPrint& print)
{
    return std::tuple(print.layout, print.marginTop, print.marginBottom, print.marginLeft, print.marginRight,
                      print.sentenceNumbers, print.border, print.header, print.footer, print.headerDistance,
                      print.footerDistance,
                      std::string(reinterpret_cast<const char*>(&print.font), sizeof print.font));
}

// Without a printer the paper is taken to be A4.
CdataAppParam::Margins checkMargins(CdataAppParam& settings)
{
    using Margins = CdataAppParam::Margins;
    // Judges settings.print, so the caller must have put the values to be tested there.
    const Margins result = settings.ComputePrintMargins();
    if (result != Margins::NoPrinter)
        return result;
    const DdataAppParamPrint& print = settings.print;
    const DesktopPort::Printer usual;
    // Reaching the limit is already too much: with a width of 210, margins of 100 and 47 are
    // refused, 100 and 46 pass. Width is tested first, so it is the one reported if both are too
    // large.
    if (print.marginLeft + print.marginRight >= usual.width * ShareOfPaper / 10)
        return Margins::TooWide;
    return print.marginTop + print.marginBottom >= usual.height * ShareOfPaper / 10 ? Margins::TooTall
                                                                                    : Margins::Good;
}

} // namespace

CfilePrintPageSetupDlg::CfilePrintPageSetupDlg(CdataAppParam& settings, std::function<void()> setUpPrinter,
                                               QWidget* owner)
    : Dialog(owner, 728, u"ページ設定"_qs), settings(settings), values(settings.print), form(*this)
{
    platform::Form& upper = form.line();
    platform::Form& layout = upper.group(u"印刷形式"_qs);
    auto* pairs = layout.radio(6330, u"対訳(&T)"_qs, values.layout, int(DdataAppParamPrint::Pairs));
    layout.radio(6331, u"原文のみ(&O)"_qs, values.layout, int(DdataAppParamPrint::SourceOnly));
    layout.radio(6332, u"訳文のみ(&D)"_qs, values.layout, int(DdataAppParamPrint::TranslationOnly));
    auto* numbers = layout.check(6657, u"文番号を描画する(&N)"_qs, values.sentenceNumbers);
    // Sentence numbers are tied to the layout that prints pairs.
    platform::Form::enableWith(pairs, {numbers});
    layout.check(6335, u"境界線を描画する(&E)"_qs, values.border);

    platform::Form& margins = upper.group(u"余白（mm）"_qs);
    platform::Form& vertical = margins.line();
    vertical.number(6264, u"上：(&U)"_qs, values.marginTop, 0, MaximumDistance);
    vertical.number(6269, u"下：(&B)"_qs, values.marginBottom, 0, MaximumDistance);
    platform::Form& horizontal = margins.line();
    horizontal.number(6265, u"左：(&L)"_qs, values.marginLeft, 0, MaximumDistance);
    horizontal.number(6267, u"右：(&R)"_qs, values.marginRight, 0, MaximumDistance);

    platform::Form& texts = form.group(u"ヘッダー/フッター"_qs);
    addHeader(texts, 6333, 6659, u"ヘッダー：(&H)"_qs, values.header);
    addHeader(texts, 6334, 6660, u"フッター：(&F)"_qs, values.footer);

    platform::Form& distances = form.group(u"間隔（mm）"_qs).line();
    distances.number(6271, u"ヘッダー下：(&W)"_qs, values.headerDistance, 0, MaximumDistance);
    distances.number(6273, u"フッター上：(&C)"_qs, values.footerDistance, 0, MaximumDistance);
    form.line().font(6655, u"フォント：(&A)"_qs, 6656, u"フォントサイズ：(&S)"_qs, values.font);

    form.add(addButtons({{ok, u"OK"_qs},
                         {cancel, u"キャンセル"_qs},
                         {PrinterSetup, u"プリンタの設定(&P)..."_qs},
                         {Reset, u"リセット(&X)"_qs}}));
    auto* printer = control<QPushButton>(*this, PrinterSetup);
    // Has to stand before the connection below, which moves the function away. The disabled button
    // also keeps an empty function from being called.
    printer->setEnabled(setUpPrinter != nullptr);
    connect(printer, &QPushButton::clicked, this, [this, setUpPrinter = std::move(setUpPrinter)] {
        setUpPrinter();
        printerWasSetUp = true;
    });
    connect(control<QPushButton>(*this, Reset), &QPushButton::clicked, this, [this] {
        // LoadPrint writes into the settings, so the current values are set aside and put back by
        // the exchange, which hands the loaded ones to the copy. Reset thus changes just the form,
        // and Cancel still leaves the settings as they were.
        const DdataAppParamPrint current = this->settings.print;
        this->settings.LoadPrint();
        values = std::exchange(this->settings.print, current);
        form.show();
    });
    form.show();
}

void CfilePrintPageSetupDlg::addHeader(platform::Form& group, int id, int menuId, const QString& label,
                                       std::string& text)
{
    platform::Form& line = group.line(label);
    // The field is bound to the caller's string, which must live as long as the form.
    QLineEdit* edit = line.text(id, {}, text);
    auto* button = line.add(menuId, {}, new QToolButton(this));
    button->setArrowType(Qt::RightArrow);
    button->setPopupMode(QToolButton::InstantPopup);
    button->setMenu(makeCodeMenu(*edit));
    button->setToolTip(u"印刷時に置き換えられる記号を挿入する"_qs);
}

void CfilePrintPageSetupDlg::accept()
{
    if (!form.isValid())
        return;
    // Must precede the comparison, since until then the copy lacks what was typed.
    form.take();
    const DdataAppParamPrint before = settings.print;
    // A printer set up meanwhile makes OK an acceptance even with equal values, so the caller
    // learns of it.
    if (!printerWasSetUp && compared(before) == compared(values)) {
        reject();
        return;
    }
    settings.print = values;
    const CdataAppParam::Margins margins = checkMargins(settings);
    if (margins == CdataAppParam::Margins::Good) {
        Dialog::accept();
        return;
    }
    // The refused values leave the settings but stay in the form, where the user can correct them.
    // The focus goes to the left margin if the width is at fault, otherwise to the top one.
    settings.print = before;
    platform::DlgSetFocusItem(this, margins == CdataAppParam::Margins::TooWide ? 6265 : 6264);
    CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Error, MessageId::MarginsTooLarge);
}
