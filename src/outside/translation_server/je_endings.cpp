/*
 * Reads what trails a verb, adjective or noun in a list of morphemes and records it as flags and a
 * joint in the word's Ending. readEnding drives it: in each round it offers the pieces at the
 * shared position `at` to readDuty, which knows whole idioms, and then to readStep, which tries a
 * row of small readers in a fixed order. A reader that knows the pieces sets flags, moves `at`
 * past them and answers More or Last; one that does not answers None and leaves `at` where it was.
 * Flags set by an earlier piece steer how later ones are read, so the order of the tests carries
 * meaning throughout.
 */
#include "outside/translation_server/je_endings.h"

#include "outside/translation_server/je_requests.h"
#include "outside/translation_server/je_unreal.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// Adjectives count as nominal here as well as nouns, since both take だ or です to make a sentence;
// whatever is not a verb passes.
bool isNominal(const JapaneseWord& word)
{
    return word.part != Part::Verb;
}

// Narrower than isNominal: adjectives fail. Readers use it to keep a bare noun from taking endings
// that need a predicate before them.
bool isThing(const JapaneseWord& word)
{
    return word.part == Part::Noun || word.part == Part::Number;
}

} // namespace

// `ahead` counts morphemes from `at`. Past the end of the list the answer is false, so callers may
// probe several pieces ahead without checking the length first.
bool EndingReader::isBase(std::string_view base, std::size_t ahead) const
{
    return peek(ahead) && isSame(peek(ahead)->base, base);
}

// これは私が買ったものです says what this is.
bool EndingReader::isThingNamed() const
{
    return !list.empty() && isOneOf(platform::toUtf8(list.front().base), {"これ", "それ", "あれ"});
}

// Joins surfaces one morpheme at a time and returns how many morphemes make up one of the texts,
// not how many characters. A text must end on a morpheme border. The shortest match wins: with なくて
// and も as separate pieces, a search for なくても or なくて stops at なくて, and the caller has to look for
// も itself. 0 means that nothing matched.
std::size_t EndingReader::lengthOfAny(std::initializer_list<std::u16string_view> texts,
                                      std::size_t ahead) const
{
    Text text;
    for (std::size_t count = 1; peek(ahead + count - 1); ++count) {
        text += peek(ahead + count - 1)->surface;
        if (std::ranges::find(texts, text) != texts.end())
            return count;
        // Once no text begins with what has been joined so far, longer joins cannot match either,
        // so the walk ends here instead of running to the end of the sentence.
        if (std::ranges::none_of(texts, [&](std::u16string_view whole) { return whole.starts_with(text); }))
            break;
    }
    return 0;
}

// The stretch is half open: a morpheme that starts exactly at its end is outside. Only the start
// of the morpheme is tested, so one that begins inside and reaches beyond still counts as held.
bool EndingReader::holds(const FixedStretch& stretch, const Morpheme& morpheme)
{
    return stretch.place.start <= morpheme.place.start && morpheme.place.start < stretch.place.end();
}

bool EndingReader::isFixed(const Morpheme& morpheme) const
{
    // Stretches without pieces do not stop the reading of an ending; only those that have some do.
    return std::ranges::any_of(fixed, [&](const FixedStretch& stretch) {
        return !stretch.pieces.empty() && holds(stretch, morpheme);
    });
}

// ない, ません behind a verb; 0 when nothing is denied there.
std::size_t EndingReader::denialLength(std::size_t ahead) const
{
    // ます alone denies nothing; it only shifts the search by one. ない gives 1, ます with ん behind it
    // gives 2, and ます with た behind it gives 0.
    const std::size_t polite = isBase("ます", ahead) ? 1 : 0;
    const bool denies =
        isBase("ない", ahead + polite) || isBase("ん", ahead + polite) || isBase("ぬ", ahead + polite);
    return denies ? polite + 1 : 0;
}

// いけない, なりません, だめ
std::size_t EndingReader::refusalLength(std::size_t ahead) const
{
    if (const std::size_t wrong = lengthOf({u"だめ", u"ダメ", u"駄目"}, ahead))
        return wrong;
    // いける and なる refuse only when denied. For なりません the denial ます, ん is 2 long, so the whole is 3;
    // a plain なる gives 0 and is left to the other readers.
    const std::size_t denial = isBase("いける", ahead) || isBase("なる", ahead) ? denialLength(ahead + 1) : 0;
    return denial ? denial + 1 : 0;
}

// いい, かまいません
std::size_t EndingReader::consentLength(std::size_t ahead) const
{
    if (isBase("いい", ahead) || isBase("よい", ahead) || isBase("良い", ahead) ||
        isBase("よろしい", ahead) || isBase("大丈夫", ahead) || isBase("結構", ahead))
        return 1;
    // Like refusalLength, but here the denied verb grants something: かまいません counts 3 morphemes,
    // whereas いい above counts 1 without any denial.
    const std::size_t denial = isBase("かまう", ahead) || isBase("構う", ahead) ? denialLength(ahead + 1) : 0;
    return denial ? denial + 1 : 0;
}

// What must, must not, may or need not be done. Its denials are part of the idiom: なければなりません
// says that something must be done. False when no such idiom begins here.
bool EndingReader::readDuty(JapaneseWord& word)
{
    Ending& ending = word.ending;
    // Shared ending of the successful branches: it marks the word as a predicate, gives nouns and
    // adjectives a copula and steps over the idiom. The flag of the branch is set first, by the
    // left side of the comma in the return.
    const auto found = [&](std::size_t length) {
        word.predicate = true;
        ending.copula = ending.copula || word.part != Part::Verb;
        at += length;
        return true;
    };
    // Behind a noun that is not yet a predicate, では or でも is the noun's own particle. Surfaces in
    // い or く are let through, so that adjectives such as 高く can still take てもいい.
    const bool isNounsParticle = word.part != Part::Verb && peek()->is("助詞") && !word.predicate &&
                                 !word.surface.ends_with(u'い') && !word.surface.ends_with(u'く');
    if (isNounsParticle) // ここではだめです
        return false;
    // The condition and the refusal are measured apart and added: なけれ, ば is 2 and なり, ませ, ん is 3,
    // so `at` moves by 5. Neither denial reaches ending.negative, which would turn "must" into
    // "must not".
    const std::size_t unless =
        lengthOf({u"なければ", u"なけりゃ", u"なきゃ", u"なくては", u"なくちゃ", u"ないと", u"ねば"});
    const std::size_t refusal = unless ? refusalLength(unless) : 0;
    // なきゃ and なくちゃ may stand without their refusal, but only at the end of the list or right
    // before 。; elsewhere they could still be an ordinary condition.
    const bool isLeftOut = lengthOf({u"なきゃ", u"なくちゃ"}) && (!peek(unless) || isSurface("。", unless));
    if (refusal || isLeftOut)
        return ending.must = true, found(unless + refusal);
    if (const std::size_t forced =
            lengthOf({u"ざるを得", u"ざるをえ", u"ないわけにはいか", u"ないわけにはいき"}))
        if (const std::size_t denial = denialLength(forced))
            return ending.must = true, found(forced + denial);
    // must together with negative stands for "must not": 入ってはいけない. The refusal is swallowed here,
    // so its ない is not counted a second time.
    if (const std::size_t done = lengthOf({u"ては", u"では", u"ちゃ", u"じゃ"}))
        if (const std::size_t forbidden = refusalLength(done))
            return ending.must = ending.negative = true, found(done + forbidden);
    if (const std::size_t better = lengthOf({u"方が", u"ほうが"}))
        if (const std::size_t consent = consentLength(better)) {
            // The た of 行った方がいい was already read as past in an earlier round, yet the advice
            // concerns what is still to be done, so the flag is taken back.
            ending.past = false; // 行った方がいい
            return ending.should = true, found(better + consent);
        }
    if (const std::size_t limit =
            lengthOf({u"とは限ら", u"とは限り", u"とはかぎら", u"とはかぎり"})) // 安いとは限らない
        if (const std::size_t denial = denialLength(limit))
            return ending.notSo = true, found(limit + denial);
    if (const std::size_t reason = lengthOf({u"わけでは", u"訳では"})) {
        const std::size_t exists = isBase("ある", reason) ? 1 : 0;
        if (const std::size_t denial = denialLength(reason + exists))
            return ending.notSo = true, found(reason + exists + denial);
    }
    // と gives advice only behind a verb; behind a noun or adjective it is left to the other
    // readers.
    const bool isAdvised =
        isSurface("ば") || isSurface("たら") || (isSurface("と") && word.part == Part::Verb);
    if (const std::size_t advised = isAdvised ? 1 : 0)
        if (const std::size_t consent = consentLength(advised); // 誰に聞けばいいですか
            consent && !(peek(advised + consent) && peek(advised + consent)->is("名詞") &&
                         peek(advised + consent)->detail == "一般")) // 合わせるとよい写真になる
            return ending.should = true, found(advised + consent);
    const bool isFree =
        isSurface("て") && (isBase("構う", 1) || isBase("かまう", 1)); // 置いておいて構いません
    if (const std::size_t consent = isFree ? consentLength(1) : 0)
        return ending.may = true, found(1 + consent);
    // need with negative stands for "need not". The も is added by hand because the search may
    // already have stopped at なくて. This test comes before the one for ても, which grants leave
    // instead.
    if (std::size_t omitted = lengthOf({u"なくても", u"なくて"})) {
        omitted += isSurface("も", omitted) ? 1 : 0;
        if (const std::size_t consent = consentLength(omitted))
            return ending.need = ending.negative = true, found(omitted + consent);
    }
    if (const std::size_t done = lengthOf({u"ても", u"でも"}))
        if (const std::size_t consent = consentLength(done))
            return ending.may = true, found(done + consent);
    return false;
}

