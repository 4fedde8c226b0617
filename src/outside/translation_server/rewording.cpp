/*
 * Puts another dictionary equivalent in the place of one word of a translated sentence, in
 * Japanese or in English. `translate` makes a sentence from choices, each tied to a place in the
 * source; the new word is taken either from such a sentence made anew or by edits to the text at
 * hand. `list` orders the equivalents with the present one first. `run` looks for the sentence as
 * it was before an earlier choice there, then `asItStands` and `reworded` test the word by rules
 * of grammar and sense. No result means that it cannot stand there. With `english` set, the source
 * is English and the text Japanese.
 */
#include "outside/translation_server/rewording.h"

#include "outside/translation_server/choice_articles.h"
#include "outside/translation_server/choice_text.h"
#include "outside/translation_server/choice_verbs.h"
#include "outside/translation_server/class_fit.h"
#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_tags.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/japanese_forms.h"
#include "outside/translation_server/je_countless.h"
#include "outside/translation_server/je_english.h"
#include "outside/translation_server/place_fit.h"
#include "outside/translation_server/verb_use.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <functional>
#include <iterator>

namespace translation {

// A verb or adjective gets 11 predicates with 7 forms each, 77 in all, and one more behind them.
// inSameForm pairs the forms of two words by index, so order and number must not depend on the
// word. Index 0 is the plain form, 2 the past, 6 the stem, and 7 the plain form of the negative.
std::vector<Text> formsInJapanese(const dictionary::Entry& entry)
{
    const Text word = platform::fromUtf8(entry.translation);
    if (entry.wordClass == WordClass::Adverb)
        return {adverbFrom(word, entry.grammar)};
    // What is not inflected has a list of one. inSameForm goes only as far as the shorter of two
    // lists, so two nouns meet at index 0 and nothing is read behind the end.
    if (entry.wordClass != WordClass::Verb && entry.wordClass != WordClass::Adjective)
        return {word};
    const Predicate base = Predicate::of(word, entry.grammar, entry.wordClass == WordClass::Verb);
    // An adjective has a form of its own before a noun, which comes from its grammar. It takes the
    // place of the attributive form of the base alone; the negative and the others keep what
    // Predicate gives them.
    const Text beforeNoun =
        entry.wordClass == WordClass::Adjective ? qualityBeforeNoun(word, entry.grammar) : base.attributive();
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
    // The first predicate is known by its address, so the loop has to go by reference: a copy
    // would never be at the address of `front()`, and `beforeNoun` would be lost.
    for (const Predicate& predicate : predicates)
        for (const Text& form :
             {predicate.plain(), &predicate == &predicates.front() ? beforeNoun : predicate.attributive(),
              predicate.past(), predicate.te(), predicate.conditional(), predicate.volitional(),
              predicate.stemForm()})
            forms.push_back(form);
    constexpr std::u16string_view not_ = u"ない", suru = u"しない";
    // The form in ず is made from the plain negative: 忘れない loses its last 2 characters and becomes
    // 忘れず, 確認しない loses 3 and becomes 確認せず. A negative that is nothing but ない has no stem left, and
    // あらず stands for it. It has index 77, and 77 % 7 is 0, so inSameForm does not take it for a
    // stem.
    const Text denied = base.negative().plain(); // 忘れず, 確認せず
    forms.push_back(denied.ends_with(suru)        ? denied.substr(0, denied.size() - suru.size()) + u"せず"
                    : denied.size() > not_.size() ? denied.substr(0, denied.size() - not_.size()) + u"ず"
                                                  : Text(u"あらず"));
    return forms;
}

// Gives seven forms in a fixed order: base 0, S 1, past 2, participle 3, ing 4, comparative 5,
// superlative 6. inSameForm pairs two words by these numbers and picks 1, 3 and 5 directly, so a
// form that a word lacks is filled with its base rather than left out.
std::vector<Text> formsInEnglish(const dictionary::Entry& given)
{
    dictionary::Entry entry = given;
    // With "the country" as the meaning, the forms are those of "country", which can then be found
    // behind "this" or "my" as well. inSameForm puts the "the" back where a preposition stands
    // before the word.
    if (constexpr std::string_view article = "the "; // the sentence has its own: "this country"
        entry.wordClass == WordClass::Noun && entry.translation.starts_with(article) &&
        !entry.translation.ends_with(" before")) // "the week before", for "last week"
        entry.translation.erase(0, article.size());
    if (entry.wordClass == WordClass::Pronoun || entry.wordClass == WordClass::Noun) // "them" can be "they"
        entry.translation = platform::toUtf8(je::subjectOf(platform::fromUtf8(entry.translation)));
    // Looks at the last word, as that is the one that carries the ending. For a noun that is
    // plural already, the S form below stays as it is: "young people" gets no second ending. A
    // lemma of one or two letters is not believed.
    const bool isPlural =
        entry.wordClass != WordClass::Verb && // "people"
        std::ranges::any_of(readingsOf(entry.translation.substr(entry.translation.rfind(' ') + 1)),
                            [](const EnglishReading& reading) {
                                return reading.wordClass == WordClass::Noun &&
                                       reading.form == EnglishForm::S && reading.lemma.size() > 2;
                            });
    std::vector<Text> forms;
    for (const EnglishForm form :
         {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Participle, EnglishForm::Ing,
          EnglishForm::Comparative, EnglishForm::Superlative}) {
        const bool verbForm =
            form == EnglishForm::Past || form == EnglishForm::Participle || form == EnglishForm::Ing;
        const bool isVerb = entry.wordClass == WordClass::Verb;
        // Past, participle and ing exist for verbs alone; the S form for all but adjectives and
        // nouns that are plural already. A verb asked for its comparative has `verbForm` false and
        // `isVerb` true, so it gets its own base there and the index of what follows holds.
        const bool exists = form == EnglishForm::Base ||
                            (form == EnglishForm::S ? entry.wordClass != WordClass::Adjective && !isPlural
                                                    : verbForm == isVerb);
        const Text text = platform::fromUtf8(entry.translation);
        if (entry.wordClass == WordClass::Adjective && form == EnglishForm::Comparative)
            forms.push_back(je::comparative(text).pieces.text());
        else if (entry.wordClass == WordClass::Adjective && form == EnglishForm::Superlative)
            forms.push_back(je::superlative(text).pieces.text());
        else
            forms.push_back(exists ? platform::fromUtf8(inflect(entry.translation, entry.wordClass, form))
                                   : text);
    }
    return forms;
}

namespace {

bool isKanji(char16_t c)
{
    // 々 repeats the kanji before it, as in 人々, but its code lies outside the range from 一 to 龥, so
    // it needs a test of its own.
    return (c >= u'一' && c <= u'龥') || c == u'々';
}

// "take it apart"
bool isSplitIn(const Text& phrase, const Text& text)
{
    // Works for phrases of exactly two words. `blank` is the length of the first word too: for
    // "took apart" it is 4, so in "took it apart" the search for "apart" goes on at 4, behind
    // "took". "apart" standing before the verb does not count.
    const std::size_t blank = phrase.find(u' ');
    if (blank == Text::npos || phrase.find(u' ', blank + 1) != Text::npos)
        return false;
    const std::size_t first = placeOf(phrase.substr(0, blank), text);
    return first != Text::npos && placeOf(phrase.substr(blank + 1), text.substr(first + blank)) != Text::npos;
}

// What all forms of a word begin with: 書 of 書く. Nothing for する, which changes altogether.
Text stemOf(const std::vector<Text>& forms)
{
    // Starts with the whole first form and cuts it back to what it shares with each other form:
    // 食べる and 食べない leave 食べ. The list must have at least one form. An empty stem tells `shows` to
    // look for whole forms instead.
    Text stem = forms.front();
    for (const Text& form : forms)
        stem.resize(static_cast<std::size_t>(std::ranges::mismatch(stem, form).in1 - stem.begin()));
    return stem;
}

// A place outside the text is left out, so that `sub` is never asked for it. The result can thus
// be shorter than the places, and even empty; whoever takes `front()` or `[0]` of it has to look
// first.
std::vector<Text> piecesOf(const Text& text, const std::vector<Range>& places)
{
    std::vector<Text> pieces;
    for (const Range& place : places)
        if (place.start >= 0 && place.length >= 0 && place.end() <= static_cast<int>(text.size()))
            pieces.push_back(sub(text, place));
    return pieces;
}

// The whole range must be equal, start and length, and only the first source range of a word
// counts. The pointer leads into the words of this translation: it is of no use once the
// translation is moved, changed or gone.
const Word* wordAt(const Translation& translation, Range place)
{
    const auto word = std::ranges::find_if(translation.words, [&](const Word& candidate) {
        return !candidate.source.empty() && candidate.source.front() == place;
    });
    return word == translation.words.end() ? nullptr : &*word;
}

// The edits are made in the order given, and no place is moved for the ones before it. So they
// have to come last first: in "an alarm", "alarm" at 3 becomes "warning" before "an" at 0 becomes
// "a". The other way round, the word would already stand at 2.
Text edited(Text text, const std::vector<Rewording::Edit>& edits)
{
    for (const Rewording::Edit& edit : edits)
        text.replace(static_cast<std::size_t>(edit.place.start), static_cast<std::size_t>(edit.place.length),
                     edit.text);
    return text;
}

// Falling order of the starts, as `edited` and the loops that call `replace` need it.
std::vector<Rewording::Edit> lastFirst(std::vector<Rewording::Edit> edits)
{
    std::ranges::sort(edits, std::greater(), [](const Rewording::Edit& edit) { return edit.place.start; });
    return edits;
}

// Whether the rest of the text is the same, but for an article or a particle beside the places.
bool differsOnlyAt(const std::vector<Range>& places, const Text& text, const Text& other)
{
    constexpr std::ptrdiff_t Article = 4, Particle = 2; // characters: "the "
    // Without a place there is nothing a difference could be allowed at, so even equal texts are
    // no match then.
    if (places.empty())
        return false;
    const auto start = std::ranges::mismatch(text, other).in1 - text.begin();
    const auto end =
        std::ranges::mismatch(text.rbegin(), text.rend(), other.rbegin(), other.rend()).in1.base() -
        text.begin();
    return start + Article >= std::ranges::min(places, {}, &Range::start).start &&
           end <= std::ranges::max(places, {}, &Range::end).end() + Particle;
}

// ---- What no choice may cost ----

enum Kind : std::size_t { Denial, Modal, Number, Limit, Question, Kinds };
using Counts = std::array<std::size_t, Kinds>;

// Counts what a sentence must not lose. なければならない gives two denials, なけれ and ない, and one modal,
// ならな; the sums mean nothing by themselves, as isSound compares them with those of another text
// counted in the same way.
Counts countsOfJapanese(const Text& text)
{
    static constexpr std::u16string_view denials[] = {u"ない",   u"なかっ", u"なけれ", u"なく",
                                                      u"ません", u"ずに",   u"ぬ"},
                                         modals[] = {u"ならな", u"べき",     u"かもしれ", u"ください",
                                                     u"だろう", u"ましょう", u"必要"},
                                         limits[] = {u"少なくとも", u"以上", u"以下",
                                                     u"以内",       u"未満", u"まで"},
                                         questions[] = {u"何",   u"誰",   u"どこ", u"いつ", u"なぜ",
                                                        u"どう", u"どれ", u"どち", u"どの", u"いく"};
    Counts counts{};
    // The search goes on behind the word found, so one place is counted once for a word. A place
    // can still count for two different words of a list.
    const auto count = [&](std::u16string_view word) {
        std::size_t found = 0;
        for (std::size_t at = text.find(word); at != Text::npos; at = text.find(word, at + word.size()))
            ++found;
        return found;
    };
    for (const std::u16string_view word : denials)
        counts[Denial] += count(word);
    for (const std::u16string_view word : modals)
        counts[Modal] += count(word);
    for (const std::u16string_view word : limits)
        counts[Limit] += count(word);
    // For questions there is only 0 or 1: what matters is whether the text still has some question
    // word, not how many.
    for (const std::u16string_view word : questions)
        counts[Question] |= text.find(word) != Text::npos;
    // A number begins at a digit that has no digit before it: 20分と3分 has two of them, not three.
    for (std::size_t i = 0; i < text.size(); ++i)
        counts[Number] += isDigit(text[i]) && (i == 0 || !isDigit(text[i - 1]));
    return counts;
}

// The English side of countsOfJapanese, with the same kinds, so that isSound can call either. A
// word may count for more than one: "You cannot wait more than 20 minutes" has a denial and a
// modal in "cannot", a limit in "than" and one number.
Counts countsOfEnglish(const Text& text)
{
    Counts counts{};
    for (const std::string& word : wordsOf(text)) {
        counts[Denial] +=
            word.ends_with("n't") || isOneOf(word, {"not", "cannot", "no", "never", "nor", "neither",
                                                    "without", "none", "nobody", "nothing"});
        counts[Modal] += isOneOf(word, {"must", "shall", "should", "may", "might", "can", "could", "cannot",
                                        "will", "would", "please", "let's", "need"});
        // The first character decides, so "20-minute" is a number as well.
        counts[Number] += isDigit(static_cast<unsigned char>(word[0]));
        counts[Limit] += isOneOf(word, {"least", "than", "within", "until", "till"});
        counts[Question] |=
            isOneOf(word, {"what", "who", "whom", "whose", "which", "when", "where", "why", "how"});
    }
    return counts;
}

std::size_t doubledWords(const Text& text)
{
    const std::vector<std::string> words = wordsOf(text);
    std::size_t doubled = 0;
    for (std::size_t i = 1; i < words.size();
         ++i) // "the that", "the around the" are no better than "the the"
        doubled += words[i] == words[i - 1] ||
                   (words[i - 1] == "of" && isOneOf(words[i], {"i", "he", "she", "we", "they"})) ||
                   (isOneOf(words[i - 1], {"a", "an", "the"}) &&
                    isOneOf(words[i],
                            {"all",  "around", "throughout", "during", "at",     "with", "from",  "of",
                             "into", "all",    "lots",       "plenty", "enough", "some", "any",   "every",
                             "each", "a",      "an",         "the",    "this",   "that", "these", "those",
                             "here", "there",  "my",         "your",   "his",    "her",  "our",   "their",
                             "its",  "i",      "you",        "he",     "she",    "it",   "we",    "they"}));
    return doubled;
}

// "has not yet [received]", "was [read]"
bool followsAuxiliary(const Text& text, int at)
{
    const std::vector<std::string> words = wordsOf(text.substr(0, static_cast<std::size_t>(at)));
    for (auto word = words.rbegin(); word != words.rend(); ++word) {
        if (isOneOf(*word, {"have", "has", "had", "am", "is", "are", "was", "were", "be", "been", "being"}))
            return true;
        const bool isAsked = // "Have you already watched"
            isOneOf(*word, {"i", "you", "he", "she", "it", "we", "they"}) &&
            std::next(word) != words.rend() && isOneOf(*std::next(word), {"have", "has", "had"});
        if (!isAsked && !word->ends_with("ly") &&
            !isOneOf(*word, {"not", "never", "already", "yet", "just", "also"}))
            return false;
    }
    return false;
}

// "exchange glances", "gain weight"
bool endsWithThing(std::string_view phrase)
{
    // Without a blank, rfind gives npos, and npos + 1 is 0: a single word is its own last word.
    // That trick is used for last words throughout; here the test for a blank below then turns
    // single verbs away.
    const std::string last(phrase.substr(phrase.rfind(' ') + 1));
    const bool isPlural = std::ranges::any_of(readingsOf(last), [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Noun && reading.form == EnglishForm::S &&
               reading.lemma.size() > 2;
    });
    // The last word must be no preposition, pronoun or other word of a closed class, and a noun in
    // the plural or one that cannot be counted. So "gain weight" ends with a thing of its own, and
    // "gain from" does not.
    return phrase.find(' ') != phrase.npos && closedClasses(last).empty() &&
           (isPlural || je::isCountless(last));
}

// "be aware of", "place an order": such a phrase has an object of its own, or is no action.
bool isClosedPhrase(std::string_view phrase)
{
    // An article or "one's" in the middle of the phrase shows that the object is in it already.
    // Phrases with a bare noun at the end are known by endsWithThing or by the list. "be aware of"
    // is closed too, as nothing is done there.
    return phrase.starts_with("be ") || endsWithThing(phrase) || phrase.find(" a ") != phrase.npos ||
           phrase.find(" an ") != phrase.npos || phrase.find(" the ") != phrase.npos ||
           phrase.find(" one's ") != phrase.npos || phrase.ends_with(" oneself") ||
           isOneOf(std::string(phrase),
                   {"place orders", "take pictures", "take lessons", "take notes", "make arrangements",
                    "make preparations", "change residence", "give alms", "give notice",
                    "return purchased goods", "take responsibility", "gain victory", "win victory",
                    "take care", "pay attention", "give birth", "take place"});
}

// "is been aware of", "was placed an order": it cannot be done to anything.
bool isPassiveOfPhrase(const Text& text, const Text& meaning)
{
    const std::string phrase = platform::toUtf8(meaning);
    const bool isClosed = isClosedPhrase(phrase) ||
                          isOneOf(phrase, {"attach importance to", "place confidence in", "take lessons in"});
    // Only the passive is looked for: "place an order" becomes "placed an order", and with "was "
    // before it that is what the text must not have. For a phrase that is not closed the
    // participle stays empty and is not asked for.
    const Text done =
        isClosed ? platform::fromUtf8(inflect(phrase, WordClass::Verb, EnglishForm::Participle)) : Text();
    return isClosed && std::ranges::any_of(
                           std::initializer_list<std::u16string_view>{u"is ", u"are ", u"was ", u"were ",
                                                                      u"be ", u"been "},
                           [&](std::u16string_view be) { return text.find(Text(be) + done) != Text::npos; });
}

// 低迷しただった, 名高くてある: a quality cannot stand there.
std::size_t brokenEndings(const Text& text)
{
    // Counts in the whole text, not just at the new word. isSound compares the number with that of
    // the old text, so an ending that stood there before does no harm. 低迷しただった counts once, for
    // ただった.
    std::size_t found = 0;
    for (const std::u16string_view ending :
         {u"ただ。",   u"ただが",         u"ただった",   u"ただと",   u"ただか",           u"ただに",
          u"たで、",   u"たではな",       u"んだではな", u"の高い。", u"の高いか",         u"の高くな",
          u"くてある", u"くてあっ",       u"をできない", u"をできる", u"にとな",           u"をとな",
          u"くれられ", u"くれてください", u"いべき",     u"を義務",   u"をしなければいけ", u"だか？",
          u"だかを",   u"だかど"})
        for (std::size_t at = text.find(ending); at != Text::npos; at = text.find(ending, at + 1))
            ++found;
    return found;
}

// 根拠がない, but 根拠; にんにくの味がする, but にんにくの嘗める; 5人が死んだ, but 5人が電池が切れた;
// 90歳になった, but 90歳を回した; "There must be": きっと, but あそこ
bool suitsJapaneseVerb(const Rewording::Present& present, const Text& written, const Text& old,
                       const Text& meaning)
{
    const auto has = [](const Text& text, std::u16string_view part) { return text.find(part) != Text::npos; };
    // Works on the first place, so there has to be one. `before` is the character directly in
    // front of it, mostly a particle, or 0 at the beginning of the text; most tests below ask
    // whether the new verb can follow that particle.
    const int start = present.places.front().start;
    const char16_t before = start > 0 ? present.text[static_cast<std::size_t>(start) - 1] : u'\0';
    // Where the new word is just the beginning of the old one and ない is in what is cut off, the
    // sentence would say the contrary: 根拠がない is no 根拠.
    if (old != meaning && old.starts_with(meaning) && (has(old, u"ない") || has(written, u"ない")))
        return false;
    const bool isVerb = present.wordClass == WordClass::Verb;
    if ((has(written, u"雨が") || has(written, u"雪が")) && !has(meaning, u"雨") && !has(meaning, u"雪") &&
        !has(meaning, u"降"))
        return false; // 雨が降る, but ばらつく
    // A の before the verb belongs to the noun inside the old phrase, as to 味 in にんにくの味がする. A new
    // verb without a noun and its own が or を would leave that の with nothing to belong to.
    if (isVerb && before == u'の' && (has(old, u"が") || has(old, u"を")) && !has(meaning, u"が") &&
        !has(meaning, u"を"))
        return false;
    // The sentence has its subject already, and a が in the new verb would bring a second one. In
    // 召し上がる the が is part of the verb itself, hence the exception.
    if (isVerb && before == u'が' && has(meaning, u"が") && !meaning.starts_with(u'召'))
        return false;
    const auto isEither = [](const Text& text, std::initializer_list<std::u16string_view> words) {
        return std::ranges::find(words, std::u16string_view(text)) != words.end();
    };
    if (isVerb && before == u'と' &&
        isEither(old, {u"呼ぶ", u"名付ける"})) // エマと名付けた, but エマと任命した
        return isEither(meaning, {u"呼ぶ", u"名付ける", u"名づける", u"称する", u"命名する", u"言う", u"云う",
                                  u"名前をつける", u"名前を付ける"});
    if (isVerb && before == u'と' && old == u"申し出る") // 手伝うと申し出た, but 手伝うと提供した
        return isEither(meaning, {u"申し出る", u"提案する", u"申し入れる", u"言う", u"申し込む"});
    if (isVerb && old == u"見える" && (before == u'に' || before == u'く')) // 古く見える, but 古く探す
        return isEither(meaning, {u"見える", u"思える", u"思われる", u"感じられる", u"映る"});
    // 古くなる or 先生になる tells of a change, and the に or く needs a verb that takes its result. So the
    // new one has to end with one of these; a verb that names the change by itself cannot follow.
    if (isVerb && old == u"なる" && (before == u'に' || before == u'く'))
        return meaning.ends_with(u"なる") || meaning.ends_with(u"成る") || meaning.ends_with(u"変わる") ||
               meaning.ends_with(u"化する") || meaning.ends_with(u"達する");
    // All other verbs and words pass. Just where きっと is written does the new word have to say the
    // same certainty.
    return written != u"きっと" || meaning == u"必ず" || has(meaning, u"きっと") || meaning == u"絶対に";
}

bool isTime(const std::string& word)
{
    // Meant for a word one step behind the first: in "arrived the next day" the second word is
    // "next", which is why words such as "next" and "other" are in the list. They show that a time
    // follows and not an object.
    return isOneOf(word, {"morning", "afternoon", "evening", "night", "day", "week", "weekend", "month",
                          "year", "time", "spring", "summer", "autumn", "winter", "next", "other", "previous",
                          "following", "whole"});
}

// Whether the word behind a verb is something else than the beginning of its object.
bool beginsNoObject(const std::string& word)
{
    // A word counts as the beginning of an object unless something speaks against it: "medicine"
    // in "took medicine" is in no list and in no closed class, so it is one, while "at" in "looked
    // at" is a preposition. The answer for an unknown word is therefore false.
    const std::vector<ClosedClass>& classes = closedClasses(word);
    return word.ends_with("ly") ||
           std::ranges::any_of(classes,
                               [](const ClosedClass& known) {
                                   return known.tag == Tag::Preposition || known.tag == Tag::Subordinator ||
                                          known.tag == Tag::Coordinator || known.tag == Tag::Adverb ||
                                          known.tag == Tag::To;
                               }) ||
           isOneOf(word, {"again",      "here",    "there",  "well",     "together",  "yet",      "now",
                          "then",       "soon",    "just",   "too",      "also",      "not",      "up",
                          "down",       "out",     "away",   "back",     "home",      "today",    "last",
                          "next",       "every",   "hard",   "first",    "yesterday", "tomorrow", "even",
                          "quite",      "rather",  "almost", "enough",   "only",      "still",    "always",
                          "often",      "soon",    "online", "abroad",   "outside",   "inside",   "upstairs",
                          "downstairs", "nearby",  "so",     "as",       "sometimes", "once",     "twice",
                          "alone",      "early",   "late",   "more",     "less",      "much",     "very",
                          "earlier",    "later",   "sooner", "longer",   "faster",    "better",   "closer",
                          "further",    "farther", "than",   "depending"});
}

// Whether "be" stands before the place, whatever adverb is between: "is often [seen]"
bool followsBe(const Text& text, std::size_t at)
{
    // Takes off adverbs from the end until something else stands there: for "is not usually
    // [seen]", "usually" and "not" go and "is" is found. Unlike followsAuxiliary it passes over no
    // subject and does not accept "have".
    std::vector<std::string> before = wordsOf(text.substr(0, at));
    while (!before.empty() &&
           (isOneOf(before.back(), {"not", "never", "also", "already"}) || before.back().ends_with("ly")))
        before.pop_back();
    return !before.empty() &&
           isOneOf(before.back(), {"am", "is", "are", "was", "were", "be", "been", "being"});
}

// fitsFrame calls it before its definition further down.
Range wordItself(const Text& text, const std::vector<Range>& places);

// "all day long", "30 minutes ago"
bool isWholeTime(const std::vector<std::string>& words)
{
    // The sizes are looked at first, as the third word is read. "30 minutes ago" is a time by
    // "ago" in third place; "30 minutes" alone is not, and could be an object.
    return (words.size() > 1 && words[0] == "all" && isTime(words[1])) ||
           (words.size() > 2 && isDigit(static_cast<unsigned char>(words[0][0])) &&
            isOneOf(words[2], {"ago", "later", "earlier", "before"}));
}

// "had an accident an old friend", "was nervous a dark place", "arrived at on time", "Eat": "Live on"
bool isLeftAlone(const Text& text, const std::string& meaning)
{
    // True means that the text cannot be taken. The phrase is sorted by its first and last word
    // into kinds that follow different rules: a state takes no bare object, an ending such as "to"
    // or "of" needs one, and an adverb such as "up" lets a pronoun stand only before it.
    const std::string first = meaning.substr(0, meaning.find(' ')),
                      last = meaning.substr(meaning.rfind(' ') + 1);
    // One word alone has nothing to be split from and no preposition to leave open; takesWrongly
    // looks at such verbs.
    if (first == last)
        return false;
    // "clear" is kept out of the states, so that "make clear" can have an object, and comes back
    // through `isBecoming` for "be", "become", "get" and "grow", where it can have none.
    const bool isState = isOneOf(first, {"be", "become", "get", "grow", "go", "have", "take", "come", "lie",
                                         "fall", "ask", "cause", "make"}) &&
                         !isPreposition(last) &&
                         !isOneOf(last, {"up", "down", "out", "away", "back", "together", "apart", "taught",
                                         "given", "told", "known", "clear"}),
               isBecoming = isOneOf(first, {"be", "become", "get", "grow"}) && last == "clear",
               needsObject = isOneOf(last, {"to", "of", "for", "with", "at", "from", "into", "about", "upon",
                                            "like", "between", "against"}) ||
                             (std::ranges::count(meaning, ' ') > 1 && // "is accompanied by", "sign off on"
                              isOneOf(last, {"by", "on", "in", "upon"})) ||
                             isOneOf(meaning, {"live on", "live off", "subsist on", "feed on", "sit on",
                                               "step on", "act on", "be able to do"});
    const bool isSplit = // "rent me out", "hand it in"
        isOneOf(last, {"up", "down", "out", "away", "off", "on", "across", "back", "over", "again"}) ||
        (last == "in" && isOneOf(first, {"call", "turn", "hand", "take", "bring", "send", "fill", "let"}));
    if (!isState && !isBecoming && !needsObject && !isSplit)
        return false;
    // The first form that the text has decides, and the others are not looked at any more. `end`
    // is computed before the search is known to have found something, so it may be read only
    // behind the two tests for npos.
    for (const EnglishForm form :
         {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Participle, EnglishForm::Ing}) {
        const Text said = platform::fromUtf8(inflect(meaning, WordClass::Verb, form));
        const std::size_t at = placeOf(said, text), end = at + said.size();
        if (at == Text::npos && needsObject && isSplitIn(said, text)) // "live it on"
            return true;
        if (at == Text::npos)
            continue;
        const std::vector<std::string> next = wordsBehind(text, end);
        // A phrase also ends before a comma or a full stop: what comes behind that is no object of
        // it, even though wordsBehind gives a word.
        const bool ends = next.empty() || (end < text.size() && text[end] != u' ');
        // "hand in it" is refused, as a pronoun has to stand inside: "hand it in". With a noun
        // behind, both orders are possible, and a phrase at the end of the text is left as it is.
        if (isSplit && !needsObject)
            return !ends && isOneOf(next[0], {"me", "him", "us", "them", "it"});
        // In the passive the object stands in front, so "was looked at by us" may end with its
        // preposition. The ing form follows "be" without being a passive, hence the exception.
        // Else the preposition must have something behind it that can be its object, so the end of
        // the text, a time or another preposition refuses it.
        if (needsObject) // "was looked at by us", but "was looking at for us"
            return (form == EnglishForm::Ing || !followsBe(text, at)) &&
                   (ends || isPreposition(next[0]) || isWholeTime(next) || // "made it to late"
                    (beginsNoObject(next[0]) &&
                     !isOneOf(next[0],
                              {"more", "much",     "less",    "last",  "next",   "every",   "first", "that",
                               "what", "how",      "whether", "where", "when",   "who",     "which", "if",
                               "why",  "whatever", "all",     "both",  "either", "neither", "each"})) ||
                    (next[0] == "that" && next.size() > 1 && // "became aware of that the ..."
                     isOneOf(next[1], {"the", "a", "an", "my", "his", "he", "she", "it", "they", "i", "we",
                                       "you", "there", "that", "this", "these", "those", "her", "our"})));
        if (!ends && next[0] == "well") // "sell well", but "are popular well"
            return true;
        // Behind a state may come a time, a number or another ing word. "thing" at the end is
        // excluded, as "something" would be an object rather than an action.
        const bool isOther = // "grew cold that night", "is busy cooking", "was late 5 minutes"
            ends || (next.size() > 1 && isTime(next[1])) || isDigit(static_cast<unsigned char>(next[0][0])) ||
            (next[0].ends_with("ing") && !next[0].ends_with("thing"));
        // What is left is a state with an object directly behind it: "was nervous a dark place".
        // "that" and the question words count as one too, although beginsNoObject may think
        // otherwise.
        return !isOther && (!beginsNoObject(next[0]) ||
                            isOneOf(next[0], {"that", "how", "what", "where", "who", "whether"}));
    }
    return false;
}

// "quit her job", but "retired from her job"
bool needsPreposition(const std::string& verb)
{
    return isOneOf(verb, {"reside",  "dwell",   "opt",         "subscribe", "retire",  "graduate", "arrive",
                          "listen",  "wait",    "reply",       "respond",   "look",    "complain", "belong",
                          "depend",  "rely",    "participate", "apologize", "consent", "agree",    "refer",
                          "proceed", "consist", "inquire",     "object"});
}

// "is not seen", but "is not looked"
bool isDoneAlone(const Text& text, const std::string& verb)
{
    // Asks for the passive without its preposition: "is not looked" is true, "is not looked at"
    // false. The place is that of the participle, and followsBe passes over the "not" before it.
    const Text done = platform::fromUtf8(inflect(verb, WordClass::Verb, EnglishForm::Participle));
    const std::size_t at = placeOf(done, text);
    if (at == Text::npos)
        return false;
    const std::vector<std::string> next = wordsBehind(text, at + done.size());
    return followsBe(text, at) &&
           (next.empty() || !isOneOf(next[0], {"at", "for", "to", "after", "into", "about", "on", "upon"}));
}

// 未知のを, but 大型のかばん: a particle stands before no kana that could go on with it.
bool standsBeforeParticle(const Text& text, const Text& word)
{
    // `particles` may each be a particle or the first kana of the next word. Those in `always` are
    // taken for a particle whatever follows; for the rest the character behind decides.
    constexpr std::u16string_view particles = u"でをがはにのともかへやだな、。？",
                                  always = u"をがはでだ、。？";
    for (std::size_t at = text.find(word); at != Text::npos; at = text.find(word, at + 1)) {
        const std::size_t next = at + word.size();
        // In 大型のかばん, か could be a particle, but ば behind it is kana and no particle, so the word
        // goes on and nothing is wrong. In 未知のを, を is in `always` and counts at once. もの and とき
        // are named, as の in もの would look like another particle.
        const bool goesOn = (next + 1 < text.size() && text[next + 1] >= u'ぁ' && text[next + 1] <= u'ん' &&
                             particles.find(text[next + 1]) == particles.npos) ||
                            text.compare(next, 2, u"もの") == 0 || text.compare(next, 2, u"とき") == 0;
        if (next < text.size() && particles.find(text[next]) != particles.npos &&
            (!goesOn || always.find(text[next]) != always.npos))
            return true;
    }
    return false;
}

// What a verb's old frame asks of the new one: "looked busy", "turned 3", "prevent it from getting wet", "a
// frequently used function", "I was told by him"
bool fitsFrame(const Text& text, const std::vector<Range>& places, const std::string& old,
               const std::string& verb)
{
    // True means that the new verb may stand. The tests go by the old verb and what is written
    // around it, and the first that applies gives the answer alone. Places must not be empty, as
    // wordItself takes the last of them.
    const Range place = wordItself(text, places);
    const auto end = static_cast<std::size_t>(place.end());
    // A comma or full stop directly behind the verb cuts off what follows. `next` is then empty,
    // and the tests that ask for a word behind the verb pass by.
    const bool ends = end >= text.size() || text[end] != u' ';
    std::vector<std::string> before = wordsOf(text.substr(0, static_cast<std::size_t>(place.start)));
    const std::vector<std::string> next = ends ? std::vector<std::string>() : wordsBehind(text, end);
    if (isOneOf(old, {"become", "be"}) && !next.empty() && isOneOf(next[0], {"a", "an", "the"}))
        return !isOneOf(verb, {"get", "grow", "turn", "go", "come", "reach", "attain"}); // "grows a creation"
    // A word that can begin an object follows "look" directly only where it is a quality, as in
    // "looked busy". So just verbs that can stand before a quality are let through.
    if (isOneOf(old, {"look", "seem"}) && !next.empty() && !beginsNoObject(next[0]))
        return isOneOf(verb, {"look", "seem", "appear", "sound", "feel", "be", "become"});
    if (isOneOf(old, {"become", "turn", "be"}) && !next.empty() &&
        isDigit(static_cast<unsigned char>(next[0][0])))
        return isOneOf(verb, {"become", "turn", "be", "reach"});
    if (old.starts_with("consist")) // of parts: "constitute with 5 members"
        return isOneOf(verb, {"consist of", "comprise", "include", "contain", "be made up of"});
    if (old == "say" && end + 1 < text.size() && text[end + 1] == u'"')
        return !isOneOf(verb, {"speak", "tell", "talk", "converse", "name", "express"});
    const bool hasPerson = next.size() > 1 && isOneOf(next[0], {"me", "him", "her", "us", "them", "it"});
    // Two blanks and the pronoun lie between the verb and the name. In "Everyone calls him Ken"
    // the verb ends at 14, and 14 + 2 + 3 is 19, where the K stands. A capital there shows that
    // somebody gets a name.
    const std::size_t name = end + 2 + (hasPerson ? next[0].size() : 0); // "Everyone calls him Ken"
    if (old == "call" && hasPerson && name < text.size() && text[name] >= u'A' && text[name] <= u'Z')
        return isOneOf(verb, {"call", "name", "dub", "term"});
    if (old == "prevent" && std::ranges::find(next, "from") != next.end())
        return isOneOf(verb, {"prevent", "stop", "keep", "hinder", "protect", "save", "discourage", "block",
                              "prohibit", "restrain", "deter", "guard", "shield"});
    const bool isPersonTold = isOneOf(old, {"tell", "ask", "teach"}) && before.size() > 1 &&
                              isOneOf(before.back(), {"was", "were", "am", "is", "are"}) &&
                              isOneOf(before[before.size() - 2], {"i", "you", "he", "she", "we", "they"});
    if (isPersonTold)
        return !isOneOf(verb, {"say", "utter", "declare", "state", "mention", "convey", "explain", "describe",
                               "report", "announce", "speak", "talk", "transmit"});
    // "a frequently used function": with "frequently" taken off, "a" stands before the verb and a
    // noun behind it, so the verb serves as a quality. There is no room for a phrase of several
    // words between them, and just single verbs pass.
    while (!before.empty() && before.back().ends_with("ly"))
        before.pop_back();
    const bool isQuality =
        !next.empty() && !before.empty() && !beginsNoObject(next[0]) &&
        isOneOf(before.back(), {"a", "an", "the", "my", "your", "his", "her", "our", "their"});
    return !isQuality || verb.find(' ') == verb.npos;
}

// "decided to raise it", but "clinched to raise it". To come to see him, one can do anything.
bool takesNoAction(const Text& text, const std::string& old, const std::string& verb)
{
    // A phrase with a blank counts as one that takes an action, since nothing can be said of it
    // from the list. That keeps both such an old verb and such a new one from being refused.
    const auto takesAction = [](const std::string& each) {
        return each.find(' ') != each.npos ||
               isOneOf(each,
                       {"want",      "wish",    "hope",    "decide",  "plan",     "intend",    "expect",
                        "try",       "attempt", "begin",   "start",   "commence", "continue",  "promise",
                        "agree",     "refuse",  "need",    "like",    "love",     "hate",      "prefer",
                        "choose",    "resolve", "fail",    "learn",   "manage",   "forget",    "remember",
                        "mean",      "offer",   "propose", "swear",   "vow",      "aim",       "seek",
                        "strive",    "long",    "desire",  "arrange", "prepare",  "determine", "endeavor",
                        "endeavour", "cease",   "consent", "tend",    "seem",     "appear",    "pledge",
                        "undertake", "elect",   "opt",     "settle",  "neglect",  "dare",      "claim",
                        "request",   "demand",  "ask",     "threaten"});
    };
    if (old.find(' ') != old.npos || !takesAction(old) || takesAction(verb))
        return false;
    // Not the verb alone but the verb with " to" behind it is looked for: "clinched to raise it"
    // is refused, "clinched the deal" is not.
    for (const EnglishForm form : {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Ing})
        if (placeOf(platform::fromUtf8(inflect(verb, WordClass::Verb, form)) + u" to", text) != Text::npos)
            return true;
    return false;
}

// "these software"
bool pointsToManyOfOne(const Text& text)
{
    // Looks at neighbours only, so "these" has to stand directly before the noun. The noun also
    // counts with an s at its end: "these softwares" is as little use as "these software".
    const std::vector<std::string> words = wordsOf(text);
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        const std::string& noun = words[i + 1];
        const bool isPlural = noun.ends_with('s') && je::isCountless(noun.substr(0, noun.size() - 1));
        if (isOneOf(words[i], {"these", "those"}) && (je::isCountless(noun) || isPlural))
            return true;
    }
    return false;
}

// "until noon today", but "until noon of recently"
bool isAdverbAsNoun(const Text& text, const std::string& meaning)
{
    // Without an ending in "ly" the place is npos, the words before it stay empty, and the answer
    // is false. For "until noon of recently" the last word before is "of", and an adverb cannot
    // follow that. Nouns that just look like adverbs, such as "family", are named.
    const std::string last = meaning.substr(meaning.rfind(' ') + 1);
    const std::size_t at = last.ends_with("ly") ? placeOf(platform::fromUtf8(meaning), text) : Text::npos;
    const std::vector<std::string> before =
        at == Text::npos ? std::vector<std::string>() : wordsOf(text.substr(0, at));
    return !before.empty() && (isPreposition(before.back()) || isOneOf(before.back(), {"a", "an", "the"})) &&
           !isOneOf(last, {"family", "assembly", "supply", "reply", "fly", "rally", "ally", "belly",
                           "monopoly", "lily", "butterfly", "anomaly", "jelly"});
}

// "makes me a boxed lunch", but "produces me a boxed lunch"; "quit her job", but "retired her job"
bool takesWrongly(const Text& text, const std::string& verb)
{
    // These words begin a noun, so one of them directly behind a verb shows that an object without
    // a preposition follows.
    const auto isOwned = [](const std::string& word) {
        return isOneOf(word, {"a", "an", "the", "my", "your", "his", "her", "its", "our", "their", "some",
                              "this", "that", "these", "those"});
    };
    const bool isIndirect = needsPreposition(verb);
    // Verbs that can have both a person and a thing behind them are right in "makes me a boxed
    // lunch" and need no look at the text. "leave" can too, but goes on to the loop for the sake
    // of "leave to".
    if (verb != "leave" &&
        isOneOf(verb, {"give",    "send",  "show",    "tell",     "teach",  "lend",     "pass", "offer",
                       "write",   "read",  "pay",     "sell",     "bring",  "buy",      "make", "cook",
                       "get",     "find",  "order",   "build",    "hand",   "throw",    "ask",  "leave",
                       "save",    "do",    "prepare", "bake",     "knit",   "sing",     "play", "choose",
                       "pour",    "fix",   "owe",     "promise",  "award",  "grant",    "mail", "serve",
                       "wish",    "cause", "allow",   "charge",   "cost",   "loan",     "rent", "fetch",
                       "reserve", "win",   "call",    "consider", "feed",   "draw",     "name", "appoint",
                       "elect",   "keep",  "afford",  "purchase", "assign", "guarantee"}))
        return false;
    // As in isLeftAlone, the first form that is found decides for the whole text. What comes first
    // in the loop wins over what comes later, so the tests for single verbs stand before the
    // general ones.
    for (const EnglishForm form : {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Ing}) {
        const Text said = platform::fromUtf8(inflect(verb, WordClass::Verb, form));
        const std::size_t at = placeOf(said, text);
        if (at == Text::npos)
            continue;
        const std::vector<std::string> next = wordsBehind(text, at + said.size());
        const bool isPerson = !next.empty() && isOneOf(next[0], {"me", "him", "us", "them", "you"});
        if (isOneOf(verb, {"leave", "depart"}) && !next.empty() && next[0] == "to") // "for"
            return true;
        // "inform" has the person directly behind it and the thing behind a preposition. So a
        // person followed by a thing is wrong, and without a person a "to" further on is taken for
        // the one who is informed.
        if (isOneOf(verb, {"inform", "notify"})) // "informed the way to the guest", "inform me the address"
            return isPerson
                       ? next.size() > 1 &&
                             (isOwned(next[1]) ||
                              isOneOf(next[1], {"what", "how", "where", "when", "why", "whether", "who"}))
                       : std::ranges::find(next, "to") != next.end();
        if (verb == "put") { // somewhere
            // Looks just as far as the next mark, as a place behind it belongs to something else.
            // With no mark the end is npos, and the subtraction still gives a length that reaches
            // to the end of the text.
            const std::size_t end = text.find_first_of(u",.?!", at);
            return std::ranges::none_of(wordsOf(text.substr(at, end - at)), [](const std::string& word) {
                return isPreposition(word) ||
                       isOneOf(word, {"here", "there", "up", "down", "away", "back", "together", "where"});
            });
        }
        if (verb == "listen" && !next.empty() && next[0] != "to")
            return !next[0].ends_with("ly") && !isPreposition(next[0]);
        // "refer the manual" has the object directly behind the verb, where "to" is missing. A
        // time is no object: in "arrived the next day" the second word is "next", and the verb is
        // right.
        if (isIndirect) // "refer the manual", "refer Article 3"
            return isPerson || (next.size() > 1 && isOwned(next[0]) && !isTime(next[1])) ||
                   (isOneOf(verb, {"opt", "refer", "subscribe"}) && at + said.size() < text.size() &&
                    text[at + said.size()] == u' ' && !next.empty() && !beginsNoObject(next[0]));
        if (verb == "resign")
            return next.size() > 1 && isOwned(next[0]) &&
                   !isOneOf(next[1], {"job", "post", "position", "office", "seat"});
        const bool isDirect = isOneOf(verb, {"inhabit", "precede", "reach", "discuss", "mention", "attend",
                                             "resemble", "contact", "oppose", "visit", "enter"});
        if (isDirect && !next.empty() && // "the people who inhabit in it"
            (isOneOf(next[0], {"to", "with", "about"}) || (next[0] == "in" && verb == "inhabit")))
            return true;
        if (isOneOf(verb, {"go in", "get in", "come in"}) && next.size() > 1 && next[0] == "to" &&
            isOwned(next[1])) // "into"
            return true;
        // A phrase that has an object of its own can't take a second one: "committed an error the
        // price". One that ends with a preposition is open for something more, and "be" phrases
        // are left to isLeftAlone.
        const bool hasOwnObject = // "committed an error the price"
            isClosedPhrase(verb) && !verb.starts_with("be ") &&
            !isPreposition(verb.substr(verb.rfind(' ') + 1));
        if (hasOwnObject && next.size() > 1 && isOwned(next[0]) && !isTime(next[1]))
            return true;
        // "tell the employee what was decided", but "report the employee what was decided"
        const bool isToldSomething =
            next.size() > 2 && isOwned(next[0]) && isOneOf(next[2], {"what", "how", "whether"});
        // For "dispatch me 5 samples" the person is followed by "5", so a thing begins there. The
        // third word is asked about time, as "saw him the next day" has no second object.
        const bool isThing = next.size() > 2 && !isTime(next[2]) &&
                             (isOwned(next[1]) || isDigit(static_cast<unsigned char>(next[1][0])));
        const bool isPhrasal = // "give you guidance": "hold up you guidance"
            isPerson && verb.find(' ') != verb.npos && next.size() > 1 && closedClasses(next[1]).empty() &&
            !next[1].ends_with("ing") && !next[1].ends_with("ly");
        // A person and a thing behind a verb that was not in the list above is wrong. "leave"
        // passes here: it came this far just for "leave to".
        return verb != "leave" && (isToldSomething || isPhrasal || (isPerson && isThing));
    }
    return false;
}

// "The young person is singing", but "the young people is singing"
bool isManyAsOne(const Text& text, const std::string& noun)
{
    // True means that the text cannot be taken. Only nouns that end with one of four irregular
    // plurals are looked at, as these can get beside a verb in the singular without an s giving
    // them away.
    const std::string last = noun.substr(noun.rfind(' ') + 1);
    const bool isMany = isOneOf(last, {"people", "men", "women", "children"});
    const Text said = platform::fromUtf8(noun);
    const std::size_t at = isMany ? placeOf(said, text) : Text::npos;
    if (at == Text::npos)
        return false;
    // An article before the noun is passed over, so "He is the people" and "He is people" are
    // judged alike by the two words before it: a subject in the singular and "is" or "was".
    std::vector<std::string> before = wordsOf(text.substr(0, at));
    if (!before.empty() && isOneOf(before.back(), {"a", "the"}))
        before.pop_back();
    const std::size_t size = before.size();
    const bool isOne = // "He is people who ...", "the people"
        size > 1 && isOneOf(before[size - 1], {"is", "was"}) &&
        isOneOf(before[size - 2], {"he", "she", "it", "this", "that", "who"});
    if (isOne)
        return true;
    const std::vector<std::string> next = wordsBehind(text, at + said.size());
    return !next.empty() && isOneOf(next[0], {"is", "was", "has", "does"});
}

// "Could you send me": "Could you dispatch 5 samples?"
bool isReceiverOfVerb(const Text& before, const std::vector<Range>& places, const std::string& old)
{
    // With "send me", the "me" is one of the places of the verb itself. A new verb may then do
    // without it, although keepsPerson would miss it; `reworded` takes either of the two for
    // enough.
    return places.size() > 1 && isOneOf(old, {"send", "give", "lend", "show"}) &&
           std::ranges::any_of(piecesOf(before, places), [](const Text& piece) {
               return isOneOf(asciiLower(piece), {"me", "us", "you"});
           });
}

// "handed it to him", but "carried across to him": what the verb's own words say of its object
bool keepsThing(const Text& before, const std::vector<Range>& places, const Text& after)
{
    const auto count = [](const Text& text) {
        return std::ranges::count_if(wordsOf(text), [](const std::string& word) {
            return isOneOf(word, {"it", "them"});
        });
    };
    // The pronoun matters only where it belongs to the places of the verb, as then it goes away
    // with them. The whole new text must still have as many, wherever they stand; a verb without
    // such a piece passes.
    return std::ranges::none_of(piecesOf(before, places),
                                [](const Text& piece) {
                                    return isOneOf(asciiLower(piece), {"it", "them"});
                                }) ||
           count(after) >= count(before);
}

// "Could you lend me your umbrella?": "rent out your umbrella" would be done for others.
bool keepsPerson(const Text& before, const Text& after)
{
    const std::vector<std::string> old = wordsOf(before), now = wordsOf(after);
    const auto keeps = [&](const char* subject, const char* object) {
        return std::ranges::count(now, subject) + std::ranges::count(now, object) >=
               std::ranges::count(old, subject) + std::ranges::count(old, object);
    };
    // Gaining "i" while losing "you" is a change of person, which the sums of first persons alone
    // would not show.
    const bool isOther = // "when you reduce it, you can": "I can"
        std::ranges::count(now, "i") > std::ranges::count(old, "i") &&
        std::ranges::count(now, "you") < std::ranges::count(old, "you");
    return !isOther && keeps("i", "me") && keeps("we", "us");
}

// メッセージメッセージ
int doubledPieces(std::u16string_view text)
{
    // Tries each start with each length from 2 to 10 and compares the piece with the one directly
    // behind it. メッセージメッセージ counts once, for 5 characters at 0. Hiragana doesn't count, as in ますます
    // the doubling is part of the word.
    constexpr std::size_t Shortest = 2, Longest = 10;
    const auto isPartOfName = [](char16_t c) { return isKanji(c) || (c >= u'ァ' && c <= u'ー'); };
    int count = 0;
    for (std::size_t start = 0; start < text.size(); ++start)
        for (std::size_t length = Shortest; length <= Longest && start + 2 * length <= text.size();
             ++length) {
            const std::u16string_view piece = text.substr(start, length);
            count += std::ranges::all_of(piece, isPartOfName) && text.substr(start + length, length) == piece;
        }
    return count;
}

// メッセージを送る in the place of 送る, where its object stands already
bool repeatsObject(const Text& before, const Text& after, const Text& meaning)
{
    // Just meanings that bring an object of their own are of interest, so there must be something
    // before を.
    const std::size_t particle = meaning.find(u'を');
    if (particle == Text::npos || particle == 0)
        return false;
    const Text object = meaning.substr(0, particle);
    // True if the object stands twice now and stood once before. If the new text doesn't have it
    // at all, npos plus the size wraps round to a small position; the search from there finds
    // nothing either, and the answer is false.
    return after.find(object, after.find(object) + object.size()) != Text::npos &&
           before.find(object) != Text::npos &&
           before.find(object, before.find(object) + object.size()) == Text::npos;
}

// Whether the new text says no less than the old one, but for what the two meanings say themselves. "Anyway"
// in the place of "at least" would still lose the limit.
bool isSound(const Text& before, const Text& after, const Text& oldMeaning, const Text& newMeaning,
             bool isJapanese)
{
    if (isJapanese && after.find(newMeaning + u"ことを" + newMeaning) != Text::npos)
        return false; // 眠るのを防いだ, but 防ぎ起きることを起きる
    // The new word twice in a row counts only if the old text didn't have that. A word of one
    // character is left out, as doubling one is common: 人人 may be part of something else.
    if (isJapanese && newMeaning.size() > 1 && before.find(newMeaning + newMeaning) == Text::npos &&
        after.find(newMeaning + newMeaning) != Text::npos)
        return false;
    // The new meaning may have a doubling of its own, which is allowed for on top of what the old
    // text had.
    if (isJapanese && (doubledPieces(after) > doubledPieces(before) + doubledPieces(newMeaning) ||
                       repeatsObject(before, after, newMeaning)))
        return false;
    const auto countsOf = isJapanese ? countsOfJapanese : countsOfEnglish;
    const Counts old = countsOf(before), now = countsOf(after), said = countsOf(oldMeaning),
                 says = countsOf(newMeaning);
    // What the meanings say themselves is taken off on both sides. For "nobody" replaced by
    // "people" the old text has 1 denial and the new one 0; 0 + 1 is not less than 1 + 0, so that
    // is fine. If "not" got lost elsewhere as well, 0 + 1 would be less than 2 + 0.
    for (std::size_t kind = 0; kind < Kinds; ++kind) {
        // Limits and numbers get no such allowance: "at least" has 1 limit, "anyway" 0, and 0 < 1
        // refuses it, even though the word that was replaced is where the limit came from.
        const bool isStrict = kind == Limit || kind == Number; // "a 20-minute bus ride" is no "foot"
        if (now[kind] + (isStrict ? 0 : said[kind]) < old[kind] + (isStrict ? 0 : says[kind]))
            return false;
    }
    return isJapanese ? brokenEndings(after) <= brokenEndings(before)
                      : doubledWords(after) <= doubledWords(before) && !isPassiveOfPhrase(after, newMeaning);
}

// "get in touch": what follows needs a preposition of its own.
bool isLongDeed(const std::string& meaning)
{
    // Needs two blanks or more, and a last word that is no preposition. `reworded` doesn't write
    // such a verb into the old text, as what stands behind the old verb would be left without a
    // tie, and takes the sentence made anew.
    const std::vector<ClosedClass>& last = closedClasses(meaning.substr(meaning.rfind(' ') + 1));
    return std::ranges::count(meaning, ' ') > 1 &&
           std::ranges::find(last, Tag::Preposition, &ClosedClass::tag) == last.end();
}

// "were cancelled", but not "canceled" alone
bool keepsBeing(const Text& before, const Text& after)
{
    // Forms count for each other, so "was" may become "is" and nothing is lost. It is fewer of
    // them that shows that a passive was cut short.
    const auto count = [](const Text& text) {
        return std::ranges::count_if(wordsOf(text), [](const std::string& word) {
            return isOneOf(word, {"am", "is", "are", "was", "were", "be", "been", "being"});
        });
    };
    return count(after) >= count(before);
}

// "in the building": it has its own preposition.
bool isPhraseOfPlace(const std::string& meaning)
{
    // The blank matters: "in" alone is a preposition, while "in the building" brings its own.
    // `reworded` doesn't write that in place of a word that already stands behind one.
    const std::size_t blank = meaning.find(' ');
    const std::vector<ClosedClass>& classes = closedClasses(meaning.substr(0, blank));
    return blank != meaning.npos &&
           std::ranges::find(classes, Tag::Preposition, &ClosedClass::tag) != classes.end();
}

// Whether the Japanese sentence is better with the new word put into it than made anew: ウィンドウを開く for
// 窓を開ける changes two words. A verb may want another particle, though.
bool isBetterInPlace(const Text& inPlace, const Text& anew, const dictionary::Entry& meaning)
{
    // Without the particles, 駅に着く and 駅へ着く are the same. That tells a sentence that just changed a
    // particle for the new verb from one that was built differently.
    const auto bare = [](Text text) {
        std::erase_if(text, [](char16_t c) { return Text(u"をにがはでのとへ").find(c) != Text::npos; });
        return text;
    };
    // Equal texts give false, so the sentence made anew is taken. Nouns go into the old text
    // whenever the two differ, and adverbs and adjectives only if the same characters stand in
    // another order, as then just the order would change.
    if (inPlace == anew || meaning.wordClass != WordClass::Verb)
        return inPlace != anew && (meaning.wordClass == WordClass::Noun || // 日ごとに6時に, but 6時に日ごとに
                                   std::ranges::is_permutation(inPlace, anew));
    // The names tell what the old text would lack or the new one adds: if the sentence made anew
    // has でき and the other doesn't, the ability was lost by writing the word in place, and that
    // rules it out whatever else is found.
    const bool gainsObject = std::ranges::count(anew, u'を') > std::ranges::count(inPlace, u'を'),
               losesAction = anew.find(u"ことの") != Text::npos && inPlace.find(u"ことの") == Text::npos,
               losesAbility = anew.find(u"でき") != Text::npos && inPlace.find(u"でき") == Text::npos;
    // If nothing but particles differs, the new sentence is right, since the verb may want another
    // one. In place is better if more differs, if the new one turned an action into ことの, or if it
    // gave を to a verb whose grammar does not ask for it.
    return !losesAbility && (bare(inPlace) != bare(anew) || losesAction ||
                             (gainsObject && (meaning.grammar == "vs" || meaning.grammar.ends_with(",vi"))));
}

// 食事をする has its object: nobody does it to a 朝食, though one can 音楽の音量を下げる. And who picks
// 与える for 餌を与える would give the birds away.
bool hasOwnObject(const Text& text, const Text& anew, const std::vector<Range>& places, const Text& meaning)
{
    // True means that the new verb cannot stand. At the beginning of the text nothing is before
    // the verb that could be a second object.
    if (places.empty() || places.front().start == 0)
        return false;
    // A meaning without を gives npos, and `object` is then the whole meaning, which the test below
    // uses to tell the two cases apart.
    const Text object = meaning.substr(0, meaning.find(u'を')), old = sub(text, places.front());
    const bool isOwned =
        anew.find(u'の' + object) != Text::npos && anew.find(u"ことの" + object) == Text::npos;
    // 餌を与える has を与え in it, which is を and the new verb 与える without its last character. So the new
    // word is the old one without its object, and what is given would be lost.
    if (object == meaning)
        return !meaning.empty() && old.find(u'を' + meaning.substr(0, meaning.size() - 1)) != Text::npos;
    // An object stands before the verb, the old verb had none of its own, and the new one brings
    // one. That is allowed if the sentence made anew can tie the two by の, as in 音楽の音量を下げる.
    return text[static_cast<std::size_t>(places.front().start) - 1] == u'を' &&
           old.find(u'を') == Text::npos && !isOwned;
}

// ここに駐車する, but ここ駐車する: 一人で can only become 独りで.
bool losesParticle(const std::vector<Text>& pieces, const dictionary::Entry& meaning)
{
    // The adverb is compared in the form it would be written in. It counts as a noun if its
    // grammar is that of one and its last character is katakana or kanji: それから has the grammar,
    // perhaps, but ends with hiragana and stands alone.
    const Text word = adverbFrom(platform::fromUtf8(meaning.translation), meaning.grammar);
    const bool isNoun = (isOneOf(meaning.grammar, {"n", "pn", "adj-no", ""}) ||
                         (meaning.grammar == "vs" && !word.empty() && isKanji(word.back()))) && // 遅刻
                        !word.empty() &&
                        word.back() >= u'ァ'; // それから
    // The old piece ends with a particle or く that would go with it. A noun in its place would
    // have none, and neither would the same word without it: ここ for ここに.
    return meaning.wordClass == WordClass::Adverb && pieces.size() == 1 && pieces[0].size() > 1 &&
           Text(u"にでへく").find(pieces[0].back()) != Text::npos &&
           (isNoun || word + pieces[0].back() == pieces[0]);
}

// "tomorrow" stands alone, and "near future" doesn't; "where" asks, and "what extent" asks for something
// else.
bool standsAlone(const Text& text, const std::vector<Range>& places, const std::string& meaning)
{
    // Each of the first tests belongs to one old word and gives the answer for it. The rest is
    // about words of time, which stand in the sentence without a preposition.
    if (places.empty())
        return true;
    const std::string old = asciiLower(sub(text, places.front())),
                      first = meaning.substr(0, meaning.find(' '));
    if (old == "where")
        return first == old;
    if (old == "completely" && meaning == "all") // "forgot to call all"
        return false;
    if (old == "often") // "often played", but "well played"
        return !isOneOf(meaning, {"well", "nicely", "properly"});
    if (old == "ago")
        return isOneOf(meaning, {"before", "earlier", "back", "previously"});
    const std::vector<std::string> before =
        wordsOf(text.substr(0, static_cast<std::size_t>(places.front().start)));
    const auto isTimeAlone = [](const std::string& word) {
        return isOneOf(word, {"now", "today", "tomorrow", "tomorrow's", "yesterday", "tonight", "this",
                              "next", "last", "every", "these"});
    };
    // "this", "next" and the like count only with a word behind them, as in "next week"; alone
    // they belong to a noun. With a preposition before it the time has its tie already, and the
    // new word can use that.
    const bool isAlone = isTimeAlone(old.substr(0, old.find(' '))) && old != "this" && old != "these" &&
                         old != "next" && old != "last" && old != "every" &&
                         (before.empty() || !isPreposition(before.back()) || old.starts_with("tomorrow"));
    // "near future" would need "in the" before it. "near" is a preposition by itself, but not
    // here, so it is excluded, while "in the near future" passes by its first word.
    return !isAlone || isTimeAlone(first) || first.ends_with("ly") ||
           (isPreposition(first) && first != "near") ||
           isOneOf(first, {"just", "soon", "nowadays", "already", "yet", "then", "one", "right", "any"}) ||
           meaning.ends_with(" before") || meaning.ends_with(" after");
}

// Whether the English sentence is better with the new word put into it than made anew. That may say "the" for
// a thing that was "my" or "a" one, or see it otherwise ("by one week", "for one week"), which nobody asked
// for. It is needed where the new word takes another number, article or preposition. `next`: the word behind
// the new one; `isPhrase`: it is "go on", to which the "to" behind it doesn't belong.
bool isBetterInPlace(const Text& inPlace, const Text& anew, WordClass wordClass, const std::string& next,
                     bool isPhrase)
{
    std::vector<std::string> kept = wordsOf(inPlace), made = wordsOf(anew), lost, gained;
    std::ranges::sort(kept);
    std::ranges::sort(made);
    std::ranges::set_difference(kept, made, std::back_inserter(lost));
    std::ranges::set_difference(made, kept, std::back_inserter(gained));
    const auto isArticle = [](const std::string& word) { return isOneOf(word, {"a", "an"}); };
    const bool isKnownNow = std::ranges::find(gained, "the") != gained.end();
    const auto isOtherNumber = [&](const std::string& word) { // "bloom", "blooms"
        return isOneOf(word, {"is", "are", "was", "were", "has", "have", "do", "does", "this", "these",
                              "that", "those", "much", "many", "few", "little"}) ||
               std::ranges::any_of(gained, [&](const std::string& other) {
                   return other == word + "s" || other + "s" == word;
               });
    };
    // A plural that turned into a singular with "the" is taken out of both lists, so that it
    // doesn't count as a word lost and the gained "the" decides. After an erase the index steps
    // back and the loop steps forward again; at 0 it wraps and comes back to 0, as the type is
    // unsigned.
    if (wordClass == WordClass::Noun && isKnownNow) // "gave blossoms", not "the blossom"
        for (std::size_t i = 0; i < lost.size(); ++i)
            if (const auto single = std::ranges::find(gained, lost[i].substr(0, lost[i].size() - 1));
                lost[i].ends_with('s') && single != gained.end()) {
                gained.erase(single);
                lost.erase(lost.begin() + static_cast<std::ptrdiff_t>(i--));
            }
    const auto isPerson = [](const std::string& word) {
        return isOneOf(word, {"i", "you", "he", "she", "it", "we", "they", "me", "him", "us", "my", "his",
                              "your", "her", "our", "their", "theirs"});
    };
    // Words that just tie others together or point to somebody. If these are all that differs, the
    // two sentences say the same in another shape, and the cases below decide by which ones they
    // are.
    const auto isTie = [&](const std::string& word) {
        const std::vector<ClosedClass>& classes = closedClasses(word);
        return isPerson(word) || isArticle(word) || word == "the" ||
               std::ranges::find(classes, Tag::Preposition, &ClosedClass::tag) != classes.end();
    };
    const auto isOtherWord = [&](const std::string& word) { return !isTie(word) && !isOtherNumber(word); };
    const auto isNamed = [&](const std::string& word) { return word != "it" && isPerson(word); };
    // Read from the side of the sentence made anew: `losesPlace` is true if it dropped a
    // preposition. One that is the same as the word behind the new one is expected to change,
    // unless the new word is a phrase that needs it for itself.
    const bool losesArticle = std::ranges::any_of(lost, isArticle), isKnownInstead = isKnownNow,
               isNewInstead =
                   std::ranges::find(lost, "the") != lost.end() && std::ranges::any_of(gained, isArticle),
               losesPlace = std::ranges::any_of(lost,
                                                [&](const std::string&word) { // "in the train"
                                                    return isPreposition(word) && (word != next || isPhrase);
                                                }),
               changesAmount = std::ranges::find(lost, "by") != lost.end(),
               needsPreposition = std::ranges::any_of(gained, [&](const std::string&word) { // "inform me of"
                   return isTie(word) && !isPerson(word) && !isArticle(word) && word != "the";
               });
    switch (wordClass) {
    // An adverb asks nothing of the words around it, so any word that the sentence made anew
    // dropped is reason enough to keep the old text.
    case WordClass::Adverb:
        return !lost.empty();
    case WordClass::Noun:
    case WordClass::Adjective:
    case WordClass::AdjectivalNoun:
        if (wordClass != WordClass::Noun && std::ranges::find(gained, "it") != gained.end()) // who is drowsy
            return true;
        // "cheaper" has 7 letters, so it stays where the other has "more cheap"; "inexpensiver"
        // has 12, and the sentence with "more" is taken.
        if (std::ranges::find(gained, "more") != gained.end()) // never "inexpensiver", nor "more high"
            return std::ranges::any_of(lost, [&](const std::string& word) {
                constexpr std::size_t Longest = 8;
                return word.ends_with("er") && word.size() <= Longest;
            });
        if (std::ranges::find(gained, "and") != gained.end()) // "to a companion and the spring"
            return true;
        // The old text wins if the other lost a word that is no tie, if it says "the" without an
        // "a" gone, or if just ties were exchanged, as "for" for "by". If only "a" was lost, the
        // answer is false: the new noun takes no article, and the sentence made anew has that
        // right.
        return std::ranges::any_of(lost, isOtherWord) || (isKnownNow && !losesArticle) ||
               (lost.empty() && !gained.empty() && std::ranges::all_of(gained, isArticle)) || // "an aid"
               (!lost.empty() && std::ranges::all_of(lost, isTie) && std::ranges::all_of(gained, isTie) &&
                (!losesArticle || isKnownInstead));
    // An added preposition alone speaks for the sentence made anew: with "of" gained and nothing
    // lost, all the tests fail. Persons, articles or other words that come or go without such a
    // need speak for the old text.
    case WordClass::Verb:
        return changesAmount || // "transmit it to the doctor", though
               (std::ranges::find(gained, "it") != gained.end() &&
                std::ranges::find(gained, "to") == gained.end()) ||
               std::ranges::any_of(lost, isOtherWord) || // "affirm nobody standing" for "that nobody stands"
               std::ranges::any_of(gained, isOtherWord) ||
               (needsPreposition && losesPlace) || // "quarrel by it" for "argue about it"
               (!needsPreposition &&
                (isNewInstead || losesPlace || (losesArticle && isKnownInstead) ||
                 std::ranges::any_of(lost, isNamed) || std::ranges::any_of(gained, isPerson) ||
                 std::ranges::find(gained, "will") != gained.end()));
    // For other classes no rule is known, and the sentence made anew is taken.
    default:
        return false;
    }
}

// Such words tie others together. What a dictionary has for them in another class would leave those alone.
bool tiesWords(WordClass wordClass)
{
    return wordClass == WordClass::Auxiliary || wordClass == WordClass::Determiner ||
           wordClass == WordClass::Coordinator || wordClass == WordClass::Conjunction ||
           wordClass == WordClass::Preposition || wordClass == WordClass::Particle;
}

bool isSameKind(WordClass one, WordClass other)
{
    // The classes are numbered in groups of sixteen, and the group is what makes two of them
    // alike. A new class in WordClass has to get a number in the right group. Verbs and
    // auxiliaries are told apart from the rest on top of that.
    const auto kindOf = [](WordClass wordClass) { return int(wordClass) >> 4; };
    const auto isVerb = [](WordClass wordClass) {
        return wordClass == WordClass::Verb || wordClass == WordClass::Auxiliary;
    };
    return kindOf(one) == kindOf(other) && isVerb(one) == isVerb(other);
}

// Whether the words beside the one at this place are taken for what they were.
bool leavesOthers(const Translation& before, const Translation& after, Range place)
{
    // A word that the new sentence doesn't have, or whose source begins elsewhere, is passed over;
    // only one that is still there as something else, such as a noun that became a verb, gives
    // false.
    return std::ranges::all_of(before.words, [&](const Word& old) {
        const Word* now = old.source.empty() ? nullptr : wordAt(after, old.source.front());
        return !now || old.source.front() == place || isSameKind(old.wordClass, now->wordClass);
    });
}

// 車を返す, but 車を帰る. One can 道を渡る, though.
bool isWay(const std::string& verb)
{
    return isOneOf(verb, {"渡る", "通る", "歩く", "走る", "出る", "離れる", "越える", "超える", "過ぎる",
                          "登る", "上る", "下る", "曲がる", "降りる", "回る", "飛ぶ", "去る", "巡る"});
}

// 開く and 開ける: one of them is done to something, the other happens to it.
bool areRelated(const std::string& verb, const std::string& other)
{
    // A kanji has 3 bytes in UTF-8, and its first is above 0xE3, which kana begin with. So 開く and
    // 開ける are related by 開, while two verbs in kana are not, however alike. 閉じる is left out, as it
    // is used both ways.
    constexpr std::size_t Kanji = 3; // bytes
    return verb != other && verb != "閉じる" && verb.find("を") == verb.npos && verb.size() > Kanji &&
           verb.compare(0, Kanji, other, 0, Kanji) == 0 && static_cast<unsigned char>(verb[0]) > 0xE3;
}

std::string actionOf(const std::string& verb) // 変更 of 変更する
{
    constexpr std::string_view suru = "する";
    // する has 6 bytes, so 変更する with 12 leaves 変更, while 接する with 9 stays whole. What is left must
    // have at least two characters.
    constexpr std::size_t Shortest = 6; // bytes: 接する is a verb of its own
    return verb.ends_with(suru) && verb.size() >= suru.size() + Shortest
               ? verb.substr(0, verb.size() - suru.size())
               : verb;
}

// A dictionary may have the noun alone with a grammar that begins with "vs", or the verb with する
// written out; either is enough.
bool isAction(const dictionary::Entry& verb) // 議論, 移動する
{
    return verb.grammar.starts_with("vs") || actionOf(verb.translation) != verb.translation;
}

// 辞任 and 辞職
bool areLikeActions(const dictionary::Entry& one, const dictionary::Entry& other)
{
    // Both must be actions, and one kanji in common is enough: 辞 for 辞任 and 辞職. する is taken off
    // first, though it would not match, having no kanji.
    const Text first = platform::fromUtf8(actionOf(one.translation));
    return isAction(one) && isAction(other) &&
           std::ranges::any_of(platform::fromUtf8(actionOf(other.translation)),
                               [&](char16_t c) { return isKanji(c) && first.find(c) != Text::npos; });
}

// What a Japanese verb finds before it, up to the last comma and the last other verb
enum class Before { Nothing, Object, Clause };
Before standsBefore(const Text& text, int start, const Translation* translation)
{
    // In 本を読んで寝る, 寝る begins at 5 and the last を is at 1. If the translation has 読んで between them
    // as another verb, the を is its own, and 寝る has nothing. Without a translation that can't be
    // seen, and the answer is an object.
    const auto end = static_cast<std::size_t>(start);
    // The last mark or particle wins, so a comma behind を cuts the object off. と is a clause only
    // directly before the verb, as elsewhere it may just say "and".
    const std::size_t last = text.substr(0, end).find_last_of(u"、。？！をと");
    if (last == Text::npos || !(text[last] == u'を' || (text[last] == u'と' && last + 1 == end)))
        return Before::Nothing;
    const bool isOthers = translation && std::ranges::any_of(translation->words, [&](const Word& word) {
                              return word.wordClass == WordClass::Verb &&
                                     std::ranges::any_of(word.translation, [&](const Range& place) {
                                         return place.start > static_cast<int>(last) && place.end() <= start;
                                     });
                          });
    return isOthers ? Before::Nothing : text[last] == u'を' ? Before::Object : Before::Clause;
}

// 便全体 of "the whole flight" is no single word, as 年末 is.
bool isBesideWordOf(const std::optional<Translation>& translation, const Rewording::Present& present)
{
    // The places of a translation hold only for its own text, so the texts are compared first. The
    // word has to begin right where the first place ends and be longer than one character, as a
    // particle would be beside any noun. The caller makes sure that there is a place.
    return translation && translation->text == present.text &&
           std::ranges::any_of(translation->words, [&](const Word& word) {
               return std::ranges::any_of(word.translation, [&](const Range& place) {
                   return place.start == present.places.front().end() && place.length > 1;
               });
           });
}

bool hadObject(const Text& text, int verb)
{
    // No translation is given here, so an object that belongs to another verb in between counts
    // too.
    return standsBefore(text, verb, nullptr) == Before::Object;
}

// 会った in 会った店: such a verb has its object behind it, if any.
bool isBeforeNoun(const Translation& translation, Range verb)
{
    // The source is Japanese here and has no blanks, so a noun that the verb belongs to begins
    // exactly where the verb ends. objectOf gets this as `isRelative`.
    return std::ranges::any_of(translation.words, [&](const Word& word) {
        return !word.source.empty() && word.source.front().start == verb.end() &&
               (word.wordClass == WordClass::Noun || word.wordClass == WordClass::ProperNoun ||
                word.wordClass == WordClass::Pronoun);
    });
}

// "A lot of snow": "Plenty of snow"; "during the night": "during the middle of the night". What belongs to
// the old word there, the new one needs, too.
std::vector<Rewording::Edit> inPhrase(const Rewording::Present& present, const ChosenMeaning& wanted)
{
    // Gives edits where the old word is part of a fixed phrase, and nothing where the usual ways
    // will do. The places have the phrase as a whole, with words such as "during the" in it that
    // the new word doesn't replace.
    const auto isAmount = [&](const Range& each) {
        return asciiLower(sub(present.text, each)) == "a lot of"; // "There is a lot of snow"
    };
    const auto amount = std::ranges::find_if(present.places, isAmount);
    // With several places just "a lot of" is handled, as the others, such as "is", stay as they
    // are.
    if (present.places.size() != 1 && amount == present.places.end())
        return {};
    const Range place = amount == present.places.end() ? present.places.front() : *amount;
    const std::string old = asciiLower(sub(present.text, place));
    Text now = platform::fromUtf8(wanted.translation);
    if (old == "a lot of" && isOneOf(wanted.translation, {"lots", "plenty", "enough", "many", "numerous"})) {
        // "lots" and "plenty" need the "of" that goes away with the old phrase; "many" and the
        // others stand directly before the noun. So "A lot of snow" becomes "Plenty of snow",
        // where 32 is the distance from a small letter to its capital.
        if (isOneOf(wanted.translation, {"lots", "plenty"}))
            now += u" of";
        if (sub(present.text, place)[0] == u'A')
            now[0] = static_cast<char16_t>(now[0] - 32);
        return {{place, now}};
    }
    const std::vector<std::string> before =
        wordsOf(present.text.substr(0, static_cast<std::size_t>(place.start)));
    if (wanted.translation.starts_with("United ") && (before.empty() || before.back() != "the"))
        return {{place, (place.start == 0 ? u"The " : u"the ") + now}};
    constexpr std::string_view during = "during the ";
    if (old.starts_with(during) && wanted.translation.starts_with("all "))
        return {{place, now}};
    // A word that brings no preposition and no article can use the ones that are there. "all
    // night" needs neither, and the test above has replaced the whole phrase for it.
    const bool isTimeInstead = wanted.wordClass == WordClass::Noun && old.starts_with(during) &&
                               !isPreposition(wanted.translation.substr(0, wanted.translation.find(' '))) &&
                               !wanted.translation.starts_with("all ") &&
                               !wanted.translation.starts_with("the ");
    if (!isTimeInstead)
        return {};
    // "during the " has 11 characters, so of "during the night", with 16, the last 5 are replaced,
    // and the place begins 11 further on.
    const int kept = static_cast<int>(during.size());
    return {{{place.start + kept, place.length - kept}, now}};
}

// "the attached materials": "the appended materials", which dictionaries have as "appending"
Text asParticiple(const Rewording::Present& present, const std::string& meaning)
{
    // An empty text means that this case is not given. It needs a single place and a single word
    // in "ing".
    if (present.places.size() != 1 || !meaning.ends_with("ing") || meaning.find(' ') != meaning.npos)
        return {};
    const Range place = present.places.front();
    const std::vector<std::string> next = wordsBehind(present.text, std::size_t(place.end()));
    // A blank and a word of no closed class behind it are taken for the noun that the word belongs
    // to. Together with an old word in "ed" that makes it a quality, so the ing form goes back to
    // its lemma and from there to the participle: "appending", "append", "appended".
    const bool isBeforeNoun = place.end() < std::ssize(present.text) &&
                              present.text[std::size_t(place.end())] == u' ' && !next.empty() &&
                              closedClasses(next[0]).empty();
    if (!isBeforeNoun || !asciiLower(sub(present.text, place)).ends_with("ed"))
        return {};
    for (const EnglishReading& reading : readingsOf(meaning))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Ing)
            return platform::fromUtf8(inflect(reading.lemma, WordClass::Verb, EnglishForm::Participle));
    return {};
}

