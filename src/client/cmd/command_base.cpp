/*
 * Each accessor asks GetView() afresh, so a command that is bound to no view can get another
 * document's pane, settings or direction after the active view has changed.
 */
#include "client/cmd/command_base.h"

CqvDeskEdit* CcmdBase::GetEdit() const
{
    CommandView* view = GetView();
    return view ? view->GetEdit() : nullptr;
}

CMorvaneBase* CcmdBase::GetEngine() const
{
    CommandView* view = GetView();
    return view ? view->translationWindow().connection() : nullptr;
}

CdataDocParam* CcmdBase::GetDocParam() const
{
    CommandView* view = GetView();
    return view ? view->translationWindow().documentSettings() : nullptr;
}

int CcmdBase::GetTranKind() const
{
    CommandView* view = GetView();
    return view ? view->translationWindow().direction() : -1;
}