bool EndingReader::readRequest(Ending& ending)
{
    // The first character is a quick filter that spares joining the rest of the sentence at pieces
    // where no request can begin.
    if (!peek() || !mayBeginRequest(peek()->surface[0]))
        return false;
    Text rest;
    for (std::size_t i = 0; peek(i) && peek(i)->detail != "句点"; ++i)
        rest += peek(i)->surface;
    const Request request = requestAt(rest);
    // requestAt measures in characters while `at` counts morphemes, so surfaces are added up until
    // they reach the request's length. If the sum overshoots, the request would end inside a
    // morpheme and is refused, as it is when ん follows directly.
    std::size_t count = 0, length = 0;
    for (; length < request.length; ++count)
        length += peek(count)->surface.size();
    if (request.length == 0 || length != request.length || isSurface("ん", count))
        return false;
    at += count;
    // A request that closes with たく, with or without a comma, leaves the sentence open, so the
    // joint is noted before the two readings below part ways.
    if (list[at - 1].surface == u"たく" || (list[at - 1].surface == u"、" && list[at - 2].surface == u"たく"))
        ending.joint = "たく";
    // exchange reads the causative and clears it in one go. "Let me send" is then kept as the
    // writer's own wish, without a trace of making somebody do something.
    if (std::exchange(ending.causative,
                      false)) { // 送らせていただきたく存じます: it is the writer who wants to
        ending.desire = ending.polite = ending.offers = true;
        return true;
    }
    ending.request = true;
    (request.isQuestion ? ending.could : ending.please) = true;
    // These flags may stem from pieces before the request, such as a polite or potential form;
    // left on, they would colour the request as an offer or an ability.
    ending.honors = ending.offers = ending.potential = false;
    return true;
}

// "送っていただけると助かります" and ご対応くださいますようお願い申し上げます ask, too.
void EndingReader::readHope(Ending& ending, std::size_t wish)
{
    // ば may be followed by と, as in いただければと存じます, which makes the joint 2 pieces long. 思う counts as
    // hope only in that form; a plain と思う is an opinion.
    const std::size_t joint = isSurface("ば", wish) && isSurface("と", wish + 1) ? 2 : 1;
    const bool isWish = isSurface("と", wish) || isSurface("ば", wish) || isSurface("たら", wish);
    const bool isHoped = isBase("助かる", wish + joint) || isSurface("幸い", wish + joint) ||
                         isBase("ありがたい", wish + joint) || isBase("嬉しい", wish + joint) ||
                         isBase("うれしい", wish + joint) || isBase("存じる", wish + joint) ||
                         (joint == 2 && isBase("思う", wish + joint));
    if (isSurface("よう", wish)) { // ご対応くださいますようお願い申し上げます
        const std::size_t asked = wish + (isSurface("に", wish + 1) ? 2 : 1);
        if (isSurface("お願い", asked)) {
            ending.request = ending.please = true;
            ending.byOthers = false;
            // Counts up to お願い, and one more if a verb such as する or 申し上げる carries it. With よう at
            // 1, に at 2, お願い at 3 and 申し上げ at 4, `at` moves by 5; without that verb it moves by 4.
            // A ます behind it is left for the main loop.
            at += asked + 2 -
                  (isBase("する", asked + 1) || isBase("いたす", asked + 1) || isBase("致す", asked + 1) ||
                           isBase("申し上げる", asked + 1)
                       ? 0
                       : 1);
            return;
        }
    }
    if (isWish && isHoped) {
        ending.request = ending.could = true;
        ending.byOthers = false;
        at += wish + joint + 1;
        while (peek() && peek()->is("助動詞"))
            ++at;
    }
}

// What others do for somebody, behind て: ください, くれませんか, いただけないでしょうか ask for it,
// whatever they deny; 来てくれない tells of it. False when there is no such verb.
bool EndingReader::readFavour(Ending& ending)
{
    if (readRequest(ending))
        return true;
    const std::size_t done = isBase("いただく") || isBase("頂く") ? lengthOf({u"て", u"ても"}, 1) : 0;
    const std::size_t consent = done ? consentLength(1 + done) : 0;
    if (consent) { // 処分していただいて構いません
        ending.may = ending.honors = true;
        at += 1 + done + consent;
        return true;
    }
    // MeCab takes いただけません for い-た-だけ-ません.
    std::size_t verb = lengthOf({u"いただけ"});
    for (const char* base : {"くださる", "下さる", "くれる", "いただける", "頂ける", "もらえる"})
        if (verb == 0 && isBase(base))
            verb = 1;
    if (verb == 0)
        return false;
    // `end` runs over the auxiliaries behind the verb, so the tests below can see whether た, か or
    // a condition closes the phrase before anything is consumed.
    std::size_t end = verb;
    while (peek(end) && peek(end)->is("助動詞"))
        ++end;
    const bool wasDone = std::any_of(list.begin() + static_cast<std::ptrdiff_t>(at + verb),
                                     list.begin() + static_cast<std::ptrdiff_t>(at + end),
                                     [](const Morpheme& tense) { return tense.surface == u"た"; });
    // With た among the auxiliaries the favour has already happened, and か asks about that rather
    // than for the favour.
    const bool asks = !wasDone && (isSurface("か", end) || isSurface("？", end));
    // たら is itself an auxiliary and lies within the run, hence end - 1, while ば and と stand behind
    // it. Such open conditions are kept from being read as an ability, so that readHope can make
    // them a request.
    const bool isOpen = isSurface("ば", end) || isSurface("と", end) || isSurface("たら", end - 1);
    const bool isAble = !asks && !wasDone && !isOpen && (isBase("いただける") || isBase("頂ける"));
    const bool orders = peek()->form.starts_with("命令") || (isSurface("くれ") && isSurface("。", 1));
    // A bare stem before a comma links to the next clause. The comma stays unread, and the verb
    // counts as done by others.
    if (peek()->form == "連用形" && end == verb && isSurface("、", verb)) {
        ending.byOthers = true; // 探してくださり、
        ending.joint = "て";
        at += verb;
        return true;
    }
    // Asking to be allowed to do something oneself is a plea for leave. The か is consumed here, so
    // question must be set here too, as readQuestionMark will not see it.
    if (asks && std::exchange(ending.causative, false)) { // 確認させていただけますか
        ending.may = ending.offers = ending.question = true;
        at += end + 1;
        return true;
    }
    ending.request = asks || orders;
    ending.could = asks;
    ending.byOthers = !ending.request && !isAble;
    ending.fromOthers = ending.byOthers && isBase("もらえる"); // 友達に手伝ってもらえた
    ending.honors = ending.honors || isAble;                   // ご利用いただけます
    ending.potential = ending.potential || isAble;
    // When it asks, the auxiliaries are swallowed along with the verb, so the ない of いただけないでしょうか
    // never becomes a denial. When it tells, only the verb is taken and the main loop reads ます, ない
    // or た.
    at += asks ? end : verb;
    readHope(ending, asks ? 0 : end - verb);
    return true;
}

