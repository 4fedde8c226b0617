/*
 * Turns a row of analysed Japanese words into English pieces in one pass from left to right, with
 * at as the shared position. sentence() picks a reader by part of speech, after frames around
 * whole sentences have been tried. Noun phrases, adverbs and describing words wait in arguments,
 * adverbs, modifier and details until a predicate, a sign or the end of the sentence says them.
 * Flags such as determinedNext and changesNext carry a hint from one word to the next. Quoted or
 * bracketed parts get a reader of their own, so their waiting words stay apart.
 */
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_nouns.h"
#include "outside/translation_server/je_predicates.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// Some keys are English, because a word's base may already be English when it comes from a
// pattern. Being listed here has a second effect in readDeterminer(): it sets determinedNext for
// the noun that follows.
const std::unordered_map<std::string, const char*> determiners = {{"この", "this"},
                                                                  {"その", "that"},
                                                                  {"あの", "that"},
                                                                  {"どの", "which"},
                                                                  {"どんな", "what kind of"},
                                                                  {"こんな", "such"},
                                                                  {"そんな", "such"},
                                                                  {"ある", "a certain"},
                                                                  {"同じ", "the same"},
                                                                  {"何か", "any"},
                                                                  {"これらの", "these"},
                                                                  {"それらの", "those"},
                                                                  {"your", "your"},
                                                                  {"いずれかの", "either"},
                                                                  {"いわゆる", "so-called"},
                                                                  {"全", "all"},
                                                                  {"本", "this"},
                                                                  {"約", "about"},
                                                                  {"あらゆる", "every"},
                                                                  {"ほとんどの", "most"},
                                                                  {"各", "each"},
                                                                  {"いくつかの", "several"},
                                                                  {"たっぷりの", "plenty of"},
                                                                  {"何人の", "how many"},
                                                                  {"another", "another"}};

// A sign that is missing here is written as it stands in the Japanese text. The wide space is
// listed with an empty text, so it leaves no character behind.
const std::unordered_map<std::string, const char*> signs = {
    {"。", "."}, {"、", ","}, {"，", ","}, {"．", "."},  {"？", "?"},  {"！", "!"}, {"：", ":"},
    {"；", ";"}, {"（", "("}, {"）", ")"}, {"「", "\""}, {"」", "\""}, {"・", "/"}, {"　", ""}};

// "very good", but not "little by little good"
bool isDegree(const JapaneseWord& adverb)
{
    // Judged by the English lemma, so different Japanese words with the same translation behave
    // alike.
    return isOneOf(lemmaOf(adverb),
                   {"very",         "quite",      "too",        "extremely", "considerably", "rather",
                    "fairly",       "so",         "more",       "most",      "a little",     "a little more",
                    "slightly",     "especially", "completely", "as",        "relatively",   "comparatively",
                    "particularly", "much",       "almost"});
}

// What an adverb says where the verb denies: "hardly eat" is "do not eat very much"
std::u16string_view withDenial(std::string_view adverb)
{
    // The verb already brings the "not", so these give the part that goes with it: 全く分からない becomes
    // "do not … at all". An empty result means that the adverb is not listed, and
    // readAdverbSaidElsewhere() then tries its later cases.
    static constexpr std::pair<std::string_view, std::u16string_view> all[] = {
        {"ほとんど", u"very much"}, {"almost", u"very much"}, {"殆ど", u"very much"},
        {"まったく", u"at all"},    {"全く", u"at all"},      {"めったに", u"very often"},
        {"滅多に", u"very often"},  {"もう", u"any more"},    {"もはや", u"any more"},
        {"なかなか", u"easily"},    {"ちっとも", u"at all"},  {"少しも", u"at all"},
        {"さっぱり", u"at all"}};
    return valueFor(all, adverb);
}

} // namespace

// Works for one call: the readers move at to the end and the pieces are moved out at the return.
// Callers that need a part read by itself build a new Grammar for it.
Pieces Grammar::sentence()
{
    while (const JapaneseWord* word = peek()) {
        const std::size_t before = at;
        // Tried at every step, ahead of the part of speech, because a frame is recognised by the
        // end of the sentence and must be seen before its first noun has been taken as an ordinary
        // argument.
        if (readRowMark() || readFrame())
            continue;
        switch (word->part) {
        case Part::Symbol:
            if (isLabel())
                readNominal();
            else if (!readSpeech())
                readSymbol();
            break;
        case Part::Determiner:
            readDeterminer();
            break;
        case Part::Adverb:
            readAdverb();
            break;
        case Part::Conjunction:
        case Part::Interjection:
            readInterjection();
            break;
        case Part::Adjective:
            readAdjective();
            break;
        case Part::Verb:
            readPredicate();
            break;
        case Part::Particle:
            ++at; // left over
            break;
        default:
            if (!readSpeech())
                readNominal();
        }
        // A reader may decline without taking a word. Passing over that word here is what makes
        // sure that the loop ends.
        if (at == before)
            ++at;
    }
    // What no predicate has taken is said now, or it would be lost: first the arguments, then the
    // adverbs, and last a description whose noun never came.
    sayFragments();
    for (const English& left : adverbs)
        text.say(left);
    text.say(modifier).say(details);
    nameOwner(text.pieces, ownerLeftOpen());
    for (Piece& piece : text.pieces.list) // 「#」を押します, where no label was read
        for (char16_t& c : piece.text)
            c = c == u'「' || c == u'」' ? u'"' : c;
    return std::move(text.pieces);
}

// 東京から大阪まで, フィルターなし: phrases that no verb follows
void Grammar::sayFragments()
{
    // Has to be asked before the exchange below empties arguments. In 東京から大阪まで the から makes まで
    // "to"; without a start, a time gets "until" and other words their usual preposition.
    const bool hasStart = hasArgument("から");
    for (const Nominal& left : std::exchange(arguments, {})) {
        // These particles mark a role towards a verb. As there is no verb, the phrase is said
        // without a preposition.
        const bool isBare = isOneOf(left.particle, {"", "は", "も", "が", "を", "と", "に", "で", "の"});
        if (left.particle == "なしで")
            text.say(u"no", left.particleWord).say(left.before).say(left.core).say(left.behind);
        else
            text.say(isBare                                 ? Text()
                     : left.particle == "まで" && hasStart  ? Text(u"to")
                     : left.particle == "まで" && left.time ? Text(u"until")
                                                            : prepositionFor(left, "", false),
                     left.particleWord)
                .say(whole(left));
    }
}

void Grammar::readDeterminer()
{
    // After this at stands on the word behind the determiner, so peek() below means that next
    // word.
    const JapaneseWord& word = words[at++];
    if (word.base == "来る") // 来る10月1日
        return;
    // Such a noun brings its own article: with 前日 as "the day before", saying その too would give
    // "that the day before".
    if (word.base == "その" && peek() && lemmaOf(*peek()).starts_with("the ")) // その前日
        return;
    const auto known = determiners.find(word.base);
    const bool isOfRule = isRules && word.base == "その" && peek() && !peek()->time; // その結果を通知する
    // A meaning the user chose goes before the table, but only if it can stand as a determiner
    // itself; otherwise the table's word is kept.
    const bool isChosen =
        isUsersMeaning(word) &&
        isOneOf(lemmaOf(word), {"this", "that", "these", "those", "the", "such", "any", "every", "each"});
    modifier.say(isChosen                     ? textOf(word)
                 : isOfRule                   ? English(u"the", word.number)
                 : known == determiners.end() ? textOf(word)
                                              : English(platform::fromUtf8(known->second), word.number));
    const bool isOwn = isOneOf(word.base, {"the", "just a"}) || word.base.ends_with(" own") ||
                       word.base.ends_with(" of the"); // 自分の, as a pattern says it
    // Tells the noun reader that no article is wanted. A word that is neither listed, chosen nor
    // one of these patterns leaves it false.
    determinedNext = known != determiners.end() || isChosen || isOwn;
    // Kept if it was already set, so a plural announced by an earlier word is not lost when
    // another determiner follows.
    pluralNext = pluralNext || word.base == "many" ||
                 isOneOf(word.base, {"全", "いくつかの", "何人の", "これらの", "それらの"}) ||
                 (isChosen && isOneOf(lemmaOf(word), {"these", "those"}));
    asksNext = isOneOf(word.base, {"どの", "どんな", "何人の"});
}

