// Verb groups: "had not been able to open", and what they say together with their sentence.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// Reads the helping verbs and the verb at the cursor, then lets readCopula or readAction turn them
// into a Japanese predicate, and last lets settle add what the helping verbs mean. The group
// starts from shared, so helpers passed in by the caller count as already read. The order matters:
// reading fills in read and group, the branches build read.predicate, and the steps behind them
// work on that predicate without building it anew.
void Grammar::readVerb(Clause& read, const VerbGroup& shared)
{
    VerbGroup group = readVerbGroup(read, shared);
    // From here there are two copies of the group. The local one is handed to the steps below,
    // while read.group is what those steps see when they get just the clause. A step that uses up
    // the modal has to clear it in read.group too, or it comes back when readAction copies it from
    // there.
    read.group = group;
    read.group.negative = read.negative;
    // asksToMind replaces the whole clause by the one behind "mind" and ends its predicate itself.
    // Going on would put the helpers of "would you mind" on that other verb.
    if (asksToMind(read, group))
        return;
    // An order in the outermost clause switches inCommand on while its verb and what follows are
    // read, and an outer true stays true. The old value is put back below on the one path that
    // leads on from here, also when readAction has switched it off for "let me".
    const bool wasInCommand = std::exchange(inCommand, inCommand || (read.imperative && depth == 1));
    if (leavesDenialOpen(read, group))
        sayDenialAlone(read, group);
    else if (group.copula || (read.exists && !group.verb)) {
        readCopula(read);
        // A clause of time ends in に, but before だ that particle has no place. One UTF-16 unit is
        // taken off the last piece, so 1時間前に becomes 1時間前 and the copula can follow.
        if (read.predicate && read.predicate->kindOf() == Predicate::Kind::Copula && !read.complement.empty())
            if (Text& last = read.complement.list.back().text; last.ends_with(u"前に"))
                last.pop_back(); // "was an hour ago": 1時間前だった
        // Just the copula branch needs this call, because readAction ends with addPerfect, which
        // says ことがある for verbs. Both clear group.perfect once it is said.
        sayExperience(read, group);
    } else if (group.verb) {
        readAction(read, group);
        // readAction and what it calls may have put the modal into the predicate, as placeOnly
        // does with しかない. An empty modal in read.group is the sign of that, and clearing the local
        // one keeps settle from saying it twice.
        if (read.group.modal.empty())
            group.modal.clear(); // what was said says it
    }
    inCommand = wasInCommand;
    // The flag is set while a phrase inside the clause is read and is taken down here at once, so
    // it counts for one verb and does not spill over to the next. Japanese puts the denial on the
    // verb, so read.negative takes it over.
    if (std::exchange(deniesInPhrase, false))
        read.negative = true; // "is stored in no file"
    // settle and several of its helpers use read.predicate without asking whether it is there. A
    // clause that has none has to leave here.
    if (!read.predicate)
        return;
    if (group.verb && read.subject && read.subject->head == "it" &&
        isOneOf(group.verb->lemma,
                {"get dark", "get cold", "get late", "get warm", "stop raining", "clear up"}))
        read.subject.reset(); // no thing does
    if (group.verb && !read.sense)
        chooseSense(read, group);
    sayNewAmount(read, group);
    while (read.group.verb && readWithoutVerb(read))
        ;
    leaveAnyOut(read);
    // If joinVerb takes the clause over, the modal is not added here. settle gets its own copy of
    // the group, so the changes it makes to the modal end with it.
    if (!joinVerb(read))
        settle(read, group);
}

// "Have you ever seen it?", "I have seen it before"
bool Grammar::tellsExperience(const Clause& read, const VerbGroup& group) const
{
    // The search runs from the verb, or from the start of the sentence if there is none, up to the
    // cursor, so a "before" that has not been read yet doesn't count. Both ends are pointers into
    // words, which is why the verb pointer can serve as the start. "ever" counts just in a
    // question.
    return (read.question && group.saysEver) ||
           std::any_of(
               group.verb ? group.verb : words.data(), words.data() + at, [](const EnglishWord& word) {
                   return word.tag == Tag::Adverb &&
                          isOneOf(word.lemma, {"before", "once", "twice", "many times", "several times"});
               });
}

// "has never been late": 遅れたことがない
void Grammar::sayExperience(Clause& read, VerbGroup& group) const
{
    // A modal blocks this, since the guess or duty is still to be built on the plain verb, and a
    // predicate that already ends in ことがある must not get it twice. Without "never", "ever" or a
    // word such as "twice", the perfect stays for later steps.
    if (!group.perfect || !(group.saysNever || tellsExperience(read, group)) || !read.predicate ||
        !group.modal.empty() || read.predicate->plain().ends_with(u"ことがある"))
        return;
    // 遅れる gives 遅れた, then 遅れたことがある. "never" has set read.negative, and that turns the ending into
    // ことがない later, so the denial must not be worked in here. With group.perfect cleared, nothing
    // after this takes the sentence for a perfect.
    const Text state = read.predicate->past();
    read.predicate = Predicate(state + u"ことがある", Predicate::Kind::Aru);
    group.perfect = false;
}

// "No tools are needed": ツールは必要ない. What is forbidden says どの…も.
static void sayWithoutNo(Clause& read, const VerbGroup& group)
{
    // With another modal, such as "must", the subject keeps its どの, because there the sentence
    // forbids. The first piece has to be exactly どの, and the check for an empty list must stand
    // before the look at its first element.
    const bool isPlain = group.modal.empty() || isOneOf(group.modal, {"can", "could", "will"});
    if (!isPlain || !read.subject || !read.subject->negative || read.subject->pronoun || read.exists ||
        read.subject->pieces.empty() || read.subject->pieces.list[0].text != u"どの")
        return;
    // The denial moves from the subject to the verb: どのツールも… loses どの, and read.negative makes
    // 必要ない of the predicate. The piece is emptied and not erased, so the positions of the others
    // stay. Changing one of the two flags without the other would deny twice or not at all.
    read.subject->pieces.list[0].text.clear();
    read.subject->negative = false;
    read.negative = true;
}

// "didn't even look at me": 見さえしなかった
void Grammar::stressDeed(Clause& read) const
{
    // readVerbGroup has put "even" among the adverbials as さえ. Here it moves to the thing or the
    // deed it stresses, since it can't stand alone in Japanese. Without such an adverbial, or with
    // a predicate that is no plain verb, nothing changes.
    const auto even =
        std::ranges::find_if(read.adverbials, [](const Pieces& piece) { return piece.text() == u"さえ"; });
    if (even == read.adverbials.end() || !read.predicate->isVerb() ||
        read.predicate->kindOf() == Predicate::Kind::Aru)
        return;
    // The word is noted before the erase, which makes the iterator invalid.
    const int word = even->list.front().word;
    read.adverbials.erase(even);
    // さえ goes to the object if that is a noun of the sentence, not quoted, with the extent still
    // free and no particle of its own prescribed for it by the chosen sense. In the other cases
    // the verb takes it.
    const bool isThing = !read.object.empty() && !read.quoted && read.extent.empty() &&
                         read.object.list.back().word != NoWord &&
                         wordOf(read.object.list.back().word).tag == Tag::Noun &&
                         !(read.sense && read.sense->particles.contains("o"));
    if (isThing) { // "doesn't even know her name": 彼女の名前さえ
        read.extent = std::exchange(read.object, {}).add(u"さえ", word);
        return;
    }
    // 見る gives the stem 見, then 見さえ, and the kind Suru lets する carry tense and denial: 見さえしなかった.
    // read.negative and read.past stay as they are, because that する still needs them.
    read.helperWord = word;
    read.predicate = Predicate(read.predicate->stemForm() + u"さえ", Predicate::Kind::Suru);
}

// "He almost fell": もう少しで落ちるところだった. What goes on is ほとんど.
static void sayNearly(Clause& read, const VerbGroup& group)
{
    // The passive counts as a mishap for these few verbs, where someone suffers the deed. With
    // others, as in "was almost finished", the word keeps the meaning of "nearly done".
    const bool isDoneToHim = // "was almost hit by a car"
        group.passive && group.verb &&
        isOneOf(group.verb->lemma, {"hit", "kill", "run over", "arrest", "catch"});
    // A mishap that just didn't happen has to be past, without modal and not denied. group.verb is
    // tested here before its lemma is used, and the test below relies on isMishap having proved
    // that there is a verb.
    const bool isMishap =
        read.past && group.verb && (!group.passive || isDoneToHim) && group.modal.empty() && !read.negative &&
        read.predicate &&
        !isOneOf(group.verb->lemma, // "almost doubled" is nearly so
                 {"double",  "triple",   "finish", "fill",   "disappear", "stop",   "reach",  "complete",
                  "cover",   "halve",    "empty",  "vanish", "equal",     "match",  "heal",   "recover",
                  "succeed", "sell out", "use up", "dry",    "fade",      "refuse", "seem",   "look",
                  "feel",    "sound",    "know",   "want",   "like",      "cost",   "take",   "last",
                  "work",    "live",     "be",     "have",   "touch",     "ignore", "run out"});
    const auto nearly = std::ranges::find_if(read.adverbials, [](const Pieces& piece) {
        return isOneOf(platform::toUtf8(piece.text()), {"ほとんど", "ほぼ"});
    });
    const Text object = read.object.text();
    // Verbs such as "read" are not in the list above, so the object has to tell the two meanings
    // apart. A whole book almost read is a matter of how much, and ほとんど stays.
    const bool isOfWhole = // "I have almost read the whole book"
        std::ranges::any_of(
            std::initializer_list<std::u16string_view>{u"全体", u"丸ごと", u"すべて", u"全部"},
            [&](std::u16string_view all) { return object.find(all) != Text::npos; });
    // An adverb whose word stands behind the verb belongs to the object: in "lost almost all its
    // leaves" the number of "almost" is higher than that of "lost". isMishap has to come first in
    // this condition, because the last part uses group.verb.
    if (!isMishap || isOfWhole || nearly == read.adverbials.end() ||
        nearly->list.back().word > group.verb->number) // "lost almost all its leaves"
        return;
    // ほとんど gives way to もう少しで, and 落ちる becomes 落ちるところ with a copula behind it. read.past is left
    // set, so the copula says だった while the verb itself stays in the present.
    nearly->list.back().text = u"もう少しで";
    read.predicate = Predicate(read.predicate->attributive() + u"ところ", Predicate::Kind::Copula);
}

// "I can hardly hear you": あなたの声がほとんど聞こえない
static void sayHardly(Clause& read, const VerbGroup& group)
{
    // Takes ほとんど out of the adverbials and makes it the extent, so that it is said behind the
    // object, near the denied verb. It has to be a piece by itself. sayNearly runs earlier but
    // wants a sentence that is not denied, so the two don't compete for the same word.
    const auto hardly = std::ranges::find_if(read.adverbials, [](const Pieces& piece) {
        return piece.list.size() == 1 && piece.text() == u"ほとんど";
    });
    if (!read.negative || !group.verb || !read.extent.empty() || hardly == read.adverbials.end())
        return;
    read.extent = std::move(*hardly);
    read.adverbials.erase(hardly);
}

// What the helping verbs make of the action.
void Grammar::settle(Clause& read, VerbGroup group) const
{
    // Deeds told as examples end in たり. 飲む gives 飲んだ, then 飲んだり, and the kind Suru makes する carry
    // what is added after this. The steps below build on whatever predicate the one before left,
    // so their order is part of the meaning.
    if (read.alternates && read.predicate->isVerb())
        read.predicate = Predicate(read.predicate->past() + u"り", Predicate::Kind::Suru);
    if (read.excess != NoWord && read.predicate->isVerb() && group.verb) {
        // "is driving too fast" arrives as 運転している, whose stem 運転してい can't take すぎ. Then the bare
        // verb is fetched again, すぎ is put on its stem, and ている goes on last: 運転しすぎている. If the
        // plain verb is what stands there, its own stem will do.
        const bool goesOn = group.progressive && read.predicate->stemForm().ends_with(u"い") &&
                            read.predicate->plain().ends_with(u"いる"); // "is driving too fast"
        read.verbText =
            goesOn ? deedOf(read, group, !read.object.empty()).stemForm() : read.predicate->stemForm();
        const Predicate deed(read.verbText + u"すぎ", Predicate::Kind::Ichidan);
        read.predicate = goesOn ? deed.progressive() : deed;
        read.helperWord = read.excess;
    }
    if (group.verb)
        stressDeed(read);
    // A request or offer is complete when isCourtesy returns true: modal, denial and subject are
    // all dealt with. Leaving here keeps settleDuty and addModal from adding "could" a second
    // time. The verb is tested first because isCourtesy uses it without asking.
    if (group.verb && isCourtesy(read, group))
        return;
    sayNearly(read, group);
    sayHardly(read, group);
    // settleDuty may exchange the modal, "may" for "must" or "can", so it has to run before
    // isGuess and addModal choose the Japanese words for it.
    settleDuty(read, group);
    sayWithoutNo(read, group);
    // "should have to" under a denial is said in one ending: 待つ gives 待つことを強いられるべきではない. The denial
    // is now inside the text, so read.negative is cleared, and deniesItself tells that a negative
    // subject needs no further ない.
    if (group.forced && (read.negative || (read.subject && read.subject->negative)) &&
        read.predicate->isVerb()) {
        read.predicate = Predicate(read.predicate->attributive() + u"ことを強いられるべきではな",
                                   Predicate::Kind::Adjective); // "Nobody should have to wait"
        read.negative = false;
        read.deniesItself = true;
        return;
    }
    // English says this without a denial, Japanese with one: 待つ gives 待つことしかでき, and the negative
    // set below makes できない of it, or できなかった for "could". A sentence already denied is kept out,
    // since two denials would cancel out.
    if (read.only != NoWord && isOneOf(group.modal, {"can", "could"}) && read.predicate->isVerb() &&
        !read.negative && !read.question &&
        !read.imperative) { // "He could only wait": 待つことしかできなかった
        read.predicate = Predicate(read.predicate->attributive() + u"ことしかでき", Predicate::Kind::Ichidan);
        read.negative = true;
        read.past = group.modal == "could";
        read.helperWord = std::exchange(read.only, NoWord);
        return;
    }
    // isGuess does more than answer. When it returns true it has put the guess into the predicate,
    // so addModal must not run as well. When it returns false the modal is still to be said,
    // though the verb may have been changed to its lasting form.
    if (!isGuess(read, group))
        addModal(read, group);
    // "may need to" holds two modals, but group.modal has room for one. readHelperWithTo and
    // readDuty keep the duty there and note the "may" in perhaps, and here, after addModal has
    // said the duty, かもしれない is put around it.
    if (group.perhaps && read.predicate) {
        const bool isDenied = read.negative || (read.subject && read.subject->negative && !read.deniesItself);
        Text state =
            (isDenied ? read.predicate->negative() : *read.predicate).plain(); // 再起動する必要がある
        // かもしれない doesn't follow だ, so 必要だ becomes 必要かもしれない. A state such as 再起動する必要がある ends
        // otherwise and stays whole.
        if (state.ends_with(u'だ'))
            state.pop_back();
        read.predicate = Predicate(state + u"かもしれな", Predicate::Kind::Adjective);
        read.negative = read.past = false;
        read.deniesItself = read.deniesItself || isDenied;
    }
    // This is the "only" that placeOnly left alone because nothing but the verb could take it. だけ
    // follows a finished form, so denial or past goes in before it, as in 言っただけ, and both flags
    // are cleared. An order is left out, since だけ would make a statement of it.
    if (read.only != NoWord && group.verb && read.predicate && !read.imperative) {
        const Predicate& deed = *read.predicate; // 苦情を言うだけである
        const Text said = read.negative ? deed.negative().plain()
                          : read.past   ? deed.past()
                                        : deed.attributive();
        read.predicate = Predicate(said + u"だけ", Predicate::Kind::Copula);
        read.negative = read.past = false;
        read.helperWord = std::exchange(read.only, NoWord);
    }
    // Finds words that speak of a whole, by their Japanese text or, for "always", by the English
    // word, because its translation may differ. The count of pieces and the NoWord test stand
    // before wordOf, which needs a real word number.
    const auto speaksOfAll = [this](const Pieces& piece) {
        return piece.text().starts_with(u"すべて") || piece.text().starts_with(u"全員") ||
               piece.text() == u"必ずしも" ||
               (piece.list.size() == 1 && piece.list[0].word != NoWord && // "doesn't always come"
                wordOf(piece.list[0].word).lemma == "always");
    };
    const bool isNever = // "never finishes all his homework"
        std::ranges::any_of(read.adverbials, [](const Pieces& piece) { return piece.text() == u"決して"; });
    // "not all" and "none" are different things in Japanese, so the clause is told to deny just
    // the whole. It doesn't apply with 決して, with "enough" in the sentence, or with a modal other
    // than "will". A quoted object is not looked at, as its すべて belongs to another sentence.
    if ((group.modal.empty() || group.modal == "will") && read.negative && !read.imperative &&
        !read.alternates && !isNever && std::ranges::count(words, "enough", &EnglishWord::lemma) == 0 &&
        ((!read.quoted && speaksOfAll(read.object)) || std::ranges::any_of(read.adverbials, speaksOfAll)))
        read.sayNotAll(); // "is not available in all countries"
}

