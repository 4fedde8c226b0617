/*
 * Keeps the message in UTF-16 for the user and in UTF-8 for what(), with the bare name of the
 * throwing source file.
 */
#include "client/project/models/exception.h"

#include "platform/files/path.h"
#include "platform/text/cp932.h"

namespace mavo {

// The class declares message before narrow, so narrow can be converted from it here; text has
// already been moved from.
Exception::Exception(std::u16string text, ExceptionType type, std::source_location place)
    : message(std::move(text)),
      sourceFile(platform::fromUtf8(platform::Path(place.file_name()).filename().native())),
      narrow(platform::toUtf8(message)), type(type), line(static_cast<int>(place.line()))
{}

std::u16string Exception::FullText() const
{
    return message + u" [" + sourceFile + u" (" + platform::fromUtf8(std::to_string(line)) + u")]";
}

} // namespace mavo
