/*
 * Turns one display row into a RowPicture that can be drawn without further questions to the
 * model. pictureOf settles the paper, the number and the marks, and for a side with text builds a
 * CharacterStyle and hands it to runsOf. That walks the bytes, asks the style how a visible
 * character looks, and joins neighbours that look alike into one TextRun. Bytes address the stored
 * text with its attributes and phrases, units address the visible text, so both positions travel
 * together. Nothing is kept between calls.
 */
#include "client/edit/row_picture.h"

#include <algorithm>

using namespace model;

namespace {

using State = CeditNDispPair::CharacterState;

// The end is exclusive: a word with start 3 and length 2 holds units 3 and 4, but not 5. An empty
// list gives false.
bool anyWordHolds(std::span<const EquivRecord::Word> words, int unit)
{
    return std::ranges::any_of(words, [&](const EquivRecord::Word& word) {
        return word.start <= unit && unit < word.start + word.length;
    });
}

// Draws the texts of one sentence: what each character gets from its attribute, the phrases around it, the
// sentence's origin and the selection.
class CharacterStyle
{
public:
    CharacterStyle(const CeditNDispPair& display, const CdataNBase& model, const PaneColours& colours,
                   int sentence, Side side, Colour paper)
        : display(display), colours(colours), sentence(sentence), side(side), paper(paper),
          shown(display.text(sentence, side)), origin(originOf(model.GetSentFlags(atSentence(sentence))))
    {
        // A composition in another sentence or on the other side leaves the four bounds at 0, and
        // then no unit passes the test 0 <= unit < 0 in applyState.
        if (const auto& composing = display.composition();
            composing && composing->at.line == atSentence(sentence) && composing->at.side == side) {
            composedFrom = composing->at.unit;
            composedTo = composedFrom + int(composing->text.size());
            // The clause counts from the start of the composition, the bounds here from that of
            // the sentence: composed at unit 5 with a clause of 1 to 3 gives 6 to 8.
            clauseFrom = composedFrom + composing->clauseStart;
            clauseTo = composedFrom + composing->clauseEnd;
        }
    }

    // Builds the look in layers: text colour and phrase depth first, then composition, selection
    // or hover on top, and the term bars last. Attributes and phrases are looked up by byte,
    // states and term words by unit, so the two arguments must mean the same character. Text and
    // width of the run stay empty for runsOf to fill.
    TextRun of(int byte, int unit, const TextCell& cell) const
    {
        const AttributeWord attribute = shown.side.attributes[std::size_t(byte)];
        int text = attribute & Attribute::ColourMask;
        int depth = 0;
        // The end of a phrase is inclusive here, unlike that of words and parts. The depth counts
        // the valid phrases around the byte and stops at LastPhrase, the highest background asked
        // for. Where several phrases set a text colour, the later one in the list wins.
        for (const Phrase& phrase : shown.side.phrases) {
            if (!isValid(phrase) || byte < phrase.start || byte > phrase.end)
                continue;
            depth = std::min(depth + 1, int(Background::LastPhrase));
            if (side == Side::Source && isTagPhrase(phrase))
                text = TextColour::Markup;
            else if (side == Side::Source && kindOf(phrase) == PhraseKind::Untranslated)
                text = TextColour::Untranslatable;
        }

        TextRun run;
        run.font = cell.font;
        run.colour = side == Side::Target ? ofOrigin(text) : colours.text(text);
        run.background = depth ? colours.background(depth) : paper;
        // Hover changes the colour but returns false, so its colour too is made readable on the
        // phrase's background or the paper.
        if (!applyState(run, unit))
            run.colour = colours.readable(run.colour, run.background);
        // Only the sentence with the caret shows term bars. A unit covered by marks of both kinds
        // gets both bars.
        if (sentence == display.caret.line.n)
            for (const TermMark& mark : display.termMarks)
                if (anyWordHolds(side == Side::Source ? mark.words.source() : mark.words.translation(), unit))
                    (mark.isTerm ? run.greenBar : run.redBar) = true;
        return run;
    }

