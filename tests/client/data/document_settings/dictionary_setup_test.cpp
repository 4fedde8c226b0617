/*
 * Lets a fake engine refuse dictionaries and checks how SetupDictionaries repairs the list and
 * tries again. The fixture opens a window whose list is user, law and basic, at places 0, 1 and 2.
 * refuse() and acceptOne() prepare answers that are used up in order, one for each list sent, and
 * once none is left the engine accepts. After setUp(), sentKinds() shows the last list sent,
 * shown() the messages, and record() what the document keeps.
 */
#include "documents_fixture.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

using Kind = DictionaryKind;

// Defined words that are always in use, so they take place 0 of the list sent and move the others
// back by one. Setting works to false makes handing them to the engine fail.
class FakeDefinedWords : public DefinedWords
{
public:
    bool works = true;
    bool areInUse() const override { return true; }
    bool ApplyToEngine(CMorvaneBase&) override { return works; }
    std::string WriteBlock() const override { return "words"; }
    void ReadBlock(std::string_view) override {}
};

class DictionarySetupTest : public DocumentsTest
{
protected:
    DictionarySetupTest()
    {
        startProgram();
        window = std::make_unique<FakeWindow>(*documents, DirectionEJ);
        user = userDictionary("user");
        technical = userDictionary("law");
        use(*window->settings, {entry(user, Kind::UserWritable), entry(technical, Kind::Technical)});
        // With learning off, a setup sends no extra list for the learning file, and the places are
        // those of the list above.
        window->settings->dictionaries.UseLearnDic = 0;
    }
    // Closes the window while the base fixture, whose documents it was made with, still exists.
    ~DictionarySetupTest() override { window.reset(); }

    // The engine refuses the entry at this place of the next list.
    void refuse(int position)
    {
        // The place is counted from 0 in the list as sent and subtracted from the code:
        // RefusedDictionary is -4020, so a refusal at place 1 arrives as -4021.
        window->engine.prepare(EngineRequest::Dictionaries, EngineResult::RefusedDictionary - position);
    }
    // The one that only makes the learning dictionary's file.
    void acceptOne() { window->engine.prepare(EngineRequest::Dictionaries, EngineResult::Ok); }
    bool setUp(int mask = DictionaryMessage::All)
    {
        return window->settings->SetupDictionaries(&window->engine, false, false, mask);
    }
    std::vector<Kind> sentKinds() const
    {
        std::vector<Kind> kinds;
        // Looks at the last request of any sort, so at least one must have been sent and the last
        // has to be a list of dictionaries.
        for (const CMorvaneDataDict& sent : window->engine.seen.back().parameter.GetDictList())
            kinds.push_back(sent.GetKind());
        return kinds;
    }
    std::string shown() const
    {
        std::string text;
        for (const Message& message : messages.shown())
            text += platform::toUtf8(message.text);
        return text;
    }
    DdataDocParamDictInfo& record() { return window->settings->dictionaries; }

    std::unique_ptr<FakeWindow> window;
    Path user, technical;
};

TEST_F(DictionarySetupTest, AUserDictionaryThatCannotBeWrittenIsOnlyRead)
{
    std::filesystem::permissions(user.string() + ".udc", std::filesystem::perms::owner_read);
    // Place 0 is the user dictionary. As its file cannot be written, the second attempt offers it
    // as read-only, and the change reaches the active list, the known list and the saved style.
    refuse(0);
    EXPECT_TRUE(setUp());
    EXPECT_THAT(sentKinds(), ElementsAre(Kind::UserReadOnly, Kind::Technical, Kind::Basic));
    EXPECT_EQ(record().active.GetAt(0).GetKind(), Kind::UserReadOnly);
    EXPECT_EQ(record().known->GetAt(*record().known->Find(user)).GetKind(), Kind::UserReadOnly);
    EXPECT_EQ(shown(), "次の辞書に異常がありました。再設定します。\n\n・name(" + user.string() +
                           ")が読み取り専用です。\n");
    EXPECT_EQ(port.paneUpdates, 1);
    const auto next = documents->create(DirectionEJ, nullptr);
    EXPECT_FALSE(next->dictionaries.active.IsWriteUserDic()) << "saved";
}

TEST_F(DictionarySetupTest, AMissingDictionaryIsLeftOutAndStaysKnown)
{
    refuse(1);
    // A mask of 0 silences the messages, but the repair is the same: law leaves the active list
    // and is still found among the known.
    EXPECT_TRUE(setUp(0));
    EXPECT_THAT(messages.shown(), IsEmpty());
    EXPECT_THAT(paths(record().active), ElementsAre("user", ""));
    EXPECT_TRUE(record().known->Find(technical));
    const platform::IniFile style(window->settings->FindStyleInfo());
    EXPECT_EQ(style.integer("DICT\\EJ\\A", "_Count", 0), 2) << "saved in the style too";
}

