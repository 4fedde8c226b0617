// What only begins a sentence: greetings, thanks, wishes, "The longer we wait, the …".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// How many words say that one would be grateful; 0 when the sentence begins otherwise.
std::size_t Grammar::wishLength() const
{
    const std::size_t helped =
        isWord("me", 3) || isWord("us", 3) ? 4 : 3; // "It would help us if you could …"
    // The return values count the words up to and including the modal, so the caller can step
    // straight to the verb. In "It would help us if you could", helped is 4, "you" is at 5 and
    // "could" at 6, which makes 7 words.
    if (isWord("it") && isWord("would", 1) && isWord("help", 2) && isWord("if", helped) &&
        isWord("you", helped + 1) && is(Tag::Modal, helped + 2))
        return helped + 3;
    const std::size_t helps = isWord("very", 3) ? 4 : 3; // "It would be helpful if you could …"
    // peek(helps) has to come before the lookup in words, because a sentence may stop right after
    // "It would be".
    if (isWord("it") && isWord("would", 1) && isWord("be", 2) && peek(helps) &&
        isOneOf(words[at + helps].lemma, {"helpful", "great", "nice", "good", "wonderful", "appreciate"}) &&
        isWord("if", helps + 1) && isWord("you", helps + 2) && is(Tag::Modal, helps + 3))
        return helps + 4;
    if ((isWord("i") || isWord("we")) && is(Tag::Be, 1) && isWord("wonder", 2) &&
        (isWord("if", 3) || isWord("whether", 3)) && isWord("you", 4) && is(Tag::Modal, 5))
        return 6; // "I was wondering whether you could …"
    std::size_t i = isWord("i") || isWord("we") ? 1 : 0;
    if (!i || !isWord("would", i))
        return 0;
    i += isWord("be", i + 1) ? 2 : 1;
    if (!peek(i) || !isOneOf(words[at + i].lemma,
                             {"grateful", "appreciate", "pleased", "please", "happy", "glad", "delighted"}))
        return 0;
    i += isWord("it", i + 1) ? 2 : 1;
    return isWord("if", i) && isWord("you", i + 1) && is(Tag::Modal, i + 2) ? i + 3 : 0;
}

// "We would be grateful for a reply"
bool Grammar::readGratitude(Pieces& text)
{
    const std::size_t wish = isWord("appreciate", 2) ? 3 : isWord("grateful", 3) && isWord("for", 4) ? 5 : 0;
    if (!wish || !(isWord("i") || isWord("we")) || !isWord("would", 1) || !beginsNoun(wish) ||
        isWord("it", wish))
        return false;
    // The word just before the noun, "appreciate" or "for", gives its number to the closing
    // phrase. It is looked up before at moves on.
    const int number = words[at + wish - 1].number;
    at += wish;
    // English order decides when things are read, Japanese order when they are added. The object
    // is read first but held back until the phrases and the clause after it are in text, so that
    // it stands right before いただける.
    Pieces wanted = nounPhrase(true).pieces.add(u"を");
    while (is(Tag::Preposition) && beginsNoun(1)) // "appreciate payment by the end of this week"
        text.add(prepositionPhrase(OfVerb));
    if (is(Tag::Subordinator))
        text.add(subordinateClause()).add(u"、");
    text.add(wanted).add(u"いただけると幸いです", number);
    return true;
}

