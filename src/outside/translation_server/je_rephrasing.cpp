/*
 * Rewrites a Japanese sentence into plainer Japanese that is easier to translate, and returns its
 * morphemes with places in the sentence as it was given. The spelling of talk is mended first;
 * then lines of the form "said -> plain" are applied one at a time, with a new analysis after
 * each. PhraseIndex narrows the choice of phrases, Matcher finds one among the morphemes, and
 * Rewriter builds the new text as a Written, which remembers where its characters came from.
 * English words travel through the analysis as single signs, numbered in a table that is filled
 * while the phrases are read and looked up by withEnglish.
 */
#include "japanese_phrases.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/japanese_forms.h"
#include "outside/translation_server/je_dropped.h"
#include "outside/translation_server/je_kana.h"
#include "outside/translation_server/je_paraphrases.h"
#include "outside/translation_server/je_plain.h"
#include "outside/translation_server/je_word_formation.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>
#include <sstream>
#include <stdexcept>
#include <unordered_map>
#include <utility>

namespace translation::je {

namespace {

// The same bound holds for *. The matcher may try each of these ends in turn, so a larger number
// costs time on long sentences.
constexpr std::size_t MostPieces = 24; // that an @ holds
constexpr int MostRewritings = 12;     // of a sentence

// One part of what is said, on the left of the arrow. It is tested against whole morphemes, not
// against single characters.
struct Part
{
    // The order matters: partOf takes the named kinds before Start for words that can be kept, and
    // those from Start on for mere positions, which take up no morpheme.
    enum class Kind {
        Text,
        NotText,
        Inflected,
        Verb,
        Order,
        Adjective,
        Quality,
        Noun,
        Person,
        Number,
        Any,
        AnyWithCommas,
        Start,
        SentenceStart,
        End,
        SentenceEnd
    };
    Kind kind = Kind::Text;
    // At most one of the two is set, as partOf reads a single mark. So a kept part is present in
    // every match, and the numbers on the right side can count on it.
    bool isOptional = false, isKept = false;
    std::vector<Text> texts;
};

struct Plain
{
    int kept = 0; // its number; 0: a text of its own
    Text text;    // the form wanted of what is kept
    bool takesForm = false, namesSubject = false;
};

struct Phrase
{
    std::vector<Part> parts;
    std::vector<Plain> plain;
    std::vector<Text> needed; // no sentence without one of them has the phrase
    bool isOwnWord = false;   // what one says of oneself, and asks nobody
    bool isSentence = false;  // it is a whole sentence in English, which nothing can stand before
};

using Names = std::map<std::string, std::vector<Text>>;

// Reads one part between spaces: either a name from the table, or texts with / between them and
// perhaps one mark before them. ?も may be missing, =も is kept, ~する stands for its inflected forms,
// and !も must not follow.
Part partOf(std::string text, const Names& lists)
{
    static constexpr std::pair<std::string_view, Part::Kind> names[] = {
        {"V", Part::Kind::Verb},           {"V!", Part::Kind::Order},
        {"A", Part::Kind::Adjective},      {"N", Part::Kind::Noun},
        {"P", Part::Kind::Person},         {"Na", Part::Kind::Quality},
        {"#", Part::Kind::Number},         {"@", Part::Kind::Any},
        {"*", Part::Kind::AnyWithCommas},  {"^", Part::Kind::Start},
        {"^^", Part::Kind::SentenceStart}, {"$", Part::Kind::End},
        {"$$", Part::Kind::SentenceEnd}};
    // Named kinds have no texts and take no mark. V or @ is kept without a =, while ^ and $ are
    // not, and so they do not count in the numbering.
    for (const auto& [name, kind] : names)
        if (text == name)
            return {kind, false, kind < Part::Kind::Start, {}};
    Part part;
    part.isOptional = text.starts_with('?');
    part.isKept = text.starts_with('=');
    if (text.starts_with('~'))
        part.kind = Part::Kind::Inflected;
    else if (text.starts_with('!'))
        part.kind = Part::Kind::NotText;
    if (part.isOptional || part.isKept || part.kind != Part::Kind::Text)
        text.erase(0, 1);
    // A word that is the name of a list stands for all words of that list, so one part can mix
    // lists and texts. The list must have been read by then.
    std::istringstream all(text);
    for (std::string word; std::getline(all, word, '/');)
        if (const auto named = lists.find(word); named != lists.end())
            part.texts.insert(part.texts.end(), named->second.begin(), named->second.end());
        else
            part.texts.push_back(platform::fromUtf8(word));
    return part;
}

struct EnglishWords
{
    Text words;
    const char* wordClass;
};

// The place of an entry is its sign less FirstEnglish. Entries are added at the end and not
// removed, or the signs in phrases already read would point at other words.
std::vector<EnglishWords>& englishWords()
{
    static std::vector<EnglishWords> all;
    return all;
}

// "{n:a_bird's-eye_view}"
Text signOf(std::string_view braced)
{
    // Without one of these marks the words count as an adverb. The class is written in MeCab's
    // manner because it ends up in a morpheme.
    static constexpr std::pair<std::string_view, const char*> classes[] = {
        {"n:", "名詞"}, {"a:", "形容動詞"}, {"i:", "感動詞"}};
    std::string words(braced.substr(1, braced.size() - 2));
    const char* wordClass = "副詞";
    for (const auto& [mark, name] : classes)
        if (words.starts_with(mark)) {
            wordClass = name;
            words.erase(0, mark.size());
        }
    std::ranges::replace(words, '_', ' ');
    static std::map<std::pair<std::string, std::string>, char16_t> known; // each stands in many lines
    // The same words in the same class share one sign. In another class they get a sign of their
    // own, as withEnglish reads the class from the sign.
    const auto [found, isNew] =
        known.try_emplace({words, wordClass}, static_cast<char16_t>(FirstEnglish + englishWords().size()));
    if (isNew)
        englishWords().push_back({platform::fromUtf8(words), wordClass});
    // Beyond LastEnglish a sign would no longer be known as one, so reading the list stops here.
    if (englishWords().size() > LastEnglish - FirstEnglish + 1)
        throw std::length_error("Too many English words in the lists of set phrases");
    const Text sign(1, found->second);
    return words.ends_with(',') ? sign + u"、" : sign; // so that MeCab reads what follows by itself
}

// Reads one word of the right side. 2 repeats the second kept part, 2:て puts it into its て form, ~
// before a text lets it take over the form of what was said, and (私は) is a subject that is added
// where there is none.
Plain plainOf(std::string text)
{
    if (text.starts_with('('))
        return {.text = platform::fromUtf8(text.substr(1, text.size() - 2)), .namesSubject = true};
    if (text.starts_with('{'))
        return {0, signOf(text)};
    if (text.starts_with("~{"))
        return {0, signOf(text.substr(1)) + u"する", true};
    if (text.starts_with('~'))
        return {0, platform::fromUtf8(text.substr(1)), true};
    // Only one digit from 1 to 9, alone or with a colon behind it, names a kept part. 10 is
    // therefore a text of its own.
    if (text[0] < '1' || text[0] > '9' || (text.size() > 1 && text[1] != ':'))
        return {0, platform::fromUtf8(text)};
    return {text[0] - '0', text.size() > 2 ? platform::fromUtf8(text.substr(2)) : Text()};
}

// Reads both sides of a line and works out what lets the phrase be skipped quickly, and where it
// must not be used.
Phrase phraseOf(const std::string& said, const std::string& plain, const Names& names)
{
    Phrase phrase;
    std::istringstream parts(said), words(plain);
    // A question mark on the right side means that the phrase is itself a question, so it may then
    // match one.
    phrase.isOwnWord = (plain.starts_with("{i:") || plain.starts_with("私") || plain.starts_with("(私")) &&
                       plain.find('?') == plain.npos && plain.find("？") == plain.npos;
    for (std::string part; parts >> part;) {
        phrase.parts.push_back(partOf(part, names));
        const Part& last = phrase.parts.back();
        const auto shortest = [](const std::vector<Text>& texts) {
            return texts.empty() ? 0 : std::ranges::min(texts, {}, &Text::size).size();
        };
        // A text in た or て can also match だ or で, as surfaceFrom evens them out. Such a part
        // cannot serve as a sign, since the sentence may have it in other characters.
        const bool isSure = last.kind == Part::Kind::Text && !last.isOptional &&
                            std::ranges::none_of(last.texts, [](const Text& text) {
                                return text[0] == u'た' || text[0] == u'て';
                            });
        // The part whose shortest text is longest tells most. With 一緒/いっしょ (2) and しなければ (5), the
        // second is taken; of equals the first one stays.
        if (isSure && shortest(last.texts) > shortest(phrase.needed))
            phrase.needed = last.texts;
    }
    phrase.isSentence = plain.starts_with("{i:");
    for (std::string word; words >> word;)
        phrase.plain.push_back(plainOf(word));
    // Kept parts are numbered from 1 in the order in which they are said. The check here is what
    // lets Rewriter use the number as an index without another one.
    const auto kept = std::ranges::count(phrase.parts, true, &Part::isKept);
    for (const Plain& word : phrase.plain)
        if (word.kept > kept)
            throw std::logic_error("A set phrase uses a part that it does not keep: " + said);
    return phrase;
}

// The list says how its lines are written (dictionary/basic/phrases/japanese/phrases.txt).
const std::vector<Phrase>& phrases()
{
    // Read once, at the first use, and not changed afterwards. PhraseIndex and the record of
    // phrases already used hold pointers into this vector.
    static const std::vector<Phrase> all = [] {
        constexpr std::string_view arrow = " -> ";
        Names names;
        std::vector<std::string> lines;
        std::istringstream text{std::string(japanesePhrases)};
        for (std::string line; std::getline(text, line);) {
            // A # at the start of a line makes it a remark, so the number part cannot be the very
            // first character of a phrase's line.
            if (line.starts_with('#') || line.empty())
                continue;
            // Phrases wait until the whole text is read, so that a list of words may stand below
            // the phrases that use it.
            if (line.find(arrow) != line.npos) {
                lines.push_back(line);
                continue;
            }
            std::istringstream words(line);
            std::string name, word;
            words >> name >> word; // "Family ="
            std::vector<Text>& list = names[name];
            if (!list.empty())
                throw std::logic_error("Two lists of words are called " + name);
            // These words are taken as they are: the name of another list is not replaced by its
            // words here.
            while (words >> word)
                list.push_back(platform::fromUtf8(word));
        }
        std::vector<Phrase> read;
        for (const std::string& line : lines) {
            const std::size_t end = line.find(arrow);
            read.push_back(phraseOf(line.substr(0, end), line.substr(end + arrow.size()), names));
        }
        return read;
    }();
    return all;
}

// Finds the set phrases that a text may have, by how the texts begin without which they cannot be in it.
class PhraseIndex
{
public:
    PhraseIndex()
    {
        for (const Phrase& phrase : phrases()) {
            // A phrase is entered under each of its alternatives, since any one of them is enough
            // for it to be possible.
            for (const Text& text : phrase.needed)
                needed[beginningOf(text)].push_back({&text, &phrase});
            // Such phrases have no sure text, for example only kinds and optional parts, and must
            // be tried on each sentence.
            if (phrase.needed.empty())
                anywhere.push_back(&phrase);
        }
    }

