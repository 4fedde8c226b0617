#include "client/tool/script_runner.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"

#include <QEventLoop>
#include <QProcess>

ScriptRunner::~ScriptRunner()
{
    disconnect();
    for (QProcess* process : processes) {
        process->disconnect(this);
        process->kill();
        process->waitForFinished();
    }
}

bool ScriptRunner::run(const ToolScriptRun& script, bool wait)
{
    auto* process = new QProcess(this);
    process->setProcessChannelMode(QProcess::ForwardedChannels);
    connect(process, &QProcess::finished, this, [this, process] { finish(process); });
    process->start(script.program, script.arguments);
    if (!process->waitForStarted()) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                    MessageId::ScriptNotStarted,
                                    {script.script, process->errorString().toStdU16String()});
        delete process;
        return false;
    }
    processes.push_back(process);
    lastScript = script.script;
    emit started(script);
    if (!wait)
        return true;

    bool good = false;
    QEventLoop loop;
    connect(process, &QProcess::finished, &loop, [&](int code, QProcess::ExitStatus status) {
        good = status == QProcess::NormalExit && code == 0;
        loop.quit();
    });
    loop.exec();
    return good;
}

void ScriptRunner::finish(QProcess* process)
{
    std::erase(processes, process);
    process->deleteLater();
    if (processes.empty())
        emit ended();
}

void ScriptRunner::abort()
{
    for (QProcess* process : processes)
        process->kill();
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, MessageId::ScriptAborted,
                                {lastScript});
}
