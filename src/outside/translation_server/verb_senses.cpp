/*
 * Reads two lists, nouns with their kinds and verb lines with conditions, into hash maps, and
 * picks for a verb the first sense whose conditions all hold for the nouns around it. The nouns
 * are read first, because that numbers the kinds which the verb lines then look up by name. A
 * lookup tries the spelling given and then its variants, and tests each condition by noun,
 * singular, last word and compound tail. The pointers and spans handed out point into the maps, so
 * they last no longer than the object.
 */
#include "outside/translation_server/verb_senses.h"

#include "outside/dictionary/american_spelling.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace translation {

namespace {

std::string withBlanks(std::string word)
{
    std::ranges::replace(word, '_', ' ');
    return word;
}

// Used on the lists as they are read and on each noun looked up, so that both spellings of an
// English word meet under one key. A first byte below 0x80 marks the noun as English; a Japanese
// one stays as it is.
std::string spelledAsListed(std::string_view noun)
{
    const bool isEnglish = !noun.empty() && static_cast<unsigned char>(noun.front()) < 0x80;
    return isEnglish ? dictionary::inAmericanSpelling(std::string(noun)) : std::string(noun);
}

// "colours" may be a word of its own in a dictionary: it is the same thing as "colour" here.
std::string oneOf(const std::string& things)
{
    const bool isEnglish = !things.empty() && static_cast<unsigned char>(things.front()) < 0x80;
    // Words under four letters and those in "ss" keep their s, so "bus" and "glass" stay whole.
    if (!isEnglish || things.size() < 4 || !things.ends_with('s') || things.ends_with("ss"))
        return things;
    return things.ends_with("ies") ? things.substr(0, things.size() - 3) + "y"
                                   : things.substr(0, things.size() - 1);
}

// The capital alone decides, so a noun in a condition has to be written small.
bool namesKind(std::string_view value)
{
    return !value.empty() && value.front() >= 'A' && value.front() <= 'Z';
}

constexpr std::size_t Character = 3; // bytes of a Japanese one

// Where the last word of a Japanese compound may begin: 高速バス is a バス, but キャンバス is none. 0:
// nowhere.
std::size_t japaneseTail(std::string_view noun)
{
    // Katakana is U+30A0 to U+30FF: all of the block behind E3 83, but only the last bytes from A0
    // on behind E3 82, where hiragana comes before it.
    const auto isKatakana = [&](std::size_t at) {
        return noun.substr(at, 2) == "\xE3\x82" ? noun[at + 2] >= '\xA0' : noun.substr(at, 2) == "\xE3\x83";
    };
    const bool isJapanese = !noun.empty() && static_cast<unsigned char>(noun[0]) >= 0xE3;
    // Leaves at least two characters. Inside a run of katakana it wants three, or a short word
    // would be found in a longer one: キャンバス gives ャンバス, then ンバス, then 0, so バス is never reached.
    // 高速バス gives 速バス and then バス, since the cut there follows a kanji. The steps of three bytes
    // take the noun to consist of three-byte characters.
    for (std::size_t at = Character; isJapanese && at + 2 * Character <= noun.size(); at += Character)
        if (!isKatakana(at) || !isKatakana(at - Character) || at + 3 * Character <= noun.size())
            return at;
    return 0;
}

// "contribute to:charity -o = 寄付する to:に" holds as well where "contribute to" is one word of the
// dictionary: what stands behind the preposition is its object then.
std::optional<std::pair<std::string, VerbSense>> joinedToPreposition(const VerbSense& sense)
{
    static const std::set<std::string_view> prepositions = {"about", "against", "at",   "for",     "from",
                                                            "in",    "into",    "of",   "on",      "over",
                                                            "to",    "through", "with", "towards", "under"};
    std::string preposition;
    bool lacksObject = false;
    for (const VerbSense::Condition& condition : sense.beside)
        if (condition.isAbsent && condition.role == "o")
            lacksObject = true;
        else if (!condition.isAbsent && prepositions.contains(condition.role)) {
            // With two prepositions it is open which of them belongs to the verb, so no joined
            // sense is made.
            if (!preposition.empty())
                return {};
            preposition = condition.role;
        }
    const auto particle = sense.particles.find(preposition);
    // Without "-o" the verb may have an object of its own, and without a particle for the
    // preposition there is nothing to hand on to the new object.
    if (!lacksObject || particle == sense.particles.end())
        return {};
    // The example becomes "o:charity" with o:に under the preposition "to". The changes are made to
    // a copy, so `particle`, which points into `sense`, still holds after the erasing below.
    VerbSense joined = sense;
    std::erase_if(joined.beside, [](const VerbSense::Condition& condition) {
        return condition.isAbsent && condition.role == "o";
    });
    for (VerbSense::Condition& condition : joined.beside)
        if (condition.role == preposition)
            condition.role = "o";
    joined.particles.erase(preposition);
    joined.particles["o"] = particle->second;
    return std::pair(preposition, joined);
}

// What can end a compound and still be itself: 結果 of 検査結果
bool isWord(std::string_view noun)
{
    // Lead bytes E4 to E9 cover U+4000 to U+9FFF. A single kanji doesn't count, nor do two kana,
    // as too many unrelated nouns end in them.
    const auto isKanji = [&](std::size_t at) { return noun[at] >= '\xE4' && noun[at] <= '\xE9'; };
    return (noun.size() == 2 * Character && isKanji(0) && isKanji(Character)) || japaneseTail(noun) != 0;
}

// 喉,のど_渇く,乾く stands for each noun with each verb.
std::vector<std::string> spellings(const std::string& field)
{
    // Starts with one empty string so that the first part has something to be joined to.
    // 喉,のど_渇く,乾く grows from {喉, のど} to {喉 渇く, のど 渇く, 喉 乾く, のど 乾く}; in the same way get_on becomes
    // "get on".
    std::vector<std::string> all{""};
    std::istringstream parts(field);
    for (std::string part; std::getline(parts, part, '_');) {
        std::vector<std::string> longer;
        std::istringstream words(part);
        for (std::string word; std::getline(words, word, ',');)
            for (const std::string& before : all)
                longer.push_back(before.empty() ? word : before + " " + word);
        all = std::move(longer);
    }
    return all;
}

} // namespace

