/*
 * Runs English sentences through a grammar engine loaded with the shipped rules and dictionary,
 * and checks what it reports, what it proposes instead and where it has to stay silent. The
 * fixture starts an engine at the middle level, and found() sends one text through it and turns
 * the errors into short strings, so that a test can compare lists of text. The result object is
 * shared by the calls within a test: each check writes into it, and a repeated check also takes
 * the user's decisions from it. Tests that need another level, or a restart, call Ginit again.
 */
#include "outside/bexlam/bexlam.h"
#include "places.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The strictness handed to Ginit. The level test below shows the difference: formal also objects
// to "don't", while casual lets a small first letter and a blank before a comma pass.
constexpr int formal = 1, standard = 2, casual = 3;

// GoogleTest builds a new fixture for each test, so levels, silenced rules and own words of one
// test don't reach the next.
class BexlamTest : public testing::Test
{
protected:
    // The members are complete before this body runs, so files and engine can be used here. It has
    // to be EXPECT, because ASSERT contains a return that a constructor doesn't allow.
    BexlamTest() { EXPECT_EQ(engine->Ginit(files, standard), GrammarResult::Done); }

    // What is found, each as "wrong>right|right", "-wrong" to be taken out, or "?wrong" for an unknown word.
    // A blank joins what belongs together, "OR" other ways to mend it.
    std::vector<std::string> found(const std::string& text, unsigned mode = CheckMode::Grammar)
    {
        (void)engine->GCS(text, mode, sentence);
        std::vector<std::string> result;
        const auto& errors = sentence.errors;
        for (std::size_t i = 0; i < errors.size(); ++i) {
            // An error joins the one before it only if it is linked and that one points to it, by
            // `next` for a further change or by `other` for another way. For "These car is new."
            // the second error is the first one's next and the third is the second one's other,
            // which gives "car>cars is>are OR These>This".
            const bool continues = i > 0 && errors[i].isLinked() &&
                                   (errors[i - 1].next == int(i) || errors[i - 1].other == int(i));
            const std::string shown = textOf(text, errors[i]);
            // The first error never continues anything, so back() below always finds an entry.
            if (!continues)
                result.push_back(shown);
            else
                result.back() += (errors[i - 1].next == int(i) ? " " : " OR ") + shown;
        }
        return result;
    }

    // The order of the questions matters: a deletion is shown as such even if the error has
    // corrections too, and an unknown word is shown without its corrections.
    static std::string textOf(const std::string& text, const GrammarError& error)
    {
        // Spans count bytes from the start of the checked text, so `text` must be the string that
        // was given to GCS. With another one substr cuts out the wrong piece, or throws if the
        // start lies behind the end.
        const auto part = [&](bexlam::Span span) {
            return text.substr(std::size_t(span.start), std::size_t(span.length));
        };
        // The deletion has a span of its own, which can take in a neighbouring blank: in "This is
        // is a tset." it is " is", shown as "- is".
        if (error.deletion)
            return "-" + part(*error.deletion);
        if (error.isUnknownWord)
            return "?" + part(error.span);
        // The first correction follows the ">" directly and later ones get a "|" before them, as
        // in "They>He|She|It". An error without corrections would end in ">".
        std::string shown = part(error.span) + ">";
        for (const std::string& correction : error.corrections)
            shown += (shown.back() == '>' ? "" : "|") + correction;
        return shown;
    }

    // Members are initialised in the order of their declaration. The folder and the data path have
    // to stay above `files`, which is built from both.
    const platform::TemporaryFolder folder;
    const platform::Path data = platform::Path(EDITOR_STAGE) / "common/sys";
    // The fixture doesn't create the subfolder "own"; it gives only the path under which added
    // words are to be kept.
    const GrammarEngine::Files files{data / "gen3mjpa.dat", data / "genpfjpa.dat",
                                     folder.path() / "own/words"};
    std::unique_ptr<GrammarEngine> engine = makeBexlam();
    // Kept between calls of found(), because a check with CheckMode::Again needs the decisions
    // made on the previous errors. Copy what you need from it before the next call.
    CheckedSentence sentence;
};

