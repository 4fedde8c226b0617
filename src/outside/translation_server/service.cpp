#include "outside/translation_server/service.h"

#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_to_japanese.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/japanese_forms.h"
#include "outside/translation_server/je_words.h"
#include "outside/translation_server/term_search.h"

#include "platform/text/cp932.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <ranges>

using nlohmann::json;

namespace translation {

namespace {

constexpr int MostSolutions = 10;
constexpr std::size_t LongestSentence = 8192; // UTF-16 units

// A request that cannot be carried out; the text is an error name of the protocol.
struct Refused
{
    const char* error;
};

Text textOf(const json& message, const char* name)
{
    return platform::fromUtf8(message.value(name, std::string()));
}

json jsonOf(const std::vector<Range>& ranges)
{
    json list = json::array();
    for (const Range& range : ranges)
        list.push_back({range.start, range.length});
    return list;
}

std::string dump(const json& value)
{
    return value.dump(-1, ' ', false, json::error_handler_t::replace);
}

// Translations are written without a tree of JSON values, which would cost as much as the translation itself.
void write(std::string& out, const Range& range)
{
    out.append("[").append(std::to_string(range.start)).append(",");
    out.append(std::to_string(range.length)).append("]");
}

template <class List, class WriteItem> void writeList(std::string& out, List&& list, WriteItem writeItem)
{
    out += '[';
    const std::size_t first = out.size();
    for (const auto& item : list) {
        if (out.size() > first)
            out += ',';
        writeItem(item);
    }
    out += ']';
}

void write(std::string& out, const Word& word)
{
    const auto writeRange = [&](const Range& range) { write(out, range); };
    out += "{\"class\":" + std::to_string(int(word.wordClass));
    out += ",\"dictionary\":" + std::to_string(word.dictionary) + ",\"source\":";
    writeList(out, word.source, writeRange);
    out += ",\"translation\":";
    writeList(out, word.translation, writeRange);
    out += '}';
}

void write(std::string& out, const Translation& translation)
{
    out += "{\"phrases\":";
    writeList(out, translation.phrases, [&](const Phrase& phrase) {
        if (phrase.translation.length < 0)
            out += "null";
        else
            write(out, phrase.translation);
    });
    out += ",\"text\":" + dump(platform::toUtf8(translation.text)) + ",\"words\":";
    const auto hasClass = [](const Word& word) { return word.wordClass != WordClass::None; };
    writeList(out, translation.words | std::views::filter(hasClass),
              [&](const Word& word) { write(out, word); });
    out += '}';
}

std::vector<int> idsOf(const json& message, const Lexicon& lexicon)
{
    const std::vector<int> ids = message.value("dictionaries", std::vector<int>());
    return ids.empty() ? lexicon.ownIds() : ids;
}

// A whole sentence that the user registered, with the full stop that the source has.
Translation asRegistered(const Text& source, const Choice& own, bool english)
{
    Text text = platform::fromUtf8(own.entry.translation);
    constexpr std::u16string_view stops = u".。!！?？,，、";
    const auto isStopped = [&](const Text& sentence) {
        return !sentence.empty() && stops.find(sentence.back()) != stops.npos;
    };
    const bool isComma = source.ends_with(u',') || source.ends_with(u'、');
    if (isStopped(source) && !isStopped(text))
        text += isComma ? (english ? u"、" : u",") : english ? u"。" : u".";
    const Range whole{0, static_cast<int>(source.size())}, said{0, static_cast<int>(text.size())};
    return {std::move(text), {{{whole}, {said}, WordClass::Sentence, own.dictionary}}, {}};
}

} // namespace

struct Service::State
{
    State(bool english, std::string basic) : english(english), lexicon(std::move(basic), english)
    {
        if (!english)
            japanese = std::make_unique<JapaneseAnalyser>();
    }

    json settings(const json& message);
    std::string translate(const json& message) const; // the whole answer
    json equivalents(const json& message) const;
    json inflect(const json& message) const;
    json learn(const json& message);
    json unknown(const json& message) const;
    json terms(const json& message) const;
    json align(const json& message) const;

    // Of translations too: an English source needs it only when somebody asks for terms.
    const JapaneseAnalyser& analyser() const
    {
        if (!japanese)
            japanese = std::make_unique<JapaneseAnalyser>();
        return *japanese;
    }
    std::vector<Choice> meaningsOf(const Text& word, WordClass) const;
    std::string dictionaryFormOf(const Text& word, WordClass) const;

