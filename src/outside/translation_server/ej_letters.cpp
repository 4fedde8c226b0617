// What letters say in many words: "We are writing to inform you that …" is …ことをお知らせいたします.
#include "outside/translation_server/ej_grammar.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

namespace {

// What follows the words that only say what the letter does.
enum class Rest {
    // The kind is used twice in readLetterAct: goesOn tests the next word against it before an act
    // is taken, and the switch picks by it how the rest is read and in which ending. Sentence,
    // Statement, Action and Offer pass that test whatever follows, so a new kind that needs a
    // certain next word has to be added there too.
    Sentence,  // goes on as if they were not there
    Statement, // "… that the order has been shipped"
    Fact,      // "… hope we can find a way"
    Meeting,   // "… great talking to you"
    Doing,     // "… forward to seeing you"
    Action,    // "… to ask for a sample"
    Request,   // "… to call me"
    Pleasure,  // "… to meet you"
    Offer,     // "… to send it"
    Apology,   // "… I missed your call"
    Thing
};

// In `words`, "|" stands between words of which one stands there, "?" behind those that may be missing.
struct Act
{
    std::string_view words;
    Rest rest;
    std::u16string_view before, behind;
};
// The first entry that fits wins, so longer patterns stand above their own beginnings: "sorry for
// the short notice, but" before "sorry for", and "i be write to inform you that" before "i be
// write to". Two entries may share their words and differ in kind: "many thanks for" is tried as a
// Request for "helping" and, further down, as a Thing for "your help".
constexpr Act acts[] = {
    {"please|kindly note|remember that", Rest::Sentence, u"なお、", u""},
    {"please|kindly be aware|advise|inform|remind that", Rest::Sentence, u"なお、", u""},
    {"it be with great? pleasure that", Rest::Sentence, u"このたび、", u""},
    {"it be with great|deep|deepest? regret|sadness|sorrow that", Rest::Sentence, u"誠に残念ながら、", u""},
    {"something have come up , and|so", Rest::Sentence, u"急用ができたため、", u""},
    {"it should be note that", Rest::Sentence, u"なお、", u""},
    {"i|we regret to inform|tell|advise|say you? that?", Rest::Sentence, u"残念ながら、", u""},
    {"i|we regret that", Rest::Sentence, u"残念ながら、", u""},
    {"i|we be sorry to inform|tell|advise|say you? that?", Rest::Sentence, u"残念ながら、", u""},
    {"just? a quick|friendly|gentle|short|brief? reminder|note that", Rest::Sentence,
     u"念のためお知らせしますが、", u""},
    {"this be just? a? quick|friendly|gentle|short|brief? reminder that", Rest::Sentence,
     u"念のためお知らせしますが、", u""},
    {"sorry for|about the short notice , but", Rest::Sentence, u"急なお知らせで申し訳ありませんが、", u""},
    {"i|we be please|pleased|happy|delighted|glad|proud|excited to "
     "inform|notify|tell|advise|announce|report|confirm|let you? know? that",
     Rest::Statement, u"", u"ことをお知らせいたします"},
    {"i|we be write to inform|notify|tell|advise|confirm|let you? know? that", Rest::Statement, u"",
     u"ことをお知らせいたします"},
    {"i|we would? like|wish to inform|notify|tell|advise|announce|confirm|let you? know? that",
     Rest::Statement, u"", u"ことをお知らせいたします"},
    {"this letter|email|e-mail|notice|message? be to inform|notify|advise|confirm|certify you? that",
     Rest::Statement, u"", u"ことをお知らせいたします"},
    {"i|we be sorry to hear|learn|read that", Rest::Statement, u"", u"とのこと、残念に存じます"},
    {"i|we trust that", Rest::Statement, u"", u"ことと存じます"},
    {"i|we be please|pleased|happy|delighted|glad|write to inform|notify|tell|advise you of|about",
     Rest::Thing, u"", u"についてお知らせいたします"},
    {"i|we would? like|wish to inform|notify|tell|advise you of|about", Rest::Thing, u"",
     u"についてお知らせいたします"},
    {"i|we be please|pleased|happy|delighted|glad|proud|excited to announce", Rest::Thing, u"",
     u"をお知らせいたします"},
    {"i|we be write about|regarding|concerning", Rest::Thing, u"", u"に関してご連絡いたします"},
    {"i|we be write with|in regard|respect|reference|relation to", Rest::Thing, u"",
     u"に関してご連絡いたします"},
    {"i|we be write in response|reply|answer to", Rest::Thing, u"", u"を受けてご連絡いたします"},
    {"that|this be why", Rest::Sentence, u"そのため、", u""},
    {"that|this|it be because", Rest::Fact, u"それは", u"からである"},
    {"when be the last time", Rest::Fact, u"最後に", u"のはいつですか"},
    {"be this your first time in|at|to", Rest::Thing, u"", u"は初めてですか"},
    {"can|could|may|shall i get|bring you", Rest::Thing, u"", u"をお持ちしましょうか"},
    {"let me show you", Rest::Thing, u"", u"をお見せします"},
    {"which way be", Rest::Thing, u"", u"はどちらですか"},
    {"here come", Rest::Thing, u"", u"が来ました"},
    {"here be", Rest::Thing, u"こちらが", u"です"},
    {"you be cordially|warmly|kindly? invite to", Rest::Thing, u"", u"にご招待いたします"},
    {"you be cordially|warmly|kindly? invite to", Rest::Action, u"", u"ようご招待いたします"},
    {"it have come to my|our attention that", Rest::Statement, u"", u"ことが判明いたしました"},
    {"our record|records show|indicate that?", Rest::Sentence, u"当社の記録によると、", u""},
    {"do you have a minute|moment to", Rest::Action, u"", u"時間はありますか"},
    {"please make your? check|cheque payable to", Rest::Thing, u"小切手の受取人は", u"としてください"},
    {"would you like me|us to", Rest::Offer, u"", u"ましょうか"},
    {"may|can i remind you that", Rest::Sentence, u"念のため申し上げますが、", u""},
    {"let me introduce", Rest::Thing, u"", u"をご紹介します"},
    {"thanks to", Rest::Thing, u"", u"に感謝いたします"},
    {"i|we wish you", Rest::Thing, u"", u"をお祈りいたします"},
    {"be you available|free for", Rest::Thing, u"", u"のお時間はありますか"},
    {"i|we be call about|regarding|concerning", Rest::Thing, u"", u"についてお電話しております"},
    {"i|we be call to", Rest::Action, u"", u"ためにお電話しております"},
    {"i|we be very|so|terribly|really? sorry that?", Rest::Apology, u"", u"申し訳ございません"},
    {"i|we thank you for", Rest::Thing, u"", u"に感謝いたします"},
    {"this letter|email|e-mail|notice|message? be to confirm", Rest::Thing, u"", u"についてご確認いたします"},
    {"i|we would? like|wish to draw your attention to", Rest::Thing, u"", u"にご注意ください"},
    {"thank|thanks you? again for", Rest::Thing, u"", u"に改めて感謝いたします"},
    {"how much will|would|do it cost to", Rest::Action, u"", u"のにいくらかかりますか"},
    {"i|we be write to let you know about", Rest::Thing, u"", u"についてお知らせいたします"},
    {"i|we be write on behalf of", Rest::Thing, u"", u"の代理としてご連絡いたします"},
    {"i|we be very|so|really? sorry for|about", Rest::Thing, u"", u"について、申し訳ございません"},
    {"what a pity|shame that?", Rest::Fact, u"", u"のは残念です"},
    {"it be very|so? kind|nice|good of you to", Rest::Request, u"", u"いただき、ありがとうございました"},
    {"be there anything|something to", Rest::Action, u"", u"ものはありますか"},
    {"what a|an", Rest::Thing, u"なんて", u"でしょう"},
    {"please? help yourself to some?", Rest::Thing, u"", u"をご自由にお取りください"},
    {"many|thousand thanks for", Rest::Request, u"", u"いただき、ありがとうございます"},
    {"i|we must|have to? inform|tell|advise you that", Rest::Statement, u"", u"ことをお知らせいたします"},
    {"i|we would? like|wish to remind you that", Rest::Statement, u"", u"ことを念のためお知らせいたします"},
    {"i|we be very|so|really? sorry ,? but", Rest::Sentence, u"申し訳ありませんが、", u""},
    {"be it all? right|ok|okay|fine|possible if i|we", Rest::Request, u"", u"もよろしいでしょうか"},
    {"would it be all? right|ok|okay|fine|possible if i|we", Rest::Request, u"", u"もよろしいでしょうか"},
    {"i|we be write to you? because", Rest::Statement, u"", u"ためご連絡いたします"},
    {"please? give my|our best|kind|warm? regards to", Rest::Thing, u"", u"によろしくお伝えください"},
    {"it be a? real|great? shame|pity that?", Rest::Fact, u"", u"のは残念です"},
    {"see you on|at", Rest::Thing, u"", u"にお会いしましょう"},
    {"this be to remind you that", Rest::Sentence, u"念のためお知らせしますが、", u""},
    {"i|we hope that?", Rest::Fact, u"", u"ことを願っております"},
    {"it be so|very|really? nice|great|good|lovely", Rest::Meeting, u"", u"嬉しく思います"},
    {"i|we would? like|wish? to? extend|offer|express my|our sincere|warm|warmest|heartfelt? congratulation "
     "on|for",
     Rest::Thing, u"", u"について、心よりお祝い申し上げます"},
    {"sorry for|about", Rest::Thing, u"", u"について、申し訳ございません"},
    {"good luck with", Rest::Thing, u"", u"の成功をお祈りします"},
    {"best wishes for", Rest::Thing, u"", u"をお祈り申し上げます"},
    {"many|thousand thanks for", Rest::Thing, u"", u"をありがとうございます"},
    {"please accept my|our sincere|deep|deepest|heartfelt? apology for", Rest::Thing, u"",
     u"について、心よりお詫び申し上げます"},
    {"please accept my|our sincere|deep|deepest|heartfelt? condolence on|for", Rest::Thing, u"",
     u"について、心よりお悔やみ申し上げます"},
    {"please accept my|our sincere|warm|warmest|heartfelt? congratulation on|for", Rest::Thing, u"",
     u"について、心よりお祝い申し上げます"},
    {"i|we? be? look forward to", Rest::Doing, u"", u"のを楽しみにしております"},
    {"i|we be write to", Rest::Action, u"", u"ためにご連絡いたします"},
    {"would|be it be? possible for? you? to", Rest::Action, u"", u"ことは可能でしょうか"},
    {"please? feel free to", Rest::Request, u"お気軽に", u"ください"},
    {"please? do not hesitate to", Rest::Request, u"ご遠慮なく", u"ください"},
    {"it be a? real|great|true? pleasure|honor|nice|great|good|lovely to", Rest::Pleasure, u"",
     u"嬉しく思います"},
};

// The single words of a sentence, also of entries that hold several ("write to").
class SingleWords
{
public:
    SingleWords(const std::vector<EnglishWord>& words, std::size_t at) : words(words), at(at) {}
    std::string_view next() const
    {
        if (at >= words.size())
            return {};
        const std::string_view rest = std::string_view(words[at].lemma).substr(from);
        return rest.substr(0, rest.find(' '));
    }
    void skip()
    {
        // The 1 is the blank between two words of an entry. In "write to", 8 characters long,
        // "write" moves `from` to 6 and "to" moves it to 9, which is past the end, so the next
        // entry begins. Needs a word to skip, as words[at] is read unchecked; endOf calls it just
        // after a word has fitted.
        from += next().size() + 1;
        if (from > words[at].lemma.size())
            ++at, from = 0;
    }
    // The word that comes next; none inside an entry.
    std::optional<std::size_t> place() const { return from ? std::nullopt : std::optional(at); }

private:
    // A reference, so the list has to outlive this object. Copies are cheap and have their own
    // position: endOf takes one by value and can give up halfway without a trace.
    const std::vector<EnglishWord>& words;
    std::size_t at, from = 0;
};

// Where the words behind the pattern begin; nothing when it does not fit.
std::optional<std::size_t> endOf(std::string_view pattern, SingleWords words)
{
    // Goes through the pattern once without turning back: a group that fits takes one word, an
    // optional group that does not fit takes none, and any other misfit ends the search. With
    // "i|we would? like|wish to" the words "we wish to" take "we", pass over "would?" and take the
    // remaining two.
    while (!pattern.empty()) {
        const std::size_t length = std::min(pattern.find(' '), pattern.size());
        std::string_view choices = pattern.substr(0, length);
        pattern.remove_prefix(std::min(length + 1, pattern.size()));
        const bool mayMiss = choices.ends_with('?');
        choices.remove_suffix(mayMiss);
        bool fits = false;
        for (const std::string_view word = words.next(); !fits && !choices.empty();) {
            const std::size_t end = std::min(choices.find('|'), choices.size());
            fits = !word.empty() && choices.substr(0, end) == word;
            choices.remove_prefix(std::min(end + 1, choices.size()));
        }
        if (fits)
            words.skip();
        else if (!mayMiss)
            return std::nullopt;
    }
    // place() is empty when the pattern stops within an entry. A pattern that ends in "write" does
    // not fit an entry "write to", because the caller could not go on reading in the middle of it.
    return words.place();
}

bool beginsLetterAct(const std::vector<EnglishWord>& words, std::size_t at)
{
    return std::ranges::any_of(acts, [&](const Act& act) {
        return endOf(act.words, {words, at}).has_value();
    });
}

} // namespace

