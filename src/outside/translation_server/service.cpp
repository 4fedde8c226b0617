/*
 * Answers requests that arrive as JSON, one string each, with one line of JSON. `Service::answer`
 * reads the request name and hands the message to a method of `State`, which keeps the lexicon,
 * the style and the Japanese analyser between requests. What `settings` stores there shapes the
 * requests that follow. Translating and rewording build their answer as a string, id included; the
 * others return a JSON object to which `answer` adds the id. A request that cannot be carried out
 * is left by throwing `Refused`, which becomes an error reply.
 */
#include "outside/translation_server/service.h"

#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_to_japanese.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_words.h"
#include "outside/translation_server/rewording.h"
#include "outside/translation_server/term_search.h"

#include "platform/text/cp932.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <ranges>

using nlohmann::json;

namespace translation {

namespace {

constexpr int MostSolutions = 10;
// Checked in `translated` before any analysis starts, so a longer text is refused without work on
// it.
constexpr std::size_t LongestSentence = 8192; // UTF-16 units

// A request that cannot be carried out; the text is an error name of the protocol.
struct Refused
{
    // Only the pointer is kept, so it has to be given a string literal, which outlives the throw.
    const char* error;
};

// A missing field gives an empty text. A field of another type makes the JSON library throw, and
// `answer` turns that into "not understood".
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

// An indent of -1 keeps everything on one line. With `replace`, bytes that are not valid UTF-8
// come out as U+FFFD; the default handler would throw and lose the whole answer.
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
    // The length before the first item tells whether a comma is due, so the list needs neither a
    // size nor an index. That suits the filtered view of words below. It relies on `writeItem`
    // appending something for each item.
    const std::size_t first = out.size();
    for (const auto& item : list) {
        if (out.size() > first)
            out += ',';
        writeItem(item);
    }
    out += ']';
}

// Only numbers and ranges are written, so nothing here needs escaping. The word's `meaning` stays
// out of the answer.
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
    // A length below 0 is how a phrase starts out, before a place in the translation is known. It
    // is written as null rather than left out, so that the list keeps one item for each phrase, in
    // the same order.
    writeList(out, translation.phrases, [&](const Phrase& phrase) {
        if (phrase.translation.length < 0)
            out += "null";
        else
            write(out, phrase.translation);
    });
    // `dump` adds the quotes and escapes what the text contains; appending the text directly could
    // break the JSON.
    out += ",\"text\":" + dump(platform::toUtf8(translation.text)) + ",\"words\":";
    const auto hasClass = [](const Word& word) { return word.wordClass != WordClass::None; };
    writeList(out, translation.words | std::views::filter(hasClass),
              [&](const Word& word) { write(out, word); });
    out += '}';
}

std::vector<int> idsOf(const json& message, const Lexicon& lexicon)
{
    // A missing list and an empty one mean the same: the ids that the lexicon gives as its own.
    const std::vector<int> ids = message.value("dictionaries", std::vector<int>());
    return ids.empty() ? lexicon.ownIds() : ids;
}

// Empty when it lies outside the text.
Range rangeOf(const json& place, const Text& text)
{
    // Anything but an array of two, null included, counts as the empty range at 0.
    const bool isPair = place.is_array() && place.size() == 2;
    const Range range = isPair ? Range{place[0].get<int>(), place[1].get<int>()} : Range{};
    const int size = static_cast<int>(text.size());
    // The length is compared with what is left after the start, because `start + length` could
    // overflow with numbers from outside. In a text of 10 units {8, 2} fits, while {8, 3} becomes
    // {0, 0}. The earlier tests must come first, so that the subtraction works on a start within
    // the text.
    const bool fits =
        range.start >= 0 && range.length >= 0 && range.start <= size && range.length <= size - range.start;
    return fits ? range : Range{};
}

