/*
 * Pins down which patterns are accepted, what they match and how a failed search is reported. A
 * ScriptRegex is compiled first and then searched from a given index, with a status that tells a
 * plain miss from a search that was given up. The tables go through a helper that folds position,
 * text and refusal into one string; groups, replacement text and limits are checked on the object
 * itself.
 */
#include "platform/text/script_regex.h"

#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace platform;
using Status = ScriptRegex::Status;

namespace {

// The first match as "start:text", "" for none, "error" for a pattern that is refused.
std::string search(std::u16string_view pattern, std::u16string_view text, bool ignoreCase = false,
                   bool multiline = false)
{
    ScriptRegex regex;
    if (regex.compile(pattern, ignoreCase, multiline) != Status::Ok)
        return "error";
    Status status;
    const auto match = regex.find(text, 0, status);
    // A search that was given up returns no match either, so the status has to be Ok before "" can
    // mean "none".
    EXPECT_EQ(status, Status::Ok);
    return match ? std::to_string(match->whole.start) + ":" +
                       toUtf8(text.substr(match->whole.start, match->whole.length))
                 : "";
}

TEST(ScriptRegex, ReadsTheDialect)
{
    const struct
    {
        const char16_t *pattern, *text;
        const char* found;
    } cases[] = {// Ends and lines
                 {u"c$", u"abc", "2:c"},
                 {u"c$", u"abc\n", ""},
                 {u"^b", u"a\nb", ""},
                 {u"a.b", u"a\nb a\rb", "4:a\rb"},
                 {u"", u"ab", "0:"},
                 // Classes of characters stay ASCII
                 {u"\\w+", u"表é１a_1", "3:a_1"},
                 {u"\\d", u"１2", "1:2"},
                 {u"\\s", u"　\u00A0 ", "2: "},
                 {u"\\bb", u"éb", "1:b"},
                 {u"\\S", u" 　", "1:　"},
                 // Escapes
                 {u"\\v", u"v\x0B", "1:\x0B"},
                 {u"\\h\\Q\\A\\z\\G", u"hQAzG", "0:hQAzG"},
                 {u"\\x41\\u8868", u"A表", "0:A表"},
                 {u"\\x4\\u12", u"x4u12", "0:x4u12"},
                 {u"\\cA\\c1", u"\x01\x63\x31", "0:\x01\x63\x31"},
                 {u"\\101\\8", u"A8", "0:A8"},
                 {u"\\t\\n\\r\\f", u"\t\n\r\f", "0:\t\n\r\f"},
                 {u"\\。", u"a。", "1:。"},
                 // Repetition
                 {u"a{2,3}?", u"aaaa", "0:aa"},
                 {u"a{2}", u"aaa", "0:aa"},
                 {u"a{,2}", u"aa{,2}", "1:a{,2}"},
                 {u"x{", u"x{", "0:x{"},
                 {u"a+?b", u"aab", "0:aab"},
                 {u"}]", u"}]", "0:}]"},
                 // Groups
                 {u"(a)(b)?\\2c", u"ac", "0:ac"},
                 {u"(a|b)\\1", u"abb", "1:bb"},
                 {u"(?:a)(b)\\1\\2", u"abb\x02", "0:abb\x02"},
                 {u"a(?=b)", u"acab", "2:a"},
                 {u"a(?!c)", u"acab", "2:a"},
                 // Sets
                 {u"[^a-c]+", u"abxyc", "2:xy"},
                 {u"[\\w-。]+", u"a-。", "0:a-。"},
                 {u"[a\\]b-]+", u"]-b", "0:]-b"},
                 {u"[\\b]", u"b\b", "1:\b"},
                 {u"[[:alpha:]]", u"a:]", "1::]"},
                 {u"[]a", u"a", ""},
                 {u"[^]", u"\n", "0:\n"},
                 {u"[ぁ-ん]+", u"漢かな", "1:かな"},
                 {u"[a^]", u"^", "0:^"},
                 {u"[\\D]", u"1a", "1:a"},
                 // Errors
                 {u"(", u"", "error"},
                 {u")", u"", "error"},
                 {u"[a", u"", "error"},
                 {u"*a", u"", "error"},
                 {u"a++", u"", "error"},
                 {u"a**", u"", "error"},
                 {u"a+??", u"", "error"},
                 {u"a{3,2}", u"", "error"},
                 {u"\\", u"", "error"},
                 {u"[b-a]", u"", "error"},
                 {u"^*", u"", "error"},
                 {u"a|*", u"", "error"},
                 {u"(?<n>a)", u"", "error"},
                 {u"(?i)a", u"", "error"},
                 {u"(?<=a)b", u"", "error"},
                 {u"(?>a)", u"", "error"},
                 {u"(?", u"", "error"},
                 {u"[a\\", u"", "error"}};
    for (const auto& c : cases)
        EXPECT_EQ(search(c.pattern, c.text), c.found) << toUtf8(c.pattern);
}

TEST(ScriptRegex, FollowsItsTwoSwitches)
{
    EXPECT_EQ(search(u"ＡbИ", u"ａBи", true), "0:ａBи");
    EXPECT_EQ(search(u"ＡbИ", u"ａBи", false), "");
    EXPECT_EQ(search(u"^b$", u"a\nb\nc", false, true), "2:b");
    // A line ends at \n alone: the \r still stands between a and that end, so $ fails behind the
    // a.
    EXPECT_EQ(search(u"a$", u"a\r\nb", false, true), "");
    EXPECT_EQ(search(u"^$", u"a\n", false, true), "2:");
}

TEST(ScriptRegex, FindsOnBehindAMatchAndReportsGroups)
{
    ScriptRegex regex;
    ASSERT_EQ(regex.compile(u"\\b(x)|(a)", false), Status::Ok);
    Status status;
    const std::u16string text = u"ax xa";
    // The search starts at the x in index 1, yet \b sees the a before it and fails there: text in
    // front of the start still counts as context.
    const auto match = regex.find(text, 1, status);
    ASSERT_TRUE(match);
    EXPECT_EQ(match->whole.start, 3u); // the first x stands behind a letter
    ASSERT_EQ(match->groups.size(), 2u);
    EXPECT_TRUE(match->groups[0]);
    EXPECT_FALSE(match->groups[1]);
    // With two groups, $10 is group 1 followed by 0, which gives x0, and $3 stays as written.
    // Group 2 took no part and becomes empty; $` is "ax " and $' is "a".
    EXPECT_EQ(ScriptRegex::expand(u"$1-$2-$$-$&-$`-$'-$10-$3-$", text, *match), u"x--$-x-ax -a-x0-$3-$");
    EXPECT_FALSE(regex.find(text, 6, status));
    EXPECT_FALSE(ScriptRegex().find(text, 0, status));
}

TEST(ScriptRegex, GivesUpOnEndlessPatterns)
{
    ScriptRegex regex;
    ASSERT_EQ(regex.compile(u"(a+)+b", false), Status::Ok);
    Status status;
    // Sixty letters can be split among the nested repetitions in 2^59 ways, too many to try them
    // all before failing.
    EXPECT_FALSE(regex.find(std::u16string(60, u'a') + u"c", 0, status));
    // PCRE2 may see at once that there is no "b"; with one out of reach it has to try.
    EXPECT_FALSE(regex.find(u"b" + std::u16string(60, u'a') + u"cb", 1, status));
    EXPECT_EQ(status, Status::LimitReached);
    // The limits must still leave room for long but simple work: here the group repeats 50000
    // times before the z.
    ASSERT_EQ(regex.compile(u"(?:.|\\n)*z", false), Status::Ok);
    EXPECT_TRUE(regex.find(std::u16string(50000, u'a') + u"z", 0, status));
}

} // namespace
