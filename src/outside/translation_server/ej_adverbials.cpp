// What says when, where and how: adverbs, times, and phrases with a preposition behind a verb.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// "only for orders placed before May", "Only use new parts": what "only" speaks of
std::optional<Pieces> Grammar::readOnly(Clause& read, const EnglishWord& word)
{
    if (is(Tag::Adjective) && !isModifier(0) && is(Tag::Subordinator, 1)) { // "is only available if …"
        onlyWhen = word.number;
        return Pieces();
    }
    if (is(Tag::Preposition) && beginsNoun(1))
        return prepositionPhrase(OfVerb).add(u"のみ", word.number); // "only for orders placed before May"
    const auto isCondition = [](const EnglishWord& other) {
        return other.tag == Tag::Subordinator && isOneOf(other.lemma, {"when", "if"});
    };
    if (is(Tag::Verb) && at == 1 &&
        std::ranges::any_of(words, isCondition)) { // "Only switch it on when the lid is closed"
        onlyWhen = word.number;
        return Pieces();
    }
    const bool isOwned =
        is(Tag::Have) && beginsNoun(1) && !is(Tag::Participle, 1); // "They only have single rooms"
    if (is(Tag::Verb) || is(Tag::Be) || isOwned) {                 // "Only use new parts"
        read.only = word.number;
        return Pieces();
    }
    return {};
}

// "press too hard": 強く押しすぎる
std::optional<Pieces> Grammar::readTooMuch(Clause& read, const EnglishWord& word)
{
    static constexpr std::pair<std::string_view, std::u16string_view> exceeding[] = {
        {"hard", u"強く"},  {"long", u"長く"}, {"fast", u"速く"}, {"high", u"高く"}, {"low", u"低く"},
        {"early", u"早く"}, {"late", u"遅く"}, {"far", u""},      {"much", u""},     {"tight", u"きつく"}};
    const auto how = std::ranges::find(exceeding, peek() ? words[at].lemma : std::string(),
                                       [](const auto& row) { return row.first; });
    const bool isHow =
        is(Tag::Adverb) || (is(Tag::Adjective) && !isModifier(0) && how != std::end(exceeding));
    if (!isHow)
        return {};
    read.excess = word.number; // "press too hard"
    if (how == std::end(exceeding))
        return readAdverb(read);
    ++at;
    return how->second.empty() ? Pieces() : Pieces(Text(how->second), earlier(1).number);
}

// "most efficiently", "too easily", "at least once a year": an adverb that strengthens the next
std::optional<Pieces> Grammar::readDegree(Clause& read, const EnglishWord& word)
{
    if (word.lemma == "most" && is(Tag::Adverb) && word.fixed.empty()) // "most efficiently"
        return Pieces(u"最も", word.number).add(readAdverb(read));
    if (word.lemma == "so" && is(Tag::Adverb) && word.fixed.empty() && read.negative &&
        !style.wordings.contains(word.lemma)) // "Don't eat so fast"
        return Pieces(u"そんなに", word.number).add(readAdverb(read));
    if (isOneOf(word.lemma, {"too", "very", "so", "quite", "extremely"}) && is(Tag::Adverb) &&
        word.fixed.empty())
        return adverbText(word).add(readAdverb(read)); // "too easily"
    if (word.lemma == "at least" && isRepeated())      // "at least every three months"
        return adverbText(word).add(nounPhrase(false).pieces);
    if (word.lemma == "at least" && is(Tag::Adverb)) // "at least once a year"
        return adverbText(word).add(readAdverb(read));
    if (word.lemma == "more" && is(Tag::Adverb) && words[at].lemma.starts_with("than ") &&
        word.fixed.empty()) { // "miss you more than I thought", "more than usual"
        const Pieces than = readAdverb(read);
        return than.text() == u"予想より" ? Pieces(u"予想以上に", word.number) : than;
    }
    if (word.lemma == "more" && is(Tag::Adverb) && word.fixed.empty()) // "more slowly"
        return Pieces(u"もっと", word.number).add(readAdverb(read));
    return {};
}

