// Texts of the document written to files.
#include "client/modules/edit/desk_edit.h"

#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"

namespace {

// Returns 0, CannotOpen or CannotWrite, and has shown the message for each.
int save(void* window, const platform::Path& file, std::string_view text)
{
    constexpr int CannotOpen = -2000, CannotWrite = -1;
    CmsgApi& messages = CmsgApi::instance();
    const unsigned failure = MessageKind::Box | MessageKind::Error | MessageKind::Beep;
    platform::AtomicFile target(file);
    // An empty path is reported like a file that can't be opened.
    if (file.empty() || target.error()) {
        messages.Display(window, failure, MessageId::FileNotOpened);
        return CannotOpen;
    }
    target.write(platform::withCrLf(text));
    if (target.commit()) {
        messages.Display(window, failure, MessageId::FileNotSaved, {file});
        return CannotWrite;
    }
    messages.Display(nullptr, MessageKind::StatusLine, MessageId::FileSaved);
    return 0;
}

} // namespace

int CqvDeskEdit::SaveTextFile(const platform::Path& file, const TextExport& form)
{
    TextExport complete = form;
    // Overwrites whatever the caller put there: the kind of the document's source decides.
    complete.isMarkup = files().GetKind() != model::SourceKind::Plain;
    SetWaitCursor(true);
    const std::string text = exportedText(model(), complete);
    // Back to normal before save, which may show a message box.
    SetWaitCursor(false);
    return save(paneWindow.messageOwner(), file, text);
}

// Writes the source sentences without any choice of form, with the same messages and results as
// SaveTextFile.
int CqvDeskEdit::SaveSourceTextFile(const platform::Path& file)
{
    return save(paneWindow.messageOwner(), file, sourceSentences(model()));
}
