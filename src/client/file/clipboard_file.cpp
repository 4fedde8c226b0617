#include "client/file/clipboard_file.h"

#include "client/data/formats/encoding.h"
#include "client/data/model/lost_characters.h"
#include "client/data/opening/document_text.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

using platform::Path;

namespace {

// Every kind of line end becomes "\n", and the last line has one too.
std::string linesOf(std::string_view text)
{
    std::string lines;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\r')
            lines += text[i];
        else if (i + 1 == text.size() || text[i + 1] != '\n')
            lines += '\n';
    }
    if (!lines.empty() && lines.back() != '\n')
        lines += '\n';
    return lines;
}

} // namespace

bool SaveClipboardToFile(const model::PanePort& pane, int direction, const Path& file)
{
    if (IsClipboardEmpty(pane))
        return false;
    const platform::NarrowText narrow = platform::toCp932(pane.ReadClipboard()->text);
    const std::string text = linesOf(narrow.text);
    CmsgApi& messages = CmsgApi::instance();
    if (platform::replaceFile(file, platform::withCrLf(text))) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved, {file});
        return false;
    }
    if (!narrow)
        ReportLostCharacters(narrow.lost, narrow.firstLost);
    const DocumentCheck check = CheckDocumentText(file, OpenType::Text, ProductKind::Ruk);
    if (!check) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::ClipboardNotText);
        return false;
    }
    return check.japanese == (direction != 0) || messages.Ask(nullptr, MessageId::AskOtherClipboardLanguage);
}

bool CopyFileToClipboard(model::PanePort& pane, const Path& file)
{
    std::string content;
    if (platform::readFile(file, content))
        return false;
    int codePage = 0;
    const std::string text = CdataMLang::ReadDocument(content, codePage).text;
    return pane.WriteClipboard({platform::fromCp932(platform::withCrLf(linesOf(text))), std::nullopt});
}

bool IsClipboardEmpty(const model::PanePort& pane)
{
    const auto content = pane.ReadClipboard();
    return !content || content->text.empty();
}
