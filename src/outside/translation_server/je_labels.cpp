// Reads what stands in brackets: buttons, quotations, remarks.
#include "outside/translation_server/je_buttons.h"
#include "outside/translation_server/je_nouns.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// 月 is "Monday" behind a date.
Text weekday(std::string_view letter)
{
    // For any other word the result has to be empty, since readRemark then reads the remark as
    // ordinary words.
    static constexpr std::pair<std::string_view, std::u16string_view> days[] = {
        {"月", u"Monday"}, {"火", u"Tuesday"},  {"水", u"Wednesday"}, {"木", u"Thursday"},
        {"金", u"Friday"}, {"土", u"Saturday"}, {"日", u"Sunday"}};
    return Text(valueFor(days, letter));
}

// Knows only the small "the", so it has to run before capitalize. More than two pieces are
// required, so that something is left after the article and its space are gone.
void dropArticle(English& words)
{
    std::vector<Piece>& pieces = words.pieces.list;
    if (pieces.size() > 2 && pieces.front().text == u"the")
        pieces.erase(pieces.begin(), pieces.begin() + 2); // with the space behind it
}

void capitalize(English& words)
{
    if (words.empty())
        return;
    if (char16_t& letter = words.pieces.list.front().text[0]; letter >= u'a' && letter <= u'z')
        letter = static_cast<char16_t>(letter - u'a' + u'A');
}

} // namespace

// Answers for opening brackets only; a closing one gives null, which readLabel uses to tell the
// two apart. The pointer leads into a static table and stays valid when the word is gone.
const Brackets* bracketsOf(const JapaneseWord& word)
{
    static constexpr Brackets all[] = {{"「", "」", u"\"", u"\""}, {"『", "』", u"\"", u"\""},
                                       {"［", "］", u"[", u"]"},   {"[", "]", u"[", u"]"},
                                       {"【", "】", u"[", u"]"},   {"“", "”", u"\"", u"\""}};
    const auto found = std::ranges::find(all, word.base, &Brackets::open);
    return found == std::end(all) || word.part != Part::Symbol ? nullptr : &*found;
}

bool isBracket(const JapaneseWord& word)
{
    return word.part == Part::Symbol &&
           isOneOf(word.base, {"「", "」", "［", "］", "『", "』", "[", "]", "“", "”", "【", "】", "・"});
}

// ［開く］をクリックする: what stands on a button or a page keeps its brackets. A quotation with a verb
// behind it is none.
bool Grammar::isLabel() const
{
    const Brackets* brackets = bracketsOf(words[at]);
    if (!brackets)
        return false;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    // The first closing bracket of the same kind ends the label; other kinds may stand inside.
    // Empty brackets are no label.
    const auto last = std::ranges::find(first, words.end(), brackets->close, &JapaneseWord::base);
    if (last == words.end() || last == first)
        return false;
    const bool isOfNoun = last + 3 < words.end() && (last + 2)->base == "答える" && // 「はい」と答えた人
                          (last + 3)->part == Part::Noun;
    // と has to follow the bracket directly, but the verb of saying may stand anywhere behind it:
    // in 「増税だ」と反発を強める it is 反発.
    const bool isSaid =
        !isOfNoun && last + 1 != words.end() && (last + 1)->base == "と" &&
        std::any_of(last + 1, words.end(), [](const JapaneseWord& word) {
            return isOneOf(word.base, {"言う",       "いう", "述べる",   "話す",     "答える", "思う",
                                       "聞く",       "叫ぶ", "回答",     "発言",     "主張",   "説明",
                                       "指摘",       "約束", "語る",     "尋ねる",   "強調",   "コメント",
                                       "ため息",     "sigh", "つぶやく", "ささやく", "嘆く",   "訴える",
                                       "喜ぶ",       "驚く", "振り返る", "反発",     "批判",   "謝罪",
                                       "呼びかける", "頼む", "断る",     "伝える",   "明かす", "打ち明ける",
                                       "笑う",       "怒る"});
        });
    return !isSaid;
}

// 「がんばれ」と肩をたたく, 「増税だ」と反発を強める: what one does while one says it
static bool accompaniesSpeech(const JapaneseWord& verb)
{
    return verb.part == Part::Verb && verb.needsObject && !verb.ending.passive &&
           isOneOf(verb.base,
                   {"たたく",   "叩く",       "強める", "示す",   "見せる",     "浮かべる", "握る",
                    "振る",     "抱きしめる", "なでる", "撫でる", "渡す",       "手渡す",   "差し出す",
                    "押す",     "止める",     "励ます", "慰める", "からかう",   "脅す",     "批判",
                    "非難",     "歓迎",       "評価",   "称賛",   "呼びかける", "求める",   "迎える",
                    "送り出す", "開ける",     "閉める", "切る"});
}

