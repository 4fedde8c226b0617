#include "outside/translation_server/je_words.h"

#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>

namespace translation::je {

namespace {

constexpr std::size_t MostMorphemesOfEntry = 6;

bool isSuru(const Morpheme& morpheme)
{
    return morpheme.is("動詞") &&
           isOneOf(platform::toUtf8(morpheme.base), {"する", "できる", "致す", "いたす", "くださる", "下さる",
                                                     "いただく", "頂く", "いただける", "頂ける", "なさる"});
}

// The classes that a dictionary's word may have when it stands for this morpheme.
bool fits(const Choice& choice, Part part)
{
    const WordClass wordClass = choice.entry.wordClass;
    switch (part) {
    case Part::Verb:
        return wordClass == WordClass::Verb;
    case Part::Adjective:
        return wordClass == WordClass::Adjective || wordClass == WordClass::AdjectivalNoun;
    case Part::Adverb:
        return wordClass == WordClass::Adverb || wordClass == WordClass::Noun;
    case Part::Noun:
        return wordClass != WordClass::Verb && wordClass != WordClass::Interjection;
    default:
        return true;
    }
}

// 期間は1年間とする says what 期間は1年間だ does.
void nameStatements(std::vector<Morpheme>& list)
{
    for (std::size_t i = 1; i + 1 < list.size(); ++i) {
        const Morpheme& before = list[i - 1];
        if (list[i].is("助詞") && list[i].surface == u"を")
            return; // 1年を期間とする
        const bool ends = i + 2 == list.size() || list[i + 2].is("記号");
        if (!ends || !list[i].is("助詞") || list[i].surface != u"と" || list[i + 1].surface != u"する" ||
            !(before.is("名詞") || before.surface == u"まで") ||
            before.surface == u"もの") // 支払うものとする
            continue;
        list[i].place.length += list[i + 1].place.length;
        list[i].surface += list[i + 1].surface;
        list[i].base = Text(u"だ");
        list[i].wordClass = std::string("助動詞");
        list[i].form = std::string("基本形");
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    }
}

class Reader
{
public:
    Reader(std::vector<Morpheme> morphemes, const Lexicon& lexicon, const std::vector<FixedStretch>& fixed)
        : list(std::move(morphemes)), lexicon(lexicon), fixed(fixed)
    {
        nameStatements(list);
    }

    std::vector<JapaneseWord> run()
    {
        while (at < list.size()) {
            const std::size_t before = at, count = words.size();
            const bool isMost = isSuperlative();
            at += isMost ? 1 : 0;
            readWord();
            if (isMost && words.size() > count)
                words[count].most = true;
            if (at == before)
                ++at;
        }
        for (JapaneseWord& word : words) {
            word.needsObject =
                word.part == Part::Verb && (lexicon.has(Lexicon::NeedsObject, word.base) ||
                                            isOneOf(word.base, {"お知らせ", "see", "like", "notice", "affect",
                                                                "enable", "disable", "turn on", "turn off"}));
            word.person = word.part == Part::Noun &&
                          (lexicon.has(Lexicon::IsPerson, word.base) || word.base.ends_with("者"));
            word.group = word.part == Part::Noun && lexicon.has(Lexicon::IsGroup, word.base);
        }
        return std::move(words);
    }

private:
    const Morpheme* peek(std::size_t ahead = 0) const
    {
        return at + ahead < list.size() ? &list[at + ahead] : nullptr;
    }
    bool isBase(std::string_view base, std::size_t ahead = 0) const
    {
        return peek(ahead) && platform::toUtf8(peek(ahead)->base) == base;
    }
    bool isSurface(std::string_view surface, std::size_t ahead = 0) const
    {
        return peek(ahead) && platform::toUtf8(peek(ahead)->surface) == surface;
    }

    // 最も高い, 一番静かな
    bool isSuperlative() const
    {
        return (isSurface("最も") || isSurface("もっとも") || isSurface("一番") || isSurface("いちばん")) &&
               peek(1) &&
               (peek(1)->is("形容詞") || peek(1)->detail == "形容動詞語幹" || isSurface("人気", 1));
    }

    // What stands behind a verb that ends no sentence: a comma, or at once the thanks for it.
    bool isJoined() const { return isSurface("、") || isBase("ありがとう"); }

    JapaneseWord& add(Part part, std::size_t count, std::string base)
    {
        JapaneseWord word;
        word.part = part;
        word.place = {list[at].place.start, list[at + count - 1].place.end() - list[at].place.start};
        for (std::size_t i = 0; i < count; ++i) {
            word.surface += list[at + i].surface;
            word.reading += list[at + i].reading.empty() ? list[at + i].surface : list[at + i].reading;
        }
        word.base = std::move(base);
        at += count;
        words.push_back(std::move(word));
        return words.back();
    }

    // The meanings of a word that fit its class; those with the reading that it has here come first.
    std::vector<Choice> meanings(const std::string& key, Part part, const Text& reading) const
    {
        std::vector<Choice> choices = lexicon.find(key, {});
        std::erase_if(choices, [&](const Choice& choice) { return !fits(choice, part); });
        const std::string wanted = platform::toUtf8(reading);
        std::ranges::stable_partition(choices, [&](const Choice& choice) {
            return wanted.empty() || choice.entry.grammar.empty() || choice.entry.grammar == wanted;
        });
        return choices;
    }

    // The longest entry that begins here, in morphemes; its meanings.
    std::pair<std::size_t, std::vector<Choice>> longest(Part part) const
    {
        std::pair<std::size_t, std::vector<Choice>> best{0, {}};
        Text before;
        for (std::size_t count = 1; count <= MostMorphemesOfEntry && at + count <= list.size(); ++count) {
            const Morpheme& last = list[at + count - 1];
            if (last.is("記号") || (count > 1 && isApart(list[at], last)))
                break;
            if (part == Part::Verb && last.is("動詞") && last.detail == "接尾" &&
                last.base.ends_with(u"れる") &&
                list[at].base != u"行う") // 呼ばれる is a form of 呼ぶ, but 行われる is "be held"
                break;
            // "人の" ends no word; "木の葉" holds a particle.
            const bool canEnd = !last.is("助詞") && !last.is("助動詞");
            const bool plainVerb = part == Part::Noun && count > 1 && (last.is("動詞") || last.is("形容詞"));
            if (canEnd && !plainVerb) {
                const Text key = before + last.base;
                std::vector<Choice> choices =
                    meanings(platform::toUtf8(key), part, count == 1 ? baseReading(last) : Text());
                if (choices.empty() && last.base != last.surface)
                    choices = meanings(platform::toUtf8(before + last.surface), part, {});
                if (!choices.empty())
                    best = {count, std::move(choices)};
            }
            before += last.surface;
            if (!lexicon.hasPrefix(platform::toUtf8(before)))
                break;
        }
        return best;
    }

