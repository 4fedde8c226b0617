// Texts between the editor's own form, code page 932, and Qt.
#pragma once

#include "platform/text/cp932.h"

#include <QString>

namespace platform {

inline QString toQString(std::string_view cp932)
{
    return QString::fromStdU16String(fromCp932(cp932));
}
// What the code page does not have becomes a near equivalent or "?".
inline std::string fromQString(const QString& text)
{
    return toCp932(text.toStdU16String()).text;
}

} // namespace platform
