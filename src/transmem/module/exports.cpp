// The exported functions. Each calls one operation of the pane or runs one command on the memories; what goes
// wrong there becomes its answer.
#include "transmem/module/module.h"

#include "transmem/application/trans_mem_app.h"
#include "transmem/models/memory_commands.h"
#include "transmem/models/settings_file.h"
#include "transmem/models/tm_setting.h"
#include "transmem/pane/registration.h"
#include "transmem/text/pattern_analyzer.h"

#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"

#include <QCoreApplication>
#include <QThread>
#include <QThreadPool>

#include <algorithm>
#include <cstring>

using mavo::TmSetting;
using platform::fromCp932;
using platform::Path;
using tmmodule::answer;
using tmmodule::Failed;
using tmmodule::pane;
using tmmodule::withPane;

QPointer<CTMFrame> tmmodule::pane;

namespace {

constexpr int TooLong = -2, Busy = -3;
constexpr std::size_t PairBufferSize = 1024;

std::string textOf(const char* text)
{
    return text ? text : "";
}

int copyText(const std::string& text, char* buffer, int size)
{
    if (size <= 0 || text.size() >= std::size_t(size))
        return TooLong;
    std::memcpy(buffer, text.c_str(), text.size() + 1);
    return 0;
}

// The models end while everything that they use is still there.
void exitInstance()
{
    QThreadPool::globalInstance()->waitForDone(10000);
    mavo::App::ReleaseInstance();
    mavo::Sadrel::ReleaseInstance();
    CTransMemApp::ReleaseInstance();
    TmSetting::ReleaseInstance();
}
[[maybe_unused]] const bool willEnd = (qAddPostRoutine(&exitInstance), true);

template <class Command, class... Arguments> void run(Arguments&&... arguments)
{
    mavo::CommandInvoker::InvokeCommand(std::make_shared<Command>(std::forward<Arguments>(arguments)...));
}

template <class Command> int runForMemories()
{
    return answer(Failed, [] {
        run<Command>();
        return 0;
    });
}

// `work` gets the memory's file.
template <class Work> int forMemory(const char* path, const Work& work)
{
    return answer(Failed, [&] {
        if (!path || !*path)
            return Failed;
        work(mavo::AddTmMemoryExtension(Path(path)));
        return 0;
    });
}

// In the thread of the windows the search finds a thread of its own.
int searchFor(PaneSearchKind kind)
{
    return answer(Failed, [&] {
        std::shared_ptr<PaneSearch> search;
        const bool isOwnThread = QThread::currentThread() != QCoreApplication::instance()->thread();
        bool hasPane = false;
        const bool isCalled = platform::callOnGui([&] {
            hasPane = pane;
            if (pane && isOwnThread)
                search = pane->StartSearch(kind);
            else if (pane)
                pane->SearchInBackground(kind);
        });
        if (search)
            search->RunAndReport();
        return isCalled && hasPane ? 0 : Failed;
    });
}

int searchForHost(CMorvaneBase* engine, const char* query, char* buffer, int size, int types,
                  std::int16_t* sourcePositions, std::int16_t* translationPositions)
{
    return answer(Failed, [&] {
        if (!pane)
            return Failed;
        if (pane->IsBusy())
            return Busy;
        const CTMFrame::HostHit hit = pane->HostSearch(engine, mavo::StripQueryPrefix(textOf(query)), types);
        if (hit.translation.empty())
            return Failed;
        if (sourcePositions && translationPositions) {
            std::ranges::copy(hit.sourcePositions, sourcePositions);
            std::ranges::copy(hit.translationPositions, translationPositions);
        }
        return copyText(hit.translation, buffer, size);
    });
}

// Pattern tags are for the memory, never for a document.
std::string withoutTags(std::string text)
{
    mavo::PatternAnalyzer().StripTags(text);
    return text;
}

} // namespace

// Beginning and end

int TransMemInit()
{
    return answer(0, [] {
        if (tmmodule::edition.setUp)
            tmmodule::edition.setUp(CTransMemApp::GetInstance().settings);
        CTransMemApp::GetInstance().LoadSettings();
        if (mavo::Sadrel::GetInstance().IsLoaded())
            return 1;
        answer(0, [] {
            run<mavo::LoadSadrelCommand>();
            return 1;
        });
        const auto list = std::make_shared<mavo::TmMemorySettings>(mavo::TmMemorySettingMode::Full);
        mavo::ReadSettingsIniStyles();
        mavo::ReadSettingsIniFont();
        return answer(1, [&] {
            run<mavo::LoadTmMemoriesCommand>(list);
            return 1;
        });
    });
}

int TransMemInit2()
{
    return TransMemInit();
}

int TMInitOK()
{
    return answer(0, [] { return int(mavo::Sadrel::GetInstance().IsLoaded()); });
}

