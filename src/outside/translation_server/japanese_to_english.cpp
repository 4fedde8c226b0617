/*
 * Translates a Japanese text into English, whole or with phrases a user has marked.
 * japaneseToEnglish settles how a missing subject is said and has a Translator run for the text.
 * Its run divides the text into lines, and part turns quotations, buttons and marked phrases into
 * fixed stretches, analyses the rest and lets je::Grammar say sentence after sentence. Marked
 * phrases go through part again. These calls share two members: words, into which the pieces'
 * numbers point, and left, which counts down to the word that gets its second choice. So the order
 * in which words are numbered decides what a variant is.
 */
#include "outside/translation_server/japanese_to_english.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_buttons.h"
#include "outside/translation_server/je_denials.h"
#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_lines.h"
#include "outside/translation_server/je_speech.h"
#include "outside/translation_server/phrase_places.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <optional>

namespace translation {

namespace {

// Phrase codes; all others leave open what it is.
enum { NounPhrase = 8, VerbPhrase, AdjectivePhrase, AdverbPhrase, NotTranslated };
constexpr int MostVariants = 9;

WordClass classOf(const je::JapaneseWord& word)
{
    switch (word.part) {
    case je::Part::Verb:
        return WordClass::Verb;
    case je::Part::Adjective:
        // The ending tells 高い from 静か; the two inflect differently, but the analysis has them as
        // one part of speech.
        return word.base.ends_with("い") ? WordClass::Adjective : WordClass::AdjectivalNoun;
    case je::Part::Adverb:
        return WordClass::Adverb;
    case je::Part::Determiner:
        return WordClass::Determiner;
    case je::Part::Conjunction:
        return WordClass::Conjunction;
    case je::Part::Particle:
        return WordClass::Particle;
    case je::Part::Interjection:
        return WordClass::Interjection;
    case je::Part::Symbol:
        return WordClass::None;
    default:
        return WordClass::Noun;
    }
}

// A pasted text can hold several sentences; a quotation stays whole.
std::vector<std::vector<je::JapaneseWord>> sentencesOf(std::vector<je::JapaneseWord> words)
{
    // Begins with one sentence and opens another behind each closing sign, so a text that ends in
    // 。 leaves an empty last sentence. Who uses the result must bear that.
    std::vector<std::vector<je::JapaneseWord>> sentences(1);
    // Counts open brackets: in 「行く。」と言った。 the first 。 stands at depth 1 and ends nothing. A
    // closing bracket too many makes the depth negative, which still lets sentences end.
    int depth = 0;
    for (je::JapaneseWord& word : words) {
        const bool isSign = word.part == je::Part::Symbol;
        depth += isSign && isOneOf(word.base, {"「", "『", "（", "("}) ? 1 : 0;
        depth -= isSign && isOneOf(word.base, {"」", "』", "）", ")"}) ? 1 : 0;
        // Looks at the word before the sign: in 10:30 the colon follows a number and does not end
        // a sentence, in 注意： it does.
        const bool isClock = !sentences.back().empty() && sentences.back().back().part == je::Part::Number;
        const bool ends = isSign && depth <= 0 &&
                          (isOneOf(word.base, {"。", "？", "！", "?", "!", "；", ";"}) ||
                           (isOneOf(word.base, {"：", ":"}) && !isClock));
        sentences.back().push_back(std::move(word));
        if (ends)
            sentences.emplace_back();
    }
    return sentences;
}

// Translates one text once: run moves words and phrases out into its result, so a second run on
// the same object would find them gone. Apart from the phrases it keeps references, and what they
// refer to must live until run returns.
class Translator
{
public:
    Translator(const Text& source, const JapaneseKind& kind, std::vector<Phrase> phrases,
               const JapaneseAnalyser& analyser, const Lexicon& lexicon, const Style& style)
        : source(source), kind(kind), phrases(std::move(phrases)), analyser(analyser), lexicon(lexicon),
          style(style)
    {}

