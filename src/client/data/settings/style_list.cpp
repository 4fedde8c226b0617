/*
 * Keeps the list of translation styles and turns their names into ini file paths. An entry is
 * identified by name and direction, and the direction is also the index into the two folder
 * arrays. The list and the disk are asked separately: Find() and its relatives look at the
 * entries, StyleFileExists() only at the user's folder. MakeUniqueName() and Rename() rely on the
 * disk, so the folders must be set before they are called. A new name is chosen first, its file is
 * written by the caller, and then Rename() drops the old one.
 */
#include "client/data/settings/style_list.h"

#include "common/editor_tables.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

using platform::Path;

// A file that somebody named "….INI" is the style's too; the name before the ending is taken as it stands, as
// two styles may differ only in case.
Path fileIn(const Path& folder, const std::string& fileName)
{
    const Path wanted = folder / platform::fromStored(fileName);
    const Path found = platform::resolveCase(wanted);
    // When the file found differs from the wanted one in more than the ending, such as
    // "formal.ini" for "Formal.ini", it belongs to another style and the wanted path is kept.
    return found.stem() == wanted.stem() ? found : wanted;
}

bool isFile(const Path& path)
{
    // With an error code nothing is thrown; an empty path or an unreadable folder simply counts as
    // no file.
    std::error_code ignored;
    return std::filesystem::is_regular_file(path, ignored);
}

// `text` with the first `mark` replaced; without one, with the value behind it.
std::string filled(std::string_view text, std::string_view mark, std::string_view value)
{
    const std::size_t place = platform::findText(text, mark);
    std::string result(text.substr(0, place));
    result += value;
    if (place != std::string_view::npos)
        result += text.substr(place + mark.size());
    return result;
}

} // namespace

std::string emptyStyleName()
{
    return platform::toCp932(EditorTables::emptyStyleName).text;
}

std::string CdataStyleInfo::GetFileName() const
{
    std::string file = name == emptyStyleName() ? std::string(EditorTables::defaultStyleMark) : name;
    return file += EditorTables::styleExtension;
}

bool CdataStyleInfoList::IsValidName(std::string_view name)
{
    // The backslash is looked for by character, because its byte 0x5C is also the second byte of
    // some code page 932 characters, such as 表.
    return IsValidNameLength(name) && platform::findCharacter(name, '\\') == std::string_view::npos &&
           platform::isPlainFileName(platform::toUtf8(platform::fromCp932(name)));
}

void CdataStyleInfoList::SetFolders(std::array<Path, 2> user, std::array<Path, 2> installed)
{
    userFolders = std::move(user);
    installedFolders = std::move(installed);
}

void CdataStyleInfoList::Add(std::string_view name, int direction, int flags)
{
    // Duplicates are not refused. find() and Remove() then take the first entry with that name and
    // direction, while CountKind() counts both.
    styles.emplace_back(std::string(name), direction, flags);
}

bool CdataStyleInfoList::AddFromFileName(std::string_view fileName, int direction, int flags)
{
    constexpr std::string_view extension = EditorTables::styleExtension;
    // A name that consists of the extension alone is refused, as no style name would be left.
    if (fileName.size() <= extension.size() ||
        !platform::equalIgnoringCase(fileName.substr(fileName.size() - extension.size()), extension))
        return false;
    fileName.remove_suffix(extension.size());
    // The entry for no style gets its own flag whatever the caller passed, and is listed under its
    // display name instead of the mark.
    if (fileName == EditorTables::defaultStyleMark)
        Add(emptyStyleName(), direction, StyleFlag::None);
    else
        Add(fileName, direction, flags);
    return true;
}

void CdataStyleInfoList::Remove(std::string_view name, int direction)
{
    if (const auto style = find(name, direction); style != styles.end())
        styles.erase(style);
}

