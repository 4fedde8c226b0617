// Single words: their text as a noun, before a noun, as an adverb, and the verb they are.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace translation::ej {

// The front of the list is the preferred choice, so the order of word.choices decides the
// translation. Null when the word has no entry, which each caller has to check. The pointer goes
// into word.choices and holds only while that list is unchanged.
const Choice* Grammar::choiceOf(const EnglishWord& word) const
{
    return word.choices.empty() ? nullptr : &word.choices.front();
}

// Sends a word to the method for its tag. What has no case of its own, such as nouns, pronouns,
// numbers and "have", ends up in nounText. The helpers from To to Modal give no text here.
Pieces Grammar::plainWord(const EnglishWord& word) const
{
    switch (word.tag) {
    case Tag::Fixed:
        return word.fixed;
    case Tag::Punctuation:
        return punctuation(word);
    case Tag::Preposition:
        return {preposition(word.lemma, OfVerb, style), word.number};
    case Tag::Adjective:
        return adjectiveText(word);
    case Tag::Adverb:
        return adverbText(word);
    case Tag::Verb:
    case Tag::Ing:
    case Tag::Participle:
        // Without an object, so verbOf prefers an intransitive entry of the same dictionary.
        return {verbOf(word, false).plain(), word.number};
    case Tag::To:
    case Tag::There:
    case Tag::Be:
    case Tag::Do:
    case Tag::Modal:
        return {};
    case Tag::Not:
        return {u"ない", word.number};
    case Tag::Question:
    case Tag::Relative:
        return {questionText(word), word.number};
    case Tag::Coordinator:
        return {conjunction(word.lemma, BetweenSentences, style), word.number};
    default:
        return nounText(word);
    }
}

// Whether "they" may be people: nothing else is named, or people are.
bool Grammar::speaksOfPeople() const
{
    // Looks at the whole sentence, also behind "they". One person or party anywhere settles it at
    // once; otherwise a plural thing speaks against people. A singular thing such as "the table"
    // doesn't count, since "they" can't stand for it, and a sentence without nouns leaves people
    // possible.
    bool hasThing = false;
    for (const EnglishWord& word : words) {
        const bool isNoun = word.tag == Tag::Noun && !isTime(word.lemma);
        if (isNoun && (word.isPerson || isName(word) || isAmong(Words::Person, word.lemma) ||
                       isAmong(Words::Party, word.lemma)))
            return true;
        hasThing = hasThing || (isNoun && word.form == EnglishForm::S);
    }
    return !hasThing;
}

// "They raised their prices": nothing before it that they could be, and things don't act so.
static bool actsLikePeople(const std::vector<EnglishWord>& words, const EnglishWord& they)
{
    // The word has to be an element of this very vector, because its address is the end of the
    // range. Unlike in speaksOfPeople, any plural noun before it counts here, times and persons
    // too.
    if (std::any_of(words.data(), &they, [](const EnglishWord& word) {
            return word.tag == Tag::Noun && word.form == EnglishForm::S;
        }))
        return false;
    // Steps over helpers to the word that tells what they do: in "they have not yet raised the
    // prices" it stops at "raised". "Be" is not skipped, so "they are …" is no deed here.
    const EnglishWord* next = &they + 1;
    const EnglishWord* last = words.data() + words.size();
    while (next != last && (next->tag == Tag::Modal || next->tag == Tag::Adverb || next->tag == Tag::Have ||
                            next->tag == Tag::Do || next->tag == Tag::Not))
        ++next;
    const bool isDeed = next != last && (next->tag == Tag::Verb || // "They've raised the prices"
                                         (next->tag == Tag::Participle && (next - 1)->tag != Tag::Be));
    // Something has to follow the verb, and the verb must not be one that things do as well: "they
    // raised their prices" passes, "they cost ten dollars" doesn't.
    return isDeed && next + 1 != last &&
           !isOneOf(next->lemma, {"cost", "fit",    "weigh", "contain", "consist", "break",  "melt",  "last",
                                  "work", "look",   "taste", "smell",   "include", "come",   "go",    "fall",
                                  "seem", "appear", "sound", "need",    "require", "belong", "match", "suit",
                                  "turn", "become", "get",   "protect", "help"});
}

