// What a verb means beside its nouns, by the lists that verb_senses.h describes: "take the bus" バスに乗る.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::ej {

namespace {

// The nouns beside a verb, told by the words alone: the phrases behind it aren't read yet when it is asked
// what the verb means.
class NounsBeside
{
public:
    // The verb is kept as an index worked out from its address, so `verb` must be an element of
    // `words` itself and not a copy. `end` is the index behind the last word that a forward search
    // may look at.
    NounsBeside(const std::vector<EnglishWord>& words, const EnglishWord& verb, std::size_t end)
        : words(words), verb(static_cast<std::size_t>(&verb - words.data())), end(end)
    {}

    // For callers that need the noun and not the place where its phrase ends. Empty when nothing
    // stands behind the verb or when what stands there is a time.
    std::optional<std::string> object() const
    {
        std::size_t ignored = 0;
        return objectAt(ignored);
    }
    // "wear a hat and glasses": Japanese has a verb for each.
    std::optional<std::string> secondObject() const
    {
        // `objectAt` leaves `at` on the word behind the first object, so a second one can only
        // begin past a coordinator there. The bounds test comes first because `isVerb` reads `at +
        // 1` unchecked.
        std::size_t at = 0;
        if (!objectAt(at) || at + 1 >= end || words[at].tag != Tag::Coordinator || isVerb(at + 1) ||
            words[at].lemma == "but")
            return {};
        // `++at` steps over the coordinator, and `nounAt` then moves `at` behind the second
        // phrase. That is where the next test looks for a verb, which would make this noun the
        // subject of a new clause.
        std::optional<std::string> noun = nounAt(++at);
        const bool isSubject = // "took the bus and my wife drove"
            at < end && (isVerb(at) || words[at].tag == Tag::Modal || words[at].tag == Tag::Be);
        return isSubject ? std::nullopt : std::move(noun);
    }
    std::optional<std::string> receiver() const // "give me a call"
    {
        // Reads the first phrase alone, then lets `objectAt` read from the same place. If that
        // ends further on, it has passed a receiver. "give me a call": `first` stops at 2, behind
        // "me", and `next` at 4, behind "call", so "me" is the receiver. With "give a call" both
        // stop at the same word and there is none.
        std::size_t first = verb + 1, next = 0;
        const std::optional<std::string> somebody = nounAt(first);
        return somebody && objectAt(next) && next > first ? somebody : std::nullopt;
    }
    std::optional<std::string> behind(std::string_view role) const
    {
        // Three answers are possible: a noun, an empty string when the preposition is there but
        // its noun can't be told, and nothing when the preposition isn't found in this clause.
        // Callers pass them on to the lists as they are.
        std::string preposition(role); // "away_from"
        std::ranges::replace(preposition, '_', ' ');
        for (std::size_t at = verb + 1; at < end; ++at) {
            const Tag tag = words[at].tag;
            if (tag == Tag::Preposition && words[at].lemma == preposition) {
                const std::optional<std::string> noun = nounAt(++at);
                return noun ? noun : described().value_or(""); // "the company she works for"
            }
            if (tag == Tag::Adverb && preposition == "at" && words[at].lemma == "at home")
                return "home";
            // The next clause begins here, and a preposition in it belongs to another verb. The
            // preposition test above has to come first, as it returns before this stop is reached.
            if (tag == Tag::Punctuation || tag == Tag::Subordinator || tag == Tag::Relative ||
                tag == Tag::To || tag == Tag::Modal || tag == Tag::Be || isVerb(at))
                return {};
        }
        return {};
    }
    // "the bus that I took", "the bus I took": what the clause describes
    std::optional<std::string> described() const
    {
        for (std::size_t at = verb; at-- > 1;) {
            if (words[at].tag == Tag::Relative && words[at - 1].lemma == "," && at > 1 &&
                words[at - 2].tag == Tag::Noun) // "his guitar, which he never played"
                return nameOf(words[at - 2]);
            // Stands behind the test for ", which" because the comma of that pattern would
            // otherwise end the search.
            if (words[at].tag == Tag::Punctuation || words[at].tag == Tag::Subordinator)
                return {};
            const bool begins =
                words[at].tag == Tag::Relative ||
                (words[at - 1].tag == Tag::Noun &&
                 (words[at].tag == Tag::Pronoun || words[at].tag == Tag::Determiner || isName(words[at])));
            if (begins && words[at - 1].tag == Tag::Noun)
                return nameOf(words[at - 1]);
        }
        return {};
    }
    // "Which bus did you take?"
    std::optional<std::string> askedFor() const
    {
        // "Which bus did you take?": "which" is at 0, so `nounAt` reads from 1, gives "bus" and
        // stops at "did". For "What did you take?" it meets "did" at once and the answer is empty.
        for (std::size_t at = verb; at-- > 0;)
            if (isOneOf(words[at].lemma, {"who", "whom"}))
                return "someone";
            else if (isOneOf(words[at].lemma, {"which", "what", "whose", "how many", "how much"}))
                return nounAt(++at);
        return {};
    }
    // "the photos taken there", "the bus that has just left"
    std::optional<std::string> beforeVerb() const
    {
        std::size_t at = verb;
        if (at > 0 && words[at].tag == Tag::Ing && // "the needle keeps breaking"
            isOneOf(words[at - 1].lemma, {"keep", "start", "begin", "stop", "continue"}))
            --at;
        // Goes back over a chain of verbs two words at a time. "Snow began to fall": from 3 to 1,
        // and the word before is "Snow". `at > 1` keeps the index from wrapping below zero.
        while (at > 1 && words[at - 1].tag == Tag::To && words[at - 2].tag == Tag::Verb)
            at -= 2; // "Snow began to fall"
        // Passes whatever may stand between a noun and its verb. "the bus that has just left":
        // from 5 over "just", "has" and "that" to 2, with "bus" right before. Anything else in
        // between, such as a comma, leaves the answer empty.
        while (at > 0 && (words[at - 1].tag == Tag::Adverb || words[at - 1].tag == Tag::Modal ||
                          words[at - 1].tag == Tag::Be || words[at - 1].tag == Tag::Have ||
                          words[at - 1].tag == Tag::Do || words[at - 1].tag == Tag::Not ||
                          words[at - 1].tag == Tag::Relative))
            --at;
        return at > 0 && words[at - 1].tag == Tag::Noun ? std::optional(nameOf(words[at - 1])) : std::nullopt;
    }

