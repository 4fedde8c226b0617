/*
 * Reads RTF in one pass from front to back and builds plain text. Bytes are collected in `waiting`
 * until something else comes, then decoded together, changed by the look of the current group, and
 * added to the font table, the equation or the innermost story. Groups form a stack that follows
 * the braces; stories form a second one for text that must not land where it stands, such as notes
 * and text boxes. Whatever changes the look or the target has to flush first, or waiting bytes
 * would get the new state.
 */
#include "outside/wendrik/rtf_text.h"

#include "outside/wendrik/code_pages.h"
#include "outside/wendrik/field_text.h"
#include "outside/wendrik/letter_forms.h"
#include "outside/wendrik/word_equation.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <optional>
#include <utility>
#include <vector>

using namespace rtf;

namespace {

// At this depth reading stops; what was read until then is still closed and returned.
constexpr std::size_t DeepestGroup = 10'000;

// Groups that hold no text of the document, whatever is in them.
bool isSilent(std::string_view word)
{
    static constexpr std::string_view words[] = {
        "colortbl",     "stylesheet", "info",       "pict",    "header",   "headerl", "headerr",
        "headerf",      "footer",     "footerl",    "footerr", "footerf",  "objdata", "filetbl",
        "xe",           "tc",         "tcn",        "shprslt", "ftnsep",   "ftnsepc", "ftncn",
        "nonesttables", "pn",         "annotation", "aftnsep", "aftnsepc", "aftncn",  "mmathPict"};
    return std::ranges::find(words, word) != std::end(words);
}

// Without those that end a paragraph or a cell.
std::u16string_view characterOf(std::string_view word)
{
    static const std::map<std::string_view, std::u16string_view> characters = {
        {"line", u"\n"},          {"softline", u"\n"},      {"lbr", u"\n"},        {"tab", u"\t"},
        {"emdash", u"\u2014"},    {"endash", u"\u2013"},    {"lquote", u"\u2018"}, {"rquote", u"\u2019"},
        {"ldblquote", u"\u201C"}, {"rdblquote", u"\u201D"}, {"bullet", u"\u2022"}, {"emspace", u"\u2003"},
        {"enspace", u"\u2002"},   {"qmspace", u" "},
    };
    const auto character = characters.find(word);
    return character == characters.end() ? std::u16string_view() : character->second;
}

constexpr std::u16string_view ParagraphEnd = u"\n\n";

void trimEnd(std::u16string& text)
{
    // For text of blanks alone the search gives npos, and npos + 1 is 0, so everything is erased.
    text.erase(text.find_last_not_of(u"\n\t ") + 1);
}

class Reader
{
public:
    explicit Reader(std::string_view document) : rest(document) {}

    std::u16string read()
    {
        while (!rest.empty() && groups.size() < DeepestGroup) {
            const char c = take();
            if (c == '{') {
                openGroup();
            } else if (c == '}') {
                // A surplus closing brace is ignored. The outermost group has to stay, as nearly
                // every method uses groups.back().
                if (groups.size() > 1)
                    closeGroup();
            } else if (c == '\\') {
                readControl();
            } else if (c != '\r' && c != '\n') {
                // Line breaks in the file are only layout; paragraphs end by control words.
                addByte(c);
            }
        }
        // Groups that a cut-off document left open are closed here, so that their notes, boxes and
        // equations still reach the text.
        while (groups.size() > 1)
            closeGroup();
        flush();
        return withNotes();
    }

private:
    // Quiet groups can hold some that are shown, as a text box in a drawing; dead ones never.
    enum class Silence { None, Quiet, Dead };
    // What a group was that had a text of its own, or needs something at its end.
    enum class Kind { Plain, Note, Box, Label, Instruction, Field, Equation, EquationPart };
    // A new group starts as a copy of the one around it, which is how fonts, hiding and silence
    // are inherited; closing it brings the old state back without further work.
    struct Group
    {
        Silence silence = Silence::None;
        Kind kind = Kind::Plain;
        bool isHidden = false, isDeleted = false, isRaised = false;
        bool isFontTable = false, hasTwoForms = false;
        bool isNew = false; // nothing was said in it
        int font = -1;
        int fallback = 1;      // characters behind \u that stand for it in old programs
        std::size_t start = 0; // of a field, in the text around it
        std::string part;      // of an equation