    const MeasuredText& text() const { return shown; }

private:
    // A memory's translation has its own colour; of a pattern only the parts that differ.
    Colour ofOrigin(int text) const
    {
        const bool wholly = origin == Origin::Exact || origin == Origin::Similar;
        // Relies on the order of the Origin values: those from Pattern to AutomaticPattern must
        // stay together.
        const bool partly = origin >= Origin::Pattern && origin <= Origin::AutomaticPattern;
        return wholly || (partly && text == TextColour::Fuzzy) ? colours.frame(int(origin))
                                                               : colours.text(text);
    }

    // True when the desktop's own colours are used, which go together.
    bool applyState(TextRun& run, int unit) const
    {
        // Asked before the character state, so composed text keeps its own look even where the
        // display reports a selection.
        if (composedFrom <= unit && unit < composedTo) {
            const bool inClause = clauseFrom <= unit && unit < clauseTo;
            run.background = colours.background(inClause ? Background::Selection : Background::Window);
            run.colour = colours.text(inClause ? TextColour::Selected : TextColour::Plain);
            run.composed = true;
            return true;
        }
        switch (display.GetCharState(sentence, side, unit)) {
        case State::Selected:
            run.colour = colours.text(TextColour::Selected);
            run.background = colours.background(Background::Selection);
            return true;
        case State::Inverse:
            run.colour = colours.background(Background::Window);
            run.background = colours.background(Background::Inverse);
            return true;
        case State::Hover:
            run.colour = colours.frame(FrameColour::Hover);
            run.bold = true;
            break;
        case State::Normal:
            break;
        }
        return false;
    }

    // References only: a style must not outlive the display and the colours it was made from.
    const CeditNDispPair& display;
    const PaneColours& colours;
    const int sentence;
    const Side side;
    const Colour paper;
    const MeasuredText shown;
    const Origin origin;
    int composedFrom = 0, composedTo = 0, clauseFrom = 0, clauseTo = 0;
};

// Gives the runs of one part from left to right. The part has to start at the beginning of a
// character, because a cell is read from there on. A part that starts at or behind the end of the
// text gives no runs.
std::vector<TextRun> runsOf(const CharacterStyle& style, const CeditNDispPair::Row::Part& part)
{
    std::vector<TextRun> runs;
    const MeasuredText& text = style.text();
    const int end = std::min(part.end, text.size());
    int unit = text.side.unitOfByte(std::min(part.start, end));
    for (int byte = part.start; byte < end;) {
        const TextCell cell = text.cell(byte);
        // Hidden bytes add neither text nor units. Starting at byte 0 and unit 0 with one hidden
        // byte, a double-byte character and a single one, the characters are styled at units 0 and
        // 2, though they stand at bytes 1 and 3.
        if (cell.width > 0) {
            TextRun run = style.of(byte, unit, cell);
            if (runs.empty() || !runs.back().looksLike(run))
                runs.push_back(run);
            // The lead byte goes first, as code page 932 has it: 0x82A0 is appended as 0x82, 0xA0.
            if (cell.isDoubleByte())
                runs.back().text += char(cell.character >> 8);
            runs.back().text += char(cell.character & 0xFF);
            runs.back().width += cell.width;
            unit += cell.length;
        }
        byte += cell.length;
    }
    return runs;
}

// Pads with zeros but never cuts: with three digits 7 becomes 007 and 1234 stays as it is. With
// zeroDigits 0 nothing is added.
std::string numberText(int sentence, int zeroDigits)
{
    std::string text = std::to_string(sentence);
    if (int(text.size()) < zeroDigits)
        text.insert(0, std::size_t(zeroDigits) - text.size(), '0');
    return text;
}

} // namespace

// Text and width are left out, since they grow while a run is collected. A new property of the
// look has to be compared here too, or runsOf would join characters that differ in it.
bool TextRun::looksLike(const TextRun& other) const
{
    return font == other.font && colour == other.colour && background == other.background &&
           bold == other.bold && greenBar == other.greenBar && redBar == other.redBar &&
           composed == other.composed;
}