Pieces Grammar::readAdverb(Clause& read)
{
    static constexpr std::pair<std::string_view, std::u16string_view> denying[] = {
        {"never", u""},
        {"under no circumstances", u"いかなる場合も"},
        {"in no event", u"いかなる場合も"},
        {"in no case", u"いかなる場合も"},
        {"on no account", u"決して"},
        {"at no time", u"いかなる時も"},
        {"in no way", u"決して"},
        {"nowhere", u"どこにも"},
        {"by no means", u"決して"},
        {"no longer", u"もう"},
        {"hardly", u"ほとんど"},
        {"hardly ever", u"めったに"},
        {"rarely", u"めったに"},
        {"seldom", u"めったに"}};
    const EnglishWord& word = words[at++];
    if (word.lemma == "not only") { // what "but" begins says it
        notOnly = word.number;
        return {};
    }
    if (word.lemma == "also" && beside(word, -1).lemma == "but" && // "not only sings but also dances"
        std::ranges::any_of(words, [](const EnglishWord& other) { return other.lemma == "not only"; }))
        return {};
    const bool isWhatItIs = // "She is also a good cook": no other is one
        word.surface == u"also" && beside(word, -1).tag == Tag::Be && beginsNoun() &&
        !style.wordings.contains(word.lemma);
    if (isWhatItIs)
        return {u"また", word.number};
    if ((isOneOf(word.lemma, {"also", "as well"}) || (word.lemma == "too" && atClauseEnd())) &&
        (read.subject ? !read.subject->negative : !read.object.empty() && read.imperative) &&
        read.also == NoWord && !style.wordings.contains(word.lemma)) {
        read.also = word.number;
        return {};
    }
    if (word.lemma == "either" && (is(Tag::Verb) || is(Tag::Be) || is(Tag::Determiner) || is(Tag::Pronoun) ||
                                   is(Tag::Preposition))) // "either call or write": "or" says it
        return {};
    const bool isOwn = !word.fixed.empty();
    const std::size_t count = 1 + amountWords(1);
    if (word.lemma == "for the first time" && !isOwn && isWord("in") && is(Tag::Number, count) &&
        peek(count + 1) && isTime(words[at + count + 1].lemma)) {
        const int joint = words[at++].number; // "for the first time in ten years": 10年ぶりに
        return nounPhrase(false).pieces.add(u"ぶりに", joint);
    }
    if (isOneOf(word.lemma, {"once", "twice"}) && !isOwn && isWord("every") && is(Tag::Number, 1) &&
        is(Tag::Noun, 2) && !counterOf(words[at + 2].lemma).empty()) { // "once every three weeks"
        const EnglishWord &number = words[at + 1], &unit = words[at + 2];
        at += 3;
        return plainNumber(number)
            .add(counterOf(unit.lemma) + u"に", unit.number)
            .add(word.lemma == "once" ? u"1回" : u"2回", word.number);
    }
    if (word.lemma == "only" && !isOwn)
        if (std::optional<Pieces> said = readOnly(read, word))
            return *said;
    if (word.lemma == "too" && !isOwn && atClauseEnd()) // "made me want to go, too"
        return {};
    if (word.lemma == "too" && !isOwn && read.group.verb)
        if (std::optional<Pieces> said = readTooMuch(read, word))
            return *said;
    if (std::optional<Pieces> said = readDegree(read, word))
        return *said;
    if (isOneOf(word.lemma, {"from here", "from there"}) && !isOwn && isWord("to") && beginsNoun(1)) {
        const int to = words[at++].number; // "from here to the station"
        return adverbText(word).add(nounPhrase(false).pieces).add(u"まで", to);
    }
    if (isWord("enough") && isWord("that", 1) && beginsNoun(2)) { // "tightly enough that it does not move"
        at += 2;
        return finish(clause(), Ending::Attributive).add(u"ように").add(adverbText(word));
    }
    if (word.lemma == "very well" && read.negative) // "doesn't speak it very well"
        return {u"あまり上手に", word.number};
    if (word.lemma == "even" && !isOwn && is(Tag::Preposition) && beginsNoun(1) &&
        (isOneOf(words[at].lemma,
                 {"in", "on", "at", "during", "after"}))) { // "even on cloudy days": 曇った日でも
        Pieces when = prepositionPhrase(OfVerb, read.group.verb);
        if (!when.empty() && when.list.back().text.ends_with(u'に'))
            when.list.back().text.pop_back();
        return when.add(when.text().ends_with(u'で') ? u"も" : u"でも", word.number);
    }
    if (word.lemma == "even" && !isOwn && is(Tag::Adverb) && atClauseEnd(1) && read.negative &&
        isAmong(Words::Manner, words[at].lemma)) // "not even slowly": ゆっくりでも
        return adverbText(words[at++]).add(u"でも", word.number);
    if (word.lemma == "even" && !isOwn && is(Tag::Adverb) &&
        isOneOf(words[at].lemma, {"as a boy", "as a girl", "as a child", "now", "then", "today", "tonight",
                                  "here", "there", "at night", "at home", "sometimes"})) {
        Pieces when = readAdverb(read); // "Even as a boy": 少年の頃でも
        if (!when.empty() && (when.text().ends_with(u'に') || when.text().ends_with(u'で')))
            when.list.back().text.pop_back();
        return when.add(u"でも", word.number);
    }
    const auto denial = std::ranges::find(denying, word.lemma, [](const auto& row) { return row.first; });
    if (denial == std::end(denying) || isOwn)
        return adverbText(word);
    const bool isAlone = atClauseEnd() && at > 1 && isOneOf(earlier(2).lemma, {"or", "but", ",", "and"});
    if (isAlone) // "always or never"
        return {denial->first == "never" ? u"決してない" : Text(denial->second) + u"ない", word.number};
    read.negative = true;
    return denial->second.empty() ? adverbText(word) : Pieces(Text(denial->second), word.number);
}

// "on Tuesday at 11 a.m.", "at 11 a.m. on Tuesday": 火曜日の午前11時に
static bool joinsTimes(Pieces& first, const Pieces& second)
{
    const auto isHour = [](const Text& text) {
        return text.starts_with(u"午前") || text.starts_with(u"午後") || text.starts_with(u"正午") ||
               text.ends_with(u"時に") || text.ends_with(u"時までに");
    };
    const auto isDay = [](const Text& text) { return text.ends_with(u"曜日に") || text.ends_with(u"日に"); };
    const Text one = first.text(), other = second.text();
    const auto isDaily = [](const Text& text) { // 毎朝
        return text.size() < 5 && text.starts_with(u'毎') && !text.ends_with(u'に');
    };
    if (isDaily(one) && isHour(other)) { // "every morning at six": 毎朝6時に
        first.add(second);
        return true;
    }
    if (!(isDay(one) && isHour(other)) && !(isHour(one) && isDay(other)))
        return false;
    Pieces day = isDay(one) ? first : second;
    const Pieces hour = isDay(one) ? second : first;
    const int joint = first.list.back().word; // "moved to Monday at nine": it is moved to that
    day.list.back().text = Text(u"の");
    first = day.add(hour);
    first.list.back().word = joint;
    return true;
}

// "from 5 to 12 people", "from 14 to 11 percent": the end of what "from" began
void Grammar::addEnd(Pieces& phrase, const EnglishWord* verb)
{
    if (is(Tag::Number, 1) && phrase.list.size() > 1 &&
        phrase.list[phrase.list.size() - 2].text.ends_with(u'つ'))
        phrase.list[phrase.list.size() - 2].text.pop_back(); // "from five to twelve people"
    if (!beginsNoun(1) || is(Tag::Verb, 1))
        return;
    const int number = words[at++].number;
    if (is(Tag::Number) && (isWord("a.m.", 1) || isWord("p.m.", 1)) && phrase.list.size() == 2 &&
        isNumeral(phrase.list[0].text.front()) && phrase.list[0].text.find(u'時') == Text::npos &&
        phrase.list[0].text.size() < 4) {
        Text& hour = phrase.list[0].text; // "from 8 to 11 a.m."
        hour = (isWord("a.m.", 1) ? u"午前" : u"午後") +
               (hour.ends_with(u'つ') ? hour.substr(0, hour.size() - 1) : hour) + u"時";
    }
    const bool isDate = phrase.text().ends_with(u"日から") && is(Tag::Number) && !is(Tag::Noun, 1);
    const bool grows = verb && isAmong(Words::ChangingByAmount, verb->lemma);
    Pieces last = nounPhrase(false).pieces;
    Pieces limit; // "from 6 a.m. to 10 p.m. only": 午後10時までのみ
    if (last.text().ends_with(u"のみ") && last.list.size() > 1 && last.list.back().text == u"のみ") {
        limit = Pieces(last.list.back().text, last.list.back().word);
        last.list.pop_back();
    }
    const Text from = phrase.list.size() == 2 ? phrase.list[0].text : Text(), to = last.text();
    const std::size_t unit = to.find_first_not_of(u"0123456789.,");
    if (!from.empty() && from.find_first_not_of(u"0123456789.,") == Text::npos && unit > 0 &&
        unit != Text::npos && to.size() - unit < 5)
        phrase.list[0].text += to.substr(unit);                                 // "from 14 to 11 percent"
    phrase.add(last).add(isDate ? u"日まで" : grows ? u"に" : u"まで", number); // "from October 7 to 9"
    phrase.add(limit);
}

