// The files that memories are imported from and exported to.
#pragma once

#include "client/project/models/safe_enum.h"
#include "platform/files/path.h"

#include <vector>

namespace mavo {

struct TmImportFileFormats
{
    enum Value : std::int32_t { Unknown, Automatic, Ty3, Ty2, Tyx, Tmx, Tsv, Csv };
};
using TmImportFileFormat = SafeEnum<TmImportFileFormats>;

struct TmExportFileFormats
{
    enum Value : std::int32_t { Unknown, Automatic, Ty3, Ty2, Tyx, Tmx11, Tmx14, Tsv, Csv };
};
using TmExportFileFormat = SafeEnum<TmExportFileFormats>;

struct TmCharacterSets
{
    enum Value : std::int32_t { Unknown, ShiftJis, Utf8, Utf16 };
};
using TmCharacterSet = SafeEnum<TmCharacterSets>;

// Where the memory of an import or export comes from.
struct TmMemoryDirections
{
    enum Value : std::int32_t { NamedFile, MemoryInUse };
};
using TmImportDirection = SafeEnum<TmMemoryDirections>;
struct TmExportDirections : TmMemoryDirections
{};
using TmExportDirection = SafeEnum<TmExportDirections>;

struct TmImportOptions
{
    enum Value : std::int32_t { None, LastValue = 7 };
};
using TmImportOption = SafeEnum<TmImportOptions>;
struct TmExportOptions
{
    enum Value : std::int32_t { None, LastValue = 5 };
};
using TmExportOption = SafeEnum<TmExportOptions>;

const DisplayNames<TmImportFileFormat>& TmImportFileFormatNames();
const DisplayNames<TmExportFileFormat>& TmExportFileFormatNames();
const DisplayNames<TmCharacterSet>& TmCharacterSetNames();

// By the path's extension, in any case.
TmImportFileFormat TmImportFileFormatFromExtension(const platform::Path& path);
TmExportFileFormat TmExportFileFormatFromExtension(const platform::Path& path);

int ToEngineImportFormat(TmImportFileFormat format);
int ToEngineExportFormat(TmExportFileFormat format);
std::u16string ToEngineCharacterSetName(TmCharacterSet set);
int ToEngineImportFlags(const std::vector<TmImportOption>& options);
int ToEngineExportFlags(const std::vector<TmExportOption>& options);

} // namespace mavo