// 印を上にして差し込む: the thing has it, and is not put so itself
static bool isSideOfThing(const Nominal& part)
{
    // Parts and faces of a thing. readAdverbOfThing() uses this to say "with the label facing up"
    // instead of making the label the object that is put in.
    return part.head &&
           (isOneOf(part.head->base,
                    {"印", "ラベル", "面",     "切り込み", "文字",     "矢印",   "端子", "金具",
                     "表", "裏",     "印刷面", "光沢面",   "接着面",   "穴",     "突起", "ロゴ",
                     "皮", "皮目",   "溝",     "くぼみ",   "切り欠き", "取っ手", "柄",   "頭"}) ||
            part.head->base.ends_with("面") || part.head->base.ends_with("側"));
}

// いつもより大きい, ラベルを上にして, いくつか質問がある: it tells of a thing.
bool Grammar::readAdverbOfThing(const JapaneseWord& word)
{
    // たくさん counts as a quantity of the noun before it only when that noun is a subject or object
    // without a determiner; otherwise it goes on to the other readers as an adverb.
    const auto hasAnyThing = [this] {
        return !arguments.empty() && isOneOf(arguments.back().particle, {"を", "が"}) &&
               !arguments.back().determined;
    };
    if (word.base == "いつも" && isParticle("より")) { // いつもより大きい
        // "usual" becomes an argument with より, as if a noun had been compared, so the adjective
        // that follows finds it in the same way as 幅より. It is bare because no article may stand
        // before it, and its head points into words.
        Nominal usual;
        usual.core = English(u"usual", word.number);
        usual.head = &word;
        usual.bare = true;
        usual.particle = readParticle(usual.particleWord);
        arguments.push_back(std::move(usual));
    } else if (word.base == "more than expected" && peek() &&
               (peek()->part == Part::Adjective ||
                (peek()->part == Part::Adverb && peek(1) && peek(1)->part == Part::Adjective))) {
        // The English meaning already contains "more than". It is taken apart again so that the
        // adjective gets the comparative: "more interesting than expected" and not "more than
        // expected interesting".
        Nominal guess; // 思ったより面白い, 思ったよりずっと面白い
        guess.core = English(u"expected", word.number);
        guess.head = &word;
        guess.bare = true;
        guess.particle = "より";
        arguments.push_back(std::move(guess));
    } else if (word.base == "as expected" && peek() && peek()->part == Part::Adjective) {
        // Put in as the measure of ほどに, which the adjective's reader turns into "as … as
        // expected".
        Nominal guess; // 期待したほど面白くない
        guess.core = English(u"expected", word.number);
        guess.head = &word;
        guess.bare = true;
        guess.particle = "ほどに";
        arguments.push_back(std::move(guess));
    } else if (isOneOf(word.base, {"face up", "face down"}) && !arguments.empty() &&
               arguments.back().particle == "を" &&
               (isObjectNamedLater() || isSideOfThing(arguments.back()) ||
                (arguments.size() > 1 && arguments.front().particle == "は" &&
                 !isActor(arguments.front())))) { // ボンベは、切り込みを上にして差し込む
        // The argument is moved into the adverb and then removed. If it stayed, the verb would
        // take it as its object as well.
        adverbs.push_back(English(u"with")
                              .say(whole(arguments.back()))
                              .say(word.base == "face up" ? u"facing up" : u"facing down", word.number));
        arguments.pop_back();
        skipSymbol();
    } else if (word.asks) {
        questionWord = textOf(word);
    } else if (word.base == "いくつか" || (word.base == "たくさん" && hasAnyThing())) {
        // The quantity stands behind its noun, as in 質問がいくつかある, so the noun already waiting is
        // changed: "several questions". With たくさん an uncountable noun stays singular and takes "a
        // lot of", a countable one becomes plural and takes "many".
        if (!arguments.empty() && isOneOf(arguments.back().particle, {"を", "が"}) &&
            !arguments.back().determined) {
            const bool isMuch = word.base == "たくさん" && isCountless(arguments.back());
            if (!isMuch)
                makePlural(arguments.back());
            arguments.back().before = English(word.base == "いくつか" ? u"several"
                                              : isMuch                ? u"a lot of"
                                                                      : u"many",
                                              word.number)
                                          .say(arguments.back().before);
            arguments.back().bare = arguments.back().bare || isMuch;
        } else if (beginsNoun(0)) { // いくつか質問がある
            modifier.say(u"several", word.number);
            determinedNext = pluralNext = true;
        }
    } else {
        // Nothing has been changed on this way, so readAdverb() can offer the same word to the
        // next reader.
        return false;
    }
    return true;
}

// どうぞ座ってください: "please"
void Grammar::askPolitely()
{
    // The last predicate must also be the next one: with another clause in between, "please" would
    // land in front of the wrong verb. It is left out where the text already ends in it or the
    // request brings its own.
    const JapaneseWord* last = lastPredicate();
    const bool isSaidBefore = text.pieces.text().ends_with(u"please");
    if (last && last == nextPredicate() && last->ending.request && !last->ending.please && !isSaidBefore)
        text.say(u"please");
}

// もし, 決して, 最大で100件まで, すべて外す: another word of the sentence says it, or a part of it.
bool Grammar::readAdverbSaidElsewhere(const JapaneseWord& word)
{
    if (word.base == "どうぞ" && lastPredicate() && lastPredicate()->ending.request) {
        // The comma goes first, so that it does not come between "please" and the verb.
        skipSymbol(); // どうぞ、お座りください
        askPolitely();
    } else if (isOneOf(word.base, {"もし", "もしも", "たとえ", "ぜひ", "是非", "是非とも"}) ||
               (isOneOf(word.base, {"万一", "万が一"}) && !(peek() && peek()->part == Part::Particle))) {
        // In もし一度 or ぜひ一度 the 一度 adds no count in English. It is passed over together with the
        // adverb.
        if (peek() && peek()->base == "一度") // the condition or the request says it
            ++at;
        if (isOneOf(word.base, {"ぜひ", "是非", "是非とも"}))
            askPolitely();
    } else if (isOneOf(word.base, {"absolutely", "決して"}) && deniesNext()) {
        // The verb already says "not", and "never" or "absolutely" would deny it a second time.
        adverbs.emplace_back(u"under any circumstances", word.number); // the verb denies it
    } else if (word.base == "全然" && !deniesNext()) {                 // 全然違う
        adverbs.emplace_back(u"completely", word.number);
    } else if (hardlyDoesNext()) {
        // the verb says it
    } else if (const std::u16string_view much = withDenial(word.base);
               !much.empty() && !isParticle("の") && deniesNext()) {
        // The test for "hardly" has to come before this one. ほとんど is in the table too, and where
        // the verb says "hardly", adding "very much" would say the same twice.
        adverbs.emplace_back(Text(much), word.number);
    } else if (word.base == "at most" &&
               std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                           [](const JapaneseWord& next) { return next.base == "まで"; })) {
        // 最大で100件まで: "up to" says it
    } else if (word.base == "entirely" && !arguments.empty() &&
               isOneOf(arguments.back().particle, {"を", "が", "は"}) &&
               !(arguments.back().head && arguments.back().head->person) && !arguments.back().determined &&
               !arguments.back().bare && !arguments.back().plural &&
               !arguments.back().core.empty()) { // コードをすべて外す
        // すべて behind its noun is drawn into it: コードをすべて外す becomes "all" with the plural of the
        // noun. Setting determined keeps an article from being added and a second quantity from
        // being applied.
        Nominal& all = arguments.back();
        if (!isCountless(all) || all.core.pieces.text().find(u"time") != Text::npos)
            makePlural(all);
        all.before = English(u"all", word.number).say(all.before);
        all.determined = true;
    } else if (word.base == "entirely" && nextPredicate() && nextPredicate()->part == Part::Verb &&
               !nextPredicate()->ending.passive && !hasArgument("を") &&
               (nextPredicate()->needsObject || !(hasArgument("が") || hasArgument("は")))) {
        Nominal all; // 全部食べた, すべてうまくいった
        // Without a noun to hold on to, the word becomes an argument itself. A verb that needs an
        // object gets "it all" as を (全部食べた), another gets "everything" as its subject (すべてうまくいった).
        const bool isDone = nextPredicate()->needsObject;
        all.core = English(isDone ? u"it all" : u"everything", word.number);
        all.head = &word;
        all.bare = true;
        all.particle = isDone ? "を" : "が";
        arguments.push_back(std::move(all));
    } else {
        return false;
    }
    return true;
}

