// Sentences that frame what somebody said or decided. What stands inside is read as a sentence of its own, so
// that nothing of the frame gets into it: 営業部からは、値下げのため対策が必要だとの指摘があった.
#include "outside/translation_server/je_predicates.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// What one does who gives such a 指摘: "point out that …", and "instruct us to …" when it ends in ように.
struct Statement
{
    // tells is taken when the quoted clause states something, asks when it wants somebody to act:
    // 連絡 gives "inform us" with "that" in the one case and "ask us" with an infinitive in the
    // other.
    std::string_view noun, tells, asks;
};
// Looked up by the exact noun. readStatement() compares the chosen wording literally with "ask",
// which 質問 and 問い合わせ have, to link with "whether" instead of "that". "ask us" does not match it,
// so rewording a row here can change the link word as well.
constexpr Statement statements[] = {{"指摘", "point out", "point out"},
                                    {"発言", "say", "say"},
                                    {"報告", "report", "report"},
                                    {"連絡", "inform us", "ask us"},
                                    {"説明", "explain", "explain"},
                                    {"意見", "express the opinion", "express the wish"},
                                    {"見解", "express the view", "express the wish"},
                                    {"提案", "propose", "propose"},
                                    {"要望", "request", "ask us"},
                                    {"要請", "request", "ask us"},
                                    {"依頼", "request", "ask us"},
                                    {"希望", "request", "ask us"},
                                    {"申し入れ", "request", "ask us"},
                                    {"指示", "instruct us", "instruct us"},
                                    {"命令", "order", "order us"},
                                    {"指導", "advise us", "instruct us"},
                                    {"助言", "advise us", "advise us"},
                                    {"アドバイス", "advise us", "advise us"},
                                    {"回答", "reply", "reply"},
                                    {"返答", "reply", "reply"},
                                    {"返事", "reply", "reply"},
                                    {"苦情", "complain", "ask us"},
                                    {"クレーム", "complain", "ask us"},
                                    {"不満", "complain", "ask us"},
                                    {"懸念", "express concern", "ask us"},
                                    {"声", "say", "ask us"},
                                    {"感想", "comment", "comment"},
                                    {"コメント", "comment", "comment"},
                                    {"通知", "notify us", "notify us"},
                                    {"警告", "warn", "warn us"},
                                    {"注意", "warn us", "warn us"},
                                    {"情報", "inform us", "ask us"},
                                    {"電話", "call to say", "call to ask"},
                                    {"メール", "write", "write to ask"},
                                    {"手紙", "write", "write to ask"},
                                    {"質問", "ask", "ask"},
                                    {"問い合わせ", "ask", "ask"}};

// The pointer leads into the static table and stays valid. A noun that is not listed gives
// nullptr, on which readStatement() gives up and leaves the sentence to the readers after it.
const Statement* statementNamed(std::string_view noun)
{
    const auto found = std::ranges::find(statements, noun, &Statement::noun);
    return found == std::end(statements) ? nullptr : &*found;
}

// 営業部, 委員, 取引先
bool isTeller(const JapaneseWord& noun)
{
    // Compared with the end of the base, so 営業部 passes by 部 and 取引先 by 先. Short endings like these
    // also fit words of time, which is why noun.time refuses a word before the endings are tried.
    constexpr std::string_view endings[] = {"部", "課",   "室", "社", "会", "局",   "者", "員",
                                            "側", "部署", "先", "長", "店", "現場", "様"};
    return noun.part == Part::Noun && !noun.time &&
           (noun.person || noun.group || noun.name || noun.pronoun ||
            std::ranges::any_of(endings,
                                [&](std::string_view ending) { return noun.base.ends_with(ending); }));
}

// 試験結果、: its particle is dropped
bool isResult(const Nominal& part)
{
    // Both 試験結果 and a bare 結果 pass. A nominal that was read with a particle, の結果 among them, does
    // not, and readFinding() tests for that one separately.
    return part.particle.empty() && part.head && part.head->base.ends_with("結果");
}

// 見直すと述べた: who says so will do it
bool isDeedToCome(const JapaneseWord& told)
{
    // A true answer makes readReport() ask for "would". Passives and verbs of state or thought are
    // kept out of it: 思うと述べた tells what he thinks already, not what he is going to do.
    return told.part == Part::Verb && !told.ending.passive && !isDoneByThings(told) &&
           !isOneOf(told.base, {"ある", "いる", "できる", "違う", "思う", "考える", "分かる", "わかる"});
}

} // namespace

