// Writing clauses in Japanese order, and sentences from clauses.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_orders.h"
#include "outside/translation_server/ej_reader.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_names.h"
#include "outside/translation_server/english_speech.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::ej {

namespace {

// Verbs whose object has に.
bool isDativeVerb(const Text& verb)
{
    static constexpr std::u16string_view verbs[] = {
        u"会",       u"感謝", u"応募",     u"適用され", u"連絡",     u"電話",       u"触れ",     u"気付",
        u"同意",     u"参加", u"出席",     u"依存",     u"従",       u"達",         u"影響",     u"答え",
        u"乗",       u"反対", u"似",       u"勝",       u"住",       u"着く",       u"合う",     u"移転",
        u"入る",     u"到着", u"準拠",     u"返信",     u"対応",     u"一致",       u"注意",     u"違反",
        u"合格",     u"適す", u"耐え",     u"属",       u"対処",     u"直面",       u"遭遇",     u"相談",
        u"反応",     u"応じ", u"応答",     u"貢献",     u"頼る",     u"帰属",       u"就任",     u"署名",
        u"折り返し", u"満足", u"こすれ",   u"アクセス", u"通報",     u"付き添",     u"寄りかか", u"取り組",
        u"接触",     u"近づ", u"間に合",   u"つかま",   u"付属",     u"加入",       u"参入",     u"記入",
        u"届く",     u"加わ", u"ぶつか",   u"衝突",     u"ログイン", u"サインイン", u"潜",       u"挨拶",
        u"くっつ",   u"侵入", u"屈",       u"登る",     u"ついてい", u"偶然会",     u"変装",     u"キス",
        u"慣れ",     u"変わ", u"ついてく", u"適合",     u"出入り",   u"精通",       u"立ち会"};
    return !verb.starts_with(u"近づけ") && !verb.starts_with(u"乗り越") &&
           std::ranges::any_of(verbs, [&](std::u16string_view start) { return verb.starts_with(start); });
}

// What stands behind the object: に for 会う and 感謝する, の for 電源を切る.
Text objectParticle(const Clause& read)
{
    if (const Text object = read.object.text(); object.ends_with(u"何も") || object.ends_with(u"誰も") ||
                                                object.ends_with(u"何でも") || object.ends_with(u"どれも"))
        return u""; // "does nothing": 何もしない
    if (read.predicate && read.complement.empty() && read.predicate->plain().starts_with(u"でき") &&
        read.group.verb && read.group.verb->lemma == "do") // "can't do it"
        return u"が";
    if (read.sense && !read.quoted && read.senseJoint == NoWord) {
        const auto known = read.sense->particles.find("o");
        return known == read.sense->particles.end() ? u"を"
               : known->second == "-"               ? u""
                                                    : platform::fromUtf8(known->second);
    }
    if (const Text said = read.object.text(); said.ends_with(u"と") && !said.ends_with(u"こと") &&
                                              read.verbText.starts_with(u"言")) // "keeps saying that …"
        return u"";
    const Text verb = !read.verbText.empty() ? read.verbText
                      : read.predicate       ? read.predicate->plain()
                                             : Text();
    if (verb == u"作業する") // "work on the wiring"
        return u"で";
    if (verb.starts_with(u"代理を") || verb.starts_with(u"罰金を") || verb.starts_with(u"後任") ||
        verb.starts_with(u"日程を") || verb.starts_with(u"進捗を") || verb.starts_with(u"議長を") ||
        verb.starts_with(u"電源を") || verb.starts_with(u"罰金を") || verb.starts_with(u"ねじを") ||
        verb.starts_with(u"重さが") || verb.starts_with(u"湯あかを") || verb.starts_with(u"ロックを") ||
        verb.starts_with(u"被覆を") || verb.starts_with(u"写真を撮影") || verb.starts_with(u"世話を") ||
        verb.starts_with(u"サイズを") || verb.starts_with(u"音量を") || verb.starts_with(u"代わりに") ||
        verb.starts_with(u"下に入") || verb.starts_with(u"水を切") || verb.starts_with(u"面倒を") ||
        verb.starts_with(u"邪魔を") || verb.starts_with(u"味方を") || verb.starts_with(u"皮を") ||
        verb.starts_with(u"樹皮を"))
        return u"の";
    // 手紙の翻訳を行う, ファイルの控えを取る, but 連絡を取る
    if (verb.find(u"を行") != Text::npos || verb.find(u"を切") != Text::npos ||
        verb.find(u"を抜") != Text::npos || (verb.find(u"を取") != Text::npos && !verb.starts_with(u"連絡")))
        return u"の";
    if (verb.starts_with(u"存続")) // "shall survive the termination"
        return u"の後も";
    if (verb == u"落ちる") // "fell off his bike"
        return u"から";
    if (verb.starts_with(u"結婚")) // "married a woman from his village"
        return u"と";
    if (verb.starts_with(u"かか")) // 3日かかる
        return u"";
    const bool isDative = verb.find(u'を') != Text::npos || verb == u"なる" || verb == u"行く" ||
                          verb == u"なれる" || verb == u"なりたい" || isDativeVerb(verb);
    return isDative ? u"に" : u"を";
}

} // namespace

// The end of a sentence: polite or plain, order, question or heading.
Text Grammar::finalText(const Clause& read, const Predicate& predicate) const
{
    const bool noun = predicate.kindOf() == Predicate::Kind::Copula;
    if (read.imperative && read.object.empty() && predicate.plain() == u"歓迎する")
        return u"ようこそ"; // "welcome to Tokyo"
    const bool isNoun =     // "Be a man", "Don't be the last one"
        read.predicate->kindOf() == Predicate::Kind::Copula && read.predicate->te().ends_with(u'で');
    if (read.imperative && isNoun && !style.imperativeAsStatement && kind == EnglishKind::Normal) {
        const Text so = read.predicate->te();
        return so.substr(0, so.size() - 1) + (read.negative ? u"にならないでください" : u"でいてください");
    }
    if (read.imperative && !style.imperativeAsStatement && kind == EnglishKind::Normal)
        return read.predicate->plain().ends_with(u"ない") ? read.predicate->plain() + u"でください"
               : read.negative ? read.predicate->negative().plain() + u"でください"
               : read.predicate->plain() == u"くれる"   ? Text(u"ください") // "Give me a pen"
               : read.predicate->plain() == u"知らせる" ? Text(u"お知らせください")
                                                        : read.predicate->te() + u"ください";
    if (read.predicate->kindOf() == Predicate::Kind::Aru && read.predicate->plain().ends_with(u'う'))
        return read.predicate->plain(); // 帰りましょう
    if (style.polite && read.predicate->isVerb() && read.predicate->kindOf() != Predicate::Kind::Polite &&
        !read.predicate->plain().ends_with(u"ません")) { // いただけませんか
        const Text stem = read.predicate->stemForm();
        if (read.negative)
            return stem + (read.past ? u"ませんでした" : u"ません");
        return stem + (read.past ? u"ました" : u"ます");
    }
    if (noun) {
        const Text base = predicate.plain().substr(0, predicate.plain().size() - 1);
        if (kind != EnglishKind::Normal && !read.past)
            return base;
        if (read.question && !style.polite)
            return base + (read.past ? u"だった" : u"");
        return base +
               (style.polite ? (read.past ? u"でした" : u"です") : (read.past ? u"であった" : u"である"));
    }
    const Text plain = predicate.plain();
    if (predicate.kindOf() == Predicate::Kind::Polite)
        return plain;
    static constexpr std::pair<std::u16string_view, std::u16string_view> negations[] = {
        {u"ならない", u"なりません"},
        {u"できない", u"できません"},
        {u"ではない", u"ではありません"},
        {u"がない", u"がありません"}};
    for (const auto& [usual, polite] : negations)
        if (style.polite && plain.ends_with(usual))
            return plain.substr(0, plain.size() - usual.size()) + Text(polite) +
                   (read.past ? u"でした" : u"");
    return (read.past ? predicate.past() : plain) + (style.polite ? u"です" : u"");
}

// 開けず, できず, 売ってはならず: what is denied before another verb. Empty where the usual forms hold.
static Text deniedStem(const Predicate& said, bool isDenied)
{
    const Text plain = said.plain();
    if (plain.ends_with(u"かもしれない")) // that denies nothing
        return plain + u"し";
    const bool isVerb =
        said.isVerb() && said.kindOf() != Predicate::Kind::Aru && said.kindOf() != Predicate::Kind::Polite;
    if (!isDenied || !isVerb) { // 売れない is a verb's, 少ない is not
        constexpr std::u16string_view Verbs = u"えけげせぜてでねべめれき";
        const bool isOfVerb = plain.ends_with(u"はならない") ||
                              (said.kindOf() == Predicate::Kind::Adjective && plain.size() > 3 &&
                               plain.ends_with(u"ない") && Verbs.find(plain[plain.size() - 3]) != Verbs.npos);
        return isOfVerb && !isDenied ? plain.substr(0, plain.size() - 2) + u"ず" : Text();
    }
    if (plain == u"いる" || plain.ends_with(u"ている") || plain.ends_with(u"でいる"))
        return plain.substr(0, plain.size() - 2) + u"おらず";
    Text stem = said.negative().plain();
    stem.resize(stem.size() - 2);
    if (said.kindOf() == Predicate::Kind::Suru)
        stem.back() = u'せ';
    return stem + u"ず";
}

Text Grammar::predicateText(const Clause& read, Ending ending) const
{
    const bool isInside = read.insideSentence && ending != Ending::Final && ending != Ending::Plain &&
                          ending != Ending::Contrast;
    const Predicate& said = isInside ? *read.insideSentence : *read.predicate;
    const Predicate predicate = read.negative ? said.negative() : said;
    const bool noun = predicate.kindOf() == Predicate::Kind::Copula;
    const Text denied = deniedStem(said, read.negative);
    switch (ending) {
    case Ending::Te:
        return denied.empty()                       ? predicate.te()
               : !read.negative                     ? denied
               : read.imperative && !denied.empty() ? predicate.plain() + u"で" // 触らないで、待ってください
                                                    : predicate.te();
    case Ending::Stem:
        if (!denied.empty())
            return denied;
        return noun                           ? predicate.te()
               : predicate.plain() == u"いる" ? Text(u"おり")
               : predicate.plain().ends_with(u"ている")
                   ? predicate.te().substr(0, predicate.te().size() - 2) + u"おり"
                   : predicate.stemForm();
    case Ending::Past:
        return predicate.past();
    case Ending::Attributive:
    case Ending::Nominal:
    case Ending::Plain:
    case Ending::Contrast:
        if (read.past)
            return predicate.past();
        if (!noun)
            return predicate.plain();
        return ending == Ending::Plain || ending == Ending::Contrast
                   ? predicate.plain()
                   : predicate.plain().substr(0, predicate.plain().size() - 1) + u"である";
    case Ending::Final:
        break;
    }
    return finalText(read, predicate);
}

// The ending belongs to the main verb, but for what "can" and "want to" add to it.
Pieces Grammar::verbPieces(const Clause& read, const Text& text) const
{
    const auto [end, ignored] = std::ranges::mismatch(text, read.verbText);
    const std::size_t common = static_cast<std::size_t>(end - text.begin());
    if (read.helperWord == NoWord || common == 0 || common == text.size())
        return {text, read.verbWord};
    return Pieces(text.substr(0, common), read.verbWord).add(text.substr(common), read.helperWord);
}

// Whether "also" speaks of the object: what else you can do, not who else can.
static bool alsoThis(const Clause& read, const EnglishWord& also)
{
    const bool isObject = // "He also speaks Spanish", but "He also loves her"
        also.lemma == "also" && !read.quoted &&
        !isOneOf(platform::toUtf8(read.object.text()),
                 {"私", "あなた", "彼", "彼女", "それ", "彼ら", "それら", "私たち"});
    const bool isOne = read.object.text() == u"1つ"; // "You can also start one by hand"
    return read.also != NoWord && !read.object.empty() && !isOne &&
           (!read.subject || read.subject->pieces.empty() || (!read.subject->person && !read.quoted) ||
            (read.subject->pronoun && isOneOf(read.subject->head, {"you", "we"})) || isObject);
}

// "The clinic will also open on Saturdays": 土曜日にも
static bool alsoThen(const Clause& read)
{
    return read.also != NoWord && read.object.empty() && !read.times.empty() && !read.group.passive &&
           read.times.back().text().ends_with(u'に');
}

