// The dictionaries that a translation uses: what the editor knows of each, their order, and their ids.
//
// A dictionary is known by its path without extension; which file that is depends on the direction of the
// translation. Plain values: copy them freely. None of this opens a dictionary.
#pragma once

#include "platform/files/path.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

constexpr int DirectionEJ = 0; // English to Japanese
constexpr int DirectionJE = 1;

// Stored in settings and work files.
enum class DictionaryKind : int {
    Unknown = -1,
    None = 0, // no dictionary; ends a stored list
    Basic = 1,
    UserWritable = 2,
    UserReadOnly = 3,
    Technical = 4,
    NotYetCreated = 5, // the engine's answer; in a list: not classified yet
    Unusable = 6,
    System = 7,
    LearningWritable = 8,
    LearningReadOnly = 9,
    DefinedWords = 10,
};

// Ids that always mean the same dictionary. An id also is the colour code of the words it translates.
namespace DictionaryId {
enum : int { Basic = 1, LearningWritable = 2, LearningReadOnly = 9, DefinedWords = 1260, Last = 4095 };
}

class CMorvaneManageDictID;

class CMorvaneDataDict
{
public:
    void Clear() { *this = {}; }

    const platform::Path& GetPathName() const { return path; }
    void SetPathName(platform::Path withoutExtension) { path = std::move(withoutExtension); }
    const std::string& GetDictName() const { return name; } // code page 932
    void SetDictName(std::string text) { name = std::move(text); }
    DictionaryKind GetKind() const { return kind; }
    void SetKind(DictionaryKind value) { kind = value; }
    std::string GetKindName() const { return KindName(kind); }
    int GetID() const { return id; }
    void SetID(int value) { id = value; }
    void AssignDictID(CMorvaneManageDictID& ids); // a fresh one, or the one that this path has already
    std::string GetDictID() const { return IdCode(id); }
    std::uint32_t GetColor() const { return color; } // 0x00BBGGRR; black is the colour of window text
    void SetColor(std::uint32_t value) { color = value; }
    bool IsUsed() const { return used; }
    void SetUsed(bool on) { used = on; }
    bool IsYougo() const { return terminology; } // a terminology dictionary
    void SetYougo(bool on) { terminology = on; }

    // ".udc" or ".jdc", for a learning dictionary ".ldc" or ".jld".
    std::string GetDictExt(int direction) const;
    // The file, found without regard to case.
    platform::Path GetFile(int direction) const;

    static std::string KindName(DictionaryKind);                // code page 932
    static std::string GetBaseName(const platform::Path& path); // its last part, code page 932
    static std::string IdCode(int id); // two printable characters, one pair for each id
    static std::vector<int> IdsOfCodes(std::string_view joinedCodes);

private:
    platform::Path path;
    std::string name;
    DictionaryKind kind = DictionaryKind::None;
    int id = 0;
    std::uint32_t color = 0;
    bool used = false, terminology = false;
};

// In the order in which the engine asks them.
class CMorvaneDataDictList
{
public:
    static constexpr std::size_t Limit = 11; // the basic dictionary and ten more

    void Clear() { entries.clear(); }
    std::size_t GetCount() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    void Add(CMorvaneDataDict entry) { entries.push_back(std::move(entry)); }
    void Insert(std::size_t before, CMorvaneDataDict entry); // behind the last when there are fewer
    const CMorvaneDataDict& GetAt(std::size_t index) const { return entries.at(index); }
    void ReplaceAt(std::size_t index, CMorvaneDataDict entry) { entries.at(index) = std::move(entry); }
    void RemoveAt(std::size_t index);
    void RemoveForDictPath(const platform::Path& path);

    std::optional<std::size_t> Find(const platform::Path& path) const;
    // By what a settings file calls a dictionary: its path, file name or display name, without case.
    std::optional<std::size_t> Find2(std::string_view cp932) const;
    const CMorvaneDataDict* GetAtByID(std::string_view idCode) const; // null when there is none

    const CMorvaneDataDict* GetWriteUserDicInfo() const; // the writable user dictionary, or null
    bool IsWriteUserDic() const { return GetWriteUserDicInfo() != nullptr; }
    bool IsOverLimit() const { return entries.size() >= Limit; } // no more can be added
    // The id codes of the terminology dictionaries, joined; empty when there is none.
    std::string CreateYougoDicIDs() const;

    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    auto rbegin() const { return entries.rbegin(); }
    auto rend() const { return entries.rend(); }

private:
    std::vector<CMorvaneDataDict> entries;
};

// Hands out dictionary ids for one document and remembers which path has which. Translations store the ids of
// their words, so the work file keeps this table.
//
// The block: u32 number of entries; for each: u32 id, u32 length of the path, the path (code page 932).
class CMorvaneManageDictID
{
public:
    int AssignDictID(const platform::Path& path);
    // The same, with this id when neither it nor the path is taken: one that a work file names.
    int KeepDictID(int id, const platform::Path& path);
    const std::map<int, platform::Path>& entries() const { return paths; }
    std::string SaveData() const; // empty when there are no entries
    // False for a damaged block; then nothing changes.
    [[nodiscard]] bool LoadData(std::string_view block);

private:
    std::map<int, platform::Path> paths;
};
