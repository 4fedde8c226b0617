/*
 * Goes over the tagged words of one sentence and gives them the readings that everyday phrases ask
 * for. The passes look for narrow patterns of tags and lemmas around a word and then change its
 * tag, form or choices; some also insert, drop or move words. They share nothing but the word
 * list, which they change in place, and the lexicon, from which new choices are drawn. So a later
 * pass sees what an earlier one left, and reviewDaily, the one entry, fixes their order.
 */
#include "outside/translation_server/english_daily.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_described_nouns.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "Young people like this music": what they do, not what they are like.
void findLiking(Words& words, const Lexicon& lexicon)
{
    // Both neighbours are read, so the first and the last word are no candidates.
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const EnglishWord& next = words[i + 1];
        const bool isThing = next.tag == Tag::Determiner || next.tag == Tag::Noun ||
                             next.tag == Tag::Pronoun || next.tag == Tag::Adjective || next.tag == Tag::Ing ||
                             next.tag == Tag::To;
        // A singular before "like" keeps the comparison: "a boy like this" is left alone, "boys
        // like this" goes on to the next test. Just the end of the lemma is compared with
        // "people", so joined entries count too.
        const bool isMany = words[i - 1].tag == Tag::Noun &&
                            (words[i - 1].form == EnglishForm::S || words[i - 1].lemma.ends_with("people"));
        if (words[i].lemma != "like" || words[i].tag != Tag::Preposition || !isMany || !isThing)
            continue;
        // With a finite verb somewhere in the sentence, "like" stays a preposition: "People like
        // him work hard" has its verb in "work". The test is made anew for each candidate, after
        // earlier ones may have been turned.
        if (std::none_of(words.begin(), words.end(), isFinite))
            becomesVerb(words[i], lexicon);
    }
}

// "nothing to do", "work to do.": the deed, no helping verb
void findDoing(Words& words, const Lexicon& lexicon)
{
    // Such a question keeps its "do" as tagged. "Do you have work to do?" goes on, as its first
    // word is no question word.
    if (!words.empty() && words.back().lemma == "?" &&
        words[0].tag == Tag::Question) // "What do you want to do?"
        return;
    for (std::size_t i = 1; i < words.size(); ++i) {
        // These are the words before which "do" can be a deed of its own. A pronoun counts just
        // when it closes the clause: in "got his brother to do it." the full stop follows "it".
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Preposition || ej::isTime(words[i + 1].lemma) ||
                           words[i + 1].tag == Tag::Adverb ||
                           (words[i + 1].tag == Tag::Pronoun && // "got his brother to do it"
                            (i + 2 == words.size() || words[i + 2].tag == Tag::Punctuation));
        // becomesVerb comes last in the chain because it changes the word. The "to" is retagged
        // after that has worked, and keeps its tag when it has not.
        if (words[i].tag == Tag::Do && words[i - 1].lemma == "to" && isEnd && becomesVerb(words[i], lexicon))
            words[i - 1].tag = Tag::To;
    }
}

