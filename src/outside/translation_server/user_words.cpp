/*
 * Turns the word list that a user typed into a map from normalised keys to entries. The
 * constructor tidies both sides of each entry, settles its word class with the help of `known`,
 * and files it under its headword and under other forms in which a text may have it. Keys pass
 * through the same keyOf when they are stored and when they are looked up, so a change there
 * affects add, find and hasPrefix alike. Whole sentences take a shorter way: their text stays as
 * typed and only the key is simplified.
 */
#include "outside/translation_server/user_words.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/sentence.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

using dictionary::Entry;

namespace translation {

namespace {

// From U+FF61 on
constexpr std::u16string_view wideKana = u"。「」、・ヲァィゥェォャュョッーアイウエオカキクケコサシスセソタチ"
                                         u"ツテトナニヌネノハヒフヘホマミムメモヤユヨラリルレロワン";
// Half-width kana from FirstHalfKana up to just before VoicedMark are looked up in wideKana by
// their distance from the first, so the order of that string must stay as it is.
constexpr char16_t FirstHalfKana = 0xFF61, VoicedMark = 0xFF9E, HalfVoicedMark = 0xFF9F;

bool isHiragana(char16_t c)
{
    return c >= u'ぁ' && c <= u'ん';
}

// Counts everything from ァ upwards, so also ー and full-width letters. Hiragana, ASCII and marks
// such as 、 have lower codes.
bool isKanjiOrKatakana(char16_t c)
{
    return c >= u'ァ' && !isHiragana(c);
}

// Letters, digits and signs in half width, kana in full width, a plain apostrophe.
Text inUsualWidth(std::u16string_view text)
{
    constexpr char16_t Difference = 0xFEE0; // between a character and its full-width form
    constexpr std::u16string_view voiced = u"カキクケコサシスセソタチツテトハヒフヘホ";
    Text usual;
    usual.reserve(text.size());
    for (const char16_t c : text) {
        // Full-width Ａ is 0xFF21, and less 0xFEE0 it is 0x41, A. The wave ～ lies in the same block
        // but stays, as the tidying functions trim it as a mark. Half-width voiced kana come as
        // two characters, so the mark changes the kana already written: カ plus one is ガ, ハ plus
        // two is パ. ウ needs its own case because ヴ does not follow it in Unicode. A mark with
        // nothing before it is kept.
        if (c > 0xFF00 && c < 0xFF5F && c != u'～')
            usual += static_cast<char16_t>(c - Difference);
        else if (c == u'　' || c == u'\u00A0')
            usual += u' ';
        else if (c == u'’' || c == u'‘')
            usual += u'\'';
        else if (c >= FirstHalfKana && c < VoicedMark)
            usual += wideKana[static_cast<std::size_t>(c - FirstHalfKana)];
        else if (c == VoicedMark && !usual.empty() && usual.back() == u'ウ')
            usual.back() = u'ヴ';
        else if (c == VoicedMark && !usual.empty() && voiced.find(usual.back()) != voiced.npos)
            ++usual.back();
        else if (c == HalfVoicedMark && !usual.empty() && voiced.find(usual.back()) != voiced.npos)
            usual.back() = static_cast<char16_t>(usual.back() + 2);
        else
            usual += c;
    }
    return usual;
}

// サーバ is サーバー, but no キー a キ.
Text withoutLongEnds(const Text& text)
{
    // The run counts ー too. In サーバー the last ー has サーバ before it, a run of three, and goes; in コピー
    // the run is only two and the ー stays.
    constexpr std::size_t Shortest = 3; // before the long vowel
    const auto isKatakana = [](char16_t c) { return c >= u'ァ' && c <= u'ー'; };
    Text shorter;
    std::size_t run = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A word may also end before kanji or hiragana, so サーバー室 becomes サーバ室.
        const bool ends = i + 1 == text.size() || !isKatakana(text[i + 1]);
        if (!(text[i] == u'ー' && run >= Shortest && ends))
            shorter += text[i];
        run = isKatakana(text[i]) ? run + 1 : 0;
    }
    return shorter;
}

bool isPlain(const std::string& key)
{
    return std::ranges::all_of(
        key, [](char c) { return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == ' '; });
}

// "C + +" and "c++", "user 's guide" and "User's Guide" are the same.
std::string keyOf(const std::string& text)
{
    // A short way for keys that need no work, as most look-ups of plain words are repeated ones. A
    // blank at the end takes the long way.
    if (isPlain(text) && !text.ends_with(' '))
        return text;
    // Width comes first: half-width ｻｰﾊﾞｰ must be サーバー before its long end can be recognised.
    const std::string spaced =
        dictionary::keyOf(platform::toUtf8(withoutLongEnds(inUsualWidth(platform::fromUtf8(text)))));
    const auto isSign = [](char c) {
        return static_cast<unsigned char>(c) < 0x80 && c != ' ' && !isPlain(std::string(1, c));
    };
    std::string key;
    for (std::size_t i = 0; i < spaced.size(); ++i) {
        // A hyphen inside the text counts as a blank, so "e-mail" and "e mail" share a key. At
        // either end of the text it stays a hyphen.
        const bool isBlank = spaced[i] == ' ' || (spaced[i] == '-' && i > 0 && i + 1 < spaced.size());
        // A blank beside a sign is left out. In "c + +" the first blank stands before a plus and
        // the second behind one, which gives "c++".
        const bool isBesideSign = isBlank && ((!key.empty() && isSign(key.back())) ||
                                              (i + 1 < spaced.size() && isSign(spaced[i + 1])));
        if (!isBesideSign)
            key += isBlank ? ' ' : spaced[i];
    }
    return key;
}

// Never empties the text: a text that is nothing but the mark stays, so the loops that call this
// end and their callers keep at least one character. The type of `start` is not deduced, which
// lets plain literals be passed for both UTF-8 and UTF-16 strings.
template <class String>
bool dropStart(String& text, std::basic_string_view<typename String::value_type> start)
{
    if (text.size() <= start.size() || !text.starts_with(start))
        return false;
    text.erase(0, start.size());
    return true;
}

template <class String> bool dropEnd(String& text, std::basic_string_view<typename String::value_type> end)
{
    if (text.size() <= end.size() || !text.ends_with(end))
        return false;
    text.resize(text.size() - end.size());
    return true;
}

// "Inc." and "a.m." end with their stop.
bool isAbbreviated(std::string_view text)
{
    // Without a blank rfind gives npos, and npos + 1 is 0, so the whole text is the last word.
    const std::string_view last = text.substr(text.rfind(' ') + 1);
    constexpr std::size_t Longest = 5;
    // Expects a text that ends with a stop, as without one the first test would hold for each
    // word. "a.m." has a stop before its last, and "Inc." is short and starts with a capital;
    // "widget." is neither and loses its stop.
    return last.find('.') + 1 < last.size() ||
           (last.size() <= Longest && !last.empty() && last[0] >= 'A' && last[0] <= 'Z') || last == "etc.";
}

std::string tidyEnglish(const std::string& typed)
{
    std::string text = platform::toUtf8(inUsualWidth(platform::fromUtf8(typed)));
    for (const std::string_view mark : {"~", "～", "〜", "…", "...", " "})
        while (dropStart(text, mark))
            ;
    for (const std::string_view mark : {"~", "～", "〜", "…", " ", ",", "。"})
        while (dropEnd(text, mark))
            ;
    // The closing stop goes before the quotation marks, so that a mark standing in front of the
    // stop is at the end when its turn comes.
    if (text.ends_with('.') && !isAbbreviated(text))
        dropEnd(text, ".");
    for (const std::string_view mark : {"\"", "“", "”"}) { // "Confidential Information"
        dropStart(text, mark);
        dropEnd(text, mark);
    }
    return text;
}

Text tidyJapanese(const std::string& typed)
{
    Text text = platform::fromUtf8(typed);
    bool hasGap = false;
    // Remembers whether a sign for an omitted object stood in front. A plain space is no such
    // sign, a full-width one is. Only then is a leading を taken for a leftover: 〜を承認する becomes
    // 承認する.
    for (const std::u16string_view mark : {u"～", u"〜", u"~", u"…", u"　", u" "})
        while (dropStart(text, mark))
            hasGap = hasGap || mark != u" ";
    for (const std::u16string_view mark : {u"。", u"．", u".", u"、", u"　", u" ", u"～", u"〜"})
        while (dropEnd(text, mark))
            ;
    if (hasGap && text.size() > 2) // 〜を承認する
        dropStart(text, u"を");
    // Both marks and at least one character between them. The marks go only as a pair, so a lone 「
    // stays.
    constexpr std::size_t Quoted = 3;
    for (const std::u16string_view marks : {u"「」", u"『』", u"“”", u"\"\"", u"［］", u"【】"})
        if (text.size() >= Quoted && text.front() == marks[0] && text.back() == marks[1]) // 「秘密情報」
            text = text.substr(1, text.size() - 2);
    return text;
}

// Whether a Japanese word ends as verbs do: 担ぐ, すり減る.
bool endsAsVerb(const Text& text)
{
    constexpr std::u16string_view ends = u"うくぐすつぬぶむる";
    return text.size() > 1 && ends.find(text.back()) != ends.npos;
}

// Most people leave the class as the dialog proposes it, a noun, or write a list that names none.
WordClass classOf(const Entry& entry, const std::string& english, const Text& japanese, bool englishHeadwords,
                  const UserWords::Known& known)
{
    // A class other than noun was chosen on purpose and is kept. The test of the length also
    // guards the reading of the last character but one.
    if (entry.wordClass != WordClass::Noun || japanese.size() < 2)
        return entry.wordClass;
    const char16_t beforeLast = japanese[japanese.size() - 2];
    if ((japanese.ends_with(u"する") && japanese.size() > 2) || english.starts_with("to "))
        return WordClass::Verb;
    // The class is that of the headword: with Japanese headwords a word in な is an adjectival
    // noun, with English ones its counterpart is an adjective.
    const WordClass quality = englishHeadwords ? WordClass::Adjective : WordClass::AdjectivalNoun;
    // 堅牢な has kanji before な and is a quality. 大きな has hiragana there and goes on to the tests
    // below.
    if (japanese.ends_with(u'な') && isKanjiOrKatakana(beforeLast))
        return quality;
    const bool mayBeQuality = japanese.ends_with(u'い') || japanese.ends_with(u'の');
    if (!endsAsVerb(japanese) && !mayBeQuality)
        return WordClass::Noun;
    // From here on the ending alone proves nothing, since nouns may have it too, so the dictionary
    // is asked about the headword, in whichever language that is.
    const std::vector<Entry> meanings =
        known(englishHeadwords ? dictionary::keyOf(english) : platform::toUtf8(japanese));
    const auto isKnownAs = [&](WordClass wordClass) {
        return std::ranges::any_of(meanings,
                                   [&](const Entry& meaning) { return meaning.wordClass == wordClass; });
    };
    if (endsAsVerb(japanese))
        return isKnownAs(WordClass::Verb) ? WordClass::Verb : WordClass::Noun;
    // A word in の that is known both as adjective and as noun stays a noun; one in い becomes an
    // adjective as soon as it is known as one.
    return isKnownAs(WordClass::Adjective) && !(japanese.ends_with(u'の') && isKnownAs(WordClass::Noun))
               ? WordClass::Adjective
               : WordClass::Noun;
}

// 堅牢な and 堅牢だ are 堅牢.
bool dropCopula(Text& quality)
{
    // The character before the ending must be kanji or katakana. In 堅牢である the ending takes three
    // characters and 牢 stands before it, so 堅牢 is left; 大きな keeps its な, as き is hiragana.
    const auto isStem = [&](std::size_t ending) {
        return quality.size() > ending && isKanjiOrKatakana(quality[quality.size() - ending - 1]);
    };
    return (isStem(1) && (dropEnd(quality, u"な") || dropEnd(quality, u"だ"))) ||
           (isStem(3) && dropEnd(quality, u"である"));
}

// "widget" for "widgets", but no "custom" for "customs", which are something else.
std::vector<std::string> singularsOf(const std::string& nouns, const UserWords::Known& known)
{
    // Only the last word of a compound is made singular; what stands before it is put back
    // unchanged.
    const std::size_t last = nouns.rfind(' ') + 1;
    const std::vector<EnglishReading>& readings = readingsOf(nouns.substr(last));
    if (std::ranges::find(readings, EnglishForm::S, &EnglishReading::form) == readings.end())
        return {};
    const auto nounOf = [&](const std::string& key) -> std::optional<Entry> {
        const std::vector<Entry> meanings = known(key);
        const auto noun = std::ranges::find(meanings, WordClass::Noun, &Entry::wordClass);
        return noun == meanings.end() ? std::nullopt : std::optional(*noun);
    };
    if (const std::optional<Entry> own = nounOf(nouns.substr(last));
        own && own->rank < 0) // as the basic dictionary marks it
        return {};
    std::vector<std::string> singulars;
    bool isKnown = false;
    for (const EnglishReading& reading : readings) {
        if (reading.wordClass != WordClass::Noun || reading.form != EnglishForm::S)
            continue;
        const bool isNoun = nounOf(reading.lemma).has_value();
        // The first lemma known as a noun throws out the guesses collected before it, and from
        // then on only known ones are added. With lemmas A unknown, B known and C unknown, the
        // list is A, then B, and C is passed over.
        if (isNoun && !isKnown) {
            singulars.clear();
            isKnown = true;
        }
        if (isNoun || !isKnown)
            singulars.push_back(nouns.substr(0, last) + reading.lemma);
    }
    // If no lemma is known, only the first reading is trusted, so that one plural does not claim
    // several doubtful words.
    if (!isKnown && singulars.size() > 1)
        singulars.resize(1);
    return singulars;
}

// 送り of 送る, 届け of 届ける
Text verbOfStem(const Text& stem)
{
    // The two strings run in parallel: り is the last of the stems and る the last of the verbs, so
    // 送り gives 送る. け is not among them, so 届け only gets る. The stem must not be empty.
    constexpr std::u16string_view stems = u"いきぎしちにびみり", verbs = u"うくぐすつぬぶむる";
    const std::size_t row = stems.find(stem.back());
    return row == stems.npos ? stem + u"る" : stem.substr(0, stem.size() - 1) + verbs[row];
}

// A verb as dictionaries have it, in place of 送ります, お送りする or 取り外し; what it may also be in a
// text.
std::vector<Text> otherFormsOf(Text& verb, const UserWords::Known& known)
{
    const auto isVerb = [&](const Text& word) {
        const std::vector<Entry> meanings = known(dictionary::keyOf(platform::toUtf8(word)));
        return std::ranges::find(meanings, WordClass::Verb, &Entry::wordClass) != meanings.end();
    };
    // The usual form gives way only if it is unknown and the one with る is known: 起き would give
    // 起く, which is no verb, so 起きる is taken. If neither is known, the usual form stays.
    const auto dictionaryForm = [&](const Text& stem) { // 起き of 起きる, 書き of 書く
        const Text usual = verbOfStem(stem);
        return !isVerb(usual) && isVerb(stem + u"る") ? stem + u"る" : usual;
    };
    // Has to come before する and its forms are cut off: there 取り外します would lose します and with it the
    // す that belongs to the verb. 設定します passes through unchanged, as 設定す is no verb.
    for (const std::u16string_view polite : {u"します", u"しました"}) // 取り外します
        if (Text plain = verb; dropEnd(plain, polite) && isVerb(plain + u"す")) {
            verb = plain + u"す";
            return {};
        }
    // At most one ending is cut, as the tests stop at the first that fits. The polite お or ご goes
    // only from a verb that had such an ending.
    const bool isAction = dropEnd(verb, u"する") || dropEnd(verb, u"します") || dropEnd(verb, u"しました"),
               isPolite = isAction && verb.size() > 2 && (dropStart(verb, u"お") || dropStart(verb, u"ご"));
    // What ends in kanji or katakana is a noun used with する; 設定する is kept as 設定 from here on.
    if (verb.empty() || !isHiragana(verb.back()))
        return {};
    const Text stem = verb;
    // お知らせする has been cut to 知らせ. The verb becomes 知らせる, and お知らせ is returned so that it is filed
    // as well.
    if (isPolite) { // お知らせする
        verb = dictionaryForm(stem);
        return {u"お" + stem};
    }
    if (!isAction && (dropEnd(verb, u"ます") || dropEnd(verb, u"ました"))) {
        verb = dictionaryForm(verb);
        return {};
    }
    // Leaves the word alone if する was cut from it, if it already is a known verb, or if the form
    // made from it is unknown. Otherwise 取り外し becomes 取り外す, and the typed form is returned as a
    // second key.
    if (isAction || isVerb(stem) || !isVerb(dictionaryForm(stem)))
        return {};
    verb = dictionaryForm(stem);
    return {stem};
}

// "submit" for "submitted", which no dictionary has as a verb
std::string dictionaryFormOf(const std::string& verb, const UserWords::Known& known)
{
    // Only the first word is changed; the rest, with its blank, is put back: "submitted to"
    // becomes "submit to". Without a blank the first word is the whole text.
    const std::size_t end = std::min(verb.find(' '), verb.size());
    const auto isVerb = [&](const std::string& word) {
        const std::vector<Entry> meanings = known(word);
        return std::ranges::find(meanings, WordClass::Verb, &Entry::wordClass) != meanings.end();
    };
    const std::string first = dictionary::keyOf(verb.substr(0, end));
    if (isVerb(first))
        return verb;
    for (const EnglishReading& reading : readingsOf(first))
        if (reading.wordClass == WordClass::Verb && reading.form != EnglishForm::Base &&
            isVerb(reading.lemma))
            return reading.lemma + verb.substr(end);
    return verb;
}

// "sources" as a translation is "source".
std::string infinitiveOf(const std::string& verb)
{
    const std::size_t end = std::min(verb.find(' '), verb.size());
    const std::string first = verb.substr(0, end);
    // Words in -ss and -us, such as "process" and "focus", end in s by themselves and stay as they
    // are.
    if (!first.ends_with('s') || first.ends_with("ss") || first.ends_with("us"))
        return verb;
    for (const EnglishReading& reading : readingsOf(first))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::S)
            return reading.lemma + verb.substr(end);
    return verb;
}

