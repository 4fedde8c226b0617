// The second page of the file-operation dialog. A file of the user's own can be published in a shared folder;
// of a shared one the administrators can be changed, or the user leaves those who share it.
#pragma once

#include "client/tool/sharing/file_operation_dialog.h"
#include "client/tool/sharing/file_operations.h"

class QCheckBox;
class QGroupBox;
class QLabel;
class QLineEdit;
class QPushButton;
class QRadioButton;

namespace platform {
class ReportList;
}

class CfileOperationStartSharedPage : public CfileOperationPage
{
    Q_OBJECT
public:
    enum : int { TargetGroup = 6584, FolderLabel, FolderBox, BrowseButton, AdministratorCheck };

    explicit CfileOperationStartSharedPage(CfileOperationBaseDlg& dialog);

    void InitPage() override;
    void SaveSettings() override;
    bool CanExecute() const override;
    bool Execute() override { return Publish(); }

protected:
    // Run before the file is copied and after; another answer than 0 ends the work with that code.
    virtual std::function<int()> GetPublishPreCallback() { return {}; }
    virtual std::function<int()> GetPublishPostCallback() { return {}; }
    const FilePlaces& places() const { return newPlaces; }

private:
    bool Publish();
    QString problemOf(const platform::Path& folder) const;
    bool isUsersOwn(const platform::Path& folder) const;

    QLineEdit* folderBox;
    QCheckBox* becomesAdministrator;
    FilePlaces newPlaces;
};

class CfileOperationEditSharedPage : public CfileOperationPage
{
    Q_OBJECT
public:
    enum : int {
        KindGroup = 6584,
        ChangeRadio = 6589,
        StopRadio = 6590,
        AdministratorsGroup = 6591,
        AddButton = 6593,
        RemoveButton = 6594,
        List = 6596,
        BecomeButton = 6611,
        FailureLabel = 6613,
        NoteLabel = 6614,
    };

    explicit CfileOperationEditSharedPage(CfileOperationBaseDlg& dialog);

    void InitPage() override;
    void SaveSettings() override;
    bool CanExecute() const override;
    bool Execute() override;

private:
    QGroupBox* makeKinds();
    QGroupBox* makeAdministrators();
    void readAdministrators();
    void FillList();
    void UpdateControls();
    bool CanBecomeAdministrator() const;
    void become();
    void add();
    void remove();
    bool ChangeAdministrators();
    bool StopSharing();
    bool leaveAdministrators();

    QRadioButton *changes, *stops;
    QGroupBox* group;
    platform::ReportList* list;
    QPushButton *becomeButton, *addButton, *removeButton;
    QLabel *failure, *note;
    std::vector<std::string> keys, storedKeys;
    bool mayChange = false; // the list is nobody's, or this user's
    bool isUnreadable = false;
};

// Asks for the key that another user has given to an administrator.
class CfileOperationAddAdminDlg : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 833, KeyBox = 6616, Picture = 6680 };
    explicit CfileOperationAddAdminDlg(QWidget* owner);
    std::string key() const;

protected:
    void accept() override;

private:
    QLineEdit* box;
};
