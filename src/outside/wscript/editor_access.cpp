/*
 * Sends requests to the editor over the bus and turns the answers into values or into an
 * AutomationFailure. create() comes first, as it settles the program that ask() addresses.
 * valueOf() collects the numbers of the objects that come back, until releaseAll() gives them up.
 */
#include "outside/wscript/editor_access.h"

#include "platform/system/system.h"

#include <QCborMap>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>

namespace {

const QString objectKey = u"object"_qs;

constexpr int Forever = -1; // a method can show a dialog or translate a document
constexpr int StartLimit = 30000, StartCheck = 200, ReleaseLimit = 2000; // milliseconds
enum : int { CannotCreate = 429, NoAnswer = 462 };                       // as script hosts number them

} // namespace

std::optional<QCborValue> EditorAccess::ask(const QString& operation, const QCborArray& values, int wait)
{
    return bus.ask(program, u"Automation."_qs + operation, values, wait);
}

QCborValue EditorAccess::create(const QString& programId)
{
    const QCborArray values{programId, QCoreApplication::applicationPid()};
    const QString wanted = programId.section(u'.', 0, 0).toLower();
    // One instance talks to one program: after "Editor.App.11", an id that begins with "Other."
    // fails.
    if (!program.isEmpty() && wanted != program)
        throw AutomationFailure{CannotCreate, u"オブジェクトを作成できません: "_qs + programId};
    program = wanted;
    std::optional<QCborValue> answer = ask(u"Create"_qs, values, Forever);
    const platform::Path editor = platform::programFolder() / program.toStdString();
    std::error_code error;
    // The name comes from the script, and one that begins with "/" would replace the folder in the
    // path, so only a plain file name is started.
    if (!answer && platform::isPlainFileName(program.toStdString()) &&
        std::filesystem::exists(editor, error) && platform::startDetached(editor, {"/Automation"})) {
        for (const QDeadlineTimer limit(StartLimit); !answer && !limit.hasExpired();) {
            QThread::msleep(StartCheck);
            answer = ask(u"Create"_qs, values, Forever);
        }
    }
    if (!answer) {
        program.clear();
        throw AutomationFailure{CannotCreate, u"オブジェクトを作成できません: "_qs + programId};
    }
    return valueOf(answer);
}

QCborValue EditorAccess::use(const QString& operation, const QCborArray& values)
{
    return valueOf(ask(operation, values, Forever));
}

QCborValue EditorAccess::valueOf(const std::optional<QCborValue>& answer)
{
    if (!answer)
        throw AutomationFailure{NoAnswer, u"エディタが応答しません。"_qs};
    // Either [true, value] or [false, code, text]. An answer that is no array becomes an empty
    // one, whose first part is not true, and ends as a failure with code 0.
    const QCborArray parts = answer->toArray();
    if (!parts.at(0).toBool())
        throw AutomationFailure{int(parts.at(1).toInteger()), parts.at(2).toString()};
    const QCborValue value = parts.at(1);
    if (value.isMap())
        objects.insert(value.toMap().value(objectKey).toInteger());
    return value;
}

void EditorAccess::releaseAll()
{
    for (const qint64 number : objects)
        (void)ask(u"Release"_qs, {QCborMap{{objectKey, number}}}, ReleaseLimit);
    objects.clear();
}
