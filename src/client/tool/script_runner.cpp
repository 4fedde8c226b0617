/*
 * Starts scripts as child processes, gathers the beginning of their output and shows it when they
 * end. start() enters a process in `processes`, and finish() takes it out again, queues the output
 * box and emits ended() after the last one. run() is start() plus a local event loop that lasts
 * until the process finishes.
 */
#include "client/tool/script_runner.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"

#include <QEventLoop>
#include <QProcess>
#include <QVariant>

namespace {

constexpr qsizetype MostOutput = 2000; // bytes; a box has no room for more

const char outputProperty[] = "output";

void keepOutput(QProcess& process)
{
    QByteArray output = process.property(outputProperty).toByteArray();
    const QByteArray more = process.readAll(); // also what is not kept: the script would wait for a reader
    // Never exceeds the limit: with 1990 bytes kept and 50 read, 10 are added; at 2000, none.
    process.setProperty(outputProperty, output + more.left(MostOutput - output.size()));
}

} // namespace

ScriptRunner::~ScriptRunner()
{
    disconnect();
    for (QProcess* process : processes) {
        // Without this, waitForFinished would call finish(), which erases from `processes` while
        // this loop walks through it.
        process->disconnect(this);
        process->kill();
        process->waitForFinished();
    }
}

QProcess* ScriptRunner::start(const ToolScriptRun& script)
{
    auto* process = new QProcess(this);
    process->setProcessChannelMode(QProcess::MergedChannels);
    connect(process, &QProcess::readyRead, this, [process] { keepOutput(*process); });
    connect(process, &QProcess::finished, this,
            [this, process, file = script.script] { finish(process, file); });
    process->start(script.program, script.arguments);
    if (!process->waitForStarted()) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                    MessageId::ScriptNotStarted,
                                    {script.script, process->errorString().toStdU16String()});
        // The process is not in `processes` yet, so deleting it is all the cleanup needed.
        delete process;
        return nullptr;
    }
    // Entered before the signal, so that receivers of started() find isRunning() true.
    processes.push_back(process);
    lastScript = script.script;
    emit started(script);
    return process;
}

bool ScriptRunner::run(const ToolScriptRun& script)
{
    const QProcess* process = start(script);
    if (!process)
        return false;
    bool good = false;
    QEventLoop loop;
    // Connected after the slot in start(), so finish() has already run when the loop quits. A
    // killed script is no NormalExit and yields false.
    connect(process, &QProcess::finished, &loop, [&](int code, QProcess::ExitStatus status) {
        good = status == QProcess::NormalExit && code == 0;
        loop.quit();
    });
    loop.exec();
    return good;
}

void ScriptRunner::finish(QProcess* process, const platform::Path& script)
{
    // Fetches what arrived after the last readyRead.
    keepOutput(*process);
    std::erase(processes, process);
    // Deleted later, because this runs inside a signal of the process and its properties are still
    // read below.
    process->deleteLater();
    const QString output = QString::fromUtf8(process->property(outputProperty).toByteArray()).trimmed();
    // Whoever waits for the script goes on first.
    if (!output.isEmpty() && process->exitStatus() == QProcess::NormalExit)
        QMetaObject::invokeMethod(
            this,
            [script, text = output.toStdU16String()] {
                CmsgApi::instance().Display(nullptr, MessageKind::Box, MessageId::ScriptOutput,
                                            {script, text});
            },
            Qt::QueuedConnection);
    if (processes.empty())
        emit ended();
}

void ScriptRunner::abort()
{
    // kill() does not wait: each process leaves the list in finish(), once its end is reported, so
    // the list stays unchanged during this loop.
    for (QProcess* process : processes)
        process->kill();
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, MessageId::ScriptAborted,
                                {lastScript});
}