// "I met them", "talked to them": people, when the sentence has named no things.
static bool meansPeople(const std::vector<EnglishWord>& words, const EnglishWord& them)
{
    // A plural noun before "them" that is neither a person nor a time is taken for what is meant,
    // and nothing below is asked. The word must not be the first of the sentence, since the lines
    // below read the one before it; nounText sees to that.
    if (std::any_of(words.data(), &them, [](const EnglishWord& word) {
            return word.tag == Tag::Noun && word.form == EnglishForm::S && !word.isPerson &&
                   !isTime(word.lemma);
        }))
        return false;
    // Two objects behind a verb of giving: the first one receives, so it is a person. The second
    // shows by its determiner, number or noun; a time doesn't count, as in "read them yesterday".
    const EnglishWord* next = &them + 1; // "read them a story"
    if (next < words.data() + words.size() &&
        (next->tag == Tag::Determiner || next->tag == Tag::Number ||
         (next->tag == Tag::Noun && !isTime(next->lemma))) &&
        isOneOf((&them - 1)->lemma,
                {"promise", "read", "give", "show", "send", "buy", "bring", "offer", "lend", "tell", "teach",
                 "make", "get", "cook", "hand", "pay", "sell", "wish"}))
        return true;
    const bool isDoing = // "watched them load the truck"
        next < words.data() + words.size() && next->tag == Tag::Verb && next->form == EnglishForm::Base &&
        isOneOf((&them - 1)->lemma, {"watch", "see", "hear", "let", "make", "help", "have"});
    if (isDoing)
        return true;
    // Finds the verb that "them" belongs to. In "talked to them" it starts at "to" and steps back
    // to "talk"; in "met them" it is at "meet" already. The test against words.data() makes sure
    // that there is a word before the preposition to look at.
    const EnglishWord* before = &them - 1;
    const bool isBehindJoint = before > words.data() && before->tag == Tag::Preposition;
    const bool isCompany = isBehindJoint && before->lemma == "with";
    const bool isBehindVerb =
        isBehindJoint && ((before - 1)->tag == Tag::Verb || (before - 1)->tag == Tag::Ing ||
                          (before - 1)->tag == Tag::Participle); // "haven't heard from them"
    before -= isBehindVerb ? 1 : 0;
    if (before < words.data())
        return false;
    // These verbs point to people only together with "with". Other verbs with "with" still go
    // through the list below.
    if (isCompany &&
        isOneOf(before->lemma, {"come",        "stay",        "play",  "travel",     "eat",      "sit",
                                "walk",        "dance",       "drive", "sing",       "hang out", "get along",
                                "have dinner", "have lunch",  "study", "come along", "move in",  "work",
                                "do business", "play tennis", "chat",  "quarrel",    "negotiate"}))
        return true; // "to come with them"
    // The preposition has been stepped over, so one list serves "heard from them" and "heard them"
    // alike. If no verb stood before the preposition, the preposition itself is looked up, which
    // is how "neither of" can match.
    return isOneOf(before->lemma, {"know",        "meet",     "help",       "thank",         "tell",
                                   "ask",         "invite",   "visit",      "teach",         "marry",
                                   "trust",       "believe",  "forgive",    "warn",          "remind",
                                   "advise",      "hire",     "talk",       "talk to",       "speak",
                                   "live",        "go",       "listen",     "laugh",         "argue",
                                   "agree",       "shout",    "introduce",  "greet",         "arrest",
                                   "interview",   "hug",      "kiss",       "blame",         "praise",
                                   "punish",      "scold",    "persuade",   "pity",          "envy",
                                   "join",        "wait for", "provide",    "feed",          "look after",
                                   "listen to",   "speak to", "order",      "allow",         "force",
                                   "call",        "phone",    "miss",       "surprise",      "compete",
                                   "fight",       "play",     "disagree",   "see",           "forbid",
                                   "neither of",  "hear",     "lose touch", "keep in touch", "stay in touch",
                                   "get in touch"});
}

// Whether "them" speaks of the persons named last before it: "my sons, and one of them …"
bool Grammar::arePeople(const EnglishWord& them) const
{
    // A reverse iterator made from the position of "them" points to the word before it, so the
    // search walks backwards and finds the nearest plural noun first. Only that one decides: in
    // "my sons packed the boxes and sold them" it is "boxes", and the answer is no.
    const auto begin = std::make_reverse_iterator(words.begin() + (&them - words.data()));
    const auto last = std::find_if(begin, words.rend(), [](const EnglishWord& word) {
        return word.tag == Tag::Noun && word.form == EnglishForm::S && !isTime(word.lemma);
    });
    return last != words.rend() && namesPerson(*last);
}

// "IPv6" spelled out in katakana says less than the name itself.
static bool isOnlyRead(const Text& surface, const Text& text)
{
    // The surface must mix digits and letters, and the translation must lie wholly within the
    // hiragana and katakana blocks, U+3040 to U+30FF. A single kanji means that the entry says
    // more than the sound.
    return std::ranges::any_of(surface, isDigit) && std::ranges::any_of(surface, isEnglishLetter) &&
           std::ranges::all_of(text, [](char16_t c) { return c >= 0x3040 && c < 0x3100; });
}

// "34-year-old", "ten-year-old"
static Text ageOf(const EnglishWord& word)
{
    // "34-year-old" has the mark at position 2. If numberWord gives nothing for "34", the same two
    // characters are cut from the surface, giving 34歳. An empty result tells the callers that the
    // word is no age; any other ends in 歳, which adjectiveText relies on.
    const std::size_t years = word.lemma.find("-year-old");
    if (years == std::string::npos)
        return {};
    const Text digits = numberWord(word.lemma.substr(0, years));
    return (digits.empty() ? word.surface.substr(0, years) : digits) + u"歳";
}

static bool isDecade(const Text& word) // "1860s"
{
    // Four digits and an "s", from 1000s to 2090s. "2100s" begins with neither "1" nor "20" and is
    // left to the other rules.
    return word.size() == 5 && word.ends_with(u"0s") && (word[0] == u'1' || word.starts_with(u"20")) &&
           std::ranges::all_of(word.substr(0, 4), [](char16_t c) { return c >= u'0' && c <= u'9'; });
}

