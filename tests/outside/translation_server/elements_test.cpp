// Elements of web pages on their way through the translation. "[…]" stands for one, "|" for a place where two
// touch.
#include "outside/translation_server/english_to_japanese.h"
#include "outside/translation_server/japanese_to_english.h"
#include "places.h"
#include "platform/text/cp932.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace translation;

namespace {

// A text without its brackets, and the ranges where they stood.
struct Marked
{
    Text text;
    std::vector<Phrase> phrases;
};

// Turns the written form into text and phrases. The stack holds the indices of open elements, so
// they may be nested, and phrases stand in the order of their opening brackets. Each closing
// bracket needs an opening one before it.
Marked read(const std::string& written, int code)
{
    Marked read;
    std::vector<std::size_t> open;
    for (const char16_t c : platform::fromUtf8(written))
        if (c == u'[') {
            open.push_back(read.phrases.size());
            // The length isn't known yet and is filled in at the closing bracket. "[red][green]"
            // gives start 0 with length 3 and start 3 with length 5, since brackets take no place
            // in the text.
            read.phrases.push_back({code, {int(read.text.size()), 0}, {0, -1}});
        } else if (c == u']') {
            Range& place = read.phrases[open.back()].source;
            place.length = int(read.text.size()) - place.start;
            open.pop_back();
        } else {
            read.text += c;
        }
    return read;
}

// The reverse of read, but with the places in the translation. Elements that received no text are
// left out, which is why "[N]orth" may become "北" without brackets.
std::string write(const Translation& translation)
{
    Text written;
    // Runs one step past the last character, or an element that ends with the text would never be
    // closed.
    for (int i = 0; i <= int(translation.text.size()); ++i) {
        // Closing brackets come before opening ones at the same place, so that touching elements
        // read "[製品][知らせ]" and not as one inside the other.
        for (const Phrase& phrase : translation.phrases)
            if (phrase.translation.length > 0 && phrase.translation.end() == i)
                written += u']';
        for (const Phrase& phrase : translation.phrases)
            if (phrase.translation.length > 0 && phrase.translation.start == i)
                written += u'[';
        if (i < int(translation.text.size()))
            written += translation.text[std::size_t(i)];
    }
    return platform::toUtf8(written);
}

} // namespace

TEST(Elements, KeepTheirWordsInJapanese)
{
    const Lexicon lexicon(EDITOR_STAGE "/ej/data/basic.udc", true);
    // Elements follow their words when the order changes, as "10[6] km long" shows, where the
    // raised number has to stay with its 10. An element around a plural's stem covers the whole
    // Japanese word.
    const std::pair<const char*, const char*> cases[] = {
        {"[Products][News]", "[製品][知らせ]"},
        {"[1][2][3][Next]", "[1][2][3][次の]"},
        {"[Home]/[News]", "[家]/[知らせ]"},
        {"The [red][green] cable is broken.", "[赤い][緑色の]ケーブルは壊れている。"},
        {"We have many [book]s.", "私たちは多くの[本]を持っている。"},
        {"The river[1] is long.", "川[1]は長い。"},
        {"The room has 20 m[2].", "部屋には20 m[2]がある。"},
        {"The road is 10[6] km long.", "道は長さが10[6] kmである。"},
        {"CO[2] and H[2]O", "CO[2]とH[2]O"},
        {"This is [the] [only] [way].", "[これ]は[唯一の][方法]である。"},
        {"[Sign in] or [create an account].", "[サインインする]か、[アカウントを作成してください]。"},
        {"[N]orth", "北"},
    };
    for (const auto& [english, japanese] : cases) {
        const Marked given = read(english, 5);
        EXPECT_EQ(write(*englishToJapanese(given.text, EnglishKind::Normal, given.phrases, lexicon, {})),
                  japanese)
            << english;
    }
}

TEST(Elements, KeepTheirWordsInEnglish)
{
    const Lexicon lexicon(EDITOR_STAGE "/je/data/basic.jdc", false);
    const JapaneseAnalyser analyser;
    // English needs spaces where Japanese has none, so touching elements are parted and the space
    // stays outside both. An element also moves with its word: [ダウンロード] stands in the middle of
    // its sentence and "[Download]" at the beginning.
    const std::pair<const char*, const char*> cases[] = {
        {"[ホーム][製品]", "[Home] [Product]"},
        {"[東京]｜[大阪]", "[Tokyo] | [Osaka]"},
        {"[会議の資料を送ります。][確認してください。]",
         "[I will send materials for the meeting.] [Confirm.]"},
        {"ファイルを[ダウンロード]してください。", "[Download] the file."},
        {"[新しい][車]を買いました。", "I bought a [new] [car]."},
        {"この本は[とても][面白い]です。", "This book is [very] [interesting]."},
        {"部屋の広さは20m[2]です。", "The size of the room is 20 m[2]."},
        {"距離は10[6]kmです。", "The distance is 10[6] km."},
    };
    for (const auto& [japanese, english] : cases) {
        const Marked given = read(japanese, 15);
        EXPECT_EQ(
            write(*japaneseToEnglish(given.text, JapaneseKind::of(0), given.phrases, analyser, lexicon, {})),
            english)
            << japanese;
    }
}
