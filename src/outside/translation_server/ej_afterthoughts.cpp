// What a comma adds to a clause that has its verb: ", so close it", ", which is normal", ", not with water".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

namespace {

// Words that begin a clause of its own, and how Japanese goes on.
struct JointBehindComma
{
    std::string_view first, second; // empty: any word
    // Counts the English words that readJointBehindComma steps over once the joint fits. "be why"
    // is one string for two words, so "which is why" has 3 here. A "that" behind "mean" is not
    // counted and is skipped separately.
    std::size_t length;
    Ending ending; // of the clause before
    std::u16string_view text;
};
// The ending and the text belong together: a text that opens with 。 needs a finished sentence
// before it (Final), one that opens with 、 goes on from the stem, and ので hangs on the attributive
// form. Changing one without the other breaks the Japanese joint.
constexpr JointBehindComma joints[] = {{"so", "", 1, Ending::Attributive, u"ので、"},
                                       {"otherwise", "", 1, Ending::Final, u"。そうしないと、"},
                                       {"where", "", 1, Ending::Stem, u"、そこで"},
                                       {"in", "which", 2, Ending::Stem, u"、そこで"},
                                       {"during", "which", 2, Ending::Stem, u"、その間、"},
                                       {"after", "which", 2, Ending::Stem, u"、その後、"},
                                       {"which", "mean", 2, Ending::Final, u"。つまり、"},
                                       {"which", "be why", 3, Ending::Final, u"。そのため、"}};

constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
    {"many", u"その多く"}, {"most", u"そのほとんど"}, {"some", u"その一部"},     {"all", u"そのすべて"},
    {"both", u"その両方"}, {"one", u"その1つ"},       {"half", u"そのうち半分"}, {"each", u"そのそれぞれ"}};

} // namespace

// "with alcohol, not with water": 水ではなくアルコールで. False when no such phrase comes.
bool Grammar::readContrast(Clause& read)
{
    // Place of the preposition, counted from the denying word. In ", not directly on the floor"
    // "not" is 0, "directly" 1 and "on" 2, so joint is 2 and the noun is looked for at 3.
    const std::size_t joint = is(Tag::Adverb, 1) ? 2 : 1; // ", not directly on the floor"
    const bool isPhrase = is(Tag::Preposition, joint) && beginsNoun(joint + 1);
    const bool isNever = // ", never with water"
        (isWord("never") || isWord("no longer")) && (isPhrase || beginsNoun(1));
    // A "not" with neither a noun nor a preposition phrase behind it denies some other part of the
    // clause, which deniedPart has to find.
    if (is(Tag::Not) && !isPhrase && !beginsNoun(1)) {
        std::optional<Pieces> avoided = deniedPart(read);
        if (avoided)
            read.adverbials.push_back(std::move(*avoided));
        // Moving the pieces out does not empty the optional itself, so has_value still tells
        // whether a part was found.
        return avoided.has_value();
    }
    if ((!is(Tag::Not) && !isNever) || !(isPhrase || beginsNoun(1)))
        return false;
    // From here on `at` stands behind the denying word, so its number is kept for ではなく. The order
    // of the next lines matters: the adverb is read first, which brings `at` to the preposition.
    const int number = words[at++].number;
    const Pieces how = isPhrase && is(Tag::Adverb) ? readAdverb(read) : Pieces();
    const std::string place = is(Tag::Preposition) ? words[at].lemma : std::string();
    // A longer postposition that itself ends in で, such as の前で, is kept, and はなく completes it to
    // の前ではなく. For the others the postposition is dropped and a bare ではなく follows the noun.
    const bool isPlace = how.empty() && preposition(place, OfVerb, style).size() > 2 &&
                         preposition(place, OfVerb, style).ends_with(u'で');
    at += is(Tag::Preposition) ? 1 : 0;
    NounPhrase other = nounPhrase(true);
    Pieces avoided = std::move(other.pieces);
    // A denied time is set against the times already read, if there are some; otherwise the
    // contrast is with the last adverbial.
    std::vector<Pieces>& said = other.time && !read.times.empty() ? read.times : read.adverbials;
    if (isPlace) // ", never in front of it"
        avoided.add(preposition(place, OfVerb, style)).add(u"はなく", number);
    else
        avoided.add(how.empty() ? u"" : u"に").add(how).add(u"ではなく", number);
    // The last thing said must end in a piece of a single character, a bare particle such as で.
    // The contrast then goes in front of that phrase and shares its particle: 水ではなく and アルコールで
    // become 水ではなくアルコールで.
    const bool isPaired = isPhrase && !isPlace && !said.empty() && !said.back().empty() &&
                          said.back().list.back().text.size() == 1;
    if (isPaired) // "to the card, not to the phone": 電話ではなくカードに
        avoided.add(std::exchange(said.back(), {}));
    // The exchange above left an empty entry at the back. It is removed before the joined phrase
    // is pushed in its place.
    if (isPaired)
        said.pop_back();
    (isPaired ? said : read.adverbials).push_back(std::move(avoided));
    return true;
}

