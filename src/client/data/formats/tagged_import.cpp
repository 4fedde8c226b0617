// HTML and SGML pages: what is to be translated becomes sentences, all markup around them lines that are
// none. Inline elements stay inside their sentence as phrases with hidden tags.
#include "client/data/formats/importer.h"
#include "client/data/formats/insertion.h"
#include "client/data/formats/scanned_text.h"
#include "client/data/sgml/catalogue.h"
#include "client/data/sgml/joined_markup.h"
#include "client/data/sgml/sgml_parser.h"
#include "client/data/sgml/tag_filter.h"
#include "client/data/sgml/tag_phrases.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

#include <unistd.h>

#include <algorithm>

using namespace model;
using platform::Path;

namespace {

constexpr std::size_t MostDtds = 15;

void showStatus(MessageId message, std::initializer_list<MessageArgument> arguments = {})
{
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, message, arguments);
}

void showError(MessageId message, std::initializer_list<MessageArgument> arguments = {})
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, message, arguments);
}

// Those that can be read; the user hears of the others.
std::vector<Path> usableDtds(const std::vector<Path>& named)
{
    std::vector<Path> usable;
    for (const Path& dtd : named) {
        // Unreadable files do not count towards the limit. The sixteenth readable one is reported
        // and ends the loop, so those behind it are not even checked.
        if (access(dtd.c_str(), R_OK) != 0) {
            showError(MessageId::DtdNotFound, {dtd});
        } else if (usable.size() == MostDtds) {
            showError(MessageId::TooManyDtds, {dtd});
            break;
        } else {
            usable.push_back(dtd);
        }
    }
    return usable;
}

// Only the stretches are read; they move with their text.
ScannedText scannedPage(std::string_view page, std::vector<SgmlStretch>& stretches, const TextForm& form)
{
    ScannedText result(form);
    std::size_t done = 0;
    for (SgmlStretch& stretch : stretches) {
        // Markup between stretches goes in unchanged, so that restorePlaces can count through it.
        // The stretches must come in ascending order without overlapping, or the length of this
        // gap would wrap around. What follows the last stretch is left out, as no segment can lie
        // there.
        result.appendUnread(page.substr(done, stretch.offset - done));
        done = stretch.offset + stretch.length;
        const std::size_t start = result.text().size();
        result.append(page.substr(stretch.offset, stretch.length));
        // From here on the stretch counts in the scanned text and no longer fits the page.
        stretch.offset = start;
        stretch.length = result.text().size() - start;
    }
    return result;
}

// Stays until the program ends: who refuses a document looks at its errors afterwards.
Path newErrorLog(const Path& document)
{
    static platform::TemporaryFolder folder;
    return folder.newFile(document.stem().string(), "_err.txt");
}

// Besides tags and blanks.
bool hasText(std::string_view text)
{
    // Skips blanks, then a whole tag, and so on: "<b> </b>" has no text, while a "<" that begins
    // no tag counts as text.
    for (std::size_t at = 0; (at = text.find_first_not_of(" \t\r\n", at)) != text.npos;) {
        const std::size_t tag = sgml::tagLength(text.substr(at));
        if (tag == 0)
            return true;
        at += tag;
    }
    return false;
}

Phrase hidden(const CPosData& tag)
{
    // Ends are inclusive in a Phrase, exclusive in CPosData. Both ranges of a hidden phrase cover
    // the same tag.
    const auto first = std::int16_t(tag.start), last = std::int16_t(tag.end() - 1);
    return {PhraseCode::HiddenContent | int(PhraseKind::Untranslated), first, last, first, last};
}

// An element with text is one phrase around its content; tags without any stand for themselves.
PhraseTable modelPhrases(const CTagPhrase& found, std::string_view text)
{
    const CPosData& content = found.content;
    if (found.isPaired && hasText(text.substr(content.start, content.length))) {
        // For "<b>x</b>" the phrase runs from 0 to 7, and its second range from 2, the last byte
        // of the start tag, to 4, the first byte of the end tag. If the start tag is absent, the
        // phrase begins with its content and the second range one byte before it, which may be -1;
        // hence the signed arithmetic.
        const std::size_t start = found.startTag.isPresent() ? found.startTag.start : content.start;
        const std::size_t end = found.endTag.isPresent() ? found.endTag.end() : content.end();
        return {{PhraseCode::TagPair, std::int16_t(start), std::int16_t(end - 1),
                 std::int16_t(int(content.start) - 1), std::int16_t(content.end())}};
    }
    // An element without text, such as "<b></b>", gives two hidden phrases, a single tag gives
    // one.
    PhraseTable phrases;
    for (const CPosData& tag : {found.startTag, found.endTag})
        if (tag.isPresent())
            phrases.push_back(hidden(tag));
    return phrases;
}

