/*
 * Puts a question to the user and, on Yes, hands the file to the desktop; a warning follows only
 * if the desktop did not open it.
 */
#include "client/cmd/written_text.h"

#include "outside/kelpra/kelpra.h"
#include "platform/system/system.h"

void OfferToOpen(const std::u16string& question, const platform::Path& file)
{
    CmsgApi& messages = CmsgApi::instance();
    messages.Display(nullptr, MessageKind::Question, question);
    if (messages.GetResultCode() == MessagePresenter::Answer::Yes &&
        platform::openWithDesktop(file.string()) != platform::OpenResult::Opened)
        messages.Display(nullptr, MessageKind::Box | MessageKind::Warning,
                         u"テキストエディタを起動できませんでした。");
}