    // In the order of the list, where the first one counts.
    std::vector<const Phrase*> possibleIn(std::u16string_view text) const
    {
        std::vector<const Phrase*> possible = anywhere;
        const auto addBeginningWith = [&](std::u16string_view beginning, std::u16string_view rest) {
            if (const auto found = needed.find(beginningOf(beginning)); found != needed.end())
                for (const auto& [sign, phrase] : found->second)
                    if (rest.starts_with(*sign))
                        possible.push_back(phrase);
        };
        // Each position is looked up twice, because a sign of one character has another key than a
        // longer one. The key covers two characters at most, so the full sign is compared
        // afterwards.
        for (std::size_t i = 0; i < text.size(); ++i) {
            addBeginningWith(text.substr(i, 1), text.substr(i));
            if (i + 1 < text.size())
                addBeginningWith(text.substr(i, 2), text.substr(i));
        }
        // The phrases lie in one vector, so the order of their addresses is the order of the list.
        // Sorting also brings together a phrase that was found at several positions, for unique to
        // drop.
        std::ranges::sort(possible);
        possible.erase(std::unique(possible.begin(), possible.end()), possible.end());
        return possible;
    }

private:
    // The first of two characters goes into the upper 16 bits, which keeps the keys of single
    // characters apart from those of pairs.
    static std::uint32_t beginningOf(std::u16string_view text) // its first two characters, or the only one
    {
        return text.size() > 1 ? std::uint32_t(text[0]) << 16 | text[1] : text.empty() ? 0 : text[0];
    }

