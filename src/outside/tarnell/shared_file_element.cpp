/*
 * Brings the master of a shared file and the user's download copy to the same state. A transfer
 * takes the lock, compares both files with the stamps in the registry, sends unsent changes first
 * and only then fetches a newer master. After each copying the stamps of both files go back into
 * the registry, and the next comparison rests on them. Changes that the master cannot take are put
 * into a file of their own; `kept` remembers it until the user has been told.
 */
#include "outside/tarnell/shared_file_element.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/shared_file_names.h"
#include "outside/tarnell/tarnell.h"
#include "platform/text/cp932.h"

#include <cerrno>

using platform::Path;

namespace {

constexpr int LockPatience = 6000; // milliseconds

// A copy without a recorded stamp counts as unsent, so that it is not replaced unseen. A missing
// copy has nothing to send.
bool isUnsent(const SharedFileRecord& record, const FileStamp& copy)
{
    return copy.exists() && !(record.copy && record.copy->sameContent(copy));
}

} // namespace

// What one look at both files found. send() and fetch() hand these stamps on as the state in which
// they expect the file they write over.
struct CsharedFileElement::States
{
    FileStamp master, copy;
    bool isNewer = false;  // the master, since the copy was made
    bool isUnsent = false; // what the copy holds
};

// `info` is moved into `file` first, so the paths have to be taken from `file`; this relies on
// `file` being declared before them in the class.
CsharedFileElement::CsharedFileElement(CsharedFileMgr& manager, DsharedFileInfo info)
    : manager(manager), file(std::move(info)), master(SharedFileNames::mainFile(file.type, file.networkPath)),
      copy(SharedFileNames::mainFile(file.type, file.downloadPath)), lock(ShareLock::of(master))
{}

int CsharedFileElement::CheckWritePermission() const
{
    return manager.CheckWritePermission(file.type, file.networkPath);
}

// Its server may have gone since this object was made.
int CsharedFileElement::FindNetFile() const
{
    return findFile(SharedFileNames::mainFile(file.type, file.networkPath));
}

// A file that is used where it lies needs no transfers.
bool CsharedFileElement::isOneFile() const
{
    return SharedFileNames::isSameFile(file.type, file.networkPath, file.downloadPath);
}

// The master must be there and be a database, or nothing is compared. Whether the copy is one
// matters only for sending, and canSend() asks that.
int CsharedFileElement::readStates(States& states) const
{
    if (master.empty())
        return SharedFileCode::UnknownShare;
    const auto record = manager.registry.findByDownloadPath(file.type, file.downloadPath);
    if (!record)
        return SharedFileCode::NotShared;
    if (const int code = stampOf(master, states.master))
        return code;
    if (!states.master.isDatabase())
        return SharedFileCode::Damaged;
    // A missing copy is no failure here: bringTogether() fetches a new one.
    if (const int code = stampOf(copy, states.copy); code && code != SharedFileCode::Missing)
        return code;
    // Without a recorded master stamp the master counts as newer. ClearModTime() and keepAside()
    // use this to have it read again.
    states.isNewer = !record->master || *record->master != states.master;
    states.isUnsent = isUnsent(*record, states.copy);
    return SharedFileCode::Success;
}

// Takes no lock, so the answer may be outdated soon. When the states cannot be read, the answer is
// false; the transfer itself reports such failures.
bool CsharedFileElement::IsChangedModTimeWithDB() const
{
    States states;
    return !isOneFile() && !readStates(states) &&
           (states.isNewer || states.isUnsent || !states.copy.exists());
}

// Asks only the copy: a change is one also while the master is out of reach.
bool CsharedFileElement::IsChangedModTimeForDLFile() const
{
    const auto record = manager.registry.findByDownloadPath(file.type, file.downloadPath);
    FileStamp now;
    if (!record || isOneFile())
        return false;
    const int code = stampOf(copy, now);
    // A copy that cannot be looked at may hold changes.
    return code ? code != SharedFileCode::Missing : isUnsent(*record, now);
}

