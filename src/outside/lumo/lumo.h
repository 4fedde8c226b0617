// A stream editor for texts: the commands of POSIX sed, without those that write files or run programs.
//
// Commands and text may each have an encoding of their own; the result has that of the text, and its line
// ends. Characters are characters in both, and "$" is the end of a line, also before CR LF.
#pragma once

#include "platform/files/path.h"

#include <functional>
#include <string>

struct LumoResult
{
    int code = 0;         // 0 after success; nothing is written otherwise
    std::u16string error; // for the user
};

// Commands can loop for ever: `goesOn` is asked many times a second, and ends the work with false.
[[nodiscard]] LumoResult LumoRun(const platform::Path& input, const platform::Path& commands,
                                 const platform::Path& output, const std::function<bool()>& goesOn = {});
