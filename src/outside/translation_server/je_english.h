// English words on their way into a sentence: blanks between them, and the forms that grammar asks for.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation::je {

// English words with blanks between them.
class English
{
public:
    English() = default;
    English(Text text, int word = NoWord) { say(std::move(text), word); }
    English& say(Text text, int word = NoWord);
    English& say(const English& other);
    bool empty() const { return pieces.empty(); }
    Pieces pieces;
};

English comparative(English adjective); // "better", "more important"
English superlative(English adjective);
English adverbOf(English adjective); // "automatically"

bool isPersonalPronoun(const Text& word); // "I", "it", "who"
Text objectOf(const Text& pronoun);       // "me"
Text subjectOf(const Text& pronoun);      // "they" for "them"
Text possessiveOf(const Text& pronoun);   // "my"
void nameOwner(Pieces&, const Text& owner); // "close one's eyes" becomes "close my eyes"

} // namespace translation::je
