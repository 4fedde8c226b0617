// Shows how far a long piece of work has come and lets the user stop it. It appears only when the work takes
// its time, and then keeps the user from the other windows.
#pragma once

#include "platform/window/dialog.h"

#include <QElapsedTimer>

class QLabel;
class QProgressBar;

class CfindCancelDlg : public platform::Dialog
{
    Q_OBJECT
public:
    explicit CfindCancelDlg(QWidget* owner);

    // Also lets the windows repaint. True when the user has cancelled.
    bool update(const QString& text, int position, int range);

private:
    QLabel* text;
    QProgressBar* bar;
    QElapsedTimer sinceStart, sincePaint;
    bool cancelled = false;
};
