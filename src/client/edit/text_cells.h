// A text as the pane measures it: one cell for each character, hidden bytes without width.
#pragma once

#include "client/data/model/sentence.h"
#include "client/edit/text_measurer.h"

struct TextCell
{
    int length = 1; // bytes
    model::DoubleByte character = 0;
    PaneFont font = PaneFont::Japanese;
    double width = 0; // 0: hidden
    bool isDoubleByte() const { return length == 2; }
};

// A side of a sentence with what its measuring depends on. Cheap to copy; valid as long as its text.
struct MeasuredText
{
    model::SideView side;
    bool japanese = false; // the text's language
    const TextMeasurer* measurer = nullptr;

    int size() const { return side.size(); }
    // The character that begins at a byte of the text.
    TextCell cell(int byte) const
    {
        const auto at = std::size_t(byte);
        const model::AttributeWord word = side.attributes[at];
        TextCell cell;
        cell.character = static_cast<unsigned char>(side.text[at]);
        cell.font = japanese ? PaneFont::Japanese : PaneFont::European;
        if (model::classOf(word) == model::Attribute::Lead && byte + 1 < size()) {
            cell.length = 2;
            cell.character =
                model::DoubleByte(cell.character << 8 | static_cast<unsigned char>(side.text[at + 1]));
            cell.font = PaneFont::Japanese;
        } else if (model::classOf(word) == model::Attribute::Space) {
            cell.character = ' ';
        }
        if (model::isUnit(word))
            cell.width = measurer->width(cell.font, cell.character);
        return cell;
    }
    double width(int first, int end) const
    {
        double sum = 0;
        for (int byte = first; byte < end;) {
            const TextCell next = cell(byte);
            sum += next.width;
            byte += next.length;
        }
        return sum;
    }
};