    // "Rub the stain before it sets": the stain
    std::optional<std::string> meantBySubject() const
    {
        // A noun nearer to the verb than the pronoun would be the subject itself, so the search
        // ends there, and at punctuation too.
        for (std::size_t at = verb;
             at-- > 0 && words[at].tag != Tag::Noun && words[at].tag != Tag::Punctuation;)
            if (isOneOf(words[at].lemma, {"it", "they"}))
                return nounBefore(at, at);
        return {};
    }

    // "I washed the curtains, and now they're too short", but "a walk after dinner when it's warm"
    std::optional<std::string> describedAs(std::string_view pronoun) const
    {
        for (std::size_t at = verb; at-- > 0 && words[at].tag != Tag::Noun;)
            if (words[at].lemma == pronoun) {
                // Stricter than `nounBefore`: a noun behind a preposition isn't accepted even when
                // there is no other, and the answer is then empty.
                for (std::size_t noun = at; noun-- > 0;)
                    if (isMeantBy(noun, at) && !followsPreposition(noun))
                        return nameOf(words[noun]);
                return {};
            }
        return {};
    }

private:
    // Finds the thing the verb acts on. It steps over what may come before the phrase, reads one
    // phrase, refuses it if it tells the time, and reads a second one when the first is only the
    // receiver. `at` is meaningful to callers only when a noun is returned.
    std::optional<std::string> objectAt(std::size_t& at) const // goes behind it
    {
        at = verb + 1;
        if (at < end && words[at].tag == Tag::Coordinator && isOf(words[verb], "WithoutObject"))
            return {}; // "fell and hurt his hip"
        // "wash and dry the dishes", asked of "wash": "and" is passed because a verb follows it,
        // "dry" because a coordinator precedes it, and the phrase begins at "the". So both verbs
        // get the same object. `at + 1 < end` keeps the look ahead within the sentence.
        while (at + 1 < end && (words[at].tag == Tag::Adverb || words[at].tag == Tag::Not ||
                                (words[at].tag == Tag::Coordinator && isVerb(at + 1)) ||
                                (isVerb(at) && words[at - 1].tag == Tag::Coordinator)))
            ++at; // "wash and dry the dishes"
        while (at + 1 < end && isOneOf(words[at].lemma, {"up to", "at least", "at most", "more than",
                                                         "less than", "almost", "nearly"}))
            ++at; // "may enter up to three photos"
        // "over" and "about" are passed only before a quantity, since otherwise they begin a
        // phrase of their own. "served over 200 meals": the word behind "over" is a number, so the
        // phrase begins at "200" and gives "meal".
        const bool isMeasured =
            at + 2 < end && (words[at + 1].tag == Tag::Number ||
                             isOneOf(words[at + 1].lemma, {"half", "a quarter", "a third", "a dozen"}) ||
                             isOneOf(words[at + 2].lemma, {"quarter", "third", "dozen", "hundred"}));
        if (isMeasured && isOneOf(words[at].lemma, {"than", "over", "under", "about", "around"}))
            ++at; // "spent more than 50 dollars", "served over 200 meals"
        // The beginning is kept because `isWhen` needs the first word of the phrase, and `nounAt`
        // moves `at` past it.
        const std::size_t first = at;
        std::optional<std::string> noun = nounAt(at);
        if (!noun || isWhen(first, *noun))
            return {};
        // A copy, so that `at` stays behind the first phrase if the second turns out to be missing
        // or a time.
        std::size_t next = at;
        const bool hasReceiver =
            words[at - 1].tag == Tag::Pronoun || words[at - 1].isPerson ||
            (isOneOf(words[verb].lemma, {"save", "cost"}) && // "saves the city a fortune"
             !isOf(words[at - 1], "Money"));                 // but "save 200 euros a month"
        // `nounAt` passes adverbs on its way to a noun, so without this a noun further on could be
        // taken for the thing given and "work" for its receiver.
        const bool isHow =                                   // "saves your work automatically"
            next < end && words[next].tag == Tag::Adverb && isOneOf(words[verb].lemma, {"save", "cost"});
        // "I", "he" and the like can't be given, they begin a clause of their own: "the help she
        // gave".
        if (hasReceiver && next < end && !isSubject(next) && !isHow) // "give me a call"
            if (const auto given = nounAt(next); given && !isWhen(at, *given)) {
                at = next;
                return given;
            }
        return noun;
    }
    // Leaves out `Modal`, `Be` and `Ing`, which callers test themselves where they matter. The
    // caller also has to see that `at` is within the words.
    bool isVerb(std::size_t at) const
    {
        return words[at].tag == Tag::Verb || words[at].tag == Tag::Participle || words[at].tag == Tag::Have ||
               words[at].tag == Tag::Do;
    }
    // The name under which the lists are asked about a noun. Mostly its lemma; people without a
    // kind of their own become "someone", so one entry serves them all. The result may also be
    // Japanese, so it can't be relied on to be an English word.
    static std::string nameOf(const EnglishWord& noun)
    {
        const std::string said =
            noun.choices.empty() ? std::string() : noun.choices.front().entry.translation;
        if (noun.senses && noun.senses->isOf(said, "Software") && !isOf(noun, "Software"))
            return said; // a window of a program: ウィンドウ
        // A noun without senses keeps its lemma, as its kinds can't be asked for. Words for time
        // keep theirs as well, since `isWhen` compares the name with `Words::Time`.
        const bool isSomebody = (noun.isPerson || isName(noun)) && noun.senses &&
                                noun.senses->kindsOf(noun.lemma).none(); // not "Tokyo"
        return isSomebody && !isAmong(Words::Time, noun.lemma) ? "someone" : noun.lemma;
    }
    // "you" and "it" are left out because they look the same as an object.
    bool isSubject(std::size_t at) const
    {
        return words[at].tag == Tag::Pronoun && isOneOf(words[at].lemma, {"i", "he", "she", "we", "they"});
    }
    // "waited two hours", "left this morning", but not "spent two hours"
    bool isWhen(std::size_t start, const std::string& noun) const
    {
        const std::string& act = words[verb].lemma;
        const std::string& first = words[start].lemma;
        if (first.starts_with("last ") || first.starts_with("next ") ||
            isOneOf(first, {"yesterday", "today", "tomorrow", "tonight"}))
            return true;      // "lost her husband last year"
        // Only the first word of the name counts. Without a blank `find` gives `npos`, and
        // `substr` then takes the whole name.
        const bool isPeriod = // "long time", but not "waiting time"
            isOneOf(noun.substr(0, noun.find(' ')), {"long", "short", "last", "next", "first", "second",
                                                     "full", "part", "some", "any", "same", "this", "every"});
        // Here time is a thing like any other: bare "time" as the whole phrase, or a kind of time
        // such as "waiting time". This must come before the look into `Words::Time`.
        if ((noun == "time" && words[start].tag == Tag::Noun) || (noun.ends_with(" time") && !isPeriod))
            return false;
        // A verb that takes time as its object keeps it: "spent two hours" has an object, "waited
        // two hours" has none. Only the first word of the verb's lemma is compared, so the
        // particle of a phrasal verb doesn't matter. "this", "last", "next" or "every" in front
        // makes it a time for those verbs too.
        return (isAmong(Words::Time, noun) || noun == "next day") && // "tastes better the next day"
               (!isAmong(Words::TakingTimeAsObject, act.substr(0, act.find(' '))) ||
                isOneOf(words[start].lemma, {"this", "last", "next", "every"}));
    }
    // "picked up the kids and took them to the park": what stands behind the verb before, or is its subject
    std::string meantBy(std::size_t pronoun) const
    {
        // Goes back to just behind the verb before this one. "picked up the kids and took them":
        // from "took" to "the", and the loop below finds "kids". Nouns before that verb are tried
        // only when nothing here fits.
        std::size_t act = verb;
        while (act > 0 && !isVerb(act - 1))
            --act;
        for (std::size_t at = act; at < verb; ++at)
            if (isMeantBy(at, pronoun))
                return nameOf(words[at]);
        // When no noun fits, the pronoun stands for itself, so the answer is never empty.
        return nounBefore(act, pronoun).value_or(words[pronoun].lemma);
    }
    // Agreement in number is the test: "it" needs a noun that isn't in the S form, any other
    // pronoun one that is. Words for time are never meant, and "it" is never a person.
    bool isMeantBy(std::size_t noun, std::size_t pronoun) const
    {
        const bool isOne = words[pronoun].lemma == "it";
        return words[noun].tag == Tag::Noun && !isAmong(Words::Time, words[noun].lemma) &&
               !(isOne && namesPerson(words[noun])) && // nobody is
               (words[noun].form == EnglishForm::S) != isOne;
    }
    // "Put the patch on your arm and change it": the patch
    std::optional<std::string> nounBefore(std::size_t from, std::size_t pronoun) const
    {
        // Two rounds, each from the nearest noun back. The first passes over nouns behind a
        // preposition, so "patch" wins over the nearer "arm"; the second takes those too, for
        // sentences that have nothing better.
        for (const bool takesPlaces : {false, true})
            for (std::size_t at = from; at-- > 0;)
                if (isMeantBy(at, pronoun) && (takesPlaces || !followsPreposition(at)))
                    return nameOf(words[at]);
        return {};
    }
    // Walks back over the phrase to what stands before it. "on your arm": from "arm" over "your"
    // to "on", so yes. A noun before this one is passed too, so both parts of a compound give the
    // same answer.
    bool followsPreposition(std::size_t noun) const
    {
        while (noun > 0 && (words[noun - 1].tag == Tag::Noun || words[noun - 1].tag == Tag::Adjective ||
                            words[noun - 1].tag == Tag::Determiner || words[noun - 1].tag == Tag::Number ||
                            words[noun - 1].tag == Tag::Possessive || words[noun - 1].tag == Tag::Adverb))
            --noun;
        return noun > 0 && words[noun - 1].tag == Tag::Preposition;
    }
    // The last noun of the phrase that begins here; of "a pair of glasses" the glasses. Goes behind it.
    std::optional<std::string> nounAt(std::size_t& at) const
    {
        // Later nouns replace earlier ones, so of a compound the last counts. A possessive forgets
        // the owner: "my wife's car" gives "car". On return `at` is at the first word that doesn't
        // belong to the phrase, and it has moved even if no noun was found.
        std::optional<std::string> noun;
        for (; at < end; ++at) {
            const EnglishWord& word = words[at];
            // A pronoun is a whole phrase, so reading ends behind it. After a noun it isn't part
            // of the phrase and ends the loop below instead.
            if (word.tag == Tag::Pronoun && !noun) {
                ++at;
                return isOneOf(word.lemma, {"it", "them"}) ? meantBy(at - 1) : word.lemma;
            }
            const bool isBefore = word.tag == Tag::Determiner || word.tag == Tag::Adjective ||
                                  word.tag == Tag::Number || word.tag == Tag::Participle ||
                                  word.tag == Tag::Ing || word.tag == Tag::Adverb;
            if (noun && (word.lemma.starts_with("last ") || word.lemma.starts_with("next ") ||
                         isOneOf(word.lemma, {"yesterday", "today", "tomorrow", "tonight"})))
                break; // "had a dream last night"
            // "half" would otherwise be taken as the noun, and the determiner behind it would end
            // the phrase before "tablet".
            if (word.lemma == "half" && at + 1 < end && words[at + 1].tag == Tag::Determiner)
                continue; // "half a tablet"
            if (word.tag == Tag::Noun)
                noun = nameOf(word);
            else if (word.tag == Tag::Possessive)
                noun.reset();
            else if (!isBefore || noun)
                break;
        }
        if (noun && at + 1 < end && words[at].lemma == "of" &&
            isOneOf(*noun,
                    {"glass",      "cup",        "bottle",  "piece",     "slice",    "bowl",     "plate",
                     "pair",       "lot",        "lots",    "bit",       "kind",     "sort",     "type",
                     "can",        "pack",       "couple",  "box",       "set",      "bucket",   "number",
                     "group",      "plenty",     "loaf",    "bunch",     "packet",   "inch",     "foot",
                     "meter",      "centimeter", "liter",   "kilo",      "gram",     "pound",    "ounce",
                     "ton",        "gallon",     "layer",   "coat",      "drop",     "handful",  "spoonful",
                     "tablespoon", "teaspoon",   "dozen",   "tin",       "jar",      "tube",     "roll",
                     "sheet",      "pile",       "range",   "series",    "rest",     "half",     "most",
                     "thousand",   "hundred",    "million", "thousands", "hundreds", "millions", "dozens"})) {
            // Read with an index of its own, so `at` stays at "of" when nothing follows it. "a
            // pair of glasses": `noun` is "pair" and `at` is at "of"; the inner call reads
            // "glasses", and `at` goes behind it. The call repeats itself for "a couple of slices
            // of bread" and ends at "bread".
            std::size_t inner = at + 1;
            if (std::optional<std::string> measured = nounAt(inner)) {
                at = inner;
                return measured;
            }
        }
        return noun;
    }

