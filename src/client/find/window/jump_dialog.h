// Asks for the number of a sentence to go to. It stays open beside the window.
#pragma once

#include "platform/window/dialog.h"

class CfindJumpSentenceDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CfindJumpSentenceDlg(QWidget* window, int sentence);

signals:
    void jumpWanted(int sentence); // may be beyond the document's end
};
