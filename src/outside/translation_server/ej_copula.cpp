// What something is, and where: everything that follows "be" when no other verb does.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <utility>

namespace translation::ej {

namespace {

// One row is a fixed expression whose Japanese names a state instead of a place. stateAt finds the
// row by its two English words and readPlace makes the text the complement, so "is out of order"
// becomes 故障中 with the copula behind it.
struct State
{
    // joint is matched at the cursor and noun one word further on, or two when a determiner stands
    // between, as in "in a hurry". A joint like "out of" and a noun like "business trip" each
    // count as one word, because stateAt and readPlace step over them one position at a time.
    std::string_view joint, noun;
    // Stored without an ending such as である. sayIs supplies an empty copula predicate, and tense
    // and negation are put on that, so an ending written here would appear twice.
    std::u16string_view japanese;
};
// The search takes the first row that fits, so a second row with the same pair would not be
// reached. One text matters outside the table as well: readPlace compares the result with 在宅 to
// tell a person at home from a party held at home, so that row and that comparison have to change
// together.
constexpr State states[] = {{"out of", "order", u"故障中"},
                            {"out of", "office", u"不在"},
                            {"out of", "town", u"留守"},
                            {"on", "diet", u"ダイエット中"},
                            {"on", "trip", u"旅行中"},
                            {"on", "strike", u"ストライキ中"},
                            {"out of", "country", u"海外に滞在中"},
                            {"out of", "work", u"失業中"},
                            {"out of", "breath", u"息切れした状態"},
                            {"out of", "danger", u"危険を脱した状態"},
                            {"out of", "shape", u"運動不足"},
                            {"in", "hospital", u"入院中"},
                            {"in", "hurry", u"急ぎ"},
                            {"in", "trouble", u"困った状況"},
                            {"out of", "range", u"圏外"},
                            {"in", "way", u"邪魔"},
                            {"in", "place", u"取り付けられた状態"},
                            {"in", "use", u"使用中"},
                            {"in", "neutral", u"ニュートラル"},
                            {"in", "progress", u"進行中"},
                            {"on", "sale", u"販売中"},
                            {"on", "vacation", u"休暇中"},
                            {"under", "construction", u"建設中"},
                            {"on", "holiday", u"休暇中"},
                            {"in", "operation", u"稼働中"},
                            {"on", "call", u"待機中"},
                            {"at", "home", u"在宅"},
                            {"up to", "date", u"最新の状態"},
                            {"out of", "action", u"使用不能"},
                            {"in", "meeting", u"会議中"},
                            {"on", "phone", u"電話中"},
                            {"under", "warranty", u"保証期間中"},
                            {"out of", "service", u"利用停止中"},
                            {"on", "business trip", u"出張中"},
                            {"on", "duty", u"勤務中"},
                            {"with", "company", u"在籍中"},
                            {"on", "trial", u"裁判中"},
                            {"on", "order", u"発注中"},
                            {"in", "production", u"生産中"},
                            {"at", "lunch", u"昼食中"},
                            {"on", "display", u"展示中"},
                            {"in", "transit", u"輸送中"},
                            {"in", "stock", u"在庫あり"},
                            {"in", "default", u"債務不履行"},
                            {"in", "force", u"有効"},
                            {"in", "effect", u"有効"},
                            {"out of", "stock", u"在庫切れ"},
                            {"under", "review", u"審査中"},
                            {"under", "way", u"進行中"},
                            {"under", "repair", u"修理中"},
                            {"in", "preparation", u"準備中"},
                            {"under", "development", u"開発中"}};

// "Don't be afraid", "Be nice to her": Japanese tells somebody to do something, not to be so.
struct Manners
{
    // Compared as a whole with the lemma of the adjective, so comparatives and other forms need no
    // rows of their own.
    std::string_view quality;
    // The verb in its dictionary form, する or る included, since Predicate::of takes the whole word
    // and works out the inflection from the code stored beside it.
    std::u16string_view japanese;
    // The inflection class in the usual dictionary codes: v5r is a godan verb in る, v1 an ichidan
    // verb, vs a noun with する, vk is 来る. It has to suit the ending of the Japanese text, or the
    // verb is inflected along the wrong pattern.
    std::string_view grammar;
};
// Different English words may share a verb, as "angry" and "mad" do. The rows count in commands
// alone: each caller of mannersOf asks first whether the clause is imperative, so "She is afraid"
// keeps its ordinary adjective while "Don't be afraid" becomes 怖がる with a negation.
constexpr Manners manners[] = {{"afraid", u"怖がる", "v5r"},
                               {"scared", u"怖がる", "v5r"},
                               {"frightened", u"怖がる", "v5r"},
                               {"angry", u"怒る", "v5r"},
                               {"mad", u"怒る", "v5r"},
                               {"upset", u"動揺する", "vs"},
                               {"sad", u"悲しむ", "v5m"},
                               {"shy", u"恥ずかしがる", "v5r"},
                               {"embarrassed", u"恥ずかしがる", "v5r"},
                               {"ashamed", u"恥じる", "v1"},
                               {"silly", u"ばかなことを言う", "v5u"},
                               {"ridiculous", u"ばかなことを言う", "v5u"},
                               {"stupid", u"ばかなことをする", "vs-i"},
                               {"nervous", u"緊張する", "vs"},
                               {"worried", u"心配する", "vs"},
                               {"anxious", u"心配する", "vs"},
                               {"disappointed", u"がっかりする", "vs"},
                               {"jealous", u"焼きもちを焼く", "v5k"},
                               {"rude", u"失礼なことをする", "vs-i"},
                               {"nice", u"優しくする", "vs"},
                               {"kind", u"優しくする", "vs"},
                               {"surprised", u"驚く", "v5k"},
                               {"lazy", u"怠ける", "v1"},
                               {"selfish", u"わがままを言う", "v5u"},
                               {"mean", u"意地悪をする", "vs-i"},
                               {"quick", u"急ぐ", "v5g"},
                               {"brave", u"勇気を出す", "v5s"},
                               {"honest", u"正直に言う", "v5u"},
                               {"good", u"良い子にする", "vs"},
                               {"on time", u"時間通りに来る", "vk"},
                               {"late", u"遅れる", "v1"}};

// The pointer leads into the constexpr table, so it stays valid and nobody has to free it. Null
// means that the adjective has no verb of its own for commands, and the callers then go on with
// the general reading.
const Manners* mannersOf(const std::string& quality)
{
    const auto found = std::ranges::find(manners, std::string_view(quality), &Manners::quality);
    return found == std::end(manners) ? nullptr : &*found;
}

// "The question is what he wants", but "Rice is what they eat"
static bool asksInFact(const std::string& head)
{
    // Nouns on this list keep "what" an indirect question. readCopula asks here before it turns
    // "is what they eat" into a thing, 食べるもの; for "The question is what he wants" the answer is
    // true, so that branch is passed over and a later one reads the clause with askedClause.
    return isOneOf(head,
                   {"question", "problem", "issue", "point", "mystery", "trick", "matter", "concern",
                    "puzzle", "secret", "difficulty", "challenge", "decision", "dispute", "uncertainty"});
}

// People and animals
bool lives(const NounPhrase& thing)
{
    // Decides between いる and ある further down. The animal list is consulted by the last word of the
    // head, so "black cat" is found through "cat". Pronouns skip that list and count as living
    // when they are marked as a person.
    return thing.person || (!thing.pronoun && isAmong(Words::Animal, std::string(lastWord(thing.head))));
}

// "from 3 p.m.", "until Sunday"
bool tellsHours(const Text& when)
{
    // Both tests are needed. 11時までに has a digit and ends in までに, so it is a time; 倉庫から ends in から
    // but has no digit, no 午 and no 曜, so it stays a place. The digits looked for are the
    // half-width ones.
    return when.find_first_of(u"0123456789午曜") != Text::npos &&
           (when.ends_with(u"から") || when.ends_with(u"まで") || when.ends_with(u"までに"));
}

// Something is there, somebody is.
Predicate beingThere(bool isPerson)
{
    // い is the stem of いる and inflects as an ichidan verb. ある is passed whole and has a kind of
    // its own, because its negative is ない and follows no regular pattern.
    return isPerson ? Predicate(u"い", Predicate::Kind::Ichidan) : Predicate(u"ある", Predicate::Kind::Aru);
}

// "here", "there"; null when the clause names no such place.
Pieces* placeNamed(Clause& read)
{
    // The result points into read.adverbials, so it must be used before anything is added to or
    // removed from that list. Callers change the final で to に at once. まで and 一人で end in the same
    // letter without naming a place of action, which is why they are ruled out.
    const auto place = std::ranges::find_if(read.adverbials, [](const Pieces& piece) {
        return piece.list.size() == 1 && piece.text().ends_with(u'で') && !piece.text().ends_with(u"まで") &&
               !piece.text().ends_with(u"一人で");
    });
    return place == read.adverbials.end() ? nullptr : &*place;
}

// "has been here before", "has been abroad twice", but not "has been here for an hour"
bool wasVisited(const std::vector<EnglishWord>& words)
{
    // Starts at the second word because each candidate is judged together with the word before it.
    // The first "been here" or "been abroad" settles the answer: "has been here before" gives
    // true, while "has been here for an hour" contains "for" and gives false, as does a guess with
    // "must" or "might".
    for (std::size_t i = 1; i < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"here", "there", "abroad", "overseas"}) && words[i - 1].tag == Tag::Be &&
            words[i - 1].form == EnglishForm::Participle)
            return std::ranges::none_of(words, [](const EnglishWord& word) {
                return word.lemma.starts_with("since") || word.lemma.starts_with("for ") ||
                       isOneOf(word.lemma, {"for", "from", "all", "long", "wish", "should", "must", "could",
                                            "would", "might"});
            });
    return false;
}

// "Be a good friend", but not "wants to be a friend"
bool ordersToBe(const Clause& read, const std::vector<EnglishWord>& words, std::size_t at)
{
    // The cursor may already stand behind the last word, so it is first brought back to a valid
    // index. This needs at least one word in the list.
    std::size_t be = std::min(at, words.size() - 1);
    // Walks back to the nearest form of "be". The walk also ends at the first word when there is
    // none, which is why the tag is tested again in the result.
    while (be > 0 && words[be].tag != Tag::Be)
        --be;
    // "to" directly before "be" marks an infinitive inside a larger sentence, which is a wish or a
    // plan and no order. With "be" as the first word there is nothing in front to test.
    return read.imperative && words[be].tag == Tag::Be && (be == 0 || words[be - 1].tag != Tag::To);
}

// "Be at home", "I hope to be there"
bool speaksOfSomebody(const Clause& read, const std::vector<EnglishWord>& words, std::size_t at)
{
    // The same walk back as in ordersToBe, on its own index, because here the words in front of
    // "be" matter too.
    std::size_t be = std::min(at, words.size() - 1);
    while (be > 0 && words[be].tag != Tag::Be)
        --be;
    return ordersToBe(read, words, at) || (!read.subject && be > 1 && words[be - 1].tag == Tag::To &&
                                           isOneOf(words[0].lemma, {"i", "you", "he", "she", "we", "they"}));
}

// What it is: a noun, which takes である.
void sayIs(Clause& read, Pieces complement)
{
    // Replaces whatever complement and predicate the clause had; subject, adverbials, tense and
    // negation stay. The complement must come without a copula. Callers that still need the old
    // complement have to take it out beforehand, as readIdentity does for "a contractor and not an
    // employee".
    read.complement = std::move(complement);
    read.predicate = Predicate({}, Predicate::Kind::Copula);
}

} // namespace

// What Japanese says of the thing, not of the person: "interested in music" is 音楽に興味がある.
const Grammar::Liking* Grammar::likingAt() const
{
    using Kind = Predicate::Kind;
    // The first row whose words and extra conditions fit wins, so order matters between rows with
    // the same pair. The text has to be cut to suit the kind: ichidan rows lack る, as in 疲れてい,
    // adjectives lack い, as in 怖, and copula rows lack だ, while ある, godan and する rows are written
    // in full. Both "use" and "used" are listed because the lemma may come in either shape.
    static constexpr Liking all[] = {{"interested", "in", u"に", u"興味がある", Kind::Aru},
                                     {"good", "at", u"が", u"得意", Kind::Copula},
                                     {"bad", "at", u"が", u"苦手", Kind::Copula},
                                     {"poor", "at", u"が", u"苦手", Kind::Copula},
                                     {"fond", "of", u"が", u"好き", Kind::Copula},
                                     {"afraid", "of", u"が", u"怖", Kind::Adjective},
                                     {"proud", "of", u"を", u"誇りに思ってい", Kind::Ichidan},
                                     {"famous", "for", u"で", u"有名", Kind::Copula},
                                     {"responsible", "for", u"について", u"責任を負う", Kind::Godan},
                                     {"similar", "to", u"に", u"似てい", Kind::Ichidan},
                                     {"different", "from", u"と", u"異なってい", Kind::Ichidan},
                                     {"familiar", "with", u"に", u"詳し", Kind::Adjective},
                                     {"absent", "from", u"を", u"欠席してい", Kind::Ichidan},
                                     {"popular", "with", u"に", u"人気がある", Kind::Aru},
                                     {"popular", "among", u"に", u"人気がある", Kind::Aru},
                                     {"married", "to", u"と", u"結婚してい", Kind::Ichidan},
                                     {"tired", "from", u"で", u"疲れてい", Kind::Ichidan},
                                     {"grateful", "for", u"に", u"感謝してい", Kind::Ichidan},
                                     {"thankful", "for", u"に", u"感謝してい", Kind::Ichidan},
                                     {"happy", "about", u"を", u"喜んでい", Kind::Ichidan},
                                     {"nervous", "about", u"について", u"緊張してい", Kind::Ichidan},
                                     {"upset", "about", u"のことで", u"腹を立ててい", Kind::Ichidan},
                                     {"angry", "about", u"のことで", u"怒ってい", Kind::Ichidan},
                                     {"engaged", "to", u"と", u"婚約してい", Kind::Ichidan},
                                     {"engage", "to", u"と", u"婚約してい", Kind::Ichidan},
                                     {"confident", "of", u"を", u"確信してい", Kind::Ichidan},
                                     {"rich", "in", u"が", u"豊富", Kind::Copula},
                                     {"tired", "of", u"に", u"飽きてい", Kind::Ichidan},
                                     {"full", "of", u"で", u"いっぱい", Kind::Copula},
                                     {"entitle", "to", u"を受ける", u"権利がある", Kind::Aru},
                                     {"liable", "for", u"について", u"責任を負う", Kind::Godan},
                                     {"govern", "by", u"に", u"準拠する", Kind::Suru},
                                     {"equip", "with", u"を", u"備えてい", Kind::Ichidan},
                                     {"equipped", "with", u"を", u"備えてい", Kind::Ichidan},
                                     {"free", "from", u"が", u"な", Kind::Adjective},
                                     {"free", "of", u"が", u"な", Kind::Adjective},
                                     {"subject", "to", u"の", u"対象", Kind::Copula},
                                     {"capable", "of", u"が", u"可能", Kind::Copula},
                                     {"due", "to", u"に", u"よるもの", Kind::Copula},
                                     {"late", "in", u"が", u"遅れてい", Kind::Ichidan},
                                     {"aware", "of", u"を", u"知ってい", Kind::Ichidan},
                                     {"based", "on", u"に", u"基づいてい", Kind::Ichidan},
                                     {"made", "of", u"で", u"できてい", Kind::Ichidan},
                                     {"make", "of", u"で", u"できてい", Kind::Ichidan},
                                     {"satisfied", "with", u"に", u"満足してい", Kind::Ichidan},
                                     {"compatible", "with", u"と", u"互換性がある", Kind::Aru},
                                     {"angry", "with", u"に", u"怒ってい", Kind::Ichidan},
                                     {"angry", "at", u"に", u"怒ってい", Kind::Ichidan},
                                     {"mad", "at", u"に", u"怒ってい", Kind::Ichidan},
                                     {"tired", "of", u"に", u"うんざりしてい", Kind::Ichidan},
                                     {"fed up", "with", u"に", u"うんざりしてい", Kind::Ichidan},
                                     {"surprised", "at", u"に", u"驚いてい", Kind::Ichidan},
                                     {"surprised", "by", u"に", u"驚いてい", Kind::Ichidan},
                                     {"disappointed", "with", u"に", u"がっかりしてい", Kind::Ichidan},
                                     {"disappointed", "at", u"に", u"がっかりしてい", Kind::Ichidan},
                                     {"disappointed", "by", u"に", u"がっかりしてい", Kind::Ichidan},
                                     {"disappointed", "in", u"に", u"がっかりしてい", Kind::Ichidan},
                                     {"shocked", "at", u"に", u"ショックを受けてい", Kind::Ichidan},
                                     {"shocked", "by", u"に", u"ショックを受けてい", Kind::Ichidan},
                                     {"crowded", "with", u"で", u"混雑してい", Kind::Ichidan},
                                     {"use", "to", u"に", u"慣れてい", Kind::Ichidan},
                                     {"used", "to", u"に", u"慣れてい", Kind::Ichidan},
                                     {"busy", "with", u"で", u"忙し", Kind::Adjective},
                                     {"ready", "for", u"の", u"準備ができてい", Kind::Ichidan},
                                     {"bad", "for", u"に", u"悪", Kind::Adjective},
                                     {"good", "for", u"に", u"良", Kind::Adjective},
                                     {"suitable", "for", u"に", u"適してい", Kind::Ichidan},
                                     {"equal", "to", u"に", u"等し", Kind::Adjective},
                                     {"committed", "to", u"に", u"取り組んでい", Kind::Ichidan},
                                     {"commit", "to", u"に", u"取り組んでい", Kind::Ichidan},
                                     {"dedicated", "to", u"に", u"取り組んでい", Kind::Ichidan},
                                     {"dependent", "on", u"に", u"依存してい", Kind::Ichidan},
                                     {"involved", "in", u"に", u"関わってい", Kind::Ichidan},
                                     {"happy", "with", u"に", u"満足してい", Kind::Ichidan},
                                     {"fine", "with", u"にとって", u"問題な", Kind::Adjective},
                                     {"fine", "for", u"にとって", u"問題な", Kind::Adjective},
                                     {"allergic", "to", u"に", u"アレルギーがある", Kind::Aru},
                                     {"based", "in", u"に", u"拠点を置いてい", Kind::Ichidan},
                                     {"base", "in", u"に", u"拠点を置いてい", Kind::Ichidan},
                                     {"commit", "to", u"に", u"全力で取り組んでい", Kind::Ichidan},
                                     {"committed", "to", u"に", u"全力で取り組んでい", Kind::Ichidan},
                                     {"eligible", "for", u"の", u"対象", Kind::Copula},
                                     {"short", "of", u"が", u"不足してい", Kind::Ichidan},
                                     {"scared", "of", u"が", u"怖", Kind::Adjective},
                                     {"frightened", "of", u"が", u"怖", Kind::Adjective},
                                     {"terrified", "of", u"が", u"とても怖", Kind::Adjective},
                                     {"jealous", "of", u"が", u"うらやまし", Kind::Adjective},
                                     {"ashamed", "of", u"が", u"恥ずかし", Kind::Adjective},
                                     {"crazy", "about", u"に", u"夢中", Kind::Copula},
                                     {"mad", "about", u"に", u"夢中", Kind::Copula},
                                     {"sick", "of", u"に", u"うんざりしてい", Kind::Ichidan},
                                     {"bored", "with", u"に", u"飽きてい", Kind::Ichidan},
                                     {"pleased", "with", u"に", u"満足してい", Kind::Ichidan},
                                     {"excited", "about", u"を", u"楽しみにしてい", Kind::Ichidan},
                                     {"worried", "about", u"を", u"心配してい", Kind::Ichidan}};
    const auto isOfPerson = [this] { // "The tool is used to process it"
        std::size_t subject = at;
        while (subject > 0 && (words[subject - 1].tag == Tag::Be || words[subject - 1].tag == Tag::Not ||
                               words[subject - 1].tag == Tag::Adverb))
            --subject;
        return subject > 0 && namesPerson(words[subject - 1]);
    };
    // Counts as a time if it is a number, a day or a word from the time list. peek guards the
    // access to words, since the position asked about may lie behind the end.
    const auto isTimeAt = [this](std::size_t ahead) {
        return is(Tag::Number, ahead) || isDay(ahead) ||
               (peek(ahead) && isAmong(Words::Time, words[at + ahead].lemma));
    };
    // With "the" in front, the time may follow directly, as in "the afternoon", or after "of", as
    // in "the end of May": "the" is at offset 0, "of" at 2 and "May" at 3. It serves to keep "free
    // from Friday" out of the row for being without something.
    const auto beginsSpan = [&](std::size_t ahead) { // "the afternoon", "the end of May"
        return isTimeAt(ahead) || (isWord("the", ahead) &&
                                   (isTimeAt(ahead + 1) || (isWord("of", ahead + 2) && isTimeAt(ahead + 3))));
    };
    // The exceptions come before the general match, and each one refuses a single row, so the
    // search goes on to the rows behind it.
    const auto found = std::ranges::find_if(all, [&](const Liking& liking) {
        if (liking.quality.starts_with("use") && !isOfPerson())
            return false;
        if (const EnglishWord* place = liking.quality == "high" ? wordBehind(2) : nullptr;
            place && (isOf(*place, "Region") || isOf(*place, "Season")))
            return false; // "Prices are higher in Tokyo", but "high in protein"
        // "fined" shares its lemma with the adjective, so the lemma alone would make a penalty
        // look like "fine for". The spelling in the sentence tells them apart.
        if (liking.quality == "fine" && peek() && peek()->surface == u"fined") // "was fined for speeding"
            return false;
        if (liking.quality == "free" && liking.joint == "from" && isWord("free") && beginsSpan(2))
            return false; // "is free from Friday"
        // "good for" and "bad for" take this row only when the thing behind is part of the body,
        // health or the environment. 目に悪い is natural for "bad for the eyes"; other uses are left
        // for the remaining rows and readers.
        if (isOneOf(std::string(liking.quality), {"good", "bad"}) && liking.joint == "for" &&
            !isOneOf(headBehind(2), {"eye", "eyes", "health", "skin", "tooth", "teeth", "body", "heart",
                                     "back", "stomach", "environment"})) // 目に悪い
            return false;
        // The quality must stand at the cursor with its preposition right behind. After that
        // something has to follow that readLiking can turn into a noun: a noun phrase, an "-ing"
        // form, "being", or "what" with a clause of its own.
        return isWord(liking.quality) && isWord(liking.joint, 1) &&
               (beginsNoun(2) || is(Tag::Ing, 2) || (peek(2) && peek(2)->surface == u"being") ||
                (isWord("what", 2) && beginsNoun(3)));
    });
    return found == std::end(all) ? nullptr : &*found;
}