    // Variant 0 takes the first choice for each word; variant n swaps the first two choices of the
    // n-th word that has several. Gives nothing if the text has no such variant.
    std::optional<Translation> run(int variant)
    {
        left = variant;
        const Range whole{0, static_cast<int>(source.size())};
        // A text that is to stay as it is has one translation, itself, so higher variants don't
        // exist.
        const bool staysAsItIs =
            !phrases.empty() && phrases.front().code == NotTranslated && phrases.front().source == whole;
        if (staysAsItIs) {
            Translation same{source, {{{whole}, {whole}, WordClass::Noun, 0}}, std::move(phrases)};
            return variant > 0 ? std::nullopt : std::optional(std::move(same));
        }
        Pieces pieces = allLines(whole);
        // Each word with several choices took one off. With variant 3 and two such words 1 is
        // left: there is no third word to vary, and the result would repeat variant 0.
        if (left > 0)
            return std::nullopt;
        const std::vector<Morpheme> morphemes = ownWords(whole);
        // Checks the English against the denials in the source. If one got lost, the text is said
        // once more in simpler clauses; if it is lost there too, no translation is better than one
        // that says the opposite.
        if (je::losesDenial(morphemes, pieces.text())) {
            // The second attempt numbers its words from 0 and counts the variant down anew, so
            // both have to be reset before it.
            words.clear();
            left = variant;
            pieces = clauseByClause(whole);
            if (je::losesDenial(morphemes, pieces.text()))
                return std::nullopt;
        }
        endWithStop(pieces);
        je::writeNumbers(pieces, style);
        bool begins = true; // a pasted text can hold several sentences
        bool isNumbering = false;
        for (Piece& piece : pieces.list) {
            if (piece.text.find_first_not_of(u' ') == Text::npos)
                continue;
            // An opening bracket at the beginning of a sentence starts a numbering. Its pieces are
            // passed over without touching begins, so the first word behind the closing bracket
            // gets the capital.
            isNumbering = isNumbering || (begins && piece.text == u"(");
            if (isNumbering) { // "(1) Turn off the power"
                isNumbering = piece.text != u")";
                continue;
            }
            if (begins && piece.text[0] >= u'a' && piece.text[0] <= u'z')
                piece.text[0] = static_cast<char16_t>(piece.text[0] - 32);
            begins = piece.text == u"." || piece.text.ends_with(u'?') || piece.text == u"!"; // "really?"
        }
        Translation result{{}, std::move(words), std::move(phrases)};
        // The words have moved into the result already, so assemble has to be given those and not
        // the member.
        result.text = assemble(pieces, result.words);
        return result;
    }

private:
    // フィルターの掃除: "Cleaning of the filter"; what begins a sentence that never comes has no comma.
    static void shortenHeading(Pieces& pieces)
    {
        std::vector<Piece>& list = pieces.list;
        // Any of these pieces shows that this is more than a bare noun phrase, and then the
        // article stays.
        const bool isAlone = std::ranges::none_of(list, [](const Piece& piece) {
            return piece.text == u"is" || piece.text == u"are" || piece.text == u",";
        });
        // Takes away "the" and the piece behind it, the blank.
        if (list.size() > 2 && list.front().text == u"the" && isAlone)
            list.erase(list.begin(), list.begin() + 2);
        while (!list.empty() && list.back().text == u",")
            list.pop_back();
    }

    // A menu of links that touch, or links around whole sentences: each is translated by itself. Empty when
    // the phrases are parts of one text.
    std::vector<std::size_t> itemsOf(Range place, std::size_t firstPhrase) const
    {
        // Goes through the phrases from left to right, with at behind the last item taken. One
        // phrase that is no item, or a word between two of them, makes the whole place ordinary
        // text: [ホーム]｜[設定] has two items, while [東京]で[会う] has none because of the で.
        std::vector<std::size_t> items;
        int at = place.start;
        const auto hasWords = [&](int end) {
            constexpr std::u16string_view signs = u" 　、。・|｜/／（）()";
            return std::any_of(source.begin() + at, source.begin() + std::max(at, end),
                               [&](char16_t c) { return signs.find(c) == signs.npos; });
        };
        for (std::size_t i = firstPhrase; i < phrases.size(); ++i) {
            const Range range = phrases[i].source;
            if (range.length <= 0 || range.start < at || range.end() > place.end() || range == place)
                continue;
            if (hasWords(range.start) || !isOpen(phrases[i]) || !isItem(range, range.end() == place.end()))
                return {};
            items.push_back(i);
            at = range.end();
        }
        // A single phrase is no menu, and neither is one with words behind the last item.
        return items.size() > 1 && !hasWords(place.end()) ? items : std::vector<std::size_t>();
    }