// The rules run from the special to the general: ages, numbers and dates, then pronouns, then the
// dictionary. The first that fits returns, so a new rule has to stand before the more general ones
// that would catch its words.
Pieces Grammar::nounText(const EnglishWord& word) const
{
    if (const Text age = ageOf(word); !age.empty())
        return {age + u"の人", word.number};
    if (word.tag == Tag::Fixed)
        return word.fixed;
    // Number words are written in digits before any dictionary entry is asked. A single digit
    // needs the counter つ to stand alone, as in 3つ; a longer number such as 12 stands without it.
    if (word.tag == Tag::Number)
        if (Text digits = numberWord(word.lemma); !digits.empty())
            return {digits + (digits.size() == 1 ? u"つ" : u""), word.number};
    if (isDecade(word.surface))
        return {word.surface.substr(0, 4) + u"年代", word.number}; // "the 1990s"
    // The four characters of "mid-" are cut off and the rest is looked up as a month, where 0
    // means none: "mid-" with July gives month 7 and 7月中旬.
    if (const std::size_t month = word.lemma.starts_with("mid-") ? monthOf(word.lemma.substr(4)) : 0; month)
        return {digitsOf(month) + u"月中旬", word.number};
    if (word.tag == Tag::Number && word.choices.empty())
        return {word.surface + (namesYear(word) ? u"年" : u""), word.number};
    // From here to the test of "they", the code gathers signs of whether people or things are
    // meant. The deed is the first word behind this one that is no helper, so "they are happy"
    // leads to "happy"; that is why the list below holds adjectives as well as verbs.
    const EnglishWord* deed = &word + 1; // "They are building a house"
    while (deed < words.data() + words.size() &&
           (deed->tag == Tag::Be || deed->tag == Tag::Have || deed->tag == Tag::Modal ||
            deed->tag == Tag::Do || deed->tag == Tag::Not || deed->tag == Tag::Adverb ||
            deed->tag == Tag::To))
        ++deed;
    // A place like "at home" may itself have been skipped as an adverb, so the skipped words are
    // searched, not only the deed.
    const bool isAtHome = std::any_of(&word, deed, [](const EnglishWord& place) {
        return isOneOf(place.lemma, {"at home", "at work", "home"});
    });
    // A participle is no sign of people: in "they were sold" the subject does nothing, though
    // "sell" is in the list.
    const bool speaks =
        isAtHome ||
        (deed < words.data() + words.size() && deed->tag != Tag::Participle &&
         (isAmong(Words::Quoting, deed->lemma) || // "They sat around the fire"
          isOneOf(deed->lemma,
                  {"sit",     "walk",         "live",     "talk",     "speak",     "eat",         "drink",
                   "want",    "like",         "love",     "decide",   "marry",     "get married", "move",
                   "buy",     "sell",         "build",    "visit",    "sing",      "dance",       "laugh",
                   "cry",     "wait",         "work",     "study",    "travel",    "meet",        "ask",
                   "watch",   "invite",       "agree",    "argue",    "drive",     "play",        "cook",
                   "sleep",   "try",          "learn",    "forget",   "enjoy",     "spend",       "promise",
                   "plan",    "name",         "hurry",    "climb",    "swim",      "hug",         "kiss",
                   "thank",   "greet",        "wave",     "smile",    "shout",     "paint",       "write",
                   "read",    "teach",        "hire",     "rent",     "bake",      "fight",       "elect",
                   "steal",   "give away",    "give out", "lend",     "borrow",    "split up",    "break up",
                   "make up", "get divorced", "move in",  "move out", "get along", "tired",       "sure",
                   "happy",   "glad",         "angry",    "hungry",   "thirsty",   "asleep",      "busy",
                   "married", "friendly",     "kind",     "polite",   "sorry",     "sad",         "proud",
                   "excited", "ill",          "sick",     "nervous",  "shy",       "rich",        "poor"})));
    // Only when "they" opens the sentence, a verb follows and it is no question. Then the list
    // works the other way round: every verb points to people except those that things do as well.
    const bool actsFirst = // "They had to cut down the tree": no things have been named
        &word == words.data() && deed < words.data() + words.size() && deed->tag == Tag::Verb &&
        words.back().lemma != "?" &&
        !isOneOf(deed->lemma,
                 {"cost",   "fit",  "look",    "taste",   "smell",  "work",  "break",   "need",
                  "come",   "last", "contain", "include", "belong", "sound", "match",   "grow",
                  "fall",   "run",  "start",   "stop",    "open",   "close", "require", "consist",
                  "depend", "vary", "differ",  "mean",    "appear", "seem",  "become",  "get",
                  "go",     "make", "help",    "show",    "allow",  "use"});
    const bool areThings = // "They cost too much": no people do that
        deed < words.data() + words.size() && deed->tag == Tag::Verb &&
        isOneOf(deed->lemma, {"cost", "fit", "taste", "smell", "weigh", "contain", "melt", "suit", "expire"});
    // それら needs either a verb that only things do, or the failure of all four signs of people. In
    // "The books are new and they are on the shelf" the deed is "on", "books" is a plural thing,
    // and no person is named: それら. In other cases the word goes on to pronoun(). The user's own
    // wording comes before all of this.
    if (word.lemma == "they" && word.tag == Tag::Pronoun && !hasWording("they", 0, style) &&
        (areThings || (!speaks && !actsFirst && !speaksOfPeople() && !actsLikePeople(words, word))))
        return {u"それら", word.number};
    // The test against words.data() has to come before meansPeople, which reads the word before
    // "them". When neither sign is found, pronoun() decides below.
    if (word.lemma == "them" && word.tag == Tag::Pronoun && &word != words.data() &&
        !hasWording("them", 0, style) && (meansPeople(words, word) || arePeople(word)))
        return {u"彼ら", word.number};
    if (word.lemma == "others" && &word != words.data() && beside(word, -1).lemma == "the" &&
        !hasWording("others", 0, style)) {
        const EnglishWord& next = beside(word, 1); // "The others went home", but "The others are broken"
        const bool namesThing = std::any_of(words.data(), &word, [](const EnglishWord& before) {
            return before.tag == Tag::Noun && !namesPerson(before) && !isTime(before.lemma);
        });
        // People if they act and no thing has been named before: "have", "to", a verb or a form
        // with -ing two words on, as in "the others are waiting". With "books" named earlier, "the
        // others went" is 他のもの.
        const bool act = !namesThing && (next.tag == Tag::Verb || next.tag == Tag::Have ||
                                         next.tag == Tag::To || beside(word, 2).tag == Tag::Ing);
        return {act ? u"他の人たち" : u"他のもの", word.number};
    }
    if (word.lemma == "others" && &word != words.data() && beside(word, -1).lemma != "the" &&
        !hasWording("others", 0, style))
        return {u"他の人", word.number}; // "share it with others"
    // An empty pronoun has two outcomes. With dictionary entries the word goes on to them; without
    // any, the empty text is returned and the word is left unsaid.
    if (word.tag == Tag::Pronoun)
        if (Text text = pronoun(word.lemma, style); !text.empty() || word.choices.empty())
            return {std::move(text), word.number};
    const Choice* choice = choiceOf(word);
    // Without an entry the English stays as it is. Names stay too if the user wants that, but
    // names of times are still translated.
    if (!choice || (style.keepProperNouns && isName(word) && !isTime(word.lemma))) // 月曜日
        return {word.surface, word.number};
    Text text = platform::fromUtf8(choice->entry.translation);
    // Only entries of dictionary 1 give way to the English name here. A reading from any other
    // dictionary is kept.
    if (isOnlyRead(word.surface, text) && choice->dictionary == 1) // "Win32"
        return {word.surface, word.number};
    // A button's special name replaces only what dictionary 1 says, so entries of other
    // dictionaries keep their own wording. Empty means that the usual translation stays.
    if (const Text label(word.isLabel && choice->dictionary == 1 ? labelText(word.lemma) : u"");
        !label.empty())
        text = label;
    const auto isCapital = [&](const EnglishWord& other) {
        return other.tag == Tag::Noun && other.surface[0] >= u'A' && other.surface[0] <= u'Z';
    };
    // A capitalised noun on either side makes the word part of a longer name, which must not be
    // trimmed or put in brackets on its own. The first and last words of the sentence never count
    // as such.
    const bool isInName = choice->entry.wordClass != WordClass::Verb && &word != words.data() &&
                          &word != &words.back() &&
                          (isCapital(beside(word, 1)) || isCapital(beside(word, -1)));
    if (word.isLabel && !isInName && text.size() > 1 && text.ends_with(u'の')) // 「太字」
        text.pop_back();
    // Katakana at least twice as long as the capitals is taken for letters read one by one: アイエスオー
    // has 6 characters for the 3 of "ISO", so "ISO" stays. ナトー has 3 for the 4 of "NATO" and is
    // used.
    const bool isSpelled = isInCapitals(platform::toUtf8(word.surface)) && choice->dictionary == 1 &&
                           std::ranges::all_of(text, isKatakana) && text.size() >= 2 * word.surface.size();
    if (isSpelled) // アイエスオー
        return {word.surface, word.number};
    // Brackets set a label off from the sentence. する is cut first, two characters, so 保存する becomes
    // 「保存」. Text in plain ASCII gets no brackets.
    if (word.isLabel && !isInName && !isPlainAscii(text)) // 「保存」, 「開く」, but "European Economic Area"
        text = u"「" + (text.ends_with(u"する") ? text.substr(0, text.size() - 2) : text) + u"」";
    return {std::move(text), word.number};
}