// "Enclosed is the brochure", "Attached you will find a plan"
bool Grammar::readEnclosure(Pieces& text)
{
    // This reference stays with the opening word even after at has moved on, so its number can
    // still be used at the end.
    const EnglishWord& first = words[at];
    // offered is the offset of "find": 1 after "please", 2 after "you will", and 0 when the
    // sentence opens in neither way.
    const std::size_t offered = first.lemma == "please" ? 1 : isWord("you") && is(Tag::Modal, 1) ? 2 : 0;
    // last walks to the final word before the closing punctuation, passing over commas. In "Please
    // find the corrected version attached." it starts at 3 and stops at 5, on "attached".
    std::size_t last = offered + 2;
    while (peek(last + 1) && (!is(Tag::Punctuation, last + 1) || isWord(",", last + 1)))
        ++last;
    const auto goesOn =
        [](const EnglishWord& word) { // "find it on our website or by calling the number below"
            return word.tag == Tag::Coordinator || word.tag == Tag::Ing;
        };
    const auto begin = words.begin() + static_cast<std::ptrdiff_t>(at);
    // A sentence that ends in "below" may only point at a number or an address in the text. A
    // coordinator or an -ing word before it is taken as the sign of that. peek(last) comes first
    // so that the range searched stays within words.
    const bool isOther = peek(last) && words[at + last].lemma == "below" &&
                         std::any_of(begin, begin + static_cast<std::ptrdiff_t>(last), goesOn);
    if (offered && !isOther && isWord("find", offered) && beginsNoun(offered + 1) && peek(last) &&
        isOneOf(words[at + last].lemma, {"attach", "enclose", "attached", "enclosed", "below"})) {
        const EnglishWord& how = words[at + last]; // "Please find the corrected version attached."
        // end is pulled in to the closing word so that the noun phrase cannot swallow "attached".
        // Afterwards at must be set from this shortened end, one past that word, before the outer
        // end is put back.
        const std::size_t outer = std::exchange(end, at + last);
        at += offered + 1;
        text.add(nounPhrase(true).pieces).add(u"を");
        at = end + 1;
        end = outer;
        text.add(how.lemma == "below"               ? u"以下に示します"
                 : how.lemma.starts_with("enclose") ? u"同封します"
                                                    : u"添付します",
                 how.number);
        return true;
    }
    // Here the word that tells how it is sent stands right after "find", so the noun begins at 3
    // and end needs no shortening.
    if (first.lemma == "please" && isWord("find", 1) && peek(2) &&
        isOneOf(words[at + 2].lemma, {"enclosed", "attached", "enclose", "attach", "below"}) &&
        beginsNoun(3)) {
        const EnglishWord& how = words[at + 2]; // "Please find enclosed a check"
        at += 3;
        text.add(nounPhrase(true).pieces)
            .add(u"を")
            .add(how.lemma == "below"               ? u"以下に示します"
                 : how.lemma.starts_with("enclose") ? u"同封します"
                                                    : u"添付します",
                 how.number);
        return true;
    }
    // "find below" may also come as a single word of the list, which puts the noun at 2 instead of
    // 3.
    if (first.lemma == "please" && isWord("find below", 1) && beginsNoun(2)) {
        const int below = words[at + 1].number;
        at += 2;
        text.add(nounPhrase(true).pieces).add(u"を以下に示します", below);
        return true;
    }
    if (!isOneOf(first.lemma, {"enclosed", "attached", "enclose", "attach"}))
        return false;
    // find is the offset where "find" is expected: 2 in "Attached please find", 3 in "Attached you
    // will find". thing is then the word after it, or 2 when a form of "be" follows directly, as
    // in "Enclosed is the receipt". Zero means that neither pattern fits.
    const std::size_t find = isWord("please", 1) ? 2 : isWord("you", 1) ? (is(Tag::Modal, 2) ? 3 : 2) : 0;
    const std::size_t thing = find && isWord("find", find) ? find + 1 : is(Tag::Be, 1) ? 2 : 0;
    if (!thing || !beginsNoun(thing))
        return false;
    at += thing;
    const Pieces sent = nounPhrase(true).pieces;
    // The companion is read second but added first: "Enclosed is the receipt, together with the
    // form" names the form with とともに before the receipt with を.
    if (isWord(",") && (isWord("together with", 1) || isWord("along with", 1)) && beginsNoun(2)) {
        const int joint = words[at + 1].number; // "Enclosed is the receipt, together with the form"
        at += 2;
        text.add(nounPhrase(true).pieces).add(u"とともに、", joint);
    }
    text.add(sent).add(u"を").add(first.lemma.starts_with("enclose") ? u"同封します" : u"添付します",
                                  first.number);
    return true;
}

// "Are you sure you want to delete it?"
bool Grammar::readConfirmation(Pieces& text)
{
    const EnglishWord& first = words[at];
    // want is the offset of "want": 4 in "Are you sure you want to", 5 with "that" after "sure".
    // Adding 2 then passes "to" as well, and the clause begins at its verb.
    const std::size_t want = isWord("that", 3) ? 5 : 4;
    if (!isWord("be") || !isWord("you", 1) || !isWord("sure", 2) || !isWord("want", want) ||
        !is(Tag::To, want + 1))
        return false;
    at += want + 2;
    isToReader = true;
    Clause action = clause(false);
    // The verb's te form plus もよろし becomes the stem of an adjective, so the attributive ending
    // closes it with い: 削除して becomes 削除してもよろしい, and ですか can follow.
    if (action.predicate)
        action.predicate = Predicate(action.predicate->te() + u"もよろし", Predicate::Kind::Adjective);
    action.question = true;
    action.imperative = action.gerund = false;
    text.add(finish(action, Ending::Attributive)).add(u"ですか", first.number);
    return true;
}

