/*
 * Stands in for the user by taking prepared answers from queues and recording each request. The
 * constructor makes the object known through active, where the dialogs find it with current(); the
 * destructor withdraws it.
 */
#include "platform/window/scripted_dialogs.h"

#include "platform/window/composed_text.h"
#include "platform/window/dialog.h"

#include <algorithm>

namespace platform {

namespace {

ScriptedDialogs* active = nullptr;

template <class Answer> std::optional<Answer> take(std::deque<Answer>& answers)
{
    if (answers.empty())
        return std::nullopt;
    Answer answer = std::move(answers.front());
    answers.pop_front();
    return answer;
}

} // namespace

ScriptedDialogs::ScriptedDialogs()
{
    active = this;
}
ScriptedDialogs::~ScriptedDialogs()
{
    active = nullptr;
}
ScriptedDialogs* ScriptedDialogs::current()
{
    return active;
}

BoxButton ScriptedDialogs::show(const BoxRequest& request, BoxButton preferred)
{
    boxes.push_back(request);
    return take(boxAnswers).value_or(preferred);
}

std::vector<Path> ScriptedDialogs::ask(const FileRequest& request, FileDialog& dialog)
{
    fileDialogs.push_back(request);
    const auto user = take(fileAnswers);
    return user ? (*user)(dialog) : std::vector<Path>();
}

std::optional<QColor> ScriptedDialogs::askColour()
{
    return take(colourAnswers);
}
bool ScriptedDialogs::run(Dialog& dialog)
{
    dialogs.push_back(dialog.number());
    // Takes the first script for this number, so scripts for different dialogs may be prepared in
    // any order.
    const auto found = std::ranges::find(users, dialog.number(), &decltype(users)::value_type::first);
    if (found == users.end())
        return false;
    // The script leaves the queue before it runs, because it may open further dialogs that come
    // back here and change the queue.
    const auto user = std::move(found->second);
    users.erase(found);
    const bool accepted = user(dialog);
    enterComposedText(&dialog); // as a click on a button does
    // The dialog's own checks may refuse, as they would refuse a user.
    if (accepted)
        dialog.accept();
    else
        dialog.reject();
    return accepted && dialog.result() == QDialog::Accepted;
}

} // namespace platform
