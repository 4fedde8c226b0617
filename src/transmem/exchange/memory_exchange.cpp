// A memory's imports and exports by the engine.
#include "platform/text/cp932.h"
#include "transmem/models/callback_listener.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory.h"

namespace mavo {

// Checks its arguments before it touches the engine, and throws with the same opening words for
// each of them. Both counts are set to zero first, so a caller whose import is refused finds no
// old numbers in them. The model must have an engine entry, as the engine is given that one
// directly.
void TmMemory::Import(const platform::Path& source, TmImportFileFormat format, TmCharacterSet characterSet,
                      const std::vector<TmImportOption>& options, const std::shared_ptr<TmEntry>& model,
                      std::int64_t& imported, std::int64_t& skipped,
                      const std::shared_ptr<TmCallbackListener>& listener)
{
    const std::u16string failed = u"翻訳メモリのインポートに失敗しました。";
    imported = skipped = 0;
    if (source.empty())
        throw Exception(AppendFileNameEmpty(failed));
    if (!model || !model->GetEngineEntry())
        throw Exception(AppendArgumentNull(failed));
    if (std::error_code failure; !exists(source, failure))
        throw Exception(AppendFileNotFoundText(failed, source));
    // Held in a variable for the whole call: update is built on it and, being declared later, is
    // destroyed before it.
    const EngineObject<mvtm::TMMemory> memory = GetEngineMemory();
    const TmMemoryAutoUpdate update(memory);
    // The converted name of the character set is a temporary that lives until the whole statement
    // ends, so its pointer holds during the engine's call. The listener goes in as a bare pointer;
    // the caller's shared pointer keeps it alive.
    ThrowFailure(memory->Import(source.c_str(), ToEngineImportFormat(format),
                                platform::toUtf8(ToEngineCharacterSetName(characterSet)).c_str(),
                                ToEngineImportFlags(options), listener.get(), model->GetEngineEntry(),
                                &imported, &skipped),
                 u"翻訳メモリのインポート");
}

void TmMemory::Export(const platform::Path& target, TmExportFileFormat format, TmCharacterSet characterSet,
                      const std::vector<TmExportOption>& options,
                      const std::shared_ptr<TmCallbackListener>& listener)
{
    if (target.empty())
        throw Exception(AppendFileNameEmpty(u"翻訳メモリのエクスポートに失敗しました。"));
    ThrowFailure(GetEngineMemory()->Export(target.c_str(), ToEngineExportFormat(format),
                                           platform::toUtf8(ToEngineCharacterSetName(characterSet)).c_str(),
                                           ToEngineExportFlags(options), listener.get()),
                 u"翻訳メモリのエクスポート");
}

} // namespace mavo
