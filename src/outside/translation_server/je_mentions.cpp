// How a sentence speaks of a thing: as the doer's own ("my umbrella"), as one that nobody has heard of yet
// ("a dog"), as any of its kind ("vegetables"), or as the one that is there ("the door").
#include "outside/translation_server/je_mentions.h"

#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_promises.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>

namespace translation::je {

namespace {

using Words = std::unordered_set<std::string_view>;

// Parts of the body; a manual speaks of the legs of a table.
const Words bodyParts = {
    "face",     "hand",   "arm",   "leg",   "foot",  "knee", "ankle", "finger", "thumb",  "head",
    "stomach",  "neck",   "eye",   "ear",   "mouth", "nose", "tooth", "tongue", "throat", "shoulder",
    "elbow",    "wrist",  "chest", "waist", "skin",  "nail", "hair",  "beard",  "lip",    "cheek",
    "forehead", "teeth",  "hands", "feet",  "eyes",  "ears", "legs",  "arms",   "lips",   "fingers",
    "eyebrow",  "eyelid", "hip",   "knees", "heel",  "toe",  "palm",  "fist",   "belly"};

// Of which one has several, and mostly moves or washes them all
const Words pairs = {"hand", "eye", "ear", "tooth", "lip", "eyebrow", "foot", "leg", "nail"};

// Who does something with it does it with his own, whatever it is.
const Words ownAlways = {"name",    "birthday",  "homework", "job",      "life",      "health",
                         "temper",  "breath",    "appetite", "mind",     "hometown",  "home town",
                         "weight",  "childhood", "feelings", "luggage",  "neighbor",  "boss",
                         "husband", "wife",      "pocket",   "backpack", "wallet",    "purse",
                         "handbag", "umbrella",  "glasses",  "passport", "belongings"};

// What people have with them or at home; another one's is named.
const Words belongings = {"bag",        "suitcase",     "coat",       "jacket",
                          "hat",        "cap",          "shoes",      "gloves",
                          "scarf",      "sweater",      "clothes",    "shirt",
                          "socks",      "boots",        "slippers",   "tie",
                          "uniform",    "watch",        "wristwatch", "phone",
                          "cell phone", "mobile phone", "smartphone", "key",
                          "room",       "car",          "bicycle",    "bike",
                          "motorcycle", "diary",        "notebook",   "driver's license",
                          "license",    "lunch box",    "ring",       "necklace",
                          "earphones",  "handkerchief", "toothbrush", "business card",
                          "pajamas",    "wheelchair",   "promise",    "hobby",
                          "opinion",    "house",        "desk",       "seat",
                          "schoolbag",  "belongings",   "valuables",  "savings",
                          "pet"};

// What is done with one's own things; what one buys or finds was another one's.
const Words ownVerbs = {
    "忘れる",     "なくす", "無くす",     "失くす",       "紛失",       "失う",       "落とす",  "置き忘れる",
    "脱ぐ",       "着る",   "かぶる",     "被る",         "はく",       "履く",       "洗う",    "磨く",
    "さす",       "差す",   "しまう",     "片付ける",     "片づける",   "掃除",       "修理",    "直す",
    "壊す",       "汚す",   "充電",       "傷つける",     "手放す",     "開ける",     "閉じる",  "たたむ",
    "畳む",       "洗濯",   "持って行く", "持っていく",   "持って来る", "持ってくる", "なさる",  "取り出す",
    "止める",     "停める", "駐車",       "盗む",         "盗まれる",   "外す",       "かける",  "掛ける",
    "守る",       "破る",   "述べる",     "言う",         "探す",       "捜す",       "運転",    "乗り換える",
    "変える",     "clean",  "forget",     "park",         "wash",       "lose",       "drop",    "wear",
    "take off",   "put on", "brush",      "leave behind", "vacuum",     "売る",       "売却",    "貸す",
    "忘れてくる", "置く",   "ぬぐ",       "濡らす",       "準備",       "用意",       "脱げる",  "つぶる",
    "決める",     "見失う", "持ち歩く",   "ぬらす",       "整理",       "つける",     "見つかる"};

// There is one of them where the sentence is set, whoever sees, hears or waits for it.
const Words onlyOnes = {"sun",          "moon",
                        "sky",          "sea",
                        "ocean",        "ground",
                        "earth",        "world",
                        "weather",      "wind",
                        "air",          "station",
                        "post office",  "bank",
                        "police",       "door",
                        "front door",   "phone",
                        "telephone",    "kitchen",
                        "bathroom",     "toilet",
                        "garden",       "refrigerator",
                        "future",       "past",
                        "government",   "floor",
                        "ceiling",      "roof",
                        "truth",        "news",
                        "news program", "lights",
                        "light",        "television",
                        "radio",        "piano",
                        "guitar",       "violin",
                        "flute",        "drums",
                        "doorbell",     "bell",
                        "alarm clock",  "clock",
                        "town",         "city",
                        "village",      "country",
                        "environment",  "economy",
                        "situation",    "time",
                        "north",        "south",
                        "east",         "west",
                        "wall",         "window",
                        "curtain",      "curtains",
                        "entrance",     "exit",
                        "internet",     "Internet",
                        "newspaper",    "power",
                        "electricity",  "gas",
                        "garbage",      "trash",
                        "laundry",      "dishes",
                        "mail",         "rest",
                        "beginning",    "end",
                        "middle",       "top",
                        "bottom",       "war",
                        "king",         "queen",
                        "president",    "prime minister",
                        "mayor",        "emperor",
                        "principal",    "teacher",
                        "manager",      "landlord",
                        "driver",       "conductor",
                        "staff",        "owner",
                        "author",       "winner",
                        "lawn",         "traffic",
                        "price",        "prices",
                        "bus",          "train",
                        "last train",   "first train",
                        "elevator",     "air conditioner",
                        "heater",       "bath",
                        "same",         "other",
                        "offender",     "criminal",
                        "culprit",      "reason",
                        "result",       "answer",
                        "cause",        "way",
                        "meaning",      "difference",
                        "number",       "amount",
                        "population",   "temperature",
                        "shape",        "color",
                        "size",         "contents",
                        "rules",        "law",
                        "road",         "street",
                        "mountains",    "countryside",
                        "neighborhood", "public",
                        "crowd"};

// What offices send to and fro; the reader of a letter knows which one is meant.
const Words papers = {"file",       "document",      "documents", "estimate",  "invoice",  "contract",
                      "order",      "application",   "data",      "payment",   "product",  "goods",
                      "item",       "report",        "sample",    "catalog",   "schedule", "draft",
                      "minutes",    "form",          "proposal",  "agreement", "material", "materials",
                      "quotation",  "receipt",       "reply",     "inquiry",   "request",  "package",
                      "shipment",   "service",       "plan",      "budget",    "deadline", "meeting",
                      "project",    "specification", "amount",    "fee",       "price",    "information",
                      "procedure",  "system",        "setting",   "settings",  "message",  "email",
                      "e-mail",     "screen",        "program",   "software",  "button",   "application form",
                      "attachment", "card",          "signal",    "image",     "video",    "page",
                      "list",       "menu",          "function",  "machine",   "device",   "unit",
                      "part",       "parts",         "component", "password",  "account",  "text"};

// Nobody speaks of only one of them.
const Words usuallyMany = {
    "flower",     "vegetable", "star",   "leaf",           "potato",   "cookie",      "weed",
    "mushroom",   "bean",      "carrot", "onion",          "tomato",   "tear",        "grape",
    "strawberry", "noodle",    "sock",   "glove",          "slipper",  "boot",        "shoe",
    "insect",     "ant",       "crop",   "cherry blossom", "firework", "toy",         "sweet",
    "peanut",     "nut",       "seed",   "bubble",         "wrinkle",  "stamp",       "pebble",
    "wild plant", "herb",      "pigeon", "firefly",        "cicada",   "sparrow",     "seashell",
    "mosquito",   "chopstick", "crumb",  "french fry",     "cucumber", "autumn leaf", "soybean",
    "oyster",     "clam"};

// 犬を飼う, 手紙をもらう: the sentence tells of it for the first time.
const Words introducing = {
    "見かける", "work as", "残す",     "見つける", "拾う",     "飼う",         "育てる",   "借りる",
    "もらう",   "貰う",    "受け取る", "受ける",   "撮る",     "描く",         "書く",     "作る",
    "つくる",   "建てる",  "焼く",     "食べる",   "飲む",     "読む",         "歌う",     "買う",
    "注文",     "頼む",    "予約",     "欲しい",   "ほしい",   "あげる",       "贈る",     "送る",
    "与える",   "植える",  "釣る",     "捕まえる", "発明",     "発見",         "雇う",     "産む",
    "生む",     "編む",    "縫う",     "掘る",     "楽しむ",   "プレゼント",   "思いつく", "考える",
    "持つ",     "購入",    "吸う",     "始める",   "開く",     "経営",         "弾く",     "教える",
    "集める",   "出す",    "する",     "やる",     "見つかる", "味わう",       "ごちそう", "運ぶ",
    "投げる",   "carry",   "keep",     "find",     "get",      "receive",      "eat",      "drink",
    "read",     "order",   "give",     "send",     "borrow",   "take a photo", "take",     "play",
    "run",      "watch",   "see",      "hear",     "be like"};

// 時計を買う, 電話が欲しい: then it is any, though there is one in every house.
const Words getting = {"買う",   "購入",       "もらう", "貰う",   "与える", "あげる", "贈る", "作る",
                       "つくる", "プレゼント", "欲しい", "ほしい", "描く",   "建てる", "飼う", "借りる",
                       "拾う",   "注文",       "buy",    "get",    "give",   "make"};

// A compound is judged by its last word wherever isAny reads this list, so "younger sister" is
// found as "sister". mentionAsNew never gives these nouns "a", and ownerLeftOpen takes one of them
// with は as the person whose hair or hand is meant.
const Words family = {"father",  "mother", "son",    "daughter", "brother",       "sister",
                      "husband", "wife",   "uncle",  "aunt",     "grandfather",   "grandmother",
                      "parents", "family", "cousin", "grandson", "granddaughter", "grandchild"};

// What one buys several of
const Words byNumber = {"egg",  "apple", "orange", "mandarin",  "banana",    "peach",
                        "pear", "lemon", "melon",  "tangerine", "persimmon", "rice ball"};

// Somebody whom the teller doesn't know
const Words strangers = {
    "man",      "woman",     "foreigner",  "stranger",       "boy",          "girl",           "person",
    "old man",  "old woman", "old person", "lady",           "gentleman",    "tourist",        "passenger",
    "customer", "couple",    "young man",  "young woman",    "policeman",    "police officer", "reporter",
    "friend",   "classmate", "colleague",  "married couple", "young person", "beggar",         "thief"};

// 写真を撮るのが趣味です: many of them
const Words pastimes = {"book",  "movie", "picture",  "photo", "photograph", "song", "letter",
                        "story", "comic", "magazine", "video", "game",       "snack"};

// 時計を見る: one looks at it.
const Words lookedAt = {"watch", "wristwatch", "clock",   "map",  "mirror",    "sky", "menu",
                        "face",  "calendar",   "ceiling", "list", "price tag", "sign"};

// 映画を見る: what one watches or hears, and has not known before
const Words shows = {"movie",         "film",  "play",    "game",    "match",  "show",
                     "drama",         "dream", "concert", "musical", "song",   "story",
                     "strange sound", "rumor", "voice",   "scream",  "lecture"};

// 猫が入ってきた, 星が見える: who or what comes into the story
const Words appearing = {
    "入る",     "来る",     "やってくる", "やって来る", "聞こえる", "見える",   "届く",   "落ちる",
    "咲く",     "止まる",   "立つ",       "近づく",     "訪ねる",   "生まれる", "建つ",   "できる",
    "出来る",   "飛ぶ",     "吹く",       "住む",       "並ぶ",     "飛び出す", "走る",   "現れる",
    "飛び込む", "引っ越す", "開店",       "オープン",   "座る",     "浮かぶ",   "浮く",   "泳ぐ",
    "倒れる",   "入り込む", "飛んでくる", "訪れる",     "待つ",     "起こる",   "起きる", "降ってくる",
    "出てくる", "出る",     "visible",    "bloom",      "見つかる"};

// タクシーで行く: "by taxi"
const Words rides = {"taxi",  "bus",   "train",      "car",       "plane",      "airplane",
                     "ship",  "boat",  "subway",     "bicycle",   "bike",       "Shinkansen",
                     "ferry", "truck", "motorcycle", "streetcar", "express bus"};

// ホテルに泊まる: where one goes without the reader's knowing which one
const Words anyPlaces = {"hotel",
                         "inn",
                         "restaurant",
                         "cafe",
                         "coffee shop",
                         "bar",
                         "pub",
                         "factory",
                         "farm",
                         "bookstore",
                         "store",
                         "apartment",
                         "campsite",
                         "bakery",
                         "supermarket",
                         "tent",
                         "hut",
                         "small town",
                         "guesthouse",
                         "ryokan",
                         "department store",
                         "convenience store",
                         "izakaya",
                         "flower shop",
                         "toy store"};

// "number" of "number of characters", "water" of "hot water"
std::string_view kindOf(std::string_view noun)
{
    // Without " of " in it, find gives npos and substr keeps the whole noun. The cut must come
    // before the search for the last word: "number of characters" would otherwise yield
    // "characters" and not "number".
    noun = noun.substr(0, noun.find(" of "));
    // For a single word rfind gives npos, and adding 1 wraps to 0, so the word is returned whole.
    // "hot water" has its blank at 3 and gives "water" from 4 on. The result is a view into the
    // caller's text and must not outlive it.
    return noun.substr(noun.rfind(' ') + 1);
}

// The whole noun is tried first, so entries of two words such as "post office" can match; then its
// last word alone. An entry of one word therefore covers all its compounds: "card" in papers also
// takes "credit card". Bear this in mind when adding a short, common word to a list.
bool isAny(const Words& words, std::string_view noun)
{
    return words.contains(noun) || words.contains(kindOf(noun));
}

} // namespace

bool isUsuallyMany(std::string_view noun)
{
    return isAny(usuallyMany, noun);
}

bool isLookedAt(std::string_view noun)
{
    return isAny(lookedAt, noun);
}

// Only the whole noun counts here: "express bus" is found because it is listed, while "night bus"
// is not. mentionPlace asks isAny of the same list instead and accepts both.
bool isRide(std::string_view noun)
{
    return rides.contains(noun);
}

// The verb is compared as it stands, so callers must pass the base form; a conjugated 行った would
// not be found. mentionPlace relies on it to drop the article in "by taxi" and "to school".
bool isTravel(std::string_view verb)
{
    return isOneOf(verb,
                   {"行く",     "来る", "帰る",       "通う",   "戻る", "向かう", "着く",   "移動", "旅行",
                    "出かける", "通勤", "通学",       "運ぶ",   "送る", "回る",   "出発",   "到着", "渡る",
                    "かかる",   "出張", "連れて行く", "訪れる", "訪問", "伺う",   "移る",   "往復", "go home",
                    "来社",     "来店", "避難",       "輸送",   "配達", "発送",   "届ける", "参る", "登る"});
}

bool isFamily(std::string_view noun)
{
    return isAny(family, noun);
}

bool isPartOfBody(std::string_view noun)
{
    return isAny(bodyParts, noun);
}

namespace {

bool startsWithOf(const Nominal& noun)
{
    // The test for empty must come first, since front() of an empty list is undefined. "to" counts
    // like "of" only behind "key" and "answer", as in "the key to the house"; behind another noun
    // it says nothing about which one is meant.
    return !noun.behind.empty() && (noun.behind.pieces.list.front().text == u"of" ||
                                    (noun.behind.pieces.list.front().text == u"to" && noun.head &&
                                     isOneOf(lemmaOf(*noun.head), {"key", "answer"}))); // 家の鍵
}

// 手を洗う: both
bool isAllOfThem(std::string_view part, std::string_view verb)
{
    // Eyes, ears, lips and eyebrows go together whatever is done to them. The other pairs need one
    // of the listed verbs: "hand" with 洗う gives true, "hand" with 上げる gives false, since one may
    // raise just one. The part is compared whole, so "left hand" stays single.
    return isOneOf(part, {"eye", "ear", "lip", "eyebrow"}) ||
           (pairs.contains(part) &&
            isOneOf(verb, {"洗う", "磨く", "温める", "叩く", "たたく", "つなぐ", "切る", "伸ばす", "拭く",
                           "ふく", "合わせる", "乾かす", "brush", "wash", "clean"}));
}

// A plain noun that nothing tells apart from others of its kind
bool isOpen(const Nominal& noun)
{
    // What has already been settled closes the noun: an owner sets determined, and bare or an
    // article of its own does the same. So the first method to decide wins, and later ones leave
    // the noun alone. isNew isn't looked at. The test for empty choices must stay ahead of
    // front().
    return noun.head && noun.head->part == Part::Noun && !noun.determined && !noun.bare && !noun.time &&
           !noun.yours && !noun.asks && !noun.head->pronoun && !noun.head->name && !noun.head->counter &&
           !noun.head->choices.empty() && noun.ownArticle.empty() && noun.relation.empty() &&
           !noun.core.empty() && noun.head->choices.front().source != Choice::Source::OwnWord;
}

// Whether it still is open how one speaks of it; 花 alone is "the flowers" so far.
bool isMentioned(const Nominal& noun)
{
    // A single noun needs only isOpen. A plural one is still open in one case: when it carries the
    // "the" that mentionMany gives to nouns of which there usually are many.
    if (!noun.plural)
        return isOpen(noun);
    // The article is cleared on a copy, because isOpen refuses a noun that has one, and the
    // caller's noun must keep its "the" until somebody decides otherwise. Any other plural noun
    // counts as settled.
    Nominal single = noun;
    single.ownArticle.clear();
    return isOpen(single) && noun.ownArticle == u"the" && isUsuallyMany(lemmaOf(*noun.head));
}

void makeOwn(Nominal& noun, const Text& owner)
{
    // The owner is joined with what already stands before the noun, so that an adjective isn't
    // lost. Setting determined afterwards makes isOpen false, which keeps later steps from adding
    // "a" to "my umbrella".
    noun.before = English(owner, noun.head->number).say(noun.before);
    noun.determined = true;
}

} // namespace

// A story, talk or a letter, and no manual and no rule: there the things of the sentence are known.
bool Grammar::tellsStory(const Clause& clause) const
{
    // Any one of the four is enough for a no. mentionObject asks this only after sayOwn has had
    // its turn, since an order such as 傘を忘れないで still needs "your" although it tells no story.
    return !isRules && clause.form != ClauseForm::Imperative && !isInstruction() && !kind.isLabel;
}

namespace {

// "his" for him; empty for things
Text ownOf(const Text& doer)
{
    // An empty result means "no owner" to the callers, which then leave the noun as it is. This
    // return also guarantees that doer.back() below has a character to read.
    if (isOneOf(platform::toUtf8(doer), {"it", "who", ""}))
        return {};
    const Text own = possessiveOf(doer);
    // possessiveOf giving the same text back means that it had no form of its own for it. Then
    // "'s" is added, but only behind a plain ASCII character other than "]"; a name that ends in a
    // Japanese character stays as it is.
    return own == doer && doer.back() < 0x80 && doer.back() != u']' ? doer + u"'s" : own; // "the user's"
}

} // namespace

// Whose things those of the clause are: "my", "his"; empty where nobody is known to do it.
Text Grammar::ownerIn(const Clause& clause) const
{
    // The tests below run from the special to the general and the first that fits decides, so
    // their order matters. An empty text is an answer too: it ends the search, and the caller
    // names no owner.
    const std::optional<Nominal>& known = clause.roles.object;
    // This must come before the test for orders, which would say "your name" to the clerk. With
    // lastActor "he" and 名前を確認してください the result is "his". Only the listed details and verbs count,
    // and only if the last actor is a third person.
    const bool isOfCaller = // お客様が取りに来たら、名前を確かめてください
        clause.form == ClauseForm::Imperative && known && known->head &&
        isOneOf(platform::toUtf8(lastActor), {"he", "she", "they"}) &&
        isOneOf(known->head->base, {"名前", "住所", "電話番号", "年齢"}) &&
        isOneOf(clause.predicate.base, {"確かめる", "確認", "聞く", "尋ねる", "控える", "呼ぶ"});
    if (isOfCaller)
        return possessiveOf(lastActor);

    // The grammatical subject of a passive is not the one who acts, so nothing can be concluded
    // from it about the owner. The caller's name above is settled earlier and is therefore also
    // found in a rule.
    if (isRules || clause.shown.passive)
        return {};
    const Ending& asked = clause.predicate.ending;
    // The one who is thanked lent his own thing. The verbs are those for which the thing belongs
    // to the giver; with any other verb the clause goes on to the tests below.
    const bool isThanked = // 傘を貸してくれてありがとう
        clause.form == ClauseForm::Gerund && asked.byOthers &&
        isOneOf(clause.verb, {"lend", "show", "share", "give"});
    if (isThanked)
        return u"your";
    // Both are needed: the "could" and a request or question. The verbs are limited to work done
    // on a thing or to looking after it, because only there does the thing belong to the one who
    // asks.
    const bool isFavour = // 車を洗ってもらえませんか: the car of who asks
        asked.could && (asked.request || asked.question) &&
        isOneOf(clause.predicate.base,
                {"洗う", "直す", "修理", "運ぶ", "掃除", "片付ける", "預かる", "持つ", "磨く"});
    if (isFavour)
        return u"my";
    // Here the agent is a bare pronoun without a Japanese word behind it, so pronounFor has
    // nothing to work on. The pronoun is brought into its subject form first: "him" becomes "he",
    // and that gives "his". Anything else than a personal pronoun leaves the owner open.
    if (clause.agent && !clause.agent->head && clause.predicate.ending.causative) // 歯を磨かせる: his
        return isPersonalPronoun(subjectOf(clause.agent->core.pieces.text()))
                   ? possessiveOf(subjectOf(clause.agent->core.pieces.text()))
                   : Text();
    // This has to precede the plain order below: the hands are those of the child that is made to
    // wash them, not of the one who is told to see to it.
    if (clause.form == ClauseForm::Imperative && clause.agent &&
        isPerson(*clause.agent)) // 子どもに手を洗わせて
        return ownOf(pronounFor(*clause.agent));
    // "Let's clean the room" includes the speaker, so neither "your" nor "my" would be right and
    // the owner stays open.
    if (clause.form == ClauseForm::Imperative) // but 部屋を片付けよう
        return clause.predicate.ending.together || clause.predicate.ending.volitional ? Text()
                                                                                      : Text(u"your");
    // The agent did the repair, but the car belongs to the subject. Further down the agent would
    // be taken for the owner, so this case must come first: 父 gives "he" and the result is "his".
    if (clause.agent && clause.predicate.ending.gets && clause.roles.subject) // 父は車を直してもらった
        return ownOf(pronounFor(*clause.roles.subject));
    if (clause.predicate.ending.fromOthers && !clause.predicate.ending.honors) // 髪を切ってもらった
        return u"my";
    // With the listed verbs the thing is the giver's, or was until he gave it. 父が傘を貸してくれた has the
    // verb "lend", so it passes this test by and reaches the one for the subject, which says "his
    // umbrella" and not "my umbrella".
    if (clause.predicate.ending.byOthers && !clause.predicate.ending.honors && clause.roles.subject &&
        isPerson(*clause.roles.subject) &&
        !isOneOf(clause.verb, {"lend", "show", "give", "sell", "teach", "tell", "send", "hand", "bring",
                               "buy", "share", "open", "leave", "take off"}))
        return u"my"; // 父が自転車を直してくれた
    if (clause.verb == "help" && !clause.agent &&
        clause.predicate.ending.byOthers) // 友達に宿題を手伝ってもらった
        return u"my";
    // Once there is an agent, the search ends here. If the agent is a thing, the result is empty,
    // and the subject isn't asked instead.
    if (clause.agent) // 娘に宿題をさせる
        return isPerson(*clause.agent) ? ownOf(pronounFor(*clause.agent)) : Text();
    // A subject that is a thing likewise ends the search with no owner. Without that, the doer
    // carried by the grammar would be taken although the clause names somebody else's action.
    if (const std::optional<Nominal>& subject = clause.roles.subject)
        return isPerson(*subject) ? ownOf(pronounFor(*subject)) : Text();
    if (clause.form == ClauseForm::Finite)
        return ownOf(doer);
    // A relative clause stands before the noun it describes, so its doer is the word that comes
    // next. For 帽子をなくした男 peek() is 男, a person, and the owner is "his". At the end of the words
    // peek() is null and nobody is named.
    if (clause.form == ClauseForm::Relative) { // 帽子をなくした男
        Nominal described;
        described.head = peek();
        return peek() && peek()->person ? ownOf(pronounFor(described)) : Text();
    }
    // The test of at must stay first: the search starts at at - 1, which would wrap around for 0.
    // A よう from there on means that somebody was told to do it, and the subject of the sentence is
    // then the wrong owner.
    const bool isTold = clause.form == ClauseForm::Infinitive && at > 1 &&
                        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at - 1), words.end(),
                                    [](const JapaneseWord& word) { return word.base == "よう"; });
    return isTold ? Text() : ownerInSentence(); // 片付けるように言った: not who says so
}

