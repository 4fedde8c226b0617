// What the translation settings of documents ask of the program's windows.
#pragma once

#include "client/modules/data/document_settings/document_ports.h"

class CqvDeskMainFrame;

class TranslationSettings : public TranslationSettingsPort
{
public:
    // The settings are there first.
    void setFrame(CqvDeskMainFrame* mainFrame) { frame = mainFrame; }

    void dictionariesChanged(CdataDocParam&) override;
    void showStyle(int direction, const std::string& name) override;

    // The program has no dialogs for these yet: what needs one counts as cancelled.
    std::optional<std::string> askDictionaryName(const std::string&) override { return std::nullopt; }
    bool editSettings(CdataDocParam&, std::string&, bool) override { return false; }
    void SetGrammarLevel(int) override {}

private:
    CqvDeskMainFrame* frame = nullptr;
};
