// Answers scripts, which run as programs of their own, over the bus.
//
//   Automation.Create   program id, number of the script's process   → an object
//   Automation.Get      object, name                       → its value
//   Automation.Set      object, name, value
//   Automation.Call     object, name, arguments…           → the method's value
//   Automation.Release  object                             the script needs it no more
//
// An answer is [true, value], or [false, number, text] for an exception. Objects are written as {"object":
// n}.
#pragma once

#include "client/app/automation_object.h"
#include "client/app/own_turn.h"

#include <map>
#include <optional>

class CqvDeskApp;

class AutomationServer
{
public:
    explicit AutomationServer(CqvDeskApp& application) : application(application) {}
    // None: the question is not for scripts.
    std::optional<QCborValue> answer(const QString& question, const QCborArray& values);
    bool isIdle() const { return objects.empty(); } // no script has anything of the editor
    bool isAnswering() const { return turn.isOn(); }
    void releaseDead(); // what stopped scripts have left behind

private:
    QCborValue create(const QString& programId, qint64 owner);
    QCborValue publish(std::shared_ptr<AutomationObject> object, qint64 owner);
    QCborValue use(const QString& question, const QCborArray& values);

    CqvDeskApp& application;
    OwnTurn turn;
    struct Published
    {
        std::shared_ptr<AutomationObject> object;
        qint64 owner; // the script's process; 0: not known
    };
    std::map<qint64, Published> objects;
    qint64 lastNumber = 0;
};