// What something is in, on or out of, without being there: "in use" is 使用中. Empty for places.
Text Grammar::stateAt() const
{
    // Offset of the noun. In "on strike" it is 1, in "on a diet" the determiner moves it to 2.
    // readPlace repeats the same choice when it steps over the expression, so the two have to
    // agree.
    const std::size_t noun = is(Tag::Determiner, 1) ? 2 : 1;
    // Any noun that ends in " leave" is accepted, so the kinds of leave need no rows in the table.
    // The noun's own Japanese gets 中 behind it.
    if (isWord("on") && is(Tag::Noun, noun) && words[at + noun].lemma.ends_with(" leave"))
        return nounText(words[at + noun]).text() + u"中"; // "on sick leave"
    // An empty result means that no state was found, which readPlace takes as leave to try its
    // other readings.
    const auto found = std::ranges::find_if(
        states, [&](const State& state) { return isWord(state.joint) && isWord(state.noun, noun); });
    return found == std::end(states) ? Text() : Text(found->japanese);
}

// "He is older than me, but …": what follows is compared with the same.
bool Grammar::isContrasted() const
{
    const auto here = words.begin() + static_cast<std::ptrdiff_t>(at);
    const auto than =
        std::find_if(words.begin(), here, [](const EnglishWord& word) { return word.lemma == "than"; });
    // A number behind "than" is a limit, as in "more than ten", and compares nobody. Otherwise a
    // word of contrast must stand between "than" and the cursor, so that the new subject is really
    // set against the old one.
    return than != here && (than + 1)->tag != Tag::Number &&
           std::any_of(than, here, [](const EnglishWord& word) {
               return isOneOf(word.lemma, {"but", "while", "although", "though", "whereas"});
           });
}

// "… is new", "… is a file", "there is a file in the folder"
void Grammar::readCopula(Clause& read)
{
    for (; is(Tag::Not); ++at) // "is approximate and not binding"
        read.negative = true;
    // A change by an amount is tried before the adverbs are taken, and its reader finishes the
    // clause by itself. Existence is left out, because readExistence takes over for it further
    // down.
    if (!read.exists && readChange(read)) // "was down 6% on the previous year"
        return;
    if (read.negative && (isWord("only") || isWord("just")) && is(Tag::Pronoun, 1) && atClauseEnd(2)) {
        // The number of an English word goes along with the Japanese piece made from it, here and
        // throughout; later code compares these numbers to find out which word a piece came from.
        // The negation stays on the clause, so 私だけ ends as 私だけではない.
        const int only = words[at++].number; // "It's not only me": 私だけではない
        read.verbWord = only;
        return sayIs(read, nounPhrase(false).pieces.add(u"だけ", only));
    }
    // A bare number behind "over" or "under" is an age. It has to be caught here, before the loop
    // below can take "over" for an adverb.
    if ((isWord("over") || isWord("under")) && is(Tag::Number, 1) && !is(Tag::Noun, 2) && readRelation(read))
        return readBehindCopula(read, NoWord); // "You must be over eighteen"
    // Holds the number of the word "too", or NoWord when there is none. Later steps use it both as
    // a flag and as the word that すぎ belongs to.
    int excess = NoWord;                       // "too small" is 小さすぎる
    // Takes the adverbs in front of the complement. The words listed in the condition are adverbs
    // by tag but are themselves what is said of the subject, as in "is late" or "is away"; if they
    // were consumed here, readCondition and readPresence would find nothing.
    while ((is(Tag::Not) && !isWord("only", 1)) ||
           (is(Tag::Adverb) && !beginsNoun() && !isWord("late") && !isWord("away") && !isWord("back") &&
            !isWord("on time") && !isWord("behind schedule") && !isWord("ahead of schedule") &&
            !(isWord("out") && atClauseEnd(1)) && !isWord("alone") && !senseOfState(read, words[at]))) {
        if (is(Tag::Not)) { // "is usually not an issue"
            read.negative = true;
            ++at;
            continue;
        }
        // Tells "too" as a degree from "too" meaning "also". A state follows when the next word is
        // an adjective, or a verb form with "to" behind it, as in "too tired to walk". At the end
        // of "and the music was, too" neither holds and it is read as an ordinary adverb.
        const bool isState =
            is(Tag::Adjective, 1) || (is(Tag::To, 2) && (is(Tag::Verb, 1) || is(Tag::Participle, 1)));
        if (isWord("too") && isState) // "too small", "too tired to walk"
            excess = words[at++].number;
        else if (Pieces how = readAdverb(read); !how.empty()) // "and the music was, too"
            read.adverbials.push_back(std::move(how));
    }
    if (read.exists)
        return readExistence(read);
    // The comparative has to close the clause and the subject has to be written out, since のほうが is
    // attached to it. "than" earlier in the sentence then supplies the other side of the
    // comparison.
    const bool isOther = is(Tag::Adjective) && words[at].surface.ends_with(u"er") && atClauseEnd(1) &&
                         read.subject && !read.subject->pieces.empty() && !read.question && isContrasted();
    if (isOther) // "He is older than me, but I am taller": 私のほうが
        read.subject->pieces.add(u"のほうが");
    if (readNearness(read))
        return readBehindCopula(read, NoWord);
    // May set excess and move the cursor on to the adjective, so it has to run before the test for
    // a quality below.
    readMeasuredExcess(read, excess);
    // An adjective that modifies a noun behind it belongs to a noun phrase, as in "is a new file",
    // and is left for readIdentity. Words behind "too" count as a quality even when they are not
    // tagged as adjectives, unless an infinitive follows at once.
    const bool isQuality =
        (is(Tag::Adjective) || (excess != NoWord && !is(Tag::To))) && !isModifier(0) && !amountWords(0);
    if (!read.complement.empty()) { // "What is this?"
        read.predicate = Predicate({}, Predicate::Kind::Copula);
    } else if (readPriceForEach(read) || readCondition(read) || readLiking(read)) {
        // Its predicate is set.
    } else if (isQuality || readComparison(read)) {
        // True means that readQuality has already read to the end, for instance by replacing the
        // clause with the one behind "so … that". Going on to readBehindCopula would then treat
        // words of another clause as belonging to this one.
        if (readQuality(read, excess))
            return;
    } else if (Pieces* here = placeNamed(read); here && read.subject &&
                                                (!read.question || wasVisited(words)) &&
                                                (atClauseEnd() || is(Tag::Preposition) || beginsTime() ||
                                                 wasVisited(words))) { // "I wish you were here"
        // で marks where something is done, に where something is. Since the predicate set below is
        // one of being, the particle is changed before it.
        here->list.back().text.back() = u'に';
        // "Lots of children" has "lots" in front, so the phrase itself may not be marked as a
        // person. The last Japanese piece is traced back through its word number to "children",
        // and that word decides for いる.
        const bool isPeople =
            read.subject->pieces.list.size() > 1 && // "Lots of children were there"
            std::any_of(words.begin(), words.end(), [&](const EnglishWord& word) {
                return word.number == read.subject->pieces.list.back().word && namesPerson(word);
            });
        // A finished visit is told as an experience, 行ったことがある. Anything else is plain presence,
        // with the verb chosen by whether the subject lives.
        read.predicate = wasVisited(words) ? Predicate(u"行ったことがある", Predicate::Kind::Aru)
                                           : beingThere(isPeople || lives(*read.subject));
    } else if (isWord("the") && isWord("same", 1) && isWord("for", 2) && beginsNoun(3)) {
        const int same = words[at + 1].number; // "The fee is the same for all members"
        at += 3;
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"について"));
        sayIs(read, {u"同じ", same});
    } else if (isWord("the") && isWord("same", 1) && isWord("as", 2) && beginsNoun(3)) {
        const int same = words[at + 1].number; // "It's the same as yesterday": 昨日と同じ
        at += 3;
        sayIs(read, nounPhrase(true).pieces.add(u"と同じ", same));
    } else if (const std::size_t most = isWord("the") && isWord("most", 1) ? 2
                                        : isWord("most")                   ? 1
                                                                           : 0;
               most && is(Tag::Adjective, most) &&
               !isModifier(most)) { // "was the most beautiful": 最も美しい
        // most is the number of words up to and including "most": 2 with "the", 1 without. The
        // piece takes the number of "most", and the cursor then stands on the adjective, where
        // readQuality expects it.
        read.adverbials.push_back({u"最も", words[at + most - 1].number});
        at += most;
        if (readQuality(read, excess))
            return;
    } else if (isWord("the first time") && read.subject &&
               isOneOf(read.subject->head, {"it", "this", "that"}) && beginsNoun(1) &&
               endsAsSubject(1)) { // "It was the first time I had seen it": 見たのは初めて
        // The event behind becomes the subject and the first time what is said of it. Its tense is
        // forced to the past because "had seen" and "have seen" both tell something that has
        // happened. The English "it" has no counterpart and is overwritten.
        const int first = words[at++].number;
        Clause event = clause();
        event.past = true;
        read.subject = NounPhrase{finish(event, Ending::Past).add(u"の")};
        sayIs(read, {u"初めて", first});
    } else if (is(Tag::Ing) && read.subject &&
               (!isModifier(0) ||
                isOneOf(read.subject->head,
                        {"hobby", "job", "problem", "difficulty", "challenge", "plan", "dream", "task",
                         "part"}))) { // "My hobby is collecting stamps": 集めること
        // The action has no subject of its own, so clause is told not to look for one. The nominal
        // ending turns it into a noun, which sayIs needs as its complement.
        sayIs(read, finish(clause(false), Ending::Nominal));
    } else if (isWord("what") && read.subject && read.subject->pronoun && !read.question &&
               (is(Tag::Verb, 1) || is(Tag::Modal, 1))) {
        sayIs(read, whatClause()); // "That's what happened": 起こったこと
    } else if ((isWord("what") || isWord("where")) && is(Tag::Question) && read.subject && !read.question &&
               !read.subject->pronoun && beginsNoun(1) && endsAsSubject(1) &&
               !asksInFact(read.subject->head)) {
        // "what" and the clause behind it become a thing, 食べるもの. "where" below gets 場所 behind the
        // attributive clause instead, as Japanese has no relative word to carry the place.
        if (isWord("what")) // "Rice is what they eat": 食べるもの
            return sayIs(read, whatClause());
        const int where = words[at++].number; // "The kitchen is where we meet"
        sayIs(read, finish(clause(), Ending::Attributive).add(u"場所", where));
    } else if (beginsQuestion() && read.subject && !read.question &&
               ((isWord("how") && (is(Tag::Adjective, 1) || is(Tag::Adverb, 1)) &&
                 beginsNoun(2)) || // "is how friendly they are", "is how late people eat"
                (is(Tag::Question) && !read.subject->pronoun && !read.subject->person && beginsNoun(1) &&
                 endsAsSubject(1)) ||
                (is(Tag::Relative) && isWord("who") &&
                 read.subject->head.empty()) || // "What I want to know is who paid"
                isOneOf(read.subject->head, {"question", "problem", "issue", "point", "mystery", "trick"}))) {
        // Keeps the clause a question, with its question word inside and か at the end. The
        // subjects allowed here either ask something themselves or are no persons or pronouns, so
        // that "who" or "how" is not taken for a relative word.
        sayIs(read, askedClause()); // "The question is who will pay": 誰が払うか
    } else if (isWord("when") && read.subject && !read.question && beginsNoun(1) && endsAsSubject(1) &&
               isOneOf(read.subject->head, {"question", "problem", "issue"})) {
        sayIs(read, askedClause()); // "The question is when they will arrive"
    } else if (isWord("when") && read.subject && !read.question && beginsNoun(1) && endsAsSubject(1) &&
               isOneOf(read.subject->head, {"part", "moment", "memory", "time", "highlight", "day"})) {
        // Told from the branch above by the subject: a "question" asks for the time, so the clause
        // stays a question, while a "part" or "moment" is the time itself and gets とき.
        const int when = words[at++].number; // "The best part was when the cow escaped"
        sayIs(read, finish(clause(), Ending::Attributive).add(u"とき", when));
    } else if (isWord("as") && read.subject && !read.question && beginsNoun(1) && endsAsSubject(1) &&
               !is(Tag::Adjective, 1)) { // "The room was exactly as it looked in the photos"
        const int as = words[at++].number;
        sayIs(read, finish(clause(), Ending::Attributive).add(u"とおり", as));
    } else if (readSingledOut(read)) {
        // readSingledOut has read the relative clause to its end, so nothing is left for
        // readBehindCopula.
        return;
    } else if (isWord("what") && !read.question && // "That is not what I meant", "That's what happened"
               (beginsNoun(1) || (is(Tag::Verb, 1) && words[at + 1].form != EnglishForm::Base))) {
        sayIs(read, whatClause());
    } else if (beginsNoun()) {
        if (readIdentity(read))
            return;
    } else if (read.question && atClauseEnd() && read.subject && read.adverbials.size() == 1 &&
               read.adverbials.front().text().starts_with(u"どの")) { // "How long is the warranty?"
        // The sole adverbial holds the question itself, such as how long, and would leave the
        // copula with nothing to say. It is moved into the complement and the list is emptied, so
        // that it does not appear twice.
        read.complement = std::move(read.adverbials.front());
        read.adverbials.clear();
        read.predicate = Predicate({}, Predicate::Kind::Copula);
    } else if (!readPlace(read)) {
        // A bare "are not" at the end of the clause refers to something said before. そう stands in
        // for it and carries the number of the last word read; the negation already on the clause
        // makes it そうではない. With an adverbial present the clause says where something is, and this
        // does not apply.
        const bool isEnd = atClauseEnd() && read.subject && !read.hasGap && read.adverbials.empty();
        if (isEnd) // "but the gloves are not": そうではない
            read.complement = {u"そう", earlier(1).number};
        // "nobody" and "no one" are named separately so that they take いる even if the phrase is
        // not marked as a person.
        const bool isSomebody =
            speaksOfSomebody(read, words, at) ||
            (read.subject && (lives(*read.subject) || isOneOf(read.subject->head, {"nobody", "no one"})));
        Pieces* place = read.adverbials.empty() ? nullptr : &read.adverbials.back();
        // Looks at the last adverbial and demands that the word just read was an adverb, as "here"
        // is. まで also ends in で but sets a limit and keeps its form.
        const bool isHere = place && earlier(1).tag == Tag::Adverb &&
                            place->text().ends_with(u'で') && // "is at school"
                            !place->text().ends_with(u"まで");
        if (isHere) // "No one is here": ここに
            place->list.back().text.back() = u'に';
        read.predicate = isEnd ? Predicate({}, Predicate::Kind::Copula) : beingThere(isSomebody);
    }
    readBehindCopula(read, excess);
}

