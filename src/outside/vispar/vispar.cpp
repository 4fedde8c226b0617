/*
 * Opens a dictionary for reading on each call, copies out its name or its counts and closes it
 * again. On failure the output parameters keep their old values.
 */
#include "outside/vispar/vispar.h"

#include "outside/dictionary/dictionary_file.h"
#include "platform/text/cp932.h"

using dictionary::DictionaryFile;
using platform::Path;

namespace {

std::unique_ptr<DictionaryFile> open(int direction, Path path)
{
    // The direction alone picks the extension, which is added to the path as it is: "my" becomes
    // "my.udc" for 0 and "my.jdc" for any other direction.
    path += direction == 0 ? ".udc" : ".jdc";
    return DictionaryFile::open(platform::resolveCase(path).string(), DictionaryFile::Access::Read);
}

} // namespace

CVisparHelper::CVisparHelper(const Path&, const Path&) {}

bool CVisparHelper::GetDesc(int direction, const Path& path, std::string& description) const
{
    const auto dictionary = open(direction, path);
    if (!dictionary)
        return false;
    description = platform::toCp932(platform::fromUtf8(dictionary->name())).text;
    return true;
}

bool CVisparHelper::GetProperty(int direction, const Path& path, int& headwords, int& translations) const
{
    const auto dictionary = open(direction, path);
    if (!dictionary)
        return false;
    headwords = dictionary->headwords();
    translations = dictionary->translations();
    return true;
}
