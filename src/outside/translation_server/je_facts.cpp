// Clauses that are a part of the sentence themselves: "that he goes", "whether it is dirty", "to sign it".
#include "outside/translation_server/je_predicates.h"

#include "outside/translation_server/je_aspect.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

// 延期することが決定された, 確認することが重要だ, …ことが分かった: "it was decided to postpone it"
bool Grammar::readJudgedFact(const JapaneseWord& predicate)
{
    // `at` stands on こと, its particle is at 1, and the judgement is looked for from 2 on, behind
    // adverbs.
    std::size_t verb = 2;
    while (peek(verb) && peek(verb)->part == Part::Adverb)
        ++verb;
    if (peek(verb) && peek(verb)->part == Part::Noun && !peek(verb)->predicate &&
        (isParticle("で", verb + 1) || isParticle("により", verb + 1) || isParticle("によって", verb + 1)))
        verb += 2; // 法律で義務付けられている
    const JapaneseWord* judged = peek(verb);
    // The judgement has to close something: a predicate, or a word with a symbol right behind it.
    // Otherwise こと is merely the subject of a longer clause.
    const bool isEnd =
        judged && (judged->predicate || (peek(verb + 1) && peek(verb + 1)->part == Part::Symbol));
    if (!(isParticle("が", 1) ||
          (isEnd && isParticle("に", 1) && isOneOf(judged->base, {"決まる", "決定"}))) ||
        !isEnd)
        return false;
    // readOutcome words these as "what he says", so they are left to it.
    if (isOneOf(predicate.base, {"言う", "話す", "考える", "思う"}) && !hasArgument("を") &&
        !hasArgument("と") && std::ranges::any_of(arguments, isSubject) && judged->part == Part::Verb)
        return false; // 君の言っていることが分からない: what he says
    const bool isSettled =
        isParticle("に", 1) && isOneOf(judged->base, {"決まる", "決定"}); // 採用することに決まった
    const bool isFound = isOneOf(judged->base, {"分かる", "わかる", "判明", "明らか", "become clear"}) ||
                         lemmaOf(*judged) == "become clear";
    // A potential verb of finding out makes the fact a finding, which is then told with "that" and
    // not with an infinitive.
    const bool isSeen = judged->part == Part::Verb && judged->ending.potential && // …ことが確認できる
                        isOneOf(judged->base, {"確認", "推測", "推定", "証明", "期待"});
    const bool isJudged = isFound || isSettled || isSeen || judged->base == "決まる" ||
                          (judged->part == Part::Verb && judged->ending.passive) ||
                          (judged->part == Part::Adjective &&
                           isOneOf(judged->base, {"重要", "大切", "必要", "望ましい", "可能", "困難",
                                                  "難しい", "不可欠", "有効", "効果的", "多い", "大事"}));
    if (!isJudged || judged->base == "多い")
        return false;
    const JapaneseWord& noun = words[at++];
    const std::size_t link = verb; // behind the judgement, as こと has been read
    // When the judgement is itself quoted, as in 医師は、眠ることが大切だと話している, the first topic is the one
    // who speaks. He is taken out before the fact is worded and put back in front of the arguments
    // afterwards, so that the clause does not make him the one who sleeps.
    const bool isTold = isParticle("と", link) && peek(link + 1) && tellsOrThinks(*peek(link + 1)) &&
                        !arguments.empty() && arguments.front().particle == "は" &&
                        isActor(arguments.front());
    std::vector<Nominal> teller = setFirstAside(isTold); // 医師は、眠ることが大切だと話している
    // A finding, or a clause that names its own subject, needs a finite verb: "that he goes". With
    // nobody named the infinitive does: 延期することが決定された gives "to postpone it".
    const bool isNamed = isFound || isSeen || std::ranges::any_of(arguments, isSubject);
    Nominal fact;
    fact.core = isNamed ? English(u"that", noun.number).say(clause(predicate, ClauseForm::Finite))
                        : clause(predicate, ClauseForm::Infinitive);
    fact.head = &noun;
    // The particle is read past and its text dropped. The fact is known by isFact and an empty
    // particle, the same form that sayDecision gives to a passive decision.
    fact.bare = fact.isFact = true;
    (void)readParticle(fact.particleWord);
    arguments.insert(arguments.begin(), std::make_move_iterator(teller.begin()),
                     std::make_move_iterator(teller.end()));
    arguments.push_back(std::move(fact));
    return true;
}

// 会議で決まったことを確認する, 準備しておくことはありますか
bool Grammar::readOutcome(const JapaneseWord& predicate)
{
    // `at` has to stand on the noun behind the clause here, for the tests below read peek()
    // without asking whether it is there. readFact therefore calls this before it steps past the
    // noun.
    const bool isOutcome = peek() && peek()->base == "こと" && isParticle("を", 1) && predicate.ending.past &&
                           isOneOf(predicate.base, {"決まる", "起きる", "起こる", "ある"}) &&
                           !hasArgument("が");
    if (isOutcome) { // 会議で決まったことを確認する
        // The topic belongs to the later verb, the one who confirms or writes, and is no part of
        // what happened. It has to be back in the arguments before addClause appends the outcome
        // behind it.
        std::vector<Nominal> whose = setFirstAside(hasArgument("は"));
        JapaneseWord event = predicate;
        if (event.base == "ある") { // その日あったことを日記に書く
            // ある alone would tell that something exists; with こと in the past it tells of an event,
            // so the word becomes "happen" and its base an event verb to match.
            event = reworded(predicate, u"happen");
            event.base = "起きる";
        }
        English outcome = English(u"what", words[at++].number).say(clause(event, ClauseForm::Relative));
        arguments = std::move(whose);
        addClause(std::move(outcome), predicate);
        return true;
    }
    const bool isSaid = peek()->base == "こと" &&
                        isOneOf(predicate.base, {"言う", "話す", "考える", "思う"}) && peek(1) &&
                        peek(1)->part == Part::Particle && std::ranges::any_of(arguments, isSubject) &&
                        !hasArgument("を") && !hasArgument("と");
    if (isSaid) { // 彼の言うことは信じられない
        // A topic is set aside just when another argument is there beside it. In 彼の言うことは the only
        // argument is the one who speaks, and he has to stay in the clause.
        std::vector<Nominal> outer = setFirstAside(arguments.size() > 1 && hasArgument("は"));
        Nominal said;
        said.head = peek();
        said.core = English(u"what", words[at++].number).say(clause(predicate, ClauseForm::Relative));
        said.bare = true;
        // The particle behind こと becomes that of the whole "what he says", which so takes its
        // place as subject or object of the verb that follows.
        said.particle = readParticle(said.particleWord);
        arguments = std::move(outer);
        arguments.push_back(std::move(said));
        return true;
    }
    const bool asksForAny = peek()->base == "こと" && (isParticle("は", 1) || isParticle("が", 1)) &&
                            peek(2) && peek(2)->base == "ある" && peek(2)->ending.question &&
                            !predicate.ending.past;
    if (asksForAny) { // 準備しておくことはありますか
        text.say(u"is there anything", peek()->number).say(clause(predicate, ClauseForm::Infinitive));
        // Steps over こと, its particle and ある, whose meaning "is there anything" has already told.
        // asksNow is then set if the sentence ends right there.
        at += 3;
        asksNow = peek() && peek()->base == "。";
        return true;
    }
    return false;
}

// 床が傷つくのを防ぐ, 温度が下がるのを待つ, 組み立てるのに30分かかる: the verb decides how the fact is said.
bool Grammar::readFactOfVerb(const JapaneseWord& predicate, const JapaneseWord& noun)
{
    // The noun has been read by now, so `at` stands on the particle behind it and peek(1) is the
    // verb that decides.
    const auto harmed = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isPrevented = isOneOf(noun.base, {"の", "こと"}) && isParticle("を") && peek(1) &&
                             isOneOf(peek(1)->base, {"防ぐ", "防止"}) && harmed != arguments.end();
    if (isPrevented) { // 床が傷つくのを防ぐ: "prevent the floor from …"
        // The floor is taken out of its own clause and made the object of "prevent". What is left
        // of the clause has no subject and becomes the gerund behind "from".
        Nominal thing = std::move(*harmed);
        arguments.erase(harmed);
        thing.particle = "を";
        English from = English(u"from", noun.number).say(clause(predicate, ClauseForm::Gerund));
        ++at;
        arguments.push_back(std::move(thing));
        adverbs.push_back(std::move(from));
        return true;
    }
    const auto told = std::ranges::find_if(arguments, isToPerson);
    // The verbs excluded at the end take a person with に themselves: with 会う or 渡す that person
    // belongs to the deed and is not the one who is allowed or forbidden.
    const bool isAllowed =
        isParticle("を") && peek(1) && told != arguments.end() && predicate.part == Part::Verb &&
        isOneOf(peek(1)->base, {"許す", "許可", "認める", "禁じる", "禁ずる", "禁止"}) &&
        !isOneOf(predicate.base, {"会う", "話す", "渡す", "言う", "教える", "見せる", "貸す"});
    if (isAllowed) { // 父は子どもたちに、森に入ることを禁じた
        Nominal person = std::move(*told);
        arguments.erase(told);
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && isSubject(arguments.front()));
        // A ban reads "forbid them from entering", a permission "allow them to enter", so the word
        // in front and the form of the verb have to change together.
        const bool isBanned = !isOneOf(peek(1)->base, {"許す", "許可", "認める"});
        English deed = English(isBanned ? u"from" : u"", noun.number)
                           .say(clause(predicate, isBanned ? ClauseForm::Gerund : ClauseForm::Infinitive));
        // The person takes over the を that stood behind こと and becomes the object of the later
        // verb, while the deed follows as an adverb.
        person.particle = readParticle(person.particleWord);
        arguments = std::move(outer);
        arguments.push_back(std::move(person));
        adverbs.push_back(std::move(deed));
        return true;
    }
    // The one marked が does the deed but is the object of the outer verb. He is moved out before
    // the deed is worded and gets the particle of the fact, which gives "want him to come" and
    // "help a friend move".
    const bool isWanted = isParticle("を") && peek(1) && harmed != arguments.end() &&
                          ((noun.base == "こと" && peek(1)->base == "want") ||
                           (noun.base == "の" && peek(1)->base == "手伝う"));
    if (isWanted) { // 彼に来てほしい: "want him to come"; 友達が引っ越すのを手伝う
        Nominal person = std::move(*harmed);
        arguments.erase(harmed);
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        English deed = clause(predicate, ClauseForm::Infinitive);
        person.particle = readParticle(person.particleWord);
        arguments = std::move(outer);
        arguments.push_back(std::move(person));
        adverbs.push_back(std::move(deed));
        return true;
    }
    // Remembering and imagining count as perceiving only while the deed is not past; a past one is
    // a fact that is remembered.
    const bool isPerceived =
        noun.base == "の" && (isParticle("を") || isParticle("が")) && peek(1) &&
        (isOneOf(peek(1)->base, {"見る", "見える", "聞く", "聞こえる", "見かける", "感じる", "眺める",
                                 "見つめる", "見守る", "can hear", "can see"}) ||
         (isOneOf(peek(1)->base, {"思い出す", "想像"}) && !predicate.ending.past)) &&
        harmed != arguments.end() && !predicate.ending.negative && predicate.part == Part::Verb;
    if (isPerceived) { // 鳥が飛んでいるのが見える: "see the bird flying"
        Nominal thing = std::move(*harmed);
        arguments.erase(harmed);
        std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
        JapaneseWord deed = predicate;
        // The gerund already shows the deed in its course, so 飛んでいる has to lose its progressive to
        // give "flying". The past goes too, since the outer verb tells the time.
        deed.ending.past = deed.ending.progressive = false;
        English going = clause(deed, ClauseForm::Gerund);
        // The thing takes the particle that stood behind の: が before 見える, を before 見る, and so fits
        // whichever verb follows.
        thing.particle = readParticle(thing.particleWord);
        arguments = std::move(outer);
        arguments.push_back(std::move(thing));
        adverbs.push_back(std::move(going));
        return true;
    }
    const JapaneseWord* waits = nextPredicate();
    bool isForThat = noun.base == "の" && isParticle("を") && waits && waits->base == "待つ";
    // Between を and 待つ nothing may stand that opens another clause or names another object. In
    // 男が来るのを駅でずっと待っていた the words 駅, で and ずっと pass, and the clause becomes "until the man comes".
    for (std::size_t i = 1; isForThat && peek(i) != waits; ++i) // 男が来るのを駅でずっと待っていた
        isForThat = !isParticle("を", i) && !isParticle("は", i) && !isParticle("が", i) && !isComma(i);
    if (isForThat) { // 下がるのを待つ
        std::vector<Nominal> outer = setTopicAside(predicate);
        English limit(u"until", noun.number);
        limit.say(clause(predicate, ClauseForm::Finite));
        // A speaker who stood for the subject of the inner clause must not reach the one who
        // waits.
        speaker.clear();
        arguments = std::move(outer);
        adverbs.push_back(std::move(limit));
        ++at;
        return true;
    }
    // The last predicate usually tells what time or means are used, but where the next one is
    // already 費やす the last is a later remark, as 分かった is, and must not be asked.
    const JapaneseWord* later = lastPredicate();
    if (const JapaneseWord* next = nextPredicate(); next && isOneOf(next->base, {"費やす", "spend time"}))
        later = next; // …費やしていることが分かった
    if (noun.base == "の" && isParticle("に") && later &&
        isOneOf(later->base, {"かかる", "使う", "take time", "費やす", "要する", "spend time"})) {
        // The topic goes with the outer verb. A が stays with the inner clause unless it is an
        // actor and the outer verb needs an object: then it is he who spends the hour.
        std::vector<Nominal> outer = // 組み立てるのに30分かかる, 従業員が部品を探すのに一時間を費やす
            setFirstAside(!arguments.empty() && (arguments.front().particle == "は" ||
                                                 (arguments.front().particle == "が" &&
                                                  isActor(arguments.front()) && later->needsObject)));
        ++at;
        adverbs.push_back(clause(predicate, ClauseForm::Infinitive));
        arguments = std::move(outer);
        return true;
    }
    return false;
}