// "Tip: …", "Important: …": what kind of note follows.
bool Grammar::readNoteName(Pieces& text)
{
    static constexpr std::pair<std::string_view, std::u16string_view> names[] = {{"tip", u"ヒント"},
                                                                                 {"tips", u"ヒント"},
                                                                                 {"hint", u"ヒント"},
                                                                                 {"important", u"重要"},
                                                                                 {"optional", u"任意"}};
    // The name counts only when a colon comes next, so "Important news" is left alone. The colon
    // itself is not consumed.
    const Text name(isWord(":", 1) ? valueFor(names, words[at].lemma) : u"");
    if (name.empty())
        return false;
    text.add(name, words[at++].number);
    return true;
}

// "No open flames", "No signal from the sensor": nothing but the noun.
bool Grammar::readAbsence(Pieces& text)
{
    // Tag::Ing is left out on purpose of this test: a notice such as "No smoking" has no verb in
    // this sense and can still be read as a bare noun.
    const auto isVerb = [](const EnglishWord& word) {
        return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Do ||
               word.tag == Tag::Modal || word.tag == Tag::Participle;
    };
    // The search covers the whole of words, not just what follows at, so a single verb anywhere in
    // the sentence rules this reading out.
    if (!isWord("no") || !is(Tag::Determiner) || !beginsNoun(1) || std::ranges::any_of(words, isVerb))
        return false;
    const std::size_t start = at;
    const int no = words[at++].number;
    const NounPhrase thing = nounPhrase(true);
    // The noun must fill the rest of the clause, and stopping at a comma is not enough. Nothing
    // has been added to text yet, so resetting at is all it takes to decline.
    if (!atClauseEnd() || isWord(",")) {
        at = start;
        return false;
    }
    // Deeds and things that can be forbidden get 禁止, all else is merely absent: "No open flames"
    // ends in 禁止, "No signal from the sensor" in なし.
    const bool isDeed = thing.head.ends_with("ing") || thing.head.ends_with("flame") ||
                        isOneOf(thing.head, {"entry", "pet", "fire", "smoke"});
    text.add(thing.pieces).add(isDeed ? u"禁止" : u"なし", no);
    return true;
}

// "How to clean the lens": レンズを清掃する方法
bool Grammar::readWay(Pieces& text)
{
    // With a question mark the sentence asks for the way instead of naming it, and is left to the
    // other readers.
    if (!isWord("how") || !is(Tag::To, 1) || words.back().lemma == "?")
        return false;
    text.add(askedClause());
    return true;
}

// "Not suitable for children"
bool Grammar::readDenial(Pieces& text)
{
    if (!is(Tag::Not) || !is(Tag::Adjective, 1) || isModifier(1))
        return false;
    Clause state;
    readCopula(state);
    text.add(finish(state, Ending::Final));
    return true;
}

// What only begins a sentence: "Dear …", "Are you sure you want to …?". False when it begins otherwise.
bool Grammar::readOpening(Pieces& text)
{
    const EnglishWord& first = words[at];
    if (isWord("dear") && beginsNoun(1)) { // a letter begins
        ++at;
        text.add(nounPhrase(false).pieces);
        // さん is two characters long and is cut off so that 様 replaces it: 田中さん becomes 田中様, not
        // 田中さん様.
        if (Text& name = text.list.back().text; name.ends_with(u"さん"))
            name.resize(name.size() - 2);
        text.add(u"様", first.number);
        return true;
    }
    if (first.lemma.starts_with("congratulation") && isWord("on", 1) && beginsNoun(2)) {
        at += 2;
        text.add(nounPhrase(true).pieces).add(u"おめでとうございます", first.number);
        return true;
    }
    if (first.lemma.starts_with("congratulation") && isWord("on", 1) && is(Tag::Ing, 2)) {
        at += 2; // "Congratulations on passing your exam"
        Clause success = clause(false);
        success.imperative = false;
        text.add(finish(success, Ending::Te)).add(u"、おめでとうございます", first.number);
        return true;
    }
    if (first.lemma.starts_with("congratulation") && isWord("to", 1) && beginsNoun(2)) {
        at += 2; // "Congratulations to the whole team on the award"
        text.add(nounPhrase(true).pieces).add(u"、");
        if (isWord("on") && beginsNoun(1)) {
            ++at;
            text.add(nounPhrase(true).pieces);
        }
        text.add(u"おめでとうございます", first.number);
        return true;
    }
    // Only the regret is read here. at is left on the first word of the clause that follows, and
    // true is returned although most of the sentence is still to be read.
    if ((isWord("i") || isWord("we")) && is(Tag::Be, 1) && isWord("afraid", 2) &&
        (isWord("that", 3) || is(Tag::There, 3) || beginsNoun(3))) { // "I am afraid that we are closed"
        text.add(u"残念ながら、", words[at + 2].number);
        at += isWord("that", 3) ? 4 : 3;
        return true;
    }
    // The readers are tried from left to right and the first to return true ends the search. One
    // that declines must leave text and at as it found them, or the next would start from the
    // wrong word. The order matters wherever two of them could accept the same sentence.
    if (readProposal(text) || readEnclosure(text) || readConfirmation(text) || readProposedTime(text) ||
        readProportion(text) || readLetterAct(text) || readExclamation(text) || readHelp(text) ||
        readNoteName(text) || readDenial(text) || readDeniedOpening(text) || readAbsence(text) ||
        readWay(text) || readOutcome(text))
        return true;
    if (isWord("would") && isWord("you", 1) && isWord("so", 3) && isWord("kind", 4) && isWord("as", 5)) {
        // Seven words are passed, "to" included, so the clause starts at the verb: "send" gives
        // 送って, then いただけますか.
        at += 7; // "Would you be so kind as to send …"
        Clause favor = clause(false);
        favor.imperative = favor.gerund = false;
        text.add(finish(favor, Ending::Te)).add(u"いただけますか", words[4].number);
        return true;
    }
    return readFavor(text);
}