// "did" of "Where did it go?", "was" and "but" of "was closed, but"
bool isBesideWord(const Text& text, const Range& place)
{
    // The places of a word can also hold what the grammar put beside it: auxiliaries, conjunctions
    // and pronouns. wordItself and inSameForm pass over these to find the word that is to be
    // replaced.
    return isOneOf(asciiLower(sub(text, place)),
                   {"and",    "and then", "but",   "so",   "because", "when",  "if",    "although",
                    "though", "while",    "that",  "it",   "them",    "me",    "him",   "us",
                    "you",    "not",      "to",    "is",   "are",     "was",   "were",  "be",
                    "been",   "has",      "have",  "had",  "do",      "does",  "did",   "will",
                    "would",  "can",      "could", "must", "may",     "might", "should"});
}

// Of "was closed, but": "closed"
Range wordItself(const Text& text, const std::vector<Range>& places)
{
    // Of several pieces that are left, the one that ends last is taken, as the main verb comes
    // behind its auxiliaries. If all are such words, as for a plain "was", they are looked at
    // themselves. The places must not be empty, as max has no answer then.
    std::vector<Range> own;
    std::ranges::remove_copy_if(places, std::back_inserter(own),
                                [&](const Range& place) { return isBesideWord(text, place); });
    return std::ranges::max(own.empty() ? places : own, {}, &Range::end);
}

