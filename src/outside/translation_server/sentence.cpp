#include "outside/translation_server/sentence.h"

#include <algorithm>

namespace translation {

namespace {

bool contains(const Range& outer, const Range& inner)
{
    return outer.start <= inner.start && inner.end() <= outer.end();
}

void widen(Range& range, const Range& by)
{
    if (range.length < 0) {
        range = by;
        return;
    }
    const int end = std::max(range.end(), by.end());
    range.start = std::min(range.start, by.start);
    range.length = end - range.start;
}

} // namespace

Text assemble(const Pieces& pieces, std::vector<Word>& words, std::vector<Phrase>& phrases)
{
    Text text;
    for (const Piece& piece : pieces.list) {
        const Range range{static_cast<int>(text.size()), static_cast<int>(piece.text.size())};
        text += piece.text;
        if (piece.word == NoWord)
            continue;
        std::vector<Range>& ranges = words[static_cast<std::size_t>(piece.word)].translation;
        if (!ranges.empty() && ranges.back().end() == range.start)
            ranges.back().length += range.length;
        else
            ranges.push_back(range);
    }
    for (Phrase& phrase : phrases)
        for (const Word& word : words)
            if (!word.source.empty() && contains(phrase.source, word.source.front()))
                for (const Range& range : word.translation)
                    widen(phrase.translation, range);
    return text;
}

} // namespace translation
