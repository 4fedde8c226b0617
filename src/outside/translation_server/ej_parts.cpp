/*
 * Turns a row of tagged English words into Japanese pieces and checks that what the English denies
 * is still denied in the result. Denials are counted on both sides, and a reading whose Japanese
 * count falls short sends Reader on to other ways: moved denials, cuts in two, a denial set in
 * front or in brackets. These ways call each other recursively and share one budget of readings.
 * readSentence first splits the text into sentences, then tries Reader::read, then the rougher
 * readPhrases, and throws Unreadable when both come back empty.
 */
#include "outside/translation_server/ej_parts.h"

#include "outside/translation_server/ej_grammar.h"
#include "outside/translation_server/ej_moved_denials.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace translation::ej {

namespace {

bool hasVerb(const WordRow& part)
{
    return std::ranges::any_of(part, isFinite);
}

// Only what has its own subject can stand alone: bare verbs would turn into orders.
bool isClause(const WordRow& part)
{
    // Skips leading marks, joints and adverbs to find the first word that could be a subject. "but
    // it is new" passes, since "it" comes first and "is" follows; "to wait is hard" fails on its
    // "to".
    const auto first = std::ranges::find_if(part, [](const EnglishWord& word) {
        return word.tag != Tag::Punctuation && word.tag != Tag::Coordinator && word.tag != Tag::Adverb;
    });
    // The test against end() has to come first, because a row of nothing but marks leaves no word
    // to look at.
    return first != part.end() && !isFinite(*first) && first->tag != Tag::Not && first->tag != Tag::To &&
           hasVerb(part);
}

// How many words deny something that Japanese has to deny too.
int denialsOf(const WordRow& words)
{
    // The bounds check lets the loop ask about the word behind the last one; the caller guards i -
    // 1 itself.
    const auto isQuote = [&](std::size_t i) { return i < words.size() && isSign(words[i], "\"'`"); };
    int count = 0;
    // A question that opens with a modal counts as zero denials, because the loop below then does
    // not run at all. The size check also keeps front() and back() away from an empty row.
    const bool isOffer = words.size() > 3 && words.front().tag == Tag::Modal && words.back().lemma == "?";
    for (std::size_t i = 0; i < words.size() && !isOffer; ++i) { // "Would you not like some tea?"
        const EnglishWord& word = words[i];
        const std::string next = i + 1 < words.size() ? words[i + 1].lemma : std::string();
        if (!word.fixed.empty() || (i > 0 && isQuote(i - 1) && isQuote(i + 1))) // the value "none"
            continue;
        // "not only", "no doubt" and the like say something positive, so a Japanese sentence
        // without a denial is right for them.
        const bool isPositive = isOneOf(next, {"only", "due", "doubt", "matter"});
        const bool isChoice = i > 0 && words[i - 1].lemma == "or" && word.tag == Tag::Not; // "or not"
        // Once something is counted, a further "nor" or "no" belongs to the same denial: "neither
        // old nor new" gives 1 for "neither" and nothing for "nor", so one Japanese denial is
        // enough.
        const bool isNext = isOneOf(word.lemma, {"nor", "no", "any"}) && count > 0; // "neither … nor"
        count += !isPositive && !isNext && !isChoice &&
                 (word.tag == Tag::Not ||
                  isOneOf(word.lemma, {"no", "never", "nobody", "no one", "nothing", "none", "nor", "neither",
                                       "hardly", "rarely", "seldom", "nowhere", "without", "no longer"}));
    }
    return count;
}

// Texts that look like a denial: few, must, perhaps.
constexpr std::u16string_view harmless[] = {u"少な",       u"危な",           u"汚な",
                                            u"かもしれな", u"かもしれません", u"違いな",
                                            u"ちがいな",   u"なければならな", u"なければなりません",
                                            u"なくてはな", u"つまらな",       u"幼な",
                                            u"必ず",       u"まず",           u"はず",
                                            u"わずか",     u"ずつ",           u"いずれ",
                                            u"ずっと",     u"ひとまず",       u"切な",
                                            u"しかな",     u"申し訳な",       u"申し訳ありません",
                                            u"さりげな",   u"何気な",         u"思わず"};
// Matched at any position of the text, so an entry must not be the start of a harmless word unless
// that word is listed in harmless. A bare ず is too common to list, which is why it stands here
// with に or a mark behind it.
constexpr std::u16string_view denying[] = {u"ない", u"なく", u"なかっ", u"なけれ", u"ません", u"ずに",
                                           u"ず、", u"ず。", u"なし",   u"禁止",   u"いいえ", u"無の"};

// At each position the harmless texts are tried before the denying ones, and a hit is jumped over
// whole. In 少ない the entry 少な moves the index past な, so ない is not seen and the count stays 0; in
// 新しくない nothing harmless matches and ない gives 1.
int denialsIn(const Text& japanese)
{
    int count = 0;
    for (std::size_t i = 0; i < japanese.size(); ++i) {
        const std::u16string_view rest = std::u16string_view(japanese).substr(i);
        const auto begins = [&](std::u16string_view text) { return rest.starts_with(text); };
        // A kanji in front makes まず the ending of a verb. This has to be asked before the harmless
        // list, whose entry まず would jump over the ending.
        const bool isOfVerb =
            i > 0 && japanese[i - 1] >= u'一' && japanese[i - 1] <= u'鿿'; // 含まず, not まず
        if (isOfVerb && begins(u"まず、"))
            ++count;
        else if (const auto found = std::ranges::find_if(harmless, begins); found != std::end(harmless))
            i += found->size() - 1;
        else
            count += std::ranges::any_of(denying, begins);
    }
    return count;
}

// Serves one sentence: the budget of readings runs down across all nested calls and is not
// refilled.
class Reader
{
public:
    explicit Reader(const Style& style) : style(style) {}

