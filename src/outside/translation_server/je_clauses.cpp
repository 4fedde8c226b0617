// Makes an English clause of a Japanese predicate and what stands before it.
#include "outside/translation_server/je_predicates.h"

#include "outside/translation_server/je_aspect.h"
#include "outside/translation_server/je_mentions.h"
#include "outside/translation_server/je_omitted_subjects.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// "on the lens", and no "in" or "to"
bool isOnSurface(const Nominal& thing)
{
    // The thing asked about is what lies there, not the place: existence() passes the subject, and
    // a part with に then gets "on". A nominal without a head is never on a surface.
    return thing.head && isOneOf(thing.head->base, {"指紋", "汚れ", "ほこり", "水滴", "油", "染み", "シミ",
                                                    "ゴミ", "ごみ", "さび", "泥", "傷"});
}

// どの店も開いていない: no shop is open. どの本も読んでいない: I have not read any book
bool denyWithAny(std::vector<Nominal>& parts, bool takesObject)
{
    // The test for an empty before must stand ahead of front(), which needs at least one piece.
    // Only the first such part is changed; a second one keeps "any kind of".
    const auto any = std::ranges::find_if(parts, [](const Nominal& part) {
        return part.particle == "も" && !part.before.empty() &&
               part.before.pieces.list.front().text == u"any kind of";
    });
    if (any == parts.end())
        return false;
    const bool isObject = takesObject && std::ranges::count(parts, "を", &Nominal::particle) == 0;
    // A verb that takes an object but has no を part yet gets this part as its object: "any" with
    // を, and the verb goes on denying. Otherwise the part is the subject: "no" with が, and the
    // noun itself denies.
    any->before.pieces.list.front().text = isObject ? u"any" : u"no";
    any->particle = isObject ? "を" : "が";
    any->determined = true;
    // True means that the noun has taken over the denial, which gather() keeps in saysNobody. With
    // "any" the answer is false, as "not" is still needed at the verb.
    return !isObject;
}

// "can drag and change": the helper of the last verb stands before the first.
bool takeHelpers(Ending& last, Ending& first)
{
    // Read before the exchanges below, since they clear last.volitional. A promise alone is enough
    // to move something, even when none of the other helpers is set.
    const bool isPromised = last.reported && last.volitional; // 辞めて留学すると言った
    if (!last.potential && !last.must && !last.may && !last.should && !last.need && !last.desire &&
        !last.unreal && !isPromised)
        return false;
    // A first verb that is progressive or passive while the last one is not cannot share a helper
    // with it: "could not be running out and answer" would be wrong. False leaves both endings
    // untouched.
    if ((first.progressive && !last.progressive) || // 電池が切れていて、電話に出られなかった
        (first.passive && !last.passive)) // 呼び出されて、戻らなければならなかった
        return false;
    // The first verb must get reported before the line below clears it in last. For a promise the
    // first verb carries both reported and volitional, and the last verb keeps neither.
    first.reported = last.reported;
    first.volitional = isPromised && std::exchange(last.volitional, false);
    last.reported = last.reported && !isPromised;
    first.potential = std::exchange(last.potential, false);
    first.must = std::exchange(last.must, false);
    first.may = std::exchange(last.may, false);
    first.should = std::exchange(last.should, false);
    first.need = std::exchange(last.need, false);
    first.desire = std::exchange(last.desire, false);
    first.unreal = std::exchange(last.unreal, false);
    // The denial goes along with the helper, so that "cannot" stands once, before the first verb.
    // This overwrites a denial that the first verb had of its own.
    first.negative = std::exchange(last.negative, false);
    // The last verb is now bare. The past is not lost, because sharedVerbs() has copied it into
    // the first ending before this call. With three verbs the second one then finds no past and no
    // helpers left, and is bare, too: "could drag, drop and change".
    last.past = false;
    return true;
}

} // namespace

static bool isLengthOfTime(Nominal part)
{
    // The part comes by value, so its particle can be cleared here while the clause keeps its own.
    // isSpan() is asked about the bare length, as if no は followed it.
    part.particle.clear();
    return isSpan(part);
}

// Takes the first part with this particle out of the clause. An empty answer can mean that there
// is none, or that a は part was left in place because it tells when or how long; such a part is
// still in parts and can be said there as a circumstance. A は part further back is not tried
// instead.
std::optional<Nominal> Clause::take(std::string_view particle)
{
    const auto place = std::ranges::find(parts, particle, &Nominal::particle);
    if (place == parts.end())
        return {};
    const std::string when = place->head ? lemmaOf(*place->head) : std::string();
    const bool isTime = place->time || hasPreposition(when); // 使用後は, 走行中は
    // A time with は is left alone if something else is there to be told, or if the predicate is
    // not a noun. The exceptions are times that are themselves the topic: with です, or with a verb
    // of changing or deciding when there are fewer than three parts and neither が nor を.
    // 交換時期は使い方によって変わる has two parts, so 交換時期 is taken.
    const bool isWhen = isTime && particle == "は" && (parts.size() > 1 || predicate.part != Part::Noun) &&
                        predicate.base != "です" && // 昨日は忙しかった, but 営業時間は9時から5時までです
                        !(parts.size() < 3 && !has("が") && !has("を") && // 交換時期は使い方によって変わる
                          isOneOf(predicate.base, {"変わる", "異なる", "違う", "決まる", "変更", "早まる"}));
    if (isWhen)
        return {};
    // 24時間は様子を見る has two parts and a verb outside the list, so 24時間 stays behind as a length of
    // time. With a verb from the list, as in 2時間はかかる, the length is what the verb tells of, and it
    // is taken.
    const bool lasts = // 24時間は様子を見る: for so long
        particle == "は" && isLengthOfTime(*place) && predicate.part == Part::Verb && parts.size() < 3 &&
        !isOneOf(predicate.base, {"ある", "かかる", "過ぎる", "経つ", "たつ", "続く", "なる", "要する",
                                  "残る", "終わる", "始まる", "含む", "短縮", "延長"}) &&
        !place->time;
    if (lasts)
        return {};
    // Moved out before the erase, which shifts the parts behind it and invalidates iterators and
    // pointers to them. Callers must not hold on to a part across a take.
    std::optional<Nominal> found = std::move(*place);
    parts.erase(place);
    return found;
}

// The same for a test instead of a particle, but without the exceptions for は: the first part that
// fits is taken, even if it is a time.
std::optional<Nominal> Clause::take(bool (*isWanted)(const Nominal&))
{
    const auto place = std::ranges::find_if(parts, isWanted);
    if (place == parts.end())
        return {};
    std::optional<Nominal> found = std::move(*place);
    parts.erase(place);
    return found;
}

bool Clause::has(bool (*isWanted)(const Nominal&)) const
{
    return std::ranges::any_of(parts, isWanted);
}

// This looks at the particle alone. has("は") can therefore be true where take("は") gives nothing
// back.
bool Clause::has(std::string_view particle) const
{
    return std::ranges::find(parts, particle, &Nominal::particle) != parts.end();
}

// One and the same part must have both the particle and one of the nouns; parts without a head do
// not count.
bool Clause::has(std::string_view particle, std::initializer_list<std::string_view> nouns) const
{
    return std::ranges::any_of(parts, [&](const Nominal& part) {
        return part.particle == particle && part.head && isOneOf(part.head->base, nouns);
    });
}

bool Clause::hasPersonFor(std::string_view particle) const
{
    return std::ranges::any_of(
        parts, [&](const Nominal& part) { return part.particle == particle && isPerson(part); });
}

// Both must change together: verbPhrase() is given the wording in place of the predicate, while
// prepositions and the many tests on the English verb go by the lemma. The lemma is given apart,
// as the English may hold more than it.
void Clause::sayWith(Text english, std::string lemma)
{
    wording = reworded(predicate, std::move(english));
    verb = std::move(lemma);
}

// 彼は財布を盗まれて、困っていた: what follows is told of him, though English speaks of his purse
static const Nominal* suffererIn(const Clause& clause)
{
    // Wanted are a passive that is joined to something further on, in a finite clause, and a
    // person with は. The answer points into clause.parts, so it holds only until parts are taken
    // or erased.
    const auto told = std::ranges::find(clause.parts, "は", &Nominal::particle);
    const bool isHis = clause.predicate.ending.passive && !clause.predicate.ending.joint.empty() &&
                       clause.form == ClauseForm::Finite && told != clause.parts.end() && isPerson(*told);
    return isHis ? &*told : nullptr;
}

// Each step works on the same Clause, and sayAll() turns it into words at the end, so whatever
// changes the roles, the verb or the time has to come before it. gather() comes first, since it
// moves the arguments and adverbs read so far into the clause and leaves both lists empty for the
// next one.
English Grammar::clause(const JapaneseWord& predicate, ClauseForm form)
{
    // sayAll() sets owner to the possessive of this clause's subject. Put back at the end, a "his"
    // from a clause inside does not reach into the clause around it.
    const Text outerOwner = owner;
    // 火が消えて煙が出なくなるまで: both clauses are the limit
    English before = form == ClauseForm::Finite ? std::exchange(inner, {}) : English();
    Clause clause = gather(predicate, form);
    const Nominal* const suffers = suffererIn(clause);
    // The pronoun is made now, while the pointer is still good: once roles are taken out of
    // clause.parts, it may point at another part or at none.
    const Text sufferer = suffers ? pronounFor(*suffers) : Text();
    giveRoles(clause);
    chooseVerb(clause);
    findDoer(clause);
    chooseVoice(clause);
    sayAchieved(clause);
    chooseTime(clause);
    denyThing(clause);
    dropLooseEnd(clause);
    English said = std::move(before).say(sayAll(clause));
    // The outcome of "so … that" is said behind the whole clause and is used up by the exchange,
    // so it is not said again after a later predicate.
    if (isSoMuch(predicate)) {
        said.say(std::exchange(outcome, {}));
        excessive = nullptr;
    }
    // This has to follow sayAll(), which may have set all three for the subject that English
    // names. After "his purse was stolen" the next clause would otherwise be told of the purse and
    // not of him.
    if (!sufferer.empty())
        lastSubject = sufferer, lastActs = true, lastIsDone = false;
    owner = outerOwner;
    return said;
}

// A clause that no "if" or "that" makes a part of another one: only there can English do without the subject.
English Grammar::mainClause(const JapaneseWord& predicate, ClauseForm form)
{
    // Set only while clause() runs. isNeedOfAll(), sayTimeFirst() and the test for somebody who is
    // away in isExistence() ask for it; a clause made by clause() alone is taken as part of
    // another one.
    isMain = true;
    English said = clause(predicate, form);
    isMain = false;
    return said;
}

