/*
 * Runs the dialogs that choose files to open, insert, save or count, and turns the user's answer
 * into a file choice. A command picks a row of a table, whose section name keys the stored folder
 * and filter; the base dialog reads both before it shows and writes them after a choice. The
 * derived dialog puts a panel of options below and keeps panel, file type and proposed name in
 * step while filter or name changes. Files that need a converter are prepared on a second thread
 * after a pause, and the result returns through the event queue. At the end the chosen file, its
 * type and the panel's values are joined.
 */
#include "client/file/window/file_dialogs.h"

#include "client/data/document/document_backup.h"
#include "client/data/document/document_forms.h"
#include "client/data/formats/encoding.h"
#include "client/data/formats/file_kind.h"
#include "client/data/opening/document_text.h"
#include "client/file/window/document_conversion.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/wendrik/wendrik.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"

#include <QApplication>
#include <QCheckBox>
#include <QGridLayout>
#include <QLineEdit>

#include <algorithm>

using platform::Path;

namespace {

struct Use
{
    CommandId command;
    const char* section;
    const char16_t* title;
};

// The first row doubles as the fallback of useOf, so it must stay one that suits a command without
// a row of its own.
constexpr Use uses[] = {
    {CommandId::Open, "FileOpen", u"開く"},
    {CommandId::InsertAtCaret, "FileOpenIns", u"カーソル位置に挿入"},
    {CommandId::OpenWebSearchPage, "FileOpenWeb", u"開く"},
    {CommandId::SaveAs, "FileSaveAs", u"名前を付けて保存"},
    {CommandId::WriteUnknownWords, "UnknownList", u"未知語リスト出力"},
    {CommandId::WordCount, "WordCount", u"開く"},
};

const Use& useOf(CommandId command)
{
    const auto found = std::ranges::find(uses, command, &Use::command);
    return found == std::end(uses) ? uses[0] : *found;
}

platform::FileRequest complete(platform::FileRequest request, const Use& use, const CdataAppParam& settings)
{
    request.title = QString::fromUtf16(use.title);
    // The proposal's own folder is merely the second choice of lastFolder; its file name is then
    // put behind whichever folder won. With "b" stored and existing, a proposal "a/report.txt"
    // starts at "b/report.txt".
    request.start = lastFolder(use.command, settings, request.start) / request.start.filename();
    request.leavesOut = DocumentBackup::isUsed;
    // The stored index counts from 1, and for SaveAs the same number is read as an OutputType. The
    // order of the save filters must therefore follow that enumeration; output() relies on it too.
    int type = settings.GetDialogProfileInt(use.section, "Idx", 1);
    // It holds nothing of the translation: who only confirms the proposal would believe that he has saved it.
    if (use.command == CommandId::SaveAs && OutputType(type) == OutputType::SourceText)
        type = int(OutputType::WorkFile);
    // Filters count from 0, so a stored 3 selects filter 2. The lower bound turns a stored 0 or a
    // negative number into the first filter.
    request.filter = std::max(type - 1, 0);
    return request;
}

platform::FileRequest requestFor(CommandId command, int direction, const Path& proposal,
                                 const CdataAppParam& settings)
{
    platform::FileRequest request;
    request.filters = QString::fromStdU16String(GetFileFilter(command, direction, settings.edition));
    request.start = proposal;
    if (command == CommandId::WordCount)
        request.kind = platform::FileRequest::Kind::OpenMany;
    if (command == CommandId::SaveAs) {
        request.kind = platform::FileRequest::Kind::Save;
        request.confirmOverwrite = false; // asked here, with the name as it will be
    }
    return request;
}

} // namespace

// Tries the stored folder, then the document's, then the user's own path. A bare file name has an
// empty parent and is passed over.
Path lastFolder(CommandId command, const CdataAppParam& settings, const Path& document)
{
    const Path stored = platform::fromStored(settings.GetDialogProfileString(useOf(command).section, "Dir"));
    for (const Path& folder : {stored, document.parent_path()}) {
        // With an error code the test does not throw: a folder that cannot be reached counts as
        // missing and the next one is tried.
        std::error_code error;
        if (!folder.empty() && std::filesystem::is_directory(folder, error))
            return folder;
    }
    return settings.GetUserPath();
}

// The request is completed before the base class is built, so it works with the parameter
// `settings`; the member of that name does not exist yet at that point.
CfileCustomDlg::CfileCustomDlg(CommandId command, platform::FileRequest request, CdataAppParam& settings,
                               QWidget* owner)
    : FileDialog(owner, complete(std::move(request), useOf(command), settings)), settings(settings),
      command(command), section(useOf(command).section)
{}

std::optional<Path> CfileCustomDlg::ask()
{
    const std::vector<Path> files = askFiles();
    return files.empty() ? std::nullopt : std::optional(files.front());
}

