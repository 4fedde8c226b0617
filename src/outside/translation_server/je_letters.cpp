// What letters say with whole clauses: thanks, regret and news.
#include "outside/translation_server/je_grammar.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// The ending isn't asked for ありがとう, but the other words have to be the predicate and end the
// clause: 感謝 with a joint leads on to something else.
bool isGratitude(const JapaneseWord& word)
{
    return word.base.starts_with("ありがとう") || lemmaOf(word) == "it was a great help" ||
           (word.predicate && word.ending.joint.empty() &&
            isOneOf(word.base, {"感謝", "お礼", "御礼", "助かる", "お礼申し上げる"}));
}

bool isRegret(const JapaneseWord& word)
{
    // Only the verbs of apologizing are a report in the past. 申し訳ありませんでした is past as well and
    // still an apology.
    const bool isTold = // 頭を下げて謝った
        isOneOf(word.base, {"謝る", "謝罪", "陳謝"}) && word.ending.past;
    return word.predicate && !isTold &&
           isOneOf(word.base, {"申し訳ない", "申しわけない", "失礼", "お詫び", "おわび", "詫びる", "恐縮",
                               "謝罪", "謝る"});
}

// 住所が変わりましたので、お知らせいたします
bool isMessage(const JapaneseWord& word)
{
    return word.part == Part::Verb && word.ending.joint.empty() && !word.ending.request &&
           (word.ending.polite || word.ending.offers) &&
           isOneOf(word.base, {"お知らせ", "知らせる", "連絡", "案内", "報告", "通知", "メール", "電話",
                               "お願い", "ご案内", "contact"});
}

} // namespace

// The first word behind the predicate that is no sign and no adverb; `much`: 誠に, 大変
const JapaneseWord* Grammar::wordBehind(std::size_t& ahead, English& much) const
{
    for (; peek(ahead) && (peek(ahead)->part == Part::Symbol || peek(ahead)->part == Part::Adverb); ++ahead)
        if (peek(ahead)->part == Part::Adverb)
            much = English(u"very much", peek(ahead)->number);
        else if (!isComma(ahead))
            return nullptr;
    return peek(ahead);
}

// "…いただき、ありがとうございます" is "Thank you for …".
bool Grammar::readThanks(const JapaneseWord& predicate)
{
    // Here `at` already stands behind the predicate. こと and its particle are two words, so the
    // search for the thanks starts at 2.
    const bool isFact = predicate.ending.joint.empty() && peek() && peek()->base == "こと" && peek(1) &&
                        isOneOf(peek(1)->base, {"に", "を"}); // お送りいただいたことに感謝いたします
    std::size_t ahead = isFact ? 2 : 0;
    English much;
    const JapaneseWord* thanks = wordBehind(ahead, much);
    const bool isFavour =
        predicate.ending.byOthers || predicate.ending.honors || predicate.base == "receive support";
    // After て, a word such as 感謝 or 助かる counts only if the predicate is a favour; ありがとう is clear
    // enough by itself. Nothing has been changed up to here, so a refusal leaves the clause intact
    // for other readings.
    if (!(isFact || predicate.ending.joint == "て") || !thanks || !isGratitude(*thanks) ||
        !(isFavour || thanks->base.starts_with("ありがとう") || thanks->part == Part::Interjection ||
          isOneOf(predicate.base, {"賜る", "いただく", "頂く"})))
        return false;
    for (Nominal& part : arguments)
        if (part.time && part.particle == "は")
            part.particle.clear();
    std::erase_if(arguments, [](const Nominal& part) { // "this time" says nothing
        return part.head && isOneOf(part.head->base, {"このたび", "この度", "たび", "度"});
    });
    // "Thank you" already names the reader, who would otherwise be said twice.
    std::erase_if(arguments,
                  [](const Nominal& part) { return part.core.pieces.text() == u"you"; }); // 貴社には
    text.say(u"thank you", thanks->number).say(much).say(u"for");
    // Searched only after the removals above, which would make an earlier iterator invalid.
    const auto given = std::ranges::find(arguments, "を", &Nominal::particle);
    if (predicate.base == "receive support") { // 昨年は大変お世話になり
        text.say(u"all your help", predicate.number);
        sayLeft();
    } else if (given != arguments.end() && isOneOf(predicate.base, {"いただく", "頂く", "くださる", "下さる",
                                                                    "賜る", "持つ", "寄せる"})) {
        // "your" goes before a plain noun and is left out where the noun has a determiner already.
        // A noun with words behind it is said whole instead, unless it is determined.
        if (given->determined || given->behind.empty())
            text.say(given->determined ? u"" : u"your")
                .say(given->before)
                .say(given->core)
                .say(given->behind);
        else // but 面接の機会をいただき
            text.say(whole(*given));
        // Already said, so it has to go before sayLeft says what remains.
        arguments.erase(given);
        sayLeft();
    } else {
        text.say(clause(predicate, ClauseForm::Gerund));
    }
    // For いただき、ありがとう the comma makes `ahead` 1, and `at` moves by 2, past the word of thanks.
    at += ahead + 1;
    return true;
}

