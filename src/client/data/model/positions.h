// How everything around the text model names a place in a document.
//
// A line is addressed by its sentence number (the running number that the user sees) or by its index among
// all lines, paragraph breaks included; both count from 1. Inside a line a position is a unit: when the line
// is addressed by sentence number only visible bytes are counted, otherwise every byte. A double-byte
// character is two units.
#pragma once

namespace model {

enum class Numbering { Line = 0, Sentence = 1 };

struct LineAddress
{
    int n = 1;
    Numbering numbering = Numbering::Line;
    bool operator==(const LineAddress&) const = default;
};
constexpr LineAddress atLine(int n)
{
    return {n, Numbering::Line};
}
constexpr LineAddress atSentence(int n)
{
    return {n, Numbering::Sentence};
}

enum class Side {
    Shown = -1, // the target of a translated sentence, else the source
    Source = 0,
    Target = 1,
};

struct TextPosition
{
    LineAddress line;
    int unit = 0;
    Side side = Side::Source;
    bool operator==(const TextPosition&) const = default;
};

// What a position or a length counts where the numbering of the line does not say it.
enum class Counting {
    Bytes, // every byte
    Units, // visible bytes only
};

} // namespace model
