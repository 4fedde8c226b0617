// The dictionaries of one document, and how lists of dictionaries are stored.
//
// In settings, a list is a section with "_Count" and, for each entry, keys that end in its number from 00:
// KIND, PATH, NAME, ID, COLOR, and in a document's list USE and YOUGO.
//
// In work files it is a block of u32 (little-endian) and counted strings (counted_string.h): "辞書設定", the
// number of entries; for each: path without extension, name, kind, id, colour. An entry of kind 0 ends the
// list. When any is a terminology dictionary, "用語集" follows and, for each entry, whether it is one.
#pragma once

#include "common/settings_accessor.h"
#include "outside/morvane/dictionary_list.h"

#include <functional>

struct DdataDocParamDictInfo
{
    int UseLearnDic = 0;
    int LearnDicReadOnly = 0;
    platform::Path learningPath;           // without extension, as all paths of dictionaries
    platform::Path userPath;               // of the default user dictionary
    bool createUserDictionary = false;     // none is known yet
    bool namesChecked = false;             // the engine has said what the known dictionaries are
    CMorvaneDataDictList active;           // in the order in which the engine asks them
    CMorvaneDataDictList* known = nullptr; // all of this direction, shared by its documents
};

namespace DictionaryLists {

CMorvaneDataDict basicDictionary();
std::string learningExtension(int direction);
bool exists(const CMorvaneDataDict&, int direction);
// Whether the file is there and cannot be written.
bool isReadOnly(const CMorvaneDataDict&, int direction);
// In the place of the entry with the same path, or behind the last.
void replaceOrAdd(CMorvaneDataDictList&, CMorvaneDataDict);
void addMissing(CMorvaneDataDictList&, CMorvaneDataDict);

using ReadPath = std::function<platform::Path(const std::string& stored)>;
// Without entries whose dictionary does not exist. Ids are not read: they count in one document only.
CMorvaneDataDictList read(const mavoretix::RegIniAccessor&, const std::string& section, int direction,
                          const ReadPath&);
bool write(mavoretix::RegIniAccessor&, const std::string& section, const CMorvaneDataDictList&,
           bool ofDocument);
// The files of a listed dictionary have moved.
void follow(mavoretix::RegIniAccessor&, const std::string& section, const ReadPath&,
            const platform::Path& former, const CMorvaneDataDict& now);

std::string toBlock(const CMorvaneDataDictList&);
// None for a damaged block.
std::optional<CMorvaneDataDictList> fromBlock(std::string_view block);

} // namespace DictionaryLists
