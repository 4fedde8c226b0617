// The tab of the back-translation. Its style is chosen here: one of the document's opposite direction, or
// with the automatic style always the one that is current there.
#pragma once

#include "client/trm/assist/back_translation.h"
#include "client/trm/window/assist_pane.h"

#include <array>
#include <memory>

class CverifyTranDummyWnd;
class QCheckBox;
class QComboBox;
class QLabel;

class CverifyTranPane : public AssistPane, private BackTranslationEngines
{
    Q_OBJECT
public:
    CverifyTranPane(CworkAssistMainCtrlBar& bar, CqvDeskMainFrame& frame);
    ~CverifyTranPane() override;

    CverifyTranMgr& run() override { return manager; }
    void RefreshStyleList();

private:
    CMorvaneBase* prepare(int direction) override;
    void setTranslating(int direction, bool on) override;
    int memoryMatches(int direction) const override;

    int backDirection() const; // of the active document; negative without one
    void chooseStyle(const QString& name);
    void useAutoStyle(bool on);

    QLabel* label;
    QComboBox* styles;
    QCheckBox* autoStyle;
    std::array<std::unique_ptr<CverifyTranDummyWnd>, 2> windows; // by direction, made when first needed
    CverifyTranMgr manager{*this, *this};
};
