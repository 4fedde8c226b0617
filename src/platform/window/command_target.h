// Who runs a command, and whether it can run now.
//
// A window or document that serves commands derives from CommandTarget and lists them in one table. An id
// that it does not list goes to the next target: pane, view, document, child frame, main frame, application.
// Nothing remembers a state: it is asked afresh whenever a menu opens, a tool bar refreshes or a command is
// run, by menu, key, script or program alike. This header needs no Qt, so that logic can serve commands too.
//
//     std::span<const CommandTarget::Entry> CqvDeskView::commands() const
//     {
//         static const Entry table[] = {
//             on(CommandId::TranslateAll, &CqvDeskView::onTranslateAll, &CqvDeskView::updateTranslate),
//             on(CommandId::FirstEquivalent, CommandId::LastEquivalent, &CqvDeskView::onChooseEquivalent),
//             stateOf(CommandId::WebReload, &CqvDeskView::updateNever),
//         };
//         return table;
//     }
#pragma once

#include "platform/window/command_id.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <type_traits>

// What a menu item or button shows. A state function changes only what it decides: a command whose state
// function leaves `enabled` unset, or that has none, is enabled when some target runs it.
struct CommandState
{
    std::optional<bool> enabled;
    std::optional<bool> checked;        // set: the item can carry a check mark
    std::optional<std::u16string> text; // replaces the text of the menu

    void enable(bool on) { enabled = on; }
    void check(bool on) { checked = on; }
};

class CommandTarget
{
public:
    struct Entry
    {
        CommandId first, last;
        std::function<void(CommandTarget&, CommandId)> run; // none: this target only knows the state
        std::function<void(CommandTarget&, CommandId, CommandState&)> update; // none: enabled
        bool serves(CommandId id) const { return first <= id && id <= last; }
    };

    virtual ~CommandTarget() = default;

    // The state of a command that is given to this target; `enabled` is always set.
    CommandState commandState(CommandId);

    // Runs the command when its state allows it. False: disabled, or nobody serves it.
    bool runCommand(CommandId);

protected:
    virtual std::span<const Entry> commands() const = 0;
    virtual CommandTarget* nextCommandTarget() const { return nullptr; }

    // Handlers are member functions: void run(), void run(CommandId) for ranges, and void
    // update(CommandState&) or void update(CommandId, CommandState&).
    template <class Run> static Entry on(CommandId id, Run run) { return {id, id, runner(run), {}}; }
    template <class Run, class Update> static Entry on(CommandId id, Run run, Update update)
    {
        return {id, id, runner(run), updater(update)};
    }
    template <class Run> static Entry on(CommandId first, CommandId last, Run run)
    {
        return {first, last, runner(run), {}};
    }
    template <class Run, class Update>
    static Entry on(CommandId first, CommandId last, Run run, Update update)
    {
        return {first, last, runner(run), updater(update)};
    }
    // For a command that another target runs.
    template <class Update> static Entry stateOf(CommandId id, Update update)
    {
        return {id, id, {}, updater(update)};
    }
    template <class Update> static Entry stateOf(CommandId first, CommandId last, Update update)
    {
        return {first, last, {}, updater(update)};
    }

private:
    template <class Target> static auto runner(void (Target::*run)())
    {
        return [run](CommandTarget& self, CommandId) { (static_cast<Target&>(self).*run)(); };
    }
    template <class Target> static auto runner(void (Target::*run)(CommandId))
    {
        return [run](CommandTarget& self, CommandId id) { (static_cast<Target&>(self).*run)(id); };
    }
    template <class Target> static auto updater(void (Target::*update)(CommandState&))
    {
        return [update](CommandTarget& self, CommandId, CommandState& state) {
            (static_cast<Target&>(self).*update)(state);
        };
    }
    template <class Target> static auto updater(void (Target::*update)(CommandId, CommandState&))
    {
        return [update](CommandTarget& self, CommandId id, CommandState& state) {
            (static_cast<Target&>(self).*update)(id, state);
        };
    }

    const Entry* find(CommandId, bool toRun) const;
};