std::vector<Path> CfileCustomDlg::askFiles()
{
    const std::vector<Path> files = run();
    if (files.empty())
        return {};
    // Reached with at least one file, so a dialog left without a choice keeps the folder and type
    // of the time before. Of several files the first one gives the folder.
    settings.WriteDialogProfileString(section, "Dir", platform::toStored(files.front().parent_path()));
    settings.WriteDialogProfileInt(section, "Idx", chosenFilter() + 1);
    return files;
}

// The filter texts in the request and `items` come from the same command, direction and edition.
// Their order must agree, since the index of the chosen filter is used to look up the item.
CfileCustomOpenDlg::CfileCustomOpenDlg(CommandId command, int direction, const Path& proposal,
                                       CdataAppParam& settings, ToolScripts& scripts, QWidget* owner)
    : CfileCustomDlg(command, requestFor(command, direction, proposal, settings), settings, owner),
      givenDirection(direction), items(GetFileFilterItems(command, direction, settings.edition)),
      panel(command == CommandId::Open        ? PreparationPanel::Use::Open
            : command == CommandId::SaveAs    ? PreparationPanel::Use::Save
            : command == CommandId::WordCount ? PreparationPanel::Use::Count
                                              : PreparationPanel::Use::Insert,
            section, settings, scripts, this)
{
    panel.setDirection(direction);
    auto& grid = static_cast<QGridLayout&>(*layout());
    // Measured before the panel is added; the difference to the later minimum is what the window
    // grows by below.
    const int usualHeight = grid.minimumSize().height();
    panel.addTo(grid, grid.rowCount(), 0);
    if (saves()) {
        setLabelText(Accept, u"保存"_qs); // its usual access key is that of the scripts
        panel.setCodePage(CodePage::ShiftJis);
        opensAfterSave = platform::numbered(
            6422, new QCheckBox(u"保存後関連付けされたアプリケーションでファイルを開く(&O)"_qs, this));
        opensAfterSave->setChecked(settings.GetDialogProfileInt(section, "OutApp", 0) != 0);
        grid.addWidget(opensAfterSave, grid.rowCount(), 1);
        proposeName();
    }
    // Set before the signal is connected, so that choosing the filter that is already active does
    // not propose a name again.
    namedType = chosenFilter();
    resize(width(),
           height() + grid.minimumSize().height() - usualHeight); // the list of files keeps its place
    followType();
    connect(this, &QFileDialog::filterSelected, this, [this] {
        // The exchange stores the new filter and yields the old one: from 2 to 2 ends here, from 2
        // to 3 goes on.
        if (std::exchange(namedType, chosenFilter()) == chosenFilter())
            return; // the same one again leaves the name to the user
        if (saves())
            proposeName();
        followType();
    });
    conversionTimer.setSingleShot(true); // who only walks through the list needs no texts
    // Longer than a double click takes, so a file opened that way is accepted before the timer
    // starts a conversion. An interval of 400 ms gives 500.
    conversionTimer.setInterval(QApplication::doubleClickInterval() + 100);
    connect(&conversionTimer, &QTimer::timeout, this, &CfileCustomOpenDlg::convertBehind);
    // Whether a file is typed or picked, its name is here.
    if (auto* name = findChild<QLineEdit*>(u"fileNameEdit"_qs); name && !saves())
        connect(name, &QLineEdit::textChanged, this, [this](const QString& text) {
            // A name typed without a folder is looked up in the one shown. Half-typed names arrive
            // here as well; followFile drops whatever is no regular file.
            followFile(directory().absoluteFilePath(text).toStdString());
        });
}

// An index outside the list is drawn to the nearest end, so -1 for no filter gives the first item.
// The list must not be empty.
const FileFilterItem& CfileCustomOpenDlg::chosenItem() const
{
    return items.at(std::size_t(std::clamp(chosenFilter(), 0, int(items.size()) - 1)));
}

void CfileCustomOpenDlg::selectForm(int place)
{
    if (place < 1 || place > int(items.size()))
        return;
    selectNameFilter(nameFilters().at(place - 1));
    // Selecting by code is followed by the signal that a user's click would send, so that the
    // handler from the constructor adjusts name and panel.
    emit filterSelected(selectedNameFilter());
}

void CfileCustomOpenDlg::selectType(OpenType type)
{
    // Items that follow the file are skipped although their type may match, because they would
    // leave the decision to the file again. None matches nothing.
    const auto item = std::ranges::find_if(items, [type](const FileFilterItem& each) {
        return each.type == type && type != OpenType::None && !each.followsFile;
    });
    if (item != items.end())
        selectForm(int(item - items.begin()) + 1);
}

