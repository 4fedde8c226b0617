// Reading clauses.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

constexpr int MostDepth = 12;

// What is done to things that one lets do something.
static constexpr std::pair<std::string_view, std::u16string_view> lettings[] = {
    {"cool", u"冷ます"},    {"cool down", u"冷ます"}, {"dry", u"乾かす"},
    {"soak", u"浸す"},      {"run", u"動かす"},       {"rest", u"寝かせる"},
    {"stand", u"寝かせる"}, {"heat up", u"温める"},   {"warm up", u"温める"}};

// ---- Reading a clause ----

Clause Grammar::clause(bool withSubject)
{
    Clause read;
    read.hasGap = std::exchange(hasGap, false);
    read.lacksSubject = !withSubject;
    const bool outerIsIt = subjectIsIt;
    const std::string outerActor = actor;
    if (++depth <= MostDepth) {
        bool isNotAll = false; // "Not all students passed": 合格したわけではない
        if (withSubject) {
            readFront(read);
            isNotAll = is(Tag::Not) && (isWord("all", 1) || isWord("every", 1)) && beginsNoun(1);
            at += isNotAll ? 1 : 0;
            readSubject(read);
        }
        subjectIsIt = read.subject && read.subject->head == "it";
        if (read.subject)
            actor = read.subject->pronoun                                       ? read.subject->head
                    : !read.subject->person                                     ? "thing"
                    : read.subject->person && earlier(1).form == EnglishForm::S ? "staff"
                                                                                : "";
        readVerb(read);
        subjectIsIt = outerIsIt;
        actor = outerActor;
        if (isNotAll && read.predicate)
            read.sayNotAll();
    }
    --depth;
    return read;
}

Pieces Grammar::readAdverb(Clause& read)
{
    static constexpr std::pair<std::string_view, std::u16string_view> denying[] = {
        {"never", u""},
        {"under no circumstances", u"いかなる場合も"},
        {"in no event", u"いかなる場合も"},
        {"in no case", u"いかなる場合も"},
        {"on no account", u"決して"},
        {"at no time", u"いかなる時も"},
        {"by no means", u"決して"},
        {"no longer", u"もう"},
        {"hardly", u"ほとんど"},
        {"rarely", u"めったに"},
        {"seldom", u"めったに"}};
    const EnglishWord& word = words[at++];
    if ((isOneOf(word.lemma, {"also", "as well"}) || (word.lemma == "too" && atClauseEnd())) &&
        (read.subject ? !read.subject->negative : !read.object.empty() && read.imperative) &&
        read.also == NoWord && !style.wordings.contains(word.lemma)) {
        read.also = word.number;
        return {};
    }
    if (word.lemma == "either" && (is(Tag::Verb) || is(Tag::Be) || is(Tag::Determiner) ||
                                   is(Tag::Preposition))) // "either call or write": "or" says it
        return {};
    if (word.lemma == "only" && is(Tag::Adjective) && !isModifier(0) && is(Tag::Subordinator, 1) &&
        word.fixed.empty()) { // "is only available if …"
        onlyWhen = word.number;
        return {};
    }
    if (word.lemma == "only" && is(Tag::Preposition) && beginsNoun(1) && word.fixed.empty())
        return prepositionPhrase(OfVerb).add(u"のみ", word.number); // "only for orders placed before May"
    const auto isCondition = [](const EnglishWord& other) {
        return other.tag == Tag::Subordinator && isOneOf(other.lemma, {"when", "if"});
    };
    if (word.lemma == "only" && is(Tag::Verb) && at == 1 && word.fixed.empty() &&
        std::ranges::any_of(words, isCondition)) { // "Only switch it on when the lid is closed"
        onlyWhen = word.number;
        return {};
    }
    if (word.lemma == "only" && (is(Tag::Verb) || is(Tag::Be)) &&
        word.fixed.empty()) { // "Only use new parts"
        read.only = word.number;
        return {};
    }
    static constexpr std::pair<std::string_view, std::u16string_view> exceeding[] = {
        {"hard", u"強く"},  {"long", u"長く"}, {"fast", u"速く"}, {"high", u"高く"}, {"low", u"低く"},
        {"early", u"早く"}, {"late", u"遅く"}, {"far", u""},      {"much", u""},     {"tight", u"きつく"}};
    const auto how = std::ranges::find(exceeding, peek() ? words[at].lemma : std::string(),
                                       [](const auto& row) { return row.first; });
    const bool isHow =
        is(Tag::Adverb) || (is(Tag::Adjective) && !isModifier(0) && how != std::end(exceeding));
    if (word.lemma == "too" && isHow && read.group.verb && word.fixed.empty()) {
        read.excess = word.number; // "press too hard"
        if (how == std::end(exceeding))
            return readAdverb(read);
        ++at;
        return how->second.empty() ? Pieces() : Pieces(Text(how->second), earlier(1).number);
    }
    if (word.lemma == "most" && is(Tag::Adverb) && word.fixed.empty()) // "most efficiently"
        return Pieces(u"最も", word.number).add(readAdverb(read));
    if (isOneOf(word.lemma, {"too", "very", "so", "quite", "extremely"}) && is(Tag::Adverb) &&
        word.fixed.empty())
        return adverbText(word).add(readAdverb(read)); // "too easily"
    if (word.lemma == "at least" && isRepeated())      // "at least every three months"
        return adverbText(word).add(nounPhrase(false).pieces);
    if (word.lemma == "at least" && is(Tag::Adverb)) // "at least once a year"
        return adverbText(word).add(readAdverb(read));
    if (word.lemma == "more" && is(Tag::Adverb) && word.fixed.empty()) // "more slowly"
        return Pieces(u"もっと", word.number).add(readAdverb(read));
    if (isWord("enough") && isWord("that", 1) && beginsNoun(2)) { // "tightly enough that it does not move"
        at += 2;
        return finish(clause(), Ending::Attributive).add(u"ように").add(adverbText(word));
    }
    const auto denial = std::ranges::find(denying, word.lemma, [](const auto& row) { return row.first; });
    if (denial == std::end(denying) || !word.fixed.empty())
        return adverbText(word);
    read.negative = true;
    return denial->second.empty() ? adverbText(word) : Pieces(Text(denial->second), word.number);
}

// "Today,", "In this chapter,"
void Grammar::readFront(Clause& read)
{
    while (const EnglishWord* word = peek()) {
        Pieces piece;
        if (word->tag == Tag::Adverb && word->lemma.starts_with("how ")) { // "How long does it take"
            read.adverbials.push_back(readAdverb(read));
            read.question = true;
            continue;
        }
        if (word->tag == Tag::Adverb && !isModifier(0) && !amountWords(0) && !beginsNoun()) {
            piece = readAdverb(read);
        } else if (word->tag == Tag::Preposition && !amountWords(0) && (beginsNoun(1) || is(Tag::Ing, 1))) {
            piece = prepositionPhrase(OfSentence);
        } else {
            return;
        }
        if (is(Tag::Punctuation) && isWord(","))
            piece.add(u"、", words[at++].number);
        if (!piece.empty())
            read.front.push_back(std::move(piece));
    }
}

Pieces Grammar::questionPhrase(Clause& read)
{
    const EnglishWord& word = words[at++];
    read.question = true;
    if (word.lemma == "how" && (isWord("many") || isWord("much"))) {
        Pieces amount(isWord("many") ? u"いくつの" : u"どれだけの", word.number);
        ++at;
        if (isWord("time") && words[at].form == EnglishForm::Base) // "how much time is left"
            return Pieces(u"どれだけの時間", words[at++].number);
        if (isWord("people") || isWord("person"))
            return amount = Pieces(u"何人", words[at++].number);
        if (beginsNoun()) {
            const NounPhrase noun = simpleNoun();
            if (noun.person)
                amount = Pieces(u"何人の", word.number);
            if (isOneOf(noun.head, {"hour", "day", "week", "month", "year", "minute", "page", "time"}))
                return {u"何" + counterOf(noun.head), word.number};
            if (noun.head == "copy" && isWord("of") && beginsNoun(1)) { // "how many copies of the book"
                ++at;
                return Pieces(u"何部の", word.number).add(simpleNoun().pieces);
            }
            return amount.add(noun.pieces);
        }
        return {u"いくら", word.number};
    }
    if (word.lemma == "how" && isWord("often"))
        return {u"どのくらいの頻度で", words[at++].number};
    if (word.lemma == "how" && isWord("old") && is(Tag::Be, 1) && peek(2) &&
        isOneOf(words[at + 2].lemma, {"you", "he", "she"})) {
        ++at;
        return {u"何歳", word.number};
    }
    return {questionWord(word.lemma), word.number};
}

// "Which house was he born in": a participle follows the subject.
bool Grammar::asksPassive() const
{
    for (std::size_t i = 1; const EnglishWord* word = peek(i); ++i)
        if (word->tag == Tag::Participle || word->tag == Tag::Ing)
            return true;
    return false;
}

// "What is", "where does he live": what is asked for takes its place in the clause. True when the subject
// is yet to come behind the helping verb, or is what was asked for.
bool Grammar::readAskedFor(Clause& read)
{
    const bool asksCount =
        isWord("how") && (isWord("many", 1) || isWord("much", 1)) && beginsNoun(2) && !is(Tag::Do, 2);
    const std::string lemma = asksCount ? "which" : words[at].lemma;
    const bool asksThing = isOneOf(lemma, {"what", "who", "which"});
    Pieces asked = questionPhrase(read);
    const bool isInverted = beginsWithHelper();
    if (isInverted && beginsNoun(1)) {
        if (is(Tag::Be) && lemma != "why") {
            std::size_t thing = 1;
            while (is(Tag::Determiner, thing) || is(Tag::Adjective, thing) || is(Tag::Noun, thing))
                ++thing;
            const std::string& about = words[at + thing - 1].lemma;
            if (lemma == "what" && (about.ends_with("date") || about.ends_with("deadline")))
                asked.list.back().text = u"いつ"; // "What is the earliest date"
            read.complement = std::move(asked);
            return true;
        }
        if (asksThing) {
            read.object = std::move(asked);
            return true;
        }
        if (lemma == "where") {
            std::size_t verb = 1;
            while (peek(verb) && !is(Tag::Verb, verb))
                ++verb;
            const bool acts = !peek(verb) || (!isAmong(Words::BeingSomewhere, words[at + verb].lemma) &&
                                              !isWord("go", verb));
            asked.add(acts ? u"で" : u"に");
        }
        read.adverbials.push_back(std::move(asked));
        return true;
    }
    if (asksThing && (isInverted || is(Tag::Verb))) {
        read.subject = NounPhrase{std::move(asked), lemma, true};
        return true;
    }
    read.adverbials.push_back(std::move(asked));
    return !beginsNoun();
}

bool Grammar::beginsWithHelper() const
{
    return is(Tag::Be) || is(Tag::Do) || is(Tag::Modal) || is(Tag::Have);
}

// "Wearing loose clothing", "Replacing batteries is": what is done, no thing that does it.
bool Grammar::beginsAction() const
{
    if (!is(Tag::Ing) || !isModifier(0))
        return is(Tag::Ing);
    if (isOneOf(words[at].lemma, {"flash", "blink", "run", "move", "rotate", "remain", "follow", "miss",
                                  "exist", "grow", "lead", "work", "rise", "fall", "match"}))
        return false;
    const bool isKnownThing = is(Tag::Noun, 1) && isWordGroup(1); // "wearing loose clothing"
    if (is(Tag::Adjective, 1) || is(Tag::Participle, 1) || isKnownThing)
        return true;
    if (is(Tag::Noun, 1) && words[at + 1].form == EnglishForm::S && // "Changing lenses may …"
        isOneOf(words[at].lemma, {"change", "replace", "use", "remove", "install", "delete", "mix", "add",
                                  "connect", "lift", "share", "copy", "open", "close"}))
        return true;
    const bool isOne = is(Tag::Be, 2) || is(Tag::Verb, 2) ? words[at + 2].form == EnglishForm::S : false;
    return is(Tag::Noun, 1) && words[at + 1].form == EnglishForm::S && isOne;
}

// "Saving the file takes time": …には時間がかかる; "Deleting a folder deletes its files": 削除すると、…
bool Grammar::readActionAsSubject(Clause& read)
{
    const std::size_t start = at;
    const Clause action = clause(false);
    if (!is(Tag::Verb) && !is(Tag::Be) && !is(Tag::Modal) && !is(Tag::Adverb) && !is(Tag::Do)) {
        at = start;
        return false;
    }
    std::size_t next = 0;
    while (is(Tag::Modal, next) || is(Tag::Adverb, next) || is(Tag::Not, next) || is(Tag::Do, next))
        ++next;
    const bool happens = is(Tag::Verb, next) &&
                         !isOneOf(words[at + next].lemma, {"take", "require", "need", "cost", "depend",
                                                           "mean", "involve", "remain", "become", "seem"});
    if (!happens) {
        read.subject = NounPhrase{finish(action, Ending::Nominal)};
        return true;
    }
    read.front.push_back(finish(action, Ending::Attributive).add(u"と、"));
    read.subject = NounPhrase();
    return true;
}

void Grammar::readSubject(Clause& read)
{
    if (readNothingIn(read) || readQuestionAsSubject(read) || (is(Tag::Question) && readAskedFor(read)))
        return;
    const bool seemsToBe = (isWord("seem", 1) || isWord("appear", 1)) && is(Tag::To, 2) && is(Tag::Be, 3);
    if (is(Tag::There) && (is(Tag::Be, 1) || is(Tag::Modal, 1) || is(Tag::Have, 1) || seemsToBe)) {
        read.exists = true;
        ++at;
        return;
    }
    if (beginsAction()) {
        readActionAsSubject(read);
        return;
    }
    if (!beginsNoun())
        return;
    const bool asksWhich = (is(Tag::Determiner) && isOneOf(words[at].lemma, {"what", "which", "whose"})) ||
                           isWord("which one") || isWord("which of two");
    NounPhrase noun = nounPhrase(true);
    addName(noun);
    if (asksWhich && is(Tag::Be) && beginsNoun(1) && !asksPassive()) { // "Whose bag is this?"
        read.question = true;
        read.complement = std::move(noun.pieces);
    } else if (asksWhich && beginsWithHelper() && beginsNoun(1)) { // "What time does it start"
        if (noun.head == "time")
            read.times.push_back(Pieces(u"何時", earlier(1).number).add(u"に"));
        else
            read.object = std::move(noun.pieces);
    } else {
        read.question = read.question || asksWhich;
        if (const Text said = noun.pieces.text(); noun.head == "failure" && said.ends_with(u"ないこと")) {
            noun.pieces.list.back().text =
                u"と、"; // "Failure to follow them may result in fire": 従わないと、
            read.front.push_back(std::exchange(noun, {}).pieces);
        }
        read.subject = std::move(noun);
    }
}

