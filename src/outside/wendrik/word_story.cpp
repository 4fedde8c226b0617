/*
 * Takes the XML of a document part event by event and writes it anew, reduced to paragraphs,
 * tables and notes. start() and end() ask in the same order whether something is being skipped,
 * whether properties are open and whether an equation is, and only then look at the element
 * itself. Paragraphs, runs, tables and fields are kept on stacks, because a text box or cell holds
 * whole blocks inside others. A place collects the finished blocks of one cell, box or note, the
 * bottom one those of the part, which take() hands out at the end.
 */
#include "outside/wendrik/word_story.h"

#include "outside/wendrik/field_text.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <charconv>
#include <utility>

namespace {

template <std::size_t Size> bool isOneOf(std::string_view name, const std::string_view (&names)[Size])
{
    return std::ranges::find(names, name) != std::end(names);
}

// With all that is in them.
bool isLeftOut(std::string_view name)
{
    // Deleted or moved text, the readings beside ruby text, which would repeat the word in the
    // line, and properties that are not used here.
    static constexpr std::string_view names[] = {
        "w:del",       "w:moveFrom",   "w:rt",         "w:delText",    "w:delInstrText", "w:sdtPr",
        "w:sdtEndPr",  "w:tblPr",      "w:tblPrEx",    "w:sectPr",     "w:rubyPr",       "w:pPrChange",
        "w:rPrChange", "w:trPrChange", "w:tcPrChange", "w:customXmlPr"};
    return isOneOf(name, names);
}

bool isProperties(std::string_view name)
{
    static constexpr std::string_view names[] = {"w:pPr", "w:rPr", "w:trPr", "w:tcPr"};
    return isOneOf(name, names);
}

bool isOn(std::string_view value)
{
    // An element without a value, such as a bare w:vanish, counts as on.
    return value != "0" && value != "false" && value != "off";
}

int numberOf(std::string_view text, int base = 10)
{
    // Stays 0 if the text does not begin with a number.
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number, base);
    return number;
}

std::string runOf(std::u16string_view text)
{
    std::string run = "<w:r><w:t xml:space=\"preserve\">";
    // Goes through the UTF-8 bytes. Those of Japanese text have the top bit set and as signed
    // chars would be less than a space, hence the cast below. Control characters, most of which
    // XML forbids, become spaces.
    for (const char c : platform::toUtf8(text)) {
        if (c == '<')
            run += "&lt;";
        else if (c == '&')
            run += "&amp;";
        else if (static_cast<unsigned char>(c) >= ' ')
            run += c;
        else
            run += ' ';
    }
    return run + "</w:t></w:r>";
}

std::string paragraphOf(std::string_view runs)
{
    return "<w:p>" + std::string(runs) + "</w:p>";
}

// What signs of fonts become that have none of their own: codes for private use say nothing elsewhere.
std::u16string signOf(std::u16string_view font, int code)
{
    constexpr int FirstPrivate = 0xE000, LastPrivate = 0xF8FF, FirstSurrogate = 0xD800;
    const SignFont known = signFontOf(font);
    // Halves of surrogate pairs are dropped for every font. Private codes pass only if the font is
    // known: 0xF0B7 then goes on to signsOf() and otherwise gives nothing.
    if (code <= ' ' || code > 0xFFFD ||
        (known == SignFont::None && code >= FirstSurrogate && code <= LastPrivate) ||
        (code >= FirstSurrogate && code < FirstPrivate))
        return {};
    return signsOf(std::u16string(1, static_cast<char16_t>(code)), known);
}

constexpr std::string_view Break = "<w:r><w:br/></w:r>";

} // namespace

void WordStory::start(std::string_view name, const XmlAttributes& attributes)
{
    // Counts the depth within the skipped element, so that its own end brings this back to 0 and
    // not that of a child with the same name.
    if (silent > 0) {
        ++silent;
        return;
    }
    // Must come before the test for what is left out: w:del among properties is a mark to be read,
    // but around runs it is content to be skipped.
    if (!properties.empty())
        return startProperty(name, attributes);
    if (isLeftOut(name)) {
        silent = 1;
        return;
    }
    if (isProperties(name)) {
        properties = name;
        return;
    }
    // Left-out elements and run properties have been dealt with above, and end() does the same, so
    // the equation gets matching starts and ends.
    if (equation)
        return equation->start(name, attributes["val"]);
    if (!startPart(name, attributes))
        startInLine(name, attributes);
}

