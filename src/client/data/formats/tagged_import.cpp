// HTML and SGML pages: what is to be translated becomes sentences, all markup around them lines that are
// none. Inline elements stay inside their sentence as phrases with hidden tags.
#include "client/data/formats/importer.h"
#include "client/data/formats/insertion.h"
#include "client/data/sgml/catalogue.h"
#include "client/data/sgml/markup.h"
#include "client/data/sgml/sgml_parser.h"
#include "client/data/sgml/tag_filter.h"
#include "client/data/sgml/tag_phrases.h"
#include "client/data/sgml/tag_scanner.h"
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

// English sentences have ASCII quotes, by which their ends are recognised. In a tag or script such a quote
// would end a value, so only the text of the stretches changes; they move with it.
std::string withAsciiQuotes(std::string_view page, std::vector<SgmlStretch>& stretches)
{
    std::string result;
    result.reserve(page.size());
    std::size_t done = 0;
    for (SgmlStretch& stretch : stretches) {
        result += page.substr(done, stretch.offset - done);
        done = stretch.offset + stretch.length;
        const std::string_view text = page.substr(stretch.offset, stretch.length);
        stretch.offset = result.size();
        for (std::size_t position = 0; position < text.size();) {
            const char next = position + 1 < text.size() ? text[position + 1] : char(0);
            const bool isTag = text[position] == '<' && (sgml::isLetter(next) || next == '/');
            const std::size_t end = isTag ? sgml::findTagEnd(text, position + 2).position
                                          : std::min(text.find('<', position + 1), text.size());
            const std::string_view piece = text.substr(position, end - position);
            result += isTag ? std::string(piece) : NormalizeText(piece, true);
            position = end;
        }
        stretch.length = result.size() - stretch.offset;
    }
    return result += page.substr(done);
}

bool hasText(std::string_view text)
{
    return text.find_first_not_of(" \t\r\n") != text.npos;
}

Phrase hidden(const CPosData& tag)
{
    const auto first = std::int16_t(tag.start), last = std::int16_t(tag.end() - 1);
    return {PhraseCode::HiddenContent | int(PhraseKind::Untranslated), first, last, first, last};
}

// An element with text is one phrase around its content; tags without any stand for themselves.
PhraseTable modelPhrases(const CTagPhrase& found, std::string_view text)
{
    const CPosData& content = found.content;
    if (found.isPaired && hasText(text.substr(content.start, content.length))) {
        const std::size_t start = found.startTag.isPresent() ? found.startTag.start : content.start;
        const std::size_t end = found.endTag.isPresent() ? found.endTag.end() : content.end();
        return {{PhraseCode::TagPair, std::int16_t(start), std::int16_t(end - 1),
                 std::int16_t(int(content.start) - 1), std::int16_t(content.end())}};
    }
    PhraseTable phrases;
    for (const CPosData& tag : {found.startTag, found.endTag})
        if (tag.isPresent())
            phrases.push_back(hidden(tag));
    return phrases;
}

} // namespace

struct CdataNIo::TagTables
{
    explicit TagTables(const SgmlCatalogue& catalogue)
        : translated(catalogue.translate), ignored(catalogue.ignore)
    {}
    CSpExtTagTbl translated, ignored;
};

CdataNIo::CdataNIo(CdataNBase& model, Options options) : document(model), options(std::move(options)) {}

CdataNIo::~CdataNIo() = default;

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
    return isHtml && access(catalogue.c_str(), R_OK) != 0 ? shipped : catalogue;
}

int CdataNIo::ImportSgml(const Path& file, const Path& catalogueFile, bool lineMode)
{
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
    if (!named.remove.empty())
        text = CTagFilter(named.remove).Apply(text);

    showStatus(MessageId::AnalysingText, {text.size()});
    CSgmlParser parser(&tags->translated, &tags->ignored);
    SgmlText parsed = parser.Parse(text, file.parent_path(), usableDtds(named.dtds));
    if (parsed.faultyPasses > 0 && !acceptsErrors(file, parsed.log))
        return 0;
    if (document.isEnglishSource())
        text = withAsciiQuotes(text, parsed.stretches);
    const auto segmenter = makeSegmenter(document.isEnglishSource(), {.lineMode = lineMode, .markup = true});
    for (const SgmlStretch& stretch : parsed.stretches)
        segmenter->SegmentAt(stretch.offset, std::string_view(text).substr(stretch.offset, stretch.length));

    Insertion insertion(document, atSentence(0));
    insertion.addSegments(
        text, segmenter->segments(),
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
    if (!logs)
        logs = std::make_unique<platform::TemporaryFolder>();
    const Path log = logs->path() / (file.stem().string() + "_err.txt");
    if (platform::replaceFile(log, errors))
        showError(MessageId::WorkFileNotCreated);
    return CmsgApi::instance().Ask(nullptr, MessageId::AskImportWithErrors, {log});
}

int CdataNIo::ApplyTagPhrases(LineAddress line)
{
    if (kind == SourceKind::Plain || catalogue.empty())
        return 0;
    if (!tags) {
        SgmlCatalogue named;
        if (readSgmlCatalogue(cataloguePath(), named))
            return 0;
        tags = std::make_unique<TagTables>(named);
    }
    if (!document.LineExists(line))
        return -1;
    const std::string text(document.GetText(line, Side::Source));
    for (const CTagPhrase& found : findTagPhrases(text, tags->translated))
        for (const Phrase& phrase : modelPhrases(found, text))
            if (text.size() > std::size_t(MaxPhrasePosition) ||
                document.AddTagPhrase(line, phrase, CdataNBase::Action::Continued) < 0) {
                document.ClearTagPhrases(line, CdataNBase::Action::Continued, true);
                return -1;
            }
    return 0;
}
