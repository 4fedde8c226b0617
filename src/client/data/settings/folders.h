// The folders of the installation and of the user. Found or made once, while the settings are loaded.
#pragma once

#include "platform/files/path.h"

#include <array>

struct DdataAppParamPath
{
    platform::Path m_strSystemPath;                   // the folder around the program's "bin"
    std::array<platform::Path, 2> m_strSystemSubPath; // its "ej" and "je"
    platform::Path m_strCommonPath;                   // its "common"
    platform::Path m_strUserPath;                     // the user's own folder
    std::array<platform::Path, 2> m_strUserSubPath;   // its "ej" and "je"
    platform::Path m_strUserCommonPath;               // its "common"
    platform::Path m_strUserTmPath;                   // its "dic": translation memories
    platform::Path m_strWorkPath;                     // its "work": temporary files
    platform::Path m_strNetSharePath;                 // its "netshare": what is known of shared files
    platform::Path m_strStartPath;                    // the program's current folder at its start
    platform::Path m_strInfoPath;                     // always empty
    platform::Path m_strInstallPath;                  // the folder around the installation

    static constexpr const char* SubFolders[] = {"ej", "je"};
};
