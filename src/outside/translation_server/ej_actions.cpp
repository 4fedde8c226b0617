// Actions and states that hang on another verb: "let it cool", "continue to run", "keep the lid closed".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_word_lists.h"
#include "platform/text/cp932.h"

#include <utility>

namespace translation::ej {

// What is done to things that one lets do something.
static constexpr std::pair<std::string_view, std::u16string_view> lettings[] = {
    {"cool", u"冷ます"},    {"cool down", u"冷ます"}, {"dry", u"乾かす"},
    {"soak", u"浸す"},      {"run", u"動かす"},       {"rest", u"寝かせる"},
    {"stand", u"寝かせる"}, {"heat up", u"温める"},   {"warm up", u"温める"}};

// Takes over what the action brings along, then names the deed with a transitive verb from
// `lettings`. The conjugation is read off the last character: る counts as ichidan, as in 寝かせる and
// 温める, everything else as a godan verb in す, as in 冷ます. A new entry in `lettings` has to fit one
// of these two.
static void sayLetting(Clause& read, const Clause& action, const Text& verb)
{
    read.adopt(action);
    read.say(Predicate::of(verb, verb.ends_with(u'る') ? "v1" : "v5s"));
}

// 静かだ and 広い before another quality: 静かで, 広くて
static Text joinedQuality(Text quality)
{
    // An empty text gets a blank as its last character, so that it takes the し、 way below together
    // with every ending other than だ and い. A verb does the same: 疲れている becomes 疲れているし、.
    const char16_t last = quality.empty() ? u' ' : quality.back();
    if (last != u'だ' && last != u'い')
        return quality + u"し、";
    quality.pop_back();
    // The last character is already cut off here, so 静かだ gives 静か + で and 広い gives 広 + くて.
    return quality + (last == u'だ' ? u"で" : u"くて");
}

// "leave it unattended", "keep the lid closed", "leave the engine running": how the object is to be
// "found the book boring", "finds it hard to get up": what somebody thinks of it
bool Grammar::readOpinion(Clause& read, const EnglishWord& verb)
{
    // "As" is kept out because "consider as" needs another reading. An adjective counts only when
    // it does not modify a noun behind it, and a determiner only when it begins a noun phrase that
    // is no time.
    if (verb.lemma == "consider" && !isWord("as") && // "considers him a friend", "considers it important"
        ((is(Tag::Adjective) && !isModifier(0)) || (is(Tag::Determiner) && beginsNoun() && !beginsTime()))) {
        const bool isThing = is(Tag::Determiner);
        // Noted before `at` moves, since the piece for the quality has to point at the adjective
        // itself and not at the word behind it.
        const int quality = words[at].number;
        // Only a quality moves `at` here. For a thing it stays on the determiner, from which
        // `nounPhrase` reads on in the next statement.
        const Text state = isThing ? Text() : stateOf(words[at++]).plain();
        read.complement = isThing ? nounPhrase(true).pieces.add(u"だと") : Pieces(state + u"と", quality);
        read.say(Predicate::of(u"考える", "v1"));
        return true;
    }
    // An adverb is skipped as a degree only if it is no opinion itself and another word follows.
    // In "found it very interesting" the degree is 1, so the opinion is looked up for the word
    // behind "very".
    const std::size_t degree = is(Tag::Adverb) && peek(1) && opinionOf(words[at]).empty() ? 1 : 0;
    Text opinion(verb.lemma == "find" && peek(degree) ? opinionOf(words[at + degree]) : u"");
    // The listed adjectives only lose the fallback to `stateOf` below, so that "found the door
    // open" is not told as what somebody thought. A word for which `opinionOf` has an answer is
    // accepted all the same.
    const bool isQuality = // "found the staff friendly", but "found the door open"
        verb.lemma == "find" && !read.object.empty() && is(Tag::Adjective, degree) && !isModifier(degree) &&
        !isOneOf(words[at + degree].lemma,
                 {"open",        "closed",   "shut",   "locked", "unlocked", "empty",  "full",
                  "dead",        "alive",    "asleep", "awake",  "alone",    "guilty", "innocent",
                  "missing",     "broken",   "drunk",  "lost",   "safe",     "ready",  "naked",
                  "unconscious", "unharmed", "intact", "useful", "necessary"});
    if (opinion.empty() && isQuality)
        opinion = stateOf(words[at + degree]).plain();
    // Up to here `at` has not moved and `read` is untouched, so the caller can try its next
    // pattern from the same word.
    if (opinion.empty())
        return false;
    if (degree) // "found it very interesting"
        read.complement = adverbText(words[at++]);
    // The latest opinion is held back in `opinion`. Only when another adjective follows is it
    // written in its joining form: 親切だ becomes 親切で before "and", 親切だが、 before "but". The step of 2
    // goes over the joint to the next adjective, and the last opinion gets と after the loop.
    while (peek(2) && (isWord("and", 1) || isWord("but", 1)) && is(Tag::Adjective, 2) && !isModifier(2)) {
        const bool isContrast = isWord("but", 1); // "found the staff friendly and helpful"
        read.complement.add(isContrast ? opinion + u"が、" : joinedQuality(opinion), words[at].number);
        at += 2;
        opinion = opinionOf(words[at]);
        if (opinion.empty())
            opinion = stateOf(words[at]).plain();
    }
    read.complement.add(opinion + u"と", words[at++].number);
    // In "found it hard to get up" それ merely stands for the action. The action, made into a noun
    // phrase, takes its place, or else both would be there to say.
    if (read.object.text() == u"それ" && is(Tag::To) && is(Tag::Verb, 1)) {
        ++at;
        read.object = finish(clause(false), Ending::Nominal);
    }
    read.say(Predicate::of(u"思う", "v5u"));
    return true;
}

// Goes through the patterns one by one and stops at the first that fits, which moves `at` past the
// words it used. Fixed phrases stand before the general rules for participles and -ing forms:
// "kept us waiting" has to be caught early, or the -ing rule near the end would make a ままに of it.
// Nothing is tried before an object has been read.
bool Grammar::readStateOfObject(Clause& read, const EnglishWord& verb)
{
    if (read.object.empty())
        return false;
    if (isWord("ready") && is(Tag::Adjective) && !isModifier(0) &&
        isOneOf(verb.lemma, {"have", "keep"})) { // "have your number ready"
        // 用意しておく says "ready" as well as "have", so the predicate is tied to the adjective, where
        // the meaning comes from.
        read.verbWord = words[at++].number;
        read.say(Predicate::of(u"用意しておく", "v5k"));
        return true;
    }
    if (isOneOf(verb.lemma, {"keep", "leave"}) && peek() && words[at].surface == u"waiting") {
        read.verbWord = words[at++].number; // "kept us waiting"
        read.say(Predicate::of(u"待たせる", "v1"));
        return true;
    }
    // Offset of the adjective: 1 when an adverb such as "so" precedes it, otherwise 0. The tests
    // below therefore look for the end of the clause, or "before", at `quality + 1`.
    const std::size_t quality = is(Tag::Adverb) ? 1 : 0;
    if (verb.lemma == "see" && is(Tag::Adjective, quality) && !isModifier(quality) &&
        (atClauseEnd(quality + 1) ||
         isWord("before", quality + 1))) { // "never seen him so angry": 彼がこんなに怒っているのを見る
        // What is seen becomes the subject of a small clause inside the object: 彼 + が, then the
        // degree, then the state and の. The verb "see" keeps the predicate that it has.
        read.object.add(u"が");
        if (quality)
            read.object.add(adverbText(words[at++]));
        const EnglishWord& state = words[at++];
        const Predicate so = stateOf(state);
        // A copula cannot stand before の with its だ, so 静かだ turns into 静かな and gives 静かなの. Verbs
        // and adjectives keep their plain form, as in 怒っているの.
        Text text = so.plain();
        if (so.kindOf() == Predicate::Kind::Copula && text.ends_with(u'だ'))
            text.back() = u'な';
        read.object.add(text + u"の", state.number);
        return true;
    }
    if (readOpinion(read, verb))
        return true;
    // Stands before the participle rule, which would say ままに for "unattended" if that is tagged as
    // a participle. "Alone" shares the wording: both come out as 放置する.
    if (verb.lemma == "leave" && (isWord("unattended") || isWord("alone"))) {
        read.verbWord = words[at++].number; // "leave it unattended"
        read.say(Predicate::of(u"放置する", "vs"));
        return true;
    }
    if (isWord("dry") && !isModifier(0) && isOneOf(verb.lemma, {"wipe", "pat", "rub"})) {
        read.verbWord = words[at++].number; // "wipe it dry"
        read.say(Predicate::of(u"拭いて乾かす", "v5s"));
        return true;
    }
    const bool isOpen = isWord("open") && is(Tag::Adjective) && !isModifier(0);
    const bool isClosed = isWord("closed") && is(Tag::Adjective) && !isModifier(0);
    // "Have" is accepted with "open" only. "Have the window closed" can mean that somebody else
    // closes it, so it is left to other readers.
    if (((is(Tag::Participle) && !tellsWhich(words[at])) || isOpen || isClosed) &&
        (isOneOf(verb.lemma, {"keep", "leave", "hold", "prop"}) || (isOpen && verb.tag == Tag::Have))) {
        const EnglishWord& state = words[at++]; // "keep the lid closed": 閉じたままにする
        // "Open" and "closed" are adjectives here and get the past of a transitive verb by hand,
        // and "unlock" gets a state with の. Any other participle uses the past of its own verb;
        // all of them can stand before まま.
        read.complement = {(isOpen                    ? Text(u"開けた")
                            : isClosed                ? Text(u"閉じた")
                            : state.lemma == "unlock" ? Text(u"無施錠の")
                                                      : verbOf(state, true).past()) +
                               u"ままに",
                           state.number};
        read.say(Predicate::of(u"する", "vs-i"));
        return true;
    }
    if (is(Tag::Ing) && isOneOf(verb.lemma, {"keep", "leave"})) {
        const EnglishWord& state = words[at++]; // "leave the engine running": 動かしたままにする
        const Text kept(valueFor(lettings, state.lemma));
        read.complement = {(kept.empty() ? verbOf(state, false) : Predicate::of(kept, "v5s")).past() +
                               u"ままに",
                           state.number};
        read.say(Predicate::of(u"する", "vs-i"));
        return true;
    }
    return false;
}

// "looks too bright", "gets too warm"
bool Grammar::readExcessiveState(Clause& read, const EnglishWord& verb)
{
    // Works only without an object, so "makes it too bright" is not read here. "Too" and the
    // adjective stand at offsets 0 and 1; each branch that accepts them steps over both, and a
    // verb in none of the lists leaves `at` where it was.
    if (!isWord("too") || !is(Tag::Adjective, 1) || isModifier(1) || !read.object.empty())
        return false;
    if (isOneOf(verb.lemma,
                {"look", "seem", "appear", "feel", "taste", "sound", "set"})) { // "looks too bright"
        const int too = words[at].number;
        // The stem is the adverbial form, and its last character is cut off before すぎる: 明るく gives
        // 明る, and with the text below 明るすぎるように.
        const Text stem = qualityOf(words[at + 1]).stemForm();
        const Text how = verb.lemma == "set" ? u"すぎる値に" : u"すぎるように"; // "is set too high"
        read.adverbials.push_back(
            Pieces(stem.substr(0, stem.size() - 1), words[at + 1].number).add(how, too));
        at += 2;
        return true;
    }
    const Predicate so = stateOf(words[at + 1]);
    // A state told with ている is the result of a verb, so the verb itself takes すぎ. Cutting two
    // characters from 疲れてい leaves 疲れ, which gives 疲れすぎ as the stem of an ichidan verb.
    if (isOneOf(verb.lemma, {"get", "become"}) && so.isVerb() && so.plain().ends_with(u"ている")) {
        read.excess = words[at].number; // "got too tired": 疲れすぎる
        read.verbWord = words[at + 1].number;
        const Text stem = so.stemForm();
        read.say(Predicate(stem.substr(0, stem.size() - 2) + u"すぎ", Predicate::Kind::Ichidan));
        // The predicate already contains すぎ, so the mark must not outlast `say`; left set, it
        // would ask for a second すぎる.
        read.excess = NoWord;
        at += 2;
        return true;
    }
    if (isOneOf(verb.lemma, {"get", "become", "grow"})) { // "gets too warm": 温かくなりすぎる
        // Stays set in this branch, unlike in the one above: the predicate is a bare なる, and the
        // mark is what turns it into なりすぎる.
        read.excess = words[at].number;
        read.complement = {qualityOf(words[at + 1]).stemForm(), words[at + 1].number};
        read.say(Predicate::of(u"なる", "v5r"));
        at += 2;
        return true;
    }
    return false;
}

// "It" in "makes it harder to export" is the action that follows.
void Grammar::readWhatItIs(Clause& read)
{
    // The object is compared with the pronoun as the current style words it. A real object such as
    // "the file" fails the test and is never replaced by the action behind it.
    const bool isIt = read.object.text() == pronoun("it", style);
    if (!isIt)
        return;
    if (isWord("for") && beginsNoun(1)) { // "makes it harder for small companies to export"
        // Remembered because only the word after the noun phrase decides. With "to" behind it, the
        // phrase is the doer of the action; without it, `at` goes back to "for", and the phrase is
        // left for a later reader.
        const std::size_t start = at++;
        Clause action;
        action.subject = nounPhrase(false);
        if (is(Tag::To)) {
            // The doer was already put into `action`, so `readVerb` has only the verb and what
            // belongs to it to add. The whole, doer included, then becomes the object.
            ++at;
            readVerb(action);
            read.object = finish(action, Ending::Nominal);
        } else {
            at = start;
        }
    }
    if (is(Tag::To)) { // "it" is the action that follows
        ++at;
        // No doer is named here, so the action is read as a clause of its own and turned into a
        // noun phrase in place of "it".
        read.object = finish(clause(false), Ending::Nominal);
    }
}

// How far ahead the next state of a row is: "clean, dry and in good order". 0: none follows.
std::size_t Grammar::nextState() const
{
    // Counts from the joint at the current word: the state stands 2 further on behind ", and", and
    // 1 further on behind a lone comma or "and".
    const std::size_t next = isWord(",") && isWord("and", 1) ? 2 : isWord(",") || isWord("and") ? 1 : 0;
    // A lone comma is trusted as part of a row only if another comma or "and" stands behind the
    // next word. In "clean, dry and in good order" the comma is at 0, "dry" at 1 and "and" at 2,
    // so the answer is 1.
    if (!next || (next == 1 && isWord(",") && !isWord(",", 2) && !isWord("and", 2)))
        return 0;
    const bool isQuality = is(Tag::Adjective, next) && !isModifier(next);
    // A phrase such as "in good repair" counts as an adverb here. It is recognised by its
    // translation, which has to contain 状態.
    const bool isOrder = // "in good repair": 良好な状態に
        is(Tag::Adverb, next) && adverbText(words[at + next]).text().find(u"状態") != Text::npos;
    return isQuality || isOrder ? next : 0;
}

// "keep the room clean and dry": 清潔で乾いた状態に. False when there is one state only.
bool Grammar::keepSo(Clause& read, const EnglishWord& verb, const EnglishWord& quality)
{
    // Always the newest state that is not yet written. The loop writes it in joining form once it
    // knows that another follows; the one left over at the end closes the row.
    const EnglishWord* last = &quality;
    Pieces row;
    // If the first call finds nothing, neither `at` nor `read` has changed, and `makeSo` goes on
    // with its single adjective.
    for (std::size_t next = nextState(); next; next = nextState()) {
        const Text text = adjectiveText(*last).text();
        const bool isDone = text.ends_with(u'た'); // 整頓されて
        const Predicate so = qualityOf(*last);     // 温かく、清潔で
        // Three joining forms: a text in た changes to て, as 整頓された to 整頓されて; an adjective takes its
        // く form, as 温かく; whatever is left takes its て form, as 清潔で.
        row.add(isDone                                      ? text.substr(0, text.size() - 1) + u"て"
                : so.kindOf() == Predicate::Kind::Adjective ? so.stemForm()
                                                            : so.te(),
                last->number)
            .add(u"、", words[at].number);
        last = &words[at + next];
        // Moves past the state just noted, to where the next joint would stand. For ", and dry"
        // `next` is 2, so `at` advances by 3.
        at += next + 1;
    }
    if (row.empty())
        return false;
    // An adverb such as 良好な状態に already ends the row, while an adjective still needs the noun 状態
    // behind it: 乾いた状態に.
    if (last->tag == Tag::Adverb)
        row.add(adverbText(*last));
    else
        row.add(adjectiveText(*last)).add(u"状態に");
    read.complement = std::move(row);
    read.say(verb.lemma == "keep" ? Predicate::of(u"保つ", "v5t") : Predicate::of(u"する", "vs-i"));
    return true;
}

// "make it brighter": 明るくする
void Grammar::makeSo(Clause& read, const EnglishWord& verb, const EnglishWord& quality, const Text& text)
{
    // Causative verbs for feelings, used with "make" only. All of them end in せる, and the code
    // below conjugates them as ichidan, so a new entry has to do the same.
    static constexpr std::pair<std::string_view, std::u16string_view> feelings[] = {
        {"angry", u"怒らせる"},        {"mad", u"怒らせる"},       {"upset", u"動揺させる"},
        {"sad", u"悲しませる"},        {"nervous", u"緊張させる"}, {"tired", u"疲れさせる"},
        {"sleepy", u"眠くさせる"},     {"worried", u"心配させる"}, {"jealous", u"嫉妬させる"},
        {"excited", u"わくわくさせる"}};
    if (const Text feeling(verb.lemma == "make" ? valueFor(feelings, quality.lemma) : u"");
        !feeling.empty()) {
        read.say(Predicate::of(feeling, "v1")); // "made the boss angry"
        read.verbWord = quality.number;
        return;
    }
    // "It" is excluded, because in "makes it hard to read" the action is what "it" means;
    // `readWhatItIs` deals with that at the end. Here the thing is a real object, and the action
    // says in which respect it is hard.
    if (verb.lemma == "make" && isOneOf(quality.lemma, {"hard", "difficult", "easy"}) && is(Tag::To) &&
        is(Tag::Verb, 1) && read.object.text() != pronoun("it", style)) {
        ++at; // "makes the screen hard to read": 読みにくくする
        const Clause deed = clause(false);
        if (deed.predicate && deed.predicate->isVerb()) {
            read.adopt(deed);
            // The stem of the action takes the ending for easy or hard in its adverbial form, so
            // 読み gives 読みにくく, and する completes it.
            read.complement = {deed.predicate->stemForm() + (quality.lemma == "easy" ? u"やすく" : u"にくく"),
                               quality.number};
            read.say(Predicate::of(u"する", "vs-i"));
            return;
        }
    }
    // Only "keep" and "leave" may govern a row of states. With one state `keepSo` answers false,
    // and the single adjective is handled below.
    if (isOneOf(verb.lemma, {"keep", "leave"}) && keepSo(read, verb, quality))
        return;
    const Predicate state = text.ends_with(u'の') ? stateOf(quality) : qualityOf(quality);
    // Such texts describe a noun and have no adverbial form, so they keep their shape and lean on
    // 状態に.
    const bool isDone = text.ends_with(u'た') || text.ends_with(u"のある"); // 光沢のある状態に
    // The adjective is already consumed: it is `earlier(1)`, and the word before it `earlier(2)`.
    // The test of `at` makes sure that there are two words to look back on.
    const bool isLess = at > 1 && earlier(2).lemma == "less";               // "makes it less bright"
    const Text less = state.kindOf() == Predicate::Kind::Adjective ? u"なく" : u"でなく";
    // For "less" the last character of the attributive form goes: 明るい becomes 明る + くなく, 静かな
    // becomes 静か + でなく. A verb keeps its attributive form before ように, as 見えるように, and the rest take
    // their adverbial form.
    read.complement = {isDone   ? text + u"状態に"
                       : isLess ? state.attributive().substr(0, state.attributive().size() - 1) +
                                      (less == u"なく" ? u"くなく" : less)
                       : state.isVerb() ? state.attributive() + u"ように" // "makes it visible"
                                        : state.stemForm(),
                       quality.number};
    if (is(Tag::Coordinator) && is(Tag::Adjective, 1) && !isModifier(1)) { // "make it brighter or darker"
        const EnglishWord& joint = words[at];
        // After this step the second adjective is `earlier(1)`, which is how the lines below refer
        // to it.
        at += 2;
        read.complement
            .add(joint.lemma == "and" ? Text(u"、") : conjunction(joint.lemma, BetweenNouns, style),
                 joint.number)
            .add(qualityOf(earlier(1)).stemForm(), earlier(1).number);
    }
    // 保つ goes with an adverbial form. A finished state was given 状態に above and is said with する
    // even for "keep".
    read.predicate = verb.lemma == "keep" && !isDone ? Predicate::of(u"保つ", "v5t") // 温かく保つ
                                                     : Predicate::of(u"する", "vs-i");
    // Has to come last, since it reads on from `at`: only behind the adjectives can the "to" or
    // "for" stand that explains "it".
    readWhatItIs(read);
}

// Verb for entering a state, or nothing if the table has none, in which case `becomeSo` goes on
// with なる or the like. The lower-cased surface is compared and not the lemma, so "Tired" is found,
// but a compared form such as "angrier" is not.
std::optional<Predicate> turnOf(const EnglishWord& quality)
{
    static constexpr struct
    {
        std::string_view quality;
        std::u16string_view turn;
        // Conjugation class of `turn`, passed on with it. Entries such as 怖くなる carry their own なる
        // and therefore count as v5r.
        std::string_view grammar;
    } turns[] = {{"angry", u"怒る", "v5r"},         {"mad", u"怒る", "v5r"},
                 {"worried", u"心配する", "vs"},    {"tired", u"疲れる", "v1"},
                 {"bored", u"退屈する", "vs"},      {"excited", u"興奮する", "vs"},
                 {"upset", u"動揺する", "vs"},      {"confused", u"混乱する", "vs"},
                 {"drunk", u"酔う", "v5u"},         {"wet", u"濡れる", "v1"},
                 {"nervous", u"緊張する", "vs"},    {"hungry", u"おなかがすく", "v5k"},
                 {"thirsty", u"のどが渇く", "v5k"}, {"annoyed", u"いらいらする", "vs"},
                 {"furious", u"激怒する", "vs"},    {"dirty", u"汚れる", "v1"},
                 {"scared", u"怖くなる", "v5r"},    {"frightened", u"怖くなる", "v5r"},
                 {"late", u"遅くなる", "v5r"},      {"lost", u"道に迷う", "v5u"},
                 {"surprised", u"驚く", "v5k"},     {"disappointed", u"がっかりする", "vs"}};
    const std::string surface = asciiLower(quality.surface);
    const auto known = std::ranges::find_if(turns, [&](const auto& row) { return row.quality == surface; });
    return known == std::end(turns) ? std::nullopt
                                    : std::optional(Predicate::of(Text(known->turn), known->grammar));
}

// "looks sad": 悲しそうに; "looks young": 若く. Empty where the plain form says it.
static Text seemingly(const EnglishWord& word, const Text& plain)
{
    // Qualities that one sees directly. そう would turn them into a guess, so 若く is kept as it is:
    // 若く見える.
    const bool isSeen =
        isOneOf(word.lemma, {"young", "old",   "big",       "large",     "small",     "tiny",  "long",
                             "short", "new",   "tall",      "wide",      "narrow",    "thick", "thin",
                             "round", "black", "white",     "red",       "blue",      "green", "yellow",
                             "brown", "pale",  "bright",    "dark",      "beautiful", "cute",  "pretty",
                             "ugly",  "great", "wonderful", "fantastic", "cool",      "deep",  "shallow"});
    // Nouns in に that accept そう. They are compared with the beginning of the stem, so 元気 is found
    // in 元気に, while 健康 does not match 不健康に.
    static constexpr std::u16string_view felt[] = {
        u"健康", u"元気", u"簡単", u"丈夫", u"便利", u"退屈", u"大変", u"裕福", u"親切", u"安全", u"危険",
        u"不安", u"複雑", u"暇",   u"残念", u"孤独", u"真剣", u"深刻", u"満足", u"幸せ", u"不幸", u"不便"};
    // With fewer than two characters there is no stem left once the ending is cut.
    if (isSeen || plain.size() < 2)
        return {};
    const Text stem = plain.substr(0, plain.size() - 1);
    // 悲しく loses its く and gives 悲しそうに; 良い and its kana form need さ in between, as in 良さそうに.
    // Endings in なく, such as 少なく, are passed over and end up empty, as they do not end in に
    // either.
    if (plain.ends_with(u'く') && !plain.ends_with(u"なく"))
        return stem + (stem == u"良" || stem == u"よ" ? u"さそうに" : u"そうに");
    return plain.ends_with(u'に') &&
                   std::ranges::any_of(felt, [&](auto how) { return stem.starts_with(how); })
               ? stem + u"そうに"
               : Text();
}

// "goes dark": 暗くなる, "looks great", "becomes extremely hot"
void Grammar::becomeSo(Clause& read, const EnglishWord& verb, const EnglishWord& word, const Text& text,
                       Pieces degree) const
{
    // A sense that fits this clause is looked up only where the verb has no object and the
    // translation contains no た. Otherwise the ordinary translation of the adjective decides.
    const VerbSense* sense = // "You look cold": 寒そう
        read.object.empty() && text.find(u'た') == Text::npos ? senseOfState(read, word) : nullptr;
    // A sense that is an い adjective goes before the dictionary's usual choice. That is how "You
    // look cold" gets 寒い and then 寒そう.
    const Predicate state = sense && sense->grammar == "adj-i" ? ej::deedOf(*sense)
                            : text.ends_with(u'の')            ? stateOf(word)
                                                               : qualityOf(word);
    const std::optional<Predicate> turn =
        isOneOf(verb.lemma, {"get", "become", "grow"}) && choiceOf(word) && choiceOf(word)->dictionary == 1
            ? turnOf(word)
            : std::nullopt;
    // あまり needs a negative behind it. Verbs of appearance get it by making the whole clause
    // negative. Verbs of change negate the state instead and swap the word for 前ほど, so that 内気ではなく
    // stands before なる.
    if (degree.text() == u"あまり" && read.object.empty() && !read.negative) {
        if (!isOneOf(verb.lemma, {"get", "become", "grow"})) {
            read.negative = true; // "seems less nervous": あまり緊張しているようには見えない
        } else {                  // "gets less shy": 前ほど内気ではなくなる
            degree.list.back().text = u"前ほど";
            read.adverbials.push_back(degree.add(state.negative().stemForm(), word.number));
            read.say(Predicate::of(u"なる", "v5r"));
            return;
        }
    }
    // A verb for the change itself replaces なる. It is tied to the adjective, from which its
    // meaning comes, and the degree stays as an adverb beside it.
    if (turn && read.object.empty()) { // "got very angry": 怒った
        if (!degree.empty())
            read.adverbials.push_back(std::move(degree));
        read.verbWord = word.number;
        // "Is getting tired" takes the progressive of the verb, 疲れている, and "got tired" the verb as
        // it is.
        read.say(read.group.progressive ? turn->progressive() : *turn);
        return;
    }
    // The surface is tested by its beginning, so "older" and "oldest" count as well. The subject
    // has to be a person, because 老けて is said of people; an old house goes on to the branches
    // below.
    if (isOneOf(verb.lemma, {"look", "seem"}) && word.surface.starts_with(u"old") && read.object.empty() &&
        read.subject && read.subject->person) { // "He looks older"
        read.say(Predicate::of(u"見える", "v1"));
        read.adverbials.push_back(degree.add(u"老けて", word.number));
    } else if (text.ends_with(u"のある")) { // "becomes binding": 拘束力を持つように
        // Cuts the three characters のある, so 拘束力のある becomes 拘束力を持つように.
        read.adverbials.push_back(degree.add(text.substr(0, text.size() - 3) + u"を持つように", word.number));
    } else if (isOneOf(verb.lemma, {"taste", "smell"}) && read.object.empty()) { // "smells wonderful"
        const Text quality = adjectiveText(word).text();
        // The quality keeps the form it has before a noun, since 味 or におい follows: 素晴らしい + においが,
        // completed by する.
        read.complement = degree.add(quality, word.number).add(verb.lemma == "taste" ? u"味が" : u"においが");
        read.say(Predicate::of(u"する", "vs-i"));
    } else if (isOneOf(verb.lemma, {"go", "get", "turn", "grow"}) &&
               !isOneOf(word.lemma, {"fast", "slow", "quick"})) { // "goes dark"
        // "Fast", "slow" and "quick" were kept out by the condition: "went fast" tells how
        // somebody moved, not what he turned into.
        const bool isDone = text.ends_with(u'た');                // "gets messy": 散らかった状態に
        read.adverbials.push_back(degree.add(isDone ? text + u"状態に" : state.stemForm(), word.number));
        read.predicate = Predicate::of(u"なる", "v5r");
    } else if (const Text seen =
                   isOneOf(verb.lemma, {"look", "sound"}) && read.object.empty() && !state.isVerb()
                       ? seemingly(word, state.stemForm())
                       : Text();
               !seen.empty()) {
        // Reached only if `seemingly` had an answer. When it comes back empty, as for "young", the
        // chain goes on, and its last branch says 若く見える.
        read.say(Predicate::of(verb.lemma == "sound" ? u"聞こえる" : u"見える", "v1"));
        read.adverbials.push_back(degree.add(seen, word.number));
    } else if (verb.lemma == "feel" && read.object.empty() &&
               (text.ends_with(u'た') || text.ends_with(u'だ'))) { // "feels depressed": 落ち込んでいると
        // The past ending is replaced by a lasting state before と: 落ち込んだ loses だ and gets でいると,
        // 疲れた loses た and gets ていると.
        read.adverbials.push_back(
            degree.add(text.substr(0, text.size() - 1) + (text.ends_with(u'た') ? u"ていると" : u"でいると"),
                       word.number));
    } else if (verb.lemma == "feel" && read.object.empty() && !state.isVerb() &&
               state.kindOf() != Predicate::Kind::Adjective &&
               (!read.subject || read.subject->person || read.subject->pronoun)) { // "feels lucky": 幸運だと
        // The adverbial form 幸運に loses its に and becomes 幸運だと, a thought of the one who feels.
        // This holds for persons, pronouns and clauses without a subject; "the cloth feels smooth"
        // is no thought and goes further down.
        const Text stem = state.stemForm();
        read.adverbials.push_back(degree.add(stem.substr(0, stem.size() - 1) + u"だと", word.number));
    } else if (isOneOf(verb.lemma, {"look", "seem", "sound"}) && text.ends_with(u"ている")) {
        // A state in ている takes ように unchanged. "Look" and "seem" keep the predicate that they came
        // with, and only "sound" is given 聞こえる.
        read.adverbials.push_back({text + u"ように", word.number}); // "looks angry"
        if (verb.lemma == "sound")
            read.say(Predicate::of(u"聞こえる", "v1"));
    } else if (isOneOf(verb.lemma, {"look", "seem", "sound"}) && text.ends_with(u'た')) {
        if (verb.lemma == "sound")
            read.say(Predicate::of(u"聞こえる", "v1"));
        // 疲れた is cut to 疲れ and gets ているように, since a bare た would tell of an event instead of the
        // present look.
        read.adverbials.push_back(
            {text.substr(0, text.size() - 1) + u"ているように", word.number}); // "looks tired"
    } else if (text.ends_with(u'た') && isOneOf(verb.lemma, {"arrive", "return", "come back", "come"})) {
        read.adverbials.push_back(degree.add(text + u"状態で", word.number)); // "arrived scratched"
    } else {
        if (verb.lemma == "look" && read.object.empty()) // "looks great"
            read.say(Predicate::of(u"見える", "v1"));
        else if (verb.lemma == "sound" && read.object.empty())
            read.say(Predicate::of(u"聞こえる", "v1"));
        const bool isDone = text.ends_with(u'た'); // 濁って, not 濁ったに
        const bool isResult = isOneOf(verb.lemma, {"paint", "dye", "colour", "color", "spray"}); // 赤く塗る
        // Picks the form that can stand before the verb. With "become", パリッとした is cut to パリッと, and
        // 混雑した gets 状態に. With other verbs a text in た turns to て, a verb takes its て form, and the
        // rest use the adverbial form.
        Pieces how = degree.add(text.ends_with(u"とした") && verb.lemma == "become" // パリッとなる
                                    ? text.substr(0, text.size() - 2)
                                    : isDone && verb.lemma == "become" ? text + u"状態に" // 混雑した
                                      : isDone         ? text.substr(0, text.size() - 1) + u"て"
                                      : state.isVerb() ? state.te() // 異なって見える
                                                       : state.stemForm(),
                                word.number);
        // With verbs of colouring the adjective is what the object ends up as, so it is the
        // complement; otherwise it only tells how.
        if (isResult)
            read.complement = std::move(how);
        else
            read.adverbials.push_back(std::move(how));
    }
}

// What something becomes or stays: "makes it easier to start", "remains open".
bool Grammar::readState(Clause& read, const EnglishWord& verb)
{
    // Order of the attempts: phrases such as "free of dust", states of an object, "too" with an
    // adjective, then participles, and last a single adjective. The last is divided by verb:
    // "remain" and "stay" here, verbs that act on an object in `makeSo`, everything else in
    // `becomeSo`.
    if ((!read.object.empty() || read.group.passive) && !isWord("ready") &&
        likingAt()) { // "keep it free of dust"
        // Read into a clause of its own, so that "dust" does not take the place of the object that
        // is being kept free of it.
        Clause state;
        readLiking(state);
        read.adverbials.push_back(finish(state, Ending::Attributive).add(u"状態に"));
        return true;
    }
    if (readStateOfObject(read, verb) || readExcessiveState(read, verb))
        return true;
    if (read.group.passive && is(Tag::Participle) && isOneOf(verb.lemma, {"keep", "store"})) {
        const EnglishWord& state = words[at++]; // "must be kept refrigerated"
        read.adverbials.push_back({verbOf(state, true).passive().past() + u"状態で", state.number});
        return true;
    }
    if (is(Tag::Participle) && !read.object.empty() && isGivenAway(verb.lemma)) {
        Pieces state; // "return the form completed and signed": 記入して署名した状態で
        // The body steps over "and", the loop header over the participle. In "completed and
        // signed" the first sees another participle behind the joint and takes its て form; only
        // the last gets the past with 状態で.
        for (; is(Tag::Participle); ++at) {
            const bool goesOn = is(Tag::Coordinator, 1) && is(Tag::Participle, 2);
            const Text object = read.object.text();
            // A form is filled in, not brought to an end, so "complete" becomes 記入する when the
            // object ends in 用紙 or フォーム.
            const bool isFilledIn =
                words[at].lemma == "complete" && (object.ends_with(u"用紙") || object.ends_with(u"フォーム"));
            const Predicate deed = isFilledIn ? Predicate::of(u"記入する", "vs") : verbOf(words[at], true);
            state.add(goesOn ? deed.te() : deed.past() + u"状態で", words[at].number);
            at += goesOn ? 1 : 0;
        }
        read.adverbials.push_back(std::move(state));
        return true;
    }
    Pieces degree; // "becomes extremely hot"
    if (is(Tag::Adverb) && is(Tag::Adjective, 1) && !isModifier(1) && !isWord("too"))
        degree = readAdverb(read);
    // In "Is the food he makes good?" the adjective belongs to the "Is" in front, not to "makes".
    // The signs are a nested clause with a gap, a question that opens with a form of "be", and an
    // adjective with nothing of the clause behind it.
    const bool isAskedState = depth > 1 && read.hasGap && words.front().tag == Tag::Be &&
                              words.back().lemma == "?" && atClauseEnd(1);
    if (!is(Tag::Adjective) || isModifier(0) || isAskedState)
        return false;
    const EnglishWord& word = words[at++];
    const Choice* choice = choiceOf(word);
    // Without an entry the English word itself stands in, and none of the Japanese endings tested
    // from here on will match it.
    const Text text = choice ? platform::fromUtf8(choice->entry.translation) : word.surface;
    if (isOneOf(verb.lemma, {"remain", "stay"})) {
        // まま behaves like a noun, so what stands before it has to be attributive: の after an
        // adj-no sense, the attributive form after another adjective sense, and otherwise the
        // usual adjective text.
        const VerbSense* sense = senseOfState(read, word); // "Sales remain firm": 堅調な
        if (sense && sense->grammar == "adj-no")           // "stays closed": 通行止めの
            read.complement = {platform::fromUtf8(sense->translation) + u"の", word.number};
        else if (sense && sense->grammar.starts_with("adj"))
            read.complement = {ej::deedOf(*sense).attributive(), word.number};
        else
            read.complement = adjectiveText(word);
        read.predicate = Predicate(u"まま", Predicate::Kind::Copula);
    } else if (!read.object.empty() && isOneOf(verb.lemma, {"make", "keep", "leave", "have", "turn"})) {
        makeSo(read, verb, word, text);
    } else {
        becomeSo(read, verb, word, text, std::move(degree));
        // A coordinator followed by an adjective is enough. A comma must also have a coordinator
        // and a third adjective behind it, as in ", hot or sore", or it may be the comma that ends
        // the phrase.
        const auto goesOn = [&] { // "becomes red or itchy", "red, hot or sore"
            return is(Tag::Adjective, 1) && !isModifier(1) &&
                   (is(Tag::Coordinator) ||
                    (isWord(",") && is(Tag::Coordinator, 2) && is(Tag::Adjective, 3)));
        };
        // Further adjectives are added to the last adverbial, so there must be one; a branch of
        // `becomeSo` that put its text elsewhere offers nothing to continue.
        const bool isState =
            isOneOf(verb.lemma, {"become", "turn", "go", "grow"}) && !read.adverbials.empty();
        while (isState && goesOn()) {
            const EnglishWord &joint = words[at], &next = words[at + 1];
            at += 2;
            // "Red, hot or sore" takes two rounds: first 、 and the stem of "hot", then 、または and
            // the stem of "sore".
            read.adverbials.back()
                .add(joint.lemma == "or" ? u"、または" : u"、", joint.number)
                .add(qualityOf(next).stemForm(), next.number);
        }
    }
    // Some branches, `makeSo` among them, set the predicate without `say`, so its text is brought
    // into line here for all of them.
    if (read.predicate)
        read.verbText = read.predicate->plain();
    return true;
}

// "keeps flashing": 点滅し続ける. Empty for other verbs.
static Text phaseOf(const std::string& verb)
{
    // Stems of ichidan verbs, made to be glued to the stem of the action: 点滅し + 続け. The callers
    // conjugate the result as ichidan, so an entry must not include the final る.
    static constexpr std::pair<std::string_view, std::u16string_view> phases[] = {
        {"keep", u"続け"},  {"continue", u"続け"}, {"start", u"始め"}, {"begin", u"始め"},
        {"go on", u"続け"}, {"carry on", u"続け"}, {"finish", u"終え"}};
    return Text(valueFor(phases, verb));
}

// "continues to run", "wait for it to stop", "want you to read it"
bool Grammar::goOnTo(Clause& read, const EnglishWord& verb, const Infinitive& next) const
{
    const auto isSomebody =
        [this](const Pieces& object) { // "need you to sign", but not "need a day to finish it"
            // A piece without a word, such as an added particle, cannot be looked up among the
            // English words. Only the last piece is asked, as the noun that matters stands at the
            // end of a Japanese phrase.
            if (object.empty() || object.list.back().word == NoWord)
                return false;
            const EnglishWord& word = wordOf(object.list.back().word);
            return namesPerson(word) || isName(word) || isOf(word, "Person") || word.lemma == "them";
        };
    // The branches of this chain exclude each other by verb and by whether somebody is named
    // before "to". "Keep" has a phase but means going on only before an -ing form, so it is barred
    // here. If no branch fits, `read` is unchanged, and the next reader can try.
    if (const Text phase = phaseOf(verb.lemma); !phase.empty() && verb.lemma != "keep" && !next.hasObject &&
                                                next.action.predicate &&
                                                next.action.predicate->isVerb()) { // "continues to run"
        read.adopt(next.action);
        read.object = next.action.object;
        read.quoted = next.action.quoted; // "began to think that he was wrong"
        read.say(Predicate(next.action.predicate->stemForm() + phase, Predicate::Kind::Ichidan));
    } else if (verb.lemma == "try" && !next.hasObject && next.action.predicate &&
               next.action.predicate->isVerb()) { // "should try to relax": くつろごうとするべきである
        // In "try not to fall" the "not" belongs to the action. It therefore goes into the
        // predicate, 転ばないように with する, and does not make the trying negative.
        const bool isAvoided = next.action.negative; // "should try not to fall": 転ばないようにする
        read.adverbials.insert(read.adverbials.end(), next.action.adverbials.begin(),
                               next.action.adverbials.end());
        read.times.insert(read.times.end(), next.action.times.begin(), next.action.times.end());
        read.object = next.action.object;
        read.complement = next.action.complement;
        read.verbWord = next.action.verbWord;
        read.say(isAvoided
                     ? Predicate(next.action.predicate->negative().plain() + u"ように", Predicate::Kind::Suru)
                     : withModal(u"～しようとする", *next.action.predicate, false));
    } else if (verb.lemma == "wait" && read.negative && read.group.modal == "can" && !next.hasObject) {
        // The longed-for action becomes the subject of 待ちきれる, hence のが.
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"のが", next.number));
        // 待ちきれる already contains "can", so the modal goes. The clause stays negative, which yields
        // 待ちきれない.
        read.group.modal.clear(); // "can't wait to see you": 待ちきれない
        read.say(Predicate::of(u"待ちきれる", "v1"));
    } else if (((verb.lemma == "remember" && !read.negative && !read.group.passive &&
                 read.group.modal.empty()) ||
                (verb.lemma == "forget" && read.imperative && read.negative)) &&
               !next.hasObject && next.action.predicate && !next.action.negative) {
        read.adopt(next.action); // "Remember to lock the door": 忘れずに扉をロックしてください
        read.object = next.action.object;
        read.complement = next.action.complement;
        // "Don't forget to lock it" asks for the same as "Remember to lock it". The "not" belonged
        // to the forgetting and is covered by 忘れずに; left in place, it would forbid the locking.
        read.negative = read.group.negative = false;
        read.adverbials.push_back({u"忘れずに", verb.number});
        read.verbWord = next.action.verbWord;
        read.say(*next.action.predicate);
    } else if (verb.lemma == "stop" && !next.hasObject && !read.group.passive && read.subject &&
               (read.subject->person || read.subject->pronoun) && next.action.predicate) {
        // The action is why somebody stopped, not what he stopped doing; "stopped buying" is read
        // in `readActions`. The subject has to be a person or a pronoun, since 立ち止まる is said of
        // someone on foot.
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"ために", next.number));
        read.say(Predicate::of(u"立ち止まる", "v5r")); // "stopped to buy a newspaper"
    } else if (verb.lemma == "claim" && !next.hasObject && !read.group.passive) { // "claims to know him"
        read.quoted = true;
        read.object = finish(next.action, Ending::Plain).add(u"と", next.number);
        read.say(Predicate::of(u"言う", "v5u"));
    } else if (verb.lemma == "say" && !next.hasObject && !read.group.passive) { // "The recipe says to wait"
        // A recipe or a sign does not speak: a subject that is neither person nor pronoun gets
        // 書いてある instead of 言う.
        const bool isWritten = read.subject && !read.subject->person && !read.subject->pronoun;
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"ように", next.number));
        read.say(isWritten ? Predicate::of(u"書いてある", "v5r") : Predicate::of(u"言う", "v5u"));
    } else if (verb.lemma == "make sure" && next.isAvoided) { // "Make sure not to miss the deadline"
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"ように", next.number));
        // The stem is empty because ように already stands in the adverbial and only する has to follow.
        // "Make sure to" without "not" does not come here.
        read.say(Predicate(u"", Predicate::Kind::Suru));
    } else if (next.hasObject && isOneOf(verb.lemma, {"wait", "wait for"})) { // "wait for it to stop"
        // A copy, because a phrase in 前に at its end belongs to the waiting and is moved out. Left
        // inside, "wait for it to stop before opening the lid" would put the lid between "it" and
        // its stopping.
        Clause event = next.action;
        if (!event.adverbials.empty() && event.adverbials.back().text().ends_with(u"前に")) {
            read.times.push_back(event.adverbials.back()); // "before opening the lid"
            event.adverbials.pop_back();
        }
        // Builds それが止まるの as one object, so that the verb "wait" keeps its own predicate.
        read.object.add(u"が").add(finish(event, Ending::Attributive)).add(u"の", next.number);
    } else if (next.hasObject && verb.lemma == "need" && isSomebody(read.object) && !read.group.passive &&
               next.action.predicate && next.action.predicate->isVerb() && read.subject &&
               (read.subject->person || read.subject->pronoun)) {
        // `exchange` empties the object, which is filled with that of the action below. The person
        // goes to `before` with に, ahead of everything that the action brings along.
        read.before.add(
            std::exchange(read.object, {}).add(u"に")); // "I need you to sign here": 署名してもらう必要がある
        read.adopt(next.action);
        read.object = next.action.object;
        read.complement = next.action.complement;
        read.verbWord = next.action.verbWord;
        // The predicate now belongs to the verb of the action, so the word "need" is remembered as
        // its helper.
        read.helperWord = verb.number;
        read.isGiven = false;
        read.say(Predicate(next.action.predicate->te() + u"もらう必要がある", Predicate::Kind::Aru));
    } else if (next.hasObject && isOneOf(verb.lemma, {"want", "like", "prefer"}) && next.action.predicate &&
               next.action.group.passive && next.action.group.verb && !next.action.negative) {
        read.adopt(next.action); // "want the walls to be painted white": 塗ってほしい
        read.complement = next.action.complement;
        read.verbWord = next.action.verbWord;
        read.helperWord = verb.number;
        // The passive is undone: てほしい takes the active verb, 塗って for "to be painted". ほし is only a
        // stem, to which the adjective adds its い.
        read.say(Predicate(verbOf(*next.action.group.verb, true).te() + u"ほし", Predicate::Kind::Adjective));
    } else if (next.hasObject && isOneOf(verb.lemma, {"want", "like"}) && next.action.predicate) {
        // "want you to read it": 読んでほしい
        if (read.negative && read.object.text() == u"誰でも") // "don't want anyone to know": 誰にも
            read.object = {u"誰", read.object.list.front().word};
        // True for 誰 as well as for 誰でも under a negative, which was just shortened to 誰 because にも
        // cannot follow でも.
        const bool isNobody = read.object.text() == u"誰";
        const EnglishWord* wished = read.object.empty() || read.object.list.back().word == NoWord
                                        ? nullptr
                                        : &wordOf(read.object.list.back().word);
        // Decides the particle below: things take が, as in 部屋が, while people, animals and
        // organizations are asked to do something and take に.
        const bool isThing = wished && (wished->lemma == "it" || // "want it to be perfect"
                                        (wished->tag == Tag::Noun && !isSomebody(read.object) &&
                                         !isOf(*wished, "Animal") && !isOf(*wished, "Organization")));
        if (!read.object.empty()) // 彼は私にその本を彼女に返してほしい, 部屋がきれいになってほしい
            read.before.add(std::exchange(read.object, {}).add(isNobody ? u"にも" : isThing ? u"が" : u"に"));
        read.adopt(next.action);
        // "He wants me to lend him money" would otherwise say 彼に beside 彼は. A receiver that reads
        // the same as the subject is dropped, and further down so is an object that does.
        if (read.subject) // "wants me to lend him money"
            std::erase_if(read.adverbials, [&](const Pieces& piece) {
                return piece.text() == read.subject->pieces.text() + u"に";
            });
        read.object = next.action.object;
        if (read.subject && read.object.text() == read.subject->pieces.text()) // "wants you to help him"
            read.object = {};
        read.quoted = next.action.quoted;
        read.complement = next.action.complement;
        read.verbWord = next.action.verbWord;
        read.verbText = next.action.verbText;
        read.helperWord = verb.number;
        // The て form of a copula is で, which cannot take ほしい directly, so あって comes in between:
        // 驚きで + あってほしい.
        const bool isRole = next.action.predicate->kindOf() == Predicate::Kind::Copula; // 驚きであってほしい
        read.predicate = Predicate(next.action.predicate->te() + (isRole ? u"あってほし" : u"ほし"),
                                   Predicate::Kind::Adjective);
    } else {
        return false;
    }
    return true;
}

