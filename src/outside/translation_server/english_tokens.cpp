/*
 * Cuts a stretch of English text into tokens, each with its place in the text and the lower-case
 * form that grammar rules compare. tokensOf() walks from left to right and asks at each place for
 * the special cases first, such as saints' names and paths, then for signs, and last for ordinary
 * words. Words pass through addWord(), which may split one written word into several tokens, and
 * then through two repairs that look at the end of the list. Places count UTF-16 units while the
 * lower-case forms are UTF-8, so their lengths need not agree. englishTokens() keeps just the
 * places of words.
 */
#include "outside/translation_server/english_tokens.h"

#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <initializer_list>
#include <tuple>

namespace translation {

// Accented Latin letters up to U+024F count as well, so "café" is one word. Whoever needs plain
// ASCII must also test for c < 0x80, as characterName() does.
bool isEnglishLetter(char16_t c)
{
    return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z') || (c >= 0xC0 && c < 0x250);
}

bool isDigit(char16_t c)
{
    return c >= u'0' && c <= u'9';
}

// The value comes from the position in the tables, so their order is part of the calculation:
// "twenty-five" is cut at the hyphen, "twenty" has index 0 and gives 10 * (0 + 2) = 20, and the
// inner call for "five" adds 5.
int spelledNumber(std::string_view lower)
{
    static constexpr std::string_view small[] = {"one",     "two",       "three",    "four",     "five",
                                                 "six",     "seven",     "eight",    "nine",     "ten",
                                                 "eleven",  "twelve",    "thirteen", "fourteen", "fifteen",
                                                 "sixteen", "seventeen", "eighteen", "nineteen"};
    static constexpr std::string_view tens[] = {"twenty", "thirty",  "forty",  "fifty",
                                                "sixty",  "seventy", "eighty", "ninety"};
    // The first letters of all words in both tables. A word added there with another first letter
    // needs it here too, or it is turned away before the search.
    constexpr std::string_view beginnings = "otfsen";
    if (lower.empty() || beginnings.find(lower[0]) == beginnings.npos)
        return 0;
    if (const auto found = std::ranges::find(small, lower); found != std::end(small))
        return static_cast<int>(found - std::begin(small)) + 1;
    const std::size_t hyphen = lower.find('-');
    const auto ten = std::ranges::find(tens, lower.substr(0, hyphen));
    if (ten == std::end(tens))
        return 0;
    const int value = 10 * (static_cast<int>(ten - std::begin(tens)) + 2);
    if (hyphen == std::string_view::npos)
        return value;
    const int unit = spelledNumber(lower.substr(hyphen + 1));
    // Only one to nine may follow the hyphen: "twenty-twelve" and a bare "twenty-" give 0, not 20.
    return unit > 0 && unit < 10 ? value + unit : 0;
}

bool isWeekday(const std::string& lower)
{
    return isOneOf(lower, {"monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"});
}

bool choosesControl(const std::string& lower)
{
    return isOneOf(lower, {"click", "press", "select", "choose", "tap", "clicking", "pressing", "selecting",
                           "choosing", "tapping"});
}

// The range must begin within the text, since substr() throws for a start behind the end; a length
// that reaches too far is cut off there.
Text sub(const Text& text, Range range)
{
    return text.substr(static_cast<std::size_t>(range.start), static_cast<std::size_t>(range.length));
}

std::string asciiLower(std::u16string_view text)
{
    std::string lower;
    for (const char16_t c : text) {
        // Only A to Z change their case; "É" stays a capital. Other units become two or three
        // bytes: "é" (0xE9) gives 0xC3 0xA9. The curled apostrophe shrinks to one byte, so the
        // endings in addWord() have the same length in both spellings.
        if (c < 0x80)
            lower += static_cast<char>(c >= u'A' && c <= u'Z' ? c + 32 : c);
        else if (c == u'\u2019')
            lower += '\'';
        else if (c < 0x800)
            lower += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
        else
            lower += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
                      static_cast<char>(0x80 | (c & 0x3F))};
    }
    return lower;
}