// "Can you do it tomorrow?": the deed, as no other verb follows
void findAskedDoing(Words& words, const Lexicon& lexicon)
{
    // Four words are the least this needs, as in "Who did this ?", where words[3] is the question
    // mark. The form is passed on unchanged, so "did" stays past.
    if (words.size() > 3 && words[0].lemma == "who" && words[1].tag == Tag::Do && // "Who did this?"
        isOneOf(words[2].lemma, {"it", "this", "that", "these", "those"}) &&
        (words[3].tag == Tag::Punctuation || words[3].tag == Tag::Preposition))
        becomesFormOf(words[1], words[1].form, Tag::Verb, lexicon);
    // Starts at 2 because the helper stands two places before the deed: can, you, do.
    for (std::size_t i = 2; i < words.size(); ++i) {
        EnglishWord& helper = words[i - 2];
        // Also takes a "can" or "must" that was tagged as a plain verb; its tag is set right
        // below, once the deed is sure.
        const bool isAsked =
            words[i].tag == Tag::Do && words[i].form == EnglishForm::Base &&
            (words[i - 1].tag == Tag::Pronoun || words[i - 1].tag == Tag::Noun) &&
            (helper.tag == Tag::Modal || (helper.tag == Tag::Verb && isOneOf(helper.lemma, {"can", "must"})));
        // Equals words.end() when "do" is the last word, which is why hasObject checks it before
        // looking at a word.
        const auto clause = words.begin() + static_cast<std::ptrdiff_t>(i) + 1;
        const auto end = std::find_if(clause, words.end(), [](const EnglishWord& word) {
            return word.tag == Tag::Punctuation || word.tag == Tag::Subordinator ||
                   word.tag == Tag::Coordinator || word.tag == Tag::To || word.tag == Tag::Relative;
        });
        const bool hasObject =
            clause != words.end() && (clause->tag == Tag::Pronoun || clause->tag == Tag::Determiner ||
                                      clause->tag == Tag::Noun || clause->tag == Tag::Number);
        // A base verb before the clause ends would be what "do" helps, so "do" must not become the
        // deed itself.
        const bool isHelping = std::any_of(clause, end, [](const EnglishWord& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Base;
        });
        if (!isAsked || (!hasObject && words.front().tag != Tag::Question) || isHelping ||
            !becomesVerb(words[i], lexicon))
            continue;
        // A "can" read as a verb of its own would bring that verb's meanings along, so its choices
        // go when it becomes a modal.
        helper.tag = Tag::Modal;
        helper.choices.clear();
    }
}

// "I don't want you to smoke in here": the deed, no thing
void findWantedDeeds(Words& words, const Lexicon& lexicon)
{
    // Looks at four words in a row: want, you, to, smoke. The "to" gets its tag after becomesVerb
    // has worked, not before.
    for (std::size_t i = 0; i + 3 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"want", "ask", "tell", "need", "expect", "allow", "like"}) &&
            words[i + 1].tag == Tag::Pronoun && words[i + 2].lemma == "to" && words[i + 3].tag == Tag::Noun &&
            words[i + 3].form == EnglishForm::Base && becomesVerb(words[i + 3], lexicon))
            words[i + 2].tag = Tag::To;
}

// "I have a letter to write", "She has three children to look after": has to write one, to look after them
void findDuties(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 4 < words.size(); ++i) {
        if (words[i].lemma != "have" || (words[i].tag != Tag::Have && words[i].tag != Tag::Verb))
            continue;
        std::size_t to = i + 1;
        // Set when something between "have" and "to" speaks against a duty; one such word is
        // enough for the whole phrase.
        bool isOwn = false;
        for (; to + 2 < words.size() && words[to].lemma != "to"; ++to) {
            const EnglishWord& word = words[to];
            const bool belongs = word.tag == Tag::Determiner || word.tag == Tag::Adjective ||
                                 word.tag == Tag::Noun || word.tag == Tag::Number || word.lemma == "of";
            // Words outside a plain noun phrase block the move, and so do owners and words of
            // measure or purpose: "have the money to buy it" and "have no time to wait" tell what
            // one is able to do, not what one has to do.
            isOwn = isOwn || !belongs || (words[i].tag == Tag::Have && word.tag == Tag::Not) ||
                    isOneOf(word.lemma, {"no", "any", "enough", "the", "my", "your", "his", "her", "our",
                                         "their", "time", "money", "room"}) ||
                    isOneOf(word.lemma, {"mile", "kilometer"}) ||
                    (word.tag == Tag::Noun && ej::isAmong(ej::Words::WithPurpose, word.lemma));
        }
        // A reference to the place, not to the word: after the rotation below another word stands
        // there, so it must not be used from then on.
        EnglishWord& deed = words[to + 1];
        // A deed still tagged as a noun or as "do" is accepted just before punctuation. Once
        // retagged, it meets the next test like a deed that had the right tag from the start.
        if (!isOwn && to > i + 1 && !takesAction(words[to - 1].lemma) && to + 2 < words.size() &&
            words[to + 2].tag == Tag::Punctuation &&
            (deed.tag == Tag::Do || (deed.tag == Tag::Noun && deed.form == EnglishForm::Base)) &&
            becomesVerb(deed, lexicon))
            words[to].tag = Tag::To; // "work to do", "a family to support"
        // to == i + 1 is the plain "have to go", which is in order already. A noun for which
        // takesAction holds keeps its "to" phrase behind it.
        if (isOwn || to == i + 1 || takesAction(words[to - 1].lemma) || words[to].tag != Tag::To ||
            deed.tag != Tag::Verb || deed.choices.empty())
            continue;
        const bool hasPreposition = // "things to think about", but "a house to live in"
            words[to + 2].tag == Tag::Preposition && !isOneOf(words[to + 2].lemma, {"in", "with", "on"});
        // The first word behind the deed and the preposition that goes with it: three places from
        // "to" in "to think about", two in "to write".
        const std::size_t next = to + (hasPreposition ? 3 : 2);
        const bool isEnd = next >= words.size() || words[next].tag == Tag::Punctuation ||
                           words[next].tag == Tag::Coordinator || ej::isTime(words[next].lemma);
        // The deed must close its clause, so that the noun put behind it becomes its object. A
        // deed whose first grammar entry ends in ",vi" is passed over unless a preposition goes
        // with it.
        if (!isEnd || (!hasPreposition && deed.choices.front().entry.grammar.ends_with(",vi")))
            continue;
        std::rotate(words.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                    words.begin() + static_cast<std::ptrdiff_t>(to),
                    words.begin() + static_cast<std::ptrdiff_t>(next));
        // Set even where "have" was tagged as a verb, since it now stands right before "to" as a
        // helper.
        words[i].tag = Tag::Have;
    }
}