// "after saving the file"
Pieces Grammar::actionPhrase(const EnglishWord& joint, PrepositionUse use, const EnglishWord* verb)
{
    const Clause done = clause(false);
    if (const VerbFrame* frame =
            verb ? frameOf(verb->lemma, joint.lemma) : nullptr) { // "apologize for not calling"
        const bool isReason = isAmong(Words::HavingReasons, verb->lemma);
        return finish(done, isReason ? Ending::Past : Ending::Attributive)
            .add(u"こと" + Text(frame->phrase), joint.number);
    }
    if (isOneOf(joint.lemma, {"upon", "on"}) && !hasWording(joint.lemma, use, style)) // 署名する際に
        return finish(done, Ending::Attributive).add(use == OfNoun ? u"際の" : u"際に", joint.number);
    if (!hasWording(joint.lemma, use, style) && use != OfNoun) {
        if (joint.lemma == "without") { // 理由を示さないで
            Clause omitted = done;
            omitted.negative = !omitted.negative;
            leaveOut(omitted.object, u"任意の");
            return finish(omitted, Ending::Attributive).add(u"で", joint.number);
        }
        if (isOneOf(joint.lemma, {"instead of", "rather than"}))
            return finish(done, Ending::Attributive).add(u"代わりに", joint.number);
        if (joint.lemma == "before")
            return finish(done, Ending::Attributive).add(u"前に", joint.number);
        if (joint.lemma == "after")
            return finish(done, Ending::Past).add(u"後に", joint.number);
        if (joint.lemma == "for") { // a reason, or a purpose
            const bool isReason = verb && isAmong(Words::HavingReasons, verb->lemma);
            return finish(done, isReason ? Ending::Past : Ending::Attributive).add(u"ために", joint.number);
        }
    }
    const Text plain = done.predicate ? done.predicate->plain() : Text();
    if (use == OfNoun && joint.lemma == "of" && !hasWording("of", OfNoun, style) && done.predicate) {
        if (plain.ends_with(u"する") && done.object.empty() && done.adverbials.empty())
            return Pieces(plain.substr(0, plain.size() - 2), done.verbWord)
                .add(u"の", joint.number); // "head of purchasing"
        const bool wasBefore =
            &joint != words.data() && isOneOf(beside(joint, -1).lemma, {"record", "memory", "experience"});
        return finish(done, wasBefore ? Ending::Past : Ending::Attributive).add({}, joint.number);
    }
    if (use == OfNoun && joint.lemma == "for" && !hasWording("for", OfNoun, style)) // "a tool for cutting"
        return finish(done, Ending::Attributive).add(u"ための", joint.number);
    Text text = preposition(joint.lemma, use, style);
    if (joint.lemma == "by" && use != OfNoun && !hasWording("by", use, style))
        return inCommand ? finish(done, Ending::Te).add({}, joint.number) // タップして選択してください
                         : finish(done, Ending::Nominal).add(use == OfVerb ? u"で" : u"により", joint.number);
    if (joint.lemma == "by")
        text = u"による";
    return finish(done, Ending::Nominal).add(std::move(text), joint.number);
}

// The particle behind a noun that has the preposition before it in English, as verb and noun want it.
Text Grammar::particleFor(const EnglishWord& joint, PrepositionUse use, const NounPhrase& noun,
                          const EnglishWord* verb) const
{
    const std::string& lemma = joint.lemma;
    const Text text = noun.pieces.text();
    if (std::optional<Text> particle = businessParticle(lemma, noun, verb))
        return *particle;
    if (lemma == "at the end of" && (text.ends_with(u'月') || text.ends_with(u'年')))
        return u"末に"; // "at the end of every month"
    if (verb && verb->lemma == "work" && lemma == "on" && isAmong(Words::Place, noun.head))
        return u"で"; // "contractors working on the site"
    if (verb && verb->lemma == "work" && lemma == "on" && noun.head.ends_with("holiday"))
        return u"に";
    if (lemma == "below" && !noun.head.empty() && !text.empty() && isDigit(text.front()))
        return u"未満で";                                       // "charged below 0 °C"
    if (lemma == "for" && noun.time && text.ends_with(u"のみ")) // "for one day only"
        return {};
    if (lemma == "with" && isOneOf(noun.head.substr(noun.head.rfind(' ') + 1), {"cable", "cord", "wire"}))
        return u"で"; // "connected to the router with a cable"
    if (const VerbFrame* frame = verb && !noun.time ? frameOf(verb->lemma, lemma) : nullptr)
        return Text(frame->phrase);
    if (text.starts_with(u"過去") || text.starts_with(u"今後")) // "during the past two years"
        if (isOneOf(lemma, {"in", "over", "during", "within", "for"}) && noun.time && noun.counted)
            return lemma == "for" ? u"" : lemma == "over" ? u"で" : lemma == "within" ? u"以内に" : u"に";
    if (lemma == "for" && isOneOf(beside(joint, 1).lemma, {"each", "every"})) // "for each week"
        return u"ごとに";
    if (isOneOf(lemma, {"on", "upon"}) && isAmong(Words::Event, noun.head))
        return u"時に"; // 配達時に
    if (text.ends_with(u"離れて") || text.ends_with(u"遅れて") ||
        (lemma == "from" && text.ends_with(u"まで")))
        return {}; // "from Monday to Thursday" is one phrase
    if (noun.time && isOneOf(lemma, {"over", "throughout"}))
        return u"にわたって";
    const std::string last = noun.head.substr(noun.head.rfind(' ') + 1); // "the effective date"
    const bool isPoint = noun.time || isOneOf(last, {"end", "beginning", "start", "half", "quarter"}) ||
                         (noun.definite && isOneOf(last, {"date", "deadline"}));
    if (const Text basis = basisParticle(lemma, last); !basis.empty())
        return basis;
    if (lemma == "under" && text.ends_with(u'歳'))
        return u"未満で";
    if (lemma == "in" && noun.time && noun.counted && verb) { // "in two weeks"
        const bool isProcess =                                // "heats the milk in three minutes"
            verb->form == EnglishForm::S &&
            isOneOf(verb->lemma, {"heat", "cook", "boil", "charge", "dry", "bake", "print", "clean", "scan"});
        const bool isDone = verb->form == EnglishForm::Past || verb->lemma == "be" || isProcess ||
                            std::any_of(words.data(), &joint, [](const EnglishWord& earlier) {
                                return isOneOf(earlier.lemma, {"can", "could", "have"});
                            });
        const bool isLimit = // "no more than four tablets in 24 hours"
            std::any_of(words.data(), &joint, [](const EnglishWord& earlier) {
                return isOneOf(earlier.lemma, {"more than", "no more than", "up to", "than"});
            });
        return isLimit ? u"以内に" : isDone ? u"で" : u"後に";
    }
    if (lemma == "in" && isAmong(Words::Shape, noun.head)) // "is displayed in red"
        return u"で";
    if (verb && verb->tag == Tag::Have && isOneOf(lemma, {"in", "on"})) // "has enough space on the disk"
        return u"に";
    if (lemma == "within" && !noun.counted && !noun.time) // "is within range"
        return u"内に";
    if (lemma == "in" && noun.head == "direction") // "turn it in the direction of the arrow"
        return u"に";
    if (lemma == "by" && verb && !noun.person && !isAmong(Words::Party, noun.head) &&
        beside(joint, 1).tag == Tag::Determiner &&
        isOneOf(verb->lemma, {"lift", "hold", "carry", "pull", "drag", "pick up", "grab", "lift up"}))
        return u"をつかんで";                            // "lift it by the handle"
    if (lemma == "under" && noun.head.ends_with("name")) // "save it under a new name"
        return u"で";
    if (lemma == "for" && noun.counted && !noun.time && verb && verb->lemma == "last") // "for 2,000 pages"
        return {};
    if (lemma == "above" && isOneOf(noun.head.substr(noun.head.rfind(' ') + 1),
                                    {"mark", "line", "level", "limit"})) // "filled above the mark"
        return u"を超えて";
    if (lemma == "with" && noun.head.ends_with("waste")) // "thrown away with household waste"
        return u"と一緒に";
    if (lemma == "after" && isOneOf(beside(joint, 1).lemma, {"each", "every"}) &&
        !noun.time) { // "after every use"
        return u"のたびに";
    }
    if (isOneOf(lemma, {"in", "on", "at"}) &&
        (isPoint || (verb && isAmong(Words::BeingSomewhere, verb->lemma))))
        return u"に";
    if (lemma == "after" && text.ends_with(u"ごとに")) // "after every eight hours"
        return {};
    if (lemma == "by" && noun.counted && noun.time && !text.ends_with(u'時')) // "late by two days"
        return {};
    if (lemma == "by") {
        const bool isBare = earlier(1).tag == Tag::Noun && beside(joint, 1).tag != Tag::Determiner;
        if (isBare && isAmong(Words::Transport, noun.head))
            return u"で"; // "by train"
        if (text.ends_with(u'%') || text.ends_with(u"%超") || text.ends_with(u"%以上") ||
            (noun.counted && verb && isAmong(Words::ChangingByAmount, verb->lemma))) // "grew by 4 percent"
            return {};
        if (isPoint)
            return u"までに";
    }
    if (lemma == "with") {
        if (verb && isOneOf(verb->lemma, {"check", "confirm"}) && isAmong(Words::Party, noun.head))
            return u"に";                    // "check with the legal department"
        const bool isMeans = !noun.person && // "connect it with a cable", "work with the machine"
                             (isOneOf(noun.head.substr(noun.head.rfind(' ') + 1),
                                      {"cable", "cord", "wire", "hose", "adapter", "screw", "strap", "clip",
                                       "bolt", "bracket", "tape", "glue", "magnet", "nail", "rope"}) ||
                              (verb && verb->lemma == "work"));
        if (noun.person || (verb && !isMeans && isAmong(Words::DoneWithSomebody, verb->lemma)))
            return u"と";
        if (verb && verb->tag == Tag::Have) // "a problem with the delivery"
            return u"に";
    }
    if (lemma == "after" && noun.counted) // "after ten minutes"
        return u"後に";
    if (lemma == "in the presence of" && noun.person) // "signed in the presence of two witnesses"
        return u"の立ち会いの下で";
    if (lemma == "for" && !verb && noun.person && !noun.pronoun) // "mandatory for all employees"
        return u"にとって";
    if (lemma == "for" && verb && verb->lemma == "work" && isAmong(Words::Party, noun.head))
        return u"で"; // "works for our company"
    if (lemma == "following")
        return isOneOf(noun.head, {"complaint", "request", "inquiry", "audit", "conversation", "meeting",
                                   "decision", "announcement", "call", "letter", "order", "report"})
                   ? u"を受けて"
                   : u"の後に";
    if (lemma == "before" && noun.time && text.ends_with(u'末')) // "before the end of April"
        return u"までに";
    if (lemma == "for" && noun.time && !noun.counted && noun.head != "day" &&
        (text.ends_with(u"四半期") || text.ends_with(u"曜日") || text.ends_with(u"午後") ||
         text.ends_with(u"午前") || text.ends_with(u'朝')))
        return u"に"; // "reschedule the call for Monday afternoon"
    if (lemma == "for" && noun.time) {
        const bool isMonth = text.ends_with(u'月') && !text.ends_with(u"か月");
        const bool isWeek = text.ends_with(u"来週") || text.ends_with(u"今週") || text.ends_with(u"先週");
        return isMonth || isWeek ? u"に" // "the invoice for March"
               : text.ends_with(u'間') || text.ends_with(u'泊') || text.ends_with(u"以上") ? u""
               : text.ends_with(u'超')                                       ? u"にわたって"
               : noun.counted || text.starts_with(u'数') || isDigit(text[0]) ? u"間"
                                                                             : u"の間"; // "for the winter"
    }
    if (lemma == "of")
        return verb ? u"から" : u"の"; // "consists of"
    Text usual = preposition(lemma, use, style);
    if (verb && isAmong(Words::BeingSomewhere, verb->lemma) && usual.ends_with(u"で") &&
        !isOneOf(lemma, {"via", "with", "by"}) && !usual.ends_with(u"まで")) // "put it under the tap"
        usual.back() = u'に';
    return usual;
}

// "within two weeks of receiving your order": 注文を受け取ってから2週間以内に. Empty when no start is named.
Pieces Grammar::deadlineAfter(const EnglishWord& joint)
{
    const std::size_t start = at;
    std::size_t from = 0;
    while (is(Tag::Number, from) || is(Tag::Noun, from))
        ++from;
    const bool isClause = is(Tag::Subordinator, from);
    const bool isStart = from > 1 && is(Tag::Number) &&
                         (isWord("of", from) || isWord("after", from) || isWord("from", from) ||
                          (isWord("before", from) && !isClause)) &&
                         (beginsNoun(from + 1) || is(Tag::Ing, from + 1));
    if (!isStart)
        return {};
    Pieces length;
    for (; at < start + from; ++at)
        length.add(words[at].tag == Tag::Number ? plainNumber(words[at])
                   : !counterOf(words[at].lemma).empty()
                       ? Pieces(counterOf(words[at].lemma), words[at].number)
                       : nounText(words[at]));
    const bool isBefore = isWord("before"); // "no later than three days before the hearing"
    const int after = words[at++].number;
    const bool outer = std::exchange(commaEnds, true); // a clause inside has no topic of its own
    Pieces event = isClause                         ? finish(clause(), Ending::Te)
                   : is(Tag::Ing) && !isModifier(0) ? finish(clause(false), Ending::Te)
                                                    : nounPhrase(true).pieces;
    commaEnds = outer;
    if (isBefore)
        return event.add(u"の").add(length).add(u"前までに", after).add({}, joint.number);
    return event.add(u"から", after).add(length).add(u"以内に", joint.number);
}

// "with the label facing up": ラベルを上に向けて. Empty when nothing faces anywhere.
Pieces Grammar::facingSide(const EnglishWord& with)
{
    static constexpr std::pair<std::string_view, std::u16string_view> sides[] = {
        {"up", u"上"},       {"upward", u"上"},    {"upwards", u"上"},  {"down", u"下"},
        {"downward", u"下"}, {"downwards", u"下"}, {"inward", u"内側"}, {"outward", u"外側"},
        {"forward", u"前"},  {"backward", u"後ろ"}};
    const auto isSide = [](const EnglishWord& word) {
        return word.surface == u"facing" || word.surface == u"pointing";
    };
    std::size_t facing = 1;
    while (is(Tag::Noun, facing) || is(Tag::Adjective, facing) || is(Tag::Participle, facing))
        if (isSide(words[at + facing]))
            break;
        else
            ++facing;
    const bool isFacing = beginsNoun() && peek(facing + 1) && isSide(words[at + facing]);
    const Text side(isFacing ? valueFor(sides, words[at + facing + 1].lemma) : u"");
    if (side.empty() && !(isFacing && beginsNoun(facing + 1)))
        return {};
    const std::size_t outer = std::exchange(end, at + facing);
    Pieces thing = simpleNoun().pieces;
    end = outer;
    at += at < end && isSide(words[at]) ? 1 : 0;
    thing.add(u"を");
    if (side.empty()) // "facing the back of the camera"
        return thing.add(nounPhrase(true).pieces).add(u"に向けて", with.number);
    const int number = words[at++].number;
    return thing.add(side + u"に", number).add(u"向けて", with.number);
}

// ケースの中に, その中に
static Pieces placed(Pieces thing, const Text& particle, int word)
{
    const bool isIt = particle.size() > 1 && particle.starts_with(u'の') && thing.list.size() == 1 &&
                      (thing.list[0].text == u"それ" || thing.list[0].text == u"それら");
    if (!isIt)
        return thing.add(particle, word);
    thing.list[0].text = u"その";
    return thing.add(particle.substr(1), word);
}

// "with the lid on", "with the engine off"
static std::u16string_view switchedState(const std::string& thing, bool isOn)
{
    const bool isSwitched = isOneOf(
        thing.substr(thing.rfind(' ') + 1),
        {"engine",   "motor",      "power",     "ignition", "light",  "lamp",      "heater", "machine",
         "unit",     "device",     "appliance", "fan",      "pump",   "water",     "gas",    "printer",
         "computer", "television", "tv",        "phone",    "camera", "headlight", "burner", "sound",
         "supply",   "flash",      "radio",     "heating",  "oven",   "screen",    "vehicle"});
    if (isSwitched)
        return isOn ? u"をオンにした状態で" : u"をオフにした状態で";
    return isOn ? u"を付けた状態で" : u"を外した状態で";
}

