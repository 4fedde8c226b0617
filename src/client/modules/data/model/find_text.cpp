// Searching the document, in the text as the user sees it.
#include "client/modules/data/model/text_model.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/script_regex.h"

#include <algorithm>

using namespace model;

namespace {

using Status = platform::ScriptRegex::Status;

// The option asks to match case while the regex takes the opposite, hence the negation. A faulty
// pattern is reported here, so callers just give up on false.
bool compile(platform::ScriptRegex& regex, std::string_view pattern, unsigned options)
{
    const Status status = regex.compile(platform::fromCp932(pattern), !(options & FindOption::MatchCase));
    if (status != Status::Ok)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                    u"検索パターン文字列の指定に誤りがあります。");
    return status == Status::Ok;
}

// A match in bytes of code page 932. Empty matches are none: there is nothing to select or replace.
struct Match
{
    int start = 0, length = 0;
};

// Searches in UTF-16 and converts the match back to bytes. For a one-byte, a two-byte and a
// one-byte character, byteOf is 0, 1, 3, 4; a match of unit 1 with length 1 becomes start 1,
// length 2.
std::optional<Match> findRegex(const platform::ScriptRegex& regex, std::string_view text, int from,
                               Status& status)
{
    const std::u16string wide = platform::fromCp932(text);
    // One UTF-16 unit is one character of one or two bytes.
    std::vector<int> byteOf;
    byteOf.reserve(wide.size() + 1);
    for (std::size_t i = 0; i < text.size(); i += platform::characterLength(text, i))
        byteOf.push_back(static_cast<int>(i));
    // One entry more than there are characters, so that a match reaching the end of the text has
    // an end offset to look up.
    byteOf.push_back(static_cast<int>(text.size()));
    // A start inside a two-byte character moves on to the next one: with offsets 0, 1, 3, 4, byte
    // 2 gives unit 2.
    auto unit =
        static_cast<std::size_t>(std::lower_bound(byteOf.begin(), byteOf.end(), from) - byteOf.begin());
    for (; unit < wide.size(); ++unit) {
        const auto found = regex.find(wide, unit, status);
        if (!found)
            break;
        // After an empty match the search resumes one unit behind it. With "x*" in "abxx", the
        // empty matches at 0 and 1 are passed over and the result is start 2, length 2.
        unit = found->whole.start;
        if (const std::size_t length = found->whole.length)
            return Match{byteOf[unit], byteOf[unit + length] - byteOf[unit]};
    }
    return std::nullopt;
}

void reportLimit(Status status)
{
    if (status == Status::LimitReached)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                    u"検索パターンが複雑すぎるため、検索を中止しました。");
}

// Plain search over bytes. Pattern and text are folded alike, and offsets in the folded copy are
// handed out as offsets in the original, so folding must not change the length of a text.
class PlainSearch
{
public:
    PlainSearch(std::string_view pattern, unsigned options) : matchCase(options & FindOption::MatchCase)
    {
        wanted = fold(std::string(pattern));
        // Any blank in the pattern becomes a simple space, to meet the spaces that allText puts
        // into the text.
        std::replace_if(
            wanted.begin(), wanted.end(), [](unsigned char c) { return IsSpaceByte(c); }, ' ');
    }

    std::optional<int> next(std::string text, int from) const
    {
        const std::size_t found =
            platform::findText(fold(std::move(text)), wanted, static_cast<std::size_t>(from));
        return found == std::string::npos ? std::nullopt : std::optional(static_cast<int>(found));
    }

    // The last match that ends at or before `end`.
    std::optional<int> previous(std::string text, int end) const
    {
        text = fold(std::move(text));
        // Cutting the text at `end` keeps a match from reaching beyond it.
        text.resize(std::min(text.size(), static_cast<std::size_t>(end)));
        std::optional<int> last;
        std::size_t from = 0;
        // Goes forward from the start, since the bytes of code page 932 can't be split into
        // characters reliably from behind. Stepping by one character also finds overlapping
        // matches: "aa" in "aaa" is found at 0 and 1, and 1 is returned.
        while ((from = platform::findText(text, wanted, from)) != std::string::npos) {
            last = static_cast<int>(from);
            from += platform::characterLength(text, from);
        }
        return last;
    }

