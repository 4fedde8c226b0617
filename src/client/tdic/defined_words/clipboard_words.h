// Defined words on the clipboard: a line for each, "headword, translation, name of the semantic feature" with
// tabs between. So they go to a spreadsheet and come back.
#pragma once

#include "client/tdic/defined_words/word_list.h"
#include "client/tdic/defined_words/word_tables.h"

#include <atomic>
#include <functional>

std::string WriteDefwordLines(const CdataDefinedWordList& words, const std::vector<int>& rows,
                              const SemanticFeatures& features);

// With texts that follow the rules of word_texts.h; a line without a headword counts for nothing. It ends
// early when `stopped` is set, with what nobody is to use. Any thread.
std::vector<CdataDefinedWordRecord> ReadDefwordLines(std::string_view text, int direction,
                                                     const SemanticFeatures& features,
                                                     const std::atomic<bool>& stopped);

// Puts pasted words into a list.
struct DefwordMerge
{
    CdataDefinedWordList words;
    std::vector<std::size_t> places; // of the pasted words, each once
    bool wasFull = false;            // words are left over
};
enum class DefwordConflict { Overwrite, Keep, Cancel };
// `ask` decides once for all words whose headword is there with other contents. None: it cancelled.
std::optional<DefwordMerge> MergeDefwords(const CdataDefinedWordList& words,
                                          const std::vector<CdataDefinedWordRecord>& pasted,
                                          const SemanticFeatures& features,
                                          const std::function<DefwordConflict()>& ask);
