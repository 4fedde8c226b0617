/*
 * Runs the memory module through its function table: prepares it, searches in worker threads,
 * keeps its pane in step with the active document and moves sentence pairs in and out. The
 * workers' ends are handled in the object's own thread, either by the queued finished signal or
 * directly by waitForWork(), whichever comes first. Title and direction are remembered here and
 * handed on only when the module is ready and no search runs. Registration brackets the adding of
 * pairs, closing and reopening the module's registration database around the work on shared files.
 */
#include "client/trm/memory/access_manage.h"

#include "client/data/settings/app_param.h"
#include "client/trm/memory/shared_memories.h"
#include "outside/kelpra/message_ids.h"
#include "outside/morvane/morvane.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"
#include "platform/window/command_bars.h"
#include "platform/window/wait_cursor.h"

#include <array>
#include <chrono>

namespace {

// The values of CdataAppParam::memoryStart
enum { StartInThread, StartAtOnce, StartWhenUsed };

// Bytes offered to the module for one text. The buffers are zeroed, and callers keep only what
// stands before the first null.
constexpr std::size_t TextBuffer = 64000;

// Runs in the worker threads too. Whole seconds are logged, cut off and not rounded: 2.9 seconds
// appear as 2.
int timed(const std::string& what, int (*operation)())
{
    TRACE_LINE(TraceLevel::Information, what + " 開始");
    const auto start = std::chrono::steady_clock::now();
    const int code = operation();
    const auto time =
        std::chrono::duration_cast<std::chrono::seconds>(std::chrono::steady_clock::now() - start);
    TRACE_LINE(TraceLevel::Information, what + " 終了 Code=" + std::to_string(code) + " 処理に要した時間は " +
                                            std::to_string(time.count()) + " 秒");
    return code;
}

// The worker may need this thread for a window or a message; nothing else happens meanwhile.
void waitFor(QThread& worker)
{
    constexpr int Pause = 2; // milliseconds
    // Only calls queued for the application object are delivered here. Input, timers and the
    // workers' own finished signals stay in the queue, which is why waitForWork() calls the end
    // handlers itself.
    while (!worker.wait(Pause))
        QCoreApplication::sendPostedEvents(QCoreApplication::instance(), QEvent::MetaCall);
}

EnginePhrases phrasesOf(const std::array<std::int16_t, TmPositionListSize>& positions)
{
    EnginePhrases phrases;
    // The first number is the count, then come triples: {2, 0, 3, 1, 5, 2, 4} gives {0, 3, 1} and
    // {5, 2, 4}. The second condition stops at the array's end if the count promises more than
    // fits.
    for (std::size_t at = 1; int(phrases.size()) < positions[0] && at + 2 < positions.size(); at += 3)
        phrases.push_back({positions[at], positions[at + 1], positions[at + 2]});
    return phrases;
}

} // namespace

// Start and end

std::unique_ptr<CtrmAccessManage> CtrmAccessManage::Load(CdataAppParam& settings)
{
    const auto module = LoadExports(settings);
    // The constructor is protected, so make_unique could not reach it.
    return module ? std::unique_ptr<CtrmAccessManage>(new CtrmAccessManage(settings, *module)) : nullptr;
}

std::optional<MemoryExports> CtrmAccessManage::LoadExports(const CdataAppParam& settings,
                                                           const BindMore& bindMore)
{
    std::string error;
    const auto library = platform::Module::load(settings.GetProgramPath(), settings.memoryModule, &error);
    MemoryExports module;
    const char* missing = nullptr;
    // The additional functions are looked up only when all basic ones are there, so the name that
    // is logged is the first one lacking.
    if (library && module.bind(*library, missing) && (!bindMore || bindMore(*library, missing)))
        return module;
    TRACE_LINE(TraceLevel::Error, settings.memoryModule + ": " + (missing ? missing : error));
    return std::nullopt;
}

