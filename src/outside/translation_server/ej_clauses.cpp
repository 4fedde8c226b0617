// Reading clauses.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

namespace {

// "know whether he comes", but "start whether he comes or not"
bool asksWhether(const std::string& verb)
{
    return isOneOf(verb, {"know",        "see",        "ask",       "tell",     "decide",    "check",
                          "wonder",      "find out",   "determine", "confirm",  "doubt",     "say",
                          "choose",      "consider",   "discuss",   "remember", "indicate",  "specify",
                          "show",        "learn",      "care",      "matter",   "let know",  "let",
                          "question",    "judge",      "test",      "verify",   "examine",   "explain",
                          "understand",  "figure out", "inform",    "notify",   "state",     "debate",
                          "investigate", "select",     "set",       "control",  "depend on", "look into",
                          "think about", "guess",      "establish", "be sure",  "advise",    "report",
                          "forget",      "remind",     "hear",      "mind",     "inquire",   "enquire",
                          "assess",      "consult",    "reveal",    "affect",   "define",    "argue",
                          "worry about", "talk about", "debate"});
}

} // namespace

Clause Grammar::clause(bool withSubject)
{
    work.step();
    Clause read;
    read.hasGap = std::exchange(hasGap, false);
    read.lacksSubject = !withSubject;
    read.negative = std::exchange(deniesNext, false);
    const bool outerIsIt = subjectIsIt;
    const std::string outerActor = actor;
    if (++depth <= MostDepth) {
        bool isNotAll = false; // "Not all students passed": 合格したわけではない
        if (withSubject) {
            readFront(read);
            isNotAll = is(Tag::Not) && beginsNoun(1) &&
                       isOneOf(words[at + 1].lemma, {"all", "every", "everyone", "everybody", "everything",
                                                     "many", "much", "both"});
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
        } else if (isOneOf(word->lemma, {"today", "tomorrow", "tonight"}) && is(Tag::Verb, 1) &&
                   words[at + 1].form == EnglishForm::Base) {
            piece = simpleNoun().pieces; // "Tomorrow call me"
        } else if (word->tag == Tag::Preposition && !amountWords(0) && beginsPrepositionPhrase()) {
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

bool Grammar::beginsWithHelper() const
{
    return is(Tag::Be) || is(Tag::Do) || is(Tag::Modal) || is(Tag::Have);
}

// "Wearing loose clothing", "Replacing batteries is": what is done, no thing that does it.
bool Grammar::beginsAction() const
{
    const std::size_t deed = is(Tag::Not) ? 1 : 0; // "Not having a car is a problem"
    if ((is(Tag::Be, deed) || is(Tag::Have, deed)) && words[at + deed].form == EnglishForm::Ing &&
        (beginsNoun(deed + 1) || (at == 0 && is(Tag::Be, deed) && hasVerbAhead(deed + 1))))
        return true; // "Being a nurse is hard", "Having a dog is fun", "Being late is rude"
    if (deed)
        return at == 0 && is(Tag::Ing, 1) && hasVerbAhead(2);
    if (!is(Tag::Ing) || !isModifier(0))
        return is(Tag::Ing);
    if (at == 0 && is(Tag::Number, 1) && hasVerbAhead(2) && !isOneOf(words[at].lemma, {"follow", "remain"}))
        return true; // "Sending twenty photos takes a minute"
    if (isOneOf(words[at].lemma,
                {"cough", "laugh", "cry",   "scream", "sleep", "dance", "bark",   "smile",  "shout",
                 "chat",  "swim",  "flash", "blink",  "run",   "move",  "rotate", "remain", "follow",
                 "miss",  "exist", "grow",  "lead",   "work",  "rise",  "fall",   "match"}))
        return false;
    const bool isKnownThing = is(Tag::Noun, 1) && isWordGroup(1); // "wearing loose clothing"
    if (is(Tag::Adjective, 1) || is(Tag::Participle, 1) || isKnownThing)
        return true;
    if (is(Tag::Noun, 1) && words[at + 1].form == EnglishForm::S && // "Changing lenses may …"
        isOneOf(words[at].lemma, {"change", "replace", "use", "remove", "install", "delete", "mix", "add",
                                  "connect", "lift", "share", "copy", "open", "close"}))
        return true;
    const bool isDeed = // "Giving money to him was a mistake"
        at == 0 && is(Tag::Noun, 1) && !is(Tag::Noun, 2) && hasVerbAhead(2) &&
        isOneOf(words[at].lemma,
                {"give",  "buy",   "learn",  "make",  "tell",  "take",   "lose",  "earn",    "save",
                 "spend", "get",   "find",   "meet",  "keep",  "bring",  "see",   "visit",   "love",
                 "teach", "sell",  "steal",  "wear",  "speak", "read",   "watch", "help",    "eat",
                 "send",  "leave", "study",  "ask",   "hurt",  "carry",  "cook",  "collect", "paint",
                 "build", "plant", "throw",  "feed",  "print", "draw",   "bake",  "sew",     "wash",
                 "play",  "ride",  "borrow", "order", "pack",  "choose", "catch", "pick",    "climb",
                 "cross", "sort",  "drive",  "write", "draw",  "chop"});
    if (isDeed)
        return true;
    const auto rule =
        std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at) + 1, words.end(), isFinite);
    const bool isForbidden = // "Parking cars or bicycles here is not allowed"
        at == 0 && is(Tag::Noun, 1) && words[1].form == EnglishForm::S && rule != words.end() &&
        rule->tag == Tag::Be && rule->form == EnglishForm::S &&
        std::any_of(rule, words.end(), [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"prohibit", "prohibited", "forbid", "forbidden", "allow", "permit",
                                        "allowed", "permitted", "ban", "illegal", "dangerous", "free"});
        });
    if (isForbidden)
        return true;
    const bool isOne = is(Tag::Be, 2) || is(Tag::Verb, 2) ? words[at + 2].form == EnglishForm::S : false;
    return is(Tag::Noun, 1) && words[at + 1].form == EnglishForm::S && isOne;
}