// Whether no word before a noun counts it: "those shoes", "an old song"
bool followsNoCount(const Text& text, const Range& noun)
{
    const std::vector<std::string> before = wordsOf(text.substr(0, static_cast<std::size_t>(noun.start)));
    const auto counts = [](const std::string& word) {
        return isOneOf(word, {"these", "those", "many", "few", "several"});
    };
    // For "an old song" the word before is "old" and the one before that "an", so the noun is
    // counted. "a little" is an amount and not a count. An article directly before the noun does
    // not matter here, as inSameForm takes it away for a noun that cannot be counted.
    const std::size_t size = before.size();
    return size == 0 || !(counts(before[size - 1]) || (size > 1 && before[size - 1] != "little" &&
                                                       isOneOf(before[size - 2], {"a", "an"})));
}

// What an English verb has as its object: "closed [the door]", "was [closed]"
enum class Object { None, Behind, Before };
Object objectOf(const Text& text, const std::vector<Range>& places, bool isRelative)
{
    // Decides by what is written around the verb. An object behind it goes before all else; a
    // passive, or a clause that belongs to a noun, has its object in front.
    const Range last = wordItself(text, places);
    const auto end = static_cast<std::size_t>(last.end());
    const std::vector<std::string> behind = wordsBehind(text, end),
                                   before = wordsOf(text.substr(0, static_cast<std::size_t>(last.start)));
    const bool ends = behind.empty() || (end < text.size() && text[end] != u' ');
    // "30 minutes ago" begins like an object, so whole times are excluded. "that" and the question
    // words begin a clause, which is an object as well, even though beginsNoObject holds some of
    // them for conjunctions.
    if (!ends && !isWholeTime(behind) &&
        (isOneOf(behind.front(), {"that", "how", "what", "why", "whether", "if"}) ||
         !beginsNoObject(behind.front())))
        return Object::Behind;
    const auto isBe = [](const Text& piece) {
        return isOneOf(asciiLower(piece), {"is", "are", "was", "were", "be", "been", "being"});
    };
    const std::vector<Text> pieces = piecesOf(text, places);
    // "was closed" is done to something: a form of "be" is among the pieces and the last word is
    // neither that nor an ing form. "was closing" is not.
    const bool isDone = std::ranges::any_of(pieces, isBe) && !isBe(sub(text, last)) &&
                        !asciiLower(sub(text, last)).ends_with("ing");
    constexpr std::size_t Near = 6;
    for (std::size_t i = before.size(); isRelative && i-- > 0 && before.size() - i < Near;)
        if (isOneOf(before[i], {"where", "when"}))
            return Object::None;
    return isDone || isRelative ? Object::Before : Object::None;
}