CtrmAccessManage::CtrmAccessManage(CdataAppParam& settings, const MemoryExports& module)
    : settings(settings), module(module)
{
    // Names and version are given at construction, before any path here can call TransMemInit.
    module.TMSetNames(settings.companyKeyName().c_str(), settings.productKeyName().c_str(),
                      platform::toCp932(u"無題").text.c_str(), settings.GetCommonPath().c_str(),
                      settings.GetUserPath().c_str());
    // bind() accepts a module with either function, so when this one is null the other is not.
    if (module.TMSetVersion2)
        module.TMSetVersion2(0, 0, 0, "", 0);
    else
        module.TMSetVersion(0, 0, "");
}

CtrmAccessManage::~CtrmAccessManage()
{
    // The threads must end first: they run code of the module, and their end handlers use members
    // of this object and the module, which TMExit() closes below.
    endWork();
    settings.memoryDisplay = nullptr;
    SharedMemories::takeBack();
    module.TMExit();
}

// A start in a thread reports success because its outcome is not known yet; initEnded() learns it
// later. When the module waits for its first use, nothing is done here and Init() does the work.
bool CtrmAccessManage::initAtStart()
{
    switch (settings.memoryStart) {
    case StartInThread:
        startInitThread();
        return true;
    case StartAtOnce: {
        const platform::WaitCursor wait;
        setReady(module.TransMemInit());
        return isReady;
    }
    default:
        return true;
    }
}

CtrmAccessManage::Worker CtrmAccessManage::startWorker(std::function<void()> work,
                                                       void (CtrmAccessManage::*ended)())
{
    Worker worker(QThread::create(std::move(work)));
    // Connected before the start, so that even a very short operation cannot end unnoticed. The
    // signal is emitted in the worker, and naming this object as receiver brings it over to the
    // object's thread.
    connect(worker.get(), &QThread::finished, this, ended);
    worker->start();
    return worker;
}

void CtrmAccessManage::startInitThread()
{
    initialiser =
        startWorker([this] { isInitialised = timed("gInitProc()-TMSrvInit()", module.TransMemInit) != 0; },
                    &CtrmAccessManage::initEnded);
}

// Comes also after waitFor(), when all is done.
void CtrmAccessManage::initEnded()
{
    // Reached by the signal and by waitForWork(). The second arrival finds no initialiser and does
    // nothing.
    if (!initialiser || !initialiser->isFinished())
        return;
    initialiser.reset();
    setReady(isInitialised);
}

// Returns with the module ready or the failure shown. A running initialiser is waited for instead
// of starting a second one. After a failure isReady stays false, so the next call tries again.
void CtrmAccessManage::Init()
{
    if (isReady)
        return;
    CmsgApi& messages = CmsgApi::instance();
    constexpr unsigned kind = MessageKind::StatusLine | MessageKind::Warning;
    const bool isFirstUse = !initialiser && settings.memoryStart == StartWhenUsed;
    {
        const platform::WaitCursor wait;
        if (isFirstUse)
            messages.Display(nullptr, kind, MessageId::MemoryBeingPrepared);
        // waitForWork() ends in initEnded(), which has set isReady by the time it returns.
        if (initialiser)
            waitForWork();
        else
            setReady(module.TransMemInit());
    }
    if (!isReady)
        messages.Display(nullptr, MessageKind::StatusLine | MessageKind::Error, MessageId::MemoryInitFailed);
    else if (isFirstUse)
        messages.Display(nullptr, kind, MessageId::MemoryPrepared);
}

// Catches up on what had to wait for a prepared module: fonts, document and the state of the
// commands. After a failure none of this happens, and the settings get no display to send fonts
// to.
void CtrmAccessManage::setReady(bool initialised)
{
    isReady = initialised;
    if (!isReady)
        return;
    settings.memoryDisplay = this;
    SetFonts(settings.display.japanese, settings.display.european);
    applyDocument();
    platform::CommandBars::updateSoon();
}

