// Names for user dictionaries: of an existing one, and of one that the dialog makes. Both take effect at OK
// and stay open when that fails. `known`: the dictionaries whose names and files are taken.
#pragma once

#include "client/opt/data/option_data_manager.h"
#include "platform/window/dialog.h"

class QLineEdit;

class CoptDictRenameDlg : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 744, NameBox = 6253 };

    CoptDictRenameDlg(QWidget* owner, CoptDataMgr& options, const CoptDictData& known,
                      const CoptDictParam& dictionary);
    std::string name() const; // code page 932

    void accept() override;

private:
    CoptDataMgr& options;
    const CoptDictData& known;
    const CoptDictParam& dictionary;
    QLineEdit* nameBox;
};

class CoptDictCreateDlg : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 742, NameBox = 6297, FileBox = 6299, BrowseButton = 6301 };

    CoptDictCreateDlg(QWidget* owner, CoptDataMgr& options, const CoptDictData& known);
    const CoptDictParam& made() const { return entry; } // after OK

    void accept() override;

private:
    QString problemOf(platform::Path& file) const;
    void browse();

    CoptDataMgr& options;
    const CoptDictData& known;
    const std::string extension;
    CoptDictParam entry;
    QLineEdit *nameBox, *fileBox;
};
