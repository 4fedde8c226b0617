// Reads noun phrases: a noun with all that describes, counts or places it.
#include "outside/translation_server/je_nouns.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_mentions.h"
#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

namespace translation::je {

namespace {

// Reads the Japanese words from the place "at" onwards and builds English noun phrases out of
// them. readNominal opens a Nominal, fills it through readPartOf until a part ends or takes the
// phrase, repairs its wording, and then offers it to a chain of readers, with readRole last. What
// a phrase says about a noun still to come waits in shared members such as modifier, details,
// determinedNext and pluralNext, which the next readNominal takes and empties. readPartner finds a
// second noun with the same role and hands both to joinNext, which calls readNominal again while
// joinedToLast holds the words so far. Finished phrases land in arguments, and a word with an
// ending goes on to readPredicate.
const std::unordered_map<std::string, const char*> pronouns = {{"私", "I"},
                                                               {"わたし", "I"},
                                                               {"僕", "I"},
                                                               {"あなた", "you"},
                                                               {"彼", "he"},
                                                               {"彼女", "she"},
                                                               {"それ", "it"},
                                                               {"これ", "this"},
                                                               {"あれ", "that"},
                                                               {"私たち", "we"},
                                                               {"我々", "we"},
                                                               {"私達", "we"},
                                                               {"彼ら", "they"},
                                                               {"誰", "who"},
                                                               {"何", "what"},
                                                               {"どこ", "where"},
                                                               {"いつ", "when"},
                                                               {"ここ", "here"},
                                                               {"そこ", "there"},
                                                               {"あそこ", "over there"},
                                                               {"なぜ", "why"},
                                                               {"それら", "they"},
                                                               {"これら", "these"},
                                                               {"当社", "we"},
                                                               {"当店", "we"},
                                                               {"弊店", "we"},
                                                               {"御社", "you"},
                                                               {"貴社", "you"},
                                                               {"貴店", "you"},
                                                               {"貴殿", "you"},
                                                               {"貴紙", "you"},
                                                               {"貴校", "you"},
                                                               {"貴行", "you"},
                                                               {"両者", "both parties"},
                                                               {"両社", "both companies"},
                                                               {"弊社", "we"}};

// 月額三千円 is "3,000 yen a month".
std::u16string_view rateOf(std::string_view word)
{
    // Beside rates in time, the table holds the tax words, since they stand before an amount in
    // the same way: 税込み三千円 puts "including tax" behind the yen just as 月額 puts "a month" there.
    static constexpr std::pair<std::string_view, std::u16string_view> rates[] = {
        {"月", u"a month"},
        {"週", u"a week"},
        {"月額", u"a month"},
        {"年", u"a year"},
        {"年額", u"a year"},
        {"日", u"a day"},
        {"日額", u"a day"},
        {"時給", u"an hour"},
        {"日給", u"a day"},
        {"年間", u"a year"},
        {"年利", u"a year"},
        {"時速", u"per hour"},
        {"毎時", u"per hour"},
        {"毎分", u"per minute"},
        {"秒速", u"per second"},
        {"税込み", u"including tax"},
        {"税込", u"including tax"},
        {"税抜き", u"excluding tax"},
        {"税抜", u"excluding tax"},
        {"税別", u"excluding tax"},
        {"毎秒", u"per second"},
        {"月平均", u"a month on average"},
        {"年平均", u"a year on average"}};
    // sayTitle reads an empty answer as "no rate", so a word without a row falls through to the
    // other titles.
    return valueFor(rates, word);
}

// Judges by the first choice alone, so a word that is an adjective only in a later sense does not
// count. The test for an empty list has to come first, because front() needs an element.
bool isAdjective(const JapaneseWord& word)
{
    return !word.choices.empty() && (word.choices.front().entry.wordClass == WordClass::Adjective ||
                                     word.choices.front().entry.wordClass == WordClass::AdjectivalNoun);
}

} // namespace

// まだ読んでいない本がたくさんある: "many books that have not been read"
static void tellOfMany(English& behind)
{
    // Each helper is compared as a whole word at the start of the verb: "has been read" becomes
    // "have been read", while "issues" is left alone because "is" is not followed by a blank
    // there.
    static constexpr std::pair<std::u16string_view, std::u16string_view> helpers[] = {
        {u"is", u"are"}, {u"was", u"were"}, {u"has", u"have"}, {u"does", u"do"}};
    // Clauses that open with another word, such as "in which", are left as they are, and so is
    // anything shorter than three pieces, because the third piece is changed in place.
    std::vector<Piece>& pieces = behind.pieces.list; // "that", a blank, the verb
    if (pieces.size() < 3 || !(pieces[0].text == u"that" || pieces[0].text == u"who"))
        return;
    Text& verb = pieces[2].text;
    for (const auto& [one, many] : helpers)
        if (verb.starts_with(one) && (verb.size() == one.size() || verb[one.size()] == u' ')) {
            verb = Text(many) + verb.substr(one.size());
            return;
        }
    // Behind "that" the third piece can be the subject of the clause, so an ending in s there need
    // not belong to a verb. Behind "who" it is taken for the verb.
    if (pieces[0].text != u"who") // "that cats like"
        return;
    // Looks the word up among its English readings and goes back to the lemma when one of them is
    // a verb in its s form: "who lives" becomes "who live". With no such reading the clause stays
    // unchanged.
    for (const EnglishReading& reading : readingsOf(platform::toUtf8(verb)))
        if (reading.wordClass == WordClass::Verb && reading.form == EnglishForm::S) { // "who lives"
            verb = platform::fromUtf8(reading.lemma);
            return;
        }
}

// Turns the phrase into a plural: the verb of a clause behind it, the plural flag, and the last
// piece of the core, which is the one that takes the ending. The core must not be empty, since its
// last piece is read without a test. A call on a phrase that is plural already leaves the clause
// alone.
void makePlural(Nominal& noun)
{
    // A noun that is plural by itself and usually spoken of as many loses its own article and is
    // done: there is no ending left to add.
    if (noun.plural && noun.head && isUsuallyMany(lemmaOf(*noun.head))) { // 星がたくさん見える
        noun.ownArticle.clear();
        return;
    }
    Text& last = noun.core.pieces.list.back().text;
    // Has to run before the flag is set, because the flag is what tells whether the clause still
    // speaks of one thing.
    if (!noun.plural)
        tellOfMany(noun.behind);
    // Set ahead of the early returns below, so "data" or "half" counts as plural for the verb
    // although its spelling does not change.
    noun.plural = true;
    if (isOneOf(platform::toUtf8(last), {"half", "more", "less"}) || last.ends_with(u" more") ||
        last.ends_with(u" less")) // 半分以上
        return;
    // The ending belongs to the noun before "in charge", not to the last word: "manager in charge"
    // becomes "managers in charge".
    if (const std::size_t place = last.find(u" in charge"); place != Text::npos) { // 各部署の責任者
        last = platform::fromUtf8(
                   inflect(platform::toUtf8(last.substr(0, place)), WordClass::Noun, EnglishForm::S)) +
               last.substr(place);
        return;
    }
    // "Staff" names the whole group, so single people among them need a word of their own.
    if (last == u"staff") {
        last = u"staff members";
        return;
    }
    // Words such as "glass", "status", "basis" and "lens" end in s without being plural, so they
    // must still reach inflect.
    const bool isPlainS = last.ends_with(u"ss") || last.ends_with(u"us") || last.ends_with(u"is") ||
                          last.ends_with(u"lens") || last.ends_with(u"gas");
    // Any other final s is read as a plural that the dictionary already gave, which keeps "search
    // results" from getting a second ending.
    const bool isPlural = last.ends_with(u's') && !isPlainS && !last.ends_with(u"as"); // "search results"
    // A word such as 子供たち carries its plural in Japanese, so its translation is taken as plural
    // already. 友達 and 友だち end in the same letters but can mean one friend, and they go on to be
    // inflected.
    const bool isSaidSo =                                                              // 子供たち
        noun.head && (noun.head->base.ends_with("たち") || noun.head->base.ends_with("達")) &&
        noun.head->base != "友達" && noun.head->base != "友だち";
    // A closing bracket would get the ending instead of the noun before it, so such a phrase keeps
    // its form. The listed words either have no plural ending or are plural as they stand.
    if (isPlural || isSaidSo || last.ends_with(u')') || // 端末（電話など）
        isOneOf(platform::toUtf8(last),
                {"data",          "information", "equipment", "software",       "furniture", "luggage",
                 "work",          "money",       "materials", "specifications", "goods",     "damages",
                 "personnel",     "fixtures",    "clothes",   "scissors",       "gloves",    "earphones",
                 "headphones",    "glasses",     "stairs",    "means",          "parts",     "contents",
                 "men and women", "vegetables",  "siblings",  "parents",        "people",    "savings",
                 "men",           "women",       "children",  "feet",           "teeth"}))
        return;
    last = platform::fromUtf8(inflect(platform::toUtf8(last), WordClass::Noun, EnglishForm::S));
    noun.plural = true;
}

// Replaces all wording of the phrase by finished words. Head, particle, time and plural are kept,
// so the phrase holds its role in the sentence, and a caller that joined two nouns has to set the
// plural itself, as joinNext does.
void Nominal::become(English words)
{
    ownArticle.clear();
    core = std::move(words);
    before = behind = {};
    bare = true;
}

// Finds the nearest word with an ending, the word at the current place included. The answer is
// null when the rest of the text has none, so callers test it before they read the ending.
const JapaneseWord* Grammar::nextPredicate() const
{
    const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    return next == words.end() ? nullptr : &*next;
}

// Tells whether a noun phrase can start the given number of words ahead, without moving on. Past
// the end of the text the answer is no.
bool Grammar::beginsNoun(std::size_t ahead) const
{
    const JapaneseWord* word = peek(ahead);
    if (!word)
        return false;
    const Part part = word->part;
    // An opening bracket counts when a noun phrase follows it. A quoted sign counts too, as in
    // 「×」, as long as the sign is not itself a bracket.
    if (part == Part::Symbol)
        return isOneOf(word->base, {"「", "［", "『", "[", "“"}) &&
               (beginsNoun(ahead + 1) || // 右上の「×」
                (peek(ahead + 1) && peek(ahead + 1)->part == Part::Symbol && !bracketsOf(*peek(ahead + 1))));
    // An adjective counts only if it leads to a noun: 古い家 begins a phrase, but a closing 古い with
    // an ending is a predicate. The call on the next word lets several adjectives stand in a row.
    return part == Part::Noun || part == Part::Number || part == Part::Determiner ||
           (part == Part::Fixed && !word->predicate) ||
           (part == Part::Adjective && !word->predicate && beginsNoun(ahead + 1));
}

// Reads all particles that stand here as one string, so that に and は arrive together as "には", and
// moves past them. The number of the word that the English preposition belongs to goes into
// "word", which keeps its old value when no particle is found.
std::string Grammar::readParticle(int& word)
{
    std::string particle;
    while (const JapaneseWord* next = peek()) {
        if (next->part != Part::Particle)
            break;
        // A も behind another particle does not take over the number: in にも the word stays に.
        if (particle.empty() || next->base != "も")
            word = next->number;
        particle += next->base;
        ++at;
    }
    const JapaneseWord* last = lastPredicate();
    // With an honorific ending, the shop in 当店では is the one who acts or serves, so the plain で is
    // handed on. This has to be asked before the general answer for では.
    if (particle == "では" && last && last->ending.honors) // 当店では、カードはご利用になれません
        return "で";
    if (particle == "では")
        return "において";        // a place or a frame, not a tool
    // Returned before the topic mark is cut off, because によっては has a sense of its own that によって
    // would lose.
    if (particle == "によっては") // 機種によっては使えない
        return particle;
    // The でも goes and the particle of place stays: からでも becomes から.
    if (isOneOf(particle, {"からでも", "へでも"})) // 外出先からでも
        particle.resize(particle.size() - std::string_view("でも").size());
    // "には", "とは": the topic mark adds nothing.
    for (const std::string_view topic : {"は", "も"})
        if (particle.size() > topic.size() && particle.ends_with(topic))
            particle.resize(particle.size() - topic.size());
    return particle;
}

// 病気やけが, 野菜や肉, but 直射日光やエアコン
static bool areOfOneKind(const JapaneseWord& first, const JapaneseWord& second)
{
    static constexpr std::string_view kinds[] = {
        "Appliance", "Body",     "Clothes",   "Container", "Crop",    "Disaster", "Document",
        "Fluid",     "Food",     "Furniture", "Illness",   "Machine", "Part",     "Plant",
        "Tool",      "Vehicle",  "Weather",   "Building",  "Animal",  "Person",   "Outdoors",
        "Region",    "Facility", "Shop",      "Room",      "Road"};
    // Remembers whether either word belongs to one of the kinds at all, which decides the case
    // where they share none.
    bool isAny = false;
    for (const std::string_view kind : kinds) {
        const bool isFirst = isOf(first, kind), isSecond = isOf(second, kind);
        if (isFirst && isSecond)
            return true;
        isAny = isAny || isFirst || isSecond;
    }
    // Two words of no known kind are taken as alike, for want of a reason against it. If just one
    // of them has a kind, or they have different ones, they are not.
    return !isAny;
}

// 設置費用, 処分費用
static bool endsAlike(std::string_view first, std::string_view second)
{
    // The sizes are bytes of UTF-8, where such a character takes three. The lengths are tested
    // before substr, as a shorter word would give a start beyond its end.
    constexpr std::size_t Kanji = 3, TwoKanji = 6;
    // One shared character is enough only for these endings, such as 費 in 撤去費 and 処分費. Any other
    // pair must agree in its last two characters, as 設置費用 and 処分費用 do in 費用.
    const bool isSameCost = // 撤去費と廃材の処分費
        first.size() >= Kanji && second.size() >= Kanji &&
        first.substr(first.size() - Kanji) == second.substr(second.size() - Kanji) &&
        isOneOf(first.substr(first.size() - Kanji), {"費", "料", "代", "率", "額", "数", "量", "先", "日"});
    return isSameCost || (first.size() >= TwoKanji && second.size() >= TwoKanji &&
                          first.substr(first.size() - TwoKanji) == second.substr(second.size() - TwoKanji));
}

// The next noun phrase and this one become one.
void Grammar::joinNext(const Nominal& given, Text joint, int word, Range range, bool isOwner)
{
    // Works on a copy, because the clause behind the noun may be taken out of it and said after
    // both nouns.
    Nominal first = given;
    // Things that somebody gets are new to the reader, so both nouns are marked as such: the first
    // one here, the second one further down, once its particle is known to be を.
    const bool isGot = range == Range::Named && getsThings(); // 卵と牛乳を買う
    if (isGot)
        mentionAsNew(first);
    English ofBoth; // 使用中に生じた盗難や紛失: the clause tells of both
    const Text told = first.behind.pieces.text();
    // Counts the nouns without an ending that follow directly. The word at that index is then the
    // one behind the second noun, mostly the particle that shows its role.
    std::size_t behind = 0;
    while (peek(behind) && peek(behind)->part == Part::Noun && !peek(behind)->predicate)
        ++behind;
    // After 及び and its like, a clause before the first noun is spread over both only if both are
    // people and the second is a single word. The conjunction is read with earlier(1), since the
    // caller has already stepped over it.
    const bool isOfRule = // 知る必要のある役員および従業員に
        range == Range::Named && isOneOf(earlier(1).base, {"及び", "および", "並びに", "ならびに"}) &&
        given.head && behind > 0 && behind == 1 && (given.head->person || given.head->base.ends_with("員")) &&
        (peek()->person || peek()->base.ends_with("員"));
    // 会社の住所と電話番号 has the company before the address alone, but it owns both. The owner is shared
    // when neither noun is a person or a counter, the second is no name, both are of one kind, and
    // a particle of the main clause follows.
    const bool isOwnedTogether = // 会社の住所と電話番号
        joint == u"and" && range == Range::Named && told.starts_with(u"of ") && behind > 0 && given.head &&
        given.head->part == Part::Noun && !given.time && !given.head->counter && !given.head->person &&
        !peek(behind - 1)->person && !peek(behind - 1)->counter && !peek(behind - 1)->name &&
        areOfOneKind(*given.head, *peek(behind - 1)) && peek(behind) &&
        isOneOf(peek(behind)->base, {"を", "が", "は", "も", "に", "で"});
    // For や and the rule above, a clause beginning with "that", "who" or "in which" tells of both
    // nouns, unless the second noun goes on to describe a third one.
    const bool isToldOfBoth =
        (range == Range::Open || isOfRule) && peek(behind) && peek(behind)->part == Part::Particle &&
        !peek(behind)->describesNoun && !isOneOf(peek(behind)->base, {"の", "や", "など"}) &&
        (told.starts_with(u"that ") || told.starts_with(u"who ") || told.starts_with(u"in which "));
    // Taken out before the first noun is put into words, or the clause would stand between the two
    // nouns and speak of the first alone.
    if (isToldOfBoth || isOwnedTogether)
        ofBoth = std::exchange(first.behind, {});
    English before = whole(first, range == Range::New);
    const bool isEither = joint == u"or";
    // The number of arguments before the second noun is read. If it has not grown afterwards, that
    // noun was not stored but left its words in details or modifier for a noun still to come.
    const std::size_t count = arguments.size();
    const auto acts = [](const JapaneseWord* word) {
        return word && (word->person || word->group || word->pronoun || word->name);
    };
    // With B at the current place, index 1 is の and index 2 the noun behind it. Words such as 違い
    // or 間 need two partners, so both nouns belong to them: "the difference between" cannot hold
    // for B alone.
    const bool isRelated =
        peek(2) && isOneOf(peek(2)->base,
                           {"原因",   "向き", "間",   "関係",       "違い",     "両方", "差",   "組み合わせ",
                            "合計",   "比較", "位置", "比",         "境界",     "接続", "交換", "順序",
                            "セット", "組",   "ペア", "詰め合わせ", "バランス", "割合", "両立"});
    // A deed behind の, as in 文章や画像の転載, is done to both nouns when neither is a deed or a person.
    // Disasters are left out, because in 土砂災害や川の氾濫 only the river overflows.
    const bool isDone = peek(2) && peek(2)->action && !(first.head && first.head->action) && peek() &&
                        !peek()->action && !acts(peek()) && joint != u"," && // 文章や画像の転載
                        !(first.head && (isOf(*first.head, "Disaster") ||    // 土砂災害や川の氾濫
                                         first.head->base.ends_with("災害")));
    // Walks to the last noun of the run behind の, so that the ending of a compound such as 処分費用 is
    // compared and not its first part.
    std::size_t run = 2;
    while (peek(run + 1) && peek(run + 1)->part == Part::Noun)
        ++run;
    // 設置費用と廃材の処分費用 sets two costs side by side. The second noun phrase is then a partner of the
    // first, and の ties only the waste to its cost.
    const bool isOfSameKind = // 設置費用と廃材の処分費用: the first cost is of nothing else
        isParticle("の", 1) && first.head && peek(run) && endsAlike(first.head->base, peek(run)->base);
    const bool isArticle = first.head && first.head->base == "条" && peek() && peek()->base == "第" &&
                           isParticle("の", 3); // 第8条及び第10条の規定
    // Holds when what follows の belongs to both nouns, so that 会社と従業員の合意 gives one "of" with both
    // partners behind it.
    const bool isShared =
        !isOfSameKind && (isArticle || (((acts(first.head) && acts(peek())) || isRelated || isDone) &&
                                        isParticle("の", 1))); // 会社と従業員の合意
    std::size_t end = 0;
    while (peek(end) && peek(end)->part == Part::Noun)
        ++end;
    // For や, two nouns of one kind before の are read together as the owner. The kinds keep
    // 本や子どものおもちゃ apart, and places such as 上 or 近く are left out, since they belong to the nearest
    // noun.
    const bool isAlike = // 病気やけがの治療費, but 破損や部品の不足, 本や子どものおもちゃ
        range == Range::Open && lastLink.empty() && end > 0 && isParticle("の", end) && first.head &&
        first.behind.empty() && !acts(first.head) && !acts(peek(end - 1)) &&
        first.head->action == peek(end - 1)->action && !first.time &&
        areOfOneKind(*first.head, *peek(end - 1)) && peek(end + 1) && peek(end + 1)->part == Part::Noun &&
        !isOneOf(peek(end + 1)->base,
                 {"もの", "物", "上", "中", "下", "前", "近く", "そば", "周り", "ほか", "他"});
    // In 飲食や携帯電話での通話 two deeds stand side by side, so the での of the second must not be spread over
    // the first.
    const bool isOtherDeed = // 飲食や携帯電話での通話
        peek(end) && peek(end)->base == "での" && first.head && first.head->action && peek(end + 1) &&
        peek(end + 1)->action;
    // These particles tie the pair to a noun further on: in 戦争又は災害による損害 the damage comes from
    // either one.
    const bool isCause =
        peek(end) && peek(end)->describesNoun && !isOtherDeed && // 戦争又は災害による損害
        isOneOf(peek(end)->base, {"による", "に基づく", "に関する", "契約上の", "への", "からの", "での",
                                  "に対する", "向けの", "についての", "を含む", "を含めた", "を除く",
                                  "を除いた", "を持つ", "を持った", "を使った", "を用いた", "を使用した"});
    // Adjectives and determiners of the second noun are read here, ahead of the nested call, which
    // picks them up from modifier.
    while (peek() && beginsNoun(0) && (peek()->part == Part::Adjective || peek()->part == Part::Determiner))
        if (peek()->base == "その" && joint == u"and" && first.head && !first.time) { // 会員とその家族
            // その after a person means that person's: 会員とその家族 gives "their family". For things and
            // animals it is "its". The word takes the place of an article, hence determinedNext.
            const bool isOfPeople = acts(first.head) && !isAnimal(first.head->base);
            modifier.say(isOfPeople ? u"their" : u"its", words[at++].number);
            determinedNext = true;
        } else if (peek()->part == Part::Determiner) {
            readDeterminer();
        } else {
            modifier.say(textOf(words[at++]));
        }
    // Holds all that has been said so far, with words from an outer join in front, so that a
    // nested reader that ends the sentence can say the whole row at once.
    English all = joinedToLast;
    all.say(before).say(Text(joint), word);
    const English outer = std::exchange(joinedToLast, all);
    readNominal();
    // An empty joinedToLast means that the nested call reached a word with an ending and said the
    // first noun along with it. Saying it here again would double it.
    if (joinedToLast.empty()) // 会費は800円または1,000円です: the last one has said all
        return;
    // The nested call did not use the words, so the outer state comes back and the join is
    // completed below.
    joinedToLast = outer;
    // In a longer list the inner join finds out that の follows. The flag carries that up one level
    // and is cleared at once, so that it does not reach an unrelated noun.
    isOwner = isOwner || std::exchange(ownsList, false);
    // Builds the details anew as one preposition with both nouns. The loop starts at the third
    // piece, because the first two are the second noun's own preposition and its blank.
    const auto joinDetails = [&](English preposition) { // "of A and B", of the noun behind both
        const English second = std::exchange(details, preposition.say(before).say(joint, word));
        for (std::size_t i = 2; i < second.pieces.list.size(); ++i) // without its own preposition
            details.say(second.pieces.list[i].text == u" " ? Text() : second.pieces.list[i].text,
                        second.pieces.list[i].word);
    };
    // The second noun became an "of" phrase for a noun to come. If the first shares it, both go
    // behind the same "of", and the noun they belong to is read by a later call.
    if ((isShared || isAlike || isOwner) && arguments.size() <= count && details.pieces.list.size() > 2 &&
        details.pieces.list.front().text == u"of") {
        ownsList = isOwner;
        joinDetails(English(u"of"));
        return;
    }
    // Here the preposition can be any that the particle gave, so it is taken from the details and
    // said once, before both nouns.
    if (isCause && arguments.size() <= count && details.pieces.list.size() > 2) {
        const Piece preposition = details.pieces.list.front();
        joinDetails(English(preposition.text, preposition.word));
        return;
    }
    // Examples before a general noun: 石や針金などの異物 names stones and wire and then what they are. That
    // noun is set to plural and gets no article.
    if (arguments.size() <= count && details.pieces.text().starts_with(u"such as ")) { // 石や針金などの異物
        joinDetails(English(u"such as"));
        pluralNext = determinedNext = true;
        return;
    }
    // The second phrase can have several nouns in a row before one is stored. joinedToLast is set
    // again for each round, because any of them may carry the ending of the sentence.
    while (arguments.size() <= count && peek() && beginsNoun(0) &&
           peek()->part == Part::Noun) { // 座席とミラーの位置
        joinedToLast = all;
        readNominal();
        if (joinedToLast.empty())
            return;
        joinedToLast = outer;
    }
    // Still nothing was stored, so the first noun and the joint go in front of the waiting words
    // and describe the next noun together.
    if (arguments.size() <= count) { // it belongs to a noun that follows
        modifier = English(before).say(std::move(joint), word).say(modifier);
        return;
    }
    // A reference into arguments: it holds only as long as nothing is added to that list.
    Nominal& both = arguments.back();
    if (range == Range::Open)
        makeGeneral(both);
    if (isGot && both.particle == "を")
        mentionAsNew(both);
    // If the second noun has a clause of its own, the shared one goes back to the first noun.
    // Behind both it would stand after the other clause and seem to belong to the second.
    if (!both.behind.empty())
        before.say(std::exchange(ofBoth, {}));
    // Two nouns joined by "and" need a plural verb in the shared clause. Under "or" it still
    // speaks of one.
    if (!isEither)
        tellOfMany(ofBoth); // 掲載されている文章や写真: "that are published"
    English second = whole(both, range == Range::New);
    // だけ behind the last noun limits the whole pair. "Only" and its blank are taken from the
    // second noun and said once in front: "only the filter and the tray".
    const bool isOnly = second.pieces.list.size() > 2 && second.pieces.list.front().text == u"only";
    if (isOnly) // フィルターとトレイだけ: only both
        second.pieces.list.erase(second.pieces.list.begin(), second.pieces.list.begin() + 2);
    both.become(
        English(isOnly ? u"only" : u"").say(before).say(std::move(joint), word).say(second).say(ofBoth));
    // "And" makes the pair plural whatever its parts are. With "or" the last noun decides, so "a
    // bus or a train" stays singular.
    both.plural = !isEither || both.plural;
}

// Reads one whole noun phrase and passes it on. It may store an argument, leave words for the next
// noun, or end in a predicate, so callers compare arguments or joinedToLast before and after to
// see what has happened.
void Grammar::readNominal()
{
    work.step();
    Nominal noun;
    // Taken and emptied in one step, as with the other waiting members below, so that no later
    // noun is described by the same words.
    noun.before = std::exchange(modifier, {});
    std::vector<Piece>& before = noun.before.pieces.list;
    // Three pieces are a word, a blank and "all". Swapping the ends turns "saved all" into "all
    // saved".
    if (before.size() == 3 && before.back().text == u"all") // 保存されているすべてのデータ: "all saved data"
        std::swap(before.front(), before.back());
    noun.behind = std::exchange(details, {});
    // This detail waits for one certain word. It is used only when the phrase begins at that word,
    // and it is said before the other details.
    if (!firstDetail.empty() && peek() == detailed) // 背が高くて髪の長い女性
        noun.behind = std::exchange(firstDetail, {}).say(noun.behind);
    noun.determined = std::exchange(determinedNext, false);
    noun.asks = std::exchange(asksNext, false);
    // IsTaken means that a part has already stored the phrase or turned it into words for another
    // noun, so nothing further may be done with it here. Ends merely stops the collecting.
    for (Progress progress = Progress::GoesOn; peek() && progress != Progress::Ends;) {
        progress = readPartOf(noun);
        if (progress == Progress::IsTaken)
            return;
    }
    // Everything below reads the head without a test, so a phrase that found none stops here.
    if (!noun.head)
        return;
    // 物 has no fixed English word. The adjective decides, as long as nothing else identifies the
    // thing: "necessary things", "heavy objects" or, for a quality in neither list, a new "one".
    if (isOneOf(noun.head->base, {"物", "もの"}) && !noun.before.empty() &&
        (noun.behind.empty() || noun.behind.pieces.text().starts_with(u"such as ")) && !noun.determined &&
        noun.core.pieces.list.size() == 1) { // 重い物: "heavy objects", 新しい物: "a new one"
        const Text quality = noun.before.pieces.text();
        const bool isOfKinds = isOneOf(
            platform::toUtf8(quality), // 必要なものを買った: "necessary things"
            {"various",   "necessary", "important", "precious",  "interesting",   "strange",    "beautiful",
             "delicious", "sweet",     "expensive", "fun",       "scary",         "funny",      "cute",
             "warm",      "cool",      "difficult", "easy",      "useful",        "convenient", "bad",
             "dirty",     "rare",      "unusual",   "nostalgic", "old-fashioned", "simple"});
        // Something said with "most" is a single thing, so this is asked before the lists of
        // qualities.
        const bool isMost = quality.starts_with(u"most "); // 一番必要なもの
        const bool isOne =
            !isMost && !isOfKinds &&
            !isOneOf(platform::toUtf8(quality),
                     {"heavy", "sharp", "hot", "metal", "flammable", "hard", "thin", "soft", "dangerous",
                      "valuable", "cold", "long", "round", "fragile", "unnecessary", "many"});
        noun.core = English(isOne       ? u"one"
                            : isMost    ? u"thing"
                            : isOfKinds ? u"things"
                                        : u"objects",
                            noun.head->number);
        // "Things" and "objects" are meant in general, so they are plural and take no article;
        // "one" and "thing" stay singular.
        noun.bare = noun.plural = !isOne && !isMost;
    }
    const std::string kind = platform::toUtf8(noun.before.pieces.text());
    // Just a single plain adjective before こと passes, directly before を. Words like "same" or
    // "many" are not in the list, and they keep the usual reading.
    const bool isSomething = // 失礼なことを言う: "something rude", but 同じこと, 多くのこと
        isOneOf(noun.head->base, {"こと", "事"}) && !noun.before.empty() && noun.behind.empty() &&
        !noun.determined && isParticle("を") && noun.core.pieces.list.size() == 1 &&
        noun.before.pieces.list.size() == 1 && kind.find(' ') == std::string::npos &&
        isOneOf(kind,
                {"rude",       "strange",  "bad",   "terrible",  "important", "interesting", "funny",
                 "good",       "nice",     "wrong", "dangerous", "cruel",     "stupid",      "difficult",
                 "fun",        "sad",      "scary", "weird",     "foolish",   "new",         "special",
                 "unpleasant", "horrible", "great", "silly"});
    if (isSomething) {
        // 何か was stored as an argument of its own a moment ago. "Something" already says it, so it
        // is taken away again.
        if (!arguments.empty() && arguments.back().head && arguments.back().head->base == "何か")
            arguments.pop_back(); // 何か悪いこと
        const JapaneseWord* verb = nextPredicate();
        // The adjective goes behind the noun here, "something rude", and the exchange empties its
        // old place so that it is not said twice. A negative verb asks for "anything".
        noun.core = English(verb && verb->ending.negative ? u"anything" : u"something", noun.head->number)
                        .say(std::exchange(noun.before, {}));
        noun.bare = true;
    }
    // The first letter takes in "of" and "on" alike: 2階のもの is "the one on the second floor".
    if (isOneOf(noun.head->base, {"物", "もの"}) && noun.behind.pieces.text().starts_with(u"o") &&
        noun.core.pieces.list.size() == 1 && noun.before.empty()) // 2階のもの
        noun.core = English(u"one", noun.head->number);
    const bool isAnyThing = isOneOf(noun.head->base, {"物", "もの"}) && noun.before.empty() &&
                            noun.behind.empty() && !noun.determined && noun.core.pieces.list.size() == 1 &&
                            isParticle("を");
    if (isAnyThing) { // 上に物を置かない
        noun.core = English(u"objects", noun.head->number);
        noun.bare = noun.plural = true;
    }
    // "Many" cannot stand before a noun that is not counted, so "many water" becomes "a lot of
    // water". The plural is held back below for the same reason.
    const bool isMuch =
        !noun.before.empty() && noun.before.pieces.list.front().text == u"many" && isCountless(noun);
    if (isMuch) // たくさんの水
        noun.before.pieces.list.front().text = u"a lot of";
    const bool isMass = // ほとんどの水, 他のごみ
        !noun.before.empty() && isCountless(noun) &&
        isOneOf(platform::toUtf8(noun.before.pieces.list.front().text), {"most", "other", "some", "all"});
    // These words take the place of an article and call for a plural, so 国 after いろいろな becomes
    // "countries". A noun that is not counted stays singular.
    if (!noun.before.empty() && !noun.plural &&
        isOneOf(platform::toUtf8(noun.before.pieces.list.front().text), {"various", "more", "the most"}) &&
        (noun.before.pieces.list.size() == 1 || noun.before.pieces.list.front().text == u"various")) {
        noun.determined = true; // いろいろな国
        pluralNext = !isCountless(noun);
    }
    // The exchange stands first so that the flag is cleared in any case. Behind one of the other
    // tests it could stay set and make a later noun plural.
    if (std::exchange(pluralNext, false) && !noun.core.empty() && !isMuch && !isMass)
        makePlural(noun);
    // Done after the plural is settled, since "this" has to agree with the noun's final number.
    if (!noun.before.empty() && personOf(noun) == Person::Plural) // "these regulations"
        if (Text& first = noun.before.pieces.list.front().text; first == u"this" || first == u"that")
            first = first == u"this" ? u"these" : u"those";
    const Text said = noun.core.pieces.text();
    const bool saysRelation = said.ends_with(u"day before") || said.ends_with(u"day after") ||
                              said.ends_with(u"night before") || said.ends_with(u"month before");
    // "The day before" goes directly with its noun, so the "of" in front of 検査 is emptied.
    if (saysRelation && noun.behind.pieces.text().starts_with(u"of "))
        noun.behind.pieces.list.front().text.clear(); // 検査の前日: "the day before the inspection"
    // When a が or を still follows, the sentence has another subject or object, and 時期は tells when:
    // "the roads are crowded during the Obon season". Without one, the season itself may be the
    // topic.
    const bool isSeason =                             // お盆の時期は道が混む
        noun.head &&
        isOneOf(noun.head->base,
                {"時期", "季節", "時間帯", "期間", "初年度", "初日", "最終日", "前半", "後半"}) &&
        isParticle("は") &&
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                    [](const JapaneseWord& word) {
                        return word.part == Part::Particle && isOneOf(word.base, {"が", "を"});
                    });
    noun.time = noun.time || isSeason;
    sayBodyPart(noun);
    mentionMany(noun);
    // A described noun may be followed by another one that it belongs to, so this goes on until
    // nothing more is joined.
    while (joinDescribed(noun))
        ;
    if (joinPhrases(noun)) {
        // The joined phrase can end in a word that carries the ending of the sentence. The place
        // goes back by one, because readPredicate reads that word itself. The head is asked before
        // the move, after which the phrase must not be used.
        if (noun.head->predicate) { // 電話の応対、書類の整理、清掃です
            --at;
            arguments.push_back(std::move(noun));
            readPredicate();
            return;
        }
        if (isParticle("など") && readPartOf(noun) == Progress::IsTaken)
            return;
    }
    // The first reader that takes the phrase ends the chain, so the order settles which reading
    // wins. readRole gets what all of them have left.
    if (readPlace(noun) || readCause(noun) || readPurpose(noun) || readOwner(noun) || readPartner(noun))
        return;
    readRole(noun);
}

