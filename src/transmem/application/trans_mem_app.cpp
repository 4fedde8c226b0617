/*
 * Moves the pane's settings between memory and one of two stores, the user's settings or an ini
 * file, and offers text and date helpers. One table ties each stored key to its field, and
 * LoadSettings and SaveSettings both walk it. All access to the stores goes through the four
 * Profile functions, which look at usesIniFile on each call, so SetIniFile has to come before the
 * load or save it is meant for. Document names are not simply loaded: nameDocument derives them
 * from what the user typed and from the editor's title.
 */
#include "transmem/application/trans_mem_app.h"

#include "outside/kelpra/kelpra.h"
#include "platform/settings/ini_file.h"
#include "platform/settings/settings_store.h"
#include "platform/system/system.h"
#include "platform/system/time.h"
#include "platform/text/cp932.h"
#include "transmem/models/process_object.h"
#include "transmem/models/tm_setting.h"

#include <algorithm>
#include <cstdio>
#include <variant>

using mavo::TmSetting;
using platform::SettingsStore;
using platform::SettingsTree;

namespace {

// Both GetInstance and ReleaseInstance go through this holder, so references from GetInstance must
// not be kept past a release.
mavo::ProcessObject<CTransMemApp> instance;

constexpr std::string_view Section = "TRANSMEM";
constexpr std::size_t LongestName = 128, LongestText = 255;

// A setting without a default of its own has another setting's value instead.
struct Setting
{
    std::string_view key;
    // The member type held here decides how the setting is read and written: as text, as a number,
    // or as a number where anything but 0 means true.
    std::variant<bool TmPaneSettings::*, int TmPaneSettings::*, std::string TmPaneSettings::*> value;
    // Default for bool and int settings; texts use missingText, or an empty text when that is
    // null.
    int missing = 0;
    std::string TmPaneSettings::*missingText = nullptr;
    // False keeps the setting out of LoadSettings only. SaveSettings writes it all the same, and
    // loadKeys does not look at this flag.
    bool isLoaded = true;
};

// In the order in which they are written. Defaults that are other settings stand before those who use them.
const Setting table[] = {
    {"FIRSTPAGE", &TmPaneSettings::firstPage},
    {"AUTOUSERNAME", &TmPaneSettings::usesLogonName, 1},
    {"AUTODATE", &TmPaneSettings::usesCurrentTime, 1},
    {"BASEDICT", &TmPaneSettings::baseDictionary},
    {"USERNAME", &TmPaneSettings::userName, 0, &TmPaneSettings::userName},
    {"FILENAME", &TmPaneSettings::documentName, 0, nullptr, false},
    {"TYPEDFILENAME", &TmPaneSettings::typedDocumentName},
    {"SORTUSERNAME", &TmPaneSettings::sortUserName, 0, &TmPaneSettings::userName},
    {"SORTFILENAME", &TmPaneSettings::typedSortDocumentName},
    {"WORDSDONWFILE", &TmPaneSettings::wordsFile, 0, nullptr, false},
    {"TMNOTE", &TmPaneSettings::comment},
    {"TMREGTIME", &TmPaneSettings::registrationTime},
    {"AUTOREG", &TmPaneSettings::registersOnAdoption},
    {"AUTOREP", &TmPaneSettings::replacesOnAdoption, 1},
    {"TMCASE", &TmPaneSettings::ignoresCase, 1},
    {"TMALT", &TmPaneSettings::ignoresCharacterForms},
    {"TMSPACE", &TmPaneSettings::ignoresSpaces, 1},
    {"TmRecursivePattern", &TmPaneSettings::findsRecursivePattern, 1},
    {"TMMODE", &TmPaneSettings::searchKind, 0, nullptr, false},
    {"TMDIFF", &TmPaneSettings::difference, 2},
    {"TMITEMS", &TmPaneSettings::items, 100},
    {"TMRATE", &TmPaneSettings::rate, 70},
    {"REGHIDE", &TmPaneSettings::hidesRegistrationDialog},
    {"TMHIST", &TmPaneSettings::history, 1},
    {"TMDSPTRAN", &TmPaneSettings::showsTranslation, 1},
    {"TMDSPINFO", &TmPaneSettings::showsInformation, 1},
    {"TMDSPSORT", &TmPaneSettings::sortBy, 2},
    {"TMTRANFLAG", &TmPaneSettings::translationFlag},
    {"LOOSEHIGHLIGHT", &TmPaneSettings::looseHighlight, 1, nullptr, false},
    {"TRANCASE", &TmPaneSettings::translationCase, 1},
    {"TRANCOMMAND", &TmPaneSettings::translationCommand, 1},
    {"TRANDESUMASU", &TmPaneSettings::politeForm, 1},
    {"TRANKANA", &TmPaneSettings::kana, 1},
    {"TRANLEARN", &TmPaneSettings::learning, 1},
    {"TRANDSP", &TmPaneSettings::display, 2},
    {"IMPORTFILESRC", &TmPaneSettings::importSource},
    {"IMPORTFILEDES", &TmPaneSettings::importTarget},
    {"EXPORTFILEDES", &TmPaneSettings::exportTarget},
    {"IMPORTFILESRCTYPE", &TmPaneSettings::importSourceKind, -1},
    {"IMPORTFILEDESTYPE", &TmPaneSettings::importTargetKind, -1},
    {"EXPORTFILEDESTYPE", &TmPaneSettings::exportTargetKind, -1},
    {"DBCOL1", &TmPaneSettings::column1, -1},
    {"DBCOL2", &TmPaneSettings::column2, -1},
    {"DBCOL3", &TmPaneSettings::column3, -1},
    {"DBCOL4", &TmPaneSettings::column4, -1},
};

// Reads one setting into its field. The default comes from the table, or from the present value of
// another field, which is why the table's order matters.
void load(const CTransMemApp& application, TmPaneSettings& settings, const Setting& setting)
{
    if (const auto text = std::get_if<std::string TmPaneSettings::*>(&setting.value)) {
        // Copied before the assignment, because source and target may be the same field. USERNAME
        // names itself as its default, so a missing key keeps the logon name that LoadSettings put
        // there beforehand.
        const std::string missing = setting.missingText ? settings.*setting.missingText : std::string();
        settings.** text = application.GetProfileStringEx(Section, setting.key, missing);
        return;
    }
    const int number = application.GetProfileIntEx(Section, setting.key, setting.missing);
    if (const auto flag = std::get_if<bool TmPaneSettings::*>(&setting.value))
        settings.** flag = number != 0;
    else
        settings.*std::get<int TmPaneSettings::*>(setting.value) = number;
}

// Rereads just the named settings and replaces what their fields hold. Keys that are not in the
// table are passed over silently.
void loadKeys(const CTransMemApp& application, TmPaneSettings& settings,
              std::initializer_list<std::string_view> keys)
{
    for (const Setting& setting : table)
        if (std::ranges::find(keys, setting.key) != keys.end())
            load(application, settings, setting);
}

std::string profileKey(std::string_view section)
{
    // The path from TmSetting ends in a section name as long as Section. Its last 8 characters
    // give way to the wanted section, so the path must have at least that many.
    std::string key = TmSetting::GetInstance().GetRegistryKeyPath();
    key.resize(key.size() - Section.size());
    return key.append(section);
}

// What the user typed counts for every document, until he empties the box.
void nameDocument(TmPaneSettings& settings)
{
    const auto orElse = [](const std::string& typed, const std::string& automatic) {
        return typed.empty() ? automatic : typed;
    };
    settings.documentName = orElse(settings.typedDocumentName, CTransMemApp::NameOfDocument());
    // Uses the documentName set one line above, so a name typed for entries also becomes the sort
    // name, unless one was typed for sorting too.
    settings.sortDocumentName = orElse(settings.typedSortDocumentName, settings.documentName);
}

void removeAll(std::string& text, std::string_view what)
{
    // The search resumes where the removal took place, so text that moved up is looked at again,
    // but a match that would begin before that place is not.
    for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos;)
        text.erase(at, what.size());
}

} // namespace

