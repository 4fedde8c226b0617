// The picture that the program shows while it starts. It can fade in and out, have the outline of its
// picture, and carry lines of text. Hidden once, it stays away; its owner deletes it.
#pragma once

#include "platform/files/path.h"

#include <QPixmap>
#include <QTimer>
#include <QWidget>

#include <array>
#include <optional>

struct CsplashWndText
{
    QString text;
    QFont font;
    QColor colour = Qt::black;
    std::optional<QPoint> position = QPoint(0, 0); // of the text's top; none: inside the area
    QRect area;
};

class CsplashWnd : public QWidget
{
    Q_OBJECT
public:
    enum Flag : unsigned {
        FadeIn = 0x01,
        FadeOut = 0x02,
        Shadow = 0x04,
        CentreOnScreen = 0x08,
        CentreOnParent = 0x10,
        CloseOnInput = 0x20, // by a click or a key
    };

    // Milliseconds until it goes by itself; 0: it waits for Hide().
    CsplashWnd(const QWidget* parentWindow, int displayTime, unsigned flags);

    // False when the file holds no picture; an earlier one stays. Places of the transparent colour are cut
    // out of the window.
    [[nodiscard]] bool LoadBitmap(const platform::Path& file, std::optional<QColor> transparent = {});
    // Both come back when the picture has faded, which takes a part of a second.
    void Show();
    void Hide();

    std::array<CsplashWndText, 4> texts;

protected:
    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void keyPressEvent(QKeyEvent*) override;

private:
    void fade(double from, double to, int milliseconds);

    const QWidget* const parentWindow;
    const int displayTime;
    const unsigned flags;
    QPixmap picture;
    QTimer timer;
};
