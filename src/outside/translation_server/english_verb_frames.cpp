#include "outside/translation_server/english_verb_frames.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// A word that English leaves out; it stands for the blank before this one.
void supply(Words& words, std::size_t i, Tag tag, EnglishForm form, const char* lemma)
{
    EnglishWord word;
    word.place = {words[i].place.start - 1, 1};
    word.surface = u" ";
    word.tag = tag;
    word.form = form;
    word.lemma = lemma;
    word.senses = words[i].senses;
    words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(word));
}

// Where "him", "the old book" or "my kids" ends that begins at `i`; `i` itself when none does.
std::size_t endOfObject(const Words& words, std::size_t i)
{
    if (i < words.size() && words[i].tag == Tag::Pronoun)
        return i + 1;
    std::size_t last = i;
    while (last < words.size() &&
           (words[last].tag == Tag::Noun || (words[last].tag == Tag::Determiner && last == i) ||
            (words[last].tag == Tag::Adjective && (last == i || words[last - 1].tag != Tag::Noun))))
        ++last;
    return last > i && words[last - 1].tag == Tag::Noun ? last : i;
}

bool isDegree(const EnglishWord& word)
{
    return word.tag == Tag::Adverb &&
           isOneOf(word.lemma, {"very", "too", "so", "quite", "really", "rather", "a little", "a bit", "more",
                                "much", "pretty", "surprisingly"});
}

// "found the book hard to read", "found the test harder than I expected": thought that it was
void findOpinions(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        if (words[i].lemma != "find" || words[i].tag != Tag::Verb || words[i + 1].lemma == "it" ||
            !(words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Pronoun) ||
            isOneOf(words[i + 1].lemma, {"a", "an", "some", "no", "any", "something", "someone", "anyone"}))
            continue;
        std::size_t quality = endOfObject(words, i + 1);
        if (quality == i + 1)
            continue;
        const std::size_t degree = quality;
        while (quality + 1 < words.size() && isDegree(words[quality]))
            ++quality;
        const std::string said = asciiLower(words[quality].surface);
        const bool isHard = isOneOf(said, {"hard", "harder"}) && words[quality].tag == Tag::Adverb;
        const EnglishWord& next = words[std::min(quality + 1, words.size() - 1)];
        if ((words[quality].tag != Tag::Adjective && !isHard) ||
            !(next.tag == Tag::To || next.lemma.starts_with("than")))
            continue;
        if (isHard)
            becomesQuality(words[quality], "hard",
                           said == "hard" ? EnglishForm::Base : EnglishForm::Comparative, lexicon);
        const EnglishForm form = words[i].form == EnglishForm::Past ? EnglishForm::Past : EnglishForm::S;
        supply(words, degree, Tag::Be, form, "be");
        supply(words, i + 1, Tag::Subordinator, EnglishForm::Base, "that");
        words[i].lemma = "think";
        words[i].choices = choicesAs(WordClass::Verb, "think", lexicon);
    }
}

// "found the door locked", "found him dead": found out that it was
void findDiscoveries(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        if (words[i].lemma != "find" || words[i].tag != Tag::Verb || words[i].form != EnglishForm::Past ||
            !(words[i + 1].tag == Tag::Determiner || words[i + 1].tag == Tag::Pronoun))
            continue;
        const std::size_t state = endOfObject(words, i + 1);
        if (state == i + 1 || state + 1 >= words.size())
            continue;
        const EnglishWord &how = words[state], &next = words[state + 1];
        const bool isEnd = next.tag == Tag::Punctuation || next.tag == Tag::Preposition ||
                           next.tag == Tag::Coordinator || next.tag == Tag::Subordinator ||
                           next.tag == Tag::Adverb;
        const bool isDone =
            (how.tag == Tag::Verb || how.tag == Tag::Participle) && how.surface.ends_with(u"ed");
        const bool isSo = how.tag == Tag::Adjective &&
                          isOneOf(how.lemma, {"dead", "asleep", "awake", "alone", "empty", "open", "closed",
                                              "unconscious", "drunk", "alive", "full", "broken", "gone"});
        if (!isEnd || !(isDone || isSo))
            continue;
        if (isDone && !becomesFormOf(words[state], EnglishForm::Participle, Tag::Participle, lexicon))
            continue;
        supply(words, state, Tag::Be, EnglishForm::Past, "be");
        supply(words, i + 1, Tag::Subordinator, EnglishForm::Base, "that");
        words[i].lemma = "learn";
        words[i].choices = {{{"learn", WordClass::Verb, "知る", "v5r", 0}, 1}};
    }
}