// Looks again at the last piece taken, in case that one is the favour verb. `at` must be at least
// 1 on entry; it is put back if there is no favour, and the word's place is then set to end with
// the last piece read.
void EndingReader::readFavourBefore(JapaneseWord& word)
{
    --at;
    if (!readFavour(word.ending))
        ++at;
    word.place.length = list[at - 1].place.end() - word.place.start;
}

// Expects `at` right behind the word itself. Both `start` and the length of the word's place are
// measured from this position.
void EndingReader::readEnding(JapaneseWord& word)
{
    start = at;
    // 電話ではなく、書面で通知する: 電話 is no predicate, unless the sentence says what something is
    const std::size_t instead = word.part == Part::Noun && word.base != "ため" ? lengthOf({u"ではなく"}) : 0;
    // The noun is left without an ending if none of the last three pieces is です, だ or ある, so that
    // the sentence does not state what something is, or if が or を still follows. The min keeps the
    // look back within lists shorter than three.
    const bool isInstead =
        instead > 0 && (std::none_of(list.end() - std::min<std::ptrdiff_t>(3, std::ssize(list)), list.end(),
                                     [](const Morpheme& last) {
                                         return last.base == u"です" || last.base == u"だ" ||
                                                last.base == u"ある";
                                     }) ||
                        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(at + instead), list.end(),
                                    [](const Morpheme& next) {
                                        return isOneOf(platform::toUtf8(next.surface), {"が", "を"});
                                    }));
    if (isInstead)
        return;
    // The command can be in the verb's own form, without any ending behind it, so it is taken from
    // the piece before `at` ahead of the loop.
    if (word.part == Part::Verb && at > 0 && list[at - 1].detail == "自立" &&
        list[at - 1].form.starts_with("命令"))
        word.ending.imperative = true; // 勉強しろ, 気をつけろ
    // Each round that goes on has moved `at` forward, so the loop ends at the latest with the
    // list. Pieces in a fixed stretch are not touched, as they belong to a reading made elsewhere.
    while (peek() && !isFixed(*peek())) {
        if (readDuty(word))
            continue;
        if (readStep(word) != Step::More)
            break;
        // A bare noun stops after one step, so that it does not gather endings meant for a
        // predicate. な is the exception, because ので or のです may still have to be read behind it.
        if (isThing(word) && !word.predicate && list[at - 1].surface != u"な") // 休みなので
            break;
    }
    endingLength = at - start;
    // A stem such as され with nothing behind it has set no joint of its own. Only a verb piece
    // consumed in this ending counts, hence at > start.
    const bool isOpen = at > start && word.part == Part::Verb && word.ending.joint.empty() &&
                        list[at - 1].is("動詞") && list[at - 1].form == "連用形" && isJoined();
    if (isOpen) // 提供され、
        word.ending.joint = "て";
    // Looks over all consumed pieces once more, since several readers swallow ます or です inside a
    // longer phrase without noting the politeness.
    for (std::size_t i = start; i < at; ++i)
        word.ending.polite = word.ending.polite || list[i].base == u"ます" || list[i].base == u"です";
    // Done only after the loop: isPastMark takes だ for the past of 読んだ only while the verb is not
    // yet marked as a predicate.
    if (word.part == Part::Verb)
        word.predicate = true;
    if (at > start)
        word.place.length = list[at - 1].place.end() - word.place.start;
}

EndingReader::Step EndingReader::readStep(JapaneseWord& word)
{
    // The first reader that knows the pieces wins, so the narrow ones stand before the broad ones.
    // readJoint accepts nearly any conjunctive particle and has to be last; placed earlier it
    // would end the reading at て before readTe could see ている or てください.
    static constexpr Step (EndingReader::*steps[])(JapaneseWord&) = {
        &EndingReader::readOpinion,  &EndingReader::readCopula,       &EndingReader::readAuxiliary,
        &EndingReader::readDenial,   &EndingReader::readVoice,        &EndingReader::readTe,
        &EndingReader::readProspect, &EndingReader::readFormalNoun,   &EndingReader::readAddedVerb,
        &EndingReader::readGuess,    &EndingReader::readQuestionMark, &EndingReader::readJoint};
    for (const auto step : steps)
        if (const Step done = (this->*step)(word); done != Step::None)
            return done;
    return Step::None;
}

// た, and だ in 読んだ, but not in 字がきれいだ
bool EndingReader::isPastMark(const JapaneseWord& word) const
{
    // だ marks the past only directly behind a verb, with no noun before it and nothing read yet.
    // readCopula asks this too, so that both readers agree on who takes だ.
    return isBase("た") ||
           (isBase("だ") && !isSurface("なら") && !isSurface("だろ") && word.part == Part::Verb &&
            !word.predicate && at == start && !(at > 0 && list[at - 1].is("名詞")));
}