    struct Sign
    {
        const Text* text;
        const Phrase* phrase;
    };
    std::unordered_map<std::uint32_t, std::vector<Sign>> needed;
    std::vector<const Phrase*> anywhere;
};

// Makes something that can be inflected from a morpheme, by translating MeCab's name of the
// inflection into the short names that Predicate takes. What no case below names is taken for a
// godan verb.
Predicate predicateOf(const Morpheme& word, bool hasObject = true)
{
    // withEnglish has put the English words into the base, which cannot be inflected in Japanese.
    // The sign with する behind it can.
    if (!word.surface.empty() && isEnglishSign(word.surface[0]) && word.is("動詞")) // ~{walk_home}
        return Predicate::of(word.surface.substr(0, 1) + u"する", "vs-i");
    // 行っ is written alike for 行く and 行う. Without an object it is taken for going.
    if (word.base == u"行う" && word.surface == u"行っ" && !hasObject)
        return Predicate::of(u"行く", "v5k");
    const std::string_view inflection = word.inflection;
    std::string_view grammar = "v5";
    if (inflection.starts_with("一段"))
        grammar = "v1";
    else if (inflection.starts_with("カ変"))
        grammar = "vk";
    else if (inflection.starts_with("サ変") || word.base == u"する") // alone, MeCab takes it for 擦る
        grammar = "vs-i";
    else if (inflection.starts_with("形容詞"))
        grammar = word.base == u"いい" ? "" : "adj-i"; // よかった
    else if (inflection == "五段・ラ行特殊")
        grammar = "v5aru";
    return Predicate::of(word.base, grammar, word.is("動詞"));
}

// Cuts characters from the end; a count beyond the length gives an empty text.
Text without(const Text& text, std::size_t count)
{
    return text.substr(0, text.size() - std::min(count, text.size()));
}

// The form that MeCab names, so that the same endings can follow; nothing for those that no list needs.
std::optional<Text> inMecabsForm(const Predicate& word, std::string_view form)
{
    if (form == "基本形")
        return word.plain();
    // The past without its last character: 恐れた gives 恐れ, and 読んだ gives 読ん. An adjective goes on to
    // the next case, whose stem form is 怖く.
    if (form == "連用テ接続" && word.isVerb()) // 怖くて, but 恐れて
        return without(word.past(), 1);
    if (form == "連用形" || form == "連用テ接続")
        return word.stemForm();
    if (form == "連用タ接続")
        return without(word.past(), 1);
    // 読まない without ない leaves 読ま, to which ない or れる can be joined again.
    if (form == "未然形" && word.isVerb())
        return without(word.negative().plain(), 2);
    if (form == "未然ウ接続")
        return without(word.volitional(), 1);
    // 読めば without ば leaves 読め, and 怖ければ leaves 怖けれ.
    if (form == "仮定形")
        return without(word.conditional(), 1);
    // Rewriter then gives up the phrase rather than write a form that does not fit what follows.
    return std::nullopt;
}

// Gives the form that a line asks for behind the colon, as in 2:て. The form is named by its ending
// in the list, not by MeCab's name, and an unknown one gives nothing.
std::optional<Text> inForm(const Predicate& word, std::u16string_view form)
{
    if (form == u"る")
        return word.plain();
    if (form == u"て")
        return word.te();
    if (form == u"た")
        return word.past();
    if (form == u"ない")
        return word.negative().plain();
    if (form == u"ます")
        return word.stemForm();
    if (form == u"ば")
        return word.conditional();
    if (form == u"う")
        return word.volitional();
    if (form == u"なく")
        return word.negative().stemForm();
    // 読まなかった without た, so that either た or たら can follow in the list.
    if (form == u"なかっ")
        return without(word.negative().past(), 1);
    if (form == u"なければ")
        return word.negative().conditional();
    if (form == u"れる" && word.isVerb())
        return word.potential().plain();
    return std::nullopt;
}

struct Span
{
    std::size_t first = 0, end = 0;
};

// Indices here count morphemes of the analysed list, and each end lies one behind the last piece.
struct Match
{
    Span all;
    std::vector<Span> kept;
    // 0 means that there was none, which is no loss, as a place behind a word is at least 1.
    std::size_t inflected = 0; // behind the word whose form is taken over
};

// True for れる or せる and for helpers such as いる and しまう, which belong to the verb before them.
bool isVerbBehindVerb(const List& list, std::size_t i)
{
    return i < list.size() && list[i].is("動詞") && (list[i].detail == "接尾" || list[i].detail == "非自立");
}

bool isTe(const Morpheme& word)
{
    return word.is("助詞") && (word.surface == u"て" || word.surface == u"で") && word.detail == "接続助詞";
}

// 落とす in 読み落とす: no verb of its own
bool isCompound(const List& list, std::size_t i)
{
    // Both verbs must be independent and the first in the form that joins, with nothing between
    // them. する is left out.
    return i > 0 && i < list.size() && list[i].is("動詞") && list[i].detail == "自立" &&
           list[i].base != u"する" && list[i - 1].is("動詞") && list[i - 1].detail == "自立" &&
           list[i - 1].form == "連用形";
}

// Where the verb can end that begins there, the longest first.
std::vector<std::size_t> verbEnds(const List& list, std::size_t first)
{
    // For 読み/落とし/て/しまう the ends are 1, 2 and 4 pieces on, given back as 4, 2, 1. The longest comes
    // first because the matcher takes the first that lets the rest of the phrase fit.
    std::vector<std::size_t> ends;
    std::size_t i = first;
    // 勉強する begins at its noun, so the noun is passed over and the first end lies behind する.
    if (i + 1 < list.size() && list[i].detail == "サ変接続" && list[i + 1].base == u"する")
        ++i;
    // A verb must begin here: neither an ending such as れる nor the second half of a compound is
    // one. The empty result tells the matcher that nothing fits.
    if (i >= list.size() || !list[i].is("動詞") || list[i].detail == "接尾" || isCompound(list, i))
        return ends;
    ends.push_back(++i);
    while (isCompound(list, i))
        ends.push_back(++i);
    while (true) {
        if (isVerbBehindVerb(list, i))
            ends.push_back(++i);
        else if (i < list.size() && isTe(list[i]) && isVerbBehindVerb(list, i + 1))
            ends.push_back(i += 2);
        else
            break;
    }
    std::ranges::reverse(ends);
    return ends;
}

bool isNominal(const Morpheme& word)
{
    return word.is("名詞") || word.is("接頭詞");
}

std::vector<std::size_t> nounEnds(const List& list, std::size_t first)
{
    // For 友達/の/家 the ends are 1 and 3, given back as 3, 1. The の itself is no end, as only nominal
    // pieces are entered.
    std::vector<std::size_t> ends;
    const bool isRest = first > 0 && (list[first - 1].is("接頭詞") || // no noun begins in its middle
                                      (isNominal(list[first - 1]) && list[first].detail == "接尾"));
    for (std::size_t i = first; !isRest && i < list.size(); ++i)
        if (isNominal(list[i]))
            ends.push_back(i + 1);
        else if (i == first || list[i].surface != u"の" || list[i].detail != "連体化")
            break;
    // A prefix alone is not yet a noun, though it may lead to one: お of お湯 is dropped here, while
    // the end behind 湯 stays.
    std::erase_if(ends, [&](std::size_t end) { return list[end - 1].is("接頭詞"); });
    std::ranges::reverse(ends);
    return ends;
}

// The text of the pieces, with た for だ at its start.
Text surfaceFrom(const List& list, std::size_t first, std::size_t end)
{
    // At least one piece is needed, since the first one decides what is evened out.
    Text text;
    for (std::size_t i = first; i < end; ++i)
        text += list[i].surface;
    // Only the auxiliary of the past and the connective particle are changed, so that た in the
    // list also finds 読んだ, and て finds 読んで. The だ of 学生だ stays as it is.
    if (list[first].inflection == "特殊・タ" && text[0] == u'だ')
        text[0] = u'た';
    else if (list[first].is("助詞") && list[first].detail == "接続助詞" && text[0] == u'で')
        text[0] = u'て';
    return text;
}

// Signs that stand side by side are one word to MeCab.
List withSignsApart(const List& list)
{
    List apart;
    for (const Morpheme& word : list) {
        if (word.surface.size() < 2 || !std::ranges::all_of(word.surface, isEnglishSign)) {
            apart.push_back(word);
            continue;
        }
        // Each sign gets a morpheme and a place of one character, since the class is looked up
        // sign by sign and the places must still fit the text.
        for (std::size_t i = 0; i < word.surface.size(); ++i) {
            Morpheme sign = word;
            sign.surface = sign.base = word.surface.substr(i, 1);
            sign.place = {word.place.start + static_cast<int>(i), 1};
            apart.push_back(std::move(sign));
        }
    }
    return apart;
}

// MeCab takes すると behind a sign for "then": 気になると言う
void partCondition(List& list, std::size_t i)
{
    // Both halves start as copies, so what is not set below stays as it was in すると. The places are
    // split as 2 characters and 1.
    Morpheme verb = list[i], joint = list[i];
    verb.surface = verb.base = u"する";
    verb.wordClass = "動詞";
    verb.detail = "自立";
    verb.inflection = "サ変・スル";
    verb.form = "基本形";
    verb.place.length = 2;
    joint.surface = joint.base = u"と";
    joint.wordClass = "助詞";
    // Asked before the list grows, while i + 1 is still the word behind すると. After a verb of
    // saying, と marks what is said; otherwise it joins clauses, which clauseAt takes for the end
    // of one.
    const bool isSaid = hasBase(
        list, i + 1, {u"言う", u"いう", u"思う", u"おっしゃる", u"話す", u"答える", u"感じる", u"考える"});
    joint.detail = isSaid ? "格助詞" : "接続助詞";
    joint.place = {verb.place.end(), 1};
    list[i] = std::move(verb);
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(joint));
}

// MeCab takes な and the お of the next noun for "furthermore".
void partPoliteNoun(List& list, std::size_t i)
{
    // The one piece becomes な, which links a quality to a noun, and the prefix お, each with one
    // character of the old place.
    const int start = list[i].place.start;
    list[i] = morphemeOf({u"な", u"だ", "助動詞", "", "体言接続"}, {start, 1});
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                morphemeOf({u"お", u"お", "接頭詞", "名詞接続", ""}, {start + 1, 1}));
}

