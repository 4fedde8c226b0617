// Message boxes of the class library. They go the way of all messages (CmsgApi), so they can be called from
// any thread and answered by a test.
#pragma once

#include "client/project/models/exception.h"
#include "outside/kelpra/kelpra.h"

namespace mavo {

// `kind` is MessageKind::Box or MessageKind::Question with a severity. `window` is the owner, or null.
MessagePresenter::Answer ShowMessage(std::u16string text, unsigned kind, void* window = nullptr);
// The exception's message with the icon of its type.
MessagePresenter::Answer ShowException(const Exception& exception, void* window = nullptr);
// A notice with MessageKind::Information, Warning or Error for its icon.
MessagePresenter::Answer DisplayMessageBox(std::u16string text, unsigned severity, void* window = nullptr);

} // namespace mavo