// 販売したいと考えております says 販売したい; 開こうとする tries it.
EndingReader::Step EndingReader::readOpinion(JapaneseWord& word)
{
    Ending& ending = word.ending;
    const bool isClause = word.predicate || word.part == Part::Verb;
    if (isClause && isSurface("よう") && isBase("です", 1) && isSurface("たら", 2)) {
        word.ending.joint = "たら"; // ご賛同いただけるようでしたら
        at += 3;
        return Step::Last;
    }
    // みなす is split in several ways, so the stem is matched first and a れる or す left over behind it
    // is swallowed, lest れる be read as a passive of the word.
    if (const std::size_t deemed = isClause ? lengthOf({u"ものとみな", u"ものと見な", u"ものとみなす",
                                                        u"ものと見なす", u"ものとみなさ", u"ものとみなし"})
                                            : 0) {
        word.ending.deemed = true;
        at += deemed;
        if (peek() && (peek()->base == u"れる" || peek()->surface == u"す"))
            ++at;
        return Step::More;
    }
    if (const std::size_t guess =
            isClause ? lengthOf({u"ものと思われ", u"ものと考えられ", u"と思われ"}) : 0) {
        ending.perhaps = true; // 届いたものと思われます
        at += guess;
        if (peek() && peek()->surface == u"る")
            ++at;
        return Step::More;
    }
    // A volitional form is a plan unless it was read as a guess, as in でしょう; a guess followed by
    // と思う is not turned into an intention.
    const bool isWish = ending.desire || ending.request, isPlan = ending.volitional && !ending.probably;
    const std::size_t quote = isSurface("と") ? 1 : 0;
    const bool thinks =
        isBase("思う", quote) || isBase("存じる", quote) || (quote && isBase("考える", quote));
    // The verb of thinking is dropped and only the wish or plan remains. For 行こうと思う, volitional
    // and together give way to planned, and `at` moves by 2. A wish may also do without と, as in
    // したく存じます, where it moves by 1.
    if ((isWish || (isPlan && quote)) && thinks) {
        ending.planned = ending.planned || isPlan;
        ending.volitional = ending.together = false;
        at += quote + 1;
        return Step::More;
    }
    if (isPlan && quote && isBase("する", 1)) {
        ending.tries = true;
        ending.volitional = ending.together = false;
        at += 2;
        return Step::More;
    }
    if (isSurface("ば") && isSurface("と", 1) && (isBase("存じる", 2) || isBase("思う", 2))) {
        ending.desire = ending.polite = true; // ご説明できればと存じます
        ending.potential = false;
        at += 3;
        return Step::More;
    }
    // 使えなくなる, さびにくくなる: what comes to be so is so.
    const bool isChange = at > start && list[at - 1].form.starts_with("連用テ接続") && isBase("なる");
    if (isChange && word.predicate && word.part == Part::Verb) {
        const bool isForNow = std::ranges::any_of(list, [](const Morpheme& piece) {
            return isOneOf(platform::toUtf8(piece.base),
                           {"急", "突然", "一時", "一時的", "明日", "今日", "途中"});
        });
        // "No longer" fits only a lasting denial. にくい also sets negative, but together with
        // easily, so さびにくくなる is kept out; a word such as 一時 or 急 anywhere in the sentence rules it
        // out as well.
        ending.ceases = ending.negative && !ending.easily && !isForNow;
        ++at;
        const bool isToCome =
            ending.negative && std::ranges::any_of(list, [](const Morpheme& piece) {
                const std::string when = platform::toUtf8(piece.base);
                return piece.is("名詞") && (saysFuture(when) || isOneOf(when, {"今日", "今晩", "今夜"}));
            });
        // Swallows the ます and た of なりました, because past would contradict 明日. Politeness is not
        // lost, as readEnding looks over the consumed pieces afterwards.
        while (isToCome && (isBase("ます") || isBase("た"))) // 明日は行けなくなりました: one cannot
            ++at;
        return Step::More;
    }
    return Step::None;
}

// だ, です, で, な, なら, ではない
EndingReader::Step EndingReader::readCopula(JapaneseWord& word)
{
    if (!peek()->is("助動詞") || !(isBase("だ") || isBase("です")) || isPastMark(word))
        return Step::None;
    Ending& ending = word.ending;
    if (isSurface("な")) {
        // な normally ties the word to a noun behind it and states nothing. Only before ので, のです or
        // んです is a noun a predicate of its own, and that lets the loop read on to the reason.
        const bool isReason = isSurface("ので", 1) || (isSurface("の", 1) && isSurface("で", 2)) ||
                              ((isSurface("の", 1) || isSurface("ん", 1)) && isBase("です", 2));
        word.predicate = word.predicate || (isReason && isThing(word)); // 消耗品なので
        ending.copula = false;
        ++at;
        return Step::More;
    }
    // Only で is taken here; the ある behind it is left for the next round, where its form decides
    // whether the sentence goes on.
    if (isSurface("で") && isBase("ある", 1)) {
        word.predicate = true;
        ++at;
        return Step::More;
    }
    const bool isTopic = isSurface("は", 1), denies = isBase("ない", 2);
    // Three pieces are taken in both cases, but negative is set only for ない. In ではありません the ませ and
    // ん are still ahead, and the ん sets the denial in a later round.
    if (isSurface("で") && isTopic && (denies || (isBase("ある", 2) && isBase("ます", 3)))) {
        ending.copula = word.predicate = true; // 好きではない, ではありません
        ending.negative = denies;
        at += 3;
        return Step::More;
    }
    ending.copula = ending.copula || isNominal(word);
    word.predicate = true;
    if (isSurface("なら"))
        ending.joint = "ば";
    else if (isSurface("で") && !isBase("ない", 1) && !isTopic)
        ending.joint = "て", ending.copula = true;
    ++at;
    return ending.joint.empty() ? Step::More : Step::Last;
}

// 見学したく、ご連絡いたしました, 参照されたい。 None: the ending goes on as any other.
EndingReader::Step EndingReader::readDesire(JapaneseWord& word)
{
    Ending& ending = word.ending;
    // A passive with たい right before the full stop is a stiff written request. The passive reading
    // and its "can" are removed, because the reader is the one who is to act.
    if (ending.passive && peek(1) && peek(1)->detail == "句点") { // 参照されたい。
        ending.passive = ending.orCan = false;
        ending.request = ending.please = true;
        ++at;
        return Step::More;
    }
    ending.desire = true;
    const std::size_t next = isSurface("、", 1) ? 2 : 1;
    // たく leaves the sentence open if a comma, a prefix or a noun that forms a verb with する comes
    // next. Otherwise the desire flag stays set and None lets readAuxiliary consume the piece.
    const bool goesOn = isSurface("たく") && peek(next) &&
                        (peek(next)->is("接頭詞") || peek(next)->detail == "サ変接続" || next == 2);
    if (goesOn) { // 見学したく、ご連絡いたしました
        ending.joint = "たく";
        word.predicate = true;
        ++at;
        return Step::Last;
    }
    return Step::None;
}

EndingReader::Step EndingReader::readAuxiliary(JapaneseWord& word)
{
    if (!peek()->is("助動詞"))
        return Step::None;
    Ending& ending = word.ending;
    const std::string base = platform::toUtf8(peek()->base), surface = platform::toUtf8(peek()->surface);
    if (base == "ある") {
        ending.copula = word.predicate = true;
        ++at;
        if (surface != "あり" || !isSurface("、"))
            return Step::More;
        ending.joint = "て"; // 首都であり、
        return Step::Last;
    }
    if (peek()->base == UnrealMark) {
        ending.unreal = word.predicate = true;
        ++at;
        return Step::More;
    }
    if (isPastMark(word)) {
        ending.past = word.predicate = true;
        ++at;
        if (surface == "たら" || surface == "だら")
            ending.joint = "たら";
        return Step::More;
    }
    // The denial stays in negative while the joint tells how the clause is tied on: "without" for
    // せずに, plain "and" for 届かず、. に is swallowed but a comma is not. かかわらず is kept out because it
    // is a set phrase.
    if (surface == "ず" && !isOneOf(word.base, {"かかわる", "関わる"})) {
        ending.negative = word.predicate = true;             // 保存せずに
        ending.joint = isSurface("、", 1) ? "て" : "ないで"; // 届かず、困っている
        at += isSurface("に", 1) ? 2 : 1;
        return Step::Last;
    }
    if (isOneOf(base, {"う", "よう"})) {
        // The same う is a guess behind a copula, でしょ or だろ, and a will behind a verb. The piece
        // before it has to be looked at before `at` moves on.
        const bool isGuess =
            ending.copula || list[at - 1].surface == u"でしょ" || list[at - 1].surface == u"だろ";
        (isGuess ? ending.probably : ending.volitional) = true;
        ++at;
        // Tested after `at` has moved, so it looks at what follows: 行こう。 is an appeal to do it
        // together, while 行こうと stays a mere volitional that readOpinion can turn into a plan or an
        // attempt.
        ending.together = !isGuess && (!peek() || isSurface("か") || peek()->detail == "句点");
        return Step::More;
    }
    if (isOneOf(base, {"らしい", "みたい"})) {
        const bool isLike = base == "らしい" && peek(1) && peek(1)->is("名詞"); // 春らしい天気
        ending.perhaps = true;
        if (!isLike)
            beWhatItSays(word);
        ++at;
        return Step::More;
    }
    std::size_t opinion = 0;
    if (isOneOf(base, {"ない", "ん", "ぬ"}))
        ending.negative = true;
    else if (base == "たい") {
        if (const Step step = readDesire(word); step != Step::None)
            return step;
    } else if (base == "べし")
        ending.should = true, opinion = lengthOf({u"ではないか"}, 1);
    else if (base == "ます")
        ending.polite = true;
    else
        return Step::None;
    word.predicate = true;
    // ではないか is dropped only when と follows it, since it then just softens the opinion. べき and the
    // four pieces で, は, ない, か make 5; without と only べき is taken.
    at += 1 + (opinion && isSurface("と", opinion + 1) ? opinion : 0); // 上げるべきではないかと
    return Step::More;
}

