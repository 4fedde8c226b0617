/*
 * Puts together the two file-operation dialogs from pages, and supplies the steps that
 * dictionaries and memories need around the file work. Both dialogs start with a page to copy,
 * move or delete; the second page depends on whether the manager has sharing information for the
 * path. The pages hand out callbacks: the one before the work closes the files and waits until
 * nobody uses the subject, the one after it writes the new names. A code other than 0 from a
 * callback is passed up and ends the work.
 */
#include "client/tool/sharing/operation_dialogs.h"

#include "client/tool/sharing/file_page.h"
#include "client/tool/sharing/memory_files.h"
#include "client/tool/sharing/sharing_pages.h"
#include "platform/system/network_paths.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QGroupBox>
#include <QLabel>
#include <QPlainTextEdit>

using platform::Path;

namespace {

constexpr int Patience = 6000; // milliseconds, for others who use the file

CsharedFileMgr& manager()
{
    return CsharedFileMgr::GetInstance();
}

// 0 when nobody else uses the file or its download copy; else the user has been told who does.
int waitForOthers(const CfileOperationBaseDlg::Subject& subject)
{
    const auto& [type, file, name] = subject;
    // A file that does not exist counts as free without a wait. Otherwise the message appears only
    // when the wait ends without access.
    if (!manager().IsExist(type, file) || manager().WaitForAccess(type, file, Patience))
        return SharedFileCode::Success;
    manager().ShowErrorMessageForAnotherClientUsing(type, name, file);
    return SharedFileCode::InUse;
}

// A file page that asks before anything leaves its place.
class ConfirmingPage : public CfileOperationFilePage
{
public:
    using CfileOperationFilePage::CfileOperationFilePage;

protected:
    bool CopyOrMove(bool moves) override
    {
        const QString kind = dialog.subject().type == SharedFileType::Memory ? u"翻訳メモリ"_qs : u"辞書"_qs;
        // Only moving asks, since a copy leaves the original in place. On No the && stops before
        // the base class is called, so nothing is touched and the false result keeps the dialog
        // open.
        return (!moves ||
                confirm(u"移動対象の%1 \"%2\" は、ハードディスクから削除されますが\nよろしいですか？"_qs.arg(
                    kind, subjectName()))) &&
               CfileOperationFilePage::CopyOrMove(moves);
    }
    bool Delete() override
    {
        return confirm(
                   u"\"%1\" は、ハードディスクから削除されますが\nよろしいですか？"_qs.arg(subjectName())) &&
               CfileOperationFilePage::Delete();
    }

private:
    QString subjectName() const { return platform::toQString(dialog.subject().name); }
    bool confirm(const QString& question)
    {
        using platform::BoxButton;
        return platform::showBox(this, {.text = question,
                                        .icon = platform::BoxIcon::Question,
                                        .buttons = {BoxButton::Yes, BoxButton::No}}) == BoxButton::Yes;
    }
};

// Dictionaries

class CdictOperationFilePage : public ConfirmingPage
{
public:
    explicit CdictOperationFilePage(CfileOperationBaseDlg& dialog) : ConfirmingPage(dialog)
    {
        // RenameDictionary takes a name but no comment, so these fields would have no effect here.
        commentLabel->hide();
        commentBox->hide();
    }

protected:
    Callback GetCopyPreCallback() override
    {
        return [this] { return CloseDictionaries(); };
    }
    Callback GetDeletePreCallback() override { return GetCopyPreCallback(); }
    Callback GetCopyPostCallback() override
    {
        return [this] { return RenameDictionaries(); };
    }

private:
    int CloseDictionaries()
    {
        // The request to close goes out before the wait, because the user's own programs could
        // otherwise be the ones that hold the file.
        manager().BroadcastCloseAllUserDict();
        return waitForOthers(dialog.subject());
    }
    int RenameDictionaries()
    {
        const SharedFileType type = dialog.subject().type;
        // The destination is renamed first, and its error is returned without touching the
        // download copy. With code 0 and an empty download path there is no second file to rename,
        // and the 0 is returned.
        const int code = manager().RenameDictionary(type, places().destination, name());
        return code || places().download.empty()
                   ? code
                   : manager().RenameDictionary(type, places().download, name());
    }
};

// Memories

int setName(MemoryFiles& memories, const Path& file, const std::string& name, const std::string& comment)
{
    // Whatever non-zero value the module returns becomes NameNotWritten, so the callbacks answer
    // with codes of SharedFileCode.
    return memories.TMSetDBNameAtPath(platform::localPath(file), name, comment)
               ? int(SharedFileCode::NameNotWritten)
               : int(SharedFileCode::Success);
}

class CtrmOperationFilePage : public ConfirmingPage
{
public:
    CtrmOperationFilePage(CfileOperationBaseDlg& dialog, MemoryFiles& memories, const std::string& comment,
                          bool& closed)
        : ConfirmingPage(dialog, comment), memories(memories), closed(closed)
    {
        information->setTitle(u"翻訳メモリ情報"_qs);
        nameLabel->setText(u"名称(&N)："_qs);
    }

protected:
    // A memory that is copied can stay open.
    Callback GetCopyPreCallback() override { return isMoving() ? GetDeletePreCallback() : Callback(); }
    Callback GetDeletePreCallback() override
    {
        return [this] { return CloseMemories(); };
    }
    Callback GetCopyPostCallback() override
    {
        return [this] { return RenameMemories(); };
    }

private:
    int CloseMemories()
    {
        // Set before the attempt, so the caller opens the memories again even when closing them
        // fails halfway.
        closed = true;
        if (memories.TMCloseAllDB())
            return SharedFileCode::NotPrepared;
        // Other programs are asked only after this one has closed its own memories; when that
        // fails they are left undisturbed.
        manager().BroadcastCloseAllUserTMDB();
        return waitForOthers(dialog.subject());
    }
    int RenameMemories()
    {
        const int code = setName(memories, places().destination, name(), comment());
        return code || places().download.empty() ? code
                                                 : setName(memories, places().download, name(), comment());
    }