    // The whole, or the first way to cut it in two that keeps every denial.
    std::optional<Pieces> read(const WordRow& words, EnglishKind kind, int parts)
    {
        // Past the budget every further reading fails at once. The callers then unwind and use a
        // whole that kept some denial, if they have one.
        if (--left < 0)
            return {};
        Pieces whole = Grammar(words, kind, style).sentence();
        // The Japanese is searched only if the English denies something. Otherwise both numbers
        // are 0 and the whole is accepted straight away, even if a denial has slipped into it.
        const int denials = denialsOf(words), kept = denials > 0 ? denialsIn(whole.text()) : 0;
        if (kept >= denials)
            return whole;
        // The moved rows are measured against the count of the original row, so moving a denial
        // cannot lower the demand.
        for (const WordRow& moved : movedDenials(words)) {
            Pieces other = Grammar(moved, kind, style).sentence();
            if (denialsIn(other.text()) >= denials)
                return other;
        }
        // Leaves at least one word before the cut and two behind it: with 6 words, i runs from 1
        // to 3. Both halves get parts - 1, so the depth of cutting is bounded as well as the
        // number of readings.
        for (std::size_t i = 1; parts > 0 && i + 2 < words.size(); ++i)
            if (std::optional<Pieces> cut = readCut(words, i, kind, parts - 1))
                return cut;
        // These two rebuild a denial by hand and are worth trying only when the whole lost all of
        // them. If some survived, the whole is returned below.
        if (parts > 0 && kept == 0) {
            if (std::optional<Pieces> denied = readDenied(words, kind))
                return denied;
            if (std::optional<Pieces> apart = readApart(words, kind))
                return apart;
        }
        // Two denials in English and one in Japanese still pass here as a last choice; none at all
        // makes the reading fail.
        return kept > 0 ? std::optional(std::move(whole)) : std::nullopt;
    }

    // Phrase by phrase in the order of the source, each with its own denial: for what has no other reading.
    std::optional<Pieces> readPhrases(const WordRow& words)
    {
        Pieces text;
        WordRow phrase;
        for (std::size_t i = 0; i < words.size(); ++i) {
            const EnglishWord& word = words[i];
            // Quote signs stay inside the phrase, so that the grammar sees a quoted value together
            // with its signs.
            const bool isMark = word.tag == Tag::Punctuation && !isSign(word, "\"'`");
            // A coordinator splits only before a denial or a clause. "small but not new" is split
            // at "but", while "small and new" stays one phrase.
            const bool isJoint = word.tag == Tag::Coordinator && word.lemma != "nor" &&
                                 i + 1 < words.size() && (denies(words[i + 1]) || beginsClause(words, i + 1));
            // A mark or joint closes the phrase and is written by itself. A subordinator closes it
            // too, but then becomes the first word of the next phrase. std::exchange leaves the
            // phrase empty for what follows.
            if (isMark || isJoint || word.tag == Tag::Subordinator)
                addPhrase(text, std::exchange(phrase, {}));
            if (isMark)
                text.add(markText(word), word.number);
            else if (isJoint)
                text.add(text.empty() || text.text().ends_with(u'、') ? u"" : u"、")
                    .add(jointText(word), word.number);
            else
                phrase.push_back(word);
        }
        addPhrase(text, phrase);
        // One surviving denial is enough here, whereas read first asks for all of them.
        return denialsIn(text.text()) > 0 ? std::optional(std::move(text)) : std::nullopt;
    }

private:
    // Narrower than the list in denialsOf: "nobody", "nothing" and "none" count as denials there,
    // but a phrase is not split at them, as no denied words follow them.
    static bool denies(const EnglishWord& word)
    {
        return word.fixed.empty() && (word.tag == Tag::Not ||
                                      isOneOf(word.lemma, {"no", "never", "hardly", "without", "no longer",
                                                           "nor", "neither", "rarely", "seldom", "nowhere"}));
    }

