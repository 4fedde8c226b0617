#include "client/file/window/document_conversion.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/wendrik/wendrik.h"
#include "platform/window/progress.h"

bool convertBeforeOpening(QWidget* owner, const platform::Path& file, OpenType type, const FileRules& rules)
{
    if (!IsConverterFileType(type))
        return true;
    if (!rules.hasConverter) {
        CmsgApi::instance().Display(owner, MessageKind::Box | MessageKind::Error,
                                    u"サポートしていないファイルです。");
        return false;
    }
    const platform::Path name = file.filename();
    const std::u16string message = CmsgApi::LoadString(MessageId::ConvertingDocument, {name});
    CmsgApi::instance().Display(owner, MessageKind::StatusLine, MessageId::ConvertingDocument, {name});
    const bool isFinished = platform::runWithProgress(
        owner, {.title = u"文書の変換"_qs, .message = QString::fromStdU16String(message)},
        [&](const platform::Progress& progress) {
            return WDRK_PrepareText(file, [&] { return !progress.isStopped(); });
        });
    CmsgApi::instance().Display(owner, MessageKind::StatusLine, std::u16string());
    return isFinished;
}