    // "very" or "in Tokyo" is no item, but the last one can be anything.
    bool isItem(Range range, bool isLast) const
    {
        // Analyses the phrase on its own and judges by its last word; an empty one counts as a
        // particle and so is an item in last place only.
        const std::vector<je::JapaneseWord> inside = je::wordsOf(source, range, analyser, lexicon, {});
        const je::Part last = inside.empty() ? je::Part::Particle : inside.back().part;
        return isLast || last == je::Part::Noun || last == je::Part::Number || last == je::Part::Verb ||
               last == je::Part::Symbol;
    }

    Pieces row(Range place, const std::vector<std::size_t>& items)
    {
        Pieces all;
        int at = place.start;
        for (const std::size_t item : items) {
            const Range range = phrases[item].source;
            const Text signs = signsBetween({at, range.start - at});
            // Items that touch have no sign between them and would run together in English, so
            // they get a blank.
            all.add(signs.empty() && !all.empty() ? u" " : signs);
            // The phrases behind this one in the list may lie inside it; starting from the next
            // keeps the item from finding itself again.
            Pieces text = phrase(phrases[item], item + 1);
            // An item that ends in 。 is a sentence and keeps its article.
            if (source[std::size_t(range.end()) - 1] != u'。')
                shortenHeading(text);
            beginWithCapital(text);
            all.add(text);
            at = range.end();
        }
        // Otherwise allLines would shorten the row once more as a whole.
        isHeading = false; // each item was one
        return all.add(signsBetween({at, place.end() - at}));
    }

    // Characters without an entry, blanks among them, are dropped, since the entries bring their
    // own blanks.
    Text signsBetween(Range range) const
    {
        static constexpr std::pair<char16_t, std::u16string_view> signs[] = {
            {u'、', u", "},  {u'・', u", "}, {u'。', u". "}, {u'|', u" | "}, {u'｜', u" | "}, {u'/', u" / "},
            {u'／', u" / "}, {u'(', u" ("},  {u'（', u" ("}, {u')', u")"},   {u'）', u")"}};
        Text written;
        for (const char16_t c : sub(source, range))
            for (const auto& [japanese, english] : signs)
                written += c == japanese ? english : std::u16string_view();
        return written;
    }

    // 熱が下がれば。 is a condition without its sentence: a stop stands for its comma.
    static void endWithStop(Pieces& pieces)
    {
        std::vector<Piece>& list = pieces.list;
        // Erases the comma before a stop. The index goes back by one with it, so that the loop
        // goes on right behind the stop.
        for (std::size_t i = 1; i < list.size(); ++i)
            if (list[i].text == u"." && list[i - 1].text == u",")
                list.erase(list.begin() + static_cast<std::ptrdiff_t>(--i));
        // 雨だろうけど。, 行きますし。: what would have followed is not said
        static constexpr std::u16string_view joints[] = {u"but", u"and", u",", u" "};
        const auto isJoint = [&](const Piece& piece) {
            return std::ranges::find(joints, piece.text) != std::end(joints);
        };
        // Takes pieces from before the final stop until a real word stands there: "but" and its
        // blanks go, the stop stays. Short lists are left alone.
        if (list.size() > 4 && list.back().text == u".")
            while (isJoint(list[list.size() - 2]))
                list.erase(list.end() - 2);
        // A condition that ends with its comma, because the source had no stop either.
        if (list.size() > 3 && list.back().text == u"," && list.front().text == u"if")
            list.back().text = u".";
    }

    static void beginWithCapital(Pieces& pieces)
    {
        // The first piece that isn't blank decides. If it begins with anything but a small ASCII
        // letter, nothing changes, and later pieces are not tried.
        for (Piece& piece : pieces.list)
            if (piece.text.find_first_not_of(u' ') != Text::npos) {
                if (piece.text[0] >= u'a' && piece.text[0] <= u'z')
                    piece.text[0] = static_cast<char16_t>(piece.text[0] - 32);
                return;
            }
    }

