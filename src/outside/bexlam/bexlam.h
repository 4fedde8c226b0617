// The English checker: finds wrong spelling and grammar in English text, explains it in Japanese and proposes
// what to write instead.
//
// Errors are those of the sentence that was checked last; they refer to each other by their index. An error
// can be mended in several ways ("These car": "This" or "cars"): then each way is an error, or a ring of them
// to be mended together, and the ways form a ring too. Results are 0 for success; the names of the others are
// in GrammarResult.
#pragma once

#include "outside/bexlam/english_text.h"
#include "outside/fendil/word_class.h"
#include "platform/files/path.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace GrammarResult {
enum : int {
    Done = 0,
    NothingToCheck = 1,
    TooManyErrors = 2,
    SpellingChecked = 3, // without looking at the grammar
    InvalidData = -21,   // of the dictionary
    InvalidRules = -37,
    ReadError = -41,
    SentenceSkipped = -50,
    SpellingOnly = -51,
    NeedsMemory = -52,
    NoSuchRule = -55,
    OwnWordsUnwritable = -56,
};
}

namespace CheckMode {
enum : unsigned {
    Grammar = 1,
    Spelling = 4,
    Continued = 64, // the text goes on behind a colon or the like, and can begin with a small letter
    Again = 128,    // the sentence was corrected: what the user has skipped in it is not found again
};
}

struct GrammarError
{
    enum class Decision { None, Replaced, Skipped, Edited };

    int rule = 0;
    bexlam::Span span; // in the sentence
    std::vector<std::string> corrections;
    std::optional<bexlam::Span> deletion; // to be taken out
    bool isWholeSentence = false;
    bool isUnknownWord =
        false;      // its alternatives can be asked for, and it can become one of the user's words
    int next = -1;  // the next of those to be mended together
    int other = -1; // the next way to mend it; -1 for both when the error stands alone
    Decision decision = Decision::None; // the caller's

    bool isLinked() const { return next >= 0 || other >= 0; }
};

struct CheckedWord
{
    std::string text;
    std::array<WordClass, 3> classes{}; // what it can be; None behind them
};

struct CheckedSentence
{
    static constexpr std::size_t MaxErrors = 25, MaxWords = 110;

    int length = 0; // with the blanks behind it
    std::vector<GrammarError> errors;
    std::vector<CheckedWord> words; // none when only the spelling was checked
};

struct RuleDescription
{
    int file = 0, number = 0;
    std::u16string name, type;
};

class GrammarEngine
{
public:
    struct Files
    {
        platform::Path dictionary, rules; // of the installation
        platform::Path ownWords;          // the user's; made when the first word is added
    };
    // What a message is for.
    enum class MessagePart { Change = 2, Reason = 4, Error = 6, Advice = 7, Explanation = 8 };
    // Why a rule is silent. Until the end of the program, or of the text that is being checked.
    enum RuleState : int { On = 0, OffForText = 16, Off = 32 };

    virtual ~GrammarEngine() = default;
    // Again after a change of strictness: 1 formal, 2 standard, 3 casual.
    [[nodiscard]] virtual int Ginit(const Files&, int strictness) = 0;
    // Before a text of one or more sentences.
    virtual void begin() = 0;
    // Checks the first sentence of the text.
    [[nodiscard]] virtual int GCS(std::string_view text, unsigned mode, CheckedSentence& sentence) = 0;
    // Words in quotes stand between braces. Empty when there is nothing to say.
    virtual std::u16string Gmessage(MessagePart, const GrammarError&) const = 0;

    [[nodiscard]] virtual int Gprofile(int rule, int& state) const = 0;
    [[nodiscard]] virtual int setState(int rule, RuleState, bool on) = 0;
    virtual std::optional<RuleDescription> Gdesc(int rule) const = 0;

    virtual std::vector<std::string> alternatives(const std::string& word) const = 0;
    virtual bool isOwnWord(const std::string& word) const = 0;
    [[nodiscard]] virtual int addOwnWord(const std::string& word) = 0;
};

std::unique_ptr<GrammarEngine> makeBexlam();
