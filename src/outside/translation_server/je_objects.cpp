// What stands behind an English verb: persons, the object, adverbs and all with a preposition.
#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_mentions.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

// How the object is in the end: "turn the box upside down"
constexpr std::string_view resultWords[] = {
    "close",      "halfway",  "together", "apart",    "upside down", "into installments", "waiting",
    "inside out", "downward", "upward",   "in three", "in half",     "for a walk",        "wrong",
    "by hand",    "wet",      "inward",   "outward",  "on hold",     "in the shade"};

// "turn it on", but "step on it"
bool isSeparable(std::string_view verb)
{
    // This test must come before the next one: "open and close" ends with "close" and would
    // otherwise pass as separable.
    if (verb.find(" and ") != verb.npos) // "open and close"
        return false;
    // Comes before the count of blanks, since "turn upside down" has two of them and would fail
    // there.
    if (std::ranges::any_of(resultWords, [&](std::string_view ending) { return verb.ends_with(ending); }))
        return true;
    // The last blank must also be the first, so one-word verbs and verbs of three or more words,
    // such as "make use of", are turned down here.
    const std::size_t blank = verb.rfind(' ');
    if (blank == verb.npos || verb.find(' ') != blank)
        return false;
    // Both halves decide. "turn on" has "on" at the end and "turn" is not excluded, so it is
    // separable; "step on" has the same ending but "step" is on the second list, so its object
    // stays behind the whole verb.
    return isOneOf(verb.substr(blank + 1), {"on", "off", "out", "up", "down", "in", "away", "back", "over",
                                            "close", "halfway", "together", "apart"}) &&
           !isOneOf(verb.substr(0, blank),
                    {"get", "be", "come", "go", "work", "rely", "step", "sit", "stand", "lean", "look", "run",
                     "fall", "break", "boil", "light", "build", "insist", "focus"});
}

// "put it on", "bring your hand close": the last word of the verb stands behind the object.
void insertObject(const English& object, std::string_view verb, English& said)
{
    // A pronoun has to go between the parts of a separable verb, while a longer object may follow
    // them. An object of more than one piece is not short, whatever its text.
    const bool isShort =
        object.pieces.list.size() == 1 &&
        isOneOf(platform::toUtf8(object.pieces.text()), {"it", "them", "me", "him", "her", "us", "you"});
    // The ending must be shorter than the verb, so that "close" by itself is a plain verb and only
    // "bring close" has a result. Verbs joined with "and" are left whole here as well as in
    // isSeparable.
    const auto result = std::ranges::find_if(resultWords, [&](std::string_view ending) {
        return verb.ends_with(ending) && verb.size() > ending.size() && verb.find(" and ") == verb.npos;
    });
    const bool isResult = result != std::end(resultWords);
    // A result is moved as a whole, so "turn upside down" gives "upside down" and not just "down".
    // For other verbs it is the last word; without a blank, npos + 1 is 0 and the whole verb is
    // taken.
    const Text last = platform::fromUtf8(isResult ? *result : verb.substr(verb.rfind(' ') + 1));
    // A result lets any object in between, a separable verb just a pronoun. The last piece must
    // really end with a blank and the word to be moved: the verb may have been said in another
    // shape, or something may have been said after it.
    const bool isSplit = !said.empty() && (isResult || (isShort && isSeparable(verb))) &&
                         said.pieces.list.back().text.ends_with(u" " + last);
    if (!isSplit) {
        said.say(object);
        return;
    }
    // The number is copied out first because saying the object can grow the list and leave the
    // reference dangling. Traced with "turn on" and "it": the text has 7 characters, 7 - 2 - 1
    // leaves "turn", then "it" and "on" follow, and "on" keeps the number of the piece it was cut
    // from.
    Piece& verbs = said.pieces.list.back();
    const int word = verbs.word;
    verbs.text.resize(verbs.text.size() - last.size() - 1);
    said.say(object).say(last, word);
}

// 掃除機で吸い取る: any will do
bool isTool(const Nominal& noun)
{
    // Anything before or behind the noun singles out a certain tool, so the test asks for the bare
    // noun. sayCircumstance uses the answer to choose how asObject names a part with で.
    return noun.head && noun.before.empty() && noun.behind.empty() &&
           isAmong(noun.head->base,
                   {"ドライバー", "クランプ", "掃除機",   "布",       "ケーブル", "ブラシ",     "はさみ",
                    "カッター",   "定規",     "針",       "ひも",     "テープ",   "スポンジ",   "タオル",
                    "ハンマー",   "やすり",   "レンチ",   "スパナ",   "ペンチ",   "ピンセット", "綿棒",
                    "フック",     "ロープ",   "スプーン", "しゃもじ", "ふきん",   "雑巾",       "ナイフ",
                    "包丁",       "棒",       "のこぎり", "石けん",   "石鹸",     "ネジ",       "ねじ",
                    "釘",         "ワイヤー", "ライター", "フォーク"});
}

// "necessary for assembly"
bool isFitness(const English& complement)
{
    // The whole complement has to match, so "very important" is not found here and its part with に
    // gets its preposition elsewhere.
    return isOneOf(platform::toUtf8(complement.pieces.text()),
                   {"necessary", "required", "suitable", "sufficient", "effective", "important", "useful",
                    "convenient", "harmful", "essential", "unsuitable", "optimal", "good"});
}

// "without poking it with a needle"
bool isClause(const English& way)
{
    // Decides whether an adverbial goes to the very end of the sentence in sayCircumstances. The
    // first group of openings is enough by itself; the words below also open short phrases, so
    // they need a pronoun or some length as well.
    const Text text = way.pieces.text();
    // Blanks are counted, not words, so three blanks mean at least four words: "with a needle" has
    // two and is no clause, "until the ice has melted" has four and is one. The type is signed
    // like the result of std::ranges::count.
    constexpr std::ptrdiff_t ManyWords = 3;
    if (text.starts_with(u"so that ") || text.starts_with(u"without ") || text.starts_with(u"except ") ||
        text.starts_with(u"unless ") || text.starts_with(u"even if "))
        return true;
    const std::string first = platform::toUtf8(text.substr(0, text.find(u' ')));
    // The minimum keeps substr in range when the text is a single word, where first.size() + 1
    // would lie past the end and throw. The size is in UTF-8 bytes while the text is in UTF-16
    // units; they agree for the plain English words looked for.
    const std::string rest = platform::toUtf8(text.substr(std::min(first.size() + 1, text.size())));
    // A pronoun right after the first word shows a subject, so "before it rains" is a clause
    // although it has just two blanks.
    const bool hasPronoun = // "before it rains"
        isOneOf(std::string_view(rest).substr(0, rest.find(' ')),
                {"it", "he", "she", "they", "you", "I", "we"});
    return isOneOf(first, {"while", "with", "until", "when", "if", "before", "after", "because"}) &&
           (hasPronoun || std::ranges::count(text, u' ') >= ManyWords); // "work abroad if he graduates"
}

// "10%増加した"
bool isDifference(const Clause& clause, const Nominal& part)
{
    // Needs a bare amount and a verb of change together. 回, 年 and 年間 are left out of the counters,
    // so 3年間増加した is not read as the size of the increase. sayTime uses this to keep "for" away,
    // sayCircumstance to say "by".
    return part.particle.empty() && part.head &&
           (isOneOf(part.head->base, {"%", "％", "パーセント", "ポイント", "週間", "日間", "か月"}) ||
            (part.head->counter && !isOneOf(part.head->base, {"回", "年", "年間"}))) &&
           isOneOf(clause.verb, {"extend",      "postpone",
                                 "raise",       "lower",
                                 "cut",         "reduce",
                                 "exceed",      "surpass",
                                 "fall below",  "increase",
                                 "rise",        "fall",
                                 "decrease",    "grow",
                                 "drop",        "decline",
                                 "delay",       "be late",
                                 "be delayed",  "be brought forward",
                                 "move up",     "shorten",
                                 "push up",     "improve",
                                 "fall behind", "fall behind schedule"});
}