// "sudden" for 突然の知らせ; empty for an adverb that comes from no adjective
static Text qualityIn(std::string quality)
{
    // Words such as "early" and "daily" end in -ly but are adjectives already, and a phrase with a
    // space cannot be cut. Both give an empty text, and the caller keeps the wording as it is.
    const bool isMade =
        quality.ends_with("ly") && quality.find(' ') == std::string::npos &&
        !isOneOf(quality, {"early", "only", "daily", "weekly", "monthly", "yearly", "likely"});
    if (!isMade)
        return {};
    // "suddenly" loses two letters and is "sudden", "fully" loses one and is "full". "easily"
    // leaves "easi", which is mended to "easy", and "probably" leaves "probab", which becomes
    // "probable".
    quality.resize(quality.size() - (quality == "fully" ? 1 : 2));
    if (quality.ends_with("i")) // easily
        quality.back() = 'y';
    else if (quality.ends_with("ab") || quality.ends_with("ib")) // probably
        quality += "le";
    return platform::fromUtf8(quality);
}

// 最後に部屋を出た人が
static bool describesPerson(const JapaneseWord* verb, const JapaneseWord* end)
{
    // Accepts a missing verb and one that is the last word, so the word behind it is read only
    // where there is one. A joined verb is followed by a clause and describes nobody.
    return verb && verb + 1 != end && verb[1].person && verb->part == Part::Verb &&
           verb->ending.joint.empty();
}

// さらに300個, もっと早く, 少なくとも三回, とても良い: it belongs to the next word.
bool Grammar::readAdverbOfNext(const JapaneseWord& word)
{
    // The branches go from special to general, and the first that fits wins. The last one, for
    // words of degree, would also take cases that need a comparative or have to pass over の.
    if (isOneOf(word.base, {"furthermore", "さらに"}) && peek() && peek()->part == Part::Number) {
        modifier.say(u"another", word.number); // さらに300個
    } else if (((isOneOf(word.base, {"少し", "ちょっと", "a little"}) && peek(1) &&
                 isOneOf(peek(1)->base, {"する", "なる"})) || // 少し安くしてください
                isOneOf(word.base, {"もう少し", "a little more"})) &&
               peek() && peek()->adverbial) { // もう少し早く
        // The word behind is used up here by at++, since its comparative is said together with the
        // adverb: もう少し早く gives "a little earlier". する behind it means that something is changed
        // into that state.
        adverbs.push_back(English(u"a little", word.number).say(comparative(textOf(words[at++]))));
        changesNext = peek() && peek()->base == "する";
    } else if (isOneOf(word.base, {"もう少し", "a little more"}) && peek() &&
               peek()->part == Part::Adjective && !peek()->predicate && beginsNoun(1)) { // もう少し安いもの
        modifier.say(u"a little", word.number).say(comparative(textOf(words[at++])));
    } else if (word.base == "finally" &&
               (at > 1 || describesPerson(nextPredicate(), words.data() + words.size())) &&
               !(peek() && peek()->part == Part::Symbol)) {
        // at is already past the adverb, so at > 1 means that it did not open the sentence. Before
        // a comma 最後に keeps "finally", as it then links sentences.
        adverbs.emplace_back(u"last", word.number); // 最後に利用した日
    } else if (isOneOf(word.base, {"もっと", "さらに", "furthermore", "ますます"}) && peek() &&
               peek()->adverbial) { // さらに悪くなった
        adverbs.push_back(comparative(textOf(words[at++])));
    } else if (word.base == "もっと" && peek() && peek()->part == Part::Adjective && !peek()->predicate &&
               beginsNoun(1)) {
        modifier.say(comparative(textOf(words[at++])));
    } else if (word.base == "ずっと" && peek() && peek()->part == Part::Adjective) { // ずっと便利だ
        modifier.say(u"much", word.number);
    } else if (isOneOf(word.base, {"ほとんど", "殆ど", "almost"}) && isParticle("の") && beginsNoun(1)) {
        // の is passed over as well, otherwise it would be met next as a particle that has lost its
        // noun. "most" takes the place of an article and wants a plural.
        modifier.say(u"most", word.number); // ほとんどの人
        determinedNext = pluralNext = true;
        ++at;
    } else if (isOneOf(word.base, {"ほぼ", "ほとんど", "almost"}) && peek() &&
               isOneOf(peek()->base, {"すべて", "全て", "all"}) && isParticle("の", 1) && beginsNoun(2)) {
        // Here すべて and の are used up together, hence two words.
        modifier.say(u"almost all", word.number); // ほぼすべての人
        determinedNext = pluralNext = true;
        at += 2;
    } else if (isOneOf(word.base, {"ほぼ", "almost"}) && peek() && peek()->base == "全員") {
        modifier.say(u"almost", word.number);       // ほぼ全員が来た
    } else if (isParticle("の") && beginsNoun(1)) { // 初めての客
        // An adverb with の describes the noun behind it and has to become an adjective: 突然の gives
        // "sudden". Where none can be made, the wording is used unchanged; 初めて, 早速 and 実際 have
        // words of their own.
        const Text quality = qualityIn(lemmaOf(word));
        modifier.say(word.base == "初めて"                    ? English(u"first-time", word.number)
                     : word.base == "早速"                    ? English(u"prompt", word.number)
                     : quality.empty() && word.base != "実際" ? textOf(word)
                     : word.base == "実際"                    ? English(u"actual", word.number)
                                                              : English(quality, word.number));
        ++at;
    } else if (isOneOf(word.base, {"少し", "a little", "もう少し"}) && peek() &&
               peek()->base.ends_with("時間")) { // 少しお時間を
        modifier.say(word.base == "もう少し" ? u"a little more" : u"a little", word.number);
        determinedNext = true;
    } else if (peek() && peek()->part == Part::Number &&
               ((isDegree(word) && lemmaOf(word) != "often") ||
                isOneOf(lemmaOf(word),
                        {"at least", "at most",    "about",     "approximately", "around",
                         "roughly",  "only",       "just",      "exactly",       "nearly",
                         "almost",   "more than",  "less than", "over",          "another",
                         "already",  "a total of", "up to",     "a maximum of",  "a minimum of",
                         "each",     "merely",     "barely",    "no more than",  "no less than",
                         "a mere",   "close to",   "still"}))) { // 少なくとも三回
        modifier.say(textOf(word));
    } else if (isOneOf(lemmaOf(word), {"here", "there", "over here", "over there"})) {
        // Left to the end of readAdverb(), which makes it an adverb of place. As a modifier it
        // would stick to the adjective.
        return false; // ここは静かです: "quiet here"
    } else if (peek() &&
               ((peek()->part == Part::Adjective && !peek()->adverbial && !beginsNoun(0) &&
                 (isDegree(word) ||
                  (!isParticle("に", 1) && lemmaOf(word).find(' ') == std::string::npos &&
                   !isOneOf(lemmaOf(word), {"outside", "inside", "here", "there", "now"})))) ||
                (isDegree(word) &&
                 (peek()->part == Part::Adjective || peek()->part == Part::Adverb ||
                  (peek()->part == Part::Noun && peek()->predicate && peek()->base.ends_with("的")))))) {
        // Degrees go before adjectives, adverbs and predicates in 的. Another adverb does so only
        // if it is a single word and the adjective neither describes a noun nor changes into an
        // adverb with に.
        modifier.say(textOf(word)); // "very good"
    } else {
        return false;
    }
    return true;
}

