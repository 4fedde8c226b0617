/*
 * Translates an English text into Japanese pieces, each of which can name the source word it comes
 * from. Translator::run hands the text to part, which first sets aside stretches to be treated as
 * units: marked phrases, quotations, labels and set formulas. Many of these go back through part
 * on their own, so the work is recursive; then the words around them are analysed, numbered and
 * put into Japanese order by ej::readSentence. All levels share the growing list of words, whose
 * indexes the pieces carry, and the countdown that picks the variant. Digits and spelling are
 * settled last, on the finished pieces.
 */
#include "outside/translation_server/english_to_japanese.h"

#include "outside/translation_server/ej_grammar.h"
#include "outside/translation_server/ej_parts.h"
#include "outside/translation_server/ej_phrases.h"
#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/phrase_places.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <sstream>

namespace translation {

namespace {

// Variants 0 to 9 can be asked for, ten in all; 10 is refused before anything is analysed.
constexpr int MostVariants = 9;
constexpr int Untranslated = 0; // the dictionary of words that stay as they are

// The class of the chosen dictionary entry goes before the tag, so the switch only decides for
// words without choices. A content word that no dictionary knows falls to the default and counts
// as a noun.
WordClass classOf(const EnglishWord& word)
{
    if (word.surface == u" ") // what goes without saying
        return WordClass::None;
    if (!word.choices.empty())
        return word.choices.front().entry.wordClass;
    switch (word.tag) {
    case Tag::Pronoun:
        return WordClass::Pronoun;
    case Tag::Determiner:
        return WordClass::Determiner;
    case Tag::Preposition:
    case Tag::Possessive:
        return WordClass::Preposition;
    case Tag::Coordinator:
        return WordClass::Coordinator;
    case Tag::Subordinator:
    case Tag::Relative:
        return WordClass::Conjunction;
    case Tag::Number:
        return WordClass::Number;
    case Tag::Modal:
    case Tag::Be:
    case Tag::Have:
    case Tag::Do:
    case Tag::To:
    case Tag::Not:
        return WordClass::Auxiliary;
    case Tag::Question:
    case Tag::There:
        return WordClass::Adverb;
    case Tag::Punctuation:
        return WordClass::None;
    default:
        return WordClass::Noun;
    }
}

// Tells by exclusion, so punctuation and fixed stretches count as grammar too. Such words use up
// no variant in number(), and without a dictionary entry they are still not reported as
// untranslated.
bool isGrammar(Tag tag)
{
    return tag != Tag::Noun && tag != Tag::Verb && tag != Tag::Adjective && tag != Tag::Adverb &&
           tag != Tag::Ing && tag != Tag::Participle && tag != Tag::Interjection && tag != Tag::Number;
}

// Good for one run: run moves the words and the phrases out into its result. The source, the
// lexicon and the style are held by reference and must outlive it.
class Translator
{
public:
    Translator(const Text& source, std::vector<Phrase> phrases, const Lexicon& lexicon, const Style& style)
        : source(source), phrases(std::move(phrases)), lexicon(lexicon), style(style)
    {}

    // The variant counts down over the words that have another meaning, in the order of the sentence.
    std::optional<Translation> run(EnglishKind kind, int variant)
    {
        // number() lowers this at each word that has a second meaning, in nested phrases as well
        // as in the sentence around them.
        left = variant;
        const Range whole{0, static_cast<int>(source.size())};
        // A text marked as a whole to stay as it is skips the grammar. It has no word with another
        // meaning, so any variant above 0 ends in nothing.
        const bool staysAsItIs =
            !phrases.empty() && phrases.front().code == NotTranslated && phrases.front().source == whole;
        Pieces pieces = staysAsItIs ? phrase(phrases.front(), 1) : part(whole, kind, 0);
        // Too few words had another meaning. With variant 2 and a single such word, 1 is left
        // over, and a repeat of an earlier translation is avoided.
        if (left > 0)
            return std::nullopt;
        // Has to come before the words are moved into the result, because it looks up the class of
        // each piece's word there. The pieces hold indexes, not pointers, so they stay valid after
        // the move.
        writeNumbers(pieces);
        ej::spell(pieces, style);
        Translation result{{}, std::move(words), std::move(phrases)};
        result.text = assemble(pieces, result.words);
        return result;
    }

private:
    // The grammar knows digits; what the user wants for them comes last. 2.5, 14:30 and A4 stay as they are.
    void writeNumbers(Pieces& pieces) const
    {
        const auto isDigit = [](char16_t c) { return c >= u'0' && c <= u'9'; };
        // A digit run beside one of these belongs to something larger. In "2.5" both the 2 and the
        // 5 touch the point, so both stay; in "A4" the letter keeps the 4. Only neighbours within
        // the same piece are seen.
        const auto isBound = [&](char16_t c) {
            return isEnglishLetter(c) || std::u16string_view(u".,:/-～").find(c) != std::u16string_view::npos;
        };
        for (Piece& piece : pieces.list) {
            // NoWord has to be ruled out first, since it is no index into the words.
            if (piece.word == NoWord || words[std::size_t(piece.word)].wordClass != WordClass::Number)
                continue;
            const Text written = std::exchange(piece.text, {});
            // Takes a whole run of digits or a single other character per round, and rebuilds the
            // piece from them. "10" is one run, so it reaches ej::number as ten and not as 1 and
            // 0.
            for (std::size_t i = 0, end = 0; i < written.size(); i = end) {
                end = i + 1;
                while (isDigit(written[i]) && end < written.size() && isDigit(written[end]))
                    ++end;
                const Text part = written.substr(i, end - i);
                const bool isAlone =
                    !(i > 0 && isBound(written[i - 1])) && !(end < written.size() && isBound(written[end]));
                piece.text += isDigit(written[i]) && isAlone ? ej::number(part, style) : part;
            }
        }
    }