    static Text markText(const EnglishWord& mark)
    {
        return isSign(mark, ",")    ? u"、"
               : isSign(mark, ".;") ? u"。"
               : isSign(mark, "?")  ? u"？"
                                    : mark.surface;
    }

    static Text jointText(const EnglishWord& joint)
    {
        return joint.lemma == "but" ? u"しかし、" : joint.lemma == "or" ? u"または、" : u"また、";
    }

    // A subject and its verb before the next mark
    static bool beginsClause(const WordRow& words, std::size_t start)
    {
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(start);
        // Stops at the next mark or joint, so a verb further on cannot make a bare phrase look
        // like a clause.
        const auto end = std::find_if(first, words.end(), [](const EnglishWord& word) {
            return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator ||
                   word.tag == Tag::Coordinator || word.tag == Tag::Relative;
        });
        return isClause(WordRow(first, end));
    }

    Pieces asTitle(const WordRow& words) const
    {
        return Grammar(words, EnglishKind::Title, style).sentence();
    }

    static void addBehind(Pieces& text, const Pieces& next)
    {
        // A comma is put between two phrases unless the text is empty or already ends in a mark or
        // an opening bracket. An empty phrase adds nothing, not even the comma.
        const Text before = text.text();
        const bool goesOn =
            !before.empty() && std::u16string_view(u"、。：:(「").find(before.back()) == Text::npos;
        if (!next.empty())
            text.add(goesOn ? u"、" : u"").add(next);
    }

    // Where the phrase as a whole loses its denial, that says no more than what stands next to it.
    void addPhrase(Pieces& text, const WordRow& phrase)
    {
        // Also ends the recursion below: both outer parts leave out the denial, so they are
        // shorter than the phrase they come from.
        if (phrase.empty())
            return;
        const auto isKept = [&](const Pieces& read) {
            return denialsOf(phrase) == 0 || denialsIn(read.text()) > 0;
        };
        Pieces read = asTitle(phrase);
        if (isKept(read))
            return addBehind(text, read);
        for (const WordRow& moved : movedDenials(phrase))
            if (read = asTitle(moved); isKept(read))
                return addBehind(text, read);
        const auto denial = std::ranges::find_if(phrase, denies);
        // With a word such as "nothing" there is no place to split, so the phrase goes in as first
        // read.
        if (denial == phrase.end())
            return addBehind(text, asTitle(phrase));
        // In "it is not new" the "is" before the denial is dropped from the first part, since the
        // ending that readDenied adds takes its place. That leaves "it" and "not new".
        const bool isHelped = denial != phrase.begin() && isFinite(*(denial - 1));
        // Decides how far the denial reaches. In "groups not part of a firm are small" it ends
        // before "are", and "are small" is read as a phrase of its own. Before words of amount, as
        // in "not all who wait are patient", it covers everything to the end.
        const bool isPart = !isHelped && denial + 1 != phrase.end() &&
                            !isOneOf((denial + 1)->lemma, {"all", "every", "enough", "many", "much", "a",
                                                           "even", "everyone", "everything", "only"});
        const auto end = isPart ? std::find_if(denial + 1, phrase.end(), isFinite) : phrase.end();
        addPhrase(text, WordRow(phrase.begin(), denial - isHelped));
        // If the denied part cannot be read, it is left out and the parts around it still go in.
        addBehind(text, readDenied(WordRow(denial, end), EnglishKind::Title).value_or(Pieces()));
        addPhrase(text, WordRow(end, phrase.end()));
    }