// A sentence to translate
struct Question
{
    // The phrases are added in the body, when `source` is already set, since their ranges are
    // checked against it. Each begins with the translation place {0, -1}, which `write` shows as
    // null until a place is filled in.
    explicit Question(const json& message) : source(textOf(message, "text")), kind(message.value("kind", 0))
    {
        for (const json& phrase : message.value("phrases", json::array()))
            phrases.push_back({phrase.value("code", 0),
                               rangeOf({phrase.value("start", 0), phrase.value("length", 0)}, source),
                               {0, -1}});
    }

    Text source;
    int kind;
    std::vector<Phrase> phrases;
};

std::vector<ChosenMeaning> chosenOf(const json& list)
{
    std::vector<ChosenMeaning> chosen;
    for (const json& choice : list) {
        const std::vector<int> place = choice.value("source", std::vector<int>());
        // An entry without a pair of numbers as its place is skipped, and the others still count.
        if (place.size() == 2)
            chosen.push_back({{place[0], place[1]},
                              WordClass(choice.value("class", 0)),
                              choice.value("text", std::string()),
                              choice.value("dictionary", 0),
                              choice.value("changesClass", false)});
    }
    return chosen;
}

// Uses the same field names as `chosenOf` reads, so that the choices of one answer can be sent
// back with the next request. A field added to one has to be added to the other.
json jsonOf(const std::vector<ChosenMeaning>& chosen)
{
    json list = json::array();
    for (const ChosenMeaning& choice : chosen)
        list.push_back({{"source", {choice.place.start, choice.place.length}},
                        {"class", int(choice.wordClass)},
                        {"text", choice.translation},
                        {"dictionary", choice.dictionary},
                        {"changesClass", choice.changesClass}});
    return list;
}

// A whole sentence that the user registered, with the full stop that the source has.
Translation asRegistered(const Text& source, const Choice& own, bool english)
{
    Text text = platform::fromUtf8(own.entry.translation);
    constexpr std::u16string_view stops = u".。!！?？,，、";
    // The empty text is ruled out first, because `back` needs a character.
    const auto isStopped = [&](const Text& sentence) {
        return !sentence.empty() && stops.find(sentence.back()) != stops.npos;
    };
    const bool isComma = source.ends_with(u',') || source.ends_with(u'、');
    // A registered text that already ends in one of the stops keeps its own. For an English source
    // "Thank you." with ありがとう registered, the source is stopped and the text is not, so the result
    // is ありがとう。
    if (isStopped(source) && !isStopped(text))
        text += isComma ? (english ? u"、" : u",") : english ? u"。" : u".";
    // Both lengths are taken before the text is moved into the result. The whole sentence counts
    // as one word of class Sentence, which covers all of the source and all of the translation.
    const Range whole{0, static_cast<int>(source.size())}, said{0, static_cast<int>(text.size())};
    return {std::move(text), {{{whole}, {said}, WordClass::Sentence, own.dictionary}}, {}};
}

} // namespace

struct Service::State
{
    // Members are initialised in the order of their declaration, so `termList` reads `basic`
    // before `lexicon` takes it over by move. Declaring `lexicon` first would leave an emptied
    // string for the path. The term list lies beside the basic dictionary: "data/basic.dic" leads
    // to "data/terms.dic".
    State(bool english, std::string basic)
        : english(english), termList(std::filesystem::path(basic).replace_filename("terms.dic")),
          lexicon(std::move(basic), english)
    {
        // A Japanese source needs the analyser from the start: `translated`, `dictionaryFormOf`
        // and `unknown` use the pointer directly and do not go through `analyser()`.
        if (!english)
            japanese = std::make_unique<JapaneseAnalyser>(termList);
    }

    json settings(const json& message);
    std::string translate(const json& message) const; // the whole answer
    json equivalents(const json& message) const;
    std::string reword(const json& message) const; // the whole answer
    json learn(const json& message);
    json unknown(const json& message) const;
    json terms(const json& message) const;
    json align(const json& message) const;