    // Translates the stretch `place` as a unit of its own. Phrases before index firstPhrase are
    // ignored: they are the ones already being translated further out, so a phrase does not meet
    // itself again inside.
    Pieces part(Range place, EnglishKind kind, std::size_t firstPhrase)
    {
        // "2.1 The Buyer" gives length 3: the number becomes a piece, a blank follows, and "The
        // Buyer …" is read as a sentence by itself. Otherwise the number would be taken for a
        // count of buyers.
        if (const int length = kind == EnglishKind::Normal ? paragraphNumber(place) : 0; length > 0) {
            const Range number{place.start, length};
            const int behind = int(source.find_first_not_of(u" \t", std::size_t(number.end())));
            // The length tells a name from a lettered item: "a)" begins with a letter too but has
            // only 2 characters.
            const bool isNamed =
                isEnglishLetter(source[std::size_t(place.start)]) && length > 3; // "Article 5"
            if (!isNamed)
                words.push_back({{number}, {}, WordClass::Number, 1});
            // "Article 5" has length 9, so the one character behind the first 8 is set between 第
            // and 条. The piece carries NoWord, which also keeps writeNumbers from restyling the
            // digit.
            const bool isArticle = source.compare(std::size_t(place.start), 8, u"Article ") == 0;
            if (isArticle)
                return Pieces(u"第" + sub(source, {place.start + 8, length - 8}) + u"条 ", NoWord)
                    .add(part({behind, place.end() - behind}, kind, firstPhrase));
            // A named number such as "Section 5" goes through part again. This ends, because
            // paragraphNumber returns 0 when no text stands behind the number.
            Pieces pieces = isNamed ? part(number, kind, firstPhrase)
                                    : Pieces(sub(source, number), static_cast<int>(words.size()) - 1);
            return pieces.add(u" ").add(part({behind, place.end() - behind}, kind, firstPhrase));
        }
        std::vector<FixedStretch> fixed;
        std::vector<Range> keptVerbs; // which stay as they are written
        std::optional<std::vector<EnglishWord>> unmarked;
        // The analysis without marks is needed only for some kinds of phrase, so it is made on
        // first use and then kept for the rest of this call.
        const auto wordsWithoutMarks = [&]() -> const std::vector<EnglishWord>& {
            if (!unmarked)
                unmarked = analyseEnglish(source, place, lexicon, style, {}, borders());
            return *unmarked;
        };
        const bool isCut = isCutInto(place, firstPhrase);
        for (std::size_t i = firstPhrase; i < phrases.size(); ++i) {
            const Range range = phrases[i].source;
            const bool isInside = place.start <= range.start && range.end() <= place.end() && range != place;
            // A phrase inside one that already has its own pieces was handled when that one was
            // translated. This relies on outer phrases standing before inner ones in the list. An
            // outer stretch without pieces does not hide what is inside it.
            const bool isNested = std::ranges::any_of(fixed, [&](const FixedStretch& outer) {
                return !outer.pieces.empty() && outer.place.start <= range.start &&
                       range.end() <= outer.place.end();
            });
            if (!isInside || isNested || range.length <= 0)
                continue;
            const int code = isCut ? int(NounPhraseMark) : kindOf(phrases[i]);
            // A mark that only repeats what the analysis finds anyway is dropped, so the grammar
            // sees the single words instead of one closed block.
            if (!isCut && code == NounPhraseMark && isNounAnyway(wordsWithoutMarks(), range))
                continue;
            // A verb that stays in English must still act as the verb of its sentence. It gets a
            // stretch without pieces, and its place is remembered so that its choices can be
            // replaced after the analysis.
            if (code == NotTranslated && isVerbAt(wordsWithoutMarks(), range)) {
                fixed.push_back({range, VerbPhrase, {}});
                keptVerbs.push_back(range);
                continue;
            }
            // Only codes that make one word are translated here; for the others the empty pieces
            // pass on just the bounds and the kind, and the words inside stay part of this
            // sentence.
            fixed.push_back({range, code, isOneWord(code) ? phrase(phrases[i], i + 1) : Pieces()});
        }
        // The order matters: quotations give way to marked phrases, and labels to both.
        // addFormulas makes no such check for overlaps, so it runs only when nothing has been
        // fixed yet.
        addQuotations(fixed, place, firstPhrase);
        if (kind == EnglishKind::Normal)
            addLabels(fixed, place, firstPhrase);
        if (kind == EnglishKind::Normal && fixed.empty())
            addFormulas(fixed, place);
        std::vector<EnglishWord> analysed = analyseEnglish(source, place, lexicon, style, fixed, borders());
        for (EnglishWord& word : analysed)
            if (std::ranges::find(keptVerbs, word.place) != keptVerbs.end()) {
                word.lemma.insert(0, "="); // no list says what "open the lid" is in Japanese
                word.choices = {
                    {{word.lemma, WordClass::Verb, platform::toUtf8(word.surface), "vs", 0}, Untranslated}};
            }
        // Comes after the kept verbs got their single choice, so that they use up no variant.
        // Words inside translated stretches were numbered when those were made, and therefore take
        // their variants before the words around them.
        for (EnglishWord& word : analysed)
            number(word);
        if (!isCut)
            return ej::readSentence(analysed, kind, style);
        // isCutInto has made sure that only marks stand between the parts, so joining the parts
        // and the marks in their order is enough and no word order has to be found.
        Pieces pieces;
        for (const EnglishWord& word : analysed)
            pieces.add(word.tag == Tag::Fixed ? word.fixed : Pieces(markBetween(word.surface), word.number));
        return pieces;
    }

