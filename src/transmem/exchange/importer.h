// Imports a file into a memory, beside the dialog that asked for it (see exchange_job.h).
//
// Everything that was imported is in the memory when the engine reports progress: an abort, an error or the
// end of the program costs nothing of it. A missing destination is made as a new user memory.
#pragma once

#include "transmem/exchange/exchange_job.h"
#include "transmem/models/exchange_kinds.h"
#include "transmem/models/languages.h"
#include "transmem/models/memory_kinds.h"

namespace mavo {

class TmEntry;
class TmMemory;
struct TmImportingEventArgs;
struct TmProgressEventArgs;

struct TmImportBeginEventArgs
{
    std::optional<Exception> Error;
};

// Either the progress, or something that cannot be taken over as it is. Equal entries are a question: with
// `Continue` the stored one stays, with `Overwrite` alone the imported one takes its place, with neither the
// import ends.
struct TmImportProgressEventArgs
{
    std::optional<Exception> Error;
    std::optional<double> Progress; // percent
    std::optional<int> Code;        // of the engine; mvtm::EntryExists for equal entries
    bool Continue = false, Overwrite = false;
    std::optional<std::int64_t> LineNumber;
    std::u16string LineText;
    std::shared_ptr<TmEntry> Entry, ExistingEntry; // the second one only for equal entries
};

struct TmImportCompleteEventArgs
{
    std::optional<Exception> Error; // why it failed or was stopped
    bool Succeeded = false;
    std::int64_t ImportedCount = 0, SkippedCount = 0;
};

// One import. Make a new one for each.
struct TmImportParam
{
    platform::Path SrcFileName;
    platform::Path DstFileName; // the memory
    TmImportDirection ImportType = TmImportDirection::NamedFile;
    TmImportFileFormat FileFormat = TmImportFileFormat::Automatic;
    TmCharacterSet CharacterSet = TmCharacterSet::Unknown;
    std::vector<TmImportOption> Options;
    std::shared_ptr<TmEntry> EntryTemplate; // gives author, date ... where the file has none; needed
    Event<TmImportBeginEventArgs> ImportBegin;
    Event<TmImportProgressEventArgs> ImportProgress;
    Event<TmImportCompleteEventArgs> ImportComplete;
};

// Throws what is wrong with the names.
void CheckTmImportParam(const TmImportParam& param);

class TmImporter : public TmExchangeJob
{
public:
    TmImporter();
    ~TmImporter() override;

    // Returns when the worker has begun.
    void Import(std::shared_ptr<TmImportParam> param);

private:
    struct Counts
    {
        std::int64_t imported = 0, skipped = 0;
    };
    void Run() override;
    std::optional<Counts> RunImport(); // none when the memory may not be written
    void OnProgress(TmProgressEventArgs& args);
    void OnImporting(TmImportingEventArgs& args);

    std::shared_ptr<TmImportParam> param;
};

// A new memory in the place of one that may be there.
std::shared_ptr<TmMemory> CreateTmMemoryFile(const platform::Path& path, TmMemoryPermission permission,
                                             const std::vector<TmLanguage>& languages,
                                             const std::u16string& name, const std::u16string& comment);

} // namespace mavo
