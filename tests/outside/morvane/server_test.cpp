// The engine access against real server programs: the shipped one, and one that misbehaves on demand.
#include "outside/morvane/morvane.h"

#include "common/analysis_record.h"
#include "outside/dictionary/dictionary_file.h"
#include "outside/kelpra/kelpra.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <sys/stat.h>
#include <thread>

using namespace std::chrono_literals;

namespace {

std::string sjis(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

// For comparing and printing: the engine's texts are CP932, while the literals without u in this
// test are UTF-8.
std::string utf8(const std::string& cp932)
{
    return platform::toUtf8(platform::fromCp932(cp932));
}

// A window without an event loop: the test waits for the commands.
class Window : public MorvaneClient
{
public:
    // The command may come from another thread than the one that waits, so the list is changed
    // under the lock and the waiting test is woken.
    void postEngineCommand(int command) override
    {
        const std::lock_guard hold(guard);
        commands.push_back(command);
        changed.notify_all();
    }
    // Waits up to 20 seconds until `count` commands have come since the window was made, not since
    // the last call. The list is not emptied in between, so a test that waits repeatedly passes a
    // growing total. False means that the time ran out.
    bool waitFor(std::size_t count)
    {
        std::unique_lock hold(guard);
        return changed.wait_for(hold, 20s, [&] { return commands.size() >= count; });
    }
    // Tests read this without the lock, which is fine once waitFor has returned and no further
    // command is on its way.
    std::vector<int> commands;

private:
    std::mutex guard;
    std::condition_variable changed;
};

// Program names are given in the Windows form, with backslashes and .exe. The tests with a server
// of their own show that "rukej11M.exe" starts a file named rukej11M.
const std::vector<DengineSet> table = {{DirectionEJ, "", "ej\\bin\\rukej11M.exe"},
                                       {DirectionJE, "", "je\\bin\\rukje11M.exe"}};

// Gives a test a manager with the shipped programs, a folder for its dictionaries and a window to
// connect with. Connecting the same window again in the same direction leads back to its engine
// and the sentence that it has.
class EngineTest : public testing::Test
{
protected:
    void SetUp() override { ASSERT_TRUE(manage.Init(EDITOR_STAGE, 20000, false, table)); }

    // The command number decides how a request is answered. With 0 the translation is in the
    // parameter when Request returns. With another number Request returns at once, the window gets
    // that number when the answer is there, and TranslateResult fetches it.
    static CMorvaneParam sentence(const std::string& text, int command = 0)
    {
        CMorvaneParam parameter;
        parameter.SetTranslateOriginalText(0, text);
        parameter.SetTranslateCmdID(command);
        return parameter;
    }

    // A text of the source and the text of the translation that request FindEquiv gives for it.
    static std::string counterpart(CMorvaneBase& engine, const std::string& source,
                                   const std::string& translation, const std::string& word)
    {
        CMorvaneParam which;
        // The place is a byte offset into the CP932 source, of the first occurrence of the word.
        which.SetEquivWhichStart(0, static_cast<int>(source.find(word)));
        if (!engine.Request(EngineRequest::FindEquiv, &which))
            return "none";
        EquivRecord record;
        which.GetEquiv(record);
        std::string text;
        // A word can have several pieces in the translation, which are joined here without
        // anything between them. The offsets count CP932 bytes, so the text is cut first and only
        // then converted.
        for (const EquivRecord::Word& range : record.translation())
            text += translation.substr(static_cast<std::size_t>(range.start),
                                       static_cast<std::size_t>(range.length));
        return utf8(text);
    }

    platform::TemporaryFolder folder;
    CMorvaneManage manage;
    Window window;
};

TEST_F(EngineTest, TranslatesAPageOfEnglishWithEveryWordInItsPlace)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    ASSERT_TRUE(engine);
    // Held over the whole page, as a run over a document does, and given back after the last
    // sentence.
    ASSERT_TRUE(engine->Request(EngineRequest::Lock));
    const struct
    {
        std::string source;
        std::vector<std::pair<std::string, std::string>> words;
    } page[] = {
        {"The cat sleeps on the new table.", {{"cat", "猫"}, {"new", "新しい"}, {"table", "テーブル"}}},
        {"She bought three books yesterday.", {{"She", "彼女"}, {"books", "本"}, {"yesterday", "昨日"}}},
        {"Click the icon to open the dialog box.",
         {{"icon", "アイコン"}, {"dialog box", "ダイアログボックス"}}},
        {"If the printer does not work, check the cable.",
         {{"printer", "プリンター"}, {"cable", "ケーブル"}}},
    };
    // The total that waitFor needs: 1 for the first sentence, 2 for the second, and so on.
    std::size_t done = 0;
    for (const auto& [source, words] : page) {
        CMorvaneParam request = sentence(source, 36042);
        ASSERT_TRUE(engine->Request(EngineRequest::Translate, &request));
        ASSERT_TRUE(window.waitFor(++done));
        CMorvaneParam result;
        result.SetTranslateBufferSize(2048);
        ASSERT_TRUE(engine->Request(EngineRequest::TranslateResult, &result)) << engine->GetResultCode();
        const auto analysis = AnalysisRecord::read(result.GetTranslateInfo());
        ASSERT_TRUE(analysis);
        // The analysis carries a copy of the translation, and the places of the words refer to it,
        // so both have to be the same bytes.
        EXPECT_EQ(analysis->translation, result.GetTranslateText());
        // FindEquiv asks about the sentence that the engine translated last, so the words are
        // checked before the next sentence is sent.
        for (const auto& [word, translation] : words)
            EXPECT_EQ(counterpart(*engine, source, result.GetTranslateText(), word), translation)
                << utf8(result.GetTranslateText());
    }
    EXPECT_TRUE(engine->Request(EngineRequest::UnLock));
}

TEST_F(EngineTest, TranslatesJapaneseAndGivesWordsFromStoredSentences)
{
    CMorvaneBase* engine = manage.Connect(DirectionJE, &window, 0, true);
    const std::string source = sjis(u"私が昨日買った本はとても面白かった。");
    CMorvaneParam result = sentence(source);
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result)) << engine->GetResultCode();
    EXPECT_EQ(result.GetTranslateText(), "The book that I bought yesterday was very interesting.");

    CMorvaneParam stored;
    stored.SetEquivText(source, result.GetTranslateText());
    stored.SetEquivTranslateInfo(result.GetTranslateInfo());
    // Another sentence in between, so that the engine no longer has the first one as its current
    // sentence. The words below can then come only from the stored texts and analysis given by
    // SetEquiv.
    CMorvaneParam other = sentence(sjis(u"猫"));
    engine->Request(EngineRequest::Translate, &other);
    ASSERT_TRUE(engine->Request(EngineRequest::SetEquiv, &stored));
    EXPECT_EQ(counterpart(*engine, source, result.GetTranslateText(), sjis(u"昨日")), "yesterday");
    EXPECT_EQ(counterpart(*engine, source, result.GetTranslateText(), sjis(u"買った")), "bought");
}

TEST_F(EngineTest, WordsKeepTheirCounterpartsInAnEditedSentence)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    CMorvaneParam which;
    which.SetEquivWhichStart(0, 0);
    EXPECT_FALSE(engine->Request(EngineRequest::FindEquiv, &which)); // there is no sentence yet
    EXPECT_EQ(engine->GetResultCode(), EngineResult::NoWord);

    const std::string source = "The cat opens the new box.";
    CMorvaneParam result = sentence(source), stored;
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result));
    std::string edited = result.GetTranslateText();
    const std::string cat = sjis(u"猫");
    ASSERT_NE(edited.find(cat), std::string::npos) << utf8(edited);
    // 猫 has two bytes in CP932 and ミケ four, so what stands behind it moves by two. The stored
    // analysis still describes the old text, and SetEquiv has to match it with the edited one.
    edited.replace(edited.find(cat), cat.size(), sjis(u"ミケ"));
    stored.SetEquivText(source, edited);
    stored.SetEquivTranslateInfo(result.GetTranslateInfo());
    ASSERT_TRUE(engine->Request(EngineRequest::SetEquiv, &stored));
    EXPECT_EQ(counterpart(*engine, source, edited, "new"), "新しい");
    EXPECT_EQ(counterpart(*engine, source, edited, "box"), "箱");
    // The user's word replaced the one that the analysis knows, so "cat" has no counterpart now,
    // while the words around it keep theirs.
    EXPECT_EQ(counterpart(*engine, source, edited, "cat"), "none");
}