    // Where phrases begin and end: "Products" and "Support" are two links although no blank is between them.
    Borders borders() const
    {
        // Offsets into the whole source, from all phrases, whichever part is being read. They are
        // neither sorted nor freed of duplicates.
        Borders places;
        for (const Phrase& phrase : phrases) {
            places.push_back(phrase.source.start);
            places.push_back(phrase.source.end());
        }
        return places;
    }

    // The length of what counts a paragraph and stands before its sentence: "2.1 The Buyer", "(a) the name",
    // "Article 5 The contract"; 0 when nothing does.
    int paragraphNumber(Range place) const
    {
        const std::u16string_view text =
            std::u16string_view(source).substr(std::size_t(place.start), std::size_t(place.length));
        std::size_t end = 0;
        for (const std::u16string_view name : {u"Article ", u"Section ", u"Clause ", u"Chapter "})
            if (text.starts_with(name))
                end = name.size();
        const bool isNamed = end > 0, isOpen = text.starts_with(u'(');
        // `first` is where the digits or the letter must begin: 0 in "2.1 The", 1 in "(a) the", 8
        // in "Article 5 The". If `end` is still there after the scan, nothing was counted.
        const std::size_t first = end += isOpen ? 1 : 0;
        while (end < text.size() && (isDigit(text[end]) || (text[end] == u'.' && end > first)))
            ++end;
        // A lone letter counts only with a closing bracket behind it, so "A man came" does not
        // lose its article. In "(a) the name" the letter moves `end` to 2 and the bracket moves it
        // to 3.
        const bool isLetter = !isNamed && end == first && end + 1 < text.size() &&
                              isEnglishLetter(text[end]) && text[end + 1] == u')';
        end += isLetter ? 1 : 0;
        const bool isBracketed = end < text.size() && text[end] == u')';
        end += isBracketed ? 1 : 0;
        // Also turned down are an opened bracket that is not closed behind the number, as in "(5
        // days", and a number with next to nothing behind it.
        if (end == first || (isOpen && !isBracketed) || end + 2 >= text.size() || text[end] != u' ' ||
            text[end - 1] == u'.') // "1. Open": the grammar knows it
            return 0;
        const std::size_t next = text.find_first_not_of(u' ', end);
        const bool isCapital = next != Text::npos && text[next] >= u'A' && text[next] <= u'Z';
        // "3 apples are" is a plain count: without a bracket the text behind must begin with a
        // capital.
        if (!isBracketed && !isCapital)
            return 0;
        const std::string word = asciiLower(text.substr(next, text.find(u' ', next) - next));
        const bool isPart = text.substr(0, end).find(u'.') != Text::npos; // "2.1"
        // Even before a capital a bare number may be a count, as in "12 Angry Men". It is a
        // paragraph's only if it has a bracket or a point, or if the next word is a grammar word
        // or a verb of rank below 20000.
        const bool begins = isBracketed || isPart || !closedClasses(word).empty() ||
                            std::ranges::any_of(lexicon.find(word), [](const Choice& choice) {
                                return choice.entry.wordClass == WordClass::Verb && choice.entry.rank < 20000;
                            });
        return begins && text.find(u' ', next) != Text::npos ? int(end) : 0;
    }

