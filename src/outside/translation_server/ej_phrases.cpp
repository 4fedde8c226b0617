#include "outside/translation_server/ej_phrases.h"

#include "outside/translation_server/wording_pattern.h"

#include <vector>

namespace translation::ej {

namespace {

constexpr std::pair<std::u16string_view, std::u16string_view> formulas[] = {
    {u"(best|kind|kindest|warm) regards", u"よろしくお願いいたします"},
    {u"best wishes", u"よろしくお願いいたします"},
    {u"(yours |)(sincerely|faithfully|truly)( yours|)", u"敬具"},
    {u"dear (sir or madam|sir/madam|sirs|sir|madam)", u"拝啓"},
    {u"to whom it may concern", u"ご担当者様"},
    {u"(thank you|thanks) in advance", u"よろしくお願いいたします"},
    {u"(i|we) hope (this (email|e-mail|message|letter|mail) finds you|you are|you're|you are all) (doing "
     u"|)well",
     u"お元気でお過ごしのことと存じます"},
    {u"(((i|we) |)look forward|(i am |i'm |we are |we're |)looking forward) to (hearing from you|your "
     u"(prompt |early |)(reply|response))"
     u"( soon| shortly| at your earliest convenience|)",
     u"お返事をお待ちしております"},
    {u"(((i|we) |)look forward|(i am |i'm |we are |we're |)looking forward) to (seeing|meeting) you( soon|)",
     u"お会いできるのを楽しみにしております"},
    {u"(((i|we) |)look forward|(i am |i'm |we are |we're |)looking forward) to (working|doing business) with "
     u"you",
     u"一緒にお仕事ができるのを楽しみにしております"},
    {u"(please |)(feel free|do not hesitate|don't hesitate) to (contact|ask|call|write to|email|e-mail) "
     u"(me|us)",
     u"お気軽にお問い合わせください"},
    {u"((i|we) |)(sincerely |deeply |)apologize for (the|any|this) inconvenience"
     u"( caused| this may cause| this may have caused| this has caused|)",
     u"ご迷惑をおかけして申し訳ございません"},
    {u"(i am |i'm |we are |we're |)(very |)sorry for (the|any) inconvenience",
     u"ご迷惑をおかけして申し訳ございません"},
    {u"((i am |i'm |we are |we're |)(very |)sorry|(i |we |)apologize) for (the|my|our) (late|delayed|delay "
     u"in my|delay in our)"
     u" (reply|response|replying|getting back to you)",
     u"返信が遅くなり、申し訳ございません"},
    {u"(it is |it's |)nice to meet you", u"はじめまして"},
    {u"how are you( doing|)( today|)", u"お元気ですか"},
    {u"you're welcome", u"どういたしまして"},
    {u"keep (this product |this device |it |)out of (the |)reach of children",
     u"子供の手の届かない所に保管してください"},
    {u"as (you |)requested", u"ご依頼のとおり"},
    {u"see you (soon|later|then|there)", u"では、またお会いしましょう"},
    {u"see you tomorrow", u"では、また明日"},
    {u"have a (good|nice|great|lovely) weekend", u"良い週末をお過ごしください"},
    {u"have a (good|nice|great|lovely) day", u"良い一日をお過ごしください"},
    {u"many thanks( again|)", u"ありがとうございます"},
    {u"excuse me", u"すみません"},
    {u"i('m| am) sorry", u"申し訳ありません"},
    {u"what time is it( now|)", u"何時ですか"},
    {u"how much is (it|this)", u"いくらですか"},
    {u"(please |)let me know what you think", u"ご意見をお聞かせください"},
    {u"ladies and gentlemen", u"皆様"},
    {u"if (i|we) can be of any (further |)(assistance|help|service)",
     u"他にお手伝いできることがございましたら"},
    {u"(i|we) hope to hear from you( soon| shortly|)", u"お返事をお待ちしております"},
    {u"that works for me", u"それで結構です"},
    {u"(i |we |)hope to (see|welcome) you( again|)( soon|)", u"またのお越しをお待ちしております"},
    {u"as you (may |)(already |)(know|be aware)", u"ご存じのとおり"},
    {u"as you (may|might) have (already |)heard", u"お聞き及びのことと存じますが"},
    {u"as (discussed|agreed)( earlier| yesterday| today|)", u"お話ししたとおり"},
    {u"as (discussed|agreed) (on the phone|by phone|by telephone|over the phone)",
     u"お電話でお話ししたとおり"},
    {u"((i am |i'm |we are |we're |)(very |)sorry|(i |we |)apologize) for the (short notice|late notice)",
     u"急なお知らせで申し訳ございません"},
    {u"let me introduce myself", u"自己紹介をさせてください"},
};

// A sentence goes on behind a formula only with a condition.
bool endsClause(std::u16string_view behind)
{
    return behind.empty() || behind[0] == u'.' || behind[0] == u',' || behind[0] == u'!' ||
           behind[0] == u'?' || behind[0] == u':' || behind[0] == u';' || behind.starts_with(u" if ") ||
           behind.starts_with(u" when ");
}

} // namespace

Formula formulaAt(std::u16string_view text)
{
    static const std::vector<std::unordered_set<char16_t>> firsts = [] {
        std::vector<std::unordered_set<char16_t>> all;
        for (const auto& [pattern, japanese] : formulas)
            addFirstCharacters(pattern, all.emplace_back());
        return all;
    }();
    Formula best;
    for (std::size_t i = 0; i < std::size(formulas) && !text.empty(); ++i) {
        if (!firsts[i].contains(text[0]))
            continue;
        const std::size_t length = lengthCovered(formulas[i].first, text);
        if (length != Text::npos && length > best.length && endsClause(text.substr(length)))
            best = {length, formulas[i].second};
    }
    return best;
}

} // namespace translation::ej