// "You can also pay by card": カードでも
static bool alsoSo(const Clause& read)
{
    const bool isYours = !read.subject || read.subject->pieces.empty() ||
                         (read.subject->pronoun && isOneOf(read.subject->head, {"you", "we"}));
    if (read.also == NoWord || !isYours || alsoThen(read) || read.group.passive || read.group.copula ||
        read.adverbials.empty() ||
        !(read.object.empty() || read.object.text() == u"それ" || read.object.text() == u"1つ"))
        return false;
    const Text way = read.adverbials.front().text();
    return way.ends_with(u'で') && !way.ends_with(u"ないで");
}

Text Grammar::subjectParticle(const Clause& read, bool topic) const
{
    const NounPhrase& subject = *read.subject;
    const Text text = subject.pieces.text();
    if (read.isGiven && read.before.empty()) // "is near the beach and has a pool": ホテルは
        return subject.negative ? u"にも" : topic ? u"には" : u"に"; // "Neither room has a bath"
    if ((text.starts_with(u"いかなる") && (read.negative || read.group.negative)) ||
        text == u"いずれの当事者")
        return u"も";
    if (subject.negative && (!read.exists || subject.pronoun)) // 誰も
        return text.ends_with(u'も') ? u"" : u"も";
    if (text == u"誰か") // "Someone called", "Has anyone seen it?"
        return u"が";
    if (text.ends_with(u"さえ") || text.ends_with(u"のほうが") || subject.head == "either one" ||
        text.ends_with(u"でも") || text.ends_with(u"二人とも") ||
        text.ends_with(u"どちらも")) // "Anyone can use it": 誰でも
        return {};
    if (text == u"誰か" || text == u"何か") // "Is anyone home?"
        return u"が";
    const bool isOurs = subject.pronoun && isOneOf(subject.head, {"we", "you"}); // 私たちは…もある
    if (read.also != NoWord && !alsoThis(read, wordOf(read.also)) && !alsoThen(read) && !isOurs)
        return u"も";
    const bool isAsked = read.question && (subject.head.starts_with("wh") || text.starts_with(u"どの"));
    const bool isEvent = read.past || read.group.progressive; // "A man is waiting for you", "A dog bit him"
    const bool isNews =
        subject.indefinite && read.group.verb && !read.negative && !read.group.copula &&
        (isEvent || (read.object.empty() && isAmong(Words::Appearing, read.group.verb->lemma)));
    const bool isCounted = subject.person && !subject.definite && !subject.pronoun && read.past && topic &&
                           read.group.verb && !read.group.copula && !read.negative && !text.empty() &&
                           (isNumeral(text[0]) || text.starts_with(u"多くの") ||
                            text.starts_with(u"はるかに多く") || text.starts_with(u"何")) &&
                           !subject.ofReader;                  // "Thirty people came": 30人が
    const bool isUnknown = text == u"誰か" || text == u"何か"; // "Somebody has taken it": 誰かが
    return topic && !read.exists && !isAsked && !isNews && !isUnknown && !isCounted &&
                   !text.ends_with(u"のみ")
               ? u"は"
               : u"が";
}

// "it" and "them", when the sentence names what they are: Japanese says nothing.
bool Grammar::isKnown(const Pieces& object) const
{
    if (object.list.size() != 1 || object.list[0].word == NoWord)
        return false;
    const auto word = std::ranges::find(words, object.list[0].word, &EnglishWord::number);
    const auto isThing = [](const EnglishWord& other) {
        return (other.tag == Tag::Noun && !isAmong(Words::Time, other.lemma)) || other.tag == Tag::Fixed;
    };
    const bool isOne = // "forgot my umbrella, so I bought one"
        word != words.end() && word->lemma == "one" && std::any_of(words.begin(), word, isThing) &&
        std::none_of(words.begin(), word, [&](const EnglishWord& other) {
            return isThing(other) && other.form == EnglishForm::S;
        });
    if (isOne)
        return !hasWording("one", 0, style);
    if (word == words.end() || word->tag != Tag::Pronoun || !isOneOf(word->lemma, {"it", "them"}) ||
        hasWording(word->lemma, 0, style) || object.list[0].text == u"彼ら") // "met them at the airport"
        return false;
    auto doer = word; // "my daughter, who loves it": それが大好きな娘, nobody whom one loves
    while (doer != words.begin() && (doer == word || isFinite(*doer) || doer->tag == Tag::Adverb))
        --doer;
    return doer->tag != Tag::Relative && std::ranges::any_of(words, isThing);
}

static bool speaksOfUs(const EnglishWord& word)
{
    return (word.tag == Tag::Pronoun || word.tag == Tag::Determiner) &&
           isOneOf(word.lemma,
                   {"i", "we", "he", "she", "me", "us", "my", "our", "him", "her", "his", "ours"});
}

// Somebody who is not the reader.
static bool speaksOfOther(const EnglishWord& word)
{
    return speaksOfUs(word) ||
           (word.tag == Tag::Pronoun && isOneOf(word.lemma, {"everyone", "someone", "anyone", "nobody"})) ||
           (word.tag == Tag::Noun && (word.isPerson || isAmong(Words::Person, word.lemma) ||
                                      isAmong(Words::Party, word.lemma) || isGivenName(word.lemma)));
}

bool Grammar::goesWithoutSaying(const Clause& read) const
{
    if (!read.subject || !read.subject->pronoun)
        return false;
    const std::string& subject = read.subject->head;
    const bool isCounted = std::ranges::any_of(read.subject->pieces.text(), isNumeral); // "one of them"
    if (isLeftUnsaid(subject, style) && !isCounted &&
        read.subject->pieces.list.size() < 2) // not "the red one"
        return true;
    if (subject == "you" && !hasWording("you", 0, style) && hasToNameReader(read, words, isToReader))
        return false;
    if (isOneOf(subject, {"it", "they"}) && !hasWording(subject, 0, style) && !read.subject->pieces.empty()) {
        const auto isThing = [](const EnglishWord& word) {
            return word.tag == Tag::Noun && !word.isPerson && !isAmong(Words::Time, word.lemma);
        };
        const auto isAction = [](const EnglishWord& word) {
            return word.tag == Tag::Verb || word.tag == Tag::Participle || word.tag == Tag::Be;
        };
        const auto itself = std::ranges::find(words, read.subject->pieces.list[0].word, &EnglishWord::number);
        const auto several =
            std::find_if(std::make_reverse_iterator(itself), words.rend(), [](const EnglishWord& word) {
                return word.tag == Tag::Noun && word.form == EnglishForm::S;
            });
        const bool isDeedOfPeople = // "When Tom forgot the tickets, they laughed"
            read.group.verb &&
            isOneOf(read.group.verb->lemma,
                    {"laugh", "cry",  "smile",  "say",  "think",  "wait",     "sleep", "eat",
                     "drink", "talk", "dance",  "sing", "ask",    "know",     "want",  "love",
                     "hate",  "hope", "decide", "tell", "forget", "remember", "wave",  "shout"});
        if (subject == "they" && isDeedOfPeople)
            return false;
        if (subject == "they" && several != words.rend() && isThing(*several) &&
            !isAmong(Words::Animal, several->lemma) && !isAmong(Words::Party, several->lemma))
            return true; // "watered the plants, but they died"
        return std::any_of(words.begin(), itself, isThing) && std::any_of(words.begin(), itself, isAction) &&
               (subject == "it" || !speaksOfPeople()); // "If the lamp flashes, it is charging"
    }
    if (subject == "you" && !isToReader && !read.question && !hasWording("you", 0, style) &&
        !read.subject->pieces.empty()) {
        const auto itself = std::ranges::find(words, read.subject->pieces.list[0].word, &EnglishWord::number);
        const auto isAsked = [&](auto joint) { // "I wonder whether you know him": not whether I do
            return joint != words.begin() &&
                   (joint->lemma == "whether" ||
                    (joint->lemma == "if" &&
                     isOneOf(std::prev(joint)->lemma, {"wonder", "know", "sure", "certain", "remember", "ask",
                                                       "say", "doubt", "see"})));
        };
        const bool isClear = // "If you pay in cash, we …", "You can track it on our website"
            itself == words.begin() ||
            (itself != words.end() && std::prev(itself)->tag == Tag::Subordinator &&
             std::prev(itself)->lemma != "that" && !isAsked(std::prev(itself)));
        return isClear || (!std::any_of(words.begin(), itself, speaksOfOther) &&
                           std::ranges::none_of(words, speaksOfUs));
    }
    return (isToReader && subject == "you") ||
           (read.question && isOneOf(subject, {"i", "you"}) && !hasWording(subject, 0, style));
}

// "gently", "all the way down": what stands next to the verb in Japanese.
bool Grammar::saysHow(const Clause& read, const Pieces& piece) const
{
    if (read.quoted || piece.empty())
        return false;
    if (piece.list.back().text.ends_with(u'%')) // 排出量を40%減らす
        return true;
    if (piece.list.back().text == u"から離して" ||
        (piece.list.back().text == u"離して" && read.group.verb &&
         read.group.verb->lemma == "keep")) // 刃から指を離しておく is 指を刃から離しておく
        return true;
    if (piece.list.size() != 1 || piece.list[0].word == NoWord)
        return false;
    const auto word = std::ranges::find(words, piece.list[0].word, &EnglishWord::number);
    const bool isAdverb = word != words.end() && word->tag == Tag::Adverb;
    return isAdverb && isAmong(Words::Manner, word->lemma);
}

// 週末に, 金曜日に, 朝に
static bool saysWhen(const Pieces& piece)
{
    const Text text = piece.text();
    return text.size() > 2 && text.back() == u'に' &&
           std::u16string_view(u"日時分月年朝夜晩末夏冬春秋").find(text[text.size() - 2]) != Text::npos;
}

// 誕生日に, 夕食に
static bool saysOccasion(const Pieces& piece)
{
    static constexpr std::u16string_view occasions[] = {u"誕生日に", u"記念日に", u"クリスマスに", u"朝食に",
                                                        u"昼食に",   u"夕食に",   u"デザートに"};
    const Text text = piece.text();
    return std::ranges::any_of(occasions, [&](std::u16string_view day) { return text.ends_with(day); });
}

// 5時に, 正午に
static bool saysHour(const Pieces& piece)
{
    const Text text = piece.text();
    return text.ends_with(u"時に") || text.ends_with(u"分に") || text.ends_with(u"正午に") ||
           text.ends_with(u"時頃に");
}

static bool saysDay(const Pieces& piece)
{
    return isOneOf(platform::toUtf8(piece.text()),
                   {"今朝", "今日", "今夜", "今晩", "明日", "明朝", "明晩", "昨日", "昨夜", "昨晩", "夕べ",
                    "今日の午後", "今日の夕方"});
}

// "doesn't drink coffee or tea": コーヒーもお茶も. False when the things are no plain row.
static bool sayNeither(Pieces& things, std::u16string_view either)
{
    const auto joint = std::ranges::find(things.list, either, &Piece::text);
    bool isRow = joint != things.list.end() && things.list.size() % 2 == 1;
    for (std::size_t i = 1; i < things.list.size() && isRow; i += 2)
        isRow = things.list[i].text == either || things.list[i].text == u"、";
    for (std::size_t i = 1; i < things.list.size() && isRow; i += 2)
        things.list[i].text = u"も";
    return isRow;
}

// "told me yesterday that he was sick": 病気だと昨日私に伝えた
static bool saysClause(const Clause& read)
{
    constexpr std::size_t LongestWord = 1;
    return read.object.list.size() > LongestWord &&
           (read.quoted || read.object.list.back().text.ends_with(u"こと"));
}

