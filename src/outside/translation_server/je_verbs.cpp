// English verb phrases, nouns with their articles, and prepositions.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_relations.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>

namespace translation::je {

namespace {

Text wide(std::string_view ascii)
{
    return platform::fromUtf8(ascii);
}

// Hepburn, without marks for long vowels; other characters stay.
Text romanized(const Text& kana, bool isName)
{
    static const std::unordered_map<char16_t, const char*> syllables = {
        {u'あ', "a"},  {u'い', "i"},  {u'う', "u"},  {u'え', "e"},  {u'お', "o"},   {u'か', "ka"},
        {u'き', "ki"}, {u'く', "ku"}, {u'け', "ke"}, {u'こ', "ko"}, {u'さ', "sa"},  {u'し', "shi"},
        {u'す', "su"}, {u'せ', "se"}, {u'そ', "so"}, {u'た', "ta"}, {u'ち', "chi"}, {u'つ', "tsu"},
        {u'て', "te"}, {u'と', "to"}, {u'な', "na"}, {u'に', "ni"}, {u'ぬ', "nu"},  {u'ね', "ne"},
        {u'の', "no"}, {u'は', "ha"}, {u'ひ', "hi"}, {u'ふ', "fu"}, {u'へ', "he"},  {u'ほ', "ho"},
        {u'ま', "ma"}, {u'み', "mi"}, {u'む', "mu"}, {u'め', "me"}, {u'も', "mo"},  {u'や', "ya"},
        {u'ゆ', "yu"}, {u'よ', "yo"}, {u'ら', "ra"}, {u'り', "ri"}, {u'る', "ru"},  {u'れ', "re"},
        {u'ろ', "ro"}, {u'わ', "wa"}, {u'を', "o"},  {u'ん', "n"},  {u'が', "ga"},  {u'ぎ', "gi"},
        {u'ぐ', "gu"}, {u'げ', "ge"}, {u'ご', "go"}, {u'ざ', "za"}, {u'じ', "ji"},  {u'ず', "zu"},
        {u'ぜ', "ze"}, {u'ぞ', "zo"}, {u'だ', "da"}, {u'ぢ', "ji"}, {u'づ', "zu"},  {u'で', "de"},
        {u'ど', "do"}, {u'ば', "ba"}, {u'び', "bi"}, {u'ぶ', "bu"}, {u'べ', "be"},  {u'ぼ', "bo"},
        {u'ぱ', "pa"}, {u'ぴ', "pi"}, {u'ぷ', "pu"}, {u'ぺ', "pe"}, {u'ぽ', "po"},  {u'ゔ', "vu"},
        {u'ー', ""}};
    static const std::unordered_map<char16_t, const char*> small = {
        {u'ゃ', "ya"}, {u'ゅ', "yu"}, {u'ょ', "yo"}};
    static const std::unordered_map<char16_t, char> smallVowels = {
        {u'ぁ', 'a'}, {u'ぃ', 'i'}, {u'ぅ', 'u'}, {u'ぇ', 'e'}, {u'ぉ', 'o'}};
    std::string text;
    bool doubled = false;
    for (const char16_t written : kana) {
        const bool isKatakana = written >= u'ァ' && written <= u'ヴ';
        const char16_t c = isKatakana ? static_cast<char16_t>(written - (u'ア' - u'あ')) : written;
        if (c == u'っ') {
            doubled = true;
            continue;
        }
        if (const auto glide = small.find(c); glide != small.end() && text.ends_with('i')) {
            text.pop_back(); // き+ゃ is kya, し+ゃ is sha
            const bool soft = text.ends_with("sh") || text.ends_with("ch") || text.ends_with('j');
            text += glide->second + (soft ? 1 : 0);
            continue;
        }
        if (const auto vowel = smallVowels.find(c); vowel != smallVowels.end() && !text.empty()) {
            text.back() = vowel->second; // フ+ァ is fa
            continue;
        }
        const auto known = syllables.find(c);
        std::string syllable =
            known == syllables.end() ? platform::toUtf8(std::u16string(1, c)) : known->second;
        if (doubled && !syllable.empty())
            syllable.insert(0, 1, syllable[0]);
        doubled = false;
        text += syllable;
    }
    if (isName && !text.empty() && text[0] >= 'a' && text[0] <= 'z')
        text[0] = static_cast<char>(text[0] - 32);
    return platform::fromUtf8(text);
}

// "after a meal" for 食後
bool hasPreposition(std::string_view words)
{
    for (const std::string_view start :
         {"after ", "before ", "during ", "in ", "on ", "at ", "as ", "without ", "out of ", "under ", "by ",
          "for ", "within ", "inside ", "outside "})
        if (words.starts_with(start))
            return true;
    return false;
}

std::string beForm(bool past, Person person)
{
    if (past)
        return person == Person::Plural ? "were" : "was";
    return person == Person::First ? "am" : person == Person::Third ? "is" : "are";
}

// What a particle is before any verb and noun.
const std::unordered_map<std::string, std::string_view> prepositions = {{"へ", "to"},
                                                                        {"から", "from"},
                                                                        {"まで", "to"},
                                                                        {"と", "with"},
                                                                        {"より", "than"},
                                                                        {"について", "about"},
                                                                        {"に関して", "about"},
                                                                        {"によって", "by"},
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
                                                                        {"にかかわらず", "regardless of"},
                                                                        {"のある", "with"},
                                                                        {"の上、", "after"},
                                                                        {"分", "for"},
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
                                                                        {"の中", "in"},
                                                                        {"の近く", "near"},
                                                                        {"の隣", "next to"},
                                                                        {"の横", "beside"},
                                                                        {"の間", "between"},
                                                                        {"の外", "outside"},
                                                                        {"の後ろ", "behind"}};

// The verb with its helpers, from the last to the first: each tells the form of the one behind it.
class VerbChain
{
public:
    VerbChain(std::string verb, const Ending& ending, const Style& style)
        : verb(std::move(verb)), ending(ending), style(style)
    {
        addHelpers();
    }

