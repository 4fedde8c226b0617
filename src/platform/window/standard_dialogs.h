// Message boxes and the dialogs for files, folders, colours and fonts. A test answers them beforehand and
// reads afterwards what was shown (see ScriptedDialogs). Only the GUI thread calls these; numbered messages
// go through CmsgApi, which may be called from anywhere.
#pragma once

#include "platform/files/path.h"

#include <QColor>
#include <QFileDialog>
#include <QUrl>

#include <functional>
#include <optional>
#include <vector>

namespace platform {

enum class BoxIcon { None, Information, Question, Warning, Error };
enum class BoxButton { None = 0, Ok = 1, Cancel = 2, Abort = 3, Retry = 4, Ignore = 5, Yes = 6, No = 7 };

struct BoxRequest
{
    QString text; // plain text: outside data in it is never read as markup
    BoxIcon icon = BoxIcon::Information;
    std::vector<BoxButton> buttons = {BoxButton::Ok};
    BoxButton preferred = BoxButton::None; // pressed by Enter; none: the first
    QString title = {};                    // empty: the program's
};

// Leaving the box with Esc or its window button gives Cancel, else No, else the only button.
BoxButton showBox(QWidget* owner, const BoxRequest&);

struct FileRequest
{
    enum class Kind { Open, OpenMany, Save, Folder };
    Kind kind = Kind::Open;
    QString title = {};            // empty: the usual one
    QString filters = {};          // "text|*.a;*.b|text|*.*||"
    int filter = 0;                // the one chosen first
    QString defaultExtension = {}; // added to the name of a new file that has none of the chosen type's
    Path start = {};               // a folder, or a file to propose
    bool mustExist = true;         // for Open
    bool confirmOverwrite = true;  // for Save
    // Files that the list does not show; their names can still be typed.
    std::function<bool(const Path&)> leavesOut = {};
    // Further folders beside the list. For a folder only these, and the list is only for choosing.
    std::vector<Path> places = {};
};

// The dialog itself, for those that add controls of their own. Everyone else calls the functions below.
class FileDialog : public QFileDialog
{
    Q_OBJECT
public:
    FileDialog(QWidget* owner, const FileRequest&);
    ~FileDialog() override;
    // The chosen files; none when it was cancelled.
    std::vector<Path> run();
    int chosenFilter() const; // its place in the request's list
    const std::vector<Path>& chosenFiles() const { return chosen; }

protected:
    // Whether the dialog may close with this file; else it stays open, and has told why.
    virtual bool confirm(const Path&) { return true; }
    std::vector<Path> namedFiles() const; // whole paths of what the box for the name says
    bool askToReplace(const Path&);
    void chooseType(int place); // a new file keeps the name that the user has given it
    QStringList endings(int type) const;
    void accept() override;
    void done(int result) override;

private:
    void showPlaces();
    QStringList typedNames(const QString& text) const;
    Path completed(const Path& file) const;
    bool isUsable(const Path& file);

    FileRequest request;
    std::vector<Path> chosen;
    QList<QUrl> usualPlaces; // when others are shown
};

std::vector<Path> askFiles(QWidget* owner, const FileRequest&);
std::optional<Path> askFile(QWidget* owner, const FileRequest&);
std::optional<QColor> askColour(QWidget* owner, const QColor& start);

} // namespace platform