Pieces Grammar::arguments(const Clause& read, bool topic) const
{
    Pieces pieces;
    const bool showsHow = !read.object.empty() && read.sharingObject.empty() && objectParticle(read) != u"の";
    std::vector<Pieces> how; // "Fully charge the battery": バッテリーを完全に充電する
    for (const Pieces& piece : read.front)
        if (showsHow && read.before.empty() && saysHow(read, piece)) // but "Look closely and tell me"
            how.push_back(piece);
        else
            pieces.add(piece);
    const bool isThere = read.exists && read.before.empty(); // 箱にキーがある
    if (isThere)
        for (const Pieces& piece : read.adverbials)
            pieces.add(piece);
    if (read.subject && !read.subject->pieces.empty() && !goesWithoutSaying(read)) {
        pieces.add(read.subject->pieces);
        pieces.add(subjectParticle(read, topic), read.also);
    }
    pieces.add(read.before);
    const bool hasHour = std::ranges::any_of(read.times, saysHour); // "at five this morning": 今朝5時に
    const bool isToldThen = saysClause(read) && !isThere; // when it was told, not when what was told happened
    const auto addTimes = [&] {
        for (const Pieces& piece : read.adverbials)
            if ((hasHour || isToldThen) && !isThere && saysDay(piece))
                pieces.add(piece);
        for (const Pieces& piece : read.times)
            pieces.add(piece);
    };
    if (!isToldThen)
        addTimes();
    if (alsoThen(read))
        pieces.add(u"も", read.also);
    // The last one said stands first, farthest from the verb. Where something goes to stands behind the
    // object.
    const bool isWished = read.predicate && read.predicate->plain().ends_with(u"ほしい") &&
                          objectParticle(read) == u"に"; // あなたに彼に会ってほしい
    const auto isGoal = [&](const Pieces& piece) {
        return !read.object.empty() && !isWished && objectParticle(read) != u"の" && !piece.empty() &&
               (!(saysWhen(piece) || saysOccasion(piece)) || // "at the weekend", but "drag it to another day"
                (piece.list.back().word != NoWord && wordOf(piece.list.back().word).lemma == "to")) &&
               read.verbText != u"行う" && // 物件に変更を行う
               (piece.list.back().text == u"に" || piece.list.back().text == u"へ");
    };
    const bool isAlsoThis = !alsoSo(read) && alsoThis(read, wordOf(read.also)) &&
                            !read.quoted; // "You can also use the keys": キーも
    const bool isSaid = isAlsoThis || !isKnown(read.object);
    const auto isBehind = [&](const Pieces& piece) {
        return isGoal(piece) || (showsHow && isSaid && saysHow(read, piece));
    };
    constexpr std::size_t LongestPhrase = 3;
    const bool hasClause = std::ranges::any_of( // "finally slept after crying for an hour": ようやく眠った
        read.adverbials, [](const Pieces& piece) { return piece.list.size() > LongestPhrase; });
    const auto isBeforeVerb = [&](const Pieces& piece) { // "always drinks it in the morning": いつも朝に
        if (isThere || hasClause || read.verbWord == NoWord || piece.list.size() != 1 ||
            piece.list[0].word == NoWord || isBehind(piece) || ((hasHour || isToldThen) && saysDay(piece)))
            return false;
        const EnglishWord& word = wordOf(piece.list[0].word);
        const bool isDegree = !read.group.verb && &word + 1 == &wordOf(read.verbWord); // "much colder"
        const bool isManner = // "is fully closed before every use": 毎回使用前に完全に
            isOneOf(word.lemma, {"fully", "completely", "tightly", "firmly", "securely", "properly",
                                 "correctly", "partially", "partly", "thoroughly"});
        return word.tag == Tag::Adverb && word.lemma != "only" && &word < &wordOf(read.verbWord) &&
               !isDegree && !isManner;
    };
    for (const Pieces& piece : read.adverbials)
        if (isBeforeVerb(piece))
            pieces.add(piece);
    const bool isSharedFirst =
        !isSaid && read.object.text() == u"それ"; // "Shake well and pour it into a glass"
    if (isSharedFirst)
        pieces.add(read.sharingObject);
    for (auto piece = read.adverbials.rbegin(); piece != read.adverbials.rend() && !isThere; ++piece)
        if (!isBeforeVerb(*piece) && !isBehind(*piece) && !isKnownReceiver(read, *piece) &&
            !((hasHour || isToldThen) && saysDay(*piece))) {
            const Text before = pieces.text();
            if (piece->text().starts_with(u"より") && !before.empty() && before.back() >= u'一' &&
                before.back() <= u'鿿')
                pieces.add(u"、");  // "will be better tomorrow": not better than tomorrow
            const bool isTogether = // "I want you to come with me": 私と is clear
                read.subject && piece->text() == read.subject->pieces.text() + u"と一緒に";
            pieces.add(isTogether ? Pieces(u"一緒に", piece->list.back().word) : *piece);
            if (&*piece == &read.adverbials.front() && alsoSo(read))
                pieces.add(u"も", read.also);
        }
    // 資本に5万ユーロを貢献する: one に is enough.
    const bool hasGoal = std::ranges::any_of(read.adverbials, isGoal) && !read.quoted && !read.sense &&
                         read.verbText.find(u'を') == Text::npos;
    Pieces object = read.object;
    const Text either = conjunction("or", BetweenNouns, style);
    const bool isNeither = (read.negative || read.deniesItself) && !read.quoted && !read.question &&
                           !hasWording("or", BetweenNouns, style) && sayNeither(object, either);
    const bool isNor =
        std::ranges::any_of(object.list, [this](const Piece& piece) { // "neither tea nor coffee"
            return piece.text == u"も" && piece.word != NoWord && wordOf(piece.word).lemma == "nor";
        });
    const Text shared = read.sharingObject.text(); // "read and signed the letter": 手紙を読んで、署名した
    const Text particle = !shared.empty() && isDativeVerb(shared)            ? Text(u"に")
                          : !shared.empty() && objectParticle(read) == u"に" ? Text(u"を")
                                                                             : objectParticle(read);
    if (!read.object.empty() && isSaid)
        pieces.add(object).add(Text(isNeither || isNor ? u"も"
                                    : isAlsoThis       ? (objectParticle(read) == u"に" ? u"にも" : u"も")
                                    : read.quoted      ? u"" // "The sign says that …": と書いてある
                                    : read.isGiven     ? u"が"
                                    : hasGoal          ? u"を"
                                                       : particle),
                               isAlsoThis ? read.also : NoWord);
    if (isToldThen)
        addTimes();
    for (const Pieces& piece : read.adverbials)
        if (!isThere && isBehind(piece) && !isKnownReceiver(read, piece))
            pieces.add(piece);
    for (const Pieces& piece : how)
        pieces.add(piece);
    return pieces.add(isSharedFirst ? Pieces() : read.sharingObject).add(read.extent).add(read.complement);
}

Pieces Grammar::finish(const Clause& read, Ending ending) const
{
    Pieces pieces = arguments(read, !commaEnds && (ending == Ending::Final || ending == Ending::Te ||
                                                   ending == Ending::Stem || ending == Ending::Contrast));
    if (!read.predicate) {
        if (pieces.empty() || (ending != Ending::Final && ending != Ending::Stem))
            return pieces;
        // A title or a fragment: without the particle of a subject.
        if (read.subject && read.times.empty() && read.adverbials.empty() && read.object.empty() &&
            !pieces.empty())
            pieces.list.pop_back();
        if (read.subject && read.subject->negative &&
            !read.subject->pronoun) { // "No changes in this version"
            leaveOut(pieces, u"どの");
            pieces.add(u"なし");
        }
        return pieces;
    }
    // "Installing the software": a title names the action.
    if (ending == Ending::Final && read.gerund && !read.subject) {
        const Text plain = read.predicate->plain();
        if (plain.size() > 3 && plain.ends_with(u"する") && read.adverbials.empty() && read.times.empty() &&
            read.before.empty() && read.sharingObject.empty()) {
            if (!read.object.empty() && !pieces.empty())
                pieces.list.back().text = u"の";
            return pieces.add(verbPieces(read, plain.substr(0, plain.size() - 2)));
        }
        return pieces.add(verbPieces(read, plain));
    }
    Clause subject = read;
    const bool isForbidden = read.predicate->plain().ends_with(u"はならない"); // that denies it already
    if (read.subject && read.subject->negative && !isForbidden && !read.deniesItself)
        subject.negative = true;
    pieces.add(verbPieces(read, predicateText(subject, ending)));
    if (ending == Ending::Nominal)
        pieces.add(u"こと");
    if (ending == Ending::Final && read.question)
        pieces.add(u"か");
    return pieces;
}

Pieces Grammar::punctuation(const EnglishWord& word) const
{
    const Text sign = word.lemma == "," ? Text(u",") : word.lemma == ";" ? Text(u";") : word.surface;
    const EnglishWord &before = beside(word, -1), &behind = beside(word, 1);
    const bool isNumbered = sign == u"." && before.tag == Tag::Number && behind.tag != Tag::Punctuation &&
                            (&before == words.data() || before.number == words.front().number + 1);
    if (isNumbered) // "1. Loosen the knob"
        return {u". ", word.number};
    const bool isNoQuestion = word.lemma == "." || asksNothing; // "Why don't we go?"
    const Text text = sign == u"." || (sign == u"?" && isNoQuestion) ? u"。"
                      : sign == u","                                 ? u"、"
                      : sign == u"?"                                 ? u"？"
                      : sign == u"!"                                 ? u"！"
                      : sign == u";"                                 ? u"。"
                      : sign == u":"                                 ? u"："
                                                                     : sign;
    return {text, word.number};
}

bool Grammar::atClauseEnd(std::size_t ahead) const
{
    return !peek(ahead) || is(Tag::Punctuation, ahead);
}

// The noun that the clause beside this one begins with: "my son" of "My son sings when he is happy".
const EnglishWord* Grammar::actorBeside(std::size_t start) const
{
    const EnglishWord* noun = nullptr;
    for (std::size_t i = start > 0 ? 0 : at + (isWord(",") ? 1 : 0); i < words.size(); ++i) {
        const Tag tag = words[i].tag;
        if (tag == Tag::Noun)
            noun = &words[i];
        else if (tag != Tag::Determiner && tag != Tag::Possessive && tag != Tag::Adjective)
            break;
    }
    return noun;
}

// "When he was young, my grandfather …": he is the one, unless he can't be.
bool Grammar::isActorBeside(const Clause& read, std::size_t start) const
{
    const bool isHe = read.subject && read.subject->head == "he";
    if (!read.subject || !read.subject->pronoun || !(isHe || read.subject->head == "she") ||
        hasWording(read.subject->head, 0, style))
        return false;
    const EnglishWord* actor = actorBeside(start);
    const auto canBeThis = [&](const EnglishWord& word) {
        return word.tag == Tag::Noun && (namesPerson(word) || isName(word)) &&
               !isOf(word, isHe ? "Female" : "Male") && beside(word, 1).tag != Tag::Possessive;
    };
    const auto isKnownOther = [&](const EnglishWord& word) { // not "wants to be a pilot"
        const EnglishWord& before = beside(word, beside(word, -1).tag == Tag::Adjective ? -2 : -1);
        return canBeThis(word) && !isOneOf(before.lemma, {"a", "an"});
    };
    if (!actor || !canBeThis(*actor) || actor->form == EnglishForm::S) // "The neighbours waited while he …"
        return false;
    const bool hasOther = // "Mum hugged Lucy when she arrived": not clear who
        start > 0 && std::any_of(actor + 1, words.data() + start, isKnownOther);
    return !hasOther;
}

// "Dad drove Tom home after they had finished": others than the one person who is named there
bool Grammar::areOthers(const Clause& they, std::size_t start) const
{
    const EnglishWord* actor = actorBeside(start);
    return they.subject && they.subject->head == "they" && they.subject->pieces.text() == u"彼ら" && actor &&
           actor->form != EnglishForm::S && !isAmong(Words::Party, actor->lemma) &&
           beside(*actor, 1).tag != Tag::Coordinator;
}

// "My lawyer told me to wait until she had read it": without a subject it would be me who reads.
bool Grammar::isBehindOthersDeed(std::size_t start) const
{
    for (std::size_t i = start;
         i-- > 2 && words[i].tag != Tag::Punctuation && words[i].tag != Tag::Subordinator;)
        if (words[i].tag == Tag::To && (words[i - 1].tag == Tag::Pronoun || words[i - 1].tag == Tag::Noun ||
                                        words[i - 1].tag == Tag::Not))
            return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i - 1),
                               [](const EnglishWord& word) {
                                   return isOneOf(word.lemma,
                                                  {"tell", "ask", "want", "order", "beg", "advise", "warn",
                                                   "persuade", "allow", "expect", "invite", "remind",
                                                   "encourage", "force", "urge", "get", "would like"});
                               });
    return false;
}

