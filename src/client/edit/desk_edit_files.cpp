// The source written to a file for other programs.
#include "client/edit/desk_edit.h"
#include "outside/kelpra/message_ids.h"

#include "client/data/document/text_export.h"
#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"

// The sentences go through an AtomicFile, and the result of commit decides whether the export
// counts as saved; error() and commit() both report a failure by a true value. An empty path is
// refused with the same message as a file that cannot be opened.
int CqvDeskEdit::SaveSourceTextFile(const platform::Path& file) const
{
    constexpr int CannotOpen = -2000, CannotWrite = -1;
    CmsgApi& messages = CmsgApi::instance();
    const unsigned failure = MessageKind::Box | MessageKind::Error | MessageKind::Beep;
    void* const window = paneWindow.messageOwner();
    platform::AtomicFile target(file);
    if (file.empty() || target.error()) {
        messages.Display(window, failure, MessageId::FileNotOpened);
        return CannotOpen;
    }
    target.write(platform::withCrLf(sourceSentences(model())));
    if (target.commit()) {
        messages.Display(window, failure, MessageId::FileNotSaved, {file});
        return CannotWrite;
    }
    messages.Display(nullptr, MessageKind::StatusLine, MessageId::FileSaved);
    return 0;
}
