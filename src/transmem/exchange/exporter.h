// Exports a memory into a file, beside the dialog that asked for it (see exchange_job.h).
//
// The file takes its place when it is complete: an abort or an error leaves the one that was there. A memory
// is never written over.
#pragma once

#include "transmem/exchange/exchange_job.h"
#include "transmem/models/exchange_kinds.h"

namespace mavo {

struct TmProgressEventArgs;

struct TmExportBeginEventArgs
{
    std::optional<Exception> Error;
};

struct TmExportProgressEventArgs
{
    std::optional<Exception> Error;
    double Progress = 0; // percent
};

struct TmExportCompleteEventArgs
{
    std::optional<Exception> Error; // why it failed or was stopped
    bool Succeeded = false;
    std::int64_t ExportedCount = 0;      // the memory's entries after the export
    std::int64_t ReplacedCharacters = 0; // that the file's character set lacks
};

// One export. Make a new one for each.
struct TmExportParam
{
    platform::Path SrcFileName; // the memory
    platform::Path DstFileName;
    TmExportDirection ExportType = TmExportDirection::MemoryInUse;
    TmExportFileFormat FileFormat = TmExportFileFormat::Automatic;
    TmCharacterSet CharacterSet = TmCharacterSet::Unknown;
    std::vector<TmExportOption> Options;
    Event<TmExportBeginEventArgs> ExportBegin;
    Event<TmExportProgressEventArgs> ExportProgress;
    Event<TmExportCompleteEventArgs> ExportComplete;
};

// Throws what is wrong with the names.
void CheckTmExportParam(const TmExportParam& param);

class TmExporter : public TmExchangeJob
{
public:
    TmExporter();
    ~TmExporter() override;

    // Returns when the worker has begun.
    void Export(std::shared_ptr<TmExportParam> param);

private:
    void Run() override;
    void RunExport(TmExportCompleteEventArgs& end);
    void OnProgress(TmProgressEventArgs& args);

    std::shared_ptr<TmExportParam> param;
};

} // namespace mavo
