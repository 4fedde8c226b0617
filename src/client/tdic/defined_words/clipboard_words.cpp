/*
 * Turns chosen words into tab-separated lines, reads such lines back, and merges the records into
 * a list. Codes travel as feature names, so both directions need the features table. Reading
 * corrects the texts but does not look for duplicates; that is left to the merge, which works on a
 * copy and leaves the caller's list alone.
 */
#include "client/tdic/defined_words/clipboard_words.h"

#include "client/tdic/defined_words/word_texts.h"

#include <algorithm>

std::string WriteDefwordLines(const CdataDefinedWordList& words, const std::vector<int>& rows,
                              const SemanticFeatures& features)
{
    // An empty field would give way to the next; a blank keeps the place of a missing translation.
    std::string text;
    for (const int row : rows)
        if (const CdataDefinedWordRecord* word = words.GetAt(std::size_t(row)))
            text += word->headword + '\t' + (word->translation.empty() ? " " : word->translation) + '\t' +
                    features.DefsemCodeToName(word->code) + "\r\n";
    return text;
}

std::vector<CdataDefinedWordRecord> ReadDefwordLines(std::string_view text, int direction,
                                                     const SemanticFeatures& features,
                                                     const std::atomic<bool>& stopped)
{
    std::vector<CdataDefinedWordRecord> words;
    while (!text.empty() && !stopped) {
        const std::size_t end = std::min(text.find('\n'), text.size());
        DefwordFields fields = SplitDefwordLine(TrimDefwordText(text.substr(0, end), "\r"), '\t');
        // The last line may have no line feed: for "ab" end is 2, and removing 3 characters from a
        // view of 2 would be undefined.
        text.remove_prefix(std::min(end + 1, text.size()));
        CorrectDefwordHeadword(fields.headword, direction);
        CorrectDefwordTranslation(fields.translation, direction);
        // Tested after the correction, because the corrected headword is what gets stored.
        if (!fields.headword.empty())
            words.push_back({fields.headword, fields.translation, features.DefsemNameToCode(fields.feature)});
    }
    return words;
}

std::optional<DefwordMerge> MergeDefwords(const CdataDefinedWordList& words,
                                          const std::vector<CdataDefinedWordRecord>& pasted,
                                          const SemanticFeatures& features,
                                          const std::function<DefwordConflict()>& ask)
{
    DefwordMerge result{.words = words};
    std::optional<DefwordConflict> answer;
    // Names are compared instead of codes because the clipboard carries names: two codes with the
    // same name are no conflict.
    const auto differ = [&features](const CdataDefinedWordRecord& one, const CdataDefinedWordRecord& other) {
        return one.translation != other.translation ||
               features.DefsemCodeToName(one.code) != features.DefsemCodeToName(other.code);
    };
    for (const CdataDefinedWordRecord& word : pasted) {
        // The search covers words added by earlier rounds, so a headword pasted twice with
        // different translations is a conflict too.
        std::optional<std::size_t> place = result.words.IndexOf(word.headword);
        if (!place) {
            // The first new word without room ends the merge, and pasted words after it are not
            // looked at, even those whose headword is in the list.
            if (result.words.isFull()) {
                result.wasFull = true;
                break;
            }
            // The count before adding is the new word's index: 3 in a list of three.
            place = result.words.GetCount();
            result.words.AddCopy(word);
        } else if (differ(*result.words.GetAt(*place), word)) {
            // The question comes with the first conflict, so a merge without one never asks.
            if (!answer)
                answer = ask();
            if (answer == DefwordConflict::Cancel)
                return std::nullopt;
            if (answer == DefwordConflict::Overwrite)
                result.words.Assign(*place, word);
        }
        // Words that were kept or were equal are listed too, so places covers each pasted word
        // that was handled.
        if (std::ranges::find(result.places, *place) == result.places.end())
            result.places.push_back(*place);
    }
    return result;
}