// Gives the signs of English words the class that they have, and makes a verb of one with する.
List withEnglish(List list)
{
    // Must come first, as the loop looks for surfaces of exactly one sign.
    list = withSignsApart(list);
    for (std::size_t i = 0; i < list.size(); ++i) {
        const char16_t sign = list[i].surface.size() == 1 ? list[i].surface[0] : u'\0';
        if (!isEnglishSign(sign))
            continue;
        // The two repairs go before the test for する, because the first of them is what brings する
        // to light behind the sign.
        if (i + 1 < list.size() && list[i + 1].surface == u"すると" && list[i + 1].is("接続詞"))
            partCondition(list, i + 1);
        if (i + 1 < list.size() && list[i + 1].surface == u"なお") // ぬるめなお湯 has no "furthermore"
            partPoliteNoun(list, i + 1);
        // The index holds because the sign came from a phrase: sentences that already have such
        // signs are turned away before any rewriting.
        const EnglishWords& words = englishWords()[static_cast<std::size_t>(sign - FirstEnglish)];
        if (i + 1 < list.size() && list[i + 1].base == u"する") {
            // The sign melts into する: the verb keeps its form, and its surface and place now reach
            // from the sign to the end of する. After the erasing, i points at this verb.
            list[i + 1].place = {list[i].place.start, list[i + 1].place.end() - list[i].place.start};
            list[i + 1].surface = list[i].surface + list[i + 1].surface;
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        } else {
            // MeCab has qualities as nouns with this detail, and the A-like part Na looks for
            // exactly that.
            const bool isQuality = words.wordClass == std::string_view("形容動詞");
            list[i].wordClass = isQuality ? "名詞" : words.wordClass;
            list[i].detail = isQuality ? "形容動詞語幹" : "一般";
        }
        // Set in both cases, for the noun or adverb as for the verb. The surface keeps the sign,
        // which predicateOf needs later.
        list[i].base = words.words;
        if (i + 1 < list.size() && list[i + 1].surface == u"君")
            list[i + 1].detail = "代名詞"; // no 中村君
    }
    return list;
}

// The form of the piece, as one that has the same form for た as for ます needs it before た.
std::string formOf(const List& list, std::size_t i)
{
    // 食べ has one form in 食べた and 食べます, but a word put in its place may not: 読む needs 読ん before た
    // and 読み before ます. So what follows decides.
    const bool isPast = i + 1 < list.size() && (list[i + 1].inflection == "特殊・タ" || isTe(list[i + 1]));
    return isPast && list[i].form == "連用形" ? "連用タ接続" : list[i].form;
}

// Where the clause begins that the word belongs to.
std::size_t clauseAt(const List& list, std::size_t word)
{
    // Walks back until a symbol, a connective particle, たら or なら stands before the word; without
    // one the clause begins at 0.
    while (word > 0) {
        const Morpheme& last = list[word - 1];
        // The て of 食べている joins a verb to its helper and does not end a clause.
        const bool isJoint = last.is("助詞") && last.detail == "接続助詞" && !isVerbBehindVerb(list, word);
        if (last.is("記号") || isJoint || isSame(last.surface, "たら") || isSame(last.surface, "なら"))
            break;
        --word;
    }
    return word;
}

// 父は, 誰が, but not 今日は; a topic can stand before the clause.
bool hasSubject(const List& list, std::size_t clause, std::size_t end)
{
    // Starts at 1, as a particle counts only with a noun before it. は and も are looked for from
    // the start of the sentence, が only within the clause.
    for (std::size_t i = 1; i < end; ++i) {
        const bool isTopic = isSame(list[i].surface, "は") || isSame(list[i].surface, "も");
        const bool isSubject = i > clause && isSame(list[i].surface, "が") && list[i].detail == "格助詞";
        if ((isTopic || isSubject) && list[i - 1].is("名詞") && list[i - 1].detail != "副詞可能")
            return true;
    }
    return false;
}

// この ケーキ 、 おいし そう, もっと 早く 言っ て くれれ ば: what stands before belongs to the clause
bool beginsSentence(const List& list, std::size_t i)
{
    if (i == 0)
        return true;
    const Morpheme& last = list[i - 1];
    if (last.surface == u"、" || last.surface == u"は") {
        // With a comma before it, the phrase still belongs to この ケーキ if the clause there opens
        // with この, その or あの. Behind は it is let through.
        const std::size_t start = clauseAt(list, i - 1);
        return !hasSurface(list, start, {u"この", u"その", u"あの"}) || last.surface == u"は";
    }
    // An adverb, or an adjective in く, modifies what comes next, so the phrase would lose it if it
    // became an English sentence of its own.
    return !last.is("副詞") && last.form != "連用テ接続" && !(last.is("形容詞") && last.form == "連用形");
}