// "wash and" before "dry"
English Grammar::sharedVerbs(Clause& with)
{
    English said;
    bool isHelped = false;
    // The exchange empties the member before the first round, so whatever asks shared.empty()
    // during or after the loop finds nothing waiting. The old list lives on until the loop ends.
    for (Shared& verb : std::exchange(shared, {})) {
        // gather() reads arguments and adverbs, so the earlier verb's own parts and ways are put
        // there for its turn. What they held before is given back at the end of the round.
        std::vector<Nominal> parts = std::exchange(arguments, std::move(verb.parts));
        std::vector<English> ways = std::exchange(adverbs, std::move(verb.ways));
        // A copy, because the ending is changed below while the word that was read must stay as it
        // is.
        JapaneseWord predicate = *verb.predicate;
        predicate.ending.joint.clear();
        // An earlier verb in て form has no tense of its own and takes that of the last one:
        // 洗って乾かした is "washed and dried". This must come before takeHelpers(), which clears the
        // past of the last verb.
        predicate.ending.past = with.shown.past;
        // takeHelpers() stands on the left so that it runs in every round; turned round, a true
        // isHelped would skip it.
        isHelped = takeHelpers(with.shown, predicate.ending) || isHelped;
        // at > 1 guards the two looks back. よう may already be read or be the next word, so both
        // sides are searched.
        const bool isToAvoid =
            with.form == ClauseForm::Finite && with.shown.negative && at > 1 &&
            (earlier(1).base == "よう" || earlier(2).base == "よう" || (peek() && peek()->base == "よう"));
        if (isToAvoid) { // 座って遊ばないよう: neither
            predicate.ending.negative = std::exchange(with.shown.negative, false);
            isHelped = true;
        }
        // "or" between verbs that are denied together. If takeHelpers() has already moved the
        // denial, with.shown.negative is false here and nothing more is done.
        if ((with.form == ClauseForm::Finite || with.form == ClauseForm::Relative) && with.shown.negative &&
            verb.joint == u"or") {
            const Ending& later = with.shown;
            const bool isApart = later.passive || later.perfect || later.progressive || later.ever ||
                                 later.hardly || with.verb.starts_with("be ");
            predicate.ending.negative = true; // 怒ったり泣いたりしなかった: neither
            // Two verbs that each need "was not" or "has not" cannot share one "did not", so both
            // keep their denial and "or" turns into "and". The perfect, progressive and "ever" are
            // copied for the same reason.
            if (isApart) {                    // "was not scolded and was not struck"
                verb.joint = u"and";
                predicate.ending.progressive = later.progressive;
                predicate.ending.perfect = later.perfect;
                predicate.ending.ever = later.ever;
            } else {
                // The other way: 怒ったり泣いたりしなかった gets one "did not". The first verb has the denial
                // here and the past from above; the last one loses both and is said bare: "did not
                // get angry or cry".
                with.shown.negative = with.shown.past = false;
                isHelped = true;
            }
        }
        // Here, too, "do not" is said once, before the first verb. The exchange leaves the last
        // verb without it, and a third verb in between gets false.
        if (with.form == ClauseForm::Imperative) // 混ぜて使わないでください: neither
            predicate.ending.negative = std::exchange(with.shown.negative, false);
        Clause clause = gather(predicate, with.form);
        // Set around giveRoles() alone, to tell it that this clause stands before a shared last
        // verb. It must be false again for the clauses that follow.
        sharesVerb = true;
        giveRoles(clause);
        sharesVerb = false;
        std::optional<Nominal>& object = with.roles.object;
        // The object belongs to the last verb but is wanted by this one, too. It is named here and
        // becomes "it" or "them" later on. Only the first round can do so, while said is still
        // empty, and an object that is already bare is left alone.
        const bool isSame = !clause.roles.object && object && !object->bare && predicate.needsObject &&
                            (clause.has("に") || (object->particle == "は" && !clause.parts.empty())) &&
                            said.empty() && !with.shown.passive;
        // With nothing else said for this verb, one object behind both is enough: "you can remove
        // and wash the lid". Verbs whose English ends in " three" or " half" are excepted and get
        // their object at once.
        const bool isCommon = !clause.roles.object && object && object->particle == "は" &&
                              predicate.needsObject && clause.parts.empty() &&
                              !clause.verb.ends_with(" three") &&
                              !clause.verb.ends_with(" half"); // ふたは、外して洗えます
        if (isSame) { // 動画は、転送して編集できます: "forward the video and edit it"
            // The copy must be made before the core is overwritten below, or both verbs would say
            // "it". before and behind are cleared because "the new video that you took" would
            // otherwise turn into "the new it that you took".
            clause.roles.object = object;
            object->core = English(personOf(*object) == Person::Plural ? u"them" : u"it", predicate.number);
            object->before = object->behind = {};
            object->bare = true;
        }
        chooseVerb(clause);
        // A passive of the last verb holds for all of them, and so does the person, since only the
        // last clause has a subject.
        clause.shown.passive = clause.shown.passive || with.shown.passive;
        clause.person = with.person;
        said.say(sayVerbs(clause, {}));
        if (!isCommon)
            sayObject(clause, said);
        sayCircumstances(clause, said);
        if (clause.roles.object)
            lastThing = personOf(*clause.roles.object) == Person::Plural ? u"them" : u"it";
        // The joining word stands behind each earlier verb and its parts, so said ends with "and"
        // or "or", and the last verb can follow directly.
        said.say(Text(verb.joint), predicate.number);
        arguments = std::move(parts);
        adverbs = std::move(ways);
    }
    // Person::Plural is used for its form, not for its meaning: the helper stands before the first
    // verb, and the last must have no "-s", as in "he can wash and dry it".
    if (isHelped && (with.form == ClauseForm::Finite || with.form == ClauseForm::Relative))
        with.person = Person::Plural; // the verb alone
    // With "be" the plural would give "are offered" behind "can". The form of the imperative gives
    // the bare "be". The line above tests the form as well, so it has to come first.
    if (isHelped && with.form == ClauseForm::Finite && (with.shown.passive || with.verb.starts_with("be ")))
        with.form = ClauseForm::Imperative; // "be offered"
    return said;
}

// 座って待ってもいいですか: "may I sit and" before the last verb, which stands alone
English Grammar::askShared(Clause& clause, const English& subject, const English& verbs)
{
    // Read before both flags are cleared below. The two together make an offer, which is asked
    // with "shall" even if the verbs begin with a helper.
    const bool offers = clause.shown.together && clause.shown.volitional;
    // Only the first word of the first piece counts, so "may sit" and "may" are both found.
    // Without any pieces the word is empty and the question gets "do".
    const Text first = verbs.pieces.list.empty() ? Text() : verbs.pieces.list.front().text;
    const bool isHelper = isOneOf(platform::toUtf8(first.substr(0, first.find(u' '))),
                                  {"may", "can", "must", "should", "could"});
    // The last verb is still to be said by sayPredicate(). As an imperative without the two flags
    // it comes out bare, and "shall" or "may" is not repeated.
    clause.form = ClauseForm::Imperative;
    clause.shown.together = clause.shown.volitional = false;
    // sayVerbs() sets asksNow only for a clause that is still finite, and this one no longer is,
    // so it is done here.
    asksNow = peek() && peek()->base == "。";
    return isHelper && !offers ? asked(subject, verbs)
                               : English(offers ? u"shall" : u"do").say(subject).say(verbs);
}

// 犬と猫とどちらが好きですか: "which do you like better, dogs or cats?"
void Grammar::setChoicesAside(Clause& clause)
{
    const std::optional<Nominal> offered = clause.take("とで");
    if (!offered)
        return;
    // The head points into words, so the difference is its index. A missing head gives 0, which
    // the test for second < 2 below turns away.
    const std::size_t second = offered->head ? static_cast<std::size_t>(offered->head - words.data()) : 0;
    const bool isLiked = isOneOf(clause.predicate.base, {"好き", "like"});
    if (isLiked)
        clause.ways.emplace_back(u"better");
    choices = whole(*offered);
    const Text first = choices.empty() ? Text() : choices.pieces.list.front().text;
    // With "running" the other choice is a part of its own with と and is said first: 歩くのと走るのと is
    // "walking or running". If there is no such part, the choices stay as they are and the code
    // goes on.
    if (const std::optional<Nominal> other = first.ends_with(u"ing") ? clause.take("と") : std::nullopt) {
        choices = whole(*other).say(u"or", other->particleWord).say(choices); // 歩くのと走るのと
        return;
    }
    // The last test reads second - 1 and the loop reads second - 2, so both bounds are checked
    // first. What is wanted is noun, または, noun.
    if (!isLiked || second < 2 || second >= words.size() || words[second - 1].base != "または")
        return;
    // Said afresh from the two words, because each noun has to be made general by itself: "dogs or
    // cats" and not "a dog or a cat".
    choices = {};
    for (const std::size_t i : {second - 2, second}) {
        Nominal one;
        one.core = textOf(words[i]);
        one.head = &words[i];
        makeGeneral(one);
        choices.say(choices.empty() ? u"" : u"or").say(whole(one));
    }
}

// 仕事を失った: the lists have "lose your job", whoever does it
static void sayOnesOwn(Clause& clause, const Text& who)
{
    // Whoever is missing here ends the function below: for "you" the wording of the lists already
    // fits, and an empty or unknown subject changes nothing.
    static constexpr std::pair<std::u16string_view, std::u16string_view> selves[] = {
        {u"I", u"myself"},
        {u"he", u"himself"},
        {u"she", u"herself"},
        {u"we", u"ourselves"},
        {u"they", u"themselves"}};
    const auto self = std::ranges::find(selves, std::u16string_view(who),
                                        &std::pair<std::u16string_view, std::u16string_view>::first);
    if (self == std::end(selves) || isUsersMeaning(clause.predicate) ||
        clause.form == ClauseForm::Imperative ||
        clause.verb.starts_with("meet your ")) // 期待に沿えず: the reader's
        return;
    std::string verb = clause.verb;
    // The spaces keep the changes apart: " your " does not match in "yourself". For "he", "lose
    // your job" becomes "lose his job". Each pattern is replaced once, at its first place.
    const std::pair<std::string_view, std::string> changes[] = {
        {" yourself", " " + platform::toUtf8(Text(self->second))},
        {" your ", " " + platform::toUtf8(possessiveOf(who)) + " "},
        {" one's ", " " + platform::toUtf8(possessiveOf(who)) + " "}};
    for (const auto& [yours, own] : changes)
        if (const std::size_t at = verb.find(yours); at != std::string::npos)
            verb.replace(at, yours.size(), own);
    // Unchanged verbs are left out, so that a wording which an earlier step has given the clause
    // is not replaced without need.
    if (verb != clause.verb)
        clause.sayWith(platform::fromUtf8(verb), verb);
}

// お湯が熱くて、手を入れられない: "your hands" are the doer's when he is known
static void giveBodyToDoer(Clause& clause, const Text& who)
{
    // An imperative speaks to the reader, whose hands they are, and the same goes for any doer not
    // in this list, such as "you" or an empty one.
    if (clause.form == ClauseForm::Imperative ||
        !isOneOf(platform::toUtf8(who), {"I", "he", "she", "we", "they"}))
        return;
    const auto give = [&](Nominal& part) {
        std::vector<Piece>& before = part.before.pieces.list;
        // Only a "your" that stands alone before the noun and belongs to no word of the Japanese
        // text is changed. One that comes with a word of its own, or beside other words, stays.
        const bool isReaders = part.bare && part.determined && before.size() == 1 &&
                               before.front().word == NoWord && before.front().text == u"your";
        if (isReaders)
            before.front().text = possessiveOf(who);
    };
    if (clause.roles.object)
        give(*clause.roles.object);
    std::ranges::for_each(clause.parts, give);
}

