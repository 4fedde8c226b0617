// Shows in the desktop's tray that a script runs. A click there hides the main window or brings it back; when
// the icon goes, the window is there again. Desktops without a tray show nothing.
#pragma once

#include <QSystemTrayIcon>
#include <QTimer>

#include <vector>

class TrayIcon : public QObject
{
    Q_OBJECT
public:
    explicit TrayIcon(QWidget& mainWindow);

    void ShowTrayIcon(bool show);
    void AnimateTrayIcon(bool on);
    void SetTrayTip(const QString& text) { icon.setToolTip(text); }
    void toggleWindow();

signals:
    void menuWanted();

private:
    QWidget& window;
    QSystemTrayIcon icon;
    QTimer timer;
    std::vector<QIcon> pictures;
    std::size_t shown = 0;
    bool windowHidden = false; // by a click on the icon
};
