// Which words of a sentence and of its translation belong together. The engine knows it from the analysis
// that the sentence has kept from its translation; it is handed over before every question, as others ask the
// same connection about other sentences meanwhile.
#pragma once

#include "client/cmd/edit_context.h"

#include <optional>
#include <string>

class WordCorrespondence
{
public:
    explicit WordCorrespondence(const EditContext& context) : context(context), pane(context.pane) {}

    // Highlights the word at the caret with its counterpart, and lists in the equivalent-word pane what it
    // can become. Without a counterpart the word is selected, and the user knows why.
    void showAtCaret();
    // Highlights them only; for the word under the mouse.
    void showUnderMouse(const model::TextPosition& position);

    // The highlighted word that the lists and popups are about; none when something else was highlighted
    // since. The engine has its sentence.
    std::optional<WordInCorrespondence> prepareShownWord();

    // Only then does the engine know about its words.
    bool isTranslatedByEngine(model::LineAddress line) const;

    enum class Messages { Shown, Hidden };
    bool SetEquivToEngine(int sentence, Messages messages);
    // Gives the word's number.
    std::optional<int> GetEquivAt(const model::TextPosition& position, EquivRecord& words, Messages messages);

private:
    bool isFromMemory(model::LineAddress line) const;
    bool find(const model::TextPosition& caret);
    void listChoices();
    bool refuse(unsigned kind, MessageId id, Messages messages) const;

    EditContext context;
    CqvDeskEdit& pane;
};

// The engine's answer about a word: Equivalents or PartsOfSpeech. None when it refuses.
std::optional<CMorvaneParam> askForChoices(CMorvaneBase& engine, EngineRequest request,
                                           const WordInCorrespondence& word);

// The class by which dictionaries are told a word's part of speech; -1 for names without one.
int partOfSpeechClass(const std::string& name, int direction);
