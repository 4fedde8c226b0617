// What the translation settings of documents ask of the program's windows.
#pragma once

#include "client/modules/data/document_settings/document_ports.h"

class TranslationSettings : public TranslationSettingsPort
{
public:
    std::optional<std::string> askDictionaryName(const std::string&) override { return std::nullopt; }
    void dictionariesChanged(CdataDocParam&) override {}
    void SetGrammarLevel(int) override {}
    bool editSettings(CdataDocParam&, std::string&, bool) override { return false; }
    void showStyle(int, const std::string&) override {}
};