// Offers the word to three readers in turn and keeps it as an ordinary adverb when they decline.
// The order matters: one that changes a noun already read goes first, then one that the verb
// expresses, then one that leans on the next word.
void Grammar::readAdverb()
{
    const JapaneseWord& word = words[at++];
    // As a remark on the whole clause it must come before anything else. So nothing may be waiting
    // yet, and a denial behind it, as in 特に問題はない, has "particular" in another place.
    const bool isOfClause = // 特に夏場は、こまめに水を飲む; but 特に問題はない
        word.surface == u"特に" && beginsNoun(0) && peek()->part == Part::Noun && arguments.empty() &&
        adverbs.empty() && modifier.empty() && shared.empty() && inner.empty() && !deniesNext();
    if (isOfClause) {
        text.say(u"in particular,", word.number);
        return;
    }
    if (readAdverbOfThing(word) || readAdverbSaidElsewhere(word) || readAdverbOfNext(word))
        return;
    // しか comes with a denied verb. isOnly passes on that the pair means "only", and the adverb
    // carries the word: "only a little".
    if (isParticle("しか")) { // 少ししか残っていない
        ++at;
        isOnly = true;
        adverbs.push_back(English(u"only").say(textOf(word)));
    } else if (isParticle("に") || isParticle("と")) {
        ++at;
        adverbs.push_back(textOf(word));
    } else {
        saysYet = isYet(word);
        // at is past the adverb, so earlier(2) is the word in front of it. If that was an adverb,
        // what waits in modifier is its degree and is moved here; otherwise "very" would stay
        // behind for the next noun.
        const bool hasDegree = at > 1 && earlier(2).part == Part::Adverb && !modifier.empty();
        English way = saysYet ? English(u"yet", word.number) : textOf(word);
        adverbs.push_back(hasDegree ? std::exchange(modifier, {}).say(way) : way); // 特に注意して
    }
}

// 絶対に触らないでください
bool Grammar::deniesNext() const
{
    // The nearest predicate decides, even if a later clause is denied. If there is none, nothing
    // is denied.
    const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    return next != words.end() && next->ending.negative;
}

// ほとんど眠れなかった
bool Grammar::hardlyDoesNext() const
{
    const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    // earlier(1) is the word just read, so this has to be called after at has moved past the
    // adverb and before it moves on.
    return next != words.end() && next->ending.hardly &&
           isOneOf(earlier(1).base, {"ほとんど", "殆ど", "almost"});
}

// "まだ届いていません": not yet, where "still" is meant otherwise.
bool Grammar::isYet(const JapaneseWord& adverb) const
{
    // The adverb is tested in the loop's condition, so other words fall through to false at once.
    // For まだ the first predicate ahead decides: 届いていません gives "yet", 届いています does not.
    for (std::size_t i = 0; isOneOf(adverb.base, {"まだ", "いまだ", "いまだに", "未だ", "未だに"}) && peek(i);
         ++i)
        if (peek(i)->predicate)
            return peek(i)->ending.negative;
    return false;
}

// Set phrases that serve as a sentence of their own. Each branch empties the arguments it has
// used, so that nothing is repeated when the sentence ends, and a sign directly behind the phrase
// is read here too.
void Grammar::readInterjection()
{
    sayOpening();
    const JapaneseWord& word = words[at++];
    // A phrase that is a question already cannot take in what stands before it. The matter is said
    // first and set off by a comma.
    if (lemmaOf(word).ends_with('?') && !arguments.empty()) { // ご相談した件について、その後いかがですか
        sayLeft();
        text.say(u",");
    }
    if (word.base == "ようこそ" && !arguments.empty() &&
        isOneOf(arguments.back().particle, {"へ", "に"})) { // 東京へようこそ
        text.say(u"welcome to", word.number).say(whole(arguments.back()));
        arguments.pop_back();
    } else if (word.base == "いかが") { // 明日はいかがですか
        English proposed, matter;       // 打ち合わせは金曜日でいかがですか
        // Two roles are told apart: in 打ち合わせは金曜日で, は marks the matter and the last phrase is a
        // time. The answer is "how about Friday for the meeting", with the time first.
        const bool hasMatter = arguments.size() > 1 && arguments.front().particle == "は" &&
                               !arguments.front().time && arguments.back().time;
        const auto isThing = [](const Nominal& part) { // 仕事はどうですか, but 金曜日は, お茶は
            return part.particle == "は" && part.head && !part.time && !part.head->time &&
                   !part.head->person && !part.head->name && !part.head->pronoun && !part.head->counter &&
                   !isOf(*part.head, "Food") && !isOf(*part.head, "Drink") && !isOf(*part.head, "Day") &&
                   !isOf(*part.head, "Season") && !isOf(*part.head, "Duration") && !part.isFact;
        };
        // Asks after the state of a single thing, 仕事はどうですか, with "how is". Food, drink, days and
        // people are proposals and get "how about"; without anything to ask about it is "how is
        // it".
        const bool isState = arguments.size() == 1 && isThing(arguments.front());
        for (const Nominal& part : std::exchange(arguments, {}))
            (hasMatter && part.particle == "は" ? matter : proposed).say(whole(part));
        text.say(proposed.empty() ? u"how is it"
                 : isState        ? u"how is"
                                  : u"how about",
                 word.number)
            .say(proposed)
            .say(hasMatter ? u"for" : u"")
            .say(matter);
        // Set only before 。, which has to become a question mark. A ？ is written as one anyway.
        asksNow = peek() && peek()->base == "。";
    } else if (word.base == "どうだった") { // 旅行はどうでしたか
        English asked;
        bool isMany = false;
        for (Nominal& part : std::exchange(arguments, {})) {
            // The reader's own trip or holiday is meant, so it gets "your" unless a determiner, a
            // time or a describing word is there already.
            if (isOneOf(lemmaOf(*part.head), {"trip", "travel", "vacation", "weekend", "day", "holiday"}) &&
                !part.determined && !part.time && part.before.empty())
                part.before = English(u"your"), part.determined = true;
            isMany = part.plural;
            asked.say(whole(part));
        }
        text.say(isMany ? u"how were" : u"how was", word.number).say(asked.empty() ? English(u"it") : asked);
        asksNow = peek() && peek()->base == "。";
    } else if (word.base.starts_with("おめでとう") && !arguments.empty()) { // ご結婚おめでとうございます
        // The last phrase is the occasion, and the others are dropped. It is put together from its
        // parts because "your" takes the place of the article that whole() could add.
        const Nominal event = std::move(arguments.back());
        arguments.clear();
        text.say(u"congratulations on", word.number).say(u"your").say(event.before).say(event.core);
    } else if (word.base.starts_with("ありがとう") &&
               !(arguments.empty() && adverbs.empty())) { // ご返信ありがとうございます
        text.say(u"thank you", word.number);
        // A degree cannot stand behind "thank you" by itself: "very", "really" and the like all
        // become "very much". Other adverbs are said as they are.
        for (const English& much : std::exchange(adverbs, {})) {
            const Text degree = much.pieces.text();
            const bool isMuch = degree.starts_with(u"very") || degree == u"really" || degree == u"quite" ||
                                degree == u"truly" || degree == u"indeed";
            text.say(isMuch ? English(u"very much") : much);
        }
        if (!arguments.empty()) {
            Nominal reason = std::move(arguments.back());
            arguments.clear();
            // "your" is put in before whole() and determined is set with it: ご返信ありがとうございます gives
            // "thank you for your reply". A time or a phrase without an article is left alone.
            if (!reason.determined && !reason.bare && !reason.time) {
                reason.before = English(u"your").say(reason.before);
                reason.determined = true;
            }
            text.say(u"for").say(whole(reason));
        }
    } else {
        const English said = textOf(word);
        const Text formula = said.pieces.text();
        if (formula == u"that") // "it was yesterday that he came"
            sayLeft();
        text.say(said);
        // Remembered until the 。 that closes the sentence, which readSymbol() then writes as a
        // question mark. It survives signs in between.
        asksTrue = asksTrue || formula.starts_with(u"is it true"); // 彼女が結婚するって本当？
        if ((formula == u"congratulations" || formula.ends_with(u"condolences")) &&
            !arguments.empty()) // お孫さんのご誕生、おめでとうございます
            text.say(u"on");
        // A phrase that ends in a comma, "but" or "and" leads on to a clause, and what is waiting
        // belongs to that clause. Otherwise the phrase closes the thought and has to say it here.
        if (!formula.ends_with(u",") && !formula.ends_with(u"but") &&
            !formula.ends_with(u"and")) // 弊社の手違いにより、ご迷惑をおかけしました
            sayLeft();
    }
    if (peek() && peek()->part == Part::Symbol)
        readSymbol();
}

