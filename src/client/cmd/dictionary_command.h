// The dictionary menu: looking words up in the dictionary pane, and changing the user's dictionaries.
#pragma once

#include "client/cmd/command_base.h"
#include "platform/window/command_ids.h"

class CcmdTdic : public CcmdBase
{
public:
    using CcmdBase::CcmdBase;
    struct Operation
    {
        CommandId first, last;
        void (*run)(CcmdTdic&, const CcmdParam&);
    };
    static std::span<const Operation> operations();
    void Exec(CommandId id, const CcmdParam& parameter);

private:
    // `word`: what to look up instead of the word at the caret.
    void ShowWordInDictionaryPane(const std::string& word, bool showPane, bool activateTab);
    void RegisterWord(std::string word);
    bool hasWritableDictionary();
    void CombineDictionaries();
    void WriteSource();
    void BrowseDictionaries();
    void ChooseTechnicalDictionaries();
};