// "near the window or in the sun", "by cable or wirelessly"
// "by card, by bank transfer or in cash": whether this comma parts phrases that an "or" ends.
bool Grammar::isRowOfPhrases() const
{
    if (!isWord(",") || !is(Tag::Preposition, 1) || !beginsNoun(2))
        return false;
    for (std::size_t i = 2; const EnglishWord* word = peek(i); ++i) {
        if (word->tag == Tag::Coordinator && (is(Tag::Preposition, i + 1) || is(Tag::Adverb, i + 1)))
            return true;
        if (isFinite(*word) || word->tag == Tag::Subordinator || word->tag == Tag::Relative ||
            (word->tag == Tag::Punctuation && word->lemma != ","))
            return false;
    }
    return false;
}

void Grammar::addOtherPhrases(Clause& read, Pieces& phrase, const EnglishWord* verb)
{
    while (isRowOfPhrases()) {
        const int comma = words[at++].number;
        const Pieces other = prepositionPhrase(OfVerb, verb);
        const bool isSame =
            phrase.list.size() > 1 && !other.empty() && phrase.list.back().text == other.list.back().text;
        if (isSame) // カード、銀行振込で
            phrase.list.pop_back();
        phrase.add(u"、", comma).add(other);
    }
    if ((isWord("rather than") || isWord("instead of")) && is(Tag::Preposition, 1) && beginsNoun(2))
        phrase = prepositionPhrase(OfVerb, verb).add(phrase); // "in the morning rather than at noon"
    while (is(Tag::Coordinator) && is(Tag::Preposition, 1) && // "on our website or by calling us"
           (beginsNoun(2) || (isWord("by", 1) && is(Tag::Ing, 2)))) {
        const EnglishWord& also = words[at++];
        const Pieces other = prepositionPhrase(OfVerb, verb);
        const bool isSame = phrase.list.size() > 1 && !other.empty() &&
                            phrase.list.back().text == other.list.back().text &&
                            isOneOf(platform::toUtf8(other.list.back().text), {"に", "で", "から"});
        if (also.lemma == "both and") { // "both at home and at work"
            phrase.add(u"も", also.number).add(other).add(u"も");
            continue;
        }
        if (isSame) // "to the phone and to the tablet": 電話とタブレットに
            phrase.list.pop_back();
        phrase.add(conjunction(also.lemma, isSame ? BetweenNouns : BetweenAdverbs, style), also.number)
            .add(other);
    }
    if (is(Tag::Coordinator) && is(Tag::Adverb, 1) && atClauseEnd(2)) {
        const EnglishWord& also = words[at++]; // "by cable or wirelessly"
        const Pieces other = readAdverb(read);
        const bool isSame = phrase.list.size() > 1 && phrase.list.back().text == u"で" && !other.empty() &&
                            other.list.back().text.ends_with(u'で');
        if (isSame) // "by card or in cash": カードまたは現金で
            phrase.list.pop_back();
        phrase.add(conjunction(also.lemma, isSame ? BetweenNouns : BetweenAdverbs, style), also.number)
            .add(other);
    }
    if (is(Tag::Coordinator) && is(Tag::Adverb, 1) && is(Tag::Preposition, 2) && beginsNoun(3)) {
        const EnglishWord& also = words[at++]; // "from the dealer or directly from the manufacturer"
        phrase.add(conjunction(also.lemma, BetweenAdverbs, style), also.number).add(readAdverb(read));
        phrase.add(prepositionPhrase(OfVerb, verb));
    }
}

// "from 1 to 99", "near the window or in the sun"
void Grammar::readAdverbial(Clause& read, const EnglishWord* verb)
{
    const std::string joint = words[at].lemma;
    NounPhrase noun;
    Pieces phrase = prepositionPhrase(OfVerb, verb, &noun);
    if (joint == "from" && (isWord("to") || (noun.time && (isWord("until") || isWord("till")) &&
                                             beginsNoun(1) && !endsAsSubject(1))))
        addEnd(phrase, verb);
    addOtherPhrases(read, phrase, verb);
    if (joint == "at" && phrase.text().ends_with(u"歳に"))
        phrase.list.back().text = Text(u"で"); // "left school at the age of sixteen"
    const bool isDenied = read.negative || (read.subject && read.subject->negative);
    if (isDenied && isOneOf(noun.head, {"anyone", "anybody"}) && phrase.list.size() > 1) {
        for (Piece& piece : phrase.list) // "do not share it with anyone": 誰とも
            piece.text = piece.text == u"誰でも" ? Text(u"誰") : piece.text;
        phrase.add(u"も");
    }
    for (Piece& piece : phrase.list) // "opened by anyone other than a technician"
        if (piece.text == u"誰でも" && &piece != &phrase.list.front() && !isDenied)
            piece.text = u"人";
    read.agentIsPerson =
        read.agentIsPerson || (joint == "by" && (noun.person || isAmong(Words::Party, noun.head)));
    if (joint == "by" && verb && isAmong(Words::ChangingByAmount, verb->lemma) &&
        (!noun.time || noun.counted) && (noun.counted || phrase.text().ends_with(u'%')) &&
        read.extent.empty()) {
        read.extent = std::move(phrase); // "increase the price by 6 percent": 価格を6%上げる
        return;
    }
    const auto isPlace = [&](const Pieces& piece) {
        return !piece.empty() && piece.list.back().text.ends_with(u'に') &&
               piece.list.back().word != NoWord &&
               isOneOf(wordOf(piece.list.back().word).lemma, {"in", "on", "at", "into", "onto", "to"});
    };
    if (!noun.time && verb && isAmong(Words::BeingSomewhere, verb->lemma) && isPlace(phrase) &&
        phrase.list.back().text == u"に" && isOneOf(joint, {"in", "on", "at"}) &&
        std::ranges::any_of(read.adverbials, isPlace))
        phrase.list.back().text = Text(u"で"); // "Stand on the right on escalators"
    const bool isTime = noun.time && isOneOf(joint, {"in", "on", "at", "by"});
    if (isTime && !read.times.empty() && joinsTimes(read.times.back(), phrase))
        return;
    if (isTime && !read.adverbials.empty() && joinsTimes(read.adverbials.back(), phrase))
        return; // "was moved to Thursday at 2 p.m."
    (isTime ? read.times : read.adverbials).push_back(std::move(phrase));
}