// "is half an hour too long", "ten euros too expensive": 30分長すぎる
void Grammar::readMeasuredExcess(Clause& read, int& excess)
{
    // Finds how many words the measure has. For "half an hour too long" no amount words stand in
    // front, so number is 0 and length 3: "too" is at offset 3, the adjective at 4, and "hour" at
    // 2 must have a unit. A plain "an hour" gives 2. Other measures are counted by measureLength.
    const std::size_t number = amountWords(0);
    const std::size_t length = isWord("half", number) && (isWord("a", number + 1) || isWord("an", number + 1))
                                   ? number + 3
                               : isWord("a", number) || isWord("an", number) ? number + 2
                                                                             : measureLength(0);
    // All parts have to be in place before anything is consumed, so the method can leave without
    // having to restore the cursor, and excess stays as it was.
    if (!length || !isWord("too", length) || !is(Tag::Adjective, length + 1) || !is(Tag::Noun, length - 1) ||
        unitOf(words[at + length - 1]).empty())
        return;
    // end is drawn in to the last word of the measure, so that the readers called next cannot run
    // on into "too long". The second exchange does two things: it puts the cursor on the word
    // behind the measure and restores the old end.
    const std::size_t outer = std::exchange(end, at + length);
    Pieces by = isWord("half", number) || !measureLength(0) ? nounPhrase(false).pieces : readExcess(length);
    at = std::exchange(end, outer);
    read.adverbials.push_back(std::move(by));
    // From here on the clause looks as if "too" had been read by the adverb loop; the cursor
    // stands on the adjective for readQuality.
    excess = words[at++].number;
}

// "It is cold outside": 外は寒い; "It was cold yesterday": 昨日は寒かった
void Grammar::speakOfPlaceOrDay(Clause& read, Clause& rest) const
{
    // Needs exactly one adverbial, since with two it would be open which one is spoken of. 外で or
    // 中に can become what the weather is said of, but まで gives a limit and cannot.
    const bool hasPlace =
        rest.adverbials.size() == 1 &&
        (rest.adverbials[0].text() == u"中に" || // "warm inside"
         (rest.adverbials[0].text().ends_with(u'で') && !rest.adverbials[0].text().ends_with(u"まで")));
    if (hasPlace) {
        // The particle で or に is cut off, because the place is now the subject and gets the
        // particle of a subject. 外で becomes 外. The list is cleared afterwards, or the place would
        // be said twice when rest is adopted.
        rest.adverbials[0].list.back().text.pop_back();
        read.subject = NounPhrase{std::move(rest.adverbials[0])};
        rest.adverbials.clear();
    } else if (rest.adverbials.empty() && rest.times.size() == 1 && !rest.times[0].text().ends_with(u'に')) {
        // A lone time serves in the same way, as 昨日 does. A time that ends in に already has its
        // particle and is left as an adverbial.
        read.subject = NounPhrase{std::move(rest.times[0])};
        rest.times.clear();
    }
    // Japanese writes the heat of the air and the heat of things differently, 暑い and 熱い. These
    // stems replace the general adjective when a place or a day has been made the subject.
    static constexpr std::pair<std::string_view, std::u16string_view> feelings[] = {
        {"hot", u"暑"}, {"warm", u"暖か"}, {"cool", u"涼し"}}; // no hot plate
    const std::string& felt = wordOf(read.verbWord).lemma;
    // The replacement needs a predicate that is still an adjective. After "too" it has become an
    // ichidan verb in すぎ, and overwriting it would lose the excess.
    if (const Text air(valueFor(feelings, felt)); read.subject && !air.empty() && read.predicate &&
                                                  read.predicate->kindOf() == Predicate::Kind::Adjective)
        read.predicate = Predicate(air, Predicate::Kind::Adjective);
}

// "It is cold today", "It is important to us that …": what "it" is stands behind, or nothing is.
void Grammar::readBehindCopula(Clause& read, int excess)
{
    // The word just read, as a rule the adjective. Without a word for the predicate the string is
    // empty and matches none of the lists below.
    const std::string before = read.verbWord != NoWord ? earlier(1).lemma : std::string();
    // In the simple past these tell what somebody felt at that moment, an event, so a verb is used
    // instead of a lasting state. The perfect is left out by the test below.
    static constexpr std::pair<std::string_view, std::u16string_view> reactions[] = {
        {"surprised", u"驚く"},
        {"disappointed", u"がっかりする"},
        {"shocked", u"ショックを受ける"},
        {"relieved", u"ほっとする"}};
    if (read.past && !read.group.perfect && read.verbWord != NoWord) // "was surprised": 驚いた
        if (const Text reaction(valueFor(reactions, wordOf(read.verbWord).lemma)); !reaction.empty())
            read.predicate = Predicate::of(reaction, reaction == u"驚く"             ? "v5k"
                                                     : reaction.ends_with(u"受ける") ? "v1"
                                                                                     : "vs");
    // The place must be one word that closes the clause, and the adjective must be one from this
    // list. In "It's lovely here" nothing in particular is lovely, so "it" can be dropped like the
    // "it" of the weather.
    const bool isOfPlace = // "It's lovely here", "It's too loud in here"
        isOneOf(peek() ? words[at].lemma : std::string(),
                {"here", "there", "in here", "in there", "out there"}) &&
        atClauseEnd(1) &&
        isOneOf(before,
                {"loud", "bright", "lovely", "beautiful", "nice", "boring", "safe", "freezing", "pretty",
                 "peaceful", "busy", "dangerous", "lonely", "great", "wonderful", "dusty", "dirty"});
    const bool isWeather =
        read.subject && read.subject->head == "it" &&
        (isOfPlace || isOneOf(before, {"cold",   "hot",    "warm",  "cool",   "sunny", "dark",   "late",
                                       "light",  "early",  "windy", "cloudy", "foggy", "humid",  "muggy",
                                       "chilly", "stuffy", "rainy", "quiet",  "noisy", "crowded"}));
    if (isWeather) {
        // Japanese has no empty subject, so "it" goes. speakOfPlaceOrDay may put the place or the
        // day there once the rest has been read.
        read.subject.reset();
        // 寒い is said of air and weather, not of things cold to the touch. With "too" the predicate
        // already ends in すぎ and must not be replaced.
        if (before == "cold" && excess == NoWord)
            read.predicate = Predicate(u"寒", Predicate::Kind::Adjective);
    }
    // Japanese cannot command a copula, so the noun is moved out of the complement, takes に and
    // depends on なる. The cursor is passed less one because it already stands behind the
    // complement.
    if (read.predicate && read.predicate->kindOf() == Predicate::Kind::Copula && !read.complement.empty() &&
        ordersToBe(read, words, at - 1)) { // "Be a good friend": 良い友人になってください
        read.adverbials.push_back(std::exchange(read.complement, {}).add(u"に"));
        read.say(Predicate::of(u"なる", "v5r"));
    }
    // What follows goes into a clause of its own first. That lets a place or a day be taken from
    // it as the subject, and も be taken out, before adopt merges it into read.
    Clause rest;
    readRest(rest, nullptr, false);
    if (isWeather)
        speakOfPlaceOrDay(read, rest);
    const auto also = std::ranges::find_if(rest.adverbials, [](const Pieces& piece) {
        return piece.text() == u"も"; // "The food was great as well": 食べ物も
    });
    if (also != rest.adverbials.end() && read.subject && read.also == NoWord) {
        // also keeps the number of the word and the loose も is erased, so that it can be attached
        // to the subject as 食べ物も. If the clause already has such a word, the piece is left where
        // it is.
        read.also = also->list.front().word;
        rest.adverbials.erase(also);
    }
    read.adopt(rest);
    if (!isWord("that") || !read.subject || read.subject->head != "it")
        return;
    const int that = words[at++].number;
    if (read.predicate && read.predicate->kindOf() == Predicate::Kind::Aru && read.adverbials.size() == 1 &&
        read.adverbials.back().text().ends_with(u'に')) { // "It was in Paris that I met her"
        Pieces place = std::move(read.adverbials.back());
        read.adverbials.clear();
        place.list.back().text.pop_back();
        sayIs(read, std::move(place));
    }
    const bool isThing = read.predicate && read.predicate->kindOf() == Predicate::Kind::Copula &&
                         !read.complement.empty(); // "It was the rain that caused it": 引き起こしたのは雨
    // With a thing in the complement the clause gets の, 引き起こしたのは雨; otherwise it becomes an action
    // as a noun, as for "It is important that …". The empty piece added below carries the number
    // of "that" without adding text.
    read.subject = NounPhrase{isThing ? finish(clause(), Ending::Attributive).add(u"の")
                                      : finish(clause(), Ending::Nominal)};
    read.subject->pieces.add({}, that);
}

// "It was my sister who broke it": 壊したのは私の姉妹である
bool Grammar::readSingledOut(Clause& read)
{
    if (!read.subject || read.subject->head != "it" || read.question || !beginsNoun())
        return false;
    // Counts the words of the noun phrase up to "who". It merely looks ahead, so nothing has to be
    // undone when "who" is missing and the method returns false.
    std::size_t who = 0;
    while (is(Tag::Determiner, who) || is(Tag::Adjective, who) || is(Tag::Noun, who) || is(Tag::Pronoun, who))
        ++who;
    // "It was my sister who broke it" picks out a known person. With "a", "an", "some" or "any"
    // the relative clause describes somebody new, so the sentence is left to the ordinary reading.
    const bool isKnown = is(Tag::Pronoun) || is(Tag::Noun) || // "a man who …" only says what he is
                         (is(Tag::Determiner) && !isOneOf(words[at].lemma, {"a", "an", "some", "any"}));
    if (!who || !isWord("who", who) || !isKnown)
        return false;
    // Drawing in end stops nounPhrase before "who"; otherwise the relative clause could be taken
    // as part of the person. The old end is restored before that clause is read as the new
    // subject.
    const std::size_t outer = std::exchange(end, at + who);
    Pieces person = nounPhrase(false).pieces;
    end = outer;
    read.subject = NounPhrase{relativeClause().add(u"の")};
    sayIs(read, std::move(person));
    // The past is already said in 壊した. Leaving it on the copula as well would put it in the
    // sentence twice.
    read.past = false;
    return true;
}

// "12 percent higher": by how much; the quality follows.
bool Grammar::readComparison(Clause& read)
{
    // comparedBy has checked that a comparative follows, so a length of 0 ends the method without
    // moving the cursor. For "12 percent higher" it is 2.
    const std::size_t length = comparedBy();
    Pieces by = length && (amountWords(0) || vagueMeasureLength(0)) ? readExcess(length) : Pieces();
    // This local end hides the member of the same name. When readExcess has supplied the amount,
    // the cursor has already moved and the limit equals it, so the loop does not run. Otherwise
    // numbers and units are added word by word, 12 and then the unit.
    for (const std::size_t end = by.empty() ? at + length : at; at < end; ++at)
        by.add(words[at].tag == Tag::Number ? plainNumber(words[at])
                                            : Pieces(unitOf(words[at]), words[at].number));
    if (length)
        read.adverbials.push_back(std::move(by));
    // "more" in "ten dollars more expensive" is stepped over, since the amount already says it.
    // readQuality then finds the adjective at the cursor.
    at += length && isWord("more") ? 1 : 0;
    return length > 0;
}

