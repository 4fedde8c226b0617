/*
 * Restarts a clock at each key press and mouse event anywhere in the application. A timer calls
 * check(), which compares that clock with the patience and asks whether the dialog is still
 * wanted. If not, the topmost modal dialog is rejected.
 */
#include "client/app/forsaken_dialog.h"

#include <QApplication>
#include <QDialog>
#include <QEvent>

using namespace std::chrono_literals;

namespace {

constexpr auto BetweenChecks = 1s;
constexpr auto Patience = 10min; // somebody may just have gone for a coffee

} // namespace

ForsakenDialog::ForsakenDialog(std::optional<std::chrono::milliseconds> patience,
                               std::function<bool()> isStillWanted)
    : patience(patience), isStillWanted(std::move(isStillWanted))
{
    qApp->installEventFilter(this);
    untouched.start();
    connect(&timer, &QTimer::timeout, this, &ForsakenDialog::check);
    // A patience under a second shortens the interval too: 200ms checks every 200ms, 10min every
    // second.
    timer.start(patience ? std::min<std::chrono::milliseconds>(*patience, BetweenChecks) : BetweenChecks);
}

ForsakenDialog::~ForsakenDialog()
{
    qApp->removeEventFilter(this);
}

bool ForsakenDialog::eventFilter(QObject* watched, QEvent* event)
{
    switch (event->type()) {
    case QEvent::KeyPress:
    case QEvent::MouseButtonPress:
    case QEvent::MouseMove:
    case QEvent::Wheel:
        untouched.restart();
        break;
    default:
        break;
    }
    return QObject::eventFilter(watched, event);
}

void ForsakenDialog::check()
{
    // Once set it stays set, so late input cannot revive the dialog and wasUnanswered() still
    // holds after closing.
    isUnanswered |= patience && untouched.hasExpired(patience->count());
    if (!isUnanswered && isStillWanted())
        return;
    // A question about the chosen file lies over the dialog, which follows at the next check.
    if (auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget()))
        dialog->reject();
}

std::chrono::milliseconds patienceWithUser()
{
    const QString screen = QGuiApplication::platformName();
    return screen == u"offscreen"_qs || screen == u"minimal"_qs ? 0ms : Patience;
}
