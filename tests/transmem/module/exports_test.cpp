/*
 * Drives the loaded module through its exported functions, as an editor would, and checks return
 * values, text boxes, status line, messages and notifications. setPair fills the two boxes, of
 * which box(0) holds the source and box(1) the translation. The searches behind the TMSearch
 * functions put their result into these boxes, while TMSrch and TMSrch2 answer into buffers of the
 * caller. Where a test needs the result at once it searches through inOwnThread. Tests that raise
 * REGHIDE set it back to 0.
 */
#include "loaded_module.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

using testing::ElementsAre;

const char* const memoryModule = ".\\Orlam.dll";

TEST_F(LoadedModule, FindsWhatWasRegistered)
{
    EXPECT_EQ(add(u"The engine is cold.", u"エンジンは冷たい。"), 0);
    // The second attempt stores nothing and says so with 1, which later tests use to find out
    // whether a pair is there.
    EXPECT_EQ(add(u"The engine is cold.", u"エンジンは冷たい。"), 1);
    // The "x" stands in the translation box so that the expected text can only have come from the
    // search.
    setPair(u"The engine is cold.", u"x");
    EXPECT_EQ(CALL(TMGetTranType)(), TmTranslationType::Human);
    inOwnThread([] { CALL(TMSearchExact)(); });
    EXPECT_EQ(translation(), u"エンジンは冷たい。");
    EXPECT_EQ(CALL(TMGetTranType)(), TmTranslationType::Exact);
    EXPECT_EQ(lastStatus(), u"1 件を検索しました。");
    EXPECT_THAT(host.codes, ElementsAre(TmSearchNotify::Started, TmSearchNotify::Ended));
}

TEST_F(LoadedModule, RegistersManyPairsAtOnce)
{
    const std::string translation = narrow(u"一つずつ。");
    const TmSentencePair pairs[] = {{"One by one.", translation.c_str(), 1},
                                    {"One by one.", translation.c_str(), 0},
                                    {"", translation.c_str(), 1},
                                    {"Each by itself.", translation.c_str(), 0}};
    // The nines show that each place is written. The second pair gives 1 because the first, from
    // the same call, is already stored, and the empty source gives -1. One refused pair neither
    // stops the others nor changes the 0 of the whole call.
    int results[] = {9, 9, 9, 9};
    EXPECT_EQ(CALL(TMAddSentencePairsDirect)(pairs, 4, results), 0);
    EXPECT_THAT(results, ElementsAre(0, 1, -1, 0));
    for (const char16_t* source : {u"One by one.", u"Each by itself."}) {
        setPair(source, u"x");
        inOwnThread([] { CALL(TMSearchExact)(); });
        EXPECT_EQ(this->translation(), u"一つずつ。");
    }
}

TEST_F(LoadedModule, FindsSourceTextsInEitherLanguage)
{
    add(u"Close the valve.", u"弁を閉じる。");
    // The stored translation is now the source, so the search has to go the other way and return
    // the English text.
    setPair(u"弁を閉じる。", u"x");
    inOwnThread([] { CALL(TMSearchFuzzy)(); });
    EXPECT_EQ(translation(), u"Close the valve.");
}

TEST_F(LoadedModule, TellsTheEditorOfSearchesThatFindNothing)
{
    // Even a search without a text reports its start and its end, so an editor can pair the two
    // codes. It leaves the status line empty.
    inOwnThread([] { CALL(TMSearchExact)(); }); // for nothing
    EXPECT_EQ(lastStatus(), u"");
    setPair(u"zyx", u"");
    inOwnThread([] { CALL(TMSearchKeyword)(); });
    EXPECT_EQ(lastStatus(), u"見つかりません。");
    EXPECT_THAT(host.codes, ElementsAre(1, 2, 1, 2));
}

// The window's own thread cannot search: it would stand still.
TEST_F(LoadedModule, SearchesBesideTheWindow)
{
    add(u"Open the cover.", u"カバーを開ける。");
    setPair(u"Open the cover.", u"");
    // Called from the window's thread, the search returns at once and goes on elsewhere. Until it
    // ends a second search is refused with -3, here before the null buffer matters, and the source
    // box is locked.
    EXPECT_EQ(CALL(TMSearchExact)(), 0);
    EXPECT_EQ(translation(), u""); // it has only begun
    EXPECT_EQ(CALL(TMSrch)("x", nullptr, 0, 1, 0), -3);
    EXPECT_TRUE(box(0).isReadOnly());
    // The result reaches the boxes only while this thread handles events. Two codes, start and
    // end, mean that the search is over.
    while (host.codes.size() < 2)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_EQ(translation(), u"カバーを開ける。");
    EXPECT_FALSE(box(0).isReadOnly());
}