// The length includes "&" and ";": "&mdash;" gives 7. A bare "&", an empty "&;" and a name whose
// ";" is not before `end` give 0.
int characterName(const Text& text, int i, int end)
{
    if (text[static_cast<std::size_t>(i)] != u'&')
        return 0;
    const auto belongs = [](char16_t c) {
        return c < 0x80 && (isEnglishLetter(c) || isDigit(c) || c == u'#');
    };
    int last = i + 1;
    while (last < end && belongs(text[static_cast<std::size_t>(last)]))
        ++last;
    return last > i + 1 && last < end && text[static_cast<std::size_t>(last)] == u';' ? last + 1 - i : 0;
}

bool isIdentifier(std::u16string_view word)
{
    const auto isLetter = [&](std::size_t i) { return i < word.size() && isEnglishLetter(word[i]); };
    // "--" is asked for first because it also begins with "-". A letter must follow the dashes:
    // "-v" and "--help" are options, "-10" is a number.
    const std::size_t dashes = word.starts_with(u"--") ? 2 : word.starts_with(u'-') ? 1 : 0;
    return word.find(u"://") != word.npos || word.starts_with(u"www.") || (dashes && isLetter(dashes)) ||
           word.starts_with(u"~/") || word.starts_with(u"./") || word.starts_with(u"../") ||
           (word.starts_with(u'/') && isLetter(1) && word.size() > 2) ||
           (isLetter(0) && word.size() > 3 && word[1] == u':' && word[2] == u'\\');
}

