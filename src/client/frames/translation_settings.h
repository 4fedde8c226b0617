// What the translation settings of documents ask of the program's windows.
#pragma once

#include "client/data/document_settings/document_ports.h"

class CqvDeskMainFrame;
class EnglishChecker;

// Both pointers are borrowed and start as null, and the methods check them before use. Whoever
// deletes the frame or the checker must first set another one or null here, as nothing in this
// class notices that they are gone.
class TranslationSettings : public TranslationSettingsPort
{
public:
    // The settings are there first.
    void setFrame(CqvDeskMainFrame* mainFrame) { frame = mainFrame; }

    void dictionariesChanged(CdataDocParam&) override;
    void showStyle(int direction, const std::string& name) override;

    std::optional<std::string> askDictionaryName(const std::string& proposal) override;
    bool editSettings(CdataDocParam&, std::string& styleName, bool newStyle) override;
    // False until setFrame() has been called with a window.
    bool hasSettingsSheet() const override { return frame != nullptr; }
    void SetGrammarLevel(int option) override;
    void setEnglishChecker(EnglishChecker* opened) { checker = opened; }

private:
    CqvDeskMainFrame* frame = nullptr;
    EnglishChecker* checker = nullptr;
};
