// The engine's own failure: a code of mvtm::ErrorCode with a message. It never leaves the library; the
// exported operations turn it into its code.
#pragma once

#include "engine/include/engine_api.h"

#include <stdexcept>
#include <string>

namespace mvtm {

class TMException : public std::runtime_error
{
public:
    TMException(int code, const std::string& message) : std::runtime_error(message), errorCode(code) {}
    int code() const { return errorCode; }

private:
    int errorCode;
};

} // namespace mvtm
