/*
 * Rewrites a list of Japanese morphemes in place, so that whoever is told something stands before
 * what he is told, an order becomes a よう clause, and the writer is put in front where nobody else
 * is named. plainReportedSpeech() first drops commas between a quotation and its verb, then sends
 * one rule after another over the whole list. The rules share nothing but that list: each looks at
 * one place, leaves if the pattern is not there, finds the telling or asking verb, and inserts,
 * erases or rotates. Their order counts, because later rules read the よう clauses and word order
 * that earlier ones make.
 */
#include "outside/translation_server/je_reported_speech.h"

#include "outside/translation_server/je_plain.h"

#include <optional>

namespace translation::je {

// The first は, が or 、 before the quotation decides. Only a は that stands behind none of the listed
// words lets the work go on, and a quotation ending in か is left alone. Then either that は turns
// into が, or the list stays as it is, or two morphemes are put in front. In the last case all
// places move by two, so a caller must not go on using the ones it held.
void sayWhoKnows(List& list, std::size_t quoted)
{
    const auto end = list.begin() + static_cast<std::ptrdiff_t>(quoted);
    const auto told = std::find_if(list.begin(), end, [](const Morpheme& word) {
        return word.is("助詞") && (word.surface == u"は" || word.surface == u"が" || word.surface == u"、");
    });
    const auto place = static_cast<std::size_t>(told - list.begin());
    // The order of these tests matters: told is read only after it is known not to be the end, and
    // place - 1 is formed only after it is known not to be the beginning.
    if (told == end || told == list.begin() || told->surface != u"は" ||
        hasSurface(list, place - 1, {u"私", u"わたし", u"僕", u"俺", u"誰", u"で", u"に"}) ||
        hasSurface(list, quoted - 1, {u"か"}))
        return;
    // 彼女はピアノを弾くのが上手だと聞いた: は is at 1, the search starts at 3 and finds の and が at 5 and 6. は
    // becomes が, so that 彼女 stays inside what was heard, and nobody is put in front.
    for (std::size_t i = place + 2; i + 1 < quoted; ++i) // ピアノを弾くのが上手だと聞いた
        if (hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"が"})) {
            told->surface = told->base = u"が";
            return;
        }
    // A second person inside the quotation means that the first は already names the one who knows,
    // so nothing is added.
    for (std::size_t i = place + 2; i < quoted; ++i) // 母は私が泣いているとは知らなかった
        if (hasSurface(list, i, {u"が", u"は"}) &&
            (isPerson(list, i - 1) || hasSurface(list, i - 1, {u"私", u"僕", u"俺"})))
            return;
    // Both go in at 0, so the one inserted last stands first: 彼は結婚していると becomes 私は彼は結婚していると.
    insert(list, 0, topic);
    insert(list, 0, me);
}

