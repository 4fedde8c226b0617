/*
 * Finds who answers for a command by walking the chain of targets, starting with the one asked.
 * runCommand first lets commandState walk the chain, then walks it again for a handler; find picks
 * the table entry in both. Each walk stops after 32 targets, so links that form a ring still come
 * to an end.
 */
#include "platform/window/command_target.h"

#include "platform/window/composed_text.h"

namespace {

// Targets are linked by the windows as they are; a mistake in the links must not hang the program.
constexpr int longestChain = 32;

} // namespace

const CommandTarget::Entry* CommandTarget::find(CommandId id, bool toRun) const
{
    for (const Entry& entry : commands()) {
        if (entry.serves(id) && (toRun ? bool(entry.run) : bool(entry.update)))
            return &entry;
    }
    return nullptr;
}

CommandState CommandTarget::commandState(CommandId id)
{
    CommandState state;
    bool asked = false, canRun = false;
    CommandTarget* target = this;
    for (int i = 0; target && i < longestChain; ++i, target = target->nextCommandTarget()) {
        const Entry* decides = asked ? nullptr : target->find(id, false);
        if (decides) {
            decides->update(*target, id, state);
            asked = true;
        }
        // Tests whether a value is set, not whether it is true: a target that disables the command
        // ends the walk too.
        if (state.enabled)
            return state;
        canRun = canRun || target->find(id, true);
    }
    state.enabled = canRun;
    return state;
}

bool CommandTarget::runCommand(CommandId id)
{
    // Comes before the state is asked, so that state and handler both see the text as entered.
    platform::enterComposedText();
    if (!*commandState(id).enabled)
        return false;
    CommandTarget* target = this;
    for (int i = 0; target && i < longestChain; ++i, target = target->nextCommandTarget()) {
        if (const Entry* entry = target->find(id, true)) {
            entry->run(*target, id); // the target may be gone afterwards
            return true;
        }
    }
    return false;
}
