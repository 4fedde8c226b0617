#include "outside/translation_server/ej_parts.h"

#include "outside/translation_server/ej_grammar.h"

#include <algorithm>
#include <iterator>
#include <optional>

namespace translation::ej {

namespace {

using WordRow = std::vector<EnglishWord>;

bool isSign(const EnglishWord& word, std::string_view signs)
{
    return word.tag == Tag::Punctuation && word.lemma.size() == 1 && signs.find(word.lemma[0]) != signs.npos;
}

bool isFinite(const EnglishWord& word)
{
    return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Do ||
           word.tag == Tag::Modal;
}

bool hasVerb(const WordRow& part)
{
    return std::ranges::any_of(part, isFinite);
}

// Only what has its own subject can stand alone: bare verbs would turn into orders.
bool isClause(const WordRow& part)
{
    const auto first = std::ranges::find_if(part, [](const EnglishWord& word) {
        return word.tag != Tag::Punctuation && word.tag != Tag::Coordinator && word.tag != Tag::Adverb;
    });
    return first != part.end() && !isFinite(*first) && first->tag != Tag::Not && first->tag != Tag::To &&
           hasVerb(part);
}

// How many words deny something that Japanese has to deny too.
int denialsOf(const WordRow& words)
{
    const auto isQuote = [&](std::size_t i) { return i < words.size() && isSign(words[i], "\"'`"); };
    int count = 0;
    const bool isOffer = words.size() > 3 && words.front().tag == Tag::Modal && words.back().lemma == "?";
    for (std::size_t i = 0; i < words.size() && !isOffer; ++i) { // "Would you not like some tea?"
        const EnglishWord& word = words[i];
        const std::string next = i + 1 < words.size() ? words[i + 1].lemma : std::string();
        if (!word.fixed.empty() || (i > 0 && isQuote(i - 1) && isQuote(i + 1))) // the value "none"
            continue;
        const bool isPositive = isOneOf(next, {"only", "due", "doubt", "matter"});
        const bool isChoice = i > 0 && words[i - 1].lemma == "or" && word.tag == Tag::Not; // "or not"
        const bool isNext = isOneOf(word.lemma, {"nor", "no", "any"}) && count > 0; // "neither … nor"
        count += !isPositive && !isNext && !isChoice &&
                 (word.tag == Tag::Not ||
                  isOneOf(word.lemma, {"no", "never", "nobody", "no one", "nothing", "none", "nor", "neither",
                                       "hardly", "rarely", "seldom", "nowhere", "without", "no longer"}));
    }
    return count;
}

// The same sentence with "not" at the verb: "so no file can be found" as "so a file can not be found". Empty
// when it has no such word, or no verb that could take it.
WordRow withVerbDenied(const WordRow& words)
{
    static constexpr std::pair<std::string_view, std::string_view> plain[] = {
        {"nothing", "anything"}, {"nobody", "anybody"}, {"no one", "anyone"}, {"none", "any"}};
    const auto isEnd = [](const EnglishWord& word) {
        return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator || word.tag == Tag::Relative ||
               (word.tag == Tag::Coordinator && word.lemma == "but");
    };
    const auto denial = std::ranges::find_if(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"no", "nothing", "nobody", "no one", "none", "never", "no longer"}) &&
               word.fixed.empty();
    });
    if (denial == words.end() || (denial + 1 != words.end() && isEnd(*(denial + 1)) && denial->lemma == "no"))
        return {};
    const auto begin = std::find_if(std::make_reverse_iterator(denial), words.rend(), isEnd).base();
    const auto end = std::find_if(denial, words.end(), isEnd);
    auto verb = std::find_if(begin, denial, isFinite);
    verb = verb == denial ? std::find_if(denial, end, isFinite) : verb;
    if (verb == end || (verb == begin && verb->tag == Tag::Verb)) // an order keeps its words
        return {};
    EnglishWord negation = *denial;
    negation.tag = Tag::Not;
    negation.lemma = "not";
    negation.choices.clear();
    WordRow moved;
    for (auto word = words.begin(); word != words.end(); ++word) {
        const std::string_view other = valueFor(plain, word->lemma);
        if (word == verb && word->tag == Tag::Verb)
            moved.push_back(negation);
        if (word != denial || !other.empty())
            moved.push_back(*word);
        if (word == denial && !other.empty())
            moved.back().lemma = other;
        if (word == verb && word->tag != Tag::Verb)
            moved.push_back(negation);
    }
    return moved;
}