    std::optional<Translation> translated(const Question&, int variant) const;
    struct WordInSentence;
    Rewording rewordingOf(const WordInSentence&) const; // which must outlive it
    std::string japaneseBaseForm(const Text&, Range) const;
    static std::string englishBaseForm(const Text&, Range);
    // Of translations too: an English source needs it only when somebody asks for terms.
    const JapaneseAnalyser& analyser() const
    {
        if (!japanese)
            japanese = std::make_unique<JapaneseAnalyser>(termList);
        return *japanese;
    }
    std::vector<Choice> meaningsOf(const Text& word, WordClass) const;
    std::string dictionaryFormOf(const Text& word) const;

    bool english;
    std::filesystem::path termList; // of what MeCab cuts wrongly without it
    Lexicon lexicon;
    // Mutable so that `analyser()` can create it on first use from const methods. With an English
    // source it is null until then.
    mutable std::unique_ptr<JapaneseAnalyser> japanese;
    Style style;
};

// The dictionaries come first. If they are refused, the method returns at once with the number
// that the lexicon gave, and the defined words and the style stay as they were.
json Service::State::settings(const json& message)
{
    std::vector<Lexicon::Source> sources;
    for (const json& entry : message.value("dictionaries", json::array()))
        sources.push_back({entry.value("id", 0), entry.value("path", std::string()),
                           entry.value("write", false), entry.value("learning", false)});
    // Without this field the lexicon keeps the dictionaries it has; an empty list, in contrast, is
    // passed on. Defined words and options work differently: when they are missing, the earlier
    // ones are replaced by none and by the usual values.
    if (message.contains("dictionaries"))
        if (const std::optional<std::size_t> refused = lexicon.use(sources))
            return {{"refused", *refused}};

    std::vector<dictionary::Entry> defined;
    for (const json& word : message.value("definedWords", json::array())) {
        // The features may name the class; most name a meaning, which is a noun's.
        const std::string features = word.value("features", std::string());
        // Takes what stands before the first tab, or the whole string when there is no tab. A name
        // that yields no class makes the word a noun.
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
    // Starting afresh matters for the wordings, which are appended below: without it every new
    // request would add them to those of the last one.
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
    // Entries that repeat a headword add to the same list, in the order in which they are sent.
    for (const json& wording : message.value("wordings", json::array()))
        for (const json& text : wording.value("values", json::array()))
            style.wordings[wording.value("headword", std::string())].push_back(
                platform::fromUtf8(text.get<std::string>()));
    return json::object();
}

// Does not open a reading of the lexicon itself. Both callers do that first, and `rewordingOf`
// passes the chosen meanings with it, which is the only way by which they reach the translation. A
// result of none means that this variant does not exist.
std::optional<Translation> Service::State::translated(const Question& question, int variant) const
{
    if (question.source.size() > LongestSentence)
        throw Refused{"too long"};
    if (!english && !japanese->isReady())
        throw Refused{"not translatable"};
    return english ? englishToJapanese(question.source, EnglishKind(question.kind), question.phrases, lexicon,
                                       style, variant)
                   : japaneseToEnglish(question.source, JapaneseKind::of(question.kind), question.phrases,
                                       *japanese, lexicon, style, variant);
}

std::string Service::State::translate(const json& message) const
{
    const Question question(message);
    // Not used again by name, but held until the method returns, so that it spans all the lookups
    // of the loop.
    const auto reading = lexicon.read(platform::toUtf8(question.source));
    const int wanted = std::clamp(message.value("solutions", 1), 1, MostSolutions);
    std::vector<Translation> solutions;
    // A registered sentence is the first solution and counts towards the number wanted; when only
    // one is asked for, nothing is translated. It is passed over when phrases are marked, since
    // `asRegistered` returns no places for them.
    if (question.phrases.empty())
        if (const std::optional<Choice> own = lexicon.sentenceLike(platform::toUtf8(question.source)))
            solutions.push_back(asRegistered(question.source, *own, english));
    // Ends when there are enough solutions or when a variant yields none. The variant number rises
    // even if its text is already there: with three wanted and the variants A, A, B and then none,
    // the answer holds A and B.
    for (int variant = 0; static_cast<int>(solutions.size()) < wanted; ++variant) {
        std::optional<Translation> translation = translated(question, variant);
        if (!translation)
            break;
        if (std::ranges::find(solutions, translation->text, &Translation::text) == solutions.end())
            solutions.push_back(std::move(*translation));
    }
    if (solutions.empty())
        throw Refused{"not translatable"};
    // The id is written here because `answer` returns this string as it is. A request without an
    // id gets null.
    std::string answer = "{\"id\":" + dump(message.value("id", json())) + ",\"solutions\":";
    writeList(answer, solutions, [&](const Translation& solution) { write(answer, solution); });
    return answer + '}';
}

// The form under which dictionaries have a Japanese word.
std::string Service::State::dictionaryFormOf(const Text& word) const
{
    if (!japanese->isReady())
        return platform::toUtf8(word);
    const std::vector<je::JapaneseWord> words =
        je::wordsOf(word, {0, static_cast<int>(word.size())}, *japanese, lexicon, {});
    return words.empty() ? platform::toUtf8(word) : words.front().base;
}

std::vector<Choice> Service::State::meaningsOf(const Text& word, WordClass wordClass) const
{
    std::vector<Choice> choices =
        english ? englishMeanings(lexicon, asciiLower(word)) : lexicon.find(dictionaryFormOf(word));
    // Meanings of the wanted class move to the front and none is dropped. The partition is stable,
    // so within both groups the order of the lexicon remains. `learn` depends on this when it
    // takes the first learnt meaning.
    if (wordClass != WordClass::None)
        std::ranges::stable_partition(
            choices, [&](const Choice& choice) { return choice.entry.wordClass == wordClass; });
    return choices;
}

// A word of a sentence and of its translation as it stands.
struct Service::State::WordInSentence
{
    // `question` is declared before `place` and `present`, which both read its source while they
    // are initialised. The message's "onlyWord" is the reverse of `isOurs`, the last value of
    // `present`.
    explicit WordInSentence(const json& message)
        : question(message), word(textOf(message, "word")),
          place(rangeOf(message.value("source", json()), question.source)),
          earlier(chosenOf(message.value("choices", json::array()))), present{
                                                                          question.source,
                                                                          textOf(message, "translation"),
                                                                          {},
                                                                          WordClass(
                                                                              message.value("class", 0)),
                                                                          !message.value("onlyWord", false)}
    {
        // These places lie in the translation, not in the source, so they are checked against
        // `present.text` once that is set. One that does not fit becomes {0, 0} and keeps its
        // position in the list.
        for (const json& range : message.value("places", json::array()))
            present.places.push_back(rangeOf(range, present.text));
    }

    Question question;
    Text word;
    Range place;
    std::vector<ChosenMeaning> earlier;
    Rewording::Present present;
};

Rewording Service::State::rewordingOf(const WordInSentence& asked) const
{
    // Each call opens a reading with the choices it is given and holds it while the first variant
    // is translated. `asked` is captured by reference, hence the need for it to outlive the
    // returned object.
    const auto translateWith = [this, &asked](const std::vector<ChosenMeaning>& chosen) {
        const auto reading = lexicon.read(platform::toUtf8(asked.question.source), chosen);
        return translated(asked.question, 0);
    };
    const auto baseForm = [this](const Text& text, Range place) {
        // The base form is wanted in the language of the translation, so an English source leads
        // to the Japanese method.
        return english ? japaneseBaseForm(text, place) : englishBaseForm(text, place);
    };
    return {english, lexicon, translateWith, baseForm, meaningsOf(asked.word, asked.present.wordClass)};
}

// 着用 in 着用しない: 着用する
std::string Service::State::japaneseBaseForm(const Text& text, Range place) const
{
    const Text piece = sub(text, place);
    // Analyses from the word to the end of the text, not the word alone, because する may follow
    // outside the given place. Without what follows, 着用 would be just a noun.
    const std::vector<Morpheme> words =
        analyser().analyse(text, {place.start, static_cast<int>(text.size()) - place.start});
    const auto inflects = [&](std::size_t i) {
        return i < words.size() && (words[i].is("動詞") || words[i].is("形容詞"));
    };
    // A verb or adjective at the start gives its own base form, as 食べ in 食べない gives 食べる. Only then
    // is a noun with する tried, and anything else stays as it stands.
    if (inflects(0))
        return platform::toUtf8(words[0].base);
    const bool isAction = inflects(1) && words[1].base == u"する" && words[0].is("名詞");
    return platform::toUtf8(isAction ? words[0].surface + words[1].base : piece);
}

// "turns off": "turn off"
std::string Service::State::englishBaseForm(const Text& text, Range place)
{
    const std::string piece = asciiLower(sub(text, place));
    // `find` gives `npos` for a single word, and the minimum turns that into its length, so that
    // `substr(end)` below is empty instead of throwing.
    const std::size_t end = std::min(piece.find(' '), piece.size());
    // Only the first word is changed, and only if it can be a verb in the S form. For "turns off"
    // `end` is 5, "turns" gives the lemma "turn", and " off" is put back. Otherwise the text is
    // returned with its own capitals, not the lower-case copy.
    for (const EnglishReading& reading : readingsOf(piece.substr(0, end)))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::S)
            return reading.lemma + piece.substr(end);
    return platform::toUtf8(sub(text, place));
}