// "… is a file"; true when the clause is complete.
bool Grammar::readIdentity(Clause& read)
{
    // ordinalOf gives the number behind "third", here 3; zero means that this is no "the … time".
    // The clause behind then becomes the subject in the past and the count its complement, これで3回目.
    const int turn =
        isWord("the") && is(Tag::Adjective, 1) && isWord("time", 2) ? ordinalOf(words[at + 1].lemma) : 0;
    if (turn > 0 && read.subject && isOneOf(read.subject->head, {"this", "it", "that"}) && beginsNoun(3) &&
        endsAsSubject(3)) { // "This is the third time it has broken down": 故障したのはこれで3回目
        const int number = words[at + 1].number;
        at += 3;
        Clause event = clause();
        event.past = true;
        read.subject = NounPhrase{finish(event, Ending::Past).add(u"の")};
        sayIs(read, {u"これで" + digitsOf(turn) + u"回目", number});
        return true;
    }
    if (readWayLength(read))
        return true;
    if (Pieces amounts = amountsByTime(); !amounts.empty()) {
        sayIs(read, std::move(amounts));
        return true;
    }
    // size counts the words of the whole measure. In "1.5 m in height" it is 4, so "in" is at size
    // - 2, which tells a measured side from a plain length. The other form accepted is a second
    // size joined by "and".
    if (const std::size_t size = sizeLength(0); // "is 1.5 m in height and 80 cm in width"
        size && (isWord("in", size - 2) || (isWord("and", size) && sizeLength(size + 1)))) {
        sayIs(read, readSizes());
        return true;
    }
    // A measure followed by the single word "later" or "earlier" compares two times. The thing
    // compared with is read next and the amount attached to it; false is returned so that
    // readBehindCopula reads what is left.
    const std::size_t span = measureLength(0);
    if (span && comparativeLength(span) == 1 && (isWord("later", span) || isWord("earlier", span))) {
        const Pieces by = readExcess(span); // "is three weeks later than last year"
        const EnglishWord& when = words[at++];
        read.verbWord = when.number;
        read.adverbials.push_back(readOtherThing().add(by));
        read.predicate = Predicate(when.lemma == "later" ? u"遅" : u"早", Predicate::Kind::Adjective);
        return false;
    }
    const bool isLate = (is(Tag::Number) || amountWords(0)) && // "ten minutes late for the meeting"
                        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                    [](const EnglishWord& word) { return word.lemma == "late"; });
    NounPhrase noun = nounPhrase(!isLate);
    if (noun.pieces.text().ends_with(u"離して")) { // "should be 50 cm away from the wall"
        // 離して belongs to a verb with an object, but here the distance is a state. The text of that
        // piece is emptied and 離れてい said instead, while its word number moves to verbWord.
        noun.pieces.list.back().text.clear();
        read.verbWord = noun.pieces.list.back().word;
        read.adverbials.push_back(std::move(noun.pieces));
        read.say(Predicate(u"離れてい", Predicate::Kind::Ichidan));
        return false;
    }
    // "This is a quiet area" speaks of where one is, so これ becomes ここ. The head is tested by name
    // for "area" and "place" and by its senses for regions, rooms and the like.
    const bool isHere =
        read.subject && read.subject->head == "this" && read.subject->pieces.text() == u"これ" &&
        (isOneOf(lastWord(noun.head), {"area", "place"}) ||
         std::ranges::any_of(std::array{"Region", "Facility", "Room", "Outdoors"}, [&](const char* kind) {
             return earlier(1).senses && earlier(1).senses->isOf(noun.head, kind);
         }));
    if (isHere) // "This is a quiet area"
        read.subject->pieces.list.front().text = u"ここ";
    // "no guarantee" denies through the noun in English and through the verb in Japanese. The
    // negation moves to the clause, and the どの that stood for "no" is taken out of the phrase.
    read.negative = read.negative || noun.negative;
    if (noun.negative) // "is no guarantee": the verb says it
        leaveOut(noun.pieces, u"どの");
    // Distance and time part here. "Two miles away" keeps 離れている with the distance as an adverbial;
    // the block below turns "ten minutes away" into 10分の所にある, as a journey of that length and no
    // gap in space.
    if (!noun.time && noun.pieces.text().ends_with(u"離れて")) { // "is two miles away"
        read.verbWord = noun.pieces.list.back().word;
        noun.pieces.list.pop_back();
        read.adverbials.push_back(std::move(noun.pieces));
        read.say(Predicate(u"離れてい", Predicate::Kind::Ichidan));
        return false;
    }
    if (noun.time && noun.pieces.text().ends_with(u"離れて")) { // "is ten minutes away"
        noun.pieces.list.back().text = u"の所に";
        read.verbWord = noun.pieces.list.back().word;
        read.adverbials.push_back(std::move(noun.pieces));
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
        return false;
    }
    if (noun.pieces.text().ends_with(u"遅れて")) { // "ten minutes late"
        // The last piece gives its number to the predicate and is then removed, because 遅れる says
        // the same. What somebody is late for is read here too, so the clause is complete and true
        // is returned.
        read.verbWord = noun.pieces.list.back().word;
        noun.pieces.list.pop_back();
        read.adverbials.push_back(std::move(noun.pieces));
        read.predicate = Predicate::of(u"遅れる", "v1");
        if (isWord("for") && beginsNoun(1)) {
            const int joint = words[at++].number;
            read.adverbials.push_back(nounPhrase(false).pieces.add(u"に", joint));
        }
        return true;
    }
    if (noun.counted && (isWord("behind schedule") || isWord("ahead of schedule"))) {
        const bool isLate = isWord("behind schedule"); // "two weeks behind schedule"
        read.verbWord = words[at++].number;
        // 予定より is put in front of the amount, giving 予定より2週間 for "two weeks behind schedule". The
        // verb then tells the direction.
        read.adverbials.push_back(Pieces(u"予定より").add(noun.pieces));
        read.predicate = Predicate(isLate ? u"遅れてい" : u"早く進んでい", Predicate::Kind::Ichidan);
        return true;
    }
    // Times are kept out, and the amount must be counted or end in a number. false is returned
    // because "than expected" still stands ahead and readBehindCopula has to read it.
    if ((noun.counted || earlier(1).tag == Tag::Number) && !noun.time && (isWord("more") || isWord("less")) &&
        isWord("than", 1)) {
        const bool isMore = isWord("more"); // "is $60 more than expected"
        read.verbWord = words[at++].number;
        read.adverbials.push_back(std::move(noun.pieces));
        read.predicate = Predicate(isMore ? u"多" : u"少な", Predicate::Kind::Adjective);
        return false;
    }
    // The measured side becomes an adverbial with が beside the amount, 長さが and then 3メートル. These
    // adjectives are thereby used up and need no predicate of their own.
    static constexpr std::pair<std::string_view, std::u16string_view> extents[] = {
        {"long", u"長さが"}, {"wide", u"幅が"},   {"high", u"高さが"},
        {"tall", u"高さが"}, {"deep", u"深さが"}, {"thick", u"厚さが"}};
    // The step over the adjective hangs on the comma behind push_back, so it belongs to the same
    // if and happens only when a side was found. A person's "tall" is 身長 and not the 高さ of things.
    if (const Text extent(noun.counted && peek() ? valueFor(extents, words[at].lemma) : u""); !extent.empty())
        read.adverbials.push_back(
            {isWord("tall") && read.subject && read.subject->person ? Text(u"身長が") : extent,
             words[at].number}),
            ++at; // "is 3 meters long"
    // A bare number behind a person is an age if the clause ends there or something unrelated
    // follows. A phrase of several pieces must end in plain digits; a single piece may be anything
    // but もの. Times are excluded, so an hour is not taken for years.
    const bool isAge =
        read.subject &&
        (isOneOf(std::string(lastWord(read.subject->head)), {"i", "he", "she", "you", "age"}) ||
         read.subject->person) &&
        earlier(1).tag == Tag::Number &&
        (atClauseEnd() || isWord("when") || is(Tag::Coordinator) || is(Tag::To) || beginsTime()) &&
        !noun.time && !noun.empty() &&
        (noun.pieces.list.size() == 1 ? noun.pieces.text() != u"もの"
                                      : std::ranges::all_of(noun.pieces.list.back().text, isDigit));
    if (isAge) { // "when I was ten": 10歳
        // The general counter つ is cut before 歳 is added, so 5つ becomes 5歳. A number without a
        // counter just gets the ending.
        Text& years = noun.pieces.list.back().text;
        years = (years.ends_with(u'つ') ? years.substr(0, years.size() - 1) : years) + u"歳";
    }
    // Drops "it" when the clock is told. The text either ends in 時 or has three more characters
    // behind it, as in 9時10分: 時 is at index 1, and 1 + 4 is the length 5.
    if (const Text hour = noun.pieces.text(); noun.time && read.subject && read.subject->head == "it" &&
                                              (hour.ends_with(u'時') || hour.find(u"時") + 4 == hour.size()))
        read.subject.reset(); // "It is ten past nine"
    if (isOneOf(noun.head, {"time", "degree"}) && read.subject && read.subject->head == "it")
        read.subject.reset();                      // "It is time for lunch", "It is thirty degrees today"
    // With ages "only" means not yet older. まだ goes in front and the last piece, which holds のみ,
    // is removed, so 10歳 is left as the complement.
    if (noun.pieces.text().ends_with(u"歳のみ")) { // "is only ten years old": まだ10歳
        read.adverbials.push_back({u"まだ", noun.pieces.list.back().word});
        noun.pieces.list.pop_back();
    }
    // 歳 counts the years of people and animals. A subject that is neither, and is not itself an
    // "age", has its years counted with 年 and told with the verb 経つ; a 超 among the pieces turns
    // into 以上 to suit it.
    const bool isOldThing = // "The machines are ten years old": 10年経っている
        read.subject && !read.subject->person && !read.subject->pronoun &&
        lastWord(read.subject->head) != "age" &&
        !isAmong(Words::Animal, std::string(lastWord(read.subject->head))) &&
        noun.pieces.text().find(u'歳') != Text::npos;
    if (isOldThing) {
        for (Piece& piece : noun.pieces.list) {
            std::ranges::replace(piece.text, u'歳', u'年');
            piece.text = piece.text == u"超" ? Text(u"以上") : piece.text;
        }
        read.adverbials.push_back(std::move(noun.pieces));
        read.say(Predicate::of(u"経つ", "v5t").progressive());
        return true;
    }
    sayIs(read, std::move(noun.pieces));
    if (isWord("and") && is(Tag::Not, 1) && beginsNoun(2)) { // "is a contractor and not an employee"
        const EnglishWord& joint = words[at];
        at += 2;
        // The first noun moves into before with a joining form, であり、, or ではなく、 if it was denied
        // itself. The second noun is the new complement and the negation now applies to it.
        read.before.add(std::exchange(read.complement, {}))
            .add(read.negative ? u"ではなく、" : u"であり、", joint.number);
        read.complement = nounPhrase(true).pieces;
        read.negative = true;
    }
    if (read.subject && read.subject->head == "it" && (is(Tag::Ing) || (is(Tag::To) && is(Tag::Verb, 1)))) {
        at += is(Tag::To) ? 1 : 0; // "it was a pleasure to meet you"
        // "it" pointed ahead to the action, so the action takes its place as a noun. For an
        // infinitive "to" is stepped over first; an "-ing" form is read from where it stands.
        read.subject = NounPhrase{finish(clause(false), Ending::Nominal)};
    }
    return false;
}

// "with the company", "based on", "in charge of exports": what somebody does there.
bool Grammar::readOccupation(Clause& read)
{
    if (isWord("with") && read.subject && read.subject->person && is(Tag::Determiner, 1) && peek(2) &&
        isOneOf(words[at + 2].lemma, {"company", "firm", "bank", "organization"})) {
        read.verbWord = words[at++].number; // "has been with the company for ten years"
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に"));
        read.predicate = Predicate(u"勤めてい", Predicate::Kind::Ichidan);
        // "has been with the company" lasts until now. The predicate is already in its continuing
        // form, so a past tense on top would say that the work has ended.
        read.past = false;
    } else if (isWord("based on") && beginsNoun(1)) {
        read.verbWord = words[at++].number;
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"に"));
        read.predicate = Predicate(u"基づいてい", Predicate::Kind::Ichidan);
    } else if (isWord("in charge of") && is(Tag::Ing, 1)) {
        read.verbWord = words[at + 1].number; // "in charge of purchasing"
        // The duty is named by the bare noun of the verb. する is two characters, so cutting them
        // leaves the noun that を can follow; a verb of another kind stays whole.
        Text action = verbOf(words[at + 1], true).plain();
        at += 2;
        if (action.ends_with(u"する"))
            action.resize(action.size() - 2);
        read.adverbials.push_back({action + u"を", read.verbWord});
        read.predicate = Predicate(u"担当してい", Predicate::Kind::Ichidan);
    } else if (isWord("in charge of") && beginsNoun(1)) {
        read.verbWord = words[at++].number;
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"を"));
        read.predicate = Predicate(u"担当してい", Predicate::Kind::Ichidan);
    } else {
        return false;
    }
    return true;
}

// "due to the weather", "inclusive of tax", "for internal use only": why, with what and what for.
bool Grammar::readRelation(Clause& read)
{
    // The branches are tried from top to bottom and several begin with the same preposition, so
    // the narrow ones have to stay above the wide ones. "from" is tested for an origin, a
    // workplace, a family and a span of time before it is taken as the source of a thing.
    if (isOneOf(peek() ? words[at].lemma : std::string(),
                {"due to", "because of", "owing to", "as a result of", "thanks to"}) &&
        beginsNoun(1)) { // "was due to the weather": 天候によるものであった
        const int cause = words[at++].number;
        sayIs(read, nounPhrase(true).pieces.add(u"によるもの", cause));
    } else if ((isWord("exclusive of") || isWord("inclusive of")) && beginsNoun(1)) {
        const bool isWithout = isWord("exclusive of");
        read.verbWord = words[at++].number;
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"を"));
        // "exclusive of" is built as 含まな with the inflection of an adjective, so that ない and its
        // past come out right. "inclusive of" is a verb in its continuing form.
        read.predicate = isWithout ? Predicate(u"含まな", Predicate::Kind::Adjective)
                                   : Predicate::of(u"含む", "v5m").progressive();
    } else if (isOneOf(peek() ? words[at].lemma : std::string(), {"under", "over"}) &&
               (!read.subject || read.subject->person) && is(Tag::Number, 1) &&
               !is(Tag::Noun, 2)) { // "If you are under 18"
        const bool isUnder = isWord("under");
        // Steps over both words at once. After that the number is the word one back and "under" or
        // "over" the word two back, which is how the next line reaches them. "under 18" gives
        // 18歳未満, "over 18" gives 18歳以上.
        at += 2;
        sayIs(read, plainNumber(earlier(1)).add(isUnder ? u"歳未満" : u"歳以上", earlier(2).number));
    } else if (isWord("in") && is(Tag::Noun, 1) && nounText(words[at + 1]).text().ends_with(u"語") &&
               atClauseEnd(2)) { // "The instructions are in French"
        const int joint = words[at++].number;
        sayIs(read, nounText(words[at++]).add({}, joint));
    } else if (isWord("about") && beginsNoun(1) && read.subject && !read.subject->person) {
        const int joint = words[at++].number; // "is about a family"
        sayIs(read, nounPhrase(true).pieces.add(u"についてのもの", joint));
    } else if (isWord("from") && beginsNoun(1) &&
               (read.lacksSubject || (read.subject && read.subject->person)) &&
               ((is(Tag::Noun, 1) && isName(words[at + 1]) && atClauseEnd(2)) ||
                (wordBehind(1) && isOf(*wordBehind(1), "Region")))) {
        // Reached for a person, or for a clause that lacks its subject, when the place is a name
        // that closes the clause or a word for a region. A bank or an office is no origin; a
        // branch further down makes it の人.
        const int joint = words[at++].number; // "He is from Brazil", "from a small town in the north"
        sayIs(read, nounPhrase(true).pieces.add(u"の出身", joint));
    } else if (isWord("by") && beginsNoun(1) && read.subject && !read.subject->person && wordBehind(1) &&
               (namesPerson(*wordBehind(1)) || isName(*wordBehind(1)))) {
        const int joint = words[at++].number; // "The song is by a young singer"
        sayIs(read, nounPhrase(true).pieces.add(u"によるもの", joint));
    } else if (isWord("from") && beginsNoun(1) && read.subject && read.subject->person && wordBehind(1) &&
               (isOf(*wordBehind(1), "Facility") || isOf(*wordBehind(1), "Organization") ||
                isOf(*wordBehind(1), "Shop") || isOf(*wordBehind(1), "Job"))) {
        const int joint = words[at++].number; // "The man is from the bank", "They're from my office"
        sayIs(read, nounPhrase(true).pieces.add(u"の人", joint));
    } else if (isWord("from") && read.subject && read.subject->person && wordBehind(1) &&
               isOf(*wordBehind(1), "Family")) {
        const int joint = words[at++].number; // "He's from a family of doctors"
        sayIs(read, nounPhrase(true).pieces.add(u"の出身", joint));
    } else if (isWord("from") && beginsNoun(1) && readSpanOfTime(read)) {
        read.predicate = Predicate({}, Predicate::Kind::Copula);
    } else if (isWord("from") && beginsNoun(1) && !is(Tag::Number, 1) && read.subject &&
               !read.subject->person) {
        const int joint = words[at++].number; // "The letter is from my uncle"
        sayIs(read, nounPhrase(true).pieces.add(u"からのもの", joint));
    } else if (isWord("for") && is(Tag::Ing, 1) && beginsNoun(2) && read.subject && !read.subject->person) {
        const int joint = words[at++].number; // "is for cutting bread": パンを切るためのもの
        sayIs(read, finish(clause(false), Ending::Attributive).add(u"ためのもの", joint));
    } else if (isWord("for") && beginsNoun(1) && read.subject && !read.subject->person) {
        const int joint = words[at++].number; // "is for internal use only": 社内利用専用
        NounPhrase use = nounPhrase(true);
        const bool isOnly = use.pieces.text().ends_with(u"のみ");
        // のみ stands as a piece of its own at the end and is removed, because 専用 already says
        // "only". Without it the purpose gets のためのもの.
        if (isOnly)
            use.pieces.list.pop_back();
        sayIs(read, use.pieces.add(isOnly ? u"専用" : u"のためのもの", joint));
    } else if (isOneOf(peek() ? words[at].lemma : std::string(), {"past", "after"}) && beginsNoun(1) &&
               read.subject && read.subject->head == "it" && (is(Tag::Number, 1) || isTime(headBehind(1)))) {
        read.verbWord = words[at++].number; // "It was already past ten": 10時を過ぎていた
        NounPhrase hour = nounPhrase(false);
        if (hour.pieces.text().ends_with(u'つ'))
            hour.pieces.list.back().text.pop_back();
        const Text time = hour.pieces.text();
        read.subject.reset();
        // An hour may come as a bare number or with the counter つ, which is cut off above. A text
        // that ends in a numeral still needs 時, so "past ten" becomes 10時を; a word like noon takes
        // を alone.
        read.adverbials.push_back(hour.pieces.add(!time.empty() && isNumeral(time.back()) ? u"時を" : u"を"));
        read.predicate = Predicate(u"過ぎてい", Predicate::Kind::Ichidan);
    } else if (isWord("after") && is(Tag::Preposition) && beginsNoun(1) && read.subject &&
               (lives(*read.subject) || read.subject->head == "police") &&
               (is(Tag::Pronoun, 1) || (wordBehind(1) && namesPerson(*wordBehind(1))))) {
        read.verbWord = words[at++].number; // "The police are after him"
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"を"));
        read.predicate = Predicate(u"追ってい", Predicate::Kind::Ichidan);
    } else if (isWord("like") && is(Tag::Preposition) && beginsNoun(1)) {
        const int like = words[at++].number; // "It was like a dream": 夢のよう
        sayIs(read, nounPhrase(true).pieces.add(u"のよう", like));
    } else if (isWord("in line with") && beginsNoun(1)) {
        read.verbWord = words[at++].number;
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"と"));
        read.predicate = Predicate::of(u"一致する", "vs").progressive();
    } else {
        return false;
    }
    return true;
}

