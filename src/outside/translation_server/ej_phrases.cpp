#include "outside/translation_server/ej_phrases.h"

#include "outside/translation_server/wording_pattern.h"

#include <vector>

namespace translation::ej {

namespace {

constexpr std::pair<std::u16string_view, std::u16string_view> formulas[] = {
    {u"(best|kind|kindest|warm) regards", u"よろしくお願いいたします"},
    {u"(with |)(best wishes|all good wishes|kind regards|best regards|warm regards)",
     u"よろしくお願いいたします"},
    {u"all the best", u"よろしくお願いいたします"},
    {u"all the best for the (new year|coming year)", u"良いお年をお迎えください"},
    {u"(i wish you |we wish you |)all the best for (the|your) future", u"今後のご活躍をお祈りいたします"},
    {u"happy holidays", u"良い休暇をお過ごしください"},
    {u"get well soon", u"早く良くなりますように"},
    {u"please accept (our|my) (sincere |deepest |)apologies", u"心よりお詫び申し上げます"},
    {u"please accept (our|my) (sincere |deepest |)condolences", u"心よりお悔やみ申し上げます"},
    {u"(i am |i'm |we are |we're |)(so |very |deeply |)sorry for your loss", u"心よりお悔やみ申し上げます"},
    {u"(i |we |)hope (this|that) helps( you|)", u"お役に立てば幸いです"},
    {u"(please |)(see|find) (the |)attached", u"添付をご確認ください"},
    {u"please (advise|let (me|us) know)", u"お知らせください"},
    {u"please confirm", u"ご確認ください"},
    {u"thank you for your attention( to this matter|)", u"よろしくお願いいたします"},
    {u"thank you for your consideration", u"ご検討のほど、よろしくお願いいたします"},
    {u"(thank you|thanks)( very much| so much| a lot|) for your (time|time today)",
     u"お時間をいただき、ありがとうございます"},
    {u"(thank you|thanks)( very much| so much| a lot|) for your patience",
     u"お待ちいただき、ありがとうございます"},
    {u"(i'm |i am |we're |we are |i |we |)look(ing|) forward to it", u"楽しみにしております"},
    {u"(that's|that is|that would be) fine( with me| with us| by me|)", u"それで結構です"},
    {u"(i |we |)hope you had a (good|nice|great|lovely|relaxing) weekend",
     u"良い週末をお過ごしになったことと思います"},
    {u"(speak|talk) to you (soon|later|then)", u"では、またご連絡いたします"},
    {u"(there is |there's |)no (hurry|rush)", u"急ぎません"},
    {u"for your information", u"ご参考までに"},
    {u"as promised", u"お約束どおり"},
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
    {u"yes", u"はい"},
    {u"no", u"いいえ"},
    {u"yes, please", u"はい、お願いします"},
    {u"no, (thank you|thanks)", u"いいえ、結構です"},
    {u"yes, (i|you|he|she|it|we|they|there) (do|does|did|am|are|is|was|were|have|has|will|can|could)",
     u"はい、そうです"},
    {u"no, (i|you|he|she|it|we|they|there)(('m| am) not|(('re| are)|('s| is)) not| "
     u"(do|does|did|are|is|was|were|have|has)(n't| not)| won't| will not)",
     u"いいえ、違います"},
    {u"no, (i|you|he|she|it|we|they) (can't|cannot|couldn't|could not)", u"いいえ、できません"},
    {u"is this seat (taken|occupied)", u"この席はふさがっていますか"},
    {u"is this seat free", u"この席は空いていますか"},
    {u"(what's|what is) for (dinner|supper)", u"夕食は何ですか"},
    {u"(what's|what is) for lunch", u"昼食は何ですか"},
    {u"(what's|what is) for breakfast", u"朝食は何ですか"},
    {u"(it|that) (doesn't|does not) matter", u"構いません"},
    {u"not yet", u"まだです"},
    {u"(i'm|i am|we're|we are) on (my|our) way", u"今向かっています"},
    {u"(that|it) sounds (good|great|nice)", u"いいですね"},
    {u"(i'm|i am) sorry to hear that", u"それは残念です"},
    {u"which (one |)do you (like|prefer)( better| best| more|)", u"どれが好きですか"},
    {u"(i'm |i am |)sorry to (bother|disturb|trouble) you", u"お邪魔して申し訳ありません"},
    {u"is everything (all right|alright|okay|ok)", u"すべて大丈夫ですか"},
    {u"(what's|what is) (this|it) made of", u"これは何でできていますか"},
    {u"i('ll| will) have the same", u"同じものをお願いします"},
    {u"(separate checks|separate bills)( please|, please|)", u"会計は別々にお願いします"},
    {u"(it's|it is|that's|that is) none of your business", u"あなたには関係ありません"},
    {u"it looks like rain", u"雨が降りそうです"},
    {u"(i'm|i am) freezing", u"とても寒いです"},
    {u"what do you mean( by that|)", u"どういう意味ですか"},
    {u"(that|it) makes sense", u"筋が通っています"},
    {u"you must be (joking|kidding)", u"ご冗談でしょう"},
    {u"(you're|you are) (joking|kidding)", u"ご冗談でしょう"},
    {u"(may|can) i ask who('s| is) calling", u"どちら様でしょうか"},
    {u"who('s| is) calling", u"どちら様でしょうか"},
    {u"(please |)hold the line", u"そのままお待ちください"},
    {u"(could|can|would) you do me a favor", u"お願いがあるのですが"},
    {u"(i'm|i am) (glad|happy) you like(d|) it", u"気に入っていただけて嬉しいです"},
    {u"have a (safe|good|nice|great|pleasant) (trip|journey|flight)", u"良い旅を"},
    {u"have a (good|great|nice) (holiday|vacation)", u"良い休暇をお過ごしください"},
    {u"see you next week", u"では、また来週"},
    {u"see you next time", u"では、またの機会に"},
    {u"(that's|that is|it's|it is) very (kind|nice) of you", u"ご親切にありがとうございます"},
    {u"(it's|it is) a long story", u"話せば長くなります"},
    {u"what a (nice|pleasant|lovely) surprise", u"嬉しい驚きです"},
    {u"(what's|what is) (this|it) (used |)for", u"これは何に使いますか"},
    {u"is there anything (i|we) can do( to help| for you|)", u"何かお手伝いできることはありますか"},
    {u"let's go", u"行きましょう"},
    {u"(please |)keep your (voice|voices) down", u"小さい声で話してください"},
    {u"(what's|what is) the matter( with you|)", u"どうしましたか"},
    {u"(what's|what is) wrong( with you|)", u"どうしましたか"},
    {u"(please |)keep off the (grass|lawn)", u"芝生に入らないでください"},
    {u"keep left", u"左側通行"},
    {u"keep right", u"右側通行"},
    {u"keep out", u"立入禁止"},
    {u"no problem", u"問題ありません"},
    {u"of course", u"もちろん"},
    {u"(all right|alright|okay)", u"分かりました"},
    {u"never mind", u"気にしないでください"},
    {u"nothing special", u"特に何もありません"},
    {u"(that's|that is|that'll be|that will be) all", u"以上です"},
    {u"(it's|it is|that's|that is) up to you", u"あなた次第です"},
    {u"(it|that) depends", u"場合によります"},
    {u"(i am |i'm |)(just |only )looking( around|)", u"見ているだけです"},
    {u"(please |)say (hello|hi) to your parents( for me|)", u"ご両親によろしくお伝えください"},
    {u"(please |)say (hello|hi) to (your family|everyone)( for me|)", u"皆様によろしくお伝えください"},
    {u"(thank you|thanks)( very much| so much| a lot|) for your help yesterday",
     u"昨日は手伝っていただき、ありがとうございました"},
    {u"thanks", u"ありがとうございます"},
    {u"i('d| would) love to", u"ぜひそうしたいです"},
    {u"do you have a (minute|moment|second)", u"少しお時間はありますか"},
    {u"(just a|one) (moment|minute|second)( please|)", u"少々お待ちください"},
    {u"(what's|what is) (wrong|the matter)", u"どうしましたか"},
    {u"(what's|what is) your name", u"お名前は何ですか"},
    {u"where are you from", u"ご出身はどちらですか"},
    {u"good (morning)", u"おはようございます"},
    {u"good afternoon", u"こんにちは"},
    {u"good evening", u"こんばんは"},
    {u"good night", u"おやすみなさい"},
    {u"(hello|hi)", u"こんにちは"},
    {u"(goodbye|good-bye|bye)", u"さようなら"},
    {u"good luck", u"幸運を祈ります"},
    {u"take care( of yourself|)", u"お気をつけて"},
    {u"congratulations", u"おめでとうございます"},
    {u"happy birthday", u"お誕生日おめでとうございます"},
    {u"happy new year", u"明けましておめでとうございます"},
    {u"merry christmas", u"メリークリスマス"},
    {u"(that's|that is) (right|correct)", u"そのとおりです"},
    {u"i don't know", u"分かりません"},
    {u"i (don't|do not) understand", u"分かりません"},
    {u"i see", u"なるほど"},
    {u"me too", u"私もです"},
    {u"me neither", u"私もです"},
    {u"help yourself", u"ご自由にどうぞ"},
    {u"(what do you|what does he|what does she) do( for a living|)", u"お仕事は何ですか"},
    {u"long time no see", u"お久しぶりです"},
    {u"(i am|i'm) (full)", u"お腹がいっぱいです"},
    {u"here you (are|go)", u"はい、どうぞ"},
    {u"after you", u"お先にどうぞ"},
    {u"what a pity", u"残念です"},
    {u"(that's|that is) a pity", u"残念です"},
    {u"(come on|hurry up)", u"急いでください"},
    {u"be quiet", u"静かにしてください"},
    {u"watch out", u"気をつけてください"},
    {u"bless you", u"お大事に"},
};

// A sentence goes on behind a formula only with a condition.
bool endsClause(std::u16string_view behind)
{
    const bool isNumbered =
        behind.size() > 2 && behind.starts_with(u". ") && behind[2] >= u'0' && behind[2] <= u'9';
    if (isNumbered) // "No. 4711"
        return false;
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