// Elements that hold paragraphs, and what belongs to these.
bool WordStory::startPart(std::string_view name, const XmlAttributes& attributes)
{
    if (name == "w:p") {
        startParagraph();
        isBehindEquation = false;
    } else if (name == "w:tbl") {
        // A paragraph that waits for its continuation stands before the table and must be written
        // first.
        writeWaiting();
        tables.emplace_back();
    } else if (name == "w:tr" && !tables.empty()) {
        tables.back().rows.emplace_back();
    } else if (name == "w:tc" || name == "w:txbxContent") {
        openPlace();
    } else if (name == "w:footnote" || name == "w:endnote") {
        // The lines above notes are notes too.
        if (const std::string_view type = attributes["type"]; !type.empty() && type != "normal")
            silent = 1;
        else
            openPlace();
        // Used when the note ends. The id passes through numberOf() here and in the reference, so
        // the two still match.
        note = "<" + std::string(name) + " w:id=\"" + std::to_string(numberOf(attributes["id"])) + "\">";
    } else if (name == "mc:AlternateContent") {
        alternatives.push_back(false);
    } else if ((name == "mc:Choice" || name == "mc:Fallback") && !alternatives.empty()) {
        // The first branch is read; the later ones offer the same content in another form and
        // would repeat it.
        silent = alternatives.back() ? 1 : 0;
        alternatives.back() = true;
    } else {
        return false;
    }
    return true;
}

void WordStory::startProperty(std::string_view name, const XmlAttributes& attributes)
{
    const std::string_view value = attributes["val"];
    // Concerns the mark, not the text: a paragraph whose mark is deleted runs on into the next.
    const bool isDeletion = name == "w:del" || name == "w:moveFrom";
    // Holds the former properties, which would otherwise overwrite the present ones.
    if (name.ends_with("PrChange")) {
        silent = 1;
    } else if (properties == "w:pPr" && !paragraphs.empty()) {
        // Negative levels become 0 here, since WordNumbering limits them only from above. A drop
        // capital has a paragraph of its own but is the beginning of the next, so it is joined as
        // well.
        Paragraph& paragraph = paragraphs.back();
        // The w:rPr inside w:pPr leads here too, because `properties` keeps the outer name: what
        // is hidden is the paragraph mark, not a run.
        const bool isHidden = name == "w:vanish" && isOn(value);
        if (name == "w:pStyle")
            paragraph.list.style = value;
        else if (name == "w:numId")
            paragraph.list.list = numberOf(value);
        else if (name == "w:ilvl")
            paragraph.list.level = std::max(numberOf(value), 0);
        else if (isDeletion || isHidden || (name == "w:framePr" && !attributes["dropCap"].empty()))
            paragraph.joinsNext = true;
    } else if (properties == "w:rPr" && !runs.empty()) {
        Run& run = runs.back();
        if (name == "w:vanish")
            run.isHidden = isOn(value);
        else if (name == "w:vertAlign")
            run.isRaised = value == "superscript";
        else if (name == "w:rFonts")
            run.font = signFontOf(platform::fromUtf8(attributes["ascii"]));
    } else if (properties == "w:trPr" && isDeletion && !tables.empty() && !tables.back().rows.empty()) {
        tables.back().rows.back().isDeleted = true;
    } else if (properties == "w:tcPr" && name == "w:cellDel") {
        // The start of w:tc opened this place, so the mark is on the cell.
        places.back().isDeleted = true;
    }
}