    Pieces allLines(Range whole)
    {
        std::vector<je::Line> lines = je::linesOf(source);
        // Lines are translated singly if each phrase lies within one line and doesn't fill it.
        // part passes over phrases that cross its place or equal it, so any other phrase would
        // lose its effect; then the whole source is taken as one line.
        const bool isApart = std::ranges::all_of(phrases, [&](const Phrase& phrase) {
            return std::ranges::any_of(lines, [&](const je::Line& line) {
                return line.text.start <= phrase.source.start && phrase.source.end() <= line.text.end() &&
                       line.text != phrase.source;
            });
        });
        if (!isApart || lines.empty())
            lines = {{{}, whole}};
        Pieces said;
        for (const je::Line& line : lines) {
            Pieces words = part(line.text, 0);
            // part has just set this for the line, so it has to be read before the next one.
            if (isHeading)
                shortenHeading(words);
            if (!line.mark.empty())
                beginWithCapital(words);
            said.add(line.mark).add(words);
        }
        return said;
    }

    // What the grammar says in English: neither what stays as it is nor what the user has a word for,
    // 使えない = useless
    std::vector<Morpheme> ownWords(Range whole) const
    {
        std::vector<Morpheme> morphemes = je::plainWordsOf(source, whole, analyser, lexicon, {});
        // Words inside a phrase that stays untranslated don't turn up in English, so a denial
        // among them must not be missed there.
        std::erase_if(morphemes, [&](const Morpheme& morpheme) {
            return std::ranges::any_of(phrases, [&](const Phrase& phrase) {
                return phrase.code == NotTranslated && phrase.source.start <= morpheme.place.start &&
                       morpheme.place.end() <= phrase.source.end();
            });
        });
        // Looks up each word together with the ない behind it, such as 使えない. If an entry from a
        // dictionary other than 1 has the pair, its ない is blanked, since the English word carries
        // the denial by itself and has no "not".
        for (std::size_t i = 1; i < morphemes.size(); ++i) {
            const std::string both = platform::toUtf8(morphemes[i - 1].surface + morphemes[i].surface);
            const bool isUsers =
                morphemes[i].base == u"ない" &&
                std::ranges::any_of(lexicon.find(dictionary::keyOf(both)),
                                    [](const Choice& choice) { return choice.dictionary != 1; });
            if (isUsers)
                morphemes[i].base = morphemes[i].surface = Text();
        }
        je::plainDenials(morphemes);
        return morphemes;
    }

    // The simplest reading: what stands between commas is translated on its own.
    Pieces clauseByClause(Range whole)
    {
        Pieces said;
        for (int start = whole.start; start < whole.end();) {
            // Phrases can reach across commas, so with any of them the whole stretch is said at
            // once.
            const std::size_t comma =
                phrases.empty() ? source.find(u'、', static_cast<std::size_t>(start)) : Text::npos;
            const int end = comma == Text::npos ? whole.end() : static_cast<int>(comma);
            if (!said.empty())
                said.add(u", ");
            said.add(part({start, end - start}, 0));
            // Skips the comma itself, for which ", " has been written.
            start = end + 1;
        }
        return said;
    }

