// What the edit panes ask of their view, and the dialogs of its window.
#include "client/work/window/desk_view.h"
#include "platform/window/command_ids.h"

#include "client/cmd/command_classes.h"
#include "client/cmd/window/collect_entry_dialog.h"
#include "client/find/find_histories.h"
#include "client/find/window/dialog_place.h"
#include "client/find/window/jump_dialog.h"
#include "client/find/window/phrase_dialog.h"
#include "client/find/window/replace_dialog.h"
#include "client/find/window/text_dialog.h"
#include "client/find/window/unknown_word_dialog.h"
#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/tool/bookmark_manager.h"
#include "client/tool/syntax/window/syntax_window.h"
#include "client/tool/window/category_dialog.h"
#include "client/trm/assist/work_assist.h"
#include "client/trm/run/translation_run.h"
#include "platform/window/progress.h"

void CqvDeskView::execute(CommandId id, const CcmdParam& parameter)
{
    runCommandObject(id, services, this, parameter);
}

void CqvDeskView::paneActivated(CqvDeskEdit& pane)
{
    // From here on GetEdit(), the command states and the commands themselves refer to this pane.
    active = &pane;
    // Selections in the assist are dropped so that they no longer compete with the pane for Copy.
    if (WorkAssist* assist = services.workAssist())
        assist->ClearViewSelections();
    // Command states depend on the active pane, so the bars have to ask for them again.
    platform::CommandBars::updateSoon();
}

bool CqvDeskView::showContextMenu(CqvDeskEdit& pane, PaneMenu menu, int x, int y)
{
    const bool english = direction() == DirectionEJ;
    // Direction and the place of the click select one of four menus.
    const int number = menu == PaneMenu::Text
                           ? (english ? MenuNumber::EnglishText : MenuNumber::JapaneseText)
                           : (english ? MenuNumber::EnglishSentence : MenuNumber::JapaneseSentence);
    const QPointer<CqvDeskView> alive(this); // the choice may close the window
    const Menu& items = services.settings().edition.menu(number).front().items; // the first has only a name
    // Set before the menu opens, because updateCommand() reads it while the items are being
    // enabled.
    menuPane = &pane;
    // The point is taken in the coordinates of the active pane's widget. If the view was destroyed
    // meanwhile, only locals such as `alive` and `chosen` may still be used, hence the test before
    // the member is cleared.
    const CommandId chosen = mainFrame().showMenu(items, activeWidget()->mapToGlobal(QPoint(x, y)));
    if (alive)
        menuPane = nullptr;
    return chosen != CommandId::None;
}

bool CqvDeskView::isAnythingRunning() const
{
    const CcmdTrsState* own = translationRun();
    const WorkAssist* assist = services.workAssist();
    // One of the two is enough: this window's own translation, or an assist run that belongs to
    // this window's run.
    return (own && own->isTranslating()) || (assist && assist->runOf(runFrame()));
}

bool CqvDeskView::isEngineInUse() const
{
    return engines().IsUse(direction());
}

CMorvaneBase* CqvDeskView::engine()
{
    return frame().connection();
}

bool CqvDeskView::isMemorySearching() const
{
    return mainFrame().isMemorySearching();
}

bool CqvDeskView::hasTermDictionary() const
{
    const CdataDocParam* settings = frame().documentSettings();
    return settings && settings->HasTermDictionary();
}

bool CqvDeskView::canLearnWords() const
{
    const CdataDocParam* settings = frame().documentSettings();
    // Learning needs a dictionary that is both switched on and writable. A frame without document
    // settings cannot learn.
    return settings && settings->dictionaries.UseLearnDic && !settings->dictionaries.LearnDicReadOnly;
}

bool CqvDeskView::showsWordsUnderMouse() const
{
    return services.settings().mouseOver != 0;
}

bool CqvDeskView::showsTermsLive() const
{
    return services.settings().liveTermUpdate;
}

void CqvDeskView::termDisplayOutdated()
{
    // The queued call runs from the event loop, after the caller has finished its own work.
    // Because `this` is the context object, Qt drops the call if the view is destroyed first, and
    // `active` is read only then, as it may have changed.
    QMetaObject::invokeMethod(
        this,
        [this] {
            if (active)
                active->OnCaretMoved();
        },
        Qt::QueuedConnection);
}

// What was shown belongs to the sentence that the caret has left.
void CqvDeskView::showBackTranslation()
{
    // The assist is reached through shared services, so a view in the background must not replace
    // what is shown for the active one.
    if (WorkAssist* assist = services.workAssist(); assist && mainFrame().GetActiveView() == this)
        assist->GetVerifyTranMgr().ShowGuidance();
}

void CqvDeskView::refreshBookmarks()
{
    mainFrame().bookmarks().RefreshList();
}

void CqvDeskView::refreshBookmark(int sentence)
{
    mainFrame().bookmarks().RefreshItem(sentence);
}

void CqvDeskView::refreshBookmarkCategories()
{
    mainFrame().bookmarks().UpdateCategoryCombo();
    refreshBookmarks();
}

// Dialogs