// The word before `next` that says what is done: thanks, regrets, hopes.
static int sayingWord(const std::vector<EnglishWord>& words, std::size_t from, std::size_t next)
{
    const auto saying = std::find_if(words.rend() - static_cast<std::ptrdiff_t>(next), words.rend(),
                                     [](const EnglishWord& word) {
                                         return word.tag == Tag::Verb || word.tag == Tag::Ing ||
                                                word.tag == Tag::Noun || word.tag == Tag::Adjective;
                                     });
    return saying == words.rend() ? words[from].number : saying->number;
}

// "It's nice to see you", but not "It's good to drink water" or "It's better to wait"
static bool pleases(const std::vector<EnglishWord>& words, std::size_t deed)
{
    // The patterns of this kind end in "to", so deed - 1 is "to" and deed - 2 the word of praise.
    // The verb is compared up to its first blank: an entry "get to know" counts as "get".
    return words[deed - 2].form != EnglishForm::Comparative && words[deed - 2].surface != u"best" &&
           isOneOf(words[deed].lemma.substr(0, words[deed].lemma.find(' ')),
                   {"see", "meet", "hear", "have", "work", "talk", "speak", "welcome", "know", "do", "serve",
                    "get", "finally", "be", "announce", "catch"});
}

// False when the sentence begins with none of them.
bool Grammar::readLetterAct(Pieces& text)
{
    const Act* act = nullptr;
    std::optional<std::size_t> rest;
    const auto goesOn = [&](Rest kind, std::size_t next) {
        return kind == Rest::Thing      ? beginsNoun(next)
               : kind == Rest::Request  ? is(Tag::Verb, next) || is(Tag::Ing, next) || is(Tag::Adverb, next)
               : kind == Rest::Doing    ? is(Tag::Ing, next)
               : kind == Rest::Meeting  ? is(Tag::Ing, next) && words.back().lemma != "?"
               : kind == Rest::Fact     ? beginsNoun(next) && endsAsSubject(next)
               : kind == Rest::Apology  ? beginsNoun(next) && endsAsSubject(next)
               : kind == Rest::Pleasure ? pleases(words, at + next)
                                        : true;
    };
    // `rest` is set anew by each try and keeps the value of the act that was taken. At least one
    // word must be left before `end`; the bare words of an act are not enough.
    for (const Act& each : acts)
        if ((rest = endOf(each.words, {words, at})) && *rest < end && goesOn(each.rest, *rest - at)) {
            act = &each;
            break;
        }
    if (!act)
        return false;
    const int said = sayingWord(words, at, *rest);
    const std::size_t start = std::exchange(at, *rest);
    Pieces content;
    switch (act->rest) {
    case Rest::Sentence:
        asksNothing = act->words.starts_with("may");
        text.add(Text(act->before), said);
        return true;
    case Rest::Thing:
        content = introduced();
        if (isDay()) // "with the launch tomorrow"
            content = nounPhrase(false).pieces.add(u"の").add(content);
        break;
    case Rest::Apology:
        if (peek() && isOneOf(words[at].lemma, {"you", "he", "she", "they", "your"})) { // nobody's fault
            text.add(statedFact(Ending::Attributive)).add(u"のは残念です", said);
            return true;
        }
        content = statedFact(Ending::Te);
        break;
    case Rest::Fact:
    case Rest::Statement:
        content = statedFact(act->behind.starts_with(u'と') ? Ending::Plain : Ending::Attributive);
        break;
    default:
        // The ending has to suit the words in `behind`: an attributive verb before ために or のを, a
        // stem before ましょうか (送り + ましょうか), the Te form before ください and 嬉しく思います. The last argument
        // asks for the potential: 会えて嬉しく思います.
        content = statedAction(act->rest == Rest::Action || act->rest == Rest::Doing ? Ending::Attributive
                               : act->rest == Rest::Offer                            ? Ending::Stem
                                                                                     : Ending::Te,
                               act->rest == Rest::Pleasure || act->rest == Rest::Meeting);
    }
    // A thing has to fill the sentence up to a mark or a joining word. If other words are left,
    // the act was misread, so `at` goes back and the caller can read the sentence in the usual
    // way. With "thanks to" a comma is enough to give up, because a clause with its own verb
    // follows.
    if (act->rest == Rest::Thing && peek() &&
        (!is(Tag::Punctuation) || (isWord(",") && act->words == "thanks to")) && !is(Tag::Subordinator) &&
        !is(Tag::Coordinator)) { // "Thanks to your help, we …"
        at = start;
        return false;
    }
    // Conditions come last in the English but first in Japanese. They are read now, after
    // `content`, and still added to `text` before it.
    while (is(Tag::Subordinator)) // "feel free to call me if …"
        text.add(subordinateClause()).add(u"、");
    text.add(Text(act->before), said).add(content).add(Text(act->behind), said);
    return true;
}

