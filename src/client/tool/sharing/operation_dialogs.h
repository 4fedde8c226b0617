// What the user can do with the files of a dictionary or of a memory. Before files move or go, this program
// and all others of the user close them; new files get the name that the user gave them.
#pragma once

#include "client/tool/sharing/file_operation_dialog.h"

class MemoryFiles;

class CdictOperationDlg : public CfileOperationBaseDlg
{
    Q_OBJECT
public:
    // Of a shared dictionary the network path.
    CdictOperationDlg(QWidget* owner, CdataAppParam& settings, bool isEnglishToJapanese,
                      const platform::Path& file, const std::string& name);
};

class CtrmOperationDlg : public CfileOperationBaseDlg
{
    Q_OBJECT
public:
    struct Memory
    {
        platform::Path file; // of a shared one the network path
        std::string name, comment;
    };
    // `closed` becomes true when all memories were closed; the caller opens them again.
    CtrmOperationDlg(QWidget* owner, CdataAppParam& settings, MemoryFiles&, const Memory&, bool& closed);
};
