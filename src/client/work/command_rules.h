// When the commands of a translation window can run: a table from command to the facts that must hold.
//
// The view finds out the facts that a rule names and asks the rule; nothing else decides whether a command is
// enabled. A command without a rule is enabled whenever somebody runs it.
#pragma once

#include "platform/window/command_id.h"

#include <array>
#include <cstdint>
#include <span>

using Facts = std::uint64_t;

namespace Fact {
enum : Facts {
    // The window
    Pane = 1ull << 0, // there is an active pane; every other fact about the document includes it
    Focus = 1ull << 1,
    FocusElsewhere = 1ull << 2,
    NotPrinting = 1ull << 3,
    Idle = 1ull << 4, // no translation runs
    Translating = 1ull << 5,
    NoRunData = 1ull << 6,   // the last run has left nothing behind
    NoAssistRun = 1ull << 7, // neither readings nor a back-translation are being made
    EnglishSource = 1ull << 8,
    JapaneseSource = 1ull << 9,

    // The engine
    Engine = 1ull << 10,
    ServerEach = 1ull << 12, // every window has a translation server of its own
    EngineUnused = 1ull << 13,
    NoExtraction = 1ull << 14, // defined words are not being extracted
    NoFileRun = 1ull << 15,    // no files of this direction are being translated

    // The translation memory
    Memory = 1ull << 39, // there is a memory module, which a command makes ready
    MemoryIdle = 1ull << 17,
    MemorySearching = 1ull << 18,
    MemoryAllows = 1ull << 19, // the memory pane enables the rule's memoryCommand

    // The document and the caret
    NotEmpty = 1ull << 20,
    Selection = 1ull << 21,
    NoBlock = 1ull << 22, // the selection, if any, lies within one text
    SourceCaret = 1ull << 23,
    EnglishCaret = 1ull << 24,
    CanUndo = 1ull << 25,
    CanPaste = 1ull << 26,
    CanSetPhrase = 1ull << 27,
    CanChangePhrase = 1ull << 28,
    OriginalText = 1ull << 29, // the caret's sentence has one
    AnyText = 1ull << 30,      // on one of its sides
    BothTexts = 1ull << 31,
    EngineResult = 1ull << 32,
    TermDictionary = 1ull << 33,

    // Other parts
    FindHistory = 1ull << 34,
    PlainFind = 1ull << 35, // the last search was for no regular expression
    SpellCheck = 1ull << 36,
    AssistPaneCopies = 1ull << 37,
    SearchKeyword = 1ull << 38,
    Printing = 1ull << 40, // this edition prints documents

    Never = 1ull << 63,
};
}

struct CommandRule
{
    CommandId first, last;
    // One of them must hold whole; 0 stands for none.
    std::array<Facts, 3> alternatives;
    CommandId memoryCommand{}; // for Fact::MemoryAllows

    Facts named() const { return alternatives[0] | alternatives[1] | alternatives[2]; }
    bool allows(Facts facts) const;
    // The memory pane runs it whenever it wants to; only else it is the document's.
    bool isMemoryFirst() const { return alternatives[0] == Fact::MemoryAllows; }
};

std::span<const CommandRule> commandRules();
const CommandRule* commandRule(CommandId id);