namespace {

// Whether the verb there, or the noun before する, tells something.
bool tells(const List& list, std::size_t i)
{
    return hasBase(list, i,
                   {u"言う",   u"いう",   u"話す",   u"述べる",   u"答える",   u"伝える",     u"教える",
                    u"頼む",   u"命じる", u"叫ぶ",   u"つぶやく", u"書く",     u"打ち明ける", u"言い張る",
                    u"訴える", u"誓う",   u"勧める", u"言い出す", u"ささやく", u"怒鳴る",     u"言い切る"}) ||
           (hasBase(list, i + 1, {u"する"}) &&
            hasSurface(list, i, {u"供述", u"証言",   u"主張", u"説明", u"約束", u"忠告", u"注意",
                                 u"命令", u"お願い", u"断言", u"明言", u"強調", u"指摘", u"回答",
                                 u"反論", u"発表",   u"発言", u"宣言", u"報告", u"批判", u"非難",
                                 u"依頼", u"指示",   u"提案", u"助言", u"警告", u"告白", u"白状"}));
}

// All of these are among the words tells() accepts. The nouns are taken here without a look at する,
// because tells() has seen to that at a place which verbBehind() found.
bool ordersOrAsks(const List& list, std::size_t i)
{
    return hasBase(
        list, i,
        {u"言う", u"頼む", u"命じる", u"忠告", u"注意", u"命令", u"お願い", u"指示", u"依頼", u"教える"});
}

// Whom it is told and how often may stand between the quotation and its verb: 来ないと私に何度も言った.
// 0: no verb follows that tells something.
std::size_t verbBehind(const List& list, std::size_t i)
{
    // Eight words are looked at, the first included; a verb further off is taken to belong to
    // something else.
    constexpr std::size_t Farthest = 8;
    // 0 can stand for "none" because the callers start at 1 or later, so a found verb is never at
    // 0.
    for (const std::size_t first = i; i < std::min(first + Farthest, list.size()); ++i) {
        // This has to come before isBetween: 約束 in 約束する is a noun with する behind it, which would
        // otherwise end the search as the action of another verb.
        if (tells(list, i))
            return i;
        const bool isBetween = list[i].is("副詞") ||
                               (list[i].is("名詞") && !hasBase(list, i + 1, {u"する"})) ||
                               hasSurface(list, i, {u"に", u"から", u"も", u"の"});
        if (!isBetween)
            return 0;
    }
    return 0;
}

// おいしいと友達に聞いた, 結婚したと母から聞いた: who told it stands between
bool isHeardFromPerson(const List& list, std::size_t i)
{
    // Despite its name, verb stops at the particle behind the nouns: に in 友達に聞いた. The teller is
    // the noun just before it; where no noun stands at i, verb does not move and there is no
    // teller.
    std::size_t verb = i;
    while (verb < list.size() && list[verb].is("名詞"))
        ++verb;
    const bool isTeller = verb > i && (isPerson(list, verb - 1) ||
                                       hasSurface(list, verb - 1,
                                                  {u"学校", u"会社", u"病院", u"警察", u"保育園", u"幼稚園",
                                                   u"役所", u"銀行", u"ニュース", u"うわさ", u"噂"}));
    // With れる it is 聞かれた, where the other one asks instead of telling.
    return isTeller && hasSurface(list, verb, {u"に", u"から"}) &&
           hasBase(list, verb + 1, {u"聞く", u"教わる"}) && !hasBase(list, verb + 2, {u"れる"});
}

// Where the clause begins whose verb is there: behind its topic or the clause before
std::size_t beginOfQuotation(const List& list, std::size_t i)
{
    constexpr std::u16string_view offices = u"者員師長手官家民生";
    // A は counts only behind a person or behind a noun whose last character is one of these
    // offices. In 歩くのは体にいいと the は follows の, so it is part of what is said and the walk back from
    // i decides instead.
    for (std::size_t k = 1; k < i; ++k)
        if (hasSurface(list, k, {u"は"}) &&
            (isPerson(list, k - 1) || offices.find(list[k - 1].surface.back()) != offices.npos))
            return k + (hasSurface(list, k + 1, {u"、"}) ? 2 : 1);
    // Without such a topic the clause reaches back to the last comma, or to the beginning of the
    // list.
    while (i > 0 && !hasSurface(list, i - 1, {u"、"}))
        --i;
    return i;
}

// 早く寝なさいと言った, 嘘をつくなと言われた, 待ってくれと頼んだ: told to do so
void sayOrderAsTold(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"と"}) || !list[i].is("助詞") ||
        !ordersOrAsks(list, verbBehind(list, i + 1)))
        return;
    std::size_t end = i;
    // よ or ね before と is left out of the tests by moving end, but it still lies between the verb
    // and i, so the replacement below removes it as well.
    if (hasSurface(list, end - 1, {u"よ", u"ね"}) && end > 1)
        --end;
    // The tests below read end - 2, so two words must stand before と. A lone 待て at the head of the
    // list stays a quotation.
    if (end < 2)
        return;
    const bool isPolite = hasSurface(list, end - 1, {u"なさい"}) && list[end - 2].is("動詞");
    // な is a ban only as a final particle behind a verb in its basic form: つくな, but not the な of
    // an adjective.
    const bool isBan = hasSurface(list, end - 1, {u"な"}) && list[end - 1].detail == "終助詞" &&
                       list[end - 2].is("動詞") && list[end - 2].form == "基本形";
    const bool isAsked =
        end > 2 &&
        hasSurface(list, end - 1, {u"くれ", u"ください", u"下さい", u"ちょうだい", u"ほしい", u"欲しい"}) &&
        hasSurface(list, end - 2, {u"て", u"で"});
    const bool isAskedNot = isAsked && hasSurface(list, end - 3, {u"ない"}) && end > 3;
    const bool isOrder = list[end - 1].is("動詞") && list[end - 1].form.starts_with("命令");
    if (!isPolite && !isBan && !isAsked && !isOrder)
        return;
    // The verb stands as far back as its ending is long: 待っ|て|くれ gives end - 3, 行か|ない|で|くれ gives
    // end - 4, 寝|なさい and つく|な give end - 2, and a bare 待て gives end - 1.
    const std::size_t verb = isAskedNot ? end - 4 : isAsked ? end - 3 : isPolite || isBan ? end - 2 : end - 1;
    if (!list[verb].is("動詞"))
        return;
    // This is done before the replacement below, which shifts everything behind と and with it the
    // place of the teller.
    if (Morpheme& teller = list[verbBehind(list, i + 1)]; teller.base == u"教える") // 嘘をつくなと教えた
        teller.base = u"言う";
    const Plain aim{u"よう", u"よう", "名詞", "非自立", ""}, denial{u"ない", u"ない", "助動詞", "", "基本形"};
    if (isBan || isAskedNot) {
        list[verb].form = "未然形";
        // 嘘をつくなと言われた: verb is 2 and i is 4, so the two words な and と give way to ない, よう and the
        // particle. The count i - verb takes in と itself.
        replace(list, verb + 1, i - verb, {denial, aim, target});
    } else {
        // 待ってくれと頼んだ: 待っ gets its base 待つ back, and て, くれ and と are replaced, which leaves
        // 待つように頼んだ.
        list[verb].surface = list[verb].base;
        list[verb].form = "基本形";
        if (verb + 1 < i)
            replace(list, verb + 1, i - verb, {aim, target});
        else {
            replace(list, i, 1, {aim, target});
        }
    }
}

