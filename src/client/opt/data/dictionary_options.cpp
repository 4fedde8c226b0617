/*
 * Turns a document's dictionary settings into two editable lists and back. The entries stay in one
 * vector, while `available` and `active` hold indexes into it, so moving a dictionary between the
 * lists changes indexes and flags but never moves the entry. `available` is kept in ascending
 * order, which Release() relies on for its binary search; the order of `active` is the user's.
 * Dictionaries are matched by path, and one that leaves the active list stops being writable.
 */
#include "client/opt/data/dictionary_options.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

using platform::Path;

namespace {

// The lambda holds a reference, so the path must outlive the search.
auto withPath(const Path& path)
{
    return [&path](const CoptDictParam& entry) { return platform::samePath(entry.path, path); };
}

} // namespace

// `firstId` is not carried over; it exists only in this selection.
CMorvaneDataDict CoptDictParam::toEntry() const
{
    CMorvaneDataDict entry;
    entry.SetPathName(path);
    entry.SetDictName(name);
    entry.SetKind(kind);
    entry.SetID(id);
    entry.SetColor(colour);
    entry.SetUsed(used);
    entry.SetYougo(terminology);
    return entry;
}

// Appends the entry without putting its index in a list; that is left to the caller. The reference
// is good until the next entry is appended.
CoptDictParam& CoptDictData::Add(const CMorvaneDataDict& entry)
{
    return dictionaries.emplace_back(CoptDictParam{.kind = entry.GetKind(),
                                                   .name = entry.GetDictName(),
                                                   .path = entry.GetPathName(),
                                                   .colour = entry.GetColor(),
                                                   .id = entry.GetID(),
                                                   .terminology = entry.IsYougo(),
                                                   .firstId = entry.GetID()});
}

CoptDictData CoptDictData::fromSettings(const DdataDocParamDictInfo& info, int direction,
                                        CMorvaneManageDictID& ids, bool keepKnown)
{
    CoptDictData data;
    // Works on a copy, so that the new id and kind do not change the settings being read.
    for (CMorvaneDataDict entry : *info.known) {
        entry.AssignDictID(ids); // so that ids are those of this document, each once
        if (entry.GetKind() == DictionaryKind::UserWritable && DictionaryLists::isReadOnly(entry, direction))
            entry.SetKind(DictionaryKind::UserReadOnly);
        // Known entries start without the terminology mark; it comes from the selection below.
        data.Add(entry).terminology = false;
    }
    bool hasWritable = false;
    for (const CMorvaneDataDict& chosen : info.active) {
        auto known = std::ranges::find_if(data.dictionaries, withPath(chosen.GetPathName()));
        if (known == data.dictionaries.end()) {
            data.Add(chosen);
            // Appending may have moved the vector, so the iterator is taken anew.
            known = data.dictionaries.end() - 1;
        } else if (!keepKnown) {
            known->kind = chosen.GetKind();
            known->colour = chosen.GetColor();
            known->terminology = chosen.IsYougo();
        }
        // exchange() returns the old value: the first writable dictionary sees false and stays
        // writable, a second sees true and becomes read-only. The flag is touched for writable
        // ones alone.
        if (known->kind == DictionaryKind::UserWritable && std::exchange(hasWritable, true)) {
            TRACE_LINE(TraceLevel::Warning, "more than one writable user dictionary is in use");
            known->kind = DictionaryKind::UserReadOnly;
        }
        known->used = true;
        data.active.push_back(static_cast<std::size_t>(known - data.dictionaries.begin()));
    }
    // Going through the indexes in order is what makes `available` ascending from the start.
    for (std::size_t i = 0; i < data.dictionaries.size(); ++i) {
        CoptDictParam& entry = data.dictionaries[i];
        if (entry.used)
            continue;
        if (entry.kind == DictionaryKind::UserWritable)
            entry.kind = DictionaryKind::UserReadOnly;
        data.available.push_back(i);
    }
    data.UseLearnDic = info.UseLearnDic;
    data.LearnDicReadOnly = info.LearnDicReadOnly;
    data.learningFile = info.learningPath;
    // Appends to the file name without a separator; toSettings() takes the extension off again.
    data.learningFile += DictionaryLists::learningExtension(direction);
    return data;
}

void CoptDictData::toSettings(DdataDocParamDictInfo& info, int direction) const
{
    info.active.Clear();
    for (const std::size_t index : active)
        info.active.Add(dictionaries.at(index).toEntry());
    info.known->Clear();
    // Basic dictionaries are left out of the known list, so they reach the settings only when they
    // are active.
    for (const CoptDictParam& entry : dictionaries)
        if (entry.kind != DictionaryKind::Basic)
            info.known->Add(entry.toEntry());
    info.UseLearnDic = UseLearnDic;
    info.LearnDicReadOnly = LearnDicReadOnly;
    info.learningPath = learningFile;
    // Another extension belongs to the name and stays.
    if (platform::equalIgnoringCase(learningFile.extension().string(),
                                    DictionaryLists::learningExtension(direction)))
        info.learningPath.replace_extension();
}