// The words from `first` to `end`, as `teller` says them
English Grammar::quoted(std::size_t first, std::size_t end, Text teller, bool isToDo, bool isPlan) const
{
    // A copy, because the endings are rewritten below while the callers go on reading words. The
    // range must not be empty, since its last word is used at once; the callers check that before
    // they call.
    std::vector<JapaneseWord> inside(words.begin() + static_cast<std::ptrdiff_t>(first),
                                     words.begin() + static_cast<std::ptrdiff_t>(end));
    // The か may stand inside the ending or just behind the range, so words[end] is looked at too:
    // readStatement() has cut it off by then. 不十分ではないか loses its negation and gains "perhaps"; a
    // verb such as 増えないか loses the negation alone.
    Ending& told = inside.back().ending; // 説明が不十分ではないかとの指摘: somebody thinks that it is
    const bool isSupposed =
        told.negative && (told.question || (end < words.size() && words[end].base == "か")) && !isToDo;
    told.negative = told.negative && !isSupposed;
    told.perhaps = told.perhaps || (isSupposed && inside.back().part != Part::Verb);
    // The clause is going to stand behind "that" or "whether", or to become an infinitive, so it
    // must not be put in the order of a question itself.
    told.question = false;
    const bool isState = inside.back().part == Part::Adjective;   // 熱に強いことが
    // Without a teller a bare noun is left as it is, because the callers also pass the teller's
    // own name through here: 営業部 has to come out as a noun phrase and not as "it is the sales
    // department".
    if ((!teller.empty() || isState) && !inside.back().predicate) // 無料かとの質問
        inside.back().predicate = inside.back().ending.copula = true;
    // Nothing but the negation survives. Tense, politeness and てほしい would get in the way of the
    // plain command that is wanted here and turned into an infinitive at the end.
    if (isToDo) {
        const bool isDenied = inside.back().ending.negative;
        inside.back().ending = {.negative = isDenied, .request = true};
    }
    // Marks what is still to be done as "would": the last verb when nothing is joined to it, and
    // verbs joined by て before it. Verbs that are past, progressive or potential, or that carry
    // must or may, keep their own form. Without isPlan the loop does not run at all.
    for (std::size_t i = 0; isPlan && i < inside.size();
         ++i) { // 議長が日程を調整することで合意した: he would
        Ending& ending = inside[i].ending;
        const bool isLast = i + 1 == inside.size(); // but 赤字が続く店を閉める
        if (inside[i].predicate && inside[i].part == Part::Verb && !ending.past && !ending.progressive &&
            !ending.potential && !ending.must && !ending.may &&
            ((isLast && ending.joint.empty()) || ending.joint == "て"))
            ending.reported = ending.volitional = true;
    }
    // The clause goes through a reader of its own, with its own arguments and adverbs, so nothing
    // that waits in the outer sentence can slip into it. As it starts at sentence(), a frame
    // inside the frame is recognised too.
    Grammar grammar(std::move(inside), kind, style);
    grammar.isQuotation = !isToDo;
    // An infinitive has no subject, so the teller is handed on for a stated clause alone.
    if (!isToDo) {
        grammar.lastSubject = std::move(teller);
        grammar.lastActs = true;
    }
    English said;
    said.pieces = grammar.sentence();
    std::vector<Piece>& pieces = said.pieces.list;
    // The command becomes an infinitive by changing its first piece: "do not touch" gives "not to
    // touch", "close" gives "to close". The denial has to be tested first, or the result would be
    // "to do not touch".
    if (isToDo && !pieces.empty()) {
        constexpr std::u16string_view denial = u"do not";
        const bool isDenied = pieces.front().text.starts_with(denial);
        if (isDenied)
            pieces.front().text.replace(0, denial.size(), u"not to");
        else
            pieces.front().text.insert(0, u"to ");
    }
    return said;
}

