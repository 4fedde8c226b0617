// The module's application object: the settings of the pane and its dialogs, where they are stored, and small
// helpers for texts and dates that the dialogs share.
//
// There is one in the process. The editor chooses with TMSetVersion() whether the settings lie in the user's
// settings or in a private ini file; every read and write follows the choice of that moment.
#pragma once

#include "platform/files/path.h"
#include "transmem/application/pane_settings.h"

#include <cstdint>

class CTransMemApp
{
public:
    static CTransMemApp& GetInstance();
    static void ReleaseInstance();
    CTransMemApp(); // for GetInstance()
    ~CTransMemApp();
    CTransMemApp(const CTransMemApp&) = delete;
    CTransMemApp& operator=(const CTransMemApp&) = delete;

    TmPaneSettings settings;
    std::string logonName;      // code page 932, at most 128 bytes
    bool isExchangeOff = false; // neither import nor export

    void SetIniFile(bool isUsed, const platform::Path& file);
    void LoadSettings();
    void SaveSettings();
    // The name of the editor's document, which new entries carry unless the user wants another one.
    void SetDocName(const std::string& name);
    static std::string NameOfDocument(); // without its last extension; ".profile" has none

    int GetProfileIntEx(std::string_view section, std::string_view key, int missing) const;
    std::string GetProfileStringEx(std::string_view section, std::string_view key,
                                   std::string_view missing) const;
    bool WriteProfileIntEx(std::string_view section, std::string_view key, int value) const;
    bool WriteProfileStringEx(std::string_view section, std::string_view key, std::string_view value) const;

    // "yyyy/mm/dd hh:mm:ss" in local time; empty for -1.
    static std::string ConvertDate(std::int64_t time);
    enum class DateResult { Valid, WrongForm, NoSuchDate };
    // With `time` it is set, else the text gets its leading zeros.
    [[nodiscard]] static DateResult ConvertDate(std::string& text, std::int64_t* time);

    // Without white space at both ends. Of several ideographic spaces at the end only the last one goes.
    static std::string TrimText(std::string_view text);
    static std::string RemoveHyphenBreaks(std::string text);
    // In one line: what is pasted into a text box.
    static std::string CleanPastedText(std::string text);

private:
    bool usesIniFile = false;
    platform::Path iniFile;
};