// ---- Reading the words ----

VerbGroup Grammar::readVerbGroup(Clause& read, VerbGroup group)
{
    // One reader after the other is tried, and the first that takes words starts the round again.
    // readMainVerb comes last because it accepts "have" and "do" too, which may be helpers. "had
    // not been able to open": "had" sets perfect and past, "not" the denial, "been able to" the
    // modal, and "open" ends the loop as group.verb.
    while (peek() && !group.copula && !group.verb &&
           (readInserted(read, group) || readNotOrAdverb(read, group) || readAuxiliary(read, group) ||
            readHelperWithTo(read, group) || readBe(read, group) || readMainVerb(read, group)))
        ;
    return group;
}

// Moves the cursor past one word of the group. Tense is taken from the first word alone: in "had
// opened" it is "had" that makes the sentence past. Since begun is set here, whoever asks whether
// the group has started has to do so before the call.
void Grammar::takeHelper(Clause& read, VerbGroup& group)
{
    const EnglishWord& word = words[at++];
    read.past = read.past || (!group.begun && word.form == EnglishForm::Past);
    group.begun = true;
}

// "Do you know": the subject stands inside the group.
void Grammar::readAskedSubject(Clause& read)
{
    // Subjects already known, clauses that have none and "there is" sentences leave at once, so
    // the call is harmless in plain statements. After a bare "Be" without a question mark the noun
    // is what one should be, not who is asked.
    const bool isOrder = read.imperative && earlier(1).tag == Tag::Be && words.back().lemma != "?";
    if (read.subject || read.lacksSubject || !beginsNoun() || read.exists || isOrder) // "Be a good boy"
        return;
    // The subject also stands behind the helper after "nor", "only …", "never" and set phrases
    // with " no " inside, yet nothing is asked. The two spaces keep words such as "nobody" from
    // matching. A question mark at the end overrules these openings, but not "nor" or "neither".
    const std::string& first = words.front().lemma;
    const bool isNeither = isOneOf(earlier(2).lemma, {"nor", "neither"}); // "Nor did he wait"
    const bool isInverted = isNeither || (words.back().lemma != "?" &&
                                          (first.starts_with("only") || first == "never" ||
                                           first == "not only" || first.find(" no ") != std::string::npos));
    read.question = !isInverted; // "Only when it is off can you open it"
    // Looked up before simpleNoun moves the cursor past the word. It is used at the very end,
    // where a subject of one piece becomes 誰か.
    const bool asksAnybody = read.question && (isWord("anyone") || isWord("anybody"));
    const std::size_t start = at;
    // A short noun is read first to see what comes behind it. Depending on that, the cursor goes
    // back to start and the subject is read again as a longer phrase.
    read.subject = simpleNoun();
    // After 誰, an "ing" word may describe the person or be the verb. "Who is that woman talking to
    // your brother?" describes her, while a preposition or "to" in the last place but one, as in
    // "Who is that man talking to?", means that 誰 belongs to the verb.
    const bool asksIdentity = read.complement.text() == u"誰" && is(Tag::Ing) && !read.subject->pronoun &&
                              !is(Tag::Punctuation, 1) && words[end - 2].tag != Tag::Preposition &&
                              words[end - 2].tag != Tag::To;
    if (asksIdentity) { // "Who is that woman talking to your brother?"
        at = start;
        read.subject = nounPhrase(true);
        return;
    }
    if (!is(Tag::Participle) && !is(Tag::Ing)) { // "was the company founded": its verb, no modifier
        const bool asksWhat =                    // "What's the exchange rate for the yen?"
            read.complement.text() == u"何" &&
            std::none_of(
                words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), [](const EnglishWord& word) {
                    return word.tag == Tag::Verb || word.tag == Tag::Participle || word.tag == Tag::Ing;
                });
        // A preposition behind the subject is taken into it if the question is "what is …" without
        // another verb, or if the subject can still end properly further on. Else "Is the key in
        // the box?" would lose its place to the noun.
        const bool isOfSubject =
            is(Tag::Preposition) && (asksWhat || endsAsSubject(0)); // "could someone from your team join"
        const std::size_t outer = end;
        const auto done = std::find_if(
            words.begin() + static_cast<std::ptrdiff_t>(at), words.begin() + static_cast<std::ptrdiff_t>(end),
            [](const EnglishWord& word) { return word.tag == Tag::Participle || word.tag == Tag::Ing; });
        // With "Have Tom and Mary arrived?" the noun phrase could swallow "arrived" as a modifier
        // of Mary. For the time of this one call, end is pulled back to the first participle or
        // "ing" word, and it is restored right after. If there is none, done equals the old end
        // and nothing changes.
        if (is(Tag::Coordinator)) // "Have Tom and Mary arrived?": their verb, no modifier
            end = static_cast<std::size_t>(done - words.begin());
        at = start;
        read.subject = nounPhrase(isOfSubject);
        end = outer;
    }
    if (asksAnybody && read.subject->pieces.list.size() == 1) // "Is anyone home?"
        read.subject->pieces.list[0].text = u"誰か";
}

// Looks ahead without moving the cursor and gives the tag of the first word that is neither "not"
// nor an adverb. "please" stops the search. At the end of the words the answer is Punctuation, so
// callers needn't test for it, and "having" or "doing" counts as an "ing" form although it is
// tagged as a helper.
Tag Grammar::tagBehindAdverbs(std::size_t ahead) const
{
    while (is(Tag::Not, ahead) || (is(Tag::Adverb, ahead) && !isWord("please", ahead)))
        ++ahead;
    if (!peek(ahead))
        return Tag::Punctuation;
    const EnglishWord& word = words[at + ahead];
    const bool goesOn = word.form == EnglishForm::Ing && (word.tag == Tag::Have || word.tag == Tag::Do);
    return goesOn ? Tag::Ing : word.tag; // "are having a party"
}

// "Have you ever been there?": a participle follows the subject.
bool Grammar::asksPerfect() const
{
    // Walks on from the word behind "have" until something decides. "Have you seen it" meets a
    // participle and is a perfect; "Have you a minute?" reaches the question mark first and is
    // not. Participle forms are tested before plain verbs, because a word tagged Verb may carry
    // that form too.
    for (std::size_t i = 1; const EnglishWord* word = peek(i); ++i) {
        if (word->tag == Tag::Have) // "Have you had a chance"
            return true;
        if (word->tag == Tag::Participle || (word->tag == Tag::Be && word->form == EnglishForm::Participle) ||
            (word->tag == Tag::Verb && word->form == EnglishForm::Participle))
            return true;
        if (word->tag == Tag::Verb || word->tag == Tag::Punctuation || word->tag == Tag::To)
            return false;
    }
    return false;
}

// "not" counts as a word of the group and marks it as begun; an ordinary adverb does not, so a
// verb behind it can still be the first one and set the tense or give an order.
bool Grammar::readNotOrAdverb(Clause& read, VerbGroup& group)
{
    const EnglishWord& word = words[at];
    if (word.tag == Tag::Not) {
        read.negative = true;
        takeHelper(read, group);
        return true;
    }
    if (word.tag != Tag::Adverb)
        return false;
    // "would rather" is treated like "would like to". said holds the modal as the sentence words
    // it, and it is cleared because "would" no longer tells what is meant.
    if (word.lemma == "rather" && group.modal == "would") { // "We would rather wait"
        group.modal = "would like to";
        group.said.clear();
        takeHelper(read, group);
        return true;
    }
    // After "have", these two words choose the form ことがある instead of standing as adverbs. They are
    // noted in the group for sayExperience and addPerfect, and "never" also denies. Without a
    // perfect they go through readAdverb like others.
    if (!group.perfect || !isOneOf(word.lemma, {"never", "ever"})) {
        read.adverbials.push_back(readAdverb(read));
        return true;
    }
    group.saysNever = group.saysNever || word.lemma == "never"; // the verb says it
    group.saysEver = group.saysEver || word.lemma == "ever";
    read.negative = read.negative || word.lemma == "never";
    ++at;
    return true;
}

// "can", "do" and "have" before another verb
bool Grammar::readAuxiliary(Clause& read, VerbGroup& group)
{
    const EnglishWord& word = words[at];
    // Has to be worked out before takeHelper sets begun. Just the first word of the group, with no
    // subject read yet, can have the subject behind it.
    const bool mayAsk = !group.begun && !read.subject && !read.lacksSubject;
    if (word.tag == Tag::Modal) {
        // In "Couldn't you wait?" the subject stands behind "not", out of reach of
        // readAskedSubject. So the denial is noted here and "not" is skipped, which puts the
        // cursor on "you".
        const bool deniesAsking = mayAsk && words.back().lemma == "?" && is(Tag::Not, 1) && beginsNoun(2);
        group.modal = group.said = word.lemma;
        read.helperWord = word.number;
        takeHelper(read, group);
        if (deniesAsking) { // "Couldn't you wait?"
            read.negative = true;
            ++at;
        }
        readAskedSubject(read);
        return true;
    }
    if (word.tag != Tag::Do && word.tag != Tag::Have)
        return false;
    const Tag next = tagBehindAdverbs(1);
    // In "but the others do not" no verb follows, so the helper is taken by itself. The next round
    // reads "not", the loop ends without a verb, and readVerb sees a denial left open.
    const bool isDeniedAlone = is(Tag::Not, 1) && next != Tag::Verb && next != Tag::Be && next != Tag::Have &&
                               next != Tag::Participle && next != Tag::Do && !beginsNoun(2);
    if (isDeniedAlone) { // "but the others do not"
        group.perfect = word.tag == Tag::Have;
        takeHelper(read, group);
        return true;
    }
    if (word.tag == Tag::Do) {
        const bool deniesAsking = mayAsk && is(Tag::Not, 1) && beginsNoun(2) && endsAsSubject(2);
        // Steps over the first half of a joined subject. In "Do you and your sister like it?"
        // joint moves from "you" to "and", and what follows it must be able to end as a subject.
        // Without this the question would not be known as one.
        std::size_t joint = 1; // "Do you and your sister like it?"
        while (is(Tag::Determiner, joint) || is(Tag::Noun, joint) || is(Tag::Pronoun, joint) ||
               is(Tag::Adjective, joint))
            ++joint;
        const bool isJoined =
            is(Tag::Coordinator, joint) && words.back().lemma == "?" && endsAsSubject(joint + 1);
        const bool asks = mayAsk && beginsNoun(1) && (endsAsSubject(1) || isJoined);
        const bool helpsItself = next == Tag::Do && is(Tag::Not, 1); // "did not do it"
        // If no verb follows and nothing is asked, "do" is the deed itself, as in "do the dishes".
        // Returning false leaves the word to readMainVerb. "did not do it" has "do" twice, and
        // helpsItself makes the first of them the helper.
        if (!deniesAsking && !asks && next != Tag::Verb && next != Tag::Be && next != Tag::Have &&
            !helpsItself)
            return false;
        takeHelper(read, group);
        if (deniesAsking) { // "Don't you like it?"
            read.negative = true;
            ++at;
        }
        readAskedSubject(read);
        return true;
    }
    const bool asks =
        mayAsk && words.back().lemma == "?" && beginsNoun(1) && asksPerfect(); // "Have you seen it?"
    const bool hasHad = next == Tag::Have && tagBehindAdverbs(1) == Tag::Have;
    // "have" followed by a noun or by "to" is no helper here. The word stays where it is, so that
    // readHelperWithTo can make "have to" of it or readMainVerb the verb of owning.
    if (!asks && !hasHad && next != Tag::Participle && next != Tag::Be && next != Tag::Verb)
        return false;
    group.perfect = true;
    takeHelper(read, group);
    if (asks)
        readAskedSubject(read);
    return true;
}

// "have to", "want to" …: verbs that Japanese adds to the main verb.
bool Grammar::readHelperWithTo(Clause& read, VerbGroup& group)
{
    const bool isDuty = // "You should try to relax": trying is the duty
        isOneOf(group.modal, {"should", "must", "have to", "need to"});
    // This form must be tested before the next check, which wants "to" directly behind the verb.
    // Three words are used up: takeHelper steps over "try", and two more steps pass "not" and
    // "to". Whether it is an order is settled first, while begun still tells the truth.
    if (is(Tag::Verb) && isWord("try") && is(Tag::Not, 1) && is(Tag::To, 2) && !isDuty) {
        read.imperative = !read.subject && !group.begun && !read.lacksSubject;
        group.modal = "try not to"; // "Try not to wake the baby": 起こさないようにしてください
        group.said.clear();
        read.helperWord = words[at].number;
        takeHelper(read, group);
        at += 2;
        return true;
    }
    if (!is(Tag::To, 1))
        return false;
    const EnglishWord& word = words[at];
    const bool isVerb = word.tag == Tag::Verb || (word.tag == Tag::Participle && group.perfect);
    std::string modal;
    // The denial is turned round, not just set: "fails to pay" becomes "doesn't pay", while "did
    // not fail to pay" comes out as "paid". The verb behind "to" then becomes the main verb.
    if (isVerb && word.lemma == "fail") { // "fails to pay" does not pay
        read.negative = !read.negative;
        takeHelper(read, group);
        ++at;
        return true;
    }
    if (isVerb && word.lemma == "try" && isDuty)
        return false;
    // "managed to" and "remember to" become adverbs, なんとか and 忘れずに, and the next verb carries the
    // sentence. When denied, "didn't manage to" can't be said that way, so the verb is left to
    // readMainVerb.
    const bool manages = isVerb && word.lemma == "manage"; // "managed to open it": なんとか開けた
    if ((manages && !read.negative) || (isVerb && word.lemma == "remember" && !read.negative)) {
        read.adverbials.push_back({manages ? u"なんとか" : u"忘れずに", word.number});
        // "Remember to lock the door" has to be noted as an order now. takeHelper is about to set
        // begun, and after that readMainVerb accepts "lock" as an order just because
        // read.imperative is already set.
        read.imperative = read.imperative || (!read.subject && !read.lacksSubject && !group.begun &&
                                              word.form == EnglishForm::Base);
        takeHelper(read, group);
        ++at;
        return true;
    }
    // These verbs say how something came about and not what was done, so they shrink to an adverb
    // or vanish. "prove" and "turn out" need "be" behind "to"; "happen" goes with whatever
    // follows.
    if (isVerb && isOneOf(word.lemma, {"prove", "turn out", "happen"}) &&
        (is(Tag::Be, 2) || word.lemma == "happen")) { // "proves to be invalid", "happen to know"
        if (word.lemma == "happen")
            read.adverbials.push_back({read.question ? u"ひょっとして" : u"偶然", word.number});
        if (word.lemma == "turn out")
            read.adverbials.push_back({u"結局", word.number});
        takeHelper(read, group);
        ++at;
        return true;
    }
    if (word.tag == Tag::Have) {
        modal = word.lemma + " to";
    } else if (word.lemma == "use" && !group.begun && word.form == EnglishForm::Past &&
               (is(Tag::Verb, 2) || is(Tag::Be, 2) || is(Tag::Have, 2) ||
                is(Tag::Do, 2))) { // "I used to play"
        // "used to" leaves 以前 as the time, and takeHelper makes the sentence past. usedTo tells
        // lastsByNature that a habit or state is meant, so that verbs of lasting still get ている.
        read.times.push_back({u"以前", word.number});
        group.usedTo = true;
        takeHelper(read, group);
        ++at;
        return true;
    } else if (isVerb && isOneOf(word.lemma, {"need", "want", "try", "seem", "appear", "plan", "expect",
                                              "tend", "deserve"})) {
        modal = word.lemma + " to";
    } else if (isVerb && isOneOf(word.lemma, {"mean", "intend"}) && read.subject &&
               (read.subject->person || read.subject->pronoun)) { // "didn't mean to hurt you"
        modal = "intend to";
    } else if (isVerb && word.lemma == "regret") {
        // "regret" is skipped without takeHelper, so the group is not begun and "inform" is read
        // as its first word. That suits a sentence whose real message is what follows.
        read.adverbials.push_back({u"残念ながら", word.number}); // "regret to inform you"
        at += 2;
        return true;
    } else if (word.tag == Tag::Ing && group.progressive && word.lemma == "try") {
        // "is trying to open": the "ing" belongs to the trying, not to the opening. progressive is
        // cleared so that 開ける stays plain, and trying makes addModal put ている on the whole at the
        // end.
        modal = "try to";
        group.progressive = false;
        group.trying = true;
    } else if (isVerb && isOneOf(word.lemma, {"like", "love"}) && group.modal == "would") {
        modal = "would like to";
    } else {
        return false;
    }
    // "never try to open it"
    read.imperative = modal == "try to" && !read.subject && word.form == EnglishForm::Base &&
                      (!group.begun || (read.negative && group.modal.empty() && !read.question));
    const bool isDutyToo = isOneOf(modal, {"have to", "need to"});
    // Both flags look at the modal that was there before, so they have to be set before it is
    // overwritten below. "may have to" leaves "have to" as the modal with perhaps set; "should
    // have to" leaves it with forced set.
    group.perhaps = group.perhaps || (isDutyToo && isOneOf(group.modal, {"may", "might"}));
    group.forced = modal == "have to" && group.modal == "should";
    group.modal = std::move(modal);
    group.said.clear();
    read.helperWord = word.number;
    takeHelper(read, group);
    ++at;
    return true;
}