// "I would appreciate it if you could …"
bool Grammar::readFavor(Pieces& text)
{
    // A wish with "if you could" asks for a deed, and the clause after it is put in the te form.
    // Without one, the sentence may still ask for a thing, which readGratitude handles.
    const std::size_t asking = wishLength();
    if (!asking)
        return readGratitude(text);
    const int first = words[at].number;
    at += asking;
    Clause wish = clause(false);
    wish.imperative = wish.gerund = false;
    text.add(finish(wish, Ending::Te)).add(u"いただけると幸いです", first);
    return true;
}

// "Thank you for …"
void Grammar::readThanks(Pieces& text)
{
    const EnglishWord& thanks = words[at++];
    // The word of thanks has been passed by now, so offset 0 is the preposition and the deed is
    // looked for at 1, or at 2 after "not".
    const bool isOmitted = is(Tag::Not, 1) && is(Tag::Ing, 2); // "Thank you for not smoking"
    if (is(Tag::Ing, 1) || isOmitted) {                        // "Thank you for purchasing …"
        const int number = words[at].number;
        at += isOmitted ? 2 : 1;
        Clause favor = clause(false);
        favor.imperative = isOmitted; // 吸わないで
        // The "not" was skipped and the clause could not see it, so its negation is flipped here.
        // A clause that is negative in itself would turn positive again.
        favor.negative = favor.negative != isOmitted;
        if (is(Tag::Subordinator)) // "Thanks for helping me when things were bad"
            text.add(subordinateClause()).add(u"、");
        text.add(finish(favor, Ending::Te)).add(u"いただき、", number).add(plainWord(thanks));
        return;
    }
    Pieces reason = prepositionPhrase(OfVerb);
    // What one is thankful for is the object of the thanks in Japanese, so the phrase's のために gives
    // way to を.
    if (!reason.empty() && reason.list.back().text == u"のために")
        reason.list.back().text = Text(u"を");
    // Each round turns the closing を into 、ならびに and ends the new noun in を again, which lets the
    // loop take another "and for …". The blank piece carries the number of "and".
    while (isWord("and") && isWord("for", 1) && beginsNoun(2) && reason.list.back().text == u"を") {
        const int joint = words[at].number; // "for your letter and for your interest"
        at += 2;
        reason.list.back().text = Text(u"、ならびに");
        reason.add({}, joint).add(nounPhrase(true).pieces).add(u"を");
    }
    // What describes the noun comes before it in Japanese, so each further phrase is put in front
    // of all that was gathered so far.
    while (is(Tag::Preposition) && beginsNoun(1) && !reason.empty()) // "for the tip about the restaurant"
        reason = prepositionPhrase(OfNoun).add(reason);
    if (is(Tag::Subordinator)) // "Thank you for your patience while we repair it"
        text.add(subordinateClause()).add(u"、");
    text.add(reason).add(plainWord(thanks));
}