// "is subject to change": 変更される場合がある
bool Grammar::readReservation(Clause& read)
{
    if (!isWord("subject to") || !beginsNoun(1))
        return false;
    const int number = words[at++].number;
    // For an agreement "subject to" names a condition that has still to be met, 条件とする. The words
    // excluded below tell of changes or stock and keep the other readings even for an offer.
    const bool isBargain =
        read.subject && isOneOf(read.subject->head, {"offer", "job offer", "agreement", "contract", "sale",
                                                     "order", "appointment"});
    if (isBargain &&
        !isOneOf(words[at].lemma, {"change", "availability", "modification", "revision", "alteration"})) {
        read.verbWord = number; // "The offer is subject to a medical examination"
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"を条件と"));
        read.predicate = Predicate::of(u"する", "vs-i");
        return true;
    }
    if (isWord("availability")) {
        sayIs(read, {u"在庫状況次第", words[at++].number});
        return true;
    }
    const bool isAction = isOneOf(words[at].lemma, {"change", "modification", "alteration", "revision"});
    // For changes the phrase ends in ある and is a predicate by itself. It is built as a complement
    // first, then taken out as text and set as the predicate, so that no copula follows. Other
    // nouns stay complements with の対象.
    sayIs(read, nounPhrase(true).pieces.add(isAction ? u"される場合がある" : u"の対象", number));
    if (isAction)
        read.predicate = Predicate(std::exchange(read.complement, {}).text(), Predicate::Kind::Aru);
    return true;
}

// "lost his glasses, but they were …": the last things of which there are several
bool Grammar::theyAreThings() const
{
    // Counts down from the word before the cursor and stops at the nearest plural noun, which
    // alone decides. In "lost his glasses, but they were …" that is "glasses". Without a plural in
    // front the answer is false, and "they" is taken for people.
    for (std::size_t i = at; i-- > 0;)
        if (words[i].tag == Tag::Noun && words[i].form == EnglishForm::S)
            return !namesPerson(words[i]) && !isAmong(Words::Animal, words[i].lemma);
    return false;
}

// "… is in the box", "out of order", "in charge of exports", "subject to change"
bool Grammar::readPlace(Clause& read)
{
    // "been" directly before "to" tells of a visit made. The participle is what separates it from
    // other uses of "to" behind "be".
    if (isWord("to") && beginsNoun(1) && earlier(1).form == EnglishForm::Participle) {
        read.adverbials.push_back(prepositionPhrase(OfVerb)); // "have been to Paris"
        read.predicate = Predicate(u"行ったことがある", Predicate::Kind::Aru);
    } else if (const Text state = stateAt(); // "out of order", but "The party is at home"
               !state.empty() && !(state == u"在宅" && read.subject && !lives(*read.subject))) {
        // Steps over the preposition, and over a determiner if there is one, by the rule stateAt
        // used; the noun itself is consumed in the next line.
        at += is(Tag::Determiner, 1) ? 2 : 1;
        sayIs(read, {state, words[at++].number});
    } else if (isWord("out of") && is(Tag::Noun, 1)) { // 用紙切れ
        // The general case behind the table of states: whatever else has run out gets 切れ, so "out
        // of" needs no row for each article.
        const int number = words[at++].number;
        sayIs(read, nounPhrase(false).pieces.add(u"切れ", number));
    } else if (readOccupation(read) || readRelation(read) || readReservation(read) ||
               readAgainstFigure(read) || readLack(read)) {
        // Its predicate is set.
    } else if (isWord("on") && earlier(1).form == EnglishForm::Participle && beginsNoun(1) &&
               isOneOf(headBehind(1),
                       {"plane", "airplane", "train", "boat", "ship", "bus", "horse", "ferry"})) {
        // Being on a vehicle, told in the perfect, is an experience of riding. The verb 乗る takes
        // に, and the plain verb is set for the clause.
        const int on = words[at++].number; // "has never been on a plane": 乗ったことがない
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に", on));
        read.say(Predicate::of(u"乗る", "v5r"));
    } else if (isWord("in") && beginsNoun(1) && read.subject && !lives(*read.subject) && !read.past &&
               (is(Tag::Number, 1) || isWord("a few", 1) || isWord("a", 1)) &&
               (isTime(headBehind(1)) || isTime(headBehind(2)))) { // "The wedding is in three weeks"
        // With something that does not live, a length of time behind "in" says when it will
        // happen, so 後 is added and the time becomes the complement. The past is left out, as "was
        // in three weeks" tells a duration.
        const int in = words[at++].number;
        sayIs(read, nounPhrase(false).pieces.add(u"後", in));
    } else if ((isWord("at") || isWord("on")) && beginsNoun(1) && read.subject && !lives(*read.subject) &&
               (isWeekday(headBehind(1)) ||
                isOneOf(headBehind(1), {"noon", "midnight"}))) { // "The exam is on Monday"
        ++at;
        sayIs(read, nounPhrase(false).pieces);
    } else if (is(Tag::Preposition) && beginsNoun(1)) {
        // "they" is no help in telling people from things, so the plural noun last mentioned is
        // asked. It overrules the living subject when the verb is chosen below.
        const bool areThings =
            read.subject && read.subject->pronoun && read.subject->head == "they" && theyAreThings();
        Pieces place = placeOfBeing();
        const Text where = place.text();
        // A school year or a year of service is read like a place but says what somebody is. に is
        // cut and the copula used.
        if (where.ends_with(u"年生に") || where.ends_with(u"年目に")) { // "is in the fifth grade"
            place.list.back().text.pop_back();
            sayIs(read, std::move(place));
            return true;
        }
        // The subject must not live: "Check-out is by eleven" gives a time, and 11時までに loses its に
        // to become 11時まで as a complement. Somebody who is there until eleven is present, and
        // keeps the verb of being.
        if (read.subject && !lives(*read.subject) && tellsHours(where)) {
            if (where.ends_with(u'に')) // "Check-out is by eleven": 11時までである
                place.list.back().text.pop_back();
            sayIs(read, std::move(place));
            return true;
        }
        read.adverbials.push_back(std::move(place));
        // The first place gets its も when a second one turns up, and each further place follows
        // with its own, so two places end as 引き出しにもテーブルにも. Without a negation, or when the words
        // behind "or" start a new clause, the loop does not run.
        for (bool isFirst = true; read.negative && (isWord("or") || isWord("nor")) &&
                                  is(Tag::Preposition, 1) && beginsNoun(2) && !endsAsSubject(2);
             isFirst = false) { // "not in the drawer or on the table": 引き出しにもテーブルにもない
            const int joint = words[at++].number;
            if (isFirst)
                read.adverbials.back().add(u"も");
            read.adverbials.back().add(placeOfBeing()).add(u"も", joint);
        }
        read.predicate = beingThere(speaksOfSomebody(read, words, at) ||
                                    (read.subject && lives(*read.subject) && !areThings));
    } else if (isWord("that") &&
               ((beginsNoun(1) && endsAsSubject(1)) || (is(Tag::There, 1) && is(Tag::Be, 2))) &&
               read.subject && !read.subject->pronoun) { // "The problem is that we have no money"
        ++at;
        sayIs(read, finish(clause(), Ending::Nominal));
    } else if (isWord("whether") && beginsNoun(1) && endsAsSubject(1) && read.subject &&
               !read.subject->pronoun) { // "The question is whether we can afford it"
        const int whether = words[at++].number;
        Clause asked = clause();
        // readCases is called before finish, and its result stands in front of the finished
        // question. A present copula takes the attributive form before かどうか, other predicates the
        // plain one.
        Pieces cases = readCases(asked);
        const bool isNoun =
            asked.predicate && asked.predicate->kindOf() == Predicate::Kind::Copula && !asked.past;
        sayIs(
            read,
            cases.add(finish(asked, isNoun ? Ending::Attributive : Ending::Plain)).add(u"かどうか", whether));
    } else if (is(Tag::To)) { // "The purpose is to save time", "The trick is not to move"
        // A "not" before the infinitive can belong to either side. "The trick is not to move"
        // names something to avoid, while "The point is not to win" denies the purpose; the
        // subject and a later ", it" mark the second. The search stops one word short of the end
        // because it looks at the word behind each comma.
        const bool isOther =  // "The point is not to win", "Your goal is not to win, it's to have fun"
            (read.subject &&
             isOneOf(std::string(lastWord(read.subject->head)), {"point", "dream", "purpose"})) ||
            std::any_of(
                words.begin() + static_cast<std::ptrdiff_t>(at), words.end() - 1,
                [](const EnglishWord& word) { return word.lemma == "," && (&word + 1)->lemma == "it"; });
        const bool isAvoided = earlier(1).tag == Tag::Not && !isOther &&
                               std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                            [](const EnglishWord& word) { return word.lemma == "but"; });
        ++at;
        Clause action = clause(false);
        // Moves the negation from "is" into the action, so the result says that not moving is the
        // trick. Flipping instead of setting it keeps an action that was already negative correct.
        if (isAvoided && action.predicate) {
            action.negative = !action.negative;
            read.negative = false;
        }
        sayIs(read, finish(action, Ending::Nominal));
    } else {
        return false;
    }
    return true;
}

// "too close to the wall": 壁に近すぎる
bool Grammar::readNearness(Clause& read)
{
    // close is the offset of "close to", 1 when "too" stands in front. The excess is built into
    // the predicate 近すぎ, which is why readCopula passes NoWord to readBehindCopula after this.
    const std::size_t close = isWord("too") ? 1 : 0;
    if (!isWord("close to", close) || !beginsNoun(close + 1))
        return false;
    read.verbWord = words[at + close].number;
    at += close + 1;
    read.adverbials.push_back(nounPhrase(true).pieces.add(u"に"));
    read.predicate =
        close ? Predicate(u"近すぎ", Predicate::Kind::Ichidan) : Predicate(u"近", Predicate::Kind::Adjective);
    return true;
}

// How many words say by how much something is more: "two meters longer".
std::size_t Grammar::comparedBy() const
{
    // Works through three shapes: a measure with amount words, a number with a unit, which is 2
    // words, and a bare number, where the truth value serves as the length 1. "12 percent higher"
    // is the second.
    const std::size_t amount = amountWords(0) + vagueMeasureLength(0); // "are up to 30 percent lower"
    const std::size_t length = amount && measureLength(0) ? measureLength(0)
                               : is(Tag::Number) && peek(1) && !unitOf(words[at + 1]).empty()
                                   ? 2
                                   : is(Tag::Number);
    // Two ways to compare remain: "more" with an adjective, or an adjective in the comparative. In
    // both a noun behind the adjective rules it out, because "two larger boxes" counts boxes and
    // says nothing of by how much.
    if (length && isWord("more", length) && is(Tag::Adjective, length + 1) && !is(Tag::Noun, length + 2))
        return length; // "ten dollars more expensive"
    return length && is(Tag::Adjective, length) && words[at + length].form == EnglishForm::Comparative &&
                   !isModifier(length)
               ? length
               : 0;
}

// "in the box": に, as nothing is done there.
Pieces Grammar::placeOfBeing()
{
    // Changes で to に and leaves まで alone, which sets a limit. An empty phrase is passed on
    // unchanged, since there is no last piece to look at.
    Pieces place = prepositionPhrase(OfVerb);
    if (!place.empty() && place.list.back().text.ends_with(u'で') &&
        !place.list.back().text.ends_with(u"まで"))
        place.list.back().text.back() = u'に';
    return place;
}

// Reads the thing first, then what stands behind it in any order, and chooses いる or ある at the end.
// The thing becomes the subject only in the last line, since relative clauses and adjectives found
// on the way are still put in front of it.
void Grammar::readExistence(Clause& read)
{
    read.past = read.past || earlier(1).surface == u"been"; // "There has been a fire"
    NounPhrase thing = beginsNoun() ? nounPhrase(false) : NounPhrase();
    // Starts at the word before the last noun and walks back over determiners, adjectives and
    // numbers. In "a discount for the students" it reaches "for", so the students are not what is
    // there. "of" does not count, because in "a lot of children" the children are.
    const auto isForPeople = [&] { // "a discount for the students"
        std::size_t back = 2;
        while (back < at && (earlier(back).tag == Tag::Determiner || earlier(back).tag == Tag::Adjective ||
                             earlier(back).tag == Tag::Number))
            ++back;
        return earlier(back).tag == Tag::Preposition && earlier(back).lemma != "of";
    };
    // Has to be settled now, while the last word read is still the noun of the phrase; the loop
    // below moves the cursor past places and times. The same holds for the test for smells and
    // sounds.
    const bool isPeople =
        earlier(1).tag == Tag::Noun && namesPerson(earlier(1)) &&
        (earlier(1).lemma == thing.head || (earlier(1).form == EnglishForm::S && !isForPeople()));
    const bool isSensed = isOf(earlier(1), "Smell") || isOneOf(earlier(1).lemma, {"noise", "sound"});
    if (read.question && thing.pronoun && thing.head == "one") // "Is there one nearby?": 近くにあるか
        thing.pieces = {};
    // In a question "any" means no particular one and is left unsaid. 誰でも, "whoever it may be",
    // becomes 誰か below, since the question is whether somebody is there.
    if (read.question)
        leaveOut(thing.pieces, u"任意の");
    for (Piece& piece : thing.pieces.list) // "Is there anyone in the room?"
        if (read.question && piece.text == u"誰でも")
            piece.text = u"誰か";
    if (thing.negative) // "there is no need": the verb says it
        leaveOut(thing.pieces, u"どの");
    read.negative = read.negative || thing.negative;
    if (read.negative) // "There aren't any taxis"
        leaveOut(thing.pieces, u"あらゆる");
    // Under a negation 何か would read as "something", so the first piece becomes 何も. It needs a
    // second piece behind it, as in "anything to eat".
    if (read.negative && !read.question && thing.pieces.list.size() > 1 &&
        thing.pieces.list[0].text == u"何か")
        thing.pieces.list[0].text = u"何も"; // "There isn't anything to eat"
    // Places, times, adjectives and relative clauses can follow in any order, so the loop runs
    // until a pass leaves the cursor where it was. start begins one off the cursor to let the
    // first pass happen.
    for (std::size_t start = at + 1;
         at != start;) { // "a party tonight at eight", "a bank near here that's open"
        start = at;
        while (is(Tag::Preposition) && beginsNoun(1))
            read.adverbials.push_back(placeOfBeing());
        (void)readTime(read);
        const bool isState = // "There's a new version available", "There are two rooms free"
            is(Tag::Adjective) && !thing.pronoun && !thing.empty() &&
            (atClauseEnd(1) || is(Tag::Preposition, 1) || is(Tag::Subordinator, 1)) &&
            isOneOf(words[at].lemma,
                    {"available", "free", "empty", "open", "missing", "alive", "ready", "vacant"});
        // "available" behind the noun describes it and belongs in front in Japanese. Going round
        // again lets a place or a time follow the adjective.
        if (isState) {
            putBefore(thing, {stateOf(words[at]).attributive(), words[at].number});
            ++at;
            continue;
        }
        const bool isNext =
            atClauseEnd(1) || is(Tag::Subordinator, 1) || is(Tag::Preposition, 1) || is(Tag::Relative, 1);
        if (is(Tag::Adverb) && isNext) { // "Is there a bank near here?"
            read.adverbials.push_back(readAdverb(read));
            if (Pieces* here = placeNamed(read))
                here->list.back().text.back() = u'に'; // "There used to be a cinema here"
        }
        // Demands that something was read in this pass before the relative clause, as in "a bank
        // near here that's open". Pronouns and nouns take such a clause in different ways, hence
        // the two calls.
        if (is(Tag::Relative) && !thing.empty() && at > start)
            thing.pronoun ? (void)addRelativeClause(thing) // "anyone here who speaks French"
                          : putBefore(thing, relativeClause());
    }
    // Places said before "there is" were read before it was known that the verb would be one of
    // being, so their で is corrected here.
    for (Pieces& place : read.front) // "In the park there is a pond"
        if (place.list.back().text.ends_with(u'で') && !place.list.back().text.ends_with(u"まで"))
            place.list.back().text.back() = u'に';
    const bool isSomebody = // "a few people", "a lot of children"
        isPeople || isOneOf(thing.head, {"nobody", "no one", "somebody", "someone", "anybody", "anyone"});
    // Without an article these words mean food, and food takes ある. A word such as "pond" or "tank"
    // anywhere in the sentence keeps the animal alive, and so does "a" or "one".
    const bool isMeat = // "some cold chicken", but "a chicken"
        isOneOf(lastWord(thing.head),
                {"chicken", "fish", "lamb", "turkey", "duck", "salmon", "tuna", "shrimp", "crab"}) &&
        std::ranges::none_of(words, [](const EnglishWord& word) {
            return isOneOf(word.lemma,
                           {"a", "an", "one", "pond", "river", "sea", "lake", "tank", "garden", "yard"});
        });
    // A smell or a sound takes する in Japanese, 匂いがする, and comes before the choice between いる and
    // ある.
    read.predicate =
        isSensed ? Predicate::of(u"する", "vs-i") : beingThere((lives(thing) && !isMeat) || isSomebody);
    read.subject = std::move(thing);
}