// "can cause it to vibrate", "allows you to save", "set to turn off": what makes it happen, or needs it
bool Grammar::leadTo(Clause& read, const EnglishWord& verb, const Infinitive& next) const
{
    if (verb.lemma == "cause" && next.hasObject) { // "can cause the printer to vibrate"
        // The object becomes the doer of the action, and the whole action describes 原因:
        // プリンターが振動する原因に, completed by なる.
        read.adverbials.push_back(std::exchange(read.object, {})
                                      .add(u"が")
                                      .add(finish(next.action, Ending::Attributive))
                                      .add(u"原因に", next.number));
        read.say(Predicate::of(u"なる", "v5r"));
    } else if (verb.lemma == "allow" && next.hasObject && read.subject && read.subject->empty() &&
               next.action.predicate) { // "Changing lenses may allow dirt to enter it"
        // Both change places in one step: the dirt, so far the object, becomes the subject, and
        // what it enters becomes the object. `exchange` hands out the old object before it stores
        // the new one.
        read.subject->pieces = std::exchange(read.object, next.action.object);
        read.subject->indefinite = true;
        read.adopt(next.action);
        read.say(*next.action.predicate);
    } else if (isOneOf(verb.lemma, {"allow", "enable", "permit"}) && next.hasObject && isToReader &&
               letsReader(read, next.action)) {
        // The work was done in the condition: when `letsReader` answers true, it has already
        // rewritten the clause. A false answer leaves the clause as it was for the branches below.
        read.helperWord = next.number;
    } else if (read.group.passive && isOneOf(verb.lemma, {"need", "require"}) && read.subject) {
        // The action moves to the front as the purpose, 開始するには、, and the subject is what is needed
        // for it. "Require" in the passive is thus used up here and never reaches `orderTo`,
        // provided that there is a subject.
        read.front.push_back(finish(next.action, Ending::Attributive).add(u"には、", next.number));
        read.subject->indefinite = true; // "is required to start it": 開始するには、…が必要
    } else if (isOneOf(verb.lemma, {"set", "design", "program", "configure", "adjust", "train"})) {
        read.adverbials.push_back(
            finish(next.action, Ending::Attributive).add(u"ように", next.number)); // "set to turn off"
    } else if (read.group.passive && read.subject && read.subject->head == "it") {
        // This "it" has no meaning of its own, so the action takes its place as the subject.
        read.subject = NounPhrase{finish(next.action, Ending::Nominal)}; // "It is forbidden to enter"
    } else {
        return false;
    }
    return true;
}

