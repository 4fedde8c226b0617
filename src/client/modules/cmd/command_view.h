// A document's view and its frame, as commands see them. CqvDeskView implements it; a fake does in tests.
#pragma once

#include "client/modules/cmd/translation_status.h"
#include "client/modules/data/settings/settings_ports.h"

class CqvDeskEdit;

class CommandView
{
public:
    virtual ~CommandView() = default;

    virtual SettingsWindow& translationWindow() = 0; // direction, engine connection, settings
    // The pane that had the focus last; null while the print preview shows.
    virtual CqvDeskEdit* GetEdit() const = 0;
    virtual void takeFocus() = 0;

    virtual void ShowFindDialog() = 0;
    virtual void ShowJumpDialog() = 0;
    virtual void ShowPhraseDialog() = 0;

    DtrsStatus translation;
};
