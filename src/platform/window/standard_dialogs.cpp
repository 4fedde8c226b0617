/*
 * Shows message boxes, file dialogs and a colour dialog, or lets a living ScriptedDialogs answer
 * in their place. showBox() builds a box from its request and maps the clicked button back.
 * FileDialog uses Qt's own widgets but reads the name box itself: accept() gets paths from
 * namedFiles(), completes and checks them, and done() asks confirm() before the dialog closes. The
 * paths wait in chosen until run() returns them, while folders go through Qt's accept() and
 * selectedFiles(). Several steps find Qt's inner controls by their object names.
 */
#include "platform/window/standard_dialogs.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/network_paths.h"
#include "platform/window/scripted_dialogs.h"

#include <QApplication>
#include <QColorDialog>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QFileSystemModel>
#include <QFontDialog>
#include <QGridLayout>
#include <QHeaderView>
#include <QLabel>
#include <QLayout>
#include <QLineEdit>
#include <QListView>
#include <QMessageBox>
#include <QPushButton>
#include <QRegularExpression>
#include <QScreen>
#include <QScrollArea>
#include <QScrollBar>
#include <QSortFilterProxyModel>
#include <QTreeView>

#include <algorithm>
#include <memory>

namespace platform {

namespace {

QMessageBox::Icon toQt(BoxIcon icon)
{
    switch (icon) {
    case BoxIcon::Information:
        return QMessageBox::Information;
    case BoxIcon::Question:
        return QMessageBox::Question;
    case BoxIcon::Warning:
        return QMessageBox::Warning;
    case BoxIcon::Error:
        return QMessageBox::Critical;
    case BoxIcon::None:
        break;
    }
    return QMessageBox::NoIcon;
}

struct ButtonText
{
    BoxButton button;
    QMessageBox::ButtonRole role;
    const char16_t* text;
};

// showBox() looks up each requested button here and uses the result at once, so a button that a
// request may name needs an entry.
constexpr ButtonText buttonTexts[] = {
    {BoxButton::Ok, QMessageBox::AcceptRole, u"OK"},
    {BoxButton::Cancel, QMessageBox::RejectRole, u"キャンセル"},
    {BoxButton::Abort, QMessageBox::RejectRole, u"中止(&A)"},
    {BoxButton::Retry, QMessageBox::AcceptRole, u"再試行(&R)"},
    {BoxButton::Ignore, QMessageBox::AcceptRole, u"無視(&I)"},
    {BoxButton::Yes, QMessageBox::YesRole, u"はい(&Y)"},
    {BoxButton::No, QMessageBox::NoRole, u"いいえ(&N)"},
};

// Without a stated preference the first button is the default, so such a request needs at least
// one button.
BoxButton preferredButton(const BoxRequest& request)
{
    return request.preferred == BoxButton::None ? request.buttons.front() : request.preferred;
}

// What Escape or closing the box amounts to: Cancel if there is one, else No, else the last
// button. Yes and No give No, a single OK gives OK, and Abort, Retry and Ignore give Ignore.
BoxButton escapeButton(const BoxRequest& request)
{
    for (BoxButton button : {BoxButton::Cancel, BoxButton::No}) {
        if (std::ranges::count(request.buttons, button))
            return button;
    }
    return request.buttons.back();
}

// A text higher than half the screen scrolls, so that the buttons stay in sight.
void scrollLongText(QMessageBox& box)
{
    // Qt's internal name for the label with the text. If it is not found, the box stays as Qt lays
    // it out.
    auto* text = box.findChild<QLabel*>(u"qt_msgbox_label"_qs);
    const QSize most = box.screen()->availableSize() / 2;
    if (!text)
        return;
    // Taken before wrapping is switched on, so it tells the width of the longest line as it was
    // written.
    const QSize wanted = text->sizeHint();
    // The box wraps longer lines itself, but only when it opens.
    constexpr int LongestLine = 500;
    text->setWordWrap(wanted.width() > LongestLine);
    // Takes the larger of the height as written and the height when wrapped at 500 pixels, as
    // wrapping can make a text of few but long lines high.
    if (std::max(wanted.height(), text->heightForWidth(LongestLine)) <= most.height())
        return;
    auto* area = new QScrollArea(&box);
    // replaceWidget() hands over the layout item of the label, and the pointer deletes it. The
    // label itself lives on and moves into the scroll area below.
    const std::unique_ptr<QLayoutItem> old(box.layout()->replaceWidget(text, area));
    text->setWordWrap(true);
    area->setWidget(text);
    area->setWidgetResizable(true);
    area->setFrameShape(QFrame::NoFrame);
    const int scrollBar = area->verticalScrollBar()->sizeHint().width();
    // The scroll bar gets its width on top, so it takes nothing from the text. On a screen with
    // 1920 by 1080 available, a text 400 wide gets an area of 400 plus the bar, 540 high.
    area->setFixedSize(std::min(wanted.width(), most.width()) + scrollBar, most.height());
}

// The box itself leaves room for one of the title bar's buttons.
void showWholeTitle(QMessageBox& box)
{
    constexpr int TitleButtons = 140;
    const int width = box.fontMetrics().horizontalAdvance(box.windowTitle()) + TitleButtons;
    // Relies on QMessageBox laying itself out in a grid. An empty item of no height in a new last
    // row, across all columns, forces the width: a title of 300 pixels makes the box at least 440
    // wide.
    auto* grid = static_cast<QGridLayout*>(box.layout());
    grid->addItem(new QSpacerItem(width, 0), grid->rowCount(), 0, 1, grid->columnCount());
}

// "text|*.a;*.b|" pairs in Qt's form "text (*.a *.b)".
QStringList qtFilters(const QString& filters)
{
    // For example "Text|*.txt;*.log|All|*.*|" becomes "Text (*.txt *.log)" and "All (*)". The loop
    // ends at an empty text or at a text without patterns after it.
    const QStringList parts = filters.split(u'|');
    QStringList result;
    for (qsizetype i = 0; i + 1 < parts.size() && !parts[i].isEmpty(); i += 2) {
        QStringList patterns = parts[i + 1].split(u';', Qt::SkipEmptyParts);
        patterns.replaceInStrings(u"*.*"_qs, u"*"_qs); // a file without an extension matches too
        // Qt reads the patterns from the last parentheses, so a text with some of its own loses nothing.
        result << parts[i].trimmed() + u" ("_qs + patterns.join(u' ') + u')';
    }
    return result;
}

} // namespace

BoxButton showBox(QWidget* owner, const BoxRequest& request)
{
    if (ScriptedDialogs* script = ScriptedDialogs::current())
        return script->show(request, preferredButton(request));
    QMessageBox box(toQt(request.icon),
                    request.title.isEmpty() ? QApplication::applicationDisplayName() : request.title,
                    request.text, QMessageBox::NoButton, owner);
    // Otherwise Qt might take a text with angle brackets for markup and not show it as written.
    box.setTextFormat(Qt::PlainText);
    // Remembers which Qt button stands for which answer, since clickedButton() returns just the
    // widget.
    std::vector<std::pair<QAbstractButton*, BoxButton>> made;
    for (BoxButton button : request.buttons) {
        const ButtonText& text = *std::ranges::find(buttonTexts, button, &ButtonText::button);
        QPushButton* pushButton = box.addButton(QString::fromUtf16(text.text), text.role);
        made.emplace_back(pushButton, button);
        if (button == preferredButton(request))
            box.setDefaultButton(pushButton);
        if (button == escapeButton(request))
            box.setEscapeButton(pushButton);
    }
    scrollLongText(box);
    showWholeTitle(box);
    box.exec();
    const auto chosen = std::ranges::find(made, box.clickedButton(), &decltype(made)::value_type::first);
    // When no button of the list was clicked, the answer is the one Escape would give.
    return chosen == made.end() ? escapeButton(request) : chosen->second;
}

constexpr int dialogCharacters = 100;

namespace {

class ShownFiles : public QSortFilterProxyModel
{
public:
    ShownFiles(std::function<bool(const Path&)> leavesOut, QObject* parent)
        : QSortFilterProxyModel(parent), leavesOut(std::move(leavesOut))
    {}
    // By the file system's rules, which put folders first.
    void sort(int column, Qt::SortOrder order) override { sourceModel()->sort(column, order); }

protected:
    bool filterAcceptsRow(int row, const QModelIndex& folder) const override
    {
        const auto& files = static_cast<const QFileSystemModel&>(*sourceModel());
        const QModelIndex file = files.index(row, 0, folder);
        // Folders always stay, so that the user can still walk through them; leavesOut is asked
        // about files alone.
        return files.isDir(file) || !leavesOut(files.filePath(file).toStdString());
    }

private:
    const std::function<bool(const Path&)> leavesOut;
};

Path wholePath(QString name, const QDir& folder)
{
    // "~" and "~/notes.txt" start at the home folder, while a name such as "~old.txt" remains an
    // ordinary one.
    if (name == u"~"_qs || name.startsWith(u"~/"_qs))
        name.replace(0, 1, QDir::homePath());
    // An absolute name ignores the folder, a relative one is joined to it and tidied: "../a.txt"
    // in /data/work becomes /data/a.txt.
    return QDir::cleanPath(folder.absoluteFilePath(name)).toStdString();
}

} // namespace

FileDialog::FileDialog(QWidget* owner, const FileRequest& request) : QFileDialog(owner), request(request)
{
    using Kind = FileRequest::Kind;
    // The desktop's own dialog speaks the desktop's language and takes no further controls.
    setOption(DontUseNativeDialog);
    setOption(HideNameFilterDetails); // the texts name the patterns where that helps
    if (request.leavesOut)
        setProxyModel(new ShownFiles(request.leavesOut, this));
    setAcceptMode(request.kind == Kind::Save ? AcceptSave : AcceptOpen);
    switch (request.kind) {
    case Kind::Open:
        setFileMode(request.mustExist ? ExistingFile : AnyFile);
        break;
    case Kind::OpenMany:
        setFileMode(ExistingFiles);
        break;
    case Kind::Save:
        setFileMode(AnyFile);
        break;
    case Kind::Folder:
        setFileMode(Directory);
        setOption(ShowDirsOnly);
        break;
    }
    setOption(DontConfirmOverwrite, !request.confirmOverwrite);
    if (!request.places.empty())
        showPlaces();
    if (!request.title.isEmpty())
        setWindowTitle(request.title);
    const QStringList filters = qtFilters(request.filters);
    if (!filters.isEmpty()) {
        setNameFilters(filters);
        selectNameFilter(filters.value(request.filter, filters.front()));
    }
    if (auto* types = findChild<QComboBox*>(u"fileTypeCombo"_qs); types && request.kind == Kind::Save) {
        // Takes away Qt's own reaction to a chosen type, which would change the ending of the
        // name; chooseType() does that work instead.
        disconnect(types, &QComboBox::activated, this, nullptr);
        // Both handlers below share this flag. activated also comes when the user picks the type
        // that is already set, and then the name must stay as it is. The start type was selected
        // above, before the connection, and so does not count as a change.
        const auto isOther = std::make_shared<bool>(false); // than the last one
        connect(types, &QComboBox::currentIndexChanged, this, [isOther] { *isOther = true; });
        connect(types, &QComboBox::activated, this, [this, isOther](int place) {
            if (std::exchange(*isOther, false))
                chooseType(place);
        });
    }
    if (auto* types = findChild<QComboBox*>(u"fileTypeCombo"_qs)) {
        types->setSizeAdjustPolicy(QComboBox::AdjustToContents);
        types->setMinimumWidth(types->sizeHint().width()); // the longest text fits
    }
    // Kept without a dot, because completed() puts one in front: ".txt" and "txt" both give "txt".
    setDefaultSuffix(request.defaultExtension.startsWith(u'.') ? request.defaultExtension.mid(1)
                                                               : request.defaultExtension);
    if (!request.defaultExtension.isEmpty()) {
        connect(this, &QFileDialog::filterSelected, this, [this] { // the first that the chosen type names
            // From "Text (*.txt *.log)" it takes "txt". A type such as "All (*)" has no match and
            // leaves the previous suffix in force.
            static const QRegularExpression pattern(u"\\*\\.(\\w+)"_qs);
            if (const auto extension = pattern.match(selectedNameFilter()); extension.hasMatch())
                setDefaultSuffix(extension.captured(1));
        });
    }
    // Qt would close the way to names that its list does not show, or that have quotation marks.
    if (request.kind != Kind::Folder)
        connect(
            findChild<QLineEdit*>(u"fileNameEdit"_qs), &QLineEdit::textChanged, this,
            [this](const QString& text) {
                const auto button =
                    acceptMode() == AcceptSave ? QDialogButtonBox::Save : QDialogButtonBox::Open;
                // This handler is connected after those of Qt's constructor and so runs after
                // them, which lets its verdict on the button stand.
                findChild<QDialogButtonBox*>(u"buttonBox"_qs)->button(button)->setEnabled(!text.isEmpty());
            });
    // Wide enough for whole dates.
    if (auto* files = findChild<QTreeView*>(u"treeView"_qs)) {
        // This call sets the mode of all columns, so the exception for the names in column 0 has
        // to follow it.
        files->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
        files->header()->setSectionResizeMode(0, QHeaderView::Stretch);
    }
    resize(std::max(width(), fontMetrics().averageCharWidth() * dialogCharacters), height());
    // A folder is simply opened. With /data/b.txt the dialog opens /data and proposes "b.txt"; a
    // bare name is proposed in the folder that is already set.
    if (std::error_code error; std::filesystem::is_directory(request.start, error)) {
        setDirectory(QString::fromStdString(request.start.string()));
    } else if (!request.start.empty()) {
        if (request.start.has_parent_path())
            setDirectory(QString::fromStdString(request.start.parent_path().string()));
        selectFile(QString::fromStdString(request.start.filename().string()));
    }
}

// Qt keeps the places of the last dialog for all later ones.
FileDialog::~FileDialog()
{
    // Filled by showPlaces() alone, so a dialog that did not change the places does not write them
    // back.
    if (!usualPlaces.empty())
        setSidebarUrls(usualPlaces);
}

// With each choice Qt replaces whatever follows the last dot: "minutes 26.12" would become "minutes 26.txt",
// and "page.html" "page.htm". Only an ending of another type gives way.
void FileDialog::chooseType(int place)
{
    auto* box = findChild<QLineEdit*>(u"fileNameEdit"_qs);
    const QString name = box->text();
    selectNameFilter(nameFilters().at(place));
    // With the types "*.txt" and "*.html;*.htm", choosing the second leaves "minutes 26.12" alone,
    // since no type names "*.12", and also "page.html", since the new type has that ending.
    // "page.txt" belongs to the other type, so there the ending set by selectNameFilter() stays.
    const QString ending = name.mid(name.lastIndexOf(u'.'));
    static const QRegularExpression separators(u"[|; ]"_qs);
    if (endings(place).contains(ending, Qt::CaseInsensitive) ||
        !request.filters.split(separators).contains(u'*' + ending, Qt::CaseInsensitive))
        box->setText(name);
}

// With their dots.
QStringList FileDialog::endings(int type) const
{
    // Texts and patterns alternate in the filters, so the patterns of type 0 are part 1 and those
    // of type 1 part 3. "*.txt" gives ".txt", "*.*" gives ".*" and "*" an empty string;
    // completed() depends on these forms. A type that does not exist gives an empty list.
    QStringList found;
    for (const QString& pattern :
         request.filters.split(u'|').value(2 * type + 1).split(u';', Qt::SkipEmptyParts))
        found += pattern.trimmed().mid(1);
    return found;
}

void FileDialog::showPlaces()
{
    // Must be read before setSidebarUrls() below, as the destructor restores the places from here.
    usualPlaces = sidebarUrls();
    const bool isFolder = request.kind == FileRequest::Kind::Folder;
    // When a folder is asked for, the sidebar shows the requested places alone. Otherwise they
    // follow the usual ones, and a place that is already listed is not added twice.
    QList<QUrl> places = isFolder ? QList<QUrl>() : usualPlaces;
    for (const Path& place : request.places)
        if (const QUrl url = QUrl::fromLocalFile(QString::fromStdString(place.string()));
            !places.contains(url))
            places.push_back(url);
    setSidebarUrls(places);
    // In Qt this option keeps the user from creating, renaming or deleting anything in the dialog.
    setOption(ReadOnly, isFolder);
}

// Qt's own reading of the box ends at quotation marks and leaves out names that its list does not show.
std::vector<Path> FileDialog::namedFiles() const
{
    const QString text = findChild<QLineEdit*>(u"fileNameEdit"_qs)->text();
    std::vector<Path> picked;
    QStringList names;
    for (const QModelIndex& row : findChild<QListView*>(u"listView"_qs)->selectionModel()->selectedRows()) {
        picked.emplace_back(row.data(QFileSystemModel::FilePathRole).toString().toStdString());
        names += row.data().toString();
    }
    // Builds the text that stands in the box for the current selection: the bare name for one
    // file, "a" "b" in quotation marks for several. If the box still says that, the selected rows
    // give the exact paths; otherwise the user has typed and the text counts. An empty box with
    // nothing selected gives an empty list.
    if (text == (names.size() > 1 ? u'"' + names.join(u"\" \""_qs) + u'"' : names.value(0)))
        return picked;
    std::vector<Path> typed;
    for (const QString& name : typedNames(text))
        typed.push_back(wholePath(name, directory()));
    return typed;
}

// Of several files each stands in quotation marks, or they are separated by blanks.
QStringList FileDialog::typedNames(const QString& text) const
{
    const auto isThere = [this](const QString& name) {
        std::error_code error;
        return std::filesystem::exists(wholePath(name, directory()), error);
    };
    if (text.trimmed().isEmpty())
        return {};
    const bool isQuoted = text.size() > 2 && text.startsWith(u'"') && text.endsWith(u'"');
    // A file that really has this name wins over any splitting. Where one file is asked for, a
    // text without surrounding marks is one name, blanks included.
    if (isThere(text) || (request.kind != FileRequest::Kind::OpenMany && !isQuoted))
        return {text};
    if (isQuoted) { // names can have such marks too
        // Splits just where a closing and an opening mark stand with blanks between them. "a.txt"
        // "b.txt" loses its outer marks and falls into a.txt and b.txt, while a single mark inside
        // a name does not split it.
        static const QRegularExpression between(u"\"\\s+\""_qs);
        const QString inner = text.mid(1, text.size() - 2);
        const QStringList names =
            request.kind == FileRequest::Kind::OpenMany ? inner.split(between) : QStringList(inner);
        if (names.size() == 1 || std::ranges::all_of(names, isThere))
            return names;
    }
    static const QRegularExpression part(u"\"([^\"]+)\"|([^\\s\"]+)"_qs);
    QStringList names;
    // Group 1 holds a part in quotation marks and group 2 a bare one; the last captured index is
    // the one that matched.
    for (const QRegularExpressionMatch& match : part.globalMatch(text))
        names += match.captured(match.lastCapturedIndex());
    // Without marks the parts count only if each of them exists: "a.txt b.txt" gives two files
    // when both are there, while "my new file.txt" otherwise remains one name.
    return text.contains(u'"') || std::ranges::all_of(names, isThere) ? names : QStringList(text);
}

// A dot may stand anywhere in a name: only the endings of the chosen type count.
Path FileDialog::completed(const Path& file) const
{
    const QString name = QString::fromStdString(file.filename().string());
    const QStringList endings = this->endings(std::max(chosenFilter(), 0));
    const auto hasEnding = [&](const QString& ending) {
        // A name that consists of nothing but the ending does not count as having it.
        return name.size() > ending.size() && name.endsWith(ending, Qt::CaseInsensitive);
    };
    // A type without patterns, with "*" or with "*.*" demands no particular ending; then any dot
    // in the name is enough.
    const bool takesAll = endings.isEmpty() || endings.contains(QString()) || endings.contains(u".*"_qs);
    if (takesAll ? name.contains(u'.') || defaultSuffix().isEmpty() : std::ranges::any_of(endings, hasEnding))
        return file;
    // The default suffix is used if the type allows it, else the type's first ending. With "*.txt"
    // chosen, "minutes 26.12" becomes "minutes 26.12.txt", and "notes.TXT" has been returned
    // unchanged above.
    const QString suffix =
        takesAll || endings.contains(u'.' + defaultSuffix()) ? defaultSuffix() : endings.front().mid(1);
    return Path(file) += '.' + suffix.toStdString();
}

bool FileDialog::askToReplace(const Path& file)
{
    std::error_code error;
    if (!std::filesystem::exists(file, error))
        return true;
    const std::u16string question = CmsgApi::LoadString(MessageId::AskReplaceFile, {file});
    // Closing this box counts as No, by escapeButton(), so the file is replaced only after a click
    // on Yes.
    return showBox(this, {.text = QString::fromStdU16String(question),
                          .icon = BoxIcon::Warning,
                          .buttons = {BoxButton::Yes, BoxButton::No},
                          .title = windowTitle()}) == BoxButton::Yes;
}

// Else the user has been told.
bool FileDialog::isUsable(const Path& file)
{
    std::error_code error;
    // For a file that may be new, its folder must exist; for one that is to be read, the file
    // itself.
    const bool isNew = acceptMode() == AcceptSave || !request.mustExist;
    if (std::filesystem::exists(isNew ? file.parent_path() : file, error))
        return acceptMode() != AcceptSave || !request.confirmOverwrite || askToReplace(file);
    const std::u16string text = isNew ? CmsgApi::LoadString(MessageId::FolderMissing, {file.parent_path()})
                                      : CmsgApi::LoadString(MessageId::FileNotReadable, {file});
    showBox(this, {.text = QString::fromStdU16String(text), .icon = BoxIcon::Warning});
    return false;
}

// The user may type a file of a share by its network name.
void FileDialog::accept()
{
    auto* box = findChild<QLineEdit*>(u"fileNameEdit"_qs);
    if (box && box->text().startsWith(u"\\\\"_qs)) {
        // The text comes in with slashes, so \\server\share\a.txt is passed as
        // //server/share/a.txt. An empty result means that no local path is known for it, and the
        // dialog stays open.
        const Path file = localPath(box->text().replace(u'\\', u'/').toStdString());
        if (file.empty()) {
            showBox(this, {.text = QString::fromStdU16String(CmsgApi::LoadString(MessageId::ShareUnknown)),
                           .icon = BoxIcon::Warning});
            return;
        }
        box->setText(QString::fromStdString(file.string()));
    }
    // chosen stays empty for a folder, so done() does not call confirm(), and run() reads the
    // result from Qt.
    if (request.kind == FileRequest::Kind::Folder) {
        QFileDialog::accept();
        return;
    }
    chosen = namedFiles();
    for (Path& file : chosen) {
        std::error_code error;
        // A typed or selected folder is entered instead of being returned, and the dialog stays
        // open with an empty name box.
        if (std::filesystem::is_directory(file, error)) {
            setDirectory(QString::fromStdString(file.string()));
            box->clear();
            return;
        }
        // Names to save under get an ending, and so do names to open that need not exist and do
        // not. This comes before isUsable(), so that the question about replacing concerns the
        // final name.
        if (acceptMode() == AcceptSave || (!request.mustExist && !std::filesystem::exists(file, error)))
            file = completed(file);
        if (!isUsable(file))
            return;
    }
    // Goes straight to QDialog and past QFileDialog::accept(), which would read the name box in
    // its own way again.
    if (!chosen.empty())
        QDialog::accept();
}

void FileDialog::done(int result)
{
    // QDialog::accept() ends up here. If confirm() refuses, the dialog is not closed and the user
    // can choose again.
    if (result == Accepted && !chosen.empty() && !confirm(chosen.front()))
        return;
    QFileDialog::done(result);
}

std::vector<Path> FileDialog::run()
{
    if (ScriptedDialogs* script = ScriptedDialogs::current()) {
        // The dialog is not shown here, so accept() and done() do not run for it; the ending and
        // the call of confirm() are made up for below.
        std::vector<Path> files = script->ask(request, *this);
        if (acceptMode() == AcceptSave && !files.empty())
            files.front() = completed(files.front());
        return files.empty() || confirm(files.front()) ? files : std::vector<Path>();
    }
    // Paths of an earlier run must not reach done() or be returned again.
    chosen.clear();
    if (exec() != Accepted)
        return {};
    if (request.kind == FileRequest::Kind::Folder)
        return {selectedFiles().value(0).toStdString()};
    return chosen;
}

int FileDialog::chosenFilter() const
{
    const auto* types = findChild<QComboBox*>(u"fileTypeCombo"_qs);
    // Without the box of types it is -1, which completed() treats as the first type.
    return types ? types->currentIndex() : -1;
}

std::vector<Path> askFiles(QWidget* owner, const FileRequest& request)
{
    return FileDialog(owner, request).run();
}

std::optional<Path> askFile(QWidget* owner, const FileRequest& request)
{
    const std::vector<Path> files = askFiles(owner, request);
    return files.empty() ? std::nullopt : std::optional(files.front());
}

std::optional<QColor> askColour(QWidget* owner, const QColor& start)
{
    if (ScriptedDialogs* script = ScriptedDialogs::current())
        return script->askColour();
    const QColor colour = QColorDialog::getColor(start, owner, {}, QColorDialog::DontUseNativeDialog);
    // Qt reports a cancelled dialog as an invalid colour.
    return colour.isValid() ? std::optional(colour) : std::nullopt;
}

} // namespace platform