// "is due on Friday": 金曜日が期限である; "is due upon receipt"
bool Grammar::readDeadline(Clause& read)
{
    // Offset of the date: 1 in "due Friday", 2 when a preposition comes first. A preposition
    // outside the list below leads to the second half of the method or to no deadline at all.
    const std::size_t deadline = is(Tag::Preposition, 1) ? 2 : 1;
    if (isWord("due") && read.subject && !read.subject->person && peek(deadline) &&
        (deadline == 1 ||
         isOneOf(words[at + 1].lemma, {"on", "by", "in", "within", "at", "before", "until"}))) {
        // Remembers where "due" stands. If what follows turns out to be no time, the cursor goes
        // back there and the second half can still read "due upon receipt".
        const std::size_t start = at++;
        at += deadline - 1;
        NounPhrase date = beginsNoun() ? nounPhrase(false) : NounPhrase();
        if (date.time && read.negative && words[start + 1].lemma == "until") { // "is not due until October"
            // "not due until October" denies the time before and in effect names October. The
            // negation is dropped and the date given with の予定.
            read.negative = false;
            sayIs(read, date.pieces.add(u"の予定", words[start].number));
            return true;
        }
        if (date.time) { // "is due on Friday": 金曜日が期限である
            // When a day follows the first date phrase it is read too and put in front with の,
            // since Japanese goes from the larger unit to the smaller.
            if (isDay())
                date.pieces = nounPhrase(false).pieces.add(u"の").add(date.pieces);
            const bool isSpan = isOneOf(words[start + 1].lemma, {"in", "within"});
            // に would make the date an adverbial, but が期限 needs a noun. 後に is therefore cut to 後,
            // and a に that is a piece by itself becomes empty. "in" and "within" name a span and
            // add 以内.
            if (Text& last = date.pieces.list.back().text;
                last == u"後に" || last == u"前に" || last == u"に")
                last.pop_back(); // "is due 30 days after delivery": 配達の30日後が期限
            sayIs(read, date.pieces.add(isSpan ? u"以内が期限" : u"が期限", words[start].number));
            return true;
        }
        at = start;
    }
    // "due to" gives a cause and is kept out in both shapes of "to". An adjective before its noun,
    // as in "the due date", is no deadline either.
    if (isWord("due") && is(Tag::Adjective) && read.subject && !read.subject->person && !isModifier(0) &&
        !(is(Tag::To, 1) || isWord("to", 1))) { // "Payment is due upon receipt"
        read.verbWord = words[at++].number;
        read.predicate = Predicate::of(u"期限となる", "v5r");
        return true;
    }
    return false;
}

// "prices are in euros": ユーロ建て
bool Grammar::readCurrency(Clause& read)
{
    // Goes past adjectives and past nouns with another noun behind them to the last noun of the
    // phrase, which is the currency.
    std::size_t currency = 1;
    while (is(Tag::Adjective, currency) || (is(Tag::Noun, currency) && is(Tag::Noun, currency + 1)))
        ++currency;
    // Compares the last word of the lemma, so a currency named in two words is found by its
    // second. Where there is no blank, rfind gives npos, and adding 1 wraps to 0, which leaves the
    // whole lemma.
    if (isWord("in") && is(Tag::Noun, currency) &&
        isOneOf(words[at + currency].lemma.substr(words[at + currency].lemma.rfind(' ') + 1),
                {"dollar", "dollars", "euro", "yen", "pound"})) { // "prices are in euros"
        const int in = words[at++].number;
        sayIs(read, simpleNoun().pieces.add(u"建て", in));
        return true;
    }
    return false;
}

// "in business", "in touch", "away", "late": how it is with people and companies.
bool Grammar::readPresence(Clause& read)
{
    // Another preposition behind "business" would begin a different phrase, so besides the end of
    // the words just "for" and "since" are let through. The state lasts until now, and the past is
    // therefore cleared as in readOccupation.
    if (isWord("in") && isWord("business", 1) &&
        (!peek(2) || !is(Tag::Preposition, 2) || isWord("for", 2) || isWord("since", 2))) {
        at += 2; // "have been in business since 1952"
        read.verbWord = words[at - 1].number;
        read.predicate = Predicate(u"営業してい", Predicate::Kind::Ichidan);
        read.past = false;
        return true;
    }
    if (isWord("behind schedule") || isWord("ahead of schedule")) { // "The train is behind schedule"
        const bool isLate = isWord("behind schedule");
        read.verbWord = words[at++].number;
        read.adverbials.push_back({u"予定より"});
        read.predicate = Predicate(isLate ? u"遅れてい" : u"早く進んでい", Predicate::Kind::Ichidan);
        return true;
    }
    if (isWord("in") && isWord("touch", 1)) { // "will be in touch"
        at += 2;
        read.verbWord = earlier(1).number;
        read.predicate = Predicate::of(u"連絡する", "vs");
        return true;
    }
    if (isWord("at") && (is(Tag::Number, 1) || isWord("noon", 1)) && namesHour(words[at]) && read.subject &&
        !read.question &&
        (isOf(earlier(2), "Event") || isOf(earlier(2), "Meal") || isOf(earlier(2), "Show") ||
         isOneOf(earlier(2).lemma, {"bedtime", "deadline", "departure", "arrival", "sunrise", "sunset"}))) {
        const int joint = words[at++].number; // "Dinner is at eight": 8時から
        // "at" has been consumed, so the word two before it is the subject's noun. Meals, shows
        // and events go on from the hour and take から; a deadline or a sunset is one moment and
        // takes the hour alone.
        const bool isMoment = !isOf(beside(words[at - 1], -2), "Event") &&
                              !isOf(beside(words[at - 1], -2), "Meal") &&
                              !isOf(beside(words[at - 1], -2), "Show");
        sayIs(read, nounPhrase(false).pieces.add(isMoment ? u"" : u"から", joint));
        return true;
    }
    if (isWord("away") && read.subject && read.subject->person && !isWord("from", 1)) {
        sayIs(read, {u"不在", words[at++].number});
        return true;
    }
    // True when the clause tells of the present without a modal, a condition, the perfect or a
    // bare "be". Then "She's back" is the result, 戻っている; "will be back" is still to come and stays
    // 戻る.
    const bool isSoNow = // "She's back", "You're late", but "is going to be late"
        read.subject && !read.past && !read.imperative && !read.group.perfect && read.group.modal.empty() &&
        condition.empty() && earlier(1).surface != u"be";
    if (isWord("back") && (read.subject || read.imperative)) { // "will be back in the office on Wednesday"
        read.verbWord = words[at++].number;
        read.predicate = Predicate::of(u"戻る", "v5r");
        if (isSoNow)
            read.predicate = read.predicate->progressive(); // "She's back": 戻っている
        // "in" can lead to a place or a time. A number or a word for time is left to
        // readBehindCopula, so "back in the office" gives に here and "back in an hour" does not.
        if (isWord("in") && beginsNoun(1) && !isTime(headBehind(1)) && !is(Tag::Number, 1)) {
            const int joint = words[at++].number;
            read.adverbials.push_back(nounPhrase(false).pieces.add(u"に", joint));
        }
        return true;
    }
    if (isWord("late") &&
        (read.imperative || (read.subject && (read.subject->person ||
                                              isOneOf(read.subject->head, {"train", "bus", "flight", "plane",
                                                                           "ferry", "delivery"}))))) {
        // people and trains are not slow, they come late
        read.verbWord = words[at++].number;
        read.predicate = Predicate::of(u"遅れる", "v1");
        if (isSoNow)
            read.predicate = read.predicate->progressive(); // "The train is late"
        if ((isWord("for") || isWord("with") || isWord("in")) && beginsNoun(1)) {
            const int joint = words[at++].number;
            read.adverbials.push_back(nounPhrase(false).pieces.add(u"に", joint));
        }
        return true;
    }
    return false;
}

// "missing", "raining", "off": what Japanese has a verb for.
bool Grammar::readCondition(Clause& read)
{
    // Shared ending of the branches below: consumes the word at the cursor, lets it stand for the
    // predicate and reports success. A subject that has to go must be reset by the caller.
    const auto condition = [&](std::u16string_view japanese, Predicate::Kind kind) {
        read.verbWord = words[at++].number;
        read.predicate = Predicate(Text(japanese), kind);
        return true;
    };
    // A word that senseOfState knows for this subject takes that verb before the fixed cases are
    // tried. Adjectives are left to readQuality, except "missing". A sense whose "s" particle is
    // "x" has no subject in Japanese, so the subject is dropped.
    if (peek() && (!is(Tag::Adjective) || isWord("missing")) && !beginsNoun())
        if (const VerbSense* sense = senseOfState(read, words[at])) { // "is up"
            read.verbWord = words[at++].number;
            read.say(ej::deedOf(*sense));
            if (const auto particle = sense->particles.find("s");
                particle != sense->particles.end() && particle->second == "x")
                read.subject.reset();
            return true;
        }
    // Separates the two meanings of "missing". A part, or the "nothing" of "nothing is missing",
    // is lacking from a whole, 不足している; any other thing cannot be found, 見つからない.
    const bool isPart = read.subject && (read.subject->negative ||
                                         isOneOf(read.subject->head, {"part", "screw", "piece", "accessory",
                                                                      "component", "any", "some", "item"}));
    if (peek() && peek()->surface == u"missing" && isPart) // "Check that nothing is missing"
        return condition(u"不足してい", Predicate::Kind::Ichidan);
    if (peek() && peek()->surface == u"missing") // nobody misses the file, it is not there
        return condition(u"見つからな", Predicate::Kind::Adjective);
    if (peek() && peek()->surface == u"freezing" && read.subject && read.subject->head == "it" &&
        !beginsNoun(1)) {
        read.subject.reset();
        return condition(u"とても寒", Predicate::Kind::Adjective);
    }
    if (isWord("raining") || isWord("snowing")) {
        // The Japanese already contains rain or snow as its own subject, so the English "it" has
        // to go before the predicate is set.
        read.subject.reset();
        return condition(isWord("raining") ? u"雨が降ってい" : u"雪が降ってい", Predicate::Kind::Ichidan);
    }
    if (isWord("out") && atClauseEnd(1) && read.subject && (read.subject->person || read.subject->pronoun) &&
        read.subject->head != "it") // "while I was out"
        return condition(u"外出してい", Predicate::Kind::Ichidan);
    if (isWord("on time") && read.subject) // "Everyone was on time"
        return condition(u"時間どおり", Predicate::Kind::Copula);
    if (isWord("alone") && !isModifier(0))
        return condition(u"一人でい", Predicate::Kind::Ichidan);
    if ((isWord("off") || isWord("on")) && !beginsNoun(1)) // "the power is off"
        return condition(isWord("off") ? u"切れてい" : u"ついてい", Predicate::Kind::Ichidan);
    if (readDeadline(read))
        return true;
    if (isWord("worth") && is(Tag::Ing, 1)) { // "is worth visiting": 訪れる価値がある
        read.verbWord = words[at++].number;
        read.adverbials.push_back(finish(clause(false), Ending::Attributive).add(u"価値が"));
        read.predicate = Predicate(u"ある", Predicate::Kind::Aru);
        return true;
    }
    if (isWord("willing") && is(Tag::To, 1) && is(Tag::Verb, 2)) { // "are willing to extend it"
        const int willing = words[at].number;
        at += 2;
        // complement is used here just to hold the text. exchange empties it again and the words
        // go on as an adverbial with が, because ある is a verb and takes no complement.
        read.complement = finish(clause(false), Ending::Attributive).add(u"用意", willing);
        read.adverbials.push_back(std::exchange(read.complement, {}).add(u"が"));
        read.predicate = Predicate(u"ある", Predicate::Kind::Aru);
        return true;
    }
    return readCurrency(read) || readPresence(read);
}

// "good at cooking": 料理が得意; "as tall as he": 彼と同じくらい背が高い
bool Grammar::readLiking(Clause& read)
{
    // "as expected" counts as one word here, at offset 2. "twice" has been read as 2回, which
    // counts occasions, so that adverbial is removed and 予想の2倍 says it as a multiple. Under a
    // negation the comparison takes ほど.
    if (isWord("as") && is(Tag::Adjective, 1) && isWord("as expected", 2)) { // "twice as high as expected"
        const bool isTwice = !read.adverbials.empty() && read.adverbials.back().text() == u"2回";
        if (isTwice)
            read.adverbials.pop_back();
        const EnglishWord& quality = words[at + 1];
        read.adverbials.push_back({isTwice         ? u"予想の2倍"
                                   : read.negative ? u"予想ほど"
                                                   : u"予想と同じくらい",
                                   words[at + 2].number});
        at += 3;
        read.verbWord = quality.number;
        read.predicate = qualityOf(quality);
        return true;
    }
    if (isWord("as") && read.subject && (is(Tag::Adjective, 1) || is(Tag::Participle, 1)) &&
        isWord("as", 2) && (beginsNoun(3) || is(Tag::Ing, 3) || (isWord("before", 3) && atClauseEnd(4)))) {
        const EnglishWord& adjective = words[at + 1];
        const int same = words[at].number;
        at += 3;
        // 同じくらい claims equality and does not go with a negation. For "not as tall as he", and for
        // a subject like "nobody", the comparison takes ほど.
        const bool isLess = read.negative || read.subject->negative;
        const auto behind = [&](std::size_t i) {
            return i + 1 < words.size() && words[i + 1].tag != Tag::Punctuation;
        };
        // Asks whether a whole clause with a verb of saying, fearing or wishing follows the second
        // "as". "as great as people had feared" compares with an event; in "as tall as he is" the
        // "is" adds nothing, and the noun phrase is enough.
        const bool isDeed = // "as great as people had feared", but "as tall as he is"
            !is(Tag::Ing) && endsAsSubject(0) &&
            std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                        [&](const EnglishWord& word) {
                            return (word.tag == Tag::Verb || word.tag == Tag::Participle) &&
                                   (isAmong(Words::Saying, word.lemma) ||
                                    isOneOf(word.lemma, {"fear", "hope", "claim", "expect", "promise", "need",
                                                         "want", "like", "remember", "imagine"}));
                        }) &&
            behind(at);
        if (isDeed) {
            // The clause behind lacks its object, since what people feared is the very thing
            // compared. The flag must be set before clause is called.
            hasGap = true;
            read.adverbials.push_back(
                finish(clause(), Ending::Attributive).add(isLess ? u"ほど" : u"のと同じくらい", same));
        } else {
            read.adverbials.push_back( // "not as tall as he": 彼ほど…ない
                (isWord("before") ? Pieces(u"以前", words[at++].number)
                 : is(Tag::Ing)   ? finish(clause(false), Ending::Nominal)
                                  : nounPhrase(false).pieces)
                    .add(isLess ? u"ほど" : u"と同じくらい", same));
        }
        read.verbWord = adjective.number;
        read.predicate = stateOf(adjective);
        return true;
    }
    if (isWord("as") && is(Tag::Adjective, 1) && isWord("as", 2) && isWord("possible", 3)) {
        read.adverbials.push_back({u"できるだけ", words[at].number}); // "Be as calm as possible"
        // Moves on to the adjective and notes the position behind "as possible", three words
        // further: the adjective, "as" and "possible". The cursor stays on the adjective until its
        // reading is done.
        const std::size_t behind = ++at + 3;
        const Manners* manners = read.imperative ? mannersOf(words[at].lemma) : nullptr;
        read.verbWord = words[at].number;
        read.predicate =
            manners ? Predicate::of(Text(manners->japanese), manners->grammar) : stateOf(words[at]);
        // An adjective cannot be commanded, so its stem gets する: 静かに becomes 静かにする. The verbs from
        // manners already are verbs and stay.
        if (read.imperative && !read.predicate->isVerb())
            read.predicate = Predicate::of(read.predicate->stemForm() + u"する", "vs");
        at = behind;
        return true;
    }
    const Liking* liking = likingAt();
    if (!liking)
        return readIntention(read);
    if (const Manners* manners = read.imperative ? mannersOf(words[at].lemma) : nullptr) {
        read.verbWord = words[at++].number; // "Don't be afraid of the dog": 怖がらないでください
        const int of = words[at++].number;
        // In a command the thing feared becomes the object of a verb and no longer takes the
        // particle of the liking. For anger and kindness, which are directed at somebody, に is set
        // instead.
        read.object = (is(Tag::Ing) ? finish(clause(false), Ending::Nominal) : nounPhrase(true).pieces);
        read.object.add({}, of);
        if (isOneOf(wordOf(read.verbWord).lemma, {"angry", "mad", "nice", "kind", "mean", "rude"}))
            read.objectTo(u"に");
        read.say(Predicate::of(Text(manners->japanese), manners->grammar));
        return true;
    }
    // Decides whether "responsible for" names somebody's duties. Organisations, "you", negations
    // and modals are left to the wording of the table, 責任を負う, which speaks of liability.
    const bool isTask = read.subject && read.subject->person && !read.negative && read.group.modal.empty() &&
                        !isAmong(Words::Party, read.subject->head) && read.subject->head != "you";
    const EnglishWord* task = wordBehind(2);
    // A person, a problem or a loss behind "for" is something to answer for and no job, so "She is
    // responsible for the delay" does not become 担当している.
    const bool isBlamed =
        task && (namesPerson(*task) || isOf(*task, "Problem") || isOf(*task, "Disaster") ||
                 isOneOf(lastWord(task->lemma), {"action", "death", "delay", "loss", "failure", "this",
                                                 "that", "it", "crime", "mess"}));
    if (isWord("responsible") && isTask && !isBlamed) { // "She is responsible for exports"
        read.verbWord = words[at].number;
        at += 2;
        read.adverbials.push_back(
            (is(Tag::Ing) ? finish(clause(false), Ending::Nominal) : nounPhrase(true).pieces).add(u"を"));
        read.predicate = Predicate(u"担当してい", Predicate::Kind::Ichidan);
        return true;
    }
    read.verbWord = words[at++].number;
    const int joint = words[at++].number;
    Pieces thing;
    if (beginsQuestion() && !(isWord("what") && beginsNoun(1))) { // "worried about what will happen"
        thing = askedClause();
    } else if (isWord("what")) { // "proud of what we achieved": 達成したこと
        // "what" is the missing object of the clause behind it, so the gap is announced before the
        // clause is read, and こと then stands for the thing.
        const int what = words[at++].number;
        hasGap = true;
        thing = finish(clause(), Ending::Attributive).add(u"こと", what);
    } else {
        const bool isState = is(Tag::Be); // "afraid of being left alone"
        // "full of coughing people" has an "-ing" form that describes the people. Read as an
        // action it would lose the noun, so with a person behind it and "full" in the sentence it
        // stays a noun phrase.
        const bool isSomebodyDoing =      // "full of coughing people"
            is(Tag::Ing) && is(Tag::Noun, 1) && namesPerson(words[at + 1]) &&
            std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == "full"; });
        thing = (is(Tag::Ing) && !isSomebodyDoing) || isState
                    ? finish(clause(false), Ending::Nominal) // "good at telling stories"
                    : nounPhrase(true).pieces;
    }
    read.adverbials.push_back(thing.add(Text(liking->particle), joint));
    // する rows are stored as whole verbs and go through Predicate::of with their class; the other
    // rows hold what the constructor takes for their kind.
    read.predicate = liking->kind == Predicate::Kind::Suru ? Predicate::of(Text(liking->japanese), "vs")
                                                           : Predicate(Text(liking->japanese), liking->kind);
    const EnglishWord& quality = wordOf(read.verbWord);
    // A translation for which isUsers holds replaces the one in the table, but just when it is a
    // verb or of the same kind. The particle has been chosen already and would not suit a
    // predicate of another sort.
    if (quality.tag == Tag::Adjective && isUsers(quality) && !quality.choices.empty())
        if (const Predicate own = stateOf(quality); own.isVerb() || own.kindOf() == liking->kind)
            read.predicate = own; // what follows suits it: 責任を負う, 責任がある
    return true;
}