// No question, request, advice or danger
static bool isPlainTold(const Ending& ending)
{
    return !ending.question && !ending.request && !ending.may && !ending.perhaps && !ending.should &&
           !ending.must && !ending.probably && !ending.together && !ending.happens;
}

// 手を近づけない: "your hands" to the reader, but 濡れた手で is "with wet hands".
void Grammar::sayBodyPart(Nominal& noun) const
{
    // The English word is fixed together with its number, because Japanese 手 does not show one:
    // "hands", but "face".
    struct BodyPart
    {
        std::u16string_view english;
        bool plural;
    };
    static const std::unordered_map<std::string_view, BodyPart> parts = {
        {"手", {u"hands", true}},     {"指", {u"fingers", true}}, {"足", {u"feet", true}},
        {"目", {u"eyes", true}},      {"耳", {u"ears", true}},    {"腕", {u"arms", true}},
        {"顔", {u"face", false}},     {"体", {u"body", false}},   {"身体", {u"body", false}},
        {"頭", {u"head", false}},     {"髪", {u"hair", false}},   {"髪の毛", {u"hair", false}},
        {"口", {u"mouth", false}},    {"皮膚", {u"skin", false}}, {"肌", {u"skin", false}},
        {"衣服", {u"clothes", true}}, {"ひざ", {u"knees", true}}, {"指先", {u"fingertips", true}},
        {"両足", {u"feet", true}},    {"歯", {u"teeth", true}}};
    // The word is looked up by its base, but nothing changes until the tests below have ruled out
    // the cases where the part is not the reader's own.
    const auto part = parts.find(noun.head->base);
    const bool isAlone = noun.core.pieces.list.size() == 1 && !noun.determined && !noun.yours;
    const bool isOwned = !noun.behind.empty() && noun.behind.pieces.list.front().text == u"of";
    // With the particle at the current place and a number behind it, the sentence tells how many
    // fit or are there, as in 指が1本入る, so "your" would be wrong.
    const bool isCounted = peek() && peek(1) && peek(1)->part == Part::Number; // 指が1本入る
    const bool isSeen = noun.head->base == "顔" && isParticle("が");           // 顔が明るく写る
    // Stops unless the sentence speaks to a "you". A part with an owner, a determiner or a count
    // keeps its usual translation.
    if (part == parts.end() || !isAlone || isOwned || isCounted || isSeen || noun.head->choices.empty() ||
        noun.head->choices.front().dictionary != 1 || reader() != u"you")
        return;
    const JapaneseWord* last = lastPredicate();
    // A polite sentence with が, or a feeling such as 痛い, is read as the speaker's own complaint,
    // so 腕 becomes "my arms". Words like ね and よ, a condition, or 場合 point to the reader instead.
    const bool isComplaint = // 腕が上がらないんです, but 目が赤いですよ
        last && isPlainTold(last->ending) &&
        ((isParticle("が") &&
          (last->ending.polite ||
           isOneOf(last->base, {"痛い", "だるい", "重い", "疲れる", "かゆい", "しびれる", "冷たい", "震える",
                                "冷える", "熱い", "くらくら", "動く"}))) ||
         (isParticle("に") && last->base == "合う")) && // この靴は足に合わない
        std::ranges::none_of(words, [](const JapaneseWord& word) {
            return (word.part == Part::Particle && isOneOf(word.base, {"ね", "よ"})) ||
                   isOneOf(word.ending.joint, {"と", "ば", "たら", "ても"}) ||
                   isOneOf(word.base, {"とき", "場合", "時"});
        });
    noun.core = English(Text(part->second.english), noun.head->number);
    noun.plural = part->second.plural;
    // An owner is added only if nothing else describes the part: 濡れた手 keeps "wet hands", while 手
    // alone gets "your" or "my".
    if (noun.before.empty() && noun.behind.empty()) {
        noun.before = English(isComplaint ? Text(u"my") : ownerLeftOpen());
        noun.determined = true;
    }
    noun.bare = true;
}