// 部屋を片付けるように母に言われた, もう会いたくないと私に言った: whom it is told stands before what is told
void sayHearerFirst(List& list, std::size_t i)
{
    // i is either the に of ように or the と of a quotation, the last word of what is told. よう may come
    // from the writer or from sayOrderAsTold(), which has run before.
    const bool isOrder = i > 1 && hasSurface(list, i, {u"に"}) && hasSurface(list, i - 1, {u"よう"}) &&
                         isClauseEnd(list, i - 2);
    const bool isQuoted =
        i > 0 && hasSurface(list, i, {u"と"}) && list[i].is("助詞") && isClauseEnd(list, i - 1);
    std::size_t verb = isOrder || isQuoted ? verbBehind(list, i + 1) : 0;
    if (verb == 0 && isQuoted && isHeardFromPerson(list, i + 1)) {
        verb = i + 1;
        // This ends because isHeardFromPerson() has just found one of the two particles behind the
        // nouns. に then becomes から, so that the person is the source of the news and not its
        // hearer.
        while (!hasSurface(list, verb, {u"に", u"から"}))
            ++verb;
        list[verb].surface = list[verb].base = u"から", list[verb].detail = "格助詞";
        ++verb;
    }
    if (verb == 0)
        return;
    if (isQuoted)
        list[i].detail = "格助詞"; // no "when": MeCab takes 来ないと話した for that
    // Nothing stands between the quotation and its verb. This also stops the rule when the loop in
    // plainReportedSpeech() meets the same と or に again after the rotation.
    if (verb == i + 1)
        return;
    const std::size_t begin = beginOfQuotation(list, i);
    // 部屋を片付けるように母に言われた: begin is 0, i is 4 and verb is 7, so 母に changes places with the five words
    // before it and told is 2, where 部屋 now stands.
    std::rotate(list.begin() + static_cast<std::ptrdiff_t>(begin),
                list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                list.begin() + static_cast<std::ptrdiff_t>(verb));
    const std::size_t told = begin + verb - i - 1; // 歩くのは体にいいと母に言われた: nobody walks to her
    bool hasFact = false;
    for (std::size_t k = told + 1; k + 1 < verb; ++k)
        hasFact = hasFact || (hasSurface(list, k, {u"の", u"こと"}) && list[k].detail == "非自立" &&
                              hasSurface(list, k + 1, {u"は", u"が"}));
    if (hasFact && hasSurface(list, told - 1, {u"に", u"から"}))
        insert(list, told, comma);
}