// "Further to our conversation, I am writing to …"
bool Grammar::readFrontBeforeAct(Pieces& text)
{
    // Without a comma `behind` is one past the size of the list, but the test for words.end()
    // stands before its use. The first comma counts, and both it and the reset below are taken
    // from the start of the sentence, so call this before anything has been read.
    const auto comma = std::ranges::find(words, std::string(","), &EnglishWord::lemma);
    const std::size_t behind = static_cast<std::size_t>(comma - words.begin()) + 1;
    if (!(is(Tag::Preposition) || is(Tag::Adverb)) || comma == words.end() || !beginsLetterAct(words, behind))
        return false;
    // The front has to end exactly behind that comma. If readFront stops earlier or later, `at`
    // returns to the first word and `text` stays as it was.
    Clause front;
    readFront(front);
    if (at != behind) {
        at = 0;
        return false;
    }
    text.add(arguments(front, false));
    return true;
}

// "our new colleague, Maria Lopez, who joins us today"
Pieces Grammar::introduced()
{
    NounPhrase thing = nounPhrase(true);
    // addName leaves a comma that stands before a relative word unread, so ", who joins us today"
    // is still there and can go in front of the person.
    if (addName(thing) && isWord(",") && is(Tag::Relative, 1)) {
        ++at;
        thing.pieces = relativeClause().add(thing.pieces);
    }
    return thing.pieces;
}

// The clause behind "inform you that", with its conditions.
Pieces Grammar::statedFact(Ending ending)
{
    // "… that if it rains, the match is off": the condition is read first, with its comma, so that
    // clause() begins at the real subject. The result keeps this order.
    Pieces conditions;
    if (is(Tag::Subordinator)) {
        conditions.add(subordinateClause()).add(u"、");
        at += isWord(",") ? 1 : 0;
    }
    Clause fact = clause();
    if (ending == Ending::Te && fact.subject && isOneOf(fact.subject->head, {"i", "we"}))
        fact.subject.reset(); // it is the writer who is sorry
    return conditions.add(finish(fact, ending));
}

// `canDo`: 会えて, not 会って
Pieces Grammar::statedAction(Ending ending, bool canDo)
{
    // Read without a subject, "call me" looks like an order and "talking to you" like a gerund;
    // both flags are cleared so that `ending` alone decides the form.
    Clause action = clause(false);
    action.imperative = action.gerund = false;
    if (canDo && action.predicate && action.predicate->isVerb())
        action.predicate = action.predicate->potential();
    return finish(action, ending);
}

} // namespace translation::ej
