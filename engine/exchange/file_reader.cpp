/*
 * Hands out the entries of an exchange file one per call, keeping the open reader and the text of
 * the line last read between calls. Read needs a successful Open and gives NotUsable without one.
 * A damaged unit comes back as its code with atEnd false, so the caller can go on with the next.
 */
#include "engine/exchange/file_reader.h"

#include "engine/store/entry.h"

namespace mvtm {

int FileReader::Open(const char* path, int format, const char* encoding, const void*, const void*,
                     const void*)
{
    return guarded([&] {
        // The old reader goes before the arguments are checked, so a refused Open leaves nothing
        // to read from.
        reader.reset();
        line.clear();
        if (!path || !*path)
            return BadArgument;
        ReadRequest request;
        request.path = path;
        request.format = format;
        request.encoding = encoding ? encoding : "";
        reader = openEntryReader(request);
        return Ok;
    });
}

int FileReader::Read(TMEntry** entry, bool* atEnd)
{
    if (!entry || !atEnd)
        return BadArgument;
    *entry = nullptr;
    *atEnd = true;
    return guarded([&]() -> int {
        if (!reader)
            return NotUsable;
        try {
            EntryRecord record;
            const bool found = reader->read(record);
            line = found ? reader->lineText() : std::u16string();
            *entry = found ? new Entry(std::move(record)) : nullptr;
            *atEnd = !found;
            return Ok;
        } catch (const DamagedUnit& damage) {
            line = reader->lineText();
            *atEnd = false;
            return damage.code();
        }
    });
}

int FileReader::Close()
{
    const ErrnoKeeper keeper;
    reader.reset();
    return Ok;
}

} // namespace mvtm
