/*
 * Answers the settings' questions about screen, fonts and printer from Qt, asking afresh on each
 * call and keeping nothing.
 */
#include "client/app/desktop.h"

#include "platform/window/fonts.h"

#include <QGuiApplication>
#include <QPrinter>
#include <QPrinterInfo>
#include <QScreen>

ScreenArea Desktop::workArea() const
{
    const QRect area = QGuiApplication::primaryScreen()->availableGeometry();
    // Right and bottom lie one past the last pixel: left 0 and width 1920 give 1920, where
    // QRect::right() would give 1919.
    return {area.left(), area.top(), area.left() + area.width(), area.top() + area.height()};
}

int Desktop::pixelsPerInch() const
{
    return qRound(QGuiApplication::primaryScreen()->logicalDotsPerInchY());
}

bool Desktop::isFaceInstalled(const std::u16string& face) const
{
    return platform::isFaceInstalled(QString::fromStdU16String(face));
}

std::optional<DesktopPort::Printer> Desktop::defaultPrinter() const
{
    const QPrinterInfo info = QPrinterInfo::defaultPrinter();
    if (info.isNull())
        return std::nullopt;
    const QPrinter printer(info, QPrinter::HighResolution);
    // The printable area inside the margins, not the sheet; the casts below cut fractions, so
    // 203.9 mm becomes 203.
    const QSizeF paper = printer.pageRect(QPrinter::Millimeter).size();
    return Printer{printer.resolution(), printer.resolution(), int(paper.width()), int(paper.height())};
}
