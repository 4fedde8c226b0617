/*
 * Decides by a named lock whether this start becomes the editor or gives its files to the running
 * one over the bus. `enter` packs the command line into a question, and `filesOf` unpacks it on
 * the other side, so the two must agree on the layout.
 */
#include "client/app/single_instance.h"

#include <QElapsedTimer>

using platform::Path;

namespace {

const QString openFiles = u"OpenFiles"_qs, printFiles = u"PrintFiles"_qs;
constexpr int lockWait = 100, answerWait = 1000; // milliseconds

} // namespace

SingleInstance::SingleInstance(const std::string& name, std::string program, platform::Bus& bus)
    : lock(name), program(std::move(program)), bus(bus)
{}

SingleInstance::Role SingleInstance::enter(const CommandLine& line, int milliseconds)
{
    // A lock that could not be made does not keep the editor from starting.
    if (!lock.isValid() || lock.acquire(0))
        return Role::First;
    QCborArray names;
    // The printer goes first, even if its name is empty: "lp" and a.txt are sent as ["lp",
    // "a.txt"], and `filesOf` takes the first value off again.
    if (line.prints)
        names.append(QByteArray::fromStdString(line.printer));
    for (const Path& file : line.files)
        names.append(QByteArray::fromStdString(file.string()));
    QElapsedTimer time;
    time.start();
    do {
        const auto answer =
            bus.ask(QString::fromStdString(program), line.prints ? printFiles : openFiles, names, answerWait);
        if (answer && answer->toBool())
            return Role::HandedOver;
        // Getting the lock means that the other editor has ended without taking the files.
        if (lock.acquire(lockWait))
            return Role::First;
    } while (time.elapsed() < milliseconds);
    return Role::NoAnswer;
}

std::optional<CommandLine> SingleInstance::filesOf(const QString& question, const QCborArray& values)
{
    CommandLine line{.prints = question == printFiles};
    if (!line.prints && question != openFiles)
        return std::nullopt;
    for (const QCborValue& value : values)
        line.files.emplace_back(value.toByteArray().toStdString());
    if (line.prints && !line.files.empty()) {
        line.printer = line.files.front().string();
        line.files.erase(line.files.begin());
    }
    return line;
}
