/*
 * Checks that each direction has five command ids, 36023 to 36027 for DirectionEJ and 36028 to
 * 36032 for DirectionJE, and that a released id can be taken again in its own direction only.
 */
#include "client/frames/completion_ids.h"
#include "platform/window/command_ids.h"

#include <gtest/gtest.h>

namespace {

TEST(CompletionIdsTest, FiveWindowsOfEachDirection)
{
    CompletionIds ids;
    for (int i = 0; i < 5; ++i) {
        EXPECT_EQ(ids.Take(DirectionEJ), CommandId(36023 + i));
        EXPECT_EQ(ids.Take(DirectionJE), CommandId(36028 + i));
    }
    EXPECT_EQ(ids.Take(DirectionEJ), std::nullopt);
    EXPECT_EQ(ids.GetFreeCmdID(DirectionJE), std::nullopt);
    ids.Release(CommandId(36025));
    ids.Release(CommandId::TranslationAnswered);
    EXPECT_EQ(ids.GetFreeCmdID(DirectionJE), std::nullopt);
    EXPECT_EQ(ids.Take(DirectionEJ), CommandId(36025));
}

} // namespace
