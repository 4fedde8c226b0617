#include "outside/translation_server/english_denials.h"

#include "outside/translation_server/english_changes.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

bool endsClause(const Words& words, std::size_t i)
{
    return i >= words.size() || words[i].tag == Tag::Punctuation || words[i].tag == Tag::Subordinator;
}

bool isHelper(const EnglishWord& word)
{
    return word.tag == Tag::Do || word.tag == Tag::Modal || word.tag == Tag::Be || word.tag == Tag::Have;
}

// Behind the subject that begins here; `i` itself when none does.
std::size_t behindSubject(const Words& words, std::size_t i)
{
    if (i < words.size() && words[i].tag == Tag::Pronoun)
        return i + 1;
    std::size_t end = i;
    while (end < words.size() && (words[end].tag == Tag::Determiner || words[end].tag == Tag::Adjective))
        ++end;
    return end < words.size() && words[end].tag == Tag::Noun ? end + 1 : i;
}

// "nor does he smoke", "At no time did the driver stop": what the helping verb before its subject helps
void findTurnedVerbs(Words& words, const Lexicon& lexicon)
{
    if (words.empty() || words.back().lemma == "?")
        return;
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (words[i].tag != Tag::Do ||
            !isOneOf(words[i - 1].lemma, {"nor", "neither", "never", "rarely", "seldom", "nowhere", "hardly",
                                          "at no time", "in no way", "under no circumstances"}))
            continue;
        const std::size_t verb = behindSubject(words, i + 1);
        if (verb > i + 1 && verb < words.size() && words[verb].tag == Tag::Noun && words[verb].fixed.empty())
            becomesVerb(words[verb], lexicon);
    }
}

// "Rarely does he call" says that he rarely calls, and asks nothing. "Nowhere did he say that": not anywhere
void putDenialBehindSubject(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 3 < words.size() && words.back().lemma != "?"; ++i) {
        const bool isNowhere = words[i].lemma == "nowhere";
        if (!(isNowhere || isOneOf(words[i].lemma, {"rarely", "seldom"})) || !isHelper(words[i + 1]) ||
            (i > 0 && !endsClause(words, i - 1) && words[i - 1].tag != Tag::Coordinator))
            continue;
        const std::size_t verb = behindSubject(words, i + 2);
        if (verb == i + 2 || verb >= words.size())
            continue;
        const auto first = words.begin() + static_cast<std::ptrdiff_t>(i);
        // [rarely] [does] [he] call: [he] [does] [rarely] call
        std::rotate(first, first + 2, words.begin() + static_cast<std::ptrdiff_t>(verb));
        std::swap(words[verb - 2], words[verb - 1]);
        EnglishWord& helper = words[verb - 2];
        if (isNowhere) {
            EnglishWord anywhere = words[verb - 1];
            words[verb - 1].tag = Tag::Not;
            words[verb - 1].lemma = "not";
            words[verb - 1].choices.clear();
            anywhere.tag = Tag::Adverb;
            anywhere.lemma = "anywhere";
            anywhere.choices = choicesAs(WordClass::Adverb, "anywhere", lexicon);
            std::size_t end = verb;
            while (!endsClause(words, end))
                ++end;
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(end), std::move(anywhere));
        } else if (helper.tag == Tag::Do && words[verb].tag == Tag::Verb) {
            words[verb].form = helper.form == EnglishForm::Past ? EnglishForm::Past : EnglishForm::Base;
            leaveOut(words, verb - 2);
        }
        return;
    }
}

// "does not cover scratches or stains": behind "does not cover", no "stains" is a verb.
void findThingsInRows(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i + 1 < words.size(); ++i) {
        EnglishWord& word = words[i + 1];
        if (words[i].tag != Tag::Coordinator || words[i - 1].tag != Tag::Noun || word.tag != Tag::Verb ||
            word.form != EnglishForm::S)
            continue;
        const Tag next = i + 2 < words.size() ? words[i + 2].tag : Tag::Punctuation;
        if (!endsClause(words, i + 2) && // "does not start and causes trouble"
            (words[i].lemma != "or" ||
             (next != Tag::Preposition && next != Tag::Adverb && next != Tag::Pronoun)))
            continue;
        std::size_t verb = i - 1;
        while (verb > 0 && !isFinite(words[verb]) && words[verb].tag != Tag::Relative &&
               !endsClause(words, verb))
            --verb;
        const bool isHelped =
            verb > 0 && words[verb].tag == Tag::Verb && words[verb].form == EnglishForm::Base &&
            (isHelper(words[verb - 1]) || words[verb - 1].tag == Tag::Not || words[verb - 1].tag == Tag::To);
        std::vector<Choice> things = choicesAs(WordClass::Noun, word.lemma, lexicon);
        if (isHelped && !things.empty()) {
            word.tag = Tag::Noun;
            word.choices = std::move(things);
        }
    }
}

// "Do not bend, fold or staple": all that one must not do
void findForbiddenRows(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        if (words[i].tag != Tag::Verb || words[i - 1].tag != Tag::Not || words[i + 1].lemma != ",")
            continue;
        std::size_t end = i + 2; // deeds and what stands between them, by turns
        while (end + 1 < words.size() &&
               (words[end + 1].lemma == "," || words[end + 1].tag == Tag::Coordinator))
            end += 2;
        if (end >= words.size() || words[end - 1].tag != Tag::Coordinator || !endsClause(words, end + 1))
            continue;
        for (std::size_t next = i + 2; next <= end; next += 2)
            if (words[next].tag == Tag::Noun || words[next].tag == Tag::Adjective)
                becomesVerb(words[next], lexicon);
    }
}

// "a value of none", "not that cheap": so cheap. "I do not really like it"
void findSmallWords(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        if (words[i].lemma == "none" && i > 1 && words[i - 1].lemma == "of" &&
            isOneOf(words[i - 2].lemma, {"value", "setting", "default", "argument", "option", "type"})) {
            words[i].fixed = Pieces(u"「なし」", words[i].number);
            words[i].tag = Tag::Fixed;
            words[i].lemma = "absence";
        }
        if (words[i].tag != Tag::Not)
            continue;
        std::size_t next = i + 1;
        if (words[i - 1].tag == Tag::Be) {
            next += words[next].lemma == "all" ? 1 : 0;
            if (next + 2 < words.size() && words[next].lemma == "that" && endsClause(words, next + 2) &&
                !choicesAs(WordClass::Adjective, asciiLower(words[next + 1].surface), lexicon).empty()) {
                becomes(words[next + 1], Tag::Adjective, WordClass::Adjective, lexicon);
                words[next].tag = Tag::Adverb;
                words[next].lemma = "so";
                words[next].choices = choicesAs(WordClass::Adverb, "so", lexicon);
                leaveOut(words, i + 1, next - i - 1);
            }
            continue;
        }
        while (next + 1 < words.size() && words[next].tag == Tag::Adverb)
            ++next;
        if (words[next].lemma == "like" && words[next].tag == Tag::Preposition && next > i + 1 &&
            isHelper(words[i - 1]))
            becomesVerb(words[next], lexicon);
    }
}

} // namespace

void reviewDenials(Words& words, const Lexicon& lexicon)
{
    findTurnedVerbs(words, lexicon);
    putDenialBehindSubject(words, lexicon);
    findThingsInRows(words, lexicon);
    findForbiddenRows(words, lexicon);
    findSmallWords(words, lexicon);
}

} // namespace translation
