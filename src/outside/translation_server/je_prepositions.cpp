// English prepositions for Japanese particles: what the noun is to its verb, and what kind of noun it is.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_mentions.h"
#include "outside/translation_server/je_relations.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace translation::je {

namespace {

using Words = std::unordered_set<std::string_view>;

// What a particle is before any verb and noun.
const std::unordered_map<std::string, std::string_view> prepositions = {{"へ", "to"},
                                                                        {"ほどに", "as"},
                                                                        {"ほど多く", "as much as"},
                                                                        {"契約上の", "under"},
                                                                        {"から", "from"},
                                                                        {"まで", "to"},
                                                                        {"と", "with"},
                                                                        {"より", "than"},
                                                                        {"について", "about"},
                                                                        {"に関して", "about"},
                                                                        {"によって", "by"},
                                                                        {"によっては", "depending on"},
                                                                        {"により", "by"},
                                                                        {"として", "as"},
                                                                        {"に対し", "to"},
                                                                        {"に従い", "in accordance with"},
                                                                        {"に従って", "in accordance with"},
                                                                        {"に基づき", "based on"},
                                                                        {"に基づいて", "based on"},
                                                                        {"に対して", "to"},
                                                                        {"において", "in"},
                                                                        {"を通じて", "through"},
                                                                        {"とともに", "with"},
                                                                        {"にとって", "for"},
                                                                        {"に関する", "about"},
                                                                        {"による", "by"},
                                                                        {"に対する", "for"},
                                                                        {"における", "in"},
                                                                        {"という", "called"},
                                                                        {"までに", "by"},
                                                                        {"からの", "from"},
                                                                        {"への", "to"},
                                                                        {"との", "with"},
                                                                        {"での", "in"},
                                                                        {"のために", "for"},
                                                                        {"のため", "because of"},
                                                                        {"のための", "for"},
                                                                        {"の上", "on"},
                                                                        {"なく", "without"},
                                                                        {"のない", "without"},
                                                                        {"に基づく", "based on"},
                                                                        {"に関連する", "related to"},
                                                                        {"の裏", "behind"},
                                                                        {"の周り", "around"},
                                                                        {"のまわり", "around"},
                                                                        {"の周囲", "around"},
                                                                        {"の周辺", "around"},
                                                                        {"のそば", "near"},
                                                                        {"の右", "to the right of"},
                                                                        {"の左", "to the left of"},
                                                                        {"の手前", "in front of"},
                                                                        {"内", "within"},
                                                                        {"直後", "right after"},
                                                                        {"直前", "just before"},
                                                                        {"にかかわらず", "regardless of"},
                                                                        {"のある", "with"},
                                                                        {"の上、", "after"},
                                                                        {"分", "for"},
                                                                        {"内", "within"},
                                                                        {"中", "during"},
                                                                        {"後", "after"},
                                                                        {"前", "before"},
                                                                        {"時", "at the time of"},
                                                                        {"以降", "after"},
                                                                        {"以後", "after"},
                                                                        {"以前", "before"},
                                                                        {"以来", "since"},
                                                                        {"の下", "under"},
                                                                        {"の前", "before"},
                                                                        {"の後", "after"},
                                                                        {"の結果", "as a result of"},
                                                                        {"の中", "in"},
                                                                        {"の方向", "toward"},
                                                                        {"の近く", "near"},
                                                                        {"の中から", "from among"},
                                                                        {"の隣", "next to"},
                                                                        {"の横", "beside"},
                                                                        {"の間", "between"},
                                                                        {"の外", "outside"},
                                                                        {"の後ろ", "behind"}};

// One is "on" or "at" these, and "in" all other places.
const Words surfaces = {
    "ground",   "floor",      "road",     "shelf",   "surface",   "screen",   "website",   "web site",
    "site",     "roof",       "wall",     "table",   "desk",      "ceiling",  "platform",  "network",
    "Internet", "internet",   "map",      "street",  "line",      "label",    "top",       "stairs",
    "side",     "sides",      "stand",    "bench",   "bed",       "island",   "ship",      "machine",
    "device",   "board",      "display",  "panel",   "carpet",    "door",     "stove",     "expressway",
    "highway",  "lid",        "plate",    "slope",   "escalator", "beach",    "riverbank", "shore",
    "farm",     "hill",       "balcony",  "rooftop", "sidewalk",  "sofa",     "chair",     "blackboard",
    "paper",    "whiteboard", "envelope", "card",    "page",      "keyboard", "computer",  "server",
    "trend",    "channel",    "step"};
// placePreposition looks these up by the noun's English lemma, first whole and then by its last
// word. For each form the search goes through surfaces, then these, then insides, so a word in two
// lists takes the earlier one: "market" is here and in insides, and comes out as "at".
const Words points = {"stop",
                      "bus stop",
                      "morning assembly",
                      "station",
                      "dealer",
                      "press conference",
                      "meeting",
                      "airport",
                      "bank",
                      "home",
                      "university",
                      "school",
                      "conference",
                      "party",
                      "hotel",
                      "corner",
                      "reception",
                      "counter",
                      "entrance",
                      "exit",
                      "exhibition",
                      "checkout",
                      "supermarket",
                      "convenience store",
                      "department store",
                      "bookstore",
                      "bakery",
                      "pharmacy",
                      "coffee shop",
                      "cafe",
                      "gate",
                      "zoo",
                      "gym",
                      "wedding",
                      "funeral",
                      "concert",
                      "ceremony",
                      "festival",
                      "event",
                      "museum",
                      "theater",
                      "stadium",
                      "market",
                      "cafeteria",
                      "dining hall",
                      "hot spring",
                      "campsite",
                      "seminar",
                      "end",
                      "beginning",
                      "bottom",
                      "temperature",
                      "speed",
                      "rate",
                      "price",
                      "store",
                      "shop",
                      "branch",
                      "head office",
                      "venue",
                      "position",
                      "address",
                      "time",
                      "restaurant",
                      "workshop",
                      "dentist",
                      "barbershop",
                      "hairdresser",
                      "florist",
                      "greengrocer",
                      "head",
                      "site office",
                      "intersection",
                      "stage",
                      "cost",
                      "expense",
                      "risk"};
// A compound belongs here when its last word alone would lead elsewhere. "washing machine" is
// found whole and gives "in", while "machine" is one of the surfaces and would give "on".
const Words insides = {"washing machine",
                       "room",
                       "class",
                       "company",
                       "folder",
                       "file",
                       "menu",
                       "box",
                       "dialog box",
                       "window",
                       "list",
                       "country",
                       "world",
                       "city",
                       "town",
                       "text",
                       "document",
                       "hospital",
                       "kitchen",
                       "library",
                       "market",
                       "river",
                       "sea",
                       "figure",
                       "chapter",
                       "article",
                       "factory",
                       "office",
                       "village",
                       "accident",
                       "park",
                       "house",
                       "container",
                       "oven",
                       "refrigerator",
                       "water",
                       "field",
                       "column",
                       "cell",
                       "bag",
                       "case",
                       "environment",
                       "state",
                       "area",
                       "region",
                       "foreign countries",
                       "garage",
                       "bathroom",
                       "warehouse",
                       "range",
                       "order",
                       "section",
                       "tab",
                       "mode",
                       "direction",
                       "dialog",
                       "tank",
                       "drawer",
                       "process",
                       "place",
                       "pocket",
                       "memory",
                       "database",
                       "email",
                       "e-mail",
                       "letter",
                       "contract",
                       "shade"};
// These give "by" in meansPreposition, and just for a noun with nothing before or behind it: "by
// e-mail". Once the noun has a modifier the place rules decide, so a long e-mail gets "in" from
// insides and a big ship gets "on" from surfaces.
const Words vehicles = {"train",
                        "car",
                        "bus",
                        "taxi",
                        "plane",
                        "airplane",
                        "ship",
                        "bicycle",
                        "mail",
                        "telephone",
                        "phone",
                        "Shinkansen",
                        "e-mail",
                        "email",
                        "credit card",
                        "fax",
                        "courier",
                        "bank transfer",
                        "registered mail",
                        "truck",
                        "hand",
                        "air",
                        "subway",
                        "coach",
                        "cab"};

// The preposition of に behind a verb; "@": where it is, so that the place tells.
const std::unordered_map<std::string_view, std::u16string_view> targets = {{"forget", u"@"},
                                                                           {"heat", u"in"},
                                                                           {"cut", u"into"},
                                                                           {"boil", u"in"},
                                                                           {"simmer", u"in"},
                                                                           {"fry", u"in"},
                                                                           {"sow", u"in"},
                                                                           {"plant", u"in"},
                                                                           {"dissolve", u"in"},
                                                                           {"melt", u"in"},
                                                                           {"spend", u"on"},
                                                                           {"get angry", u"at"},
                                                                           {"dig", u"in"},
                                                                           {"laugh", u"at"},
                                                                           {"howl", u"at"},
                                                                           {"shout", u"at"},
                                                                           {"yell", u"at"},
                                                                           {"pinch", u"in"},
                                                                           {"bump", u"against"},
                                                                           {"enclose", u"with"},
                                                                           {"be angry", u"at"},
                                                                           {"be astonished", u"at"},
                                                                           {"be amazed", u"at"},
                                                                           {"be startled", u"at"},
                                                                           {"be shocked", u"at"},
                                                                           {"bloom", u"@"},
                                                                           {"plant", u"@"},
                                                                           {"hang up", u"@"},
                                                                           {"grow up", u"@"},
                                                                           {"be born", u"@"},
                                                                           {"grow", u"@"},
                                                                           {"be put", u"on"},
                                                                           {"collect", u"in"},
                                                                           {"build up", u"in"},
                                                                           {"lay", u"on"},
                                                                           {"put away", u"in"},
                                                                           {"spill", u"on"},
                                                                           {"be infected", u"with"},
                                                                           {"drop", u"into"},
                                                                           {"point", u"at"},
                                                                           {"get tangled", u"in"},
                                                                           {"mix", u"with"},
                                                                           {"be mixed", u"with"},
                                                                           {"replace", u"with"},
                                                                           {"fill", u"with"},
                                                                           {"translate", u"into"},
                                                                           {"convert", u"into"},
                                                                           {"divide", u"into"},
                                                                           {"change", u"to"},
                                                                           {"insert", u"into"},
                                                                           {"strive", u"for"},
                                                                           {"splash", u"on"},
                                                                           {"pour", u"into"},
                                                                           {"fall", u"into"},
                                                                           {"participate", u"in"},
                                                                           {"comply", u"with"},
                                                                           {"be careful", u"of"},
                                                                           {"agree", u"with"},
                                                                           {"depend", u"on"},
                                                                           {"focus", u"on"},
                                                                           {"concentrate", u"on"},
                                                                           {"invest", u"in"},
                                                                           {"succeed", u"in"},
                                                                           {"fail", u"in"},
                                                                           {"be", u"@"},
                                                                           {"live", u"@"},
                                                                           {"stay", u"@"},
                                                                           {"exist", u"@"},
                                                                           {"appear", u"@"},
                                                                           {"display", u"@"},
                                                                           {"save", u"@"},
                                                                           {"store", u"@"},
                                                                           {"keep", u"at"},
                                                                           {"write", u"@"},
                                                                           {"build", u"@"},
                                                                           {"publish", u"@"},
                                                                           {"install", u"@"},
                                                                           {"hold", u"@"},
                                                                           {"have", u"@"},
                                                                           {"place", u"@"},
                                                                           {"put", u"@"},
                                                                           {"include", u"@"},
                                                                           {"contain", u"@"},
                                                                           {"be included", u"@"},
                                                                           {"print", u"@"},
                                                                           {"remain", u"@"},
                                                                           {"occur", u"@"},
                                                                           {"arise", u"@"},
                                                                           {"happen", u"@"},
                                                                           {"enter", u"@"},
                                                                           {"open", u"@"},
                                                                           {"find", u"@"},
                                                                           {"sit", u"@"},
                                                                           {"stand", u"@"},
                                                                           {"lie", u"@"},
                                                                           {"hang", u"@"},
                                                                           {"park", u"@"},
                                                                           {"leave", u"@"},
                                                                           {"record", u"@"},
                                                                           {"register", u"@"},
                                                                           {"get caught", u"@"},
                                                                           {"catch", u"@"},
                                                                           {"stop", u"@"},
                                                                           {"arrive", u"@"},
                                                                           {"gather", u"@"},
                                                                           {"post", u"@"},
                                                                           {"list", u"@"},
                                                                           {"draw", u"@"},
                                                                           {"set up", u"@"},
                                                                           {"establish", u"@"},
                                                                           {"line up", u"in"},
                                                                           {"be stopped", u"@"},
                                                                           {"drill a hole", u"in"},
                                                                           {"lock", u"in"},
                                                                           {"trap", u"in"},
                                                                           {"be attached", u"to"},
                                                                           {"wrap", u"in"},
                                                                           {"wind", u"around"},
                                                                           {"soak", u"in"},
                                                                           {"immerse", u"in"},
                                                                           {"set", u"to"},
                                                                           {"specify", u"in"},
                                                                           {"prescribe", u"in"},
                                                                           {"mention", u"in"},
                                                                           {"state", u"in"},
                                                                           {"describe", u"in"},
                                                                           {"load", u"@"},
                                                                           {"spread", u"@"},
                                                                           {"carry", u"to"},
                                                                           {"be usable", u"@"},
                                                                           {"hide", u"@"},
                                                                           {"work", u"for"},
                                                                           {"use", u"for"},
                                                                           {"stipulate", u"in"},
                                                                           {"be appointed", u"as"},
                                                                           {"be impressed", u"by"},
                                                                           {"cooperate", u"with"},
                                                                           {"be satisfied", u"with"},
                                                                           {"be in time", u"for"},
                                                                           {"be late", u"for"},
                                                                           {"apply", u"to"},
                                                                           {"arrange", u"for"},
                                                                           {"prepare", u"for"},
                                                                           {"make use of", u"for"},
                                                                           {"be charged", u"for"},
                                                                           {"summarize", u"in"},
                                                                           {"be found", u"in"},
                                                                           {"fill in", u"on"},
                                                                           {"claim", u"from"},
                                                                           {"reply", u"to"},
                                                                           {"respond", u"to"},
                                                                           {"object", u"to"},
                                                                           {"conform", u"to"},
                                                                           {"yield", u"to"},
                                                                           {"consent", u"to"},
                                                                           {"react", u"to"},
                                                                           {"disagree", u"with"},
                                                                           {"interfere", u"with"},
                                                                           {"collaborate", u"with"},
                                                                           {"rely", u"on"},
                                                                           {"enroll", u"in"},
                                                                           {"partake", u"in"},
                                                                           {"be defeated", u"in"},
                                                                           {"be taught", u"by"}};

// What has no preposition in English when it stands alone: 会議に出席する
const Words direct = {
    "feed",      "insure",  "scratch", "notice",   "enter",  "meet",     "become",  "ask",     "call",
    "contact",   "visit",   "attend",  "join",     "reach",  "marry",    "follow",  "touch",   "sign",
    "answer",    "support", "miss",    "resemble", "inform", "notify",   "consult", "exceed",  "violate",
    "accompany", "affect",  "cover",   "access",   "face",   "approach", "satisfy", "fulfill", "tell",
    "climb",     "win",     "board",   "pass",     "hit",    "take out", "strike"};

// What tells the object directly, too, where the Japanese verb has none: 規則に従う, 要求に応える
const Words alsoDirect = {
    "obey",      "observe", "approve",     "accept",    "favor",   "oppose",     "breach",    "transgress",
    "infringe",  "feel",    "experience",  "perceive",  "mention", "endure",     "bear",      "withstand",
    "resist",    "brave",   "tolerate",    "defy",      "disobey", "contradict", "encounter", "confront",
    "influence", "address", "accommodate", "recognize", "realize", "appreciate", "thank",     "admire",
    "equal",     "rival",   "suit",        "fit",       "strike",  "question",   "phone",     "telephone",
    "challenge", "refute",  "ride",        "ascend",    "match",   "cover",      "hinder",    "irritate",
    "adjoin",    "serve"};

// The user's own word for a verb takes the place of the usual one. Where nothing is known about it, what
// stands beside it stays as it was.
bool isKnownBeside(std::string_view verb)
{
    // Each ending starts with a space, so that it matches a separate last word. "depend on" counts
    // as a verb with its own preposition, and a verb that merely ends in the letters "on" does
    // not.
    static constexpr std::string_view ends[] = {" to",    " of", " with", " as",   " by", " into",
                                                " about", " on", " for",  " from", " in", " at"};
    // Verbs of telling count as known although several of them, such as "convey" and "relay", are
    // in no table here. The "to" at the end of targetPreposition already suits them.
    const bool isSaidTo =
        isOneOf(verb, {"convey", "report", "transmit", "explain", "say", "announce", "mention", "communicate",
                       "relay", "describe", "state", "declare", "utter"});
    // Being in a table or ending in a preposition is enough, since then the rules below have
    // something to go by. On false, prepositionBeside asks for the preposition of the usual
    // translation instead of the user's word.
    return isSaidTo || direct.contains(verb) || alsoDirect.contains(verb) || targets.contains(verb) ||
           std::ranges::any_of(ends, [&](std::string_view end) { return verb.ends_with(end); });
}

// The head is read without a test, so the caller must have made sure that there is one.
// placePreposition does so in its first step.
bool isNumbered(const Nominal& noun)
{
    // The whole English core is compared and not the lemma, because the number that follows
    // "figure" or "table" is what makes it a reference. The space in the prefix keeps out words
    // that only begin alike, such as "tablecloth".
    const Text whole = noun.core.pieces.text();
    // Both spellings are tested because the comparison minds capitals. The counters on the right
    // stand for numbered parts of a text, and they are matched in Japanese, whatever English word
    // was chosen for them.
    return whole.starts_with(u"figure ") || whole.starts_with(u"table ") || whole.starts_with(u"Figure ") ||
           whole.starts_with(u"Table ") || isOneOf(noun.head->base, {"条", "章", "節", "項"});
}

// "in", "on" or "at"; empty when the noun is no place.
Text placePreposition(const Nominal& noun)
{
    // Without a head there is nothing to look up, and the empty result lets callers use their own
    // default: "with" in meansPreposition, "in" or "to" in targetPreposition.
    if (!noun.head)
        return {};
    // What stands behind the noun in English, such as "of major hotels", is needed twice: for
    // shares just below, and for "next door" further down.
    const Text group = noun.behind.pieces.text();
    // With a share the head is only a number or a word like "half", which says nothing about the
    // place. The noun after "of" has to be asked instead.
    const bool isShare = // 主要なホテルの約3分の1で
        group.starts_with(u"of ") && (noun.head->part == Part::Number ||
                                      isOneOf(noun.head->base, {"割", "%", "％", "パーセント", "分の", "半分",
                                                                "半数", "多く", "大半", "一部"}));
    if (isShare) {
        // Takes the last word of the group. For "of major hotels" the last space stands before
        // "hotels", so that is the word. The group starts with "of ", so a space is certain to be
        // found.
        const std::string last = platform::toUtf8(group.substr(group.rfind(u' ') + 1));
        // The lists hold singular nouns, so one final "s" is cut: "hotels" becomes "hotel", which
        // is among the points and gives "at". A word without the "s" is looked up as it is.
        const std::string one = last.ends_with("s") ? last.substr(0, last.size() - 1) : last;
        // Cutting one letter from "companies", "countries" and "cities" leaves "companie",
        // "countrie" and "citie", so these stumps are named here. A word in no list gives an empty
        // result at once; the share itself is not tried as a place.
        return surfaces.contains(one)                                                     ? Text(u"on")
               : points.contains(one)                                                     ? Text(u"at")
               : insides.contains(one) || isOneOf(one, {"companie", "countrie", "citie"}) ? Text(u"in")
                                                                                          : Text();
    }
    const std::string lemma = lemmaOf(*noun.head);
    // This has to precede the test for "house" and for "next door" anywhere in the group. Where
    // the phrase ends in "next door" the answer is "at"; where more words follow it, the test
    // below gives "in".
    if (noun.behind.pieces.text().ends_with(u"next door") || lemma.ends_with(" next door"))
        return u"at"; // 隣の家で: no door
    // For a lemma of one word rfind returns npos, and adding 1 wraps it round to 0, so the whole
    // lemma is taken. "bus stop" gives "stop". The view points into `lemma`, which must stay alive
    // and unchanged while it is used.
    const std::string_view last = std::string_view(lemma).substr(lemma.rfind(' ') + 1);
    // A house is answered here because the lists are also searched by last word, and a noun with
    // "next door" inside its group should not be judged by its head alone.
    if (lemma == "house" || noun.behind.pieces.text().find(u"next door") != Text::npos) // 隣の家
        return u"in";
    // Names are written with capitals and the lists, with few exceptions, are not. In lower case
    // the last word of "Sakura Hotel" becomes "hotel", which is found among the points.
    const std::string common = asciiLower(platform::fromUtf8(std::string(last))); // "Sakura Hall"
    // The order runs from the most exact form to the loosest. The whole lemma must come first:
    // "site office" is a point and gives "at", while its last word "office" would give "in". The
    // lower-case form comes last, so that entries with a capital, such as "Internet", are still
    // found as written.
    for (const std::string_view head : {std::string_view(lemma), last, std::string_view(common)}) {
        // Within one form surfaces win over points, and points over insides. Moving a word between
        // the lists, or adding it to a second one, changes the result according to this order.
        if (surfaces.contains(head))
            return u"on";
        if (points.contains(head))
            return u"at";
        if (insides.contains(head))
            return u"in";
    }
    // From here on the Japanese noun decides, for those whose English word is in no list.
    const std::string_view base = noun.head->base;
    // These must be caught before the endings below, where 側 stands for "in". One sticks a notice
    // on the outside of a door, not in it.
    if (isOneOf(base, {"外側", "内側", "裏側", "表側", "反対側", "右側", "左側"})) // 扉の外側に貼る
        return u"on";
    // These are endings, so one entry covers many compounds: 館 takes in 図書館 and 美術館. A short entry
    // also matches unrelated nouns that happen to end in it, so a new one should be checked
    // against common words.
    static constexpr std::string_view places[] = {
        "岸",   "所", "場", "室",   "店",   "館",   "園",   "港",   "国", "市", "県", "町",   "村",
        "区",   "屋", "院", "部屋", "地",   "海",   "庫",   "棟",   "内", "外", "側", "欄",   "山",
        "森",   "林", "川", "池",   "湖",   "浜",   "道",   "路",   "寺", "畑", "島", "駅前", "街",
        "地域", "社", "庭", "部分", "分野", "範囲", "会社", "都市", "空", "圏", "上", "下"};
    // Place names and numbered parts of a text join the endings here: "in Kyoto", "in Figure 2".
    // ends_with is also true for equal strings, so a noun that is just 海 or 店 matches too.
    const bool isPlace =
        noun.head->placeName || isNumbered(noun) ||
        std::ranges::any_of(places, [&](std::string_view end) { return base.ends_with(end); });
    if (isPlace)
        return u"in";
    // The last resort is the kind of thing that the noun is, for nouns that neither list nor
    // ending has settled.
    const auto isAny = [&](std::initializer_list<std::string_view> kinds) {
        return std::ranges::any_of(kinds, [&](std::string_view kind) { return isOf(*noun.head, kind); });
    };
    // The kinds are tried in this order, so a noun of more than one kind takes the first: a shop
    // that is also a building gets "at" and not "in". With no kind that fits, the noun is no place
    // and the result is empty.
    return isAny({"Road"})                                              ? Text(u"on")
           : isAny({"Shop", "Facility", "School", "Event"})             ? Text(u"at")
           : isAny({"Room", "Region", "Outdoors", "Water", "Building"}) ? Text(u"in")
                                                                        : Text();
}

// Chooses between "at", "on", "in", "during" and nothing for a time. Set phrases come first, then
// relative times, then the last word, and "in" is what remains for months, years and the like. The
// head is read without a test, so a time noun must have one.
Text timePreposition(const Nominal& noun, std::string_view head)
{
    // Where something stands before the core, it is read in place of the core, as the opening
    // words are what the tests below mostly look at.
    const Text core = noun.before.empty() ? noun.core.pieces.text() : noun.before.pieces.text();
    for (const std::u16string_view end : {u"the end of", u"the beginning of"})
        if (core.starts_with(end))
            return u"at";
    // The space before "Eve" asks for a separate word, so "Christmas Eve" gets "on". "Christmas"
    // alone is compared in full further down and gets "at".
    if (core.ends_with(u" Eve") || core.ends_with(u"birthday"))
        return u"on";
    if (core == u"Golden Week")
        return u"during";
    if (core == u"Christmas")
        return u"at";
    // "the day before yesterday" and "the next day" are single days. They begin with "the", so the
    // relative words in the next test would not match them.
    if (core.starts_with(u"the day ") || core.starts_with(u"the next day"))
        return u"on";
    // Relative times take no preposition in English: "next week", "last Friday", "tomorrow". The
    // space added to the core lets an entry with a space at its end, such as "last ", match a core
    // that consists of that word alone.
    for (const std::u16string_view relative :
         {u"next", u"this ", u"last ", u"early next", u"early this", u"late next", u"late this", u"late last",
          u"early last", u"every", u"today", u"tomorrow", u"yesterday", u"tonight"})
        if ((core + u" ").starts_with(relative)) // 来週に, 先週の金曜日に
            return {};
    // A part of the day with a group behind it is that of one certain date: "on the night of April
    // 18". Without the group the same word falls through to "in", as in "in the morning".
    if (!noun.behind.empty() && isOneOf(head, {"night", "morning", "evening", "afternoon"}))
        return u"on"; // 4月18日の夜に
    // The order matters for "midday": it ends in "day" and would get "on" if the clock times were
    // not tested first. Traced: head "Monday" fails the first test, ends in "day" and gives "on";
    // "May" fails them all and gives "in".
    return noun.head->base == "時" || isOneOf(head, {"noon", "midnight", "midday"})     ? u"at"
           : head.ends_with("day") || head.ends_with("days") || noun.head->base == "日" ? u"on"
           : head.find("o'clock") != head.npos                                          ? u"at"
                                                                                        : u"in";
}

// で: where, with what or why
Text meansPreposition(const Nominal& noun, std::string_view head)
{
    // A noun without a head gets an empty base, which equals no entry and ends in none of the
    // endings below, so the Japanese tests simply do not apply to it.
    const std::string_view base = noun.head ? std::string_view(noun.head->base) : std::string_view();
    // Points on a scale take "at": 100度で is "at 100 degrees". Yen shares the test but not the
    // answer, since one buys a thing "for" 500 yen.
    if (base == "度" || base == "速度" || base == "円" || base == "歳" || head.starts_with("end of"))
        return base == "円" ? u"for" : u"at";
    // These words name a cause and no tool, so the "with" at the end would be wrong: "due to the
    // influence".
    if (isOneOf(head, {"effect", "influence", "reason", "illness"}))
        return u"due to";
    // Units of time in which a thing gets done. Many such amounts are already answered in
    // momentPreposition; this also serves units that it does not name, such as 秒 and 年.
    const bool isSpan =
        isOneOf(base, {"日", "日間", "週間", "か月", "ヶ月", "年", "年間", "時間", "分", "秒", "回"});
    // Languages, colours and formats take "in", and so do spans and what ends in 内: 日本語で is "in
    // Japanese". Only the ending is asked, so one test covers the compounds.
    if (base.ends_with("語") || base.ends_with("色") || base.ends_with("内") || base.ends_with("形式") ||
        isSpan)
        return u"in";
    // English says "by train" for the means as such, but not "by the crowded train". With any
    // words before or behind the noun this test is passed over.
    if (vehicles.contains(head) && noun.before.empty() && noun.behind.empty())
        return u"by";
    if (noun.head && isOf(*noun.head, "Trip")) // 修学旅行で京都に行った
        return u"on";
    const Text place = placePreposition(noun);
    // Two or more things joined by "and" may be what one works with, even if the last of them
    // could also be a place. For "a cup of water and a microwave oven", the word "oven" is among
    // the insides and would give "in"; this keeps "with".
    const bool areTools = // コップ1杯の水と電子レンジで
        noun.bare && noun.core.pieces.text().find(u" and ") != Text::npos && noun.head &&
        (isOf(*noun.head, "Appliance") || isOf(*noun.head, "Tool") || isOf(*noun.head, "Container"));
    // A place tells where; anything that is no place is taken for the means, so "with" is the
    // default of で.
    return place.empty() || areTools ? Text(u"with") : place;
}

} // namespace

