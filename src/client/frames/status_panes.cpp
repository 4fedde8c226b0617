#include "client/frames/status_panes.h"

#include "client/data/settings/app_param.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "platform/window/lock_keys.h"
#include "platform/window/stored_text.h"

#include <QLabel>
#include <QStatusBar>
#include <QStatusTipEvent>

namespace {

// The pane's number, and a text that shows how wide it has to be. Some editions lack one.
struct PaneForm
{
    int number;
    const char16_t* sample;
    bool Edition::Features::*feature = nullptr;
};
constexpr PaneForm forms[] = {
    {59150, u"検索エンジン", &Edition::Features::webPages},
    {59147, u"EJ"},
    {59143, u"原文 00000 :00000", &Edition::Features::manySentences},
    {59148, u"日本語"},
    {59149, u"TM..."},
    {59137, u"CAP"},
    {59138, u"NUM"},
    {59139, u"SCRL"},
};

QString directionText(int direction)
{
    return direction == 0 ? u"EJ"_qs : direction == 1 ? u"JE"_qs : QString();
}

} // namespace

StatusPanes::StatusPanes(CqvDeskMainFrame& frame) : QObject(&frame), frame(frame), message(new QLabel)
{
    frame.installEventFilter(this);
    QStatusBar* bar = frame.statusBar();
    bar->addWidget(message, 1);
    message->setMinimumWidth(1); // a long message is cut, the window stays as it is
    for (const PaneForm& form : forms) {
        auto* pane = new QLabel;
        pane->setObjectName(QString::number(form.number));
        pane->setAlignment(Qt::AlignCenter);
        pane->setMinimumWidth(pane->fontMetrics().horizontalAdvance(QString::fromUtf16(form.sample)) + 8);
        bar->addPermanentWidget(pane);
        pane->setVisible(!form.feature || frame.services().settings.edition.features.*form.feature);
        panes.push_back(pane);
    }
}

void StatusPanes::setText(const QString& text)
{
    lastText = text;
    message->setText(text);
}

// What a button or menu item does shows in the same place, until the mouse has left it. The status bar itself
// would write it over a text that was not visible yet.
bool StatusPanes::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() != QEvent::StatusTip)
        return QObject::eventFilter(watched, event);
    const QString tip = static_cast<QStatusTipEvent*>(event)->tip();
    message->setText(tip.isEmpty() ? lastText : tip);
    return true;
}

void StatusPanes::update()
{
    const FrameView* view = frame.GetActiveView();
    const WebEngine* engine = view ? frame.services().settings.web.currentEngine() : nullptr;
    const platform::LockKeys keys = platform::lockKeys();
    const QString texts[] = {
        engine ? platform::toQString(engine->name) : QString(),
        view ? directionText(frame.GetActiveChildFrame()->direction()) : QString(),
        view && !view->isPrinting() ? view->caretText() : QString(),
        view && view->wantsJapaneseInput() ? u"日本語"_qs : QString(),
        frame.isMemorySearching() ? u"TM..."_qs : QString(),
        keys.capitals ? u"CAP"_qs : QString(),
        keys.numbers ? u"NUM"_qs : QString(),
        keys.scroll ? u"SCRL"_qs : QString(),
    };
    for (std::size_t pane = 0; pane < panes.size(); ++pane)
        panes[pane]->setText(texts[pane]);
}