// These stand in for words the sentence lacks or splits: toHearer marks whom one asks, and people
// and them are named by sayWhoIsAsked() when nobody else is.
constexpr Plain toHearer{u"に対して", u"に対して", "助詞", "格助詞", ""},
    people{u"人々", u"人々", "名詞", "一般", ""}, them{u"彼ら", u"彼ら", "名詞", "代名詞", ""};

// Where the verb stands that asks somebody to do what よう ends; nothing: no such verb follows.
std::optional<std::size_t> askingBehind(const List& list, std::size_t i)
{
    while (i < list.size() && (list[i].is("副詞") || hasSurface(list, i, {u"強く", u"再度", u"厳しく"})))
        ++i;
    const bool isDeed = hasBase(list, i + 1, {u"する"}) &&
                        hasSurface(list, i,
                                   {u"指示", u"要請", u"要求", u"催促", u"依頼", u"お願い", u"命令", u"指導",
                                    u"勧告", u"通達", u"説得", u"注意", u"忠告"});
    const bool isTold = hasBase(list, i, {u"伝える"}) && hasSurface(list, i + 1, {u"て"}) &&
                        hasBase(list, i + 2, {u"ある", u"くださる", u"下さる"}); // 急ぐよう伝えてあります
    const bool isVerb = isTold || hasBase(list, i,
                                          {u"求める", u"呼びかける", u"呼び掛ける", u"促す", u"頼む",
                                           u"命じる", u"勧める", u"働きかける"});
    // The voice is looked for behind the verb, which for 要求する means behind する. A passive such as
    // 求められた yields nothing, because it tells of the one who is asked and not of the one who asks.
    const std::size_t voice = isDeed ? i + 2 : i + 1;
    const bool isSuffered = hasBase(list, isDeed ? i + 1 : voice, {u"れる", u"られる"}) ||
                            hasBase(list, voice, {u"れる", u"られる"});
    return (isDeed || isVerb) && !isSuffered ? std::optional(i) : std::nullopt;
}

// 要求した: one verb in the place of a noun and する
void sayDeed(List& list, std::size_t noun, const Plain& verb)
{
    // The form is する's and has to be saved before する is replaced: 要求した becomes 求めた with the form
    // that し had.
    const std::string form = list[noun + 1].form;
    replace(list, noun, 2, {verb});
    list[noun].form = form;
}

// 伝えてあります: one has told him
void sayAsDone(List& list, std::size_t verb)
{
    if (!hasSurface(list, verb + 1, {u"て", u"で"}) || !hasBase(list, verb + 2, {u"ある"}))
        return;
    // 伝えてあります loses て and ある, ます becomes まし and た follows it: 伝えました. Without ます it is 伝えた, with た
    // directly behind the verb.
    erase(list, verb + 1, 2);
    const bool isPolite = hasBase(list, verb + 1, {u"ます"});
    if (isPolite)
        list[verb + 1].surface = u"まし", list[verb + 1].form = "連用形";
    insert(list, verb + (isPolite ? 2 : 1), {u"た", u"た", "助動詞", "", "基本形"});
    list[verb + (isPolite ? 2 : 1)].inflection = "特殊・タ";
}

// 住民, 購買部, 双方: who can be asked
bool isAskable(const List& list, std::size_t i)
{
    // Only the last character is looked at: 住民 counts by 民, 購買部 by 部, 双方 by 方.
    constexpr std::u16string_view endings = u"民員者客部課社省庁局署側国隊団士師長会校店方";
    return isPerson(list, i) || endings.find(list[i].surface.back()) != endings.npos ||
           hasSurface(list, i, {u"企業", u"業界", u"各国", u"各社", u"全員", u"家族", u"警察", u"政府"});
}

// Behind the noun phrase that begins there
std::size_t endOfNoun(const List& list, std::size_t i)
{
    while (i < list.size() && (list[i].is("名詞") || list[i].is("接頭詞") || hasSurface(list, i, {u"の"})))
        ++i;
    return i;
}

