/*
 * Resets and saves the remembered choices of the import and export dialogs, field by field. The
 * fields are listed by hand, so one added to either class must also be added to its Reset() and
 * its Save(), or these will pass it over.
 */
#include "transmem/exchange/exchange_settings.h"

namespace mavo {

void TmImportSetting::Reset()
{
    ImportSrcFileName.Reset();
    ImportSrcFileFormatType.Reset();
    ImportSrcFileCharacterSetType.Reset();
    ImportDstFileName.Reset();
    ImportDstMemoryFileName.Reset();
    ImportType.Reset();
}

void TmImportSetting::Save()
{
    ImportSrcFileName.Save();
    ImportSrcFileFormatType.Save();
    ImportSrcFileCharacterSetType.Save();
    ImportDstFileName.Save();
    ImportDstMemoryFileName.Save();
    ImportType.Save();
}

void TmExportSetting::Reset()
{
    ExportSrcFileName.Reset();
    ExportSrcMemoryFileName.Reset();
    ExportType.Reset();
    ExportDstFileName.Reset();
    ExportDstFileFormatType.Reset();
    ExportDstFileCharacterSetType.Reset();
}

void TmExportSetting::Save()
{
    ExportSrcFileName.Save();
    ExportSrcMemoryFileName.Save();
    ExportType.Save();
    ExportDstFileName.Save();
    ExportDstFileFormatType.Save();
    ExportDstFileCharacterSetType.Save();
}

} // namespace mavo