// What the verb behind the fact, or what it is told of, makes of it
Grammar::FactUse Grammar::useOfFact(const JapaneseWord& noun, const std::vector<Nominal>& outer) const
{
    // The first verb from here on decides, by its English lemma. With no verb the lemma is empty
    // and fits none of the lists.
    std::size_t verb = 0; // "forget to call"
    while (peek(verb) && peek(verb)->part != Part::Verb)
        ++verb;
    const std::string next = peek(verb) ? lemmaOf(*peek(verb)) : std::string();
    // "forget" goes both ways. earlier(2) is the predicate before こと: if it is past or no verb,
    // the fact is one that is forgotten, "that he helped"; otherwise it is a deed left undone, "to
    // call", and falls to isAim. 気がつく counts with に, the others with を. A が inside the clause also
    // calls for "that", as an infinitive has no place for a subject.
    const bool isNamed =
        (isParticle("に") && next == "notice") || // 忘れたことに気がついた
        (isParticle("を") && next == "forget" && noun.base == "こと" &&
         at > 1 && // 助けてもらったことを忘れない
         (earlier(2).ending.past || earlier(2).part != Part::Verb)) ||
        (isParticle("を") &&
         (hasArgument("が") ||
          isOneOf(next,
                  {"confirm",   "check",    "make sure", "ascertain",   "verify",   "know",   "notice",
                   "show",      "indicate", "mean",      "prove",       "report",   "inform", "notify",
                   "guarantee", "hope",     "declare",   "acknowledge", "remember", "regret", "admit"})));
    // Here こと is itself the predicate, as in 目的は…することです, and the topic set aside beforehand says
    // whether the clause is an aim. The outer arguments must therefore be split off before this is
    // called.
    const bool isPurpose =
        noun.base == "こと" && noun.predicate && !outer.empty() && outer.front().head &&
        isOneOf(outer.front().head->base, {"目的", "狙い", "ねらい", "目標", "役割", "方針", "趣旨"});
    const bool isTold =
        noun.base == "こと" && noun.predicate && !isPurpose && hasArgument("が"); // 問題は費用が高いことだ
    // ことにする and こととする count only where する ends its clause; with a joint the decision runs on, and
    // sayDecision would close the sentence too early.
    const bool isDecision = noun.base == "こと" && (isParticle("に") || isParticle("と")) && peek(1) &&
                            isOneOf(peek(1)->base, {"する", "いたす", "致す"}) &&
                            peek(1)->ending.joint.empty();
    // "hope" is in both lists. sayFact asks for isNamed first, so with を it gives "hope that …".
    const bool isAim =
        isDecision ||
        ((isParticle("を") || isParticle("に") || (isParticle("で") && next == "agree")) && peek(verb) &&
         isOneOf(lemmaOf(*peek(verb)), {"help", "pretend", "forget", "decide", "plan", "hope", "promise",
                                        "refuse", "want", "agree", "resolve", "demand", "wish"}));
    return {isNamed || isTold, isPurpose, isDecision, isAim};
}

// 見えるのは、彼が育った町です: が belongs to the noun's own clause; but 入ったのは、彼女が目当てだった
static bool isToldAlone(const std::vector<JapaneseWord>& words, std::size_t from, std::size_t told)
{
    // Walks back from the noun that is told. In 彼が育った町です it meets 育った first, so the が before it is
    // inside the noun's clause and is let pass. In 彼女が目当てだった no predicate comes between, the が
    // belongs to the main clause, and the answer is false.
    bool isInside = false; // a clause that describes the noun
    for (std::size_t i = told; i-- > from;) {
        isInside = isInside || (words[i].predicate && words[i].ending.joint.empty());
        if (words[i].part == Part::Particle &&
            (words[i].base == "は" || (words[i].base == "が" && !isInside)))
            return false;
    }
    return true;
}

// 私が驚いたのは、値段の安さです; 大変なのは、毎日続けることです
English Grammar::whatOneFeels(const JapaneseWord& predicate, const JapaneseWord& told)
{
    static constexpr std::pair<std::string_view, std::u16string_view> feelings[] = {
        {"驚く", u"at"},     {"びっくり", u"at"}, {"感動", u"by"},        {"感心", u"by"},
        {"困る", u"by"},     {"悩む", u"about"},  {"苦労", u"with"},      {"心配", u"about"},
        {"がんばる", u"at"}, {"頑張る", u"at"},   {"こだわる", u"about"}, {"迷う", u"about"},
        {"後悔", u""},       {"苦しむ", u"from"}, {"失敗", u"in"}};
    // An empty English means that the sentence is of another kind, and the caller goes on with its
    // next pattern. A person, a time, a number or a reason is no "what", and an argument with に or
    // を already says what the feeling is about.
    if (!isParticle("は") || told.part != Part::Noun || told.person || told.time || told.counter ||
        hasArgument("に") || hasArgument("を") || isOneOf(told.base, {"ため", "から", "せい", "おかげ"}))
        return {};
    // An adjective needs no preposition, but it has to be a judgement with no subject of its own:
    // 大変なのは gives "what is hard".
    if (predicate.part == Part::Adjective)
        return std::ranges::none_of(arguments, isSubject) && isJudgement(predicate)
                   ? English(u"what", earlier(1).number).say(clause(predicate, ClauseForm::Relative))
                   : English();
    const auto felt = std::ranges::find(feelings, predicate.base, [](const auto& row) { return row.first; });
    if (felt == std::end(feelings) || predicate.ending.negative)
        return {};
    return English(u"what", earlier(1).number)
        .say(clause(predicate, ClauseForm::Finite))
        .say(Text(felt->second), predicate.number);
}

// 赤い服を着ているのが妹です, 私が生まれたのは小さな町です, 買ったのは車だった: somebody or something, and no
// action
English Grammar::whoOrWhat(const JapaneseWord& predicate)
{
    const JapaneseWord *last = lastPredicate(), *told = nextPredicate();
    // A predicate right before a noun merely describes it: in 彼が育った町です the search goes on from 育った
    // to the next predicate. Asking for told < last keeps told + 1 inside the words.
    while (told && last && told < last && told->part != Part::Noun && told->ending.joint.empty() &&
           (told + 1)->part == Part::Noun && !(told + 1)->suffix)
        told = std::find_if(told + 1, words.data() + words.size(),
                            [](const JapaneseWord& word) { return word.predicate; });
    // In 届いたのは本で、服ではない the answer is the book, while the last predicate tells what it was not.
    if (told && told->part == Part::Noun && told->ending.joint == "て") // 届いたのは本で、服ではない
        last = told;
    // です stands here as a word of its own behind だけ, so the noun is two words before it: 赤, だけ,
    // です. The test for more than two words in front keeps last - 2 inside the sentence.
    const bool isLimit = last && last->base == "です" && last - words.data() > 2 && told == last;
    if (isLimit) // 残っているのは赤だけです
        last = told = last - 2;
    // The verb lacks a subject because the thing told of is its subject. The verb must need no
    // object, and isToldAlone makes sure that no other が or は claims the main clause.
    const bool happens = predicate.part == Part::Verb && !predicate.needsObject && predicate.base != "なる" &&
                         isParticle("は") && std::ranges::none_of(arguments, isSubject) && told &&
                         isToldAlone(words, at + 1, static_cast<std::size_t>(told - words.data())) &&
                         (isDoneByThings(predicate) || predicate.ending.past || predicate.ending.progressive);
    // The reverse case: the subject is there and the object is missing, so the noun behind は is
    // what the company pays.
    const bool isHandled = // 会社が負担するのは、交通費だけです
        predicate.part == Part::Verb && predicate.needsObject && !hasArgument("を") && hasArgument("が") &&
        isParticle("は") && told && isToldAlone(words, at + 1, static_cast<std::size_t>(told - words.data()));
    const bool isNamed = earlier(1).base == "の" && (isParticle("が") || isParticle("は")) && last &&
                         last != &predicate && last->part != Part::Verb && last->part != Part::Adjective &&
                         !last->asks && !last->time &&
                         (predicate.ending.past || predicate.ending.progressive || happens || isHandled);
    // The noun was the last word read, so its number ties the added "what" or "who" to the place
    // of の.
    const int word = earlier(1).number;
    const bool isToldOfLast = // 大変なのは、毎日続けることです
        last == told || (last && predicate.part == Part::Adjective && last->base == "こと");
    // Feelings and judgements come first, because the tests below would take their noun for an
    // ordinary thing and lose the preposition.
    if (earlier(1).base == "の" && last && last != &predicate && isToldOfLast)
        if (English felt = whatOneFeels(predicate, *last); !felt.empty())
            return felt;
    if (isNamed && predicate.part == Part::Adjective && last->base == "こと") // 一番大変だったのは、
        return English(u"what", word).say(clause(predicate, ClauseForm::Relative));
    // From here on the noun has to be the very predicate that follows の, and must name no action;
    // a deed is told as a fact instead.
    if (!isNamed || last != told || last->action || predicate.part != Part::Verb)
        return {};
    const bool isPerson =
        last->person || isOneOf(last->base, {"私", "彼", "彼女", "僕"}) || (last->name && !last->placeName);
    if (last->counter) // 反対したのは二人だけでした
        return {};
    // "Is wearing" is an act under way just for verbs of activity and for a few of clothing; other
    // verbs in ている tell a state, and ongoing stays off.
    JapaneseWord deed = predicate; // the one who is wearing it
    deed.ending.ongoing =
        predicate.ending.progressive && !predicate.ending.past && !predicate.ending.passive &&
        (isActivity(predicate.base) || isOneOf(predicate.base, {"着る", "かぶる", "かける"}));
    if (isPerson && std::ranges::none_of(arguments, isSubject))
        return English(u"the one who", word).say(clause(deed, ClauseForm::Relative));
    static constexpr std::string_view places[] = {"Region", "Building", "Shop", "Facility"};
    // Either the noun is a place or the verb is one of meeting: 二人が出会ったのは、山岳部でした names a club, yet
    // it is where they met. A verb that needs an object is kept out below, since the place may be
    // that object.
    const bool isPlace =
        last->placeName || isOneOf(last->base, {"町", "街", "村", "国", "島", "港町", "田舎"}) ||
        isOneOf(predicate.base, {"出会う", "会う", "知り合う"}) || // 二人が出会ったのは、山岳部でした
        std::ranges::any_of(places, [&](std::string_view kind) { return isOf(*last, kind); });
    if (isPlace && !predicate.needsObject)
        return English(u"the place where", word).say(clause(predicate, ClauseForm::Finite));
    // こと, ため, から and their like carry grammar and no thing, so "what" would point at nothing.
    const bool isThing =
        !isPerson && (happens || (predicate.needsObject && !hasArgument("を"))) &&
        !predicate.ending.passive &&
        !isOneOf(last->base, {"こと", "ため", "から", "はず", "よう", "つもり", "せい", "おかげ"});
    return isThing ? English(u"what", word).say(clause(predicate, ClauseForm::Relative)) : English();
}