namespace {

// Where the address, path or option ends that begins here; `start` when none does.
int identifierEnd(const Text& text, int start, int end)
{
    using namespace std::string_view_literals;
    const auto at = [&](int i) { return text[static_cast<std::size_t>(i)]; };
    // An identifier begins at the start of the text, behind a blank, or behind an opening bracket
    // or quotation mark; the "/or" of "and/or" is therefore no path.
    if (start > 0 && at(start - 1) > u' ' && u"(\"'[<「"sv.find(at(start - 1)) == Text::npos)
        return start;
    int last = start;
    while (last < end && at(last) > u' ' && at(last) < 0x7F && at(last) != u'"' && at(last) != u'<' &&
           at(last) != u'>')
        ++last;
    // Closing punctuation belongs to the sentence: of "/usr/bin)." first the dot and then the
    // bracket come off. A ")" stays when the run has a "(" of its own.
    const bool hasBracket = sub(text, {start, last - start}).find(u'(') != Text::npos;
    while (last > start &&
           (u".,;:!?']}"sv.find(at(last - 1)) != Text::npos || (at(last - 1) == u')' && !hasBracket)))
        --last;
    return isIdentifier(sub(text, {start, last - start})) ? last : start;
}

// The marks "、" and "。" lie below 0x3005, so they remain signs and end a word.
bool isWordCharacter(char16_t c)
{
    return isEnglishLetter(c) || isDigit(c) || c == u'_' || c >= 0x3005; // Japanese stays as it is
}

// The end of the word that a place behind its first characters belongs to: "AT&amp;T" is one, "on&mdash;off"
// are two. No more than the place when the word ends there.
int joinedByName(const Text& text, int i, int end)
{
    // Only "&amp;" with a word character right behind it joins: from behind the "AT" of "AT&amp;T"
    // the place moves on by 5, to the last "T".
    const int length = characterName(text, i, end);
    const bool joins = length && sub(text, {i, length}) == u"&amp;" && i + length < end &&
                       isWordCharacter(text[static_cast<std::size_t>(i + length)]);
    return joins ? i + length : i;
}

// What joins a word when a word character follows: "file.txt", "e-mail", "don't", "1,000", "http://…".
bool joins(const Text& text, int i, int end)
{
    // A sign at the very end joins nothing, and the "&" of a character name is left to
    // joinedByName().
    if (i + 1 >= end || characterName(text, i, end))
        return false;
    const char16_t c = text[static_cast<std::size_t>(i)], next = text[static_cast<std::size_t>(i) + 1];
    if (c == u',')
        return i > 0 && isDigit(text[static_cast<std::size_t>(i) - 1]) && isDigit(next);
    if (c == u':' && i > 0 && isDigit(text[static_cast<std::size_t>(i) - 1]) && isDigit(next)) // "8:30"
        return true;
    if (c == u':')
        return next == u'/' || next == u'\\';
    if (c == u'/' || c == u'\\')
        return isWordCharacter(next) || next == c;
    if (c == u'+') // "Ctrl+O"
        return i > 0 && isEnglishLetter(text[static_cast<std::size_t>(i) - 1]) && isWordCharacter(next);
    if (c == u'\u00B7' || c == u'\u22C5') // "N·m"
        return i > 0 && isEnglishLetter(text[static_cast<std::size_t>(i) - 1]) && isEnglishLetter(next);
    if (c == u'\u2019') // "don’t"; the same sign ends quotations
        return i > 0 && isEnglishLetter(text[static_cast<std::size_t>(i) - 1]) && isEnglishLetter(next);
    return (c == u'.' || c == u'-' || c == u'\'' || c == u'@' || c == u'&') && isWordCharacter(next);
}

// Whether a word ends at a border inside it: "Products|Support", "Home|/|News". Not "book|s", "N|orth",
// "H|2|O", "20|th".
bool endsAtBorder(const Text& text, int border, Range part)
{
    // Places outside the part read as blanks, so the neighbours of a border near its edge need no
    // checks, and the loop below stops at the end.
    const auto at = [&](int i) { return part.start <= i && i < part.end() ? text[std::size_t(i)] : u' '; };
    const auto isSmall = [](char16_t c) { return isEnglishLetter(c) && !(c >= u'A' && c <= u'Z'); };
    const char16_t before = at(border - 1), behind = at(border);
    constexpr std::u16string_view Between = u"/\\+&";
    if (Between.find(before) != Between.npos || Between.find(behind) != Between.npos)
        return true;
    // Behind a small letter a capital is enough. Behind a digit or another capital, the new word
    // must go on in small letters: "2|Home" ends, "2|O" does not.
    if (behind >= u'A' && behind <= u'Z')
        return isSmall(before) || (isDigit(before) && isSmall(at(border + 1))) ||
               (isEnglishLetter(before) && isSmall(at(border + 1)));
    // With fewer than two letters before the border, as in "e|mail", the word stays whole. From
    // here on both sides are small letters, and the rest of the word decides: "book|shop" ends,
    // while a mere ending does not.
    if (!isSmall(before) || !isSmall(behind) || !isEnglishLetter(at(border - 2)))
        return false;
    int end = border;
    while (isSmall(at(end)))
        ++end;
    const std::string rest = asciiLower(text.substr(std::size_t(border), std::size_t(end - border)));
    return !isOneOf(rest, {"s", "es", "d", "ed", "ing", "ly", "er", "ers", "n", "y", "al"});
}

// Whether the clause so far has one of these verbs: "You're not gonna".
bool hasVerbBefore(const std::vector<Token>& tokens, std::initializer_list<std::string_view> verbs)
{
    // Stops at the nearest sign, so a verb before a comma does not count.
    for (std::size_t i = tokens.size(); i > 0 && tokens[i - 1].isWord; --i)
        if (std::ranges::find(verbs, tokens[i - 1].lower) != verbs.end())
            return true;
    return false;
}

// Where "St. Mary's" ends, which is one name; but "in Main St. Mary …" is a street.
int saintsEnd(const Text& text, int i, int end, const std::vector<Token>& before)
{
    const auto isCapital = [&](int place) {
        return place < end && text[static_cast<std::size_t>(place)] >= u'A' &&
               text[static_cast<std::size_t>(place)] <= u'Z';
    };
    constexpr std::u16string_view Saint = u"St. ";
    const int name = i + static_cast<int>(Saint.size());
    const bool isStreet = !before.empty() && before.back().isWord && isCapital(before.back().place.start);
    if (isStreet || !std::u16string_view(text).substr(static_cast<std::size_t>(i)).starts_with(Saint) ||
        !isCapital(name))
        return i;
    // Takes one word behind "St. ", with its apostrophe: "St. Mary's Church" ends behind "Mary's".
    int last = name;
    while (last < end && (isEnglishLetter(text[static_cast<std::size_t>(last)]) || joins(text, last, end)))
        ++last;
    return last;
}

// "don't" is two words; so are "it's", "we'll" and "gonna".
void addWord(std::vector<Token>& tokens, const Text& text, Range place)
{
    std::string lower = asciiLower(std::u16string_view(text).substr(static_cast<std::size_t>(place.start),
                                                                    static_cast<std::size_t>(place.length)));
    // `length` is the size of the second part, counted from the end of the written word: "don't"
    // with 3 gets the places of "do" and "n't". The two forms need not match the letters there, as
    // with "will" for the "wo" of "won't".
    const auto splitAt = [&](std::size_t length, std::string first, std::string second) {
        const int size = static_cast<int>(length);
        tokens.push_back({{place.start, place.length - size}, std::move(first)});
        tokens.push_back({{place.end() - size, size}, std::move(second)});
    };
    const auto without = [&](std::size_t length) { return lower.substr(0, lower.size() - length); };
    // These whole forms must come before the general "n't" below, which would leave "ca" and "wo"
    // as verbs.
    if (lower == "cannot" || lower == "can't")
        return splitAt(lower == "can't" ? 2 : 3, "can", "not");
    if (lower == "won't")
        return splitAt(3, "will", "not");
    if (lower == "ain't")
        return splitAt(3, "is", "not");
    if (lower == "shan't")
        return splitAt(3, "shall", "not");
    // The added "are" has the same place as "going", so two tokens can share one place in the
    // text.
    if (lower == "gonna") {
        if (!hasVerbBefore(tokens,
                           {"am", "is", "are", "was", "were", "be", "been", "'s"})) // "They gonna win"
            tokens.push_back({{place.start, place.length - 2}, "are"});
        return splitAt(2, "going", "to");
    }
    if (lower == "gotta") // "I've gotta go", "I gotta go"
        return splitAt(2, hasVerbBefore(tokens, {"have", "has", "had", "'s"}) ? "got" : "have", "to");
    static constexpr std::tuple<std::string_view, std::size_t, const char*, const char*> spoken[] = {
        {"wanna", 2, "want", "to"}, {"gimme", 2, "give", "me"}, {"lemme", 2, "let", "me"},
        {"kinda", 1, "kind", "of"}, {"sorta", 1, "sort", "of"}, {"outta", 2, "out", "of"}};
    for (const auto& [form, size, first, second] : spoken)
        if (lower == form)
            return splitAt(size, first, second);
    static constexpr std::pair<std::string_view, const char*> careless[] = {
        {"ya", "you"},     {"y'all", "you"},      {"yall", "you"},    {"'em", "them"},   {"til", "until"},
        {"'til", "until"}, {"'cause", "because"}, {"cuz", "because"}, {"coz", "because"}};
    // Only the form changes here; the place still covers the word as it was written.
    for (const auto& [form, full] : careless)
        if (lower == form)
            lower = full;
    if (lower.size() > 3 && lower.ends_with("n't"))
        return splitAt(3, without(3), "not");
    static constexpr std::pair<std::string_view, const char*> shortForms[] = {
        {"'ll", "will"}, {"'re", "are"}, {"'ve", "have"}, {"'m", "am"}, {"'d", "would"}, {"'s", "'s"}};
    for (const auto& [ending, full] : shortForms)
        if (lower.size() > ending.size() && lower.ends_with(ending) && lower != "let's") {
            const std::string first = without(ending.size());
            const bool isPronoun = !closedClasses(first).empty() && // "at anyone's eyes"
                                   !isOneOf(first, {"someone", "anyone", "somebody", "anybody", "other"});
            return splitAt(ending.size(), first, isPronoun && ending == "'s" ? "is" : full);
        }
    tokens.push_back({place, std::move(lower)});
}

// " Guests may", but not " Tuesday" and " Eastern"
bool beginsSentence(std::u16string_view rest)
{
    // `rest` starts right behind the dot, so a position of 0 means that no blank follows, and no
    // sentence begins.
    const std::size_t first = rest.find_first_not_of(u' ');
    if (first == 0 || first == rest.npos || rest[first] < u'A' || rest[first] > u'Z')
        return false;
    const std::size_t end = std::min(rest.find_first_of(u" .,!?", first), rest.size());
    const std::string word = asciiLower(rest.substr(first, end - first));
    // The ending catches the weekdays. A second letter that is a capital marks an abbreviation,
    // while a single letter such as "I" may begin a sentence.
    return !word.ends_with("day") && (end < first + 2 || rest[first + 1] > u'Z') && // "EST"
           !isOneOf(word,
                    {"eastern", "pacific", "central", "mountain", "january", "february", "march", "april",
                     "may", "june", "july", "august", "september", "october", "november", "december"});
}

// Counts the tokens behind the last full stop, signs such as commas included; without a stop it is
// the whole list.
std::ptrdiff_t wordsOfSentence(const std::vector<Token>& tokens)
{
    const auto stop = std::find_if(tokens.rbegin(), tokens.rend(), [](const Token& token) {
        return isOneOf(token.lower, {".", "?", "!"});
    });
    return stop - tokens.rbegin();
}

// "2 PM", "2pm" and "2 p.m." are the same.
void nameHalfOfDay(std::vector<Token>& tokens)
{
    Token& last = tokens.back();
    const auto isTime = [](std::string_view word) {
        // An empty word is no time; otherwise a lone "pm" would be cut into nothing and "p.m.".
        return !word.empty() && word.find_first_not_of("0123456789:.") == std::string_view::npos;
    };
    for (const auto& [half, name] : {std::pair{"am", "a.m."}, std::pair{"pm", "p.m."}}) {
        if (last.lower == half && tokens.size() > 1 && isTime(tokens[tokens.size() - 2].lower)) {
            last.lower = name;
        } else if (last.lower.ends_with(half) &&
                   isTime(std::string_view(last.lower).substr(0, last.lower.size() - 2))) {
            // "2pm" becomes "2", two units shorter, and "p.m." gets the place of those two. Adding
            // a token may move the others in memory, so `last` must not be used after it; hence
            // the return.
            last.lower.resize(last.lower.size() - 2);
            last.place.length -= 2;
            tokens.push_back({{last.place.end(), 2}, name});
            return;
        }
    }
}

// "on a first-come, first-served basis": the comma belongs to the word.
void joinFirstComeFirstServed(std::vector<Token>& tokens)
{
    const std::size_t size = tokens.size();
    if (size < 3 || tokens[size - 1].lower != "first-served" || tokens[size - 2].lower != "," ||
        tokens[size - 3].lower != "first-come")
        return;
    Token& first = tokens[size - 3];
    // The first of the three tokens is stretched to the end of the third, then the other two are
    // dropped.
    first.place.length = tokens[size - 1].place.end() - first.place.start;
    first.lower = "first-come-first-served";
    tokens.resize(size - 2);
}

} // namespace