// Tries one phrase on one list by going forward and back again. It refers to both and copies
// neither, so they must outlive it.
class Matcher
{
public:
    Matcher(const List& list, const Phrase& phrase) : list(list), phrase(phrase) {}

    std::optional<Match> at(std::size_t first)
    {
        const bool isInNumber = // 三十分前 is no 十分前
            first > 0 && list[first].detail == "数" && list[first - 1].detail == "数";
        if (isInNumber)
            return std::nullopt;
        // Cleared for each start, so that one matcher can be asked at several places.
        match = {};
        match.all.first = first;
        return goesOn(0, first) ? std::optional(match) : std::nullopt;
    }

private:
    // Tells whether the parts from this one on fit the pieces from i on, and fills the match on
    // the way. What a failed attempt wrote must be taken back before the next.
    bool goesOn(std::size_t part, std::size_t i)
    {
        if (part == phrase.parts.size()) {
            match.all.end = i;
            // A phrase of mere positions and missing optional parts could fit without any words;
            // that is no match.
            return i > match.all.first;
        }
        const Part& wanted = phrase.parts[part];
        switch (wanted.kind) {
        case Part::Kind::SentenceStart:
            return (i == 0 || (list[i - 1].is("記号") && list[i - 1].surface != u"、")) &&
                   goesOn(part + 1, i);
        case Part::Kind::Start:
            return (i == 0 || list[i - 1].is("記号")) && goesOn(part + 1, i);
        case Part::Kind::End:
        case Part::Kind::SentenceEnd: {
            const bool isForbidden = i > 0 && i < list.size() && list[i].surface == u"な" && // 持ってくるな
                                     list[i - 1].is("動詞") && list[i - 1].form == "基本形";
            if (isForbidden)
                return false;
            // The particles are only looked past. The match goes on at i and not at end, so they
            // remain in the sentence behind the new words.
            std::size_t end = i;
            while (end < list.size() && list[end].detail == "終助詞") // …よ, …よね
                ++end;
            const bool isComma = end < list.size() && list[end].surface == u"、";
            const bool asks = end < list.size() && hasSurface(list, end, {u"？", u"?"});
            if (asks && phrase.isOwnWord) // まだ決めてない, but まだ決めてないの？
                return false;
            const bool isQuote = hasSurface(list, end, {u"「", u"『"}); // 母に「おはよう」と言った
            return (end == list.size() || (list[end].is("記号") && !isQuote)) &&
                   !(isComma && wanted.kind == Part::Kind::SentenceEnd) && goesOn(part + 1, i);
        }
        case Part::Kind::NotText:
            // Takes up no piece: the next part is tested at the same place. At the end of the list
            // there is nothing that could be forbidden.
            return (i >= list.size() || endsOf(wanted, i).empty()) && goesOn(part + 1, i);
        default:
            break;
        }
        // Only optional parts, and the positions handled above, can still fit behind the last
        // piece.
        if (i >= list.size())
            return wanted.isOptional && goesOn(part + 1, i);
        if (wanted.kind == Part::Kind::Inflected) {
            // The base is compared, so ~する finds し as well as すれ. A piece without a form is
            // refused, as there would be nothing to take over.
            if (std::ranges::find(wanted.texts, list[i].base) == wanted.texts.end() || list[i].form.empty())
                return false;
            // With several such parts the last one counts. The earlier value comes back when the
            // rest does not fit.
            const std::size_t outer = std::exchange(match.inflected, i + 1);
            if (goesOn(part + 1, i + 1))
                return true;
            match.inflected = outer;
            return false;
        }
        // The first end that lets the rest fit wins, so the order in which endsOf gives them
        // decides between longer and shorter readings.
        for (const std::size_t end : endsOf(wanted, i)) {
            if (wanted.isKept)
                match.kept.push_back({i, end});
            if (goesOn(part + 1, end))
                return true;
            if (wanted.isKept)
                match.kept.pop_back();
        }
        // An optional part is left out only after it has been tried with each of its ends.
        return wanted.isOptional && goesOn(part + 1, i);
    }

    // Gives the places where this part may end if it begins here, in the order of preference; none
    // means that it does not fit. The callers see to it that a piece stands at first.
    std::vector<std::size_t> endsOf(const Part& wanted, std::size_t first) const
    {
        std::vector<std::size_t> ends;
        switch (wanted.kind) {
        case Part::Kind::Verb:
            return verbEnds(list, first);
        case Part::Kind::Order:
            ends = verbEnds(list, first);
            // The last piece of the verb decides, so each possible end is judged by itself.
            std::erase_if(ends, [&](std::size_t end) { return !list[end - 1].form.starts_with("命令"); });
            return ends;
        case Part::Kind::Adjective:
            if (list[first].is("形容詞"))
                ends.push_back(first + 1);
            return ends;
        case Part::Kind::Quality:
            if (list[first].detail == "形容動詞語幹")
                ends.push_back(first + 1);
            return ends;
        case Part::Kind::Noun:
            return nounEnds(list, first);
        case Part::Kind::Person:
            ends = nounEnds(list, first);
            std::erase_if(ends, [&](std::size_t end) {
                return !isPerson(list, end - 1) &&
                       !hasSurface(list, end - 1,
                                   {u"私", u"僕", u"俺", u"君", u"あなた", u"男性", u"女性", u"若者", u"老人",
                                    u"住民", u"村人", u"王様", u"王", u"客", u"者", u"員"});
            });
            return ends;
        // Only the longest number is given, so that a phrase cannot match half of one. A separator
        // counts only between digits: 1/,/000 ends 3 pieces on.
        case Part::Kind::Number: {
            std::size_t end = first;
            while (end < list.size() && list[end].surface != u"何" && // 週に何回
                   (list[end].detail == "数" ||                       // 1.5, 1,000
                    (end > first && hasSurface(list, end, {u".", u"．", u",", u"，"}) &&
                     end + 1 < list.size() && list[end + 1].detail == "数")))
                ++end;
            return end > first ? std::vector{end} : ends;
        }
        case Part::Kind::Any:
        case Part::Kind::AnyWithCommas:
            // Here the shortest comes first, unlike with nouns and verbs, so @ holds no more than
            // the next part forces it to. It holds at least one piece and stops before a symbol.
            for (std::size_t i = first; i < std::min(first + MostPieces, list.size()); ++i) {
                if (list[i].is("記号") &&
                    !(wanted.kind == Part::Kind::AnyWithCommas && list[i].surface == u"、"))
                    break;
                ends.push_back(i + 1);
            }
            return ends;
        default:
            break;
        }
        for (const Text& text : wanted.texts) {
            std::size_t end = first;
            Text written;
            // Pieces are joined until they are as long as the text, so a text must end where a
            // piece ends. For ている, て and いる are taken together.
            while (end < list.size() && written.size() < text.size())
                written += list[end++].surface;
            if (written == text || (written.size() == text.size() && surfaceFrom(list, first, end) == text))
                ends.push_back(end);
        }
        return ends;
    }