// "I felt like crying": wanted to cry
void findMoods(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        // The two words may be joined into one entry or stand apart, so the deed is one or two
        // places on.
        const bool isApart = words[i].lemma == "feel" && words[i + 1].lemma == "like";
        const std::size_t deed = i + (isApart ? 2 : 1);
        if (!(isApart || words[i].lemma == "feel like") || words[deed].tag != Tag::Ing)
            continue;
        // A copy of the deed, so that the new "to" carries the deed's surface and number. Its
        // choices are cleared because they are those of the deed.
        EnglishWord to = words[deed];
        to.tag = Tag::To;
        to.lemma = "to";
        to.choices.clear();
        // The form is left alone, so "felt" stays past and gives "wanted".
        words[i].tag = Tag::Verb;
        words[i].lemma = "want";
        words[i].choices = choicesAs(WordClass::Verb, "want", lexicon);
        words[deed].tag = Tag::Verb;
        words[deed].form = EnglishForm::Base;
        // Standing apart, "like" gives up its place to "to"; a joined "feel like" has no such
        // place, so the list grows by one. The deed is changed before that, while its index still
        // fits.
        if (isApart)
            words[i + 1] = std::move(to);
        else
            words.insert(words.begin() + static_cast<std::ptrdiff_t>(deed), std::move(to));
    }
}

// "I met her three years ago": her, no years of hers
void findHer(Words& words)
{
    // A noun behind the time would make "her" an owner again, so the word after it is checked
    // where there is one.
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].lemma == "her" && words[i].tag == Tag::Determiner &&
            (isOneOf(words[i + 1].lemma, {"yesterday", "today", "tomorrow", "tonight", "this morning"}) ||
             (words[i + 1].lemma.starts_with("last ") && ej::isTime(words[i + 1].lemma))) &&
            (i + 2 == words.size() || words[i + 2].tag != Tag::Noun))
            words[i].tag = Tag::Pronoun; // "saw her yesterday"
    // In "met her three years ago", i + 3 is "ago", which shows that the years are not hers.
    // Behind "give" the fourth word is free: "give her two days to think".
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (words[i].lemma == "her" && words[i].tag == Tag::Determiner && words[i + 1].tag == Tag::Number &&
            ej::isTime(words[i + 2].lemma) && i + 3 < words.size() &&
            (isOneOf(words[i + 3].lemma, {"ago", "later", "before", "earlier"}) ||
             words[i - 1].lemma == "give"))
            words[i].tag = Tag::Pronoun;
}

// "loves to dance", "hates to wait": dancing is what she loves.
void findLovedDeeds(Words& words)
{
    // Behind a modal, "would love to dance" is a wish and is left alone.
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"love", "hate"}) && words[i].tag == Tag::Verb &&
            words[i - 1].tag != Tag::Modal && words[i + 1].tag == Tag::To && words[i + 2].tag == Tag::Verb) {
            // Once "to" is gone, the deed has moved up to i + 1, and that is the word the next two
            // lines change.
            leaveOut(words, i + 1);
            words[i + 1].tag = Tag::Ing;
            words[i + 1].form = EnglishForm::Ing;
        }
}

