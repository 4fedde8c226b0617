#include "client/file/prepared_file.h"

#include "client/data/model/lost_characters.h"
#include "client/data/opening/document_text.h"
#include "outside/kelpra/kelpra.h"
#include "outside/wendrik/wendrik.h"

using platform::Path;

namespace {

void show(unsigned severity, const std::u16string& text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | severity, text);
}

} // namespace

std::string scriptTypeName(OpenType type, const FileRules& rules)
{
    const bool isReadable = !IsConverterFileType(type) || IsOpenTypeAvailable(FilterUse::Input, type, rules);
    const bool isWorkFile =
        type == OpenType::WorkFileEd || type == OpenType::WorkFileEz || type == OpenType::WorkFileEr;
    return isReadable && !isWorkFile ? std::string(GetFileTypeName(type)) : std::string();
}

std::optional<PreparedFile> PreparedFile::make(const FileToPrepare& file, const FileRules& rules,
                                               ToolScripts& scripts)
{
    PreparedFile prepared(file.file);
    if (IsConverterFileType(file.type) && !prepared.convertToText())
        return std::nullopt;
    if (IsTextSourceType(file.type, rules) && !prepared.convertEncoding(file.codePage))
        return std::nullopt;
    if (file.filter.isChosen() && !scriptTypeName(file.type, rules).empty())
        prepared.applyFilter(file, scripts);
    return prepared;
}

// Every step writes a file of the same name, which messages and scripts show.
Path PreparedFile::nextFile()
{
    if (!folder)
        folder = std::make_unique<platform::TemporaryFolder>();
    const Path place = folder->path() / std::to_string(++steps);
    std::error_code ignored; // writing fails then, and says so
    std::filesystem::create_directory(place, ignored);
    return place / content.filename();
}

bool PreparedFile::convertToText()
{
    Path text = nextFile().replace_extension(".txt");
    const ConvertedDocument document = WDRK_ConvertText(content, text);
    if (!document.error.empty()) {
        show(MessageKind::Error, document.error);
        return false;
    }
    if (document.lost > 0)
        ReportLostCharacters(document.lost, document.firstLost);
    content = std::move(text);
    converted = true;
    return true;
}

bool PreparedFile::convertEncoding(int codePage)
{
    Path copy = nextFile();
    const EncodingResult result = ConvertTextEncoding(content, copy, codePage);
    if (result.outcome == EncodingResult::Failed) {
        show(MessageKind::Error, result.message);
        return false;
    }
    if (result.outcome == EncodingResult::CharactersLost)
        show(MessageKind::Warning, result.message);
    if (result.outcome != EncodingResult::NotNeeded) {
        content = std::move(copy);
        converted = true;
    }
    return true;
}

void PreparedFile::applyFilter(const FileToPrepare& file, ToolScripts& scripts)
{
    Path filtered = nextFile();
    const CtoolScriptData filter{.path = file.filter.runner,
                                 .fileType = {std::string(GetFileTypeName(file.type))},
                                 .arguments = {file.filter.rules, content, filtered}};
    std::error_code error;
    if (scripts.run(file.direction, filter) && std::filesystem::is_regular_file(filtered, error))
        content = std::move(filtered);
    else
        TRACE_LINE(TraceLevel::Error, "filter failed, file opened without it: " + file.file.string());
}