    bool english;
    Lexicon lexicon;
    mutable std::unique_ptr<JapaneseAnalyser> japanese;
    Style style;
};

json Service::State::settings(const json& message)
{
    std::vector<Lexicon::Source> sources;
    for (const json& entry : message.value("dictionaries", json::array()))
        sources.push_back({entry.value("id", 0), entry.value("path", std::string()),
                           entry.value("write", false), entry.value("learning", false)});
    if (message.contains("dictionaries"))
        if (const std::optional<std::size_t> refused = lexicon.use(sources))
            return {{"refused", *refused}};

    std::vector<dictionary::Entry> defined;
    for (const json& word : message.value("definedWords", json::array())) {
        // The features may name the class; most name a meaning, which is a noun's.
        const std::string features = word.value("features", std::string());
        const WordClass named = wordClassOfName(features.substr(0, features.find('\t')));
        defined.push_back({word.value("headword", std::string()),
                           named == WordClass::None ? WordClass::Noun : named,
                           word.value("translation", std::string()),
                           {},
                           0});
    }
    lexicon.define(std::move(defined));

    const json options = message.value("options", json::object());
    const auto on = [&](const char* name, bool usual = false) { return options.value(name, usual); };
    style = {};
    style.polite = on("polite");
    style.lowerCapitals = on("lowerCapitals");
    style.splitLong = on("splitLongSentences");
    style.imperativeAsStatement = on("imperativesAsStatements");
    style.middleDot = on("middleDot", true);
    style.keepProperNouns = on("keepProperNouns");
    style.splitCompounds = on("splitCompounds", true);
    style.apostrophePossessive = on("apostropheIsPossessive");
    style.fewerArticles = on("fewerArticles");
    style.romanizeUnknown = on("romanizeUnknown");
    style.shortNegations = on("shortNegations");
    style.noSubject = options.value("noSubject", 1);
    style.progressive = options.value("progressive", 1);
    style.subject = platform::fromUtf8(options.value("subject", "I"));
    style.object = textOf(options, "object");
    for (const json& wording : message.value("wordings", json::array()))
        for (const json& text : wording.value("values", json::array()))
            style.wordings[wording.value("headword", std::string())].push_back(
                platform::fromUtf8(text.get<std::string>()));
    return json::object();
}

std::string Service::State::translate(const json& message) const
{
    const Text source = textOf(message, "text");
    const auto reading = lexicon.read(platform::toUtf8(source));
    if (source.size() > LongestSentence)
        throw Refused{"too long"};
    if (!english && !japanese->isReady())
        throw Refused{"not translatable"};
    std::vector<Phrase> phrases;
    for (const json& phrase : message.value("phrases", json::array())) {
        const Range range{phrase.value("start", 0), phrase.value("length", 0)};
        const bool fits = range.start >= 0 && range.length >= 0 &&
                          range.length <= static_cast<int>(source.size()) - range.start;
        phrases.push_back({phrase.value("code", 0), fits ? range : Range{}, {0, -1}});
    }
    const int kind = message.value("kind", 0),
              wanted = std::clamp(message.value("solutions", 1), 1, MostSolutions);
    std::vector<Translation> solutions;
    if (phrases.empty())
        if (const std::optional<Choice> own = lexicon.sentenceLike(platform::toUtf8(source)))
            solutions.push_back(asRegistered(source, *own, english));
    for (int variant = 0; static_cast<int>(solutions.size()) < wanted; ++variant) {
        std::optional<Translation> translation =
            english ? englishToJapanese(source, EnglishKind(kind), phrases, lexicon, style, variant)
                    : japaneseToEnglish(source, JapaneseKind::of(kind), phrases, *japanese, lexicon, style,
                                        variant);
        if (!translation)
            break;
        if (std::ranges::find(solutions, translation->text, &Translation::text) == solutions.end())
            solutions.push_back(std::move(*translation));
    }
    if (solutions.empty())
        throw Refused{"not translatable"};
    std::string answer = "{\"id\":" + dump(message.value("id", json())) + ",\"solutions\":";
    writeList(answer, solutions, [&](const Translation& solution) { write(answer, solution); });
    return answer + '}';
}

// The form under which dictionaries have a word of the source.
std::string Service::State::dictionaryFormOf(const Text& word, WordClass wordClass) const
{
    if (english) {
        const std::string lower = asciiLower(word);
        const std::vector<Choice> meanings = englishMeanings(lexicon, lower);
        const auto sameClass = std::ranges::find_if(
            meanings, [&](const Choice& choice) { return choice.entry.wordClass == wordClass; });
        return sameClass != meanings.end() ? dictionary::keyOf(sameClass->entry.headword)
               : meanings.empty()          ? lower
                                           : dictionary::keyOf(meanings.front().entry.headword);
    }
    if (!japanese->isReady())
        return platform::toUtf8(word);
    const std::vector<je::JapaneseWord> words =
        je::wordsOf(word, {0, static_cast<int>(word.size())}, *japanese, lexicon, {});
    return words.empty() ? platform::toUtf8(word) : words.front().base;
}

std::vector<Choice> Service::State::meaningsOf(const Text& word, WordClass wordClass) const
{
    std::vector<Choice> choices = english ? englishMeanings(lexicon, asciiLower(word))
                                          : lexicon.find(dictionaryFormOf(word, wordClass));
    if (wordClass != WordClass::None)
        std::ranges::stable_partition(
            choices, [&](const Choice& choice) { return choice.entry.wordClass == wordClass; });
    return choices;
}

namespace {

// Every form that a translation can have in a sentence, the usual ones first. Both words give the same row,
// so that one can take the place of the other.
std::vector<Text> japaneseForms(const dictionary::Entry& entry)
{
    const Text word = platform::fromUtf8(entry.translation);
    if (entry.wordClass != WordClass::Verb && entry.wordClass != WordClass::Adjective)
        return {word};
    const Predicate base = Predicate::of(word, entry.grammar, entry.wordClass == WordClass::Verb);
    std::vector<Text> forms;
    const std::vector<Predicate> predicates = {base,
                                               base.negative(),
                                               base.passive(),
                                               base.progressive(),
                                               base.potential(),
                                               base.desire(),
                                               base.causative(),
                                               base.passive().negative(),
                                               base.potential().negative(),
                                               base.progressive().negative(),
                                               base.polite()};
    for (const Predicate& predicate : predicates)
        for (const Text& form : {predicate.plain(), predicate.attributive(), predicate.past(), predicate.te(),
                                 predicate.te() + u"ください", predicate.conditional(), predicate.stemForm(),
                                 predicate.stemForm() + u"ます", predicate.stemForm() + u"ました",
                                 predicate.stemForm() + u"ません"})
            forms.push_back(form);
    return forms;
}

std::vector<Text> englishForms(const dictionary::Entry& entry)
{
    std::vector<Text> forms;
    for (const EnglishForm form :
         {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Participle, EnglishForm::Ing,
          EnglishForm::Comparative, EnglishForm::Superlative}) {
        const bool verbForm =
            form == EnglishForm::Past || form == EnglishForm::Participle || form == EnglishForm::Ing;
        const bool isVerb = entry.wordClass == WordClass::Verb;
        const bool exists = form == EnglishForm::Base ||
                            (form == EnglishForm::S && entry.wordClass != WordClass::Adjective) ||
                            verbForm == isVerb;
        forms.push_back(platform::fromUtf8(exists ? inflect(entry.translation, entry.wordClass, form)
                                                  : entry.translation));
    }
    return forms;
}

} // namespace

json Service::State::equivalents(const json& message) const
{
    std::vector<Choice> choices = meaningsOf(textOf(message, "word"), WordClass(message.value("class", 0)));
    // The one that the sentence has now comes first.
    const Text present = textOf(message, "present");
    const auto used = std::ranges::find_if(choices, [&](const Choice& choice) {
        const std::vector<Text> forms = english ? japaneseForms(choice.entry) : englishForms(choice.entry);
        return !present.empty() && std::ranges::find(forms, present) != forms.end();
    });
    if (used != choices.end())
        std::rotate(choices.begin(), used, used + 1);
    json words = json::array();
    for (const Choice& choice : choices)
        words.push_back({{"text", choice.entry.translation},
                         {"class", int(choice.entry.wordClass)},
                         {"dictionary", choice.dictionary},
                         {"dictionaryName", lexicon.nameOf(choice.dictionary)}});
    return {{"words", words}, {"canLearn", lexicon.canLearn()}};
}

// The chosen meaning in the form that the word has in the translation: "走った" and 動く give 動いた.
json Service::State::inflect(const json& message) const
{
    const Text present = textOf(message, "present");
    const std::string chosen = message.value("text", std::string());
    const std::vector<Choice> choices = meaningsOf(textOf(message, "word"), WordClass::None);
    const auto wanted = std::ranges::find_if(choices, [&](const Choice& choice) {
        return choice.entry.translation == chosen &&
               int(choice.entry.wordClass) == message.value("class", int(choice.entry.wordClass));
    });
    if (wanted == choices.end())
        return {{"text", chosen}};
    const auto formsOf = english ? japaneseForms : englishForms;
    const std::vector<Text> newForms = formsOf(wanted->entry);
    for (const Choice& choice : choices) {
        if (choice.entry.wordClass != wanted->entry.wordClass)
            continue;
        const std::vector<Text> forms = formsOf(choice.entry);
        const auto form = std::ranges::find(forms, present);
        if (form != forms.end() && forms.size() == newForms.size())
            return {{"text", platform::toUtf8(newForms[static_cast<std::size_t>(form - forms.begin())])}};
    }
    return {{"text", platform::toUtf8(newForms.front())}};
}

json Service::State::learn(const json& message)
{
    const Text word = textOf(message, "word");
    const std::string chosen = message.value("text", std::string());
    if (chosen.empty()) {
        if (!lexicon.forget(dictionaryFormOf(word, WordClass(message.value("class", 0)))))
            throw Refused{"cannot learn"};
        return json::object();
    }
    for (const Choice& choice : meaningsOf(word, WordClass(message.value("class", 0))))
        if (choice.entry.translation == chosen) {
            dictionary::Entry entry = choice.entry;
            entry.headword = dictionaryFormOf(word, entry.wordClass);
            if (!lexicon.learn(entry))
                throw Refused{"cannot learn"};
            return json::object();
        }
    throw Refused{"cannot learn"};
}

json Service::State::unknown(const json& message) const
{
    const auto reading = lexicon.read();
    const Text text = textOf(message, "text");
    const int from = message.value("from", 0);
    const auto found = [&](Range place, std::string word) {
        return json{{"start", place.start}, {"length", place.length}, {"word", std::move(word)}};
    };
    const Range all{0, static_cast<int>(text.size())};
    if (english) {
        for (const EnglishWord& word : analyseEnglish(text, all, lexicon, style))
            if (word.place.start >= from && word.tag == Tag::Noun && word.choices.empty())
                return found(word.place, platform::toUtf8(word.surface));
        return json::object();
    }
    for (const je::JapaneseWord& word : je::wordsOf(text, all, *japanese, lexicon, {})) {
        const bool hasMeaning = word.part == je::Part::Noun || word.part == je::Part::Verb ||
                                word.part == je::Part::Adjective || word.part == je::Part::Adverb;
        if (word.place.start >= from && hasMeaning && word.choices.empty())
            return found(word.place, word.base);
    }
    return json::object();
}

json Service::State::terms(const json& message) const
{
    const auto reading = lexicon.read();
    const TermSearch search(lexicon, analyser(), english);
    const Text source = textOf(message, "text");
    std::vector<Term> found = search.terms(source, idsOf(message, lexicon));
    if (message.contains("translation"))
        search.align(found, source, textOf(message, "translation"));
    json terms = json::array();
    const auto add = [&](const Term& term, const Choice& choice) {
        terms.push_back({{"source", jsonOf({term.source})},
                         {"translation", jsonOf(term.translation)},
                         {"dictionary", choice.dictionary},
                         {"headword", choice.entry.headword},
                         {"class", int(choice.entry.wordClass)},
                         {"meaning", choice.entry.translation}});
    };
    for (const Term& term : found) {
        if (message.contains("translation"))
            add(term, term.choices[term.chosen]);
        else
            for (const Choice& choice : term.choices)
                add(term, choice);
    }
    return {{"terms", terms}};
}

// Words and their places in a translation that another engine or the user made.
json Service::State::align(const json& message) const
{
    const auto reading = lexicon.read();
    const TermSearch search(lexicon, analyser(), english);
    const Text source = textOf(message, "text"), translation = textOf(message, "translation");
    std::vector<Term> found = search.terms(source, {});
    search.align(found, source, translation);
    json words = json::array();
    for (const Term& term : found)
        words.push_back({{"source", jsonOf({term.source})},
                         {"translation", jsonOf(term.translation)},
                         {"class", int(term.choices[term.chosen].entry.wordClass)},
                         {"dictionary", term.choices[term.chosen].dictionary}});
    return {{"words", words}};
}

Service::Service(bool englishSource, std::string basicDictionary)
    : state(std::make_unique<State>(englishSource, std::move(basicDictionary)))
{}

Service::~Service() = default;

std::string Service::answer(const std::string& line)
{
    json reply = json::object();
    json id;
    try {
        const json message = json::parse(line);
        id = message.value("id", json());
        const std::string request = message.value("request", std::string());
        if (request == "settings")
            reply = state->settings(message);
        else if (request == "translate")
            return state->translate(message);
        else if (request == "equivalents")
            reply = state->equivalents(message);
        else if (request == "inflect")
            reply = state->inflect(message);
        else if (request == "learn")
            reply = state->learn(message);
        else if (request == "unknown")
            reply = state->unknown(message);
        else if (request == "terms")
            reply = state->terms(message);
        else if (request == "align")
            reply = state->align(message);
        else
            throw Refused{"not supported"};
    } catch (const Refused& refused) {
        reply = {{"error", refused.error}};
    } catch (const json::exception&) {
        reply = {{"error", "not understood"}};
    }
    reply["id"] = id;
    return dump(reply);
}

} // namespace translation