    // Says one stretch of the source. firstPhrase is the index from which phrases count: 0 for a
    // line or a quotation, and i + 1 inside phrase i, so that it is not applied to itself. A menu
    // and a stretch that is all quotation have their own ways; everything else is analysed with
    // its fixed stretches and goes to the grammar.
    Pieces part(Range place, std::size_t firstPhrase)
    {
        if (const std::vector<std::size_t> items = itemsOf(place, firstPhrase); !items.empty())
            return row(place, items);
        if (phrases.empty() && je::isSpeech(source, place))
            return speech(place);
        std::vector<je::FixedStretch> fixed;
        if (phrases.empty())
            for (const Range quote : je::speechesIn(source, place))
                fixed.push_back({quote, speech(quote), {}});
        // Buttons that overlap a quotation are left out, because its text has been translated
        // already and stretches must not overlap.
        if (phrases.empty())
            for (je::FixedStretch& button : je::buttonsIn(source, place, lexicon))
                if (std::ranges::none_of(fixed, [&](const je::FixedStretch& quote) {
                        return button.place.start < quote.place.end() &&
                               quote.place.start < button.place.end();
                    }))
                    fixed.push_back(std::move(button));
        std::vector<Range> keptVerbs, keptNouns; // which stay as they are written
        std::optional<std::vector<je::JapaneseWord>> unmarked;
        for (std::size_t i = firstPhrase; i < phrases.size(); ++i) {
            const Range range = phrases[i].source;
            const bool isInside = place.start <= range.start && range.end() <= place.end() && range != place;
            // A phrase inside a stretch with pieces was dealt with when that stretch was
            // translated. A stretch without pieces is a mere border, so phrases inside it still
            // count here.
            const bool isNested = std::ranges::any_of(fixed, [&](const je::FixedStretch& outer) {
                return !outer.pieces.empty() && outer.place.start <= range.start &&
                       range.end() <= outer.place.end();
            });
            if (!isInside || isNested || range.length <= 0)
                continue;
            // Analysed once, when the first phrase needs it: how the words fall without any marks
            // shows what a mark would change.
            if (!unmarked)
                unmarked = je::wordsOf(source, place, analyser, lexicon, {});
            // Such a mark says what the analysis finds anyway. A fixed stretch would just hide the
            // words from the grammar.
            if (phrases[i].code != NotTranslated && isNounAnyway(*unmarked, range))
                continue;
            // A noun or verb that stays untranslated remains a normal word of the sentence and
            // gets its own spelling as first choice further down. As a fixed stretch it would lose
            // its role, such as the inflection of a verb.
            if (phrases[i].code == NotTranslated && nounAt(*unmarked, range) != unmarked->end()) {
                keptNouns.push_back(range);
            } else if (phrases[i].code == NotTranslated && verbAt(*unmarked, range) != unmarked->end()) {
                keptVerbs.push_back(range);
            } else if (phrases[i].code == NotTranslated &&
                       endsAsVerb(range)) { // 席を[外す]: no word crosses it
                keptVerbs.push_back(range);
                // Without pieces the stretch only keeps words from crossing its borders.
                fixed.push_back({range, {}, {}});
            } else
                fixed.push_back(stretchOf(phrases[i], i + 1));
        }
        // What the examples of omitted subjects teach holds where nobody is named.
        std::vector<je::JapaneseWord> analysed =
            je::wordsOf(source, place, analyser, lexicon, fixed, kind.experience != nullptr);
        // The words are searched again, as this is a new analysis, in which the stretches can have
        // changed the cuts. If the noun is gone, the mark has no effect. The choice goes to the
        // front, since the first one is used.
        for (const Range& kept : keptNouns) // the sentence is said around it as around any other
            if (const auto noun = nounAt(analysed, kept); noun != analysed.end())
                noun->choices.insert(
                    noun->choices.begin(),
                    {{noun->base, WordClass::Noun, platform::toUtf8(sub(source, kept)), {}, 0},
                     0,
                     Choice::Source::Chosen});
        for (const Range& kept : keptVerbs)
            if (const auto verb = verbAt(analysed, kept); verb != analysed.end())
                verb->choices.insert(
                    verb->choices.begin(),
                    {{verb->base, WordClass::Verb, platform::toUtf8(sub(source, kept)), {}, 0},
                     0,
                     Choice::Source::Chosen});
        // A て at the end of the whole source or of what follows a 「 has nothing to join and asks
        // for something. In a marked phrase within a sentence it can still join what follows, so
        // it stays.
        const bool isSaid = (place.start == 0 && place.end() == static_cast<int>(source.size())) ||
                            (place.start > 0 && source[static_cast<std::size_t>(place.start) - 1] == u'「');
        if (isSaid && !analysed.empty() && analysed.back().part == je::Part::Verb &&
            analysed.back().ending.joint == "て") { // 早く来て, also without its stop
            analysed.back().ending.joint.clear();
            analysed.back().ending.request = true;
        }
        // Set for lines and quotations but not inside phrases, whose ends say nothing about the
        // line.
        if (firstPhrase == 0)
            isHeading = !analysed.empty() && analysed.back().part != je::Part::Symbol;
        // Has to come before the words are divided among the sentences, because the pieces carry
        // these numbers. Reading order also makes the variants count from left to right.
        for (je::JapaneseWord& word : analysed)
            number(word);
        je::English said;
        Text spokenOf;
        for (std::vector<je::JapaneseWord>& sentence : sentencesOf(std::move(analysed))) {
            je::English next;
            const bool isLabel = !sentence.empty() && isOneOf(sentence.back().base, {"：", ":"});
            je::Grammar grammar(std::move(sentence), kind, style);
            // Hands on what the previous sentence was about, so that a sentence without a topic
            // can follow it.
            grammar.goOnAbout(std::move(spokenOf));
            next.pieces = grammar.sentence();
            spokenOf = grammar.tellsOf();
            // A label such as 注意： is said like a heading, without its article.
            if (isLabel)
                shortenHeading(next.pieces);
            said.say(next);
        }
        return std::move(said.pieces);
    }