// 営業部からは、対策が必要だとの指摘があった: "the sales department pointed out that …"
bool Grammar::readStatement()
{
    // Nothing is changed before the last test has passed: a false return leaves at, text and
    // arguments as they were, and the readers tried next depend on that.
    if (!arguments.empty())
        return false;
    std::size_t from = at;
    while (from < words.size() && (words[from].part == Part::Noun || words[from].base == "の"))
        ++from;
    // Takes exactly を, a verb, a noun and から. With 息子 at 0 and を at 1, adding 3 puts from on から at
    // 4, and quoted() then gets 息子を名乗る男 whole.
    const bool isDescribed = // 息子を名乗る男から、…という電話があった
        from > at && from < words.size() && words[from].base == "を" && from + 3 < words.size() &&
        words[from + 1].part == Part::Verb && words[from + 1].ending.joint.empty() &&
        words[from + 2].part == Part::Noun && words[from + 3].base == "から";
    from += isDescribed ? 3 : 0;
    if (from == at || from >= words.size() || !isOneOf(words[from].base, {"から", "より"}) ||
        !isTeller(words[from - 1]))
        return false;
    std::size_t first = from + 1;
    while (first < words.size() && (isOneOf(words[first].base, {"は", "も", "、", "，"})))
        ++first;
    // From here last is one past the verb. The distance of four from first leaves room for a
    // clause, its link, the noun and the particle, and keeps the indexes counted back from the
    // verb inside the sentence.
    std::size_t last = words.size(); // the verb of the frame
    while (last > first && words[last - 1].part != Part::Verb)
        --last;
    if (last < first + 4)
        return false;
    // Now last is the index of the verb itself, unlike in the readers below, which keep it one
    // past the verb. That is why at becomes last + 1 at the end.
    const JapaneseWord& verb = words[--last];
    // Here 電話がある has already become one word with an English base. No noun and no particle stand
    // before it, so the clause's link is looked for right in front of the verb instead of two
    // words earlier.
    const bool isCall = // …という電話がありました
        isOneOf(verb.base, {"get a phone call", "get a message"}) && verb.ending.joint.empty() &&
        !verb.ending.negative && !verb.ending.question;
    const bool isFrame =
        verb.predicate && verb.ending.joint.empty() && !verb.ending.negative && !verb.ending.question &&
        isOneOf(words[last - 1].base, {"が", "も", "を"}) &&
        isOneOf(verb.base, {"ある", "出る", "出す", "寄せる", "上がる", "示す", "なす", "する", "受ける",
                            "得る", "いただく", "頂く", "入る", "来る", "届く", "もらう"});
    const Statement* statement = isCall    ? statementNamed("電話")
                                 : isFrame ? statementNamed(words[last - 2].base)
                                           : nullptr;
    if (!statement)
        return false;
    // With 営業部, から, は, 、, 対策, が, 必要だ, と, の, 指摘, が and あった at 0 to 11, first is 4 and last is 11.
    // end starts at 9, との takes it to 7, and words 4 to 6 are quoted.
    std::size_t end = isCall ? last : last - 2;
    if (words[end - 1].base == "という" || words[end - 1].base == "といった")
        --end;
    else if (words[end - 1].base == "の" && words[end - 2].base == "と")
        end -= 2;
    else
        return false;
    const bool isAim = words[end - 1].base == "に" && words[end - 2].base == "よう",
               asks = words[end - 1].base == "か"; // 駐車場は無料かとの質問
    end -= isAim ? 2 : asks ? 1 : 0;
    // A clause has to end in a predicate. Before か a bare noun will do, as in 無料か, because
    // quoted() gives it a copula when it is passed a teller.
    if (end <= first || !(words[end - 1].predicate || (asks && words[end - 1].part == Part::Noun)))
        return false;
    const Ending& told = words[end - 1].ending;
    // The last word is left out, as its own ending is judged by itself. With an earlier step in
    // the clause, てほしい alone makes no infinitive: "ask us to" would draw the reason into the
    // request as well.
    const bool hasSteps = // お金をなくしたので貸してほしい
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(first),
                    words.begin() + static_cast<std::ptrdiff_t>(end) - 1,
                    [](const JapaneseWord& word) { return !word.ending.joint.empty(); });
    const bool isOrder = isAim || (told.othersDo && !hasSteps); // 早めてほしいとの要望
    // For 更新したい the table's verb gives way to "say", since the clause then tells what they want
    // themselves: "say that they want to …" rather than "request that …".
    const std::string_view deed = isOrder       ? statement->asks
                                  : told.desire ? std::string_view("say") // 更新したいとの要望
                                                : statement->tells;
    // The frame's verb, ある or 出る, lends its position and tense while the noun's deed supplies the
    // meaning. Its other endings are dropped. A progressive becomes a perfect, so 指摘が出ている tells of
    // something that has been pointed out.
    JapaneseWord tells = reworded(verb, platform::fromUtf8(deed));
    tells.ending = {};
    tells.ending.past = verb.ending.past;
    tells.ending.perfect = verb.ending.progressive;
    text.say(quoted(at, from, {}, false));
    text.say(verbPhrase(tells, tells.ending, Person::Third, ClauseForm::Finite, {}));
    // An order is linked by the "to" that quoted() puts in front, so no link word is said for it.
    if (!isOrder)
        text.say(deed == "ask" ? u"whether" : u"that", verb.number);
    text.say(quoted(first, end, u"they", isOrder));
    at = last + 1;
    return true;
}

