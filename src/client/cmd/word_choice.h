// Another equivalent or part of speech for the highlighted word: the popup menus, what the choice does to the
// sentence, and what the engine learns from it.
#pragma once

#include "client/cmd/word_correspondence.h"

class WordChoice
{
public:
    enum class Of { Equivalents, PartsOfSpeech };

    explicit WordChoice(const EditContext& context)
        : context(context), pane(context.pane), correspondence(context)
    {}

    void showMenu(Of kind);
    // By the index in the list that the menu and the equivalent-word pane show.
    void choose(Of kind, int index);
    void forget(); // what the engine has learnt about the word

private:
    bool isOnShownWord() const;
    std::optional<CMorvaneParam> choicesFor(const WordInCorrespondence& word, Of kind);
    void offerRegistration(const std::string& word);
    WordMenu menuOf(const CMorvaneDataWordList& words, Of kind) const;
    bool change(const WordInCorrespondence& word, Of kind, int index);
    void showAgain(const WordInCorrespondence& before);

    EditContext context;
    CqvDeskEdit& pane;
    WordCorrespondence correspondence;
};
