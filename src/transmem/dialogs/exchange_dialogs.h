// The import and the export dialog. Each stays open for as many files as the user likes.
#pragma once

#include "transmem/exchange/exchange_settings.h"
#include "transmem/models/tm_memory_settings.h"

class QWidget;

void ShowTmImportDialog(QWidget* owner, std::shared_ptr<mavo::TmImportSetting> setting,
                        std::shared_ptr<mavo::TmMemorySettings> memories);
void ShowTmExportDialog(QWidget* owner, std::shared_ptr<mavo::TmExportSetting> setting,
                        std::shared_ptr<mavo::TmMemorySettings> memories);