    // "Not all who wait are patient", "Hardly a reason to wait": the first word denies all that follows.
    std::optional<Pieces> readDenied(const WordRow& words, EnglishKind kind)
    {
        if (words.empty() || !denies(words.front()) || words.back().lemma == "?")
            return {};
        const EnglishWord& denial = words.front();
        // A denial alone has nothing to negate and takes a set answer; "not" is missing from the
        // table and gets そうではない. With a mark right behind it, as in "No, it is old", this way
        // gives up.
        if (words.size() == 1 || words[1].tag == Tag::Punctuation) {
            static constexpr std::pair<std::string_view, std::u16string_view> alone[] = {
                {"never", u"決してない"},    {"hardly", u"ほとんどない"},  {"rarely", u"めったにない"},
                {"seldom", u"めったにない"}, {"nowhere", u"どこにもない"}, {"neither", u"どちらでもない"},
                {"no", u"いいえ"},           {"without", u"なし"}};
            if (words.size() > 1)
                return {};
            const std::u16string_view said = valueFor(alone, denial.lemma);
            return Pieces(said.empty() ? Text(u"そうではない") : Text(said), denial.number);
        }
        const bool endsSentence = isSign(words.back(), ".!");
        // Takes off the denial in front and a closing mark behind; the mark comes back as 。 at the
        // very end. A semicolon or colon inside is refused, because the denial would reach across
        // it into another statement.
        const WordRow rest(words.begin() + 1, words.end() - endsSentence);
        if (rest.empty() ||
            std::ranges::any_of(rest, [](const EnglishWord& word) { return isSign(word, ";:"); }))
            return {};
        static constexpr std::pair<std::string_view, std::u16string_view> degrees[] = {
            {"never", u"決して"}, {"hardly", u"ほとんど"}, {"no longer", u"もう"}, {"nor", u"また、"}};
        // Some denials also need an adverb in front: "hardly" puts ほとんど here and ではない at the end.
        // For the others this starts out empty.
        Pieces text(Text(valueFor(degrees, denial.lemma)), denial.number);
        // The inner part is read in plain style because an ending is attached to it; politeness is
        // shown by that ending alone.
        Style plain = style;
        plain.polite = false;
        bool isClause = false;
        // A finite form right behind "to" does not make a clause. "Hardly a reason to wait" is
        // therefore read as a title, while "Not all who wait are patient" is a clause and gets
        // というわけ before its ending.
        for (std::size_t i = 0; i < rest.size(); ++i)
            isClause = isClause || (isFinite(rest[i]) && (i == 0 || rest[i - 1].tag != Tag::To));
        const auto to = std::ranges::find(rest, Tag::To, &EnglishWord::tag);
        // Needs a thing between "enough" and "to", as "memory" in the example below; "not enough
        // to open it" goes on to the general way.
        if (rest.front().lemma == "enough" && !isClause && rest.size() > 1 && to != rest.begin() + 1) {
            if (to != rest.end()) // "Not enough memory to open it": 開くには、メモリが足りない
                text.add(Grammar(WordRow(to, rest.end()), EnglishKind::Title, plain).sentence()).add(u"、");
            text.add(Grammar(WordRow(rest.begin() + 1, to), EnglishKind::Title, plain).sentence());
            text.add(style.polite ? u"が足りません" : u"が足りない", denial.number);
            return text.add(endsSentence ? u"。" : u"", words.back().number);
        }
        const Pieces what = Grammar(rest, isClause ? kind : EnglishKind::Title, plain).sentence();
        if (what.empty())
            return {};
        text.add(what);
        // "without a name" ends in なし. With a verb in the rest, even "no" takes the ending for
        // clauses.
        if (isOneOf(denial.lemma, {"no", "without"}) && !isClause)
            text.add(u"なし", denial.number);
        else
            text.add(isClause ? u"というわけ" : u"")
                .add(style.polite ? u"ではありません" : u"ではない", denial.number);
        return text.add(endsSentence ? u"。" : u"", words.back().number);
    }