// 高くない, 好きじゃない, ではありません
EndingReader::Step EndingReader::readDenial(JapaneseWord& word)
{
    if (peek()->is("形容詞") && isBase("ない") && (word.part == Part::Adjective || isSurface("は"))) {
        word.ending.negative = word.predicate = true;
        ++at;
        return Step::More;
    }
    if (word.part == Part::Adjective && isBase("ある") && isBase("ます", 1) && isBase("ん", 2)) {
        word.ending.copula = word.ending.negative = word.predicate = true; // 必要ありません
        at += 3;
        return Step::More;
    }
    const std::size_t topic = isSurface("は", 1) ? 1 : 0;
    const bool denies = isBase("ない", topic + 1) || (topic && isBase("ある", topic + 1));
    if (!isNominal(word) || !denies || !(isSurface("で") || isSurface("では") || isSurface("じゃ")))
        return Step::None;
    // ではありますが affirms. With で at 0, は at 1, あり at 2 and ます at 3, only an ん at 4 would make it a
    // denial. Three pieces are taken either way, and ます is left for the next round.
    const bool isAdmitted = !isBase("ない", topic + 1) &&
                            !isBase("まい", topic + 2) && // 小さい会社ではありますが
                            !(isBase("ます", topic + 2) && isBase("ん", topic + 3));
    word.ending.copula = word.predicate = true;
    word.ending.negative = !isAdmitted;
    at += topic + 2;
    return Step::More;
}

// れる, せる
EndingReader::Step EndingReader::readVoice(JapaneseWord& word)
{
    if (isBase("かねる") && word.part == Part::Verb) { // お引き受けいたしかねます; 事故になりかねない
        // かねる by itself means that one cannot, so it gives potential with negative. かねない turns
        // into a risk: may is set, nothing is denied, and the ない is swallowed.
        const bool isRisk = isBase("ない", 1);
        (isRisk ? word.ending.may : word.ending.potential) = true;
        word.ending.negative = !isRisk;
        at += isRisk ? 2 : 1;
        return Step::More;
    }
    if (!peek()->is("動詞") || peek()->detail != "接尾")
        return Step::None;
    const std::string base = platform::toUtf8(peek()->base);
    // Respect has to be tested before the passive, as the same れる serves for both. It sets no
    // voice at all, so the sentence stays active.
    if (isOneOf(base, {"れる", "られる"}) && isRespect()) {
        word.predicate = true;
        ++at;
        return Step::More;
    }
    if (isOneOf(base, {"れる", "られる"})) {
        word.ending.passive = true;
        // Only られる can also mean "can", as in 食べられる; れる is not given that reading, nor is られる
        // behind する or a causative.
        word.ending.orCan =
            base == "られる" && !isOneOf(platform::toUtf8(list[at - 1].base), {"する", "せる", "させる"});
    } else if (isOneOf(base, {"せる", "させる"})) {
        word.ending.causative = true;
    } else {
        return Step::None;
    }
    word.predicate = true;
    ++at;
    return Step::More;
}

// 社長は明日来られますか, 部長は帰られました: he comes, and nothing is done to him.
bool EndingReader::isRespect() const
{
    const std::string verb = platform::toUtf8(list[at - 1].base);
    const bool isMove = isOneOf(verb, {"行く", "帰る", "戻る", "着く", "休む", "住む", "亡くなる", "出かける",
                                       "来る", "出る", "なる", "起きる", "寝る", "乗る", "座る"});
    const bool isDeed =
        isOneOf(verb, {"話す", "書く", "読む", "買う", "始める", "やめる", "辞める", "決める", "着る"});
    // A polite question with one of these verbs addresses the listener, provided that no が or に
    // names a doer or a subject earlier in the list.
    const bool isAsked =
        isBase("ます", 1) && isSurface("か", 2) && // お酒は飲まれますか
        isOneOf(verb, {"飲む", "読む", "話す", "買う", "やめる", "辞める"}) &&
        std::none_of(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(at),
                     [](const Morpheme& word) { return word.surface == u"が" || word.surface == u"に"; });
    if (isAsked)
        return true;
    if (!isBase("ます", 1) || (!isMove && !isDeed))
        return false;
    static constexpr std::u16string_view respected[] = {u"社長", u"先生", u"部長", u"課長", u"店長",
                                                        u"会長", u"教授", u"様",   u"さん", u"さま",
                                                        u"方",   u"議員", u"大臣"};
    // A title counts only with は, が or も directly behind it, for then the honoured person is the
    // one who acts. 先生に does not match.
    for (std::size_t i = 0; i + 1 < at; ++i)
        if (std::ranges::find(respected, std::u16string_view(list[i].surface)) != std::end(respected) &&
            (list[i + 1].surface == u"は" || list[i + 1].surface == u"が" || list[i + 1].surface == u"も"))
            return true;
    // Without a title, only these verbs of going and passing away are still taken as respect; the
    // others fall back to the passive or "can".
    return isOneOf(verb, {"行く", "帰る", "戻る", "着く", "亡くなる"});
}

// 壁に絵を貼って, but 絵が貼って: the を of the clause that ends here
bool EndingReader::followsObject() const
{
    // Walks back from where the ending began, first over the verb itself and then up to the verb
    // or auxiliary of the clause before, so that an を of that earlier clause is not counted.
    std::size_t i = start;
    while (i > 0 && list[i - 1].is("動詞")) // the verb itself
        --i;
    for (; i > 0 && !list[i - 1].is("動詞") && !list[i - 1].is("助動詞"); --i)
        if (list[i - 1].is("助詞") && isSame(list[i - 1].surface, "を"))
            return true;
    return false;
}