    // The words of the range are a noun phrase without a mark, too, and nothing goes on behind it.
    static bool isNounAnyway(const std::vector<EnglishWord>& words, Range range)
    {
        // The mark would tear a longer word apart, so it counts as needless and part() drops it.
        if (std::ranges::any_of(words, [&](const EnglishWord& word) { // "once [a month]" is one word
                return word.place != range && word.place.start <= range.start &&
                       range.end() <= word.place.end();
            }))
            return true;
        const auto first =
            std::ranges::find(words, range.start, [](const EnglishWord& word) { return word.place.start; });
        auto last = first;
        // For "the old house" this walks over "the" and "old" and stops at "house", which ends
        // where the range ends and has to be a noun. If another noun follows, the mark is kept,
        // because without it the phrase would run on.
        while (last != words.end() && last->place.end() < range.end() &&
               (last->tag == Tag::Determiner || last->tag == Tag::Adjective || last->tag == Tag::Noun ||
                last->tag == Tag::Number))
            ++last;
        return last != words.end() && last->place.end() == range.end() && last->tag == Tag::Noun &&
               (last + 1 == words.end() || (last + 1)->tag != Tag::Noun);
    }

    // The range must be exactly one word of the analysis; a verb somewhere inside a longer stretch
    // does not count.
    static bool isVerbAt(const std::vector<EnglishWord>& words, Range range)
    {
        return std::ranges::any_of(words, [&](const EnglishWord& word) {
            return word.place == range &&
                   (word.tag == Tag::Verb || word.tag == Tag::Participle || word.tag == Tag::Ing);
        });
    }

    // A sentence that was cut in two: each part is one of its own.
    bool isCutInto(Range place, std::size_t firstPhrase) const
    {
        // `at` is the end of the last part found. Phrases that begin before it, such as those
        // nested in a part, are passed over.
        int parts = 0, at = place.start;
        const auto hasWords = [&](int end) {
            // Digits and letters count as words here; blanks, commas, full stops, hyphens and
            // round brackets lie at or below '/' and do not. The max keeps the range from running
            // backwards.
            return std::any_of(source.begin() + at, source.begin() + std::max(at, end),
                               [](char16_t c) { return c > u'/' && c != u':' && c != u';'; });
        };
        for (std::size_t i = firstPhrase; i < phrases.size(); ++i) {
            const Range range = phrases[i].source;
            if (range.start < at || range.end() > place.end() || range == place)
                continue;
            // One phrase of a definite kind, or one word outside the parts, means that this is an
            // ordinary sentence with marks in it.
            if (phrases[i].code != AnyPhrase || hasWords(range.start))
                return false;
            ++parts;
            at = range.end();
        }
        // "[If it rains], [we stay]." has two parts with only marks between and behind them, so it
        // is cut. A single part is not enough.
        return parts > 1 && !hasWords(place.end());
    }

    // Marks other than these pass unchanged.
    static Text markBetween(const Text& mark)
    {
        const bool isPause = mark == u"," || mark == u";" || mark == u":" || mark == u"-";
        return mark == u"." ? u"。" : isPause ? u"、" : mark;
    }