// 父は、帽子を脱いで: who the sentence is about, where the clause has no subject of its own
Text Grammar::ownerInSentence(bool isTopic) const
{
    static constexpr std::pair<std::string_view, std::u16string_view> pronouns[] = {
        {"私", u"my"},    {"僕", u"my"},      {"俺", u"my"},      {"わたし", u"my"},  {"彼", u"his"},
        {"彼女", u"her"}, {"私たち", u"our"}, {"彼ら", u"their"}, {"あなた", u"your"}};
    // The bound i + 1 keeps the look at the following particle inside the list, and a sentence of
    // one word or none skips the loop altogether.
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        const JapaneseWord& word = words[i];
        // Somebody counts only if は, が or も follows at once. With isTopic the が drops out and は
        // merely stands in the list twice: callers ask so when が may mark the hair or the weight
        // itself and not its owner.
        const bool acts = word.part == Part::Noun && (word.person || word.pronoun || word.name) &&
                          words[i + 1].part == Part::Particle &&
                          isOneOf(words[i + 1].base, {"は", isTopic ? "は" : "が", "も"});
        if (!acts)
            continue;
        // The first person found settles it. 私は is read from the table as "my"; 父は isn't in the
        // table and goes through pronounFor to "his".
        const auto known =
            std::ranges::find(pronouns, word.base, &std::pair<std::string_view, std::u16string_view>::first);
        if (known != std::end(pronouns))
            return Text(known->second);
        Nominal somebody;
        somebody.head = &word;
        // A pronoun that is missing from the table ends the search without an owner. The later
        // words are not tried, since it is this one that the sentence is about.
        return word.pronoun ? Text() : ownOf(pronounFor(somebody));
    }
    const JapaneseWord* last = lastPredicate();
    // Whoever states a liking without naming anybody speaks of himself. As a question,
    // 車を洗うのが好きですか, it is about the one spoken to, so it falls to the reader's possessive.
    const bool isMyTaste = // 車を洗うのが好きだ
        last && !last->ending.question &&
        isOneOf(last->base, {"好き", "嫌い", "大好き", "大嫌い", "苦手", "得意", "趣味"});
    return isMyTaste ? Text(u"my") : possessiveOf(reader());
}

