/*
 * Stands in for the usual presenter of messages while `isOn` is set: boxes and questions go to the
 * terminal and are answered there without the user. Other messages still reach the former
 * presenter, which the destructor puts back. The main window's Show event ends this state.
 */
#include "client/app/unseen_messages.h"

#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"

#include <QEvent>
#include <QWidget>

#include <iostream>

UnseenMessages::UnseenMessages(QWidget& mainWindow) : before(CmsgApi::instance().setPresenter(this))
{
    mainWindow.installEventFilter(this);
}

UnseenMessages::~UnseenMessages()
{
    CmsgApi::instance().setPresenter(before);
}

bool UnseenMessages::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::Show)
        isOn = false;
    // The event is just watched; the window still gets it.
    return QObject::eventFilter(watched, event);
}

std::u16string UnseenMessages::lastText() const
{
    const std::scoped_lock lock(guard);
    return last;
}

MessagePresenter::Answer UnseenMessages::show(void* window, const Message& message)
{
    if (!isOn || !(message.kind & (MessageKind::Box | MessageKind::Question)))
        return before->show(window, message);
    {
        // Messages may come from any thread while another reads the last text.
        const std::scoped_lock lock(guard);
        last = message.text;
    }
    return ConsoleMessages().show(window, message);
}

MessagePresenter::Answer ConsoleMessages::show(void*, const Message& message)
{
    if (!message.text.empty())
        std::cerr << platform::toUtf8(message.text) + '\n';
    if (!(message.kind & MessageKind::Question))
        return Answer::Ok;
    // This question alone is answered with yes, because its yes is the one that stops.
    const bool asksToStop = message.number == CmsgApi::Number(MessageId::AskCancelOddPairFile);
    return asksToStop ? Answer::Yes : Answer::No;
}
