/*
 * Finds the tags in a sentence and pairs them into phrases. The finder goes from tag to tag with
 * nextTag, keeps start tags of paired elements on a stack and records a phrase when its element
 * ends. Names and lengths come from tagName and tagLength; the latter asks embeddedLength first,
 * so a comment, or an "svg" or "math" element with all its content, is passed in one step.
 */
#include "client/data/sgml/tag_phrases.h"

#include "client/data/sgml/markup.h"
#include "client/data/sgml/tag_scanner.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

// Far more than a sentence can keep; bounds the work on nonsense.
constexpr std::size_t mostPhrases = 1000;

struct Tag
{
    CPosData place;
    std::string_view name;
    bool isEnd = false;
};

// The next "<name …>" or "</name …>" from `position` on; not present when there is none.
Tag nextTag(std::string_view text, std::size_t position)
{
    // A '<' that begins no complete tag is stepped over by one character, so a tag right behind it
    // is still found.
    for (; (position = text.find('<', position)) != std::string_view::npos; ++position) {
        const std::string_view rest = text.substr(position);
        if (const std::size_t length = sgml::tagLength(rest))
            return {{position, length}, sgml::tagName(rest), rest.starts_with("</")};
    }
    return {};
}

class PhraseFinder
{
public:
    PhraseFinder(std::string_view text, const CSpExtTagTbl& translated) : text(text), translated(translated)
    {}

    std::vector<CTagPhrase> find()
    {
        // Open tags count towards the limit too, because each of them becomes a phrase in the end.
        for (Tag tag = nextTag(text, 0); tag.place.isPresent() && phrases.size() + open.size() < mostPhrases;
             tag = nextTag(text, tag.place.end()))
            if (const CExtTag* entry = translated.Find(tag.name))
                take(tag, entry->isPaired);
        while (!open.empty())
            closeInnermost(text.size(), {});
        return std::move(phrases);
    }

private:
    void take(const Tag& tag, bool isPaired)
    {
        if (!isPaired)
            phrases.push_back(tag.isEnd ? CTagPhrase{{}, {}, tag.place, false}
                                        : CTagPhrase{tag.place, {}, {}, false});
        else if (tag.isEnd)
            close(tag);
        else
            open.push_back(tag);
    }

    void close(const Tag& endTag)
    {
        std::size_t depth = open.size();
        while (depth > 0 && !platform::equalIgnoringCase(open[depth - 1].name, endTag.name))
            --depth;
        // In "<b>x<i>y</b>" the end tag at 8 first closes "i" without an end tag, content 7 to 8,
        // then "b" with it, content 3 to 8. An end tag that matches none of several open elements
        // makes no phrase.
        if (depth > 0) {
            while (open.size() > depth)
                closeInnermost(endTag.place.start, {});
            closeInnermost(endTag.place.start, endTag.place);
        } else if (open.empty()) { // the element began in an earlier sentence
            phrases.push_back({{}, {0, endTag.place.start}, endTag.place, true});
        }
    }

    void closeInnermost(std::size_t contentEnd, CPosData endTag)
    {
        const CPosData startTag = open.back().place;
        phrases.push_back({startTag, {startTag.end(), contentEnd - startTag.end()}, endTag, true});
        open.pop_back();
    }

    std::string_view text;
    const CSpExtTagTbl& translated;
    std::vector<Tag> open;
    std::vector<CTagPhrase> phrases;
};

} // namespace

std::vector<CTagPhrase> findTagPhrases(std::string_view sentence, const CSpExtTagTbl& translated)
{
    return PhraseFinder(sentence, translated).find();
}

namespace sgml {

std::string_view tagName(std::string_view text)
{
    constexpr std::string_view delimiters = " \t\r\n</>";
    if (text.starts_with("<!--"))
        return commentName;
    const std::size_t name = text.starts_with("</") ? 2 : 1;
    if (!text.starts_with('<') || name >= text.size() || !isNameStart(text[name]))
        return {};
    // Without a delimiter the count is far too large, and substr stops at the end of the text.
    return text.substr(name, text.find_first_of(delimiters, name) - name);
}

std::size_t embeddedLength(std::string_view text)
{
    // An element that does not end within this many bytes counts as having no end, which also
    // bounds the loop below.
    text = text.substr(0, longestEmbedded);
    if (text.starts_with("<!--")) {
        const std::size_t end = commentEnd(text, 4);
        return end == text.npos ? 0 : end;
    }
    const std::string_view name = tagName(text);
    const bool holdsOther =
        platform::equalIgnoringCase(name, "svg") || platform::equalIgnoringCase(name, "math");
    if (!holdsOther || text.starts_with("</"))
        return 0;
    int depth = 0;
    for (std::size_t at = 0; at != text.npos; at = text.find('<', at + 1)) {
        const std::string_view tag = text.substr(at);
        if (!platform::equalIgnoringCase(tagName(tag), name))
            continue;
        const std::size_t end = findBareTagEnd(text, at + tag.find(tagName(tag)) + name.size());
        if (end == text.npos)
            return 0;
        // An end tag counts -1, a self-closed tag 0 and a start tag 1; `end` is just behind the
        // '>', so a closing slash stands at `end - 2`. For "<svg><svg/></svg>" the depth goes 1,
        // 1, 0 and the length is 17; "<svg/>" alone ends at once.
        depth += tag.starts_with("</") ? -1 : text[end - 2] != '/';
        if (depth <= 0)
            return end;
    }
    return 0;
}

std::size_t tagLength(std::string_view text)
{
    // If such an element has no end in reach, the code below still measures its start tag alone.
    if (const std::size_t length = embeddedLength(text))
        return length;
    // An unfinished comment has to leave here: its name is a constant and no part of `text`, so
    // the pointer subtraction below would be meaningless.
    if (text.starts_with("<!--"))
        return 0;
    const std::string_view name = tagName(text);
    if (name.empty())
        return 0;
    const std::size_t end =
        findBareTagEnd(text, static_cast<std::size_t>(name.data() + name.size() - text.data()));
    return end == std::string_view::npos ? 0 : end;
}

} // namespace sgml
