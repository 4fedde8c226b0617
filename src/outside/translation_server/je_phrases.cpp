#include "outside/translation_server/je_phrases.h"

#include "outside/translation_server/wording_pattern.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace translation::je {

namespace {

// "(a|b|)" stands for one of these; the longest formula that fits is meant.
constexpr std::pair<std::u16string_view, std::string_view> formulas[] = {
    {u"(いつも|平素より|平素は|日頃より|日頃は|)(大変|たいへん|)お世話になって(おります|います)",
     "thank you for your continued support"},
    {u"(大変|たいへん|)お世話になりました", "thank you for all your help"},
    {u"(平素|日頃|毎度)(は|より|)(格別の|格別なる|ひとかたならぬ|)(ご|御|お)(高配|愛顧|厚情|支援|協力|"
     u"引き立て|引立て|厚誼)"
     u"を(賜り|いただき|頂き)(、|)(厚く|誠に|心より|大変|)(御礼申し上げます|お礼申し上げます|"
     u"ありがとうございます|"
     u"ありがとう存じます|感謝申し上げます)",
     "thank you very much for your continued patronage"},
    {u"(以上、|)(何卒|どうぞ|どうか|今後とも|今後とも何卒|今後ともどうぞ|引き続き|)(よろしく|宜しく)(お願い|"
     u"御願い)"
     u"(いたします|致します|します|申し上げます)",
     "thank you for your kind cooperation"},
    {u"お疲れ(様|さま)(です|でした|でございます)", "thank you for your hard work"},
    {u"(拝啓|前略|謹啓)", "Dear Sir or Madam"},
    {u"(敬具|草々|敬白)", "Yours sincerely"},
    {u"(大変|)お(手数|手間)(です|ではございます|ではあります|をおかけします|をおかけいたします|"
     u"をお掛けします|"
     u"をお掛けいたします)が(、|)",
     "we are sorry to trouble you, but"},
    {u"(この度は|このたびは|)(大変|多大な|)(ご迷惑|ご不便|ご面倒|ご心配|お手数)を(おかけ|お掛け)"
     u"(して|し|いたしまして|いたし|しましたこと|いたしましたこと)(を|、|)(大変|誠に|深く|心より|)"
     u"(申し訳(ありません|ございません|ありませんでした|ございませんでした)|お詫び(申し上げます|いたします))",
     "we apologize for the inconvenience"},
    {u"お忙しいところ(を|)(大変|誠に|)(恐れ入りますが|恐縮ですが|恐縮ではございますが|申し訳ありませんが|"
     u"申し訳ございませんが|すみませんが)(、|)",
     "we know that you are busy, but"},
    {u"(大変|誠に|)(恐れ入りますが|恐縮ですが|恐縮ではございますが)(、|)",
     "we are sorry to trouble you, but"},
    {u"すみませんが(、|)", "excuse me, but"},
    {u"(大変|誠に)申し訳(ございません|ありません)が(、|)", "we are very sorry, but"},
    {u"(先日は|本日は|この度は|このたびは|)お忙しい(中|ところ)(を|)(、|)", "despite your busy schedule,"},
    {u"(お|ご)(返事|返信|回答|連絡|来店|来場|参加|応募|越し)(を|)(心より|心から|楽しみに|)お待ち"
     u"(しております|しています|いたしております|申し上げております|申し上げます)",
     "we look forward to hearing from you"},
    {u"取り急ぎ(、|)(ご連絡|お礼|御礼|ご報告|お知らせ)(まで|申し上げます|いたします)",
     "this is just a short note to let you know"},
    {u"突然(の|)ご(連絡|メール)(、|)(大変|)失礼(いたします|致します|します)",
     "excuse me for writing to you unexpectedly"},
    {u"(お客様の|皆様の|)ご(意見|感想|要望)をお聞かせください", "please tell us your opinion"},
    {u"おはようございます", "good morning"},
    {u"お元気ですか", "how are you?"},
    {u"お元気でお過ごしのことと存じます", "I hope that you are well"},
    {u"お大事に(なさってください|してください|どうぞ|)", "take good care of yourself"},
    {u"(はじめまして|初めまして)", "nice to meet you"},
    {u"(誠に|本当に|)おめでとう(ございます|)", "congratulations"},
    {u"はい", "yes"},
    {u"いいえ", "no"},
};

constexpr Pair pairs[] = {
    {"背", "高い", "tall", false},
    {"背", "低い", "short", false},
    {"人気", "ある", "popular", false},
    {"人気", "高い", "popular", false},
    {"都合", "いい", "convenient", false},
    {"都合", "良い", "convenient", false},
    {"都合", "よい", "convenient", false},
    {"都合", "悪い", "inconvenient", false},
    {"効力", "生じる", "take effect", true},
    {"有効", "する", "enable", true},
    {"無効", "する", "disable", true},
    {"オン", "する", "turn on", true},
    {"オフ", "する", "turn off", true},
    {"都合", "つく", "be available", true},
    {"意味", "ある", "meaningful", false},
    {"頭", "痛い", "have a headache", true},
    {"お腹", "痛い", "have a stomachache", true},
    {"お腹", "空く", "get hungry", true},
    {"おなか", "すく", "get hungry", true},
    {"お腹", "すく", "get hungry", true},
    {"のど", "渇く", "get thirsty", true},
    {"喉", "渇く", "get thirsty", true},
    {"熱", "ある", "have a fever", true},
    {"風邪", "引く", "catch a cold", true},
    {"風邪", "ひく", "catch a cold", true},
    {"役", "立つ", "be useful", true},
    {"気", "入る", "like", true},
    {"気", "付ける", "be careful", true},
    {"気", "つける", "be careful", true},
    {"気", "付く", "notice", true},
    {"気", "つく", "notice", true},
    {"けが", "する", "be injured", true},
    {"怪我", "する", "be injured", true},
    {"目", "覚める", "wake up", true},
    {"電話", "かける", "call", true},
    {"雨", "降る", "rain", true},
    {"雪", "降る", "snow", true},
    {"ご覧", "なる", "see", true},
    {"会社", "休む", "take the day off", true},
    {"仕事", "休む", "take the day off", true},
    {"学校", "休む", "be absent from school", true},
    {"散歩", "行く", "go for a walk", true},
    {"買い物", "行く", "go shopping", true},
    {"旅行", "行く", "go on a trip", true},
    {"仕事", "行く", "go to work", true},
    {"影響", "与える", "affect", true},
    {"迷惑", "かける", "cause trouble", true},
};

} // namespace