// Whether something is or does something before the next mark or joint.
bool Grammar::hasVerbAhead(std::size_t ahead) const
{
    for (; peek(ahead) && !is(Tag::Punctuation, ahead) && !is(Tag::Subordinator, ahead); ++ahead)
        if (is(Tag::Verb, ahead) || is(Tag::Modal, ahead) || is(Tag::Do, ahead) ||
            ((is(Tag::Be, ahead) || is(Tag::Have, ahead)) && words[at + ahead].form != EnglishForm::Ing))
            return !is(Tag::To, ahead - 1);
    return false;
}

// "while driving", "when pregnant": between what a sentence is about and its verb. Empty when none is there.
Pieces Grammar::timeOfSubject()
{
    if (!is(Tag::Subordinator) || !isOneOf(words[at].lemma, {"while", "when"}))
        return {};
    std::size_t verb = 1;
    while (is(Tag::Ing, verb) || is(Tag::Noun, verb) || is(Tag::Adjective, verb) ||
           is(Tag::Determiner, verb) || is(Tag::Participle, verb) || is(Tag::Preposition, verb))
        ++verb;
    const bool isReduced = (is(Tag::Ing, 1) || is(Tag::Adjective, 1) || is(Tag::Participle, 1) ||
                            is(Tag::Preposition, 1) || words[at + 1].surface.ends_with(u"ing")) &&
                           peek(verb) && isFinite(words[at + verb]);
    if (!isReduced)
        return {};
    const std::size_t outer = std::exchange(end, at + verb);
    Pieces when = subordinateClause();
    end = outer;
    return when;
}

