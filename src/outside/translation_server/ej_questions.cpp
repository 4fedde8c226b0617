// What is asked: "Where does he live?", "know how to save it".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// "how many people": 何人
Pieces Grammar::askedAmount(const EnglishWord& how, bool isMany)
{
    Pieces amount(isMany ? u"いくつの" : u"どれだけの", how.number);
    if (isWord("time") && words[at].form == EnglishForm::Base) // "how much time is left"
        return Pieces(u"どれだけの時間", words[at++].number);
    if (isWord("people") || isWord("person"))
        return amount = Pieces(u"何人", words[at++].number);
    if (beginsNoun()) {
        const NounPhrase noun = simpleNoun();
        if (noun.person)
            amount = Pieces(u"何人の", how.number);
        else if (const Text classifier = classifierOf(noun.head); !classifier.empty())
            amount = Pieces(u"何" + classifier + u"の", how.number);
        if (noun.head == "copy" && isWord("of") && beginsNoun(1)) { // "how many copies of the book"
            ++at;
            return Pieces(u"何部の", how.number).add(simpleNoun().pieces);
        }
        if (const Text unit = counterOf(noun.head); !unit.empty() && earlier(1).lemma == noun.head)
            return {u"何" + unit, how.number}; // "how many days", "how many kilometers"
        return amount.add(noun.pieces);
    }
    return {isMany ? u"いくつ" : u"いくら", how.number};
}