    // MeCab tells how the form is read; of an inflected word only its unchanged part can be compared.
    static Text baseReading(const Morpheme& morpheme)
    {
        return morpheme.base == morpheme.surface ? morpheme.reading : Text();
    }
    static bool holds(const FixedStretch& stretch, const Morpheme& morpheme)
    {
        return stretch.place.start <= morpheme.place.start && morpheme.place.start < stretch.place.end();
    }
    bool isFixed(const Morpheme& morpheme) const
    {
        return std::ranges::any_of(fixed, [&](const FixedStretch& stretch) {
            return !stretch.pieces.empty() && holds(stretch, morpheme);
        });
    }
    bool isApart(const Morpheme& one, const Morpheme& other) const
    {
        return std::ranges::any_of(
            fixed, [&](const FixedStretch& stretch) { return holds(stretch, one) != holds(stretch, other); });
    }

    void readWord()
    {
        const Morpheme& first = list[at];
        for (const FixedStretch& stretch : fixed)
            if (!stretch.pieces.empty() && holds(stretch, first)) {
                std::size_t count = 1;
                while (peek(count) && holds(stretch, *peek(count)))
                    ++count;
                JapaneseWord& word = add(Part::Fixed, count, {});
                word.place = stretch.place;
                word.fixed = stretch.pieces;
                readEnding(word);
                return;
            }
        if (readFormula() || readQuestion() || readPair() || readRequestedAction())
            return;
        static const std::pair<std::u16string_view, std::string_view> yours[] = {
            {u"お探しの", "requested"}, {u"お求めの", "requested"}, {u"ご希望の", "preferred"},
            {u"ご注文の", "ordered"},   {u"お近くの", "nearest"},   {u"お使いの", "your"},
            {u"ご利用の", "your"},      {u"お持ちの", "your"}};
        for (const auto& [japanese, english] : yours)
            if (const std::size_t length = first.surface[0] == japanese[0] ? lengthOf({japanese}) : 0;
                length && peek(length) && peek(length)->is("名詞")) {
                const bool isOwner = english == "your";
                JapaneseWord& word =
                    add(isOwner ? Part::Determiner : Part::Adjective, length, std::string(english));
                word.choices = {ownChoice(english, WordClass::Adjective)};
                return;
            }
        const bool isPolite =
            first.is("接頭詞") && isOneOf(platform::toUtf8(first.surface), {"お", "ご", "御"});
        if (isPolite && (longest(Part::Noun).first < 2 || isKnownAction(1))) {
            ++at;
            if (peek() && readPair()) // ご都合のよい
                return;
            const std::size_t count = words.size();
            if (peek() && !readHonorific(peek()->is("動詞") ? peek()->base : peek()->surface) &&
                peek()->is("名詞")) {
                readNoun();
                if (words.size() > count && words[count].part == Part::Noun)
                    words[count].yours = true; // お名前
            }
            return;
        }
        // MeCab has お待ち as one word.
        if (first.detail == "サ変接続" && first.surface.starts_with(u'お') && first.surface.size() > 2 &&
            meanings(platform::toUtf8(first.surface), Part::Verb, {}).empty() &&
            readHonorific(first.surface.substr(1)))
            return;
        if (first.is("接頭詞") && isOneOf(platform::toUtf8(first.surface), {"本", "各", "約"}) &&
            longest(Part::Noun).first < 2) {
            add(Part::Determiner, 1, platform::toUtf8(first.surface));
            return;
        }
        // 申し訳ございません is 申し訳ない.
        if (first.detail == "ナイ形容詞語幹" &&
            (isBase("ござる", 1) || isBase("ある", 1) || isBase("ない", 1))) {
            const std::string base = platform::toUtf8(first.surface) + "ない";
            if (std::vector<Choice> choices = meanings(base, Part::Adjective, {}); !choices.empty()) {
                JapaneseWord& word = add(Part::Adjective, 2, base);
                word.choices = std::move(choices);
                word.predicate = true;
                readEnding(word);
                word.ending.negative = false;
                return;
            }
        }
        if (isSurface("なく") && first.is("形容詞") && !words.empty() && words.back().part == Part::Noun &&
            words.back().place.end() == first.place.start && !isBase("なる", 1)) {
            add(Part::Particle, 1, "なく"); // 予告なく
            return;
        }
        if (isSurface("まで") && peek(1) && peek(1)->is("助動詞") && (isBase("だ", 1) || isBase("です", 1))) {
            add(Part::Particle, 1, "まで"); // 9時から5時までです
            std::vector<Choice> choices = meanings("ある", Part::Verb, {});
            for (Choice& choice : choices)
                choice.entry.translation = std::string("be");
            JapaneseWord& word = add(Part::Verb, 1, "です");
            word.choices = std::move(choices);
            word.predicate = true;
            readEnding(word);
            return;
        }
        if (isSurface("なし") && (isSurface("に", 1) || isSurface("で", 1)) && !words.empty() &&
            words.back().part == Part::Noun) {
            add(Part::Particle, 2, "なく"); // 承諾なしに
            return;
        }
        if (first.is("助詞") && isSurface("の") && !words.empty() && words.back().part == Part::Noun &&
            (isSurface("ない", 1) || isSurface("ある", 1)) && peek(2) && peek(2)->is("名詞")) {
            add(Part::Particle, 2, isSurface("ない", 1) ? "のない" : "のある"); // 定めのない事項
            return;
        }
        if (isSurface("か") && isSurface("どう", 1) && isSurface("か", 2)) { // 正しいかどうか確認する
            add(Part::Particle, 1, "か");
            add(Part::Adverb, 2, "どうか");
            return;
        }
        if (const std::size_t either = lengthOf({u"いずれかの", u"いずれの", u"どちらかの"})) {
            add(Part::Determiner, either, "いずれかの");
            return;
        }
        if (const std::size_t never = lengthOf({u"一度も"})) { // the verb denies it
            at += never;
            return;
        }
        for (const char* relation : {"基づく", "関連する"})
            if (list[at].surface == u"に" && lengthOf({platform::fromUtf8(relation)}, 1) && !words.empty() &&
                words.back().part == Part::Noun) {
                const std::size_t length = 1 + lengthOf({platform::fromUtf8(relation)}, 1);
                if (!peek(length) || !peek(length)->is("名詞"))
                    break;
                add(Part::Particle, length, std::string("に") + relation);
                return;
            }
        if (const std::size_t now = lengthOf({u"この度", u"このたび"})) {
            at += now; // says no more than that the letter is written
            at += isSurface("は") ? 1 : 0;
            at += isSurface("、") ? 1 : 0;
            return;
        }
        if (const std::size_t despite = lengthOf({u"にかかわらず", u"に関わらず", u"にもかかわらず"})) {
            add(Part::Particle, despite, "にかかわらず");
            return;
        }
        if (first.is("記号") && first.detail != "アルファベット")
            add(Part::Symbol, 1, platform::toUtf8(first.surface));
        else if (first.is("助詞"))
            add(Part::Particle, 1, platform::toUtf8(first.surface));
        else if (first.is("動詞") || first.is("形容詞"))
            readPredicate(first.is("動詞") ? Part::Verb : Part::Adjective);
        else if (first.is("副詞"))
            readPlain(Part::Adverb);
        else if (first.is("連体詞"))
            readPlain(Part::Determiner);
        else if (first.is("接続詞"))
            readPlain(Part::Conjunction);
        else if (first.is("感動詞"))
            readPlain(Part::Interjection);
        else if (first.is("助動詞"))
            add(Part::Particle, 1, platform::toUtf8(first.base));
        else
            readNoun();
    }