// The patterns run from the narrow to the general, and the first that fits decides. 赤い服を着ているのが妹です
// is answered by whoOrWhat before `use` is looked at.
English Grammar::sayFact(const JapaneseWord& predicate, const JapaneseWord& noun, FactUse use)
{
    if (English named = whoOrWhat(predicate); !named.empty())
        return named;
    // 決まったことをまとめる: "what was decided"
    const bool isSaid =
        !use.isNamed && !use.isAim && noun.base == "こと" && predicate.ending.past && // 彼の言ったことは
        (isParticle("は") || isParticle("が")) && !hasArgument("を") &&
        isOneOf(predicate.base,
                {"言う", "話す", "書く", "決める", "習う", "聞く", "学ぶ", "読む", "約束", "頼む", "経験"});
    if (isSaid)
        return English(u"what", noun.number).say(clause(predicate, ClauseForm::Relative));
    const bool isWished = noun.base == "こと" && predicate.ending.desire && predicate.needsObject &&
                          isParticle("を") && !hasArgument("を"); // 言いたかったことを思い出した
    if (isWished)
        return English(u"what", noun.number).say(clause(predicate, ClauseForm::Relative));
    const bool isWritten = predicate.base == "書く" && predicate.ending.passive; // 黒板に書いてあること
    const bool isMatter =
        !predicate.ending.passive &&
        isOneOf(predicate.base, {"習う", "教わる", "学ぶ", "言う", "話す", "聞く", "読む", "見る", "書く",
                                 "勉強", "調べる", "決める", "約束", "頼む", "経験"});
    // The verbs of regret and thanks are kept out, because one apologises for the deed and not for
    // its result: 遅れたことを謝った.
    const bool isResult =
        ((!use.isNamed && !use.isAim) || isMatter) && noun.base == "こと" &&
        (predicate.ending.past || isWritten) &&
        !(nextPredicate() &&
          isOneOf(nextPredicate()->base, {"謝る", "わびる", "詫びる", "後悔", "反省", "感謝",
                                          "責める"})) && // 遅れたことを謝った // 昨日習ったことを忘れた
        isParticle("を") &&
        !hasArgument("を");
    // With する there is no object to name, so してはいけないこと is "what" with a finite clause, which keeps
    // its "must".
    const bool isDeed = noun.base == "こと" && predicate.base == "する" && !hasArgument("を") &&
                        (predicate.ending.must || predicate.ending.should); // してはいけないこと
    // The order of the choices matters: a result beats isNamed, and isNamed beats isAim, for both
    // flags can be set at once. What none of them claims becomes a gerund, as a hobby does:
    // "taking pictures".
    return isResult ? English(u"what", noun.number).say(clause(predicate, ClauseForm::Relative))
           : isDeed ? English(u"what", noun.number).say(clause(predicate, ClauseForm::Finite))
           : use.isNamed
               ? English(u"that", noun.number).say(clause(predicate, ClauseForm::Finite))
               : clause(predicate, use.isAim || use.isPurpose ? ClauseForm::Infinitive : ClauseForm::Gerund);
}

// 辞めることにした
void Grammar::sayDecision(const JapaneseWord& deed)
{
    // Called when the fact is the last of the arguments and its particle has just been read, so
    // earlier(1) is that particle and `at` stands on する.
    const bool isFormal = earlier(1).base == "と"; // 検討することとした
    JapaneseWord decided = reworded(words[at++], u"decide");
    // A plain, unpolite sentence that names nobody may report what an office has decided. It is
    // then said in the passive, "it was decided to …", and nobody is made up as the subject.
    const bool isOurs = !decided.ending.polite && std::ranges::none_of(arguments, isSubject) &&
                        (isFormal || (isSinoAction(deed) && !isOwnAction(deed)));
    if (isOurs) { // 意見を募ることとした
        // The fact changes from the object of "decide" to what is decided, hence the empty
        // particle beside the passive.
        arguments.back().isFact = true;
        arguments.back().particle.clear();
        decided.ending.passive = true;
    }
    text.say(mainClause(decided));
}

// 趣味は写真を撮ることです, 署名することを拒否した, 辞めることにした
bool Grammar::readFact(const JapaneseWord& predicate)
{
    // Has to run before the noun is stepped over, as it reads こと at `at`.
    if (readOutcome(predicate))
        return true;
    // setFirstAside takes only the front argument, so "I" has to be brought there: 家を, 私は becomes
    // 私は, 家を, and the others keep their order.
    const auto me = std::ranges::find_if(arguments, [](const Nominal& part) {
        return part.particle == "は" && part.core.pieces.text() == u"I";
    });
    if (me != arguments.end()) // 思い出の家を、私は売ることにした
        std::rotate(arguments.begin(), me, me + 1);
    const JapaneseWord& noun = words[at++];
    // The verbs with a pattern of their own come before the general way, which would give
    // 床が傷つくのを防ぐ no "from".
    if (readFactOfVerb(predicate, noun))
        return true;
    // The one who decides is brought to the front for the same reason as "I" above: 健康のために would
    // otherwise hide him from setFirstAside.
    const auto decider = std::ranges::find_if(
        arguments, [](const Nominal& part) { return part.particle == "は" && isActor(part); });
    if (noun.base == "こと" && isParticle("に") &&
        decider != arguments.end()) // 健康のために、私は走ることにした
        std::rotate(arguments.begin(), decider, decider + 1);
    // "彼女は署名することを拒否した": she refuses
    if (apart == 1 && arguments.size() > 1 && arguments.front().particle == "が" && !isParticle("が") &&
        noun.base == "こと") // 住民が、便数が少ないことに不満を感じる
        arguments.front().particle = "は";
    // With a single subject and a verb like 忘れる or やめる, the one who does the deed and the one who
    // forgets are the same. Turning his が into は lets the split below hand him to the outer verb.
    const bool isDoersOwn = // 運転手がブレーキをかけるのを忘れた: it is he who forgot
        !arguments.empty() && arguments.front().particle == "が" && isPerson(arguments.front()) &&
        isParticle("を") && peek(1) &&
        isOneOf(peek(1)->base,
                {"忘れる", "やめる", "止める", "あきらめる", "諦める", "断る", "拒む", "拒否", "嫌がる",
                 "楽しむ", "始める", "続ける", "避ける", "決める", "決心", "楽しみにする"}) &&
        std::ranges::count_if(arguments, isSubject) == 1;
    if (isDoersOwn)
        arguments.front().particle = "は";
    // What people forget or know may itself open with a topic. A museum forgets nothing, so 美術館は
    // stays inside the fact.
    const bool isKnownByPeople = // 美術館は月曜日が休みだということを忘れていた
        nextPredicate() &&
        isOneOf(nextPredicate()->base, {"忘れる", "知る", "思い出す", "覚える", "気づく", "気付く"}) &&
        !arguments.empty() && !isPerson(arguments.front()) &&
        !(arguments.front().head && (arguments.front().head->group || arguments.front().head->pronoun));
    // The topic goes to the outer verb unless it is the missing object of the inner one: in
    // 点検は週に一度行うことを勧める the inspection is what is carried out, and must stay with 行う.
    std::vector<Nominal> outer = setFirstAside(
        !arguments.empty() && arguments.front().particle == "は" && !isParticle("は") && !isKnownByPeople &&
        !(predicate.needsObject && !hasArgument("を") && arguments.front().head &&
          !arguments.front().head->person && !arguments.front().head->group &&
          !arguments.front().head->pronoun && peek(1) &&
          ((isParticle("を") && !isOneOf(peek(1)->base, {"示す", "意味", "表す"})) ||
           (isParticle("に") && peek(1)->base == "する")))); // 点検は週に一度行うことを勧める
    if (apart == 1 && outer.empty() && !arguments.empty() && isToPerson(arguments.front()))
        outer = setFirstAside(true), apart = 0; // 母に、野菜を食べるのは大切だと言われた
    // 原因は…ことにある equates the two: "the cause is that …", in the tense of ある. に and ある are stepped
    // over, as the "is" has said them.
    if (isParticle("に") && peek(1) && peek(1)->base == "ある" && !outer.empty() &&
        peek(1)->ending.joint.empty()) { // 原因は、確認を怠ったことにある
        text.say(whole(outer.front())).say(peek(1)->ending.past ? u"was" : u"is", peek(1)->number);
        text.say(u"that", noun.number).say(clause(predicate, ClauseForm::Finite));
        at += 2;
        return true;
    }
    // One verb takes one を, so with two of them the first, set apart earlier, is for the outer
    // verb. `apart` goes down with each one moved, to keep counting what still stands in front.
    while (apart > 0 && outer.empty() && arguments.size() > 1 && arguments.front().particle == "を" &&
           std::ranges::count(arguments, "を", &Nominal::particle) >
               1) { // 情報を、目的を達成するのに必要な期間
        outer.push_back(std::move(arguments.front()));
        arguments.erase(arguments.begin());
        --apart;
    }
    // Asks whether が is among the arguments and what the topic is, so it has to follow the
    // splitting above.
    const FactUse use = useOfFact(noun, outer);
    // What comes before the subject of the fact belongs to the outer verb: the year in
    // 一年間、製品が適合していることを保証する is how long one guarantees. At least one argument is left to the fact.
    if (use.isNamed) // 一年間、製品が適合していることを保証する
        while (apart > 0 && apart < arguments.size() && arguments.front().particle != "が") {
            outer.push_back(std::move(arguments.front()));
            arguments.erase(arguments.begin());
            --apart;
        }
    const bool isOfHimself =
        std::ranges::any_of(arguments, [](const Nominal& part) { // 自分が間違っていたこと
            return isSubject(part) && part.head && part.head->base == "自分";
        });
    // With nobody named in the fact, or with 自分 as its subject, the outer person is meant again,
    // as in "she did not notice that she had forgotten". Deeds done by things are kept out.
    const bool isHis =
        use.isNamed && !outer.empty() && isPerson(outer.front()) && speaker.empty() &&
        (isOfHimself || (std::ranges::none_of(arguments, isSubject) && !isDoneByThings(predicate)));
    const JapaneseWord* last = lastPredicate();
    const bool isYours = use.isNamed && outer.empty() && last && last->ending.question && speaker.empty() &&
                         std::ranges::none_of(arguments, isSubject) && !isDoneByThings(predicate);
    if (isHis) // 彼女は、忘れたことに気づかなかった: that she had
        speaker = pronounFor(outer.front());
    else if (isYours) // 断ったことを後悔していませんか
        speaker = u"you";
    // Wording the fact with a borrowed speaker can change who counts as named before. Both values
    // are put back afterwards, so that the outer clause still names its own subject.
    const Text before = joinedSubject, spoken = saidAloud;
    Nominal action;
    action.core = sayFact(predicate, noun, use);
    if (isHis || isYours) { // who is asked stands before it
        speaker.clear();
        joinedSubject = before;
        saidAloud = spoken;
    }
    action.head = &noun;
    action.bare = true;
    // Kept to tell whether readParticle took anything; without that, earlier(1) would be the noun
    // and no particle.
    const std::size_t particle = at;
    action.particle = readParticle(action.particleWord);
    // A particle that describes a noun ties the fact to that noun: 誤って操作したことによる損害 is "damage
    // caused by …". It waits in details, and no argument is added.
    const bool isOfNext = at > particle && earlier(1).describesNoun && beginsNoun(0) &&
                          action.particle != "の" && !use.isDecision;
    if (isOfNext) { // 誤って操作したことによる損害
        details =
            English(action.particle == "による" ? Text(u"caused by") : prepositionFor(action, "", false),
                    action.particleWord)
                .say(action.core);
        arguments = std::move(outer);
        return true;
    }
    // The English verbs take the fact directly, so に and で become を: one notices "that …" and
    // agrees "to …" with no preposition between.
    if (use.isDecision || ((use.isAim || use.isNamed) && isOneOf(action.particle, {"に", "で"})))
        action.particle = "を";
    arguments = std::move(outer);
    arguments.push_back(std::move(action));
    // The fact has to be the last argument before this call, since sayDecision changes
    // arguments.back(). If こと is itself the closing predicate, the sentence is finished here with
    // it.
    if (use.isDecision) {
        sayDecision(predicate);
    } else if (noun.predicate && noun.ending.joint.empty())
        text.say(mainClause(noun));
    return true;
}

