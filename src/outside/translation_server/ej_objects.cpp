// What is done to what: the object, its place in Japanese, and the verb that goes with it.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <array>
#include <utility>

namespace translation::ej {

static Predicate naming(const EnglishWord& verb)
{
    return verb.lemma == "call" ? Predicate::of(u"呼ぶ", "v5b") : Predicate::of(u"名付ける", "v1");
}

// "call him Bob", "What do you call this?"
bool Grammar::readName(Clause& read, const EnglishWord& verb, NounPhrase& noun)
{
    const bool asks = read.object.text() == u"何";
    if (verb.lemma == "make" && noun.person && noun.pronoun && is(Tag::Noun) && // "made him captain"
        (words[at].isPerson || isAmong(Words::Person, words[at].lemma) || isOf(words[at], "Person"))) {
        read.object = std::move(noun.pieces);
        read.complement = nounPhrase(false).pieces.add(u"に");
        read.say(Predicate::of(u"する", "vs-i"));
        return true;
    }
    const bool isFetched = isOneOf(headBehind(0), {"taxi", "cab", "doctor", "ambulance"}); // "call me a taxi"
    if (!isOneOf(verb.lemma, {"call", "name"}) || isFetched || !(asks || (beginsNoun() && !beginsTime())))
        return false;
    const std::size_t start = at;
    Pieces name = asks ? std::exchange(read.object, {}) : nounPhrase(false).pieces;
    if (name.empty()) {
        at = start;
        return false;
    }
    read.object = std::move(noun.pieces);
    read.complement = name.add(u"と");
    read.say(naming(verb));
    return true;
}

// A noun that is no object: "remains the property of", "is pressed against the wall", "is called a hub".
bool Grammar::readRole(Clause& read, const EnglishWord& verb, bool passive)
{
    if (!passive && isOneOf(verb.lemma, {"remain", "stay"}) && beginsNoun() && !is(Tag::Number) &&
        !beginsTime()) { // "remain the property of"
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
    const std::size_t start = at;
    if (passive && isOneOf(verb.lemma, {"call", "name", "title", "dub", "nickname"}) && beginsNoun() &&
        !beginsTime() && !is(Tag::Pronoun)) {
        if (Pieces name = nounPhrase(false).pieces; !name.empty()) { // "is called a hub"
            read.complement = name.add(u"と");
            read.say(naming(verb).passive());
            return true;
        }
        at = start;
    }
    if (Pieces& asked = read.object.empty() ? read.complement : read.object;
        passive && verb.lemma == "call" && asked.text() == u"何") { // "What is this called?"
        read.complement = std::exchange(asked, {}).add(u"と");
        read.say(naming(verb).passive());
        return true;
    }
    if (passive && isAmong(Words::Naming, verb.lemma) && beginsNoun()) {
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に"));
        return true;
    }
    return false;
}

// "place it at least 3 meters from the stove"
bool Grammar::readDistance(Clause& read)
{
    if (read.object.empty() || !(is(Tag::Number) || amountWords(0)))
        return false;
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
    return false;
}

// "produces 2,000 bicycles a day"
void Grammar::readDailyAmount(Clause& read, const NounPhrase& noun)
{
    const bool isDaily = isWord("a") && peek(1) && !is(Tag::Noun, 2) && !is(Tag::Adjective, 2) &&
                         isOneOf(words[at + 1].lemma, {"day", "week", "month", "year"}) &&
                         std::ranges::any_of(noun.pieces.text(), isNumeral);
    if (isDaily) {
        read.times.push_back({u"1" + counterOf(words[at + 1].lemma) + u"に", words[at + 1].number});
        at += 2;
    }
}

// What one looks up: "You can find the number on the back", but not "find good restaurants"
static bool isInformation(const EnglishWord& verb, const NounPhrase& noun)
{
    return verb.senses &&
           (verb.senses->isOf(noun.head, "Information") || verb.senses->isOf(noun.head, "Document") ||
            isOneOf(noun.head, {"it", "them", "this", "list", "manual", "setting", "version", "status",
                                "instruction", "detail", "price", "code", "date"}));
}

// "give me the book": whether the noun that was read is who gets the next one
bool Grammar::isReceiverOfNext(const EnglishWord& verb) const
{
    if (verb.lemma == "make" && is(Tag::Determiner)) { // "made him a rich man", but "made him a cake"
        const EnglishWord* what = wordBehind(0);
        const EnglishWord& whom = earlier(1);
        const bool isSomebody = namesPerson(whom) || isName(whom) || isOf(whom, "Person") ||
                                isOf(whom, "Animal") || isOneOf(whom.lemma, {"them", "myself"});
        if (what && (!isSomebody || namesPerson(*what) || isOf(*what, "Person") ||
                     isOneOf(what->lemma, {"star", "hero", "legend", "target", "priority"})))
            return false;
    }
    const bool isYou =
        isWord("you") && (is(Tag::Verb, 1) || is(Tag::Modal, 1) || is(Tag::Have, 1) || is(Tag::Be, 1));
    const bool isSubject = isYou || // "By using this site you accept …"
                           (is(Tag::Pronoun) && isOneOf(words[at].lemma, {"i", "he", "she", "we", "they"}));
    const bool isMeasured = (is(Tag::Number) || amountWords(0)) && !isAmong(Words::Giving, verb.lemma) &&
                            !isOneOf(verb.lemma, {"save", "cost", "take", "owe"});
    const bool isTold = // "told me the meeting had been moved"
        isOneOf(verb.lemma, {"tell", "promise", "assure"}) && endsAsSubject(0) &&
        !(&verb == words.data() && verb.tag == Tag::Ing); // "Telling the police a false name is a crime"
    const bool isDayBefore = // "Pack your bags the night before you leave", but "give me the keys before …"
        isWord("the") && (isWord("before", 2) || isWord("after", 2)) && is(Tag::Subordinator, 2) &&
        isAmong(Words::Time, words[at + 1].lemma);
    if (isDayBefore)
        return false;
    const bool isDeed = is(Tag::Ing) && !isAmong(Words::Giving, verb.lemma); // "spent the day pulling weeds"
    return beginsNoun() && !beginsQuestion() && !isDeed && !isSubject && !isTold && !isMeasured &&
           (!is(Tag::Adverb) || amountWords(0) || isWord("too")) &&
           (!beginsTime() || is(Tag::Possessive, 1)) && !isReflexive() &&
           !(isWord("a") && isWord("success", 1));
}

bool Grammar::readObject(Clause& read, const EnglishWord& verb, bool passive)
{
    if (is(Tag::Pronoun) && isOneOf(words[at].lemma, {"i", "he", "she", "we", "they"}) && endsAsSubject(1))
        return false; // "After moving here I …"
    if (readRole(read, verb, passive) || readDistance(read))
        return true;
    if (verb.lemma == "turn" && is(Tag::Number) && (!is(Tag::Noun, 1) || isDay(1)) && read.subject &&
        (read.subject->person || read.subject->pronoun)) { // "turned ninety last week"
        read.complement = plainNumber(words[at]).add(u"歳に", words[at].number);
        ++at;
        read.say(Predicate::of(u"なる", "v5r"));
        return true;
    }
    const bool isReceiver = // "What did you give him?": 彼に
        read.question && !read.object.empty() && !passive && !read.hasReceiver && read.subject &&
        beginsNoun() && !is(Tag::Ing) && !beginsTime() && earlier(1).tag == verb.tag &&
        &earlier(1) == &verb &&
        isOneOf(verb.lemma, {"give", "tell", "ask", "buy", "bring", "lend", "send", "show", "teach", "offer",
                             "make", "cook", "get", "pay", "owe", "promise", "write", "sell", "hand"});
    if (isReceiver) {
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に"));
        read.hasReceiver = true;
        return true;
    }
    const bool asksName = read.object.text() == u"何" && verb.lemma == "call";
    if ((!read.object.empty() && !asksName) || (passive && !isAmong(Words::Giving, verb.lemma)) ||
        !beginsNoun())
        return false;
    const bool hasDeed =
        isAmong(Words::TakingIng, verb.lemma) || // "start pressing shirts", "sat telling stories"
        isOneOf(verb.lemma, {"sit", "stand", "lie", "stay", "stay up", "spend", "fall asleep", "take turns",
                             "keep-late-hours", "lie in bed", "stay awake", "lie down"});
    if (is(Tag::Ing) && !isWord("match") && hasDeed)
        return false;
    if (read.hasGap && isReflexive()) { // "parts that you can repair yourself"
        read.adverbials.push_back({u"自分で", words[at++].number});
        return true;
    }
    const bool isDoneForOne = verb.tag == Tag::Have && isDoneByOthers();
    NounPhrase noun = isDoneForOne ? simpleNoun() : nounPhrase(false);
    if (isDoneForOne && !is(Tag::Preposition)) { // "are having their roof repaired"
        read.object = std::move(noun.pieces);
        return true;
    }
    addName(noun);
    read.negative = read.negative || noun.negative;
    if (read.negative || read.question) // "don't have any money"
        leaveOut(noun.pieces, u"任意の");
    if (noun.negative) // "has no problems": the verb says it
        leaveOut(noun.pieces, u"どの");
    if (readTroubleWith(read, verb, noun))
        return true;
    if (!passive && readName(read, verb, noun))
        return true;
    readDailyAmount(read, noun);
    if (isReceiverOfNext(verb)) {
        read.adverbials.push_back(noun.pieces.add(u"に"));
        noun = nounPhrase(false);
        if (noun.negative) { // "teaches us nothing"
            read.negative = true;
            leaveOut(noun.pieces, u"どの");
        }
    }
    const bool isAsked = // "how to clean the filter and when to replace it": two questions
        beside(verb, -1).tag == Tag::To && beside(verb, -2).tag == Tag::Question;
    while (is(Tag::Coordinator) && !isAsked &&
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

// What a denial says of "anything" and "anyone": 何も, 誰にも; with more about them 変なことは何も,
// 手伝える人は誰も, 他には何も.
static Pieces nobodyOrNothing(const NounPhrase& noun, const Text& particle)
{
    const bool isThing = noun.head == "anything";
    const Text none = isThing ? Text(u"何も") : u"誰" + particle + u"も";
    const int number = noun.pieces.empty() ? NoWord : noun.pieces.list.back().word;
    const auto isPlain = [](const Text& text) {
        return text == u"何か" || text == u"何でも" || text == u"何も" || text == u"誰でも" ||
               text == u"誰か" || text == u"誰も";
    };
    Pieces which;
    for (const Piece& piece : noun.pieces.list)
        if (!isPlain(piece.text))
            which.add(piece.text, piece.word);
        else if (!which.empty() && which.text() != u"他の")
            which.add(isThing ? u"もの" : u"人", piece.word);
    if (which.empty())
        return {none, number};
    if (which.text() == u"他の")
        return Pieces(isThing ? u"他には" : u"他の", which.list.front().word).add(none, number);
    return which.add(particle + u"は").add(none, number);
}

// "switches itself off", "tell us", "did not say anything"
bool Grammar::placePronoun(Clause& read, const EnglishWord& verb, const NounPhrase& noun)
{
    const bool isReceiver =
        isOneOf(verb.lemma, {"notify", "inform", "remind", "warn"}) ||
        (verb.lemma == "show" && noun.person && noun.pronoun && !isWord("to")) ||
        (noun.person && read.hasGap && read.subject && // "the scarf you knitted me"
         isOneOf(verb.lemma, {"leave", "buy", "make", "knit", "bake", "cook", "get", "find", "save", "order",
                              "build", "draw", "choose", "pick"})) ||
        (noun.person &&
         (isAmong(Words::Telling, verb.lemma) || (read.hasGap && isAmong(Words::Giving, verb.lemma))));
    const bool isByItself =
        isOneOf(noun.head, {"itself", "themselves"}) && read.subject && !read.subject->person;
    if (isByItself && isWord("automatically")) {
        // That says it.
    } else if (isByItself) { // "switches itself off"
        read.adverbials.push_back({u"自動的に", earlier(1).number});
    } else if (verb.lemma == "join" && noun.pronoun && isOneOf(noun.head, {"us", "me"})) {
        read.hasReceiver = true; // "join us for lunch": 昼食に参加する
    } else if (read.negative && isReceiver && isOneOf(noun.head, {"anyone", "anybody"})) {
        read.adverbials.push_back(nobodyOrNothing(noun, u"に")); // "Don't tell anyone"
        read.hasReceiver = true;
    } else if (verb.lemma == "want" && is(Tag::To)) { // "don't want anyone to know"
        return false;
    } else if (read.negative && isOneOf(noun.head, {"anyone", "anybody"})) { // "didn't see anyone"
        const bool isWithNi = read.sense && read.sense->particles.contains("o") &&
                              read.sense->particles.at("o") == "に"; // "didn't meet anyone"
        read.adverbials.push_back(nobodyOrNothing(noun, isWithNi ? u"に" : u""));
    } else if (read.question && !isReceiver && isOneOf(noun.head, {"anyone", "anybody"})) {
        if (noun.pieces.list.size() < 2)
            read.object = {u"誰か", earlier(1).number}; // "Did you see anyone?"
        else
            read.object = noun.pieces; // "Do you know anyone who can help?"
    } else if (isReceiver) {           // "the letter you sent us", "tell us"
        if (verb.lemma == "leave")
            read.say(Predicate::of(u"残す", "v5s"));
        read.adverbials.push_back(Pieces(noun.pieces).add(u"に"));
        read.hasReceiver = true;
    } else if ((read.negative || (read.subject && read.subject->negative)) &&
               noun.head == "anything") { // "did not say anything", "nobody said anything"
        read.adverbials.push_back(nobodyOrNothing(noun, u""));
    } else {
        return false;
    }
    return true;
}

// "has two brothers", "has access to the files": Japanese says that they are there, or what is done.
bool Grammar::placePossession(Clause& read, const NounPhrase& noun)
{
    const auto isThere = [&](Predicate predicate) {
        const Text thing = noun.pieces.text(); // "have nothing in the fridge": 何もない
        const bool isNothing = thing.ends_with(u"何も") || thing.ends_with(u"誰も");
        read.adverbials.insert(read.adverbials.begin(), Pieces(noun.pieces).add(isNothing ? u"" : u"が"));
        read.say(std::move(predicate));
    };
    const auto& said = noun.pieces.list; // "has a good memory": 記憶力が良い
    const bool isTrait =
        !read.hasGap && read.subject && said.size() == 2 && said[0].word != NoWord &&
        wordOf(said[0].word).tag == Tag::Adjective && read.group.modal.empty() &&
        isOneOf(noun.head, {"memory", "voice", "figure", "reputation", "appetite", "eyesight", "imagination",
                            "sense of humor", "sense of direction", "complexion", "personality"}) &&
        isOneOf(wordOf(said[0].word).lemma,
                {"good", "bad", "nice", "great", "excellent", "poor", "strong", "weak", "beautiful",
                 "wonderful", "terrible", "loud", "deep", "rich"});
    if (isTrait) {
        read.adverbials.insert(read.adverbials.begin(), Pieces(said[1].text, said[1].word).add(u"が"));
        read.say(stateOf(wordOf(said[0].word)));
    } else if (read.question && !noun.person && !noun.time && !read.hasGap && read.subject &&
               read.subject->head == "you" && read.group.modal.empty()) {
        isThere(Predicate(u"ある", Predicate::Kind::Aru)); // "Do you have a map?"
        leaveOut(read.adverbials.front(), u"いくつかの");
        read.subject.reset();
    } else if (noun.time && noun.counted && !read.hasGap) { // "you have 30 days to pay"
        read.adverbials.push_back(noun.pieces);
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
    } else if (noun.person && !noun.pronoun && !is(Tag::Verb)) { // "has two brothers"
        isThere(Predicate(u"い", Predicate::Kind::Ichidan));
    } else if (noun.pieces.text().ends_with(u"へのアクセス") && !read.negative) {
        Pieces thing = noun.pieces; // "has access to the files": ファイルにアクセスできる
        const int access = thing.list.back().word;
        thing.list.pop_back();
        thing.list.back().text = Text(u"に");
        read.adverbials.push_back(std::move(thing));
        read.verbWord = access;
        read.say(Predicate::of(u"アクセスする", "vs").potential());
    } else if (read.lacksSubject && isOneOf(noun.head, {"meeting", "discussion", "call", "party",
                                                        "conversation", "lunch", "dinner"})) {
        read.object = noun.pieces;
        read.say(Predicate::of(u"行う", "v5u")); // "would like to have the meeting"
    } else if (!read.hasGap && read.subject && !read.subject->person &&
               (!read.subject->pronoun ||
                isOneOf(read.subject->head, {"all", "most", "some", "both", "each"})) &&
               !read.subject->pieces.empty() && !noun.negative &&
               !isAmong(Words::Party, read.subject->head) && !isAmong(Words::ThereIs, noun.head)) {
        isThere(Predicate(u"ある", Predicate::Kind::Aru)); // "The hotel has a pool": ホテルにはプールがある
        read.isGiven = true;
    } else if (!read.hasGap &&
               (noun.negative || isAmong(Words::ThereIs, noun.head))) { // "have any questions", "has no key"
        isThere(Predicate(u"ある", Predicate::Kind::Aru));
        for (Piece& piece : read.adverbials.front().list)
            if (isAny(piece.text))
                piece.text = read.negative ? u"" : u"何か";
        if (read.subject && read.subject->head == "you")
            read.subject.reset();
    } else {
        return false;
    }
    return true;
}

// "rose 4 percent", "takes two hours", "weighs 20 kilograms"
static bool placeAmount(Clause& read, const EnglishWord& verb, const NounPhrase& noun)
{
    if (noun.head == "dose") // "take two doses in 24 hours"
        return false;
    const bool isAmount = noun.pieces.text().ends_with(u'%') && isAmong(Words::ChangingByAmount, verb.lemma);
    if (isAmount || noun.pieces.text().ends_with(u"離して") ||
        (noun.head == "time" && noun.pieces.text().ends_with(u'回'))) { // "beeps four times"
        read.adverbials.push_back(noun.pieces);
    } else if (noun.time && verb.lemma == "take") { // "takes two hours"
        if (Pieces* who = read.adverbials.empty() ? nullptr : &read.adverbials.back();
            who && read.subject && read.subject->head == "it" && who->text().starts_with(u"私"))
            read.adverbials.pop_back(); // "It took us two hours"
        read.adverbials.push_back(noun.pieces);
        read.say(Predicate::of(u"かかる", "v5r"));
    } else if (noun.counted && verb.lemma == "weigh" && read.negative &&
               noun.pieces.text().ends_with(u'超')) { // "must not weigh more than 23 kilograms"
        Pieces limit = noun.pieces;
        limit.list.back().text.pop_back();
        read.adverbials.push_back(Pieces(u"重さが").add(limit).add(u"を"));
        read.say(Predicate::of(u"超える", "v1"));
    } else if (noun.counted && verb.lemma == "weigh") { // "weighing less than 100 kilograms"
        read.adverbials.push_back({u"重さが"});
        read.complement = noun.pieces;
        read.say(Predicate({}, Predicate::Kind::Copula));
    } else if (verb.lemma == "total") { // "sales totaled 56 billion yen": 560億円となった
        read.complement = Pieces(noun.pieces).add(u"と");
        read.say(Predicate::of(u"なる", "v5r"));
    } else if (noun.counted && verb.lemma == "cost") {
        const bool hasPayer = !read.adverbials.empty() && read.adverbials.back().text().ends_with(u'に');
        if (hasPayer) // "cost the company a million": 会社に100万の費用が
            read.adverbials.insert(read.adverbials.begin(), Pieces(noun.pieces).add(u"の費用が"));
        else
            read.adverbials.push_back(noun.pieces);
        read.say(Predicate::of(u"かかる", "v5r"));
    } else if (noun.time && !noun.definite && !noun.head.ends_with("time") &&
               !isAmong(Words::TakingTimeAsObject, verb.lemma) && !isAmong(Words::Giving, verb.lemma)) {
        read.adverbials.push_back(noun.pieces);
    } else {
        return false;
    }
    return true;
}

// Not everything that is an object in English is one in Japanese.
void Grammar::placeObject(Clause& read, const EnglishWord& verb, const NounPhrase& noun)
{
    if (placePronoun(read, verb, noun) ||
        (!read.sense &&
         ((verb.tag == Tag::Have && placePossession(read, noun)) || placeAmount(read, verb, noun))))
        return;
    read.object = noun.pieces;
    for (Piece& piece : read.object.list) // "didn't like either film", "don't know either of them"
        if (read.negative && (piece.text == u"どちらかの" || piece.text == u"どちらか")) {
            piece.text = piece.text == u"どちらか" ? u"どちら" : u"どちらの";
            read.adverbials.push_back(std::exchange(read.object, {}).add(u"も"));
            return;
        }
    if (isOneOf(noun.head, {"himself", "herself", "myself", "ourselves"}))
        read.object = {u"自分", earlier(1).number}; // "cut herself"
    if (noun.head == "anything" && !read.negative && condition != "before" &&
        isOneOf(read.group.modal, {"can", "could"}) && !read.question)
        read.object = {u"何でも", earlier(1).number}; // "can cook anything"
    const bool isAboutGoal =
        (is(Tag::Adverb) && atClauseEnd(1)) ||    // "… indoors"
        (is(Tag::Preposition) && beginsNoun(1) && // "Only connect it to a grounded outlet"
         isOneOf(words[at].lemma, {"to", "in", "on", "with", "at", "during"}));
    const bool isCounted = std::ranges::any_of(noun.pieces.list, [this](const Piece& piece) {
        return !piece.text.empty() &&
               wordOf(piece.word).tag == Tag::Number; // "can only pair one device at a time"
    });
    if ((isCounted || (!read.subject && !isAboutGoal)) && read.only != NoWord)
        read.object.add(u"のみ", std::exchange(read.only, NoWord));
}

// What a thing does or needs: "holds 250 sheets" 入る, "makes a strange noise" 出す
static bool chooseSenseForThing(Clause& read, const EnglishWord& verb, const NounPhrase& noun)
{
    const bool isThing = read.subject && !read.subject->person && !read.subject->pronoun;
    const Text object = noun.pieces.text();
    if (verb.lemma == "hold" && isOneOf(lastWord(noun.head), {"button", "key"})) {
        read.say(Predicate::of(u"押し続ける", "v1")); // "hold the button for three seconds"
    } else if (verb.lemma == "fit" && isThing && !read.hasGap && !read.group.passive &&
               !read.object.empty()) {
        read.objectTo(u"に"); // "fits all models"
        read.say(Predicate::of(u"合う", "v5u"));
    } else if (verb.lemma == "hold" && isThing && !read.hasGap && !read.group.passive &&
               !read.group.progressive &&
               std::ranges::any_of(object, isNumeral)) { // "holds 250 sheets": 250枚が入る
        read.isGiven = true;
        read.group.modal.clear();
        read.say(Predicate::of(u"入る", "v5r"));
    } else if (verb.lemma == "make" && object.ends_with(u'音') && !read.object.empty()) {
        read.say(Predicate::of(u"出す", "v5s")); // "makes a strange noise"
    } else if (verb.lemma == "experience" && isOneOf(noun.head, {"delay", "problem", "difficulty", "trouble",
                                                                 "issue", "shortage", "error"})) {
        const Predicate occurs = Predicate::of(u"生じる", "v1"); // 遅れが生じている
        read.objectTo(u"が");
        read.say(read.group.progressive ? occurs.progressive() : occurs);
    } else if (verb.lemma == "afford" && !read.object.empty() && !read.group.passive) {
        read.objectTo(u"を買う余裕が"); // "can't afford a new car"
        read.group.modal.clear();
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
    } else if (verb.lemma == "come with") {
        read.isGiven = true; // リモコンが付属する
    } else if (isOneOf(verb.lemma, {"need", "require"}) && !read.hasGap && !read.group.passive &&
               !read.quoted && !read.object.empty() && read.subject) { // "You need a key": 鍵が必要である
        read.isGiven = true;
        read.say(Predicate(u"必要", Predicate::Kind::Copula));
    } else {
        return false;
    }
    return true;
}

// "see you tomorrow", but not "saw you there", "see him fall"
bool Grammar::isMeeting(const Clause& read, const NounPhrase& noun) const
{
    const bool isKnown =
        (noun.pronoun && isOneOf(noun.head, {"you", "him", "her", "them", "me", "us", "each other"})) ||
        isName(earlier(1)) || isOneOf(noun.head, {"friend", "grandmother", "grandfather"}) ||
        (noun.person && !possessive(earlier(2).lemma, style).empty()); // "see your grandparents"
    return isKnown && !read.past && !isOneOf(read.group.modal, {"can", "could"}) && !read.group.perfect &&
           !is(Tag::Verb) && !is(Tag::Ing) && !is(Tag::Participle) && !is(Tag::Adjective) && !isWord("as");
}

// What is done to somebody: "bring a guest" 連れて来る, "charge you for the parts" 請求する
bool Grammar::chooseSenseForPerson(Clause& read, const EnglishWord& verb, const NounPhrase& noun) const
{
    if (verb.lemma == "take" && noun.person && noun.pronoun && read.subject && read.subject->head == "it" &&
        noun.head != "it" && noun.head != "them") {
        read.objectTo(u"には"); // "It took us longer than expected to find it"
        read.subject->pieces = {};
        read.say(Predicate::of(u"かかる", "v5r"));
    } else if (verb.lemma == "see" && noun.person && !read.group.passive && isMeeting(read, noun)) {
        read.say(Predicate::of(u"会う", "v5u")); // "see you tomorrow"
    } else if (verb.lemma == "hear" && noun.person && isOneOf(read.group.modal, {"can", "could"}) &&
               !is(Tag::Verb) && !is(Tag::Ing)) { // "I can hear you": あなたの声が聞こえる
        read.objectTo(u"の声が");
        read.past = read.past || read.group.modal == "could";
        read.group.modal.clear();
        read.say(Predicate::of(u"聞こえる", "v1"));
    } else if (verb.lemma == "drive" && noun.person && read.subject && read.subject->person &&
               !is(Tag::Adjective) && !is(Tag::To) &&
               (isWord("to") ? is(Tag::Determiner, 1) || is(Tag::Noun, 1) : true)) {
        read.say(Predicate::of(u"車で送る", "v5r")); // "drove her to the airport"
    } else if (verb.lemma == "pick up" && noun.person) {
        read.say(Predicate::of(u"迎えに行く", "v5k-s"));
    } else if (verb.lemma == "pass" && !read.hasReceiver && read.subject && !read.group.passive &&
               ((noun.person && noun.head != "them") || isAmong(Words::Animal, noun.head))) {
        read.say(Predicate::of(u"追い越す", "v5s")); // "passed the sleeping hare"
    } else if (verb.lemma == "follow" && noun.person && noun.head != "them" && !read.group.passive &&
               read.subject &&
               read.subject->head != "it") { // "followed the children to school", "couldn't follow her"
        read.objectTo(u"について");
        read.say(Predicate::of(u"行く", "v5k-s"));
    } else if (verb.lemma == "reach" && noun.person && read.subject && !read.subject->person) {
        read.say(Predicate::of(u"届く", "v5k")); // "the parcel should reach you tomorrow"
    } else if (verb.lemma == "replace" && noun.person && noun.head != "them") {
        read.say(Predicate::of(u"後任となる", "v5r")); // "Who replaces Ms. Ito?"
    } else if (verb.lemma == "introduce" && noun.head.ends_with("self")) {
        read.object = {};
        read.say(Predicate::of(u"自己紹介する", "vs"));
    } else if (verb.lemma == "take" && noun.person && noun.head != "it" && noun.head != "them" &&
               isWord("to") && beginsNoun(1)) {
        read.say(Predicate::of(u"連れて行く", "v5k-s")); // "take you to your hotel"
    } else if (verb.lemma == "bring" && noun.person && !noun.pronoun) {
        read.say(Predicate::of(u"連れて来る", "vk"));
    } else if (verb.lemma == "charge" && noun.person) {
        read.objectTo(u"に"); // "charge you for the parts"
        read.say(Predicate::of(u"請求する", "vs"));
    } else if (verb.lemma == "ask" && noun.person && (atClauseEnd() || is(Tag::Preposition))) {
        read.objectTo(u"に");                              // "Ask the staff"
    } else if (verb.lemma == "listen to" && noun.person) { // "listened to my father"
        read.objectTo(u"の言うことを");
        read.say(Predicate::of(u"聞く", "v5k"));
    } else if (verb.lemma == "call" && noun.person) {
        read.say(Predicate::of(u"電話する", "vs"));
    } else if (verb.lemma == "expect" && noun.person && !is(Tag::To)) {
        read.say(Predicate::of(u"待つ", "v5t").progressive()); // "the hotel is expecting you"
    } else if (verb.lemma == "find" && read.group.modal == "can" && read.subject &&
               read.subject->head == "you" && isInformation(verb, noun)) {
        read.say(Predicate::of(u"確認する", "vs")); // "You can find the number on the back"
    } else if (verb.lemma == "reach" &&
               isOneOf(noun.head, {"them", "it"})) { // "where children cannot reach them"
        read.say(Predicate::of(u"手を触れる", "v1"));
    } else if (verb.lemma == "reach" && noun.person && (!read.subject || read.subject->person)) { // by phone
        read.say(Predicate::of(u"連絡する", "vs"));
    } else {
        return false;
    }
    return true;
}

namespace {

// What is done to such things.
struct Sense
{
    std::string_view verb;
    std::array<std::string_view, 5> nouns; // may end in empty ones
    bool isLastWord;                       // also "a tax form"
    std::u16string_view japanese;
    std::string_view grammar;
};
constexpr Sense senses[] = {
    {"make", {"copy", "list", "plan", "report", "record"}, false, u"作成する", "vs"},
    {"complete", {"form", "questionnaire", "application", "section"}, true, u"記入する", "vs"},
    {"cover", {"cost", "costs", "expense", "expenses", "fee"}, true, u"負担する", "vs"},
    {"keep", {"pet", "dog", "cat", "animal"}, false, u"飼う", "v5u"}};

} // namespace

void Grammar::chooseSenseByNoun(Clause& read, const EnglishWord& verb, const NounPhrase& noun) const
{
    const auto sense = std::ranges::find_if(senses, [&](const Sense& row) {
        const std::string_view thing = row.isLastWord ? lastWord(noun.head) : noun.head;
        const bool isKept = verb.lemma == "keep" && (is(Tag::Preposition) || is(Tag::Adverb));
        return row.verb == verb.lemma && !thing.empty() && !isKept && // "keep the dog on a leash"
               std::ranges::find(row.nouns, thing) != row.nouns.end();
    });
    if (sense != std::end(senses)) {
        read.say(Predicate::of(Text(sense->japanese), sense->grammar));
    } else if (verb.lemma == "like" && read.group.modal == "would" && !read.question && !read.group.passive &&
               !is(Tag::To)) {
        leaveOut(read.object, u"いくつかの"); // "I'd like a coffee": コーヒーが欲しい
        read.objectTo(u"が");
        read.say(Predicate(u"欲し", Predicate::Kind::Adjective));
    } else if (verb.lemma == "play" && noun.pronoun && // "Click the name of a song to play it"
               std::ranges::any_of(words, [](const EnglishWord& word) {
                   return word.tag == Tag::Noun && isAmong(Words::Recording, word.lemma);
               })) {
        read.say(Predicate::of(u"再生する", "vs"));
    } else if (verb.lemma == "play" && !read.object.empty()) {
        if (isAmong(Words::Instrument, noun.head))
            read.say(Predicate::of(u"弾く", "v5k"));
        else if (!isAmong(Words::Recording, noun.head)) // テニスをする
            read.say(Predicate::of(u"する", "vs-i"));
    } else if (verb.lemma == "give" && !read.adverbials.empty() &&
               isOneOf(lastWord(noun.head), {"idea", "information", "detail", "name", "number", "reason",
                                             "update", "overview", "advice"})) {
        read.say(Predicate::of(u"知らせる", "v1"));
    } else if (verb.lemma == "allow" && noun.counted &&
               (noun.time || noun.pieces.text().ends_with(u"営業日"))) {
        read.say(Predicate::of(u"見込む", "v5m")); // "allow five days for delivery"
    } else if (verb.lemma == "enter" &&
               (isAmong(Words::Building, noun.head) || isAmong(Words::Place, noun.head))) {
        read.say(Predicate::of(u"入る", "v5r")); // not 入力する
    } else if (verb.lemma == "leave" &&
               (isAmong(Words::Building, noun.head) || isAmong(Words::Place, noun.head) ||
                isOneOf(noun.head, {"party", "meeting", "conference", "wedding"}))) {
        read.say(Predicate::of(u"出る", "v1")); // not 残す
    } else if (verb.lemma == "give" && noun.head.ends_with("notice")) {
        const Predicate deed = Predicate::of(u"行う", "v5u"); // 書面による通知を行う
        read.say(read.group.passive ? deed.passive() : deed);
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

// Verbs that Japanese has several for, by what is done to what. What the user's dictionaries say stays.
void Grammar::chooseSenseFor(Clause& read, const EnglishWord& verb, const NounPhrase& noun) const
{
    const Choice* meaning = choiceOf(verb);
    if (!meaning || meaning->dictionary != 1 || read.sense)
        return;
    if (const LightVerb* light = read.object.empty() ? nullptr : lightVerb(verb.lemma, noun.head)) {
        const Predicate action = Predicate::of(Text(light->verb), light->grammar);
        read.say(read.group.passive ? action.passive() : action);
        return;
    }
    const bool hadSense = read.predicate.has_value();
    if (!chooseSenseForThing(read, verb, noun) && !chooseSenseForPerson(read, verb, noun))
        chooseSenseByNoun(read, verb, noun);
    const bool goesOn = read.group.progressive && !read.group.passive && !read.group.trying && !hadSense &&
                        read.predicate && read.predicate->isVerb() && !speaksOfPlan(read, read.group) &&
                        !read.predicate->plain().ends_with(u"ている");
    if (goesOn) // "is making a noise": 音を出している
        read.predicate = read.predicate->progressive();
}

// "yourself" behind an object says who does it: 自分で.
bool Grammar::isReflexive() const
{
    return is(Tag::Pronoun) && (words[at].lemma.ends_with("self") || words[at].lemma.ends_with("selves"));
}

} // namespace translation::ej