// "is required to pay": verbs that say what "must" and "can" say.
static constexpr std::pair<std::string_view, std::string_view> duties[] = {
    {"available", "can"},     {"able", "be able to"},     {"unable", "be able to"},
    {"about", "be about to"}, {"oblige", "have to"},      {"obliged", "have to"},
    {"obligate", "have to"},  {"obligated", "have to"},   {"require", "have to"},
    {"required", "have to"},  {"bound", "have to"},       {"force", "have to"},
    {"forced", "have to"},    {"allow", "can"},           {"permit", "can"},
    {"entitle", "can"},       {"entitled", "can"},        {"authorize", "can"},
    {"authorized", "can"},    {"suppose", "supposed to"}, {"supposed", "supposed to"},
    {"schedule", "plan to"},  {"scheduled", "plan to"},   {"plan", "plan to"},
    {"planned", "plan to"},   {"welcome", "can"},         {"free", "can"}};

// Turns "is able to", "is required to" and the like into a modal, with the cursor standing right
// behind "be". If it returns false nothing has been taken, and readBe goes on to try a passive or
// a copula with the same words.
bool Grammar::readDuty(Clause& read, VerbGroup& group)
{
    // "The password is required to start it" speaks of a thing that is needed, not of a duty the
    // password has. Persons, pronouns and parties to a contract can have duties and are not
    // stopped here.
    const bool isNeeded = isOneOf(peek() ? words[at].lemma : std::string(), {"require", "required"}) &&
                          read.subject && !read.subject->person && !read.subject->pronoun &&
                          !isAmong(Words::Party, read.subject->head) &&
                          is(Tag::Verb, 2); // "is required to start it"
    // One adverb may stand between the duty and its "to", as in "are required by law to keep". It
    // becomes an adverbial, and three words are passed: the duty, the adverb and "to".
    if (is(Tag::Adverb, 1) && is(Tag::To, 2) && !valueFor(duties, words[at].lemma).empty() && !isNeeded) {
        group.said.clear();
        group.perhaps = group.perhaps || isOneOf(group.modal, {"may", "might"});
        group.modal = valueFor(duties, words[at].lemma); // "are required by law to keep records"
        read.helperWord = words[at].number;
        read.adverbials.push_back(adverbText(words[at + 1]));
        at += 3;
        return true;
    }
    std::string_view duty = is(Tag::To, 1) && !isNeeded ? valueFor(duties, words[at].lemma) : "";
    if (duty.empty())
        return false;
    // "should not be allowed to play" would give a weak "need not be able". With "must" as the
    // modal and the denial kept, it comes out as a ban. The old modal has to be read before it is
    // replaced below.
    if (duty == "can" && read.negative && isOneOf(group.modal, {"should", "must"}))
        duty = "must"; // "should not be allowed to play"
    // Permission in the past tells what one could do. "were not allowed to go" finds "can" in the
    // table, becomes "be able to" here, and with the denial and past that are kept ends as 行けなかった.
    if (duty == "can" && read.past && group.modal.empty())
        duty = "be able to"; // "were not allowed to go": 行けなかった
    // Two meanings have to live side by side here: the duty stays in group.modal, and isAble makes
    // readAction put the verb into its potential form. So 泳ぐ becomes 泳げる first and the duty is
    // built on that.
    if (duty == "be able to" && isWord("able") &&
        isOneOf(group.modal, {"must", "have to", "need to", "shall", "should"})) {
        group.isAble = true; // "must be able to swim": 泳げなければならない
        at += 2;
        return true;
    }
    // "unable" turns the denial round, so "is not unable to" affirms. The test reads the word at
    // the cursor and therefore has to come before the cursor moves on.
    read.negative = read.negative != isWord("unable");
    if (duty == "supposed to" && read.negative)
        duty = "should"; // "You're not supposed to eat that"
    group.perhaps = group.perhaps || isOneOf(group.modal, {"may", "might"});
    group.modal = duty;
    group.said.clear();
    read.helperWord = words[at].number;
    at += 2;
    return true;
}

// "What are you going to buy": what was taken for the complement of "are" belongs to the verb behind it.
void Grammar::placeAskedFor(Clause& read)
{
    // Works on the verb at the cursor, so the caller must have passed "going to" already. The
    // complement is emptied in the same step, since a question word left there would make the
    // sentence a copula as well.
    Pieces asked = std::exchange(read.complement, {});
    if (asked.text() == u"どこ") {
        const std::string& verb = words[at].lemma;
        // どこ takes に with going and being somewhere and で with other deeds: どこに行く, but どこで食べる. 何
        // and 誰 become the object, and other question words stay adverbials.
        asked.add(verb == "go" || isAmong(Words::BeingSomewhere, verb) ? u"に" : u"で");
        read.adverbials.push_back(std::move(asked));
    } else if (asked.text() == u"何" || asked.text() == u"誰") {
        read.object = std::move(asked);
    } else if (!asked.empty()) {
        read.adverbials.push_back(std::move(asked));
    }
}

// "The plan is working", "The problem is getting worse", but "My job is teaching children"
static bool isUnderWay(const NounPhrase& subject, const EnglishWord& deed)
{
    // Tells a thing that is going on from one that is described by a deed. The first word of the
    // lemma decides, so "get worse" counts as "get". A hobby is excluded before the list is asked,
    // because "My hobby is running" would else be under way.
    return !isOneOf(subject.head, {"hobby", "pastime", "passion"}) &&
           isOneOf(deed.lemma.substr(0, deed.lemma.find(' ')),
                   {"work",   "go",       "come",    "get",  "grow",     "change", "begin",    "start",
                    "end",    "run",      "become",  "fade", "fall",     "rise",   "increase", "improve",
                    "spread", "progress", "decline", "drop", "decrease", "wane"});
}

// Decides what "be" is here: a helper for a passive or for what goes on, part of a modal such as
// "going to", or the copula. The questions run from the special to the general, and setting copula
// ends the loop in readVerbGroup, so special uses must be caught first.
bool Grammar::readBe(Clause& read, VerbGroup& group)
{
    const EnglishWord& word = words[at];
    if (word.tag != Tag::Be)
        return false;
    read.negative = read.negative != word.isDenied;
    // "being" behind another helper makes the sentence go on. When the word behind this "be" is
    // itself a "be", no flag is set below and the next round gets here with "being".
    group.progressive = group.progressive || (group.begun && word.form == EnglishForm::Ing);
    const bool isTried = read.imperative && group.modal == "try to"; // "Try to be nice"
    // An order needs the bare "be": two letters ending in "e", which leaves out "am", "is" and
    // "are". All of this is read before takeHelper, since an unbegun group is one of the signs.
    // "Try to be nice" keeps the order already noted.
    read.imperative = isTried || ((!group.begun || read.negative) && group.modal.empty() && !read.subject &&
                                  !read.exists && word.surface.ends_with(u"e") &&
                                  word.form == EnglishForm::Base && word.surface.size() == 2); // "Be careful"
    takeHelper(read, group);
    if (is(Tag::There) && !read.subject) { // "Is there a discount"
        read.exists = read.question = true;
        ++at;
    }
    for (; is(Tag::Not); ++at)
        read.negative = true;
    const Tag following = tagBehindAdverbs(0);
    // "are no longer able to" has an adverb before the duty. It is taken away here so that
    // readDuty finds "able" at the cursor.
    if (is(Tag::Adverb) && is(Tag::To, 2) && !valueFor(duties, words[at + 1].lemma).empty())
        read.adverbials.push_back(readAdverb(read)); // "are no longer able to"
    if (readDuty(read, group))
        return true;
    // "The goal is to win" tells what the goal is, so nouns of aim are kept out and "to win" stays
    // a complement. Elsewhere "to" is skipped and the next round reads the verb.
    if (is(Tag::To) && (is(Tag::Be, 1) || is(Tag::Verb, 1)) && read.subject &&
        !isAmong(Words::Aim, read.subject->head)) { // "costs are to be paid": they shall be
        const bool isArranged =
            is(Tag::Be, 1) && tagBehindAdverbs(2) == Tag::Participle && !read.question && group.modal.empty();
        // "are to be paid" is an arrangement and becomes "be to"; denied, it forbids and becomes
        // "must". With an active verb, a question or a modal before it, it is treated as "shall".
        group.modal = !isArranged ? "shall" : read.negative ? "must" : "be to";
        ++at;
    } else if (peek() && peek()->surface == u"going" && is(Tag::To, 1) &&
               (is(Tag::Verb, 2) || is(Tag::Be, 2) || is(Tag::Have, 2) || is(Tag::Do, 2))) {
        // "is going to" adds no modal, since the plain Japanese verb also speaks of what is to
        // come. In the past it must be said, or the deed would seem done: a person intended it, a
        // thing was about to.
        if (word.form == EnglishForm::Past && group.modal.empty()) { // "was going to call": nobody has yet
            group.modal =
                read.subject && (read.subject->person ||
                                 isOneOf(read.subject->head, {"i", "you", "he", "she", "we", "they"}))
                    ? "intend to"
                    : "be about to";
            read.helperWord = words[at].number;
        }
        at += 2;
    } else if (likingAt() || isIntendedFor() || isWord("too") || (peek() && peek()->surface == u"missing") ||
               (is(Tag::Adverb) && peek(1) && peek(1)->surface == u"missing") || // "are still missing"
               (peek() && peek()->surface == u"freezing" && read.subject && read.subject->head == "it")) {
        // Words such as "missing" and "freezing" look like verbs that go on but describe a state
        // here. They have to be caught before the tests for participles and "ing" forms below.
        group.copula = true;
    } else if (following == Tag::Participle &&
               (!(is(Tag::Participle) && isModifier(0)) || isAmong(Words::Giving, words[at].lemma) ||
                isAmong(Words::Naming, words[at].lemma) ||
                isOneOf(words[at].lemma, {"deem", "consider", "call", "title", "dub", "nickname"}) ||
                words[at].lemma.ends_with(" to"))) { // "was given new keys"
        // A participle before a noun may just describe it, and then it is no passive. Verbs of
        // giving and naming are let through even so, because a noun regularly follows them: "was
        // given new keys" is still something done to someone.
        group.passive = true;
    } else if (following == Tag::Ing && read.subject && !read.question && // "My hobby is fishing"
               !isUnderWay(*read.subject, words[is(Tag::Adverb) ? at + 1 : at]) &&
               isOneOf(read.subject->head,
                       {"hobby",   "job",      "dream",       "interest",   "pastime",  "passion", "goal",
                        "duty",    "plan",     "task",        "mistake",    "part",     "fun",     "half",
                        "joy",     "pleasure", "problem",     "trick",      "solution", "idea",    "thing",
                        "purpose", "secret",   "alternative", "difficulty", "challenge"})) {
        group.copula = true;
    } else if (following == Tag::Ing) { // "is waiting for two hours": no thing that waits
        group.progressive = true;
    } else if (following != Tag::Be) {
        // What is left is a question with the subject behind "be", or a plain copula. After
        // readAskedSubject the cursor may stand somewhere else, so "going to", duties and
        // participles are looked for once more from there.
        if (!read.imperative) // "Be a good friend"
            readAskedSubject(read);
        if (peek() && peek()->surface == u"going" && is(Tag::To, 1) && (is(Tag::Verb, 2) || is(Tag::Do, 2))) {
            if (word.form == EnglishForm::Past && group.modal.empty() && read.subject &&
                (read.subject->person || read.subject->pronoun)) { // "What were you going to say?"
                group.modal = "intend to";
                read.helperWord = words[at].number;
            }
            at += 2; // "What are you going to do?"
            placeAskedFor(read);
            return true;
        }
        if (read.question && peek() && isOneOf(words[at].lemma, {"suppose", "supposed"}) &&
            readDuty(read, group)) // "Is it supposed to be hot?"
            return true;
        // "Is the car being repaired?": "being" is skipped and both flags are set, so the next
        // round takes "repaired" as the main verb. Going further would find a participle and lose
        // what "being" says.
        if (is(Tag::Be) && words[at].form == EnglishForm::Ing && is(Tag::Participle, 1)) {
            ++at; // "Is the car being repaired?"
            group.progressive = group.passive = true;
            return true;
        }
        const Tag behind = tagBehindAdverbs(0);
        const bool isVerb = !isModifier(0);
        group.passive = group.passive || (behind == Tag::Participle && isVerb);
        group.progressive = group.progressive || (behind == Tag::Ing && isVerb);
        // Exactly these two forms make "be" a helper, and just if they don't describe a noun. In
        // the other cases it is the copula, which ends the reading of the group.
        group.copula = !isVerb || (behind != Tag::Participle && behind != Tag::Ing);
        // In "What are you reading?" 何 was read as the complement of "are". Now that a real verb
        // has turned up, it has to become the object, or the verb would have none.
        if (group.progressive && behind == Tag::Ing) // "What are you reading?"
            placeAskedFor(read);
    }
    return true;
}

bool Grammar::readMainVerb(Clause& read, VerbGroup& group)
{
    const EnglishWord& word = words[at];
    if (word.tag != Tag::Verb && word.tag != Tag::Participle && word.tag != Tag::Ing &&
        word.tag != Tag::Have && word.tag != Tag::Do)
        return false;
    // Keeps a pointer into words and no copy. beside() and comparisons with the cursor depend on
    // that place, so words must not be moved or resized while a group is in use.
    group.verb = &word;
    read.verbWord = word.number;
    read.negative = read.negative != word.isDenied;
    // Goes back over "not" and adverbs to the helper that governs the verb. It starts at 1 because
    // the verb itself is still at the cursor.
    std::size_t helper = 1;
    while (earlier(helper).tag == Tag::Not || earlier(helper).tag == Tag::Adverb)
        ++helper;
    // "Doesn't" shows by its form that someone is told of. "Don't" has the base form and may give
    // an order.
    const bool isTold = // "Doesn't include batteries": no order
        group.begun && earlier(helper).tag == Tag::Do && earlier(helper).form != EnglishForm::Base;
    // Without a helper, a base form without subject is an order. With one, it takes an order noted
    // earlier or a denial without modal: "Don't open it" has begun with "do", is denied and has no
    // subject, so it qualifies. A participle counts just when an order and a denial are both
    // there.
    read.imperative = !group.begun ? !read.subject && word.form == EnglishForm::Base && word.tag != Tag::Ing
                                   : !read.subject && !read.question && !isTold &&
                                         (word.tag == Tag::Verb || word.tag == Tag::Do ||
                                          (word.tag == Tag::Participle && read.imperative &&
                                           read.negative)) && // "Don't be fooled by the price"
                                         (read.imperative || (group.modal.empty() && read.negative));
    // Has to stand before takeHelper, which sets begun. An "ing" form with a helper before it is
    // what goes on; without one it names a deed.
    read.gerund = word.tag == Tag::Ing && !group.begun;
    takeHelper(read, group);
    return true;
}

