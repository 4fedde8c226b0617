/*
 * Links a view to a frame and checks how a command finds its handler and its state along that
 * chain. An entry can bring a handler, a state function or both. The first target that decides the
 * state wins; where it leaves the state open, the next one has its say. The state is asked again
 * before a command runs, so a handler can disable the calls that follow it.
 */
#include "platform/window/command_ids.h"
#include "platform/window/command_target.h"

#include <gmock/gmock.h>

#include <vector>

namespace {

using testing::ElementsAre;

class Frame : public CommandTarget
{
public:
    std::vector<CommandId> done;

protected:
    std::span<const Entry> commands() const override
    {
        // Static, because the returned span still refers to the table after the call.
        static const Entry table[] = {
            on(CommandId::Open, &Frame::run),
            on(CommandId::Print, &Frame::run),
            stateOf(CommandId::Copy, &Frame::never),
        };
        return table;
    }

private:
    void run(CommandId id) { done.push_back(id); }
    void never(CommandState& state) { state.enable(false); }
};

class View : public CommandTarget
{
public:
    Frame frame;
    bool busy = false;
    int chosen = -1;

protected:
    CommandTarget* nextCommandTarget() const override { return const_cast<Frame*>(&frame); }
    std::span<const Entry> commands() const override
    {
        static const Entry table[] = {
            on(CommandId::Translate, &View::translate, &View::whileIdle),
            on(CommandId::FirstEquivalent, CommandId::LastEquivalent, &View::choose, &View::markThird),
            stateOf(CommandId::Open, &View::whileIdle),
            stateOf(CommandId::Print, &View::leaveOpen),
            stateOf(CommandId::Save, &View::leaveOpen),
            on(CommandId::Copy, &View::translate),
        };
        return table;
    }

private:
    void translate() { busy = true; }
    // commandOffset undoes commandAt: the command made with 3 comes back as 3.
    void choose(CommandId id) { chosen = commandOffset(id, CommandId::FirstEquivalent); }
    void whileIdle(CommandState& state) { state.enable(!busy); }
    // Decides nothing, so the answer depends on whether a target further on can run the command.
    void leaveOpen(CommandState&) {}
    void markThird(CommandId id, CommandState& state)
    {
        state.check(id == commandAt(CommandId::FirstEquivalent, 3));
    }
};

TEST(CommandTarget, RunsWhereTheFirstTargetServesAndOnlyWhileEnabled)
{
    View view;
    // The view has a state for Open but no handler: whileIdle allows it, and the frame runs it.
    EXPECT_TRUE(view.runCommand(CommandId::Open));
    EXPECT_TRUE(view.runCommand(CommandId::Translate));
    EXPECT_FALSE(view.runCommand(CommandId::Translate)); // asked afresh: busy now
    EXPECT_FALSE(view.runCommand(CommandId::Open));      // the view decides for the frame's command
    EXPECT_TRUE(view.runCommand(CommandId::Print));
    EXPECT_FALSE(view.runCommand(CommandId::Find));
    EXPECT_THAT(view.frame.done, ElementsAre(CommandId::Open, CommandId::Print));
}

TEST(CommandTarget, StateWithoutADecisionFollowsWhetherSomebodyRunsIt)
{
    View view;
    EXPECT_TRUE(*view.commandState(CommandId::Print).enabled);
    // Print and Save are left open by the same function in the view; the frame can run Print, but
    // neither target has a handler for Save.
    EXPECT_FALSE(*view.commandState(CommandId::Save).enabled);
    EXPECT_FALSE(*view.commandState(CommandId::Find).enabled);
    EXPECT_FALSE(*view.commandState(CommandId::Copy).enabled); // the next target's word counts
}

TEST(CommandTarget, RangesGetTheirNumber)
{
    View view;
    const CommandId third = commandAt(CommandId::FirstEquivalent, 3);
    EXPECT_TRUE(*view.commandState(third).checked);
    EXPECT_FALSE(*view.commandState(CommandId::FirstEquivalent).checked);
    EXPECT_TRUE(view.runCommand(third));
    EXPECT_EQ(view.chosen, 3);
}

} // namespace