// Takes what was read for this predicate.
Clause Grammar::gather(const JapaneseWord& predicate, ClauseForm form)
{
    Clause clause{.predicate = predicate, .form = form};
    // Exchanged and not copied: the next clause must start with an empty list, or it would say
    // these parts again. The same goes for adverbs and saysYet.
    clause.parts = std::exchange(arguments, {});
    linkRow(clause.parts, predicate);
    clause.ways = std::exchange(adverbs, {});
    if (isSoMuch(predicate) && predicate.part == Part::Verb) // 涙が出るほど笑った
        clause.ways.emplace_back(u"so much");
    // The exchange stands left of &&, so saysYet is used up even if the predicate tells of a need
    // and the "yet" is dropped.
    clause.isYetToCome = std::exchange(saysYet, false) && !predicate.ending.need; // but まだ行かなくてもいい
    setChoicesAside(clause);
    // From here on there are two endings: predicate.ending stays as the Japanese was read, and
    // shown is what English will say. Later steps change shown and go on asking the other one what
    // was meant.
    clause.shown = predicate.ending;
    clause.verb = predicate.part == Part::Verb ? lemmaOf(predicate) : "be";
    // The last part is the predicate's own noun when both have the same place in the text. This
    // has to be found out before complementOf(), which takes that part off the list.
    const bool asksNoun =
        predicate.part == Part::Noun && (predicate.ending.question || isInside) && !clause.parts.empty() &&
        (clause.parts.back().asks || // 誰の傘ですか
         clause.parts.back().before.pieces.text().starts_with(u"whose")) &&
        clause.parts.back().head && clause.parts.back().head->place == predicate.place; // どんな人ですか
    clause.asksComplement =
        asksNoun || (predicate.asks && (predicate.ending.question || isInside)); // トイレはどこですか
    clause.complement = complementOf(predicate, clause.parts);
    // The word asked for goes to questionWord, where askedFor() picks it up to say it first. The
    // complement is left empty, so it is not said a second time behind "be".
    if (clause.asksComplement)
        questionWord = std::exchange(clause.complement, {});
    // Asked before the loop, which itself turns parts into が and would change the answer halfway.
    const bool hasSubject = clause.has(isSubject);
    for (Nominal& part : clause.parts) {
        // パンしか食べなかった: 食べる needs an object and bread does not act, so しか becomes を. 社員しか使えない: staff
        // can act and no subject is there, so it becomes が. 飼う is excepted, since what is kept is
        // its object even if it can act.
        if (part.particle == "しか") { // パンしか食べなかった, but 社員しか使えない
            const bool isThing = predicate.needsObject && (!isActor(part) || predicate.base == "飼う");
            part.particle.clear();
            const bool isWhen = part.time || isSpan(part) ||
                                (part.head && (!habitualTimeOf(*part.head).empty() ||
                                               isOneOf(part.head->base, {"回", "度"})));
            // The particle was cleared above, and a time or an amount stays without one: it is
            // neither the subject nor the object.
            if (isWhen) // 10分しか寝ていない: "only 10 minutes"
                part.isRepeated = part.bare = true;
            else
                part.particle = (hasSubject || isThing) && clause.verb != "be" ? "を" : "が";
        }
        if (predicate.ending.request && part.particle == "は" && part.head &&
            isOneOf(part.head->base, {"時", "とき"})) {
            part.particle = "に"; // "火事の時は…使わないでください"
            part.time = true;
        }
    }
    // "nobody came", "only he came": the noun denies it.
    const bool isBearer = // 誰も信じられない: they are not believed, but 誰も食べられない: they cannot eat
        (predicate.ending.orCan && !predicate.ending.progressive && !clause.has("が")) ||
                predicate.ending.potential
            ? isOneOf(clause.verb, {"believe", "trust", "blame", "help", "save", "rescue", "forgive"})
            : predicate.ending.passive;
    // Everything here hangs on the negative: without it neither isOnly nor the parts are touched.
    // The first that answers true ends the search, so at most one noun takes the denial.
    // denyWithNoun() and denyWithAny() change the parts as they answer.
    clause.saysNobody = predicate.ending.negative &&
                        (std::exchange(isOnly, false) || denyWithNoun(clause.parts, clause.verb, isBearer) ||
                         denyWithAny(clause.parts, predicate.needsObject && !predicate.ending.passive));
    // denyWithNoun() makes 何も an object for most verbs. 壊れる has no object and is done by things,
    // so "nothing" must go back to が: "nothing broke". Any を part besides it rules this out.
    const bool happensToThing = // 何も壊れなかった
        clause.saysNobody && !predicate.needsObject && isDoneByThings(predicate) &&
        std::ranges::count(clause.parts, "を", &Nominal::particle) == 1 && !predicate.ending.potential &&
        !isOneOf(predicate.base, {"見える", "聞こえる"});
    for (Nominal& part : clause.parts)
        if (happensToThing && part.head && part.head->base == "何" && part.particle == "を")
            part.particle = "が";
    // Exactly one も part may be there, and a person must be told of, in this clause or in the one
    // before. Then スポーツも is what he can do; it becomes the object, and the "also" moves to the
    // verb. A person with も keeps it.
    const bool isAble = // 彼は頭がよくて、スポーツもできる: what he can do, too
        predicate.base == "できる" && !predicate.ending.negative && !clause.has("を") && !clause.has("が") &&
        std::ranges::count(clause.parts, "も", &Nominal::particle) == 1 &&
        (lastActs || clause.has([](const Nominal& part) { return part.particle == "は" && isPerson(part); }));
    for (Nominal& part : clause.parts)
        if (isAble && part.particle == "も" && !isPerson(part))
            part.particle = "を", clause.shown.also = true;
    // With a noun that already denies, "either … or" would have no denial left to go with, so the
    // parts are not joined.
    if (!clause.saysNobody)
        joinBoth(clause);
    // Only without a denial: どこも with one has become "no place" in denyWithNoun() above.
    for (Nominal& part : clause.parts)
        if (part.particle == "も" && part.head && part.head->base == "どこ" && !predicate.ending.negative) {
            part.core = English(u"everywhere", part.head->number); // どこも混んでいます
            part.particle = "が";
            part.bare = true;
        }
    return clause;
}

// 英語もフランス語も is one noun phrase.
void Grammar::joinBoth(Clause& clause) const
{
    std::vector<Nominal>& parts = clause.parts;
    // The two も parts must stand side by side, and only the first pair is looked at.
    const auto first = std::ranges::find(parts, "も", &Nominal::particle);
    if (first == parts.end() || first + 1 == parts.end() || (first + 1)->particle != "も")
        return;
    const bool denies = clause.predicate.ending.negative;
    Nominal& both = *(first + 1);
    // 英語もフランス語も becomes "both English and French", or "either English or French" if the predicate
    // denies. denyBoth() and existence() look for this very "either" at the front and the "or"
    // behind it, so the words must stay pieces of their own.
    both.core = English(denies ? u"either" : u"both")
                    .say(whole(*first))
                    .say(denies ? u"or" : u"and", first->particleWord)
                    .say(whole(both));
    // whole() has already put what stood around the noun into the new core; left here, it would be
    // said twice.
    both.before = both.behind = {};
    both.bare = both.plural = true;
    // This moves the parts and makes the reference above invalid, so it has to be the last step.
    parts.erase(first);
}

// 今後は、支援を強化する必要がある: a report tells nobody in person what to do
bool Grammar::isNeedOfAll(const Clause& clause) const
{
    // The object and the missing joint make it a full statement of its own, and speaker,
    // lastSubject and lastActor must all be empty: whoever is known from before would be the
    // better subject. sayAll() then says "it is necessary to" in place of a pronoun.
    const Ending& ending = clause.predicate.ending;
    return clause.form == ClauseForm::Finite && isMain && !isRules && ending.need && !ending.negative &&
           !ending.polite && !ending.question && ending.joint.empty() && speaker.empty() &&
           lastSubject.empty() && lastActor.empty() && !isOwnAction(clause.predicate) && shared.empty() &&
           clause.roles.object;
}

// ご注文いただいた商品は、本日発送いたしました: "Today, we shipped the product that …", which was not ordered
// today
void Grammar::sayTimeFirst(Clause& clause)
{
    // What is moved here goes straight into text, ahead of the clause, whose words are still to
    // come in said. Therefore it is done only while text is empty.
    const auto group = std::ranges::find(clause.parts, "のうち", &Nominal::particle);
    const bool isOneOfThem = isMain && text.empty() && clause.form == ClauseForm::Finite &&
                             group != clause.parts.end() && clause.roles.subject;
    if (isOneOfThem) { // 注文した商品のうち、カーテンは在庫がない
        // 注文した商品のうち、カーテンは在庫がない: "of the products ordered," and then the clause. The part is erased
        // so that sayCircumstances() does not say it again.
        text.say(u"of", group->particleWord).say(allOf(*group)).say(group->behind).say(u",");
        clause.parts.erase(group);
    }
    const std::optional<Nominal>& object = clause.roles.object;
    const Ending& ending = clause.predicate.ending;
    // An object followed by "that …" would draw a time behind it into its own clause. If a group
    // was put first above, text is no longer empty, so a clause never gets two openings.
    const bool isUnclear = isMain && text.empty() && clause.form == ClauseForm::Finite && object &&
                           !clause.roles.topic && !ending.question && !ending.request &&
                           object->behind.pieces.text().starts_with(u"that ");
    if (!isUnclear)
        return;
    // A time with a particle or a relation is passed over, and so is one that is asked for. If one
    // is found, the return below leaves the adverbs alone: only one time goes to the front.
    const auto when = std::ranges::find_if(clause.parts, [](const Nominal& part) {
        return part.time && part.head && part.particle.empty() && part.relation.empty() && !part.asks;
    });
    if (when != clause.parts.end()) {
        text.say(prepositionFor(*when, clause.verb, false)).say(whole(*when)).say(u",");
        clause.parts.erase(when);
        return;
    }
    // "today" and the like may have been read as adverbs and not as parts. The first one is moved
    // in the same way.
    const auto day = std::ranges::find_if(clause.ways, [](const English& way) {
        return isOneOf(platform::toUtf8(way.pieces.text()),
                       {"today", "yesterday", "tomorrow", "this morning", "this afternoon", "last night"});
    });
    if (day != clause.ways.end()) {
        text.say(*day).say(u",");
        clause.ways.erase(day);
    }
}