// "asked what time the museum closed": what it did, and no closed museum
void findAskedDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        const bool asksTime = words[i].lemma == "what" && words[i + 1].lemma == "time";
        if (!asksTime && words[i].tag != Tag::Question)
            continue;
        const std::size_t subject = i + (asksTime ? 2 : 1), deed = endOfObject(words, subject);
        if (deed > subject && deed + 1 < words.size() && words[subject].tag == Tag::Determiner &&
            words[deed].tag == Tag::Participle && words[deed + 1].tag != Tag::Be &&
            words[deed + 1].tag != Tag::Modal)
            becomesFormOf(words[deed], EnglishForm::Past, Tag::Verb, lexicon);
    }
}

// "a note saying that he was out", "never seen anyone eat so fast"
void findTellingNotes(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        if (words[i].surface == u"saying" && words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Noun &&
            words[i + 1].lemma == "that" && becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon))
            words[i + 1].tag = Tag::Subordinator;
        if (isOneOf(words[i].lemma, {"anyone", "anybody"}) &&
            isOneOf(words[i - 1].lemma, {"see", "hear", "watch"}) &&
            (words[i + 1].tag == Tag::Ing ||
             (words[i + 1].tag == Tag::Verb && words[i + 1].form == EnglishForm::Base)))
            words[i].lemma = "someone";
    }
}

// "Ben got to feed the giraffe": he was able to
void findChances(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        const bool isChance = words[i].lemma == "get" && words[i].tag == Tag::Verb &&
                              (words[i].form == EnglishForm::Past || words[i].form == EnglishForm::S) &&
                              words[i + 1].tag == Tag::To && words[i + 2].tag == Tag::Verb &&
                              !isOneOf(words[i + 2].lemma, {"know", "work"}) &&
                              (words[i - 1].tag == Tag::Noun || words[i - 1].tag == Tag::Pronoun);
        if (!isChance)
            continue;
        words[i].tag = Tag::Be;
        words[i].lemma = "be";
        words[i].choices.clear();
        supply(words, i + 1, Tag::Adjective, EnglishForm::Base, "able");
        words[i + 1].choices = choicesAs(WordClass::Adjective, "able", lexicon);
    }
}

// "broke his leg skiing": what he was doing
void findHarmfulDeeds(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].tag == Tag::Noun && words[i].surface.ends_with(u"ing") && isOf(words[i - 1], "Body") &&
            words[i - 2].tag == Tag::Determiner && i > 2 &&
            isOneOf(words[i - 3].lemma, {"break", "hurt", "cut", "burn", "twist", "injure"}))
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
}

// "The cat got stuck in the tree, and …", "lives so close that …"
void findOnlyVerbs(Words& words)
{
    const std::size_t deed = endOfObject(words, 0);
    if (deed > 0 && deed + 1 < words.size() && words[deed].tag == Tag::Participle &&
        (words[deed].lemma.starts_with("get ") || isOf(words[deed - 1], "Person"))) {
        std::size_t next = deed + 1;
        const auto goesOn = [&] { // "workers employed by the agency and paid by the hour are"
            return words[next].tag == Tag::Coordinator && next + 1 < words.size() &&
                   words[next + 1].tag == Tag::Participle;
        };
        while (next < words.size() && words[next].tag != Tag::Punctuation &&
               (words[next].tag != Tag::Coordinator || goesOn()) && words[next].tag != Tag::Subordinator &&
               words[next].tag != Tag::Relative && !isFinite(words[next]))
            ++next;
        if (next < words.size() && !isFinite(words[next]) && words[next].tag != Tag::Relative &&
            words[words.size() - 1].tag == Tag::Punctuation) {
            words[deed].tag = Tag::Verb;
            words[deed].form = EnglishForm::Past;
        }
    }
    for (std::size_t i = 2; i < words.size(); ++i)
        if (words[i].surface == u"close" && isDegree(words[i - 1]) &&
            isOneOf(words[i - 2].lemma, {"live", "sit", "stand", "come", "get", "stay", "park"})) {
            words[i].tag = Tag::Adverb;
            words[i].lemma = "nearby";
            words[i].choices = {{{"nearby", WordClass::Adverb, "近くに", "", 0}, 1}};
        }
}

