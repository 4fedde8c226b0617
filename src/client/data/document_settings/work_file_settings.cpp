/*
 * Routes each kind of settings block in a work file to the part of the document settings that
 * reads or writes it. SaveBlock and LoadBlock switch over the same cases, so what one produces for
 * a block is handed to its counterpart on loading. The object holds only a reference, so a load
 * changes the caller's settings directly. Reset belongs before loading, because a refused block
 * can leave in place what was there.
 */
#include "client/data/document_settings/work_file_settings.h"

#include "client/data/document_settings/open_document_settings.h"

void WorkFileSettings::Reset()
{
    settings.LoadDefaults();
    settings.unavailableDictionaries.clear();
    // The word list may be null. An existing one is given an empty block and not replaced, so the
    // pointer stays the same.
    if (settings.definedWords)
        settings.definedWords->ReadBlock({});
}

bool WorkFileSettings::LoadBlock(SettingsBlock block, std::string_view bytes)
{
    CdataAppParam& app = settings.documents.app;
    switch (block) {
    case SettingsBlock::DictionaryIds:
        if (!settings.dictionaryIds.LoadData(bytes))
            return false;
        // Remapping needs the newly loaded ids, so a refused block returns before it.
        settings.RemapDictIDs();
        return true;
    case SettingsBlock::Mode:
        return settings.SetModeExtValues(bytes);
    case SettingsBlock::Dictionaries:
        return settings.LoadDict(bytes); // refused, it leaves those of Reset()
    case SettingsBlock::Setup: {
        const bool isSetup = app.ApplySetupBlock(settings.direction, bytes);
        // The style name is cleared whether or not the block was accepted, hence the result kept
        // in isSetup.
        settings.SetStyleName({});
        return isSetup;
    }
    case SettingsBlock::ModeValues:
        return settings.SetModeValues(bytes);
    case SettingsBlock::SpellValues:
        return settings.SetSpellValues(bytes);
    case SettingsBlock::DefinedWords:
        // Without a word list the block is skipped and still counts as loaded.
        if (settings.definedWords)
            settings.definedWords->ReadBlock(bytes);
        return true;
    case SettingsBlock::Specification:
        return settings.SetTranSpecBlock(bytes);
    }
    return false;
}

std::string WorkFileSettings::SaveBlock(SettingsBlock block) const
{
    switch (block) {
    case SettingsBlock::DictionaryIds:
        return settings.dictionaryIds.SaveData();
    case SettingsBlock::Mode:
        return settings.GetModeExtValues();
    case SettingsBlock::Dictionaries:
        return settings.SaveDict();
    case SettingsBlock::Setup:
        return settings.documents.app.BuildSetupBlock(settings.direction, settings.GetStyleInfoName());
    case SettingsBlock::ModeValues:
        return settings.GetModeValues();
    case SettingsBlock::SpellValues:
        return settings.GetSpellValues();
    case SettingsBlock::DefinedWords:
        return settings.definedWords ? settings.definedWords->WriteBlock() : std::string();
    case SettingsBlock::Specification:
        return settings.GetTranSpecBlock();
    }
    return {};
}
