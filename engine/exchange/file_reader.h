// The reader object of the interface, for callers who take an exchange file as a document.
#pragma once

#include "engine/exchange/entry_reader.h"
#include "engine/object.h"

namespace mvtm {

class FileReader final : public Counted<TMFileReader>
{
public:
    int Open(const char* path, int format, const char* encoding, const void*, const void*,
             const void*) override;
    int Read(TMEntry** entry, bool* atEnd) override;
    int GetPercentage() const override { return reader ? reader->percentage() : 0; }
    std::uint64_t GetLineNumber() const override { return reader ? reader->lineNumber() : 0; }
    const char16_t* GetLineText() const override { return line.c_str(); }
    int Close() override;

private:
    std::unique_ptr<EntryReader> reader;
    std::u16string line;
};

} // namespace mvtm
