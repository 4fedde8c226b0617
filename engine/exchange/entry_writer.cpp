/*
 * Settles the format of an export and opens the writer for it. Both refusals come before a writer
 * exists, so nothing has been opened for writing by then.
 */
#include "engine/exchange/entry_writer.h"

#include "engine/exchange/entry_reader.h"
#include "engine/store/data_file.h"

namespace mvtm {

std::unique_ptr<EntryWriter> openEntryWriter(const WriteRequest& request)
{
    const int format = resolveFormat(request.path, request.format);
    const bool tmx = format == FormatTmx || format == FormatTmx11 || format == FormatTmx14;
    if (!tmx && format != FormatTsv && format != FormatCsv)
        throw TMException(BadArgument, "no format that can be written");
    // A memory holds the work of years; no export may take its place.
    if (DataFile::isMemory(request.path))
        throw TMException(CannotCreate, "the path names a memory");
    // Only FormatTmx11 asks for the older version; plain FormatTmx gets the same as FormatTmx14.
    if (tmx)
        return openTmxWriter(request, format != FormatTmx11);
    return openDelimitedWriter(request, format == FormatTsv ? '\t' : ',');
}

} // namespace mvtm