    // Held by reference, so the words must outlive this object and mustn't be changed meanwhile.
    const std::vector<EnglishWord>& words;
    std::size_t verb, end;
};

} // namespace

// Makes the predicate from a sense of the lists. The last argument is false for senses whose
// grammar begins with "adj", the same mark by which `findSense` knows a state such as 欲しい.
Predicate deedOf(const VerbSense& sense)
{
    return Predicate::of(platform::fromUtf8(sense.translation), sense.grammar,
                         !sense.grammar.starts_with("adj"));
}

// Looks up the word as it is written, in lower case, and not its lemma, since "moving" or
// "touching" is an opinion only in this form. The views point to literals, so they outlive the
// call.
std::u16string_view opinionOf(const EnglishWord& word)
{
    static constexpr std::pair<std::string_view, std::u16string_view> opinions[] = {
        {"boring", u"退屈だ"},
        {"interesting", u"面白い"},
        {"hard", u"難しい"},
        {"difficult", u"難しい"},
        {"easy", u"簡単だ"},
        {"useful", u"役に立つ"},
        {"helpful", u"役に立つ"},
        {"strange", u"変だ"},
        {"odd", u"変だ"},
        {"funny", u"おかしい"},
        {"impossible", u"不可能だ"},
        {"confusing", u"分かりにくい"},
        {"amusing", u"面白い"},
        {"exciting", u"わくわくする"},
        {"annoying", u"煩わしい"},
        {"disappointing", u"期待外れだ"},
        {"surprising", u"意外だ"},
        {"attractive", u"魅力的だ"},
        {"tiring", u"疲れる"},
        {"delicious", u"おいしい"},
        {"comfortable", u"快適だ"},
        {"expensive", u"高い"},
        {"necessary", u"必要だ"},
        {"convenient", u"便利だ"},
        {"beautiful", u"美しい"},
        {"fascinating", u"とても面白い"},
        {"uncomfortable", u"心地よくない"},
        {"unbelievable", u"信じられない"},
        {"embarrassing", u"恥ずかしい"},
        {"sad", u"悲しい"},
        {"exhausting", u"とても疲れる"},
        {"stunning", u"素晴らしい"},
        {"inspiring", u"刺激的だ"},
        {"welcoming", u"感じがよい"},
        {"charming", u"魅力的だ"},
        {"disturbing", u"不快だ"},
        {"frightening", u"怖い"},
        {"shocking", u"衝撃的だ"},
        {"frustrating", u"もどかしい"},
        {"convincing", u"説得力がある"},
        {"refreshing", u"新鮮だ"},
        {"depressing", u"気がめいる"},
        {"satisfying", u"満足できる"},
        {"touching", u"感動的だ"},
        {"entertaining", u"面白い"},
        {"appealing", u"魅力的だ"},
        {"irritating", u"煩わしい"},
        {"rewarding", u"やりがいがある"},
        {"challenging", u"難しい"},
        {"worrying", u"気がかりだ"},
        {"disgusting", u"不快だ"},
        {"puzzling", u"不可解だ"},
        {"moving", u"感動的だ"},
        {"misleading", u"紛らわしい"},
        {"overwhelming", u"圧倒的だ"},
        {"demanding", u"大変だ"},
        {"relaxing", u"くつろげる"}};
    const std::string lower = asciiLower(word.surface);
    return valueFor(opinions, lower);
}

