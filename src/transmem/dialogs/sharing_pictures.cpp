/*
 * Paints the icon for each state of a shared memory: SharingPicture() turns away values that have
 * no picture, then draw() puts a person, a cross or a question mark beside a pencil. The shapes
 * use fixed coordinates in a 16-unit square and draw() scales the painter, so the 32-pixel picture
 * is painted sharply rather than enlarged.
 */
#include "transmem/dialogs/sharing_pictures.h"

#include <QPainter>
#include <QPainterPath>

namespace {

constexpr int Size = 16;
const QColor Wood(222, 160, 60), Person(70, 120, 190), Warning(210, 30, 30);

void drawPencil(QPainter& painter)
{
    // The turn lays the x axis along the pencil, from its tip at the lower left (1.5, 14.5) up to
    // the right. Restoring undoes this for the shapes that follow.
    painter.save();
    painter.translate(1.5, 14.5);
    painter.rotate(-45);
    painter.setPen(QPen(Wood.darker(170), 0.8));
    painter.setBrush(Wood);
    painter.drawPolygon(QPolygonF({{0, 0}, {4, -2}, {14, -2}, {14, 2}, {4, 2}}));
    painter.fillRect(QRectF(12, -2, 2, 4), Wood.darker(170));
    painter.restore();
}

void drawPerson(QPainter& painter)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(Person);
    painter.drawEllipse(QRectF(9.5, 6, 4, 4));
    // Angles count in sixteenths of a degree, so 180 * 16 takes the upper half of the ellipse:
    // shoulders from y 10.5 to 15.5.
    painter.drawChord(QRectF(7.5, 10.5, 8, 10), 0, 180 * 16);
}

void drawCross(QPainter& painter)
{
    painter.setPen(QPen(Warning, 2, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(1.5, 1.5), QPointF(7, 7));
    painter.drawLine(QPointF(7, 1.5), QPointF(1.5, 7));
}

void drawQuestion(QPainter& painter)
{
    QPainterPath hook(QPointF(9, 8.5));
    hook.cubicTo(9, 4.5, 15, 5, 14.5, 8.5);
    hook.quadTo(14, 10, 12, 11.5);
    painter.setPen(QPen(Warning, 2, Qt::SolidLine, Qt::RoundCap));
    painter.setBrush(Qt::NoBrush);
    painter.drawPath(hook);
    painter.drawPoint(QPointF(12, 14.5));
}

QPixmap draw(mavo::TmNetSharingPermission permission, int scale)
{
    using Permission = mavo::TmNetSharingPermission;
    QPixmap picture(Size * scale, Size * scale);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(scale, scale);
    drawPencil(painter);
    if (permission == Permission::Administered || permission == Permission::NotWritable)
        drawPerson(painter);
    if (permission == Permission::NotWritable)
        drawCross(painter);
    if (permission == Permission::Missing)
        drawQuestion(painter);
    return picture;
}

} // namespace

QIcon SharingPicture(mavo::TmNetSharingPermission permission)
{
    // Relies on the order of the enumerators: a value up to NotShared or beyond Missing gets an
    // empty icon.
    if (permission <= mavo::TmNetSharingPermission::NotShared ||
        permission > mavo::TmNetSharingPermission::Missing)
        return {};
    QIcon icon;
    for (const int scale : {1, 2}) {
        const QPixmap picture = draw(permission, scale);
        icon.addPixmap(picture);
        icon.addPixmap(picture, QIcon::Selected); // or a chosen row would tint it
    }
    return icon;
}