// "Saving the file takes time": …には時間がかかる; "Deleting a folder deletes its files": 削除すると、…
bool Grammar::readActionAsSubject(Clause& read)
{
    const std::size_t start = at;
    const bool isDenied = is(Tag::Not);
    at += isDenied ? 1 : 0;
    Clause action = clause(false);
    action.negative = action.negative != isDenied;
    if (is(Tag::Adverb) && peek(1) && isFinite(words[at + 1]) &&
        words[at].lemma.find(' ') != std::string::npos) // "Reading at night hurts my eyes"
        action.adverbials.push_back(readAdverb(action));
    if (Pieces when = timeOfSubject(); !when.empty()) // "Running a firm while raising children is hard"
        action.front.insert(action.front.begin(), when.add(u"、"));
    if (!is(Tag::Verb) && !is(Tag::Be) && !is(Tag::Modal) && !is(Tag::Adverb) && !is(Tag::Do) &&
        !is(Tag::Have)) { // "Losing weight has never been so easy"
        at = start;
        return false;
    }
    std::size_t next = 0;
    while (is(Tag::Modal, next) || is(Tag::Adverb, next) || is(Tag::Not, next) || is(Tag::Do, next))
        ++next;
    const bool happens =
        is(Tag::Verb, next) &&
        !isOneOf(words[at + next].lemma, {"take", "require", "need", "cost", "depend", "depend on", "mean",
                                          "involve", "remain", "become", "seem"}) &&
        !(isWord("make", next) && is(Tag::Pronoun, next + 1)); // "Hearing her sing made me happy"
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
    const bool usedToBe = is(Tag::There) && isWord("use", 1) && is(Tag::To, 2) && is(Tag::Be, 3);
    if (is(Tag::There) &&
        (usedToBe || is(Tag::Be, 1) || is(Tag::Modal, 1) || is(Tag::Have, 1) || seemsToBe)) {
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
    if (Pieces when = noun.empty() ? Pieces() : timeOfSubject();
        !when.empty()) { // "Smoking while pregnant is"
        if (constexpr std::u16string_view During = u"の間"; when.list.back().text.ends_with(During))
            when.list.back().text = u"中"; // 運転中の
        while (when.list.back().text.empty())
            when.list.pop_back();
        if (when.list.back().text.ends_with(u'に'))
            when.list.back().text.pop_back(); // 妊娠中の
        putBefore(noun, when.add(u"の"));
    }
    if (isWord(",") && is(Tag::Not, 1) && beginsNoun(2)) { // "The seller, not the buyer, pays"
        const std::size_t start = at;
        at += 2;
        Pieces other = nounPhrase(false).pieces;
        const bool goesOn = isWord(",") && (is(Tag::Verb, 1) || is(Tag::Be, 1) || is(Tag::Have, 1) ||
                                            is(Tag::Modal, 1) || is(Tag::Do, 1));
        if (goesOn)
            noun.pieces = other.add(u"ではなく", words[start + 1].number).add(noun.pieces);
        at = goesOn ? at + 1 : start;
    }
    if (asksWhich && is(Tag::Be) && beginsNoun(1) && !asksPassive()) { // "Whose bag is this?"
        read.question = true;
        read.complement = std::move(noun.pieces);
    } else if (asksWhich && beginsWithHelper() && beginsNoun(1) &&
               !(is(Tag::Have) && !asksPerfect())) { // "What time does it start", but "Which country has …"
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

// "He said he was busy": 忙しいと言った. What he did before stays in the past.
bool Grammar::tellsInItsTime(const Clause& said) const
{
    const EnglishWord* verb = said.group.verb;
    const bool lasts = !verb || said.group.progressive || verb->tag == Tag::Have ||
                       (!said.group.passive && isOneOf(verb->lemma, {"live", "know", "want", "like", "love",
                                                                     "need", "own", "feel", "hate"}));
    const auto begin = verb ? words.begin() + (verb - words.data()) : words.begin();
    const auto behind = std::find_if(begin, words.end(), [](const EnglishWord& word) {
        return word.tag == Tag::Punctuation || word.tag == Tag::Coordinator;
    });
    const bool isEarlier = std::any_of(begin, behind, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"yesterday", "ago", "last", "when", "in", "once"}) ||
               word.lemma.starts_with("last ");
    });
    return said.past && lasts && !said.group.perfect && said.group.modal.empty() && !isEarlier;
}

// "suggest that people leave because …", "warn that prices rise if …": why they leave, and when they rise.
// But "found that it was gone when he got home"
static bool saysInner(const EnglishWord& verb, bool isPast)
{
    if (isOneOf(verb.lemma,
                {"say", "tell", "promise", "hope", "wish", "believe", "swear", "write", "expect"}))
        return true;
    const bool isView =
        isOneOf(verb.lemma, {"suggest", "guarantee", "certify",  "show",  "insist",   "warn", "predict",
                             "claim",   "argue",     "report",   "state", "estimate", "mean", "fear",
                             "explain", "indicate",  "announce", "agree", "note",     "prove"});
    return isView || (!isPast && isOneOf(verb.lemma, {"think", "know", "find", "understand", "feel"}));
}

// What somebody says. "She said that she …": Japanese names her once.
Clause Grammar::saidBy(const Clause& speaker)
{
    Pieces first; // "said that if it rained she would stay"
    if (is(Tag::Subordinator) && isOneOf(words[at].lemma, {"if", "when", "unless", "after", "before",
                                                           "as long as", "because", "while", "even if"})) {
        first = subordinateClause().add(u"、");
        at += isWord(",") ? 1 : 0;
    }
    Clause said = clause();
    if (!first.empty())
        said.front.insert(said.front.begin(), std::move(first));
    if (speaker.past && !speaker.group.perfect && tellsInItsTime(said))
        said.past = false;
    if (said.predicate && isWord("to such a degree that")) { // "says it is so small that she sleeps outside"
        Pieces cause = finish(said, Ending::Attributive).add(u"ので、", words[at++].number);
        said = clause();
        said.front.insert(said.front.begin(), std::move(cause));
    }
    const EnglishWord* saying = speaker.group.verb; // "said she would call when she got home": then she calls
    if (saying && said.predicate && is(Tag::Subordinator) && saysInner(*saying, speaker.past) &&
        isOneOf(words[at].lemma, {"when", "while", "before", "after", "until", "till", "as soon as", "if",
                                  "unless", "because", "once", "long before", "even if"})) {
        const std::string outer = std::exchange(
            mainActor, speaker.subject && speaker.subject->pronoun ? speaker.subject->head : "");
        said.front.insert(said.front.begin(), subordinateClause(&said).add(u"、"));
        mainActor = outer;
    }
    if (!said.subject || !said.subject->pronoun || !speaker.subject)
        return said;
    const std::string &inner = said.subject->head, &outer = speaker.subject->head;
    const auto named = std::ranges::find(words, outer, &EnglishWord::lemma);
    const auto mayBe = [&](std::string_view sex) { // "Tom said he was tired", but "The doctor says he is ill"
        return named != words.end() &&
               (isOf(*named, sex) || (isName(*named) && !isOf(*named, inner == "he" ? "Female" : "Male")));
    };
    const bool isMany = named != words.end() && (named->form == EnglishForm::S || named->lemma == "people");
    const bool isSame = speaker.subject->pronoun ? inner == outer
                        : inner == "he"          ? mayBe("Male")
                        : inner == "she"         ? mayBe("Female")
                        : inner == "it"          ? !speaker.subject->person
                                                 : inner == "they" && (isMany || !speaker.subject->person);
    if (isSame)
        said.subject.reset();
    return said;
}