// Looks in the table first and asks relationOf only for particles that the table does not have, so
// an entry in the table takes precedence. An empty result means that the particle alone does not
// decide. に and で are left out of the table on purpose of the rules below, which need verb and
// noun.
Text prepositionNamed(const std::string& particle)
{
    if (const auto found = prepositions.find(particle); found != prepositions.end())
        return platform::fromUtf8(found->second);
    const Relation* relation = relationOf(particle);
    return relation ? platform::fromUtf8(relation->english) : Text();
}

namespace {

// A noun beside the verb that it belongs to
struct NounUse
{
    // The noun and the verb are borrowed, not copied. A NounUse must not outlive the arguments of
    // prepositionFor, where it is made and used up.
    const Nominal& noun;
    const std::string& verb; // the English one
    // Whether the verb already has an object in English. Without one, the noun itself may take
    // that place and lose its preposition: "visit the office", but "visit a booth at the fair".
    bool hasObject;
    // Empty when the noun has no head, so that comparisons with it fail instead of needing a test.
    std::string headword; // the noun's translation
    // The head in Japanese, as a view into the noun's own string, or empty without a head. A
    // `base` equal to a real word therefore proves that there is a head, and some rules below rely
    // on this.
    std::string_view base;
};

// 最長29分まで, 車から離れる, 雪道では
std::optional<Text> reachPreposition(const NounUse& use)
{
    // This function and the eight after it share one contract. std::nullopt means "not my case",
    // and the next one is asked. An empty Text is an answer: the noun has no preposition. Mixing
    // up the two would either stop the search too early or let a later rule add a preposition.
    const auto& [noun, verb, hasObject, headword, base] = use;
    const Text amount = noun.core.pieces.text();
    // An amount of minutes, hours or seconds is a limit here, not a goal. The table's "to" for まで
    // would be given later, in namedPreposition, so the case must be taken now.
    if (noun.particle == "まで" && noun.head && noun.head->counter &&
        (amount.find(u" minutes") != Text::npos || amount.find(u" hours") != Text::npos ||
         amount.find(u" seconds") != Text::npos))
        return u"up to"; // 最長29分まで
    // These verbs take the subject matter directly: "explain the rule", not "explain about the
    // rule". Other verbs go on to "about" from the table.
    if (noun.particle == "について" && isOneOf(verb, {"explain", "describe", "discuss", "consider", "show"}))
        return Text();
    // から is dropped where the English verb already holds the sense of "from", as in "leave the
    // car" or with a verb that ends in "of". まで is dropped for verbs like "reach", but not with a
    // time, which is a limit, and not if the object's place is taken.
    const bool isDirect = (noun.particle == "から" && (isOneOf(verb, {"leave", "take one's eyes off"}) ||
                                                       verb.ends_with(" of"))) || // 車から離れる
                          (noun.particle == "まで" && !noun.time && !hasObject && direct.contains(verb));
    // A verb such as "get on" already says what の上 says, so "get on the stand" needs no second
    // "on". With an object the noun is not the verb's own, and the table's "on" stays.
    if (isDirect || (noun.particle == "の上" && verb.ends_with(" on") && !hasObject)) // 台の上に乗る
        return Text();
    // The table has plain "in" for において. Asking the place first gives "on" for a road and "at" for
    // a conference; a noun that is no place goes on and gets the "in".
    if (noun.particle == "において" && noun.head && !noun.time)
        if (Text place = placePreposition(noun); !place.empty()) // 雪道では
            return place;
    return std::nullopt;
}

// 去年より, 駅の前に
std::optional<Text> comparisonPreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    // The usual wording is "for details", where the table would say "about".
    if (noun.particle == "について" && isOneOf(headword, {"details", "detail", "the details"}))
        return u"for";
    if (noun.particle == "より" && isOneOf(verb, {"like", "love", "prefer"}))
        return u"more than";
    if (noun.particle == "より" && verb == "give priority to") // 利益より安全を優先する
        return u"over";
    // With "be" and "become" より is left to the table, which gives "than" for a comparison: "be
    // taller than". With another verb there may be no comparative to lean on, so it reads
    // "increased compared with last year". The two rules above must come first, since their verbs
    // would match here as well.
    if (noun.particle == "より" && verb != "be" && verb != "become") // 去年より増えた
        return u"compared with";
    // In the table の前 is "before", which is right for times and events. Verbs of being or staying
    // somewhere turn it into a place, except with the nouns at the end, which are occasions: "wait
    // in front of the station", but "wait before the meeting".
    if (noun.particle == "の前" && !noun.time &&
        isOneOf(verb, {"be", "wait", "sit", "play", "gather", "line up", "sleep", "stand", "meet", "stop",
                       "park", "put", "place", "leave"}) &&
        !isOneOf(headword, {"meeting", "meal", "test", "work", "lunch"}))
        return u"in front of"; // 駅の前にある
    if (noun.particle == "に" && isOneOf(headword, {"height", "level"}) &&
        isOneOf(verb, {"make", "put", "attach", "drill", "place", "hang", "set"}))
        return u"at"; // 床から1メートルの高さに、印を付ける
    // The head is read without a test, so this may only be called after noun.head is known to be
    // set, as the && chain below does.
    const auto isThing = [&](std::string_view kind) { return isOf(*noun.head, kind); };
    const bool isPlace =
        noun.head && !noun.time &&
        (isThing("Shop") || isThing("Building") || isThing("Facility") || isThing("Furniture") ||
         isThing("Opening") || isThing("Appliance") || isThing("Car"));
    // A person or a solid thing is enough, whatever the verb: "in front of the president".
    // starts_with also takes in longer forms of the particle that begin with の前.
    if (noun.particle.starts_with("の前") && noun.head && (noun.head->person || isPlace))
        return u"in front of"; // 社長の前で, 店の前に
    // These are matched by their English word, so they are recognised even when the tests of kind
    // above do not know them.
    if (noun.particle == "の前" &&
        isOneOf(headword, {"heater", "stove", "door", "television", "air conditioner", "window", "mirror"}))
        return u"in front of"; // ヒーターの前に燃えやすい物を置く
    return std::nullopt;
}