// "What are you doing tomorrow?", "We're having a party on Friday": what will be done, and doesn't go on now
void findComingDeeds(Words& words)
{
    // Takes the word by reference, because the one before it is found from its address; the first
    // word has none before it and is checked for that. A weekday counts behind "on", "next" or
    // "this" and not in the plural: "on Fridays" is a habit.
    const bool isToCome = std::ranges::any_of(words, [&](const EnglishWord& word) {
        return isOneOf(word.lemma, {"tomorrow", "the day after tomorrow", "next week", "next month",
                                    "next year", "next summer", "this weekend", "this evening", "tonight",
                                    "next weekend", "at the end of", "soon", "later"}) ||
               (&word != words.data() && (&word - 1)->lemma == "in" && // "is going up in January"
                isOneOf(word.lemma, {"january", "february", "march", "april", "may", "june", "july", "august",
                                     "september", "october", "november", "december"})) ||
               (&word != words.data() && isOneOf((&word - 1)->lemma, {"on", "next", "this"}) &&
                isWeekday(word.lemma) && word.form != EnglishForm::S);
    });
    if (!isToCome)
        return;
    for (std::size_t be = 0; be + 1 < words.size(); ++be) {
        // Leaves the present forms: "was having" tells of the past, and "be" or "been" hang on
        // another helper.
        if (words[be].tag != Tag::Be || words[be].form == EnglishForm::Past || words[be].lemma != "be" ||
            words[be].surface == u"be" || words[be].surface == u"been")
            continue;
        // Steps over the subject of a question and over "not": in "What are you doing tomorrow?"
        // be is 1 and deed becomes 3.
        std::size_t deed = be + 1;
        while (deed + 1 < words.size() && (words[deed].tag == Tag::Pronoun || words[deed].tag == Tag::Not))
            ++deed;
        // An "'s" behind a noun, with a finite verb earlier in the sentence, is read as an owner's
        // and not as "is".
        const bool isOwner =
            words[be].surface.size() == 2 && be > 0 && words[be - 1].tag == Tag::Noun &&
            std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(be), isFinite);
        // A "to" behind the Ing form is kept out, as in "is going to rain". So are the listed
        // deeds, which go on now even when they concern a later day.
        const bool isPlan = // but "my cousin's wedding"
            !isOwner && words[deed].tag == Tag::Ing && deed + 1 < words.size() &&
            words[deed + 1].tag != Tag::To &&
            !isOneOf(
                words[deed].lemma, // "We're looking for somebody for August"
                {"look for", "think", "think about", "plan", "hope", "wait", "wait for", "try", "wonder"});
        if (!isPlan)
            continue;
        // The deed takes over the form of "be" before that word is changed or dropped.
        words[deed].tag = Tag::Verb;
        words[deed].form = words[be].form;
        // With something in between, a helper has to stay: "What are you doing tomorrow?" becomes
        // "What do you do tomorrow?". With nothing in between, "We're having a party" becomes "We
        // have a party".
        if (deed > be + 1) {
            words[be].tag = Tag::Do;
            words[be].lemma = "do";
            words[deed].form = EnglishForm::Base;
        } else {
            leaveOut(words, be);
        }
    }
}

// "She isn't working": what somebody does, no machine that runs
void findWorkers(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i < words.size(); ++i) {
        // Steps back over "not" to where "be" should stand; i > 1 keeps i - 2 from wrapping below
        // zero.
        const std::size_t be = i > 1 && words[i - 1].tag == Tag::Not ? i - 2 : i - 1;
        const bool isSomebody =
            be > 0 && words[be].tag == Tag::Be &&
            (words[be - 1].isPerson || isOneOf(words[be - 1].lemma, {"i", "he", "she", "we", "they", "you"}));
        // These two words tell what was done to the subject, so no person is asked for here.
        if ((words[i].surface == u"buried" || words[i].surface == u"held") &&
            words[i].tag == Tag::Adjective && words[i - 1].tag == Tag::Be)
            becomesFormOf(words[i], EnglishForm::Participle, Tag::Participle, lexicon);
        // With a thing as subject, as in "The radio isn't working", the adjective stays.
        if (words[i].surface == u"working" && words[i].tag == Tag::Adjective && isSomebody)
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
    }
}