void CqvDeskView::ShowFindDialog()
{
    // The pointer becomes null when the closed dialog is deleted, and then a new one is made. A
    // dialog that was only hidden by frameDeactivated() is shown again as it was.
    if (!findDialog) {
        findDialog = new CfindTextDlg(this, CfindTextDlg::For::Translation, active->GetFindText(),
                                      services.findHistories().of(direction()));
        findDialog->setAttribute(Qt::WA_DeleteOnClose);
        placeBesidePane(*findDialog, *this, active->GetCaretPos().side == model::Side::Target);
        connect(findDialog, &CfindTextDlg::searchWanted, this, [this](const FindHistory& wanted) {
            // History and options are stored before Execute(), which receives nothing but the
            // command. `active` is read at each search, so the search runs in the pane that is
            // active then, not in the one from which the dialog was opened.
            services.findHistories().set(direction(), wanted);
            active->findOptions = unsigned(wanted.mode);
            active->Execute(wanted.mode & FindOptions::Forward ? CommandId::FindNext
                                                               : CommandId::FindPrevious);
        });
        connect(findDialog, &QDialog::finished, this, &CqvDeskView::takeFocus);
    }
    findDialog->show();
    findDialog->activateWindow();
}

void CqvDeskView::ShowJumpDialog()
{
    if (!jumpDialog) {
        jumpDialog = new CfindJumpSentenceDlg(this, active->GetCaretSentence());
        jumpDialog->setAttribute(Qt::WA_DeleteOnClose);
        placeBesidePane(*jumpDialog, *this, false);
        connect(jumpDialog, &CfindJumpSentenceDlg::jumpWanted, this, [this](int sentence) {
            // Sentence numbers below 1 are raised to 1, so 0 or -3 jumps to the first sentence.
            // The number has to be stored first because the command does not carry it.
            active->jumpSentence = std::max(sentence, 1);
            active->Execute(CommandId::ShowJumpTarget);
        });
        connect(jumpDialog, &QDialog::finished, this, &CqvDeskView::takeFocus);
    }
    jumpDialog->show();
    jumpDialog->activateWindow();
}

void CqvDeskView::ShowPhraseDialog()
{
    CattrPhraseCollectDlg dialog(window(), *active, services.findHistories());
    placeBesidePane(dialog, *this, false);
    (void)dialog.run();
    // This dialog is run to its end right here, so the focus is given back directly and not
    // through a connection to finished().
    takeFocus();
}

bool CqvDeskView::editBookmarkCategories(CqvDeskEdit& pane)
{
    return CbookmarkCategoryDlg(window(), pane.model()).run();
}

void CqvDeskView::openReplaceDialog(CqvDeskEdit& pane, const std::string& text)
{
    CfindReplaceDlg dialog(window(), pane, services.settings(), services.findHistories(), text);
    placeBesidePane(dialog, *this, pane.GetCaretPos().side == model::Side::Target);
    (void)dialog.run();
}

void CqvDeskView::openUnknownWordDialog(CqvDeskEdit& pane, const UnknownWord& found)
{
    // The dialog calls this with the chosen word, which goes through the same path as a command
    // from a pane. Capturing `this` is enough, as the dialog ends with this method.
    CfindUnknownWordDlg dialog(window(), pane, found, [this](const std::string& word) {
        execute(CommandId::RegisterWord, {.word = word});
    });
    placeBesidePane(dialog, *this, false);
    (void)dialog.run();
}

std::optional<BatchChoice> CqvDeskView::chooseSentencesToRegister(const DtrmEntryCounts& counts)
{
    CtrmCollectEntryDlg dialog(window(), counts, active->model().GetCategories());
    // No value means that the user did not confirm, which differs from a confirmed choice of any
    // content. The choice is copied out before the dialog ends.
    return dialog.run() ? std::optional(dialog.choice()) : std::nullopt;
}

bool CqvDeskView::updateProgress(const std::u16string& text, int position, int range)
{
    return updateProgress(u"処理中..."_qs, text, position, range);
}

bool CqvDeskView::updateRegistration(const std::u16string& text, int position, int range)
{
    return updateProgress(u"登録処理中..."_qs, text, position, range);
}

// Both callers above share one progress window, and the title counts only for the call that
// creates it.
bool CqvDeskView::updateProgress(const QString& title, const std::u16string& text, int position, int range)
{
    // A range of 0 ends the progress. It is handled before the creation below, so that the closing
    // call does not open a new window, and it may be repeated because deleting a null pointer does
    // nothing.
    if (range == 0) {
        delete progressDialog;
        return false;
    }
    if (!progressDialog)
        progressDialog =
            new platform::ProgressDialog(this, {.title = title,
                                                .message = u"現在処理中です。しばらくお待ち下さい。"_qs,
                                                .number = 741,
                                                .barId = 6343,
                                                .detailId = 6342});
    // The answer is the reverse of what report() returns.
    return !progressDialog->report(position, range, QString::fromStdU16String(text));
}

// One window for a document; the next one takes its place.
void CqvDeskView::showSyntax(const std::string& block, int direction)
{
    // The order matters: closing emits finished(), whose handler stores the old window's geometry
    // in `syntaxPlace`, and the new window is created with that place.
    if (syntaxWindow)
        syntaxWindow->close();
    syntaxWindow = new CtoolAnalyzeDlg(this, layOutSyntax(block, direction), syntaxPlace);
    // The handler holds the window it was connected for, because `syntaxWindow` changes with each
    // new analysis.
    connect(syntaxWindow, &QDialog::finished, this,
            [this, shown = syntaxWindow.get()] { syntaxPlace = shown->geometry(); });
    syntaxWindow->show();
}
