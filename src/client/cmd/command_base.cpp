#include "client/cmd/command_base.h"

CqvDeskEdit* ViewCommand::GetEdit() const
{
    CommandView* view = GetView();
    return view ? view->GetEdit() : nullptr;
}

CMorvaneBase* ViewCommand::GetEngine() const
{
    CommandView* view = GetView();
    return view ? view->translationWindow().connection() : nullptr;
}

CdataDocParam* ViewCommand::GetDocParam() const
{
    CommandView* view = GetView();
    return view ? view->translationWindow().documentSettings() : nullptr;
}

int ViewCommand::GetTranKind() const
{
    CommandView* view = GetView();
    return view ? view->translationWindow().direction() : -1;
}
