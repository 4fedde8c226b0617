// English verb phrases, nouns with their articles, and prepositions.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_names.h"
#include "outside/translation_server/je_relations.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>

namespace translation::je {

namespace {

Text wide(std::string_view ascii)
{
    return platform::fromUtf8(ascii);
}

} // namespace

bool hasPreposition(std::string_view words)
{
    for (const std::string_view start :
         {"after ", "before ", "during ", "in ", "on ", "at ", "as ", "without ", "out of ", "under ", "by ",
          "for ", "within ", "inside ", "outside ", "while "})
        if (words.starts_with(start))
            return true;
    return false;
}

namespace {

std::string beForm(bool past, Person person)
{
    if (past)
        return person == Person::Plural ? "were" : "was";
    return person == Person::First ? "am" : person == Person::Third ? "is" : "are";
}

// The verb with its helpers, from the last to the first: each tells the form of the one behind it.
class VerbChain
{
public:
    VerbChain(std::string verb, const Ending& ending, const Style& style)
        : verb(std::move(verb)), ending(ending), style(style)
    {
        addHelpers();
    }

    std::vector<std::string> inForm(ClauseForm form, Person person)
    {
        std::vector<std::string> first = firstWords(form, person);
        if (ending.just)
            first.insert(first[0] == verb || rest.empty() ? first.begin() : first.begin() + 1, "just");
        first.insert(first.end(), rest.begin(), rest.end());
        return first;
    }

private:
    void addHelpers()
    {
        if (ending.passive)
            wrap("be", EnglishForm::Participle);
        if (ending.ongoing && !verb.starts_with("be ")) { // "is being prepared"
            wrap("be", EnglishForm::Ing);
            ending.perfect = ending.progressive = false;
        }
        if (ending.shall && ending.potential) // 変更できるものとし
            ending.shall = false;
        if (ending.deemed) {
            if (ending.past)
                wrap("have", EnglishForm::Participle);
            wrap("be", "deemed to");
            ending.past = ending.perfect = ending.progressive = false;
        }
        if (ending.may && ending.potential && ending.negative) { // 利用できないことがある: no ban
            wrap("be", "able to");
            ending.potential = false;
        }
        if (ending.perhaps && ending.past && !ending.potential) { // 届いたかもしれない: "might have arrived"
            wrap("have", EnglishForm::Participle);
            ending.perfect = ending.progressive = ending.past = false;
        }
        if (ending.perfect)
            wrap("have", EnglishForm::Participle);
        else if (ending.progressive && verb != "be" && style.progressive != 1)
            wrap(style.progressive == 2 ? "be" : "have",
                 style.progressive == 2 ? EnglishForm::Ing : EnglishForm::Participle);
        if (ending.easily)
            rest.push_back("easily");
        if (ending.tries)
            wrap("try", "to");
        if (ending.finishes)
            wrap("finish", EnglishForm::Ing);
        if (ending.continues)
            wrap("keep", EnglishForm::Ing);
        if (ending.starts)
            wrap("start", EnglishForm::Ing);
        wantsPolitely = ending.desire && ending.polite && !ending.past && !ending.negative &&
                        !ending.question && !ending.planned && !ending.need && !ending.must;
        if (ending.desire)
            wrap(wantsPolitely ? "like" : "want", "to");
        if (ending.planned && (ending.passive || verb == "be")) // a thing has no plans
            wrap("be", "scheduled to");
        else if (ending.planned)
            wrap("plan", "to");
        if (ending.expected)
            wrap("be", "expected to");
        if (ending.need)
            wrap("need", "to");
        if (ending.must && ending.past && !ending.negative) {
            wrap("have", "to");
            ending.must = ending.should = ending.may = ending.perhaps = ending.probably = ending.shall =
                ending.potential = ending.volitional = false;
        }
    }

    void wrap(std::string helper, EnglishForm formOfVerb)
    {
        rest.insert(rest.begin(), inflect(verb, WordClass::Verb, formOfVerb));
        verb = std::move(helper);
    }
    void wrap(std::string helper, std::string link) // "want" "to"
    {
        wrap(std::move(helper), EnglishForm::Base);
        rest.insert(rest.begin(), std::move(link));
    }

    std::string modal() const
    {
        return wantsPolitely       ? "would"
               : ending.must       ? "must"
               : ending.should     ? "should"
               : ending.may        ? "may"
               : ending.perhaps    ? "might"
               : ending.probably   ? "will probably"
               : ending.shall      ? "shall"
               : ending.potential  ? (ending.past ? "could" : "can")
               : ending.volitional ? (ending.question && ending.together ? "shall" : "will")
                                   : "";
    }

