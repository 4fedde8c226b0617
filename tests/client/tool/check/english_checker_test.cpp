/*
 * Tests the dialogue of the English checker with its user and its document. DuckCheckText goes
 * through the sentences, shows each error to the scripted User and carries out the answer by
 * setting a selection and a replacement text and sending a command to the view. The fixture is
 * that view and keeps the document as a string. Since corrections change the length of the text,
 * much of this is about later errors still being found at their right places.
 */
#include "client/tool/check/english_checker.h"
#include "client/tool/check/explanation_lines.h"
#include "outside/kelpra/kelpra.h"
#include "places.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using Action = CheckAnswer::Action;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr CommandId selecting{1}, replacing{2};

// A user with an answer for each error, who skips the rest.
class User : public CheckDialogs
{
public:
    CheckAnswer show(const ShownError& error, GrammarEngine&) override
    {
        // Records the text under the first alternative, whichever alternative the answer then
        // picks.
        const bexlam::Span span = error.alternatives[0].span;
        seen.push_back(error.sentence.substr(std::size_t(span.start), std::size_t(span.length)));
        shown.push_back(error);
        if (answers.empty())
            return {.action = Action::Skip};
        const CheckAnswer answer = answers.front();
        answers.erase(answers.begin());
        return answer;
    }
    std::vector<CheckAnswer> answers;
    std::vector<std::string> seen;
    std::vector<ShownError> shown;
};

class EnglishCheckerTest : public testing::Test, public CheckedView
{
protected:
    EnglishCheckerTest()
    {
        // The presenter is shared by the process and points to a member, so the destructor has to
        // take it out again.
        CmsgApi::instance().setPresenter(&messages);
        EXPECT_EQ(checker.DuckInitGc(platform::Path(EDITOR_STAGE) / "common", folder.path(), 1), 0);
    }
    ~EnglishCheckerTest() override { CmsgApi::instance().setPresenter(nullptr); }

    void sendCommand(CommandId id) override
    {
        // The checker sets the selection and the replacement text before it sends the command;
        // they are valid only for this call.
        const auto start = std::size_t(checker.DuckSelStart), end = std::size_t(checker.DuckSelEnd);
        ASSERT_LE(end, document.size());
        // A document that cannot be written leaves wasReplaced untouched, which is how the checker
        // can tell that nothing happened.
        if (id != replacing || !isWritable)
            return;
        document.replace(start, end - start, checker.DuckReplaceText);
        // Imitates an editor that shrinks runs of blanks after a change. All that follows then
        // moves to the left, without the checker being told.
        for (std::size_t gap = 0; hidesBlanks && (gap = document.find("  ")) != document.npos;)
            document.erase(gap, 1);
        checker.wasReplaced = true;
    }
    bool isStillThere(const std::string& text) override { return document == text; }
    std::string text() const override { return document; }

    int check(const std::string& text, std::vector<CheckAnswer> answers, int grammar = 1)
    {
        user = {};
        user.answers = std::move(answers);
        document = text;
        return checker.DuckCheckText(*this, selecting, replacing, text, 0, int(text.size()), grammar);
    }

    RecordingPresenter messages;
    platform::TemporaryFolder folder;
    // Stands before the checker, whose constructor takes it.
    User user;
    EnglishChecker checker{makeBexlam(), user};
    std::string document;
    bool isWritable = true, hidesBlanks = false;
};

TEST_F(EnglishCheckerTest, EveryCorrectionFallsIntoItsPlace)
{
    const CheckAnswer remove{.action = Action::Delete};
    const auto replace = [](const char* text) {
        return CheckAnswer{.action = Action::Replace, .text = text};
    };
    // The doubled words are removed with the blank in front of them, as " is" and " a" show. Each
    // change moves what follows: the first takes away three bytes, while "trial" for "tset" adds
    // one.
    EXPECT_EQ(check("This is is a tset.  \r\n We was late. It is a a tset.",
                    {remove, replace("test"), replace("were"), remove, replace("trial")}),
              EnglishChecker::Checked);
    EXPECT_EQ(document, "This is a test.  \r\n We were late. It is a trial.");
    EXPECT_THAT(user.seen, ElementsAre(" is", "tset", "was", " a", "tset"));
}

TEST_F(EnglishCheckerTest, ACorrectionMayChangeTheBlanksOfTheText)
{
    hidesBlanks = true;
    const CheckAnswer mend{.action = Action::Replace, .text = "test"};
    // The first replacement also shrinks the blanks before and behind it, so the second "tset" no
    // longer stands where it was in the text given to the checker.
    check("A  pen.  This is  a tset.  It is a  tset too.  ", {mend, mend});
    EXPECT_EQ(document, "A pen. This is a test. It is a test too. ");

    // The two bytes are one Japanese character. The edited sentence holds it and is passed over,
    // so its "sdfg" is not shown.
    check("A tset and a sdfg.", {{.action = Action::Edit, .text = "A \x83\x65 and a sdfg."}});
    EXPECT_THAT(user.seen, ElementsAre("tset")) << "Japanese is not checked";
}