CTransMemApp& CTransMemApp::GetInstance()
{
    return instance.Get();
}

void CTransMemApp::ReleaseInstance()
{
    instance.Release();
}

CTransMemApp::CTransMemApp()
{
    // TmSetting gets a pointer to a member of this object, so the destructor has to withdraw it
    // before the settings are gone.
    TmSetting::GetInstance().SetApplication(&settings);
}

CTransMemApp::~CTransMemApp()
{
    TmSetting::GetInstance().SetApplication(nullptr);
}

void CTransMemApp::SetIniFile(bool isUsed, const platform::Path& file)
{
    // Only the choice is noted. The settings in memory stay as they are until LoadSettings runs.
    usesIniFile = isUsed;
    iniFile = file;
}

void CTransMemApp::LoadSettings()
{
    logonName =
        platform::cutText(platform::toCp932(platform::fromUtf8(platform::loginName())).text, LongestName);
    // Must precede the loop, as it serves as the default of USERNAME and, through that, of
    // SORTUSERNAME.
    settings.userName = logonName;
    for (const Setting& setting : table)
        if (setting.isLoaded)
            load(*this, settings, setting);
    // Settings from before there were typed names hold the name of some earlier document there.
    if (constexpr char NotThere[] = "\n"; GetProfileStringEx(Section, "TYPEDFILENAME", NotThere) == NotThere)
        settings.typedSortDocumentName.clear();
    // Needs the typed names from the loop. FILENAME is written but not loaded, so documentName
    // gets its value here.
    nameDocument(settings);
}