// Texts that look like a denial: few, must, perhaps.
constexpr std::u16string_view harmless[] = {u"少な",           u"危な",       u"汚な",         u"かもしれな",
                                            u"かもしれません", u"にちがいな", u"なければなら", u"なくてはな",
                                            u"つまらな",       u"幼な",       u"必ず",         u"まず",
                                            u"はず",           u"わず",       u"ずつ",         u"いずれ",
                                            u"ずっと",         u"ひとまず",   u"切な"};
constexpr std::u16string_view denying[] = {u"ない", u"なく", u"なかっ", u"なけれ", u"ません", u"ずに",
                                           u"ず、", u"ず。", u"なし",   u"禁止",   u"いいえ"};

int denialsIn(const Text& japanese)
{
    int count = 0;
    for (std::size_t i = 0; i < japanese.size(); ++i) {
        const std::u16string_view rest = std::u16string_view(japanese).substr(i);
        const auto begins = [&](std::u16string_view text) { return rest.starts_with(text); };
        if (const auto found = std::ranges::find_if(harmless, begins); found != std::end(harmless))
            i += found->size() - 1;
        else
            count += std::ranges::any_of(denying, begins);
    }
    return count;
}

class Reader
{
public:
    explicit Reader(const Style& style) : style(style) {}

    // The whole, or the first way to cut it in two that keeps every denial.
    std::optional<Pieces> read(const WordRow& words, EnglishKind kind, int parts)
    {
        if (--left < 0)
            return {};
        Pieces whole = Grammar(words, kind, style).sentence();
        const int denials = denialsOf(words), kept = denials > 0 ? denialsIn(whole.text()) : 0;
        if (kept >= denials)
            return whole;
        const WordRow moved = withVerbDenied(words);
        if (!moved.empty()) {
            Pieces other = Grammar(moved, kind, style).sentence();
            if (denialsIn(other.text()) >= denials)
                return other;
        }
        for (std::size_t i = 1; parts > 0 && i + 2 < words.size(); ++i)
            if (std::optional<Pieces> cut = readCut(words, i, kind, parts - 1))
                return cut;
        if (parts > 0 && kept == 0)
            if (std::optional<Pieces> apart = readApart(words, kind))
                return apart;
        return kept > 0 ? std::optional(std::move(whole)) : std::nullopt;
    }

private:
    std::optional<Pieces> readCut(const WordRow& words, std::size_t i, EnglishKind kind, int parts)
    {
        const EnglishWord& word = words[i];
        if (isSign(word, "(,"))
            if (std::optional<Pieces> cut = readRemark(words, i, kind, parts))
                return cut;
        if (word.tag == Tag::Subordinator && word.lemma != "that")
            return readCondition(words, i, kind, parts);
        if (isSign(word, ",;:-") || word.tag == Tag::Coordinator)
            return readNext(words, i, kind, parts);
        return {};
    }

    // Both parts in this order, with what stands between them.
    std::optional<Pieces> join(const WordRow& first, EnglishKind firstKind, const Pieces& joint,
                               const WordRow& second, EnglishKind secondKind, int parts)
    {
        std::optional<Pieces> text = read(first, firstKind, parts);
        const std::optional<Pieces> behind = text ? read(second, secondKind, parts) : std::nullopt;
        if (!behind || behind->empty())
            return {};
        text->add(joint).add(*behind);
        return text;
    }

    // "does not (usually) lock it", "most, but not all, versions": the remark goes behind the sentence.
    std::optional<Pieces> readRemark(const WordRow& words, std::size_t open, EnglishKind kind, int parts)
    {
        const std::string_view closing = isSign(words[open], "(") ? ")" : ",";
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(open) + 1;
        const auto close =
            std::find_if(first, words.end(), [&](const EnglishWord& word) { return isSign(word, closing); });
        if (close == words.end())
            return {};
        const WordRow remark(first, close);
        const bool endsSentence = isSign(words.back(), ".!?");
        WordRow rest(words.begin(), first - 1);
        rest.insert(rest.end(), close + 1, words.end() - endsSentence);
        if (remark.empty() || !hasVerb(rest) || (closing == "," && hasVerb(remark)))
            return {};
        std::optional<Pieces> text =
            join(rest, kind, Pieces(u"(", words[open].number), remark, EnglishKind::Title, parts);
        if (text)
            text->add(u")", close->number);
        if (text && endsSentence)
            text->add(isSign(words.back(), "?") ? u"？" : u"。", words.back().number);
        return text;
    }

