/*
 * Checks where a sentence is cut in two, by joining the parts with a bar and comparing them with
 * the expected text. FindSplitPoint works on CP932 bytes, so the helper converts first and cuts
 * the bytes before converting back.
 */
#include "client/trm/run/split_point.h"

#include "platform/text/cp932.h"

#include <gtest/gtest.h>

namespace {

// Both parts with a bar between them; empty without a cut.
std::u16string cut(std::u16string_view text, bool english)
{
    const std::string narrow = platform::toCp932(text).text;
    const auto point = FindSplitPoint(narrow, english);
    if (!point)
        return {};
    // The end is exclusive. In the first case the left part is bytes 1 to 14 and the right part 16
    // to 31, which drops the outer spaces, the comma and the full stop.
    const auto part = [&](int first, int end) {
        return platform::fromCp932(narrow.substr(first, end - first));
    };
    return part(point->leftStart, point->leftEnd) + u"|" + part(point->rightStart, point->rightEnd);
}

TEST(SplitPointTest, CutsNearTheMiddle)
{
    // Where 潤 (8F 81) precedes B (42), the bytes 81 42 would read as 。 to a search that ignores
    // character boundaries.
    const struct
    {
        bool english;
        const char16_t *text, *parts;
    } cases[] = {
        {true, u" When it rains, we stay at home. ", u"When it rains|we stay at home"},
        {true, u"one two, three four, five six, seven", u"one two, three four|five six, seven"},
        {true, u"red green blue white", u"red green|blue white"},
        {true, u"The lamp does not light up when it is cold", u"The lamp does not light up|when it is cold"},
        {true, u"If the lamp does not light, check the cable and the plug behind the desk",
         u"If the lamp does not light|check the cable and the plug behind the desk"},
        {true, u"My old car does not start in winter", u"My old car|does not start in winter"},
        {true, u"Do not disturb", u""},
        {true, u"unbreakable", u""},
        {true, u"...", u""},
        {true, u"", u""},
        {false, u"　雨が降ると、家にいます。", u"雨が降ると|家にいます"},
        // The second byte of the last character and the full stop look like another mark.
        {false, u"雨が降ると、家に潤B", u"雨が降ると|家に潤B"},
        {false, u"私は明日東京へ行きます", u"私は明日東京へ|行きます"},
        {false, u"東京都", u""},
    };
    for (const auto& each : cases)
        EXPECT_EQ(cut(each.text, each.english), each.parts) << platform::toCp932(each.text).text;
}

} // namespace