// "Remove it", where "remove" alone says nothing; but "eat", "sign" and "marry" stand alone.
const std::unordered_set<std::string_view> neverAlone = {
    "abandon",     "accept",       "acquire",    "add",         "adjust",      "admit",     "allow",
    "approve",     "assemble",     "assign",     "attach",      "authorize",   "avoid",     "bend",
    "borrow",      "bring",        "bring back", "bring close", "build",       "buy",       "carry",
    "carry out",   "cause",        "choose",     "clean",       "compress",    "configure", "confirm",
    "contain",     "copy",         "correct",    "cover",       "create",      "crush",     "cut off",
    "damage",      "deduct",       "delete",     "deliver",     "describe",    "detach",    "disable",
    "disassemble", "discard",      "disclose",   "disconnect",  "discover",    "display",   "dispose of",
    "distribute",  "eat",          "empty",      "enable",      "enclose",     "encrypt",   "enlarge",
    "erase",       "establish",    "examine",    "execute",     "extend",      "fasten",    "fill in",
    "fill out",    "find",         "forget",     "forward",     "get",         "give",      "grant",
    "hand",        "hand in",      "hand over",  "handle",      "hang up",     "hate",      "hide",
    "hold",        "hold down",    "ignore",     "implement",   "include",     "insert",    "inspect",
    "install",     "introduce",    "invent",     "keep",        "leave out",   "lift",      "lift up",
    "like",        "load",         "lock",       "unlock",      "look for",    "look up",   "loosen",
    "lose",        "love",         "lower",      "make",        "make use of", "mean",      "mix",
    "modify",      "mount",        "need",       "obtain",      "omit",        "overwrite", "paste",
    "peel",        "permit",       "pick up",    "place",       "plug in",     "pour",      "press",
    "prevent",     "print",        "print out",  "produce",     "protect",     "provide",   "publish",
    "purchase",    "put",          "put away",   "put back",    "put down",    "put in",    "put on",
    "put out",     "put together", "put up",     "raise",       "read",        "receive",   "recommend",
    "record",      "recover",      "reduce",     "refer to",    "reject",      "remove",    "rename",
    "replace",     "resolve",      "restore",    "return",      "reveal",      "revise",    "say",
    "scratch",     "select",       "sell",       "send",        "send back",   "set up",    "shorten",
    "show",        "skip",         "soak",       "solve",       "spread",      "sprinkle",  "store",
    "submit",      "supply",       "switch off", "switch on",   "take away",   "take off",  "take out",
    "throw away",  "tighten",      "touch",      "translate",   "turn off",    "turn on",   "turn over",
    "twist",       "undo",         "uninstall",  "unload",      "unplug",      "update",    "upload",
    "use",         "verify",       "want",       "wash",        "wear",        "wipe off",  "wrap"};

// Done to somebody, and not by him: 書類は客に渡される
const std::unordered_set<std::string_view> givingActions = {
    "支給", "与える", "渡す", "送る", "支払う",     "贈る",     "提供", "通知", "配る",   "配布",
    "限る", "交付",   "説明", "返す", "伝える",     "知らせる", "請求", "貸す", "届ける", "引き渡す",
    "報告", "公開",   "開示", "付与", "返還",       "提出",     "移転", "留保", "譲渡",   "寄付",
    "転送", "郵送",   "配送", "送信", "発送",       "送付",     "連絡", "案内", "配達",   "配信",
    "提示", "紹介",   "販売", "委託", "割り当てる", "適用",     "課す"};

} // namespace

// 私が担当します: "I am in charge", with no "of" that leads to nothing
void Grammar::dropLooseEnd(Clause& clause) const
{
    // A skill needs something after "at". It counts as missing when there is neither object nor
    // topic, and no part with は, が, も or に that could name it.
    const Text quality = clause.complement.pieces.text();
    const bool isSkill = // but 算数はちっとも得意じゃない
        (quality.ends_with(u"good at") || quality.ends_with(u"bad at")) && !clause.roles.object &&
        !clause.roles.topic && !clause.has("は") && !clause.has("が") && !clause.has("も") &&
        !clause.has("に");
    // "My mother is bad at" becomes "My mother is bad at it". Other forms of the clause are left
    // as they are.
    if (isSkill && clause.form == ClauseForm::Finite && clause.predicate.predicate) // 母は苦手だ
        clause.complement.say(u"it");
    // This is a view into the clause's own verb. The call at the end of the method therefore gets
    // strings built beforehand, so that nothing it receives points into a verb it may be
    // replacing.
    const std::string_view verb = clause.verb;
    const std::size_t last = verb.rfind(' ');
    // The preposition is loose when nothing in the clause can follow it. A relative clause is
    // exempt because the noun it describes fills the gap, and so is a passive. A known lastThing
    // keeps the preposition too, except with the four verbs named here; a subject that is no actor
    // keeps it unless the verb is "prevail over".
    const bool isLoose =
        last != verb.npos &&
        isOneOf(verb.substr(last + 1), {"of", "for", "to", "with", "from", "in", "about", "over"}) &&
        !clause.roles.object && !clause.shown.passive && clause.form != ClauseForm::Relative &&
        !clause.has(
            [](const Nominal& part) { return part.particle == "に" && !part.time; }) && // 三月に卒業する
        !clause.has("と") &&
        !clause.has("から") && !clause.has("へ") && !clause.roles.topic &&
        (lastThing.empty() || verb == "search for" || verb == "let go of" || verb == "be grateful for" ||
         verb == "get tired of") &&
        !(clause.roles.subject && !isActor(*clause.roles.subject) && verb != "prevail over");
    // "be in charge of" has its last blank at 12, so its first 12 characters, "be in charge", are
    // kept. "look forward to" stays whole because sayObject completes it with "it", and separable
    // verbs stay whole because their last word belongs to the verb and is no preposition.
    if (isLoose && verb != "look forward to" && verb != "log in" && verb != "be run over" &&
        !isSeparable(verb) && (!clause.wording || verb == "prevail over") &&
        clause.predicate.part == Part::Verb)
        clause.sayWith(platform::fromUtf8(verb.substr(0, last)), std::string(verb.substr(0, last)));
}

// Whether the object that Japanese leaves out is what the sentence has spoken of.
bool Grammar::takesNamedThing(const Clause& clause) const
{
    // Verbs that get no object from this method. Some of them, such as "read", "eat" and "clean",
    // are also in neverAlone, so needsSuppliedObject can still give them one when style.object is
    // set. A change to one list should be checked against the other.
    static const std::unordered_set<std::string_view> without = {
        "worry",   "visit",       "refuel",    "work",        "start",    "stop",     "begin",   "end",
        "finish",  "reply",       "answer",    "wait",        "call",     "read",     "eat",     "help",
        "inform",  "tell",        "contact",   "study",       "drive",    "rest",     "apply",   "look",
        "know",    "understand",  "think",     "have",        "do",       "exit",     "speak",   "say",
        "consult", "drink",       "write",     "notify",      "report",   "operate",  "act",     "pay",
        "order",   "talk",        "affect",    "participate", "respond",  "discuss",  "explain", "click",
        "sit",     "park",        "search",    "ask",         "request",  "let",      "type",    "confirm",
        "tap",     "cancel",      "shoot",     "take",        "practice", "restart",  "switch",  "sew",
        "marry",   "concentrate", "apologize", "measure",     "sign",     "continue", "reach",   "strive",
        "iron",    "vacuum",      "clean",     "exceed",      "meet",     "gather",   "sing",    "dance",
        "smoke",   "cook",        "paint",     "explode",     "overheat", "burst",    "agree",   "disagree",
        "compete", "depend",      "propose"};
    const bool isReaders = clause.form == ClauseForm::Finite || clause.form == ClauseForm::Gerund;
    // Lets an object be supplied although no thing has been named yet, when the sentence reads
    // like instructions to "you". lastPredicate() is tested for null before its ending and place
    // are read, so that test has to stay in front.
    const bool isTheProduct =
        isReaders && clause.verb != "save" && lastPredicate() && !clause.shown.planned &&
        (lastPredicate()->ending.polite || lastPredicate()->ending.request) &&
        (lastPredicate()->place != clause.predicate.place ||
         (clause.verb == "use" && clause.shown.potential)) &&
        clause.predicate.ending.joint != "てから" && !clause.predicate.ending.honors &&
        !clause.predicate.ending.past && !clause.shown.easyTo && !clause.shown.hardTo &&
        !isOneOf(clause.verb, {"connect", "back up", "spill"}) &&
        (!clause.roles.subject || isActor(*clause.roles.subject)) && reader() == u"you"; // 使わないときは
    // A question whose English shows a wish although the Japanese ending has none.
    const bool isOffered = clause.shown.desire && clause.shown.question && !clause.predicate.ending.desire;
    // One of these reasons is enough to know what "it" is; the conditions in the return statement
    // must then hold as well.
    const bool isKnown = !lastThing.empty() || isTheProduct || clause.predicate.base == "欲しがる" ||
                         isOffered || // 絶対に触らないでください: what the manual is about
                         (clause.form == ClauseForm::Imperative && !clause.predicate.ending.please &&
                          !clause.predicate.ending.could && clause.predicate.ending.joint != "てから");
    // The gap must be real: the predicate needs an object, and no passive, question word, relative
    // clause or topic accounts for it. Verbs with a blank must be separable or one of the three
    // named, because "it" cannot simply be put behind other phrases.
    return isKnown && clause.predicate.part == Part::Verb && clause.predicate.needsObject &&
           !clause.shown.passive && !clause.asksObject && clause.form != ClauseForm::Relative &&
           !without.contains(clause.verb) && clause.verb != "be" &&
           !(clause.verb == "set" && !clause.ways.empty()) &&
           !(isOneOf(clause.verb, {"touch", "lock"}) && clause.has("に")) && // 届くように設定する
           (clause.verb.find(' ') == std::string::npos || isSeparable(clause.verb) ||
            isOneOf(clause.verb, {"dispose of", "refer to", "make use of"})) &&
           !clause.roles.topic &&
           (!clause.wording || isSeparable(clause.verb) || clause.predicate.ending.othersDo);
}