// ---- What was done ----

// "can only keep it until Friday": what "only" speaks of.
void Grammar::placeOnly(Clause& read, VerbGroup& group)
{
    const EnglishWord& verb = *group.verb;
    // しかない says "can" and "only" together, so both are used up here. The modal is cleared in both
    // copies of the group, because readVerb asks read.group whether it has been said.
    if (read.only != NoWord && read.quoted && group.modal == "can") { // "can only assume": 想定するしかない
        read.predicate = Predicate(verbOf(verb, true).attributive() + u"しかな", Predicate::Kind::Adjective);
        read.only = NoWord;
        group.modal.clear();
        read.group.modal.clear();
    } else if (read.only != NoWord && is(Tag::Subordinator)) {
        // "only when …" speaks of the clause that follows, so the word is handed over in onlyWhen
        // and must not be left in read.only, where settle would add だけ.
        onlyWhen = std::exchange(read.only, NoWord);
    } else if (const auto amount = std::ranges::find_if(
                   read.adverbials,
                   [](const Pieces& piece) { // "only slept four hours": 4時間しか眠らなかった
                       return std::ranges::any_of(piece.text(), isNumeral) &&
                              !piece.text().ends_with(u'に') && !piece.text().ends_with(u'で');
                   });
               read.only != NoWord && amount != read.adverbials.end() && !read.negative && !read.imperative &&
               group.modal.empty() && !group.passive) {
        // しか wants a denied verb: 4時間 becomes 4時間しか and read.negative is set, though the English
        // sentence affirms. Amounts that end in に or で are points or places and don't take it.
        amount->add(u"しか", std::exchange(read.only, NoWord));
        read.negative = true;
    } else if (read.only != NoWord && read.adverbials.empty() && read.times.empty() && read.object.empty()) {
        // "She only complains": the verb says it.
    } else if (read.only != NoWord) { // "can only keep it until Friday": 金曜日までのみ
        // A short place such as "here" next to a time gives way to the time. Else the last
        // adverbial takes the word, then the last time, then the object. Adverbs of habit such as
        // 普段 are passed over in favour of the object when there is one.
        const bool isTime =           // "only comes here on Sundays": 日曜日にのみ
            !read.times.empty() && read.adverbials.size() == 1 && read.adverbials.back().list.size() == 1;
        const bool tellsHabit = // "I normally only read crime novels"
            !read.object.empty() && !read.adverbials.empty() &&
            isOneOf(platform::toUtf8(read.adverbials.back().text()),
                    {"普段", "ふだん", "通常", "たいてい", "いつも"});
        // A reference, since sayOnly changes the piece where it stands. The branches before this
        // one have dealt with the case that adverbials, times and object are all empty.
        Pieces& last = isTime                                    ? read.times.back()
                       : !read.adverbials.empty() && !tellsHabit ? read.adverbials.back()
                       : !read.times.empty() && !tellsHabit      ? read.times.back()
                                                                 : read.object;
        sayOnly(last, std::exchange(read.only, NoWord));
    }
}

// Who does what is done, and whether that makes it an ability.
void Grammar::settleAgent(Clause& read, VerbGroup& group) const
{
    const EnglishWord& verb = *group.verb;
    // Finds the doer by the ending によって. ことによって is left out, because it tells by what means
    // something is done and not by whom.
    const auto agent = std::ranges::find_if(read.adverbials, [](const Pieces& piece) {
        return !piece.empty() && piece.list.back().text == u"によって" &&
               !piece.text().ends_with(u"ことによって");
    });
    group.hasAgent = agent != read.adverbials.end();
    // Being surprised is an active verb in Japanese. に replaces によって, and passive is cleared so
    // that no れる is added to 驚く. As the predicate is now set, readAction won't build another.
    if (group.passive && group.hasAgent && isOneOf(verb.lemma, {"surprise", "impress"})) {
        agent->list.back().text = u"に"; // "were surprised by the letter": 手紙に驚いた
        read.predicate =
            verb.lemma == "surprise" ? Predicate::of(u"驚く", "v5k") : Predicate::of(u"感銘を受ける", "v1");
        group.hasAgent = group.passive = false;
    }
    group.hasPerson = group.hasAgent && read.agentIsPerson;
    // What follows is about what a person is able to do. Without a person as doer, or with verbs
    // of harm, "can" tells of a danger and is left to settleChance.
    if (!group.hasPerson || !group.passive || isAmong(Words::Harming, verb.lemma) ||
        !saysAbility(group.said, style)) // 当事者によって解約されるかもしれない
        return;
    if (group.modal == "may" && !read.negative)
        group.modal = "can"; // "may be ended by either party"
    // The doer becomes the subject, marked by が or, after いずれの, by も. readAction then drops the
    // passive for "can", and the two steps together give ユーザーが交換できる.
    if (isOneOf(group.modal, {"can", "could"}))
        agent->list.back().text = Text(agent->text().starts_with(u"いずれの")
                                           ? u"も"
                                           : u"が"); // "can be replaced by the user": ユーザーが交換できる
}

// 私が始める, 会議が始まる: whether the verb takes an object, even one that is not said.
bool Grammar::actsOnThing(const Clause& read, const VerbGroup& group) const
{
    const EnglishWord& verb = *group.verb;
    const bool isActor = ((read.imperative && depth == 1) ||
                          (read.subject && read.subject->pronoun && read.subject->head != "it")) &&
                         isOneOf(verb.lemma, {"begin", "start", "finish", "switch", "lift",
                                              "sell"}); // 私が始める, 会議が始まる
    // In "return or destroy the copies" the object stands behind the second verb, so "return"
    // looks as if it had none. The cursor must be right behind the verb for this, or the
    // coordinator joins something else.
    const bool sharesObject =                           // "return or destroy the copies"
        is(Tag::Coordinator) && words.data() + at == &verb + 1 && is(Tag::Verb, 1) && beginsNoun(2) &&
        !(isOf(verb, "WithoutObject") &&
          verb.lemma.find(' ') != std::string::npos); // "woke up and chased him"
    const bool hasNothing = std::ranges::any_of(      // "do not place anything on it"
        read.adverbials, [](const Pieces& piece) { return piece.text().ends_with(u"何も"); });
    // Decides between pairs such as 始める and 始まる. A passive counts, because its subject is what the
    // deed is done to, and so does a gap, where a relative clause leaves out the object it
    // describes.
    return group.passive || hasNothing || sharesObject || isActor || !read.object.empty() ||
           (read.hasGap && (read.subject ||
                            isOneOf(verb.lemma, {"wear", "lift", "open", "close", "move", "break", "turn"})));
}

// "can" and "could" of what nobody is able to do: it may happen.
void Grammar::settleChance(Clause& read, VerbGroup& group) const
{
    const EnglishWord& verb = *group.verb;
    // "can be damaged by water", "can harm your hearing": it happens.
    const bool happens = // "You can be fined for that", "Someone could trip"
        isOneOf(verb.lemma.substr(0, verb.lemma.find(' ')),
                {"trip", "slip", "stumble", "drown", "choke", "suffocate", "faint"}) ||
        (group.passive && !group.hasPerson && read.subject && read.subject->person &&
         isOneOf(verb.lemma, {"fine", "arrest", "punish", "kill", "injure", "hurt", "sue", "jail", "fire",
                              "expel", "bite", "sting", "poison", "attack", "rob", "infect"})) ||
        (verb.lemma == "make" && read.subject && !read.subject->person && !read.subject->pronoun &&
         !group.passive && !read.object.empty()) || // "Wrong settings can make the colors look strange"
        (group.passive && group.hasAgent && !group.hasPerson) ||
        (isAmong(Words::Harming, verb.lemma) && read.subject && !read.subject->person &&
         (!group.passive || isOneOf(verb.lemma, {"damage", "injure", "harm", "destroy", "burn", "break"}))) ||
        read.verbText == u"かかる" ||
        (read.subject && read.subject->empty() && !read.exists && !group.passive); // "Overfilling it can …"
    const bool isDenied = (read.negative && verb.lemma != "fail") ||               // "can fail to start"
                          (read.subject && read.subject->negative);
    // Japanese keeps ability and chance apart, so "can" becomes "may" where something just happens
    // to someone. A denied sentence is kept out: "cannot" says that it will not happen, and that
    // is the next case.
    if (isOneOf(group.modal, {"can", "could"}) && happens && !isDenied)
        group.modal = "may";
    // Whoever gets here with "can" still in place has a denied sentence, as the others have just
    // become "may". The modal is dropped and the denial stays on the verb. "could" was also the
    // sign of the past, so it has to be noted before it goes.
    if (isOneOf(group.modal, {"can", "could"}) && happens && !group.passive &&
        saysAbility(group.said, style)) { // "cannot affect other users": 影響しない
        read.past = read.past || group.modal == "could";
        group.modal.clear();
    }
    // Seeing without an object is a faculty, and 見える already contains "can". The modal is dropped
    // for that reason, and "could" leaves its past behind.
    if (isOneOf(group.modal, {"can", "could"}) && isOneOf(verb.lemma, {"see", "hear"}) &&
        read.object.empty() && !read.hasGap && !group.passive && !read.question &&
        saysAbility(group.said, style)) { // "can't see very well"
        read.past = read.past || group.modal == "could";
        group.modal.clear();
        read.say(verb.lemma == "see" ? Predicate::of(u"見える", "v1") : Predicate::of(u"聞こえる", "v1"));
    }
    const EnglishWord& next = beside(verb, 1);
    // What can be seen from somewhere is visible: 見える without passive or modal. Words such as "by"
    // or "as" behind the verb give it another meaning, and those sentences are left as they are.
    if (isOneOf(group.modal, {"can", "could"}) && isOneOf(verb.lemma, {"see", "hear"}) && group.passive &&
        !read.question && !isOneOf(next.lemma, {"as", "by", "that", "to"}) && next.tag != Tag::To &&
        saysAbility(group.said, style)) { // "The tower can be seen from here"
        read.past = read.past || group.modal == "could";
        group.modal.clear();
        group.passive = false;
        read.say(verb.lemma == "see" ? Predicate::of(u"見える", "v1") : Predicate::of(u"聞こえる", "v1"));
    }
    static constexpr std::pair<std::string_view, std::u16string_view> noticing[] = {
        {"see", u"見える"}, {"hear", u"聞こえる"}, {"smell", u"においがする"}};
    const std::u16string_view noticed = valueFor(noticing, verb.lemma);
    const bool isNoticed = // "could see the sea": what was there to see, not what one was able to do
        !noticed.empty() && !(read.subject && read.subject->negative) && !read.object.empty() &&
        !read.quoted && !read.hasGap && !group.passive && !read.question &&
        (group.modal == "could" || (group.modal == "can" && verb.lemma != "see")) &&
        saysAbility(group.said, style) && std::ranges::none_of(words, [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"if", "tomorrow", "wish"});
        });
    // "could smell smoke": the modal goes, the object gets の, and the predicate is においがする. With
    // 見える and 聞こえる the object is marked through isGiven. 何も and 誰も take no particle. The chosen
    // sense is dropped, since its particles belong to another verb.
    if (isNoticed && !read.verbText.ends_with(noticed)) {
        const Text object = read.object.text();
        const bool isNothing = object.ends_with(u"何も") || object.ends_with(u"誰も");
        read.past = read.past || group.modal == "could";
        group.modal.clear();
        read.sense = nullptr;
        read.isGiven = !isNothing && verb.lemma != "smell"; // 海が
        if (!read.isGiven)
            read.objectTo(isNothing ? u"" : u"の");
        read.say(Predicate::of(Text(noticed), verb.lemma == "smell" ? "vs-i" : "v1"));
    }
    // "go wrong" is no ability. Denied, the plain verb is enough; else it is a chance.
    if (isOneOf(group.modal, {"can", "could"}) && verb.lemma == "go wrong") // "Nothing can go wrong"
        group.modal = read.negative || (read.subject && read.subject->negative) ? "" : "may";
    // A thing without an object that "could" do something is a guess about what may happen. Denied
    // sentences are left alone, because "could not leave" tells what really was.
    if (group.modal == "could" && !read.negative && read.subject && !read.subject->person &&
        !read.subject->negative && // "no ships could leave"
        read.object.empty() && !group.passive)
        group.modal = "may"; // "it could tip over"
    // Settled here because later "may" would be read as a guess. For deeds that are commonly
    // permitted, with no doer named, "can" says the permission.
    if (group.modal == "may" && group.passive && !group.hasAgent && !isDenied && !read.question &&
        isAmong(Words::Permitted, verb.lemma))
        group.modal = "can"; // "Photographs may be taken without flash"
}

// "can be found on page 12", "cannot be reached": Japanese has verbs for it.
static void sayWhatIsReached(Clause& read, VerbGroup& group)
{
    const EnglishWord& verb = *group.verb;
    // The cases below test group.passive, and each one that fits clears it, so one of them at most
    // is used. That is why the narrow cases, agreements and places, stand before the general 手が届く.
    if (group.passive && verb.lemma == "reach" && read.subject &&
        isOneOf(read.subject->head, {"agreement", "conclusion", "decision", "settlement"})) {
        read.say(Predicate::of(u"得られる", "v1")); // "If no agreement can be reached"
        group.passive = false;
        // 得られる has "can" in it already. Another modal, such as "must", is not covered by that and
        // stays.
        group.modal = isOneOf(group.modal, {"can", "could"}) ? "" : group.modal;
    }
    if (group.passive && verb.lemma == "find" && group.modal == "can" && !group.hasAgent && !read.negative) {
        // ある marks its place with に, where the passive verb had で. Changing the predicate without
        // the particle would give a wrong sentence.
        for (Pieces& place : read.adverbials) // "can be found on page 12": 12ページにある
            if (!place.empty() && place.list.back().text == u"で")
                place.list.back().text = Text(u"に");
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
        group.passive = false;
        group.modal.clear();
    }
    // Asks the word senses that hang on the verb. If the verb has none the answer is no, and the
    // subject is not taken for a place.
    const auto isPlace = [&](const std::string& noun) { // "The castle can be reached on foot"
        return verb.senses && std::ranges::any_of(
                                  std::initializer_list<std::string_view>{"Building", "Region", "Outdoors",
                                                                          "Facility", "Room", "Shop", "Road"},
                                  [&](std::string_view kind) { return verb.senses->isOf(noun, kind); });
    };
    if (group.passive && verb.lemma == "reach" && isOneOf(group.modal, {"can", "could"}) && read.subject &&
        (isPlace(read.subject->head) || lastWord(read.subject->head) == "floor")) {
        // Just the passive is taken away. The modal stays, so addModal can still say "can" of 行く.
        read.say(Predicate::of(u"行く", "v5k-s"));
        group.passive = false;
    }
    if (group.passive && verb.lemma == "reach" && group.modal == "can" && !group.hasAgent) {
        read.say(Predicate::of(u"手が届く", "v5k")); // "where it can be reached easily"
        group.passive = false;
        group.modal.clear();
    }
    if (group.passive && verb.lemma == "find" && isOneOf(group.modal, {"can", "could"}) && read.negative) {
        read.say(Predicate::of(u"見つかる", "v5r")); // "if the lamp cannot be found": 見つからない
        group.passive = false;
        group.modal.clear();
    }
}