void WordStory::startInLine(std::string_view name, const XmlAttributes& attributes)
{
    if (name == "w:r") {
        runs.emplace_back();
        isBehindEquation = false;
    } else if (name == "m:oMath") {
        // Equations that follow each other directly would run together in the line. A run or a new
        // paragraph in between clears the flag.
        if (std::exchange(isBehindEquation, true))
            addRun(Break);
        equation.emplace();
    } else if (name == "w:tab" || name == "w:ptab") {
        add(std::u16string_view(&TabMark, 1));
    } else if (name == "w:br" || name == "w:cr") {
        addRun(Break);
        if (attributes["type"] == "page" || attributes["type"] == "column")
            addRun(Break);
    } else if (name == "w:noBreakHyphen") {
        add(u"\u2011");
    } else if (name == "w:sym") {
        // The code is hexadecimal: "F0B7" is 0xF0B7.
        add(signOf(platform::fromUtf8(attributes["font"]), numberOf(attributes["char"], 16)));
    } else if (name == "w:fldChar") {
        markField(attributes["fldCharType"]);
    } else if (name == "w:footnoteReference" || name == "w:endnoteReference") {
        addRun("<w:r><" + std::string(name) + " w:id=\"" + std::to_string(numberOf(attributes["id"])) +
               "\"/></w:r>");
        // The run then contains its own mark as text, which endText() drops because the reference
        // already stands for it.
        if (!runs.empty() && !attributes["customMarkFollows"].empty())
            runs.back().hasNoteMark = isOn(attributes["customMarkFollows"]);
    } else if (name == "v:textpath" && !attributes["string"].empty()) {
        addBehind(paragraphOf(runOf(platform::fromUtf8(attributes["string"]))));
    } else if (name == "pic:cNvPr" && !attributes["descr"].empty()) {
        addBehind(paragraphOf(runOf(platform::fromUtf8(attributes["descr"]))));
    }
    // w:t and w:instrText match nothing above and arrive here, so their text begins without the
    // white space that stood between elements.
    characters.clear();
}

void WordStory::end(std::string_view name)
{
    if (silent > 0) {
        --silent;
        return;
    }
    if (!properties.empty()) {
        // The end of a w:rPr inside w:pPr has another name and leaves the outer properties open.
        if (name == properties)
            properties.clear();
        return;
    }
    if (equation && name != "m:oMath") {
        // Characters outside these two are just the white space between elements.
        if (name == "m:t" || name == "w:t")
            equation->add(platform::fromUtf8(characters));
        characters.clear();
        return equation->end(name);
    }
    endText(name);
    if (name == "w:p") {
        endParagraph();
    } else if (name == "w:r" && !runs.empty()) {
        runs.pop_back();
    } else if (name == "w:tbl" && !tables.empty()) {
        endTable();
    } else if (name == "w:tc") {
        // Must be read before closePlace() removes the place. A deleted cell is closed like any
        // other, so that the stack stays in step.
        const bool isDeleted = places.back().isDeleted;
        const std::string cell = closePlace();
        if (!isDeleted && !tables.empty() && !tables.back().rows.empty()) {
            Row& row = tables.back().rows.back();
            // A cell has to end with a paragraph, which an empty one, or one that ends with a
            // table, would lack.
            row.cells += "<w:tc>" + cell + "<w:p/></w:tc>";
            ++row.count;
        }
    } else if (name == "w:txbxContent") {
        // Blocks cannot stand inside a paragraph, so those of a text box follow the one that holds
        // it.
        addBehind(closePlace());
    } else if (name == "w:footnote" || name == "w:endnote") {
        const std::string blocks = closePlace();
        places.front().blocks += note + blocks + "</" + std::string(name) + ">";
    } else if (name == "mc:AlternateContent" && !alternatives.empty()) {
        alternatives.pop_back();
    }
}

void WordStory::text(std::string_view piece)
{
    if (silent == 0)
        characters += piece;
}

void WordStory::endText(std::string_view name)
{
    if (name == "w:t") {
        const std::u16string text = platform::fromUtf8(characters);
        const Run run = runs.empty() ? Run() : runs.back();
        if (!run.hasNoteMark)
            add(run.isRaised ? raised(text) : signsOf(text, run.font));
    } else if (name == "w:instrText" && !fields.empty()) {
        fields.back().instruction += platform::fromUtf8(characters);
    } else if (name == "m:oMath" && equation) {
        const std::u16string text = equation->take();
        equation.reset();
        add(text);
    }
    characters.clear();
}

std::string WordStory::closePlace()
{
    // The bottom place stays, as take() needs it.
    if (places.size() < 2)
        return {};
    writeWaiting();
    // Cuts the fields back to the number kept with the place, so that one left open inside cannot
    // hide text outside.
    fields.resize(std::min(fields.size(), places.back().fields));
    std::string blocks = std::move(places.back().blocks);
    places.pop_back();
    return blocks;
}

void WordStory::writeWaiting()
{
    if (std::optional<Paragraph> waiting = std::exchange(places.back().waiting, std::nullopt))
        write(*waiting);
}

std::string WordStory::take()
{
    writeWaiting();
    return std::move(places.front().blocks);
}

