// Words that several of MeCab's pieces make up: phrases, pairs, and adverbs that say one thing in English.
#include "outside/translation_server/je_word_reader.h"

#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_phrases.h"
#include "outside/translation_server/je_relations.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>

namespace translation::je {

// 予告なく, 必要に応じて, 税を除く価格
bool WordReader::readRelation()
{
    // A relation such as に基づいて attaches to something nominal, so the word already read must be a
    // noun, a number or a Fixed word. A closing bracket counts too and is told by its base,
    // because a quoted name ends in one: 「使用条件」に基づいて.
    const bool isBehindNoun =
        !words.empty() &&
        (isOneOf(words.back().base, {"」", "］", "』", "]", "）", ")"}) || words.back().part == Part::Noun ||
         words.back().part == Part::Number || words.back().part == Part::Fixed);
    if (!isBehindNoun || !mayBeginRelation(list[at].surface[0]))
        return false;
    // なく is taken here when it is the adjective ない written directly against the noun, as in 予告なく:
    // the end of the noun's place must equal the start of this morpheme. Before なる it means that
    // something runs out, so that case is left to the other readers.
    if (isSurface("なく") && list[at].is("形容詞") && words.back().place.end() == list[at].place.start &&
        !isBase("なる", 1)) {
        add(Part::Particle, 1, "なく");
        return true;
    }
    // In 6か月ごとに the words so far end in 6 and か月, so the number is the second from the end. Such
    // an interval is no relation to the noun, and the method gives up before it could match one.
    if (words.size() > 1 && words[words.size() - 2].part == Part::Number && lengthOf({u"ごと", u"毎"}))
        return false; // 6か月ごとに
    // 高さが二メートルを超える棚: が needs the verb
    std::size_t before = words.size();
    // Walks back over the nouns and numbers that make up the compound before the relation. For
    // 高さが二メートル it passes メートル and 二 and stops with `before` just behind が, so the next test sees
    // the particle that governs the whole compound.
    while (before > 0 && (words[before - 1].part == Part::Noun || words[before - 1].part == Part::Number))
        --before;
    // A が before the compound usually has its verb in what would be read as the relation, as 超える
    // in 高さが二メートルを超える棚. The listed forms are exempt because there the が belongs to a later verb:
    // in 乙が契約に基づく義務を, 乙 doesn't do the 基づく.
    const bool hasSubject = before > 0 && words[before - 1].part == Part::Particle &&
                            words[before - 1].base == "が" &&
                            !lengthOf({u"に基づく", u"に関する", u"における", u"による", u"に対する",
                                       u"に基づいた"}); // 乙が契約に基づく義務を
    constexpr std::size_t MostMorphemes = 9;
    std::string text;
    std::size_t length = 0;
    const Relation* longest = nullptr;
    // Joins one to nine morphemes and looks up each joined text. The loop doesn't stop at a match
    // or at a miss, so a longer relation replaces a shorter one, and a prefix that is no relation
    // by itself doesn't hide the longer one behind it.
    for (std::size_t count = 1; count <= MostMorphemes && peek(count - 1); ++count) {
        text += platform::toUtf8(peek(count - 1)->surface);
        // These texts look like relations but are the sentence's own verb here. を元に戻す puts
        // something back; 窓に当たって hits a window, told by a plain noun without action before it and
        // a separate verb after に; 面を後ろに向けて turns a thing, told by the を two words back.
        const bool isVerbs = (text == "を元に" && (isBase("戻す", count) || isBase("戻る", count))) ||
                             (isOneOf(text, {"に当たって", "に当たり"}) && !words.back().action &&
                              words.back().part == Part::Noun && peek(1) && peek(1)->is("動詞")) || // 窓に
                             (text == "に向けて" && words.size() > 1 && words[words.size() - 2].base == "を");
        const Relation* relation = isVerbs ? nullptr : relationOf(text); // 面を後ろに向けて
        // With a subject before it, に違反し is what that subject does, so 甲が契約に違反し keeps its verb. の件
        // behind a time word is an occasion and not a subject matter, so 今回の件について isn't matched as
        // one relation.
        const bool isBreach = relation && text.starts_with("に違反し") && hasSubject; // 甲が契約に違反し、
        const bool isOfTime = text.starts_with("の件") && words.back().time; // 今回の件について
        // A relation that describes a noun needs a noun to describe, so something must begin right
        // behind it and no が may claim its verb. One that doesn't describe a noun must not go on
        // as a verb: に加えて passes, に加えます doesn't. なしで is exempt from that check.
        if (relation && !isBreach && !isOfTime &&
            (relation->describesNoun
                 ? (beginsThing(count) || (text.ends_with("届かない") && !isSurface("、", count))) &&
                       !hasSubject
                 : text == "なしで" || !isVerbStill(count))) {
            longest = relation;
            length = count;
        }
    }
    if (!longest)
        return false;
    // The word takes the Japanese of the table's entry and not the text that was read, so
    // different spellings can share one base. describesNoun goes along with it, since later steps
    // can't tell from the base alone whether a noun must follow.
    add(Part::Particle, length, std::string(longest->japanese)).describesNoun = longest->describesNoun;
    return true;
}

// Whether a noun with a meaning of its own follows.
bool WordReader::beginsThing(std::size_t ahead) const
{
    const Morpheme* next = peek(ahead);
    // These nouns turn the clause before them into a time, a condition or a reason. In オイルを使用した場合
    // the verb stays a verb of its clause, so 場合 must not count as the thing that a relation
    // describes.
    if (next && isOneOf(platform::toUtf8(next->surface),
                        {"場合", "とき", "時", "際", "後", "前", "あと", "のち", "直後", "直前", "ため",
                         "結果", "まま", "途中", "うち"})) // オイルを使用した場合
        return false;
    // The described thing may start with a prefix, an adnominal word or an adjective and need not
    // be the noun itself. Dependent nouns (非自立) and suffixes (接尾) don't count, as they have no
    // meaning of their own. At the end of the list the answer is false.
    return next && (next->is("接頭詞") || next->is("連体詞") || next->is("形容詞") ||
                    (next->is("名詞") && next->detail != "非自立" && next->detail != "接尾"));
}

// を使っている and に加えます: the relation's verb is the sentence's.
bool WordReader::isVerbStill(std::size_t ahead) const
{
    const Morpheme* next = peek(ahead);
    // Auxiliaries, conjunctive particles and dependent verbs show that the verb goes on: を使っている
    // has いる behind て. は counts only before なる or いける, as in てはならない and てはいけない; otherwise it just
    // marks the relation as a topic.
    return next && (next->is("助動詞") || next->detail == "接続助詞" ||
                    (next->is("動詞") && next->detail != "自立") || next->surface == u"から" ||
                    next->surface == u"が" || next->surface == u"も" ||
                    (next->surface == u"は" && (isBase("なる", ahead + 1) || isBase("いける", ahead + 1))));
}

// 問題は価格だけではない
bool WordReader::readDeniedLimit()
{
    // Positions count from だけ: in だけではありません で is 1, は is 2 and あり is 3. ある carries no denial
    // itself, so `exists` moves the search for the denial one further, while in だけではない it starts
    // right at 3.
    const std::size_t exists = isBase("ある", 3) ? 1 : 0; // ではありません
    const std::size_t denial = isSurface("で", 1) && isSurface("は", 2) ? denialLength(3 + exists) : 0;
    if (!denial)
        return false;
    add(Part::Particle, 1, platform::toUtf8(list[at].surface));
    // The limit itself has been consumed by the line before, so the count here is で and は, then あり
    // if there is one, then the denial. For だけではない with a denial of one morpheme that makes 2 + 0
    // + 1 = 3.
    JapaneseWord& word = addTranslated(Part::Verb, 2 + exists + denial, "です", "be");
    // The denial is already behind the reading position when readEnding runs, so that can't find
    // it any more. negative has to be set by hand before it, or the sentence would come out as an
    // assertion.
    word.predicate = word.ending.negative = true;
    readEnding(word);
    return true;
}

// 9時から5時までです, 千円（税別）です
bool WordReader::readSpan()
{
    // のとおり becomes a particle only directly behind a noun and before the copula, which then gets a
    // "be" of its own: 料金表のとおりです is "is as in the price list". Without the copula the method goes
    // on to the tests below.
    const std::size_t way = lengthOf({u"のとおり", u"の通り"}); // 料金表のとおりです
    if (way && !words.empty() && words.back().part == Part::Noun &&
        (isBase("だ", way) || isBase("です", way))) {
        add(Part::Particle, way, "のとおり");
        addPredicate(Part::Verb, 1, "です", "be");
        return true;
    }
    const bool isSpan = isSurface("まで") || isSurface("だけ") || isSurface("のみ"); // 部品は二つだけです
    // The copula stands at 1 behind まで, だけ or のみ, and at 0 behind a closing bracket, where nothing
    // but the copula itself is read here.
    const std::size_t verb = isSpan ? 1 : 0;
    // The denied form has to be tried first. だけではない has で right behind だけ, and the next test turns
    // that away as だけで or だけでなく.
    if (isSpan && readDeniedLimit())
        return true;
    if (isSpan && !isSurface("まで") && isSurface("で", 1)) // だけでなく, だけで
        return false;
    const bool isBehindSign =
        !words.empty() && isOneOf(words.back().base, {"」", "］", "』", "]", "）", ")"});
    // Besides the right base the morpheme must be tagged as an auxiliary, so that a で that is a
    // particle isn't read as "be". If neither a limit nor a bracket stands before it, nothing has
    // been consumed and another reader can try.
    if (!(isSpan || isBehindSign) || !peek(verb) || !peek(verb)->is("助動詞") ||
        !(isBase("だ", verb) || isBase("です", verb)))
        return false;
    // This is found out before the limit is added, because `verb` counts from the present position
    // and adding moves that on. なら is a form of だ, so 水だけなら gets the joint ば and reads as "if".
    const bool isCondition = isSurface("なら", verb); // 水だけなら
    if (isSpan)
        add(Part::Particle, 1, platform::toUtf8(list[at].surface));
    JapaneseWord& state = addPredicate(Part::Verb, 1, "です", "be");
    if (isCondition)
        state.ending.joint = "ば";
    return true;
}

// 送料は乙の負担とする: it is borne by 乙.
bool WordReader::readBurden()
{
    const bool isBehindNoun = !words.empty() && words.back().part == Part::Noun;
    const std::size_t burden = isBehindNoun ? lengthOf({u"の負担"}) : 0;
    // `end` is where する or だ must stand. In 乙の負担とする の and 負担 are two morphemes and と is one, so
    // `end` is 3. In 乙の負担だ there is no と, and `end` stays 2.
    const std::size_t end = burden + (isSurface("と", burden) || isSurface("に", burden) ? 1 : 0);
    const bool isStated = burden && peek(end) && (isBase("する", end) || isBase("だ", end));
    // する may follow と or に or stand alone, but だ must follow 負担 directly. The test on `end >
    // burden` turns down a と or に before だ.
    if (!isStated || (isBase("だ", end) && end > burden))
        return false;
    // の becomes によって, which makes 乙 the one who bears the cost. The verb then covers `end`
    // morphemes: 負担, と and する in 負担とする, or 負担 and だ in 負担だ, since the の is already gone.
    add(Part::Particle, 1, "によって");
    JapaneseWord& word = addTranslated(Part::Verb, end, "負担", "bear");
    // The cost is the subject, so "bear" has to be passive, and a clause that assigns a burden is
    // an obligation: 送料は乙の負担とする is "shall be borne by".
    word.ending.passive = word.ending.shall = word.predicate = true;
    // Looks at the last morpheme consumed. で is the joining form of だ, and し joins when isJoined
    // agrees, so the clause continues with て. Only in the other case is there an ending left to
    // read.
    if (list[at - 1].surface == u"で" || (list[at - 1].surface == u"し" && isJoined()))
        word.ending.joint = "て";
    else
        readEnding(word);
    return true;
}

// 法令の定めるところによる: it is governed by them.
bool WordReader::readGoverning()
{
    const std::size_t rule = lengthOf({u"の定めるところによ", u"の定めるところに", u"に定めるところに",
                                       u"の定めに", u"の規定に", u"の例に"});
    // よる must be followed by a symbol, ます or もの, which shows that it closes the statement. Forms
    // such as により have a different sequel and stay relations for other readers.
    if (!rule || words.empty() || words.back().part != Part::Noun || !isBase("よる", rule) ||
        !(peek(rule + 1) &&
          (peek(rule + 1)->is("記号") || isBase("ます", rule + 1) || isSurface("もの", rule + 1))))
        return false;
    JapaneseWord& word = addTranslated(Part::Verb, rule + 1, "準拠", "be governed by");
    word.predicate = true;
    // The verb has just been appended, so the second word from the end is the noun that names the
    // rules. Its ending is reset so that nothing read with it colours the new verb.
    words[words.size() - 2].ending = {};
    readEnding(word);
    return true;
}

// 不具合は、部品の不良によるものと考えられる
bool WordReader::readSourceOfThing()
{
    // The entries stop before the passive られる or れる, which the loop checks by base, so that tense
    // and politeness are left to the ending. によるもの can also stand before a plain copula: 不良によるものです
    // is "be due to" without any "thought".
    static constexpr std::pair<std::u16string_view, std::string_view> sources[] = {
        {u"によるものと考え", "be thought to be due to"},
        {u"によるものと思わ", "seem to be due to"},
        {u"によるものと見", "be believed to be due to"},
        {u"によるものとみ", "be believed to be due to"},
        {u"によるもの", "be due to"},
        {u"とみ", "be believed to be"},
        {u"と見", "be believed to be"},
        {u"と考え", "be thought to be"},
        {u"と推定さ", "be estimated to be"},
        {u"と推測さ", "be believed to be"},
        {u"と予想さ", "be expected to be"},
        {u"のためと考え", "be thought to be due to"}};
    // A noun that is already a predicate closes a whole clause. In 不足だったと考えられる what is thought is
    // that clause, and "be thought to be" would wrongly join to the noun.
    if (words.empty() || words.back().part != Part::Noun || words.back().predicate) // 不足だったと考えられる
        return false;
    for (const auto& [japanese, english] : sources) {
        const std::size_t length = lengthOf({japanese});
        const bool isSaid = isBase("られる", length) || isBase("れる", length); // 考えられる
        // `length` is 0 when the entry doesn't match, and is tested here because isSaid has then
        // looked at the current morpheme instead of the one behind the phrase.
        const bool isStated =
            length && peek(length) && (isSaid || (japanese.ends_with(u"もの") && peek(length)->is("助動詞")));
        if (!isStated)
            continue;
        // No morpheme is consumed for this に. The phrase that holds によ is swallowed whole by the
        // verb below, yet "due to" still needs a link to the noun of the cause, so one is put in.
        // The entries that end in "be" equate two things and need none.
        if (english.ends_with(" to"))
            add(Part::Particle, 0, "に");
        // られる or れる is counted in, because "be thought" already says the passive. The copula is
        // cleared for the same reason: the English brings its own "be", and a second one would
        // double it.
        JapaneseWord& word = addPredicate(Part::Verb, length + (isSaid ? 1 : 0), "be due to", english);
        word.ending.copula = false;
        return true;
    }
    return false;
}

// 電話番号は従来どおりです, 保証の対象になりません
bool WordReader::readStanding()
{
    struct Standing
    {
        std::u16string_view japanese, verb;
        std::string_view english;
    };
    // The second column is the base of the morpheme that must follow, so 対象になる, 対象になりません and
    // 対象になった all match one row. The English says the whole phrase with its verb, and the ending
    // adds tense and denial.
    static constexpr Standing known[] = {{u"従来どおり", u"です", "remain the same"},
                                         {u"従来通り", u"です", "remain the same"},
                                         {u"これまでどおり", u"です", "remain the same"},
                                         {u"これまで通り", u"です", "remain the same"},
                                         {u"今までどおり", u"です", "remain the same"},
                                         {u"保証の対象に", u"なる", "be covered by the warranty"},
                                         {u"保証の対象と", u"なる", "be covered by the warranty"},
                                         {u"保証対象に", u"なる", "be covered by the warranty"},
                                         {u"割引の対象に", u"なる", "be eligible for the discount"},
                                         {u"対象外と", u"なる", "be excluded"},
                                         {u"対象外", u"です", "be excluded"}};
    for (const auto& [japanese, verb, english] : known) {
        // Compares the first character before the whole phrase, which spares most rows the longer
        // comparison. A `length` of 0 stands for both kinds of mismatch.
        const std::size_t length = list[at].surface[0] == japanese[0] ? lengthOf({japanese}) : 0;
        if (!length || !peek(length) || peek(length)->base != verb)
            continue;
        JapaneseWord& word = addPredicate(Part::Verb, length + 1, std::string(english), english);
        // Each English phrase here is complete with its verb, be it "remain" or "be", so the
        // copula です must not add another one.
        word.ending.copula = false;
        return true;
    }
    return false;
}

// 入荷は5月中旬の予定です
bool WordReader::readSchedule()
{
    const std::size_t plan = lengthOf({u"の予定"});
    // 予定 is a schedule only if what comes before it is a time and an auxiliary follows. 旅行の予定 is
    // somebody's plan, and 5月中旬の予定の, without an auxiliary, goes on to describe a noun.
    const bool isOfTime = plan && !words.empty() && words.back().time && words.back().part == Part::Noun &&
                          peek(plan) && peek(plan)->is("助動詞");
    if (!isOfTime)
        return false;
    // の becomes に so that the time is "in mid-May" and not an owner. The particle uses up one of
    // the morphemes in `plan`, which is why the predicate takes `plan - 1`; the auxiliary behind
    // it isn't counted.
    add(Part::Particle, 1, "に");
    JapaneseWord& word = addPredicate(Part::Verb, plan - 1, "予定される", "be scheduled");
    word.ending.copula = false;
    return true;
}

// 災害の場合は、この限りでない: "this does not apply"
bool WordReader::readExemption()
{
    Text said;
    std::size_t length = 0;
    // Collects the text from この up to the next symbol. The position doesn't move in the loop, so
    // the test for この has the same result in each round and merely keeps the loop from starting
    // elsewhere.
    while (isSurface("この") && peek(length) && !peek(length)->is("記号"))
        said += peek(length++)->surface;
    // Searching for ない or ません in the collected text accepts both この限りでない and この限りではありません. More
    // than two morphemes are required because two are taken off below for the subject and its
    // particle.
    const bool isDenied = length > 2 && said.starts_with(u"この限りで") &&
                          (said.find(u"ない") != Text::npos || said.find(u"ません") != Text::npos);
    if (!isDenied)
        return false;
    // Steps back over the comma, so that in 公知の情報は、 the particle は is found behind 情報. If there
    // are just symbols, `topic` ends at 0 and the test below fails without reading before the
    // start.
    std::size_t topic = words.size();
    while (topic > 0 && words[topic - 1].part == Part::Symbol)
        --topic;
    // Only a thing can be what "this" applies to. A time or 場合 stays a topic: 災害の場合は is "in the
    // case of a disaster", while 公知の情報は becomes "to public information" when its は turns into に.
    const bool isOfThing = topic > 1 && words[topic - 1].base == "は" &&
                           words[topic - 2].part == Part::Noun && !words[topic - 2].time &&
                           !isOneOf(words[topic - 2].base, {"場合", "とき", "時", "際"});
    if (isOfThing) // 公知の情報は、この限りでない
        words[topic - 1].base = "に";
    // The morphemes are shared out over three words: この gives "this", 限り gives the は behind it,
    // and the rest gives the denied verb. In この限りでない, read as four morphemes, that is 1 + 1 + 2.
    JapaneseWord& subject = addTranslated(Part::Noun, 1, "これ", "this");
    subject.pronoun = true;
    add(Part::Particle, 1, "は");
    JapaneseWord& word = addTranslated(Part::Verb, length - 2, "当てはまる", "apply");
    word.predicate = true;
    word.ending.negative = true;
    return true;
}

// 燃えやすい物, お買い上げの販売店: what English has a name for
bool WordReader::readThingPhrase()
{
    // These phrases would go wrong word by word: 燃えやすい物 is "flammable objects" and not "things
    // that burn easily". Each one becomes a single noun, so particles behind it attach as they
    // would to a plain noun.
    static constexpr std::pair<std::u16string_view, std::string_view> things[] = {
        {u"吸い込む力", "suction power"},
        {u"どちらか一方", "either one"},
        {u"いずれか一方", "either one"},
        {u"昔の人", "people in the past"},
        {u"燃えやすいもの", "flammable objects"},
        {u"燃えやすい物", "flammable objects"},
        {u"割れやすいもの", "fragile objects"},
        {u"割れやすい物", "fragile objects"},
        {u"壊れやすいもの", "fragile objects"},
        {u"壊れやすい物", "fragile objects"},
        {u"お買い上げの販売店", "dealer where you bought the product"},
        {u"お買い上げの店", "store where you bought the product"},
        {u"お買い上げのお店", "store where you bought the product"},
        {u"お買い求めの販売店", "dealer where you bought the product"},
        {u"お求めの販売店", "dealer where you bought the product"},
        {u"決まった時間", "set time"},
        {u"決まった時刻", "set time"},
        {u"次のこと", "the following"},
        {u"以下のこと", "the following"},
        {u"次の点", "the following"},
        {u"以下の点", "the following"}};
    for (const auto& [japanese, english] : things)
        if (const std::size_t length = list[at].surface[0] == japanese[0] ? lengthOf({japanese}) : 0) {
            JapaneseWord& word = addTranslated(Part::Noun, length, platform::toUtf8(Text(japanese)), english);
            readEnding(word);
            return true;
        }
    static constexpr std::pair<std::u16string_view, std::string_view> owners[] = {{u"私の", "mine"},
                                                                                  {u"あなたの", "yours"},
                                                                                  {u"彼の", "his"},
                                                                                  {u"彼女の", "hers"},
                                                                                  {u"私たちの", "ours"}};
    // Owners count only before the copula: 私のです is "is mine", but 私の本 keeps 私 and の apart. で is
    // turned away although its base is だ, because ので gives a reason.
    for (const auto& [japanese, english] : owners)
        if (const std::size_t length = list[at].surface[0] == japanese[0] ? lengthOf({japanese}) : 0;
            length && (isBase("だ", length) || isBase("です", length)) && !isSurface("で", length)) {
            JapaneseWord& word = addTranslated(Part::Adjective, length, std::string(english), english);
            readEnding(word); // この本は私のです
            return true;
        }
    // Behind a noun どうし is a suffix that makes the things relate to each other. Elsewhere, or at
    // the start, it isn't touched.
    const bool isEachOther = (isSurface("どうし") || isSurface("同士")) && !words.empty() &&
                             words.back().part == Part::Noun; // 機器どうしの距離
    if (isEachOther)
        add(Part::Noun, 1, "どうし").suffix = true;
    return isEachOther;
}

// 医師の診察を受ける, 悪い影響を与える: what English has a verb for
bool WordReader::readDeedPhrase()
{
    // `first` is the text up to the verb, `verbs` holds the bases that may follow it, and `way` is
    // what English puts behind the object. Splitting "cut" from "into cubes" lets the object stand
    // between them: "cut the potatoes into cubes".
    struct Deed
    {
        std::u16string_view first;
        std::initializer_list<std::string_view> verbs;
        std::string_view english, way;
    };
    // The same `first` may stand in several rows with different verbs: 二つに切る is "cut into two",
    // 二つに分ける "divide into two" and 二つに折る "fold in half". The search therefore goes on when the
    // text fits but the verb doesn't.
    static const Deed deeds[] = {{u"静かに", {"する"}, "be quiet", ""},
                                 {u"足元に気を", {"つける", "付ける"}, "watch your step", ""},
                                 {u"足元に", {"注意"}, "watch your step", ""},
                                 {u"医師の診察を", {"受ける"}, "see a doctor", ""},
                                 {u"医師の診断を", {"受ける"}, "see a doctor", ""},
                                 {u"医師の治療を", {"受ける"}, "get medical treatment", ""},
                                 {u"医師の手当てを", {"受ける"}, "get medical treatment", ""},
                                 {u"悪い影響を", {"与える", "及ぼす"}, "affect", "adversely"},
                                 {u"悪影響を", {"与える", "及ぼす"}, "affect", "adversely"},
                                 {u"大きな影響を", {"与える", "及ぼす"}, "affect", "greatly"},
                                 {u"上下を", {"入れ替える", "逆"}, "turn upside down", ""},
                                 {u"死に", {"至る"}, "result in death", ""},
                                 {u"文字に", {"起こす"}, "transcribe", ""},
                                 {u"こもって", {"聞こえる"}, "sound muffled", ""},
                                 {u"多めに", {"する"}, "increase", ""},
                                 {u"少なめに", {"する"}, "decrease", ""},
                                 {u"水に", {"ぬらす", "濡らす"}, "get wet", ""},
                                 {u"拡大して", {"表示"}, "enlarge", ""},
                                 {u"二つに", {"切る", "割る"}, "cut", "into two"},
                                 {u"二つに", {"分ける"}, "divide", "into two"},
                                 {u"三つに", {"切る", "割る"}, "cut", "into three"},
                                 {u"三つに", {"分ける"}, "divide", "into three"},
                                 {u"四つに", {"切る", "割る"}, "cut", "into four"},
                                 {u"四つに", {"分ける"}, "divide", "into four"},
                                 {u"六つに", {"切る", "割る"}, "cut", "into six"},
                                 {u"六つに", {"分ける"}, "divide", "into six"},
                                 {u"八つに", {"切る", "割る"}, "cut", "into eight"},
                                 {u"八つに", {"分ける"}, "divide", "into eight"},
                                 {u"賠償を", {"命じる", "命ずる"}, "order", "to pay damages"},
                                 {u"支払いを", {"命じる", "命ずる"}, "order", "to make the payment"},
                                 {u"器に", {"盛る"}, "serve", ""},
                                 {u"皿に", {"盛る", "盛り付ける"}, "serve", "on a plate"},
                                 {u"みじん切りに", {"する"}, "chop", "finely"},
                                 {u"粗みじんに", {"する"}, "chop", "coarsely"},
                                 {u"ざく切りに", {"する"}, "chop", "roughly"},
                                 {u"千切りに", {"する"}, "cut", "into thin strips"},
                                 {u"せん切りに", {"する"}, "cut", "into thin strips"},
                                 {u"細切りに", {"する"}, "cut", "into thin strips"},
                                 {u"輪切りに", {"する"}, "cut", "into round slices"},
                                 {u"薄切りに", {"する"}, "slice", "thinly"},
                                 {u"角切りに", {"する"}, "cut", "into cubes"},
                                 {u"乱切りに", {"する"}, "cut", "into chunks"},
                                 {u"小口切りに", {"する"}, "slice", "thinly"},
                                 {u"斜め切りに", {"する"}, "cut", "diagonally"},
                                 {u"いちょう切りに", {"する"}, "cut", "into quarter slices"},
                                 {u"半月切りに", {"する"}, "cut", "into half-moon slices"},
                                 {u"くし形に", {"切る"}, "cut", "into wedges"},
                                 {u"くし形切りに", {"する"}, "cut", "into wedges"},
                                 {u"ささがきに", {"する"}, "cut", "into thin shavings"},
                                 {u"一口大に", {"切る"}, "cut", "into bite-size pieces"},
                                 {u"半分に", {"切る"}, "cut", "in half"},
                                 {u"半分に", {"折る"}, "fold", "in half"},
                                 {u"二つに", {"折る"}, "fold", "in half"},
                                 {u"右手に", {"進む"}, "go", "to the right"},
                                 {u"左手に", {"進む"}, "go", "to the left"},
                                 {u"右に", {"曲がる"}, "turn", "right"},
                                 {u"左に", {"曲がる"}, "turn", "left"},
                                 {u"縮小して", {"表示"}, "reduce", ""}};
    // Behind の the worry has an object of its own, as in 故障の心配はありません, and "no cause for concern"
    // would lose it. So the phrase is taken only if no の stands before it.
    if (const std::size_t worry = lengthOf({u"心配ありません", u"心配はありません", u"心配いりません",
                                            u"心配はいりません", u"ご心配いりません"});
        worry && (words.empty() || words.back().base != "の")) {
        addPredicate(Part::Adjective, worry, "心配ない", "no cause for concern");
        return true;
    }
    for (const auto& [first, verbs, english, way] : deeds) {
        const std::size_t length = list[at].surface[0] == first[0] ? lengthOf({first}) : 0;
        if (!length || !peek(length) || !isOneOf(platform::toUtf8(peek(length)->base), verbs))
            continue;
        // A verbal noun such as 表示 has its する in the morpheme behind, and that has to be consumed
        // too. 拡大して表示する is 拡大, し, て, then 表示 and する: 3 + 1 + 1 = 5 morphemes.
        const std::size_t noun = peek(length)->detail == "サ変接続" ? 1 : 0;
        JapaneseWord& word = addTranslated(Part::Verb, length + 1 + noun,
                                           std::string(noun               ? "表示"
                                                       : first == u"死に" ? "至る"
                                                                          : english),
                                           english);
        word.way = way;
        // The form of the verb's last morpheme has to be kept before readEnding, which moves the
        // position on. takeForm comes after it and gets the verb's own form, not that of some
        // auxiliary at the end.
        const std::string form = list[at - 1].form;
        readEnding(word);
        takeForm(word, form);
        return true;
    }
    return false;
}

// 金200万円, 検査に不合格となる
bool WordReader::readSumOrFailure()
{
    // 金 and 満 in front of a number say nothing that the English needs, so the position moves past
    // them and no word is added. Returning true tells the caller that something was consumed; the
    // number itself is read next.
    const bool isSum =
        (isSurface("金") || isSurface("満")) && peek(1) && peek(1)->detail == "数"; // 金200万円, 満20歳
    if (isSum) {
        ++at;
        return true;
    }
    if (const std::size_t failed = lengthOf({u"不合格と", u"不合格に"}); failed && isBase("なる", failed)) {
        addPredicate(Part::Verb, failed + 1, "不合格", "fail"); // 検査に不合格となる
        return true;
    }
    return false;
}

// 業務遂行上必要な場合, 診断書の提出を必要とする
bool WordReader::readNeed()
{
    // 上 alone is consumed and becomes のために, so that 業務遂行上必要 reads as "necessary for". 必要 stays in
    // the list and is read as usual.
    if (isSurface("上") && isSurface("必要", 1) && !words.empty() && words.back().part == Part::Noun) {
        add(Part::Particle, 1, "のために"); // 業務遂行上必要な場合
        return true;
    }
    // 必要とする takes an object, so it is read as "require" only directly behind を. The count of 3 is
    // 必要, と and する.
    if (lengthOf({u"必要と"}) && isBase("する", 2) && !words.empty() && words.back().base == "を") {
        addPredicate(Part::Verb, 3, "必要とする", "require"); // 診断書の提出を必要とする
        return true;
    }
    return false;
}

// 正しいかどうか, どちらの案, 2秒か10秒のどちらか
bool WordReader::readChoice()
{
    if (isSurface("か") && isSurface("どう", 1) && isSurface("か", 2)) { // 正しいかどうか確認する
        // A noun before かどうか is a statement without its copula: 最新かどうか is "whether it is the
        // latest". Marking it as a predicate gives the か a clause to stand behind.
        if (!words.empty() && words.back().part == Part::Noun)
            words.back().predicate = true; // 最新かどうか
        // かどうか is split in two: the first か stays a particle as in other questions, and どう with
        // the second か becomes one adverb.
        add(Part::Particle, 1, "か");
        add(Part::Adverb, 2, "どうか");
        return true;
    }
    const std::size_t which = lengthOf({u"どちらの"}); // どちらの当事者も
    // A も shortly behind the noun turns the question into "either": どちらの当事者も. It is looked for one
    // and two morphemes behind どちらの, which allows a noun of one or two pieces. Without it, どちらの
    // waits until the end of the method, where it asks "which".
    if (which && (isSurface("も", which + 1) || isSurface("も", which + 2))) {
        add(Part::Determiner, which, "いずれかの");
        return true;
    }
    // An earlier か shows that the alternatives have been named already. In 2秒か10秒のどちらか the か says
    // "or" by itself, so のどちらか is skipped without a word for it.
    const bool isChoice = !words.empty() && words.back().part != Part::Particle &&
                          std::ranges::any_of(words, [](const JapaneseWord& word) {
                              return word.part == Part::Particle && word.base == "か";
                          });
    if (const std::size_t either = isChoice ? lengthOf({u"のどちらか", u"のいずれか"}) : 0) {
        at += either; // 2秒か10秒のどちらかを
        return true;
    }
    // The past forms are tried apart from the others because the whole phrase, with its た, is
    // consumed at once. No ending is read afterwards, so the tense has to be set from which list
    // matched.
    const std::size_t wasLess = lengthOf({u"に満たなかった", u"にみたなかった"});
    if (const std::size_t less =
            wasLess ? wasLess : lengthOf({u"に満たない", u"にみたない"})) { // 十人に満たない場合
        JapaneseWord& word = addTranslated(Part::Verb, less, "満たない", "be less than");
        word.ending.past = wasLess > 0;
        word.predicate = true;
        return true;
    }
    if (which) { // どちらの案がよいか
        add(Part::Determiner, which, "どの");
        return true;
    }
    return false;
}

// ご署名ご捺印のうえ, おかけ直しください, 月末締め、翌月末払い
bool WordReader::readCourtesy()
{
    // The polite formula is taken whole with うえ, which says that the signing comes first. The
    // joint てから keeps that order: sign and seal it, then do what follows.
    if (const std::size_t signedFirst = lengthOf(
            {u"ご署名と捺印のうえ", u"ご署名とご捺印のうえ", u"ご署名・ご捺印のうえ", u"ご署名、ご捺印のうえ",
             u"署名捺印のうえ", u"ご署名捺印のうえ", u"記名押印のうえ", u"ご署名ご捺印のうえ",
             u"署名・捺印のうえ", u"署名、押印のうえ", u"署名、捺印のうえ", u"署名・押印のうえ",
             u"署名押印のうえ", u"ご署名、ご押印のうえ", u"ご署名・ご押印のうえ", u"ご記名、ご捺印のうえ"})) {
        JapaneseWord& word = addTranslated(Part::Verb, signedFirst, "署名", "sign and seal it");
        word.ending.joint = "てから";
        word.predicate = true;
        return true;
    }
    if (const std::size_t again = lengthOf({u"おかけ直し", u"お掛け直し"});
        again && peek(again) && isSuru(*peek(again))) {
        // The verb behind お…直し tells who is to call. する and its humble forms are the speaker's,
        // "call back", as an offer. Other verbs that isSuru accepts ask the reader, "call again",
        // and get "please".
        const bool isOwn =
            isOneOf(platform::toUtf8(peek(again)->base), {"する", "致す", "いたす", "申し上げる"});
        JapaneseWord& word =
            addTranslated(Part::Verb, again + 1, "かけ直す", isOwn ? "call back" : "call again");
        // The ending is read first, and the flags are set after it, so that the choice between
        // offer and request has the last word on what the ending found.
        readEnding(word);
        (isOwn ? word.ending.offers : word.ending.request) = word.predicate = true; // おかけ直しいたします
        word.ending.please = !isOwn;
        return true;
    }
    const bool countsNext = peek(1) && peek(1)->detail == "数";
    // These words have their special meaning in front of a number alone: 先着100名様 is "the first
    // 100" and 一律500円 "a flat 500 yen". One morpheme is taken, and the number is left for its own
    // reader.
    if (countsNext && (isSurface("先着") || isSurface("一律") || isSurface("延べ") || isSurface("のべ") ||
                       isSurface("総勢"))) { // 先着100名様, 一律500円, 延べ二万人
        const std::string_view english = isSurface("先着")   ? "the first"
                                         : isSurface("一律") ? "a flat"
                                                             : "a total of";
        addTranslated(Part::Adjective, 1, std::string(english), english);
        return true;
    }
    if (const std::size_t terms =
            lengthOf({u"月末締め、翌月末払い", u"月末締め翌月末払い", u"末日締め、翌月末払い",
                      u"月末締めの翌月末払い", u"月末締め、翌月末日払い"})) {
        addTranslated(Part::Noun, terms, "翌月末払い", "payment at the end of the following month");
        return true;
    }
    // Such phrases thank the reader for the trouble of coming, and word by word they would talk
    // about a distant place or a bad footing. One adverb, "all the way", keeps the thanks.
    if (const std::size_t far = lengthOf({u"遠いところを", u"遠いところ、", u"遠方のところ",
                                          u"お足元の悪い中", u"お足元の悪いところ"})) // お越しいただき
        return addAdverb(far, "遠く", "all the way");
    if (const std::size_t regards = lengthOf({u"よろしくお伝え", u"宜しくお伝え"});
        regards && isBase("くださる", regards)) {
        JapaneseWord& word =
            addTranslated(Part::Verb, regards + 1, "よろしく伝える", "give my best regards to");
        readEnding(word);
        // 伝え with くださる asks a favour, so the request and its "please" are set after the ending has
        // been read, whatever politeness was found there.
        word.ending.request = word.ending.please = word.predicate = true;
        return true;
    }
    return false;
}

// 最も多かったのは, そのうち半数が, いくつかの
bool WordReader::readSelection()
{
    // This has to take the の as well, which makes a noun of the phrase. readKind has 最も多かった as an
    // adjective, and would leave の with nothing to stand for.
    if (const std::size_t most = lengthOf({u"最も多かったの", u"最も多いの"})) { // 最も多かったのは
        addTranslated(Part::Noun, most, "最多", "the most common one");
        return true;
    }
    // As a single morpheme そのうち can also mean "before long", so it is read as "of them" only when
    // a number follows. Split into その and うち, as handled below, a noun behind it is enough.
    if (isSurface("そのうち") && peek(1) && peek(1)->detail == "数") // そのうち15名を
        return addAdverb(1, "そのうち", "of them");
    if (isSurface("その") && isSurface("うち", 1) && peek(2) && peek(2)->is("名詞")) // そのうち半数が
        return addAdverb(2, "そのうち", "of them");
    if (const std::size_t some = lengthOf({u"いくつかの"})) {
        add(Part::Determiner, some, "いくつかの");
        return true;
    }
    if (const std::size_t either = lengthOf({u"いずれかの", u"いずれの", u"どちらかの"})) {
        add(Part::Determiner, either, "いずれかの");
        return true;
    }
    return false;
}

// 直射日光の当たる場所: what English has an adjective for
bool WordReader::readKind()
{
    // These are clauses or possessives in Japanese that one English adjective renders: 直射日光の当たる場所
    // is "a sunny place". Many stand twice, with の and with が, since both can mark the subject of
    // a clause before a noun.
    static constexpr std::pair<std::u16string_view, std::string_view> kinds[] = {
        {u"昔の", "old"},
        {u"たいていの", "most"},
        {u"大抵の", "most"},
        {u"過去最高の", "record"},
        {u"一番下の", "bottom"},
        {u"一番上の", "top"},
        {u"途中での", "early"},
        {u"足りない", "missing"},
        {u"不足している", "missing"},
        {u"変わらぬ", "continued"},
        {u"変わらない", "continued"},
        {u"長年にわたる", "long-standing"},
        {u"長年の", "long-standing"},
        {u"このような", "this kind of"},
        {u"そのような", "that kind of"},
        {u"似たような", "similar"},
        {u"同じような", "similar"},
        {u"次のような", "following"},
        {u"以下のような", "following"},
        {u"どのような", "what kind of"},
        {u"同じくらいの", "similar"},
        {u"さまざまな", "various"},
        {u"書面による", "written"},
        {u"誤った", "wrong"},
        {u"間違った", "wrong"},
        {u"次に掲げる", "following"},
        {u"以下に掲げる", "following"},
        {u"次に定める", "following"},
        {u"下記に掲げる", "following"},
        {u"最も多い", "most common"},
        {u"最も多かった", "most common"},
        {u"はっきりした", "clear"},
        {u"安定した", "stable"},
        {u"信頼できる", "reliable"},
        {u"意味のない", "meaningless"},
        {u"意味がない", "meaningless"},
        {u"必要のない", "unnecessary"},
        {u"必要ない", "unnecessary"},
        {u"決められた", "designated"},
        {u"定められた", "specified"},
        {u"好きな", "favorite"},
        {u"お好きな", "preferred"},
        {u"人の多い", "crowded"},
        {u"人が多い", "crowded"},
        {u"人通りの多い", "busy"},
        {u"車の多い", "busy"},
        {u"水のかかる", "wet"},
        {u"水がかかる", "wet"},
        {u"色の濃い", "dark-colored"},
        {u"遠くの", "distant"},
        {u"足元の安定した", "stable"},
        {u"使い終わった", "used"},
        {u"色の薄い", "light-colored"},
        {u"いらない", "unneeded"},
        {u"要らない", "unneeded"},
        {u"高温になっている", "hot"},
        {u"熱くなっている", "hot"},
        {u"直射日光の当たる", "sunny"},
        {u"直射日光が当たる", "sunny"},
        {u"日の当たる", "sunny"},
        {u"日が当たる", "sunny"},
        {u"湿気の多い", "humid"},
        {u"湿度の高い", "humid"},
        {u"湿度が高い", "humid"},
        {u"湿気が多い", "humid"},
        {u"ほこりの多い", "dusty"},
        {u"ほこりが多い", "dusty"},
        {u"風通しの良い", "well-ventilated"},
        {u"風通しのよい", "well-ventilated"},
        {u"風通しのいい", "well-ventilated"},
        {u"風通しがよい", "well-ventilated"},
        {u"換気の良い", "well-ventilated"},
        {u"換気のよい", "well-ventilated"},
        {u"通気性のよい", "breathable"},

        {u"関心のある", "interested"},
        {u"興味のある", "interested"},
        {u"これ以上の", "further"},
        {u"やむを得ない", "unavoidable"},
        {u"やむをえない", "unavoidable"},
        {u"様々な", "various"},
        {u"いろいろな", "various"}};
    // Behind が, 好きな is what somebody feels about the thing before it: 音楽が好きな人 is "a person who
    // likes music". "Favorite" fits only without that が, as in 好きな音楽.
    const bool isLiked = !words.empty() && words.back().base == "が"; // 音楽が好きな人, 音楽が好きなので
    // The conditions keep clauses apart from descriptions. A phrase in た isn't taken before 後, あと
    // or ら. One in い or る needs an independent noun or a prefix behind it, or the end of the list:
    // 湿度が高い部屋 passes, 湿度が高いので doesn't. 変わらない passes only before a prefix, as in 変わらないご支援.
    for (const auto& [japanese, english] : kinds)
        if (const std::size_t length = lengthOf({japanese});
            length && !(isLiked && japanese == u"好きな") &&
            !(japanese == u"変わらない" && !(peek(length) && peek(length)->is("接頭詞"))) &&
            !(japanese.ends_with(u'た') && // 使い終わった後は
              (isSurface("後", length) || isSurface("あと", length) || isSurface("ら", length))) &&
            (!(japanese.ends_with(u'い') || japanese.ends_with(u'る')) || !peek(length) ||
             (peek(length)->is("名詞") && peek(length)->detail != "非自立") ||
             peek(length)->is("接頭詞"))) { // but 湿度が高いので
            addTranslated(Part::Adjective, length, std::string(english), english);
            return true;
        }
    return false;
}

// 残念に思います, そのままにします, お支払いがまだのようです
bool WordReader::readFeelingOrState()
{
    // The phrase has no separate object: "leave it as it is" brings its own "it". The surface text
    // ends before する, whose base is tested, so そのままにして and そのままにします match as well.
    if (const std::size_t left = lengthOf({u"そのままに"}); left && isBase("する", left)) {
        JapaneseWord& word = addTranslated(Part::Verb, left + 1, "そのままにする", "leave it as it is");
        readEnding(word);
        return true;
    }
    // The adverb and 思う together are one English verb with an object. 残念に思います becomes "regret" and
    // うれしく思います "be happy about", where "think sadly" would result from reading them one by one.
    static constexpr std::pair<std::u16string_view, std::string_view> feelings[] = {
        {u"うれしく", "be happy about"},
        {u"嬉しく", "be happy about"},
        {u"光栄に", "be honored by"},
        {u"残念に", "regret"},
        {u"ありがたく", "be grateful for"}};
    for (const auto& [feeling, english] : feelings)
        if (const std::size_t length = lengthOf({feeling});
            length && (isBase("思う", length) || isBase("存じる", length))) {
            JapaneseWord& word = addTranslated(Part::Verb, length + 1, "感じる", english);
            readEnding(word);
            return true;
        }
    // まだ, の and よう are consumed together as the predicate, so that お支払いがまだのようです says that the
    // payment seems to be outstanding. Whatever follows よう is not part of the count.
    if (isSurface("まだ") && isSurface("の", 1) && isSurface("よう", 2)) { // お支払いがまだのようです
        addPredicate(Part::Verb, 3, "です", "seem to be outstanding");
        return true;
    }
    return false;
}

// 受けた後でなければ, 始めるにあたり, 本業務のためにのみ
bool WordReader::readOccasion()
{
    // Needs a verb in the past directly before it, as 受けた in 受けた後でなければ.
    const std::size_t notBefore =
        !words.empty() && words.back().part == Part::Verb && words.back().ending.past
            ? lengthOf({u"後でなければ"})
            : 0;
    if (notBefore) { // 受けた後でなければ、支払う義務を負わない: not before
        // "Not unless after" is turned into "before": 受けた後でなければ支払わない is "does not pay before
        // receiving". た marked the order of the two deeds and not a past, so it goes along with
        // the 後.
        words.back().ending.past = false;
        add(Part::Noun, notBefore, "前");
        return true;
    }
    // Behind a finished verb these phrases say "when": 始めるにあたり. A verb with a joint is still tied
    // to the next clause and isn't taken. Behind a noun the same phrases are a matter for
    // readRelation.
    const std::size_t occasion =
        !words.empty() && words.back().predicate && words.back().part == Part::Verb &&
                words.back().ending.joint.empty()
            ? lengthOf({u"にあたり", u"にあたって", u"に当たり", u"に当たって", u"に際し", u"に際して"})
            : 0;
    if (occasion) { // 始めるにあたり
        add(Part::Noun, occasion, "際");
        return true;
    }
    // 本業務のためにのみ使用できる
    const bool isOnly = isSurface("のみ") && words.size() > 1 && words.back().part == Part::Particle &&
                        isOneOf(words.back().base, {"について", "に", "で", "から", "によって", "により"}) &&
                        !isOneOf(words[words.size() - 2].base, {"場合", "とき", "時"});
    // のみ behind a particle limits the whole phrase, as in 本業務のためにのみ, and becomes the adverb
    // "only". After 場合, とき or 時 it is not taken, so those keep their own way of being limited.
    if (isOnly)
        return addAdverb(1, "のみ", "only");
    return false;
}

// 御社のことを, 御社のほうが, 四月分の, 本契約上の
bool WordReader::readLinkBehindNoun()
{
    // こと adds nothing but distance here: 御社のことを伺う asks about the company. The three pieces
    // together become one particle, "about".
    if (const std::size_t matter =
            !words.empty() && words.back().part == Part::Noun ? lengthOf({u"のことを"}) : 0) {
        add(Part::Particle, matter, "について"); // 御社のことを伺う
        return true;
    }
    const std::size_t side =
        !words.empty() && words.back().part == Part::Noun ? lengthOf({u"のほうが", u"の方が"}) : 0;
    // のほう only says that two things are compared, which the adjective behind it shows as well. It
    // shrinks to the plain subject particle, so 御社のほうが安い is "yours is cheaper" and not "your
    // side".
    if (side) { // 御社のほうが安い
        add(Part::Particle, side, "が");
        return true;
    }
    // 分 means the share of a period only behind these words: 四月分の請求書 is the bill for April. Behind
    // other nouns it can be a portion or minutes.
    const bool isPeriod = !words.empty() && words.back().part == Part::Noun &&
                          isOneOf(words.back().base, {"月", "月度", "年度", "今月", "先月", "来月", "翌月"});
    if (const std::size_t share = isPeriod ? lengthOf({u"分の"}) : 0) { // 四月分の請求書
        add(Part::Particle, share, "向けの").describesNoun = true;
        return true;
    }
    // 上 means "under the terms of" behind a contract, a set of rules or a law, told by how the
    // noun ends, so compounds such as 本契約 count. 机上の or 棚の上の must keep their place in space.
    const bool isByRule = !words.empty() && words.back().part == Part::Noun &&
                          (words.back().base.ends_with("契約") || words.back().base.ends_with("規約") ||
                           words.back().base.ends_with("法律"));
    if (const std::size_t rule = isByRule ? lengthOf({u"上の"}) : 0) { // 本契約上の権利
        add(Part::Particle, rule, "契約上の").describesNoun = true;
        return true;
    }
    return false;
}

// さらに一年間, 天災その他の事由, and words that English leaves out
bool WordReader::readAddition()
{
    // In front of a number さらに adds one more of the same: さらに一年間 is "another year". It is stored
    // as an adjective because it belongs to the number, not to the verb.
    if (isSurface("さらに") && peek(1) && peek(1)->detail == "数") { // さらに一年間
        addTranslated(Part::Adjective, 1, "さらに", "another");
        return true;
    }
    // A noun that is already a predicate ends its clause, so その他 behind it would start something
    // new and not join two nouns.
    const bool isBehindNoun = !words.empty() && words.back().part == Part::Noun && !words.back().predicate;
    std::size_t other = isBehindNoun ? lengthOf({u"その他"}) : 0; // 天災その他の事由
    // の belongs to the joining and is swallowed if present: 天災その他の事由 is "natural disasters and
    // other causes". `other` stays 0 when nothing matched, as the の is looked for only after a
    // match.
    other += other && isSurface("の", other) ? 1 : 0;
    // Something must be joined to the first noun. If a particle, an auxiliary, a symbol or a
    // suffix follows, その他 is itself the noun of the sentence and not a conjunction.
    if (other && peek(other) && !peek(other)->is("助詞") && !peek(other)->is("助動詞") &&
        !peek(other)->is("記号") && peek(other)->detail != "接尾") {
        add(Part::Conjunction, other, "その他");
        return true;
    }
    if (const std::size_t never = lengthOf({u"一度も"})) {
        // Looks ahead to the next symbol for こと. In 一度も行ったことがない the experience is denied as a
        // whole, which English says with "never", so 一度も is dropped. Without こと it is kept as
        // "even once".
        std::size_t ahead = never;
        while (peek(ahead) && !peek(ahead)->is("記号") && !isSurface("こと", ahead))
            ++ahead;
        if (isSurface("こと", ahead)) // 行ったことがない denies it by itself
            at += never;
        else
            addTranslated(Part::Adverb, never, "一度も", "even once");
        return true;
    }
    if (const std::size_t now = lengthOf({u"この度", u"このたび"})) {
        // The は and the comma behind it go too. They would otherwise be left at the head of the
        // sentence with no topic before them.
        at += now; // says no more than that the letter is written
        at += isSurface("は") ? 1 : 0;
        at += isSurface("、") ? 1 : 0;
        return true;
    }
    return false;
}

// Particles and adverbs of several morphemes, and phrases that say nothing in English
bool WordReader::readPhrase()
{
    // The first reader that succeeds ends the chain, and a reader that fails has changed neither
    // the words nor the position, so the next starts from the same place. The order matters:
    // readSelection must see 最も多かったのは before readKind, which would take 最も多かった as an adjective and
    // leave の behind.
    return readSumOrFailure() || readSourceOfThing() || readSchedule() || readExemption() || readNeed() ||
           readBurden() || readGoverning() || readChoice() || readWalk() || readPickUp() || readCourtesy() ||
           readSelection() || readKind() || readFeelingOrState() || readOccasion() || readRequestedWay() ||
           readLinkBehindNoun() || readAddition();
}

// 歩いて5分のところにあります, 駅から徒歩10分です
bool WordReader::readWalk()
{
    static constexpr std::pair<std::u16string_view, std::string_view> ways[] = {
        {u"歩いて", "walk"},          {u"徒歩で", "walk"},          {u"徒歩", "walk"},
        {u"車で", "drive"},           {u"バスで", "bus ride"},      {u"電車で", "train ride"},
        {u"タクシーで", "taxi ride"}, {u"自転車で", "bicycle ride"}};
    // A walk of no stated length has to be tried apart from the table, since the loop below
    // demands a number and 分.
    if (const std::size_t near = lengthOf({u"歩いてすぐ", u"徒歩ですぐ", u"徒歩すぐ"})) {
        JapaneseWord& word = addTranslated(Part::Noun, near, "徒歩", "a short walk");
        readEnding(word);
        return true;
    }
    for (const auto& [japanese, english] : ways) {
        const std::size_t way = lengthOf({japanese});
        // 約 may stand between the way and the number. In 徒歩約10分, with 徒歩 as one morpheme, `about`
        // is 1, the number is at `time` = 2 and 分 at 3.
        const std::size_t about = way && isSurface("約", way) ? 1 : 0;
        const std::size_t time = way + about;
        if (!way || !peek(time) || peek(time)->detail != "数" || !isSurface("分", time + 1) ||
            isSurface("何", time) ||
            (isBase("かかる", time + 2) &&
             isBase("ない", time + 3))) // 車で何分かかりますか, 自転車で10分もかからない
            continue;
        const std::string minutes = platform::toUtf8(westernNumber(peek(time)->surface));
        // Words such as ほど behind 分 make the time approximate, as 約 does before it. Both are
        // remembered, and `end` steps over the vague word so that the test for a place starts
        // behind it.
        const std::size_t vague = lengthOf({u"ほど", u"程度", u"くらい", u"ぐらい"}, time + 2);
        std::size_t end = time + 2 + vague;
        const std::size_t place =
            lengthOf({u"のところに", u"の所に", u"の場所に", u"の距離に", u"の位置に"}, end);
        // Two shapes say that something is that far away: 5分のところにあります, with a place and ある, and
        // 十分かかります, with かかる directly behind the time.
        const bool isThere = (place && (isBase("ある", end + place) || isBase("ござる", end + place))) ||
                             isBase("かかる", end); // 歩いて十分かかります
        // With a place but no ある behind it, the distance only tells where something else happens,
        // so it becomes an adverb. 車で30分の所に海がある gives "a 30-minute drive away"; behind から the
        // "away" is left off, because the starting point follows in the English.
        if (place && !isThere) { // 駅から歩いて10分の所に住む, 車で30分の所に海がある
            const bool isFrom = !words.empty() && words.back().base == "から";
            const std::string trip = (vague || about ? "about " : "") + std::string("a ") + minutes +
                                     "-minute " + std::string(english) + (isFrom ? "" : " away");
            return addAdverb(end + place, "徒歩", trip);
        }
        // Takes in the verb of being as well as the place. For かかる `place` is 0, so one morpheme
        // is added, the verb itself.
        end += isThere ? place + 1 : 0;
        // A vague time needs another shape, because "about" doesn't fit inside the compound:
        // 徒歩約10分 gives "a walk of about 10 minutes", and 徒歩10分 "a 10-minute walk".
        JapaneseWord& word =
            addTranslated(Part::Noun, end, "徒歩",
                          vague || about ? "a " + std::string(english) + " of about " + minutes + " minutes"
                                         : "a " + minutes + "-minute " + std::string(english));
        // ある or かかる has been swallowed with the phrase, so the noun has to serve as the predicate.
        // The copula is set after readEnding, which may have set it already, and is never taken
        // away here.
        word.predicate = isThere;
        readEnding(word);
        word.ending.copula = word.ending.copula || isThere;
        return true;
    }
    return false;
}

// 空港までお迎えに上がります, 資料をお届けに上がります
bool WordReader::readPickUp()
{
    static constexpr std::pair<std::u16string_view, std::string_view> errands[] = {
        {u"お迎えに", "pick you up"},
        {u"お届けに", "deliver"},
        {u"ご挨拶に", "visit you"},
        {u"お引き取りに", "collect"}};
    const auto errand =
        std::ranges::find_if(errands, [this](const auto& row) { return lengthOf({row.first}) > 0; });
    // `meet` is 0 if no errand was found. The test for the end of the table keeps the missing row
    // from being read, and the check of `meet` further down returns before errand->second is used.
    const std::size_t meet = errand == std::end(errands) ? 0 : lengthOf({errand->first});
    const std::size_t fetch = lengthOf({u"迎えに"});
    // Without any を among the words nobody has been named as the one to fetch, so the English
    // needs a pronoun. If there is an object, the plain "pick up" further down takes it.
    const bool isFetched =
        fetch && (isBase("行く", fetch) || isBase("来る", fetch)) &&
        std::ranges::none_of(words, [](const JapaneseWord& word) { return word.base == "を"; });
    if (isFetched) { // 駅まで迎えに来てください
        // た stands right behind 行っ, or one further when ます comes between, as in 行きました.
        const bool isOver =
            isSurface("た", fetch + 1) || (isBase("ます", fetch + 1) && isSurface("た", fetch + 2));
        const bool isForMe =
            isSurface("て", fetch + 1) && isBase("くれる", fetch + 2); // 姉が迎えに行ってくれた
        // The verb's direction tells who is fetched, and the order of the tests matters. 来る comes
        // towards the speaker, "me"; 行ってくれた is done for somebody close to the speaker, "them";
        // another past is a report, "him"; what remains is said to the reader, "you".
        const std::string_view who = isBase("来る", fetch) ? "pick me up"
                                     : isForMe             ? "pick them up"
                                     : isOver ? "pick him up" // 電話があって、迎えに行った
                                              : "pick you up";
        // まで, へ and に give the goal of the way, but in English one is picked up at a place:
        // 駅まで迎えに行きます is "pick you up at the station".
        if (!words.empty() && isOneOf(words.back().base, {"まで", "へ", "に"}))
            words.back().base = "で";
        JapaneseWord& word = addTranslated(Part::Verb, fetch + 1, std::string(who), who);
        readEnding(word);
        word.ending.offers = who.ends_with("you up") && word.ending.polite && !word.ending.past;
        return true;
    }
    if (fetch && (isBase("行く", fetch) || isBase("来る", fetch))) { // 母を迎えに行く
        readEnding(addTranslated(Part::Verb, fetch + 1, "迎えに行く", "pick up"));
        return true;
    }
    // An errand needs one of these verbs behind it. They only say that somebody goes, so they are
    // swallowed and the errand itself becomes the English verb.
    if (!meet ||
        !(isBase("上がる", meet) || isBase("伺う", meet) || isBase("参る", meet) || isBase("行く", meet)))
        return false;
    if (!words.empty() && isOneOf(words.back().base, {"まで", "へ"}))
        words.back().base = "で";
    JapaneseWord& word = addTranslated(Part::Verb, meet + 1, std::string(errand->second), errand->second);
    readEnding(word);
    word.ending.offers = true;
    return true;
}

// お支払いは、銀行振込でお願いいたします: "use it for"; 取り消しは、明日までにお願いします: "make it"
bool WordReader::readRequestedWay()
{
    // お願いします stands here for a verb that isn't said, and the particle before it is the clue to
    // which one. Without a way or a time limit before it, it is an ordinary request and left
    // alone.
    if (!isSurface("お願い") || !peek(1) || !isSuru(*peek(1)) || words.empty() ||
        words.back().part != Part::Particle ||
        !isOneOf(words.back().base, {"で", "にて", "に", "まで", "までに"}))
        return false;
    const auto topic = std::ranges::find_if(
        words, [](const JapaneseWord& word) { return word.part == Part::Particle && word.base == "は"; });
    const bool isWay = isOneOf(words.back().base, {"で", "にて"});
    // With no topic, the thing before で is what is to be used, unless it is a time, a counted
    // amount or a person. を, が or も among the words shows that the sentence has other parts, for
    // which a bare "use" wouldn't fit.
    const bool isAlone = isWay && topic == words.end() && words.size() > 1 && !words[words.size() - 2].time &&
                         !words[words.size() - 2].counter && !words[words.size() - 2].person &&
                         std::ranges::none_of(words, [](const JapaneseWord& word) {
                             return word.part == Part::Particle && isOneOf(word.base, {"を", "が", "も"});
                         });
    if (isAlone) { // 前回と同じ条件でお願いします
        // で becomes を, because the way is now the object: 前回と同じ条件でお願いします is "please use the same
        // conditions as last time".
        words.back().base = "を";
        JapaneseWord& word = addTranslated(Part::Verb, 2, "行う", "use");
        readEnding(word);
        word.ending.request = word.ending.please = true;
        // desire is cleared after the ending has been read, so that the sentence is a request to
        // the reader and doesn't also say what the speaker would like.
        word.ending.desire = false;
        return true;
    }
    // What follows needs a word in front of は, and a topic at the very start has none.
    if (topic == words.end() || topic == words.begin())
        return false;
    const bool isBorne = isWay && words.size() > 2 && words[words.size() - 2].base.ends_with("負担");
    if (isBorne) { // 送料はお客様のご負担でお願いします
        // Drops what stands behind は, as the reader is the one who bears the cost and a request
        // needs no subject. 送料はお客様のご負担でお願いします keeps just 送料は before "bear". `topic` itself isn't
        // erased.
        words.erase(topic + 1, words.end());
    } else if (isWay && !words[words.size() - 2].time) {
        // The sentence is turned round: in お支払いは銀行振込でお願いします the payment becomes the purpose and
        // the transfer the object, "please use bank transfer for payment". A time before で is left
        // out, since it can't be the thing used.
        topic->base = "のために";
        words.back().base = "を";
    }
    // Three verbs are possible: "bear" when the cost is the reader's burden, "use" behind で or にて,
    // and "make" behind に, まで or までに, as in 取り消しは、明日までにお願いします.
    JapaneseWord& word = addTranslated(Part::Verb, 2, isBorne ? "負担" : "行う",
                                       isBorne ? "bear"
                                       : isWay ? "use"
                                               : "make");
    readEnding(word);
    word.ending.request = word.ending.please = true;
    word.ending.desire = false;
    return true;
}

// What the list of phrases has for them: for this particle, or for any. A phrase can want a noun before it.
std::optional<Pair> WordReader::pairOf(const Text& noun, const Text& particle,
                                       std::string_view predicate) const
{
    // Answers which noun stands before the phrase in the given role, so that an entry can depend
    // on it. In シャツには the last word is は and に comes before it, so the noun is the third from the
    // end. In シャツに it is the second. No fitting particle gives nullopt.
    const auto nounBefore = [this](std::string_view role) -> std::optional<std::string> {
        const bool isTopic =
            words.size() > 2 && isOneOf(words.back().base, {"は", "も"}) && // シャツにはアイロンを…
            words[words.size() - 2].part == Part::Particle && words[words.size() - 2].base == role;
        if (isTopic)
            return words[words.size() - 3].base;
        const bool stands =
            words.size() > 1 && words.back().part == Part::Particle && words.back().base == role;
        return stands ? std::optional(words[words.size() - 2].base) : std::nullopt;
    };
    const VerbSenses& senses = lexicon.verbSenses();
    const std::string last = " " + std::string(predicate);
    // The key is the noun with its particle, a space, and the predicate's base. If there is no
    // such entry, the key without the particle is tried, which stands for any particle.
    const VerbSense* sense = senses.find(platform::toUtf8(noun + particle) + last, nounBefore);
    if (!sense)
        sense = senses.find(platform::toUtf8(noun) + last, nounBefore);
    // An entry whose translation is "-" says that there is no pair. As it is found under the key
    // with the particle, it also keeps the more general entry from being used for that one
    // particle.
    if (!sense || sense->translation == "-")
        return {};
    return Pair{sense->translation, sense->grammar != "a", sense->particles};
}

// お腹がとても空いた is とてもお腹が空いた.
void WordReader::putAdverbsBeforePairs()
{
    // Besides true adverbs this takes adjectives in their く form, as 強く, since these also stand
    // between a noun and its predicate and describe the verb.
    const auto isAdverb = [](const Morpheme& word) {
        return word.is("副詞") ||
               (word.is("形容詞") && word.form == "連用テ接続" && word.surface.ends_with(u'く'));
    };
    for (std::size_t i = 0; i + 3 < list.size(); ++i) {
        if (!list[i].is("名詞") || !list[i + 1].is("助詞") || !isAdverb(list[i + 2]))
            continue;
        // Several adverbs may stand in a row, so the predicate is the first morpheme behind them.
        // It can lie past the end of the list, which the conditions below test before they use it.
        std::size_t predicate = i + 3;
        while (predicate < list.size() && isAdverb(list[predicate]))
            ++predicate;
        // Before する or なる a く form is the result and not a manner: in 気を悪くする moving 悪く to the
        // front would destroy the phrase.
        const bool isResult =
            predicate < list.size() && list[predicate - 1].is("形容詞") &&
            isOneOf(platform::toUtf8(list[predicate].base), {"する", "なる"}); // 気を悪くする
        const bool isPair =
            predicate < list.size() && !isResult && !isApart(list[i], list[predicate]) &&
            isOneOf(platform::toUtf8(list[i + 1].surface), {"が", "を", "に", "は", "も"}) &&
            pairOf(list[i].surface, list[i + 1].surface, platform::toUtf8(list[predicate].base));
        const auto first = list.begin() + static_cast<std::ptrdiff_t>(i);
        // Moves the noun and its particle behind the adverbs without changing the order of either
        // group. お腹, が, とても, 空い becomes とても, お腹, が, 空い, so that readPair finds noun, particle and
        // predicate side by side.
        if (isPair)
            std::rotate(first, first + 2, list.begin() + static_cast<std::ptrdiff_t>(predicate));
    }
}

// 世話 in お世話になる, though dictionaries have お世話
bool WordReader::hasPairAt(std::size_t ahead) const
{
    // Testing the third morpheme first is enough: if it exists, the two before it exist as well
    // and can be used without a check.
    return peek(ahead + 2) && peek(ahead + 1)->is("助詞") &&
           pairOf(peek(ahead)->surface, peek(ahead + 1)->surface, platform::toUtf8(peek(ahead + 2)->base));
}

// Whether a dictionary of the user has what these morphemes begin with: his words come first.
bool WordReader::hasUsersWord(std::size_t count) const
{
    Text text;
    // Tries each prefix of these morphemes, not just the whole, so a user's word that covers the
    // first piece alone is respected too. The caller must make sure that `count` morphemes are
    // left, as the list is read without a check.
    for (std::size_t i = 0; i < count; ++i) {
        text += list[at + i].surface;
        if (isRegistered(lexicon.find(dictionary::keyOf(platform::toUtf8(text)))))
            return true;
    }
    return false;
}

// How many morphemes an adverb of several words has here, and what it means
std::pair<std::size_t, std::string_view> WordReader::adverbialAt() const
{
    constexpr std::size_t MostMorphemes = 9;
    std::pair<std::size_t, std::string_view> longest;
    std::string text;
    // Keeps the longest phrase that survives the tests below. They use `continue` and not a
    // return, because a text that is turned down may be the start of a longer one that fits. A
    // count of 0 in the result means that nothing was found.
    for (std::size_t count = 1; count <= MostMorphemes && peek(count - 1); ++count) {
        text += platform::toUtf8(peek(count - 1)->surface);
        const std::string_view english = adverbialPhrase(text);
        const Morpheme* next = peek(count);
        // These meanings link a sentence to the one before, so they hold only at the start or
        // behind a symbol. Further inside, the same text belongs to the sentence: 指示に従って is
        // "following the instructions", not "therefore".
        const bool begins = words.empty() || words.back().part == Part::Symbol;
        const bool opens = isOneOf(english, {"therefore", "however", "also", "furthermore",
                                             "please note that", "for this reason", "in addition"});
        if (opens && !begins) // 指示に従って
            continue;
        // Behind a measure 以下 is "or less" and part of the amount. The number may be the last word
        // or, with a unit behind it, the one before.
        const bool isMeasured =
            !words.empty() && (words.back().part == Part::Number || words.back().counter ||
                               (words.size() > 1 && words[words.size() - 2].part == Part::Number));
        if (text.starts_with("以下") && isMeasured) // 10%以下の場合は
            continue;
        if (text == "前後に" && words.size() > 1 && words[words.size() - 2].part == Part::Number)
            continue; // 4度前後に
        // With these predicates the season or the time of day is what the sentence is about: 夏は短い
        // says that summer is short, not that something is short in summer.
        const bool isSubject =
            isOneOf(text, {"夜は", "朝は", "昼は", "夕方は", "冬は", "夏は"}) && next &&
            isOneOf(platform::toUtf8(next->base), {"長い", "短い", "好き", "嫌い", "苦手", "終わる", "来る"});
        if (isSubject) // 夏は短い
            continue;
        if (!begins && isOneOf(text, {"よければ", "よろしければ", "よかったら"})) // 天気がよければ
            continue;
        // Behind a predicate these words join two clauses: 印刷した後で is "after printing" and 買う代わりに
        // "instead of buying", where the adverbs "later" and "instead" would stand loose.
        const bool isAfter = isOneOf(text, {"後で", "あとで", "代わりに", "かわりに", "ほかに", "他に"}) &&
                             !words.empty() && words.back().predicate;
        if (isAfter) // 印刷した後で, 買う代わりに
            continue;
        if (text == "毎月" && next &&
            isOneOf(platform::toUtf8(next->surface), {"第", "最後", "最終", "最初"}))
            continue; // 毎月第2日曜日に
        const bool isThick = text == "厚く" && next && next->base == u"塗る";
        // A く form before て is joined to the next quality, and before なる or する it is the result of
        // a change. In both cases it is an adjective and not an adverb. 厚く塗る is left out as well,
        // so that 厚く stays its own word.
        if (text.ends_with("く") && next && next->detail == "接続助詞") // 軽くて丈夫だ
            continue;
        if (isThick ||
            (next && text.ends_with("く") && (next->base == u"なる" || next->base == u"する"))) // 軽くなる
            continue;
        // A dependent verb behind て makes the phrase a verb form: 間違っていた is "was wrong", not "by
        // mistake".
        if (next && (text.ends_with("て") || text == "急いで") && next->detail == "非自立") // 間違っていた
            continue;
        // A suffix, a case or topic particle, an auxiliary or a conjunction behind the text shows
        // that it serves as a noun. A number counts as such a sign too, except behind 通常 and texts
        // ending in て, は, に or で, which can stand before a number as adverbs.
        const bool isNoun =
            next && (next->detail == "接尾" || next->detail == "格助詞" || next->detail == "係助詞" ||
                     next->detail == "連体化" ||
                     (next->detail == "数" && text != "通常" && !text.ends_with("て") &&
                      !text.ends_with("は") && !text.ends_with("に") && !text.ends_with("で")) ||
                     next->detail == "副助詞" || next->is("助動詞") || next->is("接続詞"));
        // A single noun before a verbal noun may be the first half of a compound. 一時 is turned
        // down before 停止 if the dictionary has 一時停止.
        const bool isPartOfWord =
            count == 1 && next && next->detail == "サ変接続" && list[at].is("名詞") &&
            !lexicon.find(text + platform::toUtf8(next->surface), {}).empty(); // 一時停止
        if (next && next->base == u"する" && (text == "多めに" || text == "少なめに"))
            continue;                                                     // 水を多めにする
        // Before a verb 逆に describes the movement, as in 針を逆に回す, so its English is replaced by "in
        // reverse".
        const bool isTurned = text == "逆に" && next && next->is("動詞"); // 針を逆に回す
        if (!english.empty() && !isNoun && !isPartOfWord)
            longest = {count, isTurned ? std::string_view("in reverse") : english};
    }
    return longest;
}

// パスワードを何度も間違えて: what was mistaken stands before the verb
static bool hasObjectBefore(const std::vector<JapaneseWord>& words)
{
    // Goes backwards from the end and stops at a symbol or a predicate, because a を beyond those
    // belongs to another clause. Particles and adverbs between are passed: in パスワードを何度も the を is
    // still found.
    for (auto word = words.rbegin(); word != words.rend() && !word->predicate; ++word)
        if (word->part == Part::Particle && word->base == "を")
            return true;
        else if (word->part == Part::Symbol)
            return false;
    return false;
}

// Adverbs of several words
bool WordReader::readAdverbialPhrase()
{
    // A pair has to be tried before any adverb, since its noun and particle can look like one. In
    // 先に進む the adverb would take 先に and leave a bare 進む.
    if (readPair()) // 先に進む, though 先に is "first"
        return true;
    const std::string_view before = words.empty() ? std::string_view() : words.back().base;
    const bool isDescribed = isBehindQuality() && !isSurface("に", 0); // 正しい順番に
    // What looks like an adverb is here governed by the word before it. の or a describing word
    // makes it a noun, as 上に in 机の上に, and を, に or と makes it a verb, as 合わせて in 向きを合わせて. 間違えて with
    // an object is the mistake itself and not "by mistake".
    const bool belongsToNoun =
        before == "の" || (isDescribed && isSurface("に", 1)) ||
        (before == "を" && isBase("合わせる")) || // 向きを合わせて入れる
        (isOneOf(before, {"に", "と"}) &&
         (isBase("合わせる") || isBase("続ける") || isSurface("注意"))) || // 机の上に
        (isBase("繰り返す") && // 操作を繰り返して, 3回繰り返してください
         (before == "を" || (peek(1) && isOneOf(peek(1)->detail, {"接続助詞", "*"})))) ||
        ((isBase("間違える") || isBase("間違う")) && hasObjectBefore(words));
    // The second of two alternatives must be read like the first: in 郵送またはメールで メール is a noun
    // joined to 郵送, and taking メールで as an adverb would tear them apart.
    const bool isSecond =
        words.size() > 1 &&
        (words.back().part == Part::Conjunction || before == "か" || before == "や") && // 郵送またはメールで
        words[words.size() - 2].part == Part::Noun;
    // 三倍に is an amount, and 喜んでいる with its dependent verb is a feeling that lasts. Neither is the
    // adverb that the same pieces form elsewhere, as 喜んで does in 喜んで伺います.
    const bool isTimes = isSurface("倍") && !words.empty() && words.back().part == Part::Number; // 三倍に
    const bool isPleased = isSurface("喜ん") && isSurface("で", 1) && peek(2) && peek(2)->detail == "非自立";
    if (isPleased || isTimes || belongsToNoun || isSecond || !mayBeginAdverbial(list[at].surface[0]))
        return false;
    if (const std::size_t near = lengthOf({u"この近く", u"この辺", u"この辺り", u"この付近", u"この近所"})) {
        addAdverb(near, "この近く", "near here");
        // "near here" already says the place, so a に or で behind it is skipped. Left in the list,
        // it would be a particle without a noun.
        if (isSurface("に") || isSurface("で"))
            ++at;
        return true;
    }
    if (const std::size_t left = lengthOf({u"そのままに"}); left && isBase("する", left)) {
        JapaneseWord& word = addTranslated(Part::Verb, left + 1, "そのままにする", "leave it as it is");
        readEnding(word);
        return true;
    }
    // Left for readKind, which has 次に掲げる and 次に定める as the adjective "following". This test
    // compares the text itself, so other forms of these verbs get to the next one, which compares
    // the base and reads 次に as "below".
    if (lengthOf({u"次に掲げる", u"次に定める"})) // 次に定める業務
        return false;
    if (isSurface("次") && isSurface("に", 1) && peek(2) &&
        isOneOf(platform::toUtf8(peek(2)->base), {"定める", "掲げる", "示す", "記載", "述べる", "挙げる"}))
        return addAdverb(2, "次に", "below"); // 次に定める業務
    if (const auto [count, english] = adverbialAt(); count) {
        Text phrase;
        for (std::size_t i = 0; i < count; ++i)
            phrase += list[at + i].surface;
        const std::vector<Choice> whole = lexicon.find(dictionary::keyOf(platform::toUtf8(phrase)), {});
        // A user's entry for the whole phrase replaces the built-in English with its choices. If
        // there is none, but the user has a word for the beginning of the phrase, the result is
        // false and nothing is consumed, so that word can still be read.
        if (!isUsers(whole))
            return !hasUsersWord(count) && addAdverb(count, std::string(english), english);
        add(Part::Adverb, count, platform::toUtf8(phrase)).choices = whole;
        return true;
    }
    // A particle or an auxiliary behind it would make the word a noun. At the end of the list
    // `isAlone` is false too.
    const bool isAlone = peek(1) && !peek(1)->is("助詞") && !peek(1)->is("助動詞");
    if (isAlone && isSurface("長時間"))
        return addAdverb(1, "長時間", "for a long time");
    if (isAlone && isSurface("前年比") && peek(1)->detail == "数")
        return addAdverb(1, "前年比", "year on year");
    if (isSurface("そう") && isBase("する", 1)) { // そうします
        JapaneseWord& word = addTranslated(Part::Verb, 2, "そうする", "do so");
        readEnding(word);
        return true;
    }
    return false;
}

// 月に一度, 週に3回
bool WordReader::readFrequency()
{
    static const std::unordered_map<std::string, std::string_view> periods = {
        {"日", "a day"}, {"週", "a week"}, {"月", "a month"}, {"年", "a year"}};
    const auto found = periods.find(platform::toUtf8(list[at].surface));
    // A number before the period makes it a date or a length of time: in 3月に一度 the 月 is March and
    // not "a month".
    if (found == periods.end() || !isSurface("に", 1) || !peek(2) ||
        (!words.empty() && words.back().part == Part::Number))
        return false;
    // 約 takes one place, so the number is at 3 in 週に約2回 and at 2 in 週に2回. The value serves again
    // further down, where 3 means that 約 was there.
    const std::size_t number = isSurface("約", 2) ? 3 : 2; // 週に約2回
    if (!peek(number))
        return false;
    // 一度 and 二度 can be single morphemes that hold both the number and the counter. Their digit is
    // then written directly, and neither the loop over digits nor the step over 回 applies.
    const bool isWord = isSurface("一度", number) || isSurface("二度", number);
    Text digits = isWord ? (isSurface("一度", number) ? u"1" : u"2") : Text();
    std::size_t end = number + (isWord ? 1 : 0);
    // A comma or a wave dash is taken only between two numbers. For 週に2、3回 the loop collects 2,
    // then 、 because 3 follows, then 3, and `end` stops at 回. A comma behind the last number would
    // end the loop.
    while (!isWord && peek(end) &&
           (peek(end)->detail == "数" ||
            (!digits.empty() && peek(end + 1) && peek(end + 1)->detail == "数" &&
             (isSurface("、", end) || isSurface("～", end) || isSurface("〜", end))))) // 週に2、3回
        digits += peek(end++)->surface;
    if (digits.empty() || !(isWord || isSurface("回", end) || isSurface("度", end)))
        return false;
    end += isWord ? 0 : 1;
    digits = westernNumber(digits);
    const std::string times = digits == u"1"   ? "once "
                              : digits == u"2" ? "twice "
                                               : platform::toUtf8(digits) + " times ";
    const bool isRough = // 週に2回程度水をやる
        isSurface("程度", end) || isSurface("ほど", end) || isSurface("くらい", end) ||
        isSurface("ぐらい", end);
    const bool isAbout = isRough || number == 3;
    const bool isLeast = isSurface("以上", end); // 週に1回以上
    // `end` already lies behind 回, so this adds the single morpheme of 程度 or 以上. For 週に2回程度 that
    // is 4 + 1 = 5, and the text is "about twice a week".
    const std::size_t count = end + (isRough || isLeast ? 1 : 0);
    const std::string often = (isAbout   ? "about "
                               : isLeast ? "at least "
                                         : "") +
                              times + std::string(found->second);
    // Before the copula the frequency is the predicate and becomes an adjective; the copula itself
    // isn't counted and is left for the ending. Elsewhere it is an adverb.
    if (isBase("です", count) || isBase("だ", count)) { // 点検は年に2回です
        addPredicate(Part::Adjective, count, std::string(found->first), often);
        return true;
    }
    return addAdverb(count, found->first, often);
}

// 火災の原因になる: it causes a fire; お客様の負担となる: they bear it.
bool WordReader::readResult()
{
    static constexpr std::pair<std::string_view, std::string_view> results[] = {{"原因", "cause"},
                                                                                {"負担", "be borne by"},
                                                                                {"妨げ", "hinder"},
                                                                                {"もと", "cause"},
                                                                                {"対象", "be covered by"}};
    if (words.empty() || words.back().part != Part::Particle || words.back().base != "の")
        return false;
    // ご may stand before the noun, as in お客様のご負担. `polite` shifts the later positions by one, so
    // the same tests serve both forms.
    const std::size_t polite = isSurface("ご") ? 1 : 0;
    for (const auto& [japanese, english] : results) {
        if (!isSurface(japanese, polite))
            continue;
        const bool isCover = words.size() > 1 && (words[words.size() - 2].base.ends_with("保証") ||
                                                  words[words.size() - 2].base.ends_with("補償") ||
                                                  words[words.size() - 2].base.ends_with("保険"));
        // Being "covered" needs something that covers. Behind nouns that don't end in 保証, 補償 or
        // 保険, 対象 is just a target, and the whole method gives up on it.
        if (japanese == "対象" && !isCover) // 保証の対象になりません
            return false;
        const bool becomes =
            (isSurface("に", polite + 1) || isSurface("と", polite + 1)) && isBase("なる", polite + 2);
        // Only 負担 may stand with a bare copula: 乙の負担です says who bears the cost. 原因です names a cause
        // but doesn't say that something causes it, so it needs になる or となる.
        const bool isSo =
            english == "be borne by" && (isBase("です", polite + 1) || isBase("だ", polite + 1));
        if (!becomes && !isSo)
            return false;
        // の turns into the particle of the new verb. 火災の原因になる becomes 火災を with "cause", and
        // お客様の負担となる becomes お客様に with "be borne by", so the noun is the object or the one who
        // acts.
        words.back().base = english.ends_with(" by") ? "に" : "を";
        // Counts ご if present, then the noun, particle and なる, or just the noun and the copula.
        // ご負担となる gives 1 + 3 = 4 and 負担です gives 2.
        JapaneseWord& word =
            addTranslated(Part::Verb, polite + (becomes ? 3 : 2), std::string(english), english);
        const std::string form = list[at - 1].form;
        readEnding(word);
        takeForm(word, form);
        Ending& ending = word.ending; // 感電の原因になります: if one does it
        // A polite, present, affirmative sentence that ends here is a warning: 感電の原因になります is "may
        // cause an electric shock". Past, denied and joined clauses state a fact and keep a plain
        // "cause".
        ending.may = ending.may || (english == "cause" && ending.polite && !ending.past && !ending.negative &&
                                    ending.joint.empty());
        return true;
    }
    return false;
}

// 室内専用です, 女性専用です
bool WordReader::readSoleUse()
{
    static const std::unordered_map<std::string_view, std::string_view> uses = {
        {"室内", "for indoor use only"},    {"屋内", "for indoor use only"}, {"屋外", "for outdoor use only"},
        {"家庭", "for household use only"}, {"女性", "for women only"},      {"男性", "for men only"}};
    if (isSurface("完了") && (isBase("です", 1) || isBase("だ", 1))) { // 充電は完了です
        JapaneseWord& state = addTranslated(Part::Adjective, 1, "完了", "complete");
        readEnding(state);
        return true;
    }
    std::size_t count = 1;
    // Collects up to four nouns as the thing before 専用, so compounds cut in pieces by MeCab are
    // found as well. The loop ends on 専用, on another kind of word or on the limit, and the next
    // test sees which it was.
    while (count < 4 && peek(count) && peek(count)->is("名詞") && !isSurface("専用", count))
        ++count;
    if (!list[at].is("名詞") || !isSurface("専用", count) ||
        !(isBase("です", count + 1) || isBase("だ", count + 1)))
        return false;
    Text thing;
    for (std::size_t i = 0; i < count; ++i)
        thing += peek(i)->surface;
    const std::string noun = platform::toUtf8(thing);
    const std::vector<Choice> meant = meanings(noun, Part::Noun, {});
    const auto use = uses.find(noun);
    // Gives up if neither the table nor the dictionary knows the thing, since there would be no
    // English for it, and also if the dictionary has the whole word with 専用, whose own meaning is
    // better than one put together here.
    if ((use == uses.end() && meant.empty()) || !meanings(noun + "専用", Part::Noun, {}).empty())
        return false;
    const std::string english = use != uses.end()
                                    ? std::string(use->second)
                                    : "only for " + std::string(meant.front().entry.translation);
    // Takes the nouns and 専用 but not the copula, which readEnding finds next.
    JapaneseWord& word = addTranslated(Part::Adjective, count + 1, noun + "専用", english);
    readEnding(word);
    return true;
}

// カチッと音がするまで押し込む
bool WordReader::readClick()
{
    const std::size_t length = lengthOf({u"カチッと音が", u"カチッという音が", u"カチっと音が"});
    // The sound and する together are the one verb "click". It is required here, because 音が with
    // another verb says something else about the sound.
    if (!length || !isBase("する", length))
        return false;
    JapaneseWord& word = addTranslated(Part::Verb, length + 1, "click", "click");
    readEnding(word);
    return true;
}

// よくお読みください, よく洗い流す, よく使う
bool WordReader::readWell()
{
    // よく has no single English word, so the verb decides: よく読む is "carefully", よく洗う "thoroughly",
    // よく行く "often" and よく噛む "well". Verbal nouns stand here without する, as 確認, because MeCab gives
    // them as a morpheme of their own.
    static const std::unordered_map<std::string_view, std::string_view> ways = {{"読む", "carefully"},
                                                                                {"確認", "carefully"},
                                                                                {"確かめる", "carefully"},
                                                                                {"考える", "carefully"},
                                                                                {"見る", "carefully"},
                                                                                {"洗う", "thoroughly"},
                                                                                {"洗い流す", "thoroughly"},
                                                                                {"すすぐ", "thoroughly"},
                                                                                {"拭く", "thoroughly"},
                                                                                {"混ぜる", "thoroughly"},
                                                                                {"かき混ぜる", "thoroughly"},
                                                                                {"乾かす", "thoroughly"},
                                                                                {"乾燥", "thoroughly"},
                                                                                {"絞る", "thoroughly"},
                                                                                {"拭き取る", "thoroughly"},
                                                                                {"冷ます", "thoroughly"},
                                                                                {"似る", "closely"},
                                                                                {"鳴る", "often"},
                                                                                {"混む", "often"},
                                                                                {"吠える", "often"},
                                                                                {"しゃべる", "often"},
                                                                                {"喋る", "often"},
                                                                                {"鳴く", "often"},
                                                                                {"負ける", "often"},
                                                                                {"落とす", "often"},
                                                                                {"なくす", "often"},
                                                                                {"ぶつける", "often"},
                                                                                {"ぶつかる", "often"},
                                                                                {"怒る", "often"},
                                                                                {"泣く", "often"},
                                                                                {"笑う", "often"},
                                                                                {"話す", "often"},
                                                                                {"待つ", "often"},
                                                                                {"借りる", "often"},
                                                                                {"手伝う", "often"},
                                                                                {"出かける", "often"},
                                                                                {"褒める", "often"},
                                                                                {"ほめる", "often"},
                                                                                {"頼む", "often"},
                                                                                {"誘う", "often"},
                                                                                {"送る", "often"},
                                                                                {"乗る", "often"},
                                                                                {"登る", "often"},
                                                                                {"外食", "often"},
                                                                                {"残業", "often"},
                                                                                {"出張", "often"},
                                                                                {"相談", "often"},
                                                                                {"寝坊", "often"},
                                                                                {"叱る", "often"},
                                                                                {"迷う", "often"},
                                                                                {"喧嘩", "often"},
                                                                                {"使う", "often"},
                                                                                {"使用", "often"},
                                                                                {"利用", "often"},
                                                                                {"起こる", "often"},
                                                                                {"ある", "often"},
                                                                                {"行く", "often"},
                                                                                {"食べる", "often"},
                                                                                {"泳ぐ", "often"},
                                                                                {"遊ぶ", "often"},
                                                                                {"来る", "often"},
                                                                                {"買う", "often"},
                                                                                {"飲む", "often"},
                                                                                {"会う", "often"},
                                                                                {"歌う", "often"},
                                                                                {"忘れる", "often"},
                                                                                {"間違える", "often"},
                                                                                {"休む", "often"},
                                                                                {"遅れる", "often"},
                                                                                {"訪れる", "often"},
                                                                                {"旅行", "often"},
                                                                                {"散歩", "often"},
                                                                                {"電話", "often"},
                                                                                {"壊れる", "often"},
                                                                                {"故障", "often"},
                                                                                {"起きる", "often"},
                                                                                {"言う", "often"},
                                                                                {"通う", "often"},
                                                                                {"作る", "often"},
                                                                                {"止まる", "often"},
                                                                                {"転ぶ", "often"},
                                                                                {"手洗い", "thoroughly"},
                                                                                {"かむ", "well"},
                                                                                {"噛む", "well"},
                                                                                {"練る", "well"},
                                                                                {"こねる", "well"},
                                                                                {"溶かす", "well"},
                                                                                {"なじませる", "well"},
                                                                                {"ほぐす", "well"},
                                                                                {"冷やす", "well"},
                                                                                {"温める", "thoroughly"},
                                                                                {"熱する", "thoroughly"},
                                                                                {"切る", "well"},
                                                                                {"とぐ", "thoroughly"},
                                                                                {"研ぐ", "thoroughly"},
                                                                                {"聞く", "carefully"}};
    if (!isSurface("よく"))
        return false;
    // よくなる is an improvement, even where MeCab calls よく an adverb, so it is passed on to
    // readChange. As an adjective before ない it is a denied quality, "not good", and no adverb
    // either.
    if (isBase("なる", 1) && list[at].is("副詞")) // 滑りがよくなる
        return readChange();
    if (list[at].is("形容詞") && isBase("ない", 1)) // 味がよくないと困る
        return false;
    // A base that starts with an ASCII letter is English already, put there for a set phrase. The
    // table is keyed by Japanese verbs and can't have it, so "often" is used.
    if (peek(1) && peek(1)->is("動詞") && peek(1)->base[0] < 0x80) // what a set phrase says in English
        return addAdverb(1, "よく", "often");
    const std::size_t polite = peek(1) && peek(1)->is("接頭詞") ? 1 : 0;
    if (!peek(1 + polite))
        return false;
    // The verb needn't stand next to よく: in よくこの川で泳ぎました it is several pieces further on. The
    // search stops at a symbol, so a verb of the next clause isn't taken.
    std::size_t verb = 1; // よくこの川で泳ぎました
    while (peek(verb) && !peek(verb)->is("動詞") && !peek(verb)->is("記号"))
        ++verb;
    // With something between よく and the verb, only the meaning "often" is taken from the table
    // here. "carefully" and the like are decided further down.
    if (const auto later = peek(verb) ? ways.find(platform::toUtf8(peek(verb)->base)) : ways.end();
        verb > 1 && later != ways.end() && later->second == "often")
        return addAdverb(1, "よく", later->second);
    const auto isRequest = [](const Morpheme& word) {
        return word.base == u"くださる" || word.base == u"下さる";
    };
    // A past told with a word such as 昔 or ころ anywhere in the sentence is a habit. A request with
    // くださる can't be one, so it overrides this and the reading of 本を読む as a habit.
    const bool wasHabit = // 若いころはよく走った
        isBase("た", verb + 1) && std::ranges::any_of(list, [](const Morpheme& word) {
            return isOneOf(platform::toUtf8(word.base), {"ころ", "頃", "昔", "時代", "以前", "子供のころ"});
        });
    const bool isReading = verb > 2 && isBase("読む", verb) && isSurface("を", verb - 1); // 彼はよく本を読む
    if ((wasHabit || isReading) && std::ranges::none_of(list, isRequest))
        return addAdverb(1, "よく", "often");
    // These verbs take よく as "well" or by other rules, as in よく分かる, and so are kept out of the
    // general "often" below. する is among them, and isDeed brings it back when it has a deed of its
    // own.
    const bool isDoneWell =
        peek(verb) && isOneOf(platform::toUtf8(peek(verb)->base),
                              {"分かる",   "わかる", "知る",   "似る",     "眠る",   "寝る",   "見える",
                               "聞こえる", "できる", "考える", "切れる",   "合う",   "似合う", "覚える",
                               "眺める",   "頑張る", "働く",   "確かめる", "調べる", "する"});
    // する counts as something done often when it has an を before it, as in よく釣りをした, or a verbal
    // noun that the table doesn't know, as in よくここで勉強した. For nouns in the table their own entry
    // has to decide.
    const bool isDeed =
        verb > 2 && isBase("する", verb) &&
        (isSurface("を", verb - 1) || // よく釣りをした, よくここで勉強した
         (peek(verb - 1)->detail == "サ変接続" && !ways.contains(platform::toUtf8(peek(verb - 1)->base))));
    // The general rule for a verb at some distance that the table doesn't list: よく釣りに連れて行ってくれた is
    // about how often. A request is excluded here too, since it asks for care and not for
    // frequency.
    if (verb > 1 && peek(verb) && peek(verb)->is("動詞") &&
        ways.find(platform::toUtf8(peek(verb)->base)) == ways.end() && (!isDoneWell || isDeed) &&
        std::ranges::none_of(list, isRequest)) // よく釣りに連れて行ってくれた
        return addAdverb(1, "よく", "often");
    const auto way = ways.find(platform::toUtf8(peek(1 + polite)->base));
    // Behind お the verb is only a stem, which the table doesn't have. よくお読みください has お at 1 and 読み
    // at 2; verbOfStem gives 読む, and the table "carefully". A plain verb is found by its base in
    // the line before.
    const auto polished = polite ? ways.find(verbOfStem(peek(2)->surface)) : ways.end();
    if (way == ways.end() && polished == ways.end())
        return false;
    return addAdverb(1, "よく", way != ways.end() ? way->second : polished->second);
}

// ない, which denies ある
static bool isNone(const Morpheme& word)
{
    return word.is("形容詞") && (word.base == u"ない" || word.base == u"無い");
}

// The pair that a noun, a particle and a predicate make here. `isAble`: it can be done.
std::optional<Pair> WordReader::pairAt(const Morpheme& particle, const Morpheme& last, bool& isAble) const
{
    const std::string noun = platform::toUtf8(list[at].surface);
    // Behind a length of time 前 is "ago", so 2時間前に出た must not become the pair 前に出る. A count of
    // steps is the exception, as in 一歩前に出る, where 前 is a direction.
    const bool isAgo = noun == "前" && !words.empty() && // 2時間前に出た
                       (words.back().part == Part::Number || words.back().counter || words.back().time);
    if (isAgo && !words.back().surface.ends_with(u'歩'))
        return {};
    // Behind a number 時間 is the unit "hours", and the amount would be lost in a pair such as "take
    // time".
    const bool isHours = noun == "時間" && !words.empty() && words.back().part == Part::Number;
    if (isHours) // 4時間はかかる
        return {};
    // ござる and ない are looked up as ある, so that one entry serves 限りがある, 限りがございます and 限りがない. The
    // denial isn't lost: readPair turns the sense round afterwards.
    const bool isPolite = last.base == u"ござる" || isNone(last); // 限りがございます, 興味がない
    if (particle.surface == u"を" && last.is("形容詞"))           // 髪を長く伸ばす
        return {};
    if (particle.surface == u"と" && last.base != u"なる") // 有効とする is no 有効にする
        return {};
    // できる behind に is the ability to する: オフにできる is looked up as オフにする, and `isAble` later adds the
    // "can".
    const bool can = last.base == u"できる" && particle.surface == u"に"; // オフにできる
    std::optional<Pair> pair = pairOf(list[at].surface, particle.surface,
                                      isPolite                        ? "ある"
                                      : can || last.base == u"いたす" ? "する"
                                                                      : platform::toUtf8(last.base));
    // If the verb has no entry, its active form is tried: 元に戻せる is found as 元に戻す. `active` stays
    // empty when a pair was found already, and 痛める is left out because it is a verb of its own.
    const Text active =
        !pair && last.is("動詞") && last.base != u"痛める" ? activeOf(last.base) : Text(); // 元に戻せる
    // These look like the potential of 開く, 切る and so on but are verbs in their own right. The
    // active form still helps to find the pair, but no ability is added: 縁が切れる doesn't say that
    // somebody can cut.
    const bool isVerbOfItsOwn = // 口を開ける, 縁が切れる: nobody says that he can
        isOneOf(platform::toUtf8(last.base),
                {"開ける", "入れる", "付ける", "つける", "当てる", "立てる", "続ける", "進める", "届ける",
                 "育てる", "向ける", "切れる", "抜ける", "焼ける", "取れる", "折れる", "破れる", "解ける"});
    // The assignment inside the condition is intended: it runs only if there is an active form,
    // and leaves its result in `pair` for the rest of the method.
    const bool isOfActive =
        !active.empty() && (pair = pairOf(list[at].surface, particle.surface, platform::toUtf8(active)));
    isAble = isOfActive ? !isVerbOfItsOwn : pair && can;
    // の joins a noun to a quality, as in 背の高い, where it stands for が. A pair with a verb can't be
    // joined this way.
    if (!pair || (particle.surface == u"の" && pair->isVerb))
        return {};
    // If the noun is described, as in 悪い影響を与える, a single verb would have no place for the
    // description, so noun and verb are read apart.
    const bool isDescribed = pair->isVerb && isOneOf(noun, {"影響", "時間", "しわ"}) && isBehindQuality();
    if (isDescribed) // 悪い影響を与える
        return {};
    // Behind a deed with に, 力を入れる isn't bodily force but effort: 拡大に力を入れる. The pair of 焦点を当てる is
    // used in its place.
    const bool isFocused = pair->english == "apply force" && words.size() > 1 && words.back().base == "に" &&
                           words[words.size() - 2].action; // 拡大に力を入れる
    return isFocused ? pairOf(u"焦点", u"を", "当てる") : pair;
}

// 部長の都合が悪くなったため, 気分が悪くなったら
bool WordReader::readPairBecoming(const Pair& pair, const Morpheme& last)
{
    // The positions are noun 0, particle 1, quality 2 and なる 3, and the quality must be in its 連用
    // form. A pair that is a verb in English is taken only if its Japanese predicate is an
    // adjective.
    if ((pair.isVerb && !last.is("形容詞")) || !last.form.starts_with("連用") || !isBase("なる", 3))
        return false;
    // In 部長の都合が悪くなった the noun 都合 vanishes into the English adjective, so 部長 is no longer an owner
    // but the subject of "become".
    if (!pair.isVerb && !words.empty() && words.back().base == "の")
        words.back().base = "が";
    // An adjective needs "become" to be a verb, while a pair that is a verb already says the
    // change itself. The four morphemes from the noun to なる are all consumed.
    const std::string english = (pair.isVerb ? "" : "become ") + std::string(pair.english);
    readEnding(addTranslated(Part::Verb, 4, english, english));
    return true;
}

// Of 家族の都合がつく and カメラのピントを合わせる: what の stands for. False: the pair's noun is no more
// than a noun.
bool WordReader::changeParticle(const Pair& pair)
{
    // True means that the pair may go on, also when there is no particle to change.
    if (words.size() < 2 || words.back().part != Part::Particle)
        return true;
    // には and にも are reduced to に when the pair has a rule for に, so the lookup below finds it. The
    // は is dropped for good, and this happens before the pair's word is added.
    if (words.size() > 2 && isOneOf(words.back().base, {"は", "も"}) &&
        words[words.size() - 2].part == Part::Particle &&
        pair.particles.contains(words[words.size() - 2].base))
        words.pop_back(); // シャツにはアイロンをかけない
    const auto change = pair.particles.find(words.back().base);
    // Without a rule for the particle the pair stands, except for a verb behind の. There the の
    // belongs to the noun, as in 機械の手, and folding that noun into a verb would leave its owner
    // without anything to own.
    if (change == pair.particles.end())
        return !pair.isVerb || words.back().base != "の"; // 火災の原因, 機械の手
    // A "-" removes the particle and the noun before it, because the English says them already:
    // "be on time" has no room for another 時間.
    if (change->second == "-")                            // 時間に間に合う: "be on time"
        words.resize(words.size() - 2);
    else
        words.back().base = change->second;
    return true;
}

// 有効になる of a contract, and of a device
Pair WordReader::pairInContract(Pair pair) const
{
    // The words read so far decide whether it is a document that lapses or a device that is
    // switched off. A contract becomes invalid, a function is disabled.
    const bool lapses =
        pair.english == "be disabled" && std::ranges::any_of(words, [](const JapaneseWord& word) {
            return word.base.ends_with("契約") ||
                   isOneOf(word.base, {"一部", "条項", "規定", "保証", "予約", "許可", "チケット", "クーポン",
                                       "免許", "登録", "保証書", "証明書", "カード"});
        });
    // Just the English is given, so the other members of the Pair take their defaults. The rules
    // for particles aren't needed any more, as changeParticle runs before this in readPair.
    if (lapses) // 契約の一部が無効になる
        return {"become invalid"};
    if (pair.english == "be enabled" && std::ranges::any_of(words, [](const JapaneseWord& word) {
            return word.base.ends_with("契約") || word.base.ends_with("書面") || word.base.ends_with("規約");
        }))
        return {"become valid"};
    return pair;
}

// 背が高い
bool WordReader::readPair()
{
    // には takes one morpheme more than a single particle, so `topic` shifts the predicate: in
    // 電話には出ない it is at 3 and not at 2. The pair is still looked up with に.
    const std::size_t topic = isSurface("に", 1) && isSurface("は", 2) ? 1 : 0; // 電話には出ない
    const Morpheme &first = list[at], *particle = peek(1), *last = peek(2 + topic);
    if (!first.is("名詞") || !particle || !last || !particle->is("助詞") ||
        !isOneOf(platform::toUtf8(particle->surface), {"が", "を", "に", "の", "は", "も", "と"}) ||
        isApart(first, *last))
        return false;
    // A described noun has to stay a noun so that the description has something to attach to:
    // 短い休憩を取る can't become a bare verb. The same holds behind a clause, as in 海外で働いた経験がある.
    const bool isDescribed = isBehindQuality(); // 短い休憩を取る
    const bool hasClause = !words.empty() && words.back().part == Part::Verb && words.back().predicate &&
                           words.back().ending.joint.empty(); // 海外で働いた経験がある
    // With の and an adjective the description before it belongs to the noun that follows: in
    // 眼鏡をかけた背の高い人 it is the person who wears glasses, so the clause doesn't stop the pair.
    const bool isOfNext = particle->surface == u"の" && last->is("形容詞"); // 眼鏡をかけた背の高い人
    if ((hasClause && !isOfNext) || (isDescribed && particle->surface == u"を"))
        return false;
    const bool isPointedAt = !words.empty() && words.back().part == Part::Determiner; // 同じ冗談を言う
    bool isAble = false;
    std::optional<Pair> pair = pairAt(*particle, *last, isAble);
    if (!pair || ((isDescribed || isPointedAt) && pair->isVerb)) // 弱い雨が降る
        return false;
    // 興味がなくなる is the loss of something and not its absence, which a pair with ある turned into a
    // denial wouldn't say.
    if (isNone(*last) && isBase("なる", 3 + topic)) // 興味がなくなる
        return false;
    if (readPairBecoming(*pair, *last))
        return true;
    // From here on the words before may have been changed, so the steps that can still refuse the
    // pair stand above, and changeParticle itself refuses before it adds a word.
    if (!changeParticle(*pair))
        return false;
    pair = pairInContract(*pair);
    const bool worsens = pair->isVerb && last->is("形容詞") && last->form.starts_with("連用") &&
                         isBase("なる", 3 + topic); // 体調が悪くなり
    // Three morphemes are the noun, the particle and the predicate. One more is counted for the は
    // of には, one for する behind a verbal noun, and one for なる behind an adjective: 電話には出 is 1 + 3 =
    // 4.
    const std::size_t length =
        (worsens ? 1 : 0) + topic +
        (last->detail == "サ変接続" && isBase("する", 3 + topic) ? 4 : 3); // 担保に供する
    JapaneseWord& word = addTranslated(pair->isVerb ? Part::Verb : Part::Adjective, length,
                                       std::string(pair->english), pair->english);
    // Both are read from the last morpheme consumed, before readEnding moves on. Afterwards
    // list[at - 1] would be the last piece of the ending.
    const std::string form = list[at - 1].form;
    const bool denies = isNone(list[at - 1]);
    // A 仮定 form without ば is no condition: in 期待に沿えず MeCab gives 沿え as a form of 沿う, but it says
    // "can". It is set before readEnding, which then builds on it.
    word.ending.potential = isAble || (last->form.starts_with("仮定") && !isSurface("ば")); // 期待に沿えず
    readEnding(word);
    const bool isAbility = pair->english == "answer the phone" || word.ending.orCan;
    // られる can be passive or potential, and for these verbs the ability is meant: 電話に出られない is
    // "can't answer the phone". The exchange clears passive and tests what it was; the inner
    // assignment clears orCan, and its negation sets potential to true.
    if (isAbility && std::exchange(word.ending.passive, false))
        word.ending.potential = !(word.ending.orCan = false); // 電話に出られない, 電話をかけられない
    // ない was looked up as ある, so the sense has to be turned round. Flipping instead of setting
    // keeps a second denial in the ending right, as the two cancel out.
    if (denies)
        word.ending.negative = !word.ending.negative;
    word.predicate = word.predicate || word.ending.negative; // 意味のない文字: what is not meaningful
    // "get caught in the rain" has the passive in it already, so the one from 降られた would say it
    // twice.
    if (pair->english.starts_with("get "))                   // 雨に降られた: "got caught in the rain"
        word.ending.passive = false;
    const bool isState = pair->english.starts_with("get ") && word.ending.progressive;
    if (isState &&
        isOneOf(pair->english, {"get hungry", "get thirsty", "get lost", "get drunk", "get angry"})) {
        // A lasting state needs "be" and not "get": the first four characters, "get ", are cut
        // off, so "get hungry" becomes "be hungry" for お腹が空いている. The choices are built anew, since
        // they still held the old verb.
        word.base = "be " + pair->english.substr(4); // お腹が空いている
        word.choices = {ownChoice(word.base, WordClass::Verb)};
    }
    // Comes last, so that the form of the pair's own predicate, kept before the ending was read,
    // is applied to the finished word.
    takeForm(word, form);
    return true;
}

} // namespace translation::je
