// Particles that single a noun out, and hide what it is to its verb: 弟だけ来た, 母にだけ話した,
// 私まで笑った.
#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_predicates.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::je {

namespace {

// Matched in two places by readFocus: behind に, と or から, as in にだけ, and at the front of the
// particle, as in だけが.
constexpr std::string_view restrictions[] = {"だけ", "のみ", "ばかり"};

// 弟だけ来た, but 弟だけ誘った, 兄は弟だけ誘った
std::string roleOfActor(const JapaneseWord& verb, bool hasSubject)
{
    // The noun is the object only if the verb takes one and isn't passive, so 弟だけ誘われた keeps が. A
    // subject already in the clause settles it too: in 兄は弟だけ誘った the role of doer is filled, which
    // leaves を for 弟.
    const bool isDoneTo =
        verb.needsObject && !verb.ending.passive &&
        (hasSubject || isDoneToPeople(verb) ||
         isOneOf(verb.base, {"連れる", "連れて行く", "呼ぶ", "誘う", "起こす", "残す", "待つ"}));
    return isDoneTo ? "を" : "が";
}

// 父まで笑った: even he, but 駅まで行った, 係員まで申し出る
bool isReachedAtLast(const Nominal& noun, const JapaneseWord& verb)
{
    // Requests and commands keep まで as a plain limit. The verb list is closed: a person with an
    // active verb outside it also keeps まで.
    return noun.particle == "まで" && isPerson(noun) && !verb.ending.request && !verb.ending.imperative &&
           (verb.part == Part::Adjective || verb.ending.passive ||
            isOneOf(verb.base, {"来る",   "笑う", "泣く", "怒る", "喜ぶ",   "倒れる",   "言う",   "言い出す",
                                "起きる", "知る", "驚く", "困る", "疲れる", "寝る",     "やめる", "辞める",
                                "信じる", "疑う", "反対", "休む", "参加",   "出てくる", "幸せ"}));
}

} // namespace

// 内容だけ, 百円しか
void Grammar::readFocus(Nominal& noun)
{
    const bool hasSubject = std::ranges::any_of(arguments, isSubject);
    for (const std::string_view only : restrictions) { // 母にだけ話した
        // Taken afresh on each pass, since the resize below shortens the string this view points
        // into.
        const std::string_view particle = noun.particle;
        // What precedes the restriction must be exactly に, と or から. Bare だけ leaves an empty
        // prefix, so it is skipped here and falls to the later loop.
        if (!particle.ends_with(only) ||
            !isOneOf(particle.substr(0, particle.size() - only.size()), {"に", "と", "から"}))
            continue;
        noun.become(English(u"only", noun.particleWord).say(asObject(noun)));
        noun.particle.resize(noun.particle.size() - only.size());
    }
    if (const JapaneseWord* verb = nextPredicate(); verb && isReachedAtLast(noun, *verb)) {
        const Text said = whole(noun).pieces.text();
        // A leading digit turns "even" into "up to" and fixes the particle as が, without asking
        // roleOfActor.
        const bool isLimit = !said.empty() && said[0] >= u'0' && said[0] <= u'9'; // 10人まで参加できる
        noun.become(English(isLimit ? u"up to" : u"even", noun.particleWord).say(whole(noun)));
        noun.particle = isLimit ? std::string("が") : roleOfActor(*verb, hasSubject);
    }
    for (const std::string_view only : restrictions) // 内容だけが残る
        if (noun.particle.starts_with(only) && !noun.particle.ends_with("で")) {
            noun.become(English(u"only", noun.particleWord).say(whole(noun)));
            // だけが becomes が and だけに becomes に, but bare だけ leaves nothing, and the branches below
            // must then find a particle.
            noun.particle.erase(0, only.size());
            const JapaneseWord* verb = nextPredicate();
            const bool isCopula = verb && isOneOf(verb->base, {"だ", "です", "ある"});
            // Order matters: people go through roleOfActor first, then other nouns take を if the
            // verb needs an object, and が comes last under the strictest conditions. If none
            // applies, as with a copula or a time word, the particle stays empty.
            if (noun.particle.empty() && verb && verb->part == Part::Verb && !isCopula && isPerson(noun))
                noun.particle = roleOfActor(*verb, hasSubject);
            else if (noun.particle.empty() && verb && verb->needsObject && !isActor(noun))
                noun.particle = "を"; // 牛乳だけ買う
            else if (noun.particle.empty() && verb && !hasSubject && !noun.time && !noun.head->counter &&
                     !noun.head->adverbial && !noun.head->pronoun && !verb->needsObject && !isCopula &&
                     noun.relation.empty() && !noun.isRepeated && !verb->ending.request &&
                     !isOneOf(noun.head->base, {"午前中", "午後", "今", "ここ", "そこ", "一部"}))
                noun.particle = "が"; // 後ろの窓だけ曇っている
        }
    const JapaneseWord* denied = nextPredicate();
    const bool isOther = noun.particle == "以外" && noun.isTopic && denied && denied->ending.negative &&
                         denied->part == Part::Verb; // 充電器以外は使用しない
    // Adding は lets the next test match, which then strips 以外 and leaves は. With an affirmative
    // verb, bare 以外 passes through untouched.
    if (isOther)
        noun.particle = "以外は";
    if (isOneOf(noun.particle, {"以外を", "以外が", "以外は", "以外への", "以外からの",
                                "以外との"})) { // ガソリン以外を入れない, 関係者以外への配布
        noun.become(
            English(noun.head->person || noun.head->pronoun ? u"anyone other than" : u"anything other than",
                    noun.particleWord)
                .say(asObject(noun)));
        noun.particle.erase(0, std::string_view("以外").size());
    }
    if (isOneOf(noun.particle, {"以外で", "以外では", "以外に", "以外へ"}) && !noun.head->counter) {
        const bool isWho = noun.head->person || noun.head->group; // 指定された場所以外では禁止する
        noun.become(English(isWho ? u"anyone other than"
                            : isOneOf(noun.head->base, {"場所", "所", "ところ", "区域", "地域"})
                                ? u"any place other than"
                                : u"anything other than",
                            noun.particleWord)
                        .say(whole(noun)));
        // Keeps one kana after 以外, so 以外では becomes で. This works for に and へ as well because they
        // take as many bytes as で.
        noun.particle = noun.particle.substr(std::string_view("以外").size(), std::string_view("で").size());
    }
    // The loop above passes over particles ending in で, so だけで arrives here whole.
    if (isOneOf(noun.particle, {"だけで", "のみで"}) && !noun.head->person) { // ジャッキだけで支える
        noun.become(English(u"only", noun.particleWord).say(whole(noun)));
        noun.particle = "で";
    }
    if (noun.particle.ends_with("しか")) { // 百円しかない
        isOnly = true;
        // The habitual form replaces the noun only when nothing stands before it; with a modifier,
        // the whole phrase is kept so that the modifier isn't lost.
        const Text habit = habitualTimeOf(*noun.head); // 日曜日しか会えない
        noun.become(English(u"only", noun.particleWord)
                        .say(habit.empty() || !noun.before.empty() ? whole(noun)
                                                                   : English(habit, noun.head->number)));
        // にしか becomes に, while bare しか stays as the particle.
        if (noun.particle != "しか")
            noun.particle.resize(noun.particle.size() - std::string_view("しか").size());
    }
}

} // namespace translation::je
