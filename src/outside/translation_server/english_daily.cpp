#include "outside/translation_server/english_daily.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

// "Young people like this music": what they do, not what they are like.
void findLiking(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const EnglishWord& next = words[i + 1];
        const bool isThing = next.tag == Tag::Determiner || next.tag == Tag::Noun || next.tag == Tag::Pronoun ||
                             next.tag == Tag::Adjective || next.tag == Tag::Ing || next.tag == Tag::To;
        const bool isMany = words[i - 1].tag == Tag::Noun && (words[i - 1].form == EnglishForm::S ||
                                                              words[i - 1].lemma.ends_with("people"));
        if (words[i].lemma != "like" || words[i].tag != Tag::Preposition || !isMany || !isThing)
            continue;
        if (std::none_of(words.begin(), words.end(), isFinite))
            becomesVerb(words[i], lexicon);
    }
}

} // namespace

void reviewDaily(Words& words, const Lexicon& lexicon)
{
    findLiking(words, lexicon);
}

} // namespace translation