// 九月一日に延期する, 十五時間に減る, 欠勤とみなす
std::optional<Text> changePreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    // The date is the new one, not the day on which the change is made, so it must be caught
    // before timePreposition says "on": "postpone to September 1". "move" needs an object for
    // this, because without one 土曜日に引っ越す tells when somebody moves. Repeated times are left to the
    // later rules.
    if (noun.particle == "に" && noun.time && !noun.isRepeated &&
        (isOneOf(verb, {"carry over", "postpone", "reschedule", "change", "move up"}) ||
         (verb == "move" && hasObject))) // 土曜日に引っ越す
        return u"to";                    // 九月一日に延期する
    // The table would give "with" for と. After these verbs と marks the verdict: "judged as spam".
    if (noun.particle == "と" && isOneOf(verb, {"judge", "determine", "diagnose", "regard", "classify",
                                                "certify", "recognize", "identify", "treat", "report"}))
        return u"as"; // 迷惑メールと判定された
    if (noun.particle == "まで" && noun.head && noun.head->counter && !noun.time &&
        isOneOf(verb, {"lower", "raise", "reduce", "increase", "cut", "fall", "rise", "drop", "decrease",
                       "go up", "go down", "bring down", "recover", "shorten"}))
        return u"to"; // 単価を180円まで下げる
    if (noun.particle == "に" && noun.core.pieces.text().starts_with(u"within") &&
        isOneOf(verb, {"shorten", "reduce", "cut", "lower", "limit", "keep"}))
        return u"to"; // 1時間以内に短縮する
    // A plural amount that is reached is the verb's own object in English, so "reach" gets
    // nothing: "reach seven days". "extend" still needs its "to".
    if (noun.particle == "に" && noun.plural && !noun.time && isOneOf(verb, {"reach", "extend"}) &&
        !hasObject)
        return verb == "reach" ? Text() : Text(u"to"); // 七日以上に及ぶ
    if (noun.particle == "のとおり" && verb == "be")
        return u"as stated in"; // 料金は料金表のとおりです
    // Of clauses and provisions one says "notwithstanding the provision". Other nouns fall through
    // to the table's "regardless of".
    if (noun.particle == "にかかわらず" && noun.head && isOneOf(noun.head->base, {"規定", "定め", "条項"}))
        return u"notwithstanding";
    // The translation may bring its preposition along: 退職後 can be "after retirement". Adding the
    // particle's own would give "in after retirement".
    if (isOneOf(noun.particle, {"で", "に", "において", "での"}) && noun.head && hasPreposition(headword))
        return Text(); // 退職後においても
    // With a deed までに means that something comes first: "before the answer". With a time it is a
    // deadline, and the table's "by" is right.
    if (noun.particle == "までに" && noun.head && noun.head->action && !noun.time)
        return u"before"; // 回答までに時間がかかる
    const bool isChange = isOneOf(verb, {"increase", "decrease", "reduce", "shorten", "extend", "rise",
                                         "fall", "drop", "cut", "raise", "lower", "change"});
    // An amount with に after a verb of change is the result: "decrease to fifteen hours". Repeated
    // amounts and times are kept out, since they do not name the new value.
    if (noun.particle == "に" && isChange && !noun.time && noun.head && noun.head->counter &&
        !noun.isRepeated)
        return u"to"; // 二十時間から十五時間に減る
    // The same use of と as with "judge" above, for verbs that set how a thing is to count: "deemed
    // as absence" in place of the table's "with".
    if (noun.particle == "と" && isOneOf(verb, {"regard", "consider", "deem"}))
        return u"as"; // 欠勤とみなす
    // "estimate" goes with "at" only when a figure follows, as in "estimated at five million yen".
    // A bare number without a counter counts as a figure too.
    if (noun.particle == "と" && verb == "estimate" && noun.head &&
        (noun.head->counter || noun.head->part == Part::Number))
        return u"at"; // 約五百万円と見積もられる
    return std::nullopt;
}

