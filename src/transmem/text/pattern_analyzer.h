// Pattern tags in texts of code page 932, with positions in bytes: for the text boxes, the grid's search and
// whoever needs a sentence without its tags. How a tag is written tells pattern_tags.h; here every "<" inside
// a tag takes one ">" with it, so that a value can hold markup.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace mavo {

// The first and the last byte of a stretch of text. A stretch without text has -1 for its last byte.
struct ByteRange
{
    int first = 0, last = -1;
    bool operator==(const ByteRange&) const = default;
};

struct CPatTag
{
    std::string name;       // with the "$" before it and the analysis part behind it
    std::string generation; // from its first "/"
    std::string value;
    int start = -1, end = -1; // the "<" and the ">"
};

class PatternAnalyzer
{
public:
    // Which tag commands the user can choose for a selection.
    enum class Selection {
        Tags = 1, // touches tags: they can be removed
        None = 0,
        Text = -1, // can become a tag
    };

    int Analyze(std::string_view text); // the number of tags
    const std::vector<CPatTag>& tags() const { return found; }

    // Puts the values in the place of the tags; `values`, when wanted, gets where they stand then.
    int StripTags(std::string& text, std::vector<ByteRange>* values = nullptr);

    // `end` is the byte behind the selection, equal to `start` for a mere caret. For Selection::Tags both are
    // set to the tags that are touched: the first "<" and the last ">".
    Selection CheckSelection(std::string_view text, int& start, int& end);

    // Where any of the words in `keywords` stands, in the order of the text.
    static std::vector<ByteRange> FindKeywords(std::string_view text, std::string_view keywords,
                                               bool matchCase, bool wholeWord);

private:
    std::vector<CPatTag> found;
};

} // namespace mavo
