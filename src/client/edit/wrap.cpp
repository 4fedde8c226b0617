/*
 * Breaks a measured text into rows in one pass, remembering the last good place for a break:
 * behind a double-byte character or a breaking sign, or where single and double bytes meet. Cells
 * without width never start a row.
 */
#include "client/edit/wrap.h"

#include <string_view>

namespace {

bool endsWord(const TextCell& cell)
{
    constexpr std::string_view breaking = " !&()*+,-./:;<=>?[\\]{}";
    return cell.isDoubleByte() || breaking.find(char(cell.character)) != std::string_view::npos;
}

} // namespace

void CeditNWrap::Wrap(const MeasuredText& text, double width)
{
    ends.clear();
    size = text.size();
    int rowStart = 0, candidate = 0;
    double used = 0, usedAtCandidate = 0;
    bool wasDoubleByte = false;
    for (int byte = 0; byte < size;) {
        const TextCell cell = text.cell(byte);
        if (cell.width > 0) {
            if (cell.isDoubleByte() != wasDoubleByte) {
                candidate = byte;
                usedAtCandidate = used;
            }
            if (used + cell.width > width && used == 0 && ends.empty())
                break; // not even one character fits
            // With cells of width 1 and a limit of 6, "abc defgh" is over at f; the row ends
            // behind the space and "de" is carried over as 2. If the carried part is still too
            // wide, the second turn breaks right before this cell.
            while (used + cell.width > width && used > 0) {
                const bool atCandidate = candidate > rowStart;
                rowStart = atCandidate ? candidate : byte;
                used -= atCandidate ? usedAtCandidate : used;
                ends.push_back(rowStart);
            }
            used += cell.width;
            wasDoubleByte = cell.isDoubleByte();
        }
        byte += cell.length;
        if (cell.width > 0 && endsWord(cell)) {
            candidate = byte;
            usedAtCandidate = used;
        }
    }
    ends.push_back(size);
}