json Service::State::equivalents(const json& message) const
{
    const WordInSentence asked(message);
    json words = json::array();
    // `list` returns a vector of its own, which lives through the loop although the `Rewording`
    // that made it does not.
    for (const Choice& choice : rewordingOf(asked).list(asked.present, asked.earlier, asked.place))
        words.push_back({{"text", choice.entry.translation},
                         {"class", int(choice.entry.wordClass)},
                         {"dictionary", choice.dictionary},
                         {"dictionaryName", lexicon.nameOf(choice.dictionary)}});
    return {{"words", words}, {"canLearn", lexicon.canLearn()}};
}

// Another meaning for a word of the sentence, which stands there with all that was chosen for its words
// before.
std::string Service::State::reword(const json& message) const
{
    const WordInSentence asked(message);
    // `changesClass` is not given and keeps its default; the message can set it only for the
    // earlier choices.
    const ChosenMeaning wanted{asked.place, WordClass(message.value("chosenClass", 0)),
                               message.value("chosen", std::string()), message.value("dictionary", 0)};
    // `asked` has to be a named object here, since the translating function inside the `Rewording`
    // refers to it while `run` works.
    const std::optional<Rewording::Result> result =
        rewordingOf(asked).run(asked.present, asked.earlier, wanted);
    if (!result)
        throw Refused{"not usable"};
    std::string answer = "{\"id\":" + dump(message.value("id", json()));
    if (result->sentence) {
        answer += ",\"sentence\":";
        write(answer, *result->sentence);
    } else {
        // The edits keep the order in which they come, the last place first. Applied one after
        // another they need no correction: replacing at 10 leaves a place at 3 where it was, while
        // the other way round the 10 could shift.
        json edits = json::array();
        for (const Rewording::Edit& edit : result->edits)
            edits.push_back(
                {{"place", {edit.place.start, edit.place.length}}, {"text", platform::toUtf8(edit.text)}});
        answer += ",\"edits\":" + dump(edits);
    }
    // The choices go out with a sentence and with edits alike, since the next request has to bring
    // them along.
    return answer + ",\"choices\":" + dump(jsonOf(result->choices)) + '}';
}