VerbSenses::VerbSenses(std::string_view nouns, std::string_view lines)
{
    std::istringstream allNouns{std::string(nouns)};
    for (std::string line; std::getline(allNouns, line);) {
        const std::size_t tab = line.find('\t');
        std::istringstream named(line.substr(tab + 1));
        // A noun listed twice, or in both spellings, gathers the kinds of all its lines.
        NounKinds& known = kinds[spelledAsListed(line.substr(0, tab))];
        for (std::string name; named >> name;)
            known.set(names.try_emplace(name, names.size()).first->second);
    }
    std::istringstream all{std::string(lines)};
    for (std::string line; std::getline(all, line);)
        readSense(line);
}

// Takes one line apart at its blanks, which is why a value of several words is written with
// underscores. "take o:Vehicle,lift = 乗る:v5r o:に" gives one condition for "o" with a kind and a
// noun, the translation 乗る, the grammar v5r and the particle に for "o".
void VerbSenses::readSense(const std::string& line)
{
    std::istringstream fields(line);
    std::string verb, field;
    fields >> verb;
    VerbSense sense;
    while (fields >> field && field != "=") {
        VerbSense::Condition& condition = sense.beside.emplace_back();
        condition.isAbsent = field.front() == '-';
        if (condition.isAbsent)
            field.erase(0, 1);
        const std::size_t colon = field.find(':');
        condition.role = field.substr(0, colon);
        // A bare role such as "-o" names no nouns, and "o:*" below adds none either: both then ask
        // only whether the role is filled.
        if (colon == field.npos)
            continue;
        std::istringstream values(field.substr(colon + 1));
        for (std::string value; std::getline(values, value, ',');) {
            if (namesKind(value)) {
                if (const auto known = names.find(value); known != names.end())
                    condition.kinds.set(known->second);
            } else if (value != "*")
                condition.nouns.push_back(spelledAsListed(withBlanks(value)));
        }
    }
    fields >> field;
    const std::size_t colon = field.find(':');
    sense.translation = withBlanks(field.substr(0, colon));
    if (colon != field.npos)
        sense.grammar = field.substr(colon + 1);
    while (fields >> field)
        sense.particles[field.substr(0, field.find(':'))] = withBlanks(field.substr(field.find(':') + 1));
    for (const std::string& each : spellings(verb)) {
        std::vector<VerbSense>& known = senses[each];
        // Senses with conditions go in before the first one without, and those without go to the
        // end. So lines with conditions keep the order of the list, and the usual meaning can't
        // hide them wherever it stands in the list.
        const auto usual =
            std::ranges::find_if(known, [](const VerbSense& other) { return other.beside.empty(); });
        known.insert(sense.beside.empty() ? known.end() : usual, sense);
        // The plus sign keeps these apart from "contribute to" written with a blank: the key is
        // "contribute+to".
        if (const auto joined = joinedToPreposition(sense))
            senses[each + "+" + joined->first].push_back(joined->second);
    }
}