// 全員に研修を実施した, 資料に沿って, 契約開始日に
std::optional<Text> concernedPreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    // Those for whom something is held are no goal of movement: "hold training for everybody". 全員
    // is named beside the test for persons, so that it counts whether or not it is marked as one.
    if (noun.particle == "に" && noun.head && (noun.head->person || noun.head->base == "全員") &&
        isOneOf(verb, {"hold", "carry out", "conduct"}))
        return u"for"; // 全員に研修を実施した
    // One requests a thing "from" somebody. The table has "to" for both particles, and it remains
    // when the request has no object.
    if (isOneOf(noun.particle, {"に対し", "に対して"}) && verb == "request" && hasObject)
        return u"from"; // 売主に対し引渡しを請求する
    if (noun.particle == "に" && verb == "prevail over")
        return Text();
    // The group behind the noun is required, since these words need something that they are the
    // end or beginning of: "at the end of the meeting".
    if (noun.particle == "に" && noun.head && !noun.behind.empty() &&
        isOneOf(noun.head->base, {"最後", "終わり", "始め", "冒頭", "末", "ふもと", "麓"}))
        return u"at"; // 会議の最後に
    // に沿って has two senses. Beside the rivers, roads, walls and lines listed here it is meant of
    // space and goes on to the later rules; beside anything else it means keeping to something.
    if (noun.particle == "に沿って" && noun.head &&
        !isOneOf(noun.head->base, {"川", "海", "歩道", "道", "道路", "線", "海岸", "壁", "通り", "線路", "溝",
                                   "レール", "端", "ガイド"}))
        return u"in line with"; // 資料に沿って
    // These verbs end in the preposition that their noun needs. "fall on" and "be governed by"
    // would otherwise collect a second one.
    const bool isFollowed = isOneOf(verb, {"fall on", "fall under", "be governed by", "be engaged in"});
    if (noun.particle == "に" && isFollowed)
        return Text();
    // Compounds such as 契約開始日 are days by meaning but are not marked as times, so timePreposition
    // never sees them. Counters are left out, as they are amounts, and so are the verbs for which
    // the day is the new date.
    if (noun.particle == "に" && !noun.time && noun.head && noun.head->base.ends_with("日") &&
        noun.head->part == Part::Noun && !noun.head->counter &&
        !isOneOf(verb, {"postpone", "change", "move", "set"}))
        return u"on"; // 契約開始日に
    // One is liable "for" something; the table would say "about".
    if (noun.particle == "について" && isOneOf(verb, {"be liable", "be responsible", "bear"}))
        return u"for";
    if (isOneOf(noun.particle, {"に", "で", "から"}) && noun.head && noun.head->base.ends_with("番線"))
        return noun.particle == "から" ? Text(u"from") : Text(u"on"); // 二番線に
    if (noun.particle == "に" && noun.head && noun.head->base.ends_with("時代"))
        return u"in"; // 江戸時代に
    // These points in time end a span, so "until the end of next month" replaces the table's "to".
    if (noun.particle == "まで" && noun.head &&
        (noun.head->base.ends_with("月末") || noun.head->base.ends_with("年末") ||
         noun.head->base.ends_with("週末")))
        return u"until"; // 来月末まで
    // "among" is for people in general, "between" for two. The tests at the end look for signs of
    // a pair: 両, a word like 夫婦, a core that ends in "two", or names joined by "and". With any of
    // these the table's "between" stands.
    if (noun.particle == "の間" && noun.head && noun.head->person && !noun.head->base.starts_with("両") &&
        !isOneOf(noun.head->base, {"夫婦", "男女", "親子"}) && !noun.core.pieces.text().ends_with(u"two") &&
        noun.core.pieces.text().find(u" and ") == Text::npos) // 若者の間で
        return u"among";
    return std::nullopt;
}