// "is intended for home use": 家庭用である; "… for cutting tiles": 切るためのものである; "… for children":
// 子供向け
bool Grammar::readIntention(Clause& read)
{
    if (!isIntendedFor())
        return false;
    read.verbWord = words[at++].number;
    const int joint = words[at++].number;
    read.predicate = Predicate({}, Predicate::Kind::Copula);
    if (is(Tag::Ing)) {
        read.complement = finish(clause(false), Ending::Attributive).add(u"ためのもの", joint);
        return true;
    }
    Pieces use = nounPhrase(true).pieces;
    // Three endings are possible. 家庭用 is left as it is, with のみ it loses 用 and becomes 家庭専用, and a
    // phrase that names no use gets 向け. 使用 ends in the same character but is a word of its own and
    // is not cut.
    const bool isOnly = use.text().ends_with(u"のみ"); // "for clean water only": 浄水専用
    if (isOnly)
        use.list.pop_back();
    Text& last = use.list.back().text;
    const bool saysUse = last.size() > 1 && last.ends_with(u'用') && !last.ends_with(u"使用");
    if (saysUse && isOnly)
        last.pop_back();
    // A denied use is not a label on the thing, so 想定していない is said with the use as its object.
    // This has to be decided before the phrase is turned into a complement.
    if (read.negative &&
        use.text().ends_with(u"使用")) { // "is not designed for use in the rain": 想定していない
        read.object = std::move(use);
        read.say(Predicate::of(u"想定する", "vs").progressive());
        return true;
    }
    read.complement = use.add(isOnly ? u"専用" : saysUse ? u"" : u"向け", joint);
    return true;
}

// Accepts "design" and "intend" by their lemma, and demands something behind "for" that
// readIntention can read, either a noun phrase or an "-ing" form. It looks ahead without moving
// the cursor.
bool Grammar::isIntendedFor() const
{
    return peek() && isOneOf(words[at].lemma, {"intend", "intended", "design"}) && isWord("for", 1) &&
           (beginsNoun(2) || is(Tag::Ing, 2));
}

// An adjective as it inflects.
Predicate Grammar::qualityOf(const EnglishWord& adjective) const
{
    // The translation and its grammar code come from the same choice, so that they fit each other.
    // A word without one is kept in its English spelling, which stays visible in the result.
    const Choice* choice = choiceOf(adjective);
    return choice ? Predicate::of(platform::fromUtf8(choice->entry.translation), choice->entry.grammar, false)
                  : Predicate::of(adjective.surface, "", false);
}

// "warm enough", "ready", "simpler": how much so, and what is so in Japanese.
void Grammar::readDegree(Clause& read, const EnglishWord& adjective, bool isTooMuch)
{
    if (isWord("enough") && (!peek(1) || is(Tag::Punctuation, 1)))
        read.adverbials.push_back({u"十分に", words[at++].number}); // "is warm enough"
    if (adjective.lemma == "free" && read.subject && read.subject->person && !likingAt())
        read.say(Predicate::of(u"空く", "v5k").progressive()); // "when your colleagues are free"
    // Food or a room does not stand ready as a person does: its preparation is finished. The
    // subject gets の準備 and the verb becomes できる. A following infinitive is excluded, since
    // readQualifiedAction handles "ready to".
    const bool isDone = adjective.lemma == "ready" && read.subject && !read.subject->pronoun &&
                        !read.subject->person && !is(Tag::To) && !read.subject->empty() && !isTooMuch;
    if (isDone) { // "when the food is ready": 食べ物の準備ができると
        read.subject->pieces.add(u"の準備");
        // comesTrue asks for the moment at which it happens, so "when the food is ready" takes the
        // plain できる; elsewhere the continuing form tells that it is so already.
        read.say(comesTrue ? Predicate::of(u"できる", "v1") : Predicate::of(u"できる", "v1").progressive());
    }
    // Looks for words that already express the comparison, like "than" or "much". より is added
    // below just when none is there, as in "should be simpler", and no other adverbial says by how
    // much.
    const bool isCompared = std::ranges::any_of(words, [](const EnglishWord& word) {
        return (isOneOf(word.lemma, {"than", "the", "even", "much", "percent"}) &&
                word.tag != Tag::Determiner) ||
               word.lemma.starts_with("than ");
    });
    if (adjective.form == EnglishForm::Superlative && at > 1 && earlier(2).tag != Tag::Adverb)
        read.adverbials.push_back({u"一番", adjective.number}); // "is the cheapest"
    if (adjective.form == EnglishForm::Comparative && !isCompared && read.adverbials.empty())
        read.adverbials.push_back({u"より", adjective.number}); // "should be simpler"
}

// "too small": 小さすぎる
static void sayTooMuch(Clause& read, int& excess, bool hasAction)
{
    // Some adjectives become verbs in Japanese, and すぎる does not fit all of their stems. あまりに in
    // front says the same. excess is reset through the reference, so readQuality and what it calls
    // no longer see an excess to handle.
    if (read.predicate->isVerb() && !hasAction) { // "too dry": 乾きすぎ has a stem that no adjective tells
        read.adverbials.push_back({u"あまりに", std::exchange(excess, NoWord)});
    } else {
        // For adjectives the last character of the stem goes, 小さく to 小さ. For a continuing verb てい
        // goes, 疲れてい to 疲れ. A stem left in っ is mended to り, so 年を取ってい gives 年を取り. verbText is
        // kept, because readPrevented builds すぎて on it.
        const Text stem = read.predicate->stemForm();                // 小さく, 静かに
        const std::size_t lasting = stem.ends_with(u"てい") ? 2 : 0; // 疲れている, 疲れすぎる
        read.verbText = read.predicate->isVerb() ? stem.substr(0, stem.size() - lasting)
                                                 : stem.substr(0, stem.size() - 1);
        if (read.verbText.ends_with(u'っ')) // 年を取っている, 年を取りすぎる
            read.verbText.back() = u'り';
        read.predicate = Predicate(read.verbText + u"すぎ", Predicate::Kind::Ichidan);
        read.helperWord = excess;
    }
}

// "careful not to drop it", "happy to help", "proud to have won"; nothing when no such action follows.
std::optional<bool> Grammar::readFeltAction(Clause& read, const EnglishWord& adjective)
{
    const bool careful = adjective.lemma == "careful";
    // The result of the method has three values: true for a complete clause, false for one whose
    // rest still has to be read, and nothing when the adjective has no such action, so that
    // readQuality goes on looking.
    const bool avoids = is(Tag::Not) && is(Tag::To, 1);
    if (avoids || (careful && is(Tag::To))) { // "careful not to drop it"
        at += avoids ? 2 : 1;
        Clause action = clause(false);
        // Unequal truth values give the negation: "not to" makes a positive action negative and
        // one that is itself negative positive. With "careful to" avoids is false and nothing
        // changes.
        action.negative = action.negative != avoids;
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"ように"));
    } else if (is(Tag::To) && !read.negative && !read.past &&
               isOneOf(adjective.lemma, {"happy", "glad", "pleased", "delighted"})) {
        // With these verbs the news comes first and the gladness after, 聞いてうれしい. With others, as
        // in "happy to help", the person is willing and the action is the main thing.
        const bool isMet =
            isOneOf(words[at + 1].lemma, {"see", "hear", "know", "meet", "have", "be", "learn"});
        ++at;        // "happy to help": 喜んで
        if (isMet) { // "glad to hear it": 聞いてうれしい
            read.adverbials.push_back(finish(clause(false), Ending::Te));
            read.predicate = Predicate(u"うれし", Predicate::Kind::Adjective);
            return false;
        }
        // The action takes over as the whole clause, with 喜んで as an adverb. Subject and front are
        // moved across first, because read is overwritten afterwards and would take them with it.
        Clause action = clause(false);
        action.subject = std::move(read.subject);
        action.front = std::move(read.front);
        action.past = read.past;
        action.imperative = false;
        action.adverbials.push_back({u"喜んで", adjective.number});
        read = std::move(action);
        return true;
    }
    if (adjective.lemma == "proud" && is(Tag::To) &&
        earlier(2).lemma != "too") { // "proud to have won": 受賞したことを誇りに思う
        // "to have won" is over, so the action takes the past form before こと. The cursor passes
        // "to" after this test, which looks one word ahead.
        const bool isOver = is(Tag::Have, 1);
        ++at;
        read.adverbials.push_back(
            finish(clause(false), isOver ? Ending::Past : Ending::Attributive).add(u"ことを"));
        read.predicate = Predicate(u"誇りに思ってい", Predicate::Kind::Ichidan);
        return false;
    }
    if (is(Tag::To) && is(Tag::Verb, 1) && isAmong(Words::Emotion, adjective.lemma) &&
        earlier(2).lemma != "too") { // 聞いて驚いた
        ++at;
        read.adverbials.push_back(finish(clause(false), Ending::Te));
        if (read.past && adjective.lemma == "surprised") // 会って驚いた
            read.say(Predicate::of(u"驚く", "v5k"));
        return false;
    }
    return std::nullopt;
}

// "It is far from here to the beach": ここから浜まで遠い
void Grammar::readFarness(Clause& read)
{
    if (isWord("from here"))
        read.adverbials.push_back(readAdverb(read));
    while ((isWord("to") || isWord("from")) && beginsNoun(1)) {
        const EnglishWord& side = words[at++];
        read.adverbials.insert(
            read.adverbials.begin(), // the last one said stands first
            nounPhrase(true).pieces.add(side.lemma == "to" ? u"まで" : u"から", side.number));
    }
    // The "it" of distance has no counterpart; once the way has been given, the sentence stands
    // without a subject.
    if (read.subject && read.subject->head == "it")
        read.subject.reset();
}

// "… is new", "too small to read"; true when the clause is complete.
bool Grammar::readQuality(Clause& read, int excess)
{
    // The cursor passes the adjective at once. Everything called from here therefore finds the
    // adjective one word back and the word before it two back, which the tests with earlier rely
    // on.
    const EnglishWord& adjective = words[at++];
    read.verbWord = adjective.number;
    read.predicate = stateOf(adjective);
    // A sense that suits the subject is more exact than the general reading and replaces it.
    if (const VerbSense* sense = senseOfState(read, adjective))
        read.predicate = ej::deedOf(*sense);
    // Walks back over "be", "not" and adverbs to the helper verb. After "will" or "would" a
    // continuing state would claim that it is so already, so turnOf may supply a verb for the
    // change. Entries from other dictionaries than number 1 are left alone.
    std::size_t helper = at - 1; // "He will be angry": he isn't yet
    while (helper > 0 && (helper == at - 1 || words[helper].tag == Tag::Adverb ||
                          words[helper].tag == Tag::Be || words[helper].tag == Tag::Not))
        --helper;
    const bool isComing = isOneOf(words[helper].lemma, {"will", "would"}) && adjective.surface != u"late" &&
                          read.predicate->isVerb() && choiceOf(adjective) &&
                          choiceOf(adjective)->dictionary == 1;
    if (const std::optional<Predicate> turn = isComing ? turnOf(adjective) : std::nullopt)
        read.predicate = *turn;
    // Japanese has no inflected "less"; the negation together with the comparison gives あまり強力ではない.
    if (at > 1 && words[at - 2].lemma == "less") // "is less powerful": あまり強力ではない
        read.negative = true;
    const bool isSomebody =
        read.subject && (read.subject->person || (read.subject->pronoun && read.subject->head != "it"));
    if (isSomebody && adjective.form == EnglishForm::Comparative && !read.adverbials.empty() &&
        isOneOf(adjective.lemma, {"old", "young"})) { // "two years older": 2歳年上
        // The unit of the difference is changed from 年 to 歳, because ages are compared. 年上 and 年下
        // contain the comparison, so no より is needed.
        Text& years = read.adverbials.back().list.back().text;
        years = years == u"年" ? Text(u"歳") : years;
        read.predicate = Predicate(adjective.lemma == "old" ? u"年上" : u"年下", Predicate::Kind::Copula);
    }
    readDegree(read, adjective, excess != NoWord);
    if (excess != NoWord)
        sayTooMuch(read, excess, is(Tag::To));
    // The cause is finished first and put in front with ので、. Then read is replaced by the clause
    // that holds the result, so the order of these steps must stay: after the assignment the first
    // clause is gone.
    if (isWord("that") && at > 1 && earlier(2).lemma == "so") { // "so hot that it can burn you"
        const int that = words[at++].number;
        const Pieces reason = finish(read, Ending::Attributive).add(u"ので、", that);
        read = clause();
        read.front.insert(read.front.begin(), reason);
        return true;
    }
    if (isWord("as") && is(Tag::Noun, 1) && atClauseEnd(2) && read.subject) { // "cold as ice": 氷のように
        const int as = words[at++].number;
        read.adverbials.push_back(simpleNoun().pieces.add(u"のように", as));
    }
    // "Be patient" asks somebody to wait. The word three back would be "to" in "wants to be
    // patient", which is a wish and keeps the adjective.
    if (read.imperative && adjective.lemma == "patient" && read.group.modal.empty() &&
        earlier(3).tag != Tag::To) { // しばらくお待ちください
        read.adverbials.push_back({u"しばらく", adjective.number});
        read.predicate = Predicate::of(u"待つ", "v5t");
        return true;
    }
    if (adjective.lemma == "far" && (isWord("to") || isWord("from") || isWord("from here")))
        readFarness(read);
    if (const Manners* manners = read.imperative ? mannersOf(adjective.lemma) : nullptr) {
        read.predicate = Predicate::of(Text(manners->japanese), manners->grammar);
        return readQualifiedAction(read, excess);
    }
    const bool careful = adjective.lemma == "careful";
    // Goes back to the nearest verb in front, without crossing punctuation. Behind "expect" or
    // "know" a bare "be" is no order, and the adjective must not be turned into する.
    std::size_t expecting = at; // "I didn't expect it to be heavy": nobody makes it so
    while (expecting > 0 && words[expecting - 1].tag != Tag::Verb &&
           words[expecting - 1].tag != Tag::Punctuation)
        --expecting;
    const bool isExpected = expecting > 0 && isOneOf(words[expecting - 1].lemma,
                                                     {"expect", "believe", "consider", "assume", "know"});
    // 静か becomes 静かにする in a command. A predicate that already is a verb can be commanded as it
    // stands. "careful" becomes 注意する in statements too.
    if ((read.imperative && !read.predicate->isVerb() && !isExpected) ||
        careful) // 注意する, 静かにする, but 眠っている
        read.predicate = careful ? Predicate::of(u"注意する", "vs")
                                 : Predicate::of(read.predicate->stemForm() + u"する", "vs");
    if (excess != NoWord && isWord("for") && beginsNoun(1)) { // "too weak for long screws"
        const int joint = words[at++].number;
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"には", joint));
    }
    if (isOneOf(adjective.lemma, {"sure", "certain"}) &&
        (beginsQuestion() ||
         (isWord("when") && beginsNoun(1) && read.negative))) { // "not sure which one to use"
        // Being sure of a question is knowing its answer, so the question becomes the quoted
        // object of 分かる. The negation stays on the clause and gives 分からない.
        read.object = askedClause();
        read.quoted = true;
        read.say(Predicate::of(u"分かる", "v5r"));
        return false;
    }
    if (beginsQuestion() && read.subject && read.subject->head == "it" &&
        isOneOf(adjective.lemma,
                {"clear", "unclear", "obvious", "unknown", "important", "incredible", "amazing", "surprising",
                 "strange", "funny", "interesting", "unbelievable", "shocking", "crazy"})) {
        read.subject = NounPhrase{askedClause()}; // "It is not clear who will pay"
        return false;
    }
    if (isOneOf(adjective.lemma, {"sure", "certain"}) && isWord("whether") && is(Tag::To, 1)) {
        const int whether = words[at].number; // "isn't sure whether to take it": 引き受けるべきかどうか
        // Passes "whether" and "to". The infinitive has no subject and must not count as a
        // command, so the flag is cleared before べきかどうか is attached.
        at += 2;
        Clause deed = clause(false);
        deed.imperative = false;
        read.object = finish(deed, Ending::Plain).add(u"べきかどうか", whether);
        read.quoted = true;
        read.say(Predicate::of(u"分かる", "v5r"));
        return false;
    }
    // "not sure if" leaves the question open. "if" is accepted beside "whether" because behind
    // these adjectives it sets no condition; a clause with its own subject and verb has to follow.
    const bool isDoubted = isOneOf(adjective.lemma, {"sure", "certain"}) && read.negative &&
                           is(Tag::Subordinator) && (isWord("if") || isWord("whether"));
    if (isDoubted && beginsNoun(1) && endsAsSubject(1)) { // "not sure if he will come"
        const int number = words[at++].number;
        Clause asked = clause();
        Pieces cases = readCases(asked);
        const bool isNoun =
            asked.predicate && asked.predicate->kindOf() == Predicate::Kind::Copula && !asked.past;
        read.object =
            cases.add(finish(asked, isNoun ? Ending::Attributive : Ending::Plain)).add(u"かどうか", number);
        read.quoted = true;
        read.say(Predicate::of(u"分かる", "v5r"));
        return false;
    }
    const bool isOpen = // "It is not clear whether the treatment is safe"
        read.subject && read.subject->head == "it" && is(Tag::Subordinator) &&
        (isWord("whether") || isWord("if")) &&
        isOneOf(adjective.lemma,
                {"clear", "unclear", "uncertain", "unknown", "doubtful", "certain", "questionable"});
    if (isOpen && beginsNoun(1) && endsAsSubject(1)) {
        const int number = words[at++].number;
        Clause asked = clause();
        Pieces cases = readCases(asked);
        const bool isNoun =
            asked.predicate && asked.predicate->kindOf() == Predicate::Kind::Copula && !asked.past;
        // 誰でも would mean that anybody at all does it. In an open question somebody is meant, so
        // the pieces are replaced by 誰か, which keeps the number of the first one. A denied clause
        // is left as it is.
        if (asked.subject && isOneOf(asked.subject->head, {"anyone", "anybody"}) && !asked.negative)
            asked.subject->pieces = Pieces(u"誰か", asked.subject->pieces.list[0].word);
        read.subject = NounPhrase{
            cases.add(finish(asked, isNoun ? Ending::Attributive : Ending::Plain)).add(u"かどうか", number)};
        return false;
    }
    if (const std::optional<bool> isComplete = readFeltAction(read, adjective))
        return *isComplete;
    return readQualifiedAction(read, excess);
}