// The preferred way to mend a sentence comes first and the others follow behind "OR". Within one
// entry the changes needn't follow the order of the words: "These car is new." starts with "car"
// and ends with "These".
TEST_F(BexlamTest, FindsMistakesAndWhatToWriteInstead)
{
    const struct
    {
        const char* text;
        // Blanks in these strings count. "-more " takes the blank behind the word along, "- is"
        // the one before it, " ,>," removes a blank before the comma and ",>, " adds one behind
        // it.
        std::vector<std::string> errors;
    } cases[] = {
        {"This is is a tset.", {"- is", "?tset"}},
        {"Tihs is it.", {"?Tihs"}},
        {"The carefull man has a hostname.", {"?carefull"}},
        {"A diffrent corespondence untill then.", {"?diffrent", "?corespondence", "?untill"}},
        {"I live in Jpaan.", {"?Jpaan"}},
        {"I ate an pear and a apple.", {"an>a", "a>an"}},
        {"He can goes.", {"goes>go"}},
        {"She does not went there.", {"went>go"}},
        {"He did went home.", {"went>go OR -did "}},
        {"He did climbed that wall.", {"climbed>climb OR -did "}},
        {"He did goes home.", {"goes>go OR -did "}},
        {"The driver will ships it.", {"ships>ship"}},
        {"Do not damages the surface.", {"damages>damage"}},
        {"Does the price includes tax?", {"includes>include"}},
        {"Did you received it?", {"received>receive"}},
        {"He has went home.", {"went>gone"}},
        {"We have wrote it.", {"wrote>written"}},
        {"It allows you to changes that.", {"changes>change"}},
        {"The customer are right.", {"are>is"}},
        {"Unfortunately, the new doors opens at nine.", {"opens>open"}},
        {"One of the lamps are broken.", {"are>is"}},
        {"The quality of these parts are good.", {"are>is"}},
        {"There is some problems.", {"is>are"}},
        {"This box is heavier then that one.", {"then>than"}},
        {"This road is more longer.", {"-more "}},
        {"Everyone know that.", {"know>knows"}},
        {"Each members pays.", {"members>member"}},
        {"He wants to went home.", {"went>go"}},
        {"He have a car.", {"have>has OR He>They"}},
        {"They goes home.", {"goes>go OR They>He|She|It"}},
        {"These car is new.", {"car>cars is>are OR These>This"}},
        {"This books are old.", {"This>These OR books>book are>is"}},
        {"I want a apples.", {"a>an apples>apple OR -a "}},
        {"There is many people here.", {"There is many>There are many"}},
        {"There are a post office here.", {"are>is"}},
        {"Several customer complained.", {"customer>customers"}},
        {"These book belong to me.", {"book>books OR These>This belong>belongs"}},
        {"The number of guests have doubled.", {"have>has"}},
        {"Where is my keys?", {"is>are"}},
        {"He did not saw it.", {"saw>see"}},
        {"There were fewer guests then we expected.", {"then>than"}},
        {"The cat hurt it's paw.", {"it's>its"}},
        {"I think your right.", {"your>you're"}},
        {"We discussed about it.", {"discussed about>discussed"}},
        {"I look forward to hear from you.", {"look forward to hear>look forward to hearing"}},
        {"He could of come.", {"could of>could have"}},
        {"It is larger then mine.", {"larger then>larger than"}},
        {"Its a good day.", {"Its a>It's a"}},
        {"We will meet on Wensday.", {"?Wensday"}},
        {"I have visit my aunt.", {"visit>visited"}},
        {"Have you ever saw it?", {"saw>seen"}},
        {"I must to go now.", {"-to "}},
        {"She always forget her keys.", {"forget>forgets OR She>They"}},
        {"He has two brother.", {"brother>brothers"}},
        {"I bought three ticket for the concert.", {"ticket>tickets"}},
        {"One of my friend lives in Rome.", {"friend>friends"}},
        {"I would rather walk then drive.", {"then>than"}},
        {"He eats more then I do.", {"then>than"}},
        {"Its cold today.", {"Its>It's"}},
        {"Your going to love it.", {"Your>You're"}},
        {"You and i are late , too.", {"i>I", " ,>,"}},
        {"we came,and left.", {"we>We", ",>, "}},
    };
    // The whole list is compared, so a mistake reported in addition fails the case just as a
    // missing one does.
    for (const auto& [text, errors] : cases)
        EXPECT_EQ(found(text), errors) << text;
}

