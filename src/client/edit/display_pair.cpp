// Rows and scrolling.
#include "client/edit/display_pair.h"

#include <algorithm>

using namespace model;

// Model and measurer are kept as references and must outlive this object.
CeditNDispPair::CeditNDispPair(const CdataNBase& model, const TextMeasurer& measurer)
    : model(model), measurer(measurer)
{}

void CeditNDispPair::Relayout(int width, int height)
{
    columns = PaneLayout(width, height, switches, digitCount, measurer);
    InvalidateRows();
}

void CeditNDispPair::SetSwitches(const EditorDisplayRecord& wanted)
{
    switches = wanted;
    Relayout(columns.width, columns.height);
}

// The number column has room for `digitCount` digits. With the hundredth sentence three are needed
// instead of two, and the columns are laid out again at the same size.
bool CeditNDispPair::GrowDigits()
{
    const int needed = int(std::to_string(GetSentenceCount()).size());
    if (needed <= digitCount)
        return false;
    digitCount = needed;
    Relayout(columns.width, columns.height);
    return true;
}

void CeditNDispPair::ResetDigits()
{
    // Starting from the minimum lets the column become narrower again. GrowDigits() does nothing
    // when two digits are enough, so the layout is made anew below in either case.
    digitCount = 2;
    GrowDigits();
    Relayout(columns.width, columns.height);
}

// For the side being composed, the input is inserted into a copy of the text and the result refers
// to `composed`. The next call for that side fills it anew, so don't keep the earlier result
// beyond it.
MeasuredText CeditNDispPair::text(int sentence, Side side) const
{
    const LineAddress line = atSentence(sentence);
    SideView view{model.GetText(line, side), model.GetAttrs(line, side), model.GetPhrases(line, side)};
    if (composing && composing->at.line == line && composing->at.side == side) {
        composed = SideText::stored(view);
        composed.insert(composed.view().byteOfUnit(composing->at.unit), composing->text);
        view = composed.view();
    }
    return {view, isJapanese(side), &measurer};
}

void CeditNDispPair::SetComposition(std::optional<Composition> composition)
{
    composing = std::move(composition);
    InvalidateRows();
}

TextPosition CeditNDispPair::caretOnScreen() const
{
    TextPosition position = caret;
    if (composing)
        position.unit += composing->caret;
    return position;
}

// Both sides go into the shared `wraps`, replacing the sentence wrapped before. Whoever reads
// `wraps` must have wrapped the sentence in question last.
void CeditNDispPair::wrap(int sentence) const
{
    for (const Side side : {Side::Source, Side::Target})
        wraps[side == Side::Target].Wrap(text(sentence, side), columns.wrapWidth());
}

// The longer side decides, and the separator is added: texts of 3 and 2 rows take 4. As a side
// effect `wraps` holds this sentence afterwards, which fillRows() relies on.
int CeditNDispPair::GetSentenceRows(int sentence) const
{
    wrap(sentence);
    return std::max(wraps[0].rowCount(), wraps[1].rowCount()) + 1;
}

void CeditNDispPair::InvalidateRows()
{
    // Sentences may have been removed, so a top behind the last one is moved to the last one's
    // first row. An empty document keeps sentence 1.
    if (const int last = std::max(1, GetSentenceCount()); top.sentence > last)
        top = {last, 0};
    rowsAreValid = false;
}

const std::vector<CeditNDispPair::Row>& CeditNDispPair::rows() const
{
    if (!rowsAreValid)
        fillRows();
    rowsAreValid = true;
    return table;
}

void CeditNDispPair::fillRows() const
{
    const auto wanted = std::size_t(columns.shownRowCount());
    const int count = GetSentenceCount();
    table.clear();
    for (int sentence = top.sentence, row = top.row; sentence <= count; ++sentence, row = 0) {
        // This call also wraps the sentence, so it must come before the parts are read from
        // `wraps` below. `last` is the separator's row.
        const int last = GetSentenceRows(sentence) - 1;
        // The top row may lie behind the end of a sentence that has become shorter; it is then
        // shown from its separator.
        for (row = std::min(row, last); row <= last && table.size() < wanted; ++row) {
            Row entry{sentence, row, {}};
            for (std::size_t side = 0; side < entry.parts.size(); ++side)
                entry.parts[side] = {wraps[side].GetRowStart(row), wraps[side].GetRowEnd(row),
                                     row < wraps[side].rowCount(), row == wraps[side].rowCount() - 1};
            table.push_back(entry);
        }
        if (table.size() == wanted)
            break;
    }
    // Fills the window up with rows of sentence 0, which stand for the space behind the last
    // sentence.
    table.resize(wanted);
}

