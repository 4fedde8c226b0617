// A document's defined words: the list, whether it is in use, how it reaches the translation engine and how
// it stands in the document's translation file. The document's settings own it. Whoever changes the words
// calls RefreshEngine(), so that the next translation uses them.
//
// The block in the file: "DFWD", "0000", a byte (1: in use), then headword, translation and semantic code of
// each word, every text with a line feed behind it.
#pragma once

#include "client/data/document_settings/document_ports.h"
#include "client/tdic/defined_words/word_list.h"

class CdefwordMgr : public DefinedWords
{
public:
    explicit CdefwordMgr(CdataDocParam& settings) : settings(settings) {}

    CdataDefinedWordList words;
    bool isUsed = false;
    CdataDocParam& settings;

    bool areInUse() const override { return isUsed; }
    [[nodiscard]] bool ApplyToEngine(CMorvaneBase& engine) override;
    void RefreshEngine();

    std::string WriteBlock() const override;
    // An incomplete last word keeps what is whole of it.
    void ReadBlock(std::string_view block) override;
};