// "How do I connect it?", "What should I do if it breaks?": どうすればよいですか
bool Grammar::readHelp(Pieces& text)
{
    const bool isAsked =
        (isWord("i", 2) || isWord("you", 2) || isWord("we", 2)) && words.back().lemma == "?" &&
        !isWord("want", 3) &&
        !((isWord("would", 1) || isWord("will", 1)) && isWord("you", 2)); // "What would you do if you won?"
    // These verbs ask how the reader lives or thinks, not for instructions. "How do you spend your
    // weekends?" must not become どうすればよいですか.
    const bool asksHabit =
        isWord("you", 2) && isWord("do", 1) && peek(3) && // "How do you spend your weekends?"
        isOneOf(words[at + 3].lemma,
                {"spend", "feel", "like", "know", "think", "see", "say", "plan", "live", "celebrate", "relax",
                 "get along", "interpret", "explain", "rate", "take", "judge"});
    // The base form is required of the helping verb, which keeps out "How did you connect it?", a
    // question about what was done.
    const bool asksHow = isAsked && isWord("how") && !asksHabit &&
                         (is(Tag::Do, 1) || isWord("can", 1) || isWord("should", 1)) && is(Tag::Verb, 3) &&
                         words[at + 1].form == EnglishForm::Base;
    const bool asksWhat = isAsked && isWord("what") && is(Tag::Modal, 1) &&
                          (is(Tag::Do, 3) || (is(Tag::Verb, 3) && isWord("do", 3))) &&
                          (is(Tag::Subordinator, 4) || isWord("?", 4));
    if (!asksHow && !asksWhat)
        return false;
    const int number = words[at].number;
    isToReader = isAboutAsker = true;
    // For "how" this lands on the verb itself, so that a clause can be read. For "what" the verb
    // is the bare "do", which is passed too, and action stays empty.
    at += asksHow ? 3 : 4;
    Clause action = asksHow ? clause(false) : Clause();
    action.imperative = action.question = false;
    Pieces conditions; // the last one first
    while (is(Tag::Subordinator))
        conditions = subordinateClause().add(u"、").add(conditions);
    text.add(conditions);
    if (asksHow)
        text.add(finish(action, Ending::Attributive)).add(u"には");
    text.add(u"どうすればよいですか", number);
    return true;
}

// "How tall is your son?", "How far is it to the beach?", "What is the weather like today?", "What happened
// to your arm?"
bool Grammar::readAskedQuality(Pieces& text)
{
    // peek(3) asks for at least four words from at on, the question mark among them.
    if (!peek(3) || words[end - 1].lemma != "?")
        return false;
    const std::size_t start = at;
    const int asked = words[at].number;
    // All patterns below end here. A day may still follow and is put in front with の, so "What is
    // the weather like today?" starts with 今日の. If anything but the question mark is left then, at
    // goes back and text stays untouched.
    const auto finishAs = [&](Pieces thing, Text said) {
        const Pieces when = isDay() && beginsNoun() ? nounPhrase(false).pieces.add(u"の") : Pieces();
        if (!isWord("?")) {
            at = start;
            return false;
        }
        text.add(when).add(thing).add(std::move(said), asked);
        return true;
    };
    if (isWord("how") && isWord("far", 1) && is(Tag::Be, 2) && isWord("it", 3)) {
        at += 4;
        Pieces way;
        // "from" is tried before "to", each once. With the two the other way round, the "from"
        // part stays unread and finishAs declines.
        for (const auto& [joint, particle] : {std::pair{"from", u"から"}, std::pair{"to", u"まで"}})
            if (isWord(joint) && beginsNoun(1)) {
                const int number = words[at++].number;
                way.add(nounPhrase(true).pieces).add(particle, number);
            }
        return finishAs(way, u"どのくらいの距離ですか");
    }
    if (isWord("how") && is(Tag::Adjective, 1) && is(Tag::Be, 2) && beginsNoun(3) &&
        !isOneOf(words[at + 1].lemma, {"many", "much"})) {
        const EnglishWord& quality = words[at + 1];
        at += 3;
        NounPhrase thing = nounPhrase(true);
        const bool isLength =
            quality.lemma == "long"; // "How long is the film?", but "How long are you here?"
        // With a person, "how long" asks for a span of time and not for a length, so the question
        // is given back.
        if (isLength && (thing.person || thing.head == "you")) {
            at = start;
            return false;
        }
        // This "it" stands for nothing, so the place becomes the topic instead. Its closing で or に
        // has to go because は follows: 外で gives 外は.
        if (thing.pronoun && thing.head == "it" && is(Tag::Adverb) && isWord("?", 1)) { // "hot is it outside"
            thing = NounPhrase();
            thing.pieces = adverbText(words[at++]);
            if (const Text place = thing.pieces.text(); place.ends_with(u'で') || place.ends_with(u'に'))
                thing.pieces.list.back().text.pop_back();
        }
        const Predicate state = qualityOf(quality);
        // A copula's plain form ends in だ, which cannot stand before ですか: 有名だ is cut to 有名. An
        // adjective such as 高い is kept whole.
        Text how = state.kindOf() == Predicate::Kind::Copula
                       ? state.plain().substr(0, state.plain().size() - 1)
                       : state.plain();
        // Only a person's age is asked with 何歳. "How old is the building?" keeps どのくらい with the
        // adjective.
        how = quality.lemma == "old" && thing.person ? Text(u"何歳")
              : isLength                             ? Text(u"どのくらいの長さ")
                                                     : u"どのくらい" + how;
        // "it" and "you" are understood in Japanese and get no topic.
        const bool isClear = thing.pronoun && isOneOf(thing.head, {"it", "you"});
        return finishAs(isClear ? Pieces() : Pieces(thing.pieces).add(u"は"), how + u"ですか");
    }
    if (isWord("what") && is(Tag::Be, 1) && beginsNoun(2)) {
        // The tense is noted before at moves past the verb, since the choice between です and でした
        // needs it at the end.
        const bool wasSo = words[at + 1].form == EnglishForm::Past;
        at += 2;
        Pieces thing = nounPhrase(false).pieces;
        if (isWord("like")) {
            ++at;
            while (is(Tag::Preposition) && beginsNoun(1)) { // "in Okinawa in March": 3月の沖縄の天気
                ++at;
                thing = nounPhrase(false).pieces.add(u"の").add(thing);
            }
            return finishAs(thing, wasSo ? u"はどうでしたか" : u"はどうですか");
        }
    } else if (isWord("what") && isWord("happen", 1) && isWord("to", 2) && beginsNoun(3)) {
        at += 3;
        return finishAs(nounPhrase(true).pieces, u"はどうしましたか");
    }
    // "What is your name?" comes here with at already behind the noun, so the start has to be
    // restored for the readers that follow.
    at = start;
    return false;
}

