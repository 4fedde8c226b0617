/*
 * Steps through the hits of two remembered terms, forwards and backwards, comparing where the
 * selection starts.
 */
#include "tests/client/cmd/command_fixture.h"

#include "platform/window/command_ids.h"

using enum CommandId;

TEST_F(CommandTest, FindsTheLastTermsInBothDirections)
{
    open();
    add(u"cat dog cat");
    add(u"dog");
    histories.set(DirectionEJ, {.texts = {"dog", "cat"}, .mode = 0});
    pane.MoveCaret(at(1, 0));
    const auto found = [&](CommandId id) {
        run(id);
        const model::TextPosition first = pane.GetSelection().first;
        return std::pair(first.line.n, first.unit);
    };
    // A hit at the caret counts: "cat" at 0, "dog" at 4, "cat" at 8, then back to 4.
    EXPECT_EQ(found(FindNext), std::pair(1, 0));
    EXPECT_EQ(found(FindNext), std::pair(1, 4));
    EXPECT_EQ(found(FindNext), std::pair(1, 8));
    EXPECT_EQ(found(FindPrevious), std::pair(1, 4));
}
