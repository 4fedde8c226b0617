// A document's view and its frame, as commands see them. CqvDeskView implements it; a fake does in tests.
#pragma once

#include "client/cmd/memory_batch.h"
#include "client/data/settings/settings_ports.h"
#include "client/edit/pane_selection.h"
#include "client/trm/run/translation_status.h"
#include "platform/window/command_id.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class CcmdTrsState;
class CqvDeskEdit;
class RunFrame;

// The word that was last highlighted with its counterpart.
struct WordInCorrespondence
{
    int number = -1; // as the engine counts them; -1: none
    WordHighlight highlight;
    std::string text;               // of the source
    int partOfSpeech = -1;          // partOfSpeechClass() of what the engine took it for
    bool everyPartOfSpeech = false; // its equivalents are listed for all of them
};

// What a word can become, to choose from in a popup menu beside it.
struct WordMenu
{
    model::TextPosition word;
    std::u16string title;
    std::vector<std::u16string> choices;
    CommandId first;     // of the first choice; the others follow
    std::u16string note; // below them
};

class CommandView
{
public:
    virtual ~CommandView() = default;

    virtual SettingsWindow& translationWindow() = 0; // direction, engine connection, settings
    // The pane that had the focus last; null while the print preview shows.
    virtual CqvDeskEdit* GetEdit() const = 0;
    virtual void takeFocus() = 0;
    virtual platform::Path documentPath() const { return {}; } // only a title before it is saved

    virtual void ShowFindDialog() = 0;
    virtual void ShowJumpDialog() = 0;
    virtual void ShowPhraseDialog() = 0;
    // Comes back at once; the choice runs its command later.
    virtual void showWordMenu(const WordMenu& menu) = 0;
    // Code page 932. True when the user wants it back as the source.
    virtual bool showOriginalText(const std::string& text) = 0;
    // The index of the translation that the user takes.
    virtual std::optional<int> chooseInterpretation(const std::vector<std::string>& translations) = 0;
    // The words whose translation the user fixes for this document: all of them, or one to add.
    virtual void editDefinedWords() {}
    virtual void registerDefinedWord(const std::string& /*headword*/, const std::string& /*translation*/) {}
    // The technical dictionaries that suit the document's text.
    virtual void chooseTechnicalDictionaries() {}
    // A word of like meaning; none when the user takes none.
    virtual std::optional<std::string> chooseSynonym(const std::string& word) = 0;
    // Which sentences go into the translation memory; none when the user cancels.
    virtual std::optional<BatchChoice> chooseSentencesToRegister(const DtrmEntryCounts& counts) = 0;
    // True when the user has stopped it; a range of 0 takes the display away.
    virtual bool updateRegistration(const std::u16string& text, int position, int range) = 0;

    // How the engine understood a sentence: its analysis record, and the direction it translates in.
    virtual void showSyntax(const std::string& block, int direction) = 0;

    // Expires with the view, for commands that let events through.
    std::weak_ptr<const void> lifetime() const { return life; }

    // The window's translation run. Null when the window cannot translate.
    virtual CcmdTrsState* translationRun() const { return nullptr; }
    virtual RunFrame* runFrame() const { return nullptr; } // what it works in, also null then

    DtrsStatus translation;
    WordInCorrespondence word;

private:
    const std::shared_ptr<const void> life = std::make_shared<int>();
};