// Where what somebody is asked to do begins: behind who asks it, and behind the clause before
std::size_t beginOfAppeal(const List& list, std::size_t i)
{
    // The walk back ends at a comma, or at は or も behind a noun that is no word of time, unless
    // another は stands further in front. が does not end it, so a subject with が stays inside what
    // is asked.
    std::size_t begin = i;
    while (begin > 0 && !hasSurface(list, begin - 1, {u"、"}) &&
           !(hasSurface(list, begin - 1, {u"は", u"が", u"も"}) && begin > 1 && list[begin - 2].is("名詞") &&
             list[begin - 2].detail != "副詞可能" && !hasAny(list, 0, begin - 2, {u"は"}) &&
             !hasSurface(list, begin - 1, {u"が"})))
        --begin;
    return begin;
}

// 停戦に応じるよう双方に求めた, 企業に対し、賃金を上げるよう求めた: whom one asks stands before what one asks
void sayWhoIsAsked(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"よう"}) || !isClauseEnd(list, i - 1))
        return;
    const bool isShort = !hasSurface(list, i + 1, {u"に"});
    std::size_t next = isShort ? i + 1 : i + 2;
    const bool isApart = hasSurface(list, next, {u"、"});
    next += isApart ? 1 : 0;
    const std::size_t hearer = endOfNoun(list, next);
    // 双方に求めた: whoever is asked stands behind よう. When no noun follows, hearer equals next and the
    // verb is looked for at once.
    const bool isBehind = hearer > next && hasSurface(list, hearer, {u"に", u"へ", u"に対し", u"に対して"});
    const std::optional<std::size_t> verb = askingBehind(list, isBehind ? hearer + 1 : next);
    if (!verb || (!isBehind && hasSurface(list, *verb, {u"注意"}))) // 入れすぎないように注意する
        return;
    sayAsDone(list, *verb);
    // Both have to be read now, because the next lines may overwrite the base they are told by
    // with 頼む.
    const bool isCall = hasBase(list, *verb, {u"呼びかける", u"呼び掛ける"}),
               isDemand = hasBase(list, *verb, {u"求める", u"促す", u"命じる"}) ||
                          hasSurface(list, *verb, {u"指示", u"命令", u"指導", u"勧告"});
    if (list[*verb].is("動詞") && !hasBase(list, *verb, {u"命じる", u"勧める"}))
        list[*verb].base = hasBase(list, *verb, {u"伝える"}) ? u"言いつける" : u"頼む";
    else if (hasSurface(list, *verb, {u"要求", u"催促", u"要請", u"説得", u"依頼", u"お願い"}))
        sayDeed(list, *verb, {u"求め", u"頼む", "動詞", "自立", ""});
    else if (hasSurface(list, *verb, {u"注意", u"忠告", u"指導", u"通達"}))
        sayDeed(list, *verb, {u"言いつけ", u"言いつける", "動詞", "自立", ""});
    for (std::size_t k = 0; k + 1 < i; ++k) // 県は、外出を控えるよう呼びかけた: those who govern it
        if (hasSurface(list, k, {u"県", u"都", u"府"}) && hasSurface(list, k + 1, {u"は", u"が"}))
            list[k].base = list[k].surface = u"県庁";
    const std::size_t begin = beginOfAppeal(list, i);
    // The comma goes first, since its place was counted before anything was inserted. begin stays
    // right, as both changes happen behind よう.
    if (isApart)
        erase(list, next - 1, 1);
    if (isShort)
        insert(list, i + 1, target);
    // 停戦に応じるよう双方に求めた: after に is added, what is 5 and who is 6. The rotation then brings 双方に対して in
    // front of 停戦.
    const std::size_t what = i + 2, who = hearer + (isShort ? 1 : 0) - (isApart ? 1 : 0);
    if (isBehind) {
        list[who] = morphemeOf(toHearer, list[who].place);
        std::rotate(list.begin() + static_cast<std::ptrdiff_t>(begin),
                    list.begin() + static_cast<std::ptrdiff_t>(what),
                    list.begin() + static_cast<std::ptrdiff_t>(who) + 1);
        return;
    }
    // Somebody named before よう is looked for next. When the loop meets よう again after a change, it
    // is here that the に対して already put in is found, so nobody is named twice.
    for (std::size_t k = 1; k < i; ++k) {
        const bool isTold = hasSurface(list, k, {u"に対し", u"に対して"}) ||
                            (hasSurface(list, k, {u"に"}) && list[k - 1].is("名詞") &&
                             list[k - 1].detail != "副詞可能" && isAskable(list, k - 1));
        if (!isTold)
            continue;
        list[k] = morphemeOf(toHearer, list[k].place);
        // Each erased word lies before よう, so i has to follow it down or the loop would run past
        // よう.
        while (k + 1 < i && hasSurface(list, k + 1, {u"は", u"も", u"、"}))
            erase(list, k + 1, 1), --i;
        return;
    }
    // Nobody is named at all. The particle goes in before the noun, both at begin, so the noun
    // ends up in front: 県庁は、人々に対して外出を控えるように….
    if (isCall || isDemand) {
        insert(list, begin, toHearer);
        insert(list, begin, isCall ? people : them);
    }
}