        bool isShown() const { return silence == Silence::None && !isHidden && !isDeleted; }
    };
    // The bottom story is the document itself. Others are pushed by beginStory and popped by
    // endStory when their group closes.
    struct Story
    {
        std::u16string text;
        std::u16string behind;      // text boxes of the paragraph
        std::u16string instruction; // of the last field
    };
    struct Font
    {
        int codePage = 0;
        std::u16string name;
        SignFont signs = SignFont::None;
    };

    char take()
    {
        const char c = rest.front();
        rest.remove_prefix(1);
        return c;
    }

    void openGroup()
    {
        // The waiting bytes belong to the outer group and need its look, so they go before the
        // copy is made.
        flush();
        toSkip = 0;
        Group group = groups.back();
        group.kind = Kind::Plain;
        group.isNew = true;
        // Only the copy loses the mark. The outer group keeps it, so its direct children start
        // quiet, but their own children are not marked again.
        if (std::exchange(group.hasTwoForms, false))
            group.silence = std::max(group.silence, Silence::Quiet); // the form for old programs comes first
        groups.push_back(std::move(group));
    }

    void hush(Silence silence)
    {
        flush();
        // Silence only grows here: a quiet word in a dead group leaves it dead.
        groups.back().silence = std::max(groups.back().silence, silence);
    }

    // Begins a text of its own, which is lost where the one around it is not shown.
    void beginStory(Kind kind)
    {
        flush();
        Group& group = groups.back();
        // The group around may be quiet, since a box in a drawing is shown nevertheless, but not
        // hidden or deleted. A dead one shows in the copied silence of this group.
        const bool isLost = groups.size() < 2 || groups[groups.size() - 2].isHidden ||
                            groups[groups.size() - 2].isDeleted || group.silence == Silence::Dead;
        if (isLost) {
            group.silence = Silence::Dead;
            return;
        }
        group.silence = Silence::None;
        group.kind = kind;
        stories.emplace_back();
    }

    void closeGroup()
    {
        flush();
        toSkip = 0;
        const Group group = std::move(groups.back());
        // The group is removed before its end is handled, so that what it yields is shown with the
        // look of the group around it.
        groups.pop_back();
        switch (group.kind) {
        case Kind::Plain:
            return;
        case Kind::Field:
            // Old programs and new ones show some fields by their instruction alone.
            if (stories.back().text.size() == group.start)
                add(shownByField(stories.back().instruction));
            return;
        case Kind::EquationPart:
            equation->end(group.part);
            return;
        case Kind::Equation: {
            const std::u16string text = equation->take();
            // The equation must be gone before show is called, which would otherwise add the text
            // to the equation itself.
            equation.reset();
            return show(text);
        }
        default:
            endStory(group.kind);
        }
    }

    void endStory(Kind kind)
    {
        Story story = std::move(stories.back());
        stories.pop_back();
        if (!story.behind.empty())
            endParagraph(story);
        trimEnd(story.text);
        story.text.erase(0, story.text.find_first_not_of(u' '));
        switch (kind) {
        case Kind::Note:
            // Notes get their place when they begin, and openNotes is a stack, so a note inside
            // another one still fills its own place.
            notes[openNotes.back()] = std::move(story.text);
            openNotes.pop_back();
            break;
        case Kind::Box:
            // The box waits in the story around it until that paragraph ends, so it does not split
            // a sentence.
            if (!story.text.empty())
                (stories.back().behind += story.text) += ParagraphEnd;
            break;
        case Kind::Instruction:
            stories.back().instruction = std::move(story.text);
            break;
        case Kind::Label: // marks without a letter or digit are no part of the text
            if (std::ranges::any_of(story.text, [](char16_t c) { return c > 0x2FFF || isLetterOrDigit(c); }))
                show(story.text + u" ");
            break;
        default:
            break;
        }
    }