// 取扱説明書 is 取り扱い説明書, 差戻し 差し戻し: what people write with more kana or with less. Of each kanji
// the kana that may stand behind it.
std::vector<Text> otherSpellingsOf(const Text& word)
{
    using Endings = std::vector<std::u16string_view>;
    static const std::unordered_map<char16_t, Endings> endings = {{u'取', {u"り"}},
                                                                  {u'扱', {u"い"}},
                                                                  {u'打', {u"ち"}},
                                                                  {u'合', {u"わせ", u"せ", u"い"}},
                                                                  {u'積', {u"もり", u"り", u"み"}},
                                                                  {u'申', {u"し"}},
                                                                  {u'込', {u"み"}},
                                                                  {u'問', {u"い"}},
                                                                  {u'払', {u"い"}},
                                                                  {u'続', {u"き"}},
                                                                  {u'振', {u"り"}},
                                                                  {u'受', {u"け"}},
                                                                  {u'付', {u"け"}},
                                                                  {u'引', {u"き", u"っ"}},
                                                                  {u'越', {u"し"}},
                                                                  {u'締', {u"め"}},
                                                                  {u'切', {u"り"}},
                                                                  {u'組', {u"み"}},
                                                                  {u'立', {u"て"}},
                                                                  {u'売', {u"り"}},
                                                                  {u'上', {u"げ", u"がり"}},
                                                                  {u'買', {u"い"}},
                                                                  {u'貸', {u"し"}},
                                                                  {u'出', {u"し"}},
                                                                  {u'割', {u"り"}},
                                                                  {u'消', {u"し"}},
                                                                  {u'替', {u"え"}},
                                                                  {u'換', {u"え"}},
                                                                  {u'書', {u"き"}},
                                                                  {u'差', {u"し"}},
                                                                  {u'戻', {u"し"}},
                                                                  {u'卸', {u"し"}},
                                                                  {u'留', {u"まり", u"り"}},
                                                                  {u'繰', {u"り"}},
                                                                  {u'返', {u"し"}},
                                                                  {u'乗', {u"り"}},
                                                                  {u'降', {u"り"}},
                                                                  {u'送', {u"り"}},
                                                                  {u'届', {u"け"}},
                                                                  {u'押', {u"し"}},
                                                                  {u'巻', {u"き"}},
                                                                  {u'折', {u"り"}},
                                                                  {u'貼', {u"り"}},
                                                                  {u'読', {u"み"}},
                                                                  {u'置', {u"き"}},
                                                                  {u'持', {u"ち"}},
                                                                  {u'据', {u"え"}},
                                                                  {u'下', {u"げ"}},
                                                                  {u'請', {u"け"}},
                                                                  {u'負', {u"い"}},
                                                                  {u'抜', {u"き"}},
                                                                  {u'外', {u"し"}},
                                                                  {u'借', {u"り"}},
                                                                  {u'預', {u"かり", u"け"}},
                                                                  {u'見', {}}};
    // Starts with one empty spelling, to which each character is added, so that all spellings grow
    // side by side.
    std::vector<Text> spellings = {{}};
    std::size_t varied = 0;
    for (std::size_t i = 0; i < word.size(); ++i) {
        const auto known = endings.find(word[i]);
        for (Text& spelling : spellings)
            spelling += word[i];
        // Each varied kanji multiplies the list by one plus the number of its endings. With at
        // most three endings and four such kanji it holds no more than 256 spellings at the end of
        // this loop.
        constexpr std::size_t Most = 4; // kanji: all others stay as they are
        if (known == endings.end() || known->second.size() == 0 || ++varied > Most)
            continue;
        const auto written = std::ranges::find_if(known->second, [&](std::u16string_view ending) {
            return std::u16string_view(word).substr(i + 1).starts_with(ending);
        });
        // Kana that are none of the listed endings belong to an inflected verb, and adding an
        // ending before them would make no word.
        const bool isInflected = i + 1 < word.size() && isHiragana(word[i + 1]); // 取る, 取れる
        if (written == known->second.end() && isInflected)
            continue;
        // The size is fixed before anything is added, so that each ending is joined to the old
        // spellings only. For 差戻し the list goes from 差 to 差, 差し, and after 戻 to 差戻, 差し戻, 差戻し,
        // 差し戻し.
        const std::size_t plain = spellings.size();
        for (const std::u16string_view ending : known->second)
            for (std::size_t one = 0; one < plain; ++one)
                spellings.push_back(spellings[one] + Text(ending));
        // Steps over the kana that were written, as the spellings already have them; they would be
        // added twice otherwise.
        i += written == known->second.end() ? 0 : written->size();
    }
    for (const auto& [one, other] : {std::pair{u"子供", u"子ども"},
                                     {u"子ども", u"子供"},
                                     {u"お客様", u"お客さま"},
                                     {u"お客さま", u"お客様"}})
        if (const std::size_t at = word.find(one); at != Text::npos)
            spellings.push_back(Text(word).replace(at, std::u16string_view(one).size(), other));
    constexpr std::size_t Shortest = 2; // 出 is no 出し
    std::erase_if(spellings, [&](const Text& spelling) {
        const auto kanji = std::ranges::count_if(spelling, isKanjiOrKatakana);
        return spelling == word || std::size_t(kanji) < Shortest;
    });
    return spellings;
}