// False when a new clause begins that needs nothing but its comma.
bool Grammar::readAfterthought(Draft& draft)
{
    const std::size_t start = at;
    // The phrase counts only if it came out negative and the clause ends behind it. Otherwise `at`
    // goes back to "no" and the readers below get their turn. どの is taken out because なしで already
    // carries the denial.
    if (isWord("no") && beginsNoun(1)) { // "only text, no numbers"
        NounPhrase absent = nounPhrase(true);
        if (absent.negative && atClauseEnd()) {
            leaveOut(absent.pieces, u"どの");
            draft.open->adverbials.push_back(absent.pieces.add(u"なしで", words[start].number));
            return true;
        }
        at = start;
    }
    // The first reader that succeeds wins, and the next ones are not called. They expect `at` to
    // be where this call found it, so a reader that gives up after reading ahead must put it back,
    // as readSideAction does.
    return readJointBehindComma(draft) || readContrast(*draft.open) || readComparedFigure(draft) ||
           readApposition(draft) || readRemark(draft) || readSideAction(draft) || readSidePhrase(*draft.open);
}

// Ends the open clause in the form the joint needs, adds the Japanese joint and steps over the
// English one. hasSubject is cleared because a new clause starts here.
bool Grammar::readJointBehindComma(Draft& draft)
{
    const auto fits = [&](const JointBehindComma& joint) {
        const bool isSecond = joint.second.empty() || isWord(joint.second, 1) ||
                              (joint.second == "be why" && is(Tag::Be, 1) && isWord("why", 2));
        // "where" needs a noun behind it to open a clause. Joints of two words are clear enough by
        // themselves, while "so" and "otherwise" must be tagged as adverbs.
        const bool isClause =
            joint.first == "where" ? beginsNoun(1) : !joint.second.empty() || is(Tag::Adverb);
        return isWord(joint.first) && isSecond && isClause;
    };
    const auto joint = std::ranges::find_if(joints, fits);
    if (joint == std::end(joints))
        return false;
    // When the pronoun behind "so" is the subject of the clause before, it is dropped there so
    // that it is not said twice. This has to happen before close ends that clause.
    const std::optional<NounPhrase>& doer = draft.open->subject; // "I was tired, so I went to bed"
    if (joint->first == "so" && doer && doer->pronoun && isWord(doer->head, 1))
        draft.open->subject.reset();
    close(draft, joint->ending);
    // The Japanese joint is tied to the last English word of the joint, "why" in "which is why",
    // so the number is taken before `at` moves on.
    draft.text.add(Text(joint->text), words[at + joint->length - 1].number);
    draft.hasSubject = false;
    at += joint->length;
    if (joint->second == "mean" && isWord("that"))
        ++at;
    return true;
}

