/*
 * Passes texts and exceptions to the shared CmsgApi object and returns the answer it then holds.
 * ShowException() chooses the severity, DisplayMessageBox() adds the box kind, and both end in
 * ShowMessage().
 */
#include "client/project/models/message_box.h"

namespace mavo {

MessagePresenter::Answer ShowMessage(std::u16string text, unsigned kind, void* window)
{
    CmsgApi& messages = CmsgApi::instance();
    messages.Display(window, kind, std::move(text));
    return messages.GetResultCode();
}

MessagePresenter::Answer ShowException(const Exception& exception, void* window)
{
    const ExceptionType type = exception.Type();
    // SafeEnum may carry a number that the enumeration does not list; such a type gets the warning
    // icon.
    const unsigned severity = type == ExceptionType::Error         ? MessageKind::Error
                              : type == ExceptionType::Information ? MessageKind::Information
                                                                   : MessageKind::Warning;
    return DisplayMessageBox(exception.Message(), severity, window);
}

MessagePresenter::Answer DisplayMessageBox(std::u16string text, unsigned severity, void* window)
{
    return ShowMessage(std::move(text), MessageKind::Box | severity, window);
}

} // namespace mavo
