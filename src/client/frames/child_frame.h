// The window of one document: its view, a status line for progress, and everything that belongs to the
// document's way through the translation engine. It owns the document.
//
// The frame connects to the engine when the user comes to it and lets go when the user leaves, unless its
// document is being translated. While an engine that only one window can use is busy, the user cannot go to
// another translation window of that direction.
#pragma once

#include "client/data/document_settings/doc_param.h"
#include "client/data/settings/app_param.h"
#include "client/exp/window/worksheet.h"
#include "client/frames/frame_document.h"
#include "client/frames/frame_view.h"
#include "outside/morvane/morvane.h"

#include <QElapsedTimer>
#include <QTimer>

#include <memory>

class CqvDeskMainFrame;
class QLabel;
class QProgressBar;
class QStackedWidget;
class QStatusBar;

class CqvDeskChildFrame : public CexpWorksheet,
                          public CommandTarget,
                          public SettingsWindow,
                          public MorvaneClient
{
    Q_OBJECT
public:
    static constexpr int WebPages = 2; // the direction of a web page's frame

    CqvDeskChildFrame(CqvDeskMainFrame& mainFrame, int direction);
    ~CqvDeskChildFrame() override;

    CqvDeskMainFrame& mainFrame() const { return owner; }
    FrameDocument* document() const { return content.get(); }
    void setDocument(std::unique_ptr<FrameDocument> document);

    // The view shown now; commands go to it first. A print preview is shown in front of the document's view,
    // and gives way to it when it is closed.
    FrameView* view() const;
    FrameView* documentView() const; // also behind a preview
    void showView(FrameView* view);  // the frame owns it from now on
    void closeView(FrameView* view);

    // Translation settings and engine
    int direction() const override { return translationDirection; }
    bool isDocumentFrame() const override { return true; }
    bool isVisible() const override { return !CexpWorksheet::isHidden(); }
    bool isTranslating() const override;
    void maximize() override { showMaximized(); }
    void showProgressBar(bool on) override;
    CMorvaneBase* connection() override { return engine; }                // null before the first activation
    CdataDocParam* documentSettings() override { return settings.get(); } // null for web pages
    // Runs the command in this window, whether it is active or not.
    void postEngineCommand(int command) override;
    std::string GetEngineVersion() const;

    // Status line
    void SetStatusText(const QString& text);
    // Position 0 starts, the maximum ends. Gives the milliseconds since the start; the text of the end goes
    // away after the delay.
    int ShowProgress(int position, int maximum, const QString& text, bool withTime = false,
                     int clearDelay = 3000);
    // The sheet's tab shows that its document is being translated.
    void StartIconTimer(bool on);

    QString toolTip() const override;

protected:
    std::span<const Entry> commands() const override;
    CommandTarget* nextCommandTarget() const override;
    void OnMDIActivate(CexpWorksheet* activated, CexpWorksheet* deactivated) override;
    bool mayActivate() const override;
    void closeEvent(QCloseEvent*) override;

private:
    void enter(CqvDeskChildFrame* previous);
    void leave();
    bool connectEngine();
    void applySettings();

    void onClose();
    void onToggleProgressBar();
    void updateToggleProgressBar(CommandState&);

    CqvDeskMainFrame& owner;
    const int translationDirection;
    std::unique_ptr<CdataDocParam> settings;
    std::unique_ptr<FrameDocument> content;
    CMorvaneBase* engine = nullptr;

    QStackedWidget* views;
    QStatusBar* statusBar;
    QLabel* statusText;
    QProgressBar* progress;
    QElapsedTimer progressTime;
    QTimer clearTimer, iconTimer;
    QIcon ownIcon;
    bool translatingIconShown = false;
};