void Grammar::readAction(Clause& read, VerbGroup& group)
{
    const EnglishWord& verb = *group.verb;
    // The sense is looked up before the rest of the clause is read and applied after it, since it
    // needs the object and adverbials to be there. readRest may find more of the modal's business,
    // so the modal is fetched back from read.group.
    findSense(read, verb, group.passive);
    readRest(read, &verb, group.passive);
    applySense(read, verb);
    group.modal = read.group.modal;
    if (verb.lemma == "let" && read.imperative && is(Tag::Verb) &&
        isOneOf(earlier(1).lemma, {"me", "us"})) { // "let me help you": 助けさせてください
        // "let me" gives way to the clause behind it, which replaces read as a whole. inCommand
        // goes off first, so that "check and call you" is not read as orders; readVerb puts it
        // back. A denial from before is combined with the inner one, and the causative gives
        // 助けさせる.
        inCommand = false;                         // "let me check and call you"
        const bool isForbidden = read.negative;    // "Don't let me see you here again"
        read = clause(false);
        read.negative = read.negative != isForbidden;
        if (read.predicate)
            read.predicate = read.predicate->causative();
        read.imperative = true;
    }
    // The steps below look at the last adverbial and at whether there are any. An empty one would
    // mislead them.
    std::erase_if(read.adverbials, [](const Pieces& piece) { return piece.empty(); });
    placeOnly(read, group);
    settleAgent(read, group);
    // Worked out here because the next two steps may clear group.passive, and the object may be
    // emptied further down. Either would make a verb that acts on something look as if it didn't.
    const bool actsOnIt = actsOnThing(read, group);
    settleChance(read, group);
    sayWhatIsReached(read, group);
    // "could not be opened": Japanese says 開けなかった.
    if (group.passive && isOneOf(group.modal, {"can", "could", "be able to"}) && condition != "before" &&
        !group.perfect &&
        saysAbility(group.said, style, read.negative || (read.subject && read.subject->negative))) {
        // The potential that addModal builds takes the place of the passive, so 開ける and "could
        // not" give 開けなかった instead of a doubled form. "before" is left out, since addModal says no
        // "can" there, and so is the perfect, which isGuess handles.
        group.passive = false;
        if (read.subject && !read.object.empty() &&
            isAmong(Words::Giving, verb.lemma)) { // "Cats can be given milk": 猫には牛乳を
            read.objectTo(u"を");
            read.isGiven = true;
        } else
            read.object = {};
    }
    // Earlier steps may have set a predicate that says more than the verb alone, as しかない or 見える
    // do. Then it must not be overwritten.
    if (!read.predicate)
        read.predicate = actionOf(read, group, actsOnIt);
    // Belongs to "must be able to": the verb becomes potential now, and the duty left in
    // group.modal is put around it later.
    if (group.isAble && read.predicate->isVerb())
        read.predicate = read.predicate->potential();
    read.isGiven = read.isGiven || (group.passive && !group.hasAgent && verb.lemma != "fine" &&
                                    !read.object.empty() && !(read.quoted && verb.lemma == "tell") &&
                                    read.subject && isAmong(Words::Giving, verb.lemma));
    addPerfect(read, group);
}

// "I am sending you the file", "will be closing early", "are moving in the spring": nothing goes on yet.
bool Grammar::speaksOfPlan(const Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    // "will be closing" is a plan, but "will be waiting" really goes on, so verbs of staying and
    // lasting are left out. The caller asks this just for forms with "ing" that are not past.
    if (isOneOf(group.modal, {"will", "shall"}))
        return isOneOf(verb, {"serve", "sell", "make", "teach", "provide", "offer"}) ||
               (!isAmong(Words::BeingSomewhere, verb) && !isAmong(Words::Enduring, verb));
    if (isOneOf(verb, {"send", "attach", "enclose", "forward", "return"}))
        return group.modal.empty() && !group.passive;
    const bool isMoving = // house
        verb == "move" &&
        isOneOf(beside(*group.verb, 1).lemma, {"to", "into", "in", "out", "out of", "away", "house"});
    // Verbs of coming and going speak of what is arranged even without a time. A word such as
    // "now" or "always" anywhere in the sentence takes that away.
    const bool isGoing =
        (isMoving ||
         isOneOf(verb, {"come", "go", "leave", "come over", "come back", "go home", "go out", "arrive",
                        "get here", "get there", "get home", "get back", "come home", "get married",
                        "start-living-together", "go to bed", "graduate", "retire"})) &&
        !group.perfect && group.modal.empty() && std::ranges::none_of(words, [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"now", "already", "right now", "currently", "always", "while"});
        });
    if (isGoing) // "Are you coming with us?"
        return true;
    const bool isLater = std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"tomorrow", "tonight", "soon", "later", "summer", "autumn", "winter",
                                    "spring", "weekend"}) ||
               word.lemma.starts_with("next ") ||
               isOneOf(word.lemma, {"this afternoon", "this evening", "this weekend"});
    });
    const auto isYearsEnd = [](const Pieces& piece) { return piece.text().ends_with(u"末に"); };
    // Other verbs need a sign of the future: a word for a later time, a period ending in 末に, or a
    // time marked with に.
    return isAmong(Words::Planned, verb) && (isLater || std::ranges::any_of(read.adverbials, isYearsEnd) ||
                                             std::ranges::any_of(read.times, [](const Pieces& time) {
                                                 return !time.empty() &&
                                                        time.list.back().text.ends_with(u'に');
                                             }));
}

// The verb alone, chosen by what it is done to: 会議を開催する, 措置を講じる.
Predicate Grammar::deedOf(const Clause& read, const VerbGroup& group, bool actsOnThing) const
{
    // The order here is one of rank: the sense found for this sentence, then what the user has
    // laid down, then set pairs of noun and verb, and the dictionary last. Putting a general rule
    // higher would overrule a more exact choice.
    const EnglishWord& verb = *group.verb;
    if (read.sense)
        return ej::deedOf(*read.sense);
    if (isUsers(verb) && !verb.choices.empty())
        return verbOf(verb, actsOnThing);
    const LightVerb* light =
        group.passive && read.subject ? lightVerb(verb.lemma, read.subject->head) : nullptr;
    if (light)
        return Predicate::of(Text(light->verb), light->grammar);
    // "for" is looked for in the word before the meal. The first word of the sentence has none
    // before it, so it is ruled out before the step back.
    const bool isMeal = verb.tag == Tag::Have && std::ranges::any_of(words, [&](const EnglishWord& word) {
                            return isOneOf(word.lemma, {"lunch", "dinner", "breakfast", "supper"}) &&
                                   &word != &words.front() &&
                                   (&word)[-1].lemma == "for"; // "What did you have for lunch?"
                        });
    if (isMeal)
        return Predicate::of(u"食べる", "v1");
    if (verb.tag == Tag::Have)
        return Predicate::of(u"持つ", "v5t");
    // "do" with 何, or with its object left out by a relative clause, is する. With a named object it
    // is 行う.
    if (verb.tag == Tag::Do || (verb.lemma == "do" && read.object.text().starts_with(u"何")))
        return read.object.text().starts_with(u"何") || read.hasGap ? Predicate::of(u"する", "vs-i")
                                                                    : Predicate::of(u"行う", "v5u");
    // In the passive the subject is what the deed is done to, so the noun there picks the verb:
    // meetings are 開催, measures are 講じる. Where no pair fits, the dictionary decides.
    return verb.lemma == "hold" && group.passive &&
                   (!read.subject || isAmong(Words::Meeting, read.subject->head)) // meetings, elections
               ? Predicate::of(u"開催する", "vs")
               : verb.lemma == "reach" && group.passive && read.subject &&
                         isOneOf(read.subject->head, {"agreement", "conclusion", "decision", "settlement"})
                     ? Predicate::of(u"得る", "v1") // 合意が得られない
                 : verb.lemma == "make" && group.passive && read.subject && namesAction(read.subject->head)
                     ? Predicate::of(u"行う", "v5u") // "Cancellations must be made in writing"
                 : verb.lemma == "take" && group.passive && read.subject &&
                         isOneOf(read.subject->head, {"action", "measure", "step", "precaution"})
                     ? Predicate::of(u"講じる", "v1") // 措置が講じられる
                 : verb.lemma == "call" && group.passive && read.subject && !read.subject->pronoun &&
                         isAmong(Words::Meeting, read.subject->head)
                     ? Predicate::of(u"招集する", "vs")
                     : verbOf(verb, actsOnThing);
}

// 知っている, もう働いていない: what goes on though English doesn't say so.
static bool lastsByNature(const Clause& read, const VerbGroup& group)
{
    const EnglishWord& verb = *group.verb;
    if (verb.tag == Tag::Have && read.verbText != u"持つ") // "I usually have a sandwich": 食べる
        return false;
    // Knowing lasts, 知っている, but its denial is 知らない and not 知っていない. So a denied "know" is kept out
    // of both rules below.
    const bool isUnknown =
        verb.lemma == "know" && (read.negative || (read.subject && read.subject->negative)); // 知らない
    const bool noLonger = verb.lemma == "work" && read.negative && group.modal.empty() && !read.past &&
                          std::ranges::any_of(read.adverbials, [](const Pieces& piece) {
                              return piece.text() == u"もう"; // もう働いていない
                          });
    if (read.verbText == u"思い出す") // "as soon as you remember"
        return false;
    // In the past just these few verbs get ていた. For others the simple past is right, and the wider
    // list below is for the present and for "used to".
    const bool lasted = // "lived near a forest": 住んでいた
        read.past && group.modal.empty() && !group.passive && !group.perfect && !isUnknown &&
        (isOneOf(verb.lemma, {"live", "know", "own", "wear", "resemble"}) ||
         (verb.tag == Tag::Have && read.verbText == u"持つ")); // "had a red car": 持っていた
    return noLonger || lasted ||
           ((!read.past || group.usedTo) && !read.imperative && group.modal.empty() && !group.passive &&
            !isUnknown && isAmong(Words::Lasting, verb.lemma) &&
            !(verb.lemma == "wear" && ((read.object.empty() && !read.hasGap) || read.gerund)));
}

Predicate Grammar::actionOf(Clause& read, const VerbGroup& group, bool actsOnThing) const
{
    const EnglishWord& verb = *group.verb;
    static const std::string users; // what the user has said of the verb, no rule knows better
    // An empty name for verbs the user has defined, so that the special cases that compare known
    // can't replace the user's word. The string is static because the reference has to outlive
    // this line.
    const std::string& known = isUsers(verb) ? users : verb.lemma;
    Predicate action = deedOf(read, group, actsOnThing);
    // Noted before any ending is put on. lastsByNature reads it further down, and steps after this
    // function ask for it too.
    read.verbText = action.plain();
    if (read.sense && group.passive && read.sense->grammar.ends_with(",vi")) // "is married": 結婚している
        return action;
    // "The door was locked" tells how it was if there is neither a time nor a condition. With one,
    // as in "was locked at nine", it tells what someone did.
    const bool lasted = // "The door was locked"
        read.past && read.times.empty() && condition.empty() &&
        isOneOf(verb.lemma, {"break", "lock", "close", "cover", "fill", "decorate", "surround", "hide",
                             "attach", "locate", "block", "equip", "tie", "park", "forbid", "prohibit"});
    const bool isChecked = // "make sure it is switched off", "check whether it is turned on"
        std::any_of(words.data(), group.verb, [](const EnglishWord& word) {
            return word.tag == Tag::Verb &&
                   isOneOf(word.lemma, {"check", "make sure", "ensure", "verify", "confirm"});
        });
    // A passive can tell of a deed or of the state it left. A doer, a modal or a perfect points to
    // the deed, with "surround" as the exception, since what surrounds a place stays there.
    const bool isResult =
        group.passive && (!read.past || lasted) && !group.perfect && !group.progressive &&
        group.modal.empty() && (!group.hasAgent || verb.lemma == "surround") &&
        (isAmong(Words::LastingResult, verb.lemma) ||
         (!comesTrue &&
          (isChecked || isOneOf(condition, {"while", "if", "even when", "even if", "unless", "when"})) &&
          isOneOf(verb.lemma, {"switch off", "switch on"})) ||
         (isChecked && isOneOf(verb.lemma, {"turn off", "turn on"})));
    if (group.passive && known == "wear" && read.verbText == u"着る" && read.subject &&
        !read.subject->person && group.modal.empty()) // "The tires are worn unevenly"
        return Predicate::of(u"摩耗する", "vs").progressive();
    const Choice* meaning = choiceOf(verb);
    if (group.passive && !group.hasAgent && meaning && (meaning->dictionary == 1 || known.empty()) &&
        (meaning->entry.grammar.ends_with(",vi") || verb.lemma == "sell out") &&
        read.verbText == platform::fromUtf8(meaning->entry.translation))
        return action;                  // "The streets were flooded": 浸水した
    if (group.passive && known == "go") // "all the food was gone": なくなっていた
        return Predicate::of(read.subject &&
                                     (read.subject->person || isAmong(Words::Animal, read.subject->head))
                                 ? u"いなくなる"
                                 : u"なくなる",
                             "v5r")
            .progressive();
    if (group.passive && known == "marry") // "has been married for ten years"
        return Predicate::of(u"結婚する", "vs").progressive();
    if (group.passive && !group.hasAgent && known == "delay") // 遅れる
        return Predicate::of(u"遅れる", "v1");
    // For a state Japanese prefers the verb that names no doer: 壊れる, and with ている at the end
    // 壊れている. The passive ending is put on just where none of these pairs applies, so these cases
    // have to come first.
    if (isResult && known == "break") // nobody need have done it
        action = Predicate::of(u"壊れる", "v1");
    else if (isResult && known == "locate")
        action = Predicate::of(u"位置する", "vs");
    else if (isResult && known == "close")
        action = Predicate::of(u"閉まる", "v5r");
    else if (group.passive && (verb.lemma != "complete" || group.hasAgent)) // 完了した
        action = action.passive();
    if (group.passive && known == "delay" && !group.hasPerson) // nobody delayed it
        return Predicate::of(u"遅れる", "v1");
    if (group.passive && isOneOf(verb.lemma, {"need", "require"}) && !group.hasAgent && !group.perfect &&
        group.modal.empty() && read.subject && choiceOf(verb) && choiceOf(verb)->dictionary == 1)
        return Predicate(u"必要", Predicate::Kind::Copula);
    // What is left remains, so it is 残っている without a passive. A past, a doer or an adverbial
    // points to someone leaving it, and those go the usual way.
    if (group.passive && known == "leave" && !read.past && !group.perfect && !group.hasAgent &&
        group.modal.empty() && read.adverbials.empty()) // "how much is left"
        return Predicate::of(u"残る", "v5r").progressive();
    const bool isPlan = group.progressive && !read.past && speaksOfPlan(read, group);
    // "If you press it, the keys are locked" is what happens then; "Jobs are printed in this order", too. But
    // "If it fails, check that the cable is connected" asks how it is.
    const bool isEvent = condition.empty() && words.front().tag == Tag::Subordinator && !isChecked;
    const bool isPlaced = std::ranges::any_of(read.adverbials, [](const Pieces& piece) {
        return !piece.empty() && (piece.list.back().text.ends_with(u'に') || piece.text().ends_with(u"語で"));
    });
    // "is printed" is a deed unless something says where or in what language it stands. 日本語で or a
    // place in に makes it a state: 書かれている.
    const bool isDeed = isOneOf(verb.lemma, {"print", "write"}) && !isPlaced;
    // The distance from the start is checked first, because the test looks two words back.
    const bool isToCome = // "What are you going to wear?"
        &verb - words.data() > 1 && (&verb)[-1].tag == Tag::To && (&verb)[-2].surface == u"going";
    const bool isState =
        (lastsByNature(read, group) && !isToCome) || (isResult && !comesTrue && !isEvent && !isDeed);
    // ている is used for what goes on now and for states, but not for a plan, which Japanese puts in
    // the plain form. A result counts as a state only when no event, deed or outcome of a
    // condition is told.
    return (group.progressive && !isPlan) || isState ? action.progressive() : action;
}