// Whether a noun stands alone behind what it belongs to: "took [medicine]", but "took this [medicine]"
bool standsBare(const Text& text, int noun)
{
    // Only the word directly before the noun matters. The verbs are compared by lemma, so "took"
    // is found as "take", while "this" is in neither list and the noun is not bare.
    const std::vector<std::string> before = wordsOf(text.substr(0, static_cast<std::size_t>(noun)));
    return !before.empty() &&
           (isOneOf(before.back(), {"of", "for", "with", "at", "after", "before", "during", "without", "me",
                                    "him", "us", "them", "you"}) ||
            std::ranges::any_of(readingsOf(before.back()), [](const EnglishReading& reading) {
                return isOneOf(reading.lemma,
                               {"take",     "eat",     "have",    "skip",     "make",   "prepare",
                                "buy",      "give",    "need",    "get",      "finish", "sell",
                                "bring",    "use",     "receive", "cook",     "serve",  "order",
                                "purchase", "swallow", "want",    "prescribe"});
            }));
}

// "put it to use", "entrust him with it": never directly before what it is done to
bool standsWithoutObject(const std::string& verb)
{
    return isOneOf(verb, {"put to use", "put to good use", "commit to memory", "get ready", "set free",
                          "entrust with", "provide with", "supply with", "present with", "furnish with",
                          "talk together", "work together", "live together", "show to", "show around"}) ||
           verb.ends_with(" above");
}

