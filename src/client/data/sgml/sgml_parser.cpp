/*
 * Reads a document in passes: its own declarations, then each DTD, then its content, which is
 * scanned and turned into stretches with the definitions gathered before. A pass begins with
 * startPass, which names its source for the log, and is tallied by endPass before the next one
 * starts.
 */
#include "client/data/sgml/sgml_parser.h"

#include "client/data/sgml/document_scanner.h"
#include "client/data/sgml/dtd_parser.h"
#include "platform/files/file.h"

using platform::Path;

namespace {

constexpr std::u16string_view documentLabel = u"文書ファイル";

} // namespace

SgmlText CSgmlParser::Parse(std::string_view document, const Path& folder, const std::vector<Path>& dtds)
{
    SgmlText result;
    const std::string label = platform::toCp932(documentLabel).text;
    errors.startPass(label);
    const sgml::Prolog prolog =
        sgml::readDeclarations(document, sgml::DeclarationSource::Document, folder, definitions, errors);
    endDtdPass(result);

    for (const Path& dtd : dtds) {
        errors.startPass(platform::toStored(dtd));
        std::string text;
        if (platform::readFile(dtd, text, platform::LargestTable))
            errors.error(u"DTDファイルを読み込めません。");
        else
            sgml::readDeclarations(text, sgml::DeclarationSource::Dtd, dtd.parent_path(), definitions,
                                   errors);
        endDtdPass(result);
    }

    errors.startPass(label);
    // Without a start of the content there are no stretches, yet the pass is still counted and the
    // log returned.
    if (prolog.instanceStart)
        result.stretches = sgml::collectStretches(
            sgml::scanDocument(document, *prolog.instanceStart, definitions.names, errors),
            prolog.documentType, definitions, errors);
    endPass(result);
    result.log = errors.text();
    return result;
}

void CSgmlParser::endPass(SgmlText& result) const
{
    // The comparison adds one at most, however many errors the pass had.
    result.faultyPasses += errors.errors() > 0;
    result.doubtfulPasses += errors.warnings() > 0;
}

// After an error nothing that was defined so far can be relied on.
void CSgmlParser::endDtdPass(SgmlText& result)
{
    // The tally comes first; clearing then also drops what earlier passes defined, so later DTDs
    // begin with nothing.
    endPass(result);
    if (errors.errors() > 0)
        definitions.clear();
}