// The tags of a translation. Each stands where the source's table has its counterpart; others follow.
PhraseTable targetPhrases(const SideView& source, std::string_view target, const CSpExtTagTbl& inlineTags)
{
    PhraseTable found;
    for (const CTagPhrase& tag : findTagPhrases(target, inlineTags))
        std::ranges::copy(modelPhrases(tag, target), std::back_inserter(found));
    // For a pair this is the start tag alone, since start2 is its last byte; for a hidden tag it
    // is the whole phrase. Attributes therefore count in the comparison, end tags of pairs do not.
    const auto tagOf = [](const Phrase& phrase, std::string_view text) {
        const int end = phrase.code & PhraseCode::TagPair ? phrase.start2 : phrase.end;
        return text.substr(std::size_t(phrase.start), std::size_t(end + 1 - phrase.start));
    };
    PhraseTable table;
    for (const Phrase& phrase : source.phrases) {
        const auto counterpart = std::ranges::find_if(found, [&](const Phrase& each) {
            return each.code == phrase.code && tagOf(each, target) == tagOf(phrase, source.text);
        });
        if (isTagPhrase(phrase) && counterpart != found.end()) {
            table.push_back(*counterpart);
            // Taken out so that a second equal tag of the source finds the next one in the
            // translation, and so that the rest can be appended below.
            found.erase(counterpart);
        } else {
            // An empty phrase keeps the place, so that an index means the same tag in both tables.
            // With two "<b>" pairs in the source and one in the translation, the first entry is
            // the pair found and the second is empty.
            table.push_back({phrase.code, 0, -1, -1, -1});
        }
    }
    std::ranges::copy(found, std::back_inserter(table));
    return table;
}

} // namespace

// Both tables are built from one catalogue. The translated tags are those that may stand inside a
// sentence: text forms, tag phrases and joined gaps go by them. The ignored ones serve the parser.
struct CdataNIo::TagTables
{
    explicit TagTables(const SgmlCatalogue& catalogue)
        : translated(catalogue.translate), ignored(catalogue.ignore)
    {}
    CSpExtTagTbl translated, ignored;
};

CdataNIo::CdataNIo(CdataNBase& model, Options options) : document(model), options(std::move(options)) {}

// Defined here because TagTables is complete only in this file, and deleting the tables needs the
// complete type.
CdataNIo::~CdataNIo() = default;

// Dropping the tables makes tagTables() read the new catalogue when next asked. Pointers to the
// old tables, also those inside a TextForm, end here.
void CdataNIo::SetCataloguePath(const Path& path)
{
    catalogue = path;
    tags.reset();
}

// Work files name the catalogue by its place on the machine where they were made.
Path CdataNIo::cataloguePath() const
{
    const Path shipped = options.installFolder / "common" / "DTD" / "html.cat";
    const bool isHtml =
        platform::equalIgnoringCase(catalogue.filename().string(), shipped.filename().string());
    // The shipped catalogue steps in only for a file of the same name, in whatever case, that
    // cannot be read here. Any other unreadable catalogue keeps its path, and tagTables() then
    // finds no tables.
    return isHtml && access(catalogue.c_str(), R_OK) != 0 ? shipped : catalogue;
}

// Reads the catalogue, then the page, parses it, segments the stretches to be translated and
// inserts the result. Returns CannotOpen without a catalogue, the result of readText when that is
// zero or negative, 0 when the user declines a faulty page, and otherwise what the insertion
// reports.
int CdataNIo::ImportSgml(const Path& file, const Path& catalogueFile, bool lineMode)
{
    // Has to come before the tables are made below, since it drops them.
    SetCataloguePath(catalogueFile);
    SgmlCatalogue named;
    if (readSgmlCatalogue(catalogueFile, named)) {
        showError(MessageId::DtdNotFound, {catalogueFile});
        return CannotOpen;
    }
    tags = std::make_unique<TagTables>(named);

    std::string text;
    const int readable = readText(file, document.isEnglishSource(), text, Quotes::AsWritten);
    if (readable < 0)
        showError(MessageId::MarkupImportFailed, {readable});
    if (readable <= 0)
        return readable;
    // Filtering comes before parsing: all later offsets, those of the stretches and of the
    // restored segments, count in the filtered text.
    if (!named.remove.empty())
        text = CTagFilter(named.remove).Apply(text);
    showStatus(MessageId::LoadingFilteredDocument);

    showStatus(MessageId::AnalysingText, {text.size()});
    CSgmlParser parser(&tags->translated, &tags->ignored);
    SgmlText parsed = parser.Parse(text, file.parent_path(), usableDtds(named.dtds));
    // Asked before anything is inserted, so a refusal leaves the document as it was.
    if (parsed.faultyPasses > 0 && !acceptsErrors(file, parsed.log))
        return 0;
    // Moves the stretches as well: from here on their offsets fit scanned.text() and not the page.
    const ScannedText scanned = scannedPage(text, parsed.stretches, textForm());
    std::vector<CSegPos> segments;
    // Preformatted stretches need a segmenter with other options, so the stretches are gone
    // through twice, once for each kind.
    for (const bool preformatted : {false, true}) {
        const auto segmenter = makeSegmenter(
            document.isEnglishSource(), {.lineMode = lineMode, .markup = true, .preformatted = preformatted});
        for (const SgmlStretch& stretch : parsed.stretches)
            if (stretch.isPreformatted == preformatted)
                segmenter->SegmentAt(stretch.offset,
                                     std::string_view(scanned.text()).substr(stretch.offset, stretch.length));
        std::ranges::copy(segmenter->takeSegments(), std::back_inserter(segments));
    }
    // The two passes leave ordinary segments in front of preformatted ones. Sorting by start
    // brings them back into the order of the page, in which they are inserted.
    std::ranges::sort(segments, {}, &CSegPos::start);
    scanned.restorePlaces(segments);

    Insertion insertion(document, atSentence(0));
    // The page itself is passed on, not the scanned text, so references and quotes enter the
    // document as they were written.
    insertion.addSegments(
        text, segments,
        {.breakFlags = SentenceFlag::NotSentence | SentenceFlag::Translated, .isTagged = true});
    const int result = insertion.finish();
    if (insertion.wasCancelled())
        showStatus(MessageId::ImportCancelled);
    else if (parsed.faultyPasses > 0)
        showStatus(MessageId::ParseErrors, {parsed.faultyPasses});
    else if (parsed.doubtfulPasses > 0)
        showStatus(MessageId::StructureWarnings);
    else
        showStatus(MessageId::SentencesImported, {insertion.sentenceCount()});
    return result;
}