// Who is told, lent or given something, where English must name him
void Grammar::sayPerson(Clause& clause, English& said) const
{
    // Runs before the object is said, since English puts the person right behind the verb. The
    // steps add to the same sentence, so their conditions have to exclude each other where two
    // persons would otherwise be named.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const std::string& verb = clause.verb;
    const std::optional<Nominal>& object = clause.roles.object;
    // When somebody is made, allowed or wanted to do it, clause.verb is not his action. That
    // action comes from agentsVerb, or from the lemma of the predicate when that is empty.
    if (clause.agent) {
        English deed(platform::fromUtf8(clause.agentsVerb.empty() ? lemmaOf(predicate) : clause.agentsVerb),
                     predicate.number);
        // This has to happen before the deed is said below, because the pieces of deed are changed
        // here.
        if (const Text owner = ownerIn(clause); !owner.empty()) // 歯を磨かせて: his teeth
            nameOwner(deed.pieces, owner);
        // Gives "him brush" behind a verb like "make", but "him to come" when one wants others to
        // act, since "want" needs "to".
        said.say(asObject(*clause.agent))
            .say(ending.othersDo && ending.desire ? u"to" : u"") // 来てほしい
            .say(deed);
    }
    // With no object in the Japanese but one in the settings, sayObject says the thing first and
    // adds "to me" itself. "me" is held back here so that it is not said twice. "tell" and "teach"
    // keep the person in front.
    const bool suppliesObject = !object && !style.object.empty() && verb != "tell" && verb != "teach";
    const bool isPassedOn = predicate.base == "伝える" && object && object->bare; // 会議中だと伝えてください
    if (isForMe(clause) && !suppliesObject)
        said.say(isPassedOn ? u"them" : u"me", predicate.number);
    // "ご連絡ください": English names who is contacted.
    const bool needsPerson = isOneOf(verb, {"contact", "call", "inform", "notify", "invite", "advise"}) &&
                             !object && !clause.shown.passive &&
                             (verb == "invite" || !clause.has([](const Nominal& part) {
                                 // A part that can name the person fills the gap. Times do not,
                                 // nor do words whose English brings its own preposition.
                                 return isOneOf(part.particle, {"に", "へ", "まで"}) && !part.time &&
                                        part.head && !hasPreposition(lemmaOf(*part.head));
                             }));
    // The polite prefix tells ご連絡の際, where the reader contacts the writers, from a general
    // statement such as 電話したほうが早い, where nobody is to be added.
    const bool isGerund = clause.form == ClauseForm::Gerund && // ご連絡の際, but 電話したほうが早い
                          (predicate.surface.starts_with(u'お') || predicate.surface.starts_with(u'ご'));
    // A polite statement without a subject, in which the writers announce what they do themselves;
    // the person is then the reader.
    const bool isOwnWord =
        clause.form == ClauseForm::Finite && !clause.roles.subject && ending.polite &&
        (clause.isWriters || predicate.base == "お知らせ"); // 住所が変わりましたので、お知らせします
    // If the settings make "you" the doer, the one contacted cannot be "you" too, so it becomes
    // "us".
    const Text reader = clause.supplied == u"you" ? u"us" : u"you"; // whoever the user makes the doer
    // Honorific without a request: the other side has done it, and it was done to us. Otherwise an
    // offer or an announcement goes to the reader, a request with "please" or a polite noun gives
    // "us", and a plain request gives "me".
    if (needsPerson && ending.honors && !ending.request)            // お招きいただき
        said.say(u"us", predicate.number);
    else if (needsPerson && (ending.request || ending.offers || isGerund || isOwnWord))
        said.say((ending.offers || isOwnWord) && !ending.request && !isGerund ? reader
                 : ending.please || isGerund                                  ? Text(u"us")
                                                                              : Text(u"me"),
                 predicate.number);
    // Empty unless the object is a whole clause, so that the tests for "wh" and "that" below
    // cannot hit an ordinary noun.
    const Text matter = object && object->bare ? object->core.pieces.text() : Text();
    // With a clause as its matter, the verb needs the person in front: "tell him that it has
    // changed". Said at the end, "to him" would seem to belong to the clause.
    if ((verb == "ask" || (verb == "tell" && clause.has(isToPerson))) && // 変わったことを彼に伝える
        (matter.starts_with(u"wh") || matter.starts_with(u"that ")))
        if (const std::optional<Nominal> asked = clause.take("に"))
            said.say(asObject(*asked));
    // These verbs take the person as object and the matter with "of". needsPerson asks for a
    // missing object and this for a present one, so the two cannot both name a person.
    const bool isNews =
        isOneOf(verb, {"inform", "notify"}) && object && !isPerson(*object) && !clause.shown.passive;
    if (isNews) { // 結果を担当者に知らせる: "inform the person of the result"
        // A person named in the Japanese wins. Without one, a request or a favour gives "us", and
        // an offer or a missing subject gives "you". With a subject and none of these, nobody is
        // named.
        const std::optional<Nominal> told = clause.take(isToPerson);
        said.say(told                                     ? asObject(*told)
                 : ending.request || ending.byOthers      ? English(u"us", predicate.number)
                 : !clause.roles.subject || ending.offers ? English(u"you", predicate.number)
                                                          : English());
        // The condition lists the same cases in which a person was chosen above. Keep both in
        // step, or "of" is left without a person before it or the person runs into the matter.
        if (told || ending.request || ending.byOthers || !clause.roles.subject || ending.offers)
            said.say(u"of", predicate.number);
    }
}

// 辞書を貸してください: "lend me the dictionary"
bool Grammar::isForMe(const Clause& clause) const
{
    // Asks whether "me" has to be added. sayPerson uses the answer to say it in front, sayObject
    // to say it as "to me" behind a supplied object.
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const bool isGiver = isOneOf(predicate.base, {"くださる", "くれる"});
    const std::optional<Nominal>& object = clause.roles.object;
    // If the object of "tell" is a person, he is the one told, and "me" would be a second one.
    // Heads in 方 such as 作り方 are exempt because they name a way of doing something.
    const bool isToldToHim = // 弟に、起きるように言ってください; but 作り方を教えてください
        clause.verb == "tell" && object && isPerson(*object) && !object->head->base.ends_with("方");
    if (isToldToHim)
        return false;
    // In a relative clause a favour is enough, with one of the six verbs of telling and giving and
    // no part with に: "the person who lent me a pen".
    const bool isDescribed = // ペンを貸してくれた人, 先生がくれた本
        clause.form == ClauseForm::Relative && !ending.fromOthers && !ending.honors && !clause.has("に") &&
        (isGiver || ending.byOthers) &&
        isOneOf(clause.verb, {"tell", "teach", "show", "lend", "give", "send"});
    // For 辞書を貸してください the ending is a request, the verb is "lend", an object is there and no に
    // names a receiver, so "me" is added. に, まで and へ each name where it goes instead. "buy",
    // "make", "bring" and "cook" need a favour that is no request, an object and no adverbial.
    return isDescribed ||
           (!clause.agent && !ending.returns && // 手紙を出してきてくれる？
            (ending.request || predicate.base == "くださる" || ending.byOthers) &&
            !isOneOf(predicate.base, {"与える", "送信"}) && clause.form != ClauseForm::Relative &&
            (isOneOf(clause.verb, {"tell", "teach", "show", "lend", "give", "send"}) ||
             (ending.byOthers && !ending.request && clause.roles.object &&
              clause.ways.empty() && // 靴を買ってもらった
              isOneOf(clause.verb, {"buy", "make", "bring", "cook"}))) &&
            (clause.roles.object || !style.object.empty() || clause.verb == "tell") && !clause.has("に") &&
            !clause.has("まで") && // 下記の住所までお送りください
            !clause.has("へ") &&   // 速達で送ってください is said at the post office
            !clause.has("で", {"速達", "船便", "航空便", "書留", "宅配便", "普通郵便"}));
}

