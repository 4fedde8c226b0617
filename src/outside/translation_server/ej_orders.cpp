/*
 * Judges by tags, forms and word lists whether the word after ", but" or ", and" starts a request:
 * it must first look like a bare verb, then the words before the comma are searched for a verb it
 * might merely continue.
 */
#include "outside/translation_server/ej_orders.h"

#include "outside/translation_server/english_changes.h"

namespace translation::ej {

bool beginsOrder(const std::vector<EnglishWord>& words, std::size_t at)
{
    // Keeps the reads at at - 2 and at + 1 in range.
    if (at < 3 || at + 1 >= words.size() || words[at - 2].lemma != "," ||
        !isOneOf(words[at - 1].lemma, {"but", "and"}))
        return false;
    const EnglishWord& verb = words[at];
    const bool isDenied = verb.tag == Tag::Do && words[at + 1].tag == Tag::Not;
    const bool isBare =
        verb.form == EnglishForm::Base &&
        (isDenied || verb.tag == Tag::Verb || (words[at - 1].lemma == "but" && verb.surface == u"be"));
    const bool isPlain = words[at - 1].lemma == "and" && !isDenied;
    // Compares the first word only, so "put on" counts as "put".
    const bool isPast = // or may be so
        isOneOf(verb.lemma.substr(0, verb.lemma.find(' ')),
                {"put", "cut", "hit", "set", "shut", "hurt", "quit", "split", "let", "read", "cost", "spread",
                 "beat", "burst", "come", "run", "become"});
    const bool isAsked = // "The keys are on the table, and don't forget the door"
        isDenied && at + 2 < words.size() &&
        isOneOf(words[at + 2].lemma, {"forget", "worry", "hesitate", "panic", "tell", "touch", "wake", "be"});
    if (!isBare || isPast)
        return false;
    // Returns ahead of the loop, so an earlier modal doesn't matter: "Taxis can be late, but
    // remember …" passes.
    if (words[at - 1].lemma == "but" &&
        isOneOf(verb.lemma, {"make sure", "take care", "watch out", "remember", "beware"}) &&
        words[0].lemma != "you" && words[0].lemma != "we")
        return true;                         // "Taxis are plentiful, but make sure …"
    bool hasVerb = false, isOfOther = false; // "Mum says hello, and call me": she says, but calls nobody
    for (std::size_t i = 0; i + 2 < at; ++i) {
        const EnglishWord& word = words[i];
        // After these the bare verb may have the same subject; isAsked lifts the bar for "are" and
        // "am" only.
        if (word.tag == Tag::Modal || (word.tag == Tag::To && words[at - 1].lemma == "and") ||
            (isFinite(word) && word.tag != Tag::Be && word.form == EnglishForm::Base) ||
            (!isAsked && word.tag == Tag::Be &&
             isOneOf(asciiLower(word.surface), {"are", "'re", "am", "'m"})))
            return false; // "They are old, but work well"
        hasVerb = hasVerb || isFinite(word);
        isOfOther = isOfOther || (word.tag == Tag::Verb && word.form == EnglishForm::S);
    }
    // "He left, and call me" fails for want of an -s verb; with "but" it passes.
    return hasVerb && (!isPlain || isOfOther);
}

} // namespace translation::ej