// The user looks at one list, and asks for another before choosing from the first.
TEST_F(EngineTest, AChoiceIsOneOfItsOwnList)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    const std::string source = "The cat runs.";
    CMorvaneParam result = sentence(source), which, words, classes, change;
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result));
    which.SetEquivWhichStart(0, static_cast<int>(source.find("runs")));
    ASSERT_TRUE(engine->Request(EngineRequest::FindEquiv, &which));
    EquivRecord record;
    // GetEquiv fills the record with the places and returns the number of the word, by which the
    // lists and changes below refer to it.
    const int word = which.GetEquiv(record);
    words.SetWord(word, 0);
    ASSERT_TRUE(engine->Request(EngineRequest::Equivalents, &words));
    const auto wanted = std::ranges::find(words.GetWordList(), sjis(u"走る"), &CMorvaneDataWord::word);
    ASSERT_NE(wanted, words.GetWordList().end());
    // A list for another word and of another kind, requested between the list and the choice. The
    // position sent below has to count in the list of equivalents for "runs", not in this later
    // one.
    classes.SetWord(0, 0);
    ASSERT_TRUE(engine->Request(EngineRequest::PartsOfSpeech, &classes));
    // The choice is sent as a position in the list, not as a word, which is why it matters which
    // list the engine counts in.
    change.SetEquivChangeData(word, static_cast<int>(wanted - words.GetWordList().begin()));
    ASSERT_TRUE(engine->Request(EngineRequest::ChangeEquivalent, &change));
    EXPECT_EQ(utf8(change.GetTranslateText()), "猫は走る。");
}

// A sentence as a document keeps it.
struct StoredSentence
{
    // In CP932 as the engine gives them; block is the analysis that belongs to this translation
    // and goes back with it in SetEquiv.
    std::string source, translation, block;
};

// Translates a sentence and then makes choices as a user does: find the word, get its list, send
// the position chosen. Each step returns a StoredSentence, so that several choices can follow one
// another.
class ChoiceTest : public EngineTest
{
protected:
    // Also sets `engine`, which choose uses: a sentence has to be translated before the first
    // choice, and the direction of the latest call is the one that counts.
    StoredSentence translated(int direction, const std::u16string& text)
    {
        engine = manage.Connect(direction, &window, 0, true);
        CMorvaneParam request = sentence(sjis(text));
        EXPECT_TRUE(engine->Request(EngineRequest::Translate, &request));
        return {sjis(text), request.GetTranslateText(), request.GetTranslateInfo()};
    }
    // The meaning `chosen` for a word; without one the first of its list.
    StoredSentence choose(const StoredSentence& old, const std::u16string& word,
                          const std::u16string& chosen = {})
    {
        CMorvaneParam stored, which, list, change;
        // The engine is given the sentence again first, so a choice starts from `old` and its
        // analysis, whatever was translated in the meantime.
        stored.SetEquivText(old.source, old.translation);
        stored.SetEquivTranslateInfo(old.block);
        EXPECT_TRUE(engine->Request(EngineRequest::SetEquiv, &stored));
        which.SetEquivWhichStart(0, static_cast<int>(old.source.find(sjis(word))));
        EXPECT_TRUE(engine->Request(EngineRequest::FindEquiv, &which));
        EquivRecord record;
        const int number = which.GetEquiv(record);
        list.SetWord(number, 0);
        EXPECT_TRUE(engine->Request(EngineRequest::Equivalents, &list));
        const CMorvaneDataWordList& words = list.GetWordList();
        // Without a chosen meaning the position is 0. Otherwise the list must have exactly this
        // CP932 spelling.
        const auto wanted =
            chosen.empty() ? words.begin() : std::ranges::find(words, sjis(chosen), &CMorvaneDataWord::word);
        EXPECT_NE(wanted, words.end()) << platform::toUtf8(chosen);
        change.SetEquivChangeData(number, static_cast<int>(wanted - words.begin()));
        EXPECT_TRUE(engine->Request(EngineRequest::ChangeEquivalent, &change));
        // The new analysis goes along with the new text. A following choice that took the old one
        // would lose what was chosen here.
        return {old.source, change.GetTranslateText(), change.GetTranslateInfo()};
    }

    CMorvaneBase* engine = nullptr;
};

