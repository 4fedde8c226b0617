#include "transmem/models/exchange_kinds.h"

#include "engine/include/engine_api.h"
#include "transmem/models/code_table.h"

#include <string_view>

namespace mavo {

namespace {

constexpr CodePair importFormats[] = {
    {TmImportFileFormats::Automatic, mvtm::FormatAuto}, {TmImportFileFormats::Ty3, mvtm::FormatTy3},
    {TmImportFileFormats::Ty2, mvtm::FormatTy2},        {TmImportFileFormats::Tyx, mvtm::FormatTyd},
    {TmImportFileFormats::Tmx, mvtm::FormatTmx},        {TmImportFileFormats::Tsv, mvtm::FormatTsv},
    {TmImportFileFormats::Csv, mvtm::FormatCsv},
};

constexpr CodePair exportFormats[] = {
    {TmExportFileFormats::Automatic, mvtm::FormatAuto}, {TmExportFileFormats::Tmx11, mvtm::FormatTmx11},
    {TmExportFileFormats::Tmx14, mvtm::FormatTmx14},    {TmExportFileFormats::Tsv, mvtm::FormatTsv},
    {TmExportFileFormats::Csv, mvtm::FormatCsv},
};

constexpr CodePair importFlags[] = {{1, 0x1}, {2, 0x2}, {3, 0x4}, {4, 0x8}, {5, 0x10}, {6, 0x20}, {7, 0x40}};
constexpr CodePair exportFlags[] = {{1, 0x1}, {2, 0x2}, {3, 0x4}, {4, 0x8}, {5, 0x40}};

struct FormatExtension
{
    std::string_view extension;
    TmImportFileFormats::Value importFormat;
    TmExportFileFormats::Value exportFormat;
};
constexpr FormatExtension extensions[] = {
    {".ty3", TmImportFileFormats::Ty3, TmExportFileFormats::Ty3},
    {".tl3", TmImportFileFormats::Ty3, TmExportFileFormats::Ty3},
    {".ty2", TmImportFileFormats::Ty2, TmExportFileFormats::Ty2},
    {".tyd", TmImportFileFormats::Tyx, TmExportFileFormats::Tyx},
    {".tsv", TmImportFileFormats::Tsv, TmExportFileFormats::Tsv},
    {".txt", TmImportFileFormats::Tsv, TmExportFileFormats::Tsv},
    {".csv", TmImportFileFormats::Csv, TmExportFileFormats::Csv},
    {".tmx", TmImportFileFormats::Tmx, TmExportFileFormats::Tmx11},
};

const FormatExtension* formatOf(const platform::Path& path)
{
    const std::string extension = path.extension().native();
    const auto found = std::ranges::find_if(extensions, [&](const FormatExtension& format) {
        return platform::equalNames(format.extension, extension);
    });
    return found == std::end(extensions) ? nullptr : found;
}

} // namespace

const DisplayNames<TmImportFileFormat>& TmImportFileFormatNames()
{
    static const DisplayNames<TmImportFileFormat> names = {
        {TmImportFileFormat::Ty3, u"TY3 (翻訳メモリ)"},
        {TmImportFileFormat::Ty2, u"TY2 (旧翻訳メモリ)"},
        {TmImportFileFormat::Tyx, u"TYX (旧翻訳メモリ)"},
        {TmImportFileFormat::Tmx, u"TMX (バージョン 1.1 ～ 1.4)"},
        {TmImportFileFormat::Tsv, u"TSV (タブ区切り)"},
        {TmImportFileFormat::Csv, u"CSV (カンマ区切り)"},
    };
    return names;
}

const DisplayNames<TmExportFileFormat>& TmExportFileFormatNames()
{
    static const DisplayNames<TmExportFileFormat> names = {
        {TmExportFileFormat::Tmx11, u"TMX バージョン 1.1 形式"},
        {TmExportFileFormat::Tmx14, u"TMX バージョン 1.4 形式"},
        {TmExportFileFormat::Tsv, u"TSV タブ区切り形式"},
        {TmExportFileFormat::Csv, u"CSV カンマ区切り形式"},
    };
    return names;
}

const DisplayNames<TmCharacterSet>& TmCharacterSetNames()
{
    static const DisplayNames<TmCharacterSet> names = {
        {TmCharacterSet::ShiftJis, u"Shift-JIS"},
        {TmCharacterSet::Utf8, u"UTF-8"},
        {TmCharacterSet::Utf16, u"UTF-16"},
    };
    return names;
}

TmImportFileFormat TmImportFileFormatFromExtension(const platform::Path& path)
{
    const FormatExtension* format = formatOf(path);
    return format ? format->importFormat : TmImportFileFormat::Unknown;
}

TmExportFileFormat TmExportFileFormatFromExtension(const platform::Path& path)
{
    const FormatExtension* format = formatOf(path);
    return format ? format->exportFormat : TmExportFileFormat::Unknown;
}

int ToEngineImportFormat(TmImportFileFormat format)
{
    return ToCode(importFormats, format);
}

int ToEngineExportFormat(TmExportFileFormat format)
{
    return ToCode(exportFormats, format);
}

std::u16string ToEngineCharacterSetName(TmCharacterSet set)
{
    return set == TmCharacterSet::ShiftJis ? u"Shift_JIS" : DisplayName(TmCharacterSetNames(), set);
}

int ToEngineImportFlags(const std::vector<TmImportOption>& options)
{
    return ToBits<TmImportOption>(importFlags, options);
}

int ToEngineExportFlags(const std::vector<TmExportOption>& options)
{
    return ToBits<TmExportOption>(exportFlags, options);
}

} // namespace mavo
