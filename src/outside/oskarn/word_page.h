// A list of what a word can become, and the buttons for it. The first row is what the sentence has now.
#pragma once

#include "outside/morvane/engine_parameter.h"
#include "outside/oskarn/pane_page.h"

#include <functional>

class WordPage : public PanePage
{
public:
    enum class Kind { Equivalents, PartsOfSpeech };
    struct Wishes
    {
        std::function<void()> choose, forget;
        std::function<void()> listAll, registerWord; // only for equivalents
    };
    WordPage(Kind kind, const Wishes& wishes);

    void fill(const std::string& word, const CMorvaneParam& answer);
    void clear();
    void allowRegistration(bool on);
    int chosen() const { return currentRow(); }
    bool learns() const { return learning->isEnabled() && learning->isChecked(); }

private:
    void updateButtons();

    const Kind kind;
    QAction *change, *learning, *forgetting;
    QAction *all = nullptr, *registration = nullptr;
    bool canChange = false, canLearn = false;
    bool canRegister = false;
    bool hasMore = false; // of other parts of speech
};
