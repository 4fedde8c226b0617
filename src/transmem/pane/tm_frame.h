// The memory pane: the sentence pair above, the results of the last search below.
//
// TMCreate() makes it as a child of a window of the editor, which owns it. The pane reaches the editor in
// three ways: texts for the status line, SearchNotification events, and the functions that the editor has
// set. A search runs in a thread of its own, and Escape from it is always possible: while one runs the window
// works, the text boxes are locked, and Stop() ends it at once.
#pragma once

#include "transmem/api/orlam_exports.h"
#include "transmem/api/search_notification.h"
#include "transmem/grid/grid_view.h"
#include "transmem/pane/pane_search.h"
#include "transmem/pane/registration.h"
#include "transmem/pane/sentence_pair.h"

#include <array>
#include <optional>
#include <set>
#include <span>
#include <string>

class CLeftBar;
class CTMView;
class CmsgApi;

// The kinds of search, by the numbers of the setting TMMODE.
enum class PaneSearchKind { Exact = 0, Similar = 1, Keyword = 4 };

class CTMFrame : public QWidget, public CommandTarget, public GridOwner
{
    Q_OBJECT
public:
    // The pair lies in the editor, which `MakePair` reaches through the functions that the editor sets.
    // Without one the pane has text boxes of its own.
    using MakePair = std::unique_ptr<SentencePair>(const TmHostCallbacks&);
    CTMFrame(QWidget* hostWindow, QWidget* notificationWindow, MakePair* makePair = nullptr);
    ~CTMFrame() override;

    // What the editor sets
    void SetCaption(const std::u16string& documentTitle);
    void ResizeWindow(int x, int y, int width, int height);
    void SetMessageApi(CmsgApi* api) { messages = api; }
    void SetFont(int slot, const platform::FontRecord& font); // 0 Japanese, 1 Latin; others do nothing
    void SetTranKind(int kind);
    void SetTranslationCallback(TmTranslationCallback* callback, void* data);
    TmHostCallbacks hostCallbacks;

    // The sentence pair
    void SetSentencePair(const std::string& source, const std::string& translation, bool isHuman);
    std::string GetSourceText() const; // without blanks around it
    std::string GetWholeSourceText() const { return pair->GetText(PaneSide::Source); }
    std::string GetTranslationText() const;
    // Asks the user when the two texts belong to different sentences. False: he does not want the pair.
    [[nodiscard]] bool ConfirmPair();
    int GetTranslationType() const { return translationType; }

    // Makes a search for its caller to RunAndReport() in a thread of his own; null when another one runs or
    // there is nothing to search for. SearchInBackground() finds a thread for it.
    std::shared_ptr<PaneSearch> StartSearch(PaneSearchKind kind);
    void SearchInBackground(PaneSearchKind kind);
    void Stop();

    // The best hit for a sentence of the editor, at once.
    struct HostHit
    {
        std::string translation;                                         // empty: nothing was found
        std::vector<std::int16_t> sourcePositions, translationPositions; // see TmPositionListSize
    };
    HostHit HostSearch(CMorvaneBase* engine, const std::string& query, int types);

    void Register(); // with its dialog, unless the user wants none
    std::vector<RegisterResult> RegisterDirect(std::span<const TmSentencePair> pairs) const;
    void DeleteSelectedEntries();
    void AdoptAndRegister();
    void ShowImport();
    void ShowExport();
    void ShowSettings();

    bool IsCommandEnabled(CommandId id); // for the editor's menus
    void ExecCommand(CommandId id);      // an edit command for the part that has the focus
    void SendToActivePart(CommandId id);
    void RefreshGrid() { grid->RefreshCells(); }

    // For the grid
    void CycleFocus(PaneSide from, bool backwards) override;
    void SetBoxText(const std::string& text, PaneSide side) override;
    void ShowStatusText(const std::u16string& text) override;
    bool IsBusy() const override { return bool(search); }

protected:
    std::span<const Entry> commands() const override;
    CommandTarget* nextCommandTarget() const override; // the part where the user was last
    bool event(QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    void MakeTextBoxes();
    void ShowFonts();
    void Arrange(); // the boxes and the results, by the height and the fonts
    int BoxHeight() const;
    void StoreSettings();
    QWidget* PartOf(PaneSide side) const; // null for a text box that the pane does not have
    CTMView* FocusedBox() const;          // null when the user is elsewhere

    void Notify(int code);
    std::shared_ptr<PaneSearch> MakeSearch(const std::string& query, bool isHost, CMorvaneBase* engine);
    void EnsureInitialized();
    void FinishSearch();
    void ShowResults(const PaneSearch& finished);
    void EndSearch(const std::u16string& status);
    void DisplayException(const mavo::Exception& failure, bool withBox = true);
    void TellOnce(const mavo::Exception& failure);
    template <class Work> void Guarded(const Work& work);

    void RegisterPair(bool withoutDialog, bool tellsWhenExists = false);
    void DeleteEntries();
    bool HasDeletableSelection() const;

    void OnSearch();
    void OnSearchKind(CommandId id);
    void OnHelp(CommandId id);
    void RequestHostSearch();
    void UpdateIdle(CommandState& state);
    void UpdateBusy(CommandState& state);
    void UpdateRegister(CommandState& state);
    void UpdateDelete(CommandState& state);
    void UpdateAdopt(CommandState& state);
    void UpdateExchange(CommandState& state);

    const QPointer<QWidget> notificationWindow;
    std::array<CTMView*, 2> boxes = {}; // both null when the pair lies elsewhere
    std::unique_ptr<SentencePair> pair;
    // What stood there before the editor's last sentence, which had no text for that side.
    struct Leftover
    {
        PaneSide side;
        std::string text;
    };
    std::optional<Leftover> leftover;
    CTMGridView* const grid;
    CLeftBar* const leftBar;
    PaneSide activePart = PaneSide::Source;

    CmsgApi* messages = nullptr;
    std::array<platform::FontRecord, 2> fonts;
    int translationType = TmTranslationType::None;
    mavo::TmLanguage language; // of the source text; none before SetTranKind()
    TmTranslationCallback* translationCallback = nullptr;
    void* translationData = nullptr;

    std::shared_ptr<PaneSearch> search; // the one that runs
    std::set<std::u16string> toldFailures;
};
