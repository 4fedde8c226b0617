/*
 * Shows a picture with lines of text in a frameless window that can fade in and out. LoadBitmap()
 * sets the picture, size, shape and place, so it belongs before Show(). The timer and user input
 * both end in Hide(), and since a fade runs its own event loop, Show() and Hide() return only when
 * it is over.
 */
#include "client/frames/splash_window.h"

#include <QBitmap>
#include <QEventLoop>
#include <QFile>
#include <QPainter>
#include <QScreen>
#include <QVariantAnimation>

namespace {

constexpr int fadeInTime = 500, fadeOutTime = 200; // milliseconds

Qt::WindowFlags splashFlags(unsigned flags)
{
    const Qt::WindowFlags plain = Qt::SplashScreen | Qt::FramelessWindowHint;
    return flags & CsplashWnd::Shadow ? plain : plain | Qt::NoDropShadowWindowHint;
}

} // namespace

CsplashWnd::CsplashWnd(const QWidget* parentWindow, int displayTime, unsigned flags)
    : QWidget(nullptr, splashFlags(flags)), parentWindow(parentWindow), displayTime(displayTime), flags(flags)
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    timer.setSingleShot(true);
    connect(&timer, &QTimer::timeout, this, &CsplashWnd::Hide);
}

bool CsplashWnd::LoadBitmap(const platform::Path& file, std::optional<QColor> transparent)
{
    const QImage image(QFile::decodeName(file.c_str()));
    if (image.isNull())
        return false;
    picture = QPixmap::fromImage(image);
    resize(picture.size());
    if (transparent)
        setMask(QBitmap::fromImage(image.createMaskFromColor(transparent->rgb(), Qt::MaskInColor)));
    else
        clearMask();
    // The parent takes precedence over the screen. With neither, the rectangle is the window's own
    // size at the origin, so the window moves to 0, 0. A picture of 400 x 300 on a screen of 1920
    // x 1080 at the origin lands at 760, 390.
    const QRect place = flags & CentreOnParent && parentWindow ? parentWindow->frameGeometry()
                        : flags & CentreOnScreen               ? screen()->geometry()
                                                               : QRect(QPoint(), size());
    move(place.center() - rect().center());
    return true;
}

void CsplashWnd::Show()
{
    // Set before show(), or the window would flash up opaque before it fades in.
    setWindowOpacity(flags & FadeIn ? 0 : 1);
    show();
    if (flags & FadeIn)
        fade(0, 1, fadeInTime);
    // Started after the fade, so the display time counts from full opacity. With 0 or less the
    // window stays until Hide() is called.
    if (displayTime > 0)
        timer.start(displayTime);
}

void CsplashWnd::Hide()
{
    // Otherwise the timer could fire in the fade's event loop and call Hide() a second time.
    timer.stop();
    if (isVisible() && flags & FadeOut)
        fade(1, 0, fadeOutTime);
    close();
}

void CsplashWnd::fade(double from, double to, int milliseconds)
{
    QVariantAnimation animation;
    animation.setStartValue(from);
    animation.setEndValue(to);
    animation.setDuration(milliseconds);
    connect(&animation, &QVariantAnimation::valueChanged, this,
            [this](const QVariant& value) { setWindowOpacity(value.toDouble()); });
    QEventLoop loop;
    connect(&animation, &QVariantAnimation::finished, &loop, &QEventLoop::quit);
    animation.start();
    // Clicks and keys are held back until the fade is over, so they cannot call Hide() in the
    // middle of it.
    loop.exec(QEventLoop::ExcludeUserInputEvents);
}

void CsplashWnd::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.drawPixmap(0, 0, picture);
    for (const CsplashWndText& line : texts) {
        painter.setFont(line.font);
        painter.setPen(line.colour);
        if (line.position)
            painter.drawText(QRect(*line.position, size()), line.text);
        else
            painter.drawText(line.area, Qt::AlignVCenter | Qt::TextWordWrap, line.text);
    }
}

void CsplashWnd::mousePressEvent(QMouseEvent*)
{
    if (flags & CloseOnInput)
        Hide();
}

void CsplashWnd::keyPressEvent(QKeyEvent*)
{
    if (flags & CloseOnInput)
        Hide();
}