    std::string denied(const std::string& helper) const
    {
        if (!ending.negative)
            return helper;
        if (helper == "can" && !style.shortNegations && !ending.question)
            return "cannot";
        if (!style.shortNegations || isOneOf(helper, {"am", "may", "might"}))
            return helper + " not";
        return helper == "can" ? "can't" : helper == "will" ? "won't" : helper + "n't";
    }

    std::vector<std::string> firstWords(ClauseForm form, Person person) const
    {
        const bool isThird = person == Person::Third, isBe = verb == "be" || verb.starts_with("be ");
        const std::string helper = ending.past ? "did" : isThird ? "does" : "do";
        if (form == ClauseForm::Infinitive || form == ClauseForm::Gerund) {
            std::string first = form == ClauseForm::Infinitive
                                    ? "to " + verb
                                    : inflect(verb, WordClass::Verb, EnglishForm::Ing);
            return ending.negative ? std::vector<std::string>{"not", std::move(first)}
                                   : std::vector<std::string>{std::move(first)};
        }
        if (form == ClauseForm::Imperative) {
            const std::string whole = (ending.causative ? "let me " : "") + verb; // 撮らせてください
            return {(ending.negative ? (style.shortNegations ? "don't " : "do not ") : "") + whole};
        }
        if (const std::string helped = modal(); !helped.empty())
            return {denied(helped), verb};
        if (ending.perfect && verb == "have") {
            const std::string have = ending.past ? "had" : isThird ? "has" : "have";
            return {ending.negative && ending.ever ? have + " never" : denied(have)};
        }
        if (isBe)
            return {denied(beForm(ending.past, person)) + verb.substr(2)};
        if (ending.negative)
            return {denied(helper), verb};
        if (ending.question && form == ClauseForm::Finite && !ending.perfect) // "did you buy"
            return {helper, verb};
        return {ending.past ? inflect(verb, WordClass::Verb, EnglishForm::Past)
                : isThird   ? inflect(verb, WordClass::Verb, EnglishForm::S)
                            : verb};
    }