    static Choice ownChoice(std::string_view english, WordClass wordClass)
    {
        return {{{}, wordClass, std::string(english), {}, 0}, 1};
    }

    // お世話になっております and other formulas stand where a clause begins.
    bool readFormula()
    {
        const bool begins = words.empty() || words.back().part == Part::Symbol ||
                            words.back().part == Part::Interjection || words.back().part == Part::Conjunction;
        if (!begins || !mayBeginFormula(list[at].surface[0]))
            return false;
        Text text;
        for (std::size_t i = at; i < list.size() && !isFixed(list[i]) && list[i].surface != u"。"; ++i)
            text += list[i].surface;
        const Formula formula = formulaAt(text);
        if (formula.length == 0)
            return false;
        std::size_t count = 0, length = 0;
        for (; length < formula.length; ++count)
            length += list[at + count].surface.size();
        const bool isWhole = !peek(count) || peek(count)->is("記号") || text[length - 1] == u'、' ||
                             formula.english.ends_with("but");
        if (length != formula.length || !isWhole)
            return false;
        add(Part::Interjection, count, "。").choices = {ownChoice(formula.english, WordClass::Interjection)};
        return true;
    }

    bool askFor(std::size_t count, std::string base, std::string_view english)
    {
        JapaneseWord& word = add(Part::Noun, count, std::move(base));
        word.choices = {ownChoice(english, WordClass::Noun)};
        word.asks = true;
        return true;
    }

    // 何時, 何人, どのくらい, どうやって, いくら
    bool readQuestion()
    {
        // With what the questions and phrases below begin
        constexpr std::u16string_view first = u"何なにどだいこ一世同そも残昨明今でお長前日週月年誰";
        if (first.find(list[at].surface[0]) == std::u16string_view::npos)
            return false;
        static const std::unordered_map<std::string, std::string_view> counted = {
            {"時", "what time"},       {"月", "what month"},       {"日", "what day"},
            {"曜日", "what day"},      {"年", "what year"},        {"人", "how many people"},
            {"回", "how many times"},  {"時間", "how many hours"}, {"分", "how many minutes"},
            {"日間", "how many days"}, {"年間", "how many years"}, {"歳", "how old"},
            {"個", "how many"},        {"本", "how many"},         {"枚", "how many"},
            {"冊", "how many"},        {"台", "how many"},         {"匹", "how many"},
            {"つ", "how many"},        {"件", "how many"},         {"ページ", "how many pages"}};
        static const std::unordered_map<std::string, std::string_view> pronouns = {
            {"どこ", "where"},      {"どちら", "which"}, {"どれ", "which"}, {"いくら", "how much"},
            {"いくつ", "how many"}, {"誰", "who"},       {"だれ", "who"},   {"どなた", "who"},
            {"何", "what"},         {"いつ", "when"},    {"なに", "what"}};
        const std::string surface = platform::toUtf8(list[at].surface);
        if (surface == "何" && isSurface("日", 1) && isBase("かかる", 2))
            return askFor(2, "何日", "how many days");
        const auto ask = [&](Part part, std::size_t count, std::string base, std::string_view english) {
            JapaneseWord& word = add(part, count, std::move(base));
            word.choices = {ownChoice(english, WordClass::Noun)};
            word.asks = true;
            if (part == Part::Noun)
                readEnding(word);
            return true;
        };
        if (surface == "何" && peek(1) && !peek(1)->is("助詞"))
            if (const auto unit = counted.find(platform::toUtf8(peek(1)->surface)); unit != counted.end())
                return ask(Part::Noun, 2, "何" + unit->first, unit->second);
        if (surface == "何" && isSurface("か", 1) && peek(2) && peek(2)->is("名詞")) { // 何か質問
            add(Part::Determiner, 2, "何か");
            return true;
        }
        if (isSurface("か", 1) && (list[at].detail == "代名詞" || surface == "何") && peek(2) &&
            !peek(2)->is("記号") && !isBase("分かる", 2) && !isBase("わかる", 2) && !isBase("知る", 2)) {
            static const std::unordered_map<std::string, std::string_view> unknown = {
                {"誰", "someone"}, {"何", "something"}, {"どこ", "somewhere"}, {"いつ", "someday"}};
            if (const auto known = unknown.find(surface); known != unknown.end()) {
                JapaneseWord& word = add(Part::Noun, 2, known->first + "か");
                word.choices = {ownChoice(known->second, WordClass::Noun)};
                word.pronoun = true;
                return true;
            }
        }
        if (const std::size_t near =
                lengthOf({u"この近く", u"この辺", u"この辺り", u"この付近", u"この近所"})) {
            JapaneseWord& word = add(Part::Adverb, near, "この近く");
            word.choices = {ownChoice("near here", WordClass::Adverb)};
            if (isSurface("に") || isSurface("で"))
                ++at;
            return true;
        }
        if (readAdverbialPhrase())
            return true;
        const bool isAlone = peek(1) && !peek(1)->is("助詞") && !peek(1)->is("助動詞");
        if (isAlone && (surface == "長時間" || (surface == "前年比" && peek(1)->detail == "数"))) {
            add(Part::Adverb, 1, surface).choices = {
                ownChoice(surface == "長時間" ? "for a long time" : "year on year", WordClass::Adverb)};
            return true;
        }
        if (surface == "そう" && isBase("する", 1)) { // そうします
            JapaneseWord& word = add(Part::Verb, 2, "そうする");
            word.choices = {ownChoice("do so", WordClass::Verb)};
            readEnding(word);
            return true;
        }
        if (readFrequency(surface))
            return true;
        if (lengthOf({u"いつ"}) == 2) // MeCab takes はいつ apart
            return ask(Part::Noun, 2, "いつ", "when");
        const std::size_t amount =
            lengthOf({u"どのくらい", u"どのぐらい", u"どれくらい", u"どれぐらい", u"どの程度"});
        if (amount) {
            const std::size_t time = isSurface("時間", amount) ? 1 : 0;
            const std::size_t particle = time && isSurface("が", amount + 1) ? 1 : 0;
            const bool lasts = time || isBase("かかる", amount);
            return ask(Part::Adverb, amount + time + particle, "どのくらい", lasts ? "how long" : "how much");
        }
        if (const std::size_t proposal =
                lengthOf({u"いかがでしょうか", u"いかがですか", u"どうでしょうか"})) {
            add(Part::Interjection, proposal, "いかが"); // 3時はいかがですか
            return true;
        }
        if (const std::size_t how = lengthOf({u"どうやって", u"どのように"}))
            return ask(Part::Adverb, how, "どう", "how");
        if (surface == "なぜ" || surface == "どうして" || (surface == "どう" && !isSurface("か", 1)))
            return ask(Part::Adverb, 1, "どう", surface == "どう" ? "how" : "why");
        const auto pronoun = pronouns.find(surface);
        if (pronoun == pronouns.end() || isSurface("も", 1) || isSurface("でも", 1) ||
            (isSurface("に", 1) && isSurface("も", 2)))
            return false;
        return ask(Part::Noun, 1, surface, pronoun->second);
    }

