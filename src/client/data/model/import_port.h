// What the text model asks of the importer: pasted text becomes lines by the rules of the file formats, and
// the tags of imported documents become phrases. The importer itself works on the model; this interface keeps
// the model free of it. The model owns its importer.
#pragma once

#include "client/data/model/positions.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace model {

enum class SourceKind : std::uint16_t { Plain = 0, Html = 0x100, Tagged = 0x200 };

// The values are those of the clipboard's flag word.
enum class InsertForm {
    SourceLines = 0, // a sentence a line, on the caret's side ...
    TargetLines = 1, // ... wherever the lines were copied
    Pairs = 2,       // source and target lines alternate
    RunningText = 3, // split into sentences, always the source's
};

class ImportPort
{
public:
    virtual ~ImportPort() = default;

    virtual void Reset() = 0; // back to an empty, plain document
    virtual void SetKind(SourceKind kind) = 0;
    virtual SourceKind GetKind() const { return SourceKind::Plain; }
    virtual void SetSourceExt(std::string_view extension) = 0;

    // What the translator reads of a sentence that stands in a file like this, and how the file writes what
    // became of that sentence.
    virtual std::string ReadableText(std::string_view original) { return std::string(original); }
    virtual std::string WrittenText(std::string_view text, Side, std::string_view /*original*/)
    {
        return std::string(text);
    }
    // What becomes of the text between two sentences when they become one.
    struct Joint
    {
        std::string inside; // as the file writes it
        std::string behind; // moves behind the sentence
    };
    virtual Joint JoinedGap(std::string_view gap) { return {std::string(gap), {}}; }
    // The form in which a plain text is read here that is put into the document.
    virtual std::string InsertedText(std::string_view text) { return std::string(text); }

    virtual int CountSegments(std::string_view text) = 0;
    // Inserts the text as new lines after line index `after` (0: at the top) and leaves all other lines
    // alone, also an empty first one. `side` is the caret's. Negative on
    // failure; what was inserted before it stays.
    virtual int InsertLines(InsertForm form, std::string_view text, int after, Side side) = 0;
    // Marks the tags in the source of a tagged document's line as phrases; 0 when there is nothing to do.
    virtual int ApplyTagPhrases(LineAddress line) = 0;
};

} // namespace model