int TMCreate(void* hostWindow, void* notificationWindow)
{
    return answer(0, [&] {
        delete pane;
        pane = new CTMFrame(static_cast<QWidget*>(hostWindow), static_cast<QWidget*>(notificationWindow),
                            tmmodule::edition.makePair);
        pane->SetCaption(TmSetting::GetInstance().GetDefaultTitle());
        pane->show();
        return 1;
    });
}

int TMExit()
{
    return 0;
}

int TMProcessDllIdle()
{
    return answer(0, [] {
        QCoreApplication::processEvents();
        return 0;
    });
}

void TMGetBuildDate(char* buffer)
{
    std::strcpy(buffer, "2004-07-17 14:00:00");
}

int TMSetNames(const char* makerKey, const char* productKey, const char* documentTitle,
               const char* commonFolder, const char* userFolder)
{
    return answer(Failed, [&] {
        TmSetting::GetInstance().SetNames(fromCp932(textOf(makerKey)), fromCp932(textOf(productKey)),
                                          fromCp932(textOf(documentTitle)), textOf(commonFolder),
                                          textOf(userFolder));
        return 0;
    });
}

int TMSetVersion(int usesIniFile, int isExchangeOff, const char* iniFile)
{
    return TMSetVersion2(false, usesIniFile, isExchangeOff, iniFile, false);
}

int TMSetVersion2(int isZubEdition, int usesIniFile, int isExchangeOff, const char* iniFile, int isRukEdition)
{
    return answer(Failed, [&] {
        CTransMemApp& application = CTransMemApp::GetInstance();
        application.SetIniFile(usesIniFile, textOf(iniFile));
        application.isExchangeOff = isExchangeOff;
        application.settings.isZubEdition = isZubEdition;
        application.settings.isRukEdition = isRukEdition;
        return 0;
    });
}

int TMSetDocName(const char* name)
{
    return answer(Failed, [&] {
        CTransMemApp::GetInstance().SetDocName(textOf(name));
        return withPane([] { pane->SetCaption(TmSetting::GetInstance().GetDefaultTitle()); });
    });
}

// The pane

int TMShowWindow(int isShown)
{
    return withPane([&] {
        pane->setVisible(isShown);
        if (isShown)
            pane->setFocus();
    });
}

int TMResizeWindow(int x, int y, int width, int height)
{
    return withPane([&] { pane->ResizeWindow(x, y, width, height); });
}

int TMSetTranKind(int kind)
{
    return withPane([&] { pane->SetTranKind(kind); });
}

int TMSetFont(int slot, platform::FontRecord font)
{
    return withPane([&] { pane->SetFont(slot, font); });
}

void TMSetResultFont(const char* face, int points)
{
    mavo::ResultFont& font = mavo::GetResultFont();
    if (face)
        font.face = face;
    font.points = points;
}

int TMRefreshGrid()
{
    return withPane([] { pane->RefreshGrid(); });
}

void TMSetMessageAPI(CmsgApi* messages)
{
    withPane([&] { pane->SetMessageApi(messages); });
}

int TMEnableUpdateCmdUI(int command)
{
    return answer(Failed, [&] { return pane && pane->IsCommandEnabled(CommandId(command)) ? 1 : 0; });
}

void TMExecCommand(int command)
{
    withPane([&] { pane->ExecCommand(CommandId(command)); });
}

int TMSetTranCallBack(TmTranslationCallback* callback, void* data)
{
    return withPane([&] { pane->SetTranslationCallback(callback, data); });
}

int TMCmdSetDBs(std::intptr_t, std::intptr_t)
{
    return withPane([] {});
}

// The sentence pair

int TMSetSentencePair(const char* source, const char* translation, int isHuman)
{
    return withPane([&] { pane->SetSentencePair(textOf(source), textOf(translation), isHuman); });
}

int TMGetSentencePair(char* source, char* translation)
{
    return withPane([&] {
        const auto copy = [](const std::string& text, char* buffer) {
            const std::string_view most = platform::cutText(text, PairBufferSize - 1);
            buffer[most.copy(buffer, most.size())] = '\0';
        };
        copy(pane->GetWholeSourceText(), source);
        copy(pane->GetTranslationText(), translation);
    });
}

int TMGetSrcText(char* buffer, int size)
{
    return answer(Failed,
                  [&] { return pane ? copyText(withoutTags(pane->GetSourceText()), buffer, size) : Failed; });
}

int TMGetTrnText(char* buffer, int size, int adopts)
{
    return answer(Failed, [&] {
        const int result = pane ? copyText(withoutTags(pane->GetTranslationText()), buffer, size) : Failed;
        if (result != 0 || !adopts)
            return result;
        if (!pane->ConfirmPair())
            return Failed;
        pane->AdoptAndRegister();
        return result;
    });
}

int TMGetTranType()
{
    return pane ? pane->GetTranslationType() : Failed;
}

// Searches

int TMSearchExact()
{
    return searchFor(PaneSearchKind::Exact);
}

