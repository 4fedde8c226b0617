/*
 * Builds English phrases piece by piece and bends their words as grammar asks. say() sets the
 * blanks between pieces, drops a doubled article and skips empty text, so callers pass bare words.
 * Comparison and adverbs then change the last piece of such a phrase, where the word in question
 * stands, and give back a changed copy. The pronoun cases come from one table, and a word that it
 * lacks is returned as it was.
 */
#include "outside/translation_server/je_english.h"

#include "outside/translation_server/english_forms.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::je {

namespace {

struct PronounForms
{
    std::u16string_view subject, object, possessive;
};
// A search stops at the first row that fits, so a subject or an object may stand here only once.
// "it" and "you" are the same in both columns.
constexpr PronounForms pronounForms[] = {{u"I", u"me", u"my"},         {u"he", u"him", u"his"},
                                         {u"she", u"her", u"her"},     {u"we", u"us", u"our"},
                                         {u"they", u"them", u"their"}, {u"it", u"it", u"its"},
                                         {u"you", u"you", u"your"},    {u"who", u"whom", u"whose"}};

// Looks only at the subject column and minds capitals: "he" is found, "him" and "He" are not. The
// pointer leads into the static table.
const PronounForms* formsOf(const Text& pronoun)
{
    const auto forms = std::ranges::find(pronounForms, pronoun, &PronounForms::subject);
    return forms == std::end(pronounForms) ? nullptr : &*forms;
}

// "longer" and "easier", but "more famous" and "more tired"
bool takesEnding(const std::string& adjective)
{
    const auto isVowel = [&](std::size_t i) {
        return std::string_view("aeiouy").find(adjective[i]) != std::string_view::npos;
    };
    // A run of vowels counts as one syllable: "famous" has "a" and "ou", so 2, and without a soft
    // end it takes "more". "easy" also has 2, but its "y" lets it take the ending.
    int syllables = 0;
    for (std::size_t i = 0; i < adjective.size(); ++i)
        syllables += isVowel(i) && (i == 0 || !isVowel(i - 1));
    // "late" counts 2 and drops to 1, while "simple" keeps its 2.
    const bool isSilent = adjective.ends_with('e') && !adjective.ends_with("le"); // "late"
    syllables -= isSilent && syllables > 1;
    const bool hasSoftEnd =
        std::ranges::any_of(std::initializer_list<std::string_view>{"y", "le", "ow", "er"},
                            [&](std::string_view end) { return adjective.ends_with(end); });
    const bool isAdverb = adjective.ends_with("ly") &&
                          !isOneOf(adjective, {"early", "ugly", "lonely", "friendly", "lovely", "lively"});
    // "OK" counts 0, as only small letters are vowels here, and "fun" counts 1, so the length test
    // alone would let them through.
    return !isOneOf(adjective, {"fun", "OK", "ok"}) && !isAdverb &&
           adjective.find(' ') == std::string::npos &&
           (syllables <= 1 || (syllables == 2 && (hasSoftEnd || isOneOf(adjective, {"quiet", "polite"}))));
}

English compared(English adjective, std::u16string_view helper, EnglishForm form)
{
    if (adjective.empty())
        return adjective;
    Text& word = adjective.pieces.list.back().text;
    for (const std::u16string_view quality : {u"good ", u"bad "}) // "better at cooking"
        if (word.starts_with(quality)) {
            // Only the first word is inflected, and " at cooking" stays. Without this step the
            // blank in the phrase would bring in the helper word.
            const std::string first = platform::toUtf8(Text(quality.substr(0, quality.size() - 1)));
            word.replace(0, first.size(), platform::fromUtf8(inflect(first, WordClass::Adjective, form)));
            return adjective;
        }
    if (!takesEnding(platform::toUtf8(word)))
        return English(Text(helper)).say(adjective);
    // These are compared already and pass takesEnding, so they would be inflected a second time.
    if (isOneOf(platform::toUtf8(word), {"better", "best", "worse", "worst"})) // まし
        return adjective;
    word = platform::fromUtf8(inflect(platform::toUtf8(word), WordClass::Adjective, form));
    return adjective;
}

} // namespace

