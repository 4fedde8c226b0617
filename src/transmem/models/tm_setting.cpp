#include "transmem/models/tm_setting.h"

#include "platform/settings/settings_store.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"
#include "transmem/models/process_object.h"
#include "transmem/models/settings_file.h"

namespace mavo {

using platform::Path;
using platform::SettingsStore;
using platform::SettingsTree;

namespace {

ProcessObject<TmSetting> instance;

constexpr std::string_view EntryMemoryValue = "DBFILE";

Path require(Path folder, std::u16string_view whatFails)
{
    if (folder.empty())
        throw Exception(std::u16string(whatFails));
    return folder;
}

// The program's own libraries lie where the module does.
Path installFolder()
{
    return platform::moduleFolder(reinterpret_cast<const void*>(&platform::programFolder));
}

} // namespace

TmSetting& TmSetting::GetInstance()
{
    return instance.Get();
}

void TmSetting::ReleaseInstance()
{
    instance.Release();
}

TmSetting::TmSetting()
    : commonFolder(require(installFolder(), u"コモンフォルダ名の取得に失敗しました。") / "Common"),
      userFolder(require(platform::documentsFolder(), u"ユーザーフォルダ名の取得に失敗しました。") /
                 "Mavoretix/QV")
{}

void TmSetting::SetNames(std::u16string maker, std::u16string product, std::u16string title, Path common,
                         Path user)
{
    const auto replace = [](auto& old, auto& value) {
        if (!value.empty())
            old = std::move(value);
    };
    replace(makerKey, maker);
    replace(productKey, product);
    replace(documentTitle, title);
    replace(commonFolder, common);
    replace(userFolder, user);
}

Path TmSetting::GetInstallFolder() const
{
    return require(installFolder(), u"インストール先フォルダ名の読み込みに失敗しました。");
}

Path TmSetting::GetSystemDictionaryFolder() const
{
    return platform::resolveCase(
        require(commonFolder, u"翻訳メモリのシステム辞書フォルダ名の読み込みに失敗しました。") / "Dic");
}

Path TmSetting::GetUserDictionaryFolder() const
{
    return platform::resolveCase(
        require(userFolder, u"翻訳メモリのユーザー辞書フォルダ名の読み込みに失敗しました。") / "dic");
}

Path TmSetting::GetUserTmMemoryFileName() const
{
    return GetUserDictionaryFolder() / ("user" + GetTmMemoryFileExtension());
}

std::vector<Path> TmSetting::GetSystemTmMemoryFileNames() const
{
    if (!application)
        return {};
    const char* const editionsName = application->isZubEdition   ? "zubdb"
                                     : application->isRukEdition ? "rukdb"
                                                                 : "sysdb";
    std::vector<Path> files;
    for (const Path& name : LoadSystemTmMemoryNames(editionsName))
        files.push_back(platform::resolveCase(GetSystemDictionaryFolder() / AddTmMemoryExtension(name)));
    return files;
}

std::string TmSetting::GetRegistryKeyPath() const
{
    return "Software\\" + platform::toCp932(makerKey).text + "\\" + platform::toCp932(productKey).text +
           "\\TRANSMEM";
}

std::u16string TmSetting::ReadRegistryString(std::string_view name, std::u16string_view missing) const
{
    const auto value = SettingsStore::instance().text(SettingsTree::CurrentUser, GetRegistryKeyPath(), name);
    return value ? platform::fromCp932(*value) : std::u16string(missing);
}

std::uint32_t TmSetting::ReadRegistryDword(std::string_view name, std::uint32_t missing) const
{
    return FindRegistryDword(name).value_or(missing);
}

std::optional<std::uint32_t> TmSetting::FindRegistryDword(std::string_view name) const
{
    return SettingsStore::instance().integer(SettingsTree::CurrentUser, GetRegistryKeyPath(), name);
}

Path TmSetting::ReadRegistryPath(std::string_view name, const Path& missing) const
{
    const auto value = SettingsStore::instance().text(SettingsTree::CurrentUser, GetRegistryKeyPath(), name);
    return value ? platform::fromStored(*value) : missing;
}

// The store counts writes that fail, and the editor tells the user.
void TmSetting::WriteRegistryString(std::string_view name, std::u16string_view value)
{
    (void)SettingsStore::instance().setText(SettingsTree::CurrentUser, GetRegistryKeyPath(), name,
                                            platform::toCp932(value).text);
}

void TmSetting::WriteRegistryDword(std::string_view name, std::uint32_t value)
{
    (void)SettingsStore::instance().setInteger(SettingsTree::CurrentUser, GetRegistryKeyPath(), name, value);
}

void TmSetting::WriteRegistryPath(std::string_view name, const Path& value)
{
    (void)SettingsStore::instance().setText(SettingsTree::CurrentUser, GetRegistryKeyPath(), name,
                                            platform::toStored(value));
}

void TmSetting::DeleteRegistryValue(std::string_view name)
{
    (void)SettingsStore::instance().removeValue(SettingsTree::CurrentUser, GetRegistryKeyPath(), name);
}

std::string GetTmMemoryFileExtension()
{
    return ".ty3";
}

Path AddTmMemoryExtension(const Path& path)
{
    return path.native() + GetTmMemoryFileExtension();
}

Path CompleteTmMemoryName(const Path& typed)
{
    const bool isComplete = typed.empty() || PathExists(typed) ||
                            platform::equalNames(typed.extension().native(), GetTmMemoryFileExtension());
    return isComplete ? typed : AddTmMemoryExtension(typed);
}

Path RemoveExtension(const Path& path)
{
    return path.parent_path() / path.stem();
}

bool PathExists(const Path& path)
{
    std::error_code failure;
    return !path.empty() && std::filesystem::exists(path, failure);
}

Path ReadEntryTmMemoryFileName(const Path& missing)
{
    const Path stored = TmSetting::GetInstance().ReadRegistryPath(EntryMemoryValue, missing);
    // Others may have stored the user's own memory with its extension.
    return stored.empty() || platform::samePath(stored, missing) ? stored : AddTmMemoryExtension(stored);
}

bool IsEntryTmMemoryFileName(const Path& path)
{
    const Path entry = ReadEntryTmMemoryFileName(TmSetting::GetInstance().GetUserTmMemoryFileName());
    return !path.empty() && !entry.empty() && platform::samePath(path, entry);
}

void WriteEntryTmMemoryFileName(const Path& path)
{
    TmSetting::GetInstance().WriteRegistryPath(EntryMemoryValue, RemoveExtension(path));
}

std::string StripQueryPrefix(std::string_view query)
{
    const auto isLetter = [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); };
    const bool isMarked = query.size() > 1 && query[0] == '$' && isLetter(query[1]);
    return std::string(query.substr(isMarked ? 1 : 0));
}

} // namespace mavo
