/*
 * Gives a quality that stands behind its noun a relative clause of its own, so that "a man proud
 * of her" reads as "a man who is proud of her". supplyWhich runs the whole pass over one word
 * list, which it changes in place: it first rewrites questions with "able to" and "feel" before a
 * quality, then walks the words and inserts a relative and a form of "be" where they fit. A
 * quality counts by the word that follows it, by way of takes and takesAction, and isStated holds
 * back the clause where the sentence itself already says the quality of the noun.
 */
#include "outside/translation_server/english_described_nouns.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

bool isIn(std::string_view list, const std::string& word)
{
    // The blanks around both sides make whole words match, so "fit" is not found inside "unfit".
    // Lists therefore need exactly one blank between entries, also where a string literal goes on
    // in the next line.
    const std::size_t found = (" " + std::string(list) + " ").find(" " + word + " ");
    return found != std::string::npos;
}

// What can stand behind these qualities and belongs to them, not to the verb
bool takes(const std::string& quality, const std::string& preposition)
{
    // A quality may stand in several rows, as "good" does under "for" and "at"; only the pair
    // counts, so "good of" finds nothing.
    static constexpr std::pair<std::string_view, std::string_view> taken[] = {
        {"of", "proud afraid capable aware typical independent characteristic worthy short critical fond "
               "guilty tired sick jealous certain free representative ignorant suspicious conscious scared "
               "frightened ashamed devoid reminiscent indicative unaware incapable unworthy exclusive"},
        {"for",
         "famous useful responsible suitable necessary ready good bad eligible valid fit unfit known "
         "important essential perfect ideal unsuitable appropriate inappropriate convenient accountable "
         "liable sufficient dangerous harmful available notable notorious vital crucial"},
        {"to",
         "similar close near equal relevant available common important useful harmful essential new loyal "
         "equivalent identical allergic sensitive subject superior inferior peculiar unique adjacent "
         "parallel vital advantageous dangerous accessible familiar attractive dear visible vulnerable "
         "resistant immune specific faithful pertinent exposed comparable contrary prone harmless "
         "beneficial central next crucial unknown indifferent"},
        {"with", "familiar popular compatible angry busy happy satisfied unfamiliar comfortable consistent "
                 "incompatible identical unhappy dissatisfied"},
        {"in", "rich common poor present fluent available unique interested involved successful "
               "deficient visible similar equal"},
        {"at", "good bad present expert brilliant hopeless"},
        {"from", "different free absent distinct far visible separate independent"},
        {"on", "dependent keen reliant contingent open"},
        {"until", "open valid available"},
        {"about", "worried serious curious nervous anxious enthusiastic sceptical skeptical concerned"},
    };
    return std::ranges::any_of(
        taken, [&](const auto& pair) { return pair.first == preposition && isIn(pair.second, quality); });
}

// "made the soup good for children": what the verb brings about, or finds
bool tellsState(const EnglishWord& verb)
{
    // Lemmas are compared, so "kept" and "made" are found through "keep" and "make".
    return isIn(
        "keep leave make find consider get set paint think believe hold render prove declare deem want "
        "need call turn drive have become be like prefer feel see hear watch judge colour color",
        verb.lemma);
}

std::size_t beginOfPhrase(const Words& words, std::size_t noun)
{
    // Walks left from the noun to the first word of its phrase. Since "of" belongs too, "kept a
    // cup of tea ready for him" goes back from "tea" to "a", and the word before that is "kept".
    std::size_t i = noun;
    const auto belongs = [](const EnglishWord& word) {
        return word.tag == Tag::Noun || word.tag == Tag::Adjective || word.tag == Tag::Number ||
               word.tag == Tag::Determiner || word.tag == Tag::Possessive || word.lemma == "of";
    };
    while (i > 0 && belongs(words[i - 1]))
        --i;
    return i;
}

// "Is the room ready for us?", "with the door open to the street", "kept the flat free of dust"
bool isStated(const Words& words, std::size_t noun)
{
    // With nothing before the phrase, as in "Anyone able to help", no verb or "with" can state the
    // quality.
    const std::size_t begin = beginOfPhrase(words, noun);
    if (begin == 0)
        return false;
    const EnglishWord& before = words[begin - 1];
    // "be" asks only at the start of the sentence or behind a question word or punctuation. In
    // "There is a man proud of her" it follows "There", so the man still gets his clause. The test
    // for begin == 1 comes first because words[begin - 2] would not exist.
    const bool isAsked = before.tag == Tag::Be && (begin == 1 || words[begin - 2].tag == Tag::Question ||
                                                   words[begin - 2].tag == Tag::Punctuation);
    const bool isVerb = before.tag == Tag::Verb || before.tag == Tag::Ing || before.tag == Tag::Participle ||
                        before.tag == Tag::Have;
    const bool makesSo = isVerb && tellsState(before);
    // "has a son good at maths", "needs a person responsible for sales": a thing that was not named before
    const bool isNew = isOneOf(words[begin].lemma, {"a", "an", "some", "any", "no", "many", "several",
                                                    "someone", "somebody", "anyone", "anybody"}) &&
                       isOneOf(before.lemma, {"have", "need", "want", "find", "see", "get", "like", "prefer",
                                              "hear", "watch", "call", "be"});
    return isAsked || before.lemma == "with" || (makesSo && !isNew);
}

// "Anyone able to help", "those responsible for it"
bool canHaveMore(const EnglishWord& word)
{
    const bool isAnybody =
        isIn("anyone anybody someone somebody everyone everybody nobody something anything "
             "nothing everything those",
             word.lemma);
    return isAnybody || (word.tag == Tag::Noun && !word.isLabel && word.fixed.empty());
}