// 気温が高いほど、早く乾く: "as it is higher, it dries sooner"
bool Grammar::growsTogether() const
{
    // Looks at the whole sentence and not just ahead, because both the growing thing and what
    // grows with it take the comparative.
    return std::ranges::any_of(words, [](const JapaneseWord& word) { return word.ending.joint == "つれて"; });
}

// How something is done, where English has another word than for the quality; empty: it has the same one
static std::u16string_view wayOf(std::string_view quality, const JapaneseWord& verb)
{
    // One way of doing for one quality, together with the verbs that call for it. A quality may
    // have several rows, and the first row that names the verb wins.
    struct Way
    {
        std::string_view quality;
        std::u16string_view english;
        std::initializer_list<std::string_view> verbs;
    };
    // The same quality needs different words: 大きく揺れる is "violently", 大きく開ける is "wide" and 小さく揺れる
    // is "slightly".
    static const Way ways[] = {
        {"大きい", u"greatly", {"向上",   "伸びる", "変わる", "低下", "改善",   "増加",   "減少",
                                "増える", "減る",   "異なる", "変化", "上回る", "下回る", "影響",
                                "貢献",   "依存",   "上昇",   "下落", "変える", "減らす", "増やす",
                                "伸ばす", "発展",   "前進",   "違う", "下がる", "上がる", "落ち込む",
                                "左右",   "関わる", "後退",   "寄与", "広がる", "進歩"}},
        {"大きい", u"considerably", {"遅れる", "遅延", "傾く", "曲がる", "ずれる", "外れる", "損なう"}},
        {"大きい", u"violently", {"揺れる", "揺らす", "振れる"}},
        {"大きい", u"deeply", {"吸う", "吸い込む", "息をする", "うなずく"}},
        {"大きい", u"wide", {"開ける", "開く", "広げる", "あける"}},
        {"大きい", u"widely", {"報じる", "報道", "取り上げる"}},
        {"小さい", u"slightly", {"うなずく", "揺れる", "震える", "動く"}},
        {"小さい", u"into small pieces", {"切る", "ちぎる", "割る", "刻む", "砕く", "分ける", "切り分ける"}},
        {"小さい", u"in a low voice", {"つぶやく", "言う", "答える", "歌う", "話す"}},
        {"細かい", u"into small pieces", {"切る", "ちぎる", "割る", "砕く"}},
        {"高い", u"highly", {"評価", "買う"}},
        {"高い", u"at a high price", {"売る", "売れる", "買い取る"}},
        {"安い",
         u"cheaply",
         {"譲る", "売る", "買う", "手に入る", "泊まる", "借りる", "提供", "済む", "作る", "手に入れる",
          "仕入れる", "購入", "販売", "分ける", "行く"}},
        {"広い",
         u"widely",
         {"知る", "知られる", "使う", "普及", "利用", "募集", "認める", "使用", "読む", "流行", "呼びかける",
          "行う", "分布", "受け入れる", "伝わる"}},
        {"激しい", u"heavily", {"降る", "雨が降る", "rain", "snow"}},
        {"厳しい", u"severely", {"批判", "罰する", "叱る", "しかる", "処罰"}},
        {"深い", u"deeply", {"感謝", "反省", "お詫び", "眠る", "悲しむ", "考える", "関わる"}},
        {"近い", u"soon", {"始まる", "発売", "公開", "開店"}},
        {"多い", u"too much", {"請求", "支払う", "払う"}},
        {"多い",
         u"a lot",
         {"使う", "食べる", "飲む", "売れる", "かかる", "取る", "使用", "消費", "降る", "残る"}},
        {"遠い", u"far away", {"離れる", "引っ越す"}}};
    for (const Way& way : ways)
        if (way.quality == quality &&
            std::ranges::find(way.verbs, std::string_view(verb.base)) != way.verbs.end())
            return way.english;
    // With these verbs 大きく tells how large the thing is afterwards, so the adjective is kept:
    // 大きく書く is to write something large. With other verbs that are in no row it becomes "greatly";
    // other qualities give an empty result.
    const bool isSizeThen =
        isOneOf(verb.base, {"なる",     "する",     "見える", "感じる", "書く",     "描く",   "印刷", "表示",
                            "写る",     "映る",     "切る",   "作る",   "育つ",     "育てる", "成長", "拡大",
                            "膨らむ",   "出る",     "載る",   "載せる", "聞こえる", "編集",   "いる", "ある",
                            "くり抜く", "くりぬく", "縫う",   "取る",   "とる",     "折る"});
    return quality == "大きい" && !isSizeThen && verb.part == Part::Verb ? u"greatly"
                                                                         : u""; // 竿が大きくしなった
}