// Says the subject first, or finds one if Japanese has left it out, then the shared verbs and the
// predicate. On the way it notes for later clauses whom and what they may speak of. Some clauses
// end early: plenty, existence and a request to the subject, and these do not reach the steps
// further down.
English Grammar::sayAll(Clause& clause)
{
    const Ending& ending = clause.predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    if (subject && subject->head && subject->head->pronoun && !subject->asks &&
        isPersonalPronoun(subject->core.pieces.text()))
        owner = possessiveOf(subject->core.pieces.text());
    // A length of 0 marks a word that is not in the text. Only such an "I" may be dropped; a 私
    // that was written is kept.
    const bool isLeftOut = subject && subject->head && subject->head->place.length == 0 &&
                           subject->core.pieces.text() == u"I"; // the patterns put 私 where Japanese has none
    if (isLeftOut && (clause.form == ClauseForm::Imperative ||
                      clause.form == ClauseForm::Gerund)) { // 道がわからなかったら、電話して
        subject.reset();
    } else if (isLeftOut && clause.form == ClauseForm::Finite && !topic) {
        // The subject is taken away to be found again by suppliedSubject() below, and isTellers
        // keeps in mind that it was the teller.
        clause.isTellers = true;
        subject.reset();
    } else if (isLeftOut) {
        subject->core = English(asUserSays(u"I", ending));
    }
    if (kind.omitted && subject && subject->head && subject->head->place.length == 0)
        kind.omitted->said.push_back({clause.predicate.place, subject->core.pieces.text()});
    sayTimeFirst(clause);
    English said;
    // A time as topic is said without "as for": "tomorrow, …".
    if (topic)
        said.say(topic->time ? Text() : Text(u"as for")).say(whole(*topic)).say(u",");
    // A first guess from the noun that follows. sayReader() or the subject below may replace it;
    // the verb agrees with whoever comes last.
    clause.person = personDescribed(clause.form);
    sayReader(clause, said);
    if (subject) {
        mentionSubject(clause);
        doer = isPerson(*subject) ? pronounFor(*subject) : Text();
        clause.person = personOf(*subject);
        // Both say the whole clause themselves, with its ways and parts, and return before
        // anything is kept by rememberSubject().
        if (isPlenty(clause))
            return plenty(clause);
        if (isExistence(clause))
            return said.say(existence(clause));
        // 田中さんはいますか has nothing behind "be", so a place is supplied: "there" for a question, the
        // past or a denial, and otherwise "here". isExistence() above wants an empty complement,
        // so this must not be filled in any earlier.
        const bool isPresent = isOneOf(clause.predicate.base, {"いる", "おる", "いらっしゃる"}) &&
                               clause.verb == "be" && clause.complement.empty() && clause.parts.empty() &&
                               clause.ways.empty() && clause.form == ClauseForm::Finite && isActor(*subject);
        if (isPresent && !subject->asks) // 田中さんはいますか
            clause.complement =
                English(ending.question || ending.past || ending.negative ? u"there" : u"here");
        if (subject->asks && clause.predicate.base == "ある" && clause.verb == "be" &&
            clause.complement.empty() && clause.parts.empty()) // どんな違いがありますか
            clause.complement = English(u"there");
        // The subject is spoken to, and its verb stays an imperative. rememberSubject() must be
        // passed by here, as it makes imperatives finite.
        if (saySubject(clause, said)) {
            sayFirstAdverbs(clause, said);
            sayPredicate(clause, said);
            return said;
        }
        // After saySubject(), which still asks for the imperative that this call may turn into
        // "must".
        rememberSubject(clause);
    } else if (clause.form == ClauseForm::Finite && ending.together && !ending.question) {
        const auto& before = text.pieces.list;
        // 買って帰ろう: if text ends with "and" and has a "let's" somewhere before it, a second one is
        // left out, and the bare verb follows the "and".
        const bool isSaid =
            !before.empty() && before.back().text == u"and" &&
            std::ranges::any_of(before, [](const auto& piece) { return piece.text == u"let's"; });
        if (!isSaid) // 買って帰ろう
            said.say(u"let's", clause.predicate.number);
        // The forms of the imperative and the infinitive serve here to get "go" behind "let's" and
        // "to go" behind "necessary". In the second case the need is cleared, since it has been
        // said.
        clause.form = ClauseForm::Imperative;
    } else if (isNeedOfAll(clause)) {
        clause.form = ClauseForm::Infinitive;
        clause.shown.need = false;
        said.say(ending.past ? u"it was necessary" : u"it is necessary", clause.predicate.number);
    } else if (clause.form == ClauseForm::Finite && !(topic && topic->time)) {
        const bool isFactFound = // 確認したところ、切れていることが分かった: "it was found that"
            isOneOf(clause.predicate.base, {"分かる", "わかる", "判明", "become clear", "確認"}) &&
            clause.has([](const Nominal& part) { return part.isFact; });
        // Each correction below sets supplied, clause.supplied and the person together: the first
        // is said now, the second is asked for further down, and the verb agrees with the third.
        Text supplied = suppliedSubject(clause);
        if (isFactFound) {
            supplied = clause.supplied = u"it";
            clause.person = Person::Third;
        }
        // 質問したら、教えてくれた: somebody did it for the teller, so "I" would turn the deed round, and it
        // becomes "they". A polite "you" is treated alike. Questions, requests, passives and
        // clauses with a joint keep what was supplied.
        const bool isDoneForTeller = // 質問したら、教えてくれた
            (supplied == u"I" || (supplied == u"you" && ending.polite)) && ending.byOthers &&
            !ending.fromOthers && !ending.question && !ending.request && // 頼めば、部屋まで運んでくれます
            !clause.shown.passive && ending.joint.empty();
        const bool isTellers = // 工事の音で起こされた, ここに置かないように言われています
            supplied == u"it" && ending.passive && isOneOf(clause.predicate.base, {"起こす", "言いつける"});
        if (isTellers) {
            supplied = clause.supplied = u"I";
            clause.person = Person::First;
        }
        if (isDoneForTeller) {
            supplied = clause.supplied = u"they";
            clause.person = Person::Plural;
        }
        doer = clause.supplied;
        if (kind.omitted)
            kind.omitted->said.push_back({clause.predicate.place, clause.supplied});
        if (!supplied.empty())
            saidAloud = supplied;
        // This is the member, set above when an "I" was dropped, and not isTellers just before,
        // which is about being woken or told.
        if (clause.isTellers && !ending.joint.empty()) // what follows is told of him, too
            lastSubject = supplied, lastActs = true;
        const bool standsForFact = // 欠航になり、泊まることになった: "and it was decided"
            supplied == u"it" && clause.has([](const Nominal& part) { return part.isFact; });
        // joinSubject() is passed by for "it" before a fact, so that this "it" is always said.
        said.say(standsForFact ? std::move(supplied) : joinSubject(std::move(supplied)));
    }
    // Before sharedVerbs(), because isDoneToSubject() asks whether shared is empty, and
    // sharedVerbs() empties it.
    if (isDoneToSubject(clause))
        clause.shown.passive = true;
    sayIntention(clause);
    // Read from shown after the line above may have made it passive. Without a subject only "",
    // "it" and "they" count as things something was done to.
    lastIsDone = clause.shown.passive && clause.form == ClauseForm::Finite &&
                 (subject ? !isActor(*subject) // but 誘われて、見に行った: it is I
                          : isOneOf(platform::toUtf8(clause.supplied), {"", "it", "they"}));
    sayFirstAdverbs(clause, said);
    if (!shared.empty()) {
        // At this point said must be nothing but the pronoun, since askShared() puts it behind the
        // helper. Once the shared verbs were added, it could no longer be told apart.
        const bool isAsked = clause.form == ClauseForm::Finite && ending.question && !ending.past &&
                             isPersonalPronoun(said.pieces.text()) && questionWord.empty() &&
                             !(object && object->asks) && std::ranges::none_of(clause.parts, &Nominal::asks);
        English first = sharedVerbs(clause);
        if (isAsked)
            said = askShared(clause, said, first);
        else
            said.say(first);
    }
    // In 職を失う従業員 nobody is named in the clause, but the noun behind it is the doer, and "they"
    // leads to "lose their job" further down.
    const bool isDescribed = // 職を失う従業員
        clause.form == ClauseForm::Relative && !subject && peek() && peek()->person && isDescribedDoer();
    const Text who = subject       ? (isPerson(*subject) ? pronounFor(*subject) : Text())
                     : isDescribed ? Text(u"they")
                                   : clause.supplied;
    // Both change the verb and the parts and so must run before sayPredicate() says them.
    sayOnesOwn(clause, who);
    giveBodyToDoer(clause, who);
    sayPredicate(clause, said);
    rememberThing(clause);
    return said;
}

// 削除したい項目: "the item that you want to delete"
void Grammar::sayReader(Clause& clause, English& said) const
{
    const Ending& ending = clause.predicate.ending;
    const std::optional<Nominal>& subject = clause.roles.subject;
    const bool isOwn = ending.offers && ending.past && !ending.honors; // お送りした書類
    // The noun behind the clause is what the verb is done to, as the verb needs an object and has
    // none. If that noun is a person, this holds only for verbs that are done to people or, with a
    // wish, for the few listed here.
    const bool isDone =
        clause.predicate.needsObject && !clause.roles.object && // 紹介したい人, but 申し込んでいただいた方
        ((ending.desire && !(peek() && peek()->person && !isDoneToPeople(clause.predicate) && // 勉強したい人
                             !isOneOf(clause.predicate.base, {"紹介", "推薦", "採用", "選ぶ", "誘う"}))) ||
         ((ending.fromOthers || clause.predicate.surface.find(u"いただ") != Text::npos) &&
          !(peek() && peek()->person && !isDoneToPeople(clause.predicate))));
    const bool isLiked =
        clause.verb == "like" && !clause.roles.object && !isDescribedDoer(); // 気に入ったもの
    // 削除したい項目: relative, no subject, an item that does not delete anything, and a wish. All these
    // hold, so the clause gets a subject of its own. Without one, "the item that wants to delete"
    // would make the item the doer.
    const bool isReaders = clause.form == ClauseForm::Relative && !subject && !clause.shown.passive &&
                           (!isDescribedDoer() || isDone || isLiked ||
                            ((ending.honors || ending.byOthers) && !peek()->person &&
                             !peek()->base.starts_with("皆") && !peek()->base.ends_with("たち") &&
                             !isOneOf(peek()->base, {"家族", "仲間", "ファン", "サポーター", "スタッフ"}))) &&
                           (ending.desire || ending.honors || ending.byOthers || isOwn || isLiked ||
                            (ending.ever && !ending.passive)); // 行ったことのない国
    // Only where isReaders does not hold, so at most one subject is said.
    const bool isMyGuest =                                     // 担当したお客様
        clause.form == ClauseForm::Relative && !subject && !clause.roles.object && !isReaders && !isRules &&
        peek() && peek()->person && isDoneToPeople(clause.predicate);
    if (isMyGuest) {
        clause.person = Person::First;
        said.say(u"I");
    }
    if (isReaders) { // 削除したい項目, ご契約いただいた保険
        const JapaneseWord* last = lastPredicate();
        const bool isMine = last && isOneOf(last->base, {"ある", "いる"}) && !last->ending.question &&
                            isOneOf(peek()->base, {"こと", "点", "件", "もの", "話", "用件", "人", "方"});
        // "I" for what the teller has, sent or ever did, the reader for a wish or a liking, and
        // "you" for the rest. asUserSays() may still change the word, so the person is taken from
        // the result.
        const Text who = asUserSays(isMine || isOwn || ending.ever ? Text(u"I")
                                    : ending.desire || isLiked     ? reader()
                                                               : Text(u"you"), // 確認したいことがあります
                                    ending);
        clause.person = personNamed(who);
        said.say(who);
    }
}

// 父も母も来なかった: neither came. 父も母も来てはいけない: both must not
static void denyBoth(Clause& clause)
{
    std::vector<Piece>& pieces = clause.roles.subject->core.pieces.list;
    Ending& shown = clause.shown;
    // "either" at the front comes from joinBoth(), which puts it there if the predicate denies.
    // With any other subject nothing happens.
    if (!shown.negative || clause.predicate.ending.question || pieces.empty() ||
        pieces.front().text != u"either")
        return;
    const bool isDuty = shown.must || shown.should || shown.shall;
    // "either father or mother" with "did not come" becomes "neither father nor mother" with
    // "came". With a duty it becomes "both father and mother" with "must not".
    pieces.front().text = isDuty ? u"both" : u"neither";
    for (Piece& piece : pieces)
        if (piece.text == u"or")
            piece.text = isDuty ? u"and" : u"nor";
    // The denial was true up to here. It stays only for a duty; with "neither" it would be said
    // twice.
    shown.negative = isDuty;
}

// True: the subject is the reader, whom the rest tells what to do.
bool Grammar::saySubject(Clause& clause, English& said) const
{
    const Ending& ending = clause.predicate.ending;
    std::optional<Nominal>& subject = clause.roles.subject;
    denyBoth(clause);
    // A thing with は and an object beside it is what the request is about, not who shall do it:
    // "as for the password, please include a number".
    const bool isMatter = clause.form == ClauseForm::Imperative && subject->particle == "は" &&
                          !isActor(*subject) && clause.roles.object;
    if (isMatter) // パスワードは、数字を含めてください
        said.say(u"as for");
    if (clause.form == ClauseForm::Imperative && subject->core.pieces.text().starts_with(u"how to"))
        said.say(u"for"); // 外し方は、12ページをご覧ください
    const bool isAddressed = clause.form == ClauseForm::Imperative && ending.request &&
                             isOneOf(subject->particle, {"は", "も"}) && isPerson(*subject) &&
                             !subject->determined && // 後ろの席の人も、締めてください
                             !subject->bare && !subject->plural && !subject->core.empty() &&
                             !subject->core.pieces.text().starts_with(u"every");
    if (isAddressed) { // 参加する社員は、…してください: "employees who …, please"
        // People in general are spoken to, so the plural without an article stands for them:
        // "employees who …, please".
        makePlural(*subject);
        subject->bare = true;
    }
    said.say(whole(*subject, clause.isNewSubject || isNews(clause)));
    // A は subject of a request is set off by a comma and the imperative follows. In any other case
    // false lets sayAll() go on as with a statement.
    if (clause.form == ClauseForm::Imperative && (ending.request || isMatter) &&
        (subject->particle == "は" || isAddressed)) {
        said.say(u",").say(ending.please || isAddressed ? u"please" : u"");
        return true;
    }
    return false;
}

