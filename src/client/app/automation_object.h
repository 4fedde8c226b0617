// What scripts can do with the editor. An object has members by name, without case: properties to read or
// write, and methods. Values are plain; an object among them is known to the script by its number.
#pragma once

#include <QCborArray>
#include <QCborValue>
#include <QString>

#include <functional>
#include <memory>
#include <span>
#include <stdexcept>

class AutomationObject
{
public:
    struct Member
    {
        const char* name;
        // What a member lacks is "not supported" for scripts.
        std::function<QCborValue(AutomationObject&)> get;
        std::function<void(AutomationObject&, const QCborValue&)> set;
        std::function<QCborValue(AutomationObject&, const QCborArray&)> call;
    };
    virtual ~AutomationObject() = default;
    virtual std::span<const Member> members() const = 0;

protected:
    template <class Object> static Member property(const char* name, QCborValue (Object::*get)())
    {
        return {name, [get](AutomationObject& self) { return (static_cast<Object&>(self).*get)(); }, {}, {}};
    }
    template <class Object>
    static Member property(const char* name, QCborValue (Object::*get)(),
                           void (Object::*set)(const QCborValue&))
    {
        Member member = property(name, get);
        member.set = [set](AutomationObject& self, const QCborValue& value) {
            (static_cast<Object&>(self).*set)(value);
        };
        return member;
    }
    template <class Object>
    static Member method(const char* name, QCborValue (Object::*call)(const QCborArray&))
    {
        return {name, {}, {}, [call](AutomationObject& self, const QCborArray& arguments) {
                    return (static_cast<Object&>(self).*call)(arguments);
                }};
    }
};

// Reaches the script as an exception with this number and text.
struct AutomationError : std::runtime_error
{
    AutomationError(int code, const QString& text) : runtime_error(text.toStdString()), code(code) {}
    const int code;
};

// Lets the script have an object, and gives the value that stands for it.
using ObjectPublisher = std::function<QCborValue(std::shared_ptr<AutomationObject>)>;