// "has not arrived yet": 到着していない; "have never seen it": 見たことがない
void Grammar::addPerfect(Clause& read, VerbGroup& group) const
{
    const EnglishWord& verb = *group.verb;
    // Here read.past still comes from the helper, so it parts "has" from "had". That is why it is
    // read before the last step of this function changes it.
    const bool isPresent =
        group.perfect && !read.past && group.modal.empty() && read.predicate && read.predicate->isVerb();
    const bool neverHad = // "had never seen so many stars": 見たことがなかった
        group.perfect && group.saysNever && group.modal.empty() && read.predicate && read.predicate->isVerb();
    if (isPresent && verb.lemma == "marry" && group.passive) {
        group.perfect = false; // "has been married for ten years"
    } else if ((isPresent || neverHad) && !group.passive &&
               (group.saysNever || tellsExperience(read, group))) {
        // 見る gives 見た, then 見たことがある, and the denial that "never" has set makes it ことがない later. For
        // "had never" read.past is still set and adds the past to it.
        read.predicate = Predicate(read.predicate->past() + u"ことがある", Predicate::Kind::Aru);
        group.perfect = false;
    } else if (isPresent && group.passive && !read.negative && !group.progressive &&
               std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == "since"; })) {
        // "since" means that the state has held until now, so it becomes ている. Clearing
        // group.perfect keeps the last step from making it past.
        read.predicate = lasting(*read.predicate); // "has been closed since March"
        group.perfect = false;
    } else if (isPresent && !group.passive && !read.negative &&
               (isAmong(Words::Enduring, verb.lemma) ||
                isOneOf(verb.lemma, {"know", "love", "own", "like"}) || verb.tag == Tag::Have ||
                (verb.lemma.starts_with("have ") && read.predicate->kindOf() == Predicate::Kind::Aru)) &&
               std::ranges::any_of(
                   words, [&](const EnglishWord& word) { // "for ten years", not "for a company"
                       return word.lemma == "since" ||
                              isOneOf(word.lemma, {"how long", "for a long time", "for years", "for ages"}) ||
                              word.lemma == "all ones life" ||
                              (word.lemma == "for" && &word != &words.back() &&
                               ((&word)[1].tag == Tag::Number ||
                                isOneOf((&word)[1].lemma,
                                        {"many", "several", "more", "over", "almost", "nearly", "about"})));
                   })) { // "has led the team since 2016": 率いている
        // ある already tells of a state and has no ている form, so 熱がある stays as it is. Just the
        // perfect is cleared for it.
        if (read.predicate->kindOf() != Predicate::Kind::Aru) // "has had a fever since": 熱がある
            read.predicate = lasting(*read.predicate);
        group.perfect = false;
    } else if (
        group.perfect && read.past && !group.passive && !group.progressive && read.predicate &&
        read.predicate->isVerb() && !read.negative && group.modal.empty() && condition != "before" &&
        std::ranges::any_of(words, [](const EnglishWord& word) {
            return word.tag == Tag::Subordinator && isOneOf(word.lemma, {"when", "before", "by the time"});
        })) { // "The train had already left": 出ていた
        // What had happened before something else is told as a state of that time: 出ていた.
        // group.perfect may stay here, since the sentence is past anyway.
        read.predicate = lasting(*read.predicate);
    } else if (group.perfect && read.past && read.negative && group.negative && !group.passive &&
               !group.progressive && read.predicate && read.predicate->isVerb() && group.modal.empty() &&
               !isOneOf(condition,
                        {"before", "if", "unless"})) { // "hadn't eaten for two days": 食べていなかった
        read.predicate = lasting(*read.predicate);
    } else if (group.perfect && group.modal == "will" && !group.passive && !group.progressive &&
               read.predicate && read.predicate->isVerb()) { // "I'll have finished it by then": 終えている
        read.predicate = lasting(*read.predicate);
        group.perfect = false;
    } else if (isPresent && read.negative && !group.progressive) {
        // "has not arrived" tells that the arrival is still missing now, so it is 到着していない in the
        // present. If the perfect stayed, the last step would turn it into a past.
        read.predicate = lasting(*read.predicate);
        group.perfect = false;
    }
    // A perfect that no branch has used up becomes a simple past: "has arrived" is 到着した. "has been
    // waiting" is spared, because it is still going on, and so is trying.
    read.past = read.past || (group.perfect && !group.progressive && !group.trying) ||
                (verb.tag == Tag::Verb && verb.form == EnglishForm::Past);
}

// ---- What is meant by it ----

// "Would you mind opening …?"
bool Grammar::asksToMind(Clause& read, const VerbGroup& group)
{
    if (!group.verb || group.verb->lemma != "mind" || !read.question)
        return false;
    if (isWord("if") && beginsNoun(1) && endsAsSubject(1)) { // "Do you mind if I open the window?"
        ++at;
        Clause allowed = clause();
        if (!allowed.predicate)
            return false;
        if (allowed.subject && isOneOf(allowed.subject->head, {"i", "we"}))
            allowed.subject.reset();
        read = std::move(allowed);
        read.question = true;
        read.past = false;
        read.predicate = Predicate(read.predicate->te() + u"もよ", Predicate::Kind::Adjective);
        return true;
    }
    if (group.modal != "would" || !is(Tag::Ing))
        return false;
    Clause action = clause(false);
    if (!action.predicate)
        return false;
    read = std::move(action);
    read.question = true;
    // Read without a helper, the "ing" form has marked its clause as a gerund. It is now the deed
    // asked for, 開けていただけ with a polite ending, so that mark has to go.
    read.gerund = false;
    read.predicate = Predicate(read.predicate->te() + u"いただけ", Predicate::Kind::Polite);
    return true;
}

// Offers, requests and questions for permission.
bool Grammar::isCourtesy(Clause& read, const VerbGroup& group) const
{
    // On true the sentence is finished and settle leaves. On false the modal still has to be said,
    // though for "tell" the verb may already have been exchanged.
    if (!read.question || !read.subject)
        return false;
    // asked refers to the name inside read.subject. Once the subject is reset or the clause
    // replaced it must not be read again, so the branches below return right after doing so.
    const std::string &asked = read.subject->head, &modal = group.modal;
    if (group.verb->lemma == "like" && modal == "would" && !read.object.empty() &&
        asked == "you") { // "Would you like some tea?"
        // The object is moved out before read is overwritten by the new clause. That clause has no
        // predicate: the offer stands as a whole in the complement, with the question ending in
        // it.
        Pieces offered = std::move(read.object);
        leaveOut(offered, u"いくつかの");
        Clause offer; // with when and where: "a walk in the park after dinner"
        if (words.front().lemma != "how") {
            offer.times = std::move(read.times);
            offer.adverbials = std::move(read.adverbials);
        }
        read = std::move(offer);
        // A question word beginning with ど asks to choose, and there いかがですか doesn't fit. どの色 takes
        // がよろしいですか, while お茶 would take はいかがですか.
        const bool isChoice = offered.text().starts_with(u"ど"); // "Which color would you like?"
        read.complement = offered.add(isChoice ? u"がよろしいですか" : u"はいかがですか", group.verb->number);
        return true;
    }
    // "Could you send …?" asks for it, and so does "Can you help me?".
    const bool isForMe =
        isOneOf(group.verb->lemma,
                {"turn off", "turn on", "turn down", "turn up", "open",  "close",    "bring",   "pass",
                 "hold",     "wait",    "repeat",    "pick up", "put",   "confirm",  "explain", "recommend",
                 "suggest",  "arrange", "provide",   "clarify", "check", "make sure"}) ||
        std::ranges::any_of(words, [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"me", "us", "please"});
        });
    const bool isWhy =
        std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == "why"; });
    // "Can you swim?" asks what one is able to do, so it must not become a request. These verbs
    // matter just for the last test below, where no word such as "me" has shown what is meant.
    const bool isAbility = // "Can you swim?", "Can you play the piano?"
        isOneOf(group.verb->lemma.substr(0, group.verb->lemma.find(' ')),
                {"drive", "speak",  "play",      "ride",  "sing",  "dance",     "run",       "cook",
                 "lift",  "solve",  "ski",       "skate", "draw",  "use",       "recognize", "afford",
                 "stand", "tell",   "eat",       "drink", "smoke", "pay",       "guess",     "imagine",
                 "make",  "stay",   "recognise", "bear",  "type",  "program",   "count",     "spell",
                 "name",  "fit",    "carry",     "know",  "park",  "detect",    "conceive",  "identify",
                 "reach", "handle", "manage",    "jump",  "prove", "pronounce", "beat",      "fly",
                 "see",   "do",     "be",        "have",  "take",  "become",    "learn",     "win",
                 "live",  "work"}) &&
        !(group.verb->lemma == "do" && !read.object.empty());
    const auto helper = std::ranges::find(words, std::string("can"), &EnglishWord::lemma);
    // "can" has to open the sentence or follow a comma. Whether it is the first word is asked
    // before looking at the word in front of it.
    const bool asksDirectly = // "We need milk, can you get some?", but "How can you say that?"
        helper != words.end() && (helper == words.begin() || std::prev(helper)->tag == Tag::Punctuation) &&
        words.front().lemma != "if" &&
        (beside(*group.verb, 1).tag != Tag::Punctuation || // "Can you ski?"
         isOneOf(group.verb->lemma,
                 {"come", "wait", "help", "call", "go", "hurry", "slow down", "speak up", "move", "come over",
                  "hurry up", "come back", "call back", "hold on", "drive"}));
    const bool isInability =
        isOneOf(group.verb->lemma,
                {"sleep", "find", "see", "hear", "reach", "remember", "finish", "eat", "walk", "read",
                 "understand", "think", "swim", "believe", "feel", "smell", "get", "guess"});
    const bool isWanted = isForMe || isOneOf(modal, {"would", "will"}) || (modal == "could" && !isInability);
    // いただけません carries the denial in itself: 待っていただけませんか. Therefore read.negative is cleared with
    // the past, or ない would be added once more.
    if (read.predicate && read.negative && asked == "you" && !isWhy && isWanted &&
        !group.perfect) { // "Couldn't you wait?" asks for it, "Couldn't you sleep?" doesn't
        read.subject.reset();
        read.predicate = Predicate(read.predicate->te() + u"いただけません", Predicate::Kind::Aru);
        read.past = read.negative = false;
        return true;
    }
    if (group.verb->tag == Tag::Have && !read.object.empty() && isOneOf(asked, {"i", "we"}) &&
        isOneOf(modal, {"can", "could", "may"})) { // "Could we have the bill?"
        read.subject.reset();
        leaveOut(read.object, u"いくつかの");
        read.say(Predicate(u"いただけ", Predicate::Kind::Polite));
        return true;
    }
    if (!read.predicate || read.negative || (group.verb->lemma == "prefer" && asked == "you"))
        return false;
    const bool isOrdered = std::ranges::any_of( // "Could you tell him to wait?"
        read.adverbials, [](const Pieces& piece) { return piece.text().ends_with(u"ように"); });
    // "tell him to wait" passes a message on, 伝える, and "tell me the way" gives information, 教える.
    // The verb is exchanged before the request is built on its て form.
    if (group.verb->lemma == "tell" && asked == "you" && isOneOf(modal, {"can", "could", "would", "will"}))
        read.say(isOrdered ? Predicate::of(u"伝える", "v1") : Predicate::of(u"教える", "v1"));
    const bool asksWhat = // "What would you do?", "Which of these would you choose?"
        words.front().tag == Tag::Question ||
        isOneOf(words.front().lemma, {"which", "who", "whose", "where", "when", "why"});
    if (asked == "you" && !(asksWhat && modal == "would") &&
        (isOneOf(modal, {"could", "would"}) || (isOneOf(modal, {"can", "will"}) && isForMe) ||
         (group.said == "can" && !isInability && !isAbility && asksDirectly && !group.passive))) {
        read.subject.reset();
        // "Could you give me …" would say the giving twice, since いただく already means to receive.
        // For くれる the て form is left out and いただけ stands alone.
        const Text favor = read.predicate->plain() == u"くれる" ? Text() : read.predicate->te(); // "give me"
        read.predicate = Predicate(favor + u"いただけ", Predicate::Kind::Polite);
        read.past = false;
        return true;
    }
    if (isOneOf(asked, {"someone", "somebody", "anyone", "anybody"}) &&
        isOneOf(modal, {"could", "can", "would"})) {
        // Whoever is asked for the favour is marked with に, so the subject's pieces move to the
        // adverbials. This has to happen before the subject is reset.
        read.adverbials.push_back(read.subject->pieces.add(u"に")); // "Could someone help us?"
        read.subject.reset();
        read.predicate = Predicate(read.predicate->te() + u"いただけ", Predicate::Kind::Polite);
        read.past = false;
        return true;
    }
    if (asked == "you" && modal == "want to" && isToReader && !read.past && // but "want to know a secret"
        !isOneOf(group.verb->lemma, {"know", "live", "hear", "learn", "marry", "become", "die",
                                     "work"})) { // "Do you want to save it?": 保存しますか
        read.subject.reset();
        // "Do you want to save it?" from a program just asks what to do: 保存する gives 保存し and the
        // polite ending, 保存しますか. The wish itself is not said.
        read.predicate = Predicate(read.predicate->stemForm(), Predicate::Kind::Polite);
        return true;
    }
    if (modal == "may" && isOneOf(asked, {"i", "we"})) { // "May I ask?"
        read.subject.reset();
        read.predicate = Predicate(read.predicate->te() + u"もよ", Predicate::Kind::Adjective);
        return true;
    }
    return false;
}

// What "may" and "shall" allow, forbid and settle.
void Grammar::settleDuty(Clause& read, VerbGroup& group) const
{
    // Just changes the modal, or drops it, and leaves the Japanese words to addModal. A sentence
    // without a subject, or with another modal, passes through.
    if (!read.subject || !isOneOf(group.modal, {"may", "shall"}))
        return;
    if (group.modal == "may" && (read.exists || group.progressive || group.perfect))
        return; // "There may be no hot water", "You may be using an old version": a guess
    if (group.modal == "shall" && group.verb && group.verb->tag == Tag::Have) {
        group.modal.clear(); // "shall have no obligation": nobody forbids it
        return;
    }
    const bool isParty = group.verb && read.predicate &&
                         (isAmong(Words::Party, read.subject->head) ||
                          read.subject->head == "other" || // "the other may end it"
                          read.subject->pieces.text().ends_with(u"のみ") ||
                          read.subject->pieces.text().starts_with(u"当事者")); // "Party B"
    // Looks through the whole sentence, because in "lent or given" the verb being read may be the
    // harmless one of the two while the ban holds for both.
    const bool isOneForbidden = // "may not be lent or given to others"
        group.modal == "may" && std::ranges::any_of(words, [](const EnglishWord& word) {
            return word.tag == Tag::Participle && isAmong(Words::Forbidden, word.lemma);
        });
    const bool isForbidden =
        (group.passive && (isOneForbidden || isAmong(Words::Forbidden, group.verb->lemma) ||
                           isOneOf(group.verb->lemma, {"leave", "feed", "touch", "combine", "exchange",
                                                       "refund", "claim", "deduct"}))) ||
        (group.modal == "may" && read.subject->person &&
         std::ranges::any_of(words, [](const EnglishWord& word) {
             return word.lemma.starts_with("without") &&
                    !word.lemma.ends_with("doubt"); // "without permission"
         }));
    // A denial can sit on the verb or on the subject. "No … may" counts in each case; with "shall"
    // or a ban the subject's denial counts as well.
    const bool denies =
        read.negative || (group.modal == "may" && read.subject->negative) ||
        ((group.modal == "shall" || isForbidden || read.subject->pronoun) && read.subject->negative);
    if (group.modal == "may" && words.front().lemma.starts_with("only") && !read.negative &&
        words[1].tag != Tag::Verb) // but "Only fill it halfway, or it may spill"
        group.modal = "can";       // "Only after … may it be switched on"
    if (group.modal == "may" && read.negative && words.front().lemma.find(" no ") != std::string::npos) {
        group.modal = "must"; // "Under no circumstances may it be copied"
        return;
    }
    const bool hasMost = std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"no more than", "no longer than"});
    });
    if (group.modal == "may" && hasMost && !read.negative && !read.subject->person &&
        !group.passive) {     // but "may be raised by no more than three percent"
        group.modal = "must"; // "may weigh no more than 750 kg"
        return;
    }
    // The verb must have another word before the last one, so that the step to the word behind it
    // stays inside the sentence.
    const bool isStart = // "A name may not begin with a number": a rule
        group.verb && isOneOf(group.verb->lemma, {"begin", "start", "end"}) &&
        group.verb + 1 < &words.back() && group.verb[1].lemma == "with";
    const bool isLimit = group.copula && std::ranges::any_of(words, [](const EnglishWord& word) {
                             return word.lemma == "than"; // "may not be longer than 30 characters"
                         });
    const bool isOnly = std::ranges::any_of(read.adverbials, [](const Pieces& piece) {
        return piece.text().find(u"のみ") != Text::npos; // "may only be installed by a specialist"
    });
    if (group.modal == "may" && !denies && isOnly && group.passive) {
        // "may only be installed by a specialist" allows it to the one marked with のみ. The verb is
        // taken anew in its active form, so no passive remains, and its potential says the
        // permission, which is why the modal goes.
        read.predicate = verbOf(*group.verb, true).potential();
        group.modal.clear();
        return;
    }
    if (denies &&
        (isParty || isForbidden || isLimit || (isStart && group.modal == "may") ||
         (group.modal == "may" && group.verb && !group.passive && // "The photographer may not publish it"
          (read.subject->person
               ? isAmong(Words::Forbidden, group.verb->lemma)
               : isOneOf(group.verb->lemma, {"publish", "sell", "resell", "sublet", "disclose", "reproduce",
                                             "distribute", "exceed"}))) ||
         (group.modal == "may" && group.verb && group.passive && // "Passwords may not be reused"
          isOneOf(group.verb->lemma,
                  {"reuse",    "copy",       "sell",    "transfer", "assign",     "reproduce", "disclose",
                   "modify",   "take",       "bring",   "park",     "distribute", "sublet",    "film",
                   "publish",  "photograph", "record",  "share",    "exchange",   "return",    "resell",
                   "refreeze", "remove",     "combine", "consume",  "eat",        "carry",     "resold"})) ||
         (group.modal == "may" && (read.subject->head == "you" || read.subject->negative))))
        group.modal = "must", read.negative = true; // "you may not enter" forbids it
    else if (isParty && group.modal == "shall")
        group.modal = "undertake to";
    else if ((isParty && !group.passive) || (group.modal == "may" && isAllowed(read, group)))
        group.modal = "can";
}