// "has not arrived yet", but "has not reached yet"
bool isAlwaysDoneToSomething(const std::string& verb)
{
    // `keepsObject` asks this where the old verb has no object in the text. The new one is then
    // allowed only if the sentence made anew gives it one.
    return isOneOf(verb, {"put to use", "put to good use",
                          "reach",      "touch",
                          "discuss",    "enter",
                          "mention",    "attend",
                          "contact",    "damage",
                          "resemble",   "oppose",
                          "visit",      "address",
                          "inform",     "await",
                          "describe",   "thank",
                          "require",    "affect",
                          "inhabit",    "purchase",
                          "raise",      "contain",
                          "ruin",       "ensure",
                          "obtain",     "receive",
                          "anticipate", "tell",
                          "take",       "cut",
                          "discourage", "disappoint",
                          "surprise",   "please",
                          "satisfy",    "exhaust",
                          "bore",       "excite",
                          "confuse",    "frighten",
                          "annoy",      "embarrass",
                          "expect",     "use",
                          "put",        "bring",
                          "make",       "get",
                          "find",       "lose"});
}

// "pray for your health", but "pray your health"
bool needsFor(const std::string& verb, const Text& text, int end)
{
    // With "pray" put into "[care about] your health", a noun follows directly and "for" is
    // missing. A blank has to stand at `end`, else the sentence stops there; the word behind must
    // begin a noun.
    const std::vector<std::string> next = wordsBehind(text, static_cast<std::size_t>(end));
    return isOneOf(verb, {"pray", "wish", "beg", "hope", "long", "plead", "yearn", "wait"}) &&
           !next.empty() && static_cast<std::size_t>(end) < text.size() &&
           text[static_cast<std::size_t>(end)] == u' ' &&
           isOneOf(next[0], {"the", "a", "an", "my", "your", "his", "her", "our", "their", "its", "this"});
}

bool hasVerb(const Translation& translation)
{
    // The verb must also have a place in the translated text. `reworded` compares two sentences by
    // this: one that had a verb and has none now was built wrongly around the new word.
    return std::ranges::any_of(translation.words, [](const Word& word) {
        return word.wordClass == WordClass::Verb && !word.translation.empty();
    });
}

} // namespace

std::vector<Text> Rewording::formsOf(const Choice& choice) const
{
    // `english` tells the language of the source, so with it set the meanings are Japanese.
    return english ? formsInJapanese(choice.entry) : formsInEnglish(choice.entry);
}

// What a Japanese word can be in a sentence. Dictionaries also have "-er", "the ... river" and what a
// particle is used for.
bool Rewording::isWord(const dictionary::Entry& entry)
{
    // Refuses entries that explain a word instead of giving one that can be put into a sentence.
    // Most tests go by the class, as what is a description for a noun can be right for a verb:
    // "one's " at the beginning is refused for all but verbs.
    const std::string_view text = entry.translation;
    // "get somebody to do something", "go out and away", "apply pressure from above the button"
    const bool isNoun = entry.wordClass == WordClass::Noun,
               isDescribed =
                   (!isNoun && entry.wordClass != WordClass::Interjection &&
                    (std::ranges::count(text, ' ') > 3 || text.find(" some") != text.npos ||
                     text.find(" and ") != text.npos)) ||
                   (isNoun && text.find(' ') != text.npos && // "borrowing money"
                    isOneOf(std::string(text.substr(0, text.find(' '))),
                            {"borrowing", "bearing", "putting", "getting", "making", "taking", "giving",
                             "having", "doing", "being", "becoming"})) ||
                   text.find(" or ") != text.npos || // "leave carelessly", "scene or setting"
                   (entry.wordClass == WordClass::Verb && text.find(' ') != text.npos &&
                    text.ends_with("ly")) ||
                   (entry.wordClass != WordClass::Verb && text.starts_with("one's ")) ||
                   (isNoun && (text.ends_with("'s") || text.starts_with("to "))) ||
                   (isNoun && std::ranges::count(text, ' ') > 1 && // "coming to fruition"
                    text.substr(0, text.find(' ')).ends_with("ing")) ||
                   text.ends_with('?') || text.ends_with(" one") || text.starts_with("used to ") ||
                   (entry.wordClass != WordClass::Verb && text.starts_with("being ")) ||
                   text.find(" your ") != text.npos || text.find('^') != text.npos ||
                   (entry.wordClass == WordClass::Verb &&
                    (isOneOf(std::string(text), {"handle-task", "enter-hospital"}) ||
                     std::ranges::count(text, '-') > 1)) ||
                   text.ends_with(" marker") || text.starts_with("feeling ") ||
                   (isNoun && (text.starts_with("those ") ||
                               (isDigit(static_cast<unsigned char>(text[0])) && text.ends_with('s')))) ||
                   text.ends_with(" to do") ||
                   (entry.wordClass == WordClass::Verb && // 提案, 説明: no verbs, or others
                    isOneOf(std::string(text), {"proposition", "exposit", "patronage", "closure",
                                                "lay-off-staff", "trial", "fixture"})) ||
                   (isNoun && isOneOf(entry.headword, {"接続", "乗り換え", "乗換", "乗り継ぎ"}) &&
                    text.starts_with("changing ")) ||
                   (entry.wordClass == WordClass::Verb && text == "notice" && // 通知する
                    isOneOf(entry.headword, {"通知", "知らせ", "お知らせ", "告知", "予告", "通達", "通知する",
                                             "お知らせする", "知らせる"})) ||
                   (isNoun && text.ends_with(" after") && text.find("ing ") != text.npos) ||
                   text.find("usu.") != text.npos || text.find("esp.") != text.npos ||
                   isOneOf(std::string(text), {"english", "japanese", "chinese", "p.m.", "a.m.", "advices",
                                               "informations", "furnitures"});
    // Entries that describe something are out before the particles are looked at, so the tests
    // below need to know only about open ends and explanations.
    if (isDescribed)
        return false;
    const auto begins = [&](std::string_view start) { return text.starts_with(start); };
    const auto ends = [&](std::string_view end) { return text.ends_with(end); };
    const bool isExplained = entry.wordClass == WordClass::Particle &&
                             (begins("adds ") || begins("used ") || begins("indicates ") ||
                              begins("expresses ") || begins("emphasi") || begins("marks "));
    // A noun such as "desire for" waits for something behind it, which the sentence would not
    // have. Verbs may end with a preposition, as isLeftAlone and others see to what follows.
    const bool isOpen = entry.wordClass == WordClass::Noun && (ends(" for") || ends(" to") || ends(" with"));
    // For a particle a single word must be one of the closed classes; a phrase of several words is
    // let through.
    const bool isNoParticle = // か is no "hmm" in a sentence
        entry.wordClass == WordClass::Particle && text.find(' ') == text.npos &&
        closedClasses(entry.translation).empty();
    return !begins("-") && !ends("-") && text.find("...") == text.npos && !isExplained && !isOpen &&
           !isNoParticle;
}

// Dictionaries also have "=" for a word that they cannot translate.
bool Rewording::isJapaneseWord(const dictionary::Entry& entry)
{
    const bool isStrange = entry.translation.find("！") != std::string::npos || // いいね！する
                           (entry.wordClass == WordClass::Noun && entry.translation == "ため") ||
                           (entry.wordClass == WordClass::Adjective &&
                            isOneOf(entry.translation, {"よほど", "よっぽど", "多分"}));
    // One byte that is a letter, a digit or above 0x7F is enough. Kana and kanji consist of the
    // latter in UTF-8, so a meaning that is just "=" or other signs has none and is refused.
    return !isStrange && std::ranges::any_of(entry.translation, [](char c) {
        return static_cast<unsigned char>(c) > 0x7F || isDigit(static_cast<unsigned char>(c)) ||
               isLetter(static_cast<unsigned char>(c));
    });
}

// ローマ beside ローマの: as an adjective it would be ローマな.
bool Rewording::isNameOfRegion(const dictionary::Entry& entry, const std::vector<Choice>& all)
{
    // The adjective without grammar is dropped only if the same word with の is among the choices,
    // so the region itself can still be chosen.
    return entry.wordClass == WordClass::Adjective && entry.grammar.empty() &&
           std::ranges::any_of(
               all, [&](const Choice& other) { return other.entry.translation == entry.translation + "の"; });
}

// "River" beside "river"
bool Rewording::isNameOfAnother(const dictionary::Entry& entry, const std::vector<Choice>& all)
{
    // Compares with the first letter made small and the rest left alone. A single letter is no
    // name, and a word without a capital in front can't be one either; both give false.
    std::string plain = entry.translation;
    if (plain.size() < 2 || plain[0] < 'A' || plain[0] > 'Z')
        return false;
    plain[0] = static_cast<char>(plain[0] + ('a' - 'A'));
    return std::ranges::any_of(all, [&](const Choice& other) { return other.entry.translation == plain; });
}

bool Rewording::needsObject(const dictionary::Entry& verb) const
{
    const std::string& word = verb.translation;
    // A Japanese verb that begins with kana has 0xE3 as its first byte. Such a spelling can stand
    // for several verbs, so the lexicon, which knows words by their spelling, is not asked and the
    // grammar has to say it.
    const bool isUncertain = // of 閉じる both are true, and つく stands for many verbs
        english && !isAction(verb) && (word == "閉じる" || static_cast<unsigned char>(word[0]) <= 0xE3);
    if (isUncertain)
        return verb.grammar.ends_with(",vt");
    // The grammar goes before the lexicon: ",vt" gives true, ",vi" false, and only without either
    // is the lexicon asked, for 変更 in the case of 変更する and with "to " in front of an English verb.
    return verb.grammar.ends_with(",vt") ||
           (!verb.grammar.ends_with(",vi") &&
            lexicon.has(Lexicon::NeedsObject, english ? actionOf(word) : "to " + word));
}

bool Rewording::hasNoObject(const dictionary::Entry& verb) const
{
    // Not the contrary of needsObject: both can be false, for a verb that can go either way or of
    // which nothing is known. The tests stand in the order of their weight, and the first that
    // applies decides.
    const std::string& word = verb.translation;
    if (english && word == "開く") // ドアが, and 支店を
        return false;
    if (english && // 味がする, 原因となる
        (word.ends_with("がする") || word.ends_with("となる") || word.ends_with("になる") ||
         word.ends_with("くなる") || word.ends_with("よろしく伝える")))
        return true;
    // For verbs in する the lexicon decides alone, and the grammar of the entry is not looked at.
    if (english && actionOf(word) != word) // 停止する is both, whatever dictionaries say
        return lexicon.has(Lexicon::HasNoObject, actionOf(word));
    const std::size_t subject = english ? word.find("が") : std::string::npos; // 音がする, but 召し上がる
    // が and two more characters make 9 bytes. In 音がする it begins at 3, and 3 + 9 is the size of 12,
    // so 音 is its subject. In 召し上がる it begins at 9, and 18 is more than the 15 there are: that が
    // is part of the verb.
    constexpr std::size_t ToEnding = 9;                                        // bytes
    if (english && word.ends_with("に行く"))
        return true; // 嫁に行く
    return verb.grammar.ends_with(",vi") ||
           (subject != std::string::npos && subject + ToEnding <= word.size()) ||
           (!verb.grammar.ends_with(",vt") &&
            lexicon.has(Lexicon::HasNoObject, english ? actionOf(word) : word));
}

// 煮える happens to what somebody 煮る.
bool Rewording::isWhatBecomesOfThings(const dictionary::Entry& verb) const
{
    // Each pair has the ending of a verb for what happens and that of the verb for what is done.
    // One ending can stand in several pairs, and all of them are tried: 煮える gives 煮る by the first,
    // and 戻る gives 戻す by る and す.
    static constexpr std::pair<std::string_view, std::string_view> ends[] = {
        {"える", "る"}, {"える", "う"},   {"ける", "く"},  {"ける", "ける"}, {"げる", "ぐ"},
        {"せる", "す"}, {"てる", "つ"},   {"れる", "す"},  {"びる", "ばす"}, {"る", "す"},
        {"く", "かす"}, {"く", "ける"},   {"む", "める"},  {"べる", "ぶ"},   {"める", "む"},
        {"れる", "る"}, {"まる", "める"}, {"がる", "げる"}};
    const std::string& word = verb.translation;
    // It is the other verb that is looked up: only if the lexicon says that it needs an object is
    // the pair believed. 見える would lead to 見る, but things that look old are not made so by it.
    return word != "見える" && !isAction(verb) && std::ranges::any_of(ends, [&](const auto& end) {
               return word.size() > end.first.size() && word.ends_with(end.first) &&
                      lexicon.has(Lexicon::NeedsObject,
                                  word.substr(0, word.size() - end.first.size()) + std::string(end.second));
           });
}

// 保証金が返される can become 保証金が戻る, when nobody is said to do it.
bool Rewording::happensInstead(const Translation& after, Range place, const dictionary::Entry& verb) const
{
    // The sentence made anew has to use the verb plainly. For 戻る it must have neither its passive
    // nor its potential form, and によって would name somebody who does it, whom such a verb cannot
    // have.
    const Word* now = wordAt(after, place);
    const Predicate deed = Predicate::of(platform::fromUtf8(verb.translation), verb.grammar);
    return now && !now->translation.empty() && isWhatBecomesOfThings(verb) &&
           shows(after, {place, verb.wordClass, verb.translation}) &&
           after.text.find(deed.passive().stemForm()) == Text::npos &&
           after.text.find(deed.potential().stemForm()) == Text::npos &&
           after.text.find(u"によって") == Text::npos;
}

// Whether the new verb can have what the old one has: 言語を変更する, but 言語を変わる; 店が開く, but
// 店が開ける; "left the room", but "appeared the room"; "lives in it", but "inhabits in it".
bool Rewording::keepsObject(const Present& present, const std::optional<Translation>& before,
                            const std::optional<Translation>& after, Range place,
                            const dictionary::Entry& old, const dictionary::Entry& meaning) const
{
    if (meaning.wordClass != WordClass::Verb || present.places.empty())
        return true;
    // Four answers rather than two, as a verb can be unknown to the lexicon. The tests below
    // mostly ask for a change: the new verb can have no object while the old one could. A verb in
    // す counts as one that needs an object unless its grammar says otherwise.
    const bool neededIt = needsObject(old),
               needsIt = needsObject(meaning) ||
                         (meaning.translation.ends_with("す") && !meaning.grammar.ends_with(",vi")), // 回す
        hadNone = hasNoObject(old), hasNone = hasNoObject(meaning);
    if (!english) {
        if (meaning.translation == "search" && old.translation.ends_with(" for")) // "search a secretary"
            return false;
        if (meaning.translation == "discuss" && old.translation == "consult") // "discussed the doctor"
            return false;
        // "listen" for "listen to" would leave what follows without its preposition, or a question
        // word without its tie.
        if (hasNone && isOneOf(old.translation, {meaning.translation + " to", meaning.translation + " for",
                                                 meaning.translation + " at"})) // "What do you listen?"
            return false;
        switch (objectOf(present.text, present.places, before && isBeforeNoun(*before, place))) {
        case Object::None:
            // Nothing in the old text could be the object. If the new verb wants one, the sentence
            // made anew must have found it and put it behind the verb.
            if ((needsIt && !neededIt) || isAlwaysDoneToSomething(meaning.translation)) {
                // "waited for the bus": "anticipated the bus"
                const Word* now = after ? wordAt(*after, place) : nullptr;
                return now && !now->translation.empty() &&
                       objectOf(after->text, now->translation, false) == Object::Behind;
            }
            return true;
        case Object::Behind:
            if (isClosedPhrase(meaning.translation) && !meaning.translation.starts_with("be ") &&
                !isPreposition(meaning.translation.substr(meaning.translation.rfind(' ') + 1)))
                return false;                              // "placed an order the book"
            if (meaning.translation.starts_with("let ") || // "let cool the soup", "left carelessly the key"
                (meaning.translation.find(' ') != std::string::npos && meaning.translation.ends_with("ly")))
                return false;
            // An object is there, so the new verb must be able to have one. If the old one was
            // held to have none, too, what looks like an object is probably something else, and
            // that is no reason to refuse.
            return (!hasNone || hadNone) && !standsWithoutObject(meaning.translation);
        default: // "the umbrella that I borrowed", but "that I had a loan"
            return (!hasNone || hadNone) && !meaning.translation.ends_with(" with") &&
                   !(isClosedPhrase(meaning.translation) && !meaning.translation.starts_with("be ") &&
                     !isPreposition(meaning.translation.substr(meaning.translation.rfind(' ') + 1)));
        }
    }
    // From here on the text is Japanese, where the object stands before the verb and particles
    // show it. `rest` begins with the verb and has its endings.
    const Text rest = present.text.substr(static_cast<std::size_t>(present.places.front().start));
    const bool isWanted = // 料理してください, 料理することができる, but 煮えてください
        std::ranges::any_of(
            std::initializer_list<std::u16string_view>{u"ください", u"こと", u"でき", u"たい", u"ため"},
            [&](std::u16string_view word) {
                // The window grows with the word, so each may begin up to 6 characters behind the
                // start of the verb. In 料理してください it begins at 4.
                constexpr std::size_t Near = 6; // characters
                return rest.substr(0, Near + word.size()).find(word) != Text::npos;
            });
    if (meaning.translation == "ある" &&
        !isOneOf(old.translation, {"いる", "存在する", "位置する", "起こる"}))
        return false;
    const int start = present.places.front().start, end = present.places.back().end();
    // The stem of the passive is compared at the start of the verb: for 返す it is 返され, which 返される
    // begins with. The thing is then the subject, and a verb that needs no object might still say
    // what happens to it; `happensInstead` sees to that.
    const Text done = Predicate::of(platform::fromUtf8(old.translation), old.grammar).passive().stemForm();
    const bool wasDone = present.text.compare(static_cast<std::size_t>(start), done.size(), done) == 0;
    const VerbUse use = useOfVerb(present.source, place);
    if (hasNone && !hadNone && (wasDone || use == VerbUse::Passive)) // 期限が延長された, but 期限が伸びられた
        return after && happensInstead(*after, place, meaning);
    // The places of `before` hold only if its text is the one at hand. `isRelative` is true if
    // katakana or kanji follows the verb directly: in 会った店 it belongs to that noun, which can then
    // be its object.
    const bool isOurs = before && before->text == present.text,
               isRelative = end < static_cast<int>(present.text.size()) &&
                            present.text[static_cast<std::size_t>(end)] >= u'ァ',
               areTwins = areRelated(meaning.translation, old.translation);
    const bool isByPeople = isDoneByPeople(present.source, place, [this](const std::string& noun) {
        return lexicon.has(Lexicon::IsPerson, noun);
    });
    if (use == VerbUse::WithObject && hasNone && !hadNone && isAction(old) && !isWay(meaning.translation) &&
        !isAction(meaning)) // 店に返品する, but 店に戻る
        return false;
    // A verb that is always done to something needs somebody who does it. An old verb in する could
    // be said of the thing itself; if the source names no person there, the new one would make the
    // thing do it.
    const bool isByItself = // ヘッドセットが接続する, but ヘッドセットがつなぐ
        meaning.grammar.ends_with(",vt") && !isAction(meaning) && isAction(old) && !isByPeople;
    // Only for verbs that have no object in the source, no passive form and no を before them in
    // the text. Like actions such as 辞任 and 辞職 are let through, whatever is known of their
    // objects.
    if (use == VerbUse::Alone && !wasDone && !hadObject(present.text, start) &&
        ((needsIt && !neededIt && !areLikeActions(old, meaning)) || isByItself ||
         (hasNone && !hadNone && isAction(old) && isWhatBecomesOfThings(meaning) && isByPeople)))
        return false; // 立つ必要がある, but 置く必要がある; 料理する, but 煮える
    const char16_t characterBefore = start > 0 ? present.text[static_cast<std::size_t>(start) - 1] : u'\0';
    switch (standsBefore(present.text, start, isOurs ? &*before : nullptr)) {
    // を stands before the verb and belongs to it. So the new verb must be able to follow を, either
    // with an object or, as 渡る in 道を渡る, with a way.
    case Before::Object:
        if (meaning.translation.find("を") != std::string::npos && characterBefore != u'を')
            return false; // 方法を私に教える, but 方法に私に教鞭をとる
        // If the sentence made anew has fewer を than the old one, the engine gave the verb another
        // particle, and it doesn't need to follow を.
        if (hasNone && after && meaning.translation.find("が") == std::string::npos && // カチッと音がする
            actionOf(meaning.translation) != meaning.translation &&
            std::ranges::count(after->text, u'を') < std::ranges::count(present.text, u'を'))
            return true; // 返品に同意する
        return (!hasNone || (hadNone && isWay(old.translation)) ||
                (isWay(meaning.translation) && !areTwins && characterBefore == u'を' && // 鍵を机に出る
                 !isOneOf(old.translation, {"置き忘れる", "忘れる", "残す", "預ける", "置く", "任せる"})));
    case Before::Clause:
        // A clause with と is what is said or thought. A verb that has no object can still follow
        // if the old one did not need any, or if it was 知る.
        return !hasNone || !neededIt || old.translation == "知る";
    default:
        if (old.translation == "かかる" || old.translation == "掛かる") // 三時間かかる
            return isOneOf(meaning.translation, {"かかる", "掛かる", "要する"});
        // No object is written, but the old verb needs one, so it is merely left out. A verb that
        // can't have any would say something else, and just one with 食 in it, as 食事をする for 食べる,
        // keeps the sense.
        if (hasNone && neededIt && // 食べる can become 食事をする, though, and 開始する 始まる
            (actionOf(old.translation) == old.translation ||
             (!isAction(meaning) && !isOneOf(meaning.translation, {"答える", "応える"}) && isWanted)))
            return !isRelative && meaning.translation.find("食") != std::string::npos;
        if (old.translation.find("を") != std::string::npos && needsIt && // 手紙を書く, but 著す
            meaning.translation.find("を") == std::string::npos) {
            // The object was inside the old verb, as 手紙 in 手紙を書く. The new one has none and needs
            // one, so the sentence made anew must have put it before the verb.
            const Word* now = after ? wordAt(*after, place) : nullptr;
            return now && !now->translation.empty() &&
                   standsBefore(after->text, now->translation.front().start, nullptr) == Before::Object;
        }
        // What is left is refused only if the new verb needs an object, the old one did not, and
        // they are a pair like 開く and 開ける or the old one could have none at all.
        return isRelative || !needsIt || neededIt || !(areTwins || (hadNone && !isAction(meaning)));
    }
}