    // What the user left open is what its words make it.
    int kindOf(const Phrase& marked) const
    {
        if (marked.code != AnyPhrase)
            return marked.code;
        const std::vector<EnglishWord> words =
            analyseEnglish(source, marked.source, lexicon, style, {}, borders());
        // Also guards front() and back() below against an empty analysis.
        if (words.size() < 2)
            return AnyPhrase; // the sentence tells
        const Tag first = words.front().tag, last = words.back().tag;
        if (first == Tag::Preposition)
            return PrepositionPhrase;
        // "in the garden" has already left as a prepositional phrase. "The old house" ends in a
        // noun and has no verb, so it is a noun phrase; "when he left the house" has a verb and
        // stays open.
        const bool isNoun = last == Tag::Noun || last == Tag::Pronoun || last == Tag::Number;
        const bool hasVerb = std::ranges::any_of(words, [](const EnglishWord& word) {
            return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Modal;
        });
        return isNoun && !hasVerb ? int(NounPhraseMark) : int(AnyPhrase);
    }

    // Stretches of these kinds are translated separately and enter the sentence as a single word;
    // the remaining kinds only tell the analysis where something begins and ends.
    static bool isOneWord(int code)
    {
        return code == NotTranslated || code == NounPhraseMark || code == PrepositionPhrase;
    }

    // Where the quotation ends that begins here; nothing when none begins, 0 when it does not end.
    std::optional<int> closingMark(int start, Range place) const
    {
        static constexpr std::pair<char16_t, char16_t> marks[] = {
            {u'“', u'”'}, {u'"', u'"'}, {u'‘', u'’'}, {u'\'', u'\''}};
        const auto at = [&](int i) { return source[static_cast<std::size_t>(i)]; };
        const auto mark = std::ranges::find(marks, at(start), [](const auto& pair) { return pair.first; });
        if (mark == std::end(marks))
            return std::nullopt;
        const bool isSingle = mark->second == u'\'' || mark->second == u'’'; // also an apostrophe
        // A single mark opens a quotation only at the start, after a blank or after a bracket, so
        // the one in "don't" is passed over.
        if (isSingle && start > place.start && at(start - 1) != u' ' && at(start - 1) != u'(')
            return std::nullopt;
        // A single mark with a letter behind it is an apostrophe inside the quotation and does not
        // close it.
        for (int i = start + 1; i < place.end(); ++i)
            if (at(i) == mark->second && !(isSingle && i + 1 < place.end() && isEnglishLetter(at(i + 1))))
                return i;
        // An unclosed single mark may be an apostrophe, as in "'tis", and the search goes on
        // behind it. An unclosed double mark gives 0, which cannot be a real end because the end
        // lies behind the start.
        return isSingle ? std::nullopt : std::optional(0);
    }

    // `He said, "Wait."`, `"Wait," he said`: what somebody says, no name of a button.
    bool isSpoken(Range inside, char16_t last) const
    {
        // Steps over the opening mark, then over blanks, to the last character before the
        // quotation. It looks at the whole source, so a speaker outside the current part is seen
        // too; below 0 means that nothing stands before.
        int before = inside.start - 2;
        while (before >= 0 && source[std::size_t(before)] == u' ')
            --before;
        const bool isBehindVerb = before >= 0 && source[std::size_t(before)] == u',';
        const bool isFirst = before < 0 && inside.end() + 2 < static_cast<int>(source.size());
        constexpr std::u16string_view Ends = u".,!?";
        const bool isReply = // "Do you like it?" "Not really."
            before > 0 && (source[std::size_t(before)] == u'"' || source[std::size_t(before)] == u'”') &&
            Ends.find(source[std::size_t(before) - 1]) != Text::npos;
        const bool isAlone = before < 0 && last != u',' && inside.length > 3;
        // Whatever stands around it, talk must end in one of these marks inside the quotation.
        // `Click "Save"` fails here and is a name.
        return (isBehindVerb || isFirst || isAlone || isReply) && Ends.find(last) != Text::npos;
    }