// Many of these sentences come close to a mistake from the test above. "This box is heavier then
// that one." is wrong, but in "If it is heavier then we need another." the same two words are
// right. When a rule is widened, its sound counterpart belongs here.
TEST_F(BexlamTest, IsSilentOnSoundEnglish)
{
    // EXPECT_THAT goes on after a failure, so one run names all the sentences that were wrongly
    // reported.
    for (const char* text : {
             "What it is is a test, and he had had enough of that that day.",
             "Mr. Darcy met Ms. Bingley at 3 p.m., e.g. in an hour or at a university.",
             "These are those who have news of many more series.",
             "If he were here, they would have set it by means of a vote.",
             "Edit /etc/fstab, run mkfs.ext4 on x86_64 or see http://example.org/a_b.",
             "He need not go, must he?",
             "An honest European took a one-hour course in \"C\".",
             "The hostname is a subdirectory of the multithreaded server.",
             "Wait... there is more!",
             "He did his homework.",
             "What he did was wrong.",
             "She did complicated drawings of a usage.",
             "These fish are good.",
             "The minimum receive interval between two calls.",
             "A call on a closed line fails.",
             "The police have closed the road and the data are safe.",
             "If the price were lower, the user needs for it would grow.",
             "Do the price changes help? It is due to changes in cost.",
             "We know what each needs.",
             "The poor need help.",
             "The engineer we spoke to was here, and two salmon were caught.",
             "Many fear for their lives, but both time and money help.",
             "Do you think it's fun? Turn to your right.",
             "This data is safe, so the program can recurse.",
             "It will be easier then to find it.",
             "One of the main uses of this function is to wait.",
             "Due to delays it can be assigned to instances.",
             "If it is heavier then we need another.",
             "If it weren't so, a and b were one.",
             "The Wi-Fi fails at seven thirty.",
             "A cargo ship ran aground.",
             "We do what we can to help, and I have work to do.",
             "It is one of the fringe benefits of the job.",
             "The patient waited for a more patient nurse than his.",
             "Its cold waters are clear, and your going to Rome surprised me.",
             "Do these help? It rose five percent after a unanimous vote.",
         })
        EXPECT_THAT(found(text), IsEmpty()) << text;
}

TEST_F(BexlamTest, LevelsAndModesChangeWhatIsFound)
{
    // Four mistakes of different kinds in one text, so that each list below shows which of them a
    // level or mode leaves out.
    const std::string text = "but i don't like the colour , nor the tset.";
    EXPECT_THAT(found(text), ElementsAre("but>But", "i>I", " ,>,", "?tset"));
    // Without the grammar bit only the unknown word is left.
    EXPECT_THAT(found(text, CheckMode::Spelling), ElementsAre("?tset"));
    // Looks at the result of the spelling check just above, so no other check may come between the
    // two lines.
    EXPECT_THAT(sentence.words, IsEmpty());
    // The modes are bits and can be combined. As a continuation the text may start with a small
    // letter, whereas "but" at the start was reported above.
    EXPECT_THAT(found("it is a pen.", CheckMode::Grammar | CheckMode::Continued), IsEmpty());
    // A running engine takes a new level by another Ginit with the same files.
    EXPECT_EQ(engine->Ginit(files, casual), GrammarResult::Done);
    EXPECT_THAT(found(text), ElementsAre("i>I", "?tset"));
    EXPECT_EQ(engine->Ginit(files, formal), GrammarResult::Done);
    // Contains instead of a full list: what else the formal level reports in this text is left
    // open.
    EXPECT_THAT(found(text), Contains("don't>do not"));
    EXPECT_THAT(found("They organised it."), ElementsAre("?organised"));
}

// One call handles the first sentence only, and the length tells the caller where the next one
// starts.
TEST_F(BexlamTest, GoesSentenceBySentence)
{
    const struct
    {
        const char* text;
        // In bytes, with the white space behind the sentence. "Is it?" has 6 and the blank makes
        // 7; "Mr. A. Smith came." has 18 and two blanks make 20, while the full stops of "Mr." and
        // "A." end nothing. A line break also ends the heading: 9 + 1 = 10. Empty text gives 0, so
        // a caller that moves on by the length must stop there.
        int length;
    } cases[] = {{"Is it? Yes.", 7},         {"Mr. A. Smith came.  He left.", 20},
                 {"One.\r\n Two.", 7},       {"\"Really?\" he said. No.", 19},
                 {"a heading\nA text.", 10}, {"", 0}};
    for (const auto& [text, length] : cases) {
        (void)engine->GCS(text, CheckMode::Grammar, sentence);
        EXPECT_EQ(sentence.length, length) << text;
    }
}