// 台風により, 移転により, 機種によって
std::optional<Text> causePreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    // Nouns that name a mishap or a circumstance. The endings cover compounds with any first part,
    // so 人手不足 is caught by 不足.
    const bool isCause = isOneOf(base, {"影響", "都合", "事情", "故障", "台風", "地震",   "遅れ", "雨",
                                        "雪",   "大雨", "大雪", "事故", "火災", "災害",   "停電", "嵐",
                                        "病気", "けが", "火事", "渋滞", "ミス", "不具合", "戦争"}) ||
                         base.ends_with("高騰") || base.ends_with("異動") || base.ends_with("不手際") ||
                         base.ends_with("手違い") || base.ends_with("上がり") || base.ends_with("不足") ||
                         base.ends_with("増加") || base.ends_with("減少") || base.ends_with("低下") ||
                         base.ends_with("理由");
    // Deeds that lead to something new, kept apart from the causes because they are treated
    // differently: 移転により is "due to", but 移転による is not answered here, and goes on to the table's
    // "by".
    const bool isNewState = base.ends_with("移転") || base.ends_with("改定") || base.ends_with("改正") ||
                            base.ends_with("統合") || base.ends_with("合併") || base.ends_with("廃止") ||
                            base.ends_with("導入") || base.ends_with("退職") || base.ends_with("中止");
    if (isNewState && isOneOf(noun.particle, {"により", "によって"})) // 移転により番号が変わる
        return u"due to";
    // The table has "by" for these three particles, which names a doer or a means. A typhoon is
    // neither, so it becomes "due to the typhoon". による stands before a noun: "damage due to the
    // typhoon".
    if (isCause && isOneOf(noun.particle, {"により", "によって", "による"}))
        return u"due to";
    // By itself のために states a purpose, and the table says "for". After a cause it gives the
    // reason.
    if (isCause && noun.particle == "のために") // 嵐のために
        return u"because of";
    // What a gift is meant to be takes "as": "buy it as a souvenir". Without this the noun would
    // be treated as the receiver, with "to".
    if (noun.particle == "に" &&
        (isOneOf(base, {"記念", "お礼"}) || base.ends_with("プレゼント") || base.ends_with("土産") ||
         base.ends_with("祝い")) &&
        isOneOf(verb, {"buy", "give", "send", "receive", "get"}))
        return u"as";
    const bool varies = isOneOf(verb, {"differ", "vary", "change", "be different"});
    // Tested here because the noun is often no place, as with a price, and what contains something
    // is "in" in any case.
    if (isOneOf(verb, {"include", "contain"}) && noun.particle == "に") // 価格に含まれる
        return u"in";
    // An agreement or a notice is the means by which a thing is done. The test precedes the one
    // for varying verbs, so 合意により変更する becomes "change by agreement" and not "depending on
    // agreement".
    const bool isDeed = isOneOf(
        base, {"合意", "同意", "書面", "承認", "決議", "通知", "協議", "投票", "操作", "天候", "天気"});
    if (isDeed && isOneOf(noun.particle, {"により", "によって"})) // 合意により変更する
        return u"by";
    const auto endsIn = [&](std::string_view end) { return base.ends_with(end); };
    const bool isEvent = endsIn("変更") || endsIn("異動") || endsIn("移転") || endsIn("改正") ||
                         endsIn("改定") || endsIn("統合") || endsIn("合併"); // 組織変更により担当が変わる
    // With verbs of varying によって says what the result hangs on: "differ depending on the model".
    // If the noun is itself a change, it has happened and is the reason: "due to the
    // reorganization".
    if (varies && isOneOf(noun.particle, {"により", "によって"}))            // 機種によって異なる
        return isEvent ? u"due to" : u"depending on";
    return std::nullopt;
}

// 御社へ伺う, 12月20日に予定, 1月5日以降に
std::optional<Text> appointedPreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    if (isOneOf(noun.particle, {"に沿って", "にそって"}) &&
        isOneOf(base, {"手順", "指示", "案内", "説明", "ガイダンス"}))
        return u"in accordance with";
    // The verb brings its "as" along, so と adds nothing: "be counted as absence".
    if (noun.particle == "と" && verb.ends_with(" as")) // 欠席とみなす
        return Text();
    // These verbs take the place as their object: "visit your company". A time must keep its
    // preposition, since "enter" with 朝六時まで has a limit and not a place beside it. With another
    // object the noun cannot be the object as well.
    if (isOneOf(noun.particle, {"へ", "まで"}) && !noun.time && // 朝六時まで入れない
        isOneOf(verb, {"visit", "contact", "call", "enter"}) && !hasObject)
        return Text();                                                                // 御社へ伺う
    // The time is what the plan aims at: "scheduled for December 20". timePreposition, asked
    // later, would say "on", the day of the planning.
    if (noun.particle == "に" && noun.time && isOneOf(verb, {"schedule", "arrange"})) // 12月20日に予定
        return u"for";
    // 以降 includes the day that it names, which "after" from the table would shut out: 1月5日以降
    // starts on January 5 itself.
    if (noun.particle == "以降" && isOneOf(base, {"日", "月"})) // 1月5日以降に
        return u"on or after";
    return std::nullopt;
}