Pieces Grammar::prepositionPhrase(PrepositionUse use, const EnglishWord* verb, NounPhrase* found)
{
    const bool isPercentage = at > 0 && earlier(1).surface.ends_with(u'%');
    if (isWord("per") && !hasWording("per", use, style)) // "the price per unit"
        if (Pieces rate = readRate(!isPercentage); !rate.empty())
            return rate.add(use == OfNoun && !isPercentage ? u"の" : u"");
    if (isWord("between") && is(Tag::Number, 1) && isWord("and", 2) && is(Tag::Number, 3) &&
        (isWord("a.m.", 4) || isWord("p.m.", 4))) { // "between 9 and 11 a.m."
        const Text half = isWord("a.m.", 4) ? u"午前" : u"午後";
        const Pieces span = Pieces(half, words[at + 4].number)
                                .add(plainNumber(words[at + 1]))
                                .add(u"時から", words[at].number)
                                .add(plainNumber(words[at + 3]))
                                .add(use == OfNoun ? u"時までの" : u"時の間に");
        at += 5;
        return span;
    }
    const EnglishWord& word = words[at++];
    if (word.lemma == "than" && is(Tag::Preposition)) // "higher than in May"
        ++at;
    if (isOneOf(word.lemma, {"over", "under", "above", "below"}) && use == OfNoun && is(Tag::Number)) {
        const Pieces limit = simpleNoun().pieces; // "orders over 500 units"
        return Pieces(limit).add(isOneOf(word.lemma, {"over", "above"}) ? u"を超える" : u"未満の",
                                 word.number);
    }
    if (isOneOf(word.lemma, {"instead of", "rather than"}) && is(Tag::Preposition)) // "instead of by air"
    {
        Pieces avoided = prepositionPhrase(use, verb); // メールではなく, 支店にではなく
        const bool endsSo = avoided.text().ends_with(u'で');
        return avoided.add(endsSo ? u"はなく" : u"ではなく", word.number);
    }
    if (word.lemma == "as well as" && is(Tag::Pronoun)) { // "go as well as we expect"
        hasGap = true;
        return finish(clause(), Ending::Attributive).add(u"とおりにうまく", word.number);
    }
    if (word.lemma == "than" && isWord("what") && beginsNoun(1)) { // "higher than what we paid"
        ++at;
        hasGap = true;
        return finish(clause(), Ending::Attributive).add(u"ものより", word.number);
    }
    if (word.lemma == "than" && is(Tag::Pronoun) && endsAsSubject(0) && peek(2) && !is(Tag::Punctuation, 2)) {
        hasGap = true; // "higher than we had expected": 予想したより高い
        return finish(clause(), Ending::Attributive).add(u"より", word.number);
    }
    if (isOneOf(word.lemma, {"within", "no later than", "not later than"}) && use != OfNoun)
        if (Pieces deadline = deadlineAfter(word); !deadline.empty())
            return deadline;
    if (word.lemma == "from" && is(Tag::Preposition) && beginsNoun(1) &&
        isOneOf(words[at].lemma, {"inside", "under", "behind", "above", "below", "between", "around"})) {
        Pieces place = prepositionPhrase(OfNoun); // "from inside the printer": プリンターの中から
        if (!place.empty() && place.list.back().text.ends_with(u'の'))
            place.list.back().text.pop_back();
        return place.add(use == OfNoun ? u"からの" : u"から", word.number);
    }
    // "after saving files" is an action, "with running water" a thing.
    if (beginsQuestion() &&
        isOneOf(word.lemma, {"depending on", "regardless of"})) // "depending on how it is used"
        return askedClause().add(preposition(word.lemma, use, style), word.number);
    if (word.lemma == "with" && use != OfNoun)
        if (Pieces direction = facingSide(word); !direction.empty())
            return direction;
    const bool isNegated = is(Tag::Not) && is(Tag::Ing, 1); // "for not answering"
    const bool hasAdverb = (is(Tag::Adverb) || isWord("first")) && is(Tag::Ing, 1) &&
                           is(Tag::Determiner, 2) &&
                           isOneOf(word.lemma, {"without", "by", "before", "after"});
    if (hasAdverb && !is(Tag::Adverb)) { // "without first obtaining the consent"
        const int first = words[at++].number;
        return Pieces(u"最初に", first).add(actionPhrase(word, use, verb));
    }
    if (isNegated || hasAdverb ||
        (is(Tag::Ing) &&
         (!isModifier(0) ||
          isOneOf(word.lemma, {"by", "after", "before", "without", "for", "of", "when", "upon"}) ||
          (word.lemma == "in" &&
           isOneOf(beside(word, -1).lemma, {"progress", "interest", "success", "experience", "role",
                                            "involve", "succeed", "participate", "difficulty"})) ||
          (word.lemma == "from" && verb && frameOf(verb->lemma, "from")))))
        return actionPhrase(word, use, verb);
    if (is(Tag::Coordinator) && is(Tag::Preposition, 1) && beginsNoun(2) && use == OfVerb) {
        const EnglishWord &joint = words[at], &second = words[at + 1]; // "before and during use"
        at += 2;
        const NounPhrase shared = nounPhrase(false);
        static constexpr std::pair<std::string_view, std::u16string_view> times[] = {
            {"before", u"前"}, {"during", u"中"}, {"after", u"後"}};
        const auto phrase = [&](const EnglishWord& each) {
            const Text time(valueFor(times, each.lemma));
            return Pieces(shared.pieces)
                .add(time.empty() ? particleFor(each, use, shared, verb) : time, each.number);
        };
        const bool isTime = !valueFor(times, second.lemma).empty();
        return phrase(word)
            .add(joint.lemma != "or" ? u"と"
                 : isTime            ? u"か"
                                     : u"、または",
                 joint.number)
            .add(phrase(second))
            .add(isTime ? u"に" : u"");
    }
    if (isOneOf(word.lemma, {"after", "for"}) && use != OfNoun && (isWord("each") || isWord("every")) &&
        is(Tag::Noun, 1) && !isAmong(Words::Time, words[at + 1].lemma))
        ++at; // "after every use": 使用のたびに
    const bool isEach = word.lemma == "before" && use != OfNoun && (isWord("each") || isWord("every")) &&
                        is(Tag::Noun, 1) && !isAmong(Words::Time, words[at + 1].lemma);
    if (isEach) { // "before every ride": 走行の前に毎回
        const int each = words[at++].number;
        return nounPhrase(false).pieces.add(u"の前に", word.number).add(u"毎回", each);
    }
    NounPhrase noun = nounPhrase((word.lemma == "of" && !verb) || use == OfNoun);
    const auto pair = std::ranges::find(noun.pieces.list, Text(u"と"), &Piece::text);
    if (word.lemma == "between" && noun.counted && use != OfNoun && pair != noun.pieces.list.end()) {
        pair->text = u"から"; // "costs between $200 and $250"
        return noun.pieces.add({}, word.number);
    }
    const bool isWeekly =
        isOneOf(word.lemma, {"by", "before", "until"}) && noun.time && isWord("every") && is(Tag::Noun, 1);
    if (isWeekly) // "by noon every Friday"
        noun.pieces = Pieces(simpleNoun().pieces).add(u"の").add(noun.pieces);
    if (word.lemma == "between" && noun.time && use != OfNoun && pair != noun.pieces.list.end()) {
        pair->text = u"から"; // "between noon and 2 p.m."
        return noun.pieces.add(u"の間に", word.number);
    }
    if (word.lemma == "between" && isWord("and") && beginsNoun(1)) { // "between it and the wall"
        const int also = words[at++].number;
        if (noun.time) // "between 6 a.m. and 10 p.m."
            return noun.pieces.add(u"から", word.number)
                .add(nounPhrase(true).pieces)
                .add(use == OfNoun ? u"までの" : u"まで", also);
        noun.pieces.add(conjunction("and", BetweenNouns, style), also).add(nounPhrase(true).pieces);
    }
    if (word.lemma == "than" && noun.pronoun && (is(Tag::Do) || is(Tag::Be)) &&
        (!peek(1) || is(Tag::Punctuation, 1)))
        ++at; // "than I do"
    const bool isOwn = hasWording(word.lemma, use, style);
    const bool isDeadline = noun.time || isOneOf(noun.head, {"end", "deadline"});
    if (use == OfNoun && !isOwn && word.lemma == "by" && isDeadline)
        return noun.pieces.add(u"までの", word.number); // "payment by Friday"
    if (use == OfNoun && !isOwn && word.lemma == "before" && noun.pieces.text().ends_with(u'末'))
        return noun.pieces.add(u"までの", word.number);
    if (use == OfNoun && !isOwn && word.lemma == "after" && noun.time && noun.head == "day" && !noun.counted)
        return noun.pieces.add(u"以降の", word.number); // "orders received after May 1"
    if (use == OfNoun && !isOwn && word.lemma == "for" && noun.counted && noun.head == "dollar")
        return noun.pieces.add(u"の", word.number); // "a check for $250"
    if (use == OfNoun && !isOwn && word.lemma == "within" && noun.time)
        return noun.pieces.add(u"以内の", word.number);
    if (use == OfNoun && !isOwn && word.lemma == "for" && noun.time)
        return noun.pieces.add(u"の", word.number); // "the agenda for Friday"
    if (use == OfNoun || isOwn) {
        const bool isAge = word.lemma == "under" && use == OfNoun && noun.pieces.text().ends_with(u'歳');
        return placed(std::move(noun.pieces), isAge ? u"未満の" : preposition(word.lemma, use, style),
                      word.number);
    }
    if (word.lemma == "without")
        leaveOut(noun.pieces, u"任意の");
    if (word.lemma == "for" && !noun.time && is(Tag::To) && (is(Tag::Verb, 1) || is(Tag::Be, 1))) {
        ++at; // "takes minutes for the printer to warm up"
        Clause action = clause(false);
        action.imperative = false;
        action.subject = std::move(noun);
        const Text joint = verb && verb->lemma == "take" ? u"のに" : u"ように";
        return finish(action, Ending::Attributive).add(joint, word.number);
    }
    static constexpr std::pair<std::string_view, std::u16string_view> states[] = {
        {"unplug", u"のプラグを抜いた状態で"},
        {"unplugged", u"のプラグを抜いた状態で"},
        {"disconnect", u"の接続を外した状態で"},
        {"connect", u"を接続した状態で"},
        {"plug in", u"のプラグを差し込んだ状態で"},
        {"open", u"を開いた状態で"},
        {"closed", u"を閉じた状態で"},
        {"close", u"を閉じた状態で"},
        {"attached", u"を取り付けた状態で"},
        {"attach", u"を取り付けた状態で"},
        {"down", u"を下にして"},
        {"up", u"を上にして"},
        {"in place", u"を取り付けた状態で"},
        {"install", u"を取り付けた状態で"},
        {"remove", u"を取り外した状態で"},
        {"switch on", u"をオンにした状態で"},
        {"turn on", u"をオンにした状態で"},
        {"switch off", u"をオフにした状態で"},
        {"turn off", u"をオフにした状態で"}};
    if (word.lemma == "with" && (isWord("on") || isWord("off")) && (!peek(1) || is(Tag::Punctuation, 1))) {
        const EnglishWord& state = words[at++];
        return noun.pieces.add(Text(switchedState(noun.head, state.lemma == "on")), state.number);
    }
    if (const Text state(word.lemma == "with" && peek() && (!peek(1) || is(Tag::Punctuation, 1))
                             ? valueFor(states, words[at].lemma)
                             : u"");
        !state.empty()) // "with the lid on"
        return noun.pieces.add(state, words[at++].number);
    if (word.lemma == "with" && isWord("in") && isWord("place", 1) && (!peek(2) || is(Tag::Punctuation, 2))) {
        at += 2; // "with the turntable in place"
        return noun.pieces.add(u"を取り付けた状態で", earlier(1).number);
    }
    if (word.lemma == "after" && noun.counted && noun.time && isWord("as") && beginsNoun(1)) {
        const int as = words[at++].number; // "after eight years as our director"
        return nounPhrase(true).pieces.add(u"として", as).add(noun.pieces).add(u"務めた後に", word.number);
    }
    if (word.lemma == "subject to" && is(Tag::Preposition) && peek(1) && // "subject to a review in October"
        isAmong(Words::Time, words[at + 1].lemma))
        noun.pieces = prepositionPhrase(OfNoun).add(noun.pieces);
    const Text particle = particleFor(word, use, noun, verb);
    Pieces phrase = placed(std::exchange(noun.pieces, {}), particle, word.number);
    if (found)
        *found = std::move(noun);
    return phrase;
}

// "on Tuesday at 11 a.m.", "at 11 a.m. on Tuesday": 火曜日の午前11時に
static bool joinsTimes(Pieces& first, const Pieces& second)
{
    const auto isHour = [](const Text& text) {
        return text.starts_with(u"午前") || text.starts_with(u"午後") || text.starts_with(u"正午") ||
               text.ends_with(u"時に") || text.ends_with(u"時までに");
    };
    const auto isDay = [](const Text& text) { return text.ends_with(u"曜日に") || text.ends_with(u"日に"); };
    const Text one = first.text(), other = second.text();
    if (!(isDay(one) && isHour(other)) && !(isHour(one) && isDay(other)))
        return false;
    Pieces day = isDay(one) ? first : second;
    const Pieces hour = isDay(one) ? second : first;
    day.list.back().text = Text(u"の");
    first = day.add(hour);
    return true;
}

// "from 1 to 99", "near the window or in the sun"
void Grammar::readAdverbial(Clause& read, const EnglishWord* verb)
{
    const std::string joint = words[at].lemma;
    NounPhrase noun;
    Pieces phrase = prepositionPhrase(OfVerb, verb, &noun);
    if (joint == "from" && isWord("to") && is(Tag::Number, 1) && phrase.list.size() > 1 &&
        phrase.list[phrase.list.size() - 2].text.ends_with(u'つ'))
        phrase.list[phrase.list.size() - 2].text.pop_back(); // "from five to twelve people"
    if (joint == "from" && isWord("to") && beginsNoun(1) && !is(Tag::Verb, 1)) {
        const int number = words[at++].number;
        if (is(Tag::Number) && (isWord("a.m.", 1) || isWord("p.m.", 1)) && phrase.list.size() == 2 &&
            phrase.list[0].text.find(u'時') == Text::npos && phrase.list[0].text.size() < 4) {
            Text& hour = phrase.list[0].text; // "from 8 to 11 a.m."
            hour = (isWord("a.m.", 1) ? u"午前" : u"午後") +
                   (hour.ends_with(u'つ') ? hour.substr(0, hour.size() - 1) : hour) + u"時";
        }
        const bool isDate = phrase.text().ends_with(u"日から") && is(Tag::Number) && !is(Tag::Noun, 1);
        const bool grows = verb && isAmong(Words::ChangingByAmount, verb->lemma);
        const Pieces last = nounPhrase(false).pieces;
        const Text from = phrase.list.size() == 2 ? phrase.list[0].text : Text(), to = last.text();
        const std::size_t unit = to.find_first_not_of(u"0123456789.,");
        if (!from.empty() && from.find_first_not_of(u"0123456789.,") == Text::npos && unit > 0 &&
            unit != Text::npos && to.size() - unit < 5)
            phrase.list[0].text += to.substr(unit); // "from 14 to 11 percent"
        phrase.add(last).add(isDate ? u"日まで" : grows ? u"に" : u"まで",
                             number); // "from October 7 to 9"
    }
    while (is(Tag::Coordinator) && is(Tag::Preposition, 1) && beginsNoun(2)) {
        const EnglishWord& also = words[at++];
        const Pieces other = prepositionPhrase(OfVerb, verb);
        const bool isSame = phrase.list.size() > 1 && !other.empty() &&
                            phrase.list.back().text == other.list.back().text &&
                            isOneOf(platform::toUtf8(other.list.back().text), {"に", "で", "から"});
        if (isSame) // "to the phone and to the tablet": 電話とタブレットに
            phrase.list.pop_back();
        phrase.add(conjunction(also.lemma, isSame ? BetweenNouns : BetweenAdverbs, style), also.number)
            .add(other);
    }
    if (is(Tag::Coordinator) && is(Tag::Adverb, 1) && (!peek(2) || is(Tag::Punctuation, 2))) {
        const EnglishWord& also = words[at++]; // "by cable or wirelessly"
        phrase.add(conjunction(also.lemma, BetweenAdverbs, style), also.number).add(readAdverb(read));
    }
    if (is(Tag::Coordinator) && is(Tag::Adverb, 1) && is(Tag::Preposition, 2) && beginsNoun(3)) {
        const EnglishWord& also = words[at++]; // "from the dealer or directly from the manufacturer"
        phrase.add(conjunction(also.lemma, BetweenAdverbs, style), also.number).add(readAdverb(read));
        phrase.add(prepositionPhrase(OfVerb, verb));
    }
    const bool isDenied = read.negative || (read.subject && read.subject->negative);
    if (isDenied && isOneOf(noun.head, {"anyone", "anybody"}) && phrase.list.size() > 1) {
        phrase.list.front().text = u"誰"; // "do not share it with anyone": 誰とも
        phrase.add(u"も");
    }
    read.agentIsPerson =
        read.agentIsPerson || (joint == "by" && (noun.person || isAmong(Words::Party, noun.head)));
    if (joint == "by" && verb && isAmong(Words::ChangingByAmount, verb->lemma) &&
        (!noun.time || noun.counted) && (noun.counted || phrase.text().ends_with(u'%')) &&
        read.extent.empty()) {
        read.extent = std::move(phrase); // "increase the price by 6 percent": 価格を6%上げる
        return;
    }
    const bool isTime = noun.time && isOneOf(joint, {"in", "on", "at", "by"});
    if (isTime && !read.times.empty() && joinsTimes(read.times.back(), phrase))
        return;
    (isTime ? read.times : read.adverbials).push_back(std::move(phrase));
}