// 姉は左利きで、髪が短い, 魚は体の色を変える: whose hair and body, where no clause told; else the reader's
Text Grammar::ownerLeftOpen() const
{
    // Each は is looked at together with the word before it, hence the start at 1. A topic that is
    // neither an animal nor a known person is passed over, and the search goes on to the next は.
    for (std::size_t i = 1; i < words.size(); ++i) {
        const JapaneseWord& named = words[i - 1];
        if (words[i].base != "は" || words[i].part != Part::Particle)
            continue;
        if (isAnimal(named.base) || isOneOf(named.base, {"魚", "鳥", "虫", "蛇", "動物"}))
            return u"its";
        // ownerInSentence goes through the words again from the start, this time without が. In
        // 姉は左利きで、髪が短い it therefore stops at 姉 and finds "her".
        if (isFamily(lemmaOf(named)) || named.name || isOneOf(named.base, {"彼", "彼女"}))
            return ownerInSentence(true);
    }
    const JapaneseWord* last = lastPredicate();
    // A plain statement about something marked with が is taken as the teller's own experience.
    // Conditions and words like とき speak of what happens to anybody, and politeness, requests, ね
    // and よ address somebody; all of these lead to "your" instead.
    const bool isTold = // 手がかじかんで、ボタンが留められない
        last && !last->ending.polite && !last->ending.request && !isRules && isParticle("が") &&
        last->ending.joint.empty() && std::ranges::none_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.ending.joint, {"と", "ば", "たら", "なら"}) ||
                   isOneOf(word.base, {"とき", "時", "場合", "際", "ね", "よ"});
        });
    return saidAloud == u"I" || isTold ? Text(u"my") : Text(u"your");
}