    static bool isLetterOrDigit(char16_t c)
    {
        return (c >= u'0' && c <= u'9') || ((c | 0x20) >= u'a' && (c | 0x20) <= u'z');
    }

    static void endParagraph(Story& story)
    {
        (story.text += ParagraphEnd) += std::exchange(story.behind, {});
    }

    std::u16string withNotes()
    {
        Story& story = stories.front();
        if (!story.behind.empty())
            endParagraph(story);
        if (notes.empty())
            return std::move(story.text);
        trimEnd(story.text);
        // Notes are counted from 1, as their marks in the text are: notes[0] follows as "[1] " and
        // its text.
        for (std::size_t i = 0; i < notes.size(); ++i)
            ((story.text += ParagraphEnd) += markOf(i + 1) + u" ") += notes[i];
        return story.text + std::u16string(ParagraphEnd);
    }

    static std::u16string markOf(std::size_t note)
    {
        return platform::fromUtf8("[" + std::to_string(note) + "]");
    }

    void readControl()
    {
        if (rest.empty())
            return;
        const char first = rest.front();
        if ((first >= 'a' && first <= 'z') || (first >= 'A' && first <= 'Z'))
            return readWord();
        rest.remove_prefix(1);
        switch (first) {
        // Two hexadecimal digits are one byte, not one character: \'82\'a0 gives 0x82 and 0xA0,
        // which together are あ in code page 932.
        case '\'': {
            unsigned char byte = 0;
            const std::string_view digits = rest.substr(0, 2);
            std::from_chars(digits.data(), digits.data() + digits.size(), byte, 16);
            rest.remove_prefix(digits.size());
            return addByte(static_cast<char>(byte));
        }
        case '*':
            // The words after it may be unknown, so the group is quiet; a known one, such as
            // fldinst, can still make it shown. The group stays new, so the next word counts as
            // its first.
            return hush(Silence::Quiet);
        case '~':
            return add(u"\u00A0");
        case '_':
            return add(u"-");
        case '\r':
        case '\n':
            return obey("par", 1);
        case '\\':
        case '{':
        case '}':
            return addByte(first);
        default:
            return;
        }
    }

    void readWord()
    {
        std::size_t length = 0;
        while (length < rest.size() && (rest[length] | 0x20) >= 'a' && (rest[length] | 0x20) <= 'z')
            ++length;
        const std::string_view word = rest.substr(0, length);
        rest.remove_prefix(length);
        // A word without a number means 1: \v hides and \v0 shows again. One blank behind the word
        // belongs to it and is no text.
        int number = 1;
        const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        rest.remove_prefix(static_cast<std::size_t>(end - rest.data()));
        if (rest.starts_with(' '))
            rest.remove_prefix(1);
        const bool isFirst = std::exchange(groups.back().isNew, false);
        // The order matters: inside an equation the first word of a group names a part, before it
        // is tried as anything else. Words that no step knows have no effect.
        if (!(equation && isFirst && startEquationPart(word)) && !startGroup(word) &&
            !changeLook(word, number))
            obey(word, number);
    }

    // The parts of equations have the names that they have in XML.
    bool startEquationPart(std::string_view word)
    {
        if (!word.starts_with('m') || groups.back().kind != Kind::Plain)
            return false;
        Group& group = groups.back();
        group.kind = Kind::EquationPart;
        // The word "mf" becomes "m:f". The name is kept in the group because closeGroup needs it
        // for the matching end.
        group.part = "m:" + std::string(word.substr(1));
        equation->start(group.part);
        return true;
    }

