// Hands a document's dictionaries to the translation engine. A dictionary that the engine refuses is used
// read-only or left out, until it accepts the rest; the document's settings are changed and saved to match,
// and the user is told.
#pragma once

#include "client/data/document_settings/doc_param.h"

class DictionarySetup
{
public:
    enum class UserDictionaries { Writable, ReadOnly, LeftOut };

    DictionarySetup(CdataDocParam&, CMorvaneBase&, UserDictionaries, int messages);
    // False when the engine has no dictionaries now.
    [[nodiscard]] bool run(bool withDefinedWords);

private:
    void buildList();
    bool sendList(const CMorvaneDataDictList&);
    // False: nothing can be done.
    bool repair(int resultCode);
    void repairLearning(std::size_t position);
    void repairUser(std::size_t position);
    void leaveOut(std::size_t position);
    void note(int message, std::u16string_view problem, const CMorvaneDataDict&);
    bool failDefinedWords();
    void report();
    void save();

    CdataDocParam& settings;
    DdataDocParamDictInfo& record;
    CMorvaneBase& engine;
    const UserDictionaries users;
    const int messages;
    bool learningReadOnly;
    CMorvaneDataDictList list;
    int repairs = 0; // DictionaryMessage
    std::u16string lines;
};