// "several good friends"
static bool countsPeople(const std::vector<EnglishWord>& words, const EnglishWord& number)
{
    // Adjectives and determiners are stepped over, and the first other word decides: "several good
    // friends" counts people, "several of my friends" doesn't, because it stops at "of".
    const EnglishWord *noun = &number + 1, *last = words.data() + words.size();
    while (noun != last && (noun->tag == Tag::Adjective || noun->tag == Tag::Determiner))
        ++noun;
    return noun != last && noun->tag == Tag::Noun && namesPerson(*noun);
}

// What an adjective means between these neighbours: "the lower sensor", "a few samples". Empty when they do
// not matter.
Text Grammar::adjectiveBeside(const EnglishWord& word) const
{
    // An empty result sends adjectiveText on to its own rules and the dictionary, so each rule
    // here overrides the usual entry. This one holds whatever the dictionaries say.
    if (word.lemma == "less" || word.lemma == "fewer")
        return u"より少ない";
    if (word.lemma == "very" && &word != &words.back() &&
        beside(word, 1).lemma.find(' ') != std::string::npos)
        return u"とても"; // "very cold weather"
    if (word.lemma == "several" && !word.choices.empty() && word.choices.front().dictionary == 1 &&
        countsPeople(words, word))
        return u"何人かの";
    // The rules from here on look at the word before, which the first word doesn't have.
    if (&word == words.data())
        return {};
    const std::string& before = beside(word, -1).lemma;
    if (word.lemma == "few" && before == "a")
        return countsPeople(words, word) ? u"何人かの" : u"いくつかの";
    if (word.choices.empty())
        return {};
    // The rules for "lower" and "different" replace only an entry of dictionary 1; one from
    // another dictionary stays.
    const bool isUsual = word.choices.front().dictionary == 1;
    if (word.surface == u"lower" && before == "the" && isUsual)
        return u"下の";
    if (word.lemma == "different" && isUsual && isOneOf(before, {"a", "an"}))
        return u"別の"; // "a different camera"
    // もう一方の is for one of a pair, so the noun has to be singular and come in twos: "the other
    // hand", but not "the other hands" or "the other day".
    const EnglishWord& half = beside(word, 1);
    const bool isSecondHalf = word.lemma == "other" && before == "the" && half.form != EnglishForm::S &&
                              (isOneOf(half.lemma, {"end", "side", "half", "hand", "foot", "eye", "ear",
                                                    "glove", "earring", "twin", "team", "one"}) ||
                               isOf(half, "Legwear") || isOf(half, "Limb"));
    return isSecondHalf ? u"もう一方の" : u"";
}

