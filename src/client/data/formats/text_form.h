// What a file holds and what a translator reads of it. In English texts curly quotes are read as ASCII ones,
// by which sentences end; in pages character references are read as the characters they stand for, and a
// "<br>" by which an author wrapped a sentence as a blank, and words without the readings above them.
// Whatever the translator left alone is written as it stood in the file.
#pragma once

#include "client/data/sgml/tag_table.h"

#include <string>
#include <string_view>
#include <vector>

class TextForm
{
public:
    // `inlineTags`: of a page, the tags that may stand in its sentences; null for a plain text.
    TextForm(bool english, const CSpExtTagTbl* inlineTags) : english(english), inlineTags(inlineTags) {}

    std::string read(std::string_view written) const;
    // `original` is what the file held in this place. A text takes over its form as far as it agrees with it
    // from the beginning and from the end.
    std::string write(std::string_view text, std::string_view original) const;
    // In a page "&", "<" and ">" become references; tags stay that may stand in its sentences, or that the
    // original has.
    std::string writeTranslation(std::string_view text, std::string_view original) const;
    // A plain text in the form in which a page's texts are read: what looks like markup there is none here.
    std::string fromElsewhere(std::string_view text) const;

    // A character, a reference, a tag, or a word with its reading.
    struct Piece
    {
        std::string_view written;
        std::string read;
    };
    Piece firstPiece(std::string_view written) const;

private:
    std::vector<Piece> pieces(std::string_view written) const;
    std::string readReference(std::string_view written, std::size_t& length) const;
    bool namesInlineTag(std::string_view text) const; // would be a tag behind "<"
    std::string readCharacter(std::string_view character) const;

    bool english;
    const CSpExtTagTbl* inlineTags;
};
