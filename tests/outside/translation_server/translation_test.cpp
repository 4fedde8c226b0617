// Whole sentences through the shipped dictionaries. What is checked is order, inflection and that no word is
// lost; which of several good words the dictionary puts first may change.
#include "outside/translation_server/english_to_japanese.h"
#include "outside/translation_server/japanese_to_english.h"
#include "outside/translation_server/je_denials.h"
#include "outside/translation_server/je_experience.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace translation {
namespace {

const std::string englishWords = EDITOR_STAGE "/ej/data/basic.udc",
                  japaneseWords = EDITOR_STAGE "/je/data/basic.jdc";

std::string toJapanese(const char* english, const Style& style = {}, EnglishKind kind = EnglishKind::Normal)
{
    static const Lexicon lexicon(englishWords, true);
    const auto reading = lexicon.read(english);
    const std::optional<Translation> japanese =
        englishToJapanese(platform::fromUtf8(english), kind, {}, lexicon, style);
    return japanese ? platform::toUtf8(japanese->text) : "untranslated";
}

std::string toEnglish(const char* japanese, const Style& style = {})
{
    static const Lexicon lexicon(japaneseWords, false);
    static const JapaneseAnalyser analyser(EDITOR_STAGE "/je/data/terms.dic");
    const auto reading = lexicon.read(japanese);
    const std::optional<Translation> english =
        japaneseToEnglish(platform::fromUtf8(japanese), JapaneseKind::of(0), {}, analyser, lexicon, style);
    return english ? platform::toUtf8(english->text) : "untranslated";
}

struct MarkedSentence
{
    std::string sentence, marked;
    int code;
    std::string translation, phrase;
};

std::vector<Phrase> phraseOf(const MarkedSentence& given)
{
    const Text sentence = platform::fromUtf8(given.sentence), marked = platform::fromUtf8(given.marked);
    return {{given.code, {int(sentence.find(marked)), int(marked.size())}}};
}

void expectMarked(const MarkedSentence& wanted, const Translation& translation)
{
    EXPECT_EQ(platform::toUtf8(translation.text), wanted.translation) << wanted.marked << wanted.code;
    const Range place = translation.phrases.at(0).translation;
    EXPECT_EQ(platform::toUtf8(translation.text.substr(std::size_t(place.start), std::size_t(place.length))),
              wanted.phrase);
}

TEST(EnglishToJapanese, ReadsPatternsThatSayThingsRoundAbout)
{
    const std::pair<const char*, const char*> cases[] = {
        {"It looks like the shop is closed.", "店が閉まっているようである。"},
        {"It has started to snow.", "雪が降り始めた。"},
        {"She speaks English as well as her teacher.", "彼女は教師と同じくらい巧みに英語を話す。"},
        {"You had better take an umbrella with you.", "傘を持って行ったほうがよい。"},
        {"After the meeting we went home.", "会議の後に、私たちは帰った。"},
        {"My son wants to be a pilot when he grows up.", "大人になったら、私の息子は操縦士になりたい。"},
        {"The town is bigger than it was ten years ago.", "町は10年前より大きい。"},
        {"He got his son to wash the car.", "彼は息子に車を洗ってもらった。"},
        {"It was careless of him to leave the door open.", "彼はうっかり扉を開けたままにした。"},
        // What is asked for
        {"Do you know what time it is?", "何時かを知っているか？"},
        {"Do you know whose bag this is?", "これが誰のかばんかを知っているか？"},
        {"Tell me what kind of music you like.", "どんな音楽が好きかを教えてください。"},
        // What somebody said was so at that time.
        {"He said that he was busy.", "彼は忙しいと言った。"},
        {"He said that he had lost his key.", "彼は鍵をなくしたと言った。"},
        {"That must be her sister.", "それは彼女の姉にちがいない。"},
        // How few, how much more, and what nearly happened
        {"There are few people in the park today.", "ほとんど公園に人が今日いない。"},
        {"There are a few people in the park.", "公園に数人がいる。"},
        {"This is twice as big as that.", "これはそれより2倍大きい。"},
        {"He almost fell off the chair.", "彼はもう少しで椅子から落ちるところであった。"},
        {"He finished almost all the work.", "彼はほとんどすべての仕事を終えた。"},
        {"Shall we go?", "行きましょうか？"},
        {"Can I borrow your pen?", "あなたのペンを借りてもよいか？"},
        {"It's no use crying.", "泣くことは無駄である。"},
        {"She stopped and looked at the map.", "彼女は停止して、地図を見た。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, TakesPhrasesForWhatTheUserSaysTheyAre)
{
    const Lexicon lexicon(englishWords, true);
    const std::string telescope = "He saw the man with a telescope.";
    const MarkedSentence cases[] = {
        {"Open the File Menu.", "File Menu", 4, "File Menuを開いてください。", "File Menu"},
        {"Open the File Menu.", "Open the File Menu.", 4, "Open the File Menu.", "Open the File Menu."},
        {"Do not start the engine.", "start", 4, "エンジンをstartしないでください。",
         "startしないでください"},
        {telescope, "the man with a telescope", 6, "彼は望遠鏡を持つ男性を見た。", "望遠鏡を持つ男性"},
        {telescope, "with a telescope", 8, "彼は望遠鏡を持つ男性を見た。", "望遠鏡を持つ"},
        {telescope, "with a telescope", 10, "彼は望遠鏡で男性を見た。", "望遠鏡で"},
        {telescope, "with a telescope", 5, "彼は望遠鏡で男性を見た。", "望遠鏡で"},
        {"The very old house is empty.", "very old", 7, "非常に古い家は空である。", "非常に古い"},
        {"The large cat sleeps.", "sleeps", 11, "大きい猫は眠る。", "眠る"},
        {"The large cat sleeps.", "sleeps", 5, "大きい猫は眠る。", "眠る"},
        {"We will open a factory next year.", "next year", 9, "私たちは翌年工場を開く。", "翌年"},
        {"They gave up the plan last year.", "gave up", 11, "彼らは昨年計画をあきらめた。", "あきらめた"},
        {"She finished it last Friday.", "last Friday", 9, "彼女は先週の金曜日にそれを終えた。",
         "先週の金曜日"},
        {"Reading old letters makes her happy.", "Reading old letters", 6,
         "古い手紙を読むことは彼女を幸せにする。", "古い手紙を読む"},
        {"I know he is right.", "he is right", 12, "私は彼が正しいと知っている。", "彼が正しい"},
    };
    for (const MarkedSentence& each : cases)
        expectMarked(each, *englishToJapanese(platform::fromUtf8(each.sentence), EnglishKind::Normal,
                                              phraseOf(each), lexicon, {}));
}

TEST(JapaneseToEnglish, TakesPhrasesForWhatTheUserSaysTheyAre)
{
    const Lexicon lexicon(japaneseWords, false);
    const JapaneseAnalyser analyser;
    const MarkedSentence cases[] = {
        {"猫が眠る。", "猫", 12, "猫 sleeps.", "猫"},
        {"先生に聞いてください。", "先生", 12, "Ask 先生.", "先生"}, // who he is still counts
        {"猫が眠る。", "猫が眠る。", 12, "猫が眠る。", "猫が眠る。"},
        {"猫が眠る。", "眠る", 9, "The cat sleeps.", "sleeps"},
        {"猫が眠る。", "眠る", 0, "The cat sleeps.", "sleeps"},
        {"大きい猫が眠る。", "大きい猫", 8, "The large cat sleeps.", "large cat"},
        {"大きい猫が静かに眠る。", "静かに", 11, "The large cat sleeps quietly.", "quietly"},
        {"とても美しい花が咲いた。", "とても美しい", 10, "Very beautiful flowers bloomed.", "Very beautiful"},
        // What stands around the phrase stays as it was
        {"貧しい家庭の子供を助ける。", "家庭の子供", 8, "Help the poor child of the home.",
         "child of the home"},
        {"入口は駅の南口にあります。", "駅の南口", 8, "The entrance is at the south entrance of the station.",
         "south entrance of the station"},
        {"申込者が少ない場合は、中止する。", "申込者が少ない場合", 8,
         "If there are few applicants, we cancel.", "If there are few applicants"},
        {"車を安全な場所に止めてください。", "止めてください", 12, "止めてください your car in a safe place.",
         "止めてください"},
        {"この報告書を提出しないでください。", "提出", 12, "Do not 提出 this report.", "Do not 提出"},
        {"田中は席を外しています。", "外しています", 12, "Tanaka 外しています his seat.", "外しています"},
        {"不明な点があれば、連絡してください。", "不明な", 10, "If there is an unknown point, contact me.",
         "unknown"},
    };
    for (const MarkedSentence& each : cases)
        expectMarked(each, *japaneseToEnglish(platform::fromUtf8(each.sentence), JapaneseKind::of(0),
                                              phraseOf(each), analyser, lexicon, {}));
}

TEST(Translation, KeepsTheNamesOfCharactersInWebPages)
{
    for (const char* name : {"&mdash;", "&#8212;", "&nbsp;", "&amp;"}) {
        EXPECT_THAT(toJapanese(("Read it before use " + std::string(name) + " always.").c_str()),
                    testing::HasSubstr(name));
        EXPECT_THAT(toEnglish(("ポンプ" + std::string(name) + "モーターを点検する。").c_str()),
                    testing::HasSubstr(name));
    }
    EXPECT_THAT(toJapanese("AT&amp;T is a company."), testing::HasSubstr("AT&amp;T"));
}

TEST(EnglishToJapanese, PutsWordsInOrder)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The tests (see Fig. 3) show a temperature of 80 °C.", "テスト(図3を参照)は80℃の温度を示す。"},
        {"If the fuse is broken, replace it with a new one.",
         "ヒューズが壊れている場合、新しいものに交換してください。"},
        {"He provides spare parts for at least ten years.", "彼は少なくとも10年間交換部品を提供する。"},
        {"The pump is designed for clean water only.", "ポンプはきれいな水専用である。"},
        {"Make sure that the power is off.", "電源が切れていることを確認してください。"},
        {"Party A entrusts the work to him.", "当事者Aは仕事を彼に委託する。"},
        {"The customers' data is safe.", "顧客のデータは安全である。"},
        {"He opened the 'File' menu.", "彼は「ファイル」メニューを開いた。"},
        {"The study shows that regular exercise helps.", "研究は定期的な運動が役立つことを示す。"},
        {"She wants to become a doctor.", "彼女は医師になりたい。"},
        {"Clean the filter once a month.", "月に1回フィルターを清掃してください。"},
        {"Warning: The results in Table 2 are wrong.", "警告：表2の結果は間違っている。"},
        {"The program translates English sentences into Japanese.", "プログラムは英文を日本語に翻訳する。"},
        {"The printer does not work.", "プリンターは動かない。"},
        {"The book that I bought yesterday is very interesting.", "私が昨日買った本は非常に興味深い。"},
        {"This manual explains how to install the software.",
         "このマニュアルはソフトウェアをインストールする方法を説明する。"},
        {"You can change the settings.", "設定を変更できる。"},
        {"Data stored in the memory will be lost when the power is turned off.",
         "電源が切られるとき、メモリに保存されたデータは失われる。"},
        {"Do you know the answer?", "答えを知っているか？"},
        {"Do not touch the wires.", "電線に触らないでください。"},
        {"Enter your name, and then click the button.", "名前を入力して、次にボタンをクリックしてください。"},
        {"Select the language you want to use.", "使用したい言語を選択してください。"},
        {"Thank you for purchasing this product.", "この製品を購入していただき、ありがとうございます。"},
        {"The number of copies can be set from 1 to 99.", "部数は1から99まで設定できる。"},
        {"The president said the factory would create more than 500 jobs.",
         "社長は工場が500を超える雇用を創出すると言った。"},
        {"She told him that she had already sent the letter.", "彼女はすでに手紙を送ったと彼に伝えた。"},
        {"Its population is about 5 million.", "その人口は約500万である。"},
        {"Wash your hands before you touch the lens.", "レンズに触る前に、手を洗ってください。"},
        {"The study found that people who sleep well work better.",
         "研究はよく眠る人が良く働くことを明らかにした。"},
        {"He will never give up.", "彼は決してあきらめない。"},
        {"The new rules will come into effect on April 1.", "新しい規則は4月1日に発効する。"},
        {"Press the button for three seconds before using the printer.",
         "プリンターを使用する前に3秒間ボタンを押してください。"},
        {"We hope that you like our product.", "あなたが私たちの製品を気に入ることを願っております。"},
        {"He has no serious problems.", "彼は深刻な問題がない。"},
        {"The paper is wet.", "用紙は濡れている。"},
        {"Dear customer,", "お客様各位、"},
        {"Please reply by Friday.", "金曜日までに返信してください。"},
        {"The president will visit Japan in May.", "大統領は5月に日本を訪れる。"},
        {"Your order was shipped yesterday.", "注文は昨日出荷された。"},
        {"We have been waiting for two hours.", "私たちは2時間待っている。"},
        {"We need more time.", "私たちにはもっと多くの時間が必要である。"},
        {"Turn the handle to the left.", "つまみを左に回してください。"},
        {"Use only the supplied cable.", "付属のケーブルのみを使用してください。"},
        {"Replace the filter every six months.", "6か月ごとにフィルターを交換してください。"},
        {"The new law makes it easier to start a business.", "新法は事業を始めることを簡単にする。"},
        {"The store will remain open until midnight.", "店は真夜中まで開いたままである。"},
        {"The room is too small.", "部屋は小さすぎる。"},
        {"The flight was cancelled.", "便はキャンセルされた。"},
        {"Dear Mr. Smith,", "Smith様、"},
        {"Could you please send me a sample?", "サンプルを送っていただけますか？"},
        {"We are happy to answer your questions.", "私たちは喜んでご質問に答える。"},
        {"What time does the meeting start?", "会議は何時に始まるか？"},
        {"Be careful not to drop the camera.", "カメラを落とさないように注意してください。"},
        {"Store the product in a cool, dry place.", "製品を涼しい乾燥した場所に保管してください。"},
        {"No one was injured.", "誰も負傷しなかった。"},
        {"The court ordered the company to pay a fine.", "裁判所は罰金を支払うように会社に命じた。"},
        {"The bridge, which was built in 1930, is being repaired.", "1930年に建設された橋は修理されている。"},
        {"Where can I buy this product?", "どこでこの製品を買えるか？"},
        {"Is there a discount?", "割引があるか？"},
        {"When was the company founded?", "会社はいつ設立されたか？"},
        {"People like this place.", "人はこの場所が好きである。"},
        {"The product you ordered is new.", "注文した製品は新しい。"},
        {"She is waiting for the bus.", "彼女はバスを待っている。"},
        {"Five people died when a bus crashed.", "バスが衝突したとき、5人が死んだ。"},
        {"The meeting starts at three o'clock.", "会議は3時に始まる。"},
        {"More than half of the students live alone.", "学生の半分以上は一人で住んでいる。"},
        {"The storm destroyed thousands of houses.", "嵐は何千もの家を破壊した。"},
        {"The meeting will be held on Monday.", "会議は月曜日に開催される。"},
        {"Be quiet.", "静かにしてください。"},
        {"We were not informed.", "私たちは知らせられなかった。"},
        {"Is this seat free?", "この席は空いていますか？"},
        {"The room is free from Friday to Sunday.", "部屋は金曜日から日曜日まで空いている。"},
        {"The flat is free from the first of June.", "アパートは6月1日から空いている。"},
        {"This soap is free from perfume.", "この石けんは香水がない。"},
        {"The court is free from ten until noon.", "裁判所は10時から正午まで空いている。"},
        {"The product is no longer available.", "製品はもう利用可能ではない。"},
        {"I want you to read this book.", "私はあなたにこの本を読んでほしい。"},
        {"The train leaves at 8:30.", "列車は8時30分に出発する。"},
        {"Let's go home.", "帰ろう。"},
        {"The printer is out of paper.", "プリンターは用紙切れである。"},
        {"", ""},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

// What a wrong reading would turn or drop: who gets what, what is denied, what is the condition.
TEST(EnglishToJapanese, KeepsWhatIsSharedLimitedAndDenied)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"The red wire must be connected to the positive terminal and the black wire to the negative "
         "terminal.",
         "赤い電線はプラス端子に、黒い電線はマイナス端子に接続されなければならない。"},
        {"We can deliver the first units in May and the rest in June.",
         "私たちは5月に最初のユニットを、6月に残りを配達できる。"},
        {"Each party shall return or destroy all documents and confirm it.",
         "各当事者はすべての文書を返すか、破棄して、確認するものとする。"},
        {"If the clause is found to be invalid, the others remain valid.",
         "条項が無効であると判断される場合、他のものは有効なままである。"},
        {"No amount of money can help him.", "お金は彼を助けることができない。"},
        {"The owner may enter the room, but only after giving notice.",
         "所有者は部屋に入れる。ただし、通知した後に限る。"},
        {"Only when the lamp is off can you open the door.",
         "ランプが消えている場合に限り、扉を開けることができる。"},
        {"Neither party may disclose the terms of this Agreement.",
         "どちらの当事者も本契約の条件を開示してはならない。"},
        {"Keep the lid closed while the machine is running.",
         "機械が動いている間、ふたを閉じたままにしてください。"},
        {"The office is closed from 24 to 26 December.", "オフィスは12月24日から12月26日まで閉まっている。"},
        {"The hose should be neither twisted nor bent.",
         "ホースはねじられたり曲げられたりするべきではない。"},
        {"Do not overfrob the valve.", "バルブをoverfrobしないでください。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, TellsTheMeaningsOfFrequentWordsApart)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The cause of the fire has not been established.", "突き止められていない"},
        {"The firm was established in 1923.", "設立された"},
        {"The lamp is suspended from the ceiling.", "天井からつり下げられている"},
        {"The service has been suspended.", "停止された"},
        {"Metal expands when heated.", "膨張する"},
        {"The company is expanding.", "拡大している"},
        {"The troops withdrew.", "撤退した"},
        {"I want to withdraw some money.", "引き出したい"},
        {"Thirty people applied.", "応募した"},
        {"All seats are occupied.", "ふさがっている"},
        {"She has poor eyesight.", "弱い視力"},
        {"The bird has a yellow bill.", "くちばし"},
        {"I want the room to be clean.", "部屋がきれいになってほしい"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, KeepsTheMeaningOfEverydayWords)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The meeting starts at 2 p.m.", "会議は午後2時に始まる。"},
        {"The meeting starts at 9:15 a.m. on Monday.", "会議は月曜日の午前9時15分に始まる。"},
        {"We open at 10:00 AM.", "私たちは午前10時に開く。"},
        {"We close at 5pm.", "私たちは午後5時に閉まる。"},
        {"We close at 12 p.m.", "私たちは午後0時に閉まる。"},
        {"He has fifteen books.", "彼は15冊の本を持っている。"},
        {"She is twenty-five years old.", "彼女は25歳である。"},
        {"Two hundred and fifty people died.", "250人が死んだ。"},
        {"He paid eighty-five thousand yen.", "彼は8万5000円を支払った。"},
        {"Follow the instructions.", "指示に従ってください。"},
        {"Wait for 10 minutes.", "10分待ってください。"},
        {"Speak slowly.", "ゆっくり話してください。"},
        {"You may not enter.", "入ってはならない。"},
        {"The printer may not work.", "プリンターは動かない場合がある。"},
        {"You do not have to wait.", "待つ必要がない。"},
        {"My phone is new.", "私の電話は新しい。"},
        {"The elevator is out of order.", "エレベーターは故障中である。"},
        {"Write your answer on the board.", "答えを黒板に書いてください。"},
        {"He cleaned his glasses.", "彼は眼鏡を清掃した。"},
        {"He drank two glasses of water.", "彼は2杯の水を飲んだ。"},
        {"Returns are free.", "返品は無料である。"},
        {"The store isn't open on Sundays.", "店は日曜日に開いていない。"},
        {"Not all students came.", "すべての学生は来たわけではない。"},
        {"I doubt he will come.", "私は彼が来ると思わない。"},
        {"She told me not to wait.", "彼女は待たないように私に言った。"},
        {"Let's not talk about it.", "それについて話さないようにしよう。"},
        {"Tom Smith met Bill in China.", "トム・スミスは中国でビルに会った。"},
        {"The product meets the requirements.", "製品は要件を満たす。"},
        {"Book the room.", "部屋を予約してください。"},
        {"Welcome to our shop.", "私たちの店にようこそ。"},
        {"Click OK to save the PDF file.", "PDFファイルを保存するために、OKをクリックしてください。"},
        {"The blorp zorgles the frob.", "blorp zorgles frob。"}, // nobody knows, but it can be read
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ReadsWhatPeopleWriteEveryDay)
{
    const struct
    {
        const char* rule;
        std::vector<std::pair<const char*, const char*>> sentences;
    } cases[] = {
        {"formulas of letters",
         {{"We are looking forward to your reply.", "お返事をお待ちしております。"},
          {"Kind regards,", "よろしくお願いいたします、"},
          {"If anything is unclear, please feel free to ask us.",
           "何かが不明である場合、お気軽にお問い合わせください。"}}},
        {"who goes somewhere and does something there",
         {{"He went out and bought some bread.", "彼は出かけて、パンを買った。"},
          {"We walked along the beach and collected shells.", "私たちはビーチを歩いて、貝殻を集めた。"}}},
        {"what somebody was told, punished for and promised",
         {{"I told her that he was ill.", "私は彼が病気だと彼女に伝えた。"},
          {"My mother scolded me for breaking the vase.", "私の母は花瓶を割ったために私をしかった。"},
          {"He was punished for breaking the vase.", "彼は花瓶を割ったために罰された。"}}},
        {"who did not, and what was before",
         {{"Not even my mother knew.", "私の母でさえ知らなかった。"},
          {"The coat was too expensive, so I put it back.", "コートが高すぎたので、私は戻した。"}}},
        {"signs and labels", {{"Keep dry.", "水濡れ厳禁。"}, {"This side up.", "天地無用。"}}},
        {"names of products and people",
         {{"Open the window in Windows.", "Windowsでウィンドウを開いてください。"}}},
        {"forms of verbs that are rare", {{"The list was sorted.", "リストは並べ替えられた。"}}},
        {"measures",
         {{"The tank holds fifty liters.", "タンクには50リットルが入る。"},
          {"The box weighs two tons.", "箱は重さが2トンである。"},
          {"The repair costs 200 euros.", "修理は200ユーロかかる。"},
          {"The shelf can carry up to thirty kilograms.", "棚は最大30キログラムを支えることができる。"}}},
        {"the reader is not named",
         {{"If you lose your key, call me.", "鍵をなくす場合、私に電話してください。"},
          {"Thank you for your help.", "ご協力をありがとうございます。"},
          {"Did you find your key?", "鍵を見つけたか？"}}},
        {"questions",
         {{"Have you seen my brother?", "私の兄に会ったか？"},
          {"Don't you know him?", "彼を知らないか？"},
          {"How many people work here?", "何人がここで働くか？"},
          {"Whose car is this?", "これは誰の車か？"},
          {"I don't know where she works.", "私は彼女がどこで働くか分からない。"},
          {"He asked me if I was busy.", "彼は私が忙しいかどうかを私に尋ねた。"}}},
        {"requests",
         {{"Would you mind closing the door?", "扉を閉めていただけますか？"},
          {"Can you help us?", "私たちを助けていただけますか？"},
          {"Can you swim?", "泳げるか？"}}},
        {"what was before",
         {{"I have never seen him.", "私は彼を見たことがない。"},
          {"The train has not arrived yet.", "列車はまだ到着していない。"},
          {"She left two hours ago.", "彼女は2時間前に出た。"},
          {"I used to live in Tokyo.", "私は以前東京に住んでいた。"}}},
        {"who has it done",
         {{"He made me wait.", "彼は私を待たせた。"},
          {"She made him read the book.", "彼女は本を彼に読ませた。"},
          {"I had my watch repaired.", "私は腕時計を修理してもらった。"},
          {"We saw him crossing the street.", "私たちは彼が通りを渡っているのを見た。"}}},
        {"how things are",
         {{"She is good at tennis.", "彼女はテニスが得意である。"},
          {"He was too tired to walk.", "彼は疲れすぎて歩けなかった。"},
          {"This is the most expensive car.", "これは最も高い車である。"},
          {"He is as tall as his father.", "彼は父と同じくらい背が高い。"}}},
        {"numbers",
         {{"I bought three books.", "私は3冊の本を買った。"},
          {"He has two sisters.", "彼は2人の姉妹がいる。"}}},
        {"what is in something",
         {{"I drink a cup of coffee.", "私は1杯のコーヒーを飲む。"},
          {"I want something to drink.", "私は何か飲むものが欲しい。"},
          {"He waited for an hour.", "彼は1時間待った。"}}},
        {"guesses and duties",
         {{"She must be tired.", "彼女は疲れているにちがいない。"},
          {"Be sure to turn off the power.", "必ず電源を切ってください。"}}},
        {"offers and wishes",
         {{"Would you like some coffee?", "コーヒーはいかがですか？"},
          {"I would appreciate it if you could send me the list.",
           "リストを私に送っていただけると幸いです。"},
          {"There is nobody in the house.", "家に誰もいない。"}}},
        {"times",
         {{"The shop opens at nine.", "店は9時に開く。"},
          {"The lamp turns off after five minutes.", "ランプは5分後に消える。"},
          {"The contract ends on December 31, 2025.", "契約は2025年12月31日に終了する。"}}},
        {"manuals",
         {{"Are you sure you want to close the window?", "窓を閉めてもよろしいですか？"},
          {"Wait until the lamp turns off.", "ランプが消えるまで、待ってください。"},
          {"The printer is in use.", "プリンターは使用中である。"},
          {"This takes a few minutes.", "これは数分かかる。"},
          {"Read the notes below.", "以下の文書を読んでください。"}}},
        {"contracts",
         {{"The Buyer shall pay the price.", "買主は価格を支払うものとする。"},
          {"The Seller shall not sell the goods.", "売主は商品を売ってはならない。"},
          {"The Licensee may use the software.", "ライセンシーはソフトウェアを使用できる。"},
          {"Misuse may result in injury.", "誤用はけがを引き起こす場合がある。"}}},
    };
    for (const auto& [rule, sentences] : cases)
        for (const auto& [english, japanese] : sentences)
            EXPECT_EQ(toJapanese(english), japanese) << rule;
}

TEST(EnglishToJapanese, ReadsManualsLettersAndContracts)
{
    const struct
    {
        const char* rule;
        std::vector<std::pair<const char*, const char*>> sentences;
    } cases[] = {
        {"verbs joined by \"and\" or \"or\" share subject, helpers and object",
         {{"The Licensee shall not copy, modify or distribute the Software.",
           "ライセンシーはソフトウェアをコピーしたり変更したり配布したりしてはならない。"},
          {"The cable must not be bent or crushed.", "ケーブルは曲げられたりつぶされたりしてはならない。"},
          {"Select the files you want to delete and click Remove.",
           "削除したいファイルを選択して、「削除」をクリックしてください。"}}},
        {"negations stay",
         {{"Payment has not yet arrived.", "支払いはまだ到着していない。"},
          {"He failed to pay the rent.", "彼は家賃を支払わなかった。"},
          {"The goods may not be sold.", "商品は売られてはならない。"},
          {"Neither party shall disclose the contents.", "どちらの当事者も内容を開示してはならない。"},
          {"No part may be copied.", "どの部分もコピーされてはならない。"},
          {"Clean it with alcohol, not with water.", "水ではなくアルコールで清掃してください。"},
          {"People who are not doctors must wait.", "医師ではない人は待たなければならない。"}}},
        {"each of two denied verbs keeps its \"not\"",
         {{"The lamp is not cleaned and not repaired.", "ランプは清掃されず、修理されない。"},
          {"Do not climb the ladder and do not lean it against the door.",
           "はしごに登らないで、扉に立てかけないでください。"},
          {"The owner may not sell the house and shall not copy the key.",
           "所有者は家を売ってはならず、鍵をコピーしてはならない。"},
          {"The bell is not a toy and not a tool.", "ベルはおもちゃではなく、道具ではない。"},
          {"We do not sell books, nor pens.", "私たちは本を売らず、ペンも売らない。"}}},
        {"one \"not\" denies what \"and\" joins",
         {{"Do not bend and twist the cord.", "コードを曲げたりねじったりしないでください。"},
          {"The guests did not eat and drink.", "客は食べたり飲んだりしなかった。"},
          {"Do not open the box and call the seller.", "箱を開けないで、売主を呼び出してください。"}}},
        {"a denial that no verb takes up is read in another way",
         {{"The wish not to wait is old.", "待たない願いは古い。"},
          {"He promised never to wait again.", "彼は二度と待たないことを約束した。"},
          {"Why won't the birds eat the bread?", "鳥はなぜパンを食べないか？"},
          {"Nor have we time for a walk.", "私たちは散歩の時間がない。"},
          {"Not enough memory to open the file.", "ファイルを開くには、メモリが足りない。"},
          {"In no event will the seller be liable for the damage.",
           "いかなる場合も売主は損害について責任を負わない。"},
          {"The default is none.", "既定値はなしである。"},
          {"This is a toy, nothing more.", "これはおもちゃで、それ以外の何ものでもない。"}}},
        {"a denial keeps to its own word, and adds no question, order or doubt",
         {{"Passengers not holding a ticket will be fined.", "チケットを持っていない乗客は罰金を科される。"},
          {"Enter a value not exceeding ten.", "10を超えない値を入力してください。"},
          {"Do not let dogs or cats drink the water.", "水を犬または猫に飲ませないでください。"},
          {"The warranty does not cover scratches or stains.", "保証は傷も汚れも対象としない。"},
          {"The key is not in the drawer or on the table.", "鍵は引き出しにもテーブルにもない。"},
          {"This cannot affect other users.", "これは他のユーザーに影響しない。"},
          {"It is not used at all in this city.", "それはこの都市で全然使用されない。"},
          {"Do not bring food or drinks into the library.",
           "食べ物も飲み物も図書館に持って来ないでください。"},
          {"Bicycles may not be left in front of the entrance.", "自転車は入口の前に残されてはならない。"},
          {"The drug does not work for everyone.", "薬は全員のために効くわけではない。"},
          {"The file cannot be opened by other programs.", "ファイルは他のプログラムによって開けない。"},
          {"He does not drink, nor does he smoke.", "彼は飲まず、また、彼は喫煙しない。"},
          {"Nowhere did he say that.", "彼はどこでもそれを言わなかった。"},
          {"I don't really like it.", "私は本当にそれが好きではない。"},
          {"A value of none turns it off.", "「なし」の値はオフにする。"}}},
        {"what denies a quality does not praise it",
         {{"Such side effects are undesirable.", "そのような副作用は望ましくない。"},
          {"The detail was unimportant.", "詳細は重要でなかった。"},
          {"The rumor is unfounded.", "噂は根拠がない。"}}},
        {"dates",
         {{"We will meet on the 21st.", "私たちは21日に会う。"},
          {"The contract ends on 31 December 2026.", "契約は2026年12月31日に終了する。"},
          {"The office is closed from the 3rd to the 5th of May.",
           "オフィスは3日から5月5日まで閉まっている。"}}},
        {"questions inside a sentence",
         {{"Tell me which program is slow.", "どのプログラムが遅いかを教えてください。"},
          {"I want to know how old the house is.", "私は家がどのくらい古いかを知りたい。"},
          {"How often it is cleaned depends on the weather.",
           "それがどのくらいの頻度で清掃されるかは天気によって異なる。"}}},
        {"conditions in other shapes",
         {{"Should the price change, we will inform you.", "価格が変わる場合、私たちは知らせる。"},
          {"When used outdoors, the lamp must be covered.",
           "屋外で使用されるとき、ランプは覆われなければならない。"},
          {"Children must be accompanied while on the stairs.",
           "階段にいる間、子供は同伴されなければならない。"}}},
        {"notices of clubs and accounts of outings",
         {{"The library will be closed on Monday 26 August.", "図書館は8月26日月曜日に休業する。"},
          {"The last bus back to the hotel leaves at midnight.",
           "ホテルに戻る最後のバスは真夜中に出発する。"},
          {"She looked under the table.", "彼女はテーブルの下を見た。"},
          {"We stayed in the hotel all day.", "私たちは一日中ホテルにいた。"},
          {"The station is about a ten-minute walk from here.", "駅はここから徒歩約10分である。"},
          {"By the time we arrived all the shops were closed.",
           "私たちが到着する時には、すべての店は閉まっていた。"},
          {"The match against St. John's was cancelled.", "St. John'sに対する試合は中止になった。"},
          {"Can someone explain this rule to me?", "どなたか、この規則を私に説明していただけますか？"},
          {"Bake for 25 minutes or until golden brown.", "きつね色になるまで、25分間焼いてください。"},
          {"Flat to let near the station.", "駅の近くの賃貸アパート。"}}},
        {"what a comma adds",
         {{"The music is loud, so close the window.", "音楽がうるさいので、窓を閉めてください。"},
          {"Spread the paint evenly, taking care not to touch the glass.",
           "塗料を均等に広げてください。ガラスに触らないために注意してください。"}}},
        {"what verbs and nouns want",
         {{"Provide the user with a key.", "キーをユーザーに提供してください。"},
          {"The lid prevents the water from boiling over.", "ふたは水が吹きこぼれるのを防ぐ。"},
          {"I apologize for not answering your letter.", "私はお手紙に返信しなかったことをお詫びする。"},
          {"The filter can be replaced by the user.", "フィルターはユーザーが交換できる。"}}},
        {"the clause inside ends before its verb",
         {{"The samples you requested will be sent tomorrow.", "請求したサンプルは明日送られる。"},
          {"Files larger than 25 MB cannot be sent.", "25 MBより大きいファイルは送信できない。"}}},
    };
    const Lexicon lexicon(englishWords, true);
    for (const auto& [rule, sentences] : cases)
        for (const auto& [english, japanese] : sentences) {
            const auto reading = lexicon.read(english);
            EXPECT_EQ(platform::toUtf8(
                          englishToJapanese(platform::fromUtf8(english), EnglishKind::Normal, {}, lexicon, {})
                              ->text),
                      japanese)
                << rule;
        }
}

// Amounts as offers and contracts write them, and what a letter says in many words.
TEST(EnglishToJapanese, ReadsAmountsAndActsOfLetters)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"The consultant will be paid $6,000 per month.", "コンサルタントには月額6,000ドルが支払われる。"},
        {"The repair takes two to three weeks.", "修理は2～3週間かかる。"},
        {"Add half a cup of sugar and two eggs.", "0.5杯の砂糖と2個の卵を加えてください。"},
        {"The table is 120 x 80 cm.", "テーブルは120 x 80 cmである。"},
        {"The screw is 8 mm long.", "ねじは長さが8 mmである。"},
        {"I paid $35 for the book and $4 for postage.", "私は35ドルを本に払って、4ドルを送料に払った。"},
        {"We agreed to pay $4,500 for the repair.", "私たちは4,500ドルを修理に払うことに同意した。"},
        {"The price fell to €3.1 million, down from €3.8 million a year earlier.",
         "価格は1年前の380万ユーロから310万ユーロに下がった。"},
        {"We received 45 of the 60 lamps.", "私たちは60個のランプのうち45を受け取った。"},
        {"We are pleased to inform you that your order has been shipped.",
         "ご注文が出荷されたことをお知らせいたします。"},
        {"We regret to inform you that the shop is closed.", "残念ながら、店は閉まっている。"},
        {"Please feel free to call Mr. Ono if you have any questions.",
         "質問がある場合、お気軽にOnoさんに電話してください。"},
        {"Please make your check payable to Harbor Supplies Ltd.",
         "小切手の受取人はHarbor Supplies Ltdとしてください。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ReadsContractsPoliciesAndReports)
{
    const std::pair<const char*, const char*> cases[] = {
        {"You agree not to copy or resell the software.",
         "ソフトウェアをコピーしたり転売したりしないことに同意する。"},
        {"The lease begins on April 1 and ends on March 31 of the following year.",
         "賃貸借契約は4月1日に始まって、翌年の3月31日に終了する。"},
        {"Either party may terminate this Agreement upon sixty days' written notice to the other party.",
         "いずれの当事者も他の当事者への60日前の書面による通知により本契約を解約できる。"},
        {"The Consultant is an independent contractor and not an employee of the Client.",
         "コンサルタントは独立した請負業者であり、顧客の従業員ではない。"},
        {"The Board may, at its discretion, grant an extension of up to six months.",
         "取締役会はその裁量により最大6か月の延長を認めることができる。"},
        {"This policy applies to all employees, including part-time and temporary staff.",
         "この方針はパートタイムと臨時のスタッフを含むすべての従業員に適用される。"},
        {"Nothing in this clause limits the liability of either party.",
         "この条項のいかなる規定もいずれの当事者の責任を制限しない。"},
        {"The goods shall be deemed accepted unless the Buyer notifies the Seller within seven days.",
         "買主が7日以内に売主に通知する場合を除いて、商品は受け入れられたものとみなされる。"},
        {"The obligations set forth in Section 5 shall survive the termination of this Agreement.",
         "第5条で定められた義務は本契約の終了の後も存続する。"},
        {"Neither party may assign its rights without the consent of the other.",
         "どちらの当事者も他方の同意なしに権利を譲渡してはならない。"},
        {"Net sales totaled 56.3 billion yen, up 4.1% from the previous year.",
         "純売上高は563億円となり、前年比4.1%増であった。"},
        {"Revenue increased by 8% to $4.2 billion.", "収益は8%増加し、42億ドルとなった。"},
        {"Unemployment fell to 3.8%, the lowest level in ten years.",
         "失業は3.8%に減り、10年で最も低い水準であった。"},
        {"The company posted a net loss of 2.3 billion yen for the six months ended September 30.",
         "会社は9月30日に終了した6か月の23億円の純損失を計上した。"},
        {"Total assets amounted to 312 million euros, compared with 298 million a year earlier.",
         "総資産は1年前の2億9800万と比べて3億1200万ユーロに達した。"},
        {"The new warehouse will allow us to shorten delivery times and cut transport costs.",
         "新しい倉庫により、納期を短くして、輸送費を削減できる。"},
        {"We use cookies to remember your preferences and to improve our site.",
         "私たちはあなたの好みを覚えて、サイトを改善するためにクッキーを使用する。"},
        {"The Company will not be liable for any loss or damage arising from the use of this website.",
         "会社はこのウェブサイトの使用から生じる損失または損害について責任を負わない。"},
        {"If you are under 18, you may use the Service only with the permission of a parent.",
         "18歳未満である場合、親の許可を得てのみサービスを使用できる。"},
        {"You may withdraw your consent at any time.", "いつでも同意を撤回できる。"},
        {"Requests for leave must be submitted at least two weeks in advance.",
         "休暇の申請は少なくとも2週間前に提出されなければならない。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

// Manuals tell the reader what to do: he is not named, and neither is what the sentence has named already.
// What a user marks or a segment rule cuts out begins and ends anywhere.
TEST(EnglishToJapanese, ReadsEveryPieceOfASentence)
{
    static constexpr std::string_view sentences[] = {
        "Either party may, at its discretion, end it upon 60 days' notice before the end of every month.",
        "Sales rose 8% to $5 million, up from 4 million a year earlier, driven by most of the new shops."};
    for (const std::string_view sentence : sentences) {
        std::vector<std::size_t> ends;
        for (std::size_t end = 0; end != sentence.npos; end = sentence.find(' ', end + 1))
            ends.push_back(end);
        ends.push_back(sentence.size());
        for (std::size_t first = 0; first < ends.size(); ++first)
            for (std::size_t last = first + 2; last < ends.size(); ++last) {
                const std::string piece(sentence.substr(ends[first], ends[last] - ends[first]));
                EXPECT_NE(toJapanese(piece.c_str()), "") << piece;
            }
    }
}

TEST(EnglishToJapanese, SpeaksToTheReaderOfAManual)
{
    static constexpr const char* sentences[] = {
        "If water gets into the phone, switch it off and do not try to charge it.",
        "Click \"Save.\"",
        "This feature is not available in all countries.",
        "Recommended room temperature: 18 to 24 °C",
        "Requires Windows 10 or later.",
        "The app lets you share photos.",
        "How do I connect my headphones?",
        "Deleting a folder also deletes everything inside it.",
        "The indicator turns green when the battery is fully charged.",
        "The motor may overheat if you run it for more than a minute.",
        "Have the car checked by a mechanic.",
        "Place it on a clean and dry surface.",
        "Do not use the product if the cord or the plug is damaged.",
        "An error occurred.",
        "No special tools are needed.",
        "Do not sit or stand on the table.",
        "Turn the lamp on or off.",
        "Fully charge the battery before first use.",
        "Columns A and B are locked.",
        "The camera takes 12 photos per second.",
        "Choose File > Open to load a picture.",
        "Place the alarm at least three meters from the stove.",
        "The device is easy to clean.",
        "Repeat this until the filter is clean.",
        "An Internet connection is required to activate the software.",
        "The tray holds 250 sheets of paper.",
        "Have an electrician check the circuit.",
        "Type a name, and the system will find it.",
        "The maximum number of users has been reached.",
        "Hang wet clothes outside.",
        "Turn the dial until the arrow points to the mark.",
        "The headphones are too loud.",
        "It is normal for the glue to smell.",
        "Do not leave the engine running.",
        "Lift the mower by the handle.",
        "Vacuum the grille behind the refrigerator.",
        "The volume drops while the device is switched off.",
        "The alarm sounds if the temperature rises above -10 °C.",
        "Load the paper with the printed side down.",
        "All parts listed below are included.",
        "Do not overload the machine, or it will break.",
        "Push the lever down while turning the key.",
        "Do you want to save the file?",
        "The update is ready to be installed.",
        "Select a cell and type a number.",
        "The manual can be found on page 12.",
        "If the program does not respond, close it and start it again.",
        "Oil that has been used several times should be replaced.",
        "The program shows which files have been changed.",
        "The fan speed increases as the temperature rises.",
        "Keep at least two meters away from the fire.",
        "Do not sit too close to the screen.",
        "If you press too hard, the light turns red.",
        "The lid must be locked, or the blender will not start.",
        "To sort a column, click its header.",
        "Copy the file to the phone and to the tablet.",
        "Store the tool in a dry place out of the reach of children.",
        "Never leave children alone in the vehicle.",
        "The new model is less powerful.",
        "Wipe the plate dry.",
        "The heater has two settings, one for small rooms and one for large rooms.",
        "Do not return the furniture to the store but call our hotline.",
        "Place heavy items as low as possible.",
        "Never leave a hot iron unattended.",
        "Wear the watch tightly enough that it does not move.",
        "The program has its own editor.",
        "Select the one you prefer.",
        "Colors may look different when printed.",
        "The drone returns to where it took off.",
        "Children should not be allowed to play near the machine.",
        "The preview shows what the page will look like.",
        "A warning sounds when the door is open.",
        "Use the left key to go back and the right key to open the menu.",
        "Ask an electrician if you are not sure.",
        "The heater turns off as soon as the room is warm enough.",
        "Do not use it in rooms where paint or gas is stored.",
        "Put the phone back in its holder.",
        "Drag the event to another day.",
        "Select the size of the loaf and the color of the crust.",
        "Only switch it on when the lid is closed.",
        "Use the charger indoors only.",
        "Take the phone out of the case if it gets too warm.",
        "The trailer may weigh no more than 750 kg.",
        "Move away from the wall.",
        "Close zippers and empty all pockets.",
        "Check that nothing is missing.",
        "Add half a tablet.",
        "Do not take more than four tablets in 24 hours.",
        "Do not use the inhaler more than three times a day.",
        "The battery must not be charged below 0 °C.",
        "The headlights switch on automatically.",
        "If a lamp cannot be found, restart the hub.",
        "Charge the doorbell about every six months.",
        "Remove any remaining dust with a brush.",
        "Connect the hub to the router with a cable.",
        "Move the slider to make the picture brighter or darker.",
        "Draw with your finger or with the pen supplied.",
    };
    std::string all;
    for (const char* english : sentences)
        all += toJapanese(english) + "\n";
    EXPECT_EQ(all, R"(水が電話に入る場合、電源を切って、充電しようとしないでください。
「保存」をクリックしてください。
この機能はすべての国で利用可能なわけではない。
推奨の室温：18～24℃
Windows 10以降を必要とする。
アプリでは写真を共有できる。
ヘッドフォンを接続するにはどうすればよいですか？
フォルダーを削除すると、その中のすべても削除する。
バッテリーが完全に充電されていると、表示灯は緑色に変わる。
1分以上運転する場合、モーターは過熱する場合がある。
車を整備士に確認してもらってください。
きれいで乾いた表面に置いてください。
コードまたはプラグが破損している場合、製品を使用しないでください。
エラーが発生した。
特殊な道具は必要ではない。
テーブルに座ったり立ったりしないでください。
ランプをオンまたはオフにしてください。
初めて使用する前にバッテリーを完全に充電してください。
列AとBはロックされている。
カメラは1秒あたり12枚の写真を撮る。
画像を読み込むために、「ファイル」 > 「開く」を選択してください。
コンロから少なくとも3メートル離してアラームを置いてください。
装置は清掃しやすい。
フィルターがきれいになるまで、これを繰り返してください。
ソフトウェアを有効にするには、インターネット接続が必要である。
トレイには250の用紙が入る。
電気技術者に回路を確認してもらってください。
名前を入力すると、システムは見つける。
ユーザーの最大数に達した。
外に濡れた服を掛けてください。
矢印が印を指すまで、ダイヤルを回してください。
ヘッドフォンはうるさすぎる。
接着剤がにおうのは正常である。
エンジンを動かしたままにしないでください。
取っ手をつかんで芝刈り機を持ち上げてください。
冷蔵庫の後ろのグリルに掃除機をかけてください。
装置の電源が切られている間、音量は下がる。
温度が-10℃を上回る場合、アラームは鳴る。
印刷面を下にして用紙を入れてください。
下記のすべての部品は含まれている。
機械に負荷をかけすぎないでください。そうしないと、壊れる。
鍵を回しながら、レバーを押し下げてください。
ファイルを保存しますか？
更新はインストールする準備ができている。
セルを選択して、番号を入力してください。
マニュアルは12ページにある。
プログラムが応答しない場合、閉じて、もう一度開始してください。
数回使用された油は交換されるべきである。
プログラムはどのファイルが変更されたかを示す。
温度が上昇するにつれて、ファンの速度は増加する。
火から少なくとも2メートル離れていてください。
画面に近すぎる位置に座らないでください。
強く押しすぎる場合、ランプは赤色に変わる。
ふたはロックされなければならない。そうしないと、ミキサーは開始しない。
列を並べ替えるには、そのヘッダーをクリックしてください。
ファイルを電話とタブレットにコピーしてください。
道具を子供の手の届かない乾燥した場所に保管してください。
決して子供を車両に放置しないでください。
新しいモデルはあまり強力ではない。
皿を拭いて乾かしてください。
ヒーターには小さい部屋用と大きい部屋用の2つの設定がある。
家具を店に返さないで、私たちのホットラインに電話してください。
重い品物をできるだけ低く置いてください。
決して熱いアイロンを放置しないでください。
移動しないようにしっかりと腕時計をつけてください。
プログラムには独自のエディターがある。
好むものを選択してください。
印刷されるとき、色は異なって見える場合がある。
ドローンは離陸した場所に戻る。
子供は機械の近くで遊んではならない。
プレビューはページがどのように見えるかを示す。
扉が開いていると、警告が鳴る。
戻るには左のキーを、メニューを開くには右のキーを使用してください。
確かではない場合、電気技術者に尋ねてください。
部屋が十分に暖かくなったらすぐに、ヒーターは消える。
塗料またはガスが保管されている部屋で使用しないでください。
電話をそのホルダーに戻してください。
イベントを別の日にドラッグしてください。
パンのサイズと皮の色を選択してください。
ふたが閉まっているときにのみ、電源を入れてください。
屋内でのみ充電器を使用してください。
温かくなりすぎる場合、ケースから電話を取り出してください。
トレーラーは重さが最大750 kgでなければならない。
壁から離れてください。
ファスナーを閉じて、すべてのポケットを空にしてください。
何も不足していないことを確認してください。
半錠を追加してください。
24時間以内に4錠超を飲まないでください。
1日3回を超えて吸入器を使用しないでください。
バッテリーは0℃未満で充電されてはならない。
ヘッドライトは自動的につく。
ランプが見つからない場合、ハブを再起動してください。
約6か月ごとにドアチャイムを充電してください。
ブラシで残りのほこりを取り除いてください。
ケーブルでハブをルーターに接続してください。
写真を明るくまたは暗くするために、スライダーを移動してください。
指または付属のペンで描いてください。
)");
}

// Deadlines, sums and shares, and who speaks: what letters and offers turn on.
// A word taken for another part of speech would turn each of these around.
TEST(EnglishToJapanese, ReadsShortWarningsStepsAndHeadings)
{
    static constexpr std::pair<const char*, const char*> sentences[] = {
        {"Loosen the four screws on the back panel.", "背面パネルの4本のねじを緩めてください。"},
        {"Sound cuts out during playback.", "音は再生の間に途切れる。"},
        {"Place the heater on a firm, flat surface.", "ヒーターを固い平らな面に置いてください。"},
        {"With the ignition on, press the brake pedal.",
         "イグニッションをオンにした状態で、ブレーキペダルを押してください。"},
        {"With the lid off, wait ten minutes.", "ふたを外した状態で、10分待ってください。"},
        {"Keep children and pets at least 15 meters away.",
         "子供とペットを少なくとも15メートル離しておいてください。"},
        {"The camera saves photos to the card, not to the phone.",
         "カメラは写真を電話ではなくカードに保存する。"},
        {"Risk of electric shock.", "感電の危険。"},
        {"Make sure that the belt has stopped, the lid is closed and the cups and plates are dry.",
         "ベルトが停止したこと、ふたが閉まっていること、カップと皿が乾いていることを確認してください。"},
        {"Never use the hair dryer near a bath or sink.",
         "決して風呂または流しの近くでヘアドライヤーを使用しないでください。"},
        {"Not suitable for children under 36 months.", "36か月未満の子供に適していない。"},
        {"Tap \"Share\".", "「共有」をタップしてください。"},
        {"1. Loosen the knob.", "1. つまみを緩めてください。"},
        {"How to clean the lens", "レンズを清掃する方法"},
        {"Taking a photo", "写真を撮る"},
    };
    for (const auto& [english, japanese] : sentences)
        EXPECT_EQ(toJapanese(english), japanese);
}

// Each word would say something else in another trade.
TEST(EnglishToJapanese, TellsWhatManualsDoWithWhichThing)
{
    static constexpr std::pair<const char*, const char*> sentences[] = {
        {"Refill the watering can.", "じょうろを補充してください。"},
        {"The paint can be washed off.", "塗料は洗い落とせる。"},
        {"Check the white balance.", "ホワイトバランスを確認してください。"},
        {"The alarm sounds.", "アラームは鳴る。"},
        {"Load the dishwasher.", "食器洗い機に食器を入れてください。"},
        {"Install the dishwasher.", "食器洗い機を設置してください。"},
        {"Install the filter.", "フィルターを取り付けてください。"},
        {"Install the app.", "アプリをインストールしてください。"},
        {"Fix the shelf to the wall.", "棚を壁に固定してください。"},
        {"Toxic fumes may be released.", "有毒ガスは発生する場合がある。"},
        {"Wrap the cuff around your arm.", "カフを腕に巻いてください。"},
        {"The hose is bent.", "ホースは曲がっている。"},
        {"The cable must not be bent or crushed.", "ケーブルは曲げられたりつぶされたりしてはならない。"},
        {"You may feel dizzy.", "めまいがする場合がある。"},
        {"The pressure is 2.5 bar.", "圧力は2.5 barである。"},
        {"Put two drops in each ear.", "2滴を各耳に入れてください。"},
        {"Add a capful of softener.", "キャップ1杯の柔軟剤を追加してください。"},
        {"Do not take more than 4 grams per day.", "1日あたり4グラム超を取らないでください。"},
        {"File not found.", "ファイルが見つかりません。"},
        {"Memory full.", "空き容量がありません。"},
    };
    for (const auto& [english, japanese] : sentences)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, TiesAPhraseToTheWordItBelongsTo)
{
    const std::pair<const char*, const char*> cases[] = {
        // to the noun: which one it is
        {"Attach the shelf using the screws in the bag.", "袋のねじを使用して棚を取り付けてください。"},
        {"Pay at the machine next to the exit.", "出口の隣の機械で支払ってください。"},
        {"We found a cafe nearby.", "私たちは近くのカフェを見つけた。"},
        // to the verb: who gets it, with what and when it is done
        {"Show your ticket to the driver.", "切符を運転手に見せてください。"},
        {"Follow the signs to the exit in case of fire.", "火災の場合に出口への標識に従ってください。"},
        {"The museum is closed on Mondays and on public holidays.", "博物館は月曜日と祝日に閉まっている。"},
        {"The tour starts at ten in front of the museum.", "ツアーは10時に博物館の前で開始する。"},
        // what looks like another part of speech
        {"To change the language, open Settings and tap General.",
         "言語を変更するには、設定を開いて、「全般」をタップしてください。"},
        {"Cook until bubbles form.", "泡ができるまで、料理してください。"},
        // numbers and lengths of a way
        {"The train leaves from platform four.", "列車は4番線から出発する。"},
        {"The station is a five-minute walk from the hotel.", "駅はホテルから徒歩5分である。"},
        {"Children can play in the garden under the supervision of an adult.",
         "子供は大人の監督の下で庭で遊べる。"},
        {"The left lane is reserved for buses.", "左の車線はバス専用である。"},
        {"Pedestrians should use the tunnel under the road.",
         "歩行者は道の下のトンネルを使用するべきである。"},
        {"Insert the card with the cut corner on the left.", "切られた角を左にしてカードを入れてください。"},
        {"Take the first street on the right after the lights.",
         "信号を過ぎて右側の最初の通りを曲がってください。"},
        // steps without a word of who does them
        {"Pour the sauce over the meat and garnish with parsley.",
         "ソースを肉に注いで、パセリで飾ってください。"},
        {"Check whether the switch is turned on.", "スイッチが入れられているかどうかを確認してください。"},
        {"Shake the umbrella outside before you come in.", "入って来る前に、外で傘を振ってください。"},
        {"Lift heavy boxes with your knees bent and your back straight.",
         "膝を曲げて、背筋を伸ばして重い箱を持ち上げてください。"},
        {"Hikers should tell someone where they are going.",
         "ハイカーはどこに行くかを誰かに伝えるべきである。"},
        {"No dogs allowed on the beach.", "犬はビーチで許可されていない。"},
        {"We are looking for a flat with a garden.", "私たちは庭のあるアパートを探している。"},
        {"Put the bowl with the salad on the table.", "サラダの入ったボウルをテーブルに置いてください。"},
        {"Buy the shoes with your credit card.", "クレジットカードで靴を買ってください。"},
        {"Store the bottle with the cap closed.", "キャップを閉じた状態で瓶を保管してください。"},
        {"Take two steps back.", "2歩後ろに下がってください。"},
        {"Close the window in the bathroom.", "浴室の窓を閉めてください。"},
        {"Eat your lunch in the park.", "公園で昼食を食べてください。"},
        {"Tell the people in the queue to wait.", "待つように列の人に言ってください。"},
        {"Wash the apples from the garden.", "庭からのりんごを洗ってください。"},
        {"Take the milk from the fridge.", "冷蔵庫から牛乳を取ってください。"},
        {"You must be able to swim.", "泳げなければならない。"},
        {"The castle was damaged by fire in 1790 and rebuilt ten years later.",
         "城は1790年に火事によって損傷されて、10年後に再建された。"},
        {"Hold the door open for the person behind you.",
         "あなたの後ろの人のために扉を開けたままにしてください。"},
        {"You need a hammer, four nails and a piece of string.",
         "ハンマー、4本の釘と1つのひもが必要である。"},
        {"Fold the shirt with the sleeves on the inside.", "袖を内側にしてシャツをたたんでください。"},
        {"Ask at the reception if you want to use the sauna.",
         "サウナを使用したい場合、受付で尋ねてください。"},
        // hours and prices, each with the day or the people they are for
        {"The shop is open from 9 to 6 on weekdays and from 10 to 4 on Saturdays.",
         "店は平日は9時から6時まで、土曜日は10時から4時まで開いている。"},
        {"Admission is 10 euros for adults and free for children.",
         "入場料は大人は10ユーロ、子供は無料である。"},
        {"Check that the window is closed before turning on the heater.",
         "ヒーターをつける前に、窓が閉まっていることを確認してください。"},
        // what notices permit, and what may happen
        {"Photographs may be taken here.", "写真はここで撮れる。"},
        {"The cable may be damaged.", "ケーブルは損傷される場合がある。"}};
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, ReadsDeadlinesSumsAndNamesOfLetters)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"The contract was extended by two weeks.", "契約は2週間延長された。"},
        {"Your bill comes to $86.40.", "請求書は86.40ドルとなる。"},
        {"The next delivery is not due until October.", "次回の配達は10月の予定である。"},
        {"The price is higher than what we paid.", "価格は私たちが支払ったものより高い。"},
        {"Nine out of ten customers would buy it again.", "10人中9人の顧客はまた買う。"},
        {"The plumber will come between 9 and 11 a.m.", "配管工は午前9時から11時の間に来る。"},
        {"The office has been closed since March.", "オフィスは3月以来閉じられている。"},
        {"We cannot afford to lose this customer.", "私たちはこの顧客を失う余裕がない。"},
        {"Thank you for contacting Brightway Travel.",
         "Brightway Travelに連絡していただき、ありがとうございます。"},
        {"Please find enclosed a list.", "リストを同封します。"},
        {"If we order today, we save money.", "今日注文する場合、私たちはお金を節約する。"},
        {"The hotel has a pool.", "ホテルにはプールがある。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, KeepsMeasuresRatesAndPlacesWithTheirWord)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Cut a strip 3 cm wide and 20 cm long.", "幅3 cm、長さ20 cmの細長い片を切ってください。"},
        {"Use a pan at least 24 cm in diameter.", "直径24 cm以上のフライパンを使用してください。"},
        {"The tank is 1.5 m in height and 80 cm in width.", "タンクは高さ1.5 m、幅80 cmである。"},
        {"Mix sand and cement at a ratio of 3 to 1.", "3対1の比率で砂とセメントを混ぜてください。"},
        {"Replace the oil after 300 hours of operation.", "300運転時間後に油を交換してください。"},
        {"Applicants must be at least 18 years of age.", "応募者は少なくとも18歳でなければならない。"},
        {"The repair took just under three hours.", "修理は3時間弱かかった。"},
        {"Eggs are sold by the dozen.", "卵はダース単位で売られる。"},
        {"We sold three times as many tickets as last year.", "私たちは昨年の3倍のチケットを売った。"},
        {"Clean the sensor once a week, or more often in dusty rooms.",
         "週に1回、またはほこりの多い部屋でもっと頻繁に、センサーを清掃してください。"},
        {"Change the bandage daily or when it gets wet.",
         "毎日、または濡れるときに、包帯を交換してください。"},
        {"Add the flour to the cream one tablespoon at a time.",
         "大さじ1杯ずつ小麦粉を生クリームに加えてください。"},
        {"Keep a distance of 2 m from the wall.", "壁からの2 mの距離を保ってください。"},
        {"Sales fell to $118 million from $140 million a year ago.",
         "売上高は1年前の1億4000万ドルから1億1800万ドルに減少した。"},
        {"Insert the plug into the socket in the wall.", "プラグを壁のソケットに挿入してください。"},
        {"Open the valve at the bottom of the tank.", "タンクの底のバルブを開けてください。"},
        {"Measure the pressure in the tires.", "タイヤの圧力を測定してください。"},
        {"Apply the cream to the skin around the wound.", "クリームを傷の周りの肌に塗ってください。"},
        {"Contact the dealer in your area.", "地域の販売店に連絡してください。"},
        {"Order a cable for the printer.", "プリンター用のケーブルを注文してください。"},
        {"Buy a cable for 20 euros.", "20ユーロでケーブルを買ってください。"},
        {"Check the hose for leaks.", "漏れがないかホースを確認してください。"},
        {"Check the brake pads for wear.", "摩耗がないかブレーキパッドを確認してください。"},
        {"Deliver the goods to our branch in Kobe before noon.",
         "正午の前に商品を神戸の私たちの支店に配達してください。"},
        {"Wrap the tape around the joint.", "テープを継手に巻いてください。"},
        {"Pull the plug out of the socket.", "ソケットからプラグを抜いてください。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, AmountsTakeWhatTheOneBesideThemSaid)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Prices are higher than in any other city.", "価格は他のどの都市より高い。"},
        {"We need 20 chairs instead of 15.", "私たちには15脚の椅子の代わりに20脚の椅子が必要である。"},
        {"More people voted than at any election since 1990.",
         "1990年以来のどの選挙より多くの人が投票した。"},
        {"Tickets cost 15 euros in advance and 18 euros at the door.",
         "チケットは事前に15ユーロかかって、会場の入口で18ユーロかかる。"},
        {"He was walking with his son on his shoulders.", "彼は肩に息子を乗せて歩いていた。"},
        {"It was his first book in ten years.", "それは10年ぶりの彼の本であった。"},
        {"Breakfast is served from 6.30 to 10 in the dining room.",
         "朝食は食堂で6時30分から10時まで提供される。"},
        {"At least half of the seats must be filled.", "座席の少なくとも半分は満たされなければならない。"},
        {"Everything you need is in the box, except for the batteries.",
         "バッテリーを除いて、必要とするすべては箱にある。"},
        {"One bottle of wine costs ten euros.", "1本のワインは10ユーロかかる。"},
        {"By 1870 the town had grown.", "1870年までに町は成長した。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ComparesByHowMuchAndTellsWhichAmountHoldsWhen)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Replace the toothbrush every three months or after an illness.",
         "3か月ごとに、または病気の後に、歯ブラシを交換してください。"},
        {"Mix one part vinegar with three parts oil.", "1対3の比率で酢と油を混ぜてください。"},
        {"The deposit amounts to twice the monthly rent.", "保証金は月額家賃の2倍である。"},
        {"Please send the documents by e-mail to Ms. Frank in our legal department.",
         "メールで文書を私たちの法務部のFrankさんに送ってください。"},
        {"The new model uses 20 percent less energy than the old one.",
         "新しいモデルは古いものより20%少ないエネルギーを使用する。"},
        {"Exports grew 5 percent faster than imports.", "輸出は輸入品より5%速く伸びた。"},
        {"Delivery will take about two weeks longer than originally planned.",
         "配達は当初の計画より約2週間長くかかる。"},
        {"The harvest was about a fifth smaller than in an average year.",
         "収穫は平年並みより約5分の1小さかった。"},
        {"The new line fills three times as many bottles per hour as the old one.",
         "新しい線は1時間あたり古いものの3倍の瓶を満たす。"},
        {"Choose a pot large enough to hold all the vegetables.",
         "すべての野菜を保留するのに十分大きい鍋を選択してください。"},
        {"The speed limit is 60 km/h during the day and 40 km/h at night.",
         "制限速度は日中は60 km/h、夜は40 km/hである。"},
        {"Set the cutting height to 4 cm in summer and 3 cm in autumn.",
         "刈り高さを夏は4 cm、秋は3 cmに設定してください。"},
        {"Use one liter of paint for every 10 square meters of wall.",
         "壁10平方メートルにつき1リットルのペンキを使用してください。"},
        {"Replace the air filter every 200 hours or once a year, whichever comes first.",
         "200時間ごとまたは年に1回いずれか早いほうでエアフィルターを交換してください。"},
        {"The meeting will be held on Thursday, April 20, at 10:00 in Conference Room B.",
         "会議は4月20日木曜日の10時に会議室Bで開催される。"},
        {"Store the paint in a frost-free room.", "ペンキを霜の付かない部屋に保管してください。"},
        {"The number of accidents fell by 1,200 in May.", "事故の数は5月に1,200下がった。"},
        {"The film is half an hour too long.", "映画は30分長すぎる。"},
        {"Sales rose from 10 to 12 million euros.", "売上高は1000万から1200万ユーロに上がった。"},
        {"The second largest city in the country is Kyoto.", "国の2番目に大きい都市は京都である。"},
        {"The train leaves at 7:15 on weekdays and 8:00 on Sundays.",
         "列車は平日は7時15分に、日曜日は8時に出発する。"},
        {"The bus runs every ten minutes during the day and every half hour at night.",
         "バスは日中は10分ごとに、夜は30分ごとに運行する。"},
        {"We lost 2-0.", "私たちは2対0で負けた。"},
        {"Our next meeting is on the second Tuesday instead of the first.",
         "私たちの次回の会議は最初のものの代わりに二番目の火曜日である。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, SignsAndLabelsSayItShortly)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Page 3 of 10", "3/10ページ"},
        {"2 of 5 files copied.", "5件中2件をコピーしました。"},
        {"Open from 8:30 to 5.", "8:30から5時まで営業。"},
        {"Free delivery on orders over $30.", "30ドルを超えるご注文は送料無料。"},
        {"Step 1: Open the lid.", "手順1：ふたを開けてください。"},
        {"Printing...", "印刷中。。。"},
        {"It does scanning, printing, copying and faxing well.", nullptr}, // no label inside a sentence
    };
    for (const auto& [english, japanese] : cases)
        if (japanese)
            EXPECT_EQ(toJapanese(english), japanese);
        else
            EXPECT_EQ(toJapanese(english).find("印刷中"), std::string::npos);
}

TEST(EnglishToJapanese, ShortSentencesTellHowMuchAndWhen)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The old one is not as good.", "古いものはそれほど良くない。"},
        {"Use as little water as possible.", "できるだけ少ない水を使用してください。"},
        {"Office hours are from nine to five.", "営業時間は9時から5時までである。"},
        {"How many more chairs do we need?", "私たちはあと何脚の椅子を必要とするか？"},
        {"Pick a number between one and ten.", "1と10の間で番号を選んでください。"},
        {"He lived in Rome for the next five years.", "彼はその後の5年間ローマに住んでいた。"},
        {"I only found out yesterday.", "私はつい昨日知った。"},
        {"We are ten euros short.", "私たちは10ユーロ足りない。"},
        {"It's been raining since morning.", "朝から雨が降っている。"},
        {"You could have broken it.", "それを壊すところであった。"},
        {"I have almost read the whole book.", "私はほとんど本全体を読んだ。"},
        {"The method used to measure it has changed.", "測定するために使用された方法は変わった。"},
        {"What do I need to tell the doctor?", "何を医師に伝える必要があるか？"},
        {"He sat under a 500-year-old tree.", "彼は樹齢500年の木の下に座った。"},
        {"I couldn't come.", "私は行けなかった。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ExamplesTeachWhatAPhraseBelongsTo)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"The auditors pointed out weaknesses in the approval process.",
         "監査人は承認プロセスの弱点を指摘した。"},
        {"We sold the goods to restaurants in the region.", "私たちは商品を地域のレストランに売った。"},
        {"Use the shorter screws for the back panel.", "背面パネル用のより短いねじを使用してください。"},
        {"You spilled coffee on my shoes at the library.", "あなたは図書館でコーヒーを私の靴にこぼした。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ReadsLettersWithoutLosingAPart)
{
    const std::pair<const char*, const char*> cases[] = {
        {"According to our records, order no. 4471 was delivered on June 2.",
         "私たちの記録によると、注文番号4471は6月2日に配達された。"},
        {"My flight lands at 6:40, so I can be at the hotel by eight.",
         "私の便が6時40分に着陸するので、私は8時までにホテルにいることができる。"},
        {"Parking spaces are assigned on a first-come, first-served basis.",
         "駐車場は先着順で割り当てられる。"},
        {"If the trials go as well as we hope, we will start production in March.",
         "試験が私たちが望むとおりにうまく行く場合、私たちは3月に生産を開始する。"},
        {"We have no choice but to raise our prices by 4%.", "私たちは価格を4%引き上げるほかない。"},
        {"Would Tuesday at 10 a.m. suit you?", "火曜日の午前10時のご都合はいかがでしょうか？"},
        {"Three suppliers submitted bids, the lowest of which was €86,400.",
         "3社の供給業者が入札を提出し、そのうち最も低いものは86,400ユーロであった。"},
        {"We will be happy to send you samples free of charge.", "私たちは喜んで無料でサンプルを送る。"},
        {"Turnover was down 6% on the previous year.", "売上高は前年比6%減であった。"},
        {"Our board approved the plan subject to a review in October.",
         "私たちの取締役会は10月のレビューを条件として計画を承認した。"},
        {"On behalf of the whole team, thank you for your help.",
         "チーム全体に代わって、助けをありがとうございます。"},
        {"Which of the two designs does your client prefer?",
         "あなたの顧客は2つのデザインのどちらを好むか？"},
        {"Anyone interested in the course should sign up.", "コースに興味がある人は登録するべきである。"},
        {"We cannot be held responsible for damage.", "私たちは損傷について責任を負えない。"},
        {"Both candidates are good, but only one speaks Chinese.",
         "両方の候補者は良いが、一方のみが中国語を話す。"},
        {"I am out of the office today with no access to my e-mail.",
         "私は今日メールへのアクセスなしで不在である。"},
        {"It was the best result in our history.", "それは私たちの歴史の最も良い結果であった。"},
        {"We aim to reduce our energy use by a quarter by 2030.",
         "私たちは2030年までにエネルギー使用を4分の1減らすことを目指す。"},
        {"The new warehouse is twice the size of the old one.", "新しい倉庫は古いものの2倍のサイズである。"},
        {"Have you thought about extending the lease?", "賃貸借契約を延長することを考えたか？"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ReadsSetPhrasesAndMeaningsByNeighbours)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"I had a quick look at your draft.", "私はあなたの草案を見た。"},
        {"We will take your wishes into account.", "私たちはあなたの願いを考慮する。"},
        {"Nobody was late, police said.", "警察によると、誰も遅れなかった。"},
        {"The team won its fifth game in a row.", "チームは5試合連続で勝った。"},
        {"The company reported a loss for the third quarter in a row.",
         "会社は3四半期連続で損失を報告した。"},
        {"The results were below our expectations.", "結果は私たちの期待を下回った。"},
        {"The island was without power for two days.", "島は2日間電気がなかった。"},
        {"I lost the key to my house.", "私は家の鍵をなくした。"},
        {"Press any key to continue.", "続行するために、任意のキーを押してください。"},
        {"The bill for the repair was high.", "修理の請求書は高かった。"},
        {"Parliament passed the bill yesterday.", "議会は昨日法案を可決した。"},
        {"I am reading a good book.", "私は良い本を読んでいる。"},
        {"Each unit costs five dollars.", "各ユニットは5ドルかかる。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

// What offices, banks, schools and surveys say in their own way.
TEST(EnglishToJapanese, ReadsTheWordsOfOffices)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The accounts were adopted unanimously.", "会計報告は全会一致で承認された。"},
        {"Members may freeze their membership for three months.",
         "メンバーは3か月間会員資格を一時停止できる。"},
        {"Please authorise the payment.", "支払いを許可してください。"},
        {"Dear Residents, the water will be turned off.", "住民の皆様、水は止められる。"},
        {"No changes may be made without the landlord's written consent.",
         "どの変更も家主の書面による同意なしで行われてはならない。"},
        {"The meeting is scheduled for the end of May.", "会議は5月末に行われる予定である。"},
        {"Sales have doubled in the past five years.", "売上高は過去5年間に倍増した。"},
        {"How difficult was the exam?", "試験はどのくらい難しかったか？"},
        {"One in four respondents was dissatisfied.", "4人中1人の回答者は不平であった。"},
        {"Four new hires started on Monday.", "4人の新入社員が月曜日に開始した。"},
        {"Guests arriving after 10 p.m. should call us.",
         "午後10時以降に到着する客は私たちに電話するべきである。"},
        {"To change or cancel your booking, please click here.",
         "予約を変更するか、キャンセルするには、ここでクリックしてください。"},
        {"The road will remain closed until the repairs are finished.",
         "修理が終わるまで、道は通行止めのままである。"},
        {"If you cancel less than 48 hours before arrival, we will charge a fee.",
         "到着の前48時間以内にキャンセルする場合、私たちは料金を請求する。"},
        {"Professor Lindqvist will speak first.", "Lindqvist教授は最初に話す。"},
        {"The proposal I sent you two weeks ago was rejected.",
         "私が2週間前にあなたに送った提案は拒否された。"},
        {"Would you be available for a short call next Tuesday?",
         "次の火曜日に短い電話の時間を取っていただけますか？"},
        {"Sales halved.", "売上高は半減した。"},
        {"You have the right to access, correct or delete your personal data.",
         "個人データにアクセスするか、訂正するか、削除する権利を持っている。"},
        {"He was charged with fraud.", "彼は詐欺で起訴された。"},
        {"Interest is calculated daily and paid at the end of the year.",
         "利息は毎日計算されて、年末に支払われる。"},
        {"Smokers were twice as likely to develop the disease.", "喫煙者は2倍の確率で病気にかかった。"},
        {"The factory modernised.", "工場は近代化した。"},
        {"We wish him every success in his new role.", "彼が新しい役割に成功することを願っております。"},
        {"The company doctor is available every first Tuesday of the month.",
         "産業医は毎月第1火曜日に対応可能である。"},
        {"Please bear in mind that parking is limited.", "なお、駐車は制限される。"},
        {"Check-in is from 3 p.m.", "チェックインは午後3時からである。"},
        {"Visiting hours are from 2 to 7 p.m.", "面会時間は午後2時から午後7時までである。"},
        {"They pay 42 cents per litre of milk.", "彼らは牛乳1リットルあたり42セントを支払う。"},
        {"We postponed it by a week.", "私たちはそれを1週間延期した。"},
        {"About 70 percent of those surveyed use public transport.",
         "回答者の約70%は公共交通機関を使用する。"},
        {"The dairy pays farmers 42 cents per litre of milk.",
         "乳業会社は牛乳1リットルあたり42セントを農夫に支払う。"},
        {"The ship is expected to dock in Rotterdam on Sunday.",
         "船は日曜日にロッテルダムに入港すると予想される。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ReadsWhatNoticesAndReportsSayInShort)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Rooms 10 to 14 are closed.", "10～14号室は閉まっている。"},
        {"Guests on floors 8 to 10 must use the stairs.", "8～10階の客は"},
        {"The meeting will be held in Building A at ten.", "会議は10時に建物Aで開催される。"},
        {"Building a house is expensive.", "家を建てることは"},
        {"We need to get the invoices out today.", "今日請求書を送る"},
        {"The driver was not to blame for the accident.", "責任を負わなかった"},
        {"The phone call with the client lasted an hour.", "顧客との電話は1時間続いた。"},
        {"We lowered the budget, given the uncertain demand.", "不確実な需要を考慮して"},
        {"The documents given to the buyer are confidential.", "買主に与えられた文書は機密である。"},
        {"Unemployment fell from 6 percent in March to 5 percent in May.", "3月から5月の間に6%から5%に"},
        {"Your payment is ten days overdue.", "10日間期限を過ぎている"},
        {"Please use the one across the street.", "向かいのものを使用してください。"},
        {"Several residents complained about the noise.", "何人かの住民が"},
        {"Thank you to all the volunteers.", "私たちはすべてのボランティアに感謝する。"},
        {"Students must apply to the university by March 1.", "大学に申し込まなければならない"},
        {"These rules do not apply to visitors.", "これらの規則は来訪者に適用されない。"},
        {"The remaining provisions shall continue to apply.", "引き続き有効である"},
        {"Profit fell to 3 million euros after the company closed two stores.",
         "会社が2つの店を閉鎖した後に"},
        {"The machine may not be used by anyone other than trained staff.",
         "訓練を受けたスタッフ以外の人によって使用されてはならない"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, KeepsConditionsDatesAndPartsOfBusiness)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"No change is valid unless made in writing and signed by both parties.",
         "書面で作られて、両方の当事者によって署名される場合を除いて、変更は有効ではない。"},
        {"The Tenant shall not sublet the premises or any part thereof.",
         "借主は建物またはその部分を転貸してはならない。"},
        {"We are closed from August 10 through August 16.", "私たちは8月10日から8月16日まで閉まっている。"},
        {"The renovation is scheduled for June 12.", "改装は6月12日に行われる予定である。"},
        {"Profits fell as fuel prices rose.", "燃料価格が上昇したのに伴って、利益は下がった。"},
        {"We would have signed the contract.", "私たちは契約書に署名していただろう。"},
        {"The notice is deemed received three days after mailing.",
         "通知は郵送した3日後に受け取られたものとみなされる。"},
        {"Payment is due 30 days after delivery.", "支払いは配達の30日後が期限である。"},
        {"The parties agree to negotiate in good faith.", "当事者は誠意をもって交渉することに同意する。"},
        {"\"Goods\" means the goods listed in Annex 1.", "「商品」は付属書1に一覧表示された商品を意味する。"},
        {"Please return one signed copy to us.", "1つの署名済みの写しを返してください。"},
        {"I would be grateful if you could forward this to the person in charge.",
         "これを担当者に転送していただけると幸いです。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, LinksAVerbWithItsParticleBehindTheObject)
{
    const Lexicon lexicon(englishWords, true);
    const auto translation = englishToJapanese(u"Turn the lamp off.", EnglishKind::Normal, {}, lexicon, {});
    EXPECT_EQ(translation->words.front().source, (std::vector<Range>{{0, 4}, {14, 3}}));
    EXPECT_FALSE(translation->words.front().translation.empty());
}

TEST(EnglishToJapanese, ReadsWhatProgramsAndShortMailsSay)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Enter your password and tap Log In.", "パスワードを入力して、「ログイン」をタップしてください。"},
        {"Click File, then click Save As.",
         "「ファイル」をクリックし、次に「名前を付けて保存」をクリックしてください。"},
        {"Open Settings and select About Phone.", "「設定」を開いて、「電話について」を選択してください。"},
        {"Click Add to Cart.", "「カートに追加」をクリックしてください。"},
        {"Scroll down and select Language.", "下にスクロールして、「言語」を選択してください。"},
        {"We are sorry for the delay and any inconvenience caused.",
         "遅れとご迷惑について、申し訳ございません。"},
        {"He suggested that we hire two more people.", "彼は私たちがさらに2人を雇うことを提案した。"},
        {"The project is behind schedule but within budget.",
         "プロジェクトは予定より遅れているが、予算内にある。"},
        {"The volcano last erupted in 1987.", "火山は1987年に最後に噴火した。"},
        {"The battery lasts about two years.", "バッテリーは約2年もつ。"},
        {"Drag the file into the window or click Browse.",
         "ファイルをウィンドウにドラッグするか、「参照」をクリックしてください。"},
        {"The room is 4 metres long and 3 metres wide.", "部屋は長さ4メートル、幅3メートルである。"},
        {"Payment received.", "支払いは受け取られた。"},
        {"Printer not connected.", "プリンターは接続されていない。"},
        {"Five people injured.", "5人がけがをした。"},
        {"Items selected in the list are deleted.", "リストで選択された項目は削除される。"},
        {"Select Monday to Friday as your working days.",
         "月曜日から金曜日まで営業日として選択してください。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, ATechnicalDictionaryKeepsToItsField)
{
    Lexicon lexicon(englishWords, true);
    ASSERT_FALSE(lexicon.use(
        {{2000, EDITOR_STAGE "/ej/dic/technical/computing.udc", false, false}, {1, {}, false, false}}));
    const std::pair<const char*, const char*> cases[] = {
        {"The path is long.", "パスは長い。"},
        {"The shell is new.", "シェルは新しい。"},
        {"The server installs the program.", "サーバーはプログラムをインストールする。"},
        {"The process is new.", "プロセスは新しい。"},
        {"It was his idea.", "それは彼の考えであった。"}, // not IDEA, a cipher
        {"This is the end.", "これは終わりである。"},
        {"This is a good case.", "これは良いケースである。"},
        {"Click Finish.", "「完了」をクリックしてください。"},
        {"Click Replace All.", "「一括置換」をクリックしてください。"}, // but what one replaces
        {"You should replace all filters.", "すべてのフィルターを交換するべきである。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(
            platform::toUtf8(
                englishToJapanese(platform::fromUtf8(english), EnglishKind::Normal, {}, lexicon, {})->text),
            japanese);
}

TEST(EnglishToJapanese, TellsWhatAVerbMeansWhateverStandsAroundItsNouns)
{
    const std::pair<const char*, const char*> cases[] = {
        // the object, not the time or the number beside it
        {"She lost her husband last year.", "夫を亡くした"},
        {"Each member may enter up to three photos.", "最大3枚の写真を出品できる"},
        {"The new road will cut travel times.", "移動時間を短縮する"},
        {"We had two inches of snow.", "2インチの雪が降った"},
        {"Put the patch on your arm and change it every day.", "毎日交換してください"},
        // what "it" stands for
        {"Rub the stain before it sets.", "染みつく前に"},
        {"Apply the glue and press until it sets.", "固まるまで"},
        {"If the milk boils, it will turn.", "腐る"},
        // several things are what one is
        {"The colours ran in the wash.", "色落ちした"},
        {"The product meets all safety standards.", "すべての安全基準を満たす"},
        // where the dictionary has verb and preposition as one word
        {"Stress contributes to heart disease.", "心臓病の一因となる"},
        {"He contributed to the fund.", "基金に寄付した"},
        {"Flights were diverted to Leeds.", "便はリーズに行き先を変更された"},
        {"Begin by removing the cover.", "カバーを取り外すことから始めて"},
        // the particle behind the object, whatever follows it
        {"Never clean the blade without switching it off first.", "電源を切らないで"},
        // what happens in a moment isn't kept up
        {"The machine keeps stopping.", "機械は何度も停止する"},
        {"The needle keeps breaking.", "針は何度も折れる"},
        // a set phrase whose verb looks the same in all its forms
        {"He put the project on hold.", "停止した"},
        {"I have run out of time.", "なくなった"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, KnowsTheUsesOfCommonVerbs)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Wash separately before wearing for the first time.", "着用する前に"},
        {"Feed the longer pole through the blue sleeve.", "通して"},
        {"Never pack the tent away wet.", "テントを濡れたまましまわないで"},
        {"The vessel is not due to sail until the 7th.", "出港する予定ではない"},
        {"The first instalment falls due on 1 February.", "支払期限を迎える"},
        {"He proposed on the ferry.", "プロポーズした"},
        {"If they can't make Friday, tell me.", "金曜日に来ることができない"},
        {"The event will go ahead unless there is heavy rain.", "予定どおり行われる"},
        {"The club is putting on a small exhibition.", "開催している"},
        {"That depends on the other team.", "チーム次第である"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, ATechnicalDictionaryKnowsTheWordsOfItsField)
{
    const struct
    {
        const char *field, *english, *basic, *technical;
    } cases[] = {
        {"computing", "The branch was merged.", "支店は統合された。", "ブランチはマージされた。"},
        {"computing", "The entire building was closed.", "建物全体は閉まっていた。",
         "建物全体は閉まっていた。"},
        {"law", "The instrument was signed.", "器具は署名された。", "証書は署名された。"},
        {"economy", "The yield fell.", "収穫量は落ちた。", "利回りは落ちた。"},
        {"medicine", "His condition improved.", "彼の容体は良くなった。", "彼の病状は良くなった。"},
        {"cooking", "Fold the mixture.", "混合物を折りたたんでください。",
         "混ぜたものを混ぜ込んでください。"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(toJapanese(c.english), c.basic);
        Lexicon lexicon(englishWords, true);
        const std::string file = std::string(EDITOR_STAGE "/ej/dic/technical/") + c.field + ".udc";
        ASSERT_FALSE(lexicon.use({{2000, file, false, false}, {1, {}, false, false}}));
        const auto solution =
            englishToJapanese(platform::fromUtf8(c.english), EnglishKind::Normal, {}, lexicon, {});
        EXPECT_EQ(platform::toUtf8(solution->text), c.technical);
    }
}

TEST(EnglishToJapanese, FollowsTheUsersStyle)
{
    Style style;
    style.polite = true;
    EXPECT_EQ(toJapanese("The cat sleeps.", style), "猫は眠ります。");
    style.wordings = {{"can", {u"～してもよい"}}, {"the", {u"その"}}, {"句点", {u"． (全角ピリオド)"}}};
    style.polite = false;
    EXPECT_EQ(toJapanese("The child can sleep.", style), "その子供は眠ってもよい．");
    style.wordings = {{"長音", {u"カタカナ語の最後の長音をとる"}}, {"英文字", {u"半角文字を全角に変換する"}}};
    EXPECT_EQ(toJapanese("The printer has a GIMP.", style), "プリンタにはＧＩＭＰがある。");
    EXPECT_EQ(toJapanese("Installing the Software", {}, EnglishKind::Title), "ソフトウェアのインストール");
    const struct
    {
        const char *word, *wording, *english, *japanese;
    } cases[] = {
        {"could", "～できた", "He could swim.", "彼は泳げた。"},
        {"could", "～してもよかった", "He could not swim.", "彼は泳いでもよくなかった。"},
        {"would", "～したものだ", "He would swim.", "彼は泳いだものである。"},
        {"might", "～かもしれなかった", "He might swim.", "彼は泳ぐかもしれなかった。"},
        {"can", "～してもよい", "He cannot swim.", "彼は泳げない。"},
        {"by", "にて", "Finish it by the end of May.", "5月末までに終えてください。"},
        {"読点", "， (全角カンマ)", "When he came, he ate and drank.", "来たとき，彼は食べて，飲んだ。"},
        {"略語", "略語＋和訳", "The UN is good.", "UN（国連）は良い。"},
        {"略語", "フルスペル", "The UN is good.", "United Nationsは良い。"},
        {"略語", "略語", "THE CAT SLEEPS.", "猫は眠る。"},
        {"数字", "1万2345", "The price is 0 yen.", "価格は0円である。"},
        {"数字", "一万二千三百四十五", "The price is 0 yen.", "価格は〇円である。"},
        {"数字", "一二三四五", "Add 2 cups of flour.", "二杯の小麦粉を加えてください。"},
        {"数字", "一二三四五", "We meet three times a week.", "私たちは週三回会う。"},
    };
    for (const auto& [word, wording, english, japanese] : cases) {
        Style wanted;
        wanted.wordings = {{word, {platform::fromUtf8(wording)}}};
        EXPECT_EQ(toJapanese(english, wanted), japanese) << wording;
    }
    Style names;
    EXPECT_EQ(toJapanese("He went from Paris to China.", names), "彼はパリから中国まで行った。");
    names.keepProperNouns = true;
    EXPECT_EQ(toJapanese("He went from Paris to China.", names), "彼はParisからChinaまで行った。");
    EXPECT_EQ(toJapanese("I told Mr. Berg that she slept.", names), "私は彼女が眠ったとMr. Bergに伝えた。");
    names.wordings = {{"and", {u"", u"", u"", u"、かつ、"}}};
    EXPECT_EQ(toJapanese("He works slowly and quickly.", names), "彼はゆっくり、かつ、すばやく働く。");
    // The editor names every word, mostly to say that the user has no wish.
    const Text asUsual = u"<< 辞書の訳 >>";
    style.wordings = {{"on", {asUsual, asUsual, asUsual}}, {"will", {asUsual}}};
    EXPECT_EQ(toJapanese("The book will arrive on Monday.", style), "本は月曜日に到着する。");
}

TEST(EnglishToJapanese, ReadsWhatPeopleSay)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Yes.", "はい。"},
        {"No, thank you.", "いいえ、結構です。"},
        {"Half a million people live there.", "50万人はそこに住んでいる。"},
        {"Three-quarters of the land is forest.", "土地の4分の3は森である。"},
        {"We waited for two and a half hours.", "私たちは2.5時間待った。"},
        {"She arrived an hour ago.", "彼女は1時間前に到着した。"},
        {"The meeting starts at half past six.", "会議は6時30分に始まる。"},
        {"Wages are paid weekly.", "賃金は毎週支払われる。"},
        {"What are you going to do?", "何をするか？"},
        {"He was so tired that he fell asleep.", "とても疲れていたので、彼は眠り込んだ。"},
        {"It was colder than I expected.", "予想より寒かった。"},
        {"Could we have the bill, please?", "お会計をお願いできますか？"},
        {"Two tickets to Kyoto, please.", "京都行きの2枚のチケットをお願いします。"},
        {"My brother is two years older than me.", "私の兄は私より2歳年上である。"},
        {"How old is your brother?", "あなたのお兄さんは何歳ですか？"},
        {"I've already seen that movie.", "私はすでにその映画を見た。"},
        {"The government has promised to lower taxes.", "政府は税金を引き下げることを約束した。"},
        {"It cannot be set for more than 99 minutes.", "それは99分を超えて設定できない。"},
        // names that no language changes
        {"It is a 16-bit system.", "それは16ビットのシステムである。"},
        {"The device supports IPv6.", "装置はIPv6をサポートする。"},
        {"Use --no-color to turn off colors.", "色をオフにするために、--no-colorを使用してください。"},
        {"See https://example.org/help?id=3&lang=en for details.",
         "詳しくはhttps://example.org/help?id=3&lang=enを見てください。"},
        // what counts a paragraph stays before its sentence
        {"3 Remove the screws.", "3 ねじを取り外してください。"},
        {"2.1 The Buyer shall pay the price.", "2.1 買主は価格を支払うものとする。"},
        {"(a) the name of the company;", "(a) 会社の名前。"},
        {"12 people came.", "12人が来た。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

// "'s" is "has" as often as "is", and a verb's particle says what it means.
TEST(EnglishToJapanese, ReadsShortFormsAndParticlesOfTalk)
{
    const std::pair<const char*, const char*> cases[] = {
        {"She's lost her keys.", "彼女は鍵をなくした。"},
        {"They're not gonna like it.", "彼らはそれが好きではない。"},
        {"Be a good friend.", "良い友人になってください。"},
        {"It can make you feel awkward.", "それはあなたに気まずく感じさせる場合がある。"},
        {"Very interesting, said the king.", "非常に興味深い、王は言った。"},
        {"I told you many times.", "私は何度もあなたに伝えた。"},
        {"Be as calm as you can.", "できるだけ静かにしてください。"},
        {"She is always the last to leave.", "彼女はいつも出る最後の人である。"},
        {"You guys gonna be late.", "あなたは遅れる。"},
        {"I gotta go now.", "私は今行く必要がある。"},
        {"I like him 'cause he is kind.", "彼が親切であるため、私は彼が好きである。"},
        {"Yeah, but I like it.", "ええ、しかし、私はそれが好きである。"},
        {"But the door was open.", "しかし、扉は開いていた。"},
        {"Right, I forgot.", "そうですね、私は忘れた。"},
        {"Good, bad and ugly", "良い、悪い、醜い"},
        {"Who's taken my pen?", "誰が私のペンを取ったか？"},
        {"My brother's moved to Tokyo.", "私の兄は東京に引っ越した。"},
        {"It's closed on Mondays.", "それは月曜日に閉まっている。"},
        {"He's told to wait.", "彼は待つように言われる。"},
        {"Tom's broken leg hurts.", "トムの足の骨折は痛い。"},
        {"Can you do it now?", "今それをしていただけますか？"},
        {"He's eating too fast.", "彼は速く食べすぎている。"},
        {"He wants me to lend him money.", "彼は私にお金を貸してほしい。"},
        {"I'd rather you didn't smoke.", "私はあなたに喫煙してほしくない。"},
        {"It's time we left.", "私たちはそろそろ出るべきである。"},
        {"You should have seen his face.", "私は彼の顔を見せたかった。"},
        {"I got up at five this morning.", "私は今朝5時に起きた。"},
        {"Don't bring that up again.", "それをまた持ち出さないでください。"},
        {"I got laid off last month.", "私は先月解雇された。"},
        {"Did you get invited?", "招待されたか？"},
        {"Haven't you finished yet?", "まだ終えていないか？"},
        {"Couldn't you sleep?", "眠れなかったか？"},
        {"It must have been expensive.", "それは高かったにちがいない。"},
        {"It shouldn't take long.", "長くかからないはずである。"},
        {"He should have arrived by now.", "彼は今頃は到着しているはずである。"},
        {"There is a discount for students.", "学生に対する割引がある。"},
        {"You're supposed to take off your shoes.", "靴を脱ぐことになっている。"},
        {"You're not supposed to eat that.", "それを食べるべきではない。"},
        {"It's supposed to snow tomorrow.", "明日雪が降るはずである。"},
        {"You might as well give up.", "あきらめたほうがよい。"},
        {"I regret not telling her.", "私は彼女に話さなかったことを後悔する。"},
        {"He left school at sixteen.", "彼は16歳で学校を出た。"},
        {"Make sure you lock the door.", "必ず扉に鍵をかけてください。"},
        {"I earn less than he does.", "私は彼より少なく稼ぐ。"},
        {"I eat less than I used to.", "私は以前より少なく食べる。"},
        {"What are you going to wear tonight?", "今夜何を着るか？"},
        {"\"Are you hungry?\" \"Not really.\"", "「お腹が空いているか？」「それほどでもありません」。"},
        {"The house we live in is old.", "私たちが住んでいる家は古い。"},
        {"I forgot to call.", "私は電話することを忘れた。"},
        {"It's hard to say no to her.", "彼女の頼みを断ることは難しい。"},
        {"She talked me out of it.", "彼女はそれを私に思いとどまらせた。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, TellsWhatEverydayVerbsMean)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I'll have the grilled salmon.", "焼いた鮭にする"},
        {"She left the milk out.", "出しっぱなしにした"},
        {"I left my phone at home.", "家に電話を置き忘れた"},
        {"I left the keys with the neighbor.", "隣人に預けた"},
        {"Can you get me a towel?", "持って来ていただけますか"},
        {"Can you pick me up at the airport?", "空港に迎えに来て"},
        {"Can you swim?", "泳げるか"},
        {"Where do you keep the sugar?", "しまっているか"},
        {"I copied my manager on the email.", "CCに入れた"},
        {"I keep forgetting his name.", "何度も彼の名前を忘れる"},
        {"Try opening the window.", "開けてみてください"},
        {"We ended up staying at home.", "結局家にいた"},
        {"I need you to sign here.", "署名してもらう必要がある"},
        {"I need two days to finish it.", "必要である"},
        {"Have you set the alarm?", "目覚ましをかけたか"},
        {"We used to have a dog.", "以前犬を飼っていた"},
        {"I could see the mountains.", "山が見えた"},
        {"He made a cake for her birthday.", "誕生日にケーキを作った"},
        {"We could hear the sea from our window.", "海が聞こえた"},
        {"The police let him go after a few hours.", "解放"},
        {"He's lost interest in it.", "興味を失った"},
        {"Can you help me with my homework?", "宿題を手伝って"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, ReadsWhatIsKnownSaidAndThoughtWithoutThat)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I forgot we had a test.", "テストがあることを忘れた"},
        {"I noticed the door was open.", "扉が開いていることに気付いた"},
        {"That means the shop is closed.", "店が閉まっていることを意味する"},
        {"It shows that he cares.", "それは彼が気にかけることを示す"},
        {"Without notice he left the company.", "彼は会社を辞めた"},
        {"The doctor says he needs an operation.", "彼に手術が必要だと言う"},
        {"My sister said she was busy.", "姉は忙しいと言った"},
        {"Where do you think she is?", "彼女はどこか"},
        {"Who do you think will win?", "誰が勝つか"},
        {"It's cold outside, wear a coat.", "外は寒い。コートを着てください"},
        {"Hi Sarah, how are you?", "こんにちは、サラ、"},
        {"Thanks, everyone.", "皆さん"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, TellsTheSensesOfTheCommonestWords)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Is this your bag?", "これはあなたのかばんか？"},
        {"He doesn't always come on time.", "彼はいつも時間通りに来るわけではない。"},
        {"She never fails to call.", "彼女はいつも電話する。"},
        {"The milk is off, and the computer is down.", "牛乳は腐っていて、コンピューターは使えない。"},
        {"He is not up yet.", "彼はまだ起きていない。"},
        {"The soup was good, but the coffee was weak.", "スープはおいしかったが、コーヒーは薄かった。"},
        {"Call me when you arrive.", "到着したら、私に電話してください。"},
        {"Call me in an hour.", "1時間後に私に電話してください。"},
        {"I don't like the way he talks.", "私は彼の話し方が好きではない。"},
        {"I have seen this film before.", "私は以前にこの映画を見たことがある。"},
        {"The dog bit me on the leg.", "犬は私の脚をかんだ。"},
        {"They consider it important.", "彼らはそれを重要だと考える。"},
        {"The wine left a mark on the carpet.", "ワインは跡をカーペットに残した。"},
        {"Where is the cat hiding?", "猫はどこに隠れているか？"},
        {"Next time, call me.", "次回、私に電話してください。"},
        {"My knife needs sharpening.", "私のナイフは研ぐ必要がある。"},
        {"It was like a dream.", "それは夢のようであった。"},
        {"Unless he comes, we can't start.", "彼が来ないと、私たちは始めることができない。"},
        {"One is red, the other is blue.", "一つは赤くて、もう一つは青い。"},
        {"A man aged fifty was arrested.", "50歳の男性が逮捕された。"},
        {"On the other side of the street there is a bank.", "通りのもう一方の側に銀行がある。"},
        {"She was not in good health.", "彼女は健康ではなかった。"},
        {"However hard I try, I can't do it.", "どんなに一生懸命努力しても、私はそれができない。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, SaysWhatPeopleSayToEachOther)
{
    const std::pair<const char*, const char*> cases[] = {
        {"It's cold today, isn't it?", "今日は寒いね。"},
        {"He can swim, can't he?", "彼は泳げるよね？"},
        {"Let's go home, shall we?", "帰ろう。"},
        {"What a nice kitchen you have!", "なんて素敵なキッチンでしょう！"},
        {"Why don't we take a taxi?", "タクシーに乗ろう。"},
        {"Why don't you ask your mother?", "お母さんに尋ねたらどうですか？"},
        {"Why didn't you tell me?", "私になぜ伝えなかったか？"},
        {"Give me the keys before you go.", "行く前に、鍵をください。"},
        {"Please send me the keys before you start.", "始める前に、鍵を送ってください。"},
        {"Sales remained firm.", "売上高は堅調なままであった。"},
        {"I want it to be perfect.", "私はそれが完璧になってほしい。"},
        {"I'd like it to be blue.", "私はそれが青くなってほしい。"},
        {"Switch the light off ten minutes before the end.", "終わりの10分前に明かりを消してください。"},
        {"I had almost thrown this song away.", "私はもう少しでこの歌を捨てるところであった。"},
        {"It rained, and a tree fell on the road.", "雨が降って、木が道に落ちた。"},
        {"They have got engaged.", "彼らは婚約した。"},
        {"It has got cold outside.", "外で寒くなった。"},
        {"I have to work one day a week.", "私は週1日働く必要がある。"},
        {"We'll save 200 pounds a month.", "私たちは月額200ポンドを節約する。"},
        {"How about going for a walk?", "散歩に行くのはどうですか？"},
        {"She said, \"I'm not hungry.\"", "彼女は「私はお腹が空いていない」と言った。"},
        {"\"Where is my hat?\" asked the old man.", "「私の帽子はどこか？」と老人は尋ねた。"},
        {"\"Wait,\" she said, \"I forgot my bag.\"",
         "「待ってください」と彼女は言った。「私はかばんを忘れた」。"},
        // The message is what is shown, nobody says it
        {"The message \"Error\" appears.", "メッセージ「エラー」は現れる。"},
        {"Don't be afraid.", "怖がらないでください。"},
        {"He wouldn't let me pay for dinner.", "彼は夕食を払わせてくれなかった。"},
        {"She had her purse stolen on the train.", "彼女は列車で財布を盗まれた。"},
        {"Who were you talking to on the phone?", "電話で誰と話していたか？"},
        {"Do you know who that man is?", "その男性が誰かを知っているか？"},
        {"I wonder if it will rain tomorrow.", "私は明日雨が降るだろうかと思う。"},
        {"It is far from here to the beach.", "ここからビーチまで遠い。"},
        {"My brother plays the piano as well as my sister does.",
         "私の兄は私の姉と同じくらい巧みにピアノを弾く。"},
        {"The cat is under the bed.", "猫はベッドの下にいる。"},
        {"The soup is not very good.", "スープはあまりおいしくない。"},
        {"She has never been late for work.", "彼女は仕事に遅れたことがない。"},
        {"My daughter wants to be a vet.", "私の娘は獣医になりたい。"},
        {"I haven't had anything to eat since breakfast.", "私は朝食以来何も食べていない。"},
        {"Nobody told me the meeting had been moved.", "誰も会議が変更されたと私に伝えなかった。"},
        {"He hurt his back lifting a heavy box.", "彼は重い箱を持ち上げていて、腰を痛めた。"},
        {"Is anyone home?", "誰かが家にいるか？"},
        {"Did you remember to buy stamps?", "忘れずに切手を買ったか？"},
        {"I only slept four hours last night.", "私は夕べ4時間しか眠らなかった。"},
        {"He didn't even look at me.", "彼は私を見さえしなかった。"},
        {"What do you usually do on weekends?", "週末にふだん何をするか？"},
        {"That's why I was late.", "そのため、私は遅れた。"},
        {"The children were not allowed to go into the forest.", "子供は森に行けなかった。"},
        {"Which do you prefer, summer or winter?", "夏と冬のどちらが好きですか？"},
        {"It wasn't your fault.", "それはあなたのせいではなかった。"},
        {"I haven't finished reading the book.", "私は本を読み終えていない。"},
        {"They sat around the fire telling ghost stories.", "彼らは火の周りに座って怪談をしていた。"},
        {"What's the weather like in Osaka in March?", "3月の大阪の天気はどうですか？"},
        {"What did you think of the play?", "劇についてどう思ったか？"},
        {"He doesn't talk much.", "彼はあまり話さない。"},
        {"We went home without buying anything.", "私たちは何も買わないで帰った。"},
        {"I left the office earlier than usual.", "私はいつもより早くオフィスを出た。"},
        {"Who is that woman talking to your brother?", "あなたのお兄さんと話しているその女性は誰か？"},
        {"Has the mail come yet?", "郵便はもう来たか？"},
        {"If only I had studied harder!", "私はもっと懸命に勉強していればよかったのにと思う！"},
        {"She told me she had never been on a plane before.",
         "彼女は以前に飛行機に乗ったことがなかったと私に伝えた。"},
        {"What do you want to be when you grow up?", "大人になったら、何になりたいか？"},
        {"My grandmother turned ninety last week.", "私の祖母は先週90歳になった。"},
        {"I could hear the birds singing.", "私は鳥が歌っているのが聞こえた。"},
        {"She's the one who broke the window.", "彼女は窓を割った人である。"},
        {"He looked everywhere for his glasses.", "彼はいたるところで眼鏡を探した。"},
        {"Dad is in the garden watering the plants.", "お父さんは庭で植物に水をやっている。"},
        {"The wolf knocked on the door, but the pigs didn't open it.",
         "狼は扉をノックしたが、豚は開けなかった。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, ReadsEverydayProse)
{
    const std::pair<const char*, const char*> cases[] = {
        // What looks like another part of speech
        {"The receiving party shall return all documents.", "受け入れ当事者はすべての文書を返すものとする。"},
        {"The affected party is released from its duty.", "影響を受けた当事者は義務から解放される。"},
        {"The boy named Tom is here.", "トムという少年はここにいる。"},
        {"Use a tool called a wrench.", "レンチという道具を使用してください。"},
        {"This part is called the head.", "この部分は頭と呼ばれる。"},
        {"People call him Bob.", "人は彼をボブと呼ぶ。"},
        {"What do you call this flower in English?", "英語でこの花を何と呼ぶか？"},
        {"I called my mother yesterday.", "私は昨日母に電話した。"},
        {"We had better hurry.", "私たちは急いだほうがよい。"},
        {"He or she must sign it.", "その人はそれに署名しなければならない。"},
        {"They helped one another.", "彼らは互いを助けた。"},
        {"You can pay by credit card or bank transfer.", "クレジットカードまたは銀行振込で支払える。"},
        {"We went with them to the station.", "私たちは駅に彼らと一緒に行った。"},
        {"You will find the keys to your left.", "鍵は左側にある。"},
        {"Please reply by the end of this month.", "今月末までに返信してください。"},
        {"The plane arrived two hours later than planned.", "飛行機は予定より2時間遅れて到着した。"},
        {"Orders can only be changed before they are shipped.", "出荷される前にのみ、注文は変更できる。"},
        {"Party B may not copy the list without the permission of Party A.",
         "当事者Bは当事者Aの許可なしでリストをコピーしてはならない。"},
        {"Employees may not use the phone without permission.", "従業員は許可なく電話を使用してはならない。"},
        {"My brother works at a bank and lives near the station.",
         "私の兄は銀行で働いて、駅の近くに住んでいる。"},
        {"The kit includes a manual and a lamp.", "キットはマニュアルとランプを含む。"},
        {"The new teacher is kind but strict.", "新しい教師は親切だが、厳しい。"},
        {"You had better not touch that.", "それに触らないほうがよい。"},
        {"We got lost on our way to the hotel.", "私たちはホテルへ行く途中で道に迷った。"},
        {"She has lived here since she was a child.", "子供だったときから、彼女はここに住んでいる。"},
        {"Few people know this song.", "ほとんどの人はこの歌を知らない。"},
        {"Few of my friends can cook.", "私の友人のほとんどは料理できない。"},
        {"Few errors were found.", "エラーはほとんど見つからなかった。"},
        {"I like tea better than coffee.", "私はコーヒーよりお茶が好きである。"},
        {"Would you like another cup of coffee?", "もう1杯のコーヒーはいかがですか？"},
        {"Please pay invoice 2045 by Friday.", "金曜日までに請求書2045を支払ってください。"},
        {"My uncle used to smoke.", "私の伯父は以前喫煙した。"},
        {"The knife used to cut the meat is sharp.", "肉を切るために使用されたナイフは鋭い。"},
        {"She is used to the noise.", "彼女は騒音に慣れている。"},
        {"The film made her cry.", "映画は彼女を泣かせた。"},
        {"After dinner they watched a movie.", "夕食の後に、彼らは映画を見た。"},
        {"The phone rings every morning.", "電話は毎朝鳴る。"},
        {"She has her hair cut every month.", "彼女は毎月髪を切ってもらう。"},
        {"The bill was paid yesterday by card.", "請求書は昨日カードで支払われた。"},
        {"In spite of the cold, many people came.", "寒さにもかかわらず、多くの人が来た。"},
        {"The road is closed to traffic.", "道は通行止めである。"},
        // Fixed patterns, which say something else word by word
        {"This phone is not as expensive as the old one.", "この電話は古いものほど高くない。"},
        {"She runs as fast as her brother.", "彼女は兄と同じくらい速く走る。"},
        {"The test was not as difficult as I expected.", "テストは予想ほど難しくなかった。"},
        {"The more I read about the city, the more I want to visit it.",
         "私が都市について読めば読むほど、私はますます訪れたくなる。"},
        {"The less you say, the better.", "言わなければ言わないほど、よい。"},
        {"I wish you had been there.", "私はあなたがそこにいればよかったのにと思う。"},
        {"I wish I had more time.", "私はもっと多くの時間があればよいのにと思う。"},
        {"If she knew the answer, she would tell us.", "答えを知っていれば、彼女は私たちに伝えるだろう。"},
        {"If he had taken the train, he would not have been late.",
         "電車に乗っていれば、彼は遅れていなかっただろう。"},
        {"If the train was late, ask for a refund.", "列車が遅れた場合、返金を求めてください。"},
        {"It was my sister who broke the vase.", "花瓶を割ったのは私の姉である。"},
        {"He is a doctor who works at night.", "彼は夜に働く医師である。"},
        {"It was in Paris that I met her.", "私が彼女に会ったのはパリであった。"},
        {"As we discussed, I am sending you the contract.", "私たちが話し合ったとおり、私は契約書を送る。"},
        {"As we were late, we took a taxi.", "遅れたため、私たちはタクシーに乗った。"},
        {"Passengers are requested to remain seated until the train stops.",
         "列車が止まるまで、乗客には座ったままでいるようお願いいたします。"},
        {"The team won, as most people had expected.", "ほとんどの人が予想したとおり、チームは勝った。"},
        {"The watch counts your steps.", "腕時計は歩数を数える。"},
        {"The sound is excellent for the price.", "音は値段の割に優れている。"},
        {"The novel was written in the 1860s.", "小説は1860年代に書かれた。"},
        {"You are requested to attend the meeting.", "会議に出席するようお願いいたします。"},
        {"Nothing in the box was broken.", "箱の中のものは何も壊れていなかった。"},
        {"Nothing in this agreement limits the rights of the buyer.",
         "この契約のいかなる規定も買主の権利を制限しない。"},
        {"We are planning a party for my mother.", "私たちは私の母のためにパーティーを計画している。"},
        {"The party shall notify the other party.", "当事者は他の当事者に通知するものとする。"},
        {"The price depends on the age of the car.", "価格は車の使用年数に左右される。"},
        {"Leave your key at the front desk.", "鍵をフロントに預けてください。"},
        {"Please show your passport at the counter.", "カウンターでパスポートを見せてください。"},
        {"The museum is also open on Mondays.", "博物館は月曜日にも開いている。"},
        {"The shop also sells bread.", "店はパンも売る。"},
        {"This also applies to rented cars.", "これは賃貸の車にも適用される。"},
        {"Use the adapter provided.", "付属のアダプターを使用してください。"},
        {"Enclosed is a copy of the receipt, together with the signed form.",
         "署名済みの用紙とともに、領収書の写しを同封します。"},
        {"The train is faster than the bus, but the bus is cheaper.",
         "列車はバスより速いが、バスのほうが安い。"},
        {"Because he was tired, he went to bed early.", "疲れていたため、彼は早く寝た。"},
        {"Smoking is bad for your health.", "喫煙は健康に悪い。"},
        {"I don't have as many books as you.", "私はあなたほど多くの本を持っていない。"},
        {"Nobody is as kind as she.", "誰も彼女ほど親切ではない。"},
        {"He is not as young as he used to be.", "彼は以前ほど若くない。"},
        {"Use as much water as possible.", "できるだけ多くの水を使用してください。"},
        {"They sold their house last year.", "彼らは昨年家を売った。"},
        {"We left the office late.", "私たちは遅くオフィスを出た。"},
        {"They left the party early.", "彼らは早くパーティーを出た。"},
        // How things are, and were
        {"He was drunk.", "彼は酔っていた。"},
        {"The house is light.", "家は明るい。"},
        {"Two of the cups were broken.", "カップのうち2つは壊れていた。"},
        {"The box was empty and dirty.", "箱は空で、汚れていた。"},
        {"He was about to call you.", "彼はあなたに電話しようとしていた。"},
        {"He was going to quit his job.", "彼は仕事を辞めるつもりであった。"},
        // When and where
        {"The shop is open from ten in the morning until six in the evening.",
         "店は午前10時から午後6時まで開いている。"},
        {"Move the meeting from Thursday to Wednesday afternoon.",
         "会議を木曜日から水曜日の午後に変更してください。"},
        {"It can be used both at home and at work.", "それは家でも職場でも使用できる。"},
        {"The hotel is by the sea.", "ホテルは海のそばにある。"},
        // What a clause asks or allows
        {"I'm not sure if the shop is open.", "私は店が開いているかどうか分からない。"},
        {"Do you mind if I open the window?", "窓を開けてもよいか？"},
        {"You should see a doctor if it hurts.", "痛い場合、医師に診てもらうべきである。"},
        {"I heard the baby crying.", "私は赤ん坊が泣いているのを聞いた。"},
        {"Let me know when you are ready.", "準備ができたらお知らせください。"},
        {"It doesn't matter what he says.", "彼が何を言うかは重要ではない。"},
        {"He pretended not to hear me.", "彼は私を聞かないふりをした。"},
        {"Whoever broke the window should pay for it.", "窓を割った人は支払うべきである。"},
        {"She hid behind a tree so that nobody could see her.",
         "誰も彼女を見ることができないように、彼女は木の後ろに隠れた。"},
        {"I didn't mean to hurt you.", "私はあなたを傷つけるつもりではなかった。"},
        {"The machine we ordered in June still does not work.", "私たちが6月に注文した機械はまだ動かない。"},
        {"The buyer may cancel the contract if the other breaks the rules.",
         "先方が規則を破る場合、買主は契約をキャンセルできる。"},
        {"It was the first time I had seen the sea.", "私が海を見たのは初めてであった。"},
        {"She finds it hard to get up early.", "彼女は早く起きることを難しいと思う。"},
        {"She got her husband to paint the kitchen.", "彼女は夫にキッチンを塗ってもらった。"},
        {"They forced him to sign.", "彼らは彼に署名させた。"},
        {"She gave me a watch.", "彼女は腕時計を私にくれた。"},
        {"Put the books on the shelf.", "本を棚に置いてください。"},
        {"The box contains old letters.", "箱には古い手紙が入っている。"},
        {"The bus I took was late.", "私が乗ったバスは遅れた。"},
        {"I want to take a taxi.", "私はタクシーに乗りたい。"},
        {"She took her son to the dentist.", "彼女は息子を歯医者に連れて行った。"},
        {"We got off the train at Kyoto.", "私たちは京都で電車を降りた。"},
        {"I couldn't catch the last train.", "私は最後の列車に間に合わなかった。"},
        {"She was wearing a hat.", "彼女は帽子をかぶっていた。"},
        {"She tried on three dresses.", "彼女は3着のドレスを試着した。"},
        {"I'll have the chicken soup.", "私はチキンスープにする。"},
        {"I have some chocolate in my bag.", "私はチョコレートをかばんに持っている。"},
        {"It's the most expensive restaurant in town.", "それは町の最も高いレストランである。"},
        {"Clean the screen with a slightly damp cloth.", "わずかに湿った布で画面を清掃してください。"},
        {"She is responsible for training new employees.", "彼女は新入社員を訓練することを担当している。"},
        {"The museum is worth visiting.", "博物館は訪れる価値がある。"},
        {"I could not hear you.", "私はあなたの声が聞こえなかった。"},
        {"He told her the truth.", "彼は真実を彼女に話した。"},
        {"I'll give you the money back next week.", "私は来週お金をあなたに返す。"},
        {"I prefer tea to coffee.", "私はコーヒーよりお茶を好む。"},
        {"Take the old filter out and insert a new one.",
         "古いフィルターを取り出して、新しいものを挿入してください。"},
        {"Neither side may transfer its rights to others.", "どちらの側も権利を他の人に譲渡してはならない。"},
        {"My uncle has a farm with twenty cows.", "私の伯父は20頭の牛のある農場を持っている。"},
        {"Please don't tell anyone.", "誰にも伝えないでください。"},
        {"He can cook almost anything.", "彼はほとんど何でも料理できる。"},
        {"My son would like to be taller.", "私の息子はより背が高くなりたい。"},
        {"I read the letter three times before I understood it.", "理解する前に、私は3回手紙を読んだ。"},
        {"This rule does not apply to children under twelve.", "この規則は12歳未満の子供に適用されない。"},
        {"Beware of falling rocks.", "落石に注意してください。"},
        {"She lives in the house with the green door.", "彼女は緑色の扉のある家に住んでいる。"},
        {"He is the kind of man who never gives up.", "彼は決してあきらめない男性である。"},
        {"The birds fly south in winter.", "鳥は冬に南へ飛ぶ。"},
        {"The train is late.", "列車は遅れている。"},
        {"Hang the towels up so they can dry.", "乾けるように、タオルを掛けてください。"},
        {"He opened the door and let the dog out.", "彼は扉を開けて、犬を外に出した。"},
        {"He worked as a waiter while he was studying.", "勉強している間、彼はウエーターとして働いた。"},
        {"That was the best meal I have ever had.", "それは私が食べた最もおいしい食事であった。"},
        {"We couldn't find a place to park.", "私たちは駐車する場所を見つけることができなかった。"},
        {"My sister married a musician.", "私の姉は音楽家と結婚した。"},
        {"We decided to wait until the rain stopped.", "雨がやむまで、私たちは待つことを決めた。"},
        {"This is the third time the printer has broken down.",
         "プリンターが故障したのはこれで3回目である。"},
        {"It is not clear who will pay for the damage.", "誰が損害を補償するかは明確ではない。"},
        {"He was the only one who laughed.", "彼は笑った唯一の人であった。"},
        {"The customer must be at least eighteen.", "顧客は少なくとも18歳でなければならない。"},
        {"He is the best one.", "彼は最も良いものである。"},
        {"The photographer may not publish the pictures.", "写真家は写真を公開してはならない。"},
        {"The tenant must repair any damage he has caused.",
         "借主は彼が引き起こしたあらゆる損傷を修理しなければならない。"},
        {"He promised never to lie to me again.", "彼は二度と私に嘘をつかないことを約束した。"},
        {"We ate at a small restaurant by the river.", "私たちは川のそばの小さいレストランで食べた。"},
        // Hours, things compared over time, and who comes with whom
        {"The next show starts in half an hour.", "次のショーは30分後に始まる。"},
        {"The shop opens at six every day.", "店は毎日6時に開く。"},
        {"The weather will be better tomorrow.", "天気は明日、より良い。"},
        {"The prices are higher this year.", "価格は今年、より高い。"},
        {"She came with her friends.", "彼女は友人と一緒に来た。"},
        {"The soup tastes of garlic.", "スープはにんにくの味がする。"},
        {"She was angry with her brother.", "彼女は兄に怒っていた。"},
        {"He sat down and opened his newspaper.", "彼は座って、新聞を開いた。"},
        {"My father taught me to fish.", "私の父は釣りをすることを私に教えた。"},
        {"I have nothing to wear.", "私は何も着るものがない。"},
        // What somebody compares, prefers or cannot help
        {"She earns twice as much as I do.", "彼女は私の2倍稼ぐ。"},
        {"We couldn't help laughing.", "私たちは思わず笑った。"},
        {"They built the house themselves.", "彼らは自分で家を建てた。"},
        {"The older he gets, the slower he walks.", "彼が年を取るほど、彼は遅く歩く。"},
        {"What a lovely garden!", "なんて素敵な庭でしょう！"},
        {"The streets were full of people singing and dancing.",
         "通りは歌って踊っている人でいっぱいであった。"},
        // Clauses that follow their noun without "that"
        {"The car my father bought is old.", "私の父が買った車は古い。"},
        {"She married a man her parents had never met.", "彼女は両親が会ったことがなかった男性と結婚した。"},
        {"The letter my sister sent me never arrived.", "私の姉が私に送った手紙は決して届かなかった。"},
        // Questions have their subject between helper and verb.
        {"Can plants feel pain?", "草木は痛みを感じることができるか？"},
        {"Has the fuse blown?", "ヒューズは切れたか？"},
        {"Who has a key?", "誰が鍵を持っているか？"},
        {"Delete this file?", "このファイルを削除しますか？"},
        {"Does the bus stop here?", "バスはここで止まるか？"},
        {"Is the car being repaired?", "車は修理されているか？"},
        {"Is the shop open on Sundays?", "店は日曜日に開いているか？"},
        {"After the meeting my boss called.", "会議の後に、私の上司は電話した。"},
        {"Is the book you lent me good?", "あなたが私に貸した本は良いか？"},
        // What goes by another word order in Japanese
        {"It wasn't until noon that he got up.", "正午になって初めて、彼は起きた。"},
        {"It isn't as cold today as it was yesterday.", "今日それは昨日ほど寒くない。"},
        {"Is this your first baby?", "これはあなたの最初の赤ん坊か？"},
        {"They must be sleeping.", "彼らは眠っているにちがいない。"},
        {"It must be cold outside.", "外は寒いにちがいない。"},
        {"It must be true.", "それは本当にちがいない。"},
        {"He must be at the office by nine.", "彼は9時までにオフィスにいなければならない。"},
        {"Make sure you don't lose the key.", "鍵をなくさないようにしてください。"},
        {"The man upstairs plays the drums.", "上の階の男性はドラムをたたく。"},
        {"No matter how hard I push, it won't open.", "私がどんなに強く押しても、それは開かない。"},
        {"Whether it rains or not, we will play.", "雨が降るかどうかにかかわらず、私たちは遊ぶ。"},
        {"She got very angry.", "彼女は非常に怒った。"},
        {"The castle was rebuilt in the seventeenth century.", "城は17世紀に再建された。"},
        {"As the wood dries, small gaps may appear.", "木材が乾くにつれて、小さい隙間は現れる場合がある。"},
        {"Bright sunlight makes the screen hard to read.", "明るい日光は画面を読みにくくする。"},
        {"The printer is out of yellow ink.", "プリンターは黄色いインクがなくなった。"},
        {"He may be strict.", "彼は厳しいかもしれない。"},
        {"There must be some mistake.", "きっと間違いがある。"},
        {"I hate being treated like a child.", "私は子供のように扱われることが大嫌いである。"},
        {"She painted the door red.", "彼女は扉を赤く塗った。"},
        {"I want the walls to be painted.", "私は壁を塗装してほしい。"},
        {"You've got flour on your nose.", "鼻に小麦粉がある。"},
        {"Is it open today, or is it closed?", "それは今日開いているか、それとも、それは閉まっているか？"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, TellsWhatSmallWordsSayOfWhat)
{
    const std::pair<const char*, const char*> cases[] = {
        // A short clue word is no beginning of longer ones: "team" is not "tea", "careful" no "car".
        {"We played against a strong team.", "強いチーム"},
        {"I also speak French.", "私はフランス語も話す"},
        {"My brother also lives in Tokyo.", "私の兄も東京に"},
        {"She is from a small town in the north.", "北の小さな町の出身"},
        {"The letter is from my uncle.", "伯父からのもの"},
        {"A man is waiting for you outside.", "男性が外で"},
        {"The man is waiting for you outside.", "男性は外で"},
        {"This is a quiet area.", "ここは"},
        {"You can use any computer.", "どのコンピューターでも使用できる"},
        {"You must not use any computer.", "使用してはならない"},
        {"I was once a teacher.", "かつて"},
        {"It's not quite ready.", "完全には"},
        {"It's ten dollars more expensive.", "10ドル高い"},
        {"We got there at ten to six.", "5時50分"},
        {"He is responsible for the accident.", "責任を負う"},
        {"He is responsible for sales.", "担当している"},
        {"His writing is impossible to read.", "読むことができない"},
        {"Some of the students were late.", "学生の何人か"},
        {"Far more people came than expected.", "人が"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, KnowsCommonWordsInTheirCommonUses)
{
    const std::pair<const char*, const char*> cases[] = {
        {"They all went home.", "彼らは皆帰った"},
        {"My friends were all surprised.", "皆驚いた"},
        {"It's even colder than yesterday.", "昨日よりさらに寒い"},
        {"Is he Chinese?", "中国人か"},
        {"My native language is French.", "フランス語である"},
        {"The food is Japanese.", "日本のもの"},
        {"I've been there twice.", "行ったことがある"},
        {"She has been here for two hours.", "ここにいる"},
        {"The puppy is eight weeks old.", "生後8週間"},
        {"I couldn't help laughing.", "思わず笑った"},
        {"I read it yesterday.", "読んだ"},
        {"Is this your bag?", "これはあなたのかばんか"},
        {"It's cold outside.", "外は寒い"},
        {"He went to buy some bread.", "パンを買いに行った"},
        {"She has her own room.", "自分の部屋"},
        {"He is such a nice man.", "とても親切な"},
        {"I don't like it either.", "私もそれが好きではない"},
        {"There is a picture on the wall.", "壁に絵がある"},
        {"He has experienced many difficulties.", "多くの困難"},
        {"How do you spend your weekends?", "どのように週末を過ごす"},
        {"They are building houses.", "彼らは"},
        {"The problem is that we have no money.", "問題は"},
        {"I'm glad to hear that.", "聞いてうれしい"},
        {"I was surprised at the news.", "知らせに驚いた"},
        {"There is no doubt about it.", "疑いがない"},
        {"People tend to forget.", "忘れる傾向がある"},
        {"It was a beautiful voice. She has a beautiful voice.", "声が美しい"},
        {"The rich are not always happy.", "わけではない"},
        {"He offered to help.", "手伝うと申し出た"},
        {"She is five months pregnant.", "妊娠5か月"},
        {"We had dinner and then watched a movie.", "映画を見た"},
        {"Can you give me the recipe?", "レシピをいただけますか"},
        {"What are you interested in?", "何に興味がある"},
        {"Who are you angry with?", "誰に怒っている"},
        {"Which office do you work in?", "どのオフィスで働く"},
        {"Which is bigger, the sun or the earth?", "太陽と地球のどれが"},
        {"Who did you meet?", "誰に会った"},
        {"Where did this come from?", "どこから来たか"},
        {"How many times have you been there?", "何回行ったことがある"},
        {"They are both teachers.", "二人とも教師"},
        {"I didn't see anybody.", "誰も見なかった"},
        {"I haven't met anyone yet.", "誰にも会っていない"},
        {"Did you see anyone?", "誰かを見たか"},
        {"She looked around but saw nobody.", "誰も見なかった"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, KnowsWhatIsMeantByEverydayWords)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I have a letter to write.", "手紙を書く必要がある"},
        {"He has no friends to talk to.", "友人がいない"},
        {"There is a lot of work to do.", "やるべきたくさんの仕事がある"},
        {"There is no one to help me.", "私を助ける人がいない"},
        {"I want something cold to drink.", "何か冷たい飲み物"},
        {"They named the baby Emma.", "赤ん坊をエマと名付けた"},
        {"Young people like this music.", "この音楽が好き"},
        {"I felt like crying.", "泣きたかった"},
        {"While the food is cheap, the service is poor.", "食べ物は安いが"},
        {"Although it was late, we waited.", "が、私たちは待った"},
        {"I met her three years ago.", "3年前に彼女に会った"},
        {"The question is who will pay.", "誰が支払うかである"},
        {"What are you doing tomorrow?", "明日何をするか"},
        {"Are you coming tomorrow?", "明日来るか"},
        {"Thirty people came to the party.", "30人がパーティーに来た"},
        {"She loves to dance.", "踊ることが大好き"},
        {"I'll never forget that day.", "決してその日を忘れない"},
        {"Give me a pen.", "ペンをください"},
        {"The pain is gone.", "なくなった"},
        {"There's no milk left.", "もう牛乳がない"},
        {"It's hot in this room.", "この部屋は暑い"},
        {"Prices are higher in Tokyo.", "高い"},
        {"I fell and hurt my hip.", "転んで"},
        {"My hobby is collecting stamps.", "切手を集めることである"},
        {"He is a man proud of his work.", "仕事を誇りに思っている男性である"},
        {"Guests who arrive after ten must ring the bell.", "10時以降に到着する客は"},
        {"The shop opens an hour later on Sundays.", "1時間遅く"},
        {"He called an hour later.", "1時間後に"},
        {"I prefer walking to driving.", "運転することより歩くことが好き"},
        {"We will go for a walk.", "散歩に行く"},
        {"Customers unable to attend will receive a refund.", "出席できない顧客は"},
        {"The part visible from the road was painted.", "道から見える部分は塗装された"},
        {"Is the room ready for us?", "準備ができているか"},
        {"Nobody afraid of work would say that.", "仕事が怖い人は誰もそれを言わない"},
        {"Nothing that he says is true.", "彼が言うことは何も本当ではない"},
        {"This room is bigger than my brother's.", "私の兄のものより大きい"},
        {"Is the book on the table?", "本はテーブルにあるか"},
        {"He had a red car.", "赤い車を持っていた"},
        {"I met them yesterday.", "彼らに会った"},
        {"She is busy cooking.", "料理することで忙しい"},
        {"They split up last year.", "別れた"},
        {"I read the whole book.", "本全体を"},
        {"Which color would you like?", "どの色がよろしいですか"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, ExamplesTeachWhatAWordIsBesideItsNeighbours)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The nurse had kind eyes.", "優しい目"},
        {"We visited my uncle and his wife last weekend.", "先週末私の伯父と彼の妻を訪ねた"},
        {"I usually fast before a blood test.", "断食する"},
        {"Because it is expected to rain, take your umbrella.", "雨が降ることが予想される"},
        {"He pushed the door open.", "扉を開けた"},
        {"Ten stamps and one envelope, please.", "10枚の切手"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, AsksAndOrdersWhoIsCalled)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Mom, give me the keys.", "お母さん、鍵をください。"},
        {"Tom, close the door.", "トム、扉を閉めてください。"},
        {"Emma, don't run.", "エマ、走らないでください。"},
        {"Kids, wash your hands!", "みんな、手を洗ってください！"},
        {"Mom, can Jake stay for dinner?", "お母さん、ジェイクは夕食を食べていけるか？"},
        {"Tom and Lisa came.", "トムとリサは来た。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, ReadsSmallWordsOfTimeAndManner)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The past few weeks have been busy.", "ここ数週間は忙しい"},
        {"I've been busy the last few weeks.", "ここ数週間忙しい"},
        {"How fast can you type?", "どのくらい速く入力できるか"},
        {"Did I do this right?", "正しくこれをした"},
        {"I waited for hours.", "何時間も待った"},
        {"Let the dough rise in a warm place.", "暖かい場所で生地を膨らませてください"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, FindsWhereAClauseBeginsWithoutThat)
{
    const std::pair<const char*, const char*> cases[] = {
        {"That means we can't go.", "それは私たちが行けないことを意味する"},
        {"Don't forget we have a meeting at two.", "会議があることを忘れないでください"},
        {"The problem is I don't have a car.", "問題は私が車を持っていないことである"},
        {"Tell her dinner is ready.", "夕食の準備ができていると彼女に"},
        {"It seems the bus is late.", "バスが遅れているよう"},
        {"The bag was so heavy I couldn't lift it.", "とても重かったので"},
        {"I was tired so I went to bed.", "疲れていたので、私は寝た"},
        {"I was sick so I didn't go to work.", "病気だったので"},
        {"Lock the door so they can't get in.", "ように、扉に鍵をかけて"},
        {"I remember the day my brother was born.", "生まれた日を覚えている"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, TiesEveryClauseToWhatItSpeaksOf)
{
    const char* sentences[][2] = {
        // What somebody did or said, behind a preposition
        {"My boss is still mad at me about what I said in the meeting.",
         "私の上司は私が会議で言ったことについて私にまだ怒っている。"},
        {"He left ten minutes after we arrived.", "彼は私たちが到着した10分後に出た。"},
        {"With the children at school, the house was quiet.", "子供が学校にいたため、家は静かであった。"},
        {"I go there every Sunday.", "私は毎週日曜日にそこに行く。"},
        {"The old Greek man told me a story.", "年老いたギリシャ人の男性は話を私に話した。"},
        {"You just have to press the button.", "ボタンを押すだけでよい。"},
        {"All you have to do is press the button.", "ボタンを押すだけでよい。"},
        {"It is better not to touch it.", "それに触らないほうがよい。"},
        {"When I was young, I often read the contract.", "若かったとき、私は頻繁に契約書を読んだ。"},
        // Which thing or person a clause speaks of
        {"The neighbor whose dog barks all night moved out last week.",
         "犬が一晩中吠える隣人は先週引っ越した。"},
        {"She has a son who lives in London and a daughter who lives in Paris.",
         "彼女はロンドンに住んでいる息子とパリに住んでいる娘がいる。"},
        {"I met a man yesterday who speaks seven languages.", "私は昨日7つの言語を話す男性に会った。"},
        {"I saw a movie last night that made me cry.", "私は昨夜私を泣かせた映画を見た。"},
        {"We got lost because the map he gave us was old.",
         "彼が私たちに与えた地図が古かったため、私たちは道に迷った。"},
        {"I can't find the keys that I put on the table this morning.",
         "私は今朝テーブルに置いた鍵を見つけることができない。"},
        // When something is wished for, said or felt
        {"I wish I had studied harder when I was in school.",
         "私は学校にいたとき、もっと懸命に勉強していればよかったのにと思う。"},
        {"I was so happy when I heard that you had passed the exam.",
         "あなたが試験に合格していたと聞いたとき、私はとても幸せであった。"},
        {"The letter he wrote to me before he died is in this box.",
         "彼が死ぬ前に彼が私に書いた手紙はこの箱にある。"},
        {"I asked the man who was standing at the door to come in.",
         "私は扉に立っていた男性に入って来るように頼んだ。"},
        {"She told me that if I needed help, I should call her.",
         "彼女は私に助けが必要だった場合、私が彼女に電話するべきだと私に伝えた。"},
        {"He told me to call him if anything happened.",
         "何かが起こった場合、彼は彼に電話するように私に言った。"},
        {"How long have you known the man you're going to marry?",
         "どの位あなたが結婚する男性を知っているか？"},
        // Whom one asks what was given to, and where
        {"What did you give him?", "何を彼に与えたか？"},
        {"What did you tell your mother when she called?",
         "彼女が電話したとき、何をあなたのお母さんに伝えたか？"},
        {"Where did you put the letter I gave you?", "私があなたに与えた手紙をどこに置いたか？"},
        // A proposal is no question why, and a reason no question either.
        {"You look tired, so why don't you go home?",
         "あなたが疲れているように見えるので、帰ったらどうですか？"},
        {"You can borrow my car, but be careful.", "私の車を借りることができるが、注意してください。"},
        {"You can come with us, but don't be late.",
         "私たちと一緒に来ることができるが、遅れないでください。"},
        {"I'm not sure when he will be back.", "私は彼がいつ戻るか分からない。"},
        {"My car broke down, and that's why I was late.", "私の車が故障したので、私は遅れた。"},
        {"He'll be angry if you don't invite him.", "あなたが彼を招待しない場合、彼は怒る。"},
        // What follows what, and what is still to be done
        {"He took off his coat, sat down by the fire, and started to read.",
         "彼はコートを脱いで、火のそばで座って、読み始めた。"},
        {"Open the file you created and set the options.",
         "作成したファイルを開いて、オプションを設定してください。"},
        // Those who were named are no things.
        {"I have two brothers, and neither of them lives near our parents.",
         "私は2人の兄弟がいて、二人とも私たちの両親の近くに住んでいない。"},
        {"I bought two shirts, but one of them is too small.",
         "私は2枚のシャツを買ったが、そのうちの1つは小さすぎる。"},
        // What is said in a roundabout way
        {"The first thing I do when I wake up is check my phone.",
         "目を覚ますと、私は最初に電話を確認する。"},
        {"I don't like sweets as much as I used to.", "私は以前ほどお菓子が好きではない。"},
    };
    for (const auto& [english, japanese] : sentences)
        EXPECT_EQ(toJapanese(english), japanese);
}

TEST(EnglishToJapanese, TellsWhoDoesItBesideEverydayVerbs)
{
    const std::pair<const char*, const char*> cases[] = {
        {"She gave me back the book I lent her last summer.", "昨年の夏彼女に貸した本を私に返した"},
        {"I need to give the key back to the landlord.", "鍵を家主に返す"},
        {"I found the book harder to read than I had expected.", "本が予想より読みにくいと思った"},
        {"He doesn't like people talking to him.", "人が彼と話すことが好きではない"},
        {"I know how hard he works.", "どのくらい一生懸命働くか"},
        {"He said he was coming to the party.", "来ると言った"},
        {"I told her what I was thinking about.", "何を考えているかを彼女に伝えた"},
        {"He asked what time the museum closed.", "博物館が何時に閉まったか"},
        {"That movie always makes my father cry.", "その映画はいつも私の父を泣かせる"},
        {"He helped his son with his homework.", "息子の宿題を手伝った"},
        {"I don't want anyone to know about this.", "誰にも"},
        {"They let us stay because it was raining.", "とどまらせてくれた"},
        {"My grandmother insisted on paying for lunch.", "昼食の代金を払うことを"},
        {"We threw half of them away.", "それらの半分を捨てた"},
        {"We ended up eating pizza in the car.", "結局車でピザを食べた"},
        {"Everything the doctor said was true.", "医師が言ったすべては本当"},
        {"I didn't get to talk to him at the party.", "彼と話せなかった"},
        {"This suitcase is too heavy for me to lift.", "持ち上げることができない"},
        {"I've never seen anyone eat so fast.", "誰かがこんなに速く食べるのを見たことがない"},
        {"He was caught stealing apples.", "りんごを盗むのを見つかった"},
        {"What do you think about my hair?", "髪についてどう思うか"},
        {"I told her not to worry.", "心配しないように彼女に言った"},
        {"Who is at the door?", "誰が扉にいるか"},
        {"She wants all her friends to come.", "すべての友人に来てほしい"},
        {"We didn't expect so many people to show up.", "人が現れることを予想しなかった"},
        {"I can never remember which key opens the door.", "どの鍵が扉を開けるかを"},
        {"The cat got stuck in the tree, and my dad had to climb up.", "猫は木にはまって"},
        {"My sister lives so close that we can see her.", "とても近くに住んでいるので"},
        {"She began talking about her childhood.", "子供時代を話し始めた"},
        {"They gave the job to someone with more experience.", "より多くの経験を持つ誰か"},
        {"My brother broke his arm playing football.", "サッカーをしていて"},
        {"Please remain seated until the bus stops.", "バスが止まるまで"},
        {"Ever since the baby was born, we have been tired.", "赤ん坊が生まれてから"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

TEST(EnglishToJapanese, KeepsTheTimeThatSomethingElseTells)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I rewrote the report the night before the meeting.", "会議の前の晩に報告書を"},
        {"He left an hour before the meeting.", "会議の1時間前に出た"},
        {"My mother wants me to call her every Sunday evening.", "毎週日曜日の夕方"},
        {"I met her at a concert a couple of years ago.", "数年前にコンサートで彼女に会った"},
        {"It happened on the night my parents were away.", "両親が不在だった夜に"},
        {"They were too excited to sleep last night.", "昨夜わくわくしすぎて眠れなかった"},
        {"She practices the violin two hours a day.", "1日2時間バイオリンを練習する"},
        {"I left just before it rained.", "雨が降る直前に"},
        {"I have to be at the airport two hours before my flight leaves.", "便が出発する2時間前に"},
        {"We had dinner on our last night in Paris.", "最後の夜に"},
        {"He lied about where he was last Friday night.", "先週の金曜日の夜どこにいたか"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

// Everyday comparisons and limits, where a lost "less" or "more" says the opposite
TEST(EnglishToJapanese, SaysWhatIsMoreAndWhatIsLess)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"It costs less than ten dollars.", "それは10ドルより安い。"},
        {"There were no more than five people in the room.", "部屋に最大5人がいた。"},
        {"He earns more than his brother.", "彼は兄より多く稼ぐ。"},
        {"I like tea more than coffee.", "私はコーヒーよりお茶が好きである。"},
        {"She knows more than she says.", "彼女は言うより多く知っている。"},
        {"You worry more than you should.", "あなたは必要以上に心配する。"},
        {"I have two cats, one black and one white.", "私は2匹の猫、黒いものと白いものを飼っている。"},
        {"She has two brothers, one in Paris and one in Rome.",
         "彼女は2人の兄弟がいる。そのうちの1人はパリにいて、そのうちの1人はローマにいる。"},
        {"He was seen entering the bank.", "彼は銀行に入るのを見られた。"}, // he typed nothing in
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

TEST(EnglishToJapanese, KeepsTheSenseWhateverTheUserWantsForAWord)
{
    const struct
    {
        const char *word, *wording, *english, *japanese;
    } cases[] = {
        {"must", "～必要がある", "You must not open the door.", "扉を開けてはならない。"},
        {"must", "～必要がある", "You must open the door.", "扉を開ける必要がある。"},
        {"must", "～にちがいない", "The Buyer must pay the price.", "買主は価格を支払わなければならない。"},
        {"must", "～にちがいない", "You must be quiet in the library.", "図書館で静かでなければならない。"},
        {"must", "～にちがいない", "You must be a member to vote.",
         "投票するためにメンバーでなければならない。"},
        {"may", "～だろう", "The Buyer may not sell the goods.", "買主は商品を売ってはならない。"},
        {"may", "～かもしれない", "You may only park here on Fridays.", "金曜日にのみここに駐車できる。"},
        {"may", "～だろう", "The lamp may not work.", "ランプはつかないだろう。"},
        {"may", "～だろう", "The lamp may be hot, so do not touch it.",
         "ランプが熱い場合があるので、触らないでください。"},
        {"may", "～ことがありえる", "He may not come.", "彼は来ないことがありえる。"},
        {"shall", "～だろう", "The Buyer shall pay the price.", "買主は価格を支払うものとする。"},
        {"shall", "～だろう", "Nothing in this clause shall limit the rights of the Buyer.",
         "この条項のいかなる規定も買主の権利を制限しない。"},
        {"should", "～はずである", "You should open the door.", "扉を開けるべきである。"},
        {"can", "～可能性がある", "Could you open the door?", "扉を開けていただけますか？"},
        {"you", "（訳さない）", "I saw you when you came.", "来たとき、私はあなたを見た。"},
        {"they", "（訳さない）", "They closed the door.", "扉を閉めた。"},
        {"one", "（訳さない）", "One of them is broken.", "それらの1つは壊れている。"},
        {"one", "（訳さない）", "The blue cup is old and the red one is new.",
         "青いカップは古くて、赤いものは新しい。"},
        // what is wanted for a place holds for no time or amount
        {"on", "の上で", "She will come on Saturday.", "彼女は土曜日に来る。"},
        {"in", "の中で", "The war ended in 1945.", "戦争は1945年に終わった。"},
        {"by", "よって", "The work must be done by Thursday.", "仕事は木曜日までに行われなければならない。"},
        {"by", "よって", "The price rose by 15 percent.", "価格は15%上昇した。"},
        {"for", "のために", "The tracks were checked for damage.", "線路は損傷がないか確認された。"},
        {"by", "よって", "The thief was seen by two students.", "泥棒は2人の学生によって見られた。"},
    };
    for (const auto& [word, wording, english, japanese] : cases) {
        const Text wish = platform::fromUtf8(wording); // for every use of the word
        Style wanted;
        wanted.wordings = {{word, {wish, wish, wish}}};
        EXPECT_EQ(toJapanese(english, wanted), japanese) << word << ' ' << wording;
    }
    Style shorter;
    shorter.splitLong = true;
    EXPECT_EQ(toJapanese("I can swim, but he is ill.", shorter), "私は泳げる。しかし、彼は病気である。");
    Style lower;
    lower.lowerCapitals = true;
    for (const Style& style : {Style(), lower}) {
        EXPECT_EQ(toJapanese("He said that the WHO is good.", style), "彼は世界保健機関が良いと言った。");
        EXPECT_EQ(toJapanese("Do NOT open the door.", style), "扉を開けないでください。");
        EXPECT_EQ(toJapanese("You MUST NOT open the door.", style), "扉を開けてはならない。");
    }
}

TEST(JapaneseToEnglish, PutsWordsInOrder)
{
    const std::pair<const char*, const char*> cases[] = {
        {"このソフトウェアは日本語を英語に翻訳することができます。",
         "This software can translate Japanese into English."},
        {"彼は英語が話せません。", "He cannot speak English."},
        {"第1条（目的）", "Article 1 (purpose)"},
        {"第3世代の製品（図2を参照）は良い。", "The product (see figure 2) of the 3rd generation is good."},
        {"甲は業務（以下「本業務」という。）を委託し、乙はこれを受託する。",
         "Party A entrusts the business (hereinafter called \"This business\"), and Party B is entrusted "
         "with "
         "this."},
        {"第2章で説明したように、会議は10月5日（月）に始まります。",
         "As we explained in Chapter 2, the meeting begins on October 5 (Monday)."},
        {"甲及び乙は電源を切る。", "Party A and Party B turn off the power."},
        {"結果は以下のとおりである。", "The result is as follows."},
        {"契約期間は2026年4月1日から2027年3月31日までとする。",
         "The contract period is from April 1, 2026 to March 31, 2027."},
        {"会議は令和8年4月1日に始まる。", "The meeting begins on April 1, 2026."},
        {"彼は昭和60年に生まれた。", "He was born in 1985."},
        {"営業時間は9時から17時までです。", "Business hours are from 9:00 to 17:00."},
        {"契約の期間は1年間とする。", "The period of the contract is one year."},
        {"図2に示す装置は良い。", "The device that is shown in figure 2 is good."},
        {"乙は、甲の承諾なしに業務を第三者に委託してはならない。",
         "Party B must not entrust the business to a third party without the consent of Party A."},
        {"このシステムは来月から使えるようになります。", "This system can be used from next month."},
        {"彼は6時に起きて、本を読む。", "He gets up at 6 o'clock, and reads a book."},
        {"水以外の液体を入れないでください。", "Do not put in the liquid other than the water."},
        {"「とても静かだ」と彼は言った。", "He said \"It is very quiet\"."},
        {"設定を変更した後、コンピューターを再起動してください。",
         "After changing the setting, restart the computer."},
        {"3人の学生が図書館で勉強しています。", "3 students are studying in the library."},
        {"会議は十二時に始まります。", "The meeting begins at 12 o'clock."},
        {"一万五千円を払いました。", "I paid 15,000 yen."},
        {"二〇二〇年に会議が始まりました。", "The meeting began in 2020."},
        {"どこで買いましたか。", "Where did you buy?"},
        {"この装置は、信号を受信する受信部と、信号を処理する処理部とを備える。",
         "This device comprises the receiving unit that receives the signal and the processing unit that "
         "processes "
         "the signal."},
        {"この本を読んだことがありますか。", "Have you read this book?"},
        {"本製品をお買い上げいただき、誠にありがとうございます。",
         "Thank you very much for buying this product."},
        {"反応がない場合は、電池を交換してください。", "If there is no response, replace the battery."},
        {"私は日本の歴史に興味があります。", "I am interested in the history of Japan."},
        {"説明書をよくお読みください。", "Please read the manual carefully."},
        {"彼は医者になりたいと言っていた。", "He said that he wanted to become a doctor."},
        {"日本の人口は2008年から減少している。", "The population of Japan has been decreasing since 2008."},
        {"電源ボタンを3秒以上押し続けると、ランプが点灯します。",
         "When you hold down the power button for 3 seconds or more, the lamp lights up."},
        {"研究の結果は先月、医学雑誌に掲載された。",
         "The result of the research was published in the medical journal last month."},
        {"申し訳ございませんが、その商品は在庫切れです。", "I am sorry, but that product is out of stock."},
        {"価格は予告なく変更されることがあります。", "The price may be changed without notice."},
        {"会議の時間を変更したいのですが。", "I would like to change the time of the meeting."},
        {"ランプが点滅したら、電池を確認してください。", "If the lamp blinks, confirm the battery."},
        {"保存しないで終了すると、データが失われます。", "When you exit without saving, the data is lost."},
        {"6か月ごとにフィルターを交換してください。", "Replace the filter every 6 months."},
        {"この機能は一部の国では利用できません。", "This function cannot be used in some countries."},
        {"一部製品の価格を改定する。", "We revise the price of some products."},
        {"ご注文いただいた商品は、本日発送いたしました。", "Today, we shipped the product that you ordered."},
        {"彼らのうち三人が来た。", "3 of them came."},
        {"機械を動かす前に、カバーを閉めてください。", "Before running the machine, close the cover."},
        {"選挙は11月に行われる。", "The election is held in November."},
        {"選挙は五月に行われる。", "The election is held in May."},
        {"誰がこの手紙を書きましたか。", "Who wrote this letter?"},
        {"保証期間は1年間です。", "The warranty period is one year."},
        {"月曜日から金曜日まで働きます。", "I work from Monday to Friday."},
        {"商品を出荷した。", "I shipped the product."},
        {"書類は明日までに提出しなければならない。", "The document must be submitted by tomorrow."},
        {"市は新しい病院を建てる計画を発表した。", "The city announced the plan to build a new hospital."},
        {"私は映画が好きではない。", "I do not like movies."},
        {"映画は好きではありません。", "I do not like movies."},
        {"部屋は小さすぎる。", "The room is too small."},
        {"私はこの仕事が好きです。", "I like this work."},
        {"安全のため、運転中は携帯電話を使用しないでください。",
         "Do not use the mobile phone while driving for safety."},
        {"", ""},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
    Style style;
    style.noSubject = 3;
    EXPECT_EQ(toEnglish("ボタンを押します。", style), "Press the button.");
    style.wordings = {{"NUM", {u"legal"}}};
    EXPECT_EQ(toEnglish("125人が働いています。", style), "One hundred twenty-five (125) people work.");
}

TEST(JapaneseToEnglish, WritesUnknownWordsInTheLettersThatTheUserWants)
{
    Style style;
    EXPECT_EQ(toEnglish("ゲゲボは良い。", style), "ゲゲボ is good.");
    style.romanizeUnknown = true;
    EXPECT_EQ(toEnglish("ゲゲボは良い。", style), "Gegebo is good.");
    EXPECT_EQ(toEnglish("ファキョンポを読む。", style), "I read fakyonpo.");
}

TEST(JapaneseToEnglish, SaysWhatMustAndWhatMustNotBe)
{
    const std::pair<const char*, const char*> cases[] = {
        {"行かなければなりません。", "I must go."},
        {"行かなければならなかった。", "I had to go."},
        {"行かなくてはいけない。", "I must go."},
        {"行かないといけません。", "I must go."},
        {"行かなきゃ。", "I must go."},
        {"認めざるを得ない。", "I must admit."},
        {"部屋は静かでなければならない。", "The room must be quiet."},
        {"ここに入ってはいけない。", "You must not enter here."},
        {"触ってはだめです。", "You must not touch."},
        {"行かなくてもいいです。", "You do not need to go."},
        {"来なくてもかまいません。", "You do not need to come."},
        {"窓を開けてもかまいません。", "You may open the window."},
        {"手伝ってくれませんか。", "Could you help me?"},
        {"窓を開けていただけませんか。", "Could you open the window?"},
        {"走らないでください。", "Do not run."},
        {"走らないでもらえませんか。", "Do not run."},
        {"彼は来てくれませんでした。", "He did not come."},
        {"資料を送っていただきました。", "They sent me materials."},
        {"誰も来なかった。", "Nobody came."},
        {"誰にも言わないでください。", "Do not say to anyone."},
        {"百円しかありません。", "There are only 100 yen."},
        {"彼は日本語しか話せない。", "He can speak only Japanese."},
        {"全員が合格したわけではありません。", "Not everyone passed."},
        {"彼が来るかどうか分かりません。", "I do not know whether he comes."},
        {"彼は来ないと思います。", "I think that he does not come."},
        {"医者に行ったほうがいい。", "You should go to the doctor."},
        {"写真を撮らせてください。", "Let me take a picture."},
        {"火事の時はエレベーターを使わないでください。", "Do not use the elevator in the case of the fire."},
        {"商品をお送りします。", "I will send the product."},
        {"ここでお待ちください。", "Please wait here."},
        {"お待ちいただけますか。", "Could you wait?"},
        {"会議は午後2時に始まります。", "The meeting begins at 2 p.m."},
        {"園芸店へようこそ", "Welcome to the garden center"},
        {"箱が空になった。新しい箱を開けてください。", "The box became empty. Open the new box."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

// One table for each rule: what the sentences have in common stands before them.
TEST(JapaneseToEnglish, ReadsWhatPeopleWriteEveryDay)
{
    const struct
    {
        const char* rule;
        std::vector<std::pair<const char*, const char*>> sentences;
    } cases[] = {
        {"formulas of letters",
         {{"いつも大変お世話になっております。", "Thank you for your continued support."},
          {"よろしくお願いいたします。", "Thank you for your kind cooperation."},
          {"お手数をおかけしますが、ご返送をお願いいたします。",
           "We are sorry to trouble you, but please return."},
          {"ご回答をお待ちしております。", "We look forward to hearing from you."},
          {"ご協力ありがとうございます。", "Thank you for your cooperation."}}},
        {"polite requests",
         {{"資料を送っていただけますか。", "Could you send me materials?"},
          {"納品書のご確認をお願いいたします。", "Please confirm the delivery note."}}},
        {"signs and labels", {{"取扱注意", "Handle with care"}, {"故障中", "Out of order"}}},
        {"nouns that are adjectives before の and before だ",
         {{"最寄りの店に行きました。", "I went to the nearest shop."},
          {"テーブルは木製です。", "The table is wooden."},
          {"予備があります。", "There is a spare."}}},
        {"a topic is the object when nobody is named",
         {{"荷物はもう受け取りましたか。", "Have you already received the package?"},
          {"水が飲みたいです。", "I would like to drink water."}}},
        {"clauses before nouns",
         {{"送られた荷物を開けました。", "I opened the package that was sent."},
          {"注文した商品が届いた。", "The ordered product arrived."},
          {"荷物を運んだ人は帰った。", "The person who carried the package went home."}}},
        {"numbers behind their noun",
         {{"ペンを二本買いました。", "I bought 2 pens."}, {"犬が三匹います。", "There are 3 dogs."}}},
        {"questions",
         {{"駅はどこですか。", "Where is the station?"},
          {"何時に起きますか。", "What time do you get up?"},
          {"なぜ来なかったのですか。", "Why did you not come?"},
          {"会議はいつ始まりますか。", "When does the meeting begin?"},
          {"彼がどこに住んでいるか知りません。", "I do not know where he lives."}}},
        {"proposals",
         {{"駅で待ちましょう。", "Let's wait at the station."},
          {"窓を閉めましょうか。", "Shall I close the window?"},
          {"散歩に行きませんか。", "Would you like to go for a walk?"}}},
        {"who does it, who has it done",
         {{"娘に宿題をさせました。", "I made my daughter do her homework."},
          {"先生に呼ばれました。", "I was called by the teacher."},
          {"財布を盗まれました。", "My wallet was stolen."},
          {"姉に辞書を貸してもらいました。", "My older sister lent me the dictionary."}}},
        {"what was before, and what will be",
         {{"京都へ行ったことがありません。", "I have never gone to Kyoto."},
          {"荷物がまだ届きません。", "The package has not arrived yet."},
          {"朝ご飯を食べて、学校へ行きました。", "I ate breakfast, and went to school."},
          {"手を洗ってから食べます。", "After washing my hands, I will eat."},
          {"彼は明日来ます。", "He will come tomorrow."}}},
        {"pairs of words",
         {{"兄は私より背が高い。", "My older brother is taller than me."},
          {"日本で一番高い山です。", "It is the highest mountain in Japan."}}},
        {"proposals in letters",
         {{"金曜日はいかがでしょうか。", "How about Friday?"},
          {"詳細のご説明をお願いできますか。", "Could you explain details?"},
          {"会社を辞めることにしました。", "I decided to quit the company."}}},
        {"days and what is yours",
         {{"その日は都合がつきません。", "I am not available that day."},
          {"お使いのパソコンを再起動してください。", "Restart your computer."}}},
        {"how long",
         {{"彼は日本に10年住んでいる。", "He has lived for 10 years in Japan."},
          {"地震の後、火事が起きた。", "A fire occurred after the earthquake."}}},
        {"what goes on beside it",
         {{"彼女は笑いながら話した。", "She spoke while laughing."},
          {"窓を開けたまま寝ました。", "I slept with the window open."},
          {"保存せずに終了しました。", "I exited without saving."}}},
        {"who speaks, who makes",
         {{"担当者からご連絡させていただきます。", "The person in charge will contact you."},
          {"会社が新しい薬を開発した。", "The company developed a new medicine."},
          {"彼は遅刻したことがない。", "He has never been late."}}},
        {"whether", {{"答えが正しいかどうか確認してください。", "Confirm whether the answer is correct."}}},
        {"contracts",
         {{"代金は月末までに支払うものとする。", "The price shall be paid by the end of the month."}}},
    };
    for (const auto& [rule, sentences] : cases)
        for (const auto& [japanese, english] : sentences)
            EXPECT_EQ(toEnglish(japanese), english) << rule;
}

// Rules for texts that are longer than everyday talk.
TEST(JapaneseToEnglish, ReadsManualsLettersAndContracts)
{
    const struct
    {
        const char* rule;
        std::vector<std::pair<const char*, const char*>> sentences;
    } cases[] = {
        {"words that MeCab's dictionary lacks",
         {{"といしにひびや割れがないことを確認してください。",
           "Confirm that there are no cracks or broken pieces in the grinding wheel."}}},
        {"words that a rule makes of others",
         {{"ボルトの締め忘れを防ぐため、表を使います。",
           "So that you do not forget to tighten the bolt, use the table."},
          {"インク切れの場合は、新しいカートリッジに交換してください。",
           "If the ink runs out, replace it with a new cartridge."},
          {"キャスター付きワゴンを選びました。", "I chose the wagon with the caster."},
          {"充電用ケーブルを接続してください。", "Connect the charging cable."},
          {"印刷中の文書を取り消すことができます。", "You can cancel the document that is being printed."},
          {"起動中のアプリケーションをすべて終了してください。", "Exit all running applications."},
          {"糸調子を少し弱めにしてください。", "Loosen the thread tension a little."},
          {"もう少し厚めの生地はありますか。", "Is there a slightly thicker fabric?"},
          {"会員は、退会後に再入会できない。",
           "The member cannot join again after the cancellation of membership."}}},
        {"what a short word says behind another one",
         {{"梱包機を点検します。", "Inspect the packing machine."},
          {"循環弁を交換します。", "Replace the circulation valve."},
          {"営業部に連絡します。", "I will contact the sales department."}}},
        {"a thing that is one of two",
         {{"交通手段はバスまたは電車です。", "Means of transportation are the bus or the train."},
          {"会費は800円または1,000円です。", "The membership fee is 800 yen or 1,000 yen."},
          {"保証期間は1年もしくは2年です。", "The warranty period is 1 year or 2 years."}}},
        {"amounts of several parts, shares and both of two",
         {{"連続撮影時間は、最長で29分59秒です。",
           "The continuous shooting time is at most 29 minutes 59 seconds."},
          {"使用中は1~2分換気してください。", "Ventilate it for 1-2 minutes in use."},
          {"棚板1枚あたりの耐荷重は15kgです。", "The load capacity per shelf board is 15 kg."},
          {"ネジは2本とも均等に締めてください。", "Tighten both screws evenly."},
          {"100名以上200名未満が参加しました。", "100 people or more but less than 200 people participated."},
          {"濃度は0.5%から2%の範囲で調整してください。", "Adjust the concentration in the 0.5 to 2% range."},
          {"平均待ち時間は15分から7分に減少した。",
           "The average waiting time decreased to 7 minutes from 15 minutes."}}},
        {"ranges whose ends have units of their own",
         {{"営業時間は、9時～17時です。", "Business hours are from 9:00 to 17:00."},
          {"保管温度は、-5℃～30℃です。", "The storage temperature is from -5 °C to 30 °C."},
          {"5%から15%の割引をご用意しています。", "I am preparing the 5 to 15% discount."},
          {"開始5分前に入室してください。", "Enter 5 minutes before the start."}}},
        {"how long before, and since when",
         {{"使用する48時間前にテストを行ってください。", "48 hours before using it, carry out the test."},
          {"会議が始まる10分前までに机を並べてください。",
           "At least 10 minutes before the meeting begins, arrange the desk."},
          {"この見積は発行日より30日間有効です。", "This estimate is valid 30 days from the date of issue."},
          {"製品は予定日より早く届きました。", "The product arrived earlier than the scheduled date."},
          {"事故は午前10時ごろに発生した。", "The accident occurred around 10 a.m."}}},
        {"what a screen says",
         {{"「データを保存しました」と表示されます。", "\"Data was saved\" is displayed."},
          {"「メモリー不足です」と表示されます。", "\"Memory shortage\" is displayed."},
          {"画面に「印刷しています」と表示されます。", "\"Printing\" is displayed on the screen."}}},
        {"what grows together",
         {{"気温が高いほど、乾燥時間は短くなります。",
           "As the temperature becomes higher, the drying time becomes shorter."}}},
        {"long modifiers, shares and what stands in other words",
         {{"売上が伸びなかった主な理由は、天候不順である。",
           "The main reason why sales did not grow is unseasonable weather."},
          {"若者の約半数が、新聞を読まないと回答した。",
           "About half of the young people answered that they do not read the newspaper."},
          {"ご注文が確定した後のキャンセルは、お受けできません。",
           "The cancellation after the order is confirmed cannot be accepted."},
          {"登録情報に虚偽があったときは、利用を停止することがある。",
           "When there is a falsehood in the registration information, the use may be suspended."},
          {"肉を二分加熱します。", "Heat the meat for 2 minutes."},
          {"未成年者への酒類の販売はいたしません。", "We will not sell alcoholic drinks to the minor."}}},
        {"what notices announce and letters ask for",
         {{"明日の講座は中止とさせていただきます。", "Tomorrow's course will be canceled."},
          {"来週の火曜日は断水となります。", "There will be a water outage next Tuesday."},
          {"ご返信は金曜日までにいただけると幸いです。", "Could you reply by Friday?"},
          {"お呼びするまでお待ちください。", "Please wait until I call you."},
          {"議事録を作成しましたので、間違いがないかご確認ください。",
           "I created minutes, so please confirm whether there is a mistake."},
          {"期限を過ぎると無効になります。", "When the deadline passes, it becomes invalid."},
          {"設備を更新する必要がある。", "It is necessary to update equipment."}}},
        {"conditions, states and what others are to do",
         {{"煙が出たり、変なにおいがしたりしたら、すぐに使用をやめてください。",
           "If smoke comes out or there is a strange smell, stop the use immediately."},
          {"水の入った花瓶を置かないでください。", "Do not put the vase containing water."},
          {"会議の録画は、主催者だけが開始できます。",
           "Only the organizer can start the recording of the meeting."},
          {"業者に点検してもらってください。", "Have the vendor inspect it."}}},
        {"rules and reports name nobody who is not named",
         {{"振込手数料は甲の負担とする。", "The bank transfer fee shall be borne by Party A."},
          {"賃金は、毎月20日に締め切り、当月25日に支払う。",
           "The wage is closed on the 20th of every month, and is paid on the 25th of the same month."},
          {"この件については、次回の会議で引き続き検討することとなった。",
           "This matter will be considered continuously at the next meeting."},
          {"新製品の発売日を9月1日に延期することが決定された。",
           "It was decided to postpone the release date of the new product to September 1."}}},
        {"what a rule says of all, it says to nobody",
         {{"乙が代金の支払を怠った場合、甲は本契約を解除することができる。",
           "If Party B neglects the payment of the price, Party A can terminate this Agreement."},
          {"会員資格は、第三者に譲渡してはならない。",
           "The membership must not be transferred to a third party."},
          {"アカウントを停止することがあります。", "The account may be suspended."}}},
        {"reports count and compare",
         {{"会員数は、2015年の1,200人から2023年には3,800人へと増加した。",
           "The number of members increased to 3,800 people in 2023 from 1,200 people in 2015."},
          {"在庫水準は、前年同月比で12%低下しています。",
           "The inventory level is decreasing by 12% from the same month of the previous year."},
          {"両者の間に有意な差は見られなかった。",
           "No significant difference was seen between both parties."}}},
        {"what stands before the first verb counts for the last one",
         {{"従業員は、始業時刻までに出勤し、タイムカードに打刻しなければならない。",
           "The employee must go to work by the starting time, and must clock in to the time card."},
          {"「利用者」とは、本規約に同意のうえ、本サービスを利用する個人又は法人をいう。",
           "\"User\" means the individual or corporation who uses this service after agreeing with these "
           "Terms."},
          {"買主は、本製品を受領後10日以内に検査を行い、その結果を売主に通知しなければならない。",
           "The buyer must carry out the inspection within 10 days after the receipt of this product, and "
           "must "
           "notify the seller of the result."}}},
        {"times and changes are those of what they describe",
         {{"当期の売上高は、前期比8.5%増の120億円となりました。",
           "Sales of the current term were 12 billion yen, up 8.5% from the previous term."},
          {"前項の規定は、本契約終了後も3年間効力を有する。",
           "The provision of the preceding paragraph has an effect for 3 years after the end of this "
           "Agreement."}}},
        {"a number is what the sentence states",
         {{"既定値は0です。", "The default value is 0."}, {"これは図1ではない。", "This is not figure 1."}}},
        {"units are written, known or not",
         {{"会議室は3階にあります。", "The meeting room is on the 3rd floor."},
          {"電圧は100ボルトです。", "The voltage is 100 volts."},
          {"幅は３．５ｍｍです。", "The width is 3.5 mm."},
          {"株主の三分の二が賛成した。", "2/3 of the shareholders agreed."},
          {"売上の一割を支払った。", "I paid 10% of sales."},
          {"十分の一ブロスを入れた。", "I put in 1/10 broth."}}},
        {"how much of what",
         {{"水を5リットル入れます。", "Add 5 liters of water."},
          {"二台以上の機器を接続しないでください。", "Do not connect 2 or more devices."},
          {"労働時間は、一日八時間、週四十時間を超えないものとする。",
           "Working hours shall not exceed 8 hours per day and 40 hours a week."}}},
        {"dates and terms",
         {{"到着後七日以内に連絡してください。", "Contact me within 7 days after arrival."},
          {"工場は、十二月二十九日から一月三日まで休みです。",
           "The factory will be closed from December 29 to January 3."},
          {"一か月前までに通知してください。", "Notify me at least one month in advance."},
          {"三月末までに提出してください。", "Submit it by the end of March."}}},
        {"brackets and numbers keep their place",
         {{"（１）電源を切る。", "(1) Turn off the power."},
          {"［印刷］をクリックします。", "Click [Print]."},
          {"利用料は、月額三千円（税別）です。", "The usage fee is 3,000 yen a month (tax not included)."}}},
        {"the reader of a manual",
         {{"前の画面に戻ります。", "Return to the previous screen."},
          {"パスワードを忘れた場合は、管理者に連絡してください。",
           "If you forget the password, contact the administrator."},
          {"このページでは、設定方法を説明します。", "We explain the setting method on this page."},
          {"雪が積もったら、取り除きます。", "If snow piles up, remove it."},
          {"削除したい項目を選択してください。", "Select the item that you want to delete."}}},
        {"phrases between noun and verb",
         {{"必要に応じて設定を変更してください。", "Change the setting as necessary."},
          {"図のように接続してください。", "Connect it as shown in the figure."},
          {"価格は機種によって異なります。", "The price differs depending on the model."},
          {"契約書をご確認のうえ、ご返信ください。", "After confirming the contract, reply."}}},
        {"what stands before a comma belongs to the last verb",
         {{"委託者は、必要な書類を作業の開始前に受託者へ渡す。",
           "The client hands the necessary document to the contractor before the start of the work."},
          {"株主は、取締役会の承認を得なければ株式を譲渡できない。",
           "If he does not obtain the approval of the board of directors, the shareholder cannot transfer "
           "shares."},
          {"この薬品は、水に入れると反応します。", "When you put it in the water, this chemical reacts."}}},
        {"verbs in a row",
         {{"機器を洗って乾かせば、さびにくくなります。",
           "If you wash the device and dry it, it does not rust easily."},
          {"新しい電池と古い電池を混ぜて使わないでください。",
           "Do not mix the new battery and the old battery and use them."},
          {"乙は、本製品を貸与し、または販売してはならない。",
           "Party B must not lend this product or sell it."}}},
        {"one verb for two",
         {{"赤い線は最高気温を、青い線は最低気温を表します。",
           "The red line represents the maximum temperature, and the blue line represents the minimum "
           "temperature."}}},
        {"whether and that",
         {{"ケーブルが接続されているか確認してください。", "Confirm whether the cable is connected."},
          {"値段が高いという意見を聞きます。", "I hear the opinion that the price is high."}}},
        {"what contracts rule",
         {{"本規則は四月一日から施行する。", "This rule is enforced from April 1."},
          {"いずれの当事者も責任を負わない。", "Neither party is liable."},
          {"賃料は月額10万円とする。", "The rent is 100,000 yen a month."}}},
        {"a choice between two deeds has one doer",
         {{"買主は、減額を請求するか、または契約を解除することができる。",
           "The buyer can request a reduction or he can terminate the contract."}}},
        {"who speaks is no part of what he says",
         {{"回答者の多くが「必要ない」と答えた。", "Many of the respondents answered \"It is unnecessary\"."},
          {"社長は「来年は新しい工場を建てる」と話した。",
           "The president said \"I will build a new factory next year\"."}}},
        {"times and groups that are compared",
         {{"人口は10年前に比べて12%減った。", "The population decreased by 12% compared with 10 years ago."},
          {"データは一切保存されない。", "The data is not saved at all."},
          {"理事会は、会長が必要と認めたときに招集する。",
           "When the chairman finds that it is necessary, the board of directors is convened."}}},
        {"orders, shares and kinds",
         {{"早く寝なさい。", "Go to bed early."},
          {"新製品は消費電力が30%少ない。", "The power consumption of the new product is 30% lower."},
          {"地域別の売上を示す。", "Sales by area are shown."}}},
        {"what is denied stays denied",
         {{"情報を第三者へ提供することはありません。", "We do not provide the information to a third party."},
          {"その条件ではお引き受けいたしかねます。", "I cannot accept in that condition."},
          {"甲が承認しない限り、乙は販売できない。", "Unless Party A approves, Party B cannot sell."}}},
        {"politeness adds no clause",
         {{"製品を販売したいと考えております。", "We would like to sell the product."},
          {"至急ご対応くださいますようお願い申し上げます。", "Please respond urgently."},
          {"注文をキャンセルされる場合は、ご連絡ください。", "If you cancel the order, please contact us."}}},
        {"too much, easily, again",
         {{"洗剤を入れすぎないように注意してください。", "Be careful not to add too much detergent."},
          {"ガラスは割れやすい。", "The glass breaks easily."},
          {"電源を入れ直してください。", "Turn on the power again."}}},
        {"the sense of adverbs, and whose action it is",
         {{"カバーは絶対に外さないでください。", "Do not remove the cover under any circumstances."},
          {"古いオイルを使用した場合、故障することがあります。", "If you use old oil, it may break down."},
          {"修理は、技術者が行ってください。", "The engineer must carry out the repair."},
          {"接続が切れた場合でも、データは保存されます。",
           "Even if the connection is lost, the data is saved."},
          {"ベルトは、張りを調整する必要があります。", "You need to adjust the tension of the belt."},
          {"対応していないカードを入れないでください。", "Do not insert the card that is not supported."},
          {"ボタンを押すと、録画を始めます。", "When you press the button, it starts the recording."},
          {"水をかけると、感電します。", "When you splash water, you get an electric shock."},
          {"音が小さくて聞こえないときは、音量を上げてください。",
           "When the sound is low and it is not heard, turn up the volume."},
          {"ロックを解除しない限り、刃は回りません。",
           "Unless you release the lock, the blade does not turn."}}},
        {"your hands, any thing, and one that is new",
         {{"刃に手を近づけないでください。", "Do not bring your hands close to the blade."},
          {"濡れた手で触らないでください。", "Do not touch it with wet hands."},
          {"小石や枝を取り除きます。", "Remove pebbles and branches."},
          {"柔らかい布で拭いてください。", "Wipe it with a soft cloth."}}},
        {"what is good to do",
         {{"よく使う機能は、お気に入りに追加すると便利です。",
           "It is convenient to add a frequently used function to favorites."},
          {"ブラシは、毎月取り替えるのが理想的です。", "It is ideal to replace the brush every month."}}},
        {"one step after the other, and what a manual lists",
         {{"必ず火を消してから灯油を入れてください。", "Always put out the fire, and then add kerosene."},
          {"電池の入れかた", "How to insert the battery"},
          {"濡れた手で触らない", "Do not touch it with wet hands"},
          {"各部の名称とはたらき", "Names and functions of parts"}}},
        {"what is prevented, asked and changed",
         {{"床が傷つくのを防ぎます。", "Prevent the floor from getting damaged."},
          {"上書きしますか。", "Do you want to overwrite it?"},
          {"端から2センチのところに印をつけます。", "Make a mark 2 centimeters from the edge."},
          {"熱くなった部品には触れないでください。", "Do not touch the hot part."}}},
        {"each sentence of a text stands for itself",
         {{"電池は消耗品です。新しいものと交換してください。",
           "The battery is a consumable part. Replace it with a new one."}}},
    };
    for (const auto& [rule, sentences] : cases)
        for (const auto& [japanese, english] : sentences)
            EXPECT_EQ(toEnglish(japanese), english) << rule;
}

// What stands beside a number or a name tells what it is: a share, a score, a class, a day; whose name it is
TEST(JapaneseToEnglish, ReadsSharesScoresDaysAndNames)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"油とガソリンを1対50の割合で混ぜる。", "Mix the oil and the gasoline at a rate of 1 to 50."},
        {"夜間の作業は二割五分増しとなります。", "The nighttime work is 25% extra."},
        {"3年2組は教室で待っています。", "Class 3-2 is waiting in the classroom."},
        {"警察は3日、男を逮捕した。", "The police arrested a man on the 3rd."},
        {"19日の会議で決めた。", "We decided at the meeting on the 19th."},
        {"毎月第二土曜日に開きます。", "It opens on the 2nd Saturday of every month."},
        {"手紙が三通届いた。", "3 letters arrived."},
        {"作家の森さんを招いた。", "I invited the writer Mr. Mori."},
        {"大人用は売り切れです。", "The one for adults is sold out."},
        {"蛇口を開閉した。", "The faucet was opened and closed."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, TellsWhomOneAsksToDoSomething)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"市は、早めに避難するよう住民に呼びかけた。", "The city asked residents to evacuate early."},
        {"年度内に権限を分けるよう、購買部に求めた。",
         "I asked the purchasing department to divide the authority by the end of the fiscal year."},
        {"政府は企業に対し、賃金を上げるよう求めている。",
         "The government asks companies to raise the wage."},
        {"先生は、宿題を忘れないよう生徒に注意した。",
         "The teacher told the student not to forget his homework."},
        {"戻ったら電話をくれるように伝えてもらえますか。", "When he returns, could you tell him to call me?"},
        {"入れすぎないように注意してください。", "Be careful not to put in too much."},
        {"佐々木さんには、来週までに報告書を出すよう伝えてあります。",
         "I told Mr. Sasaki to submit the report by next week."},
        {"店員さんに聞いたら、親切に教えてくれました。", "When I asked the clerk, the clerk told me kindly."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, TellsWhoDoesWhatAroundADescribedNoun)
{
    const std::pair<const char*, const char*> examples[] = {
        {"店員が財布を忘れた客を追いかけた。", "The clerk chased a customer who forgot his wallet."},
        {"先生が宿題を忘れた生徒をしかった。", "The teacher scolded the student who forgot his homework."},
        {"弟が私が買ったパンを食べた。", "My younger brother ate bread that I bought."},
        {"閉じ込められていた三人は、助けられた。", "3 people that were trapped were helped."},
        {"父が祖父にもらった時計を直している。",
         "My father fixes the clock that he got from my grandfather."},
        {"友達がくれた時計をなくした。", "I lost the clock that a friend gave me."},
        {"母が頼る友達は親切だ。", "The friend whom my mother relies on is kind."},
        {"昼ごはんをサンドイッチにした。", "I chose a sandwich for lunch."},
        {"母が待っている駅に着いた。", "I arrived at the station where my mother is waiting."}};
    for (const auto& [japanese, english] : examples)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, TellsWhatSomebodySaysFromWhenItHappens)
{
    const std::pair<const char*, const char*> examples[] = {
        {"雨のせいで電車が遅れていると、駅員が教えてくれた。",
         "The station attendant told me that the train was delayed because of the rain."},
        {"もう席がないと断られました。", "I was declined because there was no seat any more."},
        {"政府は、輸入に頼りすぎていると批判されている。",
         "The government is criticized because it relies on the import too much."},
        {"警察は、男が酒を飲んで運転していたとみています。",
         "The police think that a man drank alcohol and he was driving."},
        {"遅れると怒られる。", "When I am late, I am scolded."},
        {"彼は着いたら電話すると言っていた。", "He said that he would call if he arrives."},
        {"電話したら、予約が必要だと言われた。",
         "When I called, I was told that a reservation is necessary."},
        {"雨がやまないと船が出ないと言われた。",
         "I was told that if the rain does not stop, the ship does not leave."},
        {"警察は、なぜ事故が起きたのかを調べています。",
         "The police are checking why an accident occurred."}};
    for (const auto& [japanese, english] : examples)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, TellsWhatADeedIsFor)
{
    const std::pair<const char*, const char*> examples[] = {
        {"壁紙をはがすのに、丸一日かかった。", "It took the whole day to peel off the wallpaper."},
        {"家を買うのにお金をためている。", "In order to buy a house, I save money."},
        {"客に喜んでもらうために、店を明るくした。",
         "In order for the customer to be pleased, I made a shop bright."},
        {"走ったのに、電車に乗れなかった。", "Although I ran, I could not take the train."}};
    for (const auto& [japanese, english] : examples)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, KnowsWhoAsksWhomInLetters)
{
    const std::pair<const char*, const char*> cases[] = {
        {"資料をお送りいただけますと幸いです。", "Could you send me materials?"},
        {"資料をお送りいただきたく、お願い申し上げます。", "Please send me materials."},
        {"資料を送らせていただければと存じます。", "I would like to send materials."},
        {"今週の金曜日までにお返事をいただけると助かります。", "Could you reply by this Friday?"},
        {"資料はご利用いただけます。", "Materials can be used."},
        {"資料をお送りするのが遅くなり、申し訳ございません。",
         "I am sorry for the delay in sending materials."},
        {"貴社の工場を見学させていただきたく、ご連絡いたしました。",
         "I am writing because I would like to tour your factory."},
        {"会議の日程が変更になりましたので、お知らせいたします。",
         "This is to inform you that the schedule of the meeting was changed."},
        {"青葉商事の森様がお見えになりました。", "Mr. Mori of Aoba Trading arrived."},
        {"株式会社山田製作所の佐藤と申します。", "I am Sato of Yamada Manufacturing Co., Ltd."},
        {"振込手数料はお客様のご負担でお願いいたします。", "Please bear the bank transfer fee."},
        {"ご契約の更新をご希望の場合は、ご連絡ください。",
         "If you want to renew the contract, please contact us."},
        {"新しいオフィスは駅から徒歩3分です。", "The new office is a 3-minute walk from the station."},
        {"保証書をお持ちであれば、無料で修理いたします。",
         "If you have a warranty card, we will repair it free of charge."},
        {"書類をお送りしますので、ご確認ください。", "I will send the document, so please confirm."},
        {"サインをし忘れました。", "I forgot to sign."},
        {"ご入金の確認ができておりません。", "I have not been able to confirm the payment."},
        {"ただし、甲が承諾した場合は、この限りでない。",
         "However, if Party A consents, this does not apply."},
        {"結果は、ご本人に郵送されます。", "The result is mailed to the person concerned."},
        {"会社は社員の安全と健康を守る。", "The company protects the employee's safety and the health."},
        {"納期が確定次第、ご連絡差し上げます。",
         "As soon as the delivery date is decided, I will contact you."},
        {"勤務地は東京で、転勤はありません。", "The work location is Tokyo, and there is no job transfer."},
        {"情報は、暗号化して送信されます。", "The information is encrypted and is sent."},
        {"目標を達成するための計画を作成しました。", "I created a plan to achieve the goal."},
        {"料金は、先日ご説明したとおりです。", "The charge is as we explained the other day."},
        {"サンプルを2、3点お送りください。", "Please send me 2 or 3 samples."},
        {"御社の担当者様とお話しできて光栄でした。", "It was an honor to speak with your person in charge."},
        {"担当の鈴木は本日外出しております。", "Our representative Suzuki is out today."},
        {"この書類に署名して、返送していただけますか。", "Could you sign this document, and return?"},
        {"納期を1週間早めることは可能ですか。", "Is it possible to move up the delivery date by one week?"},
        {"ご注文いただいた商品のうち、1点が欠品しております。",
         "1 of the products that you ordered is out of stock."},
        {"送料はお客様にご負担いただきます。", "The customer bears the shipping cost."},
        {"お祝いの席にお招きいただき、光栄に存じます。",
         "I am honored that you invited us to the celebration."},
        {"撮影はご遠慮いただいております。", "Please refrain from the photography."},
        {"ご期待に沿えず、申し訳ございません。", "I am sorry that I cannot meet your expectations."},
        {"電話の受付は、17時までとなっております。", "The reception of the telephone is until 17:00."},
        {"明日の午後3時に伺います。", "I will visit at 3 p.m. tomorrow."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, KeepsConditionsStatesAndLimitsOfManuals)
{
    const std::pair<const char*, const char*> cases[] = {
        {"スイッチを入れても動かないときは、次のことを確かめてください。",
         "When it does not work even if you turn on the switch, check the following."},
        {"電源を切った状態で接続してください。", "Connect it with the power turned off."},
        {"最大10台までの機器を登録できます。", "You can register up to 10 devices."},
        {"付属のねじ4本で、脚を天板に固定します。", "Fix the leg to the top panel with 4 supplied screws."},
        {"このマークが付いている部品は、取り外さないでください。", "Do not remove the part with this mark."},
        {"ファイル名に使えない文字が含まれています。",
         "The file name contains a character that cannot be used."},
        {"エンジンが温まるまで、アクセルを強く踏まないでください。",
         "Do not step on the accelerator strongly until the engine warms up."},
        {"25 MBより大きいファイルは送信できない。", "The file larger than 25 MB cannot be sent."},
        {"無線LANに接続できません。", "You cannot connect to wireless LAN."},
        {"気分が悪くなったら、すぐに使用をやめてください。", "If you feel sick, stop the use immediately."},
        {"ラベルを上にして、ディスクをトレイに載せます。",
         "Place the disk in the tray with the label facing up."},
        {"このプリンターは両面印刷に対応しています。", "This printer supports the double-sided printing."},
        {"塗料が乾くまで、少なくとも4時間はかかります。", "It takes at least 4 hours until the paint dries."},
        {"契約に違反した場合、違約金を請求されることがあります。",
         "If you violate the contract, you may be charged the penalty."},
        {"子供が中に入って遊ばないように注意してください。",
         "Be careful that the child does not enter the inside and play."},
        {"ファイルを開けない場合は、壊れている可能性があります。",
         "If you cannot open the file, it may be broken."},
        {"ランプが点滅するのはなぜですか。", "Why does the lamp blink?"},
        {"問題は価格だけではありません。", "The problem is not only the price."},
        {"部品が手に入りません。", "The part is not available."},
        {"回転部に手を入れないでください。", "Do not put your hands in the rotating part."},
        {"修理には3日かかる場合があります。", "The repair may take 3 days."},
        {"SIMカードを入れないと、電話をかけられません。",
         "If you do not insert the SIM card, you cannot call."},
        {"「接続できません」と表示されます。", "\"You cannot connect\" is displayed."},
        {"添付できるファイルは3つまでです。", "The file that can be attached is up to 3 items."},
        {"コードを引っ張ったり、ねじったりせず、プラグを抜いてください。",
         "Do not pull the cord or twist, and unplug the plug."},
        {"残量が10%以下の場合は、充電してください。", "If the remaining amount is 10% or less, charge it."},
        {"容量が2GB以上のカードをお使いください。", "Please use the card with a capacity of 2 GB or more."},
        {"底が平らな鍋をお使いください。", "Please use the pot whose bottom is flat."},
        {"すべての機種で使えるとは限りません。", "It is not that you can use it with all models."},
        {"当社は個人情報を、本人の同意を得ずに第三者に提供することはありません。",
         "We do not provide the personal information to a third party without obtaining the person's "
         "consent."},
        {"掃除が終わるか、電池が少なくなると、ランプが点滅します。",
         "When cleaning ends or the battery runs low, the lamp blinks."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, TakesTheUsersWordsBeforeItsOwnPhrases)
{
    Lexicon lexicon(japaneseWords, false);
    const JapaneseAnalyser analyser;
    const auto translate = [&](const char* japanese) {
        return platform::toUtf8(
            japaneseToEnglish(platform::fromUtf8(japanese), JapaneseKind::of(0), {}, analyser, lexicon, {})
                ->text);
    };
    EXPECT_EQ(translate("事前に連絡してください。"), "Contact me in advance.");
    EXPECT_EQ(translate("煙が出る。"), "Smoke comes out.");
    EXPECT_EQ(translate("バスに乗る。"), "I take the bus.");
    lexicon.define({{"事前に", WordClass::Adverb, "beforehand", {}, 0},
                    {"出る", WordClass::Verb, "escape", {}, 0},
                    {"乗る", WordClass::Verb, "board", {}, 0}});
    EXPECT_EQ(translate("バスに乗る。"), "I board the bus.");
    EXPECT_EQ(translate("事前に連絡してください。"), "Contact me beforehand.");
    EXPECT_EQ(translate("煙が出る。"), "Smoke escapes.");
}

struct UsersWord
{
    const char* headword;
    WordClass wordClass;
    const char *translation, *sentence, *expected;
};

// People write a word as a dictionary shows it, in any class that the dialog offers, or leave it a noun.
TEST(EnglishToJapanese, FindsTheUsersWordsHoweverTheyAreWritten)
{
    constexpr WordClass Noun = WordClass::Noun, Verb = WordClass::Verb;
    const UsersWord cases[] = {
        {"to submit", Verb, "提示する", "He did not submit the report.", "彼は報告書を提示しなかった。"},
        {"submit", Noun, "提示する", "He submitted the report.", "彼は報告書を提示した。"},
        {"take into account", Verb, "斟酌する", "We took the costs into account.",
         "私たちは費用を斟酌した。"},
        {"oops", WordClass::Interjection, "あちゃー", "Oops!", "あちゃー！"},
        {"the widgets", Noun, "部品.", "The widget is broken.", "部品は壊れている。"},
        {"ＵＳＢ", Noun, "母線", "Connect the USB cable.", "母線ケーブルを接続してください。"},
        {"customs", Noun, "税関甲", "This custom is old.", "この慣習は古い。"},
        {"user’s guide", Noun, "手引書", "Read the user's guide.", "手引書を読んでください。"},
        {"robust", WordClass::Adjective, "堅牢な", "The system was not robust.",
         "システムは堅牢ではなかった。"},
        {"regarding", WordClass::Preposition, "〜の件で", "He called me regarding the invoice.",
         "彼は請求書の件で私に電話した。"},
        {"Agreement", Noun, "本契約", "The parties signed this Agreement.", "当事者は本契約に署名した。"},
        {"bookcase", Noun, "本棚", "This bookcase is new.", "この本棚は新しい。"},
        {"Tanaka", WordClass::ProperNoun, "田中様", "Mr. Tanaka slept.", "田中様は眠った。"},
        {"Ms Kelly", WordClass::ProperNoun, "ケリー様", "Ms. Kelly slept.", "ケリー様は眠った。"},
        {"in advance", WordClass::Adverb, "事前に", "He paid in advance.", "彼は事前に支払った。"},
        {"translate", Verb, "翻訳を行う", "He translated the letter.", "彼は手紙の翻訳を行った。"},
        {"withdraw", Verb, "引き揚げる", "She withdrew money.", "彼女はお金を引き揚げた。"},
    };
    Lexicon lexicon(englishWords, true);
    for (const auto& [headword, wordClass, translation, sentence, expected] : cases) {
        lexicon.define({{headword, wordClass, translation, {}, 0}});
        const auto reading = lexicon.read(sentence);
        EXPECT_EQ(
            platform::toUtf8(
                englishToJapanese(platform::fromUtf8(sentence), EnglishKind::Normal, {}, lexicon, {})->text),
            expected)
            << headword;
    }
}

TEST(JapaneseToEnglish, FindsTheUsersWordsHoweverTheyAreWritten)
{
    constexpr WordClass Noun = WordClass::Noun, Verb = WordClass::Verb;
    const UsersWord cases[] = {
        {"提出する", Verb, "to hand in", "報告書を提出しないでください。", "Do not hand in the report."},
        {"〜を提出する。", Noun, "hand in", "報告書を提出しました。", "I handed in the report."},
        {"ﾊﾞｯｸｱｯﾌﾟする", Verb, "mirror", "データをバックアップしてください。", "Mirror the data."},
        {"堅牢な", WordClass::AdjectivalNoun, "rock-solid", "このシステムは堅牢です。",
         "This system is rock-solid."},
        {"素早く", WordClass::Adverb, "swiftly", "彼は素早く答えた。", "He answered swiftly."},
        {"Ａ棟", Noun, "Building A", "A棟は新しい。", "Building A is new."},
        {"サーバ", Noun, "host", "サーバーが停止した。", "The host stopped."},
        {"コード", Noun, "lead", "電源コードを抜いてください。", "Unplug the power lead."},
        {"製品", Noun, "the Product", "この製品は新しい。", "This Product is new."},
        {"製品", Noun, "the Product", "新しい製品を買いました。", "I bought the new Product."},
        {"対象製品", Noun, "Covered Products", "対象製品は保証されます。",
         "Covered Products are guaranteed."},
        {"最新", Noun, "up-to-date", "最新の情報を送ります。", "I will send the up-to-date information."},
        {"田中", WordClass::ProperNoun, "Mr. Tanaka", "田中さんが来ました。", "Mr. Tanaka came."},
        {"見積り", Noun, "quote", "見積もりを送りました。", "I sent the quote."},
        {"差戻し", Noun, "remand", "差し戻しの理由を説明します。", "We explain the reason of the remand."},
        {"棚卸", Noun, "stocktaking", "棚卸しの結果を見た。", "I saw the result of stocktaking."},
        {"「秘密情報」", Noun, "Confidential Information", "秘密情報を返却した。",
         "Confidential Information was returned."},
        {"取り外します", Verb, "detach", "カバーを取り外しました。", "I detached the cover."},
        {"直属上司", Noun, "line manager", "直属上司が署名します。", "The line manager signs."},
        {"また", WordClass::Conjunction, "what is more", "また、彼は眠った。", "What is more, he slept."},
        {"なお", WordClass::Conjunction, "note that", "なお、彼は眠った。", "Note that he slept."},
        {"送ります", Verb, "ship", "荷物を送りました。", "I shipped the package."},
        {"お知らせする", Verb, "notify", "彼にお知らせします。", "I will notify him."},
        {"について", WordClass::Particle, "regarding", "本について話しました。",
         "I spoke regarding the book."},
    };
    Lexicon lexicon(japaneseWords, false);
    const JapaneseAnalyser analyser;
    for (const auto& [headword, wordClass, translation, sentence, expected] : cases) {
        lexicon.define({{headword, wordClass, translation, {}, 0}});
        const auto reading = lexicon.read(sentence);
        EXPECT_EQ(platform::toUtf8(japaneseToEnglish(platform::fromUtf8(sentence), JapaneseKind::of(0), {},
                                                     analyser, lexicon, {})
                                       ->text),
                  expected)
            << headword;
    }
}

TEST(JapaneseToEnglish, SuppliesAnObjectWhereEnglishNeedsOne)
{
    Style style;
    style.object = u"it";
    const std::pair<const char*, const char*> cases[] = {
        {"昨日読みました。", "I read it yesterday."},
        {"もう食べましたか。", "Have you already eaten it?"},
        {"確認しました。", "I confirmed it."},
        {"忘れました。", "I forgot it."},
        {"彼女に渡しました。", "I handed it to her."},
        {"新聞を読みました。", "I read the newspaper."},
        {"昨日寝ました。", "I slept yesterday."},
        {"駅へ行きました。", "I went to the station."},
        {"壊れました。", "It broke."},
        {"何を買いましたか。", "What did you buy?"},
        {"この本はもう読みました。", "I have already read this book."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese, style), english);
    EXPECT_EQ(toEnglish("昨日読みました。"), "I read yesterday.");
    style.object = u"you"; // what the sentence names stays, and nobody does it to himself
    EXPECT_EQ(toEnglish("申請書に記入し、窓口に提出してください。", style),
              "Fill in the application form, and submit it to the counter.");
    EXPECT_EQ(toEnglish("許可なく複製してはならない。", style), "You must not copy it without permission.");
    EXPECT_EQ(toEnglish("昨日忘れました。", style), "I forgot you yesterday.");
}

TEST(JapaneseToEnglish, TheUsersSubjectStandsWhereTheWriterDoesAndChangesNothingElse)
{
    Style style;
    style.subject = u"we";
    const std::pair<const char*, const char*> cases[] = {
        {"昨日、本を買いました。", "We bought a book yesterday."},
        {"削除したい項目を選択してください。", "Select the item that you want to delete."},
        {"使用しないときは、電源を切ってください。", "When you do not use it, turn off the power."},
        {"私は昨日、本を買いました。", "I bought a book yesterday."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese, style), english);
    style.subject = u"you"; // who offers, asks or serves the reader is the writer
    EXPECT_EQ(toEnglish("画面を閉じてもよろしいですか。", style), "May I close the screen?");
    EXPECT_EQ(toEnglish("お借りした傘をお返しします。", style),
              "I will return the umbrella that I borrowed.");
    EXPECT_EQ(toEnglish("荷物が届いたら、連絡します。", style),
              "When the package arrives, you will contact us.");
}

TEST(JapaneseToEnglish, SettingsOfTheVerbKeepDenialsAndDuties)
{
    Style progressive, perfect, shortened, omitted;
    progressive.progressive = 2;
    perfect.progressive = 3;
    shortened.shortNegations = true;
    omitted.noSubject = 3;
    const struct
    {
        const char* japanese;
        const Style& style;
        const char* english;
    } cases[] = {
        {"私はそれを知っています。", progressive, "I know it."},
        {"会議は始まっていない。", perfect, "The meeting has not begun."},
        {"明日は雨が降らないでしょう。", shortened, "It will probably not rain tomorrow."},
        {"報告書を書かなければなりません。", omitted, "Must write a report."},
        {"ピアノを練習し続けています。", progressive, "I keep practicing the piano."},
        {"この席は空いています。", progressive, "This seat is free."},
        {"仕事を辞めようと思っています。", progressive, "I plan to quit my job."},
    };
    for (const auto& [japanese, style, english] : cases)
        EXPECT_EQ(toEnglish(japanese, style), english);
}

// Where English can do without the subject, nothing else of the sentence changes: neither its time nor who is
// asked.
TEST(JapaneseToEnglish, LeavesOutASubjectThatNobodyNamed)
{
    Style base, third;
    base.noSubject = 3;
    third.noSubject = 6;
    const struct
    {
        const char *japanese, *base, *third;
    } cases[] = {
        {"毎日日本語を勉強します。", "Study Japanese every day.", "Studies Japanese every day."},
        {"そのかばんは高すぎて買えません。", "That bag is too expensive and I cannot buy it.",
         "That bag is too expensive and I cannot buy it."},
        {"昨日の会議には出席しませんでした。", "Did not attend yesterday's meeting.",
         "Did not attend yesterday's meeting."},
        {"私は忙しい。", "I am busy.", "I am busy."},
        {"資料を送りましょうか。", "Shall I send materials?", "Shall I send materials?"},
        {"どこで切符を買えますか。", "Where can I buy a ticket?", "Where can I buy a ticket?"},
        {"急がないと、電車に乗り遅れます。", "If you do not hurry, you miss the train.",
         "If you do not hurry, you miss the train."},
        {"泳げないので、海には入りません。", "Cannot swim, so do not go into the sea.",
         "Cannot swim, so does not go into the sea."},
        {"彼は起きて、本を読んだ。", "He got up, and read a book.", "He got up, and read a book."},
        {"明日は雪が降るかもしれない。", "Might snow tomorrow.", "Might snow tomorrow."},
    };
    for (const auto& [japanese, inBase, inThird] : cases) {
        EXPECT_EQ(toEnglish(japanese, base), inBase);
        EXPECT_EQ(toEnglish(japanese, third), inThird);
    }
}

TEST(JapaneseToEnglish, LeavesTheDoerOutWhereTheThingCanTakeHisPlace)
{
    Style style;
    style.noSubject = 2;
    const std::pair<const char*, const char*> cases[] = {
        {"鍵をなくしました。", "The key was lost."},
        {"時間がなくて、手紙を書けなかった。", "Because there was no time, a letter could not be written."},
        {"壊れたカメラを修理に出しました。", "The broken camera was taken in for the repair."},
        {"彼女は来ないと思います。", "It is thought that she does not come."},
        {"誰にも会いませんでした。", "Nobody was met."},
        {"コーヒーが飲みたい。", "I want to drink coffee."},
        {"娘に部屋を掃除させました。", "I made my daughter clean her room."},
        {"窓を閉めようとしました。", "I tried to close the window."},
        {"肉も魚も食べません。", "I do not eat either the meat or the fish."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese, style), english);
}

TEST(JapaneseToEnglish, KeepsWhatIsDeniedAndAddsNoDenial)
{
    const std::pair<const char*, const char*> cases[] = {
        {"窓を開けてくださいませんか。", "Could you open the window?"},
        {"傘をお忘れなく。", "Do not forget your umbrella."},
        {"どの店も開いていない。", "No shop is open."},
        {"どの本も読んでいない。", "I have not read any book."},
        {"安いから買ったのではない。", "It is not because it is cheap that I bought."},
        {"このファイルは編集不可です。", "This file cannot be edited."},
        {"インストールは失敗するかもしれません。", "The installation might fail."},
        {"フィルターなし", "No filter"},
        {"雨にも関わらず、試合は行われた。", "The match was held despite the rain."},
        {"図の形が変わらない場合は、図を選択します。",
         "If the shape of the figure does not change, select the figure."},
        {"荷物は駅からではなく、空港から届いた。",
         "The luggage arrived from the airport instead of the station."},
        {"この設定は他の機種にはなく、当社の製品だけにあります。",
         "This setting is not in other models, it is in only our product."},
        {"この方法は望ましくはない。", "This method is not desirable."},
        {"通知が届くようになっていない場合は、設定を確認してください。",
         "If the notification does not arrive, confirm the setting."},
        {"登録してからでないと利用できません。", "You cannot use it until you register it."},
        {"開始は10時ではなく11時です。", "The start is not 10 o'clock, it is 11 o'clock."},
        {"設定が有効かどうかではなく、値を調べます。",
         "Check the value instead of whether the setting is valid."},
        {"こうしないと、データが失われます。", "Otherwise, the data is lost."},
        {"何もしないわけにはいきません。", "I must do something."},
        {"この製品は、医療に使用されることを目的としていません。",
         "This product is not intended to be used for the medical care."},
        {"この二つはほとんど関係がない。", "There is little relationship between these 2 items."},
        {"彼は怒ったり泣いたりしなかった。", "He did not get angry or cry."},
        {"彼女は文句を言ったり諦めたりしたことがない。", "She has never complained and has never given up."},
        {"文句を言ったり諦めたりしない人が好きだ。", "I like a person who does not complain or give up."},
        {"謝ることも説明することもしなかった。", "We did not apologize or explain."},
        {"彼が来ないと会議が始まらない。", "If he does not come, the meeting does not begin."},
        {"同意しないものとみなします。", "You are deemed not to agree."},
        {"自分で判断して、薬の量を変えないでください。",
         "Do not change the amount of the medicine with your own judgment."},
        {"早く来るように言ったのに、彼は遅れた。", "Although I told him to come early, he was late."},
        {"分解・改造しないでください。", "Do not disassemble it or modify it."},
        {"資料を印刷・配布しました。", "I printed materials and distributed them."},
        {"彼は私が頼んだことを何もしてくれなかった。", "He did not do what I asked."},
        {"社員以外の方は、この駐車場をご利用になれません。",
         "Anyone other than the employee cannot use this parking lot."},
        {"叩いて壊さないでください。", "Do not strike it and break it."},
        {"コードを持って引っ張らず、プラグを持って抜いてください。",
         "Do not hold a cord and pull it, and hold a plug and unplug it."},
        {"異常が無ければ、そのまま使えます。", "If there is no abnormality, you can use it as it is."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, NoticesATranslationThatLostADenial)
{
    const JapaneseAnalyser analyser;
    const struct
    {
        std::u16string_view japanese, english;
        bool isLost;
    } cases[] = {
        {u"電源が入りません。", u"The power turns on.", true},
        {u"電源が入りません。", u"The power does not turn on.", false},
        {u"使わない場合は、電源を切る。", u"If you use it, turn off the power.", true},
        {u"電源を切らなければなりません。", u"You must turn off the power.", false},
        {u"故障かもしれません。", u"It might be a failure.", false},
        {u"一緒に行きませんか。", u"Would you like to go together?", false},
    };
    for (const auto& [japanese, english, isLost] : cases) {
        const Text text(japanese);
        EXPECT_EQ(je::losesDenial(analyser.analyse(text, {0, int(text.size())}), Text(english)), isLost)
            << platform::toUtf8(text);
    }
}

TEST(JapaneseToEnglish, ReadsTalkThatDropsItsParticles)
{
    const std::pair<const char*, const char*> cases[] = {
        {"暗くなる前に帰りなさいと母に言われた。",
         "I was told by my mother to go home before it became dark."},
        {"雨が降ったら中止すると先生に言われた。", "The teacher told me that he cancels if it rains."},
        {"電話したら、留守だと言われた。", "When I called, I was told that it is an absence."},
        {"彼はそのことを何も知らない。", "He knows nothing about that thing."},
        {"兄は大学を卒業したら、海外で働きたいと言っている。",
         "My older brother says that he wants to work abroad if he graduates from the university."},
        {"彼は安い服ばかり着ている。", "He always wears his cheap clothes."},
        {"車が止まらずに走っていった。", "The car ran without stopping."},
        {"この絵は友達が描いたものだ。", "This picture is the one that a friend drew."},
        {"母に手伝ってもらって、浴衣を着た。", "My mother helped me, and I wore a yukata."},
        {"行ってみたけど、あまり楽しくなかった。", "I went, but it was not very fun."},
        {"寒くて眠れないから、窓を閉めてくれる？",
         "It is cold and I cannot sleep, so could you close the window?"},
        {"転んでけがをした友達を家まで送った。", "I took a friend who fell and was injured to the house."},
        {"ゴミは決められた日に出さないと怒られる。",
         "If I do not take out the garbage on the designated day, I am scolded."},
        {"ご飯食べた？", "Did you eat?"},
        {"お風呂もう入った？", "Have you already taken a bath?"},
        {"病院行った方がいいよ。", "You should go to the hospital."},
        {"雨やんだ？", "Did the rain stop?"},
        {"テストどうだった？", "How was the test?"},
        {"充電器貸して。", "Lend me the charger."},
        {"ゴミ出すの忘れてた。", "I forgot to take out the garbage."},
        {"来ないよ、あの人。", "That person does not come."},
        {"水ちょうだい。", "Give me the water."},
        {"まだ。", "Not yet."},
        {"ごめん、まだ見てない。", "I'm sorry, I have not seen yet."},
        {"読んでないよ！", "I have not read!"},
        {"もう帰ったんじゃない？", "I think that he has already gone home."},
        {"ハサミ持ってくる。", "I will bring scissors."},
        {"犬は連れてくるな。", "Do not bring the dog."}, // no promise
        {"お父さん、鍵を忘れた。", "Dad, I forgot my key."},
        {"彼氏できたんだって。", "It seems that she got a boyfriend."},
        {"転職すれば？", "You should change jobs."},
        {"ログインできません。", "You cannot log in."}, // the noun is the action
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, ReadsKanaAsTheWordItsNeighboursMean)
{
    const std::vector<std::pair<const char*, const char*>> cases = {
        {"ゆうびんきょくはどこですか。", "Where is the post office?"},
        {"せんたくものをたたむ。", "Fold the laundry."},
        {"はしで食べる。", "I eat with chopsticks."},
        {"はしを渡る。", "Cross the bridge."},
        {"ドアをしめる。", "Close the door."},
        {"風がふく。", "The wind blows."},
        {"雨がふる。", "It rains."},
        {"にわに花をうえる。", "Plant the flowers in the garden."},
        {"使いにくい道具です。", "It is the tool that is not used easily."}, // no meat in it
        {"なかに入れてください。", "Put it in the inside."},                 // nor a crab
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, TellsTheMeaningsOfTheCommonestWords)
{
    const std::vector<std::pair<const char*, const char*>> cases = {
        {"トランプをよく切ってください。", "Shuffle cards well."},
        {"手が届かない所に置いてください。", "Put it out of reach."},
        {"彼は信用できない。", "I cannot trust him."}, // not he
        {"会社を訴える。", "Sue the company."},
        {"月が雲に隠れた。", "The moon was hidden behind the cloud."},
        {"名前を思い出せない。", "I cannot remember that name."}, // hardly one's own
        {"落ち着いたら連絡してね。", "Contact me when things settle down."},
        {"危ないから下がってください。", "It is dangerous, so step back."},
        {"値段が下がるまで待つ。", "Wait until the price goes down."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, ReadsWhatTalkAndMenusSayInSetForms)
{
    const std::pair<const char*, const char*> cases[] = {
        {"週末はどこに行く予定ですか。", "Where do you plan to go on the weekend?"},
        {"本を何冊か借りました。", "I borrowed a few books."},
        {"選択範囲を削除", "Delete the selection"},
        {"この町には古いお寺がたくさんあります。", "There are many old temples in this town."},
        {"たくさんの水が必要だ。", "A lot of water is necessary."},
        {"彼は幸福な人生を選んだ。", "He chose a happy life."}, // "happiness" is only the noun
        {"彼は幸福を感じた。", "He felt happiness."},
        {"選手たちは激しい練習に耐えた。", "The players withstood the intense practice."},
        {"りんご・みかん・バナナを買いました。", "I bought apples, mandarins and bananas."},
        {"袋はいりません。", "The bag is not necessary."},
        {"仕事が終わったら、電話して。", "When the work ends, call me."},
        {"パスワードを忘れて、ログインできない。", "Because I forgot the password, I cannot log in."},
        {"この事故でけが人はいなかった。", "Nobody was injured due to this accident."},
        {"高いわりにおいしくない。", "Although it is high, it is not delicious."},
        {"彼がどこに住んでいるのか分からない。", "I do not know where he lives."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, KeepsLabelsLinesAndParagraphNumbersInTheirPlaces)
{
    const std::pair<const char*, const char*> cases[] = {
        {"住所：", "Address:"},
        {"住所\n電話番号", "Address\nPhone number"},
        {"月曜日から金曜日まで", "From Monday to Friday"},
        {"１　受領者は、秘密情報を開示してはならない。",
         "1 The receiving party must not disclose the confidential information."},
        {"会議は17時に始まります。", "The meeting begins at 17:00."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, ReadsEveryWrittenNumber)
{
    const std::pair<const char*, const char*> cases[] = {
        {"この橋の長さは一・五キロです。", "The length of this bridge is 1.5 kilometers."},
        {"体温は三十六・五度です。", "The body temperature is 36.5 degrees."},
        {"会議は午後二時半に始まります。", "The meeting begins at 2:30 p.m."},
        {"第三条第二項を参照してください。", "Refer to Article 3 Paragraph 2."},
        {"詳細は第二十条に定める。", "Details are specified in Article 20."},
        {"数十人が並んでいる。", "Dozens of people are lining up."},
        {"十数年前に会いました。", "I met more than 10 years ago."},
        {"三十代の女性が増えている。", "Women in their 30s are increasing."},
        {"五階建ての建物です。", "It is a 5-story building."},
        {"気温は-5度まで下がる。", "The temperature goes down to -5 degrees."},
        {"サイズは30×40cmです。", "The size is 30×40 cm."},
        {"住所は東京都港区芝3丁目14番5号です。", "The address is 3-14-5 Shiba, Minato-ku, Tokyo."},
        {"靴を二足とシャツを三枚買いました。", "I bought 2 pairs of shoes and 3 shirts."},
        {"三日から五日以内に届きます。", "It arrives within 3-5 days."},
        {"これらの書類を確認してください。", "Confirm these documents."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, SpellsOutOnlyWhatIsCounted)
{
    Style style;
    style.wordings["NUM"] = {u"legal"};
    const std::pair<const char*, const char*> cases[] = {
        {"30日以内に返品してください。", "Return it within thirty (30) days."},
        {"七割の人が賛成した。", "70% of the people agreed."},
        {"十五日に支払う。", "I pay on the 15th."},
        {"三階に行ってください。", "Go to the 3rd floor."},
        {"会議は午後3時に始まります。", "The meeting begins at 3 p.m."},
        {"Windows 11が必要です。", "Windows 11 is necessary."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese, style), english);
}

// Sentences that people say to each other; a rule for each group.
TEST(JapaneseToEnglish, NamesWhoDoesItInTalk)
{
    const std::pair<const char*, const char*> cases[] = {
        {"医者にお酒をやめるように言われました。", "I was told by the doctor to quit drinking."},
        {"彼女は父に早く帰るように言われた。", "She was told by her father to go home early."},
        {"友達に会うように言われた。", "I was told to meet a friend."},
        {"父に頼んで、駅まで送ってもらった。", "I asked my father, and he drove me to the station."},
        {"何度も電話したのに、出なかった。", "Although I called many times, nobody answered the phone."},
        {"彼女の話を聞いているうちに、悲しくなってきた。", "While listening to her talk, I became sad."},
        {"毎日野菜を食べるようにしています。", "I try to eat vegetables every day."},
        {"彼ならできると思う。", "I think that he can do."},
        {"彼に会えてよかった。", "I am glad that I could meet him."},
        {"休みの日はたいてい家で本を読んで過ごします。", "I usually read a book in the house on holiday."},
        // In short, as people speak
        {"行かなくちゃいけない。", "I must go."},
        {"もう食べちゃった。", "I have already eaten."},
        {"彼、来るって言ってたよ。", "He said that he would come."},
        {"彼女が結婚するって本当？", "Is it true that she gets married?"},
        {"まだ寝てるかもしれない。", "He might still be sleeping."},
        {"いいんじゃない？", "I think that it is good."},
        {"もう行かないと。", "I must go now."},
        // Who heard, knows, must, or was asked
        {"彼は病気で寝ていると聞きました。", "I heard that he was sleeping because of the illness."},
        {"母が電話に出なかったので、心配になった。",
         "Because my mother did not answer the phone, I got worried."},
        {"友達が来るので、部屋を掃除しなければならない。", "Because a friend comes, I must clean my room."},
        {"会ったことはないけど、名前は知っている。", "I have never met, but I know the name."},
        {"ケーキを食べたのは誰ですか。", "Who ate a cake?"},
        {"いつか自分の店を持ちたいと思っている。", "I want to have my own shop someday."},
        {"お皿を割ってしまって、すみません。", "I'm sorry that I broke the plate."},
        {"どのくらい日本に住んでいますか。", "How long have you lived in Japan?"},
        {"駅まで歩いて何分かかりますか。", "How many minutes does it take to walk to the station?"},
        {"日曜日は昼まで寝ていることが多い。", "I often sleep until noon on Sunday."},
        {"髪を切ったんだね。", "You got a haircut."},
        {"医者に運動したほうがいいと言われました。", "I was told by the doctor to exercise."},
        {"駅の近くに住んでいるので、とても便利です。", "I live near the station, so it is very convenient."},
        {"彼は何を聞いても答えてくれなかった。", "No matter what I asked, he did not answer."},
        {"荷物、持ちましょうか。", "Shall I carry the package?"},
        {"旅行中に撮った写真を見せてください。", "Show me the photo that you took during the trip."},
        {"友達に勧められて、この本を読み始めた。",
         "I was recommended by a friend, and started reading this book."},
        {"お茶を入れるから、座って待っていて。", "I will make tea, so sit and wait."},
        {"彼女は会うたびに、きれいになっている。", "Each time I meet her, she is beautiful."},
        {"今、手が離せないから、後で電話する。", "Because I am busy now, I will call later."},
        {"猫はどこへ行ったんだろう。", "Where did the cat go?"},
        {"一日に何時間ぐらい勉強しますか。", "How many hours a day do you study?"},
        {"お姉さんは今どこに住んでいるの？", "Where does your older sister live now?"},
        {"何度説明しても、彼は分かってくれない。", "No matter how much I explain, he does not understand."},
        {"彼にそんなことができるわけがない。", "He cannot do such a thing."},
        {"私のことは心配しないで。", "Do not worry about me."},
        {"彼女に別れようと言われた。", "She suggested parting."},
        {"お腹がすいて眠れない。", "Because I got hungry, I cannot sleep."},
        {"誰にでも間違いはある。", "Everyone makes a mistake."},
        // Choices, prices, the weather, and why one could not
        {"犬と猫とどちらが好きですか。", "Which do you like better, dogs or cats?"},
        {"東京と大阪とどちらが大きいですか。", "Which is larger, Tokyo or Osaka?"},
        {"この店のラーメンは高い。", "The ramen of this shop is expensive."},
        {"その日は朝から雨だった。", "It rained from morning that day."},
        {"お金が足りなくて買えなかった。", "Because the money was not enough, I could not buy it."},
        {"彼は走るのが速い。", "He runs fast."},
        {"友達に宿題を手伝ってもらいました。", "A friend helped me with my homework."},
        {"電話番号を教えてもらってもいいですか。", "Could you tell me the phone number?"},
        {"どうしたの。顔色が悪いよ。", "What's the matter? You are pale."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, ReadsWhatGuestsPatientsAndNeighboursSay)
{
    const std::pair<const char*, const char*> cases[] = {
        // Who cannot do what, and why
        {"誰も食べられませんでした。", "Nobody could eat."},
        {"誰も信じられませんでした。", "I could believe nobody."},
        {"昨日は何も食べられませんでした。", "I could eat nothing yesterday."},
        {"どこも混んでいました。", "Everywhere was crowded."},
        {"どこも空いていませんでした。", "No place was free."},
        {"風邪をひいて行けませんでした。", "I caught a cold, so I could not go."},
        {"子どもが泣いて眠れませんでした。", "The child cried, so I could not sleep."},
        {"料理を作って友達を呼びたいです。", "I want to make a dish and invite a friend."},
        // Who said what, and who did it for whom
        {"駅員に乗ってくださいと言われました。", "I was told by the station attendant to get on."},
        {"父は医者にお酒をやめなさいと言われました。", "My father was told by the doctor to quit drinking."},
        {"弟に迎えに来てもらいました。", "My younger brother picked me up."},
        {"隣の人に野菜をいただいたので、お礼を言いました。",
         "I received vegetables from the neighbor, so I thanked."},
        // What may be, what is all that one can do, and what happens to nothing
        {"彼は医者かもしれません。", "He might be a doctor."},
        {"待つことしかできませんでした。", "I could wait only."},
        {"一回しか会ったことがありません。", "I have met only once."},
        {"何も壊れませんでした。", "Nothing broke."},
        {"一匹も釣れませんでした。", "I could catch nothing."},
        // What one does not want, and who it is that speaks
        {"学校に行きたくありません。", "I do not want to go to school."},
        {"まだ帰りたくありませんでした。", "I did not want to go home yet."},
        {"暑くも寒くもありません。", "It is not hot, and it is not cold."},
        {"行ってほしくありません。", "I do not want you to go."},
        {"京都に行ってみたいです。", "I would like to go to Kyoto."},
        {"ここで食べてはいけませんか。", "May I eat here?"},
        {"予約した山本です。", "I am Yamamoto who reserved."},
        {"腕が上がらないんです。", "My arms do not rise."},
        // Two things asked in one
        {"写真を撮って送ってもいいですか。", "May I take a picture and send it?"},
        {"座って話しましょうか。", "Shall I sit and speak?"},
        {"お金を払って入りますか。", "Do you pay money and enter?"},
        // What one asks, must and tries
        {"いつから熱がありますか。", "How long have you had a fever?"},
        {"いつから始まりますか。", "When does it begin?"},
        {"靴を脱がなければなりませんか。", "Do I need to take off my shoes?"},
        {"甘いものは食べないようにしています。", "I make sure not to eat sweet food."},
        {"親に相談してから決めます。", "After consulting parents, I will decide."},
        {"血圧を測りましょう。", "Let's measure the blood pressure."},
        // How many
        {"兄が一人と妹が二人います。", "I have 1 older brother and 2 younger sisters."},
        {"彼女は夫の写真を見せた。", "She showed her husband's photo."},
        {"彼は卒業した後、父親の会社に入った。", "After graduating, he joined his father's company."},
        {"花子さんは財布をなくした。", "Hanako lost her wallet."},
        {"目が大きくて髪が短い女の子に会った。",
         "I met the girl whose eye is large and whose hair is short."},
        {"泳げるようになるまで、深い所へ行ってはいけません。",
         "You must not go to the deep place until you can swim."},
        {"彼が犯人だなんて、信じられない。", "I cannot believe that he is a culprit."},
        {"休みは土曜と日曜です。", "The day off is Saturday and Sunday."},
        {"三号車に乗ってください。", "Get on Car 3."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, ReadsWhatEverybodyLearnsFirst)
{
    const std::pair<const char*, const char*> cases[] = {
        // Questions without か, and what is left of them at their end
        {"どうして昨日学校を休んだの。", "Why were you absent from school yesterday?"},
        {"どうして泣いているんだろう。", "Why is he crying?"},
        {"誰と行ったの？", "Who did you go with?"},
        {"どこから来ましたか。", "Where did you come from?"},
        {"これ、食べてもいい？", "May I eat this?"},
        {"朝でも夜でも大丈夫です。", "Morning or night is all right."},
        {"忙しいのに手伝ってくれた。", "Although I am busy, they helped me."},
        {"パンしか食べなかった。", "I ate only the bread."},
        {"この本は読みやすい。", "This book is easy to read."},
        {"妹は人形を欲しがっている。", "My younger sister wants a doll."},
        {"まるで夢のようだ。", "It is like a dream."},
        {"着いたら電話します。", "When I arrive, I will call you."},
        {"映画が始まるまで、あと十分ある。", "It is another 10 minutes until the movie begins."},
        {"書類はいつ送っていただけますか。", "When could you send me the document?"},
        {"何のために勉強しているの？", "What are you studying for?"},
        // What one chooses from
        {"肉と魚、どちらにしますか。", "Which do you choose, the meat or the fish?"},
        {"赤いシャツと青いシャツ、どっちがいい？", "Which is better, the red shirt or the blue shirt?"},
        {"バスで行くのと電車で行くのと、どっちが早い？", "Which is earlier, going by bus or going by train?"},
        // How many are left
        {"卵が一つしか残っていない。", "Only one egg is left."},
        {"友達は一人しかいない。", "I have only one friend."},
        {"ケーキをもう一つ食べてもいい？", "May I eat one more cake?"},
        {"三十分前に着いた。", "I arrived 30 minutes ago."},
        // Where it is so, and where one lives
        {"ここは静かです。", "It is quiet here."},
        {"父が働いている会社は新宿にあります。", "The company where my father works is in Shinjuku."},
        {"母が生まれた年に戦争が終わった。", "The war ended in the year when my mother was born."},
        {"髪の長い女の人が座っていた。", "A woman with long hair was sitting."},
        {"日本語の上手な外国人に会った。", "I met the foreigner who is good at Japanese."},
        // Who has it done, and what one offers
        {"娘にピアノを習わせたい。", "I want to make my daughter learn the piano."},
        {"お箸はお付けしますか。", "Shall I include chopsticks?"},
        {"鍵をなくして、家に入れなかったことがある。", "I lost my key, and could not enter the house once."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, ReadsWhatPeopleTellOfTheirDays)
{
    const std::pair<const char*, const char*> cases[] = {
        // Since when, and when
        {"値が正しくないことに注意。", "Please note that the value is not correct."},
        {"まだ読んでいない彼の本を借りた。", "I borrowed his book that has not been read yet."},
        {"友達に借りた傘をなくした。", "I lost the umbrella that I borrowed from a friend."},
        {"友達に傘を借りた。", "I borrowed an umbrella from a friend."},
        {"来週の土曜日に引っ越します。", "I will move next Saturday."},
        {"彼の言うことは正しい。", "What he says is correct."},
        {"電話が鳴ったが、誰も出なかった。", "A phone rang, but nobody answered the phone."},
        {"遅れないように、早く出た。", "So that I am not late, I left early."},
        {"三日前から頭が痛い。", "I have had a headache for 3 days."},
        {"一週間前から雨が続いている。", "The rain has continued for one week."},
        {"学生のころ、京都に住んでいた。", "When I was a student, I lived in Kyoto."},
        {"この町は私が子供のころからずいぶん変わった。",
         "Since I was a child, this town has changed very much."},
        {"彼女が出かけるとき、雨が降っていた。", "When she went out, it was raining."},
        {"夏休みは海へ行きます。", "I will go to the sea during the summer vacation."},
        {"今お金がありません。", "I do not have money now."},
        {"9時から5時まで、この道路は通行止めになります。",
         "This road is closed to traffic from 9 o'clock to 5 o'clock."},
        {"駅へ行く途中で、友達に会った。", "While going to the station, I met a friend."},
        // Who gives, shows and sells what
        {"友達が誕生日に時計をくれた。", "A friend gave me a clock on my birthday."},
        {"友達が本をくれた。", "A friend gave me a book."},
        {"本をくれた。", "I received a book."},
        {"田中さんが電話をくれた。", "Mr. Tanaka called me."},
        {"母は私に料理の作り方を教えてくれた。", "My mother told me how to make a dish."},
        {"この店ではパンを売っています。", "This shop sells bread."},
        {"犬は彼を見つけて、追いかけた。", "The dog found him, and chased."},
        {"時間のほとんどを家で過ごす。", "I spend most of the time in the house."},
        // Until when something is done to a thing
        {"肉を色が変わるまで焼きます。", "Grill the meat until the color changes."},
        {"水を沸騰するまで温めます。", "Warm the water until it boils."},
        {"レバーをカチッと音がするまで押します。", "Press the lever until it clicks."},
        // What is not so, and what must not be
        {"送料は割引の対象外です。", "The shipping cost is not eligible for the discount."},
        {"開始後のキャンセルはできません。", "You cannot cancel after the start."},
        {"妹が病気なので、会社を休みます。", "My younger sister is sick, so I will take the day off."},
        {"そこに座るな。", "Do not sit there."},
        {"騒ぐな！", "Do not make noise!"},
        {"誰にも言わないでね。", "Do not say to anyone."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, ReadsWhatPeopleSayEveryDay)
{
    const struct
    {
        const char* rule;
        std::vector<std::pair<const char*, const char*>> sentences;
    } cases[] = {
        {"words of talk mean what people mean",
         {{"でも、私は行きません。", "But, I do not go."},
          {"つまり、彼は正しい。", "In other words, he is correct."},
          {"僕は学生です。", "I am a student."},
          {"君は正しい。", "You are correct."},
          {"普段は七時に起きます。", "I usually get up at 7 o'clock."},
          {"久しぶりに母に電話した。", "I called my mother for the first time in a long time."},
          {"勝手に部屋に入らないで。", "Do not enter the room without permission."},
          {"がっかりしました。", "I was disappointed."}}},
        {"times and counts of every day",
         {{"六時半に起きる。", "I get up at 6:30."},
          {"ご希望の日時を二つか三つお知らせください。",
           "Please inform us of 2 or 3 preferred date and times."},
          {"二つ目の角を右に曲がる。", "Turn to the right at the second corner."},
          {"もう一杯いかがですか。", "How about one more cup?"},
          {"駅まで歩いて十分かかります。", "It is a 10-minute walk to the station."}}},
        {"where things are, who it is, and which is so",
         {{"銀行は郵便局の隣です。", "The bank is next to the post office."},
          {"一番高いのはどれですか。", "Which is highest?"},
          {"初めて会ったのはいつですか。", "When did you meet for the first time?"},
          {"どんな人ですか。", "What kind of person is he?"},
          {"医者ですか。", "Are you a doctor?"},
          {"外はもう暗いですか。", "Is it already dark outside?"},
          {"誰の傘ですか。", "Whose umbrella is it?"},
          {"東京に大きな公園がある。", "There is a large park in Tokyo."}}},
        {"spoonfuls, and what is one's own",
         {{"砂糖を大さじ二杯加える。", "Add 2 tablespoons of sugar."},
          {"兄は仕事を失った。", "My older brother lost his job."}}},
        {"what one wants others to do, what everybody doesn't do, and what one is about to do",
         {{"彼に来てほしい。", "I want him to come."},
          {"雨がやんでほしい。", "I want the rain to stop."},
          {"その本は誰も読まない。", "Nobody reads that book."},
          {"ここで泳げますか。", "Can I swim here?"},
          {"次の駅で降ります。", "I will get off at the next station."},
          {"毎日電車で帰ります。", "I go home by train every day."},
          {"全部食べてしまった。", "I ate it all."}}},
        {"what is compared",
         {{"映画は思ったより面白かった。", "The movie was more interesting than expected."},
          {"前売り券は当日券より五百円安い。",
           "The advance ticket is 500 yen cheaper than the same-day ticket."}}},
        {"who is told, feels or suffers it",
         {{"医者はたばこをやめるように言った。", "The doctor told me to quit smoking."},
          {"母は私に部屋を片付けるように言った。", "My mother told me to tidy up her room."},
          {"隣の人に文句を言われた。", "The neighbor complained."},
          {"犬にかまれて、病院に行きました。", "I was bitten by a dog, and went to the hospital."},
          {"父が作ったカレーが一番おいしいと思う。",
           "I think that the curry that my father made is most delicious."},
          {"彼女は歌が上手だが、踊りは苦手だ。", "She is good at singing, but she is bad at dancing."},
          {"朝六時に起こしてください。", "Wake me up at 6 a.m."}}},
        {"what talk hears, guesses and wishes",
         {{"雨が降りそうだ。", "It looks like rain."},
          {"駅前に新しい喫茶店ができたらしい。",
           "It seems that a new coffee shop opened in front of the station."},
          {"いくら探しても、鍵が見つからない。", "No matter how much I look, I cannot find my key."},
          {"傘を持ってくればよかった。", "I should have brought my umbrella."},
          {"どうして昨日来なかったの？", "Why did you not come yesterday?"},
          {"どんな音楽が好きですか。", "What kind of music do you like?"},
          {"彼は英語が話せるようになった。", "He can speak English now."},
          {"彼は何も言わずに部屋を出て行った。", "He left the room without saying anything."}}},
        {"clauses that belong together, and denials",
         {{"使わない機能はオフにすると、電池が長持ちします。",
           "When you turn off the function that is not used, the battery lasts long."},
          {"窓を開けると、冷たい風が入ってきた。", "When I opened the window, a cold wind came in."},
          {"もっと早く言ってくれれば、手伝ったのに。", "If you had said earlier, I would have helped."},
          {"その知らせを聞いて、彼女は泣いた。", "She heard that news, and cried."},
          {"会議の時間が変わったことを、彼に伝えてください。",
           "Tell him that the time of the meeting changed."},
          {"雨でも、試合は行われます。", "The match is held even if it rains."},
          {"彼女ほど親切な人はいない。", "There is no person as kind as her."},
          {"他の動物にはない特徴があります。", "There is a feature that is not in other animals."},
          {"切符をなくさないようにね。", "Do not lose the ticket."}}},
        {"places and states",
         {{"ここに学校があった。", "There was a school here."},
          {"この部屋は駅に近い。", "This room is near the station."},
          {"エレベーターは点検中です。", "The elevator is being inspected."},
          {"この靴は一万円もした。", "These shoes cost 10,000 yen."},
          {"このかばんは軽くて丈夫だ。", "This bag is light and is sturdy."},
          {"会社は従業員を百人減らすと発表した。", "The company announced that it reduces 100 employees."},
          {"この町には映画館が一つもない。", "There is no movie theater in this town."}}},
    };
    for (const auto& [rule, sentences] : cases)
        for (const auto& [japanese, english] : sentences)
            EXPECT_EQ(toEnglish(japanese), english) << rule;
}

TEST(JapaneseToEnglish, ReadsPatternsOfEverydayGrammar)
{
    const struct
    {
        const char* rule;
        std::vector<std::pair<const char*, const char*>> sentences;
    } cases[] = {
        {"what one may do or leave",
         {{"窓を開けてもいいかな。", "May I open the window?"},
          {"急がなくてもいいですか。", "Do I need to hurry?"},
          {"疲れているなら、無理に来なくてもいいですよ。", "If you are tired, you do not need to come."},
          {"病院に行くほどではない。", "You do not need to go to the hospital."}}},
        {"how many, and how much less",
         {{"大人二人、子ども一人でお願いします。", "I would like 2 adults and 1 child."},
          {"写真一枚と身分証明書を持ってきてください。", "Bring one photo and identification papers."},
          {"去年ほど雨が降らない。", "It does not rain as much as last year."},
          {"私は彼ほど速く走れない。", "I cannot run as fast as him."},
          {"ほとんど誰も来なかった。", "Most people did not come."}}},
        {"where one can do something, and who may come in",
         {{"自転車を借りられる店がある。", "There is a shop where I can borrow a bicycle."},
          {"お酒が飲める店に行きたい。", "I want to go to the shop where I can drink alcohol."},
          {"借りられる部屋はありますか。", "Is there a room that can be rented?"},
          {"予約なしで入れますか。", "Can I enter without the reservation?"},
          {"コーヒーにミルクを入れますか。", "Do you want to put milk in the coffee?"}}},
        {"what one used to do, and what things are",
         {{"昔はよくこの川で泳いだものだ。", "In the past, I often swam in this river."},
          {"子供はよく熱を出すものだ。", "The child often has a fever."},
          {"若い頃、父は東京に住んでいた。", "When he was young, my father lived in Tokyo."},
          {"これは父が作ったものだ。", "This is the thing that my father made."}}},
        {"what is expected, heard and seen",
         {{"彼はもう着いているはずだ。", "He should already have arrived."},
          {"彼がそんなことを言うはずがない。", "There is no way that he says such a thing."},
          {"電車が遅れているらしいですよ。", "It seems that the train is delayed."},
          {"父は眠そうに新聞を読んでいた。", "My father was reading the newspaper sleepily."},
          {"彼女は悲しそうに見えた。", "It seemed that she was sad."},
          {"空を見ると、雨が降りそうだ。", "When I look at the sky, it looks like rain."}}},
        {"what one guesses, and never does",
         {{"彼は病気かもしれない。", "He might be sick."},
          {"薬を飲み忘れた。", "I forgot to take medicine."},
          {"もう二度と行くまい。", "I do not plan to go again."},
          {"結婚しようとは思わない。", "I do not plan to get married."},
          {"彼が嫌いだ。", "I dislike him."}}},
        {"not a single one",
         {{"一人も来なかった。", "Nobody came."},
          {"本を一冊も読まなかった。", "I did not read a book at all."}}},
        {"whose house, whose eyes, and what it still is",
         {{"夏休みの間、祖父の家にいた。", "I was in my grandfather's house during the summer vacation."},
          {"彼女は青い目をしている。", "She has blue eyes."},
          {"この町は昔のままだ。", "This town has not changed."},
          {"便利ではあるが、高い。", "It is convenient, but it is high."}}},
        {"what one is told to do",
         {{"ちゃんと勉強しろ。", "Study properly."},
          {"熱いので気をつけなさい。", "It is hot, so be careful."},
          {"早く寝るように言った。", "I told you to go to bed early."}}},
        {"how long ago it was",
         {{"日本語を勉強し始めてから、もう三年になります。",
           "Since I started studying Japanese, 3 years have already passed."},
          {"父が亡くなってから、五年になります。", "Since my father died, 5 years have passed."},
          {"引っ越してから三年たった。", "Since I moved, 3 years have passed."},
          {"引っ越してまだ一週間だ。", "Since I moved, only one week has passed."},
          {"息子は来月三歳になります。", "My son will become 3 years old next month."}}},
        {"whatever, hardly and nothing else",
         {{"どの店に行っても混んでいる。", "No matter which shop you go to, it is crowded."},
          {"いつ行っても、その店は閉まっている。", "No matter when you go, that shop is closed."},
          {"スイッチを入れても動かない。", "Even if you turn on the switch, it does not work."},
          {"昨夜はほとんど眠れなかった。", "I could hardly sleep last night."},
          {"あの店にはほとんど客がいない。", "There are few customers at that shop."},
          {"彼女は泣くばかりで、何も話さない。", "She just cries, and speaks nothing."}}},
        {"choices, doubts and most of them",
         {{"いつ来てもいいです。", "You may come at any time."},
          {"どこに座ってもいいですか。", "Where may I sit?"},
          {"質問してもいいですか。", "May I ask?"},
          {"どのような場合でも、分解しないでください。", "Do not disassemble it under any circumstances."},
          {"どんな質問でも受け付けます。", "We accept any kind of question."},
          {"彼は寂しそうです。", "It seems that he is lonely."},
          {"ほとんどの人が賛成した。", "Most people agreed."},
          {"ほとんどの情報は公開されていません。", "Most information is not published."},
          {"会社を辞めようかどうか、まだ迷っている。", "I have not decided yet whether I quit the company."},
          {"英語はほとんど分かりません。", "I hardly understand English."},
          {"両親は喜んでいました。", "My parents were pleased."}}},
        {"not as much, and not so much that",
         {{"弟は背が高いが、父ほどではない。",
           "My younger brother is tall, but he is not as tall as my father."},
          {"この部屋は静かだが、図書館ほどではない。",
           "This room is quiet, but it is not as quiet as the library."},
          {"それは高いが、買えないほどではない。", "It is expensive, but I can buy it."}}},
        {"whom it is about",
         {{"先生に褒められて、娘はうれしそうに笑った。",
           "My daughter was praised by the teacher, and laughed happily."},
          {"彼の話は長いばかりで、何が言いたいのか分からなかった。",
           "His talk was long, and I did not know what he wanted to say."},
          {"貴社の製品に関心があり、カタログを送っていただきたく存じます。",
           "I am interested in your product, so please send me the catalog."}}},
    };
    for (const auto& [rule, sentences] : cases)
        for (const auto& [japanese, english] : sentences)
            EXPECT_EQ(toEnglish(japanese), english) << rule;
}

// Whatever a text holds, both directions come back with something.
TEST(JapaneseToEnglish, GivesEverydayWordsTheirEverydayMeaning)
{
    const struct
    {
        const char* rule;
        std::vector<std::pair<const char*, const char*>> sentences;
    } cases[] = {
        {"whose child it is, what one can do with this, and what a favour is",
         {{"彼女は子どもが二人いる。", "She has 2 children."},
          {"これは返品できません。", "This cannot be returned."},
          {"冷蔵庫から牛乳を出してくれる？", "Could you take out the milk from the refrigerator?"},
          {"壁にかかっている絵が好きです。", "I like the picture that hangs on the wall."},
          {"友達に会いに来ただけです。", "I came just to meet a friend."}}},
        {"what seems so is a reason",
         {{"雨が降ったようだから、道が濡れている。", "Because it seems that it rained, the road is wet."},
          {"忙しそうだったので、声をかけなかった。", "Because he looked busy, I did not speak."}}},
        {"what talk cuts short or spells as it sounds",
         {{"すげー高い店だった。", "It was a very expensive shop."},
          {"こんなことしません。", "I do not do such a thing."},
          {"別に遅くない。", "It is not particularly slow."},
          {"たまにしか会えない。", "I cannot meet very often."},
          {"そんなの嫌だ。", "Such a thing is unpleasant."}}},
        {"what a thing is like is told of it, whatever its noun is joined to",
         {{"信頼性の高い製品だ。", "It is the product whose credibility is high."},
          {"値段的には悪くない。", "It is not bad about the price."},
          {"3つ目の信号を右に曲がってください。", "Turn to the right at the 3rd traffic light."},
          {"どんな違いがありますか。", "What kind of difference is there?"},
          {"髪の長い女の人だ。", "It is the woman whose hair is long."}}},
        {"for whom, where to and until when",
         {{"初心者のための本だ。", "It is a book for the beginner."},
          {"東京までの切符を買った。", "I bought a ticket to Tokyo."},
          {"道の真ん中で転んだ。", "I fell in the middle of the road."}}},
        {"whose child it is that somebody loves, and how many shops, years and times",
         {{"王は娘を深く愛していた。", "The king loved his daughter deeply."},
          {"何回も行った。", "I went many times."},
          {"どちらも好きだ。", "I like both of them."},
          {"外出を許された。", "Going out was allowed."}}},
        {"she who can do something is no girlfriend",
         {{"彼女は何でもできる。", "She can do everything."},
          {"兄に彼女がいる。", "My older brother has a girlfriend."}}},
        {"what kind of thing one likes",
         {{"果物は何が好きですか。", "What kind of fruit do you like?"},
          {"彼は来るかどうか分からない。", "I do not know whether he comes."}}},
        {"one and the other, and how long",
         {{"このカードで地下鉄にもバスにも乗れます。", "You can take the subway and the bus on this card."},
          {"毎日二時間、ピアノを練習している。", "I have been practicing the piano for 2 hours every day."}}},
        {"expressions are no sum of their words",
         {{"彼は年を取った。", "He got older."},
          {"彼女は会社をクビになった。", "She was fired from the company."},
          {"この色が気に入っている。", "I like this color."},
          {"悪いけど、先に帰るね。", "Sorry, but I will go home first."},
          {"先日はお世話になりました。", "Thank you for all your help the other day."},
          {"出張の際はいろいろとお世話になりました。",
           "Thank you for all your help at the time of the business trip."},
          {"息子がお世話になりました。", "Thank you for taking care of my son."},
          {"入院中は、看護師さんにお世話になりました。", "While I was in the hospital, the nurse helped me."},
          {"今日からお世話になります。", "I will rely on you from today."},
          {"昔、彼にお世話になった。", "Long ago, I was helped by him."},
          {"新しい靴が欲しいです。", "I want new shoes."},
          {"子供の面倒を見る。", "Look after the child."},
          {"彼は気が変わった。", "He had second thoughts."},
          {"母は機嫌が悪い。", "My mother is in a bad mood."}}},
        {"neighbours tell which meaning it is",
         {{"妹は大学で歴史を教えています。", "My younger sister teaches history at the university."},
          {"駅への道を教えてください。", "Tell me the way to the station."},
          {"弱い雨が降っている。", "The light rain is falling."},
          {"時計が進んでいる。", "The clock is fast."}}},
        {"nouns beside a verb tell what it means",
         {{"毎朝バスに乗って会社へ行きます。", "I take the bus every morning and go to the office."},
          {"昨日乗った電車は混んでいた。", "The train that I took yesterday was crowded."},
          {"自転車に乗れますか。", "Can you ride a bicycle?"},
          {"この薬は食後に飲んでください。", "Take this medicine after a meal."},
          {"薬を飲みたくないです。", "I do not want to take medicine."},
          {"父は眼鏡をかけています。", "My father is wearing his glasses."}}},
        {"adverbs stand with their verb",
         {{"この映画、もう見ましたか。", "Have you already watched this movie?"},
          {"その問題は、すでに解決しています。", "That problem is already solved."},
          {"弟はまだ学生です。", "My younger brother is still a student."},
          {"彼はちょうど出かけたところだ。", "He just went out."},
          {"昨日は一日中家で寝ていた。", "I was sleeping all day long in the house yesterday."}}},
        {"topics and destinations belong to their verb",
         {{"朝食はパンを食べた。", "I ate bread for breakfast."},
          {"父は川沿いを散歩する。", "My father takes a walk along the river."},
          {"スーパーへ卵を買いに行った。", "I went to the supermarket to buy an egg."}}},
        {"who and how many are asked for",
         {{"本を何冊持っていますか。", "How many books do you have?"},
          {"兄弟は何人いますか。", "How many siblings do you have?"},
          {"お名前は何ですか。", "What is your name?"},
          {"彼はどこの出身ですか。", "Where is he from?"},
          {"旅行はどうでしたか。", "How was your trip?"}}},
        {"who is wanted or asked to do something stays in the sentence",
         {{"彼に来てほしい。", "I want him to come."},
          {"給料を上げてほしい。", "I want you to raise the salary."},
          {"彼に手伝いを頼んだ。", "I asked him for the help."},
          {"彼は目をつぶった。", "He closed his eyes."}}},
        {"what nobody is named for is told of people, not things",
         {{"今、家にいます。", "I am at home now."},
          {"耳が痛いです。", "My ear hurts."},
          {"彼は足が痛い。", "His foot hurts."},
          {"部屋の鍵が見つからない。", "I cannot find the key to the room."},
          {"みんな彼をケンと呼んでいる。", "Everyone calls him Ken."}}},
        {"what describes a noun stays with it",
         {{"軽い食事をした。", "I had a light meal."},
          {"彼は声が大きい。", "He has a loud voice."},
          {"重い病気だ。", "It is a serious illness."},
          {"大変な一日だった。", "It was a hard day."},
          {"彼は高いビルで働いている。", "He works in a tall building."},
          {"このホテルは高い。", "This hotel is expensive."},
          {"お腹がとても空いています。", "I am very hungry."},
          {"母は花に水をやった。", "My mother watered the flowers."},
          {"ほとんどの人が賛成した。", "Most people agreed."}}},
        {"who likes what, and who it is that does or has something done",
         {{"猫が好きな人に会った。", "I met the person who likes cats."},
          {"本が好きな子どもは多い。", "There are many children who like books."},
          {"飼っていた犬が死んでしまった。", "The dog that I had died."},
          {"自転車を直してもらった。", "I had my bicycle fixed."},
          {"母に新しい靴を買ってもらった。", "My mother bought me new shoes."},
          {"ケーキを全部食べられてしまった。", "All cakes were eaten."},
          {"社長は明日来られますか。", "Does the president come tomorrow?"},
          {"母は看護師で、夜も働いている。", "My mother is a nurse, and works at night."},
          {"日本語は難しいと思っていた。", "I thought that Japanese was difficult."},
          {"昨日習ったことを忘れてしまった。", "I forgot what was learned yesterday."}}},
        {"either spelling, and what belongs to what",
         {{"毎日日記を付けています。", "I keep the diary every day."},
          {"家の鍵をなくした。", "I lost my house key."},
          {"この椅子は木で作られている。", "This chair is made out of wood."},
          {"この店は安くておいしいので、いつも混んでいる。",
           "Because this shop is cheap and is delicious, it is always crowded."},
          {"距離はどのくらいですか。", "What is the distance?"},
          {"日本で一番高い山は富士山です。", "The highest mountain in Japan is Mount Fuji."},
          {"弟は兄ほど勉強しない。", "My younger brother does not study as much as my older brother."},
          {"読む本を探している。", "I am looking for a book to read."},
          {"土曜日の夜に会いましょう。", "Let's meet on Saturday night."},
          {"三日後に会いましょう。", "Let's meet in 3 days."},
          {"荷物を袋にお入れしますか。", "Shall I put the package in the bag?"},
          {"彼は遅れた理由を説明した。", "He explained why he was late."}}},
    };
    for (const auto& [rule, sentences] : cases)
        for (const auto& [japanese, english] : sentences)
            EXPECT_EQ(toEnglish(japanese), english) << rule;
}

TEST(Translation, TakesAnySentence)
{
    const char* pieces[] = {"the ", "to ",   "and, ",  "of ",    "which ", "running ",
                            "(",    "not ",  "? ",     "\"",     "is ",    "3.5% ",
                            "can ", "file ", "'s ",    "である", "の",     "と、",
                            "「",   "ない",  "走った", "に",     "でき",   "\xF0\x9F\x98\x80"};
    unsigned seed = 1;
    for (int round = 0; round < 400; ++round) {
        std::string text;
        for (int i = 0; i < 12; ++i)
            text += pieces[(seed = seed * 1103515245 + 12345) / 65536 % std::size(pieces)];
        (void)toJapanese(text.c_str());
        (void)toEnglish(text.c_str());
    }
}

// Wherever "not" stands, and however it is written, the translation says it; what only looks like a denial is
// none.
TEST(EnglishToJapanese, SaysWhatIsDeniedAndNothingElse)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I don\u2019t like it.", "私はそれが好きではない。"},
        {"The server must NOT be restarted.", "サーバーは再起動されてはならない。"},
        {"Some work, the others do not.", "そうではない。"},
        {"This is usually not a problem.", "問題ではない。"},
        {"Do not do it.", "ないでください。"},
        {"He did not do it.", "なかった。"},
        {"Not for sale.", "販売用ではない。"},
        {"If not, call us.", "そうではない場合、"},
        {"If not specified, the name is used.", "指定されていない場合、"},
        {"The seller, not the buyer, pays the tax.", "買主ではなく売主"},
        {"The tax is paid by the seller, not the buyer.", "買主ではなく売主によって"},
        {"Neither the seller nor the buyer is liable.", "責任がない。"},
        {"She neither smokes nor drinks.", "飲まない。"},
        {"Nor did he call us.", "電話しなかった。"},
        {"He left without being asked.", "言われなくても"},
        {"This helps to not break it.", "壊さない"},
        {"Not everyone agrees.", "同意するわけではない。"},
        {"No, thank you.", "いいえ、"},
        {"There can be no peace.", "平和がありえない。"},
        {"Experience teaches us nothing.", "教えない。"},
        {"He is not only fast but also careful.", "速いだけでなく、"},
        {"We cannot but accept it.", "受け入れるほかない。"},
        {"Couldn't you send it today?", "送っていただけませんか"},
        {"Tell me whether it is new or not.", "新しいかどうか"},
        {"Do **not** unplug it.", "抜かないでください。"},
        {"Address not valid.", "住所は有効ではない。"},
        {"Unable to open the file.", "ファイルを開けなかった。"},
        {"Don't you dare touch my cake!", "手をつけないでください"},
        {"No one but the owner may open the safe.", "所有者のみが"},
        {"He cannot drive, nor ride a bicycle.", "自転車に乗れない。"},
        {"This does *not* mean that it is old.", "意味しない。"},
        {"You should never ever open this box.", "開けるべきではない。"},
        {"With nothing to do, he went to bed.", "何もすることがなくて、彼は寝た。"},
        {"Not a single ticket was left.", "切符がなかった。"},
        {"It is important not to touch the lens.", "触らないことは重要である。"},
        {"There is no doubt that he is right.", "確かに彼は正しい。"},
        {"I have yet to receive a reply.", "受け取っていない。"},
        {"It was not the driver but the passenger who called the police.", "運転手ではなく乗客"},
        {"Do not skip meals just because you are busy.", "忙しいというだけの理由で、食事を抜かないで"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_THAT(toJapanese(english), testing::HasSubstr(japanese)) << english;
}

// The settings name the same dictionary again and again: what it has now counts, whoever wrote it or put
// another file in its place.
TEST(EnglishToJapanese, DeniesNoMoreThanWasDenied)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I don't know anyone who can help.", "私は手伝える人は誰も知らない。"},
        {"We don't have anything cheaper.", "私たちはより安いものは何も持っていない。"},
        {"There may be no hot water tonight.", "今夜お湯がない場合がある。"},
        {"The file may or may not exist.", "ファイルは必ずしも存在するわけではない。"},
        {"Few of my friends have children.", "ほとんど私の友人の誰も子供がいない。"},
        {"Isn't there a bank near here?", "この近くに銀行がないか？"},
        {"I didn't buy anything else.", "私は他には何も買わなかった。"},
        {"She sold the car without telling anyone.", "彼女は誰にも伝えないで車を売った。"},
        {"The page you requested no longer exists.", "要求したページはもう存在しない。"},
        {"I ordered without looking at the price and got a refund.",
         "私は価格を見ないで注文して、返金をもらった。"},
        {"They had hardly sat down when the phone rang.", "彼らが座ったらすぐに、電話は鳴った。"},
        {"The water is not clean or safe.", "水はきれいではなく、安全ではない。"},
        {"The key is not valid or expired.", "鍵は有効ではないか、期限切れである。"},
        {"The parts are not included and need to be ordered.",
         "部品は含まれておらず、注文される必要がある。"},
        {"My parents are not rich and live in a small house.",
         "私の両親は裕福ではなく、小さい家に住んでいる。"},
        {"She entered without knocking or asking.", "彼女はノックしたり尋ねたりしないで入った。"},
        {"She drives too fast to stop in time.", "とても速く運転するので、彼女は間に合って停止できない。"},
        {"They arrived too late for us to help them.",
         "彼らがとても遅く到着したので、私たちは彼らを助けることができなかった。"},
        {"The lamp does not work, and neither does the switch.", "ランプはつかず、スイッチも同じである。"},
        {"If neither is specified, the name is used.", "どちらも指定されない場合、名前は使用される。"},
        {"He has not eaten or slept for two days.", "彼は食べておらず、2日間眠っていない。"},
        {"Do not use the heater in the bathroom or near water.",
         "浴室で、または、水の近くでヒーターを使用しないでください。"},
        {"Do not put your fingers, hair or clothing near the blade.",
         "刃の近くに指も髪も服も置かないでください。"},
        {"Neither party may assign it without the other's consent.",
         "どちらの当事者も他の当事者の同意なしで譲渡してはならない。"},
        {"He never smokes or drinks.", "彼は決して喫煙したり飲んだりしない。"},
        {"No one called the office or read the manual.",
         "誰もオフィスに電話したりマニュアルを読んだりしなかった。"},
        {"We didn't win any of our games.", "私たちは試合のどれも勝たなかった。"},
        {"The room was neither clean nor quiet.", "部屋はきれいではなく、静かではなかった。"},
        {"Not only is the car fast, it is also cheap.", "車は速く、安い。"},
        {"Does not include batteries.", "バッテリーを含まない。"},
        {"They blamed him for never listening.", "彼らは決して聞かなかったために彼を責めた。"},
        {"He denied having met her.", "彼は彼女に会ったことを否定した。"},
        {"The result will not always be correct.", "結果はいつも正しいわけではない。"},
        {"Do not use anything other than the supplied cable.",
         "付属のケーブル以外のものは何も使用しないでください。"},
        {"You should not try to open the lid.", "ふたを開けようとするべきではない。"},
        {"I didn't like either film.", "私はどちらの映画も好まなかった。"},
        {"Neither shake nor heat the bottle.", "瓶を振ったり加熱したりしないでください。"},
        {"The code was old and not maintained.", "コードは古くて、維持されなかった。"},
        {"She is not interested in anything.", "彼女は何にも興味がない。"},
        {"My goal is not to buy useless things.", "私の目標は役に立たない物を買わないことである。"},
        {"My parents don't like that.", "私の両親はそれが好きではない。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, TellsAskedThingsFromConditionsAndReasonsFromResults)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I don't know if he is coming.", "私は彼が来るかどうかを知らない。"},
        {"Let me know if you need anything.", "何かが必要である場合、お知らせください。"},
        {"I am so glad that you came.", "私はあなたが来て非常にうれしい。"},
        {"He was so tired that he fell asleep.", "とても疲れていたので、彼は眠り込んだ。"},
        {"As he was crossing the street, a car hit him.", "彼が通りを渡っていたとき、車が彼をはねた。"},
        {"She gave it to a friend who wanted it.", "彼女はそれを欲しがっていた友人に与えた。"},
        {"He has the most friends.", "彼は最も多くの友人がいる。"},
        {"More than two thirds of the members voted.", "メンバーの3分の2超は投票した。"},
        {"I asked her.", "私は彼女に尋ねた。"},
        {"I wonder whether you know him.", "私はあなたが彼を知っているだろうかと思う。"},
        {"If you press the button the lamp goes on.", "ボタンを押す場合、ランプは点灯する。"},
        {"After a month, the bank closed a third of its branches.",
         "1か月後に、銀行は支店の3分の1を閉鎖した。"},
        {"We will wait until next week because he is ill.", "彼が病気であるため、私たちは来週まで待つ。"},
        {"Thank you so much for helping me.", "私を助けていただき、誠にありがとうございます。"},
        {"She is tired, too.", "彼女も疲れている。"},
        {"We had the roof repaired in May.", "私たちは5月に屋根を修理してもらった。"},
        {"It is not clear whether the treatment is safe.", "治療が安全であるかどうかは明確ではない。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(Translation, SeesWhatOthersChangeInAUsersDictionary)
{
    using dictionary::DictionaryFile;
    const platform::TemporaryFolder folder;
    const std::string file = (folder.path() / "own.udc").string();
    const auto add = [](DictionaryFile& to, const char* meaning) {
        return to.put({"widget", WordClass::Noun, meaning, "", 0});
    };
    ASSERT_TRUE(add(*DictionaryFile::create(file, "own", true), "部品甲"));
    Lexicon lexicon(englishWords, true);
    const auto meaning = [&] {
        EXPECT_FALSE(lexicon.use({{2000, file, false, false}, {1, {}, false, false}}));
        return lexicon.find("widget").front().entry.translation;
    };
    EXPECT_EQ(meaning(), "部品甲");
    const auto other = DictionaryFile::open(file, DictionaryFile::Access::Write);
    ASSERT_TRUE(other->remove({"widget", WordClass::Noun, "部品甲", "", 0}) && add(*other, "部品乙"));
    EXPECT_EQ(meaning(), "部品乙");
    std::filesystem::remove(file);
    ASSERT_TRUE(add(*DictionaryFile::create(file, "own", true), "部品丙"));
    EXPECT_EQ(meaning(), "部品丙");
}

// What notices, recipes and short sentences say with the commonest words
TEST(JapaneseToEnglish, ReadsNoticesAmountsAndQualities)
{
    const std::pair<const char*, const char*> cases[] = {
        {"もっと勉強しろ。", "Study more."},
        {"変だと思わない?", "Do you not think that it is strange?"},
        {"いろいろな国へ行った。", "I went to various countries."},
        {"庭が広い家に住みたい。", "I want to live in the house whose garden is large."},
        {"足が速い選手を選ぶ。", "Choose the player who is a fast runner."},
        {"月が出ている。", "The moon is out."},
        {"1日に水を2リットル飲む。", "I drink 2 liters of water per day."},
        {"好きな色は青と緑です。", "The favorite color is blue and green."},
        {"父と母は教師です。", "My father and my mother are teachers."},
        {"日曜日しか会えない。", "I can meet only on Sundays."},
        {"10分しか寝ていない。", "I have slept only 10 minutes."},
        {"本は2週間貸し出しできます。", "The book can be lent for 2 weeks."},
        {"10分水に浸してください。", "Soak it in the water for 10 minutes."},
        {"東京は日本の首都です。", "Tokyo is the capital of Japan."},
        {"値段は1000円くらいです。", "The price is about 1,000 yen."},
        {"1日おきに風呂に入る。", "I take a bath every other day."},
        {"何も問題はありませんでした。", "There was no problem at all."},
        {"もう1時間も電車が来ない。", "The train has not come for one hour."},
        {"子供は入れません。", "The child cannot enter."},
        {"まだ行かなくてもいい。", "You do not need to go yet."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, SaysSetPhrasesPlainlyInEveryForm)
{
    const std::pair<const char*, const char*> cases[] = {
        {"今日は何もする気が起きない。", "I want to do nothing today."},
        {"昨日は本を読む気になれませんでした。", "I did not want to read a book yesterday."},
        {"電源コードをぬれた手で触らないでください。", "Do not touch the power cord with wet hands."},
        {"風邪をひいたみたいなんだ。", "It seems that I caught a cold."},
        {"一番必要なのは水です。", "Water is most necessary."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, SaysWhatFormulasOfOfficesMean)
{
    const std::pair<const char*, const char*> cases[] = {
        // Formulas that say nothing word by word
        {"行き違いで既にお支払いいただいている場合は、ご容赦ください。",
         "If you have already paid, please disregard this notice."},
        {"心当たりのないメールは削除してください。", "Delete the unfamiliar e-mail."},
        {"在職中はひとかたならぬお世話になりました。", "Thank you for all your help during employment."},
        {"納品場所は本社でよろしいでしょうか。", "Is the head office all right as the delivery place?"},
        // Who says so, when, and whose deed it is
        {"営業部からは、対策が必要だとの指摘があった。",
         "The sales department pointed out that a measure is necessary."},
        {"上半期は、売上高が伸びました。", "Sales grew in the first half of the year."},
        {"社長は間違いを認めて、謝罪した。", "The president admitted the mistake, and apologized."},
        {"鍵を紛失された場合、交換費用は入居者様にご負担いただきます。",
         "If you lose your key, the tenant bears the replacement cost."},
        // Nouns with する, and verbs beside their nouns
        {"社員を再雇用する。", "Rehire the employee."},
        {"主催者は代役を立てた。", "The organizer arranged the replacement."},
        {"異常な振動は認められなかった。", "No abnormal vibration was found."},
        {"当社は価格を据え置く。", "We keep the price unchanged."},
        {"輸出申告は、通関業者に委託しています。",
         "The export declaration is entrusted to the customs broker."},
        {"見積書に記載の金額を確認してください。", "Confirm the amount that was stated in the estimate."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, ReadsWhatPatternsSayRoundAbout)
{
    const std::pair<const char*, const char*> cases[] = {
        // What one is made to do, cannot do and wants others to do
        {"今日は休むわけにはいかない。", "I cannot rest today."},
        {"長い時間待たされました。", "I had to wait for a long time."},
        {"母に部屋を掃除させられた。", "My mother made me clean my room."},
        {"自転車に乗れるようになりたかった。", "I wanted to be able to ride a bicycle."},
        {"「行かないで」と彼女は言った。", "She said \"Do not go\"."},
        // Why, and who or what it was
        {"彼が怒ったのは私が約束を忘れたからです。", "Because I forgot my promise, he got angry."},
        {"彼が来たのは昨日です。", "It was yesterday that he came."},
        {"忙しいので手紙を書けない。", "Because I am busy, I cannot write a letter."},
        // Questions and deeds within the sentence
        {"どこに行くか決めましたか。", "Did you decide where to go?"},
        {"彼が歌うのを聞いたことがある。", "I have heard him singing."},
        {"彼が謝るのは珍しい。", "It is unusual for him to apologize."},
        {"彼女は、パスポートを忘れたことに気づかなかった。",
         "She did not notice that she forgot her passport."},
        // How it compares, and how sure it is
        {"一人で行くより、みんなで行ったほうが楽しい。", "Going all together is more fun than going alone."},
        {"どんなに忙しくても行く。", "No matter how busy I am, I go."},
        {"財布を落としたに違いない。", "I must have lost my wallet."},
        {"彼は何も知らないかのように振る舞った。", "He behaved as if he knew nothing."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, SaysWhatPointsOfGrammarDenyAllowAndExpect)
{
    const std::pair<const char*, const char*> cases[] = {
        // What sounds like the contrary
        {"負けるものか。", "I do not lose under any circumstances."},
        {"彼は酒も飲まなければ、タバコも吸わない。", "He does not drink the alcohol, and does not smoke."},
        {"食べたくも飲みたくもない。", "I do not want to eat, and do not want to drink."},
        {"窓は閉めないでおいて。", "Do not close the window."},
        {"泣いたところで、何も変わらない。", "Even if I cry, nothing changes."},
        {"早く帰れるに越したことはない。", "It is best to go home early."},
        // Not all, not always, not yet
        {"みんなが来るとは限らない。", "Not everyone comes."},
        {"彼が来るとは限らない。", "He does not necessarily come."},
        {"よく朝ご飯を食べない。", "I often do not eat breakfast."},
        {"まだ入ってはいけない。", "You must not enter yet."},
        {"食べられなくはない。", "It can be eaten."},
        {"去年ほど人がいなかった。", "There were fewer people than last year."},
        {"父も母も来なかった。", "Neither my father nor my mother came."},
        {"価格も納期も変更できない。", "Neither the price nor the delivery date can be changed."},
        {"パンも牛乳も売っていない。", "I do not sell the bread or the milk."},
        {"彼が嘘をついたとは思えない。", "I do not think that he told a lie."},
        {"誰かが押さえていないかぎり、使わないでください。", "Unless someone holds it down, do not use it."},
        // Who lets whom
        {"彼は私にパソコンを使わせてくれない。", "He does not let me use the computer."},
        {"彼に手伝ってもらうつもりはない。", "I do not plan to ask him to help."},
        {"母に行かないと言った。", "I told my mother that I would not go."},
        {"彼女は手紙を読ませてくれなかった。", "She did not let me read a letter."},
        // Whatever the condition
        {"雨が降ろうが降るまいが、行く。", "Whether or not it rains, I go."},
        {"彼が誰か知っていますか。", "Do you know who he is?"},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, KnowsWhoActsAndWhoIsSpokenToInMessages)
{
    const std::pair<const char*, const char*> cases[] = {
        {"お母さん、元気ですか。", "Mom, how are you?"},
        {"母が庭に咲いた花を飾った。", "My mother displayed the flowers that bloomed in the garden."},
        {"私は犬と公園まで歩いた。", "I walked to the park with the dog."},
        {"薬を飲んでも、熱が下がりませんでした。", "Although I took medicine, the fever did not go down."},
        {"父は酒を飲まなくなりました。", "My father no longer drinks alcohol."},
        {"誰に頼めばいいのかわかりません。", "I do not know who to ask."},
        {"眼鏡がないと読めません。", "Without glasses, I cannot read."},
        {"正直に言うと、疲れました。", "To be honest, I got tired."},
        {"早く治りますように。", "I hope you get better soon."},
        {"彼の書いた手紙は父が読んだ。", "My father read the letter that he wrote."},
        {"スマートフォンを落とした場所が分かりました。", "I knew the place where I dropped my smartphone."},
        {"父は車を直してもらった。", "My father had someone fix his car."},
        {"母は弟に部屋を片付けてもらった。", "My mother had my younger brother tidy up her room."},
        {"ログインできないので、助けてください。", "I cannot log in, so help me."},
        {"内容は、当社が自由に利用できます。", "We can use contents freely."},
        {"最後に帰る人は、電気を消すこと。", "The last person must turn off the light."},
        {"ボタンが小さくて、父にはうまく押せません。",
         "The button is small, and my father cannot press it properly."}};
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

// Who asks, who thanks and who is spoken to, and that nothing is denied which the mail says
TEST(JapaneseToEnglish, ReadsWhatColleaguesWriteToOneAnother)
{
    const std::pair<const char*, const char*> cases[] = {
        {"小さい会社ではありますが、みんな頑張っています。",
         "It is a small company, but everyone works hard."},
        {"短い間ではありましたが、お世話になりました。",
         "It was only a short time, but thank you for all your help."},
        {"会議の司会をお願いできませんか。", "Could you host the meeting?"},
        {"五パーセントの値引きをお願いできないでしょうか。", "Could you discount 5 percent?"},
        {"資料の準備をお願いしました。", "I asked for the preparation of materials."},
        {"いろいろな国に行きました。", "I went to various countries."},
        {"いろいろありがとうございました。", "Thank you very much for everything."},
        {"佐藤さん、資料をお送りします。", "Mr. Sato, I will send materials."},
        {"佐藤部長、書類をご確認ください。", "Manager Sato, please confirm the document."},
        {"山田先生にお会いしました。", "I met Mr. Yamada."},
        {"彼は医者ですが、歌も上手です。", "He is a doctor, but he is also good at the song."},
        {"送別会は金曜日に行います。", "The farewell party is held on Friday."},
        {"請求書をまだいただいていないようです。", "I have not received the invoice yet."},
        {"昨日はお休みをいただき、ありがとうございました。",
         "Thank you for letting me take the day off yesterday."},
        {"こちらの手違いでした。", "It was our mistake."},
        {"そちらの住所を教えてください。", "Tell me your address."},
        {"会議室を予約します。", "I will reserve a meeting room."},
        {"会議室は予約しておきます。", "I will reserve the meeting room."},
        {"新しい職場でも頑張ってください。", "Do your best in a new workplace."},
        {"会社を辞めると聞きました。", "I heard that you would quit the company."},
        {"用事があって行けません。", "I have other business, so I cannot go."},
        {"返事がないので、電話しました。", "There was no reply, so I called you."},
        {"もう少し考えてから決めます。", "After thinking a little more, I will decide."},
        {"ファイルが大きすぎて、メールで送れません。",
         "The file is too large, and I cannot send it by e-mail."},
        {"この書類を五時までに仕上げなければなりません。", "I must finish up this document by 5 o'clock."},
        {"来月から課長になります。", "I will become a manager from next month."},
        {"山本さんの代わりに私が出ます。", "I will attend instead of Mr. Yamamoto."},
        {"電話があったとお伝えください。", "Tell them that I called."},
        {"友人の佐藤さんに会いました。", "I met my friend Mr. Sato."},
        {"田中さんの妹の花子さんに会いました。", "I met Mr. Tanaka's younger sister Hanako."},
        {"結婚したそうですね。", "I hear that he got married."},
        {"彼女は合格したそうです。", "I hear that she passed."},
        {"司会は佐藤さんにお願いしました。", "I asked Mr. Sato for the host."},
        {"質問があれば、聞いてください。", "If there is a question, ask."},
        {"お酒が飲めない人もいます。", "There is also a person who cannot drink alcohol."},
        {"佐藤はただいま別の電話に出ております。", "Sato is on another call."},
        {"締め切りは20日です。", "The deadline is the 20th."},
        {"見積もりの有効期限は30日です。", "The expiration date of the estimate is 30 days."}};
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, LeavesSetPhrasesWithAUsersWordAsTheyAre)
{
    Lexicon lexicon(japaneseWords, false);
    lexicon.define({{"読む気", WordClass::Noun, "readiness", {}, 0}});
    const JapaneseAnalyser analyser;
    const Text source = u"本を読む気が起きない。";
    const auto reading = lexicon.read(platform::toUtf8(source));
    const std::optional<Translation> english =
        japaneseToEnglish(source, JapaneseKind::of(0), {}, analyser, lexicon, {});
    ASSERT_TRUE(english);
    EXPECT_NE(english->text.find(u"readiness"), Text::npos) << platform::toUtf8(english->text);
}

// Whom が names in the first half, he need not act in the second.
TEST(JapaneseToEnglish, KnowsWhoActsInTheSecondHalf)
{
    const std::pair<const char*, const char*> cases[] = {
        {"猫が病気になって、病院に連れて行った。", "The cat got sick, and I took him to the hospital."},
        {"母が入院して、毎日病院に通っている。",
         "My mother was hospitalized, and I go to the hospital every day."},
        {"祖父が亡くなって、とても悲しかった。", "My grandfather died, and I was very sad."},
        {"彼女が怒って、謝った。", "She got angry, and I apologized."},
        {"彼が立ち上がって、窓を閉めた。", "He stood up, and closed the window."},
        {"弟は家に帰って、すぐ寝た。", "My younger brother went home, and slept immediately."},
        {"大家さんが親切で、野菜をくれる。", "The landlord is kind, and gives me vegetables."},
        {"隣の奥さんが、お土産をくれた。", "The neighbor gave me a souvenir."},
        {"犬が逃げて、困っている。", "The dog escaped, and I am in trouble."},
        {"去年の夏、北海道に行きました。", "I went to Hokkaido last summer."},
        {"大みそかは家族でそばを食べる。", "I eat soba noodles on New Year's Eve with my family."},
        {"彼は仕事を辞めて留学すると言った。", "He said that he would quit his job and study abroad."},
        {"父は笑って許すと言った。", "My father laughed and said that he would forgive."},
        {"彼は分かると言った。", "He said that he understood."},
        {"姉が泣きながら電話してきた。", "My older sister called while crying."},
        {"隣の人が引っ越して、静かになった。", "The neighbor moved, and it became quiet."},
        {"雨が降らないといいのですが。", "I hope that it does not rain."},
        {"彼から目を離すな。", "Do not take your eyes off him."},
        {"両親は許してくれた。", "My parents forgave me."},
        {"体重計に乗るのが怖い。", "I am afraid of stepping on the scale."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

// A long sentence names only some of those who do something.
TEST(JapaneseToEnglish, KnowsWhoDoesWhatInLongSentences)
{
    const std::pair<const char*, const char*> cases[] = {
        {"子どもたちが大きな声で歌いながら歩いている。", "The children are walking while singing loudly."},
        {"お皿は私が洗うから、休んでいて。", "I will wash the plate, so rest."},
        {"着いたら迎えに行くから電話して。", "When you arrive, I will pick you up, so call me."},
        {"ドアの鍵をかけたか覚えていますか。", "Do you remember whether you locked the door?"},
        {"その店はおいしいと友達に聞いた。", "I heard that that shop was delicious from a friend."},
        {"毎日歩くのは体にいいと医者に言われた。",
         "I was told by the doctor that walking every day is good for the health."},
        {"料理をしている間に、子どもが寝てしまった。", "While I was cooking, the child fell asleep."},
        {"弟は遅刻したので、先生に叱られた。",
         "Because my younger brother was late, he was scolded by the teacher."},
        {"彼は財布を盗まれて、困っていた。", "His wallet was stolen, and he was in trouble."},
        {"彼女は彼に裏切られたのに、まだ彼を愛している。",
         "Although she was betrayed by him, she still loves him."},
        {"妻が疲れたと言ったので、休憩した。", "Because my wife said that she got tired, we had a break."},
        {"医者に酒をやめろと言われた。", "I was told by the doctor to quit drinking."},
        {"部屋を片付けるように母に言われた。", "I was told by my mother to tidy up my room."},
        {"警官に、ここに車を止めるなと言われた。", "I was told by the policeman not to park my car here."},
        {"妻に、太ったと言われた。", "My wife told me that I gained weight."},
        {"弟は先生に、才能があると言われた。",
         "My younger brother was told by the teacher that he is talented."},
        {"友達が誕生日にくれた時計をなくしてしまった。",
         "I lost the clock that a friend gave on the birthday."},
        {"友達に電話したら、寝ていた。", "When I called a friend, he was sleeping."},
        {"店に行ってみたら、閉まっていた。", "When I went to the shop, it was closed."},
        {"今から帰るから、ご飯を作っておいて。", "I will go home now, so make a meal."},
        {"彼女は仕事で忙しいので、夫が料理をしている。",
         "Because she is busy with the work, her husband is cooking."},
        {"彼は間に合わないと思って、タクシーに乗った。",
         "He thought that he is not in time, and took the taxi."},
        {"遅くなるなら、電話してくれればよかったのに。", "If you are late, you should have called."},
        {"妹が欲しがっていたので、古いカメラをあげた。",
         "Because my younger sister wanted it, I gave an old camera."},
        {"母は、弟がどこへ行ったか知らないと言った。",
         "My mother said that she did not know where my younger brother went."},
        {"彼は来月結婚すると聞いています。", "I hear that he will get married next month."},
        {"言いたかったことを思い出した。", "I remembered what I wanted to say."},
        {"友達がいなくなった。", "A friend disappeared."},
        {"妻が夕飯を作って待っていた。", "My wife made dinner and was waiting."},
        {"彼は鍵を探しているが、見つからない。", "He is looking for his key, but it is not found."},
        {"男は、店から出てきたところを逮捕された。", "When he came out from the shop, the man was arrested."},
        {"警察によると、男は酒を飲んでいたという。", "The man was drinking alcohol according to the police."},
        {"泳げる人と泳げない人がいる。", "There are the person who can swim and the person who cannot swim."},
        {"切符を買ってある。", "I bought a ticket."},
        {"古い家に住んでいる人がたくさんいる。", "There are many people who live in an old house."},
        {"十年以上会っていない友人から電話があった。",
         "I got a phone call from the friend who I have not met for 10 years or more."},
        {"彼女は字がきれいだ。", "She has nice handwriting."},
        {"弟は魚が食べられないので、肉にしてください。",
         "My younger brother cannot eat fish, so choose the meat."},
        {"カードで払えますか、それとも現金だけですか。", "Can I pay by card? Or is it only the cash?"},
        {"彼は自分が嫌いだ。", "He dislikes himself."},
        {"子どもたちは疲れていたので、すぐに寝た。",
         "Because the children were tired, they slept immediately."},
        {"妻は疲れているらしく、先に寝てしまった。",
         "It seems that my wife is tired, and she went to bed first."},
        {"田中さんに会ったら、この本を渡してください。", "If you meet Mr. Tanaka, hand this book."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

// Who says, agrees or finds it, and what a phrase of a report, a rule or a manual belongs to
TEST(JapaneseToEnglish, KeepsTheClausesOfReportsRulesAndManualsApart)
{
    const std::pair<const char*, const char*> cases[] = {
        {"人事部からは、応募者が少ないため期限を延ばすべきだとの意見が出た。",
         "The human resources department expressed the opinion that because there are few applicants, they "
         "should extend the deadline."},
        {"入居者から、廊下の照明を明るくしてほしいとの要望がありました。",
         "The tenant asked us to make the lighting of the corridor bright."},
        {"幹事が会場を予約することで合意した。", "It was agreed that the organizer would reserve a venue."},
        {"担当者が連絡を怠ったことが、遅れの原因である。",
         "The cause of the delay is that the person in charge neglected the contact."},
        {"いずれの当事者も、相手方の承諾なく権利を譲渡してはならない。",
         "Neither party may transfer the right without the consent of the other party."},
        {"いずれの当事者も、書面で通知することにより、本契約を解除することができる。",
         "Either party can terminate this Agreement by notifying in writing."},
        {"受託者は、資料を厳重に管理し、第三者に開示してはならない。",
         "The contractor must manage materials strictly, and must not disclose them to a third party."},
        {"運転手は経路の変更を知らされていなかった。",
         "The driver was not informed of the change of the route."},
        {"塗料や接着剤、溶剤の近くでは使用しないでください。",
         "Do not use it near paints, adhesives or solvents."},
        {"手袋をはめた手で持ってください。", "Hold with hands wearing gloves."},
        {"種を取り除いた果肉を鍋に入れます。", "Put the pulp with the seeds removed in the pot."},
        {"異常が見つかった車両は、使用しないでください。",
         "Do not use the vehicle in which an abnormality was found."},
        {"調査の結果、事故の原因は整備不良であることが判明した。",
         "As a result of the survey, it was found that the cause of the accident is faulty maintenance."},
        {"課長は、残業が増えているため、業務の分担を見直すと述べた。",
         "The manager said that because overtimes are increasing, he would review the sharing of the "
         "business."},
        {"乙は、業務に使用する車両に保険をかけ、その証書の写しを甲に提出する。",
         "Party B insures the vehicle that is used for the business, and submits the copy of the deed to "
         "Party A."},
        {"会議室は、どなたでもご利用いただけます。", "Anyone can use the meeting room."},
        {"乾燥が終わると、メロディーでお知らせします。",
         "When drying ends, it will inform you with the melody."},
        {"後ろの席の人も、ベルトを締めてください。", "People in the rear seat, please fasten the belt."},
        {"検査で不良と判定された製品を廃棄する。",
         "Dispose of the product that was judged to be defective with the inspection."},
        {"タンクが空になると、ポンプが止まり、ランプが点灯します。",
         "When the tank becomes empty, a pump stops, and the lamp lights up."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

// What is not so, whom a question or a state is about, and what two words say of one noun
TEST(JapaneseToEnglish, TiesClausesToWhomAndWhatTheyAreAbout)
{
    const std::pair<const char*, const char*> cases[] = {
        {"お金があれば新しい車を買うのに。", "If I had money, I would buy a new car."},
        {"薬は飲んだのに、熱が下がらない。", "Although I took medicine, the fever does not go down."},
        {"この店のパンはおいしいのに、客が少ない。",
         "Although the bread of this shop is delicious, there are few customers."},
        {"家にいることにしたので、本を読んだ。", "Because I decided to be at home, I read a book."},
        {"彼は結婚しているとは知らなかった。", "I did not know that he was married."},
        {"母は私が泣いているとは知らなかった。", "My mother did not know that I was crying."},
        {"財布を盗まれたことに気づいた。", "I noticed that my wallet was stolen."},
        {"雨が降って中止になったと思う。", "I think that it rained and it was canceled."},
        {"兄は古い車を学生に売ったと言った。",
         "My older brother said that he sold an old car to the student."},
        {"会議は三時からだと聞いた。", "I heard that the meeting would begin from 3 o'clock."},
        {"この車は燃費がいいと聞いた。", "I heard that the fuel efficiency of this car was good."},
        {"そばを離れないでください。", "Do not leave that place."},
        {"弟は魚が食べられない。", "My younger brother cannot eat fish."},
        {"彼はもういない。", "He is no longer here."},
        {"子どもでも読める本を探している。", "I am looking for a book that even children can read."},
        {"駅で待っている友達に電話した。", "I called the friend who was waiting at the station."},
        {"これは駅で会った人です。", "This is the person who I met at the station."},
        {"先生に相談してほしい。", "I want you to consult the teacher."},
        {"お金を借りたはずだ。", "I must have borrowed money."},
        {"いつ本を読むの？", "When do you read the book?"},
        {"車を洗うのが好きだ。", "I like washing my car."},
        {"知っていたら、行かなかったよ。", "If I had known, I would not have gone."},
        {"家に帰ったら、誰もいなかった。", "When I went home, there was nobody."},
        {"薬を飲まなければならなかった。", "I had to take medicine."},
        {"息子にいつ帰るか聞いた。", "I asked my son when he would go home."},
        {"熱があるのに、彼は会社に行った。", "Although he has a fever, he went to the office."},
        {"駅から近くて安いホテルを探しています。",
         "I am looking for a hotel that is close from the station and cheap."},
        {"赤いセーターを着ているのが妹です。", "The one who is wearing a red sweater is a younger sister."},
        {"急に予定が変わって、明日は行けなくなりました。",
         "The schedule changed suddenly, so I cannot go tomorrow."},
        {"時間があれば行きます。", "If I have time, I will go."},
        {"教えてもらった店に行ってみた。", "I went to the shop that I was told about."},
        {"夫がいないので、一人でご飯を食べている。", "Because my husband is away, I eat alone."},
        {"道がわからなければ、駅から電話してください。",
         "If you do not know the way, call me from the station."},
        {"おいしそうだったので、ケーキを買った。", "Because it looked delicious, I bought a cake."},
        {"彼が何歳なのか、誰も知らない。", "Nobody knows how old he is."},
        {"八時前に家を出た。", "I left the house before 8 o'clock."},
        {"もう十時を過ぎていた。", "It was already after 10 o'clock."},
        {"誰にも手伝ってもらえなかった。", "Nobody helped me."},
        {"隣の人が引っ越すそうなので、挨拶に行きました。",
         "I heard that the neighbor would move, so I went to say hello."},
        {"先生が怒って、教室を出ていった。", "The teacher got angry, and left the classroom."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

// What one will do oneself reads like what a manual tells its reader to do.
TEST(JapaneseToEnglish, TellsPromisesFromInstructions)
{
    const std::pair<const char*, const char*> cases[] = {
        {"椅子を並べておきます。", "I will arrange the chair."},
        {"ゴミを出してきます。", "I will take out the garbage."},
        {"予約をキャンセルします。", "I will cancel the reservation."},
        {"妻と相談して決めます。", "I will consult with my wife and decide."},
        {"友達を紹介します。", "I will introduce a friend."},
        {"息子は一人では行かせません。", "I will not let my son go alone."},
        {"オーブンで20分焼きます。", "Bake it for 20 minutes in the oven."},
        {"ボルトでしっかり固定します。", "Fix it firmly with the bolt."},
        {"まず、お湯を沸かします。", "First, boil water."},
        {"タンクに水を入れます。", "Add water to the tank."},
        {"遅れないようにします。", "I will make sure not to be late."},
        {"コードを踏まないようにします。", "Make sure not to step on the code."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

// Polite talk leaves out whom it is about, and answers with a noun and its particle.
TEST(JapaneseToEnglish, KnowsWhomPoliteTalkIsAbout)
{
    const std::pair<const char*, const char*> cases[] = {
        {"髪を切りましたね。", "You got a haircut."},
        {"風邪を引きますよ。", "You will catch a cold."},
        {"塾に通わせています。", "I make him go to the cram school."},
        {"自分で勉強すると言っています。", "He says that he studies on his own."},
        {"七時に起こします。", "I will wake you up at 7 o'clock."},
        {"富士山に登ったことはありますか。", "Have you climbed Mount Fuji?"},
        {"母からです。", "It is from my mother."},
        {"どうしてですか。", "Why?"},
        {"いつ日本に来ましたか。", "When did you come to Japan?"},
        {"別の日を提案していただけると助かります。", "Could you propose another day?"},
        {"昨日会った友人は、泣いていた。", "The friend who I met yesterday was crying."},
        {"来週、みんなで海に行かない?", "Would you like to go to the sea together next week?"},
        {"早く寝たほうがいいんじゃない?", "You should go to bed early."},
        {"無理して来なくていいよ。", "You do not need to come."},
        {"家族そろって出かけた。", "I went out with my family."},
        {"充電切れてて電話に出られなかった。", "I ran out of battery and could not answer the phone."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, KnowsTheDeedsThatNobodyTellsOfHimself)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        // what another says, wants, looks like and is said to do
        {"忙しいと言っていた。", "He said that he was busy."},
        {"寒いと言うので、窓を閉めた。", "Because he says that he is cold, I closed the window."},
        {"誘ったら、行くと言った。", "When I invited, he said that he would go."},
        {"犬を飼いたがっている。", "He wants to have a dog."},
        {"うれしそうに笑った。", "He laughed happily."},
        {"来月引っ越すらしい。", "It seems that he will move next month."},
        {"お父さん、まだ寝てるよ。", "My father is still sleeping."},
        {"もう起きてるかな。", "I wonder if he is already awake."},
        {"怒っているのかと思った。", "I thought that he was angry."},
        // who answers what one did to him, and why one did it
        {"やめろと言ったのに、やめない。", "Although I told him to stop, he does not stop."},
        {"貸してあげたのに、返さない。", "Although I lent, he does not return."},
        {"いくら説明しても納得しない。", "No matter how much I explain, he is not convinced."},
        {"困っていたので、手伝ってあげた。", "Because he was in trouble, I helped."},
        {"約束を忘れたので、叱った。", "Because he forgot his promise, I scolded it."},
        {"お金を貸してほしいと言ってきたが、断った。", "He told me to lend money, but I declined it."},
        {"来月で三歳になります。", "He will become 3 years old next month."},
        {"転んでも立ち上がる姿を見て、感動した。", "Even if he falls, I saw standing up, and was moved."},
        // but not where the sentence names him, or tells of the writer
        {"兄は大学を卒業したら、海外で働きたいと言っている。",
         "My older brother says that he wants to work abroad if he graduates from the university."},
        {"行こうと思ったが、やめた。", "I planned to go, but I stopped."},
        {"教えてもらったのに、忘れてしまった。", "Although he told me, I forgot."}};
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, TellsWhoOffersWhoOrdersAndWhoIsLet)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"包丁を一本五百円で研ぎます。", "We sharpen the kitchen knife for 500 yen per piece."},
        {"審査が終わり次第、返却します。", "As soon as screening ends, I will return it."},
        {"お名前をお呼びするまで、お待ちください。", "Please wait until I call your name."},
        {"当サイトに掲載した時点で効力を生じます。", "When we publish it on this site, it takes effect."},
        {"会議を欠席させてください。", "Let me be absent from the meeting."},
        {"母が写真を撮らせてくれた。", "My mother let me take a picture."},
        {"隊長は全員に、荷物を捨てて逃げるよう命令した。",
         "The commanding officer ordered everyone to throw away the package and to escape."},
        {"先生が窓を開けるように言った。", "The teacher told me to open the window."},
        {"弟に、早く起きるように言ってください。", "Tell my younger brother to get up early."},
        {"会社を辞めたことがありますか。", "Have you quit the company?"},
        {"窓を開けたの、誰？", "Who opened the window?"},
        {"初めての方でも参加できます。", "You can participate even if it is your first time."},
        {"もっと早く起きればよかったのに。", "You should have gotten up earlier."},
        // for whom it is to be done, and which body of people does it
        {"手伝ってあげてください。", "Help them."},
        {"道を教えてあげて。", "Tell them the way."},
        {"飲み物は町内会で用意します。", "The neighborhood association prepares drinks."},
        {"借主が家賃を滞納したときは、契約を解除することができる。",
         "When the tenant falls behind on the rent, the contract can be terminated."},
        // what one gives up does nothing itself
        {"運転は、目が悪くなったので、やめました。", "My eyesight deteriorated, so I stopped driving."},
        {"犬は外で飼っています。", "I have a dog outside."},
        {"起きればよかったと、今でも思う。", "I still think that I should have gotten up."}};
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, ExamplesTeachWhoIsMeantWhereNobodyIsNamed)
{
    je::SubjectExperience learning;
    std::vector<je::SubjectExperience::Example> examples;
    for (const std::string verb : {"走る", "歩く", "触る", "登る", "泳ぐ"}) {
        examples.push_back({{"ends 危ない", "closes よ", "does " + verb}, 1});
        examples.push_back({{"ends 疲れる", "closes な", "does " + verb}, 0});
    }
    learning.learn(examples);
    const je::SubjectExperience stored(learning.text());
    constexpr double Sure = 0.5;
    EXPECT_EQ(stored.surelyOtherThan(u"I", {"ends 危ない", "closes よ", "does 投げる"}, Sure), u"you");
    const auto isNotReader = [](std::u16string_view subject) { return subject != u"you"; };
    EXPECT_EQ(stored.surelyOtherThan(u"I", {"ends 危ない", "closes よ", "does 投げる"}, Sure, isNotReader),
              std::nullopt);
    EXPECT_EQ(stored.surelyOtherThan(u"I", {"ends 疲れる", "does 走る"}, Sure), std::nullopt);
    EXPECT_EQ(stored.surelyOtherThan(u"I", {"ends 笑う"}, Sure), std::nullopt);
    // What the shipped examples teach beyond the rules
    EXPECT_EQ(toEnglish("制服は会社が貸すので、卒業するときに返してください。"),
              "The company lends it, so when you graduate, return the uniform.");
    EXPECT_EQ(toEnglish("会員証をなくした場合、もう一度作る必要がありますか。"),
              "If I lose the membership card, do I need to make it again?");
    // Who does the second thing follows from the first.
    const std::pair<const char*, const char*> following[] = {
        {"引っ越すなら手伝うよ。", "If you move, I will help."},
        {"彼は急いでいたので、鍵をかけるのを忘れた。", "Because he was in a hurry, he forgot to lock."},
        {"彼は足が速いから、追いつけない。", "Because he is a fast runner, I cannot catch up."},
        {"赤ちゃんが泣き止まなくて、一晩中抱っこしていた。",
         "The baby did not stop crying, and I held all night long."},
        {"声が小さくて聞こえません。", "The voice is low, so I cannot hear."},
        {"子どもの頃はピーマンが食べられなかった。", "When I was a child, I could not eat a bell pepper."},
        {"私が好きだった先輩が結婚した。", "A senior colleague who I liked got married."},
        {"後ほどおかけ直しいたします。", "I will call back later."}};
    for (const auto& [japanese, english] : following)
        EXPECT_EQ(toEnglish(japanese), english);
    const std::pair<const char*, const char*> others[] = {
        {"なぜ怒っているのか分からない。", "I do not know why he is angry."},
        {"明日はまだ飛べません。", "I cannot fly yet tomorrow."},
        {"それは覚えていますよ。", "I remember it."},
    };
    for (const auto& [japanese, english] : others)
        EXPECT_EQ(toEnglish(japanese), english);
    // What the rules are sure of, whatever the examples teach
    const std::pair<const char*, const char*> sure[] = {
        {"今日は疲れたから、先に寝るね。", "Because I got tired today, I will go to bed first."},
        {"今日から仕事に戻りました。", "I returned to the work from today."},
        {"髪を切ってもらった。", "I got a haircut."},
        {"もう待てない。", "I cannot wait any more."},
        {"次の電車に乗れば間に合います。", "If you take the next train, you are in time."},
        {"警告を表示しない。", "It does not display the warning."},
        {"忙しいね。", "You are busy."},
        {"母に手伝ってもらって、宿題を終えた。", "My mother helped me, and I finished my homework."},
        {"卒業したら何をしますか。", "When you graduate, what do you do?"},
        {"来なかったら先に帰るよ。", "If you do not come, I will go home first."},
        {"山に登るつもりだったが、台風で中止になった。",
         "I planned to climb the mountain, but it was canceled due to the typhoon."},
        {"犬が苦手なので、近づけないでください。", "I dislike dogs, so do not bring it close."},
        {"眼鏡をかけないと、何も見えません。", "If I do not put on my glasses, I can see nothing."},
        {"店に電話したけど、留守だった。", "I called the shop, but he was out."},
    };
    for (const auto& [japanese, english] : sure)
        EXPECT_EQ(toEnglish(japanese), english);
}

// The same words in the frames that everybody uses most
TEST(EnglishToJapanese, KeepsWhatIsDoneAndHowThingsAreInEveryFrame)
{
    const std::pair<const char*, const char*> cases[] = {
        {"It was driven yesterday.", "それは昨日運転された。"},
        {"The conference will be held next year.", "会議は来年開催される。"},
        {"She was married last year.", "彼女は昨年結婚していた。"},
        {"Was it cleaned?", "それは清掃されたか？"},
        {"It was given in Japan.", "それは日本で与えられた。"},
        {"Please read it.", "それを読んでください。"},
        {"Who cut it?", "誰がそれを切ったか？"},
        {"The one I bought is broken.", "私が買ったものは壊れている。"},
        {"She moved to Kyoto about ten years ago.", "彼女は約10年前に京都に引っ越した。"},
        {"We will start whether or not he comes.", "彼が来るかどうかにかかわらず、私たちは始める。"},
        {"I do not know whether or not he comes.", "私は彼が来るかどうかを知らない。"},
        {"Is he kind?", "彼は親切か？"},
        {"There is not enough memory to open the file.", "ファイルを開くには、十分なメモリがない。"},
        {"How cold is it?", "どのくらい冷たいですか？"},
        {"It is boring.", "それはつまらない。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese);
}

// Families and friends leave out who is meant, shorten their endings, and let a comma end what they say.
TEST(JapaneseToEnglish, ReadsWhatFamiliesAndFriendsSayToEachOther)
{
    const std::pair<const char*, const char*> cases[] = {
        {"毎日歩いてます。", "I walk every day."},
        {"行こっか。", "Shall we go?"},
        {"教えてくれよ。", "Tell me."},
        {"怒んなよ。", "Do not get angry."},
        {"まだ決めてない。", "I haven't decided yet."},
        {"まだ決めてないの？", "Have you not decided yet?"},
        {"佐藤さん結婚するんだって。", "It seems that Mr. Sato gets married."},
        {"雨がやみそうだ。", "The rain is likely to stop."},
        {"材料を買って作ろう。", "Let's buy a material and make it."},
        {"私も知っています。", "I also know."},
        {"じゃあ鍵を渡すね。", "Then I will hand the key."},
        {"来週荷物送るからね。", "I will send the package next week."},
        {"寒かったからね。", "Because it was cold."},
        {"もう帰ったよ、疲れてたから。", "I have already gone home. I was tired."},
        {"楽しかったよ、旅行。", "It was fun, the trip."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

// What belongs together in the long sentences of manuals, contracts, notices and job adverts
TEST(JapaneseToEnglish, TellsTheRowsExamplesAndChoicesOfWorkPapersApart)
{
    const std::pair<const char*, const char*> cases[] = {
        {"お客様の住所または当社が指定する場所を確認してください。",
         "Confirm the customer's address or the place that we specify."},
        {"氏名または製造年月日が記載されたラベルを確認してください。",
         "Confirm the label on which the name or the date of manufacture was stated."},
        {"乙は、関係法令および甲の定める安全規則を遵守するものとする。",
         "Party B shall comply with applicable laws and regulations and safety regulations that Party A "
         "specifies."},
        {"煙が出ている、変なにおいがするなどの異常があるときは、使用を中止してください。",
         "When there is an abnormality such as smoke coming out or a strange smell, stop the use."},
        {"電源を切るか、コンセントからプラグを抜いてください。",
         "Turn off the power or unplug the plug from the outlet."},
        {"薬剤は、子どもの手の届かない、直射日光の当たらない場所に保管してください。",
         "Store the drug in the place where the child's hand does not reach and where direct sunlight does "
         "not hit."},
        {"煙が出る、異臭がする場合は、電源を切ってください。",
         "If smoke comes out or there is an abnormal smell, turn off the power."},
        {"入場料は、大人が1,000円、子どもが500円です。",
         "The admission fee is 1,000 yen for adults and 500 yen for children."},
        {"仕事は、電話の応対、データの入力、書類の整理です。",
         "The work is the service of the telephone, the input of the data and the sorting of the document."},
        {"本社より担当者が伺います。", "The person in charge will visit from the head office."},
        {"予定より早く到着した。", "We arrived earlier than the schedule."},
        {"部品は5年ごとに交換してください。", "Replace the part every 5 years."},
        {"担当者から説明を受けた。", "I received the explanation from the person in charge."},
        {"出席者から、説明が不十分ではないかという指摘があった。",
         "The attendee pointed out that the explanation might be insufficient."},
        {"傷がないかご確認ください。", "Please confirm whether there is a scratch."},
        {"内部には、電源を切った後も熱が残っています。",
         "Even after you turn off the power, the heat remains in the inside."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

// One guess, opinion or reason has many endings; none of them may hide what the sentence says, or deny it.
TEST(JapaneseToEnglish, ReadsWhateverEndsTheSentence)
{
    const std::pair<const char*, const char*> cases[] = {
        {"明日は雨が降るかな。", "I wonder if it will rain tomorrow."},
        {"彼はどこに行ったかな。", "Where did he go?"},
        {"明日は雨が降るんじゃないですかね。", "I think that it will rain tomorrow."},
        {"これは本物じゃないかな。", "I think that this is real."},
        {"これは本物じゃありません。", "This is not real."},
        {"値段が高いかなと思います。", "I think that the price is high."},
        {"味がよくないような気がします。", "I think that the taste is not good."},
        {"明日は雨が降るような気が。", "I think that it will rain tomorrow."},
        {"値段が高いはずです。", "The price must be high."},
        {"値段が高いはずがない。", "There is no way that the price is high."},
        {"明日は雨が降るってことです。", "That means it will rain tomorrow."},
        {"世界から取り残されるだけなので。", "It is just left behind from the world."},
        {"慌てたりはしない。", "I do not panic."},
        {"彼は来るだろうし。", "He will probably come."},
        {"誰もいなかったのだ。", "There was nobody."},
        {"雨が降るとしても、試合はある。", "Even if it rains, there is a match."},
        {"彼が忙しいんだったら、私が行く。", "If he is busy, I will go."},
        {"電車で行く事にしました。", "I decided to go by train."},
        {"苦情がたくさんきた。", "Many complaints came."},
        {"早く寝ろって言われた。", "I was told to go to bed early."},
        {"写真を撮ってもいいか聞いてみましょう。", "Let's ask whether you may take a picture."},
        {"どこで会ったんだっけ？", "Where did you meet?"},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

// Terms that MeCab would cut into other words, buttons with a name of their own, and what befalls a machine's
// parts
TEST(JapaneseToEnglish, KnowsPartsOfMachinesTheirStatesAndButtons)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"のこ刃を交換してください。", "Replace the saw blade."},
        {"といしにひびがないことを確認してください。",
         "Confirm that there is no crack in the grinding wheel."},
        {"ドアを開け閉めしないでください。", "Do not open and close the door."},
        {"刃が欠けています。", "The blade is chipped."},
        {"測定値がばらつきます。", "The measured value varies."},
        {"停電しました。", "There was a power failure."},
        {"はかりは、水平な場所に置いてください。", "Put the scale on a level surface."},
        {"縫い始めを確認してください。", "Confirm the beginning of the seam."},
        {"次の人は使用しないでください。", "Do not use it in the following cases."},
        {"次のいずれの医薬品も使用しないでください。", "Do not use any of the following medicines."},
        {"使用中や使用直後は、本体に触れないでください。",
         "When using it, or right after using it, do not touch the main unit."},
        {"「元に戻す」をクリックします。", "Click \"Undo\"."},
        {"「ファイル」メニューの「名前を付けて保存」を選んでください。",
         "Choose \"Save As\" in the \"File\" menu."},
        {"「故障かな？と思ったら」をご覧ください。", "See \"Troubleshooting\"."},
        {"交流100V以外では使用しないでください。", "Use it with only AC 100 V."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

// What a common word means hangs on its neighbours, however they are spelled and whatever mark stands
// between.
TEST(EnglishToJapanese, FindsTheMeaningOfCommonWordsByTheirNeighbours)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"This road leads to the harbour.", "この道は港に通じる。"},
        {"There is a hole in the centre of the plate.", "皿の中央に穴がある。"},
        {"The room is 20 square metres.", "部屋は20平方メートルである。"},
        {"Finally, I would like to thank my team.", "最後に、私はチームに感謝したい。"},
        {"The plant is dead.", "植物は枯れている。"},
        {"The buyer assumes all risks.", "買主はすべてのリスクを引き受ける。"},
        {"She assumed the post of director in May.", "彼女は5月に取締役の役職に就任した。"},
        {"The lawyer defended him.", "弁護士は彼を弁護した。"},
        {"Separate the eggs.", "卵を黄身と白身に分けてください。"},
        {"He is Danish.", "彼はデンマーク人である。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

// What minutes, letters, manuals and reports leave out, hang on a sentence or join without saying it twice.
TEST(EnglishToJapanese, ReadsTheLongerSentencesOfDocuments)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"The machine will not start unless the cover is locked and the safety key inserted.",
         "カバーがロックされていて、安全キーが挿入されている場合を除いて、機械は起動しない。"},
        {"Keep the filter dry and the lid closed.",
         "フィルターを乾燥した状態にして、ふたを閉じたままにしてください。"},
        {"Do not leave the heater running while you are asleep or out of the house.",
         "眠っているか、家の外にいる間、ヒーターを動かしたままにしないでください。"},
        {"We thank you for your interest in our products and enclose our latest price list.",
         "私たちの製品へのご関心に感謝いたします、私たちは最新の価格表を同封する。"},
        {"The two firms have agreed to merge, creating the largest retailer in the country.",
         "2社は統合することに同意して、国の最も大きい小売業者を誕生させる。"},
        {"Costs rose by 8 percent, reflecting higher energy prices.",
         "費用は8%上昇して、より高いエネルギー価格を反映した。"},
        {"The plant will close in March, the company said on Friday.",
         "会社は工場が3月に閉じると金曜日に言った。"},
        {"The tower, damaged in the storm, was closed.", "嵐で破損していたタワーは閉まっていた。"},
        {"The tour starts at ten, followed by lunch.", "ツアーは10時に開始する。それから昼食がある。"},
        {"Do not use the dryer near open flames or when the floor is wet.",
         "裸火の近くで乾燥機を使用しないでください。床が濡れているとき、そうしないでください。"},
        {"Two people were killed and dozens injured.", "2人が死亡して、何十もの人がけがをした。"},
        {"We need people who speak English and can work at weekends.",
         "私たちには英語を話して、週末に働ける人が必要である。"},
        {"Sleep with the window open and the curtains closed.",
         "窓を開けたまま、カーテンを閉じた状態で眠ってください。"},
        {"She wrote the song the night her father left.", "彼女は父が出た夜に歌を作った。"},
        {"I love the sweater your aunt gave me to wear.",
         "私はあなたの伯母が着るために私に与えたセーターが大好きである。"},
        {"We are considering changing suppliers.", "私たちは供給業者を変えることを検討している。"},
        {"The book explains how small companies survive.",
         "本は小さい会社がどのように存続するかを説明する。"},
        {"The book explains how small companies survive.",
         "本は小さい会社がどのように存続するかを説明する。"},
        {"Replace the seat, even if you cannot see any damage.",
         "損傷を見ることができなくても、座席を交換してください。"},
        {"We sell photos of the city and two books.", "私たちは都市の写真と2冊の本を売る。"},
        {"I bought a hat and the shoes she liked.", "私は帽子と彼女が好んだ靴を買った。"},
        {"Tell your doctor if you are pregnant or plan to become pregnant.",
         "妊娠中である場合、または妊娠中になる予定である場合、医師に伝えてください。"},
        {"During the audit we found that two bills had been paid twice.",
         "監査の間に、私たちは2つの請求書が2回支払われたことを確認した。"},
        {"Nobody at the front desk seemed to care.", "フロントの誰も気にかけるようではなかった。"},
        {"The boiler has lost pressure and shut itself down.",
         "ボイラーは圧力を失って、自動的にシャットダウンした。"},
        {"Stir the paint before use and do not apply it when it is cold.",
         "使用前に塗料をかき混ぜてください。寒いとき、塗らないでください。"},
        {"The party lost the vote and will now have to find a partner.",
         "党は投票を失って、今パートナーを見つける必要がある。"},
        {"The streets are quiet because many of the houses are empty.",
         "家の多くが空であるため、通りは静かである。"},
        {"\"Sit down,\" he said, and closed the door.", "「座ってください」と彼は言った。彼は扉を閉めた。"},
        {"We expect to grow this year and to repay the loan.",
         "私たちは今年成長して、ローンを返済する見込みである。"},
        {"Cats can be given milk.", "猫には牛乳を与えることができる。"},
        {"Passwords may not be reused.", "パスワードは再利用されてはならない。"},
        {"It is a room in which children can play.", "それは子供が遊べる部屋である。"},
        {"Select a city, or touch the flag to change the language.",
         "都市を選択してください。代わりに、言語を変更するために、旗に触ってください。"},
        {"We agreed that from next quarter you would work in Leeds.",
         "私たちはあなたが来四半期にリーズで働くことに同意した。"},
        {"The model has all the features you mentioned and weighs two kilos.",
         "モデルにはあなたが触れたすべての機能がある。重さが2キロである。"},
        {"Add the liquids first, then the flour, and stir well.",
         "最初に液体を加えて、次に小麦粉を加えて、よくかき混ぜてください。"},
        {"We offer good pay, flexible hours and colleagues who laugh a lot.",
         "私たちは良い給料、柔軟な時間とよく笑う同僚を提供する。"},
        {"Bring your passport and, if possible, your last payslips.",
         "パスポートを持って来てください。可能であれば、最後の給与明細を持って来てください。"},
        {"Measure the flour with the cup supplied and level it off.",
         "供給されたカップで小麦粉を量って、平らにしてください。"},
        {"Orders that come in after noon will be sent the next day.",
         "正午の後に入って来る注文は翌日送られる。"},
        {"The students who joined before the summer break can choose their rooms.",
         "夏休みの前に参加した学生は彼らの部屋を選択できる。"},
        {"The people who lived here before the war never came back.",
         "戦争の前にここに住んでいた人は決して戻らなかった。"},
        {"I wish to take leave over the New Year.", "私は新年にわたって休暇を取ることを望む。"},
        {"He was found guilty and fined 300 dollars.", "彼は有罪と認められて、300ドルの罰金を科された。"},
        {"Whoever left the door open should close it.", "扉を開けたままにした人は閉めるべきである。"},
        {"Children who forget their lunch can buy a sandwich.",
         "彼らの昼食を忘れる子供はサンドイッチを買える。"},
        {"Remind the tenants when the water will be turned off.",
         "水がいつ止められるかを借主に思い出させてください。"},
        {"Take whichever seat you like.", "好きな席に座ってください。"},
        {"The reason why the train was late was a broken signal.", "列車が遅れた理由は壊れた信号であった。"},
        {"We need someone who can drive and speaks French.",
         "私たちには運転できて、フランス語を話す人が必要である。"},
        {"Barely used tent for sale, pegs included.", "私はペグを含むほとんど新しいテントを売りたい。"},
        {"Whether we go or not depends on the weather.", "私たちが行くかどうかは天気によって異なる。"},
        {"There was nothing we could do but wait.", "私たちは待つほかなかった。"},
        {"The keys were where I had left them.", "鍵は私が置いた場所にあった。"},
        {"My sister, who is a nurse, works at night and sleeps during the day.",
         "看護師である私の姉は夜に働いて、日中眠る。"},
        {"The question is whether we can afford it.", "問題は私たちが買う余裕があるかどうかである。"},
        {"The only question is when they will arrive.", "唯一の質問は彼らがいつ到着するかである。"},
        {"She has lived here since she was a child and knows everyone.",
         "子供だったときから、彼女はここに住んでいて、全員を知っている。"},
        {"The storm damaged the roof and left thousands without power.",
         "嵐は屋根を損傷して、何千人もの人を停電させた。"},
        {"With sales falling, the company has closed two shops.",
         "売上高が減少しているため、会社は2店舗の店を閉鎖した。"},
        {"With the engine running, move the lever forward.",
         "エンジンが動いている間、レバーを進めてください。"},
        {"The city has ordered forty buses, the first of which will arrive in May.",
         "市は40台のバスを注文し、そのうち最初のものは5月に到着する。"},
        {"It was suggested that the meeting be moved to Thursday.",
         "会議が木曜日に変更されることが提案された。"},
        {"The documents are to be kept for ten years.", "文書は10年間保管されることになっている。"},
        {"Tell us whether the parcel arrived and whether anything was missing.",
         "小包が届いたかどうか、何かが見つからなかったかどうかを伝えてください。"},
        {"There was a discussion about whether the office should move.",
         "オフィスが移転するべきであるかどうかについての話し合いがあった。"},
        {"If the lamp lights up but the motor does not start, call us.",
         "ランプが点灯するが、モーターが始動しない場合、私たちに電話してください。"},
        {"He explained how to clean the filter and when to replace it.",
         "彼はフィルターを清掃する方法といつ交換するべきかを説明した。"},
        {"Put the key back in the box on the wall.", "鍵を壁の箱に戻してください。"},
        {"Return the form completed and signed.", "記入して署名した状態で用紙を返してください。"},
        {"Do not open this door except in an emergency.",
         "緊急事態がある場合を除いて、この扉を開けないでください。"},
        {"We are closing early as there is a storm.", "嵐があるため、私たちは早く閉じている。"},
        {"The accident could have been prevented if the brakes had been checked.",
         "ブレーキが確認されていれば、事故は防げただろう。"},
        {"The firm said it would close 40 stores and cut 600 jobs.",
         "会社は40の店を閉めて、600の雇用を削減すると言った。"},
        {"Orders placed after 3 p.m. will be shipped the next day.",
         "午後3時以降に出された注文は翌日出荷される。"},
        {"The customer is obliged to inspect the goods and to report any defects.",
         "顧客は商品を検査して、あらゆる欠陥を報告する必要がある。"},
        {"Either party may end the contract by giving the other three months' notice.",
         "いずれの当事者も相手方に3か月前の予告を行うことで契約を終了できる。"},
        {"The meeting lasted two hours longer than planned.", "会議は計画より2時間長く続いた。"},
        {"I enclose the receipt and would be grateful if you could refund the difference.",
         "私は領収書を同封する。差額を返金していただけると幸いです。"},
        {"The invoice you sent us shows the wrong address.",
         "あなたが私たちに送った請求書は間違った住所を示す。"},
        {"The noise you hear when the compressor starts is normal.",
         "コンプレッサーが開始すると聞く音は正常である。"},
        {"Of the 240 people questioned, 61 percent agreed.", "質問された240人の61%は同意した。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

TEST(EnglishToJapanese, KeepsWhatStandsInARowTogether)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"If the cable is frayed, cut or damaged, replace it.",
         "ケーブルがほつれているか、切れているか、破損している場合、交換してください。"},
        {"Do not use the ladder if the mast is bent, the chains are loose or the tyres are worn.",
         "マストが曲がっている、チェーンが緩いか、タイヤが摩耗している場合、はしごを使用しないでください。"},
        {"Make sure that the hose is not kinked, blocked or frozen.",
         "ホースが折れ曲がっておらず、詰まっておらず、凍っていないことを確認してください。"},
        {"The lid can be removed, washed by hand and put back without tools.",
         "ふたは取り外して、手で洗って、道具なしに戻せる。"},
        {"If the engine stalls, overheats or makes an unusual noise, stop it immediately.",
         "エンジンがエンストするか、過熱するか、異音を出す場合、すぐに停止してください。"},
        {"Call the hotline if the card is lost, stolen or no longer works.",
         "カードがなくされるか、盗まれるか、もう作動しない場合、ホットラインに電話してください。"},
        {"If you no longer need the card or have lost it, please inform the office.",
         "もうカードが必要ではないか、なくした場合、オフィスにお知らせください。"},
        {"Clean the filter by removing the cover, rinsing the mesh and letting it dry.",
         "カバーを取り外して、網をすすいで、乾かしてフィルターを清掃してください。"},
        {"The trainer explained how to lift heavy boxes, use the trolley and report accidents.",
         "トレーナーは重い箱を持ち上げて、台車を使用して、事故を報告する方法を説明した。"},
        {"Let the glue dry, remove the clamps and sand the edges.",
         "接着剤を乾かして、クランプを取り除いて、端を紙やすりで磨いてください。"},
        {"He told us that he had repaired the roof, painted the doors and cut down the old tree.",
         "彼は屋根を修理して、扉を塗って、古い木を切り倒したと私たちに伝えた。"},
        {"A deposit is due when the contract is signed and will be returned after the inspection.",
         "契約が署名済みであるとき、保証金は期限となって、検査の後に返される。"},
        {"Please tell us whether you would like to extend the lease or move out at the end of the year.",
         "賃貸借契約を延長したいか、年末に引っ越したいかを伝えてください。"},
        {"Do not breathe the vapour and wash your hands after use.",
         "蒸気を呼吸しないで、使用後に手を洗ってください。"},
        {"The tenant agrees to pay the rent on time and not to keep pets.",
         "借主は時間通りに家賃を支払って、ペットを飼わないことに同意する。"},
        {"You agree not to copy the software and to delete it after the trial.",
         "ソフトウェアをコピーしないで、試用の後に削除することに同意する。"},
        {"The tenant shall leave the kitchen clean and dry.",
         "借主はキッチンをきれいで、乾いた状態にするものとする。"},
        {"You can pay by card, by bank transfer or in cash.", "カード、銀行振込または現金で支払える。"},
        {"The parts can be cleaned and the filter replaced without tools.",
         "部品は清掃できて、フィルターは道具なしで交換できる。"},
        {"The price includes breakfast, the use of the pool and a guided tour of the old town.",
         "価格は朝食、プールの使用と旧市街のガイド付きツアーを含む。"},
        {"The report describes the methods used, the results obtained and the problems encountered.",
         "報告書は使用された方法、取得された結果と遭遇された問題を説明する。"},
        {"Do not mix old and new batteries or batteries of different types.",
         "古いバッテリーと新しいバッテリーまたは異なる種類のバッテリーを混ぜないでください。"},
        {"Passengers travelling with small children or needing assistance may board first.",
         "小さい子供と一緒に旅行するか、支援を必要としている乗客は最初に乗れる。"},
        {"The invoice shows the price agreed in March.", "請求書は3月に同意された価格を示す。"},
        {"The contractor shall supply all tools, materials and labour needed to complete the work.",
         "請負業者は作業を完了するために必要とされたすべての道具、材料と労働を供給するものとする。"},
        {"Items found to be faulty will be replaced.", "欠陥があると判明した商品は交換される。"},
        {"Results obtained in the first test were better than those obtained in the second.",
         "最初のテストで取得された結果は2番目のもので取得されたものより良かった。"},
        {"Items left here after closing time will be removed.",
         "閉館時間の後にここに残された品物は削除される。"},
        {"The meeting opened at nine, was interrupted for lunch and ended at four.",
         "会議は9時に開き、昼食に中断されて、4時に終了した。"},
        {"The survey was sent to 1,200 farmers, of whom 437 responded.",
         "調査は1,200人の農夫に送られ、そのうち437人は応答した。"},
        {"Of the 56 machines tested, nine failed and had to be repaired.",
         "テストされた56台の機械のうち9つは失敗して、修理される必要があった。"},
        {"If the lamp does not light up, flickers or goes out, replace the battery.",
         "ランプが点灯しないか、ちらつくか、消える場合、電池を交換してください。"},
        {"We have examined the samples you sent and are pleased to offer you the following terms.",
         "私たちはあなたが送ったサンプルを調べて、喜んで次の条件を提供する。"},
        {"The software checks the files, repairs them if possible and sends a report.",
         "ソフトウェアはファイルを確認し、可能である場合、修理して、報告書を送信する。"},
        {"The seller is not responsible for damage caused by frost or by repairs carried out by third "
         "parties.",
         "売主は霜または第三者によって行われた修理による損害について責任を負わない。"},
        {"Each room has a bed, a desk and a window facing the garden.",
         "各部屋にはベッド、机と庭に面している窓がある。"},
        {"Never clean the appliance with bleach, solvents or products containing sand.",
         "決して漂白剤、溶剤または砂を含む製品で電化製品を清掃しないでください。"},
        {"The company, founded in 1932 and still owned by the same family, employs 85 people.",
         "1932年に設立されて、まだ同じ家族によって所有される会社は85人を雇用している。"},
        {"Our sales team has visited fifty shops, most of them in small towns.",
         "私たちの営業チームは50店舗の店を訪れ、そのほとんどは小さな町にある。"},
        {"If you have any questions or would like to arrange a visit, please call me.",
         "質問があるか、訪問を手配したい場合、私に電話してください。"},
        {"The inspector found that the fire exits were blocked, the alarm was broken and no training had "
         "been given.",
         "検査員は非常口がふさがっていること、警報が壊れていたこと、トレーニングが与えられなかったことを確認"
         "した。"},
        {"The vegetables are grown without pesticides, picked by hand and sold the same day.",
         "野菜は殺虫剤なしで育てられて、手で摘まれて、同じ日に売られる。"},
        {"Two of the machines do not work properly and have to be exchanged.",
         "機械のうち2つは適切に作動せず、交換される必要がある。"},
        {"If the filter is dirty, wash it with warm water, let it dry and put it back.",
         "フィルターが汚れている場合、ぬるま湯で洗って、乾かして、戻してください。"},
        {"We are a small company that designs gardens, plants trees and looks after parks.",
         "私たちは庭を設計して、木を植えて、公園の世話をする小さい会社である。"},
        {"The trailer must be registered, cleaned and inspected every two years.",
         "トレーラーは登録されて、清掃されて、2年ごとに検査されなければならない。"},
        {"The soap is mild, contains no alcohol and smells good.",
         "石けんは穏やかで、アルコールを含まず、良いにおいがする。"},
        {"He has no money and lives in a tent.", "彼はお金がなく、テントに住んでいる。"},
        {"The bicycle was stolen from the yard, found by the police and returned to its owner.",
         "自転車は庭から盗まれて、警察によって見つけられて、所有者に返された。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

// Who does it, what belongs to which verb, and what a clause behind a noun says more about.
TEST(EnglishToJapanese, TellsWhoDoesItAndWhatBelongsTogether)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The package you sent has not arrived yet.", "あなたが送った荷物はまだ届いていない。"},
        {"You forgot your umbrella.", "あなたは傘を忘れた。"},
        {"I was asleep when you called.", "あなたが電話したとき、私は眠っていた。"},
        {"You can change the language in the settings menu.", "設定メニューで言語を変更できる。"},
        {"The chair you're sitting on is broken.", "あなたが座っている椅子は壊れている。"},
        {"The letter I wrote to her never arrived.", "私が彼女に書いた手紙は決して届かなかった。"},
        {"The place where I work is small.", "私が働く場所は小さい。"},
        {"The woman whose car was stolen called the police.", "車が盗まれた女性は警察を呼んだ。"},
        {"He told the police he had seen nothing.", "彼は何も見なかったと警察に伝えた。"},
        {"Do you know anyone who can fix a computer?", "コンピューターを直せる人を知っているか？"},
        {"Where are the keys I left on the table?", "私がテーブルに置き忘れた鍵はどこか？"},
        {"I saw your brother at the gym this morning.", "私は今朝ジムであなたのお兄さんに会った。"},
        {"Is there a bank near here that's open on Saturdays?", "この近くに土曜日に開いている銀行があるか？"},
        {"He failed the test, which surprised everyone.", "彼は試験に落ちた。これは全員を驚かした。"},
        {"He sent her flowers.", "彼は花を彼女に送った。"},
        {"He doesn't drink coffee or tea.", "彼はコーヒーもお茶も飲まない。"},
        {"He also speaks Spanish.", "彼はスペイン語も話す。"},
        {"It's better to wait.", "待ったほうがよい。"},
        {"What time does the last train leave?", "最後の列車は何時に出発するか？"},
        {"She was taking medicine.", "彼女は薬を飲んでいた。"},
        {"My mother is working hard.", "私の母は一生懸命働いている。"},
        {"His hobby is playing cards.", "彼の趣味はトランプをすることである。"},
        {"We boiled eggs for breakfast.", "私たちは朝食に卵をゆでた。"},
        {"I heard last night that he had quit.", "私は彼がやめたと昨夜聞いた。"},
        {"We waited until my brother got tired.", "私の兄が疲れるまで、私たちは待った。"},
        {"You look tired, why don't you go to bed?", "あなたは疲れているように見える。寝たらどうですか？"},
        {"She bought a present yesterday.", "彼女は昨日プレゼントを買った。"},
        {"He looks busy.", "彼は忙しそうに見える。"},
        {"The house looks old.", "家は古く見える。"},
        {"She became lazy.", "彼女は怠惰になった。"},
        {"I heard you passed the exam, congratulations!",
         "私はあなたが試験に合格したと聞き、おめでとうございます！"},
        {"Mom is in the kitchen, making dinner.", "お母さんはキッチンにいて、夕食を作っている。"},
        {"The rent is going up again in January.", "家賃は1月にまた上がる。"},
        {"Can you send me the photos from last weekend?", "先週末の写真を送っていただけますか？"},
        {"We were eating when they arrived.", "彼らが到着したとき、私たちは食べていた。"},
        {"The kids cried when they saw the dog.", "犬を見たとき、子供は泣いた。"},
        {"What's the name of the hotel we stayed at last year?", "私たちが昨年滞在したホテルの名前は何か？"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

// What common words say with their neighbours, and where a denial, a plan or a second deed ends.
TEST(EnglishToJapanese, ReadsCommonWordsInEverydaySentences)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Don't work too hard, and get some sleep.", "無理をしないで、睡眠を取ってください。"},
        {"Don't worry and get some rest.", "心配しないで、休んでください。"},
        {"She should know the answer.", "彼女は答えを知っているはずである。"},
        {"Nobody called Peter lives here.", "ピーターという人は誰もここに住んでいない。"},
        {"She's definitely going to win.", "彼女は間違いなく勝つ。"},
        {"This plan isn't going to work.", "この計画はうまくいかない。"},
        {"I left school when I was sixteen and started working.",
         "16歳だったとき、私は学校を出て、働き始めた。"},
        {"I bought two bottles of water and a bag of chips at the store.",
         "私は店で2本の水とポテトチップスの袋を買った。"},
        {"How long does the meeting last?", "会議はどの位続くか？"},
        {"My daughter was praised by the teacher, and laughed happily.",
         "私の娘は教師によって褒められて、楽しそうに笑った。"},
        {"We all need help sometimes.", "私たちには皆ときどき助けが必要である。"},
        {"I've loved music since I was a child.", "子供だったときから、私は音楽が大好きであった。"},
        {"I told the school that my son was ill.", "私は息子が病気だと学校に伝えた。"},
        {"You can also pay by card.", "カードでも支払える。"},
        {"Eating fish makes you smart.", "魚を食べると、賢くなる。"},
        {"It was a very boring film.", "それは非常につまらない映画であった。"},
        {"I was almost hit by a car.", "私はもう少しで車によってはねられるところであった。"},
        {"She's at home, I think.", "私は彼女が家にいると思う。"},
        {"It was dark outside when we got home.", "私たちが家に着いたとき、外は暗かった。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

// What somebody tries to be is not so yet, whom one asks does it, and words as they are spoken say the same.
TEST(EnglishToJapanese, ReadsVerbsInTheFramesOfEverydayTalk)
{
    const std::pair<const char*, const char*> cases[] = {
        {"I tried to like this book.", "私はこの本が好きになろうとした。"},
        {"He is trying to be patient.", "彼は忍耐強くなろうとしている。"},
        {"Try to be a good friend.", "良い友人になろうとしてください。"},
        {"Don't be afraid to ask.", "ご遠慮なく尋ねてください。"},
        {"He got me to help him.", "彼は私に助けてもらった。"},
        {"I'll have her call you.", "私は彼女にあなたに電話してもらう。"},
        {"We're gonna be late, and he didnt call.", "私たちは遅れて、彼は電話しなかった。"},
        {"Are you ever going to tell him?", "彼に伝えるか？"},
        {"Ask her out and see what she says.", "彼女をデートに誘って"},
        {"They made him captain.", "彼らは彼を船長にした。"},
        {"I want to get him to like me.", "私は彼に好んでもらいたい。"},
        {"My wife left me.", "私の妻は私を捨てた。"},
        {"She took an interest in music.", "彼女は音楽に興味を持った。"},
        {"Did he take it the wrong way?", "悪く取"},
        {"I felt sorry for her.", "私は彼女を気の毒に思った。"},
        {"I prepared dinner for him.", "私は彼のために夕食を準備した。"},
        {"Who is she seeing?", "誰と付き合っている"},
        {"I want to be loved.", "愛されたい"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_NE(toJapanese(english).find(japanese), std::string::npos) << english << "\n"
                                                                         << toJapanese(english);
}

// When, where, with whom and with what: the small words of a sentence, and the particle that each gives.
TEST(EnglishToJapanese, TellsOrdinaryWordsByTheirNeighbours)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"The programme will be aired in May.", "番組は5月に放送される。"},
        {"Air the room for ten minutes.", "10分間部屋を換気してください。"},
        {"The watch loses two minutes a day.", "腕時計は1日2分遅れる。"},
        {"Copper conducts electricity.", "銅は電気を通す。"},
        {"They tend to forget.", "彼らは忘れる傾向がある。"},
        {"She tends the garden.", "彼女は庭の手入れをする。"},
        {"The company recalled 2,000 cars.", "会社は2,000台の車を回収した。"},
        {"I don't recall his name.", "私は彼の名前を思い出さない。"},
        {"Metal contracts when it cools.", "冷めると、金属は収縮する。"},
        {"He contracted malaria.", "彼はマラリアにかかった。"},
        {"The male bird has bright feathers.", "雄の鳥には明るい羽がある。"},
        {"Please complete the enclosed card.", "付属のカードに記入してください。"},
        {"He was relieved of his duties.", "彼は解雇された。"},
        {"The tree bears no fruit.", "木は実をつけない。"},
        {"The talks produced no result.", "会談は結果を出さなかった。"},
        {"The area of the room is twenty square metres.", "部屋の面積は20平方メートルである。"},
        {"She played a piece by Chopin.", "彼女はショパンの曲を演奏した。"},
        {"The cause is a loosened screw.", "原因は緩んだねじである。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// The other words of both sentences are there, too; only what the noun stands with tells its meaning.
TEST(EnglishToJapanese, TellsWhatANounMeansByWhatItStandsWith)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"The new strings of the guitar are made of steel.", "ギターの新しい弦は鋼でできている。"},
        {"The program returns the string.", "プログラムは文字列を返す。"},
        {"He tied the bag with string.", "彼はひもでかばんを結んだ。"},
        {"A mole has dug holes in our lawn.",
         "モグラが穴を私たちの芝生に掘った。"}, // most words speak for it
        {"I washed the curtains, and now they're too short.", "私はカーテンを洗って、今短すぎる。"},
        {"My brothers came too, but they are short.", "私の兄弟も来たが、彼らは背が低い。"},
        {"He gets less shy with age.", "彼は年とともに前ほど内気ではなくなる。"},
        {"He seems less nervous.", "彼は緊張しているように思われない。"},
        {"We met Hunter at the station.", "私たちは駅でハンターを出迎えた。"},
        {"The neck of the guitar is straight.", "ギターのネックはまっすぐである。"},
        {"His neck is stiff.", "彼の首は凝っている。"},
        {"The bank pays interest on the account.", "銀行は口座に対する利息を支払う。"},
        {"She has an interest in the account.", "彼女は口座への関心がある。"},
        {"Hold the end of the rope.", "ロープの端を持ってください。"},
        {"We waited for the end of the film.", "私たちは映画の終わりを待った。"},
        {"The director of the museum called the director of the film.",
         "博物館の館長は映画の監督に電話した。"},
        {"The company offered him the position.", "会社は職を彼に提供した。"},
        {"Check the position of the valve.", "バルブの位置を確認してください。"},
        {"The doctor treated the cut on his calf.", "医師は彼のふくらはぎで切り傷を手当てした。"},
        {"The cow stood beside her calf.", "牛は彼女の子牛のそばに立った。"},
        {"Does that include parts and labour?",
         "それは部品と工賃を含むか？"}, // in another spelling than the lists
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

TEST(EnglishToJapanese, TellsHowAThingIsThatAPrepositionSaysIt)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The suspect is still in custody.", "容疑者はまだ拘留中である。"},
        {"The car was out of control.", "車は制御不能であった。"},
        {"The product is in short supply.", "製品は不足している。"},
        {"The question is not out of place.", "質問は場違いではない。"},
        {"The show is on air.", "ショーは放送中である。"},
        // but where it is
        {"The letter is in the drawer.", "手紙は引き出しにある。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, TakesCommonWordsAsTheirSurroundingsMeanThem)
{
    const struct
    {
        const char *english, *japanese;
    } cases[] = {
        {"The food there is amazing.", "そこの食べ物は素晴らしい。"},
        {"My daughter is outside.", "私の娘は外にいる。"},
        {"We ate the cake outside.", "私たちは外でケーキを食べた。"},
        {"When I was small, my mother would sing to me.", "私が小さかったとき、私の母は私に歌った。"},
        {"We used to lie in the grass and look at the clouds.", "私たちは以前草に横たわって、雲を見た。"},
        {"The road is open again, but pay attention to the holes.",
         "道はまた開いているが、穴に注意を払ってください。"},
        {"Tell him to call me when he gets home.",
         "彼が家に着いたら、私に電話するように彼に言ってください。"},
        {"My brother is the tall one on the left.", "私の兄は左の背が高い人である。"},
        {"Does this bus stop near the hospital?", "このバスは病院の近くで止まるか？"},
        {"How many of you are coming?", "何人が来るか？"},
        {"It's too loud in here.", "ここはうるさすぎる。"},
        {"This year has been hard.", "今年は大変である。"},
        {"I've been here for a while.", "私はしばらくここにいる。"},
        {"Can I stay the night?", "泊まれるか？"},
        {"The drawer won't move.", "引き出しは動かない。"},
        {"There's some cold chicken in the fridge.", "冷蔵庫にコールドチキンがある。"},
        {"He looks older than me.", "彼は私より老けて見える。"},
        {"She had too much to drink.", "彼女は飲みすぎた。"},
        {"Are you ready, Tom?", "トム、準備ができているか？"},
        {"She opens the window and talks to the birds.", "彼女は窓を開けて、鳥と話す。"},
        {"I know a man who doesn't know my name.", "私は私の名前を知らない男性を知っている。"},
        {"My dad's a teacher and my mum stays at home.", "私のお父さんは教師で、私のお母さんは家にいる。"},
        {"They know each other's names.", "彼らは互いの名前を知っている。"},
        {"I was ill for a week.", "私は1週間病気であった。"},
        {"She's back.", "彼女は戻っている。"},
        {"The soup is good, but don't tell her.", "スープはおいしいが、彼女に話さないでください。"},
        {"They are old, but work well.", "彼らは年を取っているが、よく働く。"},
        {"Well I think he's right.", "まあ、私は彼が正しいと思う。"},
        {"Yes it is.", "はい、それはそうである。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, GivesEveryPrepositionTheParticleOfItsVerbAndNoun)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"A few minutes later the phone rang again.", "数分後に電話はまた鳴った。"},
        {"I got a letter from her the next day.", "私は翌日彼女からの手紙をもらった。"},
        {"We had a big fight the night before he left.", "私たちは彼が出た前の晩に大げんかをした。"},
        {"The day after tomorrow is Sunday.", "明後日は日曜日である。"},
        {"On the last day of our trip it rained.", "私たちの旅行の最後の日に雨が降った。"},
        {"What did you do last Saturday?", "先週の土曜日に何をしたか？"},
        {"It was already past ten.", "10時をすでに過ぎていた。"},
        {"The wedding is in three weeks.", "結婚式は3週間後である。"},
        {"He told me an hour before it started.", "彼は開始する1時間前に私に伝えた。"},
        {"She came back with two cups of coffee.", "彼女は2杯のコーヒーを持って戻った。"},
        {"She left with her brother.", "彼女は兄と一緒に出た。"},
        {"He sat there with his hands in his pockets.", "彼はポケットに手を入れてそこに座った。"},
        {"He walked into the room with his shoes on.", "彼は靴を履いたまま部屋に入った。"},
        {"It takes ten minutes from here to the station.", "ここから駅まで10分かかる。"},
        {"They swam across the lake to the island.", "彼らは島まで湖を泳いで渡った。"},
        {"He drank three glasses of wine and a bottle of beer.", "彼は3杯のワインと1本のビールを飲んだ。"},
        {"I can hardly hear you because of the noise.", "私は音のためにあなたの声がほとんど聞こえない。"},
        {"I only wanted to help you.", "私はただあなたを助けたかった。"},
        {"She only comes here on Sundays.", "彼女は日曜日にのみここに来る。"},
        {"I don't even know her name.", "私は彼女の名前さえ知らない。"},
        {"It's not only me.", "それは私だけではない。"},
        {"He worked as a waiter before he became an actor.", "役者になる前に、彼はウエーターとして働いた。"},
        {"She was angry with me for not calling.", "彼女は私が電話しなかったために私に怒っていた。"},
        {"The police are after him.", "警察は彼を追っている。"},
        {"This knife is for cutting bread.", "このナイフはパンを切るためのものである。"},
        {"We met a writer from Russia.", "私たちはロシアの作家に会った。"},
        {"I've been here since this morning.", "私は今朝からここにいる。"},
        {"The policemen stopped the car.", "警官は車を止めた。"},
        {"They've raised the prices again.", "彼らは価格をまた引き上げた。"},
        {"You have to be over eighteen to get in.", "入るために18歳以上である必要がある。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, KeepsEveryDeedAndWhatIsDeniedOfWhat)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"I want you to sit down and listen to me.", "私はあなたに座って、私の言うことを聞いてほしい。"},
        {"He was ordered to leave the country.", "彼は国を離れるように命じられた。"},
        {"He is not a doctor but a nurse.", "彼は医師ではなく看護師である。"},
        {"I didn't go by bus but by train.", "私はバスでではなく電車で行った。"},
        {"She didn't want money but love.", "彼女はお金ではなく愛を欲しがっていた。"},
        {"It surprised us that she came alone.", "私たちは彼女が一人で来て驚いた。"},
        {"Giving money to him was a mistake.", "お金を彼にあげることは間違いであった。"},
        {"Not telling her was a mistake.", "彼女に伝えないことは間違いであった。"},
        {"Being late is rude.", "遅いことは失礼である。"},
        {"I like reading books on rainy days.", "私は雨の日に本を読むことが好きである。"},
        {"I hate the noise from the street.", "私は通りからの騒音が大嫌いである。"},
        {"I read a poem by a young writer.", "私は若い作家の詩を読んだ。"},
        {"He stuck a note on the fridge.", "彼はメモを冷蔵庫に貼り付けた。"},
        {"He ate all the cookies in the jar.", "彼は瓶のすべてのクッキーを食べた。"},
        {"The food was great as well.", "食べ物も素晴らしかった。"},
        {"We ought to do something.", "私たちは何かをするべきである。"},
        {"I'm not gonna tell him.", "私は彼に伝えない。"},
        {"She tries to be nice.", "彼女は親切になろうとする。"},
        {"The war made him a rich man.", "戦争は彼を金持ちにした。"},
        {"Make exercise a part of your day.", "運動を日の一部にしてください。"},
        {"What were you going to say?", "何を言うつもりだったか？"},
        {"Let him talk and don't interrupt.", "彼を話させて、中断しないでください。"},
        {"He left because he wanted to.", "そうしたかったため、彼は出た。"},
        {"She said that if it rained she would stay home.", "彼女は雨が降れば、家にいるだろうと言った。"},
        {"He is going to be a father.", "彼は父になる。"},
        {"He should have been more careful.", "彼はより注意するべきであった。"},
        {"You and your brother should come.", "あなたとあなたのお兄さんは来るべきである。"},
        {"Do you and your sister like tea?", "あなたとあなたのお姉さんはお茶が好きか？"},
        {"It's a song everyone knows.", "それは全員が知っている歌である。"},
        {"There are things people never forget.", "人が決して忘れない物がある。"},
        {"She said the man who sold her the car was a liar.",
         "彼女は車を彼女に売った男性が嘘つきだと言った。"},
        {"Everyone who knows him likes him.", "彼を知っているすべての人は彼が好きである。"},
        {"You should protect her, not hurt her.", "彼女を傷つけるのではなく彼女を保護するべきである。"},
        {"Which country has the most people?", "どの国が最も多くの人がいるか？"},
        {"He looks tired and hungry.", "彼は疲れているように見えて、お腹が空いているように見える。"},
        {"He is, of course, right.", "もちろん、彼は正しい。"},
    };
    for (const auto& [english, japanese] : cases)
        EXPECT_EQ(toJapanese(english), japanese) << english;
}

TEST(EnglishToJapanese, ReadsHowPeopleBeginShortenAndHint)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"But we need more time.", "しかし、私たちにはもっと多くの時間が必要である。"},
        {"If you like her, then tell her.", "彼女が好きである場合、彼女に話してください。"},
        {"Yeah, I know.", "ええ、私は知っている。"},
        {"Well you are wrong.", "まあ、間違っている。"},
        {"I wanna go home.", "私は帰りたい。"},
        {"You're not gonna believe this.", "あなたはこれを信じない。"},
        {"I don't know much about it though.", "しかし、私はそれをあまり知らない。"},
        {"Some refused to leave.", "一部の人は出ることを拒否した。"},
        {"Most agree with him.", "ほとんどの人は彼に同意する。"},
        {"Tell me what makes you laugh.", "何があなたを笑わせるかを教えてください。"},
        {"What he did was wrong.", "彼が行ったことは間違っていた。"},
        {"Don't be the last one.", "最後のものにならないでください。"},
        {"Forget your past mistakes.", "過去の間違いを忘れてください。"},
        {"Call me when you're around.", "ここにいるとき、私に電話してください。"},
        {"I want to know more.", "私はもっと知りたい。"},
        {"Not a single person came.", "誰も来なかった。"},
        {"He does this every day.", "彼は毎日これをする。"},
        {"Talk to him like you know him.", "彼を知っているかのように彼と話してください。"},
        {"Give it to anyone.", "それを誰にでも与えてください。"},
        {"The people are super nice.", "人はとても親切である。"},
        {"Don't make this harder than it is.", "それよりこれを難しくしないでください。"},
        {"I've been sick for a week.", "私は1週間病気である。"},
        {"Half my friends are married.", "私の友人の半分は結婚している。"},
        {"Little has changed.", "ほとんど何も変わらなかった。"},
        {"Ask him questions about his work.", "彼の仕事に関する質問を彼にしてください。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// Phrases and clauses that belong together, although each of their words could belong to its neighbour
TEST(EnglishToJapanese, HoldsPhrasesAndClausesTogether)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Rents were 8 percent higher than a year earlier.", "家賃は1年前より8%高かった。"},
        {"We will write to you should the price change.", "価格が変わる場合、私たちはあなたに手紙を書く。"},
        {"I enclose the catalogue you ordered on 5 June, which is still free.",
         "私はあなたが6月5日に注文したカタログを同封する。これはまだ無料である。"},
        {"The lift carries loads weighing no more than 300 kg.",
         "エレベーターは重さが最大300 kgである荷物を運ぶ。"},
        {"We know that you are ill and will visit you soon.",
         "私たちはあなたが病気だと知っていて、私たちはすぐにあなたを訪ねる。"},
        {"Due to a recall by the manufacturer, the shop is closed.",
         "製造元のリコールのために、店は閉まっている。"},
        {"We are looking for a cook to join our team.", "私たちは私たちのチームに入る料理人を探している。"},
        {"Any fees already paid will be returned.", "すでに支払われた料金は返される。"},
        {"Fill the tank with water, or with oil if it is cold.",
         "水をタンクに入れるか、寒い場合、油を入れてください。"},
        {"The train leaves at 8.25 every morning.", "列車は8時25分に毎朝出発する。"},
        {"The shop closes at half six.", "店は6時30分に閉まる。"},
        {"The first bus leaves at six and the second an hour later.",
         "始発は6時に出発して、2番目のものは1時間後に出る。"},
        {"You can see from the table that sales rose.", "テーブルから、売上高が上がったことが分かる。"},
        {"If the lamp lights up while you are driving, stop the car.",
         "運転している間にランプが点灯する場合、車を止めてください。"},
        {"The pump stopped as if it had run out of fuel.", "ポンプは燃料がなくなったかのように停止した。"},
        {"Stop the machine when you hear a noise or feel a vibration.",
         "音を聞くか、振動を感じるとき、機械を停止してください。"},
        {"If you feel pain or dizziness, sit down.", "痛みまたはめまいを感じる場合、座ってください。"},
        {"It is not clear whether the key was lost or it was stolen.",
         "鍵がなくされたか、盗まれたかどうかは明確ではない。"},
        {"The tank is empty, which means that we must stop.",
         "タンクは空である。つまり、私たちは停止しなければならない。"},
        {"The room in which the server stands must be cooled.",
         "サーバーが立つ部屋は冷やされなければならない。"},
        {"Hold the rail when getting in or out of the bath.",
         "風呂に出入りするとき、レールを持ってください。"},
        {"The bag in the hall and the coat on the chair are mine.",
         "廊下のかばんと椅子の上のコートは私のものである。"},
        {"She left and locked the door.", "彼女は出て、扉に鍵をかけた。"},
        {"He called and cancelled the order.", "彼は電話して、注文をキャンセルした。"},
        {"He read and signed the letter.", "彼は手紙を読んで、署名した。"},
        {"He gave the papers he had copied to his lawyer.", "彼はコピーした書類を弁護士に与えた。"},
        {"The hotel we had booked was full.", "私たちが予約したホテルはいっぱいであった。"},
        {"The guide explains how to install the program and how to use it.",
         "手引きはプログラムをインストールして、使用する方法を説明する。"},
        {"There is a stop in front of the hotel, from which buses leave every ten minutes.",
         "ホテルの前に停留所がある。バスは10分ごとにそこから出発する。"},
        {"The first page shows the prices and the second the delivery times.",
         "最初のページは価格を示して、2番目のものは納期を示す。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// Nothing but the words tells where the place, the time or the condition ends and who does something begins.
TEST(EnglishToJapanese, FindsTheSubjectBehindAnOpeningWithoutComma)
{
    const std::pair<const char*, const char*> cases[] = {
        {"In winter birds fly south.", "冬に、鳥は南へ飛ぶ。"},
        {"On Sunday Tom fixed the roof.", "日曜日に、トムは屋根を直した。"},
        {"In 2020 sales rose by 5%.", "2020年に、売上高は5%上がった。"},
        {"In Japan people take off their shoes.", "日本で、人は靴を脱ぐ。"},
        {"At the end of the year students take an exam.", "年末に、学生は試験を受ける。"},
        {"After the war prices fell.", "戦争の後に、価格は下がった。"},
        {"With this tool users can draw maps.", "このツールで、ユーザーは地図を描ける。"},
        {"Between 1950 and 1970 thousands of people left the island.",
         "1950年から1970年の間に、何千人もの人が島を離れた。"},
        {"In cold weather conditions use a thicker oil.", "寒い天候状態でより厚い油を使用してください。"},
        {"In the kitchen drawer is a knife.", "台所の引き出しにナイフがある。"},
        {"On the table stood a vase.", "花瓶がテーブルに置いてあった。"},
        {"When the bell rings students leave the room.", "ベルが鳴ると、学生は部屋を出る。"},
        {"As soon as the doors open people rush in.", "扉が開いたらすぐに、人は急ぐ。"},
        {"To save energy the screen turns off.", "エネルギーを節約するには、画面は消える。"},
        {"Having lost his keys he had to wait outside.", "彼の鍵をなくして、彼は外で待つ必要があった。"},
        {"If you have children bring a toy.", "児童を持っている場合、おもちゃを持って来てください。"},
        {"The letter we sent still hasn't been answered.", "私たちが送った手紙はまだ返信されていない。"},
        {"I'd love a hot cup of tea.", "私は1杯の熱いお茶が欲しい。"},
        {"The keys are in the drawer or on the desk.", "鍵は引き出しにあるか、机にある。"},
        {"The fire started in the kitchen and quickly spread.", "火災はキッチンで起こって、急速に広がった。"},
        {"The plan was approved but never carried out.", "計画は承認されたが、決して行われなかった。"},
        {"It cost nearly twice as much.", "ほぼ2倍かかった。"},
        {"The tower could be seen from far away.", "タワーは遠くから見えた。"},
        {"If the skin becomes red or itchy, see a doctor.",
         "肌が赤く、またはかゆくなる場合、医師に診てもらってください。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// Who wants, can and may do what, in what somebody says and in comparisons.
TEST(EnglishToJapanese, TellsWhatSomebodyMeansToDo)
{
    const std::pair<const char*, const char*> cases[] = {
        {"The police found the door was open.", "警察は扉が開いていることを明らかにした。"},
        {"The mayor, whose term ends in May, said she would not run again.",
         "任期が5月に終了する市長は彼女がまた走らないと言った。"},
        {"There are three books on the shelf and two on the floor.", "棚に3冊の本があって、床に2つがある。"},
        {"We can, however, offer you a discount.", "しかし、私たちは割引を提供できる。"},
        {"He came in spite of the rain.", "彼は雨にもかかわらず来た。"},
        {"The meeting will be held on the 14th at 7 p.m.", "会議は14日の午後7時に開催される。"},
        {"The painting sold for more than twice its estimated value.", "絵は推定値の2倍超で売れた。"},
        {"We celebrated his 18th birthday.", "私たちは彼の18歳の誕生日を祝った。"},
        {"He said that he would not come.", "彼は来ないと言った。"},
        {"She said that she was tired and that she wanted to go home.",
         "彼女は疲れているし、帰りたかったと言った。"},
        {"The drug is expensive, and not everyone can afford it.",
         "薬は高い。全員は買う余裕があるわけではない。"},
        {"Anything you say can be used against you.", "あなたが言うすべてはあなたに対して使用できる。"},
        {"The best way to learn a language is to speak it.", "言語を学ぶ最も良い方法は話すことである。"},
        {"I don't want my son to smoke.", "私は息子に喫煙してほしくない。"},
        {"I'll get it repaired.", "私はそれを修理してもらう。"},
        {"We were surprised that so many people came.", "私たちはとても多くの人が来て驚いた。"},
        {"She could swim when she was three.", "3歳だったとき、彼女は泳げた。"},
        {"Only she was there.", "彼女のみがそこにいた。"},
        {"The rules forbid visitors to take photos.", "規則は来訪者が写真を撮ることを許可しない。"},
        {"It's better to wait than to hurry.", "待つことは急ぐより望ましい。"},
        {"This road is not as long as the other one.", "この道はもう一方のものより短い。"},
        {"I couldn't agree with you more.", "私はあなたに完全に同意する。"},
        {"It took three men to move the piano.", "ピアノを移動するには、3人の男性が必要であった。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// A phrase or clause says more about the word it belongs to, wherever it stands.
TEST(EnglishToJapanese, TiesLateWordsToWhatTheyBelongTo)
{
    const std::pair<const char*, const char*> cases[] = {
        {"We removed the old export menu, which hardly anyone was using.",
         "私たちは古い輸出メニューを取り外した。ほとんど誰もこれを使用していなかった。"},
        {"I have credited $25 to your account, which will show up on your next bill.",
         "私は25ドルをあなたの口座に入金した。これは次のご請求書で現れる。"},
        {"Flu is spread by germs from coughs and sneezes, which can live on hands and surfaces for 24 hours.",
         "インフルエンザは咳とくしゃみから細菌によって広げられる。これらは24時間手と表面に住める。"},
        {"Exit interviews suggest that many people leave because they can't find childcare in the evenings.",
         "退職面談は夕方に保育を見つけることができないため、多くの人が出ると示唆している。"},
        {"He said the box was so heavy that he couldn't lift it.",
         "彼は箱がとても重いので、持ち上げることができなかったと言った。"},
        {"This kettle boils a litre of water in under two minutes and switches itself off when it's done.",
         "このやかんは2分未満で1リットルの水を沸かして、終わると、自動的に電源が切れる。"},
        {"He worked hard but got nervous when he had to speak in public.",
         "彼は一生懸命働いたが、人前で話す必要があったとき、緊張した。"},
        {"Unplug the machine before cleaning it or changing the blade.",
         "清掃したり刃を取り替えたりする前に機械をコンセントから抜いてください。"},
        {"You won't be held responsible for any payments made after you report the loss.",
         "あなたは損失を報告した後に行われた支払いについて責任を負わない。"},
        {"Check the oil level with the mower standing on level ground and the engine off.",
         "芝刈り機が水平な地面に立っていて、エンジンが切れている間、オイルの量を確認してください。"},
        {"Sit with your feet flat on the floor.", "床に脚を平らに付けて座ってください。"},
        {"Secure the cover with the two screws provided.", "2本の付属のねじでカバーを固定してください。"},
        {"Never use the grinder without the guard in place.",
         "安全カバーが取り付けられている場合を除いて、決してグラインダーを使用しないでください。"},
        {"Say the name of the person you want to call.", "呼び出したい人の名前を言ってください。"},
        {"Have your ticket and ID ready for inspection.", "検査のためにチケットとIDを準備してください。"},
        {"The car seat must be installed facing the rear.",
         "車のシートは後ろ向きに取り付けられなければならない。"},
        {"The toilets located on the second floor are closed.", "2階のトイレは閉まっている。"},
        {"Set the thermostat a degree or two lower at night.", "夜にサーモスタットを1～2度下げてください。"},
        {"Apply the cream to clean, dry skin.", "クリームをきれいで乾いた肌に塗ってください。"},
        {"You may not copy the software or any part of it without our written permission.",
         "私たちの書面による許可なしでソフトウェアまたはそれの部分をコピーしてはならない。"},
        {"Wrap the cuff around your bare upper arm, about two centimeters above the elbow.",
         "肘から約2センチメートル上にカフをむき出しの上腕に巻いてください。"},
        {"Report any damage, however small, to the driver.",
         "小さくても、あらゆる損傷を運転手に報告してください。"},
        {"Thousands of people took to the streets of the capital to protest against the new law.",
         "何千人もの人が新法に対して首都の通りで抗議した。"},
        {"Press the button and release it when the light flashes.",
         "ボタンを押して、ランプが点滅するとき、離してください。"},
        {"Store the bottle with the cap closed and the label facing up.",
         "キャップを閉じた状態で、ラベルを上に向けて瓶を保管してください。"},
        {"Pack your bags the night before you leave.", "離れる前の晩にかばんの荷造りをしてください。"},
        {"Goods must be packed on standard pallets no higher than 1.8 metres.",
         "商品は高さ1.8メートル以下の標準のパレットで詰められなければならない。"},
        {"What you eat is more important than how much you eat.",
         "食べるものはどれだけ食べるかより重要である。"},
        {"She is the youngest of five children and one of the best players in the team.",
         "彼女は5人の子供の末っ子で、チームの最も良い選手の1人である。"},
        {"That's the main reason why I left.", "それは私が出た主な理由である。"},
        {"He is the man people call when their pipes burst.",
         "彼は彼らの管が破裂すると人が電話する男性である。"},
        {"The car my parents drive is older than me.", "私の両親が運転する車は私より古い。"},
        {"Lighting fires or barbecues anywhere in the park is strictly prohibited.",
         "公園でどこでも火またはバーベキューに火をつけることは厳しく禁止されている。"},
        {"It must be hard for you.", "それはあなたにとって難しいにちがいない。"},
        {"We waited an hour for a table, only to be told that the kitchen had run out of fish.",
         "私たちはテーブルを1時間待ったが、キッチンが魚がなくなったと言われた。"},
        {"They are in the drawer.", "それらは引き出しにある。"},
        {"Why is the water so cold?", "水はなぜとても冷たいか？"},
        {"We visited Kyoto, the old capital of Japan.",
         "私たちは京都を訪れた。これは日本の以前の首都である。"},
        {"Use a tripod for exposures longer than a thirtieth of a second.",
         "30分の1秒より長い露出のために三脚を使用してください。"},
        {"Water the plants well the day before you move them.",
         "移動する前日に植物によく水をやってください。"},
        {"The water was several degrees warmer than last week.", "水は先週より数度温かかった。"},
        {"To remove the strip, pull it slowly straight down, never toward you.",
         "細長い片を取り外すには、下へまっすぐゆっくり引いてください。決して手前に引かないでください。"},
        {"Some users may be unable to open the file.", "一部のユーザーはファイルを開けないかもしれない。"},
        {"No child should have to go to school hungry.",
         "どの子供もお腹が空いて学校に行くことを強いられるべきではない。"},
        {"The new vaccine could be available next year.", "新しいワクチンは来年利用可能かもしれない。"},
        {"I can't swim, but my sister can.", "私は泳げないが、私の姉は泳げる。"},
        {"It's harder than most people think.", "それはほとんどの人が考えるより難しい。"},
        {"After ten years in prison, he was released in May.",
         "刑務所で10年を過ごした後に、彼は5月に釈放された。"},
        {"Located near the station, the hotel is popular with tourists.",
         "ホテルは駅の近くにあって、観光客に人気がある。"},
        {"They painted the newly built house.", "彼らは新しく建設された家を塗った。"},
        {"Any medicine your child has to take at camp should be handed to the nurse on arrival.",
         "あなたの子供がキャンプで飲む必要がある薬は到着時に看護師に渡されるべきである。"},
        {"There is a park and a small lake where you can swim.", "公園と泳げる小さい湖がある。"},
        {"Employees are expected to wear a badge.", "従業員はバッジをつけることが求められている。"},
        {"The Prime Minister is expected to face tough questions.",
         "首相は厳しい質問に直面すると予想される。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// In letters, notices and notes many clauses hang together without the word that tells how.
TEST(EnglishToJapanese, KnowsWhatIsAThingAndWhatADeed)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Support for version 9 and earlier will end on March 31.",
         "バージョン9以前に対するサポートは3月31日に終了する。"},
        {"Use debug mode to find the cause.", "原因を見つけるために、デバッグモードを使用してください。"},
        {"A blinking red light means there is an outage in your area.",
         "点滅する赤色のランプは地域に停止があることを意味する。"},
        {"The treaty divided the newly discovered lands between the two countries.",
         "条約は2か国の間で新しく発見された土地を分割した。"},
        {"This is the most widely used drug.", "これは最も広く使用された薬である。"},
        {"Report faults at once.", "故障をすぐに報告してください。"},
        {"Go home and rest.", "帰って、休んでください。"},
        {"Mean people hurt others.", "意地悪な人は他の人を傷つける。"},
        {"Add the buffer and vortex for ten seconds.", "バッファを追加して、10秒間混ぜてください。"},
        {"Several complained about the noise.", "数人は騒音について苦情を言った。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

TEST(EnglishToJapanese, ReadsClausesWhoseJointIsLeftOut)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"I promised my sister I'd look after the twins.", "私は双子の世話をすると姉に約束した。"},
        {"I told Tom's wife he would phone on Sunday.", "私は彼が日曜日に電話するとトムの妻に伝えた。"},
        {"He told me the door opened by itself.", "彼は扉がひとりでに開いたと私に伝えた。"},
        {"Please reply by Friday so we know how many chairs to put out.",
         "私たちが何脚の椅子を出すべきかが分かるように、金曜日までに返信してください。"},
        {"Let me know when your train gets in so I can pick you up.",
         "私があなたを迎えに行けるように、列車がいつ到着するかをお知らせください。"},
        {"I was tired so I went to bed.", "疲れていたので、私は寝た。"},
        {"You can return the item, provided the box is unopened.",
         "箱が未開封である場合、商品を返品できる。"},
        {"We used the tools provided by the customer.", "私たちは顧客によって提供された道具を使用した。"},
        {"The survey shows that most of our customers are happy.",
         "調査は私たちの顧客のほとんどが幸せであることを示す。"},
        {"The time was cut from five days to two.", "時間は5日から2日に短縮された。"},
        {"Could you turn the music down, I'm on the phone.",
         "音楽を小さくしていただけますか。私は電話中である。"},
        {"I can't work with everyone watching me.", "全員が私を見ている間、私は働けない。"},
        {"Cover the wound with a clean dressing.", "きれいな包帯で傷を覆ってください。"},
        {"Please take a seat and the doctor will call you.", "座ってください。医師はあなたに電話する。"},
        {"Please ask a member of staff if you cannot find your size.",
         "サイズを見つけることができない場合、スタッフに相談してください。"},
        {"Ask your doctor if you can drive.", "運転できるかどうかを医師に尋ねてください。"},
        {"Tell the dentist if you are nervous, and she will explain it.",
         "緊張している場合、歯医者に伝えると、彼女は説明する。"},
        {"We waited until the rain stopped and then ran home.",
         "雨がやむまで、私たちは待って、それから走って家に帰った。"},
        {"The path is steep, so wear shoes that you can trust.",
         "道が急であるので、信頼できる靴を履いてください。"},
        {"Tom said he was ill and that he couldn't come.",
         "トムは病気だし、来ることができなかったと言った。"},
        {"My sister says hello, and call her soon.", "私の姉は挨拶する。すぐに彼女に電話してください。"},
        {"Please be quick, as the room is needed at nine.", "部屋が9時に必要であるため、急いでください。"},
        {"The girl planted the seed, watered it every day and sang to it when it rained.",
         "女の子は種を植えて、毎日水をやって、雨が降ったとき、それに歌った。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// What one must not do, what may be so and what comes instead: a slip in these does harm.
TEST(EnglishToJapanese, KeepsWhatLeafletsAndGuidesWarnOf)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Do not take this medicine if you are pregnant, trying to become pregnant, or breastfeeding.",
         "妊娠中であるか、妊娠を計画中であるか、授乳中である場合、この薬を飲まないでください。"},
        {"Do not drive or operate machinery until you know how this medicine affects you.",
         "この薬がどのようにあなたに影響するかが分かるまで、車の運転や機械の操作をしないでください。"},
        {"Make sure the arrow on the filter points in the direction of the airflow.",
         "フィルターの矢印が気流の方向を向くことを確認してください。"},
        {"Old phones should be recycled rather than thrown away.",
         "古い電話は捨てられる代わりにリサイクルされるべきである。"},
        {"Never leave the room without first turning off the heater.",
         "決してヒーターを消さないで部屋を出ないでください。"},
        {"Do not take more than two doses in 24 hours.", "24時間以内に2回分超を服用しないでください。"},
        {"You may feel dizzy, especially if you have not eaten.",
         "食べていない場合は特に、めまいがする場合がある。"},
        {"Turn the knob clockwise to raise the temperature and counterclockwise to lower it.",
         "温度を上げるには、つまみを右回りに回して、下げるには、左回りに回してください。"},
        {"You may be using an old version of the app.", "アプリの旧バージョンを使用している場合がある。"},
        {"You may need to restart your computer.", "場合によってはコンピューターを再起動する必要がある。"},
        {"You will be asked for your password.", "パスワードを入力するように求められる。"},
        {"After opening the app, tap Settings.", "アプリを開いた後に、「設定」をタップしてください。"},
        {"If it fails, check that the filter is installed.",
         "失敗する場合、フィルターが取り付けられていることを確認してください。"},
        {"The car is low on fuel.", "車は燃料が残り少なくなっている。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// Without "she" or "they" the reader would take it for the deed of the one whom the sentence is about.
TEST(EnglishToJapanese, NamesWhomItCouldBeMistakenFor)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Mum hugged Lucy when she arrived.", "彼女が到着したとき、お母さんはルーシーを抱いた。"},
        {"My son sings when he is happy.", "幸せであるとき、私の息子は歌う。"},
        {"My son wants to be a pilot when he grows up.", "大人になったら、私の息子は操縦士になりたい。"},
        {"Dad phoned after they had left.", "彼らが出た後に、お父さんは電話した。"},
        {"The shop was closed while you were on holiday.", "あなたが休暇中の間、店は閉まっていた。"},
        {"We found him sleeping on the sofa.", "私たちは彼がソファーで眠っているのを見つけた。"},
        {"He is the man whose dog saved my life.", "彼は犬が私の命を救った男性である。"},
        {"My aunt, who lives in Leeds, said the soup was cold.",
         "リーズに住んでいる私の伯母はスープが冷たいと言った。"},
        {"My husband hates being early.", "私の夫は早いことが大嫌いである。"},
        {"Tell me which colour you like.", "どの色が好きかを教えてください。"},
        {"The last train back leaves before the concert ends.",
         "コンサートが終わる前に、最後の列車は後ろへ出発する。"},
        {"Tom thought you broke the plate.", "トムはあなたが皿を割ったと思った。"},
        {"The neighbours waited while she was on the phone.", "彼女が電話中の間、隣人は待った。"},
        {"She wants to know who ate the cheese she was saving.",
         "彼女は誰が彼女が保存していたチーズを食べたかを知りたい。"},
        {"The queue is long, so the bread must be good.", "列が長いので、パンはおいしいにちがいない。"},
        {"The twins were hungry because they had missed lunch.",
         "昼食を食べ損ねたため、双子はお腹が空いていた。"},
        {"They didn't know that you broke the plate.", "彼らはあなたが皿を割ったと知らなかった。"},
        {"I've put the letter where you'll see it.", "私は手紙をあなたが見る場所に置いた。"},
        {"I'd completely forgotten.", "私は完全に忘れた。"},
        {"She liked my report, which Anna had written.", "彼女はアンナが書いた私の報告書が好きであった。"},
        {"It's her last day tomorrow.", "それは明日彼女の最後の日である。"},
        {"Don't be fooled by the price.", "価格によってだまされないでください。"},
        {"Turn right at the lights.", "信号で右に曲がってください。"},
        {"I liked the scarf you knitted me.", "私はあなたが私に編んだスカーフが好きであった。"},
        {"I thought about what Dad would have said.", "私はお父さんが何を言っていただろうかを考えた。"},
        {"I still have the letter you wrote when I left home.",
         "私はまだ家を出たときあなたが書いた手紙を持っている。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

// Many words are written in kana as well, and then several words look the same.
TEST(EnglishToJapanese, FindsTheNounsThatDecideWhatAVerbMeans)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"They spent more than 50 dollars on dinner.", "彼らは夕食に50ドル超を使った。"},
        {"Snow began to fall.", "雪は降り始めた。"},
        {"All rooms overlook the lake and come with a small fridge.",
         "すべての部屋は湖を見下ろして、小さい冷蔵庫が付属する。"},
        {"Congratulations on passing your exam!", "試験に合格して、おめでとうございます！"},
        {"The committee agreed to set up a working group.", "委員会は作業部会を設立することに同意した。"},
        {"The treaty put an end to the war.", "条約は戦争を終了した。"},
        {"Someone set off the alarm.", "誰かがアラームを作動させた。"},
        {"The number of visitors has dropped by half.", "来訪者の数は50%下がった。"},
        {"The film is called \"Home\".", "映画は「ホーム」と呼ばれる。"},
        {"She complained that the soup was cold.", "彼女はスープが冷たいと苦情を言った。"},
        {"I found the film boring.", "私は映画を退屈だと思った。"},
        {"We found the staff friendly and helpful.", "私たちはスタッフを親切で役に立つと思った。"},
        {"The problem is getting worse.", "問題は悪くなっている。"},
        {"The problem is finding the time.", "問題は時間を見つけることである。"},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

TEST(EnglishToJapanese, KnowsWhatForecastsMenusAndScoresSay)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"A man was taken to the hospital after his car hit a tree early Sunday morning.",
         "車が日曜日の早朝に木にぶつかった後に、男性が病院に連れて行かれた。"},
        {"Sunny skies will return on Saturday, with highs in the low twenties.",
         "土曜日にまた晴れる。最高気温は20度台前半である。"},
        {"There is a fifty percent chance of snow this afternoon.", "今日の午後の雪の確率は50%である。"},
        {"The typhoon is moving slowly north and could reach the coast by Wednesday.",
         "台風はゆっくり北に行っていて、水曜日までに海岸に達するかもしれない。"},
        {"The weather should be nice tomorrow.", "天気は明日良いはずである。"},
        {"The meeting was canceled because of the storm, which started on Friday.",
         "会議は嵐のために中止になった。嵐は金曜日に始まった。"},
        {"They won the game, beating the champions 2 to 0.",
         "彼らは試合に勝って、2対0でチャンピオンを負かした。"},
        {"Japan beat Spain 2 to 1 on Thursday.", "日本は木曜日に2対1でスペインに勝った。"},
        {"If you have allergies, please tell your server before you order.",
         "アレルギーを持っている場合、注文する前に、店員に伝えてください。"},
        {"Ask your server administrator for help.", "助けをサーバー管理者に求めてください。"},
        {"Leave the cake in the tin to cool completely before you slice it.",
         "薄く切る前に、型でケーキを完全に冷ましてください。"},
        {"Another user has already taken this name.", "別のユーザーがすでにこの名前を使用している。"},
        {"He could lose his job.", "彼は職を失うかもしれない。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

TEST(EnglishToJapanese, KnowsWhatKitchensAndInvitationsMean)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"Fry the mushrooms in butter.", "バターできのこを炒めてください。"},
        {"Fry the fish in hot oil.", "熱い油で魚を揚げてください。"},
        {"Once dry, paint the other side.", "乾いたら、もう一方の側を塗装してください。"},
        {"He didn't eat a thing.", "彼は何も食べなかった。"},
        {"The party is at our house on Saturday.", "パーティーは土曜日に私たちの家で開かれる。"},
        {"Don't let him tell you otherwise.", "彼が違うと言っても、彼を信じないでください。"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toJapanese(source), expected) << source;
}

TEST(JapaneseToEnglish, FindsTheWordThatKanaStandsFor)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"猫がねている。", "The cat is sleeping."},
        {"本をよんでいます。", "I am reading a book."},
        {"兄はまだおこっていますか。", "Is my older brother still angry?"},
        {"地震がおこりました。", "An earthquake happened."},
        {"ドアをしめてください。", "Close the door."},
        {"ねじをしめてください。", "Tighten the screw."},
        {"新しい靴をかいました。", "I bought new shoes."},
        {"紙をおる。", "Fold the paper."},
        {"小さい子どもが二人おります。", "I have 2 small children."},
        {"たかいホテル。", "The expensive hotel."},
        {"この部屋は使いやすい。", "This room is easy to use."}, // not cheap
        {"音が大きくなりました。", "The sound became loud."},    // 鳴る is something else
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

// The same kana stand for several verbs, and what MeCab cuts up is a word.
TEST(JapaneseToEnglish, ReadsWordsInKanaByWhatStandsBesideThem)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"問題をとく。", "Solve the problem."},
        {"卵をとく。", "Beat the egg."},
        {"誤解をとく。", "Clear up the misunderstanding."},
        {"牛乳をかってきて。", "Buy milk."},
        {"うさぎをかっている。", "I have a rabbit."},
        {"試合にかった。", "I won the match."},
        {"風がふいてきた。", "The wind blew."},
        {"ぞうきんで床をふく。", "Wipe the floor with the cleaning cloth."},
        {"ふたをあけて、お湯を線までそそぐ。", "Open the lid, and pour the hot water to the line."},
        {"まいにち練習する。", "I practice every day."},
        {"なまえを書いて。", "Write your name."},
        {"この機械はとてもべんりです。", "This machine is very convenient."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// Stories for children and notes write nouns in kana, too, and MeCab would find other words in them.
TEST(JapaneseToEnglish, FindsNounsInKanaAndNowhereElse)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"つるが空を飛んでいる。", "A crane is flying in the sky."},
        {"はこのなかにとうふがある。", "There is tofu in the box."},
        {"むらの子どもがいけで遊んだ。", "The child in the village played in the pond."},
        {"三びきのこぶたが家を建てた。", "3 piglets built a house."},
        {"おおかみが家をふきとばした。", "The wolf blew away the house."},
        {"届くまで待ってください。", "Wait until it arrives."},              // no bear
        {"どうすればいいのかわからない。", "I do not know what to do."},     // no river
        {"これはこの本です。", "This is this book."},                        // no box
        {"来てくださり、ありがとうございました。", "Thank you for coming."}, // no pipe
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, TellsWhatFirmsProposeShipAndAgreeOn)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"部長から、採用を増やしてはどうかという意見が出ました。", "The manager proposed increasing hiring."},
        {"サンプルを三種類送っていただけますか。", "Could you send me 3 kinds of samples?"},
        {"来月、部品500個の納品が予定されています。", "The delivery of 500 parts is scheduled next month."},
        {"工事は9時から翌朝6時まで行います。",
         "The construction is carried out from 9 o'clock to 6 o'clock next morning."},
        {"著作権は当社または著者に帰属します。", "The copyright belongs to us or the author."},
        {"価格を100円まで下げます。", "I lower the price to 100 yen."},
        {"お支払いはカードでも構いません。", "You may pay by card."},
        {"新規顧客数が増えた。", "The number of new customers increased."},
        {"荷物が届くためには、住所が必要だ。",
         "In order for the package to arrive, an address is necessary."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// だけ, しか, ばかり and まで hide who does it, to whom and what.
TEST(JapaneseToEnglish, KnowsWhatParticlesSingleOut)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"弟だけ来た。", "Only my younger brother came."},
        {"弟だけ連れて行った。", "I took only my younger brother."},
        {"弟ばかりほめられた。", "Only my younger brother was praised."},
        {"弟まで来た。", "Even my younger brother came."},
        {"母にだけ話した。", "I spoke to only my mother."},
        {"あなたにしか頼めない。", "I can ask only you."},
        {"猫しか飼っていない。", "I have only the cat."},
        {"子どもにもできる。", "Even children can do it."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, ReadsPlainSentencesOfEverydayLife)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"あと十分で夕飯ができます。", "Dinner is ready in 10 minutes."}, // no 十分な
        {"またプリンターが紙詰まりを起こしています。", "The printer causes paper jam again."},
        {"ここで写真を撮ることは許されていません。", "You must not take a picture here."},
        {"りんごはまだ熟していません。", "The apple has not been ripe yet."},
        {"先生は宿題をたくさん出しました。", "The teacher gave a lot of homework."},
        {"お酒は飲みますが、たばこは吸いません。", "I will drink the alcohol, but I do not smoke."},
        {"夜十時から朝六時まで入れません。", "You cannot enter from 10 p.m. to 6 a.m."},
        {"新しい車を買う余裕がありません。", "I do not have money to buy a new car."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, ReadsWhatTalkShortensAtTheEnd)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"牛乳を買っちゃいました。", "I bought milk."},
        {"急がなくたっていいよ。", "You do not need to hurry."},
        {"明日行くつもり。", "I plan to go tomorrow."},
        {"窓を閉めるの忘れた。", "I forgot to close the window."},
        {"プリンを食べたの誰？", "Who ate pudding?"},
        {"妹は学校に行くかな。", "I wonder if my younger sister goes to school."},
        {"明日は休み。", "Tomorrow is a day off."},
        {"この店が好き。", "I like this shop."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// What で says a thing to be, and what it says to be done with or where
TEST(JapaneseToEnglish, TellsWhatAThingIsFromWhereSomethingIsDone)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"これは一時的な現象で、すぐに直ります。",
         "This is a temporary phenomenon, and is fixed immediately."},
        {"これは父の時計で、とても古い。", "This is my father's clock, and is very old."},
        {"A社は自動車部品のメーカーで、従業員は百人です。",
         "Company A is the manufacturer of auto parts, and there are 100 employees."},
        {"会議は大きな部屋で、行います。", "The meeting is held in a large room."},
        {"スープは弱火で、煮ます。", "Simmer the soup with the low heat."},
        {"姉は京都の大学で、英語を教えている。",
         "My older sister teaches English at the university of Kyoto."},
        {"どの部品か説明書で調べてください。", "Check which part it is with the manual."},
        {"誰の傘か分かりますか。", "Do you know whose umbrella it is?"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// What belongs to the noun before it, and how many of them a clause describes
TEST(JapaneseToEnglish, TellsWhoseItIsAndOfHowMany)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"会員とその家族を招待した。", "I invited the member and their family."},
        {"事故とその原因を調べている。", "They are investigating the accident and its cause."},
        {"この町に住む人の多くは、農業をしている。",
         "Many of the people who live in this town do agriculture."},
        {"会員の中から三名を選びます。", "I will choose 3 people from among members."},
        {"男が逃げたと警察はみている。", "A man escaped according to the police."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// Letters, notices, recipes and tales: who said it, what goes with what, when it was
TEST(JapaneseToEnglish, ReadsNotesNoticesRecipesAndTales)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"三年前の写真を見つけた。", "I found a photo from 3 years ago."},
        {"玉ねぎは薄切り、にんじんは細切りにします。",
         "Slice the onions thinly, and cut the carrots into thin strips."},
        {"昨日駅で友達に会った。", "I met a friend at the station yesterday."},
        {"母が送ってきた荷物、開けてみた？", "Did you open the package that my mother sent?"},
        {"騒がず、静かに待ちましょう。", "Let's not make noise, and let's wait quietly."},
        {"友達に会ったって聞いたよ。", "I heard that you met a friend."},
        {"疲れたし、もう寝よう。", "I got tired, so let's go to bed now."},
        {"誰が来たの?", "Who came?"},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, ReadsInstructionsAndNoticesAsTheyAreMeant)
{
    const std::pair<const char*, const char*> cases[] = {
        {"データを送信中は、電源を切らないでください。",
         "While sending the data, do not turn off the power."},
        {"フィルターは約2年ごとに交換してください。", "Replace the filter about every 2 years."},
        {"暑いため、窓を開けた。", "Because it was hot, I opened the window."},
        {"電源を切っても、保存したデータは消えません。",
         "Even if you turn off the power, the saved data does not disappear."},
        {"発熱して故障の原因となることがあります。", "This may heat up and cause a failure."},
        {"体を動かさないでください。", "Do not move."},
        {"お支払いは現金でお願いします。", "Pay in cash."},
        {"どこからか声が聞こえた。", "I could hear the voice from somewhere."},
        {"寝る前まで本を読んだ。", "I read a book until I slept."},
        {"直射日光の当たる場所に置かないでください。", "Do not put it in direct sunlight."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

// What parents, neighbours and guests are told: how hard it was, which Sunday, how many may come
TEST(JapaneseToEnglish, ReadsCircularsRecipesAndThanks)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"祖母がどんなに優しかったかを思い出した。", "I remembered how kind my grandmother was."},
        {"この問題がいかに深刻かを説明した。", "We explained how serious this problem was."},
        {"来月の最後の日曜日に行きます。", "I will go on the last Sunday of next month."},
        {"会議は毎月第1月曜日です。", "The meeting is on the 1st Monday of every month."},
        {"保護者は2名まで参加できます。", "Up to 2 parents can participate."},
        {"送料は無料で、手数料は200円です。", "The shipping cost is free, and the fee is 200 yen."},
        {"にんじんは千切りにして、塩をふります。",
         "Cut the carrots into thin strips, and sprinkle the salt."},
        {"道に迷って、結局タクシーに乗った。", "I got lost, and took the taxi in the end."},
        {"熱がある場合は、登園を控えてください。", "If you have a fever, stay home."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, TakesSayingsAndVerbsAsTheirNounsMeanThem)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"彼の説明はどうも腑に落ちない。", "His explanation does not make sense quite."},
        {"候補を三社に絞りました。", "I narrowed down the candidate to 3 companies."},
        {"輸出が振るわない。", "The export does not do well."},
        {"意見が割れている。", "The opinion is divided."},
        {"折れた紙幣は使えません。", "The bent note cannot be used."},
        {"開始時間がいつもより30分遅くなります。", "The start time becomes 30 minutes later than usual."},
        {"在庫を七割まで圧縮します。", "I will reduce the stock to 70%."},
        {"判断に迷ったら店長を呼んでください。", "If you are unsure, call the store manager."},
        {"駅からそのまま三階に来てください。", "Come straight to the 3rd floor from the station."},
        {"けがをしたが、命に別状はなかった。", "I was injured, but there was no danger to life."},
        {"検査結果が出た。", "Test result came out."}, // 結果 ends the compound
        {"この方法は効果的です。", "This method is effective."},
        {"皆様に支えられた。", "I was supported by everyone."},
        {"市役所がATMの操作をお願いすることは絶対にありません。",
         "The city hall does not ask the operation of ATM under any circumstances."}};
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// Who asks for it does not rest, play or carry the lunch himself.
TEST(JapaneseToEnglish, KnowsWhoIsLetDoSomething)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"本体が熱くなったら、しばらく休ませてください。",
         "If the main unit becomes hot, let it rest for a while."},
        {"お子さまは、必ず大人のそばで遊ばせてください。", "Always let the child play near the adult."},
        {"名前を書いて持たせてください。", "Write your name and hand it to the child."},
        {"ペットには食べさせないでください。", "Do not let the pet eat."},
        {"少し考えさせてください。", "Let me think a little."},
        {"私にやらせてください。", "Let me do it."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, KnowsWhoIsToldGivenAndMade)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"友達に手伝ってもらえた。", "A friend helped me."},
        {"先生に「早く帰りなさい」と言われた。", "I was told by the teacher \"Go home early\"."},
        {"母は私を医者に行かせた。", "My mother made me go to the doctor."},
        {"明日の会議は欠席します。", "I am absent from tomorrow's meeting."},
        {"会員の方は無料でご招待します。", "I will invite the member free of charge."},
        {"パスワードを変更するよう求められます。", "You are asked to change the password."},
        {"上司から叱られた。", "I was scolded by the supervisor."},
        {"まだ食べ終わっていません。", "I have not finished eating yet."},
        {"荷物を無料で運んでもらえます。", "You can have a package carried free of charge."},
        {"弟子は、道具に触らせてもらえなかった。", "The pupil was not allowed to touch the tool."},
        {"加盟店には、二週間の研修を受けていただきます。", "The franchisee has 2-week training."},
        {"自転車は、持ち主に返却された。", "The bicycle was returned to the owner."},
        {"従業員に休みを取らせなければならない。", "You must make the employee take the day off."},
        {"容器を落下させないでください。", "Do not drop the container."},
        {"この橋は1920年に造られ、今も使われています。",
         "This bridge was built in 1920, and is still used."}};
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english) << japanese;
}

TEST(JapaneseToEnglish, KnowsTopicsThatDoNothingThemselves)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"京都、行ったことある？", "Have you been to Kyoto?"},
        {"10人まで参加できます。", "Up to 10 people can participate."},
        {"切手を約500枚持っている。", "I have about 500 stamps."},
        {"古い本や雑誌を20冊売った。", "I sold old books and magazines, 20 in total."},
        {"タイマーは最大12時間後まで予約できます。", "The timer can be reserved up to 12 hours ahead."},
        {"上司と警備室に報告すること。", "Report to the supervisor and the security office."},
        {"新しい会社と、来月から取引を始めます。",
         "I will start the transaction from next month with a new company."},
        {"監査法人から評価方法について改善を求められている。",
         "I am asked for the improvement about the evaluation method from the audit firm."},
        {"傘を貸してくれてありがとう。", "Thank you for lending me your umbrella."},
        {"このプリンターは両面印刷ができます。", "This printer can do the double-sided printing."},
        {"社員は全員、研修に参加しなければなりません。", "All employees must participate in training."},
        {"富士山は二回登りました。", "I climbed Mount Fuji twice."},
        {"この前できたカフェ、昨日行ってきたよ。", "I went yesterday to the cafe that opened the other day."},
        {"バスはもう行ってしまった。", "The bus has already gone."},
        {"今電車に乗ったところ。", "I just took the train now."},
        {"来週の同窓会は行けません。", "I cannot go to next week's class reunion."},
        {"明日の飲み会、行けなくなった。", "I cannot go to tomorrow's drinking party."},
        {"キャンセル料は、宿泊料金の半額を申し受けます。",
         "We charge half of the room rate as the cancellation fee."},
        {"部長、昨日の資料を見ていただけますか。", "Manager, could you see yesterday's materials?"},
        {"店長は昨日辞めました。", "The store manager quit yesterday."},
        {"社長が到着されたら、知らせてください。", "When the president arrives, inform me."},
        {"美しい色から「森の宝石」とも呼ばれる。",
         "It is called \"Gem of the forest\" from the beautiful color."},
        {"先生に呼ばれた。", "I was called by the teacher."},
        {"電源を切ると、データは消え、元に戻すことはできません。",
         "When you turn off the power, the data disappears, so you cannot restore it."},
        {"電源スイッチを切り、通電していないことを確認してください。",
         "Turn off the power switch, and confirm that there is no power."},
        {"症状が解消しない場合は使用を中止してください。", "If the symptom is not resolved, stop the use."},
        {"ボンベは涼しい場所に立てて保管すること。",
         "Store the compressed gas cylinder upright in a cool place."},
        {"ドアが開いた状態で運転しないでください。", "Do not drive with the door open."},
        {"申請が認められなかった場合は、不服を申し立てることができます。",
         "If the application is rejected, you can declare the dissatisfaction."},
        {"江戸時代に建てられ、今は資料館だ。", "It is built in the Edo period, and now is a museum."},
        {"次回は五月十日に本社で行う。", "The next meeting is held at the head office on May 10."},
        {"ハンドルに荷物をかけると、倒れることがあります。",
         "When you hang the package in the handle, it may fall over."},
        {"この寺は八世紀に建てられたとされている。",
         "It is said that this temple was built in the 8th century."},
        {"電車が止まっていたので、歩くことに。", "The train was stopped, so I decided to walk."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// Phrases go to the verb that has them, and what is said once counts for each of a row.
TEST(JapaneseToEnglish, TiesPhrasesToTheVerbThatHasThem)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"青い線は気温、赤い線は湿度を表しています。",
         "The blue line represents the temperature, and the red line represents humidity."},
        {"父は新聞、母は本を読んでいる。",
         "My father is reading the newspaper, and my mother is reading a book."},
        {"会費は三千円、足りない分は会社が払います。",
         "The membership fee is 3,000 yen, and the company pays the missing part."},
        {"打ち合わせは明日の三時、資料を忘れないこと。",
         "The meeting is at 3 o'clock tomorrow. Do not forget materials."},
        {"断水後、蛇口から濁った水が出ることがあります。",
         "Water that became cloudy may come out from the faucet after the water outage."},
        {"当社の情報の取り扱いについて説明します。", "We explain our handling of the information."},
        {"メールを送りたい相手を選びます。", "Choose the other party that you want to send the e-mail to."},
        {"誤って操作したことによる損害は補償されません。",
         "The damage caused by operating by mistake is not compensated."},
        {"角のない、丸い石を使います。", "Use a round stone without a corner."},
        {"底の浅い鍋は使わないでください。", "Do not use the pot with a shallow bottom."},
        {"三社と取引を続けている。", "I continue the transaction with 3 companies."},
        {"色は黒を選びました。", "I chose black for the color."},
        {"兄と私は、年が離れているのであまりけんかをしない。",
         "Because my older brother and I are far apart in age, we do not quarrel very much."},
        {"この割引は、初めて購入されるお客様に限り適用されます。",
         "This discount is applied only for the customer who purchases for the first time."},
        {"退職する社員のために、送別会を開いた。",
         "The farewell party was held for the employee that leaves the company."},
        {"兄は働くために東京へ行った。", "In order to work, my older brother went to Tokyo."},
        {"彼は、自分が間違っていたことを認めた。", "He admitted that he was wrong."},
        {"医師は、眠ることが大切だと話している。", "The doctor is saying that it is important to sleep."},
        {"会社が負担するのは、交通費だけです。", "What the company bears is only transportation expenses."},
        {"免許をお持ちで、英語が得意な方を探しています。",
         "I am looking for a person who has a license and who is good at English."},
        {"市では、無料の相談会を開いています。", "The city has a free consultation event."},
        {"新薬は患者に効果があることが分かった。",
         "It was found that the new medicine is effective for the patient."},
        {"専門家は、対策を急がなければ被害が広がると警告している。",
         "The expert warns that the damage spreads if he does not hurry the measure."},
        {"組合側は賃上げを求めたが、会社側は難しいと回答した。",
         "The union side asked for the wage increase, but the company side answered that it is difficult."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// How much so, why, only when, and what alone
TEST(JapaneseToEnglish, JoinsClausesAsTheyAreMeant)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"息が白くなるほど寒かった。", "It was so cold that the breath became white."},
        {"涙が出るほど笑った。", "I laughed so much that tears came."},
        {"音が出ないのは、ケーブルが抜けているためです。",
         "Because the cable is unplugged, the sound does not come out."},
        {"糸が切れるのは、針が曲がっているか、糸が古いからです。",
         "Because the needle is bent or the thread is old, the thread breaks."},
        {"契約を解除できるのは、違反があった場合に限ります。",
         "Only if there is a breach, you can terminate the contract."},
        {"壊れたのは取っ手だけで、本体は無事でした。",
         "What broke is only the handle. The main unit was safe."},
        {"指が1本入るくらいの強さで巻いてください。", "Wind it so that one finger enters."},
        {"保証期間内でも有料になることがあります。", "It may cost money even within the warranty period."},
        {"来るかどうかはまだ分かりません。", "I do not know yet whether he comes."},
        {"約400万年前に作られた。", "It was made about 4,000,000 years ago."},
        {"彼は1900年、留学した。", "He studied abroad in 1900."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

// Nouns in set forms say something else than their words.
TEST(JapaneseToEnglish, FindsWhatIsPartOfWhichClause)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"受付で署名を求められた。", "I was asked for the signature at the reception."},
        {"赤だけなら安い。", "If it is only red, it is cheap."},
        {"火が消えて煙が出なくなるまで水をかけてください。",
         "Splash the water until the fire goes out and the smoke no longer comes out."},
        {"代金を受け取り、金額が合っていることを確認します。",
         "I will receive the price, and I confirm that the amount matches."},
        {"地球の温度が上がり、氷が溶けていると考えられている。",
         "It is thought that the temperature of the earth rises, and the ice melts."},
        {"どの道を行けば早く着くか教えてください。", "Tell me which road to go so that you arrive early."},
        {"大変なのは、毎日続けることです。", "What is hard is continuing every day."},
        {"ファイルを閉じようとしたときに、画面が表示されない問題を修正しました。",
         "I corrected the problem that the screen is not displayed when I tried to close the file."},
        {"箱の上に乗ったり、重さが10キロを超える物を置いたりしないでください。",
         "Do not get on the box, or put the thing whose weight exceeds 10 kilograms."},
        {"子どもの医療費は、中学校を卒業するまで全額助成されます。",
         "The child's medical expenses are subsidized in full until they graduate from the junior high "
         "school."},
        {"来週の会議なんだけど、時間を変えてもいい？",
         "Regarding next week's meeting, may I change the time?"},
        {"飛行機が欠航になり、もう一泊することになった。",
         "The airplane was cancelled, and it was decided to stay for one more night."},
        {"課長は値上げを見送るよう提案した。", "The manager proposed putting off the price hike."},
        {"ジャガイモが柔らかくなるまで、ふたをして弱火で十五分煮ます。",
         "Until the potatoes become soft, cover and simmer them for 15 minutes with the low heat."},
        {"前輪を取り付けたら、まっすぐ回るかどうか手で回して確かめます。",
         "Once you attach a front wheel, turn it with your hands and make sure whether it turns straight."},
        {"息子を名乗る男から、お金をなくしたので貸してほしいという電話がありました。",
         "The man who gives their name my son said that because they lost money, they want you to lend it."},
        {"調査によると、続けたいと答えた人が七割を占めた。",
         "A person who answered that they wanted to continue accounted for 70% according to the survey."},
        {"警察官が家に来てカードを預かることは、絶対にありません。",
         "A police officer never comes to the house and keeps the card."},
        {"県警は、男が金を盗んだとみて調べている。",
         "The prefectural police think that a man stole money, and are investigating it."},
        {"家の中に川が流れていて、魚が泳いでいる夢を見た。",
         "I had a dream in which the river was flowing in the house and fish is swimming."},
        {"回答者の七割が、値上げされても買い続けると答えた。",
         "70% of the respondents answered that even if they are raised, they would keep buying."},
        {"古い友人を装って、投資の話を持ちかける手口に注意してください。",
         "Be careful of the modus operandi that pretends an old friend and proposes the talk about the "
         "investment."},
        {"契約を急がせる相手には、父が決めると伝えましょう。",
         "Let's tell the other party who hurries the contract that my father decides it."},
        {"植物を採ったり、登山道を外れて歩いたりすることは固く禁じられています。",
         "Taking the plant or coming off the mountain trail and walking is prohibited strictly."},
        {"先着順ですので、希望者が多くても抽選は行いません。",
         "It is an order of arrival, so even if there are many those who wishes, the lottery is not carried "
         "out."},
        {"個人で使うために持ち込む場合でも、申告が必要です。",
         "Even if you bring it in to use with the individual, a declaration is necessary."},
    };
    for (const auto& [japanese, english] : cases)
        EXPECT_EQ(toEnglish(japanese), english);
}

TEST(JapaneseToEnglish, ReadsNounsInSetForms)
{
    static constexpr std::pair<const char*, const char*> cases[] = {
        {"幸い命に別状はなかった。", "Fortunately, there was no danger to life."},
        {"一から教えます。", "I will tell from scratch."},
        {"折り返しの連絡がありません。", "There is no reply."},
        {"好きな日に休んでください。", "Rest on any day you like."},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, TellsOriginsPlansAndPeriodsOfNews)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"長野県産のりんごが届きました。", "An apple from the Nagano prefecture arrived."},
        {"フランス産のワインを飲んだ。", "I drank wine from France."},
        {"新商品は6月の発売を予定しています。", "The new product is scheduled to be released in June."},
        {"4〜6月期の売上高は10%増えた。", "Sales of the quarter from April to June increased by 10%."},
        {"11月分以降の家賃を値上げします。", "I will raise the rent from November."},
        {"ペットは居住スペースには入れません。", "The pet cannot enter the living space."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, CountsMeasuresAndPairsThings)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"レシートと返品する商品をお持ちください。", "Please bring the receipt and the product to return."},
        {"言語と地域を選択する画面が表示されます。",
         "The screen to select the language and the area is displayed."},
        {"姉と新しい店に行った。", "I went to a new shop with my older sister."},
        {"午前9時から正午まで停電します。", "There is a power failure from 9 a.m. to noon."},
        {"この自転車の最大積載量は、荷台が10キロ、前かごが3キロです。",
         "The maximum load of this bicycle is 10 kilograms for carriers and 3 kilograms for front baskets."},
        {"19世紀末に建てられた駅舎です。",
         "It is the station building that was built at the end of the 19th century."},
        {"1990年代半ばに流行した曲です。", "It is the song that was spread in the mid-1990s."},
        {"5月3日（土）から5日（月）まで休業いたします。",
         "We will be closed from May 3 (Saturday) to the 5th (Monday)."},
        {"長さ5メートル、幅2メートルの布です。", "It is the cloth 5 meters long and 2 meters wide."},
        {"小麦粉100グラムとバター50グラムを混ぜます。", "Mix 100 grams of flour and 50 grams of butter."},
        {"A4の紙を10枚用意してください。", "Prepare 10 sheets of A4 paper."},
        {"すべての部屋の窓を閉めてください。", "Close the window of all rooms."},
        {"20歳から65歳までの男女1,000人を対象に調査した。",
         "We investigated for 1,000 men and women aged 20 to 65."},
        {"10人のチームで働いています。", "I work with the team of 10 people."},
        {"車の運転や機械の操作をしないでください。", "Do not drive your car or operate the machine."},
        {"塩素濃度を0.4から1.0mg/Lに保ちます。", "Keep the chlorine concentration at 0.4-1.0 mg/L."},
        {"会員は全国に5千人います。", "5,000 members are in the whole country."},
        {"赤い屋根の小さな家です。", "It is the small house with a red roof."},
        {"返品された商品2点の代金を差し引きます。",
         "I will deduct the price of 2 products that were returned."},
        {"注文した商品のうち、カーテンは在庫がありません。",
         "Of the ordered products, there is no stock of the curtain."},
        {"接種後30分は会場で待ってください。", "Wait at the venue for 30 minutes after the vaccination."},
        {"小さくうなずいた。", "I nodded slightly."},
        {"客室は禁煙で、海が見えます。", "The guest room is non-smoking, and you can see the sea."},
        {"応募者は定員の2倍を超えた。", "The applicant exceeded twice the capacity."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, TellsHowMuchMoreHowFarAndHow)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"雨が激しく降っている。", "It is raining heavily."},
        {"この川は日本で3番目に長い。", "This river is the third longest in Japan."},
        {"前から2番目の席が空いている。", "The 2nd seat from the front is free."},
        {"12ページの図を見てください。", "Look at the figure on page 12."},
        {"注射器1万本につき単価をご回答ください。", "Please answer the unit price per 10,000 syringes."},
        {"帰りに牛乳を買ってきて。", "Buy milk on the way home."},
        {"会費は男性4千円、女性3千円です。",
         "The membership fee is 4,000 yen for men and 3,000 yen for women."},
        {"去年より人数が少なかった。", "The number of people was smaller than last year."},
        {"24時間は様子を見てください。", "Wait and see for 24 hours."},
        {"過去5年、事故が多い。", "There are many accidents in the past 5 years."},
        {"火口から20キロ以内の住民が避難した。",
         "The resident within 20 kilometers evacuated from the crater."},
        {"夜の1時過ぎまで聞こえました。", "I could hear until after 1 a.m."},
        {"B社のほうが5万円ほど安い。", "Company B is about 50,000 yen cheaper."},
        {"池に飛び込んだ。", "I jumped into the pond."},
        {"三度の火災に遭った。", "It met 3 fires."},
        {"参加者のほぼ全員が賛成した。", "Almost all participants agreed."},
        {"会議は1時間半で終わった。", "The meeting ended in one and a half hours."},
        {"ケーキを半分以上食べた。", "I ate more than half of the cake."},
        {"部屋は広く、景色もよかった。", "The room was large, and scenery was also good."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, CountsThingsWhereverTheNumberStands)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"3個りんごを買った。", "I bought 3 apples."},
        {"あと3枚紙が必要です。", "3 more sheets of paper are necessary."},
        {"もう1台パソコンがほしい。", "I want one more computer."},
        {"子どもたちにお菓子を2つずつあげた。", "I gave 2 sweets each to the children."},
        {"1日に8杯以上の水を飲む。", "I drink 8 cups or more of water per day."},
        {"一度に10冊まで借りられます。", "You can borrow up to 10 books at once."},
        {"駅まであと何キロですか。", "How many more kilometers is it to the station?"},
        {"いつもより1時間多くかかった。", "It took one hour more than usual."},
        {"ドライバーよりレンチのほうが使いやすい。", "The wrench is easier to use than the screwdriver."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, KnowsOnWhichSideOfTheThingItIs)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"窓の外側の汚れを落とす。", "I remove dirt on the outside of the window."},
        {"写真の右の人が兄です。", "The person on the right of the photo is an older brother."},
        {"赤い服の女性に聞いた。", "I asked the woman in red clothes."},
        {"車の後ろの席に座る。", "Sit in the rear seat of the car."},
        {"駅から近いホテルに泊まる。", "I stay at the hotel close to the station."},
        {"妻と私は別々の部屋で寝ている。", "My wife and I are sleeping in separate rooms."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, ReadsSchoolNotesRecipesAndPlansWithFriends)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"彼はゆっくりと歩き出した。", "He began to walk slowly."},
        {"少女は声を殺して泣いた。", "The little girl cried silently."},
        {"鍋を弱火にかけて、牛乳を温めます。", "Heat the pot with the low heat, and warm the milk."},
        {"今日の飲み会はパスします。", "I will skip today's drinking party."},
        {"残高が一万円以上あるかどうか確かめてください。",
         "Make sure whether the balance is 10,000 yen or more."},
        {"揺れはすぐに収まった。", "Shaking subsided immediately."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, OrdersAsksTheWayAndTellsWhatWasNoticedWhere)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"領収書ください。", "Give me the receipt."},
        {"お待ちください。", "Please wait."},
        {"コーヒーをもう二つお願いします。", "I would like 2 more coffees."},
        {"鍵を忘れたことに会社で気づいた。", "I noticed in the office that I forgot my key."},
        {"今日は戻らないと伝えておきました。", "I said that he would not return today."},
        {"駅に着いたら、まず昼ご飯を食べよう。", "When we arrive at the station, let's eat lunch first."},
        {"大きいのと小さいの、どっちがいい?", "Which is better, the large one or the small one?"},
        {"財布を家に置いたまま出かけた。", "I went out with the wallet left in the house."},
        {"課長は忙しいから、後で電話したほうがいい。", "Because the manager is busy, you should call later."},
        {"部長に頼まれたことを忘れていた。", "I forgot what the manager asked me."},
        {"荷物を預けに行きました。", "I went to leave baggage."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, ReadsLabelsReviewsForecastsAndShortNews)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"小麦と大豆を含む食品は避けてください。", "Avoid the food including the wheat and the soybeans."},
        {"料理と旅行についての本を読む。", "I read a book about the dish and the trip."},
        {"50代の男が逮捕されました。", "A man in his 50s was arrested."},
        {"30代の女性を募集しています。", "We are recruiting women in their 30s."},
        {"女性が自分の車で来た。", "A woman came with her own car."},
        {"男が財布を盗んだ。", "A man stole the wallet."},
        {"市長が自分の車で来た。", "The mayor came with their own car."},
        {"買った翌日に壊れました。", "The day after buying, it broke."},
        {"この町には観光客が多く訪れます。", "Many tourists visit this town."},
        {"写真と色が少し違います。", "The color is different a little from the photo."},
        {"予備の電池があると安心です。", "It is safer to have a spare battery."},
        {"息子にあげたところ、とても喜んでいました。", "When I gave to my son, my son was very pleased."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, KnowsWhatPeopleSayAboutTheHouse)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"水を出しっぱなしにしないでください。", "Do not leave the water running."},
        {"くしゃみが止まらない。", "I keep sneezing."},
        {"私について来てください。", "Follow me."},
        {"夫はごみ出しを忘れて出かけた。", "My husband forgot to take out the garbage and went out."},
        {"味はとてもいいです。", "The taste is very good."},
        {"雨でずぶぬれになった。", "I got soaked because of the rain."},
        {"静かなので、よくここで勉強しています。", "It is quiet, so I often study here."},
        {"母に、本を贈ることにしました。", "I decided to give a book to my mother."},
        {"彼は一度も謝らなかった。", "He did not apologize even once."},
        {"仕事を終えて、病院に行った。", "I finished work, and went to the hospital."},
        {"駅前に図書館ができた。", "A library opened in front of the station."},
        {"修理に二万円かかった。", "The repair cost 20,000 yen."},
        {"明日は晴れるといいな。", "I hope it is sunny."},
        {"彼女はやせている。", "She is thin."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, KnowsWhoseWishGiftAndAbsenceItIs)
{
    const std::pair<const char*, const char*> sentences[] = {
        {"家に帰って、早く寝たい。", "I want to go home and go to bed early."},
        {"会社を辞めて、後悔したくない。", "I quit the company, and do not want to regret."},
        {"友達が買った野菜をくれた。", "A friend gave me vegetables that he bought."},
        {"熱が下がったら、明日は学校に行けると思います。",
         "If the fever goes down, I think that I can go to school tomorrow."},
        {"彼女と別れてから、何をしても楽しくない。",
         "Since I broke up with her, no matter what I do, it is not fun."},
        {"結婚してから、引っ越すつもりです。", "After getting married, I plan to move."},
        {"焦らないで、まだ時間はあるよ。", "Do not hurry. I still have the time."},
        {"彼は心配しないで、寝ていた。", "He was sleeping without worrying."},
        {"課長は今日出張です。", "The manager is on a business trip today."},
    };
    for (const auto& [source, expected] : sentences)
        EXPECT_EQ(toEnglish(source), expected) << source;
}

TEST(JapaneseToEnglish, LeavesWordsInKanaToTheUserWhoRegisteredThem)
{
    Lexicon lexicon(japaneseWords, false);
    const JapaneseAnalyser analyser(EDITOR_STAGE "/je/data/terms.dic");
    lexicon.define({{"なまえ", WordClass::Noun, "nickname", {}, 0}});
    const char* sentence = "なまえを書いて。";
    const auto reading = lexicon.read(sentence);
    EXPECT_EQ(platform::toUtf8(japaneseToEnglish(platform::fromUtf8(sentence), JapaneseKind::of(0), {},
                                                 analyser, lexicon, {})
                                   ->text),
              "Write a nickname.");
}

TEST(EnglishToJapanese, FindsTheVerbOfTheSentenceAndWhatEachClauseIsAbout)
{
    for (const auto& [source, expected] : std::initializer_list<std::pair<const char*, const char*>>{
             {"A stranger offered to help me change the tire.",
              "知らない人が私がタイヤを交換するのを手伝うと申し出た。"},
             {"The battery lasted longer than the maker claims.",
              "バッテリーはメーカーが主張するより長くもった。"},
             {"The woman injured in the crash died in the hospital.",
              "衝突でけがをされた女性は病院で死んだ。"},
             {"The letter sent last week never arrived.", "先週送られた手紙は決して届かなかった。"},
             {"I heard the door close.", "私は扉が閉まるのを聞いた。"},
             {"There is a light in the hall that never goes off.", "廊下に決して消えない明かりがある。"},
             {"I have a friend in Osaka who speaks five languages.", "私は大阪に5つの言語を話す友人がいる。"},
             {"He said he was tired and went to bed.", "彼は疲れていると言って、寝た。"},
             {"Bats sleep during the day and wake up when it gets dark.",
              "コウモリは日中眠って、暗くなると、起きる。"},
             {"Smoking while pregnant is dangerous.", "妊娠中の喫煙は危険である。"},
             {"The room was exactly as it looked in the photos.", "部屋はまさに写真で見えたとおりであった。"},
             {"What activities are there for children?", "子供にとってどんな活動があるか？"},
             {"Which bag can I take on the plane?", "飛行機でどのかばんを持って行ってもよいか？"},
             {"The first man to swim across needed a day.", "泳いで渡る最初の男性には1日が必要であった。"},
             {"All bicycles left here after Friday will be removed.",
              "金曜日の後にここに残されたすべての自転車は撤去される。"},
             {"Why the printer stopped is a mystery.", "プリンターがなぜ停止したかは謎である。"},
             {"Losing weight has never been so easy.", "やせることはこんなに簡単だったことがない。"},
             {"The shop is usually open, but not today.", "店は通常開いているが、今日はそうではない。"},
             {"I couldn't find the entrance, let alone the ticket office.",
              "切符売り場はおろか、私は入口を見つけることができなかった。"},
             {"Is this bag heavier than the other one?", "このかばんはもう一方のものより重いか？"},
             {"It's impossible to tell which one is the copy.", "どれがコピーかを教えることは不可能である。"},
             {"Another thing to remember is that shops close at noon.",
              "覚えるべき別のことは店が正午に閉まることである。"},
             {"Is there a place for me to sleep?", "私が眠る場所があるか？"},
             {"There are two rooms free.", "空いている2つの部屋がある。"}})
        EXPECT_EQ(toJapanese(source), expected);
}

TEST(JapaneseToEnglish, CountsThingsAndTellsTheirPlaces)
{
    for (const auto& [source, expected] : std::vector<std::pair<const char*, const char*>>{
             {"最初の三日間は無料です。", "The first 3 days are free."},
             {"毎日違う服を着る。", "I wear different clothes every day."},
             {"下の図を見てください。", "Look at the figure below."},
             {"時計が5分遅れている。", "The clock is 5 minutes slow."},
             {"赤と白の花が咲いている。", "Red and white flowers are in bloom."},
             {"この部屋を使う人は三人です。", "There are 3 people who use this room."},
             {"半分のボタンが動かない。", "Half of the buttons do not move."},
             {"兄は車を、私は自転車を使う。", "My older brother uses the car, and I use the bicycle."},
             {"父と同じくらいだ。", "It is almost the same as my father."},
             {"シャツのボタンが一つ足りない。", "One button of the shirt is missing."},
             {"二回行ったが、二回とも休みだった。", "I went twice, but it was closed both times."},
             {"島へは船でしか行けません。", "I can go to the island only by ship."},
             {"このプリンターは、1分に20枚印刷できる。", "This printer can print 20 sheets per minute."},
             {"リストの上から三つを選んでください。", "Choose the top three items of the list."},
             {"作業の前と後に、必ず手を洗う。", "Always wash your hands before and after work."},
             {"三人のうち、一人だけ来なかった。", "Only 1 of the 3 people did not come."}})
        EXPECT_EQ(toEnglish(source), expected);
}

TEST(EnglishToJapanese, AsksAndTellsWhereHowAndForWhatSomethingIsDone)
{
    for (const auto& [source, expected] : std::initializer_list<std::pair<const char*, const char*>>{
             {"Even children can do it.", "子供でさえできる。"},
             {"Is smoking allowed here?", "喫煙はここで許可されているか？"},
             {"The walls are white, the doors blue.", "壁は白い。扉は青い。"},
             {"Where was this photo taken?", "この写真はどこで撮られたか？"},
             {"What is this tool used for?", "この道具は何のために使用されるか？"},
             {"Should children wear hats?", "子供は帽子をかぶるべきか？"},
             {"Surprised by the noise, the birds flew away.", "騒音に驚いていて、鳥は飛び去った。"},
             {"Do you have anything to drink?", "何か飲むものがあるか？"},
             {"It looks as if it will rain.", "雨が降るようである。"},
             {"To learn a language takes time.", "言語を学ぶには時間がかかる。"},
             {"Rice is what they eat.", "ご飯は彼らが食べるものである。"},
             {"The kitchen is where we meet.", "キッチンは私たちが会う場所である。"},
             {"Animals live in places where there is water.", "動物は水がある場所に住んでいる。"},
             {"He left without anyone noticing.", "彼は出て、誰も気付かなかった。"},
             {"The player whose name nobody could pronounce scored twice.",
              "誰も名前を発音できなかった選手は2回得点した。"},
             {"He could only wait.", "彼は待つことしかできなかった。"},
             {"It will be a week before the parcel arrives.", "小包が届くまで、1週間かかる。"},
             {"What surprised me was the price.", "私を驚かしたことは価格であった。"},
             {"Nobody who saw it will forget it.", "それを見た人は誰もそれを忘れない。"},
             {"Gold is worth more than silver.", "金は銀より貴重である。"}})
        EXPECT_EQ(toJapanese(source), expected);
}

TEST(EnglishToJapanese, KnowsWhoseDeedOneIsProudOfAndWhatFamiliesTellEachOther)
{
    for (const auto& [source, expected] : std::initializer_list<std::pair<const char*, const char*>>{
             {"I'm so proud of you for not giving up.",
              "私はあなたがあきらめなかったためにあなたをとても誇りに思っている。"},
             {"I was mad at him for not calling.", "私は彼が電話しなかったために彼に怒っていた。"},
             {"We danced until our feet hurt.", "私たちの足が痛くなるまで、私たちは踊った。"},
             {"I miss you more than I thought I would.", "私は予想以上にあなたが恋しい。"},
             {"The exam was harder than I thought it would be.", "試験は予想より難しかった。"},
             {"I painted my daughter's bike red.", "私は娘の自転車を赤く塗装した。"},
             {"Their stomachs were empty.", "彼らのお腹は空であった。"},
             {"I have no idea what to buy him.", "私は彼のために何を買うべきか分からない。"}})
        EXPECT_EQ(toJapanese(source), expected);
}

// Phrases within phrases, and the same words again and again, must neither go on for ever nor be cut off.
TEST(Translation, ComesToAnEndWithPhrasesWithinPhrases)
{
    const char* repeated[] = {" that tossed the dog",
                              " with the crumpled horn",
                              " because he said that it is",
                              " and not to let the",
                              "を殺した猫",
                              "のその家と"};
    for (const std::string links : repeated)
        for (const int count : {12, 150}) {
            const bool isEnglish = links[0] == ' ';
            std::string text = isEnglish ? "This is the cow" : "これは";
            for (int i = 0; i < count; ++i)
                text += links;
            text += isEnglish ? " in the house." : "麦芽である。";
            const std::string translation = isEnglish ? toJapanese(text.c_str()) : toEnglish(text.c_str());
            const std::string last = isEnglish ? "家" : "malt";
            EXPECT_NE(translation.find(last), translation.npos) << text;
        }
}

} // namespace
} // namespace translation