TEST_F(ChoiceTest, AnotherMeaningKeepsWhatTheSentenceSays)
{
    // A row is a sentence, the word that the user points at, the meaning taken from its list, and
    // the whole sentence expected afterwards. What stands around the word may have to change with
    // it, as an article or a particle. A choice that does not fit leaves the words as they were:
    // "eats" with 食事をする still gives 食べない, because that phrase takes no object.
    const struct
    {
        int direction;
        // The word is the piece of the source to look for, in the form that it has there, such as
        // 傷つけ; the chosen one is spelt as in the list, such as "injure".
        const char16_t *source, *word, *chosen;
        const char* translation;
    } cases[] = {
        {DirectionEJ, u"The children must not open the door.", u"open", u"開設する",
         "子供は扉を開設してはならない。"},
        {DirectionEJ, u"He did not answer my letter.", u"letter", u"文字", "彼は私の文字に返信しなかった。"},
        {DirectionJE, u"電源コードを傷つけないでください。", u"傷つけ", u"injure",
         "Do not injure the power cord."},
        {DirectionJE, u"新しい紙を入れます。", u"新しい", u"fresh", "Put in the fresh paper."},
        {DirectionEJ, u"She missed her train.", u"missed", u"逃す", "彼女は列車を逃した。"},
        // What has no place for an object says nothing here
        {DirectionEJ, u"You can change the language.", u"change", u"変わる", "言語を変更できる。"},
        // What stands beside the word fits the new one, or stays as it was
        {DirectionJE, u"規則に従わなければならない。", u"従わ", u"obey", "I must obey the rule."},
        {DirectionJE, u"書類は金庫に保管しています。", u"保管", u"retain",
         "The document is retained in the safe."},
        {DirectionJE, u"この薬は子供に与えないでください。", u"この", u"these",
         "Do not give these medicines to the child."},
        {DirectionJE, u"切れた電球を交換してください。", u"切れた", u"expire",
         "Replace the light bulb that expired."},
        {DirectionJE, u"牛乳と卵が切れてるから、買ってきて。", u"切れて", u"expire",
         "The milk and the egg have expired, so buy them."},
        {DirectionJE, u"もう少し明るい部屋はありますか。", u"明るい", u"well-lit",
         "Is there a little more well-lit room?"},
        // but whose thing it is, and by how much it changed, do not hang on the word
        {DirectionJE, u"傘を持っていったほうがいいよ。", u"傘", u"parasol", "You should take your parasol."},
        {DirectionJE, u"多くの便が欠航となった。", u"欠航となった", u"cancel",
         "Many flights were cancelled."},
        {DirectionJE, u"給料が二万円上がった。", u"上がった", u"go up", "My salary went up by 20,000 yen."},
        {DirectionJE, u"妻は今、買い物に行っています。", u"今", u"soon", "My wife is going shopping soon."},
        {DirectionJE, u"彼は約束を守らなかった。", u"彼", u"boyfriend",
         "The boyfriend did not keep his promise."},
        {DirectionJE, u"彼は歌が下手だ。", u"下手", u"poor", "He is poor at singing."},
        {DirectionEJ, u"The printer is making a funny sound.", u"sound", u"響き",
         "プリンターは変な響きを出している。"},
        // A phrase with an object of its own takes no other, and "where" asks for no amount
        {DirectionEJ, u"She never eats breakfast.", u"eats", u"食事をする", "彼女は決して朝食を食べない。"},
        {DirectionJE, u"彼女は外国人と結婚した。", u"結婚した", u"get married", "She married a foreigner."},
        {DirectionJE, u"この写真はどこで撮りましたか。", u"どこ", u"what extent",
         "Where did you take this photo?"},
        // An object stays one, also behind other words, and so does what happens by itself
        {DirectionEJ, u"She opened the old box carefully.", u"opened", u"空く",
         "彼女は古い箱を注意深く開けた。"},
        {DirectionEJ, u"The shop doesn't open until ten.", u"open", u"開ける", "店は10時まで開かない。"},
        {DirectionJE, u"部屋を出る前に、窓を閉めてください。", u"出る", u"appear",
         "Before leaving the room, close the window."},
        // What somebody is given, what has no preposition, and what is always done to something
        {DirectionJE, u"母は毎朝、弁当を作ってくれます。", u"作ってくれます", u"produce",
         "My mother makes me a boxed lunch every morning."},
        {DirectionJE, u"注文した商品がまだ届いていません。", u"届いていません", u"reach",
         "The ordered product has not arrived yet."},
        {DirectionJE, u"社長はその提案に賛成しませんでした。", u"賛成しませんでした", u"approve",
         "The president did not approve that proposal."},
        {DirectionJE, u"彼女は結婚してから仕事を辞めた。", u"辞めた", u"retire",
         "After getting married, she quit her job."},
        {DirectionJE, u"姉は去年、フランス人と結婚した。", u"フランス人", u"Frenchman",
         "My older sister married a Frenchman last year."},
        // What belongs to an amount or a time stays with it, and a sentence begins with a capital
        {DirectionJE, u"この地域では、冬にたくさんの雪が降る。", u"たくさん", u"plenty",
         "Plenty of snow falls in winter in this area."},
        {DirectionJE, u"海外に住む友人から手紙が届いた。", u"手紙", u"mail",
         "Mail arrived from the friend who lives abroad."},
        {DirectionJE, u"薬を飲んだのに、熱が下がらない。", u"薬", u"drug",
         "Although I took a drug, the fever does not go down."},
        {DirectionJE, u"会議で決まったことを社員に伝えます。", u"伝えます", u"report",
         "I will tell the employee what was decided at the meeting."},
        // What is done to somebody stays so, also with a verb that is its own past, and so does a question
        {DirectionJE, u"違約金を請求されることがあります。", u"請求され", u"bill",
         "You may be billed the penalty."},
        {DirectionJE, u"私の猫はどこに行きましたか。", u"行き", u"move", "Where did my cat move?"},
        {DirectionJE, u"彼は約束を守らない人だ。", u"人だ", u"people",
         "He is the person who does not keep his promise."},
        // Each thing stays "the", "a" or bare as it was, and the new word has the article that it needs
        {DirectionJE, u"社員は年に二回、健康診断を受けなければならない。", u"受けなければ", u"receive",
         "The employee must receive a health checkup twice a year."},
        {DirectionJE, u"契約は来年の三月に終了します。", u"来年", u"coming year",
         "The contract will end in March of the coming year."},
        {DirectionJE, u"電源が入らない場合は、販売店に相談してください。", u"電源", u"mains",
         "If the mains do not turn on, consult the dealer."},
        {DirectionJE, u"損害が生じたときは、原因を作った側が賠償する。", u"損害", u"harm",
         "When harm occurs, the side that made a cause compensates it."},
        {DirectionJE, u"濡れた手でプラグに触ると、感電する恐れがあります。", u"手", u"arm",
         "When you touch the plug with wet arms, you may get an electric shock."},
        {DirectionJE, u"乙が契約に違反したとき、甲は直ちに契約を解除できる。", u"乙", u"defendant",
         "When the defendant violates the contract, Party A can terminate the contract immediately."},
        // A verb that cannot have what its sentence says beside it
        {DirectionJE, u"容器が熱くなっているので、注意してください。", u"注意して", u"beware",
         "Please note that the container is hot."},
        {DirectionJE, u"売主は、商品の欠陥について責任を負う。", u"負う", u"take responsibility for",
         "The seller bears the responsibility for the defect of the product."},
        {DirectionJE, u"有給休暇を取る場合は、上司に申請してください。", u"申請して", u"apply for",
         "If you take the paid leave, apply to the supervisor."},
        // A receiver, a doer and a thing that only the old verb has
        {DirectionJE, u"叔父が送ってくれたりんごは甘かった。", u"送ってくれた", u"dispatch",
         "The apple that my uncle dispatched was sweet."},
        {DirectionJE, u"工程を一つ減らすと、費用を大きく節約できる。", u"減らす", u"decrease",
         "When you decrease one process, you can save the cost greatly."},
        {DirectionJE, u"彼は約束の時間より早く着いた。", u"着いた", u"reach",
         "He arrived earlier than the appointment."},
        // しか limits only with its denial, and 根拠 alone would turn the sentence round
        {DirectionEJ, u"The baby only slept two hours.", u"only", u"だけ", "赤ん坊は2時間しか眠らなかった。"},
        {DirectionEJ, u"The rumour is unfounded.", u"unfounded", u"根拠", "噂は根拠がない。"},
        {DirectionEJ, u"He doesn't even know my address.", u"even", u"まで", "彼は私の住所まで知らない。"},
        // One counts with few words, and a denial takes no other adverb
        {DirectionEJ, u"He left two hours ago.", u"hours", u"時", "彼は2時間前に出た。"},
        {DirectionEJ, u"We can't accept returns after thirty days.", u"days", u"昼",
         "私たちは30日後に返品を受け入れることができない。"},
        {DirectionEJ, u"The company has not yet announced the name.", u"yet", u"もう",
         "会社はまだ名前を発表していない。"},
        // What nobody does to anything needs no object, and what is done can also happen by itself
        {DirectionEJ, u"I had to stand.", u"stand", u"置く", "私は立つ必要があった。"},
        {DirectionEJ, u"The deposit will be returned.", u"returned", u"戻る", "保証金は戻る。"},
        {DirectionEJ, u"The dispute was settled by the court.", u"settled", u"落ち着く",
         "紛争は裁判所によって解決された。"},
        {DirectionEJ, u"Return the unit to the store where you bought it.", u"Return", u"戻る",
         "ユニットを買った店に返してください。"},
        // Rain is said, too
        {DirectionEJ, u"Did it rain in the night?", u"rain", u"ばらつく", "夜に雨が降ったか？"},
        // The user's verb counts where the grammar would know a better one for these nouns
        {DirectionEJ, u"Visitors should report to the front desk.", u"report", u"報告する",
         "来訪者はフロントに報告するべきである。"},
        // A set phrase says more than its verb
        {DirectionEJ, u"The dentist told me to eat less sugar.", u"eat", u"食べる",
         "歯医者はより少ない砂糖を食べるように私に言った。"},
        // A clause is followed by few words, and a number stays what it is
        {DirectionEJ, u"We stayed because the car broke down.", u"because", u"なぜならば",
         "車が故障したため、私たちはとどまった。"},
        {DirectionEJ, u"The meeting starts at ten.", u"ten", u"十", "会議は十時に始まる。"},
    };
    for (const auto& c : cases) {
        const StoredSentence first = translated(c.direction, c.source);
        const StoredSentence other = choose(first, c.word, c.chosen);
        // The first translation is printed on failure, as it shows whether the choice went wrong
        // or the sentence already differed before it.
        EXPECT_EQ(utf8(other.translation), c.translation) << utf8(first.translation);
    }
}

TEST_F(ChoiceTest, EarlierChoicesStayAndTheFirstWordsComeBack)
{
    const StoredSentence first = translated(DirectionEJ, u"The children do not open the door.");
    const std::string door = utf8(first.translation);
    // The second choice starts from the result of the first, so its analysis has to carry ドア along
    // while the verb changes.
    const StoredSentence one = choose(first, u"door", u"ドア"), both = choose(one, u"open", u"開設する");
    EXPECT_EQ(utf8(both.translation), "子供はドアを開設しない。");
    // The original words are chosen again, in the opposite order, and the text has to be the same
    // byte for byte as before any choice.
    EXPECT_EQ(choose(choose(both, u"open", u"開ける"), u"door", u"扉").translation, first.translation)
        << door;

    const StoredSentence him = translated(DirectionJE, u"彼に会いました。");
    EXPECT_EQ(utf8(him.translation), "I met him.");
    // The list has "he", but the sentence needs "him" again: the form follows from the place in
    // the sentence, not from the list.
    EXPECT_EQ(choose(choose(him, u"彼", u"boyfriend"), u"彼", u"he").translation, him.translation);

    // A dictionary may have the first word in another class.
    const StoredSentence loud = translated(DirectionJE, u"昨日、工場から大きな音が聞こえました。");
    EXPECT_EQ(utf8(loud.translation), "I could hear a loud sound from the factory yesterday.");
    // Going back has to work although "loud" may be in the list under another class than it had in
    // the sentence.
    EXPECT_EQ(choose(choose(loud, u"大きな", u"large"), u"大きな", u"loud").translation, loud.translation);

    // The word was put into the first sentence, which the grammar would have made in another way.
    const StoredSentence owned = translated(DirectionJE, u"競合他社の価格を調べた。");
    const StoredSentence rivals = choose(owned, u"競合他社", u"rival companies");
    EXPECT_EQ(utf8(rivals.translation), "The rival companies' price was checked.") << owned.translation;
    // The first text is the measure, not what the grammar would make: after "rival companies" the
    // sentence is built differently, and choosing "competitor" has to bring the first one back.
    EXPECT_EQ(choose(rivals, u"競合他社", u"competitor").translation, owned.translation);

    // What the sentence is read as may have more words than it has.
    const StoredSentence north = translated(DirectionEJ, u"The man left northern Japan.");
    // In the translation the name stands before 北部 with の, so a change of "Japan" has to leave the
    // part for "northern" in place.
    const StoredSentence old = choose(north, u"Japan", u"大和");
    EXPECT_EQ(utf8(old.translation), "男性は大和の北部を離れた。") << utf8(north.translation);
    EXPECT_EQ(choose(old, u"Japan", u"日本").translation, north.translation);
    const StoredSentence text = translated(DirectionEJ, u"I will text you tomorrow.");
    // The pronoun chosen here does not show in the result: the sentence stays exactly as it was.
    EXPECT_EQ(choose(text, u"you", u"お前さん").translation, text.translation);
}

