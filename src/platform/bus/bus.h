// Plain values between running programs of one user: broadcasts, the files of a second start, automation.
//
// There is no centre. Every program listens on a socket of its own in the runtime folder; a sender connects
// to all of them and removes those that a killed program left behind. Programs with other settings do not
// hear each other. On the wire a message is its length (32 bits, little-endian) and a CBOR array of kind,
// name and values; a question is answered by a length and a CBOR array of "mine" and the value. Messages of
// one sender may arrive in another order than they were sent.
#pragma once

#include "platform/files/path.h"

#include <QCborArray>
#include <QLocalServer>
#include <QLocalSocket>

#include <functional>
#include <optional>

namespace platform {

class Bus : public QObject
{
    Q_OBJECT
public:
    // `program` is the name that others ask for: letters and digits.
    explicit Bus(const QString& program, QObject* parent = nullptr);
    // False: no socket could be made. Others cannot reach this program, but it can reach them.
    bool isListening() const { return server.isListening(); }

    // To every other program; returns how many took it.
    int broadcast(const QString& name, const QCborArray& values = {});

    // Asks the programs of that name, one after another, until one answers; `wait` is in milliseconds for
    // each. The event loop stands still meanwhile.
    std::optional<QCborValue> ask(const QString& program, const QString& name, const QCborArray& values,
                                  int wait);

    // Answers others' questions. An undefined value means "not mine": the asker goes on to the next program.
    using Answerer = std::function<QCborValue(const QString& name, const QCborArray& values)>;
    void setAnswerer(Answerer function) { answerer = std::move(function); }

signals:
    void received(const QString& name, const QCborArray& values);

private:
    void accept();
    void read(QLocalSocket&);
    std::vector<Path> others(const QString& program) const;

    QLocalServer server;
    Answerer answerer;
};

} // namespace platform
