#include "client/file/export_file.h"

#include "client/data/opening/document_text.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

using platform::Path;

namespace {

constexpr int ShiftJis = 932;

Path filtered(const FileToExport& file, const Path& written, ToolScripts& scripts)
{
    Path result = written.parent_path() / "filtered";
    const CtoolScriptData filter{.path = file.filter.runner,
                                 .fileType = {"", file.typeName},
                                 .arguments = {file.filter.rules, written, result}};
    std::error_code error;
    if (scripts.run(file.direction, filter) && std::filesystem::is_regular_file(result, error))
        return result;
    TRACE_LINE(TraceLevel::Error, "filter failed, file saved without it: " + file.file.string());
    return written;
}

} // namespace

bool exportDocument(const FileToExport& file, const DocumentWriter& write, ToolScripts& scripts)
{
    const bool isConverted = file.codePage != 0 && file.codePage != ShiftJis;
    if (!isConverted && !file.filter.isChosen() && file.isWrittenWhole)
        return write(file.file);

    const platform::TemporaryFolder folder;
    Path result = folder.path() / file.file.filename();
    if (!write(result))
        return false;
    if (file.filter.isChosen())
        result = filtered(file, result, scripts);
    CmsgApi& messages = CmsgApi::instance();
    if (isConverted) {
        const Path converted = folder.path() / "converted";
        const EncodingResult encoding = ConvertTextEncoding(result, converted, file.codePage, false);
        if (encoding.outcome < 0)
            messages.Display(nullptr, MessageKind::Box | MessageKind::Warning, encoding.message);
        if (encoding.outcome == EncodingResult::Failed)
            return false;
        if (encoding.outcome != EncodingResult::NotNeeded)
            result = converted;
    }
    std::string content;
    if (platform::readFile(result, content, platform::AnySize) || platform::replaceFile(file.file, content)) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error | MessageKind::Beep,
                         MessageId::FileNotSaved, {file.file});
        return false;
    }
    return true;
}