    // 「帰ろう」: "Let's go home"
    Pieces speech(Range quote)
    {
        // Leaves out the first and the last character, the brackets, so the quotation has to have
        // both.
        Pieces said = part({quote.start + 1, quote.length - 2}, 0);
        beginWithCapital(said);
        const std::string text = platform::toUtf8(said.text());
        // Judges by the first English word: one that begins a question gets its mark if the piece
        // has no end sign yet. "Do not" begins a command and is left out.
        if (isOneOf(text.substr(0, text.find(' ')),
                    {"What",  "Where", "Why", "How", "When",  "Who",    "Do",    "Does",
                     "Did",   "Is",    "Are", "Was", "Were",  "Can",    "Could", "Will",
                     "Would", "Have",  "Has", "May", "Shall", "Should", "Whose", "Which"}) &&
            !text.ends_with('?') && !text.ends_with('.') && !text.starts_with("Do not"))
            said.add(u"?"); // 「どこに行っていたんだ」
        return Pieces(u"\"").add(said).add(u"\"");
    }

    static bool isOpen(const Phrase& phrase)
    {
        // Codes 8 to 12 are the ones named above. Everything below or beyond says nothing about
        // the kind of phrase.
        return phrase.code < NounPhrase || phrase.code > NotTranslated;
    }

    bool endsAsVerb(Range range) const
    {
        const std::vector<je::JapaneseWord> inside = je::wordsOf(source, range, analyser, lexicon, {});
        return inside.size() == 1 && inside.back().part == je::Part::Verb;
    }

    using Words = std::vector<je::JapaneseWord>;
    static Words::iterator verbAt(Words& words, Range range)
    {
        return std::ranges::find_if(words, [&](const je::JapaneseWord& word) {
            // Compares the beginning only, because the word of the sentence includes its endings:
            // a mark on 外す has the same start as a longer inflected form.
            return word.part == je::Part::Verb && word.place.start == range.start;
        });
    }

    static Words::iterator nounAt(Words& words, Range range)
    {
        return std::ranges::find_if(words, [&](const je::JapaneseWord& word) {
            // Here the whole place must match, since a longer noun would be another word. Names,
            // pronouns, counters, predicates and nouns without choices are not taken, so a mark on
            // them goes through a fixed stretch.
            return word.part == je::Part::Noun && word.place == range && !word.name && !word.predicate &&
                   !word.choices.empty() && !word.pronoun && !word.counter;
        });
    }

    // The words of the range are a noun phrase without a mark, too, and nothing goes on behind it.
    static bool isNounAnyway(const std::vector<je::JapaneseWord>& words, Range range)
    {
        const auto isNominal = [](const je::JapaneseWord& word) {
            return word.part == je::Part::Noun || word.part == je::Part::Number ||
                   word.part == je::Part::Adjective;
        };
        auto word = std::ranges::find(words, range.start,
                                      [](const je::JapaneseWord& each) { return each.place.start; });
        // The mark covers just the beginning of a verb or adverb that the analysis keeps as one
        // word. Heeding it would tear that word apart, so it is ignored.
        const auto isPartOfWord = [&](const je::JapaneseWord& each) { // [風邪]をひく, [一緒]に
            return each.place.start <= range.start && range.end() < each.place.end() &&
                   (each.part == je::Part::Verb || each.part == je::Part::Adverb);
        };
        if (std::ranges::any_of(words, isPartOfWord))
            return true;
        // No word begins where the phrase does, so the mark changes the cuts and has to be heeded.
        if (word == words.end())
            return false;
        // With a describing word in front, a の inside matters: the mark in 大きい[駅の時計] makes the
        // clock big and not the station. Without one, [駅の時計] means the same with and without its
        // mark.
        const bool isDescribed =
            word != words.begin() &&
            (isOneOf((word - 1)->base, {"の"}) ||
             ((word - 1)->part != je::Part::Particle && (word - 1)->part != je::Part::Symbol));
        for (; word != words.end() && word->place.start < range.end(); ++word)
            if (!isNominal(*word) && (isDescribed || word->base != "の")) // 大きい[駅の時計] is another thing
                return false;
        // The phrase has to end where a word ends, and no noun may follow, which would make it
        // part of a compound. The loop has gone at least one word on, so word - 1 exists.
        return word == words.end() || (word->place.start >= range.end() && word->part != je::Part::Noun) ||
               (word - 1)->predicate;
    }

