/*
 * Turns what the network and the permission check say about a shared file into a status, and draws
 * that status as a small picture for lists.
 */
#include "client/tool/sharing/share_status.h"

#include <QPainter>
#include <QWidget>

ShareStatus shareStatusOf(const CsharedFileElement& element)
{
    // Settled first, so that permissions are only asked of a file that exists.
    if (!element.IsExistNetFile())
        return ShareStatus::Missing;
    switch (element.CheckWritePermission()) {
    case SharedFileCode::NotAdministered:
        return ShareStatus::Writable;
    case SharedFileCode::Success:
        return ShareStatus::Administrator;
    // Other codes, failures of the check included, count as read-only.
    default:
        return ShareStatus::ReadOnly;
    }
}

// A pencil; beside it a person for an administrator, a red mark when it cannot be written.
QIcon shareStatusPicture(ShareStatus status, const QWidget& window)
{
    if (status == ShareStatus::None)
        return {};
    QPixmap picture(32, 32);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(window.palette().text(), 4, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(4, 28, 18, 8);
    if (status == ShareStatus::Administrator || status == ShareStatus::ReadOnly) {
        painter.setBrush(window.palette().text());
        painter.setPen(Qt::NoPen);
        painter.drawEllipse(21, 10, 8, 8);
        // Angles are in sixteenths of a degree: 180 * 16 is half a turn, which leaves the upper
        // half of the ellipse as shoulders.
        painter.drawChord(18, 19, 14, 20, 0, 180 * 16);
    }
    // Also colours the question mark below, as text is drawn with the pen.
    painter.setPen(QPen(QColor(0xE0, 0x30, 0x30), 3, Qt::SolidLine, Qt::RoundCap));
    if (status == ShareStatus::ReadOnly) {
        painter.drawLine(2, 4, 14, 16);
        painter.drawLine(14, 4, 2, 16);
    }
    if (status == ShareStatus::Missing) {
        QFont font = window.font();
        font.setPixelSize(24);
        font.setBold(true);
        painter.setFont(font);
        painter.drawText(picture.rect(), Qt::AlignRight | Qt::AlignVCenter, u"?"_qs);
    }
    return picture;
}