    const List& list;
    const Phrase& phrase;
    Match match;
};

// A sentence that is being written anew: where each of its characters is from.
struct Written
{
    // Both members have the same length: from has one entry for each character, with its range in
    // the sentence that was first given.
    Text text;
    std::vector<Range> from;

    // New words have no characters of their own there, so each of theirs points at the whole
    // stretch that they stand for.
    void add(const Text& more, Range place)
    {
        text += more;
        from.insert(from.end(), more.size(), place);
    }
    void add(const Written& other, Range part)
    {
        text += sub(other.text, part);
        from.insert(from.end(), other.from.begin() + part.start, other.from.begin() + part.end());
    }
    // The smallest range that holds the origins of all these characters. After words have changed
    // places, it can also cover some that lie between them.
    Range placeOf(Range part) const
    {
        // Read even when the part is empty, so its start must lie before the end of the text. An
        // empty part gives an empty range.
        int start = from[static_cast<std::size_t>(part.start)].start, end = start;
        for (int i = part.start; i < part.end(); ++i) {
            start = std::min(start, from[static_cast<std::size_t>(i)].start);
            end = std::max(end, from[static_cast<std::size_t>(i)].end());
        }
        return {start, end - start};
    }
};

// The place in the text that was analysed, not in the first sentence; Written::placeOf leads on to
// that one. The span must have a piece.
Range placeOf(const List& list, Span span)
{
    return {list[span.first].place.start, list[span.end - 1].place.end() - list[span.first].place.start};
}

// Builds the new sentence in three steps: it asks whether each stretch may be touched, writes the
// plain words between what stood before and behind, and then fits the joint at the end.
class Rewriter
{
public:
    Rewriter(const JapaneseAnalyser& analyser, const Rephrasing& allowed)
        : analyser(analyser), allowed(allowed)
    {}

    // Nothing when the phrase cannot be said so here.
    std::optional<Written> rewritten(const Written& before, const List& list, const Phrase& phrase,
                                     const Match& match) const
    {
        std::vector<bool> isKept(match.all.end - match.all.first);
        for (const Span& kept : match.kept) {
            // What is kept has to pass isWhole and what is replaced has to pass mayChange, both
            // asked with ranges of the first sentence.
            if (!allowed.isWhole(before.placeOf(placeOf(list, kept))))
                return std::nullopt;
            std::fill(isKept.begin() + static_cast<std::ptrdiff_t>(kept.first - match.all.first),
                      isKept.begin() + static_cast<std::ptrdiff_t>(kept.end - match.all.first), true);
        }
        const Range place = placeOf(list, match.all);
        // Begins empty behind the phrase, which remains when all its pieces are kept. New words
        // then point at no words of the user.
        Range from{before.placeOf(place).end(), 0}; // the longest stretch that is said in another way
        for (std::size_t i = match.all.first; i < match.all.end; ++i) {
            std::size_t end = i;
            while (end < match.all.end && !isKept[end - match.all.first])
                ++end;
            if (end == i)
                continue;
            const Range changed = before.placeOf(placeOf(list, {i, end}));
            if (!allowed.mayChange(changed))
                return std::nullopt;
            // The new words can have only one origin, though the phrase may be replaced in several
            // stretches. Of equally long ones the first stays.
            if (changed.length > from.length)
                from = changed;
            // The piece at end is kept, or the phrase is over, so the loop's own step may pass it.
            i = end;
        }
        Written after;
        const std::size_t clause = clauseAt(list, match.all.first);
        const int start = list[clause].place.start;
        after.add(before, {0, start});
        const auto subject = std::ranges::find_if(phrase.plain, &Plain::namesSubject);
        // The subject goes to the start of the clause and not before the phrase, so that 私は stands
        // ahead of what else the clause has. Its range is empty, as nobody said it.
        if (subject != phrase.plain.end() && !hasSubject(list, clause, match.all.end))
            after.add(subject->text, {before.from[static_cast<std::size_t>(start)].start, 0});
        after.add(before, {start, place.start - start});
        std::optional<Text> last; // what inflects at the end, with its た
        std::size_t rest = match.all.end;
        for (const Plain& plain : phrase.plain) {
            // Forgotten at each word, because た or て can directly follow only the last one.
            last.reset();
            if (plain.namesSubject)
                continue;
            if (plain.takesForm) {
                // The form comes from the word marked with ~, or else from the last piece of the
                // match.
                const std::size_t next = match.inflected ? match.inflected : match.all.end;
                const std::string form = formOf(list, next - 1);
                // Analysed by itself to find the piece that inflects, which is the last one. What
                // stands before it in the plain text is written unchanged.
                const List word = analyser.analyse(plain.text, {0, static_cast<int>(plain.text.size())});
                const Predicate predicate = predicateOf(word.back());
                std::optional<Text> inflected = inMecabsForm(predicate, form);
                // An adjective cannot stand before ます. For 疲れ/まし/た, 眠い becomes 眠かったです, and rest
                // moves 2 pieces on so that ました is not written again.
                if (!predicate.isVerb() && next == match.all.end && next < list.size() &&
                    list[next].base == u"ます") { // 疲れました, but 眠かったです
                    const bool isPast = next + 1 < list.size() && list[next + 1].base == u"た";
                    inflected = (isPast ? predicate.past() : predicate.plain()) + u"です";
                    rest = next + 1 + isPast;
                }
                // The other way round, a verb cannot stand before です: 怖い/です becomes 怖がり with ます,
                // and です is passed over.
                if (predicate.isVerb() && next == match.all.end && next < list.size() &&
                    list[next].base == u"です" && form == "基本形") { // 怖いです, but 怖がります
                    inflected = predicate.stemForm() + u"ます";
                    rest = next + 1;
                }
                if (!inflected)
                    return std::nullopt;
                // The negative しない left し, but する has さ before れる and せる.
                if (form == "未然形" && hasBase(list, next, {u"れる", u"せる"}) &&
                    inflected->ends_with(u'し'))
                    inflected->back() = u'さ'; // 許された
                after.add(without(plain.text, word.back().surface.size()) + *inflected, from);
                if (form == "連用タ接続")
                    last = predicate.past();
            } else if (!plain.kept)
                after.add(plain.text, from);
            else if (const Span kept = match.kept[static_cast<std::size_t>(plain.kept - 1)];
                     plain.text.empty())
                after.add(before, placeOf(list, kept));
            else {
                // The stem is wanted of the verb itself, not of its helper. For 置い/て/ください the last
                // 2 pieces are left out and 置き is written; there must be more than 2, so that a
                // verb remains.
                const bool isStem = plain.text == u"ます" && kept.end - kept.first > 2 &&
                                    isTe(list[kept.end - 2]) &&
                                    hasBase(list, kept.end - 1, {u"いる", u"くださる", u"下さる"});
                const std::size_t end = kept.end - (isStem ? 2 : 0); // 手前に置き、奥に置いてください
                const Morpheme& word = list[end - 1];
                // Only を directly before the verb counts. At the start of the list nothing can be
                // seen, and the verb is left as MeCab read it.
                const bool hasObject = end < 2 || isSame(list[end - 2].surface, "を");
                const std::optional<Text> form = inForm(predicateOf(word, hasObject), plain.text);
                // Without a form of its own the piece does not inflect, and no form can be made
                // from it.
                if (!form || word.form.empty())
                    return std::nullopt;
                // Only the last piece changes; those before it are copied with their origins, as
                // 持っ and て are in 持ってくる.
                if (end - kept.first > 1)
                    after.add(before, placeOf(list, {kept.first, end - 1}));
                after.add(*form, before.placeOf(word.place));
            }
        }
        // Where the old text goes on in the new one. It is noted before the rest is added, as the
        // character there may have to change.
        const std::size_t next = after.text.size();
        const int end = rest == match.all.end ? place.end() : list[rest - 1].place.end();
        after.add(before, {end, static_cast<int>(before.text.size()) - end});
        // If 食べ of 食べた gives way to 読ん, the た left behind it must become だ, and て must become で.
        // The length stays the same, so the origins still fit.
        if (last && next < after.text.size()) { // 起きた, but 読んだ
            char16_t& ending = after.text[next];
            const bool isVoiced = last->back() == u'だ';
            if (ending == u'た' || ending == u'だ')
                ending = isVoiced ? u'だ' : u'た';
            else if (ending == u'て' || ending == u'で')
                ending = isVoiced ? u'で' : u'て';
        }
        return after;
    }

private:
    const JapaneseAnalyser& analyser;
    const Rephrasing& allowed;
};