// "before my flight leaves": what it does, and no leaves
void findDepartures(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i < words.size(); ++i) {
        EnglishWord& joint = words[i - 3];
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation;
        if (isEnd && words[i].tag == Tag::Noun && words[i - 1].tag == Tag::Noun &&
            words[i - 1].form == EnglishForm::Base && words[i - 2].tag == Tag::Determiner &&
            isOneOf(joint.lemma, {"before", "until", "after", "when", "if", "once"}) &&
            isOneOf(asciiLower(words[i].surface),
                    {"leaves", "stops", "starts", "ends", "opens", "closes", "rings"}) &&
            becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon))
            joint.tag = Tag::Subordinator;
    }
}

// "make my wife breakfast": what one eats, and no eating
void findMeals(Words& words, const Lexicon& lexicon)
{
    for (EnglishWord& word : words)
        if (word.tag == Tag::Verb &&
            isOneOf(asciiLower(word.surface), {"breakfast", "lunch", "dinner", "supper"}))
            becomes(word, Tag::Noun, WordClass::Noun, lexicon);
}

// "since the owner retired", "ever since the baby was born": a clause
void findSinces(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size(); ++i) {
        if (!isOneOf(words[i].lemma, {"since", "ever since"}) || words[i].tag != Tag::Preposition)
            continue;
        const std::size_t verb = endOfObject(words, i + 1);
        if (verb == i + 1 || verb >= words.size())
            continue;
        const bool isDeed = (words[verb].tag == Tag::Adjective || words[verb].tag == Tag::Participle) &&
                            words[verb].surface.ends_with(u"ed") && words[i + 1].tag == Tag::Determiner &&
                            becomesFormOf(words[verb], EnglishForm::Past, Tag::Verb, lexicon);
        if (isDeed || isFinite(words[verb]))
            words[i].tag = Tag::Subordinator;
    }
}

// "eats everything that his mother cooks": which things
void findAllThings(Words& words)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].lemma == "that" && words[i].tag == Tag::Subordinator &&
            isOneOf(words[i - 1].lemma, {"everything", "something", "anything", "nothing"}))
            words[i].tag = Tag::Relative;
}

// "don't like people talking", "don't mind him using it": that they do
void findDisturbingDeeds(Words& words)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (words[i].tag != Tag::Verb ||
            !isOneOf(words[i].lemma, {"like", "hate", "dislike", "mind", "love", "remember", "imagine"}))
            continue;
        const std::size_t deed = endOfObject(words, i + 1);
        const bool isSomebody =
            deed > i + 1 && (words[deed - 1].isPerson || isOf(words[deed - 1], "Person") ||
                             isOf(words[deed - 1], "Family") || words[deed - 1].lemma == "person" ||
                             isOneOf(words[deed - 1].lemma, {"me", "him", "us", "them", "you", "anyone"}));
        if (!isSomebody || deed >= words.size() || words[deed].tag != Tag::Ing)
            continue;
        words[deed].tag = Tag::Verb;
        words[deed].form = words[i].lemma == "remember" ? EnglishForm::Past : EnglishForm::Base;
        supply(words, i + 1, Tag::Subordinator, EnglishForm::Base, "that");
    }
}