// 参加者は「満足している」と答えた: a sentence of its own, which the speaker is no part of
bool Grammar::readSpeech()
{
    if (const JapaneseWord& quoted = words[at]; // 「帰ろう」と男は言った: it has been translated by itself
        quoted.part == Part::Fixed && !quoted.fixed.empty() && quoted.fixed.list.front().text == u"\"" &&
        isParticle("と", 1)) {
        Nominal speech;
        speech.core.pieces = quoted.fixed;
        speech.head = &quoted;
        speech.bare = true;
        // The quotation becomes the direct object of the verb that follows, as if it were marked
        // with を.
        speech.particle = "を";
        at += 2;
        if (const JapaneseWord* verb = nextPredicate(); verb && accompaniesSpeech(*verb)) {
            adverbs.push_back(English(u"saying").say(speech.core)); // 「がんばれ」と肩をたたいた
            return true;
        }
        arguments.push_back(std::move(speech));
        return true;
    }
    const Brackets* brackets = bracketsOf(words[at]);
    if (!brackets || brackets->open != "「" || isLabel())
        return false;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    const auto last = std::ranges::find(first, words.end(), brackets->close, &JapaneseWord::base);
    // A verb has to stand right behind と. The distance is tested first, because last + 2 is read
    // without another check. Empty brackets are tested again here, as isLabel also says no to
    // them.
    const bool isSpeech = last != words.end() && last != first && words.end() - last > 2 &&
                          (last + 1)->base == "と" && (last + 2)->part == Part::Verb;
    if (!isSpeech)
        return false;
    Nominal speech;
    English inside;
    // A grammar of its own reads the inside, so arguments and adverbs collected for the outer
    // sentence don't get into the quotation.
    inside.pieces = Grammar({first, last}, {}, style).sentence();
    if (inside.empty())
        return false;
    if (last - first == 1) // 「不満」
        dropArticle(inside);
    capitalize(inside);
    speech.core.say(Text(brackets->english), words[at].number)
        .say(inside)
        .say(Text(brackets->englishClose), last->number);
    speech.head = &*last;
    speech.bare = true;
    speech.particle = "を";
    // Goes past the closing bracket and と: with 「 at 0, 帰ろう at 1, 」 at 2 and と at 3, reading goes
    // on at 4, the verb.
    at = static_cast<std::size_t>(last - words.begin()) + 2;
    arguments.push_back(std::move(speech));
    return true;
}

// 「データを保存しました」, 「接続中です」: a screen tells it, and asks for nothing.
English Grammar::messageIn(std::span<const JapaneseWord> said) const
{
    std::vector<JapaneseWord> message(said.begin(), said.end());
    JapaneseWord& last = message.back();
    // A copy, because the ending of the last word is changed below while the conditions still ask
    // for the original one.
    const Ending ending = last.ending;
    const bool isNoun = last.part == Part::Noun || last.part == Part::Adjective;
    const bool isStill = !ending.negative && !ending.past && !ending.question;
    JapaneseKind told = kind;
    English inside;
    if (isNoun && isStill && message.size() < 4) { // 「メモリー不足です」
        last.ending = {};
        last.predicate = false;
        told.isLabel = true;
        inside.pieces = Grammar(std::move(message), told, style).sentence();
    } else if (ending.progressive && isStill && !ending.passive) { // 「印刷しています」: "Printing"
        // Without the progressive the label reading begins with the plain verb, "Print", and the
        // first piece can then be inflected to "Printing".
        last.ending.progressive = last.ending.ongoing = false;
        told.isLabel = true;
        inside.pieces = Grammar(std::move(message), told, style).sentence();
        Text& verb = inside.pieces.list.front().text;
        verb = platform::fromUtf8(inflect(platform::toUtf8(verb), WordClass::Verb, EnglishForm::Ing));
        if (said.size() == 1)
            inside.pieces.list.resize(1); // 「印刷しています」, without "it"
    } else {
        told.passive = true;
        inside.pieces = Grammar(std::move(message), told, style).sentence();
    }
    return inside;
}

