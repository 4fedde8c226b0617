// Searching the document, in the text as the user sees it.
#include "client/data/model/text_model.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/script_regex.h"

#include <algorithm>

using namespace model;

namespace {

using Status = platform::ScriptRegex::Status;

// Ok shows nothing, so callers can pass on their status unchecked. Whatever is neither Ok nor
// BadPattern gets the message that the search was stopped as too complex.
void report(Status status)
{
    if (status != Status::Ok)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                    status == Status::BadPattern
                                        ? u"検索パターン文字列の指定に誤りがあります。"
                                        : u"検索パターンが複雑すぎるため、検索を中止しました。");
}

// A match in bytes of code page 932. Empty matches are none: there is nothing to select or replace.
struct Match
{
    int start = 0, length = 0;
};

// The expression runs on UTF-16 text, so byteOf translates between units and bytes. For "a漢b" it
// holds 0, 1, 3, 4: a match of the middle character is unit 1, length 1, and comes back as byte 1,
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
    // The extra entry gives a match that reaches the end of the text its end byte.
    byteOf.push_back(static_cast<int>(text.size()));
    auto unit =
        static_cast<std::size_t>(std::lower_bound(byteOf.begin(), byteOf.end(), from) - byteOf.begin());
    // An empty match is stepped over by one unit: x* on "abx" is empty at 0 and 1, then gives the
    // match at 2.
    for (; unit < wide.size(); ++unit) {
        const auto found = regex.find(wide, unit, status);
        if (!found)
            break;
        unit = found->whole.start;
        if (const std::size_t length = found->whole.length)
            return Match{byteOf[unit], byteOf[unit + length] - byteOf[unit]};
    }
    return std::nullopt;
}

class PlainSearch
{
public:
    PlainSearch(std::string_view pattern, unsigned options) : matchCase(options & FindOption::MatchCase)
    {
        // Set in the body, not in the initializer list: wanted is declared before matchCase, which
        // fold() reads.
        wanted = fold(std::string(pattern));
        std::replace_if(
            wanted.begin(), wanted.end(), [](unsigned char c) { return IsSpaceByte(c); }, ' ');
    }

    std::optional<Match> next(std::string text, int from) const
    {
        const std::size_t found =
            platform::findText(fold(std::move(text)), wanted, static_cast<std::size_t>(from));
        return found == std::string::npos ? std::nullopt : std::optional(matchAt(found));
    }

    // The last match that ends at or before `end`.
    std::optional<Match> previous(std::string text, int end) const
    {
        text = fold(std::move(text));
        // Cutting the text keeps matches from reaching past end. The walk then advances by one
        // character, not by one match, so overlapping ones are seen: "aa" in "aaaa" with end 3 is
        // found at 0 and 1, and 1 is returned.
        text.resize(std::min(text.size(), static_cast<std::size_t>(end)));
        std::optional<Match> last;
        std::size_t from = 0;
        while ((from = platform::findText(text, wanted, from)) != std::string::npos) {
            last = matchAt(from);
            from += platform::characterLength(text, from);
        }
        return last;
    }

private:
    Match matchAt(std::size_t start) const
    {
        // Folding changes ASCII letters only and keeps the length, so offsets in the folded text
        // also hold for the text passed in.
        return {static_cast<int>(start), static_cast<int>(wanted.size())};
    }
    std::string fold(std::string text) const { return matchCase ? text : platform::toLowerAscii(text); }

    std::string wanted;
    bool matchCase;
};

// One search through any number of lines.
class Search
{
public:
    // A regular expression is searched forward even if the options ask for backward; callers must
    // go by the member, not by their options.
    Search(std::string_view pattern, unsigned options)
        : forward(options & (FindOption::RegularExpression | FindOption::Forward)),
          isRegex(options & FindOption::RegularExpression), plain(pattern, options)
    {
        if (isRegex)
            status = regex.compile(platform::fromCp932(pattern), !(options & FindOption::MatchCase));
    }
    // unit is where a forward search starts, or where a backward match must end at the latest. A
    // regular expression can change status here, so a miss may also be a search that was given up.
    std::optional<Match> in(const std::string& text, int unit)
    {
        if (isRegex)
            return findRegex(regex, text, unit, status);
        return forward ? plain.next(text, unit) : plain.previous(text, unit);
    }

