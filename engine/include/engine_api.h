// The memory engine's interface: everything that callers of libSadrel.so see.
//
// Five exported factories hand out reference-counted objects. The caller owns one reference to every object
// it receives through an out-pointer and releases it once; what a getter returns stays owned by its object,
// unless said otherwise. Operations return 0 or a negative code, never throw, and leave errno as it was.
// Paths are UTF-8, texts zero-terminated UTF-16, languages the numbers of LanguageId. Every object can be
// used from several threads; no lock is held while a listener is called.
#pragma once

#include <cstddef>
#include <cstdint>

namespace mvtm {

enum LanguageId : int {
    English = 9,
    German = 7,
    French = 12,
    Italian = 16,
    Japanese = 17,
    Korean = 18,
    Polish = 21,
    Portuguese = 22,
    Russian = 25,
    Ukrainian = 34,
    Spanish = 10,
    ChineseSimplified = 4,
    ChineseTraditional = 0x7C04,
    PatternLanguage = 0x3FF, // x-pi
};

enum ErrorCode : int {
    Ok = 0,
    OutOfMemory = -1000,
    BadArgument = -1001,
    TooManyResults = -1002, // more ids than the caller's array holds
    NotUsable = -1004,      // memory closed, value of another kind
    EntryExists = -1009,    // equal entries are stored already; their ids are returned
    OutOfSpace = -1010,
    CannotOpen = -2000, // for reading, or for writing in update mode
    CannotRead = -2002,
    CannotWrite = -2004,
    Busy = -2005, // another program kept the memory locked
    DataDamaged = -2017,
    CannotCreate = -2019,
    CannotDelete = -2020,
    Aborted = -3001,
    NotAMemory = -3002,
    NewerFormat = -3003,
    TextTooLong = -4000,
    ReadOnly = -4052,
    PatternNone = -5001,
    PatternTooMany = -5002,
    PatternAdjacent = -5003,
    PatternNested = -5004,
    PatternUnclosed = -5005,
    PatternNoName = -5006,
    PatternSameName = -5007,
    PatternEmptyGeneration = -5008,
    PatternEmptyValue = -5009,
    PatternSomeValues = -5010,
    PatternAllValues = -5011,
    PatternCounts = -5012,
    PatternPairing = -5013,
    PatternOnlyTags = -5014,
    PatternPartOrder = -5015,
    PatternEmptyAnalysis = -5016,
    Unexpected = -9998,
    Failure = -9999,
};

enum MemoryType : int {
    SystemMemory = 0,
    UserMemory = 1,
    ReadOnlyUserMemory = 2,
    LearningMemory = 4,
    ReadOnlyLearningMemory = 5
};

enum Format : int {
    FormatUnknown = 0,
    FormatAuto = 1,
    FormatTy3 = 2,
    FormatTy2 = 3,
    FormatTyd = 4,
    FormatTsv = 5,
    FormatCsv = 6,
    FormatTmx = 10,
    FormatTmx11 = 11,
    FormatTmx14 = 12
};

enum SearchMethod : std::uint32_t {
    Keyword = 0x1,
    Wildcard = 0x2,
    Learn = 0x10,
    Exact = 0x100,
    Pattern = 0x1000,
    AutoPattern = 0x2000,
    PartialExact = 0x10000,
    PartialPattern = 0x20000,
    Fuzzy = 0x100000,
    Translate = 0x10000000,
    AllMethods = 0x10133113,
};

enum SearchOption : std::uint32_t {
    IgnoreCase = 0x1,
    IgnoreSpaces = 0x2,
    IgnorePunctuation = 0x4,
    FillNumbers = 0x100,
    FillDates = 0x200, // variables of written patterns
    RecursivePatterns = 0x10000,
    PaneSearch = 0x20000,
    AllOptions = 0x30307,
};

enum EntryInfo : int { HumanTranslation = 0, MachineTranslation = 1 };
enum SegmentType : int { Phrase = 3, Clause = 4, Sentence = 5 };
enum SegmentPosition : int { AnyPosition = 0, AtBeginning = 1, AtEnd = 2, InMiddle = 3 };

// A stretch of a text in UTF-16 units.
struct Span
{
    std::int32_t offset = 0, length = 0;
    bool operator==(const Span&) const = default;
};
// Where a word of the query stands in the query and in the hit's source text.
struct KeywordSpan
{
    Span query, text;
};

// The first three operations of every object. Release returns the new count and destroys the object at 0;
// Delete destroys it whatever the count (only for an owner that knows it is the last).
class Object
{
public:
    virtual void Delete() = 0;
    virtual int AddRef() = 0;
    virtual int Release() = 0;

protected:
    ~Object() = default;
};

class TMEntry : public Object
{
public:
    virtual std::int64_t GetId() const = 0;                  // -1 while it is not stored
    virtual const char16_t* GetText(int language) const = 0; // null when it has none
    virtual int SetText(int language, const char16_t* text) = 0;
    virtual int GetInfo() const = 0;
    virtual void SetInfo(int info) = 0;
    virtual std::int64_t GetDate() const = 0; // seconds since 1970-01-01 UTC, -1 when unset
    virtual void SetDate(std::int64_t date) = 0;
    virtual const char16_t* GetAuthor() const = 0; // these three are never null
    virtual void SetAuthor(const char16_t* text) = 0;
    virtual const char16_t* GetTitle() const = 0;
    virtual void SetTitle(const char16_t* text) = 0;
    virtual const char16_t* GetComment() const = 0;
    virtual void SetComment(const char16_t* text) = 0;
    // Of one language's text; setting them makes an empty text first. Getters answer Sentence, 0, 0 without
    // one.
    virtual int GetType(int language) const = 0;
    virtual void SetType(int language, int type) = 0;
    virtual int GetPartOfSpeech(int language) const = 0;
    virtual void SetPartOfSpeech(int language, int code) = 0;
    virtual int GetPosition(int language) const = 0;
    virtual void SetPosition(int language, int position) = 0;
};

class TMProperties : public Object
{
public:
    virtual int Add(const char* name, const char16_t* value) = 0;
    virtual int GetCount() const = 0;
    virtual const char* GetName(int index) const = 0;
    virtual const char16_t* GetValue(int index) const = 0;
};

// The caller's listener; every answer but 0 ends the work with that answer as the result code, except where
// said.
class TMCallback
{
public:
    virtual int GetInterfaceVersion() { return 1; } // of these operations
    virtual int IsAbort() = 0;
    virtual int Progress(int percent) = 0;
    // A line that cannot be taken over as it is. EntryExists: 0 keeps the stored entry, 1 puts the imported
    // one in its place; other codes: 0 passes the line over.
    virtual int Importing(int code, std::uint32_t lineLow, std::uint32_t lineHigh, const char16_t* line,
                          TMEntry* imported, TMEntry* stored) = 0;
    // Machine translation for SearchMethod::Translate: 0 with a text in the buffer means it was translated,
    // Aborted ends the search, anything else means that there is none.
    // The reserved values are as wide as an address, since hosts pass some through them.
    virtual int Translating(int source, int target, std::intptr_t reserved1, const char16_t* text,
                            std::intptr_t reserved2, std::uint32_t bufferCharacters, char16_t* buffer,
                            std::intptr_t reserved3, std::intptr_t reserved4, int* result) = 0;
    // An export is complete. In its place stand others for so many characters that the file's encoding lacks.
    virtual void Exported(std::int64_t /*replacedCharacters*/) {}
    virtual ~TMCallback() = default;
};

class TMFileReader : public Object
{
public:
    // FormatTmx11 reads every version of TMX. An empty encoding leaves the choice to the reader.
    virtual int Open(const char* path, int format, const char* encoding, const void* = nullptr,
                     const void* = nullptr, const void* = nullptr) = 0;
    // At the end: 0, no entry, *atEnd true. A damaged unit gives a negative code; reading can go on behind it
    // unless *atEnd is true.
    virtual int Read(TMEntry** entry, bool* atEnd) = 0;
    virtual int GetPercentage() const = 0;
    virtual std::uint64_t GetLineNumber() const = 0; // of the unit last read, from 1
    virtual const char16_t* GetLineText() const = 0;
    virtual int Close() = 0;
};

class TMFileWriter : public Object
{
public:
    // Writes beside `path`; Close puts the complete file in its place. Released without Close, nothing
    // changes.
    virtual int Open(const char* path, int format, const char* encoding, const int* languages, int count,
                     TMProperties* properties, int flags) = 0;
    virtual int Write(TMEntry* entry) = 0;
    virtual int Close() = 0;
};

// One object for each data file, shared by everybody who opens it.
class TMMemory : public Object
{
public:
    virtual const char* GetPath() const = 0;
    virtual int Reopen() = 0;
    // Update mode, counted: only between Open and the matching Close can entries and header texts be changed.
    // Each change is on disk when its call returns.
    virtual int Open() = 0;
    virtual bool IsOpen() const = 0;
    virtual int Close() = 0;
    // Begins update mode as its only use, waiting up to that time while others use it; then Busy.
    virtual int OpenAlone(int milliseconds) = 0;
    virtual int GetPermission() const = 0; // MemoryType
    virtual int GetLanguages(const int** languages, int* count) const = 0;
    virtual const char16_t* GetDescription() const = 0;
    virtual int SetDescription(const char16_t* text) = 0;
    virtual const char16_t* GetComment() const = 0;
    virtual int SetComment(const char16_t* text) = 0;
    virtual std::int64_t GetEntryCount() const = 0;
    // `count` holds the capacity of `ids` on entry and the number written on return.
    virtual int AddEntry(TMEntry* entry, std::int64_t* ids, int* count) = 0;
    // Stores many entries in one step, which takes little longer than one alone. Each gets a result: Ok,
    // EntryExists (also when an earlier one of them is equal) or why it cannot be stored. When the operation
    // itself fails, none is stored.
    virtual int AddEntries(TMEntry* const* entries, int count, int* results) = 0;
    virtual int DeleteEntry(std::int64_t id) = 0;
    // Deletes the entries and stores the new one in one step: all of it happens or nothing.
    virtual int ReplaceEntries(const std::int64_t* oldIds, int oldCount, TMEntry* entry,
                               std::int64_t* newId) = 0;
    virtual int CheckPatternPair(const char16_t* source, const char16_t* target) const = 0;
    virtual int Import(const char* path, int format, const char* encoding, int flags, TMCallback* listener,
                       TMEntry* model, std::int64_t* imported, std::int64_t* skipped) = 0;
    virtual int Export(const char* path, int format, const char* encoding, int flags,
                       TMCallback* listener) = 0;
    // Closes the memory's file for everybody, whatever uses are left, so that it can be copied or exchanged.
    // From then on the object answers NotUsable (GetPath stays), and OpenMemory makes a new one. Waits for a
    // step that is being stored, not for a whole search or import: those end with NotUsable.
    virtual int CloseFile() = 0;
};

class TMSearchHit : public Object
{
public:
    virtual int GetScore() const = 0;
    virtual std::uint32_t GetMethod() const = 0;
    virtual const char16_t* GetText(int language) const = 0;
    virtual int GetEntryCount() const = 0;
    virtual TMEntry* GetEntry(int index) const = 0;      // owned by the hit
    virtual int IndexOfMemory(int entryIndex) const = 0; // in the search's array of memories
    // What the memory covers of the hit's text; the variables and inserted parts within it.
    virtual int GetMatchedSpans(int language, const Span** spans) const = 0;
    virtual int GetPartSpans(int language, const Span** spans) const = 0;
    virtual int GetKeywordSpans(const KeywordSpan** spans) const = 0;
};

class TMSearchResults : public Object
{
public:
    virtual int GetCount() const = 0;
    virtual TMSearchHit* GetHit(int index) = 0; // owned by the result; holds copies of all its data
    // Why a memory of the search's array could not be searched, 0 for the others. A search fails only when
    // all do.
    virtual int GetFailure(int memory) const = 0;
};

class TMMemoryEngine : public Object
{
public:
    virtual const char16_t* GetVersion() const = 0;
    virtual int CreateMemory(const char* path, int type, const int* languages, int count) = 0;
    virtual int DeleteMemory(const char* path) = 0;
    virtual int OpenMemory(const char* path, int readOnly, TMMemory** memory) = 0;
    virtual int Search(TMSearchResults** results, TMMemory* const* memories, int count, int source,
                       int target, const char16_t* query, std::uint32_t methods, std::uint32_t options,
                       int minimumScore, int limit, TMCallback* listener) = 0;
    // The endings of a memory's files, main file first, the others optional; for those who copy whole
    // memories.
    virtual int GetFileExtensions(const char* const** extensions) const = 0;
};

} // namespace mvtm

extern "C" {
int tm_create_engine(mvtm::TMMemoryEngine** engine);
int tm_create_entry(mvtm::TMEntry** entry);
int tm_create_file_reader(mvtm::TMFileReader** reader);
int tm_create_file_writer(mvtm::TMFileWriter** writer);
int tm_create_properties(mvtm::TMProperties** properties);
}
