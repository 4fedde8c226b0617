// The first page of the file-operation dialog: copies the files of a dictionary or memory into another
// folder, moves them there, or deletes them. What is moved into a shared folder is shared from then on.
#pragma once

#include "client/tool/sharing/file_operation_dialog.h"
#include "client/tool/sharing/file_operations.h"

class QGroupBox;
class QLabel;
class QLineEdit;
class QPlainTextEdit;
class QRadioButton;

class CfileOperationFilePage : public CfileOperationPage
{
    Q_OBJECT
public:
    enum : int {
        CopyRadio = 6539,
        MoveRadio = 6540,
        DeleteRadio = 6541,
        NameBox = 6542,
        TargetGroup = 6543,
        FolderBox = 6544,
        BrowseButton = 6545,
        NameLabel = 6546,
        CommentLabel = 6547,
        CommentBox = 6548,
        FolderLabel = 6549,
        InformationGroup = 6554,
        KindGroup = 6581,
        NoteLabel = 6612,
    };

    explicit CfileOperationFilePage(CfileOperationBaseDlg& dialog, const std::string& comment = {});

    void InitPage() override;
    void SaveSettings() override;
    bool CanExecute() const override;
    bool Execute() override;

protected:
    // Each returns whether the dialog may close. A derived page asks the user first.
    virtual bool CopyOrMove(bool moves);
    virtual bool Delete();

    // Run around the work in the files; another answer than 0 ends it with that code. places() is known to
    // the callback after copying or moving.
    using Callback = std::function<int()>;
    virtual Callback GetCopyPreCallback() { return {}; }
    virtual Callback GetCopyPostCallback() { return {}; }
    virtual Callback GetDeletePreCallback() { return {}; }
    virtual Callback GetDeletePostCallback() { return {}; }

    bool isMoving() const;
    const FilePlaces& places() const { return newPlaces; }
    std::string name() const; // of the new file, code page 932
    std::string comment() const;

    QGroupBox* information; // what the new file is called
    QLabel *nameLabel, *commentLabel;
    QPlainTextEdit* commentBox;

private:
    QGroupBox* makeKinds();
    QGroupBox* makeTarget();
    QGroupBox* makeInformation(const std::string& comment);
    void allowOnlyCopying(int permission);
    void EnableTargetControls();
    void browse();
    FileOperation operation(const Callback& before, const Callback& after);
    void showDone(bool moves);
    void showRemainder(const MoveRemainder& remainder);
    void showLeft(const std::vector<platform::Path>& files);

    QRadioButton *copies, *moves, *deletes;
    QLabel* note;
    QGroupBox* target;
    QLineEdit *folderBox, *nameBox;
    FilePlaces newPlaces;
};