    // Adverbs of several words
    bool readAdverbialPhrase()
    {
        static const std::unordered_map<std::string, std::string_view> phrases = {
            {"一緒に", "together"},
            {"世界中で", "all over the world"},
            {"同時に", "at the same time"},
            {"そうして", "in that way"},
            {"もう少し", "a little more"},
            {"残念ながら", "unfortunately"},
            {"いつか", "someday"},
            {"昨日の夜", "last night"},
            {"明日の朝", "tomorrow morning"},
            {"今日の午後", "this afternoon"},
            {"明日の午後", "tomorrow afternoon"},
            {"できるだけ早く", "as soon as possible"},
            {"なるべく早く", "as soon as possible"},
            {"お客様各位", "dear customers"}};
        constexpr std::size_t MostMorphemes = 4;
        std::string text;
        for (std::size_t count = 1; count <= MostMorphemes && peek(count - 1); ++count) {
            text += platform::toUtf8(peek(count - 1)->surface);
            const auto phrase = phrases.find(text);
            if (phrase == phrases.end() || isSurface("の", count) ||
                (peek(count) && peek(count)->detail == "数"))
                continue;
            add(Part::Adverb, count, text).choices = {ownChoice(phrase->second, WordClass::Adverb)};
            return true;
        }
        return false;
    }

    // 月に一度, 週に3回
    bool readFrequency(const std::string& period)
    {
        static const std::unordered_map<std::string, std::string_view> periods = {
            {"日", "a day"}, {"週", "a week"}, {"月", "a month"}, {"年", "a year"}};
        const auto found = periods.find(period);
        if (found == periods.end() || !isSurface("に", 1) || !peek(2) ||
            (!words.empty() && words.back().part == Part::Number))
            return false;
        const std::size_t end = peek(2)->detail == "数" ? 4 : 3;
        const bool isCount = end == 3 ? isSurface("一度", 2) || isSurface("二度", 2)
                                      : isSurface("回", 3) || isSurface("度", 3);
        if (!isCount)
            return false;
        const Text digits = end == 3 ? (isSurface("一度", 2) ? u"1" : u"2") : westernNumber(peek(2)->surface);
        const std::string times = digits == u"1"   ? "once "
                                  : digits == u"2" ? "twice "
                                                   : platform::toUtf8(digits) + " times ";
        add(Part::Adverb, end, period).choices = {
            ownChoice(times + std::string(found->second), WordClass::Adverb)};
        return true;
    }

    // 背が高い
    bool readPair()
    {
        const Morpheme &first = list[at], *particle = peek(1), *last = peek(2);
        if (!mayBeginPair(first.surface[0]) || !first.is("名詞") || !particle || !last ||
            !particle->is("助詞") ||
            !isOneOf(platform::toUtf8(particle->surface), {"が", "を", "に", "の", "は", "も"}))
            return false;
        const Pair* pair = pairOf(platform::toUtf8(first.surface), platform::toUtf8(last->base));
        if (!pair || (particle->surface == u"の" && pair->isVerb))
            return false;
        JapaneseWord& word = add(pair->isVerb ? Part::Verb : Part::Adjective, 3, std::string(pair->english));
        word.choices = {ownChoice(pair->english, pair->isVerb ? WordClass::Verb : WordClass::Adjective)};
        const std::string form = list[at - 1].form;
        readEnding(word);
        if (form == "連用形" && endingLength == 0 && isJoined())
            word.ending.joint = "て";
        return true;
    }

    // ご確認をお願いします, ご検討のほど、よろしくお願いいたします: one is asked to do it.
    bool readRequestedAction()
    {
        const std::size_t polite = list[at].is("接頭詞") ? 1 : 0;
        if (!peek(polite) || peek(polite)->detail != "サ変接続")
            return false;
        std::size_t end = polite + 1;
        end += lengthOf({u"を", u"の", u"のほど", u"の程"}, end);
        const std::size_t direct = end;
        while (isSurface("、", end) || isSurface("何卒", end) || isSurface("どうぞ", end) ||
               isSurface("よろしく", end) || isSurface("宜しく", end))
            ++end;
        const bool asks = (polite || direct > polite + 1) && isSurface("お願い", end) && peek(end + 1) &&
                          (isSuru(*peek(end + 1)) || isBase("申し上げる", end + 1));
        const std::string action = platform::toUtf8(peek(polite)->surface);
        std::vector<Choice> choices = asks ? meanings(action, Part::Verb, {}) : std::vector<Choice>();
        if (choices.empty())
            return false;
        if (!words.empty() && words.back().part == Part::Particle && words.back().base == "の")
            words.back().base = "を"; // 納品書のご確認
        const bool isQuestion = isBase("できる", end + 1) || isBase("いただける", end + 1);
        JapaneseWord& word = add(Part::Verb, end + 2, action);
        word.choices = std::move(choices);
        readEnding(word);
        word.ending.request = true;
        (isQuestion ? word.ending.could : word.ending.please) = true;
        word.ending.question = word.ending.probably = false;
        return true;
    }

    // 案内 in ご案内します, which is no ご案内.
    bool isKnownAction(std::size_t ahead) const
    {
        return peek(ahead) && peek(ahead + 1) && peek(ahead)->detail == "サ変接続" &&
               isSuru(*peek(ahead + 1)) &&
               !meanings(platform::toUtf8(peek(ahead)->surface), Part::Verb, {}).empty();
    }