// "the year the war ended", "the day I was born"
static bool isTimeOfClause(const std::vector<EnglishWord>& words, std::size_t at, std::size_t end)
{
    if (at == 0 || at + 3 >= end || words[at].lemma != "the" || words[at - 1].tag == Tag::Preposition ||
        !isOneOf(words[at + 1].lemma,
                 {"year", "day", "week", "month", "summer", "winter", "night", "morning"}))
        return false;
    std::size_t verb = at + 2;
    while (verb < end && (words[verb].tag == Tag::Determiner || words[verb].tag == Tag::Noun ||
                          words[verb].tag == Tag::Pronoun || words[verb].tag == Tag::Adjective))
        ++verb;
    const bool isDone = // but "remember the day we met"
        !isOneOf(words[at - 1].lemma, {"remember", "forget", "be", "miss", "enjoy", "recall", "love", "hate",
                                       "know", "spend", "regret", "choose", "pick"});
    return isDone && verb > at + 2 && verb < end && isFinite(words[verb]);
}

// "the evening before you spread the seed": 種をまく前日の夕方に
bool Grammar::readDayBesideDeed(Clause& read)
{
    static constexpr std::pair<std::string_view, std::u16string_view> earlierDays[] = {
        {"day", u"前日に"},         {"evening", u"前日の夕方に"}, {"night", u"前の晩に"},
        {"morning", u"前日の朝に"}, {"week", u"前の週に"},        {"month", u"前の月に"},
        {"year", u"前の年に"}};
    static constexpr std::pair<std::string_view, std::u16string_view> laterDays[] = {
        {"day", u"翌日に"},  {"evening", u"翌日の夕方に"}, {"night", u"翌日の晩に"}, {"morning", u"翌朝に"},
        {"week", u"翌週に"}, {"month", u"翌月に"},         {"year", u"翌年に"}};
    const bool isBefore = isWord("before", 2);
    if (!isWord("the") || !(isBefore || isWord("after", 2)) || !is(Tag::Subordinator, 2) || !beginsNoun(3) ||
        !endsAsSubject(3))
        return false;
    const Text day(isBefore ? valueFor(earlierDays, words[at + 1].lemma)
                            : valueFor(laterDays, words[at + 1].lemma));
    if (day.empty())
        return false;
    const int number = words[at + 1].number;
    at += 3;
    Clause deed = clause();
    deed.past = deed.past && !isBefore;
    if (deed.subject && deed.subject->pronoun && isOneOf(deed.subject->head, {"you", actor}))
        deed.subject.reset();
    read.times.push_back(finish(deed, Ending::Attributive).add(day, number));
    return true;
}

// "will open a factory next year", "was shipped yesterday"
bool Grammar::readTime(Clause& read)
{
    if (readMeasuredComparison(read) || readPortion(read) || readDayBesideDeed(read) ||
        (isWord("every") && readHoursOfDays(read)))
        return true;
    if (const auto [day, length] = neighbouringDay(); !day.empty()) {
        at += length;
        read.times.push_back(Pieces(day, earlier(1).number));
        return true;
    }
    const bool isObject =
        at > 0 && earlier(1).tag == Tag::Verb && // "I will never forget that day"
        (isWord("this") || isWord("that")) &&
        isOneOf(earlier(1).lemma, {"forget", "remember", "enjoy", "hate", "love", "choose"});
    if (isObject || !beginsTime() || !beginsNoun() || is(Tag::Possessive, 1)) // "see yesterday's list"
        return false;
    const bool isAbout = amountWords(0) > 0 && !isDay();
    const bool isOfClause = isTimeOfClause(words, at, end);
    NounPhrase when = nounPhrase(false);
    Pieces time = std::move(when.pieces);
    if (time.text().ends_with(u"回超")) { // "more than three times"
        time.list.back().text.pop_back();
        time.list.back().text += u"を超えて";
    }
    const bool isComplete = when.counted || time.text().ends_with(u'に') || time.text().ends_with(u'て');
    const bool isPoint = isAbout || isOfClause || time.text().ends_with(u"曜日"); // 次の火曜日に
    (isAbout && when.counted ? read.adverbials : read.times) // "wait at least three minutes"
        .push_back(time.add(isPoint && !isComplete ? u"に" : u""));
    if (!read.times.empty() && is(Tag::Coordinator) && is(Tag::Adverb, 1) &&
        (isWord("once", 1) || isWordGroup(1))) {
        const EnglishWord& joint = words[at++]; // "every 10,000 km or once a year"
        Text& last = read.times.back().list.back().text;
        if (last.ends_with(u"ごとに"))
            last.pop_back();
        read.times.back()
            .add(conjunction(joint.lemma, BetweenNouns, style), joint.number)
            .add(readAdverb(read));
    }
    if (!read.times.empty() && is(Tag::Coordinator) && is(Tag::Subordinator, 1) &&
        read.times.back().text().ends_with(u"ごとに")) { // "every two months or when the light comes on"
        const EnglishWord& joint = words[at++];
        read.times.back()
            .add(conjunction(joint.lemma, BetweenAdverbs, style), joint.number)
            .add(subordinateClause());
    }
    const bool isOrAfter = !read.times.empty() && is(Tag::Coordinator) && is(Tag::Preposition, 1) &&
                           is(Tag::Ing, 2) && read.times.back().text().ends_with(u"ごとに");
    if (isOrAfter) { // "every 200 km or after riding in the rain"
        const EnglishWord& joint = words[at++];
        read.times.back().list.back().text.pop_back();
        read.times.back()
            .add(conjunction(joint.lemma, BetweenAdverbs, style), joint.number)
            .add(prepositionPhrase(OfVerb));
    }
    return true;
}

// "tomorrow", "every two weeks", "several times", "around 9 p.m."
bool Grammar::beginsTime() const
{
    const std::size_t amount = amountWords(0);
    const bool isDistance =
        is(Tag::Number, amount) && peek(amount + 1) && isAmong(Words::Time, words[at + amount + 1].lemma) &&
        !(at > 0 && earlier(1).lemma == "wait") &&
        words[at + amount + 1].lemma != "time" && // "wait ten minutes before opening it"
        (isWord("before", amount + 2) || isWord("after", amount + 2) || isWord("in advance", amount + 2) ||
         isWord("late", amount + 2) || isWord("later", amount + 2) || isWord("hours-later", amount + 2) ||
         isWord("hours-earlier", amount + 2) ||
         isWord("early", amount + 2)); // "was cancelled two days before", "at least a week in advance"
    const bool isOften = (is(Tag::Number, amount) || isWord("several") || isWord("many")) &&
                         isWord("time", amount + 1) && !isWord("as", amount + 2) &&
                         !isWord("more", amount + 2); // "called you several times"
    const bool isAbout = amount && is(Tag::Number, amount) &&
                         (isWord("a.m.", amount + 1) || isWord("p.m.", amount + 1)); // "around 9 p.m."
    const bool isFew = isWord("a") && isWord("few", 1) && peek(3) && // "arrive a few minutes early"
                       isAmong(Words::Time, words[at + 2].lemma) &&
                       isOneOf(words[at + 3].lemma, {"early", "late", "later", "earlier"});
    const bool isSeveral = isWord("several") && peek(2) && isAmong(Words::Time, words[at + 1].lemma) &&
                           isOneOf(words[at + 2].lemma, {"later", "earlier"});
    const bool isShifted = (isWord("a") || isWord("an")) && peek(2) &&
                           isAmong(Words::Time, words[at + 1].lemma) &&
                           (isWord("early", 2) || isWord("late", 2) || // "a week earlier"
                            isWord("hours-earlier", 2) || isWord("hours-later", 2) ||
                            isWord("behind schedule", 2) || isWord("ahead of schedule", 2));
    const bool isRate = // "practices the violin two hours a day"
        is(Tag::Number, amount) && peek(amount + 3) && isTime(words[at + amount + 1].lemma) &&
        (isWord("a", amount + 2) || isWord("per", amount + 2)) && isTime(words[at + amount + 3].lemma) &&
        at > 0 &&
        (earlier(1).tag == Tag::Noun || earlier(1).tag == Tag::Pronoun ||
         isOneOf(earlier(1).lemma, {"work", "sleep", "study", "practice", "train", "exercise", "drive",
                                    "read", "watch tv", "walk", "run"}));
    return isRate || isFew || isSeveral || isTimeOfClause(words, at, end) || isDay() || isRepeated() ||
           isDistance || isShifted || isOften || isAbout;
}