// What something becomes or stays: "makes it easier to start", "remains open".
bool Grammar::readState(Clause& read, const EnglishWord& verb)
{
    if ((!read.object.empty() || read.group.passive) && likingAt()) { // "keep it free of dust"
        Clause state;
        readLiking(state);
        read.adverbials.push_back(finish(state, Ending::Attributive).add(u"状態に"));
        return true;
    }
    if (!read.object.empty() && isWord("ready") && is(Tag::Adjective) && !isModifier(0) &&
        isOneOf(verb.lemma, {"have", "keep"})) { // "have your number ready"
        read.verbWord = words[at++].number;
        read.say(Predicate::of(u"用意しておく", "v5k"));
        return true;
    }
    if (verb.lemma == "leave" && !read.object.empty() && (isWord("unattended") || isWord("alone"))) {
        read.verbWord = words[at++].number; // "leave it unattended"
        read.say(Predicate::of(u"放置する", "vs"));
        return true;
    }
    if (!read.object.empty() && isWord("dry") && !isModifier(0) &&
        isOneOf(verb.lemma, {"wipe", "pat", "rub"})) {
        read.verbWord = words[at++].number; // "wipe it dry"
        read.say(Predicate::of(u"拭いて乾かす", "v5s"));
        return true;
    }
    const bool isOpen = isWord("open") && is(Tag::Adjective) && !isModifier(0);
    const bool isClosed = isWord("closed") && is(Tag::Adjective) && !isModifier(0);
    if (!read.object.empty() && (is(Tag::Participle) || isOpen || isClosed) &&
        (isOneOf(verb.lemma, {"keep", "leave"}) || (isOpen && verb.tag == Tag::Have))) {
        const EnglishWord& state = words[at++]; // "keep the lid closed": 閉じたままにする
        read.complement = {(isOpen     ? Text(u"開けた")
                            : isClosed ? Text(u"閉じた")
                                       : verbOf(state, true).past()) +
                               u"ままに",
                           state.number};
        read.say(Predicate::of(u"する", "vs-i"));
        return true;
    }
    if (!read.object.empty() && is(Tag::Ing) && isOneOf(verb.lemma, {"keep", "leave"})) {
        const EnglishWord& state = words[at++]; // "leave the engine running": 動かしたままにする
        const Text kept(valueFor(lettings, state.lemma));
        read.complement = {(kept.empty() ? verbOf(state, false) : Predicate::of(kept, "v5s")).past() +
                               u"ままに",
                           state.number};
        read.say(Predicate::of(u"する", "vs-i"));
        return true;
    }
    if (isWord("too") && is(Tag::Adjective, 1) && !isModifier(1) && read.object.empty() &&
        isOneOf(verb.lemma,
                {"look", "seem", "appear", "feel", "taste", "sound", "set"})) { // "looks too bright"
        const int too = words[at].number;
        const Text stem = qualityOf(words[at + 1]).stemForm();
        const Text how = verb.lemma == "set" ? u"すぎる値に" : u"すぎるように"; // "is set too high"
        read.adverbials.push_back(
            Pieces(stem.substr(0, stem.size() - 1), words[at + 1].number).add(how, too));
        at += 2;
        return true;
    }
    if (read.group.passive && is(Tag::Participle) && isOneOf(verb.lemma, {"keep", "store"})) {
        const EnglishWord& state = words[at++]; // "must be kept refrigerated"
        read.adverbials.push_back({verbOf(state, true).passive().past() + u"状態で", state.number});
        return true;
    }
    if (isWord("too") && is(Tag::Adjective, 1) && !isModifier(1) && read.object.empty() &&
        isOneOf(verb.lemma, {"get", "become", "grow"})) { // "gets too warm": 温かくなりすぎる
        read.excess = words[at].number;
        read.complement = {qualityOf(words[at + 1]).stemForm(), words[at + 1].number};
        read.say(Predicate::of(u"なる", "v5r"));
        at += 2;
        return true;
    }
    Pieces degree; // "becomes extremely hot"
    if (is(Tag::Adverb) && is(Tag::Adjective, 1) && !isModifier(1) && !isWord("too"))
        degree = readAdverb(read);
    if (!is(Tag::Adjective) || isModifier(0))
        return false;
    const EnglishWord& word = words[at++];
    const Choice* choice = choiceOf(word);
    const Text text = choice ? platform::fromUtf8(choice->entry.translation) : word.surface;
    const Predicate state = text.ends_with(u'の') ? stateOf(word) : qualityOf(word);
    if (isOneOf(verb.lemma, {"remain", "stay"})) {
        read.complement = adjectiveText(word);
        read.predicate = Predicate(u"まま", Predicate::Kind::Copula);
    } else if (!read.object.empty() && isOneOf(verb.lemma, {"make", "keep", "leave", "have"})) {
        const bool isDone = text.ends_with(u'た');
        const bool isLess = at > 1 && earlier(2).lemma == "less"; // "makes it less bright"
        const Text less = state.kindOf() == Predicate::Kind::Adjective ? u"なく" : u"でなく";
        read.complement = {isDone   ? text + u"状態に"
                           : isLess ? state.attributive().substr(0, state.attributive().size() - 1) +
                                          (less == u"なく" ? u"くなく" : less)
                                    : state.stemForm(),
                           word.number};
        if (is(Tag::Coordinator) && is(Tag::Adjective, 1) && !isModifier(1)) { // "make it brighter or darker"
            const EnglishWord& joint = words[at];
            at += 2;
            read.complement.add(conjunction(joint.lemma, BetweenNouns, style), joint.number)
                .add(qualityOf(earlier(1)).stemForm(), earlier(1).number);
        }
        read.predicate = verb.lemma == "keep" && !isDone ? Predicate::of(u"保つ", "v5t") // 温かく保つ
                                                         : Predicate::of(u"する", "vs-i");
        const bool isIt = read.object.text() == pronoun("it", style);
        if (isIt && isWord("for") && beginsNoun(1)) { // "makes it harder for small companies to export"
            const std::size_t start = at++;
            Clause action;
            action.subject = nounPhrase(false);
            if (is(Tag::To)) {
                ++at;
                readVerb(action);
                read.object = finish(action, Ending::Nominal);
            } else {
                at = start;
            }
        }
        if (is(Tag::To) && isIt) { // "it" is the action that follows
            ++at;
            read.object = finish(clause(false), Ending::Nominal);
        }
    } else if (text.ends_with(u"のある")) { // "becomes binding": 拘束力を持つように
        read.adverbials.push_back(degree.add(text.substr(0, text.size() - 3) + u"を持つように", word.number));
    } else if (isOneOf(verb.lemma, {"go", "get", "turn", "grow"}) &&
               !isOneOf(word.lemma, {"fast", "slow", "quick"})) { // "goes dark"
        read.adverbials.push_back(degree.add(state.stemForm(), word.number));
        read.predicate = Predicate::of(u"なる", "v5r");
    } else if (isOneOf(verb.lemma, {"look", "seem"}) && text.ends_with(u'た')) {
        read.adverbials.push_back({text + u"ように", word.number}); // "looks tired"
    } else {
        if (verb.lemma == "look" && read.object.empty()) // "looks great"
            read.say(Predicate::of(u"見える", "v1"));
        const bool isDone = text.ends_with(u'た'); // 濁って, not 濁ったに
        read.adverbials.push_back(
            degree.add(text.ends_with(u"とした") && verb.lemma == "become" // パリッとなる
                           ? text.substr(0, text.size() - 2)
                           : isDone           ? text.substr(0, text.size() - 1) + u"て"
                             : state.isVerb() ? state.te() // 異なって見える
                                              : state.stemForm(),
                       word.number));
    }
    if (read.predicate)
        read.verbText = read.predicate->plain();
    return true;
}

// "keeps stopping": 停止し続ける. Empty for other verbs.
static Text phaseOf(const std::string& verb)
{
    static constexpr std::pair<std::string_view, std::u16string_view> phases[] = {
        {"keep", u"続け"}, {"continue", u"続け"}, {"start", u"始め"}, {"begin", u"始め"}};
    return Text(valueFor(phases, verb));
}

// "… to save the file" behind a verb; false when there is none.
bool Grammar::readInfinitive(Clause& read, const EnglishWord* verb)
{
    const std::size_t to = is(Tag::Not) ? 1 : 0; // "told me not to wait"
    if (!is(Tag::To, to) || !(is(Tag::Verb, to + 1) || is(Tag::Be, to + 1) || is(Tag::Have, to + 1) ||
                              is(Tag::Do, to + 1) || is(Tag::Adverb, to + 1)))
        return false;
    at += to;
    const bool isAvoided = to > 0 || words[at].lemma.find("not ") != std::string::npos; // "in order not to"
    const int number = words[at++].number;
    hasGap = read.hasGap && read.object.empty();
    Clause action;
    if (verb && read.group.passive && is(Tag::Be)) { // "is found to be damaged": no order
        VerbGroup infinitive;
        infinitive.begun = true;
        hasGap = false;
        action.lacksSubject = true;
        readVerb(action, infinitive);
    } else {
        action = actionsJoined();
    }
    action.negative = action.negative != isAvoided;
    if (isAvoided)
        leaveOut(action.object, u"任意の"); // "not to leave any bubbles"
    leaveAnyOut(action);
    const bool hasObject = !read.object.empty();
    if (const Text phase = verb ? phaseOf(verb->lemma) : Text();
        !phase.empty() && !hasObject && action.predicate &&
        action.predicate->isVerb()) { // "continues to run"
        read.adopt(action);
        read.object = action.object;
        read.say(Predicate(action.predicate->stemForm() + phase, Predicate::Kind::Ichidan));
    } else if (verb && verb->lemma == "make sure" && isAvoided) { // "Make sure not to miss the deadline"
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"ように", number));
        read.say(Predicate(u"", Predicate::Kind::Suru));
    } else if (verb && hasObject && isOneOf(verb->lemma, {"wait", "wait for"})) { // "wait for it to stop"
        read.object.add(u"が").add(finish(action, Ending::Attributive)).add(u"の", number);
    } else if (verb && hasObject && isOneOf(verb->lemma, {"want", "like"}) && action.predicate) {
        // "want you to read it": 読んでほしい
        read.objectTo(u"に");
        read.adopt(action);
        read.object = action.object;
        read.quoted = action.quoted;
        read.complement = action.complement;
        read.verbWord = action.verbWord;
        read.verbText = action.verbText;
        read.helperWord = verb->number;
        read.predicate = Predicate(action.predicate->te() + u"ほし", Predicate::Kind::Adjective);
    } else if (verb && verb->lemma == "cause" && hasObject) { // "can cause the printer to vibrate"
        read.adverbials.push_back(std::exchange(read.object, {})
                                      .add(u"が")
                                      .add(finish(action, Ending::Attributive))
                                      .add(u"原因に", number));
        read.say(Predicate::of(u"なる", "v5r"));
    } else if (verb && verb->lemma == "allow" && hasObject && read.subject && read.subject->empty() &&
               action.predicate) { // "Changing lenses may allow dirt to enter it"
        read.subject->pieces = std::exchange(read.object, action.object);
        read.subject->indefinite = true;
        read.adopt(action);
        read.say(*action.predicate);
    } else if (verb && isOneOf(verb->lemma, {"allow", "enable", "permit"}) && hasObject && isToReader &&
               letsReader(read, action)) {
        read.helperWord = number;
    } else if (verb && read.group.passive && isOneOf(verb->lemma, {"need", "require"}) && read.subject) {
        read.front.push_back(finish(action, Ending::Attributive).add(u"には、", number));
        read.subject->indefinite = true; // "is required to start it": 開始するには、…が必要
    } else if (verb && isOneOf(verb->lemma, {"set", "design", "program", "configure", "adjust", "train"})) {
        read.adverbials.push_back(
            finish(action, Ending::Attributive).add(u"ように", number)); // "set to turn off"
    } else if (verb && read.group.passive && read.subject && read.subject->head == "it") {
        read.subject = NounPhrase{finish(action, Ending::Nominal)}; // "It is forbidden to enter"
    } else if (verb && isAmong(Words::Ordering, verb->lemma) &&
               !(verb->lemma == "require" && read.group.passive) && // "is required to confirm it"
               (hasObject || read.hasReceiver ||
                read.group.passive)) { // "ordered the company to pay", "are asked to pay"
        read.objectTo(u"に");
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"ように", number));
        const bool isPolite = read.group.passive && !read.past && !read.group.perfect &&
                              read.group.modal.empty() && read.subject && !read.subject->pronoun &&
                              isOneOf(verb->lemma, {"remind", "ask", "request", "advise", "urge"});
        const bool isAsking = verb->lemma == "ask" && !read.group.passive && read.subject && !read.past &&
                              isOneOf(read.subject->head, {"i", "we"}) &&
                              isOneOf(read.group.modal, {"would", "must"});
        if (isAsking) { // "We would ask you to check it"
            read.group.modal.clear();
            std::erase_if(read.adverbials,
                          [&](const Pieces& piece) { return piece.text() == pronoun("you", style) + u"に"; });
        }
        if (isPolite || isAsking) { // "Employees are reminded to lock the door"
            read.adverbials.back().list.back().text = u"ようお願い";
            read.say(Predicate(u"いたし", Predicate::Kind::Polite));
        } else if (verb->lemma == "ask" && read.group.passive)
            read.say(Predicate::of(u"求める", "v1").passive());
        else if (verb->lemma == "ask")
            read.say(Predicate::of(u"頼む", "v5m"));
        else if (verb->lemma == "order")
            read.say(Predicate::of(u"命じる", "v1"));
        else if (verb->lemma == "require") {
            read.isGiven = false;
            read.say(Predicate::of(u"義務付ける", "v1"));
        }
    } else if (verb && read.group.passive && action.predicate &&
               isOneOf(verb->lemma,
                       {"find", "hold", "deem", "consider", "believe", "know", "say", "report", "think",
                        "estimate", "judge", "determine", "assume"})) { // "is found to be invalid"
        read.quoted = true;
        const bool isNoun = action.predicate->kindOf() == Predicate::Kind::Copula && !action.negative;
        read.object = finish(action, isNoun ? Ending::Attributive : Ending::Plain).add(u"と", number);
        if (isOneOf(verb->lemma, {"find", "determine", "hold"}))
            read.say(Predicate::of(u"判断する", "vs").passive());
    } else if (verb && verb->lemma == "expect" && read.group.passive && !read.past && read.subject &&
               read.subject->person && !read.subject->pronoun && read.group.modal.empty()) {
        read.adverbials.push_back( // "Employees are expected to wear a badge"
            finish(action, Ending::Attributive).add(u"ことが", number));
        read.say(Predicate::of(u"求める", "v1").passive().progressive());
        read.group.passive = false;
    } else if (verb && verb->tag == Tag::Participle && verb->lemma == "expect") { // "is expected to rise"
        read.quoted = true;
        read.object = finish(action, Ending::Plain).add(u"と", number);
    } else if (const Text kept(verb && verb->lemma == "allow" && read.imperative && action.group.verb
                                   ? valueFor(lettings, action.group.verb->lemma)
                                   : u"");
               !kept.empty() && hasObject) { // "Allow the paint to dry": 乾かす
        read.adopt(action);
        read.say(Predicate::of(kept, kept.ends_with(u'る') ? "v1" : "v5s"));
    } else if (verb && verb->lemma == "allow" && read.imperative && !read.negative && hasObject &&
               action.object.empty() && action.predicate &&
               action.predicate->isVerb()) { // "Allow the engine to idle"
        if (!action.object.empty())
            read.adverbials.push_back(std::exchange(read.object, action.object).add(u"に"));
        read.adopt(action);
        read.say(action.predicate->causative());
    } else if (verb && read.group.passive && isOneOf(verb->lemma, {"intend", "design"}) && !is(Tag::Be)) {
        read.adverbials.push_back(finish(action, Ending::Nominal).add(u"を", number));
        read.say(Predicate::of(u"目的とする", "vs-i").progressive()); // "is intended to protect them"
        read.group.passive = false;
    } else if (verb && verb->lemma == "entitle" && hasObject && !read.group.passive) { // 請求する権利を与える
        read.objectTo(u"に");
        read.object = finish(action, Ending::Attributive).add(u"権利", number);
    } else if (verb && isOneOf(verb->lemma, {"allow", "enable"}) && hasObject &&
               makesPossible(read, action)) {
        // The thing is how it can be done.
    } else if (verb && verb->lemma == "afford" && !hasObject) { // "cannot afford to lose it": 失う余裕がない
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"余裕が", number));
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
        read.group.modal.clear();
    } else if (verb && isAmong(Words::ActionAsObject, verb->lemma) &&
               !(isOneOf(verb->lemma, {"enable", "choose"}) && read.imperative &&
                 hasObject)) { // "decided to go", "allows you to save"
        read.object.add(hasObject ? u"が" : u"").add(finish(action, Ending::Nominal));
    } else {
        const bool isDuration =
            verb && isOneOf(verb->lemma, {"take", "cost"}) && !hasObject; // 着くのに1時間かかる
        Pieces purpose = finish(action, Ending::Attributive).add(isDuration ? u"のに" : u"ために", number);
        if (read.imperative && !read.negative && depth == 1 && read.before.empty() && hasObject)
            read.front.push_back(purpose.add(u"、")); // カーソルを移動するために、キーを使用してください
        else
            read.adverbials.push_back(std::move(purpose));
    }
    return true;
}

