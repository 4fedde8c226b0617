// The base of all command objects: what a command works on.
//
// A command that is bound to a view works on that one, even when another window has become active since;
// without one it works on the view that is active at each moment. Every accessor may give null, and a command
// that needs what is missing does nothing.
#pragma once

#include "client/cmd/command_services.h"
#include "client/cmd/command_view.h"
#include "client/edit/command_factory.h"

class CMorvaneBase;

class ViewCommand : public CcmdBase
{
public:
    explicit ViewCommand(CommandServices& services, CommandView* view = nullptr)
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