// "ordered the company to pay", "are asked to pay"
bool Grammar::orderTo(Clause& read, const EnglishWord& verb, const Infinitive& next) const
{
    // In the passive the subject is the one who is told, so no object is needed. In the active
    // somebody must be named, either as the object or as a receiver already among the adverbials.
    const bool isOrder = read.group.passive ? verb.lemma != "require" // "is required to confirm it"
                                            : next.hasObject || read.hasReceiver;
    if (!isOrder || !isAmong(Words::Ordering, verb.lemma))
        return false;
    read.objectTo(u"に");
    constexpr std::size_t LongestReceiver =
        4; // 扉に立っていた男性に入って来るように: whom first, when that is long
    // Measures the last adverbial only, which is the receiver if it ends in に. More than four
    // pieces means that the person comes with a description, and the order is then put in one
    // place before the end of the list.
    const bool isLong = !read.adverbials.empty() && read.adverbials.back().list.size() > LongestReceiver &&
                        read.adverbials.back().text().ends_with(u'に') && !read.group.passive;
    read.adverbials.insert(read.adverbials.end() - (isLong ? 1 : 0),
                           finish(next.action, Ending::Attributive).add(u"ように", next.number));
    // A request that the sentence itself makes, as on a notice, not a report that somebody was
    // asked. Hence no past, no perfect and no modal, and of the pronouns only "you are requested".
    const bool isPolite =
        read.group.passive && !read.past && !read.group.perfect && read.group.modal.empty() && read.subject &&
        (!read.subject->pronoun || (read.subject->head == "you" && verb.lemma == "request")) &&
        isOneOf(verb.lemma, {"remind", "ask", "request", "advise", "urge"});
    // "We would ask you" is itself the asking. The modal is mere politeness, so it is cleared
    // below together with あなたに.
    const bool isAsking = verb.lemma == "ask" && !read.group.passive && read.subject && !read.past &&
                          isOneOf(read.subject->head, {"i", "we"}) &&
                          isOneOf(read.group.modal, {"would", "must"});
    if (isAsking) { // "We would ask you to check it"
        read.group.modal.clear();
        std::erase_if(read.adverbials,
                      [&](const Pieces& piece) { return piece.text() == pronoun("you", style) + u"に"; });
    }
    if ((isPolite || isAsking) && !isLong) { // "Employees are reminded to lock the door"
        // Overwrites the ように that was just put in with ようお願い. This relies on the order being the
        // last adverbial, which holds only when `isLong` is false; the condition above sees to
        // that.
        read.adverbials.back().list.back().text = u"ようお願い";
        // Dropped before the next statement asks whether a subject is left, so "You" does not get
        // the には that employees get.
        if (isPolite && read.subject->pronoun) // "You are requested to attend"
            read.subject.reset();
        read.isGiven = isPolite && read.subject; // 従業員には: they are the ones who shall do it
        // Only the polite stem: together with ようお願い from above it reads お願いいたします.
        read.say(Predicate(u"いたし", Predicate::Kind::Polite));
    } else if (verb.lemma == "ask" && read.group.passive)
        read.say(Predicate::of(u"求める", "v1").passive());
    else if (verb.lemma == "ask")
        read.say(Predicate::of(u"頼む", "v5m"));
    else if (verb.lemma == "tell")
        read.say(read.group.passive ? Predicate::of(u"言う", "v5u").passive()
                                    : Predicate::of(u"言う", "v5u"));
    else if (verb.lemma == "order")
        read.say(read.group.passive ? Predicate::of(u"命じる", "v1").passive()
                                    : Predicate::of(u"命じる", "v1"));
    else if (verb.lemma == "require") {
        read.isGiven = false;
        read.say(Predicate::of(u"義務付ける", "v1"));
    }
    // An ordering verb without a branch of its own, such as "urge" in a report, keeps the
    // predicate that it already had; its ように phrase is in place by now.
    return true;
}