// 営業部は、競合が値下げしたため対策が必要だと指摘した: the reason belongs to what is said
bool Grammar::readReport()
{
    if (!arguments.empty())
        return false;
    std::size_t topic = at;
    while (topic < words.size() && (words[topic].part == Part::Noun || words[topic].part == Part::Number ||
                                    words[topic].base == "の"))
        ++topic;
    // A share needs the comma behind が. Without it, が may as well belong to the first verb inside
    // the clause, and the frame is not taken.
    const bool isShare = // 回答者の七割が、値上げされても買うと答えた
        topic > at && topic + 1 < words.size() && words[topic].base == "が" &&
        words[topic + 1].part == Part::Symbol &&
        isOneOf(words[topic - 1].base,
                {"割", "人", "半数", "大半", "過半数", "多く", "%", "パーセント", "全員"});
    if (topic == at || topic >= words.size() ||
        !(isShare || (words[topic].base == "は" && isTeller(words[topic - 1]))))
        return false;
    std::size_t last = words.size();
    while (last > topic && words[last - 1].part != Part::Verb)
        --last;
    // The comma after the topic is optional: with は at 1 and 、 at 2 the clause begins at 3,
    // without the comma at 2.
    const std::size_t first =
        topic + 1 < words.size() && words[topic + 1].part == Part::Symbol ? topic + 2 : topic + 1;
    if (last < first + 4 || words[last - 2].base != "と" ||
        !(words[last - 3].predicate || words[last - 3].part == Part::Adjective))
        return false;
    const JapaneseWord& verb = words[last - 1];
    // 答える counts only behind a share. A single teller with 答える is left to the ordinary reading.
    const bool tells = isOneOf(verb.base, {"述べる", "報告", "指摘", "説明", "発表", "主張", "強調", "回答",
                                           "発言", "話す", "語る", "訴える"}) ||
                       (isShare && verb.base == "答える");
    const bool isTold = tells && verb.ending.joint.empty() && !verb.ending.negative && !verb.ending.passive &&
                        !verb.ending.question;
    // Stops before the clause's last word, so the ending that leads to と is not mistaken for a
    // reason or a step. The test has to be a lambda without captures, since it is passed as a
    // plain function pointer.
    const auto hasInside = [&](bool (*is)(const JapaneseWord&)) {
        return std::any_of(words.begin() + static_cast<std::ptrdiff_t>(first),
                           words.begin() + static_cast<std::ptrdiff_t>(last - 3), is);
    };
    const bool hasReason = hasInside([](const JapaneseWord& word) {
        return isOneOf(word.base, {"ため", "場合", "とき", "時"}) ||
               isOneOf(word.ending.joint, {"ので", "から", "ば", "たら"}) ||
               isOneOf(word.ending.joint, {"ても", "と"});
    });
    // From the first "but" onwards a second は behind a teller is searched for. If there is one,
    // the reporting verb belongs to that second teller, and 組合側 must not be made to say it.
    // Without a "but" the range is empty and the answer is no.
    const auto second = std::find_if( // 組合側は賃上げを求めたが、会社側は難しいと回答した
        words.begin() + static_cast<std::ptrdiff_t>(first),
        words.begin() + static_cast<std::ptrdiff_t>(last - 3), [](const JapaneseWord& word) {
            return isOneOf(word.ending.joint, {"が", "けど", "けれど", "のに"});
        });
    const bool isOtherTeller = std::any_of(
        second, words.begin() + static_cast<std::ptrdiff_t>(last - 3), [](const JapaneseWord& word) {
            // Looks at the word in front through the vector's contiguous storage. There is one in
            // front of every word tested, because the range starts behind the topic.
            return word.base == "は" && word.part == Part::Particle && isTeller(*(&word - 1));
        });
    const bool hasOthers = // 社長は、設備が古く、更新が必要だと述べた: he is not old
        hasInside([](const JapaneseWord& word) { return !word.ending.joint.empty(); }) &&
        hasInside([](const JapaneseWord& word) {
            return word.part == Part::Particle && isOneOf(word.base, {"が", "は"});
        });
    // A plain report with neither a reason nor a clause that has its own が or は is declined here
    // and read in the ordinary way.
    if (!isTold || isOtherTeller || !(hasReason || hasOthers))
        return false;
    JapaneseWord said =
        isOneOf(verb.base, {"話す", "語る", "述べる", "訴える"}) ? reworded(verb, u"say") : verb;
    said.ending = {};
    said.ending.past = verb.ending.past;
    // One person is taken up as "he", a group or an office as "they". With a past verb and a deed
    // to come, 社長 … 見直すと述べた gives "said that he would …".
    const bool isOne = words[topic - 1].person && !words[topic - 1].group;
    text.say(quoted(at, topic, {}, false))
        .say(verbPhrase(said, said.ending, Person::Third, ClauseForm::Finite, {}))
        .say(u"that", verb.number)
        .say(quoted(first, last - 2, isOne ? u"he" : u"they", false,
                    verb.ending.past && isDeedToCome(words[last - 3])));
    at = last;
    return true;
}

