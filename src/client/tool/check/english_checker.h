// The English check: goes through a text sentence by sentence, shows every error and has the document
// corrected. The program has one; it must have been opened by DuckInitGc() to be used.
//
// The text belongs to a document. The checker selects and replaces in it through two commands that it sends
// to the document's view; what they are to do stands in the members below. After each correction the checker
// goes on with the text as the document has it now: blanks may have come to be hidden in it.
#pragma once

#include "client/tool/check/error_walk.h"
#include "platform/window/command_id.h"

#include <memory>
#include <string>

// The document's view during a check.
class CheckedView
{
public:
    virtual ~CheckedView() = default;
    virtual void sendCommand(CommandId id) = 0;
    virtual std::string text() const = 0; // as it is now
    // Lets the program work in between. False: the text is no longer what the checker has, or it is gone.
    virtual bool isStillThere(const std::string& text) = 0;
};

class EnglishChecker
{
public:
    EnglishChecker(std::unique_ptr<GrammarEngine> engine, CheckDialogs& dialogs);

    // 0, or negative when a file is missing or damaged.
    [[nodiscard]] int DuckInitGc(const platform::Path& commonFolder, const platform::Path& userFolder,
                                 int strictnessOption = 0);
    // 0 casual, 1 standard, else formal. 0 after a failure that the user has been told, else 1.
    int DuckSetCheckLevel(int strictnessOption);

    enum Result { Checked = 0, Stopped = -106 };
    // Checks the text from `start` to `end`; with a grammar option of 0 only its spelling. A text with
    // double-byte characters is no English, and is left alone.
    int DuckCheckText(CheckedView& view, CommandId select, CommandId replace, std::string text, int start,
                      int end, int grammarOption);

    // For the two commands: the place in the sentence, and what it becomes.
    int DuckSelStart = 0, DuckSelEnd = 0;
    std::string DuckReplaceText;
    bool wasReplaced = false;  // the replace command's answer
    bool DuckStopFlag = false; // the user has stopped the check
    int sentence = 0;          // of the document
    bool isContinued = false;  // the sentence goes on behind a colon or the like

    bool isRunning = false;

private:
    struct Run;
    int checkSentence(Run& run);
    void select(Run& run, int start, int end);
    void correct(Run& run, const std::string& corrected);

    const std::unique_ptr<GrammarEngine> engine;
    CheckDialogs& dialogs;
    GrammarEngine::Files files;
};