// "is found to be invalid", "is expected to rise"
static bool tellsNews(const Clause& action) // "The mayor is expected to resign": nobody asks him to
{
    // Deeds that are foretold of people rather than demanded of them. `expectTo` asks this to keep
    // a forecast, told with と, apart from a duty, told with ことが求められている.
    return action.group.verb &&
           isOneOf(action.group.verb->lemma,
                   {"resign",  "win",    "lose",    "announce",  "recover", "return", "arrive",
                    "visit",   "retire", "sign",    "step down", "run",     "become", "join",
                    "leave",   "say",    "testify", "appeal",    "survive", "play",   "vote",
                    "approve", "reject", "meet",    "speak"});
}

// Three readings of a passive: what was found or believed about the subject, told as a quotation;
// what is demanded of staff and the like; and a forecast. The duty is tested before the forecast
// because both have the same verb and form, and the forecast would accept either.
bool Grammar::expectTo(Clause& read, const EnglishWord& verb, const Infinitive& next) const
{
    if (read.group.passive && next.action.predicate &&
        isOneOf(verb.lemma, {"find", "hold", "deem", "consider", "believe", "know", "say", "report", "think",
                             "estimate", "judge", "determine", "assume"})) { // "is found to be invalid"
        read.quoted = true;
        const bool isNoun =
            next.action.predicate->kindOf() == Predicate::Kind::Copula && !next.action.negative;
        read.object =
            finish(next.action, isNoun ? Ending::Attributive : Ending::Plain).add(u"と", next.number);
        // These three share 判断される. The other verbs of the list keep the predicate of their own
        // translation behind the quotation.
        if (isOneOf(verb.lemma, {"find", "determine", "hold"}))
            read.say(Predicate::of(u"判断する", "vs").passive());
    } else if (verb.lemma == "expect" && read.group.passive && !read.past && read.subject &&
               read.subject->person && !read.subject->pronoun && read.group.modal.empty() &&
               !tellsNews(next.action) &&
               (actor == "staff" || isAmong(Words::Party, read.subject->head) ||
                isOneOf(read.subject->head, {"staff", "personnel", "crew", "everyone"}))) {
        read.adverbials.push_back( // "Employees are expected to wear a badge"
            finish(next.action, Ending::Attributive).add(u"ことが", next.number));
        read.say(Predicate::of(u"求める", "v1").passive().progressive());
        // 求められている already is a passive, so the flag is cleared to keep it from being applied once
        // more.
        read.group.passive = false;
    } else if (verb.tag == Tag::Participle && verb.lemma == "expect") { // "is expected to rise"
        // Takes what the duty above turned down, such as prices, a past expectation or a mayor who
        // is about to resign.
        read.quoted = true;
        read.object = finish(next.action, Ending::Plain).add(u"と", next.number);
    } else {
        return false;
    }
    return true;
}

