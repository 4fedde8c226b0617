// Talk: what somebody says word for word, what one proposes and what one exclaims.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

namespace {

// Verbs beside what is said word for word, with their Japanese there.
struct Speaking
{
    // Compared whole with a word's lemma, so verbs of two words such as "cry out" need a row of
    // their own, with the space in it.
    std::string_view verb;
    std::u16string_view japanese;
    // Inflection class handed to Predicate::of together with the Japanese verb. It must fit that
    // verb's ending, or the past and progressive come out wrong: v1 for 答える, v5u for 言う.
    std::string_view grammar;
};
constexpr Speaking speaking[] = {{"say", u"言う", "v5u"},
                                 {"ask", u"尋ねる", "v1"},
                                 {"tell", u"言う", "v5u"},
                                 {"answer", u"答える", "v1"},
                                 {"reply", u"答える", "v1"},
                                 {"respond", u"答える", "v1"},
                                 {"shout", u"叫ぶ", "v5b"},
                                 {"cry", u"叫ぶ", "v5b"},
                                 {"yell", u"叫ぶ", "v5b"},
                                 {"scream", u"叫ぶ", "v5b"},
                                 {"exclaim", u"叫ぶ", "v5b"},
                                 {"cry out", u"叫ぶ", "v5b"},
                                 {"shout out", u"叫ぶ", "v5b"},
                                 {"whisper", u"ささやく", "v5k"},
                                 {"add", u"付け加える", "v1"},
                                 {"think", u"思う", "v5u"},
                                 {"wonder", u"思う", "v5u"},
                                 {"call", u"呼びかける", "v1"},
                                 {"call out", u"呼びかける", "v1"},
                                 {"mutter", u"つぶやく", "v5k"},
                                 {"murmur", u"つぶやく", "v5k"},
                                 {"explain", u"説明する", "vs"},
                                 {"laugh", u"笑う", "v5u"},
                                 {"sigh", u"ため息をつく", "v5k"},
                                 {"repeat", u"繰り返す", "v5s"},
                                 {"warn", u"警告する", "vs"},
                                 {"promise", u"約束する", "vs"},
                                 {"suggest", u"提案する", "vs"},
                                 {"beg", u"頼む", "v5m"},
                                 {"write", u"書く", "v5k"},
                                 {"complain", u"不平を言う", "v5u"},
                                 {"announce", u"告げる", "v1"},
                                 {"continue", u"続ける", "v1"},
                                 {"go on", u"続ける", "v1"},
                                 {"agree", u"同意する", "vs"},
                                 {"growl", u"うなる", "v5r"}};

// Gives a pointer into the fixed table, or null for a verb that isn't there. Callers use it both
// as the test for a speaking verb and to get its Japanese.
const Speaking* speakingVerb(const std::string& lemma)
{
    const auto found = std::ranges::find(speaking, std::string_view(lemma), &Speaking::verb);
    return found == std::end(speaking) ? nullptr : &*found;
}

// A quotation counts as one word here: its tag is Fixed, its ready text is in fixed, and its
// surface still begins with the opening mark. A straight single quote isn't taken as such a mark.
bool isSpeech(const EnglishWord& word)
{
    return word.tag == Tag::Fixed && !word.fixed.empty() && !word.surface.empty() &&
           (word.surface.front() == u'"' || word.surface.front() == u'“' || word.surface.front() == u'‘');
}

} // namespace

// `He said, "Come in."`: 「入ってください」と言った
bool Grammar::readSpokenWords(Clause& read, const EnglishWord& verb)
{
    // Offset of the quotation: 1 behind a comma or colon, 0 when it follows the verb at once. The
    // offset is only looked at here; at moves after all the checks have passed, so a refusal
    // leaves the reading position alone.
    const std::size_t mark = isWord(",") || isWord(":") ? 1 : 0;
    const Speaking* said = speakingVerb(verb.lemma);
    // While isSpeakerNamed is set, readDirectSpeech is reading the speaker of an earlier
    // quotation, and the next quotation must stay for it. A clause that already has an object, or
    // a passive one, has no room for the spoken words as its object.
    if (!said || isSpeakerNamed || !peek(mark) || !isSpeech(words[at + mark]) || !read.object.empty() ||
        read.group.passive)
        return false;
    const EnglishWord& speech = words[at + mark];
    at += mark + 1;
    // The spoken words go in as an object that already carries its particle と, and quoted marks
    // the clause as holding such an object.
    read.object = Pieces(speech.fixed).add(u"と");
    read.quoted = true;
    // The Japanese comes from the table and not from the general meaning of the verb. "was saying"
    // takes the progressive of the same predicate.
    const Predicate action = Predicate::of(Text(said->japanese), said->grammar);
    read.say(read.group.progressive ? action.progressive() : action);
    return true;
}