// True when the translation is fixed, or when any choice is wanted or comes from a dictionary
// other than 0 and 1. The lists then keep out: `qualitySense` and `findSense` give up for such a
// word.
bool isUsers(const EnglishWord& word)
{
    return !word.fixed.empty() || std::ranges::any_of(word.choices, [](const Choice& choice) {
        return choice.isWanted() || (choice.dictionary != 1 && choice.dictionary != 0);
    });
}

// Only "why" can take the user's translation; other question words are looked up by lemma. The
// choices are tested for being empty because `isUsers` is also true for a word that only has a
// fixed text, and `front()` would then be undefined.
Text questionText(const EnglishWord& word)
{
    const bool isOwn = word.lemma == "why" && isUsers(word) && !word.choices.empty();
    return isOwn ? platform::fromUtf8(word.choices.front().entry.translation) : questionWord(word.lemma);
}

// Judged by the first choice alone, and only for a word of the user's; for any other verb the
// answer is false whatever its grammar says.
bool happensByItself(const EnglishWord& verb)
{
    return isUsers(verb) && !verb.choices.empty() && verb.choices.front().entry.grammar.ends_with(",vi");
}

// The lists keep a quality under "be" and its lemma, as in "be heavy". `thing` answers for the
// role "s"; "before" gets an empty string when a noun follows, which means that it holds and there
// is nothing to name. Other roles are prepositions looked for behind the word.
const VerbSense* Grammar::qualitySense(const EnglishWord& quality, const std::optional<std::string>& thing,
                                       bool isBeforeNoun) const
{
    if (!quality.senses || isUsers(quality))
        return nullptr;
    const NounsBeside nouns(words, quality, end);
    return quality.senses->find(
        "be " + quality.lemma, [&](std::string_view role) -> std::optional<std::string> {
            return role == "s"        ? thing
                   : role == "before" ? (isBeforeNoun ? std::optional(std::string()) : std::nullopt)
                                      : nouns.behind(role);
        });
}

