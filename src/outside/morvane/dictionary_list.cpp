/*
 * Keeps the entries of a dictionary list and hands out the ids by which translated words refer to
 * them. An entry gets its id from the table of ids, which gives the same path the same number
 * again; the list then finds entries by path, name, kind or the two-character code of the id. The
 * table can be packed into a block of bytes and read back, with every length checked on the way.
 */
#include "outside/morvane/dictionary_list.h"

#include "platform/text/cp932.h"

#include <algorithm>

using platform::Path;

namespace {

// There are 64 digits, so two of them cover 0 to 4095, which is DictionaryId::Last. Another order
// would change the meaning of every code.
constexpr char idDigits[] = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz+-";
constexpr int FirstFreeId = 16;

// The numbers below 16 and the one for defined words are not given to a path by the table.
bool isReserved(int id)
{
    return id < FirstFreeId || id == DictionaryId::DefinedWords;
}

void appendNumber(std::string& block, std::uint32_t number)
{
    // The lowest byte comes first, whatever the machine: 258 becomes 02 01 00 00.
    for (int shift = 0; shift < 32; shift += 8)
        block += static_cast<char>(number >> shift);
}

std::optional<std::uint32_t> takeNumber(std::string_view& block)
{
    // A block that is too short is left as it was.
    if (block.size() < 4)
        return std::nullopt;
    std::uint32_t number = 0;
    // Without the cast, a byte from 0x80 up could be negative and would set all the higher bits.
    for (int i = 3; i >= 0; --i)
        number = number << 8 | static_cast<unsigned char>(block[i]);
    block.remove_prefix(4);
    return number;
}

} // namespace

void CMorvaneDataDict::AssignDictID(CMorvaneManageDictID& ids)
{
    // The basic dictionary has a fixed id and takes no place in the table.
    id = kind == DictionaryKind::Basic ? int(DictionaryId::Basic) : ids.AssignDictID(path);
}

std::string CMorvaneDataDict::GetDictExt(int direction) const
{
    if (kind == DictionaryKind::LearningWritable || kind == DictionaryKind::LearningReadOnly)
        return direction == DirectionEJ ? ".ldc" : ".jld";
    return direction == DirectionEJ ? ".udc" : ".jdc";
}

Path CMorvaneDataDict::GetFile(int direction) const
{
    Path file = path;
    // Appending keeps dots that belong to the name: "a.b" becomes "a.b.udc", where
    // replace_extension() would drop ".b".
    file += GetDictExt(direction);
    return platform::resolveCase(file);
}

std::string CMorvaneDataDict::KindName(DictionaryKind kind)
{
    const auto name = [kind]() -> std::u16string_view {
        switch (kind) {
        case DictionaryKind::Basic:
            return u"基本語";
        case DictionaryKind::UserWritable:
            return u"ユーザー(書込)";
        case DictionaryKind::UserReadOnly:
            return u"ユーザー(読込)";
        case DictionaryKind::Technical:
            return u"専門語";
        case DictionaryKind::Unusable:
            return u"旧ユーザー";
        case DictionaryKind::System:
            return u"ユーザー(共有)";
        case DictionaryKind::LearningWritable:
        case DictionaryKind::LearningReadOnly:
            return u"学習辞書";
        case DictionaryKind::DefinedWords:
            return u"定義語";
        default:
            return u"種類不明";
        }
    };
    return platform::toCp932(name()).text;
}

std::string CMorvaneDataDict::GetBaseName(const Path& path)
{
    return platform::toStored(path.filename());
}

std::string CMorvaneDataDict::IdCode(int id)
{
    // The upper six bits come first: 16 gives "0G", and 1260 gives "Ji" from 19 and 44. The masks
    // keep the index inside the table, so bits above the twelfth are lost.
    return {idDigits[id >> 6 & 63], idDigits[id & 63]};
}

std::vector<int> CMorvaneDataDict::IdsOfCodes(std::string_view codes)
{
    constexpr std::string_view digits = idDigits;
    std::vector<int> ids;
    // A pair with an unknown character is left out, and so is a single character at the end.
    for (; codes.size() >= 2; codes.remove_prefix(2))
        if (const std::size_t high = digits.find(codes[0]), low = digits.find(codes[1]);
            high != std::string_view::npos && low != std::string_view::npos)
            ids.push_back(static_cast<int>(high << 6 | low));
    return ids;
}

void CMorvaneDataDictList::Insert(std::size_t before, CMorvaneDataDict entry)
{
    entries.insert(entries.begin() + static_cast<std::ptrdiff_t>(std::min(before, entries.size())),
                   std::move(entry));
}

void CMorvaneDataDictList::RemoveAt(std::size_t index)
{
    // The index must be below GetCount(), since erasing at the end is undefined.
    entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(index));
}

void CMorvaneDataDictList::RemoveForDictPath(const Path& path)
{
    // This removes duplicates too, and searches anew each time because the places shift.
    while (const std::optional<std::size_t> index = Find(path))
        RemoveAt(*index);
}