// バスまたは電車です: what stands before the last noun is said with it.
void Grammar::sayJoined(Nominal& noun)
{
    if (!joinedToLast.empty())
        noun.become(std::exchange(joinedToLast, {}).say(whole(noun)));
}

// The word just read has an ending: 始業は午前九時とし
Grammar::Progress Grammar::readPredicateOf(Nominal& noun)
{
    // Steps back to the word with the ending and makes it the head, since readPredicate starts
    // there. The joined words have to be added before the phrase moves into arguments, or the
    // first part of the row would be lost.
    noun.head = &words[--at];
    sayJoined(noun);
    arguments.push_back(std::move(noun));
    readPredicate();
    return Progress::IsTaken;
}

// The next word or words of a noun phrase.
Grammar::Progress Grammar::readPartOf(Nominal& noun)
{
    // There must be a word here; readNominal makes sure of it. The reference also serves as a mark
    // further down, to see whether a reader has moved on.
    const JapaneseWord& word = words[at];
    if (noun.head && isParticle("など") && joinDescribed(noun)) // 車内など、高温になる場所
        return Progress::Ends;
    if (noun.head && isParticle("など")) { // 火事や洪水など
        ++at;
        // The の or comma behind など only links the examples to what they are examples of, so it is
        // passed over before the next noun is looked at.
        if (isParticle("の") || (isComma() && peek(1) && lemmaOf(*peek(1)).ends_with(" objects")))
            ++at; // カーテンなど、燃えやすいもの
        const bool isExample =
            peek() && (peek()->part == Part::Noun ||
                       (peek()->part == Part::Adjective && !peek()->predicate && beginsNoun(0)));
        // Skips an 約 so that the number and its counter are found in 着物など約80点 too: with it the
        // number is at index 1 and the counter at index 2, without it at 0 and 1.
        const std::size_t rough = peek() && peek()->base == "約" ? 1 : 0;
        const bool isNumberOfThem = // 着物など約80点
            peek(rough + 1) && peek(rough)->part == Part::Number && peek(rough + 1)->counter &&
            isOneOf(peek(rough + 1)->base, {"点", "種類", "種", "か所", "カ所", "ヶ所", "人", "名", "か国",
                                            "カ国", "社", "店", "項目", "品目", "件", "つ", "曲", "冊"});
        if (isNumberOfThem) {
            makeGeneral(noun);
            // The noun is not stored itself. It waits as "such as kimono" for the number that is
            // read next, and so ends up behind the 80 items.
            details = English(u"such as", word.number).say(whole(noun));
            return Progress::IsTaken;
        }
        // A general noun follows, and the examples go behind it: 浴室など湿った場所 is "damp places such as
        // bathrooms". ため, 場合 and 際 form clauses of their own and name no group.
        if (isExample && !isOneOf(peek()->base, {"ため", "場合", "際"})) { // 浴室など湿った場所
            details = English(u"such as", word.number).say(whole(noun));
            return Progress::IsTaken;
        }
        // Nothing follows that could be the general noun, so the row is closed in words. Under a
        // negative verb "and so on" would deny the items only as a whole, hence "or the like".
        const JapaneseWord* next = nextPredicate();
        makeGeneral(noun);
        noun.core.say(next && next->ending.negative ? u"or the like" : u"and so on", word.number);
        // Gives の back, because it is needed as the particle of this phrase after all.
        if (earlier(1).base == "の")
            --at;
        return Progress::Ends;
    }
    if (readSizes(noun))
        return Progress::IsTaken;
    if (readLabel(noun))
        return Progress::GoesOn;
    // An arrow or ">" between two quoted names is a path through menus. It is said only if a name
    // came before and a bracket follows; a plain bracket is passed over without a word.
    const bool isWay =
        isOneOf(word.base, {"→", ">", "＞"}) && !noun.core.empty() && peek(1) && bracketsOf(*peek(1));
    if (isWay) // 「ファイル」→「開く」
        noun.core.say(u"→", word.number);
    if (isBracket(word) || isWay) {
        ++at;
        return Progress::GoesOn;
    }
    if (readTime(noun)) {
        if (earlier(1).predicate) // 始業は午前九時とし
            return readPredicateOf(noun);
        // 発 with の turns the time into a description of the train: "10:15" waits in modifier, and
        // both words are stepped over.
        if (peek() && peek()->base == "発" && isParticle("の", 1) && beginsNoun(2)) { // 10時15分発の電車
            modifier = noun.core;
            at += 2;
            return Progress::IsTaken;
        }
        if (peek())
            (void)readRemark(noun);                                    // 10月5日（月）
        if (peek() && isOneOf(peek()->base, {"ごろ", "頃", "ころ"})) { // 午前10時ごろ
            noun.core = English(u"around", words[at++].number).say(noun.core);
            // A に or a comma behind the time is noted in the phrase; readListed then no longer
            // takes that comma for the sign of a list. 過ぎ below does the same.
            noun.isRepeated = isParticle("に") || isComma();
            if (earlier(1).predicate)
                return readPredicateOf(noun);
        }
        if (peek() && peek()->base == "過ぎ" && noun.head->base == "時") { // 夜の1時過ぎまで
            noun.core = English(u"after", words[at++].number).say(noun.core);
            noun.isRepeated = isParticle("に") || isComma();
            if (earlier(1).predicate)
                return readPredicateOf(noun);
        }
        // 以降 is kept as the relation instead of being said now, with its word number, so that the
        // preposition can be chosen when the role of the phrase is known.
        if (peek() && isOneOf(peek()->base, {"以降", "以後"})) { // 夜9時以降
            noun.relation = peek()->base;
            noun.particleWord = words[at++].number;
        }
        return Progress::Ends;
    }
    if (readOrdinal(noun) || readRemark(noun))
        return Progress::GoesOn;
    // One of the readers above may have moved on and still answered no. The word held at the start
    // is then out of date, so the loop has to begin again at the new place.
    if (&words[at] != &word)
        return Progress::GoesOn; // a heading has been said
    if (word.part == Part::Number)
        return readNumber(noun);
    // A particle, a verb or anything else that is no part of a noun closes the phrase and stays
    // unread for the next reader.
    if (word.part != Part::Noun && word.part != Part::Fixed)
        return Progress::Ends;
    return readNoun(noun);
}