// Who does it, when the sentence says so anyway: once is enough.
void Grammar::leaveKnownSubjectOut(Clause& read, std::size_t start) const
{
    if (read.subject && isOneOf(read.subject->head, {"i", "we", "he", "she"}) && isBehindOthersDeed(start))
        return;
    if (sharesActor(read, start) || isActorBeside(read, start))
        read.subject.reset();
    // "when it is empty": what "it" is, the sentence says. But "We left when they arrived": not we
    const std::string beside = start > 0                ? mainActor
                               : isWord(",") && peek(1) ? words[at + 1].lemma
                                                        : std::string();
    const bool arePeople = read.subject && read.subject->head == "they" &&
                           read.subject->pieces.text() == u"彼ら" &&
                           (isOneOf(beside, {"i", "you", "we", "he", "she"}) || areOthers(read, start));
    if (read.subject && read.subject->pronoun && isOneOf(read.subject->head, {"it", "they", "that person"}) &&
        !arePeople)
        read.subject.reset();
    // "If we order today, we …": once is enough.
    const bool isSpeaker =
        read.subject && isOneOf(read.subject->head, {"i", "we", "you", "he", "she", "they"});
    const bool isSameNext =
        isSpeaker && read.subject->pronoun && isWord(",") && isWord(read.subject->head, 1);
    const bool isSameBefore =
        isSpeaker && read.subject->pronoun && start > 0 && read.subject->head == mainActor;
    if ((isSameNext || isSameBefore) && read.predicate)
        read.subject.reset();
}

// "until it is clean": what is to become true, where English says what is.
void Grammar::sayBecoming(Clause& read, const EnglishWord& joint) const
{
    if (joint.lemma == "before" && isOneOf(read.group.modal, {"can", "could"}) && read.group.verb &&
        !read.group.passive && read.predicate) {
        read.predicate = verbOf(*read.group.verb, !read.object.empty()); // "before I can order it"
        read.past = false;
    }
    const Text plain = read.predicate ? read.predicate->plain() : Text();
    if (isOneOf(joint.lemma, {"until", "till", "once"}) && plain.ends_with(u"としている")) {
        read.say(
            Predicate(plain.substr(0, plain.size() - 4) + u"", Predicate::Kind::Suru)); // パリッとするまで
        return;
    }
    if (plain == u"終わっている" && !read.negative && !isOneOf(joint.lemma, {"if", "while"})) {
        read.say(Predicate::of(u"終わる", "v5r")); // "until the repairs are finished": 終わるまで
        return;
    }
    const bool isPain = plain == u"痛い"; // "until my feet hurt": 痛くなるまで
    const bool isState = read.predicate && (!read.group.verb || isPain) && !read.exists && !read.negative &&
                         (read.predicate->kindOf() == Predicate::Kind::Copula ||
                          read.predicate->kindOf() == Predicate::Kind::Adjective);
    if (isState && isOneOf(joint.lemma, {"until", "till", "as soon as", "once"})) {
        read.complement = read.complement.empty()
                              ? Pieces(read.predicate->stemForm(), read.verbWord)
                              : read.complement.add(u"に"); // "until it is clean": きれいになるまで
        read.verbWord = NoWord;
        read.say(Predicate::of(u"なる", "v5r"));
    }
}

// How Japanese joins the clause, and what that changes in it.
Subordination Grammar::jointOf(Clause& read, std::size_t start, const Clause* main) const
{
    const EnglishWord& joint = words[start];
    if (Text own = usersConjunction(joint); !own.empty()) {
        const bool needsNoun = own.starts_with(u'に') || own.starts_with(u'を') || own.starts_with(u'で');
        return {Subordination::Form::Attributive, needsNoun ? u"の" + own : std::move(own)};
    }
    Subordination how = subordination(joint.lemma);
    static constexpr std::pair<std::string_view, std::u16string_view> turns[] = {
        {"the first time", u"初めて"},
        {"the next time", u"次に"},
        {"the last time", u"前回"},
        {"on the second occasion", u"2回目に"},
        {"on the third occasion", u"3回目に"},
        {"just when", u"ちょうど"}};
    if (const Text turn(valueFor(turns, joint.lemma)); !turn.empty()) { // 次にログインするときに
        read.times.insert(read.times.begin(), Pieces(turn, joint.number));
        how.ending = u"ときに";
    }
    if (isOneOf(joint.lemma, {"as soon as", "once"}) && read.predicate &&
        read.predicate->plain() == u"準備ができている")
        read.say(Predicate::of(u"準備ができる", "v1"));
    if (isOneOf(joint.lemma, {"as soon as", "once"}) && read.negative && read.predicate) {
        read.say(Predicate::of(read.predicate->negative().stemForm() + u"なる", "v5r"));
        read.negative = false; // "as soon as it is no longer needed": 必要ではなくなったら
        std::erase_if(read.adverbials, [](const Pieces& piece) { return piece.text() == u"もう"; });
    }
    if (joint.lemma == "so that" && read.group.verb && read.group.verb->lemma == "know" && !read.negative) {
        read.objectTo(u"が"); // "so you know when you opened it"
        read.say(Predicate::of(u"分かる", "v5r"));
    }
    if (joint.lemma == "right before")
        read.past = false; // "just before it rained": 降る直前に
    if (joint.lemma == "so that" && (start == 0 || words[start - 1].lemma != ","))
        read.past = false; // "hid so that nobody could see him": 見えないように
    if (joint.lemma == "as") {
        how = meaningOfAs(read, start);
        const EnglishWord* deed = read.group.verb;
        if (how.ending == u"とき" && deed && read.group.progressive && read.past &&
            isOneOf(deed->lemma, {"leave", "go out", "go", "arrive", "enter", "get off", "get on", "get out",
                                  "get into", "sit down", "stand up", "come in", "open", "close"})) {
            read.say(verbOf(*deed, !read.object.empty())); // "As she was leaving": 出るとき, not yet out
            read.past = false;
        }
    }
    if (joint.lemma == "when" && read.predicate && read.predicate->isVerb() && followsByItself(start, main) &&
        !(read.past && main) && // "I regret it when I had the chance": 機会があったとき
        onlyWhen == NoWord) {
        how.ending = u"と"; // "When you open the door, the light comes on": 扉を開けると
        read.past = false;
    }
    if (joint.lemma == "when" && read.past && read.predicate && read.predicate->plain() == u"終わっている")
        read.say(Predicate::of(u"終わる", "v5r")); // "When the movie was over": 終わったとき
    using Form = Subordination::Form;
    const bool isSomebody =
        start + 1 < words.size() && isOneOf(words[start + 1].lemma, {"you", "i", "we", "he", "she", "they"});
    if (joint.lemma == "unless" && start == 0 && isSomebody && read.group.verb && !read.group.passive &&
        !read.negative && !read.past && read.predicate && read.group.modal.empty()) {
        read.negative = true; // "Unless you hurry, you will miss it": 急がないと
        return {Form::Plain, u"と"};
    }
    const bool isOrdered =
        (main &&
         (main->imperative || main->question || isOneOf(main->group.modal, {"will", "let's", "want to"}))) ||
        (start == 0 && isWord(",") &&
         (is(Tag::Verb, 1) || isWord("please", 1) || isWord("let's", 1) || words.back().lemma == "?" ||
          (is(Tag::Pronoun, 1) && !isWord("it", 1) && isWord("will", 2))));
    if (joint.lemma == "when" && isOrdered && (!read.past || read.group.perfect) && !read.negative &&
        read.group.verb && !read.group.progressive && !read.group.passive &&
        isAmong(Words::Reaching, read.group.verb->lemma))
        how = {Form::Past, u"ら"}; // "Call me when you arrive": 着いたら
    const EnglishWord* deed = read.group.verb;
    if (joint.lemma == "while" && start == 0 && read.predicate && !read.past && deed &&
        isOneOf(deed->lemma,
                {"understand", "agree", "like", "know", "appreciate", "love", "respect", "admit"}))
        return {Form::Plain, u"が"}; // "While I like him, …"
    if (joint.lemma == "while" && read.predicate && !read.exists && !read.group.passive) {
        read.past = false; // "While I was waiting": 待っている間
        const bool isThere =
            read.predicate->kindOf() == Predicate::Kind::Aru || read.predicate->plain() == u"いる";
        if (read.predicate->isVerb() && !isThere && !read.negative && read.group.modal.empty())
            read.say(lasting(*read.predicate));
    }
    const bool wasSince = std::any_of(
        words.begin(), words.begin() + static_cast<std::ptrdiff_t>(start),
        [](const EnglishWord& word) { return word.tag == Tag::Have || word.lemma == "for the first time"; });
    const bool isAge = std::any_of( // "Since I was a child, …"
        words.begin() + static_cast<std::ptrdiff_t>(start), words.begin() + static_cast<std::ptrdiff_t>(at),
        [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"child", "kid", "boy", "girl", "baby", "young", "little", "small",
                                        "teenager", "student"});
        });
    const bool isState = read.predicate && !(read.predicate->isVerb() && read.group.verb);
    if (joint.lemma == "ever since" && isState)
        return {Form::Attributive, u"ときから"};
    const bool isBeforePerfect = // "Since the baby arrived, we haven't been out"
        joint.lemma == "since" && start == 0 && read.past && (read.group.verb || isAge) && !read.negative &&
        isWord(",") && (is(Tag::Have, 2) || is(Tag::Have, 3)) &&
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                    [](const EnglishWord& word) { return word.form == EnglishForm::Participle; });
    if (isBeforePerfect)
        return isState ? Subordination{Form::Attributive, u"ときから"} : Subordination{Form::Te, u"から"};
    const bool isYouth = isAge && isState && isSomebody && read.past; // "I liked music since I was a child"
    if (joint.lemma == "since" && read.predicate &&
        (isYouth || // "has been closed since …"; "since I was a child": 子供だったときから
         (wasSince && start > 0 && words[start - 1].lemma != ","))) {
        if (read.predicate->isVerb() && read.group.verb) // but "since he was at university": いたときから
            how = {Form::Te, u"から"};
        else
            how = {Form::Attributive, u"ときから"};
    }
    return how;
}

// The clause behind "if" or "before", read with its joint in mind.
Clause Grammar::clauseBehind(std::size_t start, const Clause* main)
{
    const EnglishWord& joint = words[start];
    const bool isChange = isOneOf(joint.lemma, {"before", "until", "till", "as soon as", "once"}) ||
                          (joint.lemma == "when" && main && followsByItself(start, main));
    const bool wasTrue = std::exchange(comesTrue, isChange);
    const std::string outerJoint = std::exchange(condition, joint.lemma);
    Clause read = conditionClause(joint);
    comesTrue = wasTrue;
    condition = outerJoint;
    if (read.subject && isOneOf(read.subject->head, {"anyone", "anybody"}) && !read.negative)
        read.subject->pieces = Pieces(u"誰か", read.subject->pieces.list[0].word); // "if anyone opens it"
    return read;
}

// "If the lamp lights up while you are driving,": 運転している間にランプが点灯する場合
void Grammar::addInnerTime(Clause& read)
{
    Pieces inner = subordinateClause();
    const Text said = inner.text();
    const bool isMoment = said.ends_with(u"とき") || said.ends_with(u"間");
    inner.add(isMoment ? u"に" : said.ends_with(u'に') || said.ends_with(u"まで") ? u"" : u"、");
    read.front.insert(read.front.begin(), std::move(inner));
}