// 腐った, but "is off" 腐っている
static Text beforeNoun(const VerbSense& sense)
{
    const Text text = platform::fromUtf8(sense.translation);
    if (sense.grammar.starts_with("adj"))
        return qualityBeforeNoun(text, sense.grammar);
    const Predicate state = deedOf(sense);
    // A lasting state becomes a finished one before a noun. Three characters are cut and the past
    // ending follows the sound: 腐っている gives 腐った, 死んでいる gives 死んだ. Other verbs take their
    // attributive form.
    return text.ends_with(u"ている")   ? text.substr(0, text.size() - 3) + u"た"
           : text.ends_with(u"でいる") ? text.substr(0, text.size() - 3) + u"だ"
                                       : state.attributive();
}

// As it stands before a noun.
Pieces Grammar::adjectiveText(const EnglishWord& word) const
{
    if (word.tag == Tag::Fixed)
        return Pieces(word.fixed).add(u"の");
    if (word.tag == Tag::Number) {
        // A bare digit without an entry gets its counter here. A number word like "three" already
        // has つ from nounText and needs only の, which gives 3つの in both cases.
        const bool isDigit = word.choices.empty() && word.surface.size() == 1;
        return nounText(word).add(isDigit ? u"つの" : u"の");
    }
    if (word.tag == Tag::Ing)
        return {verbOf(word, false).attributive(), word.number};
    // Japanese names prepared food by the deed and not in the passive: 焼いた and not 焼かれた. The verb
    // is asked for with an object, since the noun behind the participle is what the deed was done
    // to.
    if (word.tag == Tag::Participle && // "grilled salmon": 焼いた
        isOneOf(word.lemma, {"grill", "bake", "fry", "boil", "roast", "steam", "cook", "toast", "mash",
                             "peel", "slice", "chop", "dry", "iron"}))
        return {verbOf(word, true).past(), word.number};
    if (word.tag == Tag::Participle)
        return {verbOf(word, true).passive().past(), word.number};
    // Before a superlative the ordinal becomes an adverb, 2番目に, and the superlative then leaves
    // out its 最も. Otherwise only places from the third on are counted, as in 3番目の; "first" and
    // "second" go on to the dictionary.
    if (const int place = ordinalOf(word.lemma); place > 1 &&
                                                 beside(word, 1).form == EnglishForm::Superlative &&
                                                 beside(word, 1).tag == Tag::Adjective)
        return {digitsOf(place) + u"番目に", word.number}; // "the second largest city"
    else if (place > 2 && word.form == EnglishForm::Base)
        return {digitsOf(place) + u"番目の", word.number};
    if (Text age = ageOf(word); !age.empty()) {
        const EnglishWord* thing = &beside(word, 1); // "a hundred-year-old house": 築100年の
        while (thing->tag == Tag::Noun && beside(*thing, 1).tag == Tag::Noun)
            ++thing; // "a 58-year-old physics teacher"
        // Only a single thing is given years in 年. Persons, animals and plurals keep the 歳 of
        // ageOf.
        const bool isThing = thing->tag == Tag::Noun && !namesPerson(*thing) && !isOf(*thing, "Animal") &&
                             thing->form != EnglishForm::S;
        // The last character is 歳, put there by ageOf, and is replaced. What is added depends on
        // the thing: 100歳 becomes 築100年の for a building, 樹齢100年の for a plant, 100年物の for a drink
        // and 100年前の for the rest.
        if (isThing)
            age.back() = u'年';
        if (isThing && isOf(*thing, "Building"))
            age.insert(0, u"築");
        else if (isThing && isOf(*thing, "Plant"))
            age.insert(0, u"樹齢");
        else if (isThing)
            age += isOf(*thing, "Drink") ? u"物" : u"前";
        return {age + u"の", word.number};
    }
    // The four characters of "-bit" are replaced: "64-bit" gives 64ビットの. A digit has to come
    // first, so other words with this ending go on to the dictionary.
    if (word.surface.ends_with(u"-bit") && isDigit(word.surface[0]))
        return {word.surface.substr(0, word.surface.size() - 4) + u"ビットの", word.number};
    if (Text text = adjectiveBeside(word); !text.empty())
        return {std::move(text), word.number};
    const Choice* choice = choiceOf(word);
    if (!choice ||
        (choice->dictionary == 1 && isOnlyRead(word.surface, platform::fromUtf8(choice->entry.translation))))
        return {word.surface + u"の", word.number};
    if (word.form == EnglishForm::Superlative && word.lemma == "late")
        return {u"最新の", word.number};
    // Searches from this word up to end only, so a "than" behind that point doesn't make it a
    // comparison.
    const bool isCompared = // "more visitors than last year": より is said behind 昨年
        std::any_of(&word, words.data() + end,
                    [](const EnglishWord& later) { return later.lemma.starts_with("than"); });
    if (isCompared && word.lemma == "more")
        return {u"多くの", word.number};
    // Behind an ordinal the rank is already said: "second largest" is 2番目に and then the plain
    // adjective, without 最も.
    const bool isNth = &word != words.data() && ordinalOf(beside(word, -1).lemma) > 1;
    // A comparative gets より in front only when nothing is compared. With "than", より stands behind
    // the other side of the comparison and would be said twice.
    const Text degree = word.form == EnglishForm::Superlative                  ? isNth ? u"" : u"最も"
                        : word.form == EnglishForm::Comparative && !isCompared ? u"より"
                                                                               : u"";
    // A sense that fits the noun comes before the first choice of the dictionary, but keeps the
    // same degree in front.
    if (const VerbSense* sense = senseBeforeNoun(word)) // "heavy rain"
        return {degree + beforeNoun(*sense), word.number};
    const Text text = degree + platform::fromUtf8(choice->entry.translation);
    return {qualityBeforeNoun(text, choice->entry.grammar), word.number};
}