// 過去一週間, 毎週月曜日
bool Grammar::readSpanBefore(Nominal& noun, const JapaneseWord& word) const
{
    // The number has to follow at once: 過去一週間 is "the past week", whereas 過去 alone is an ordinary
    // noun.
    const bool isSpan = isOneOf(word.base, {"過去", "今後", "直近"}) && noun.core.empty() && peek() &&
                        peek()->part == Part::Number; // 過去一週間
    if (isSpan) {
        noun.before.say(word.base == "今後" ? u"the next" : u"the past", word.number);
        // With a number, 過去 tells a length and not a point in time, so the mark that the word
        // itself set is taken back.
        noun.time = false;
        return true;
    }
    // "Every" takes the place of the article before the name of the day, so the phrase is marked
    // bare: "every Monday".
    if (word.base == "毎週" && peek() && peek()->base.ends_with("曜日")) { // 毎週月曜日
        noun.core.say(u"every", word.number);
        noun.bare = true;
        return true;
    }
    return false;
}

// 最長29分まで
bool Grammar::readMostBefore(Nominal& noun, const JapaneseWord& word) const
{
    const bool isMost = isOneOf(word.base, {"最大", "最長", "最高"}) && noun.core.empty() && peek() &&
                        peek()->part == Part::Number;
    if (isMost) {
        // Looks at no more than the next four words, and min keeps the search inside the text. If
        // まで is among them it will state the limit, so 最長29分まで does not get an "up to" on top of
        // it.
        const auto end = words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 4, words.size()));
        const bool saysLimit = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), end,
                                           [](const JapaneseWord& next) { return next.base == "まで"; });
        noun.before.say(saysLimit ? u"" : u"up to", word.number);
        noun.time = false;
        return true;
    }
    return false;
}