// With the lock held.
int CsharedFileElement::bringTogether(Aim aim, const TransferProgress& progress)
{
    if (isOneFile())
        return SharedFileCode::Success;
    States states;
    if (const int code = readStates(states))
        return code;
    // Changes go out before anything is fetched, because fetch() writes over the copy that holds
    // them. After a successful send both files are the same, and nothing is left to do.
    if (states.isUnsent) {
        int code = canSend(states);
        if (!code)
            code = send(states, progress);
        if (!code)
            return code;
        // With these results another attempt would end the same way, so the changes may be put
        // aside. After others, such as a lost connection, the copy stays as it is and the next
        // transfer tries again.
        const bool isFinal = code == SharedFileCode::Conflict || code == SharedFileCode::Damaged ||
                             code == SharedFileCode::MemoryNotWritable ||
                             code == SharedFileCode::DictionaryNotWritable;
        // UpSync() leaves the copy and its record alone even after a conflict; RescueUpSync() then
        // comes back with Aim::SameState.
        if (!isFinal || aim == Aim::OnlySend)
            return code;
        if (const int failure = keepAside(states))
            return failure;
    }
    // `states` is still the look from before keepAside(). So a copy whose changes were refused for
    // lack of permission is replaced too, although the master is not newer.
    const bool isBehind = states.isUnsent || states.isNewer || !states.copy.exists();
    return aim == Aim::SameState && isBehind ? fetch(states, progress) : SharedFileCode::Success;
}

// The master's state is checked first: if it changed since the copy was made, sending would wipe
// out somebody else's work, whatever the permission says.
int CsharedFileElement::canSend(const States& states) const
{
    if (states.isNewer)
        return SharedFileCode::Conflict;
    if (!states.copy.isDatabase())
        return SharedFileCode::Damaged;
    const int permission = CheckWritePermission();
    // NotAdministered allows writing but is not 0, and bringTogether() would take it for a
    // failure; so it becomes Success.
    return SharedFileCode::allowsWriting(permission) ? int(SharedFileCode::Success) : permission;
}

int CsharedFileElement::send(const States& states, const TransferProgress& progress)
{
    // The stamps come from the transfer and not from a later look, which could already show
    // somebody else's change. Here the copy is the source and the master the destination; in
    // fetch() it is the other way round.
    CopiedStamps now;
    const int code = copyOverFile(copy, master, states.master, progress, &now);
    return code ? code : record(now.destination, now.source);
}

// The stamp of the copy goes along, so that a change made since readStates() is noticed and not
// written over. Only a missing copy is made as a new file.
int CsharedFileElement::fetch(const States& states, const TransferProgress& progress)
{
    CopiedStamps now;
    const int code = states.copy.exists() ? copyOverFile(master, copy, states.copy, progress, &now)
                                          : copyToNewFile(master, copy, false, progress, &now);
    // The copy was changed by another program just now: nothing is lost, the next transfer takes care of it.
    if (code == SharedFileCode::Conflict)
        return SharedFileCode::InUse;
    return code ? code : record(now.source, now.destination);
}

// Saves the refused changes under a free name beside the copy, then marks the copy as replaceable.
// For "name" the file is "name（未反映の変更）", the next time "name（未反映の変更）(2)".
int CsharedFileElement::keepAside(const States& states)
{
    constexpr std::u16string_view unsent = u"（未反映の変更）";
    Path base = file.downloadPath;
    base += platform::toUtf8(unsent);
    if (!SharedFileNames::makeFree(file.type, base))
        return SharedFileCode::NoFreeName;
    const Path aside = SharedFileNames::mainFile(file.type, base);
    CopiedStamps now;
    // Unchecked, because a copy that was refused as Damaged comes here too.
    if (const int code = copyToNewFile(copy, aside, false, {}, &now, CopyCheck::None))
        return code;
    // Set before the steps that can still fail, so that the user hears of the file also when this
    // returns an error.
    kept = aside;
    // The new base normally has no record, so RenameDictionary() writes the name straight into the
    // file and starts no second transfer.
    if (file.type !=
        SharedFileType::Memory) // the list of dictionaries shows both; without the name it goes too
        (void)manager.RenameDictionary(file.type, base, file.title + platform::toCp932(unsent).text);
    manager.WriteErrorLog(SharedFileCode::Conflict, aside.native(), file.type);
    // The copy was changed between readStates() and the copying. Its record stays as it was, so
    // the changes still count as unsent.
    if (!now.source.sameContent(states.copy))
        return SharedFileCode::InUse;
    // From now on the copy may be replaced, also when this is interrupted.
    const bool noted = manager.registry.update(file, [&](SharedFileRecord& record) {
        // Without a master stamp the master counts as newer, and with this copy stamp the copy
        // counts as sent: the next transfer simply fetches.
        record.master.reset();
        record.copy = states.copy;
    });
    return noted ? SharedFileCode::Success : SharedFileCode::ofSystem(EIO);
}