bool readAsQuality(EnglishWord& word, const Lexicon& lexicon)
{
    // An adjective passes unchanged in its base form; of the compared forms only those of "close"
    // and "near" do.
    if (word.tag == Tag::Adjective) // "the slots closest to the door"
        return word.form == EnglishForm::Base || isOneOf(word.lemma, {"close", "near"});
    // Nouns and these three adverbs may be retagged if the lexicon allows an adjective. The words
    // listed below are left as they are. As success changes the word, call this only after all
    // other conditions hold.
    const bool isHow = word.tag == Tag::Adverb && isOneOf(word.lemma, {"hard", "free", "close"});
    if ((word.tag != Tag::Noun && !isHow) || word.form != EnglishForm::Base ||
        isIn("subject representative expert parallel equal superior common content", word.lemma) ||
        !canBe(word, WordClass::Adjective, lexicon))
        return false;
    becomes(word, Tag::Adjective, WordClass::Adjective, lexicon); // "a house ideal for a family"
    return true;
}

} // namespace

bool takesAction(const std::string& quality)
{
    // Says nothing of the word behind the quality; the caller must check that "to" follows.
    return isIn("able unable willing unwilling ready eager likely unlikely easy hard difficult dangerous fit "
                "entitled keen determined reluctant due free safe simple impossible prepared",
                quality);
}

// "Is Tom able to help?": can he?
static void findAskedAbility(Words& words)
{
    // Looks for "able" up to the first punctuation or finite verb. In "Is Tom able to help?" it
    // stops at 2, "Is" becomes "can", and the two words from there, "able to", are left out. The
    // bound keeps words[able + 1] valid once the size is known to be above four.
    std::size_t able = 1;
    while (able + 2 < words.size() && words[able].lemma != "able" && words[able].tag != Tag::Punctuation &&
           !isFinite(words[able]))
        ++able;
    const bool isAsked = words.size() > 4 && words[0].tag == Tag::Be && words[able].lemma == "able" &&
                         words[able + 1].tag == Tag::To && able > 1 && words[1].lemma != "you";
    if (!isAsked)
        return;
    const bool wasSo = words[0].form == EnglishForm::Past; // "Was he able to come?": did he?
    words[0].tag = wasSo ? Tag::Do : Tag::Modal;
    words[0].lemma = wasSo ? "do" : "can";
    leaveOut(words, able, 2);
}

// "feels proud of him": is proud
static void findFeelings(Words& words)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        // Steps over one adverb, as in "feels very proud of him". Only the tag changes; the lemma
        // stays "feel".
        const std::size_t quality = i + (words[i + 1].tag == Tag::Adverb ? 2 : 1);
        if (words[i].tag == Tag::Verb && words[i].lemma == "feel" && quality + 1 < words.size() &&
            words[quality].tag == Tag::Adjective && takes(words[quality].lemma, words[quality + 1].lemma))
            words[i].tag = Tag::Be;
    }
}

void supplyWhich(Words& words, const Lexicon& lexicon)
{
    findAskedAbility(words);
    findFeelings(words);
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        EnglishWord& quality = words[i];
        const EnglishWord& next = words[i + 1];
        const std::size_t first = isOneOf(words[i - 1].lemma, {"very", "too", "extremely", "particularly",
                                                               "especially", "fully", "not"})
                                      ? i - 1
                                      : i; // "a man very proud of"
        // first == 0 means that no noun stands before the quality, and it must be tested before
        // words[first - 1] is read.
        if (first == 0 || !canHaveMore(words[first - 1]) || !quality.fixed.empty() || quality.modifiesNoun)
            continue;
        // The preposition needs something behind it: in "proud of." it has nothing to take.
        const bool isMore = next.tag == Tag::Preposition && takes(quality.lemma, next.lemma) &&
                            words[i + 2].tag != Tag::Punctuation;
        const bool isAble = next.lemma == "to" && takesAction(quality.lemma);
        // "too" lets qualities through that no list holds, as in "a box too heavy to lift".
        const bool isTooMuch = first != i && words[first].lemma == "too" && quality.lemma != "much" &&
                               isOneOf(next.lemma, {"to", "for"});
        // readAsQuality stands last because it may retag the word, which must not happen when the
        // clause is refused.
        if ((!isMore && !isAble && !isTooMuch) || isStated(words, first - 1) ||
            !readAsQuality(quality, lexicon))
            continue;
        // "to" may have been tagged as something else because a noun seemed to follow. It is
        // retagged only when that noun could be turned into a verb.
        if (isAble && next.tag != Tag::To && words[i + 2].tag == Tag::Noun &&
            words[i + 2].form == EnglishForm::Base && becomesVerb(words[i + 2], lexicon))
            words[i + 1].tag = Tag::To; // "customers unable to pay"
        // Both added words take the place of the one blank before the quality, or before its
        // "very" or "too", so they cover no written word.
        EnglishWord which;
        which.place = {words[first].place.start - 1, 1};
        which.surface = u" ";
        which.lemma = words[first - 1].isPerson ? "who" : "which";
        which.tag = Tag::Relative;
        EnglishWord is = which;
        is.lemma = "be";
        is.tag = Tag::Be;
        is.form = EnglishForm::S;
        // Inserting makes the references quality and next invalid, so they must not be used after
        // this.
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(first), {which, is});
        // The quality is now at i + 2 and its "of" or "to" at i + 3; with the loop's own step the
        // walk goes on behind that. For "a man very proud of her work", i goes from 3 to 7, which
        // is "her".
        i += 3;
    }
}

} // namespace translation
