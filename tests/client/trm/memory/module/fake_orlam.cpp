/*
 * Implements the functions of a memory module on top of one shared record. A test fills in answers
 * and hooks beforehand; the exported functions read them, store what they were given and note some
 * of the calls. Functions that no test depends on just return a fixed value. Searches may run in
 * another thread than the test, which is why the stop flag is atomic and the list of calls is
 * locked.
 */
#include "tests/client/trm/memory/module/fake_orlam.h"

#include <algorithm>
#include <cstring>

namespace {

// The exported functions carry no handle, so this one object holds the state for the whole
// library.
FakeOrlam state;

// size includes the closing zero: a text of 9 bytes needs 10. If it does not fit, the result is -2
// and the buffer stays untouched.
int copy(const std::string& text, char* buffer, int size)
{
    if (int(text.size()) >= size)
        return -2;
    std::strcpy(buffer, text.c_str());
    return 0;
}

int search()
{
    // Must come before the hook: a stop left over from an earlier search would otherwise end a
    // hook that waits for the flag.
    state.stopped = false;
    if (state.duringSearch)
        state.duringSearch();
    // Noted after the hook, so the entry means that the search has finished.
    state.note("search");
    return 0;
}

// The pointer leads into the stored string and holds only while that entry stays unchanged. An
// unknown path gives an empty name, not an error.
int nameAt(const char* path, const char** name)
{
    const auto found = state.names.find(path);
    *name = found == state.names.end() ? "" : found->second.c_str();
    return 0;
}

} // namespace