void Grammar::sayPredicate(Clause& clause, English& said)
{
    // said goes in as the subject and comes back with the verbs, because a question puts them on
    // both sides of it. It is therefore replaced and not added to.
    said = sayVerbs(clause, said);
    const auto yet =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"yet"; });
    // The object here is a clause with "whether", "what" or "how". Behind it "yet" would belong to
    // that clause, so it is said first and erased from the ways.
    const bool isAskedYet = yet != clause.ways.end() && clause.roles.object &&
                            (clause.roles.object->core.pieces.text().starts_with(u"wh") ||
                             clause.roles.object->core.pieces.text().starts_with(u"how "));
    if (isAskedYet) { // 来るかどうかはまだ分からない: it is not known yet
        said.say(*yet);
        clause.ways.erase(yet);
    }
    sayObject(clause, said);
    sayCircumstances(clause, said);
}

// Clauses to come may leave the subject out.
void Grammar::rememberSubject(Clause& clause)
{
    const Ending& ending = clause.predicate.ending;
    const std::optional<Nominal>& subject = clause.roles.subject;
    const bool isAbout =
        clause.predicate.part != Part::Verb && ending.joint == "て"; // 隣人がうるさくて、眠れない
    const JapaneseWord* felt = nextPredicate();
    const bool isFeltByTeller = // 友達が痩せていて驚いた: it is I who was surprised
        subject->particle == "が" && ending.joint == "て" && felt && felt->part == Part::Verb &&
        !felt->ending.passive && !felt->ending.causative && text.empty() &&
        (isOneOf(felt->base,
                 {"驚く", "びっくり", "安心", "感動", "感心", "がっかり", "ほっとする", "助かる"}) ||
         (felt->base == "困る" && !felt->ending.past));
    // The feeling is the teller's, so both names are cleared. Otherwise the friend who is thin
    // would become the subject of "was surprised".
    if (isFeltByTeller) {
        lastActor.clear();
        joinedSubject.clear();
        return;
    }
    const bool isOfPlace = // 近くに病院ができて、便利になった: no hospital became convenient
        subject->particle == "が" && ending.joint == "て" && felt && felt->base == "なる" &&
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                    [](const JapaneseWord& word) {
                        return isOneOf(word.base, {"便利", "不便", "楽", "静か", "にぎやか"});
                    });
    if (isOfPlace) {
        joinedSubject.clear();
        return;
    }
    // Empty for 誰が and the like, and this empties the names kept below, too.
    const Text who = subject->asks ? Text() : pronounFor(*subject); // 誰が来ても、開けないで: nobody known
    const bool acts = // 市は、橋を取り壊して、新しい橋を架ける; 蜂は、踊って仲間に教える
        isActor(*subject) || isInstitution(*subject) || (subject->head && isAnimal(subject->head->base));
    // A new actor pushes the one before into actorBefore, so two are known at a time. Predicates
    // that only describe, as in 隣人がうるさくて, do not make their subject an actor.
    if (subject->particle == "が" && isActor(*subject) && !isAbout) {
        actorBefore = lastActor;
        lastActor = who;
    }
    joinedSubject = who;
    spokenOf = isOneOf(platform::toUtf8(who), {"he", "she", "they"}) ? who : Text();
    // Carried on only if the sentence goes on with a joint. は is enough by itself; が needs て, a
    // verb and a subject that can act, as in 市が橋を取り壊して.
    if (clause.form == ClauseForm::Finite &&
        (subject->particle == "は" ||
         (ending.joint == "て" && acts && clause.predicate.part == Part::Verb)) &&
        !ending.joint.empty())
        lastSubject = who, lastActs = acts;
    if (clause.form == ClauseForm::Imperative) {
        // 交換は技術者が行ってください names who shall do it, so "please do" would speak to the wrong one. It
        // becomes a statement: "a technician must …". sayAll() reads the form again afterwards and
        // treats it as finite.
        clause.form = ClauseForm::Finite; // 交換は技術者が行ってください
        clause.shown.must =
            (ending.request || ending.imperative) && subject->particle == "が" && isActor(*subject);
    }
}

void Grammar::rememberThing(const Clause& clause)
{
    const auto& [subject, object, topic] = clause.roles;
    // Subject first, then object, so the object wins if both are things. If neither is, lastThing
    // keeps its old value.
    for (const std::optional<Nominal>* thing : {&subject, &object})
        if (*thing && (*thing)->head && (*thing)->head->part == Part::Noun && !isActor(**thing) &&
            !(*thing)->head->counter && !(*thing)->time && !(*thing)->asks &&
            !isPartOfBody(lemmaOf(*(*thing)->head)) && // 手を洗ってから食べる
            !(*thing)->core.pieces.text().starts_with(u"wh"))
            lastThing = personOf(**thing) == Person::Plural ? u"them" : u"it";
}

// "I deeply apologize for the delay that …": behind a long object the adverb would tell of that.
English Grammar::withManner(Clause& clause, English verbs) const
{
    const std::optional<Nominal>& object = clause.roles.object;
    // Something behind the object, or an object that is said bare, counts as long. A complement
    // rules it out.
    const bool isLong = object && (!object->behind.empty() || object->bare) && clause.complement.empty();
    if (clause.form != ClauseForm::Finite || !isLong || verbs.empty() || clause.predicate.ending.question)
        return verbs;
    const auto manner = std::ranges::find_if(clause.ways, [](const English& way) {
        const Text text = way.pieces.text();
        // Only a single word in "ly" fits between verbs; "very carefully" has a space and stays
        // behind.
        return text.ends_with(u"ly") && text.find(u' ') == Text::npos;
    });
    if (manner == clause.ways.end())
        return verbs;
    English all;
    // The adverb goes before the last piece: "will" and "apologize" give "will deeply apologize",
    // and a single "apologize" gives "deeply apologize". Pieces that are only a space are left
    // out, as the rest is said anew one by one.
    for (std::size_t i = 0; i < verbs.pieces.list.size(); ++i) {
        const Piece& piece = verbs.pieces.list[i];
        if (i + 1 == verbs.pieces.list.size())
            all.say(*manner);
        if (piece.text != u" ")
            all.say(piece.text, piece.word);
    }
    // Erased here so that sayCircumstances() does not say it again.
    clause.ways.erase(manner);
    return all;
}

// "He has already left", "I often swim": how often, and whether yet, is told before the verb.
English Grammar::withFrequency(Clause& clause, English verbs) const
{
    const auto isFrequency = [](const English& way) {
        return isOneOf(platform::toUtf8(way.pieces.text()), {"already", "often", "usually", "always", "still",
                                                             "just", "almost", "necessarily", "never"});
    };
    const auto way = std::ranges::find_if(clause.ways, isFrequency);
    const bool isOnlyAim = // 会いに来ただけです: "just to meet"
        clause.form == ClauseForm::Infinitive && way != clause.ways.end() && way->pieces.text() == u"just";
    if (way == clause.ways.end() || verbs.empty() || clause.form == ClauseForm::Imperative ||
        clause.form == ClauseForm::Gerund || (clause.form == ClauseForm::Infinitive && !isOnlyAim))
        return verbs;
    std::vector<Piece> list;
    // Without the pieces that are only a space, the positions below count words or groups of
    // words.
    std::ranges::remove_copy(verbs.pieces.list, std::back_inserter(list), Text(u" "), &Piece::text);
    const std::string first = platform::toUtf8(list.front().text), helper = first.substr(0, first.find(' '));
    const bool isBe = isOneOf(helper, {"am", "is", "are", "was", "were"});
    // "is late" in one piece is cut into "is" and "late", both for the same Japanese word, so that
    // the adverb finds room between them. "is not late" stays whole, and the adverb comes behind
    // the "not".
    if (isBe && first != helper && !first.starts_with(helper + " not")) { // "is late"
        list.insert(list.begin(), {platform::fromUtf8(helper), list.front().word});
        list[1].text.erase(0, helper.size() + 1);
    }
    const bool isHelper = first == "cannot" || first.ends_with("n't") ||
                          isOneOf(helper, {"do", "does", "did", "have", "has", "had", "can", "could", "will",
                                           "would", "may", "might", "must", "should", "shall"});
    // "had" and "to" together are no helper to be split: "often had to go" and not "had often to
    // go".
    const bool isDuty = list.size() > 1 && list[1].text == u"to"; // "had to"
    const bool staysOut =
        clause.shown.negative && !clause.shown.notSo && // "always does not keep it"
        isOneOf(platform::toUtf8(way->pieces.text()), {"always", "still", "usually", "often", "just"});
    // "has", "left" gives place 1: "has already left". "swim" is no helper and gives 0: "often
    // swim". "is" alone also gives 1, which is behind the end of the list; the loop does not reach
    // it, and the line after the loop says the adverb.
    const std::size_t place = (isBe || (isHelper && list.size() > 1)) && !isDuty && !staysOut ? 1 : 0;
    English all;
    for (std::size_t i = 0; i < list.size(); ++i) {
        if (i == place)
            all.say(*way);
        all.say(list[i].text, list[i].word);
    }
    if (place == list.size())
        all.say(*way);
    clause.ways.erase(way);
    return all;
}

// "Slowly pull out the paper that is clogged", "Always unplug it": behind a long object it would tell of
// that.
void Grammar::sayFirstAdverbs(Clause& clause, English& said) const
{
    // This is for requests that do not deny, while withManner() is for finite clauses, so no
    // adverb is moved by both. "always" goes first in any case, other adverbs in "ly" only before
    // a long object.
    if (clause.form != ClauseForm::Imperative || clause.shown.negative)
        return;
    const bool isLong =
        clause.roles.object && (!clause.roles.object->behind.empty() ||
                                clause.roles.object->core.pieces.text().starts_with(u"whether ") ||
                                clause.roles.object->core.pieces.text().starts_with(u"that "));
    for (auto way = clause.ways.begin(); way != clause.ways.end();) {
        const Text text = way->pieces.text();
        if (text == u"always" || (isLong && text.ends_with(u"ly") && text.find(u' ') == Text::npos)) {
            said.say(*way);
            // erase() gives back the next way, so the loop must not step on by itself here.
            way = clause.ways.erase(way);
        } else {
            ++way;
        }
    }
}

// エラーが発生した: English hears of it for the first time.
bool Grammar::isNews(const Clause& clause) const
{
    // Needs a subject; sayAll() comes here only by way of saySubject(), when there is one. The
    // result tells whole() whether to name the thing as new.
    const Nominal& subject = *clause.roles.subject;
    const bool appears = (clause.predicate.base == "必要" && clause.predicate.part == Part::Adjective) ||
                         isOneOf(clause.predicate.base,
                                 {"発生",   "起きる", "起こる", "出る",     "現れる", "見つかる", "生じる",
                                  "発見",   "表示",   "する",   "出現",     "鳴る",   "たまる",   "溜まる",
                                  "漏れる", "積もる", "増える", "入り込む", "侵入",   "詰まる"}) ||
                         (clause.predicate.base == "届く" && subject.head &&
                          isOneOf(subject.head->base, {"通知", "メール", "メッセージ"}));
    // "the entered value" is known to the reader even where the verb is one of appearing, so these
    // words before the noun rule out news.
    const Text quality = subject.before.pieces.text();
    const bool isKnown = isOneOf(platform::toUtf8(quality), {"entered", "selected", "specified", "saved",
                                                             "registered", "recorded", "captured"});
    const bool isSomebody =
        isPerson(subject) && isOneOf(clause.predicate.base, {"起きる", "出る", "する"}); // 母が起きた
    // が is what brings something new. A は subject, one that is described behind or one already
    // determined is known.
    return appears && !isKnown && !isSomebody && !clause.predicate.ending.negative &&
           subject.particle == "が" && subject.behind.empty() && !subject.determined;
}

