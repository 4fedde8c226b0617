// Names and folders of the memory module, and its values in the user's settings.
//
// The editor sets the names (TMSetNames) before it initialises the module. Everything derived from them, the
// settings key included, follows at once. The key is the one of the editor's own section TRANSMEM:
// Software\maker\product\TRANSMEM.
#pragma once

#include "client/project/models/setting.h"
#include "platform/files/path.h"
#include "transmem/models/application_options.h"

#include <optional>
#include <vector>

namespace mavo {

class TmSetting
{
public:
    static TmSetting& GetInstance();
    static void ReleaseInstance();

    std::u16string GetProductName() const { return productKey; }
    std::u16string GetCompanyName() const { return makerKey; }
    std::u16string GetDefaultTitle() const { return documentTitle; }
    platform::Path GetCommonFolder() const { return commonFolder; }
    platform::Path GetUserFolder() const { return userFolder; }
    // An empty value keeps the old one.
    void SetNames(std::u16string maker, std::u16string product, std::u16string title, platform::Path common,
                  platform::Path user);
    void SetDefaultTitle(std::u16string title) { documentTitle = std::move(title); }

    // Null while there is no application object.
    const TmApplicationOptions* GetApplication() const { return application; }
    void SetApplication(const TmApplicationOptions* options) { application = options; }

    // These throw when the folder that they begin with is not known.
    platform::Path GetInstallFolder() const;
    platform::Path GetSystemDictionaryFolder() const;
    platform::Path GetUserDictionaryFolder() const;
    platform::Path GetUserTmMemoryFileName() const; // "user.ty3"
    std::vector<platform::Path> GetSystemTmMemoryFileNames() const;

    // Values below the module's key. A value of the other type, or none, reads as the default.
    std::string GetRegistryKeyPath() const;
    std::u16string ReadRegistryString(std::string_view name, std::u16string_view missing) const;
    std::uint32_t ReadRegistryDword(std::string_view name, std::uint32_t missing) const;
    std::optional<std::uint32_t> FindRegistryDword(std::string_view name) const;
    platform::Path ReadRegistryPath(std::string_view name, const platform::Path& missing) const;
    void WriteRegistryString(std::string_view name, std::u16string_view value);
    void WriteRegistryDword(std::string_view name, std::uint32_t value);
    void WriteRegistryPath(std::string_view name, const platform::Path& value);
    void DeleteRegistryValue(std::string_view name);

    TmSetting(); // for GetInstance()

private:
    std::u16string productKey = u"QV-ZembratV19", makerKey = u"Mavoretix", documentTitle = u"無題";
    platform::Path commonFolder, userFolder;
    const TmApplicationOptions* application = nullptr;
};

std::string GetTmMemoryFileExtension(); // ".ty3"
// Stored paths and those that the editor knows have no extension.
platform::Path AddTmMemoryExtension(const platform::Path& path);
// The memory that a user means by a name he typed. Lists and dialogs offer none without the extension.
platform::Path CompleteTmMemoryName(const platform::Path& typed);
platform::Path RemoveExtension(const platform::Path& path);

bool PathExists(const platform::Path& path); // false for an empty one

// The memory that receives new entries. Empty when none is set.
platform::Path ReadEntryTmMemoryFileName(const platform::Path& missing);
bool IsEntryTmMemoryFileName(const platform::Path& path);
void WriteEntryTmMemoryFileName(const platform::Path& path);

// Without the "$" that marks a query of the editor.
std::string StripQueryPrefix(std::string_view query);

} // namespace mavo