Pieces Grammar::questionPhrase(Clause& read)
{
    const EnglishWord& word = words[at++];
    read.question = true;
    if (word.lemma == "how" && (isWord("many") || isWord("much"))) {
        const bool isMany = words[at++].lemma == "many";
        const bool isMore = isWord("more") && is(Tag::Noun, 1); // "how many more chairs": あと何脚の椅子
        at += isMore ? 1 : 0;
        return Pieces(isMore ? u"あと" : u"", word.number).add(askedAmount(word, isMany));
    }
    if (word.lemma == "how" && isWord("often"))
        return {u"どのくらいの頻度で", words[at++].number};
    if (word.lemma == "how" && isWord("old") && is(Tag::Be, 1) && peek(2) &&
        isOneOf(words[at + 2].lemma, {"you", "he", "she"})) {
        ++at;
        return {u"何歳", word.number};
    }
    return {questionText(word), word.number};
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
    const bool asksCount = isWord("how") && (isWord("many", 1) || isWord("much", 1)) && beginsNoun(2) &&
                           !is(Tag::Do, 2) && !isWord("time", 2); // "How many times have you seen it?"
    const std::string lemma = asksCount ? "which" : words[at].lemma;
    const bool asksThing = isOneOf(lemma, {"what", "who", "which", "whom"});
    Pieces asked = questionPhrase(read);
    const auto says = [&](std::string_view lemma) {
        return std::ranges::count(words, lemma, &EnglishWord::lemma);
    };
    if (lemma == "which" && asked.text() == u"どれ" && says("or") == 1 && says(",") == 1)
        asked.list.back().text = u"どちら"; // "Which is cheaper, the train or the bus?"
    const bool isInverted = beginsWithHelper();
    const bool isOwner = asksThing && is(Tag::Have) && !asksPerfect(); // "Who has a key?"
    if (isInverted && beginsNoun(1) && !isOwner) {
        if (is(Tag::Be) && lemma != "why") {
            std::size_t thing = 1;
            while (is(Tag::Determiner, thing) || is(Tag::Adjective, thing) || is(Tag::Noun, thing) ||
                   is(Tag::Pronoun, thing))
                ++thing;
            const EnglishWord* done = peek(thing);
            if (done && done->tag == Tag::Participle && isOneOf(lemma, {"where", "how", "what-purpose"})) {
                if (lemma == "where") // "Where was this photo taken?"
                    asked.add(isAmong(Words::BeingSomewhere, done->lemma) ? u"に" : u"で");
                read.adverbials.push_back(std::move(asked));
                return true;
            }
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
            const bool isWish = // "Where do you want to go?"
                peek(verb) && is(Tag::To, verb + 1) && is(Tag::Verb, verb + 2) &&
                isOneOf(words[at + verb].lemma, {"want", "need", "plan", "like", "love", "hope", "decide",
                                                 "intend", "expect", "prefer"});
            verb += isWish ? 2 : 0;
            const bool acts = !peek(verb) || (!isAmong(Words::BeingSomewhere, words[at + verb].lemma) &&
                                              !isWord("go", verb));
            asked.add(acts ? u"で" : u"に");
        }
        (lemma == "why" ? read.times : read.adverbials).push_back(std::move(asked)); // なぜとても冷たいか
        return true;
    }
    if (asksThing && (isInverted || is(Tag::Verb))) {
        const Text text = asked.text(); // "How many people are there?"
        read.subject = NounPhrase{std::move(asked), lemma, true};
        read.subject->person =
            lemma == "who" || text.starts_with(u"何人") || text.starts_with(u"何匹"); // "Who is at the door?"
        return true;
    }
    read.adverbials.push_back(std::move(asked));
    return !beginsNoun();
}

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
    const bool isOfSomebody = // "what Dad would have said"
        word.tag == Tag::Question && is(Tag::Noun, 1) &&
        (namesPerson(words[at + 1]) || isName(words[at + 1])) && endsAsSubject(1);
    if (isWhich && isWord("time", 1) && word.lemma == "what") { // "what time it opens"
        asked.text = Pieces(u"何時に", word.number).add({}, words[at + 1].number);
        at += 2;
    } else if (word.lemma == "which" && isWord("one", 1)) { // "find out which one is faulty"
        asked.text = Pieces(u"どれ", word.number).add({}, words[at + 1].number);
        asked.isThing = true;
        at += 2;
    } else if (isWhich && !isOfSomebody && (word.tag == Tag::Determiner ? beginsNoun(1) : is(Tag::Noun, 1))) {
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
    } else if (word.lemma == "how" && (is(Tag::Adjective, 1) || is(Tag::Adverb, 1)) &&
               !(is(Tag::Adjective, 1) && is(Tag::Noun, 2))) { // "how old buildings are kept" asks for no age
        asked.text = {u"どのくらい", word.number};
        asked.quality = &words[at + 1];
        at += 2;
    } else {
        ++at;
        asked.isThing = isOneOf(word.lemma, {"what", "who", "which", "whom"});
        asked.text = {questionText(word), word.number};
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

// 誰か, not 誰であるか
static Pieces withoutCopula(Pieces text)
{
    constexpr std::u16string_view Copula = u"である";
    if (Text& last = text.list.back().text; last.ends_with(Copula))
        last.resize(last.size() - Copula.size());
    return text;
}

// "who that man is" その男が誰, "what time it was" 何時だった, "how old she is" 何歳: true when it was said.
bool Grammar::sayWhatItIs(Clause& read, const Asked& asked) const
{
    Pieces what = asked.text;
    if (asked.quality) {
        const bool asksAge = asked.quality->lemma == "old" &&
                             (read.subject->person || read.subject->pronoun) && read.subject->head != "it";
        if (!asksAge)
            return false;
        what = {u"何歳", asked.quality->number};
    } else if (what.text() == u"何時に") {
        what = {u"何時", what.list.front().word};
    } else if (!asked.isThing && asked.word != "when") {
        return false;
    }
    if (read.subject->head == "it")
        read.subject.reset();
    read.complement = std::move(what);
    read.predicate = Predicate({}, Predicate::Kind::Copula);
    read.object = {};
    return true;
}

// "how to save", "where it is", "which program is slow", with its か or 方法.
Pieces Grammar::askedClause(bool isTold)
{
    const int number = words[at].number;
    Asked asked = readAsked();
    const bool how = asked.word == "how";
    const bool isAdvice = is(Tag::To); // "what to do"
    at += isAdvice ? 1 : 0;
    const auto deed = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), isFinite);
    const bool isManner = // "how hard he works", but "how hard it is"
        asked.quality && isOneOf(asked.quality->lemma, {"hard", "fast", "late", "early"}) &&
        deed != words.end() && deed->tag == Tag::Verb;
    hasGap = asked.isThing || (asked.quality && asked.quality->tag == Tag::Adjective && !isManner);
    if (asked.isThing && !isAdvice && is(Tag::Be) && beginsNoun(1) && !is(Tag::Pronoun, 1) &&
        !endsAsSubject(1)) {
        const bool wasSo = words[at].form == EnglishForm::Past && !isTold; // "tell which one is the copy"
        const int be = words[at++].number;
        const NounPhrase same = nounPhrase(true);
        return asked.text.add(u"が").add(same.pieces).add(wasSo ? u"だった" : u"", be).add(u"か", number);
    }
    const std::string outer = actor;
    if (asked.isThing && !isAdvice && !beginsNoun())
        actor.clear(); // "She wants to know who ate the cheese she was saving": who saved it must be said
    Clause action = clause();
    actor = outer;
    const bool hasSubject = action.subject.has_value();
    const bool isSomebody = action.subject && (action.subject->person ||
                                               (action.subject->pronoun && action.subject->head != "it"));
    if (!(asked.quality && asked.quality->lemma == "old"))
        leaveActorOut(action, outer); // "I don't know where I put it"
    if (asked.quality && asked.quality->tag == Tag::Adjective && action.group.verb && action.predicate &&
        isOneOf(asked.quality->lemma, {"hard", "fast", "late", "early"}) &&
        !isOneOf(action.group.verb->lemma, {"look", "feel", "seem", "get", "become", "sound", "find"})) {
        asked.text = {u"どれほど", number}; // "how hard he works": 懸命に
        action.adverbials.push_back(asked.text.add(
            asked.quality->lemma == "hard" ? Text(u"懸命に") : qualityOf(*asked.quality).stemForm(),
            asked.quality->number));
        return finish(action, Ending::Attributive).add(u"か", number);
    }
    const bool isLate = asked.quality && action.group.copula && !action.group.verb && // "how late it was"
                        isOneOf(asked.quality->lemma, {"late", "early"}) && action.subject &&
                        action.subject->head == "it";
    if (isLate) {
        const bool isPast = action.past;
        Text state = asked.quality->lemma == "late" ? u"遅い時間" : u"早い時間";
        return Pieces(u"どれほど", number).add(state + (isPast ? u"だったか" : u"か"), asked.quality->number);
    }
    const bool isPrice =
        !action.group.verb || // "how much the kids have grown" is no price
        isOneOf(action.group.verb->lemma,
                {"cost", "pay", "owe", "charge", "earn", "make", "spend", "sell", "want", "ask", "get",
                 "have", "need", "lose", "save", "weigh", "worth", "buy", "offer"});
    if (asked.text.text() == u"いくら" && !isPrice)
        asked.text = {u"どれだけ", asked.text.list.front().word};
    const bool isWhatItWas = // "I forgot what it was": 何だったか, not 何か
        asked.word == "what" && asked.isThing && action.group.copula && action.subject &&
        isOneOf(action.subject->head, {"it", "that", "this"});
    if (isTold && !isWhatItWas && tellsInItsTime(action))
        action.past = false; // "asked where he lived": どこに住んでいるか
    if (const Text fondness = action.predicate ? action.predicate->plain() : Text();
        fondness.ends_with(u"好きな") && asked.isThing) { // "what kind of music you like": どんな音楽が好きか
        action.adverbials.push_back(asked.text.add(u"が"));
        action.say(Predicate(fondness.substr(0, fondness.size() - 1), Predicate::Kind::Copula));
        return withoutCopula(finish(action, Ending::Attributive)).add(u"か", number);
    }
    const bool isAlone = action.group.copula && !action.group.verb && action.subject &&
                         earlier(1).tag == Tag::Be; // "who that man is"
    if (isAlone && how && !isAdvice && !asked.quality &&
        action.complement.text() == u"そう") { // "how the hotel is"
        action.complement = {u"どんな様子", number};
        return withoutCopula(finish(action, Ending::Attributive)).add(u"か", number);
    }
    if (isAlone && sayWhatItIs(action, asked))
        return withoutCopula(finish(action, Ending::Attributive)).add(u"か", number);
    if (how && isAdvice && !asked.quality && asked.text.text() == questionWord("how"))
        return finish(action, Ending::Attributive).add(u"方法", number);
    if (asked.word == "where") {
        const auto place = std::ranges::find(words, action.verbWord, &EnglishWord::number);
        const bool acts = action.verbWord != NoWord && place != words.end() && place->lemma != "go" &&
                          !isAmong(Words::BeingSomewhere, place->lemma);
        const bool isOrigin = earlier(1).lemma.ends_with("from"); // "where she came from"
        asked.text.add(isOrigin ? u"から" : acts ? u"で" : u"に");
        if (!action.group.verb) {                                   // "where the stations are"
            if (Pieces when = std::exchange(action.complement, {}); // "where he was last Friday night"
                !when.empty() && when.list.back().word != NoWord &&
                isTime(wordOf(when.list.back().word).lemma))
                action.times.push_back(std::move(when));
            action.say(isSomebody ? Predicate(u"い", Predicate::Kind::Ichidan)
                                  : Predicate(u"ある", Predicate::Kind::Aru));
        }
    }
    if (asked.word == "what" && action.group.verb &&
        (isOneOf(action.group.verb->lemma, {"think", "think of"}) ||
         (action.group.verb->lemma == "think about" && !action.object.empty())) &&
        (hasSubject || isAdvice)) { // "what you think of it": どう思うか
        action.adverbials.insert(action.adverbials.begin(), {u"どう", number});
        action.say(Predicate::of(u"思う", "v5u"));
        return finish(action, Ending::Attributive).add(u"か", number);
    }
    if (asked.word == "what" && action.group.verb && action.group.verb->lemma == "cost")
        asked.text = {u"いくら", number}; // "what this costs"
    // Who does it comes first: 彼がどこに住んでいるか
    if (asked.isThing && action.subject && action.group.passive) // "which language it is written in"
        action.adverbials.push_back(asked.text.add(u"で"));
    else if (asked.isThing && action.object.empty() && (hasSubject || isAdvice)) {
        const Text state = action.predicate && !action.group.verb ? action.predicate->plain() : Text();
        if (state.ends_with(u"興味がある")) // "what they are interested in"
            action.adverbials.push_back(asked.text.add(u"に"));
        else if (state == u"怖い" || state == u"得意だ" || state == u"苦手だ") // "what she is afraid of"
            action.adverbials.push_back(asked.text.add(u"が"));
        else
            action.object = std::move(asked.text);
    } else if (asked.isThing && !hasSubject) {
        action.subject = NounPhrase{std::move(asked.text), "which", true};
        if (asked.word == "who" && action.predicate && !action.group.verb &&
            action.predicate->plain() == u"ある") // "saw who was at the door", but "who was responsible"
            action.say(Predicate(u"い", Predicate::Kind::Ichidan));
    } else if (asked.quality && asked.quality->tag == Tag::Adjective) // どのくらい美しいか: next to it
        action.adverbials.insert(action.adverbials.begin(), std::move(asked.text));
    else if (!asked.text.empty())
        action.adverbials.push_back(std::move(asked.text));
    if (asked.quality && asked.quality->tag == Tag::Adjective) {
        action.verbWord = asked.quality->number;
        action.predicate = stateOf(*asked.quality);
    } else if (asked.quality) {
        action.adverbials.back().add(adverbText(*asked.quality)); // "how badly"
    }
    if (asked.word.starts_with("how") && !asked.isThing && action.group.verb &&
        action.group.verb->lemma == "take" && !isAdvice) // "how often to take it"
        action.say(Predicate::of(u"かかる", "v5r"));     // "how long it takes"
    const bool isCopula = action.predicate && action.predicate->kindOf() == Predicate::Kind::Copula;
    Pieces text = finish(action, Ending::Attributive);
    if (isCopula)
        text = withoutCopula(std::move(text));
    return text.add(isAdvice ? u"べきか" : u"か", number);
}