// 私に時計をくれた: "gave me a watch", but "gave a watch to my father"
void Grammar::sayReceiver(Clause& clause, English& said) const
{
    // Without an object there is nothing the receiver could stand in front of. If the object is
    // itself a pronoun, the order is kept as "give it to me", because "give me it" sounds odd.
    const std::optional<Nominal>& object = clause.roles.object;
    if (!object || clause.shown.passive || isPersonalPronoun(object->core.pieces.text()) ||
        !isOneOf(clause.verb, {"give", "show", "lend", "send", "teach", "tell", "hand", "buy", "bring"}))
        return;
    // Looks for a bare personal pronoun with に. A longer receiver is not moved and keeps its
    // preposition behind the object.
    const auto person = std::ranges::find_if(clause.parts, [](const Nominal& part) {
        const Text who = part.core.pieces.text();
        return part.particle == "に" && part.head && part.before.empty() && part.behind.empty() &&
               isPersonalPronoun(who) && isPerson(part);
    });
    if (person == clause.parts.end())
        return;
    // The receiver is stored and said before the part is erased, because erasing invalidates the
    // iterator. Without the erasing, sayCircumstances would say him again with a preposition.
    clause.receiver = objectOf(person->core.pieces.text());
    said.say(clause.receiver, person->head->number);
    clause.parts.erase(person);
}

// "write a letter", "use a soft cloth": the reader has not heard of it.
bool Grammar::isNewObject(const Clause& clause, const Nominal& object) const
{
    // The answer is passed to asObject and decides how the object is introduced.
    const std::string& verb = clause.verb;
    const bool isMade =
        isOneOf(verb, {"have",     "buy",     "want",    "make", "create",    "write", "need",
                       "purchase", "cause",   "contain", "add",  "establish", "draw",  "attach",
                       "hold",     "request", "require", "wear", "work as",   "gain"});
    // A ban covers whatever is of that kind, and tools or clothes to be used or chosen are not
    // known beforehand either.
    const bool isAnyOne = isNewThing(object) && // 熱い液体を入れない, 柔らかい布を使う
                          ((clause.form == ClauseForm::Imperative && clause.predicate.ending.negative) ||
                           isOneOf(verb, {"use", "wear", "prepare", "choose"}));
    // は marks what is being talked about already, so an object with it is not new even beside a
    // verb of making.
    return (isMade && object.particle != "は" && !(changesNext && verb == "make")) || isAnyOne;
}

// Says all that stands right behind the verb. Persons come first, then the object with its
// preposition or amount; if there is no object, the branches at the end look for one that English
// needs. The first branch that fits wins, so special verbs must stay in front of the general rule.
// Must run before sayCircumstances, as it moves or removes parts and ways.
void Grammar::sayObject(Clause& clause, English& said) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const std::string& verb = clause.verb;
    // A reference into the clause, so changes made below through clause.roles.object, such as a
    // new "before", are seen through this name too.
    const std::optional<Nominal>& object = clause.roles.object;
    if (object)
        mentionObject(clause);
    // "a little" is an adverbial here, but may really measure the object.
    const auto little = std::ranges::find_if(
        clause.ways, [](const English& way) { return way.pieces.text() == u"a little"; });
    // The object must be uncountable, without anything before or behind it, and the verb must act
    // on an amount. With other verbs "a little" keeps describing the action.
    const bool isSome =
        object && little != clause.ways.end() && object->before.empty() && !object->determined &&
        object->behind.empty() && isCountless(*object) &&
        isOneOf(verb, {"add", "put", "put in", "drink", "eat", "pour", "use", "save", "buy", "need", "lend",
                       "give", "withdraw", "leave", "have", "take", "apply", "attach"});
    // The words are copied in front of the object and then erased from the ways; otherwise
    // sayCircumstances would say "a little" a second time. The iterator is not used after that.
    if (isSome) { // 少し塩を足す: "a little salt"
        clause.roles.object->before = *little;
        clause.roles.object->determined = true;
        clause.ways.erase(little);
    }
    // Has to be asked before the next two calls. They can take parts with に out of the clause, and
    // isForMe looks for just those, so a later answer could add a second "me".
    const bool isGift = isForMe(clause);
    sayPerson(clause, said);
    sayReceiver(clause, said);
    // The trailing blank matters: "carry out maintenance" already has its object and needs "of"
    // for the next one, while plain "carry out" takes the object directly.
    if (object && verb.starts_with("carry out "))
        said.say(u"of");
    // Excess can concern the manner, the amount or the action. The lines below try them in that
    // order, so that "too" is not said twice.
    const bool isExcess = ending.excess && predicate.part == Part::Verb;
    // Looks at the words of the whole sentence, not just at this clause. つい is not such a word, so
    // つい買いすぎた is about the amount.
    const bool isManner = std::ranges::any_of(words, &JapaneseWord::adverbial); // but つい買いすぎた
    // 強く閉めすぎる turns "hard" into "too hard". isTooMuch below then finds the "too " and stays false.
    if (isExcess && !clause.ways.empty() && isManner)                           // 強く閉めすぎる
        clause.ways.back() = English(u"too", predicate.number).say(clause.ways.back());
    const bool isTooMuch = // but not when it is done too hard
        isExcess && std::ranges::none_of(clause.ways, [](const English& way) {
            return way.pieces.text().starts_with(u"too ");
        });
    // With these verbs the excess belongs to the thing. With others, such as "tighten", it belongs
    // to the action and "too much" follows the object.
    const bool isAmount = isOneOf(verb, {"put", "put in", "insert", "use", "eat", "drink", "add", "pour",
                                         "take", "load", "apply", "buy", "make", "have", "spend", "fill"});
    // A pronoun cannot take "too much" in front of it, so "of" is put between: "take too much of
    // it".
    if (object && isTooMuch && isAmount && isPersonalPronoun(object->core.pieces.text())) { // 取りすぎる
        said.say(u"too much of", predicate.number).say(asObject(*object));
    } else if (object && isTooMuch && isAmount) { // 洗剤を入れすぎる
        // Works on a copy, so the object kept in the clause does not carry the added words.
        Nominal much = *object;
        // The number of the noun decides: "too much detergent", but "too many eggs". What stood
        // before the noun is kept behind the new words.
        much.before = English(personOf(much) == Person::Plural ? u"too many" : u"too much", predicate.number)
                          .say(much.before);
        much.determined = true;
        said.say(whole(much));
    } else if (object) {
        // 父は息子を愛していた is about his own son, so makeGeneral must not turn it into sons in general.
        // The words for children are exempt, since liking children is usually meant generally.
        const bool isRelative =
            object->head && isFamily(lemmaOf(*object->head)) && // 父は息子を愛していた
            !isOneOf(object->head->base, {"子供", "子ども", "こども", "赤ちゃん", "赤ん坊"});
        if (isOneOf(verb, {"like", "love", "hate", "dislike"}) && clause.roles.object->before.empty() &&
            !isRelative)
            makeGeneral(*clause.roles.object); // 猫が好きだ: all of them
        // A "that" clause is long, and a time or place said after it would seem to belong inside
        // it.
        const bool isFact = object->core.pieces.text().starts_with(u"that ") && object->bare;
        // Times without は and parts with で move in front of the object. They are erased once said,
        // so sayCircumstances does not repeat them; erase returns the next part, which is why the
        // loop steps forward only in the other branch.
        for (auto part = clause.parts.begin(); isFact && part != clause.parts.end();)
            if ((part->time && part->particle != "は") ||
                part->particle.ends_with("で")) { // 忘れたことに駅で気づいた: "noticed at the station that"
                sayCircumstance(clause, *part, said);
                part = clause.parts.erase(part);
            } else {
                ++part;
            }
        // "apologize for the delay", but "apologize that it is late": before "that" there is no
        // "for".
        const bool isRegretted = verb == "apologize" && !object->core.pieces.text().starts_with(u"that");
        // Roads are objects in Japanese, but English drives, runs or walks "on" them.
        const bool isRoad = isOneOf(verb, {"drive", "run", "walk"}) && object->head &&
                            (object->head->base.ends_with("道") || object->head->base.ends_with("道路") ||
                             object->head->base.ends_with("坂")); // 雪道を走る
        // The first match gives the preposition, and an empty text means that the verb takes its
        // object directly. For "help" a bare "to ..." object needs just "me", as in "help me to
        // carry it", while work nouns need "with": "help me with the homework".
        said.say(verb == "be absent" || verb == "be fired"                       ? u"from"
                 : verb == "wait" || predicate.base == "申し込む" || isRegretted ? u"for"
                 : isRoad                                                        ? u"on"
                 : verb == "flow"           ? u"through" // 町を流れる
                 : verb == "make a mistake" ? u"in"
                 : verb == "help" && object->bare && (ending.request || ending.byOthers) &&
                         object->core.pieces.text().starts_with(u"to ") // 運ぶのを手伝ってください
                     ? u"me"
                     : verb == "help" && !object->bare && object->head && // 宿題を手伝ってもらった
                               (object->head->action ||
                                isOneOf(object->head->base, {"宿題", "家事", "支度", "作業", "店"}))
                           ? (ending.request || ending.byOthers ? u"me with" : u"with")
                           : u"");
        // Pronouns and results are put inside the verb by insertObject, so the verb must still be
        // the last thing said for "turn it on" to work.
        insertObject(asObject(*object, isNewObject(clause, *object)), verb, said);
        // Reached for verbs outside the amount list: "tighten the screw too much".
        if (isTooMuch) // ねじを締めすぎる
            said.say(u"too much", predicate.number);
    } else if (
        verb == "spend" && !clause.shown.passive &&
        std::ranges::none_of(clause.ways,
                             [](const English& way) { // 一晩過ごす
                                 // "overnight" and "all day" already tell what is spent.
                                 const Text when = way.pieces.text();
                                 return when == u"overnight" || when.starts_with(u"all ");
                             }) &&
        std::ranges::none_of(clause.parts, [](const Nominal& part) {
            // A counted or timed part without a real particle is the thing spent, as in "spend
            // three days".
            return isOneOf(part.particle, {"", "は"}) && part.head && (part.head->counter || part.time);
        })) {
        // "spend" cannot stand alone in English, so "spend at home" becomes "spend time at home".
        said.say(u"time", predicate.number); // 休日は家で過ごす
    } else if (verb == "look forward to" && said.pieces.text().ends_with(u" to") && clause.parts.empty()) {
        // dropLooseEnd leaves the "to" of this verb in place, and here it gets its object. A
        // remaining part could still follow the "to", so the list must be empty.
        said.say(u"it", predicate.number); // 孫が遊びに来るので、楽しみにしています
    } else if (predicate.base == "送る" && verb == "drive") { // 駅まで送りましょうか
        // 送る as "drive" takes a person: the speaker if he asks or has been done the favour, else
        // the listener.
        said.say(ending.request || ending.byOthers ? u"me" : u"you", predicate.number);
    } else if (predicate.base.starts_with("連れて") && !clause.shown.passive && !clause.asksObject) {
        // Someone must be taken along. If the last actor is the doer himself, he cannot be the
        // one, so the actor before him is used: with "I" as doer and last actor and "he" before,
        // the result is "him". With nobody known it is "them".
        const Text taken = ending.byOthers || ending.request ? Text(u"me") // 釣りに連れて行ってくれた
                           : lastActor.empty()               ? Text(u"them")
                           : lastActor != doer               ? objectOf(lastActor)
                           : actorBefore.empty() ? Text(u"them") // 弟が熱を出して、私が連れていった
                                                 : objectOf(actorBefore);
        insertObject(English(taken, predicate.number), verb, said);
    } else if ((ending.request || ending.byOthers) && clause.form != ClauseForm::Gerund &&
               !predicate.base.starts_with("保存") && // 閉じる前に保存してください
               (isOneOf(verb, {"help", "wake up", "save", "rescue"}) ||
                (ending.byOthers && !clause.has("に") && !clause.has("と") && !clause.has("が") &&
                 isOneOf(verb, {"guide", "comfort", "encourage", "invite", "praise", "forgive", "support",
                                "cheer on", "cheer up", "trust", "hug", "scold"})))) {
        // "wake up" is separable and "me" is short, so insertObject makes "wake me up". Besides
        // the four verbs that also work with a request, the others need a favour and no part with
        // に, と or が that could name the person.
        insertObject(English(u"me", predicate.number), verb, said); // 朝六時に起こしてください
    } else if (takesNamedThing(clause) || needsSuppliedObject(clause)) { // 取り除きます: "remove it"
        // The last resort: a thing named earlier or the object from the settings.
        const Text thing = suppliedObject(clause);
        insertObject(English(thing, predicate.number), verb, said);
        // The counterpart of suppliesObject in sayPerson. For these verbs isForMe without an
        // object needs style.object to be set, and then sayPerson has left "me" out, so it is said
        // once.
        if (isGift && verb != "tell" && verb != "teach") // "send it to me"
            said.say(u"to", predicate.number).say(u"me", predicate.number);
    }
}