// 傘を忘れた: "my umbrella"
bool Grammar::sayOwn(const Clause& clause, Nominal& noun) const
{
    // The noun must have a head; mentionObject makes sure of it by asking isMentioned first. True
    // means that the noun is settled and no article is to be sought; false leaves it to the
    // caller.
    const std::string lemma = lemmaOf(*noun.head);
    const std::string& verb = clause.predicate.base;
    // A described feature is told of as new and not as owned: 青い目をしている becomes "blue eyes", not
    // "his blue eyes". Without an adjective this doesn't apply, and the usual tests follow.
    if (clause.verb == "have" && isAny(bodyParts, lemma) && !noun.before.empty()) { // 青い目をしている
        if (pairs.contains(lemma))
            makePlural(noun);
        noun.isNew = true;
        return true;
    }
    // With these verbs even a thing from ownAlways isn't yet the doer's, or needn't be: 傘を買う must
    // not become "buy my umbrella".
    const bool isBought = isOneOf(verb, {"買う", "購入", "作る", "見つける", "拾う", "もらう", "借りる",
                                         "欲しい", "ほしい", "見る", "会う", "選ぶ"});
    const bool isWanted = isOneOf(verb, {"探す", "捜す", "見つかる"}) && // 仕事を探している: he has none
                          isOneOf(lemma, {"job", "work", "house", "room", "apartment"});
    // The Japanese word has to be compared here, because the English "cap", "ring" and "key" are
    // also in belongings and would be taken for something one wears or carries.
    const bool isPart = isOneOf(noun.head->base, {"キャップ", "リング", "キー", "ケース"}); // of a machine
    // 釘 is the nail one hammers in, which in English looks like the one on a finger. Since
    // tellsStory is required, a body part in an order or a manual gets no owner on this ground.
    const bool isBody = isAny(bodyParts, lemma) && noun.head->base != "釘" && tellsStory(clause);
    const auto& parent = clause.roles.subject;
    const bool isChild = // 王は娘を愛していた, but 先生は息子を褒めた
        isOneOf(noun.head->base, {"息子", "娘", "孫"}) && parent && parent->head &&
        isOneOf(parent->head->base, {"父", "母", "祖父", "祖母", "王", "女王", "王様", "男", "女", "老人",
                                     "彼", "彼女", "父親", "母親"});
    // A noun in ownAlways is judged by that list alone; belongings is asked only for the others.
    // 傘を忘れた passes because "umbrella" is in the first list and 忘れる gets nothing new. かばんを忘れた
    // passes because "bag" is in belongings and 忘れる in ownVerbs. Words ending in 袋 are also "bag"
    // but mere wrappings.
    const bool isOwn = isBody || isChild ||
                       (isAny(ownAlways, lemma) ? !isBought && noun.before.empty()
                                                : isAny(belongings, lemma) && ownVerbs.contains(verb) &&
                                                      noun.before.pieces.text() != u"different" &&
                                                      !noun.head->base.ends_with("袋"));
    // 見る is not among the ownVerbs, as one mostly looks at other people's things, so a glance at
    // one's own wrist needs this exception.
    const bool isOnWrist = noun.head->base == "腕時計" && verb == "見る";
    const bool isWorn = clause.form == ClauseForm::Relative && clause.verb == "wear"; // 帽子をかぶった人
    // The host acts, but the room is the guest's. Taking the doer as the owner would say "my
    // room", so an offer or a humble verb rules out an owner here.
    const bool isForGuest = // 部屋をご用意いたします, 傘を無料で直します
        (isOneOf(verb, {"用意", "準備", "手配"}) &&
         (clause.predicate.ending.offers || clause.predicate.ending.humble)) ||
        (clause.isWriters && clause.predicate.ending.polite && !clause.predicate.ending.past &&
         isServed(words));
    // 盗む is in ownVerbs for the sake of the victim. In the active form the doer is the thief,
    // whose own thing it isn't.
    const bool isStolen = verb == "盗む" && !clause.predicate.ending.passive; // but 財布を盗まれた
    // Each of these alone keeps the owner out. A phrase behind the noun already tells whose or
    // which one it is, and a person with に may be the owner just as well as the doer.
    if (!(isOwn || isOnWrist) || isStolen || isPart || isForGuest || noun.yours || noun.head->honored ||
        isWanted || !noun.behind.empty() || isWorn || clause.hasPersonFor("に"))
        return false;
    const Text owner = ownerIn(clause);
    if (owner.empty())
        return false;
    // 手を洗った: "hand" is in pairs and 洗う among the verbs, so the result is "my hands". 手を上げた stays
    // with one hand.
    if (isBody && isAllOfThem(lemma, verb))
        makePlural(noun);
    makeOwn(noun, owner);
    return true;
}