void CfileCustomOpenDlg::accept()
{
    // The typed name may change the type, and with it the options, so this has to come before the
    // base class acts on the dialog's state.
    if (saves())
        followTypedName();
    CfileCustomDlg::accept();
}

// "report.erh" is meant as a work file, whatever type was chosen last.
void CfileCustomOpenDlg::followTypedName()
{
    const std::vector<Path> typed = namedFiles();
    const OpenType type = typed.empty() ? OpenType::None : ClassifyFile(typed.front()).type;
    // Work files of every direction are looked up under one type, the one the list is searched
    // for.
    const OpenType wanted = isWorkFile(type) ? OpenType::WorkFileEd : type;
    const auto item = std::ranges::find(items, wanted, &FileFilterItem::type);
    if (item == items.end() || wanted == chosenItem().type)
        return;
    // "List 3.TMueller" names no type.
    const int place = int(item - items.begin());
    // A classification as something other than a work file counts only if the ending is among
    // those of the filter found; upper and lower case are equal here.
    const QString ending = QString::fromStdString(typed.front().extension().string());
    if (!isWorkFile(type) && !endings(place).contains(ending, Qt::CaseInsensitive))
        return;
    chooseType(place);
    // The typed name now counts as belonging to this type. Otherwise a later signal for the same
    // filter would replace it by a proposal.
    namedType = place;
    followType();
}

// The check box exists only when saving. Disabling it for work files keeps its tick, which
// choose() stores while not acting on it.
void CfileCustomOpenDlg::followType()
{
    panel.enableFor(chosenItem().type);
    if (opensAfterSave)
        opensAfterSave->setEnabled(output() != OutputType::WorkFile);
}

void CfileCustomOpenDlg::proposeName()
{
    const ProductKind product = settings.edition.product;
    const std::vector<Path> typed = namedFiles();
    const Path name = typed.empty() ? Path() : typed.front().filename();
    // The suffix is set without its dot, hence the cut of one character; an empty extension would
    // make substr throw.
    setDefaultSuffix(
        QString::fromStdString(GetDefaultExtension(givenDirection, output(), product, false).substr(1)));
    if (!name.empty())
        selectFile(QString::fromStdString(proposedFileName(name, givenDirection, output(), product)));
}

// Encoding and direction as the file itself shows them.
void CfileCustomOpenDlg::followFile(const Path& file)
{
    // Whatever was under way for the previous file ends first: the timer, the running conversion,
    // and the name that a result already in the queue is compared with.
    conversionTimer.stop();
    conversion.request_stop();
    unconverted.clear();
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error))
        return;
    const FileClass found = ClassifyFile(file);
    const OpenType type = found.refined;
    // With a definite filter the panel already fits that filter's type; here the file itself has
    // to decide what is enabled.
    if (chosenItem().followsFile)
        panel.enableFor(type);
    // These types are not examined as text. A direction known from the classification is shown;
    // for a memory file without one the contents are asked, but only when opening.
    if (!IsTextSourceType(type, settings.edition)) {
        if (found.direction >= 0)
            panel.setDirection(found.direction);
        else if (command == CommandId::Open && type == OpenType::MemoryFile && IsFromJapanese(file))
            panel.setDirection(DirectionJE);
        return;
    }
    // Conversion takes time, so such a file waits for the timer, while plain text is examined at
    // once.
    if (IsConverterFileType(type)) {
        unconverted = file;
        conversionTimer.start();
    } else {
        followText(file, type);
    }
}

// Without a window, which would take the keys: the user may press Enter or go on to another file.
void CfileCustomOpenDlg::convertBehind()
{
    if (!settings.edition.features.documentConverter)
        return; // he is told when he opens it
    // The thread gets its own copy of the name, since the member changes with the selection.
    // Assigning asks a previous thread to stop and waits for its end. Being the last member, the
    // thread is also joined before the others are destroyed.
    conversion = std::jthread([this, file = unconverted](const std::stop_token& stop) {
        const auto goesOn = [&] { return !stop.stop_requested(); };
        if (!WDRK_PrepareText(file, goesOn))
            return;
        // Runs in the dialog's thread, where the panel may be touched. By then another file may be
        // selected, so the result counts only if the name is still the awaited one.
        const auto follow = [this, file] {
            if (file == unconverted)
                (void)followConverted();
        };
        QMetaObject::invokeMethod(this, follow, Qt::QueuedConnection);
    });
}

// False: the user has stopped it.
bool CfileCustomOpenDlg::followConverted()
{
    // Called from the queue and from confirm(), whichever comes first. The exchange empties the
    // name, so the later call returns true without converting again.
    conversionTimer.stop();
    const Path file = std::exchange(unconverted, {});
    if (file.empty())
        return true;
    const OpenType type = ClassifyFile(file).refined;
    if (!convertBeforeOpening(this, file, type, settings.edition)) {
        conversion.request_stop();
        return false;
    }
    followText(file, type);
    return true;
}