// "If I had more money, I would buy it": what isn't so. "If you had trouble, we would like to know" may be.
bool Grammar::supposes() const
{
    // A wish that isn't so has two signs: a past or a "could" behind "if", and "would", "could" or
    // "might" elsewhere. Without an "if" the search for the verb starts at the end and finds
    // nothing, which answers no.
    const auto isIf = [](const EnglishWord& word) {
        return word.lemma == "if" && word.tag == Tag::Subordinator;
    };
    const auto joint = std::ranges::find_if(words, isIf);
    const auto verb = std::find_if(joint, words.end(), isFinite);
    if (verb == words.end() ||
        (verb->tag == Tag::Modal ? verb->lemma != "could" : verb->form != EnglishForm::Past))
        return false;
    // The first such modal that is not the verb of the "if" clause decides. "would have" is
    // enough; else the words behind it must hold none of the polite verbs such as "like" or
    // "appreciate". The loop stops one word early because it looks at the next one.
    for (std::size_t i = 0; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Modal && isOneOf(words[i].lemma, {"would", "could", "might"}) &&
            &words[i] != &*verb)
            return words[i + 1].tag == Tag::Have || // "would have helped if he had asked"
                   std::none_of(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, words.end(),
                                [](const EnglishWord& word) {
                                    return isOneOf(word.lemma,
                                                   {"like", "appreciate", "grateful", "ask", "suggest",
                                                    "recommend", "advise", "glad", "please", "mind"});
                                });
    return false;
}

// "We would have bought it": nobody did.
bool Grammar::isUnreal(Clause& read, const VerbGroup& group) const
{
    if (group.said == "would" && !group.perfect && condition.empty() && read.predicate && !read.question &&
        !read.imperative && supposes()) { // "I would buy it": 買うだろう
        read.deniesItself = read.negative || (read.subject && read.subject->negative);
        const bool lasts = group.verb && isOneOf(group.verb->lemma, {"know", "live", "own"}) &&
                           !group.passive && !read.deniesItself; // 知っているだろう
        // The denial goes in before だろう, 買わないだろう, since だろう itself is not denied. Both flags are
        // cleared afterwards because the text says it all, and deniesItself covers a negative
        // subject.
        const Predicate action = read.deniesItself ? read.predicate->negative()
                                 : lasts           ? lasting(*read.predicate)
                                                   : *read.predicate;
        const Text state = action.plain();
        read.predicate =
            Predicate((state.ends_with(u'だ') ? state.substr(0, state.size() - 1) : state) + u"だろう",
                      Predicate::Kind::Aru);
        read.negative = read.past = false;
        return true;
    }
    if (group.modal != "would" || !group.perfect || !condition.empty() || !read.predicate)
        return false;
    const Text said = read.predicate->plain();
    // "would have been angry" may come as 怒っている already. It must not get ている twice, so just other
    // predicates are put into that form: 買う gives 買っていた, then 買っていただろう.
    const bool isState = said.ends_with(u"ている") || said.ends_with(u"でいる"); // "would have been angry"
    const Predicate state = isState ? *read.predicate : read.predicate->progressive();
    read.deniesItself = read.negative || (read.subject && read.subject->negative);
    read.predicate =
        Predicate((read.deniesItself ? state.negative() : state).past() + u"だろう", Predicate::Kind::Aru);
    read.negative = read.past = false;
    return true;
}

// "You must be tired": nobody is told to be.
bool Grammar::isFelt(const Clause& read) const
{
    if (read.verbWord == NoWord)
        return false;
    const EnglishWord& state = wordOf(read.verbWord);
    return state.isPerson || isWeekday(state.lemma) ||
           isOneOf(state.lemma, {"tired", "hungry",  "thirsty", "exhausted",    "busy",    "proud", "crazy",
                                 "mad",   "wrong",   "true",    "mistaken",     "cold",    "hot",   "new",
                                 "happy", "excited", "worried", "disappointed", "mistake", "joke"});
}

// "I knew the bread must be good", "It must be hard for you": nothing that it has to be
bool Grammar::isJudged(const Clause& read) const
{
    if (read.verbWord == NoWord)
        return false;
    const EnglishWord &quality = wordOf(read.verbWord), &next = beside(quality, 1);
    // A preposition behind the quality usually narrows it, so such sentences are no plain
    // judgement. "for" is let through, as in "hard for you".
    return (next.tag != Tag::Preposition || next.lemma == "for") &&
           isOneOf(quality.lemma, {"good", "nice", "late", "expensive", "difficult", "hard", "boring",
                                   "lovely", "wonderful", "terrible", "awful", "strange", "famous", "popular",
                                   "delicious", "lonely", "fun", "beautiful"});
}

// "You must be a member to vote", "He must be here by nine": said for what follows, or how one has to behave.
// "It must be true" is no such thing.
bool Grammar::isRequired(const Clause& read) const
{
    if (read.subject && isOneOf(read.subject->head, {"i", "we"}))
        return true;
    // From "must" up to the next punctuation, a purpose or a limit shows that something is
    // demanded. If there is no "must" both ends of the search are the same and the loop does
    // nothing.
    const auto must = std::ranges::find(words, std::string("must"), &EnglishWord::lemma);
    const auto end =
        std::find_if(must, words.end(), [](const EnglishWord& word) { return word.tag == Tag::Punctuation; });
    for (auto word = must; word != end; ++word) {
        const bool isPurpose = word->lemma == "to" && word + 1 != end && (word + 1)->tag == Tag::Verb;
        if (isPurpose ||
            isOneOf(word->lemma, {"by", "before", "when", "until", "at least", "at most", "least", "most"}))
            return true;
    }
    return read.verbWord != NoWord &&
           isOneOf(wordOf(read.verbWord).lemma,
                   {"quiet",    "patient", "honest", "polite", "careful",   "ready", "present", "silent",
                    "clean",    "dry",     "closed", "open",   "available", "valid", "strict",  "gentle",
                    "punctual", "brave",   "firm",   "level",  "member",    "flat",  "able"});
}

// "wants to be a pilot": 操縦士になりたい. "will be a teacher", but no field "will be a number".
void Grammar::becomeSomebody(Clause& read, const VerbGroup& group) const
{
    // Wanting to be something means becoming it: 操縦士 takes に, and the predicate changes to なる, on
    // which addModal then puts たい. isPerson is a lambda so that it runs after isCopula has shown
    // that the complement is not empty.
    const bool isCopula =
        group.copula && !read.complement.empty() && read.predicate->kindOf() == Predicate::Kind::Copula;
    const auto isPerson = [&] {
        const int word = read.complement.list.back().word;
        return word != NoWord && namesPerson(wordOf(word));
    };
    const bool isWanted = isOneOf(group.modal, {"want to", "would like to"});
    if (!isCopula || !(isWanted || (group.modal == "will" && !read.past && isPerson())))
        return;
    read.complement.add(u"に");
    read.predicate = Predicate::of(u"なる", "v5r");
}

// "He must be tired" is a guess, "it must be clean" a duty.
bool Grammar::isGuess(Clause& read, const VerbGroup& group) const
{
    static constexpr std::pair<std::string_view, std::u16string_view> guesses[] = {
        {"must", u"にちがいな"}, {"may", u"かもしれな"}, {"might", u"かもしれな"}, {"could", u"かもしれな"}};
    // Comes first because "would" with an unfulfilled condition may also hold a perfect, and the
    // guesses below would take it for theirs. Each case that returns true has finished the
    // predicate.
    if (isUnreal(read, group))
        return true;
    const bool isDone = group.perfect && group.verb && read.predicate && read.predicate->isVerb();
    if (isDone && read.negative && isOneOf(group.said, {"can", "could"}) && !read.question) {
        const bool isMissed = // "couldn't have done it without you": できなかっただろう
            group.said == "could" && !group.passive &&
            std::ranges::any_of(
                words, [](const EnglishWord& word) { return word.lemma == "without" || word.lemma == "if"; });
        // "couldn't have done it without you": する becomes できる, then できない, then できなかった, and だろう
        // follows. Without such a condition "can't have forgotten" is a conclusion, 忘れたはずがない.
        read.predicate =
            isMissed
                ? Predicate(read.predicate->potential().negative().past() + u"だろう", Predicate::Kind::Aru)
                : Predicate(read.predicate->past() + u"はずがな", Predicate::Kind::Adjective);
        read.negative = read.past = false; // "can't have forgotten": 忘れたはずがない
        return true;
    }
    if (isDone && !read.question && read.subject && read.subject->negative && group.said == "could" &&
        !group.passive) { // "Nobody else could have done it": できなかっただろう
        read.predicate =
            Predicate(read.predicate->potential().negative().past() + u"だろう", Predicate::Kind::Aru);
        read.past = false;
        // The denial came from "nobody" and is in the predicate now. The assignment gives true and
        // so serves as the answer as well.
        return read.deniesItself = true;
    }
    if (isDone && read.question && read.negative && group.said == "could" && !group.passive) {
        read.predicate = read.predicate->potential(); // "Couldn't you have waited?": 待てなかったか
        read.past = true;
        return true;
    }
    if (isDone && group.said == "could" && !group.passive && !read.question && read.subject &&
        isOneOf(read.subject->head, {"i", "you", "we"})) {                    // "We could have taken a taxi"
        if (isOneOf(group.verb->lemma.substr(0, group.verb->lemma.find(' ')), // "You could have broken it"
                    {"hurt", "injure", "break", "miss", "lose", "fall", "die", "kill", "damage", "hit",
                     "crash", "drown", "burn", "scratch", "spill", "swallow", "choke", "ruin", "destroy"})) {
            // A harm that could have come about is told like a near miss: 落とすところだった. The verb
            // stays in the present, and the past set below goes to the copula.
            read.predicate = Predicate(read.predicate->attributive() + u"ところ", Predicate::Kind::Copula);
            return read.past = true;
        }
        read.predicate = Predicate(read.predicate->attributive() + u"こともできた", Predicate::Kind::Aru);
        read.past = false;
        return true;
    }
    const bool isMissedChance = // "could have been avoided": 避けられただろう, though nobody did
        isDone && group.passive && group.said == "could" && !read.negative && !read.question &&
        (isOneOf(group.verb->lemma, {"avoid", "prevent", "save", "reduce", "detect", "solve", "repair",
                                     "foresee", "discover", "rescue"}) ||
         std::ranges::any_of(words, [](const EnglishWord& word) { return word.lemma == "if"; }));
    if (isMissedChance) {
        // The predicate is passive at this point, so the verb is fetched again in its active form:
        // 避ける, 避けられる, 避けられた, and then だろう. Building on the passive would double the ending.
        read.predicate =
            Predicate(verbOf(*group.verb, true).potential().past() + u"だろう", Predicate::Kind::Aru);
        read.past = false;
        return true;
    }
    if (const Text guess(group.perfect && read.predicate ? valueFor(guesses, group.modal) : u"");
        !guess.empty() && group.verb) { // "must have overlooked it"
        read.deniesItself = read.negative || (read.subject && read.subject->negative);
        // Inside a guess about the past the denial comes first, then the past, then the guess:
        // 見落とさなかったにちがいない. Afterwards neither flag may be left, or the guess itself would be denied
        // or made past.
        const Predicate action = read.deniesItself ? read.predicate->negative() : *read.predicate;
        read.predicate = Predicate(action.past() + guess, Predicate::Kind::Adjective);
        read.negative = read.past = false;
        return true;
    }
    const std::u16string_view guess = valueFor(guesses, group.modal);
    if (group.perfect && group.copula && !group.verb && read.predicate && !read.question) {
        // "It must have been expensive": 高かったにちがいない
        const Predicate state = read.negative ? read.predicate->negative() : *read.predicate;
        const bool isRuledOut = read.negative && isOneOf(group.said, {"can", "could"});
        if (isRuledOut || !guess.empty()) {
            read.predicate =
                Predicate(isRuledOut ? read.predicate->past() + u"はずがな" : state.past() + Text(guess),
                          Predicate::Kind::Adjective);
            read.negative = read.past = false;
            return true;
        }
    }
    const bool isMind = // "You must know my brother", but "You must know the password"
        group.verb && !read.question &&
        (isOneOf(group.verb->lemma, {"love", "miss", "hate", "mean"}) ||
         (group.verb->lemma == "know" && read.subject &&
          (isOneOf(read.subject->head, {"he", "she", "they", "somebody", "someone"}) ||
           (peek() && at > 0 && namesPerson(earlier(1))))));
    // Knowing or loving someone is a state, so the verb gets ている before the guess is added:
    // 知っているにちがいない.
    if (group.modal == "must" && isMind && group.said == "must" && !group.progressive && read.predicate &&
        read.predicate->isVerb())
        read.predicate = lasting(*read.predicate);
    if (group.modal == "must" && (group.progressive || isMind) && !group.passive && read.predicate &&
        read.predicate->isVerb() && !read.negative && read.subject &&
        (read.subject->person || read.subject->pronoun)) { // "They must be sleeping"
        read.predicate = Predicate(read.predicate->plain() + u"にちがいな", Predicate::Kind::Adjective);
        return true;
    }
    const bool isSomething = // "There must be some mistake"
        group.modal == "must" && read.exists && read.predicate && !read.negative &&
        std::ranges::any_of(words, [](const EnglishWord& word) {
            return isOneOf(word.lemma, {"some", "something", "someone", "somebody", "another"});
        });
    if (isSomething) {
        read.predicate = Predicate(read.predicate->plain() + u"にちがいな", Predicate::Kind::Adjective);
        return true;
    }
    if (group.modal != "must" || !read.predicate || read.negative)
        return false;
    const auto must = std::ranges::find(words, std::string("must"), &EnglishWord::lemma);
    // "it" may have been dropped from the clause, so the word before "must" is looked at instead.
    // That there is one is tested before the step back.
    const bool isWeather = // "It must be cold outside", "It must be raining"
        (group.copula || group.progressive) && must != words.begin() && must != words.end() &&
        (must - 1)->lemma == "it" && (!read.subject || !(read.subject->pronoun || read.subject->person));
    // Sorts a guess from a duty. Either it is about the weather or there is a copula with a
    // subject, so the subject may be used from the second line on. Then a sign of a guess is
    // needed, and the signs of a demand in isRequired must be missing unless the word is one that
    // is felt or judged.
    if (!(isWeather || (group.copula && read.subject)) ||
        !(isWeather || isJudged(read) || isOneOf(read.subject->head, {"he", "she", "they", "that"}) ||
          (read.subject->pronoun && (wantsGuess(group.said, style) || isFelt(read)))) ||
        (!isFelt(read) && !isJudged(read) && isRequired(read)))
        return false;
    Text state = read.predicate->plain();
    // The plain form of a copula ends in だ, which にちがいない doesn't take: 医者だ becomes 医者にちがいない.
    if (read.predicate->kindOf() == Predicate::Kind::Copula)
        state.pop_back();
    read.predicate = Predicate(state + u"にちがいな", Predicate::Kind::Adjective);
    return true;
}