    // Words that say what their group is.
    bool startGroup(std::string_view word)
    {
        Group& group = groups.back();
        if (word == "fonttbl") {
            group.isFontTable = true;
        } else if (isSilent(word)) {
            hush(Silence::Dead);
        } else if (word == "footnote") {
            // A note in text that is not shown gets no number, so the marks of the others stay
            // without gaps.
            if (groups.size() < 2 || !groups[groups.size() - 2].isShown() || group.silence == Silence::Dead) {
                group.silence = Silence::Dead;
                return true;
            }
            flush();
            // The index is taken before the note is added and the mark after it: the first note
            // has index 0 and mark [1].
            openNotes.push_back(notes.size());
            notes.emplace_back();
            stories.back().text += markOf(notes.size());
            beginStory(Kind::Note);
            // The group may have copied a raised look from around the note's mark, and digits in
            // the note would become exponents.
            group.isRaised = false;
        } else if (word == "shptxt" || word == "dptxbxtext") {
            beginStory(Kind::Box);
        } else if (word == "listtext" || word == "pntext") {
            beginStory(Kind::Label);
        } else if (word == "fldinst") {
            beginStory(Kind::Instruction);
        } else if (word == "field" && group.isShown()) {
            flush();
            group.kind = Kind::Field;
            // Measured after the flush, as bytes from before the field would otherwise count as
            // its result. Clearing the instruction keeps that of an earlier field from being used.
            group.start = stories.back().text.size();
            stories.back().instruction.clear();
        } else if (word == "upr") {
            group.hasTwoForms = true;
        } else if (word == "ud") {
            // Takes back the silence that openGroup gave this form, or that \* did, but keeps what
            // holds for the group around.
            group.silence = groups.size() > 2 ? groups[groups.size() - 2].silence : Silence::None;
        } else if (word == "moMathPara") {
            group.silence = groups.size() > 2 ? groups[groups.size() - 2].silence : Silence::None;
        } else if (word == "moMath" && !equation) {
            group.silence = groups.size() > 2 ? groups[groups.size() - 2].silence : Silence::None;
            group.kind = Kind::Equation;
            equation.emplace();
        } else {
            return false;
        }
        return true;
    }

    // What decides whether and how letters are shown.
    bool changeLook(std::string_view word, int number)
    {
        Group& group = groups.back();
        if (word == "plain") {
            setFont(defaultFont);
            group.isHidden = group.isDeleted = group.isRaised = false;
        } else if (word == "f") {
            setFont(number);
        } else if (word == "v") {
            // The bytes before the word were accepted under the old state; flushed later, they
            // would be dropped with the hidden text.
            flush();
            group.isHidden = number != 0;
        } else if (word == "deleted" || word == "mvf") {
            flush();
            group.isDeleted = number != 0;
        } else if (word == "super" || word == "nosupersub" || word == "sub") {
            flush();
            group.isRaised = word == "super" && number != 0;
        } else {
            return false;
        }
        return true;
    }

    void obey(std::string_view word, int number)
    {
        Group& group = groups.back();
        if (word == "u") {
            add(std::u16string(1, static_cast<char16_t>(number)));
            // Set after add, which resets it to 0.
            toSkip = group.fallback;
        } else if (word == "uc") {
            group.fallback = number;
        } else if (word == "bin") {
            // These are raw bytes that may contain braces and backslashes, so they must not be
            // read as RTF. The count is held between 0 and what is left.
            rest.remove_prefix(std::min(rest.size(), static_cast<std::size_t>(std::max(number, 0))));
        } else if (word == "ansicpg") {
            documentPage = number;
        } else if (word == "mac") {
            documentPage = Macintosh;
        } else if (word == "deff") {
            // The outermost group gets the font too, as later groups copy theirs from there.
            groups.front().font = group.font = defaultFont = number;
        } else if (word == "fcharset" && group.isFontTable) {
            fonts[group.font].codePage = codePageOfCharset(number);
        } else if (word == "pard") {
            isDroppedCapital = false;
        } else if (word == "dropcapli") {
            isDroppedCapital = true;
        } else if (word == "par" || word == "sect" || word == "page" || word == "column") {
            // The paragraph of a dropped capital holds only the first letter of the next one. Its
            // end is left out once, so that the word stays whole.
            if (std::exchange(isDroppedCapital, false))
                return flush();
            endLine(ParagraphEnd);
        } else if (word == "cell" || word == "nestcell") {
            endLine(u"\t");
        } else if (word == "row" || word == "nestrow") {
            endRow();
        } else if (const std::u16string_view character = characterOf(word); !character.empty()) {
            if (toSkip > 0 && character[0] > u' ') // it stands for a character that was there
                --toSkip;
            else
                add(character);
        }
    }

