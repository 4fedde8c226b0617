/*
 * Turns a script's questions into calls on automation objects. Create makes an object and gives it
 * a number; later questions name that number and a member, which use() looks up and runs. The
 * table of numbers keeps the objects alive until the script releases them or releaseDead() finds
 * their owner gone. Errors raised on the way become part of the answer.
 */
#include "client/app/automation_server.h"

#include "client/app/application.h"
#include "client/app/automation_objects.h"

#include <QCborMap>

#include <algorithm>
#include <cerrno>
#include <csignal>

namespace {

const QString prefix = u"Automation."_qs, objectKey = u"object"_qs;

enum : int { NotSupported = 438, NoObject = 424, CannotCreate = 429 }; // as script hosts number them

// The result refers into the object's own table, so members() must return storage that outlives
// the call, such as a static array.
const AutomationObject::Member& find(const AutomationObject& object, const QString& name)
{
    const auto members = object.members();
    const auto found = std::ranges::find_if(members, [&](const AutomationObject::Member& member) {
        return name.compare(QLatin1String(member.name), Qt::CaseInsensitive) == 0;
    });
    if (found == members.end())
        throw AutomationError(NotSupported, u"オブジェクトでサポートされていない名前です: "_qs + name);
    return *found;
}

} // namespace

// Gives nothing for a question without the prefix, leaving it to the caller. Otherwise the answer
// is true with the value, or false with number and text. "Automation.Get" leaves the operation
// "Get".
std::optional<QCborValue> AutomationServer::answer(const QString& question, const QCborArray& values)
{
    if (!question.startsWith(prefix))
        return std::nullopt;
    const OwnTurn::Scope now(turn);
    try {
        const QString operation = question.mid(prefix.size());
        return QCborArray{true, operation == u"Create"_qs
                                    ? create(values.at(0).toString(), values.at(1).toInteger())
                                    : use(operation, values)};
    } catch (const AutomationError& error) {
        return QCborArray{false, error.code, QString::fromUtf8(error.what())};
    }
}

QCborValue AutomationServer::create(const QString& programId, qint64 owner)
{
    const auto& kinds = application.settings.edition.templates;
    const auto kind = std::ranges::find(kinds, programId.toStdString(), &DocumentTemplate::programId);
    if (kind == kinds.end())
        throw AutomationError(CannotCreate, u"オブジェクトを作成できません: "_qs + programId);
    // The place in the edition's list is the direction, so the order of the templates decides what
    // a program ID creates.
    const int direction = int(kind - kinds.begin());
    // Places behind DirectionJE stand for the application itself. The lambda passes the owner on
    // to whatever that object publishes later.
    if (direction > DirectionJE)
        return publish(
            std::make_shared<ApplicationObject>(
                application, [this, owner](auto object) { return publish(std::move(object), owner); }),
            owner);
    auto* document = static_cast<CqvDeskDoc*>(application.OpenNewDocument(direction));
    if (!document)
        throw AutomationError(CannotCreate, u"これ以上ウィンドウを開けません。"_qs);
    return publish(std::make_shared<DocumentObject>(application, *document), owner);
}

QCborValue AutomationServer::publish(std::shared_ptr<AutomationObject> object, qint64 owner)
{
    // One that the script has already keeps its number.
    const auto known =
        std::ranges::find_if(objects, [&](const auto& entry) { return entry.second.object == object; });
    const qint64 number = known == objects.end() ? ++lastNumber : known->first;
    // The move has to follow the search, which compares against this pointer. For a known object
    // the entry is rewritten, so one Release removes it however often it was handed out.
    objects[number] = {std::move(object), owner};
    return QCborMap{{objectKey, number}};
}

void AutomationServer::releaseDead()
{
    std::erase_if(objects, [](const auto& entry) {
        const qint64 owner = entry.second.owner;
        // Signal 0 only tests whether the process exists, and ESRCH alone means that it is gone.
        // Owners of 0 or less are left out, since kill() would take them for process groups.
        return owner > 0 && kill(pid_t(owner), 0) != 0 && errno == ESRCH;
    });
}

QCborValue AutomationServer::use(const QString& operation, const QCborArray& values)
{
    // A value that is not an object's map reads as number 0.
    const qint64 number = values.at(0).toMap().value(objectKey).toInteger();
    const auto found = objects.find(number);
    if (found == objects.end())
        throw AutomationError(NoObject, u"オブジェクトがありません。"_qs);
    if (operation == u"Release"_qs) {
        // Drops the table's hold only; an object that another one still caches lives on.
        objects.erase(found);
        // The script gets its answer first.
        QMetaObject::invokeMethod(&application, &CqvDeskApp::endWhenUnused, Qt::QueuedConnection);
        return {};
    }
    const std::shared_ptr<AutomationObject> object = found->second.object; // a method may release it
    const AutomationObject::Member& member = find(*object, values.at(1).toString());
    if (operation == u"Get"_qs && member.get)
        return member.get(*object);
    if (operation == u"Set"_qs && member.set) {
        member.set(*object, values.at(2));
        return {};
    }
    if (operation == u"Call"_qs && member.call) {
        // Without object and name, the method's own arguments start at 0: [object, "trmLoad",
        // "a.txt", "text"] becomes ["a.txt", "text"].
        QCborArray arguments = values;
        arguments.removeFirst();
        arguments.removeFirst();
        return member.call(*object, arguments);
    }
    // Also reached when the member exists but lacks the operation, such as Set on trpSysDir.
    throw AutomationError(NotSupported,
                          u"オブジェクトでサポートされていない操作です: "_qs + values.at(1).toString());
}