// Whether the thing that this verb's clause says more about is put somewhere by the clause around it.
static bool isObjectOf(std::initializer_list<std::string_view> verbs, const std::vector<EnglishWord>& words,
                       const EnglishWord& inner)
{
    std::size_t i = static_cast<std::size_t>(&inner - words.data());
    while (i > 0 && words[i].tag != Tag::Noun)
        --i;
    while (i > 0 && words[i].tag != Tag::Verb && words[i].tag != Tag::Punctuation)
        --i;
    return words[i].tag == Tag::Verb && isOneOf(words[i].lemma, verbs);
}

// Objects and everything else behind the verb; without one, behind "be" and its adjective or noun.
void Grammar::readRest(Clause& read, const EnglishWord* verb, bool passive)
{
    while (peek()) {
        work.step();
        if (isWord("than") && is(Tag::To, 1) && depth > 1)
            return; // "cheaper to fly than to take the train": what it is compared with
        if (verb && read.hasGap &&
            isOneOf(words[at].lemma, {"in", "on", "into", "onto", "under", "behind"}) &&
            isObjectOf({"put", "place", "lay", "hang", "stick", "put away"}, words, *verb))
            return; // "put the flowers he had given her in a vase": where they are put
        if (verb && read.hasGap && isWord("to") && is(Tag::Preposition) && beginsNoun(1) &&
            !isOneOf(verb->lemma, {"give", "send", "lend", "show", "write", "belong", "go", "take"}) &&
            isObjectOf({"give", "send", "forward", "return", "bring", "hand", "sell", "lend", "show"}, words,
                       *verb))
            return;            // "gave the papers he had copied to his lawyer": who got them
        const bool isOfOwned = // "I have a friend in Osaka who speaks five languages"
            verb && verb->tag == Tag::Have && is(Tag::Relative) && !read.hasGap && read.object.empty() &&
            !read.adverbials.empty() && read.adverbials.front().text().ends_with(u'が');
        if (isOfOwned) {
            read.adverbials.front() = relativeClause().add(read.adverbials.front());
            continue;
        }
        const std::size_t start = at;
        const bool hasRead =
            (verb && (readSpokenWords(read, *verb) || readLeftPreposition(read) ||
                      readStatement(read, *verb, passive) ||
                      ((is(Tag::Determiner) || is(Tag::Adverb)) && readQuestion(read, *verb)) ||
                      readCausedAction(read, *verb) || readSeenAction(read, *verb) || readTime(read) ||
                      readObject(read, *verb, passive))) ||
            (verb && readEquality(read)) || readPhrase(read, verb) || readInfinitive(read, verb) ||
            (verb && (readThat(read, *verb) || readActions(read, passive) || readState(read, *verb))) ||
            readManner(read, verb) || (verb && readQuestion(read, *verb)) || readLateDenial(read, verb);
        const bool isLate = // "met a man on the train who sells cars"
            at == start && verb && is(Tag::Relative) && !read.object.empty() && !read.quoted &&
            !read.hasGap && isOneOf(words[at].lemma, {"who", "that", "which"});
        if (isLate)
            read.object = relativeClause().add(read.object);
        else if (!hasRead || at == start)
            return;
    }
}

