// The base of all command objects, and what a command works on. An object is made for one command and keeps
// nothing: what must survive lives in frames, views, the text model and the settings.
//
// Each class lists what it does in operations(), by ranges of commands, and runs it by Exec(). Those tables
// are the only place that says which commands can be run in a document: menus, keys, tool bars and scripts
// offer what stands there. When a command can run is in client/work/command_rules.cpp.
//
// A command that is bound to a view works on that one, even when another window has become active since;
// without one it works on the view that is active at each moment. Every accessor may give null, and a command
// that needs what is missing does nothing.
#pragma once

#include "client/cmd/command_services.h"
#include "client/cmd/command_view.h"
#include "client/edit/command_parameter.h"
#include "platform/window/command_id.h"

#include <span>

class CMorvaneBase;

class CcmdBase
{
public:
    explicit CcmdBase(CommandServices& services, CommandView* view = nullptr)
        : services(services), bound(view)
    {}

protected:
    CommandView* GetView() const { return bound ? bound : services.activeView(); }
    CqvDeskEdit* GetEdit() const;
    CMorvaneBase* GetEngine() const;
    CdataDocParam* GetDocParam() const;
    int GetTranKind() const; // the direction; -1 without a document

    CommandServices& services;

private:
    CommandView* bound;
};

// Null for a command that the class does not serve.
template <class Operation> const Operation* operationFor(CommandId id, std::span<const Operation> operations)
{
    for (const Operation& operation : operations)
        if (operation.first <= id && id <= operation.last)
            return &operation;
    return nullptr;
}

// The base of commands that work on the document's pane, and do nothing without one.
template <class Command> class DocumentCommand : public CcmdBase
{
public:
    using CcmdBase::CcmdBase;
    struct Operation
    {
        CommandId first, last;
        void (*run)(Command&, CqvDeskEdit&);
    };
    void Exec(CommandId id, const CcmdParam&)
    {
        const Operation* operation = operationFor(id, Command::operations());
        if (CqvDeskEdit* pane = GetEdit(); pane && operation)
            operation->run(static_cast<Command&>(*this), *pane);
    }
};