    std::vector<std::string> inForm(ClauseForm form, Person person)
    {
        std::vector<std::string> first = firstWords(form, person);
        if (ending.just)
            first.insert(first[0] == verb || rest.empty() ? first.begin() : first.begin() + 1, "just");
        first.insert(first.end(), rest.begin(), rest.end());
        return first;
    }

private:
    void addHelpers()
    {
        if (ending.passive)
            wrap("be", EnglishForm::Participle);
        if (ending.perfect)
            wrap("have", EnglishForm::Participle);
        else if (ending.progressive && verb != "be" && style.progressive != 1)
            wrap(style.progressive == 2 ? "be" : "have",
                 style.progressive == 2 ? EnglishForm::Ing : EnglishForm::Participle);
        if (ending.easily)
            rest.push_back("easily");
        if (ending.tries)
            wrap("try", "to");
        if (ending.desire)
            wrap("want", "to");
        if (ending.planned && ending.passive) // a thing has no plans
            wrap("be", "scheduled to");
        else if (ending.planned)
            wrap("plan", "to");
        if (ending.expected)
            wrap("be", "expected to");
        if (ending.need)
            wrap("need", "to");
        if (ending.must && ending.past && !ending.negative) {
            wrap("have", "to");
            ending.must = ending.should = ending.may = ending.perhaps = ending.probably = ending.shall =
                ending.potential = ending.volitional = false;
        }
    }

    void wrap(std::string helper, EnglishForm formOfVerb)
    {
        rest.insert(rest.begin(), inflect(verb, WordClass::Verb, formOfVerb));
        verb = std::move(helper);
    }
    void wrap(std::string helper, std::string link) // "want" "to"
    {
        wrap(std::move(helper), EnglishForm::Base);
        rest.insert(rest.begin(), std::move(link));
    }

    std::string modal() const
    {
        return ending.must         ? "must"
               : ending.should     ? "should"
               : ending.may        ? "may"
               : ending.perhaps    ? "might"
               : ending.probably   ? "will probably"
               : ending.shall      ? "shall"
               : ending.potential  ? (ending.past ? "could" : "can")
               : ending.volitional ? (ending.question && ending.together ? "shall" : "will")
                                   : "";
    }

    std::string denied(const std::string& helper) const
    {
        if (!ending.negative)
            return helper;
        if (!style.shortNegations || isOneOf(helper, {"am", "may", "might"}))
            return helper + " not";
        return helper == "can" ? "can't" : helper == "will" ? "won't" : helper + "n't";
    }