// 県警は、男が以前から被害者ともめていたとみて調べている: they think so, and look into it
bool Grammar::readSuspicion()
{
    std::size_t topic = at;
    while (topic < words.size() && (words[topic].part == Part::Noun || words[topic].base == "の"))
        ++topic;
    std::size_t last = words.size();
    while (last > topic && words[last - 1].part != Part::Verb)
        --last;
    // The length is tested before words[topic] is read: the topic may run to the end of the
    // sentence, and the index would then lie outside it.
    if (!arguments.empty() || topic == at || last < topic + 6 || words[topic].base != "は" ||
        !isOneOf(words[last - 1].base, {"調べる", "捜査", "調査", "捜索"}) ||
        !words[last - 1].ending.joint.empty())
        return false;
    // Two back from last stands みて, or the comma behind it, in which case one more step is needed.
    // と must come directly before みて, and the clause before that.
    std::size_t view = last - 2; // みて
    view -= words[view].part == Part::Symbol ? 1 : 0;
    if (!isOneOf(words[view].base, {"みる", "見る", "考える"}) || words[view].ending.joint != "て" ||
        words[view - 1].base != "と" || !(words[view - 2].predicate || words[view - 2].part == Part::Noun))
        return false;
    const std::size_t first = topic + (words[topic + 1].part == Part::Symbol ? 2 : 1);
    // The final verb sets the tense of both halves: "think that …, and are investigating it", or
    // "thought that …, and investigated it".
    text.say(quoted(at, topic, {}, false))
        .say(words[last - 1].ending.past ? u"thought that" : u"think that", words[view].number)
        .say(quoted(first, view - 1, u"they", false))
        .say(u", and")
        .say(words[last - 1].ending.past ? u"investigated it" : u"are investigating it",
             words[last - 1].number);
    at = last;
    return true;
}

// 議長が日程を調整することで合意した: no chairman agreed, but those who met
bool Grammar::readAgreement()
{
    if (!arguments.empty())
        return false;
    std::size_t last = words.size();
    while (last > at && words[last - 1].part != Part::Verb)
        --last;
    if (last < at + 5 || !isOneOf(words[last - 1].base, {"合意", "一致"}) ||
        !words[last - 1].ending.joint.empty() || words[last - 1].ending.negative ||
        !isOneOf(words[last - 2].base, {"で", "に"}) || words[last - 3].base != "こと")
        return false;
    const std::size_t end = last - 3;
    bool isNamed = false;
    // は behind a person, group or name tells who agreed, so an impersonal "it was agreed" would
    // lose them. が is required because the clause needs a subject of its own after "that".
    for (std::size_t i = at + 1; i < end; ++i) {
        const bool isDoer = words[i - 1].person || words[i - 1].group || words[i - 1].name;
        if (words[i].part == Part::Particle && words[i].base == "は" && isDoer)
            return false; // 両社は、協力することで合意した
        isNamed = isNamed || (words[i].part == Part::Particle && words[i].base == "が");
    }
    if (!isNamed || !words[end - 1].predicate)
        return false;
    // The past tense is also passed as isPlan: 調整することで合意した becomes "it was agreed that … would …".
    text.say(words[last - 1].ending.past ? u"it was agreed that" : u"it is agreed that",
             words[last - 1].number)
        .say(quoted(at, end, {}, false, words[last - 1].ending.past));
    at = last;
    return true;
}

