// What the memory module exports, and the functions that the editor hands it.
//
// The editor loads the module by the name in its settings and looks each function up:
//
//     const auto create = module->function<decltype(TMCreate)>("TMCreate");
//
// Texts are zero-terminated and in code page 932, but paths are UTF-8. Paths of memories have no extension.
// Window handles are QWidget pointers. No exception leaves a function: it answers -1, or 0 where that means
// failure. Most functions need the pane that TMCreate() makes and answer -1 without it. All are called on the
// thread of the windows, except TransMemInit(), for which that thread may wait, and the three searches
// TMSearchExact(), TMSearchKeyword() and TMSearchFuzzy(), which need a thread of their own.
#pragma once

#include "platform/window/font_record.h"

#include <cstdint>
#include <string>

class CmsgApi;
class CMorvaneBase;

// How the pane tells the editor about its searches, and is answered: the codes of SearchNotification
// (search_notification.h).
namespace TmSearchNotify {
enum : int {
    Started = 1,
    Ended = 2,
    Translate = 3,  // the parameter is a CMorvaneParam; answer its client window with Translated
    Translated = 4, // the only one that the editor sends
    Search = 10,    // + 256 * kind (0 exact, 1 similar, 4 keywords): the editor starts its own search command
};
}

// The kind of the pane's translation: what TMGetTranType() answers. Those of hits are also the bits of the
// `types` of TMSrch() and TMSrch2(), which choose the search methods.
namespace TmTranslationType {
enum : int {
    None = -1,
    Exact = 1,
    Similar = 2,
    Pattern = 4,
    Machine = 16,
    Human = 32,
    PartialExact = 512,
    PartialPattern = 1024,
    AutoPattern = 4096,
};
}

// Values of a position list: first the number of ranges; then for each range 0 and the offsets of its first
// and last byte.
constexpr int TmPositionListSize = 100;

// How the module has a sentence translated that a search found in part. Both phrase lists may be null.
using TmTranslationCallback = int(const char* text, int zero, const char* original, const char* pattern,
                                  int bufferSize, char* buffer, std::int16_t* textPhrases,
                                  std::int16_t* translationPhrases, void* data);

// The editor's functions for memories in shared folders, in the order of their setters. A function that is
// not set makes every memory a local one; so does netShareAvailable = 0. A memory has a network path and the
// local path of its downloaded copy. Texts handed out are written into the strings. The functions run on the
// thread that needs them, which can be a worker.
struct TmHostCallbacks
{
    // 1 when the user confirmed. Sets `closed` to 1 when it has closed the user's memories.
    int (*OperationDlg)(const char* path, const char* name, const char* comment, int* closed) = nullptr;
    int (*GetLastOperationResult)(int* operation, int* flag, std::string* newPath, std::string* secondPath,
                                  std::string* thirdPath, std::string* name, std::string* comment,
                                  int* valid) = nullptr;
    // Not 0: it is shared, and the other path is set.
    int (*GetNetPath)(const char* localPath, std::string* networkPath) = nullptr;
    int (*GetDownloadPath)(const char* networkPath, std::string* localPath) = nullptr;
    int (*CanWriteFiles)(const char* path) = nullptr;
    int (*CanReadFiles)(const char* networkPath) = nullptr;
    int (*Download)(const char* networkPath, std::string* localPath) = nullptr;
    int (*RegisterToSharedDB)(const char* networkPath, const char* localPath, const char* name) = nullptr;
    int (*UnregisterFromSharedDB)(const char* networkPath) = nullptr;
    // Forgets the shared memories that the array does not name.
    int (*SlimSharedDB)(int count, const char* const* networkPaths) = nullptr;
    int (*IsModifiedNetDB)(const char* networkPath) = nullptr;
    // Around each write to a memory, which is closed meanwhile. 0: the write must not happen, or has not
    // reached the shared memory.
    int (*PreRegDB)(const char* localPath) = nullptr;
    int (*PostRegDB)() = nullptr;
    int (*DownSync)(const char* networkPath) = nullptr;
    int (*UpSync)(const char* networkPath) = nullptr;
    // 0: the user may not write. `writable` becomes 1 for an administrator, 0 when the memory has none.
    int (*CheckWritePermission)(const char* path, int isNetworkPath, int showsMessage,
                                int* writable) = nullptr;
    int (*CheckExistSharedDB)(const char* path) = nullptr;
    int (*CheckExistIniFile)(const char* path) = nullptr;
    int (*WaitForWritable)(const char* localPath) = nullptr;
    int (*BeginOpenLock)(const char* path) = nullptr;
    void (*EndOpenLock)() = nullptr;
    int (*ModifySharedDBName)(const char* localPath, const char* name) = nullptr;
    int (*Local2UNCPath)(const char* localPath, std::string* networkPath) = nullptr;