// "got him to help": 彼に手伝ってもらった; "got the car to start", "forced him to sign": 署名させた
static bool causeTo(Clause& read, const std::string& verb, const Clause& action, bool isPerson)
{
    // All tests come before the first change, so a false answer leaves `read` whole for `allowTo`.
    if (!isOneOf(verb, {"get", "force"}) || read.group.passive || !action.predicate ||
        !action.predicate->isVerb())
        return false;
    // With an object of its own the action needs both: the person gets に, and the thing is added
    // behind, 夫に台所, as the end of the object. Without one, に is given only to a person who was
    // "got" to do it.
    if (!action.object.empty())
        read.object.add(u"に").add(action.object); // 夫に台所を
    else if (isPerson && verb == "get")
        read.objectTo(u"に");
    read.adopt(action);
    // A person who was got to help did a favour, てもらう. A thing that was got to start, or anybody
    // forced, takes the causative.
    read.say(verb == "get" && isPerson ? Predicate(action.predicate->te() + u"もらう", Predicate::Kind::Godan)
                                       : action.predicate->causative());
    return true;
}

// "Allow the paint to dry", "is intended to protect them", "decided to go"
bool Grammar::allowTo(Clause& read, const EnglishWord& verb, const Infinitive& next) const
{
    const auto isSomebody = [](const EnglishWord& word) {
        return namesPerson(word) || isName(word) || isOf(word, "Person") || word.lemma == "them";
    };
    // Looks through the English words between the verb and "to" by their addresses. So `verb` has
    // to be the very element of the sentence and not a copy, and "to" has to stand behind it.
    if (next.hasObject &&
        causeTo(read, verb.lemma, next.action, std::any_of(&verb + 1, &wordOf(next.number), isSomebody)))
        return true;
    if (next.hasObject && !read.group.passive && isOneOf(verb.lemma, {"persuade", "convince"})) {
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"ように", next.number));
        return true; // "persuaded him to stay": とどまるように彼を説得した
    }
    // Only the command "Allow the paint to dry" means that the reader does it to the thing. A verb
    // missing from `lettings` gives an empty text and goes on to the causative below.
    if (const Text kept(verb.lemma == "allow" && read.imperative && next.action.group.verb
                            ? valueFor(lettings, next.action.group.verb->lemma)
                            : u"");
        !kept.empty() && next.hasObject) { // "Allow the paint to dry": 乾かす
        sayLetting(read, next.action, kept);
    } else if (verb.lemma == "allow" && read.imperative && !read.negative && next.hasObject &&
               next.action.object.empty() && next.action.predicate &&
               next.action.predicate->isVerb()) { // "Allow the engine to idle"
        read.adopt(next.action);
        // The action must have no object of its own, because the causative makes the one who acts
        // its object: "the engine" is what one lets idle.
        read.say(next.action.predicate->causative());
    } else if (read.group.passive && isOneOf(verb.lemma, {"intend", "design"}) && !is(Tag::Be)) {
        read.adverbials.push_back(finish(next.action, Ending::Nominal).add(u"を", next.number));
        read.say(Predicate::of(u"目的とする", "vs-i").progressive()); // "is intended to protect them"
        // 目的とする is active in Japanese although "is intended" is not, so the passive must not be
        // applied to it.
        read.group.passive = false;
    } else if (verb.lemma == "entitle" && next.hasObject && !read.group.passive) { // 請求する権利を与える
        // The person gets に first, since the next statement puts the right, 権利, in the object's
        // place.
        read.objectTo(u"に");
        read.object = finish(next.action, Ending::Attributive).add(u"権利", next.number);
    } else if (verb.lemma == "offer" && !next.hasObject) { // "offered to help": 手伝うと申し出た
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"と", next.number));
        read.say(Predicate::of(u"申し出る", "v1"));
    } else if (verb.lemma == "threaten" && !next.hasObject) { // "threatened to call the police": 呼ぶと脅した
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"と", next.number));
        read.say(Predicate::of(u"脅す", "v5s"));
    } else if (verb.lemma == "pretend" && !next.hasObject) { // "pretended not to hear": 聞こえないふりをした
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"ふりを", next.number));
        read.say(Predicate::of(u"する", "vs-i"));
    } else if (verb.lemma == "teach" && next.hasObject && !read.group.passive) { // "taught me to swim"
        read.objectTo(u"に");
        read.object = finish(next.action, Ending::Nominal).add({}, next.number);
    } else if (isOneOf(verb.lemma, {"allow", "enable"}) && next.hasObject &&
               makesPossible(read, next.action)) {
        // The thing is how it can be done.
    } else if (verb.lemma == "afford" && !next.hasObject) { // "cannot afford to lose it": 失う余裕がない
        read.adverbials.push_back(finish(next.action, Ending::Attributive).add(u"余裕が", next.number));
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
        // 余裕がある already says "can afford", so the modal goes; "cannot" leaves the clause negative
        // and thus gives 余裕がない.
        read.group.modal.clear();
    } else if (isAmong(Words::ActionAsObject, verb.lemma) &&
               !(isOneOf(verb.lemma, {"enable", "choose"}) && read.imperative &&
                 next.hasObject)) { // "decided to go", "allows you to save"
        // Whoever is allowed becomes the doer of the action with が. Without such an object the
        // piece is empty, and the action alone is the object, as in "decided to go".
        read.object.add(next.hasObject ? u"が" : u"").add(finish(next.action, Ending::Nominal));
    } else {
        return false;
    }
    return true;
}