// `"I'm tired," she said`, `"Come in," said the old man`: 「疲れた」と彼女は言った
bool Grammar::readDirectSpeech(Draft& draft)
{
    // Handles a quotation that stands before its speaker, so it is refused while the draft still
    // has an open clause.
    if (draft.open || !isSpeech(words[at]))
        return false;
    const std::size_t next = isWord(",", 1) ? 2 : 1;
    std::size_t verb = next;
    while (is(Tag::Determiner, verb) || is(Tag::Adjective, verb) || is(Tag::Noun, verb) ||
           is(Tag::Pronoun, verb) || is(Tag::Number, verb) || is(Tag::Adverb, verb))
        ++verb;
    const bool isTurned = verb == next; // "said the old man"
    // The words must really name a speaker: a verb from the table, and a noun behind it if the
    // verb comes first. From the next statement on text is written and there is no way back, so
    // each doubt has to be settled here.
    if (!(is(Tag::Verb, verb) || is(Tag::Participle, verb)) || !speakingVerb(words[at + verb].lemma) ||
        (isTurned && !beginsNoun(next + 1)))
        return false;
    // Japanese puts the quotation and と before the speaker, so they go straight into the text
    // while the speaker's clause is still unread. The と is tied to the number of the speaking
    // verb.
    draft.text.add(words[at].fixed).add(u"と", words[at + verb].number);
    // Looked up before at moves, because verb is an offset from the present position.
    const Speaking& said = *speakingVerb(words[at + verb].lemma);
    Clause speaker;
    at += next;
    // readSpokenWords refuses as long as this is set, which leaves the second quotation for the
    // end of this method. It has to be cleared again once the speaker is read, or later clauses
    // could not take up their own spoken words.
    isSpeakerNamed = true; // `"Yes," he said, "I saw it."` has two speeches
    if (isTurned) {
        // With the verb before its subject, the clause is put together by hand: step over the
        // verb, read the noun behind it as the subject, then let readRest take what follows.
        const EnglishWord& saying = words[at++];
        speaker.subject = nounPhrase(false);
        addName(*speaker.subject);
        speaker.group.verb = &saying;
        speaker.verbWord = saying.number;
        // "says the old man" is present; any other form in this place, such as "said", counts as
        // past.
        speaker.past = saying.form != EnglishForm::S;
        readRest(speaker, &saying, false);
    } else {
        speaker = clause();
    }
    isSpeakerNamed = false;
    // If reading the speaker gave no usable verb, the Japanese from the table stands in, so that
    // the と already written has something to lean on.
    if (!speaker.predicate || speaker.before.empty())
        speaker.say(Predicate::of(Text(said.japanese), said.grammar));
    draft.hasSubject = true;
    draft.open = std::move(speaker);
    // The speaker's sentence has to be closed before the second quotation is added, since close
    // writes out what is still open in the draft. The full stop takes the number of the English
    // comma, and at then passes both the comma and the quotation.
    if (isWord(",") && peek(1) && isSpeech(words[at + 1])) { // `"Yes," he said, "I saw it."`
        close(draft, Ending::Final);
        draft.text.add(u"。", words[at].number).add(words[at + 1].fixed);
        at += 2;
    }
    return true;
}

