// The sentence-pair text model of one document window: lines with source and target text, attributes,
// phrases, flags and bookmarks, and the undo state of the last action. The upper edit pane creates it and
// shares it with the lower one; documents, importers and commands read and change the lines only through it.
//
// Conventions. A line that does not exist reads as empty text and zero flags. Operations that change
// something return 0 or a positive value, and -1 when they refuse. Views returned by reading operations are
// valid until the next call that changes the model. Texts are code page 932, each view followed by a NUL.
//
// One line at a time is held for editing; its stored form stays as it was, which is what undoes typing. An
// action is New when the user started it, and Continued when it is a step of a larger one: New on another
// line forgets what could be undone before.
#pragma once

#include "client/data/bookmark_category.h"
#include "client/data/model/colour_table.h"
#include "client/data/model/import_port.h"
#include "client/data/model/pane_port.h"
#include "client/data/model/phrases.h"
#include "client/data/model/positions.h"
#include "client/data/model/sentence.h"
#include "client/data/model/sentence_list.h"
#include "client/data/model/sjis.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class CdataNClip;

namespace model {

enum class Action { New, Continued };

// Bits of GetUndoKind.
namespace UndoKind {
enum : unsigned {
    None = 0,
    Edit = 0x01, // of the held line
    Deletion = 0x02,
    Insertion = 0x08,
    Split = 0x10,
    Join = 0x20,
};
}

// Bits of FindText.
namespace FindOption {
enum : unsigned {
    Forward = 0x02,
    MatchCase = 0x04,
    RegularExpression = 0x10, // forward only
};
}

constexpr std::size_t MaxBookmarkCategories = 32;

// The range word of a forced insertion: see InsertSentences.
constexpr int PieceOfSentence = -1;

// Bits of the kind word
constexpr std::uint16_t EnglishSource = 0x100;
constexpr std::uint16_t OneSentence = 0x200; // a work area: inserted text stays in one piece

constexpr std::size_t MaxEngineBlock = 64000;
constexpr int MaxSentenceLength = 1024; // visible bytes that the engine takes

} // namespace model

class CdataNBase
{
public:
    using AttributeWord = model::AttributeWord;
    using LineAddress = model::LineAddress;
    using Side = model::Side;
    using Action = model::Action;
    using Counting = model::Counting;

    CdataNBase();
    ~CdataNBase();
    CdataNBase(const CdataNBase&) = delete;
    CdataNBase& operator=(const CdataNBase&) = delete;

    // `kindWord` is the mode word of the creating pane. Engine results go into an unnamed file in
    // `temporaryFolder`; -2000 when none can be made there or in the system's folder.
    [[nodiscard]] int Init(model::PanePort* pane, std::uint16_t kindWord,
                           const platform::Path& temporaryFolder = {});
    void SetImporter(std::unique_ptr<model::ImportPort> importer);
    model::ImportPort* importer() const { return import.get(); }
    // The pane that has the focus; null when the panes go first.
    void SetPane(model::PanePort* pane) { this->pane = pane; }
    model::PanePort* linkedPane() const { return pane; }
    CdataNClip& clipboard() { return *clip; }
    CeditNColorTable& colourTable() { return colours; }
    const CeditNColorTable& colourTable() const { return colours; }
    std::uint16_t kindWord() const { return kind; }
    bool isEnglishSource() const { return kind & model::EnglishSource; }
    bool isOneSentence() const { return kind & model::OneSentence; }
    // Whether a work area takes so many more bytes of source text, in the place of `replaced` ones. The user
    // is told when it does not. Other documents take all.
    bool hasRoomForSource(std::size_t length, std::size_t replaced = 0) const;

    // An empty document without any line.
    int ResetContents(bool scroll, bool notify);
    void SetModified();
    void ClearModified();

    // Lines.
    int GetLineCount() const;
    int GetSentCount() const;
    // Beyond the last sentence: the last line; 0: the first sentence.
    int GetLineFromSentNo(int sentence) const;
    // A line that is no sentence has the number of the sentence before it.
    int GetSentNo(int line, bool* isSentence = nullptr) const;
    bool LineExists(LineAddress line) const;
    bool IsEmpty() const; // no line, or one sentence without any character
    // As they are now; another thread can read them while the document changes or closes.
    CdataNSentList copyOfLines() const;

