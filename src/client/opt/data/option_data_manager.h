// Between the options dialog and the settings. Made for one run of the dialog:
//
//     CoptDataMgr options(documents, host);
//     options.Load(CoptInfoData::Translation);
//     …the pages change options.current; their reset buttons copy from options.reference…
//     options.Apply(styleFile);             // only when the user confirmed
//
// The settings that Load() found must outlive it. In environment mode with no document only what does not
// need one is stored.
#pragma once

#include "client/data/document_settings/open_document_settings.h"
#include "client/opt/data/option_records.h"

class EditDisplayPort;

// What confirmed options do to windows.
class OptionHostPort
{
public:
    virtual ~OptionHostPort() = default;
    virtual EditDisplayPort* activeDisplay() = 0; // null without a document, or in a print preview
    virtual void environmentChanged() = 0;        // all windows are to show the new settings
    // Backups of all open documents, from now on at this interval; below 1: none.
    virtual void restartBackups(int minutes) = 0;
};

class CoptDataMgr
{
public:
    using Path = platform::Path;

    CoptDataMgr(OpenDocumentSettings&, OptionHostPort&);

    OpenDocumentSettings& documents;
    CoptInfoData info;
    OptionRecords reference, current;

    bool IsEJ() const { return info.kind == CoptInfoData::English; }
    bool IsJE() const { return info.kind == CoptInfoData::Japanese; }

    // Without a window: of the active one.
    void Load(CoptInfoData::Mode, SettingsWindow* of = nullptr);
    void ReloadCurrent();
    // The reference copies: of the installation, or for the document's settings also those of a style.
    void LoadEnvironmentDefaults();
    void LoadTranslationDefaults(const Path& styleFile = {});

    // To the settings, the user's store or the file, the engine and the windows. False when something could
    // not be written.
    bool Apply(const Path& file = {});
    // The same for translation settings that only the document's own file keeps.
    void ApplyToDocument();

    // Exported settings: [APPENV] with VERSION (the product's key name) and SETUPMODE, then the groups as the
    // user's store has them. The old file stays when the new one cannot be written whole.
    [[nodiscard]] bool ExportSettingsFile(const Path& file);
    // Into the settings and the current copies. Nothing is changed by a file of another product or mode, or
    // by one that holds a font or number that cannot be.
    enum class Import { Done, OtherFile, Damaged };
    [[nodiscard]] Import ImportSettingsFile(const Path& file);

    // Dictionary operations take effect at once. 0, or below 0 when they failed; the user has been told why.
    enum : int { BadRequest = -1, OperationFailed = -2 };
    // Registers the file, which is made when it is missing. `shared`: it may lie in a shared folder, and is
    // then used through a local copy.
    int CreateDictionary(CoptDictParam&, bool shared);
    // An existing file. One in a shared folder gets a local copy.
    int RegisterDictionary(CoptDictParam&);
    int RenameDictionary(const CoptDictParam&, const std::string& newName);
    // The dictionary's files have moved, or are gone (null): every open document and the user's settings
    // know.
    void FollowDictionary(const Path& former, CoptDictParam* now);
    struct DictionarySize
    {
        int headwords = 0, translations = 0;
    };
    std::optional<DictionarySize> GetDictProperty(const CoptDictParam&) const;

private:
    bool hasDocument() const { return info.kind != CoptInfoData::NoDocument; }
    CMorvaneBase* connection() const;
    void fetchEnvironment();
    void storeEnvironment();
    void fetchTranslation(const CdataDocParam&, OptionRecords&, bool isReference);
    void storeTranslation();
    bool save(const Path& file) const;
    void putToWork();
    int adoptShared(CoptDictParam&);

    CdataAppParam& app;
    OptionHostPort& host;
    SettingsWindow* window = nullptr;
    CdataDocParam* settings = nullptr; // of the active document
    int runningBackupInterval = 0;     // of the open documents; an import changes only the settings
};
