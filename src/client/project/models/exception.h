// What the class library and the memory module throw, by value: a message for the user with the place that
// raised it.
#pragma once

#include "client/project/models/safe_enum.h"

#include <exception>
#include <source_location>
#include <string>

namespace mavo {

struct ExceptionTypes
{
    enum Value : std::int32_t { Error, Warning, Information };
};
using ExceptionType = SafeEnum<ExceptionTypes>;

class Exception : public std::exception
{
public:
    explicit Exception(std::u16string message, ExceptionType type = ExceptionType::Warning,
                       std::source_location place = std::source_location::current());

    const std::u16string& Message() const { return message; }
    ExceptionType Type() const { return type; }
    int Line() const { return line; }
    std::u16string FullText() const; // "message [file (line)]"
    const char* what() const noexcept override { return narrow.c_str(); }

private:
    std::u16string message, sourceFile;
    std::string narrow; // UTF-8
    ExceptionType type;
    int line;
};

} // namespace mavo