// "the Product" for 製品, and for a marked phrase: the article stands before all that describes it, and gives
// way to another one.
static void takeArticle(Nominal& noun, const JapaneseWord& word)
{
    // The article is lifted out of the core so that adjectives can go between the two: from "the
    // Product" with "new" comes "the new Product".
    std::vector<Piece>& pieces = noun.core.pieces.list;
    // In a fixed phrase the article is a piece of its own. It is removed with the blank behind it,
    // and the size test makes sure that a word is left.
    if (word.part == Part::Fixed) {
        if (pieces.size() > 2 && isOneOf(platform::toUtf8(pieces.front().text), {"the", "a", "an"})) {
            noun.ownArticle = pieces.front().text;
            pieces.erase(pieces.begin(), pieces.begin() + 2); // with its blank
        }
        return;
    }
    // Words from dictionary 1 are left whole; the search for an article inside the text is meant
    // for the other ones.
    if (noun.core.empty() || word.choices.empty() || word.choices.front().dictionary == 1)
        return;
    Text& said = noun.core.pieces.list.back().text;
    // The blank is part of each entry, so "theory" is not cut. "Our Service" leaves "Service" in
    // the core and "our" as the article, in small letters because it may no longer begin the name.
    for (const std::u16string_view article :
         {u"the ", u"The ", u"a ", u"an ", u"our ", u"Our ", u"this ", u"This "})
        if (said.size() > article.size() && said.starts_with(article)) {
            noun.ownArticle = platform::fromUtf8(asciiLower(article.substr(0, article.size() - 1)));
            said.erase(0, article.size());
        }
}

// 非常用発電機: "for emergency use" is an "emergency" generator
English withoutUse(English said)
{
    // Both ends are cut in turn: "for emergency use" becomes "for emergency" and then "emergency".
    // The blank in " use" protects a word like "reuse", and text in more than one piece is
    // returned unchanged.
    constexpr std::u16string_view purpose = u"for ", use = u" use";
    std::vector<Piece>& pieces = said.pieces.list;
    if (pieces.size() == 1 && pieces.front().text.ends_with(use)) {
        Text& text = pieces.front().text;
        text.erase(text.size() - use.size());
        if (text.starts_with(purpose))
            text.erase(0, purpose.size());
    }
    return said;
}

bool Grammar::isUseOfNext(const JapaneseWord& word) const
{
    // Works from both sides: if the word is still to be read, the next noun is one further on; if
    // it has been read, as in readNoun, the next noun is at the current place.
    const std::size_t next = peek() == &word ? 1 : 0;
    return word.base.ends_with("用") && !isUsersMeaning(word) && peek(next) &&
           peek(next)->part == Part::Noun && !peek(next)->suffix && !word.predicate;
}

static bool isDepartment(std::string_view work);

// 営業二課: "sales section 2"
bool Grammar::readNumberedOffice(Nominal& noun, const JapaneseWord& word)
{
    // The units are said in English behind the name and before the number. The place already
    // stands on the number, so in 営業二課 it is 二 and 課 comes next.
    static constexpr std::pair<std::string_view, std::u16string_view> offices[] = {
        {"課", u"section"}, {"係", u"unit"}, {"部", u"department"}, {"班", u"group"}, {"室", u"office"}};
    if (!isDepartment(word.base) || !peek() || peek()->part != Part::Number || !peek(1))
        return false;
    const auto office = std::ranges::find(offices, peek(1)->base, [](const auto& row) { return row.first; });
    if (office == std::end(offices))
        return false;
    noun.core.say(textOf(word))
        .say(Text(office->second), peek(1)->number)
        .say(westernNumber(peek()->surface), peek()->number);
    // The unit becomes the head, because it is the last word and carries the ending if there is
    // one. It has to be taken before the place moves on.
    noun.head = peek(1);
    noun.bare = true;
    at += 2;
    return true;
}

// Reads one noun and adds it to the phrase. A word without an ending answers GoesOn, so that the
// parts of a compound gather in one core; a word with an ending stores the phrase and starts the
// predicate.
Grammar::Progress Grammar::readNoun(Nominal& noun)
{
    // The place moves on at once. From here peek() is the word behind this noun, earlier(1) the
    // noun itself and earlier(2) the one before it.
    const JapaneseWord& word = words[at++];
    if (readNumberedOffice(noun, word))
        return earlier(1).predicate ? readPredicateOf(noun) : Progress::GoesOn;
    // A quoted label needs no article, but the noun behind it does: "the Back button".
    if (at > 1 && noun.bare && isBracket(earlier(2)) && !word.suffix)
        noun.bare = false; // 「戻る」ボタン
    noun.head = &word;
    // A season counts as a time only if something fixes it, as in 去年の夏, or if a comma sets it
    // apart. Otherwise it may be the subject.
    const bool isSeason =
        isOneOf(word.base, {"春", "夏", "秋", "冬"}) && (noun.determined || isComma()); // 去年の夏、
    // With は a holiday is a time only if somebody acts in the sentence. For 来る the holiday itself
    // is what comes, and 誕生日 needs the comma.
    const bool isHoliday =
        isOneOf(word.base, {"大みそか", "大晦日", "ゴールデンウィーク", "クリスマス", "クリスマスイブ",
                            "お盆", "元日", "誕生日", "最終日", "初日"}) &&
        (isComma() || (isParticle("は") && word.base != "誕生日" && lastPredicate() &&
                       isOwnAction(*lastPredicate()) && lastPredicate()->base != "来る"));
    noun.time = noun.time || word.time || isSeason || isHoliday;
    noun.yours = noun.yours || (word.yours && noun.core.empty());
    if (word.asks) {
        noun.asks = noun.bare = true;
        noun.plural = word.base.starts_with("何") && lemmaOf(word).starts_with("how many");
    }
    // 勤続 before a number is said behind it: 勤続10年 leaves "of service" in measureTail, and the
    // years are read as the next phrase.
    if (isOneOf(word.base, {"勤続", "在職"}) && peek() && peek()->part == Part::Number) {
        measureTail = English(u"of service", word.number);
        return Progress::IsTaken;
    }
    // 週に3日 tells how often. The counters 月, 時 and 分 are left out, because with them the number can
    // be a date or an hour and に marks a point in time.
    const bool isRate = noun.core.empty() && noun.before.empty() && isOneOf(word.base, {"週", "月", "年"}) &&
                        isParticle("に") && peek(2) && peek(1)->part == Part::Number && peek(2)->counter &&
                        !isOneOf(peek(2)->base, {"月", "時", "分"});
    if (isRate) { // 週に3日以上運動する
        measureTail = English(Text(rateOf(word.base)), word.number);
        ++at;
        return Progress::IsTaken;
    }
    if (readSpanBefore(noun, word))
        return Progress::GoesOn;
    if (readPeriodBefore(noun, word))
        return Progress::IsTaken;
    // An event word directly before 後, 前 or 時 takes the noun in front as what it happens to: 検収完了後
    // is after the completion of the inspection.
    const bool isEvent = isOneOf(word.base, {"完了", "終了", "開始", "締結", "満了", "発生", "到着", "成立",
                                             "受領", "決定", "確定"}) &&
                         peek() && peek()->suffix && isOneOf(peek()->base, {"後", "前", "時"});
    // Has to run before this word is said, since it moves the words collected so far behind the
    // noun and leaves the core empty for it.
    if (!noun.core.empty() && !word.suffix && !word.time && noun.head->part == Part::Noun)
        ownEvent(noun, isEvent); // 検収完了後
    // Found out while the core still holds the number alone, and used after the noun has been
    // added. 15都市 becomes "15 cities", but a number behind 第 gives an order, and one stays
    // singular.
    const bool isCounted = !noun.core.empty() && !word.suffix && !word.counter && peek() &&
                           peek()->part == Part::Particle && noun.core.pieces.list.size() == 1 &&
                           earlier(2).part == Part::Number && !(at > 2 && earlier(3).base == "第") &&
                           !isOne(noun.core.pieces.text()); // 15都市
    if (readMostBefore(noun, word))
        return Progress::GoesOn;
    // Time words are tried first, then words with a special effect, and the plain translation
    // comes last. If a measure is waiting, the phrase is finished here and the tail is left for
    // the next one.
    if (relateTime(noun, word)) {
        if (!measureTail.empty())
            return Progress::IsTaken;
    } else if (!sayNoun(noun, word)) {
        noun.core.say(isUseOfNext(word) ? withoutUse(textOf(word)) : textOf(word));
    }
    // Comes after the word has been said, because the article is looked for in the words just
    // added.
    takeArticle(noun, word);
    if (isCounted && noun.relation.empty() && noun.core.pieces.text().find(u'/') == Text::npos)
        makePlural(noun);
    // 今夜8時から is said the other way round in English, so "this evening" waits in details and goes
    // behind the hour.
    const bool isPartOfDay = // 今夜8時から: "from 8 o'clock this evening"
        isOneOf(word.base, {"今夜", "今晩", "今朝", "昨夜", "昨晩", "明朝"}) && noun.before.empty() &&
        noun.core.pieces.list.size() == 1 && peek(1) && peek()->part == Part::Number && peek(1)->base == "時";
    if (isPartOfDay) {
        details = std::move(noun.core);
        return Progress::IsTaken;
    }
    // A time directly before another noun has no particle but is still a phrase of its own. Stored
    // here, 昨日 does not melt into 友達. A suffix is excluded, as it belongs to the time word.
    if ((word.time || word.base == "いつ") && !word.predicate && noun.before.empty() && peek() &&
        !peek()->suffix && (peek()->part == Part::Noun || peek()->part == Part::Number)) {
        noun.bare = true; // "昨日 友達と"
        arguments.push_back(std::move(noun));
        return Progress::IsTaken;
    }
    noun.adjective = isAdjective(word);
    if (word.base == "誰でも")
        return Progress::Ends;
    if (!word.predicate)
        return Progress::GoesOn;
    // Steps back for readPredicate as readPredicateOf does, but leaves the head as it is, since
    // sayNoun may have moved it to the word before, as it does for たち.
    --at;
    sayJoined(noun);
    arguments.push_back(std::move(noun));
    readPredicate();
    return Progress::IsTaken;
}

// 本契約終了, 本サービス利用者: the end of this Agreement
void Grammar::ownEvent(Nominal& noun, bool isEvent) const
{
    // Put together before anything is moved, so that a "this" is seen in front whether it stands
    // in the description or in the core.
    const Text said = English(noun.before).say(noun.core).pieces.text();
    // "This" can come from several Japanese words. Comparing the word number shows whether it was
    // 本, which belongs to the first noun: 本サービス利用者 is a user of this service, not this user.
    const bool isOfRule = // 本サービス利用者, but この製品情報, 今回の工場見学
        said.starts_with(u"this ") && !noun.before.empty() &&
        std::ranges::any_of(words, [&](const JapaneseWord& word) {
            return word.base == "本" && word.part == Part::Determiner &&
                   word.number == noun.before.pieces.list.front().word;
        });
    // A phrase that already has something behind it, or that is a time, is left as a plain
    // compound.
    if (!(isEvent || isOfRule) || !noun.behind.empty() || noun.time)
        return;
    // An event gets the whole phrase with its article, while "this" is already the article in the
    // other case. The flags are reset afterwards, because they spoke of the noun that now stands
    // behind.
    noun.behind = English(u"of").say(isEvent ? whole(noun) : English(noun.before).say(noun.core));
    noun.before = noun.core = {};
    noun.determined = noun.bare = false;
}