// "Make sure that the belt has stopped, the incline is at zero and nobody is near it":
// 停止したこと、…こと、…ことを
void Grammar::readFurtherChecks(Clause& read, const EnglishWord& verb)
{
    const bool isTask =
        (read.imperative || isOneOf(read.group.modal, {"must", "have to", "should", "shall"})) &&
        isOneOf(verb.lemma, {"make sure", "ensure", "check", "verify", "confirm"});
    const bool
        isRow = // "found that the exits were blocked, the alarm was off and no training had been given"
        isWord(",") && !is(Tag::Coordinator, 1) && jointOfClauses(false) &&
        read.object.text().ends_with(u"こと");
    if (!isTask && !isRow)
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

// "Make sure it is off before opening it": 開ける前に、オフであることを確認する
void Grammar::putDeadlineFirst(Clause& read, Clause& state)
{
    const Text before = state.adverbials.empty() ? Text() : state.adverbials.back().text();
    if (!read.imperative || !(before.ends_with(u"前に") || before.ends_with(u"後に")))
        return;
    read.front.push_back(state.adverbials.back().add(u"、"));
    state.adverbials.pop_back();
}

// "Make sure the lid is closed"
bool Grammar::readAssured(Clause& read, const EnglishWord& verb, bool isClause)
{
    const auto isFinite = [](const EnglishWord& word) {
        return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have ||
               word.tag == Tag::Modal || word.tag == Tag::Do;
    };
    const bool isSure = verb.lemma == "make sure" && read.object.empty() &&
                        (beginsNoun() || (is(Tag::There) && is(Tag::Be, 1))) && // "cups and plates are"
                        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), isFinite);
    if (!isSure && !(isClause && verb.lemma == "ensure"))
        return false;
    const std::size_t outer = std::exchange(stateBegins, at);
    Clause state = clause();
    stateBegins = outer;
    putDeadlineFirst(read, state);
    if (verb.lemma == "ensure" && !(read.imperative && isOrder(verb)))
        return assure(read, state);
    const bool isAvoided = read.imperative && state.negative && state.group.verb && !state.group.passive &&
                           !state.past && !state.group.perfect && state.group.modal.empty() &&
                           (!choiceOf(verb) || choiceOf(verb)->dictionary == 1);
    if (isAvoided) { // "Make sure you don't lose it": なくさないようにしてください
        read.adverbials.push_back(finish(state, Ending::Attributive).add(u"ように", verb.number));
        read.say(Predicate(u"", Predicate::Kind::Suru));
        return true;
    }
    read.object = finish(state, Ending::Nominal);
    readFurtherChecks(read, verb);
    return true;
}

// "I wish I could swim": 泳げればよいのにと思う
bool Grammar::readWish(Clause& read)
{
    const Clause wished = saidBy(read);
    if (!wished.predicate)
        return false;
    read.quoted = true;
    const bool isOver = wished.group.perfect; // "I wish you had told me": 伝えていればよかった
    const bool isAble =                       // "I wish I could have come"
        isOver && wished.group.verb && isOneOf(wished.group.said, {"could", "can"});
    const Predicate action = isAble ? verbOf(*wished.group.verb, !wished.object.empty()).potential()
                             : isOver && wished.predicate->isVerb() && !wished.negative &&
                                     !wished.predicate->plain().ends_with(u"いる")
                                 ? wished.predicate->progressive()
                                 : *wished.predicate;
    read.object = arguments(wished, false)
                      .add((wished.negative ? action.negative() : action).conditional())
                      .add(isOver ? u"よかったのにと" : u"よいのにと");
    read.say(Predicate::of(u"思う", "v5u"));
    return true;
}

// How many things are done or are so before the next mark or joint: "met is" are two, "has been seen" is one.
std::size_t Grammar::deedsAhead(std::size_t i) const
{
    std::size_t deeds = 0;
    bool wasDeed = false, isComplete = false;
    for (; peek(i) && !is(Tag::Punctuation, i) && !is(Tag::Coordinator, i) && !is(Tag::Subordinator, i) &&
           !is(Tag::Relative, i);
         ++i) {
        const bool isDeed = isFinite(words[at + i]);
        deeds += isDeed && (!wasDeed || isComplete) ? 1 : 0;
        isComplete = isDeed ? is(Tag::Verb, i) : isComplete;
        wasDeed = isDeed || (wasDeed && (is(Tag::Adverb, i) || is(Tag::Not, i) || is(Tag::Ing, i) ||
                                         is(Tag::To, i) || is(Tag::Participle, i)));
    }
    return deeds;
}

// "She said the man who sold it was a liar": what he was, and no man whom she said
bool Grammar::isStatementOfDescribed() const
{
    std::size_t noun = 0;
    while (is(Tag::Determiner, noun) || is(Tag::Adjective, noun) || is(Tag::Noun, noun))
        ++noun;
    return noun > 0 && is(Tag::Noun, noun - 1) && is(Tag::Relative, noun) &&
           isOneOf(words[at + noun].lemma, {"who", "that", "which"}) && deedsAhead(noun + 1) > 1;
}