// 良くなる, 大きくする, 大きく向上した
void Grammar::readAdverbialAdjective(const JapaneseWord& word)
{
    changesNext = peek(1) && peek(1)->base == "する";
    // A meaning the user chose and a comparison with より both need the adjective itself, so the
    // table is not used for them.
    if (const std::u16string_view way = peek(1) ? wayOf(word.base, *peek(1)) : std::u16string_view();
        !way.empty() && !isUsersMeaning(word) && !hasArgument("より")) { // 大きく向上した, 小さくうなずいた
        adverbs.push_back(
            std::exchange(modifier, {}).say(word.most ? Text(u"the most") : Text(way), word.number));
        ++at;
        return;
    }
    const bool isColor =
        isOneOf(usualLemmaOf(word), {"red", "blue", "white", "black", "yellow", "green", "busy"});
    // For these verbs the quality is what the thing turns into, and English keeps the adjective:
    // 赤く塗る is "paint red".
    const bool isResult = // 赤く塗る, 冷たく冷やす: how the thing is then
        isColor ||
        isOneOf(peek(1) ? std::string_view(peek(1)->base) : std::string_view(),
                {"なる",     "する",   "見える", "感じる", "写る",   "映る",   "塗る",   "染める",
                 "焼く",     "ゆでる", "煮る",   "冷やす", "温める", "乾かす", "光る",   "仕上げる",
                 "仕上がる", "保つ",   "染まる", "焦げる", "焼ける", "思う",   "思える", "聞こえる"});
    // Some verbs allow both readings. 薄く塗る has 塗る from the list above, but "thin" is named here,
    // so it becomes an adverb; "red" is not, and stays an adjective. With なる, する and the verbs of
    // seeming it stays one in either case.
    const bool isWay =
        peek(1) &&
        (!isResult ||
         (!isOneOf(peek(1)->base, {"なる", "する", "見える", "感じる", "写る", "映る"}) &&
          isOneOf(usualLemmaOf(word), {"light",  "strong", "thin",  "fine",      "deep",  "quick",  "soft",
                                       "gentle", "weak",   "thick", "bright",    "tight", "loose",  "correct",
                                       "safe",   "new",    "good",  "beautiful", "slow",  "careful"})));
    // With する a size or speed is changed from what it was: 大きくする is to make something larger, not
    // large.
    const bool isMore =
        hasArgument("より") || growsTogether() ||
        (changesNext && isOneOf(lemmaOf(word), {"large", "small", "long", "short", "fast", "slow"}));
    English quality = isMore ? comparative(textOf(word)) : textOf(word);
    // "earlier" is one piece and serves as an adverb already. "more careful" is two, so it still
    // goes through adverbOf() and becomes "more carefully".
    const bool isCompared = isMore && quality.pieces.list.size() == 1; // earlier, but more carefully
    English said =
        std::exchange(modifier, {}).say(isWay && !isCompared ? adverbOf(std::move(quality)) : quality);
    const bool isNewState = peek(1) && peek(1)->base == "なる"; // 夜は急に寒くなる: "cold" stands first
    // The new state belongs right behind "become", ahead of adverbs that were read earlier; other
    // words keep their order.
    adverbs.insert(isNewState ? adverbs.begin() : adverbs.end(), std::move(said));
    ++at;
}

