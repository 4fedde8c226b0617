// TMX of every version and of other tools. Inline elements leave their text; the content of those that hold
// code is dropped. Properties are read from the attributes of a unit, or of its variants when it has none,
// and from its "prop" elements, under the names that the writer uses; a note is a comment. Each further text
// in a language that the unit has already, as another translation or for another country, makes an entry of
// its own.
#include "engine/exchange/encoding.h"
#include "engine/exchange/entry_reader.h"
#include "engine/exchange/names.h"
#include "engine/exchange/xml_repair.h"
#include "engine/store/data_file.h"

#include <expat.h>

#include <algorithm>
#include <deque>
#include <exception>

namespace mvtm {

namespace {

constexpr int MaximumDepth = 100;
// UTF-8 needs at most three bytes for a UTF-16 unit; a surrogate pair takes four for its two.
constexpr std::size_t MaximumTextBytes = DataFile::MaximumTextLength * 3;
constexpr std::size_t MaximumTokenBytes = 16 << 20; // a single tag or comment

constexpr std::size_t MaximumFurtherTexts = 20; // each costs a copy of the unit

// When and by whom something was made or changed last.
struct Stamp
{
    std::int64_t date = -1;
    std::string author;
};

// A problem found while parsing is noted here and thrown by read when the unit's turn comes, so
// damaged units keep their place among the others.
struct Unit
{
    EntryRecord entry;
    int problem = Ok;
    std::uint64_t number = 0;               // in the file, from 1
    std::deque<SegmentRecord> furtherTexts; // in languages that the entry has
};

class TmxReader final : public EntryReader
{
public:
    explicit TmxReader(const ReadRequest& request);

    bool read(EntryRecord& entry) override;
    int percentage() const override { return source.percentage(); }
    std::uint64_t lineNumber() const override { return unitNumber; }
    std::u16string lineText() const override { return line; }

private:
    struct FreeParser
    {
        void operator()(XML_Parser parser) const { XML_ParserFree(parser); }
    };
    template <class Body> void inside(Body body); // no exception may pass through the parser
    void stop(int code, const char* message);

    void feed();
    void startElement(std::string_view name, const char** attributes);
    void endElement(std::string_view name);
    void addText(std::string_view text);
    void startUnit(const char** attributes);
    void startVariant(const char** attributes);
    void endVariant();
    void endUnit();
    void endProperty();
    void endSegment();

    TextSource source;
    XmlRepair repair;
    const EntryRecord model;
    std::unique_ptr<std::remove_pointer_t<XML_Parser>, FreeParser> parser;
    std::deque<Unit> units; // parsed, not yet read
    std::exception_ptr failure;
    bool atEnd = false;
    std::size_t unheard = 0; // bytes since the parser last reported anything
    std::uint64_t unitsParsed = 0;
    std::uint64_t unitNumber = 0; // of the unit last read
    std::u16string line;