void CfileCustomOpenDlg::followText(const Path& file, OpenType type)
{
    // If the check yields nothing, the panel keeps its direction and encoding.
    if (const DocumentCheck check = CheckDocumentText(file, type, settings.edition)) {
        panel.setDirection(check.japanese ? DirectionJE : DirectionEJ);
        panel.setCodePage(check.codePage);
    }
}

bool CfileCustomOpenDlg::confirm(const Path& file)
{
    if (saves())
        return askToReplace(file);
    // This must precede the question about the direction: until the text is known, the panel may
    // still show the direction of an earlier file.
    if (!followConverted())
        return false;
    return command != CommandId::InsertAtCaret || confirmDirection(file);
}

bool CfileCustomOpenDlg::confirmDirection(const Path& file)
{
    // Translations are in the document's other language.
    const bool isTranslation = chosenItem().type == OpenType::TranslationText;
    // The two directions are 0 and 1, so the subtraction gives the other one: 1 - 0 = 1 and 1 - 1
    // = 0.
    const int wanted = isTranslation ? DirectionJE - givenDirection : givenDirection;
    return panel.direction() == wanted ||
           CmsgApi::instance().Ask(this, MessageId::AskInsertOtherDirection, {file});
}

// The order of the tests decides. Plain text under the translation filter is taken as a
// translation, then a type known from the name wins over the filter, and the rest goes to
// ConfirmOpenType with the form the filter leads one to expect.
OpenType CfileCustomOpenDlg::typeToOpen(const Path& file) const
{
    const FileClass found = ClassifyFile(file);
    const OpenType wanted = chosenItem().followsFile ? OpenType::None : chosenItem().type;
    if (found.refined == OpenType::Text && wanted == OpenType::TranslationText)
        return wanted;
    if (found.type != OpenType::Text && found.type != OpenType::None)
        return found.type; // its name leaves no doubt
    const ExpectedForm expected = wanted == OpenType::PairFile      ? ExpectedForm::PairFile
                                  : wanted == OpenType::CsvPairFile ? ExpectedForm::CsvPairFile
                                                                    : ExpectedForm::Any;
    return ConfirmOpenType(expected, file, found.refined);
}

std::optional<FileChoice> CfileCustomOpenDlg::choose()
{
    const std::optional<Path> file = ask();
    if (!file)
        return std::nullopt;
    // Comes after the check for a file, so the panel's settings are not kept when the dialog gave
    // none.
    panel.store();
    // When opening, a direction found in the file beats the panel; below 0 the panel decides. When
    // saving, -1 selects the panel without classifying the target.
    const int fileDirection = saves() ? -1 : ClassifyFile(*file).direction;
    FileChoice choice{.file = *file,
                      .direction = fileDirection < 0 ? panel.direction() : fileDirection,
                      .type = saves() ? SelectOpenType(output()) : typeToOpen(*file),
                      .codePage = panel.codePage(),
                      .filter = panel.filter(),
                      .script = panel.script(),
                      .extractsDefinedWords = panel.extractsDefinedWords()};
    if (opensAfterSave) {
        settings.WriteDialogProfileInt(section, "OutApp", opensAfterSave->isChecked());
        // The stored value is the tick alone, the returned one also needs the box enabled. Saving
        // a work file thus does not open it, yet the tick is back next time.
        choice.opensAfterSave = opensAfterSave->isChecked() && opensAfterSave->isEnabled();
    }
    return choice;
}

CfileCustomOpenWordCountDlg::CfileCustomOpenWordCountDlg(CdataAppParam& settings, ToolScripts& scripts,
                                                         QWidget* owner)
    : CfileCustomOpenDlg(CommandId::WordCount, -1, {}, settings, scripts, owner)
{}

std::vector<mavo::FileToCount> CfileCustomOpenWordCountDlg::chooseFiles()
{
    const std::vector<Path> files = askFiles();
    std::vector<mavo::FileToCount> chosen;
    for (const Path& file : files)
        chosen.push_back({.file = file, .type = typeToOpen(file)});
    // The panel describes one file, so its direction and encoding are taken over for a single
    // choice; with several, those fields keep their defaults.
    if (chosen.size() == 1) {
        chosen.front().direction = choices().direction();
        chosen.front().codePage = choices().codePage();
    }
    return chosen;
}

std::string proposedFileName(const Path& document, int direction, OutputType type, ProductKind product)
{
    // The extension has to go first, because the kind suffix is looked for at the end of what
    // remains. The folder is dropped as well, leaving a bare name.
    return RemoveKindSuffix(WithoutExtension(document).filename().string()) +
           GetDefaultExtension(direction, type, product);
}