    // お読みになる, お読みください, お読みいただく are 読む. False for nouns with する.
    bool readHonorific(const Text& stem)
    {
        const bool becomes = isSurface("に", 1) && isBase("なる", 2);
        const bool humble = isBase("する", 1) || isBase("いたす", 1) || isBase("致す", 1) ||
                            isBase("できる", 1);                   // お待ちします
        if (!becomes && !humble && !(peek(1) && isSuru(*peek(1)))) // ください, いただく
            return false;
        constexpr std::u16string_view stems = u"いきぎしちにびみり", verbs = u"うくぐすつぬぶむる";
        std::string key = platform::toUtf8(stem);
        if (const std::size_t row = stems.find(stem.back()); row != std::u16string_view::npos)
            key = platform::toUtf8(stem.substr(0, stem.size() - 1) + verbs[row]);
        std::vector<Choice> choices = meanings(key, Part::Verb, {});
        if (choices.empty()) { // お届けします
            key = platform::toUtf8(stem + u"る");
            choices = meanings(key, Part::Verb, {});
        }
        if (choices.empty() && (humble || !list[at].is("動詞")))
            return false;
        JapaneseWord& word = add(Part::Verb, becomes ? 3 : 2, key);
        word.choices = std::move(choices);
        word.ending.potential = list[at - 1].base == u"できる";
        const bool goesOn = list[at - 1].form == "連用形" && isJoined();
        word.ending.please = list[at - 1].surface == u"ください" || list[at - 1].surface == u"下さい";
        word.ending.offers = humble;
        readFavourBefore(word);
        readEnding(word);
        if (goesOn)
            word.ending.joint = "て";
        return true;
    }

    void readPlain(Part part)
    {
        auto [count, choices] = longest(part);
        if (part == Part::Determiner && count > 1) { // その日 is a noun with its determiner
            count = 1;
            choices = meanings(platform::toUtf8(list[at].base), part, {});
        }
        count = std::max<std::size_t>(count, 1);
        JapaneseWord& word = add(part, count, platform::toUtf8(list[at].base));
        std::ranges::stable_partition(choices, [part](const Choice& choice) {
            return part != Part::Adverb || choice.entry.wordClass == WordClass::Adverb;
        });
        word.choices = std::move(choices);
        if (part == Part::Adverb && peek() && peek()->is("助動詞") && (isBase("です") || isBase("だ"))) {
            word.part = Part::Adjective; // 初めてです
            readEnding(word);
        }
    }

    // The verb whose potential form this may be: 話す for 話せる.
    static Text activeOf(const Text& verb)
    {
        constexpr std::u16string_view front = u"えけげせてねべめれ", back = u"うくぐすつぬぶむる";
        if (verb.size() < 2 || verb.back() != u'る')
            return {};
        const std::size_t row = front.find(verb[verb.size() - 2]);
        return row == std::u16string_view::npos ? Text() : verb.substr(0, verb.size() - 2) + back[row];
    }

    void readPredicate(Part part)
    {
        auto [count, choices] = longest(part);
        count = std::max<std::size_t>(count, 1);
        const Morpheme& last = list[at + count - 1];
        Text base;
        for (std::size_t i = 0; i + 1 < count; ++i)
            base += list[at + i].surface;
        // 話せる is "can speak".
        const Text active = part == Part::Verb && count == 1 ? activeOf(last.base) : Text();
        bool potential = false;
        if (!active.empty() && (choices.empty() || choices.front().entry.translation.starts_with("be able") ||
                                choices.front().entry.translation == "usable")) {
            if (std::vector<Choice> meant = meanings(platform::toUtf8(active), part, {}); !meant.empty()) {
                choices = std::move(meant);
                potential = true;
            }
        }
        const std::string form = last.form;
        JapaneseWord& word = add(part, count, platform::toUtf8(base + last.base));
        word.choices = std::move(choices);
        if (potential)
            word.base = platform::toUtf8(active);
        if (word.base == "させる") { // 宿題をさせる
            word.base = "する";
            word.choices = meanings(word.base, Part::Verb, {});
            word.ending.causative = true;
        }
        readEnding(word);
        word.ending.potential = word.ending.potential || potential;
        if (part == Part::Adjective && isOneOf(word.base, {"ない", "無い"}) && !word.ending.negative) {
            word.part = Part::Verb; // 反応がない: there is none
            word.base = "ある";
            word.choices = meanings(word.base, Part::Verb, {});
            word.ending.negative = word.predicate = true;
        }
        word.adverbial = part == Part::Adjective && endingLength == 0 && form.starts_with("連用") && peek() &&
                         (peek()->is("動詞") || peek()->detail == "サ変接続");
        if (form.starts_with("命令"))
            word.ending.imperative = true;
        // 連用中止: the form before ます with nothing behind it joins clauses.
        if (form == "連用形" && word.ending.joint.empty() && (isJoined() || isSurface("，")) &&
            endingLength == 0)
            word.ending.joint = "て";
    }