    std::vector<std::string> firstWords(ClauseForm form, Person person) const
    {
        const bool isThird = person == Person::Third, isBe = verb == "be" || verb.starts_with("be ");
        const std::string helper = ending.past ? "did" : isThird ? "does" : "do";
        if (form == ClauseForm::Infinitive || form == ClauseForm::Gerund) {
            std::string first = form == ClauseForm::Infinitive
                                    ? "to " + verb
                                    : inflect(verb, WordClass::Verb, EnglishForm::Ing);
            return ending.negative ? std::vector<std::string>{"not", std::move(first)}
                                   : std::vector<std::string>{std::move(first)};
        }
        if (form == ClauseForm::Imperative) {
            const std::string whole = (ending.causative ? "let me " : "") + verb; // 撮らせてください
            return {(ending.negative ? (style.shortNegations ? "don't " : "do not ") : "") + whole};
        }
        if (const std::string helped = modal(); !helped.empty())
            return {denied(helped), verb};
        if (ending.perfect && verb == "have") {
            const std::string have = ending.past ? "had" : isThird ? "has" : "have";
            return {ending.negative && ending.ever ? have + " never" : denied(have)};
        }
        if (isBe)
            return {denied(beForm(ending.past, person)) + verb.substr(2)};
        if (ending.negative)
            return {denied(helper), verb};
        if (ending.question && form == ClauseForm::Finite && !ending.perfect) // "did you buy"
            return {helper, verb};
        return {ending.past ? inflect(verb, WordClass::Verb, EnglishForm::Past)
                : isThird   ? inflect(verb, WordClass::Verb, EnglishForm::S)
                            : verb};
    }

