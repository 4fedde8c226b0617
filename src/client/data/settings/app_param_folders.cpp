// The folders of the installation and of the user, and what a new user's folders are filled with.
#include "client/data/settings/app_param.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/system/network_paths.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <cstdlib>

namespace fs = std::filesystem;
using platform::Path;

namespace {

// Finds the installation's folders from the place of the program, chooses the user's home, makes
// the user's folders in it and fills them with what is missing. InitPaths() runs the steps, and
// each needs the one before: initHomePath() leaves the home in m_strUserPath, and initUserPath()
// replaces it with the product's folder inside that home. The style folders and path macros are
// built from these members, so they hold only once InitPaths() has succeeded. Files the user
// already has are not replaced.
constexpr const char* StopWords = "stopwords.txt";

// An empty path, or one that cannot be examined, counts as not there.
bool isThere(const Path& path)
{
    std::error_code ignored;
    return !path.empty() && fs::exists(path, ignored);
}

// Never writes over a file.
bool copyMissing(const Path& source, const Path& target)
{
    std::error_code error;
    // A target that already exists is no error, so true means that the target is there, not that
    // it was copied now.
    fs::copy_file(source, target, fs::copy_options::skip_existing, error);
    return !error;
}

// Filters to use and to change. What the user has thrown away stays away.
void copyFilters(const Path& installed, const Path& own)
{
    for (const char* use : {"prefilter", "postfilter"}) {
        // The folder itself is the mark: it is filled only when this call makes it. Filters that
        // the installation gains later do not reach a user who already has the folder.
        if (isThere(own / use) || !platform::makeFolder(own / use))
            continue;
        for (const Path& filter : platform::filesWithExtension(installed / use, ".sed"))
            copyMissing(filter, own / use / filter.filename());
    }
}

void replaceAll(std::string& text, std::string_view wanted, std::string_view value)
{
    // The search goes on behind the inserted value, so a folder whose name contains the macro
    // cannot cause an endless loop.
    for (std::size_t at = platform::findText(text, wanted); at != std::string::npos;
         at = platform::findText(text, wanted, at + value.size()))
        text.replace(at, wanted.size(), value);
}

} // namespace

Path CdataAppParam::GetSystemStylePath(int direction) const
{
    return GetSystemSubPath(direction) / "style";
}

Path CdataAppParam::GetUserStylePath(int direction) const
{
    // Only the user's side has a folder per edition; the installation's styles lie in one folder
    // per direction.
    const Path folder = GetUserSubPath(direction) / "style";
    return edition.styleFolder.empty() ? folder : folder / edition.styleFolder;
}

Path CdataAppParam::ExpandPathMacros(std::string_view stored) const
{
    const std::pair<std::string_view, const Path&> macros[] = {
        {"%SystemDir%", m_path.m_strSystemPath},   {"%UserDir%", m_path.m_strUserPath},
        {"%CommonDir%", m_path.m_strCommonPath},   {"%InfoDir%", m_path.m_strInfoPath},
        {"%InstallDir%", m_path.m_strInstallPath},
    };
    std::string text(stored);
    for (const auto& [macro, folder] : macros) {
        // The value brings its own slash, so the forms with a separator are replaced first and the
        // bare macro last. With a folder stored as "D:/T", both "%UserDir%\dic" and "%UserDir%dic"
        // become "D:/T/dic". For an empty folder the macro vanishes together with its separator,
        // which leaves a relative path.
        const std::string value = folder.empty() ? "" : platform::toStored(folder) + '/';
        replaceAll(text, std::string(macro) + '\\', value);
        replaceAll(text, std::string(macro) + '/', value);
        replaceAll(text, macro, value);
    }
    const Path path = platform::fromStored(text);
    std::error_code ignored;
    // A relative path counts from the current folder at the time of the call, not from
    // m_strStartPath.
    return platform::isAbsolute(path) ? platform::normalPath(path)
                                      : platform::normalPath(fs::current_path(ignored) / path);
}

bool CdataAppParam::InitPaths()
{
    std::error_code failure;
    m_path.m_strStartPath = fs::current_path(failure);
    if (failure)
        return fail(u"作業ディレクトリが取得できませんでした。");
    if (!InitSystemPath())
        return fail(u"環境設定に誤りがあります。\n再インストールして下さい。");
    m_path.m_strCommonPath = GetSystemPath() / "common";
    initHomePath();
    return initUserPath();
}

bool CdataAppParam::InitSystemPath()
{
    // The program has to lie in a folder named "bin", in upper or lower case; the folder above it
    // is the system path. For "/opt/x/bin" that is "/opt/x", and the install path is "/opt" unless
    // the environment variable names another. An empty variable counts as none.
    if (!platform::equalIgnoringCase(programFolder.filename().string(), "bin"))
        return false;
    m_path.m_strSystemPath = programFolder.parent_path();
    const char* installation = std::getenv((company + "InstallLocation").c_str());
    m_path.m_strInstallPath =
        installation && *installation ? platform::fromStored(installation) : GetSystemPath().parent_path();
    for (std::size_t d = 0; d < m_path.m_strSystemSubPath.size(); ++d) {
        m_path.m_strSystemSubPath[d] =
            platform::resolveCase(GetSystemPath() / DdataAppParamPath::SubFolders[d]);
        // The folders of both directions are required; without either one the start fails.
        if (!isThere(m_path.m_strSystemSubPath[d]))
            return false;
    }
    return true;
}