// "points of sale"
std::string pluralOfFirst(const std::string& nouns)
{
    // The first hyphen marks the end of the noun: "passer-by" becomes "passers-by",
    // "mother-in-law" "mothers-in-law".
    if (const std::size_t at = nouns.find('-'); nouns.ends_with("-by") || nouns.ends_with("-in-law"))
        return inflect(nouns.substr(0, at), WordClass::Noun, EnglishForm::S) + nouns.substr(at);
    // Only a single word before the joint is inflected. With more words there, the result is empty
    // and the caller adds no plural.
    for (const std::string_view joint : {" of ", " in ", " for "})
        if (const std::size_t at = nouns.find(joint);
            at != nouns.npos && nouns.rfind(' ', at - 1) == nouns.npos)
            return inflect(nouns.substr(0, at), WordClass::Noun, EnglishForm::S) + nouns.substr(at);
    return {};
}

} // namespace

// Drops closing marks on top of what keyOf does, so a sentence is found with or without its stop.
// A question mark stays and keeps the question apart from the statement. Whoever looks up a
// sentence has to build the key here too.
std::string sentenceKey(std::string_view text)
{
    std::string key = keyOf(std::string(text));
    for (const std::string_view mark : {".", "。", "、", ",", "!", " "})
        while (dropEnd(key, mark))
            ;
    return key;
}