// "If you save the file," "before the file is saved"
Pieces Grammar::subordinateClause(const Clause* main)
{
    const std::size_t start = at;
    const EnglishWord& joint = words[at++];
    const bool isPart = is(Tag::Not) && peek(1) && // "most if not all of them"
                        isOneOf(words[at + 1].lemma, {"all", "most", "every", "the", "many", "half"});
    if (joint.lemma == "if" && start > 0 && isPart && !endsAsSubject(1)) { // "most if not all of them"
        const int number = words[at++].number;
        const bool isNoun = beginsNoun();
        const Pieces part = isNoun ? nounPhrase(false).pieces : plainWord(words[at]);
        at += isNoun ? 0 : 1;
        return Pieces(part).add(u"ではないにしても", number);
    }
    const bool outer = std::exchange(commaEnds, true);
    const bool outerCondition =
        std::exchange(inCondition, isOneOf(joint.lemma, {"if", "should", "unless", "whether", "in case"}));
    Clause read = clauseBehind(start, main);
    Pieces earlier;
    const auto isOfMain = [&] { // "Call me when you arrive, and I will open the door"
        const std::size_t joint = isWord(",") ? 1 : 0;
        std::size_t helper = joint + 1;
        while (peek(helper) && !isFinite(words[at + helper]))
            ++helper;
        return start > 0 && main && is(Tag::Coordinator, joint) &&
               (joint == 1 || (main->imperative && isWord("will", helper)));
    };
    while (const EnglishWord* also = read.predicate && !isOfMain() ? jointOfClauses(start == 0) : nullptr) {
        const bool isOr = isWord(",") && also->lemma == "or" && !is(Tag::Coordinator, 1);
        earlier.add(isOr                   ? finish(read, Ending::Plain).add(u"、")
                    : also->lemma == "but" ? finish(read, Ending::Contrast).add(u"が、", also->number)
                                           : linked(read, *also));
        at += isWord(",") && is(Tag::Coordinator, 1) ? 2 : 1; // "if it is open and the lamp is off"
        read = clause();
    }
    commaEnds = outer;
    inCondition = outerCondition;
    if (is(Tag::Subordinator) && !isWord("that") && read.predicate &&
        start == 0) // "If it shakes while spinning,"
        addInnerTime(read);
    if (isOneOf(joint.lemma, {"until", "till", "before", "by the time"}) ||
        (isOneOf(joint.lemma, {"as if", "as though"}) && !read.group.perfect))
        read.past = false; // 停止するまで, whenever that was; すべて知っているかのように
    leaveKnownSubjectOut(read, start);
    sayBecoming(read, joint);
    const Text last = read.adverbials.empty() ? Text() : read.adverbials.back().text();
    if (main && main->imperative && isOneOf(joint.lemma, {"until", "till"}) && last.ends_with(u"前に")) {
        earlier.add(read.adverbials.back()).add(u"、"); // "Wait until it is cool before opening it"
        read.adverbials.pop_back();
    }
    if (joint.lemma == "while" && main && main->imperative && read.gerund && !read.subject &&
        read.predicate && read.predicate->isVerb() && !read.negative && main->group.verb &&
        !isOneOf(main->group.verb->lemma, {"make sure", "ensure", "check", "wear",
                                           "keep"})) // "Push it down while turning the key": 回しながら
        return earlier.add(arguments(read, false))
            .add(verbPieces(read, read.predicate->stemForm()))
            .add(u"ながら", joint.number);
    const Subordination how = jointOf(read, start, main);
    if (!read.predicate && read.subject && read.subject->negative &&
        !read.subject->pronoun) { // "if no name or …"
        leaveOut(read.subject->pieces, u"どの");
        return earlier.add(read.subject->pieces).add(u"がない").add(how.ending, joint.number);
    }
    if (!read.predicate && read.subject && read.adverbials.empty()) // "while diving"
        return earlier.add(read.subject->pieces).add(u"の").add(how.ending, joint.number);
    if (!read.predicate) // "if required"
        return earlier.add(finish(read, Ending::Plain))
            .add(read.subject || !read.adverbials.empty() ? u"の" : u"", NoWord)
            .add(how.ending, joint.number);
    if (joint.lemma == "if" && (read.past || read.group.said == "could") && how.ending == u"場合" &&
        supposes()) {
        const EnglishWord* verb = read.group.verb; // "If I had more money": 持っていれば
        const bool lasts = read.predicate->isVerb() && verb &&
                           (read.group.perfect || isAmong(Words::Lasting, verb->lemma) ||
                            isOneOf(verb->lemma, {"have", "live", "own"}));
        const Predicate action = lasts && !read.predicate->plain().ends_with(u"いる") &&
                                         read.predicate->kindOf() != Predicate::Kind::Aru
                                     ? read.predicate->progressive()
                                     : *read.predicate;
        const Text state = (read.negative ? action.negative() : action).conditional();
        return earlier.add(arguments(read, false)).add(verbPieces(read, state)).add({}, joint.number);
    }
    using Form = Subordination::Form;
    const Ending ending = how.form == Form::Past    ? Ending::Past
                          : how.form == Form::Te    ? Ending::Te
                          : how.ending == u"が"     ? Ending::Contrast // 食べ物は安いが
                          : how.form == Form::Plain ? Ending::Plain
                                                    : Ending::Attributive;
    commaEnds = ending != Ending::Contrast;
    Pieces pieces = finish(read, ending);
    commaEnds = outer;
    if (how.form == Form::Te && !pieces.empty() && pieces.list.back().text.ends_with(u'ず')) {
        pieces.list.back().text.pop_back(); // "even if you cannot see it": 見ることができなくても
        pieces.list.back().text += u"なくて";
    }
    if (constexpr std::u16string_view During = u"中である"; // "while I was at work": 仕事中に
        joint.lemma == "while" && !pieces.empty() && pieces.text().ends_with(During)) {
        Text& last = pieces.list.back().text;
        last.resize(last.size() - std::min(last.size(), During.size() - 1));
        const bool isNamed = read.subject && !read.subject->pieces.empty(); // 電話が充電中の間
        return earlier.add(pieces).add(isNamed ? u"の間" : u"に", joint.number);
    }
    const bool isNoun = read.predicate->kindOf() == Predicate::Kind::Copula && !read.past && !read.negative;
    if (joint.lemma == "whether" && isNoun && pieces.list.back().text.ends_with(u'だ'))
        pieces.list.back().text.pop_back();                            // 緑色かどうか
    const bool isOnlyThen = onlyWhen != NoWord && how.ending == u"ら"; // "Only pay when it has arrived"
    earlier.add(pieces).add(isOnlyThen ? u"場合" : how.ending, joint.number);
    if (onlyWhen != NoWord) // "can only be opened when …"
        earlier.add(how.ending.ends_with(u'に') ? u"のみ" : u"にのみ", std::exchange(onlyWhen, NoWord));
    if (is(Tag::Coordinator) && is(Tag::Subordinator, 1)) { // "if it is old or if it is broken"
        const EnglishWord& also = words[at++];
        earlier.add(also.lemma == "or" ? u"、または" : u"、", also.number).add(subordinateClause());
    }
    return earlier;
}

// Whether the main clause tells what happens then, and not what somebody has to do, can do or did. It is
// still to come when there is no `main`.
bool Grammar::followsByItself(std::size_t start, const Clause* main) const
{
    const auto acts = [](const EnglishWord& verb, bool isPast) {
        return !isPast && verb.tag == Tag::Verb && !isAmong(Words::Lasting, verb.lemma);
    };
    if (main)
        return main->group.verb && main->group.modal.empty() && !main->imperative && !main->group.perfect &&
               !main->group.progressive && !main->question &&
               (main->group.passive ? !main->past && !isAmong(Words::Ordering, main->group.verb->lemma)
                                    : acts(*main->group.verb, main->past));
    if (start > 0 || !isWord(","))
        return false;
    for (std::size_t i = 1; const EnglishWord* word = peek(i); ++i) {
        if (word->tag == Tag::Modal || word->tag == Tag::Do || word->tag == Tag::Have ||
            word->tag == Tag::Punctuation)
            return false;
        if (word->tag == Tag::Be)
            return word->form != EnglishForm::Past && tagBehindAdverbs(i + 1) == Tag::Participle;
        if (word->tag == Tag::Verb)
            return i > 1 && acts(*word, word->form == EnglishForm::Past);
    }
    return false;
}

// What follows "if" and the like; its subject and "be" may be missing: "when used outside", "while on duty".
Clause Grammar::conditionClause(const EnglishWord& joint)
{
    if (is(Tag::Ing) && isOneOf(joint.lemma, {"when", "while", "if", "whenever", "only after", "after"}) &&
        !endsAsSubject(0))
        return clause(false); // "when using power tools"
    const bool isDenied = is(Tag::Not) && !isWord("all", 1) && !isWord("every", 1) && !isWord("only", 1);
    std::size_t state = isDenied ? 1 : 0;
    while (isDenied && is(Tag::Adverb, state)) // "if not explicitly requested"
        ++state;
    if (!isDenied && is(Tag::Adverb) && is(Tag::Adjective, 1) && atClauseEnd(2) &&
        isOneOf(joint.lemma, {"though", "although", "even if", "even though"}))
        ++state; // ", though a bit expensive"
    VerbGroup shared;
    shared.passive = is(Tag::Participle, state) && !isModifier(state);
    shared.copula = (is(Tag::Adjective, state) && !isModifier(state) && !isWord("of", state + 1) &&
                     !isWord("than", state + 1)) || // "because fewer than half came"
                    (is(Tag::Preposition, state) && beginsNoun(state + 1));
    if (isDenied && !shared.passive && !shared.copula) { // "If not, …"
        Clause other;
        other.complement = {u"そう", words[at++].number};
        other.predicate = Predicate({}, Predicate::Kind::Copula);
        other.negative = true;
        return other;
    }
    if (!shared.passive && !shared.copula)
        return clause();
    shared.begun = true;
    Clause read;
    read.negative = isDenied;
    at += isDenied ? 1 : 0;
    readVerb(read, shared);
    if (isDenied && shared.passive && read.predicate && read.predicate->isVerb())
        read.predicate = read.predicate->progressive(); // "if not specified": 指定されていない場合
    if (joint.lemma == "while" && shared.passive && !isDenied && read.predicate && read.predicate->isVerb() &&
        !read.predicate->plain().ends_with(u"ている"))
        read.predicate = read.predicate->progressive(); // "while parked"
    if (joint.lemma == "while" && read.predicate && read.predicate->kindOf() == Predicate::Kind::Aru)
        read.predicate = Predicate(u"い", Predicate::Kind::Ichidan);
    return read;
}

// "as described" とおり; ", as it is old" ため; "as you type" とき
Subordination Grammar::meaningOfAs(const Clause& read, std::size_t start) const
{
    using Form = Subordination::Form;
    const EnglishWord* verb = read.group.verb;
    const bool isLikeness = // "did it exactly as I had told her"
        start > 0 && (isOneOf(words[start - 1].lemma, {"exactly", "precisely"}) ||
                      (words[start - 1].lemma == "just" &&
                       (read.group.perfect || !verb || isOneOf(verb->lemma, {"remember", "leave", "do"}))));
    if (isLikeness)
        return {Form::Attributive, u"とおりに"};
    const bool isGoingOn = // "As he was leaving, the phone rang"
        verb && read.group.progressive && read.past && !read.negative &&
        !isOneOf(verb->lemma, {"rain", "snow", "get", "become", "grow"});
    if (isGoingOn)
        return {Form::Attributive, u"とき"};
    const bool isReason = // ", as the hall is needed at nine", but ", as the term is defined above"
        !read.group.passive || (read.subject && !read.subject->pronoun && !read.subject->empty() && verb &&
                                isOneOf(verb->lemma, {"need", "use", "require", "want", "expect", "book",
                                                      "close", "repair", "clean"}));
    if (start > 0 && words[start - 1].lemma == "," && isReason)
        return {Form::Attributive, u"ため"};
    if (verb &&
        (isAmong(Words::Quoting, verb->lemma) ||
         isOneOf(verb->lemma, {"show",    "describe", "specify", "appear",  "define",  "mention", "instruct",
                               "agree",   "indicate", "see",     "set out", "require", "request", "ask",
                               "promise", "want",     "like",    "use",     "do",      "need",    "discuss",
                               "plan",    "arrange",  "explain"}))) // "As we discussed, …"
        return {Form::Attributive, read.group.passive || isOneOf(verb->lemma, {"appear", "agree", "discuss",
                                                                               "plan", "promise", "arrange"})
                                       ? (start == 0 ? u"とおり" : u"とおりに")
                                       : u"ように"};
    if (start > 0 && verb && isAmong(Words::ChangingByAmount, verb->lemma)) // "as the temperature rises"
        return {Form::Attributive, read.past ? u"のに伴って" : u"につれて"};
    if (start == 0 && verb && !read.past && !read.group.passive && read.object.empty() &&
        isOneOf(verb->lemma, {"dry",      "age",      "grow",    "cool",      "get",      "become",
                              "wear",     "melt",     "develop", "rise",      "fall",     "ripen",
                              "heat",     "warm up",  "heat up", "cool down", "approach", "progress",
                              "speed up", "slow down"})) // "As the wood dries, gaps may appear"
        return {Form::Attributive, u"につれて"};
    const bool isCompared = // "as much as they can eat"
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(start),
                    [](const EnglishWord& word) {
                        return isOneOf(word.lemma, {"as", "such", "same", "so"});
                    });
    if (verb && verb->lemma == "find" && read.group.passive) // "leave it as it was found"
        return {Form::Attributive, u"とおりに"};
    const bool isCause = // "closes early as there is a storm", "couldn't come as I had to work"
        !isCompared &&
        (read.exists || read.group.copula || !read.group.modal.empty() || read.negative ||
         read.group.perfect ||
         (verb && (verb->tag == Tag::Have ||
                   isOneOf(verb->lemma, {"need", "want", "know", "like", "live", "own", "lack", "expect",
                                         "think", "believe", "prefer", "contain", "attract"}))) ||
         (read.group.passive && (read.past || read.group.progressive)));
    return {Form::Attributive, start == 0 || words[start - 1].lemma == "," || isCause ? u"ため" : u"とき"};
}