// 住民に、外に出ないよう呼びかけた: asked them not to
void sayAppeal(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"よう"}) || !isClauseEnd(list, i - 1))
        return;
    const bool isShort = !hasSurface(list, i + 1, {u"に"});
    const std::size_t verb = i + (isShort ? 1 : 2);
    // This counts on sayHearerFirst() having moved the hearer in front of よう. The loop ends once
    // the base is changed, because its condition asks for 伝える each time.
    for (std::size_t k = 1; k < i && hasBase(list, verb, {u"伝える"}); ++k) // 私に休むように伝えた
        if (hasSurface(list, k, {u"に"}) && (isPerson(list, k - 1) || hasSurface(list, k - 1, {u"私"})))
            list[verb].base = u"言いつける";
    const bool isTaught =
        hasBase(list, verb, {u"教える"}) && !hasAny(list, 0, i, {u"方"}); // 大切にするよう教えている
    for (std::size_t k = 1; k < i && isTaught; ++k)
        if (hasSurface(list, k, {u"に"}) && isPerson(list, k - 1)) {
            list[verb].base = u"言いつける";
            if (isShort)
                insert(list, i + 1, target);
            return;
        }
    if (isShort && hasSurface(list, verb, {u"提案"}) && hasBase(list, verb + 1, {u"する"})) {
        insert(list, i + 1, target); // 値上げを見送るよう提案した
        return;
    }
    if (!hasBase(list, verb, {u"呼びかける", u"呼び掛ける", u"求める", u"促す"}))
        return;
    // 求められる keeps its base, as it is not the subject who asks there.
    if (!hasBase(list, verb + 1, {u"られる"}))
        list[verb].base = u"頼む";
    if (isShort)
        insert(list, i + 1, target);
}

// 彼女がどこに住んでいるのか、誰も知らない, 病気だとは知らなかった
void sayWhatIsKnown(List& list, std::size_t i)
{
    if (i == 0 || !isClauseEnd(list, i - 1))
        return;
    const bool isAsked = hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"か"}) &&
                         (hasSurface(list, i + 2, {u"、", u"どうか"}) || verbBehind(list, i + 2));
    if (isAsked)
        erase(list, i, 1);
    // 本物なのか: の is gone already, and な goes too, which leaves 本物か. i steps back with it so that it
    // is at か for the next test.
    if (isAsked && hasSurface(list, i - 1, {u"な"})) // 本物なのか
        erase(list, --i, 1);
    const bool isQuestion = hasSurface(list, i, {u"か"}) && hasSurface(list, i + 1, {u"、"}) &&
                            hasSurface(list, i + 2, {u"誰", u"だれ"}) && hasSurface(list, i + 3, {u"も"}) &&
                            hasBase(list, i + 4, {u"知る", u"分かる", u"わかる"});
    if (isQuestion)
        erase(list, i + 1, 1);
    if (hasSurface(list, i, {u"と"}) && hasSurface(list, i + 1, {u"は"}) &&
        hasBase(list, i + 2, {u"知る", u"思う", u"聞く"}) && !hasBase(list, i + 3, {u"いる"})) {
        erase(list, i + 1, 1);
        // i is still the place of と, since only は behind it was erased.
        sayWhoKnows(list, i);
    }
}