// "press it to save": 保存するために
void Grammar::sayPurpose(Clause& read, const EnglishWord* verb, const Infinitive& next) const
{
    // "Take" and "cost" measure what the action needs, which is のに and not ために. If they have an
    // object, that holds only with "it" as the subject: "He took a pill to sleep" remains a
    // purpose.
    const bool isDuration = verb && isOneOf(verb->lemma, {"take", "cost"}) && // 着くのに1時間かかる
                            (!next.hasObject || (read.subject && read.subject->head == "it"));
    // After verbs of going and coming the stem with に is enough, 手伝いに. A negative or passive
    // action cannot be put that way and falls back to ために.
    const bool isOnWay = verb && !next.action.negative &&
                         !next.action.group.passive && // "came to help": 手伝いに来た
                         isOneOf(verb->lemma, {"go", "come", "go out", "come back", "go back", "come over"});
    // Looks for a person with a bare particle: exactly two pieces, the second being に or には
    // without an English word of its own.
    const auto whom = std::ranges::find_if(read.adverbials, [](const Pieces& phrase) {
        return !phrase.empty() && phrase.list.size() == 2 && phrase.list.back().word == NoWord &&
               (phrase.list.back().text == u"に" || phrase.list.back().text == u"には");
    });
    if (isDuration && verb->lemma == "take" && whom != read.adverbials.end() && read.subject &&
        read.subject->head == "it") { // "It took him a year to write it": 彼は…のに1年かかった
        // The particle goes first, so that only the person is moved into the subject. The emptied
        // phrase is then erased from the adverbials, or it would remain there as an empty entry.
        whom->list.pop_back();
        read.subject = NounPhrase{std::move(*whom), "someone"};
        read.adverbials.erase(whom);
    }
    static constexpr std::pair<std::string_view, std::u16string_view> fetching[] = {
        {"取って来", u"取り"}, {"持って来", u"取り"}, {"連れて来", u"迎え"}};
    Pieces purpose =
        isOnWay ? finish(next.action, Ending::Stem).add(u"に", next.number)
                : finish(next.action, Ending::Attributive).add(isDuration ? u"のに" : u"ために", next.number);
    // Compares whole pieces: the stem 取って来 becomes 取り, and with the に behind it 取りに. For other
    // purposes the lookup is skipped, and nothing is replaced.
    for (Piece& piece : purpose.list) // "went back to get his wallet": 取りに, as one goes to fetch
        if (const Text shorter(isOnWay ? valueFor(fetching, platform::toUtf8(piece.text)) : u"");
            !shorter.empty())
            piece.text = shorter;
    // Only an outermost positive command with an object before "to" opens with its purpose, and
    // only if nothing else already stands before the verb. Everywhere else the purpose is one more
    // adverbial.
    if (read.imperative && !read.negative && depth == 1 && read.before.empty() && next.hasObject)
        read.front.push_back(purpose.add(u"、")); // カーソルを移動するために、キーを使用してください
    else
        read.adverbials.push_back(std::move(purpose));
}

// "… to save the file" behind a verb; false when there is none.
// "asked the man who stood at the door to come in": what he was asked, not why he stood there
bool Grammar::isOfOuterVerb() const
{
    // Walks back to the nearest relative word. Punctuation stops the search as well, since a
    // relative clause is not looked for beyond it.
    std::size_t relative = at;
    while (relative > 0 && words[relative].tag != Tag::Relative && words[relative].tag != Tag::Punctuation)
        --relative;
    const auto begin = words.begin() + static_cast<std::ptrdiff_t>(relative);
    const auto here = words.begin() + static_cast<std::ptrdiff_t>(at);
    // Inside the relative clause the "to" may have its own governor: the word right before it, as
    // in "who wants to", or an earlier "to" that has already begun an infinitive there.
    const bool isInner = earlier(1).tag == Tag::Verb || earlier(1).tag == Tag::Adjective ||
                         earlier(1).tag == Tag::Participle || earlier(1).tag == Tag::Ing ||
                         std::ranges::find(begin, here, Tag::To, &EnglishWord::tag) != here;
    // A finite verb is demanded between the relative word and here; without one the relative
    // clause is not complete, and the "to" cannot yet belong outside.
    if (words[relative].tag != Tag::Relative || isInner || std::none_of(begin, here, isFinite))
        return false;
    // Steps back over the noun phrase that the relative clause describes. In "asked the man who
    // stood at the door to come in" it goes from "who" over "man" and "the" and stops at "asked".
    std::size_t verb = relative;
    while (verb > 0 &&
           (verb == relative || words[verb].tag == Tag::Noun || words[verb].tag == Tag::Determiner ||
            words[verb].tag == Tag::Adjective || words[verb].tag == Tag::Pronoun))
        --verb;
    return isOneOf(words[verb].lemma, {"ask", "tell", "want", "order", "allow", "invite", "advise", "force",
                                       "remind", "use", "expect", "beg", "encourage", "persuade"});
}

// Reads the action first, adjusts it, and then offers it to five readers in turn; what none of
// them takes is a purpose. Their order matters, because some verbs are known to more than one:
// "allow" is tried in `leadTo` before `allowTo`, and "require" in `leadTo` before `orderTo`.
// Without a verb the action goes straight to `sayPurpose`.
bool Grammar::readInfinitive(Clause& read, const EnglishWord* verb)
{
    const std::size_t to = is(Tag::Not) ? 1 : 0; // "told me not to wait"
    if (!is(Tag::To, to) || !(is(Tag::Verb, to + 1) || is(Tag::Be, to + 1) || is(Tag::Have, to + 1) ||
                              is(Tag::Do, to + 1) || is(Tag::Adverb, to + 1)))
        return false;
    // Answering false here leaves `at` on the "to", so that the clause outside can read the
    // infinitive after the relative clause is finished.
    if (depth > 1 && isOfOuterVerb())
        return false;
    at += to;
    // "In order not to" can be a single word of the sentence, so the lemma is searched for "not "
    // as well.
    bool isAvoided = to > 0 || words[at].lemma.find("not ") != std::string::npos; // "in order not to"
    const int number = words[at++].number;
    // In "what do you want to buy" the missing object is that of "buy". The gap is handed on only
    // if the outer verb has no object, and it has to be set before the action is read.
    hasGap = read.hasGap && read.object.empty();
    // Whether there was an object is noted now, because the readers below move it elsewhere while
    // they rewrite the clause.
    Infinitive next{{}, number, isAvoided, !read.object.empty()};
    Clause& action = next.action;
    if (verb && read.group.passive && is(Tag::Be)) { // "is found to be damaged": no order
        VerbGroup infinitive;
        infinitive.begun = true;
        hasGap = false;
        action.lacksSubject = true;
        readVerb(action, infinitive);
    } else {
        action = actionsJoined(isAvoided);
        next.isAvoided = isAvoided;
    }
    // "Not" flips the action: a positive one becomes negative, and one that already was negative
    // becomes positive.
    action.negative = action.negative != isAvoided;
    if (isAvoided)
        leaveOut(action.object, u"任意の"); // "not to leave any bubbles"
    // "Anyone" under "not" means nobody, so 誰でもに becomes 誰にも, tied to the same English word.
    for (Pieces& piece : action.adverbials)
        if (isAvoided && piece.text() == u"誰でもに") // "asked me not to tell anyone"
            piece = Pieces(u"誰にも", piece.list.front().word);
    leaveAnyOut(action);
    // Somebody wishes for a state, "to be happy". する would say that the other one brings it about,
    // so it is changed to なる below unless the state is a way to behave.
    const bool isWished = verb && next.hasObject && isOneOf(verb->lemma, {"want", "like"}) &&
                          action.group.copula && action.predicate && !action.negative;
    const Text wished = isWished ? action.predicate->plain() : Text();
    // The last word read is the adjective. These are things that one does on purpose, so they keep
    // する.
    const bool isDeed = // "I want you to be quiet": 静かにしてほしい
        isOneOf(earlier(1).lemma, {"quiet", "silent", "calm", "nice", "kind", "polite", "honest", "patient",
                                   "gentle", "serious", "brave", "strong"});
    // Cutting the two characters する from 幸せにする leaves 幸せに, to which なる is added.
    if (wished.ends_with(u"にする") && !isDeed) // "I want you to be happy": 幸せになってほしい
        action.predicate = Predicate::of(wished.substr(0, wished.size() - 2) + u"なる", "v5r");
    else if (wished.ends_with(u"くする") && read.object.text() == u"それ") // "I'd like it to be cheaper"
        action.predicate = Predicate::of(wished.substr(0, wished.size() - 2) + u"なる", "v5r");
    else if (wished == u"する" && !isDeed)
        action.predicate = Predicate::of(u"なる", "v5r");
    // Each reader changes `read` when it accepts, and the chain stops right there, so at most one
    // of them has its way.
    const bool isSaid =
        verb && (goOnTo(read, *verb, next) || leadTo(read, *verb, next) || orderTo(read, *verb, next) ||
                 expectTo(read, *verb, next) || allowTo(read, *verb, next));
    if (!isSaid)
        sayPurpose(read, verb, next);
    return true;
}

// "The app lets you share photos": アプリでは写真を共有できる. False when somebody is allowed to.
bool Grammar::letsReader(Clause& read, const Clause& action) const
{
    // Checks everything before it changes anything, because the callers use it as a condition and
    // go on with the same clause when it says no. The style's word for "you" has to be the object,
    // and the subject must be a thing.
    const bool isReader = read.object.text() == pronoun("you", style);
    if (!isReader || !read.subject || read.subject->person || read.subject->pronoun || !action.predicate ||
        !action.predicate->isVerb() || read.group.passive || action.negative)
        return false;
    read.object = action.object;
    read.adopt(action);
    // What allows it becomes the place or means, アプリで, and the reader is not mentioned at all.
    read.subject->pieces.add(u"で");
    read.verbWord = action.verbWord;
    read.verbText = action.verbText;
    // The potential form already says "can", which is why the modal is cleared right after.
    read.predicate = action.predicate->potential();
    read.group.modal.clear();
    return true;
}

// "had my car repaired", but not "has a car made in Japan"
bool Grammar::isDoneByOthers() const
{
    // Counts over the noun phrase to the word behind it. In "my car repaired" `i` ends at 2, on
    // the participle.
    std::size_t i = 0;
    while (is(Tag::Determiner, i) || is(Tag::Adjective, i) || is(Tag::Noun, i) || is(Tag::Pronoun, i))
        ++i;
    // Something known or owned is what one has others work on. "A car made in Japan" has neither
    // mark, so its participle merely describes it.
    const bool isOwn =
        peek() && (isOneOf(words[at].lemma, {"the", "it", "them", "that", "this", "those", "these"}) ||
                   !possessive(words[at].lemma, style).empty());
    // For something new or unknown only verbs of making, fitting and the like count. Their first
    // word is compared, so that "put in" is found as "put", and the participle has to be near the
    // end of its phrase.
    const bool isOrdered = // "had a shed built", "are having a new kitchen put in"
        is(Tag::Participle, i) && (isWord("a") || isWord("an") || isWord("new")) &&
        isOneOf(words[at + i].lemma.substr(0, words[at + i].lemma.find(' ')),
                {"build", "make", "fit", "install", "put", "deliver", "repair", "remove", "print",
                 "translate", "frame", "pull", "send", "cut", "lay", "replace", "sew", "deliver"}) &&
        (atClauseEnd(i + 1) || is(Tag::Adverb, i + 1) || is(Tag::Noun, i + 1) || is(Tag::Coordinator, i + 1));
    if (isOrdered)
        return true;
    // A preposition behind the participle normally makes it a description of the noun. The
    // exceptions are an infinitive "to have", the words "by", "before" and "after", and a theft.
    return is(Tag::Participle, i) && isOwn &&
           (!is(Tag::Preposition, i + 1) || earlier(2).tag == Tag::To || isWord("by", i + 1) ||
            isWord("before", i + 1) || isWord("after", i + 1) || isWord("steal", i));
}