    // "by groups not part of a firm": what is denied beside every verb stands behind the sentence.
    std::optional<Pieces> readApart(const WordRow& words, EnglishKind kind)
    {
        const auto isHelper = [](const EnglishWord& word) {
            return isFinite(word) || word.tag == Tag::To || word.tag == Tag::Not;
        };
        const auto denies = [](const EnglishWord& word) {
            return word.tag == Tag::Not ||
                   isOneOf(word.lemma, {"no", "never", "hardly", "without", "no longer"});
        };
        const auto first = std::find_if(words.begin(), words.end(), denies);
        if (first == words.end() || first == words.begin() ||
            (isHelper(*(first - 1)) && first->lemma != "no"))
            return {};
        const auto last = std::find_if(first + 1, words.end(), [](const EnglishWord& word) {
            return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator ||
                   word.tag == Tag::Relative || isFinite(word);
        });
        const WordRow denied(first + 1, last);
        const bool endsSentence = isSign(words.back(), ".!?");
        if (denied.empty() || (last != words.end() && (isFinite(*last) || isSign(*last, "`\"'"))))
            return {};
        const bool isJoined = (first - 1)->tag == Tag::Coordinator || (first - 1)->tag == Tag::Preposition ||
                              isSign(*(first - 1), ",");
        WordRow rest(words.begin(), first - isJoined);
        rest.insert(rest.end(), last, words.end() - endsSentence);
        if (rest.empty() || (!hasVerb(rest) && hasVerb(words)))
            return {};
        std::optional<Pieces> text = read(rest, kind, 0);
        const Pieces what = Grammar(denied, EnglishKind::Title, style).sentence();
        if (!text || what.empty())
            return {};
        static constexpr std::pair<std::string_view, std::u16string_view> degrees[] = {
            {"never", u"決して"}, {"hardly", u"ほとんど"}, {"no longer", u"もう"}};
        const bool isAbsent = isOneOf(first->lemma, {"no", "without"});
        text->add(u"(" + Text(valueFor(degrees, first->lemma))).add(what);
        text->add(isAbsent ? u"なし" : u"ではない", first->number).add(u")");
        return text->add(endsSentence ? u"。" : u"", words.back().number);
    }

    // "… because it is not new": the reason stands before the clause that it belongs to.
    std::optional<Pieces> readCondition(const WordRow& words, std::size_t start, EnglishKind kind, int parts)
    {
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(start);
        const auto end = isSign(words.back(), ".!?") ? words.end() - 1 : words.end();
        WordRow main(words.begin(), isSign(*(first - 1), ",") ? first - 1 : first);
        main.insert(main.end(), end, words.end());
        if (!hasVerb(main) || end - first < 2)
            return {};
        return join(WordRow(first, end), EnglishKind::Title, Pieces(u"、"), main, kind, parts);
    }

    // "…, but it is not new": a sentence of its own.
    std::optional<Pieces> readNext(const WordRow& words, std::size_t cut, EnglishKind kind, int parts)
    {
        const auto joint = words.begin() + static_cast<std::ptrdiff_t>(cut);
        const auto word = joint->tag == Tag::Coordinator ? joint : joint + 1;
        const bool isJoined = word->tag == Tag::Coordinator;
        const WordRow first(words.begin(), joint), second(isJoined ? word + 1 : joint + 1, words.end());
        const bool isFront = !isJoined && isSign(*joint, ",") && !hasVerb(first);
        if (!isClause(second) || !(hasVerb(first) || isFront))
            return {};
        const Text text = isFront                ? u"、"
                          : isSign(*joint, ":")  ? u"："
                          : !isJoined            ? u"。"
                          : word->lemma == "but" ? u"。しかし、"
                          : word->lemma == "or"  ? u"。または、"
                                                 : u"。また、";
        return join(first, isFront ? EnglishKind::Title : kind,
                    Pieces(text, (isJoined ? word : joint)->number), second, kind, parts);
    }

    static constexpr int MostReadings = 80; // so that a long sentence does not take long
    const Style& style;
    int left = MostReadings;
};

} // namespace

Pieces readSentence(const std::vector<EnglishWord>& words, EnglishKind kind, const Style& style)
{
    constexpr int MostCuts = 3;
    std::optional<Pieces> text = Reader(style).read(words, kind, MostCuts);
    if (!text)
        throw Unreadable();
    return std::move(*text);
}

} // namespace translation::ej