// "Everyone who knows him likes him": the last verb tells of everyone
bool Grammar::isObjectOfDescription(const EnglishWord& verb) const
{
    const auto here = words.begin() + (&verb - words.data());
    return beside(verb, -1).tag == Tag::Relative && (here - words.begin()) > 1 &&
           std::none_of(words.begin(), here, isFinite) && deedsAhead(0) == 1;
}

// "known the man you're going to marry": which man, and nothing that he does
bool Grammar::isDescribedThing() const
{
    std::size_t noun = 0;
    while (is(Tag::Determiner, noun) || is(Tag::Adjective, noun) || is(Tag::Noun, noun) ||
           (noun > 0 && isWord("of", noun)))
        ++noun;
    if (noun < 2 || !is(Tag::Noun, noun - 1) || !is(Tag::Pronoun, noun) ||
        !isOneOf(words[at + noun].lemma, {"i", "you", "he", "she", "we", "they"}))
        return false;
    return deedsAhead(noun + 1) == 1;
}

// "whether the hose is kinked or the filter is clogged": the cases before the last, which `asked` becomes
Pieces Grammar::readCases(Clause& asked)
{
    Pieces earlierCases;
    while (isWord("or") && beginsNoun(1) && endsAsSubject(1) && asked.predicate) {
        const int other = words[at++].number;
        const bool isThing = asked.predicate->kindOf() == Predicate::Kind::Copula && !asked.past;
        earlierCases.add(finish(asked, isThing ? Ending::Attributive : Ending::Plain)).add(u"か、", other);
        asked = clause();
    }
    return earlierCases;
}

