// How one document is translated: from which memories and with which options, with which dictionaries, and
// how its English is checked. Every window that translates owns one; OpenDocumentSettings::create() makes it.
//
// The values come from the installation's defaults, then the user's store, then the file of the document's
// translation style; a work file brings its own. Change the records directly; ApplyToEngine() then makes the
// translation follow them. Operations that take a file use the user's store without one; a store and a file
// have the same sections and keys. Operations that take an engine do nothing with null. GUI thread only.
#pragma once

#include "client/data/document_settings/dictionary_selection.h"
#include "client/data/document_settings/document_ports.h"
#include "client/data/document_settings/mode_records.h"
#include "client/data/document_settings/tran_spec.h"

#include <memory>
#include <string>
#include <vector>

class CdataAppParam;
class EditDisplayPort;
class OpenDocumentSettings;
class SettingsWindow;

// Which messages SetupDictionaries() may show.
namespace DictionaryMessage {
enum : int {
    ServerError = 0x01,
    LearningLeftOut = 0x02,
    LearningReadOnly = 0x04,
    BasicFailed = 0x08,
    UserIsReadOnly = 0x10,
    UserNotWritable = 0x20,
    LeftOut = 0x40,
    DefinedWordsFailed = 0x80,
    All = -1,
};
}

class CdataDocParam
{
public:
    using Path = platform::Path;

    virtual ~CdataDocParam();
    CdataDocParam(const CdataDocParam&) = delete;
    CdataDocParam& operator=(const CdataDocParam&) = delete;

    const int direction;
    SettingsWindow* const window; // null for settings that only a dialog works on
    OpenDocumentSettings& documents;

    TranslationModeRecord mode;
    EnglishCheckRecord check;
    DdataDocParamDictInfo dictionaries;
    TranSpecValues specification;
    CMorvaneManageDictID dictionaryIds; // of this document
    std::unique_ptr<DefinedWords> definedWords;
    // Dictionaries that the document's file names and this computer lacks; "name(path)" each.
    std::vector<std::u16string> unavailableDictionaries;

    // All groups
    void LoadDefaults(CMorvaneBase* engine = nullptr);
    void Load(const Path& file = {});
    // As a new document has them, with this style; nothing of an earlier one stays.
    void LoadAsNew(std::string_view style);
    // False when something could not be written.
    bool Save(const Path& file = {}, CMorvaneBase* engine = nullptr);
    // Takes over every value but the window, the ids and the defined words.
    virtual void CopyValues(const CdataDocParam& other);
    void ApplyToEngine(CMorvaneBase* engine, EditDisplayPort* display = nullptr);

    // Translation style
    const std::string& GetStyleInfoName() const { return styleName; }
    void SetStyleName(std::string_view name); // without one, the direction's current style
    Path FindStyleInfo() const;               // its file; empty for an impossible name
    void SelectStyle(std::string_view name, bool saveToRegistry);
    // After a work file was read: its style and dictionaries may be missing here.
    void CheckStyleAvailable();

    // Sources and options of the translation
    void LoadModeDefaults();
    void LoadMode(const Path& file = {});
    bool SaveMode(const Path& file = {}) const;
    int GetTMSearchFlags() const; // for the memory module
    bool CanSearchTM() const;     // whether translations come from the memory alone
    bool ApplyModeToEngine(CMorvaneBase* engine) const;

    // English check
    void LoadSpellDefaults();
    void LoadSpell(const Path& file = {});
    bool SaveSpell(const Path& file = {}) const;
    void ApplyGrammarLevel() const;

    // Dictionaries
    void LoadDictDefaults(CMorvaneBase* engine = nullptr); // what is installed
    void LoadDictSettings(const Path& file = {});
    bool SaveDictSettings(const Path& file = {}) const;
    // The files of a dictionary have moved: all styles of this direction know.
    void FollowDictionaryInStyles(const Path& former, const CMorvaneDataDict& now) const;
    bool HasTermDictionary() const;
    // Exchanges nothing but the records: a dialog works on `other` and gives it back.
    void ExchangeDictInfo(DdataDocParamDictInfo& other, bool toThis);
    // Entries get the ids that they have in this document.
    void SetActiveDictionaries(const CMorvaneDataDictList&);

    // Dictionaries and the engine. What the engine refuses is repaired in the settings and told to the user.
    // `readOnly`: user dictionaries are not opened for writing.
    bool SetupDictionaries(CMorvaneBase* engine, bool readOnly, bool withDefinedWords,
                           int messages = DictionaryMessage::All);
    // Lets others change the user dictionaries, until the next SetupDictionaries().
    bool ReleaseUserDictionaries();
    // Creates the dictionary, or learns the name and kind of an existing one.
    bool RegisterDictWithEngine(CMorvaneBase* engine, CMorvaneDataDict& entry);
    bool AddRegisteredDictionary(CMorvaneBase* engine, CMorvaneDataDict& entry); // and to the known ones
    void CreateUserDictionary(CMorvaneBase* engine);
    void RefreshDictionaries(CMorvaneBase* engine); // kinds and names of the known ones
    // `newEntry` is the old one with its new name.
    bool RenameDictionary(const CMorvaneDataDict& oldEntry, const CMorvaneDataDict& newEntry);

    // Blocks of work files. Set… answers false for a damaged block.
    std::string GetModeValues() const;
    bool SetModeValues(std::string_view block);
    std::string GetSpellValues() const;
    bool SetSpellValues(std::string_view block);
    virtual std::string GetModeExtValues() const = 0;
    virtual bool SetModeExtValues(std::string_view block) = 0;
    std::string GetTranSpecBlock() const; // words whose translation the user has fixed; empty without any
    bool SetTranSpecBlock(std::string_view block);
    std::string SaveDict() const;
    bool LoadDict(std::string_view block);
    // After dictionaryIds has read those of a work file.
    void RemapDictIDs();

    // Reports: lines with CR LF ends, and parts of a page
    virtual std::u16string GetModeText() const;
    virtual std::u16string GetModeHtml() const;
    virtual std::u16string GetTranSpecHtml() const { return {}; }
    std::u16string GetDictText() const;
    std::u16string GetDictHtml() const;
    std::u16string GetSpellText() const;
    std::u16string GetSpellHtml() const;

protected:
    CdataDocParam(int direction, OpenDocumentSettings&, SettingsWindow*);

    CdataAppParam& app() const;

    // The options that only this direction has.
    virtual void resetOptions() = 0;
    virtual void readOptions(const mavoretix::RegIniAccessor&, const std::string& section) = 0;
    virtual bool writeOptions(mavoretix::RegIniAccessor&, const std::string& section) const = 0;
    virtual CMorvaneParam engineOptions() const = 0;

private:
    std::string section(std::string_view group, char separator = '\\') const;
    void readMode(const mavoretix::RegIniAccessor&, const std::string& section);
    bool sendSpecification(CMorvaneBase&) const;
    bool createDictionary(CMorvaneBase&, CMorvaneDataDict& entry);
    Path storedOrDefault(const char* key, const Path& standard) const;
    void findInstalledDictionaries(CMorvaneBase* engine);
    bool WriteStyleFileDefaults(CMorvaneBase* engine);
    void takeDictionary(CMorvaneDataDict entry);
    std::u16string unavailableLines() const;
    std::string settleUnnamedStyle();
    std::string settleUnknownStyle(const std::string& name);

    std::string styleName;
};
