// What translation settings ask of windows, of the defined words and of shared folders: small interfaces that
// tests fake.
#pragma once

#include "outside/morvane/morvane.h"

#include <optional>
#include <string>

class CdataDocParam;

// The words whose translation the user has fixed for one document.
class DefinedWords
{
public:
    virtual ~DefinedWords() = default;
    virtual bool areInUse() const = 0;
    [[nodiscard]] virtual bool ApplyToEngine(CMorvaneBase&) = 0;
    // As the document's work file keeps them.
    virtual std::string WriteBlock() const = 0;
    virtual void ReadBlock(std::string_view) = 0; // replaces the words
};

class TranslationSettingsPort
{
public:
    virtual ~TranslationSettingsPort() = default;
    // Asks for the name of a new dictionary (code page 932); none when the user cancels.
    virtual std::optional<std::string> askDictionaryName(const std::string& proposal) = 0;
    // The dictionaries of this document are others now: panes that show them are to be set up again.
    virtual void dictionariesChanged(CdataDocParam&) = 0;
    // 1 formal to 3 casual.
    virtual void SetGrammarLevel(int level) = 0;
    // Lets the user change the settings, under a style name of their choice when that may be a new one. True:
    // they confirmed, and the settings hold the new values.
    [[nodiscard]] virtual bool editSettings(CdataDocParam&, std::string& styleName, bool newStyle) = 0;
    // Whether they can also be changed without making a new style.
    virtual bool hasSettingsSheet() const = 0;
    // The list of styles has changed, and this is the direction's current one.
    virtual void showStyle(int direction, const std::string& name) = 0;
};

// Dictionaries that lie in a shared folder and are used through a local copy.
class SharedFilesPort
{
public:
    virtual ~SharedFilesPort() = default;
    virtual bool isActive() const = 0;
    // Of a local copy; none for any other path.
    virtual std::optional<platform::Path> networkPath(int direction,
                                                      const platform::Path& localCopy) const = 0;
    // The other way round. The user's programs share their copies.
    virtual std::optional<platform::Path> localCopy(int direction,
                                                    const platform::Path& networkPath) const = 0;
    // Whether the folder of this dictionary describes it as a shared one.
    virtual bool IsExistIniFile(int direction, const platform::Path& localCopy) const = 0;
    virtual void AddInfo(int direction, const platform::Path& networkPath, const platform::Path& localCopy,
                         const std::string& title) = 0;
    virtual void SetTitle(int direction, const platform::Path& localCopy, const std::string& title) = 0;

    // "//host/share/…" for a path on a mounted share; any other path as it is.
    virtual platform::Path Local2UNCPath(const platform::Path&) const = 0;
    // Makes the local copy. 0, or an error code.
    virtual int Download(int direction, const platform::Path& networkPath, platform::Path& localCopy) = 0;
    virtual void DeleteFiles(int direction, const platform::Path&) = 0;
    // The original and the local copy, while nobody else can change them. 0, or an error code.
    virtual int RenameDictionary(int direction, const platform::Path& localCopy, const std::string& name) = 0;
    virtual void UpdateModTimeWithNetPath(int direction, const platform::Path& networkPath) = 0;
    enum : int { Writable = 0, WritableNotAdministrator = -7961, InUse = -7957 };
    virtual int CheckWritePermission(int direction, const platform::Path& networkPath) const = 0;
    virtual std::u16string GetWritePermissionErrorMessage(int code) const = 0;
    // Whether nobody else has it open for writing.
    virtual bool CanOpen(int direction, const platform::Path& networkPath) const = 0;
    virtual void BroadcastCloseAllUserDict() = 0; // to the other programs of this user
    virtual void WriteErrorLog(int code, const platform::Path&) = 0;
};