extern "C" {

ORLAM_EXPORT FakeOrlam* fakeOrlam()
{
    return &state;
}

int TransMemInit()
{
    state.note("init");
    if (state.duringInit)
        state.duringInit();
    // Read after the hook, which may therefore still change the result.
    return state.initResult;
}
int TMInitOK()
{
    return 1;
}
int TMCreate(void* host, void* notified)
{
    state.note("create");
    // Yields 1 only if both pointers are set.
    return host && notified;
}
int TMExit()
{
    return 0;
}
int TMProcessDllIdle()
{
    return 0;
}
void TMGetBuildDate(char*) {}
int TMSetNames(const char* maker, const char* product, const char*, const char*, const char*)
{
    state.note(std::string("names ") + maker + ' ' + product);
    return 0;
}
#ifndef WITHOUT_VERSION
// Builds with WITHOUT_VERSION lack this function, which lets a test load an incomplete module.
int TMSetVersion(int, int, const char*)
{
    state.note("version");
    return 0;
}
#endif
#ifndef WITHOUT_VERSION2
int TMSetVersion2(int, int, int, const char*, int)
{
    // Worded differently from the older call, so a test can tell which of the two was used.
    state.note("version 2");
    return 0;
}
#endif
int TMSetDocName(const char* name)
{
    state.documentName = name;
    return 0;
}
int TMShowWindow(int)
{
    return 0;
}
int TMResizeWindow(int, int, int, int)
{
    return 0;
}
int TMSetTranKind(int kind)
{
    state.kind = kind;
    return 0;
}
int TMSetFont(int, platform::FontRecord)
{
    return 0;
}
void TMSetResultFont(const char*, int points)
{
    // Only stored; TMRefreshGrid makes it the shown size. A size set without a refresh stays
    // invisible to the tests, as on a real screen.
    state.resultFontSize = points;
}
int TMRefreshGrid()
{
    state.shownFontSize = state.resultFontSize;
    return 0;
}
void TMSetMessageAPI(CmsgApi*) {}
int TMEnableUpdateCmdUI(int)
{
    return 1;
}
void TMExecCommand(int) {}
int TMCmdSetDBs(std::intptr_t, std::intptr_t)
{
    return 0;
}
int TMSetSentencePair(const char* source, const char* translation, int)
{
    state.source = source;
    state.translation = translation;
    return 0;
}
int TMGetSentencePair(char*, char*)
{
    return 0;
}
int TMGetSrcText(char* buffer, int size)
{
    return copy(state.source, buffer, size);
}
int TMGetTrnText(char* buffer, int size, int)
{
    return copy(state.translation, buffer, size);
}
int TMGetTranType()
{
    return state.translationType;
}
int TMSearchExact()
{
    return search();
}
int TMSearchKeyword()
{
    return search();
}
int TMSearchFuzzy()
{
    return search();
}
int TMSrch(const char*, char*, int, int, int)
{
    return -1;
}
int TMSrch2(CMorvaneBase*, const char* query, char* buffer, int size, int, std::int16_t*,
            std::int16_t* positions)
{
    // Recorded before the lookup, so it is known for a miss too. kind itself may have changed
    // again by the time the test looks.
    state.kindOfSearch = state.kind;
    const auto found = state.translations.find(query);
    if (found == state.translations.end())
        return -1;
    // The prepared list is copied as it is, so positions needs room for all of it. Its leading
    // count may promise more phrases than follow.
    std::copy(state.phrases.begin(), state.phrases.end(), positions);
    return copy(found->second, buffer, size);
}
#ifndef WITHOUT_STOP
int TMStop()
{
    // Only raises the flag and returns; the search ends when its own thread sees it.
    state.stopped = true;
    return 0;
}
#endif
int TMAddSentencePair()
{
    return 0;
}
int TMAddSentencePairDirect(const char*, const char*, int)
{
    return 0;
}
int TMAddSentencePairsDirect(const TmSentencePair*, int count, int* results)
{
    // One zero for each pair; results must have room for count numbers.
    std::fill_n(results, count, 0);
    return 0;
}
int TMDeleteSentencePair()
{
    return 0;
}
int TMPatternTag()
{
    return 0;
}
int TMPatternNumberTag()
{
    return 0;
}
int TMPatternDetag()
{
    return 0;
}
int TMImportDialog()
{
    return 0;
}
int TMImportPairFile()
{
    return 0;
}
int TMExportDialog()
{
    return 0;
}
int TMPreferenceDialog()
{
    return 0;
}
int TMReopenAllDB()
{
    return 0;
}
int TMCloseAllDB()
{
    return 0;
}
int TMReopenRegDB()
{
    if (!state.opensRegistrationMemory)
        return -1;
    state.closed.erase(state.registrationMemory);
    return 0;
}
int TMCloseRegDB()
{
    // A set, so closing the same memory twice leaves one entry that a single reopening removes.
    state.closed.insert(state.registrationMemory);
    return 0;
}
int TMReopenAllUserDB()
{
    return 0;
}
int TMCloseAllUserDB()
{
    return 0;
}
int TMReopenDBAtPath(const char* path)
{
    state.closed.erase(path);
    return 0;
}
int TMCloseDBAtPath(const char* path)
{
    state.closed.insert(path);
    return 0;
}
int TMReloadDBNameAtPath(const char* path, const char** name)
{
    return nameAt(path, name);
}
int TMGetOtherDBNameAtPath(const char* path, const char** name)
{
    return nameAt(path, name);
}
int TMSetDBNameAtPath(const char*, const char*, const char*)
{
    return 0;
}
int TMGetWritableUserDBPath(std::string* path)
{
    *path = state.registrationMemory;
    // The path is written in either case; an empty one is reported as -1.
    return path->empty() ? -1 : 0;
}
int TMSetNetShareAvailable(int on)
{
    state.callbacks.netShareAvailable = on;
    return 0;
}

// Expanded for each name in ORLAM_SHARING_CALLBACKS: the setter stores the function in the field
// of that name, and decltype takes the parameter's type from the field, so the two cannot drift
// apart.
#define SETTER(name)                                                                                         \
    int TMSetCallBackFor##name(decltype(TmHostCallbacks::name) function)                                     \
    {                                                                                                        \
        state.callbacks.name = function;                                                                     \
        return 0;                                                                                            \
    }
ORLAM_SHARING_CALLBACKS(SETTER)
}