// "The app lets you share photos": アプリでは写真を共有できる. False when somebody is allowed to.
bool Grammar::letsReader(Clause& read, const Clause& action) const
{
    const bool isReader = read.object.text() == pronoun("you", style);
    if (!isReader || !read.subject || read.subject->person || read.subject->pronoun || !action.predicate ||
        !action.predicate->isVerb() || read.group.passive)
        return false;
    read.object = action.object;
    read.adopt(action);
    read.subject->pieces.add(u"で");
    read.verbWord = action.verbWord;
    read.verbText = action.verbText;
    read.predicate = action.predicate->potential();
    read.group.modal.clear();
    return true;
}

// What somebody says. "She said that she …": Japanese names her once.
Clause Grammar::saidBy(const Clause& speaker)
{
    Clause said = clause();
    if (!said.subject || !said.subject->pronoun || !speaker.subject)
        return said;
    const std::string &inner = said.subject->head, &outer = speaker.subject->head;
    const bool isSame =
        speaker.subject->pronoun ? inner == outer : isOneOf(inner, {"it", "he", "she", "they"});
    if (isSame)
        said.subject.reset();
    return said;
}

// "had my car repaired", but not "has a car made in Japan"
bool Grammar::isDoneByOthers() const
{
    std::size_t i = 0;
    while (is(Tag::Determiner, i) || is(Tag::Adjective, i) || is(Tag::Noun, i) || is(Tag::Pronoun, i))
        ++i;
    const bool isOwn = peek() && (isOneOf(words[at].lemma, {"the", "it", "them"}) ||
                                  !possessive(words[at].lemma, style).empty());
    return is(Tag::Participle, i) && isOwn &&
           (!is(Tag::Preposition, i + 1) || earlier(2).tag == Tag::To || isWord("by", i + 1) ||
            isWord("before", i + 1) || isWord("after", i + 1));
}

// Objects and everything else behind the verb; without one, behind "be" and its adjective or noun.
void Grammar::readRest(Clause& read, const EnglishWord* verb, bool passive)
{
    while (peek()) {
        const bool hasRead =
            (verb && (readStatement(read, *verb, passive) ||
                      ((is(Tag::Determiner) || is(Tag::Adverb)) && readQuestion(read, *verb)) ||
                      readCausedAction(read, *verb) || readSeenAction(read, *verb) || readTime(read) ||
                      readObject(read, *verb, passive))) ||
            readPhrase(read, verb) || readInfinitive(read, verb) ||
            (verb && (readThat(read, *verb) || readActions(read, passive) || readState(read, *verb))) ||
            readManner(read, verb) || (verb && readQuestion(read, *verb));
        if (!hasRead)
            return;
    }
}

// "Make sure that the belt has stopped, the incline is at zero and nobody is near it":
// 停止したこと、…こと、…ことを
void Grammar::readFurtherChecks(Clause& read, const EnglishWord& verb)
{
    if (!read.imperative || !isOneOf(verb.lemma, {"make sure", "ensure", "check", "verify", "confirm"}))
        return;
    const auto isResult = [&](std::size_t i) { // ", and the lamp will light up"
        while (peek(i) && !is(Tag::Punctuation, i) && !is(Tag::Coordinator, i))
            if (isWord("will", i++))
                return true;
        return false;
    };
    const auto hasVerb = [&](std::size_t i) { // "the cups and plates are"
        while (is(Tag::Determiner, i) || is(Tag::Noun, i) || is(Tag::Adjective, i))
            ++i;
        return endsAsSubject(is(Tag::Coordinator, i) ? i + 1 : i);
    };
    for (;;) {
        std::size_t next = isWord(",") ? 1 : 0;
        next += isWord("and", next) ? 1 : 0;
        if (!next || !beginsNoun(next) || is(Tag::Ing, next) || !hasVerb(next) || isResult(next))
            return;
        const int joint = words[at].number;
        at += next;
        const std::size_t start = at, outer = std::exchange(stateBegins, at);
        Clause state = clause();
        stateBegins = outer;
        if (at == start)
            return;
        read.object.add(u"、", joint).add(finish(state, Ending::Nominal));
    }
}

// "Make sure the lid is closed"
bool Grammar::readAssured(Clause& read, const EnglishWord& verb, bool isClause)
{
    const auto isFinite = [](const EnglishWord& word) {
        return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have ||
               word.tag == Tag::Modal || word.tag == Tag::Do;
    };
    const bool isSure = verb.lemma == "make sure" && read.object.empty() &&
                        beginsNoun() && // "cups and plates are"
                        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), isFinite);
    if (!isSure && !(isClause && verb.lemma == "ensure"))
        return false;
    const std::size_t outer = std::exchange(stateBegins, at);
    Clause state = clause();
    stateBegins = outer;
    if (const Text before = state.adverbials.empty() ? Text() : state.adverbials.back().text();
        read.imperative && (before.ends_with(u"前に") || before.ends_with(u"後に"))) {
        read.front.push_back(state.adverbials.back().add(u"、")); // "Make sure it is off before opening it"
        state.adverbials.pop_back();
    }
    if (verb.lemma == "ensure" && !(read.imperative && isOrder(verb)))
        return assure(read, state);
    read.object = finish(state, Ending::Nominal);
    readFurtherChecks(read, verb);
    return true;
}

// A clause without "that": "I think this is good", "make sure it is off", "asked if I was tired".
bool Grammar::readStatement(Clause& read, const EnglishWord& verb, bool passive)
{
    const bool isClause =
        read.object.empty() && ((beginsNoun() && endsAsSubject(0)) || (is(Tag::There) && is(Tag::Be, 1)));
    const bool isTold = read.hasReceiver && isOneOf(verb.lemma, {"tell", "assure", "promise"});
    if (isClause && !passive && (isTold || isAmong(Words::Saying, verb.lemma))) {
        read.quoted = true;
        read.object = finish(saidBy(read), Ending::Plain).add(u"と");
        if (verb.lemma == "doubt") { // 来ると思わない
            read.say(Predicate::of(u"思う", "v5u"));
            read.negative = !read.negative;
        }
        return true;
    }
    if (readAssured(read, verb, isClause))
        return true;
    if (isWord("whether") && is(Tag::To, 1) && read.object.empty()) { // "decide whether to renew it"
        const int whether = words[at].number;
        at += 2;
        Clause action = clause(false);
        action.imperative = false;
        read.object = finish(action, Ending::Plain).add(u"かどうか", whether);
        return true;
    }
    const bool isRequest = std::any_of(&verb, words.data() + at, [](const EnglishWord& word) {
        return word.lemma == "for"; // "Ask your dealer for help if …"
    });
    const bool asks =
        (isOneOf(verb.lemma, {"ask", "wonder", "see", "check", "let know", "tell"}) && !isRequest) ||
        (verb.lemma == "know" &&
         (read.negative || isOneOf(read.group.modal, {"would like to", "want to", "need to"})));
    const bool isDoubt = isWord("you", 1) && is(Tag::Be, 2) && // "Ask an electrician if you are not sure"
                         (isWord("sure", 4) || isWord("unsure", 3) || isWord("certain", 4));
    const bool isQuestion = (asks && isWord("if") && !isDoubt) || (isWord("whether") && read.object.empty());
    if (!isQuestion || !is(Tag::Subordinator) || !beginsNoun(1) || !endsAsSubject(1))
        return false;
    const int number = words[at++].number;
    read.objectTo(u"に");
    Clause asked = clause();
    const bool isNoun = asked.predicate && asked.predicate->kindOf() == Predicate::Kind::Copula;
    read.object = finish(asked, isNoun && !asked.past ? Ending::Attributive : Ending::Plain);
    read.object.add(u"かどうか", number);
    return true;
}

// "lets you share", "made me wait", "had the car repaired", "may result in injury"
bool Grammar::readCausedAction(Clause& read, const EnglishWord& verb)
{
    const bool hasObject = !read.object.empty();
    if (verb.lemma == "result" && !hasObject && isWord("in") && beginsNoun(1)) {
        ++at;
        read.object = nounPhrase(true).pieces;
        read.say(Predicate::of(u"もたらす", "v5s"));
        return true;
    }
    if (!hasObject)
        return false;
    if (verb.lemma == "let" && (read.imperative || read.question) && is(Tag::Have) &&
        beginsNoun(1)) { // "let us have your decision"
        ++at;
        read.objectTo(u"に");
        const NounPhrase wanted = nounPhrase(false);
        read.object = wanted.pieces;
        const bool isSaid =
            isOneOf(wanted.head, {"decision", "answer", "reply", "opinion", "comment", "view"});
        read.say(isSaid ? Predicate::of(u"知らせる", "v1") : Predicate::of(u"送る", "v5r"));
        return true;
    }
    if (verb.lemma == "let" && isWord("know")) { // "let us know"
        ++at;
        read.objectTo(u"に");
        read.say(Predicate::of(u"知らせる", "v1"));
        if (isWord("when") && beginsNoun(1)) { // "let us know when it will be shipped"
            const int when = words[at++].number;
            Clause asked = clause();
            asked.times.insert(asked.times.begin(), Pieces(u"いつ", when));
            read.object = finish(asked, Ending::Attributive).add(u"か");
        }
        return true;
    }
    if (verb.lemma == "keep" && peek() &&
        words[at].surface == u"informed") { // "keep us informed of the progress"
        const int informed = words[at++].number;
        read.objectTo(u"に");
        if ((isWord("of") || isWord("about")) && beginsNoun(1)) {
            ++at;
            read.object = nounPhrase(true).pieces;
        }
        read.say(Predicate::of(u"随時知らせる", "v1"));
        read.verbWord = informed;
        return true;
    }
    if (verb.lemma == "help" && is(Tag::Verb) &&
        words[at].form == EnglishForm::Base) { // "help us improve it"
        const Clause action = clause(false);
        read.object.add(u"が").add(finish(action, Ending::Attributive)).add(u"の");
        read.say(Predicate::of(u"助ける", "v1"));
        return true;
    }
    if (verb.lemma == "make" && isWord("a") && isWord("success", 1)) { // "make the event a success"
        read.verbWord = words[at + 1].number;
        at += 2;
        read.say(Predicate::of(u"成功させる", "v1"));
        return true;
    }
    const bool isAsked = verb.tag == Tag::Have && is(Tag::Verb) && words[at].form == EnglishForm::Base &&
                         (earlier(1).isPerson || isAmong(Words::Person, earlier(1).lemma) ||
                          isAmong(Words::Party, earlier(1).lemma));
    if (isAsked) { // "have an electrician check the circuit"
        const int asked = words[at].number;
        Clause action = clause(false);
        if (!action.predicate)
            return false;
        read.objectTo(u"に");
        read.adopt(action);
        read.object = action.object;
        read.say(Predicate(action.predicate->te() + u"もらう", Predicate::Kind::Godan));
        read.verbWord = asked;
        return true;
    }
    if (verb.tag == Tag::Have && is(Tag::Participle) && words[at].surface == u"left") {
        read.verbWord = words[at++].number; // "have only three units left"
        read.objectTo(u"が");
        read.say(Predicate::of(u"残る", "v5r").progressive());
        return true;
    }
    if (verb.tag == Tag::Have && is(Tag::Participle)) {
        const EnglishWord& done = words[at++];
        if (isWord("by") && beginsNoun(1)) { // "have it checked by a mechanic"
            const int by = words[at++].number;
            read.adverbials.push_back(nounPhrase(true).pieces.add(u"に", by));
        }
        read.say(Predicate(verbOf(done, true).te() + u"もらう", Predicate::Kind::Godan));
        read.verbWord = done.number;
        return true;
    }
    const bool isOffer = read.imperative && isOneOf(earlier(1).lemma, {"me", "us"}); // "let me help"
    if (verb.lemma == "let" && is(Tag::Verb) && !isOffer) {
        const bool thing = !earlier(1).isPerson && !isAmong(Words::Person, earlier(1).lemma);
        Clause action = clause(false);
        if (isToReader && letsReader(read, action))
            return true;
        if (const Text kept(thing && action.group.verb ? valueFor(lettings, action.group.verb->lemma) : u"");
            !kept.empty()) { // "let it cool": 冷ます
            read.adopt(action);
            read.say(Predicate::of(kept, kept.ends_with(u'る') ? "v1" : "v5s"));
            return true;
        }
        if ((read.negative || read.imperative) && action.predicate &&
            action.predicate->isVerb()) { // "never let children play"
            read.adopt(action);
            if (!action.object.empty())
                read.adverbials.push_back(std::exchange(read.object, action.object).add(u"に"));
            const bool isCausative = action.predicate->plain().ends_with(u"せる"); // 寝かせる
            read.say(isCausative ? *action.predicate : action.predicate->causative());
            return true;
        }
        if (action.predicate)
            action.predicate = action.predicate->potential();
        read.object.add(u"が").add(finish(action, Ending::Attributive));
        read.objectTo(u"ように");
        read.predicate = Predicate::of(u"する", "vs");
        return true;
    }
    if (verb.lemma != "make" || !is(Tag::Verb) || words[at].form != EnglishForm::Base)
        return false;
    const EnglishWord& action = words[at]; // "made me wait"
    Clause done = clause(false);
    if (!done.predicate)
        return false;
    if (!done.object.empty())
        read.adverbials.push_back(std::exchange(read.object, done.object).add(u"に"));
    read.adopt(done);
    read.say(done.predicate->causative());
    read.verbWord = action.number;
    return true;
}