// "How did the meeting with the investors go?": 会議はいかがでしたか; "How was your weekend?", too
bool Grammar::readOutcome(Pieces& text)
{
    if (readAskedQuality(text))
        return true;
    if (isWord("how") && is(Tag::Be, 1) && beginsNoun(2) && !is(Tag::Pronoun, 2) &&
        words[end - 1].lemma == "?" &&
        words[end - 2].tag != Tag::Participle) { // not "How are the rooms heated?"
        const std::size_t start = at;
        const EnglishWord& be = words[at + 1];
        at += 2;
        const bool isGoing = words[end - 2].surface == u"going"; // "How is the project going?"
        // "going" and the question mark are hidden from the noun phrase. In "How is the project
        // going?" end drops from 6 to 4, and at stops on "going". end must be back at 6 before at
        // steps over that word to the question mark.
        const std::size_t outer = std::exchange(end, isGoing ? end - 2 : end);
        Pieces thing = nounPhrase(true).pieces;
        if (is(Tag::Adverb) && isWord("?", 1)) // "your first day at school"
            thing = adverbText(words[at++]).add(u"の").add(thing);
        end = outer;
        at += isGoing ? 1 : 0;
        if (isWord("?")) {
            text.add(thing).add(be.form == EnglishForm::Past ? u"はいかがでしたか" : u"はいかがですか",
                                be.number);
            return true;
        }
        at = start;
    }
    if (!isWord("how") || !is(Tag::Do, 1) || !beginsNoun(2) || end < 5 || words[end - 1].lemma != "?" ||
        words[end - 2].lemma != "go")
        return false;
    const int number = words[at].number;
    const bool isOver = words[at + 1].form == EnglishForm::Past;
    at += 2;
    // The last two words, "go" and the question mark, are hidden while the noun phrase is read. at
    // is then placed on the question mark, which is left for the caller.
    const std::size_t outer = std::exchange(end, end - 2);
    text.add(nounPhrase(true).pieces).add(isOver ? u"はいかがでしたか" : u"はいかがですか", number);
    end = outer;
    at = end - 1;
    return true;
}

