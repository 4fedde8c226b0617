// What kind of text a file holds, judged by its content, for files whose name does not tell it.
#pragma once

#include "platform/files/path.h"

#include <string_view>

// Numbers of the open types that the whole program uses.
enum class FileKind { NoText = 0, PairFile = 1, Text = 2, CsvPairFile = 13 };

// For texts; a file that cannot be read counts as one.
FileKind DetectCsvPairFile(const platform::Path& path); // in code page 932
FileKind DetectPairFile(const platform::Path& path);    // in any encoding
// For any file.
FileKind SniffFileType(const platform::Path& path);
// Of a translation file, whatever its name: 0 from English, 1 from Japanese. Any other file: -1.
int DirectionOfWorkFile(const platform::Path& path);
// Whether a memory exchange file names Japanese as the language of its sources.
bool IsFromJapanese(const platform::Path& memoryFile);

// Shares of a sample's bytes, in percent.
struct TextStatistics
{
    double binary = 0, ascii = 0, control = 0, japanese = 0, unknown = 0;
};
TextStatistics ComputeTextStatistics(std::string_view sample);
