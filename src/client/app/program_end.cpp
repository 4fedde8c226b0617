/*
 * Brings a session's end, a termination signal and an exception from an event handler to an
 * orderly course. The signal handler does no more than write one byte to a pipe. A notifier at the
 * other end wakes the event loop, where code that a handler may not run can leave backups, save
 * the settings and end the loop.
 */
#include "client/app/program_end.h"

#include "client/app/application.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"

#include <QSessionManager>

#include <csignal>
#include <exception>
#include <fcntl.h>
#include <unistd.h>

namespace {

constexpr int endingSignals[] = {SIGTERM, SIGHUP, SIGINT};
int signalPipe[2] = {-1, -1};

void passOn(int)
{
    // `write` may change errno, and the interrupted code may be about to read its own.
    const int before = errno;
    const char byte = 0;
    (void)!write(signalPipe[1], &byte, 1);
    errno = before;
}

} // namespace

ProgramEnd::ProgramEnd(CqvDeskApp& application) : application(application)
{
    std::signal(SIGXFSZ, SIG_IGN); // a file that may not grow is a failed write, no end
    // Direct, because the session manager must be answered before the signal returns.
    connect(qApp, &QGuiApplication::commitDataRequest, this, &ProgramEnd::endSession, Qt::DirectConnection);
    // Non-blocking, so that a full pipe cannot hold up the handler. Without a pipe the signals
    // keep their default effect.
    if (pipe2(signalPipe, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    signalNotifier = std::make_unique<QSocketNotifier>(signalPipe[0], QSocketNotifier::Read);
    connect(signalNotifier.get(), &QSocketNotifier::activated, this, &ProgramEnd::endBySignal);
    for (int number : endingSignals)
        std::signal(number, passOn);
}

ProgramEnd::~ProgramEnd()
{
    for (int number : endingSignals)
        std::signal(number, SIG_DFL);
}

void ProgramEnd::endSession(QSessionManager& session)
{
    if (!session.allowsInteraction()) {
        application.leaveBackups();
        return;
    }
    for (CqvDeskDoc* document : application.documents()) {
        if (!document->SaveModified()) {
            session.cancel();
            break;
        }
    }
    // Reached after a cancel too: the right to ask the user is given back either way.
    session.release();
}

void ProgramEnd::endBySignal()
{
    // The byte stays unread, so an enabled notifier would fire again at once.
    signalNotifier->setEnabled(false);
    application.leaveBackups();
    application.mainFrame()->saveSettings();
    QApplication::exit();
}

bool GuardedApplication::notify(QObject* receiver, QEvent* event)
{
    try {
        return QApplication::notify(receiver, event);
    } catch (const std::exception& failure) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::UnexpectedFailure, {failure.what()});
    }
    return false;
}
