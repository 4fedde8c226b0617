/*
 * Finds names of people, companies and streets in the tokens and turns each into a slot with a
 * single noun candidate. Capitals are read from the source text through each token's place,
 * because the token's own word is in small letters. keepName builds the slot for companyName and
 * fullName, whose names stay as written; titledName and givenName build their own, with a
 * translation. A slot is written only when a name is found, so after a result of 0 it still holds
 * what the caller had in it.
 */
#include "outside/translation_server/english_names.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tags.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>

namespace translation {

namespace {

// The words up to `end` stay as they are written.
std::size_t keepName(const std::vector<Token>& tokens, std::size_t first, std::size_t end, const Text& text,
                     Slot& slot)
{
    // From the start of the first token to the end of the last, with the spaces and marks between
    // them. The second value is a length, and `end` must lie behind `first`.
    const Range place{tokens[first].place.start, tokens[end - 1].place.end() - tokens[first].place.start};
    const std::string written = platform::toUtf8(sub(text, place));
    // The written form serves as headword and as translation, which is what keeps the name
    // unchanged.
    dictionary::Entry entry{written, WordClass::ProperNoun, written, "n", 0};
    slot = {place,
            {{Tag::Noun,
              EnglishForm::Base,
              asciiLower(sub(text, place)),
              {{std::move(entry), BasicDictionary}},
              0}}};
    return end - first;
}

// Two or more capitals in a row, of which no dictionary has one: "Brightway Travel", but no heading.
bool isUnknownName(const std::vector<Token>& tokens, std::size_t first, std::size_t end, const Text& text,
                   const Lexicon& lexicon)
{
    // A word is known if it has a closed class or if one of its readings leads to a lemma in the
    // lexicon, so inflected forms count as well.
    const auto isKnown = [&](const Token& token) {
        return !closedClasses(token.lower).empty() ||
               std::ranges::any_of(readingsOf(token.lower), [&](const EnglishReading& reading) {
                   return !lexicon.find(reading.lemma).empty();
               });
    };
    // Looks at the source text, as `lower` no longer tells how the word was written.
    const auto isSmall = [&](const Token& token) {
        const char16_t letter = text[static_cast<std::size_t>(token.place.start)];
        return letter >= u'a' && letter <= u'z';
    };
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(first),
               last = tokens.begin() + static_cast<std::ptrdiff_t>(end);
    // At least two words, none of them a closed-class word or shorter than three letters.
    const bool isName = end >= first + 2 && std::none_of(begin, last, [](const Token& token) {
                            return !closedClasses(token.lower).empty() || token.lower.size() < 3;
                        });
    // The words may each be found alone or only together, so the whole phrase is looked up too.
    std::string whole; // "Supervisory Board" is one word of the dictionary
    for (auto token = begin; token != last; ++token)
        whole += (whole.empty() ? "" : " ") + token->lower;
    // A month or weekday in front belongs to the sentence and not to the name.
    const bool isMonth =
        ej::monthOf(begin->lower) > 0 || begin->lower.ends_with("day"); // "In March Brightwell opened"
    // The first word of the text has its capital anyway, so there it must be unknown itself;
    // elsewhere one unknown word in the run is enough. At least three tokens of the whole text
    // must begin with a small letter: "Brightway Travel opened a new office" has four, a heading
    // may have none.
    return isName && !isMonth && (first > 0 || !isKnown(*begin)) && !std::all_of(begin, last, isKnown) &&
           lexicon.find(whole).empty() && std::ranges::count_if(tokens, isSmall) > 2;
}

} // namespace

// "Mr. Smith" is one word, Smithさん; its length in tokens, or 0.
std::size_t titledName(const std::vector<Token>& tokens, std::size_t first, const Text& text,
                       const Lexicon& lexicon, Slot& slot)
{
    const std::string& title = tokens[first].lower;
    static constexpr std::pair<std::string_view, std::string_view> offices[] = {
        {"professor", "教授"},  {"prof", "教授"},          {"prof.", "教授"},         {"judge", "判事"},
        {"mayor", "市長"},      {"senator", "上院議員"},   {"minister", "大臣"},      {"governor", "知事"},
        {"ambassador", "大使"}, {"uncle", "おじさん"},     {"aunt", "おばさん"},      {"auntie", "おばさん"},
        {"aunty", "おばさん"},  {"grandpa", "おじいさん"}, {"grandma", "おばあさん"}, {"miss", "さん"}};
    // Empty for titles that are not in the table, such as "mr"; the checks below use that to tell
    // the two kinds apart.
    const std::string_view office = valueFor(offices, title);
    // Past the last token this reads a space and gives false, which ends the loop over the name's
    // words.
    const auto isName = [&](std::size_t i) {
        const char16_t letter =
            i < tokens.size() ? text[static_cast<std::size_t>(tokens[i].place.start)] : u' ';
        return letter >= u'A' && letter <= u'Z';
    };
    // "mr" and its like count in small letters too, but an office needs its capital, since "judge"
    // and "miss" are also common words.
    if (!isOneOf(title, {"mr", "mrs", "ms", "dr", "mr.", "mrs.", "ms.", "dr."}) &&
        (office.empty() || !isName(first)))
        return 0;
    std::size_t end = first + 1;
    // The full stop may be part of the title's token or a token of its own; this steps over the
    // second kind.
    const auto skipMark = [&] { end += end < tokens.size() && tokens[end].lower == "." ? 1 : 0; };
    skipMark();
    // Something must still follow "Mrs". In "Mr and Mrs Bell" `end` moves from 1 to 3, the name is
    // token 3, and the result is 4.
    const bool areCouple = // "Mr and Mrs Bell"
        end + 2 < tokens.size() && isOneOf(tokens[end].lower, {"and", "&"}) &&
        isOneOf(tokens[end + 1].lower, {"mrs", "mrs."});
    if (areCouple) {
        end += 2;
        skipMark();
    }
    const std::size_t name = end;
    while (isName(end))
        ++end;
    // A title without a capitalised word behind it names nobody: "the Mayor said".
    if (end == name)
        return 0;
    // The name without its title; this is what is looked up among the user's words.
    const int start = tokens[name].place.start, last = tokens[end - 1].place.end();
    const std::string written = platform::toUtf8(sub(text, {start, last - start}));
    const std::vector<Choice> own = lexicon.findUsers(written);
    const std::vector<Choice>& names = lexicon.find(tokens[name].lower);
    const auto given = std::ranges::find_if(names, [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::ProperNoun && choice.entry.grammar.starts_with("given");
    });
    // Only a single given name behind an office takes its translation from the dictionary, as in
    // "Uncle Tom". "Mr. Smith" keeps its letters.
    const bool isGiven = !office.empty() && end == name + 1 && given != names.end();
    // The user's own translation comes first, then the given name's, then the name as written.
    const std::string said = !own.empty() ? own.front().entry.translation
                             : isGiven    ? given->entry.translation
                                          : written;
    // A user's translation may already end with a form of address; a second one must not be added.
    const bool hasTitle =
        !own.empty() &&
        std::ranges::any_of(std::initializer_list<std::string_view>{"さん", "様", "氏", "博士", "先生",
                                                                    "医師", "教授", "殿", "君"},
                            [&](std::string_view ending) { return said.ends_with(ending); });
    // The order decides: a couple comes before the office, and "さん" is what remains. "Dr Smith"
    // becomes "Smith博士", "Mr and Mrs Bell" becomes "Bell夫妻".
    dictionary::Entry entry{written, WordClass::ProperNoun,
                            said + (hasTitle                  ? ""
                                    : areCouple               ? "夫妻"
                                    : !office.empty()         ? std::string(office)
                                    : title.starts_with("dr") ? "博士"
                                                              : "さん"),
                            "n", 0};
    // A name from the user's words keeps the number of the dictionary it was found in.
    const int dictionary = own.empty() ? BasicDictionary : own.front().dictionary;
    // The slot's place begins at the title, although the entry's headword is the name alone.
    // Otherwise the title would be left outside the slot.
    slot = {{tokens[first].place.start, last - tokens[first].place.start},
            {{Tag::Noun, EnglishForm::Base, written, {{std::move(entry), dictionary}}, 0}}};
    return end - first;
}

// "Harbor Supplies Ltd." keeps its name; its length in tokens, or 0.
std::size_t companyName(const std::vector<Token>& tokens, std::size_t first, const Text& text,
                        const Lexicon& lexicon, Slot& slot)
{
    const auto isCapital = [&](std::size_t i) {
        const char16_t letter =
            i < tokens.size() ? text[static_cast<std::size_t>(tokens[i].place.start)] : u' ';
        return letter >= u'A' && letter <= u'Z';
    };
    // Words that mark the end of a company, hotel or street name. The index is not checked here,
    // so it must be that of a token.
    const auto isForm = [&](std::size_t i) {
        return isOneOf(tokens[i].lower,
                       {"ltd",      "ltd.",       "inc",        "inc.",     "corp",      "corp.",
                        "gmbh",     "llc",        "plc",        "co",       "co.",       "ag",
                        "s.a.",     "associates", "industries", "holdings", "logistics", "electronics",
                        "road",     "lane",       "avenue",     "street",   "boulevard", "crescent",
                        "motors",   "partners",   "hotel",      "rail",     "foods",     "airways",
                        "airlines", "studios",    "consulting", "inn",      "ventures",  "trading",
                        "textiles", "bakery",     "enterprises"});
    };
    // A number before a capital can only become an address. If no street word follows, the result
    // is 0 and the company rules further down are not tried.
    if (isDigit(static_cast<unsigned char>(tokens[first].lower[0])) && isCapital(first + 1)) {
        std::size_t street = first + 1; // "14 Oak Street"
        // Stops at the first street word or at the first word without a capital; the check below
        // tells which it was.
        while (isCapital(street) && !isOneOf(tokens[street].lower, {"street", "lane", "road", "avenue",
                                                                    "drive", "square", "boulevard"}))
            ++street;
        if (!isCapital(street))
            return 0;
        const auto isPart = [&](std::size_t i) { // "Apt. 5B", "Oxford", "OX1"
            return isCapital(i) ||
                   (i < tokens.size() && isDigit(static_cast<unsigned char>(tokens[i].lower[0])));
        };
        std::size_t end = street + 1;
        // Each round takes one comma and the parts behind it, so "14 Oak Street, Oxford, OX1"
        // grows by two tokens at a time.
        while (end + 1 < tokens.size() && tokens[end].lower == "," && isPart(end + 1)) { // ", Oxford"
            std::size_t last = end + 1;
            // A full stop is passed only behind a short form such as "apt" and before another
            // part; elsewhere it ends the sentence.
            while (isPart(last) || (last < tokens.size() && tokens[last].lower == "." && isPart(last + 1) &&
                                    isOneOf(tokens[last - 1].lower, {"apt", "st", "no", "rm"})))
                ++last;
            // A word right behind the parts shows that the comma belongs to the sentence. `end`
            // then stays before that comma: "14 Oak Street, Anna called me" gives 3.
            if (last < tokens.size() && tokens[last].isWord) // ", Anna called me"
                break;
            end = last;
        }
        return keepName(tokens, first, end, text, slot);
    }
    std::size_t end = first;
    // Joins such as "and" or "of" are taken only between capitals, never as the first or last
    // word: "Bell and Sons Ltd".
    while (isCapital(end) ||
           (end > first && isCapital(end + 1) && isOneOf(tokens[end].lower, {"and", "&", "of"})))
        ++end;
    const std::size_t run = end;
    // Goes back to the last word that marks a company or street, so "Harbor Supplies Ltd Anna"
    // loses "Anna". It stops at one word, as such a mark alone is no name.
    while (end > first + 1 && !isForm(end - 1))
        --end;
    // No mark was found, so the whole run of capitals gets a second chance as an unknown name.
    if (end < first + 2 && isUnknownName(tokens, first, run, text, lexicon)) // "Brightway Travel"
        end = run;
    if (end < first + 2)
        return 0;
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(first);
    // Words of the user must not vanish inside a name that is kept as written. The search starts
    // at the second token and also finds words that only begin a longer entry, hence the added
    // space. A hit gives 0.
    const bool hasUsersName = // "The Blue Lake Hotel", of which the user knows what stands behind "The"
        lexicon.hasUsersWords() &&
        std::any_of(begin + 1, tokens.begin() + static_cast<std::ptrdiff_t>(end), [&](const Token& token) {
            return !lexicon.findUsers(token.lower).empty() || lexicon.hasUsersPrefix(token.lower + " ");
        });
    return hasUsersName ? 0 : keepName(tokens, first, end, text, slot);
}

// Expects small letters; "Tom" is not found, "tom" is.
bool isGivenName(std::string_view word)
{
    static const std::unordered_set<std::string_view> names = {
        "adam",      "alan",     "alex",     "alice",   "amy",     "andrew",  "angela",   "anna",
        "anne",      "annie",    "barbara",  "ben",     "betty",   "bob",     "bobby",    "brian",
        "carla",     "carol",    "caroline", "charles", "charlie", "chris",   "claire",   "dan",
        "daniel",    "danny",    "dave",     "david",   "diana",   "ed",      "eddie",    "elena",
        "elizabeth", "ellen",    "emily",    "emma",    "eric",    "fred",    "george",   "hannah",
        "harry",     "helen",    "henry",    "ian",     "jack",    "jake",    "james",    "jane",
        "janet",     "jennifer", "jenny",    "jerry",   "jessica", "jim",     "jimmy",    "joe",
        "john",      "johnny",   "joseph",   "julia",   "julie",   "karen",   "kate",     "kevin",
        "larry",     "laura",    "lena",     "linda",   "lisa",    "lucy",    "maria",    "martin",
        "mary",      "matt",     "michael",  "mike",    "molly",   "nancy",   "nicole",   "oliver",
        "paul",      "peter",    "rachel",   "richard", "robert",  "roger",   "sally",    "sam",
        "sandra",    "sarah",    "simon",    "sophie",  "stephen", "steve",   "steven",   "susan",
        "ted",       "thomas",   "tim",      "tom",     "tommy",   "tony",    "victoria", "william",
        "ruth",      "leo",      "mia",      "zoe",     "chloe",   "olivia",  "sophia",   "isabel",
        "amelia",    "ella",     "ethan",    "nathan",  "jacob",   "luke",    "oscar",    "noah",
        "evie",      "katie",    "maggie",   "megan",   "beth",    "becky",   "gary",     "keith",
        "derek",     "graham",   "colin",    "neil",    "nigel",   "trevor",  "doris",    "edith",
        "elsie",     "margaret", "dorothy",  "judith",  "sheila",  "brenda",  "pauline",  "christine",
        "patricia",  "rebecca",  "samantha", "natalie", "nina",    "deborah", "philip",   "edward",
        "tina"};
    return names.contains(word);
}

// "Josh says so", "when Rob called", where nobody joshes or robs: 1, or 0. The list of names tells which of
// them are other words, too.
std::size_t givenName(const std::vector<Token>& tokens, std::size_t first, const Text& text,
                      const Lexicon& lexicon, Slot& slot)
{
    // One capital and then only small letters: "JOSH", "J" and "josh" all give 0.
    const Text written = sub(text, tokens[first].place);
    const auto isSmall = [](char16_t letter) { return letter >= u'a' && letter <= u'z'; };
    if (written.size() < 2 || written[0] < u'A' || written[0] > u'Z' ||
        !std::all_of(written.begin() + 1, written.end(), isSmall))
        return 0;
    const std::vector<Choice>& meanings = lexicon.find(tokens[first].lower);
    const auto name = std::ranges::find_if(meanings, [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::ProperNoun && choice.entry.grammar.starts_with("given");
    });
    // The meaning listed first decides whether the word can be read as a name here. An empty list
    // ends at the first test, so front() is never reached on it.
    if (name == meanings.end() || isNoUsualWord(meanings.front()) ||
        meanings.front().source != Choice::Source::Dictionary)
        return 0;
    // Where a sentence or part of it begins, the capital says nothing about the word.
    const auto begins = [&](std::size_t i) { return i == 0 || !tokens[i - 1].isWord; };
    const auto letter = [&](std::size_t i) { return text[static_cast<std::size_t>(tokens[i].place.start)]; };
    // Plain "given" needs no further proof. Longer marks stand for names that need support from
    // their neighbours.
    if (name->entry.grammar != "given") {
        const std::size_t next = first + 1;
        // "given-inside" is barred from this proof and must pass the next one.
        const bool isDeed = // "Rob called me", "Will is here", "Rose and I"
            next < tokens.size() && name->entry.grammar != "given-inside" &&
            isOneOf(tokens[next].lower,
                    {"is",      "was",    "has",    "had",   "says",  "said",  "wants", "wanted", "thinks",
                     "thought", "told",   "called", "asked", "came",  "went",  "got",   "took",   "gave",
                     "made",    "loves",  "hates",  "lives", "works", "and",   "who",   "'s",     "never",
                     "still",   "always", "just",   "does",  "did",   "looks", "looked"});
        const std::size_t smallWords =
            static_cast<std::size_t>(std::ranges::count_if(tokens, [&](const Token& token) {
                return isSmall(text[static_cast<std::size_t>(token.place.start)]);
            }));
        const bool isInside =
            !begins(first) && smallWords > 2 && // no heading, no "Mount Grace"
            isSmall(letter(first - 1)) &&
            !isOneOf(tokens[first - 1].lower, {"the", "a", "an", "click", "press", "select"});
        // One of the two proofs is needed, and a capital right behind speaks for a longer name.
        // "'s" and "I" are let through, since neither begins with a small letter.
        if ((!isDeed && !isInside) ||
            (next < tokens.size() && tokens[next].isWord && !isSmall(letter(next)) &&
             tokens[next].lower != "'s" && tokens[next].lower != "i"))
            return 0;
    }
    // A copy, so the lexicon's entry keeps its mark; the slot gets the same "n" as the other names
    // here.
    Choice choice = *name;
    choice.entry.grammar = "n";
    slot = {tokens[first].place,
            {{Tag::Noun, EnglishForm::Base, tokens[first].lower, {std::move(choice)}, 0}}};
    return 1;
}

// "Helen Moss", where no moss grows; its length in tokens, or 0.
std::size_t fullName(const std::vector<Token>& tokens, std::size_t first, const Text& text,
                     const Lexicon& lexicon, Slot& slot)
{
    const std::size_t last = first + 1;
    const auto letter = [&](std::size_t i) { return text[static_cast<std::size_t>(tokens[i].place.start)]; };
    // The second token's existence is checked before its letter is read. A closed-class word
    // cannot be a surname, whatever its capital.
    if (!isGivenName(tokens[first].lower) || last >= tokens.size() || !tokens[last].isWord ||
        letter(first) < u'A' || letter(first) > u'Z' || letter(last) < u'A' || letter(last) > u'Z' ||
        !closedClasses(tokens[last].lower).empty())
        return 0;
    const std::vector<Choice>& meanings = lexicon.find(tokens[last].lower);
    // One meaning that is a proper noun or no usual word is enough to count the surname as a name.
    const bool isName = std::ranges::any_of(meanings, [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::ProperNoun || isNoUsualWord(choice);
    });
    // Only a surname that the lexicon has solely as ordinary words is kept here with its given
    // name; an unknown one gives 0.
    return meanings.empty() || isName ? 0 : keepName(tokens, first, last + 1, text, slot);
}

} // namespace translation