// Asks the user, who can read the errors in a file.
bool CdataNIo::acceptsErrors(const Path& file, std::string_view errors)
{
    const Path log = newErrorLog(file);
    // If the log cannot be written, the user is told so and still asked.
    if (platform::replaceFile(log, errors))
        showError(MessageId::WorkFileNotCreated);
    return CmsgApi::instance().Ask(nullptr, MessageId::AskImportWithErrors, {log});
}

const CdataNIo::TagTables* CdataNIo::tagTables()
{
    SgmlCatalogue named;
    // The tables are read when first needed and kept. If the catalogue cannot be read, the result
    // is null and the next call tries again.
    if (!tags && !catalogue.empty() && !readSgmlCatalogue(cataloguePath(), named))
        tags = std::make_unique<TagTables>(named);
    return tags.get();
}

// Plain text gets no table at all. A page whose catalogue cannot be read gets an empty one:
// references are still read and written as in a page, but no tag counts as inline. The form points
// into the tables, so it must not be used after SetCataloguePath has dropped them; the empty table
// is static for the same reason.
TextForm CdataNIo::textForm()
{
    static const CSpExtTagTbl none;
    const TagTables* const tables = kind == SourceKind::Plain ? nullptr : tagTables();
    const CSpExtTagTbl* const inlineTags = tables ? &tables->translated : &none;
    return {document.isEnglishSource(), kind == SourceKind::Plain ? nullptr : inlineTags};
}

std::string CdataNIo::ReadableText(std::string_view original)
{
    return textForm().read(original);
}

std::string CdataNIo::WrittenText(std::string_view text, Side side, std::string_view original)
{
    const TextForm form = textForm();
    // A translation is written afresh, with the original consulted for its tags alone. A source
    // text takes over the written form of whatever it shares with the original.
    return side == Side::Target ? form.writeTranslation(text, original) : form.write(text, original);
}

ImportPort::Joint CdataNIo::JoinedGap(std::string_view gap)
{
    // Asking for the tables also fills tags, which is used below without another check.
    if (kind == SourceKind::Plain || !tagTables())
        return ImportPort::JoinedGap(gap);
    sgml::JoinedMarkup joined = sgml::joinMarkup(gap, tags->translated);
    return {std::move(joined.inside), std::move(joined.behind)};
}

std::string CdataNIo::InsertedText(std::string_view text)
{
    return textForm().fromElsewhere(text);
}

// Returns 0 when the tags are marked or there is nothing to mark, and -1 when the line does not
// exist or a source phrase cannot be added.
int CdataNIo::ApplyTagPhrases(LineAddress line)
{
    if (kind == SourceKind::Plain || !tagTables())
        return 0;
    if (!document.LineExists(line))
        return -1;
    const std::string text(document.GetText(line, Side::Source));
    for (const CTagPhrase& found : findTagPhrases(text, tags->translated))
        for (const Phrase& phrase : modelPhrases(found, text))
            if (text.size() > std::size_t(MaxPhrasePosition) ||
                document.AddTagPhrase(line, phrase, CdataNBase::Action::Continued) < 0) {
                // Phrases of this line that went in before the failure are taken out again, so
                // that it does not keep some of its tags marked and others not. The length is
                // checked per phrase, which is why a long text without tags passes.
                document.ClearTagPhrases(line, CdataNBase::Action::Continued, true);
                return -1;
            }
    const std::string target(document.GetText(line, Side::Target));
    // A translation that is too long for phrase positions is left without them, and the result is
    // still 0.
    if (target.find('<') != target.npos && target.size() <= std::size_t(MaxPhrasePosition)) {
        // Taken after the source's phrases were added above, since the target's table is laid out
        // by them.
        const SideView source{text, document.GetAttrs(line, Side::Source),
                              document.GetPhrases(line, Side::Source)};
        document.SetPhrases(line, Side::Target, targetPhrases(source, target, tags->translated),
                            CdataNBase::Action::Continued);
    }
    return 0;
}
