#include "client/app/single_instance.h"

#include <QElapsedTimer>

using platform::Path;

namespace {

const QString openFiles = u"OpenFiles"_qs;
constexpr int lockWait = 100, answerWait = 1000; // milliseconds

} // namespace

SingleInstance::SingleInstance(const std::string& name, std::string program, platform::Bus& bus)
    : lock(name), program(std::move(program)), bus(bus)
{}

SingleInstance::Role SingleInstance::enter(const std::vector<Path>& files, int milliseconds)
{
    if (!lock.isValid() || lock.acquire(0))
        return Role::First;
    QCborArray names;
    for (const Path& file : files)
        names.append(QByteArray::fromStdString(file.string()));
    QElapsedTimer time;
    time.start();
    do {
        const auto answer = bus.ask(QString::fromStdString(program), openFiles, names, answerWait);
        if (answer && answer->toBool())
            return Role::HandedOver;
        if (lock.acquire(lockWait))
            return Role::First;
    } while (time.elapsed() < milliseconds);
    return Role::NoAnswer;
}

std::optional<std::vector<Path>> SingleInstance::filesOf(const QString& question, const QCborArray& values)
{
    if (question != openFiles)
        return std::nullopt;
    std::vector<Path> files;
    for (const QCborValue& value : values)
        files.emplace_back(value.toByteArray().toStdString());
    return files;
}