TEST_F(LoadedModule, SurvivesTheEndOfItsWindowDuringASearch)
{
    setPair(u"Open the cover.", u"");
    {
        QWidget shortLived;
        CALL(TMCreate)(&shortLived, &host);
        setPair(u"Open the cover.", u"");
        // Leaves the search running while the window goes out of scope. The events handled
        // afterwards must not touch the destroyed boxes, and TMStop then has no window and answers
        // -1.
        CALL(TMSearchFuzzy)();
    }
    QCoreApplication::processEvents();
    EXPECT_EQ(CALL(TMStop)(), -1);
}

TEST_F(LoadedModule, AnswersTheEditorWithTheBestTranslation)
{
    add(u"Turn the handle.", u"取っ手を回す。");
    const std::string expected = narrow(u"取っ手を回す。");
    char buffer[64] = "old";
    const auto search = [&](const char* query, int size, int types) {
        return CALL(TMSrch)(query, buffer, size, types, 0);
    };
    // The size includes the closing zero. The translation has 7 characters of two bytes, so 14
    // bytes are too few and 15 are enough. On -2 the buffer keeps its old content.
    EXPECT_EQ(search("Turn the handle.", int(expected.size()), 1), -2);
    EXPECT_STREQ(buffer, "old");
    EXPECT_EQ(search("Turn the handle.", int(expected.size()) + 1, 1), 0);
    EXPECT_EQ(buffer, expected);
    // The dollar before a letter is taken off the query, so the same entry is found.
    EXPECT_EQ(search("$Turn the handle.", sizeof buffer, 1), 0);
    EXPECT_EQ(search("Turn the handle.", sizeof buffer, 0), -1) << "no way to search was chosen";
    EXPECT_EQ(search("", sizeof buffer, 1), -1);
    EXPECT_EQ(CALL(TMSrch)("x", buffer, sizeof buffer, 1, 1), 0);
    // These searches answer through the return value alone and send no notifications.
    EXPECT_TRUE(host.codes.empty());
}

TEST_F(LoadedModule, GivesTheDocumentNoPatternTags)
{
    const std::u16string source = u"The <$1=pump> stops.", translation = u"<$1=ポンプ>が止まる。";
    ASSERT_EQ(add(source, translation), 0);
    const std::string plain = narrow(u"ポンプが止まる。");
    char buffer[256];
    std::int16_t sourcePlaces[TmPositionListSize], places[TmPositionListSize];
    // The entry is stored with its tags but asked for without them. Both ways of searching must
    // find it and return the translation with only the words of the tags left.
    for (const int types : {TmTranslationType::Exact, TmTranslationType::Similar}) {
        ASSERT_EQ(
            CALL(TMSrch2)(nullptr, "The pump stops.", buffer, sizeof buffer, types, sourcePlaces, places), 0)
            << types;
        EXPECT_EQ(buffer, plain) << types;
    }
    // The texts read from the boxes lose their tags in the same way as the search results.
    setPair(source, translation);
    EXPECT_EQ(CALL(TMGetSrcText)(buffer, sizeof buffer), 0);
    EXPECT_STREQ(buffer, "The pump stops.");
    EXPECT_EQ(CALL(TMGetTrnText)(buffer, sizeof buffer, 0), 0);
    EXPECT_EQ(buffer, plain);
}

// Offsets count the bytes of the editor's texts.
TEST_F(LoadedModule, TellsWhereASimilarSentenceDiffers)
{
    CALL(TMSetTranKind)(1);
    add(u"ポンプは赤いホースにつながる。", u"The pump is connected to the red hose.");
    char buffer[256];
    std::int16_t source[TmPositionListSize], translated[TmPositionListSize];
    const int result = CALL(TMSrch2)(nullptr, narrow(u"ポンプは青いホースにつながる。").c_str(), buffer,
                                     sizeof buffer, TmTranslationType::Similar, source, translated);
    ASSERT_EQ(result, 0);
    const std::string stored = narrow(u"ポンプは赤いホースにつながる。");
    // Guards the lines below: without a reported difference the places that follow would mean
    // nothing.
    ASSERT_GT(source[0], 0);
    // Places 2 and 3 hold the first and last byte of the difference in the stored sentence, not in
    // the query. Four characters of two bytes come before it, so it covers bytes 8 to 9, and 9 - 8
    // + 1 gives the length 2.
    EXPECT_EQ(stored.substr(std::size_t(source[2]), std::size_t(source[3] - source[2] + 1)), narrow(u"赤"));
}

