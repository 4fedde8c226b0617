// What fees and hours are for whom and when: 入場料は、大人が1,000円、子どもが500円です is "the admission fee
// is 1,000 yen for adults and 500 yen for children".
#include "outside/translation_server/je_predicates.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// 大人が1,000円: where the noun begins, its particle stands and the value ends
struct Row
{
    // All three are indexes into the whole sentence's words, and end is one past the last word of
    // the value.
    std::size_t first, particle, end;
};

// A noun for a person is refused, so a value cannot run on into the next 大人 or 子ども.
bool isPartOfValue(const JapaneseWord& word)
{
    return (word.part == Part::Noun && !word.person) || word.part == Part::Number ||
           (word.part == Part::Adjective && word.ending.joint.empty()) || // 無料
           isOneOf(word.base, {"の", "から", "まで", "約", "〜", "～", "以上", "以内"});
}

// All or nothing: one row that does not fit gives an empty result, as does a list of fewer than
// two rows or one with no closing predicate.
std::vector<Row> rowsIn(const std::vector<JapaneseWord>& words, std::size_t from)
{
    const auto isComma = [&](std::size_t i) { return isOneOf(words[i].base, {"、", "，"}); };
    std::vector<Row> rows;
    bool isOver = false;
    for (std::size_t i = from; i < words.size() && !isOver; ++i) {
        Row row{i, i, i};
        if (words[i].part == Part::Adverb && i + 1 < words.size()) // 3日前までは無料
            ++i;
        while (i < words.size() && !words[i].predicate &&
               (words[i].part == Part::Noun || words[i].part == Part::Number ||
                isOneOf(words[i].base, {"の", "まで", "以上", "以下", "未満"})))
            ++i;
        // With no number in the label this yields i, and value < i below then fails.
        const auto number = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(row.first),
                                         words.begin() + static_cast<std::ptrdiff_t>(i),
                                         [](const JapaneseWord& word) { return word.part == Part::Number; });
        const auto value = static_cast<std::size_t>(number - words.begin());
        const bool isBare = // 会費は男性4千円、女性3千円です
            value > row.first && value + 1 < words.size() && value < i &&
            words[value - 1].part == Part::Noun &&
            isOneOf(words[value + 1].base, {"円", "ドル", "ユーロ", "%", "％", "点"}) &&
            (i < words.size() || words[i - 1].predicate);
        // The scan above ran through the amount as well, so go back to the number: the label is 男性
        // and the value starts at 4千.
        if (isBare)
            i = value;
        const bool isMarked = i < words.size() && isOneOf(words[i].base, {"が", "は", "までは"});
        if (i == row.first || i == words.size() || !(isMarked || isBare || words[i - 1].part == Part::Adverb))
            return {};
        // In a row without a particle this is the first word of the value itself, which readTable
        // has to tell apart.
        row.particle = i;
        i += isMarked ? 1 : 0;
        const std::size_t start = i;
        while (i < words.size() && isPartOfValue(words[i]) && !isOver)
            isOver = words[i++].predicate;
        if (i == start)
            return {};
        row.end = i;
        // A separate です closes the table but stays outside row.end, so the value is only 18時まで.
        if (!isOver && i < words.size() && isOneOf(words[i].base, {"です", "だ", "である"}) &&
            words[i].predicate) { // 18時までです
            ++i;
            isOver = true;
        }
        const bool becomes = !isOver && i + 1 < words.size() && isOneOf(words[i].base, {"と", "に"}) &&
                             words[i + 1].base == "なる" && words[i + 1].predicate;
        if (becomes) // 全額となります
            i += 2;
        isOver = isOver || becomes;
        const std::size_t last = isOver ? i - 1 : 0;
        // Only a plain present statement will do, since readTable always writes "is" or "are".
        if (isOver && (!words[last].ending.joint.empty() || words[last].ending.negative ||
                       words[last].ending.question || words[last].ending.past))
            return {};
        // i stays on the comma, and the loop's own ++i steps over it to the next row.
        if (!isOver && (i == words.size() || !isComma(i)))
            return {};
        rows.push_back(row);
        if (isOver)
            return rows.size() > 1 && (i == words.size() || words[i].base == "。") ? rows
                                                                                   : std::vector<Row>();
    }
    return {};
}

} // namespace

// Text and at change only after every row has been put into English, so a false return leaves both
// as they were.
bool Grammar::readTable()
{
    std::size_t topic = at;
    while (topic < words.size() && !words[topic].predicate &&
           (words[topic].part == Part::Noun || words[topic].part == Part::Determiner ||
            (words[topic].part == Part::Adjective && !words[topic].predicate) || words[topic].base == "の"))
        ++topic;
    if (topic == at || topic + 1 >= words.size() || words[topic].base != "は" || words[topic - 1].time ||
        words[topic - 1].person)
        return false;
    // Rows start after は, or one word later if a comma follows it.
    const std::vector<Row> rows = rowsIn(words, topic + (isComma(topic + 1 - at) ? 2 : 1));
    if (rows.empty())
        return false;
    // Reads a stretch of words in a Grammar of its own, on copies. The last word loses its
    // predicate and ending so that 円です reads as a plain noun phrase. The stretch must not be
    // empty, because back() needs a word.
    const auto part = [&](std::size_t first, std::size_t end) {
        std::vector<JapaneseWord> inside(words.begin() + static_cast<std::ptrdiff_t>(first),
                                         words.begin() + static_cast<std::ptrdiff_t>(end));
        inside.back().predicate = false;
        inside.back().ending = {};
        return Grammar(std::move(inside), kind, style);
    };
    English all;
    all.pieces = part(at, topic).sentence();
    // The verb follows the last letter of the English topic: "fee" takes "is", "hours" takes
    // "are".
    all.say(all.pieces.text().ends_with(u's') ? u"are" : u"is", words[topic].number);
    const auto whoOrWhen = [&](const Row& row) {
        if (words[row.first].part == Part::Adverb)
            return textOf(words[row.first]);
        Grammar whose = part(row.first, row.particle);
        whose.readNominal();
        // The label must be exactly one noun with no words left over; otherwise the empty result
        // makes readTable give up.
        if (whose.arguments.size() != 1 || whose.at != whose.words.size())
            return English();
        Nominal& noun = whose.arguments.front();
        const bool isWhen = noun.time || isOneOf(noun.particle, {"まで", "までに"});
        noun.particle = isWhen && noun.particle.empty() ? "に" : noun.particle;
        if (!isWhen)
            makeGeneral(noun);
        return English(isWhen ? whose.prepositionFor(noun, "be", false) : Text(u"for"),
                       words[row.particle].number)
            .say(whose.whole(noun));
    };
    for (const Row& row : rows) {
        const English whose = whoOrWhen(row);
        if (whose.empty())
            return false;
        // Skips が or は, but keeps the first word of the value where no particle stands between.
        const std::size_t from = row.particle + (words[row.particle].part == Part::Particle ? 1 : 0);
        English value;
        value.pieces = part(from, row.end).sentence();
        // Two rows give "A and B"; three give "A, B, and C", as the comma comes before each row
        // but the first.
        if (row.first != rows.front().first)
            all.say(rows.size() > 2 ? u"," : u"").say(row.end == rows.back().end ? u"and" : u"");
        all.say(value).say(whose);
    }
    text.say(all);
    // row.end leaves out a closing です or となります, so move on to the 。 and stop on it.
    at = rows.back().end;
    while (at < words.size() && words[at].base != "。")
        ++at;
    return true;
}

} // namespace translation::je