// Decides what the adjective belongs to: the noun behind it, the verb, a clause of its own or a
// phrase that was read before. The narrow cases come first and the plain predicate last, since a
// later branch would also accept many words meant for an earlier one.
void Grammar::readAdjective()
{
    static constexpr std::pair<std::string_view, std::string_view> likings[] = {
        {"好き", "like"},   {"大好き", "love"}, {"嫌い", "dislike"},
        {"大嫌い", "hate"}, {"欲しい", "want"}, {"ほしい", "want"}};
    const auto liking = std::ranges::find(likings, peek()->base, [](const auto& row) { return row.first; });
    // Needs a person behind the adjective and a が phrase read since the last comma. A meaning
    // chosen by the user is respected, and choices must not be empty because its first entry is
    // overwritten below.
    const bool tellsWho = liking != std::end(likings) && !peek()->predicate && !peek()->adverbial &&
                          arguments.size() > apart && arguments.back().particle == "が" && beginsNoun(1) &&
                          peek(1)->person && !peek()->choices.empty() && !isUsersMeaning(*peek());
    if (tellsWho) { // 猫が好きな人: "who likes cats"
        JapaneseWord likes = words[at];
        // One entry is kept and made into a verb, in a copy, so the word in the sentence stays an
        // adjective.
        likes.choices.resize(1);
        likes.choices.front().entry.translation = liking->second;
        likes.choices.front().entry.wordClass = WordClass::Verb;
        likes.part = Part::Verb;
        likes.needsObject = true;
        // が marks the one who likes if it is a person, and then it stays. Otherwise it marks what
        // is liked: 猫が becomes 猫を, and the clause says "who likes cats".
        if (isPerson(arguments.back()) &&
            !isAnimal(arguments.back().head->base)) // 弟が好きな子: "whom my brother likes"
            likes.base = "好む";
        else
            arguments.back().particle = "を";
        ++at;
        (void)readRelativeClause(likes);
        return;
    }
    const JapaneseWord& word = *peek();
    // readFirstQuality() expects at behind the adjective. If it declines, at is put back, so that
    // the cases below see the word again.
    if (word.ending.joint == "て" && arguments.size() > apart) { // 料理がおいしくて安い店
        ++at;
        if (readFirstQuality(word))
            return;
        --at;
    }
    const bool isOnItsOwn = arguments.size() > apart && arguments.back().particle == "が";
    // A first quality was kept in firstDetail for the noun that detailed points to. Only an
    // adjective directly before that same noun may join it; this one has a が phrase of its own and
    // so becomes a clause.
    if (!firstDetail.empty() && !word.predicate && !word.adverbial && peek(1) == detailed &&
        isOnItsOwn) { // 目が大きくて髪が短い女の子
        ++at;
        if (readRelativeClause(word))
            return;
        --at;
    }
    if (!firstDetail.empty() && !word.predicate && !word.adverbial &&
        peek(1) == detailed) { // 駅に近くて便利なホテル
        const Text link = firstDetail.pieces.text();
        // After "who is" or "that is" the second adjective can simply be added with "and". A
        // clause with "whose" or "where" has another subject, so "that is" has to be said again
        // before it.
        const bool isOfPart = link.starts_with(u"wh") && !link.starts_with(u"who "); // whose, where
        details =
            std::exchange(firstDetail, {}).say(u"and").say(isOfPart ? u"that is" : u"").say(textOf(word));
        ++at;
        return;
    }
    // There is no が phrase to tell who wants it, so the one who wants is guessed from the end of
    // the sentence: "you" in a question or request, otherwise "I", in the past if the last
    // predicate is.
    const bool isWished = isOneOf(word.base, {"欲しい", "ほしい"}) && !word.predicate && !word.adverbial &&
                          beginsNoun(1) && !hasArgument("が") && !peek(1)->person && modifier.empty() &&
                          !isUsersMeaning(word);
    if (isWished) { // 欲しい服が買えなかった: "the clothes that I wanted"
        const JapaneseWord* last = lastPredicate();
        const bool isReaders =
            last && (last->ending.question || last->ending.request ||
                     (last->ending.fromOthers && last->ending.polite && !last->ending.past));
        details = English(isReaders                   ? u"that you want"
                          : last && last->ending.past ? u"that I wanted"
                                                      : u"that I want",
                          word.number);
        ++at;
        return;
    }
    const bool isMostThere = word.most && !word.predicate && !word.adverbial && beginsNoun(1) &&
                             arguments.size() > apart && arguments.back().particle == "で" &&
                             !arguments.back().time && arguments.back().head;
    if (isMostThere) { // 日本で一番高い山は富士山です: the highest there, not the mountain is there
        // The place is taken away from the main verb and said behind the noun: "the highest
        // mountain in Japan is …". Left in arguments it would tell where the mountain is.
        const Nominal where = std::move(arguments.back());
        arguments.pop_back();
        modifier.say(textOf(word));
        details = English(prepositionFor(where, "be", false), where.particleWord).say(whole(where));
        ++at;
        return;
    }
    const bool isBusyWith = // アルバイトで忙しい学生
        !word.predicate && !word.adverbial && beginsNoun(1) && peek(1)->person && arguments.size() > apart &&
        arguments.back().particle == "で" && isOneOf(word.base, {"忙しい", "有名", "人気", "手一杯"});
    if (isBusyWith) {
        readPredicate();
        return;
    }
    // A joined adjective ends a clause of its own and must not describe the next noun. て is the
    // exception where another adjective follows, since the two may describe the same noun.
    const bool tellsReason = // 忙しいので手紙を書けない, 暗くて道が見えない: it is no busy letter
        !word.adverbial && !word.ending.joint.empty() &&
        (word.ending.joint != "て" || (peek(1) && peek(1)->part != Part::Adjective));
    // Both the adjective and は are used up; the set phrase already brings its comma.
    if (word.base == "詳しい" && isParticle("は", 1)) { // 詳しくは
        text.say(u"for details,", word.number);
        at += 2;
    } else if (tellsReason) {
        readPredicate();
    } else if (word.adverbial && word.ending.joint.empty() && peek(1) && peek(1)->part == Part::Adjective &&
               !peek(1)->predicate && !peek(1)->adverbial && beginsNoun(2) && word.base.ends_with("い") &&
               !isOneOf(word.base,
                        {"すごい", "ひどい", "著しい", "恐ろしい", "ものすごい", "極めて", "長い"})) {
        // The first of two qualities is written as 明るく although it describes the noun. The words
        // excluded above strengthen the next adjective instead, and are left to the adverb's
        // reader.
        modifier.say(textOf(word)).say(u"and", word.number); // 明るく水平な場所
        ++at;
    } else if (word.adverbial) {
        readAdverbialAdjective(word);
    } else if (!word.predicate && peek(1) && peek(1)->part == Part::Noun &&
               (isOneOf(peek(1)->base, {"とき", "時", "場合", "際", "うち", "まま"}) ||
                (peek(1)->base == "ため" && hasArgument("が"))) &&
               !isParticle("の", 2)) { // 必要なときは
        readPredicate();
    } else if (!word.predicate && peek(1) && peek(1)->part == Part::Conjunction && peek(2) &&
               peek(2)->part == Part::Adjective && !peek(2)->predicate && beginsNoun(3) &&
               isOneOf(peek(1)->base, {"かつ", "且つ", "または", "又は", "及び", "および"})) {
        // The first adjective and the conjunction are taken here; the second is read in its turn
        // and is added to the same modifier.
        const bool isEither = isOneOf(peek(1)->base, {"または", "又は"}); // 非独占的かつ譲渡不能な権利
        modifier.say(textOf(word)).say(isEither ? u"or" : u"and", peek(1)->number);
        at += 2;
    } else if (word.predicate && word.ending.joint == "て" && !word.ending.negative && !word.ending.past &&
               !hasArgument("が") && peek(1) && peek(1)->part == Part::Adjective && !peek(1)->predicate &&
               !peek(1)->adverbial && beginsNoun(2)) { // 平らで固い場所
        modifier.say(textOf(word)).say(u"and", word.number);
        ++at;
    } else if (!word.predicate && peek(1) &&
               (((hasArgument("が") || (hasArgument("は") && isParticle("が", 2))) &&
                 peek(1)->base == "こと") || // 正しいことを確かめる, 薬は効果があることが分かった
                (peek(1)->base == "の" && peek(3) && isOneOf(peek(2)->base, {"は", "が", "を", "に"}) &&
                 isOneOf(peek(3)->base,
                         {"分かる", "わかる", "知る", "気づく", "気付く", "残念", "認める", "心配", "不満",
                          "意外", "驚く", "びっくり"})) || // 彼が優しいのは知っている
                (peek(1)->base == "の" && isParticle("は", 2) && isJudgement(word)) || // 大変なのは、
                (peek(1)->base == "よう" && peek(1)->predicate))) { // 少し高いようです
        readPredicate();
    } else if (!word.predicate && beginsNoun(1) && arguments.size() > apart && arguments.back().head &&
               !arguments.back().time && isOneOf(arguments.back().particle, {"から", "に"}) &&
               isOneOf(word.base, {"近い", "遠い"}) && !word.most &&
               !isOneOf(peek(1)->base, {"うち", "将来", "方", "ほう", "もの", "こと", "ため"})) {
        // The place is moved from the arguments into details and follows the noun: 駅から近いホテル gives
        // "hotel close to the station". Otherwise the main verb would take the place for itself.
        const Nominal place = std::move(arguments.back()); // 駅から近いホテル
        arguments.pop_back();
        details = English(word.base == "近い" ? u"close to" : u"far from", word.number).say(asObject(place));
        ++at;
    } else if (!word.predicate && beginsNoun(1) && arguments.size() > apart &&
               arguments.back().particle == "より" && word.base.ends_with("い")) { // 幅より長い数値
        const Nominal measure = std::move(arguments.back());
        arguments.pop_back();
        // A small degree belongs to the comparison and moves with it, "slightly larger than …".
        // Another waiting word stays in modifier, before the noun.
        const bool isLittle =
            isOneOf(platform::toUtf8(modifier.pieces.text()), {"slightly", "a little", "much", "far"});
        details = (isLittle ? std::exchange(modifier, {}) : English()) // 本文より少し大きい字
                      .say(comparative(textOf(word)))
                      .say(u"than", measure.particleWord)
                      .say(whole(measure));
        ++at;
    } else if (!word.predicate && beginsNoun(1) && arguments.size() > apart &&
               arguments.back().particle == "ほどに") { // 彼女ほど親切な人はいない
        const Nominal measure = std::move(arguments.back());
        arguments.pop_back();
        details = English(u"as").say(textOf(word)).say(u"as", measure.particleWord).say(asObject(measure));
        ++at;
    } else if (!word.predicate && beginsNoun(1) && !describesSubject() && !isStateInWords(lemmaOf(word))) {
        // The ordinary case: the adjective waits in modifier for its noun. It comes after the
        // cases with より, ほど and から, which need words behind the noun, and is skipped where the
        // adjective has a subject of its own.
        const bool isFirstOfTwo =
            word.ending.joint == "て" && peek(1)->part == Part::Adjective; // 優しくて面白いらしい
        modifier.say(isUseOfNext(word) ? withoutUse(textOf(word)) : textOf(word))
            .say(isFirstOfTwo ? u"and" : u"", word.number);
        ++at;
    } else if (word.base == "気軽" && isParticle("に", 1)) { // お気軽にお問い合わせください
        // Nothing is said yet. The flag leaves it to the verb that follows to build "feel free
        // to".
        feelsFree = true;
        at += 2;
    } else if (!word.predicate && (isParticle("に", 1) || isParticle("と", 1)) && peek(2) &&
               isOneOf(peek(2)->base, {"なる", "する"}) && peek(2)->part == Part::Verb) { // 必要になる
        // 必要になる and 必要にする give the state reached, so the adjective stays as it is and stands
        // first. に is passed over with it. With other verbs the next case makes it an adverb.
        changesNext = peek(2)->base == "する";
        adverbs.insert(adverbs.begin(), std::exchange(modifier, {}).say(textOf(word)));
        at += 2;
    } else if (!word.predicate && isParticle("に", 1)) {                            // 簡単に
        adverbs.push_back(std::exchange(modifier, {}).say(adverbOf(textOf(word)))); // より安全に
        at += 2;
    } else {
        readPredicate();
    }
}

namespace {

// What no thing does: 庭が広い家に住む
bool isDoneByPeople(const JapaneseWord& verb)
{
    // Used by describesSubject(): if such a verb follows a thing marked by が, the thing cannot be
    // its doer and must belong to the adjective.
    return isOneOf(verb.base,
                   {"住む",   "行く",   "買う",   "探す", "選ぶ",   "泊まる",   "借りる",   "通う", "働く",
                    "食べる", "飲む",   "着る",   "はく", "履く",   "読む",     "見る",     "会う", "好む",
                    "注文",   "避ける", "勤める", "育つ", "暮らす", "生まれる", "引っ越す", "乗る", "歓迎",
                    "募集",   "求める", "優遇",   "採用", "雇う",   "選定",     "検討"});
}

} // namespace