// 建てる予定です, 使えるようになる, 遅れているようです
bool Grammar::readOutlook(const JapaneseWord& predicate)
{
    const JapaneseWord& noun = *peek();
    const bool ends = noun.predicate && noun.ending.joint.empty();
    // The noun of the plan becomes an ending of the verb: 見込み and 見通し begin with 見 and make it
    // "expected", the others "planned".
    if (noun.predicate && isOneOf(noun.base, {"予定", "計画", "見込み", "見通し", "方針"})) {
        ++at;
        JapaneseWord planned = predicate;
        (noun.base.starts_with("見") ? planned.ending.expected : planned.ending.planned) = true;
        // The noun carries the tense and the joint for both: 送る予定でしたが was planned in the past, and
        // が leads on to the next clause.
        planned.ending.past = noun.ending.past;
        planned.ending.joint = noun.ending.joint;
        if (ends)
            text.say(mainClause(planned));
        else if (!readCondition(planned)) // 送る予定でしたが、遅れています
            readMainClause(planned);
        return true;
    }
    if (noun.base != "よう")
        return false;
    if (readHope(predicate))
        return true;
    // Of ように, なる the second carries tense, joint and politeness, while the first verb carries the
    // meaning; the two are merged into `reached`, and the three words are stepped over.
    if (isParticle("に", 1) && peek(2) && peek(2)->base == "なる") {
        JapaneseWord reached = predicate;
        // The られる of 着替えられる can be passive or ability, which orCan leaves open. A person as
        // subject settles it for ability.
        const bool isAble = predicate.ending.orCan && // 息子が一人で着替えられるようになった
                            std::ranges::any_of(arguments, [](const Nominal& part) {
                                return isOneOf(part.particle, {"が", "は"}) && isPerson(part);
                            });
        if (isAble) {
            reached.ending.potential = true;
            reached.ending.passive = reached.ending.orCan = false;
        }
        // A change to being able is told as a present state, "can now", so the past of なった is
        // dropped below and "now" is added.
        const bool isNewAbility =
            (predicate.ending.potential || isAble || (predicate.ending.orCan && hasArgument("を"))) &&
            peek(2)->ending.past && !predicate.ending.negative;
        if (isNewAbility) // 話せるようになった: he can now
            adverbs.emplace_back(u"now", noun.number);
        // A polite new ability with nobody named is a service open to the reader. The verbs listed
        // are skills that a person learns, so for them "you" would be a wrong guess.
        const bool isOffered = // 予約できるようになりました
            isNewAbility && peek(2)->ending.polite && !hasArgument("は") && !hasArgument("が") &&
            speaker.empty() &&
            !isOneOf(predicate.base,
                     {"話す", "泳ぐ", "乗る", "読む", "書く", "食べる", "歩く", "走る", "弾く", "運転",
                      "眠る", "寝る", "起きる", "着る", "言う", "歌う", "飲む", "作る"});
        speaker = isOffered ? Text(u"you") : speaker;
        // In なって the tense is not shown, so it is taken from the last predicate of the sentence:
        // 体が軽くなった makes the riding past too.
        const bool wasReached = // 自転車で通うようになって、体が軽くなった
            peek(2)->ending.joint == "て" && lastPredicate() && lastPredicate()->ending.past;
        reached.ending.past = (peek(2)->ending.past || wasReached) && !isNewAbility;
        reached.ending.starts = reached.ending.past && !predicate.ending.negative &&
                                !predicate.ending.passive && !predicate.ending.potential &&
                                !predicate.ending.orCan; // 一人で学校に行くようになった
        reached.ending.joint = peek(2)->ending.joint;
        at += 3;
        // Before a noun the clause describes it. "Now" is then taken back and the past restored:
        // 乗れるようになった日 is a day in the past. pop_back relies on "now" being the last adverb added.
        const bool isOfNoun = reached.ending.joint.empty() && peek() && peek()->part != Part::Symbol &&
                              (beginsNoun(0) || isOneOf(peek()->base, {"こと", "の"}));
        if (isOfNoun) { // 自転車に乗れるようになった日, 跳べるようになったこと
            if (isNewAbility)
                adverbs.pop_back(), reached.ending.past = true;
            reached.ending.starts = false;
            if (isOffered)
                speaker.clear();
            return readFormalNoun(reached) || readRelativeClause(reached);
        }
        // The joint decides the way on: a conjunction that stands before its clause goes through
        // readCondition or readMainClause, any other is written behind the main clause after a
        // comma.
        const std::string_view joint = jointOf(reached.ending);
        if (standsBeforeClause(joint)) { // 寒くなるようになったので、
            if (!readCondition(reached))
                readMainClause(reached);
            if (isOffered)
                speaker.clear();
            return true;
        }
        text.say(mainClause(reached));
        if (isOffered)
            speaker.clear();
        if (!joint.empty()) {
            text.say(u",").say(platform::fromUtf8(joint));
            skipSymbol();
        }
        return true;
    }
    // よう with a joint may still be the main statement of its half of the sentence. Other joints,
    // and よう in the middle of a clause, are left to the caller.
    const bool goesOn =
        noun.predicate && isOneOf(noun.ending.joint, {"が", "けど", "けれど", "ので", "から", "て"});
    if (!ends && !goesOn)
        return false;
    const bool isReason = isOneOf(noun.ending.joint, {"ので", "から"}); // 届いていないようですので
    // A polite ので gives the ground for a request and is said as "so" behind the clause. Otherwise
    // "because" goes in front, and nothing but the comma follows.
    const bool isSpoken = isReason && isPoliteReason();
    text.say(isReason && !isSpoken ? u"because" : u"", noun.number);
    text.say(noun.ending.past ? u"it seemed that" : u"it seems that", noun.number);
    ++at;
    const bool isNamed = std::ranges::any_of(arguments, isSubject); // 彼は働いたそうです
    // Something past that one only seems to have done is most naturally one's own, as in
    // 昨日飲みすぎたようだ. Rules, honorific verbs, passives and the deeds of things are kept out.
    const bool isMine = predicate.ending.past && !isNamed && speaker.empty() && !isDoneByThings(predicate) &&
                        !isRules && !predicate.ending.honors && !predicate.ending.passive &&
                        predicate.part == Part::Verb;
    // そう here is hearsay, told by the reading of the word. One does not report one's own doings
    // so, hence another person is meant; rain and calls have no such person.
    const bool isHeard = noun.reading.starts_with(u"そう") && speaker.empty() && !isDoneByThings(predicate) &&
                         !isNamed && !isRules && !predicate.ending.passive && predicate.part == Part::Verb &&
                         !isOneOf(predicate.base, {"見える", "聞こえる"}) &&
                         !isOneOf(lemmaOf(predicate), {"rain", "snow", "get a phone call", "get a message"});
    const JapaneseWord* asked = lastPredicate();
    const bool isYours = // 疲れているみたいだけど、大丈夫？
        goesOn && speaker.empty() && asked && asked->ending.question &&
        std::ranges::none_of(arguments, isSubject) &&
        isOneOf(asked->base, {"大丈夫", "平気", "どうする", "will be all right", "all right"});
    // How others feel is seen from outside, so a mood with よう is somebody else's.
    const bool isOfHim = // 忙しそうだったので、声をかけなかった
        speaker.empty() && std::ranges::none_of(arguments, isSubject) &&
        isOneOf(usualLemmaOf(predicate),
                {"busy", "tired", "happy", "sad", "sleepy", "hungry", "lonely", "worried"});
    // The order settles overlaps: a question to the reader comes first, then moods, then hearsay,
    // and "I" is last. Hearsay with ね or an honorific verb is about the reader, with 昔 in the
    // sentence about people of old.
    if (isYours)
        speaker = u"you";
    else if (isOfHim) // 妹は褒められて、嬉しそうだった: she
        speaker =
            isOneOf(platform::toUtf8(joinedSubject), {"he", "she", "they"}) ? joinedSubject : Text(u"he");
    else if (isHeard) // 結婚したそうですね: one tells the reader; 結婚したそうです
        speaker = isParticle("ね") || predicate.ending.honors ? u"you"
                  : std::ranges::any_of(
                        words,
                        [](const JapaneseWord& word) { // 昔は、川で洗濯をしたそうだ
                            return isOneOf(word.base, {"昔", "江戸時代", "in the past", "long ago"});
                        })
                      ? u"they"
                      : u"he";
    else if (isMine) // 昨日飲みすぎたようだ
        speaker = u"I";
    // The pronoun is taken before clause() words the arguments, as it is needed afterwards to name
    // the person in the next clause.
    const auto named = std::ranges::find_if(arguments, isSubject);
    const bool isOfPerson = named != arguments.end() && isPerson(*named);
    const Text person = isOfPerson ? pronounFor(*named) : Text();
    text.say(std::exchange(inner, {})).say(clause(predicate, ClauseForm::Finite));
    // A speaker guessed here is for this clause alone; one that was set before the call is left as
    // it was.
    if (isMine || isHeard || isYours || isOfHim)
        speaker.clear();
    if (goesOn) {
        if (noun.ending.joint == "て") // 子どもたちは疲れていたらしく、すぐに寝た
            joinedSubject = lastSubject;
        // Lets the next clause go on with the same person: 妻は疲れているらしく、先に寝た has the wife as the one
        // who slept.
        if (isOfPerson) // 妻は疲れているらしく、先に寝た: she did
            lastSubject = person, lastActs = true;
        text.say(u",").say(isSpoken                    ? u"so"
                           : isReason                  ? u""
                           : noun.ending.joint == "て" ? u"and"
                                                       : u"but",
                           noun.number);
        skipSymbol();
    }
    return true;
}