Pieces Grammar::purpose()
{
    const std::size_t toWord = at;
    const int to = words[at++].number;
    const bool outer = std::exchange(commaEnds, true);
    bool isAvoided = words[toWord].lemma.find("not") != std::string::npos;
    Clause action = actionsJoined(isAvoided);
    commaEnds = outer;
    if (isAvoided) { // "In order not to break it,"
        action.negative = !action.negative;
        return finish(action, Ending::Attributive).add(u"ように", to);
    }
    const std::size_t next = isWord(",") ? 1 : 0; // "To make up for it, we offer …"
    const bool isOurs = isWord("we", next) || isWord("i", next);
    at += isOurs ? next : 0;
    return finish(action, Ending::Attributive).add(isOurs ? u"ために、" : u"には", to);
}

// Whether the sentence tells the reader to do something, or thanks: then "you" and "your" go without saying.
bool Grammar::speaksToReader() const
{
    if (!words.empty() && words.back().lemma == "?")
        return speaksOfReader();
    bool begins = true;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const EnglishWord& word = words[i];
        if (begins && word.tag == Tag::Interjection)
            return true;
        const bool isPlease = word.lemma == "please";
        const bool orders =
            (word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Do || word.tag == Tag::Have) &&
            word.form == EnglishForm::Base && word.surface != u"are" && word.surface != u"am";
        if (begins && orders &&
            !(word.tag == Tag::Do && i + 1 < words.size() && words[i + 1].tag != Tag::Not &&
              words[i + 1].tag != Tag::Verb))
            return true;
        begins = isPlease || word.tag == Tag::Punctuation || (begins && word.tag == Tag::Adverb);
    }
    return speaksOfReader();
}

// "You can change the settings": nobody else does anything in the sentence.
bool Grammar::speaksOfReader() const
{
    return std::ranges::none_of(words, speaksOfOther);
}

void Grammar::close(Draft& draft, Ending ending) const
{
    if (draft.open)
        draft.text.add(finish(*draft.open, ending));
    draft.open.reset();
}

// Whether the words before this one are two deeds that a comma parts, and not a row of several.
static bool followsOnlyComma(const std::vector<EnglishWord>& words, std::size_t at)
{
    const auto isComma = [](const EnglishWord& word) { return word.lemma == ","; };
    const auto here = words.begin() + static_cast<std::ptrdiff_t>(at);
    const auto comma = std::find_if(words.begin(), here, isComma);
    return comma != here && comma + 1 != here && (comma + 1)->tag == Tag::Coordinator &&
           std::none_of(comma + 1, here, isComma);
}

// "planted the seed, watered it every day and sang to it when it rained": then she sang, and only that
static bool endsRowOfDeeds(const std::vector<EnglishWord>& words, std::size_t at)
{
    std::size_t second = 0; // of its deeds
    for (std::size_t i = 1; i + 1 < at && !second; ++i)
        if (words[i].lemma == "," && words[i + 1].tag == Tag::Verb)
            second = i + 1;
    for (std::size_t i = second + 1; second && i + 1 < at; ++i)
        if (words[i].tag == Tag::Coordinator && words[i + 1].tag == Tag::Verb &&
            words[i + 1].form == words[second].form)
            return true;
    return false;
}

// "boils the water and switches itself off when it is done", "worked hard but got nervous when …": it tells
// of the second deed only.
bool Grammar::isOfLastDeed(const Clause& open, std::size_t condition) const
{
    if (open.before.empty())
        return false;
    const bool isLetGo = // "Press the button and release it when the light flashes"
        open.imperative && open.group.verb &&
        isOneOf(words[condition].lemma, {"when", "once", "as soon as"}) &&
        isOneOf(open.group.verb->lemma, {"release", "let go", "let go of", "stop"});
    if (isLetGo || !open.subject)
        return isLetGo;
    std::size_t joint = condition;
    while (joint > 0 && words[joint].tag != Tag::Coordinator && words[joint].lemma != ",")
        --joint;
    if (words[joint].lemma == "but")
        return true;
    std::size_t first = joint;
    while (first > 0 && !isFinite(words[first]))
        --first;
    const EnglishWord* deed = open.group.verb;
    const bool
        isLater = // "sleep during the day and wake up when it gets dark", "read a book and left when …"
        words[joint].lemma == "and" && joint > first + 1 && open.group.modal.empty() && !open.negative &&
        open.subject->head != "you" &&
        (open.subject->person || open.subject->pronoun || isAmong(Words::Animal, open.subject->head)) &&
        isOneOf(words[condition].lemma, {"when", "until", "till", "once", "as soon as", "after", "before"});
    if (isLater)
        return true;
    const bool isSignal =
        isOneOf(words[first].lemma, {"beep", "flash", "sound", "blink", "ring", "vibrate", "close", "display",
                                     "show", "turn", "light up", "go off"});
    return words[joint].lemma == "and" && !open.past && !open.subject->person && !isSignal && deed &&
           first + 1 < joint && words[first].tag == Tag::Verb && words[first].form == EnglishForm::S &&
           isOneOf(deed->lemma, {"stop", "end", "switch off", "turn off", "shut down", "shut off", "finish",
                                 "restart", "light up", "switch on", "turn on", "start", "send", "notify",
                                 "alert", "warn", "remind", "return", "go out"});
}

// "If …", before its clause or behind it
void Grammar::addCondition(Draft& draft)
{
    if (draft.open && draft.open->predicate && isOneOf(words[at].lemma, {"while", "whereas"}) && at > 0 &&
        usersConjunction(words[at]).empty() && earlier(1).lemma == "," &&
        beginsNoun(1)) { // ", while the second is new": no time, but a contrast
        close(draft, Ending::Plain);
        draft.text.add(u"が、", words[at++].number);
        readClause(draft);
        return;
    }
    const bool isWhether = isWord("whether"), isUntil = isWord("until") || isWord("till");
    const bool isLikeness = isWord("as if") || isWord("as though");
    const bool hasDuty = draft.open && (draft.open->imperative || !draft.open->group.modal.empty());
    inLateCondition = hasDuty;
    const bool isOfLast = followsOnlyComma(words, at); // "Wear gloves, and wash your hands if you touch it"
    const bool isRow = endsRowOfDeeds(words, at);
    const std::size_t start = at;
    Pieces condition = subordinateClause(draft.open ? &*draft.open : nullptr);
    inLateCondition = false;
    if (isWhether && !draft.open && (is(Tag::Verb) || is(Tag::Be) || is(Tag::Modal))) {
        draft.open.emplace().subject = NounPhrase{std::move(condition)}; // "Whether it works depends on you"
        readVerb(*draft.open);
        return;
    }
    if (draft.open && draft.open->predicate && isLikeness) { // 彼は何も聞こえなかったかのように歩き続けた
        draft.open->times.push_back(condition);
        return;
    }
    const bool isThen = draft.open && !isWhether && isOfLastDeed(*draft.open, start);
    if (isThen || (draft.open && isUntil && !draft.open->before.empty())) {
        draft.open->times.push_back(isThen && !isUntil ? condition.add(u"、") : condition);
        return;
    }
    if (draft.open && isUntil && !draft.open->front.empty()) { // "Before opening it, wait until it is cool"
        draft.open->front.push_back(condition.add(u"、"));
        return;
    }
    if (draft.open && !draft.open->before.empty() && !draft.open->imperative &&
        draft.open->group.modal == "will") {
        draft.open->times.push_back(condition.add(u"、")); // "have received it and will call you if …"
        return;
    }
    if (draft.open && !isWhether && !draft.open->before.empty() &&
        ((draft.open->imperative && isOfLast) || isRow)) {
        draft.open->times.push_back(condition.add(u"、"));
        return;
    }
    if (draft.open && isWhether) // "We will start whether he comes or not"
        condition.add(u"にかかわらず");
    if (draft.open) { // it stands before the clause that it follows in English
        draft.open->front.insert(draft.open->front.begin(), condition.add(u"、"));
        return;
    }
    draft.text.add(condition);
    if (isWhether && is(Tag::Punctuation) && isWord(",")) // "Whether it rains or not, we will play"
        draft.text.add(u"にかかわらず");
    if (is(Tag::Punctuation) && isWord(","))
        draft.text.add(punctuation(words[at++]));
    else if (!atClauseEnd())
        draft.text.add(u"、");
}

// ", but only after giving notice": ただし、通知を与えた後に限る. False when no such limit comes.
bool Grammar::readRestriction(Draft& draft)
{
    static constexpr std::pair<std::u16string_view, std::u16string_view> limits[] = {
        {u"場合に限り", u"場合に"}, {u"後にのみ", u"後に"}, {u"間のみ", u"間に"}};
    const bool isJoined = is(Tag::Subordinator, 1) && words[at + 1].lemma.starts_with("only ");
    const bool isApart = isWord("only", 1) && (is(Tag::Subordinator, 2) || is(Tag::Preposition, 2));
    if (!isJoined && !isApart)
        return false;
    const EnglishWord& only = words[at + 1];
    close(draft, Ending::Final);
    draft.text.add(u"。ただし、", words[at].number);
    at += isJoined ? 1 : 2;
    Clause limit;
    limit.complement = is(Tag::Subordinator) ? subordinateClause() : prepositionPhrase(OfVerb);
    Text& last = limit.complement.list.back().text;
    const auto joint = std::ranges::find(limits, last, [](const auto& row) { return row.first; });
    if (joint != std::end(limits))
        last = joint->second;
    else if (!last.ends_with(u'に'))
        last += u"に";
    limit.say(Predicate::of(u"限る", "v5r"));
    limit.verbWord = only.number;
    draft.open = std::move(limit);
    draft.hasSubject = false;
    return true;
}

// "Do not overload it, or it will break"
bool Grammar::threatens(const Draft& draft) const
{
    const bool isSetOrder = draft.open && !draft.open->predicate && // "Hurry up, or …"
                            draft.open->complement.text().ends_with(u"ください");
    if (isSetOrder && words[at].lemma == "or" && beginsNoun(1) && endsAsSubject(1))
        return true;
    const bool isThere = is(Tag::There, 1) && endsAsSubject(2); // "Eat up, or there won't be any cake"
    return draft.open && draft.open->predicate && words[at].lemma == "or" &&
           (isThere || (beginsNoun(1) && endsAsSubject(1))) &&
           (draft.open->imperative || (isOneOf(draft.open->group.modal, {"must", "have to", "need to",
                                                                         "had better", "should", "let's"}) &&
                                       std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at),
                                                   words.end(), [](const EnglishWord& other) {
                                                       return isOneOf(other.lemma, {"will", "may", "might"});
                                                   })));
}

// What is left of "but" and "or" when the clause behind them becomes a sentence of its own.
static Text jointAtStart(const std::string& lemma, const Text& joint, const Style& style)
{
    if (hasWording(lemma, BetweenSentences, style)) {
        const std::size_t start = joint.find_first_not_of(u"、。");
        return start == Text::npos ? Text() : joint.substr(start);
    }
    return lemma == "but" ? u"しかし、" : lemma == "or" ? u"または、" : u"";
}

// "The train is usually on time, but not today": 今日はそうではない. False when no time comes.
bool Grammar::readOtherwise(Draft& draft)
{
    const bool isHabit = std::any_of(
        words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"usually", "often", "normally", "always", "sometimes", "generally"});
        });
    const std::size_t start = at;
    at += 2;
    const EnglishWord* word = peek();
    Clause scratch;
    const bool isDayAlone = word && (isDay(0) || isDayWord(word->lemma) || word->lemma == "today");
    const bool isOnDay = is(Tag::Preposition) && isOneOf(word->lemma, {"on", "in", "at"}) && peek(1) &&
                         (isTime(words[at + 1].lemma) || words[at + 1].lemma.ends_with("day"));
    Pieces when;
    if (isHabit && word && word->lemma == "always")
        when = Pieces(u"いつもではない", words[at++].number);
    else if (isHabit && isOnDay)
        when = prepositionPhrase(OfVerb).add(u"はそうではない");
    else if (isHabit && isDayAlone)
        when = (is(Tag::Adverb) ? readAdverb(scratch) : nounPhrase(false).pieces).add(u"はそうではない");
    if (when.empty() || !atClauseEnd()) {
        at = start;
        return false;
    }
    close(draft, Ending::Contrast);
    draft.text.add(u"が、", words[start].number).add(when);
    draft.hasSubject = false;
    return true;
}