// "Who were you talking to?": 誰と. What is asked stands where the preposition wants it.
bool Grammar::readLeftPreposition(Clause& read)
{
    // "to" is left out, because its particle depends on the verb and is chosen further down.
    static constexpr std::pair<std::string_view, std::u16string_view> particles[] = {
        {"with", u"と"}, {"from", u"から"}, {"about", u"について"}, {"for", u"のために"}, {"in", u"に"},
        {"on", u"に"},   {"at", u"に"},     {"by", u"によって"},    {"like", u"のように"}};
    // The preposition belongs to the noun that the relative clause describes, not to the time
    // behind it. Verbs of rescheduling are kept out, because in "moved to yesterday" the
    // preposition does belong to the time.
    const bool isBeforeTime = // "the girl I told you about yesterday": about her
        read.hasGap && !is(Tag::Possessive, 2) &&
        isOneOf(peek() ? words[at].lemma : "", {"about", "to", "with", "at", "from"}) && peek(1) &&
        (isOneOf(words[at + 1].lemma, {"yesterday", "today", "this morning"}) ||
         words[at + 1].lemma.starts_with("last ")) &&
        read.group.verb &&
        !isOneOf(read.group.verb->lemma, {"move", "postpone", "change", "reschedule", "put off"});
    // The preposition itself gets no Japanese here; it is passed over so that readTime sees
    // "yesterday" as a plain time.
    if (isBeforeTime) {
        ++at;
        return readTime(read);
    }
    // A preposition is left over when the clause ends behind it, when another phrase with a
    // preposition follows ("talk to about the plan"), or when one adverb and then the end follow
    // ("talking to yesterday").
    const bool isLast = (is(Tag::Preposition) || is(Tag::To)) &&
                        (atClauseEnd(1) || (is(Tag::Preposition, 1) && beginsNoun(2)) ||
                         (is(Tag::Adverb, 1) && atClauseEnd(2)));
    // The question word has been read as the object by now. Without an object there is nothing to
    // give the particle to.
    if (!isLast || !read.question || read.object.empty())
        return false;
    // "Who did you talk to?" asks 誰と, but "Who did you give it to?" asks 誰に.
    const bool isTalk = read.group.verb && isOneOf(read.group.verb->lemma, {"talk", "speak", "chat"});
    const Text particle =
        isWord("to") ? Text(isTalk ? u"と" : u"に") : Text(valueFor(particles, words[at].lemma));
    // A preposition missing from the table gives an empty particle. The word is then not used up
    // and the object keeps its form.
    if (particle.empty())
        return false;
    read.objectTo(particle);
    ++at;
    return true;
}

// The mark of what is said word for word is none of the sentence.
bool Grammar::endsWithSpeech() const
{
    // Three words are the least for a speaker, a speaking verb and a quotation.
    if (kind != EnglishKind::Normal || words.size() < 3 || !isSpeech(words.back()))
        return false;
    const Text& speech = words.back().surface;
    // Looks at the character just inside the closing mark, so a surface of one or two characters
    // is refused before the index is taken. In `He said, "Come in."` that character is the full
    // stop. A speaking verb anywhere in the sentence is enough; it need not stand beside the
    // quotation.
    return speech.size() > 2 && std::u16string_view(u"?!.").find(speech[speech.size() - 2]) != Text::npos &&
           std::ranges::any_of(words, [](const EnglishWord& word) { return speakingVerb(word.lemma); });
}

// "How beautiful she is!", "What lovely flowers!": なんて美しいのでしょう
bool Grammar::readExclamation(Pieces& text)
{
    // Exclamations are read as whole sentences, from the first word to the final mark.
    if (words.back().lemma != "!" || at > 0)
        return false;
    const std::size_t start = at;
    const int number = words[at].number;
    // A pronoun behind "what" would begin a clause, as in "What you did!", and not name the thing
    // admired.
    if (isWord("what") && beginsNoun(1) && !is(Tag::Pronoun, 1)) {
        ++at;
        const NounPhrase thing = nounPhrase(true);
        // The noun phrase must reach right up to the mark. Otherwise at goes back, nothing is
        // added to the text and the sentence counts as unread.
        if (isWord("!") && !thing.empty()) {
            text.add(u"なんて", number).add(thing.pieces).add(u"でしょう", number);
            return true;
        }
        at = start;
        return false;
    }
    // "How about" is a proposal, which readProposal deals with.
    if (!isWord("how") || !(is(Tag::Adjective, 1) || is(Tag::Adverb, 1)) || isWord("about", 1))
        return false;
    const EnglishWord& quality = words[at + 1];
    const Predicate state = qualityOf(quality);
    at += 2;
    // "How beautiful!" has no subject, so なんて, the attributive 美しい and のでしょう make up the whole
    // sentence.
    if (isWord("!")) {
        text.add(u"なんて", number).add(state.attributive(), quality.number).add(u"のでしょう", number);
        return true;
    }
    if (!beginsNoun()) {
        at = start;
        return false;
    }
    // Only the words behind the quality are read here, such as "she is" or "he runs". The quality
    // itself was taken out beforehand and is put back below, in a place that depends on the verb.
    Clause said = clause();
    const bool becomes = said.group.verb && isOneOf(said.group.verb->lemma, {"grow", "get", "become"});
    // With no full verb, as in "How beautiful she is!", the quality becomes the predicate in place
    // of anything the clause had as its complement.
    if (!said.group.verb) {
        said.complement = {};
        said.predicate = state;
        said.verbWord = quality.number;
    } else if (becomes) { // "How tall you have grown!"
        said.complement = {state.stemForm(), quality.number};
        said.say(Predicate::of(u"なる", "v5r"));
    } else {
        // With any other verb the quality tells how the deed is done, as in "How fast he runs!",
        // so it joins the adverbials.
        said.adverbials.push_back(quality.tag == Tag::Adverb ? adverbText(quality)
                                                             : Pieces(state.stemForm(), quality.number));
    }
    // "How cold it is!" has no topic in Japanese: なんて寒いのでしょう.
    if (said.subject && said.subject->head == "it")
        said.subject.reset();
    // The subject is written with は before なんて, so finish gets a copy without it; otherwise the
    // subject could be said twice.
    Clause deed = said;
    deed.subject.reset();
    // Used only when there is no full verb. のでしょう stays the same for both tenses, so the past has
    // to show in the quality: 美しかったのでしょう for "How beautiful she was!".
    const Text form = said.group.verb ? Text() : said.past ? state.past() : state.attributive();
    if (said.subject)
        text.add(said.subject->pieces).add(u"は");
    text.add(u"なんて", number);
    if (said.group.verb)
        text.add(finish(deed, Ending::Attributive));
    else
        text.add(form, quality.number);
    text.add(u"のでしょう", number);
    return true;
}