// "The day after tomorrow is a holiday", "This year has been hard": the time itself
void findDaysAsSubjects(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        const bool isFirst =
            i == 0 || words[i - 1].tag == Tag::Punctuation || words[i - 1].tag == Tag::Coordinator;
        // Behind "be", a pronoun or "there" means that the subject is still to come. Behind
        // "have", a "be" has to follow, as in "has been".
        const bool isSaid =
            words[i + 1].tag == Tag::Be
                ? words[i + 2].tag != Tag::Pronoun && words[i + 2].tag != Tag::There // "Today is he …"
                : words[i + 1].tag == Tag::Have && words[i + 2].tag == Tag::Be;
        if (isFirst && isSaid && words[i].tag == Tag::Adverb &&
            isOneOf(words[i].lemma,
                    {"the day after tomorrow", "the day before yesterday", "this year", "this month",
                     "this week", "this summer", "this winter", "this spring", "this autumn", "this morning",
                     "this afternoon", "this evening", "tonight", "every day"}))
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
    }
}

// "The food there is good": what it is like, not what there is
void findPlacesOfSubjects(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 2 < words.size(); ++i) {
        if (words[i].lemma != "there" || words[i].tag != Tag::There || words[i - 1].tag != Tag::Noun ||
            words[i + 1].tag != Tag::Be)
            continue;
        // Both ends are searched from "there": back to the start of the noun phrase, and forward
        // past adverbs and "not". In "The food there is not very good", first becomes 0 and
        // quality 6.
        std::size_t first = i - 1, quality = i + 2;
        while (first > 0 && (words[first - 1].tag == Tag::Determiner ||
                             words[first - 1].tag == Tag::Adjective || words[first - 1].tag == Tag::Noun))
            --first;
        while (quality < words.size() &&
               (words[quality].tag == Tag::Adverb || words[quality].tag == Tag::Not))
            ++quality;
        const bool isQuality = quality < words.size() &&
                               (words[quality].tag == Tag::Adjective ||
                                words[quality].tag == Tag::Participle || words[quality].tag == Tag::Ing);
        // An adjective with a noun or another adjective behind it describes a thing that exists,
        // so "there" keeps its tag.
        const bool isWhole = quality + 1 >= words.size() || (words[quality + 1].tag != Tag::Noun &&
                                                             words[quality + 1].tag != Tag::Adjective);
        const bool isSubject =
            first == 0 || words[first - 1].tag != Tag::Preposition; // "In summer there are"
        if (isQuality && isWhole && isSubject)
            becomes(words[i], Tag::Adverb, WordClass::Adverb, lexicon);
    }
}

// "She opens the window and talks to the birds": what else she does, no talks that she opens
void findSecondDeeds(Words& words, const Lexicon& lexicon)
{
    // Starts at 4 because the first verb stands exactly four places before: opens, the, window,
    // and, talks.
    for (std::size_t i = 4; i + 1 < words.size(); ++i) {
        const bool isListed = words[i - 1].lemma == "and" && words[i].tag == Tag::Noun &&
                              words[i].form == EnglishForm::S && words[i + 1].tag == Tag::Preposition;
        // The shape is fixed: a determiner right before one singular noun. "the big window" does
        // not match.
        const bool isOneThing = words[i - 2].tag == Tag::Noun && words[i - 2].form == EnglishForm::Base &&
                                words[i - 3].tag == Tag::Determiner;
        const EnglishWord& verb = words[i - 4];
        // Both words must have the -s form, which is what shows that they can share a subject.
        if (isListed && isOneThing && verb.tag == Tag::Verb && verb.form == EnglishForm::S)
            becomesFormOf(words[i], EnglishForm::S, Tag::Verb, lexicon);
    }
}