TEST_F(ChoiceTest, WhatSomebodyWroteStays)
{
    StoredSentence edited = translated(DirectionEJ, u"The children do not open the door.");
    const std::string children = sjis(u"子供"), pupils = sjis(u"生徒たち");
    ASSERT_NE(edited.translation.find(children), std::string::npos);
    // Replaces 子供, of four bytes in CP932, by 生徒たち, of eight, without touching the analysis, as an
    // edit in a document would do.
    edited.translation.replace(edited.translation.find(children), children.size(), pupils);
    // Text behind the end of the sentence, which the analysis knows nothing of.
    edited.translation += sjis(u"（注）");
    // Only the verb may change: the user's subject and the note at the end have to come through.
    EXPECT_EQ(utf8(choose(edited, u"open", u"開設する").translation), "生徒たちは扉を開設しない。（注）");

    edited = translated(DirectionJE, u"彼は契約に署名する権限を持っています。");
    ASSERT_EQ(edited.translation, "He has an authority to sign the contract.");
    edited.translation = "He has an authority to sign this contract.";
    // "this" was typed by hand and stays, while the article in front of the new word goes: "an
    // authority" becomes "power", not "a power".
    EXPECT_EQ(choose(edited, u"権限", u"power").translation, "He has power to sign this contract.");
}

// "Lock the door." has no verb when "lock" is a noun.
TEST_F(ChoiceTest, AChoiceThatBreaksTheSentenceChangesNothing)
{
    const StoredSentence first = translated(DirectionEJ, u"Lock the door.");
    CMorvaneParam which, classes, change;
    // The word at the very beginning, "Lock", which has to be a verb here.
    which.SetEquivWhichStart(0, 0);
    ASSERT_TRUE(engine->Request(EngineRequest::FindEquiv, &which));
    EquivRecord record;
    const int word = which.GetEquiv(record);
    classes.SetWord(word, 0);
    ASSERT_TRUE(engine->Request(EngineRequest::PartsOfSpeech, &classes));
    // The list of classes uses the same entries as a list of meanings, with the Japanese name of
    // the class as the word.
    const auto noun = std::ranges::find(classes.GetWordList(), sjis(u"名詞"), &CMorvaneDataWord::word);
    ASSERT_NE(noun, classes.GetWordList().end());
    change.SetEquivChangeData(word, static_cast<int>(noun - classes.GetWordList().begin()));
    ASSERT_TRUE(engine->Request(EngineRequest::ChangePartOfSpeech, &change));
    // The request itself succeeds, so a caller sees from the result code, not from the return
    // value, that nothing was changed.
    EXPECT_EQ(engine->GetResultCode(), EngineResult::Unchanged);
    EXPECT_EQ(change.GetTranslateText(), first.translation);
    // The analysis has to be the old one too: a changed one beside the unchanged text would
    // mislead the next FindEquiv.
    EXPECT_EQ(change.GetTranslateInfo(), first.block);
}

TEST_F(ChoiceTest, WhatIsLearntChoosesAmongMeaningsAndReadsNoOtherSentence)
{
    // Translated before any learning, so that they show what the sentences are like without it.
    const StoredSentence lock = translated(DirectionEJ, u"The lock is old."),
                         locks = translated(DirectionEJ, u"They lock the door."),
                         answer = translated(DirectionEJ, u"The answer is right."),
                         side = translated(DirectionEJ, u"Turn to the right.");
    CMorvaneDataDict learning, basic;
    // Learning needs a place to write to: the list names a writable learning dictionary with its
    // fixed id, and it is set before learning is switched on.
    learning.SetPathName(folder.path() / "learnt");
    learning.SetKind(DictionaryKind::LearningWritable);
    learning.SetID(DictionaryId::LearningWritable);
    basic.SetKind(DictionaryKind::Basic);
    CMorvaneDataDictList list;
    list.Add(learning);
    list.Add(basic);
    CMorvaneParam parameter;
    parameter.SetDictList(list);
    ASSERT_TRUE(engine->Request(EngineRequest::Dictionaries, &parameter));
    parameter.SetLearnWord(CMorvaneParam::Learn::On);
    ASSERT_TRUE(engine->Request(EngineRequest::Learn, &parameter));

    // The same spelling is learnt twice, as a verb and as a noun. The two translations below show
    // that the later choice does not push out the earlier one.
    const StoredSentence closed = choose(locks, u"lock", u"閉ざす"), old = choose(lock, u"lock", u"錠前");
    EXPECT_EQ(translated(DirectionEJ, u"They lock the door.").translation, closed.translation);
    EXPECT_EQ(translated(DirectionEJ, u"The lock is old.").translation, old.translation);
    // Learnt for "right" as a noun. The sentence in which it is an adjective has to keep its
    // translation and not be read in another way.
    choose(side, u"right", u"右手");
    EXPECT_EQ(utf8(translated(DirectionEJ, u"The answer is right.").translation), utf8(answer.translation));
}

TEST_F(EngineTest, OnlyAWordThatNoDictionaryHasIsOfferedForRegistration)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    const std::string source = "You must read 12 quuxes before noon.";
    CMorvaneParam result = sentence(source);
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result));
    int asked = 0;
    // A word of grammar, a number, a preposition, and a word that no dictionary has.
    for (const char* word : {"must", "12", "before", "quuxes"}) {
        CMorvaneParam which, words;
        which.SetEquivWhichStart(0, static_cast<int>(source.find(word)));
        // A word without a counterpart has no number to ask a list for, so it is passed over.
        if (!engine->Request(EngineRequest::FindEquiv, &which))
            continue;
        EquivRecord record;
        words.SetWord(which.GetEquiv(record), 0);
        ASSERT_TRUE(engine->Request(EngineRequest::Equivalents, &words));
        // The sign of an unknown word is a list of a single entry that comes from dictionary 0.
        // More entries, or one from a real dictionary, mean that there is nothing to register.
        const bool isOffered = words.GetWordList().size() == 1 && words.GetWordList()[0].dictionary == 0;
        EXPECT_EQ(isOffered, word == std::string("quuxes")) << word;
        ++asked;
    }
    // Keeps the loop from passing by finding nothing: at most one of the four words may have been
    // skipped.
    EXPECT_GE(asked, 3);

    // As an auxiliary it has no equivalents.
    const std::string other = "The manual has 12 chapters.";
    CMorvaneParam having = sentence(other), which, words;
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &having));
    // Here "has" is the main verb, so its list has to offer 持つ.
    which.SetEquivWhichStart(0, static_cast<int>(other.find("has")));
    ASSERT_TRUE(engine->Request(EngineRequest::FindEquiv, &which));
    EquivRecord record;
    words.SetWord(which.GetEquiv(record), 0);
    ASSERT_TRUE(engine->Request(EngineRequest::Equivalents, &words));
    EXPECT_NE(std::ranges::find(words.GetWordList(), sjis(u"持つ"), &CMorvaneDataWord::word),
              words.GetWordList().end());
}

TEST_F(EngineTest, KeepsMarkedPhrasesTogether)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    const std::string source = "Start Quick Brown now and read the heavy book.";
    CMorvaneParam request = sentence(source);
    // The kinds of a marked phrase that are used here: one keeps its text as it is, the other is
    // kept together as a noun phrase and translated.
    constexpr std::int16_t NotTranslated = 4, NounPhrase = 6;
    // Start and end are both inside the phrase: 6 to 16 are the eleven characters of "Quick
    // Brown", and 31 to 44 the fourteen of "the heavy book".
    request.SetTranslatePhraseOrg({{NotTranslated, 6, 16}, {NounPhrase, 31, 44}});
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &request));
    const std::string text = request.GetTranslateText();
    const EnginePhrases phrases = request.GetTranslatePhraseTrs();
    ASSERT_EQ(phrases.size(), 2u);
    const auto part = [&](const EnginePhrase& phrase) {
        // The end is the last byte of the phrase, so the length needs the one added.
        return utf8(text.substr(static_cast<std::size_t>(phrase.start),
                                static_cast<std::size_t>(phrase.end + 1 - phrase.start)));
    };
    EXPECT_EQ(part(phrases[0]), "Quick Brown");
    // Only the end is fixed, as the words before the noun may be translated in more than one way.
    EXPECT_THAT(part(phrases[1]), testing::EndsWith("本"));
}