// "It should be fine", "It shouldn't take long", "He should have arrived by now": nobody is told to.
bool Grammar::isLikely(const Clause& read, const VerbGroup& group) const
{
    const auto should = std::ranges::find(words, std::string("should"), &EnglishWord::lemma);
    // Looks for the words from "should" to the end, so that what stands before it has no say.
    // Without a "should" the range is empty.
    const auto says = [&](std::initializer_list<std::string_view> known) {
        return std::any_of(should, words.end(),
                           [&](const EnglishWord& word) { return isOneOf(word.lemma, known); });
    };
    // A missing subject is treated like "it", since nobody is there to be told to do something.
    const std::string subject = read.subject ? read.subject->head : "it";
    if (read.question || isOneOf(subject, {"i", "we"}))
        return false;
    if (group.perfect)
        return subject != "you" && says({"by now", "already"});
    if (read.exists) // "There shouldn't be any problem"
        return !read.subject || (!read.subject->person && (read.negative || read.subject->negative));
    const bool isIt = isOneOf(subject, {"it", "this", "that", "everything", "weather"});
    if (group.copula && !group.verb)
        return (isIt && says({"fine",   "okay",    "ok",          "all right", "all-okay", "enough",
                              "easy",   "fun",     "interesting", "problem",   "possible", "simple",
                              "great",  "cheaper", "quicker",     "warmer",    "useful",   "sunny",
                              "cloudy", "rainy",   "windy",       "nice",      "delicious"})) ||
               (isOneOf(subject, {"he", "she", "they"}) && !read.negative &&
                (says({"asleep", "home", "at home", "at work", "back", "ready"})));
    const bool isOnItsWay = // "It should be delivered by tomorrow": nobody is told to
        group.verb && group.passive && !read.negative &&
        isOneOf(group.verb->lemma,
                {"deliver", "ship", "restore", "fix", "resolve", "refund", "credit", "reopen"}) &&
        std::any_of(group.verb, &words.back(), [](const EnglishWord& word) {
            // Just the words from the verb up to the last one are searched, and the last one
            // itself is left out. A time there shows that the sentence announces something.
            return ej::isTime(word.lemma) || ej::isDayWord(word.lemma) ||
                   ej::isTime(std::string(lastWord(word.lemma)));
        });
    if (isOnItsWay)
        return true;
    if (!group.verb || group.passive)
        return false;
    if (!read.subject || isIt)
        return isOneOf(group.verb->lemma,
                       {"take", "hurt", "last", "cost", "matter", "rain", "snow", "stop", "be", "clear up",
                        "affect", "happen", "feel", "look", "taste", "do"});
    if (group.verb->lemma == "know" && isOneOf(subject, {"he", "she", "they"}))
        return !read.negative; // "She should know the answer"
    // A thing can't be given a duty, so what it does by itself is expected of it. Verbs such as
    // "open" also have a doer in other sentences, and they need a word like "automatically" to
    // count.
    const bool isOwnDoing =    // "The light should go out after ten seconds"
        !read.subject->person && !read.subject->pronoun && !read.negative && read.object.empty() &&
        (isOneOf(group.verb->lemma, {"go out", "go off", "light up", "come on", "beep", "sound", "disappear",
                                     "heal", "arrive", "feel", "smell", "taste", "look", "click"}) ||
         (isOneOf(group.verb->lemma, {"open", "close", "start", "stop", "turn", "move"}) &&
          says({"by itself", "automatically", "by themselves", "easily"})));
    return isOwnDoing || (subject == "you" && group.verb->lemma == "feel" && says({"better", "nothing"})) ||
           (group.verb->lemma == "pass" && says({"easily"}));
}

// "could swim when she was three", "could play it as a child": one was able to then
static bool tellsOfThen(const std::vector<EnglishWord>& words)
{
    // After "said", "if" or "so that" a "could" is just "can" moved into the past, or a
    // supposition. Such sentences are ruled out before a time is looked for.
    const bool isSupposed = std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"if", "say", "tell", "think", "hope", "ask", "know", "wonder", "promise",
                                    "believe", "wish", "so that", "in case"});
    });
    if (isSupposed)
        return false;
    for (auto joint = words.begin(); joint != words.end(); ++joint) {
        if (isOneOf(joint->lemma, {"as a child", "in those days", "at that time", "yesterday"}))
            return true;
        const auto verb = std::find_if(joint, words.end(), isFinite);
        // The first finite verb behind the joint has to be past and no modal. "could swim when she
        // was three" finds "was", so "could" tells what was true then.
        if (joint->tag == Tag::Subordinator &&
            isOneOf(joint->lemma, {"when", "while", "because", "until", "before"}) && verb != words.end() &&
            verb->tag != Tag::Modal && verb->form == EnglishForm::Past)
            return true;
    }
    return false;
}

void Grammar::addModal(Clause& read, const VerbGroup& group) const
{
    // Does nothing for a sentence without modal. Otherwise it first handles modals with endings of
    // their own, then works out what the modal means, asks for a wording, and puts that around the
    // predicate.
    if (group.modal.empty() || !read.predicate)
        return;
    // "so that it cannot slip" needs just 滑らないように. The modal is left unsaid, and read.negative
    // stays set for the clause that follows to use.
    const bool isKept = condition == "so that" && group.modal == "can" && read.negative && !group.passive &&
                        read.object.empty() && read.subject &&
                        !read.subject->person; // "so that it cannot slip": 滑らないように
    const bool isToBePossible = condition == "before" && group.modal == "can" && !read.negative;
    if (isKept || isToBePossible) // "before you can use it": 使用する前に
        return;
    if (group.verb && group.verb->tag == Tag::Have && read.verbText == u"ある" && !read.negative &&
        isOneOf(group.modal, {"must", "have to", "need to"})) { // "must have experience": 経験が必要
        // Having to have something means needing it, so 必要 replaces both the verb and the modal.
        read.say(Predicate(u"必要", Predicate::Kind::Copula));
        return;
    }
    const bool isPromised = group.modal == "should" && group.verb && group.verb->lemma == "receive" &&
                            read.subject && read.subject->head == "you" &&
                            !read.negative; // "You should receive it tomorrow"
    if (group.modal == "be to") { // "are to be kept for ten years": 保管されることになっている
        // An arrangement is told as ことになっている. The kind Ichidan lets the ending take denial and
        // past later, so the flags are left as they are.
        read.predicate =
            Predicate(read.predicate->attributive() + u"ことになってい", Predicate::Kind::Ichidan);
        return;
    }
    const bool isPlanned = group.modal == "supposed to" && !read.question;
    if (isPlanned && read.subject && read.subject->person && read.predicate->isVerb()) {
        read.predicate = // "You're supposed to take off your shoes": 脱ぐことになっている
            Predicate(read.predicate->attributive() + u"ことになってい", Predicate::Kind::Ichidan);
        return;
    }
    // Gathers the uses of "should" and "supposed to" that tell what to expect. They get another
    // wording than duties, because "The parcel should arrive" gives the parcel no order.
    const bool isExpected =
        isPlanned || isPromised ||
        (group.modal == "should" && group.isAble && read.subject && read.subject->head == "you" &&
         !read.question) ||
        (group.modal == "should" && group.said == "should" && isLikely(read, group)) ||
        (group.modal == "should" && group.verb && !group.passive && read.subject && !read.subject->person &&
         !read.negative && !isAmong(Words::Party, std::string(lastWord(read.subject->head))) &&
         beside(*group.verb, 1).tag != Tag::Ing && // "The council should stop talking"
         isOneOf(group.verb->lemma,
                 {"arrive", "work",  "take",      "last",      "reach",      "fit",      "appear",
                  "start",  "begin", "come",      "go down",   "heal",       "improve",  "stop",
                  "pass",   "help",  "go away",   "disappear", "get better", "clear up", "end",
                  "finish", "dry",   "cool down", "suffice",   "come out",   "melt"})) ||
        (group.modal == "should" && group.verb && group.verb->lemma == "hear" && read.subject &&
         read.subject->head == "you" && !read.negative); // "You should hear a click"
    if (group.modal == "would" && group.verb && isOneOf(group.verb->lemma, {"like", "love", "prefer"}))
        return; // politeness
    if (group.copula && isOneOf(group.modal, {"want to", "would like to"}) && read.complement.empty() &&
        read.predicate->kindOf() == Predicate::Kind::Adjective) // "would like to be taller": 背が高くなりたい
        read.predicate = Predicate::of(read.predicate->stemForm() + u"なる", "v5r");
    // In "What do you want to be?" 何 has been read as an object. Made a complement with an empty
    // copula, it is ready for becomeSomebody, which gives 何になる. That call therefore has to come
    // after this.
    if (group.copula && isOneOf(group.modal, {"want to", "would like to"}) && read.object.text() == u"何") {
        read.complement = std::exchange(read.object, {}); // "What do you want to be?"
        read.predicate = Predicate({}, Predicate::Kind::Copula);
    }
    becomeSomebody(read, group);
    const bool isPossible = // "It could be on the market next year"
        group.said == "could" && group.modal == "could" && group.copula && !group.verb && !read.negative &&
        !read.question && read.subject && !read.subject->negative && !read.subject->person &&
        !hasWording("could", 0, style);
    // After a "think" or "believe" and with "so" behind it, "could" speaks of something that is a
    // fact, so no modal is added. The NoWord test has to come before wordOf.
    const bool isMarvel = // "Who would have thought that it could be so peaceful?": it is
        isPossible && read.helperWord != NoWord &&
        std::any_of(&wordOf(read.helperWord), words.data() + at,
                    [](const EnglishWord& word) { return word.lemma.starts_with("so"); }) &&
        std::any_of(words.data(), &wordOf(read.helperWord), [](const EnglishWord& word) {
            return isOneOf(word.lemma,
                           {"think", "know", "believe", "imagine", "expect", "realize", "realise"});
        });
    if (isMarvel)
        return;
    if (group.modal == "try not to") {
        // The denial goes into the verb and する carries the rest: 起こさないようにする. An order is then made
        // of する, not of the waking.
        read.predicate = Predicate(read.predicate->negative().plain() + u"ように", Predicate::Kind::Suru);
        return;
    }
    if (group.modal == "intend to" && !hasWording("intend to", 0, style)) { // 傷つけるつもりではなかった
        read.predicate = Predicate(read.predicate->attributive() + u"つもり", Predicate::Kind::Copula);
        return;
    }
    const bool isNoun = read.subject && !read.subject->pronoun;
    const bool isThing = read.subject && !read.subject->person &&
                         !isAmong(Words::Party, read.subject->head) && !group.passive &&
                         (isNoun || read.subject->head == "it");
    const bool isDenied = read.negative || (read.subject && read.subject->negative);
    const bool isChance = // "He may come": 来るかもしれない
        group.modal == "may" && read.subject && isOneOf(read.subject->head, {"he", "she", "i"}) &&
        !hasWording("may", 0, style);
    // Two keys go to the wording: said is the modal the sentence used, and meant is what it
    // amounts to here. A "should" that tells an expectation is looked up as "expected to", and
    // "could" of a chance as "might".
    const std::string meant = isExpected                     ? "expected to"
                              : isChance || isPossible       ? "might"
                              : group.modal == "supposed to" ? "should"
                                                             : group.modal;
    const auto wordingOf = [&](const std::string& said) {
        return modalWording({said, meant, isNoun, isThing, isDenied}, style);
    };
    const bool isSpeaker = read.question && read.subject && isOneOf(read.subject->head, {"i", "we"});
    const bool offers = isSpeaker && group.modal == "shall"; // "Shall I open it?": 開けましょうか
    const bool asksLeave =
        isSpeaker && isOneOf(group.said, {"can", "could"}) && !group.passive && !read.negative &&
        group.verb &&
        isOneOf(group.verb->lemma, {"borrow", "use",    "go",   "come",  "sit",     "take",     "leave",
                                    "try",    "try on", "open", "close", "turn on", "turn off", "bring",
                                    "join",   "ask",    "keep", "eat",   "park",    "smoke"}) &&
        !hasWording("can", 0, style); // "Can I borrow it?"
    // ましょうか already says who offers, so "I" or "we" is dropped.
    if (offers)
        read.subject.reset();
    const bool isForeseen = // "It will be difficult": nobody knows yet
        group.said == "will" && group.copula && read.subject && read.subject->pronoun && !read.question &&
        isOneOf(read.subject->head, {"it", "that", "this", "he", "she", "they", "everything"}) &&
        read.times.empty() && read.adverbials.empty() && read.before.empty() && !group.verb &&
        !read.predicate->isVerb() && !hasWording("will", 0, style) && condition.empty();
    // In a wording ～ stands for the place of the verb. The cases found above come first, and the
    // usual choice by modal is asked for last.
    const Text wording = isForeseen               ? Text(u"～だろう")
                         : offers                 ? Text(u"～しましょう")
                         : asksLeave              ? Text(u"～してもよい")
                         : group.modal == "let's" ? Text(style.polite ? u"～しましょう" : u"～しよう")
                                                  : wordingOf(group.said);
    const bool isAsked = condition == "whether" && wording == u"～だろう"; // 来るかどうか
    if (wording.empty() || isAsked)
        return;           // "will" adds nothing, unless the user wants it to
    const bool isResult = // "so clear that we could see it": they did
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                    [](const EnglishWord& word) { return word.lemma == "to such a degree that"; }) &&
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                    [](const EnglishWord& word) {
                        return isFinite(word) && word.form == EnglishForm::Past &&
                               word.tag != Tag::Modal; // "I'm so tired that I could …"
                    });
    const bool isThen = group.modal == "could" && !read.question && tellsOfThen(words);
    const bool isState = // "might know somebody": 知っているかもしれない
        group.verb && !group.passive && !group.progressive && read.predicate->isVerb() &&
        (isExpected || isOneOf(meant, {"may", "might"})) &&
        isOneOf(group.verb->lemma, {"know", "live", "own"});
    // An expectation about something finished, and verbs such as "know", need the lasting form
    // before the wording goes on: 到着しているはず, 知っているかもしれない.
    if ((isExpected && group.perfect) || isState) // "should have arrived by now": 到着しているはず
        read.predicate = lasting(*read.predicate);
    // From here the text carries the denial. If read.negative stayed set the sentence would be
    // denied once more, and deniesItself tells the same of a negative subject.
    read.negative = false;
    read.deniesItself = isDenied;
    // Decides what is denied. For a guess it is the deed, 来ないかもしれない; for ability or duty it is the
    // modal, so there withModal gets the denial.
    const bool isDeniedFirst = // "may not be there", "shouldn't take long"
        isDenied && (isExpected || isOneOf(meant, {"may", "might"}));
    const Predicate action = isDeniedFirst ? read.predicate->negative() : *read.predicate;
    const auto said = [&](const Text& text) {
        return text.empty() ? (isDenied && !isDeniedFirst ? action.negative() : action)
                            : withModal(text, action, isDenied && !isDeniedFirst);
    };
    // だろう belongs at the end of a sentence. For use inside a longer one a second form is kept,
    // built with the wording for no modal word at all.
    if (wording == u"～だろう")
        read.insideSentence = said(wordingOf({}));
    read.predicate = said(wording);
    if (group.trying)
        read.predicate = read.predicate->progressive();
    // The past of "should have been nicer" hangs on the perfect and not on a past helper, so it
    // has to be noted before the next step decides whether the past is kept.
    read.past =
        read.past || (group.copula && group.perfect && group.modal == "should"); // "should have been nicer"
    // Keeps the past where the modal can carry it, as "had to" does, and drops it elsewhere.
    // "could" is past in form alone: it counts when denied, when it tells a result, or when
    // tellsOfThen finds a time, as in "could swim when she was three".
    read.past =
        (read.past && (isOneOf(group.modal, {"have to", "want to", "need to", "try to", "be able to",
                                             "be about to", "seem to", "appear to", "plan to", "intend to",
                                             "have no choice but to", "supposed to", "deserve to"}) ||
                       (group.modal == "should" && group.perfect && !isExpected))) ||
        (group.modal == "could" && (isDenied || isResult || isThen)) || tellsOfPast(wording);
}

} // namespace translation::ej