// 三びき, 二さつ: the characters of what counts things, behind a number
std::optional<Mending> mendingOfCounter(const Text& text, std::size_t i)
{
    // わ is listed with its particle because alone it is also a common ending; the particle is
    // written back with the character.
    static constexpr std::u16string_view counters[][2] = {
        {u"ひき", u"匹"}, {u"びき", u"匹"}, {u"ぴき", u"匹"},   {u"さつ", u"冊"},  {u"まい", u"枚"},
        {u"ほん", u"本"}, {u"ぼん", u"本"}, {u"ぽん", u"本"},   {u"はい", u"杯"},  {u"ばい", u"杯"},
        {u"ぱい", u"杯"}, {u"にん", u"人"}, {u"わの", u"羽の"}, {u"わが", u"羽が"}};
    constexpr std::u16string_view numbers = u"一二三四五六七八九十百何数";
    // The character before i is read here, so i must be at least 1.
    const bool isNumber = numbers.find(text[i - 1]) != numbers.npos ||
                          (text[i - 1] >= u'0' && text[i - 1] <= u'9') ||
                          (text[i - 1] >= u'０' && text[i - 1] <= u'９');
    if (!isNumber)
        return std::nullopt;
    for (const auto& [kana, characters] : counters)
        if (text.compare(i, kana.size(), kana) == 0)
            return Mending{{static_cast<int>(i), static_cast<int>(kana.size())}, Text(characters)};
    return std::nullopt;
}

// つくえのうえに, 部屋のなかで: where, in the characters that tell it from other words
std::optional<Mending> mendingOfPlace(const Text& text, std::size_t i)
{
    static constexpr std::u16string_view places[][2] = {{u"うえ", u"上"}, {u"なか", u"中"}, {u"した", u"下"},
                                                        {u"まえ", u"前"}, {u"よこ", u"横"}, {u"おく", u"奥"}};
    constexpr std::u16string_view verbEnds = u"るくうむぶぐすつぬ", before = u"まえに"; // ねるまえに
    // Behind the ending of a verb まえに means "before". Only its first 2 characters are replaced,
    // and に stays.
    if (verbEnds.find(text[i - 1]) != verbEnds.npos && text.compare(i, before.size(), before) == 0)
        return Mending{{static_cast<int>(i), 2}, u"前"};
    constexpr std::u16string_view roles = u"にでへをの";
    // Needs の before it and a particle behind it, as した or なか is often something else. In つくえのうえに,
    // うえ at 4 has の at 3 and に at 6, and becomes 上.
    for (const auto& [kana, characters] : places)
        if (text[i - 1] == u'の' && text.compare(i, kana.size(), kana) == 0 &&
            i + kana.size() < text.size() && roles.find(text[i + kana.size()]) != roles.npos)
            return Mending{{static_cast<int>(i), static_cast<int>(kana.size())}, Text(characters)};
    return std::nullopt;
}

// What talk writes as it sounds, in the spelling that MeCab's dictionary has: すげー, どーせ
std::vector<Mending> mendingsOfSpelling(const Text& text)
{
    static constexpr std::u16string_view said[][2] = {{u"すげ", u"すごい"},     {u"やべ", u"やばい"},
                                                      {u"ひで", u"ひどい"},     {u"うめ", u"うまい"},
                                                      {u"うるせ", u"うるさい"}, {u"じゃね", u"じゃない"}};
    constexpr std::u16string_view longO = u"こそとろどょ";
    constexpr std::u16string_view whether = u"かどうか", kindly = u"くださり"; // in which MeCab sees a pipe
    std::vector<Mending> mendings;
    // Starts at 1, as the tests look at the character before. The mendings come roughly in the
    // order of the text; withMendings passes over one that overlaps what is already done.
    for (std::size_t i = 1; i < text.size(); ++i) {
        const bool isHonored = // 参加するかどうかお決めください: no 顔
            i >= whether.size() && text[i] == u'お' && std::u16string_view(text.data(), i).ends_with(whether);
        if (isHonored)
            mendings.push_back({{static_cast<int>(i), 0}, u"、"});
        if (const std::optional<Mending> counter = mendingOfCounter(text, i))
            mendings.push_back(*counter);
        if (const std::optional<Mending> place = mendingOfPlace(text, i))
            mendings.push_back(*place);
        if (text.compare(i, kindly.size(), kindly) == 0)
            mendings.push_back({{static_cast<int>(i), static_cast<int>(kindly.size())}, u"くださって"});
        constexpr std::u16string_view healthyVoice = u"そうなお声"; // no "furthermore" (なお)
        if (text.compare(i, healthyVoice.size(), healthyVoice) == 0)
            mendings.push_back({{static_cast<int>(i), static_cast<int>(healthyVoice.size())}, u"そうな声"});
        // Only next to Japanese characters or at the end of the text, so a mark within Latin
        // letters is left alone.
        const bool isNarrow = (text[i] == u'?' || text[i] == u'!') && text[i - 1] >= u'ぁ' && // 誰?
                              (i + 1 == text.size() || text[i + 1] >= u'ぁ');
        if (isNarrow)
            mendings.push_back({{static_cast<int>(i), 1}, text[i] == u'?' ? u"？" : u"！"});
        if (text[i] != u'ー' && text[i] != u'え' && text[i] != u'ぇ')
            continue;
        const std::u16string_view before(text.data(), i);
        const auto row =
            std::ranges::find_if(said, [&](const auto& columns) { return before.ends_with(columns[0]); });
        // 0 says that no row fits. In すげー the sign is at 2 and the row has 2 characters, so the
        // mending begins at 0 and takes 3.
        const int length = row == std::end(said) ? 0 : static_cast<int>((*row)[0].size());
        if (length)
            mendings.push_back({{static_cast<int>(i) - length, length + 1}, Text((*row)[1])});
        else if (text[i] == u'ー' && longO.find(text[i - 1]) != longO.npos)
            mendings.push_back({{static_cast<int>(i), 1}, u"う"});
    }
    return mendings;
}