// Leaves the folder that holds the user's own in m_strUserPath.
void CdataAppParam::initHomePath()
{
    const mavoretix::RegistryAccessor store(platform::SettingsTree::CurrentUser, "Software", "");
    const Path chosen = platform::fromStored(store.GetString(company, "HomeDir", ""));
    const Path ofOlderProduct = platform::fromStored(store.GetString("Qeta", "UserDir", ""));
    // The other product's folder wins when it exists and differs from the stored home.
    // changeHomeFolder() then stores it as HomeDir, so the next start finds them equal and does
    // not announce the change again.
    const bool changed = isThere(ofOlderProduct) && chosen != ofOlderProduct;
    Path home = changed ? ofOlderProduct : chosen;
    // This replacement is not stored: if the chosen folder is there again at a later start, it is
    // used again.
    if (!isThere(home))
        home = platform::documentsFolder();
    if (changed)
        changeHomeFolder(home);
    // homeFolder keeps the home itself, because initUserPath() soon gives m_strUserPath another
    // meaning.
    m_path.m_strUserPath = homeFolder = home;
}

// What is stored about files in the old home no longer holds.
void CdataAppParam::changeHomeFolder(const Path& home)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Information,
                                MessageId::HomeFolderChanged, {home});
    mavoretix::RegistryAccessor(platform::SettingsTree::CurrentUser, "Software", company)
        .WriteString("HomeDir", platform::toStored(home));
    const auto store = accessor();
    // Sub-keys stand before the key that holds them. Keep this order, as a plain registry delete
    // refuses a key that still has sub-keys.
    for (const char* section : {"DICT\\EJ\\A", "DICT\\EJ\\P", "DICT\\EJ", "DICT\\JE\\A", "DICT\\JE\\P",
                                "DICT\\JE", "DIALOG\\AllDictIniRead", "DIALOG\\FileOpen",
                                "DIALOG\\FileOpenIns", "DIALOG\\FileSaveAs", "DIALOG\\ToolTrsFile"})
        store->DeleteSection(section);
}

bool CdataAppParam::initUserPath()
{
    const Path companyFolder = platform::fromStored(company);
    Path home = m_path.m_strUserPath / companyFolder;
    if (!platform::makeFolder(home)) {
        home = platform::temporaryFolder() / companyFolder;
        if (!platform::makeFolder(home, true)) // others can write there too
            return fail(platform::shownPath(home) + u"\nが利用できないため起動できません。");
    }

    bool created = false;
    const auto make = [&](const Path& folder) {
        // Has to look before the folder is made. After a first failure no more folders are tried
        // and its text stays, but the paths are still returned, so one check of the error after
        // the last folder is enough.
        created = created || !isThere(folder);
        if (error.empty() && !platform::makeFolder(folder))
            fail(platform::shownPath(folder) + u"\nが利用できないため起動できません。");
        return folder;
    };
    // The reference is to the member, which from here on is the product's folder and no longer the
    // home.
    const Path& user = m_path.m_strUserPath = make(home / edition.productWord);
    for (std::size_t d = 0; d < m_path.m_strUserSubPath.size(); ++d)
        m_path.m_strUserSubPath[d] = make(user / DdataAppParamPath::SubFolders[d]);
    // Taken before the remaining folders are made: a user who merely lacks a style or work folder
    // is not new. GetUserStylePath() below needs the sub-folders set just above.
    const bool isNewUser = created;
    for (const int direction : {DirectionEJ, DirectionJE})
        make(GetUserStylePath(direction));
    m_path.m_strUserCommonPath = make(user / "common");
    m_path.m_strUserTmPath = make(user / "dic");
    m_path.m_strWorkPath = make(user / "work");
    m_path.m_strNetSharePath = make(user / "netshare");
    if (!error.empty())
        return false;

    copyLearningFiles();
    // Has to come before InitUserData(), which adds the installed styles to this list.
    styles.SetFolders({GetUserStylePath(DirectionEJ), GetUserStylePath(DirectionJE)},
                      {GetSystemStylePath(DirectionEJ), GetSystemStylePath(DirectionJE)});
    return !edition.features.userTemplates || InitUserData(isNewUser);
}

void CdataAppParam::copyLearningFiles()
{
    const Path target = GetUserPath() / "learn";
    std::error_code failure;
    // If the installation's folder cannot be opened, the loop does not run. The target is made
    // only when there is a file to copy, and a failed copy does not stop the start.
    for (const fs::directory_entry& entry : fs::directory_iterator(GetSystemPath() / "learn", failure))
        if (entry.is_regular_file(failure) && platform::makeFolder(target))
            copyMissing(entry.path(), target / entry.path().filename());
}

// A user without the word list cannot go on, but the first start may lack it.
bool CdataAppParam::InitUserData(bool created)
{
    for (const int direction : {DirectionEJ, DirectionJE}) {
        const Path source = GetSystemSubPath(direction) / "data" / StopWords;
        const Path target = GetUserSubPath(direction) / StopWords;
        if (!isThere(source)) {
            // The copy is tried for new users too; only its failure is forgiven them. A word list
            // that the user already has counts as success, and one missing from the installation
            // is merely traced.
            TRACE_LINE(TraceLevel::Warning, "No " + source.string());
        } else if (!copyMissing(source, target) && !created) {
            CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                        MessageId::UserFileNotMade, {target});
            return false;
        }
        copyFilters(GetSystemSubPath(direction), GetUserSubPath(direction));
        for (const Path& style :
             platform::filesWithExtension(GetSystemStylePath(direction), EditorTables::styleExtension)) {
            copyMissing(style, GetUserStylePath(direction) / style.filename());
            // Each installed style is listed at every start, whether or not its copy was needed.
            styles.AddFromFileName(platform::toStored(style.filename()), direction, StyleFlag::System);
        }
    }
    return true;
}