// An adjective behind "be": 新しい, 完了する, 壊れている.
Predicate Grammar::stateOf(const EnglishWord& adjective) const
{
    const bool isOwn = isUsers(adjective);
    // "before the door is closed" waits for the change, so the verb is given in its plain form and
    // not as a lasting state. A word of the user's own keeps its translation.
    if (!isOwn && comesTrue && isOneOf(adjective.lemma, {"closed", "dry"})) // "before the door is closed"
        return adjective.lemma == "dry" ? Predicate::of(u"乾く", "v5k") : Predicate::of(u"閉まる", "v5r");
    if (!isOwn && adjective.lemma == "complete") // the action, not how it is
        return Predicate::of(u"完了する", "vs");
    if (adjective.lemma == "full" && (adjective.choices.empty() || adjective.choices.front().dictionary == 1))
        return Predicate(u"いっぱい",
                         Predicate::Kind::Copula); // a full tank; "the full version" is another thing
    const Choice* choice = choiceOf(adjective);
    Text text = choice ? platform::fromUtf8(choice->entry.translation) : adjective.surface;
    if (text == u"通常の") // "is normal"
        text = u"正常";
    if (choice && choice->entry.grammar == "adj-na") // 新た
        return Predicate(std::move(text), Predicate::Kind::Copula);
    // Adjectives made from a finished action end in た or んだ. As a predicate they tell a lasting
    // state: 壊れた becomes 壊れてい and 緩んだ becomes 緩んでい, stems which the ichidan kind completes with る.
    if (text.ends_with(u'た') || text.ends_with(u"んだ")) // 壊れている, 緩んでいる
        return Predicate(text.substr(0, text.size() - 1) + (text.ends_with(u'た') ? u"てい" : u"でい"),
                         Predicate::Kind::Ichidan);
    // Before a noun の can mark the subject, but at the end of a sentence it has to be が. The
    // character sits three from the end in のある and のない. This must come before the tests for る and
    // の, which take the text as they find it.
    if (text.ends_with(u"のある") || text.ends_with(u"のない")) // 弾力性のある: 弾力性がない
        text.replace(text.size() - 3, 1, u"が");
    if (text.ends_with(u'る'))
        return Predicate::of(std::move(text), "");
    if (text.size() > 1 && text.ends_with(u'の'))
        return Predicate(adjective.surface[0] >= u'A' && adjective.surface[0] <= u'Z'
                             ? text + u"もの" // "The food is Japanese"
                             : text.substr(0, text.size() - 1),
                         Predicate::Kind::Copula);
    return Predicate::of(std::move(text), choice ? std::string_view(choice->entry.grammar) : "", false);
}

// "too tired to walk": 疲れすぎて歩けない
bool Grammar::readPrevented(Clause& read, int excess)
{
    if (excess != NoWord && !read.negative && is(Tag::To) && is(Tag::Verb, 1)) { // 疲れすぎて歩けない
        ++at;
        // In "too heavy to lift" the thing lifted is the subject, so the clause behind has no
        // object to find. A person or a pronoun as subject carries the action out, and then
        // nothing is missing.
        hasGap = read.subject && !read.subject->person && !read.subject->pronoun; // "too heavy to lift"
        Clause action = clause(false);
        if (action.predicate) {
            read.adverbials.push_back(Pieces(read.verbText, read.verbWord).add(u"すぎて", excess));
            // What the excess prevents is told as something that cannot be done, so the potential
            // form is taken and the negation set: 疲れすぎて歩けない. The state itself moves into an
            // adverbial with すぎて.
            read.predicate = action.predicate->potential();
            read.negative = !read.negative;
            read.verbWord = action.verbWord;
            read.verbText = action.verbText;
            // The number of "too" now belongs to すぎて. Leaving it here as well would tie the new
            // verb to that word.
            read.helperWord = NoWord;
            read.object = std::move(action.object);
            read.adverbials.insert(read.adverbials.begin(), action.adverbials.begin(),
                                   action.adverbials.end());
            read.times.insert(read.times.end(), action.times.begin(), action.times.end());
            if (read.subject && read.subject->head == "it")
                read.subject.reset();
            return true;
        }
    }
    return false;
}

// "It is normal for the glue to smell"
bool Grammar::readEventAsSubject(Clause& read)
{
    if (isWord("for") && beginsNoun(1) && read.subject && read.subject->head == "it") {
        // The position of "for" is kept, because a plain "good for the skin" starts the same way.
        // If no infinitive follows the noun phrase, the cursor returns and the phrase can be read
        // as something else.
        const std::size_t start = at++; // "It is normal for the glue to smell"
        Clause action;
        action.subject = nounPhrase(false);
        if (is(Tag::To)) {
            ++at;
            readVerb(action);
            action.imperative = false;
            read.subject = NounPhrase{finish(action, Ending::Attributive).add(u"の")};
            return true;
        }
        at = start;
    }
    return false;
}

// "are likely to rise", "are convinced that it pays": how sure it is.
bool Grammar::readCertainty(Clause& read)
{
    if (isWord("to") && is(Tag::To) && earlier(1).lemma == "likely" && read.subject &&
        read.subject->head != "it") {
        // The likelihood becomes the predicate, and the event is put before 可能性が, which English
        // has the other way round. The subject stays with the clause.
        const int likely = earlier(1).number; // "are likely to rise": 上昇する可能性が高い
        ++at;
        const Clause event = clause(false);
        read.adverbials.push_back(finish(event, Ending::Attributive).add(u"可能性が", likely));
        read.say(Predicate(u"高", Predicate::Kind::Adjective));
        return true;
    }
    const bool isSure =
        (isWord("that") || (beginsNoun() && endsAsSubject(0)) || (is(Tag::There) && is(Tag::Be, 1))) &&
        isOneOf(earlier(1).lemma, {"convinced", "confident", "sure", "certain"});
    if (isSure && read.subject &&
        read.subject->head != "it") { // "are convinced that it pays": と確信している
        at += isWord("that") ? 1 : 0;
        const std::string outer = actor;
        Clause known = clause();
        leaveActorOut(known, outer); // "I'm sure I locked it"
        read.adverbials.push_back(finish(known, Ending::Plain).add(u"と"));
        read.say(Predicate::of(u"確信する", "vs").progressive());
        return true;
    }
    return false;
}

// "too tired to walk", "easy to use"; true when the clause is complete.
bool Grammar::readQualifiedAction(Clause& read, int excess)
{
    const bool isAfraid = earlier(1).lemma == "afraid" || earlier(1).lemma == "scared";
    if ((isAfraid || earlier(1).surface == u"worried") &&
        (isWord("that") ? endsAsSubject(1) : beginsNoun() && endsAsSubject(0))) {
        at += isWord("that") ? 1 : 0; // "worried that she'll miss it": 乗り遅れるのではないかと
        const std::string outer = actor;
        Clause feared = clause();
        leaveActorOut(feared, outer);
        read.quoted = true;
        read.object = finish(feared, Ending::Attributive);
        // A fear is told as a guess, のではないかと. Where the clause already ends in かもしれない the guess
        // has been made, and と alone follows.
        read.object.add(read.object.text().ends_with(u"かもしれない") ? u"と" : u"のではないかと");
        read.say(isAfraid ? Predicate::of(u"恐れる", "v1").progressive()
                          : Predicate::of(u"心配する", "vs").progressive());
        return false;
    }
    // The reason comes before the feeling in the て form. "it" as the subject is ruled out, since
    // "It is sad that …" has a clause for its subject and is read further down.
    if (isAmong(Words::Emotion, earlier(1).lemma) && read.subject && read.subject->head != "it" &&
        (isWord("that") ? endsAsSubject(1)
                        : beginsNoun() && endsAsSubject(0))) { // "glad you came": 来てうれしい
        at += isWord("that") ? 1 : 0;
        // commaEnds is switched on just for the inner clause and put back afterwards, so that the
        // rest of the sentence is read under the old setting.
        const bool outer = std::exchange(commaEnds, true); // a clause inside has no topic of its own
        const Clause reason = clause();
        read.adverbials.push_back(finish(reason, Ending::Te));
        commaEnds = outer;
        return false;
    }
    if (isWord("enough") && is(Tag::To, 1)) { // "sharp enough to cut": 切るのに十分鋭い
        const int enough = words[at].number;
        const bool isAge = earlier(1).lemma == "old" && read.subject && read.subject->person;
        at += 2;
        // The purpose ends in のに十分 and the predicate follows: 切るのに十分鋭い. For the age of a person
        // the complement begins with な, which joins with 十分 to 十分な年齢.
        read.adverbials.push_back(finish(clause(false), Ending::Attributive).add(u"のに十分", enough));
        if (isAge) // "old enough to travel alone": 十分な年齢
            sayIs(read, {u"な年齢"});
        return false;
    }
    if (readPrevented(read, excess))
        return true;
    if (excess == NoWord && readEventAsSubject(read))
        return false;
    // "It is easy to use": the action is what is easy.
    if (readCertainty(read) || (!is(Tag::To) && !(is(Tag::Subordinator) && isWord("that"))))
        return false;
    ++at;
    if (read.verbWord != NoWord && wordOf(read.verbWord).lemma == "ready") { // "is ready to be installed"
        Clause action = clause(false);
        // "ready to be installed" is passive in English, but Japanese prepares the action itself,
        // so the verb is taken again in its active form.
        if (action.group.passive && action.group.verb)
            action.predicate = verbOf(*action.group.verb, true);
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"準備が"));
        read.say(Predicate::of(u"できる", "v1").progressive());
        return false;
    }
    const bool isAction = is(Tag::Verb);
    // A clause behind "that" has a subject of its own and an infinitive has none, which is what
    // the argument tells clause. isAction is taken one line earlier because the cursor moves here.
    const Clause action = clause(earlier(1).lemma == "that");
    if (isWord("than") && is(Tag::To, 1)) { // "It's cheaper to fly than to take the train"
        const int than = words[at].number;
        at += 2;
        Clause other = clause(false);
        other.imperative = false;
        if (other.predicate)
            read.adverbials.push_back(finish(other, Ending::Attributive).add(u"より", than));
    }
    // True when the sentence has nothing to say the adjective of: "it", or no subject at all
    // outside a command. The action then becomes the subject further down.
    const bool isEmpty = read.subject ? read.subject->head == "it" : !read.imperative;
    static constexpr std::pair<std::string_view, std::u16string_view> manners[] = {
        {"easy", u"やす"}, {"simple", u"やす"}, {"hard", u"にく"}, {"difficult", u"にく"}};
    const std::string quality = read.verbWord == NoWord ? std::string() : wordOf(read.verbWord).lemma;
    // "easy to use" speaks of a thing that is used. Verbs without an object, like "concentrate",
    // leave no such thing, so they must not get the ending in やすい or にくい and are handled as an
    // action that is easy or hard.
    const bool lacksThing = // "It's hard to concentrate": nothing is hard to be concentrated
        isEmpty && action.group.verb && choiceOf(*action.group.verb) &&
        (choiceOf(*action.group.verb)->entry.grammar.ends_with(",vi") ||
         isOf(*action.group.verb, "WithoutObject") ||
         isOneOf(action.group.verb->lemma, {"leave", "concentrate", "focus", "choose", "decide", "win",
                                            "lose", "study", "think", "breathe"}));
    if (const Text manner(isAction && !lacksThing && action.object.empty() && action.predicate &&
                                  action.predicate->isVerb()
                              ? valueFor(manners, quality)
                              : u"");
        !manner.empty() && excess == NoWord) { // "is easy to clean": 清掃しやすい
        // adopt takes over what belongs to the action, then the two predicates are joined: 清掃し and
        // やす give 清掃しやすい. The word of the action stands for the result. A known object, an excess
        // or a that-clause prevents this reading.
        read.adopt(action);
        const bool reaches = action.group.verb && action.group.verb->lemma == "reach"; // "is easy to reach"
        read.say(Predicate((reaches ? Text(u"手が届き") : action.predicate->stemForm()) + manner,
                           Predicate::Kind::Adjective));
        read.verbWord = action.verbWord;
        return false;
    }
    if (quality == "impossible" && isAction && !isEmpty && excess == NoWord && action.object.empty() &&
        action.predicate) { // "His writing is impossible to read": 読むことができない
        read.adopt(action);
        read.say(Predicate(action.predicate->plain() + u"ことができ", Predicate::Kind::Ichidan));
        // The construction says that something can be done, so "impossible" flips the negation. If
        // the clause was denied already, as in "not impossible to read", the two cancel out.
        read.negative = !read.negative;
        read.verbWord = action.verbWord;
        return false;
    }
    if (read.imperative && excess == NoWord && isAction && quality == "sure" && action.predicate) {
        // "be sure to" asks for the action and not for certainty. The action becomes the command
        // and 必ず, with the number of "sure", goes in front of the other adverbials.
        read.adverbials.insert(read.adverbials.begin(), {u"必ず", read.verbWord}); // "be sure to tell us"
        read.adopt(action);
        read.say(*action.predicate);
        read.verbWord = action.verbWord;
        return false;
    }
    if (read.imperative && excess == NoWord && !isAction && isOneOf(quality, {"careful", "sure"})) {
        read.adverbials.push_back(quality == "careful" // "Be careful that it doesn't fall": 落ちないように
                                      ? finish(action, Ending::Attributive).add(u"ように")
                                      : finish(action, Ending::Nominal).add(u"を"));
        read.say(Predicate::of(quality == "careful" ? u"注意する" : u"確認する", "vs"));
        return false;
    }
    // The ending has to match what is attached below. Behind には, after "too", the verb stands in
    // its attributive form; as a subject, or before を and に, it must be a noun.
    Pieces done = finish(action, excess == NoWord ? Ending::Nominal : Ending::Attributive);
    if (isEmpty && excess != NoWord) // "it is too early to decide"
        read.subject.reset();
    // Where the subject was empty, the action is what is easy or important and takes its place.
    // Otherwise the subject stays, and the action is added with には after an excess, を in a
    // command, or に.
    if (isEmpty && excess == NoWord)
        read.subject = NounPhrase{std::move(done)};
    else
        read.adverbials.push_back(done.add(excess != NoWord  ? u"には"
                                           : read.imperative ? u"を" // "Don't be afraid to ask"
                                                             : u"に"));
    return false;
}

} // namespace translation::ej
