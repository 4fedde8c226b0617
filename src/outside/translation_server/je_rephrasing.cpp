#include "japanese_phrases.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/japanese_forms.h"
#include "outside/translation_server/je_paraphrases.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <map>
#include <optional>
#include <sstream>
#include <utility>

namespace translation::je {

namespace {

constexpr std::size_t MostPieces = 10; // that an @ holds
constexpr int MostRewritings = 12;     // of a sentence

struct Part
{
    enum class Kind { Text, Inflected, Verb, Adjective, Noun, Any, AnyWithCommas, Start, End };
    Kind kind = Kind::Text;
    bool isOptional = false, isKept = false;
    std::vector<Text> texts;
};

struct Plain
{
    int kept = 0; // its number; 0: a text of its own
    Text text;    // the form wanted of what is kept
    bool takesForm = false;
};

struct Phrase
{
    std::vector<Part> parts;
    std::vector<Plain> plain;
    Text needed; // no sentence without it has the phrase
};

using Names = std::map<std::string, std::vector<Text>>;

Part partOf(std::string text, const Names& lists)
{
    static constexpr std::pair<std::string_view, Part::Kind> names[] = {
        {"V", Part::Kind::Verb},   {"A", Part::Kind::Adjective},     {"N", Part::Kind::Noun},
        {"@", Part::Kind::Any},    {"*", Part::Kind::AnyWithCommas}, {"^", Part::Kind::Start},
        {"$", Part::Kind::End}};
    for (const auto& [name, kind] : names)
        if (text == name)
            return {kind, false, kind != Part::Kind::Start && kind != Part::Kind::End, {}};
    Part part;
    part.isOptional = text.starts_with('?');
    part.isKept = text.starts_with('=');
    if (text.starts_with('~'))
        part.kind = Part::Kind::Inflected;
    if (part.isOptional || part.isKept || part.kind == Part::Kind::Inflected)
        text.erase(0, 1);
    std::istringstream all(text);
    for (std::string word; std::getline(all, word, '/');)
        if (const auto named = lists.find(word); named != lists.end())
            part.texts.insert(part.texts.end(), named->second.begin(), named->second.end());
        else
            part.texts.push_back(platform::fromUtf8(word));
    return part;
}

Plain plainOf(std::string text)
{
    if (text.starts_with('~'))
        return {0, platform::fromUtf8(text.substr(1)), true};
    if (text[0] < '1' || text[0] > '9' || (text.size() > 1 && text[1] != ':'))
        return {0, platform::fromUtf8(text)};
    return {text[0] - '0', text.size() > 2 ? platform::fromUtf8(text.substr(2)) : Text()};
}

Phrase phraseOf(const std::string& said, const std::string& plain, const Names& names)
{
    Phrase phrase;
    std::istringstream parts(said), words(plain);
    for (std::string part; parts >> part;) {
        phrase.parts.push_back(partOf(part, names));
        const Part& last = phrase.parts.back();
        const bool isSure = last.kind == Part::Kind::Text && !last.isOptional && last.texts.size() == 1 &&
                            last.texts[0][0] != u'た' && last.texts[0][0] != u'て';
        if (isSure && last.texts[0].size() > phrase.needed.size())
            phrase.needed = last.texts[0];
    }
    for (std::string word; words >> word;)
        phrase.plain.push_back(plainOf(word));
    return phrase;
}

// The list says how its lines are written (dictionary/basic/phrases/japanese/phrases.txt).
const std::vector<Phrase>& phrases()
{
    static const std::vector<Phrase> all = [] {
        constexpr std::string_view arrow = " -> ";
        Names names;
        std::vector<std::string> lines;
        std::istringstream text{std::string(japanesePhrases)};
        for (std::string line; std::getline(text, line);) {
            if (line.starts_with('#') || line.empty())
                continue;
            if (line.find(arrow) != line.npos) {
                lines.push_back(line);
                continue;
            }
            std::istringstream words(line);
            std::string name, word;
            words >> name >> word; // "Family ="
            while (words >> word)
                names[name].push_back(platform::fromUtf8(word));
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

Predicate predicateOf(const Morpheme& word)
{
    const std::string_view inflection = word.inflection;
    std::string_view grammar = "v5";
    if (inflection.starts_with("一段"))
        grammar = "v1";
    else if (inflection.starts_with("カ変"))
        grammar = "vk";
    else if (inflection.starts_with("サ変"))
        grammar = "vs-i";
    else if (inflection.starts_with("形容詞"))
        grammar = "adj-i";
    else if (inflection == "五段・ラ行特殊")
        grammar = "v5aru";
    return Predicate::of(word.base, grammar, word.is("動詞"));
}

Text without(const Text& text, std::size_t count)
{
    return text.substr(0, text.size() - std::min(count, text.size()));
}

// The form that MeCab names, so that the same endings can follow; nothing for those that no list needs.
std::optional<Text> inMecabsForm(const Predicate& word, std::string_view form)
{
    if (form == "基本形")
        return word.plain();
    if (form == "連用形" || form == "連用テ接続")
        return word.stemForm();
    if (form == "連用タ接続")
        return without(word.past(), 1);
    if (form == "未然形" && word.isVerb())
        return without(word.negative().plain(), 2);
    if (form == "未然ウ接続")
        return without(word.volitional(), 1);
    if (form == "仮定形")
        return without(word.conditional(), 1);
    return std::nullopt;
}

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
    return std::nullopt;
}

using List = std::vector<Morpheme>;

struct Span
{
    std::size_t first = 0, end = 0;
};

struct Match
{
    Span all;
    std::vector<Span> kept;
    std::string form;
};

bool isVerbBehindVerb(const List& list, std::size_t i)
{
    return i < list.size() && list[i].is("動詞") && (list[i].detail == "接尾" || list[i].detail == "非自立");
}

bool isTe(const Morpheme& word)
{
    return word.is("助詞") && (word.surface == u"て" || word.surface == u"で") && word.detail == "接続助詞";
}

// Where the verb can end that begins there, the longest first.
std::vector<std::size_t> verbEnds(const List& list, std::size_t first)
{
    std::vector<std::size_t> ends;
    std::size_t i = first;
    if (i + 1 < list.size() && list[i].detail == "サ変接続" && list[i + 1].base == u"する")
        ++i;
    if (i >= list.size() || !list[i].is("動詞") || list[i].detail == "接尾")
        return ends;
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
    std::vector<std::size_t> ends;
    const bool isRest = first > 0 && (list[first - 1].is("接頭詞") || // no noun begins in its middle
                                      (isNominal(list[first - 1]) && list[first].detail == "接尾"));
    for (std::size_t i = first; !isRest && i < list.size(); ++i)
        if (isNominal(list[i]))
            ends.push_back(i + 1);
        else if (i == first || list[i].surface != u"の" || list[i].detail != "連体化")
            break;
    std::erase_if(ends, [&](std::size_t end) { return list[end - 1].is("接頭詞"); });
    std::ranges::reverse(ends);
    return ends;
}

// The text of the pieces, with た for だ at its start.
Text surfaceFrom(const List& list, std::size_t first, std::size_t end)
{
    Text text;
    for (std::size_t i = first; i < end; ++i)
        text += list[i].surface;
    if (list[first].inflection == "特殊・タ" && text[0] == u'だ')
        text[0] = u'た';
    else if (list[first].is("助詞") && list[first].detail == "接続助詞" && text[0] == u'で')
        text[0] = u'て';
    return text;
}

class Matcher
{
public:
    Matcher(const List& list, const Phrase& phrase) : list(list), phrase(phrase) {}

    std::optional<Match> at(std::size_t first)
    {
        match = {};
        match.all.first = first;
        return goesOn(0, first) ? std::optional(match) : std::nullopt;
    }

private:
    bool goesOn(std::size_t part, std::size_t i)
    {
        if (part == phrase.parts.size()) {
            match.all.end = i;
            return i > match.all.first;
        }
        const Part& wanted = phrase.parts[part];
        switch (wanted.kind) {
        case Part::Kind::Start:
            return (i == 0 || list[i - 1].is("記号")) && goesOn(part + 1, i);
        case Part::Kind::End:
            return (i == list.size() || list[i].is("記号")) && goesOn(part + 1, i);
        default:
            break;
        }
        if (i >= list.size())
            return wanted.isOptional && goesOn(part + 1, i);
        if (wanted.kind == Part::Kind::Inflected) {
            if (std::ranges::find(wanted.texts, list[i].base) == wanted.texts.end() || list[i].form.empty())
                return false;
            const std::string outer = std::exchange(match.form, list[i].form);
            if (goesOn(part + 1, i + 1))
                return true;
            match.form = outer;
            return false;
        }
        for (const std::size_t end : endsOf(wanted, i)) {
            if (wanted.isKept)
                match.kept.push_back({i, end});
            if (goesOn(part + 1, end))
                return true;
            if (wanted.isKept)
                match.kept.pop_back();
        }
        return wanted.isOptional && goesOn(part + 1, i);
    }

    std::vector<std::size_t> endsOf(const Part& wanted, std::size_t first) const
    {
        std::vector<std::size_t> ends;
        switch (wanted.kind) {
        case Part::Kind::Verb:
            return verbEnds(list, first);
        case Part::Kind::Adjective:
            if (list[first].is("形容詞"))
                ends.push_back(first + 1);
            return ends;
        case Part::Kind::Noun:
            return nounEnds(list, first);
        case Part::Kind::Any:
        case Part::Kind::AnyWithCommas:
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
            std::size_t end = first, length = 0;
            while (end < list.size() && length < text.size())
                length += list[end++].surface.size();
            if (length == text.size() && surfaceFrom(list, first, end) == text)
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
    Text text;
    std::vector<Range> from;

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
    Range placeOf(Range part) const
    {
        int start = from[static_cast<std::size_t>(part.start)].start, end = start;
        for (int i = part.start; i < part.end(); ++i) {
            start = std::min(start, from[static_cast<std::size_t>(i)].start);
            end = std::max(end, from[static_cast<std::size_t>(i)].end());
        }
        return {start, end - start};
    }
};

Range placeOf(const List& list, Span span)
{
    return {list[span.first].place.start, list[span.end - 1].place.end() - list[span.first].place.start};
}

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
            if (!allowed.isWhole(before.placeOf(placeOf(list, kept))))
                return std::nullopt;
            std::fill(isKept.begin() + static_cast<std::ptrdiff_t>(kept.first - match.all.first),
                      isKept.begin() + static_cast<std::ptrdiff_t>(kept.end - match.all.first), true);
        }
        const Range place = placeOf(list, match.all);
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
            if (changed.length > from.length)
                from = changed;
            i = end;
        }
        Written after;
        after.add(before, {0, place.start});
        std::optional<Text> last; // what inflects at the end, with its た
        for (const Plain& plain : phrase.plain) {
            last.reset();
            if (plain.takesForm) {
                const List word = analyser.analyse(plain.text, {0, static_cast<int>(plain.text.size())});
                const Predicate predicate = predicateOf(word.back());
                const std::optional<Text> form = inMecabsForm(predicate, match.form);
                if (!form)
                    return std::nullopt;
                after.add(without(plain.text, word.back().surface.size()) + *form, from);
                if (match.form == "連用タ接続")
                    last = predicate.past();
            } else if (!plain.kept)
                after.add(plain.text, from);
            else if (const Span kept = match.kept[static_cast<std::size_t>(plain.kept - 1)];
                     plain.text.empty())
                after.add(before, placeOf(list, kept));
            else {
                const Morpheme& word = list[kept.end - 1];
                const std::optional<Text> form = inForm(predicateOf(word), plain.text);
                if (!form || word.form.empty())
                    return std::nullopt;
                if (kept.end - kept.first > 1)
                    after.add(before, placeOf(list, {kept.first, kept.end - 1}));
                after.add(*form, before.placeOf(word.place));
            }
        }
        const std::size_t next = after.text.size();
        after.add(before, {place.end(), static_cast<int>(before.text.size()) - place.end()});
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

} // namespace

std::vector<Morpheme> analysedPlainly(const Text& sentence, Range part, const JapaneseAnalyser& analyser,
                                      const Rephrasing& allowed)
{
    List list = analyser.analyse(sentence, part);
    Written written;
    const auto rephrase = [&](List& words) {
        const Rewriter rewriter(analyser, allowed);
        for (const Phrase& phrase : phrases()) {
            if (written.text.find(phrase.needed) == Text::npos)
                continue;
            for (std::size_t i = 0; i < words.size(); ++i)
                if (const std::optional<Match> match = Matcher(words, phrase).at(i))
                    if (std::optional<Written> plain = rewriter.rewritten(written, words, phrase, *match);
                        plain && plain->text != written.text) {
                        written = std::move(*plain);
                        words = analyser.analyse(written.text, {0, static_cast<int>(written.text.size())});
                        return true;
                    }
        }
        return false;
    };
    written.text = sub(sentence, part);
    for (int i = part.start; i < part.end(); ++i)
        written.from.push_back({i, 1});
    List plain = list;
    for (Morpheme& word : plain)
        word.place.start -= part.start;
    int count = 0;
    while (count < MostRewritings && rephrase(plain))
        ++count;
    if (!count)
        return list;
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
