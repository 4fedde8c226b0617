/*
 * Stores the records of shared files as numbered sections of an ini file and finds them again by
 * either path. Reading skips sections that make no usable record. A change looks up its section by
 * type and download path, writes all keys of the record and then commits the batch; without the
 * commit the call reports failure. Nothing is kept in memory between calls, as other programs
 * change the same file.
 */
#include "outside/tarnell/shared_file_registry.h"

#include "outside/tarnell/shared_file_names.h"
#include "platform/settings/ini_file.h"

#include <algorithm>
#include <sstream>

using platform::IniFile;
using platform::Path;

namespace {

// Size, changes and time, separated by spaces, as in "4096 7 100"; readStamp() relies on this
// order. An unknown stamp becomes an empty text, which is read back as unknown.
std::string written(const std::optional<FileStamp>& stamp)
{
    if (!stamp)
        return {};
    return std::to_string(stamp->size) + " " + std::to_string(stamp->changes) + " " +
           std::to_string(stamp->time);
}

std::optional<FileStamp> readStamp(const std::string& text)
{
    std::istringstream numbers(text);
    FileStamp stamp;
    // All three numbers must be there. A damaged text gives an unknown stamp, which costs another
    // transfer but does not pass for a known state.
    if (numbers >> stamp.size >> stamp.changes >> stamp.time)
        return stamp;
    return std::nullopt;
}

// Every record is a section with a number for its name.
std::optional<SharedFileRecord> readRecord(const IniFile& ini, const std::string& section)
{
    const auto text = [&](const char* key) { return ini.text(section, key).value_or(""); };
    // A missing type gives -1, which is none of AllSharedFileTypes, so the check at the end turns
    // the record down. The enum has int beneath it, so it can hold any such number until then.
    const int type = ini.integer(section, "Type", -1);
    SharedFileRecord record;
    record.info = {SharedFileType(type), platform::fromStored(text("Network")),
                   platform::fromStored(text("Download")), text("Title")};
    record.master = readStamp(text("Master"));
    record.copy = readStamp(text("Copy"));
    // A section without one of its paths is passed over but stays in the file.
    const bool isComplete = !record.info.networkPath.empty() && !record.info.downloadPath.empty();
    return isComplete &&
                   std::ranges::find(AllSharedFileTypes, record.info.type) != std::end(AllSharedFileTypes)
               ? std::optional(record)
               : std::nullopt;
}

// Stops at the first key that cannot be set; the callers then do not commit.
bool writeRecord(const IniFile& ini, const std::string& section, const SharedFileRecord& record)
{
    return ini.setText(section, "Type", std::to_string(static_cast<int>(record.info.type))) &&
           ini.setText(section, "Network", platform::toStored(record.info.networkPath)) &&
           ini.setText(section, "Download", platform::toStored(record.info.downloadPath)) &&
           ini.setText(section, "Title", record.info.title) &&
           ini.setText(section, "Master", written(record.master)) &&
           ini.setText(section, "Copy", written(record.copy));
}

// Compares the download path as text, without asking the disk. So `info` should carry the path as
// it was recorded; find() is the way to get it from another spelling. The network path plays no
// part.
std::optional<std::string> sectionOf(const IniFile& ini, const DsharedFileInfo& info)
{
    for (const std::string& section : ini.sections())
        if (const auto record = readRecord(ini, section);
            record && record->info.type == info.type && record->info.downloadPath == info.downloadPath)
            return section;
    return std::nullopt;
}

// The smallest number not in use: with "1" and "3" taken it is "2". Sections that readRecord()
// turns down count as taken too, so they are not written over.
std::string freeSection(const IniFile& ini)
{
    const std::vector<std::string> taken = ini.sections();
    int number = 1;
    while (std::ranges::find(taken, std::to_string(number)) != taken.end())
        ++number;
    return std::to_string(number);
}

} // namespace

std::vector<SharedFileRecord> SharedFileRegistry::all() const
{
    const IniFile ini(file);
    const IniFile::Batch once(file);
    std::vector<SharedFileRecord> records;
    for (const std::string& section : ini.sections())
        if (auto record = readRecord(ini, section))
            records.push_back(std::move(*record));
    return records;
}

// `member` chooses which of the two paths is compared. Other types are removed first, so that
// isSameFile() is not asked about files that cannot match.
std::optional<SharedFileRecord> SharedFileRegistry::find(SharedFileType type, const Path& path,
                                                         Path DsharedFileInfo::*member) const
{
    std::vector<SharedFileRecord> records = all();
    std::erase_if(records, [&](const SharedFileRecord& record) { return record.info.type != type; });
    // The same text is the same file; only without it are the folders asked, which may be far away.
    auto found = std::ranges::find_if(
        records, [&](const SharedFileRecord& record) { return record.info.*member == path; });
    if (found == records.end())
        found = std::ranges::find_if(records, [&](const SharedFileRecord& record) {
            return SharedFileNames::isSameFile(type, record.info.*member, path);
        });
    return found == records.end() ? std::nullopt : std::optional(*found);
}

std::optional<SharedFileRecord> SharedFileRegistry::findByDownloadPath(SharedFileType type,
                                                                       const Path& path) const
{
    return find(type, path, &DsharedFileInfo::downloadPath);
}

std::optional<SharedFileRecord> SharedFileRegistry::findByNetworkPath(SharedFileType type,
                                                                      const Path& path) const
{
    return find(type, path, &DsharedFileInfo::networkPath);
}

bool SharedFileRegistry::put(const SharedFileRecord& record) const
{
    const IniFile ini(file);
    // Begun before the section is looked for, so that the search, or the choice of a new number,
    // and the writing belong to one batch.
    IniFile::Batch change(file);
    return writeRecord(ini, sectionOf(ini, record.info).value_or(freeSection(ini)), record) &&
           change.commit();
}

bool SharedFileRegistry::update(const DsharedFileInfo& info,
                                const std::function<void(SharedFileRecord&)>& change) const
{
    const IniFile ini(file);
    IniFile::Batch batch(file);
    const auto section = sectionOf(ini, info);
    // No record means that the file is not shared any more. There is nothing to note then, and
    // callers such as a finished transfer need not fail for it.
    if (!section)
        return true;
    // sectionOf() has just read this section successfully, so there is a record to take. `change`
    // sees the present state on disk, not what the caller read earlier.
    SharedFileRecord record = *readRecord(ini, *section);
    change(record);
    return writeRecord(ini, *section, record) && batch.commit();
}

bool SharedFileRegistry::remove(const DsharedFileInfo& info) const
{
    const IniFile ini(file);
    IniFile::Batch batch(file);
    const auto section = sectionOf(ini, info);
    // A record that is not there counts as removed; only a failed write gives false.
    return !section || (ini.removeSection(*section) && batch.commit());
}