// ", many of which are new", ", which prevents damage": more about the things before, or about all that was
// said.
bool Grammar::readRemark(Draft& draft)
{
    const bool isPart = isWord("of", 1) && (isWord("which", 2) || isWord("whom", 2));
    const bool isCount = isPart && is(Tag::Number); // ", three of whom are independent"
    const Text count = isCount ? plainNumber(words[at]).text() : Text();
    // A count of people takes 人, a count of things つ if it is one digit long and nothing if it is
    // longer: "three of whom" gives そのうち3人, "three of which" そのうち3つ, "12 of which" そのうち12.
    Text part = isCount ? u"そのうち" + count +
                              (isWord("whom", 2)  ? u"人"
                               : count.size() > 1 ? u""
                                                  : u"つ")
                : isPart ? Text(valueFor(parts, words[at].lemma))
                         : Text();
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {{"first", u"最初の"},
                                                                                  {"last", u"最後の"},
                                                                                  {"second", u"2番目の"},
                                                                                  {"third", u"3番目の"},
                                                                                  {"latest", u"最新の"}};
    static constexpr std::pair<std::string_view, std::u16string_view> fractions[] = {
        {"third", u"3分の1"}, {"quarter", u"4分の1"}, {"fifth", u"5分の1"}, {"tenth", u"10分の1"}};
    // "third" stands in both tables. "a third of which" fills fraction and place, and fraction is
    // tested first below, giving そのうち3分の1; "the third of which" fills only place and gives
    // そのうち3番目のもの.
    const Text fraction(isWord("a") && peek(1) ? valueFor(fractions, words[at + 1].lemma) : u"");
    const Text place(peek(1) ? valueFor(places, words[at + 1].lemma) : u"");
    const bool isMost = is(Tag::Determiner) && (is(Tag::Adjective, 1) || !place.empty()) && isWord("of", 2) &&
                        (isWord("which", 3) || isWord("whom", 3));
    if (isMost) // ", the lowest of which", ", the first of which"
        part = !fraction.empty()
                   ? u"そのうち" + fraction
                   : u"そのうち" + (place.empty() ? adjectiveText(words[at + 1]).text() : place) +
                         (isWord("whom", 3) ? u"人" : u"もの");
    const bool isAll = isWord("which") && is(Tag::Relative);
    if (part.empty() && !isAll)
        return false;
    const std::size_t doer = is(Tag::Adverb, 1) ? 2 : 1;    // ", which hardly anyone used"
    // Here "which" is the object of the clause behind it. hasGap is set before clause() reads on,
    // since no object will follow the verb, and これ is put in as the object afterwards. The open
    // clause is closed with 。 before the new one replaces it.
    if (isAll && beginsNoun(doer) && endsAsSubject(doer)) { // ", which we found out too late"
        const int which = words[at++].number;
        hasGap = true;
        Clause found = clause();
        found.object = {u"これ", which};
        close(draft, Ending::Final);
        draft.text.add(u"。");
        draft.open = std::move(found);
        return true;
    }
    Clause remark;
    remark.subject = NounPhrase{Pieces(isAll ? u"これ" : part, words[at].number), isAll ? "this" : "many"};
    // Steps over "which" alone, over four words as in "the lowest of which", or over three as in
    // "many of which", so that readVerb starts at the verb.
    at += isAll ? 1 : isMost ? 4 : 3;
    readVerb(remark);
    // A remark about everything said starts a new sentence with これ. One about a part goes on in
    // the same sentence, so the clause before stays in its stem form.
    close(draft, isAll ? Ending::Final : Ending::Stem);
    draft.text.add(isAll ? u"。" : u"、");
    draft.open = std::move(remark);
    return true;
}

