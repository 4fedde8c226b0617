/*
 * Decides what may replace the text of a one-sentence window. Types in the table of refusals are
 * turned away, with a message or silently, before the present text is touched; other types go
 * through SaveModified and then to the base class.
 */
#include "edition2/vorbe_document.h"

#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"

#include <algorithm>

namespace {

struct Refusal
{
    OpenType type;
    std::optional<MessageId> message; // none: nothing is said
};
// A type that is not listed is opened, so a new type that must stay out needs an entry.
constexpr Refusal refusals[] = {
    {OpenType::PairFile, MessageId::PairFileRefused},
    {OpenType::Html, MessageId::HtmlFileRefused},
    {OpenType::WorkFileEd, MessageId::WorkDocumentRefused},
    {OpenType::WorkFileEz, MessageId::WorkDocumentRefused},
    {OpenType::WorkFileEr, MessageId::WorkDocumentRefused},
    {OpenType::WorkText, MessageId::WorkTypeRefused},
    {OpenType::CsvPairFile, std::nullopt},
    {OpenType::MemoryFile, std::nullopt},
};

} // namespace

bool VorbeDocument::open(const Source& source)
{
    const auto refusal = std::ranges::find(refusals, source.type, &Refusal::type);
    if (refusal == std::end(refusals)) // the sentence at work gives way, unless the user wants to keep it
        return SaveModified() && CqvDeskDoc::open(source);
    if (refusal->message)
        CmsgApi::instance().Display(frame(), MessageKind::Box, *refusal->message);
    return false;
}

bool VorbeDocument::SaveModified()
{
    // The mark has to go before the base class looks at it; without a pane it stays as it is.
    if (const CqvDeskEdit* pane = GetEdit(); pane && pane->IsEmptyDocument())
        setModified(false);
    return CqvDeskDoc::SaveModified();
}
