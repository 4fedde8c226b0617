// Whole exchange files into a memory and out of it, with progress, questions and a way to stop.
#pragma once

#include "engine/store/entry_record.h"

#include <string>

namespace mvtm {

class SharedMemory;

struct ImportRequest
{
    std::string path;
    int format = FormatAuto;
    std::string encoding;
    TMCallback* listener = nullptr; // null: equal entries and damaged units are passed over
    EntryRecord model;              // gives the properties that the file does not have
    std::size_t batchEntries = 50000;
};
struct ImportCounts
{
    std::int64_t imported = 0, skipped = 0;
};

// Entries are stored in batches. Whatever ends the import early (a full disk, the listener, a kill), the
// batches stored before stay in the memory, each of them whole. At the end the index is up to date, so that
// the next search need not wait for it.
ImportCounts importEntries(SharedMemory& memory, const ImportRequest& request);

struct ExportRequest
{
    std::string path;
    int format = FormatAuto;
    std::string encoding;
    TMCallback* listener = nullptr;
};

void exportEntries(const SharedMemory& memory, const ExportRequest& request);

} // namespace mvtm