// Where the こと stands that the sentence's last verb is told of; 0: it is told of none.
std::size_t Grammar::factBefore(std::size_t verb) const
{
    // The answer can use 0 for none, because verb > at + 3 puts こと at index 2 or later. The verb
    // must also end the sentence: a joined one tells of more than the fact.
    return verb > at + 3 && words[verb].predicate && words[verb].ending.joint.empty() &&
                   isOneOf(words[verb - 1].base, {"が", "は", "も"}) && words[verb - 2].base == "こと" &&
                   (words[verb - 3].predicate || words[verb - 3].part == Part::Adjective)
               ? verb - 2
               : 0;
}

// 実験の結果、温度が高いほど反応が速く進むことが確認された: what stands before the comma is not what was
// found
bool Grammar::readFinding()
{
    std::size_t last = words.size();
    while (last > at && words[last - 1].part != Part::Verb)
        --last;
    // apart holds how many arguments stood before the last comma. If it equals their number,
    // nothing has been read since that comma, and what follows can be the finding itself.
    const bool isApart =
        apart == arguments.size() || // 点検の結果、: its comma is read with it
        (arguments.size() == 1 && (arguments.front().particle == "の結果" || isResult(arguments.front())));
    if (arguments.empty() || !isApart || last == 0)
        return false;
    // If no verb was found, last was still at, and the step back puts it before at. factBefore()
    // then answers 0 and the sentence is declined.
    const JapaneseWord& verb = words[--last];
    const std::size_t fact = factBefore(last);
    const bool isFound =
        fact != 0 && !verb.ending.negative &&
        isOneOf(verb.base, {"確認", "判明", "分かる", "わかる", "明らかになる", "become clear", "示す",
                            "報告", "発見", "実証", "証明", "認める", "推測", "示唆"}) &&
        std::ranges::all_of(arguments, [](const Nominal& part) {
            return isResult(part) ||
                   isOneOf(part.particle, {"の結果", "によると", "により", "によって", "で", "において"});
        });
    if (!isFound)
        return false;
    // The openings are taken out of arguments while they are said, so they cannot be said again by
    // a later reader. Each gets its own preposition and comma, and 試験結果 becomes "according to the
    // … ,".
    for (const Nominal& opening : std::exchange(arguments, {}))
        text.say(opening.particle == "の結果" ? Text(u"as a result of")
                 : isResult(opening)          ? Text(u"according to")
                                              : prepositionFor(opening, "", false),
                 opening.particleWord)
            .say(isResult(opening) ? English(u"the").say(opening.before).say(opening.core) : whole(opening))
            .say(u",");
    // It counted arguments that have just been said; a left-over number would make later ones look
    // as if they stood before a comma.
    apart = 0;
    JapaneseWord finds = verb;
    // These verbs say that something became known, which has no good passive, so they turn into
    // "it was found that". The others go into the passive with their own meaning.
    const bool isKnown = isOneOf(verb.base, {"判明", "分かる", "わかる", "明らかになる", "become clear"});
    if (isKnown)
        finds = reworded(verb, u"find");
    finds.ending = {};
    finds.ending.past = verb.ending.past;
    finds.ending.passive = true;
    text.say(u"it")
        .say(verbPhrase(finds, finds.ending, Person::Third, ClauseForm::Finite, {}))
        .say(u"that", verb.number)
        .say(quoted(at, fact, {}, false));
    at = last + 1;
    return true;
}