// "Use the left key to go back and the right key to go on": 戻るには左のキーを、進むには右のキーを
bool Grammar::readUses(Clause& read, const EnglishWord& verb)
{
    const auto isPurpose = [this](std::size_t ahead) {
        return (is(Tag::To, ahead) && is(Tag::Verb, ahead + 1)) ||
               (isWord("for", ahead) && is(Tag::Ing, ahead + 1));
    };
    if (verb.lemma != "use" || read.object.empty() || !isPurpose(0))
        return false;
    std::size_t joint = 1;
    while (peek(joint) && !is(Tag::Punctuation, joint) && !is(Tag::Coordinator, joint))
        ++joint;
    std::size_t next = joint + 1;
    while (is(Tag::Determiner, next) || is(Tag::Adjective, next) || is(Tag::Noun, next))
        ++next;
    if (!isWord("and", joint) || next == joint + 1 || !isPurpose(next))
        return false;
    const std::size_t middle = at + joint, other = at + next, last = end;
    const auto purpose = [&](std::size_t until) {
        end = until;
        ++at;
        const Pieces text = finish(clause(false), Ending::Attributive).add(u"には");
        at = until;
        end = last;
        return text;
    };
    Pieces uses = purpose(middle).add(read.object).add(u"を、");
    at = middle + 1;
    end = other;
    read.object = nounPhrase(false).pieces;
    end = last;
    at = other;
    std::size_t stop = at;
    while (stop < end && words[stop].tag != Tag::Punctuation)
        ++stop;
    read.adverbials.push_back(uses.add(purpose(stop)));
    return true;
}

// "for the third month in a row", "for the third time": 3か月連続で, 3回目に
bool Grammar::readRepetition(Clause& read)
{
    const int count = isWord("for") && isWord("the", 1) && peek(3) ? ordinalOf(words[at + 2].lemma) : 0;
    if (!count)
        return false;
    const Text number = platform::fromUtf8(std::to_string(count));
    const bool isRow = isAmong(Words::Time, words[at + 3].lemma) &&
                       (isWord("in a row", 4) || (peek(4) && words[at + 4].surface == u"running"));
    const bool isConsecutive =
        (isWord("consecutive", 3) || isWord("straight", 3) || isWord("successive", 3)) && is(Tag::Noun, 4);
    if (count > 1 && (isRow || isConsecutive)) {
        const EnglishWord& unit = words[at + (isRow ? 3 : 4)];
        read.adverbials.push_back({number + counterOf(unit.lemma) + u"連続で", unit.number});
        at += 5;
        return true;
    }
    if (!isWord("time", 3))
        return false;
    read.adverbials.push_back({number + u"回目に", words[at + 2].number});
    at += 4;
    return true;
}

// "more than three times a day", "about every six months", "starting next week"
bool Grammar::readTimeOfAction(Clause& read)
{
    if (isWord("more") && isWord("than", 1) && is(Tag::Adverb, 2) &&
        words[at + 2].lemma.find(" a ") != std::string::npos) { // "more than three times a day"
        const int more = words[at].number;
        at += 2;
        read.times.push_back(readAdverb(read).add(u"を超えて", more));
        return true;
    }
    if (isWord("about") && isWord("every", 1) && is(Tag::Number, 2)) { // "about every six months"
        const int about = words[at++].number;
        read.times.push_back(Pieces(u"約", about).add(nounPhrase(false).pieces));
        return true;
    }
    if (is(Tag::Ing) && isOneOf(words[at].lemma, {"start", "begin"}) && peek(1) &&
        (isDay(1) || is(Tag::Preposition, 1) || isAmong(Words::Time, words[at + 1].lemma)) &&
        beginsNoun(is(Tag::Preposition, 1) ? 2 : 1)) {
        const int starting = words[at].number; // "starting next week", "beginning on Monday"
        at += is(Tag::Preposition, 1) ? 2 : 1;
        read.times.push_back(nounPhrase(false).pieces.add(u"から", starting));
        return true;
    }
    return readRepetition(read);
}

// "as low as possible", "treat it as confidential", "clean it using a soft brush"
bool Grammar::readWayPhrase(Clause& read, const EnglishWord* verb)
{
    if (isWord("as") && (is(Tag::Adjective, 1) || is(Tag::Adverb, 1)) && isWord("as", 2) &&
        isWord("possible", 3)) { // "as low as possible": できるだけ低く
        const EnglishWord& quality = words[at + 1];
        const Pieces how = quality.tag == Tag::Adverb ? adverbText(quality)
                                                      : Pieces(stateOf(quality).stemForm(), quality.number);
        read.complement = Pieces(u"できるだけ", words[at].number).add(how);
        at += 4;
        return true;
    }
    if (verb && isWord("as") && is(Tag::Preposition) && is(Tag::Adjective, 1) && !isModifier(1)) {
        const int as = words[at++].number; // "treat it as confidential"
        Text quality = adjectiveText(words[at]).text();
        if (quality.ends_with(u'の') || quality.ends_with(u'な'))
            quality.pop_back();
        read.adverbials.push_back(Pieces(quality, words[at++].number).add(u"として", as));
        return true;
    }
    if (verb && isWord("use") && is(Tag::Ing) && beginsNoun(1) &&
        (!read.object.empty() || read.group.passive)) {
        read.adverbials.push_back(finish(clause(false), Ending::Te)); // "clean it using a soft brush"
        return true;
    }
    if ((isWord("instead of") || isWord("rather than")) &&
        is(Tag::Adverb, 1)) { // "by ship instead of by air"
        const int instead = words[at++].number;
        read.adverbials.push_back(readAdverb(read).add(u"はなく", instead));
        return true;
    }
    if (isWord("on") && is(Tag::Determiner, 1) && isWord("behalf", 2)) { // "on her behalf"
        const Text owner = possessive(words[at + 1].lemma, style);
        read.adverbials.push_back(
            Pieces(owner.substr(0, owner.empty() ? 0 : owner.size() - 1), words[at + 1].number)
                .add(u"に代わって", words[at + 2].number));
        at += 3;
        return true;
    }
    return false;
}

