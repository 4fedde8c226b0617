/*
 * Copies the entries of a memory to a file in batches and reports its progress to a listener, if
 * there is one. A nonzero answer to a report becomes an exception, which destroys the writer
 * before finish(), so that no file appears.
 */
#include "engine/exchange/entry_writer.h"
#include "engine/exchange/transfer.h"
#include "engine/store/memory.h"

#include <algorithm>

namespace mvtm {

void exportEntries(const SharedMemory& memory, const ExportRequest& request)
{
    constexpr std::int64_t ProgressStep = 50;
    constexpr std::size_t BatchSize = 1000;
    constexpr std::int64_t OtherSteps = 3; // opening, header, end
    const DataFile& file = memory.file;
    const auto writer = openEntryWriter({request.path,
                                         request.format,
                                         request.encoding,
                                         file.languages(),
                                         {{"description", file.description()}, {"comment", file.comment()}}});
    // The extra steps keep the total above zero for an empty memory. With 97 entries it is 100,
    // and the report after 50 of them says 50.
    const std::int64_t total = file.entryCount() + OtherSteps;
    const auto report = [&](std::int64_t done) {
        const int percent = static_cast<int>(std::min(done, total) * 100 / total);
        if (const int answer = request.listener ? request.listener->Progress(percent) : 0; answer != 0)
            throw TMException(answer, "the listener ended the export");
    };

    report(0);
    std::int64_t done = 0;
    // Each batch starts behind the last id of the one before, which relies on ascending ids.
    for (auto batch = file.entriesAfter(0, BatchSize); !batch.empty();
         batch = file.entriesAfter(batch.back().id, BatchSize))
        for (const EntryRecord& entry : batch) {
            if (++done % ProgressStep == 0)
                report(done);
            writer->write(entry);
        }
    report(total - 1);
    report(total); // the last chance to stop leaves no file either
    writer->finish();
    if (request.listener)
        request.listener->Exported(writer->replacedCharacters());
}

} // namespace mvtm
