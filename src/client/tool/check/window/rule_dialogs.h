// What the English check tells about a rule and about the words of a sentence, over its dialog.
#pragma once

#include "outside/bexlam/bexlam.h"
#include "platform/window/dialog.h"

// What a rule is about, with examples.
class ExplanationDialog : public platform::Dialog
{
    Q_OBJECT
public:
    ExplanationDialog(QWidget* owner, const std::u16string& text);
};

// Lets the user silence a rule: for the sentence, or until the program ends.
class RuleStatusDialog : public platform::Dialog
{
    Q_OBJECT
public:
    RuleStatusDialog(QWidget* owner, const RuleDescription& rule, GrammarEngine& engine);
    [[nodiscard]] bool run() override;

private:
    const int rule;
    GrammarEngine& engine;
};

// The words of the sentence with what they can be, and help on that.
class PartsOfSpeechDialog : public platform::Dialog
{
    Q_OBJECT
public:
    PartsOfSpeechDialog(QWidget* owner, const std::vector<CheckedWord>& words,
                        const platform::Path& commonFolder);
};
