// The translation settings of all open documents together: what they share, and what is done to all of them.
// The application makes one beside its CdataAppParam.
#pragma once

#include "client/data/document_settings/doc_param.h"
#include "client/data/settings/app_param.h"

#include <array>
#include <memory>

class OpenDocumentSettings
{
public:
    static constexpr int AnyDirection = WindowRegistry::AnyDirection;

    // `severalServers`: see CMorvaneManage::IsMultiServer(). With one server only the active window's
    // dictionaries are set up.
    OpenDocumentSettings(CdataAppParam&, TranslationSettingsPort&, bool severalServers);

    CdataAppParam& app;
    TranslationSettingsPort& port;
    const bool severalServers;
    SharedFilesPort* sharedFiles = nullptr;                // when there are shared folders
    std::array<CMorvaneDataDictList, 2> knownDictionaries; // by direction

    // With the values that a new document has: defaults, the user's, those of the current style.
    std::unique_ptr<CdataDocParam> create(int direction, SettingsWindow*);
    // With the installation's values alone, for dialogs.
    std::unique_ptr<CdataDocParam> createDefaults(int direction);

    // False when the engine refused the last of them.
    bool ReleaseUserDictionaries(int direction = AnyDirection);
    bool ApplyDictionaries(int direction = AnyDirection, int messages = DictionaryMessage::All);
    // After shared dictionaries were fetched.
    bool ReloadAllDictionaries();
    // Gives dictionaries of shared folders the names that they have there now.
    void LoadDictDescriptions(int direction = AnyDirection);
    // At the program's start: user dictionaries that others share, and that this user does not know yet.
    void RegisterUserDictsWithSharedFiles(int direction);

private:
    void loadDescriptions(int direction);
    std::vector<SettingsWindow*> windowsOf(int direction) const;
};