    std::optional<Pieces> readCut(const WordRow& words, std::size_t i, EnglishKind kind, int parts)
    {
        const EnglishWord& word = words[i];
        // A comma may open a remark or end a clause. The remark is tried first, and if it fails
        // the comma falls through to readNext; an opening bracket has no second way.
        if (isSign(word, "(,"))
            if (std::optional<Pieces> cut = readRemark(words, i, kind, parts))
                return cut;
        // "that" is no place to cut, since what follows it is part of the main statement and not a
        // condition in front of it.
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
        // The second part is not read when the first has failed, which saves the shared budget.
        // Half a result is not returned.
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
        // The words on both sides of the remark are closed up again. "Most, but not all, versions
        // work." gives the rest "Most versions work" and the remark "but not all"; the full stop
        // is held back so that it can follow the closing bracket.
        rest.insert(rest.end(), close + 1, words.end() - endsSentence);
        // What is left must still have a verb. Between commas a verb in the remark speaks for a
        // clause, so that is refused; in brackets it is allowed.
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
        const auto first = std::find_if(words.begin(), words.end(), denies);
        // A denial in front belongs to readDenied, and one behind a verb, "to" or "not" is an
        // ordinary denied verb. "no" is the exception, because in "has no name" it denies the
        // thing and not the verb.
        if (first == words.end() || first == words.begin() ||
            (isHelper(*(first - 1)) && first->lemma != "no"))
            return {};
        const auto last = std::find_if(first + 1, words.end(), [](const EnglishWord& word) {
            return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator ||
                   word.tag == Tag::Relative || isFinite(word);
        });
        const WordRow denied(first + 1, last);
        const bool endsSentence = isSign(words.back(), ".!?");
        // If a finite verb ends the denied words, they are its subject, and taking them out would
        // leave the verb without one.
        if (denied.empty() || (last != words.end() && (isFinite(*last) || isSign(*last, "`\"'"))))
            return {};
        // A joint, preposition or comma right before the denial would be left hanging, so it is
        // removed along with it.
        const bool isJoined = (first - 1)->tag == Tag::Coordinator || (first - 1)->tag == Tag::Preposition ||
                              isSign(*(first - 1), ",");
        WordRow rest(words.begin(), first - isJoined);
        rest.insert(rest.end(), last, words.end() - endsSentence);
        // Gives up if taking out the denied words also took the sentence's last verb.
        if (rest.empty() || (!hasVerb(rest) && hasVerb(words)))
            return {};
        // With 0 parts the rest is not cut any further, but it must still keep the denials that
        // remain in it.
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
        // The cut is at least at index 1, so first - 1 exists. A comma before the subordinator is
        // dropped, as the joint brings its own.
        WordRow main(words.begin(), isSign(*(first - 1), ",") ? first - 1 : first);
        // The closing mark goes to the main clause, which now comes last: "It is slow because it
        // is not new." is read as "because it is not new" and then "It is slow."
        main.insert(main.end(), end, words.end());
        if (!hasVerb(main) || end - first < 2)
            return {};
        return join(WordRow(first, end), EnglishKind::Title, Pieces(u"、"), main, kind, parts);
    }

    // "…, but it is not new": a sentence of its own.
    std::optional<Pieces> readNext(const WordRow& words, std::size_t cut, EnglishKind kind, int parts)
    {
        const auto joint = words.begin() + static_cast<std::ptrdiff_t>(cut);
        // The cut may fall on the coordinator itself or on a mark before it, so ", but" and a bare
        // "but" lead to the same joint. A word behind the cut exists because read leaves two
        // there.
        const auto word = joint->tag == Tag::Coordinator ? joint : joint + 1;
        const bool isJoined = word->tag == Tag::Coordinator;
        const WordRow first(words.begin(), joint), second(isJoined ? word + 1 : joint + 1, words.end());
        // A front part without a verb, as in "In short, it is not new", is read as a title and
        // tied on with 、 instead of becoming a sentence.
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
    // Held by reference, so the style has to outlive the reader.
    const Style& style;
    int left = MostReadings;
};

} // namespace

Pieces readSentence(const std::vector<EnglishWord>& words, EnglishKind kind, const Style& style)
{
    // A capital letter must follow the mark, so a dot inside a sentence with a small letter behind
    // it does not split it.
    const auto begins = [](const EnglishWord& word) {
        return !word.surface.empty() && word.surface[0] >= u'A' && word.surface[0] <= u'Z';
    };
    for (std::size_t i = 0; i + 1 < words.size(); ++i) { // "It is late. Can you go?": each by itself
        const WordRow first(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        // Without a verb before the mark there is no sentence yet, which keeps a short form with a
        // dot, as in "Mr. Smith is late", from being cut off. Each sentence gets a reader and a
        // budget of its own, but one unreadable sentence makes the whole call throw.
        if (isSign(words[i], ".!?") && begins(words[i + 1]) && hasVerb(first))
            return readSentence(first, kind, style)
                .add(readSentence({words.begin() + static_cast<std::ptrdiff_t>(i) + 1, words.end()}, kind,
                                  style));
    }
    constexpr int MostCuts = 3;
    Reader reader(style);
    std::optional<Pieces> text = reader.read(words, kind, MostCuts);
    // Reached when the English denies something and no reading kept any of it. The phrases are
    // read without touching the budget, so this works even after it has run out.
    if (!text)
        text = reader.readPhrases(words);
    if (!text)
        throw Unreadable();
    return std::move(*text);
}

} // namespace translation::ej