// An empty "text" means to forget what was learnt for the word. Any other text must be one of the
// meanings that the word already has; a new one cannot be introduced here.
json Service::State::learn(const json& message)
{
    const Text word = textOf(message, "word");
    const WordClass wordClass = WordClass(message.value("class", 0));
    const std::string chosen = message.value("text", std::string());
    const std::vector<Choice> meanings = meaningsOf(word, wordClass);
    // "lay" is a form of "lie", and a word of its own.
    const auto keyOf = [&](const Choice& meaning) {
        // In English the key comes from the headword of the meaning, because one written form can
        // belong to several words. In Japanese it is the dictionary form of the word asked about.
        return english ? dictionary::keyOf(meaning.entry.headword) : dictionaryFormOf(word);
    };
    if (chosen.empty()) {
        const auto learnt = std::ranges::find(meanings, Choice::Source::Chosen, &Choice::source);
        // Forgetting when nothing was learnt succeeds, so repeating the request does no harm. It
        // is refused when the lexicon cannot learn at all or fails to forget.
        if (!lexicon.canLearn() || (learnt != meanings.end() && !lexicon.forget(keyOf(*learnt), wordClass)))
            throw Refused{"cannot learn"};
        return json::object();
    }
    // Text and class must both match, as the same translation may occur under two classes.
    const auto meant = std::ranges::find_if(meanings, [&](const Choice& choice) {
        return choice.entry.translation == chosen && choice.entry.wordClass == wordClass;
    });
    if (meant == meanings.end())
        throw Refused{"cannot learn"};
    dictionary::Entry entry = meant->entry;
    // Stored under the key that `forget` is given above, so that the entry can be removed again
    // later.
    entry.headword = keyOf(*meant);
    if (!lexicon.learn(entry))
        throw Refused{"cannot learn"};
    return json::object();
}

