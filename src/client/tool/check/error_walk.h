// The errors of one English sentence, shown to the user one after another, and what he decides.
//
// An error that can be mended in several ways is shown once, with all of them.
#pragma once

#include "outside/bexlam/bexlam.h"

#include <string>
#include <vector>

// One way to mend an error.
struct CheckAlternative
{
    std::u16string message;
    bexlam::Span span; // in the sentence
    std::vector<std::string> corrections;
    std::optional<bexlam::Span> deletion;
    std::vector<std::size_t> errors; // of the checked sentence, mended together
};

struct ShownError
{
    std::string sentence;
    std::vector<CheckAlternative> alternatives; // at least one
    std::string unknownWord;                    // can become one of the user's; else empty
    int rule = 0;
    std::vector<CheckedWord> words;
};

struct CheckAnswer
{
    enum class Action { Replace, Delete, Edit, Learn, Skip, SkipSentence, Stop, ShowAgain };
    Action action = Action::Stop;
    std::size_t alternative = 0;
    std::string text; // the correction, or with Edit the whole sentence
};

class CheckDialogs
{
public:
    virtual ~CheckDialogs() = default;
    [[nodiscard]] virtual CheckAnswer show(const ShownError& error, GrammarEngine& engine) = 0;
};

class ErrorWalk
{
public:
    // `sentence` is what the engine found in `text`; decisions are written into it.
    ErrorWalk(GrammarEngine& engine, CheckDialogs& dialogs, CheckedSentence& sentence, std::string text)
        : engine(engine), dialogs(dialogs), sentence(sentence), text(std::move(text))
    {}

    enum class End {
        Done,      // every error was shown
        Corrected, // see correctedText()
        Stopped    // the user ends the check
    };
    // `mayContinue` is asked after each error; the rest is not shown without it.
    template <class MayContinue> End run(MayContinue mayContinue)
    {
        for (std::size_t i = 0; i < sentence.errors.size(); ++i) {
            if (const std::optional<End> end = show(i))
                return *end;
            if (!mayContinue())
                break;
        }
        return End::Done;
    }
    const std::string& correctedText() const { return corrected; }

private:
    std::optional<End> show(std::size_t error);
    bool isWanted(const GrammarError& error);
    ShownError compose(std::size_t first) const;
    CheckAlternative composeSingle(std::size_t index) const;
    CheckAlternative composeWay(std::size_t first) const;
    std::optional<End> carryOut(const ShownError& shown, const CheckAnswer& answer);
    std::string mended(const CheckAlternative& way, const std::string& chosen) const;
    std::string textAt(bexlam::Span span) const;

    GrammarEngine& engine;
    CheckDialogs& dialogs;
    CheckedSentence& sentence;
    const std::string text;
    std::string corrected;
};