    // A full stop before the closing mark belongs to the sentence around it.
    Pieces quotation(Range inside, std::size_t firstPhrase)
    {
        const char16_t last = source[static_cast<std::size_t>(inside.end()) - 1];
        // Asked before the stop is cut off, since isSpoken counts from the closing mark. The
        // callers pass at least one character, so there is a last one to read.
        const bool isTalk = isSpoken(inside, last);
        if (inside.length > 1 && (last == u'.' || last == u','))
            --inside.length;
        const std::u16string_view label =
            std::u16string_view(source).substr(std::size_t(inside.start), std::size_t(inside.length));
        const auto isCapital = [](char16_t c) { return c >= u'A' && c <= u'Z'; };
        const Text named(ej::labelText(asciiLower(label)));
        const bool isOnDevice = std::ranges::all_of(label, isCapital); // 「ON」
        // A label known as a whole is not taken apart by the grammar: it becomes one noun among
        // the words, and the brackets around it belong to no word.
        if (!isTalk && (isOnDevice || !named.empty())) {
            words.push_back({{inside}, {}, WordClass::Noun, 1});
            return Pieces(u"「")
                .add(isOnDevice ? Text(label) : named, static_cast<int>(words.size()) - 1)
                .add(u"」");
        }
        // Talk is read as a full sentence, with paragraph numbers, labels and formulas; a name is
        // read as a title, without them.
        Pieces text = part(inside, isTalk ? EnglishKind::Normal : EnglishKind::Title, firstPhrase);
        if (isTalk)
            return Pieces(u"「").add(text).add(u"」");
        // "Save" may come out as 保存する, and cutting the ending leaves 保存. A piece that is nothing
        // but する is kept, or the brackets would be empty.
        constexpr std::u16string_view Doing = u"する"; // a button is 「保存」
        if (!text.empty() && text.list.back().text.size() > Doing.size() &&
            text.list.back().text.ends_with(Doing))
            text.list.back().text.resize(text.list.back().text.size() - Doing.size());
        return Pieces(u"「").add(text).add(u"」");
    }

    // “Common Features” is one word of the sentence.
    void addQuotations(std::vector<FixedStretch>& fixed, Range place, std::size_t firstPhrase)
    {
        for (int start = place.start; start < place.end(); ++start) {
            const std::optional<int> close = closingMark(start, place);
            if (!close)
                continue;
            // A double mark that is never closed, or a pair with nothing between, ends the search
            // for this part: from there on it is unclear which marks open and which close.
            if (*close <= start + 1)
                return;
            const Range range{start, *close + 1 - start}, inside{start + 1, range.length - 2};
            const bool isTaken = std::ranges::any_of(fixed, [&](const FixedStretch& other) {
                return range.start < other.place.end() && other.place.start < range.end();
            });
            if (!isTaken)
                fixed.push_back({range, Quotation, quotation(inside, firstPhrase)});
            // Goes on behind the closing mark even when the quotation was not added; otherwise a
            // closing '"' would be taken for the next opening one.
            start = range.end() - 1;
        }
    }

    // "choose Copy Link", "select File > Open": what a menu or button is called stands in capitals.
    void addLabels(std::vector<FixedStretch>& fixed, Range place, std::size_t firstPhrase)
    {
        const std::u16string_view inside =
            std::u16string_view(source).substr(std::size_t(place.start), std::size_t(place.length));
        // The first character is left out because a sentence begins with a capital anyway. Most
        // sentences leave here before the costlier split into tokens.
        if (std::none_of(inside.begin() + !inside.empty(), inside.end(),
                         [](char16_t c) { return c >= u'A' && c <= u'Z'; }))
            return; // as most sentences
        const std::vector<Range> tokens = englishTokens(source, place, borders());
        // A capital followed by a small letter, so "USB" is none. The length is checked before the
        // second character is read.
        const auto isCapital = [&](std::size_t i, int shortest = 3) {
            const char16_t first = i < tokens.size() ? source[std::size_t(tokens[i].start)] : u' ';
            return first >= u'A' && first <= u'Z' && tokens[i].length >= shortest &&
                   source[std::size_t(tokens[i].start) + 1] >= u'a';
        };
        // Exactly one character may lie between the two words. Two letters are enough here, for
        // "In", while the first word of a label needs three.
        const auto goesOn = [&](std::size_t i) { // "Log In"
            return isCapital(i, 2) && tokens[i].start == tokens[i - 1].end() + 1;
        };
        const auto wordAt = [&](std::size_t i) {
            return i < tokens.size() ? asciiLower(sub(source, tokens[i])) : std::string();
        };
        // "of", "as" and "for" join any label, but "to" and "the" only one that begins with an
        // action: "Add to Cart" is one label, while "open Settings to Change" is not joined.
        const auto isJoined = [&](std::size_t first, std::size_t i) { // "Add to Cart", "Terms of Use"
            const bool isAction =
                isOneOf(wordAt(first), {"add", "back", "go", "return", "send", "save", "move", "copy",
                                        "reply", "switch", "share", "skip"});
            return isOneOf(wordAt(i), {"of", "as", "for"}) || (isAction && isOneOf(wordAt(i), {"to", "the"}));
        };
        const auto isStep = [&](std::size_t i) {
            return isCapital(i) && sub(source, {tokens[i - 1].end(), 3}) == u" > ";
        };
        for (std::size_t i = 1; i < tokens.size(); ++i) {
            const std::string before = wordAt(i - 1);
            const bool isOpened = // "Open Settings and …", but "is open Christmas Day"
                before == "open" && (i == 1 || isOneOf(wordAt(i - 2), {"and", "then", "to", ",", "please"}));
            const bool isChosen = isOpened || choosesControl(before);
            // A capital alone proves little, as names have one too. After a verb of choosing, the
            // label must go on with another capital or be known to labelText; without such a verb
            // it must be followed by " > ".
            if (!isCapital(i) ||
                !((isChosen && (goesOn(i + 1) || !ej::labelText(wordAt(i) + " " + wordAt(i + 1)).empty() ||
                                (isJoined(i, i + 1) && i + 2 < tokens.size() && goesOn(i + 2)) ||
                                !ej::labelText(wordAt(i)).empty())) ||
                  (i + 1 < tokens.size() && isStep(i + 1))))
                continue;
            std::size_t last = i;
            // For "choose Add to Cart", "to" is no capital, but it joins and "Cart" goes on, so
            // `last` jumps by two and takes in both. A joining word without a capital behind it is
            // left to the sentence.
            while (last + 1 < tokens.size()) {
                const bool isNamed = // "Log in"
                    last == i && !ej::labelText(wordAt(i) + " " + wordAt(i + 1)).empty();
                if (goesOn(last + 1) || isStep(last + 1) || isNamed)
                    ++last;
                else if (isJoined(i, last + 1) && last + 2 < tokens.size() && goesOn(last + 2))
                    last += 2;
                else
                    break;
            }
            const Range range{tokens[i].start, tokens[last].end() - tokens[i].start};
            const bool isTaken = std::ranges::any_of(fixed, [&](const FixedStretch& other) {
                return range.start < other.place.end() && other.place.start < range.end();
            });
            if (!isTaken)
                fixed.push_back({range, Quotation, menuPath(range, firstPhrase)});
            i = last;
        }
    }