    // Reading.
    std::uint16_t GetSentFlags(LineAddress line) const;
    std::uint16_t GetSentStatus(LineAddress line) const;
    bool IsTranslated(LineAddress line) const;
    std::string_view GetText(LineAddress line, Side side) const;
    std::span<const AttributeWord> GetAttrs(LineAddress line,
                                            Side side) const; // one more than the text has bytes
    std::span<const model::Phrase> GetPhrases(LineAddress line, Side side) const;
    std::string_view GetOriginalText(LineAddress line) const;
    // The visible text with blanks for line breaks: what the user sees, copies and exports as one line.
    std::string GetDisplayText(LineAddress line, Side side) const;
    // `countBreaksTwice`: a line break will be written as CR LF.
    int GetTextLength(LineAddress line, Side side, Counting counting = Counting::Units,
                      bool countBreaksTwice = false) const;

    using Snap = model::SideView::Snap;
    int UnitToCharPos(LineAddress line, Side side, int unit, Snap snap = Snap::None) const;
    int CharToUnitPos(LineAddress line, Side side, int byteIndex) const;
    struct Character
    {
        unsigned char byte = 0; // a blank for line breaks and tabs
        AttributeWord attribute = 0;
    };
    std::optional<Character> GetCharAt(LineAddress line, int unit, Side side,
                                       Counting counting = Counting::Units) const;
    // The double-byte character whose second byte is at `unit`, else 0.
    model::DoubleByte GetDoubleByteCharAt(LineAddress line, int unit, Side side) const;

    // The start (Backward) or the end of the word around a position. `quotes`: a double quote ends a word,
    // and brackets belong to words. `extend`: go on to the start of the next word.
    enum class Direction { Backward, Forward };
    int FindWordEdge(LineAddress line, Side side, int position, Direction direction,
                     Counting counting = Counting::Units, bool quotes = true, bool extend = false) const;

    // Searches on from `position` and puts it on the match. Returns the length of the match in units, 0
    // without one: the position is then the end of the search. Shows a message for an invalid regular
    // expression.
    int FindText(model::TextPosition& position, std::string_view pattern, unsigned options) const;
    // Whether a search from `position` would find exactly the `length` units there. Without messages.
    bool MatchesAt(const model::TextPosition& position, int length, std::string_view pattern,
                   unsigned options) const;
    // Whether a regular expression matches anywhere in a text of its own. Shows the same message as FindText.
    static bool MatchRegExp(std::string_view pattern, std::string_view text, unsigned options);
    // False when the pattern is no valid regular expression, though the options ask for one; shows the same
    // message as FindText.
    static bool CheckPattern(std::string_view pattern, unsigned options);

    // Changing text.

    // Editing the target marks the line translated and locked and clears its origin; editing the source marks
    // it untranslated. A unit inside a double-byte character means the character's start.

    // One typed character of one or two bytes, visible as typed; phrases grow and move with it.
    int InsertChar(LineAddress line, int unit, Side side, std::string_view character);
    int SetCharPair(LineAddress line, int unit, Side side, model::DoubleByte character, Action action);
    // The whole character at `unit`.
    int DeleteChar(LineAddress line, int unit, Side side);
    int DeleteChars(LineAddress line, int unit, Side side, int count, Action action);
    // Both recompute what is visible. The side loses its phrases, unless they hide tags.
    int InsertString(LineAddress line, int unit, Side side, std::string_view text, Action action);
    int InsertText(LineAddress line, int unit, Side side, int replacedUnits, std::string_view text,
                   Action action);
    // Attributes as given; phrases stay in place.
    int InsertTextWithAttrs(LineAddress line, int unit, Side side, std::string_view text,
                            std::span<const AttributeWord> attributes, Action action);
    // SetText also sets or clears the translated flag.
    int PutText(LineAddress line, Side side, std::string_view text, model::Attributes attributes,
                Action action);
    int SetText(LineAddress line, Side side, std::string_view text, Action action);

    struct NewSentence
    {
        std::string_view source, target, original;
        std::uint16_t flags = 0, status = 0;
        model::BookmarkMask bookmarks = 0;
        model::Attributes attributes = model::Attributes::Recompute;
    };
    // Inserts behind `after`; number 0 inserts at the top.
    int InsertSent(LineAddress after, const NewSentence& sentence);
    // The same for a line that a work file holds whole. An engine block goes into the scratch file.
    int InsertSent(LineAddress after, model::Sentence sentence, std::string_view engineBlock);
    int DeleteSent(LineAddress line);
    // Within one line and side the units between the positions; else one side's texts, or whole sentences
    // when the sides differ. Undoable.
    int DeleteRange(const model::TextPosition& first, const model::TextPosition& last);
    // Pastes at the caret. `flagWord` is the clipboard's: PieceOfSentence, or an InsertForm; running text of
    // one sentence goes into the caret's sentence, everything else becomes new lines behind it. Undoable.
    int InsertSentences(const model::TextPosition& caret, std::string_view text, int flagWord);

