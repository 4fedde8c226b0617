/*
 * Fills two tables that live as long as the process, the highlight styles and the result font,
 * from one section of the settings file, and lists the memories named there. Each reader opens the
 * file anew, at a path that TmSetting decides, so the installation folder and the application have
 * to be known there first. The tables start with built-in values, which serve as the fallback of
 * each read.
 */
#include "transmem/models/settings_file.h"

#include "platform/settings/ini_file.h"
#include "platform/text/cp932.h"
#include "transmem/models/tm_setting.h"

#include <cstdio>

namespace mavo {

namespace {

constexpr std::string_view Section = "TRANSMEM";
constexpr std::size_t LongestFaceName = 31;
constexpr int MostSystemMemories = 10000;

struct HighlightKeys
{
    std::string_view style, colour;
};
// Row i belongs to the Highlight of value i, because ReadSettingsIniStyles() uses one index for
// both. The assertion below checks the number of rows, not their order.
constexpr HighlightKeys highlightKeys[] = {
    {"SRAK", "SRCK"},
    {"SRAP", "SRCP"},
    {"AutoPatternFontStyle", "AutoPatternFontColor"},
    {"PartialPerfectFontStyle", "PartialPerfectFontColor"},
    {"PartialPatternFontStyle", "PartialPatternFontColor"},
    {"SimilarFontStyle", "SimilarFontColor"},
    {"SRAN", "SRCN"},
};
static_assert(std::size(highlightKeys) == static_cast<std::size_t>(Highlight::Count));

platform::IniFile settingsFile()
{
    return platform::IniFile(GetSettingsIniPath());
}

} // namespace

std::array<HighlightStyle, static_cast<std::size_t>(Highlight::Count)>& HighlightStyles()
{
    static std::array<HighlightStyle, static_cast<std::size_t>(Highlight::Count)> styles = {
        {{2, 15}, {2, 15}, {2, 11}, {2, 12}, {2, 13}, {2, 17}, {1, 2}}};
    return styles;
}

ResultFont& GetResultFont()
{
    static ResultFont font;
    return font;
}

platform::Path GetSettingsIniPath()
{
    // Before an application is set, the file name comes from default-made options.
    const TmSetting& setting = TmSetting::GetInstance();
    const TmApplicationOptions* const application = setting.GetApplication();
    const std::string name = application ? application->settingsFile : TmApplicationOptions().settingsFile;
    return platform::resolveCase(setting.GetInstallFolder() / name);
}

void ReadSettingsIniStyles()
{
    const platform::IniFile file = settingsFile();
    for (std::size_t i = 0; i < std::size(highlightKeys); ++i) {
        HighlightStyle& highlight = HighlightStyles()[i];
        highlight.style = file.integer(Section, highlightKeys[i].style, highlight.style);
        highlight.colour = file.integer(Section, highlightKeys[i].colour, highlight.colour);
    }
}

void ReadSettingsIniFont()
{
    ResultFont& font = GetResultFont();
    // A size set earlier protects the face as well: neither is read then.
    if (font.points > 0)
        return;
    const platform::IniFile file = settingsFile();
    const std::string face = file.text(Section, "SRFN").value_or("");
    if (!face.empty())
        font.face = platform::cutText(face, LongestFaceName);
    font.points = file.integer(Section, "SRFS", font.points);
}

std::vector<platform::Path> LoadSystemTmMemoryNames(const platform::Path& defaultName)
{
    const platform::IniFile file = settingsFile();
    std::vector<platform::Path> names;
    // The first missing or empty key ends the list: with DBFILE01, DBFILE02 and DBFILE04 present,
    // two names are read. From 100 on the number has three digits or more, and the longest key,
    // DBFILE10000, still fits the buffer.
    for (int i = 1; i <= MostSystemMemories; ++i) {
        char key[16];
        std::snprintf(key, sizeof key, "DBFILE%02d", i);
        const std::string name = file.text(Section, key).value_or("");
        if (name.empty())
            break;
        names.push_back(platform::fromStored(name));
    }
    if (names.empty())
        names.push_back(defaultName);
    return names;
}

} // namespace mavo
