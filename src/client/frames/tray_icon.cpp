/*
 * Shows and animates a tray icon, and lets a click on it hide or show the main window.
 * ShowTrayIcon() has to come before AnimateTrayIcon(), which starts the timer only for a visible
 * icon. The pictures are drawn at the first showing and then kept.
 */
#include "client/frames/tray_icon.h"

#include <QPainter>
#include <QWidget>

namespace {

constexpr int pictureCount = 9;
constexpr int interval = 153; // milliseconds

// A sheet with a turning mark.
QIcon picture(int step)
{
    constexpr int size = 64;
    QPixmap pixmap(size, size);
    pixmap.fill(Qt::transparent);
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(QColor(0x2b, 0x5c, 0x9e), 5));
    painter.setBrush(Qt::white);
    painter.drawRoundedRect(6, 6, 52, 52, 10, 10);
    painter.setPen(QPen(QColor(0xe0, 0x7b, 0x1c), 9, Qt::SolidLine, Qt::RoundCap));
    constexpr int fullCircle = 360 * 16; // Qt counts sixteenths of a degree
    // Negative angles run clockwise. A step is 5760 / 9 = 640 units, or 40 degrees, so nine steps
    // close the circle; the arc itself spans 3840 units, or 240 degrees.
    painter.drawArc(18, 18, 28, 28, -step * fullCircle / pictureCount, fullCircle * 2 / 3);
    return pixmap;
}

} // namespace

TrayIcon::TrayIcon(QWidget& window) : QObject(&window), window(window)
{
    timer.setInterval(interval);
    connect(&timer, &QTimer::timeout, this, [this] {
        // The list is not empty here: the timer starts only while the icon is visible, and the
        // pictures are made before that.
        shown = (shown + 1) % pictures.size();
        icon.setIcon(pictures[shown]);
    });
    connect(&icon, &QSystemTrayIcon::activated, this, [this](QSystemTrayIcon::ActivationReason reason) {
        if (reason == QSystemTrayIcon::Trigger)
            toggleWindow();
        else if (reason == QSystemTrayIcon::Context)
            emit menuWanted();
    });
}

void TrayIcon::ShowTrayIcon(bool show)
{
    if (show && QSystemTrayIcon::isSystemTrayAvailable()) {
        // Starts at the number already drawn, so a later showing draws none.
        for (int step = int(pictures.size()); step < pictureCount; ++step)
            pictures.push_back(picture(step));
        icon.setIcon(pictures[shown = 0]);
        icon.show();
    } else if (icon.isVisible()) {
        icon.hide();
        // Brings back only a window that a click on the icon hid, and clears the mark in the same
        // step.
        if (std::exchange(windowHidden, false))
            window.show();
    }
}

void TrayIcon::AnimateTrayIcon(bool on)
{
    if (on && icon.isVisible())
        timer.start();
    else
        timer.stop();
}

void TrayIcon::toggleWindow()
{
    if (!icon.isVisible())
        return;
    // Noted before the change: a window visible now is about to be hidden.
    windowHidden = window.isVisible();
    window.setVisible(!windowHidden);
}