// "was built in 1790", but "in 1500 cases"
bool Grammar::namesYear(const EnglishWord& number) const
{
    if (isYear(number.surface))
        return true;
    // For numbers that isYear doesn't take: four digits beginning with 1, no noun behind and a
    // word of time before. "By" counts only as the first word of the sentence, since "rose by
    // 1500" is an amount.
    const bool isOld =
        number.surface.size() == 4 && number.surface.starts_with(u'1') &&
        std::ranges::all_of(number.surface, isDigit) && beside(number, 1).tag != Tag::Noun &&
        (isOneOf(beside(number, -1).lemma, {"in", "since", "until", "before", "after", "around"}) ||
         (beside(number, -1).lemma == "by" && &number == words.data() + 1)); // "By 1870 the town had grown"
    // Such a year also needs a past form or a participle somewhere in the sentence, as "built" in
    // "was built in 1790".
    return isOld && std::ranges::any_of(words, [](const EnglishWord& word) {
               return word.form == EnglishForm::Past || word.form == EnglishForm::Participle;
           });
}

// The first rule that fits returns, so the order matters: words in a special setting come first,
// then the table of usual wordings, then the dictionary. An empty result leaves the word unsaid,
// as for "please" and "kindly".
Pieces Grammar::adverbText(const EnglishWord& word) const
{
    if (!word.fixed.empty())
        return word.fixed;
    if (word.lemma == "please")
        return {};
    if (word.lemma == "always" && &word == words.data() && beside(word, 1).tag == Tag::Verb &&
        !word.choices.empty() && word.choices.front().dictionary == 1)
        return {u"必ず", word.number}; // "Always wear gloves"
    // The index of the word behind, equal to words.size() for the last word. Every use of
    // words[next] has to be guarded by that comparison first.
    const std::size_t next = static_cast<std::size_t>(&word - words.data()) + 1;
    // Three degrees: それほど right behind "not", こんなに if "never" stands somewhere before, and とても
    // otherwise. A "never" behind the word belongs to the result and doesn't count.
    if (word.lemma == "so" && next < words.size() &&
        (words[next].tag == Tag::Adjective || words[next].tag == Tag::Adverb)) // "so hot"
        return {&word != words.data() && beside(word, -1).tag == Tag::Not ? u"それほど"
                : std::any_of(words.data(), &word, // but "so lazy that he never cleans"
                              [](const EnglishWord& other) { return other.lemma == "never"; })
                    ? u"こんなに"
                    : u"とても",
                word.number};
    if (word.lemma == "so" && word.surface == u"that way" && next < words.size() &&
        words[next].tag == Tag::Punctuation) // "looks that way"
        return {u"そう", word.number};
    // The denial has to stand directly before. For "very much" below, a "not" anywhere earlier is
    // enough, because the verb and its object come between.
    const bool isDeniedBefore = &word != words.data() && beside(word, -1).tag == Tag::Not;
    if (word.lemma == "quite" && isDeniedBefore)
        return {u"完全には", word.number}; // "not quite ready"
    if (word.lemma == "very much" &&
        std::any_of(words.data(), &word, [](const EnglishWord& other) { return other.tag == Tag::Not; }))
        return {u"あまり", word.number}; // "don't like it very much"
    if (word.lemma == "very" && isDeniedBefore && next < words.size() &&
        words[next].tag == Tag::Adjective) // "not very good"
        return {u"あまり", word.number};
    // "Once" tells of former times behind "be" or before a verb of state. Before a plural or a
    // punctuation mark, or as the first word, it stays 一度 from the table below.
    const bool wasSo = word.lemma == "once" && &word != words.data() && next < words.size() &&
                       (beside(word, -1).tag == Tag::Be ||
                        isOneOf(words[next].lemma, {"be", "live", "work", "have", "belong", "own"}));
    if (wasSo && words[next].form != EnglishForm::S && words[next].tag != Tag::Punctuation)
        return {u"かつて", word.number}; // "was once a teacher"
    static constexpr std::pair<std::string_view, std::u16string_view> usual[] = {
        {"once", u"一度"},
        {"no more than", u"せいぜい"},
        {"every time", u"毎回"},
        {"each time", u"毎回"},
        {"the first time", u"初めて"},
        {"the next time", u"次回"},
        {"the last time", u"前回"},
        {"sooner", u"もっと早く"},
        {"better", u"より良く"},
        {"earlier", u"より早く"},
        {"best", u"一番"},
        {"faster", u"より速く"},
        {"longer", u"より長く"},
        {"too", u"あまりに"}};
    // A word without an entry counts as usual too, so the table serves it. An entry from another
    // dictionary comes before the table.
    const bool isUsual = word.choices.empty() || word.choices.front().dictionary == 1;
    const auto isBegun = [](const EnglishWord& other) { // "left earlier" than usual, "called earlier" today
        return isOneOf(other.lemma, {"leave", "arrive", "come", "go", "start", "begin", "get up", "wake up",
                                     "finish", "end", "close", "open", "go to bed", "get home", "be"}) ||
               other.lemma.starts_with("than") || other.tag == Tag::Modal;
    };
    // 先ほど is for "earlier" as a point in time: some past form or participle in the sentence, and
    // none of the listed verbs, no "than" and no modal anywhere. Otherwise the table gives より早く.
    const bool isRecent = word.lemma == "earlier" && isUsual && std::ranges::none_of(words, isBegun) &&
                          std::ranges::any_of(words, [](const EnglishWord& other) {
                              return other.form == EnglishForm::Past || other.form == EnglishForm::Participle;
                          });
    if (isRecent)
        return {u"先ほど", word.number};
    if (const Text text(valueFor(usual, word.lemma)); isUsual && !text.empty()) {
        // With "than" right behind, より is said with the other side of the comparison, so its two
        // characters are cut: より長く becomes 長く.
        const bool isCompared = text.starts_with(u"より") && next < words.size() && // "longer than usual"
                                words[next].lemma.starts_with("than");
        return {isCompared ? text.substr(2) : text, word.number};
    }
    // Behind these verbs "more" is a quantity, so it is 多く. "Likes tea more than coffee" has a
    // noun before "more" and gets より further down.
    const bool isMuchOf = // "earns more than his brother", but "likes tea more than coffee"
        word.lemma == "more" && next < words.size() && words[next].lemma.starts_with("than") &&
        &word != words.data() && beside(word, -1).tag == Tag::Verb &&
        isOneOf(beside(word, -1).lemma,
                {"eat",  "drink", "pay",   "spend", "earn", "know",     "work",  "talk", "speak", "sleep",
                 "read", "write", "learn", "use",   "buy",  "sell",     "give",  "get",  "need",  "sweat",
                 "make", "save",  "smoke", "train", "lose", "practice", "study", "walk", "travel"});
    if (isMuchOf)
        return {u"多く", word.number};
    // With a "not" anywhere in the question, as in "Haven't you finished yet?", the dictionary's
    // wording is left to decide.
    if (word.lemma == "yet" && words.back().lemma == "?" &&
        (word.choices.empty() || word.choices.front().dictionary == 1) &&
        std::ranges::none_of(words, [](const EnglishWord& other) { return other.tag == Tag::Not; }))
        return {u"もう", word.number}; // "Have you finished yet?"
    if (word.lemma == "much" && word.choices.empty() &&
        (next == words.size() || words[next].tag != Tag::Adjective)) {
        const bool isDenied =
            std::any_of(words.data(), &word, [](const EnglishWord& other) { return other.tag == Tag::Not; });
        return {isDenied ? u"あまり" : u"大いに", word.number}; // "doesn't talk much"
    }
    if (word.lemma == "kindly")
        return {};
    if (word.lemma == "much" && next < words.size() && words[next].form == EnglishForm::Comparative)
        return {u"はるかに", word.number}; // "much lower"
    // Between a verb and a preposition other than "than", "more" is the amount itself. This comes
    // before the rule for "about", which is therefore left with cases like "tell us more about
    // it", where a pronoun stands between.
    const bool isAmount = word.lemma == "more" && &word != words.data() &&
                          beside(word, -1).tag == Tag::Verb && next < words.size() &&
                          words[next].tag == Tag::Preposition && words[next].lemma != "than";
    if (isAmount) // "invest more in research"
        return {u"より多く", word.number};
    if (word.lemma == "more" && next < words.size() && words[next].lemma == "about")
        return {u"もっと", word.number}; // "Tell us more about it"
    // "Less" tells how much is done when it ends the sentence, stands before "than" or has neither
    // adjective nor adverb behind it. "Less often" fails all three and becomes あまり below.
    const bool isExtent =                // "eats less than he used to", but "less often"
        word.lemma == "less" &&
        (next >= words.size() || asciiLower(words[next].surface).starts_with("than") ||
         (words[next].tag != Tag::Adjective && words[next].tag != Tag::Adverb));
    if (isExtent)
        return {u"少なく", word.number};
    // もっと needs a "more" that belongs to the deed and has no "than" anywhere behind it. For the
    // last word, next equals the size and the search runs over an empty range.
    const bool isOfDeed = // "I want to know more", but "more beautiful", "more than you"
        word.lemma == "more" &&
        (next >= words.size() || (words[next].tag != Tag::Adjective && words[next].tag != Tag::Adverb &&
                                  words[next].tag != Tag::Participle && words[next].tag != Tag::Ing)) &&
        std::none_of(words.data() + next, words.data() + words.size(),
                     [](const EnglishWord& later) { return later.lemma.starts_with("than"); });
    if (word.lemma == "more" || word.lemma == "less")
        return {isOfDeed ? u"もっと" : word.lemma == "more" ? u"より" : u"あまり", word.number};
    if (word.lemma == "then" && isUsual) {
        // Behind "if", "once" or "when" the clause already says the order, so "then" is left out.
        // Before a base form it starts the next instruction, 次に; otherwise it goes on with the
        // story, それから.
        const bool isAsSoon = std::any_of(words.data(), &word, [](const EnglishWord& other) {
            return isOneOf(other.lemma, {"if", "once", "when"});
        });
        const bool isOrder =
            next < words.size() && words[next].tag == Tag::Verb && words[next].form == EnglishForm::Base;
        return {isAsSoon ? u"" : isOrder ? u"次に" : u"それから", word.number}; // "If it rains, then …"
    }
    const Choice* choice = choiceOf(word);
    if (!choice)
        return {word.surface, word.number};
    const Text text = platform::fromUtf8(choice->entry.translation);
    // An adverb may have only an adjective's entry. Then the form is made from it: a final の turns
    // into に, and other adjectives are conjugated to their stem form. Entries of other classes go
    // through adverbFrom.
    if (choice->entry.wordClass != WordClass::Adjective)
        return {adverbFrom(text, choice->entry.grammar), word.number};
    if (text.size() > 1 && text.ends_with(u'の')) // "unevenly"
        return {text.substr(0, text.size() - 1) + u"に", word.number};
    return {Predicate::of(text, choice->entry.grammar, false).stemForm(), word.number};
}