TEST_F(LoadedModule, CutsTextsBetweenCharacters)
{
    const std::u16string longText = u"a" + std::u16string(1000, u'あ');
    setPair(longText, u"b");
    char source[1024], translated[1024];
    EXPECT_EQ(CALL(TMGetSentencePair)(source, translated), 0);
    // The function is given no sizes, so both buffers need the full 1024 bytes. One byte for "a",
    // 511 characters of two bytes and the closing zero make exactly 1024, which is 512 characters
    // of text.
    EXPECT_EQ(source, narrow(longText.substr(0, 512)));
    EXPECT_STREQ(translated, "b");
    // Blanks around the text are dropped first, so "x" and its closing zero fit into 2 bytes. With
    // 1 byte there is no room and the answer is -2.
    setPair(u"  x ", u"");
    EXPECT_EQ(CALL(TMGetSrcText)(source, 2), 0);
    EXPECT_STREQ(source, "x");
    EXPECT_EQ(CALL(TMGetSrcText)(source, 1), -2);
}

TEST_F(LoadedModule, RegistersWithoutItsDialogWhenTheUserWantsNone)
{
    storeSetting("REGHIDE", 1);
    setPair(u"Drain the oil.", u"オイルを抜く。");
    CALL(TMAddSentencePair)();
    EXPECT_EQ(lastStatus(), u"登録しました。");
    // The 1 proves that the pair was really stored without the dialog.
    EXPECT_EQ(add(u"Drain the oil.", u"オイルを抜く。"), 1);

    messages.clear();
    // The same pair is in the boxes again, so the module asks before storing it twice. After No
    // the status line gives the reason and no further message follows.
    messages.prepare(MessagePresenter::Answer::No);
    CALL(TMAddSentencePair)();
    ASSERT_EQ(messages.shown().size(), 1u) << "only the question";
    EXPECT_THAT(platform::toUtf8(lastStatus()), testing::StartsWith("同じ対訳文が既に存在します。"));
    storeSetting("REGHIDE", 0);
}

// The pane keeps the last translation when the editor's next sentence has none.
TEST_F(LoadedModule, AsksBeforeItStoresTextsOfTwoSentences)
{
    storeSetting("REGHIDE", 1);
    setPair(u"Open the cover.", u"カバーを開ける。");
    // Only the source changes. The pane now shows a translation that belongs to the sentence
    // before.
    setPair(u"Close the valve.", u"");
    EXPECT_EQ(translation(), u"カバーを開ける。");
    messages.prepare(MessagePresenter::Answer::No);
    CALL(TMAddSentencePair)();
    EXPECT_THAT(platform::toUtf8(lastStatus()), testing::HasSubstr("別々の文"));
    messages.prepare(MessagePresenter::Answer::No);
    char buffer[64];
    // With 1 as its last argument the function asks the same question before handing out the text,
    // and No makes it fail.
    EXPECT_EQ(CALL(TMGetTrnText)(buffer, sizeof buffer, 1), -1);
    EXPECT_EQ(add(u"Close the valve.", u"カバーを開ける。"), 0) << "was not there";

    messages.clear();
    // Text typed into the box belongs to the present sentence, so the pair is stored and no answer
    // has to be prepared.
    box(1).setPlainText(u"バルブを閉める。"_qs); // by the user
    CALL(TMAddSentencePair)();
    ASSERT_EQ(messages.shown().size(), 1u);
    EXPECT_EQ(lastStatus(), u"登録しました。");
    storeSetting("REGHIDE", 0);
}

