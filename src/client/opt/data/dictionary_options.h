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

    // What the user does in the two lists. Rows are places in `available` and `active`.
    bool isFull() const { return active.size() >= CMorvaneDataDictList::Limit; }
    void Use(std::size_t availableRow, std::size_t activeRow);
    std::size_t Release(std::size_t activeRow); // where it stands in `available` now
    // The only one that gets new words, or one that does not get them any more.
    void SetWritable(std::size_t activeRow, bool on);
    void AddAvailable(CoptDictParam);
    void Remove(std::size_t index); // a place in `dictionaries`
    // Another dictionary with this name or path, without case; null when there is none.
    const CoptDictParam* FindName(const std::string& name, int exceptId = 0) const;
    const CoptDictParam* FindPath(const platform::Path& withoutExtension) const;

    bool operator==(const CoptDictData&) const = default;
};