    std::string verb;
    Ending ending;
    bool wantsPolitely = false; // したいと思います: "would like to"
    const Style& style;
    std::vector<std::string> rest;
};

} // namespace

English Grammar::textOf(const JapaneseWord& word) const
{
    if (word.part == Part::Fixed) {
        English result;
        for (const Piece& piece : word.fixed.list)
            result.pieces.add(piece.text, piece.word);
        return result;
    }
    const std::string lemma = lemmaOf(word);
    const bool isFamilyName = word.name && !word.reading.empty() && word.reading != word.surface; // 鈴木
    const Text original =
        style.romanizeUnknown || isFamilyName ? romanized(word.reading, word.name) : word.surface;
    const English text(lemma.empty() ? original : wide(lemma), word.number);
    return word.most ? superlative(text) : text;
}

English Grammar::verbPhrase(const JapaneseWord& predicate, Ending ending, Person person, ClauseForm form,
                            const English& complement) const
{
    const bool isBe = !complement.empty() || predicate.part != Part::Verb;
    std::string verb = isBe ? "be" : lemmaOf(predicate);
    if (verb.empty())
        verb = platform::toUtf8(predicate.surface);
    if (form != ClauseForm::Finite)
        ending.polite = false;
    if (verb == "can") {
        verb = "do";
        ending.potential = true;
    }
    English phrase;
    for (const std::string& part : VerbChain(std::move(verb), ending, style).inForm(form, person))
        phrase.say(wide(part), predicate.number);
    return phrase.say(complement);
}

namespace {

// "charging", but "building"
bool isAction(std::string_view noun)
{
    return noun.ends_with("ing") && noun.find(' ') == std::string_view::npos &&
           !isOneOf(noun, {"building", "meeting", "setting", "warning", "painting", "drawing",   "wiring",
                           "ceiling",  "ring",    "string",  "spring",  "thing",    "wing",      "king",
                           "evening",  "morning", "coating", "opening", "bearing",  "recording", "heading",
                           "rating",   "filing",  "reading", "covering"});
}

} // namespace

Person Grammar::personOf(const Nominal& subject) const
{
    const Text said = subject.core.pieces.text();
    if (said == u"we" || said == u"you" || said == u"they") // 弊社
        return Person::Plural;
    std::string head = subject.head ? lemmaOf(*subject.head) : std::string();
    head.resize(std::min(head.size(), head.find(" of "))); // "board of directors"
    if (head == "I")
        return Person::First;
    // "prices", "materials", but "news" and "status"
    const bool isPluralWord = head.ends_with('s') && !head.ends_with("ss") && !head.ends_with("us") &&
                              !head.ends_with("is") && !isOneOf(head, {"news", "gas"});
    const bool isProper = !head.empty() && head[0] >= 'A' && head[0] <= 'Z'; // "Yamamoto Foods"
    if (subject.plural || (isPluralWord && !isProper) ||
        isOneOf(head,
                {"we", "you", "they", "these", "those", "people", "police", "children", "men", "women"}))
        return Person::Plural;
    return Person::Third;
}

English Grammar::article(const Nominal& noun, bool indefinite) const
{
    if (noun.head && hasPreposition(lemmaOf(*noun.head)))
        return {};
    if (noun.time && noun.head && !noun.determined && !noun.bare && !noun.plural)
        for (const std::string_view start : {"previous ", "following ", "current ", "same ", "next day"})
            if (lemmaOf(*noun.head).starts_with(start)) // "the previous fiscal year"
                return {u"the"};
    const bool isTime =
        noun.time && (noun.behind.empty() || !isOneOf(lemmaOf(*noun.head), {"time", "day", "night", "morning",
                                                                            "evening", "afternoon"}));
    if (noun.determined || noun.bare || noun.plural || isTime || !noun.head || noun.head->pronoun ||
        noun.head->name || noun.head->part == Part::Fixed || style.fewerArticles ||
        noun.head->choices.empty())
        return {};
    std::string head = lemmaOf(*noun.head);
    head.resize(std::min(head.size(), head.find(" of ")));
    if (isOneOf(noun.head->base, {"父", "母", "兄", "弟", "姉", "妹", "祖父", "祖母", "妻", "夫", "息子",
                                  "娘", "両親", "家族"}) &&
        noun.behind.empty() && !indefinite)
        return {owner == u"my" && lastPredicate() && lastPredicate()->ending.request ? Text(u"your") : owner,
                noun.head->number}; // "母" is one's own mother
    if (noun.yours && noun.behind.empty())
        return {u"your", noun.head->number};
    const Text core = noun.core.pieces.text();
    if (core.starts_with(u"this ") || core == u"next week" || core == u"next month" || core == u"next year" ||
        core == u"last month" || core == u"last week" || core == u"last year") // 今週中
        return {};
    const Text quality = noun.before.pieces.text();
    indefinite = indefinite && !quality.starts_with(u"most ") && !quality.ends_with(u"est");
    if (quality.starts_with(u"the ") || quality.starts_with(u"this ") || quality.starts_with(u"that ") ||
        head.starts_with("this ") || head.starts_with("the ") || head.starts_with("your ") ||
        head.starts_with("our ")) // 本メール
        return {};
    // Plurals, names and what cannot be counted
    if (head.empty() || (head[0] >= 'A' && head[0] <= 'Z') ||
        (head.ends_with('s') && !head.ends_with("ss")) ||
        isOneOf(head, {"people", "everyone", "something", "nothing", "today", "tomorrow", "yesterday"}))
        return {};
    if (isAction(head) && noun.behind.empty()) // "during charging"
        return {};
    const std::string_view kind = std::string_view(head).substr(head.rfind(' ') + 1); // "hot water"
    const bool countless = isOneOf(
        kind, {"smoke",    "air",         "gas",     "oil",      "damage",    "dust",     "fuel",
               "paper",    "permission",  "power",   "feedback", "noise",     "help",     "training",
               "evidence", "information", "water",   "software", "money",     "music",    "work",
               "time",     "rain",        "weather", "news",     "knowledge", "research", "equipment",
               "advice",   "data",        "food",    "tea",      "coffee",    "traffic",  "electricity"});
    if (!indefinite)
        return {u"the"};
    if (countless)
        return {};
    if (noun.head->part == Part::Number)
        return {};
    const Text next = noun.before.empty() ? noun.core.pieces.text() : noun.before.pieces.text();
    return {wide(indefiniteArticle(platform::toUtf8(next)))};
}

English Grammar::whole(const Nominal& noun, bool indefinite) const
{
    return English(article(noun, indefinite)).say(noun.before).say(noun.core).say(noun.behind);
}

// "to him", "for my friend"
English Grammar::asObject(const Nominal& noun, bool indefinite) const
{
    const Text said = noun.core.pieces.text();
    if (isPersonalPronoun(said) && noun.before.empty() && noun.head)
        return {objectOf(said), noun.head->number};
    return whole(noun, indefinite);
}

} // namespace translation::je
