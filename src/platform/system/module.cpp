/*
 * Loads shared libraries by the names that the settings give them and looks up their symbols.
 */
#include "platform/system/system.h"

#include <dlfcn.h>

namespace platform {

Path Module::fileOf(const Path& folder, std::string_view settingsName)
{
    const Path name = fromStored(settingsName);
    // "Sub/Abc.dll" becomes "Sub/libAbc.so" below `folder`.
    const Path file = "lib" + name.stem().native() + ".so";
    return resolveCase(normalPath(folder / name.parent_path() / file));
}

std::unique_ptr<Module> Module::load(const Path& folder, std::string_view settingsName, std::string* error)
{
    Path file = fileOf(folder, settingsName);
    // An absolute path keeps dlopen() from searching the library directories; with RTLD_NODELETE
    // the code stays mapped even after a dlclose().
    void* handle = dlopen(std::filesystem::absolute(file).c_str(), RTLD_NOW | RTLD_LOCAL | RTLD_NODELETE);
    if (handle)
        return std::unique_ptr<Module>(new Module(handle, std::move(file)));
    const char* reason = dlerror();
    if (error)
        *error = reason ? reason : "";
    return nullptr;
}

void* Module::symbol(const char* name) const
{
    return dlsym(handle, name);
}

} // namespace platform
