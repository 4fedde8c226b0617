// The commands behind the import and export dialogs. The dialogs themselves are windows and are handed in.
#pragma once

#include "transmem/exchange/exchange_settings.h"
#include "transmem/exchange/exporter.h"
#include "transmem/exchange/importer.h"
#include "transmem/models/command.h"
#include "transmem/models/tm_memory_settings.h"

#include <functional>

namespace mavo {

// Shows the dialog, modally, with the memories that can be imported into, and stores its settings afterwards.
// Does nothing without an engine.
class DisplayTmImportDialogCommand : public Command
{
public:
    using Dialog = std::function<void(std::shared_ptr<TmImportSetting>, std::shared_ptr<TmMemorySettings>)>;
    explicit DisplayTmImportDialogCommand(Dialog show) : show(std::move(show)) {}
    void Execute() override;
    bool CanExecute() override;

private:
    const Dialog show;
};

// The same with the memories that can be exported.
class DisplayTmExportDialogCommand : public Command
{
public:
    using Dialog = std::function<void(std::shared_ptr<TmExportSetting>, std::shared_ptr<TmMemorySettings>)>;
    explicit DisplayTmExportDialogCommand(Dialog show) : show(std::move(show)) {}
    void Execute() override;
    bool CanExecute() override;

private:
    const Dialog show;
};

// Checks the names and begins the import. Throws what is wrong.
class ImportToTmMemoryCommand : public Command
{
public:
    ImportToTmMemoryCommand(TmImporter* importer, std::shared_ptr<TmImportParam> param);
    void Execute() override;
    bool CanExecute() override;

private:
    TmImporter* const importer; // not owned
    const std::shared_ptr<TmImportParam> param;
};

class ExportFromTmMemoryCommand : public Command
{
public:
    ExportFromTmMemoryCommand(TmExporter* exporter, std::shared_ptr<TmExportParam> param);
    void Execute() override;
    bool CanExecute() override;

private:
    TmExporter* const exporter; // not owned
    const std::shared_ptr<TmExportParam> param;
};

} // namespace mavo