std::vector<CdataStyleInfo>::const_iterator CdataStyleInfoList::find(std::string_view name,
                                                                     int direction) const
{
    return std::ranges::find_if(styles, [&](const CdataStyleInfo& style) {
        return style.direction() == direction && style.GetName() == name;
    });
}

int CdataStyleInfoList::CountKind(int direction) const
{
    return static_cast<int>(std::ranges::count(styles, direction, &CdataStyleInfo::direction));
}

bool CdataStyleInfoList::ContainsFileName(std::string_view fileName, int direction) const
{
    return std::ranges::any_of(styles, [&](const CdataStyleInfo& style) {
        // Ignores case, unlike Find(), which compares style names exactly.
        return style.direction() == direction && platform::equalIgnoringCase(style.GetFileName(), fileName);
    });
}

bool CdataStyleInfoList::Find(std::string_view name, int direction, int flagMask) const
{
    return std::ranges::any_of(styles, [&](const CdataStyleInfo& style) {
        // One common flag bit is enough, so a mask of 0 never matches here.
        return style.direction() == direction && style.GetName() == name && (style.flags() & flagMask);
    });
}

std::u16string CdataStyleInfoList::GetLocationText(std::string_view name, int direction) const
{
    const auto style = find(name, direction);
    if (style == styles.end())
        return {};
    // The flags are compared as a whole: an entry with several bits, or the one for no style, gets
    // an empty text.
    return style->flags() == StyleFlag::System ? u"システム"
           : style->flags() == StyleFlag::User ? u"ユーザー"
                                               : u"";
}

Path CdataStyleInfoList::GetStyleFilePath(std::string_view name, int direction, int flagMask) const
{
    const CdataStyleInfo style(std::string(name), direction, flagMask);
    // With a mask of 0 the style need not be listed, so paths can be asked for names that are
    // still to be created.
    const bool known = flagMask == 0 || Find(name, direction, flagMask);
    // The name for no style is exempt from the check because its file is named by the mark, not by
    // that text.
    if (!known || (!IsValidName(name) && name != emptyStyleName()))
        return {};
    // at() throws for a direction other than 0 or 1.
    return fileIn(userFolders.at(static_cast<std::size_t>(direction)), style.GetFileName());
}

Path CdataStyleInfoList::GetSystemStyleFilePath(std::string_view name, int direction) const
{
    if (!Find(name, direction, StyleFlag::System))
        return {};
    // The check by Find() above ensures that find() has an entry to point to.
    return fileIn(installedFolders.at(static_cast<std::size_t>(direction)),
                  find(name, direction)->GetFileName());
}

bool CdataStyleInfoList::StyleFileExists(std::string_view name, int direction) const
{
    return isFile(GetStyleFilePath(name, direction));
}

std::string CdataStyleInfoList::MakeUniqueName(std::string_view base, int direction, bool alwaysNumber,
                                               std::string_view format) const
{
    if (!alwaysNumber && !StyleFileExists(base, direction))
        return std::string(base);
    // With "Formal.ini" and "Formal2.ini" present, "Formal" gives "Formal2", which is taken, and
    // then "Formal3". A format without %d gets the number at its end, so the candidates still
    // differ.
    for (int number = alwaysNumber ? 1 : 2;; ++number) {
        // The number first: the name may hold the mark itself.
        const std::string candidate = filled(filled(format, "%d", std::to_string(number)), "%s", base);
        if (!StyleFileExists(candidate, direction))
            return candidate;
    }
}

bool CdataStyleInfoList::Rename(std::string_view oldName, std::string_view newName, int direction)
{
    // The old file is deleted below, so the new one must already be there or the settings would be
    // lost.
    if (oldName == newName || !StyleFileExists(newName, direction))
        return false;
    std::error_code error;
    std::filesystem::remove(GetStyleFilePath(oldName, direction), error);
    // A file that was already gone is no error, and the renaming goes on.
    if (error)
        return false;
    Remove(oldName, direction);
    Add(newName, direction, StyleFlag::User);
    return true;
}
