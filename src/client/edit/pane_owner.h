// What an edit pane asks of its surroundings: the translation view with its document, frame and neighbour
// panes. One owner serves both panes of a document. All calls come from the GUI thread.
#pragma once

#include "client/edit/command_parameter.h"
#include "platform/window/command_id.h"

#include <string>

class CMorvaneBase;
class CqvDeskEdit;

// Context menus, by what was clicked.
enum class PaneMenu { Text, Sentence };

class PaneOwner
{
public:
    virtual ~PaneOwner() = default;

    // Runs it in the pane that had the focus last.
    virtual void execute(CommandId id, const CcmdParam& parameter = {}) = 0;
    // The pane has the focus now and gets the commands.
    virtual void paneActivated(CqvDeskEdit& pane) = 0;
    virtual void setDocumentModified(bool modified) = 0;
    // Shows the menu at a point of the pane's window and runs the choice; false when nothing was chosen. What
    // the pane's allowsInMenu() refuses is disabled.
    virtual bool showContextMenu(CqvDeskEdit& pane, PaneMenu menu, int x, int y) = 0;

    // The engine
    virtual bool isTranslating() const = 0;     // the document's own run; editing is refused until it ends
    virtual bool isAnythingRunning() const = 0; // readings and back-translations, too
    virtual bool isEngineInUse() const = 0;     // it can be used now
    virtual CMorvaneBase* engine() = 0;         // null before the window has a connection
    virtual bool isMemorySearching() const = 0;
    virtual bool hasTermDictionary() const = 0;
    virtual bool canLearnWords() const = 0; // a learning dictionary that can be written

    // Settings
    virtual bool showsWordsUnderMouse() const = 0;
    virtual bool showsTermsLive() const = 0;

    // Neighbour panes
    virtual void termDisplayOutdated() = 0; // comes back as OnCaretMoved(), once the event loop is idle
    virtual void clearTermSearch() = 0;
    virtual void showBackTranslation() = 0;
    virtual void refreshBookmarks() = 0;
    virtual void refreshBookmark(int sentence) = 0;
    virtual void refreshBookmarkCategories() = 0;

    // Dialogs
    virtual bool editBookmarkCategories(CqvDeskEdit& pane) = 0; // true when left with OK
    virtual void openReplaceDialog(CqvDeskEdit& pane, const std::string& text) = 0;
    struct UnknownWord
    {
        std::string word;
        int sentence = 0, unit = 0; // where the search goes on
    };
    virtual void openUnknownWordDialog(CqvDeskEdit& pane, const UnknownWord& found) = 0;
    // True when the user cancelled; a range of 0 takes the display away.
    virtual bool updateProgress(const std::u16string& text, int position, int range) = 0;
};
