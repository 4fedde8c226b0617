/*
 * Shows shared-file work in a progress window and passes requests to close user dictionaries and
 * memories on to the bus.
 */
#include "outside/wexfold/shared_file_desktop.h"

#include "platform/window/gui_calls.h"
#include "platform/window/notices.h"
#include "platform/window/progress.h"

// The window's answer to each percentage goes back to the work, which is how a stop reaches it.
// mainWindow is a QPointer, so it is null once that window is gone.
int SharedFileDesktop::run(const std::u16string& what,
                           const std::function<int(const TransferProgress&)>& work)
{
    return platform::runWithProgress(
        mainWindow, {.title = u"共有ファイル"_qs, .message = QString::fromStdU16String(what)},
        [&](platform::Progress& progress) {
            return work([&](int percent) { return progress.report(percent); });
        });
}

void SharedFileDesktop::closeDictionariesElsewhere()
{
    broadcast(platform::Broadcast::closeUserDictionaries);
}

void SharedFileDesktop::closeMemoriesElsewhere()
{
    broadcast(platform::Broadcast::closeUserMemories);
}

// The memory module asks for it from its worker threads too.
void SharedFileDesktop::broadcast(const char* name)
{
    (void)platform::callOnGui([&] { bus.broadcast(QString::fromLatin1(name)); });
}