    // Where the parser stands.
    int depth = 0;
    int codeDepth = 0; // inside an element whose content is code, and how deep
    bool inUnit = false, inSegment = false, inProperty = false;
    Unit unit;
    Stamp unitStamp, variantStamp; // of the unit itself, and of its variant that changed last
    bool hasComment = false;
    SegmentRecord segment; // of the variant that is open
    std::string propertyName, text;
};

std::string_view attribute(const char** attributes, std::string_view name)
{
    for (; *attributes; attributes += 2)
        if (name == attributes[0])
            return attributes[1];
    return {};
}

// The two attributes rank differently: a readable changedate replaces the creationdate, but
// creationid wins for the author and changeid only fills in when it is missing.
Stamp stampOf(const char** attributes)
{
    Stamp stamp;
    for (const std::string_view name : {"creationdate", "changedate"})
        if (const std::int64_t date = dateFromText(attribute(attributes, name)); date != -1)
            stamp.date = date;
    stamp.author = attribute(attributes, "creationid");
    if (stamp.author.empty())
        stamp.author = attribute(attributes, "changeid");
    return stamp;
}

bool holdsCode(std::string_view element)
{
    static constexpr std::string_view Names[] = {"ph", "bpt", "ept", "it", "ut"};
    return std::ranges::find(Names, element) != std::end(Names);
}

TmxReader::TmxReader(const ReadRequest& request)
    : source(request.path, encodingFromName(request.encoding), TextSource::Kind::Xml), model([&] {
          // Each unit starts as a copy of the model, so an id or texts left in it would turn up in
          // every entry.
          EntryRecord properties = request.model;
          properties.id = -1;
          properties.segments.clear();
          return properties;
      }()),
      parser(XML_ParserCreate("UTF-8"))
{
    if (!parser)
        throw std::bad_alloc();
    // The handlers get this pointer back on each call, so the reader must stay at its address as
    // long as the parser lives.
    XML_SetUserData(parser.get(), this);
    XML_SetElementHandler(
        parser.get(),
        [](void* self, const char* name, const char** attributes) {
            auto* reader = static_cast<TmxReader*>(self);
            reader->inside([&] { reader->startElement(name, attributes); });
        },
        [](void* self, const char* name) {
            auto* reader = static_cast<TmxReader*>(self);
            reader->inside([&] { reader->endElement(name); });
        });
    XML_SetCharacterDataHandler(parser.get(), [](void* self, const char* text, int length) {
        auto* reader = static_cast<TmxReader*>(self);
        reader->inside([&] { reader->addText({text, static_cast<std::size_t>(length)}); });
    });
    // Refusing declarations altogether also rules out entities that refer to each other and expand
    // a small file into an enormous text.
    XML_SetEntityDeclHandler(parser.get(), [](void* self, const char*, int, const char*, int, const char*,
                                              const char*, const char*, const char*) {
        static_cast<TmxReader*>(self)->stop(DataDamaged, "the file declares entities");
    });
    // An entity of the document type, which is not read: its text would be missing.
    XML_SetSkippedEntityHandler(parser.get(), [](void* self, const char*, int) {
        static_cast<TmxReader*>(self)->unit.problem = DataDamaged;
    });
}

template <class Body> void TmxReader::inside(Body body)
{
    // Counts as a sign of life for the token limit in feed, whatever the callback goes on to do.
    unheard = 0;
    // The parser may still make some calls after it was told to stop. They are ignored, so the
    // first failure is the one kept.
    if (failure)
        return;
    try {
        body();
    } catch (...) {
        failure = std::current_exception();
        XML_StopParser(parser.get(), XML_FALSE);
    }
}

// Throws within inside, so that failures found by feed, outside any callback, are stored and end
// the parsing in the same way as the others.
void TmxReader::stop(int code, const char* message)
{
    inside([&] { throw TMException(code, message); });
}

bool TmxReader::read(EntryRecord& entry)
{
    // Units completed before a failure are delivered first. The failure is thrown once the queue
    // is empty, and again on every later call.
    while (units.empty()) {
        if (failure)
            std::rethrow_exception(failure);
        if (atEnd)
            return false;
        feed();
    }
    Unit& next = units.front();
    // Taken before the entry is moved away, and for damaged units too, since callers ask for
    // number and line after catching the exception.
    unitNumber = next.number;
    line = lineOf(next.entry);
    if (const int problem = next.problem; problem != Ok) {
        // Removed before the throw, so the next call goes on with the unit behind it.
        units.pop_front();
        throw DamagedUnit(problem, "a unit is damaged");
    }
    if (next.furtherTexts.empty()) {
        entry = std::move(next.entry);
        units.pop_front();
        return true;
    }
    // The unit stays queued while further texts are left. With an English text E, a Japanese text
    // A and a further Japanese text B, this call delivers E with A and puts B in the place of A;
    // the next delivers E with B under the same unit number.
    entry = next.entry;
    // The search cannot fail, because endVariant puts a text here only when the entry already has
    // its language.
    SegmentRecord& further = next.furtherTexts.front();
    *std::ranges::find(next.entry.segments, further.language, &SegmentRecord::language) = std::move(further);
    next.furtherTexts.pop_front();
    return true;
}

void TmxReader::feed()
{
    std::string part;
    atEnd = !source.read(part);
    part = repair.repair(part, atEnd);
    // The parser must hear of the end even when the last part is empty, or a file cut off in the
    // middle would pass for complete.
    const XML_Status status = XML_Parse(parser.get(), part.data(), static_cast<int>(part.size()), atEnd);
    // A callback that failed has also made the parser return an error; its own exception says more
    // and is kept.
    if (failure)
        return;
    if (status != XML_STATUS_OK) {
        const bool outOfMemory = XML_GetErrorCode(parser.get()) == XML_ERROR_NO_MEMORY;
        stop(outOfMemory ? OutOfMemory : DataDamaged, XML_ErrorString(XML_GetErrorCode(parser.get())));
        return;
    }
    // The parser holds an unfinished tag in memory until its end arrives. Counting the bytes since
    // the last callback bounds how much that can become.
    if ((unheard += part.size()) > MaximumTokenBytes)
        stop(TextTooLong, "a tag is too long");
}

void TmxReader::startElement(std::string_view name, const char** attributes)
{
    if (++depth == 1 && name != "tmx")
        throw TMException(DataDamaged, "the file is no TMX");
    if (depth > MaximumDepth)
        throw TMException(DataDamaged, "the file's elements are nested too deep");
    // Within a segment elements open nothing new; only the depth inside code is followed. For a
    // sub inside a ph codeDepth goes 1, 2, 1, 0, so the text of the sub is dropped along with the
    // code around it.
    if (inSegment) {
        if (codeDepth > 0 || holdsCode(name))
            ++codeDepth;
    } else if (name == "tu") {
        startUnit(attributes);
    } else if (inUnit && name == "tuv") {
        startVariant(attributes);
    } else if (inUnit && name == "seg") {
        inSegment = true;
        text.clear();
    } else if (inUnit && (name == "prop" || name == "note")) {
        inProperty = true;
        // A note is filed under its element name, which lets endProperty treat it differently from
        // a prop of type "comment".
        propertyName = name == "note" ? name : attribute(attributes, "type");
        text.clear();
    }
}

void TmxReader::endElement(std::string_view name)
{
    --depth;
    // Tested in the reverse order of nesting. The end of an inline element that holds no code,
    // such as hi, falls into the segment branch and changes nothing, so the text around it joins
    // up.
    if (codeDepth > 0) {
        --codeDepth;
    } else if (inSegment) {
        if (name == "seg")
            endSegment();
    } else if (inProperty && (name == "prop" || name == "note")) {
        endProperty();
    } else if (inUnit && name == "tuv") {
        endVariant();
    } else if (inUnit && name == "tu") {
        endUnit();
    }
}

void TmxReader::addText(std::string_view part)
{
    if ((!inSegment && !inProperty) || codeDepth > 0)
        return;
    // The parser may deliver one text in several calls, so the limit applies to the sum. Too long
    // a text spoils just this unit; parsing goes on and later units are not affected.
    if (text.size() + part.size() > MaximumTextBytes)
        unit.problem = TextTooLong;
    else
        text += part;
}

void TmxReader::startUnit(const char** attributes)
{
    inUnit = true;
    unit = {model, Ok, ++unitsParsed, {}};
    // Set aside so that endUnit can tell whether the unit names an author itself; if not, the
    // model's is put back there.
    unit.entry.author.clear();
    unitStamp = stampOf(attributes);
    variantStamp = {};
    hasComment = false;
}

void TmxReader::endUnit()
{
    inUnit = false;
    EntryRecord& entry = unit.entry;
    // The unit's own date wins over that of its variants, and with neither the model's date stays.
    if (const std::int64_t date = unitStamp.date != -1 ? unitStamp.date : variantStamp.date; date != -1)
        entry.date = date;
    // An author from a prop is already in the entry and wins. Then come the unit's attributes,
    // those of its variants, and last the model.
    for (const std::string* author : {&unitStamp.author, &variantStamp.author})
        if (entry.author.empty())
            entry.author = platform::fromUtf8(*author);
    if (entry.author.empty())
        entry.author = model.author;
    units.push_back(std::move(unit));
}

void TmxReader::startVariant(const char** attributes)
{
    std::string_view tag = attribute(attributes, "xml:lang");
    if (tag.empty())
        tag = attribute(attributes, "lang");
    // An unknown or missing language gives 0 here, and endVariant then leaves the variant out
    // while the rest of the unit is kept.
    segment = {languageFromTag(tag), {}};
    Stamp stamp = stampOf(attributes);
    // A newer variant brings its date and author together. While no author is known, an older
    // variant can still supply one without setting the date back: 200 without an author, then 100
    // by X, gives 200 and X.
    if (stamp.date > variantStamp.date || variantStamp.author.empty())
        variantStamp = {std::max(stamp.date, variantStamp.date), std::move(stamp.author)};
}

void TmxReader::endVariant()
{
    if (segment.language == 0 || segment.text.empty())
        return;
    const SegmentRecord* first = unit.entry.find(segment.language);
    // Repeated texts would make equal entries. Only language and text are compared, so a
    // repetition with another type or position is left out too.
    const auto isSame = [&](const SegmentRecord& other) {
        return other.language == segment.language && other.text == segment.text;
    };
    if (!first)
        unit.entry.segments.push_back(std::move(segment));
    else if (!isSame(*first) && std::ranges::none_of(unit.furtherTexts, isSame) &&
             unit.furtherTexts.size() < MaximumFurtherTexts)
        unit.furtherTexts.push_back(std::move(segment));
}

void TmxReader::endProperty()
{
    inProperty = false;
    EntryRecord& entry = unit.entry;
    // The first four properties belong to the whole unit, the last three to the open variant. An
    // unknown value keeps what was there before, and an unknown property name is ignored.
    if (propertyName == "info")
        entry.info = infoFromName(text, entry.info);
    else if (propertyName == "auther" || propertyName == "author")
        entry.author = platform::fromUtf8(text);
    else if (propertyName == "title")
        entry.title = platform::fromUtf8(text);
    else if (propertyName == "comment" || (propertyName == "note" && !hasComment && !text.empty())) {
        // A comment prop replaces whatever is there, while a note counts only if it has text and
        // no comment was set. So the first such note wins over later ones, and a prop wins over
        // notes in either order.
        entry.comment = platform::fromUtf8(text);
        hasComment = true;
    } else if (propertyName == "type")
        segment.type = segmentTypeFromName(text, segment.type);
    else if (propertyName == "part_of_speech")
        segment.partOfSpeech = partOfSpeechFromName(text, segment.partOfSpeech);
    else if (propertyName == "position")
        segment.position = positionFromName(text, segment.position);
}

void TmxReader::endSegment()
{
    inSegment = false;
    // The first seg with text counts; a further one in the same variant does not replace it.
    if (segment.text.empty())
        segment.text = platform::fromUtf8(text);
}

} // namespace

std::unique_ptr<EntryReader> openTmxReader(const ReadRequest& request)
{
    return std::make_unique<TmxReader>(request);
}

} // namespace mvtm
