/*
 * Decides whether Japanese has to say あなた where English has "you". hasToNameReader finds the
 * pronoun among the words, looks at what stands before it and goes through its tests in order, the
 * first that fits giving the answer. A main clause and a condition are handed to helpers that
 * weigh tense, modal and verb; orders, reported speech and relative clauses are settled on the
 * spot. Neither the clause nor the words are changed.
 */
#include "outside/translation_server/ej_reader.h"

#include "outside/translation_server/ej_grammar.h"
#include "outside/translation_server/ej_moved_denials.h"
#include "outside/translation_server/english_names.h"

#include <algorithm>

namespace translation::ej {

namespace {

using Place = std::vector<EnglishWord>::const_iterator;

// What one does with a program, a device or a shop, which speak to nobody else.
bool isDoneWithDevice(const Clause& read)
{
    return read.group.verb &&
           isOneOf(read.group.verb->lemma,
                   {"use",       "select",  "choose",   "click",     "press",   "open",    "enter",
                    "type",      "specify", "save",     "create",    "delete",  "install", "set",
                    "run",       "receive", "see",      "need",      "find",    "notice",  "require",
                    "change",    "edit",    "add",      "remove",    "copy",    "insert",  "download",
                    "upload",    "connect", "log in",   "sign in",   "sign up", "log out", "register",
                    "configure", "define",  "enable",   "disable",   "print",   "scan",    "drag",
                    "move",      "turn on", "turn off", "switch on", "switch",  "view",    "update",
                    "tap",       "set up",  "hear",     "compile",   "call up", "agree",   "be able to",
                    "assign",    "mark",    "format",   "attach",    "start",   "close",   "exit",
                    "highlight", "order",   "request"});
}

// Somebody besides the reader and the firm that writes
bool isOtherPerson(const EnglishWord& word)
{
    return (word.tag == Tag::Pronoun || word.tag == Tag::Determiner) &&
           isOneOf(word.lemma, {"i", "me", "my", "he", "him", "his", "she", "her"});
}

// "If you lost something, come to the office": it is clear whom that is about.
bool isOrder(const std::vector<EnglishWord>& words)
{
    // In "If you lost something, come to the office" the base form "come" follows the comma and is
    // an order; in "you come" the pronoun stands before it and it is not.
    for (std::size_t i = 0; i < words.size(); ++i)
        if (isFinite(words[i]) && words[i].form == EnglishForm::Base && words[i].tag != Tag::Modal &&
            (i == 0 || words[i - 1].tag == Tag::Punctuation || words[i - 1].lemma == "please"))
            return true;
    return false;
}

// "before you went to bed": Japanese has no past form there.
bool isPastDeed(Place you, Place end)
{
    // Takes the first finite verb after "you" and allows nothing but adverbs between: "you finally
    // went" counts, "you or he went" does not.
    const auto verb = std::find_if(you + 1, end, [](const EnglishWord& word) { return isFinite(word); });
    return verb != end && verb->form == EnglishForm::Past && verb->tag != Tag::Modal &&
           std::all_of(you + 1, verb, [](const EnglishWord& word) { return word.tag == Tag::Adverb; });
}

bool isNamedInCondition(const Clause& read, const EnglishWord& joint, bool hasOther, bool isToReader,
                        bool isPast)
{
    if (isToReader) // "Call me when you arrive"
        return isPast && !hasOther && !isDoneWithDevice(read);
    const bool isWish = // "I will help you if you have any questions"
        isOneOf(joint.lemma, {"if", "in case", "should", "unless", "whenever"}) &&
        (!read.group.verb || isOneOf(read.group.verb->lemma, {"have", "need", "want", "like", "wish",
                                                              "prefer", "require", "would like", "mind"}));
    return isPast || (hasOther && !isWish);
}

// "You forgot it", but "You can change it", "You have a new message"
bool isNamedAsDoer(const Clause& read, const std::vector<EnglishWord>& words)
{
    // Asked first because "hear" is among the device verbs, and the last line would turn the
    // sentence down.
    if (read.past && read.quoted) // "You heard that she had left"
        return true;
    const bool isOpen = read.group.modal.empty() || read.group.modal == "will" || read.group.modal == "would";
    const auto isOffered = [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"message", "permission", "notification", "access", "right", "option",
                                    "choice", "chance", "appointment", "meeting", "reservation", "mail"});
    };
    const bool isOffer =
        read.group.verb && read.group.verb->lemma == "have" && std::ranges::any_of(words, isOffered);
    return isOpen && !read.group.passive && !isOffer && !isDoneWithDevice(read);
}

} // namespace