void Grammar::addClause(English clause, const JapaneseWord& predicate)
{
    int ignored = NoWord;
    const std::string particle = readParticle(ignored);
    // The particle has been read, so the search for the verb that takes the clause begins behind
    // it.
    const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    // 応じるかどうかは、数量によって決まります: the question is what is decided
    const bool isTopic = isOneOf(particle, {"は", "が"}) && next != words.end() &&
                         (isDoneByThings(*next) || (lastPredicate() && lastPredicate()->base == "よる"));
    Nominal said;
    said.core = std::move(clause);
    said.head = &predicate;
    said.bare = true;
    const bool isMatter = isOneOf(particle, {"について", "に関して"}) && next != words.end() &&
                          isOneOf(next->base, {"ある", "ない"}); // なぜ遅れたのかについて、説明がない
    const bool isInstead = particle == "ではなく"; // 有効かどうかではなく、値を調べる
    // In most cases the clause is the object of the next verb, even if no particle stands there,
    // as in 来るか教えて. It is a topic when things do the next deed or 数量によって決まります follows, and について
    // and ではなく are kept for their own wording.
    said.particle = isTopic ? "は" : isMatter || isInstead ? particle : "を";
    arguments.push_back(std::move(said));
}

bool Grammar::asksSomething() const
{
    return !questionWord.empty() || std::ranges::any_of(arguments, &Nominal::asks);
}

// 先生に、才能があると言われた: whom it is told, or who told it, is no part of what was told
static std::optional<Nominal> takeHearer(std::vector<Nominal>& parts, std::size_t apart,
                                         const JapaneseWord& told, const JapaneseWord& verb)
{
    const auto person = std::ranges::find_if(parts, isToPerson);
    const bool tells =
        isOneOf(verb.base, {"言う", "話す", "伝える", "教える", "答える", "説明", "約束", "打ち明ける",
                            "述べる", "告白", "忠告", "報告", "be told", "聞く", "尋ねる", "たずねる"});
    if (person == parts.end() || !tells)
        return {};
    // A place below `apart` means that the person was set off before the quoted clause began, so
    // he is surely outside it. The caller has to pass a count that fits the list as it is now.
    const bool isSetApart = static_cast<std::size_t>(person - parts.begin()) < apart;
    // Otherwise a person with に may be needed by the told verb itself: in 母に叱られたと言った the mother
    // scolds and hears nothing. Such a clause keeps him.
    const bool isOfTold =
        told.ending.passive || told.ending.fromOthers || // 母に叱られたと言った
        isOneOf(told.base, {"会う", "似る",   "be like",    "resemble", "あげる", "渡す",   "電話",  "call",
                            "謝る", "売る",   "プレゼント", "届ける",   "紹介",   "貸す",   "話す",  "頼む",
                            "聞く", "伝える", "負ける",     "勝つ",     "見せる", "送る",   "返す",  "借りる",
                            "相談", "連絡",   "contact",    "なる",     "する",   "見える", "憧れる"});
    if (!isSetApart && isOfTold)
        return {};
    std::optional<Nominal> hearer = std::move(*person);
    // Erased from the parts, so that he is said once, with the outer verb.
    parts.erase(person);
    return hearer;
}

// 息子にいつ帰るか聞いた, 何を言っているのか聞こえない: of whom the question is where nobody is named in it
Text Grammar::knowerOf(const JapaneseWord& told, const JapaneseWord& verb,
                       const std::optional<Nominal>& hearer) const
{
    const Ending& ending = verb.ending;
    const bool isNamed = std::ranges::any_of(arguments, isSubject) || told.predicate == false;
    // Whoever asks does not know the answer, so the question is about the one asked. A question, a
    // passive or a potential turns the roles round and is not counted.
    const bool asks = isOneOf(verb.base, {"聞く", "尋ねる", "たずねる", "質問"}) && !ending.passive &&
                      !ending.question && !ending.potential && !ending.byOthers;
    const bool isOthersWord = told.ending.progressive && ending.negative &&
                              isOneOf(told.base, {"言う", "話す", "考える", "思う"}) &&
                              isOneOf(verb.base, {"聞こえる", "聞き取る", "分かる", "わかる", "can hear"});
    // An empty result leaves the choice of subject to the caller. Nouns, rules and the deeds of
    // things get none from here.
    if (isNamed || isRules || told.part == Part::Noun || isDoneByThings(told) || !(asks || isOthersWord))
        return {};
    return hearer && told.base != "売る" ? pronounFor(*hearer) : Text(u"they"); // どこで売っているか
}

// どこに住んでいるか知らない
bool Grammar::readAskedClause(const JapaneseWord& predicate)
{
    // Needs a question word; "whether" clauses, with か alone or with どうか, are left to
    // readSaidClause.
    if (!asksSomething() || !isParticle("か") || !peek(1) || peek(1)->base == "どうか")
        return false;
    if (!arguments.empty() && arguments.front().particle == "は" && !isActor(arguments.front()) &&
        !arguments.front().time && predicate.needsObject && !hasArgument("を") && predicate.ending.should)
        arguments.front().particle = "を"; // この問題は、どう解けばいいか分からない
    // 何が欲しいか marks with が what English has as the object of "want", so the particle is changed
    // before the clause is worded.
    const auto wanted = std::ranges::find_if(
        arguments, [](const Nominal& part) { return part.asks && part.particle == "が" && !isActor(part); });
    const auto thing = std::ranges::find_if(arguments, [](const Nominal& part) {
        return part.asks && isOneOf(part.particle, {"が", "を"}) && part.head &&
               !isOneOf(part.head->base, {"誰", "だれ", "どなた"});
    });
    const bool isAboutThing = thing != arguments.end() &&
                              isOneOf(predicate.base, {"欲しい", "ほしい", "好き", "嫌い", "必要"}) &&
                              predicate.part != Part::Verb;
    if (isAboutThing)
        thing->particle = "を";
    if (wanted != arguments.end() &&
        isOneOf(predicate.base, {"欲しい", "ほしい", "好き", "嫌い", "必要", "食べる", "飲む"}))
        wanted->particle = "を"; // 何が欲しいか聞かれた
    // か is passed, and `later` is the verb that asks, knows or tells. It may be missing, so each
    // use of it below is guarded by a comparison with the end.
    ++at;
    const auto later = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                    [](const JapaneseWord& word) { return word.predicate; });
    const bool isTold = later != words.end() && !later->ending.request && later->ending.byOthers;
    // "彼はいつ来るか教えてくれない": it is he who does not tell
    const bool isOwnWord = later != words.end() && !later->ending.request && !later->ending.question &&
                           !later->ending.byOthers && // 彼はなぜ遅れたか説明した
                           isOneOf(later->base, {"言う", "話す", "説明", "答える"});
    // The front person belongs to the outer verb if he was set apart before the question, or if
    // the later verb is one of speaking that he does himself.
    const bool isAsked = later != words.end() && (apart == 1 || isOwnWord) &&
                         isOneOf(later->base, {"尋ねる", "聞く", "話す", "説明", "教える", "言う"}) &&
                         !arguments.empty() && isPerson(arguments.front());
    // 先生は、どこへ行くのかと尋ねた
    const bool isHis = later != words.end() && hasArgument("が") && // 母は、弟がどこへ行ったか知らない
                       !arguments.empty() &&
                       (isPerson(arguments.front()) || isInstitution(arguments.front()));
    // 彼は息子に何になりたいか尋ねた: it is the son who wants to
    const auto hearerAsked = std::ranges::find_if(arguments, [](const Nominal& part) {
        return isToPerson(part) || (part.particle == "に" && isPersonalPronoun(part.core.pieces.text()));
    });
    // In 彼は息子に何になりたいか尋ねた the question is about the son, so the speaker of the inner clause comes
    // from the hearer and not from the topic.
    const bool isAskedOfHim = later != words.end() && hearerAsked != arguments.end() &&
                              isOneOf(later->base, {"尋ねる", "聞く", "たずねる", "質問"}) &&
                              isActor(arguments.front()) && !later->ending.passive;
    const bool isOuter = !arguments.empty() && arguments.front().particle == "は" &&
                         (isTold || isAsked || isHis || isAskedOfHim);
    if (isOuter)
        speaker = pronounFor(isAskedOfHim ? *hearerAsked : arguments.front());
    std::vector<Nominal> outer = setFirstAside(isOuter);
    // Taking the front argument away moves the rest down, so `apart` is lowered by the same number
    // before takeHearer compares places with it.
    std::optional<Nominal> hearer =
        later != words.end() ? takeHearer(arguments, apart - std::min(apart, outer.size()), predicate, *later)
                             : std::nullopt;
    // Saved because a guessed subject, "they" or "he", is to count inside the question alone; it
    // is put back below when such a guess was made.
    const Text subject = lastSubject, spoken = saidAloud, joined = joinedSubject;
    const bool isOpen = speaker.empty() && later != words.end();
    if (isOpen)
        speaker = knowerOf(predicate, *later, hearer);
    const std::size_t behind =
        later == words.end() ? words.size() : static_cast<std::size_t>(later - words.begin()) + 1;
    // In いつ来るか分からないバス the noun behind the negative verb is what comes, so it gives the subject:
    // "he" for a person, "it" for a thing.
    const bool isOfNoun = isOpen && speaker.empty() && later->ending.negative &&
                          later->ending.joint.empty() && behind < words.size() &&
                          words[behind].part == Part::Noun && !words[behind].time &&
                          isOneOf(later->base, {"分かる", "わかる", "知る"}) && !predicate.needsObject &&
                          std::ranges::none_of(arguments, isSubject) && words[behind].base != "の";
    if (isOfNoun) // いつ来るか分からないバス
        speaker = words[behind].person ? u"he" : u"it";
    if (isOpen && speaker.empty() && isOneOf(predicate.base, {"帰ってくる", "戻ってくる", "来る"}) &&
        std::ranges::none_of(arguments, isSubject) && isOneOf(later->base, {"分かる", "わかる", "知る"}))
        speaker = u"he"; // いつ帰ってくるか分からない
    const bool isOthers = isOpen && !speaker.empty();
    // The hearer joins the outer arguments after the topic, where the later verb finds him.
    if (hearer)
        outer.push_back(std::move(*hearer)); // 子供たちに、何がいいか聞いた
    isInside = true;
    const Text actor = lastActor;
    static constexpr std::pair<std::string_view, std::u16string_view> likings[] = {
        {"欲しい", u"want"}, {"ほしい", u"want"}, {"好き", u"like"}, {"嫌い", u"dislike"}, {"必要", u"need"}};
    const auto liking = std::ranges::find(likings, predicate.base, [](const auto& row) { return row.first; });
    const bool isLiked = isAboutThing && liking != std::end(likings);
    // 好き and 欲しい are adjectives here but verbs in English. Part, base and copula are changed
    // together, so that 何が好きか becomes "what you like" and not "what is liked".
    JapaneseWord deed = isLiked ? reworded(predicate, Text(liking->second)) : predicate;
    if (isLiked) { // 何が好きか教えて: "what you like"
        deed.part = Part::Verb;
        deed.base = platform::toUtf8(Text(liking->second));
        deed.needsObject = true;
        deed.ending.copula = false;
    }
    // ばいい asks for advice, which "where to go" tells by itself. The finite form below takes
    // `predicate`, which still has the "should".
    deed.ending.should = false;
    const bool isMethod = // どうやって使うのか教えてくれた
        questionWord.pieces.text() == u"how" && predicate.needsObject && later != words.end() &&
        isOneOf(later->base, {"教える", "知る", "分かる", "わかる", "調べる", "習う", "説明"}) &&
        !isOneOf(predicate.base, {"思う", "感じる", "考える", "する"});
    // An infinitive fits when the one who decides is also the one who acts: nobody may be named,
    // and the deed must be still open, neither past nor negative nor under way. "Why" is kept out,
    // as "why to go" is no such question.
    const bool isToDo = // どこに行くか決める, 何を言えばいいか分からない: "where to go"
        predicate.part == Part::Verb && !isOuter && std::ranges::none_of(arguments, isSubject) &&
        !deed.ending.past && !deed.ending.negative && !deed.ending.passive && !deed.ending.progressive &&
        !isRules && (predicate.ending.should || !isDoneByThings(predicate)) &&
        questionWord.pieces.text() != u"why" && later != words.end() &&
        (predicate.ending.should || isMethod ||
         isOneOf(later->base,
                 {"決める", "決まる", "迷う", "考える", "相談", "悩む", "話し合う", "指示", "忘れる"}));
    const JapaneseWord said =
        later == words.end() ? deed : reportedBy(*later, isLiked ? deed : predicate, false);
    English asked = isToDo ? clause(deed, ClauseForm::Infinitive) : clause(said, ClauseForm::Finite);
    lastActor = actor; // 彼がどこに住むか知らない: he does, but it is I who does not know
    if (isOthers)
        lastSubject = subject, saidAloud = spoken, joinedSubject = joined;
    isInside = false;
    speaker.clear();
    // The outer arguments have to be back before addClause, which appends the question behind
    // them.
    arguments = std::move(outer);
    addClause(std::move(asked), predicate);
    return true;
}