// Which formulas a text that begins with the character can be, by their places.
const std::vector<std::size_t>* formulasFrom(char16_t character)
{
    static const std::unordered_map<char16_t, std::vector<std::size_t>> all = [] {
        std::unordered_map<char16_t, std::vector<std::size_t>> places;
        for (std::size_t i = 0; i < std::size(formulas); ++i) {
            std::unordered_set<char16_t> first;
            addFirstCharacters(formulas[i].first, first);
            for (const char16_t c : first)
                places[c].push_back(i);
        }
        return places;
    }();
    const auto found = all.find(character);
    return found == all.end() ? nullptr : &found->second;
}

bool mayBeginFormula(char16_t character)
{
    return formulasFrom(character) != nullptr;
}

Formula formulaAt(const Text& text)
{
    Formula best;
    const std::vector<std::size_t>* places = text.empty() ? nullptr : formulasFrom(text[0]);
    for (std::size_t i = 0; places && i < places->size(); ++i) {
        const auto& [pattern, english] = formulas[(*places)[i]];
        const std::size_t length = lengthCovered(pattern, text);
        if (length != Text::npos && length > best.length)
            best = {length, english};
    }
    return best;
}

bool mayBeginPair(char16_t character)
{
    return std::u16string_view(u"背人都意頭お喉の熱風役気け怪目電影迷雨雪ご会仕学散買旅有無オ効")
               .find(character) != std::u16string_view::npos;
}

const Pair* pairOf(std::string_view noun, std::string_view predicate)
{
    const auto found = std::ranges::find_if(
        pairs, [&](const Pair& pair) { return pair.noun == noun && pair.predicate == predicate; });
    return found == std::end(pairs) ? nullptr : &*found;
}

} // namespace translation::je
