#include "outside/wexfold/shared_file_desktop.h"

#include "outside/wexfold/progress.h"
#include "platform/window/gui_calls.h"
#include "platform/window/notices.h"

int SharedFileDesktop::run(const std::u16string& what,
                           const std::function<int(const TransferProgress&)>& work)
{
    return runWithProgress(mainWindow, {u"共有ファイル"_qs, QString::fromStdU16String(what)}, work);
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