// て, and what follows it: ている, てください, てから, ても
EndingReader::Step EndingReader::readTe(JapaneseWord& word)
{
    Ending& ending = word.ending;
    const bool isDe = isSurface("で");
    // A denied で at the end of a sentence asks somebody not to do it; request and negative stand
    // together. This comes before the particle test, so it holds however で is tagged.
    if (ending.negative && isDe && (!peek(1) || peek(1)->detail == "句点" || isSurface("！", 1))) {
        ending.request = true; // 走らないで。
        ++at;
        return Step::More;
    }
    if (!peek()->is("助詞") || peek()->detail != "接続助詞" || !(isSurface("て") || isDe))
        return Step::None;
    // From here on て is consumed, and the tests below see the piece behind it. As `at` has moved,
    // no path after this may answer None.
    ++at;
    if (readFavour(ending))
        return ending.joint.empty() ? Step::More : Step::Last;
    if (isSurface("から")) {
        ending.joint = "てから";
        ++at;
        return Step::Last;
    }
    if (isBase("ある") && word.part == Part::Verb) { // 予約してある, but 切符を買ってある: one has done it
        (followsObject() ? ending.past : ending.passive) = true;
        ++at;
        return Step::More;
    }
    if (isBase("いる") || isBase("おる") || isBase("ある")) {
        ending.progressive = true;
        ending.humble = isBase("おる");
        ++at;
        if (list[at - 1].form != "連用形" || !isSurface("、"))
            return Step::More;
        ending.joint = "て"; // 席を外しており、
        return Step::Last;
    }
    if (const Step wish = readWish(ending); wish != Step::None)
        return wish;
    // Comes after the favours have been tried, as ないでください must become a request and not a mere
    // "without doing".
    if (isDe && ending.negative) {
        ending.joint = "ないで";
        return Step::Last;
    }
    if (isBase("おける")) { // 登録しておけます
        ending.potential = true;
        ++at;
        return Step::More;
    }
    ending.beforehand = isBase("おく");
    ending.returns = isBase("くる");
    ending.orCan =
        ending.orCan && !isBase("しまう"); // 食べられてしまった: nobody is sorry for what he can do
    if (isBase("しまう") || isBase("おく") || isBase("いく") || isBase("くる") || isBase("みる") ||
        ((isBase("まいる") || isBase("参る")) && peek()->detail == "非自立")) {
        ending.offers = ending.offers || isBase("まいる") || isBase("参る"); // 努めてまいります
        ++at;
        return Step::More;
    }
    // Nothing known follows, so て or ても only links to the next clause. ても keeps its own joint,
    // because it concedes something instead of adding to it.
    ending.joint = isSurface("も") ? "ても" : "て";
    at += isSurface("も") ? 1 : 0;
    return Step::Last;
}

// 来てほしいです, 送っていただきたい, 送っていただきました
EndingReader::Step EndingReader::readWish(Ending& ending)
{
    if (isBase("ほしい") || isBase("欲しい")) {
        // Wanting somebody else to act needs all three flags: the desire is the speaker's, while
        // the deed belongs to another.
        ending.causative = ending.othersDo = ending.desire = true; // one wants somebody to do it
        ++at;
        ending.negative = ending.negative || (isSurface("ない") && !isSurface("か", 1)); // 来てほしくない
        while (peek() && peek()->is("助動詞"))
            ++at;
        return Step::More;
    }
    if (!isBase("いただく") && !isBase("頂く") && !isBase("もらう"))
        return Step::None;
    ++at;
    if (list[at - 1].base == u"もらう" && // 誰かに支えてもらってください
        ((isSurface("て") && isBase("くださる", 1)) || (isBase("ます") && isSurface("う", 1)))) {
        ending.causative = ending.othersDo = true;
        return Step::More;
    }
    // たい is not consumed here, so the next round still reads it and sets desire. Only the
    // causative is turned into an offer.
    if (isBase("たい") && std::exchange(ending.causative, false)) { // 見学させていただきたい
        ending.offers = true;
        return Step::More;
    }
    ending.request = isBase("たい");
    // Must be worked out while causative is still set. In 連絡させていただきます the speaker acts, and
    // clearing causative first would make it a deed of others.
    ending.byOthers = ending.fromOthers = !ending.request && !ending.causative;
    ending.gets = ending.fromOthers && list[at - 1].base == u"もらう";
    if (ending.causative && !ending.request) { // 連絡させていただきます
        ending.causative = false;
        ending.offers = true;
    }
    if (ending.request)
        ++at;
    if (!isJoined())
        return Step::More;
    ending.joint = "て";
    return Step::Last;
}

// ことができる, したことがある, することはありません, 報告すること。
EndingReader::Step EndingReader::readMatter(JapaneseWord& word)
{
    Ending& ending = word.ending;
    const bool isNoun = peek()->is("名詞"), isVerb = word.part == Part::Verb;
    // The readings that share this test consist of three pieces, こと, a particle and a verb, and
    // meet at the common step of 3 below. The remaining branches measure their own length and
    // return at once.
    const bool isMatter =
        isNoun && isSurface("こと") &&
        (isSurface("が", 1) || ((isSurface("は", 1) || isSurface("も", 1)) && isBase("できる", 2)) ||
         (isSurface("も", 1) && isBase("ある", 2) && peek(3) && !denialLength(3))); // 遅れることもあります
    if (isMatter && isBase("できる", 2)) {
        ending.potential = true;
        ending.also = isSurface("も", 1) && !(peek(3) && denialLength(3));
    } else if (isMatter && ending.past && (isBase("ある", 2) || isBase("ない", 2))) {
        ending.negative = isBase("ない", 2);
        // したことがある tells of experience, so perfect and ever replace the past that た had set; ことがない
        // adds the denial.
        ending.perfect = ending.ever = true;
        ending.past = false;
    } else if (isMatter && !ending.past && !ending.desire && isVerb &&
               (isBase("ある", 2) || isBase("ござる", 2))) {
        ending.may = ending.happens = true; // 変更されることがある
    } else if (isVerb && !ending.past && word.base != "心配" && isSurface("こと") &&
               (isSurface("は", 1) || isSurface("も", 1)) &&
               (isBase("ない", 2) || (isBase("ある", 2) && isBase("ます", 3) && isBase("ん", 4)))) {
        // Flipped rather than set, because しないことはない denies a denial and comes out affirmative. こと,
        // は, ない make 3 pieces; こと, は, あり, ませ, ん make 5.
        ending.negative = !ending.negative; // 提供することはありません
        at += isBase("ない", 2) ? 3 : 5;
        return Step::More;
    } else if (isVerb && !ending.past && isSurface("こと") && isSurface("は", 1) && peek(2) &&
               (peek(2)->is("副詞") || isSurface("一切", 2)) && (isBase("ない", 3) || isBase("ある", 3))) {
        ending.negative = !ending.negative; // 販売することは一切ありません
        at += isBase("ない", 3) ? 4 : 6;
        return Step::More;
    } else if (isVerb && !ending.past && isSurface("しか") &&
               (isBase("ない", 1) || (isBase("ある", 1) && isBase("ます", 2) && isBase("ん", 3)))) {
        // "Nothing but to do it" is a duty, so its denial is swallowed: 2 pieces with しか, ない and 4
        // with しか, あり, ませ, ん.
        ending.must = true; // 頼むしかありません
        at += isBase("ない", 1) ? 2 : 4;
        return Step::More;
    } else if (isVerb && !ending.past && isSurface("こと") && peek(1) && peek(1)->detail == "句点") {
        ending.imperative = true; // 報告すること。
        ++at;
        return Step::More;
    } else {
        return Step::None;
    }
    at += 3;
    return Step::More;
}

