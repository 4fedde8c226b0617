// The main window's bar with the dictionary pane. The pane follows the active document and its settings.
#pragma once

#include "client/exp/window/control_bar.h"
#include "client/frames/dictionary_pane.h"

class CqvDeskMainFrame;
class CUlvrinSubWnd;

class CtdicMainCtrlBar : public CexpControlBar, public DictionaryPane
{
    Q_OBJECT
public:
    explicit CtdicMainCtrlBar(CqvDeskMainFrame& frame);

    void setUpFor(SettingsWindow& window) override;
    void show() override;
    bool hasSecondMode() const override;
    void activate(Tab tab) override;
    void lookUp(const std::string& word) override;
    void lookUpSecond(int direction, const std::string& word) override;

private:
    CqvDeskMainFrame& frame;
    CUlvrinSubWnd* const pane;
};
