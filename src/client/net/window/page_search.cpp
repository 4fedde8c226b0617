/*
 * Builds a script that searches a page and selects what it finds. In the page, the visible text
 * nodes are joined into one string, with a NUL where a new block begins and a newline for each BR,
 * while `pieces` keeps where each node starts. Each term becomes a regular expression over that
 * string, and the matches are sorted by their start. The selection decides which match is next,
 * and pointAt() turns its ends back into places in the nodes.
 */
#include "client/net/window/page_search.h"

#include "client/data/settings/app_param.h"
#include "client/edit/find_options.h"
#include "platform/window/stored_text.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

// The page's text in one piece, as it reads: texts within a line belong together, a mark stands between
// paragraphs. `pieces` tells where each part of it lies in the page.
constexpr char script[] = R"js((function (terms, forward, matchCase, wholeWords) {
    if (!document.body)
        return false;
    const pieces = [];
    let text = "", lastBlock = null;
    const blocks = new Map();
    const blockOf = element => {
        if (!blocks.has(element)) {
            const inLine = element.parentElement && /^(inline|contents|ruby)/.test(getComputedStyle(element).display);
            blocks.set(element, inLine ? blockOf(element.parentElement) : element);
        }
        return blocks.get(element);
    };
    const isShown = element => element.getClientRects().length > 0 &&
        getComputedStyle(element).visibility === "visible";
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT | NodeFilter.SHOW_ELEMENT);
    while (walker.nextNode()) {
        const node = walker.currentNode;
        if (node.nodeName === "BR")
            text += "\n";
        if (node.nodeType !== Node.TEXT_NODE || !isShown(node.parentElement))
            continue;
        const block = blockOf(node.parentElement);
        if (block !== lastBlock)
            text += "\0";
        lastBlock = block;
        pieces.push({node, start: text.length});
        text += node.data;
    }

    const placeOf = (container, offset) => {
        const point = document.createRange();
        point.setStart(container, offset);
        for (const piece of pieces) {
            if (piece.node === container)
                return piece.start + offset;
            if (point.comparePoint(piece.node, 0) >= 0)
                return piece.start;
        }
        return text.length;
    };
    const pointAt = place => {
        const piece = pieces.filter(piece => piece.start <= place).pop();
        return [piece.node, Math.min(place - piece.start, piece.node.length)];
    };

    const matches = [];
    for (const term of terms) {
        let pattern = term.replace(/[\\^$.*+?()[\]{}|\/]/g, "\\$&").replace(/\s+/g, "\\s+");
        if (wholeWords)
            pattern = "(?<![\\p{Script=Latin}\\p{N}_])" + pattern + "(?![\\p{Script=Latin}\\p{N}_])";
        for (const match of text.matchAll(new RegExp(pattern, matchCase ? "gu" : "giu")))
            matches.push({start: match.index, end: match.index + match[0].length});
    }
    if (!matches.length)
        return false;
    matches.sort((one, other) => one.start - other.start);

    const selection = getSelection();
    const selected = selection.rangeCount && !selection.isCollapsed ? selection.getRangeAt(0) : null;
    let found;
    if (forward) {
        const from = selected ? placeOf(selected.endContainer, selected.endOffset) : 0;
        found = matches.find(match => match.start >= from) || matches[0];
    } else {
        const from = selected ? placeOf(selected.startContainer, selected.startOffset) : text.length;
        found = matches.filter(match => match.end <= from).pop() || matches[matches.length - 1];
    }
    const range = document.createRange();
    range.setStart(...pointAt(found.start));
    const [last, offset] = pointAt(found.end - 1); // behind it another piece may begin
    range.setEnd(last, Math.min(offset + 1, last.length));
    selection.removeAllRanges();
    selection.addRange(range);
    range.startContainer.parentElement.scrollIntoView({block: "center"});
    return true;
}).apply(null, )js";

} // namespace

// Forward takes the first match that starts at or behind the end of the selection, backward the
// last that ends at or before its start. With matches at 5 to 8 and 20 to 23 and the first
// selected, forward finds 20; once more, nothing starts at 23 or later and it returns to 5. White
// space in a term fits any run of white space, but not the NUL between blocks.
QString searchScript(const FindHistory& wanted, bool forward)
{
    QJsonArray terms;
    for (const std::string& text : wanted.texts)
        terms.append(platform::toQString(text));
    const unsigned mode = unsigned(wanted.mode);
    // The order is that of the script's parameters. `mode` is a set of bits, and the comparisons
    // turn two of them into JSON booleans.
    const QJsonArray arguments = {terms, forward, (mode & FindOptions::MatchCase) != 0,
                                  (mode & FindOptions::WholeWords) != 0};
    // The script text ends inside the open call of apply(), so the array becomes its argument
    // list, as in [["cat"],true,false,false], and the bracket closes the call. JSON escapes quotes
    // and backslashes, so a term stays a string whatever it contains.
    return QString::fromUtf8(script) +
           QString::fromUtf8(QJsonDocument(arguments).toJson(QJsonDocument::Compact)) + u')';
}
