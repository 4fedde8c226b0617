// The pane in which a translator reads and edits a document: everything of CeditNEditBase, and what commands
// do here. What each command does is in client/cmd; menus, keys and scripts reach it through the view.
#pragma once

#include "client/edit/edit_base.h"
#include "client/edit/find_options.h"

#include <string>
#include <string_view>
#include <vector>

class CqvDeskEdit : public CeditNEditBase
{
public:
    CqvDeskEdit(PaneWindow& window, PaneOwner& owner);
    ~CqvDeskEdit() override;

    // Gives the pane the focus and with it the commands.
    void Activate();
    void OnSetFocus() override;
    bool IsEmptyDocument() const { return model().IsEmpty(); }

    // Runs a command here, for the user: panes that show its result appear. Whether it can run now is the
    // view's knowledge.
    void Execute(CommandId id);
    bool IsTranslating() const; // a run of any kind, also of a neighbour pane
    // What a context menu must not offer for the place that was clicked.
    bool allowsInMenu(CommandId id) const;

    // Editing at the caret; a selection is deleted instead. One-sided: only the caret's side moves.
    void DoEnter(bool oneSided = false);
    void DoBackspace(bool oneSided = false);
    void DoDelete(bool oneSided = false);

    void TypeCharacter(std::string_view character); // of one or two bytes

    // Values that one command leaves for the next.
    bool learnsChoice = true;
    bool correspondenceToggle = false;
    int jumpSentence = 0; // for CommandId::ShowJumpTarget; negative: the last one

    // Words
    void ShowTermMarks(bool showPane) override;
    bool HasTermDictionary() const { return owner().hasTermDictionary(); }
    void SelectWordAt(const TextPosition& position);
    void ShowWordUnderMouse(const TextPosition& position); // with its counterpart
    void LookUpSelectedWord();                             // in the dictionary pane, if it is open

    // Phrases, at the caret or for the selection, by the codes of the model's attributes. The text model
    // refuses with its own messages.
    bool CanSetPhrase() const;
    bool CanChangePhrase() const;
    struct PhraseAtCaret
    {
        int count = 0;         // one inside the other
        int attributeCode = 0; // of the innermost
    };
    PhraseAtCaret GetPhraseAtCaret() const;
    int AddPhrase(int attributeCode); // the selection or the word at the caret, widened to whole words
    int ChangePhrase(int attributeCode);
    int RemovePhrase();

    // Bookmarks, in the current category
    void AddBookmark(int firstSentence, int lastSentence, bool on);
    void BookmarkSelection(bool on);
    void GotoBookmark(bool forward);
    // Sets or removes a category's bookmark at the caret's sentence.
    void ToggleBookmarkCategory(int category);
    void EditBookmarkCategories();

    // Find. The options and texts exist once for each kind of document; the view copies them here.
    unsigned findOptions = FindOptions::Forward;
    std::vector<std::string> findHistory;
    struct FindRequest
    {
        std::optional<unsigned> options; // none: findOptions
        std::optional<std::string> text; // none: every text of findHistory, the nearest match counts
        std::string replacement;
        bool showsMessages = true;
    };
    // Selects the next match, or with FindOptions::Replace replaces the selected one. Above 0: done; 0:
    // nothing found; -1: refused.
    int Find(const FindRequest& request);
    int ReplaceOne(const FindRequest& request);
    // Every match of the document once. The number of replacements; -1: refused.
    int ReplaceAll(unsigned options, std::string_view replacement);
    // The entry of the texts that the selected text matches.
    std::optional<std::string> SelectionMatches(unsigned options,
                                                const std::vector<std::string>& texts) const;
    // The selected text, empty without one. A selection of several sentences is dropped.
    std::string GetFindText();
    void OpenReplaceDialog();
    void GotoJumpSentence();

    // Words that the engine does not know
    struct UnknownWordPosition
    {
        int sentence = 1, unit = 0;
    };
    // 1 and the word selected, 0 when there is none, -1 after a failure that the user has been told. The
    // position moves behind the word. A search that ends with the sentence selects nothing and leaves the
    // position at the next one.
    enum class SearchUntil { DocumentEnd, SentenceEnd };
    int FindUnknownWord(UnknownWordPosition& position, std::string& word,
                        SearchUntil until = SearchUntil::DocumentEnd);
    void StartUnknownWordSearch();
    void EndUnknownWordSearch();

    // Every source sentence, one a line. 0, or a negative value after a message.
    int SaveSourceTextFile(const platform::Path& file) const;

private:
    enum class Deletion { NothingSelected, Done, Refused };
    Deletion deleteSelection();
    struct Match
    {
        TextPosition position;
        int length = 0;
    };
    std::optional<Match> nearestMatch(const std::vector<std::string>& texts, TextPosition from,
                                      unsigned options) const;
    std::vector<std::string> textsOf(const FindRequest& request) const;
    int replaceSelection(const std::string& replacement);
};
