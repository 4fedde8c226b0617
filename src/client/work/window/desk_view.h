// The view of a translation document: two edit panes over one text, laid out like a split window, and the
// first target of every command while its window is active. It is shown only when Create() succeeded. The
// document fills GetEdit()->model() and hears of changes through modified().
#pragma once

#include "client/cmd/command_services.h"
#include "client/cmd/command_view.h"
#include "client/edit/window/edit_pane_widget.h"
#include "client/frames/frame_view.h"
#include "client/trm/run/run_frame.h"
#include "client/work/command_rules.h"
#include "client/work/pane_split.h"
#include "client/work/print/window/preview_state.h"

#include <QPointer>
#include <QRubberBand>

namespace platform {
class ProgressDialog;
}
class CfindJumpSentenceDlg;
class CfindTextDlg;
class CtoolAnalyzeDlg;
class DocumentRun;
class CqvDeskMainFrame;
class PaneDisplaySettings;
class PrintedDocument;
class QPrinter;
struct DefwordDocument;
enum class MessageId : int;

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
    CqvDeskEdit* GetEdit() const override;              // null before Create()
    CqvDeskEdit& activePane() const { return *active; } // after Create()
    void takeFocus() override;
    platform::Path documentPath() const override;
    bool isPrinting() const override { return printing; }
    const CdataNBase* text() const override;
    EditDisplayPort* displaySettings() override;
    QString caretText() const override;
    bool wantsJapaneseInput() const override;

    void ClearText(); // an empty document, before another one is opened into the window
    // Fonts, colours and switches of the settings.
    void ApplyViewSettings();

    void ShowFindDialog() override;
    void ShowJumpDialog() override;
    void ShowPhraseDialog() override;
    void showWordMenu(const WordMenu& menu) override;
    bool showOriginalText(const std::string& text) override;
    std::optional<int> chooseInterpretation(const std::vector<std::string>& translations) override;
    void chooseTechnicalDictionaries() override;
    std::optional<std::string> chooseSynonym(const std::string& word) override;
    void editDefinedWords() override;
    void registerDefinedWord(const std::string& headword, const std::string& translation) override;
    void extractDefinedWords(); // looks for terms, from which the user chooses
    std::optional<BatchChoice> chooseSentencesToRegister(const DtrmEntryCounts& counts) override;
    bool updateRegistration(const std::u16string& text, int position, int range) override;

    void showSyntax(const std::string& block, int direction) override;

    CcmdTrsState* translationRun() const override;
    RunFrame* runFrame() const override;
    MessageId stopQuestion() const; // when the window is to close while something is being translated
    // The command for other programs, whose user is not in this window. False: it is disabled.
    bool translateAll(RunFrame::BatchFile file = {});

    void clearSelection() override;
    void frameActivated(int previousDirection) override;
    void frameDeactivated() override;

signals:
    void modified(bool isModified); // the document's text

protected:
    std::span<const Entry> commands() const override;
    void resizeEvent(QResizeEvent*) override;
    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void mouseMoveEvent(QMouseEvent*) override;
    void mouseReleaseEvent(QMouseEvent*) override;
    void mouseDoubleClickEvent(QMouseEvent*) override;
    void keyPressEvent(QKeyEvent*) override;
    void focusInEvent(QFocusEvent*) override;

private:
    // What the panes ask
    void execute(CommandId id, const CcmdParam& parameter) override;
    void paneActivated(CqvDeskEdit& pane) override;
    void setDocumentModified(bool on) override { emit modified(on); }
    bool showContextMenu(CqvDeskEdit& pane, PaneMenu menu, int x, int y) override;
    bool isTranslating() const override { return translation.runMode != DtrsStatus::Idle; }
    bool isAnythingRunning() const override;
    bool isEngineInUse() const override;
    CMorvaneBase* engine() override;
    bool isMemorySearching() const override;
    bool hasTermDictionary() const override;
    bool canLearnWords() const override;
    bool showsWordsUnderMouse() const override;
    bool showsTermsLive() const override;
    void termDisplayOutdated() override;
    void clearTermSearch() override;
    void showBackTranslation() override;
    void refreshBookmarks() override;
    void refreshBookmark(int sentence) override;
    void refreshBookmarkCategories() override;
    bool editBookmarkCategories(CqvDeskEdit& pane) override;
    void openReplaceDialog(CqvDeskEdit& pane, const std::string& text) override;
    void openUnknownWordDialog(CqvDeskEdit& pane, const UnknownWord& found) override;
    bool updateProgress(const std::u16string& text, int position, int range) override;
    bool updateProgress(const QString& title, const std::u16string& text, int position, int range);

    // Words: what the equivalent-word pane wants for the active document, and what its popup menus choose.
    void followWordPane();
    enum class WordWish { ChooseEquivalent, ForgetEquivalent, ChoosePartOfSpeech, ForgetPartOfSpeech };
    void fulfil(WordWish wish);

    DefwordDocument definedWords() const;
    void extractTerms();

    void openTranslation();
    void closeTranslation();

    // Commands
    void runInPane(CommandId id);
    void splitByMouse();
    void updateCommand(CommandId id, CommandState& state);
    void showBookmarkCheck(CommandId id, CommandState& state) const;
    struct FactTest;
    static std::span<const FactTest> factTests();
    Facts gather(Facts wanted, CommandId memoryCommand) const;
    bool hasPaneFocus() const;
    const CMorvaneManage& engines() const;
    EditPaneWidget* activeWidget() const;
    CqvDeskMainFrame& mainFrame() const;

    // Printing: see desk_view_printing.cpp
    void print(CommandId id);
    bool choosePages(QPrinter& printer);
    void showPreview();
    PrintedDocument printedDocument(const QPrinter& printer) const;
    bool isPrintable(const PrintedDocument& document);

    // The bar between the panes
    void layOut();
    void showPanes(); // after the user has moved the bar
    void trackBar(int y);
    void endTracking();

    CommandServices& services;
    EditPaneWidget* upper = nullptr;
    EditPaneWidget* lower = nullptr;
    CqvDeskEdit* active = nullptr;
    std::unique_ptr<PaneDisplaySettings> display;
    std::unique_ptr<DocumentRun> run;
    PaneSplit split;
    std::unique_ptr<QRubberBand> bar;      // while the user drags it
    const CqvDeskEdit* menuPane = nullptr; // while its context menu is open
    bool printing = false;                 // or previewing
    PreviewState lastPreview;

    QPointer<CtoolAnalyzeDlg> syntaxWindow;
    QRect syntaxPlace; // of the last one
    QPointer<CfindTextDlg> findDialog;
    QPointer<CfindJumpSentenceDlg> jumpDialog;
    QPointer<platform::ProgressDialog> progressDialog;
};