// What was read for no verb, with its prepositions
void Grammar::sayLeft()
{
    for (const Nominal& left : std::exchange(arguments, {})) {
        const bool isBare = isOneOf(left.particle, {"", "は", "も", "が", "を"});
        const bool isMatter = left.particle == "に" && !left.time && left.head && !left.head->person &&
                              !left.head->base.ends_with("様");
        text.say(isBare     ? Text()
                 : isMatter ? Text(u"in")
                            : prepositionFor(left, "", false),
                 left.particleWord)
            .say(asObject(left));
    }
    for (const English& way : std::exchange(adverbs, {}))
        if (way.pieces.text() != u"very")
            text.say(way);
}

// 遅れて申し訳ありません, お返事が遅くなり、失礼いたしました
bool Grammar::readRegret(const JapaneseWord& predicate)
{
    const bool isFact = predicate.ending.joint.empty() && peek() && peek()->base == "こと" &&
                        (isComma(1) || isParticle("を", 1)); // 遅くなりましたこと、お詫び申し上げます
    std::size_t ahead = isFact ? 2 : 0;
    English much;
    // Without こと or て the two clauses aren't joined as cause and apology, and no search is made.
    const JapaneseWord* regret = isFact || predicate.ending.joint == "て" ? wordBehind(ahead, much) : nullptr;
    if (!regret || !isRegret(*regret))
        return false;
    // earlier(1) is なる itself, so earlier(2) is the word before it, 遅く; at > 1 keeps that index
    // valid.
    const bool isSlow = predicate.base == "なる" && at > 1 && earlier(2).base == "遅い";
    const auto late = std::ranges::find(arguments, "が", &Nominal::particle);
    if (isSlow)
        adverbs.clear();
    // `much` only shows that an adverb stood before the apology; its own words, "very much",
    // aren't said.
    text.say(u"I am", regret->number).say(much.empty() ? u"sorry" : u"very sorry", regret->number);
    // In お返事が遅くなり the noun with が is what came late. It is said behind "the delay in" and then
    // removed, so that sayLeft doesn't say it again.
    if ((isSlow || isOneOf(predicate.base, {"遅れる", "遅延"})) && late != arguments.end()) {
        text.say(u"for the delay in", predicate.number).say(whole(*late));
        arguments.erase(late);
        // "for" with a gerund has no place for a subject, so it is used only when neither が nor は
        // gave one and nothing is negated. Otherwise a whole clause follows "that".
        sayLeft();
    } else if (late == arguments.end() && !predicate.ending.negative && !hasArgument("は")) {
        text.say(u"for").say(clause(predicate, ClauseForm::Gerund));
    } else {
        JapaneseWord fact = predicate;
        fact.ending.joint.clear();
        // What one apologizes for has happened already, so the fact is put in the past, except
        // when it is negated or still going on.
        fact.ending.past = !predicate.ending.negative && !predicate.ending.progressive;
        text.say(u"that").say(clause(fact, ClauseForm::Finite));
    }
    at += ahead + 1;
    if (isOneOf(regret->ending.joint, {"が", "けど", "けれど"})) {
        text.say(u",").say(u"but");
        skipSymbol();
    }
    return true;
}