// "heavy rain"
const VerbSense* Grammar::senseBeforeNoun(const EnglishWord& quality) const
{
    // Goes to the end of the run of adjectives and nouns, so "heavy summer rain" is judged by
    // "rain". If nothing follows, `noun - 1` is the quality itself, which isn't a noun, and there
    // is no sense.
    const EnglishWord* noun = &quality + 1;
    while (noun < words.data() + end && (noun->tag == Tag::Adjective || noun->tag == Tag::Noun))
        ++noun;
    return (noun - 1)->tag == Tag::Noun ? qualitySense(quality, (noun - 1)->lemma, true) : nullptr;
}

// "is up", "was heavy"
const VerbSense* Grammar::senseOfState(const Clause& read, const EnglishWord& state) const
{
    // "on the table" tells a place and isn't a state, but a day behind the preposition doesn't
    // count as such a phrase. The pointer is turned into an index and then into a distance from
    // `at`, which is what `beginsNoun` and `isDay` are given.
    const bool isPhrase = state.tag == Tag::Preposition && &state + 1 < words.data() + end &&
                          beginsNoun(static_cast<std::size_t>(&state + 1 - words.data()) - at) &&
                          !isDay(static_cast<std::size_t>(&state + 1 - words.data()) - at);
    if (!read.subject || read.subject->head.empty() || isPhrase)
        return nullptr;
    if (isOneOf(read.subject->head, {"it", "they"})) // "washed the curtains, and now they're too short"
        if (const auto meant = NounsBeside(words, state, end).describedAs(read.subject->head))
            return qualitySense(state, meant, false);
    // People go by "someone" unless the lists of this word have the head under "Person", in which
    // case the head is more exact. `findSense` does the same for verbs.
    const bool isSomebody =
        read.subject->person && state.senses && !state.senses->isOf(read.subject->head, "Person");
    return qualitySense(state, isSomebody ? "someone" : read.subject->head, false);
}

