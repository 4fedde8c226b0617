// Answers to dialogs, prepared by a test. The user's scripts have no part in this.
//
// While an object of this class lives, no dialog of this layer appears: each takes the next answer prepared
// for its kind, and what it would have shown is recorded. Without an answer a box gives its preferred button
// and everything else counts as cancelled, so nothing ever waits. One object at a time, in the GUI thread.
#pragma once

#include "platform/window/standard_dialogs.h"

#include <deque>
#include <functional>

namespace platform {

class Dialog;

class ScriptedDialogs
{
public:
    ScriptedDialogs();
    ~ScriptedDialogs();
    ScriptedDialogs(const ScriptedDialogs&) = delete;
    ScriptedDialogs& operator=(const ScriptedDialogs&) = delete;
    static ScriptedDialogs* current(); // none: dialogs appear

    // Answers for the next dialogs of a kind, in order.
    void answerBox(BoxButton button) { boxAnswers.push_back(button); }
    void answerFiles(std::vector<Path> files)
    {
        answerFileDialog([files = std::move(files)](FileDialog&) { return files; });
    }
    // Works the dialog's controls first.
    void answerFileDialog(std::function<std::vector<Path>(FileDialog&)> user)
    {
        fileAnswers.push_back(std::move(user));
    }
    void answerColour(const QColor& colour) { colourAnswers.push_back(colour); }
    // Works the dialog's controls instead of a user; what it returns tells whether OK is pressed.
    void answerDialog(int number, std::function<bool(Dialog&)> user)
    {
        users.emplace_back(number, std::move(user));
    }

    // What was shown, oldest first.
    std::vector<BoxRequest> boxes;
    std::vector<FileRequest> fileDialogs;
    std::vector<int> dialogs; // their numbers

    // For the dialogs themselves.
    BoxButton show(const BoxRequest&, BoxButton preferred);
    std::vector<Path> ask(const FileRequest&, FileDialog&);
    std::optional<QColor> askColour();
    bool run(Dialog&);

private:
    std::deque<BoxButton> boxAnswers;
    std::deque<std::function<std::vector<Path>(FileDialog&)>> fileAnswers;
    std::deque<QColor> colourAnswers;
    std::deque<std::pair<int, std::function<bool(Dialog&)>>> users;
};

} // namespace platform
