// Facts about a document and the file that it was read from.
#pragma once

#include "client/data/opening/file_types.h"
#include "platform/window/dialog.h"

struct FileDetails
{
    OpenType type = OpenType::None; // none: not read from a file
    platform::Path file;
    QString title;
    int sentences = 0, lines = 0;
};

class CfilePropertyDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CfilePropertyDlg(const FileDetails& details, QWidget* owner);

private:
    QWidget* makePage(const FileDetails& details);
};
