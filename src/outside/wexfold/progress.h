// Long work beside living windows.
#pragma once

#include "outside/tarnell/file_transfer.h"

#include <QString>
#include <QWidget>

struct ProgressTexts
{
    QString title, message; // without a message no window appears
};

// Does the work in a thread of its own and returns its result. Windows go on painting but take no input;
// after a moment a window shows how far the work is and lets the user stop it. Called from another thread
// than that of the windows, it is a plain call.
int runWithProgress(QWidget* owner, const ProgressTexts& texts,
                    const std::function<int(const TransferProgress&)>& work);