    // Only nouns and what stands before them are one word of the sentence; verbs need their sentence.
    je::FixedStretch stretchOf(const Phrase& marked, std::size_t next)
    {
        // Decides what becomes of a marked phrase: a finished stretch with its last word as head,
        // a quality without "it is", or just a border without pieces. phrase is called in the
        // first two cases only, because it numbers words and counts down the variant; a border's
        // words are numbered with the sentence.
        const std::vector<je::JapaneseWord> inside =
            je::wordsOf(source, marked.source, analyser, lexicon, {});
        const je::Part last = inside.empty() ? je::Part::Noun : inside.back().part;
        const bool endsAsNoun = last == je::Part::Noun || last == je::Part::Number;
        const je::JapaneseWord head = inside.empty() ? je::JapaneseWord() : inside.back();
        if (marked.code == NotTranslated ||
            ((marked.code == NounPhrase || (isOpen(marked) && endsAsNoun)) && isNounPhrase(inside)))
            return {marked.source, phrase(marked, next), head};
        const bool isQuality = marked.code == AdjectivePhrase && last == je::Part::Adjective &&
                               std::ranges::none_of(inside, [](const je::JapaneseWord& word) {
                                   return word.part == je::Part::Verb;
                               });
        if (!isQuality || !isBeforeNoun(marked.source))
            return {marked.source, {}, {}};
        // The quality was said as a sentence. Everything up to "is" goes, and then the blank: "it
        // is very beautiful" leaves "very beautiful". Without an "is" the pieces stay whole.
        Pieces quality = phrase(marked, next); // "it is very beautiful"
        const auto is = std::ranges::find(quality.list, u"is", &Piece::text);
        if (is != quality.list.end())
            quality.list.erase(quality.list.begin(), is + 1);
        if (!quality.empty() && quality.list.front().text == u" ")
            quality.list.erase(quality.list.begin());
        return {marked.source, std::move(quality), {}};
    }

    // 暗い場合: no quality of the noun, but a clause
    static bool isOccasion(std::string_view noun)
    {
        return isOneOf(noun, {"場合", "とき", "時", "際", "間", "限り", "うち", "たび", "まま", "ため"});
    }

    // 雨が降った場合, 会社から電話が: these are clauses, or several parts of one.
    static bool isNounPhrase(const Words& inside)
    {
        const auto isPredicate = [](const je::JapaneseWord& word) {
            return word.part == je::Part::Verb || word.part == je::Part::Adjective;
        };
        // Particles count from behind the last predicate only, as those before it belong to the
        // clause that describes the noun: 雨が降った日 is a noun phrase despite its が, while 会社から電話 has
        // no predicate and fails by its から.
        const auto lastPredicate = std::find_if(inside.rbegin(), inside.rend(), isPredicate);
        const bool isCondition =
            inside.size() > 1 &&
            (isOccasion(inside.back().base) || inside.back().part == je::Part::Adjective); // 受ける必要
        const bool hasRole = std::any_of(inside.rbegin(), lastPredicate, [](const je::JapaneseWord& word) {
            return word.part == je::Part::Particle &&
                   isOneOf(word.base, {"を", "に", "が", "から", "で", "へ", "まで"});
        });
        return !isCondition && !hasRole && !(!inside.empty() && inside.back().predicate) &&
               std::ranges::none_of(inside, [](const je::JapaneseWord& word) {
                   // A topic makes it a sentence, wherever it stands.
                   return word.part == je::Part::Particle && word.base == "は";
               });
    }

    bool isBeforeNoun(Range range) const
    {
        // Analyses everything behind the phrase, since the next word could be cut wrongly without
        // what follows it. At the end of the source nothing is there, and the answer is no.
        const Range rest{range.end(), static_cast<int>(source.size()) - range.end()};
        const std::vector<Morpheme> behind = analyser.analyse(source, rest);
        return !behind.empty() && behind.front().is("名詞") &&
               !isOccasion(platform::toUtf8(behind.front().surface));
    }