// "Would Tuesday at 10 a.m. suit you?": 火曜日の午前10時のご都合はいかがでしょうか
bool Grammar::readProposedTime(Pieces& text)
{
    if (words.back().lemma != "?" || !(is(Tag::Modal) || is(Tag::Do) || is(Tag::Be)))
        return false;
    const std::size_t start = at++;
    const auto readPart = [&] {
        // A number with no noun after it is taken for the hour: the 10 in "Tuesday at 10" becomes
        // 10時.
        const bool isHour = is(Tag::Number) && !is(Tag::Noun, 1);
        return isHour ? plainNumber(words[at++]).add(u"時") : simpleNoun().pieces;
    };
    const bool isTime = beginsNoun() && (isDay() || isAmong(Words::Time, words[at].lemma) || is(Tag::Number));
    Pieces when = isTime ? readPart() : Pieces();
    while (isTime && (isWord("at") || isWord("on")) && beginsNoun(1)) {
        const bool isHour = words[at++].lemma == "at";
        const Pieces part = readPart();
        // The day goes before the hour whichever comes first in English: "Tuesday at 10" appends
        // the hour, "10 on Tuesday" puts the day in front, and both give 火曜日の10時.
        when = isHour ? when.add(u"の").add(part) : Pieces(part).add(u"の").add(when);
    }
    at += is(Tag::Be) ? 1 : 0;
    const bool suits = peek() && isOneOf(words[at].lemma, {"suit", "work", "work for", "convenient", "okay",
                                                           "ok", "fine", "possible", "good", "all right"});
    // next is the offset just after the fitting word and its preposition, if any. "suit you?"
    // looks for "you" at 1, "convenient for you?" at 2, and in both the question mark must follow.
    const std::size_t next = isWord("for", 1) || isWord("with", 1) ? 2 : 1;
    if (when.empty() || !suits || !(isWord("?", next) || (isWord("you", next) && isWord("?", next + 1)))) {
        at = start;
        return false;
    }
    text.add(when).add(u"のご都合はいかがでしょうか", words[at].number);
    at = end - 1;
    return true;
}

// How many words name what grows: "more expensive", "faster"; 0 when none do.
std::size_t Grammar::comparativeAt(std::size_t ahead) const
{
    // ahead is counted from at, so the second half of a sentence can be tested without moving.
    // "the" itself is not in the count returned.
    if (!isWord("the", ahead))
        return 0;
    const EnglishWord* word = peek(ahead + 1);
    if (!word)
        return 0;
    if (word->lemma == "fewer")
        return 1;
    // "the more expensive" gives 2, because the adjective is what grows. "the more people" gives
    // 1, because it is the amount.
    if (isOneOf(word->lemma, {"more", "less"}))
        return is(Tag::Adjective, ahead + 2) || is(Tag::Adverb, ahead + 2) ? 2 : 1;
    const Text& surface = word->surface;
    return (word->tag == Tag::Adjective || word->tag == Tag::Adverb) && surface.ends_with(u"er") ? 1 : 0;
}

// "The longer we wait, the more expensive it becomes": 長く待つほど、高くなる.
bool Grammar::readProportion(Pieces& text)
{
    const std::size_t first = comparativeAt(0);
    std::size_t comma = 0;
    // comma ends up as the offset of the first comma, or past the last word if there is none. Both
    // halves have to begin with a comparative before anything is read, as growth cannot be undone
    // here.
    while (first && peek(comma) && !isWord(",", comma))
        ++comma;
    if (!first || !peek(comma) || !comparativeAt(comma + 1))
        return false;
    // growth must leave at on the comma. The left side of a chained call is evaluated before the
    // arguments on its right, so words[at] is already the comma when its number is taken for ほど.
    text.add(growth(Ending::Attributive)).add(u"ほど、", words[at].number);
    ++at;
    text.add(growth(Ending::Final));
    return true;
}

