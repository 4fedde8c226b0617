// What the import and the export dialog remember of their last use.
#pragma once

#include "client/project/models/event.h"
#include "client/project/models/setting.h"
#include "transmem/exchange/stored_value.h"
#include "transmem/models/exchange_kinds.h"

namespace mavo {

// Each field stands for one stored value under the quoted key. The keys here begin with Import and
// those of TmExportSetting with Export, so the two dialogs keep their choices apart. A key changed
// here no longer finds what was stored under the old one.
class TmImportSetting : public NotifyPropertyChanged, public ISettingImpl
{
public:
    TmStoredPath ImportSrcFileName{"ImportSrcFileName", &TmSetting::GetUserDictionaryFolder};
    TmStoredEnum<TmImportFileFormat> ImportSrcFileFormatType{"ImportSrcFileFormatType",
                                                             TmImportFileFormat::Ty3};
    TmStoredEnum<TmCharacterSet> ImportSrcFileCharacterSetType{"ImportSrcFileCharacterSetType",
                                                               TmCharacterSet::Unknown};
    // The target is remembered twice, as a file and as a memory, with ImportType beside them, so
    // one choice does not overwrite the other.
    TmStoredPath ImportDstFileName{"ImportDstFileName", &TmSetting::GetUserDictionaryFolder};
    TmStoredPath ImportDstMemoryFileName{"ImportDstMemoryFileName", &TmSetting::GetUserTmMemoryFileName};
    TmStoredEnum<TmImportDirection> ImportType{"ImportType", TmImportDirection::NamedFile};

    void Reset() override;
    void Save() override;
};

// Mirrors the import: here it is the source that has two paths, with ExportType beside them. The
// default is MemoryInUse, where the import has NamedFile.
class TmExportSetting : public NotifyPropertyChanged, public ISettingImpl
{
public:
    TmStoredPath ExportSrcFileName{"ExportSrcFileName", &TmSetting::GetUserDictionaryFolder};
    TmStoredPath ExportSrcMemoryFileName{"ExportSrcMemoryFileName", &TmSetting::GetUserTmMemoryFileName};
    TmStoredEnum<TmExportDirection> ExportType{"ExportType", TmExportDirection::MemoryInUse};
    TmStoredPath ExportDstFileName{"ExportDstFileName", &TmSetting::GetUserDictionaryFolder};
    TmStoredEnum<TmExportFileFormat> ExportDstFileFormatType{"ExportDstFileFormatType",
                                                             TmExportFileFormat::Tmx11};
    TmStoredEnum<TmCharacterSet> ExportDstFileCharacterSetType{"ExportDstFileCharacterSetType",
                                                               TmCharacterSet::Utf8};

    void Reset() override;
    void Save() override;
};

} // namespace mavo