Predicate Grammar::verbOf(const EnglishWord& word, bool withObject) const
{
    // Only a verb that is known to do without an object takes the place of the usual one.
    const Choice* choice = choiceOf(word);
    // With an object, all but intransitive entries fit; 乗る is let through because it is
    // intransitive in Japanese, though English rides something. Without an object, an entry has to
    // be marked as intransitive, and only the first choice may also be unmarked.
    const auto fits = [&](const Choice& candidate) {
        const bool isUsual = &candidate == choice;
        return withObject ? !candidate.entry.grammar.ends_with(",vi") ||
                                candidate.entry.translation.starts_with("乗")
                          : candidate.entry.grammar.ends_with(",vi") ||
                                (isUsual && !candidate.entry.grammar.ends_with(",vt"));
    };
    // Stops at the first entry of another dictionary, so grammar never outweighs the order of the
    // dictionaries. With 開ける as vt before 開く as vi and no object, the first fails, the second
    // fits, and 開く is taken. If none fits, the first choice stays.
    for (const Choice& candidate : word.choices) {
        if (candidate.dictionary != choice->dictionary)
            break;
        if (fits(candidate)) {
            choice = &candidate;
            break;
        }
    }
    // A word without entries is conjugated as a する verb, with the English word in front. The loop
    // above doesn't run for it, so the null choice is not read.
    if (!choice)
        return Predicate::of(word.surface, "vs");
    return Predicate::of(platform::fromUtf8(choice->entry.translation), choice->entry.grammar);
}

} // namespace translation::ej