// "saw him crossing the street"
bool Grammar::readSeenAction(Clause& read, const EnglishWord& verb)
{
    if (read.object.empty() || !isAmong(Words::Perceiving, verb.lemma) || (!is(Tag::Ing) && !is(Tag::Verb)))
        return false;
    const bool goesOn = is(Tag::Ing);
    Clause seen = clause(false);
    if (!seen.predicate)
        return false;
    if (goesOn)
        seen.predicate = seen.predicate->progressive();
    read.object.add(u"が").add(finish(seen, Ending::Attributive)).add(u"の");
    return true;
}

// "will open a factory next year", "was shipped yesterday"
bool Grammar::readTime(Clause& read)
{
    if (const auto [day, length] = neighbouringDay(); !day.empty()) {
        at += length;
        read.times.push_back(Pieces(day, earlier(1).number));
        return true;
    }
    if (!beginsTime() || !beginsNoun() || is(Tag::Possessive, 1)) // "see yesterday's list"
        return false;
    const bool isAbout = amountWords(0) > 0 && !isDay();
    NounPhrase when = nounPhrase(false);
    Pieces time = std::move(when.pieces);
    if (time.text().ends_with(u"回超")) { // "more than three times"
        time.list.back().text.pop_back();
        time.list.back().text += u"を超えて";
    }
    const bool isComplete = when.counted || time.text().ends_with(u'に') || time.text().ends_with(u'て');
    const bool isPoint = isAbout || time.text().ends_with(u"曜日"); // 次の火曜日に
    (isAbout && when.counted ? read.adverbials : read.times)        // "wait at least three minutes"
        .push_back(time.add(isPoint && !isComplete ? u"に" : u""));
    if (!read.times.empty() && is(Tag::Coordinator) && is(Tag::Adverb, 1) &&
        (isWord("once", 1) || isWordGroup(1))) {
        const EnglishWord& joint = words[at++]; // "every 10,000 km or once a year"
        Text& last = read.times.back().list.back().text;
        if (last.ends_with(u"ごとに"))
            last.pop_back();
        read.times.back()
            .add(conjunction(joint.lemma, BetweenNouns, style), joint.number)
            .add(readAdverb(read));
    }
    const bool isOrAfter = !read.times.empty() && is(Tag::Coordinator) && is(Tag::Preposition, 1) &&
                           is(Tag::Ing, 2) && read.times.back().text().ends_with(u"ごとに");
    if (isOrAfter) { // "every 200 km or after riding in the rain"
        const EnglishWord& joint = words[at++];
        read.times.back().list.back().text.pop_back();
        read.times.back()
            .add(conjunction(joint.lemma, BetweenAdverbs, style), joint.number)
            .add(prepositionPhrase(OfVerb));
    }
    return true;
}

// "tomorrow", "every two weeks", "several times", "around 9 p.m."
bool Grammar::beginsTime() const
{
    const std::size_t amount = amountWords(0);
    const bool isDistance =
        is(Tag::Number, amount) && peek(amount + 1) && isAmong(Words::Time, words[at + amount + 1].lemma) &&
        (isWord("before", amount + 2) || isWord("after", amount + 2) || isWord("in advance", amount + 2) ||
         isWord("late", amount + 2) ||
         isWord("early", amount + 2)); // "was cancelled two days before", "at least a week in advance"
    const bool isOften = (is(Tag::Number, amount) || isWord("several") || isWord("many")) &&
                         isWord("time", amount + 1) && !isWord("as", amount + 2) &&
                         !isWord("more", amount + 2); // "called you several times"
    const bool isAbout = amount && is(Tag::Number, amount) &&
                         (isWord("a.m.", amount + 1) || isWord("p.m.", amount + 1)); // "around 9 p.m."
    const bool isShifted = (isWord("a") || isWord("an")) && peek(2) &&
                           isAmong(Words::Time, words[at + 1].lemma) &&
                           (isWord("early", 2) || isWord("late", 2)); // "a week earlier"
    return isDay() || isRepeated() || isDistance || isShifted || isOften || isAbout;
}

bool Grammar::readObject(Clause& read, const EnglishWord& verb, bool passive)
{
    if (!passive && isOneOf(verb.lemma, {"remain", "stay"}) && beginsNoun()) { // "remain the property of"
        read.complement = nounPhrase(true).pieces.add(u"の");
        read.say(Predicate(u"まま", Predicate::Kind::Copula));
        return true;
    }
    if (passive && verb.lemma.find(' ') != std::string::npos && beginsNoun() && !isDay() &&
        !isAmong(Words::Giving, verb.lemma)) { // "is pressed against the wall"
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に"));
        return true;
    }
    if (passive && readDeemed(read, verb))
        return true;
    if (passive && isAmong(Words::Naming, verb.lemma) && beginsNoun()) {
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に"));
        return true;
    }
    if (!read.object.empty() &&
        (is(Tag::Number) || amountWords(0))) { // "place it at least 3 meters from the stove"
        const std::size_t start = at;
        Pieces distance = nounPhrase(false).pieces;
        if (distance.text().ends_with(u"離して")) {
            read.adverbials.push_back(std::move(distance));
            return true;
        }
        if ((isWord("above") || isWord("below")) && beginsNoun(1)) { // "mount it 2 m above the ground"
            const EnglishWord& side = words[at++];
            read.adverbials.push_back(nounPhrase(true).pieces.add(u"から").add(distance).add(
                side.lemma == "above" ? u"上に" : u"下に", side.number));
            return true;
        }
        at = start;
    }
    if (!read.object.empty() || (passive && !isAmong(Words::Giving, verb.lemma)) || !beginsNoun())
        return false;
    if (is(Tag::Ing) && !isWord("match") && isAmong(Words::TakingIng, verb.lemma)) // "start pressing shirts"
        return false;
    if (read.hasGap && isReflexive()) { // "parts that you can repair yourself"
        read.adverbials.push_back({u"自分で", words[at++].number});
        return true;
    }
    NounPhrase noun = verb.tag == Tag::Have && isDoneByOthers() ? simpleNoun() : nounPhrase(false);
    addName(noun);
    read.negative = read.negative || noun.negative;
    if (read.negative || read.question) // "don't have any money"
        leaveOut(noun.pieces, u"任意の");
    if (noun.negative) // "has no problems": the verb says it
        leaveOut(noun.pieces, u"どの");
    if (readTroubleWith(read, verb, noun))
        return true;
    const bool isDaily = isWord("a") && peek(1) && !is(Tag::Noun, 2) && !is(Tag::Adjective, 2) &&
                         isOneOf(words[at + 1].lemma, {"day", "week", "month", "year"}) &&
                         std::ranges::any_of(noun.pieces.text(), isDigit);
    if (isDaily) { // "produces 2,000 bicycles a day"
        read.times.push_back({u"1" + counterOf(words[at + 1].lemma) + u"に", words[at + 1].number});
        at += 2;
    }
    const bool isYou =
        isWord("you") && (is(Tag::Verb, 1) || is(Tag::Modal, 1) || is(Tag::Have, 1) || is(Tag::Be, 1));
    const bool isSubject = isYou || // "By using this site you accept …"
                           (is(Tag::Pronoun) && isOneOf(words[at].lemma, {"i", "he", "she", "we", "they"}));
    const bool isMeasured = (is(Tag::Number) || amountWords(0)) && !isAmong(Words::Giving, verb.lemma) &&
                            !isOneOf(verb.lemma, {"save", "cost", "take", "owe"});
    if (beginsNoun() && !isSubject && !isMeasured && (!is(Tag::Adverb) || amountWords(0)) &&
        (!beginsTime() || is(Tag::Possessive, 1)) && !isReflexive() &&
        !(isWord("a") && isWord("success", 1))) { // "give me the book"
        read.adverbials.push_back(noun.pieces.add(u"に"));
        noun = nounPhrase(false);
    }
    while (is(Tag::Coordinator) &&
           ((is(Tag::Question, 1) &&
             (is(Tag::To, 2) || is(Tag::Adverb, 2))) ||   // "lists the errors and how to fix them"
            (is(Tag::Adverb, 1) && beginsQuestion(1)))) { // "enter the name and how often you take it"
        const EnglishWord& joint = words[at++];
        noun.pieces.add(conjunction(joint.lemma, BetweenNouns, style), joint.number).add(askedClause());
    }
    if (passive && verb.lemma == "pay for") // "must be paid for the work"
        noun.pieces.add(u"の報酬");
    placeObject(read, verb, noun);
    chooseSenseFor(read, verb, noun);
    return true;
}

// "are having trouble finding a replacement": 見つけるのに苦労している
bool Grammar::readTroubleWith(Clause& read, const EnglishWord& verb, const NounPhrase& noun)
{
    if (verb.tag != Tag::Have || !is(Tag::Ing) ||
        !isOneOf(noun.head, {"trouble", "difficulty", "difficulties", "problem"}))
        return false;
    const int number = earlier(1).number;
    read.adverbials.push_back(finish(clause(false), Ending::Attributive).add(u"のに"));
    const Predicate struggles = Predicate::of(u"苦労する", "vs");
    read.say(read.group.progressive ? struggles.progressive() : struggles);
    read.verbWord = number;
    return true;
}

// Not everything that is an object in English is one in Japanese.
void Grammar::placeObject(Clause& read, const EnglishWord& verb, const NounPhrase& noun)
{
    const bool isAmount = noun.pieces.text().ends_with(u'%') && isAmong(Words::ChangingByAmount, verb.lemma);
    const auto isThere = [&](Predicate predicate) {
        read.adverbials.insert(read.adverbials.begin(), Pieces(noun.pieces).add(u"が"));
        read.say(std::move(predicate));
    };
    const bool isReceiver = isOneOf(verb.lemma, {"notify", "inform", "remind", "warn"}) ||
                            (noun.person && (isAmong(Words::Telling, verb.lemma) ||
                                             (read.hasGap && isAmong(Words::Giving, verb.lemma))));

    const bool isByItself =
        isOneOf(noun.head, {"itself", "themselves"}) && read.subject && !read.subject->person;
    if (isByItself && isWord("automatically")) {
        // That says it.
    } else if (isByItself) { // "switches itself off"
        read.adverbials.push_back({u"自動的に", earlier(1).number});
    } else if (verb.lemma == "join" && noun.pronoun && isOneOf(noun.head, {"us", "me"})) {
        read.hasReceiver = true; // "join us for lunch": 昼食に参加する
    } else if (isReceiver) {     // "the letter you sent us", "tell us"
        read.adverbials.push_back(Pieces(noun.pieces).add(u"に"));
        read.hasReceiver = true;
    } else if (read.negative && noun.head == "anything") { // "did not say anything"
        read.adverbials.push_back({u"何も", earlier(1).number});
    } else if (verb.tag == Tag::Have && noun.time && noun.counted &&
               !read.hasGap) { // "you have 30 days to pay"
        read.adverbials.push_back(noun.pieces);
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
    } else if (verb.tag == Tag::Have && noun.person && !noun.pronoun &&
               !is(Tag::Verb)) { // "has two brothers"
        isThere(Predicate(u"い", Predicate::Kind::Ichidan));
    } else if (verb.tag == Tag::Have && noun.pieces.text().ends_with(u"へのアクセス") && !read.negative) {
        Pieces thing = noun.pieces; // "has access to the files": ファイルにアクセスできる
        const int access = thing.list.back().word;
        thing.list.pop_back();
        thing.list.back().text = Text(u"に");
        read.adverbials.push_back(std::move(thing));
        read.verbWord = access;
        read.say(Predicate::of(u"アクセスする", "vs").potential());
    } else if (verb.tag == Tag::Have && read.lacksSubject &&
               isOneOf(noun.head,
                       {"meeting", "discussion", "call", "party", "conversation", "lunch", "dinner"})) {
        read.object = noun.pieces;
        read.say(Predicate::of(u"行う", "v5u")); // "would like to have the meeting"
    } else if (verb.tag == Tag::Have && !read.hasGap && read.subject && !read.subject->person &&
               (!read.subject->pronoun ||
                isOneOf(read.subject->head, {"all", "most", "some", "both", "each"})) &&
               !read.subject->pieces.empty() && !noun.negative &&
               !isAmong(Words::Party, read.subject->head) && !isAmong(Words::ThereIs, noun.head)) {
        isThere(Predicate(u"ある", Predicate::Kind::Aru)); // "The hotel has a pool": ホテルにはプールがある
        read.isGiven = true;
    } else if (verb.tag == Tag::Have && !read.hasGap &&
               (noun.negative || isAmong(Words::ThereIs, noun.head))) { // "have any questions", "has no key"
        isThere(Predicate(u"ある", Predicate::Kind::Aru));
        for (Piece& piece : read.adverbials.front().list)
            if (isAny(piece.text))
                piece.text = read.negative ? u"" : u"何か";
        if (read.subject && read.subject->head == "you")
            read.subject.reset();
    } else if (isAmount || noun.pieces.text().ends_with(u"離して") ||
               (noun.head == "time" && noun.pieces.text().ends_with(u'回'))) { // "beeps four times"
        read.adverbials.push_back(noun.pieces);
    } else if (noun.time && verb.lemma == "take") { // "takes two hours"
        read.adverbials.push_back(noun.pieces);
        read.say(Predicate::of(u"かかる", "v5r"));
    } else if (noun.counted && verb.lemma == "weigh") { // "weighing less than 100 kilograms"
        read.adverbials.push_back({u"重さが"});
        read.complement = noun.pieces;
        read.say(Predicate({}, Predicate::Kind::Copula));
    } else if (verb.lemma == "total") { // "sales totaled 56 billion yen": 560億円となった
        read.complement = Pieces(noun.pieces).add(u"と");
        read.say(Predicate::of(u"なる", "v5r"));
    } else if (noun.counted && verb.lemma == "cost") {
        read.adverbials.push_back(noun.pieces);
        read.say(Predicate::of(u"かかる", "v5r"));
    } else if (noun.time && !noun.definite && !noun.head.ends_with("time") &&
               !isAmong(Words::TakingTimeAsObject, verb.lemma) && !isAmong(Words::Giving, verb.lemma)) {
        read.adverbials.push_back(noun.pieces);
    } else {
        read.object = noun.pieces;
        const bool isAboutGoal =
            (is(Tag::Adverb) && (!peek(1) || is(Tag::Punctuation, 1))) || // "… indoors"
            (is(Tag::Preposition) && beginsNoun(1) && // "Only connect it to a grounded outlet"
             isOneOf(words[at].lemma, {"to", "in", "on", "with", "at", "during"}));
        const bool isCounted = std::ranges::any_of(noun.pieces.list, [](const Piece& piece) {
            return !piece.text.empty() && isDigit(piece.text[0]); // "can only pair one device at a time"
        });
        if ((isCounted || (!read.subject && !isAboutGoal)) && read.only != NoWord)
            read.object.add(u"のみ", std::exchange(read.only, NoWord));
    }
}