    void readNoun()
    {
        const Morpheme& first = list[at];
        if (first.detail == "数") {
            std::size_t count = 1;
            while (peek(count) &&
                   (peek(count)->detail == "数" || ((isSurface(".", count) || isSurface(",", count)) &&
                                                    peek(count + 1) && peek(count + 1)->detail == "数")))
                ++count;
            add(Part::Number, count, {}).base = {};
            words.back().base = platform::toUtf8(words.back().surface);
            return;
        }
        const std::size_t becomes = isSurface("に", 1) && isBase("なる", 2) ? 3 : 0;
        if (becomes &&
            isOneOf(platform::toUtf8(first.surface), {"中止", "延期", "欠航", "禁止", "廃止", "変更"})) {
            JapaneseWord& verb = add(Part::Verb, becomes, platform::toUtf8(first.surface)); // 中止になる
            verb.choices = meanings(verb.base, Part::Verb, {});
            verb.ending.passive =
                verb.choices.empty() || !verb.choices[0].entry.translation.starts_with("be ");
            readEnding(verb);
            return;
        }
        if (lengthOf({u"空に"}) && (isBase("なる", 2) || isBase("する", 2)))
            return readPredicate(Part::Verb); // the sky has no part in it
        auto [count, choices] = longest(Part::Noun);
        count = std::max<std::size_t>(count, 1);
        const Morpheme& last = list[at + count - 1];
        const Morpheme* behind = peek(count);
        // 料理をする is 料理する.
        if (last.detail == "サ変接続" && isSurface("を", count) && isBase("する", count + 1) &&
            (words.empty() || !isOneOf(words.back().base, {"の", "な"})))
            if (std::vector<Choice> actions = meanings(platform::toUtf8(last.surface), Part::Verb, {});
                count == 1 && !actions.empty()) {
                JapaneseWord& verb = add(Part::Verb, 3, platform::toUtf8(last.surface));
                verb.choices = std::move(actions);
                const std::string form = list[at - 1].form;
                readEnding(verb);
                if (endingLength == 0 && form == "連用形" && isJoined())
                    verb.ending.joint = "て";
                return;
            }
        // A noun of action with する is a verb.
        if (behind && isSuru(*behind) && last.detail2 != "助数詞" &&
            (last.detail == "サ変接続" || last.is("名詞"))) {
            Text noun;
            for (std::size_t i = 0; i < count; ++i)
                noun += list[at + i].surface;
            std::vector<Choice> actions = meanings(platform::toUtf8(noun), Part::Verb, {});
            if (actions.empty())
                for (Choice& choice : choices) // no verb for it is known
                    choice.entry.translation.insert(
                        0, choice.entry.translation.find("ed ") == std::string::npos ? "carry out " : "be ");
            const bool potential = behind->base == u"できる";
            JapaneseWord& verb = add(Part::Verb, count + 1, platform::toUtf8(noun));
            verb.choices = actions.empty() ? std::move(choices) : std::move(actions);
            const bool isPolite = verb.place.start > 0 && at > count + 1 && list[at - count - 2].is("接頭詞");
            verb.ending.please =
                isPolite && isOneOf(platform::toUtf8(behind->surface), {"ください", "下さい"});
            verb.ending.offers = isOneOf(platform::toUtf8(behind->base), {"いたす", "致す"});
            readFavourBefore(verb); // ご確認ください
            readEnding(verb);
            verb.ending.potential = verb.ending.potential || potential;
            if (endingLength == 0 && list[at - 1].form == "連用形" && isJoined())
                verb.ending.joint = "て";
            return;
        }
        // 安全のため, 安全を: the thing, not how something is.
        const bool isThing = isSurface("の", count) || isSurface("を", count) || isSurface("は", count) ||
                             isSurface("について", count) || isSurface("に関して", count);
        const bool adjectival = last.detail == "形容動詞語幹" && (count == 1 || last.surface == u"的") &&
                                !isThing && !isOneOf(platform::toUtf8(last.surface), {"甲", "乙"});
        if (isThing)
            std::ranges::stable_partition(
                choices, [](const Choice& choice) { return choice.entry.wordClass == WordClass::Noun; });
        JapaneseWord& word = add(adjectival ? Part::Adjective : Part::Noun, count, {});
        word.base = platform::toUtf8(word.surface);
        word.choices = std::move(choices);
        if (adjectival)
            std::ranges::stable_partition(word.choices,
                                          [](const Choice& choice) { return fits(choice, Part::Adjective); });
        word.name = last.detail == "固有名詞";
        word.placeName = last.detail2 == "地域";
        word.pronoun = last.detail == "代名詞";
        word.suffix = last.detail == "接尾";
        word.counter = last.detail2 == "助数詞";
        // Nouns that can also be adverbs are mostly times.
        word.time =
            (last.detail == "副詞可能" || isOneOf(word.base, {"たび", "日"})) &&
            !isOneOf(word.base, {"結果", "全員", "全部", "一部", "場合", "多く", "多数", "大半", "半分",
                                 "ほとんど", "実際", "大部分", "以上", "以下", "一方", "ため"});
        readEnding(word);
        if (word.predicate && word.base == "好き") { // "I like it"
            word.part = Part::Verb;
            word.choices = meanings("好む", Part::Verb, {});
        }
    }

    // How many morphemes from there make up exactly one of the texts; 0: none of them.
    std::size_t lengthOf(std::initializer_list<std::u16string_view> texts, std::size_t ahead = 0) const
    {
        const bool mayFit = peek(ahead) && std::ranges::any_of(texts, [&](std::u16string_view text) {
                                return text[0] == peek(ahead)->surface[0];
                            });
        if (!mayFit) // almost always
            return 0;
        Text text;
        for (std::size_t count = 1; peek(ahead + count - 1); ++count) {
            text += peek(ahead + count - 1)->surface;
            if (std::ranges::find(texts, text) != texts.end())
                return count;
            if (std::ranges::none_of(texts,
                                     [&](std::u16string_view whole) { return whole.starts_with(text); }))
                break;
        }
        return 0;
    }

    // ない, ません behind a verb; 0 when nothing is denied there.
    std::size_t denialLength(std::size_t ahead) const
    {
        const std::size_t polite = isBase("ます", ahead) ? 1 : 0;
        const bool denies =
            isBase("ない", ahead + polite) || isBase("ん", ahead + polite) || isBase("ぬ", ahead + polite);
        return denies ? polite + 1 : 0;
    }
    // いけない, なりません, だめ
    std::size_t refusalLength(std::size_t ahead) const
    {
        if (const std::size_t wrong = lengthOf({u"だめ", u"ダメ", u"駄目"}, ahead))
            return wrong;
        const std::size_t denial =
            isBase("いける", ahead) || isBase("なる", ahead) ? denialLength(ahead + 1) : 0;
        return denial ? denial + 1 : 0;
    }
    // いい, かまいません
    std::size_t consentLength(std::size_t ahead) const
    {
        if (isBase("いい", ahead) || isBase("よい", ahead) || isBase("良い", ahead) ||
            isBase("よろしい", ahead) || isBase("大丈夫", ahead))
            return 1;
        const std::size_t denial =
            isBase("かまう", ahead) || isBase("構う", ahead) ? denialLength(ahead + 1) : 0;
        return denial ? denial + 1 : 0;
    }

    // What must, must not, may or need not be done. Its denials are part of the idiom: なければなりません
    // says that something must be done. False when no such idiom begins here.
    bool readDuty(JapaneseWord& word)
    {
        Ending& ending = word.ending;
        const auto found = [&](std::size_t length) {
            word.predicate = true;
            ending.copula = ending.copula || word.part != Part::Verb;
            at += length;
            return true;
        };
        const bool isNounsParticle = word.part != Part::Verb && peek()->is("助詞") && !word.predicate &&
                                     !word.surface.ends_with(u'い') && !word.surface.ends_with(u'く');
        if (isNounsParticle) // ここではだめです
            return false;
        const std::size_t unless =
            lengthOf({u"なければ", u"なけりゃ", u"なきゃ", u"なくては", u"なくちゃ", u"ないと", u"ねば"});
        const std::size_t refusal = unless ? refusalLength(unless) : 0;
        const bool isLeftOut =
            lengthOf({u"なきゃ", u"なくちゃ"}) && (!peek(unless) || isSurface("。", unless));
        if (refusal || isLeftOut)
            return ending.must = true, found(unless + refusal);
        if (const std::size_t forced =
                lengthOf({u"ざるを得", u"ざるをえ", u"ないわけにはいか", u"ないわけにはいき"}))
            if (const std::size_t denial = denialLength(forced))
                return ending.must = true, found(forced + denial);
        if (const std::size_t done = lengthOf({u"ては", u"では", u"ちゃ", u"じゃ"}))
            if (const std::size_t forbidden = refusalLength(done))
                return ending.must = ending.negative = true, found(done + forbidden);
        if (const std::size_t better = lengthOf({u"方が", u"ほうが"}))
            if (const std::size_t consent = consentLength(better)) {
                ending.past = false; // 行った方がいい
                return ending.should = true, found(better + consent);
            }
        if (const std::size_t reason = lengthOf({u"わけでは", u"訳では"})) {
            const std::size_t exists = isBase("ある", reason) ? 1 : 0;
            if (const std::size_t denial = denialLength(reason + exists))
                return ending.notSo = true, found(reason + exists + denial);
        }
        if (const std::size_t advised = isSurface("ば") || isSurface("たら") ? 1 : 0)
            if (const std::size_t consent = consentLength(advised)) // 誰に聞けばいいですか
                return ending.should = true, found(advised + consent);
        if (const std::size_t omitted = lengthOf({u"なくても", u"なくて"}))
            if (const std::size_t consent = consentLength(omitted + (isSurface("も", omitted) ? 1 : 0)))
                return ending.need = ending.negative = true,
                       found(omitted + (isSurface("も", omitted) ? 1 : 0) + consent);
        if (const std::size_t done = lengthOf({u"ても", u"でも"}))
            if (const std::size_t consent = consentLength(done))
                return ending.may = true, found(done + consent);
        return false;
    }

