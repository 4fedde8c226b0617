// Runs tool scripts: other programs that work on documents for the user, and reach the editor by themselves.
//
// While one runs, the editor stays usable but does not close. Whoever needs a script's result waits for it in
// an event loop; the user can stop the scripts at any time. What a script writes is shown at its end.
#pragma once

#include "platform/files/path.h"

#include <QObject>
#include <QString>
#include <QStringList>

#include <vector>

class QProcess;

struct ToolScriptRun
{
    platform::Path script; // shown to the user
    QString program;       // what runs it
    QStringList arguments;
    bool silent = false; // the user sees nothing of its work
};

class ScriptRunner : public QObject
{
    Q_OBJECT
public:
    explicit ScriptRunner(QObject* parent = nullptr) : QObject(parent) {}
    ~ScriptRunner() override;

    // Null, after a message, when the script did not start. The process lives until it has finished.
    [[nodiscard]] QProcess* start(const ToolScriptRun&);
    // Waits for its end. False also when it failed or was stopped.
    [[nodiscard]] bool run(const ToolScriptRun&);
    bool isRunning() const { return !processes.empty(); }
    // Ends all scripts, and tells the user.
    void abort();

signals:
    void started(const ToolScriptRun& run);
    void ended(); // the last one, in whatever way

private:
    void finish(QProcess*, const platform::Path& script);

    std::vector<QProcess*> processes;
    platform::Path lastScript;
};