// "called her three times", "the book I lent her last summer": her, and nothing of hers
void findHerBeforeTimes(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        if (words[i].lemma != "her" || words[i].tag != Tag::Determiner || words[i - 1].tag != Tag::Verb)
            continue;
        const EnglishWord &next = words[i + 1], &second = words[std::min(i + 2, words.size() - 1)];
        const bool isOften = next.tag == Tag::Number && second.lemma == "time";
        const bool isWhen =
            next.tag == Tag::Adverb && second.tag != Tag::Adjective && second.tag != Tag::Noun;
        const bool isDay = // "the book I lent her last summer"
            next.tag == Tag::Noun && (next.lemma.starts_with("last ") || next.lemma.starts_with("next ")) &&
            isOneOf(words[i - 1].lemma, {"lend", "call", "see", "meet", "give", "tell", "show", "ask",
                                         "visit", "help", "send", "pay", "marry", "phone", "text", "teach"});
        const bool isReceiver = // "takes her twenty minutes"
            next.tag == Tag::Number &&
            isOneOf(words[i - 1].lemma, {"take", "cost", "pay", "give", "lend", "owe"});
        const bool isTold = next.tag == Tag::Not && second.tag == Tag::To; // "told her not to worry"
        if (isTold || isOften || isWhen || isDay || isReceiver)
            becomes(words[i], Tag::Pronoun, WordClass::Pronoun, lexicon);
    }
}

// "how hard he works", "how fast it grows": how it is done
void findAskedManner(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (words[i - 1].lemma != "how" || words[i].tag != Tag::Adjective ||
            !isOneOf(words[i].lemma, {"hard", "fast", "early", "late", "close", "high"}))
            continue;
        std::size_t verb = endOfObject(words, i + 1);
        while (verb < words.size() && verb > i + 1 &&
               (words[verb].tag == Tag::Modal || words[verb].tag == Tag::Have ||
                words[verb].tag == Tag::Adverb || words[verb].tag == Tag::Be))
            ++verb;
        if (verb > i + 1 && verb < words.size() &&
            (words[verb].tag == Tag::Verb || words[verb].tag == Tag::Ing ||
             words[verb].tag == Tag::Participle) &&
            !isOneOf(words[verb].lemma, {"be", "look", "get", "seem", "feel", "become", "sound"}))
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "They let us stay while ours was being repaired": the others tell that it is over.
void findPastsAmongPasts(Words& words)
{
    const auto isPast = [](const EnglishWord& word) {
        return word.tag == Tag::Modal
                   ? isOneOf(word.lemma, {"could", "would"}) // "so that nobody could see it"
                   : isFinite(word) && word.form == EnglishForm::Past;
    };
    const auto isPresent = [](const EnglishWord& word) {
        return isFinite(word) && word.form == EnglishForm::S;
    };
    if (std::ranges::none_of(words, isPast) || std::ranges::any_of(words, isPresent))
        return;
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i].tag != Tag::Verb || words[i].form != EnglishForm::Base ||
            !isOneOf(asciiLower(words[i].surface),
                     {"let", "put", "cut", "set", "hit", "hurt", "shut", "read", "quit", "cost", "spread"}))
            continue;
        std::size_t subject = i - 1;
        while (subject > 0 && words[subject].tag == Tag::Adverb)
            --subject;
        const bool isActor = words[subject].tag == Tag::Noun ||
                             isOneOf(words[subject].lemma, {"i", "you", "he", "she", "it", "we", "they"});
        if (isActor && std::none_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
                                    [](const EnglishWord& word) {
                                        return word.tag == Tag::Modal || word.tag == Tag::Do ||
                                               word.tag == Tag::Subordinator || isFinite(word);
                                    }))
            words[i].form = EnglishForm::Past;
    }
}