// The pane

bool CtrmAccessManage::Create(QWidget& host, QWidget& mainWindow)
{
    setResultFont();
    // The message interface is handed over and the pane shown only after it has been created.
    if (!module.TMCreate(&host, &mainWindow))
        return false;
    module.TMSetMessageAPI(&CmsgApi::instance());
    module.TMShowWindow(1);
    return true;
}

void CtrmAccessManage::TMResizeWindow(int x, int y, int width, int height)
{
    module.TMResizeWindow(x, y, width, height);
}

void CtrmAccessManage::shareMemories()
{
    module.TMSetNetShareAvailable(SharedMemories::areAvailable());
    // The address of the function table is kept there, so the destructor has to take it back.
    SharedMemories::handTo(module, settings, *this);
}

void CtrmAccessManage::SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european)
{
    module.TMSetFont(0, japanese);
    module.TMSetFont(1, european);
    // The result list has its own face and size from the settings, not one of the two fonts passed
    // in.
    setResultFont();
    module.TMRefreshGrid();
}

void CtrmAccessManage::setResultFont()
{
    module.TMSetResultFont(settings.display.memoryList.face, settings.display.memoryListSize);
}

void CtrmAccessManage::SetActiveDocument(const std::u16string& title, int newDirection)
{
    // Remembered first, so a change during a search or before the module is ready is not lost:
    // searchEnded() or setReady() applies it.
    documentTitle = title;
    direction = newDirection;
    applyDocument();
}

// A running search keeps its languages; the module hears of the document when it has ended.
void CtrmAccessManage::applyDocument()
{
    if (!isReady || searcher)
        return;
    // Without a title the module keeps the last document name, but the direction is still passed
    // on.
    if (!documentTitle.empty())
        module.TMSetDocName(platform::toCp932(documentTitle).text.c_str());
    module.TMSetTranKind(direction);
}

bool CtrmAccessManage::TMEnableUpdateCmdUI(CommandId id)
{
    return module.TMEnableUpdateCmdUI(commandNumber(id)) > 0;
}

void CtrmAccessManage::TMExecCommand(CommandId id)
{
    module.TMExecCommand(commandNumber(id));
}

// Searches

void CtrmAccessManage::search(const char* name, int (*operation)())
{
    waitForWork(); // the last one has told of its end, and is about to
    searcher = startWorker([name, operation] { timed("gSearchProc() " + std::string(name), operation); },
                           &CtrmAccessManage::searchEnded);
}

void CtrmAccessManage::searchEnded()
{
    // A signal from an earlier search may arrive when the next one already runs. That one is not
    // finished, so it must not be dropped here.
    if (!searcher || !searcher->isFinished())
        return;
    searcher.reset();
    applyDocument();
}

// Blocks until both workers are done and handled. Afterwards searcher and initialiser are null,
// and a document change held back by the search has been applied.
void CtrmAccessManage::waitForWork()
{
    if (searcher)
        waitFor(*searcher);
    searchEnded();
    if (initialiser)
        waitFor(*initialiser);
    initEnded();
}

void CtrmAccessManage::endWork()
{
    // Only a search can be stopped; the initialiser has to run to its end.
    if (searcher)
        module.TMStop();
    waitForWork();
}

// The pane's languages are those of the active document, which need not be the one that is translated.
std::optional<TranslationMemory::Hit> CtrmAccessManage::TMSrch2(CMorvaneBase& engine,
                                                                const std::string& source, int matches)
{
    std::string translation(TextBuffer, '\0');
    std::array<std::int16_t, TmPositionListSize> sourcePositions{}, positions{};
    const int wanted = engine.GetEngineType();
    // The direction is switched for this one call and put back whatever the result. With the pane
    // at 0 and an engine of type 1, the module gets 1, searches, and gets 0 again.
    if (wanted != direction)
        module.TMSetTranKind(wanted);
    const int code = module.TMSrch2(&engine, source.c_str(), translation.data(), int(translation.size()),
                                    matches, sourcePositions.data(), positions.data());
    if (wanted != direction)
        module.TMSetTranKind(direction);
    if (code != 0)
        return std::nullopt;
    // Cuts the buffer to the text: "abc" followed by zeros becomes length 3. A completely filled
    // buffer is still ended by the string's own terminator.
    translation.resize(std::strlen(translation.c_str()));
    return Hit{module.TMGetTranType(), std::move(translation), phrasesOf(positions)};
}