TEST_F(EnglishCheckerTest, OneOfSeveralWaysIsCarriedOutWhole)
{
    // The answer has no text of its own, so the alternative's own corrections are used. This one
    // changes two words, "car" and "is", and both have to be carried out.
    EXPECT_EQ(check("These car is new.", {{.action = Action::Replace, .alternative = 0}}), 0);
    EXPECT_EQ(document, "These cars are new.");
    ASSERT_EQ(user.shown.at(0).alternatives.size(), 2u);
    EXPECT_EQ(
        user.shown[0].alternatives[0].message,
        u"'car'を'cars'に直します。また、'is'を'are'に直します。  名詞の数が前の語と一致していません。");
    // The second alternative changes the first word instead, with the text that the user gives.
    EXPECT_EQ(check("These car is new.", {{.action = Action::Replace, .alternative = 1, .text = "This"}}), 0);
    EXPECT_EQ(document, "This car is new.");
    EXPECT_EQ(check("He did went home.", {{.action = Action::Delete, .alternative = 1}}), 0);
    EXPECT_EQ(document, "He went home.");
    // The corrected sentence holds no further error, so nothing is shown after the first.
    EXPECT_EQ(user.seen.size(), 1u);
}

TEST_F(EnglishCheckerTest, SkippedLearntAndRefused)
{
    // The learnt word is not shown when it comes again in the same sentence.
    check("A tset of a zembrat and a zembrat.", {{.action = Action::Skip}, {.action = Action::Learn}});
    EXPECT_THAT(user.seen, ElementsAre("tset", "zembrat"));

    // "tset" is shown again here although it was skipped above, so a skip lasts for one check.
    // Within that check it holds even after the sentence was changed.
    check("A tset and a a pen.", {{.action = Action::Skip}, {.action = Action::Delete}});
    EXPECT_THAT(user.seen, ElementsAre("tset", " a")) << "not again after the correction";

    check("A tset and a sdfg. It is a sdfg.", {{.action = Action::SkipSentence}});
    // This "sdfg" is the one of the second sentence; that of the first was skipped with the rest
    // of it.
    EXPECT_THAT(user.seen, ElementsAre("tset", "sdfg"));

    check("A tset.",
          {{.action = Action::ShowAgain}, {.action = Action::Edit, .text = "A longer text. And a sdfg."}});
    // The first answer brings up the same error once more. The second replaces the sentence by
    // two, and the error in the new one is found.
    EXPECT_THAT(user.seen, ElementsAre("tset", "tset", "sdfg")) << "what was written is checked too";

    isWritable = false;
    check("A tset and a sdfg.", {{.action = Action::Replace, .text = "test"}});
    // The refused replacement does not stop the check or show the same error again.
    EXPECT_THAT(user.seen, ElementsAre("tset", "sdfg"));
    EXPECT_EQ(document, "A tset and a sdfg.");
}

TEST_F(EnglishCheckerTest, StopsForTheUserAndWhenTheTextIsGone)
{
    EXPECT_EQ(check("A tset. A sdfg.", {{.action = Action::Stop}}), EnglishChecker::Stopped);
    EXPECT_TRUE(checker.DuckStopFlag);
    EXPECT_EQ(user.seen.size(), 1u);

    // The flag is still set from the first check and is cleared before the next one.
    checker.DuckStopFlag = false;
    user = {};
    // The view no longer holds the text that was to be checked. The check ends without showing an
    // error and does not count as stopped by the user.
    document = "Something else.";
    EXPECT_EQ(checker.DuckCheckText(*this, selecting, replacing, "A tset.", 0, 7, 1),
              EnglishChecker::Checked);
    EXPECT_THAT(user.seen, IsEmpty());
}

TEST_F(EnglishCheckerTest, SentencesOfMistakesArePassedOverWithANotice)
{
    std::string text;
    // Thirty unknown words make a single sentence. It gives one notice and no errors, and the
    // sentence behind it is checked as usual.
    for (int i = 0; i < 30; ++i)
        text += "sdfg ";
    check(text + ". A tset.", {});
    EXPECT_THAT(user.seen, ElementsAre("tset"));
    ASSERT_EQ(messages.shown().size(), 1u);
    EXPECT_EQ(messages.shown()[0].text, u"この文は多量のエラーを含んでいるので、処理できません。");
}

TEST_F(EnglishCheckerTest, MissingFilesAreNoticed)
{
    std::filesystem::create_directories(folder.path() / "sys");
    // Just this one file is put in place, and the result has to tell that others are lacking.
    std::filesystem::copy(platform::Path(EDITOR_STAGE) / "common/sys/gen3mjpa.dat", folder.path() / "sys");
    EXPECT_EQ(EnglishChecker(makeBexlam(), user).DuckInitGc(folder.path(), folder.path()), -2);
}

TEST(ExplanationLines, BreakWhereTheLanguageAllowsIt)
{
    const std::string words = std::string(30, 'a') + " " + std::string(38, 'b') + " " + std::string(30, 'c');
    // The first two words with their blank make 30 + 1 + 38 = 69 characters; the third would bring
    // the line to 100. The blank at the break is dropped.
    EXPECT_THAT(DuckWrapExplanation(words), ElementsAre(words.substr(0, 69), std::string(30, 'c')));

    const auto narrow = [](std::u16string_view text) { return platform::toCp932(text).text; };
    // Six bytes hold three of these characters. The comma may not begin a line, so う goes down
    // with it and the first line stays shorter.
    EXPECT_THAT(DuckWrapExplanation(narrow(u"あいう、えお"), 6),
                ElementsAre(narrow(u"あい"), narrow(u"う、え"), narrow(u"お")));
    // An opening bracket may not end a line, so it moves to the next one.
    EXPECT_THAT(DuckWrapExplanation(narrow(u"あい「うえお"), 6),
                ElementsAre(narrow(u"あい"), narrow(u"「うえ"), narrow(u"お")));
    // A tab fills up to column 11: ten blanks after "a", two after the nine characters of "long
    // word". Both \r and \1 end a line.
    EXPECT_THAT(DuckWrapExplanation("a\tlonger\rlong word\tb\1end"),
                ElementsAre("a          longer", "long word  b", "end"));
}

} // namespace