    int length() const { return static_cast<int>(wanted.size()); }

private:
    std::string fold(std::string text) const { return matchCase ? text : platform::toLowerAscii(text); }

    std::string wanted;
    bool matchCase;
};

// Every byte, blanks as the display shows them.
std::string allText(const SideView& view)
{
    // Changes bytes in place and drops none, so offsets in the result are valid in the view's text
    // too.
    std::string text(view.text);
    for (std::size_t i = 0; i < text.size(); ++i)
        if (classOf(view.attributes[i]) == Attribute::Space)
            text[i] = ' ';
    return text;
}

} // namespace

// An empty or faulty pattern matches nothing. Unlike in findRegex, an empty match counts here, as
// only its existence is asked for.
bool CdataNBase::MatchRegExp(std::string_view pattern, std::string_view text, unsigned options) const
{
    platform::ScriptRegex regex;
    if (pattern.empty() || !compile(regex, pattern, options))
        return false;
    Status status = Status::Ok;
    const bool matches = regex.find(platform::fromCp932(text), 0, status).has_value();
    reportLimit(status);
    return matches;
}

// Returns the length of the match in bytes and moves `position` to its start. When nothing is
// found it returns 0 and leaves `position` at the end of the document, or at its start when
// searching backward. With an empty pattern, an empty document or a faulty regex, `position` stays
// as it was.
int CdataNBase::FindText(TextPosition& position, std::string_view pattern, unsigned options) const
{
    const Numbering numbering = position.line.numbering;
    const int count = numbering == Numbering::Sentence ? lines.sentenceCount() : lines.count();
    const bool useRegex = options & FindOption::RegularExpression;
    // A regular expression is searched forward even when the options ask for backward.
    const bool forward = useRegex || (options & FindOption::Forward);
    const PlainSearch plain(pattern, options);
    platform::ScriptRegex regex;
    if (pattern.empty() || count == 0 || (useRegex && !compile(regex, pattern, options)))
        return 0;

    // The numbering decides which text is searched, and the units of `position` count in that same
    // text.
    const auto textOf = [&](LineAddress line) {
        const SideView view = sideView(line, position.side);
        return numbering == Numbering::Sentence ? view.displayText() : allText(view);
    };
    const auto found = [&](LineAddress line, int unit, int length) {
        position = {line, unit, position.side};
        return length;
    };

    LineAddress line{std::clamp(position.line.n, 1, count), numbering};
    std::string text = textOf(line);
    int unit = std::clamp(position.unit, 0, static_cast<int>(text.size()));
    if (forward) {
        Status status = Status::Ok;
        for (;;) {
            if (useRegex) {
                if (const auto match = findRegex(regex, text, unit, status))
                    return found(line, match->start, match->length);
                // Stops the whole search, so the message comes once and not again for each
                // following line.
                if (status == Status::LimitReached)
                    break;
            } else if (const auto start = plain.next(text, unit)) {
                return found(line, *start, plain.length());
            }
            if (line.n == count)
                break;
            ++line.n;
            text = textOf(line);
            unit = 0;
        }
        reportLimit(status);
        return found({count, numbering}, static_cast<int>(textOf({count, numbering}).size()), 0);
    }
    for (;;) {
        // The match must end at or before `unit`, so a search from the start of one match finds an
        // earlier one, not the same again.
        if (const auto start = plain.previous(text, unit))
            return found(line, *start, plain.length());
        if (line.n == 1)
            return found(line, 0, 0);
        --line.n;
        text = textOf(line);
        // Earlier lines are searched from their end.
        unit = static_cast<int>(text.size());
    }
}
