/*
 * Lets dialogs and runs begin only with a loaded engine: each Execute() asks CanExecute() again
 * and returns quietly without one. The display commands gather the memories fit for the job, show
 * the dialog and save its settings. The other two check the parameters on the calling thread, then
 * hand them to the importer or exporter.
 */
#include "transmem/exchange/exchange_commands.h"

#include "transmem/models/app.h"
#include "transmem/models/error_texts.h"

#include <algorithm>

namespace mavo {

namespace {

// The listed memories of some kinds, in their order.
std::shared_ptr<TmMemorySettings> listedMemories(const std::vector<TmMemoryPermission>& kinds)
{
    auto list = std::make_shared<TmMemorySettings>(TmMemorySettingMode::Full);
    // Backwards, because RemoveAt(i) moves up the entries behind it. Three entries are visited as
    // 2, 1, 0, and an empty list not at all.
    for (std::size_t i = list->Count(); i-- > 0;) {
        if (std::find(kinds.begin(), kinds.end(), list->At(i)->GetType()) == kinds.end())
            list->RemoveAt(i);
    }
    return list;
}

} // namespace

bool DisplayTmImportDialogCommand::CanExecute()
{
    return Sadrel::GetInstance().IsLoaded();
}

void DisplayTmImportDialogCommand::Execute()
{
    if (!CanExecute())
        return;
    const auto setting = std::make_shared<TmImportSetting>();
    show(setting, listedMemories({TmMemoryPermission::Registration, TmMemoryPermission::User}));
    // Reached however the dialog was left, unless it threw.
    setting->Save();
}

bool DisplayTmExportDialogCommand::CanExecute()
{
    return Sadrel::GetInstance().IsLoaded();
}

void DisplayTmExportDialogCommand::Execute()
{
    if (!CanExecute())
        return;
    const auto setting = std::make_shared<TmExportSetting>();
    show(setting, listedMemories({TmMemoryPermission::Registration, TmMemoryPermission::User,
                                  TmMemoryPermission::ReadOnlyUser}));
    setting->Save();
}

ImportToTmMemoryCommand::ImportToTmMemoryCommand(TmImporter* importer, std::shared_ptr<TmImportParam> param)
    : importer(importer), param(std::move(param))
{
    // The parameter of the same name has been moved from, so the member must be tested.
    if (!importer || !this->param)
        throw Exception(ErrorText::ArgumentNull());
}

bool ImportToTmMemoryCommand::CanExecute()
{
    return Sadrel::GetInstance().IsLoaded();
}

void ImportToTmMemoryCommand::Execute()
{
    if (!CanExecute())
        return;
    // Checked first, so that a wrong name throws before an open memory is closed for the import.
    CheckTmImportParam(*param);
    CloseTmMemoryAtPath(param->DstFileName);
    importer->Import(param);
}

ExportFromTmMemoryCommand::ExportFromTmMemoryCommand(TmExporter* exporter,
                                                     std::shared_ptr<TmExportParam> param)
    : exporter(exporter), param(std::move(param))
{
    if (!exporter || !this->param)
        throw Exception(ErrorText::ArgumentNull());
}

bool ExportFromTmMemoryCommand::CanExecute()
{
    return Sadrel::GetInstance().IsLoaded();
}

void ExportFromTmMemoryCommand::Execute()
{
    if (!CanExecute())
        return;
    CheckTmExportParam(*param);
    // Returns once the worker has begun; later failures come with ExportComplete, not as
    // exceptions here.
    exporter->Export(param);
}

} // namespace mavo