// What the verb means, unless the lists say nothing or the user has said it.
void Grammar::findSense(Clause& read, const EnglishWord& verb, bool passive) const
{
    // `read.sense` is left as it was, so the caller's own reading stands.
    if (!verb.senses || isUsers(verb))
        return;
    const NounsBeside nouns(words, verb, end);
    const EnglishWord& next = beside(verb, 1);
    const bool hasOwnNoun = beginsNoun(static_cast<std::size_t>(&next + 1 - words.data()) - at);
    // Tells which word the gap belongs to. With a preposition that has neither a noun nor an
    // "-ing" behind it, the noun described goes with that preposition, and the verb's own object
    // must be looked for separately.
    bool isStranded = false; // "the chair you sit on", "the girl I told you about"
    for (const EnglishWord* word = &next; read.hasGap && word < words.data() + end && !isFinite(*word) &&
                                          word->tag != Tag::Punctuation && !isStranded;
         ++word)
        isStranded = word->tag == Tag::Preposition && beside(*word, 1).tag != Tag::Ing &&
                     !beginsNoun(static_cast<std::size_t>(word + 1 - words.data()) - at);
    const bool hasJoint = next.tag == Tag::Preposition && &next < words.data() + end &&
                          !(read.hasGap && read.subject && hasOwnNoun); // "the letter I wrote to her"
    // Stays empty for the first lookups. Once set further down, the lambdas see it by reference
    // and give it in place of "it" or "they": as the subject, or in a passive as the object.
    std::optional<std::string> meant;                                   // by "it"
    const auto subject = [&]() -> std::optional<std::string> {
        // In a passive the roles change places: the doer stands behind "by", and the subject of
        // the sentence is what `object` gives.
        if (passive)
            return nouns.behind("by").value_or("someone");
        if (meant)
            return meant;
        if (read.subject && !read.subject->head.empty())
            return read.subject->person && !verb.senses->isOf(read.subject->head, "Person")
                       ? "someone"
                       : read.subject->head;
        return nouns.beforeVerb().value_or("someone"); // "take the bus", "want to leave"
    };
    const auto object = [&]() -> std::optional<std::string> {
        if (passive && meant)
            return meant;
        if (passive)
            return read.subject && !read.subject->head.empty() ? read.subject->head
                   : read.subject && !read.subject->pieces.empty()
                       ? std::string() // "Eating in the reading room is not allowed"
                       : nouns.beforeVerb();
        // The thing lifted is described by the sentence but not named here. An empty string tells
        // the lists that there is an object, where no value would tell them there is none.
        if (read.hasGap && !read.subject && read.lacksSubject && !nouns.object()) // "too heavy to lift"
            return std::string();
        if (read.hasGap && read.subject) // of "the chair you sit on" nothing is sat
            return isStranded ? nouns.object() : std::optional(nouns.described().value_or(""));
        // An object that has been read already is taken as the one asked for, in front of the
        // verb: "Which bus did you take?". Otherwise the words behind the verb are searched.
        return read.object.empty() ? nouns.object() : nouns.askedFor().value_or("");
    };
    const bool isHabit = // "always have coffee after lunch"
        isOneOf(beside(verb, -1).lemma, {"always", "usually", "often", "normally", "never", "sometimes"});
    // "had some bread", "want to have some bread", but not "have some bread"
    const bool isDeed =
        (isHabit || read.past || read.group.progressive || read.lacksSubject || read.imperative ||
         isOneOf(read.group.modal,
                 {"will", "want to", "would like to", "let's", "can", "could", "may", "should", "must"})) &&
        next.lemma != "no" && !read.group.usedTo; // "had no water", "used to have a dog"
    // Turns a condition into an answer for a role: an empty string if it holds, no value if it
    // doesn't.
    const auto given = [](bool isSo) { return isSo ? std::optional(std::string()) : std::nullopt; };
    // One lookup in the lists, answering each role from the clause or the words. A role that isn't
    // named here is taken as a preposition behind the verb. `objectOf` is passed in so that the
    // same lookup serves the object, the noun behind a joint and the second object.
    const auto find = [&](const std::string& lemma,
                          const std::function<std::optional<std::string>()>& objectOf) {
        const VerbSense* found = verb.senses->find(lemma, [&](std::string_view role) {
            return role == "s"         ? subject()
                   : role == "o"       ? objectOf()
                   : role == "deed"    ? given(isDeed)
                   : role == "passive" ? given(passive)
                   : role == "past"    ? given(read.past || read.group.perfect)
                   : role == "going"   ? given(read.group.progressive)
                   : role == "order"   ? given(read.imperative)
                   : role == "modal"   ? given(!read.group.modal.empty())
                   : role == "will"    ? given(read.group.modal == "will" && !read.question)
                   : role == "own" ? given(isOneOf(next.lemma, {"my", "your", "his", "her", "our", "their"}))
                   : role == "clause" ? given(next.tag != Tag::Determiner && next.tag != Tag::Pronoun &&
                                              isOneOf(next.lemma, {"what", "how", "why", "who", "where",
                                                                   "when", "that", "which"}))
                   : role == "where"  ? given(words.front().lemma == "where")
                   : role == "whom"   ? nouns.receiver()
                                      : nouns.behind(role);
        });
        const bool isState = found && found->grammar.starts_with("adj"); // 欲しい
        // An "o" among the particles means that the object isn't marked with を, so it can't simply
        // become the subject of a Japanese passive. A の whose translation has its own を is the
        // exception, as that を can.
        const bool takesOther =
            found && found->particles.contains("o") && // 便の行き先を変更する can be said
            !(found->particles.at("o") == "の" && found->translation.find("を") != std::string::npos);
        const bool isLeftOut = // not バスが乗られる or 仕事がされる
            (found && passive && (takesOther || found->translation == "する")) ||
            (isState && (passive || read.imperative));
        return isLeftOut ? nullptr : found;
    };
    // The verb with its preposition is tried first because it says more than the verb alone. A
    // passive skips this.
    if (hasJoint && !passive) // "get on the bus"
        read.sense = find(verb.lemma + " " + next.lemma, [&] { return nouns.behind(next.lemma); });
    // Set between the two lookups on purpose: only a sense found with the preposition has a joint,
    // and `applySense` writes the particle of the object there. For the lookups below it stays
    // `NoWord`.
    read.senseJoint = read.sense ? next.number : NoWord;
    if (read.sense)
        return;
    read.sense = find(verb.lemma, object);
    // Tries the lemma with its last blank as a plus: "contribute to" becomes "contribute+to", with
    // the object read as before.
    if (const std::size_t blank = verb.lemma.rfind(' ');
        !read.sense && !passive && blank != std::string::npos)
        read.sense = find(std::string(verb.lemma).replace(blank, 1, "+"), object); // "contributes to"
    // Only when "it" or "they" itself led to nothing. "Rub the stain before it sets" is asked
    // again with "stain" as the subject.
    if (!read.sense && read.subject && isOneOf(read.subject->head, {"it", "they"}))
        if (meant = nouns.meantBySubject(); meant)
            read.sense = find(verb.lemma, object);
    const auto second = [&] { return nouns.secondObject(); };
    // One verb has to do for both nouns. For "a hat and glasses" the translations differ, かぶる and
    // かける, so the sense is given up; if they are the same, it stays.
    if (read.sense && !passive && !read.hasGap && second()) {
        const VerbSense* other = find(verb.lemma, second);
        read.sense = other && other->translation == read.sense->translation ? read.sense : nullptr;
    }
}