// The noun alone tells that there are several: "the flowers".
void Grammar::mentionMany(Nominal& noun) const
{
    const auto isNumber = [this](std::size_t ahead) {
        return peek(ahead) && peek(ahead)->part == Part::Number;
    };
    // The number may be the next word or the one after it, as a particle can stand between. A
    // counted noun is left single here. isOpen and not isMentioned is asked, since this method is
    // what produces the plural that isMentioned lets through.
    if (isRules || noun.plural || !isOpen(noun) || !isAny(usuallyMany, lemmaOf(*noun.head)) || isNumber(0) ||
        isNumber(1)) // 花を三本
        return;
    makePlural(noun);
    // This "the" is provisional. isMentioned recognizes it as still open, and mentionAsNew takes
    // it off again when the sentence turns out to introduce the flowers.
    noun.ownArticle = u"the";
}

// "a dog"; flowers and apples one gets by number.
void Grammar::mentionAsNew(Nominal& noun) const
{
    // Kin and office papers never become new: "a daughter was born" or "an invoice" would sound as
    // if the reader had no idea of them. They keep whatever was settled before.
    const bool isKin = isAny(family, lemmaOf(*noun.head)); // 娘が生まれた
    if (!isMentioned(noun) || isKin || isAny(papers, lemmaOf(*noun.head)))
        return;
    noun.isNew = true;
    const JapaneseWord* verb = nextPredicate();
    // If the word just read is a verb, that verb is judged. Otherwise the noun stands in for it,
    // and the next predicate still gets its chance below. The test of at keeps the index from
    // wrapping at the start of the sentence.
    const JapaneseWord& said = at > 0 && words[at - 1].part == Part::Verb ? words[at - 1] : *noun.head;
    const bool isGot =
        getting.contains(said.base) || said.base == "売る" || (verb && getting.contains(verb->base));
    // What is grown or gathered comes in numbers: バラを育てている becomes "roses". An adjective before
    // the noun rules this out, as do nouns that can't be counted.
    const bool isGrown = // 庭でバラを育てている, 牛を育てている
        isOneOf(said.base, {"育てる", "植える", "栽培", "摘む", "集める", "配る"}) && !isCountless(noun) &&
        noun.before.empty() &&
        (isOf(*noun.head, "Plant") || isOf(*noun.head, "Crop") || isOf(*noun.head, "Animal"));
    // Flowers are plural already and only lose the "the" from mentionMany. りんごを買う finds 買う in
    // getting and "apple" in byNumber and becomes "apples"; 赤いりんご has an adjective and stays
    // single.
    if (isUsuallyMany(lemmaOf(*noun.head)))
        noun.ownArticle.clear();
    else if ((isGot && isAny(byNumber, lemmaOf(*noun.head)) && noun.before.empty()) || isGrown)
        makePlural(noun);
}