// ", taking care not to drop it", ", causing damage"
bool Grammar::readSideAction(Draft& draft)
{
    const std::size_t by = is(Tag::Adverb, 1) ? 2 : 1;
    if (is(Tag::Participle) && is(Tag::Preposition, by) &&
        beginsNoun(by + 1)) { // ", driven mainly by demand"
        const EnglishWord& done = words[at++];
        Clause cause;
        cause.verbWord = done.number;
        readRest(cause, &done, true);
        cause.predicate = verbOf(done, true).passive();
        // What accompanies or causes the main action comes first in Japanese, so it is finished in
        // the て form and put before the open clause instead of behind it.
        draft.open->before.add(finish(cause, Ending::Te)).add(u"、");
        return true;
    }
    if (tagBehindAdverbs(0) != Tag::Ing ||
        (isModifier(0) && !is(Tag::Number, 1))) // ", always working in one direction"
        return false;
    const std::size_t start = at;
    // Decided before clause() moves `at` away from the opening word. A result follows the main
    // clause through goOnWith and shares its question; other actions are put before it.
    const bool isResult = isAmong(Words::Resulting, words[at].lemma);
    Clause action = clause(false);
    action.imperative = action.gerund = false;
    // Without a predicate this was no action, and `at` goes back so that readSidePhrase can try
    // the same words.
    if (!action.predicate) {
        at = start;
        return false;
    }
    if (!isResult) {
        draft.open->before.add(finish(action, Ending::Te)).add(u"、");
        return true;
    }
    action.question = draft.open->question;
    goOnWith(draft, std::move(action));
    return true;
}

// ", especially in large cities"
bool Grammar::readSidePhrase(Clause& read)
{
    const std::size_t start = at;
    Clause more;
    if (is(Tag::Adverb) && (!peek(1) || (is(Tag::Punctuation, 1) && !isWord(",", 1)))) {
        read.front.insert(read.front.begin(), readAdverb(more).add(u"、")); // ", weather permitting"
        return true;
    }
    if (isWord("even") && is(Tag::Adverb, 1) && atClauseEnd(2)) { // ", even at night": 夜でも
        const int even = words[at++].number;
        Pieces when = readAdverb(more);
        // でも takes the place of に: 夜に loses its last character and becomes 夜でも. The check for
        // empty pieces has to come first because back() needs an entry.
        if (!when.empty() && when.list.back().text.ends_with(u'に'))
            when.list.back().text.pop_back();
        read.adverbials.push_back(when.add(u"でも", even));
        return true;
    }
    if (isWord("even") && is(Tag::Preposition, 1) && beginsNoun(2)) { // "even at the highest setting"
        const int even = words[at++].number;
        read.adverbials.push_back(prepositionPhrase(OfVerb, read.group.verb).add(u"さえ", even));
        return true;
    }
    if ((isWord("down") || isWord("up")) && isWord("from", 1) && beginsNoun(2)) { // "fell to 3, down from 5"
        ++at;
        read.adverbials.push_back(prepositionPhrase(OfVerb, read.group.verb));
        return true;
    }
    // nounPhrase can take in the whole of "at least 50 cm from any wall", and addDistance then
    // ends it in 離して. Any other amount is no side phrase of this kind, so `at` goes back.
    if (amountWords(0) || is(Tag::Number)) { // ", at least 50 cm from any wall"
        Pieces distance = nounPhrase(false).pieces;
        if (distance.text().ends_with(u"離して") && atClauseEnd()) {
            read.adverbials.push_back(std::move(distance));
            return true;
        }
        at = start;
    }
    while (is(Tag::Adverb) && is(Tag::Preposition, 1))
        more.front.push_back(readAdverb(more));
    if (is(Tag::Preposition) && (beginsNoun(1) || is(Tag::Ing, 1) || beginsQuestion(1))) {
        readAdverbial(more, read.group.verb);
        // Reading the flag also clears it, so the denial is spent on this phrase and does not
        // reach a later one.
        if (std::exchange(deniesInPhrase, false) && !more.adverbials.empty()) // ", in no particular order"
            more.adverbials.back().add(u"はなく");
        // The phrase must run to the end or to a mark other than a comma. With more words behind
        // it, as in ", in winter the road is closed", it opens a new clause, and false is returned
        // with `at` back at the start.
        if (!peek() || (is(Tag::Punctuation) && !isWord(","))) {
            read.adverbials.push_back(arguments(more, false));
            return true;
        }
    }
    at = start;
    return false;
}

} // namespace translation::ej