    // What others do for somebody, behind て: ください, くれませんか, いただけないでしょうか ask for it,
    // whatever they deny; 来てくれない tells of it. False when there is no such verb.
    bool readFavour(Ending& ending)
    {
        // MeCab takes いただけません for い-た-だけ-ません.
        std::size_t verb = lengthOf({u"いただけ"});
        for (const char* base : {"くださる", "下さる", "くれる", "いただける", "頂ける", "もらえる"})
            if (verb == 0 && isBase(base))
                verb = 1;
        if (verb == 0)
            return false;
        std::size_t end = verb;
        while (peek(end) && peek(end)->is("助動詞"))
            ++end;
        const bool asks = isSurface("か", end) || isSurface("？", end);
        const bool orders = peek()->form.starts_with("命令") || (isSurface("くれ") && isSurface("。", 1));
        ending.request = asks || orders;
        ending.could = asks;
        ending.byOthers = !ending.request;
        at += asks ? end : verb;
        // "送っていただけると助かります" asks, too.
        const std::size_t wish = asks ? 0 : end - verb;
        if (isSurface("と", wish) && (isBase("助かる", wish + 1) || isSurface("幸い", wish + 1) ||
                                      isBase("ありがたい", wish + 1) || isBase("嬉しい", wish + 1))) {
            ending.request = ending.could = true;
            ending.byOthers = false;
            at += wish + 2;
            while (peek() && peek()->is("助動詞"))
                ++at;
        }
        return true;
    }

    // The same when the word has taken the verb already.
    void readFavourBefore(JapaneseWord& word)
    {
        --at;
        if (!readFavour(word.ending))
            ++at;
        word.place.length = list[at - 1].place.end() - word.place.start;
    }