// Verbs that Japanese has several for, by what is done to what. What the user's dictionaries say stays.
void Grammar::chooseSenseFor(Clause& read, const EnglishWord& verb, const NounPhrase& noun) const
{
    const Choice* meaning = choiceOf(verb);
    if (!meaning || meaning->dictionary != 1)
        return;
    const bool isThing = read.subject && !read.subject->person && !read.subject->pronoun;
    const Text object = noun.pieces.text();
    if (const LightVerb* light = read.object.empty() ? nullptr : lightVerb(verb.lemma, noun.head)) {
        const Predicate action = Predicate::of(Text(light->verb), light->grammar);
        read.say(read.group.passive ? action.passive() : action);
    } else if (verb.lemma == "hold" &&
               isOneOf(noun.head.substr(noun.head.rfind(' ') + 1), {"button", "key"})) {
        read.say(Predicate::of(u"押し続ける", "v1")); // "hold the button for three seconds"
    } else if (verb.lemma == "fit" && isThing && !read.hasGap && !read.group.passive &&
               !read.object.empty()) {
        read.objectTo(u"に"); // "fits all models"
        read.say(Predicate::of(u"合う", "v5u"));
    } else if (verb.lemma == "hold" && isThing && !read.hasGap && !read.group.passive &&
               !read.group.progressive &&
               std::ranges::any_of(object, isDigit)) { // "holds 250 sheets": 250枚が入る
        read.isGiven = true;
        read.group.modal.clear();
        read.say(Predicate::of(u"入る", "v5r"));
    } else if (verb.lemma == "make" && object.ends_with(u'音') && !read.object.empty()) {
        read.say(Predicate::of(u"出す", "v5s")); // "makes a strange noise"
    } else if (verb.lemma == "play" && !read.object.empty()) {
        if (isAmong(Words::Instrument, noun.head))
            read.say(Predicate::of(u"弾く", "v5k"));
        else if (!isAmong(Words::Recording, noun.head)) // テニスをする
            read.say(Predicate::of(u"する", "vs-i"));
    } else if (verb.lemma == "experience" && isOneOf(noun.head, {"delay", "problem", "difficulty", "trouble",
                                                                 "issue", "shortage", "error"})) {
        const Predicate occurs = Predicate::of(u"生じる", "v1"); // 遅れが生じている
        read.objectTo(u"が");
        read.say(read.group.progressive ? occurs.progressive() : occurs);
    } else if (verb.lemma == "give" && !read.adverbials.empty() &&
               isOneOf(noun.head.substr(noun.head.rfind(' ') + 1),
                       {"idea", "information", "detail", "name", "number", "reason", "update", "overview",
                        "advice"})) {
        read.say(Predicate::of(u"知らせる", "v1"));
    } else if (verb.lemma == "take" && noun.person && noun.pronoun && read.subject &&
               read.subject->head == "it" && noun.head != "it" && noun.head != "them") {
        read.objectTo(u"には"); // "It took us longer than expected to find it"
        read.subject->pieces = {};
        read.say(Predicate::of(u"かかる", "v5r"));
    } else if (verb.lemma == "come with") {
        read.isGiven = true; // リモコンが付属する
    } else if (verb.lemma == "pick up" && noun.person) {
        read.say(Predicate::of(u"出迎える", "v1"));
    } else if (verb.lemma == "reach" && noun.person && read.subject && !read.subject->person) {
        read.say(Predicate::of(u"届く", "v5k")); // "the parcel should reach you tomorrow"
    } else if (verb.lemma == "replace" && noun.person && noun.head != "them") {
        read.say(Predicate::of(u"後任となる", "v5r")); // "Who replaces Ms. Ito?"
    } else if (verb.lemma == "allow" && noun.counted &&
               (noun.time || noun.pieces.text().ends_with(u"営業日"))) {
        read.say(Predicate::of(u"見込む", "v5m")); // "allow five days for delivery"
    } else if (verb.lemma == "introduce" && noun.head.ends_with("self")) {
        read.object = {};
        read.say(Predicate::of(u"自己紹介する", "vs"));
    } else if (verb.lemma == "bring" && noun.person && !noun.pronoun) {
        read.say(Predicate::of(u"連れて来る", "vk"));
    } else if (verb.lemma == "charge" && noun.person) {
        read.objectTo(u"に"); // "charge you for the parts"
        read.say(Predicate::of(u"請求する", "vs"));
    } else if (verb.lemma == "call" && noun.person) {
        read.say(Predicate::of(u"電話する", "vs"));
    } else if (verb.lemma == "expect" && noun.person && !is(Tag::To)) {
        read.say(Predicate::of(u"待つ", "v5t").progressive()); // "the hotel is expecting you"
    } else if (isOneOf(verb.lemma, {"need", "require"}) && !read.hasGap && !read.group.passive &&
               !read.quoted && !read.object.empty() && read.subject) { // "You need a key": 鍵が必要である
        read.isGiven = true;
        read.say(Predicate(u"必要", Predicate::Kind::Copula));
    } else if (verb.lemma == "find" && read.group.modal == "can" && read.subject &&
               read.subject->head == "you") {
        read.say(Predicate::of(u"確認する", "vs")); // "You can find the number on the back"
    } else if (verb.lemma == "reach" &&
               isOneOf(noun.head, {"them", "it"})) { // "where children cannot reach them"
        read.say(Predicate::of(u"手を触れる", "v1"));
    } else if (verb.lemma == "reach" && noun.person && (!read.subject || read.subject->person)) { // by phone
        read.say(Predicate::of(u"連絡する", "vs"));
    } else if (verb.lemma == "enter" &&
               (isAmong(Words::Building, noun.head) || isAmong(Words::Place, noun.head))) {
        read.say(Predicate::of(u"入る", "v5r")); // not 入力する
    } else if (verb.lemma == "leave" &&
               (isAmong(Words::Building, noun.head) || isAmong(Words::Place, noun.head))) {
        read.say(Predicate::of(u"出る", "v1")); // not 残す
    } else if (verb.lemma == "give" && noun.head.ends_with("notice")) {
        read.say(Predicate::of(u"行う", "v5u")); // 書面による通知を行う
    } else if (verb.lemma == "make" && isOneOf(noun.head, {"copy", "list", "plan", "report", "record"})) {
        read.say(Predicate::of(u"作成する", "vs"));
    } else if (verb.lemma == "complete" && isOneOf(noun.head.substr(noun.head.rfind(' ') + 1),
                                                   {"form", "questionnaire", "application", "section"})) {
        read.say(Predicate::of(u"記入する", "vs"));
    } else if (verb.lemma == "cover" && isOneOf(noun.head.substr(noun.head.rfind(' ') + 1),
                                                {"cost", "costs", "expense", "expenses", "fee"})) {
        read.say(Predicate::of(u"負担する", "vs"));
    } else if (verb.lemma == "keep" && isOneOf(noun.head, {"pet", "dog", "cat", "animal"})) {
        read.say(Predicate::of(u"飼う", "v5u"));
    } else if (verb.lemma == "meet" && (noun.head.ends_with("date") || noun.head.ends_with("deadline"))) {
        read.say(Predicate::of(u"守る", "v5r"));
    } else if (verb.lemma == "enter" && noun.head.ends_with("market")) {
        read.say(Predicate::of(u"参入する", "vs"));
    } else if (verb.lemma == "make" && namesAction(noun.head) && !read.quoted) { // "make repairs": 修理を行う
        read.say(Predicate::of(u"行う", "v5u"));
    } else if (verb.lemma == "meet" && !isAmong(Words::Required, noun.head)) {
        read.say(Predicate::of(u"会う", "v5u")); // people; what is required is 満たす
    }
}

// "Use the left key to go back and the right key to go on": 戻るには左のキーを、進むには右のキーを
bool Grammar::readUses(Clause& read, const EnglishWord& verb)
{
    const auto isPurpose = [this](std::size_t ahead) {
        return (is(Tag::To, ahead) && is(Tag::Verb, ahead + 1)) ||
               (isWord("for", ahead) && is(Tag::Ing, ahead + 1));
    };
    if (verb.lemma != "use" || read.object.empty() || !isPurpose(0))
        return false;
    std::size_t joint = 1;
    while (peek(joint) && !is(Tag::Punctuation, joint) && !is(Tag::Coordinator, joint))
        ++joint;
    std::size_t next = joint + 1;
    while (is(Tag::Determiner, next) || is(Tag::Adjective, next) || is(Tag::Noun, next))
        ++next;
    if (!isWord("and", joint) || next == joint + 1 || !isPurpose(next))
        return false;
    const std::size_t middle = at + joint, other = at + next, last = end;
    const auto purpose = [&](std::size_t until) {
        end = until;
        ++at;
        const Pieces text = finish(clause(false), Ending::Attributive).add(u"には");
        at = until;
        end = last;
        return text;
    };
    Pieces uses = purpose(middle).add(read.object).add(u"を、");
    at = middle + 1;
    end = other;
    read.object = nounPhrase(false).pieces;
    end = last;
    at = other;
    std::size_t stop = at;
    while (stop < end && words[stop].tag != Tag::Punctuation)
        ++stop;
    read.adverbials.push_back(uses.add(purpose(stop)));
    return true;
}

bool Grammar::readPhrase(Clause& read, const EnglishWord* verb)
{
    if (verb && readUses(read, *verb))
        return true;
    if (isWord("more") && isWord("than", 1) && is(Tag::Adverb, 2) &&
        words[at + 2].lemma.find(" a ") != std::string::npos) { // "more than three times a day"
        const int more = words[at].number;
        at += 2;
        read.times.push_back(readAdverb(read).add(u"を超えて", more));
        return true;
    }
    if (isWord("about") && isWord("every", 1) && is(Tag::Number, 2)) { // "about every six months"
        const int about = words[at++].number;
        read.times.push_back(Pieces(u"約", about).add(nounPhrase(false).pieces));
        return true;
    }
    if (verb && isWord("to") && isWord("where", 1) && beginsNoun(2)) { // "returns to where it took off"
        const int where = words[at + 1].number;
        at += 2;
        read.adverbials.push_back(finish(clause(), Ending::Attributive).add(u"場所に", where));
        return true;
    }
    if (isWord("as") && (is(Tag::Adjective, 1) || is(Tag::Adverb, 1)) && isWord("as", 2) &&
        isWord("possible", 3)) { // "as low as possible": できるだけ低く
        const EnglishWord& quality = words[at + 1];
        const Pieces how = quality.tag == Tag::Adverb ? adverbText(quality)
                                                      : Pieces(stateOf(quality).stemForm(), quality.number);
        read.complement = Pieces(u"できるだけ", words[at].number).add(how);
        at += 4;
        return true;
    }
    if (verb && isWord("as") && is(Tag::Preposition) && is(Tag::Adjective, 1) && !isModifier(1)) {
        const int as = words[at++].number; // "treat it as confidential"
        Text quality = adjectiveText(words[at]).text();
        if (quality.ends_with(u'の') || quality.ends_with(u'な'))
            quality.pop_back();
        read.adverbials.push_back(Pieces(quality, words[at++].number).add(u"として", as));
        return true;
    }
    if (is(Tag::Ing) && isOneOf(words[at].lemma, {"start", "begin"}) && peek(1) &&
        (isDay(1) || is(Tag::Preposition, 1) || isAmong(Words::Time, words[at + 1].lemma)) &&
        beginsNoun(is(Tag::Preposition, 1) ? 2 : 1)) {
        const int starting = words[at].number; // "starting next week", "beginning on Monday"
        at += is(Tag::Preposition, 1) ? 2 : 1;
        read.times.push_back(nounPhrase(false).pieces.add(u"から", starting));
        return true;
    }
    if (verb && isWord("use") && is(Tag::Ing) && beginsNoun(1) &&
        (!read.object.empty() || read.group.passive)) {
        read.adverbials.push_back(finish(clause(false), Ending::Te)); // "clean it using a soft brush"
        return true;
    }
    if (verb && isWord("too") && isWord("close to", 1) && beginsNoun(2)) { // "sit too close to the screen"
        const int close = words[at + 1].number;
        at += 2;
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に近すぎる位置に", close));
        return true;
    }
    if (verb && verb->lemma == "bring" && isWord("to") && is(Tag::Determiner, 1) && isWord("attention", 2)) {
        read.verbWord = words[at + 2].number; // "bring the problem to our attention"
        at += 3;
        read.say(Predicate::of(u"知らせる", "v1"));
        return true;
    }
    if ((isWord("instead of") || isWord("rather than")) &&
        is(Tag::Adverb, 1)) { // "by ship instead of by air"
        const int instead = words[at++].number;
        read.adverbials.push_back(readAdverb(read).add(u"はなく", instead));
        return true;
    }
    if (isWord("on") && is(Tag::Determiner, 1) && isWord("behalf", 2)) { // "on her behalf"
        const Text owner = possessive(words[at + 1].lemma, style);
        read.adverbials.push_back(
            Pieces(owner.substr(0, owner.empty() ? 0 : owner.size() - 1), words[at + 1].number)
                .add(u"に代わって", words[at + 2].number));
        at += 3;
        return true;
    }
    if (verb && isWord("with") && is(Tag::Pronoun, 1) &&
        isOneOf(verb->lemma, {"bring", "take", "carry", "keep"})) {
        if (verb->lemma == "keep")
            read.say(Predicate::of(u"持っておく", "v5k")); // "keep the ticket with you"
        at += 2;                                           // "bring it with you": 持って来る says it
        return true;
    }
    if (isWord("for") && isWord("the", 1) && peek(2) && ordinalOf(words[at + 2].lemma) > 1 && peek(3) &&
        isAmong(Words::Time, words[at + 3].lemma) &&
        (isWord("in a row", 4) || (peek(4) && words[at + 4].surface == u"running"))) {
        read.adverbials.push_back({platform::fromUtf8(std::to_string(ordinalOf(words[at + 2].lemma))) +
                                       counterOf(words[at + 3].lemma) + u"連続で",
                                   words[at + 3].number}); // "for the third month in a row"
        at += 5;
        return true;
    }
    if (isWord("for") && isWord("the", 1) && peek(2) && ordinalOf(words[at + 2].lemma) > 1 &&
        (isWord("consecutive", 3) || isWord("straight", 3) || isWord("successive", 3)) && is(Tag::Noun, 4)) {
        read.adverbials.push_back({platform::fromUtf8(std::to_string(ordinalOf(words[at + 2].lemma))) +
                                       counterOf(words[at + 4].lemma) + u"連続で",
                                   words[at + 4].number}); // "for the third consecutive month"
        at += 5;
        return true;
    }
    if (isWord("for") && isWord("the", 1) && peek(2) && isWord("time", 3))
        if (const int count = ordinalOf(words[at + 2].lemma)) { // "for the third time": 3回目に
            read.adverbials.push_back(
                {platform::fromUtf8(std::to_string(count)) + u"回目に", words[at + 2].number});
            at += 4;
            return true;
        }
    const bool isThan = (isWord("than") || isWord("rather than") || isWord("instead of") || isWord("from")) &&
                        is(Tag::Preposition, 1) &&
                        beginsNoun(2); // "higher than in May", "from inside the box"
    const bool isPair =
        is(Tag::Coordinator, 1) && is(Tag::Preposition, 2) && beginsNoun(3); // "before and during"
    const bool isNegated = is(Tag::Not, 1) && is(Tag::Ing, 2);
    if (!is(Tag::Preposition) ||
        !(beginsNoun(1) || is(Tag::Ing, 1) || isThan || isPair || isNegated ||
          (isWord("from") && is(Tag::Be, 1)) || (isWord("than") && isWord("what", 1) && beginsNoun(2)) ||
          (isOneOf(words[at].lemma, {"depending on", "regardless of"}) && beginsQuestion(1))))
        return false;
    if (verb && isOneOf(verb->lemma, {"prevent", "stop", "keep"}) && isWord("from") &&
        (is(Tag::Ing, 1) || is(Tag::Be, 1)) &&
        !read.object.empty()) { // "prevents it from falling": 落ちるのを防ぐ
        const int from = words[at++].number;
        const Clause avoided = clause(false);
        read.object.add(u"が").add(finish(avoided, Ending::Attributive)).add(u"の", from);
        read.say(Predicate::of(u"防ぐ", "v5g"));
        return true;
    }
    // "provide the user with a key": the key is the object in Japanese.
    const bool isDuration = is(Tag::Number, 1) && peek(2) && isAmong(Words::Time, words[at + 2].lemma);
    const VerbFrame* frame = verb && !isDuration ? frameOf(verb->lemma, words[at].lemma) : nullptr;
    if (frame && !frame->object.empty())
        read.objectTo(Text(frame->object));
    readAdverbial(read, verb);
    return true;
}