// Both stamps are written together, as they describe one moment in which the files were the same.
// If the record was removed meanwhile, this still succeeds.
int CsharedFileElement::record(const FileStamp& masterNow, const FileStamp& copyNow) const
{
    const bool noted = manager.registry.update(file, [&](SharedFileRecord& record) {
        record.master = masterNow;
        record.copy = copyNow;
    });
    return noted ? SharedFileCode::Success : SharedFileCode::ofSystem(EIO);
}

// Whoever cannot write in the shared folder cannot lock there either, and needs only keep apart from the
// user's other programs.
int CsharedFileElement::lockToRead()
{
    int code = lock->acquire(LockPatience);
    if (code == SharedFileCode::NoLocks || code == SharedFileCode::ofSystem(EACCES) ||
        code == SharedFileCode::ofSystem(EROFS) || code == SharedFileCode::ofSystem(EPERM)) {
        // The element keeps this lock instead of the master's, so that a later release() frees the
        // one that was really taken.
        lock = ShareLock::of(copy);
        code = lock->acquire(LockPatience);
    }
    return code;
}

int CsharedFileElement::DownSync()
{
    const int code = bringToSameState();
    tellWhatWasKept();
    return code;
}

int CsharedFileElement::bringToSameState()
{
    if (const int code = FindNetFile())
        return code;
    // The lock may already be held, for example since SharedExclusiveForNetFile(). Releasing it
    // after the transfer would let others change the master before UpSync().
    const bool wasOwned = lock->owned();
    const std::u16string what = CmsgApi::LoadString(MessageId::SharedFileBeingRead, {file.title});
    const int code = manager.host().run(what, [&](const TransferProgress& progress) {
        const int locked = lockToRead();
        return locked ? locked : bringTogether(Aim::SameState, progress);
    });
    if (!wasOwned)
        lock->release();
    return code;
}

// On success the lock stays held, which keeps the copy up to date until UpSync(). Permission is
// asked first, so that nobody waits for a lock that would be of no use.
int CsharedFileElement::SharedExclusiveForNetFile()
{
    if (const int permission = CheckWritePermission(); !SharedFileCode::allowsWriting(permission))
        return permission;
    const std::u16string what = CmsgApi::LoadString(MessageId::SharedFileBeingRead, {file.title});
    // While the message is shown the lock is free and the master may change, so everything is done
    // again afterwards. tellWhatWasKept() empties `kept`, and a round that puts nothing aside ends
    // the loop.
    for (;;) {
        const int code = manager.host().run(what, [&](const TransferProgress& progress) {
            // Not lockToRead(): a writer needs the lock of the master itself, the one beside the
            // copy would not keep others away.
            const int locked = lock->acquire(LockPatience);
            return locked ? locked : bringTogether(Aim::SameState, progress);
        });
        if (!code && kept.empty())
            return code;
        // Others must not wait until the user has read a message.
        lock->release();
        tellWhatWasKept();
        if (code)
            return code;
    }
}

// Does not release the lock, neither on success nor on failure; it goes with the element or in
// RescueUpSync().
int CsharedFileElement::UpSync()
{
    if (const int code = FindNetFile())
        return code;
    const std::u16string what = CmsgApi::LoadString(MessageId::SharedFileBeingWritten, {file.title});
    return manager.host().run(what, [&](const TransferProgress& progress) {
        const int locked = lock->acquire(LockPatience);
        return locked ? locked : bringTogether(Aim::OnlySend, progress);
    });
}

int CsharedFileElement::RescueUpSync(int code)
{
    const int result = bringToSameState();
    lock->release();
    // Changes put aside are not in the master, so this is a conflict even when the copy was
    // brought up to date without an error.
    if (!kept.empty()) {
        tellWhatWasKept();
        return SharedFileCode::Conflict;
    }
    // InUse says only that the second attempt did not get through. The user is shown the failure
    // of the first one then, as it tells more.
    if (result)
        CmsgApi::instance().Display(
            nullptr, MessageKind::Box | MessageKind::Warning, MessageId::SharedChangesWait,
            {file.title, manager.GetErrorMessage(result == SharedFileCode::InUse ? code : result,
                                                 SharedFileAction::Other)});
    return result;
}

void CsharedFileElement::tellWhatWasKept()
{
    if (!kept.empty())
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                    MessageId::SharedChangesKept, {file.title, kept});
    kept.clear();
}

// The stamp of the copy stays. Changes not sent yet meet a master that counts as newer, so the
// next DownSync() puts them aside as a conflict.
bool CsharedFileElement::ClearModTime() const
{
    return manager.registry.update(file, [](SharedFileRecord& record) { record.master.reset(); });
}

bool CsharedFileElement::RemoveFromDB() const
{
    return manager.registry.remove(file);
}