std::vector<Token> tokensOf(const Text& text, Range part, const Borders& borders)
{
    std::vector<Token> tokens;
    // Each branch has to move i on before it continues, or the loop would not end.
    for (int i = part.start; i < part.end();) {
        const char16_t c = text[static_cast<std::size_t>(i)];
        if (c <= u' ' || c == u'\u3000' || c == u'\u00A0') {
            ++i;
            continue;
        }
        if (c == u'\u00B0' && i + 1 < part.end() && isEnglishLetter(text[static_cast<std::size_t>(i) + 1])) {
            addWord(tokens, text, {i, 2}); // "80 °C"
            i += 2;
            continue;
        }
        // Comes before the word branch, where "St" and "." would be two tokens. The name is stored
        // without addWord(), so its "'s" is not split off.
        if (const int end = saintsEnd(text, i, part.end(), tokens); end > i) {
            tokens.push_back({{i, end - i}, asciiLower(sub(text, {i, end - i}))});
            i = end;
            continue;
        }
        if (const int end = identifierEnd(text, i, part.end()); end > i) {
            tokens.push_back({{i, end - i}, asciiLower(sub(text, {i, end - i}))});
            i = end;
            continue;
        }
        // The apostrophe must touch a word that ends in "s", with a blank and a letter behind it.
        // It becomes the same "'s" token that addWord() makes for one owner.
        const bool endsPlural = (c == u'\'' || c == u'\u2019') && !tokens.empty() && tokens.back().isWord &&
                                tokens.back().place.end() == i && tokens.back().lower.ends_with('s');
        if (endsPlural && i + 2 < part.end() && text[static_cast<std::size_t>(i) + 1] == u' ' &&
            isEnglishLetter(text[static_cast<std::size_t>(i) + 2])) { // "the customers' data"
            tokens.push_back({{i++, 1}, "'s"});
            continue;
        }
        const bool isMinus = c == u'-' && i + 1 < part.end() &&
                             isDigit(text[static_cast<std::size_t>(i) + 1]) && i > 0 &&
                             text[static_cast<std::size_t>(i) - 1] == u' '; // "-10 °C"
        if (!isWordCharacter(c) && !isMinus) {
            // A named character such as "&mdash;" is one sign of 7 units; any other sign is 1
            // long, which also keeps the loop moving.
            const Range sign{i, std::max(1, characterName(text, i, part.end()))};
            std::string lower = asciiLower(sub(text, sign));
            // "&" counts as "and" when there is a gap before it and something behind it; the token
            // is then marked as a word.
            const bool isAnd = lower == "&" && !tokens.empty() && tokens.back().place.end() < i &&
                               sign.end() < part.end(); // "pumps & valves"
            tokens.push_back({sign, isAnd ? "and" : std::move(lower), isAnd});
            i = sign.end();
            continue;
        }
        // The first character is taken without a test, since a minus may stand there: "-10"
        // becomes one word.
        int end = i + 1;
        while (end < part.end()) {
            if (std::ranges::find(borders, end) != borders.end() && endsAtBorder(text, end, part))
                break;
            if (isWordCharacter(text[static_cast<std::size_t>(end)]) || joins(text, end, part.end()))
                ++end;
            else if (const int next = joinedByName(text, end, part.end()); next > end)
                end = next;
            else
                break;
        }
        const std::u16string_view word =
            std::u16string_view(text).substr(static_cast<std::size_t>(i), static_cast<std::size_t>(end - i));
        const char16_t behind = end < part.end() ? text[static_cast<std::size_t>(end)] : u' ';
        // The last dot is not yet in the word, for nothing joins behind it: "p.m" has 3
        // characters, "U.S.A" has 5.
        const bool isAbbreviation =
            word.size() >= 3 && word.size() <= 5 && word[1] == u'.' && isEnglishLetter(word[0]);
        const std::string lower = asciiLower(word);
        const std::u16string_view rest = std::u16string_view(text).substr(static_cast<std::size_t>(end));
        // `rest` begins with the dot, so the digit stands at 2 in "fig. 3" and at 1 in "fig.3".
        const bool isFigure =
            behind == u'.' && lower == "fig" && rest.size() > 2 && isDigit(rest[rest[1] == u' ' ? 2 : 1]);
        const bool isCompany =
            behind == u'.' && rest.size() > 1 && (lower == "inc" || lower == "ltd" || lower == "corp");
        const bool isNumbered = // "invoice no. 4711"
            behind == u'.' && lower == "no" && rest.size() > 2 && isDigit(rest[rest[1] == u' ' ? 2 : 1]);
        // With more than three tokens in the sentence so far and a new sentence behind, the dot is
        // not taken into the word. The next round makes it a full stop, while the token is still
        // named "p.m.".
        const bool endsSentence = behind == u'.' && isOneOf(lower, {"a.m", "p.m"}) &&
                                  beginsSentence(rest.substr(1)) && wordsOfSentence(tokens) > 3;
        if (isFigure || isNumbered || isCompany || (behind == u'.' && isAbbreviation && !endsSentence) ||
            (behind == u'%' && isDigit(word.back())))
            ++end; // "p.m.", "10%"
        addWord(tokens, text, {i, end - i});
        if (endsSentence) // "until 4 p.m. Guests may …"
            tokens.back().lower = lower + ".";
        // Without this the word would read as the "no" of a denial.
        if (isNumbered)
            tokens.back().lower = "number";
        // Both repairs look at the last tokens, which addWord() has just added, so the list is
        // never empty here.
        joinFirstComeFirstServed(tokens);
        nameHalfOfDay(tokens);
        i = end;
    }
    return tokens;
}

// A split word gives a place for each of its parts, so "don't" counts as two. An "&" that was read
// as "and" is left out by its first character.
std::vector<Range> englishTokens(const Text& text, Range part, const Borders& borders)
{
    std::vector<Range> places;
    for (const Token& token : tokensOf(text, part, borders))
        if (token.isWord && text[static_cast<std::size_t>(token.place.start)] != u'&')
            places.push_back(token.place);
    return places;
}

} // namespace translation
