// Counts the English words of documents: for an English document those of the source, for a Japanese one
// those of the translation. Tags and markup are not counted.
#pragma once

#include "client/data/model/text_model.h"
#include "client/data/opening/file_types.h"

#include <string_view>

namespace mavo {

struct WordCounts
{
    int sentences = 0, words = 0, characters = 0; // characters with blanks
    WordCounts& operator+=(const WordCounts& other);
    bool operator==(const WordCounts&) const = default;
};

// A word has a letter or digit. It goes on over an apostrophe, hyphen or full stop between two of them, a
// number also over its commas: "don't", "well-known" and "1,000.5" are one word each.
int countEnglishWords(std::u16string_view text);

WordCounts countWords(const CdataNBase& document);

struct FileToCount
{
    platform::Path file;
    OpenType type = OpenType::None; // none: the file tells it
    int direction = -1;             // below 0: the text tells it
    int codePage = 0;               // 0: as found
};

// Reads files as the editor would open them, without a window; for any thread.
class WordCounter
{
public:
    // The folder around "bin".
    WordCounter(FileRules rules, platform::Path installation);
    // Throws an Exception, whose message tells the user why the file was not counted.
    WordCounts LoadText(const FileToCount& file) const;

private:
    const FileRules rules;
    const platform::Path installation;
};

} // namespace mavo