int TMSearchKeyword()
{
    return searchFor(PaneSearchKind::Keyword);
}

int TMSearchFuzzy()
{
    return searchFor(PaneSearchKind::Similar);
}

int TMSrch(const char* query, char* buffer, int size, int types, int skips)
{
    if (!pane)
        return Failed;
    return skips ? 0 : searchForHost(nullptr, query, buffer, size, types, nullptr, nullptr);
}

int TMSrch2(CMorvaneBase* engine, const char* query, char* buffer, int size, int types,
            std::int16_t* sourcePositions, std::int16_t* translationPositions)
{
    return searchForHost(engine, query, buffer, size, types, sourcePositions, translationPositions);
}

int TMStop()
{
    return withPane([] { pane->Stop(); });
}

// Commands of the pane

int TMAddSentencePair()
{
    return withPane([] { pane->Register(); });
}

int TMAddSentencePairDirect(const char* source, const char* translation, int isHuman)
{
    int result = Failed;
    const TmSentencePair pair{source, translation, isHuman};
    return TMAddSentencePairsDirect(&pair, 1, &result) == 0 ? result : Failed;
}

int TMAddSentencePairsDirect(const TmSentencePair* pairs, int count, int* results)
{
    return answer(Failed, [&] {
        if (!pane || count < 0 || (count > 0 && (!pairs || !results)))
            return Failed;
        std::ranges::transform(pane->RegisterDirect({pairs, std::size_t(count)}), results,
                               [](RegisterResult result) { return int(result); });
        return 0;
    });
}

int TMDeleteSentencePair()
{
    return withPane([] { pane->DeleteSelectedEntries(); });
}

int TMPatternTag()
{
    return withPane([] { pane->SendToActivePart(CommandId::PaneTag); });
}

int TMPatternNumberTag()
{
    return withPane([] { pane->SendToActivePart(CommandId::PaneNumberTag); });
}

int TMPatternDetag()
{
    return withPane([] { pane->SendToActivePart(CommandId::PaneRemoveTag); });
}

int TMImportDialog()
{
    return withPane([] { pane->ShowImport(); });
}

int TMImportPairFile()
{
    return TMImportDialog();
}

int TMExportDialog()
{
    return withPane([] { pane->ShowExport(); });
}

int TMPreferenceDialog()
{
    return withPane([] { pane->ShowSettings(); });
}

// Memories

int TMReopenAllDB()
{
    return runForMemories<mavo::RefreshAllTmMemoriesCommand>();
}

int TMCloseAllDB()
{
    return runForMemories<mavo::CloseAllTmMemoriesCommand>();
}

int TMReopenRegDB()
{
    return runForMemories<mavo::RefreshEntryTmMemoriesCommand>();
}

int TMCloseRegDB()
{
    return runForMemories<mavo::CloseEntryTmMemoriesCommand>();
}

int TMReopenAllUserDB()
{
    return runForMemories<mavo::RefreshUserTmMemoriesCommand>();
}

int TMCloseAllUserDB()
{
    return runForMemories<mavo::CloseUserTmMemoriesCommand>();
}

int TMReopenDBAtPath(const char* path)
{
    return forMemory(path, [](const Path& file) { run<mavo::RefreshTmMemoryCommand>(file); });
}

int TMCloseDBAtPath(const char* path)
{
    return forMemory(path, [](const Path& file) { run<mavo::CloseTmMemoryCommand>(file); });
}

int TMReloadDBNameAtPath(const char* path, const char** name)
{
    if (!name || !path || !*path)
        return Failed;
    *name = "";
    const int result = TMReopenDBAtPath(path);
    return result == 0 ? TMGetOtherDBNameAtPath(path, name) : result;
}

int TMGetOtherDBNameAtPath(const char* path, const char** name)
{
    if (!name || !path || !*path)
        return Failed;
    *name = "";
    return forMemory(path, [&](const Path& file) { run<mavo::GetTmMemoryNameBufferACommand>(file, name); });
}

int TMSetDBNameAtPath(const char* path, const char* name, const char* comment)
{
    return forMemory(path, [&](const Path& file) {
        run<mavo::SetTmMemoryNameCommand>(file, fromCp932(textOf(name)));
        run<mavo::SetTmMemoryCommentCommand>(file, fromCp932(textOf(comment)));
    });
}

int TMGetWritableUserDBPath(std::string* path)
{
    return answer(Failed, [&] {
        path->clear();
        Path file;
        run<mavo::GetEntryTmMemoryFileNameCommand>(&file);
        *path = mavo::RemoveExtension(file).string();
        return 0;
    });
}

// Shared memories

int TMSetNetShareAvailable(int isAvailable)
{
    return withPane([&] { pane->hostCallbacks.netShareAvailable = isAvailable; });
}

ORLAM_SHARING_CALLBACKS(ORLAM_DEFINE_SETTER)