// "in a dark place" can become "at a dark place", but not "when a dark place", nor "this plan" "past plan".
bool Rewording::fits(const Choice& choice, const Present& present) const
{
    if (!english && !present.places.empty()) { // "at 10 hour", "100 years above-mentioned"
        const std::string now = asciiLower(sub(present.text, present.places.front()));
        // The hour and "or ..." are replaced just by their like, as they stand behind a number or
        // another word that needs them.
        if (now == "o'clock" || now.starts_with("or "))
            return choice.entry.translation == now ||
                   (now != "o'clock" && choice.entry.translation.starts_with("or "));
    }
    // Only determiners and particles are sorted out here, and only in English. Other words are
    // judged later by `reworded`, which can look at the whole sentence.
    const bool isDeterminer = present.wordClass == WordClass::Determiner;
    if (english || !(isDeterminer || present.wordClass == WordClass::Particle) || present.places.empty())
        return true;
    const auto isOfClass = [&](const std::string& word) {
        const std::vector<ClosedClass>& classes = closedClasses(word);
        return std::ranges::any_of(classes, [&](const ClosedClass& known) {
            return known.tag == (isDeterminer ? Tag::Determiner : Tag::Preposition);
        });
    };
    // If what is written is not of the class itself, nothing can be expected of the new word, and
    // it is let through. Else a preposition goes for a preposition and a determiner for a
    // determiner.
    return !isOfClass(asciiLower(sub(present.text, present.places.front()))) ||
           isOfClass(choice.entry.translation);
}

const Choice* Rewording::find(const ChosenMeaning& wanted) const
{
    // The place is not compared, so a meaning can be looked up with any. The pointer leads into
    // `meanings`; it is null for a translation that has no entry of this class there, and callers
    // have to test for that.
    const auto found = std::ranges::find_if(meanings, [&](const Choice& choice) {
        return choice.entry.translation == wanted.translation && choice.entry.wordClass == wanted.wordClass;
    });
    return found == meanings.end() ? nullptr : &*found;
}

bool Rewording::shows(const Translation& translation, const ChosenMeaning& wanted) const
{
    // Asks whether the engine really used the wanted word at the place, in whatever form. Without
    // a word there, an entry for it or a place in the text, the answer is false.
    const Word* word = wordAt(translation, wanted.place);
    const Choice* choice = find(wanted);
    if (!word || !choice || word->translation.empty())
        return false;
    std::vector<Text> forms = formsOf(*choice);
    if (!english &&
        (wanted.wordClass == WordClass::Adjective || wanted.wordClass == WordClass::AdjectivalNoun))
        forms.push_back(je::adverbOf({platform::fromUtf8(wanted.translation)}).pieces.text()); // 強く
    // The pronoun is a copy, as adding to the list may move its elements while the new forms are
    // made from it.
    if (const Text pronoun = forms.front();
        !english && je::isPersonalPronoun(pronoun)) { // "him" is "he", too
        forms.push_back(je::objectOf(pronoun));
        forms.push_back(je::possessiveOf(pronoun));
    }
    if (!english && wanted.wordClass == WordClass::Verb) {
        static constexpr std::u16string_view ends[] = {u" to", u" of", u" for", u" with", u" in"},
                                             be = u"be ";
        // The number of forms is taken before the loop, as the loop itself adds to them; else the
        // shortened ones would be gone through as well.
        for (std::size_t form = 0, all = forms.size(); form < all; ++form)
            for (const std::u16string_view end : ends)
                if (forms[form].ends_with(end)) // "look forward", with nothing to look to
                    forms.push_back(forms[form].substr(0, forms[form].size() - end.size()));
        if (forms.front().starts_with(be)) // "were you aware of it"
            forms.push_back(forms.front().substr(be.size()));
    }
    // For Japanese the common beginning of the forms is enough, as the text may have endings that
    // are not in the list. する has none in common, and its forms are looked for one by one.
    const Text stem = english ? stemOf(forms) : Text();
    if (!stem.empty())
        return std::ranges::any_of(piecesOf(translation.text, word->translation),
                                   [&](const Text& piece) { return piece.find(stem) != Text::npos; });
    Text all;
    // English pieces are joined by blanks, so that a phrase whose words were translated as
    // separate pieces can be found as one; Japanese has none between words.
    for (const Text& piece : piecesOf(translation.text, word->translation))
        all += (all.empty() || english ? u"" : u" ") + piece;
    return std::ranges::any_of(forms, [&](const Text& form) {
        return placeOf(form, all) != Text::npos || (!english && isSplitIn(form, all));
    });
}

// The form that the verb has in the translation. Nothing where it stands there in pieces.
Text Rewording::formIn(const Translation& translation, const ChosenMeaning& wanted) const
{
    const Word* word = wordAt(translation, wanted.place);
    const Choice* choice = find(wanted);
    if (!word || !choice)
        return {};
    const std::vector<Text> forms = formsOf(*choice);
    // The comparison is made in small letters, but the piece is returned as it is written, with
    // its capital if it has one. It must be a form as a whole: one with an auxiliary in the same
    // piece gives nothing.
    for (const Text& piece : piecesOf(translation.text, word->translation))
        if (std::ranges::find(forms, platform::fromUtf8(asciiLower(piece))) != forms.end())
            return piece;
    return {};
}

// "My wife is tired": "my wife gets tired"; "the order is confirmed": "the order settles". "You are charged
// the penalty" stays what is done to you, though.
bool Rewording::happensByItself(const Present& present, const Translation& after,
                                const ChosenMeaning& wanted) const
{
    const Word* now = wordAt(after, wanted.place);
    if (!now || now->translation.empty())
        return false;
    // The "be" may stand before the place or be the beginning of it, so both are looked at.
    const auto isDone = [](const Text& text, const std::vector<Range>& places) {
        const Range verb = wordItself(text, places);
        const std::string own = asciiLower(sub(text, verb));
        return followsBe(text, static_cast<std::size_t>(verb.start)) || own.starts_with("is ") ||
               own.starts_with("are ") || own.starts_with("was ") || own.starts_with("were ") ||
               own.starts_with("be ");
    };
    // True if the old text says what is done to a thing and the new one, without a passive and
    // without an object, what happens. The new sentence is then taken whole, as the "be" has to
    // go.
    return isDone(present.text, present.places) && !isDone(after.text, now->translation) &&
           objectOf(after.text, now->translation, false) != Object::Behind;
}

// "He" as "boyfriend": what is his stays his.
std::vector<Rewording::Edit> Rewording::asNoun(const Present& present, const ChosenMeaning& wanted) const
{
    const std::vector<Text> pieces = piecesOf(present.text, present.places);
    if (english || wanted.wordClass != WordClass::Noun || pieces.size() != 1)
        return {};
    const std::string old = asciiLower(pieces[0]);
    const std::vector<std::string> behind =
        wordsBehind(present.text, static_cast<std::size_t>(present.places[0].end()));
    const auto end = static_cast<std::size_t>(present.places[0].end());
    // "her" can be "she" or "his": it owns something if a word follows it directly that is no
    // preposition. "her car" becomes "the boyfriend's car", while "saw her in town" gets no "'s".
    const bool isOwner = old == "his" || (old == "her" && !behind.empty() && !isPreposition(behind[0]) &&
                                          end < present.text.size() && present.text[end] == u' ');
    if (!isOneOf(old, {"he", "she", "him", "his", "her"}))
        return {};
    Text noun = (pieces[0][0] < u'a' ? u"The " : u"the ") + platform::fromUtf8(wanted.translation);
    return {{present.places[0], isOwner ? noun + u"'s" : noun}};
}

// Whether the sentence can do with another word here and nothing else changed.
bool Rewording::canStandAlone(const Present& present) const
{
    const std::vector<Text> pieces = piecesOf(present.text, present.places);
    // In Japanese a word that ties others can be exchanged only as one piece of more than two
    // characters, as a short particle has no sense of its own that could be replaced.
    if (english)
        return !tiesWords(present.wordClass) || (pieces.size() == 1 && pieces[0].size() > 2);
    if (present.wordClass == WordClass::Verb && pieces.size() > 1) // "when" and "reduce" of 減らすと
        return true;
    // In English a preposition or conjunction among the pieces belongs to the old word and might
    // not suit the new one. So only words that tie others themselves may have such a piece,
    // besides the verbs above.
    return tiesWords(present.wordClass) || std::ranges::none_of(pieces, [](const Text& piece) {
               return std::ranges::any_of(closedClasses(asciiLower(piece)), [](const ClosedClass& known) {
                   return known.tag == Tag::Preposition || known.tag == Tag::Subordinator;
               });
           });
}

// Finds out what the choice changes in the engine's own sentences and does the same in the text at
// hand, which may have been changed elsewhere. Gives an empty list if the word can't be put in by
// its form either.
std::vector<Rewording::Edit> Rewording::editsFor(const Present& present,
                                                 const std::optional<Translation>& before,
                                                 const std::optional<Translation>& after,
                                                 const ChosenMeaning& wanted) const
{
    // The sentence made anew has the word in the same form, if nothing else differs there.
    const Word *old = before ? wordAt(*before, wanted.place) : nullptr,
               *now = after && shows(*after, wanted) ? wordAt(*after, wanted.place) : nullptr;
    // The pieces are paired by number, so there have to be equally many in all three texts, and
    // those of the old sentence must read as those at hand.
    if (old && now && now->translation.size() == old->translation.size() &&
        old->translation.size() == present.places.size() &&
        piecesOf(before->text, old->translation) == piecesOf(present.text, present.places)) {
        const std::vector<Text> pieces = piecesOf(after->text, now->translation);
        std::vector<Edit> inBefore, inPresent;
        for (std::size_t i = 0; i < pieces.size(); ++i) {
            const Text own = sub(present.text, present.places[i]);
            const bool isPerson = // "help me", but "assist it"
                isOneOf(asciiLower(own), {"me", "you", "him", "her", "us", "them"});
            // Two lists are made: one for the old sentence, to see whether these pieces are all
            // that differs, and one for the text at hand. A pronoun among the pieces keeps its
            // wording in the second.
            inBefore.push_back({old->translation[i], pieces[i]});
            inPresent.push_back({present.places[i], isPerson ? own : pieces[i]});
        }
        // Only if the old sentence with the new pieces is letter for letter the new one are the
        // pieces enough. Else something outside them changed, too, and the form is taken from the
        // meaning instead.
        if (edited(before->text, lastFirst(std::move(inBefore))) == after->text)
            return lastFirst(std::move(inPresent));
    }
    return inSameForm(present, wanted);
}

namespace {

// How much of the old quality ties it to what follows, as the new one does not by itself
int ownPreposition(const Text& old, const Text& now)
{
    // For "good at" and "skillful" the result is 7 - 4, that is 3: " at" stays in the text behind
    // the new word. If the new one ends with a preposition itself, or the old one with none, the
    // whole is replaced and the result is 0.
    const std::size_t blank = old.rfind(u' ');
    const auto endsWithPreposition = [](const Text& words) {
        const std::size_t last = words.rfind(u' ');
        return last != Text::npos && isPreposition(platform::toUtf8(words.substr(last + 1)));
    };
    return endsWithPreposition(old) && !endsWithPreposition(now) ? static_cast<int>(old.size() - blank) : 0;
}

} // namespace

// By the forms of the meaning that the text has now. A form may go on behind the word's own piece: the られる
// of 終えられる belongs to "be", and 完了される has れる.
std::vector<Rewording::Edit> Rewording::inSameForm(const Present& present, const ChosenMeaning& wanted) const
{
    // Goes through all forms of the known meanings, finds the longest that the text has at one of
    // the places, and takes the form of the new word with the same index: the past for the past,
    // the stem for the stem. The result is empty if none is found.
    const Choice* choice = find(wanted);
    const bool isClosed = !english && wanted.wordClass == WordClass::Verb &&
                          isClosedPhrase(wanted.translation); // "the placed an order product"
    if (!choice || isClosed || !canStandAlone(present) || !isSameKind(present.wordClass, wanted.wordClass))
        return {};
    const auto isExistence = [](const std::string& verb) {
        return isOneOf(verb, {"be", "have", "exist", "live"});
    };
    // If some place holds more than an auxiliary or a pronoun, these are passed over below, so
    // that "did" in "did it go" is not taken for the verb.
    const bool hasOwnPiece = !english && choice->entry.wordClass == WordClass::Verb &&
                             std::ranges::any_of(present.places, [&](const Range& place) {
                                 return !isBesideWord(present.text, place);
                             });
    // These two numbers follow the order in formsInJapanese: of each seven forms, the one with
    // index 6 is the stem. They must change together.
    constexpr std::size_t FormsOfEach = 7, StemForm = 6; // of formsInJapanese
    const std::vector<Text> forms = formsOf(*choice);
    Edit best;
    std::size_t bestForm = 0; // 育てる is a form of itself rather than what one can do with 育つ
    for (const Choice& known : meanings) {
        // "be" and "have" make their questions and denials otherwise than other verbs: "does not
        // have it" and "is not in it". A form put in by index would leave the wrong auxiliary
        // beside it, so such pairs are not compared.
        const bool changesParts =
            !english && known.entry.wordClass == WordClass::Verb && // "does not have it"
            known.entry.translation != wanted.translation &&
            (isExistence(known.entry.translation) || isExistence(wanted.translation) ||
             known.entry.translation.starts_with("be ") != wanted.translation.starts_with("be "));
        // Only lists of the same class have the same order; with another class index 2 would mean
        // something else. An empty list makes the loop below pass over the meaning.
        const std::vector<Text> oldForms = known.entry.wordClass == choice->entry.wordClass && !changesParts
                                               ? formsOf(known)
                                               : std::vector<Text>();
        for (std::size_t i = 0; i < std::min(oldForms.size(), forms.size()); ++i)
            for (const Range& place : present.places) {
                if (hasOwnPiece && isBesideWord(present.text, place)) // "Where did it go?"
                    continue;
                // In Japanese the search goes to the end of the text, since an ending may reach
                // beyond the place, but the form must begin exactly where the place does.
                const Text piece =
                    english ? present.text.substr(std::size_t(place.start)) : sub(present.text, place);
                const std::size_t at = placeOf(oldForms[i], piece);
                const int length = static_cast<int>(oldForms[i].size());
                const bool isPart =
                    !english && length < place.length &&
                    isSameKind(known.entry.wordClass, WordClass::Noun); // "years" of "years old"
                const std::size_t next = static_cast<std::size_t>(place.start) + oldForms[i].size();
                // 出 is the stem of 出る, but in 出発する another kanji follows inside the place, so the
                // word is a different one.
                const bool isPartOfWord = // 出 of 出発する is no form of 出る
                    english && next < present.text.size() && isKanji(oldForms[i].back()) &&
                    isKanji(present.text[next]) && int(oldForms[i].size()) < place.length;
                // A verb stem must have something behind it that goes on with it, as ます. At the
                // end of the text, or before a particle or だ, the same kana are a word of another
                // class: 好き before か is no form of 好く.
                const bool isNoStem = // 好きか is no form of 好く
                    isPartOfWord ||
                    (english && known.entry.wordClass == WordClass::Verb && i % FormsOfEach == StemForm &&
                     (next >= present.text.size() ||
                      std::u16string_view(u"かでだのがを。？").find(present.text[next]) !=
                          std::u16string_view::npos));
                // A longer form wins, as 食べられる says more than 食べ. With equal length, Japanese
                // takes the one with the lower index and English the one found first. A form
                // inside a longer English noun, as "years" in "years old", is not enough.
                if (at == Text::npos || (english && at > 0) || isNoStem || length < best.place.length ||
                    (length == best.place.length && (!english || i >= bestForm)) || isPart)
                    continue;
                bestForm = i;
                constexpr std::size_t participle = 3;
                // "received" is both past (2) and participle (3), and the loop finds it as the
                // past first. Behind "have" or "be" it is the participle that is meant, so index 3
                // is taken: "have worn" instead of "have wore".
                const bool isParticiple = // "have received": "have worn"; "have run out": "have expired"
                    !english && wanted.wordClass == WordClass::Verb && oldForms[participle] == oldForms[i] &&
                    followsAuxiliary(present.text, place.start + static_cast<int>(at));
                best = {{place.start + static_cast<int>(at), length}, forms[isParticiple ? participle : i]};
                if (!english && (present.wordClass == WordClass::Adjective ||
                                 present.wordClass == WordClass::AdjectivalNoun)) // "good at": "skillful at"
                    best.place.length -= ownPreposition(oldForms[i], best.text);
            }
    }
    if (best.place.length == 0)
        return {};
    const std::vector<std::string> counted =
        wordsOf(present.text.substr(0, static_cast<std::size_t>(best.place.start)));
    // A noun that doesn't change in the plural or was found by its base form would give the new
    // one in the singular. A number other than 1 before it and an s at its end show that several
    // are meant.
    const bool isSeveral = // "5 samples": "5 specimens"
        !english && wanted.wordClass == WordClass::Noun && best.text == forms.front() && !counted.empty() &&
        isDigit(static_cast<unsigned char>(counted.back()[0])) && counted.back() != "1" &&
        sub(present.text, best.place).ends_with(u's') && !je::isCountless(wanted.translation);
    if (isSeveral)
        best.text = forms[1];
    // "more " has 5 characters, which are added to the place: "more expensive" goes as a whole,
    // and for "high" the comparative at index 5, "higher", stands there. Longer words than 6
    // letters keep the "more".
    constexpr std::u16string_view more = u"more ";
    constexpr std::size_t LongestWithEnding = 6, comparative = 5; // "higher" for "more expensive"
    if (!english && wanted.wordClass == WordClass::Adjective && best.text.size() <= LongestWithEnding &&
        std::u16string_view(present.text).substr(0, std::size_t(best.place.start)).ends_with(more)) {
        best.place.start -= static_cast<int>(more.size());
        best.place.length += static_cast<int>(more.size());
        best.text = forms[comparative];
    }
    const std::u16string_view before =
        std::u16string_view(present.text).substr(0, std::size_t(best.place.start));
    const std::vector<std::string> words = wordsOf(Text(before));
    // formsInEnglish took the "the" off, so it is put back behind a preposition, where the time or
    // thing would else stand without an article.
    const bool needsThe = // "until now", but "until the present time"
        !english && wanted.translation.starts_with("the ") && !words.empty() && isPreposition(words.back());
    if (needsThe && !best.text.starts_with(u"the "))
        best.text.insert(0, u"the ");
    // At the beginning of the text or of a sentence the first letter becomes a capital; 32 lies
    // between the two in ASCII. Other characters are left alone.
    const bool begins = before.empty() || before.ends_with(u". ") || before.ends_with(u"? ");
    if (begins && best.text[0] >= u'a' && best.text[0] <= u'z')
        best.text[0] = static_cast<char16_t>(best.text[0] - 32);
    // The word itself comes first and the article, which stands before it, second. That is the
    // order from last to first that `edited` needs.
    std::vector<Edit> edits = {best};
    for (const std::u16string_view article : {u" a ", u" an ", u"A ", u"An "})
        if (!english && before.ends_with(article)) { // "an alarm", "a warning"
            // In "with an alarm" the word begins at 8 and " an " has 4 characters. 8 - 4 + 1 is 5,
            // where "an" begins, as the blank before it is not part of the edit; its length is 8 -
            // 1 - 5, that is 2.
            const int start = best.place.start - static_cast<int>(article.size()) + (article[0] == u' ');
            // A noun that can't be counted has no article: the edit takes "an" away together with
            // the blank behind it. If that was the beginning of the sentence, its capital goes
            // over to the noun.
            if (wanted.wordClass == WordClass::Noun && je::isCountless(platform::toUtf8(best.text))) {
                edits.push_back({{start, best.place.start - start}, {}}); // "a sword", "swordsmanship"
                if (article[0] == u'A' && edits[0].text[0] >= u'a' && edits[0].text[0] <= u'z')
                    edits[0].text[0] = static_cast<char16_t>(edits[0].text[0] - 32);
                continue;
            }
            Text other = platform::fromUtf8(std::string(indefiniteArticle(platform::toUtf8(best.text))));
            if (article[0] == u'A')
                other[0] = u'A';
            edits.push_back({{start, best.place.start - 1 - start}, std::move(other)});
        }
    return edits;
}

