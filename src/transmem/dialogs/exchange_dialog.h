// What the import and the export dialog have in common: a file to read or write on one side, a memory on the
// other, which is in use or named by its file, and a job that runs between them.
//
// The dialog stays open after a run. While one goes on, everything but the button that stops it is locked.
// Enter and Escape do nothing: a run takes too long to begin or end by mistake.
#pragma once

#include "client/project/models/message_box.h"
#include "platform/window/form.h"
#include "transmem/dialogs/choice_boxes.h"
#include "transmem/dialogs/memory_list.h"
#include "transmem/exchange/exchange_job.h"

class QLabel;
class QProgressBar;

class TmExchangeDialog : public platform::Dialog
{
public:
    void accept() final; // begins a run, or stops it
    void reject() final; // not during a run

protected:
    struct Choices
    {
        platform::Path file, memory; // by their names
        platform::Path memoryInUse;  // selected in the list; may be empty
        bool isInUse = false;        // it is the one that takes part, not the named one
        int format = 0;
        mavo::TmCharacterSet characterSet;

        const platform::Path& usedMemory() const { return isInUse ? memoryInUse : memory; }
    };

    TmExchangeDialog(QWidget* owner, int number, const QString& title, const QString& instruction);

    // Each derived class has the controls in its own order, with its own numbers.
    struct FileNumbers
    {
        int label, name, browse, format, characterSetLabel, characterSet, description;
    };
    void AddFile(platform::Form& group, const FileNumbers& numbers, QComboBox* formats,
                 const QString& browseText);
    struct MemoryNumbers
    {
        int choice, label, name, browse, description;
    };
    void AddNamedMemory(platform::Form& group, const MemoryNumbers& numbers, const QString& browseText);
    void AddMemoriesInUse(platform::Form& group, int choice, int list, int description);
    void AddProgress(const QString& text);

    void Show(const Choices& choices, std::shared_ptr<mavo::TmMemorySettings> memories);
    Choices GetChoices() const;
    void ShowFileName(const platform::Path& path) const { file.setPath(path); }

    virtual mavo::TmExchangeJob& Job() = 0;
    virtual void Start(const Choices& choices) = 0; // throws when it cannot
    virtual std::optional<platform::Path> AskFile(const platform::Path& start) = 0;
    virtual std::optional<platform::Path> AskMemory(const platform::Path& start) = 0;
    virtual int FormatOf(const platform::Path& path) const = 0; // by its extension; 0: unknown
    virtual std::u16string Describe(const platform::Path& path, int format) const = 0;
    virtual void FileChosen(const platform::Path&) {}

    // Of a run
    void Begin();
    void ShowProgress(double percent);
    void End(const std::optional<mavo::Exception>& error, const std::u16string& result, unsigned severity);

    platform::Form form;
    mavo::TmCharacterSetComboBox* characterSets = nullptr;

private:
    // A text box for a path, its button, and what is known about the file.
    struct PathBox
    {
        QLineEdit* name = nullptr;
        QPushButton* browse = nullptr;
        QLineEdit* description = nullptr;

        platform::Path path() const { return name->text().toStdString(); }
        void setPath(const platform::Path& path) const
        {
            name->setText(QString::fromStdString(path.string()));
        }
    };

    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;
    PathBox AddPath(platform::Form& group, int label, int name, int browse, const QString& browseText);
    QLineEdit* AddDescription(platform::Form& group, int id);
    void ShowDescription(QLineEdit& box, const platform::Path& path, int format);
    void ShowNamedMemory(const platform::Path& path);
    void DescribeNamedMemory();
    void DescribeMemoryInUse();
    void ShowFile(const platform::Path& path); // with what its extension says
    void SelectFormat(int format);
    void BrowseFile();
    void TakeTypedFile();
    static bool TakeTyped(PathBox& box);
    void BrowseMemory();
    void SetRunning(bool isRunning);

    PathBox file, memory;
    int formatByName = 0; // of the file
    QComboBox* formats = nullptr;
    QRadioButton *isNamed = nullptr, *isInUse = nullptr;
    mavo::TmMemoryListCtrl* list = nullptr;
    QLineEdit* listDescription = nullptr;
    QLabel *runText = nullptr, *percentage = nullptr; // seen during a run
    QProgressBar* progress = nullptr;
};
