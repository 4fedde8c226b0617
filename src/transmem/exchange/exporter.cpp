/*
 * Exports a memory to a file on the worker thread of TmExchangeJob. Export() keeps the request and
 * starts the worker. Run() has RunExport() check, open and export, then raises ExportComplete
 * whether that succeeded or not. In between, the listener's events bring the progress and the
 * chance to abort.
 */
#include "transmem/exchange/exporter.h"

#include "transmem/models/callback_listener.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/tm_memory.h"

namespace mavo {

void CheckTmExportParam(const TmExportParam& param)
{
    // Affects only the wording; in both cases the source is SrcFileName.
    const bool isFile = param.ExportType == TmExportDirection::NamedFile;
    if (param.SrcFileName.empty())
        throw Exception(isFile ? u"エクスポート元ファイル名が指定されていません。"
                               : u"エクスポート元翻訳メモリが指定されていません。");
    if (param.DstFileName.empty())
        throw Exception(u"エクスポート先ファイル名が指定されていません。");
    // With an error code the file queries report a failure here instead of throwing exceptions of
    // their own.
    std::error_code failure;
    if (!exists(param.SrcFileName, failure) || is_directory(param.SrcFileName, failure))
        throw Exception(AppendPathText(isFile ? u"指定されたエクスポート元ファイルは存在しません。"
                                              : u"指定されたエクスポート元翻訳メモリは存在しません。",
                                       param.SrcFileName));
    if (is_directory(param.DstFileName, failure))
        throw Exception(AppendPathText(u"エクスポート先にフォルダが指定されています。", param.DstFileName));
}

TmExporter::TmExporter() : TmExchangeJob(u"翻訳メモリのエクスポートスレッドの初期化に失敗しました。") {}

TmExporter::~TmExporter()
{
    Shutdown();
}

void TmExporter::Export(std::shared_ptr<TmExportParam> request)
{
    if (!request)
        throw Exception(ErrorText::ArgumentNull());
    // Comes before param is replaced, because a running export still reads it on the worker.
    CheckIdle();
    param = std::move(request);
    Start();
}

void TmExporter::Run()
{
    TmExportCompleteEventArgs end;
    end.Succeeded = Succeeds([&] { RunExport(end); }, end.Error);
    param->ExportComplete.Raise(this, end);
}

void TmExporter::RunExport(TmExportCompleteEventArgs& end)
{
    // Checked again on the worker, as files can have come or gone since the command's check.
    CheckTmExportParam(*param);
    TmMemory source(param->SrcFileName);
    const auto listener = std::make_shared<TmCallbackListener>();
    listener->IsAbortEvent.Connect([this](void*, TmIsAbortEventArgs* args) { IsAnswered(*args); });
    listener->ProgressEvent.Connect([this](void*, TmProgressEventArgs* args) { OnProgress(*args); });
    TmExportBeginEventArgs begin;
    param->ExportBegin.Raise(this, begin);
    source.Export(param->DstFileName, param->FileFormat, param->CharacterSet, param->Options, listener);
    // Filled in only after Export() has returned; after an exception the end keeps its initial
    // counts.
    end.ExportedCount = source.GetEntryCount();
    end.ReplacedCharacters = listener->ReplacedCharacters;
}

void TmExporter::OnProgress(TmProgressEventArgs& args)
{
    // After a handler's error or a request to abort, no further progress is raised.
    if (IsAnswered(args))
        return;
    TmExportProgressEventArgs progress{.Progress = static_cast<double>(args.Percent)};
    param->ExportProgress.Raise(this, progress);
}

} // namespace mavo