// "The left lane is reserved for buses": バス専用. Who reserved a table for himself is named: 予約されている.
bool Grammar::readReservedFor(Clause& read, const EnglishWord& verb)
{
    const EnglishWord* whom = wordBehind(1);
    const bool isForAll = verb.lemma == "reserve" && read.group.passive && isWord("for") &&
                          (is(Tag::Noun, 1) || is(Tag::Adjective, 1)) && whom && !isTime(whom->lemma) &&
                          !isName(*whom) && (whom->form == EnglishForm::S || namesPerson(*whom));
    if (!isForAll)
        return false;
    const int joint = words[at++].number;
    read.complement = nounPhrase(true).pieces.add(u"専用", joint);
    read.predicate = Predicate({}, Predicate::Kind::Copula);
    read.group.passive = false;
    return true;
}

// "plant them ten centimeters deep", "cut it two centimeters thick": 深さ10センチメートルに
bool Grammar::readExtent(Clause& read)
{
    static constexpr std::pair<std::string_view, std::u16string_view> extents[] = {
        {"deep", u"深さ"}, {"thick", u"厚さ"}, {"wide", u"幅"}, {"high", u"高さ"}, {"long", u"長さ"}};
    const std::size_t amount = amountWords(0);
    const bool isMeasure = is(Tag::Number, amount) && is(Tag::Noun, amount + 1) && peek(amount + 2) &&
                           !isTime(words[at + amount + 1].lemma);
    const bool isApart = isMeasure && isWord("apart", amount + 2);
    const Text extent(isMeasure ? valueFor(extents, words[at + amount + 2].lemma) : u"");
    if ((extent.empty() && !isApart) ||
        !(atClauseEnd(amount + 3) || is(Tag::Preposition, amount + 3) || isWord("and", amount + 3)))
        return false;
    Pieces length = nounPhrase(false).pieces;
    if (at >= end)
        return false;
    const int number = words[at++].number;
    read.adverbials.push_back(isApart ? length.add(u"間隔で", number)
                                      : Pieces(extent, number).add(length).add(u"に"));
    const std::size_t second = isWord("and") ? 1 + amountWords(1) : 0; // "10 cm deep and 15 cm apart"
    if (second && is(Tag::Number, second) && peek(second + 2) &&
        (isWord("apart", second + 2) || !valueFor(extents, words[at + second + 2].lemma).empty())) {
        read.adverbials.back().add(u"、", words[at++].number);
        return readExtent(read) || true;
    }
    return true;
}

// "returns to where it took off", "sit too close to the screen", "bring it to our attention"
bool Grammar::readGoal(Clause& read, const EnglishWord& verb)
{
    const bool isAway = (isWord("away from") && isOneOf(verb.lemma, {"stay", "keep", "get", "move"})) ||
                        (isWord("from") && isOneOf(verb.lemma, {"stay away", "keep away", "get away"}));
    if (isAway && beginsNoun(1) && read.object.empty() && !read.group.passive) { // "stay away from windows"
        const int away = words[at++].number;
        read.adverbials.push_back(nounPhrase(true).pieces.add(u"から", away));
        read.say(Predicate::of(u"離れる", "v1"));
        return true;
    }
    if (isWord("to") && isWord("where", 1) && beginsNoun(2)) { // "returns to where it took off"
        const int where = words[at + 1].number;
        at += 2;
        read.adverbials.push_back(finish(clause(), Ending::Attributive).add(u"場所に", where));
        return true;
    }
    if (isWord("so") && isWord("close to", 1) && beginsNoun(2)) { // "Don't stand so close to the edge"
        const int close = words[at + 1].number;
        at += 2;
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"のそんなに近くに", close));
        return true;
    }
    if (isWord("too") && isWord("close to", 1) && beginsNoun(2)) { // "sit too close to the screen"
        const int close = words[at + 1].number;
        at += 2;
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"に近すぎる位置に", close));
        return true;
    }
    if (verb.lemma == "bring" && isWord("to") && is(Tag::Determiner, 1) && isWord("attention", 2)) {
        read.verbWord = words[at + 2].number; // "bring the problem to our attention"
        at += 3;
        read.say(Predicate::of(u"知らせる", "v1"));
        return true;
    }
    if (isWord("with") && is(Tag::Pronoun, 1) &&
        (isOneOf(verb.lemma, {"bring", "carry", "keep"}) || // "I don't have any money with me"
         (verb.lemma == "have" && read.subject && !read.object.empty() &&
          isOneOf(read.subject->head + " " + words[at + 1].lemma,
                  {"i me", "you you", "we us", "he him", "she her", "they them"})))) {
        if (verb.lemma == "keep")
            read.say(Predicate::of(u"持っておく", "v5k")); // "keep the ticket with you"
        at += 2;                                           // "bring it with you": 持って来る says it
        return true;
    }
    return false;
}

// Whether a preposition comes with what belongs to it.
bool Grammar::beginsPrepositionPhrase() const
{
    if (!is(Tag::Preposition))
        return false;
    const bool isThan = (isWord("than") || isWord("rather than") || isWord("instead of") || isWord("from")) &&
                        is(Tag::Preposition, 1) &&
                        beginsNoun(2); // "higher than in May", "from inside the box"
    const bool isPair =
        is(Tag::Coordinator, 1) && is(Tag::Preposition, 2) && beginsNoun(3); // "before and during"
    const bool isNegated = // "about not being invited", "for never listening"
        (is(Tag::Not, 1) || isWord("never", 1)) &&
        (is(Tag::Ing, 2) || ((is(Tag::Be, 2) || is(Tag::Have, 2)) && words[at + 2].form == EnglishForm::Ing));
    const bool isHelper = (is(Tag::Be, 1) || is(Tag::Have, 1)) && words[at + 1].form == EnglishForm::Ing;
    const bool isOmitted = isWord("without") && is(Tag::Adverb, 1) && (is(Tag::Ing, 2) || is(Tag::Be, 2));
    const bool isHow =
        isOneOf(words[at].lemma, {"at", "about", "by", "of", "instead of", "on", "with", "for"}) &&
        (isWord("how", 1) || (isWord("what", 1) && (is(Tag::Modal, 2) || is(Tag::Verb, 2)))) &&
        beginsQuestion(1); // "surprised at how small it was", "worried about what will happen"
    return beginsNoun(1) || is(Tag::Ing, 1) || isThan || isPair || isNegated || isHelper || isOmitted ||
           isHow || (isWord("from") && is(Tag::Be, 1)) ||
           (isWord("than") && ((isWord("what", 1) && beginsNoun(2)) || isWord("how", 1))) ||
           (isOneOf(words[at].lemma, {"depending on", "regardless of"}) && beginsQuestion(1));
}