// Goes from the most exact match to the loosest, so that a plural with an entry of its own keeps
// its own kinds. "red cars" is tried whole, as "red car", then as "cars" and "car". Each further
// call gets a shorter noun, which ends the recursion; a noun without any match has no kinds.
NounKinds VerbSenses::kindsOf(std::string_view noun) const
{
    const std::string listed = spelledAsListed(noun);
    if (const auto found = kinds.find(listed); found != kinds.end())
        return found->second;
    if (const auto found = kinds.find(oneOf(listed)); found != kinds.end())
        return found->second;
    if (const std::size_t blank = noun.rfind(' '); blank != noun.npos)
        return kindsOf(noun.substr(blank + 1));
    const std::size_t tail = japaneseTail(noun);
    return tail == 0 ? NounKinds() : kindsOf(noun.substr(tail));
}

bool VerbSenses::isOf(std::string_view noun, std::string_view kind) const
{
    const auto known = names.find(std::string(kind));
    return known != names.end() && kindsOf(noun)[known->second];
}

std::vector<std::string> VerbSenses::kindNamesOf(std::string_view noun) const
{
    const NounKinds known = kindsOf(noun);
    std::vector<std::string> found;
    for (const auto& [name, number] : names)
        if (known[number])
            found.push_back(name);
    // The hash map has no order to rely on; sorting makes the result the same each time.
    std::ranges::sort(found);
    return found;
}

bool VerbSenses::fits(const VerbSense::Condition& condition, const std::optional<std::string>& noun) const
{
    // Here only the presence of a noun counts: "-o" holds without one, "o:*" with one. With no
    // noun at all, a condition that lists kinds or nouns fails, and its negated form holds.
    if (!noun || (condition.kinds.none() && condition.nouns.empty()))
        return noun.has_value() != condition.isAbsent;
    const std::string listed = spelledAsListed(*noun);
    // Without a blank, rfind gives npos and adding 1 wraps to 0, so the last word is the whole
    // noun. The view points into `listed`, which must stay unchanged while it is used.
    const std::string_view last = std::string_view(listed).substr(listed.rfind(' ') + 1);
    const std::string single = oneOf(listed), lastSingle = oneOf(std::string(last));
    const auto isMeant = [&](const std::string& known) {
        return known == listed || known == last || known == single || known == lastSingle ||
               (isWord(known) && std::string_view(listed).ends_with(known)); // 乾電池
    };
    const bool isNamed =
        (kindsOf(*noun) & condition.kinds).any() || std::ranges::any_of(condition.nouns, isMeant);
    // For a negated condition a match is what rules it out: "-o:temper" fails for "temper" and
    // holds for "bag".
    return isNamed != condition.isAbsent;
}

