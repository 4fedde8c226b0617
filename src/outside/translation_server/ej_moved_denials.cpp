/*
 * Rewrites an English sentence so that its denial lands on or beside a verb, or becomes a set
 * Japanese phrase. The entry point hands the same unchanged row to four rewriters in turn and
 * collects what they return; an empty row means that a rewriter found nothing to change. Each
 * rewriter works on its own copy, so the results are alternatives to one another and do not build
 * on one another. Three of the four share one test for where a clause ends.
 */
#include "outside/translation_server/ej_moved_denials.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <iterator>

namespace translation::ej {

namespace {

// Of the coordinators just "but" ends a clause. "and" and "or" do not, so a verb before "and" can
// still take a denial that stands behind it.
bool endsClause(const EnglishWord& word)
{
    return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator || word.tag == Tag::Relative ||
           (word.tag == Tag::Coordinator && word.lemma == "but");
}

// "so no file can be found" as "so a file can not be found". Empty when no word denies, or no verb could take
// it.
WordRow withVerbDenied(const WordRow& words)
{
    // These words stay in the sentence in their undenied form. "no", "never" and "no longer" have
    // no entry, so the loop below drops them.
    static constexpr std::pair<std::string_view, std::string_view> plain[] = {
        {"nothing", "anything"}, {"nobody", "anybody"}, {"no one", "anyone"}, {"none", "any"}};
    const auto denial = std::ranges::find_if(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"no", "nothing", "nobody", "no one", "none", "never", "no longer"}) &&
               word.fixed.empty();
    });
    // "no" right before the end of a clause, as in "No, it works", is an answer and belongs to no
    // noun.
    if (denial == words.end() ||
        (denial + 1 != words.end() && endsClause(*(denial + 1)) && denial->lemma == "no"))
        return {};
    // The reverse search starts with the word before the denial, and base() turns its hit into the
    // word behind the boundary. Without a boundary it gives the start of the row.
    const auto begin = std::find_if(std::make_reverse_iterator(denial), words.rend(), endsClause).base();
    const auto end = std::find_if(denial, words.end(), endsClause);
    // A verb before the denial comes first: "He saw nobody" denies "saw". If there is none, the
    // search goes on behind it: "Nobody came" denies "came".
    auto verb = std::find_if(begin, denial, isFinite);
    verb = verb == denial ? std::find_if(denial, end, isFinite) : verb;
    if (verb == end || (verb == begin && verb->tag == Tag::Verb)) // an order keeps its words
        return {};
    // A copy of the denying word, so that its other fields, such as the number, are kept. The
    // choices go, as they belong to the old lemma.
    EnglishWord negation = *denial;
    negation.tag = Tag::Not;
    negation.lemma = "not";
    negation.choices.clear();
    WordRow moved;
    for (auto word = words.begin(); word != words.end(); ++word) {
        const std::string_view other = valueFor(plain, word->lemma);
        // A full verb gets "not" in front, a helper or "be" gets it behind: "Nobody can open it"
        // becomes "anybody can not open it".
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

bool isHelper(const EnglishWord& word)
{
    return word.tag == Tag::Do || word.tag == Tag::Modal || word.tag == Tag::Be || word.tag == Tag::Have;
}

// "to not wait", "not waiting", "Never goose a wolverine", "Why won't they wait?": the verb itself is denied.
WordRow withDeniedVerbs(const WordRow& words)
{
    WordRow moved = words;
    bool isMoved = false;
    for (std::size_t i = 0; i + 1 < moved.size(); ++i) {
        if (!(moved[i].tag == Tag::Not || isOneOf(moved[i].lemma, {"never", "nor"})) ||
            !moved[i].fixed.empty())
            continue;
        // A helper right before "not", as in "can not wait", is the usual order and stays. The
        // exception is a question, where the subject stands between "not" and the verb.
        const bool isHelped = i > 0 && isHelper(moved[i - 1]);
        const bool asks =
            isHelped && moved.back().lemma == "?" &&
            (i == 1 || moved[i - 2].tag == Tag::Question || moved[i - 2].tag == Tag::Punctuation);
        std::size_t verb = i + 1;
        while (verb + 1 < moved.size() && (moved[verb].tag == Tag::Adverb || moved[verb].tag == Tag::To))
            ++verb;
        while (asks && verb + 1 < moved.size() && !isFinite(moved[verb]) &&
               moved[verb].tag != Tag::Participle && !endsClause(moved[verb]))
            ++verb;
        const bool isVerb = moved[verb].tag == Tag::Verb || moved[verb].tag == Tag::Be ||
                            moved[verb].tag == Tag::Have || moved[verb].tag == Tag::Do ||
                            moved[verb].tag == Tag::Ing || moved[verb].tag == Tag::Participle;
        if ((isHelped && !asks) || !isVerb)
            continue;
        // Marked before the erase, which moves the verb one place down.
        moved[verb].isDenied = true;
        moved.erase(moved.begin() + static_cast<std::ptrdiff_t>(i));
        isMoved = true;
    }
    return isMoved ? moved : WordRow();
}

// "Nor could the wind open it" as "The wind could not open it".
WordRow withUsualOrder(const WordRow& words)
{
    // The order of the tests keeps the pointers inside the row: the last word is ruled out before
    // its successor is read, the first before its predecessor.
    const auto denial = std::ranges::find_if(words, [&](const EnglishWord& word) {
        return isOneOf(word.lemma, {"nor", "neither", "nowhere", "never", "seldom", "rarely", "hardly"}) &&
               &word != &words.back() && isHelper(*(&word + 1)) &&
               (&word == words.data() || endsClause(*(&word - 1)) || (&word - 1)->tag == Tag::Coordinator);
    });
    if (denial == words.end())
        return {};
    const auto helper = denial + 1;
    const auto end = std::find_if(helper, words.end(), [](const EnglishWord& word) {
        return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator || word.tag == Tag::Relative;
    });
    const auto isRest = [&](const EnglishWord& word) {
        return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have ||
               word.tag == Tag::Participle || (helper->tag == Tag::Be && word.tag == Tag::Ing) ||
               (helper->tag == Tag::Be && word.tag == Tag::Adjective);
    };
    // Steps over the subject, to which a word right behind a determiner and an adjective right
    // before a noun still belong.
    auto verb = helper + 1;
    while (verb != end && (!isRest(*verb) || ((verb - 1)->tag == Tag::Determiner) ||
                           (verb->tag == Tag::Adjective && verb + 1 != end && (verb + 1)->tag == Tag::Noun)))
        ++verb;
    if (verb == end && helper->tag == Tag::Have) // "Nor have we wood"
        verb =
            std::find_if(helper + 1, end, [](const EnglishWord& word) { return word.tag == Tag::Pronoun; }) +
            1;
    if (verb >= end || verb == helper + 1)
        return {};
    // The parts in their new order: what precedes the denial, then subject, helper, "not" and the
    // rest.
    WordRow moved(words.begin(), denial);
    moved.insert(moved.end(), helper + 1, verb);
    moved.push_back(*helper);
    moved.push_back(*denial);
    moved.back().tag = Tag::Not;
    moved.back().lemma = "not";
    moved.back().choices.clear();
    moved.insert(moved.end(), verb, words.end());
    return moved;
}

// "defaults to none", "something out of nothing", "with no one at home"
WordRow withDeniedThings(const WordRow& words)
{
    static constexpr std::pair<std::string_view, std::string_view> plain[] = {
        {"nothing", "anything"}, {"nobody", "anybody"}, {"no one", "anyone"}, {"no", "any"}};
    WordRow moved = words;
    bool isMoved = false;
    for (std::size_t i = 0; i < moved.size(); ++i) {
        EnglishWord& word = moved[i];
        const std::string_view other = valueFor(plain, word.lemma);
        if (i > 0 && moved[i - 1].lemma == "with" && !other.empty()) { // "with no one" is "without anyone"
            moved[i - 1].lemma = "without";
            word.lemma = other;
        } else if (isOneOf(word.lemma, {"none", "nothing", "nobody", "no one"}) && word.fixed.empty()) {
            // Any preposition counts here, not just "of": "out of nothing" gets 無, a bare
            // "nothing" 何もない状態.
            const bool isOf = i > 0 && moved[i - 1].tag == Tag::Preposition;
            const std::string next = i + 1 < moved.size() ? moved[i + 1].lemma : std::string();
            const bool isElse = next == "else" || next == "more", isAll = next == "at all";
            word.fixed = Pieces(isElse                    ? u"それ以外の何ものでもない"
                                : word.lemma == "none"    ? u"なし"
                                : word.lemma != "nothing" ? u"誰でもない人"
                                : isOf                    ? u"無"
                                                          : u"何もない状態",
                                word.number);
            word.tag = Tag::Fixed;
            word.lemma = "absence";
            if (isElse || isAll)
                moved.erase(moved.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        } else {
            continue;
        }
        isMoved = true;
    }
    return isMoved ? moved : WordRow();
}

} // namespace

std::vector<WordRow> movedDenials(const WordRow& words)
{
    std::vector<WordRow> all;
    // The order of this list is the order of the results.
    for (WordRow (*move)(const WordRow&) :
         {withVerbDenied, withUsualOrder, withDeniedVerbs, withDeniedThings})
        if (WordRow moved = move(words); !moved.empty())
            all.push_back(std::move(moved));
    return all;
}

} // namespace translation::ej