bool Grammar::readPhrase(Clause& read, const EnglishWord* verb)
{
    if (verb && amountWords(0) == 1 && is(Tag::Number, 1) && measureLength(0) &&
        isOneOf(peek(2) ? words[at + 2].lemma : std::string(),
                {"meter", "kilometer", "mile", "centimeter", "millimeter", "foot", "inch", "yard", "cm", "m",
                 "km", "mm", "metre", "kilometre", "centimetre"}) &&
        (isWord("to", 3) || isWord("toward", 3) || isWord("along", 3) || atClauseEnd(3))) {
        read.adverbials.push_back(readExcess(measureLength(0))); // "moved about fifty meters to the east"
        return true;
    }
    if (readHoursOfDays(read) || (verb && (readReservedFor(read, *verb) || readExtent(read))))
        return true;
    if ((verb && (readUses(read, *verb) || readGoal(read, *verb))) || readTimeOfAction(read) ||
        readWayPhrase(read, verb))
        return true;
    if (!beginsPrepositionPhrase())
        return false;
    if (verb && isOneOf(verb->lemma, {"prevent", "stop", "keep"}) && isWord("from") &&
        (is(Tag::Ing, 1) || is(Tag::Be, 1)) &&
        !read.object.empty()) { // "prevents it from falling": 落ちるのを防ぐ
        const int from = words[at++].number;
        const Clause avoided = clause(false);
        read.object.add(u"が").add(finish(avoided, Ending::Attributive)).add(u"の", from);
        read.say(Predicate::of(u"防ぐ", "v5g"));
        return true;
    }
    // "provide the user with a key": the key is the object in Japanese.
    const bool isDuration = is(Tag::Number, 1) && peek(2) && isAmong(Words::Time, words[at + 2].lemma);
    const VerbFrame* frame = verb && !isDuration ? frameOf(verb->lemma, words[at].lemma) : nullptr;
    const bool isSum = verb && verb->lemma == "pay" && std::ranges::any_of(read.object.text(), isNumeral);
    const bool isQuestion = // "asked him questions about it"
        verb && verb->lemma == "ask" && read.object.text().find(u"質問") != Text::npos;
    if (frame && !frame->object.empty() && !isSum && !isQuestion) // but "paid thirty euros for the shoes"
        read.objectTo(Text(frame->object));
    const bool isAbout = isWord("about") && !read.object.empty() && frame && frame->phrase == u"を";
    readAdverbial(read, verb);
    if (isAbout && !read.adverbials.empty() && read.adverbials.back().list.back().text == u"を")
        read.adverbials.back().list.back().text = u"について"; // "knows everything about dinosaurs"
    return true;
}

// Whether the clause says that something isn't so.
static bool deniesIt(const Clause& read)
{
    return read.negative || (read.subject && read.subject->negative);
}

// "runs as fast as her brother": 兄弟と同じくらい速く; "not as fast as": ほど
bool Grammar::readEquality(Clause& read)
{
    const Text extent = deniesIt(read) ? u"ほど" : u"と同じくらい";
    if (isWord("as") && peek(1) && isOneOf(words[at + 1].lemma, {"many", "much", "little", "few"}) &&
        (read.object.empty() || earlier(1).tag == Tag::Pronoun || isWord("as", 2))) {
        const bool isLittle = isOneOf(words[at + 1].lemma, {"little", "few"});
        std::size_t other = 2; // "doesn't have as many books as you": あなたほど多くの本を
        while (is(Tag::Noun, other) || is(Tag::Adjective, other))
            ++other;
        const bool isMost = isWord("possible", other + 1) && other > 2; // "use as much water as possible"
        const bool isLiked =
            other > 2 && isWord("you", other + 1) && atClauseEnd(other + 3) &&
            (isWord("like", other + 2) || isWord("want", other + 2) || isWord("need", other + 2));
        if (!isWord("as", other) ||
            (!isMost && !isLiked &&
             (!beginsNoun(other + 1) || is(Tag::Number, other + 1) || endsAsSubject(other + 1))))
            return false;
        const int same = words[at].number, many = words[at + 1].number;
        const std::size_t second = at + other;
        const std::size_t outer = std::exchange(end, second);
        at += 2;
        const Pieces thing = other > 2 ? nounPhrase(false).pieces : Pieces();
        end = outer;
        at = second + 1;
        Pieces equal = isMost ? Pieces(u"できるだけ", words[at].number)
                       : isLiked
                           ? Pieces(isWord("need", 1) ? u"必要なだけ" : u"好きなだけ", words[at + 1].number)
                           : nounPhrase(false).pieces.add(extent, same);
        at += isMost ? 1 : isLiked ? 2 : 0;
        if (thing.empty()) { // "doesn't like it as much as me": 私ほど好きではない
            read.adverbials.push_back(read.object.empty() ? equal.add(isLittle ? u"少なく" : u"多く", many)
                                                          : equal.add({}, many));
        } else {
            read.objectTo(u"に"); // "send me as many photos as possible"
            read.object = equal.add(isLittle ? u"少ない" : u"多くの", many).add(thing);
        }
        return true;
    }
    if (!isWord("as") || !(is(Tag::Adjective, 1) || is(Tag::Adverb, 1)) || !isWord("as", 2) ||
        !beginsNoun(3) || endsAsSubject(3) || isOneOf(words[at + 1].lemma, {"much", "many", "well", "soon"}))
        return false;
    const int same = words[at].number;
    const EnglishWord& how = words[at + 1];
    at += 3;
    Pieces equal = nounPhrase(false).pieces.add(extent, same);
    if (isOneOf(wordAt(&how - words.data() - 2).lemma, {"almost", "nearly"}) && !read.adverbials.empty()) {
        equal = Pieces(read.adverbials.back()).add(equal); // "runs almost as fast as"
        read.adverbials.pop_back();
    }
    read.adverbials.push_back(
        equal.add(how.tag == Tag::Adverb ? adverbText(how) : Pieces(qualityOf(how).stemForm(), how.number)));
    return true;
}