// 本日をもって, 図のように: what the particle alone decides
std::optional<Text> namedPreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    const bool hasCause = isOneOf(verb, {"decrease", "increase", "rise", "fall", "be delayed", "stop",
                                         "close", "drop", "decline", "grow", "be late", "move"});
    // A deed beside a verb of change or delay is its reason. With other verbs により stays "by" from
    // the table, as a means.
    if (hasCause && noun.head && noun.head->action && isOneOf(noun.particle, {"により", "によって"}))
        return u"due to"; // 移転により減少する
    // Flat or closed things have a back that one can write on or read. For the rest, such as
    // buildings, の裏 means the space "behind" them.
    if (noun.particle == "の裏" &&
        isOneOf(base, {"封筒", "紙", "カード", "名刺", "用紙", "はがき", "製品", "商品", "箱", "本"}))
        return u"on the back of";
    // A day is a point of effect, "on" that day; longer or vaguer times get "as of".
    if (noun.particle == "をもって" && noun.time) // 本日をもって
        return noun.head->base == "日" ? u"on" : u"as of";
    // English takes the other person directly: "meet a friend", "marry him". This and the next
    // test must precede the table, whose "with" for と would win otherwise.
    if (noun.particle == "と" && isOneOf(verb, {"meet", "marry", "contact"}))
        return Text();
    if (noun.particle == "と" && isOneOf(verb, {"differ", "be different", "vary"})) // 写真と違う
        return u"from";
    // Here a particle with a fixed preposition is settled, so an exception to the table has to
    // stand above this line. と beside "become" is let through, because toolPreposition then
    // answers with nothing: "become a teacher", not "become with a teacher".
    if (Text known = prepositionNamed(noun.particle);
        !known.empty() && !(noun.particle == "と" && verb == "become")) {
        // With a figure, table or example, these particles point at something that can be seen, so
        // "as shown in" takes the place of the general wording. This applies only if the particle
        // has a known preposition in the first place.
        const bool isShown = noun.head && isOneOf(noun.head->base, {"図", "表", "写真", "例", "画面"});
        return isShown && isOneOf(noun.particle, {"のように", "のとおり", "のとおりに", "の通り", "の通りに"})
                   ? Text(u"as shown in")
                   : known;
    }
    return std::nullopt;
}

// 名前で検索する, 水で洗う, スマートフォンで見る
std::optional<Text> toolPreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    if (noun.particle == "と" && (verb == "become" || verb.ends_with(" as") ||
                                  (isOneOf(verb, {"write", "enter", "type"}) && // 「学生」と書いた
                                   noun.core.pieces.text().find(u'"') != Text::npos)))
        return Text();
    // The verb already ends in "with", and the default of で would repeat it.
    if (noun.particle == "で" && verb.ends_with(" with")) // 人でにぎわう: "bustle with"
        return Text();
    // A score is a number whose English has " to " in the middle, such as "2 to 1".
    const bool isScore = noun.particle == "で" && noun.head && noun.head->part == Part::Number &&
                         noun.core.pieces.text().find(u" to ") != Text::npos;
    // The score stands right behind these verbs: "win 2 to 1". As a means it would come out as
    // "with 2 to 1".
    if (isScore && isOneOf(verb, {"win", "lose", "beat", "defeat", "be defeated", "pass", "approve",
                                  "adopt"})) // 2対1で勝つ
        return Text();
    // starts_with also covers longer verbs such as "search for". What one searches by is the key,
    // not a tool.
    if (noun.particle == "で" && verb.starts_with("search")) // 名前で検索する
        return u"by";
    // The thing that gets the lock is the object in English: "lock the file". The table of targets
    // has "in" for "lock", which is meant for the case with an object, where somebody or something
    // is locked in a place.
    if (noun.particle == "に" && (verb == "match" || (verb == "lock" && !hasObject && noun.head &&
                                                      !noun.head->counter))) // ファイルに鍵をかける
        return Text();
    if (noun.particle == "に" && isOneOf(headword, {"breakfast", "lunch", "dinner"}) &&
        isOneOf(verb, {"eat", "have", "make", "drink"})) // 昼食に食べる
        return u"for";
    // base equal to 人 proves that there is a head, so it is read without a test. The rule must
    // stand before the next one, which would turn a table for two into "in a group of".
    if (noun.particle == "で" && base == "人" && noun.head->counter &&
        isOneOf(verb, {"reserve", "make a reservation"}))
        return u"for"; // 二人で予約する
    // People counted with で are the size of the party: "travel in a group of four". An open number
    // or a verb of sharing does not fit that wording, and neither does a count that belongs to a
    // group behind it.
    if (noun.particle == "で" && isOneOf(base, {"人", "名"}) && noun.head->counter && noun.behind.empty() &&
        !noun.core.pieces.text().ends_with(u"or more") && !isOneOf(verb, {"divide", "share", "split"}))
        return u"in a group of"; // 四人で旅行した
    // A season is the time of the event. With "become" it is what something turns into and must
    // not get "in".
    if (noun.particle == "に" && isOneOf(headword, {"spring", "summer", "autumn", "winter"}) &&
        verb != "become")
        return u"in"; // 冬に雪が降る
    const bool isVacation =
        isOneOf(headword, {"summer vacation", "winter vacation", "spring break", "lunch break", "vacation",
                           "consecutive holidays", "New Year holidays", "New Year", "Bon"});
    // The object is what was visited, so the event is merely where: "visit a booth at the
    // exhibition". Here isEvent is still the function; a variable of that name is declared further
    // down in this body.
    if (noun.particle == "に" && verb == "visit" && hasObject &&
        isEvent(base)) // 展示会には、千人がブースを訪れた
        return u"at";
    const bool isBreak = isOneOf(base, {"休み時間", "勤務時間", "授業時間", "自由時間", "休憩時間",
                                        "業務時間", "営業時間", "昼休み", "放課後"});
    // 放課後 needs nothing, as its English already says when. The verbs that are kept out have the
    // period as their goal or complement: "enter the lunch break".
    if (noun.particle == "に" && isBreak && !isOneOf(verb, {"enter", "become", "be", "change"}))
        return base == "放課後" ? Text() : Text(u"during"); // 休み時間に
    // Seasons of trade and weather are known by their endings, so compounds need no entry of their
    // own.
    const bool isSpan =                                     // 繁忙期に, 旅行シーズンに
        base.ends_with("忙期") || base.ends_with("閑散期") || base.ends_with("乾燥期") ||
        base.ends_with("シーズン") || base.ends_with("時期") || base.ends_with("期間");
    // Both kinds are stretches of time within which the deed falls, hence "during". With "depend"
    // or "differ" the period is not when it happens, so those verbs go on.
    if (noun.particle == "に" && (isVacation || isSpan) &&
        !isOneOf(verb, {"enter", "become", "be", "depend", "differ"})) // 夏休みに行く
        return u"during";
    if (noun.particle == "に" && isOneOf(base, {"方向", "向き"}) && verb != "be careful")
        return u"in";
    // A law is the authority for the deed: "prohibited by law". The default of で would make it a
    // tool.
    if (noun.particle == "で" && isOneOf(base, {"法律", "条例", "法令", "規則", "憲法"})) // 法律で禁止する
        return u"by";
    // "water" is also among the insides, so the place rule would say "in".
    const bool isWater = isOneOf(base, {"水", "お湯", "湯", "ぬるま湯", "水道水", "流水"});
    // With で the water is what one uses, so this test has to come before meansPreposition, which
    // asks for the place: "wash with water".
    if (noun.particle == "で" && isWater) // 水で洗う
        return u"with";
    if (noun.particle == "に" && isOneOf(base, {"向き", "方向"}) &&
        isOneOf(verb, {"insert", "put", "put in", "attach"}))
        return u"in";
    // "stairs" is among the surfaces. For getting from one place to another the stairs are the
    // way, not the spot: "evacuate by the stairs".
    if (noun.particle == "で" && base == "階段" && isOneOf(verb, {"evacuate", "go", "move", "escape"}))
        return u"by"; // 階段で避難する
    // The ending takes in compounds such as 夜行バス, whose English is not in the list of vehicles.
    // The verbs are limited to travel and sending, because one can also do other things on a bus.
    if (noun.particle == "で" && (base.ends_with("バス") || isOneOf(base, {"夜行列車", "船便", "航空便"})) &&
        isOneOf(verb, {"go", "come", "travel", "return", "send", "go home"}))
        return u"by"; // 夜行バスで行く
    if (noun.particle == "中" && isOneOf(headword, {"driving", "riding", "walking", "cooking"}))
        return u"while"; // 運転中は
    // Programs that use a file are the users, not the tools: "used by another program".
    if (noun.particle == "で" && verb == "use" && (base.ends_with("プログラム") || base.ends_with("アプリ")))
        return u"by"; // 別のプログラムで使用されている
    // Devices with a screen, found by ending, so that a compound with one of these words at its
    // end counts too.
    const bool isScreen = base.ends_with("スマートフォン") || base.ends_with("パソコン") ||
                          base.ends_with("テレビ") || base.ends_with("タブレット");
    if (noun.particle == "で" && isScreen &&
        isOneOf(verb,
                {"see", "watch", "view", "check", "confirm", "read", "play", "display", "edit", "look at"}))
        return u"on"; // スマートフォンで見る
    // Sudden events and forces. From here to the end of the function this variable hides the
    // function isEvent.
    const bool isEvent =
        isOneOf(base, {"地震", "台風", "停電", "事故", "雷", "衝撃", "振動", "風", "湿気", "熱", "摩擦"});
    // Weather, illness and other reasons why things go wrong. No noun is in both this list and the
    // one above, so the order of the two tests at the end does not matter.
    const bool isMishap = // 雨で中止になった
        isOneOf(base, {"雨",   "雪",         "大雨", "大雪", "嵐",     "霧",   "強風", "渋滞", "洪水",
                       "火事", "戦争",       "病気", "けが", "怪我",   "頭痛", "寝坊", "過労", "悪天候",
                       "不況", "ストライキ", "用事", "都合", "不注意", "騒音", "寒さ", "暑さ"});
    if (isOneOf(noun.particle, {"で", "に"}) &&
        isOneOf(base, {"私用", "業務用", "家庭用", "商用"})) // 私用で使う
        return u"for";
    // A speed, found by its English wording: "run at eighty kilometers per hour". The Japanese
    // noun is just a distance and would get no "at" from the other rules.
    if (noun.particle == "で" &&
        noun.core.pieces.text().find(u" per hour") != Text::npos) // 時速八十キロで走る
        return u"at";
    // je:: is needed because the local variable isEvent hides the function of the same name.
    // Asking it as well as the ending keeps 会 from matching nouns that are no gatherings.
    if (noun.particle == "で" &&
        (isOneOf(base, {"学会", "記者会見", "総会", "株主総会", "展示会", "会議", "説明会", "式典"}) ||
         (base.ends_with("会") && je::isEvent(base)))) // 同窓会で会う
        return u"at";                                  // 学会で発表する
    if (noun.particle == "まで" && noun.head && isOneOf(verb, {"wait", "wait for", "store", "keep"}) &&
        (noun.head->action || isEvent)) // 発車までお待ちください
        return u"until";
    // The middle of something is a place "in" it, and this must be known before で is taken for a
    // means.
    if (noun.particle == "で" && isOneOf(base, {"真ん中", "中央"})) // 道の真ん中で転ぶ
        return u"in";
    // The causes come last, after the rules that look at verb and wording, so that those can claim
    // the noun first.
    if (noun.particle == "で" && isMishap)
        return u"because of";
    if (noun.particle == "で" && isEvent)
        return u"due to";
    return std::nullopt;
}

