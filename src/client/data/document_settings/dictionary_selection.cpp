#include "client/data/document_settings/dictionary_selection.h"

#include "client/data/settings/counted_string.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unistd.h>

using mavoretix::RegIniAccessor;
using platform::Path;

namespace DictionaryLists {

namespace {

constexpr int MaxStoredEntries = 10000; // a damaged count must not keep the program busy
constexpr const char* entryKeys[] = {"KIND", "PATH", "NAME", "ID", "COLOR", "USE", "YOUGO"};

std::string numbered(const char* key, int number)
{
    return key + std::string(number < 10 ? "0" : "") + std::to_string(number);
}

std::string blockTitle()
{
    return platform::toCp932(u"辞書設定").text;
}

std::string termsTitle()
{
    return platform::toCp932(u"用語集").text;
}

std::optional<CMorvaneDataDict> takeEntry(BlockReader& reader)
{
    const std::optional<std::string> path = reader.UnpackString(), name = path ? reader.UnpackString() : path;
    const auto kind = reader.word(), id = reader.word(), colour = reader.word();
    if (!name || !colour)
        return std::nullopt;
    CMorvaneDataDict entry;
    entry.SetPathName(platform::fromStored(*path));
    entry.SetDictName(*name);
    entry.SetKind(static_cast<DictionaryKind>(*kind));
    entry.SetID(static_cast<int>(*id));
    entry.SetColor(*colour);
    entry.SetUsed(true);
    return entry;
}

} // namespace

CMorvaneDataDict basicDictionary()
{
    CMorvaneDataDict entry;
    entry.SetDictName(platform::toCp932(u"基本語辞書").text);
    entry.SetKind(DictionaryKind::Basic);
    entry.SetID(DictionaryId::Basic);
    entry.SetUsed(true);
    return entry;
}

std::string learningExtension(int direction)
{
    CMorvaneDataDict entry;
    entry.SetKind(DictionaryKind::LearningWritable);
    return entry.GetDictExt(direction);
}

bool exists(const CMorvaneDataDict& entry, int direction)
{
    std::error_code ignored;
    return entry.GetKind() == DictionaryKind::Basic ||
           std::filesystem::is_regular_file(entry.GetFile(direction), ignored);
}

bool isReadOnly(const CMorvaneDataDict& entry, int direction)
{
    using std::filesystem::perms;
    std::error_code error;
    const Path file = entry.GetFile(direction);
    const perms bits = std::filesystem::status(file, error).permissions();
    constexpr perms anyWrite = perms::owner_write | perms::group_write | perms::others_write;
    return !error && bits != perms::unknown && bits != perms::none &&
           ((bits & anyWrite) == perms::none || access(file.c_str(), W_OK) != 0);
}

void replaceOrAdd(CMorvaneDataDictList& list, CMorvaneDataDict entry)
{
    if (const std::optional<std::size_t> index = list.Find(entry.GetPathName()))
        list.ReplaceAt(*index, std::move(entry));
    else
        list.Add(std::move(entry));
}

void addMissing(CMorvaneDataDictList& list, CMorvaneDataDict entry)
{
    if (!list.Find(entry.GetPathName()))
        list.Add(std::move(entry));
}

CMorvaneDataDictList read(const RegIniAccessor& accessor, const std::string& section, int direction,
                          const ReadPath& readPath)
{
    CMorvaneDataDictList list;
    const int count = std::min(accessor.GetInt(section, "_Count", 0), MaxStoredEntries);
    for (int number = 0; number < count; ++number) {
        const auto integer = [&](const char* key) {
            return accessor.GetInt(section, numbered(key, number), 0);
        };
        const auto text = [&](const char* key) {
            return accessor.GetString(section, numbered(key, number), "");
        };
        CMorvaneDataDict entry;
        entry.SetKind(static_cast<DictionaryKind>(integer("KIND")));
        if (entry.GetKind() == DictionaryKind::None)
            continue;
        if (const std::string path = text("PATH"); !path.empty())
            entry.SetPathName(readPath(path));
        entry.SetDictName(text("NAME"));
        entry.SetColor(static_cast<std::uint32_t>(integer("COLOR")));
        entry.SetUsed(integer("USE"));
        entry.SetYougo(integer("YOUGO"));
        if (exists(entry, direction))
            list.Add(std::move(entry));
    }
    return list;
}

bool write(RegIniAccessor& accessor, const std::string& section, const CMorvaneDataDictList& list,
           bool ofDocument)
{
    const int before = std::min(accessor.GetInt(section, "_Count", 0), MaxStoredEntries);
    bool written = true;
    int number = 0;
    for (const CMorvaneDataDict& entry : list) {
        const auto integer = [&](const char* key, int value) {
            written = accessor.WriteInt(section, numbered(key, number), value) && written;
        };
        const auto text = [&](const char* key, const std::string& value) {
            written = accessor.WriteString(section, numbered(key, number), value) && written;
        };
        integer("KIND", static_cast<int>(entry.GetKind()));
        text("PATH", platform::toStored(entry.GetPathName()));
        text("NAME", entry.GetDictName());
        integer("ID", entry.GetID());
        integer("COLOR", static_cast<int>(entry.GetColor()));
        if (ofDocument) {
            integer("USE", entry.IsUsed());
            integer("YOUGO", entry.IsYougo());
        }
        ++number;
    }
    written = accessor.WriteInt(section, "_Count", number) && written;
    // Last, so that a program that ends in between leaves a whole list.
    for (; number < before; ++number)
        for (const char* key : entryKeys)
            accessor.DeleteKey(section, numbered(key, number));
    return written;
}

void follow(RegIniAccessor& accessor, const std::string& section, const ReadPath& readPath,
            const Path& former, const CMorvaneDataDict& now)
{
    const int count = std::min(accessor.GetInt(section, "_Count", 0), MaxStoredEntries);
    for (int number = 0; number < count; ++number) {
        const std::string stored = accessor.GetString(section, numbered("PATH", number), "");
        if (stored.empty() || !platform::samePath(readPath(stored), former))
            continue;
        accessor.WriteString(section, numbered("PATH", number), platform::toStored(now.GetPathName()));
        accessor.WriteString(section, numbered("NAME", number), now.GetDictName());
    }
}

std::string toBlock(const CMorvaneDataDictList& list)
{
    BlockWriter writer;
    writer.PackString(blockTitle());
    writer.word(static_cast<std::uint32_t>(list.GetCount()));
    for (const CMorvaneDataDict& entry : list) {
        writer.PackString(platform::toStored(entry.GetPathName()));
        writer.PackString(entry.GetDictName());
        writer.word(static_cast<std::uint32_t>(entry.GetKind()));
        writer.word(static_cast<std::uint32_t>(entry.GetID()));
        writer.word(entry.GetColor());
        if (entry.GetKind() == DictionaryKind::None)
            break;
    }
    if (std::ranges::any_of(list, &CMorvaneDataDict::IsYougo)) {
        writer.PackString(termsTitle());
        for (const CMorvaneDataDict& entry : list)
            writer.word(entry.IsYougo());
    }
    return writer.block();
}

std::optional<CMorvaneDataDictList> fromBlock(std::string_view block)
{
    BlockReader reader(block);
    const std::optional<std::string> title = reader.UnpackString();
    const std::optional<std::uint32_t> count = title ? reader.word() : std::nullopt;
    if (!count)
        return std::nullopt;
    CMorvaneDataDictList list;
    for (std::uint32_t i = 0; i < *count; ++i) {
        std::optional<CMorvaneDataDict> entry = takeEntry(reader);
        if (!entry)
            return std::nullopt;
        if (entry->GetKind() == DictionaryKind::None)
            break;
        list.Add(*std::move(entry));
    }
    if (reader.UnpackString() == termsTitle())
        for (std::size_t i = 0; i < list.GetCount(); ++i) {
            CMorvaneDataDict entry = list.GetAt(i);
            entry.SetYougo(reader.word().value_or(0));
            list.ReplaceAt(i, std::move(entry));
        }
    return list;
}

} // namespace DictionaryLists