    // 「ファイル」 > 「開く」
    Pieces menuPath(Range range, std::size_t firstPhrase)
    {
        constexpr std::u16string_view Step = u" > ";
        Pieces path;
        // In "select File > Open" the range is 7 to 18. The first step is found at 11, so "File"
        // is quoted and `start` becomes 14; then "Open" runs to 18 and the loop ends. The min
        // keeps a step behind the range from stretching the last name.
        for (int start = range.start; start < range.end();) {
            const std::size_t found = source.find(Step, std::size_t(start));
            const int end =
                std::min(range.end(), found == Text::npos ? range.end() : static_cast<int>(found));
            path.add(start > range.start ? Text(Step) : Text())
                .add(quotation({start, end - start}, firstPhrase));
            start = end + static_cast<int>(Step.size());
        }
        return path;
    }

    // What the user has a word for is no formula's: "Oops" is his.
    bool hasUsersWord(const Text& lower) const
    {
        // Splits at blanks and cuts marks off the end of each word, so "regards," is looked up as
        // "regards". When the user has no words at all, the loop does not start.
        std::istringstream all(platform::toUtf8(lower));
        for (std::string word; lexicon.hasUsersWords() && all >> word;) {
            while (!word.empty() && (word.back() < 'a' || word.back() > 'z'))
                word.pop_back();
            if (!lexicon.findUsers(word).empty())
                return true;
        }
        return false;
    }

    // "Best regards," and the like, wherever a clause begins.
    void addFormulas(std::vector<FixedStretch>& fixed, Range place)
    {
        // Cut from the start of the source and not from place.start, and changed character by
        // character, so an index into it is also an offset into the source.
        Text lower = source.substr(0, static_cast<std::size_t>(place.end()));
        for (char16_t& c : lower)
            c = c >= u'A' && c <= u'Z' ? static_cast<char16_t>(c + 32) : c == u'’' ? u'\'' : c;
        bool begins = true;
        for (std::size_t i = static_cast<std::size_t>(place.start); i < lower.size(); ++i) {
            const ej::Formula formula =
                begins ? ej::formulaAt(std::u16string_view(lower).substr(i), i == std::size_t(place.start))
                       : ej::Formula();
            if (formula.length > 0 && !hasUsersWord(lower.substr(i, formula.length))) {
                const Range range{static_cast<int>(i), static_cast<int>(formula.length)};
                words.push_back({{range}, {}, WordClass::Interjection, 1});
                fixed.push_back(
                    {range, WholeClause, Pieces(formula.japanese, static_cast<int>(words.size()) - 1)});
                // Stops on the formula's last character, so that the test below sees it: a formula
                // that ends in a comma lets another begin right behind it.
                i += formula.length - 1;
            }
            // A clause begins after one of these marks and stays open over the blanks that follow;
            // the first other character ends the chance.
            begins = lower[i] == u'.' || lower[i] == u',' || lower[i] == u'!' || lower[i] == u';' ||
                     lower[i] == u'?' || (begins && lower[i] == u' ');
        }
    }

