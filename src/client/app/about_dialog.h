// What the program is, who made it, and since when it runs.
#pragma once

#include "platform/files/path.h"
#include "platform/window/dialog.h"

#include <cstdint>
#include <string>

struct Edition;

struct AboutDetails
{
    platform::Path installation; // the folder around "bin"
    platform::Path userFolder;
    std::int64_t startTime = 0;
    int direction = -1; // of the active window; none without one
    std::string engineBuild;
};

class CqvDeskAboutDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CqvDeskAboutDlg(QWidget* owner, const Edition& edition, const AboutDetails& details);
};

// "1 日02時間03分04秒経過"
QString elapsedText(std::int64_t seconds);