TEST_F(BexlamTest, OwnWordsSurviveARestart)
{
    // The capitalised word inside the sentence is not reported. Being a repetition is not the
    // reason, since a text with "tset" twice gets two errors in the test after this one.
    EXPECT_THAT(found("The zembrat is a Zembrat."), ElementsAre("?zembrat"));
    EXPECT_EQ(engine->addOwnWord("zembrat"), GrammarResult::Done);
    // One added word also covers its capitalised form and the one with 's.
    EXPECT_THAT(found("Zembrat's zembrat is it."), IsEmpty());
    // The old engine is destroyed by this assignment, before the new one gets its files. What the
    // new engine knows of the word can therefore come only from what was stored.
    engine = makeBexlam();
    EXPECT_EQ(engine->Ginit(files, standard), GrammarResult::Done);
    EXPECT_TRUE(engine->isOwnWord("zembrat"));
    EXPECT_THAT(found("The zembrat is it."), IsEmpty());
}

// A skipped error is remembered across the correction of another one, although the text has
// changed in between.
TEST_F(BexlamTest, WhatWasSkippedIsNotFoundAgainInTheCorrectedSentence)
{
    const std::string text = "A tset and a tset and a a pen.";
    // ASSERT, because the next step reaches into errors[0], which must exist and be the first
    // "tset".
    ASSERT_THAT(found(text), ElementsAre("?tset", "?tset", "- a"));
    // The decision is written into the shared result, which found() hands back to the engine in
    // its next call.
    sentence.errors[0].decision = GrammarError::Decision::Skipped;
    const unsigned again = CheckMode::Grammar | CheckMode::Again;
    // The doubled "a" has been mended, and of the two "tset" one is still reported: skipping
    // counts for one occurrence, not for the word.
    EXPECT_THAT(found("A tset and a tset and a pen.", again), ElementsAre("?tset"));
    // Without the Again bit the earlier decision has no effect.
    EXPECT_THAT(found("A tset.", CheckMode::Grammar), ElementsAre("?tset")) << "another sentence";
}

TEST_F(BexlamTest, RulesCanBeSilenced)
{
    ASSERT_THAT(found("A a pen."), ElementsAre("- a"));
    // Copied now, because the next found() overwrites the errors.
    const int rule = sentence.errors[0].rule;
    // OffForText lasts until begin() starts a new text, after which the rule reports again. Off,
    // set further down, outlives begin().
    EXPECT_EQ(engine->setState(rule, GrammarEngine::OffForText, true), GrammarResult::Done);
    EXPECT_THAT(found("A a pen."), IsEmpty());
    engine->begin();
    EXPECT_THAT(found("A a pen."), ElementsAre("- a"));
    EXPECT_EQ(engine->setState(rule, GrammarEngine::Off, true), GrammarResult::Done);
    engine->begin();
    EXPECT_THAT(found("A a pen."), IsEmpty());
    // A number without a rule has to be answered with an error, not ignored.
    EXPECT_EQ(engine->setState(9999, GrammarEngine::Off, true), GrammarResult::NoSuchRule);
}

// Checks the first proposal only, so the order behind it may change. A proposal may consist of two
// words, as for "alot".
TEST_F(BexlamTest, TheLikeliestWordComesFirst)
{
    const std::pair<const char*, const char*> cases[] = {
        {"tset", "test"},       {"teh", "the"},
        {"recieve", "receive"}, {"definately", "definitely"},
        {"anual", "annual"},    {"dissapear", "disappear"},
        {"speach", "speech"},   {"shoud", "should"},
        {"alot", "a lot"},      {"technicaly", "technically"},
    };
    // at() throws on an empty list, so a word without proposals fails the test instead of being
    // read out of bounds.
    for (const auto& [wrong, right] : cases)
        EXPECT_EQ(engine->alternatives(wrong).at(0), right);
}

TEST_F(BexlamTest, DamagedDataIsRefused)
{
    GrammarEngine::Files wrong = files;
    // Both files exist and can be read, but each holds the other's content. The answer names the
    // rules, although the dictionary is wrong as well.
    std::swap(wrong.rules, wrong.dictionary);
    EXPECT_EQ(makeBexlam()->Ginit(wrong, standard), GrammarResult::InvalidRules);
    // Undoes the swap, so that the missing dictionary is the only thing wrong in the second case.
    wrong = files;
    wrong.dictionary = folder.path() / "none.dat";
    EXPECT_EQ(makeBexlam()->Ginit(wrong, standard), GrammarResult::InvalidData);
}

} // namespace