void WordStory::startParagraph()
{
    paragraphs.emplace_back();
    // The new paragraph goes on with the runs of the waiting one, but its own properties decide
    // whether it is joined in turn.
    if (std::optional<Paragraph> waiting = std::exchange(places.back().waiting, std::nullopt)) {
        paragraphs.back() = std::move(*waiting);
        paragraphs.back().joinsNext = false;
    }
}

void WordStory::endParagraph()
{
    if (paragraphs.empty())
        return;
    Paragraph paragraph = std::move(paragraphs.back());
    paragraphs.pop_back();
    // A field whose end is missing would hide all that follows.
    for (Field& field : fields)
        field.isInResult = true;
    if (!paragraph.joinsNext)
        return write(paragraph);
    // A heading that goes on in the line has its own number; what was deleted whole has none.
    if (!paragraph.runs.empty())
        number(paragraph);
    // Makes room for the list of the next paragraph. isNumbered stays as it is: after a label was
    // given there is no second one, and a paragraph without text leaves the number to the next.
    paragraph.list = {};
    places.back().waiting = std::move(paragraph);
}

void WordStory::number(Paragraph& paragraph)
{
    // Each call of next() moves a counter, so a joined paragraph must not ask again.
    if (std::exchange(paragraph.isNumbered, true))
        return;
    if (const std::u16string label = numbering.next(paragraph.list); !label.empty())
        paragraph.runs.insert(0, runOf(label + u" "));
}

void WordStory::write(Paragraph& paragraph)
{
    number(paragraph);
    places.back().blocks += paragraphOf(paragraph.runs) + paragraph.behind;
}

void WordStory::endTable()
{
    Table table = std::move(tables.back());
    tables.pop_back();
    std::erase_if(table.rows, [](const Row& row) { return row.isDeleted || row.count == 0; });
    // max_element() below needs at least one row.
    if (table.rows.empty())
        return;
    // The longest row sets the grid: rows of 2 and 3 cells give 3 columns.
    const std::size_t columns = std::ranges::max_element(table.rows, {}, &Row::count)->count;
    // For a table inside a cell this is the place of that cell, which is still open.
    std::string& blocks = places.back().blocks;
    blocks += "<w:tbl><w:tblGrid>";
    for (std::size_t i = 0; i < columns; ++i)
        blocks += "<w:gridCol w:w=\"1\"/>";
    blocks += "</w:tblGrid>";
    for (const Row& row : table.rows)
        blocks += "<w:tr>" + row.cells + "</w:tr>";
    blocks += "</w:tbl>";
}

void WordStory::markField(std::string_view kind)
{
    if (kind == "begin") {
        fields.emplace_back();
    } else if (fields.size() <= places.back().fields) {
        // No field of this place is open; a mark in a text box must not end the field around the
        // box.
        return;
    } else if (kind == "separate") {
        fields.back().isInResult = true;
    } else if (kind == "end") {
        // Taken off the stack before add(), so that isShown() judges only the fields around it. A
        // field that has shown nothing gets a text made from its instruction.
        const Field field = std::move(fields.back());
        fields.pop_back();
        if (!field.hasResult)
            add(shownByField(field.instruction));
    }
}

// What stands in the instruction of a field is the result of one inside it.
bool WordStory::isShown() const
{
    // The innermost field is not asked. If a field stands in the instruction of another, the outer
    // one has not reached its result, and the text is hidden. The test of the size also keeps
    // end() - 1 valid.
    const bool isInstruction = fields.size() > 1 && std::any_of(fields.begin(), fields.end() - 1,
                                                                [](const Field& f) { return !f.isInResult; });
    // All open runs are asked, as a text box in a hidden run is hidden with it.
    return !isInstruction && std::ranges::none_of(runs, &Run::isHidden);
}

void WordStory::add(std::u16string_view text)
{
    if (!text.empty())
        addRun(runOf(text));
}

void WordStory::addRun(std::string_view content)
{
    if (paragraphs.empty() || !isShown())
        return;
    paragraphs.back().runs += content;
    // What an inner field shows counts for the outer ones too. markField() then adds no text from
    // their instructions.
    for (Field& field : fields)
        field.hasResult = true;
}

void WordStory::addBehind(std::string_view blocks)
{
    // With no paragraph open there is nothing to follow, so the blocks go directly to the place.
    if (paragraphs.empty())
        places.back().blocks += blocks;
    else if (isShown())
        paragraphs.back().behind += blocks;
}