// "for what he did", "about where we should go": what stands behind a preposition, and is asked or named.
bool Grammar::namesWhat(std::size_t ahead) const
{
    const EnglishWord* word = peek(ahead);
    if (!word || word->tag != Tag::Question || at + ahead == 0 || beside(*word, -1).tag != Tag::Preposition ||
        isOneOf(word->lemma, {"when", "where", "how"}))
        return false;
    const std::size_t deed = ahead + (is(Tag::Adverb, ahead + 1) ? 2 : 1); // "what really happened"
    const bool happens = is(Tag::Verb, deed) && words[at + deed].form != EnglishForm::Base;
    return happens || is(Tag::To, ahead + 1) || (beginsNoun(ahead + 1) && endsAsSubject(ahead + 1));
}

// "what he said" 彼が言ったこと, "what we need" 必要なもの: the thing itself, when nobody asks for it
Pieces Grammar::whatClause()
{
    const int what = words[at++].number;
    const bool hasSubject = beginsNoun();
    hasGap = hasSubject;
    const std::string outer = actor;
    Clause done = clause(hasSubject);
    leaveActorOut(done, outer);
    done.imperative = done.question = false;
    const bool isThing = // "find what you need"
        done.group.verb && isOneOf(done.group.verb->lemma,
                                   {"need", "want", "buy", "eat", "have", "order", "find", "cook", "pay for",
                                    "wear", "make", "drink", "bring", "see", "use", "look for", "leave"});
    return finish(done, Ending::Attributive).add(isThing ? u"もの" : u"こと", what);
}