// "let us have your decision", "let us know", "keep us informed of the progress"
bool Grammar::readNews(Clause& read, const EnglishWord& verb)
{
    if (verb.lemma == "let" && (read.imperative || read.question) && is(Tag::Have) &&
        beginsNoun(1)) { // "let us have your decision"
        ++at;
        // The receiver gets に before the wanted thing takes over the object.
        read.objectTo(u"に");
        const NounPhrase wanted = nounPhrase(false);
        read.object = wanted.pieces;
        // A decision or an answer is made known, 知らせる; anything else, such as a copy, has to be
        // sent, 送る.
        const bool isSaid =
            isOneOf(wanted.head, {"decision", "answer", "reply", "opinion", "comment", "view"});
        read.say(isSaid ? Predicate::of(u"知らせる", "v1") : Predicate::of(u"送る", "v5r"));
        return true;
    }
    if (verb.lemma == "let" && isWord("know")) { // "let us know"
        ++at;
        read.objectTo(u"に");
        read.say(Predicate::of(u"知らせる", "v1"));
        if ((isWord("what") || isWord("which")) && is(Tag::Noun, 1) && endsAsSubject(2)) {
            read.object = askedClause(); // "let me know what time your train leaves"
            return true;
        }
        // A modal further on shows that "when" asks for a time, as in "when it will be shipped".
        // "Let us know when it arrives" has none and remains a condition, so it is not read here.
        const bool asksWhen = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                          [](const EnglishWord& word) { return word.tag == Tag::Modal; });
        if (isWord("when") && beginsNoun(1) && asksWhen) { // "let us know when it will be shipped"
            const int when = words[at++].number;
            Clause asked = clause();
            // Put in front of the clause's other times, since the question word leads.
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
    return false;
}

// "had him wash the car": 彼に車を; "got him to help me": 彼に, as it is oneself whom he helps
static void askSomebody(Clause& read, const Clause& action)
{
    // Who speaks of himself here: the subject, or あなた in a command. An object of the action that
    // reads the same need not be said, so only the helper is left, with に.
    const Text self = read.subject ? read.subject->pieces.text() : read.imperative ? u"あなた" : u"";
    if (action.object.empty() || action.object.text() == self)
        read.objectTo(u"に");
    else
        read.object.add(u"に").add(action.object);
    read.adopt(action);
    read.sense = action.sense;
    read.senseJoint = action.senseJoint;
}

// "have an electrician check the circuit", "have it checked", "have only three units left"
bool Grammar::readArranged(Clause& read)
{
    // A base form right behind a person or a party means that somebody is asked to act. Behind a
    // thing it does not count.
    const bool isAsked = is(Tag::Verb) && words[at].form == EnglishForm::Base &&
                         (earlier(1).isPerson || isAmong(Words::Person, earlier(1).lemma) ||
                          isAmong(Words::Party, earlier(1).lemma));
    if (isAsked) { // "have an electrician check the circuit"
        // Noted before the clause is read, as `at` will then be past the verb.
        const int asked = words[at].number;
        Clause action = clause(false);
        if (!action.predicate)
            return false;
        askSomebody(read, action);
        read.say(Predicate(action.predicate->te() + u"もらう", Predicate::Kind::Godan));
        read.verbWord = asked;
        return true;
    }
    // Tested before the other participles, which would make a service of it, as if somebody were
    // asked to leave the units over.
    if (is(Tag::Participle) && words[at].surface == u"left") {
        read.verbWord = words[at++].number; // "have only three units left"
        read.objectTo(u"が");
        read.say(Predicate::of(u"残る", "v5r").progressive());
        return true;
    }
    if (is(Tag::Participle)) {
        const EnglishWord& done = words[at++];
        if (isWord("by") && beginsNoun(1)) { // "have it checked by a mechanic"
            const int by = words[at++].number;
            read.adverbials.push_back(nounPhrase(true).pieces.add(u"に", by));
        }
        // These phrases tell where or when the deed happened, so they are read along with it and
        // get its verb as a guide.
        while (is(Tag::Preposition) && beginsNoun(1)) // "had her purse stolen on the train"
            readAdverbial(read, &done);
        // Harm is suffered and takes the passive, 盗まれた. Everything else was ordered and takes
        // てもらう, as in 修理してもらう.
        const bool isLoss = isOneOf(done.lemma, {"steal", "break", "damage", "take away", "destroy", "ruin",
                                                 "hack", "cancel", "delay", "reject"});
        read.say(isLoss ? verbOf(done, true).passive() // "had my bike stolen": 盗まれた
                        : Predicate(verbOf(done, true).te() + u"もらう", Predicate::Kind::Godan));
        read.verbWord = done.number;
        return true;
    }
    return false;
}

// "lets you share", "let it cool", "never let children play"
bool Grammar::readLetting(Clause& read)
{
    // This and the next value look at the word before the action. They have to be taken before
    // `clause` moves `at` away from it.
    const std::string receiver = earlier(1).lemma;
    const bool thing = !earlier(1).isPerson && !isAmong(Words::Person, earlier(1).lemma);
    Clause action = clause(false);
    if (isToReader && letsReader(read, action))
        return true;
    // Only a bare "go" means releasing. With a place, an object or a time, as in "let him go
    // home", it is a real going and is handled as permission below.
    if (action.group.verb && action.group.verb->lemma == "go" && action.adverbials.empty() &&
        action.object.empty() && action.times.empty()) { // "let the mouse go": 放す
        read.say(Predicate::of(u"放す", "v5s"));
        return true;
    }
    // Limited to things: a person who is let rest is not 寝かせる like dough.
    if (const Text kept(thing && action.group.verb ? valueFor(lettings, action.group.verb->lemma) : u"");
        !kept.empty()) { // "let it cool": 冷ます
        sayLetting(read, action, kept);
        return true;
    }
    // Somebody gives leave to somebody. "It" as the subject or a thing as the receiver does not
    // count.
    const bool isPermission = read.subject && (read.subject->person || read.subject->pronoun) &&
                              read.subject->head != "it" && !thing;
    // The favour is done to the speaker by another, which calls for くれる. With "I" or "we" as the
    // subject the speaker would do it to himself.
    const bool isForUs =
        isPermission && isOneOf(receiver, {"me", "us"}) && !isOneOf(read.subject->head, {"i", "we"});
    const bool isAllowed = read.negative || read.imperative || isPermission || (thing && read.lacksSubject);
    if (isAllowed && action.predicate &&
        action.predicate->isVerb()) { // "never let children play", "without letting it boil"
        read.adopt(action);
        if (isForUs) // "let me go home": 帰らせてくれた
            read.object = {};
        // Two objects cannot stand side by side, so the person goes to に when the action has an
        // object of its own; otherwise he stays the object of the causative.
        if (!action.object.empty() && !read.object.empty())
            read.adverbials.push_back(std::move(read.object).add(u"に"));
        if (!action.object.empty())
            read.object = action.object;
        // A verb that already ends in せる, such as 寝かせる, must not be made causative a second time.
        const bool isCausative = action.predicate->plain().ends_with(u"せる"); // 寝かせる
        const Predicate allowed = isCausative ? *action.predicate : action.predicate->causative();
        read.say(isForUs ? Predicate(allowed.te() + u"くれ", Predicate::Kind::Ichidan) : allowed);
        return true;
    }
    // What is left is a thing that makes something possible: the object can do it, が with the
    // potential form, and ように with する says that it was brought about. A negative action keeps its
    // form.
    if (action.predicate && !action.negative)
        action.predicate = action.predicate->potential();
    read.object.add(u"が").add(finish(action, Ending::Attributive));
    read.objectTo(u"ように");
    read.predicate = Predicate::of(u"する", "vs");
    return true;
}

// "make the event a success", "made me wait"
bool Grammar::readMaking(Clause& read)
{
    if (isWord("a") && isWord("success", 1)) { // "make the event a success"
        read.verbWord = words[at + 1].number;
        at += 2;
        read.say(Predicate::of(u"成功させる", "v1"));
        return true;
    }
    // A time is kept out, as it is not what the object was turned into.
    if (is(Tag::Determiner) && beginsNoun() && !beginsTime()) { // "made the world a better place"
        read.complement = nounPhrase(true).pieces.add(u"に");
        read.say(Predicate::of(u"する", "vs-i"));
        readWhatItIs(read);
        return true;
    }
    const bool isDeed = is(Tag::Verb) || is(Tag::Do) || is(Tag::Have);
    if (!isDeed || words[at].form != EnglishForm::Base)
        return false;
    // Kept by reference because `clause` moves `at`; its lemma and number are still needed below.
    const EnglishWord& action = words[at]; // "made me wait"
    Clause done = clause(false);
    if (!done.predicate)
        return false;
    // With an object of its own, or with "feel", the action pushes the person into に. `exchange`
    // stores the action's object in the same step, even if it is empty.
    if (!done.object.empty() || action.lemma == "feel") // "made me feel special": 私に
        read.adverbials.push_back(std::exchange(read.object, done.object).add(u"に"));
    if (isOneOf(action.lemma, {"look", "seem", "appear"}) && !done.adverbials.empty() &&
        done.object.empty()) {
        // 見せる replaces a causative of "look". Its complement is taken out of the adverbials before
        // `adopt`, so that 大きく is not said twice.
        read.complement = done.adverbials.back(); // "made the room look bigger": 部屋を大きく見せた
        done.adverbials.pop_back();
        read.adopt(done);
        read.say(Predicate::of(u"見せる", "v1"));
        read.verbWord = action.number;
        return true;
    }
    if (action.lemma == "feel" && !done.adverbials.empty() && done.object.empty() &&
        done.complement.empty()) {
        // The feeling is the first adverbial of the inner clause. It becomes the complement and is
        // erased there for the same reason as above.
        read.complement = done.adverbials.front(); // "made him feel safe": 彼を安全に感じさせた
        done.adverbials.erase(done.adverbials.begin());
    }
    read.adopt(done);
    read.say(done.predicate->causative());
    read.verbWord = action.number;
    return true;
}

// "lets you share", "made me wait", "had the car repaired", "may result in injury"
bool Grammar::readCausedAction(Clause& read, const EnglishWord& verb)
{
    // The one pattern here that works without an object: "result in" brings its own. All others
    // need somebody or something before the action.
    if (verb.lemma == "result" && read.object.empty() && isWord("in") && beginsNoun(1)) {
        ++at;
        read.object = nounPhrase(true).pieces;
        read.say(Predicate::of(u"もたらす", "v5s"));
        return true;
    }
    if (read.object.empty())
        return false;
    // Comes before the rules for "let", since "let us know" would otherwise be read as leave to
    // know.
    if (readNews(read, verb))
        return true;
    if (verb.lemma == "help" && is(Tag::Verb) &&
        words[at].form == EnglishForm::Base) { // "help us improve it"
        const Clause action = clause(false);
        // Who is helped is the doer of the action inside the object: 私が引っ越すの.
        read.object.add(u"が").add(finish(action, Ending::Attributive)).add(u"の");
        // 手伝う is lending a hand, which takes a person. A tool or a measure only makes things
        // easier and gets 助ける.
        const bool isDoneTogether =
            read.lacksSubject || read.question || // "helped me move": 手伝う
            (read.subject && (read.subject->person || read.subject->pronoun) && read.subject->head != "it");
        read.say(isDoneTogether ? Predicate::of(u"手伝う", "v5u") : Predicate::of(u"助ける", "v1"));
        return true;
    }
    if (verb.tag == Tag::Have)
        return readArranged(read);
    // "Let me help" offers something and asks for no leave, so it is not read as letting.
    const bool isOffer = read.imperative && isOneOf(earlier(1).lemma, {"me", "us"}); // "let me help"
    if (verb.lemma == "let" && (is(Tag::Verb) || is(Tag::Have) || is(Tag::Do) || is(Tag::Be)) && !isOffer)
        return readLetting(read);
    return verb.lemma == "make" && readMaking(read);
}

// "saw him crossing the street"
bool Grammar::readSeenAction(Clause& read, const EnglishWord& verb)
{
    if (read.object.empty() && read.group.passive && is(Tag::Ing) &&
        (isAmong(Words::Perceiving, verb.lemma) || verb.lemma == "catch")) {
        read.object =
            finish(clause(false), Ending::Attributive).add(u"の"); // "was seen leaving": 出るのを見られた
        if (verb.lemma == "catch") // "was caught stealing apples": 盗むのを見つかった
            read.say(Predicate::of(u"見つかる", "v5r"));
        return true;
    }
    // After a noun, as in "found the man sleeping", the -ing form may just describe it, so "find"
    // counts only behind a pronoun.
    const bool isCaught =
        (isOneOf(verb.lemma, {"catch", "spot"}) ||
         (verb.lemma == "find" && earlier(1).tag == Tag::Pronoun)) && // "found him sleeping"
        is(Tag::Ing);                                                 // "caught him looking at it"
    if (read.object.empty() || (!isCaught && !isAmong(Words::Perceiving, verb.lemma)) ||
        (!is(Tag::Ing) && !(is(Tag::Verb) && words[at].form == EnglishForm::Base)))
        return false; // "Watching films helps me relax"
    const bool goesOn = is(Tag::Ing);
    Clause seen = clause(false);
    if (!seen.predicate)
        return false;
    read.sense = nullptr; // "saw my father cry": no meeting
    if (isCaught)
        read.say(Predicate::of(u"見つける", "v1"));
    // An -ing form was seen under way, 渡っているの; a base form was seen as a whole, 渡るの.
    if (goesOn)
        seen.predicate = seen.predicate->progressive();
    read.object.add(u"が").add(finish(seen, Ending::Attributive)).add(u"の");
    if (isOneOf(read.group.modal, {"can", "could"}) && isOneOf(verb.lemma, {"hear", "see"})) {
        // "Could" carried the past, which has to be saved before the modal is cleared. 聞こえる and
        // 見える contain the "can" themselves and take が for what is perceived.
        read.past = read.past || read.group.modal == "could"; // "I can hear someone crying": 聞こえる
        read.objectTo(u"が");
        read.group.modal.clear();
        read.say(verb.lemma == "hear" ? Predicate::of(u"聞こえる", "v1") : Predicate::of(u"見える", "v1"));
    }
    return true;
}

// "sat reading a book": 座って本を読んでいた; "came running": 走って来た
bool Grammar::joinsDeed(Clause& read, const EnglishWord& verb)
{
    const bool stays = isOneOf(verb.lemma, {"sit", "stand", "lie", "stay up", "sit down", "stay", "wait",
                                            "keep-late-hours", "lie in bed", "stay awake", "lie down"});
    const bool moves = isOneOf(verb.lemma, {"come", "run", "walk", "arrive", "leave", "return", "come back",
                                            "run away", "go away", "walk away", "go home", "come home",
                                            "drive around", "walk around", "drive", "wander"});
    if (!stays && !moves)
        return false;
    Clause deed = clause(false);
    // The deed only accompanies the main verb, so it must be finished neither as a command nor as
    // a noun.
    deed.imperative = deed.gerund = false;
    if (!deed.predicate || !deed.predicate->isVerb())
        return false;
    if (moves) {
        // With verbs of moving the main verb stays the predicate, and the deed stands before it in
        // the て form: 走って + 来た.
        read.before.add(finish(deed, Ending::Te));
        return true;
    }
    const Predicate state = verbOf(verb, false);
    // With verbs of staying it is the other way round. A copy without subject and front gives the
    // words that belong to the posture; they are written out with 座って into `before`, while subject
    // and front stay with `read`.
    Clause before = read;
    before.subject.reset();
    before.front.clear();
    read.before = arguments(before, false).add(state.te(), verb.number);
    // From here on the clause belongs to the deed: its objects and adverbials replace those just
    // written out, which would otherwise be said twice.
    read.adverbials = deed.adverbials;
    read.times = deed.times;
    read.object = deed.object;
    read.complement = deed.complement;
    read.verbWord = deed.verbWord;
    // One goes on with the deed while staying, so it is put in its lasting form: 読んでいた.
    read.say(lasting(*deed.predicate));
    return true;
}

// "stop running, jumping and shouting"
bool Grammar::readActions(Clause& read, bool passive)
{
    // Works with a passive "catch" only; the other -ing forms behind a passive are turned down
    // further below.
    if (passive && is(Tag::Ing) && earlier(1).lemma == "catch") { // "was caught stealing": 盗んでいるところを
        Clause deed = clause(false);
        deed.imperative = deed.gerund = false;
        if (!deed.predicate)
            return false;
        deed.predicate = lasting(*deed.predicate);
        read.adverbials.push_back(finish(deed, Ending::Attributive).add(u"ところを"));
        // 見つかる already means being found, so the passive must not be added to it.
        read.group.passive = false;
        read.say(Predicate::of(u"見つかる", "v5r"));
        return true;
    }
    // A single -ing word at the end that tells in which mood something was done. Verbs for which
    // it is the object or the thing perceived are kept out, so "keeps crying" and "heard him
    // crying" are read elsewhere.
    const bool isMood = // "left the room crying": 泣きながら
        is(Tag::Ing) && atClauseEnd(1) && !passive && read.group.verb &&
        isOneOf(words[at].lemma, {"laugh", "cry", "scream", "smile", "shout", "whistle", "sing"}) &&
        (!read.object.empty() || !read.adverbials.empty()) && phaseOf(read.group.verb->lemma).empty() &&
        !isAmong(Words::Perceiving, read.group.verb->lemma) &&
        !isOneOf(read.group.verb->lemma,
                 {"stop", "like", "love", "hate", "enjoy", "start", "catch", "remember", "leave"});
    // "Leave" is barred above but accepted here with fewer words, and it needs neither object nor
    // adverbial: "left smiling".
    const bool isLeaving = is(Tag::Ing) && read.group.verb && read.group.verb->lemma == "leave" &&
                           atClauseEnd(1) && isOneOf(words[at].lemma, {"laugh", "cry", "smile", "shout"});
    if (isMood || isLeaving) {
        read.adverbials.push_back({verbOf(words[at], false).stemForm() + u"ながら", words[at].number});
        ++at;
        return true;
    }
    // Verbs that can be followed by a deed even without an object, as in "fell asleep reading".
    const bool isSpan = read.group.verb &&
                        isOneOf(read.group.verb->lemma, {"spend", "stay up", "fall asleep", "fall", "slip"});
    if (is(Tag::Ing) && !passive && read.group.verb &&
        (!read.object.empty() || isSpan) && // "hurt his back lifting a box"
        isOneOf(read.group.verb->lemma,
                {"use up", "use",   "lose",  "find",    "make",        "hurt", "injure", "break",
                 "cut",    "burn",  "twist", "sprain",  "strain",      "pull", "bump",   "hit",
                 "spend",  "waste", "pass",  "stay up", "fall asleep", "fall", "slip"})) {
        Clause deed = clause(false);
        deed.imperative = deed.gerund = false;
        if (!deed.predicate)
            return false;
        // With the verbs of spending time the deed is how the time went. With all others it is
        // what was going on when something happened.
        const bool isMeanwhile =
            !isOneOf(read.group.verb->lemma, {"spend", "waste", "pass", "stay up"}); // 読んで過ごした
        // In "hurt his back lifting a box" the lifting was under way, so the lasting form is used;
        // 、 then sets it apart from the mishap.
        if (isMeanwhile)
            deed.predicate = lasting(*deed.predicate);
        // 読む wants something that is read. Without an object 読書する says the same alone.
        if (deed.object.empty() && deed.predicate->plain() == u"読む") // "spent the morning reading"
            deed.say(Predicate::of(u"読書する", "vs"));
        if (const Text span = read.adverbials.empty() ? Text() : read.adverbials.back().text();
            !isMeanwhile &&
            (span.ends_with(u"ずっと") || span.ends_with(u"一日中"))) { // 午後ずっと寝て過ごした
            // A span such as 午後ずっと is moved in front of the deed, since it covers the deed as well
            // as the passing of time.
            read.before.add(read.adverbials.back()).add(u"、");
            read.adverbials.pop_back();
        }
        read.before.add(finish(deed, Ending::Te)).add(isMeanwhile ? u"、" : u"");
        if (read.group.verb->lemma == "spend")
            read.say(Predicate::of(u"過ごす", "v5s"));
        return true;
    }
    // From here on the -ing form itself is what the verb is about, so nothing else may already be
    // the object.
    if (!read.object.empty())
        return false;
    if (is(Tag::Punctuation) && isWord(":") && peek(1) && read.group.verb == nullptr) {
        ++at; // "comprising: a sensor"
        return true;
    }
    // "Being" and "having" are tagged as forms of "be" and "have" and not as -ing words, so they
    // are recognised by their form, and only behind verbs that take a deed as their object.
    const bool isSuffered = // "hate being treated like a child"
        (is(Tag::Be) || is(Tag::Have)) && words[at].form == EnglishForm::Ing && read.group.verb &&
        isOneOf(read.group.verb->lemma,
                {"hate", "like", "love", "enjoy", "avoid", "risk", "mind", "dislike", "remember", "resent",
                 "regret", "fear", "deny", "report", "stand", "stop", "start", "prefer"});
    const bool isDenied = is(Tag::Not) && is(Tag::Ing, 1); // "regret not going": 行かなかったこと
    if ((!is(Tag::Ing) && !isSuffered && !isDenied) || passive)
        return false;
    at += isDenied ? 1 : 0;
    const std::string verb = read.group.verb ? read.group.verb->lemma : std::string();
    // True for a subject noun that is not a person. A pronoun does not count, not even "it".
    const bool isIt = read.subject && !read.subject->person && !read.subject->pronoun;
    if (isOneOf(verb, {"stop", "cease"}) && isIt && !read.negative) { // "stops flashing": 点滅しなくなる
        const Clause action = clause(false);
        if (!action.predicate)
            return false;
        read.adopt(action);
        read.object = action.object;
        // "Turn" without an object is a thing going round, so 回る is used instead of whatever was
        // chosen for the verb.
        const bool turns = action.group.verb && action.group.verb->lemma == "turn" && action.object.empty();
        const Predicate end = turns ? Predicate::of(u"回る", "v5r") : *action.predicate;
        // The negative in its adverbial form is followed by なる: 点滅しなく + なる.
        read.say(Predicate::of(end.negative().stemForm() + u"なる", "v5r"));
        return true;
    }
    if (const Text phase = phaseOf(verb); !phase.empty()) { // "keeps flashing": 点滅し続ける
        const Clause action = clause(false);
        if (!action.predicate || !action.predicate->isVerb())
            return false;
        read.adopt(action);
        read.object = action.object;
        read.quoted = action.quoted; // "keeps telling me that he is fine"
        // These deeds are over in a moment and cannot be stretched with 続ける. They happen again and
        // again instead, so 何度も is added, and the verb stays as it is.
        const bool isMoment =
            verb == "keep" && action.group.verb && // "keeps losing it": 何度もなくす
            isOneOf(action.group.verb->lemma,
                    {"lose",      "forget",     "drop",        "miss",     "break",      "fall",
                     "interrupt", "fail",       "stop",        "crash",    "freeze",     "stall",
                     "jam",       "trip",       "cut out",     "restart",  "disconnect", "switch off",
                     "turn off",  "shut down",  "slip",        "come off", "fall off",   "fall out",
                     "go out",    "come loose", "forget about"});
        if (isMoment)
            read.adverbials.push_back({u"何度も", read.group.verb->number});
        read.say(isMoment ? *action.predicate
                          : Predicate(action.predicate->stemForm() + phase, Predicate::Kind::Ichidan));
        return true;
    }
    if (verb == "end up") { // "ended up staying at home": 結局家にいた
        const Clause action = clause(false);
        if (!action.predicate)
            return false;
        read.adopt(action);
        read.object = action.object;
        read.complement = action.complement;
        read.adverbials.push_back({u"結局", read.group.verb->number});
        // The deed carries the sentence, and "end up" survives only as 結局, tied to its own word.
        read.verbWord = action.verbWord;
        read.say(*action.predicate);
        return true;
    }
    if (verb == "try" && read.group.verb->tag != Tag::Be) { // "Try opening it": 開けてみる
        const Clause action = clause(false);
        if (!action.predicate || !action.predicate->isVerb())
            return false;
        read.adopt(action);
        read.object = action.object;
        read.complement = action.complement;
        // "Try opening it" is an experiment, て + みる. In the negative even the attempt is ruled
        // out, so it gets ～しようとする like "try to open".
        read.say(read.negative
                     ? withModal(u"～しようとする", *action.predicate, false) // "Don't try opening it"
                     : Predicate(action.predicate->te() + u"み", Predicate::Kind::Ichidan));
        return true;
    }
    // Reached only after the verbs with a fixed reading have had their turn, and before the -ing
    // form is taken for an object.
    if (read.group.verb && joinsDeed(read, *read.group.verb))
        return true;
    if (verb == "take turns") { // "took turns driving": 交代で運転した
        const Clause action = clause(false);
        if (!action.predicate)
            return false;
        read.adopt(action);
        read.object = action.object;
        read.adverbials.push_back({u"交代で", read.group.verb->number});
        read.verbWord = action.verbWord;
        read.say(*action.predicate);
        return true;
    }
    // Things that stop were handled above with なくなる; here somebody gives up a habit, やめる, and the
    // deed with の is its object.
    if (isOneOf(verb, {"stop", "quit", "give up"}) && !read.group.passive) { // "Stop teasing her"
        read.object = finish(clause(false), Ending::Attributive).add(u"の");
        read.say(Predicate::of(u"やめる", "v1"));
        return true;
    }
    // What one remembers, regrets, denies or admits lies in the past, even if the -ing form does
    // not show it. A command is left out.
    const bool isOver = isOneOf(verb, {"remember", "regret", "deny", "admit"}) && !read.imperative;
    Clause action = clause(false);
    action.negative = action.negative != isDenied;
    action.past = action.past || isOver; // "don't remember meeting him": 会ったこと
    read.object = finish(action, Ending::Nominal);
    // The rest of the row: a step of 1 goes over a comma, a step of 2 over a comma with "and".
    // Each further deed becomes a noun phrase of its own behind 、, and together they form one
    // object.
    while (is(Tag::Punctuation) && (is(Tag::Ing, 1) || (is(Tag::Coordinator, 1) && is(Tag::Ing, 2)))) {
        at += is(Tag::Coordinator, 1) ? 2 : 1;
        read.object.add(u"、").add(finish(clause(false), Ending::Nominal));
    }
    return true;
}

} // namespace translation::ej
