/*
 * Carries out file operations for scripts and reports each outcome as a number, mostly with a
 * text. The functions keep no state between calls and do not depend on each other. What they share
 * is the classification of the file, by which ConvertDocument() and CheckFile() turn away types
 * that they can't handle before they do any work.
 */
#include "client/tool/script/script_services.h"

#include "client/data/opening/document_text.h"
#include "client/data/settings/app_param.h"
#include "outside/dravik/dravik.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/lumo/lumo.h"
#include "outside/morvane/dictionary_list.h"
#include "outside/wendrik/wendrik.h"

using platform::Path;

int PatProcess(const CdataAppParam& settings, int direction, bool before, const Path& input,
               const Path& output)
{
    // Without a direction there is no folder to take patterns from. The result is 0 here and also
    // when the patterns can't be set up; in both cases the files are not touched.
    if (direction != DirectionEJ && direction != DirectionJE)
        return 0;
    Mavoretix::PatManager patterns(settings.GetSystemSubPath(direction));
    if (!patterns.Init())
        return 0;
    patterns.SetCatalogFile(settings.GetCommonPath() / "DTD" / "html.cat");
    return before ? patterns.PreProcess(input, output) : patterns.PostProcess(input, output);
}

ScriptResult Sed(const Path& input, const Path& commands, const Path& output,
                 const std::function<bool()>& goesOn)
{
    LumoResult result = LumoRun(input, commands, output, goesOn);
    return {result.code, std::move(result.error)};
}

ScriptResult ConvertDocument(const CdataAppParam& settings, const Path& input, const Path& output)
{
    // A refusal gives -1 and a conversion that fails gives 1, so a script can tell the two apart.
    if (!settings.edition.features.documentConverter || !IsConverterFileType(ClassifyFile(input).refined))
        return {-1, u"変換対象のファイル種別ではありません"};
    ConvertedDocument result = WDRK_ConvertText(input, output);
    return {result.error.empty() ? 0 : 1, std::move(result.error)};
}

ScriptResult EncodeDocument(const Path& input, const Path& output, int codePage, bool toShiftJis)
{
    EncodingResult result = ConvertTextEncoding(input, output, codePage, toShiftJis);
    return {result.outcome, std::move(result.message)};
}

CheckedFile CheckFile(const CdataAppParam& settings, const Path& file)
{
    // The code starts at 0, so only the failing paths set it.
    CheckedFile result;
    const FileClass found = ClassifyFile(file);
    if (found.refined == OpenType::None) {
        result.code = -1;
        result.error = CmsgApi::LoadString(MessageId::FileTypeUnsupported);
        return result;
    }
    result.type = found.refined;
    result.direction = found.direction;
    // For types that are not text the check ends here: the direction is what the classification
    // found, which can be none, and the code page stays 0.
    if (!IsTextSourceType(result.type, settings.edition))
        return result;
    const DocumentCheck check = CheckDocumentText(file, result.type, settings.edition);
    if (!check) {
        result.code = -1;
        result.error = check.error;
        return result;
    }
    // What the text shows replaces the direction of the classification.
    result.direction = check.japanese ? DirectionJE : DirectionEJ;
    result.codePage = check.codePage;
    return result;
}
