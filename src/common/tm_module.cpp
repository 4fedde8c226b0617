/*
 * Loads the memory engine's library at run time and calls its exported factory functions by name.
 * TryLoad has to succeed first; until then each Create function reports failure and leaves the
 * caller's pointer null.
 */
#include "common/tm_module.h"

namespace mavo {

namespace {

// `Factory` is the function type taken by decltype from the engine's declaration, which needs no
// linking against the library. Name and type must belong together, since the lookup goes by the
// name alone.
template <class Factory, class Object>
int create(const platform::Module* library, const char* name, Object** object)
{
    if (!object)
        return mvtm::BadArgument;
    *object = nullptr;
    // A library not loaded and a function not found both end as Failure, with `*object` already
    // null.
    const auto factory = library ? library->function<Factory>(name) : nullptr;
    return factory ? factory(object) : mvtm::Failure;
}

} // namespace

platform::Path TmModule::GetEngineFile()
{
    // The address of a platform function finds the module that contains this code, which need not
    // be the executable.
    const platform::Path folder =
        platform::moduleFolder(reinterpret_cast<const void*>(&platform::programFolder));
    return platform::Module::fileOf(folder, "Sadrel");
}

bool TmModule::TryLoad(const platform::Path& file, std::string* error)
{
    // The settings' names for modules have no "lib".
    const std::string name = file.stem().native();
    // "libSadrel.so" has the stem "libSadrel" and is loaded as "Sadrel". The assignment also
    // replaces an earlier library when loading fails, so IsLoaded tells of the latest attempt.
    library =
        platform::Module::load(file.parent_path(), name.starts_with("lib") ? name.substr(3) : name, error);
    return IsLoaded();
}

int TmModule::CreateEngine(mvtm::TMMemoryEngine** engine) const
{
    return create<decltype(tm_create_engine)>(library.get(), "tm_create_engine", engine);
}

int TmModule::CreateEntry(mvtm::TMEntry** entry) const
{
    return create<decltype(tm_create_entry)>(library.get(), "tm_create_entry", entry);
}

int TmModule::CreateFileReader(mvtm::TMFileReader** reader) const
{
    return create<decltype(tm_create_file_reader)>(library.get(), "tm_create_file_reader", reader);
}

int TmModule::CreateFileWriter(mvtm::TMFileWriter** writer) const
{
    return create<decltype(tm_create_file_writer)>(library.get(), "tm_create_file_writer", writer);
}

int TmModule::CreateProperties(mvtm::TMProperties** properties) const
{
    return create<decltype(tm_create_properties)>(library.get(), "tm_create_properties", properties);
}

} // namespace mavo