void CTransMemApp::SaveSettings()
{
    // Opened before the loop and committed after it, so that it spans all the writes. Its path
    // stays empty when the ini file is not in use or does not exist, the cases in which nothing is
    // written to that file.
    platform::IniFile::Batch batch(usesIniFile && mavo::PathExists(iniFile) ? iniFile : platform::Path());
    for (const Setting& setting : table) {
        if (const auto text = std::get_if<std::string TmPaneSettings::*>(&setting.value))
            WriteProfileStringEx(Section, setting.key, settings.**text);
        else if (const auto flag = std::get_if<bool TmPaneSettings::*>(&setting.value))
            WriteProfileIntEx(Section, setting.key, settings.**flag);
        else
            WriteProfileIntEx(Section, setting.key, settings.*std::get<int TmPaneSettings::*>(setting.value));
    }
    (void)batch.commit();
}

void CTransMemApp::SetDocName(const std::string& name)
{
    TmSetting& names = TmSetting::GetInstance();
    // Compares the whole title, extension included, and ignores case: "REPORT.DOC" after
    // "report.doc" changes nothing.
    if (platform::equalIgnoringCase(name, platform::toCp932(names.GetDefaultTitle()).text))
        return;
    // Has to be taken before SetDefaultTitle, because NameOfDocument reads that very title.
    const std::string old = NameOfDocument();
    names.SetDefaultTitle(platform::fromCp932(name));
    // Compares the names without extension. Going from "a.doc" to "a.txt" leaves "a", so the three
    // paths keep their values in memory; with a new name the stored ones replace them.
    if (!platform::equalIgnoringCase(old, NameOfDocument()))
        loadKeys(*this, settings, {"IMPORTFILESRC", "EXPORTFILEDES", "IMPORTFILEDES"});
    nameDocument(settings);
}

std::string CTransMemApp::NameOfDocument()
{
    const std::string title = platform::toCp932(TmSetting::GetInstance().GetDefaultTitle()).text;
    // A second byte in code page 932 is 0x40 or higher and the dot is 0x2E, so a search by bytes
    // is enough. "report.v2.doc" becomes "report.v2".
    const std::size_t dot = title.rfind('.'); // never half of a character
    return dot == std::string::npos || dot == 0 ? title : title.substr(0, dot);
}

int CTransMemApp::GetProfileIntEx(std::string_view section, std::string_view key, int missing) const
{
    if (usesIniFile)
        return platform::IniFile(iniFile).integer(section, key, missing);
    const auto value = SettingsStore::instance().integer(SettingsTree::CurrentUser, profileKey(section), key);
    // Undoes the conversion in WriteProfileIntEx: -1 is stored as 4294967295 and becomes -1 again
    // here.
    return value ? int(*value) : missing;
}