// "said that he would come"
bool Grammar::readThat(Clause& read, const EnglishWord& verb)
{
    if (!isWord("that") || !(is(Tag::Subordinator) || is(Tag::Relative)))
        return false;
    const int number = words[at++].number;
    const bool isIt = read.subject && read.subject->head == "it";
    if (isIt && isOneOf(verb.lemma, {"seem", "appear", "look"})) { // 壊れているようである
        const Clause state = clause();
        read.subject = NounPhrase();
        read.object = finish(state, Ending::Attributive);
        read.quoted = true;
        read.say(Predicate(u"よう", Predicate::Kind::Copula));
        return true;
    }
    if (isIt && !isAmong(Words::Saying, verb.lemma)) { // "It has come to our attention that …"
        read.subject = NounPhrase{finish(clause(), Ending::Nominal)};
        return true;
    }
    read.objectTo(u"に"); // "told him that"
    Clause said = saidBy(read);
    const bool isCondition = is(Tag::Subordinator) && isOneOf(words[at].lemma, {"if", "unless", "because"});
    if (isCondition && read.past && isAmong(Words::Quoting, verb.lemma)) // "said that it stops if …"
        said.front.insert(said.front.begin(), subordinateClause().add(u"、"));
    if (verb.lemma == "ensure" && !(read.imperative && isOrder(verb)))
        return assure(read, said);
    read.quoted = isAmong(Words::Quoting, verb.lemma);
    read.object = finish(said, read.quoted ? Ending::Plain : Ending::Attributive)
                      .add(read.quoted ? u"と" : u"こと", number);
    if (const Choice* meaning = choiceOf(verb); meaning && meaning->dictionary == 1)
        saySenseWithThat(read, verb.lemma);
    readFurtherChecks(read, verb);
    if (is(Tag::Coordinator) && isWord("that", 1)) { // "… and that it works"
        const EnglishWord& also = words[at++];
        const Pieces first = std::exchange(read.object, {});
        if (readThat(read, verb))
            read.object =
                Pieces(first).add(conjunction(also.lemma, BetweenNouns, style), also.number).add(read.object);
    }
    return true;
}

// "stop running, jumping and shouting"
bool Grammar::readActions(Clause& read, bool passive)
{
    if (!read.object.empty())
        return false;
    if (is(Tag::Punctuation) && isWord(":") && peek(1) && read.group.verb == nullptr) {
        ++at; // "comprising: a sensor"
        return true;
    }
    if (!is(Tag::Ing) || passive)
        return false;
    const std::string verb = read.group.verb ? read.group.verb->lemma : std::string();
    const bool isIt = read.subject && !read.subject->person && !read.subject->pronoun;
    if (isOneOf(verb, {"stop", "cease"}) && isIt && !read.negative) { // "stops flashing": 点滅しなくなる
        const Clause action = clause(false);
        if (!action.predicate)
            return false;
        read.adopt(action);
        read.object = action.object;
        const bool turns = action.group.verb && action.group.verb->lemma == "turn" && action.object.empty();
        const Predicate end = turns ? Predicate::of(u"回る", "v5r") : *action.predicate;
        read.say(Predicate::of(end.negative().stemForm() + u"なる", "v5r"));
        return true;
    }
    if (const Text phase = phaseOf(verb); !phase.empty()) { // "keeps stopping": 停止し続ける
        const Clause action = clause(false);
        if (!action.predicate || !action.predicate->isVerb())
            return false;
        read.adopt(action);
        read.object = action.object;
        read.say(Predicate(action.predicate->stemForm() + phase, Predicate::Kind::Ichidan));
        return true;
    }
    read.object = finish(clause(false), Ending::Nominal);
    while (is(Tag::Punctuation) && (is(Tag::Ing, 1) || (is(Tag::Coordinator, 1) && is(Tag::Ing, 2)))) {
        at += is(Tag::Coordinator, 1) ? 2 : 1;
        read.object.add(u"、").add(finish(clause(false), Ending::Nominal));
    }
    return true;
}

// "yourself" behind an object says who does it: 自分で.
bool Grammar::isReflexive() const
{
    return is(Tag::Pronoun) && (words[at].lemma.ends_with("self") || words[at].lemma.ends_with("selves"));
}

// "works slowly and carefully", "is ready today"
bool Grammar::readManner(Clause& read, const EnglishWord* verb)
{
    if (verb && isReflexive() && !read.object.empty()) {
        read.adverbials.push_back({u"自分で", words[at++].number});
        return true;
    }
    const bool isOfMainVerb =
        read.gerund && depth > 1 && is(Tag::Verb, 1) && !is(Tag::Ing, 1); // "… also deletes"
    if (is(Tag::Adverb) && isOfMainVerb)
        return false;
    if (is(Tag::Adverb)) {
        Pieces how = readAdverb(read);
        while (is(Tag::Coordinator) && is(Tag::Adverb, 1) &&
               (!peek(2) || is(Tag::Punctuation, 2) || is(Tag::Preposition, 2))) {
            const EnglishWord& joint = words[at++];
            const bool isContrast = joint.lemma == "but" && !hasWording("but", BetweenAdverbs, style);
            how.add(isContrast ? u"、しかも" : conjunction(joint.lemma, BetweenAdverbs, style), joint.number)
                .add(readAdverb(read));
        }
        if (isWord("only") && !how.empty() && (!peek(1) || is(Tag::Punctuation, 1)))
            how.add(u"のみ", words[at++].number); // "indoors only"
        if (is(Tag::Coordinator) && isOneOf(words[at].lemma, {"and", "or"}) && is(Tag::Preposition, 1) &&
            beginsNoun(2) && !isWord("about", 1)) { // "early in the morning or in the evening"
            const EnglishWord& joint = words[at++];
            how.add(conjunction(joint.lemma, BetweenAdverbs, style), joint.number)
                .add(prepositionPhrase(OfVerb, verb));
        }
        read.adverbials.push_back(std::move(how));
        return true;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {{"inside", u"中"},
                                                                                  {"outside", u"外"}};
    if (const Text place(verb && is(Tag::Preposition) ? valueFor(places, words[at].lemma) : u"");
        !place.empty()) {
        const bool isThere = isAmong(Words::BeingSomewhere, verb->lemma); // "hang the clothes outside"
        read.adverbials.push_back({place + (isThere ? u"に" : u"で"), words[at++].number});
        return true;
    }
    const bool isStranded = is(Tag::To) && read.hasGap && !is(Tag::Verb, 1); // "the network you connect to"
    if (verb && (is(Tag::Preposition) || isStranded)) {                      // "turn it off"
        ++at;
        return true;
    }
    if (!verb && isDay() && beginsNoun()) { // "is booked all day tomorrow"
        read.times.push_back(nounPhrase(false).pieces);
        return true;
    }
    if (verb || !beginsNoun() || !read.adverbials.empty() || is(Tag::Pronoun))
        return false;
    read.adverbials.push_back(nounPhrase(false).pieces);
    return true;
}

// ---- Questions inside a sentence ----

bool Grammar::beginsQuestion(std::size_t ahead) const
{
    const EnglishWord* word = peek(ahead);
    if (!word)
        return false;
    const bool asksWhich = isOneOf(word->lemma, {"which", "what", "whose", "who"});
    return word->tag == Tag::Question ||
           (word->tag == Tag::Relative && (asksWhich || word->lemma == "where")) ||
           (word->tag == Tag::Determiner && asksWhich) ||
           (word->tag == Tag::Adverb && word->lemma.starts_with("how "));
}

// What is asked for: "which program", "how many copies", "how old".
Grammar::Asked Grammar::readAsked()
{
    Asked asked;
    const EnglishWord& word = words[at];
    asked.word = word.lemma;
    const bool isWhich = isOneOf(word.lemma, {"which", "what", "whose"});
    if (isWhich && isWord("time", 1) && word.lemma == "what") { // "what time it opens"
        asked.text = Pieces(u"何時に", word.number).add({}, words[at + 1].number);
        at += 2;
    } else if (word.lemma == "which" && isWord("one", 1)) { // "find out which one is faulty"
        asked.text = Pieces(u"どれ", word.number).add({}, words[at + 1].number);
        asked.isThing = true;
        at += 2;
    } else if (isWhich && (word.tag == Tag::Determiner ? beginsNoun(1) : is(Tag::Noun, 1))) {
        ++at;
        asked.text = Pieces(determiner(word.lemma, style), word.number).add(simpleNoun().pieces);
        asked.isThing = true;
    } else if (word.tag == Tag::Adverb) {
        asked.text = adverbText(words[at++]);
    } else if (word.lemma == "how" && (isWord("many", 1) || isWord("much", 1)) && beginsNoun(2) &&
               !is(Tag::Pronoun, 2) && !is(Tag::Determiner, 2)) {
        Clause ignored;
        asked.text = questionPhrase(ignored);
        asked.isThing = true;
    } else if (word.lemma == "how" &&
               (isWord("much", 1) || isWord("long", 1) || isWord("far", 1) || isWord("often", 1))) {
        asked.text = {isWord("much", 1)    ? u"いくら"
                      : isWord("often", 1) ? u"どのくらいの頻度で"
                                           : u"どのくらい",
                      word.number};
        at += 2;
    } else if (word.lemma == "how" && (is(Tag::Adjective, 1) || is(Tag::Adverb, 1))) {
        asked.text = {u"どのくらい", word.number};
        asked.quality = &words[at + 1];
        at += 2;
    } else {
        ++at;
        asked.isThing = isOneOf(word.lemma, {"what", "who", "which", "whom"});
        asked.text = {questionWord(word.lemma), word.number};
        if (word.lemma == "where" && is(Tag::Coordinator) && isWord("when", 1)) { // "where and when he works"
            asked.text = Pieces(questionWord("when"), words[at + 1].number).add(asked.text);
            at += 2;
        }
        if (isWord("of")) { // "which of the two"
            NounPhrase which{asked.text, word.lemma};
            addModifiers(which, false);
            asked.text = which.pieces;
        }
    }
    return asked;
}

// "how to save", "where it is", "which program is slow", with its か or 方法.
Pieces Grammar::askedClause()
{
    const int number = words[at].number;
    Asked asked = readAsked();
    const bool how = asked.word == "how";
    const bool isAdvice = is(Tag::To); // "what to do"
    at += isAdvice ? 1 : 0;
    hasGap = asked.isThing || asked.quality;
    Clause action = clause();
    if (how && isAdvice && !asked.quality && asked.text.text() == questionWord("how"))
        return finish(action, Ending::Attributive).add(u"方法", number);
    if (asked.word == "where") {
        const auto place = std::ranges::find(words, action.verbWord, &EnglishWord::number);
        const bool acts = action.verbWord != NoWord && place != words.end() && place->lemma != "go" &&
                          !isAmong(Words::BeingSomewhere, place->lemma);
        asked.text.add(acts ? u"で" : u"に");
        if (!action.group.verb) { // "where the stations are"
            action.complement = {};
            action.say(Predicate(u"ある", Predicate::Kind::Aru));
        }
    }
    // Who does it comes first: 彼がどこに住んでいるか
    if (asked.isThing && action.subject && action.group.passive) // "which language it is written in"
        action.adverbials.push_back(asked.text.add(u"で"));
    else if (asked.isThing && action.object.empty() && (action.subject || isAdvice))
        action.object = std::move(asked.text);
    else if (asked.isThing && !action.subject)
        action.subject = NounPhrase{std::move(asked.text), "which", true};
    else if (!asked.text.empty())
        action.adverbials.push_back(std::move(asked.text));
    if (asked.quality && asked.quality->tag == Tag::Adjective) {
        action.verbWord = asked.quality->number;
        action.predicate = stateOf(*asked.quality);
    } else if (asked.quality) {
        action.adverbials.back().add(adverbText(*asked.quality)); // "how badly"
    }
    if (asked.word.starts_with("how") && !asked.isThing && action.group.verb &&
        action.group.verb->lemma == "take")
        action.say(Predicate::of(u"かかる", "v5r")); // "how long it takes"
    Pieces text = finish(action, Ending::Attributive);
    const bool isCopula = action.predicate && action.predicate->kindOf() == Predicate::Kind::Copula;
    if (isCopula && text.list.back().text.ends_with(u"である"))
        text.list.back().text.resize(text.list.back().text.size() - 3);
    return text.add(isAdvice ? u"べきか" : u"か", number);
}

// "know how to save", "tell me where it is and how old it is"
bool Grammar::readQuestion(Clause& read, const EnglishWord& verb)
{
    if (isWord("where") && placesWhere()) {
        const int where = words[at++].number;
        read.adverbials.push_back(finish(clause(), Ending::Attributive).add(u"場所に", where));
        return true;
    }
    const bool asksWhen = is(Tag::Subordinator) && isWord("when") && isAmong(Words::Asking, verb.lemma) &&
                          read.object.empty() && !read.group.passive &&
                          beginsNoun(1); // "shows when it was made"
    if ((!beginsQuestion() && !asksWhen) ||
        (!read.object.empty() && !isOneOf(verb.lemma, {"tell", "ask", "show", "teach", "inform"})))
        return false;
    read.objectTo(u"に");
    if (isWord("what") && !isAmong(Words::Asking, verb.lemma) && beginsNoun(1)) { // "do what you like"
        const int number = words[at++].number;
        read.object = finish(clause(), Ending::Attributive).add(u"こと", number);
        return true;
    }
    read.object = askedClause();
    while (is(Tag::Coordinator) && beginsQuestion(1)) {
        const EnglishWord& joint = words[at++];
        read.object.add(conjunction(joint.lemma, BetweenNouns, style), joint.number).add(askedClause());
    }
    return true;
}

// "How often it is used depends on you"
bool Grammar::readQuestionAsSubject(Clause& read)
{
    if (!beginsQuestion() || words.back().lemma == "?" || beginsWithHelper())
        return false;
    const std::size_t start = at;
    if (isWord("what") && beginsNoun(1)) { // "What we need is …"
        const int what = words[at++].number;
        hasGap = true;
        Pieces thing = finish(clause(), Ending::Attributive).add(u"もの", what);
        if (is(Tag::Be) || is(Tag::Verb)) {
            read.subject = NounPhrase{std::move(thing)};
            return true;
        }
        at = start;
    }
    Pieces asked = askedClause();
    if (is(Tag::Verb) || is(Tag::Be) || is(Tag::Modal)) {
        read.subject = NounPhrase{std::move(asked)};
        return true;
    }
    at = start;
    return false;
}

} // namespace translation::ej
