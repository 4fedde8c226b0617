// Fonts and colours between stored records and Qt.
//
// Settings and documents name the faces of Windows. Where this machine lacks one, a face of the same kind
// takes its place when drawing; the name itself stays as it is stored.
#pragma once

#include "platform/window/font_record.h"

#include <QColor>
#include <QFont>

namespace platform {

// Tells Qt the faces that stand in for those of Windows. Once, after the application object is made.
void addFontSubstitutes();

QFont toQFont(const FontRecord&);

// Whether the face itself, not a substitute, is installed.
bool isFaceInstalled(const QString& face);

// Stored colours are 0x00BBGGRR.
inline QColor toQColor(std::uint32_t colour)
{
    return QColor(int(colour & 0xFF), int(colour >> 8 & 0xFF), int(colour >> 16 & 0xFF));
}
inline std::uint32_t fromQColor(const QColor& colour)
{
    return std::uint32_t(colour.red()) | std::uint32_t(colour.green()) << 8 |
           std::uint32_t(colour.blue()) << 16;
}
// A colour that was chosen for texts on white. On a dark background it is a light one.
QColor textColourOn(const QColor& colour, const QColor& background);

} // namespace platform