// The text with its mendings, as far as the user's words allow them.
Written withMendings(const Written& whole, const std::vector<Mending>& mendings, const Rephrasing& allowed)
{
    // Goes through the text once, copying what lies between the mendings with its origins.
    Written written;
    int done = 0;
    for (const Mending& mending : mendings) {
        const int before = std::max(mending.place.start - 1, 0);
        // A mending of length 0 inserts something. It has no characters to point at, so it gets an
        // empty range behind the character before it, or before the first one at the start.
        const Range from = mending.place.length      ? whole.placeOf(mending.place)
                           : mending.place.start > 0 ? Range{whole.placeOf({before, 1}).end(), 0}
                                                     : Range{whole.placeOf({0, 1}).start, 0};
        // Leaving out a mending does not move done, so its characters are copied with the next
        // stretch.
        if (mending.place.start < done ||
            !(mending.place.length ? allowed.mayChange(from) : allowed.isWhole(from)))
            continue;
        written.add(whole, {done, mending.place.start - done});
        written.add(mending.text, from);
        done = mending.place.end();
    }
    written.add(whole, {done, static_cast<int>(whole.text.size()) - done});
    return written;
}

// What was said behind the clause goes before it, and talk gets the particles and endings that it drops.
Written inWriting(const Written& said, const JapaneseAnalyser& analyser, const Rephrasing& allowed)
{
    const auto wordsOf = [&](const Written& written) {
        return analyser.analyse(written.text, {0, static_cast<int>(written.text.size())});
    };
    Written whole = said;
    // Both halves must pass isWhole, since they are moved and not changed. The particle between
    // them is new and gets an empty range behind the thing.
    if (const std::optional<Afterthought> late = afterthoughtOf(wordsOf(said));
        late && allowed.isWhole(said.placeOf(late->thing)) && allowed.isWhole(said.placeOf(late->clause))) {
        whole = {};
        whole.add(said, late->thing);
        whole.add(late->particle, {said.placeOf(late->thing).end(), 0});
        whole.add(said, late->clause);
        const int rest = late->thing.end();
        whole.add(said, {rest, static_cast<int>(said.text.size()) - rest});
    }
    // First the spelling, then formed words, then talk up to twice, each on the result of the one
    // before, because a mending can change how MeCab cuts the text.
    for (int pass = 0; pass < 4; ++pass) { // 使いなさい is a verb only when it is written so
        const std::vector<Mending> mendings = pass == 0   ? mendingsOfSpelling(whole.text)
                                              : pass == 1 ? mendingsOfFormedWords(whole.text, analyser)
                                                          : mendingsOfTalk(wordsOf(whole));
        // The first two steps always give way to the next, even without a mending; only talk ends
        // the loop early.
        if (pass > 1 && mendings.empty())
            break;
        whole = withMendings(whole, mendings, allowed);
    }
    return whole;
}

} // namespace

std::vector<Morpheme> analysedPlainly(const Text& sentence, Range part, const JapaneseAnalyser& analyser,
                                      const Rephrasing& allowed)
{
    // This analysis has places in the whole sentence. It is given back untouched when nothing is
    // said in another way.
    List list = analyser.analyse(sentence, part);
    Written written;
    // Keeps a phrase from being applied again at the same origin, as its plain words may match it
    // once more.
    std::set<std::pair<const Phrase*, int>> done; // what has been said plainly, and where it began
    // Makes one rewriting at most and tells whether it did. The earlier phrase in the list goes
    // before the earlier place in the sentence.
    const auto rephrase = [&](List& words) {
        static const PhraseIndex index;
        const Rewriter rewriter(analyser, allowed);
        for (const Phrase* phrase : index.possibleIn(written.text))
            for (std::size_t i = 0; i < words.size(); ++i)
                if (const std::optional<Match> match = Matcher(words, *phrase).at(i);
                    match && (!phrase->isSentence || beginsSentence(words, i)))
                    if (std::optional<Written> plain = rewriter.rewritten(written, words, *phrase, *match);
                        plain && plain->text != written.text &&
                        done.emplace(phrase, written.placeOf(placeOf(words, match->all)).start).second) {
                        written = std::move(*plain);
                        words = withEnglish(
                            analyser.analyse(written.text, {0, static_cast<int>(written.text.size())}));
                        // Both the words and the choice of phrases belonged to the old text, so
                        // the search has to begin again from the first phrase.
                        return true;
                    }
        return false;
    };
    // At the start each character is its own origin, counted in the whole sentence, while the text
    // itself begins at 0.
    written.text = sub(sentence, part);
    for (int i = part.start; i < part.end(); ++i)
        written.from.push_back({i, 1});
    const Text said = written.text;
    // Signs already in use there would be taken for entries of the English table, so nothing is
    // rewritten.
    if (std::ranges::any_of(said, isEnglishSign)) // Korean words
        return list;
    written = inWriting(written, analyser, allowed);
    // Mended spelling counts as one rewriting, so that the new analysis is also the one given
    // back.
    int count = written.text != said;
    List plain = count ? analyser.analyse(written.text, {0, static_cast<int>(written.text.size())}) : list;
    // An analysis that is used again still counts from the start of the sentence, while the
    // rewriting needs places within written.
    if (!count)
        for (Morpheme& word : plain)
            word.place.start -= part.start;
    while (count < MostRewritings && rephrase(plain))
        ++count;
    // Done after the phrases, on the words as they are then. New characters can let further
    // phrases match, so those get another turn.
    if (Written spelled = withMendings(written, mendingsOfKana(plain), allowed);
        spelled.text != written.text) {
        written = std::move(spelled);
        plain = withEnglish(analyser.analyse(written.text, {0, static_cast<int>(written.text.size())}));
        // This spelling takes one count itself, and the limit is one higher to make up for it.
        for (++count; count < MostRewritings + 1 && rephrase(plain);)
            ++count;
    }
    if (!count)
        return list;
    // Leads the places back to the sentence. If three words stand for the 4 characters from 3 on,
    // the first has {3, 4} and the other two have {7, 0}, so the same words are not counted again.
    Range last{part.start, 0};
    for (Morpheme& word : plain) { // of what stands for the same words the first has their place
        word.place = written.placeOf(word.place);
        if (word.place == last)
            word.place = {last.end(), 0};
        else
            last = word.place;
    }
    return plain;
}

} // namespace translation::je
