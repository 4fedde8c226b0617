// The engine object: makes, deletes and opens memories and searches several of them at once. It has no state
// of its own, so every object that the factory makes knows the same open memories.
#pragma once

#include "engine/object.h"

namespace mvtm {

class Engine final : public Counted<TMMemoryEngine>
{
public:
    const char16_t* GetVersion() const override;
    int CreateMemory(const char* path, int type, const int* languages, int count) override;
    int DeleteMemory(const char* path) override;
    int OpenMemory(const char* path, int readOnly, TMMemory** memory) override;
    int Search(TMSearchResults** results, TMMemory* const* memories, int count, int source, int target,
               const char16_t* query, std::uint32_t methods, std::uint32_t options, int minimumScore,
               int limit, TMCallback* listener) override;
    int GetFileExtensions(const char* const** extensions) const override;
};

} // namespace mvtm