    // The second edition's pane shows only results: it reads and writes the editor's current sentence. `side`
    // is 0 for the source text, 1 for its translation.
    void (*GetEditorText)(std::string* text, int side) = nullptr;
    void (*SetEditorText)(const char* text, int side) = nullptr;
    void (*GetKeywordText)(std::string* text) = nullptr;
    void (*GetCurTextAndSel)(std::string* text, int* start, int* end) = nullptr; // byte positions

    int netShareAvailable = 1;
};

#define ORLAM_EXPORT __attribute__((visibility("default")))

extern "C" {

// Beginning and end. First TMSetNames() and a version, then TransMemInit(), then TMCreate().
ORLAM_EXPORT int TransMemInit(); // 1 done, 0 failed
ORLAM_EXPORT int TransMemInit2();
ORLAM_EXPORT int TMInitOK();                                           // 1 when the memory engine is loaded
ORLAM_EXPORT int TMCreate(void* hostWindow, void* notificationWindow); // 1 made, 0 failed
ORLAM_EXPORT int TMExit();
ORLAM_EXPORT int TMProcessDllIdle();
ORLAM_EXPORT void TMGetBuildDate(char* buffer); // 20 bytes
// An empty text keeps the value.
ORLAM_EXPORT int TMSetNames(const char* makerKey, const char* productKey, const char* documentTitle,
                            const char* commonFolder, const char* userFolder);
ORLAM_EXPORT int TMSetVersion(int usesIniFile, int isExchangeOff, const char* iniFile);
ORLAM_EXPORT int TMSetVersion2(int isZubEdition, int usesIniFile, int isExchangeOff, const char* iniFile,
                               int isRukEdition);
ORLAM_EXPORT int TMSetDocName(const char* name);

// The pane
ORLAM_EXPORT int TMShowWindow(int isShown);
ORLAM_EXPORT int TMResizeWindow(int x, int y, int width, int height);
ORLAM_EXPORT int TMSetTranKind(int kind); // 0 English to Japanese, 1 Japanese to English
ORLAM_EXPORT int TMSetFont(int slot, platform::FontRecord font); // 0 Japanese text, 1 English text
ORLAM_EXPORT void TMSetResultFont(const char* face, int points); // a null face keeps the face
ORLAM_EXPORT int TMRefreshGrid();
ORLAM_EXPORT void TMSetMessageAPI(CmsgApi* messages);
ORLAM_EXPORT int TMEnableUpdateCmdUI(int command); // 1 enabled
ORLAM_EXPORT void TMExecCommand(int command);
ORLAM_EXPORT int TMSetTranCallBack(TmTranslationCallback* callback, void* data);
ORLAM_EXPORT int TMCmdSetDBs(std::intptr_t first, std::intptr_t second); // does nothing

// The sentence pair. Copies answer -2 when the text does not fit with its ending zero; nothing is copied
// then.
ORLAM_EXPORT int TMSetSentencePair(const char* source, const char* translation, int isHuman);
ORLAM_EXPORT int TMGetSentencePair(char* source, char* translation); // 1024 bytes each
ORLAM_EXPORT int TMGetSrcText(char* buffer, int size);
// With `adopts` the pair counts as taken over; -1 when the user, who is asked about texts of two sentences,
// does not want it.
ORLAM_EXPORT int TMGetTrnText(char* buffer, int size, int adopts);
ORLAM_EXPORT int TMGetTranType(); // TmTranslationType

// Searches
ORLAM_EXPORT int TMSearchExact();
ORLAM_EXPORT int TMSearchKeyword();
ORLAM_EXPORT int TMSearchFuzzy();
// The best hit's translation: 0 copied, -1 nothing found, -2 does not fit, -3 another search runs.
ORLAM_EXPORT int TMSrch(const char* query, char* buffer, int size, int types, int skips);
// Fills both position lists when both are given.
ORLAM_EXPORT int TMSrch2(CMorvaneBase* engine, const char* query, char* buffer, int size, int types,
                         std::int16_t* sourcePositions, std::int16_t* translationPositions);
ORLAM_EXPORT int TMStop();

// Commands of the pane
ORLAM_EXPORT int TMAddSentencePair();
// 0 registered, 1 the pair exists, -1 failed.
ORLAM_EXPORT int TMAddSentencePairDirect(const char* source, const char* translation, int isHuman);
// Many in one step; each gets such a result. 0 unless there is no pane.
struct TmSentencePair
{
    const char *source, *translation;
    int isHuman;
};
ORLAM_EXPORT int TMAddSentencePairsDirect(const TmSentencePair* pairs, int count, int* results);
ORLAM_EXPORT int TMDeleteSentencePair();
ORLAM_EXPORT int TMPatternTag();
ORLAM_EXPORT int TMPatternNumberTag();
ORLAM_EXPORT int TMPatternDetag();
ORLAM_EXPORT int TMImportDialog();
ORLAM_EXPORT int TMImportPairFile();
ORLAM_EXPORT int TMExportDialog();
ORLAM_EXPORT int TMPreferenceDialog();

// Memories. These work without the pane; 0 also when there was no such memory.
ORLAM_EXPORT int TMReopenAllDB();
ORLAM_EXPORT int TMCloseAllDB();
ORLAM_EXPORT int TMReopenRegDB();
ORLAM_EXPORT int TMCloseRegDB();
ORLAM_EXPORT int TMReopenAllUserDB();
ORLAM_EXPORT int TMCloseAllUserDB();
ORLAM_EXPORT int TMReopenDBAtPath(const char* path);
ORLAM_EXPORT int TMCloseDBAtPath(const char* path);
// The name stays valid until the memory is asked again; empty when no memory is open there.
ORLAM_EXPORT int TMReloadDBNameAtPath(const char* path, const char** name);
ORLAM_EXPORT int TMGetOtherDBNameAtPath(const char* path, const char** name);
ORLAM_EXPORT int TMSetDBNameAtPath(const char* path, const char* name, const char* comment);
ORLAM_EXPORT int TMGetWritableUserDBPath(std::string* path);

// Shared memories
// Each has a setter of its own.
// clang-format off
#define ORLAM_SHARING_CALLBACKS(DO) \
    DO(OperationDlg) DO(GetLastOperationResult) DO(GetNetPath) DO(GetDownloadPath) \
    DO(CanWriteFiles) DO(CanReadFiles) DO(Download) DO(RegisterToSharedDB) \
    DO(UnregisterFromSharedDB) DO(SlimSharedDB) DO(IsModifiedNetDB) DO(PreRegDB) \
    DO(PostRegDB) DO(DownSync) DO(UpSync) DO(CheckWritePermission) \
    DO(CheckExistSharedDB) DO(CheckExistIniFile) DO(WaitForWritable) DO(BeginOpenLock) \
    DO(EndOpenLock) DO(ModifySharedDBName) DO(Local2UNCPath)
// clang-format on
ORLAM_EXPORT int TMSetNetShareAvailable(int isAvailable);
#define ORLAM_SETTER(name) ORLAM_EXPORT int TMSetCallBackFor##name(decltype(TmHostCallbacks::name))
#define ORLAM_DECLARE(name) ORLAM_SETTER(name);
ORLAM_SHARING_CALLBACKS(ORLAM_DECLARE)
#undef ORLAM_DECLARE

// Only in the second edition
ORLAM_SETTER(GetEditorText);
ORLAM_SETTER(SetEditorText);
ORLAM_SETTER(GetKeywordText);
ORLAM_SETTER(GetCurTextAndSel);
#undef ORLAM_SETTER
// The tag commands for a sentence of the editor. 1: `text` has changed, and both positions, which count
// bytes, are the caret's behind the change.
ORLAM_EXPORT int TMConvTaggedTextAndSel(std::string* text, int* start, int* end);
ORLAM_EXPORT int TMConvDetaggedTextAndSel(std::string* text, int* start, int* end);
}
