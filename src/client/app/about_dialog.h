// Title, version and copyright of the program, from the text file beside it.
#pragma once

#include "platform/files/path.h"
#include "platform/window/dialog.h"

struct Edition;

class CqvDeskAboutDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CqvDeskAboutDlg(QWidget* owner, const Edition&, const platform::Path& programFolder);
};
