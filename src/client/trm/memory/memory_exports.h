// The memory module's functions, looked up by name. Each has the name and the type that it has in the module.
#pragma once

#include "transmem/api/orlam_exports.h"

namespace platform {
// A declaration is enough here, as bind() takes the module by reference; users of the table need
// not include the header that loads libraries.
class Module;
}

// A module that lacks one of them cannot be used.
#define ORLAM_NAMES(NAME)                                                                                    \
    NAME(TransMemInit)                                                                                       \
    NAME(TMInitOK)                                                                                           \
    NAME(TMCreate)                                                                                           \
    NAME(TMExit)                                                                                             \
    NAME(TMShowWindow)                                                                                       \
    NAME(TMResizeWindow)                                                                                     \
    NAME(TMProcessDllIdle)                                                                                   \
    NAME(TMSetMessageAPI)                                                                                    \
    NAME(TMEnableUpdateCmdUI)                                                                                \
    NAME(TMExecCommand)                                                                                      \
    NAME(TMSrch)                                                                                             \
    NAME(TMSrch2)                                                                                            \
    NAME(TMSearchExact)                                                                                      \
    NAME(TMSearchKeyword)                                                                                    \
    NAME(TMSearchFuzzy)                                                                                      \
    NAME(TMGetSrcText)                                                                                       \
    NAME(TMGetTrnText)                                                                                       \
    NAME(TMGetSentencePair)                                                                                  \
    NAME(TMSetSentencePair)                                                                                  \
    NAME(TMSetNames)                                                                                         \
    NAME(TMSetDocName)                                                                                       \
    NAME(TMSetTranKind)                                                                                      \
    NAME(TMSetFont)                                                                                          \
    NAME(TMSetResultFont)                                                                                    \
    NAME(TMRefreshGrid)                                                                                      \
    NAME(TMGetTranType)                                                                                      \
    NAME(TMGetBuildDate)                                                                                     \
    NAME(TMCmdSetDBs)                                                                                        \
    NAME(TMStop)                                                                                             \
    NAME(TMPatternTag)                                                                                       \
    NAME(TMPatternNumberTag)                                                                                 \
    NAME(TMPatternDetag)                                                                                     \
    NAME(TMAddSentencePair)                                                                                  \
    NAME(TMAddSentencePairDirect)                                                                            \
    NAME(TMAddSentencePairsDirect)                                                                           \
    NAME(TMDeleteSentencePair)                                                                               \
    NAME(TMImportDialog)                                                                                     \
    NAME(TMImportPairFile)                                                                                   \
    NAME(TMExportDialog)                                                                                     \
    NAME(TMPreferenceDialog)                                                                                 \
    NAME(TMSetNetShareAvailable)                                                                             \
    NAME(TMReopenAllDB)                                                                                      \
    NAME(TMCloseAllDB)                                                                                       \
    NAME(TMReopenRegDB)                                                                                      \
    NAME(TMCloseRegDB)                                                                                       \
    NAME(TMReopenAllUserDB)                                                                                  \
    NAME(TMCloseAllUserDB)                                                                                   \
    NAME(TMReopenDBAtPath)                                                                                   \
    NAME(TMCloseDBAtPath)                                                                                    \
    NAME(TMReloadDBNameAtPath)                                                                               \
    NAME(TMGetOtherDBNameAtPath)                                                                             \
    NAME(TMSetDBNameAtPath)                                                                                  \
    NAME(TMGetWritableUserDBPath)                                                                            \
    NAME(TMSetCallBackForOperationDlg)                                                                       \
    NAME(TMSetCallBackForGetLastOperationResult)                                                             \
    NAME(TMSetCallBackForGetNetPath)                                                                         \
    NAME(TMSetCallBackForGetDownloadPath)                                                                    \
    NAME(TMSetCallBackForCanWriteFiles)                                                                      \
    NAME(TMSetCallBackForCanReadFiles)                                                                       \
    NAME(TMSetCallBackForDownload)                                                                           \
    NAME(TMSetCallBackForRegisterToSharedDB)                                                                 \
    NAME(TMSetCallBackForUnregisterFromSharedDB)                                                             \
    NAME(TMSetCallBackForSlimSharedDB)                                                                       \
    NAME(TMSetCallBackForIsModifiedNetDB)                                                                    \
    NAME(TMSetCallBackForPreRegDB)                                                                           \
    NAME(TMSetCallBackForPostRegDB)                                                                          \
    NAME(TMSetCallBackForDownSync)                                                                           \
    NAME(TMSetCallBackForUpSync)                                                                             \
    NAME(TMSetCallBackForCheckWritePermission)                                                               \
    NAME(TMSetCallBackForCheckExistSharedDB)                                                                 \
    NAME(TMSetCallBackForCheckExistIniFile)                                                                  \
    NAME(TMSetCallBackForWaitForWritable)                                                                    \
    NAME(TMSetCallBackForBeginOpenLock)                                                                      \
    NAME(TMSetCallBackForEndOpenLock)                                                                        \
    NAME(TMSetCallBackForModifySharedDBName)                                                                 \
    NAME(TMSetCallBackForLocal2UNCPath)

// A plain table of pointers that owns nothing: copies are cheap, and all of them depend on the
// library staying loaded. Before bind() every pointer is null. When bind() returns false, the
// table may be partly filled, because the lookup goes on after the first missing name, and it must
// not be used. After success each name of the list can be called without a check; of the two
// version functions one may still be null, so callers have to test them. CtrmAccessManage keeps a
// constant copy, and the shared memories borrow its address.
struct MemoryExports
{
    // False: a function is missing. `missing` then has the first such name.
    [[nodiscard]] bool bind(const platform::Module& module, const char*& missing);

// The type is taken from the function's declaration in the module's header, so a changed signature
// there changes the pointer here and the compiler finds the calls that no longer fit. TMStop, for
// example, becomes a member TMStop of type decltype(&::TMStop), starting as nullptr. The leading
// colons are needed because the member has the same name as the global function. Within decltype
// the function is only named and not used, so the program needs no link to the module.
#define ORLAM_FUNCTION(name) decltype(&::name) name = nullptr;
    // The same list makes the members here and the lookups in bind(), so the two cannot drift
    // apart. A further function needs its declaration in the module's header and one entry in the
    // list, and from then on a module without it is refused. A function that may be absent belongs
    // below, outside the list, with a lookup of its own in bind(). The order of the list decides
    // which name is reported when several are missing.
    ORLAM_NAMES(ORLAM_FUNCTION)
    // One of the two is enough.
    ORLAM_FUNCTION(TMSetVersion)
    ORLAM_FUNCTION(TMSetVersion2)
#undef ORLAM_FUNCTION
};