// What the sentence has spoken of, else what the user wants. Nobody does it to himself: "I bought it", not
// "me".
Text Grammar::suppliedObject(const Clause& clause) const
{
    // Tries the sources in order of certainty: first a person that the ending implies, then the
    // last thing spoken of, then the settings, and "it" when nothing else is left.
    const bool isReader = clause.form == ClauseForm::Imperative || clause.predicate.ending.request;
    // A favour done by others with one of these verbs is done to the speaker, unless the ending
    // marks it as coming from others or the word is 保存, where a thing is saved.
    const bool isForMyself =
        clause.predicate.ending.byOthers && !clause.predicate.ending.fromOthers &&
        !clause.predicate.base.starts_with("保存") &&
        isOneOf(clause.verb, {"guide", "help", "invite", "call", "save", "teach", "pick up", "comfort",
                              "forgive", "encourage", "wake up", "introduce", "support", "drive"});
    if (isForMyself) // 親切に案内してくれた
        return u"me";
    // These actions are done to people, so "it" would be wrong. The ending tells to whom: a
    // request gives "me", an offer or a humble form gives "you".
    const bool isOfPerson = isOneOf(clause.predicate.base, {"案内", "招待", "泊める", "見送る", "迎える"});
    const Ending& ending = clause.predicate.ending;
    if (isOfPerson && (ending.could || ending.request || ending.fromOthers)) // 泊めていただけませんか
        return u"me";
    if (isOfPerson && (ending.offers || ending.humble)) // ご案内いたします
        return u"you";
    // A local name that hides the doer sayObject compares with lastActor. It holds the doer in the
    // object form, so that it can be compared with style.object.
    const Text doer = isReader ? Text(u"you") : objectOf(clause.supplied);
    // What the text itself has named comes before the settings.
    if (!lastThing.empty())
        return lastThing;
    return style.object.empty() || style.object == doer ? Text(u"it") : style.object;
}

// Whether the user's object fills a gap that English cannot leave: 買いました, "I bought it"
bool Grammar::needsSuppliedObject(const Clause& clause) const
{
    // A noun with に that is no time may be what is touched, so "touch" needs no further object
    // then.
    const bool isNamed = clause.has([](const Nominal& part) { // プラグに触る
        return part.particle == "に" && !part.time && part.head && part.head->part == Part::Noun;
    });
    // When the text ends with a quotation mark, the quoted words are what is said, and "it" would
    // be one object too many.
    const bool isSpeech = clause.verb == "say" && text.pieces.text().ends_with(u'"'); // 「…」と女は言った
    const bool isTouched =
        (isNamed && clause.verb == "touch") || clause.verb == "recover" || isSpeech; // 患者は回復した
    // Works only with an object in the settings. The verb must be one that cannot stand alone in
    // English, and nothing in the clause may look like the missing object, hence the test for a
    // topic and for parts with は, も, が or と.
    return !isTouched && !clause.shown.easyTo && !clause.shown.hardTo && !style.object.empty() &&
           clause.predicate.part == Part::Verb && clause.predicate.needsObject &&
           !(clause.roles.subject && isDoneByThings(clause.predicate)) && // 水がこぼれる
           (neverAlone.contains(clause.verb) || clause.predicate.base == "服用") &&
           clause.form != ClauseForm::Relative && !clause.shown.passive && !clause.asksObject &&
           !clause.roles.topic && !clause.has([](const Nominal& part) {
               return isOneOf(part.particle, {"は", "も", "が", "と"});
           });
}

