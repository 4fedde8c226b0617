/*
 * Turns base paths into the names of the files that belong to them, finds free names for new files
 * and tells whether two paths lead to the same file. The list from extensions() is the base of the
 * other functions: its first ending makes the main file, the rest are optional companions. Share
 * names are turned into local paths before the disk is asked.
 */
#include "outside/tarnell/shared_file_names.h"

#include "common/tm_module.h"
#include "platform/system/network_paths.h"

#include <algorithm>

using platform::Path;

namespace SharedFileNames {

namespace {

constexpr int LastNumber = 999;

// The engine knows which files it makes. Without the memory module only the main file counts.
std::vector<std::string> memoryExtensions()
{
    std::vector<std::string> endings = {".ty3", ".ty3-journal"};
    mavo::TmModule module;
    mvtm::TMMemoryEngine* engine = nullptr;
    if (!module.TryLoad(mavo::TmModule::GetEngineFile()) || module.CreateEngine(&engine) != mvtm::Ok)
        return endings;
    const char* const* names = nullptr;
    // The names are copied into strings before the engine is released. If it names none, the two
    // endings above stay.
    if (const int count = engine->GetFileExtensions(&names); count > 0)
        endings.assign(names, names + count);
    engine->Release();
    return endings;
}

bool isThere(const Path& file)
{
    std::error_code error;
    // Looks at the link itself, so that a link whose target is gone still takes the name.
    return std::filesystem::exists(std::filesystem::symlink_status(file, error));
}

// One leftover is enough, such as a journal or a list of administrators; a new database must not
// find such a file of another one beside it.
bool isTaken(SharedFileType type, const Path& localBase)
{
    return isThere(withExtension(localBase, administratorsExtension(type))) ||
           std::ranges::any_of(extensions(type), [&](const std::string& extension) {
               return isThere(withExtension(localBase, extension));
           });
}

// One name for a file, however it was reached.
Path canonical(SharedFileType type, const Path& base)
{
    // Works on the main file, because nothing needs to exist on disk under the bare base path. If
    // links cannot be resolved, the plain path has to do.
    std::error_code error;
    const Path file = platform::resolveCase(mainFile(type, base));
    const Path real = std::filesystem::weakly_canonical(file, error);
    return error ? file : real;
}

} // namespace

const std::vector<std::string>& extensions(SharedFileType type)
{
    static const std::vector<std::string> dictionaryEJ = {".udc", ".udc-journal"};
    static const std::vector<std::string> dictionaryJE = {".jdc", ".jdc-journal"};
    if (type == SharedFileType::DictionaryEJ)
        return dictionaryEJ;
    if (type == SharedFileType::DictionaryJE)
        return dictionaryJE;
    // The engine is asked once, at the first call for a memory, and the result is kept. Calls for
    // dictionaries return before this and do not load the module.
    static const std::vector<std::string> memory = memoryExtensions();
    return memory;
}

bool isOptional(const Path& file)
{
    return std::ranges::any_of(AllSharedFileTypes, [&](SharedFileType type) {
        const std::vector<std::string>& all = extensions(type);
        // Starts behind the main file: "a.udc-journal" is optional, "a.udc" is not.
        return std::any_of(all.begin() + 1, all.end(),
                           [&](const std::string& ending) { return file.native().ends_with(ending); });
    });
}

std::string administratorsExtension(SharedFileType type)
{
    return extensions(type).front() + "-admin";
}

// Appends and replaces nothing: "a.b" with ".udc" gives "a.b.udc", where replace_extension() would
// cut off the ".b".
Path withExtension(const Path& base, const std::string& extension)
{
    return base.native() + extension;
}

Path mainFile(SharedFileType type, const Path& base)
{
    const Path local = platform::localPath(base);
    return local.empty() ? local : withExtension(local, extensions(type).front());
}

bool makeFree(SharedFileType type, Path& base)
{
    const Path local = platform::localPath(base);
    if (local.empty())
        return false;
    // The bare name is tried first, then "(2)" up to "(999)". The name is only looked up and not
    // reserved.
    std::string number;
    for (int next = 2; isTaken(type, local.native() + number); ++next) {
        if (next > LastNumber)
            return false;
        number = "(" + std::to_string(next) + ")";
    }
    base += number;
    return true;
}

bool isSameFile(SharedFileType type, const Path& left, const Path& right)
{
    if (platform::normalPath(left) == platform::normalPath(right))
        return true;
    const Path leftFile = canonical(type, left), rightFile = canonical(type, right);
    // If either share is unknown, there are no files to compare, and the names as written decide.
    if (leftFile.empty() || rightFile.empty()) // a share that is not known any more
        return platform::equalNames(left.native(), right.native());
    return leftFile == rightFile;
}

} // namespace SharedFileNames