// どの道を行けば早く着くか: "which road to take so that you arrive early"
bool Grammar::readAskedMeans(const JapaneseWord& predicate)
{
    // The condition is the means that is asked for, and the clause behind it, ending in か, is the
    // aim.
    if (!isOneOf(predicate.ending.joint, {"ば", "たら", "と"}) || predicate.part != Part::Verb ||
        !asksSomething())
        return false;
    const std::size_t first = isComma() ? 1 : 0;
    // The aim has to follow without another symbol. In 行けば早く着くか `end` is 1, for 着く, and か is
    // looked for at 2.
    std::size_t end = first;
    while (peek(end) && !peek(end)->predicate && peek(end)->part != Part::Symbol)
        ++end;
    if (!peek(end) || !peek(end)->predicate || !peek(end)->ending.joint.empty() || !isParticle("か", end + 1))
        return false;
    std::vector<Nominal> outer =
        setFirstAside(!arguments.empty() && arguments.front().particle == "は" && arguments.size() > 1);
    JapaneseWord deed = predicate;
    // Without the joint the means can be worded as an infinitive: "which road to take".
    deed.ending.joint.clear();
    // English asks "what to do", not "how to do", when する has no object.
    if (predicate.base == "する" && questionWord.pieces.text() == u"how" && !hasArgument("を"))
        questionWord = English(u"what", questionWord.pieces.list.front().word); // どうすれば
    isInside = true;
    English asked = clause(deed, ClauseForm::Infinitive);
    isInside = false;
    asked.say(u"so that", predicate.number).say(quoted(at + first, at + end + 1, u"you", false));
    // quoted words the aim up to and including its predicate, and end + 2 then passes that
    // predicate and its か.
    at += end + 2;
    arguments = std::move(outer);
    addClause(std::move(asked), predicate);
    return true;
}

bool checksState(const JapaneseWord& verb)
{
    // With these verbs a negative question in Japanese is a neutral one: 汚れていないか見る asks whether it
    // is dirty. readAlternative and readSaidClause drop the negative on the strength of this.
    return isOneOf(verb.base, {"確認", "再確認", "調べる", "確かめる", "点検", "見る", "注意", "チェック",
                               "見回る", "見て回る", "巡回", "検査", "試す", "測る", "計る", "量る"});
}

// 来るか教えてください, 残っていないか、洗う前に確かめる: what ends in か is asked
bool Grammar::asksLater(const JapaneseWord& predicate) const
{
    if (std::ranges::any_of(arguments, &Nominal::asks) || !questionWord.empty())
        return true;
    const bool isDeed = predicate.part == Part::Verb && !predicate.ending.negative &&
                        !predicate.ending.past && !predicate.ending.progressive &&
                        !predicate.ending.potential && !isDoneByThings(predicate);
    // An object between the comma and the next verb shows a second deed to choose from, so
    // 再起動するか、説明書を確認する is no question even though 確認 is in the list below.
    if (isDeed && isComma(1))
        for (std::size_t i = 2; peek(i) && !peek(i)->predicate; ++i)
            if (isParticle("を", i)) // 再起動するか、説明書を確認する
                return false;
    bool isNext = true; // 外すか、止めてから清掃し、確認する: a deed is no question for so late a verb
    // For a deed just the next predicate counts, while a state is compared with each later one, as
    // a state offers no choice of action and is likelier to be asked about.
    for (std::size_t i = at; i < words.size() && (isNext || !isDeed); ++i) {
        if (!words[i].predicate)
            continue;
        if (isOneOf(words[i].base,
                    {"覚える",   "忘れる",       "記憶",         "確認",   "調べる",   "確かめる",
                     "点検",     "見る",         "再確認",       "迷う",   "悩む",     "選ぶ",
                     "選択",     "検討",         "チェック",     "検査",   "尋ねる",   "聞く",
                     "調査",     "問い合わせる", "決まる",       "よる",   "異なる",   "知る",
                     "教える",   "分かる",       "わかる",       "決める", "判断",     "考える",
                     "伺う",     "問う",         "思う",         "議論",   "tell me",  "話し合う",
                     "お知らせ", "協議",         "知らせる",     "疑う",   "心配",     "不安",
                     "注意",     "気になる",     "wait and see", "見回る", "見て回る", "巡回",
                     "測る",     "計る"}))
            return true;
        isNext = false;
    }
    return false;
}

// 送金するか小切手を送るか, 請求するか、または解除する
bool Grammar::readAlternative(const JapaneseWord& predicate)
{
    // `at` is on か. A comma and a word for "or" may follow, each counted as 0 or 1, so that 1 +
    // comma + conjunction is where the second half begins.
    const std::size_t comma = isComma(1) ? 1 : 0;
    const auto isEither = [this](std::size_t ahead) {
        return peek(ahead) &&
               isOneOf(peek(ahead)->base, {"または", "又は", "もしくは", "若しくは", "あるいは"});
    };
    const std::size_t conjunction = isEither(1 + comma) ? 1 : 0;
    if (!isParticle("か") || !peek(1 + comma + conjunction) ||
        !(conjunction || beginsNoun(1 + comma) || peek(1 + comma)->part == Part::Verb ||
          (comma && peek(1 + comma)->part == Part::Adverb))) // カラーで印刷するか、白黒で印刷するか
        return false;
    std::size_t next = 1 + comma + conjunction;
    while (peek(next) && !peek(next)->predicate && peek(next)->ending.joint.empty())
        ++next;
    if (!peek(next))
        return false;
    // A か behind the second predicate as well, with something after it, means that a later verb
    // asks about both.
    const bool isAsked = isParticle("か", next + 1) && peek(next + 2); // both are what is asked
    const Ending& end = peek(next)->ending;
    const bool isChoice = !isAsked && !asksLater(predicate); // 切るか、もう一度押す
    // When the second half ends in a condition, the first shares it: 掃除が終わるか、電池が少なくなると. The first
    // is kept in inner, to be said together with the second.
    const bool isCondition = comma && !isAsked &&
                             (isOneOf(end.joint, {"と", "たら", "ば", "ので"}) ||
                              (end.joint.empty() && peek(next + 1) &&
                               isOneOf(peek(next + 1)->base, {"とき", "時", "場合", "際"})));
    if (isCondition) { // 掃除が終わるか、電池が少なくなると: "when it ends or …"
        inner.say(clause(predicate, ClauseForm::Finite)).say(u"or", peek()->number);
        // Stops on the first word of the second half, which is then read as a clause of its own.
        at += 1 + comma + conjunction;
        return true;
    }
    if (!isAsked && !conjunction && !isChoice)
        return false;
    std::vector<Nominal> outer =
        setFirstAside(!arguments.empty() && arguments.front().particle == "は" && arguments.size() > 1);
    if (isAsked) {
        JapaneseWord asked = predicate; // 抜けていないか、…確認する: "whether it is unplugged"
        // The verb that checks comes after the second predicate, so the search begins one word
        // behind that.
        const auto judged =
            std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at + next) + 1, words.end(),
                         [](const JapaneseWord& word) { return word.predicate; });
        asked.ending.negative = asked.ending.negative && !(judged != words.end() && checksState(*judged));
        // Gathered in alternatives, which readSaidClause puts behind its "whether". The topic is
        // given back for the second half and the outer verb.
        alternatives.say(clause(asked, ClauseForm::Finite)).say(u"or", peek()->number);
        arguments = std::move(outer);
    } else {
        JapaneseWord first = predicate; // who may do the one may do the other
        // Japanese puts permission, duty and politeness on the last verb alone, yet they hold for
        // both. Without this 切るか、もう一度押してください would start as a bare statement.
        const Ending& later = peek(next)->ending;
        first.ending.potential = first.ending.potential || later.potential;
        first.ending.must = first.ending.must || later.must;
        first.ending.shall = first.ending.shall || later.shall;
        first.ending.need = first.ending.need || later.need;
        first.ending.offers = first.ending.offers || later.offers;
        first.ending.polite = first.ending.polite || later.polite;
        // Nothing is kept back in a plain choice: the topic is the subject of the first deed and
        // returns to its place in front.
        arguments.insert(arguments.begin(), std::make_move_iterator(outer.begin()),
                         std::make_move_iterator(outer.end()));
        // If a request follows, the first half has to be a command as well: "turn it off or press
        // again".
        const bool asks = requestFollows();
        first.ending.joint = "て"; // and the same subject
        text.say(clause(first, asks ? ClauseForm::Imperative : ClauseForm::Finite))
            .say(u"or", peek()->number);
    }
    at += 1 + comma + conjunction;
    return true;
}

