/*
 * Runs one import on a worker and reports it through the events of its TmImportParam. Import keeps
 * the request and starts the worker, which enters Run; RunImport then checks the names, makes a
 * missing memory, opens it and lets TmMemory::Import do the work. Meanwhile a listener passes the
 * engine's questions and progress to OnProgress and OnImporting. Run turns the outcome, exceptions
 * included, into ImportComplete.
 */
#include "transmem/exchange/importer.h"

#include "platform/text/cp932.h"
#include "transmem/models/callback_listener.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/sadrel.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory.h"

namespace mavo {

void CheckTmImportParam(const TmImportParam& param)
{
    if (param.SrcFileName.empty())
        throw Exception(u"インポート元ファイル名が指定されていません。");
    if (param.DstFileName.empty())
        throw Exception(param.ImportType == TmImportDirection::NamedFile
                            ? u"インポート先ファイル名が指定されていません。"
                            : u"インポート先翻訳メモリが指定されていません。");
    std::error_code failure;
    // With an error code these calls do not throw, so a path that cannot be examined is reported
    // as not existing.
    if (!exists(param.SrcFileName, failure) || is_directory(param.SrcFileName, failure))
        throw Exception(AppendPathText(u"指定されたインポート元ファイルは存在しません。", param.SrcFileName));
    // A destination that does not exist passes, as it is no folder; RunImport makes it.
    if (is_directory(param.DstFileName, failure))
        throw Exception(AppendPathText(u"インポート先にフォルダが指定されています。", param.DstFileName));
}

std::shared_ptr<TmMemory> CreateTmMemoryFile(const platform::Path& path, TmMemoryPermission permission,
                                             const std::vector<TmLanguage>& languages,
                                             const std::u16string& name, const std::u16string& comment)
{
    if (path.empty())
        return nullptr;
    Sadrel& engine = Sadrel::GetInstance();
    std::error_code failure;
    // A memory in the way is deleted through the engine before the new one is made. An empty path
    // gives null and touches nothing.
    if (exists(path, failure))
        engine.DeleteMemory(path);
    engine.CreateMemory(path, permission, languages, name, comment);
    return std::make_shared<TmMemory>(path);
}

TmImporter::TmImporter() : TmExchangeJob(u"翻訳メモリのインポートスレッドの初期化に失敗しました。") {}

TmImporter::~TmImporter()
{
    // Called here and not left to the base class: by the time its destructor runs, param and this
    // class's Run are gone, and a running worker needs both.
    Shutdown();
}

void TmImporter::Import(std::shared_ptr<TmImportParam> request)
{
    if (!request)
        throw Exception(ErrorText::ArgumentNull());
    // Comes before param is replaced, since a worker that is still busy reads it.
    CheckIdle();
    param = std::move(request);
    Start();
}

void TmImporter::Run()
{
    TmImportCompleteEventArgs end;
    std::optional<Counts> counts;
    // When RunImport throws, counts stays empty and the event carries zeros beside the error.
    end.Succeeded = Succeeds([&] { counts = RunImport(); }, end.Error);
    // In this case ImportComplete is not raised, nor was ImportBegin.
    if (end.Succeeded && !counts)
        return; // the memory may not be written, and the editor has told the user why
    if (counts) {
        end.ImportedCount = counts->imported;
        end.SkippedCount = counts->skipped;
    }
    param->ImportComplete.Raise(this, end);
}

std::optional<TmImporter::Counts> TmImporter::RunImport()
{
    CheckTmImportParam(*param);
    const platform::Path& path = param->DstFileName;
    // The new memory is named after its file without the extension: legal.abc gives "legal".
    if (std::error_code failure; !exists(path, failure))
        CreateTmMemoryFile(path, TmMemoryPermission::User, GetDefaultTmLanguages(),
                           platform::fromUtf8(path.stem().string()), u"");
    TmMemory target(path);
    // Asked before ImportBegin, so that a refusal ends the job without any event.
    if (!NetSharingUtil::CanWriteMemory(target.GetFilePath(), true))
        return std::nullopt;
    target.Open(); // one that is no memory fails before anything begins

    const auto listener = std::make_shared<TmCallbackListener>();
    listener->IsAbortEvent.Connect([this](void*, TmIsAbortEventArgs* args) { IsAnswered(*args); });
    listener->ProgressEvent.Connect([this](void*, TmProgressEventArgs* args) { OnProgress(*args); });
    listener->ImportingEvent.Connect([this](void*, TmImportingEventArgs* args) { OnImporting(*args); });
    TmImportBeginEventArgs begin;
    param->ImportBegin.Raise(this, begin);
    Counts counts;
    // Finish below is reached when the import returns normally. After an exception just the
    // destructor runs.
    NetSharingAutoUpdate update(path);
    target.Import(param->SrcFileName, param->FileFormat, param->CharacterSet, param->Options,
                  param->EntryTemplate, counts.imported, counts.skipped, listener);
    update.Finish();
    return counts;
}

void TmImporter::OnProgress(TmProgressEventArgs& args)
{
    // When the abort question has already settled the call, the handlers hear of no further
    // progress.
    if (IsAnswered(args))
        return;
    TmImportProgressEventArgs progress;
    progress.Progress = args.Percent;
    param->ImportProgress.Raise(this, progress);
}

void TmImporter::OnImporting(TmImportingEventArgs& args)
{
    // Kept for the end of the job instead of being raised as a problem; the handlers are not
    // asked.
    if (args.Error) {
        lastError = args.Error;
        return;
    }
    // The engine's own Continue and Overwrite go in as the preset answers, so they stand if no
    // handler changes them.
    TmImportProgressEventArgs problem{.Code = args.Code,
                                      .Continue = args.Continue,
                                      .Overwrite = args.Overwrite,
                                      .LineNumber = args.LineNumber,
                                      .LineText = args.LineText,
                                      .Entry = args.Entry,
                                      .ExistingEntry = args.ExistingEntry};
    param->ImportProgress.Raise(this, problem);
    args.Continue = problem.Continue;
    args.Overwrite = problem.Overwrite;
    // Who wants to overwrite everything gets asked about damaged lines too; there is nothing to overwrite
    // there.
    if (args.Code != mvtm::EntryExists && args.Overwrite)
        args.Continue = true;
}

} // namespace mavo
