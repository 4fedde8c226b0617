// Whose things and deeds go without saying, and how the reader's are named.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>

namespace translation::ej {

// A compound has the prefix of its first word: ご注文番号.
Text honored(const Text& noun)
{
    // Entries are matched as beginnings, so a short one added here also catches each longer noun
    // that starts with it.
    static constexpr std::u16string_view withGo[] = {
        u"注文", u"質問", u"依頼", u"返信", u"回答", u"申請", u"応募", u"予約", u"提案", u"支援", u"協力",
        u"理解", u"関心", u"興味", u"意見", u"都合", u"住所", u"要望", u"確認", u"訪問", u"滞在", u"出席",
        u"参加", u"指示", u"招待", u"契約", u"購入", u"希望", u"請求", u"承認", u"決定", u"連絡", u"貢献",
        u"説明", u"経験", u"利用", u"要求", u"指摘", u"尽力", u"配慮", u"家族", u"登録", u"入金", u"宿泊",
        u"昇進", u"成功", u"結婚", u"退職", u"卒業", u"受賞", u"就任"};
    static constexpr std::u16string_view withO[] = {u"問い合わせ", u"支払い", u"名前",     u"手紙", u"返事",
                                                    u"見積もり",   u"荷物",   u"申し込み", u"取引"};
    // These five are replaced as whole nouns, not prefixed. A compound such as 会社名 fails the
    // equality test, begins with nothing in either list and comes out empty.
    if (noun == u"会社")
        return u"御社";
    if (noun == u"サポート")
        return u"ご支援";
    if (noun == u"事業")
        return u"お取引";
    if (noun == u"忍耐")
        return u"ご辛抱";
    if (noun == u"助け")
        return u"ご協力";
    if (std::ranges::any_of(withGo, [&](std::u16string_view start) { return noun.starts_with(start); }))
        return u"ご" + noun;
    if (std::ranges::any_of(withO, [&](std::u16string_view start) { return noun.starts_with(start); }))
        return u"お" + noun;
    // Empty means that the noun has no courteous form; isHonored uses it as its test.
    return {};
}

// The first noun behind determiner and adjectives.
std::size_t Grammar::nextNoun() const
{
    // The scan leaves the reading position alone and starts right at it, so a determiner must
    // already have been passed.
    std::size_t noun = at;
    while (noun < end && (words[noun].tag == Tag::Adjective || words[noun].tag == Tag::Participle ||
                          words[noun].tag == Tag::Number || words[noun].tag == Tag::Adverb))
        ++noun;
    // This may be end, or a word that is no noun; isHonored checks for both.
    return noun;
}

// The bounds and the choices are tested first because the later conditions index into them. A
// style with its own wording for "you" turns the courtesy off, and text to the reader gets it only
// when it opens with an interjection.
bool Grammar::isHonored(std::size_t noun) const
{
    return noun < end && words[noun].tag == Tag::Noun && !words[noun].choices.empty() &&
           words[noun].choices.front().dictionary == 1 && !words[noun].isLabel &&
           !hasWording("you", 0, style) && (!isToReader || words.front().tag == Tag::Interjection) &&
           !honored(nounText(words[noun]).text()).empty();
}

// "We moved our office": whose it is goes without saying.
bool Grammar::ownsAsActor(const std::string& possessive) const
{
    // "their" stands twice because its actor may be recorded as "staff" or as "they". For "our"
    // with the actor "we" the result is true, unless the style words "we" itself.
    static constexpr std::pair<std::string_view, std::string_view> owners[] = {
        {"my", "i"},    {"our", "we"},      {"your", "you"},   {"his", "he"},
        {"her", "she"}, {"their", "staff"}, {"their", "they"}, {"its", "thing"}};
    // This must come before the table, whose "its" row would otherwise drop the possessive.
    if (isWord("own") && possessive == "its") // "its own editor": 独自の
        return false;
    return std::ranges::any_of(owners, [&](const auto& owner) {
        return owner.first == possessive && owner.second == actor &&
               !hasWording(std::string(owner.second), 0, style);
    });
}

// "We use the data that we collect": who collects it goes without saying.
void Grammar::leaveActorOut(Clause& read, const std::string& outer) const
{
    // Only a pronoun equal to the outer actor goes; "it", "they" and nouns stay as subjects.
    if (read.subject && read.subject->pronoun && read.subject->head == outer &&
        isOneOf(outer, {"i", "we", "you", "he", "she"}) && !hasWording(outer, 0, style))
        read.subject.reset();
}

// The pronoun that both a condition and its clause have for a subject: "Before I sign it, I need …".
bool Grammar::sharesActor(const Clause& condition, std::size_t start) const
{
    if (!condition.subject || !condition.subject->pronoun ||
        !isOneOf(condition.subject->head, {"i", "we", "you", "he", "she"}) ||
        hasWording(condition.subject->head, 0, style))
        return false;
    return start == 0 ? isWord(",") && isWord(condition.subject->head, 1)
                      : words[0].lemma == condition.subject->head;
}

// "Please send me …", "we will inform you": who gets it is clear.
bool Grammar::isKnownReceiver(const Clause& read, const Pieces& piece) const
{
    const EnglishWord* verb = read.group.verb;
    const bool isHandedOver =
        verb &&
        (isAmong(Words::Giving, verb->lemma) || isAmong(Words::Telling, verb->lemma) ||
         isOneOf(verb->lemma, {"provide", "supply", "forward", "mail", "refund", "return", "let", "call",
                               "get back to", "contact", "quote", "resend", "ship", "deliver"}));
    // The predicate is dereferenced further down, so a clause without one has to leave here.
    if (piece.list.empty() || piece.list.size() > 2 || !read.predicate || read.quoted || !isHandedOver)
        return false;
    const Text text = piece.text();
    // The whole phrase must equal the pronoun with に, so a receiver joined with others is still
    // said.
    const auto isTo = [&](const char* person) {
        return !hasWording(person, 0, style) && text == pronoun(person, style) + u"に";
    };
    if (std::ranges::any_of(std::initializer_list<const char*>{"we", "you", "they"},
                            [&](const char* person) { return isLeftUnsaid(person, style) && isTo(person); }))
        return true;
    static constexpr std::u16string_view telling[] = {u"知らせ", u"連絡", u"電話", u"返信", u"通知"};
    // A verb of telling needs no object below; other verbs of handing over do.
    const bool tells = std::ranges::any_of(
        telling, [&](std::u16string_view verb) { return read.verbText.starts_with(verb); });
    const bool isRequest = read.imperative || read.predicate->kindOf() == Predicate::Kind::Polite;
    // In a request the receiver is the speaker: "Please send me the file" has an object, so "me"
    // is dropped.
    if (isRequest && (tells || !read.object.empty()))
        return isTo("i") || isTo("we");
    // In a statement the direction turns round: "we will inform you" drops "you", but with "they"
    // as subject it stays here.
    return read.subject && isOneOf(read.subject->head, {"i", "we"}) && (tells || !read.object.empty()) &&
           isTo("you");
}

} // namespace translation::ej
