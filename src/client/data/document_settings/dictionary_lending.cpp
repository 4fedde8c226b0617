#include "client/data/document_settings/dictionary_lending.h"

#include "client/data/document_settings/open_document_settings.h"
#include "platform/settings/settings_store.h"

#include <algorithm>

using platform::Path;

namespace {

constexpr const char* LockEnding = ".changes-dictionaries";

Path lockOf(const std::string& program)
{
    return platform::SettingsStore::folder() / (program + LockEnding);
}

} // namespace

DictionaryLending& DictionaryLending::instance()
{
    static DictionaryLending lending;
    return lending;
}

void DictionaryLending::beginChange(const std::string& name)
{
    constexpr int Patience = 100; // milliseconds: others only look whether it is free
    program = name;
    if (!change)
        (void)change.emplace(lockOf(program)).acquire(Patience);
}

void DictionaryLending::lend(OpenDocumentSettings& documents)
{
    lent = true;
    for (SettingsWindow* window : documents.app.windows.all())
        if (CdataDocParam* settings = window->documentSettings())
            (void)settings->ReleaseUserDictionaries();
}

bool DictionaryLending::isChanging() const
{
    const auto locks = platform::filesWithExtension(platform::SettingsStore::folder(), LockEnding);
    return change ||
           std::ranges::any_of(locks, [](const Path& lock) { return !platform::FileLock(lock).acquire(0); });
}

void DictionaryLending::takeBack(OpenDocumentSettings& documents)
{
    if (!lent || isChanging())
        return;
    lent = false;
    documents.ApplyDictionaries();
}
