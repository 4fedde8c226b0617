// The view of a translation document: two edit panes over one text, laid out like a split window, and the
// first target of every command while its window is active. It is shown only when Create() succeeded. The
// document fills GetEdit()->model() and hears of changes through modified().
#pragma once

#include "client/app/frame_view.h"
#include "client/modules/cmd/command_services.h"
#include "client/modules/cmd/command_view.h"
#include "client/modules/edit/window/edit_pane_widget.h"

class CqvDeskView : public FrameView, public CommandView, private PaneOwner
{
    Q_OBJECT
public:
    CqvDeskView(CqvDeskChildFrame& frame, CommandServices& services);
    ~CqvDeskView() override;

    // False, after a message: the window cannot be used.
    [[nodiscard]] bool Create();
    int direction() const;
    SettingsWindow& translationWindow() override;
    CqvDeskEdit* GetEdit() const override; // null before Create()
    void takeFocus() override;
    bool isPrinting() const override { return printing; }

    void ClearText(); // an empty document, before another one is opened into the window
    // Fonts, colours and switches of the settings.
    void ApplyViewSettings();

    void ShowFindDialog() override;
    void ShowJumpDialog() override;

    void frameDeactivated() override;

signals:
    void modified(bool isModified); // the document's text

private:
    bool printing = false;
};
