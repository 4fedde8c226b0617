/*
 * Lets the user try out printers and papers on a QPrinter that belongs to the dialog. The
 * constructor fills it from the PrinterChoice, usePrinter() switches it and refills the papers,
 * and only accept() writes the result back, so cancelling leaves the choice as it was. The PDF
 * entry in the list carries an empty name, by which usePrinter() and fillPapers() recognise it.
 */
#include "client/file/window/printer_setup_dialog.h"

#include "platform/window/command_ids.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QPrinterInfo>
#include <QRadioButton>

using platform::numbered;

namespace {

enum Control : int { Printers = 1136, Papers = 1137, Upright = 1056, Across = 1057 };

QString paperName(const QPageSize& size)
{
    switch (size.id()) {
    case QPageSize::JisB4:
        return u"B4 (JIS)"_qs;
    case QPageSize::JisB5:
        return u"B5 (JIS)"_qs;
    case QPageSize::Letter:
        return u"レター"_qs;
    case QPageSize::Legal:
        return u"リーガル"_qs;
    case QPageSize::Postcard:
        return u"はがき"_qs;
    default:
        return size.name();
    }
}

// For files, and for printers that don't tell theirs.
QList<QPageSize> usualPapers()
{
    QList<QPageSize> papers;
    for (const auto id : {QPageSize::A3, QPageSize::A4, QPageSize::A5, QPageSize::JisB4, QPageSize::JisB5,
                          QPageSize::Letter, QPageSize::Legal, QPageSize::Postcard})
        papers << QPageSize(id);
    return papers;
}

} // namespace

PrinterSetupDialog::PrinterSetupDialog(PrinterChoice& choice, QWidget* owner)
    : Dialog(owner, commandNumber(CommandId::PrinterSetup), u"プリンタの設定"_qs), choice(choice),
      printers(numbered(Printers, new QComboBox(this))), papers(numbered(Papers, new QComboBox(this))),
      upright(numbered(Upright, new QRadioButton(u"縦(&O)"_qs, this))),
      across(numbered(Across, new QRadioButton(u"横(&A)"_qs, this)))
{
    // Must come first: the entries selected below are read from this printer.
    choice.applyTo(printer);
    for (const QString& name : QPrinterInfo::availablePrinterNames())
        printers->addItem(name, name);
    printers->addItem(u"PDFファイル"_qs, QString());
    const bool isFile = printer.outputFormat() == QPrinter::PdfFormat;
    printers->setCurrentIndex(printers->findData(isFile ? QString() : printer.printerName()));
    (printer.pageLayout().orientation() == QPageLayout::Portrait ? upright : across)->setChecked(true);
    // Needs the printer selected above, because it asks the box whose papers to list.
    fillPapers();
    // activated is sent only when the user picks an entry, so setting the index above does not
    // call usePrinter().
    connect(printers, &QComboBox::activated, this, &PrinterSetupDialog::usePrinter);

    auto* orientation = new QHBoxLayout;
    orientation->addWidget(upright);
    orientation->addWidget(across, 1);
    auto* form = new QFormLayout(this);
    form->addRow(u"プリンタ(&N):"_qs, printers);
    form->addRow(u"用紙サイズ(&Z):"_qs, papers);
    form->addRow(u"印刷の向き:"_qs, orientation);
    form->addRow(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
}

void PrinterSetupDialog::usePrinter()
{
    const QString name = printers->currentData().toString();
    if (name.isEmpty())
        printer.setOutputFormat(QPrinter::PdfFormat);
    else
        printer.setPrinterName(name);
    fillPapers();
}

// Keeps the size if the printer has it.
void PrinterSetupDialog::fillPapers()
{
    // On the first call the box is empty and the printer's layout gives the size. Later the box is
    // asked, since the user's pick reaches the printer only in accept(). It has to be read before
    // clear().
    const QPageSize current =
        papers->count() ? papers->currentData().value<QPageSize>() : printer.pageLayout().pageSize();
    const QString name = printers->currentData().toString();
    QList<QPageSize> sizes;
    if (!name.isEmpty())
        sizes = QPrinterInfo::printerInfo(name).supportedPageSizes();
    // Reached with an empty list for the PDF entry and for a printer that reports no sizes.
    if (sizes.isEmpty())
        sizes = usualPapers();
    papers->clear();
    for (const QPageSize& size : sizes)
        papers->addItem(paperName(size), QVariant::fromValue(size));
    // Falls back in two steps: a size not in the list gives way to A4, and where A4 is missing
    // too, its index -1 is raised to 0, the first entry.
    const auto place = sizes.indexOf(current);
    papers->setCurrentIndex(
        int(place >= 0 ? place : std::max<qsizetype>(sizes.indexOf(QPageSize(QPageSize::A4)), 0)));
}

void PrinterSetupDialog::accept()
{
    // Paper and orientation go into the printer before takeFrom(), which copies the whole page
    // layout.
    printer.setPageSize(papers->currentData().value<QPageSize>());
    printer.setPageOrientation(upright->isChecked() ? QPageLayout::Portrait : QPageLayout::Landscape);
    choice.takeFrom(printer);
    Dialog::accept();
}
