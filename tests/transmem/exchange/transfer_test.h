// Imports and exports by the jobs that the dialogs use.
#pragma once

#include "tests/transmem/memory_test.h"
#include "transmem/exchange/exporter.h"
#include "transmem/exchange/importer.h"

#include <future>

namespace mavo {

class TransferTest : public MemoryTest
{
protected:
    // The source is used as given, while the memory is a name that file() turns into a path. The
    // template is separate for each call, so a test can set a comment on it for one import.
    std::shared_ptr<TmImportParam> importParam(const platform::Path& source, const std::string& memory) const
    {
        auto param = std::make_shared<TmImportParam>();
        param->SrcFileName = source;
        param->DstFileName = file(memory);
        param->EntryTemplate = CreateTmEntry();
        return param;
    }
    std::shared_ptr<TmExportParam> exportParam(const std::string& memory, const platform::Path& target) const
    {
        auto param = std::make_shared<TmExportParam>();
        param->SrcFileName = file(memory);
        param->DstFileName = target;
        return param;
    }

    static TmImportCompleteEventArgs run(const std::shared_ptr<TmImportParam>& param)
    {
        TmImporter importer;
        return runJob(importer, &TmImporter::Import, param, param->ImportComplete);
    }
    static TmExportCompleteEventArgs run(const std::shared_ptr<TmExportParam>& param)
    {
        TmExporter exporter;
        return runJob(exporter, &TmExporter::Export, param, param->ExportComplete);
    }

private:
    // Runs a job to its end and returns a copy of its completion arguments, for failed runs too.
    // The overloads of run() differ only in the job and the event they pass.
    template <class Job, class Param, class Args>
    static Args runJob(Job& job, void (Job::*start)(std::shared_ptr<Param>),
                       const std::shared_ptr<Param>& param, Event<Args>& complete)
    {
        std::promise<Args> end;
        // Disconnects on return. The handler refers to the local promise, so it must not stay
        // behind when a test runs the same parameters again.
        const ScopedConnection connection =
            complete.Connect([&](void*, Args* args) { end.set_value(*args); });
        job.Initialize();
        (job.*start)(param);
        // Blocks the test's thread until the completion event has come.
        return end.get_future().get();
    }
};

} // namespace mavo
