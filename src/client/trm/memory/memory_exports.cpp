/*
 * Fills the function table from the loaded library and remembers the first required name that is
 * not found.
 */
#include "client/trm/memory/memory_exports.h"

#include "platform/system/system.h"

bool MemoryExports::bind(const platform::Module& module, const char*& missing)
{
    missing = nullptr;
    const auto lookUp = [&](auto*& function, const char* name, bool isRequired = true) {
        function = module.function<std::remove_pointer_t<std::remove_reference_t<decltype(function)>>>(name);
        if (!function && isRequired && !missing)
            missing = name;
    };
#define ORLAM_LOOK_UP(name) lookUp(name, #name);
    ORLAM_NAMES(ORLAM_LOOK_UP)
#undef ORLAM_LOOK_UP
    lookUp(TMSetVersion, "TMSetVersion", false);
    // Required only if TMSetVersion was not found, so it has to be looked up second.
    lookUp(TMSetVersion2, "TMSetVersion2", !TMSetVersion);
    return !missing;
}