    // Splitting and joining.
    int SplitSentence(LineAddress line, int unit, Side side);
    int SplitLineAt(int line, int byteIndex, Side side, bool addParagraphLine);
    // Cuts an over-long source at the last word edge before `byteIndex`, and a very long rest at some of its
    // later edges; not undoable.
    int SplitAtByte(LineAddress line, int byteIndex);
    int JoinWithPrevious(LineAddress line, Side side);
    int JoinLines(int first, int last);
    // One side moves against the other. Both ask before engine results are lost, and cannot be undone.
    int OneSidedLineBreak(int sentence, int unit, Side side);
    enum class JoinWith { Previous = 0, Next = 1 };
    int OneSidedJoin(int sentence, Side side, JoinWith mode);

    // Attributes, flags, locks, status.
    int SetAttrs(LineAddress line, Side side, std::span<const AttributeWord> attributes, Action action);
    int SetSentFlags(LineAddress line, std::uint16_t flags, Action action);
    int SetTranslated(LineAddress line, bool translated, Action action);
    int SetSentStatus(LineAddress line, std::uint16_t status, Action action);
    model::LockKind GetLockKind(LineAddress line) const;
    int SetLock(LineAddress line, model::LockKind lock, Action action);
    // Without a lock kind each sentence's translation lock is toggled.
    int SetLockRange(int firstSentence, int lastSentence, std::optional<model::LockKind> lock);

    // Engine results.

    // The visible source without blanks at its ends, for a request to the engine. Blanks that the engine does
    // not get lose their place among the units, so that its positions fit the line. The undo state stays.
    std::string PeekSourceForTranslation(LineAddress line);
    // The visible target in the same form, with its phrases for the opposite direction.
    std::string GetTargetForBackTranslation(int sentence, model::EnginePhrases& phrases) const;
    // The stored result of the engine, empty without one; negative when it cannot be read.
    int GetSentExtraData(LineAddress line, std::string& block, model::EnginePhrases* source = nullptr,
                         model::EnginePhrases* target = nullptr) const;
    // Stores a result. `target` has a counterpart for every source phrase. Without anything it forgets the
    // result and all phrases.
    int SetExtraData(LineAddress line, std::string_view block, const model::EnginePhrases* source = nullptr,
                     const model::EnginePhrases* target = nullptr, bool colour = false);
    // Colours the source by the dictionaries of the result, or, without one, the target by its origin with
    // `plainRanges` (bytes, `end` included) in the plain colour.
    int ColorFromResult(LineAddress line, std::string_view block,
                        const model::EnginePhrases* plainRanges = nullptr);
    std::int64_t GetWorkOffset(LineAddress line) const; // where the result lies; -1: there is none
    int ForgetExtraData(LineAddress line, Action action);

    // Phrases.
    model::PhraseSummary GetPhraseKindSummary(LineAddress line, Side side) const;
    bool HasPhrases(LineAddress line, Side side) const;
    std::optional<model::EnginePhrases> GetPhraseList(LineAddress line,
                                                      Side side) const; // none for a missing line
    struct PhraseAt
    {
        int code = 0;  // attribute code
        int index = 0; // in GetPhrases
    };
    std::vector<PhraseAt> GetPhrasesAt(LineAddress line, int unit, Side side) const; // the innermost last
    bool IsOutsideHiddenPhrase(LineAddress line, int unit, Side side) const;

    int SetPhrases(LineAddress line, Side side, model::PhraseTable phrases, Action action);
    int ClearPhrases(LineAddress line, Side side, Action action);
    // Marks units of the source (`endUnit` behind the last); widened to whole words unless `exact`.
    int SetPhrase(LineAddress line, int startUnit, int endUnit, int attributeCode, bool exact, Action action);
    int ChangePhraseKind(LineAddress line, int unit, Side side, int attributeCode, Action action);
    int RemovePhraseAt(LineAddress line, int unit, Side side, Action action);
    // By bytes; a tag phrase hides its tags. Refuses silently what an existing phrase contradicts.
    int AddTagPhrase(LineAddress line, const model::Phrase& phrase, Action action);
    // The number of phrases that stay.
    int ClearTagPhrases(LineAddress line, Action action, bool untranslate);
    // Drops tag phrases that enclose nothing and marks the tags anew; negative: the line cannot be
    // translated.
    int DissolveTagPhrases(LineAddress line);