// 発行日を4月30日に直す, 1時間ほどで終わる, 最新に保つことで
std::optional<Text> momentPreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    // Words like "where", "when" and "here" need no preposition, and neither does a translation
    // that brings its own.
    if (hasPreposition(headword) ||
        (noun.head &&
         isOneOf(noun.head->base, {"どこ", "どこか", "いつ", "なぜ", "ここ", "そこ", "あそこ", "遠く"})))
        return Text();
    // The time is the corrected value: "change the date of issue to April 30". It has to come
    // before the test for times below, which would say "on".
    if (noun.time && noun.particle == "に" && hasObject &&
        isOneOf(verb, {"change", "fix", "correct", "move", "reschedule", "postpone"}))
        return u"to"; // 発行日を4月30日に直す
    // The amount is the span in which something can happen: "in one minute". Verbs that set or
    // alter a length are kept out, since for them the amount is the new value and not the frame.
    if (noun.particle == "に" && noun.head && noun.head->counter && !hasObject && // 1分間に送信できる数
        isOneOf(base, {"分間", "秒間", "日間", "週間", "時間"}) &&
        !isOneOf(verb, {"shorten", "extend", "change", "limit", "set", "become", "reduce", "increase"}))
        return u"in";
    if (noun.particle == "に" && (isOneOf(base, {"年間", "か月間", "ヶ月間"}) || // 直近1年間に支払われた額
                                  noun.before.pieces.text() == u"the past"))
        return u"in";
    // で with an amount of time tells how long it takes: "finish in about an hour". It is tested
    // before noun.time, so that the time rules do not read the amount as a point in time.
    if (noun.particle == "で" && noun.head && noun.head->counter &&
        isOneOf(base, {"日", "時間", "分", "日間", "週間", "か月", "ヶ月"})) // 1時間ほどで終わる
        return u"in";
    // Times end here whatever their particle, so the rules for places and means below never see
    // one.
    if (noun.time)
        return timePreposition(noun, headword);
    // ことで turns a clause into the way to reach something: "by keeping it up to date".
    if (noun.particle == "で" && noun.head && noun.head->base == "こと") // 最新に保つことで
        return u"by";
    // The remaining uses of で are settled in full by meansPreposition, which has a default, so
    // targetPreposition is not reached with で.
    if (noun.particle == "で")
        return meansPreposition(noun, headword);
    return std::nullopt;
}

// What is left: に and へ, which the verb or the place decides
Text targetPreposition(const NounUse& use)
{
    const auto& [noun, verb, hasObject, headword, base] = use;
    // A point on the clock is "at", also where the noun is not marked as a time.
    if (noun.head &&
        isOneOf(noun.head->base, {"時刻", "時間", "日時", "時点", "決まった時間", "決まった時刻"}))
        return u"at";
    if (noun.particle == "に" && (isOneOf(base, {"年", "世紀", "季節"}) || base.ends_with("時代")) &&
        !isOneOf(verb, {"change", "become", "depend", "set"}))
        return u"in"; // 母が生まれた年に
    // An event that one goes to is a goal. This must precede the test for "day" below, because the
    // English of 運動会 can be "sports day", which would otherwise get "on".
    if (isOneOf(verb, {"go", "come", "be invited"}) && noun.head && isEvent(noun.head->base))
        return u"to"; // 運動会に行く
    if (headword.ends_with("day") || (noun.head && isOneOf(noun.head->base, {"期日", "日"}))) // 誕生日に
        return u"on";
    // With these verbs に marks the giver, so the "to" that a person gets further down would turn
    // the meaning round.
    if (isOneOf(verb, {"receive", "borrow"}) && noun.head && (noun.head->person || noun.head->pronoun))
        return u"from"; // 友達に借りた傘
    // A name that is not a place name is taken for somebody. Persons are never asked for a place
    // below, so they come out with "for", "to" or the verb's own preposition.
    const bool isPerson =
        noun.head && (noun.head->person || noun.head->pronoun || (noun.head->name && !noun.head->placeName));
    const auto target = targets.find(verb);
    // This verb ends in "of", and the next test would leave its noun bare. The answer is therefore
    // given ahead of it: "make use of your opinions for the service".
    const bool isNamed = verb == "make use of"; // ご意見をサービスに活かす
    if (isNamed)
        return u"for";
    // Nothing is added where the verb takes the noun directly or already ends in its preposition.
    // " on" and " for" count only without an object, since with one the last word of the verb may
    // belong to that object. A plain " in" is left out of the general endings, as "fill in" still
    // needs "on".
    if ((direct.contains(verb) && !hasObject) || verb.ends_with(" to") || verb.ends_with(" of") ||
        verb.ends_with(" with") || verb.ends_with(" as") || verb.ends_with(" caught in") ||
        verb.ends_with(" by") || verb == "be in" || verb == "get in" || verb.ends_with(" into") ||
        verb.ends_with(" about") || verb.ends_with(" towards") || verb.ends_with(" toward") ||
        verb.ends_with("interested in") ||
        (!hasObject && (verb.ends_with(" on") || verb.ends_with(" for")))) // "get used to", "comply with"
        return {};
    // The place is worked out once, before the table of targets is consulted, because several
    // entries there give way to it.
    Text place = isPerson ? Text() : placePreposition(noun);
    // One arrives "in" a town or region but "at" a smaller spot. A lake gives "in" by its ending
    // 湖, and this turns it into "arrive at the lake".
    if (verb == "arrive" && place == u"in" && noun.head && !noun.head->placeName &&
        !isOf(*noun.head, "Region")) // 湖に着く
        place = u"at";
    // What is made or bought is already the object, so に tells for whom or where: "bake a cake for
    // a friend", "make a pond in the garden". If the noun is neither person nor place, the rules
    // below go on.
    if (isOneOf(verb, {"make", "bake", "cook", "knit", "buy"}) && hasObject && (isPerson || !place.empty()))
        return isPerson ? Text(u"for") : place; // 庭に池を作る
    // A fixed preposition of the verb wins, with two exceptions where a real place is stronger.
    // "keep" has "at", but for a refrigerator the place is "in", so it falls through and becomes
    // "keep in the refrigerator". "point" always keeps its "at". "use" has "for", but in a kitchen
    // it is "in".
    if (target != targets.end() && target->second != u"@" &&
        !(target->second == u"at" && !place.empty() && verb != "point") &&
        !(target->second == u"for" && !place.empty() && verb == "use"))
        return Text(target->second);
    const bool isSeason = isOneOf(headword, {"spring", "summer", "autumn", "winter"});
    // Something shown in a figure is not shown to it. Without a place, as with a person, "show"
    // goes on to "to".
    const bool isShown = verb == "show" && !place.empty(); // 図2に示す
    // Reached with "@" or with an entry that gave way to the place. A person gets "to", a known
    // place its own preposition, and anything else "in", since the verb says that the thing is
    // somewhere.
    if (target != targets.end() || isSeason || isShown)
        return isPerson ? Text(u"to") : place.empty() ? Text(u"in") : place;
    // For verbs in no table に is a goal. "go" is not listed, so "go to school" comes out right
    // although a school by itself would be "at".
    return u"to";
}

} // namespace

// Decides from the noun, its particle and the English verb alone; what needs the whole clause is
// settled before in prepositionBeside. An empty result means that the noun stands without a
// preposition.
Text Grammar::prepositionFor(const Nominal& noun, const std::string& verb, bool hasObject) const
{
    // A preposition that was set on the noun beforehand overrules the rules, and an empty one
    // counts as set.
    if (noun.preposition)
        return *noun.preposition;
    // The core already begins with its preposition, so another would give "in within the
    // prefecture".
    if (isOneOf(noun.particle, {"で", "に", "において"}) && noun.core.pieces.text().starts_with(u"within "))
        return {};                                                     // 県内では
    // "before" stands here as an adverb, with no noun to govern.
    if (noun.particle == "に" && noun.core.pieces.text() == u"before") // 前に一緒に働いていた
        return {};
    // What comes out of something hollow comes "from inside" it, where the table would say "from
    // among". Choosing is the exception: one picks from a box and not from inside it.
    if (noun.particle == "の中から" && noun.head && // 引き出しの中から写真が出てきた
        (isOf(*noun.head, "Container") || isOf(*noun.head, "Bag") || isOf(*noun.head, "Appliance") ||
         isOf(*noun.head, "Building") || isOf(*noun.head, "Room") || isOf(*noun.head, "Belongings") ||
         isOneOf(noun.head->base, {"引き出し", "冷蔵庫", "ポケット", "車", "土", "水"})))
        return isOneOf(verb, {"choose", "select", "pick"}) ? u"from" : u"from inside";
    // For a screen, page or window above and below are parts of it.
    const bool isSheet = noun.head && isOneOf(noun.head->base, {"画面", "ページ", "ウィンドウ"});
    // A button 画面の下 is "at the bottom of the screen". If something is put there, the real space is
    // meant, and the table gives "under" or "on".
    if (isSheet && !isOneOf(verb, {"put", "place", "leave"}) &&
        isOneOf(noun.particle, {"の下", "の上"})) // 画面の下にあるボタン
        return noun.particle == "の下" ? u"at the bottom of" : u"at the top of";
    const Text when = noun.core.pieces.text();
    // "a year ago" and "two days later" are complete as they are. The space in the endings asks
    // for a separate word.
    if (noun.particle == "に" && (when.ends_with(u" ago") || when.ends_with(u" later"))) // 一年前に買った
        return {};
    // Without a head both forms of the noun are empty, and the rules that compare them do not
    // match. `use` holds references to the arguments, which live until this function returns.
    const NounUse use{noun, verb, hasObject, noun.head ? lemmaOf(*noun.head) : std::string(),
                      noun.head ? std::string_view(noun.head->base) : std::string_view()};
    // The first function with an answer wins, so the order is part of the rules: exceptions come
    // before namedPreposition with its table, and で, に and times are handled after it. The braces
    // make a list of function pointers of one type, so a new function needs the same signature.
    for (const auto decide :
         {reachPreposition, comparisonPreposition, changePreposition, concernedPreposition, causePreposition,
          appointedPreposition, namedPreposition, toolPreposition, momentPreposition})
        if (std::optional<Text> preposition = decide(use))
            return *std::move(preposition);
    // This one returns a plain Text, so the search always ends with a result.
    return targetPreposition(use);
}

