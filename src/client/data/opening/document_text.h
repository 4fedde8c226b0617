// Documents on their way into the editor: word-processor, RTF and PDF files become text, other encodings
// become code page 932, and a text is judged before it is opened.
#pragma once

#include "client/data/opening/file_types.h"

#include <string>
#include <string_view>

// Writes a text file in code page 932 (or, from that, in `codePage`). Only Unicode and the Japanese encodings
// beside Shift-JIS are converted.
struct EncodingResult
{
    enum Outcome { Converted = 1, NotNeeded = 0, Failed = -1, CharactersLost = -2 };
    Outcome outcome = NotNeeded;
    std::u16string message; // after a failure or a loss
};
[[nodiscard]] EncodingResult ConvertTextEncoding(const platform::Path& source,
                                                 const platform::Path& destination, int codePage = 0,
                                                 bool toShiftJis = true);

// More than 40 percent of the bytes are Japanese characters.
bool IsJapaneseText(std::string_view sample);

struct DocumentCheck
{
    std::u16string error; // empty: it can be opened
    int codePage = 0;     // as found
    bool japanese = false;
    explicit operator bool() const { return error.empty(); }
};
// Whether the file holds text, in which encoding, and in which language. Shows nothing.
[[nodiscard]] DocumentCheck CheckDocumentText(const platform::Path& path, OpenType type,
                                              const FileRules& rules);
// The same before the file is opened: the user is told what is wrong.
[[nodiscard]] DocumentCheck PrepareOpenFile(const platform::Path& path, OpenType type,
                                            const FileRules& rules);