// 卵と牛乳を買う: what is listed is new
bool Grammar::getsThings() const
{
    // A passive is excluded because nobody in the sentence then gets the things. Where no
    // predicate follows, the answer is no.
    const JapaneseWord* verb = nextPredicate();
    return !isRules && !isInstruction() && verb && getting.contains(verb->base) && !verb->ending.passive;
}

// Tells how the object of the verb is spoken of.
void Grammar::mentionObject(Clause& clause) const
{
    // The caller must have made sure that the clause has an object, since the optional is read
    // without a test.
    Nominal& object = *clause.roles.object;
    // The order counts: sayOwn changes the noun when it succeeds, so it may run only after the
    // noun is known to be open. It must also run before tellsStory, which is false for orders and
    // would cost them their "your".
    if (!isMentioned(object) || !isOneOf(object.particle, {"を", "が"}) || sayOwn(clause, object) ||
        !tellsStory(clause))
        return;
    const std::string lemma = lemmaOf(*object.head);
    const std::string& verb = clause.predicate.base;
    // This must come before isKnown, where "television" is one of the onlyOnes and would keep its
    // article. With an adjective, as in "an old television", the usual way is taken.
    if (lemma == "television" && clause.verb == "watch" && object.before.empty()) { // テレビを見る
        object.bare = true;
        return;
    }
    if (lemma == "game" && clause.verb == "play" && object.before.empty()) { // ゲームばかりしている
        makePlural(object);
        return;
    }
    const bool isShow =
        isOneOf(verb, {"見る", "聞く", "観る", "聴く", "鑑賞", "耳にする", "見に行く", "go to see"}) &&
        isAny(shows, lemma);
    const bool isBegun = object.head->action && isOneOf(verb, {"始める", "開始", "考える", "出す", "受ける"});
    // A clock is one of the onlyOnes, but 時計を買う has a getting verb, so it isn't known and becomes
    // "a clock". An adjective likewise sets it apart from the one in the house. Papers count as
    // known even then.
    const bool isKnown = (isAny(onlyOnes, lemma) && !getting.contains(verb) && object.before.empty()) ||
                         isAny(papers, lemma) || startsWithOf(object) || isBegun;
    const bool isDescribed = !object.before.empty() && isNewThing(object); // 古い箱を取り出した
    // What is being looked for now may be anything of its kind. Once the search is past, this
    // alone no longer makes it new.
    const bool isWanted = isOneOf(verb, {"探す", "捜す"}) && !clause.shown.past;
    // isKnown outweighs all the grounds for "a" together: 書類を送る has an introducing verb, yet a
    // document remains the one that the reader knows of.
    if (!isKnown && (isShow || isWanted || introducing.contains(verb) || isCountless(object) || isDescribed ||
                     isAny(strangers, lemma)))
        mentionAsNew(object);
    // A habit means many pictures, so the last predicate must not be past: taking a picture was
    // fun tells of one occasion and stays single. isNew is asked because mentionAsNew may have
    // declined.
    if (object.isNew && !object.plural && isAny(pastimes, lemma) && clause.form == ClauseForm::Gerund &&
        object.before.empty() && (lastPredicate() && !lastPredicate()->ending.past))
        makePlural(object);
}