std::optional<std::size_t> CMorvaneDataDictList::Find(const Path& path) const
{
    const auto found = std::ranges::find_if(entries, [&](const CMorvaneDataDict& entry) {
        return platform::samePath(entry.GetPathName(), path);
    });
    if (found == entries.end())
        return std::nullopt;
    return found - entries.begin();
}

std::optional<std::size_t> CMorvaneDataDictList::Find2(std::string_view text) const
{
    const Path path = platform::fromStored(text);
    // Only a text with a folder is compared as a path. If that finds nothing, the names below
    // still get their turn.
    if (const std::optional<std::size_t> index = path.has_parent_path() ? Find(path) : std::nullopt)
        return index;
    const auto found = std::ranges::find_if(entries, [&](const CMorvaneDataDict& entry) {
        return platform::equalIgnoringCase(CMorvaneDataDict::GetBaseName(entry.GetPathName()), text) ||
               platform::equalIgnoringCase(entry.GetDictName(), text);
    });
    // An empty text would otherwise match the first entry without a display name.
    if (text.empty() || found == entries.end())
        return std::nullopt;
    return found - entries.begin();
}

const CMorvaneDataDict* CMorvaneDataDictList::GetAtByID(std::string_view idCode) const
{
    const auto found = std::ranges::find(entries, idCode, &CMorvaneDataDict::GetDictID);
    // The pointer leads into the vector and holds only until the list changes. Of several entries
    // with this code the first counts.
    return found == entries.end() ? nullptr : &*found;
}

const CMorvaneDataDict* CMorvaneDataDictList::GetWriteUserDicInfo() const
{
    const auto found = std::ranges::find(entries, DictionaryKind::UserWritable, &CMorvaneDataDict::GetKind);
    return found == entries.end() ? nullptr : &*found;
}

std::string CMorvaneDataDictList::CreateYougoDicIDs() const
{
    std::string codes;
    for (const CMorvaneDataDict& entry : entries)
        if (entry.IsYougo())
            codes += entry.GetDictID();
    return codes;
}

int CMorvaneManageDictID::AssignDictID(const Path& path)
{
    // A path that is known keeps its number, so asking twice is harmless.
    const auto known = std::ranges::find_if(
        paths, [&](const auto& entry) { return platform::samePath(entry.second, path); });
    if (known != paths.end())
        return known->first;
    // The next id follows the highest in use, so gaps are left alone at first. The lower bound
    // matters because a loaded table may hold only ids below 16.
    int id = paths.empty() ? FirstFreeId : std::max(FirstFreeId, paths.rbegin()->first + 1);
    if (id > DictionaryId::Last)
        for (id = FirstFreeId; id < DictionaryId::Last && paths.contains(id);)
            ++id;
    // After 1259 this leads to 1261, as 1260 stands for the defined words.
    while (isReserved(id))
        ++id;
    paths[id] = path;
    return id;
}

int CMorvaneManageDictID::KeepDictID(int id, const Path& path)
{
    const bool pathIsKnown =
        std::ranges::any_of(paths, [&](const auto& entry) { return platform::samePath(entry.second, path); });
    // emplace() never replaces an entry, so an id that belongs to another path stays there.
    // AssignDictID() then finds the path just entered or picks a new id, and callers must use the
    // id returned.
    if (!pathIsKnown && !isReserved(id) && id <= DictionaryId::Last)
        paths.emplace(id, path); // or not, when it is taken
    return AssignDictID(path);
}

std::string CMorvaneManageDictID::SaveData() const
{
    if (paths.empty())
        return {};
    std::string block;
    appendNumber(block, static_cast<std::uint32_t>(paths.size()));
    for (const auto& [id, path] : paths) {
        // The length written is that of the stored bytes, so the conversion has to come first.
        const std::string stored = platform::toStored(path);
        appendNumber(block, static_cast<std::uint32_t>(id));
        appendNumber(block, static_cast<std::uint32_t>(stored.size()));
        block += stored;
    }
    return block;
}

bool CMorvaneManageDictID::LoadData(std::string_view block)
{
    // Entries gather in a map of their own, so that a damaged block leaves the present table
    // untouched.
    std::map<int, Path> loaded;
    // A block of one to three bytes has no count. The highest number then forces one round, which
    // fails for lack of an id.
    std::uint32_t count = block.empty() ? 0 : takeNumber(block).value_or(UINT32_MAX);
    for (; count > 0; --count) {
        const std::optional<std::uint32_t> id = takeNumber(block), length = takeNumber(block);
        // The length has to be checked before remove_prefix(), which is undefined beyond the end
        // of the view.
        if (!id || *id > DictionaryId::Last || !length || *length > block.size())
            return false;
        loaded[static_cast<int>(*id)] = platform::fromStored(block.substr(0, *length));
        block.remove_prefix(*length);
    }
    // Bytes left over mean that the count does not fit the block.
    if (!block.empty())
        return false;
    paths = std::move(loaded);
    return true;
}