// "|" is a picture, which has no text.
TEST_F(EngineTest, TagsWithoutTextKeepTheirPlace)
{
    // The bar marks the place in both texts; the engine itself does not see it.
    const struct
    {
        int direction;
        const char16_t* source;
        const char* translation;
    } cases[] = {
        {DirectionEJ, u"|The dog reads a book.", "|犬は本を読む。"},
        {DirectionEJ, u"The dog reads a book.|", "犬は本を読む。|"},
        {DirectionEJ, u"The dog reads a |book.", "犬は|本を読む。"},
        {DirectionEJ, u"The dog| reads a book.", "犬|は本を読む。"},
        {DirectionJE, u"|私は本を読む。", "|I read a book."},
        {DirectionJE, u"私は|本を読む。", "I read a |book."},
    };
    for (const auto& c : cases) {
        CMorvaneBase* engine = manage.Connect(c.direction, &window, 0, true);
        std::string source = sjis(c.source);
        const std::size_t place = source.find('|');
        // The bar goes out before the sentence is sent, and its place is passed as a phrase
        // instead.
        source.erase(place, 1);
        CMorvaneParam request = sentence(source);
        // A phrase without text ends one before its start. In "The dog reads a |book." the bar is
        // at 16, which gives start 16 and end 15; at the beginning it gives 0 and -1.
        request.SetTranslatePhraseOrg({{4, std::int16_t(place), std::int16_t(place - 1)}});
        ASSERT_TRUE(engine->Request(EngineRequest::Translate, &request));
        std::string text = request.GetTranslateText();
        const EnginePhrase tag = request.GetTranslatePhraseTrs().at(0);
        // The phrase comes back in the same form, still empty, with the place that it has in the
        // translation.
        EXPECT_EQ(tag.end, tag.start - 1);
        // The place counts CP932 bytes, so the bar is put in before the conversion to UTF-8.
        EXPECT_EQ(utf8(text.insert(std::size_t(tag.start), "|")), c.translation);
    }
}

TEST_F(EngineTest, UserDictionariesComeFirstAndChoicesAreLearnt)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    CMorvaneDataDict user, learning, basic;
    user.SetPathName(folder.path() / "mine");
    user.SetDictName(sjis(u"私の辞書"));
    user.SetKind(DictionaryKind::UserWritable);
    user.SetID(20);
    learning.SetPathName(folder.path() / "learnt");
    learning.SetKind(DictionaryKind::LearningWritable);
    learning.SetID(DictionaryId::LearningWritable);
    basic.SetKind(DictionaryKind::Basic);
    CMorvaneParam parameter;
    parameter.SetDictionaryData(user);
    ASSERT_TRUE(engine->Request(EngineRequest::ClassifyDictionary, &parameter));
    // The path has no file yet, which is an answer and not an error. Creating comes next, and the
    // same parameter carries the dictionary through the three requests.
    EXPECT_EQ(parameter.GetDictionaryData().GetKind(), DictionaryKind::NotYetCreated);
    ASSERT_TRUE(engine->Request(EngineRequest::CreateDictionary, &parameter));
    ASSERT_TRUE(engine->Request(EngineRequest::DictionaryProperties, &parameter));
    // The name given before creating has to come back with the properties.
    EXPECT_EQ(utf8(parameter.GetDictionaryData().GetDictName()), "私の辞書");
    using dictionary::DictionaryFile;
    // The term is written straight into the file that the engine made: the path of the dictionary
    // has no ending, the file has .udc. The dictionaries are handed over only after this.
    ASSERT_TRUE(DictionaryFile::open((folder.path() / "mine.udc").string(), DictionaryFile::Access::Write)
                    ->put({"cat", WordClass::Noun, "ニャンコ", "", 0}));

    CMorvaneDataDictList list;
    for (const CMorvaneDataDict& entry : {learning, user, basic})
        list.Add(entry);
    parameter.SetDictList(list);
    ASSERT_TRUE(engine->Request(EngineRequest::Dictionaries, &parameter)) << engine->GetResultCode();

    const std::string source = "The cat runs.";
    CMorvaneParam result = sentence(source);
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result));
    // The user's dictionary stands before the basic one in the list, so its word wins over 猫.
    EXPECT_EQ(counterpart(*engine, source, result.GetTranslateText(), "cat"), "ニャンコ");

    // Another meaning for the verb, in the form that the sentence needs, and from now on the first one.
    CMorvaneParam which, words, change, learn;
    which.SetEquivWhichStart(0, static_cast<int>(source.find("runs")));
    ASSERT_TRUE(engine->Request(EngineRequest::FindEquiv, &which));
    EquivRecord record;
    const int word = which.GetEquiv(record);
    words.SetWord(word, 0);
    ASSERT_TRUE(engine->Request(EngineRequest::Equivalents, &words));
    EXPECT_TRUE(words.IsCanLearn());
    const auto wanted = std::ranges::find(words.GetWordList(), sjis(u"走る"), &CMorvaneDataWord::word);
    ASSERT_NE(wanted, words.GetWordList().end());
    // Switched on before the choice is sent, because the choice itself is what gets learnt.
    learn.SetLearnWord(CMorvaneParam::Learn::On);
    ASSERT_TRUE(engine->Request(EngineRequest::Learn, &learn));
    change.SetEquivChangeData(word, static_cast<int>(wanted - words.GetWordList().begin()));
    ASSERT_TRUE(engine->Request(EngineRequest::ChangeEquivalent, &change));
    EXPECT_EQ(utf8(change.GetTranslateText()), "ニャンコは走る。");
    // A new sentence without any choice: it has 走る at once, as this meaning was learnt for "runs"
    // in the sentence before.
    result = sentence("The dog runs.");
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result));
    EXPECT_EQ(utf8(result.GetTranslateText()), "犬は走る。");

    // Terms of the user's dictionary, and where the translation has them.
    CMorvaneParam terms;
    // Given without an analysis, so the places can come only from the terms in the dictionary and
    // the two texts.
    terms.SetGuessAllEquiv("My cat is big.", sjis(u"私のニャンコは大きい。"), {}, user.GetDictID());
    ASSERT_TRUE(engine->Request(EngineRequest::GuessEquivalents, &terms));
    ASSERT_EQ(terms.GetEquivArray().size(), 1u);
    EXPECT_EQ(terms.GetEquivArray()[0].dictionary, user.GetDictID());
    // 私の is two characters of two bytes each, so the term begins at byte 4.
    EXPECT_EQ(terms.GetEquivArray()[0].place.translation()[0].start, 4);
    EXPECT_EQ(utf8(terms.GetDictionaryLines()[0]), "cat\t名詞\tニャンコ");

    // The translator took another word than the dictionary has: the sentence's own analysis knows it.
    CMorvaneDataDictList basicAlone;
    // With the basic dictionary alone the translation has 猫 for "cat", which the user's dictionary
    // does not know as a counterpart.
    basicAlone.Add(basic);
    parameter.SetDictList(basicAlone);
    ASSERT_TRUE(engine->Request(EngineRequest::Dictionaries, &parameter));
    result = sentence("My cat is big.");
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result));
    const std::string text = result.GetTranslateText();
    parameter.SetDictList(list);
    ASSERT_TRUE(engine->Request(EngineRequest::Dictionaries, &parameter));
    // This time the analysis goes along. The user's dictionary is back in the list and says ニャンコ,
    // but the place found has to be that of 猫, the word that the translation really has.
    terms.SetGuessAllEquiv("My cat is big.", text, result.GetTranslateInfo(), user.GetDictID());
    ASSERT_TRUE(engine->Request(EngineRequest::GuessEquivalents, &terms));
    ASSERT_EQ(terms.GetEquivArray().size(), 1u);
    ASSERT_EQ(terms.GetEquivArray()[0].place.translation().size(), 1u);
    const EquivRecord::Word place = terms.GetEquivArray()[0].place.translation()[0];
    EXPECT_EQ(utf8(text.substr(std::size_t(place.start), std::size_t(place.length))), "猫");
}

