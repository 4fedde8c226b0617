// What the editor does with files for running scripts. Results are the numbers that scripts know; the text
// says why something failed.
#pragma once

#include "client/data/opening/file_types.h"

#include <functional>

class CdataAppParam;

struct ScriptResult
{
    int code = 0;
    std::u16string error;
};

// Tidies a text before its translation, or a translation after it: see Mavoretix::PatManager. 1: done.
int PatProcess(const CdataAppParam& settings, int direction, bool before, const platform::Path& input,
               const platform::Path& output);
// See LumoRun(). 0: done.
ScriptResult Sed(const platform::Path& input, const platform::Path& commands, const platform::Path& output,
                 const std::function<bool()>& goesOn = {});
// The text of a word-processor, RTF or PDF document. 0: done.
ScriptResult ConvertDocument(const CdataAppParam& settings, const platform::Path& input,
                             const platform::Path& output);
// To code page 932, or from it. 1: done, 0: not needed, below 0: failed or characters lost.
ScriptResult EncodeDocument(const platform::Path& input, const platform::Path& output, int codePage,
                            bool toShiftJis);

struct CheckedFile : ScriptResult // 0: it can be opened
{
    int direction = -1;
    OpenType type = OpenType::None;
    int codePage = 0;
};
CheckedFile CheckFile(const CdataAppParam& settings, const platform::Path& file);