TEST_F(DictionarySetupTest, TheLearningDictionaryIsReadOnlyThenLeftOut)
{
    record().UseLearnDic = 1;
    window->settings->definedWords = std::make_unique<FakeDefinedWords>();
    // With learning on, two lists are sent. The first makes the file and is accepted. In the
    // second, place 0 is the defined words and place 1 the learning dictionary, which is refused.
    acceptOne();
    refuse(1); // behind the defined words
    EXPECT_TRUE(setUp());
    EXPECT_THAT(sentKinds(), ElementsAre(Kind::DefinedWords, Kind::LearningReadOnly, Kind::UserWritable,
                                         Kind::Technical, Kind::Basic));
    EXPECT_EQ(record().LearnDicReadOnly, 1);
    EXPECT_THAT(shown(), HasSubstr("・学習辞書(" + record().learningPath.string() +
                                   ")が書き込みモードで開けません。\n"));
    // Now it is refused even as read-only, so learning is switched off and the setup still
    // succeeds.
    acceptOne();
    refuse(1);
    EXPECT_TRUE(setUp());
    EXPECT_EQ(record().UseLearnDic, 0);
}

TEST_F(DictionarySetupTest, WhatCannotBeRepairedIsTold)
{
    const struct
    {
        int code;
        const char* message;
    } cases[] = {
        {EngineResult::RefusedDictionary - 2, "基本辞書"},
        {EngineResult::RefusedDictionary - 3, "辞書設定時のサーバーエラー(ErrCode=-4023)"}, // no such place
        {EngineResult::ServerEnded, "翻訳エンジンが翻訳の途中で終了しました。"},
        {-4000, "辞書設定時のサーバーエラー(ErrCode=-4000)"},
    };
    // Place 2 is the basic dictionary, which cannot be left out, and place 3 lies behind the end
    // of the list. In all four cases setup fails and the three entries stay.
    for (const auto& [code, message] : cases) {
        messages.clear();
        window->engine.prepare(EngineRequest::Dictionaries, code);
        EXPECT_FALSE(setUp());
        EXPECT_THAT(shown(), HasSubstr(message));
        EXPECT_THAT(record().active.GetCount(), 3);
    }
    auto words = std::make_unique<FakeDefinedWords>();
    words->works = false;
    window->settings->definedWords = std::move(words);
    EXPECT_FALSE(window->settings->SetupDictionaries(&window->engine, true, true));
    EXPECT_EQ(messages.shown().back().number, 40406);
}

TEST_F(DictionarySetupTest, ReleasingKeepsTheUsersListEvenWhenAnotherIsRefused)
{
    window->settings->Save();
    // The list sent here no longer has the user dictionary, so place 0 is law and not user. Law is
    // dropped and the basic one is sent alone. The document and its style keep the user
    // dictionary, still writable, for when it is applied again.
    refuse(0);
    EXPECT_TRUE(window->settings->ReleaseUserDictionaries());
    EXPECT_THAT(sentKinds(), ElementsAre(Kind::Basic));
    EXPECT_THAT(paths(record().active), ElementsAre("user", ""));
    const auto next = documents->create(DirectionEJ, nullptr);
    EXPECT_THAT(paths(next->dictionaries.active), ElementsAre("user", ""));
    EXPECT_TRUE(next->dictionaries.active.IsWriteUserDic());
}

TEST_F(DictionarySetupTest, AllWindowsOfADirectionTogether)
{
    FakeWindow japanese(*documents, DirectionJE);
    const auto lists = [](const FakeWindow& of) { return of.engine.count(EngineRequest::Dictionaries); };
    documents->ReleaseUserDictionaries(DirectionEJ);
    EXPECT_EQ(lists(*window), 1);
    EXPECT_EQ(lists(japanese), 0);
    documents->ApplyDictionaries(DirectionEJ);
    // The engine is offered the user dictionary as read-only, while the document's own record
    // still says writable.
    EXPECT_THAT(sentKinds(), ElementsAre(Kind::UserReadOnly, Kind::Technical, Kind::Basic));
    EXPECT_TRUE(record().active.IsWriteUserDic());

    OpenDocumentSettings oneServer(*app, port, false);
    oneServer.ApplyDictionaries(DirectionEJ);
    // Still the two lists from the calls above. With false as the last argument the list goes to
    // the active window, here the Japanese one opened last, although the direction asked for is
    // the other.
    EXPECT_EQ(lists(*window), 2);
    EXPECT_GT(lists(japanese), 0) << "the active one";
}

} // namespace