// 地球が暖まり、氷が溶けていると考えられている: "it is thought that" goes around all of it
bool Grammar::readGeneralView()
{
    // The verbs whose passive can go around a whole sentence. A verb that is not listed makes
    // readGeneralView() decline.
    static constexpr std::pair<std::string_view, std::u16string_view> views[] = {
        {"考える", u"think"},   {"思う", u"think"},   {"見る", u"think"},     {"みる", u"think"},
        {"言う", u"say"},       {"いう", u"say"},     {"する", u"say"},       {"伝える", u"say"},
        {"言い伝える", u"say"}, {"予想", u"expect"},  {"予測", u"expect"},    {"見込む", u"expect"},
        {"推定", u"estimate"},  {"推測", u"suppose"}, {"信じる", u"believe"}, {"期待", u"hope"},
        {"指摘", u"point out"}};
    std::size_t last = words.size();
    while (last > at && words[last - 1].part != Part::Verb)
        --last;
    if (!arguments.empty() || last < at + 5 || words[last - 2].part != Part::Particle ||
        words[last - 2].base != "と" ||
        !(words[last - 3].predicate || words[last - 3].part == Part::Adjective))
        return false;
    const JapaneseWord& verb = words[last - 1];
    const Ending& ending = verb.ending;
    const auto view = std::ranges::find(views, verb.base, [](const auto& row) { return row.first; });
    const bool isHearsay = verb.surface == u"いう" && !ending.passive; // 閉鎖する方針だという
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at),
               end = words.begin() + static_cast<std::ptrdiff_t>(last) - 3;
    // With a single clause the ordinary reading is kept; the frame is for several clauses that
    // would otherwise be split from the view. いう is let through without that condition.
    const bool hasClauses =
        verb.base == "いう" || // 眠りの質を下げるといわれている
        std::any_of(first, end, [](const JapaneseWord& word) { return !word.ending.joint.empty(); });
    // adjacent_find serves to look at pairs: a person directly followed by に, から or は. Then
    // somebody was told something, and "it was said that" would lose him.
    const bool isToldSomebody = // 医者に、手術が必要だと言われた
        ending.past && std::adjacent_find(first, end, [](const JapaneseWord& who, const JapaneseWord& to) {
                           return who.person && isOneOf(to.base, {"に", "から", "は"});
                       }) != end;
    const bool isOfLastAlone = // 原因は調査中だが、不具合とみられる
        std::any_of(first, end, [](const JapaneseWord& word) {
            return isOneOf(word.ending.joint, {"が", "けど", "けれど", "けれども", "のに", "し"});
        });
    const auto step = std::find_if(first, end, [](const JapaneseWord& word) {
        return isOneOf(word.ending.joint, {"たら", "と"});
    });
    const bool hasAsked = // 電話したら、予約が必要だと言われた
        ending.past && !ending.progressive && verb.base == "言う" && step != end &&
        !isPartOfWhatIsSaid(words, static_cast<std::size_t>(step - words.begin()) + 1, *step);
    // What remains must be a listed verb, passive or plain いう, ending the sentence without denial
    // or question. The text is touched only after this.
    if (hasAsked || isOfLastAlone || view == std::end(views) || !(ending.passive || isHearsay) ||
        !ending.joint.empty() || ending.negative || ending.question || !hasClauses || isToldSomebody)
        return false;
    JapaneseWord seen = reworded(verb, Text(view->second));
    seen.ending = {};
    seen.ending.past = ending.past && !ending.progressive;
    seen.ending.passive = true;
    text.say(u"it")
        .say(verbPhrase(seen, seen.ending, Person::Third, ClauseForm::Finite, {}))
        .say(u"that", verb.number)
        .say(quoted(at, last - 2, {}, false));
    at = last;
    return true;
}