// "and", "but" between clauses
void Grammar::readJoint(Draft& draft)
{
    if (readOtherTime(draft))
        return;
    const EnglishWord& word = words[at];
    const bool hadVerb = draft.open && draft.open->predicate;
    if (hadVerb && word.lemma == "but" && readRestriction(draft))
        return;
    if (word.lemma == "or" && is(Tag::Not, 1) && atClauseEnd(2)) { // "whether it is new or not"
        at += 2;
        return;
    }
    const bool wasDenied = hadVerb && (draft.open->negative || draft.open->group.negative ||
                                       draft.open->predicate->plain().ends_with(u"ない"));
    if (wasDenied && word.lemma == "nor" && beginsNoun(1) && !endsAsSubject(1)) {
        Clause again = *draft.open; // "cannot create an index, nor a table": 表も作成できない
        close(draft, Ending::Stem);
        draft.text.add(u"、");
        again.front.clear();
        again.times.clear();
        again.adverbials.clear();
        again.before = again.sharingObject = {};
        again.subject.reset();
        ++at;
        Pieces other = nounPhrase(true).pieces;
        if (!again.object.empty()) {
            again.object = std::move(other);
            again.also = word.number;
        } else if (again.predicate->kindOf() == Predicate::Kind::Copula) {
            again.complement = std::move(other);
        } else { // "has no brothers, nor sisters"
            again.complement = other.add(u"も", word.number);
        }
        draft.open = std::move(again);
        return;
    }
    if (hadVerb && word.lemma == "but" && is(Tag::Not, 1) && readOtherwise(draft))
        return;
    if (hadVerb && isOneOf(word.lemma, {"but", "and"}) && is(Tag::Not, 1)) { // "but not with water"
        ++at;
        if (readContrast(*draft.open) || readLooseDenial(draft))
            return;
        --at;
    }
    Text joint = conjunction(word.lemma, is(Tag::Verb, 1) ? BetweenVerbs : BetweenSentences, style);
    Ending ending = Ending::Contrast;
    const bool begins = // "But I like it", "Yes, but I like it"
        beginsNoun(1) && isOneOf(word.lemma, {"but", "and", "or"}) &&
        std::all_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), [](const auto& before) {
            return before.tag == Tag::Interjection || before.tag == Tag::Punctuation;
        });
    if (begins) {
        ending = Ending::Final;
        joint = word.lemma == "and" ? Text(u"そして、") : jointAtStart(word.lemma, joint, style);
    } else if (!hadVerb) {
        ending = Ending::Final;
        joint = joint == u"～て" ? Text(u"、") : joint;
    } else if (style.splitLong && beginsNoun(1) && endsAsSubject(1)) {
        // "…, and the user …": a new sentence when the user wants short ones.
        ending = Ending::Final;
        joint = u"。" + jointAtStart(word.lemma, joint, style);
    } else if (isOneOf(word.lemma, {"and", "as well as"}) && (joint.starts_with(u'、') || joint == u"～て")) {
        const bool isDenied = draft.open->negative ||
                              (draft.open->subject && draft.open->subject->negative); // "no help is offered"
        ending = isDenied && !draft.open->imperative ? Ending::Stem : Ending::Te;
        joint = joint == u"～て" ? Text(u"、") : joint;
    }
    if (hadVerb && draft.open->imperative && word.lemma == "but" && kind == EnglishKind::Normal &&
        !style.imperativeAsStatement) { // "Please come in, but take off your shoes"
        const bool isInstead = draft.open->negative && is(Tag::Verb, 1); // "do not return it but call us"
        ending = isInstead ? Ending::Plain : Ending::Final;
        joint = isInstead ? u"で、" : u"。ただし、";
        draft.open->imperative = !isInstead;
        draft.hasSubject = false;
    }
    const bool asksOther = hadVerb && word.lemma == "or" && draft.open->question &&
                           words.back().lemma == "?" &&
                           (is(Tag::Be, 1) || is(Tag::Do, 1) || is(Tag::Modal, 1) || is(Tag::Have, 1));
    if (asksOther) { // "Is it open, or is it closed?": 開いているか、それとも
        ending = Ending::Final;
        joint = u"、それとも、";
        draft.hasSubject = false;
    }
    if (hadVerb && notOnly != NoWord) { // "Not only is it fast, but it is cheap"
        ending = Ending::Attributive;
        joint = u"だけでなく、";
        notOnly = NoWord;
    }
    if (threatens(draft)) {
        ending = Ending::Final; // "Do not overload it, or it will break"
        joint = u"。そうしないと、";
        draft.hasSubject = false;
    }
    const std::string modal = hadVerb ? draft.open->group.modal : std::string(),
                      said = hadVerb ? draft.open->group.said : std::string();
    const bool isAnswered = hadVerb && draft.open->imperative && word.lemma == "and" &&
                            ending == Ending::Te && beginsNoun(1) && endsAsSubject(1);
    const bool hasResult = isAnswered && !draft.open->negative;
    const bool isAsked = // "Please take a seat and the doctor will call you"
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                    [](const EnglishWord& before) { return before.lemma == "please"; });
    if (isAnswered &&
        (isAsked || isWord("i", 1) || isWord("we", 1))) { // "Call me, and I'll pick you up": a promise
        close(draft, Ending::Final);
        draft.text.add(u"。", word.number);
        draft.hasSubject = false;
        ++at;
        return;
    }
    if (hasResult) { // "Type a name, and the system will find it": 入力すると、
        draft.open->imperative = false;
        ending = Ending::Plain;
        joint = u"と、";
        draft.hasSubject = false;
    }
    if (hadVerb && word.lemma == "and" && kind == EnglishKind::Normal && !draft.open->imperative &&
        beginsOrder(words, at + 1)) { // "Mum says hello, and call her soon": 挨拶する。電話してください
        ending = Ending::Final;
        joint = u"。";
    }
    close(draft, ending);
    Text before = draft.text.text();
    before.resize(before.find_last_not_of(u'、') + 1);
    const bool isWhole = // "I'm sorry, but I can't go": 申し訳ありませんが
        begins && word.lemma == "but" &&
        (before.ends_with(u"です") || before.ends_with(u"ます") || before.ends_with(u"ません"));
    if (isWhole)
        joint = u"が、";
    if (begins && !isWhole && !draft.text.empty() && !draft.text.text().ends_with(u'、') &&
        !joint.starts_with(u'。'))
        draft.text.add(u"、");
    if (hadVerb || begins || !draft.text.empty())
        draft.text.add(std::move(joint), word.number);
    ++at;
    if (isWord("beware")) // "can be opened, but beware of steam"
        draft.hasSubject = false;
    else if (word.lemma == "but" && beside(word, -1).lemma == "," &&
             (is(Tag::Verb) || is(Tag::Be) || (is(Tag::Do) && is(Tag::Not, 1))) && !modal.empty() &&
             words[at].form == EnglishForm::Base && mainActor == "you")
        draft.hasSubject = false; // "You can have the cake, but leave some for me": a request
    else if (kind == EnglishKind::Normal && beginsOrder(words, at))
        draft.hasSubject = false; // "The road is open, but mind the holes"
    else if (!modal.empty() && is(Tag::Verb) && words[at].form == EnglishForm::Base) {
        VerbGroup shared; // "must check it as soon as it arrives and report any defects"
        shared.modal = modal;
        shared.said = said;
        shared.begun = true;
        readVerb(draft.open.emplace(), shared);
    }
}

// "It's cold outside, wear a coat", "I'm tired, let's go": behind the comma somebody says something of its
// own.
static bool beginsAnew(const EnglishWord& word, const EnglishWord& next)
{
    const bool isDoer = word.tag == Tag::Pronoun &&
                        isOneOf(word.lemma, {"i", "you", "he", "she", "it", "we", "they", "something",
                                             "somebody", "someone"}) &&
                        (isFinite(next) || next.tag == Tag::Adverb);
    const bool isAsked = (word.tag == Tag::Modal || word.tag == Tag::Do || word.tag == Tag::Be ||
                          word.tag == Tag::Have) && // "can't find my glove, have you seen it?"
                         next.tag == Tag::Pronoun &&
                         word.form != EnglishForm::Ing;
    const bool isOrder = isOneOf(word.lemma, {"let", "let's", "please"}) ||
                         (word.tag == Tag::Do && next.tag == Tag::Not) ||
                         (word.tag == Tag::Verb && word.form == EnglishForm::Base &&
                          (next.tag == Tag::Determiner || next.tag == Tag::Pronoun || next.tag == Tag::To)) ||
                         (isOneOf(word.lemma, {"just", "simply"}) &&
                          (next.tag == Tag::Verb || next.tag == Tag::Do || next.surface == u"be") &&
                          next.form == EnglishForm::Base); // "Dinner's in the oven, just warm it up"
    const bool isThenAsked =                               // "That was a good idea, now please tidy up"
        word.tag == Tag::Adverb && next.lemma == "please";
    const bool isAskedFor = word.tag == Tag::Question && // "I'm starving, when do we eat?"
                            (next.tag == Tag::Do || next.tag == Tag::Modal || next.tag == Tag::Be);
    return isDoer || isAsked || isOrder || isThenAsked || isAskedFor || word.lemma == "why not";
}

// Whether all that is left are some words without a verb, which no rule ties to what stands before them.
bool Grammar::isLooseEnd() const
{
    const auto begin = words.begin() + static_cast<std::ptrdiff_t>(at);
    const bool isCalled = is(Tag::Noun) && is(Tag::Punctuation, 1); // "Thank you, Grandma"
    if (end != words.size() || words.end() - begin < 3 || isCalled || is(Tag::Coordinator))
        return false;
    return std::none_of(begin, words.end() - 1, [](const EnglishWord& word) {
        return isFinite(word) || word.tag == Tag::Subordinator || word.tag == Tag::Relative ||
               word.tag == Tag::Question || word.tag == Tag::Ing || word.tag == Tag::To ||
               (word.tag == Tag::Punctuation && word.lemma != ",");
    });
}

// "He complains about everyone, even his own brother": 自分の兄さえも
bool Grammar::readEvenThat(Draft& draft)
{
    if (!isWord("even") || !beginsNoun(1))
        return false;
    const std::size_t start = at++;
    const NounPhrase other = nounPhrase(true);
    if (other.empty() || !atClauseEnd() || isWord(",")) {
        at = start;
        return false;
    }
    close(draft, Ending::Final);
    draft.hasSubject = false;
    draft.text.add(u"。", words[start - 1].number).add(other.pieces).add(u"さえも", words[start].number);
    return true;
}

// "couldn't find the entrance, let alone the ticket office": 切符売り場はおろか
bool Grammar::readMuchLess(Draft& draft)
{
    if (!isWord("let alone") || !beginsNoun(1))
        return false;
    const int alone = words[at++].number;
    draft.open->front.insert(draft.open->front.begin(), nounPhrase(true).pieces.add(u"はおろか、", alone));
    return true;
}

