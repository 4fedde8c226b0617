// Rewrites the main text or the notes of a word-processor document so that pandoc finds all text that the
// word processor shows, and nothing else. It knows few of the elements around texts and drops the others with
// what is in them. What comes out has only paragraphs, tables and marks of notes.
//
//   left out     what was deleted or moved away, hidden text, readings of furigana, instructions of fields
//   written out  numbers of lists, equations, signs of symbol fonts, exponents
//   moved        text boxes stand behind the paragraph that holds them
#pragma once

#include "outside/wendrik/letter_forms.h"
#include "outside/wendrik/word_equation.h"
#include "outside/wendrik/word_numbering.h"
#include "platform/files/package_xml.h"

#include <optional>
#include <string>
#include <vector>

// Stands for a tab, which pandoc would make a blank. No text has this character.
constexpr char16_t TabMark = 0xFDD0;

class WordStory final : public XmlListener
{
public:
    explicit WordStory(WordNumbering& numbering) : numbering(numbering) {}

    void start(std::string_view name, const XmlAttributes& attributes) override;
    void end(std::string_view name) override;
    void text(std::string_view characters) override;

    // The blocks of the text, or the notes, as XML with the prefix "w".
    std::string take();

private:
    struct Paragraph
    {
        std::string runs, behind;
        ListPlace list;
        bool isNumbered = false, joinsNext = false;
    };
    struct Place // that holds paragraphs
    {
        std::string blocks;
        std::optional<Paragraph> waiting; // whose end does not show
        std::size_t fields = 0;           // that were open before
        bool isDeleted = false;
    };
    struct Run
    {
        bool isHidden = false, isRaised = false, hasNoteMark = false;
        SignFont font = SignFont::None;
    };
    struct Field
    {
        std::u16string instruction;
        bool isInResult = false, hasResult = false;
    };
    struct Row
    {
        std::string cells;
        std::size_t count = 0;
        bool isDeleted = false;
    };
    struct Table
    {
        std::vector<Row> rows;
    };

    bool startPart(std::string_view name, const XmlAttributes& attributes);
    void startProperty(std::string_view name, const XmlAttributes& attributes);
    void startInLine(std::string_view name, const XmlAttributes& attributes);
    void endText(std::string_view name);

    void openPlace() { places.push_back({.fields = fields.size()}); }
    std::string closePlace();
    void writeWaiting();
    void startParagraph();
    void endParagraph();
    void write(Paragraph& paragraph);
    void number(Paragraph& paragraph);
    void endTable();

    void markField(std::string_view kind);
    bool isShown() const;
    void add(std::u16string_view characters);
    void addRun(std::string_view content);
    void addBehind(std::string_view blocks);

    WordNumbering& numbering;
    std::vector<Place> places{Place()};
    std::vector<Paragraph> paragraphs;
    std::vector<Table> tables;
    std::vector<Run> runs;
    std::vector<Field> fields;
    std::vector<bool> alternatives; // whether one was taken
    std::optional<WordEquation> equation;
    bool isBehindEquation = false; // each has a line of its own
    std::string properties;        // the element of properties that is open
    std::string characters, note;
    int silent = 0; // elements open since one that is left out
};
