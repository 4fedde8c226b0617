/*
 * Gives the module a plain host widget to build its pane in, and passes each new size of that host
 * on to it.
 */
#include "client/frames/memory_bar.h"

#include "client/frames/main_frame.h"
#include "client/frames/memory_access.h"

#include <QResizeEvent>

CtrmMainCtrlBar::CtrmMainCtrlBar(CqvDeskMainFrame& frame)
    : CexpControlBar(int(WorkPane::Memory), u"翻訳メモリペイン"_qs, &frame), module(frame.services().memory)
{
    if (!module)
        return;
    auto* host = new QWidget(this);
    setWidget(host);
    // The filter is installed only when the pane exists, so resizes never reach a null module.
    if (module->Create(*host, frame))
        host->installEventFilter(this);
}

bool CtrmMainCtrlBar::eventFilter(QObject* watched, QEvent* event)
{
    if (watched == widget() && event->type() == QEvent::Resize) {
        const QSize size = static_cast<QResizeEvent*>(event)->size();
        module->TMResizeWindow(0, 0, size.width(), size.height());
    }
    return CexpControlBar::eventFilter(watched, event);
}
