// A script's way to the editor: objects by number, over the bus between this user's programs. The editor
// starts when none runs.
#pragma once

#include "platform/bus/bus.h"

#include <set>

// What the editor answers instead of a value.
struct AutomationFailure
{
    int code;
    QString text;
};

class EditorAccess
{
public:
    // "Editor.App.11" is an object of the program "editor".
    QCborValue create(const QString& programId);
    QCborValue use(const QString& operation, const QCborArray& values);
    void releaseAll();

private:
    std::optional<QCborValue> ask(const QString& operation, const QCborArray& values, int wait);
    QCborValue valueOf(const std::optional<QCborValue>& answer);

    platform::Bus bus{u"wscript"_qs};
    QString program;
    std::set<qint64> objects;
};