// "contact the police immediately"
void Grammar::sayPersonFirst(Clause& clause, English& said) const
{
    // Japanese marks the person with に, へ or と where some English verbs take him directly. An
    // empty answer from prepositionBeside shows such a verb, and the part is then said before the
    // adverbs.
    std::vector<Nominal>& parts = clause.parts;
    if (!clause.roles.object && !clause.shown.passive && clause.verb != "be")
        for (auto part = parts.begin(); part != parts.end(); ++part)
            if (isOneOf(part->particle, {"に", "へ", "と"}) && !part->time && part->head &&
                part->head->part == Part::Noun && !hasPreposition(lemmaOf(*part->head)) &&
                prepositionBeside(clause, *part, false).empty()) {
                // The part is settled by mentionPlace before asObject reads it, so the order of
                // the two matters.
                mentionPlace(clause, *part);
                said.say(asObject(*part, clause.verb == "become"));
                // The iterator is invalid after this, so the loop must end here; one direct object
                // is also as much as the verb can take.
                parts.erase(part);
                break;
            }
}

// Adverbs, and all with a preposition.
// The last one said comes first, but "from Monday to Friday" keeps its order.
void keepSpansInOrder(std::vector<Nominal>& parts)
{
    // The parts are said from the back, so から followed by まで has to be swapped to come out as
    // "from Monday to Friday". Adding to i rather than subtracting from the size keeps an empty
    // list from wrapping around.
    for (std::size_t i = 0; i + 1 < parts.size(); ++i)
        if (parts[i].particle == "から" && isOneOf(parts[i + 1].particle, {"まで", "にかけて"}))
            std::swap(parts[i], parts[i + 1]);
    // Here a time such as 翌朝 stands between the two. The rotation makes [9時から, 翌朝, 6時まで] into [翌朝,
    // 6時まで, 9時から], which read from the back gives the start, the end hour and then "the next
    // morning".
    for (std::size_t i = 0; i + 2 < parts.size(); ++i) { // 夜9時から翌朝6時まで
        const auto first = parts.begin() + static_cast<std::ptrdiff_t>(i);
        if (first->particle == "から" && first[1].time && first[1].head &&
            first[1].head->base.starts_with("翌") && first[2].particle == "まで")
            std::rotate(first, first + 1, first + 3);
    }
}

// Says what follows the object, after sayObject. Parts that must stand next to the verb are said
// and erased first, then come the adverbs, the remaining parts from last to first, repeated times,
// and long clauses at the end. Whatever is said early must leave its list, or it is said again.
void Grammar::sayCircumstances(Clause& clause, English& said) const
{
    std::vector<Nominal>& parts = clause.parts;
    // The blank restricts this to verbs with "home" as a word of its own. A determined house
    // stays, since "home" would not tell which one is meant.
    if (clause.verb.ends_with(" home")) // 家に帰る: "go home" says it
        std::erase_if(parts, [](const Nominal& part) {
            return isOneOf(part.particle, {"に", "へ"}) && part.head && !part.determined &&
                   isOneOf(part.head->base, {"家", "自宅", "うち", "我が家"});
        });
    // "as ... as" needs exactly one adverb of a single word. Here it gets the first "as"; the part
    // with ほどに follows with the comparison.
    const bool isAsMuch = clause.has("ほどに") && clause.verb != "be" && clause.ways.size() == 1 &&
                          clause.ways.front().pieces.text().find(u' ') == Text::npos;
    if (isAsMuch) // 彼ほど速く走れない: "as fast as"
        clause.ways.front() = English(u"as", clause.predicate.number).say(clause.ways.front());
    // Comes before the ordering of spans, because removing a part can bring から and まで side by
    // side, which keepSpansInOrder relies on.
    sayPersonFirst(clause, said);
    keepSpansInOrder(parts);
    // Covers excess without an object in the clause; with one, sayObject has already expressed it.
    // A way beginning with "too " has it as well.
    if (clause.predicate.ending.excess && clause.predicate.part == Part::Verb && !clause.roles.object &&
        std::ranges::none_of(clause.ways, [](const English& way) { // つい飲みすぎる
            return way.pieces.text().starts_with(u"too ");
        }))
        said.say(u"too much", clause.predicate.number);
    // The predicate can carry an adverb of its own, such as "again" in し直す. If the sentence also
    // has it as a word, it is said once.
    const bool isSaidTwice = std::ranges::any_of(clause.ways, [&](const English& way) { // もう一度…し直す
        return way.pieces.text() == platform::fromUtf8(clause.predicate.way);
    });
    if (!clause.predicate.way.empty() && !isSaidTwice)
        said.say(platform::fromUtf8(clause.predicate.way), clause.predicate.number);
    // A limit and a length together need the length first: "take two hours until it melts", not
    // "until it melts for two hours".
    const bool hasLimit = std::ranges::any_of(clause.ways, [&](const English& way) {
        return way.pieces.text().starts_with(u"until ") ||
               (clause.verb == "take" && way.pieces.text().starts_with(u"to ")); // 組み立てるのに30分かかる
    });
    // Runs only when there is such a limit. Lengths and counted amounts are said and erased here,
    // so the loop over the remaining parts does not meet them again.
    for (auto part = parts.begin(); hasLimit && part != parts.end();) // 溶けるまで二時間かかる
        if (isSpan(*part) || (part->particle.empty() && part->head && part->head->counter)) {
            sayCircumstance(clause, *part, said);
            part = parts.erase(part);
        } else {
            ++part;
        }
    // sayPersonFirst may have taken this part already; then nothing is found and the block below
    // is skipped.
    const auto become = std::ranges::find_if(parts, [&](const Nominal& part) {
        return clause.verb == "become" && isOneOf(part.particle, {"に", "と"}) && !part.time;
    });
    if (become != parts.end()) { // 有料修理となる: nothing stands between
        // Said while the part is still in the list, and erased afterwards, as the iterator points
        // into it.
        sayCircumstance(clause, *become, said);
        parts.erase(become);
    }
    // isClause does not know "by the time" and accepts "until" just with a pronoun or enough
    // words. Moving them back here keeps the short ones behind the other adverbs too; the stable
    // form leaves the order within both groups unchanged.
    std::ranges::stable_partition(clause.ways, [](const English& way) { // 温まるまで、強く踏まない
        const Text text = way.pieces.text();
        return !text.starts_with(u"until ") && !text.starts_with(u"even if ") &&
               !text.starts_with(u"by the time ");
    });
    // Going somewhere needs a goal that is no time. It changes where the purpose and the goal are
    // said below.
    const bool isErrand =
        isOneOf(clause.predicate.base, {"行く", "来る", "出かける", "戻る", "帰る", "伺う", "参る"}) &&
        std::ranges::any_of(parts, [](const Nominal& part) {
            return isOneOf(part.particle, {"へ", "に", "まで"}) && !part.time;
        });
    // A purpose after a verb of going waits for the goal, so that "to buy an egg" follows "to the
    // shop".
    const auto isSaidLast = [&](const English& way) { // "go to the shop to buy an egg"
        return isClause(way) ||
               ((isErrand || clause.verb == "take") && way.pieces.text().starts_with(u"to "));
    };
    // A part with something behind it would swallow a following "every day", so the habit waits
    // for the end only if all parts are short.
    const bool isShort = std::ranges::all_of(
        parts, [](const Nominal& part) { return part.behind.empty() && part.particle != "を除いて"; });
    const auto isHabitual = [&](const English& way) { // "go to school by bicycle every day"
        const Text when = way.pieces.text();
        return (isShort && when.starts_with(u"every ") && when != u"every time") || when == u"in the end";
    };
    // These words belong right behind the verb, as in "come back to"; with one of them the goal
    // must not be pulled forward.
    const bool isDirected = std::ranges::any_of(clause.ways, [](const English& way) { // "come back to"
        return isOneOf(platform::toUtf8(way.pieces.text()),
                       {"straight", "back", "directly", "up", "down", "out", "away", "home", "here", "there",
                        "abroad", "along", "all the way", "slowly", "closer"});
    });
    // Seasons and holidays with に tell when, not where, so they are no goal.
    const auto goal = std::ranges::find_if(parts, [](const Nominal& part) {
        return isOneOf(part.particle, {"に", "へ"}) && !part.time && part.head && part.behind.empty() &&
               !isOf(*part.head, "Season") &&
               !isOneOf(part.head->base,
                        {"正月", "お正月", "お盆", "連休", "夏休み", "冬休み", "春休み", "休み", "週末"});
    });
    // The goal goes before the adverbs when there are some and the first is no clause: "went to
    // the sea yesterday".
    if (isErrand && !isDirected && !clause.ways.empty() && goal != parts.end() &&
        !isClause(clause.ways.front())) {
        sayCircumstance(clause, *goal, said); // "went to the sea with him yesterday"
        parts.erase(goal);
    }
    // Three loops share out the ways: ordinary ones here, habitual ones after the parts, and those
    // said last at the end. The tests exclude each other, so a way is said once, and one that is
    // both habitual and last comes last.
    for (const English& way : clause.ways) // "I thank you very much"
        if (!isSaidLast(way) && !isHabitual(way))
            said.say(way.pieces.text() == u"very" && clause.complement.empty()
                         ? English(u"very much", clause.predicate.number)
                         : ownedBy(clause, way));
    // From the back, because in Japanese the part nearest to the verb is usually the closest to it
    // in meaning too. keepSpansInOrder has prepared the list for this.
    for (auto part = parts.rbegin(); part != parts.rend(); ++part)
        sayCircumstance(clause, *part, said);
    for (const English& way : clause.ways)
        if (!isSaidLast(way) && isHabitual(way))
            said.say(way);
    for (const English& way : clause.ways)
        if (isSaidLast(way))
            said.say(way);
}

