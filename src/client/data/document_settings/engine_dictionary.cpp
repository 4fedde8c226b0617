/*
 * Puts single questions about a dictionary to the engine and writes a new name into a dictionary
 * file. Both queries go through ask, which tells a missing answer from an empty one.
 */
#include "client/data/document_settings/engine_dictionary.h"

#include "outside/dictionary/dictionary_file.h"
#include "platform/text/cp932.h"

namespace {

std::optional<CMorvaneDataDict> ask(CMorvaneBase& engine, EngineRequest request, const platform::Path& path)
{
    CMorvaneDataDict entry;
    entry.SetPathName(path);
    CMorvaneParam parameter;
    parameter.SetDictionaryData(std::move(entry));
    if (!engine.Request(request, &parameter))
        return std::nullopt;
    // The engine has put its answer into the parameter that carried the path.
    return parameter.GetDictionaryData();
}

} // namespace

DictionaryKind QueryDictKind(CMorvaneBase* engine, const platform::Path& path)
{
    const auto answer = engine ? ask(*engine, EngineRequest::ClassifyDictionary, path) : std::nullopt;
    return answer ? answer->GetKind() : DictionaryKind::Unknown;
}

// The two fallbacks differ on purpose for callers: an empty result means that an engine was asked
// and didn't answer.
std::string QueryDictName(CMorvaneBase* engine, const platform::Path& path)
{
    if (!engine)
        return CMorvaneDataDict::GetBaseName(path);
    const auto answer = ask(*engine, EngineRequest::DictionaryProperties, path);
    return answer ? answer->GetDictName() : std::string();
}

bool RenameDictFile(const platform::Path& path, int direction, const std::string& name)
{
    using dictionary::DictionaryFile;
    CMorvaneDataDict entry;
    entry.SetPathName(path);
    // Opened for writing from the start, so a file that can't be written gives false even if it
    // already has the name.
    const auto file = DictionaryFile::open(entry.GetFile(direction).string(), DictionaryFile::Access::Write);
    const std::string wanted = platform::toUtf8(platform::fromCp932(name));
    // The file keeps its name in UTF-8, hence the conversion above; an equal name counts as
    // success without a write.
    return file && (file->name() == wanted || file->setProperty("name", wanted));
}