// 作業員が薬品を扱ったことが、事故の原因である; 事故の原因は、作業員が…したことである
bool Grammar::readNamedFact()
{
    static constexpr std::string_view names[] = {
        "原因", "理由", "要因", "一因", "問題", "課題", "特徴", "特長", "自慢", "背景", "目標", "目的",
        "強み", "魅力", "欠点", "弱点", "利点", "長所", "短所", "悩み", "条件", "難点", "目印"};
    const auto isName = [](const JapaneseWord& noun) {
        return std::ranges::find(names, noun.base) != std::end(names);
    };
    std::size_t last = words.size();
    while (last > at && !words[last - 1].predicate)
        --last;
    const bool isOpened = // 調査の結果、原因は…ことだと分かった
        arguments.size() == 1 && arguments.front().particle == "の結果";
    if (!(arguments.empty() || isOpened) || last < at + 5)
        return false;
    // Keeps the real end while last steps back over と and the verb. With 原因, は, 作業員, が, 忘れた, こと, と
    // and 判明した at 0 to 7, behind is 8, last ends on こと at 5, and words 2 to 4 are quoted.
    std::size_t behind = last; // 原因は、…ことであると判明した
    const bool isFound = words[last - 1].part == Part::Verb && words[last - 2].base == "と" &&
                         words[last - 3].predicate && !words[last - 1].ending.negative &&
                         isOneOf(words[last - 1].base, {"判明", "分かる", "わかる", "考える", "推定", "みる",
                                                        "見る", "明らかになる", "思う"});
    last -= isFound ? 2 : 0;
    const JapaneseWord& end = words[--last];
    if (!end.ending.joint.empty() || end.ending.negative || end.ending.question || end.part != Part::Noun)
        return false;
    std::size_t first = at, fact = last, name = at, nameEnd = last + 1;
    if (end.base == "こと") { // 原因は、…ことである
        while (name < last && (words[name].part == Part::Noun || words[name].base == "の"))
            ++name;
        if (name == at || words[name].base != "は" || !isName(words[name - 1]))
            return false;
        // name has walked to は, which is where the name ends; the exchange keeps that index and
        // sets name back to its start.
        nameEnd = std::exchange(name, at);
        first = nameEnd + 1;
    } else { // …ことが、…の原因である
        if (!isName(end))
            return false;
        name = last;
        // Walks back from the last noun. With 作業員, が, 薬品, を, 扱った, こと, が, 、, 事故, の and 原因 at 0 to
        // 10, name stops at 8; fact passes 、 and が and lands on こと at 5.
        while (name > at && (words[name - 1].part == Part::Noun || words[name - 1].base == "の"))
            --name;
        fact = name;
        while (fact > at && isOneOf(words[fact - 1].base, {"が", "、"}))
            --fact;
        if (fact == name || fact < at + 3 || words[--fact].base != "こと")
            return false;
    }
    while (first < fact && words[first].part == Part::Symbol)
        ++first;
    // "that" needs a subject behind it, so a fact without が is left to the ordinary reading.
    const bool hasDoer = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(first),
                                     words.begin() + static_cast<std::ptrdiff_t>(fact),
                                     [](const JapaneseWord& word) { return word.base == "が"; });
    if (!hasDoer || fact <= first || !words[fact - 1].predicate)
        return false;
    std::vector<JapaneseWord> named(words.begin() + static_cast<std::ptrdiff_t>(name),
                                    words.begin() + static_cast<std::ptrdiff_t>(nameEnd));
    // In …の原因である the name is the predicate of the sentence. Stripped of that it reads as the noun
    // phrase "the cause of …", to which "is that" is added below.
    named.back().predicate = false;
    named.back().ending = {};
    English what;
    what.pieces = Grammar(std::move(named), kind, style).sentence();
    if (isOpened)
        text.say(u"as a result of", arguments.front().particleWord).say(whole(arguments.front())).say(u",");
    arguments.clear();
    apart = 0;
    if (isFound) {
        const JapaneseWord& found = words[behind - 1];
        const bool isGuess = !isOneOf(found.base, {"判明", "分かる", "わかる", "明らかになる"});
        text.say(isGuess ? u"it is thought that" : u"it was found that", found.number);
    }
    text.say(what)
        .say(end.ending.past || (isFound && words[behind - 1].ending.past) ? u"was that" : u"is that",
             end.number)
        .say(quoted(first, fact, {}, false));
    // Where a verb such as 判明した follows, behind lies beyond it and its と. Otherwise both values
    // are the same.
    at = std::max(behind, last + 1);
    return true;
}

// Whether the sentence frames another one. What links it to the sentence before has been said.
bool Grammar::readFrame()
{
    // arguments is missing here on purpose of the readers: readFinding() and readNamedFact() take
    // an opening phrase such as 調査の結果 from it, and the others test that it is empty.
    const bool isBegun = !text.empty() || !adverbs.empty() || !modifier.empty() || !details.empty() ||
                         words[at].part == Part::Symbol || words[at].part == Part::Particle;
    // The first reader that fits wins. The seven in this chain that are defined above change
    // nothing when they return false, so the next one starts from the same state; a new reader has
    // to keep to that.
    return !isBegun && (readStatement() || readSuspicion() || readReport() || readAgreement() ||
                        readFinding() || readGeneralView() || readNamedFact() || readTable());
}

} // namespace translation::je