// Says what the lists say: the verb, and the particles that go with it. Not when the verb has been said.
void Grammar::applySense(Clause& read, const EnglishWord& verb) const
{
    if (read.predicate)
        read.sense = nullptr;
    if (!read.sense)
        return;
    // Finds a phrase by its last piece, which carries the number of its preposition. "x" drops the
    // phrase, "-" leaves it without a particle, and anything else is the new particle. Phrases are
    // emptied first and erased afterwards, because erasing inside the loop would invalidate it.
    const auto behind = [&](int joint, const std::string& particle) {
        for (Pieces& phrase : read.adverbials)
            if (!phrase.empty() && phrase.list.back().word == joint) {
                if (particle == "x")
                    phrase = {};
                else
                    phrase.list.back().text = particle == "-" ? Text() : platform::fromUtf8(particle);
            }
        std::erase_if(read.adverbials, [](const Pieces& phrase) { return phrase.empty(); });
    };
    std::string& modal = read.group.modal;
    // Such a translation already says that one can, so the modal would say it twice. The past of
    // "could" has to be saved before the modal is cleared.
    if (read.sense->grammar.ends_with(",can") && isOneOf(modal, {"can", "could", "be able to"})) {
        read.past = read.past || modal == "could"; // "couldn't catch the bus": 間に合わなかった
        modal.clear();
    }
    const auto& particles = read.sense->particles;
    const auto ofObject = particles.find("o");
    // The noun behind the joint is the object in Japanese, so it takes the particle of "o", or を
    // if the sense names none.
    if (read.senseJoint != NoWord)
        behind(read.senseJoint, ofObject == particles.end() ? "を" : ofObject->second);
    // "at home" is one adverb, so the loop below finds no preposition "at" to change and this has
    // to be done here.
    if (particles.contains("at")) // "left it at home": 家に
        for (Pieces& phrase : read.adverbials)
            if (phrase.text() == u"家で")
                phrase.list.back().text = u"家に";
    const bool isOwner = ofObject != particles.end() && ofObject->second == "の" && !read.object.empty();
    for (const auto& [role, particle] : particles) {
        const auto isJoint = [&](const EnglishWord& word) {
            return word.lemma == role && word.tag == Tag::Preposition;
        };
        // The search ends at the reading position, and a result equal to `words.data() + at` means
        // that the preposition isn't there.
        const auto joint = std::find_if(&verb, words.data() + at, isJoint);
        if (role == "s" && particle == "x") {
            read.subject.reset(); // "We had a lot of rain": たくさんの雨が降った
        } else if (role == "s") {
            read.isGiven = true;     // 箱には本が入っている
        } else if (role == "whom") { // "give me a lift": 私を車で送る
            // The receiver is the phrase with に that has no word behind its particle; a に that
            // came from a preposition has that word's number and is left alone.
            const auto whom = std::ranges::find_if(read.adverbials, [](const Pieces& phrase) {
                return !phrase.empty() && phrase.list.back().text == u"に" &&
                       phrase.list.back().word == NoWord;
            });
            if (whom != read.adverbials.end())
                whom->list.back().text = platform::fromUtf8(particle);
        } else if (role == "o" && particle == "x") {
            read.object = {}; // any other particle is written with the object
        } else if (role != "o" && joint != words.data() + at) {
            // This may erase the phrase, when the particle is "x", so the limb is looked for again
            // afterwards and may be missing.
            behind(joint->number, particle);
            const auto limb = std::ranges::find_if(read.adverbials, [&](const Pieces& phrase) {
                return !phrase.empty() && phrase.list.back().word == joint->number;
            });
            if (isOwner && limb != read.adverbials.end()) { // "bit me on the leg": 私の脚をかんだ
                constexpr std::u16string_view owners[] = {u"彼の", u"彼女の",   u"彼らの",
                                                          u"私の", u"私たちの", u"あなたの"};
                if (limb->list.size() > 2 &&
                    std::ranges::find(owners, limb->list.front().text) != std::end(owners))
                    limb->list.erase(limb->list.begin()); // "helped his son with his homework": 息子の宿題
                *limb = std::exchange(read.object, {}).add(u"の").add(*limb);
            }
        }
    }
}

} // namespace translation::ej