std::string Rewording::meaningIn(const std::optional<Translation>& translation, Range place) const
{
    // Gives the meaning that the sentence has at this place, or an empty string where it has none.
    // `run` and `list` compare it with the choices, so it has to be spelt as a dictionary would
    // have it.
    const Word* word = translation ? wordAt(*translation, place) : nullptr;
    if (!word || word->translation.empty())
        return {};
    if (!english && word->wordClass == WordClass::Particle && word->translation.size() == 1)
        return asciiLower(sub(translation->text, word->translation.front())); // "to" for に, usually "in"
    // The engine's own meaning is believed only if it is among the known ones and can be seen in
    // the text. Else the longest piece, which is most likely the word itself, is read from the
    // text and brought back to its base form.
    const bool isUsual = std::ranges::any_of(meanings, [&](const Choice& choice) {
        return choice.entry.translation == word->meaning &&
               shows(*translation, {place, choice.entry.wordClass, word->meaning});
    });
    return isUsual || tiesWords(word->wordClass)
               ? word->meaning
               : baseForm(translation->text, std::ranges::max(word->translation, {}, &Range::length));
}

// Whether the text is what the engine makes with the earlier choices. One that the grammar has no place for
// was put there by its form.
bool Rewording::isUntouched(const Present& present, const std::optional<Translation>& now,
                            const Choices& earlier, Range place) const
{
    // Without a text of our own or a sentence from the engine nothing can be compared, and the
    // result is false; with equal texts it is true.
    if (!present.isOurs || !now || now->text == present.text)
        return present.isOurs && now;
    // From here the texts differ, and only an earlier choice at this place can explain that.
    // Without one, somebody has changed the text by hand.
    const auto made = std::ranges::find(earlier, place, &ChosenMeaning::place);
    const Word* word = wordAt(*now, place);
    if (made == earlier.end() || !word)
        return false;
    // The engine may have had no use for the choice, and the word was then written in by its form.
    // Doing the same again with its sentence must give the text at hand.
    if (edited(now->text, inSameForm({present.source, now->text, word->translation, word->wordClass},
                                     *made)) == present.text)
        return true;
    // Or the word was put into the sentence that the engine makes without this choice. The text
    // may then differ from it just at the places.
    Choices others = earlier;
    std::erase_if(others, [&](const ChosenMeaning& other) { return other.place == place; });
    const std::optional<Translation> first = translate(others);
    return first && differsOnlyAt(present.places, present.text, first->text);
}

std::vector<Choice> Rewording::list(const Present& present, const Choices& earlier, Range place) const
{
    // Gives the meanings that fit, the present one first. `meanings` itself is not changed.
    std::vector<Choice> choices = meanings;
    std::erase_if(choices, [&](const Choice& choice) { return !fits(choice, present); });
    const std::optional<Translation> now = translate(earlier);
    // The one found goes to the front and the others keep their order. If none is found, the
    // rotation is one from the end to the end, which does nothing, and the result is false.
    const auto putFirst = [&](const auto& isMeant) {
        const auto meant = std::ranges::find_if(choices, isMeant);
        std::rotate(choices.begin(), meant, meant == choices.end() ? meant : meant + 1);
        return meant != choices.end();
    };
    const std::vector<Text> pieces = piecesOf(present.text, present.places);
    // A text changed by hand doesn't tell what the engine meant. So the meaning is guessed from
    // the pieces: one of its forms has to be equal to a piece as a whole.
    if (!isUntouched(present, now, earlier, place)) {
        putFirst([&](const Choice& choice) {
            return std::ranges::any_of(formsOf(choice), [&](const Text& form) {
                return std::ranges::find(pieces, form) != pieces.end();
            });
        });
        return choices;
    }
    // 大きな is no adjective in every dictionary, and the editor shows the meanings of one class.
    const auto isOfClass = [&](const Choice& choice) { return choice.entry.wordClass == present.wordClass; };
    const bool hasClass = std::ranges::any_of(choices, isOfClass);
    Choices others = earlier;
    std::erase_if(others, [&](const ChosenMeaning& other) { return other.place == place; });
    const auto made = std::ranges::find(earlier, place, &ChosenMeaning::place);
    const std::optional<Translation> byItself = others.size() < earlier.size() ? translate(others) : now;
    // The sentence without the choice comes first and the present one second, and each puts its
    // meaning to the front. So the present meaning ends up first and the engine's own right behind
    // it, where one can go back to it.
    for (const std::optional<Translation>* sentence : {&byItself, &now}) {
        // If both sentences are the same and the text at hand is another, the engine ignored the
        // choice and it was written in by its form. The meaning is then that of the choice, not
        // what the engine's sentence has.
        const bool isPutThere = sentence == &now && (*sentence)->text == byItself->text &&
                                now->text != present.text && made != earlier.end();
        const std::string text = isPutThere ? made->translation : meaningIn(*sentence, place);
        const bool isKnown = putFirst([&](const Choice& choice) {
            return choice.entry.translation == text && (!hasClass || isOfClass(choice));
        });
        // What the engine wrote may be in no entry. It gets one of its own with the class at hand,
        // so that it can be shown and chosen; the list must have at least one, whose dictionary it
        // borrows.
        if (!isKnown && !text.empty() && !choices.empty())
            choices.insert(choices.begin(),
                           {{{}, present.wordClass, text, {}, 0}, choices.front().dictionary});
        // A word with a capital that no entry explains is a name, so meanings in small letters are
        // taken out. It has been added to the list just before and stays, having a capital itself.
        const auto isCapital = [](const std::string& word) { return word[0] >= 'A' && word[0] <= 'Z'; };
        if (!english && !isKnown && !text.empty() && isCapital(text) &&
            present.wordClass != WordClass::Verb) // Yamamoto is no "foot of a mountain"
            std::erase_if(choices, [&](const Choice& other) { return !isCapital(other.entry.translation); });
    }
    return choices;
}

// English: what nobody picked another word for keeps its article.
Rewording::Translate Rewording::withArticles(Translate translate)
{
    // Wraps the function so that each sentence with choices is compared with the one without any,
    // which costs a second translation for every call. With no choices there is nothing to
    // compare, and the sentence is returned as it is.
    return [translate = std::move(translate)](const Choices& choices) {
        std::optional<Translation> sentence = translate(choices);
        const std::optional<Translation> first =
            sentence && !choices.empty() ? translate({}) : std::optional<Translation>();
        if (first)
            keepArticles(*first, *sentence, choices);
        return sentence;
    };
}

// The sentence before another equivalent was chosen for this word, if nothing else was changed since.
std::optional<Translation> Rewording::withoutChoice(const Present& present, const Choices& earlier,
                                                    Range place) const
{
    // Nothing is returned if there was no choice at this place or if the text can't be traced back
    // to the engine. What is returned has a word with a place in the text at `place`, which
    // insteadOfFirst relies on.
    Choices others = earlier;
    std::erase_if(others, [&](const ChosenMeaning& other) { return other.place == place; });
    if (!present.isOurs || others.size() == earlier.size())
        return std::nullopt;
    const std::optional<Translation> now = translate(earlier);
    std::optional<Translation> first = translate(others);
    const Word* word = first ? wordAt(*first, place) : nullptr;
    if (!word || word->translation.empty())
        return std::nullopt;
    // Repeats the earlier choice on the first sentence and looks whether the text at hand comes
    // out. insteadOfFirst goes on to asItStands and not to `run`, so this never calls itself.
    const auto isMadeFromFirst = [&] { // "the competitor's price" with "competing companies'" put into it
        const ChosenMeaning made = *std::ranges::find(earlier, place, &ChosenMeaning::place);
        const std::optional<Result> result = insteadOfFirst(present, *first, others, made);
        return result && result->sentence && result->sentence->text == present.text;
    };
    // The cheap comparisons stand in front, as isMadeFromFirst translates again and is called only
    // if they fail.
    const bool isKnown = (now && now->text == present.text) ||
                         differsOnlyAt(present.places, present.text, first->text) || isMadeFromFirst();
    return isKnown ? std::move(first) : std::nullopt;
}

// What was chosen before says nothing about what can stand there now.
std::optional<Rewording::Result> Rewording::insteadOfFirst(const Present& present, const Translation& first,
                                                           Choices choices, const ChosenMeaning& wanted) const
{
    std::erase_if(choices, [&](const ChosenMeaning& other) { return other.place == wanted.place; });
    // The word must be there; withoutChoice has tested that before it gives the sentence away. The
    // choice for this place is dropped above, as it must not be in the list that the new one is
    // judged with.
    const Word& word = *wordAt(first, wanted.place);
    std::optional<Result> result =
        asItStands({present.source, first.text, word.translation, word.wordClass}, choices, wanted);
    if (!result || result->sentence)
        return result;
    // The edits have places in the first sentence, which is not the text on show. So they are made
    // here, and the result is a whole sentence; the word in it gets the class and the dictionary
    // of the choice, which a change of text alone would not give it.
    Translation after = first;
    for (const Edit& edit : result->edits)
        replace(after, edit.place, edit.text);
    for (Word& changed : after.words)
        if (!changed.source.empty() && changed.source.front() == wanted.place) {
            changed.wordClass = wanted.wordClass;
            changed.dictionary = wanted.dictionary;
        }
    return Result{std::move(after), {}, std::move(result->choices)};
}

std::optional<Rewording::Result> Rewording::run(const Present& present, const Choices& earlier,
                                                const ChosenMeaning& wanted) const
{
    // With a sentence from before the earlier choice, the new word is judged by that and not by
    // what the last choice made of it, so one word after the other can be tried without the
    // changes adding up.
    if (std::optional<Translation> first = withoutChoice(present, earlier, wanted.place)) {
        if (wanted.translation != meaningIn(first, wanted.place))
            return insteadOfFirst(present, *first, earlier, wanted);
        // The word wanted is the one that the sentence had by itself. It needs no choice, so the
        // one for this place is removed and the sentence is returned as it was.
        Choices others = earlier;
        std::erase_if(others, [&](const ChosenMeaning& other) { return other.place == wanted.place; });
        return Result{std::move(first), {}, std::move(others)};
    }
    return asItStands(present, earlier, wanted);
}

// Without a look at what the word was before
std::optional<Rewording::Result> Rewording::asItStands(const Present& present, const Choices& earlier,
                                                       const ChosenMeaning& wanted) const
{
    std::optional<Result> result = reworded(present, earlier, wanted);
    if (english || !result)
        return result;
    // " for" goes into the sentence as an edit of length 0 directly behind the verb: "pray your
    // health" becomes "pray for your health".
    if (result->sentence && wanted.wordClass == WordClass::Verb)
        if (const Word* verb = wordAt(*result->sentence, wanted.place); verb && !verb->translation.empty())
            if (const int end = wordItself(result->sentence->text, verb->translation).end();
                needsFor(wanted.translation, result->sentence->text, end))
                replace(*result->sentence, {end, 0}, u" for");
    if (result->edits.empty())
        return result;
    // The same for a result that consists of edits. There the place is the one in the old text,
    // and the first edit is the word itself.
    if (Edit& edit = result->edits.front();
        wanted.wordClass == WordClass::Verb && needsFor(wanted.translation, present.text, edit.place.end()))
        edit.text += u" for";
    // Articles can only be compared if the text is the engine's own; else the edits are returned
    // as they are.
    const std::optional<Translation> before = translate(earlier);
    if (!before || before->text != present.text)
        return result;
    Translation after = *before;
    for (Edit& edit : result->edits) {
        // "competitor's" with "rival companies" would read "rival companies's". So the place grows
        // by the 2 characters of "'s", and the word gets just the apostrophe. The edit in the
        // result itself is changed, so this holds as well if the edits are returned.
        const bool isOfMany = // "the competitor's": "the rival companies'"
            edit.text.ends_with(u's') && !edit.text.ends_with(u"ss") &&
            present.text.compare(static_cast<std::size_t>(edit.place.end()), 2, u"'s") == 0;
        if (isOfMany) {
            edit.place.length += 2;
            edit.text += u'\'';
        }
        replace(after, edit.place, edit.text);
    }
    // The text is kept to see whether keepArticles changes anything. If not, the edits are enough
    // and leave the rest of the text alone; if so, the whole sentence has to be returned.
    const Text edited = after.text;
    keepArticles(*before, after, {wanted});
    if (after.text == edited)
        return result;
    return Result{std::move(after), {}, std::move(result->choices)};
}