// "is busy cooking": 料理で忙しい
void findOccupiedPeople(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        EnglishWord& deed = words[i + 1];
        // The last test also does work: a deed with another tag is turned into an Ing form here,
        // and the word is passed over when that fails.
        if (words[i].lemma != "busy" || words[i].tag != Tag::Adjective || !deed.surface.ends_with(u"ing") ||
            (deed.tag != Tag::Ing && !becomesFormOf(deed, EnglishForm::Ing, Tag::Ing, lexicon)))
            continue;
        // Copied from the deed before the insert, which may move the whole list in memory, so the
        // reference deed must not be used after it. "busy cooking" ends up as "busy with cooking".
        EnglishWord with = deed;
        with.tag = Tag::Preposition;
        with.lemma = "with";
        with.choices.clear();
        words.insert(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, std::move(with));
    }
}

// "is painted white": 白く
void findPaintedColors(Words& words, const Lexicon& lexicon)
{
    // The Japanese column holds adverb forms, ending in く or に, since the colour tells how the
    // thing turns out.
    static constexpr std::pair<std::string_view, const char*> colors[] = {
        {"white", "白く"},   {"black", "黒く"},    {"red", "赤く"},        {"blue", "青く"},
        {"green", "緑色に"}, {"yellow", "黄色に"}, {"pink", "ピンク色に"}, {"brown", "茶色に"},
        {"gray", "灰色に"},  {"grey", "灰色に"},   {"purple", "紫色に"},   {"orange", "オレンジ色に"},
        {"blond", "金髪に"}, {"blonde", "金髪に"}};
    for (std::size_t i = 1; i < words.size(); ++i) {
        const auto color = std::ranges::find(colors, std::string_view(words[i].lemma),
                                             [](const auto& row) { return row.first; });
        // Before a noun the colour describes that noun and is no result of painting.
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag != Tag::Noun;
        if (color == std::end(colors) || !isEnd)
            continue;
        // Goes back over the painted thing: from "white" in "painted the wall white" past "wall"
        // and "the" to "painted". A word of another kind ends the search.
        std::size_t deed = i - 1;
        while (deed > 0 &&
               (words[deed].tag == Tag::Noun || words[deed].tag == Tag::Determiner ||
                words[deed].tag == Tag::Pronoun || words[deed].lemma == "in") &&
               !isOneOf(words[deed].lemma, {"painted", "dyed"}))
            --deed;
        // The lemma itself has to be "painted" or "dyed"; a word listed under "paint" does not
        // match.
        if (!isOneOf(words[deed].lemma, {"painted", "dyed"}))
            continue;
        becomesFormOf(words[deed], EnglishForm::Participle, Tag::Participle, lexicon);
        words[i].tag = Tag::Adverb;
        // One choice, built here from the table, replaces those the word had.
        words[i].choices = {{{words[i].lemma, WordClass::Adverb, color->second, "", 0}, 1}};
        // An "in" that bears the colour's own surface has no text of its own, and would stand
        // between the deed and its adverb. It goes last because its removal shifts the colour's
        // index.
        if (words[i - 1].lemma == "in" && words[i - 1].surface == words[i].surface)
            leaveOut(words, i - 1);
    }
}

// "the whole book", "his entire collection": 本全体
void findWholes(Words& words)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const bool isLast = i + 2 == words.size() || words[i + 2].tag != Tag::Noun;
        // The choices must not be empty, because the first one is kept and rewritten below.
        // Plurals and times such as "the whole day" keep their order.
        if (!isOneOf(words[i].lemma, {"whole", "entire"}) || words[i].tag != Tag::Adjective ||
            words[i].choices.empty() || words[i + 1].tag != Tag::Noun || !isLast ||
            words[i + 1].form == EnglishForm::S || ej::isTime(words[i + 1].lemma))
            continue;
        // After the swap the thing stands at i and "whole" behind it, as Japanese wants it: 本,
        // then 全体.
        std::swap(words[i], words[i + 1]);
        words[i + 1].tag = Tag::Noun;
        words[i + 1].choices.resize(1);
        words[i + 1].choices.front().entry.translation = "全体";
        // The last noun now speaks for the pair, so a rule that asks for its lemma finds "book".
        words[i + 1].lemma = words[i].lemma;
    }
}