// A thread may be opening them.
int CtrmAccessManage::TMCloseAllUserDB()
{
    // Waits for a running initialiser, and prepares a module that no command has used so far.
    Init();
    return module.TMCloseAllUserDB();
}

int CtrmAccessManage::TMSetDBNameAtPath(const platform::Path& memory, const std::string& name,
                                        const std::string& comment)
{
    return module.TMSetDBNameAtPath(memory.c_str(), name.c_str(), comment.c_str());
}

// Sentence pairs

void CtrmAccessManage::TMSetSentencePair(const Pair& pair, bool isHuman)
{
    module.TMSetSentencePair(pair.source.c_str(), pair.translation.c_str(), isHuman);
}

std::optional<MemoryAccess::Pair> CtrmAccessManage::adoptPair()
{
    std::string source(TextBuffer, '\0'), translation(TextBuffer, '\0');
    // An empty translation means that there is no pair to adopt; an empty source alone does not.
    if (module.TMGetSrcText(source.data(), int(source.size())) != 0 ||
        module.TMGetTrnText(translation.data(), int(translation.size()), 1) != 0 || !translation.front())
        return std::nullopt;
    return Pair{source.c_str(), translation.c_str()};
}

// True lets the caller go on to add pairs, and EndRegistration() closes the bracket. False leaves
// nothing pending.
bool CtrmAccessManage::BeginRegistration()
{
    std::string path;
    if (module.TMGetWritableUserDBPath(&path) != 0 || path.empty())
        return true; // every pair will fail
    // The file has to be closed while it is brought up to date, and is reopened even if that
    // failed, so that the module has its database back.
    module.TMCloseRegDB();
    const bool isPrepared = SharedMemories::beginRegistration(path);
    const bool isOpen = module.TMReopenRegDB() == 0;
    if (isOpen && isPrepared)
        return true;
    // A failed preparation has dealt with its own messages, so only the failed opening is told
    // here.
    if (isPrepared)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::MemoryNotOpened, {platform::Path(path)});
    SharedMemories::endRegistration();
    return false;
}

std::vector<MemoryAccess::Registration>
CtrmAccessManage::TMAddSentencePairsDirect(std::span<const NewPair> pairs)
{
    std::vector<TmSentencePair> texts;
    // The entries only point into the caller's strings, which must stay unchanged until the module
    // returns.
    for (const NewPair& pair : pairs)
        texts.push_back({pair.source.c_str(), pair.translation.c_str(), pair.isHuman});
    // Starts as failed, so a pair that the module leaves untouched is not taken for stored. Codes
    // {0, 5, -1} become Done, Exists and Failed.
    std::vector<int> codes(pairs.size(), -1);
    module.TMAddSentencePairsDirect(texts.data(), int(texts.size()), codes.data());
    std::vector<Registration> results;
    for (const int code : codes)
        results.push_back(code == 0  ? Registration::Done
                          : code > 0 ? Registration::Exists
                                     : Registration::Failed);
    return results;
}

bool CtrmAccessManage::EndRegistration()
{
    // A memory that is not shared has left nothing to send back.
    if (!SharedMemories::isRegistering())
        return true;
    module.TMCloseRegDB(); // its file is copied
    const bool isStored = SharedMemories::endRegistration();
    module.TMReopenRegDB();
    return isStored;
}