// Who says it stands before what is said.
std::vector<Nominal> Grammar::setSpeakerAside(const JapaneseWord& predicate, const JapaneseWord& verb,
                                              bool isQuoted)
{
    // A source with から stands outside the quotation altogether. It is taken off, `apart` becomes
    // 0, so that this branch cannot be taken again, and the rest is sorted by a second call.
    const bool isFromOuter = // 営業部からは、認知度が下がると懸念する声が上がった
        apart == 1 && arguments.size() > 1 && arguments.front().isTopic &&
        arguments.front().particle == "から";
    if (isFromOuter) {
        std::vector<Nominal> first = setFirstAside(true);
        apart = 0;
        std::vector<Nominal> rest = setSpeakerAside(predicate, verb, isQuoted);
        first.insert(first.end(), std::make_move_iterator(rest.begin()), std::make_move_iterator(rest.end()));
        return first;
    }
    // The base can already be English; Japanese text in UTF-8 begins with a byte of 0x80 or above,
    // so a lower first byte tells the two apart.
    const bool isOfPeople = predicate.part == Part::Adjective &&
                            (static_cast<unsigned char>(predicate.base[0]) < 0x80 || // 顔色が悪い: "pale"
                             isOneOf(predicate.base, {"若い", "優しい", "かわいい", "真面目", "まじめ",
                                                      "うるさい", "冷たい", "頑固", "上手", "下手", "親切"}));
    // "彼は来ないと思います", 彼は優しいと思っていた: it is I who think so.
    const bool isMyThought =
        verb.base == "思う" &&
        ((!verb.ending.past && !verb.ending.progressive) || (verb.ending.past && isOfPeople && !isQuoted)) &&
        !(!arguments.empty() && arguments.front().head && isAnimal(arguments.front().head->base) &&
          hasArgument("が")) &&      // 鳥は、最初に見た物が親だと思う
        verb.ending.joint != "て" && // 彼は間に合わないと思って、走った
        !arguments.empty() &&
        !isOneOf(platform::toUtf8(pronounFor(arguments.front())), {"I", "we"});
    // 必要と認める gives the view of the one who judges, so a subject with が counts as the judge and not
    // as what is necessary.
    const bool isJudged =
        !isQuoted && predicate.part == Part::Adjective && // 甲が必要と認めるとき
        isOneOf(predicate.base, {"必要", "適当", "適切", "不適切", "不適当", "妥当", "困難"}) &&
        isOneOf(verb.base, {"認める", "判断", "考える"});
    // In 減ると見込まれる the view is nobody's in particular, and the subject belongs to what is expected.
    const bool isGeneralThought = verb.ending.passive && // 減ると見込まれる
                                  (isOneOf(verb.base, {"予測", "見込む", "予想", "考える", "見る", "みる",
                                                       "推定", "推測", "期待", "想定", "思う", "伝える"}) ||
                                   (verb.base == "信じる" && verb.ending.progressive)); // but 信じられない
    const bool isToldMe = verb.base == "言う" && verb.ending.passive &&
                          !arguments.empty() && // 商品は売り切れだと言われた
                          !isPerson(arguments.front());
    // Usually が marks the subject of the quoted clause. With a verb of speaking and a person it is
    // the speaker, except where the quoted word, such as 好き or 生まれる, is likely to be about him.
    const bool isToldByHim = // 母が大丈夫だと言ったので: it is she who says so
        !isQuoted && !arguments.empty() && arguments.front().particle == "が" && !lastActs &&
        isPerson(arguments.front()) && !isAnimal(arguments.front().head->base) && !verb.ending.passive &&
        isOneOf(verb.base,
                {"言う", "いう", "話す", "答える", "約束", "誓う", "言い出す", "言い張る", "tell me"}) &&
        !isOneOf(predicate.base,
                 {"死ぬ", "亡くなる", "生まれる", "好き", "嫌い", "欲しい", "必要", "いる"}) &&
        !isOneOf(platform::toUtf8(pronounFor(arguments.front())), {"I", "we"});
    const bool isCrowd = // 参加者は二百人になると想定している: it is not they who count
        isOneOf(verb.base, {"想定", "予想", "見込む", "期待", "予測"}) && isDoneByThings(predicate) &&
        !arguments.empty() && arguments.front().head &&
        isOneOf(arguments.front().head->base, {"参加者", "来場者", "観客", "客", "利用者", "希望者", "入場者",
                                               "申込者", "応募者", "人出", "来客", "お客さん", "観光客"});
    // A topic that cannot speak is what the quotation is about: in 荷物は明日送ると言った somebody else says
    // so. It therefore stays in the inner clause, and if the verb there lacks an object, it
    // becomes that object.
    const bool isOfThing = // 荷物は明日送ると言った: no package says so
        !arguments.empty() && !(isInstitution(arguments.front()) && hasArgument("が")) &&
        arguments.front().particle == "は" && !arguments.front().time &&
        (!speaksForItself(arguments.front()) || isCrowd) && !verb.ending.passive &&
        isOneOf(
            verb.base,
            {"言う",    "いう",   "話す",   "答える", "約束",     "誓う",     "決める", "決心",
             "tell me", "思う",   "考える", "感じる", "信じる",   "思い込む", // 日本語は難しいと思っていた
             "想定",    "予想",   "見込む", "期待",   "予測", // 売上は増えると予想している
             "分かる",  "わかる", "知る",   "確認",   "確かめる", "調べる",   "疑う", // 彼の話は本当かどうか
             "聞く"}); // 時間は変わったと聞いた
    if (isOfThing && predicate.needsObject && !hasArgument("を") && !hasArgument("が") &&
        !predicate.ending.passive)
        arguments.front().particle = "を";
    // 彼は来るかどうか分からない does not say that he cannot tell, so "he" stays with 来る.
    const bool isOpenToMe = // 彼は来るかどうか分からない: it is I who cannot tell
        isOneOf(verb.base, {"分かる", "わかる"}) && verb.ending.negative && !verb.ending.progressive &&
        !verb.ending.past && !arguments.empty() && arguments.front().particle == "は" &&
        !isOneOf(platform::toUtf8(pronounFor(arguments.front())), {"I", "we"});
    // The front argument is the one who says or thinks it, once the readings above are ruled out.
    // は is enough; が needs a further sign, such as a second subject or a wish.
    const bool isOuter =
        !arguments.empty() && !isMyThought && !isGeneralThought && !isToldMe && !isOfThing && !isOpenToMe &&
        (arguments.front().particle == "は" || isToldByHim || (isJudged && isSubject(arguments.front())) ||
         (apart == 1 && isSubject(arguments.front()) &&
          (predicate.ending.desire ||
           (isOneOf(verb.base, {"尋ねる", "聞く"}) && isPerson(arguments.front())))) ||
         (isSubject(arguments.front()) && std::ranges::count_if(arguments, isSubject) > 1));
    const bool isOfMe = verb.base == "tell me"; // 妻に太ったと言われた: it is I who did
    const bool isOwnPromise = // 店員に、入荷したら連絡すると言われた: it is he who will
        isOfMe && predicate.part == Part::Verb && !predicate.ending.past && !predicate.ending.negative &&
        !predicate.ending.passive && !predicate.ending.potential && !predicate.ending.volitional &&
        !predicate.ending.may && // 行ってもいいと医者に言われた
        (isOwnAction(predicate) || isFirmAction(predicate) ||
         isOneOf(predicate.base,
                 {"連絡", "contact", "中止", "来る", "行く", "送る", "払う", "call", "電話", "待つ", "帰る",
                  "迎えに行く", "pick up", "調べる", "確認", "直す", "手伝う"}));
    if (isOuter && isOwnPromise)
        speaker = pronounFor(arguments.front());
    else if (isOuter && isOfMe &&
             (isOfPeople || (predicate.part == Part::Verb && !isDoneByThings(predicate))))
        speaker = u"I";
    else if (isOuter && !isOfMe && inner.empty()) // but 男が酒を飲んで運転していたと考える
        speaker = pronounFor(arguments.front());
    // The pronoun for the speaker had to be taken first, since the front argument leaves the list
    // here.
    std::vector<Nominal> outer = setFirstAside(isOuter);
    const bool isOthersView = isOuter && isJudged && !arguments.empty() &&
                              arguments.front().particle == "が" && arguments.front().head &&
                              (arguments.front().head->person ||
                               isActing(*arguments.front().head)); // 理事会は、会長が必要と認めたとき
    // Two levels are set aside: in 理事会は、会長が必要と認めたとき the board is the topic of the sentence, and
    // the chairman is the one who judges.
    if (isOthersView) {
        speaker = pronounFor(arguments.front());
        outer.push_back(std::move(arguments.front()));
        arguments.erase(arguments.begin());
    }
    // 娘は卒業したら医者になりたいと言った: what was set aside before counts no more
    const std::size_t stillApart = apart - std::min(apart, outer.size());
    if (std::optional<Nominal> other =
            takeHearer(arguments, stillApart, predicate, verb)) { // 弟は先生に才能があると言われた
        // The hearer goes behind the topic in the outer list. If the verb is passive and no
        // speaker was found, what is told concerns the one who was told.
        outer.push_back(std::move(*other));
        if (verb.ending.passive && !isOuter && !isDoneByThings(predicate) && predicate.part == Part::Verb)
            speaker = u"I";
    }
    const auto topic = std::ranges::find(arguments, "は", &Nominal::particle);
    // 若者の約半数が新聞を読まないと回答した: it is they who say so
    const auto asked = std::ranges::find_if(arguments, [](const Nominal& part) {
        return part.particle == "が" && part.head &&
               (part.head->counter ||
                isOneOf(part.head->base, {"半数", "半数以上", "大半", "過半数", "多く", "割"}));
    });
    if (!isOuter && asked != arguments.end() && std::ranges::count_if(arguments, isSubject) == 1 &&
        isOneOf(verb.base, {"回答", "答える"}) && !verb.ending.passive) {
        // Everything up to and including the number of people belongs to 回答した, and the rest is
        // what they answered; 若者の約半数 is so referred to as "they".
        speaker = u"they";
        outer.assign(std::make_move_iterator(arguments.begin()), std::make_move_iterator(asked + 1));
        arguments.erase(arguments.begin(), asked + 1);
        return outer;
    }
    const bool isMyView = verb.base == "思う" && !verb.ending.past && !verb.ending.progressive;
    // A topic that is not in front, as in 質問に対し、担当者は回答すると述べた, is the speaker, and whatever
    // precedes him is outside the quotation as well. Times are no speakers, and 思う in the present
    // is my own view.
    if (!isOuter && !isGeneralThought && !isMyView && apart > 0 && topic != arguments.begin() &&
        topic != arguments.end() && !topic->time) { // 質問に対し、担当者は回答すると述べた
        speaker = pronounFor(*topic);
        outer.assign(std::make_move_iterator(arguments.begin()), std::make_move_iterator(topic + 1));
        arguments.erase(arguments.begin(), topic + 1);
    }
    return outer;
}

// 来ると言った: "he said that he would come"
JapaneseWord Grammar::reportedBy(const JapaneseWord& verb, const JapaneseWord& predicate, bool isOpen) const
{
    JapaneseWord told = predicate;
    // 来ると言った: "would come". What a rule or a firm's report says still holds.
    told.ending.reported =
        !isRules && verb.ending.past && !predicate.ending.past && !verb.ending.passive &&
        !isOneOf(verb.ending.joint, {"たら", "ば", "と"}) && // 着く時間が分かったら
        isOneOf(verb.base, {"言う", "いう", "思う",   "考える", "話す", "信じる", "感じる", "答える",
                            "約束", "聞く", "気づく", "気付く", "心配", "知る",   "分かる", "わかる",
                            "誓う", "期待", "確信",   "決める", "書く", "伝える", "教える", "説明"});
    // 来ると言った passes these tests, and volitional beside reported gives "would come". An ending with
    // a sense of its own, such as ability, wish or duty, is left without it.
    const Ending& what = predicate.ending;
    const bool isYetToBe = // not 毎日走ると言った, 分かると言った, 飲んでいると言った
        told.ending.reported && !isOpen && predicate.part == Part::Verb && !what.progressive &&
        !what.potential && !what.orCan && !what.desire && !what.must && !what.need && !what.may &&
        !what.should && !what.perhaps && !what.probably && !what.perfect && !what.ever && !what.happens &&
        !what.honors && !what.request && !what.imperative && !what.expected && !what.planned &&
        !what.intends && !what.excess &&
        !isOneOf(lemmaOf(predicate),
                 {"be",    "have",    "know",     "understand", "like",      "love",  "hate", "need",
                  "think", "believe", "look",     "seem",       "taste",     "smell", "hurt", "feel",
                  "cost",  "differ",  "belong",   "mean",       "remember",  "live",  "want", "contain",
                  "hear",  "see",     "resemble", "suit",       "be useful", "exist"}) &&
        !isOneOf(predicate.base, {"ある", "いる", "できる", "分かる", "わかる", "違う", "見える", "聞こえる",
                                  "似合う", "足りる", "かかる", "する", "合う", "思う"}) &&
        !lemmaOf(predicate).starts_with("have ") && !lemmaOf(predicate).starts_with("feel ") &&
        (!lemmaOf(predicate).starts_with("be ") || isOneOf(predicate.base, {"遅れる", "間に合う", "遅刻"})) &&
        !isOneOf(verb.base,
                 {"気づく", "気付く", "知る", "分かる", "わかる", "感じる", "説明", "教える", "書く"}) &&
        std::ranges::none_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base, {"毎日", "毎朝", "毎晩", "毎週", "毎年", "毎月", "いつも", "よく",
                                       "たいてい", "普段"});
        });
    // States and habits are reported without "would": 分かると言った is "said that he understood", and 毎日
    // marks what is done regularly.
    told.ending.volitional = told.ending.volitional || isYetToBe;
    return told;
}