// "materials that were sent"
Person Grammar::personDescribed(ClauseForm form) const
{
    // The described noun is still ahead and nothing of it is said yet, so the number has to be
    // read from the coming words: 2, つ, の, つめ.
    const bool isCount = form == ClauseForm::Relative && peek() && peek()->part == Part::Number && peek(1) &&
                         ((peek(1)->counter && isParticle("の", 2)) || // 裏側にある2つのつめ
                          isOneOf(peek(1)->base, {"人", "名"}));
    if (isCount && westernNumber(peek()->surface) != u"1")
        return Person::Plural;
    // Here the count follows the noun: in ネジを四本 the next words are ネジ, を, 四, 本, that is peek() to
    // peek(3). A count of 1 goes on to the rules below.
    const bool isCountedLater = form == ClauseForm::Relative && // 裏側にあるネジを四本外す
                                (isParticle("を", 1) || isParticle("が", 1)) && peek(2) &&
                                peek(2)->part == Part::Number && peek(3) && peek(3)->counter;
    if (isCountedLater && westernNumber(peek(2)->surface) != u"1")
        return Person::Plural;
    // From here on a noun is needed right behind the clause; without one, or in a clause that is
    // not relative, the verb takes the third person.
    if (form != ClauseForm::Relative || !peek() || peek()->part != Part::Noun)
        return Person::Third;
    const JapaneseWord* last = lastPredicate();
    const bool isCrowd = (isParticle("が", 1) || isParticle("は", 1)) &&
                         ((last && isOneOf(last->base, {"増える", "減る", "増加", "減少", "多い", "少ない",
                                                        "double", "triple"})) ||
                          (peek(2) && isOneOf(peek(2)->base, {"多い", "少ない"}))); // 教会に行く人が多い
    const bool isMany =
        last && isOneOf(last->base, {"多い", "少ない"}) && isParticle("が", 1); // 井戸水を使う世帯が多い
    if ((peek()->person && isCrowd) || isMany) // 取得する社員が増えている
        return Person::Plural;
    if (peek()->person && isParticle("は", 1) && last && last->ending.request) // 受ける社員は、…してください
        return Person::Plural;
    if (isUsuallyMany(lemmaOf(*peek())) && !isRules) // 育てた野菜
        return Person::Plural;
    // A nominal only for the question, with the head and the plural that たち gives, so that
    // personOf() decides as it does for nouns that are said.
    Nominal described;
    described.head = peek();
    described.plural = peek(1) && peek(1)->suffix && isOneOf(peek(1)->base, {"たち", "達"});
    return personOf(described);
}

// "本がある": there is a book; "銀行はありますか" asks for any.
bool Grammar::isExistence(const Clause& clause) const
{
    static constexpr std::string_view kin[] = {"父",   "母",   "両親", "夫",  "妻",
                                               "主人", "先生", "社長", "部長"};
    // Somebody who is not known yet: けが人, 友達; but 母 and 担当者 are away
    const auto isUnknownPerson = [](const Nominal& somebody) {
        static constexpr std::string_view known[] = {
            "担当者", "責任者", "管理者", "社長", "部長", "課長", "店長", "先生", "母",   "父",
            "両親",   "兄",     "姉",     "弟",   "妹",   "妻",   "夫",   "主人", "息子", "娘"};
        const JapaneseWord& head = *somebody.head;
        return !head.name && !head.pronoun && !somebody.determined && !head.group &&
               (head.person || head.base.ends_with("者") || head.base.ends_with("人")) &&
               std::ranges::find(known, head.base) == std::end(known);
    };
    const Nominal& subject = *clause.roles.subject;
    const Text pointed = subject.before.pieces.text();
    const bool isPointedAt = (pointed.starts_with(u"this") || pointed.starts_with(u"that")) &&
                             pointed.find(u"kind of") == Text::npos;
    const bool isAway = // 私がいない日, 父がいないとき
        clause.predicate.base == "いる" && clause.predicate.ending.negative && !isMain && !subject.asks &&
        !clause.has("に") &&
        (isPersonalPronoun(subject.core.pieces.text()) ||
         (subject.head &&
          (subject.head->name || std::ranges::find(kin, subject.head->base) != std::end(kin))));
    if (isAway)
        return false;
    // "this function" is known, so its place is told: "this function is not in the old version".
    // Only a denial without に may go on to "there is no such …".
    if (isPointedAt && (clause.has("に") || !clause.predicate.ending.negative)) // この機能は旧版にはない
        return false;
    // First what must hold in each case: a finite "be" with nothing linked to it and no question
    // about the subject or its place. Then one of the groups below, by particle and verb. 銀行はありますか
    // passes by the last one, as a question with ある and neither に nor で.
    return clause.verb == "be" && clause.complement.empty() && !clause.has("より下に") &&
           !clause.has("より上に") && clause.form == ClauseForm::Finite &&
           (!clause.roles.topic || (clause.roles.topic->time && clause.predicate.ending.negative)) &&
           clause.predicate.base != "なる" && // 承認が来週になります
           !clause.asksComplement && !subject.asks && !clause.shown.easyTo && !clause.shown.hardTo &&
           !(isInside && std::ranges::any_of(clause.parts, &Nominal::asks)) && // 彼がどこにいるか
           (subject.particle == "が" ||
            (clause.predicate.base == "ある" && subject.particle == "も" && clause.parts.empty()) ||
            (clause.predicate.base == "いる" && subject.particle == "も" && subject.head &&
             !isPointedAt && // 冷たい人もいる
             (subject.head->base == "人" || isUnknownPerson(subject) || isAnimal(subject.head->base))) ||
            (clause.predicate.base == "ある" && subject.particle == "も" && subject.head && !isPointedAt &&
             !subject.determined && !subject.head->pronoun && !subject.head->name) || // 銀行もある
            (clause.predicate.base == "ある" && subject.particle == "は" &&
             (clause.parts.empty() ||
              std::ranges::all_of(clause.parts, // 本件について異議はない
                                  [](const Nominal& part) { return part.particle == "について"; }) ||
              // 電話番号に変更はありません
              (clause.predicate.ending.negative && subject.head &&
               (subject.head->action ||
                isOneOf(subject.head->base, {"問題", "影響", "異常", "誤り", "間違い", "けが", "被害", "変化",
                                             "差", "違い", "効果"}))))) ||
            (clause.predicate.base == "ある" && subject.particle == "は" && subject.head &&
             clause.predicate.ending.negative && !subject.determined && subject.behind.empty() &&
             std::ranges::any_of(clause.parts, // 近くに駐車場はない, but 鍵は机の上にない
                                 [&](const Nominal& part) {
                                     // The order in the text decides. In 近くに駐車場はない the place comes
                                     // before the subject, and the sentence tells what is there;
                                     // in 鍵は机の上にない the key comes first, and its place is told.
                                     return part.head && !part.time && part.particle.starts_with("の") &&
                                            part.head->place.start < subject.head->place.start;
                                 })) ||
            (clause.predicate.base == "いる" && subject.particle == "は" &&
             clause.predicate.ending.negative && subject.head &&
             isUnknownPerson(subject)) || // 負傷者はいなかった
            (clause.predicate.ending.question && clause.predicate.base == "いる" && subject.head &&
             isOneOf(subject.head->base, {"人", "方", "者"}) &&
             !subject.behind.empty()) || // 知っている人はいますか
            (clause.predicate.ending.question && clause.predicate.base == "ある" && !clause.has("に") &&
             !clause.has("で")));
}

English Grammar::existence(Clause& clause)
{
    // Something that is first heard of takes no article of its own, and whole() is asked below to
    // name it as new.
    if (clause.roles.subject->particle == "が" && !clause.roles.subject->determined) // 変な虫がいる
        clause.roles.subject->ownArticle.clear();
    const Nominal& subject = *clause.roles.subject;
    clause.shown.progressive = clause.shown.ongoing = false;         // 手紙がたくさん入っていた
    // The denial is taken off the verb, because "no" before the noun will say it.
    const bool isNone = std::exchange(clause.shown.negative, false); // "there is no reason"
    const bool isOwn = !clause.predicate.ending.question && clause.parts.empty() && subject.head &&
                       subject.particle == "が" && subject.behind.empty() && // but やりたくなる子どももいる
                       isOneOf(subject.head->base, {"子供", "兄弟", "姉妹", "息子", "娘", "孫", "友達",
                                                    "恋人", "妹", "弟", "兄", "姉", "熱", "家族"}) &&
                       isOneOf(platform::toUtf8(joinedSubject), {"he", "she", "they", "I", "we"});
    // The subject of the clause before is the owner: "she is married and has two children". The
    // denial is given back, since "have" needs "does not".
    if (isOwn) { // 彼女は結婚していて、子供が二人いる
        clause.sayWith(u"have", "have");
        clause.person = personNamed(joinedSubject);
        clause.shown.negative = isNone;
        return English(joinSubject(joinedSubject))
            .say(verbPhrase(*clause.wording, clause.shown, clause.person, clause.form, {}))
            .say(whole(subject, true));
    }
    const English verbs = verbPhrase(clause.wording ? *clause.wording : clause.predicate, clause.shown,
                                     clause.person, clause.form, {});
    // A polite ある about an event at a coming time is a plan: 来週は停電があります is "there will be a power
    // cut next week".
    const bool isToCome = // 来週は停電があります
        !clause.shown.past && !clause.predicate.ending.question && clause.predicate.ending.joint.empty() &&
        clause.predicate.ending.polite && !clause.shown.may && !clause.shown.expected && subject.head &&
        (isEvent(subject.head->base) || isOneOf(subject.head->base, {"停電", "断水", "工事", "試験"})) &&
        std::ranges::any_of(clause.parts, [this](const Nominal& part) {
            return part.head && part.time &&
                   (saysFuture(part.head->base) || whole(part).pieces.text().starts_with(u"next "));
        });
    // A copy, so that "your" is dropped only in what is said here.
    Nominal asked = subject; // ご質問がありましたら: no question of yours yet
    asked.yours = false;
    English said;
    if (clause.predicate.ending.question) { // "is there"
        said.say(verbs).say(u"there");
        asksNow = peek() && peek()->base == "。";
    } else {
        said.say(u"there").say(isToCome ? English(u"will be", clause.predicate.number) : verbs);
    }
    const auto almost =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"almost"; });
    // "there is almost no …": it must come before "no", so it is said here and not with the other
    // ways.
    if (isNone && almost != clause.ways.end()) { // ほとんどない
        said.say(*almost);
        clause.ways.erase(almost);
    }
    if (isNone) {
        // Put together without whole(), which could add an article: "no a reason".
        English nothing = English(subject.before).say(subject.core);
        std::vector<Piece>& pieces = nothing.pieces.list;
        for (const std::u16string_view pointed : {u"this kind of", u"that kind of", u"this", u"that"})
            if (!pieces.empty() && pieces.front().text == pointed) { // そのような規定はありません
                pieces.front().text = u"such";
                break;
            }
        // "either time or money" from joinBoth() becomes "neither time nor money". The "no" is
        // then left out below.
        const bool isNeither = !pieces.empty() && pieces.front().text == u"either";
        if (isNeither) { // 時間もお金もない
            pieces.front().text = u"neither";
            for (Piece& piece : pieces)
                piece.text = piece.text == u"or" ? Text(u"nor") : piece.text;
        }
        // The first two pieces, "the" and the one behind it, are removed. More than two must be
        // there, so that something is left to follow "no".
        if (nothing.pieces.list.size() > 2 && nothing.pieces.list.front().text == u"the") // "no the mortgage"
            nothing.pieces.list.erase(nothing.pieces.list.begin(), nothing.pieces.list.begin() + 2);
        said.say(isNeither ? u"" : u"no").say(nothing).say(subject.behind);
    } else {
        said.say(whole(asked, true));
    }
    const auto isLast = [&](const English& way) { // 運転中に本体から異音がする, 特に意見はなかった
        const Text text = way.pieces.text();
        return text.starts_with(u"while ") || (isNone && text == u"especially");
    };
    for (const English& way : clause.ways)
        if (!isLast(way))
            said.say(way);
    // The parts are said from last to first, as English puts the place nearest to the verb behind
    // the thing and the time at the end. The spans are put in order before, because the loop turns
    // them round.
    keepSpansInOrder(clause.parts);
    for (auto part = clause.parts.rbegin(); part != clause.parts.rend(); ++part)
        said.say(part->particle.empty()                           ? Text()
                 : part->particle == "に" && isOnSurface(subject) ? Text(u"on")
                                                                  : prepositionFor(*part, clause.verb, false),
                 part->particleWord)
            .say(asObject(*part));
    for (const English& way : clause.ways)
        if (isLast(way))
            said.say(way.pieces.text() == u"especially" ? English(u"in particular") : way);
    return said;
}

