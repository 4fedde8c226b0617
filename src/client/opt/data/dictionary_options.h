// The dictionary page's selection: every dictionary that is known for a direction, and which of them the
// document uses, in which order.
#pragma once

#include "client/data/document_settings/dictionary_selection.h"

#include <string>
#include <vector>

struct CoptDictParam
{
    DictionaryKind kind = DictionaryKind::None;
    std::string name;    // code page 932
    platform::Path path; // without extension
    bool used = false;
    std::uint32_t colour = 0;
    int id = 0;
    bool terminology = false;
    int firstId = 0; // the one it had when it was added

    CMorvaneDataDict toEntry() const;
    bool operator==(const CoptDictParam&) const = default;
};

class CoptDictData
{
public:
    std::vector<CoptDictParam> dictionaries;
    std::vector<std::size_t> available, active; // places in `dictionaries`, in the order of the lists
    int UseLearnDic = 0, LearnDicReadOnly = 0;
    platform::Path learningFile; // with its extension

    // Places of known dictionaries keep their kind and colour when `keepKnown`, else those of the selection
    // hold.
    static CoptDictData fromSettings(const DdataDocParamDictInfo&, int direction, CMorvaneManageDictID&,
                                     bool keepKnown = false);
    // Fills the document's list and the known ones.
    void toSettings(DdataDocParamDictInfo&, int direction) const;

    // A copy whose only writable user dictionary is this one.
    void AssignAdjusted(const CoptDictData& other, const platform::Path& userDictionary);
    // Takes over what the other knows, as available, and drops what it does not know.
    void Merge(const CoptDictData& other, const platform::Path& userDictionary);
    CoptDictParam& Add(const CMorvaneDataDict&);
    bool operator==(const CoptDictData&) const = default;

private:
    void removeAt(std::size_t index);
    bool knows(const platform::Path& path) const;
};
