// A small editor for scripts: the files of a folder, the text of one of them, and a button that runs it. The
// window goes on while the user works elsewhere, and deletes itself when it is closed; a script that it has
// started ends with it.
#pragma once

#include "platform/files/path.h"
#include "platform/text/text_form.h"
#include "platform/window/dialog.h"

#include <QPointer>

#include <functional>

class QLineEdit;
class QListWidget;
class QPlainTextEdit;
class QProcess;
class QPushButton;
class ScriptColours;

class CtoolScriptDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // Gives the running script; null: it could not be started, and the user knows why.
    using Starter = std::function<QProcess*(const platform::Path& script)>;
    CtoolScriptDlg(const platform::Path& folder, Starter start, QWidget* owner);
    ~CtoolScriptDlg() override;

    void reject() override;
    bool eventFilter(QObject* owner, QEvent* event) override;

private:
    QWidget* makeFileColumn();
    QWidget* makeTextColumn();
    void fillList();
    void followFolder();
    void chooseFolder();
    void choose(const QString& name);
    void open(const platform::Path& wanted);
    void makeNew();
    void showScript(const platform::Path& wanted, const QString& content, bool isReadOnly);
    void markChosen();
    bool save();
    enum class Answer { Saved, Discarded, Cancelled };
    Answer offerToSave();
    void runScript();
    void updateButtons();

    const Starter start;
    QLineEdit* folder;
    QListWidget* list;
    QPlainTextEdit* editor;
    QPushButton *runButton, *newButton, *saveButton;
    ScriptColours* colours;
    platform::Path file; // empty for a new script
    platform::TextForm form;
    QPointer<QProcess> running;
};