// Reads one half of the comparison, starting at "the", and returns it finished. Attributive marks
// the half before ほど, Final the one that closes the sentence. The caller must have made sure that
// comparativeAt(0) is not 0.
Pieces Grammar::growth(Ending ending)
{
    const std::size_t length = comparativeAt(0);
    // quality is the last word of the comparative: "expensive" in "the more expensive", but "more"
    // itself in "the more people". at then goes past "the" and the comparative together.
    const EnglishWord& quality = words[at + length];
    at += length + 1;
    const bool isAmount = isOneOf(quality.lemma, {"more", "less", "fewer"});
    // These are stems, and the adjective ending supplies the い: 多 gives 多い, 少な gives 少ない.
    const Predicate state =
        isAmount ? Predicate(quality.lemma == "more" ? u"多" : u"少な", Predicate::Kind::Adjective)
        : isOneOf(quality.lemma, {"close", "closer"}) ? Predicate(u"近", Predicate::Kind::Adjective)
        : quality.lemma == "longer"                   ? Predicate(u"長", Predicate::Kind::Adjective)
                                                      : qualityOf(quality);
    const bool isLast = ending == Ending::Final;
    const Text felt = state.plain(); // 緊張した
    // Some qualities are past forms of する verbs, like 緊張した. They cannot take なる as an adjective
    // does, so the last half treats them as verbs.
    const bool isFelt = isLast && felt.size() > 3 && (felt.ends_with(u"した") || felt.ends_with(u"しただ"));
    const bool isAlone = isLast && (!peek() || is(Tag::Punctuation)); // "…, the better."
    if (isAlone)
        return {quality.lemma == "good" || quality.lemma == "better" ? Text(u"よい") : state.plain(),
                quality.number};
    // A finite verb right after the noun makes the noun the subject. wordAt is given a place in
    // the sentence, not an offset from at, hence the at + 1.
    if (isAmount && is(Tag::Noun) && isFinite(wordAt(std::ptrdiff_t(at) + 1))) { // "the more people come"
        Clause action = clause();
        action.past = action.past && isLast;
        if (action.subject)
            action.subject->pieces = Pieces(quality.lemma == "more" ? u"多くの" : u"少ない", quality.number)
                                         .add(action.subject->pieces);
        return finish(action, ending);
    }
    if (isAmount && is(Tag::Noun) && !is(Tag::Noun, 1)) { // "the more noise it makes"
        Pieces thing = simpleNoun().pieces;
        // The noun stands before its clause here, so the verb has no object after it. hasGap is
        // set before the clause is read, and the noun is put in as the object afterwards.
        hasGap = true;
        Clause action = clause();
        action.object =
            Pieces(quality.lemma == "more" ? Text(u"多くの") : state.plain(), quality.number).add(thing);
        return finish(action, ending);
    }
    // The clause must stop at the comma between the halves, where readProportion expects at to be.
    // The former value is put back because growth may be reached with either setting.
    const bool outer = std::exchange(commaEnds, true);
    Clause action = clause();
    commaEnds = outer;
    action.past = action.past && isLast; // 待つほど, whenever that was
    if (isAmount && action.predicate && !action.negative && action.group.verb) {
        if (quality.lemma == "less") // "the less he says": 言わなければ言わないほど
            action.predicate = action.predicate->negative();
        if (!isLast) // "the more I read": 読めば読むほど
            return arguments(action, false)
                .add(verbPieces(action, action.predicate->conditional() + action.predicate->plain()));
        // After "less" the verb has become a negative such as 支払わない, which is no longer a verb in
        // form and needs なる to express a change.
        if (!action.predicate->isVerb() && !action.past) // 訪れたくなる, 支払わなくなる
            action.predicate = Predicate::of(action.predicate->stemForm() + u"なる", "v5r");
        action.adverbials.push_back({u"ますます", quality.number});
        return finish(action, ending);
    }
    // A half without a verb counts as "be", so "the shorter the drying time" is handled like "the
    // shorter the drying time is".
    const bool becomes = !action.predicate || isOneOf(action.group.verb ? action.group.verb->lemma : "be",
                                                      {"be", "become", "get", "grow"});
    const std::optional<Predicate> turn =
        becomes && isLast && action.group.verb ? turnOf(quality) : std::nullopt;
    if (turn) { // "the more nervous I get": ますます緊張する
        action.predicate = turn;
        // The verb now carries the number of the quality, so ますます gets NoWord and the adjective is
        // taken out of the complement.
        action.verbWord = quality.number;
        action.complement = {};
        action.adverbials.assign(1, {u"ますます", NoWord});
    } else if (becomes) { // "the shorter the drying time"
        const bool ages = quality.lemma == "old" && action.subject && action.subject->person;
        // The last half says what comes about: 高く as complement, then なる. The first half just
        // states the quality, as 高い before ほど, except that a person who gets older is 年を取る.
        action.predicate = isLast ? Predicate::of(u"なる", "v5r")
                           : ages ? Predicate::of(u"年を取る", "v5r")
                                  : state;
        // The cut is made at the last した, which also drops a だ after it: 緊張した becomes 緊張 and then
        // 緊張する. The tense is left to the clause.
        if (isFelt) // "the more nervous I got": ますます緊張した
            action.predicate = Predicate::of(felt.substr(0, felt.rfind(u"した")) + u"する", "vs");
        // In the last half the number of the quality sits on the complement, in the first half on
        // the predicate.
        action.verbWord = isLast ? NoWord : quality.number;
        // Nearness keeps its adverbials, since "to the sun" says what the planet is close to.
        if (!isOneOf(quality.lemma,
                     {"close", "closer", "near", "nearer"})) // "The closer a planet is to the sun"
            action.adverbials.clear();
        action.complement = isFelt   ? Pieces(u"ますます", quality.number)
                            : isLast ? Pieces(state.stemForm(), quality.number)
                                     : Pieces();
    } else {
        // With any other verb the comparative tells how the deed is done: in "the longer we wait"
        // the stem form 長く goes with 待つ. "longer" is kept from adverbText so that the stem 長
        // chosen above is used.
        action.adverbials.push_back(quality.tag == Tag::Adverb && quality.lemma != "longer"
                                        ? adverbText(quality)
                                        : Pieces(state.stemForm(), quality.number));
    }
    return finish(action, ending);
}

} // namespace translation::ej