// "この機能は利用できる", "書類は提出しなければならない": a thing is used or handed in.
bool Grammar::isDoneToSubject(const Clause& clause) const
{
    const std::optional<Nominal>& subject = clause.roles.subject;
    const Ending& shown = clause.shown;
    const bool isDevices = // 腕時計が受信できる電波: what it can receive
        clause.form == ClauseForm::Relative && subject && subject->particle == "が" &&
        readsSignals(clause.predicate);
    if (isDevices)
        return false;
    const bool isPointedAt = // これは返品できません
        subject && subject->head &&
        isOneOf(subject->head->base, {"これ", "それ", "あれ", "これら", "それら"});
    // この機能は利用できる: a thing as subject, no object, a verb that needs one, and "can". Then the thing
    // is not the doer, and the clause becomes "can be used". People and groups as subject stay
    // active, as they can be the doers.
    return subject && subject->head &&
           (isPointedAt || (!subject->head->pronoun && !subject->head->name &&
                            !isPersonalPronoun(subject->core.pieces.text()))) &&
           !clause.roles.object && !clause.verb.starts_with("be ") && !clause.predicate.ending.passive &&
           shared.empty() &&
           (shown.potential || (shown.may && subject->particle == "は") ||
            (shown.planned && subject->particle == "は" && !shown.intends) ||
            (shown.must && !shown.perhaps) || shown.need || shown.should || shown.shall) &&
           ((clause.predicate.needsObject && !subject->head->person && !subject->head->group) ||
            (!subject->head->person && isOneOf(clause.predicate.base, {"通る", "渡る"}) &&
             (subject->head->base.ends_with("道") ||
              isOneOf(subject->head->base, {"道路", "橋", "トンネル"}))) ||
            (!subject->head->person &&
             isOneOf(clause.verb,
                     {"search for", "use",     "change",  "open",     "save",    "select", "buy",
                      "print",      "delete",  "set",     "purchase", "confirm", "submit", "pay",
                      "send",       "replace", "install", "return",   "speak",   "drink",  "eat",
                      "read",       "trust",   "believe", "repair",   "fix",     "cancel", "exchange"})));
}

// 誰と行きましたか: "who did you go with"
static Text prepositionLeft(const Clause& clause)
{
    // Must be asked before askedFor() erases the part. Without a part that is asked for, or if it
    // is a time, nothing is left behind the verb.
    const auto part = std::ranges::find_if(clause.parts, &Nominal::asks);
    if (part == clause.parts.end() || !part->head || part->time)
        return {};
    const bool isWho = isOneOf(part->head->base, {"誰", "だれ", "どなた"});
    if (part->particle == "に" && part->head->base == "何" && clause.verb == "use") // 何に使うのですか
        return u"for";
    if (part->particle == "のために") // 何のために勉強しているの？
        return u"for";
    // どこから, 何から and 誰から leave "from" at the end. For other nouns the text is empty.
    if (part->particle == "から")
        return isWho || isOneOf(part->head->base, {"どこ", "何", "番線", "何番線"}) ? u"from" : u"";
    if (part->particle == "と")
        return isWho && !isOneOf(clause.verb, {"marry", "meet", "consult"}) ? u"with" : u"";
    if (part->particle != "に" || !isWho)
        return {};
    // The verb decides what に means with a person: one receives from, but gives to. For other
    // verbs no preposition is left over.
    return isOneOf(clause.verb, {"receive", "borrow", "get", "learn"}) ? u"from"
           : isOneOf(clause.verb, {"give", "lend", "send", "show", "sell", "speak", "talk", "write", "say",
                                   "explain", "hand", "return", "apologize", "deliver"})
               ? u"to"
               : u"";
}

// とても使いやすい: "is very easy to use"
static void sayHowEasy(Clause& clause, English& verbs, const std::vector<JapaneseWord>& words)
{
    const bool isCompared = // ドライバーよりレンチのほうが使いやすい
        clause.has("より") || std::ranges::any_of(words, [](const JapaneseWord& word) {
            return isOneOf(platform::toUtf8(word.surface), {"のほうが", "の方が"});
        });
    // "is easy to use" has "easy to" at place 3; its 7 letters are replaced, which gives "is
    // easier to use".
    if (isCompared)
        for (Piece& piece : verbs.pieces.list)
            for (const auto& [plain, more] :
                 {std::pair(u"easy to", u"easier to"), {u"hard to", u"harder to"}})
                if (const std::size_t place = piece.text.find(plain); place != Text::npos)
                    piece.text.replace(place, std::char_traits<char16_t>::length(plain), more);
    const auto degree = std::ranges::find_if(clause.ways, [](const English& way) {
        return isOneOf(platform::toUtf8(way.pieces.text()),
                       {"very", "quite", "a little", "so", "extremely", "really", "fairly", "slightly"});
    });
    if (degree == clause.ways.end())
        return;
    for (Piece& piece : verbs.pieces.list)
        for (const std::u16string_view ease : {u"easy to", u"hard to", u"difficult to"})
            if (const std::size_t place = piece.text.find(ease); place != Text::npos) {
                // The degree goes inside the piece, right before "easy": "is very easy to use".
                // The return is needed, since the erase makes degree invalid for further rounds.
                piece.text.insert(place, degree->pieces.text() + u" ");
                clause.ways.erase(degree);
                return;
            }
}

// The verb behind its subject, or around it in a question.
English Grammar::sayVerbs(Clause& clause, const English& subject)
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    std::optional<Nominal>& object = clause.roles.object;
    // If the subject itself is asked for, English keeps the order of a statement: "who wrote this"
    // without "did". The question is therefore taken out of shown.
    const bool asksWho = clause.roles.subject && clause.roles.subject->asks; // "who wrote this"
    clause.shown.question = clause.shown.question && !asksWho;
    English question;
    const bool isToDo = clause.form == ClauseForm::Infinitive && isInside; // "where to go"
    if (((clause.form == ClauseForm::Finite && (ending.question || isInside)) || isToDo) && !asksWho) {
        if (object && object->asks) {
            // whole() first and then reset: the object goes to the front, and sayObject() must not
            // find it any more.
            clause.asksObject = true;
            question = whole(*object);
            object.reset();
            if (clause.verb == "wait") // 何を待っているのですか
                clause.ways.push_back(English(u"for", predicate.number));
        } else {
            // In どの店に行っても the shop is asked for by what stands before it, so its "to" is left
            // behind the verb. This and prepositionLeft() read the part that askedFor() takes away
            // next.
            const bool isGoal =
                isOneOf(clause.verb, {"go", "come", "return", "move", "travel"}) && // どの店に行っても
                std::ranges::any_of(clause.parts, [](const Nominal& part) {
                    return part.asks && isOneOf(part.particle, {"に", "へ"}) && part.head &&
                           part.head->part == Part::Noun && !part.head->asks && !part.time;
                });
            clause.asksObject = std::ranges::any_of(clause.parts, [](const Nominal& part) {
                return part.asks && part.particle == "と" && part.head && part.head->base == "何";
            }); // 何と言いましたか
            const Text left = prepositionLeft(clause);
            question = askedFor(clause.parts);
            // "to" belongs right behind the verb and goes to the front of the ways; the other
            // prepositions close the clause and go to the end.
            if (isGoal)
                clause.ways.insert(clause.ways.begin(), English(u"to", predicate.number));
            else if (!left.empty())
                clause.ways.push_back(English(left, predicate.number));
        }
    }
    const bool invites = ending.invites && !clause.isYetToCome && !isDoneByThings(predicate) &&
                         !clause.roles.subject && question.empty() && clause.verb != "be" &&
                         !isOneOf(clause.verb, {"understand", "know"}) && clause.form == ClauseForm::Finite &&
                         !isOneOf(predicate.base, {"思う", "感じる", "覚える", "疲れる", "困る", "飽きる",
                                                   "おかしい", "信じる", "気づく", "気付く", "要る", "いる"});
    English verbs;
    // An empty ending is given to verbPhrase(), so the denial of 食べませんか is gone: "would like to
    // eat". asked() then makes "would you like to eat".
    if (invites) // 食べませんか
        verbs = English(u"would", predicate.number)
                    .say(u"like", predicate.number)
                    .say(verbPhrase(predicate, {}, clause.person, ClauseForm::Infinitive, {}));
    else
        verbs = verbPhrase(clause.wording ? *clause.wording : predicate, clause.shown, clause.person,
                           clause.form, clause.complement);
    if (const Text owner = ownerIn(clause); !owner.empty()) {
        nameOwner(verbs.pieces, owner);
        if (clause.roles.object) // 彼は自分が嫌いだ: himself
            nameOwner(clause.roles.object->core.pieces, owner);
        for (Nominal& part : clause.parts)
            nameOwner(part.core.pieces, owner);
    }
    if (clause.shown.easyTo || clause.shown.hardTo)
        sayHowEasy(clause, verbs, words);
    // Before the verbs are turned round: "have already eaten" has its adverb in place, and asked()
    // moves only the "have".
    verbs = withFrequency(clause, std::move(verbs));
    // A question inside another clause keeps the order "where he went": question word, subject,
    // verbs. Only a finite question of its own goes on.
    if (!ending.question || clause.form != ClauseForm::Finite)
        return question.say(subject).say(withManner(clause, std::move(verbs)));
    if (peek() && peek()->base == "。")
        asksNow = true;
    return asksWho ? English(subject).say(verbs) : question.say(asked(subject, verbs));
}

// "you" and "did buy" are "did you buy".
English Grammar::asked(const English& subject, const English& verbs) const
{
    English question;
    bool first = true;
    // "did", "buy" with "you" gives "did you buy". "were late" is one piece and is cut at its
    // first space: "were you late". Later pieces are said whole.
    for (const Piece& piece : verbs.pieces.list) {
        if (piece.text == u" ")
            continue;
        const std::size_t helper = first ? piece.text.find(u' ') : Text::npos; // "were late", "do not"
        question.say(piece.text.substr(0, helper), piece.word);
        if (first)
            question.say(subject);
        if (helper != Text::npos)
            question.say(piece.text.substr(helper + 1), piece.word);
        first = false;
    }
    return question;
}

// What a question asks for, which English says first: "where", "which book".
English Grammar::askedFor(std::vector<Nominal>& parts)
{
    // The word that gather() kept is used up here, so it cannot turn up in the next question. A
    // part that is asked for follows it.
    English question = std::exchange(questionWord, {});
    const auto part = std::ranges::find_if(parts, &Nominal::asks);
    if (part == parts.end())
        return question;
    // いつまで is "until when" and いつまでに "by when". The longer particle begins with the shorter one,
    // so it has to be tested inside.
    if (part->particle.starts_with("まで") && part->head && part->head->base != "どこ")
        question.say(part->particle.starts_with("までに") ? u"by" : u"until", part->particleWord);
    question.say(whole(*part));
    parts.erase(part);
    return question;
}