// "at its own expense"
English Grammar::ownedBy(const Clause& clause, English way) const
{
    // Text put in by the wording as a stand for whoever acts. The way is received by value, so the
    // list in the clause keeps its neutral form.
    constexpr std::u16string_view Anyone = u"one's own";
    // A person made to act owns the action, so he goes before the subject. Both choices live in
    // the clause, so the reference stays valid without a copy.
    const std::optional<Nominal>& subject = // 息子に自分で決めさせる: on his own
        clause.agent && clause.agent->head && isPerson(*clause.agent) ? clause.agent : clause.roles.subject;
    // Replaces the first match in a piece: with "it" as owner "at one's own expense" becomes "at
    // its own expense". If neither a subject nor a joined subject is known, the neutral words
    // stay.
    for (Piece& piece : way.pieces.list)
        if (const std::size_t place = piece.text.find(Anyone);
            place != Text::npos && (subject || !joinedSubject.empty()))
            piece.text.replace(place, Anyone.size(),
                               possessiveOf(subject ? pronounFor(*subject) : joinedSubject) + u" own");
    const Text doer = subject ? pronounFor(*subject) : joinedSubject; // 自分で夕食を作った
    // Just the whole text "yourself" in a finite clause is adapted, so commands keep it. An
    // unknown doer keeps it as well.
    if (way.pieces.text() == u"yourself" && clause.form == ClauseForm::Finite)
        way.pieces.list.back().text = doer == u"I"      ? u"myself"
                                      : doer == u"he"   ? u"himself"
                                      : doer == u"she"  ? u"herself"
                                      : doer == u"we"   ? u"ourselves"
                                      : doer == u"they" ? u"themselves"
                                      : doer == u"it"   ? u"itself"
                                                        : u"yourself";
    return way;
}

// How long, and on which day: "for two hours", "on Sunday"
bool Grammar::sayTime(const Clause& clause, const Nominal& part, English& said) const
{
    // Empty when the part is no time. That makes the later look at its first letter safe, since it
    // follows a test that the text ends with "day"; the capital tells "Sunday" from "holiday".
    const std::string when = part.head && part.time ? lemmaOf(*part.head) : std::string();
    // は with a plural counted length is still a length: 24時間は gives "for 24 hours".
    const bool isLasting =
        part.particle == "は" && part.head && part.head->counter && part.plural && part.head &&
        isOneOf(part.head->base, {"時間", "分間", "日間", "週間", "年間", "か月間", "ヶ月間", "か月", "ヶ月",
                                  "カ月"}); // 24時間は力をかけない
    // Verbs like "take" and "last" take the length directly: "take two hours". 服用 is let through
    // because its "take" is about medicine, where "for three days" is right. A difference is
    // skipped here so that sayCircumstance can say "by". Of the branches that follow, the first
    // that fits wins.
    if ((isSpan(part) || isLasting) && !isDifference(clause, part) &&
        (clause.predicate.base == "服用" ||
         !isOneOf(clause.verb, {"take", "last", "be", "pass", "require", "spend"})))
        said.say(u"for").say(whole(part));
    else if (isOneOf(part.particle, {"", "は"}) && part.head && part.before.empty() && part.behind.empty() &&
             isOneOf(part.head->base, {"大みそか", "大晦日", "クリスマスイブ", "ゴールデンウィーク"}))
        said.say(part.head->base == "ゴールデンウィーク" ? u"during" : u"on", part.particleWord)
            .say(part.core);
    else if (part.particle.empty() && part.head && !part.behind.empty() &&
             isOneOf(part.head->base, {"夜", "朝", "晩"})) // その日の夜、熱が出た
        said.say(u"on").say(whole(part));
    else if (isOneOf(part.particle, {"", "は"}) && part.time && part.head && !part.before.empty() &&
             !part.determined && isOneOf(part.head->base, {"夜", "朝", "晩", "午後", "日"}) &&
             part.core.pieces.list.size() == 1)
        said.say(u"on").say(whole(part, true)); // 夏の夜、蛍を見た
    else if (when == "weekend" && part.before.empty() && !part.isRepeated &&
             isOneOf(part.particle, {"", "は", "に"}))
        said.say(u"on the", part.particleWord).say(part.core); // 週末は何をしましたか
    else if (isOneOf(part.particle, {"", "は"}) && part.head && part.before.empty() && part.behind.empty() &&
             part.relation.empty() && isOneOf(part.head->base, {"朝", "夕方"}) &&
             isOneOf(platform::toUtf8(part.core.pieces.text()), {"morning", "evening"}))
        said.say(u"in the", part.particleWord).say(part.core); // 朝起きたら
    else if (isOneOf(part.particle, {"", "は"}) && part.head && !part.behind.empty() &&
             isOneOf(part.head->base, {"時期", "季節", "シーズン", "時間帯", "期間"})) // 梅雨の時期は
        said.say(part.head->base == "時間帯" ? u"at" : u"during", part.particleWord).say(whole(part));
    else if (part.particle == "は" && when.ends_with("day") && when[0] < 'a' &&
             !whole(part).pieces.text().starts_with(u"next ") &&
             !whole(part).pieces.text().starts_with(u"last ")) // 日曜日は
        said.say(u"on", part.particleWord).say(whole(part));
    else if (part.particle == "は" && part.head && isOneOf(part.head->base, {"日", "当日"}) &&
             (!part.behind.empty() || part.core.pieces.list.size() > 2)) // 11月3日は
        said.say(u"on", part.particleWord).say(whole(part));             // 風の強い日は
    else if (part.particle.empty() && part.time && !part.isRepeated && part.head && part.relation.empty() &&
             isOneOf(part.head->base, {"日", "月", "年", "時"}) && !part.plural) // 7月15日、会議を開く
        said.say(part.head->base == "日"   ? u"on"
                 : part.head->base == "時" ? u"at"
                                           : u"in",
                 part.particleWord)
            .say(whole(part));
    else
        return false;
    // True tells sayCircumstance that the part is finished. On false no preposition or noun has
    // been said here, so the caller can go on with its own rules.
    return true;
}

namespace {

// With something before or behind it, a vehicle is a certain one and "by" without an article no
// longer fits. Comparing the ending also catches compounds such as 夜行バス.
bool isConveyance(const Nominal& part)
{
    return part.head && part.before.empty() && part.behind.empty() &&
           (part.head->base.ends_with("バス") || part.head->base.ends_with("列車") ||
            isOneOf(part.head->base,
                    {"車",       "電車",     "バス",   "タクシー", "自転車",     "飛行機",          "船",
                     "地下鉄",   "新幹線",   "列車",   "バイク",   "鉄道",       "航空便",          "船便",
                     "郵便",     "速達",     "宅配便", "書留",     "ファックス", "ファクス",        "自動車",
                     "フェリー", "トラック", "宅急便", "書留郵便", "カード",     "クレジットカード"}));
}

} // namespace

// 作るより買うほうが安い
static bool prefersOne(const std::vector<JapaneseWord>& words)
{
    // Looks through the words of the whole sentence, as the preferred side stands outside the
    // clause with より.
    return std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.surface.ends_with(u"ほうが") || word.surface.ends_with(u"方が") ||
               isOneOf(word.base, {"ほう", "方"});
    });
}