    // Auxiliaries and the joint behind a predicate. They belong to its word.
    void readEnding(JapaneseWord& word)
    {
        const std::size_t start = at;
        Ending& ending = word.ending;
        const auto take = [&](std::size_t count) { at += count; };
        while (const Morpheme* next = peek()) {
            const std::string base = platform::toUtf8(next->base), surface = platform::toUtf8(next->surface);
            const bool nominal =
                word.part == Part::Noun || word.part == Part::Adjective || word.part == Part::Fixed;
            if (isFixed(*next))
                break;
            if (readDuty(word))
                continue;
            // 読んだ: the same as た.
            const bool isPast =
                base == "た" || (base == "だ" && word.part == Part::Verb && !word.predicate && at == start);
            if (next->is("助動詞") && isOneOf(base, {"だ", "です"}) && !isPast) {
                if (surface == "な" || (surface == "で" && isBase("ある", 1))) {
                    if (surface == "な")
                        ending.copula = false;
                    take(1);
                    word.predicate = word.predicate || surface == "で";
                    continue;
                }
                if (surface == "なら") {
                    ending.joint = "ば";
                    ending.copula = ending.copula || nominal;
                    word.predicate = true;
                    take(1);
                    break;
                }
                if (surface == "で" && isSurface("は", 1) &&
                    (isBase("ない", 2) ||
                     (isBase("ある", 2) && isBase("ます", 3)))) { // 好きではない, ではありません
                    ending.copula = word.predicate = true;
                    ending.negative = isBase("ない", 2);
                    take(3);
                    continue;
                }
                if (surface == "で" && !isBase("ない", 1) && !isSurface("は", 1)) {
                    ending.joint = "て";
                    ending.copula = word.predicate = true;
                    take(1);
                    break;
                }
                ending.copula = ending.copula || nominal;
                word.predicate = true;
                take(1);
            } else if (next->is("助動詞") && base == "ある") {
                ending.copula = word.predicate = true;
                take(1);
                if (surface == "あり" && isSurface("、")) { // 首都であり、
                    ending.joint = "て";
                    break;
                }
            } else if (next->is("助動詞") && isPast) {
                ending.past = word.predicate = true;
                take(1);
                if (surface == "たら" || surface == "だら")
                    ending.joint = "たら";
            } else if (next->is("助動詞") && surface == "ず" && !isOneOf(word.base, {"かかわる", "関わる"})) {
                ending.negative = word.predicate = true; // 保存せずに
                ending.joint = "ないで";
                take(isSurface("に", 1) ? 2 : 1);
                break;
            } else if (next->is("助動詞") && isOneOf(base, {"ない", "ん", "ぬ"})) {
                ending.negative = word.predicate = true;
                take(1);
            } else if (next->is("形容詞") && base == "ない" &&
                       (word.part == Part::Adjective || isSurface("は"))) {
                ending.negative = word.predicate = true;
                take(1);
            } else if (nominal && (surface == "で" || surface == "では" || surface == "じゃ") &&
                       (isBase("ない", 1) ||
                        (isSurface("は", 1) && (isBase("ない", 2) || isBase("ある", 2))))) {
                const std::size_t words = isSurface("は", 1) ? 2 : 1; // ではない, ではありません
                ending.copula = ending.negative = word.predicate = true;
                take(words + 1);
            } else if (next->is("助動詞") && base == "ます") {
                word.predicate = true;
                take(1);
            } else if (next->is("助動詞") && base == "たい") {
                ending.desire = word.predicate = true;
                take(1);
            } else if (next->is("助動詞") && base == "べし") {
                ending.should = word.predicate = true;
                take(1);
            } else if (next->is("助動詞") && isOneOf(base, {"う", "よう"})) {
                const bool isGuess =
                    ending.copula || list[at - 1].surface == u"でしょ" || list[at - 1].surface == u"だろ";
                (isGuess ? ending.probably : ending.volitional) = true;
                take(1);
                ending.together = !isGuess && (!peek() || isSurface("か") || peek()->detail == "句点");
            } else if (next->is("助動詞") && isOneOf(base, {"らしい", "みたい"})) {
                ending.perhaps = true;
                take(1);
            } else if (next->is("動詞") && next->detail == "接尾" && isOneOf(base, {"れる", "られる"})) {
                ending.passive = word.predicate = true;
                ending.orCan = base == "られる" &&
                               !isOneOf(platform::toUtf8(list[at - 1].base), {"する", "せる", "させる"});
                take(1);
            } else if (next->is("動詞") && next->detail == "接尾" && isOneOf(base, {"せる", "させる"})) {
                ending.causative = word.predicate = true;
                take(1);
            } else if (ending.negative && surface == "で" && peek(1) && peek(1)->detail == "句点") {
                ending.request = true; // 走らないで。
                take(1);
            } else if (next->is("助詞") && isOneOf(surface, {"て", "で"}) && next->detail == "接続助詞") {
                take(1);
                if (readFavour(ending))
                    continue;
                if (isSurface("から")) {
                    ending.joint = "てから";
                    take(1);
                    break;
                }
                if (isBase("ある") && word.part == Part::Verb) { // 予約してある
                    ending.passive = ending.perfect = true;
                    take(1);
                } else if (isBase("いる") || isBase("おる") || isBase("ある")) {
                    ending.progressive = true;
                    take(1);
                } else if (isBase("ほしい") || isBase("欲しい")) {
                    ending.request = true; // 来てほしいです
                    take(1);
                    while (peek() && peek()->is("助動詞"))
                        take(1);
                } else if (isBase("いただく") || isBase("頂く") || isBase("もらう")) {
                    take(1);
                    ending.request = isBase("たい");
                    ending.byOthers = ending.fromOthers = !ending.request && !ending.causative;
                    if (ending.causative && !ending.request) { // 連絡させていただきます
                        ending.causative = false;
                        ending.offers = true;
                    }
                    if (ending.request)
                        take(1);
                    if (isJoined()) {
                        ending.joint = "て";
                        break;
                    }
                } else if (surface == "で" && ending.negative) {
                    ending.joint = "ないで";
                    break;
                } else if (isBase("しまう") || isBase("おく") || isBase("いく") || isBase("くる") ||
                           isBase("みる")) {
                    take(1);
                } else if (isSurface("も")) {
                    ending.joint = "ても";
                    take(1);
                    break;
                } else {
                    ending.joint = "て";
                    break;
                }
            } else if (next->is("名詞") && surface == "こと" && isSurface("が", 1) && isBase("できる", 2)) {
                ending.potential = true; // ことができる
                take(3);
            } else if (ending.past && next->is("名詞") && surface == "こと" && isSurface("が", 1) &&
                       (isBase("ある", 2) || isBase("ない", 2))) {
                ending.negative = isBase("ない", 2);
                ending.perfect = ending.ever = true; // したことがある
                ending.past = false;
                take(3);
            } else if (!ending.past && word.part == Part::Verb && next->is("名詞") && surface == "こと" &&
                       isSurface("が", 1) && isBase("ある", 2)) {
                ending.may = true; // 変更されることがある
                take(3);
            } else if (word.part == Part::Verb && ending.past && surface == "ばかり") {
                ending.just = true;
                take(1);
                if (isSurface("の"))
                    take(1);
            } else if (word.part == Part::Verb && !ending.past && surface == "もの" && isSurface("と", 1) &&
                       isBase("する", 2)) {
                ending.shall = true; // 支払うものとする
                take(3);
            } else if (word.part == Part::Verb && at == start && surface == "次第") {
                ending.joint = "次第"; // 届き次第
                take(1);
                break;
            } else if (word.predicate && isOneOf(surface, {"の", "ん"}) && isSurface("か", 1)) {
                take(1); // 遅れたのか
            } else if (next->is("名詞") && isOneOf(surface, {"の", "ん"}) &&
                       word.predicate | (word.part != Part::Noun) &&
                       (isBase("です", 1) || isSurface("だ", 1))) {
                take(2); // したいのですが
            } else if (next->is("動詞") && isOneOf(base, {"すぎる", "過ぎる"})) {
                ending.excess = word.predicate = true;
                take(1);
            } else if (next->is("助詞") && isOneOf(surface, {"が", "けど", "けれど"}) && word.predicate &&
                       peek(1) && peek(1)->detail == "句点") {
                take(1); // a polite end
                break;
            } else if (next->is("動詞") && next->detail == "非自立" && base == "続ける") {
                take(1);
            } else if (next->is("助詞") && isOneOf(surface, {"たり", "だり"})) {
                take(1);
                if (!isBase("する")) {
                    ending.joint = "たり";
                    break;
                }
                take(1);
            } else if (next->is("名詞") && surface == "必要" && word.part == Part::Verb &&
                       (isSurface("が", 1) || isSurface("は", 1)) &&
                       (isBase("ある", 2) || isBase("ない", 2))) {
                ending.need = true;
                ending.negative = isBase("ない", 2);
                take(3);
            } else if (next->is("助詞") && surface == "かも") {
                ending.perhaps = true;
                take(1);
                while (isBase("しれる") || isBase("知れる") || isBase("ない") || isBase("ます") ||
                       isBase("ん"))
                    take(1);
            } else if (next->is("助詞") && surface == "か" && isSurface("も", 1)) {
                ending.perhaps = true; // かも しれ ない
                take(2);
                while (isBase("しれる") || isBase("知れる") || isBase("ない"))
                    take(1);
            } else if (next->is("助詞") && surface == "か" && (!peek(1) || peek(1)->detail == "句点") &&
                       ending.negative && !ending.past && word.part == Part::Verb &&
                       list[at - 1].surface == u"ん") {
                ending.question = ending.invites = true; // 食べませんか
                take(1);
            } else if (next->is("助詞") && surface == "か" && !peek(1)) {
                ending.question = true;
                take(1);
            } else if (next->is("助詞") && surface == "か" &&
                       (peek(1)->detail == "句点" || isSurface("？", 1))) {
                ending.question = true;
                take(1);
            } else if (next->is("助詞") && next->detail == "接続助詞" &&
                       word.predicate | (word.part != Part::Noun)) {
                ending.joint = surface;
                take(1);
                break;
            } else if (next->is("助詞") && isOneOf(surface, {"ので", "から", "ため"}) && word.predicate) {
                ending.joint = "ので";
                take(1);
                break;
            } else {
                break;
            }
            if (word.part == Part::Noun && !word.predicate)
                break;
        }
        endingLength = at - start;
        if (word.part == Part::Verb)
            word.predicate = true;
        if (at > start)
            word.place.length = list[at - 1].place.end() - word.place.start;
    }

    std::vector<Morpheme> list;
    const Lexicon& lexicon;
    const std::vector<FixedStretch>& fixed;
    std::vector<JapaneseWord> words;
    std::size_t at = 0, endingLength = 0;
};

} // namespace

std::vector<JapaneseWord> wordsOf(const Text& source, Range part, const JapaneseAnalyser& analyser,
                                  const Lexicon& lexicon, const std::vector<FixedStretch>& fixed)
{
    return Reader(analyser.analyse(source, part), lexicon, fixed).run();
}

} // namespace translation::je