// "the woman you work with": somebody is what the clause says more about.
static bool isWithSomebody(const std::vector<EnglishWord>& words, const EnglishWord& verb)
{
    std::size_t i = static_cast<std::size_t>(&verb - words.data());
    while (i > 0 && words[i].tag != Tag::Relative && words[i].tag != Tag::Pronoun &&
           words[i].tag != Tag::Determiner)
        --i;
    while (i > 0 && words[i].tag != Tag::Noun)
        --i;
    return words[i].tag == Tag::Noun && namesPerson(words[i]);
}

// "works slowly and carefully", "is ready today"
bool Grammar::readManner(Clause& read, const EnglishWord* verb)
{
    if (verb && isReflexive() && !read.object.empty()) {
        read.adverbials.push_back({u"自分で", words[at++].number});
        return true;
    }
    const bool isBehindNoun = // "The letter sent last week never arrived"
        read.verbWord != NoWord && !read.group.verb && !read.group.begun && !read.subject && verb &&
        (verb->tag == Tag::Participle || verb->tag == Tag::Ing);
    const bool isOfMainVerb =
        (depth > 1 || isBehindNoun) &&
        ((read.gerund && is(Tag::Verb, 1) &&
          !is(Tag::Ing, 1)) || // "… also deletes"
                               // "The machine we ordered still does not work"
         ((read.hasGap || read.lacksSubject || isBehindNoun) &&
          (is(Tag::Do, 1) || is(Tag::Modal, 1) || is(Tag::Be, 1) ||
           (is(Tag::Verb, 1) && (words[at + 1].form != EnglishForm::Base ||
                                 isInSubject()))) && // "Fish that live deep in the sea often make light"
          isOneOf(words[at].lemma,
                  {"still", "also", "already", "never", "always", "usually", "often", "hardly", "hardly ever",
                   "rarely", "seldom", "barely", "sometimes", "suddenly", "finally", "actually"})) ||
         (words[at].lemma == "no longer" &&
          (is(Tag::Verb, 1) || is(Tag::Be, 1) || is(Tag::Have, 1) ||
           is(Tag::Modal, 1)))); // "The page you requested no longer exists"
    const bool isAskedState = depth > 1 && words.front().tag == Tag::Be && words.back().lemma == "?" &&
                              is(Tag::Adjective, 1) && atClauseEnd(2); // "Is the job you offered still open?"
    if (is(Tag::Adverb) && (isOfMainVerb || (isAskedState && read.hasGap)))
        return false;
    if (is(Tag::Adverb)) {
        Pieces how = readAdverb(read);
        while (is(Tag::Coordinator) && is(Tag::Adverb, 1) &&
               (!peek(2) || is(Tag::Punctuation, 2) || is(Tag::Preposition, 2))) {
            const EnglishWord& joint = words[at++];
            if (joint.lemma == "both and") { // "both indoors and outdoors"
                how.add(u"も", joint.number).add(readAdverb(read)).add(u"も");
                continue;
            }
            const bool isContrast = joint.lemma == "but" && !hasWording("but", BetweenAdverbs, style);
            how.add(isContrast ? u"、しかも" : conjunction(joint.lemma, BetweenAdverbs, style), joint.number);
            const Pieces other = readAdverb(read);
            if (isWord("at") && beginsNoun(1)) // "by mail or in person at the town hall"
                how.add(prepositionPhrase(OfVerb, verb));
            how.add(other);
        }
        if (verb && isOneOf(verb->lemma, {"live",   "stay",  "remain", "sit",   "move",      "return",
                                          "park",   "put",   "place",  "leave", "sign",      "write",
                                          "arrive", "stand", "gather", "come",  "come over", "go",
                                          "get",    "bring", "send",   "drive", "walk",      "run",
                                          "fly",    "lie",   "insert", "hang",  "drop",      "hide"}) &&
            how.list.size() == 1 &&
            isOneOf(platform::toUtf8(how.text()), {"ここで", "そこで", "海外で", "あそこで", "近くで"}))
            how.list.back().text.back() = u'に'; // "lives abroad"
        if (isWord("only") && !how.empty() && atClauseEnd(1))
            how.add(u"のみ", words[at++].number); // "indoors only"
        if (is(Tag::Coordinator) && isOneOf(words[at].lemma, {"and", "or"}) && is(Tag::Preposition, 1) &&
            beginsNoun(2) && !isWord("about", 1)) { // "early in the morning or in the evening"
            const EnglishWord& joint = words[at++];
            how.add(conjunction(joint.lemma, BetweenAdverbs, style), joint.number)
                .add(prepositionPhrase(OfVerb, verb));
        }
        read.adverbials.push_back(std::move(how));
        return true;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {
        {"inside", u"中"},  {"outside", u"外"},      {"underneath", u"下"},
        {"beneath", u"下"}, {"opposite", u"向かい"}, {"behind", u"後ろ"}};
    if (const Text place(
            (verb || isOneOf(peek() ? words[at].lemma : std::string(), {"underneath", "beneath"})) &&
                    is(Tag::Preposition)
                ? valueFor(places, words[at].lemma)
                : u"");
        !place.empty()) {
        const bool isThere =
            verb && (isAmong(Words::BeingSomewhere, verb->lemma) || // "hang the clothes outside"
                     isOneOf(verb->lemma, {"bring", "take", "move", "carry", "run", "go", "come"}));
        read.adverbials.push_back({place + (isThere ? u"に" : u"で"), words[at++].number});
        return true;
    }
    if (isWord("without") && is(Tag::Preposition)) { // "works without"
        read.adverbials.push_back({u"それなしで", words[at++].number});
        return true;
    }
    if (verb && verb->lemma == "keep" && isWord("in") && atClauseEnd(1) && !read.object.empty()) {
        read.adverbials.push_back({u"中に", words[at++].number}); // "to keep the animals in"
        read.say(Predicate::of(u"入れておく", "v5k"));
        return true;
    }
    const bool isStranded = is(Tag::To) && read.hasGap && !is(Tag::Verb, 1); // "the network you connect to"
    if (verb && (is(Tag::Preposition) || isStranded)) {                      // "turn it off"
        const bool isPlaceOrCompany = // "the chair you're sitting on": nothing is sat
            read.hasGap && read.object.empty() && &beside(*verb, 1) == &words[at] && read.subject;
        read.hasGap = read.hasGap && !isPlaceOrCompany;
        if (isPlaceOrCompany && isWord("with") && isWithSomebody(words, *verb))
            read.adverbials.push_back({u"一緒に", NoWord}); // "the people I work with"
        ++at;
        return true;
    }
    if (!verb && isDay() && beginsNoun()) { // "is booked all day tomorrow"
        read.times.push_back(nounPhrase(false).pieces);
        return true;
    }
    if (verb || !beginsNoun() || !read.adverbials.empty() || is(Tag::Pronoun))
        return false;
    read.adverbials.push_back(nounPhrase(false).pieces);
    return true;
}

} // namespace translation::ej