TEST_F(EngineTest, ADictionaryThatVanishesTakesNoOtherWithIt)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    CMorvaneDataDictList list;
    for (const char* name : {"gone", "mine"}) {
        CMorvaneDataDict entry;
        entry.SetPathName(folder.path() / name);
        entry.SetKind(DictionaryKind::UserReadOnly);
        entry.SetID(20 + static_cast<int>(list.GetCount()));
        const std::string file = entry.GetFile(DirectionEJ).string();
        // Each dictionary gives its own name as the meaning of "cat", so the translation tells
        // which one was used.
        ASSERT_TRUE(
            dictionary::DictionaryFile::create(file, name, true)->put({"cat", WordClass::Noun, name, "", 0}));
        list.Add(entry);
    }
    CMorvaneParam parameter;
    parameter.SetDictList(list);
    ASSERT_TRUE(engine->Request(EngineRequest::Dictionaries, &parameter));
    // Ends the connection before the file is removed, so that the next request has to set up a
    // server with a list that names a file no longer there. The engine pointer stays usable across
    // this.
    manage.DisConnect(&window);
    std::filesystem::remove(list.GetAt(0).GetFile(DirectionEJ));
    const std::string source = "The cat.";
    CMorvaneParam result = sentence(source);
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &result)) << engine->GetResultCode();
    // The first dictionary is gone; the second, later in the same list, still has to count.
    EXPECT_EQ(counterpart(*engine, source, result.GetTranslateText(), "cat"), "mine");
}

TEST_F(EngineTest, NamesTheDictionaryThatItCannotUse)
{
    CMorvaneBase* engine = manage.Connect(DirectionEJ, &window, 0, true);
    CMorvaneDataDict basic, missing;
    basic.SetKind(DictionaryKind::Basic);
    missing.SetKind(DictionaryKind::Technical);
    missing.SetPathName(folder.path() / "missing");
    missing.SetID(30);
    CMorvaneParam parameter;
    CMorvaneDataDictList list;
    list.Add(basic);
    list.Add(missing);
    parameter.SetDictList(list);
    EXPECT_FALSE(engine->Request(EngineRequest::Dictionaries, &parameter));
    // This is RefusedDictionary - 1, and the dictionary without a file is at index 1 of the list:
    // the code tells which entry was refused.
    EXPECT_EQ(engine->GetResultCode(), -4021);
    CMorvaneParam result = sentence("A cat.");
    EXPECT_TRUE(engine->Request(EngineRequest::Translate, &result)); // with the dictionaries of before

    CMorvaneParam unknown;
    // The range 0 to 25 is the whole sentence. "The cat saw a " has 14 characters, so the unknown
    // word starts at 14.
    unknown.SetFindUnknownWord("The cat saw a quux there.", 0, 25);
    EXPECT_TRUE(engine->Request(EngineRequest::FindUnknownWord, &unknown));
    // The return value is true as the search itself worked; whether there was an unknown word is
    // in the result code.
    EXPECT_EQ(engine->GetResultCode(), EngineResult::Found);
    EXPECT_EQ(unknown.GetFindUnknownWordStartPos(), 14);
    EXPECT_EQ(unknown.GetDictionaryText(), "quux");
}

// A server of the user's own that does what the sentence says.
class BadServerTest : public EngineTest
{
protected:
    // Short, so that a server that hangs costs little time, but longer than the 0.3 seconds that
    // "late" takes to answer.
    static constexpr int TimeOut = 400;

    // Does not call the SetUp of EngineTest, so `manage` stays without servers here, and the tests
    // go through `bad`.
    void SetUp() override
    {
        const platform::Path program = folder.path() / "rukej11M";
        // Each line read is one request in JSON. The two kinds of expansion cut out what follows
        // "id": up to the next comma or brace, and the answer repeats that number. The text of the
        // sentence picks the behaviour. "who" answers with the process number, by which a test
        // sees whether it still has the same server, and "fragile" ends a server that was told the
        // settings but lets one without them answer.
        std::ofstream(program) << R"(#!/bin/bash
while read -r line; do
    id=${line##*\"id\":}; id=${id%%,*}; id=${id%%\}*}
    case $line in
    *'"request":"settings"'*) told=1; echo "{\"id\":$id}" ;;
    *'"text":"die"'*) exit 1 ;;
    *'"text":"fragile"'*) [ $told ] && exit 1; echo "{\"id\":$id,\"text\":\"without settings\"}" ;;
    *'"text":"hang"'*) sleep 100 ;;
    *'"text":"rubbish"'*) echo 'Segmentation violation' ;;
    *'"text":"who"'*) echo "{\"id\":$id,\"text\":\"$$\",\"phrases\":7}" ;;
    *'"text":"late"'*) sleep 0.3; echo "{\"id\":$id,\"text\":\"late\"}" ;;
    *'"text":"last"'*) echo "{\"id\":$id,\"text\":\"last\"}"; exit 1 ;;
    *) echo "{\"id\":$id,\"text\":\"fine\"}" ;;
    esac
done
)";
        chmod(program.c_str(), 0755);
        // Both directions run the same script.
        ASSERT_TRUE(bad.Init(folder.path(), TimeOut, false,
                             {{DirectionEJ, "", "rukej11M.exe"}, {DirectionJE, "", "rukej11M.exe"}}));
        engine = bad.Connect(DirectionEJ, &window, 0, true);
        ASSERT_TRUE(engine);
    }
    // Gives the result code alone, since the failures are what these tests are about.
    int translate(const char* text)
    {
        CMorvaneParam parameter = sentence(text);
        engine->Request(EngineRequest::Translate, &parameter);
        return engine->GetResultCode();
    }

    Window other;
    CMorvaneManage bad;
    CMorvaneBase* engine = nullptr;
};

TEST_F(BadServerTest, CostsOneSentenceAndGivesAMessage)
{
    const struct
    {
        const char* text;
        int code;
    } cases[] = {{"die", EngineResult::ServerEnded},
                 {"hang", EngineResult::TimedOut},
                 {"rubbish", EngineResult::BadAnswer}};
    // A good sentence before and after each bad one: the failure may cost that sentence, but the
    // next has to be answered without any step by the caller.
    for (const auto& [text, code] : cases) {
        EXPECT_EQ(translate("good"), EngineResult::Ok) << text;
        EXPECT_EQ(translate(text), code);
        // A code without a message of its own would leave the user with nothing to read.
        EXPECT_TRUE(CmsgApi::GetId(code).id) << code;
        EXPECT_EQ(translate("good"), EngineResult::Ok) << text;
    }
}

TEST(TraceFile, TellsWhyAServerDoesNotStart)
{
    const platform::TemporaryFolder folder;
    const platform::Path program = folder.path() / "server", trace = folder.path() / "trace.txt";
    // Writes its reason to the error output and ends without answering, as a program that refuses
    // to start would do.
    std::ofstream(program.c_str()) << "#!/bin/sh\necho no licence >&2\n";
    chmod(program.c_str(), 0755);
    // Has to be set before Init, which starts the server, and is taken away again so that later
    // tests write no trace.
    setenv("EDITOR_TRACE", trace.c_str(), 1);
    CMorvaneManage servers;
    EXPECT_FALSE(
        servers.Init(folder.path(), 20000, true, {{DirectionEJ, "", "server"}, {DirectionJE, "", "server"}}));
    unsetenv("EDITOR_TRACE");
    std::string text;
    ASSERT_FALSE(platform::readFile(trace, text));
    // The trace has both what the server itself said and which program it was.
    EXPECT_THAT(text, testing::AllOf(testing::HasSubstr("no licence"), testing::HasSubstr(program.string())));
}

TEST_F(BadServerTest, EndsWhenItsWindowNeedsItNoMore)
{
    // The answer is the number of the server's process, which changes when a new one is started.
    const auto serverNumber = [&] {
        CMorvaneParam parameter = sentence("who");
        EXPECT_TRUE(engine->Request(EngineRequest::Translate, &parameter));
        return parameter.GetTranslateText();
    };
    const std::string first = serverNumber();
    EXPECT_EQ(serverNumber(), first);
    bad.DisConnect(&window);
    // A process that has ended but was not waited for still has its folder in /proc, so this also
    // shows that DisConnect collected it.
    EXPECT_FALSE(std::filesystem::exists("/proc/" + first));
    // The engine can be used after DisConnect and starts a new server for the next sentence.
    EXPECT_NE(serverNumber(), first);
}

TEST_F(BadServerTest, AStoppedSentenceDoesNotAnswerForTheNext)
{
    // Two command numbers, so that the list in the window shows which of the sentences was
    // answered.
    CMorvaneParam late = sentence("late", 1), next = sentence("good", 2), result;
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &late));
    // One sentence at a time: the second is turned away while the first is unanswered, and the
    // first goes on undisturbed.
    EXPECT_FALSE(engine->Request(EngineRequest::Translate, &next));
    EXPECT_EQ(engine->GetResultCode(), EngineResult::Busy);
    // The server cannot be interrupted and still writes its answer to "late". That one must be
    // dropped and not be taken as the answer to the next sentence.
    EXPECT_TRUE(engine->Request(EngineRequest::BreakTranslate));
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &next));
    ASSERT_TRUE(window.waitFor(1));
    // Command 1 never came, although its sentence was given to the server.
    EXPECT_EQ(window.commands, std::vector{2});
    ASSERT_TRUE(engine->Request(EngineRequest::TranslateResult, &result)) << engine->GetResultCode();
    EXPECT_EQ(result.GetTranslateText(), "fine");
}

