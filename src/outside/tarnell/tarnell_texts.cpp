// CsharedFileMgr: what it says to the user and to its log.
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/tarnell.h"
#include "platform/system/time.h"

#include <cerrno>
#include <cstdio>
#include <map>

namespace {

// Turns result codes into texts for the user and lines for the log. A code is looked up in the
// table of reasonOf() first; one that is not there is read as a system error, which systemReason()
// groups into a few causes, such as missing rights or an unreachable share. GetErrorMessage() puts
// the outcome of the action before that reason. WriteErrorLog() stands apart and writes the bare
// code.
MessageId systemReason(int errorNumber)
{
    switch (errorNumber) {
    case EACCES:
    case EPERM:
    case EROFS:
        return MessageId::ShareNoRights;
    case ENOSPC:
    case EDQUOT:
        return MessageId::ShareDiskFull;
    case ENAMETOOLONG:
        return MessageId::ShareNameTooLong;
    case ENOENT:
    case ENOTDIR:
        return MessageId::ShareFileMissing;
    // ESTALE comes when a file on a network share has gone from the server while it is still open
    // here, so it stands with the lost connections.
    case EIO:
    case ESTALE:
    case ETIMEDOUT:
    case EHOSTDOWN:
    case EHOSTUNREACH:
    case ENETDOWN:
    case ENETUNREACH:
    case ENOTCONN:
    case ECONNRESET:
        return MessageId::ShareNotReached;
    // reasonOf() takes this answer as the sign to add the number to the text.
    default:
        return MessageId::ShareSystemError;
    }
}

std::u16string reasonOf(int code)
{
    static const std::map<int, MessageId> reasons = {
        {SharedFileCode::Interrupted, MessageId::ShareInterrupted},
        {SharedFileCode::Damaged, MessageId::ShareFileDamaged},
        {SharedFileCode::Conflict, MessageId::ShareConflict},
        {SharedFileCode::NoLocks, MessageId::ShareNoLocks},
        {SharedFileCode::UnknownShare, MessageId::ShareUnknown},
        {SharedFileCode::NotShared, MessageId::ShareNotRegistered},
        {SharedFileCode::Exists, MessageId::ShareFileExists},
        {SharedFileCode::Missing, MessageId::ShareFileMissing},
        {SharedFileCode::InUse, MessageId::ShareFileInUse},
        {SharedFileCode::AdministratorsNotWritten, MessageId::ShareAdministratorsNotWritten},
        {SharedFileCode::NotAdministered, MessageId::ShareNotAdministered},
        {SharedFileCode::AdministratorsUnreadable, MessageId::ShareAdministratorsUnreadable},
        {SharedFileCode::MemoryNotWritable, MessageId::ShareMemoryNotWritable},
        {SharedFileCode::DictionaryNotWritable, MessageId::ShareDictionaryNotWritable},
        {SharedFileCode::NoOwnKey, MessageId::ShareNoOwnKey},
        {SharedFileCode::NoFreeName, MessageId::ShareNoFreeName},
        {SharedFileCode::NameNotWritten, MessageId::ShareNameNotWritten},
        {SharedFileCode::NoDownloadFolder, MessageId::ShareNoDownloadFolder},
        {SharedFileCode::NotPrepared, MessageId::ShareNotPrepared},
        {SharedFileCode::NotActive, MessageId::ShareNotActive},
    };
    if (const auto known = reasons.find(code); known != reasons.end())
        return CmsgApi::LoadString(known->second);
    // System errors are counted downwards from SystemError: EACCES, 13 on Linux, is SystemError -
    // 13, and the subtraction gives 13 back. A code above SystemError gives a negative number,
    // which is no errno value.
    const int errorNumber = SharedFileCode::SystemError - code;
    const MessageId reason = errorNumber >= 0 ? systemReason(errorNumber) : MessageId::ShareSystemError;
    // Only the general text carries the number, and it is `code` as it came, not the errno value.
    return reason == MessageId::ShareSystemError ? CmsgApi::LoadString(MessageId::ShareSystemError, {code})
                                                 : CmsgApi::LoadString(reason);
}

struct ActionTexts
{
    MessageId done, failed;
};

ActionTexts textsOf(SharedFileAction action)
{
    switch (action) {
    case SharedFileAction::Copy:
        return {MessageId::ShareCopied, MessageId::ShareNotCopied};
    case SharedFileAction::Move:
        return {MessageId::ShareMoved, MessageId::ShareNotMoved};
    case SharedFileAction::Delete:
        return {MessageId::ShareDeleted, MessageId::ShareNotDeleted};
    case SharedFileAction::Share:
        return {MessageId::ShareStarted, MessageId::ShareNotStarted};
    case SharedFileAction::Administrators:
        return {MessageId::ShareAdministratorsChanged, MessageId::ShareAdministratorsNotChanged};
    // Has no text of its own for a failure; GetErrorMessage() shows the reason alone for it, so
    // `failed` is not read.
    case SharedFileAction::Other:
        break;
    }
    return {MessageId::ShareDone, MessageId::ShareDone};
}

} // namespace

// The form matters only for dictionaries: in a sentence both directions share one word.
std::u16string CsharedFileMgr::GetInfoTitleByType(SharedFileType type, TitleForm form)
{
    if (type == SharedFileType::Memory)
        return u"翻訳メモリ";
    if (form == TitleForm::InSentence)
        return u"辞書";
    return type == SharedFileType::DictionaryEJ ? u"英日辞書" : u"日英辞書";
}

std::u16string CsharedFileMgr::GetErrorMessage(int code, SharedFileAction action)
{
    const ActionTexts texts = textsOf(action);
    if (code == SharedFileCode::Success)
        return CmsgApi::LoadString(texts.done);
    return action == SharedFileAction::Other ? reasonOf(code)
                                             : CmsgApi::LoadString(texts.failed) + u"\n" + reasonOf(code);
}

// For failures only: unlike GetErrorMessage() it does not look for Success, which has no reason in
// the table.
std::u16string CsharedFileMgr::GetWritePermissionErrorMessage(int code, const std::string& title)
{
    return title.empty() ? reasonOf(code)
                         : CmsgApi::LoadString(MessageId::SharedFileNotWritable, {title, reasonOf(code)});
}

// `place` is filled in where the call stands, so the line names the caller; a function that passes
// messages on must hand its own caller's place through.
void CsharedFileMgr::WriteErrorLog(int code, const std::string& utf8, std::optional<SharedFileType> type,
                                   std::source_location place) const
{
    if (log.empty())
        return;
    std::FILE* file = std::fopen(log.c_str(), "ae"); // whole lines, also when several programs write
    if (!file)
        return;
    const std::string source = platform::Path(place.file_name()).filename();
    const std::string now =
        platform::formatDateTime(platform::localTime(platform::currentTime()), "yyyy-MM-dd HH:mm:ss");
    // Five fields parted by tabs: time, file and line, code, type or -1 for none, text. Tabs or
    // line breaks in `utf8` would break up the line, so callers leave them out.
    std::fprintf(file, "%s\t%s:%u\t%d\t%d\t%s\r\n", now.c_str(), source.c_str(), unsigned(place.line()), code,
                 type ? static_cast<int>(*type) : -1, utf8.c_str());
    std::fclose(file);
}
