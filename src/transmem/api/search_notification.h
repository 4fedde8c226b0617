// The event by which pane and editor tell each other about searches. Post it from any thread:
//
//     QCoreApplication::postEvent(window, new SearchNotification(TmSearchNotify::Started, pane));
//
// The receiver's event() knows it by SearchNotification::Number.
#pragma once

#include "transmem/api/orlam_exports.h"

#include <QEvent>

class SearchNotification : public QEvent
{
public:
    // A fixed number, as editor and module are built apart. Qt hands out its own from the other end.
    static constexpr QEvent::Type Number = static_cast<QEvent::Type>(QEvent::User + 3051);

    SearchNotification(int code, void* parameter) : QEvent(Number), code(code), parameter(parameter) {}

    const int code;        // TmSearchNotify
    void* const parameter; // the pane, or for Translate the CMorvaneParam
};