    Pieces phrase(const Phrase& marked, std::size_t next)
    {
        if (marked.code != NotTranslated)
            return part(marked.source, next);
        // A text that stays as it is still counts as a word, so that its piece can point to its
        // place in the source. The number is the index of the entry just added.
        words.push_back({{marked.source}, {}, WordClass::Noun, 0});
        return {source.substr(static_cast<std::size_t>(marked.source.start),
                              static_cast<std::size_t>(marked.source.length)),
                static_cast<int>(words.size()) - 1};
    }

    void number(je::JapaneseWord& word)
    {
        // The words of a fixed stretch got their numbers when the stretch was made. Numbering it
        // again would add a second entry and could count down the variant twice.
        if (word.part == je::Part::Fixed)
            return;
        // Particles and words with one choice don't count. For variant 2 left goes from 2 to 1 at
        // the first word that does, and to 0 at the second, which gets its choices swapped; from
        // then on nothing changes.
        if (left > 0 && word.choices.size() > 1 && word.part != je::Part::Particle && --left == 0)
            std::swap(word.choices[0], word.choices[1]);
        // Must be taken before the entry is added, as it is that entry's index.
        word.number = static_cast<int>(words.size());
        const bool grammar = word.part == je::Part::Particle || word.part == je::Part::Symbol ||
                             word.part == je::Part::Number || word.part == je::Part::Determiner;
        words.push_back({{word.place},
                         {},
                         classOf(word),
                         !word.choices.empty() ? lexicon.dictionaryOf(word.choices.front(), word.place)
                         : grammar             ? 1
                                               : 0,
                         lemmaOf(word)});
    }

    const Text& source;
    const JapaneseKind& kind;
    std::vector<Phrase> phrases;
    const JapaneseAnalyser& analyser;
    const Lexicon& lexicon;
    const Style& style;
    std::vector<Word> words;
    int left = 0;
    bool isHeading = false; // the source ends without a stop
};

} // namespace

// Codes 1 to 8 name a subject, 11 asks for the passive and 12 to 15 give an omission of 1 to 4.
// All others, negative ones included, leave the kind empty, and japaneseToEnglish then goes by the
// settings.
JapaneseKind JapaneseKind::of(int code)
{
    static constexpr std::u16string_view subjects[] = {u"",   u"[S]", u"I",  u"you", u"it",
                                                       u"he", u"she", u"we", u"they"};
    JapaneseKind kind;
    if (code > 0 && code < 9)
        kind.subject = subjects[code];
    kind.passive = code == 11;
    kind.omission = code >= 12 && code <= 15 ? code - 11 : 0;
    return kind;
}

// 行かない? asks what 行かない？ does.
static Text withWideMarks(Text sentence)
{
    // Replaces one character by one, so the places of the phrases stay valid. The mark must follow
    // a character from U+3040 on; behind Latin letters or digits it stays narrow.
    for (std::size_t i = 1; i < sentence.size(); ++i)
        if (sentence[i - 1] >= u'\u3040' && (sentence[i] == u'?' || sentence[i] == u'!'))
            sentence[i] = sentence[i] == u'?' ? u'？' : u'！';
    return sentence;
}

std::optional<Translation> japaneseToEnglish(const Text& source, const JapaneseKind& asked,
                                             const std::vector<Phrase>& phrases,
                                             const JapaneseAnalyser& analyser, const Lexicon& lexicon,
                                             const Style& style, int variant)
{
    if (variant > MostVariants || !analyser.isReady())
        return std::nullopt;
    JapaneseKind kind = asked;
    if (!kind.omitted) // else as who asks wants it
        kind.experience = &lexicon.subjectExperience();
    // The settings step in when the request names no subject, passive or omission. Of noSubject, 1
    // takes the subject from the style, 2 the passive, and from 3 on it counts as an omission from
    // 1: 4 gives 2.
    if (kind.subject.empty() && !kind.passive && !kind.omission) { // as the settings say
        kind.subject = style.noSubject == 1 ? style.subject : Text();
        kind.passive = style.noSubject == 2;
        kind.omission = style.noSubject >= 3 ? style.noSubject - 2 : 0;
    }
    // Makes a new Translator for each call. written and kind are referred to by it and outlive its
    // run, whose result is returned by value.
    return translateWithPhrases(source, phrases, [&](const Text& text, const std::vector<Phrase>& marked) {
        const Text written = withWideMarks(text);
        kind.written = written;
        return Translator(written, kind, marked, analyser, lexicon, style).run(variant);
    });
}

} // namespace translation