// Adds to noun.core instead of replacing it, so labels in a row gather in one noun. The wording
// comes from the first source that fits: the table of buttons, the single adjective, the polite
// message, and last the ordinary grammar.
bool Grammar::readLabel(Nominal& noun)
{
    if (!isLabel())
        return false;
    const Brackets& brackets = *bracketsOf(words[at]);
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    const auto last = std::ranges::find(first, words.end(), brackets.close, &JapaneseWord::base);
    // A message such as 「接続できません」 keeps the kind of the outer sentence; everything else starts
    // from a fresh kind and is marked as a label.
    const bool isMessage = std::any_of(first, last, [](const JapaneseWord& word) { // 「接続できません」
        return word.predicate && word.ending.potential && word.ending.negative;
    });
    JapaneseKind label = isMessage ? kind : JapaneseKind();
    if (!isMessage)
        label.isLabel = true; // "Open", not "I open"
    English inside;
    // If the first choice for the first word comes from a dictionary other than 1, the table of
    // buttons isn't asked, and the choice isn't overruled by a fixed name.
    const bool isUsers = !first->choices.empty() && first->choices.front().dictionary != 1;
    Text written;
    for (auto word = first; word != last; ++word)
        written += word->surface;
    const std::u16string_view known = isUsers ? std::u16string_view() : buttonNamed(written);
    const bool isQuality = last - first == 1 && first->part == Part::Adjective && !first->ending.negative;
    if (!known.empty())
        inside = English(Text(known), first->number);
    else if (isQuality)
        inside = textOf(*first);
    else if (const JapaneseWord& end = *(last - 1); end.predicate && end.ending.polite && !end.ending.request)
        inside = messageIn({first, last});
    else
        inside.pieces = Grammar({first, last}, label, style).sentence();
    dropArticle(inside);
    capitalize(inside);
    // The word before is a closing bracket or ・, as isBracket knows it and bracketsOf doesn't.
    // Without the comma 「弱」「強」 would run together.
    if (at > 0 && !noun.core.empty() && bracketsOf(earlier(1)) == nullptr && isBracket(earlier(1)))
        noun.core.say(u","); // 「弱」「強」から選ぶ
    noun.core.say(Text(brackets.english), words[at].number)
        .say(inside)
        .say(Text(brackets.englishClose), last->number);
    noun.head = &*last;
    noun.bare = true;
    at = static_cast<std::size_t>(last - words.begin()) + 1;
    return true;
}

// A remark in parentheses stays behind its noun: 本業務（以下「業務」という）を
bool Grammar::readRemark(Nominal& noun)
{
    // A parenthesis with no noun before it has nothing to stay behind and is left for others to
    // read.
    if (!noun.head)
        return false;
    const auto last = closingParenthesis();
    if (last == words.end())
        return false;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    std::vector<JapaneseWord> remark(first, last);
    if (!remark.empty() && remark.back().base == "。")
        remark.pop_back();
    English inside;
    const auto dropLast = [&] { // with the particle before it
        remark.pop_back();
        if (!remark.empty() && remark.back().part == Part::Particle)
            remark.pop_back();
    };
    // 以下「業務」という has six words: 以下, いう and と go, and 「業務」 is left to be read behind "hereinafter
    // called".
    if (remark.size() > 2 && remark.front().base == "以下" &&
        isOneOf(remark.back().base, {"いう", "言う", "呼ぶ", "称する", "略す"})) {
        inside.say(u"hereinafter", remark.front().number).say(u"called", remark.back().number);
        remark.erase(remark.begin());
        dropLast();
    }
    if (remark.size() > 1 && remark.back().base == "参照") { // 図2を参照
        inside.say(u"see", remark.back().number);
        dropLast();
    }
    // Only a single word behind a time is taken for a weekday; elsewhere 月 or 日 is read as an
    // ordinary word.
    if (const Text day = noun.time && remark.size() == 1 ? weekday(remark.front().base) : Text();
        !day.empty()) {
        inside.say(day, remark.front().number);
    } else {
        // Has to be asked before the remark is moved into the grammar below, which leaves nothing
        // to ask.
        const bool isNoun = std::ranges::none_of(remark, &JapaneseWord::predicate);
        English rest;
        rest.pieces = Grammar(std::move(remark), kind, style).sentence();
        if (isNoun) // "Article 1 (purpose)"
            dropArticle(rest);
        inside.say(rest);
    }
    noun.core.say(u"(", words[at].number).say(inside).say(u")", last->number);
    at = static_cast<std::size_t>(last - words.begin()) + 1;
    return true;
}

} // namespace translation::je