// したばかり, 販売が好調だったことから, するものとする, 届き次第
EndingReader::Step EndingReader::readFormalNoun(JapaneseWord& word)
{
    if (const Step step = readMatter(word); step != Step::None)
        return step;
    Ending& ending = word.ending;
    const bool isNoun = peek()->is("名詞"), isVerb = word.part == Part::Verb;
    // The tense of the verb before ところ decides: progressive is under way, a plain form is about to
    // happen. Only ところ is taken, so a です or でした behind it is still read for tense.
    if (isVerb && ending.progressive && isSurface("ところ") && (isBase("です", 1) || isBase("だ", 1))) {
        ending.ongoing = true; // 準備しているところです
        ++at;
        return Step::More;
    } else if (isVerb && !ending.past && !ending.negative && isSurface("ところ") &&
               (isBase("です", 1) || isBase("だ", 1))) {
        ending.aboutTo = true; // 出かけるところでした
        ++at;
        return Step::More;
    } else if (isVerb && ending.past && isSurface("ばかり")) {
        ending.just = true;
        at += isSurface("の", 1) ? 2 : 1;
        return Step::More;
    } else if (word.predicate && isSurface("こと") && isSurface("から", 1) && isSurface("、", 2)) {
        // こと is dropped, and から behind it states the reason for the whole clause. The comma is
        // required, but it is not consumed.
        ending.joint = "ので"; // 販売が好調だったことから、
        at += 2;
        return Step::Last;
    } else if (isVerb && !ending.past && isSurface("こと") && isSurface("なく", 1)) { // 通知することなく
        ending.joint = "ないで";
        at += 2;
        return Step::Last;
    } else if (isVerb && !isThingNamed() && isSurface("もの") &&
               (isBase("です", 1) || (isBase("だ", 1) && isBase("ある", 2) && !isBase("ない", 3)))) {
        ending.past = ending.past && list.front().surface != u"本"; // 本報告は、分析したものである
        at += isBase("です", 1) ? 2 : 3; // 本規約は、条件を定めるものである
        return Step::More;
    } else if (isVerb && isSurface("もの") && isSurface("と", 1) && peek(2) &&
               isOneOf(platform::toUtf8(peek(2)->surface),
                       {"予想", "見込ま", "推定", "想定", "期待", "判断", "推測"})) { // 続くものと予想される
        // Only もの is dropped. と and the verb of expecting stay in the list, since they form a
        // clause of their own around this one.
        ++at;
        return Step::Last;
    } else if (isVerb && !ending.past && isSurface("もの") && isSurface("と", 1) && isBase("する", 2)) {
        ending.shall = true;
        at += 3;
        if (list[at - 1].form == "連用形" && isJoined()) { // 支払うものとし、
            ending.joint = "て";
            return Step::Last;
        }
        return Step::More;
    } else if (isVerb && (at == start || list[at - 1].form == "連用形") && isSurface("次第")) {
        ending.joint = "次第";
        ++at;
        return Step::Last;
    } else if (word.predicate && (isSurface("の") || isSurface("ん")) && isSurface("か", 1)) {
        // Takes the の alone and leaves か, so that readQuestionMark can decide whether this is a
        // question.
        ++at; // 遅れたのか
        return Step::More;
    } else if (isNoun && (isSurface("の") || isSurface("ん")) && (word.predicate || !isThing(word)) &&
               (isBase("です", 1) || isSurface("だ", 1))) {
        at += 2; // したいのですが
        return Step::More;
    }
    return Step::None;
}

// 故障するおそれがある, 来るはずだ, 会うことになりました, 権利を失うものではない
EndingReader::Step EndingReader::readProspect(JapaneseWord& word)
{
    Ending& ending = word.ending;
    const bool isVerb = word.part == Part::Verb;
    // Only the suffix そう tells how things look. With に and なる behind it all three pieces are
    // taken, otherwise just そう, and the copula follows in the next round.
    if (isVerb && isSurface("そう") && peek()->detail == "接尾") { // 遅くなりそうです
        ending.expected = ending.aboutTo = true;
        at += isSurface("に", 1) && isBase("なる", 2) ? 3 : 1; // 切れそうになると
        return Step::More;
    }
    // An adjective has to be able to stand before a noun: it ends in い, or な has just been read.
    const bool isRisky =
        isVerb || (word.part == Part::Adjective && // 熱い場合がある, 必要な場合がある
                   (word.base.ends_with("い") || (at > start && list[at - 1].surface == u"な")));
    if (const std::size_t risk = isRisky && !ending.past ? lengthOf({u"場合が", u"恐れが", u"おそれが",
                                                                     u"可能性が", u"危険が", u"危険性が"})
                                                         : 0;
        risk && (isBase("ある", risk) || isBase("ござる", risk))) {
        ending.may = ending.happens = word.predicate = true; // 故障するおそれがある
        at += risk + 1;
        return Step::More;
    }
    if (isVerb && isSurface("はず") && (isBase("だ", 1) || isBase("です", 1))) {
        ending.should = true;
        at += 2;
        return Step::More;
    }
    // Handles only the denied intention; an affirmed one returns nothing here. つもり, は, あり, ませ, ん
    // give 2 for the plan, 1 for ある and 2 for the denial, so 5 in all.
    if (const std::size_t plan = isVerb ? lengthOf({u"つもりは", u"つもりが", u"予定は"}) : 0) {
        const std::size_t exists = isBase("ある", plan) || isBase("ござる", plan) ? 1 : 0;
        if (const std::size_t denial = denialLength(plan + exists)) {
            ending.planned = ending.negative = word.predicate = true; // 応じるつもりはない
            at += plan + exists + denial;
            return Step::More;
        }
    }
    if (isVerb && (isSurface("つもり") || isSurface("所存")) && (isBase("だ", 1) || isBase("です", 1))) {
        ending.planned = ending.intends = true;
        at += 2;
        return Step::More;
    }
    if (isVerb && !ending.past && isSurface("こと") && (isSurface("に", 1) || isSurface("と", 1)) &&
        isBase("なる", 2)) {
        (ending.passive ? ending.planned : ending.volitional) = true; // 会うことになりました
        at += 3;
        while (peek() && peek()->is("助動詞"))
            ++at;
        return Step::More;
    }
    if (const std::size_t denied = isVerb ? lengthOf({u"ものでは"}) : 0;
        denied && (isBase("ない", denied) || isBase("ある", denied))) {
        ending.negative = true; // 権利を失うものではない
        at += denied + 1;
        while (peek() && peek()->is("助動詞"))
            ++at;
        return Step::More;
    }
    return Step::None;
}

// 見終わる, 動き始める, 設定し直す, 使い続ける
EndingReader::Step EndingReader::readCourse(JapaneseWord& word)
{
    // The form of the verb before it proves that 終わる belongs to that verb, even though it is
    // tagged as a verb in its own right and the test on 非自立 would refuse it.
    const bool isFinished = // 食べ終わる, which MeCab takes for two deeds
        (isBase("終わる") || isBase("終える")) && list[at - 1].is("動詞") && list[at - 1].form == "連用形";
    if (!peek()->is("動詞") || (peek()->detail != "非自立" && !isFinished))
        return Step::None;
    Ending& ending = word.ending;
    const bool ends = isBase("終わる") || isBase("終える"), starts = isBase("始める");
    if (word.part == Part::Verb && (ends || starts)) {
        (ends ? ending.finishes : ending.starts) = true;
        ++at;
        return Step::More;
    }
    if (isBase("直す") || isBase("なおす")) {
        word.way = "again"; // 設定し直す
        ++at;
        return Step::More;
    }
    if (isBase("続ける")) {
        ending.continues = word.base != "押す"; // "press it for 3 seconds"
        ++at;
        return Step::More;
    }
    return Step::None;
}