// A Japanese sentence in the pane of an English document, translated from the memory.
TEST_F(LoadedModule, StoresEachTextInItsLanguage)
{
    storeSetting("REGHIDE", 1);
    setPair(u"栓を閉める。", u"Close the plug.");
    CALL(TMAddSentencePair)();
    storeSetting("REGHIDE", 0);
    char buffer[64];
    // The pair was entered with Japanese as the source. An English query finds it only if each
    // text was filed under its own language and not by its box.
    EXPECT_EQ(CALL(TMSrch)("Close the plug.", buffer, sizeof buffer, 1, 0), 0);
    EXPECT_EQ(buffer, narrow(u"栓を閉める。"));
}

TEST_F(LoadedModule, RefusesPairsWhoseTagsDoNotMatch)
{
    storeSetting("REGHIDE", 1);
    // One tag in the source and none in the translation: the command reports it in the status
    // line, the direct call with -1.
    setPair(u"Wait <$1=five> minutes.", u"五分待つ。");
    CALL(TMAddSentencePair)();
    EXPECT_EQ(lastStatus(), u"原文と訳文で文型タグ数が異なります。");
    EXPECT_EQ(add(u"Wait <$1=five> minutes.", u"五分待つ。"), -1);
    storeSetting("REGHIDE", 0);
}

TEST_F(LoadedModule, DeletesTheChosenResultFromItsMemory)
{
    add(u"Check the belt.", u"ベルトを点検する。");
    setPair(u"Check the belt.", u"");
    // The command can be used only while a search result is chosen: 0 before the search, 1 after
    // it and 0 again once the entry is deleted.
    EXPECT_EQ(CALL(TMEnableUpdateCmdUI)(3003), 0);
    inOwnThread([] { CALL(TMSearchExact)(); });
    EXPECT_EQ(CALL(TMEnableUpdateCmdUI)(3003), 1);
    messages.prepare(MessagePresenter::Answer::Yes);
    CALL(TMDeleteSentencePair)();
    EXPECT_EQ(CALL(TMEnableUpdateCmdUI)(3003), 0);
    // A 0 means newly stored, so the entry had left the memory and not just the list.
    EXPECT_EQ(add(u"Check the belt.", u"ベルトを点検する。"), 0) << "the entry is gone";
}

TEST_F(LoadedModule, TagsTheSelectedWord)
{
    const auto selectWord = [&] {
        QTextCursor word = box(0).document()->find("five");
        // Drops the selection made by find and leaves only a cursor between "fi" and "ve". The
        // command has to find the bounds of the word itself.
        word.setPosition(word.selectionStart() + 2); // inside it
        box(0).setTextCursor(word);
    };
    // The Japanese characters in front would shift any place that was counted in bytes instead of
    // characters.
    setPair(u"水を Wait five minutes.", u"");
    selectWord();
    EXPECT_EQ(CALL(TMEnableUpdateCmdUI)(3043), 0);
    CALL(TMPatternTag)();
    EXPECT_EQ(box(0).toPlainText(), "水を Wait <$1=five> minutes.");
    selectWord();
    // The search now lands inside the tag, which is what makes this command available.
    EXPECT_EQ(CALL(TMEnableUpdateCmdUI)(3043), 1);
    CALL(TMPatternDetag)();
    EXPECT_EQ(box(0).toPlainText(), "水を Wait five minutes.");
}

TEST_F(LoadedModule, EditsOnlyWhereTheUserIs)
{
    constexpr int Register = 3002, Cut = 57635;
    setPair(u"x", u"y");
    host.activateWindow();
    // Lets the activation take effect before the focus is moved.
    QCoreApplication::processEvents();
    host.setFocusPolicy(Qt::StrongFocus);
    host.setFocus();
    for (const int command : {Register, Cut})
        CALL(TMExecCommand)(command);
    // With the focus on the host itself, neither command may reach the boxes or show a message.
    EXPECT_TRUE(messages.shown().empty());
    box(0).setFocus();
    box(0).selectAll();
    // Now the source box has the focus, so Cut empties it and leaves the translation alone.
    CALL(TMExecCommand)(Cut);
    EXPECT_EQ(box(0).toPlainText(), "");
    EXPECT_EQ(translation(), u"y");
}

namespace {

// The callbacks capture nothing, so what they log has to live outside the test.
std::vector<std::string> calls;

}