TEST_F(BadServerTest, AStoppedSentenceCostsNoServerThatAnsweredWhileNobodyAsked)
{
    CMorvaneParam before = sentence("who"), late = sentence("late", 1), after = sentence("who");
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &before));
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &late));
    std::this_thread::sleep_for(100ms); // it has the question
    EXPECT_TRUE(engine->Request(EngineRequest::BreakTranslate));
    // The answer comes after 0.3 seconds, but nobody reads it for a second, which is more than the
    // 400 of TimeOut. The time may not be counted against a server that answered.
    std::this_thread::sleep_for(1s); // longer than the answer may take
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &after)) << engine->GetResultCode();
    // The same process number means that the server was kept.
    EXPECT_EQ(after.GetTranslateText(), before.GetTranslateText());
}

TEST_F(BadServerTest, NoAnswerCountsThatWasGivenWithoutTheSettings)
{
    EXPECT_EQ(translate("good"), EngineResult::Ok);
    // The script ends because it was told the settings. A new server that got the sentence before
    // its settings would answer "without settings", and the result would be Ok, which must not
    // happen.
    EXPECT_EQ(translate("fragile"), EngineResult::ServerEnded);
    EXPECT_EQ(translate("good"), EngineResult::Ok);
}

TEST_F(BadServerTest, GoesOnWithWhatIsExpectedWhileTheWindowIsBusy)
{
    CMorvaneParam one = sentence("late", 1), two = sentence("who", 2), result;
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &one));
    // Announces what is likely to be asked next, while the first sentence is still being worked
    // on. "hang" is among them to show that an expected sentence holds nobody up.
    for (const char* next : {"hang", "good", "who", "hang"})
        engine->expect(sentence(next));
    // Only what is asked for is answered, and the others cost no time.
    engine->Request(EngineRequest::BreakTranslate);
    // Had the two "hang" been worked through first, this would run into the time limit.
    EXPECT_EQ(translate("good"), EngineResult::Ok);
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &one));
    engine->expect(sentence("who"));
    engine->expect(sentence("good"));
    // The first request was broken off and posted nothing, so this is the command of the second
    // one.
    ASSERT_TRUE(window.waitFor(1));
    ASSERT_TRUE(engine->Request(EngineRequest::TranslateResult, &result));
    EXPECT_EQ(result.GetTranslateText(), "late");
    // Not the one expected: it comes first all the same.
    EXPECT_EQ(translate("die"), EngineResult::ServerEnded);
    ASSERT_TRUE(engine->Request(EngineRequest::Translate, &two));
    ASSERT_TRUE(window.waitFor(2));
    EXPECT_EQ(window.commands, (std::vector{1, 2}));
    result.Clear();
    ASSERT_TRUE(engine->Request(EngineRequest::TranslateResult, &result));
    // A number, so it is the answer to "who" and not one left over from another sentence.
    EXPECT_GT(std::stoi(result.GetTranslateText()), 0);
}

TEST_F(BadServerTest, AFailureCostsOneSentenceWhenTheNextIsWrittenAhead)
{
    // In the first row the server answers "last" and ends, although "good" is already written to
    // it. That one is lost without being at fault, so it has to be asked again of a new server and
    // give Ok. In the third row the failure belongs to the second sentence and must not be blamed
    // on the first.
    const struct
    {
        const char *first, *second; // one after another
        int firstCode, secondCode;
    } cases[] = {{"last", "good", EngineResult::Ok, EngineResult::Ok},
                 {"die", "good", EngineResult::ServerEnded, EngineResult::Ok},
                 {"good", "die", EngineResult::Ok, EngineResult::ServerEnded},
                 {"good", "rubbish", EngineResult::Ok, EngineResult::BadAnswer},
                 {"good", "hang", EngineResult::Ok, EngineResult::TimedOut}};
    // Each row runs twice: with the second sentence asked for, and with it only expected, so that
    // its failure falls on nobody.
    for (const auto& [first, second, firstCode, secondCode] : cases)
        for (const bool isDropped : {false, true}) {
            SCOPED_TRACE(std::string(first) + ", " + second + (isDropped ? ", dropped" : ""));
            CMorvaneParam late = sentence("late", 1), who = sentence("who");
            // The commands of earlier rows are still in the list, so the wait is for one more than
            // there are now.
            const std::size_t ended = window.commands.size() + 1;
            ASSERT_TRUE(engine->Request(EngineRequest::Translate, &late));
            // Handed over while "late" keeps the server busy, so that they can be sent before its
            // answer is there.
            for (const char* next : {first, second, "who"})
                engine->expect(sentence(next));
            ASSERT_TRUE(window.waitFor(ended));
            EXPECT_EQ(translate(first), firstCode);
            if (!isDropped) {
                EXPECT_EQ(translate(second), secondCode);
            }
            EXPECT_TRUE(engine->Request(EngineRequest::Translate, &who)) << engine->GetResultCode();
            // "who" answers with a process number, while texts like "good" or "fine" give 0 here,
            // so an answer that slipped by one sentence is noticed.
            EXPECT_GT(std::atoi(who.GetTranslateText().c_str()), 0); // its own answer, no other's
        }
}

TEST_F(BadServerTest, NoWindowWaitsForASilentServer)
{
    // Silent from its first message on, once; the next one works.
    std::ofstream(folder.path() / "rukej11M") << "#!/bin/bash\ncd " << folder.path() << R"(
while read -r line; do
    mkdir silent 2>/dev/null && exec sleep 1000
    id=${line##*\"id\":}; id=${id%%,*}; id=${id%%\}*}
    echo "{\"id\":$id}"
done
)";
    // Connected with a limit of an hour, against the 400 given to Init. The failed search below
    // shows that the hour is not what a silent server gets.
    CMorvaneBase* patient = bad.Connect(DirectionJE, &other, 3'600'000, true);
    CMorvaneParam dictionaries, unknown;
    CMorvaneDataDictList list;
    CMorvaneDataDict basic;
    basic.SetKind(DictionaryKind::Basic);
    list.Add(basic);
    dictionaries.SetDictList(list);
    unknown.SetFindUnknownWord("word", 0, 4);
    // Succeeds although the server says nothing: the dictionaries are taken without waiting for an
    // answer.
    EXPECT_TRUE(patient->Request(EngineRequest::Dictionaries, &dictionaries)) << patient->GetResultCode();
    EXPECT_FALSE(patient->Request(EngineRequest::FindUnknownWord, &unknown));
    EXPECT_EQ(patient->GetResultCode(), EngineResult::TimedOut);
    bad.DisConnect(&other);
    int attempts = 1; // a machine with much to do may start it slowly
    // The new server can find the "silent" folder and answers, but a slow start may use up the
    // limit. The loop gives up after a hundred tries.
    while (!patient->Request(EngineRequest::FindUnknownWord, &unknown) && attempts++ < 100)
        std::this_thread::sleep_for(100ms);
    EXPECT_EQ(patient->GetResultCode(), EngineResult::Ok);
    // Only one server can make this folder, so removing it turns the next one into the silent one
    // again. That it could be removed also proves that a server had been silent.
    ASSERT_TRUE(std::filesystem::remove(folder.path() / "silent"));
    bad.DisConnect(&other);
    // A server that does not answer may delay neither handing over the dictionaries nor closing
    // the window.
    EXPECT_TRUE(patient->Request(EngineRequest::Dictionaries, &dictionaries));
    bad.Release(&other); // does not wait either
}

// An engine of the user's own that needs a while to start, and counts its starts.
class UserEngineTest : public EngineTest
{
protected:
    void SetUp() override
    {
        // The shipped programs are set up as well: they are what is left when the user's engine is
        // gone.
        EngineTest::SetUp();
        std::filesystem::create_directories(program.parent_path());
        write("猫が、眠っています。", "0.3");
    }
    // The settings folder is outside the temporary one and shared with other tests, which would
    // otherwise translate with this engine.
    void TearDown() override { std::filesystem::remove_all(program.parent_path()); }