// "Why don't you ask her?", "How about going for a walk?": 尋ねたらどうですか
bool Grammar::readProposal(Pieces& text)
{
    // "why not" is enough by itself, wherever it stands and whatever mark ends the sentence. The
    // other patterns must begin the sentence and end with a question mark.
    if (!isWord("why not") && (words.back().lemma != "?" || at > 0))
        return false;
    const int number = words[at].number;
    // "Which do you prefer" arrives as one word tagged Interjection, so the comma is looked for
    // just one place further on.
    if (is(Tag::Interjection) && words[at].surface.starts_with(u"Which") && isWord(",", 1) && beginsNoun(2)) {
        const std::size_t start = at; // "Which do you prefer, summer or winter?"
        at += 2;
        const Pieces first = simpleNoun().pieces;
        if (isWord("or") && beginsNoun(1)) {
            ++at;
            const Pieces second = simpleNoun().pieces;
            // Both nouns are kept aside until the question mark is reached. "summer or winter"
            // gives 夏と冬のどちらが好きですか; with anything else behind them at goes back to the start.
            if (isWord("?")) {
                text.add(first).add(u"と").add(second).add(u"のどちらが好きですか", number);
                return true;
            }
        }
        at = start;
    }
    const std::size_t act = is(Tag::Adverb, 1) ? 2 : 1; // "why not just do it?"
    if (isWord("why not") && (is(Tag::Verb, act) || is(Tag::Do, act) || is(Tag::Have, act))) {
        ++at;
        isToReader = true;
        Clause deed = clause(false);
        // With no subject, the deed could be taken for an order or a gerund. Both flags are
        // cleared so that finish gives an ordinary past form, to which らどうですか can be joined: 尋ねた
        // becomes 尋ねたらどうですか.
        deed.imperative = deed.gerund = false;
        // A condition stands behind the deed in English but before it in Japanese. That is why the
        // deed is kept unfinished until these clauses are in the text.
        while (is(Tag::Subordinator))
            text.add(subordinateClause()).add(u"、");
        text.add(finish(deed, Ending::Past)).add(u"らどうですか", number);
        return true;
    }
    if ((isWord("how") || isWord("what")) && isWord("about", 1)) {
        const std::size_t start = at;
        at += 2;
        Pieces proposed;
        if (is(Tag::Ing)) {
            Clause deed = clause(false);
            deed.imperative = deed.gerund = false;
            // の turns the deed into a noun that は can follow: 散歩に行くのはどうですか.
            proposed = finish(deed, Ending::Attributive).add(u"の");
            while (is(Tag::Subordinator)) // "How about going out if it is nice?"
                text.add(subordinateClause()).add(u"、");
        } else if (beginsNoun()) {
            proposed = nounPhrase(true).pieces;
        }
        // The proposal must run up to the question mark. "How about a walk?" gives 散歩はどうですか.
        if (!proposed.empty() && isWord("?")) {
            text.add(proposed).add(u"はどうですか", number);
            return true;
        }
        at = start;
    }
    return false;
}

} // namespace translation::ej