    MemoryFiles& memories;
    // Belongs to the caller and must outlive the page.
    bool& closed;
};

class CtrmOperationStartSharedPage : public CfileOperationStartSharedPage
{
public:
    CtrmOperationStartSharedPage(CfileOperationBaseDlg& dialog, MemoryFiles& memories, std::string comment)
        : CfileOperationStartSharedPage(dialog), memories(memories), comment(std::move(comment))
    {}

protected:
    std::function<int()> GetPublishPostCallback() override
    {
        // The page for publishing has no field for a name: the destination gets the subject's
        // name, and the comment is kept in this page because the subject carries none.
        return [this] { return setName(memories, places().destination, dialog.subject().name, comment); };
    }

private:
    MemoryFiles& memories;
    const std::string comment;
};

} // namespace

CdictOperationDlg::CdictOperationDlg(QWidget* owner, CdataAppParam& settings, bool isEnglishToJapanese,
                                     const Path& file, const std::string& name)
    : CfileOperationBaseDlg(
          owner, settings, u"辞書操作"_qs,
          {isEnglishToJapanese ? SharedFileType::DictionaryEJ : SharedFileType::DictionaryJE, file, name})
{
    addPage(new CdictOperationFilePage(*this));
    // The path decides: a file that the manager knows as shared gets the page for its
    // administrators, another one the page for publishing it.
    if (manager().GetInfoFromNetPath(subject().type, file))
        addPage(new CfileOperationEditSharedPage(*this));
    else
        addPage(new CfileOperationStartSharedPage(*this));
}

CtrmOperationDlg::CtrmOperationDlg(QWidget* owner, CdataAppParam& settings, MemoryFiles& memories,
                                   const Memory& memory, bool& closed)
    : CfileOperationBaseDlg(owner, settings, u"翻訳メモリ操作"_qs,
                            {SharedFileType::Memory, memory.file, memory.name})
{
    addPage(new CtrmOperationFilePage(*this, memories, memory.comment, closed));
    if (manager().GetInfoFromNetPath(SharedFileType::Memory, memory.file))
        addPage(new CfileOperationEditSharedPage(*this));
    else
        addPage(new CtrmOperationStartSharedPage(*this, memories, memory.comment));
}
