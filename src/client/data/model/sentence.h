// One line of a document as it is edited: both texts with their attributes and phrases, and the line's flags.
// SideText keeps these together: every change of its text leaves one attribute word for each byte and one for
// the terminator, whole double-byte characters, and phrases that still lie on their text.
#pragma once

#include "client/data/model/phrases.h"
#include "client/data/model/positions.h"
#include "client/data/model/scratch_file.h"
#include "client/data/model/sjis.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace model {

namespace SentenceFlag {
enum : std::uint16_t {
    Translated = 0x01,
    TranslationLock = 0x02, // set by editing the target and by the translation workflow
    Stored = 0x04,          // kept with the document, without a meaning here
    NotSentence = 0x08,     // the line has no sentence number
    UserLock = 0x10,
    Locks = TranslationLock | UserLock,
    OriginMask = 0x0F00, // Origin << 8
    All = 0x0F1F,
};
}

enum class Origin {
    None = 0,
    Machine = 1,
    Exact = 2,
    Pattern = 3,
    PartialExact = 4,
    PartialPattern = 5,
    AutomaticPattern = 6,
    Similar = 7,
};
constexpr Origin originOf(std::uint16_t flags)
{
    return Origin((flags & SentenceFlag::OriginMask) >> 8);
}

enum class LockKind { None = 0, Translation = 1, User = 2 };

using BookmarkMask = std::uint64_t; // bit k: category k

// One side of a line to look at: a stored one or the one being edited.
struct SideView
{
    std::string_view text;                     // a NUL follows
    std::span<const AttributeWord> attributes; // text.size() + 1 of them
    std::span<const Phrase> phrases;

    int size() const { return int(text.size()); }
    int unitCount() const;
    // The byte index of a unit; the text's size when there are fewer. What happens to hidden bytes between
    // the unit and the one before it:
    enum class Snap {
        None,      // stay on the unit itself, behind them
        Before,    // go back to just behind the visible byte before them
        TagPhrase, // go back to the start of the tag phrase whose leading tag they are
    };
    int byteOfUnit(int unit, Snap snap = Snap::None) const;
    int unitOfByte(int index) const; // the units before it
    // The byte where an erased range ends that reaches up to `unit`: with a blank or a hyphen go the blanks
    // that do not show because of it.
    int endOfErased(int unit) const;
    // The visible text, blanks and line breaks as blanks.
    std::string displayText() const;
};

// What the caller tells SideText::setText about the visibility of the new text.
enum class Attributes {
    Raw,       // every byte visible
    Recompute, // blanks by the rules of recomputeAttributes
};

class SideText
{
public:
    SideText() = default;
    // From outside data: broken characters are dropped; attributes that do not fit the text are recomputed,
    // phrases that do not become void.
    SideText(std::string text, std::vector<AttributeWord> attributes, PhraseTable phrases);

    // From a view of what another SideText held.
    static SideText stored(const SideView& view);

    const std::string& text() const { return bytes; }
    std::span<const AttributeWord> attributes() const { return words; } // text().size() + 1 of them
    const PhraseTable& phrases() const { return table; }

    // Neither keeps phrases. The text is taken up to a NUL.
    void setText(std::string_view text, Attributes attributes);
    void clear();

    // Positions are byte indexes between two characters; others are moved to the start of their character.
    // `words` has one attribute for each byte; without it the bytes are visible in the plain colour. Returns
    // the index behind the new text.
    int insert(int index, std::string_view text, std::span<const AttributeWord> words = {});
    // True when a phrase lost all its text.
    bool erase(int index, int length);
    void overwrite(int index, DoubleByte character);

    // What of the text is visible; colours and display bits stay. Of a run of blanks the first is; blanks at
    // both ends, blanks between double-byte characters, a line break after a hyphen and phrases' tags are
    // not.
    void recomputeAttributes();
    void setAttributes(std::span<const AttributeWord> words);
    void setColour(int first, int end, int colour); // bytes first to end - 1
    void setCounted(int first, int end, bool counted);
    void showTags(const Phrase& phrase, bool visible);

    void setPhrases(PhraseTable phrases); // those that do not fit become void
    PhraseTable& editPhrases() { return table; }
    // Tag pairs without anything between their tags stop being phrases, and their tags become visible; true
    // when there were any.
    bool dissolveEmptyTags();

    int size() const { return int(bytes.size()); }
    SideView view() const { return {bytes, words, table}; }
    operator SideView() const { return view(); }

private:
    std::string bytes;
    std::vector<AttributeWord> words{Attribute::Terminator};
    PhraseTable table;
};

struct Sentence
{
    SideText source, target;
    std::string original; // the source as it stood in its file, maybe with blanks behind it
    std::uint16_t flags = 0;
    std::uint16_t status = 0;          // the workflow's translation kind
    CdataNWio::RecordPtr engineResult; // null: none
    BookmarkMask bookmarks = 0;

    SideText& side(Side which) { return which == Side::Target ? target : source; }
    const SideText& side(Side which) const { return which == Side::Target ? target : source; }
    bool isSentence() const { return !(flags & SentenceFlag::NotSentence); }

    // What editing a side means for the flags: a target written by hand is a locked translation without an
    // origin, a changed source has none. An emptied target is not locked.
    void markEdited(Side side);
    // Replaces a side's text; the target's phrases follow the source, so they go with either.
    void setText(Side side, std::string_view text, Attributes attributes);
    // Erases bytes of the source with what the phrases lose by it; true when a phrase was lost.
    bool eraseSource(int index, int length);
    // Both make the source's tags visible that were hidden; the translation's stay hidden. Then the engine's
    // result is forgotten, which does not know them.
    void clearPhrases(Side side); // those of the source with the target's, which belong to them
    void clearTagPhrases();       // of the source; the translator's phrases stay, the target's go
};

} // namespace model