// メモをとる means what メモを取る does: other spellings that the lists can do without.
static std::vector<std::string> otherSpellings(const std::string& verb)
{
    // A pair is written once and serves both ways. One spelling may have several partners, as あう
    // has 会う and 合う, hence the multimap. Only one step is taken: 撮る leads to とる, but not on to 取る.
    static const std::unordered_multimap<std::string_view, std::string_view> spellings = {
        {"とる", "取る"},       {"わかる", "分かる"}, {"つく", "付く"},       {"つける", "付ける"},
        {"あう", "会う"},       {"あう", "合う"},     {"とめる", "止める"},   {"とまる", "止まる"},
        {"あける", "開ける"},   {"あく", "開く"},     {"しめる", "閉める"},   {"しまる", "閉まる"},
        {"なおす", "直す"},     {"なおる", "治る"},   {"ひく", "引く"},       {"ひく", "弾く"},
        {"きく", "聞く"},       {"きく", "効く"},     {"かう", "買う"},       {"かう", "飼う"},
        {"きる", "切る"},       {"のる", "乗る"},     {"おりる", "降りる"},   {"あげる", "上げる"},
        {"あがる", "上がる"},   {"さげる", "下げる"}, {"さがる", "下がる"},   {"のむ", "飲む"},
        {"よむ", "読む"},       {"みる", "見る"},     {"もつ", "持つ"},       {"だす", "出す"},
        {"でる", "出る"},       {"いれる", "入れる"}, {"はいる", "入る"},     {"すわる", "座る"},
        {"おとす", "落とす"},   {"おちる", "落ちる"}, {"ふく", "吹く"},       {"おこす", "起こす"},
        {"おきる", "起きる"},   {"やぶる", "破る"},   {"やぶれる", "破れる"}, {"こわす", "壊す"},
        {"すう", "吸う"},       {"くう", "食う"},     {"やむ", "止む"},       {"掛ける", "かける"},
        {"掛かる", "かかる"},   {"観る", "見る"},     {"聴く", "聞く"},       {"叩く", "たたく"},
        {"繋ぐ", "つなぐ"},     {"貰う", "もらう"},   {"出来る", "できる"},   {"無くなる", "なくなる"},
        {"無くす", "なくす"},   {"失くす", "なくす"}, {"点ける", "つける"},   {"着く", "つく"},
        {"着ける", "つける"},   {"履く", "はく"},     {"被る", "かぶる"},     {"揃う", "そろう"},
        {"昇る", "登る"},       {"描く", "かく"},     {"撮る", "とる"},       {"辞める", "やめる"},
        {"止む", "やむ"},       {"遣る", "やる"},     {"とれる", "取れる"},   {"はずす", "外す"},
        {"はずれる", "外れる"}, {"ぬく", "抜く"},     {"ぬける", "抜ける"},   {"わる", "割る"},
        {"われる", "割れる"},   {"おく", "置く"},     {"かえる", "変える"},   {"かえる", "替える"},
        {"かわる", "変わる"},   {"よぶ", "呼ぶ"},     {"かす", "貸す"},       {"かりる", "借りる"},
        {"とどく", "届く"},     {"つかう", "使う"},   {"まもる", "守る"},     {"ほる", "掘る"},
        {"よい", "いい"},       {"良い", "いい"}};
    // Only the verb behind the last blank is exchanged, the noun before it is kept: this one also
    // gives "時間 掛かる".
    const std::size_t blank = verb.rfind(' '); // "時間 かかる" of the phrases
    const std::size_t start = blank == verb.npos ? 0 : blank + 1;
    const std::string_view said = std::string_view(verb).substr(start);
    std::vector<std::string> others;
    const auto [first, last] = spellings.equal_range(said);
    for (auto other = first; other != last; ++other)
        others.push_back(verb.substr(0, start) + std::string(other->second));
    for (const auto& [spelling, listed] : spellings) // 日記を付ける, listed as つける
        if (listed == said)
            others.push_back(verb.substr(0, start) + std::string(spelling));
    return others;
}

// All senses of the given spelling come before those of another, the one without conditions
// included. So a usual meaning listed for とる keeps the special cases listed under 取る from being
// seen. `nounAt` may be asked for the same role many times and should answer alike.
const VerbSense* VerbSenses::find(const std::string& verb, const NounAt& nounAt) const
{
    const auto meets = [&](const VerbSense::Condition& condition) {
        return fits(condition, nounAt(condition.role));
    };
    if (const VerbSense* sense = findMeeting(verb, meets))
        return sense;
    for (const std::string& other : otherSpellings(verb))
        if (const VerbSense* sense = findMeeting(other, meets))
            return sense;
    return nullptr;
}

std::span<const VerbSense> VerbSenses::allOf(const std::string& word) const
{
    const auto known = senses.find(word);
    return known == senses.end() ? std::span<const VerbSense>() : std::span(known->second);
}

const VerbSense* VerbSenses::findMeeting(const std::string& word, const Meets& meets) const
{
    const auto known = senses.find(word);
    if (known == senses.end())
        return nullptr;
    // A sense without conditions meets every test, as all_of is true for an empty list; standing
    // last, it is the fallback.
    const auto sense = std::ranges::find_if(
        known->second, [&](const VerbSense& each) { return std::ranges::all_of(each.beside, meets); });
    return sense == known->second.end() ? nullptr : &*sense;
}

} // namespace translation