    const bool forward;
    Status status = Status::Ok;

private:
    const bool isRegex;
    const PlainSearch plain;
    platform::ScriptRegex regex;
};

// The text as it is seen, or of a line every byte, blanks as the display shows them.
std::string searchedText(const SideView& view, Numbering numbering)
{
    if (numbering == Numbering::Sentence)
        return view.displayText();
    std::string text(view.text);
    // One byte replaces one byte, so a match's offsets are byte positions in the line.
    for (std::size_t i = 0; i < text.size(); ++i)
        if (classOf(view.attributes[i]) == Attribute::Space)
            text[i] = ' ';
    return text;
}

} // namespace

// Unlike in findRegex, an empty match counts here: x* matches "abc".
bool CdataNBase::MatchRegExp(std::string_view pattern, std::string_view text, unsigned options)
{
    platform::ScriptRegex regex;
    Status status = regex.compile(platform::fromCp932(pattern), !(options & FindOption::MatchCase));
    const bool matches = status == Status::Ok && regex.find(platform::fromCp932(text), 0, status);
    report(status);
    return matches;
}

bool CdataNBase::CheckPattern(std::string_view pattern, unsigned options)
{
    // Only a regular expression is compiled, so a plain pattern passes every time.
    const Status status = Search(pattern, options).status;
    report(status);
    return status == Status::Ok;
}

// Forward is forced so that the search starts at the position itself. Both start and length must
// agree, so an expression that now matches a longer piece there fails. Errors give false without a
// message.
bool CdataNBase::MatchesAt(const TextPosition& position, int length, std::string_view pattern,
                           unsigned options) const
{
    Search search(pattern, options | FindOption::Forward);
    if (pattern.empty() || search.status != Status::Ok)
        return false;
    const std::optional<Match> match = search.in(
        searchedText(sideView(position.line, position.side), position.line.numbering), position.unit);
    return match && match->start == position.unit && match->length == length;
}

// Returns the match's length, or 0. A forward search includes the position itself, so to go on,
// the caller must first move it behind the last match; backward, that match's start will do. An
// empty or faulty pattern leaves the position alone, while a search without a result moves it to
// the document's end, or to its start when going backward. It does not wrap around.
int CdataNBase::FindText(TextPosition& position, std::string_view pattern, unsigned options) const
{
    const Numbering numbering = position.line.numbering;
    const int count = numbering == Numbering::Sentence ? lines.sentenceCount() : lines.count();
    if (pattern.empty() || count == 0)
        return 0;
    Search search(pattern, options);
    if (search.status != Status::Ok) {
        report(search.status);
        return 0;
    }
    const bool forward = search.forward;
    const auto textOf = [&](int n) {
        return searchedText(sideView({n, numbering}, position.side), numbering);
    };

    int n = std::clamp(position.line.n, 1, count);
    std::string text = textOf(n);
    int unit = std::clamp(position.unit, 0, static_cast<int>(text.size()));
    for (const int last = forward ? count : 1;; n += forward ? 1 : -1) {
        if (const std::optional<Match> match = search.in(text, unit)) {
            position = {{n, numbering}, match->start, position.side};
            return match->length;
        }
        // Tested before the next text is fetched, so textOf is not asked for a line outside 1 to
        // count; n itself moves on in the loop header.
        if (n == last || search.status == Status::LimitReached)
            break;
        text = textOf(n + (forward ? 1 : -1));
        unit = forward ? 0 : static_cast<int>(text.size());
    }
    report(search.status);
    n = forward ? count : 1;
    position = {{n, numbering}, forward ? static_cast<int>(textOf(n).size()) : 0, position.side};
    return 0;
}