English& English::say(Text text, int word)
{
    constexpr std::u16string_view article = u"the ";
    if (!pieces.empty() && text.starts_with(article) &&
        isOneOf(platform::toUtf8(pieces.list.back().text), {"the", "this", "these", "those"}))
        text.erase(0, article.size()); // "the same time last year"
    // A bare "the" has no blank behind it, so the step above does not catch it.
    const bool isOwned =
        !pieces.empty() && text == u"the" && // "our 3rd floor meeting room"
        isOneOf(platform::toUtf8(pieces.list.back().text), {"our", "your", "my", "their", "its", "the"});
    if (text.empty() || isOwned)
        return *this;
    static constexpr std::u16string_view joins = u".,;:?!)]}%'";
    static constexpr std::u16string_view opens = u"([{";
    // An odd number of quote marks means that a quote is open. Then the closing mark and the first
    // word inside get no blank; the opening mark, met at an even count, does.
    const bool inQuotes = std::ranges::count(pieces.list, u"\"", &Piece::text) % 2 != 0;
    const bool touchesQuote =
        inQuotes && (text == u"\"" || (!pieces.empty() && pieces.list.back().text == u"\""));
    if (!pieces.empty() && !touchesQuote && joins.find(text[0]) == std::u16string_view::npos &&
        opens.find(pieces.list.back().text.back()) == std::u16string_view::npos)
        pieces.add(u" ");
    pieces.add(std::move(text), word);
    return *this;
}

// The other phrase has its own blanks, so only its first piece goes through the rules. If that is
// dropped, the blank behind it still parts the words: "our" and "the 3rd" give "our 3rd".
English& English::say(const English& other)
{
    bool first = true;
    for (const Piece& piece : other.pieces.list) {
        if (first)
            say(piece.text, piece.word);
        else
            pieces.add(piece.text, piece.word);
        first = false;
    }
    return *this;
}

English comparative(English adjective)
{
    return compared(std::move(adjective), u"more", EnglishForm::Comparative);
}

English superlative(English adjective)
{
    return compared(std::move(adjective), u"most", EnglishForm::Superlative);
}

English adverbOf(English adjective)
{
    if (adjective.empty())
        return adjective;
    Text& word = adjective.pieces.list.back().text;
    // "well" stands in the list below and so leaves unchanged.
    if (word == u"good")
        word = u"well";
    if (word.find(u' ') != Text::npos || word.ends_with(u"ly") || word.ends_with(u"wide") ||
        isOneOf(platform::toUtf8(word),
                {"well",     "fast",  "hard",   "early",     "late",  "high",  "low",   "long",      "far",
                 "small",    "big",   "little", "tough",     "short", "large", "many",  "much",      "few",
                 "more",     "less",  "most",   "near",      "close", "old",   "young", "difficult", "tall",
                 "straight", "alone", "same",   "different", "late",  "daily", "alike", "enough"}))
        return adjective;
    // "automatic" becomes "automatical" here and gets its "ly" at the end.
    if (word.ends_with(u"ic"))
        word += u"al";
    const bool isShortened = // "gently", but "docilely"
        word.size() > 2 && word.ends_with(u"le") && Text(u"aeiou").find(word[word.size() - 3]) == Text::npos;
    // "gentle" has a "t" before "le", so it loses its "e" and gets only "y".
    if (isShortened)
        word.pop_back();
    if (isShortened || word.ends_with(u"ll")) { // "fully", but "civilly"
        word += u'y';
        return adjective;
    }
    if (word.ends_with(u'y'))
        word.back() = u'i';
    word += u"ly";
    return adjective;
}

bool isPersonalPronoun(const Text& word)
{
    return formsOf(word) != nullptr;
}

Text objectOf(const Text& pronoun)
{
    const PronounForms* forms = formsOf(pronoun);
    return forms ? Text(forms->object) : pronoun;
}

// Searches the object column, so "I" is not found and comes back as it is.
Text subjectOf(const Text& pronoun)
{
    const auto forms = std::ranges::find(pronounForms, pronoun, &PronounForms::object);
    return forms == std::end(pronounForms) ? pronoun : Text(forms->subject);
}

Text possessiveOf(const Text& pronoun)
{
    const PronounForms* forms = formsOf(pronoun);
    return forms ? Text(forms->possessive) : pronoun;
}

// The owner is a possessive such as "my". A phrase is found only if it lies within one piece.
void nameOwner(Pieces& words, const Text& owner)
{
    constexpr std::u16string_view Anyones = u"one's", Anyone = u"oneself";
    const auto self = [&]() -> Text { // "enjoyed themselves"
        if (isOneOf(platform::toUtf8(owner), {"his", "its", "their"}))
            return owner == u"his" ? u"himself" : owner == u"its" ? u"itself" : u"themselves";
        return owner + (owner == u"our" ? u"selves" : u"self");
    };
    for (Piece& piece : words.list) {
        if (const std::size_t at = piece.text.find(Anyone); at != Text::npos)
            piece.text.replace(at, Anyone.size(), self());
        // "one's own" is passed over, and the search goes on behind it.
        for (std::size_t at = piece.text.find(Anyones); at != Text::npos;
             at = piece.text.find(Anyones, at + 1))
            if (piece.text.compare(at + Anyones.size(), 4, u" own") != 0)
                piece.text.replace(at, Anyones.size(), owner);
    }
}

} // namespace translation::je