// Returns the first word without a meaning that starts at `from` or later, or an empty object when
// there is none. The text is analysed from its beginning even so, and words before `from` are only
// passed over.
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
        // In English only nouns are reported, and as they are written in the text. The Japanese
        // branch reports the base form, which may differ from what stands at the place.
        for (const EnglishWord& word : analyseEnglish(text, all, lexicon, style))
            if (word.place.start >= from && word.tag == Tag::Noun && word.choices.empty())
                return found(word.place, platform::toUtf8(word.surface));
        return json::object();
    }
    for (const je::JapaneseWord& word : je::wordsOf(text, all, *japanese, lexicon, {})) {
        // Other parts of speech are left out, so a missing dictionary entry for them does not stop
        // the search.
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
    // Aligning fills in the places in the translation and settles which choice is meant, which the
    // loop below then relies on.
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
        // With a translation each term gives one entry, for the choice that was settled. Without
        // one, a term with three choices gives three entries with the same source place.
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
    // Passes an empty list of ids as it is, whereas `terms` puts the lexicon's own ids in its
    // place.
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

// Defined here, where `State` is complete: `unique_ptr` has to be able to delete it, and the
// header does not have its definition.
Service::~Service() = default;

std::string Service::answer(const std::string& line)
{
    json reply = json::object();
    json id;
    try {
        const json message = json::parse(line);
        // Read before the request is carried out, so that an error reply still carries it. If the
        // line cannot be parsed, the id stays null.
        id = message.value("id", json());
        const std::string request = message.value("request", std::string());
        if (request == "settings")
            reply = state->settings(message);
        else if (request == "translate")
            return state->translate(message);
        else if (request == "equivalents")
            reply = state->equivalents(message);
        else if (request == "reword")
            return state->reword(message);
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
        // Replaces the whole reply, so an error never comes with part of a result.
        reply = {{"error", refused.error}};
    } catch (const json::exception&) {
        reply = {{"error", "not understood"}};
    }
    // Set after the handlers, because an assignment to `reply` would have removed it.
    reply["id"] = id;
    return dump(reply);
}

} // namespace translation
