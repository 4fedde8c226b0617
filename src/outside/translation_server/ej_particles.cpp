// The particle behind a noun that has a preposition before it in English, as verb and noun want it.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <span>

namespace translation::ej {

namespace {

const std::string noVerb;

// A preposition with its noun, and the verb that both belong to.
struct Joined
{
    const std::string& lemma; // the preposition's
    const NounPhrase& noun;
    const EnglishWord* verb;              // may be null
    const std::string& act;               // the verb's lemma
    Text text;                            // the noun's
    std::string last;                     // "date" of "effective date"
    const EnglishWord &next, &ending;     // the first and the last word of the noun
    std::span<const EnglishWord> earlier; // all words before it

    bool isCountedTime() const { return noun.time && noun.counted; }
    bool isPoint() const // in time
    {
        return noun.time || isOneOf(last, {"end", "beginning", "start", "half", "quarter"}) ||
               (noun.definite && isOneOf(last, {"date", "deadline"})) ||
               (lemma == "on" &&
                isOneOf(last, {"weekday", "weekend", "holiday", "birthday", "anniversary", "day off"}) &&
                (ending.form == EnglishForm::S || next.tag == Tag::Determiner)); // "on public holidays"
    }
    bool isOfKind(std::initializer_list<std::string_view> kinds) const
    {
        return std::ranges::any_of(kinds, [&](std::string_view kind) {
            return isOf(ending, kind) || (verb && verb->senses && verb->senses->isOf(noun.head, kind));
        });
    }
    bool saysBefore(std::initializer_list<std::string_view> lemmas) const
    {
        return std::ranges::any_of(earlier,
                                   [&](const EnglishWord& word) { return isOneOf(word.lemma, lemmas); });
    }
};

// What goes before the verb's own particles.
std::optional<Text> fixedParticle(const Joined& phrase)
{
    const auto& [lemma, noun, verb, act, text, last, next, ending, earlier] = phrase;
    if (lemma == "throughout" && (isOneOf(last, {"cycle", "process", "operation"}) ||
                                  phrase.isOfKind({"Event", "Show", "Trip", "Exam", "Meal", "Contest"})))
        return u"の間ずっと"; // "shook throughout the spin cycle"
    if (lemma == "from" && noun.time && !noun.counted && act == "pick up")
        return u"から"; // "pick it up at the post office from 2 p.m."
    if (lemma == "at the end of" && (text.ends_with(u'月') || text.ends_with(u'年')))
        return u"末に"; // "at the end of every month"
    if (lemma == "at the end of" && !noun.time &&
        phrase.isOfKind({"Container", "Road", "Furniture", "Room", "Tool", "Part", "Bag"}))
        return u"の端に"; // "make a cut at the end of the packet"
    if (act == "work" && lemma == "on" && isAmong(Words::Place, noun.head))
        return u"で"; // "contractors working on the site"
    if (act == "work" && lemma == "on" && noun.head.ends_with("holiday"))
        return u"に";
    if (lemma == "by" && isAmong(Words::ChangingByAmount, act) && !text.empty() &&
        std::ranges::all_of(text, [](char16_t c) { return isNumeral(c) || c == u',' || c == u'万'; }))
        return Text(); // "fell by 12,000"
    if (isOneOf(lemma, {"below", "under", "above"}) &&
        isOneOf(act, {"keep", "maintain", "cool", "fall", "drop"}) && !text.empty() && isDigit(text.front()))
        return lemma == "above" ? u"を超える状態に" : u"未満に"; // "keep the temperature below 30 °C"
    if (lemma == "below" && !noun.head.empty() && !text.empty() && isDigit(text.front()))
        return u"未満で"; // "charged below 0 °C"
    if (lemma == "in" && phrase.isOfKind({"Clothes"}) && isAmong(Words::ShowingOneself, act))
        return u"姿で"; // "came to the door in her dressing gown"
    if (lemma == "for" && !noun.time && !earlier.empty() && (noun.counted || next.tag == Tag::Number) &&
        isOneOf(earlier.back().lemma, {"enough", "sufficient"})) // "is enough for two rooms"
        return u"に";
    if (lemma == "for" && noun.time && phrase.saysBefore({"enough", "sufficient"}) && noun.counted)
        return Text();
    if (lemma == "for" && noun.time && text.ends_with(u"のみ")) // "for one day only"
        return Text();
    if (lemma == "in" && isOneOf(last, {"euro", "dollar", "yen", "pencil", "pen", "ink", "capital letters",
                                        "block letters", "kilogram", "centimeter"}))
        return u"で"; // "enter the amount in euros"
    if (lemma == "around" && last == "corner")
        return u"を曲がった所に";
    if (isOneOf(lemma, {"over", "on", "at"}) && isOneOf(last, {"heat", "flame"}))
        return u"で"; // "fry it over low heat"
    if (lemma == "to" && !noun.person &&
        (act.starts_with("take the ") || act.starts_with("take a ") ||
         (act == "take" && phrase.saysBefore({"escalator", "elevator", "lift", "cable car"}))))
        return u"まで"; // "take the elevator to the third floor"
    const std::string_view move = std::string_view(act).substr(0, act.find(' '));
    const bool isOnWay = // "swam across the lake to the island", "walked up the hill to the castle"
        isOneOf(std::string(move), {"walk", "run", "swim", "drive", "climb", "ride", "cycle", "march", "go",
                                    "sail", "crawl", "jog"}) &&
        (isOneOf(std::string(lastWord(act)), {"up", "down", "across", "along", "through"}) ||
         phrase.saysBefore({"across", "along", "through", "up", "down"}));
    if (lemma == "to" && !noun.person && !noun.time && verb && isOnWay)
        return u"まで";
    if (lemma == "for" && act.starts_with("look around") && !noun.time)
        return u"を探して"; // "looked around the room for her glasses"
    if (lemma == "in the middle of" && text.ends_with(u'月'))
        return u"半ばに"; // "in the middle of May"
    if (lemma == "in the middle of" && phrase.isOfKind({"Meal", "Event", "Show", "Call", "Exam", "Contest"}))
        return u"の最中に"; // "in the middle of dinner"
    if (lemma == "to" && !noun.person && isOneOf(last, {"height", "depth"}) && act != "adjust")
        return u"まで"; // "fenced to a height of 1.2 m"
    if (lemma == "by" && last == "half" && verb && isAmong(Words::ChangingByAmount, act))
        return Text(); // "rose by more than half"
    if (lemma == "for" && noun.time && !noun.counted && text.find(u"時") != Text::npos &&
        text.find(u"時間") == Text::npos && isOneOf(act, {"reserve", "book", "schedule", "plan"}))
        return u"に"; // "is reserved for 7:30 p.m."
    if (lemma == "after" && text.ends_with(u"ごとに"))
        return Text(); // "after every two hours"
    if (lemma == "under" && last == "water")
        return u"で"; // "rinse it under running water"
    if (lemma == "in" && isOneOf(last, {"condition", "state", "order"}) && isOneOf(act, {"keep", "maintain"}))
        return u"に"; // "keep the premises in good condition"
    if (lemma == "from" && verb &&
        !isOneOf(act, {"protect", "shield", "guard", "insulate", "keep", "keep away", "save"}) &&
        isOneOf(last, {"cold", "heat", "fear", "hunger", "pain", "exhaustion", "excitement", "thirst"}))
        return u"で"; // "shaking from the cold"
    if (lemma == "with" && act == "leave" && noun.person && !earlier.empty() && &earlier.back() == verb)
        return u"と一緒に"; // "left with her brother", but "left the key with him"
    if (lemma == "about" && noun.person &&
        isOneOf(act, {"think", "worry", "dream", "know", "care", "forget"}))
        return u"のことを"; // "thinks about her"
    if (lemma == "with" && isOneOf(last, {"cable", "cord", "wire"}))
        return u"で"; // "connected to the router with a cable"
    return {};
}

std::optional<Text> particleOfTime(const Joined& phrase)
{
    const auto& [lemma, noun, verb, act, text, last, next, ending, earlier] = phrase;
    const bool isSpan = text.starts_with(u"過去") || text.starts_with(u"今後"); // "during the past two years"
    if (isSpan && phrase.isCountedTime() && isOneOf(lemma, {"in", "over", "during", "within", "for"}))
        return lemma == "for" ? u"" : lemma == "over" ? u"で" : lemma == "within" ? u"以内に" : u"に";
    if (lemma == "for" && isOneOf(next.lemma, {"each", "every"})) // "for each week"
        return u"ごとに";
    if (isOneOf(lemma, {"on", "upon"}) && isAmong(Words::Event, noun.head) &&
        !(last == "receipt" && next.tag == Tag::Determiner)) // "is on the receipt"
        return u"時に";                                      // 配達時に
    if (text.ends_with(u"離れて") || text.ends_with(u"遅れて") ||
        (lemma == "from" && text.ends_with(u"まで")))
        return Text(); // "from Monday to Thursday" is one phrase
    if (lemma == "over" && isOneOf(last, {"christmas", "easter", "weekend", "summer", "winter"}))
        return u"の間に"; // "over Easter"
    if (noun.time && isOneOf(lemma, {"over", "throughout"}))
        return u"にわたって";
    return {};
}

// "in two weeks": 2週間後に, "wrote it in two weeks": 2週間で
Text particleOfDuration(const Joined& phrase)
{
    const bool isProcess = // "heats the milk in three minutes"
        phrase.verb->form == EnglishForm::S &&
        isOneOf(phrase.act,
                {"heat", "cook", "boil", "charge", "recharge", "dry", "bake", "print", "clean", "scan"});
    const bool wasDone = // "learned to drive in three months"
        phrase.verb->form == EnglishForm::Base &&
        std::ranges::any_of(phrase.earlier, [&](const EnglishWord& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Past &&
                   isOneOf(word.lemma, {"learn", "manage", "try"});
        });
    const bool isDone = wasDone || phrase.verb->form == EnglishForm::Past || // "promoted twice in one year"
                        (phrase.verb->form == EnglishForm::Participle && !phrase.saysBefore({"will"})) ||
                        (phrase.act == "be" && !phrase.saysBefore({"will"})) || isProcess ||
                        phrase.saysBefore({"can", "could", "have"});
    if (phrase.saysBefore({"will"}) && phrase.saysBefore({"not"}) && phrase.act != "be")
        return u"で";    // "You won't see them all in a week"
    const bool isLimit = // "no more than four tablets in 24 hours"
        phrase.saysBefore({"more than", "no more than", "up to", "than"});
    if (phrase.saysBefore({"not", "never"}) && phrase.saysBefore({"have"}))
        return {};                                      // "haven't had a day off in three weeks"
    const bool isLess = phrase.text.ends_with(u"未満"); // "most people do it in less than ten minutes"
    return isLimit && !isLess ? u"以内に" : isDone || isLess ? u"で" : u"後に";
}

// "in", "on", "at"
std::optional<Text> particleOfPlace(const Joined& phrase)
{
    const auto& [lemma, noun, verb, act, text, last, next, ending, earlier] = phrase;
    if (lemma == "in" && phrase.isCountedTime() && verb)
        return particleOfDuration(phrase);
    const bool isAhead = // "The next train is in half an hour"
        !verb && !earlier.empty() && earlier.back().tag == Tag::Be &&
        earlier.back().form != EnglishForm::Past;
    if (lemma == "in" && phrase.isCountedTime() && (isAhead || phrase.saysBefore({"will"})))
        return u"後に"; // "will be ready in two weeks"
    if (lemma == "on" && noun.definite && phrase.isOfKind({"PublicTransport"}) &&
        isOneOf(act, {"arrive", "travel", "return"}))
        return u"で"; // "arrives on the five o'clock train"
    if (lemma == "in" && isOneOf(act, {"show", "exhibit", "present", "display"}) &&
        phrase.isOfKind({"Building", "Facility", "Room", "Region", "School", "Shop"}))
        return u"で"; // "will show their paintings in the town hall"
    if (lemma == "in" && text.ends_with(u"年代"))
        return u"に";
    if (lemma == "in" && isAmong(Words::Shape, noun.head)) // "is displayed in red"
        return u"で";
    const bool isHeldThere = // "had a picnic on the grass"
        phrase.saysBefore({"picnic", "party", "lunch", "dinner", "breakfast", "barbecue", "meeting",
                           "argument", "fight", "conversation", "accident"});
    if (verb && verb->lemma == "have" && isHeldThere && !noun.time)
        return u"で";
    if (verb && verb->tag == Tag::Have && lemma != "at") // "has enough space on the disk"
        return u"に";
    if (lemma == "in" && noun.head == "direction") // "turn it in the direction of the arrow"
        return u"に";
    if (lemma == "at" && act == "show" && verb &&
        isAmong(Words::Counter, last)) // "show it at the front desk"
        return u"で";
    const bool isRested = // "rest your arms on the table", but "rest on the sofa"
        act == "rest" && lemma == "on" && !earlier.empty() && earlier.back().tag == Tag::Noun;
    if (phrase.isPoint() || isRested || (verb && isAmong(Words::BeingSomewhere, act)))
        return u"に";
    return {};
}

std::optional<Text> particleOfBy(const Joined& phrase)
{
    const auto& [lemma, noun, verb, act, text, last, next, ending, earlier] = phrase;
    if (isOneOf(act, {"leave", "enter", "come in", "go out", "get out", "exit", "go in"}) &&
        !earlier.empty() &&
        (isOneOf(last, {"exit", "stairs", "staircase"}) ||
         &earlier.back() == verb) && // but "leave your shoes by the door"
        isOneOf(last, {"exit", "door", "gate", "entrance", "window", "stairs", "staircase"}))
        return u"から"; // "leave by the nearest exit"
    if (!noun.person && !isAmong(Words::Party, noun.head) && next.tag == Tag::Determiner &&
        isOneOf(act, {"lift", "hold", "carry", "pull", "drag", "pick up", "grab", "lift up"}))
        return u"をつかんで"; // "lift it by the handle"
    if (isOneOf(last, {"point", "goal", "vote", "run", "length", "shot", "stroke", "second", "minute"}) &&
        isOneOf(act, {"win", "lose", "lead", "beat", "defeat"}))
        return u"差で"; // "won by three points"
    const bool isCompared = std::ranges::any_of(earlier, [](const EnglishWord& word) {
        return word.tag == Tag::Adjective && word.form == EnglishForm::Comparative;
    });
    if (noun.counted && !noun.time && !verb && isCompared) // "taller than me by two centimeters"
        return Text();
    if (noun.time && act == "miss" && !text.empty() && isNumeral(text.front()))
        return u"差で";                                   // "missed the train by a minute"
    if (phrase.isCountedTime() && !text.ends_with(u'時')) // "late by two days"
        return Text();
    const bool isAgent = // "blocked by a fallen tree", but "was parked by the gate"
        verb && verb->tag == Tag::Participle &&
        !isOneOf(act, {"park", "leave", "put", "place", "store", "build", "find", "see", "seat", "locate",
                       "sit", "situate", "hold", "keep", "meet", "stand", "hang", "plant", "live"});
    if (next.tag == Tag::Determiner && isAmong(Words::Spot, last) && !isAgent)
        return !verb || isAmong(Words::BeingSomewhere, act) ? u"のそばに"
                                                            : u"のそばで"; // "sat by the window"
    if (next.tag == Tag::Determiner && !noun.person && !noun.time && !noun.counted && verb &&
        isOneOf(act, {"wait", "stand", "sit", "meet", "gather", "stop", "lie", "sleep", "camp"}))
        return u"のそばで"; // "wait for me by the bikes"
    const bool isBare = ending.tag == Tag::Noun && next.tag != Tag::Determiner;
    if (isBare && isAmong(Words::Transport, noun.head))
        return u"で"; // "by train"
    if (text.ends_with(u'%') || text.ends_with(u"%超") || text.ends_with(u"%以上") ||
        (noun.counted && verb && // "grew by 4 percent", "cools the room by ten degrees"
         (isAmong(Words::ChangingByAmount, act) || isOneOf(last, {"degree", "point"}))))
        return Text();
    if (phrase.isPoint())
        return u"までに";
    return {};
}

std::optional<Text> particleOfWith(const Joined& phrase)
{
    const auto& [lemma, noun, verb, act, text, last, next, ending, earlier] = phrase;
    if (noun.head.ends_with("waste")) // "thrown away with household waste"
        return u"と一緒に";
    if (isOneOf(act, {"check", "confirm"}) && isAmong(Words::Party, noun.head))
        return u"に"; // "check with the legal department"
    const bool isMeans =
        !noun.person && // "connect it with a cable", "work with the machine"
        (act == "work" || isOneOf(last, {"cable", "cord", "wire", "hose", "adapter", "screw", "strap", "clip",
                                         "bolt", "bracket", "tape", "glue", "magnet", "nail", "rope"}));
    if (noun.person && isOneOf(act, {"stay", "wait", "remain", "sit", "sleep", "travel", "keep", "come",
                                     "come along", "go", "live"}))
        return u"と一緒に";
    const bool isMove = isOneOf(act, {"come", "come back", "come home", "come in", "come out", "go home",
                                      "go back", "return", "arrive", "leave", "appear", "walk in", "get home",
                                      "get back", "turn up", "show up", "run away", "wait", "stand"});
    if (isMove && isOf(ending, "Animal"))
        return u"を連れて"; // "came home with a puppy"
    if (isMove && phrase.isOfKind({"Food",     "Drink",      "Bag",   "Container",   "Document", "Mail",
                                   "Money",    "Tool",       "Toy",   "Product",     "Clothes",  "Belongings",
                                   "Plant",    "Medicine",   "Key",   "Dishes",      "Meal",     "Accessory",
                                   "Readable", "Instrument", "Phone", "Information", "Picture",  "Prize"}))
        return u"を持って"; // "came back with two cups of coffee"
    if (isOf(ending, "Animal") && !noun.pronoun && last != "mouse")
        return u"と一緒に"; // "is in the garden with the dog"
    if (noun.person || (verb && !isMeans && isAmong(Words::DoneWithSomebody, act)))
        return u"と";
    if (phrase.isOfKind({"Food"}) && isOneOf(act, {"have", "eat", "order", "take", "drink"}))
        return u"と一緒に";             // "had chicken with vegetables"
    if (verb && verb->tag == Tag::Have) // "a problem with the delivery"
        return u"に";
    return {};
}

std::optional<Text> particleOfFor(const Joined& phrase)
{
    const auto& [lemma, noun, verb, act, text, last, next, ending, earlier] = phrase;
    if (isOneOf(act, {"go", "go out", "come", "come over", "stop", "stay", "take out", "invite", "meet"}) &&
        isOneOf(last, {"walk", "run", "swim", "drive", "ride", "jog", "stroll", "meal", "drink", "coffee",
                       "picnic", "hike"}))
        return u"に"; // "go out for a walk"
    if (isOneOf(act, {"go", "go out", "come", "come over", "stop", "stay", "meet"}) && !noun.person &&
        phrase.isOfKind({"Drink", "Food"}))
        return phrase.isOfKind({"Drink"}) ? u"を飲みに" : u"を食べに"; // "went for a beer"
    if (!verb && earlier.empty() && isOneOf(next.lemma, {"a", "an"}) && !noun.time && !noun.person &&
        !noun.counted && phrase.isOfKind({"Region", "Animal", "Building", "Shop", "Car"}))
        return u"にしては"; // "For a small town, it has a lot of restaurants"
    if (!verb && noun.time && !noun.counted && !earlier.empty() && earlier.back().tag == Tag::Adjective &&
        earlier.back().lemma != "enough" && // but "was ill for a week"
        !isOneOf(last, {"second", "minute", "moment", "while", "hour", "day", "night", "week", "month",
                        "year", "decade", "century"}))
        return u"にしては";                          // "quite warm for November"
    if (noun.counted && !noun.time && act == "last") // "for 2,000 pages"
        return Text();
    if (noun.counted &&
        isOneOf(last, {"mile", "kilometer", "kilometre", "meter", "metre", "km", "m", "block", "yard",
                       "dark-night"}) &&
        verb)
        return Text(); // "follow the road for two miles"
    const bool isPrice = text.find(u"ユーロ") != Text::npos || text.find(u"ドル") != Text::npos;
    if (verb && isPrice && text.find(u"あたり") != Text::npos)
        return u"で"; // "can be hired for 12 euros a day"
    if ((verb || (!earlier.empty() && isOneOf(next.lemma, {"a", "an"}))) && !noun.time &&
        isOneOf(last, {"fee", "charge", "price", "surcharge", "deposit"}))
        return u"で";                          // "can be rented for a small fee"
    if (!verb && noun.person && !noun.pronoun) // "mandatory for all employees"
        return u"にとって";
    if (!verb && noun.pronoun && !earlier.empty() && // "This is hard for us"
        isOneOf(earlier.back().lemma,
                {"hard", "difficult", "easy", "important", "impossible", "new", "useful", "strange",
                 "necessary", "convenient", "dangerous", "painful", "special", "interesting", "harmful",
                 "expensive", "helpful", "tough", "essential"}))
        return u"にとって";
    if (act == "work" && isAmong(Words::Party, noun.head))
        return u"で"; // "works for our company"
    if ((verb || earlier.empty()) && act != "set" &&
        isOneOf(last, {"birthday", "anniversary", "christmas", "breakfast", "lunch", "dinner", "supper",
                       "dessert"}))
        return u"に"; // "made a cake for her birthday"
    if (!noun.time)
        return {};
    if (!noun.counted && noun.head != "day" &&
        (text.ends_with(u"四半期") || text.ends_with(u"曜日") || text.ends_with(u"午後") ||
         text.ends_with(u"午前") || text.ends_with(u'朝') || text.ends_with(u"夕方") ||
         text.ends_with(u'夜') || text.ends_with(u'晩') || text.ends_with(u"週末")))
        return u"に"; // "reschedule the call for Monday afternoon"
    if (!noun.counted && noun.head == "day" && text.find(u'月') != Text::npos && text.ends_with(u'日'))
        return u"に"; // "is scheduled for June 12"
    const bool isClock =
        text.ends_with(u'時') || (!noun.counted && text.ends_with(u'分') && text.find(u'時') != Text::npos);
    if (isClock) // "a table for eight o'clock", "the alarm for half past five"
        return u"に";
    if (isOneOf(last, {"tomorrow", "today", "tonight"}) && !noun.counted) // "a costume for tomorrow"
        return isOneOf(act, {"schedule", "plan", "book", "reserve", "expect", "forecast"}) ? u"に"
                                                                                           : u"のために";
    const bool isMonth = text.ends_with(u'月') && !text.ends_with(u"か月");
    const bool isWeek = text.ends_with(u"来週") || text.ends_with(u"今週") || text.ends_with(u"先週");
    return isMonth || isWeek ? u"に" // "the invoice for March"
           : text.ends_with(u'間') || text.ends_with(u'泊') || text.ends_with(u"以上") ||
                   text.ends_with(u"未満") || text.ends_with(u"超えて")
               ? u""
           : text.ends_with(u'超')                                       ? u"にわたって"
           : noun.counted || text.starts_with(u'数') || isDigit(text[0]) ? u"間"
                                                                         : u"の間"; // "for the winter"
}

std::optional<Text> particleOfAfter(const Joined& phrase)
{
    if (phrase.noun.definite && // "turn left after the church"
        isOneOf(phrase.last,
                {"church", "bridge",   "bank",    "corner",       "station", "crossing",   "tunnel",
                 "gate",   "light",    "counter", "intersection", "school",  "park",       "hospital",
                 "bend",   "building", "house",   "store",        "shop",    "roundabout", "sign"}))
        return phrase.verb || phrase.earlier.size() < 2 ? u"を過ぎて" : u"の先の"; // "After the bridge, …"
    if (isOneOf(phrase.next.lemma, {"each", "every"}) && !phrase.noun.time)        // "after every use"
        return u"のたびに";
    if (phrase.text.ends_with(u"ごとに")) // "after every eight hours"
        return Text();
    if (phrase.noun.time && isOneOf(phrase.next.lemma, {"a", "an"}) && !phrase.text.empty() &&
        phrase.text.front() == u'1') // "after a day"
        return u"後に";
    if (phrase.noun.counted && phrase.last == "year" && // "We are closing our shop after 40 years"
        isOneOf(phrase.act, {"close", "leave", "retire", "quit", "resign", "give up", "separate", "sell"}))
        return u"を経て";
    if (phrase.noun.counted) // "after ten minutes", but "after eight o'clock"
        return phrase.text.ends_with(u'時') ? u"以降に" : u"後に";
    return {};
}

std::optional<Text> particleOfOthers(const Joined& phrase)
{
    const auto& [lemma, noun, verb, act, text, last, next, ending, earlier] = phrase;
    if (lemma == "under" && text.ends_with(u'歳'))
        return u"未満で";
    if (isOneOf(lemma, {"above", "below"}) && noun.counted && isOneOf(last, {"meter", "m", "foot"}))
        return lemma == "above" ? u"より高い所で" : u"より低い所で"; // "compulsory above 800 meters"
    const bool isMove = isOneOf(std::string(act.substr(0, act.find(' '))),
                                {"roll", "crawl", "fall", "drop", "slip", "slide", "disappear", "hide",
                                 "climb", "jump", "get", "run", "creep", "vanish", "dive"});
    if (isMove && isOneOf(lemma, {"under", "behind", "beneath", "underneath", "between"}) && !noun.counted)
        return lemma == "behind" ? u"の後ろに" : lemma == "between" ? u"の間に" : u"の下に";
    if (lemma == "to" && noun.time && isOneOf(act, {"extend", "prolong"})) // "extended to April 30"
        return u"まで";
    if (lemma == "through" &&
        isOneOf(act, {"flow", "pass", "run", "travel", "go", "walk", "drive", "lead"}) && !noun.person)
        return u"を通って";
    if (lemma == "within" && !noun.counted && !noun.time) // "is within range"
        return u"内に";
    if (lemma == "over" && isOneOf(last, {"holiday", "holidays", "weekend", "christmas", "summer", "winter",
                                          "break", "vacation", "easter"}))
        return u"の間に"; // "put on weight over the holidays"
    if (lemma == "over" && isOneOf(noun.head, {"lunch", "dinner", "breakfast", "coffee", "tea"}) && verb)
        return isOneOf(noun.head, {"coffee", "tea"}) ? u"を飲みながら" : u"を取りながら"; // "talk over lunch"
    if (lemma == "under" && noun.head.ends_with("name")) // "save it under a new name"
        return u"で";
    if (lemma == "over" && isOneOf(last, {"holiday", "holidays", "vacation", "weekend", "summer", "winter",
                                          "christmas", "break", "new year"}))
        return u"の間に";                                                      // "over the holidays"
    if (lemma == "above" && isOneOf(last, {"mark", "line", "level", "limit"})) // "filled above the mark"
        return u"を超えて";
    if (lemma == "in the presence of" && noun.person) // "signed in the presence of two witnesses"
        return u"の立ち会いの下で";
    if (lemma == "following")
        return isOneOf(noun.head, {"complaint", "request", "inquiry", "audit", "conversation", "meeting",
                                   "decision", "announcement", "call", "letter", "order", "report"})
                   ? u"を受けて"
                   : u"の後に";
    if (lemma == "before" && noun.time && text.ends_with(u'末')) // "before the end of April"
        return u"までに";
    if (lemma == "of")
        return verb ? u"から" : u"の"; // "consists of"
    return {};
}

std::optional<Text> particleOfPreposition(const Joined& phrase)
{
    if (isOneOf(phrase.lemma, {"in", "on", "at"}))
        return particleOfPlace(phrase);
    return phrase.lemma == "by"      ? particleOfBy(phrase)
           : phrase.lemma == "with"  ? particleOfWith(phrase)
           : phrase.lemma == "for"   ? particleOfFor(phrase)
           : phrase.lemma == "after" ? particleOfAfter(phrase)
                                     : particleOfOthers(phrase);
}

// Japanese that ends with a particle of place or way needs の before a noun.
Text beforeNoun(Text text)
{
    if (text.ends_with(u'に') && text.size() > 2) // の際に: の際の
        text.pop_back();
    return text.ends_with(u'の') || text.ends_with(u'る') || text.ends_with(u'た') ? text : text + u"の";
}

const dictionary::Entry* usersEntry(const EnglishWord& word, WordClass wordClass)
{
    const auto own = std::ranges::find_if(word.choices, [&](const Choice& choice) {
        return choice.dictionary != 1 && choice.entry.wordClass == wordClass;
    });
    return own == word.choices.end() ? nullptr : &own->entry;
}

} // namespace

Text usersPreposition(const EnglishWord& word, PrepositionUse use)
{
    const dictionary::Entry* own = usersEntry(word, WordClass::Preposition);
    if (!own)
        return {};
    const Text text = platform::fromUtf8(own->translation);
    return use == OfNoun ? beforeNoun(text) : text;
}

Text usersConjunction(const EnglishWord& word)
{
    const dictionary::Entry* own = usersEntry(word, WordClass::Conjunction);
    return own ? platform::fromUtf8(own->translation) : Text();
}

Text Grammar::particleFor(const EnglishWord& joint, PrepositionUse use, const NounPhrase& noun,
                          const EnglishWord* verb) const
{
    const std::string& lemma = joint.lemma;
    if (Text own = usersPreposition(joint, use); !own.empty())
        return own;
    if (lemma == "to" && beside(joint, -1).lemma == "all the way" && !hasWording("to", use, style))
        return use == OfNoun ? u"までの" : u"まで"; // "walked all the way to the station"
    if (std::optional<Text> particle = businessParticle(lemma, noun, verb))
        return *particle;
    const Joined phrase{lemma,
                        noun,
                        verb,
                        verb ? verb->lemma : noVerb,
                        noun.pieces.text(),
                        std::string(lastWord(noun.head)),
                        beside(joint, 1),
                        earlier(1),
                        {words.data(), &joint}};
    if (std::optional<Text> particle = fixedParticle(phrase))
        return *particle;
    if (const VerbFrame* frame =
            verb && (!noun.time || lemma == "of") ? frameOf(verb->lemma, lemma) : nullptr)
        return Text(frame->phrase);
    if (std::optional<Text> particle = particleOfTime(phrase))
        return *particle;
    if (Text basis = basisParticle(lemma, phrase.last); !basis.empty())
        return basis;
    if (std::optional<Text> particle = particleOfPreposition(phrase))
        return use == OfNoun && particle->starts_with(u"のそば") ? u"のそばの" : *particle;
    Text usual = preposition(lemma, use, style);
    if (verb && isAmong(Words::BeingSomewhere, verb->lemma) && usual.ends_with(u"で") &&
        !isOneOf(lemma, {"via", "with", "by"}) && !usual.ends_with(u"まで")) // "put it under the tap"
        usual.back() = u'に';
    return usual;
}

} // namespace translation::ej