// 猫が入ってきた: "a cat"
void Grammar::mentionSubject(Clause& clause) const
{
    // Here, too, the caller must make sure that there is a subject. Its head may be missing,
    // though, so it is tested before it is read.
    Nominal& subject = *clause.roles.subject;
    const bool isCrowd = subject.particle == "が" && subject.head && subject.head->base == "人" &&
                         subject.before.empty() && subject.behind.empty() && !subject.plural &&
                         isOneOf(clause.predicate.base, {"並ぶ", "集まる", "歩く", "待つ", "住む", "死ぬ",
                                                         "増える", "減る", "double", "triple"});
    // "The person is lining up" would be one man. As the subject is marked plural here, the next
    // test finds it settled and the method ends with plain "people".
    if (isCrowd) { // 人が並んでいる
        subject.become(English(u"people", subject.head->number));
        subject.plural = true;
    }
    // Only が brings in something new; a topic with は is known already and keeps its article.
    if (subject.particle != "が" || !isMentioned(subject) || !tellsStory(clause))
        return;
    const std::string lemma = lemmaOf(*subject.head);
    // Somebody's own body or figures, told by himself. The に case is left out because the hair in
    // the food is a stray one whose owner nobody knows. An adjective or a phrase behind the noun
    // also rules it out.
    const bool isMine =
        (isAny(bodyParts, lemma) || isOneOf(lemma, {"life", "voice", "heart", "mind"}) ||
         isOneOf(subject.head->base, {"体重", "身長", "血圧", "体温", "視力", "給料", "成績"})) &&
        subject.before.empty() && subject.behind.empty() && reader() != u"you" && !isParticle("ね") &&
        !(clause.has("に") && // 料理に髪の毛が入っていた
          isOneOf(clause.predicate.base, {"入る", "混じる", "落ちる", "付く", "つく", "混入", "ある"}));
    // The owner is asked for with isTopic, as が here marks the part and not the person. If none is
    // found, the method goes on, and a body part then counts as known and keeps its article.
    if (const Text owner = isMine ? ownerInSentence(true) : Text(); !owner.empty()) { // 生活が変わった
        // 洗う is passed only to ask whether the part is one of the pairs, whatever the verb of the
        // sentence is: 目が疲れた speaks of both eyes.
        if (isAllOfThem(lemma, "洗う"))
            makePlural(subject);
        makeOwn(subject, owner);
        return;
    }
    // More counts as known than for an object, because a belonging that acts as the subject is
    // rarely a new one. 冷たい風が吹く has an adjective, so the wind isn't known, and 吹く is among the
    // appearing verbs: it is told as new.
    const bool isKnown = (isAny(onlyOnes, lemma) && subject.before.empty()) || // but 冷たい風が
                         isAny(papers, lemma) || startsWithOf(subject) || isAny(ownAlways, lemma) ||
                         isAny(belongings, lemma) || isAny(bodyParts, lemma);
    const bool isStranger = isAny(strangers, lemma) && clause.predicate.ending.past; // 老人が倒れた
    // A stranger in the past tense may do anything, while other nouns need a verb of appearing.
    // Negations and questions are left out, because what didn't come hasn't entered the story.
    if (!isKnown && clause.form == ClauseForm::Finite && !clause.shown.negative &&
        (isStranger || appearing.contains(clause.predicate.base)) && !clause.predicate.ending.question)
        mentionAsNew(subject);
}