// 私, 弊社製品, 本件土地
bool Grammar::sayPronoun(Nominal& noun, const JapaneseWord& word) const
{
    // The table is asked by the base form. A meaning that the user has given goes before it, so a
    // 当社 with its own translation is not turned into "we".
    const auto known = pronouns.find(word.base);
    const bool isUsersWord = isUsersMeaning(word);
    const bool isFirst = noun.core.empty();
    // Directly before another noun these words own it: 弊社製品 is "our products". A suffix, a time or
    // a pronoun behind them does not count as a thing owned.
    const bool isOwner = peek() && peek()->part == Part::Noun && !peek()->suffix && !peek()->time &&
                         !peek()->pronoun && isOneOf(word.base, {"弊社", "当社", "御社", "貴社", "自社"});
    // Before a noun 本件 works like a determiner and goes in front as "this"; by itself it is an
    // ordinary noun and is left to the later readers.
    if (word.base == "本件" && isFirst && peek() && peek()->part == Part::Noun &&
        peek()->surface.size() > 1 && !word.predicate) { // 本件土地
        noun.before.say(u"this", word.number);
        noun.determined = true;
    } else if (known != pronouns.end() && !isUsersWord && isOwner && isFirst) { // 弊社製品
        noun.before.say(possessiveOf(platform::fromUtf8(known->second)), word.number);
        noun.determined = true;
    } else if (known != pronouns.end() && !isUsersWord && !word.asks && isFirst) {
        noun.core.say(platform::fromUtf8(known->second), word.number);
        noun.bare = true;
    } else if (const Text chosen = subjectOf(platform::fromUtf8(lemmaOf(word)));
               isUsersWord && isFirst && isPersonalPronoun(chosen)) { // "them" supports nobody
        // A pronoun chosen by the user is kept in its subject form, so "them" is stored as "they"
        // like the pronouns of the table.
        noun.core.say(chosen, word.number);
        noun.bare = true;
    } else {
        return false;
    }
    return true;
}

// Whether 部 makes a department of it
static bool isDepartment(std::string_view work)
{
    // Compared with the end of the word, so 海外営業 counts through 営業. What is missing here, such as
    // 高温, makes 部 a mere "part" in sayPartOfNoun.
    static constexpr std::string_view works[] = {
        "営業", "総務",           "人事",     "経理",   "財務",       "企画",     "開発", "製造",
        "生産", "保証",           "管理",     "購買",   "調達",       "資材",     "法務", "広報",
        "宣伝", "販売",           "技術",     "研究",   "システム",   "物流",     "業務", "工務",
        "施設", "監査",           "編集",     "報道",   "運輸",       "海外",     "国際", "事業",
        "戦略", "マーケティング", "サポート", "推進",   "商品",       "建設",     "設計", "工事",
        "保守", "サービス",       "輸出",     "輸入",   "労務",       "経営",     "契約", "審査",
        "設備", "工場",           "店舗",     "教育",   "研修",       "採用",     "情報", "渉外",
        "秘書", "貿易",           "不動産",   "運営",   "制作",       "デザイン", "品質", "安全",
        "環境", "健康",           "看護",     "医療",   "合唱",       "吹奏楽",   "演劇", "音楽",
        "野球", "サッカー",       "テニス",   "バレー", "バスケット", "陸上",     "水泳", "美術",
        "写真", "茶道",           "書道",     "剣道",   "柔道",       "卓球",     "新聞", "放送",
        "文芸", "科学",           "ダンス",   "運動",   "文化"};
    return std::ranges::any_of(works, [&](std::string_view known) { return work.ends_with(known); });
}

// 梱包機, 循環弁: what such a word says behind another noun, where it has another sense by itself
static std::u16string_view kindNamed(std::string_view word)
{
    // These senses hold only behind another noun, and sayPartOfNoun checks that. Alone, a word
    // like 面 or 先 keeps the meaning from the dictionary.
    static constexpr std::pair<std::string_view, std::u16string_view> kinds[] = {
        {"機", u"machine"},  {"器", u"device"},      {"槽", u"tank"},     {"弁", u"valve"},
        {"板", u"plate"},    {"面", u"surface"},     {"材", u"material"}, {"盤", u"panel"},
        {"輪", u"wheel"},    {"札", u"tag"},         {"票", u"slip"},     {"証", u"certificate"},
        {"法", u"method"},   {"術", u"technique"},   {"係", u"staff"},    {"場", u"site"},
        {"館", u"hall"},     {"片", u"piece"},       {"路", u"path"},     {"書", u"document"},
        {"簿", u"register"}, {"図", u"diagram"},     {"具", u"tool"},     {"種", u"kind"},
        {"月", u"month"},    {"先", u"destination"}, {"栓", u"plug"},     {"代", u"cost"}};
    return valueFor(kinds, word);
}

// 画面右上, 登録件数, 参加者全員: what the word makes of the noun before it
bool Grammar::sayPartOfNoun(Nominal& noun, const JapaneseWord& word) const
{
    // The branches are tried from top to bottom and some share a word, so their order counts. 用
    // has three of them: with an ending, before a noun, and before a particle.
    const bool isFirst = noun.core.empty();
    const bool isUsersWord = isUsersMeaning(word);
    if (const std::u16string_view part = partNamed(word.base); !part.empty() && !isFirst && !isUsersWord) {
        // Japanese names the whole first and English the part: 画面右上 turns into "upper right of the
        // screen", with the part as the new core.
        noun.core = English(Text(part), word.number).say(u"of the").say(noun.core);
    } else if (word.base == "用" && word.suffix && !isFirst && word.predicate) { // 応急用です
        noun.core = English(u"for", word.number).say(noun.core).say(u"use", word.number);
        noun.bare = true;
    } else if (word.base == "用" && word.suffix && !isFirst && peek() && peek()->part == Part::Noun) {
        // Answering yes without adding a word drops 用, since the noun before it already describes
        // the next one.
        return true; // 充電用ケーブル: "charging cable"
    } else if (word.base == "用" && word.suffix && !isFirst && !isUsersWord && peek() &&
               peek()->part == Part::Particle) {
        // The noun before 用 is copied as the purpose, with the word before 用 as its head; the
        // place has moved past 用, so that word is two back. The phrase itself becomes "one", as in
        // "the one for freight".
        Nominal purpose = noun; // 貨物用を使う: the one for freight
        purpose.head = &words[at - 2];
        makeGeneral(purpose);
        noun.before = {};
        noun.core = English(u"one", word.number);
        noun.behind = English(u"for").say(whole(purpose));
    } else if (word.base == "部" && word.suffix && !isFirst && !isUsersWord && at > 1 &&
               !isDepartment(words[at - 2].base)) { // 高温部, but 営業部
        noun.core.say(u"part", word.number);
    } else if (const std::u16string_view kind = kindNamed(word.base);
               !kind.empty() && !isFirst && !isUsersWord && at > 1 && words[at - 2].part == Part::Noun &&
               !words[at - 2].name && !words[at - 2].pronoun && !words[at - 2].time &&
               !words[at - 2].counter) {
        noun.core.say(Text(kind), word.number);
    } else if (word.base == "自分" && isFirst && !isUsersWord) {
        noun.core.say(u"oneself", word.number); // the clause tells whom
        noun.bare = true;
    } else if (isOneOf(word.base, {"件数", "枚数", "回数", "個数", "台数"}) && !isFirst &&
               noun.head) { // 登録件数
        // The things counted are made plural, but the number of them is one, so the flag is taken
        // back: "the number of registrations is".
        if (!noun.plural)
            makePlural(noun);
        noun.plural = false;
        noun.core = English(u"number of", word.number).say(noun.core);
    } else if (word.base == "全員" && !isFirst) { // 参加者全員
        makePlural(noun);
        noun.core = English(u"all", word.number).say(noun.core);
        noun.bare = true;
    } else if (word.base == "本人" && !isFirst && noun.head && noun.head->person) {
        // 本人 only stresses who is meant, and the person has been named already, so it is read
        // without a word.
        return true; // 投稿者本人
    } else if (word.base == "等" && !isFirst && noun.head && words[at - 2].part == Part::Noun) { // 住所等
        noun.core.say(u"and the like", word.number);
    } else if (word.suffix && word.base == "どうし" && !isFirst) { // 機器どうしの距離
        makePlural(noun);
    } else {
        return false;
    }
    return true;
}

// 花子さん, 美香さん: English calls her by her name alone. 金子 is a surname.
bool isWomansName(std::string_view name)
{
    // Endings common in women's names. They decide whether sayTitle leaves out "Mr.".
    static constexpr std::string_view endings[] = {"子", "美", "香", "奈", "花", "菜", "恵", "里",
                                                   "絵", "江", "代", "枝", "音", "咲", "織"};
    // More than three bytes means at least two characters, so a single 子 is no name. The listed
    // words end in the same way but are excepted, as 金子 is.
    return name.size() > 3 &&
           !isOneOf(name, {"金子", "益子", "増子", "白子", "砂子", "渥美", "宇佐美", "立花", "尾花",
                           "堀江", "松江", "入江", "近江", "中里", "大里", "千代",   "田代", "神代",
                           "藤枝", "三枝", "浅香", "安里", "大江", "深江", "住江",   "寺音", "錦織",
                           "羽織", "知恵", "古里", "美里", "浦里", "仲里", "新里"}) &&
           std::ranges::any_of(endings, [&](std::string_view ending) { return name.ends_with(ending); });
}

// A社, 田中部長, 月額三千円
bool Grammar::sayTitle(Nominal& noun, const JapaneseWord& word)
{
    const bool isFirst = noun.core.empty();
    const std::u16string_view rate = rateOf(word.base);
    // The amount must follow at once, with 約 allowed between: in 月額三千円 the counter is at index 1,
    // in 月額約三千円 at index 2. Without a counter from the list, 月 or 日 stays an ordinary noun.
    const bool isRate =
        !rate.empty() && isFirst && peek(1) &&
        (peek()->part == Part::Number || (peek()->base == "約" && peek(2))) &&
        isOneOf(peek(peek()->base == "約" ? 2 : 1)->base,
                {"円",   "人",           "件",         "ドル",     "ユーロ", "台",     "個",
                 "トン", "本",           "冊",         "着",       "名",     "棟",     "戸",
                 "%",    "％",           "パーセント", "日",       "日間",   "回",     "時間",
                 "キロ", "キロメートル", "km",         "メートル", "m",      "マイル", "リットル"});
    if (word.suffix && isOneOf(word.base, {"たち", "達", "ら"})) {
        // The word たち has just been read, so the noun it belongs to is two back. That noun becomes
        // the head again and takes the ending: "the researchers". Names and pronouns get only the
        // flag.
        const JapaneseWord& before = earlier(2);
        if (before.part == Part::Noun && !before.name && !before.pronoun && !isFirst) { // 研究者たち
            noun.head = &before;
            noun.ownArticle = u"the";
            if (!noun.plural)
                makePlural(noun);
        }
        noun.plural = true;
    } else if (word.base == "社" && word.suffix && !isFirst) { // A社
        noun.core = English(u"Company", word.number).say(noun.core);
        noun.bare = true;
    } else if (isRate) { // 月額三千円
        // The rate is said behind the amount, so it waits in measureTail. The head is cleared
        // because 月額 is not what the phrase is about; the number behind it will supply one.
        measureTail = English(Text(rate), word.number);
        noun.head = nullptr;
    } else if (!isFirst && at > 1 && earlier(2).name && !earlier(2).placeName &&
               !titleOf(word.base).empty()) { // 田中部長
        const Text said = noun.core.pieces.text();
        // A name that the user stored with its title keeps it; otherwise 部長 or the like would put
        // a second one in front.
        const bool hasTitle = said.starts_with(u"Mr") || said.starts_with(u"Ms.") || said.starts_with(u"Dr.");
        if (!hasTitle) // as the user wrote it
            noun.core = English(Text(titleOf(word.base)), word.number).say(noun.core);
        noun.bare = true;
    } else if (word.suffix && isOneOf(word.base, {"さん", "様", "氏", "くん", "君", "ちゃん"})) {
        const JapaneseWord& before = earlier(2);
        const bool isPerson = before.name && !before.group; // but 50名様, 担当者様
        const Text said = noun.core.pieces.text();
        // A full stop among the first four characters finds "Mr.", "Ms." and "Mrs.". If there is
        // none, find gives a value far above four, so "Mary" has no title.
        const bool hasTitle = // as the user wrote it
            said.starts_with(u"M") && said.find(u'.') < 4
                ? true
                : said.starts_with(u"Dr.") || said.ends_with(u"-san");
        // People get "Mr." only if the name is neither followed by ちゃん nor ends like a woman's;
        // those are called by the name alone. Groups and plain words such as 担当者 are left without
        // a title.
        if (isPerson && !hasTitle && word.base != "ちゃん" && !isWomansName(before.base)) // 花子ちゃん
            noun.core = English(u"Mr.", word.number).say(noun.core);
        noun.bare = noun.bare || isPerson;
        // The name becomes the head again, so that later tests see a person and not さん. If さん
        // carries the ending of the sentence it must stay the head, because the predicate is read
        // from it.
        noun.head = word.predicate || before.part != Part::Noun ? noun.head : &before;
    } else {
        return false;
    }
    return true;
}

