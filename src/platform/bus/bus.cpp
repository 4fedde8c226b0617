#include "platform/bus/bus.h"

#include "platform/system/system.h"

#include <QCborValue>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QPointer>
#include <QtEndian>

#include <chrono>
#include <csignal>
#include <sys/socket.h>
#include <unistd.h>

namespace platform {

namespace {

constexpr char socketExtension[] = ".bus";
constexpr quint32 longestMessage = 16 << 20;
constexpr int sendLimit = 2000; // milliseconds for a program that is alive but does not read
// A socket exists for a moment before its program listens; only an older one can be a dead program's.
constexpr std::chrono::seconds youngSocket(5);

enum Kind { Tell = 0, Ask = 1 };

QByteArray framed(const QCborValue& value)
{
    const QByteArray body = value.toCbor();
    QByteArray frame(sizeof(quint32), 0);
    qToLittleEndian(quint32(body.size()), frame.data());
    return frame + body;
}

// The value of a whole frame; undefined while bytes are missing. `broken` for what can never become one.
QCborValue unframed(const QByteArray& bytes, bool& broken)
{
    broken = false;
    if (bytes.size() < qsizetype(sizeof(quint32)))
        return {};
    const auto length = qFromLittleEndian<quint32>(bytes.data());
    broken = length > longestMessage;
    if (broken || bytes.size() < qsizetype(sizeof length + length))
        return {};
    QCborParserError error;
    const QCborValue value = QCborValue::fromCbor(bytes.mid(sizeof length, length), &error);
    broken = error.error != QCborError::NoError;
    return value;
}

bool isDead(const Path& socket)
{
    const std::string stem = socket.stem().string(); // program-process-number
    const std::size_t second = stem.rfind('-'), first = stem.rfind('-', second - 1);
    if (second == std::string::npos || first == std::string::npos)
        return false;
    if (kill(std::atoi(stem.c_str() + first + 1), 0) != 0 && errno == ESRCH)
        return true;
    std::error_code error;
    const auto made = std::filesystem::last_write_time(socket, error);
    return !error && std::filesystem::file_time_type::clock::now() - made > youngSocket;
}

// The sockets lie in a folder of the user's own; a peer that got there in another way is refused all the
// same.
bool isOwnUser(const QLocalSocket& socket)
{
    ucred peer{};
    socklen_t size = sizeof peer;
    return getsockopt(int(socket.socketDescriptor()), SOL_SOCKET, SO_PEERCRED, &peer, &size) == 0 &&
           peer.uid == geteuid();
}

bool connectTo(QLocalSocket& socket, const Path& path)
{
    socket.connectToServer(QString::fromStdString(path.string()));
    if (socket.waitForConnected(sendLimit))
        return isOwnUser(socket);
    std::error_code ignored;
    if (socket.error() == QLocalSocket::ConnectionRefusedError && isDead(path))
        std::filesystem::remove(path, ignored);
    return false;
}

bool send(QLocalSocket& socket, const QByteArray& frame)
{
    socket.write(frame);
    const QDeadlineTimer limit(sendLimit);
    while (socket.bytesToWrite() > 0) {
        if (!socket.waitForBytesWritten(int(limit.remainingTime())))
            return false;
    }
    return true;
}

// Reads one frame; none when the other side ends, talks rubbish or takes too long.
std::optional<QCborValue> receive(QLocalSocket& socket, int wait)
{
    const QDeadlineTimer limit(wait);
    QByteArray bytes;
    for (;;) {
        bytes += socket.readAll();
        bool broken = false;
        const QCborValue value = unframed(bytes, broken);
        if (broken)
            return std::nullopt;
        if (!value.isUndefined())
            return value;
        if (!socket.waitForReadyRead(int(limit.remainingTime())))
            return std::nullopt;
    }
}

} // namespace

Bus::Bus(const QString& program, QObject* parent) : QObject(parent), server(this)
{
    static int count = 0;
    const Path folder = runtimeFolder();
    if (folder.empty())
        return;
    const QString name = u"%1-%2-%3"_qs.arg(program).arg(QCoreApplication::applicationPid()).arg(++count);
    const QString path = QString::fromStdString((folder / name.toStdString()).string()) + socketExtension;
    QLocalServer::removeServer(path); // of an earlier process with our number
    connect(&server, &QLocalServer::newConnection, this, &Bus::accept);
    server.listen(path);
}

void Bus::accept()
{
    while (QLocalSocket* socket = server.nextPendingConnection()) {
        if (!isOwnUser(*socket)) {
            delete socket;
            continue;
        }
        connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
        // Later: an answer can run the event loop, where the socket goes when the asker does. It must not be
        // at work then.
        const auto readLater = [this, source = QPointer(socket)] {
            if (source)
                read(*source);
        };
        connect(socket, &QLocalSocket::readyRead, this, readLater, Qt::QueuedConnection);
        QMetaObject::invokeMethod(this, readLater, Qt::QueuedConnection);
    }
}

void Bus::read(QLocalSocket& socket)
{
    bool broken = false;
    const QByteArray bytes = socket.peek(socket.bytesAvailable());
    const QCborArray message = unframed(bytes, broken).toArray();
    if (broken)
        socket.abort();
    if (message.size() != 3)
        return;
    socket.readAll(); // one message on each connection
    const QString name = message.at(1).toString();
    const QCborArray values = message.at(2).toArray();
    if (message.at(0).toInteger() == Tell) {
        emit received(name, values);
        return;
    }
    // An answer may take a while and run the event loop; the asker may have gone by then.
    const QPointer<QLocalSocket> asker(&socket);
    const QCborValue answer = answerer ? answerer(name, values) : QCborValue();
    if (asker) {
        asker->write(framed(QCborArray{!answer.isUndefined(), answer}));
        asker->disconnectFromServer();
    }
}

std::vector<Path> Bus::others(const QString& program) const
{
    std::vector<Path> sockets;
    const Path own = server.fullServerName().toStdString();
    const std::string start = program.toStdString() + '-';
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(runtimeFolder(), error)) {
        const Path& socket = entry.path();
        if (socket.extension() == socketExtension && socket != own &&
            (program.isEmpty() || socket.filename().string().starts_with(start)))
            sockets.push_back(socket);
    }
    return sockets;
}

int Bus::broadcast(const QString& name, const QCborArray& values)
{
    const QByteArray frame = framed(QCborArray{Tell, name, values});
    int reached = 0;
    for (const Path& path : others({})) {
        QLocalSocket socket;
        reached += connectTo(socket, path) && send(socket, frame);
    }
    return reached;
}

std::optional<QCborValue> Bus::ask(const QString& program, const QString& name, const QCborArray& values,
                                   int wait)
{
    const QByteArray frame = framed(QCborArray{Ask, name, values});
    for (const Path& path : others(program)) {
        QLocalSocket socket;
        if (!connectTo(socket, path) || !send(socket, frame))
            continue;
        const QCborArray answer = receive(socket, wait).value_or(QCborValue()).toArray();
        if (answer.at(0).toBool())
            return answer.at(1);
    }
    return std::nullopt;
}

} // namespace platform
