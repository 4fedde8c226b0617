/*
 * Builds the forms of a Japanese predicate from a stem and a kind. Predicate::of finds the kind,
 * from the dictionary's grammar code or else from the ending, and cuts off what changes; the text
 * methods put the fitting ending back on. Methods such as negative or passive return a new
 * Predicate with a stem and kind of its own, so calls can be chained. The two functions at the end
 * put qualities before nouns and verbs. No method changes its object.
 */
#include "outside/translation_server/japanese_forms.h"

#include <algorithm>
#include <array>
#include <iterator>

namespace translation {

using Text = std::u16string;

namespace {

// The kana of a Godan verb's ending in its five rows: あ い う え お.
constexpr std::u16string_view rows[] = {u"わいうえお", u"かきくけこ", u"がぎぐげご",
                                        u"さしすせそ", u"たちつてと", u"なにぬねの",
                                        u"ばびぶべぼ", u"まみむめも", u"らりるれろ"};

bool endsWith(const Text& text, std::u16string_view ending)
{
    return text.size() >= ending.size() && std::u16string_view(text).ends_with(ending);
}

// Taking off more than there is gives an empty text; without the limit the unsigned difference
// would wrap round and leave the text whole.
Text without(const Text& text, std::size_t characters)
{
    return text.substr(0, text.size() - std::min(characters, text.size()));
}

// Whether a kana is in the row of い or え: what most Ichidan verbs have before their る.
bool isFrontRow(char16_t kana)
{
    return std::u16string_view(u"いきぎしじちぢにひびぴみりえけげせぜてでねへべぺめれ").find(kana) !=
           std::u16string_view::npos;
}

// The order of the tests matters, as the first match wins: きれい and 嫌い end in い and would pass for
// adjectives, 来る and がある end in る and would pass for Godan verbs. What fits nothing is a noun with
// the copula.
Predicate::Kind guess(const Text& word, bool verb)
{
    using Kind = Predicate::Kind;
    if (word == u"いい" || endsWith(word, u"がいい") || endsWith(word, u"のいい") ||
        endsWith(word, u"どいい") || endsWith(word, u"地いい") || endsWith(word, u"っこいい") ||
        endsWith(word, u"好いい"))
        return Kind::Ii;
    if (endsWith(word, u"ている")) // "angry": 怒っている, 怒っていた
        return Kind::Ichidan;
    if (endsWith(word, u"きれい") || endsWith(word, u"嫌い"))
        return Kind::Copula;
    // A lone い is no adjective, since its stem would be empty.
    if (!verb)
        return endsWith(word, u"い") && word.size() > 1 ? Kind::Adjective : Kind::Copula;
    if (endsWith(word, u"する"))
        return Kind::Suru;
    if (word == u"くる" || endsWith(word, u"来る"))
        return Kind::Kuru;
    if (word == u"ある" || endsWith(word, u"がある") || endsWith(word, u"である"))
        return Kind::Aru;
    if (endsWith(word, u"行く") || endsWith(word, u"いく"))
        return Kind::Iku;
    // 食べる has べ before its る and is Ichidan; 帰る has a kanji there, which tells nothing, and goes
    // on to the Godan rows. Verbs such as かえる, "to return", look like Ichidan and need their
    // grammar code.
    if (word == u"みる" || (endsWith(word, u"る") && word.size() > 2 && isFrontRow(word[word.size() - 2])))
        return Kind::Ichidan;
    for (const std::u16string_view row : rows)
        if (!word.empty() && word.back() == row[2])
            return Kind::Godan;
    return endsWith(word, u"い") ? Kind::Adjective : Kind::Copula;
}

} // namespace

Predicate Predicate::of(Text word, std::string_view grammar, bool verb)
{
    // Of several codes the first one counts: "v5r,vi" is read as "v5r".
    grammar = grammar.substr(0, grammar.find(','));
    Kind kind = guess(word, verb);
    // The noun is the stem as it stands: 掃除 gives 掃除する. Nothing may be cut off here, unlike in the
    // switch below.
    if (grammar == "vs" && verb && !endsWith(word, u"する"))
        return {std::move(word), Kind::Suru};
    // The code outranks the guess, but not for 行く and ある: both are Godan in dictionaries, while
    // 行った and ない don't follow the Godan pattern, so their own kinds must survive.
    if (grammar.starts_with("v5") && grammar != "v5k-s" && kind != Kind::Iku && kind != Kind::Aru)
        kind = grammar == "v5aru" ? Kind::Honorific : Kind::Godan;
    else if (grammar.starts_with("v1"))
        kind = Kind::Ichidan;
    else if (grammar == "vz") // 論ずる inflects as 論じる
        return {endsWith(word, u"ずる") ? without(word, 2) + u"じ" : without(word, 1), Kind::Ichidan};
    else if (grammar == "v5k-s") // 逝った
        kind = Kind::Iku;
    else if (grammar == "vk") // ついてくる
        kind = Kind::Kuru;
    else if (grammar == "adj-i")
        kind = Kind::Adjective;
    else if (grammar == "adj-na" || grammar == "adj-no" || grammar == "adj-t" || grammar == "n" ||
             grammar == "adv")
        kind = Kind::Copula;
    if (kind == Kind::Copula && verb) // a noun that stands for an action
        return {std::move(word), Kind::Suru};
    // Cuts off what the forms add again: 食べる leaves 食べ, 高い leaves 高, 勉強する leaves 勉強. する, 来る and いい
    // by themselves leave an empty stem, which the forms below have to bear.
    switch (kind) {
    case Kind::Ichidan:
    case Kind::Adjective:
        return {without(word, 1), kind};
    case Kind::Suru:
    case Kind::Kuru:
    case Kind::Ii:
        return {without(word, 2), kind};
    default:
        // The last kana stays, since row and shortForm read from it how the word inflects.
        return {std::move(word), kind};
    }
}

// The vowel must be one of あいうえお, whose position picks the kana: for 書く and い it is 1 in かきくけこ, so
// 書き. For 買う and あ it is わ. A stem that doesn't end in the row of う comes back unchanged.
Text Predicate::row(char16_t vowel) const
{
    constexpr std::u16string_view vowels = u"あいうえお";
    for (const std::u16string_view row : rows)
        if (!stem.empty() && stem.back() == row[2])
            return without(stem, 1) + row[vowels.find(vowel)];
    return stem;
}

Text Predicate::plain() const
{
    switch (kind) {
    case Kind::Ichidan:
        return stem + u"る";
    case Kind::Suru:
        return stem + u"する";
    case Kind::Kuru:
        return stem + u"来る";
    case Kind::Adjective:
        return stem + u"い";
    case Kind::Ii:
        return stem + u"いい";
    case Kind::Copula:
        return stem + u"だ";
    case Kind::Polite:
        return stem + u"ます";
    default:
        return stem;
    }
}

Text Predicate::attributive() const
{
    return kind == Kind::Copula ? stem + u"な" : plain();
}

Text Predicate::stemForm() const
{
    switch (kind) {
    case Kind::Ichidan:
        return stem;
    case Kind::Suru:
        return stem + u"し";
    case Kind::Kuru:
        return stem + u"来";
    case Kind::Adjective:
        return stem + u"く";
    case Kind::Ii:
        return stem + u"よく";
    case Kind::Copula:
        return stem + u"に";
    case Kind::Honorific:
        // くださる becomes ください and not くださり, which the row would give.
        return without(stem, 1) + u"い";
    case Kind::Polite:
        return stem + u"まし";
    default: // 行こう doesn't inflect
        return kind == Kind::Aru && stem.ends_with(u'う') ? stem : row(u'い');
    }
}

// The ending has to be て or た, as anything but て is voiced to だ. The irregular kinds take っ
// whatever their last kana is: 行く gives 行った, where the く below would give 行いた.
Text Predicate::shortForm(char16_t ending) const
{
    if (kind == Kind::Iku || kind == Kind::Aru || kind == Kind::Honorific)
        return without(stem, 1) + u"っ" + ending;
    if (kind != Kind::Godan)
        return stemForm() + ending;
    // These keep their う: 問うた.
    if (endsWith(stem, u"問う") || endsWith(stem, u"乞う") || endsWith(stem, u"請う"))
        return stem + ending;
    const char16_t voiced = ending == u'て' ? u'で' : u'だ';
    // Sound changes of the Godan verbs: 書く gives 書いて, 泳ぐ 泳いで, 話す 話して, 読む 読んで. What is left, う, つ
    // and る, gives っ: 待って.
    switch (stem.empty() ? u'\0' : stem.back()) {
    case u'く':
        return without(stem, 1) + u"い" + ending;
    case u'ぐ':
        return without(stem, 1) + u"い" + voiced;
    case u'す':
        return without(stem, 1) + u"し" + ending;
    case u'ぬ':
    case u'ぶ':
    case u'む':
        return without(stem, 1) + u"ん" + voiced;
    default:
        return without(stem, 1) + u"っ" + ending;
    }
}

Text Predicate::te() const
{
    return kind == Kind::Copula ? stem + u"で" : shortForm(u'て');
}

Text Predicate::past() const
{
    // Adjectives can't go through shortForm here: it puts the ending behind 高く, which is right for
    // 高くて but not for 高かった.
    switch (kind) {
    case Kind::Adjective:
        return stem + u"かった";
    case Kind::Ii:
        return stem + u"よかった";
    case Kind::Copula:
        return stem + u"だった";
    default:
        return shortForm(u'た');
    }
}

Text Predicate::conditional() const
{
    switch (kind) {
    case Kind::Ichidan:
        return stem + u"れば";
    case Kind::Suru:
        return stem + u"すれば";
    case Kind::Kuru:
        return stem + u"来れば";
    case Kind::Adjective:
        return stem + u"ければ";
    case Kind::Ii:
        return stem + u"よければ";
    case Kind::Copula:
        return stem + u"なら";
    case Kind::Polite:
        return stem + u"ましたら";
    default:
        // Godan, 行く, ある and くださる share the row of え: 書けば, あれば.
        return row(u'え') + u"ば";
    }
}

Text Predicate::volitional() const
{
    switch (kind) {
    case Kind::Ichidan:
        return stem + u"よう";
    case Kind::Suru:
        return stem + u"しよう";
    case Kind::Kuru:
        return stem + u"来よう";
    case Kind::Godan:
    case Kind::Iku:
        return row(u'お') + u"う";
    default:
        // An adjective has no volitional and says a guess instead: 高いだろう.
        return plain() + u"だろう";
    }
}

// The result is an adjective whose stem ends in な, because plain adds the い and past the かった: 書く
// gives 書かな, then 書かない and 書かなかった.
Predicate Predicate::negative() const
{
    switch (kind) {
    case Kind::Aru:
        // Takes ある off and keeps what is before it: 問題がある becomes 問題がない, and である becomes ではない.
        return {without(stem, 2) + (endsWith(stem, u"である") ? u"はな" : u"な"), Kind::Adjective};
    case Kind::Suru:
    case Kind::Kuru:
    case Kind::Ichidan:
    case Kind::Adjective:
    case Kind::Ii:
        return {stemForm() + u"な", Kind::Adjective};
    case Kind::Copula:
        return {stem + u"ではな", Kind::Adjective};
    default:
        return {row(u'あ') + u"な", Kind::Adjective};
    }
}

// The result is Ichidan and can go on: 書く gives 書かれ, whose negative is 書かれない. What is no verb has
// no passive and comes back as it is.
Predicate Predicate::passive() const
{
    if (kind == Kind::Suru)
        return {stem + u"され", Kind::Ichidan};
    if (kind == Kind::Ichidan || kind == Kind::Kuru)
        return {stemForm() + u"られ", Kind::Ichidan};
    return isVerb() ? Predicate(row(u'あ') + u"れ", Kind::Ichidan) : *this;
}

Predicate Predicate::causative() const
{
    if (kind == Kind::Suru)
        return {stem + u"させ", Kind::Ichidan};
    if (kind == Kind::Ichidan || kind == Kind::Kuru)
        return {stemForm() + u"させ", Kind::Ichidan};
    // Without a verb it says that something is made so: 静か gives 静かにさせる, 高い gives 高くさせる.
    return isVerb() ? Predicate(row(u'あ') + u"せ", Kind::Ichidan)
                    : Predicate(stemForm() + u"させ", Kind::Ichidan);
}

Predicate Predicate::potential() const
{
    if (kind == Kind::Godan && (plain().ends_with(u"分かる") || plain().ends_with(u"わかる")))
        return *this;                           // 分かる says it already.
    // An empty stem is する itself and gives できる, 使用 gives 使用できる. A stem of one character takes the
    // long way at the end: 達することができる.
    if (kind == Kind::Suru && stem.size() != 1) // 達する has no 達できる
        return {stem + u"でき", Kind::Ichidan};
    if (kind == Kind::Godan || kind == Kind::Iku)
        return {row(u'え'), Kind::Ichidan};
    return {attributive() + u"ことができ", Kind::Ichidan};
}

// Since 掛かっている ends so already, another いる would double it. The length keeps a bare ている from
// counting as such a verb. ある has no progressive.
Predicate Predicate::progressive() const
{
    const Text now = plain(); // 掛かっている is so already
    const bool lasts = now.size() > 3 && (now.ends_with(u"ている") || now.ends_with(u"でいる"));
    return isVerb() && kind != Kind::Aru && !lasts ? Predicate(te() + u"い", Kind::Ichidan) : *this;
}

Predicate Predicate::desire() const
{
    // The たい inflects as an adjective: 書きた gives 書きたい and, by negative, 書きたくない.
    return isVerb() ? Predicate(stemForm() + u"た", Kind::Adjective) : *this;
}

Predicate Predicate::polite() const
{
    return isVerb() ? Predicate(stemForm(), Kind::Polite) : *this;
}

std::u16string qualityBeforeNoun(const std::u16string& text, std::string_view grammar)
{
    // Written as it stands before a noun: "次の", "同じ", "間違った".
    const bool ready = grammar != "adj-na" && // 新たな
                       (text.ends_with(u'の') || text.ends_with(u'た') || text.ends_with(u'な') ||
                        text.ends_with(u'る') || text.ends_with(u"んだ") || // 緩んだ
                        text == u"同じ" || text == u"各" || grammar == "adj-f" || grammar == "adj-pn");
    if (ready)
        return text;
    if (text == u"多い") // 多い家族 would be large ones
        return u"多くの";
    if (endsWith(text, u"色") || text == u"いっぱい" ||
        text == u"たくさん") // 緑色の, whatever dictionaries say
        return text + u"の";
    constexpr std::u16string_view whenAndWhere = u"在前後中上下内外"; // 現在の, 休止中の
    if (grammar == "adj-no" || grammar == "n" || grammar == "vs" || grammar == "adv" ||
        (grammar.empty() && !text.empty() && whenAndWhere.find(text.back()) != whenAndWhere.npos))
        return text + u"の";
    if (grammar == "adj-t") // 騒然とした
        return text + u"とした";
    // What no rule above took inflects by its kind: 静か with "adj-na" gives 静かな, and 新しい stays.
    return Predicate::of(text, grammar, false).attributive();
}

std::u16string adverbFrom(const std::u16string& word, std::string_view grammar)
{
    if (endsWith(word, u"回り") || endsWith(word, u"向き")) // 時計回りに回す
        return word + u"に";
    // Hiragana come before ァ in Unicode, so a word that ends in one of them is left as it is,
    // while 公正, which ends in a kanji, gets its に.
    const bool isQuality = grammar == "adj-na" && !word.empty() && word.back() >= u'ァ';
    static constexpr std::u16string_view alone[] = {u"大変", u"結構", u"相当",     u"十分", u"案外", u"一番",
                                                    u"随分", u"生憎", u"一生懸命", u"直接", u"突然", u"当然",
                                                    u"偶然", u"断然", u"絶対",     u"普通", u"反対", u"多分"};
    // These are adverbs without に, although dictionaries may call them adjectival nouns.
    const bool isAlone = std::ranges::find(alone, word) != std::end(alone); // 大変喜ぶ
    if (word == u"残念")
        return u"残念ながら";
    if (word == u"自然") // 自然終了する would be something else
        return u"自然に";
    return isQuality && !isAlone ? word + u"に" : word;
}

} // namespace translation