bool CeditNDispPair::moveTop(TopRow row)
{
    const bool moved = row != top;
    top = row;
    InvalidateRows();
    return moved;
}

bool CeditNDispPair::SetTopRow(int sentence, int row)
{
    sentence = std::clamp(sentence, 1, std::max(1, GetSentenceCount()));
    return moveTop({sentence, std::clamp(row, 0, GetSentenceRows(sentence) - 1)});
}

// Counts upwards the rows that still fit above. With 10 visible rows and row 2 of sentence 5 at
// the bottom, 7 are left; sentence 4 with 4 rows leaves 3, sentence 3 with 5 rows leaves -2, so
// the window begins at row 2 of sentence 3. If the document starts before the window is full, it
// is shown from its beginning.
bool CeditNDispPair::SetBottomRow(int sentence, int row)
{
    int above = visibleRows() - 1 - row;
    while (above > 0 && sentence > 1)
        above -= GetSentenceRows(--sentence);
    return above > 0 ? SetTopRow(1, 0) : SetTopRow(sentence, -above);
}

bool CeditNDispPair::ScrollRows(int count)
{
    // Works on a copy and steps row by row, counting towards 0, so a count that is too large just
    // stops at the first or last row of the document.
    TopRow row = top;
    const int sentences = GetSentenceCount();
    for (; count < 0 && (row.row > 0 || row.sentence > 1); ++count) {
        if (row.row > 0)
            --row.row;
        else
            row = {row.sentence - 1, GetSentenceRows(row.sentence - 1) - 1};
    }
    for (; count > 0; --count) {
        if (row.row + 1 < GetSentenceRows(row.sentence))
            ++row.row;
        else if (row.sentence < sentences)
            row = {row.sentence + 1, 0};
        else
            break;
    }
    return moveTop(row);
}

bool CeditNDispPair::ScrollPage(int direction)
{
    // Backwards the first row becomes the bottom one, and forwards the last row with a sentence
    // becomes the top one, so one row stays in sight for orientation.
    if (direction < 0)
        return SetBottomRow(top.sentence, top.row);
    const std::vector<Row>& shown = rows();
    for (int last = visibleRows() - 1; last > 0; --last)
        if (const Row& row = shown[std::size_t(last)]; row.sentence)
            return SetTopRow(row.sentence, row.row);
    // Reached when no row below the first has a sentence, or when just one row is visible; a
    // single step still gets on.
    return ScrollRows(1);
}

int CeditNDispPair::rowOf(const TextPosition& position) const
{
    wrap(position.line.n);
    const CeditNWrap& lines = wraps[position.side == Side::Target];
    const int byte = text(position.line.n, position.side).side.byteOfUnit(position.unit);
    int row = 0;
    // A position on the border of two rows belongs to the lower one; the last row keeps its own
    // end. PosToPoint() decides in the same way.
    while (row + 1 < lines.rowCount() && byte >= lines.GetRowEnd(row))
        ++row;
    return row;
}

bool CeditNDispPair::ScrollToPos(const TextPosition& position, bool toTop)
{
    const std::optional<Point> point = PosToPoint(position);
    // The table can also hold rows that are cut off at the bottom. PosToPoint() finds those too,
    // but they don't count as visible here.
    if (point && point->row < visibleRows())
        return false;
    const int sentence = position.line.n, row = rowOf(position);
    // The window moves as little as possible: what lies above it comes to the first row, what lies
    // below to the last.
    if (toTop || sentence < top.sentence || (sentence == top.sentence && row < top.row))
        return SetTopRow(sentence, row);
    return SetBottomRow(sentence, row);
}