// What "be" links to the subject: a noun with だ, which is the last thing said, or an adjective.
English Grammar::complementOf(const JapaneseWord& predicate, std::vector<Nominal>& parts)
{
    if (predicate.part == Part::Verb)
        return {};
    if (!parts.empty() && parts.back().head && parts.back().head->place == predicate.place) {
        // Moved out and popped before the subject is looked for, so that the noun cannot be found
        // as its own subject.
        Nominal noun = std::move(parts.back());
        parts.pop_back();
        const auto subject = std::ranges::find_if(parts, isSubject);
        const bool isOneOfMany = subject != parts.end() && subject->head && noun.head->person &&
                                 !noun.determined && !noun.bare && !noun.plural &&
                                 personOf(*subject) == Person::Plural;
        if (isOneOfMany) // ほとんどの参加者は学生です
            makePlural(noun);
        // 夕食は七時です: a meal does not equal an hour, so the noun becomes a time with に and gets a
        // preposition: "at seven". With a time as subject it stays a plain complement.
        const bool isWhen = noun.head && !noun.asks && subject != parts.end() && subject->head &&
                            (isOneOf(noun.head->base, {"時", "日"}) || noun.head->base.ends_with("曜日"));
        if (isWhen && !subject->time &&
            (isOf(*subject->head, "Meal") || isOf(*subject->head, "Event") || isEvent(subject->head->base) ||
             isOneOf(subject->head->base, {"試合", "試験", "面接", "コンサート", "出発", "到着", "開場",
                                           "開店", "閉店", "開演"}))) {
            noun.particle = "に"; // 夕食は七時です
            noun.time = true;
            return English(prepositionFor(noun, "be", false)).say(whole(noun));
        }
        return complementOf(noun);
    }
    English adjective = predicate.base == "同じ" ? English(u"the same", predicate.number) : textOf(predicate);
    if (isSoMuch(predicate))
        adjective = English(u"so").say(adjective);
    const bool isPreferred =
        isOneOf(predicate.base, {"年上", "年下"}) || (predicate.base.ends_with("い") && growsTogether()) ||
        std::ranges::any_of(
            words,
            [&](const JapaneseWord& word) { // but 未成年の方が申し込む場合は、必要です
                // The comparison does not count if a verb stands between the word and the
                // predicate, because the side is then taken in that verb's clause.
                const bool isSaidOfOther = std::ranges::any_of(words, [&](const JapaneseWord& other) {
                    return other.part == Part::Verb && other.predicate &&
                           other.place.start > word.place.start && other.place.start < predicate.place.start;
                });
                return !isSaidOfOther && (word.surface == u"のほうが" || word.surface == u"の方が");
            }) ||
        std::ranges::any_of(parts, [](const Nominal& part) { // どちらが大きいですか
            return part.asks && part.head && part.head->base == "どちら";
        });
    // An amount without a particle, as 30% or 5分. "the past 5 years" is a time and no difference.
    const auto isShare = [](const Nominal& part) {
        return part.particle.empty() && part.head &&
               !part.before.pieces.text().starts_with(u"the past") && // 過去5年、事故が多い
               isOneOf(part.head->base, {"割",       "%",    "％",     "パーセント", "円", "ドル", "センチ",
                                         "メートル", "キロ", "グラム", "歳",         "年", "時間", "分",
                                         "度",       "倍",   "点",     "ポイント",   "つ", "秒",   "日"});
    };
    const auto share = std::ranges::find_if(parts, isShare);
    const bool isAmount = share != parts.end() && isOneOf(predicate.base, {"多い", "少ない"});
    const bool isOfClock = share != parts.end() && isOneOf(lemmaOf(predicate), {"slow", "fast"});
    // A clock is 5 minutes slow, not slower. This returns before the comparative below.
    if (isOfClock) { // 時計が5分遅れている: "5 minutes slow"
        adjective = English(share->before).say(share->core).say(adjective);
        parts.erase(share);
        return adjective;
    }
    // 消費電力が30%少ない: "few" does not fit an amount. It becomes "low", then "lower" by comparative(),
    // and with the share in front "30% lower".
    if (isAmount) // 消費電力が30%少ない
        adjective = English(predicate.base == "多い" ? u"high" : u"low", predicate.number);
    const bool isOwnMeasure = // 身長は10センチ高い
        share != parts.end() &&
        isOneOf(predicate.base, {"高い",   "低い",   "長い", "短い", "重い", "軽い", "広い",   "狭い",
                                 "深い",   "浅い",   "厚い", "薄い", "早い", "遅い", "速い",   "安い",
                                 "大きい", "小さい", "若い", "遠い", "暑い", "寒い", "暖かい", "expensive"});
    const bool isCompared =
        isAmount || isOwnMeasure || (share != parts.end() && isPreferred) || // B社のほうが5万円ほど安い
        (share != parts.end() && isOneOf(predicate.base, {"年上", "年下"})) ||
        (share != parts.end() && std::ranges::any_of(parts, [](const Nominal& part) {
             return isOneOf(part.particle,
                            {"より", "に比べて", "と比べて", "に比べ", "と比べ", "と比較して"});
         }));
    const bool isElder = isOneOf(predicate.base, {"年上", "年下"}); // 三歳年下です
    if (isPreferred || isCompared || isElder ||
        std::ranges::find(parts, "より", &Nominal::particle) != parts.end())
        adjective = comparative(adjective);
    // The share is now in the complement and is erased, or it would be said again as a
    // circumstance.
    if (isCompared || (isElder && share != parts.end())) { // 他社と比べて二割ほど高い
        adjective = English(share->before).say(share->core).say(adjective);
        parts.erase(share);
    }
    // Only the first "as" is said here, and the adjective is one that fits it: "tall" for people,
    // and "good" or "bad" for skill.
    const auto equal = std::ranges::find(parts, "ほどに", &Nominal::particle);
    if (equal != parts.end()) { // 昨日ほど寒くない, 父ほど高くない
        const bool isPerson =
            equal->head && (equal->head->person || equal->head->pronoun || equal->head->name);
        if (isPerson && isOneOf(predicate.base, {"高い", "低い"}))
            adjective = English(predicate.base == "高い" ? u"tall" : u"short", predicate.number);
        if (isOneOf(predicate.base,
                    {"上手", "得意", "下手", "苦手"})) // "as good as", though one is good at it
            adjective =
                English(isOneOf(predicate.base, {"上手", "得意"}) ? u"good" : u"bad", predicate.number);
        adjective = English(u"as").say(adjective);
    }
    if (predicate.ending.excess)
        adjective = English(u"too").say(adjective);
    // もっと and "er" would say the same twice, so "more" is dropped and the comparative says it.
    if (modifier.pieces.text() == u"more") { // もっと早い
        modifier = {};
        return comparative(adjective);
    }
    // Used up by the exchange, so that "very" does not stay for the next adjective.
    return std::exchange(modifier, {}).say(adjective); // "very" good
}

// 会議中です, 発送前であれば, この製品は家庭用です
English Grammar::complementOf(const Nominal& noun) const
{
    // The noun must have a head. If that head is 中 itself, the event is the word read before it.
    if (noun.relation == "中" && isEvent(noun.head->base == "中" ? words[at - 1].base : noun.head->base))
        return English(u"in").say(whole(noun, true)); // 会議中です
    if (noun.relation == "中" && isOneOf(noun.head->base, {"電話", "通話"}))
        return English(u"on the phone", noun.head->number); // 電話中です
    const Text activity = noun.core.pieces.text();
    if (activity.starts_with(u"being ")) // 修理中なので
        return English(activity, noun.head->number);
    if (noun.relation == "中" &&
        isOneOf(platform::toUtf8(activity), {"meeting", "conference", "interview", "class", "lecture"}))
        return English(u"in").say(whole(noun, true));                               // 会議中なので
    if (noun.relation == "中" && (activity == u"leave" || activity == u"vacation")) // 休暇中なので
        return English(u"on").say(activity, noun.head->number);
    if (noun.relation == "中" &&
        (activity.find(u"trip") != Text::npos || activity.find(u"vacation") != Text::npos))
        return English(u"on").say(whole(noun, true));                 // 出張中です
    if (isOneOf(noun.relation, {"前", "後", "以前", "以後", "以降"})) // 発送前であれば
        return English(prepositionNamed(noun.relation), noun.particleWord).say(whole(noun));
    const Text rest = noun.behind.pieces.text();
    // もの adds nothing here: with "thing under development" only the words behind it are said,
    // which gives "is under development".
    if (isOneOf(noun.head->base, {"もの", "物"}) && noun.before.empty() &&
        noun.core.pieces.list.size() == 1 &&
        (rest.starts_with(u"under ") || rest.starts_with(u"for ") || rest.starts_with(u"about ") ||
         rest.starts_with(u"intended ")))
        return noun.behind; // 画面は開発中のものです
    // Counted in bytes, 3 for each kanji in UTF-8: 家庭用 has 9 and passes, 専用 has 6 and does not, as
    // too little would be left before 用.
    const bool isUse = noun.head->base.ends_with("用") && noun.head->base.size() > 6 && noun.behind.empty() &&
                       !noun.head->action && noun.core.pieces.list.size() == 1; // この製品は家庭用です
    Text quality = qualityOf(noun);
    if (isUse && !quality.empty() && !hasPreposition(platform::toUtf8(quality)))
        return English(u"for").say(quality, noun.head->number).say(u"use");
    const bool isDegree =
        isOneOf(platform::toUtf8(noun.before.pieces.text()), {"very", "too", "quite", "so", "much"});
    // A noun that stands for a quality is said like an adjective, without an article. This holds
    // only if nothing but a degree such as "very" surrounds it.
    if (!quality.empty() && (noun.before.empty() || isDegree) && noun.behind.empty())
        return English(noun.before).say(std::move(quality), noun.head->number);
    return whole(noun, !noun.adjective && noun.behind.empty());
}

// 誰も and 何も with a verb that denies are "nobody" and "nothing", and the verb denies no more.
bool Grammar::denyWithNoun(std::vector<Nominal>& parts, std::string_view verb, bool isPassive) const
{
    // Looked at first, and the return leaves every other part as it is, so the sentence denies
    // once.
    for (Nominal& part : parts) // いずれの当事者も…負わない
        if (!part.before.empty() && part.before.pieces.list.front().text == u"either" &&
            isOneOf(part.particle, {"も", "は"})) {
            part.before.pieces.list.front().text = u"neither";
            return true;
        }
    const auto found = std::ranges::find_if(parts, [](const Nominal& part) {
        return part.particle == "も" && part.head && isOneOf(part.head->base, {"誰", "だれ", "何", "どこ"});
    });
    if (found == parts.end())
        return false;
    const bool isThing = found->head->base == "何", isPlace = found->head->base == "どこ";
    found->core = English(isThing ? u"nothing" : isPlace ? u"no place" : u"nobody", found->head->number);
    // "nothing" is taken as the object, except in a passive and with verbs that things do by
    // themselves. For 壊れる and its like gather() puts it back to が.
    if (!isPassive && isThing && !isOneOf(verb, {"be", "exist", "happen", "occur", "change"}))
        found->particle = "を";
    if (!isThing && !isPassive) { // そのことは誰も知らない: it is nobody who does
        found->particle = "が";
        // With "nobody" as subject, the は of the thing can no longer mean the subject: そのことは誰も知らない
        // is "nobody knows that". Times, people and verbs such as "go" keep their は.
        for (Nominal& part : parts)
            if (part.particle == "は" && !part.time && !isActor(part) &&
                !isOneOf(verb, {"be", "exist", "come", "go"}))
                part.particle = "を";
    }
    return true;
}

} // namespace translation::je
