/*
 * Passes entries to a writer that Open creates and Close completes. Write and Close give NotUsable
 * while there is no writer, so a second Close does as well.
 */
#include "engine/exchange/file_writer.h"

#include "engine/store/entry.h"

namespace mvtm {

int FileWriter::Open(const char* path, int format, const char* encoding, const int* languages, int count,
                     TMProperties* properties, int)
{
    return guarded([&] {
        writer.reset();
        if (!path || !*path || !languages || count <= 0)
            return BadArgument;
        WriteRequest request{path, format, encoding ? encoding : "", {languages, languages + count}, {}};
        for (int i = 0; properties && i < properties->GetCount(); ++i)
            request.properties.push_back({properties->GetName(i), properties->GetValue(i)});
        writer = openEntryWriter(request);
        return Ok;
    });
}

int FileWriter::Write(TMEntry* entry)
{
    return guarded([&] {
        if (!entry)
            return BadArgument;
        if (!writer)
            return NotUsable;
        writer->write(static_cast<Entry*>(entry)->data());
        return Ok;
    });
}

int FileWriter::Close()
{
    return guarded([&] {
        if (!writer)
            return NotUsable;
        // The writer leaves the member before finish runs, so it is destroyed even when finish
        // throws, and a later Write cannot reach a file that was already being completed.
        const auto finished = std::move(writer);
        finished->finish();
        return Ok;
    });
}

} // namespace mvtm