    // Bookmarks.
    model::BookmarkMask GetBookmarkBits(LineAddress line) const;
    bool IsBookmarked(LineAddress line) const; // in the current category
    std::vector<int> GetBookmarkedSentences() const;
    int SetBookmark(LineAddress line, bool on, Action action);
    int SetBookmarkBits(LineAddress line, model::BookmarkMask mask, Action action);
    int SetBookmarkRange(int firstSentence, int lastSentence, bool on);
    void ClearAllBookmarks();

    // The categories of the application's settings, for a new document.
    void LoadCategories(std::vector<BookmarkCategory> categories);
    void SetCategories(std::vector<BookmarkCategory> categories);
    const std::vector<BookmarkCategory>& GetCategories() const { return categories; }
    std::vector<std::string> GetCategoryNames() const;
    std::uint32_t GetCategoryColor() const;
    int GetBookmarkCategory() const { return int(category); }
    bool SetBookmarkCategory(int index);
    // Refusals show their message.
    bool AddCategory(const std::string& name, std::uint32_t colour);
    bool DeleteCategory(int index);
    std::string GetCategoryString() const;
    void SetCategoriesFromString(std::string_view text);

    // Undo.
    unsigned GetUndoKind() const; // 0 without a pane
    void ClearUndo();
    int Undo();

    // Stores the held line; undoing its last edit is then no longer possible.
    int FlushCurrent();

private:
    // The line being edited. The list keeps it as it was when it was selected.
    struct Held
    {
        int line = 0; // 0: none
        model::Sentence sentence;
        model::TextPosition caret; // where the edit began
        std::uint16_t storedFlags =
            0; // before it; NotSentence changes in the list at once, for the numbering
    };

    // What Undo puts back: `lines` in place of the lines first to last as they are now.
    struct Snapshot
    {
        std::vector<CdataNSentList::Line> lines;
        int first = 1;
        int last = 0;
    };
    struct UndoState
    {
        unsigned kind = model::UndoKind::None;
        Snapshot deletion, change;
        model::TextPosition caret;
        int typingLine = 0; // typing in this line belongs to the deletion: it replaces the selected text
    };

    int lineOf(LineAddress address) const; // 0 for a missing line
    bool isHeld(int line) const { return line && line == held.line; }
    std::uint16_t flagsOf(int line) const;
    Side resolve(int line, Side side) const;
    model::SideView sideView(LineAddress line, Side side) const;

    // Makes the line the held one; nothing is undoable by that.
    void hold(int line);
    void dropHeld();
    // Holds the line for a change of the user's; null for a missing line. `at` is where the caret returns to.
    model::Sentence* select(const model::TextPosition& at, Action action);
    void storeFlags(std::uint16_t flags, Action action);

    std::string storedForm(Side side, std::string_view text) const;
    int insertionByte(const model::TextPosition& at) const; // -1 behind the text
    // What the change of a text means for the line's flags, shown with the caret at `byte`.
    void finishEdit(const model::TextPosition& at, int byte);
    bool eraseHeld(const model::TextPosition& at, int first, int end); // true when the source lost phrases
    int eraseBytes(const model::TextPosition& at, int first, int end, Action action);
    int insertionLine(LineAddress after) const;
    int eraseWithinSide(const model::TextPosition& start, int units);
    void eraseLines(const model::TextPosition& start, const model::TextPosition& end);
    void emptySides(int firstLine, int lastLine, Side side);
    int insertPiece(const model::TextPosition& caret, std::string_view text);
    int insertNewLines(const model::TextPosition& caret, std::string_view text, model::InsertForm form);

    Snapshot snapshot(int first, int last) const;
    void restore(Snapshot& snapshot);

    bool askBeforeLosingResults(int firstSentence, int lastSentence, const char16_t* question) const;
    void pushDown(int sentence, int unit, Side side);
    void hideTags(int line);
    int pullUp(int first, int last, Side side);
    int addPhrase(model::Sentence& sentence, const model::Phrase& phrase, bool silent);
    int setTargetPhrases(model::Sentence& sentence, const model::EnginePhrases& counterparts);
    model::EnginePhrases enginePhrases(const model::SideView& side) const;
    void colour(model::Sentence& sentence, std::string_view block) const;

    model::PanePort* pane = nullptr;
    std::unique_ptr<model::ImportPort> import;
    std::unique_ptr<CdataNClip> clip;
    CeditNColorTable colours;
    std::uint16_t kind = 0;

    CdataNWio scratch;
    CdataNSentList lines;
    Held held;
    UndoState undo;

    std::vector<BookmarkCategory> categories;
    std::size_t category = 0;
};