// "one hour longer", "more people": what "than" follows
static bool saysMore(const English& words)
{
    // Either the start or the last word can carry the comparison: "more people" has it in front,
    // "one hour longer" at the end. For a single word rfind gives npos, and npos + 1 starts at 0.
    const Text said = words.pieces.text();
    const std::string last = platform::toUtf8(said.substr(said.rfind(u' ') + 1));
    return said.starts_with(u"more ") ||
           isOneOf(last,
                   {"more",   "less",    "fewer",   "earlier", "later",  "faster",  "slower", "better",
                    "worse",  "longer",  "shorter", "higher",  "lower",  "farther", "closer", "larger",
                    "bigger", "smaller", "cheaper", "harder",  "louder", "deeper",  "wider",  "sooner"});
}

// Says one part with its preposition. The rules go from special to general and the first that fits
// ends the choice, so a new rule must stand before the wider ones, and prepositionBeside decides
// what is left over.
void Grammar::sayCircumstance(const Clause& clause, const Nominal& given, English& said) const
{
    // A copy, because mentionPlace and makeGeneral change the part while the clause is to stay as
    // it is.
    Nominal part = given;
    said.say(part.link, part.linkWord);
    mentionPlace(clause, part);
    if (part.particle == "より" && isOneOf(clause.verb, {"like", "love", "prefer"}))
        makeGeneral(part); // 猫より犬が好き
    // Dangers are meant in general, so "burns" and not "the burn", unless "following" points at
    // certain ones.
    if (clause.verb == "be careful" && part.before.empty() &&
        part.core.pieces.text().find(u"following") == Text::npos) // やけどに気をつける: "of burns"
        makeGeneral(part);
    // With "become" the part is what something turns into, and may be a quality and not a thing:
    // the last branch needs to know.
    const bool isChange = clause.verb == "become" && isOneOf(part.particle, {"に", "と"});
    // Times come first, since the rules below would give many of them a general preposition or
    // none.
    if (sayTime(clause, part, said))
        return;
    // より is "than" only if something is compared: a preference in the sentence, "easy" or "hard",
    // or a comparative in an adverb, the subject or the object. Otherwise the part goes on to the
    // later rules.
    const bool isFaster = part.particle == "より" &&
                          (((clause.form == ClauseForm::Gerund || clause.form == ClauseForm::Infinitive) &&
                            prefersOne(words)) ||
                           clause.shown.easyTo || clause.shown.hardTo ||
                           std::ranges::any_of(clause.ways, saysMore) || // 去年より多くの人が来た
                           (clause.roles.subject && saysMore(clause.roles.subject->before)) ||
                           (clause.roles.object && saysMore(clause.roles.object->before)));
    if (isFaster) // 時間より早く来た
        said.say(u"than", part.particleWord).say(asObject(part));
    else if (part.particle != "まで" && isDifference(clause, part) &&
             !part.core.pieces.text().starts_with(u"for ")) // "10%増加した", but 3か月ぶりに上回った
        said.say(part.core.pieces.text().starts_with(u"within") ? u"to" : u"by", part.head->number)
            .say(whole(part)); // 1時間以内に短縮する
    else if (isOneOf(part.particle, {"", "は", "も"}))
        said.say(part.before.pieces.text().starts_with(u"the past") ? u"in" : u"").say(asObject(part));
    else if (part.particle == "まで" && part.time && !clause.has("から") &&
             !(part.plural && part.head && isOneOf(part.head->base, {"分", "秒"}))) // 受付は17時までです
        said.say(u"until", part.particleWord).say(asObject(part));
    else if (clause.shown.perfect && (isStart(part) || isPastStart(part)) && !clause.has("まで"))
        said.say(u"since", part.particleWord).say(whole(part));
    else if (part.particle == "に" && part.head && part.head->group && clause.predicate.ending.passive &&
             isOneOf(clause.predicate.base,
                     {"雇用", "採用", "買収", "管理", "運営", "支える", "助ける", "励ます", "見守る",
                      "愛する", "反対"})) // 他の会社に雇用される, 家族に支えられる
        said.say(u"by", part.particleWord).say(asObject(part));
    else if (clause.predicate.ending.passive && part.particle == "に" && part.head && // 犬にかまれた
             isOneOf(part.head->base, {"犬", "猫", "蚊", "蜂", "ハチ", "蛇", "虫", "熊", "サル", "猿", "車"}))
        said.say(u"by", part.particleWord).say(asObject(part, true));
    else if (clause.shown.passive && isToPerson(part) &&
             isOneOf(clause.predicate.base, {"選ぶ", "任命", "指名", "選出", "選任"}) &&
             (isOneOf(part.head->base, {"選手", "代表", "委員", "主役", "メンバー", "リーダー", "キャプテン",
                                        "社長", "大統領", "首相", "市長", "議長", "取締役", "監査役"}) ||
              part.head->base.ends_with("長")))
        said.say(u"as", part.particleWord).say(asObject(part, true)); // 選手に選ばれた
    else if (clause.shown.passive && clause.predicate.ending.passive && isToPerson(part) &&
             !part.head->placeName &&                          // 会場は大阪に変更された
             (clause.predicate.base == "頼む" ||               // 母に買い物を頼まれた
              !givingActions.contains(clause.predicate.base))) // 誰かに割られた
        said.say(u"by", part.particleWord).say(asObject(part));
    else if (clause.shown.passive && part.particle == "から" && part.head &&
             (isPerson(part) || part.head->group) &&
             isOneOf(clause.predicate.base,
                     {"提供",   "貸与", "支給",       "指示", "指定", "依頼", "要求", "開示",
                      "委託",   "請求", "通知",       "交付", "承認", "指摘", "任命", "贈る",
                      "求める", "頼む", "言いつける", "批判", "支持", "信頼", "渡す", "課す"}))
        said.say(u"by", part.particleWord).say(asObject(part)); // 会社から貸与された物品
    else if (clause.shown.passive && isToPerson(part) && clause.verb == "notify") // 結果は本人に通知される
        said.say(u"to", part.particleWord).say(asObject(part));
    else if (part.particle == "に" &&
             clause.complement.pieces.text().ends_with(u"popular")) { // 若者に人気がある
        // Popularity is with a whole group, so the noun is made general: "popular with young
        // people".
        makeGeneral(part);
        said.say(u"with", part.particleWord).say(asObject(part));
    } else if (part.particle == "で" && isConveyance(part) && prepositionBeside(clause, part, false) == u"by")
        said.say(u"by", part.particleWord).say(part.core); // 車で来る, 宅配便で送る
    else if (part.particle == "に" &&
             clause.complement.pieces.text().ends_with(u"popular")) // 若者に人気がある
        said.say(u"with", part.particleWord).say(asObject(part));
    else if (part.particle == "に" && isFitness(clause.complement))
        said.say(u"for", part.particleWord).say(asObject(part)); // 組み立てには工具が必要です
    else {
        // The third argument tells that an object is there or the sentence has been turned, since
        // the preposition can depend on it.
        Text preposition = prepositionBeside(clause, part, clause.roles.object || clause.isTurned);
        // Points into the list of said pieces, so it must not be used after the next say, which
        // can move them. Null when nothing has been said yet.
        Text* last = said.pieces.list.empty() ? nullptr : &said.pieces.list.back().text;
        const bool isInside = isOneOf(clause.verb, {"bring in", "jump in", "rub in", "put in", "move in",
                                                    "get in", "come in", "go in", "dive in", "fall in",
                                                    "pour in", "push in", "take in", "carry in"});
        // English joins "in" and "to". The last piece may be the whole verb, "jump in", or just
        // "in" where insertObject has split it: "put it in" and "to" give "put it into". The
        // preposition is then cleared, or "to" would follow again.
        if (preposition == u"to" && last && isInside && (*last == u"in" || last->ends_with(u" in"))) {
            *last += u"to"; // 池に飛び込む: "jump into the pond"
            preposition.clear();
        }
        // After "become" a bare quality is said without an article, as in "become quiet".
        // Otherwise the flag given to asObject marks the thing as not yet known: the result of a
        // change, a tool with で, or a new thing with で, に or と.
        said.say(std::move(preposition), part.particleWord)
            .say(isChange && part.before.empty() && (!qualityOf(part).empty() || part.adjective)
                     ? (part.adjective ? part.core : English(qualityOf(part), part.head->number))
                     : asObject(part, isChange || (part.particle == "で" && isTool(part)) ||
                                          (isNewThing(part) && isOneOf(part.particle, {"で", "に", "と"}))));
    }
}

} // namespace translation::je
