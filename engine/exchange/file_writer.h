// The writer object of the interface, for callers who save a document as an exchange file.
#pragma once

#include "engine/exchange/entry_writer.h"
#include "engine/object.h"

namespace mvtm {

class FileWriter final : public Counted<TMFileWriter>
{
public:
    int Open(const char* path, int format, const char* encoding, const int* languages, int count,
             TMProperties* properties, int flags) override;
    int Write(TMEntry* entry) override;
    int Close() override;

private:
    std::unique_ptr<EntryWriter> writer;
};

} // namespace mvtm