std::string CTransMemApp::GetProfileStringEx(std::string_view section, std::string_view key,
                                             std::string_view missing) const
{
    const auto value =
        usesIniFile ? platform::IniFile(iniFile).text(section, key)
                    : SettingsStore::instance().text(SettingsTree::CurrentUser, profileKey(section), key);
    // Only a stored text is cut to 255 bytes; the caller's default is returned in full. A stored
    // empty text counts as a value and does not bring in the default.
    return value ? std::string(platform::cutText(*value, LongestText)) : std::string(missing);
}

bool CTransMemApp::WriteProfileIntEx(std::string_view section, std::string_view key, int value) const
{
    // Goes through the text function so that numbers, too, are written only to an ini file that
    // exists.
    if (usesIniFile)
        return WriteProfileStringEx(section, key, std::to_string(value));
    return SettingsStore::instance().setInteger(SettingsTree::CurrentUser, profileKey(section), key,
                                                std::uint32_t(value));
}

bool CTransMemApp::WriteProfileStringEx(std::string_view section, std::string_view key,
                                        std::string_view value) const
{
    if (!usesIniFile)
        return SettingsStore::instance().setText(SettingsTree::CurrentUser, profileKey(section), key, value);
    // The editor makes the file; without it nothing is stored.
    return mavo::PathExists(iniFile) && platform::IniFile(iniFile).setText(section, key, value);
}

std::string CTransMemApp::ConvertDate(std::int64_t time)
{
    return time == -1 ? std::string()
                      : platform::formatDateTime(platform::localTime(time), "yyyy'/'MM'/'dd HH':'mm':'ss");
}

CTransMemApp::DateResult CTransMemApp::ConvertDate(std::string& text, std::int64_t* time)
{
    platform::LocalTime date;
    // The widths are upper limits, so "2024/1/5 9:03:07" is accepted as well. All six numbers are
    // required, and what follows the seconds is not read.
    if (std::sscanf(text.c_str(), "%4d/%2d/%2d %2d:%2d:%2d", &date.year, &date.month, &date.day, &date.hour,
                    &date.minute, &date.second) != 6)
        return DateResult::WrongForm;
    const auto seconds = platform::fromLocalTime(date);
    if (!seconds) {
        TRACE_LINE(TraceLevel::Detail, "CTransMemApp::ConvertDate() no such date");
        return DateResult::NoSuchDate;
    }
    // The text is rewritten only when no time is asked for: "2024/1/5 9:03:07" then becomes
    // "2024/01/05 09:03:07".
    if (time)
        *time = *seconds;
    else
        text = ConvertDate(*seconds);
    return DateResult::Valid;
}

std::string CTransMemApp::TrimText(std::string_view text)
{
    // The ideographic space in code page 932. Its second byte is also the code of '@', which
    // matters at the end of the text.
    constexpr std::string_view Wide = "\x81\x40", Blanks = " \t\r\n\v\f";
    const auto trimBlanks = [&] {
        // For a text of blanks only, the search gives npos and min makes that the whole length.
        // The text is then empty, the second search gives npos too, and npos + 1 wraps to 0, so
        // nothing more is removed.
        const std::size_t first = std::min(text.find_first_not_of(Blanks), text.size());
        text.remove_prefix(first);
        text.remove_suffix(text.size() - (text.find_last_not_of(Blanks) + 1));
    };
    // Runs once, before the wide spaces go, so blanks that stood behind a leading wide space
    // remain.
    trimBlanks();
    while (text.starts_with(Wide))
        text.remove_prefix(Wide.size());
    // The bytes 83 81 40 are a two-byte character followed by '@', yet they end like a wide space.
    // There the last character starts at size - 1, not size - 2, and the text stays whole.
    if (text.ends_with(Wide) && platform::characterStart(text, text.size() - 1) == text.size() - 2)
        text.remove_suffix(Wide.size());
    return std::string(text);
}

std::string CTransMemApp::RemoveHyphenBreaks(std::string text)
{
    removeAll(text, "-\r\n");
    removeAll(text, "-\n"); // what this system's programs put into the clipboard
    return text;
}

std::string CTransMemApp::CleanPastedText(std::string text)
{
    // Must come before the line ends are erased: "exam-\r\nple" becomes "example", while the other
    // order would leave "exam-ple". Other line ends vanish without a space in their place.
    text = RemoveHyphenBreaks(std::move(text));
    std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; });
    std::ranges::replace(text, '\t', ' ');
    return text;
}