// お話しできて光栄でした: "it was an honor to speak with you"
bool Grammar::readFeeling(const JapaneseWord& predicate)
{
    const bool isFavour =
        predicate.ending.joint == "て" && (predicate.ending.honors || predicate.ending.byOthers);
    std::size_t next = 0;
    English ignored;
    const JapaneseWord* honored = isFavour ? wordBehind(next, ignored) : nullptr;
    if (honored && honored->base == "感じる" &&
        honored->ending.joint.empty()) { // お招きいただき、光栄に存じます
        JapaneseWord done = predicate;
        done.ending.joint.clear();
        done.ending.past = done.ending.honors = true;
        const std::string lemma = lemmaOf(*honored);
        text.say(lemma.starts_with("be honored") ? u"I am honored that" : u"I am happy that", honored->number)
            .say(clause(done, ClauseForm::Finite));
        at += next + 1;
        return true;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> feelings[] = {
        {"光栄", u"an honor"},     {"嬉しい", u"a pleasure"}, {"うれしい", u"a pleasure"},
        {"楽しい", u"a pleasure"}, {"幸せ", u"a pleasure"},   {"幸い", u"a pleasure"}};
    std::size_t ahead = 0;
    English much;
    const JapaneseWord* felt = predicate.ending.joint == "て" ? wordBehind(ahead, much) : nullptr;
    // Without a word behind the clause the result is the end of the table, and the test for that
    // end comes first below, before `felt` is used.
    const auto feeling =
        felt ? std::ranges::find(feelings, felt->base, [](const auto& row) { return row.first; })
             : std::end(feelings);
    const JapaneseWord* behind = felt ? peek(ahead + 1) : nullptr;
    // "It was a pleasure to …" speaks for the writer, so a clause about someone else is left to
    // the ordinary reading.
    const bool isOthers =
        (behind && behind->base == "よう") || // 彼は賞をもらって、うれしそうだった
        std::ranges::any_of(arguments, [](const Nominal& part) {
            return part.particle == "は" && isPerson(part) && part.core.pieces.text() != u"I";
        });
    if (feeling == std::end(feelings) || !felt->predicate || !felt->ending.joint.empty() ||
        hasArgument("が") || isOthers)
        return false;
    JapaneseWord done = predicate;
    // お話しできて光栄でした is "to speak"; with the potential kept, the clause would also say that one was
    // able to.
    done.ending.potential = false;
    text.say(felt->ending.past ? u"it was" : u"it is", felt->number)
        .say(Text(feeling->second), felt->number)
        .say(clause(done, ClauseForm::Infinitive));
    at += ahead + 1;
    return true;
}

// 日程が変更になりましたので、お知らせいたします; 見学したく、ご連絡いたしました
bool Grammar::readNews(const JapaneseWord& predicate)
{
    const std::string& joint = predicate.ending.joint;
    std::size_t ahead = 0;
    English much;
    const JapaneseWord* message = isOneOf(joint, {"ので", "たく"}) ? wordBehind(ahead, much) : nullptr;
    // The message has to end the sentence. This also covers a missing message, so isMessage gets a
    // real word below.
    const bool isLast = message && (!peek(ahead + 1) || peek(ahead + 1)->base == "。");
    // A call that was made, or 電話 still to come, is the news itself and not a phrase around it. A
    // past message counts as a phrase only if it is humble or an offer, as in ご連絡いたしました.
    const bool isCall =
        message && // 折り返しお電話します; 返事がないので、電話しました
        (message->ending.past ? !message->ending.offers && !message->ending.humble : message->base == "電話");
    const bool isReason =
        message && message->base == "お願い" && joint == "ので"; // 急がないので、お願いします
    if (!isLast || !isMessage(*message) || isCall || isReason)
        return false;
    JapaneseWord news = predicate;
    // Only the copy loses its joint; `joint` refers to the predicate, which stays as it was.
    news.ending.joint.clear();
    if (predicate.ending.request) { // お送りいただきたく、ご連絡いたしました
        text.say(u"I am writing to ask you", message->number).say(clause(news, ClauseForm::Infinitive));
    } else {
        // 見学したく is the writer's own wish and gives the reason for writing; ので without a wish
        // brings a fact to tell.
        const bool isWish = predicate.ending.desire;
        news.ending.polite = news.ending.polite || isWish;
        text.say(isWish ? u"I am writing because" : u"this is to inform you that", message->number)
            .say(clause(news, ClauseForm::Finite));
    }
    at += ahead + 1;
    return true;
}

} // namespace translation::je