void Grammar::readMark(Draft& draft)
{
    if (isWord(",") && readOtherTime(draft))
        return;
    const EnglishWord& mark = words[at++];
    if (mark.lemma == "," && draft.open && (is(Tag::Subordinator) || is(Tag::Coordinator)))
        return; // the joint brings its own comma
    if (mark.lemma == "," && draft.open && draft.open->predicate &&
        (readEvenThat(draft) || readMuchLess(draft) || readAfterthought(draft)))
        return;
    const bool callsSomebody = // "Sit up straight, young man!"
        (is(Tag::Noun) || (is(Tag::Adjective) && is(Tag::Noun, 1))) &&
        is(Tag::Punctuation, is(Tag::Noun) ? 1 : 2) && !isWord(",", is(Tag::Noun) ? 1 : 2) &&
        (is(Tag::Noun) ? namesPerson(words[at]) : namesPerson(words[at + 1]));
    if (mark.lemma == "," && draft.open && draft.open->imperative && draft.open->predicate &&
        ((beginsNoun() && endsAsSubject(0)) ||
         (is(Tag::There) && (is(Tag::Be, 1) || is(Tag::Modal, 1))) || // "Count them, there should be six"
         callsSomebody)) {                                            // "Be careful, the floor is wet"
        close(draft, Ending::Final);
        draft.hasSubject = false;
        draft.text.add(u"。", mark.number);
        return;
    }
    const bool isWhole = draft.open && draft.open->predicate && // also "It's late, …", where nobody is named
                         (draft.open->subject || (draft.open->group.copula && !draft.open->lacksSubject)) &&
                         !draft.open->gerund && !draft.open->question && !draft.open->quoted &&
                         !(draft.text.empty() && words.front().tag == Tag::Be &&
                           words.front().form == EnglishForm::Ing); // "Being surprised, the cat ran away"
    if (mark.lemma == "," && isWhole && is(Tag::Interjection)) {    // "I don't need a bag, thank you"
        close(draft, Ending::Final);
        draft.hasSubject = false;
        draft.text.add(u"。", mark.number);
        return;
    }
    const bool isRequest = // "Could you turn it down, I'm on the phone?"
        draft.open && draft.open->predicate && draft.open->question &&
        draft.open->predicate->kindOf() == Predicate::Kind::Polite;
    if (mark.lemma == "," && isRequest && peek(1) &&
        (beginsAnew(words[at], words[at + 1]) || (beginsNoun() && endsAsSubject(0)))) {
        close(draft, Ending::Final);
        draft.hasSubject = false;
        draft.text.add(u"。", mark.number);
        return;
    }
    const bool saysAlso = // "Not only is it fast, it is also cheap"
        std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == "also"; });
    const bool goesOn = // "She opened the letter, read it twice and cried"
        is(Tag::Verb) && inflect(words[at].lemma, WordClass::Verb, EnglishForm::Past) == words[at].lemma &&
        std::any_of(words.begin(), words.begin() + std::ptrdiff_t(at), [](const EnglishWord& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Past;
        });
    if (mark.lemma == "," && isWhole && peek(1) && !saysAlso && !goesOn &&
        (beginsAnew(words[at], words[at + 1]) || (is(Tag::Determiner) && beginsNoun() && endsAsSubject(0)))) {
        close(draft, Ending::Final);
        draft.hasSubject = false;
        draft.text.add(u"。", mark.number);
        return;
    }
    if (mark.lemma == "," && draft.open && draft.open->predicate && !draft.open->gerund &&
        !draft.open->question && !draft.open->quoted && (draft.open->subject || draft.open->imperative) &&
        isLooseEnd()) { // "Pandas sleep a lot, mostly high up in the trees"
        close(draft, Ending::Final);
        draft.hasSubject = false;
        draft.text.add(u"。", mark.number);
        return;
    }
    const bool isWish = draft.open && !draft.open->predicate && at > 1 && earlier(2).lemma == "please";
    if (isWish)
        std::erase_if(draft.open->adverbials, [](const Pieces& piece) { return piece.empty(); });
    if (asksForNod(mark.surface)) { // ", isn't it?"
        const bool isOrder = draft.open && (draft.open->imperative || draft.open->group.modal == "let's");
        const bool isSeen = // "It's cold, isn't it?"
            (mark.surface.ends_with(u"it?") || mark.surface.ends_with(u"there?"));
        close(draft, isOrder || style.polite ? Ending::Final : Ending::Contrast);
        draft.text.add(isOrder ? u"。" : isSeen ? u"ね。" : u"よね？", mark.number);
        return;
    }
    if (mark.lemma == "?" && draft.open && draft.open->predicate && draft.open->imperative &&
        draft.open->predicate->isVerb() && !draft.open->negative) { // "Quit without saving?": 終了しますか
        draft.open->predicate = Predicate(draft.open->predicate->stemForm(), Predicate::Kind::Polite);
        draft.open->imperative = false;
    }
    if (mark.lemma == "?" && draft.open && draft.open->predicate && !draft.open->imperative)
        draft.open->question = true; // "You are coming?"
    const bool isMeanwhile =
        draft.open && !draft.open->subject && // "Seeing him, …", "Having seen it, …"
        (draft.open->gerund || ((words.front().tag == Tag::Have ||
                                 words.front().tag == Tag::Be) && // "Being surprised by the noise, …"
                                words.front().form == EnglishForm::Ing &&
                                draft.text.empty()));
    close(draft, mark.lemma != "," ? Ending::Final : isMeanwhile ? Ending::Te : Ending::Stem);
    if (isWish && !draft.text.empty()) // "Two tickets, please"
        draft.text.add(u"をお願いします", earlier(2).number);
    draft.hasSubject = draft.hasSubject && mark.lemma == ",";
    draft.text.add(punctuation(mark));
}

void Grammar::readClause(Draft& draft)
{
    const std::size_t start = at;
    Clause read = clause();
    if (at == start) { // nothing here begins a clause
        close(draft, Ending::Plain);
        draft.text.add(plainWord(words[at++]));
        return;
    }
    close(draft, Ending::Stem);
    if (const Text said = draft.text.text(); said.ends_with(u'ず') || said.ends_with(u"ないし")) // 気にせず、
        draft.text.add(u"、");
    mainActor = read.subject && read.subject->pronoun ? read.subject->head : std::string();
    const bool isOnlyTime = read.subject && read.subject->time && !read.predicate; // "Next time, call me"
    const std::size_t order = isWord("please", 1) ? 2 : 1;
    const bool isCalled = // "Tom, close the door"
        (start == 0 || words[start - 1].lemma == ";") && words[start].tag == Tag::Noun && !read.predicate &&
        isWord(",") &&
        ((is(Tag::Verb, order) && words[at + order].form == EnglishForm::Base) ||
         (is(Tag::Do, order) && is(Tag::Not, order + 1)));
    draft.hasSubject = draft.hasSubject || (read.subject && !isOnlyTime && !isCalled);
    read.imperative = read.imperative && !draft.hasSubject;
    draft.open = std::move(read);
}

// "more interesting than that one": それより興味深い, not それよりより
static void compareOnce(Pieces& text)
{
    constexpr std::u16string_view More = u"より", Anybody = u"誰でも", Both = u"両方の";
    for (std::size_t i = 1; i < text.list.size(); ++i) {
        Text &before = text.list[i - 1].text, &particle = text.list[i].text;
        if (before == Anybody && isOneOf(platform::toUtf8(particle), {"に", "と", "から"})) { // 誰にでも
            before.resize(1);
            particle += u"でも";
        } else if (before == Both && isOneOf(platform::toUtf8(particle), {"を", "が", "は"})) {
            before.pop_back(); // "Do both at the same time"
        }
    }
    for (std::size_t i = 1; i < text.list.size(); ++i) // "the old lady next door": 隣の, not 隣にの
        if (text.list[i].text == u"の" && text.list[i - 1].text.ends_with(u'に') &&
            text.list[i - 1].text.size() > 1)
            text.list[i - 1].text.pop_back();
    for (std::size_t i = 1; i < text.list.size(); ++i) // "If it rains, then …"
        if (text.list[i - 1].text.ends_with(u'、') && text.list[i].text.starts_with(u'、'))
            text.list[i].text.erase(0, 1);
    for (std::size_t i = 1; i < text.list.size(); ++i)
        if (text.list[i - 1].text.ends_with(More) && text.list[i].text.starts_with(More))
            text.list[i].text.erase(0, More.size());
    for (std::size_t i = 2; i < text.list.size(); ++i) // "I'm sorry I'm late, but …": 申し訳ございませんが、
        if (text.list[i].text.starts_with(u"が、") && text.list[i - 1].text == u"、")
            text.list[i - 1].text.clear();
    for (std::size_t i = 2; i < text.list.size(); ++i) // "I'm sorry, but …": no しかし behind an apology
        if (text.list[i].text == u"しかし、" && text.list[i - 1].text == u"、" &&
            (text.list[i - 2].text.ends_with(u"ありません") ||
             text.list[i - 2].text.ends_with(u"ございません") ||
             text.list[i - 2].text.ends_with(u"ございます"))) {
            text.list[i - 1].text.clear();
            text.list[i].text = u"が、";
        }
    for (std::size_t i = 3; i < text.list.size(); ++i) // "help you find what you need": あなたが once
        if (text.list[i].text == u"が" && text.list[i - 2].text == u"が" &&
            text.list[i - 1].text == text.list[i - 3].text) {
            const auto again = text.list.begin() + static_cast<std::ptrdiff_t>(i) - 1;
            text.list.erase(again, again + 2);
        }
}

// "Because it was late, we …": the clause and its comma both bring a 、.
static void writeCommasOnce(Pieces& text)
{
    bool isMarked = false;
    for (Piece& piece : text.list) {
        if (isMarked && piece.text.starts_with(u'、'))
            piece.text.erase(0, 1);
        isMarked = piece.text.empty() ? isMarked : piece.text.ends_with(u'、');
    }
}

Pieces Grammar::sentence()
{
    isToReader = kind == EnglishKind::Normal && speaksToReader() && !hasWording("you", 0, style);
    Draft draft;
    while (const EnglishWord* word = peek()) {
        work.step();
        if (at == 0 && (readOpening(draft.text) || readFrontBeforeAct(draft.text)))
            continue;
        if (at > 0 && !draft.open && earlier(1).lemma == "," && readLetterAct(draft.text))
            continue;
        const bool isLater = at > 0 && !draft.open; // "Dear Sir, I would be grateful if …"
        if (isLater && (earlier(1).lemma == ";" || (earlier(1).lemma == "," && wishLength())) &&
            readFavor(draft.text))
            continue;
        if (at > 0 && !draft.open && isWord("why not") && readProposal(draft.text))
            continue; // "You look tired, so why don't you go home?"
        if (readDirectSpeech(draft))
            continue;
        if (isWord("no") && word->tag == Tag::Determiner && atClauseEnd(1)) { // "No, thank you"
            close(draft, Ending::Stem);
            draft.text.add(u"いいえ", words[at++].number);
            continue;
        }
        if (isWord("none") && word->tag == Tag::Pronoun && atClauseEnd(1) &&
            !draft.open) { // "Restrictions: none"
            draft.text.add(u"なし", words[at++].number);
            continue;
        }
        if (at > 0 && !draft.open && readDeniedOpening(draft.text))
            continue;
        if (!draft.open && isOneOf(word->lemma, {"be", "make"}) && isWord("sure", 1) && is(Tag::To, 2)) {
            const int sure = words[at + 1].number; // "Be sure to turn it off"
            at += 3;
            Clause duty = clause(false);
            duty.imperative = true;
            duty.times.insert(duty.times.begin(), {u"必ず", sure});
            draft.open = std::move(duty);
        } else if (word->tag == Tag::To && !draft.open) { // "To open a file, …"
            draft.text.add(purpose());
        } else if (word->tag == Tag::Interjection && !word->fixed.empty()) { // "Best regards"
            close(draft, Ending::Stem);
            draft.open.emplace().complement = word->fixed;
            ++at;
        } else if (word->tag == Tag::Interjection && is(Tag::Preposition, 1)) {
            close(draft, Ending::Stem); // "On behalf of the team, thank you for …"
            readThanks(draft.text);
        } else if (word->lemma == "to such a degree that" && draft.open && draft.open->predicate) {
            const std::optional<NounPhrase>& doer = draft.open->subject;
            if (doer && doer->pronoun && isWord(doer->head, 1)) // "so tired that he fell asleep"
                draft.open->subject.reset();
            close(draft, Ending::Attributive); // "so heavy that I …": とても重いので
            draft.text.add(u"ので、", word->number);
            draft.hasSubject = false;
            ++at;
        } else if (word->tag == Tag::Subordinator && !(word->lemma == "that" && draft.open)) {
            addCondition(draft);
        } else if (readNeither(draft) || readLooseDenial(draft)) {
            continue;
        } else if (word->tag == Tag::Coordinator) {
            readJoint(draft);
        } else if (word->tag == Tag::Punctuation) {
            readMark(draft);
        } else {
            readClause(draft);
        }
    }
    close(draft, Ending::Final);
    if (endsWithSpeech()) // `He asked, "Who is it?"`
        draft.text.add(u"。");
    // "at 3 p.m.": the abbreviation has the full stop of the sentence.
    if (kind == EnglishKind::Normal && !words.empty() && isOneOf(words.back().lemma, {"a.m.", "p.m."}) &&
        words.back().surface.ends_with(u'.'))
        draft.text.add(u"。");
    compareOnce(draft.text);
    writeCommasOnce(draft.text);
    return std::move(draft.text);
}

} // namespace translation::ej