UserWords::UserWords(std::vector<Entry> typed, bool englishHeadwords, const Known& known)
{
    for (Entry& entry : typed) {
        // These are references into the entry, so writing the tidied text back to them further
        // down changes its headword and translation.
        std::string& englishSide = englishHeadwords ? entry.headword : entry.translation;
        std::string& japaneseSide = englishHeadwords ? entry.translation : entry.headword;
        if (entry.wordClass == WordClass::Sentence) {
            add(sentenceKey(entry.headword), entry);
            continue;
        }
        std::string english = tidyEnglish(englishSide);
        Text japanese = tidyJapanese(japaneseSide);
        // Has to run before "to " and な are cut off below, since both are clues to the class.
        entry.wordClass = classOf(entry, english, japanese, englishHeadwords, known);
        const bool isVerb = entry.wordClass == WordClass::Verb;
        const bool isQuality =
            entry.wordClass == WordClass::Adjective || entry.wordClass == WordClass::AdjectivalNoun;
        if (isVerb && (dropStart(english, "to ") || dropStart(english, "To ")))
            ;
        else if (entry.wordClass == WordClass::Noun)
            for (const std::string_view article : {"a ", "an ", "the ", "A ", "An ", "The "}) {
                // "a User" and "the Product" are terms of a contract.
                const bool isTerm = article.starts_with('t') ||
                                    (english.size() > article.size() && english[article.size()] < 'a');
                // A headword loses its article in any case. In a translation "the " stays, and so
                // does "a " before a capital: "a user" becomes "user", but "a User" is kept. At
                // most one article is cut.
                if ((englishHeadwords || !isTerm) && dropStart(english, article))
                    break;
            }
        // dropCopula changes the text, so it must stand before the test of the direction: Japanese
        // headwords lose their な here as well. The grammar describes the Japanese translation and
        // is set for English headwords only.
        if (isQuality && dropCopula(japanese) && englishHeadwords)
            entry.grammar = "adj-na";
        if (!englishHeadwords && isVerb) {
            english = infinitiveOf(english);
            // otherFormsOf also rewrites `japanese` to its dictionary form, which the main entry
            // then gets; the forms it returns are entries of their own.
            for (const Text& other : otherFormsOf(japanese, known))
                add(platform::toUtf8(other), {platform::toUtf8(other), entry.wordClass, english, {}, 0});
        }
        if (!englishHeadwords && isQuality)
            dropEnd(japanese, u"の"); // 最新の
        // "However" joins no clauses, whatever people call it.
        if (englishHeadwords && isVerb)
            english = dictionaryFormOf(english, known); // "submitted"
        if (englishHeadwords && entry.wordClass == WordClass::Conjunction &&
            closedClasses(dictionary::keyOf(english)).empty())
            entry.wordClass = WordClass::Adverb;
        englishSide = english;
        japaneseSide = platform::toUtf8(japanese);
        add(entry.headword, entry);
        // The other spellings lead to the same entry, which keeps the headword as tidied above.
        if (!englishHeadwords && entry.wordClass != WordClass::Sentence)
            for (const Text& other : otherSpellingsOf(japanese))
                add(platform::toUtf8(other), entry);
        if (const std::size_t sign = entry.headword.find(" & ");
            englishHeadwords && sign != std::string::npos)
            add(std::string(entry.headword).replace(sign, 3, " and "), entry); // as the sentence is read
        for (const std::string_view title : {"Mr", "Mrs", "Ms", "Dr"})         // "Mr Hall" and "Mr. Hall"
            if (const std::string plain = std::string(title) + ' ', full = std::string(title) + ". ";
                englishHeadwords && entry.headword.starts_with(plain))
                add(full + entry.headword.substr(plain.size()), entry);
            else if (englishHeadwords && entry.headword.starts_with(full))
                add(plain + entry.headword.substr(full.size()), entry);
        // What follows concerns the number of English nouns. Singulars and plurals become further
        // keys, while the entry and its translation stay the same.
        if (!englishHeadwords || entry.wordClass != WordClass::Noun)
            continue;
        const std::string key = dictionary::keyOf(entry.headword);
        for (const std::string& singular : singularsOf(key, known))
            add(singular, entry);
        if (const std::string plural = pluralOfFirst(key); !plural.empty())
            add(plural, entry);
        if (isInCapitals(entry.headword)) // "KPIs"
            add(key + "s", entry);
    }
}

void UserWords::add(const std::string& headword, const Entry& entry)
{
    std::vector<Entry>& entries = words[keyOf(headword)];
    // One key may hold several meanings, in the order they were added. A second entry with the
    // same class and translation is dropped, even if its grammar differs, so the first one counts.
    const bool isNew = std::ranges::none_of(entries, [&](const Entry& known) {
        return known.wordClass == entry.wordClass && known.translation == entry.translation;
    });
    if (isNew)
        entries.push_back(entry);
}

const std::vector<Entry>& UserWords::find(const std::string& key) const
{
    // Gives callers a reference that outlives the call even when nothing is found.
    static const std::vector<Entry> none;
    if (words.empty())
        return none;
    const auto found = words.find(keyOf(key));
    return found == words.end() ? none : found->second;
}

bool UserWords::hasPrefix(const std::string& key) const
{
    if (words.empty())
        return false;
    const std::string prefix = keyOf(key);
    // The map is sorted, so keys that begin with the prefix stand together from this position on,
    // and looking at the first is enough. The prefix may end inside a word: "use" fits "user
    // guide".
    const auto found = words.lower_bound(prefix);
    return found != words.end() && found->first.starts_with(prefix);
}

} // namespace translation