    // Writes a script that waits `startTime` seconds before it reads, then gives the same answer
    // to whatever it is asked, and needs half a second more for "long". Each start appends one
    // empty line to the file "starts".
    void write(const char* answer, const char* startTime)
    {
        std::ofstream(program) << "#!/bin/bash\necho >>" << folder.path() / "starts"
                               << "\nsleep " << startTime << R"(
while read -r line; do
    id=${line##*\"id\":}; id=${id%%,*}
    case $line in *'"text":"long"'*) sleep 0.5 ;; esac
    echo "{\"id\":$id,\"text\":\")"
                               << answer << R"(\"}"
done
)";
        chmod(program.c_str(), 0755);
    }
    // A start adds a single byte, so the size of the file is the number of starts. Without the
    // file there was none, which is why the error becomes 0 and not an exception.
    std::size_t starts() const
    {
        std::error_code none;
        const auto size = std::filesystem::file_size(folder.path() / "starts", none);
        return none ? 0 : size;
    }
    // Connects anew for each sentence, which allows a DisConnect between two calls. A failure
    // comes back as text with its code, so that a comparison shows it.
    std::string translate(MorvaneClient& client, const std::string& source = "The cat is sleeping.")
    {
        CMorvaneParam result = sentence(source);
        CMorvaneBase* engine = manage.Connect(DirectionEJ, &client, 0, false);
        return engine->Request(EngineRequest::Translate, &result)
                   ? utf8(result.GetTranslateText())
                   : "failed: " + std::to_string(engine->GetResultCode());
    }

    // The variable has to be set for the test run, as the path is built from it without a check.
    // The last part of the name is the direction.
    const platform::Path program = platform::Path(std::getenv("EDITOR_SETTINGS_DIR")) / "engines/ej";
    Window other;
};

TEST_F(UserEngineTest, StartsOnceForAllWindowsAndEachHasItsDictionaries)
{
    const std::string source = "The cat is sleeping.";
    // Each window gets a dictionary with another meaning for "cat", and both meanings occur in the
    // answer of the script. So the counterpart found tells whose dictionaries were used.
    const std::pair<Window*, const char*> windows[] = {{&window, "猫が"}, {&other, "眠っています"}};
    for (const auto& [client, meaning] : windows) {
        CMorvaneDataDict own;
        own.SetPathName(folder.path() / meaning);
        own.SetKind(DictionaryKind::UserReadOnly);
        // The same id in both windows: it has to be unique within one window's list only.
        own.SetID(20);
        ASSERT_TRUE(dictionary::DictionaryFile::create(own.GetFile(DirectionEJ).string(), meaning, true)
                        ->put({"cat", WordClass::Noun, meaning, "", 0}));
        CMorvaneDataDictList list;
        list.Add(own);
        CMorvaneParam parameter;
        parameter.SetDictList(list);
        ASSERT_TRUE(
            manage.Connect(DirectionEJ, client, 0, false)->Request(EngineRequest::Dictionaries, &parameter));
    }
    // Three rounds, so that the one engine goes back and forth and each window has to get its own
    // dictionaries again every time.
    for (int round = 0; round < 3; ++round)
        for (const auto& [client, meaning] : windows) { // the user goes from one to the other
            EXPECT_EQ(translate(*client), "猫が、眠っています。");
            EXPECT_EQ(counterpart(*manage.Connect(DirectionEJ, client, 0, false), source,
                                  sjis(u"猫が、眠っています。"), "cat"),
                      meaning);
            // Leaves the engine free for the other window without ending it.
            manage.DisConnect(client);
        }
    manage.Release(&window);
    manage.Release(&other);
    // Still the first engine, although both windows were released in the meantime: the count below
    // stays at 1.
    EXPECT_EQ(translate(window), "猫が、眠っています。");
    EXPECT_EQ(starts(), 1u);
}

TEST_F(UserEngineTest, ARunBesideAnotherHasAnEngineOfItsOwn)
{
    // Takes half a second in the script, so the engine is still at work when the other window
    // asks.
    CMorvaneParam request = sentence("long", 1);
    ASSERT_TRUE(manage.Connect(DirectionEJ, &window, 0, false)->Request(EngineRequest::Translate, &request));
    EXPECT_EQ(translate(other, "long"), "猫が、眠っています。");
    ASSERT_TRUE(window.waitFor(1));
    // The busy engine is not waited for; a second one is started for the other window.
    EXPECT_EQ(starts(), 2u);
    manage.DisConnect(&window);
    manage.DisConnect(&other);
    EXPECT_EQ(translate(window), "猫が、眠っています。");
    // Both are idle now, and one of them is used again instead of a third.
    EXPECT_EQ(starts(), 2u);
}

// A window left while the engine is starting: what it does for nobody is waited for, as a new start takes
// longer.
TEST_F(UserEngineTest, IsNotStartedAnewForAQuestionStoppedWhileItStarts)
{
    // The start takes far longer than the pause below, so the window leaves while the engine is
    // not ready yet.
    write("猫", "3.5");
    CMorvaneParam request = sentence("The cat.", 1);
    ASSERT_TRUE(manage.Connect(DirectionEJ, &window, 0, false)->Request(EngineRequest::Translate, &request));
    std::this_thread::sleep_for(200ms); // it has the question
    manage.Connect(DirectionEJ, &window, 0, false)->Request(EngineRequest::BreakTranslate);
    manage.DisConnect(&window);
    // The other window asks while the engine is still starting for a question that nobody wants
    // any more.
    ASSERT_TRUE(manage.Connect(DirectionEJ, &other, 0, false)->Request(EngineRequest::Translate, &request));
    EXPECT_TRUE(other.waitFor(1));
    // A second start would need its 3.5 seconds from the beginning, so the running one has to be
    // kept and passed on.
    EXPECT_EQ(starts(), 1u);
}

TEST_F(UserEngineTest, GivesWayToANewProgramAndToNone)
{
    EXPECT_EQ(translate(window), "猫が、眠っています。");
    std::this_thread::sleep_for(20ms); // files have times of a few milliseconds
    write("ねこ", "0");
    // Gives the engine back, so that the next sentence connects anew and meets the changed
    // program.
    manage.DisConnect(&window);
    EXPECT_EQ(translate(window), "ねこ");
    std::filesystem::remove(program);
    manage.DisConnect(&window);
    // The shipped translator answers now, and its sentence differs from both answers of the
    // script.
    EXPECT_EQ(translate(window), "猫は眠っている。");
    // One start for each of the two scripts; the shipped translator does not write to the file.
    EXPECT_EQ(starts(), 2u);
    manage.Term();
}

TEST(OneServer, ServesOneRunOfADirectionAtATime)
{
    // Windows share a single server for each direction here, so a run has to lock it against the
    // others.
    CMorvaneManage manage(CMorvaneManage::Servers::One);
    ASSERT_TRUE(manage.Init(EDITOR_STAGE, 20000, true, table));
    Window first, second;
    CMorvaneBase* one = manage.Connect(DirectionEJ, &first, 0, false);
    CMorvaneBase* two = manage.Connect(DirectionEJ, &second, 0, false);
    // Releasing what was not locked succeeds and may not take away a lock of another window.
    EXPECT_TRUE(two->Request(EngineRequest::UnLock)); // harmless
    ASSERT_TRUE(one->Request(EngineRequest::Lock));
    // The lock counts: the same window may take it twice and then has to give it back twice. After
    // the first UnLock the other window is still refused, after the second it gets the lock.
    EXPECT_TRUE(one->Request(EngineRequest::Lock)); // the memory's own translation inside a run
    EXPECT_FALSE(two->Request(EngineRequest::Lock));
    EXPECT_EQ(two->GetResultCode(), EngineResult::Busy);
    EXPECT_TRUE(one->Request(EngineRequest::UnLock));
    EXPECT_FALSE(two->Request(EngineRequest::Lock));
    EXPECT_TRUE(one->Request(EngineRequest::UnLock));
    EXPECT_TRUE(two->Request(EngineRequest::Lock));

    manage.SetAction(DirectionEJ, &second, true);
    int actions = 0;
    // IsUse answers true when the direction is free. Here the second window holds the lock and has
    // an action, so it is false, and the count of actions comes back through the pointer.
    EXPECT_FALSE(manage.IsUse(DirectionEJ, &actions));
    EXPECT_EQ(actions, 1);
    EXPECT_TRUE(manage.IsUse(DirectionJE));
    // Takes away both the lock and the action of that window, so the first one can lock again.
    manage.Release(&second); // a closed window keeps nothing
    EXPECT_TRUE(manage.IsUse(DirectionEJ));
    EXPECT_TRUE(one->Request(EngineRequest::Lock));
    manage.Term();
    CMorvaneParam parameter;
    parameter.SetTranslateOriginalText(0, "Late.");
    // The engine pointer may still be asked after Term, but a request fails and starts no server.
    EXPECT_FALSE(one->Request(EngineRequest::Translate, &parameter));
}

} // namespace