// "said he was coming", "thought you were leaving": what was going to be
void findReportedPlans(Words& words)
{
    const auto isTelling = [](const EnglishWord& word) {
        return (word.tag == Tag::Verb || word.tag == Tag::Participle) && word.form != EnglishForm::Base &&
               isOneOf(word.lemma, {"say", "tell", "think", "know", "hear", "hope", "mention", "write",
                                    "announce", "find out", "believe", "learn", "let know"});
    };
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        const std::size_t deed = i + 1 + (words[i + 1].tag == Tag::Not ? 1 : 0); // "that you weren't coming"
        const bool isPlan =
            words[i].tag == Tag::Be && words[i].form == EnglishForm::Past && deed < words.size() &&
            words[deed].tag == Tag::Ing &&
            isOneOf(words[deed].lemma,
                    {"come",      "go",       "leave",   "move",         "come over", "come back",
                     "come home", "go home",  "go out",  "get married",  "arrive",    "visit",
                     "quit",      "return",   "bring",   "get divorced", "marry",     "move out",
                     "move away", "relocate", "go away", "start living"});
        if (!isPlan || (deed + 1 < words.size() && words[deed + 1].tag == Tag::To))
            continue;
        std::size_t joint = i - 1; // before the subject
        while (joint > 0 &&
               (words[joint].tag == Tag::Noun || words[joint].tag == Tag::Adjective ||
                words[joint].tag == Tag::Determiner || words[joint].tag == Tag::Pronoun) &&
               !(words[joint].tag == Tag::Pronoun && joint < i - 1))
            --joint;
        if (words[joint].lemma == "that" && joint > 0)
            --joint;
        if (joint > 0 &&
            (words[joint].tag == Tag::Pronoun || words[joint].tag == Tag::Noun)) // "told me he was"
            joint = words[joint - 1].tag == Tag::Determiner && joint > 1 ? joint - 2 : joint - 1;
        if (!isTelling(words[joint]))
            continue;
        words[i].tag = Tag::Modal;
        words[i].lemma = "would";
        words[i].form = EnglishForm::Base;
        words[deed].tag = Tag::Verb;
        words[deed].form = EnglishForm::Base;
    }
}

// "made her special", "makes her sick": what she becomes, and nothing of hers
void findHerQualities(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const bool isLast = i + 2 == words.size() || words[i + 2].tag == Tag::Punctuation ||
                            words[i + 2].tag == Tag::Coordinator || words[i + 2].tag == Tag::Preposition ||
                            words[i + 2].tag == Tag::Subordinator;
        if (isOneOf(words[i - 1].lemma, {"make", "keep", "drive", "get"}) && words[i].lemma == "her" &&
            words[i].tag == Tag::Determiner && isLast &&
            isOneOf(asciiLower(words[i + 1].surface),
                    {"special", "sick",  "mad",    "cold",      "hot",      "wet",   "safe", "calm",  "quiet",
                     "blind",   "alone", "famous", "free",      "rich",     "young", "warm", "crazy", "nuts",
                     "ill",     "weak",  "strong", "different", "separate", "busy",  "awake"}) &&
            canBe(words[i + 1], WordClass::Adjective, lexicon)) {
            words[i].tag = Tag::Pronoun;
            becomes(words[i + 1], Tag::Adjective, WordClass::Adjective, lexicon);
        }
    }
}

// "make him like you", "get her to like me": to be fond of, and no comparison
void findFondness(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        const bool isPerson = isOneOf(words[i + 1].lemma, {"you", "me", "him", "her", "us", "them"});
        const bool isMade = isOneOf(words[i - 2].lemma, {"make", "let", "have"}) &&
                            words[i - 1].tag == Tag::Pronoun && words[i - 1].lemma != "it";
        const bool isAim = words[i - 1].lemma == "to" && words[i - 2].tag == Tag::Pronoun;
        if (words[i].surface != u"like" || words[i].tag == Tag::Verb || !isPerson || !(isMade || isAim))
            continue;
        becomes(words[i], Tag::Verb, WordClass::Verb, lexicon);
        if (isAim)
            words[i - 1].tag = Tag::To;
    }
}

} // namespace

void readVerbFrames(Words& words, const Lexicon& lexicon)
{
    findHerBeforeTimes(words, lexicon);
    findAskedManner(words, lexicon);
    findOpinions(words, lexicon);
    findDiscoveries(words, lexicon);
    findAskedDeeds(words, lexicon);
    findSinces(words, lexicon);
    findMeals(words, lexicon);
    findDepartures(words, lexicon);
    findOnlyVerbs(words);
    findHarmfulDeeds(words, lexicon);
    findChances(words, lexicon);
    findTellingNotes(words, lexicon);
    findAllThings(words);
    findDisturbingDeeds(words);
    findReportedPlans(words);
    findPastsAmongPasts(words);
    findHerQualities(words, lexicon);
    findFondness(words, lexicon);
}

} // namespace translation