// A clause without "that": "I think this is good", "make sure it is off", "asked if I was tired".
bool Grammar::readStatement(Clause& read, const EnglishWord& verb, bool passive)
{
    const bool isClause =
        read.object.empty() && !beginsQuestion() && // but "know what time it is"
        ((beginsNoun() && endsAsSubject(0) && !isDescribedThing() && !isObjectOfDescription(verb)) ||
         isStatementOfDescribed() ||
         (is(Tag::There) && (is(Tag::Be, 1) || (is(Tag::Modal, 1) && is(Tag::Be, 2)))));
    if (verb.lemma == "feel" && isClause) { // "felt the ground shake": what it did was felt
        std::size_t deed = 0;
        while (!is(Tag::Verb, deed) && !is(Tag::Be, deed) && !is(Tag::Modal, deed) && !is(Tag::Have, deed) &&
               !is(Tag::Do, deed))
            ++deed;
        const EnglishWord& doer = words[at + deed - 1];
        if (is(Tag::Verb, deed) && words[at + deed].form == EnglishForm::Base &&
            doer.form != EnglishForm::S && !isOneOf(doer.lemma, {"i", "you", "we", "they"}))
            return false;
    }
    const bool isTold = read.hasReceiver && isOneOf(verb.lemma, {"tell", "assure", "promise"});
    const bool isPromised = isOneOf(verb.lemma, {"promise", "guarantee", "bet", "swear"});
    if (isClause && !passive &&
        (isTold || isPromised || verb.lemma == "wish" || isAmong(Words::Saying, verb.lemma))) {
        if (verb.lemma == "wish" && read.subject)
            return readWish(read);
        read.quoted = true;
        read.object = finish(saidBy(read), Ending::Plain).add(u"と");
        if (isOneOf(verb.lemma, {"think", "figure"}) && !read.group.progressive && choiceOf(verb) &&
            choiceOf(verb)->dictionary == 1)
            read.say(Predicate::of(u"思う", "v5u"));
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
    const bool isOpen = read.negative || words.back().lemma == "?"; // "Do you know if it is open?"
    const bool isNext = at > 0 && &verb == &words[at - 1];          // but "said nothing if it was"
    const bool asks =
        (isOneOf(verb.lemma, {"ask", "wonder", "see", "check", "let know", "tell"}) && !isRequest) ||
        (isNext && isOneOf(verb.lemma, {"find out", "determine", "figure out", "decide", "doubt"})) ||
        (isNext && isOpen && read.group.said != "would" && // but "What would you say if he asked you?"
         isOneOf(verb.lemma, {"remember", "recall", "say", "mention", "care", "matter", "hear"})) ||
        (verb.lemma == "know" &&
         (isOpen || isOneOf(read.group.modal, {"would like to", "want to", "need to"})));
    const bool isSeen = // "See a doctor if it hurts", "Do I have to tell them if I move?"
        (verb.lemma == "see" && !read.object.empty()) ||
        (verb.lemma == "tell" && isOneOf(read.group.modal, {"have to", "must", "should", "need to"}));
    const bool isDoubt = isWord("you", 1) && is(Tag::Be, 2) && // "Ask an electrician if you are not sure"
                         (isWord("sure", 4) || isWord("unsure", 3) || isWord("certain", 4) ||
                          isOneOf(peek(3) ? words[at + 3].lemma : std::string(),
                                  {"pregnant", "allergic", "diabetic", "ill", "elderly", "breastfeed"}));
    const auto isTrouble = [](const EnglishWord& word) { // "Ask the staff if you need help"
        return isOneOf(word.lemma, {"help", "assistance", "question", "problem", "trouble", "anything",
                                    "advice", "support", "difficulty"});
    };
    const bool wants = read.imperative && isWord("you", 1) &&
                       peek(2) && // "Ask at reception if you want to use it"
                       isOneOf(words[at + 2].lemma, {"want", "want to", "wish", "feel", "lose", "notice"});
    const bool isPermission = // "Ask your doctor if you can drive"
        (is(Tag::Modal, 2) || isWord("need", 2) || isWord("have to", 2) || isWord("allow", 3)) &&
        !is(Tag::Not, 3);
    const bool isToStaff = // "Ask the driver if you don't know where to get off"
        read.imperative && isWord("you", 1) && !isPermission &&
        (verb.lemma == "ask" ||
         (verb.lemma == "tell" && !isOneOf(beside(verb, 1).lemma, {"me", "us", "him", "her", "them"})));
    const bool needsHelp =
        read.imperative && isWord("you", 1) &&
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), isTrouble);
    const bool isQuestion =
        (asks && isWord("if") && !isDoubt && !isSeen && !needsHelp && !wants && !isToStaff) ||
        (isWord("whether") && read.object.empty() && asksWhether(verb.lemma));
    const bool isThere = is(Tag::There, 1) && is(Tag::Be, 2); // "check if there is a table"
    const bool isOrdered =                                    // "told me to call him if anything happened"
        std::ranges::any_of(read.adverbials,
                            [](const Pieces& piece) { return piece.text().ends_with(u"ように"); });
    if (!isQuestion || isOrdered || !is(Tag::Subordinator) ||
        !(isThere || (beginsNoun(1) && endsAsSubject(1))))
        return false;
    const int number = words[at++].number;
    read.objectTo(u"に");
    const std::string outer = actor, outerJoint = std::exchange(condition, "whether");
    Clause asked = clause();
    condition = outerJoint;
    leaveActorOut(asked, outer);                                       // "I'm not sure if I locked it"
    const bool isChoice = !asked.before.empty() && asked.group.verb && // 更新したいか、返却したいか
                          beside(*asked.group.verb, -1).lemma == "or";
    if (read.past && tellsInItsTime(asked))
        asked.past = false; // "asked if I was hungry"
    Pieces earlierCases = readCases(asked);
    if (asked.subject && isOneOf(asked.subject->head, {"anyone", "anybody"}) && !asked.negative)
        asked.subject->pieces = Pieces(u"誰か", asked.subject->pieces.list[0].word);
    const bool isNoun = asked.predicate && asked.predicate->kindOf() == Predicate::Kind::Copula;
    read.object =
        earlierCases.add(finish(asked, isNoun && !asked.past ? Ending::Attributive : Ending::Plain));
    read.object.add(isChoice ? u"か" : u"かどうか", number);
    while (is(Tag::Coordinator) && isWord("whether", 1) &&
           beginsNoun(2)) { // "… and whether anything is missing"
        const EnglishWord& joint = words[at];
        at += 2;
        const Clause next = clause();
        const bool isThing =
            next.predicate && next.predicate->kindOf() == Predicate::Kind::Copula && !next.past;
        read.object.add(joint.lemma == "or" ? u"、または" : u"、", joint.number)
            .add(finish(next, isThing ? Ending::Attributive : Ending::Plain))
            .add(u"かどうか", words[at - 1].number);
    }
    if (verb.lemma == "tell" && !read.hasReceiver &&
        isOneOf(read.group.modal, {"can", "could", "be able to"})) {
        read.quoted = true; // "can't tell if he's joking": 分からない
        read.past = read.past || read.group.modal == "could";
        read.group.modal.clear();
        read.say(Predicate::of(u"分かる", "v5r"));
    }
    return true;
}

// "says that it is old, but that it works": 古いが、動作すると. `said` becomes the last of the clauses.
Pieces Grammar::joinSaid(const Clause& speaker, Clause& said)
{
    Pieces earlier;
    for (;;) {
        const std::size_t joint = isWord(",") && is(Tag::Coordinator, 1) ? 1 : 0;
        const bool goesOn = said.predicate && is(Tag::Coordinator, joint) && isWord("that", joint + 1) &&
                            (beginsNoun(joint + 2) || is(Tag::There, joint + 2));
        if (!goesOn || isWord("or", joint) || (!speaker.quoted && !isWord("but", joint)))
            return earlier;
        const EnglishWord& word = words[at + joint];
        at += joint + 2;
        Clause next = saidBy(speaker);
        const bool outer = std::exchange(commaEnds, true);
        const bool isSameTime = said.past == next.past;
        earlier.add(word.lemma == "but" ? finish(said, Ending::Contrast).add(u"が、", word.number)
                    : isSameTime        ? linked(said, word)
                                 : finish(said, Ending::Contrast).add(u"し、", word.number)); // 降ったし、
        commaEnds = outer;
        said = std::move(next);
    }
}