// A lock hides the status, and the translation's lock comes before the user's. What the status
// means depends on the source language.
SentenceMark markOf(std::uint16_t flags, int status, bool englishSource)
{
    using Shape = SentenceMark::Shape;
    if (flags & SentenceFlag::TranslationLock)
        return {Shape::Lock};
    if (flags & SentenceFlag::UserLock)
        return {Shape::UserLock};
    if (englishSource) {
        constexpr std::array shapes = {Shape::None, Shape::Title, Shape::Square, Shape::Arc};
        return {status >= 0 && status < int(shapes.size()) ? shapes[std::size_t(status)] : Shape::None};
    }
    // Status 1 to 10 gives the digits 0 to 9, 11 a triangle, and 12 to 15 a double triangle.
    // Anything outside 1 to 15 gives no mark.
    constexpr int passive = 11, lastVerbForm = 15;
    if (status <= 0 || status > lastVerbForm)
        return {};
    if (status < passive)
        return {Shape::Digit, status - 1};
    return {status == passive ? Shape::Triangle : Shape::DoubleTriangle};
}

RowPicture pictureOf(const CeditNDispPair& display, const CdataNBase& model, const PaneColours& colours,
                     const CeditNDispPair::Row& row)
{
    RowPicture picture;
    picture.sentence = row.sentence;
    picture.markPaper =
        colours.frame(model.isEnglishSource() ? FrameColour::EnglishMarks : FrameColour::JapaneseMarks);
    // Sentence 0 stands for a row without a sentence. It is tested first because 0 % 2 would give
    // it the paper of an even one.
    picture.paper = !row.sentence      ? colours.background(Background::Window)
                    : row.sentence % 2 ? colours.frame(FrameColour::OddSentence)
                                       : colours.frame(FrameColour::EvenSentence);
    picture.number.background = picture.paper;
    picture.hasNumbers = display.GetSwitches().numbers;
    for (RowPicture::Column& column : picture.columns)
        column.rest = picture.paper;
    // Must come before the model is asked for flags and texts, which need a real sentence. Such a
    // row keeps empty runs and plain paper.
    if (!row.sentence)
        return picture;

    for (const Side side : {Side::Source, Side::Target}) {
        // The source goes to column 0, the target to column 1.
        RowPicture::Column& column = picture.columns[side == Side::Target];
        if (row.part(side).exists)
            column.runs =
                runsOf({display, model, colours, row.sentence, side, picture.paper}, row.part(side));
        // A selection that covers the side wins. The inverse colour is left for a block's sentence
        // while it is being translated.
        if (display.selection.coversSide(row.sentence, side))
            column.rest = colours.background(Background::Selection);
        else if (display.selection.isBlockOf(row.sentence) && row.sentence == display.translatingSentence)
            column.rest = colours.background(Background::Inverse);
    }

    const EditorDisplayRecord& switches = display.GetSwitches();
    const LineAddress line = atSentence(row.sentence);
    const std::uint16_t flags = model.GetSentFlags(line);
    // Applies to each row of the sentence, while the number's text stands in its first row only,
    // so the block's background runs on unbroken.
    if (display.selection.isBlockOf(row.sentence))
        picture.number.background = colours.background(Background::Inverse);
    if (row.row == 0 && switches.numbers) {
        // Origins up to Similar find their colour by adding their value to FirstOrigin, so both
        // enumerations must keep the same order.
        const auto origin = int(originOf(flags));
        picture.number.text = numberText(row.sentence, switches.zeroFormat ? display.digits() : 0);
        picture.number.colour = colours.frame(
            origin <= int(Origin::Similar) ? FrameColour::FirstOrigin + origin : int(FrameColour::MenuText));
        if (display.selection.isBlockOf(row.sentence))
            picture.number.colour = colours.background(Background::Window);
        // Has to follow the choice of background and colour above, as it fits the one to the
        // other.
        picture.number.colour = colours.readable(picture.number.colour, picture.number.background);
    }
    if (display.markedSentence == row.sentence)
        picture.pressedMark = colours.background(Background::Inverse);
    if (row.row == 0 && switches.attributes)
        picture.mark = markOf(flags, model.GetSentStatus(line), model.isEnglishSource());
    picture.bookmarkAmongMarks = !switches.bookmarks;
    // Without a bookmark column the bookmark moves to the second row of the mark column, since the
    // first may hold the sentence's own mark.
    if (row.row == (switches.bookmarks ? 0 : 1) && model.IsBookmarked(line))
        picture.bookmark = model.GetCategoryColor();
    picture.ruledLine = row.isSeparator() && switches.ruledLine;
    return picture;
}