// よく若いと言われる: often told so, and not often young
void sayHowOftenTold(List& list, std::size_t i)
{
    if (!hasSurface(list, i, {u"よく"}) || !list[i].is("副詞") ||
        !(i == 0 || hasSurface(list, i - 1, {u"は", u"も", u"、"})))
        return;
    // At least one word must stand between よく and と, so k starts at i + 2. A comma ends the
    // search.
    for (std::size_t k = i + 2; k + 2 < list.size() && !hasSurface(list, k, {u"、"}); ++k)
        if (hasSurface(list, k, {u"と"}) && isClauseEnd(list, k - 1) && hasSurface(list, k + 1, {u"言わ"}) &&
            hasBase(list, k + 2, {u"れる"})) {
            const std::string form = list[k + 2].form;
            replace(list, k + 1, 2,
                    {{form == "基本形" ? u"言われる" : u"言われ", u"be told", "動詞", "自立", ""}});
            list[k + 1].form = form;
            replace(list, i, 1, {{u"よく", u"often", "副詞", "一般", ""}});
            // よく若いと言われる becomes 若いとよく言われる. Behind と, よく no longer passes the first test of this
            // rule, so it is not moved again.
            std::rotate(list.begin() + static_cast<std::ptrdiff_t>(i),
                        list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                        list.begin() + static_cast<std::ptrdiff_t>(k) + 1);
            if (i == 0)
                insert(list, 0, topic), insert(list, 0, me);
            return;
        }
}

} // namespace

// 早く寝なさいと、母によく言われた: the comma parts nothing
static void joinToTeller(List& list, std::size_t i)
{
    const bool isQuoted = i > 0 && hasSurface(list, i, {u"と"}) && list[i].is("助詞") &&
                          isClauseEnd(list, i - 1) && hasSurface(list, i + 1, {u"、"}) &&
                          i + 2 < list.size() &&
                          (list[i + 2].is("名詞") ||
                           (list[i + 2].is("副詞") && list[i - 1].form != "基本形")); // 怒ると、すぐに叫ぶ
    // verbBehind() gives up at a comma, so without this step 母に would not be moved in front of the
    // quotation.
    if (isQuoted && verbBehind(list, i + 2) != 0)
        erase(list, i + 1, 1);
}

// 妻に「行こう」と言われた: it is the teller who hears or says it, where nobody else is named
static void nameWhoHears(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"「", u"『"}) || hasAny(list, 0, i, {u"は", u"が", u"も"}))
        return;
    const std::size_t role = hasSurface(list, i - 1, {u"、"}) && i > 2 ? i - 2 : i - 1;
    if (!hasSurface(list, role, {u"に", u"から"}) || !isPerson(list, role - 1))
        return;
    std::size_t end = i + 1;
    while (end < list.size() && !hasSurface(list, end, {u"」", u"』"}))
        ++end;
    const bool isHeard = hasBase(
        list, end + 2, {u"聞く", u"尋ねる", u"褒める", u"ほめる", u"叱る", u"怒る", u"誘う", u"怒鳴る"});
    const std::size_t verb = !hasSurface(list, end + 1, {u"と", u"って"}) ? 0
                             : isHeard                                    ? end + 2
                                                                          : verbBehind(list, end + 2);
    // The verb has to be passive or past. た may stand directly behind it or one further on, as in
    // 言いました, and behind a noun the count starts after する.
    const std::size_t voice = verb + (hasBase(list, verb + 1, {u"する"}) ? 2 : 1);
    if (verb == 0 || !(hasBase(list, voice, {u"れる", u"られる"}) || hasAny(list, voice, voice + 2, {u"た"})))
        return; // 先生に「はい」と言いましょう
    for (std::size_t later = end + 2; later < list.size(); ++later) // …と言われて、弟は泣いた
        if (hasSurface(list, later, {u"は", u"が"}) && isPerson(list, later - 1))
            return;
    insert(list, 0, topic);
    insert(list, 0, me);
}

// Each rule goes over the whole list before the next begins, and the size is read anew at each
// step because rules insert and erase. 待ってくれと母に頼んだ shows why the order counts: sayOrderAsTold()
// makes it 待つように母に頼んだ, and only then can sayWhoIsAsked() find よう and bring 母 to the front.
void plainReportedSpeech(List& list)
{
    for (std::size_t i = 0; i < list.size(); ++i)
        joinToTeller(list, i);
    for (const auto say : {&nameWhoHears, &sayOrderAsTold, &sayWhoIsAsked, &sayHearerFirst, &sayAppeal,
                           &sayWhatIsKnown, &sayHowOftenTold})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers)
                say(list, i);
}

} // namespace translation::je