// Pronouns, titles and what changes the noun before it; false for all others.
bool Grammar::sayNoun(Nominal& noun, const JapaneseWord& word)
{
    // The first one that knows the word says it and the others are not asked. If none does,
    // nothing has been added, and readNoun says the plain translation.
    return sayPronoun(noun, word) || sayPartOfNoun(noun, word) || sayTitle(noun, word);
}

namespace {

// 佐藤さん、資料をお送りします; 佐藤部長, 皆さん
bool mayBeAddressed(const Nominal& noun)
{
    // A bare phrase with a name or title can be called to, as can the listed forms of address.
    // Places and groups cannot, and neither can a noun with a description.
    const bool hasTitle = noun.bare && (noun.head->name || !titleOf(noun.head->base).empty());
    return noun.before.empty() && noun.behind.empty() && !noun.head->placeName && !noun.head->group &&
           (hasTitle ||
            isOneOf(noun.head->base, {"皆さん", "みなさん", "皆様", "皆さま", "先生", "お母さん", "母さん",
                                      "ママ", "お父さん", "父さん", "パパ", "おばあちゃん", "おじいちゃん",
                                      "お兄ちゃん", "兄ちゃん", "お姉ちゃん", "姉ちゃん"}));
}

} // namespace

// 火事、洪水及び地震
bool Grammar::readListed(Nominal& noun)
{
    const int word = peek()->number;
    // Index 0 is the comma. The loop stops at the first word that cannot belong to the next noun,
    // and that word shows whether a list goes on or ends there.
    std::size_t item = 1; // 火事、洪水及び地震: a noun without a particle, and another one
    while (peek(item) && (peek(item)->part == Part::Noun || peek(item)->part == Part::Number ||
                          peek(item)->part == Part::Adjective))
        ++item;
    // A name at the very start of the text, followed by a thing, is somebody spoken to:
    // 佐藤さん、資料をお送りします. If the next noun is a person too, both are in a list.
    const bool isAddressed =
        !inList && text.empty() && arguments.empty() && item > 1 && mayBeAddressed(noun) &&
        !peek(item - 1)->name && !peek(item - 1)->person &&
        (!peek(item - 1)->pronoun || isOneOf(peek(item - 1)->base, {"これ", "それ", "あれ"})) &&
        !isOneOf(peek(item - 1)->base, {"さん", "様", "氏", "くん", "君"});
    // A comma alone does not make a list. The next noun must be followed by a conjunction, another
    // comma, or a particle that closes a row; once a list has begun, more particles will do.
    const bool isList =
        isComma() && !noun.time && noun.relation.empty() && !noun.isRepeated && !isAddressed &&
        noun.head->part == Part::Noun && !isOneOf(noun.head->base, {"回", "度"}) && beginsNoun(1) &&
        peek(item) && !peek(item - 1)->predicate &&
        (peek(item)->part == Part::Conjunction || isComma(item) || isParticle("や", item) ||
         (earlier(1).counter && peek(item - 1)->counter &&
          peek(item)->part == Part::Particle) || // 犬2匹、猫3匹が
         isParticle("など", item) ||
         isParticle("だけ", item) || isParticle("のみ", item) || isParticle("を", item) ||
         (inList && peek(item)->part == Part::Particle &&
          (!lastLink.empty() || isOneOf(peek(item)->base, {"の", "が", "は", "で", "から"})))) &&
        !isOneOf(noun.head->base, {"結果", "以上", "今回", "場合", "一方", "当日", "全員", "一同"});
    if (isList) {
        ++at;
        // The comma has been stepped over, so what was at "item" is now one nearer. A particle
        // there ends the list and calls for "and"; in 火事、洪水及び地震 the conjunction comes later, so
        // the first joint is a comma.
        const bool isLast = !isComma(item - 1) && peek(item - 1)->part == Part::Particle;
        const bool isOwner = inList && isParticle("の", item - 1);
        // Tells the nested reading whether it is still inside the list, which lets a later noun
        // with の or が count as the last item. It is cleared again after the join.
        inList = !isLast;
        ownsList = false;
        // A waiting lastLink means that the row began with や. Its items are meant in general, and
        // the last one is tied with the link chosen there, which may be "or".
        const bool isOpen = !lastLink.empty();
        if (isOpen)
            makeGeneral(noun);
        joinNext(noun,
                 !isLast  ? u","
                 : isOpen ? lastLink
                          : Text(u"and"),
                 word, isOpen ? Range::Open : Range::Named, isOwner);
        inList = false;
        return true;
    }
    return false;
}

// Whether what stands here goes on behind a comma, and ends there with its particle
bool Grammar::isRowWithComma() const
{
    // Gives the index behind a noun with all its compounds, の and adjectives, or the index it was
    // given if no noun stands there.
    const auto endOfNoun = [this](std::size_t i) {
        while (peek(i) && (peek(i)->part == Part::Noun || peek(i)->base == "の" ||
                           (peek(i)->part == Part::Adjective && !peek(i)->predicate)))
            ++i;
        return i;
    };
    // In ガス管や水道管、避雷針に the place is already past や, so the comma is at index 1 and に at index 3. A
    // time before the comma sets the scene and starts no row.
    const std::size_t comma = endOfNoun(0);
    if (comma == 0 || !isComma(comma) || peek(comma - 1)->time || peek(comma - 1)->part != Part::Noun ||
        peek(comma - 1)->predicate)
        return false;
    const std::size_t end = endOfNoun(comma + 1);
    // は and と do not close the row: は begins a topic of its own, and と could tell with whom
    // something is done.
    return end > comma + 1 && peek(end - 1)->part == Part::Noun && !peek(end - 1)->predicate && peek(end) &&
           ((peek(end)->part == Part::Particle && !isOneOf(peek(end)->base, {"は", "と"})) || isComma(end));
}

// 10日から2週間, カーテンや家具
bool Grammar::readOpenRange(Nominal& noun)
{
    const int word = peek()->number;
    // から before a number is usually a starting point. It is read as "to" only if units of time
    // stand on both sides and the length ends the sentence or 要する or かかる follows.
    const bool isToNext = isParticle("から") && noun.head->counter && peek(1) &&
                          peek(2) && // 10日から2週間かかります
                          peek(1)->part == Part::Number &&
                          isOneOf(peek(2)->base, {"日", "日間", "週間", "か月", "ヶ月", "時間", "年"}) &&
                          (peek(2)->predicate || // 所要時間は30分から1時間です
                           std::ranges::any_of(words, [](const JapaneseWord& later) {
                               return isOneOf(later.base, {"かかる", "要する"});
                           }));
    const bool isBetween = isOneOf(peek()->base, {"～", "〜", "~"}) && peek(1) && // 9時～17時
                           peek(1)->part == Part::Number;
    if (isToNext || isBetween) {
        ++at;
        // Both ends of a range are amounts not mentioned before, so they are joined as new: "10
        // days to 2 weeks".
        joinNext(noun, u"to", word, Range::New);
        return true;
    }
    if (isParticle("や") && beginsNoun(1)) { // カーテンや家具
        ++at;
        const JapaneseWord* next = nextPredicate();
        // In a condition one of the things is enough, so 破損や不足がある場合 needs "or". The test for the
        // last word keeps the look at the following one inside the text.
        const bool isSupposed = // 破損や不足がある場合: one is enough
            next && (isOneOf(next->ending.joint, {"ば", "たら"}) ||
                     (next != &words.back() && isOneOf((next + 1)->base, {"場合", "とき", "時", "際"})));
        const bool denies = next && // 改造や分解はしない: neither
                            (next->ending.negative || next->ending.may || isSupposed);
        makeGeneral(noun);
        // や opens a row that goes on with a comma. The link is kept in lastLink for readListed,
        // which says it before the last item, and it is cleared afterwards so that it does not
        // touch the next list.
        if (isRowWithComma()) { // ガス管や水道管、避雷針に
            inList = true;
            lastLink = denies ? u"or" : u"and";
            joinNext(noun, u",", word, Range::Open);
            inList = false;
            lastLink.clear();
            return true;
        }
        joinNext(noun, denies ? u"or" : u"and", word, Range::Open);
        return true;
    }
    return false;
}

// 座席とミラー, but no 友達と映画を見る
bool Grammar::isPartOfStatedList(const Nominal& noun) const
{
    // The subject must have been named already, with は or が, because only then can the nouns
    // around と be what the sentence states about it.
    if (!isParticle("と") || !(hasArgument("は") || hasArgument("が")) || !noun.head || noun.head->pronoun ||
        !noun.behind.empty())
        return false;
    std::size_t next = 1;
    // Goes past everything that can belong to the row and stops at the word with the ending. In
    // 座席とミラーです that is ミラー at index 1.
    while (peek(next) &&
           (peek(next)->part == Part::Noun || peek(next)->part == Part::Number || isParticle("と", next) ||
            isParticle("の", next) || (peek(next)->part == Part::Adjective && !peek(next)->predicate)) &&
           !peek(next)->predicate)
        ++next;
    // The row must close the clause with a noun. Words like 同じ, 友達 or 約束 take と for themselves,
    // "the same as" or "friends with", so they make no pair.
    return next > 0 && peek(next) && peek(next)->part == Part::Noun && peek(next)->predicate &&
           peek(next)->ending.joint.empty() && !isParticle("と", next + 1) &&
           !isOneOf(peek(next)->base, {"同じ", "一緒",     "別",     "友達",   "友だち", "友人",   "反対",
                                       "逆",   "知り合い", "無関係", "兄弟",   "同い年", "同級生", "親戚",
                                       "別々", "親友",     "約束",   "仲良し", "予定",   "はず",   "違い"});
}

// 同業三社と共同配送を始める, 大学と契約を結ぶ: what one does with others
static bool isDealing(const JapaneseWord& other, const JapaneseWord& first, const JapaneseWord& deed)
{
    // Compared with the end of the word, so that 同業三社 or a company whose name ends in 会社 is found
    // as a partner.
    static constexpr std::string_view partners[] = {"社",   "会社", "大学", "企業", "業者",
                                                    "団体", "機関", "銀行", "先",   "メーカー",
                                                    "工場", "政府", "国",   "市"};
    static constexpr std::string_view deeds[] = {
        "契約",       "取引", "交渉", "共同研究", "共同開発", "提携",     "協議",     "合意",    "商談",
        "打ち合わせ", "約束", "協定", "和解",     "試合",     "議論",     "会談",     "面談",    "交流",
        "連携",       "合併", "協力", "競争",     "対談",     "話し合い", "やり取り", "情報交換"};
    const auto ends = [](const JapaneseWord& word, std::string_view known) {
        return word.base.ends_with(known);
    };
    const bool isPartner = other.group || std::ranges::any_of(partners, [&](std::string_view known) {
                               return ends(other, known);
                           });
    // 共同 at the start of the deed is enough by itself, which covers 共同配送 although that deed is not
    // in the list.
    return isPartner && (first.base == "共同" || std::ranges::any_of(deeds, [&](std::string_view known) {
                             return ends(deed, known);
                         }));
}