// "my favorite season": no thing of its own
void findFavorites(Words& words, const Lexicon& lexicon)
{
    // Without a noun behind it, "my favorite" stays a thing.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (isOneOf(words[i].lemma, {"favorite", "favourite"}) && words[i].tag == Tag::Noun &&
            words[i + 1].tag == Tag::Noun)
            becomes(words[i], Tag::Adjective, WordClass::Adjective, lexicon);
}

// "They split up last year", "She put it away yesterday": the time tells the tense.
void findPastsByTime(Words& words)
{
    // A past verb in a sentence that opens this way speaks for its other verbs too; here "were"
    // settles "put".
    const bool wasSo = // "While we were out, the kids put up the tent"
        words.size() > 4 && isOneOf(words[0].lemma, {"while", "when", "before", "after", "as soon as"}) &&
        std::ranges::any_of(words, [](const EnglishWord& word) {
            return word.form == EnglishForm::Past && (word.tag == Tag::Be || word.tag == Tag::Verb);
        });
    const bool isOver = wasSo || std::ranges::any_of(words, [](const EnglishWord& word) {
                            return isOneOf(word.lemma, {"yesterday", "ago", "last night", "last week",
                                                        "last month", "last year", "last summer",
                                                        "last winter", "last weekend", "this morning"});
                        });
    // Without a sign of the past the loop does not start. The listed verbs look alike in base and
    // past form, so the word before must allow a past, which "to" or a modal does not. Just the
    // first word of the lemma is compared: "split up" is cut at the blank to "split", and without
    // a blank the whole lemma is taken.
    for (std::size_t i = 1; isOver && i < words.size(); ++i)
        if (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            (words[i - 1].tag == Tag::Pronoun || words[i - 1].tag == Tag::Noun ||
             words[i - 1].tag == Tag::Coordinator ||
             (i > 1 && words[i - 1].tag == Tag::Adverb &&
              words[i - 2].tag == Tag::Pronoun)) && // "I often read"
            isOneOf(words[i].lemma.substr(0, words[i].lemma.find(' ')),
                    {"put", "cut", "hit", "set", "shut", "hurt", "quit", "split", "let", "read", "cost",
                     "spread", "beat", "bet", "burst"}))
            words[i].form = EnglishForm::Past;
}

// "twenty minutes at most"
void findLimits(Words& words, const Lexicon& lexicon)
{
    // Choices that are there already are kept; the lookup just fills a gap.
    for (EnglishWord& word : words)
        if (word.tag == Tag::Adverb && word.choices.empty() && isOneOf(word.lemma, {"at most", "at best"}))
            word.choices = choicesAs(WordClass::Adverb, word.lemma, lexicon);
}

// "While I like coffee, my wife prefers tea": two things that are so, not at some time
void findContrasts(Words& words)
{
    if (words.size() < 5 || words[0].lemma != "while" || words[0].tag != Tag::Subordinator)
        return;
    // The clause runs up to the first comma. Without one the lemma is not changed, as nothing
    // shows where the contrast begins.
    const auto comma = std::ranges::find(words, std::string(","), &EnglishWord::lemma);
    for (auto word = words.begin() + 1; word != comma && word + 1 != words.end(); ++word) {
        // Adverbs are skipped to reach the adjective, as in "While he is very kind, …"; the search
        // stops at the comma.
        auto next = word + 1;
        while (next != comma && next->tag == Tag::Adverb)
            ++next;
        const bool isState =
            (word->tag == Tag::Verb &&
             isOneOf(word->lemma, {"like", "love", "hate", "prefer", "know", "understand", "agree", "believe",
                                   "appreciate", "respect", "seem", "cost"})) ||
            (word->tag == Tag::Be && next != comma && next->tag == Tag::Adjective);
        if (isState && comma != words.end())
            words[0].lemma = "although";
    }
}

