// Looks for terms in a document: whatever the patterns of the installation find in its sentences. Runs in any
// thread, on copies.
#pragma once

#include "client/tdic/defined_words/word_tables.h"

#include <cstdint>
#include <functional>
#include <optional>

// Hears how far work has come; false: the user has stopped it.
using DefwordProgress = std::function<bool(std::int64_t done, std::int64_t total)>;

class CdefwordExtractor
{
public:
    CdefwordExtractor(int direction, std::vector<std::string> sentences,
                      const std::vector<DdefwordExtractMatchingInfo>& patterns)
        : direction(direction), sentences(std::move(sentences)), patterns(patterns)
    {}

    // Each term once, in the order of their characters; none when it was stopped. A pattern that is no
    // expression finds nothing.
    std::optional<std::vector<std::string>> Run(const DefwordProgress& progress) const;

private:
    const int direction;
    const std::vector<std::string> sentences;
    const std::vector<DdefwordExtractMatchingInfo>& patterns;
};
