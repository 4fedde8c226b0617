// The translation run of a document's window: joins the run's logic with view, frame, engine and memory.
//
// The view owns it. Answers, the response timer and the steps between sentences reach the run from the event
// loop, and none of them does after the view has gone.
#pragma once

#include "client/trm/run/translation_run.h"

#include <QObject>
#include <QTimer>

class CqvDeskChildFrame;
class CqvDeskView;

class DocumentRun : public QObject, public RunFrame
{
public:
    // Null when all completion commands of this direction are in use: the window cannot translate then.
    static std::unique_ptr<DocumentRun> make(CqvDeskView& view);
    ~DocumentRun() override;

    CcmdTrsState& run() { return state; }
    void setBatchFile(BatchFile file) { batch = file; } // of the next run

private:
    DocumentRun(CqvDeskView& view, CommandId completion);

    CqvDeskEdit& edit() override;
    DtrsStatus& status() override;
    TranslationSources sources() const override;
    TranslationMemory* memory() override;
    CMorvaneBase* engine() override;
    int completionCommand() const override { return commandNumber(completion); }
    void setTranslating(bool on) override;
    bool releaseEngine() override;
    void startResponseTimer(std::chrono::milliseconds) override;
    void stopResponseTimer() override { responseTimer.stop(); }
    void postNext() override;
    bool isActive() const override;
    void activate() override;
    void ShowProgress(int position, int range, const std::u16string& text) override;
    BatchFile batchFile() const override { return batch; }
    void animateTab(bool on) override;
    void showError(const std::u16string& text) override;
    void runEnded(const RunEnd&) override;

    void showRun();
    void showTexts(bool on);

    CqvDeskView& view;
    CqvDeskChildFrame& frame;
    const CommandId completion;
    QTimer responseTimer, displayTimer;
    BatchFile batch;
    CcmdTrsState state{*this}; // last: its end still uses the rest
};
