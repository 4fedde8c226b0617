/*
 * Decides what becomes of the markup between two joined sentences. takePiece() cuts it into tags,
 * comments and text, and Joint drops an end tag together with the start tag that reopens the same
 * element. If what is left consists only of text and inline tags it stays between the sentences,
 * otherwise all of it goes behind.
 */
#include "client/data/sgml/joined_markup.h"

#include "client/data/sgml/markup.h"
#include "client/data/sgml/tag_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <vector>

namespace sgml {

namespace {

struct Piece
{
    enum class Kind { Text, Start, End, Whole };
    std::string_view text;
    Kind kind = Kind::Text; // Whole: nothing of it belongs to a tag elsewhere
    std::string_view name;
};

bool isNamed(const Piece& piece, std::string_view name)
{
    return platform::equalIgnoringCase(piece.name, name);
}

// Their end tags are often left out.
bool endsByItself(const Piece& piece)
{
    return std::ranges::any_of(
        std::initializer_list<std::string_view>{"p", "li", "dt", "dd", "td", "th", "tr", "option"},
        [&](std::string_view name) { return isNamed(piece, name); });
}

Piece takePiece(std::string_view& rest)
{
    Piece piece;
    std::size_t length = 0;
    if (rest.starts_with("<!--")) {
        length = commentEnd(rest, 4);
        piece.kind = Piece::Kind::Whole;
    } else if (rest.starts_with("<!") || rest.starts_with("<?")) {
        // Without a ">" this is npos + 1 = 0, which leads to the fallback below.
        length = rest.find('>') + 1;
        piece.kind = Piece::Kind::Whole;
    } else if (rest.starts_with('<')) {
        length = tagLength(rest);
        if (length > 0) {
            piece.name = tagName(rest);
            piece.kind = rest.starts_with("</") ? Piece::Kind::End : Piece::Kind::Start;
        }
    }
    // Not a complete tag. The search starts at 1 so that a lone "<" is taken as well and each call
    // makes progress.
    if (length == 0)
        length = std::min(rest.find('<', 1), rest.size());
    piece.text = rest.substr(0, length);
    // By the size of the piece, as length is npos for a comment without an end.
    rest.remove_prefix(piece.text.size());
    return piece;
}

class Joint
{
public:
    void add(const Piece& piece)
    {
        if (piece.kind == Piece::Kind::End)
            closeOwn(piece);
        else if (piece.kind != Piece::Kind::Start || !cancel(piece))
            pieces.push_back(piece);
    }
    const std::vector<Piece>& left() const { return pieces; }

private:
    // An element that begins and ends here.
    void closeOwn(Piece end)
    {
        const auto start = std::find_if(pieces.rbegin(), pieces.rend(), [&](const Piece& piece) {
            return piece.kind == Piece::Kind::Start && isNamed(piece, end.name);
        });
        if (start != pieces.rend()) {
            // base() - 1 is the start tag itself. From there on everything becomes Whole, so that
            // cancel() cannot pair an end tag in this range with a later start tag.
            for (auto piece = start.base() - 1; piece != pieces.end(); ++piece)
                piece->kind = Piece::Kind::Whole;
            end.kind = Piece::Kind::Whole;
        }
        pieces.push_back(end);
    }

    // The element that has ended goes on.
    bool cancel(const Piece& start)
    {
        std::size_t last = pieces.size();
        while (last > 0 && pieces[last - 1].kind == Piece::Kind::Text)
            --last;
        const bool isFirst = last == 0;
        // Only text stands before the start tag, so its end tag was left out, or an earlier pair
        // has already gone. For "\n<li>" just the line feed stays.
        if (isFirst)
            return endsByItself(start);
        if (pieces[last - 1].kind != Piece::Kind::End || !isNamed(start, pieces[last - 1].name))
            return false;
        // Drops the end tag and the text behind it. In "</li></ul><ul><li>" the ul pair goes
        // first, which brings "</li>" to the end for the second start tag to cancel.
        pieces.resize(last - 1);
        return true;
    }

    std::vector<Piece> pieces;
};

} // namespace

JoinedMarkup joinMarkup(std::string_view between, const CSpExtTagTbl& inlineTags)
{
    Joint joint;
    while (!between.empty())
        joint.add(takePiece(between));
    std::string text;
    bool isInside = true;
    for (const Piece& piece : joint.left()) {
        text += piece.text;
        // One piece that is neither text nor inline decides for all, as the markup is not split
        // between the two places.
        isInside = isInside && (piece.kind == Piece::Kind::Text || inlineTags.Find(piece.name));
    }
    return isInside ? JoinedMarkup{text, {}} : JoinedMarkup{{}, text};
}

} // namespace sgml