// "said that he would come"
bool Grammar::readThat(Clause& read, const EnglishWord& verb)
{
    if (!isWord("that") || !(is(Tag::Subordinator) || is(Tag::Relative)))
        return false;
    const bool tellsWhich = // "bought a dress last week that I haven't worn yet": more about the dress
        is(Tag::Relative) && !read.object.empty() && !isAmong(Words::Telling, verb.lemma) &&
        !isAmong(Words::Saying, verb.lemma) && !isAmong(Words::Quoting, verb.lemma) &&
        !isOneOf(verb.lemma, {"convince", "persuade", "show", "promise", "assure", "teach"});
    if (tellsWhich)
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
    const bool tells = isOneOf(verb.lemma, {"show", "mean", "prove", "suggest", "indicate", "tell", "say"});
    const bool isProposed = // "It was suggested that the date be moved"
        read.group.passive && isOneOf(verb.lemma, {"suggest", "propose", "recommend"});
    if (isIt && (isProposed || (!tells && !isAmong(Words::Saying, verb.lemma)))) {
        read.subject = NounPhrase{finish(clause(), Ending::Nominal)}; // "It has come to our attention that …"
        read.subject->indefinite = read.group.passive;                // ことが決められた
        if (isProposed && verb.lemma == "suggest")
            read.say(Predicate::of(u"提案する", "vs").passive());
        return true;
    }
    read.objectTo(u"に"); // "told him that"
    Clause said = saidBy(read);
    const bool isCondition = is(Tag::Subordinator) && isOneOf(words[at].lemma, {"if", "unless", "because"});
    if (isCondition && read.past && isAmong(Words::Quoting, verb.lemma)) // "said that it stops if …"
        said.front.insert(said.front.begin(), subordinateClause().add(u"、"));
    if (isOneOf(verb.lemma, {"check", "make sure", "ensure", "verify", "confirm", "see"}))
        putDeadlineFirst(read, said);
    if (verb.lemma == "ensure" && !(read.imperative && isOrder(verb)))
        return assure(read, said);
    const bool isProposal = // "He suggested that we wait", but "The report suggests that it is safe"
        verb.lemma == "suggest" && read.subject && (read.subject->person || read.subject->pronoun) &&
        read.subject->head != "it" && said.group.modal.empty() && !said.past;
    read.quoted = isAmong(Words::Quoting, verb.lemma) && !isProposal;
    const Pieces earlierSaid = joinSaid(read, said);
    read.object = Pieces(earlierSaid)
                      .add(finish(said, read.quoted ? Ending::Plain : Ending::Attributive))
                      .add(read.quoted ? u"と" : u"こと", number);
    if (isIt && read.group.passive) // "It is said that …": nothing says so
        read.subject = NounPhrase();
    if (const Choice* meaning = choiceOf(verb); meaning && meaning->dictionary == 1)
        saySenseWithThat(read, verb.lemma);
    if (isIt && read.group.passive && read.quoted && !read.past &&
        isOneOf(verb.lemma, {"say", "believe", "think", "report"})) { // "It is said that …": と言われている
        read.subject = NounPhrase();
        read.say(verbOf(verb, true).passive().progressive());
    }
    if (verb.lemma == "tell" && !read.hasReceiver && !read.group.passive &&
        isOneOf(read.group.modal, {"can", "could"})) { // "You can tell that he's lying": 分かる
        read.past = read.past || read.group.modal == "could";
        read.group.modal.clear();
        read.say(Predicate::of(u"分かる", "v5r"));
    }
    if (verb.lemma == "tell" && read.group.passive) { // "I was told that …": と言われた
        read.quoted = true;
        read.say(Predicate::of(u"言う", "v5u").passive());
    }
    readFurtherChecks(read, verb);
    if (is(Tag::Coordinator) && isWord("that", 1)) { // "… and that it works"
        const EnglishWord& also = words[at++];
        const Pieces first = std::exchange(read.object, {});
        if (readThat(read, verb))
            read.object =
                Pieces(first)
                    .add(read.quoted && also.lemma == "and" ? Text(u"、")
                                                            : conjunction(also.lemma, BetweenNouns, style),
                         also.number)
                    .add(read.object);
    }
    return true;
}

} // namespace translation::ej