    void endLine(std::u16string_view end)
    {
        flush();
        toSkip = 0;
        if (!groups.back().isShown() || groups.back().isFontTable)
            return;
        Story& story = stories.back();
        if (end == ParagraphEnd)
            return endParagraph(story);
        // Boxes of a cell go into the cell itself, and the blank line behind them is trimmed so
        // that the tab follows directly.
        if (!story.behind.empty()) {
            endParagraph(story);
            trimEnd(story.text);
        }
        story.text += end;
    }

    // The end of a row inside another stands among properties that are not shown.
    void endRow()
    {
        flush();
        std::u16string& text = stories.back().text;
        // Quiet groups pass, unlike in endLine; only dead ones end no row.
        if (groups.back().silence == Silence::Dead)
            return;
        // Each cell ended with a tab, so the last one is surplus: "a\tb\t" becomes "a\tb".
        if (text.ends_with(u'\t'))
            text.pop_back();
        text += ParagraphEnd;
    }

    void setFont(int font)
    {
        // The waiting bytes must go first, because add looks up the sign font of the group as it
        // is then.
        flush();
        groups.back().font = font;
    }

    // Characters as they are meant.
    void show(std::u16string_view characters)
    {
        if (!groups.back().isShown())
            return;
        // The font table comes first, since names in it are not text. An equation collects
        // everything else until its group closes.
        if (groups.back().isFontTable)
            nameFont(characters);
        else if (equation)
            equation->add(characters);
        else
            stories.back().text += characters;
    }

    void nameFont(std::u16string_view characters)
    {
        constexpr std::size_t LongestName = 100;
        Font& font = fonts[groups.back().font];
        if (font.name.size() > LongestName)
            return;
        font.name += characters;
        // A name can arrive in pieces, so it is tested anew after each one, up to the semicolon:
        // "Symbol;" is tested as "Symbol".
        font.signs = signFontOf(font.name.substr(0, font.name.find(u';')));
    }

    // Characters of the document, which the font and the height change.
    void add(std::u16string_view characters)
    {
        // Keeps the order of the text. flush calls add in turn, but has emptied `waiting` by then,
        // so the inner call does not go round again.
        flush();
        toSkip = 0;
        const Group& group = groups.back();
        const auto font = fonts.find(group.font);
        if (group.isRaised && !group.isFontTable)
            show(raised(characters));
        else if (font != fonts.end() && font->second.signs != SignFont::None && !group.isFontTable)
            show(signsOf(characters, font->second.signs));
        else
            show(characters);
    }

    // Bytes wait for the others of their character.
    void addByte(char byte)
    {
        // Text before a control word means that the word is not the first of its group.
        groups.back().isNew = false;
        if (toSkip > 0) {
            --toSkip;
            return;
        }
        if (!groups.back().isShown())
            return;
        const auto font = fonts.find(groups.back().font);
        int codePage = documentPage;
        // A sign font overrules its character set, and 0 means that the font names no code page,
        // so the document's is used. The font table itself is read with the document's page, as
        // its fonts are still being described.
        if (font != fonts.end() && !groups.back().isFontTable)
            codePage = font->second.signs != SignFont::None ? Signs
                       : font->second.codePage              ? font->second.codePage
                                                            : documentPage;
        // One run is decoded with one code page, so a change ends it.
        if (codePage != waitingPage)
            flush();
        waitingPage = codePage;
        waiting += byte;
    }

    void flush()
    {
        if (waiting.empty())
            return;
        const std::u16string text = decode(std::exchange(waiting, {}), waitingPage);
        add(text);
    }

    std::string_view rest;
    // The first group and the first story belong to the document and are there from the start.
    std::vector<Group> groups{Group()};
    std::vector<Story> stories{Story()};
    std::vector<std::u16string> notes;
    std::vector<std::size_t> openNotes;
    std::optional<WordEquation> equation;
    std::map<int, Font> fonts;
    int documentPage = Western, defaultFont = -1, toSkip = 0, waitingPage = Western;
    bool isDroppedCapital = false;
    std::string waiting;
};

} // namespace

std::u16string textOfRtf(std::string_view document)
{
    return Reader(document).read();
}