// 小さすぎる, 読んだりする, 読む必要がある
EndingReader::Step EndingReader::readAddedVerb(JapaneseWord& word)
{
    Ending& ending = word.ending;
    const bool isVerb = peek()->is("動詞"), isParticle = peek()->is("助詞");
    const bool isEasy = isBase("やすい") || isBase("易い");
    // easily with negative stands for "hard to": にくい, づらい and がたい. Other readers test the pair to
    // tell it from a true denial.
    if (word.part == Part::Verb && (isEasy || isBase("にくい") || isBase("づらい") || isBase("がたい"))) {
        ending.easily = word.predicate = true;
        ending.negative = !isEasy;
        ++at;
        return Step::More;
    }
    if (isVerb && isBase("なさる") && peek()->form.starts_with("命令")) { // 早く寝なさい
        ending.imperative = word.predicate = true;
        ++at;
        return Step::More;
    }
    if (isVerb && (isBase("すぎる") || isBase("過ぎる"))) {
        ending.excess = word.predicate = true;
        ++at;
        return Step::More;
    }
    // A closing が or けど is dropped without a joint, as no clause follows. It must be caught before
    // readJoint, which would make it a link to nothing.
    if (isParticle && word.predicate && (isSurface("が") || isSurface("けど") || isSurface("けれど")) &&
        peek(1) && peek(1)->detail == "句点") {
        ++at; // a polite end
        return Step::Last;
    }
    if (isVerb && isBase("忘れる") && word.part == Part::Verb && !word.choices.empty()) { // 付け忘れる
        // Changes the translation of the first choice in place: "attach" becomes "forget to
        // attach". The word must have a choice, which the condition checks.
        std::string& verb = word.choices.front().entry.translation;
        verb = "forget to " + verb;
        ++at;
        return Step::More;
    }
    if (const Step step = readCourse(word); step != Step::None)
        return step;
    // With する or できる behind it the list of deeds is complete and serves as predicate; otherwise たり
    // links to the next deed.
    if (isParticle && (isSurface("たり") || isSurface("だり"))) {
        ++at;
        if (isBase("する") || isBase("できる")) {
            ending.potential = ending.potential || isBase("できる"); // かけたり外したりできる
            ending.listed = true;
            ++at;
            return Step::More;
        }
        ending.joint = "たり";
        return Step::Last;
    }
    if (peek()->is("名詞") && isSurface("必要") && word.part == Part::Verb &&
        (isSurface("が", 1) || isSurface("は", 1) ||
         (isSurface("の", 1) && peek(3) && peek(3)->is("名詞"))) &&
        (isBase("ある", 2) || isBase("ない", 2) || isBase("ござる", 2))) {
        // The old negative must be read before it is overwritten. 持っていない必要がある gives must with
        // negative, "must not". 読む必要がない starts without negative and gives need with negative,
        // "need not".
        ending.must = ending.negative; // 持っていない必要がある
        ending.need = !ending.must;
        ending.negative = ending.must || isBase("ない", 2);
        at += 3;
        return Step::More;
    }
    return Step::None;
}

// 病気かもしれない, 先生らしい: a noun without だ says what somebody is
void EndingReader::beWhatItSays(JapaneseWord& word)
{
    if (!word.predicate && isNominal(word) && word.base != "ため")
        word.ending.copula = word.predicate = true;
}

// かもしれない
EndingReader::Step EndingReader::readGuess(JapaneseWord& word)
{
    // must and perhaps together mark a firm conclusion, as distinct from a duty, which sets must
    // without perhaps.
    if (isBase("に違いない")) { // it must be so
        word.ending.must = word.ending.perhaps = true;
        ++at;
        return Step::Last;
    }
    const bool isOne = isSurface("かも"), isTwo = isSurface("か") && isSurface("も", 1);
    if (!peek()->is("助詞") || !(isOne || isTwo))
        return Step::None;
    word.ending.perhaps = true;
    beWhatItSays(word);
    at += isOne ? 1 : 2;
    // The denial in しれない belongs to the idiom and is swallowed unrecorded: しれ, ませ, ん make 3 more
    // pieces, and the word itself stays affirmed.
    if (isBase("しれる") || isBase("知れる"))
        at += 1 + denialLength(1);
    return Step::More;
}

EndingReader::Step EndingReader::readQuestionMark(JapaneseWord& word)
{
    if (!peek()->is("助詞") || !isSurface("か"))
        return Step::None;
    const bool ends = !peek(1) || peek(1)->detail == "句点";
    // A か inside the sentence, as in an embedded question or a choice between things, is not taken
    // here.
    if (!ends && !isSurface("？", 1))
        return Step::None;
    Ending& ending = word.ending;
    ending.question = true;
    // Only a bare polite denial such as ませんか invites. Past, progressive, passive or potential
    // forms ask about a fact, and ん must be the last piece read before か.
    ending.invites =
        ending.invites || ((ends || isSurface("？", 1)) && ending.negative && !ending.past &&
                           !ending.progressive && !ending.passive && !ending.potential &&
                           word.part == Part::Verb && list[at - 1].surface == u"ん"); // 食べませんか
    ++at;
    return Step::More;
}

EndingReader::Step EndingReader::readJoint(JapaneseWord& word)
{
    if (const std::size_t despite = lengthOf({u"にもかかわらず", u"にも関わらず"});
        despite && (word.predicate || !isThing(word))) {
        word.ending.joint = "のに";
        at += despite;
        return Step::Last;
    }
    // The comma at 1 also ensures that として is a single piece, so one step is enough.
    if (word.predicate && lengthOf({u"として"}) && isSurface("、", 1)) { // 不十分だったとして、
        word.ending.joint = "ので";
        ++at;
        return Step::Last;
    }
    if (const std::size_t both = lengthOf({u"とともに", u"と共に"});
        both && word.part == Part::Verb && isSurface("、", both)) { // 増設するとともに、徹底する
        word.ending.joint = "て";
        at += both;
        return Step::Last;
    }
    if (const std::size_t along = lengthOf({u"につれて", u"につれ"});
        along && (word.predicate || word.part == Part::Verb)) {
        word.ending.joint = "つれて"; // 長くなるにつれて
        at += along;
        return Step::Last;
    }
    if (const std::size_t although = word.predicate ? lengthOf({u"ものの"}) : 0) { // 高いものの
        word.ending.joint = "のに";
        at += although;
        return Step::Last;
    }
    // ほど compares degrees only if the rest of the sentence does not speak of a feeling or skill.
    // The search starts at 2, behind ほど and its comma, and stops at 。 or at the first such word.
    bool isSoMuch = word.ending.negative || word.ending.passive; // 笑われるほど、洗濯が下手だ: no "the more"
    for (std::size_t i = 2; isSurface("ほど") && !isSoMuch && peek(i) && !isSurface("。", i); ++i)
        isSoMuch = isOneOf(platform::toUtf8(peek(i)->surface),
                           {"好き", "大好き", "嫌い", "下手", "得意", "苦手", "痛い", "忙しい", "暑い",
                            "寒い", "怖い", "疲れ", "混ん"});
    if (isSurface("ほど") && ((word.part == Part::Verb && isSurface("、", 1) && !isSoMuch) ||
                              (word.part == Part::Adjective && word.base.ends_with("い") && peek(1) &&
                               (isSurface("、", 1) || peek(1)->is("名詞"))))) { // 圧力が高いほど反応は速い
        word.ending.joint = "つれて";                                           // 高くなるほど、
        ++at;
        return Step::Last;
    }
    const Ending& ending = word.ending;
    // A split の, に means "although" only behind a denied, past, progressive or wishing verb;
    // behind a plain form it can also mean "for doing", so it is left alone.
    if (isSurface("の") && isSurface("に", 1) && word.part == Part::Verb &&
        (ending.negative || ending.past || ending.progressive || ending.desire)) { // 触れていないのに動く
        word.ending.joint = "のに";
        at += 2;
        return Step::Last;
    }
    if (!peek()->is("助詞"))
        return Step::None;
    const std::string surface = platform::toUtf8(peek()->surface);
    // The general case, reached when no reader above knew the particle: its surface becomes the
    // joint as it stands. A bare noun is refused, because such a particle has to follow a
    // statement.
    if (peek()->detail == "接続助詞" && (word.predicate || !isThing(word))) {
        word.ending.joint = surface;
        word.predicate = word.predicate || surface == "ば"; // 安ければ車を買う
    } else if (word.predicate && isOneOf(surface, {"ので", "から", "ため"}))
        word.ending.joint = "ので";
    else
        return Step::None;
    ++at;
    return Step::Last;
}

} // namespace translation::je