bool hasToNameReader(const Clause& read, const std::vector<EnglishWord>& words, bool isToReader)
{
    // The clause must have a subject. Its first piece carries the number of an English word, which
    // leads back to the pronoun; if none is found, the answer is no.
    const Place you = read.subject->pieces.empty()
                          ? words.end()
                          : std::ranges::find(words, read.subject->pieces.list[0].word, &EnglishWord::number);
    if (you == words.end() || read.question)
        return false;
    // Takes one step back, then goes on over adverbs. If "you" opens the sentence, before stays
    // equal to it; in "Then you forgot" it stops on "then". Both mean a main clause.
    Place before = you;
    while (before != words.begin() && (before == you || before->tag == Tag::Adverb))
        --before;
    if (before == you || before->tag == Tag::Adverb ||
        (before->tag == Tag::Punctuation && read.past)) // "When we were late, you cried"
        return isNamedAsDoer(read, words);
    const bool hasOther = std::ranges::any_of(words, isOtherPerson);
    if (isOrder(words))
        return false;
    const Place told = before->lemma == "that" && before != words.begin() ? before - 1 : before;
    const bool isSaidByOther = // "Tom thought you broke the plate": not Tom
        std::any_of(words.begin(), before == words.end() ? before : before + 1, [&](const EnglishWord& word) {
            // Walks back from the verb of saying to its doer: in "Tom didn't know you came" it
            // passes "not" and "do" and stops at "Tom". The first word has no doer.
            const EnglishWord* doer = &word == words.data() ? nullptr : &word - 1;
            while (doer && doer > words.data() && // "didn't know"
                   (doer->tag == Tag::Not || doer->tag == Tag::Do || doer->tag == Tag::Adverb ||
                    doer->tag == Tag::Have || doer->tag == Tag::Modal))
                --doer;
            return doer && (word.tag == Tag::Verb || word.tag == Tag::Have) &&
                   isOneOf(word.lemma, {"say", "think", "tell", "hear", "know", "believe", "hope", "ask",
                                        "wonder", "promise", "guess", "claim", "notice"}) &&
                   (isOneOf(doer->lemma, {"he", "she", "they"}) ||
                    (doer->tag == Tag::Noun && (namesPerson(*doer) || isGivenName(doer->lemma))));
        });
    if (isSaidByOther)
        return true;
    const bool isTold = // "I heard you passed the exam": not I
        told != words.begin() && (told - 1)->lemma == "i" &&
        (told->tag == Tag::Verb || told->tag == Tag::Have) &&
        isOneOf(told->lemma, {"hear", "hope", "think", "know", "believe", "see", "guess", "understand"});
    if (isTold)
        return true;
    if (before->tag == Tag::Subordinator && before->lemma != "that")
        return isNamedInCondition(read, *before, hasOther, isToReader,
                                  read.past || isPastDeed(you, words.end()));
    // In "The package you sent" the noun itself stands before "you". "The file you downloaded"
    // gives no, because "download" is among the device verbs.
    const bool isRelative = before->tag == Tag::Relative || before->tag == Tag::Noun;
    return isRelative && read.group.modal.empty() && !isDoneWithDevice(read);
}

} // namespace translation::ej