// Settles the cases that need more than noun and verb: the other parts of the clause, its subject,
// the passive or the Japanese predicate. What none of them claims is handed to prepositionFor in
// the last step.
Text Grammar::prepositionBeside(const Clause& clause, const Nominal& noun, bool hasObject) const
{
    // Repeated from prepositionFor, because the tests below would otherwise run first and overrule
    // what was set.
    if (noun.preposition)
        return *noun.preposition;
    // Finds the old value in the same unit. It reads noun.head without a test, so it may only run
    // once the head is known to be there.
    const auto isOldAmount = [&](const Nominal& part) { // 15分から7分に減る
        return part.particle == "から" && part.head && part.head->base == noun.head->base;
    };
    // The && chain tests the head before the lambda uses it. For 15分から7分に, the part 15分 has から and
    // the same unit 分, so 7分 is the new amount and gets "to" whatever the verb is.
    const bool isNewAmount = isOneOf(noun.particle, {"に", "へ"}) && noun.head && noun.head->counter &&
                             std::ranges::any_of(clause.parts, isOldAmount);
    if (isNewAmount)
        return u"to";
    // Looks for verbs of exactly three words, hence two spaces, that end in their own preposition.
    // "get absorbed in" passes; "be in charge of" has three spaces and does not.
    const auto hasOwn = [&](std::string_view start) { // "get absorbed in"
        return clause.verb.starts_with(start) && std::ranges::count(clause.verb, ' ') == 2 &&
               (clause.verb.ends_with(" in") || clause.verb.ends_with(" of") ||
                clause.verb.ends_with(" with"));
    };
    // targetPreposition knows only some verbs in "in" that need nothing more, so "get absorbed in"
    // would come out with a second preposition.
    if (noun.particle == "に" && !noun.time && !hasObject &&
        (hasOwn("be ") || hasOwn("get ") || hasOwn("become ")))
        return {};
    const std::string head = noun.head ? lemmaOf(*noun.head) : std::string();
    // "machine", "device" and "computer" are among the surfaces, so 紙を機械に入れる would put the paper
    // "on" the machine. The Japanese verb shows that it goes inside.
    const bool goesInside = // 紙を機械に入れる
        noun.particle == "に" && noun.head &&
        isOneOf(clause.predicate.base, {"入れる", "差し込む", "はさむ"}) &&
        isOneOf(clause.verb, {"put", "put in", "insert"}) && isOneOf(head, {"machine", "device", "computer"});
    if (goesInside)
        return u"into";
    // The topic stands in when no subject was found. Both sides are of the same type, so the
    // reference binds to the clause's own member and nothing is copied.
    const std::optional<Nominal>& goer = clause.roles.subject ? clause.roles.subject : clause.roles.topic;
    // For a person, から beside "leave" is dropped in reachPreposition: "leave the station". A
    // vehicle that sets out keeps it: "the bus leaves from the station".
    const bool isDeparture = // 駅からバスが出る
        noun.particle == "から" && clause.verb == "leave" && goer && goer->head &&
        isOf(*goer->head, "Vehicle");
    if (isDeparture)
        return u"from";
    // "air" is also in the list of vehicles and would become "by air". That holds for travel;
    // otherwise it is where something happens.
    if (noun.particle == "で" && isOneOf(head, {"sea", "air"}) &&
        !isTravel(clause.predicate.base)) // 海で泳ぐ
        return u"in";
    const bool isGoing = isTravel(clause.predicate.base) ||
                         isOneOf(clause.verb, {"be", "come", "go", "travel", "visit", "get to"});
    // In a vehicle one can do other things than ride. Then "by train" would be wrong, and it is
    // "sleep on the train", but "in" for the small ones that one sits in.
    if (noun.particle == "で" && isRide(head) && !isGoing) // 電車で寝る
        return isOneOf(head, {"car", "taxi", "truck"}) ? u"in" : u"on";
    // Beside a passive verb, に with the police or rescuers marks who did it: "found by the
    // police". With the Japanese verbs listed at the end they are the receivers, to whom something
    // is reported or handed over, and the later rules give "to".
    const bool isCaught = // 警察に発見された
        noun.particle == "に" && clause.shown.passive && noun.head &&
        isOneOf(noun.head->base, {"警察", "消防", "消防隊", "救急隊", "救助隊", "警備員", "警官隊"}) &&
        !isOneOf(clause.predicate.base,
                 {"届ける", "送る", "渡す", "連絡", "通報", "引き渡す", "連れる", "運ぶ"});
    if (isCaught)
        return u"by";
    // A passive state that lasts tells where a thing now is, so the place decides: "displayed at
    // the museum". The verbs listed keep their に as a goal or partner, as in "connected to", and
    // persons are no places.
    const bool isLeftThere = // 絵は美術館に飾られている
        noun.particle == "に" && !noun.time && clause.shown.passive && clause.predicate.ending.progressive &&
        !isPerson(noun) &&
        !isOneOf(clause.verb,
                 {"connect", "attach",  "link", "limit", "entrust", "apply",  "expose",  "fix",
                  "tie",     "assign",  "set",  "adapt", "add",     "send",   "deliver", "transfer",
                  "divide",  "replace", "fill", "cover", "equip",   "change", "convert", "translate"});
    // If the noun is no place after all, no answer is given here and the tests go on.
    if (const Text place = isLeftThere ? placePreposition(noun) : Text(); !place.empty())
        return place;
    const JapaneseWord& predicate = clause.predicate;
    // True when the verb in the clause is the user's own translation, unchanged by any special
    // wording. Only then may the usual translation be asked in its place at the end.
    const bool isOwn = isUsersMeaning(predicate) && !clause.wording && clause.verb == lemmaOf(predicate);
    const bool hasNoObject =
        !predicate.needsObject || // whatever the English verb has
        isOneOf(predicate.base, {"耐える", "堪える", "従う", "反する", "逆らう", "応える", "背く", "賛成",
                                 "賛同", "話しかける", "触る", "触れる", "勤める", "電話", "電話する"});
    // The noun becomes the object in English: 規則に従う is "obey the rules". In the passive the
    // object's place is gone, and with a time に only tells when, so both are kept out.
    if (noun.particle == "に" && !hasObject && !noun.time && hasNoObject && !clause.shown.passive &&
        alsoDirect.contains(clause.verb))
        return {};
    // Without this, "be" would lead through the table of targets to the "to" for persons. That is
    // right for 親切, "kind to anybody", but the adjectives listed here judge what something means
    // for the person: "dangerous for children".
    const bool isForHim = // 子どもには危険だ, but 誰にでも親切だ
        noun.particle == "に" && isPerson(noun) && clause.verb == "be" && predicate.part == Part::Adjective &&
        isOneOf(predicate.base,
                {"危険", "危ない", "難しい", "簡単", "大きい", "小さい", "早い",   "重い", "高い",
                 "辛い", "必要",   "便利",   "不便", "無理",   "大変",   "つらい", "長い", "短い",
                 "狭い", "強い",   "楽",     "十分", "不可能", "安全",   "いい",   "良い"});
    if (isForHim)
        return u"for";
    // Bare "night" is the one part of the day that takes "at"; timePreposition would say "in".
    // With words before it, or in a core such as "the night", the usual rules hold, and から keeps
    // its "from".
    if (noun.time && noun.particle != "から" && isOneOf(noun.head->base, {"夜", "晩"}) &&
        noun.before.empty() && noun.core.pieces.text() == u"night")
        return u"at";                                                                  // 夜も働く
    if (noun.particle == "で" && isOneOf(noun.head->base, {"切符", "チケット", "券"})) // この切符で乗れる
        return u"with";
    // What somebody is famous or known for is neither tool nor place, though a tower might pass
    // for either.
    if (noun.particle == "で" && (predicate.base == "有名" || // 塔で有名だ
                                  (predicate.base == "知る" && clause.shown.passive)))
        return u"for";
    // If the user's own verb is in no table, the rules would treat its noun as a mere goal and say
    // "to". They are asked about the usual translation instead, so the preposition stays what it
    // was before the user chose another word. The verb in the clause itself is not changed.
    return prepositionFor(noun, isOwn && !isKnownBeside(clause.verb) ? usualLemmaOf(predicate) : clause.verb,
                          hasObject);
}

} // namespace translation::je