// "know how to save", "tell me where it is and how old it is"
bool Grammar::readQuestion(Clause& read, const EnglishWord& verb)
{
    if (isWord("where") && placesWhere()) {
        const int where = words[at++].number;
        read.adverbials.push_back(finish(clause(), Ending::Attributive).add(u"場所に", where));
        return true;
    }
    const bool isOnceSo = // "Let me know when you are ready": then, not when that will be
        verb.lemma == "know" && beside(verb, -2).lemma == "let" &&
        std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                     [](const EnglishWord& word) { return word.tag == Tag::Modal; });
    const bool isAskedFor = // "ask me for help when you need it"
        isOneOf(verb.lemma, {"ask", "tell", "remind"}) &&
        std::any_of(&verb, words.data() + at, [&](const EnglishWord& word) {
            return (word.lemma == "for" && verb.lemma == "ask") || word.tag == Tag::To;
        }); // "tell him to call when he is back"
    const bool asksWhen = is(Tag::Subordinator) && isWord("when") && !isOnceSo &&
                          isAmong(Words::Asking, verb.lemma) && read.object.empty() && !isAskedFor &&
                          !read.group.passive && beginsNoun(1); // "shows when it was made"
    if (verb.lemma == "matter" && beginsQuestion() && read.subject && read.subject->head == "it") {
        read.subject = NounPhrase{askedClause()}; // "It doesn't matter what he says"
        read.say(Predicate(u"重要", Predicate::Kind::Copula));
        return true;
    }
    if (isWord("when") && verb.lemma == "remember" && !read.negative && read.group.modal.empty() &&
        !read.question && read.object.empty() && beginsNoun(1) &&
        endsAsSubject(1)) { // "I remember when you were little"
        const int when = words[at++].number;
        read.object = finish(clause(), Ending::Attributive).add(u"ときのこと", when);
        return true;
    }
    const bool isThen = isWord("when") && verb.lemma == "find out" && !read.adverbials.empty();
    if (isThen || (!beginsQuestion() && !asksWhen) ||
        (!read.object.empty() && !isOneOf(verb.lemma, {"tell", "ask", "show", "teach", "inform"})))
        return false;
    read.objectTo(u"に");
    const auto rest = words.begin() + static_cast<std::ptrdiff_t>(at);
    const bool isFirst = // "write down what you think and how you feel"
        std::any_of(rest, words.end() - 1, [](const EnglishWord& word) {
            return word.tag == Tag::Coordinator &&
                   isOneOf((&word + 1)->lemma, {"how", "why", "when", "where", "who"});
        });
    const bool isOpen =
        verb.lemma == "care" || isFirst || // "don't care what people think", "talk about what we would do"
        (is(Tag::Modal, 2) && isOneOf(peek(2) ? words[at + 2].lemma : "", {"would", "should"}));
    const bool isNamed = // "do what you like", "ate what was left", "wear what fits you"
        beginsNoun(1) || is(Tag::Be, 1) || (is(Tag::Verb, 1) && words[at + 1].form != EnglishForm::Base);
    if (isWord("what") && !isAmong(Words::Asking, verb.lemma) && isNamed && !isOpen) {
        read.object = whatClause();
        if (isOneOf(verb.lemma, {"paint", "draw"})) // "painted what he saw": no 絵を
            read.say(Predicate::of(u"描く", "v5k"));
        return true;
    }
    read.object = askedClause(read.past);
    for (;;) { // "shows when it was packed, how it should be stored and how long it will keep"
        const std::size_t next = isWord(",") && is(Tag::Coordinator, 1) ? 2
                                 : isWord(",") || is(Tag::Coordinator)  ? 1
                                                                        : 0;
        if (next && isWord("whether", next) &&
            beginsNoun(next + 1)) { // "how many will come and whether they …"
            const int joint = words[at + next - 1].number, whether = words[at + next].number;
            at += next + 1;
            read.object.add(u"、", joint).add(finish(clause(), Ending::Plain)).add(u"かどうか", whether);
            continue;
        }
        if (!next || !beginsQuestion(next))
            break;
        const EnglishWord& joint = words[at + next - 1];
        at += next;
        read.object
            .add(joint.lemma == "," ? Text(u"、") : conjunction(joint.lemma, BetweenNouns, style),
                 joint.number)
            .add(askedClause());
    }
    const bool isUsual = choiceOf(verb) && choiceOf(verb)->dictionary == 1;
    if (verb.lemma == "know" && read.negative &&
        isUsual) { // "don't know where it is": どこにあるか分からない
        if (read.object.text().ends_with(u"方法"))
            read.object.add(u"が"); // "doesn't know how to use it"
        read.quoted = true;
        read.say(Predicate::of(u"分かる", "v5r"));
    } else if (verb.lemma == "tell" && read.imperative && isUsual) {
        read.say(Predicate::of(u"教える", "v1"));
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
        Pieces thing = whatClause();
        if (is(Tag::Be) || is(Tag::Verb) || is(Tag::Modal) || is(Tag::Do)) {
            read.subject = NounPhrase{std::move(thing)};
            return true;
        }
        at = start;
    }
    if (isWord("what") &&
        is(Tag::Verb, 1)) { // "What happened was an accident", but "What happened is unknown"
        const int what = words[at++].number;
        Clause deed = clause(false);
        deed.imperative = false;
        const bool isOpen =
            is(Tag::Be) && peek(1) &&
            isOneOf(words[at + 1].lemma, {"not", "unknown", "unclear", "still", "anyone's", "a"}) &&
            !is(Tag::Noun, 2);
        if (is(Tag::Be) && !isOpen && deed.predicate) {
            read.subject = NounPhrase{finish(deed, Ending::Attributive).add(u"こと", what)};
            return true;
        }
        at = start;
    }
    Pieces asked = askedClause();
    if (is(Tag::Verb) || is(Tag::Be) || is(Tag::Modal) || is(Tag::Do)) { // "Where you sit does not matter"
        read.subject = NounPhrase{std::move(asked)};
        return true;
    }
    at = start;
    return false;
}

} // namespace translation::ej