    std::string verb;
    Ending ending;
    const Style& style;
    std::vector<std::string> rest;
};

} // namespace

English Grammar::textOf(const JapaneseWord& word) const
{
    if (word.part == Part::Fixed) {
        English result;
        for (const Piece& piece : word.fixed.list)
            result.pieces.add(piece.text, piece.word);
        return result;
    }
    const std::string lemma = lemmaOf(word);
    const bool isFamilyName = word.name && !word.reading.empty() && word.reading != word.surface; // 鈴木
    const Text original =
        style.romanizeUnknown || isFamilyName ? romanized(word.reading, word.name) : word.surface;
    const English text(lemma.empty() ? original : wide(lemma), word.number);
    return word.most ? superlative(text) : text;
}

English Grammar::verbPhrase(const JapaneseWord& predicate, Ending ending, Person person, ClauseForm form,
                            const English& complement) const
{
    const bool isBe = !complement.empty() || predicate.part != Part::Verb;
    std::string verb = isBe ? "be" : lemmaOf(predicate);
    if (verb.empty())
        verb = platform::toUtf8(predicate.surface);
    if (verb == "can") {
        verb = "do";
        ending.potential = true;
    }
    English phrase;
    for (const std::string& part : VerbChain(std::move(verb), ending, style).inForm(form, person))
        phrase.say(wide(part), predicate.number);
    return phrase.say(complement);
}

namespace {

// "charging", but "building"
bool isAction(std::string_view noun)
{
    return noun.ends_with("ing") && noun.find(' ') == std::string_view::npos &&
           !isOneOf(noun, {"building", "meeting", "setting", "warning", "painting", "drawing",   "wiring",
                           "ceiling",  "ring",    "string",  "spring",  "thing",    "wing",      "king",
                           "evening",  "morning", "coating", "opening", "bearing",  "recording", "heading",
                           "rating",   "filing",  "reading", "covering"});
}

} // namespace

Person Grammar::personOf(const Nominal& subject) const
{
    const std::string head = subject.head ? lemmaOf(*subject.head) : std::string();
    if (head == "I")
        return Person::First;
    // "prices", "materials", but "news" and "status"
    const bool isPluralWord = head.ends_with('s') && !head.ends_with("ss") && !head.ends_with("us") &&
                              !head.ends_with("is") && !isOneOf(head, {"news", "gas"});
    if (subject.plural || isPluralWord ||
        isOneOf(head,
                {"we", "you", "they", "these", "those", "people", "police", "children", "men", "women"}))
        return Person::Plural;
    return Person::Third;
}

English Grammar::article(const Nominal& noun, bool indefinite) const
{
    if (noun.head && hasPreposition(lemmaOf(*noun.head)))
        return {};
    const bool isTime = noun.time && (noun.behind.empty() || !isOneOf(lemmaOf(*noun.head), {"time", "day"}));
    if (noun.determined || noun.bare || noun.plural || isTime || !noun.head || noun.head->pronoun ||
        noun.head->name || noun.head->part == Part::Fixed || style.fewerArticles ||
        noun.head->choices.empty())
        return {};
    const std::string head = lemmaOf(*noun.head);
    if (isOneOf(noun.head->base, {"父", "母", "兄", "弟", "姉", "妹", "祖父", "祖母", "妻", "夫", "息子",
                                  "娘", "両親", "家族"}) &&
        noun.behind.empty() && !indefinite)
        return {owner, noun.head->number}; // "母" is one's own mother
    if (noun.yours && noun.behind.empty())
        return {u"your", noun.head->number};
    const Text quality = noun.before.pieces.text();
    indefinite = indefinite && !quality.starts_with(u"most ") && !quality.ends_with(u"est");
    if (head.starts_with("this ") || head.starts_with("the ") || head.starts_with("your ") ||
        head.starts_with("our ")) // 本メール
        return {};
    // Plurals, names and what cannot be counted
    if (head.empty() || (head[0] >= 'A' && head[0] <= 'Z') ||
        (head.ends_with('s') && !head.ends_with("ss")) ||
        isOneOf(head, {"people", "everyone", "something", "nothing", "today", "tomorrow", "yesterday"}))
        return {};
    if (isAction(head) && noun.behind.empty()) // "during charging"
        return {};
    const bool countless =
        isOneOf(head, {"information", "water",   "software", "money",     "music",    "work",       "time",
                       "rain",        "weather", "news",     "knowledge", "research", "equipment",  "advice",
                       "data",        "food",    "tea",      "coffee",    "traffic",  "electricity"});
    if (!indefinite)
        return {u"the"};
    if (countless)
        return {};
    if (noun.head->part == Part::Number)
        return {};
    const Text next = noun.before.empty() ? noun.core.pieces.text() : noun.before.pieces.text();
    return {wide(indefiniteArticle(platform::toUtf8(next)))};
}

English Grammar::whole(const Nominal& noun, bool indefinite) const
{
    return English(article(noun, indefinite)).say(noun.before).say(noun.core).say(noun.behind);
}

// "to him", "for my friend"
English Grammar::asObject(const Nominal& noun, bool indefinite) const
{
    const Text said = noun.core.pieces.text();
    if (isPersonalPronoun(said) && noun.before.empty() && noun.head)
        return {objectOf(said), noun.head->number};
    return whole(noun, indefinite);
}

Text prepositionNamed(const std::string& particle)
{
    if (const auto found = prepositions.find(particle); found != prepositions.end())
        return wide(found->second);
    const Relation* relation = relationOf(particle);
    return relation ? wide(relation->english) : Text();
}

Text Grammar::prepositionFor(const Nominal& noun, const std::string& verb, bool hasObject) const
{
    if (noun.particle == "について" && isOneOf(verb, {"explain", "describe", "discuss", "consider", "show"}))
        return {};
    const std::string headword = noun.head ? lemmaOf(*noun.head) : std::string();
    if (noun.particle == "について" && isOneOf(headword, {"details", "detail", "the details"}))
        return u"for";
    if (noun.particle == "より" && isOneOf(verb, {"like", "love", "prefer"}))
        return u"more than";
    if (noun.particle == "より" && verb != "be" && verb != "become") // 去年より増えた
        return u"compared with";
    if (noun.particle == "の前" && !noun.time &&
        isOneOf(verb, {"be", "wait", "stand", "meet", "stop", "park"}) &&
        !isOneOf(headword, {"meeting", "meal", "test", "work", "lunch"}))
        return u"in front of"; // 駅の前にある
    const std::string_view base = noun.head ? std::string_view(noun.head->base) : std::string_view();
    const bool isCause =
        isOneOf(base, {"影響", "都合", "事情", "故障", "台風", "地震", "遅れ", "雨", "雪", "大雨", "大雪",
                       "事故", "火災", "災害", "停電", "ミス", "不具合", "戦争"}) ||
        base.ends_with("上がり") || base.ends_with("不足") || base.ends_with("増加") ||
        base.ends_with("減少") || base.ends_with("低下") || base.ends_with("理由");
    if (isCause && isOneOf(noun.particle, {"により", "によって", "による"}))
        return u"due to";
    if (Text known = prepositionNamed(noun.particle); !known.empty()) {
        const bool isShown = noun.head && isOneOf(noun.head->base, {"図", "表", "写真", "例", "画面"});
        return isShown && isOneOf(noun.particle, {"のように", "のとおり", "のとおりに", "の通り", "の通りに"})
                   ? Text(u"as shown in")
                   : known;
    }
    const std::string head = noun.head ? lemmaOf(*noun.head) : std::string();
    if (hasPreposition(head))
        return {};
    const Text whole = noun.core.pieces.text();
    const bool isNumbered = whole.starts_with(u"figure ") || whole.starts_with(u"table ");
    const bool place =
        noun.head &&
        (isNumbered || noun.head->placeName || isOneOf(noun.head->base, {"条", "章", "節", "項"}) ||
         isOneOf(head, {"room",     "company",    "school",     "park",    "house",    "folder",  "file",
                        "menu",     "box",        "dialog box", "window",  "list",     "screen",  "country",
                        "world",    "city",       "town",       "text",    "document", "page",    "table",
                        "hospital", "university", "kitchen",    "shop",    "library",  "hotel",   "market",
                        "river",    "sea",        "figure",     "chapter", "article",  "factory", "office",
                        "village",  "street",     "accident"}));
    if (noun.head && isOneOf(noun.head->base, {"どこ", "いつ", "なぜ", "ここ", "そこ"}))
        return {};
    if (noun.time)
        return noun.head->base == "時"                     ? u"at"
               : head.ends_with("day")                     ? u"on"
               : head.find("o'clock") != std::string::npos ? u"at"
                                                           : u"in";
    if (noun.particle == "に" && head.ends_with("day")) // 誕生日に
        return u"on";
    if (noun.particle == "に" && verb == "receive" && hasObject && noun.head && noun.head->person)
        return u"from";
    if (noun.particle == "で" && noun.head && noun.head->base == "度")
        return u"at";
    if (noun.particle == "で" && isOneOf(head, {"effect", "influence", "reason", "illness"}))
        return u"due to";
    if (noun.particle == "で")
        return place ? u"in"
               : isOneOf(head, {"station", "press conference", "meeting", "airport", "bank", "home",
                                "university", "school", "conference", "party", "hotel", "corner"})
                   ? u"at"
               : isOneOf(head, {"train", "car", "bus", "taxi", "plane", "airplane", "ship", "bicycle", "mail",
                                "telephone", "phone", "Shinkansen", "e-mail", "email", "credit card"}) &&
                       noun.before.empty()
                   ? u"by"
               : hasObject || !place ? u"with"
                                     : u"in";
    if (isOneOf(verb, {"specify", "prescribe", "mention", "state"}) ||
        (place && isOneOf(verb, {"show", "describe"}))) // 図2に示す
        return u"in";
    if (isOneOf(verb, {"be", "live", "stay", "exist", "appear", "display", "save", "store", "write", "build",
                       "publish", "install", "hold", "have", "place", "put", "include", "contain",
                       "be included"}) ||
        isOneOf(head, {"spring", "summer", "autumn", "winter"}))
        return head == "table" || head == "screen" || head == "top" ? u"on" : u"in";
    if (isOneOf(verb,
                {"enter", "meet", "become", "ask", "call", "contact", "visit", "attend", "join", "reach",
                 "marry", "follow", "touch", "sign", "answer", "support", "miss", "resemble"}) &&
        !hasObject)
        return {};
    if (verb == "participate")
        return u"in";
    if (verb == "comply")
        return u"with";
    if (verb == "work" && noun.particle == "に")
        return u"for";
    if (verb.ends_with(" to")) // "get used to"
        return {};
    return verb == "translate" || verb == "convert" || verb == "divide" ? u"into" : u"to";
}

} // namespace translation::je
