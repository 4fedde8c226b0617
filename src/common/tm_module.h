// The memory engine's library, libSadrel.so, and its factories. Everybody who needs the
// engine loads it through this class; a loaded library stays mapped until the program ends.
#pragma once

#include "engine/include/engine_api.h"
#include "platform/system/system.h"

namespace mavo {

class TmModule
{
public:
    // Beside the program's own libraries.
    static platform::Path GetEngineFile();

    // False: there is no such library. `error` then has the system's reason.
    [[nodiscard]] bool TryLoad(const platform::Path& file, std::string* error = nullptr);
    bool IsLoaded() const { return bool(library); }

    // The engine's result code; the object has one reference, which is the caller's.
    [[nodiscard]] int CreateEngine(mvtm::TMMemoryEngine** engine) const;
    [[nodiscard]] int CreateEntry(mvtm::TMEntry** entry) const;
    [[nodiscard]] int CreateFileReader(mvtm::TMFileReader** reader) const;
    [[nodiscard]] int CreateFileWriter(mvtm::TMFileWriter** writer) const;
    [[nodiscard]] int CreateProperties(mvtm::TMProperties** properties) const;

private:
    std::unique_ptr<platform::Module> library;
};

} // namespace mavo