    // `next` is the index behind the marked phrase itself, so that part() considers only the
    // phrases after it.
    Pieces phrase(const Phrase& marked, std::size_t next)
    {
        if (marked.code != NotTranslated) {
            Pieces text = part(marked.source, EnglishKind::Title, next);
            const std::vector<EnglishWord> inside =
                analyseEnglish(source, marked.source, lexicon, style, {}, borders());
            const Text all = text.text();
            // A Japanese verb in its plain form ends in one of these kana and needs こと to stand as
            // a noun. If the translation already ends otherwise, nothing is added.
            const bool isAction = marked.code == NounPhraseMark && !inside.empty() &&
                                  inside.front().tag == Tag::Ing && !all.empty() &&
                                  Text(u"うくぐすつぬぶむる").find(all.back()) != Text::npos;
            return text.add(isAction ? u"こと" : u""); // "Reading old letters": 読むこと
        }
        // Dictionary 0 reports the word as untranslated, and its text is copied from the source as
        // it is written.
        words.push_back({{marked.source}, {}, WordClass::Noun, 0});
        return {source.substr(static_cast<std::size_t>(marked.source.start),
                              static_cast<std::size_t>(marked.source.length)),
                static_cast<int>(words.size()) - 1};
    }

    // Gives a word its index in the shared list and records its source, class, dictionary and
    // translation. Fixed stretches got theirs when they were translated, and added words get none.
    void number(EnglishWord& word)
    {
        if (!word.fixed.empty() || word.isAdded)
            return;
        // The countdown is last in the condition, so only words that qualify lower it. With
        // variant 2 the first such word keeps its meaning, the second takes its second choice, and
        // later ones are untouched because `left` is then 0.
        if (left > 0 && word.choices.size() > 1 && !isGrammar(word.tag) && --left == 0)
            std::swap(word.choices[0], word.choices[1]);
        // Runs after the swap, so it works on the meaning now in use. The headword must be in
        // capitals as well, which tells a real abbreviation from an ordinary word set in capitals.
        if (word.tag == Tag::Noun && !word.choices.empty() && // in a title in capitals "CAT" is a cat
            isInCapitals(platform::toUtf8(word.surface)) && isInCapitals(word.choices.front().entry.headword))
            if (const auto text = ej::abbreviation(word.surface, word.choices, lexicon, style))
                word.choices.front().entry.translation = platform::toUtf8(*text);
        word.number = static_cast<int>(words.size());
        // Grammar words and numbers without an entry are given 1, because the grammar deals with
        // them; any other word without an entry gets 0, untranslated.
        const int dictionary = !word.choices.empty() ? lexicon.dictionaryOf(word.choices.front(), word.place)
                               : isGrammar(word.tag) || word.tag == Tag::Number ? 1
                                                                                : 0;
        words.push_back({{word.place},
                         {},
                         classOf(word),
                         dictionary,
                         word.choices.empty() ? std::string() : word.choices.front().entry.translation});
        // A verb may stand apart from its particle, as in "took them off", so the word then has
        // two places in the source.
        if (word.particle.length > 0)
            words.back().source.push_back(word.particle);
    }

    const Text& source;
    std::vector<Phrase> phrases;
    const Lexicon& lexicon;
    const Style& style;
    // Only ever appended to during a run, since the pieces made so far refer to its entries by
    // index.
    std::vector<Word> words;
    int left = 0;
};

} // namespace

// The lambda translates the text and phrases it is handed, not the arguments of this function, and
// makes a new Translator for each call, because run empties the one it is called on.
std::optional<Translation> englishToJapanese(const Text& source, EnglishKind kind,
                                             const std::vector<Phrase>& phrases, const Lexicon& lexicon,
                                             const Style& style, int variant)
{
    if (variant > MostVariants)
        return std::nullopt;
    return translateWithPhrases(source, phrases, [&](const Text& text, const std::vector<Phrase>& marked) {
        return Translator(text, marked, lexicon, style).run(kind, variant);
    });
}

} // namespace translation