std::optional<Rewording::Result> Rewording::reworded(const Present& present, const Choices& earlier,
                                                     const ChosenMeaning& wanted) const
{
    // Nothing is returned if the word can't stand there. Else the result has either a whole
    // sentence, which the engine made, or edits of the text at hand, and the choices to go with
    // it. The first rule that applies returns, so their order is part of what they say.
    const Choice* meant = find(wanted);
    const auto isModal = [](const std::string& word) { // "can", never "have"
        const std::vector<ClosedClass>& classes = closedClasses(word);
        return std::ranges::find(classes, Tag::Modal, &ClosedClass::tag) != classes.end();
    };
    // An auxiliary may be replaced by a verb, as "have" by one that says the same, but a modal
    // such as "can" may not: it adds to another verb and can't be one.
    const bool isVerbInstead = present.wordClass == WordClass::Auxiliary &&
                               wanted.wordClass == WordClass::Verb &&
                               !(english && meant && isModal(dictionary::keyOf(meant->entry.headword))),
               ties = english ? tiesWords(present.wordClass) : present.wordClass == WordClass::Determiner;
    if (ties && present.wordClass != wanted.wordClass && !isVerbInstead)
        return std::nullopt;
    // There is one choice for a place at most, so the earlier one goes before the new one is
    // added. `first` is the sentence without it, and the same as `before` if there was none.
    Choices choices = earlier;
    std::erase_if(choices, [&](const ChosenMeaning& other) { return other.place == wanted.place; });
    const std::optional<Translation> before = translate(earlier);
    std::optional<Translation> first = choices.size() < earlier.size() ? translate(choices) : before;
    // A word in the source that is not as long as its headword is written in another form.
    // fitsAsClass needs to know that to tell whether it could be of another class there.
    const bool isInflected =
        meant && std::ssize(platform::fromUtf8(meant->entry.headword)) != wanted.place.length;
    if (before && !isVerbInstead && present.wordClass != wanted.wordClass &&
        !fitsAsClass(wanted.wordClass, wanted.place, before->words, isInflected, english))
        return std::nullopt;
    const Word *old = before ? wordAt(*before, wanted.place) : nullptr,
               *usual = first ? wordAt(*first, wanted.place) : nullptr;
    const bool isOurs = isUntouched(present, before, earlier, wanted.place);
    if (isOurs && meaningIn(first, wanted.place) == wanted.translation)
        return Result{std::move(first), {}, std::move(choices)}; // back to what the sentence had by itself
    choices.push_back(wanted);
    // Compared with the class that the word has without any choice here, not with that of the
    // choice before.
    choices.back().changesClass = usual && usual->wordClass != wanted.wordClass;
    std::optional<Translation> after = translate(choices);
    const Text oldMeaning = old ? platform::fromUtf8(old->meaning) : Text(),
               newMeaning = platform::fromUtf8(wanted.translation);
    // These lengths and flags are for the checks in isSoundText, which is called with both the
    // sentence made anew and the text after edits.
    const bool isBeforeNoun = english && newMeaning.ends_with(u'の'); // 未知の, which no sentence ends with
    constexpr std::size_t Ending = 3;                                 // characters
    // である。 has 4 characters. If more than that follows the word, it stands inside the sentence,
    // and its last 3 characters must not change, as a new word there has no business with the end.
    const bool isWithin =
        english && wanted.wordClass != WordClass::Verb && !present.places.empty() &&
        present.places.back().end() + std::ssize(Text(u"である。")) < std::ssize(present.text);
    // Filled further down, once the verb is known to have no object, and seen by the lambda
    // through its reference. As long as it is empty the test is passed over.
    Text impossible; // 戻られる, of a thing
    const auto isSoundText = [&](const Text& text) {
        if (!impossible.empty() && text.find(impossible) != Text::npos)
            return false;
        if (isWithin && text.size() > Ending && // 毎週日曜彼女に電話してほしく夕方
            text.substr(text.size() - Ending) != present.text.substr(present.text.size() - Ending))
            return false;
        if (isBeforeNoun && standsBeforeParticle(text, newMeaning))
            return false;
        // An adverb that ends with a particle itself can't have another behind it. After で or へ a
        // の is fine, as in ここでの天気, but not after に.
        const bool hasParticle = // 1時間後でに, but ここでの天気
            english && wanted.wordClass == WordClass::Adverb &&
            Text(u"でにへ").find(newMeaning.back()) != Text::npos;
        if (hasParticle && standsBeforeParticle(text, newMeaning) &&
            (newMeaning.back() == u'に' || text.find(newMeaning + u'の') == Text::npos))
            return false;
        const bool isThing = english && wanted.wordClass == WordClass::Adjective && meant &&
                             meant->entry.grammar == "n"; // 期限が略語すぎた
        if (isThing && text.find(newMeaning + u"すぎ") != Text::npos)
            return false;
        // Such qualities have their form only before a noun. Directly before に, だ, で or すぎ they
        // would need another one, which the engine does not make here. "adj-na" is let through, as
        // 新た ends with た without being such a form.
        const bool standsBeforeNouns = // 晴れたに流れる, 大きなだった, 背の高くなる
            english && wanted.wordClass == WordClass::Adjective && meant && // but 新たである
            meant->entry.grammar != "adj-na" &&
            (newMeaning.ends_with(u'た') || newMeaning.ends_with(u'る') || newMeaning.ends_with(u'な'));
        if (standsBeforeNouns &&
            std::ranges::any_of(
                std::initializer_list<std::u16string_view>{u"に", u"すぎ", u"だ", u"で"},
                [&](std::u16string_view next) { return text.find(newMeaning + Text(next)) != Text::npos; }))
            return false;
        // All rules must hold. isSound is for both languages; the rest are for English, where the
        // class of the new word tells which of them apply.
        return isSound(present.text, text, oldMeaning, newMeaning, english) &&
               (english || wanted.wordClass != WordClass::Determiner || !pointsToManyOfOne(text)) &&
               (english || wanted.wordClass != WordClass::Noun ||
                (!isManyAsOne(text, wanted.translation) && !isAdverbAsNoun(text, wanted.translation))) &&
               (english || wanted.wordClass != WordClass::Verb ||
                (!isLeftAlone(text, wanted.translation) && !takesWrongly(text, wanted.translation) &&
                 takesWhatFollows(present.text, platform::toUtf8(oldMeaning), text, wanted.translation,
                                  lexicon) &&
                 !(isOneOf(wanted.translation,
                           {"be", "get", "grow", "turn"}) && // "becomes free", "grows with free"
                   placeOf(u"with", text) != Text::npos &&
                   placeOf(u"with", present.text) == Text::npos) &&
                 !takesNoAction(text, platform::toUtf8(oldMeaning), wanted.translation) &&
                 !(needsPreposition(wanted.translation) && isDoneAlone(text, wanted.translation)) &&
                 (keepsPerson(present.text, text) ||
                  isReceiverOfVerb(present.text, present.places, platform::toUtf8(oldMeaning))) &&
                 keepsThing(present.text, present.places, text)));
    };
    const std::string said = meaningIn(before, wanted.place);
    // The old verb is looked up for its grammar. If no entry is found, one with nothing but its
    // spelling stands for it, and needsObject and hasNoObject then have to rely on the lexicon.
    const Choice* known = find({wanted.place, WordClass::Verb, said});
    const dictionary::Entry oldVerb =
        known ? known->entry : dictionary::Entry{{}, WordClass::Verb, said, {}, 0};
    const bool gainsObject = // 列車に乗り遅れる, 列車を逃す
        isOurs && after && english &&
        std::ranges::count(after->text, u'を') > std::ranges::count(present.text, u'を');
    // "take" of a time: just verbs that can have a length of time behind them are let through.
    const bool takesTime = !english && said == "take" && meant && // 二週間かかる: only some say so
                           isOneOf(meant->entry.headword, {"かかる", "掛かる", "係る", "懸かる"});
    if (takesTime && !isOneOf(wanted.translation, {"take", "require", "need"}))
        return std::nullopt;
    if (!english && isOneOf(said, {"be", "is", "are", "was", "were", "make", "have"}) &&
        isOneOf(wanted.translation, {"do", "carry out", "perform", "cause to become"}))
        return std::nullopt; // "there is a smell", "makes people cheerful", "has blue eyes"
    if (!english && wanted.wordClass == WordClass::Verb && !present.places.empty() &&
        !fitsFrame(present.text, present.places, said, wanted.translation))
        return std::nullopt;
    if (!english &&
        asciiLower(piecesOf(present.text, present.places).empty()
                       ? Text()
                       : sub(present.text, present.places.front())) == "the " + wanted.translation)
        return std::nullopt; // "the end of the month"
    // A number is replaced by its own rule, without a look at the grammar around it, so it returns
    // here before the tests that are made for words.
    if (const std::optional<Text> number = english && present.places.size() == 1
                                               ? numberInstead(present.text, present.places[0], newMeaning)
                                               : std::nullopt)
        return Result{std::nullopt, {{present.places[0], *number}}, std::move(choices)};
    // A word that is the same as before needs no test of its place. wordItself needs places that
    // are not empty, which the first condition makes sure of.
    if (!present.places.empty() && said != wanted.translation &&
        !(english
              ? suitsJapanesePlace(present.text, present.places, newMeaning, isBesideWordOf(before, present))
              : suitsEnglishPlace(present.text, wordItself(present.text, present.places),
                                  wanted.translation)))
        return std::nullopt;
    if (const std::optional<Range> particle =
            english && !ties ? particleIn(present.text, present.places) : std::nullopt;
        particle && said != wanted.translation)
        return Result{std::nullopt, {{*particle, newMeaning}}, std::move(choices)};
    // A digit directly before the noun makes it a counter or a unit. The engine could give it
    // another order, as 台4, so the word is exchanged where it stands and nothing else.
    const bool isCounted = // 4番線から, but 台4から
        english && present.places.size() == 1 && present.places.front().start > 0 &&
        wanted.wordClass == WordClass::Noun && said != wanted.translation &&
        isDigit(present.text[static_cast<std::size_t>(present.places.front().start) - 1]);
    if (isCounted)
        return Result{std::nullopt, {{present.places.front(), newMeaning}}, std::move(choices)};
    const std::vector<Text> nowWritten = piecesOf(present.text, present.places);
    const bool isDeedAsState = // 結婚している, but 結婚である
        english && meant && wanted.wordClass == WordClass::Adjective && !nowWritten.empty() &&
        meant->entry.grammar.starts_with("vs") &&
        (nowWritten.back().find(u"てい") != Text::npos || nowWritten.back().find(u"でい") != Text::npos);
    if (isDeedAsState)
        return std::nullopt;
    if (english && !nowWritten.empty() &&
        !suitsJapaneseVerb(present, nowWritten.front(), oldMeaning, newMeaning))
        return std::nullopt;
    // The engine gave を to a verb that can't have it. Its sentence is dropped, so that the word is
    // put in by its form further down.
    if (gainsObject && meant &&
        hasNoObject(meant->entry)) // あなたに適合する, whatever the grammar makes of it
        after.reset();
    // If the sentence made anew has an を more and was kept, the verb has found its object there,
    // and the old text need not be asked.
    if (meant && (!gainsObject || !after) &&
        !keepsObject(present, before, after, wanted.place, oldVerb, meant->entry))
        return std::nullopt;
    // A verb without an object has no passive here. Its stem in a text, such as 戻られ, makes
    // isSoundText refuse that text; where the source has the verb without an object, the same form
    // may be a polite one and is let be.
    if (english && meant && wanted.wordClass == WordClass::Verb && hasNoObject(meant->entry) &&
        useOfVerb(present.source, wanted.place) != VerbUse::Alone)
        impossible = Predicate::of(newMeaning, meant->entry.grammar).passive().stemForm();
    if (english && meant &&
        (hasOwnObject(present.text, after ? after->text : Text(), present.places, newMeaning) ||
         losesParticle(piecesOf(present.text, present.places), meant->entry)))
        return std::nullopt;
    if (!english && !standsAlone(present.text, present.places, wanted.translation))
        return std::nullopt;
    // "bad at it": "poor at it"
    const Range own = english || present.places.empty() ? Range() : wordItself(present.text, present.places);
    const std::string ownText = asciiLower(sub(present.text, own));
    const std::size_t held = ownText.rfind(' ');
    const bool holdsThing = held != ownText.npos && isPreposition(ownText.substr(held + 1)) &&
                            said != wanted.translation &&
                            !isPreposition(wanted.translation.substr(wanted.translation.rfind(' ') + 1));
    const bool isQuality =
        wanted.wordClass == WordClass::Adjective || wanted.wordClass == WordClass::AdjectivalNoun;
    // Just the part up to the blank is replaced: "bad" with its 3 characters becomes "poor", and "
    // at" stays where it is.
    if (holdsThing && isQuality && isOneOf(ownText.substr(held + 1), {"at", "of", "with", "for"}))
        return Result{std::nullopt, {{{own.start, static_cast<int>(held)}, newMeaning}}, std::move(choices)};
    if (holdsThing && wanted.translation.starts_with("be ") && !ownText.ends_with(" by"))
        return std::nullopt; // "is afraid of sleeping": "is nervous sleeping"
    if (const Text done = english ? Text() : asParticiple(present, wanted.translation); !done.empty())
        return Result{std::nullopt, {{present.places.front(), done}}, std::move(choices)};
    if (std::vector<Edit> alone = english ? std::vector<Edit>() : inPhrase(present, wanted); !alone.empty())
        return Result{std::nullopt, std::move(alone), std::move(choices)};
    const bool losesPlace = // 個々 for ここ
        !english &&
        std::ranges::any_of(present.places,
                            [&](const Range& place) {
                                return isOneOf(asciiLower(sub(present.text, place)), {"here", "there"});
                            }) &&
        !wanted.translation.ends_with("here") && wanted.translation.find("place") == std::string::npos;
    if (losesPlace)
        return std::nullopt;
    // The new sentence is of no use if it has lost its only verbs, or if the change of class made
    // the engine take other words for something else.
    const bool isBroken = after && before &&
                          ((hasVerb(*before) && !hasVerb(*after)) ||
                           (choices.back().changesClass && !leavesOthers(*before, *after, wanted.place)));
    const bool wasDone = // "were cancelled": no flight cancels
        !english && std::ranges::any_of(piecesOf(present.text, present.places), [](const Text& piece) {
            return piece.ends_with(u"ed") && (piece.starts_with(u"was ") || piece.starts_with(u"were "));
        });
    if (wasDone && after && !keepsBeing(present.text, after->text))
        return std::nullopt;
    // The engine's sentence may be taken, as the text is its own, the word is in it and all rules
    // hold. What follows decides whether it is better just to put the word into the old text,
    // which leaves more of it as it was.
    if (isOurs && after && !isBroken && shows(*after, wanted) && isSoundText(after->text)) {
        const std::vector<Text> pieces = piecesOf(present.text, present.places);
        if (english && meant && present.wordClass == wanted.wordClass && old &&
            (old->dictionary != 0 || wanted.wordClass == WordClass::Noun)) {
            // Made by the forms, so the list may be empty and `inPlace` the same as the old text.
            // Each use below asks for that first.
            std::vector<Edit> alone = inSameForm(present, wanted);
            const Text inPlace = edited(present.text, alone);
            const int start = alone.empty() ? 0 : alone.front().place.start;
            const bool isCounted = start > 0 && isDigit(present.text[static_cast<std::size_t>(start) - 1]),
                       hadObject = old->meaning.find("を") != std::string::npos || // 鍵をかける
                                   (!nowWritten.empty() && nowWritten.front().find(u'を') != Text::npos);
            // を before the verb would be wrong for a new one that has no object, and the edit
            // would not change it. For a verb like 渡る the を is right.
            const bool keepsObject = // 彼に精通する, but 彼を精通する
                start > 0 && present.text[static_cast<std::size_t>(start) - 1] == u'を' &&
                hasNoObject(meant->entry) && !isWay(wanted.translation);
            if (!alone.empty() && !isCounted && !hadObject && !keepsObject && isSoundText(inPlace) &&
                after->text.find(alone.front().text) != Text::npos && // 分かっている, not 分かる
                isBetterInPlace(inPlace, after->text, meant->entry))
                return Result{std::nullopt, std::move(alone), std::move(choices)};
        }
        if (std::vector<Edit> person = asNoun(present, wanted); !person.empty())
            return Result{std::nullopt, std::move(person), std::move(choices)};
        // Put in place only if class and word correspond: a phrase with its own preposition, a
        // long deed or a pronoun would not fit what stands around the old word.
        const bool isReplaceable = !english && present.wordClass == wanted.wordClass && old &&
                                   old->dictionary != 0 && !isPhraseOfPlace(wanted.translation) &&
                                   !(wanted.wordClass == WordClass::Verb && isLongDeed(wanted.translation)) &&
                                   (wanted.wordClass == WordClass::Verb || // "call you"
                                    std::ranges::none_of(pieces, [](const Text& piece) {
                                        return je::isPersonalPronoun(platform::fromUtf8(asciiLower(piece)));
                                    }));
        std::vector<Edit> alone = isReplaceable ? inSameForm(present, wanted) : std::vector<Edit>();
        // "put" is spelt alike in base and past, so the form found by its spelling may be the
        // wrong one. The sentence made anew shows which is meant, and its form is taken; the
        // `said` inside the condition is that form and hides the old meaning.
        if (!alone.empty() && wanted.wordClass == WordClass::Verb && // "put" is its own past
            (inflect(said, WordClass::Verb, EnglishForm::Past) == said ||
             isOneOf(said, {"open", "dry", "clean", "empty", "free", "clear"}))) // "with the window open"
            if (const Text said = formIn(*after, wanted); !said.empty())
                alone.front().text = said;
        if (wanted.wordClass == WordClass::Verb && !alone.empty() && happensByItself(present, *after, wanted))
            return Result{std::move(after), {}, std::move(choices)};
        const std::string bare = alone.empty() ? "" : asciiLower(sub(present.text, alone.front().place));
        const bool
            needsArticle = // "took medicine", but "took a drug"; "skip lunch", but "skip a midday meal"
            wanted.wordClass == WordClass::Noun && alone.size() == 1 &&
            isOneOf(bare.substr(bare.rfind(' ') + 1),
                    {"medicine", "breakfast", "lunch", "dinner", "supper"}) &&
            !isOneOf(wanted.translation,
                     {"medicine", "breakfast", "lunch", "dinner", "supper", "luncheon"}) &&
            !wanted.translation.ends_with('s') && !je::isCountless(wanted.translation) &&
            standsBare(present.text, alone.front().place.start);
        if (needsArticle) {
            alone.front().text = platform::fromUtf8(std::string(indefiniteArticle(wanted.translation))) +
                                 u' ' + alone.front().text;
            return Result{std::nullopt, std::move(alone), std::move(choices)};
        }
        const Text inPlace = edited(present.text, alone);
        const bool isCompatriot = // "married a Frenchman", though names have no article
            wanted.wordClass == WordClass::Noun && !alone.empty() && wanted.translation[0] <= 'Z' &&
            (wanted.translation.ends_with("man") || wanted.translation.ends_with("woman"));
        if (isCompatriot && isSoundText(inPlace))
            return Result{std::nullopt, std::move(alone), std::move(choices)};
        // A plural replaced by a singular changes what stands around it, so the sentence made
        // anew, if it reads differently, is preferred to the edit.
        const bool losesPlural = // "use stairs", but "use the staircase"
            wanted.wordClass == WordClass::Noun && !alone.empty() && !alone.front().text.ends_with(u's') &&
            sub(present.text, alone.front().place).ends_with(u's') && after->text != inPlace;
        const bool isMany = // "those shoes", but "that footwear"; "an old song", but "old poetry"
            wanted.wordClass == WordClass::Noun && je::isCountless(wanted.translation) &&
            !followsNoCount(present.text, wordItself(present.text, present.places));
        // A noun without a plural can't follow "those" or "an old". If the sentence made anew has
        // dropped that word, it is taken as a whole; if it has not, the noun can't stand there.
        if (isMany) {
            const Word* now = wordAt(*after, wanted.place);
            if (!now || now->translation.empty() || !followsNoCount(after->text, now->translation.back()))
                return std::nullopt;
            return Result{std::move(after), {}, std::move(choices)};
        }
        // Between "have" and its verb there is room for an adverb of one word; a phrase has to go
        // elsewhere, which only the sentence made anew does.
        const bool isMidway = // "have already finished", but "too late"
            wanted.wordClass == WordClass::Adverb && wanted.translation.find(' ') != std::string::npos &&
            !alone.empty() && followsAuxiliary(present.text, alone.front().place.start);
        // The verb needs an object, the edited text has none behind it, and the sentence made anew
        // has an "it" more. So that "it" is the object, and the whole sentence is needed.
        const bool lacksObject = // "please confirm": "please ensure it"
            wanted.wordClass == WordClass::Verb &&
            lexicon.has(Lexicon::NeedsObject, "to " + wanted.translation) && !alone.empty() &&
            objectOf(inPlace, {{alone.front().place.start, static_cast<int>(alone.front().text.size())}},
                     false) == Object::None &&
            std::ranges::count(wordsOf(after->text), "it") > std::ranges::count(wordsOf(inPlace), "it");
        if (isMidway || lacksObject)
            return Result{std::move(after), {}, std::move(choices)};
        const std::string replaced = alone.empty() ? "" : asciiLower(sub(present.text, alone.front().place));
        const std::vector<std::string> before =
            alone.empty() ? std::vector<std::string>()
                          : wordsOf(present.text.substr(0, std::size_t(alone.front().place.start)));
        const bool isOwned = // "my luggage", "my burden"
            !before.empty() && isOneOf(before.back(), {"my", "your", "his", "her", "its", "our", "their"});
        // The new noun can be counted and the old one couldn't, or had "the" or "this" within its
        // piece, so it needs an article that an edit of the word alone would not bring. "my"
        // before it makes the article needless.
        const bool gainsArticle = // "make tea", but "make a tea break"; "this Agreement", but "the contract"
            wanted.wordClass == WordClass::Noun && !je::isCountless(wanted.translation) &&
            ((je::isCountless(replaced) && !isOwned) || replaced.starts_with("this ") ||
             replaced.starts_with("the "));
        const std::vector<std::string> behind =
            alone.empty() ? std::vector<std::string>()
                          : wordsBehind(inPlace, static_cast<std::size_t>(alone.front().place.start) +
                                                     alone.front().text.size());
        // The edit is taken only if it is sound by itself, keeps each "be" and is better by the
        // comparison of the two texts; else the sentence made anew, which has passed its tests
        // already, is returned.
        if (!alone.empty() && !losesPlural && !gainsArticle && isSoundText(inPlace) &&
            keepsBeing(present.text, inPlace) &&
            isBetterInPlace(inPlace, after->text, wanted.wordClass, behind.empty() ? "" : behind[0],
                            wanted.translation.find(' ') != std::string::npos))
            return Result{std::nullopt, std::move(alone), std::move(choices)};
        return Result{std::move(after), {}, std::move(choices)};
    }
    // The way for a text that was changed by hand or for which the engine has no sentence that
    // will do. Only edits are possible here, so that the changes made elsewhere stay; without any,
    // or with one that breaks a rule, the word can't be chosen.
    std::vector<Edit> edits = editsFor(present, before, after, wanted);
    const Text inPlace = edited(present.text, edits);
    const bool isCutShort = !english && !keepsBeing(present.text, inPlace);
    if (edits.empty() || isCutShort || !isSoundText(inPlace))
        return std::nullopt;
    return Result{std::nullopt, std::move(edits), std::move(choices)};
}

} // namespace translation