// "buy some more paint", "get more sleep": a thing; "fill it in and sign at the bottom": what to do
void findMoreThings(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isEnd = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                           words[i + 1].tag == Tag::Preposition || words[i + 1].tag == Tag::Coordinator;
        // "more" may be the end of a joined lemma such as "some more". The lexicon is asked for a
        // noun first, so that the word is not left without a meaning.
        if (words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
            words[i - 1].lemma.ends_with("more") && isEnd && words[i - 2].tag != Tag::Be &&
            !choicesAs(WordClass::Noun, words[i].lemma, lexicon).empty())
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
        if (words[i].lemma == "past" && words[i].tag != Tag::Noun && isEnd && // "talk about his past"
            isOneOf(words[i - 1].lemma, {"my", "your", "his", "her", "our", "their"})) {
            becomes(words[i], Tag::Noun, WordClass::Noun, lexicon);
            // Whatever tag "her" or "his" had, it owns the past here.
            words[i - 1].tag = Tag::Determiner;
        }
        // A capital is told by its code, which is not above that of Z, while small letters are.
        if (words[i - 1].lemma == "her" && words[i - 1].tag == Tag::Determiner &&
            words[i].surface[0] <= u'Z' && isOneOf(words[i - 2].lemma, {"call", "name"})) // "We call her Liz"
            words[i - 1].tag = Tag::Pronoun;
        // A word of place has to follow, so "name and sign." stays a pair of things.
        if (words[i].tag == Tag::Noun && words[i].lemma == "sign" && words[i - 1].tag == Tag::Coordinator &&
            i + 1 < words.size() && isOneOf(words[i + 1].lemma, {"at", "here", "below", "on"}))
            becomesVerb(words[i], lexicon);
    }
}

// "spends her free time reading": what is done in it
void findPastimes(Words& words, const Lexicon& lexicon)
{
    // Equals words.end() when there is no such verb, and then the first loop does not run.
    const auto spent = std::ranges::find_if(words, [](const EnglishWord& word) {
        return word.tag == Tag::Verb && isOneOf(word.lemma, {"spend", "waste"});
    });
    // The distance keeps out the word right behind the verb. The noun before the deed must name a
    // time, which "free time" does by its ending.
    for (auto word = spent; word != words.end(); ++word)
        if (word->tag == Tag::Noun && word->surface.ends_with(u"ing") && word - spent > 1 &&
            std::prev(word)->tag == Tag::Noun &&
            (ej::isTime(std::prev(word)->lemma) || std::prev(word)->lemma.ends_with("time")))
            becomesFormOf(*word, EnglishForm::Ing, Tag::Ing, lexicon);
    for (std::size_t i = 1; i + 1 < words.size(); ++i) // "keeps putting off going to the dentist"
        if (words[i].tag == Tag::Noun && words[i].surface == u"going" && words[i + 1].lemma == "to")
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
    // With a noun behind it, the -ing word may belong to that noun, so it is left as it was.
    for (std::size_t i = 1; i + 1 < words.size(); ++i) // "told them to stop fighting"
        if (words[i].tag == Tag::Noun && words[i].surface.ends_with(u"ing") &&
            words[i - 1].tag == Tag::Verb &&
            isOneOf(words[i - 1].lemma, {"stop", "keep", "start", "begin", "quit"}) &&
            words[i + 1].tag != Tag::Noun)
            becomesFormOf(words[i], EnglishForm::Ing, Tag::Ing, lexicon);
}

} // namespace

void reviewDaily(Words& words, const Lexicon& lexicon)
{
    findLiking(words, lexicon);
    // Comes before findDuties, which by itself turns a "do" into a deed just before punctuation.
    // In "three things to do tomorrow" the tags it asks for are set here.
    findDoing(words, lexicon);
    findAskedDoing(words, lexicon);
    findWantedDeeds(words, lexicon);
    findDuties(words, lexicon);
    findMoods(words, lexicon);
    // Must run before findPastsByTime, which takes a first "while" for a clause of time;
    // "although" is not on its list.
    findContrasts(words);
    findHer(words);
    findLovedDeeds(words);
    findFavorites(words, lexicon);
    findWholes(words);
    findPastsByTime(words);
    // Comes before findComingDeeds, which looks for the Ing tag: "She isn't working tomorrow" gets
    // it here and can then become "She does not work tomorrow".
    findWorkers(words, lexicon);
    findDaysAsSubjects(words, lexicon);
    findPlacesOfSubjects(words, lexicon);
    findSecondDeeds(words, lexicon);
    findOccupiedPeople(words, lexicon);
    findPaintedColors(words, lexicon);
    findComingDeeds(words);
    findLimits(words, lexicon);
    findPastimes(words, lexicon);
    findMoreThings(words, lexicon);
}

} // namespace translation