// "… と言う", "…かどうか分からない"
bool Grammar::readSaidClause(const JapaneseWord& predicate)
{
    // 正しいかどうか見る, 正しいか見る
    const std::size_t deed = peek(1) && peek(1)->part == Part::Adverb ? 2 : 1; // ないと自動的に終了する
    // すぐに behind と can belong to a condition, "as soon as", even when the verb after it is one of
    // telling: 道を聞くとすぐに教えてくれた.
    const bool isAtOnce = deed == 2 && isOneOf(lemmaOf(*peek(1)), {"immediately", "at once", "soon"}) &&
                          predicate.part == Part::Verb &&
                          !predicate.ending.past; // 道を聞くとすぐに教えてくれた
    bool saysNothing = false;
    // Looks between と and the next predicate for 何も, or 何 with も behind it. Who says nothing has
    // no quotation, so と must mean "when".
    for (std::size_t i = 1; isParticle("と") && peek(i) && !peek(i)->predicate; ++i)
        saysNothing = saysNothing || (peek(i)->base.starts_with("何") &&
                                      (peek(i)->base == "何も" || isParticle("も", i + 1)));
    const bool isSilent = // 怒ると何も言わない; 話し終わると、誰も何も言わなかった
        saysNothing && predicate.part == Part::Verb && !predicate.ending.past;
    if (isSilent || (isParticle("と") && peek(deed) && peek(deed)->part == Part::Verb &&
                     (isAtOnce || !tellsOrThinks(*peek(deed))))) {
        // と is moved into the ending as a joint, which makes the clause an ordinary condition for
        // readCondition.
        JapaneseWord condition = predicate; // 容器に入れると反応する
        condition.ending.joint = "と";
        ++at;
        return readCondition(condition);
    }
    // かどうか is two words here, か and どうか, which is why `at` moves on by two for it further down.
    const bool isWhole = isParticle("か") && peek(1) && peek(1)->base == "どうか";
    // 異物が挟まっていないか、使用前に点検する: the verb stands behind the comma
    const auto checks = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 2, words.size())), words.end(),
        [](const JapaneseWord& word) {
            return word.part == Part::Verb &&
                   isOneOf(word.base,
                           {"確認",   "再確認",   "調べる",       "確かめる", "点検",     "見る", "チェック",
                            "検査",   "お知らせ", "wait and see", "見回る",   "見て回る", "巡回", "知らせる",
                            "教える", "回答",     "返事",         "tell me",  "測る",     "計る"});
        });
    const JapaneseWord* looks = nextPredicate();
    // An object or a place may stand between か and the verb that looks: 小石が落ちていないか芝生を見回る.
    const bool isLookedAt = // 小石が落ちていないか芝生を見回る, 変化がないか会場で様子を見る
        isParticle("か") && beginsNoun(1) && looks && (checksState(*looks) || looks->base == "wait and see");
    const bool isChecked =
        !isWhole && isParticle("か") && (isComma(1) || isLookedAt) && checks != words.end();
    // An open clause is said with "whether", a quotation with "that". A か before 何か or another
    // noun is no question unless one of these signs is there.
    const bool isOpen =
        isWhole || isChecked || (isParticle("か") && !alternatives.empty()) ||
        (isParticle("か") && peek(1) &&
         (peek(1)->part == Part::Verb || peek(1)->part == Part::Adverb ||
          (isOneOf(peek(1)->base, {"誰", "だれ"}) && isParticle("も", 2)) || // 動かしていいか誰も
          (peek(1)->part == Part::Particle && peek(1)->base != "も")));
    // 違反したと当社が判断する: who judges stands behind the quotation
    std::size_t quoted = 1;
    // In 違反したと当社が判断する the run passes 当社 and が and stops on the verb with `quoted` at 3. More than
    // 2 with が just before means that someone is named between と and the verb.
    while (isParticle("と") && peek(quoted) && (peek(quoted)->part == Part::Noun || isParticle("が", quoted)))
        ++quoted;
    const bool isQuoted = quoted > 2 && isParticle("が", quoted - 1) && peek(quoted) &&
                          peek(quoted)->part == Part::Verb && tellsOrThinks(*peek(quoted)) &&
                          (predicate.part == Part::Verb || predicate.part == Part::Adjective);
    const std::size_t teller = isParticle("と") && deed == 2 && peek(2) && tellsOrThinks(*peek(2)) ? 2 : 1;
    if (!isOpen && !isQuoted && !(isParticle("と") && peek(teller) && peek(teller)->part == Part::Verb))
        return false;
    // The distance is limited to words.size(), since `at` can be near the end of the sentence.
    const auto judged = std::find_if( // 来るかどうか分からない
        words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 2, words.size())), words.end(),
        [](const JapaneseWord& word) { return word.predicate; });
    // `verb` refers into words, or into the word that peek points to there, so words must not
    // change while it is used.
    const JapaneseWord& verb = isChecked ? *checks
                               : (isWhole || isParticle("を", 1)) && judged != words.end()
                                   ? *judged
                                   : *peek(isQuoted ? quoted : teller); // よく優しいと言われる
    const int word = peek()->number;
    at += isWhole ? 2 : 1;
    // The place right behind the verb, counted from the start of the sentence and so unaffected
    // when `at` moves.
    const std::size_t behind = static_cast<std::size_t>(&verb - words.data()) + 1;
    const bool isJudgedSo = // 不良と判定された部品: "judged to be defective"
        !isOpen && predicate.part == Part::Adjective && verb.ending.passive && verb.ending.joint.empty() &&
        &verb == peek() && beginsNoun(behind - at) && std::ranges::none_of(arguments, isSubject) &&
        isOneOf(verb.base,
                {"判定", "判断", "診断", "認定", "評価", "みなす", "見なす", "認める", "考える"}) &&
        !isOneOf(words[behind].base, {"場合", "とき", "時", "際", "ため"});
    // Worded as an adverb for the passive verb, 不良と判定された部品 becomes "judged to be defective". No
    // argument is added, as the part itself is the subject.
    if (isJudgedSo) {
        adverbs.push_back(English(u"to be", word).say(textOf(predicate)));
        return true;
    }
    std::vector<Nominal> outer = setSpeakerAside(predicate, verb, isQuoted);
    const bool isOfNoun = // 調査によると、反対だと答えた人が多い: the survey is no part of the answer
        !isOpen && verb.ending.joint.empty() && behind < words.size() && words[behind].part == Part::Noun &&
        !verb.ending.polite;
    // When the telling verb describes a noun, whatever was set apart before the quotation belongs
    // to the main sentence. The count leaves out what setSpeakerAside has already taken.
    for (std::size_t rest = apart - std::min(apart, outer.size()); isOfNoun && rest > 0 && !arguments.empty();
         --rest) {
        outer.push_back(std::move(arguments.front()));
        arguments.erase(arguments.begin());
    }
    const bool isCondition =
        predicate.part == Part::Adjective && !hasArgument("が") && !hasArgument("は") &&
        isOneOf(predicate.base, {"必要", "適当", "適切", "不適切", "不適当", "妥当", "困難"});
    // 必要と判断した場合 does not say what is necessary, so the inner clause gets "it" as its subject.
    if (isCondition)
        speaker = u"it"; // 当社が必要と判断した場合
    // Comes after setSpeakerAside, so an empty speaker means that nobody was found there. News
    // that one has heard, and a guess before a request, are then about the reader.
    const bool isNewsOfReader = verb.base == "聞く" && !isOpen && speaker.empty() && !isRules &&
                                predicate.part == Part::Verb && std::ranges::none_of(arguments, isSubject) &&
                                !isDoneByThings(predicate) && !predicate.ending.passive &&
                                !isOneOf(lemmaOf(predicate), {"rain", "snow"});
    const bool isOfPerson = // 電気代が気になるとおっしゃるお客様
        speaker.empty() && &verb == peek() && verb.ending.joint.empty() && !verb.ending.passive &&
        behind < words.size() && words[behind].person && std::ranges::none_of(arguments, isSubject) &&
        !isDoneByThings(predicate);
    if (isOfPerson)
        speaker = u"they";
    const bool isGuessOfReader = // 忙しいと思いますが、体に気をつけてください
        verb.base == "思う" && isOneOf(verb.ending.joint, {"が", "けど", "けれど"}) &&
        (speaker.empty() || speaker == u"I") && !isRules &&
        (requestFollows() || words.back().part == Part::Interjection ||
         (words.size() > 1 && words[words.size() - 2].part == Part::Interjection)) &&
        std::ranges::none_of(arguments, isSubject) && !isDoneByThings(predicate) &&
        (predicate.part != Part::Adjective ||
         isOneOf(lemmaOf(predicate), {"busy", "tired", "sick", "worried", "sad", "lonely", "anxious"}));
    if (isNewsOfReader || isGuessOfReader)
        speaker = u"you"; // 入院していると聞いて、驚きました
    // The tense is settled by the telling verb: 来ると言った becomes "would come". The negative of a
    // check is dropped afterwards, on the copy and not on the words of the sentence.
    JapaneseWord told = reportedBy(verb, predicate, isOpen);
    if (isOpen && !isWhole && checksState(verb))
        told.ending.negative = false; // 汚れていないか見る: "whether it is dirty"
    const Text joined =               // "…, and said that he would": he is named again
        inner.empty() ? std::exchange(joinedSubject, {}) : joinedSubject;
    const Text actor = lastActor;
    // alternatives holds the first halves that readAlternative gathered, and inner the clauses
    // before; both are emptied here so that they are said just once, ahead of the last clause.
    English said = English(isOpen ? u"whether" : u"that", word)
                       .say(std::exchange(alternatives, {}))
                       .say(std::exchange(inner, {}))
                       .say(clause(told, ClauseForm::Finite));
    joinedSubject = joined;
    if (isOpen) // 彼が来るかどうか、聞いてみた？: he comes, but it is you who asked
        lastActor = actor;
    speaker.clear();
    arguments = std::move(outer);
    // Fewer arguments may be left than had been set apart, and `apart` must not count beyond them.
    apart = std::min(apart, arguments.size());
    // If the verb that looks has an object already, the question cannot be a second one:
    // 小石が落ちていないか芝生を見回る goes round the lawn "to see whether …".
    const bool hasOwnObject = // 芝生を見回る: "to see whether …"
        isLookedAt &&
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.begin() + (looks - words.data()),
                    [](const JapaneseWord& word) { return word.base == "を"; });
    if (hasOwnObject)
        adverbs.push_back(English(u"to see").say(said));
    else
        addClause(std::move(said), predicate);
    return true;
}

} // namespace translation::je
