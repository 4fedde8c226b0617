/*
 * Finds the reader for a file by its format, given by the caller or named by the path's ending,
 * and joins the texts of an entry for reports. The format is resolved first, because both the
 * check for a memory and the choice of the reader depend on it.
 */
#include "engine/exchange/entry_reader.h"

#include "engine/store/data_file.h"
#include "platform/text/cp932.h"

#include <filesystem>

namespace mvtm {

int resolveFormat(const std::string& path, int format)
{
    static constexpr std::pair<std::string_view, int> Endings[] = {
        {".ty3", FormatTy3},     {".tl3", FormatTy3},    {".ty2", FormatTy2}, {".tyd", FormatTyd},
        {".tsv", FormatTsv},     {".txt", FormatTsv},    {".csv", FormatCsv}, {".tmx", FormatTmx},
        {".tmx11", FormatTmx11}, {".tmx14", FormatTmx14}};
    if (format != FormatAuto)
        return format;
    // Only the last ending counts, without case: list.tmx.CSV is FormatCsv, and a name without a
    // dot matches nothing.
    const std::string ending = std::filesystem::path(path).extension();
    for (const auto& [known, named] : Endings)
        if (platform::equalIgnoringCase(known, ending))
            return named;
    return FormatUnknown;
}

std::u16string lineOf(const EntryRecord& entry)
{
    std::u16string line;
    for (const SegmentRecord& segment : entry.segments) {
        // The first segment is known by its address, not by an empty line so far: an empty first
        // text must still be followed by its tab.
        if (&segment != entry.segments.data())
            line += u'\t';
        line += segment.text;
    }
    return line;
}

std::unique_ptr<EntryReader> openEntryReader(const ReadRequest& request)
{
    const int format = resolveFormat(request.path, request.format);
    // Reading one as text would drop the locks of this process on it.
    if (format != FormatTy3 && DataFile::isMemory(request.path))
        throw TMException(CannotOpen, "the file is a memory");
    switch (format) {
    case FormatTmx:
    case FormatTmx11:
    case FormatTmx14:
        return openTmxReader(request);
    case FormatTsv:
        return openDelimitedReader(request, '\t');
    case FormatCsv:
        return openDelimitedReader(request, ',');
    case FormatTy3:
        return openMemoryReader(request);
    case FormatTy2:
    case FormatTyd:
        throw TMException(NotAMemory, "memories of the older formats cannot be read");
    // FormatUnknown, from an ending that is not in the table, arrives here too.
    default:
        throw TMException(BadArgument, "no format that can be read");
    }
}

} // namespace mvtm