// 人と物: one noun with both
bool Grammar::readPair(Nominal& noun)
{
    const int word = peek()->number;
    // Here と belongs to the comparison, "as much as a coin", and joins nothing.
    if (isParticle("と") && peek(1) && peek(1)->base == "similar") // 五百円玉と同じくらいの量
        return false;
    const auto isColor = [](const JapaneseWord& word) {
        return isOneOf(word.base, {"赤", "青", "黄色", "緑", "白", "黒", "茶色", "紫", "ピンク", "オレンジ",
                                   "灰色", "金", "銀", "紺", "水色"});
    };
    // Two colours before の describe one noun: "red and white" waits in modifier, and と, the second
    // colour and の are stepped over together.
    if (isParticle("と") && peek(1) && isColor(*noun.head) && isColor(*peek(1)) && isParticle("の", 2) &&
        beginsNoun(3) && noun.behind.empty()) { // 赤と白の花
        modifier = noun.before.say(noun.core).say(u"and", word).say(textOf(*peek(1)));
        at += 3;
        return true;
    }
    // The second noun carries the ending and must be read as the predicate. So the first one goes
    // in front of it as words, "the seats and", which also take the place of its article.
    if (isPartOfStatedList(noun)) {
        ++at;
        modifier = whole(noun, !noun.time && !noun.adjective).say(u"and", word);
        determinedNext = true;
        return true;
    }
    const auto isPerson = [](const JapaneseWord& word) {
        return (word.person && !isAnimal(word.base)) || word.base.ends_with("ユーザー") || // 牛と鶏を飼う
               isOneOf(word.base, {"私", "僕", "俺", "わたし", "彼", "彼女", "あなた"});   // 妻と私は
    };
    // Walks to the last noun of a compound behind と, so that tests for a person or a thing see its
    // head and not its first part.
    std::size_t other = 1;
    while (peek(other + 1) && peek(other)->part == Part::Noun && peek(other + 1)->part == Part::Noun)
        ++other;
    // A number and its counter behind the second noun shift the particle by two: in 男性5人と女性3人が it
    // is at index 4 and not 2.
    const std::size_t counted = // 男性5人と女性3人が
        peek(other + 1) && peek(other + 1)->part == Part::Number && peek(other + 2) &&
                peek(other + 2)->counter
            ? 2
            : 0;
    // Two people followed by は, が or も share the role of subject and are joined. With another
    // particle the first may just be the company the second keeps.
    const bool arePeople = // 父と母は教師です
        isParticle("と") && (isPerson(*noun.head) || earlier(1).base == "人") && peek(other) &&
        isPerson(*peek(other)) &&
        (isParticle("は", other + counted + 1) || isParticle("が", other + counted + 1) ||
         isParticle("も", other + counted + 1) ||
         (counted && peek(other + 3) && peek(other + 3)->part == Part::Particle));
    // A person before と is more often the one something is done with: 他のユーザーと予定表を共有する must not
    // become "other users and the calendar". Companies count too when the deed is a dealing such
    // as 契約.
    const bool isCompanion = // 他のユーザーと予定表を共有する
        !arePeople &&
        ((isParticle("と") && peek(other) && isParticle("を", other + 1) &&
          isDealing(*noun.head, *peek(1), *peek(other))) ||
         (isParticle("と") && isPerson(*noun.head) && peek(other) && peek(other)->part == Part::Noun &&
          (isParticle("を", other + 1) || isParticle("について", other + 1)) && !isPerson(*peek(other)) &&
          !peek(other)->group && !peek(other)->name) ||
         isOneOf(lemmaOf(*noun.head), {"friend", "mother", "father", "family", "colleague", "child", "wife",
                                       "husband", "brother", "sister", "he", "she", "customer"}) ||
         (isParticle("と") && (isPerson(*noun.head) || isAnimal(noun.head->base)) && // 犬と公園まで歩く
          peek(other) && !isPerson(*peek(other)) && !isAnimal(peek(other)->base) &&
          (isParticle("まで", other + 1) || isParticle("へ", other + 1) || isParticle("で", other + 1))));
    // Finds the particle behind the whole second phrase, including adjectives and の, so that
    // 姉と新しい店に is judged by 店 and に and not by 新しい.
    std::size_t role = 1;
    while (peek(role) && !peek(role)->predicate &&
           (peek(role)->part == Part::Noun || peek(role)->part == Part::Adjective ||
            peek(role)->part == Part::Determiner || peek(role)->base == "の"))
        ++role;
    const JapaneseWord* thing = role > 1 ? peek(role - 1) : nullptr;
    const bool isWithSomebody = // 姉と新しい店に行く, 父と駅前の店で
        isParticle("と") && isPerson(*noun.head) && !noun.head->group && thing && !thing->person &&
        !thing->group && !thing->name && !thing->pronoun && !isAnimal(thing->base) && peek(role) &&
        isOneOf(peek(role)->base, {"を", "に", "へ", "で", "まで", "について", "から"});
    const bool isItsOwn = peek(1) && peek(1)->base == "その" && peek(1)->part == Part::Determiner &&
                          peek(2) && peek(2)->part == Part::Noun && !peek(2)->time; // 会員とその家族
    // A time behind と belongs to the verb: 会社と来月から is with the company, from next month. With の
    // after it the time describes a noun, and the pair remains possible.
    const bool isWhen = // 会社と来月から取引を始める
        peek(1) && peek(1)->time && !noun.time && !noun.head->time && !isParticle("の", 2);
    // One reports to people and places alike, so 上司と警備室に names two receivers although the first is
    // a person.
    const bool areTold = // 上司と警備室に報告する
        isParticle("に", role) && nextPredicate() &&
        isOneOf(nextPredicate()->base, {"報告", "連絡", "通報", "通知", "伝える", "知らせる", "届け出る"});
    // The signs of company can be overruled: by その, which ties the second noun to the first, and
    // by a report made to both.
    if (isParticle("と") && beginsNoun(1) && peek(2) && !isWhen &&
        (!(isCompanion || isWithSomebody) || isItsOwn || areTold)) {
        const bool isCounted = // 二人の大人と一人の子ども
            peek(1)->part == Part::Number && peek(2)->counter && isParticle("の", 3) && peek(4);
        // Starts behind the words that were already examined: a number, its counter and の take it
        // to index 4, and その to index 2.
        std::size_t end = isCounted ? 4 : isItsOwn ? 2 : 1;
        while (peek(end) && peek(end)->part == Part::Determiner &&
               peek(end)->base != "同じ") // と自分の名前を
            ++end;
        while (peek(end) && (peek(end)->part == Part::Noun || peek(end)->part == Part::Adjective ||
                             (peek(end)->part == Part::Number && // パソコンと家電4品目
                              (noun.time || (peek(end + 1) && peek(end + 1)->part == Part::Noun && end > 1 &&
                                             (!isPerson(*noun.head) || (arePeople && counted)))))))
            ++end;
        // との間 needs both sides, but each is read by itself. The first is stored with と, and the
        // second is left with its own particle.
        if (peek(end) && peek(end)->part == Part::Particle && peek(end)->base.starts_with("との間")) {
            noun.particle = "と"; // 会員と当社との間の
            ++at;
            arguments.push_back(std::move(noun));
            return true;
        }
        // Nothing follows and no ending is there, so the text is a heading like 各部の名称とはたらき, where
        // と can only mean "and".
        const bool isTitle = !peek(end) && !peek(end - 1)->predicate; // 各部の名称とはたらき
        // Follows further と to the end of the row. In パンと卵とサラダを the first joint becomes a comma,
        // and the nested reading meets the second と and says "and" there.
        std::size_t last = end;                                       // パンと卵とサラダを食べた
        while (isParticle("と", last) && peek(last + 1) && peek(last + 1)->part == Part::Noun)
            for (++last; peek(last) && peek(last)->part == Part::Noun; ++last)
                ;
        if (last > end && isParticle("を", last) && !isPerson(*peek(end - 1))) {
            ++at;
            joinNext(noun, u",", word);
            return true;
        }
        // A particle must close the pair. If another と follows, the second one may be the particle
        // of "with", so nothing is joined here.
        if (isTitle || (peek(end) && peek(end)->part == Part::Particle && !isParticle("と", end))) {
            // What is needed or exists is told for the first time, so both nouns are joined as
            // new: "a daughter and a son".
            const bool isNeeded = // 娘と息子がいる
                isParticle("が", end) && peek(end + 1) && isOneOf(peek(end + 1)->base, {"必要", "いる"});
            ++at;
            joinNext(noun, u"and", word, isNeeded ? Range::New : Range::Named);
            return true;
        }
    }
    return false;
}

// 電話かメールで, 2秒か10秒を
bool Grammar::readChoice(Nominal& noun)
{
    const int word = peek()->number;
    // The second noun carries the ending and has to be read as the predicate, so "Monday or" waits
    // in front of it instead of a join.
    if (isParticle("か") && peek(1) &&
        (peek(1)->predicate || (peek(1)->part == Part::Number && peek(2) && peek(2)->predicate))) {
        ++at; // 月曜日か火曜日であれば
        modifier = whole(noun).say(u"or", word);
        return true;
    }
    // Two qualities with の describe one noun. Only か is stepped over; 紺の is read next in the usual
    // way, with "black or" before it.
    if (isParticle("か") && peek(1) && isQuality(*noun.head) && isQuality(*peek(1)) && isParticle("の", 2) &&
        !noun.determined && noun.behind.empty()) { // 黒か紺の靴
        modifier = noun.before.say(noun.core).say(u"or", word);
        ++at;
        return true;
    }
    // Restricted to a noun or a number directly behind か, because a か before other words can close
    // a question.
    if (isParticle("か") && beginsNoun(1) &&
        (peek(1)->part == Part::Noun || peek(1)->part == Part::Number)) { // 電話かメールで, 2秒か10秒を
        ++at;
        joinNext(noun, u"or", word);
        return true;
    }
    return false;
}

// 会員及び当社, 価格だけでなく品質
bool Grammar::readJoined(Nominal& noun)
{
    const int word = peek()->number;
    if (peek()->part == Part::Conjunction && peek()->base == "その他") {
        ++at;
        // "Other" and the plural wait for the noun behind その他, and the nested reading in joinNext
        // picks them up: "or other goods".
        modifier.say(u"other", word);
        pluralNext = true;
        joinNext(noun, u"or", word);
        return true;
    }
    if (peek()->part == Part::Conjunction && beginsNoun(1)) {
        const bool isEither = isOneOf(peek()->base, {"又は", "または", "若しくは", "もしくは"});
        const bool isBoth = isOneOf(peek()->base, {"及び", "および", "並びに", "ならびに"});
        // In 営業上及び技術上の秘密 both qualities belong to the secret. What stood behind the first one is
        // moved to details, so that it reaches that noun as well.
        if ((isEither || isBoth) && isQuality(*noun.head) && isQuality(*peek(1)) && isParticle("の", 2) &&
            !noun.determined) { // 営業上及び技術上の秘密
            details = std::move(noun.behind);
            modifier = noun.before.say(noun.core).say(isEither ? u"or" : u"and", word);
            ++at;
            return true;
        }
        if (isEither || isBoth) {
            ++at;
            joinNext(noun, isEither ? u"or" : u"and", word);
            return true;
        }
    }
    // だけでなく is three words here and can have a comma after it, so three or four are stepped over.
    // The pair is said as "the price as well as the quality".
    if (isParticle("だけ") && peek(1) && isOneOf(peek(1)->base, {"で", "だ"}) && peek(2) &&
        isOneOf(peek(2)->base, {"ない", "無い", "なく"}) && beginsNoun(isComma(3) ? 4 : 3)) {
        at += isComma(3) ? 4 : 3;
        joinNext(noun, u"as well as", word);
        return true;
    }
    return false;
}

// Another noun that has the same role
bool Grammar::readPartner(Nominal& noun)
{
    // Each reader moves on only when it takes the phrase, so after a no the next one finds the
    // same place. They all read the current word at once, hence the test for the end of the text
    // in front.
    return peek() && (readListed(noun) || readOpenRange(noun) || readPair(noun) || readChoice(noun) ||
                      readJoined(noun));
}

} // namespace translation::je
