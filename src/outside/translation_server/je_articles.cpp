// "the", "a" or nothing before a noun, and whether English speaks of one thing or several.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_countless.h"
#include "outside/translation_server/je_mentions.h"
#include "platform/text/cp932.h"

#include "countless_nouns.h"

#include <algorithm>
#include <unordered_set>

namespace translation::je {

namespace {

using Words = std::unordered_set<std::string_view>;

// What one cannot have two of
const Words countless = {
    "smoke",        "air",         "gas",           "oil",         "damage",       "dust",
    "fuel",         "paper",       "permission",    "power",       "feedback",     "noise",
    "help",         "training",    "evidence",      "information", "water",        "software",
    "money",        "music",       "work",          "time",        "rain",         "weather",
    "news",         "knowledge",   "research",      "equipment",   "advice",       "data",
    "food",         "tea",         "coffee",        "traffic",     "electricity",  "detergent",
    "bleach",       "alcohol",     "thinner",       "benzine",     "moisture",     "sunlight",
    "heat",         "ink",         "soap",          "soil",        "sand",         "ice",
    "rice",         "bread",       "fish",          "meat",        "flour",        "sugar",
    "salt",         "glue",        "grease",        "lint",        "dirt",         "rust",
    "snow",         "steam",       "condensation",  "vibration",   "static",       "humidity",
    "garbage",      "laundry",     "clothing",      "luggage",     "metal",        "plastic",
    "glass",        "wood",        "rubber",        "leather",     "milk",         "juice",
    "kerosene",     "gasoline",    "lightning",     "furniture",   "toner",        "liquid",
    "cardboard",    "mud",         "saliva",        "hair",        "blood",        "sweat",
    "wind",         "wax",         "mold",          "sawdust",     "access",       "maintenance",
    "toothpaste",   "ventilation", "discoloration", "reading",     "living alone", "aid",
    "assistance",   "support",     "legislation",   "footwear",    "merchandise",  "applause",
    "compensation", "fluid",       "clothing",      "stationery",  "employment",   "labor",
    "liquor",       "baggage",     "machinery",     "tableware",   "spawn",        "roe",
    "diligence",    "bedding",     "cutlery",       "cookery",     "cuisine",      "spring",
    "summer",       "autumn",      "winter",        "spam",        "both"};

// Games, what one learns, and what has no limits: "play soccer", "study history"
const Words unlimited = {"soccer",
                         "baseball",
                         "tennis",
                         "golf",
                         "volleyball",
                         "basketball",
                         "badminton",
                         "rugby",
                         "table tennis",
                         "ping-pong",
                         "judo",
                         "karate",
                         "kendo",
                         "sumo",
                         "chess",
                         "shogi",
                         "cards",
                         "yoga",
                         "karaoke",
                         "gymnastics",
                         "softball",
                         "history",
                         "mathematics",
                         "math",
                         "science",
                         "physics",
                         "chemistry",
                         "biology",
                         "economics",
                         "politics",
                         "philosophy",
                         "psychology",
                         "art",
                         "literature",
                         "geography",
                         "calligraphy",
                         "architecture",
                         "engineering",
                         "nature",
                         "society",
                         "happiness",
                         "love",
                         "peace",
                         "freedom",
                         "success",
                         "education",
                         "progress",
                         "pollution",
                         "poverty",
                         "unemployment",
                         "inflation",
                         "stress",
                         "violence",
                         "crime",
                         "tourism",
                         "agriculture",
                         "courage",
                         "patience",
                         "luck",
                         "courtesy",
                         "respect",
                         "cancer",
                         "diabetes",
                         "pneumonia",
                         "hay fever",
                         "global warming",
                         "TV",
                         "television",
                         "homework",
                         "housework",
                         "fun",
                         "trouble",
                         "fruit",
                         "seafood",
                         "beer",
                         "wine",
                         "sake",
                         "cheese",
                         "butter",
                         "beef",
                         "pork",
                         "chicken",
                         "soup",
                         "curry",
                         "pasta",
                         "ramen",
                         "udon",
                         "soba",
                         "sushi",
                         "chocolate",
                         "ice cream",
                         "jam",
                         "honey",
                         "natto",
                         "kimchi",
                         "vinegar",
                         "soy sauce",
                         "miso",
                         "miso soup",
                         "tofu",
                         "toast",
                         "tempura",
                         "cake flour",
                         "shampoo",
                         "makeup",
                         "jewelry",
                         "gold",
                         "silver",
                         "iron",
                         "cotton",
                         "wool",
                         "silk",
                         "mail",
                         "poetry",
                         "influenza",
                         "flu",
                         "measles",
                         "asthma",
                         "anemia",
                         "arthritis",
                         "tuberculosis",
                         "malaria",
                         "hepatitis",
                         "insomnia",
                         "obesity",
                         "fatigue",
                         "hunger",
                         "thirst",
                         "anger",
                         "rage",
                         "sadness",
                         "grief",
                         "sympathy",
                         "empathy",
                         "honesty",
                         "kindness",
                         "politeness",
                         "bravery",
                         "wisdom",
                         "intelligence",
                         "ignorance",
                         "laziness",
                         "greed",
                         "envy",
                         "jealousy",
                         "loneliness",
                         "confidence",
                         "embarrassment",
                         "excitement",
                         "enthusiasm",
                         "motivation",
                         "perseverance",
                         "endurance",
                         "hospitality",
                         "etiquette",
                         "gratitude",
                         "hatred",
                         "loyalty",
                         "obedience",
                         "sunshine",
                         "moonlight",
                         "daylight",
                         "rainfall",
                         "thunder",
                         "wildlife",
                         "livestock",
                         "poultry",
                         "mutton",
                         "bacon",
                         "ham",
                         "ketchup",
                         "mayonnaise",
                         "mustard",
                         "garlic",
                         "ginger",
                         "parsley",
                         "spinach",
                         "lettuce",
                         "broccoli",
                         "celery",
                         "wheat",
                         "barley",
                         "yogurt",
                         "lemonade",
                         "champagne",
                         "whisky",
                         "whiskey",
                         "brandy",
                         "vodka",
                         "hydrogen",
                         "oxygen",
                         "nitrogen",
                         "carbon",
                         "steel",
                         "copper",
                         "zinc",
                         "aluminum",
                         "bronze",
                         "brass",
                         "concrete",
                         "cement",
                         "asphalt",
                         "gravel",
                         "clay",
                         "granite",
                         "timber",
                         "lumber",
                         "firewood",
                         "coal",
                         "charcoal",
                         "petroleum",
                         "petrol",
                         "nylon",
                         "polyester",
                         "linen",
                         "velvet",
                         "yarn",
                         "underwear",
                         "hardware",
                         "malware",
                         "correspondence",
                         "postage",
                         "cash",
                         "wealth",
                         "commerce",
                         "forestry",
                         "sewage",
                         "rubbish",
                         "trash",
                         "debris",
                         "rubble",
                         "pollen",
                         "urine",
                         "phlegm",
                         "mucus",
                         "nausea",
                         "dizziness",
                         "constipation",
                         "diarrhea",
                         "indigestion",
                         "childcare",
                         "welfare",
                         "hygiene",
                         "sanitation",
                         "nutrition",
                         "stamina",
                         "leisure",
                         "recreation",
                         "sightseeing",
                         "photography",
                         "pottery",
                         "embroidery",
                         "carpentry",
                         "journalism",
                         "grammar",
                         "punctuation",
                         "slang",
                         "literacy",
                         "linguistics",
                         "astronomy",
                         "geology",
                         "botany",
                         "zoology",
                         "algebra",
                         "geometry",
                         "arithmetic",
                         "propaganda",
                         "publicity",
                         "gossip",
                         "laughter",
                         "nonsense",
                         "justice",
                         "secrecy",
                         "privacy",
                         "leadership",
                         "teamwork",
                         "cooperation",
                         "collaboration",
                         "guidance",
                         "longevity",
                         "fluency",
                         "cookware",
                         "glassware",
                         "silverware",
                         "accommodation",
                         "aggression",
                         "anxiety",
                         "apparel",
                         "attire",
                         "behavior",
                         "behaviour",
                         "bloodshed",
                         "boredom",
                         "carelessness",
                         "childbirth",
                         "conduct",
                         "consciousness",
                         "contempt",
                         "corruption",
                         "crockery",
                         "dignity",
                         "earthenware",
                         "equality",
                         "exhaustion",
                         "eyesight",
                         "fame",
                         "foliage",
                         "folklore",
                         "generosity",
                         "goodwill",
                         "greenery",
                         "haste",
                         "heroism",
                         "humanity",
                         "humor",
                         "humour",
                         "imprisonment",
                         "independence",
                         "innocence",
                         "integrity",
                         "jewellery",
                         "labour",
                         "mankind",
                         "maturity",
                         "mercy",
                         "misconduct",
                         "modesty",
                         "morale",
                         "morality",
                         "negligence",
                         "nourishment",
                         "optimism",
                         "paperwork",
                         "persistence",
                         "personnel",
                         "perspiration",
                         "pessimism",
                         "porcelain",
                         "prestige",
                         "prosperity",
                         "punctuality",
                         "purity",
                         "racism",
                         "radiation",
                         "realism",
                         "reliability",
                         "remorse",
                         "resentment",
                         "sarcasm",
                         "seaweed",
                         "selfishness",
                         "serenity",
                         "simplicity",
                         "sincerity",
                         "slavery",
                         "solidarity",
                         "solitude",
                         "starvation",
                         "stealth",
                         "stupidity",
                         "supervision",
                         "surveillance",
                         "terrorism",
                         "thrift",
                         "tiredness",
                         "tolerance",
                         "trickery",
                         "tuition",
                         "turmoil",
                         "vandalism",
                         "vegetation",
                         "vigilance",
                         "vigor",
                         "vigour",
                         "vitality",
                         "warfare",
                         "warmth",
                         "willingness",
                         "zeal",
                         "cogency",
                         "persuasiveness",
                         "nudism",
                         "stuff",
                         "vocabulary",
                         "travel",
                         "authorization",
                         "documentation",
                         "icecream"};

// Seldom counted by those who explain words, but "a video", "my strengths"
const Words countedToo = {"ambush",    "baptism",  "birth",    "capital",  "counterpart", "danger",
                          "diagnosis", "exposure", "fixation", "incense",  "initiative",  "membership",
                          "percent",   "spleen",   "status",   "strength", "technology",  "testament",
                          "therapy",   "video",    "weakness", "injury",   "extension",   "cream",
                          "contact",   "attire",   "status"};

// The two lists above are final. The long list of learnt nouns counts only where countedToo has no
// objection, so "video" can be counted even if it is among them. To make a word countable that
// stands in the first two lists, it has to be taken out there.
bool isNeverCounted(std::string_view noun)
{
    // Built once, at the first call, and kept for the later ones.
    static const Words learnt(std::begin(countlessNouns), std::end(countlessNouns));
    return countless.contains(noun) || unlimited.contains(noun) ||
           (learnt.contains(noun) && !countedToo.contains(noun));
}

// "during operation", "before use", but "during the test"
const Words ongoing = {"operation",      "use",       "playback",      "installation", "assembly",
                       "delivery",       "arrival",   "purchase",      "shipment",     "transport",
                       "storage",        "exercise",  "shooting",      "work",         "startup",
                       "maintenance",    "pregnancy", "communication", "sleep",        "washing",
                       "transportation", "driving"};

// What tells which one is meant: "the left button"
const Words identifying = {
    "latest",    "same",      "next",      "previous", "first",     "last",     "left",       "right",
    "upper",     "lower",     "rear",      "front",    "back",      "supplied", "included",   "original",
    "current",   "other",     "following", "above",    "main",      "whole",    "correct",    "attached",
    "enclosed",  "specified", "inner",     "outer",    "opposite",  "top",      "bottom",     "remaining",
    "necessary", "reverse",   "entire",    "selected", "displayed", "relevant", "prescribed", "only",
    "desired",   "existing",  "nearest",   "default",  "preferred"};

// "number" of "number of characters", "water" of "hot water"
std::string_view mainWord(std::string_view noun)
{
    // Without " of " the search gives npos and substr keeps the whole noun.
    noun = noun.substr(0, noun.find(" of "));
    // Without a blank, npos + 1 wraps round to 0, so a single word comes back whole. The result is
    // a view into the caller's text and must not outlive it.
    return noun.substr(noun.rfind(' ') + 1);
}

// "prices", "materials", but "news" and "status"
bool isPluralWord(std::string_view word)
{
    // Goes by the letters alone: "ss", "us" and "is" rule out words like "glass" and "status", and
    // the list takes care of a few more. Irregular plurals such as "children" are not found here,
    // so callers name them themselves.
    return word.ends_with('s') && !word.ends_with("ss") && !word.ends_with("us") && !word.ends_with("is") &&
           !isOneOf(word, {"news", "gas", "lens", "canvas", "always"});
}

// "charging", but "building"
bool isAction(std::string_view noun)
{
    // An action of two words must be an "-ing" word and a short word of direction. "charging
    // cable" fails here, and fails again below because of its blank.
    const std::size_t blank = noun.find(' '); // "tidying up"
    if (blank != noun.npos && noun.substr(0, blank).ends_with("ing") &&
        isOneOf(noun.substr(blank + 1), {"up", "down", "out", "off", "on", "in", "away"}))
        return true;
    // The words in the list end in "ing" but name a thing or an event that takes an article and a
    // plural like any other noun.
    return noun.ends_with("ing") && noun.find(' ') == std::string_view::npos &&
           !isOneOf(noun, {"building",
                           "meeting",
                           "setting",
                           "warning",
                           "painting",
                           "drawing",
                           "wiring",
                           "ceiling",
                           "ring",
                           "string",
                           "spring",
                           "thing",
                           "wing",
                           "king",
                           "evening",
                           "morning",
                           "coating",
                           "opening",
                           "bearing",
                           "recording",
                           "heading",
                           "rating",
                           "filing",
                           "reading",
                           "covering",
                           "housing",
                           "wedding",
                           "dressing",
                           "briefing",
                           "booking",
                           "outing",
                           "gathering",
                           "finding",
                           "undertaking",
                           "crossing",
                           "posting",
                           "listing",
                           "offering",
                           "hearing",
                           "ruling",
                           "blessing",
                           "greeting",
                           "feeling",
                           "saying",
                           "lining",
                           "marking",
                           "swelling",
                           "filling",
                           "misunderstanding",
                           "beginning",
                           "ending",
                           "landing",
                           "dwelling",
                           "proceeding"});
}

// Tells whether the words before the noun describe it without telling which one is meant. "soft"
// does, while "latest", "highest" and "most" point to a particular one.
bool isDescribed(const Nominal& noun)
{
    if (noun.before.empty())
        return false;
    // `first` is a view into `quality`, so the string has to live as long as the tests below.
    const std::string quality = platform::toUtf8(noun.before.pieces.text());
    const std::string_view first = std::string_view(quality).substr(0, quality.find(' '));
    // Anything that does not begin with a small Latin letter is taken for a name. That also covers
    // figures and words kept in Japanese.
    const bool isName = first.empty() || first[0] < 'a' || first[0] > 'z';
    // An adverb in "-ly" says nothing about the noun itself, so "very" would pass but "slightly"
    // does not.
    return !isName && !first.ends_with("ly") && !identifying.contains(first) && !first.ends_with("est") &&
           first != "most";
}

} // namespace

bool isCountless(const Nominal& noun)
{
    // A noun without a head has an empty lemma.
    const std::string lemma = noun.head ? lemmaOf(*noun.head) : std::string();
    // The English word is the same for the material and the thing to drink from. The Japanese word
    // tells them apart: コップ and グラス can be counted.
    if (lemma == "glass" && isOneOf(noun.head->base, {"コップ", "グラス"})) // no material
        return false;
    return isCountless(lemma);
}

// Looks at the noun in two ways. The main word catches "hot water" through "water". The whole noun
// is needed for "ice cream", whose main word "cream" is in countedToo and would count as
// countable. Actions in "-ing" and words like "craftsmanship" are uncountable by their form.
bool isCountless(std::string_view noun)
{
    const std::string_view main = mainWord(noun);
    return isNeverCounted(main) || unlimited.contains(noun) || isAction(noun) || main == "driving" ||
           main.ends_with("manship");
}

// Something that the reader has not heard of: "with a soft cloth", "in a cool place"
bool isNewThing(const Nominal& noun)
{
    // Every sign that the reader already knows the thing rules it out: an owner, a relation, a
    // determiner or a time. What is left must also be described, since a bare noun may just as
    // well be known.
    return noun.head && noun.head->part == Part::Noun && !noun.determined && !noun.bare && !noun.time &&
           !noun.yours && noun.relation.empty() && isDescribed(noun);
}

// カーテンや家具: any of them
void makeGeneral(Nominal& noun)
{
    // Turns a noun into the kind of thing in general, either bare or in the plural. "furniture" is
    // countless and only loses its article, while "curtain" becomes a plural.
    const std::string lemma = noun.head ? lemmaOf(*noun.head) : std::string();
    // A noun already in the plural may carry an article of its own from elsewhere. For things
    // usually met in numbers it is dropped, so that flowers in general are meant.
    if (noun.plural && isUsuallyMany(lemma)) // 花が好き
        noun.ownArticle.clear();
    // If the words behind begin with one of these, they say which one is meant, and the noun is no
    // longer general.
    const Text first = noun.behind.empty() ? Text() : noun.behind.pieces.list.front().text;
    const bool isOwned = isOneOf(platform::toUtf8(first), {"of", "that", "who", "where"});
    // A missing head gives an empty lemma and so counts as a name. This test stands before the
    // ones that read noun.head below, so they are reached only with a head.
    const bool isName = lemma.empty() || (lemma[0] >= 'A' && lemma[0] <= 'Z');
    // Leaves alone whatever already has its form settled: determined, bare or plural nouns, times,
    // names, pronouns, counters, and phrases that bring their own preposition.
    if (noun.determined || noun.bare || noun.plural || noun.time || noun.yours || isOwned || isName ||
        noun.core.empty() || noun.head->part != Part::Noun || noun.head->name || noun.head->pronoun ||
        noun.head->counter || hasPreposition(lemma))
        return;
    // These are named without an article when they serve as a means, as in "by train".
    const bool isVehicle =
        isOneOf(lemma, {"train", "bus", "car", "taxi", "plane", "ship", "mail", "telephone"});
    // As subject, object, goal or topic the vehicle is a thing and not a means, so those four
    // particles are left out.
    const bool isMeans =
        isVehicle && noun.behind.empty() && !isOneOf(noun.particle, {"が", "を", "に", "は"});
    // Words that are plurals by themselves also stay as they are, since making them plural again
    // would spoil them.
    if (isCountless(noun) || noun.head->action || isMeans || isPluralWord(mainWord(lemma)))
        noun.bare = true;
    else
        makePlural(noun);
}

// Chooses the form of the verb for a subject. The tests go from fixed pronouns over joined and
// counted subjects to the head noun, and the first that fits decides. Whatever fits none of them
// is a single third person.
Person Grammar::personOf(const Nominal& subject) const
{
    const Text said = subject.core.pieces.text();
    // English uses the plural verb after "you" even for one person, so number plays no part here.
    if (said == u"we" || said == u"you" || said == u"they") // 弊社
        return Person::Plural;
    // Only a lone "I" takes "am". With anything before or behind it, or in the plural, later tests
    // decide.
    if (said == u"I" && subject.before.empty() && subject.behind.empty() && !subject.plural) // 自分は
        return Person::First;
    // The parties of a contract are bare, like names, so the plural shows only in the "and"
    // between the pieces of the core.
    const bool isOfTwo = subject.bare && subject.head && subject.head->part == Part::Noun && // 甲および乙は
                         isOneOf(subject.head->base, {"甲", "乙", "丙"}) &&
                         std::ranges::any_of(subject.core.pieces.list,
                                             [](const Piece& piece) { return piece.text == u"and"; });
    // A head that already contains および or 及び is several things in one word. The " and " in the
    // English text confirms that it was really rendered as such.
    const bool isJoinedWord = subject.head && (subject.head->base.find("および") != std::string::npos ||
                                               subject.head->base.find("及び") != std::string::npos);
    if (isOfTwo || (isJoinedWord && said.find(u" and ") != Text::npos))
        return Person::Plural;
    // The blank goes in even when nothing stands before the core. So " all " and " both " with a
    // blank in front match a word at the beginning of the core, and "both " without one matches it
    // among the words before.
    const Text whole = (subject.before.pieces.text() + u" " + said);
    const bool areAll = whole.starts_with(u" all ") && whole.ends_with(u" of them"); // 3人とも
    if (areAll || whole.starts_with(u" both ") || whole.starts_with(u"both "))       // 両社は
        return Person::Plural;
    // The measure decides and not the material: "3 sheets of" is plural though "paper" is not. "1
    // " is excluded with its blank, so "10 sheets of" still counts as several.
    const Text amount = subject.before.pieces.text();
    if (!amount.empty() && isDigit(amount[0]) && !amount.starts_with(u"1 ") &&
        amount.ends_with(u"s of")) // 3枚の紙: "3 sheets of paper are"
        return Person::Plural;
    // " only " has six characters, and cutting off five keeps its last blank. " only 1 week"
    // becomes " 1 week", which the test below knows.
    const Text counted = whole.starts_with(u" only ") ? whole.substr(5) : whole; // 一週間しか
    // One hour or one week is singular, whatever the tests further down would make of the noun.
    if (subject.head && subject.head->counter &&
        (counted.starts_with(u" 1 ") || counted.starts_with(u"1 ") || counted.starts_with(u" one ")))
        return Person::Third; // 一時間が経った
    const std::string head = subject.head ? lemmaOf(*subject.head) : std::string();
    // A joined subject with the teller at its end, such as "my brother and I", is plural. Alone it
    // is "am".
    if (head == "I")
        return subject.plural ? Person::Plural : Person::First; // 兄と私は
    // "Yamamoto Foods" is one, but "the Products" of a contract are several.
    const bool isTerm = subject.head && isUsersMeaning(*subject.head) && !subject.head->name &&
                        !subject.head->group &&
                        subject.head->choices.front().entry.wordClass != WordClass::ProperNoun;
    // A capital letter marks a proper name, unless the word is a term the user has defined. Only
    // for a name is the final "s" ignored.
    const bool isProper = !head.empty() && head[0] >= 'A' && head[0] <= 'Z' && !isTerm;
    // The list holds plurals that do not end in "s", or that name several people in one word, such
    // as "police".
    if (subject.plural || (isPluralWord(mainWord(head)) && !isProper) ||
        isOneOf(head, {"we", "you", "they", "these", "those", "people", "police", "children", "men", "women",
                       "men and women"}))
        return Person::Plural;
    return Person::Third;
}

// 赤ちゃんが泣くと、母親が抱き上げた: it is the child's
static bool hasChild(const std::vector<JapaneseWord>& words)
{
    // Looks through the whole sentence, not only the part before the parent. article() then writes
    // "the mother" and not "my mother".
    return std::ranges::any_of(words, [](const JapaneseWord& word) {
        return isOneOf(word.base,
                       {"赤ちゃん", "赤ん坊", "男の子", "女の子", "少年", "少女", "子供", "子ども"});
    });
}

// 彼女は忙しいので、夫が料理をする: her husband. But 彼が来たので、母が喜んだ: 母 alone is the writer's
Text Grammar::ownerBefore(const Nominal& noun) const
{
    // Words for the family that are used of anyone's. 父 and 母 are missing on purpose of the test
    // below: as doers they are the writer's own.
    const bool isAnybodys = isOneOf(
        noun.head->base, {"父親", "母親", "妻", "夫", "息子", "娘", "両親", "家族", "お母さん", "お父さん"});
    // A doer outside that list is the writer's relative straight away, and the rest of the
    // sentence is not looked at.
    const bool isDoer = isOneOf(noun.particle, {"は", "が", "も"});
    if (isDoer && !isAnybodys)
        return u"my";
    // Only words before the noun can own it. The bound i + 1 < words.size() makes sure that there
    // is a following word to read the particle from.
    for (std::size_t i = 0; i + 1 < words.size() && words[i].place.start < noun.head->place.start; ++i) {
        const JapaneseWord& word = words[i];
        // An owner is somebody marked with は. For 彼 and 彼女 a following の is enough as well.
        const bool isTopic = words[i + 1].part == Part::Particle && words[i + 1].base == "は";
        const bool isHis = isOneOf(word.base, {"彼", "彼女"});
        if (!isTopic && !(isHis && words[i + 1].base == "の")) // 彼女の声はお母さんに似ている
            continue;
        // A name of a place or a group cannot have a husband or a mother. さん shows that the word
        // before it is a person.
        const bool isNamed = (word.name && !word.placeName && !word.group) || word.base == "さん";
        const bool isChild = word.base.starts_with("子供") || word.base.starts_with("子ども") ||
                             isOneOf(word.base, {"男の子", "女の子", "少年", "少女", "王子", "王女", "子"});
        // The first topic decides. If it is neither 彼 nor 彼女, nor a named person, nor a child, the
        // relative is the writer's, and later topics are not asked.
        if (!isHis && !isNamed && !isChild)
            return u"my";
        Nominal somebody;
        // さん is only the title, so the pronoun is chosen by the word before it, if there is one.
        somebody.head = word.base == "さん" && i > 0 ? &words[i - 1] : &word;
        // In 彼女は忙しいので、夫が料理をする the loop stops at 彼女, and "she" is turned into its possessive. Words
        // in たち go by "they", and the others by the pronoun that suits the person.
        return possessiveOf(word.base == "彼女"           ? Text(u"she")
                            : isHis                       ? Text(u"he")
                            : word.base.ends_with("たち") ? Text(u"they")
                                                          : pronounFor(somebody));
    }
    // No topic was found before the noun, so the teller speaks of his own family.
    return u"my";
}

// Gives the word to put before a noun, or nothing. First come articles the noun brings along, then
// times, pronouns, names, "your" and family. What none of these settles goes to articleByWords. An
// earlier answer always hides the later ones, so the order of the tests matters.
English Grammar::article(const Nominal& noun, bool indefinite) const
{
    // Something new to the reader asks for "a" even if the caller did not.
    indefinite = indefinite || noun.isNew;
    // A noun's own article wins over every rule below, but gives way to a determiner, since
    // English does not put both before one noun.
    if (!noun.ownArticle.empty())
        return noun.determined ? English() : English(noun.ownArticle, noun.head ? noun.head->number : NoWord);
    // A phrase with its own preposition is complete as it stands.
    if (noun.head && hasPreposition(lemmaOf(*noun.head)))
        return {};
    // Times usually go without an article, so these phrases have to be caught before the rule for
    // times further down.
    if (noun.time && noun.head && !noun.determined && !noun.bare && !noun.plural)
        for (const std::string_view start : {"previous ", "following ", "current ", "same ", "next day"})
            if (lemmaOf(*noun.head).starts_with(start)) // "the previous fiscal year"
                return {u"the"};
    // Only the last piece before the noun counts. This is a view into the noun's own text, not a
    // copy.
    const std::u16string_view quality = noun.before.empty()
                                            ? std::u16string_view()
                                            : std::u16string_view(noun.before.pieces.list.back().text);
    // The listed words tell which day or year is meant and are no description, so such times stay
    // without an article.
    const bool isDescribed = // 大変な日だった: "a hard day"
        !quality.empty() && !isOneOf(platform::toUtf8(Text(quality)),
                                     {"next", "last", "this", "every", "each", "same", "following",
                                      "previous", "early", "late", "any", "that", "one"});
    // A plain time, with nothing behind it and no description, has no article. "a hard day" gets
    // one because "day" is in the list. A described "month" is not, and stays bare.
    const bool isTime = noun.time && ((noun.behind.empty() && !isDescribed) ||
                                      !isOneOf(lemmaOf(*noun.head),
                                               {"time", "day", "night", "morning", "evening", "afternoon"}));
    const bool isPronoun =
        noun.head && noun.head->pronoun && !isUsersMeaning(*noun.head); // 彼 as "boyfriend" is none
    // Past this point the noun has a head with at least one choice of meaning. The tests below and
    // articleByWords read the head without asking again.
    if (noun.determined || noun.bare || noun.plural || isTime || !noun.head || isPronoun || noun.head->name ||
        noun.head->part == Part::Fixed || noun.head->choices.empty())
        return {};
    // With something behind it, as in "the name of your company", the noun itself is not simply
    // "yours", so this is left to the later rules.
    if (noun.yours && noun.behind.empty())
        return {u"your", noun.head->number};
    // Relatives take an owner and no article. In rules, or for a parent in 親 beside a child in the
    // sentence, it is "the". In a request or when the reader is addressed, a polite word such as
    // お母さん or 家族 is "your". Otherwise the owner that is known applies, and if that is only the
    // default "my", ownerBefore looks for a better one. A description behind the noun or a wish
    // for "a" skips all this.
    if (isOneOf(noun.head->base,
                {"お父さん", "お母さん", "父親", "母親", "お兄さん", "お姉さん", "父",   "母",   "兄",
                 "弟",       "姉",       "妹",   "祖父", "祖父母",   "叔父",     "叔母", "伯父", "伯母",
                 "いとこ",   "孫",       "祖母", "妻",   "夫",       "息子",     "娘",   "両親", "家族"}) &&
        noun.behind.empty() && !indefinite)
        return {isRules || (noun.head->base.ends_with("親") && hasChild(words))
                    ? Text(u"the") // 赤ちゃんの母親は
                : owner == u"my" && lastPredicate() &&
                        (lastPredicate()->ending.request || saidAloud == u"you") && // 母 is always one's own
                        (noun.head->base.starts_with("お") || noun.head->base.ends_with("さん") ||
                         noun.head->base == "家族")
                    ? Text(u"your")
                : owner == u"my" ? ownerBefore(noun)
                                 : owner,
                noun.head->number}; // "母" is one's own mother
    // A style with fewer articles keeps the ones decided above and drops only those chosen by the
    // words.
    return style.fewerArticles ? English() : articleByWords(noun, indefinite);
}

// Where neither the sentence nor an owner decides: by the words themselves
English Grammar::articleByWords(const Nominal& noun, bool indefinite) const
{
    // The caller has made sure that there is a head. The tests go from fixed phrases to the
    // general rule, and many only keep an article away from words that already begin with a
    // determiner.
    const std::string head = lemmaOf(*noun.head);
    // A view into `head`, which therefore has to stay alive to the end.
    const std::string_view kind = mainWord(head);
    const Text core = noun.core.pieces.text();
    // Characters above 0x2FFF are kana, kanji and the like. An English article before a lone word
    // left in Japanese would look odd.
    if (!core.empty() && core[0] > 0x2FFF && noun.before.empty() && noun.behind.empty()) // kept in Japanese
        return {};
    // These times already say which one is meant.
    if (core.starts_with(u"this ") || core == u"next week" || core == u"next month" || core == u"next year" ||
        core == u"last month" || core == u"last week" || core == u"last year") // 今週中
        return {};
    // The part of a period and a number of things are one of a kind, so "the" holds even where "a"
    // was asked for.
    if (core.starts_with(u"number of ") || core.starts_with(u"end of ") ||
        core.starts_with(u"beginning of ") || core.starts_with(u"middle of "))
        return {u"the"}; // 来客数が増えた, 締め切りは今月末です
    // These plurals do not end in "s", so isPluralWord further down would not notice them.
    if (indefinite && isOneOf(kind, {"children", "men", "women"}))
        return {};
    // The first word of the core, for ordinals in figures here and in words further down.
    const Text order = core.substr(0, core.find(u' '));
    // Both a digit at the front and one of the four endings are needed. "2nd" passes, but "second"
    // and "30" do not.
    const bool isOrdinal = !order.empty() && order[0] >= u'0' && order[0] <= u'9' &&
                           (order.ends_with(u"st") || order.ends_with(u"nd") || order.ends_with(u"rd") ||
                            order.ends_with(u"th"));
    if (isOrdinal) // 2番目の角
        return {u"the"};
    const Text quality = noun.before.pieces.text();
    // A superlative singles out one thing, so "a" is taken back: "largest" and "most useful" lead
    // to "the". "honest" and "modest" at the end of the description only look like one and keep
    // the "a".
    indefinite = indefinite && !quality.starts_with(u"most ") && !quality.ends_with(u"most") &&
                 quality.find(u"est ") == Text::npos &&
                 (!quality.ends_with(u"est") || quality.ends_with(u"onest") ||
                  quality.ends_with(u"odest")); // but honest
    // These beginnings do the work of an article themselves. Both the description and the lemma
    // are tested, since a set phrase may carry its own "the" or "your".
    if (quality.starts_with(u"any ") || quality.starts_with(u"several ") || quality.starts_with(u"the ") ||
        quality.starts_with(u"this ") || quality.starts_with(u"that ") || quality.starts_with(u"a little ") ||
        head.starts_with("this ") || head.starts_with("the ") || head.starts_with("your ") ||
        head.starts_with("our ") || head.starts_with("a ") || head.starts_with("an ") ||
        head.starts_with("one ") || head.starts_with("not ") || head.starts_with("even ") ||
        head.starts_with("many ") || head.starts_with("whatever ") || head.starts_with("everyone ") ||
        head.starts_with("any ") || head.starts_with("something ") || head.starts_with("neither ") ||
        head.starts_with("more than ")) // 本メール
        return {};
    // The whole description has to be this one word. It must come before the test for plurals,
    // which would leave "the previous minutes" without an article.
    for (const std::u16string_view order : {u"previous", u"next", u"following", u"above", u"first", u"last",
                                            u"attached", u"current", u"same", u"latest", u"relevant"})
        if (quality == order) // "the previous minutes"
            return {u"the"};
    // Plurals, names and what cannot be counted
    const bool isName = kind.empty() || (kind[0] >= 'A' && kind[0] <= 'Z');
    // An "-ing" word with its own object is an action and takes no article. If " of " comes
    // earlier, the "-ing" belongs to a later part of the phrase and the head may still need one.
    if (head.find("ing the ") < head.find(" of ") &&
        head.find("ing the ") != head.npos) // "joining the company"
        return {};
    // 半分 alone is "half", without an article. With a description it goes on to the other rules.
    if (head == "half" && noun.before.empty()) // 半分を食べた
        return {};
    // The words that are spoken first: the description if there is one, otherwise the core.
    const Text said = noun.before.empty() ? core : quality;
    // Determiners again, this time as a whole first word, so "all" is found but "allergy" is not.
    if (isOneOf(platform::toUtf8(said.substr(0, said.find(u' '))),
                {"every", "each", "another", "all", "your", "my", "our", "his", "her", "their", "its", "both",
                 "twice", "such"}) ||
        quality == u"one" || quality.starts_with(u"one "))
        return {}; // 毎日が楽しい
    // Has to stand before the test for names, where its capital letter would leave it without an
    // article.
    if (head == "Internet")
        return {u"the"};
    // Names and plurals are finished here, so everything below deals with a single common noun or
    // an uncountable one.
    if (isName || isPluralWord(kind) ||
        isOneOf(head, {"people", "everyone", "anyone", "both", "something", "nothing", "today", "tomorrow",
                       "yesterday", "mine", "yours", "his", "hers", "ours", "theirs"}))
        return {};
    const bool isAlone = noun.behind.empty() && noun.before.empty();
    // An action with something behind it, such as "charging of the battery", goes on and can still
    // get "the".
    if (isAction(head) && noun.behind.empty()) // "during charging"
        return {};
    // States, colours, purposes and running processes go bare when nothing describes them. The
    // process needs a relation such as "during" or "before": without one, "operation" is treated
    // like other nouns.
    if (isAlone &&
        (isOneOf(head, {"on", "off", "safety", "direct sunlight", "condensation", "static electricity"}) ||
         (noun.head->base.ends_with("色") && noun.head->base != "色") || // 緑色に変わる
         (isOneOf(noun.particle, {"のため", "のために"}) &&
          (noun.head->action || countless.contains(kind))) ||
         (!noun.relation.empty() && ongoing.contains(platform::toUtf8(core)))))
        return {};
    const std::string first = platform::toUtf8(quality.substr(0, quality.find(u' ')));
    // Unlike the list further up, this looks at the first word only, so "left" in "left rear"
    // counts as well.
    const bool isTheOne = isOneOf(first, {"same", "next", "previous", "first", "last", "left", "right",
                                          "upper", "lower", "following", "above", "latest", "only", "main"});
    // A described meal is no longer alone and gets its article, as in "a light lunch".
    if (isOneOf(head, {"breakfast", "lunch", "dinner"}) && isAlone)
        return {};
    if (said.starts_with(u"the ") || said.starts_with(u"a ") ||
        quality == u"at least one") // 数字を一つ以上入れる
        return {};
    // Joined with the words behind, because "from the left" may stand in either part.
    const bool isCounted = (core + noun.behind.pieces.text()).find(u"from the ") != Text::npos;
    // "third", "fourth" and "fifth" point to one place in a row, but "third child" and "third
    // party" are kinds of person. "second" needs the count to be spelled out with "from the".
    if ((isOneOf(platform::toUtf8(order), {"third", "fourth", "fifth"}) &&
         !isOneOf(kind, {"child", "party"})) ||
        (isCounted && order == u"second"))
        return {u"the"}; // 左から二番目の箱
    // Games, seasons and plain colours have no article when they stand alone. The general words
    // "game" and "sport" are left out, because they can be counted.
    if (isAlone &&
        ((isOf(*noun.head, "Sport") && !isOneOf(head, {"game", "sport"})) ||
         isOneOf(head, {"spring", "summer", "autumn", "winter"}) ||
         isOneOf(noun.head->base, {"赤", "青", "緑", "黄", "白", "黒", "茶", "読書"}))) // 赤に変わる
        return {};
    // A friend who was not mentioned before is "a friend", even though no "a" was asked for. With
    // は the friend is the topic and so already known. 第三者 is nobody in particular, whatever the
    // particle.
    if (!indefinite && isAlone &&
        (noun.head->base == "第三者" ||
         (isOneOf(noun.head->base, {"友達", "友人", "知人", "知り合い"}) && noun.particle != "は")))
        return {platform::fromUtf8(indefiniteArticle(platform::toUtf8(core)))}; // whoever it is
    // The usual answer for a noun that got this far. Below this line "a" was asked for and nothing
    // singles the thing out.
    if (!indefinite || isTheOne)
        return {u"the"};
    if (kind == "medicine" && quality.empty()) // 薬を飲む
        return {};
    // Weather and seasons are uncountable alone but come in kinds once described, so "wind" stays
    // bare and "a cold wind" does not.
    const bool isOneOfKind = !quality.empty() && isOneOf(kind, {"wind", "rain", "fog", "spring", "summer",
                                                                "autumn", "winter"}); // "a cold wind"
    // The main word and the whole head are both tested, since "unlimited" also holds names of two
    // words. A number never takes "a".
    if (((isNeverCounted(kind) || unlimited.contains(head)) && !isOneOfKind) ||
        noun.head->part == Part::Number)
        return {};
    // "a" or "an" depends on the word that follows directly, so a description is asked before the
    // noun: "an old car", but "a car".
    const Text next = noun.before.empty() ? noun.core.pieces.text() : noun.before.pieces.text();
    return {platform::fromUtf8(indefiniteArticle(platform::toUtf8(next)))};
}

} // namespace translation::je