void CoptDictData::AssignAdjusted(const CoptDictData& other, const Path& userDictionary)
{
    *this = other;
    // The path alone decides: the match becomes writable whatever its kind was, and without a
    // match no dictionary is writable. Colours are reset to 0 throughout.
    for (CoptDictParam& entry : dictionaries) {
        if (platform::samePath(entry.path, userDictionary))
            entry.kind = DictionaryKind::UserWritable;
        else if (entry.kind == DictionaryKind::UserWritable)
            entry.kind = DictionaryKind::UserReadOnly;
        entry.colour = 0;
    }
}

void CoptDictData::Merge(const CoptDictData& other, const Path& userDictionary)
{
    for (CoptDictParam entry : other.dictionaries) {
        // An entry that is already here keeps its own values and its place in the lists.
        if (FindPath(entry.path))
            continue;
        entry.used = false;
        entry.firstId = entry.id;
        if (entry.kind == DictionaryKind::UserWritable)
            entry.kind = DictionaryKind::UserReadOnly;
        // The size before the append is the new entry's index. Being the highest so far, it can go
        // last without disturbing the ascending order.
        available.push_back(dictionaries.size());
        dictionaries.push_back(std::move(entry));
    }
    // Backwards, because Remove() moves later entries down by one, while the indexes still to be
    // visited stay right. The user dictionary survives even if the other selection does not know
    // it; anything else that is dropped leaves the active list as well.
    for (std::size_t i = dictionaries.size(); i-- > 0;)
        if (!other.FindPath(dictionaries[i].path) &&
            !platform::samePath(dictionaries[i].path, userDictionary))
            Remove(i);
}

void CoptDictData::Use(std::size_t availableRow, std::size_t activeRow)
{
    const std::size_t index = available.at(availableRow);
    available.erase(available.begin() + std::ptrdiff_t(availableRow));
    // A row past the end appends: row 9 in a list of three inserts at 3.
    active.insert(active.begin() + std::ptrdiff_t(std::min(activeRow, active.size())), index);
    dictionaries.at(index).used = true;
}

std::size_t CoptDictData::Release(std::size_t activeRow)
{
    const std::size_t index = active.at(activeRow);
    active.erase(active.begin() + std::ptrdiff_t(activeRow));
    // Releasing index 2 into {0, 3} finds row 1 and gives {0, 2, 3}. The row is worked out before
    // the insertion, which may invalidate the iterator.
    const auto place = std::ranges::upper_bound(available, index);
    const auto row = std::size_t(place - available.begin());
    available.insert(place, index);
    CoptDictParam& entry = dictionaries.at(index);
    entry.used = entry.terminology = false;
    if (entry.kind == DictionaryKind::UserWritable)
        entry.kind = DictionaryKind::UserReadOnly;
    return row;
}

void CoptDictData::SetWritable(std::size_t activeRow, bool on)
{
    // Clearing all active ones first keeps at most one writable. When `on` is false the row is not
    // looked at.
    for (const std::size_t index : active)
        if (dictionaries.at(index).kind == DictionaryKind::UserWritable)
            dictionaries.at(index).kind = DictionaryKind::UserReadOnly;
    if (on)
        dictionaries.at(active.at(activeRow)).kind = DictionaryKind::UserWritable;
}

void CoptDictData::AddAvailable(CoptDictParam entry)
{
    entry.used = false;
    entry.firstId = entry.id;
    available.push_back(dictionaries.size());
    dictionaries.push_back(std::move(entry));
}

const CoptDictParam* CoptDictData::FindName(const std::string& name, int exceptId) const
{
    // Compared as UTF-8, because the second byte of a code page 932 character can look like an
    // ASCII letter, which would mislead a bytewise comparison without case. Entries whose id is
    // `exceptId` are passed over, so a dictionary does not clash with its own name.
    const std::string wanted = platform::toUtf8(platform::fromCp932(name));
    const auto found = std::ranges::find_if(dictionaries, [&](const CoptDictParam& entry) {
        return entry.id != exceptId &&
               platform::equalNames(platform::toUtf8(platform::fromCp932(entry.name)), wanted);
    });
    return found == dictionaries.end() ? nullptr : &*found;
}

const CoptDictParam* CoptDictData::FindPath(const Path& path) const
{
    const auto found = std::ranges::find_if(dictionaries, withPath(path));
    return found == dictionaries.end() ? nullptr : &*found;
}

void CoptDictData::Remove(std::size_t index)
{
    dictionaries.erase(dictionaries.begin() + static_cast<std::ptrdiff_t>(index));
    for (std::vector<std::size_t>* list : {&available, &active}) {
        // The index itself has to go before the others move down. Removing 1 turns {0, 1, 2} into
        // {0, 2} and then {0, 1}; in the other order the old 2 would become 1 and be erased too.
        std::erase(*list, index);
        for (std::size_t& place : *list)
            place -= place > index;
    }
}