TEST_F(LoadedModule, WritesIntoSharedMemoriesThroughTheEditor)
{
    // Answers 1 for whatever path it is given, so the user's own memory counts as shared and
    // storing a pair must be framed by the two callbacks below.
    CALL(TMSetCallBackForGetNetPath)
    ([](const char*, std::string* path) {
        *path = "//server/share/user";
        return 1;
    });
    CALL(TMSetCallBackForCheckWritePermission)
    ([](const char*, int, int, int* isWritable) {
        *isWritable = 1;
        return 1;
    });
    CALL(TMSetCallBackForPreRegDB)([](const char*) { return calls.emplace_back("before"), 1; });
    CALL(TMSetCallBackForPostRegDB)([] { return calls.emplace_back("after"), 1; });
    storeSetting("REGHIDE", 1);
    setPair(u"Fill the tank.", u"タンクを満たす。");
    CALL(TMAddSentencePair)();
    EXPECT_THAT(calls, ElementsAre("before", "after"));
    storeSetting("REGHIDE", 0);
}

TEST_F(LoadedModule, NamesTheMemoryAtAPath)
{
    std::string path;
    ASSERT_EQ(CALL(TMGetWritableUserDBPath)(&path), 0);
    // Paths pass through these functions without the extension, and the one returned here can be
    // handed straight back.
    EXPECT_THAT(path, testing::EndsWith("/user"));
    EXPECT_EQ(CALL(TMSetDBNameAtPath)(path.c_str(), narrow(u"機械").c_str(), "c"), 0);
    const char* name = nullptr;
    EXPECT_EQ(CALL(TMReloadDBNameAtPath)(path.c_str(), &name), 0);
    EXPECT_STREQ(name, narrow(u"機械").c_str());
    // An unknown memory is no failure: the answer is 0 with an empty name. Only an empty path or a
    // missing place for the result gives -1.
    EXPECT_EQ(CALL(TMGetOtherDBNameAtPath)("/nowhere", &name), 0);
    EXPECT_STREQ(name, "");
    EXPECT_EQ(CALL(TMCloseDBAtPath)(""), -1);
    EXPECT_EQ(CALL(TMReloadDBNameAtPath)(path.c_str(), nullptr), -1);
}

TEST_F(LoadedModule, AnswersWithoutItsWindow)
{
    {
        QWidget shortLived;
        CALL(TMCreate)(&shortLived, nullptr);
    }
    // What needs the window answers -1, and the command state is 0. The start check and the build
    // date do without it.
    EXPECT_EQ(CALL(TMResizeWindow)(0, 0, 1, 1), -1);
    EXPECT_EQ(CALL(TMEnableUpdateCmdUI)(3008), 0);
    EXPECT_EQ(CALL(TMSetNetShareAvailable)(1), -1);
    EXPECT_EQ(CALL(TMSetCallBackForDownload)(nullptr), -1);
    EXPECT_EQ(CALL(TMSearchExact)(), -1);
    EXPECT_EQ(CALL(TMInitOK)(), 1);
    // Nineteen characters and the closing zero fill the 20 bytes exactly.
    char date[20];
    CALL(TMGetBuildDate)(date);
    EXPECT_STREQ(date, "2004-07-17 14:00:00");
}

// The last test: the memory is given up.
TEST_F(LoadedModule, TellsOfAMemoryThatCannotBeOpenedWhileTheEditorTranslates)
{
    std::string path;
    ASSERT_EQ(CALL(TMGetWritableUserDBPath)(&path), 0);
    // The memory has to be closed first, so that the next search must open it again and meets the
    // foreign file beside it.
    CALL(TMCloseAllDB)();
    const std::string letter = path + ".ty3-journal";
    std::ofstream(letter) << "Dear Ben, this is no journal.";
    char buffer[64];
    for (int sentence = 0; sentence < 3; ++sentence) {
        EXPECT_EQ(CALL(TMSrch)("Turn the handle.", buffer, sizeof buffer, 1, 0), -1);
        // Gives a message that waits for the event loop its chance to appear after each sentence,
        // so that repeats would be counted below.
        QCoreApplication::processEvents();
    }
    const auto shown = messages.shown();
    // Three searches failed, but the user may be told only once. Only message boxes that name the
    // memory's file are counted.
    EXPECT_EQ(std::ranges::count_if(shown,
                                    [](const Message& message) {
                                        return message.kind & MessageKind::Box &&
                                               message.text.find(u"/user.ty3") != std::u16string::npos;
                                    }),
              1);
    std::filesystem::remove(letter);
}