// 自分で料理をしている: "myself"
void Grammar::sayReflexive(const Clause& clause, Nominal& noun) const
{
    static constexpr std::pair<std::u16string_view, std::u16string_view> selves[] = {
        {u"I", u"myself"},     {u"he", u"himself"},      {u"she", u"herself"},
        {u"we", u"ourselves"}, {u"they", u"themselves"}, {u"you", u"yourself"}};
    // Only a finite clause is sure to share the doer that the table is searched for. 自分 with
    // another particle may be an object or an owner and is left alone.
    if (!noun.head || noun.head->base != "自分" || noun.particle != "で" || clause.form != ClauseForm::Finite)
        return;
    const auto self = std::ranges::find(selves, std::u16string_view(doer),
                                        &std::pair<std::u16string_view, std::u16string_view>::first);
    // A doer without an entry, such as "the user", leaves the noun as it was, since no form of
    // "self" is known for it.
    if (self == std::end(selves))
        return;
    noun.become(English(Text(self->second), noun.head->number));
    // Without this the particle would still ask for a preposition before "myself". It also makes
    // mentionPlace stop, as an empty particle is not in its list.
    noun.particle.clear();
}

// かばんに入れる, ホテルに泊まる, 誕生日に
void Grammar::mentionPlace(const Clause& clause, Nominal& noun) const
{
    sayReflexive(clause, noun);
    if (!isMentioned(noun) ||
        !isOneOf(noun.particle, {"に", "で", "から", "へ", "と", "の中", "の上", "の下"}))
        return;
    const std::string lemma = lemmaOf(*noun.head);
    // This has to come before the return for と, so that 友達と becomes "with a friend". Other nouns
    // with と are left as they are.
    if (isAny(strangers, lemma) && tellsStory(clause) && noun.behind.empty()) { // 老人に席を譲る
        mentionAsNew(noun);
        return;
    }
    if (noun.particle == "と")
        return;
    const bool isBeside = noun.head->base == "隣" && noun.particle == "に" && noun.before.empty() &&
                          isOneOf(clause.predicate.base, {"座る", "立つ", "並ぶ", "寝る"});
    // Who asks for leave to sit down means the seat beside the one he speaks to: 隣に座ってもいいですか gives
    // "next to you". In 隣に座った人 it is the teller's own side.
    const bool asksLeave = clause.predicate.ending.may && clause.predicate.ending.question;
    // If the doer is "I" and nothing is asked, neither phrase fits, since one can't sit next to
    // oneself. The noun then takes the usual way.
    if (isBeside && (asksLeave || doer != u"I" || clause.form == ClauseForm::Relative)) { // 隣に座った人
        noun.become(English(asksLeave ? u"next to you" : u"next to me", noun.head->number));
        noun.particle.clear();
        return;
    }
    if (noun.particle == "で" && noun.head->base == "風邪") { // "with a cold"
        noun.isNew = true;
        return;
    }
    // "By taxi" has no article only while the noun stands alone; "by an old taxi" needs one. The
    // verb must be one of travel, as で can also mark the place where something happens.
    if (noun.particle == "で" && isAny(rides, lemma) && noun.before.empty() && noun.behind.empty() &&
        (isTravel(clause.predicate.base) ||
         isOneOf(clause.verb, {"come", "go", "travel", "visit"}))) { // タクシーで行く
        noun.bare = true;
        return;
    }
    const bool isHeld = isAny(bodyParts, lemma) && tellsStory(clause);
    const bool isGoing = isTravel(clause.predicate.base) || noun.particle == "で";
    const bool isAlone = noun.before.empty() && noun.behind.empty();
    if (lemma == "school" && isGoing && isAlone) { // 学校に行く
        noun.bare = true;
        return;
    }
    // Only the word is exchanged, and the method doesn't return: unlike "school", the office keeps
    // its article. The lemma above was taken before and still is that of the old noun.
    if (noun.head->base == "会社" && isGoing && isAlone) // 会社に行く
        noun.core = English(u"office", noun.head->number);
    const bool isOwn =
        isHeld || (isOneOf(lemma, {"bag", "pocket", "backpack", "wallet", "purse", "handbag", "suitcase",
                                   "schoolbag", "birthday", "hometown", "home town", "notebook", "diary"}) &&
                   !noun.head->base.ends_with("袋")); // 袋に入れてください
    if (isOwn && noun.before.empty() && noun.behind.empty() && clause.form != ClauseForm::Relative) {
        // ownerIn would answer wrongly here: with 買う the verb is "buy", which it leaves out of the
        // "my" case, and so it would take the mother as the owner and say "her birthday".
        const bool isForMe = // 誕生日に母が時計を買ってくれた
            lemma == "birthday" && (clause.predicate.ending.byOthers || clause.predicate.ending.fromOthers);
        // Somebody who receives something comes before the doer, because the day or the bag is
        // then more likely his. ownerIn is asked only where there is no receiver.
        const Text owner = isForMe                   ? Text(u"my")
                           : clause.receiver.empty() ? ownerIn(clause) // 誕生日に私にくれた
                                                     : possessiveOf(subjectOf(clause.receiver));
        if (!owner.empty())
            makeOwn(noun, owner);
        // The method ends even if no owner was found, so "the bag" never turns into "a bag"
        // further down.
        return;
    }
    // Where one stays or works may be new to the reader, so ホテルに泊まる becomes "at a hotel". One
    // arrives at a place that was the goal already, which is why 着く isn't listed and "the hotel"
    // remains.
    const bool isThere = noun.particle == "で" || // and no ホテルに着く
                         (noun.particle == "に" &&
                          isOneOf(clause.predicate.base, {"泊まる", "泊る", "宿泊", "勤める", "就職", "寄る",
                                                          "立ち寄る", "滞在", "住む", "勤務"}));
    if (isThere && !noun.time && noun.behind.empty() && isAny(anyPlaces, lemma) && tellsStory(clause))
        mentionAsNew(noun);
}

} // namespace translation::je
