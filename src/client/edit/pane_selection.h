// What is selected in a pane, and which words are highlighted: plain state with the rules that keep it in
// order. Positions count visible units in numbered sentences.
#pragma once

#include "client/data/model/pane_port.h"
#include "outside/morvane/engine_parameter.h"

#include <optional>
#include <span>

class PaneSelection
{
public:
    enum class Kind {
        None,
        Text,      // within one side of one sentence
        Sentences, // across sentences, or both sides of one: whole texts
        Block,     // sentence numbers; also the sentences that are being translated
    };

    PaneSelection() = default;
    // Nothing when the two are equal. In any order.
    static PaneSelection between(const model::TextPosition& anchor, const model::TextPosition& caret);
    static PaneSelection block(int firstSentence, int lastSentence);

    Kind kind = Kind::None;
    model::TextPosition first, last;

    bool isEmpty() const { return kind == Kind::None; }
    bool isBlockOf(int sentence) const { return kind == Kind::Block && holds(sentence); }
    // Whether whole columns of the sentence are selected.
    bool coversSide(int sentence, model::Side side) const;
    bool coversUnit(int sentence, model::Side side, int unit) const;
    unsigned flags() const; // model::SelectionFlag
    bool operator==(const PaneSelection&) const = default;

private:
    bool holds(int sentence) const { return first.line.n <= sentence && sentence <= last.line.n; }
};

// Corresponding words of a sentence and its translation.
struct WordHighlight
{
    int sentence = 0; // 0: none
    EquivRecord words;

    std::span<const EquivRecord::Word> of(model::Side side) const
    {
        return side == model::Side::Source ? words.source() : words.translation();
    }
    std::optional<EquivRecord::Word> at(int sentence, model::Side side, int unit) const;
    bool operator==(const WordHighlight&) const = default;
};

// A term of the terminology dictionaries in the caret's sentence.
struct TermMark
{
    EquivRecord words;
    bool isTerm = false; // of a terminology dictionary, not of another one
};