// "背が高い人が", but "会社が新しい薬を開発した" and "針が赤い範囲に入った": the adjective is only the next
// noun's.
bool Grammar::describesSubject() const
{
    // With a word of liking or skill, が marks what is liked, so it is settled before the test for
    // persons below, which would refuse 弟が好きな.
    const bool isLiking = isOneOf(peek()->base, {"好き", "大好き", "嫌い", "大嫌い", "得意", "苦手", "上手",
                                                 "下手", "欲しい", "ほしい"});
    if (isLiking && arguments.size() > apart && arguments.back().particle == "が")
        return true; // 猫が好きな人に会った: no cat met him
    const auto subject = std::ranges::find(arguments, "が", &Nominal::particle);
    // A person, group, name or pronoun can act, so it is kept for the main verb: in 会社が新しい薬を開発した
    // the company is not what is new.
    if (subject == arguments.end() || !subject->head || subject->head->person || subject->head->group ||
        subject->head->name || subject->head->pronoun)
        return false;
    if (isOneOf(peek()->base, {"可能", "不可能", "必要", "不要", "困難"})) // 車通勤が可能な方を歓迎する
        return true;
    // Counts from the adjective at 0 over the nouns and の behind it, so end is the first word
    // after that noun phrase, usually its particle.
    std::size_t end = 1;
    while (peek(end) && (peek(end)->part == Part::Noun || isParticle("の", end)))
        ++end;
    // Another が or は before the verb means that the verb has its own subject, and the first
    // belongs to the adjective. In 針が赤い範囲に入った end is 2, at に, and the verb follows at 3 with no
    // such sign, so 針 stays its subject.
    for (std::size_t i = end + 1; peek(i); ++i)
        if (isParticle("が", i) || isParticle("は", i))
            return true;
        else if (peek(i)->part == Part::Verb)
            return isParticle("が", end) || isParticle("は", end) ||
                   isDoneByReader(*peek(i), *subject->head) ||
                   (isDoneByPeople(*peek(i)) && !isActing(*subject->head) && !isAnimal(subject->head->base) &&
                    !isOf(*subject->head, "Person") && !subject->head->suffix);
    return true;
}

// Of the parenthesis that opens here; the end when none does, or when it stays open
std::vector<JapaneseWord>::const_iterator Grammar::closingParenthesis() const
{
    if (!isOneOf(words[at].base, {"（", "("}))
        return words.end();
    // A wide sign may be closed by a narrow one and the other way round. The search begins behind
    // the opening sign, and an unclosed one yields words.end(), the same answer as for no
    // parenthesis.
    return std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at) + 1, words.end(),
                        [](const JapaneseWord& word) {
                            return isOneOf(word.base, {"）", ")"});
                        });
}

// 底が平らな鍋を使ってください, 耐久性が高い素材を使う: no bottom uses anything.
bool Grammar::isDoneByReader(const JapaneseWord& verb, const JapaneseWord& subject) const
{
    // A request is carried out by the reader, so が cannot name the doer. A trait such as 耐久性
    // cannot do what takes an object either, unless the verb is passive.
    return (verb.ending.request && !verb.ending.negative) ||
           (verb.needsObject && !verb.ending.passive && isTrait(subject));
}

// （１）電源を切る: what is in parentheses stays there.
bool Grammar::readParentheses()
{
    const auto last = closingParenthesis();
    if (last == words.end())
        return false;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    English inside;
    // Read by a separate Grammar on a copy of the words, so arguments waiting outside are neither
    // said inside nor mixed with those in there. at then goes one past the closing sign.
    inside.pieces = Grammar({first, last}, kind, style).sentence();
    text.say(u"(", words[at].number).say(inside).say(u")", last->number);
    at = static_cast<std::size_t>(last - words.begin()) + 1;
    return true;
}

// その結果、 and ただし、 link the sentence to the one before.
bool Grammar::opensSentence() const
{
    static const std::unordered_set<std::u16string_view> links = {
        u"therefore",       u"however",
        u"furthermore",     u"in addition",
        u"for this reason", u"please note that",
        u"as a result",     u"on the other hand",
        u"from the above",  u"under these circumstances",
        u"in this case",    u"in that case",
        u"for example",     u"after that",
        u"unfortunately",   u"fortunately",
        u"to my surprise",  u"strangely",
        u"happily",         u"in principle",
        u"first",           u"next",
        u"finally",         u"with this",
        u"in the future",   u"currently",
        u"at that time",    u"also",
        u"in other words",  u"on the contrary",
        u"in some cases",   u"as described above"};
    // The adverb must stand alone at the start of a sentence, with no text yet or a full stop as
    // its last piece. The English wording is what is looked up, so a changed translation of その結果
    // has to be changed here as well.
    return arguments.empty() && adverbs.size() == 1 && shared.empty() &&
           (text.empty() || text.pieces.list.back().text == u".") &&
           (links.contains(adverbs.front().pieces.text()) ||
            adverbs.front().pieces.text().starts_with(u"by ")); // 地域別に見ると、
}

// A sign can end a clause, be swallowed or be written. The cases are tried in that order of
// strength: parentheses, a pending question, linking words, commas inside a clause, and at last
// the sign itself.
void Grammar::readSymbol()
{
    if (readParentheses())
        return;
    const JapaneseWord& symbol = words[at++];
    // asksNow turns whatever sign comes next into a question mark. asksTrue waits for 。, and
    // because of the short circuit it is not reset by other signs. The choices belong before the
    // mark.
    if (std::exchange(asksNow, false) || (symbol.base == "。" && std::exchange(asksTrue, false))) {
        if (!choices.empty())
            text.say(u",").say(std::exchange(choices, {}));
        text.say(u"?", symbol.number);
        return;
    }
    const auto sign = signs.find(symbol.base);
    const bool comma = isOneOf(symbol.base, {"、", "，"});
    if (comma && opensSentence()) { // その結果、
        text.say(std::exchange(adverbs, {}).front());
        // "please note that" runs on into its clause, so it takes no comma, unlike the other
        // links.
        if (text.pieces.list.back().text != u"please note that")
            text.say(u",", symbol.number);
        return;
    }
    if (comma && (readEquation() || addressReader() || readMatterBefore()))
        return;
    // The phrases go on waiting for their verb, and the comma is not written. apart and
    // apartAdverbs remember how many stood before it, so that later readers can tell them from
    // phrases read after it.
    if (comma && (!arguments.empty() || !adverbs.empty())) { // inside a clause English has none
        apart = arguments.size();
        apartAdverbs = adverbs.size();
        return;
    }
    const bool ends =
        isOneOf(symbol.base, {"。", "．", "？", "！", "?", "!", "：", ":", "；", ";", "→", "…", "..."});
    if (ends) { // a sentence without a verb
        // These signs close what came before them. The waiting phrases have to be said now, or
        // they would appear behind the sign and join the next sentence.
        sayFragments();
        for (const English& left : std::exchange(adverbs, {}))
            text.say(left);
        if (!choices.empty() && isOneOf(symbol.base, {"？", "?"})) // どっちがいい？
            text.say(u",").say(std::exchange(choices, {}));
    }
    // No English has been written yet, so the comma would open the text.
    if (comma && text.empty()) // 話し合い、決めた
        return;
    const Text written = sign == signs.end() ? symbol.surface : platform::fromUtf8(sign->second);
    // An abbreviation or a set phrase may already bring its sign: "at 2 p.m." followed by 。 would
    // otherwise end in two full stops. A comma and a question mark are held back in the same way,
    // each against its own kind.
    const bool hasStop = !text.empty() && (text.pieces.list.back().text.ends_with(u'.') ||
                                           text.pieces.list.back().text.ends_with(u'?') ||
                                           text.pieces.list.back().text.ends_with(u'!'));
    const bool hasComma = written == u"," && !text.empty() && text.pieces.list.back().text.ends_with(u',');
    const bool isAsked = written == u"?" && !text.empty() && text.pieces.list.back().text.ends_with(u'?');
    if ((written != u"." || !hasStop) && !hasComma && !isAsked) // "at 2 p.m."
        text.say(written, symbol.number);
}

} // namespace translation::je
