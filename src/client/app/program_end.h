// Ends that nobody chose in the editor: the session is closed, a signal comes, or a part of the program
// fails. No unsaved work may be lost by them: the user is asked, or the work stays as a backup that the next
// start offers.
#pragma once

#include <QApplication>
#include <QSocketNotifier>

#include <memory>

class CqvDeskApp;
class QSessionManager;

class ProgramEnd : public QObject
{
    Q_OBJECT
public:
    explicit ProgramEnd(CqvDeskApp& application);
    ~ProgramEnd() override;

private:
    void endSession(QSessionManager& session);
    void endBySignal();

    CqvDeskApp& application;
    std::unique_ptr<QSocketNotifier> signalNotifier;
};

// An exception that nobody has caught costs what was being done, not the open documents.
class GuardedApplication : public QApplication
{
    Q_OBJECT
public:
    using QApplication::QApplication;
    bool notify(QObject* receiver, QEvent* event) override;
};
