// A text as it is searched for the ends of sentences, with the characters that its translator will read
// (curly quotes of English as ASCII ones, letters and signs in place of the references to them), and the way
// back to the text as it was.
#pragma once

#include "client/data/formats/text_form.h"
#include "client/data/segmentation/segmenter.h"

#include <string>
#include <string_view>
#include <vector>

class ScannedText
{
public:
    explicit ScannedText(const TextForm& form) : form(form) {}
    void append(std::string_view text);
    void appendUnread(std::string_view text); // as it stands
    const std::string& text() const { return scanned; }

    // Moves segments of text() to their places in what was appended.
    void restorePlaces(std::vector<CSegPos>& segments) const;

private:
    std::size_t placeBefore(std::size_t position) const;

    const TextForm form;
    std::string scanned;
    struct Shift
    {
        std::size_t from, bytes; // by which everything from here on moved
    };
    std::vector<Shift> shifts;
};
