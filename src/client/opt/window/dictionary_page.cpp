/*
 * Lets the user sort dictionaries into available and used ones, order the used ones and set up the
 * learning dictionary. Both lists show indices into one vector of dictionaries, and the page's
 * `values` holds that vector and the two orders. A button changes `values` and then calls
 * showLists(), which reloads both lists and sets the buttons by the selected entries. Creating,
 * registering, renaming and file operations go through CoptDataMgr or a dialog first, and `values`
 * follows when they succeed. The learning file is checked in canLeave().
 */
#include "client/opt/window/dictionary_page.h"

#include "client/opt/window/dictionary_name_dialogs.h"
#include "client/opt/window/dictionary_properties.h"
#include "client/opt/window/option_pages.h"
#include "client/tool/sharing/operation_dialogs.h"
#include "outside/kelpra/message_ids.h"
#include "outside/tarnell/tarnell.h"
#include "platform/system/network_paths.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QGridLayout>
#include <QLabel>
#include <QPushButton>

using platform::control;
using platform::Form;
using platform::numbered;
using platform::Path;

namespace {

bool isUserDictionary(const CoptDictParam& entry)
{
    return entry.kind == DictionaryKind::UserWritable || entry.kind == DictionaryKind::UserReadOnly;
}

QString dictionaryFilter(const QString& extension)
{
    // Name and pattern alternate between bars, and a double bar ends the filter. An extension
    // ".abc" gives "(*.abc)|*.abc" as its first pair.
    return u"辞書ファイル (*%1)|*%1|すべてのファイル|*||"_qs.arg(extension);
}

// Whether a file can be made here; it is not left behind.
bool canMake(const Path& file)
{
    std::error_code ignored;
    const std::string name = file.string();
    // The "x" makes fopen() fail for a file that exists. Without it an existing file would be
    // emptied here and removed below.
    std::FILE* const probe = std::fopen(name.c_str(), "wbx");
    if (!probe)
        return false;
    std::fclose(probe);
    std::filesystem::remove(file, ignored);
    return true;
}

} // namespace

CoptDictPage::CoptDictPage(CoptDataMgr& options)
    : RecordPage(Number, u"辞書"_qs, options, &OptionRecords::dictionaries),
      isSharing(options.documents.sharedFiles && options.documents.sharedFiles->isActive())
{}

OptionPage* makeDictionaryPage(CoptDataMgr& options)
{
    return new CoptDictPage(options);
}

// What is known stays known; the user's own dictionary gets the new words.
void CoptDictPage::reset()
{
    CoptDictData& defaults = options.reference.dictionaries;
    // The defaults are completed from the page's current values before the base class resets the
    // page. The other way round, the current values would no longer be there to merge.
    defaults.Merge(values, options.info.userDictionary);
    // The argument is a copy, because the object assigned to is also the source.
    defaults.AssignAdjusted(CoptDictData(defaults), options.info.userDictionary);
    RecordPage::reset();
    // The lists exist only after build(), and a page can be reset before it has been shown.
    if (isBuilt()) {
        available.list->setCurrentRow(0);
        active.list->setCurrentRow(0);
    }
}

QString CoptDictPage::extension() const
{
    return QString::fromStdString(CMorvaneDataDict().GetDictExt(options.info.kind));
}

// Controls

QPushButton* CoptDictPage::button(int id, const QString& text, void (CoptDictPage::*action)())
{
    auto* made = numbered(id, new QPushButton(text));
    // Keeps Enter in a text box from pressing one of the page's buttons.
    made->setAutoDefault(false);
    connect(made, &QPushButton::clicked, this, action);
    return made;
}

void CoptDictPage::build(Form& form)
{
    auto* lists = new QWidget;
    auto* row = new QHBoxLayout(lists);
    row->setContentsMargins({});
    row->addWidget(makeAvailable(), 4);
    row->addWidget(makeMoves());
    row->addWidget(makeActive(), 5);
    form.add(lists);
    // Only the showing direction does anything. The buttons write to `values` at once, so there is
    // nothing to collect from the lists.
    form.tie([this] { showLists(); }, [] {});
    buildLearning(form.group(u"学習辞書"_qs));
}

// A list, and two rows of buttons below it.
QWidget* CoptDictPage::makeSide(Side& side, const std::vector<std::size_t>& order,
                                const SideControls& controls, QPushButton* first, QPushButton* second)
{
    // The address tells which side is being built. The active side gets the terminology column and
    // more width.
    const bool isActive = &side == &active;
    side.list =
        numbered(controls.list, new CoptDictList(values, order, options.info.kind, isSharing, isActive));
    side.list->setMinimumSize(isActive ? 340 : 280, 190);
    side.colour = numbered(controls.colour, new CoptColorButton);
    side.rename = numbered(controls.rename, new QPushButton(controls.renameText));
    side.properties = numbered(controls.properties, new QPushButton(controls.propertiesText));
    side.operation = numbered(controls.operation, new QPushButton(controls.operationText));
    for (QPushButton* made : {side.rename, side.properties, side.operation})
        made->setAutoDefault(false);
    // The handlers hold `side` by reference, which works because both sides are members of the
    // page.
    connect(side.rename, &QPushButton::clicked, this, [this, &side] { rename(side); });
    connect(side.properties, &QPushButton::clicked, this, [this, &side] { showProperties(side); });
    connect(side.operation, &QPushButton::clicked, this, [this, &side] { operate(side); });
    // The colour goes straight into the entry. The lists have no colour column and need no reload.
    connect(side.colour, &CoptColorButton::colourChosen, this, [this, &side] {
        if (CoptDictParam* entry = chosen(side))
            entry->colour = side.colour->GetColor();
    });

    auto* window = new QWidget;
    auto* grid = new QGridLayout(window);
    grid->setContentsMargins({});
    auto* title = new QLabel(controls.title);
    title->setBuddy(side.list);
    auto* colourTitle = new QLabel(controls.colourTitle);
    colourTitle->setBuddy(side.colour);
    grid->addWidget(title, 0, 0, 1, 3);
    grid->addWidget(side.list, 1, 0, 1, 3);
    grid->addWidget(first, 2, 0);
    grid->addWidget(second, 2, 1);
    grid->addWidget(side.rename, 2, 2);
    grid->addWidget(colourTitle, 3, 0, Qt::AlignRight);
    grid->addWidget(side.colour, 3, 1);
    grid->addWidget(side.properties, 3, 2);
    grid->addWidget(side.operation, 4, 2);
    // The button is made and placed in any case, so the code that enables it needs no test for
    // null. Without sharing it is merely hidden.
    if (!isSharing)
        side.operation->hide();
    return window;
}

QWidget* CoptDictPage::makeAvailable()
{
    QWidget* const window =
        makeSide(available, values.available,
                 {AvailableList, AvailableColour, RenameAvailableButton, AvailablePropertiesButton,
                  AvailableOperationButton, u"利用できる辞書(&V):"_qs, u"色(&L):"_qs, u"名称変更(&O)..."_qs,
                  u"プロパティ(&E)..."_qs, u"辞書操作(&K)..."_qs},
                 button(NewButton, u"新規(&N)..."_qs, &CoptDictPage::createNew),
                 button(FileButton, u"ファイル(&F)..."_qs, &CoptDictPage::registerFile));
    // Connected after makeSide(), which creates the list.
    connect(available.list, &platform::ReportList::selected, this, &CoptDictPage::updateAvailable);
    return window;
}

QWidget* CoptDictPage::makeMoves()
{
    // These four act on the selection of the lists at both sides. Moving up and down concerns only
    // the active list.
    add = button(AddButton, u"追加(&A) ->"_qs, &CoptDictPage::use);
    remove = button(RemoveButton, u"<- 解除(&R)"_qs, &CoptDictPage::release);
    up = button(UpButton, u"上へ(&U)"_qs, &CoptDictPage::moveUp);
    down = button(DownButton, u"下へ(&D)"_qs, &CoptDictPage::moveDown);
    auto* column = new QWidget;
    auto* rows = new QVBoxLayout(column);
    rows->setContentsMargins({});
    rows->addStretch();
    for (QPushButton* made : {add, remove})
        rows->addWidget(made);
    rows->addSpacing(16);
    for (QPushButton* made : {up, down})
        rows->addWidget(made);
    rows->addStretch();
    return column;
}

QWidget* CoptDictPage::makeActive()
{
    // The two buttons are kept as members, because updateActive() changes their texts as well as
    // their state. They have to exist before makeSide() lays them out.
    writable = button(WriteButton, u"書込辞書(&W)"_qs, &CoptDictPage::toggleWritable);
    terminology = button(TerminologyButton, u"用語集指定(&T)"_qs, &CoptDictPage::toggleTerminology);
    QWidget* const window = makeSide(active, values.active,
                                     {ActiveList, ActiveColour, RenameActiveButton, ActivePropertiesButton,
                                      ActiveOperationButton, u"使用中の辞書(&S):"_qs, u"色(&C):"_qs,
                                      u"名称変更(&M)..."_qs, u"プロパティ(&P)..."_qs, u"辞書操作(&Q)..."_qs},
                                     writable, terminology);
    connect(active.list, &platform::ReportList::selected, this, &CoptDictPage::updateActive);
    return window;
}

void CoptDictPage::buildLearning(Form& form)
{
    learns = form.check(LearnCheck, u"学習辞書を使用する(&J)"_qs, values.UseLearnDic);
    Form& mode = form.line();
    // The radio buttons share one value: 0 stands for learning and 1 for reading only.
    auto* learn = mode.radio(LearnRadio, u"学習する(&G)"_qs, values.LearnDicReadOnly, 0);
    auto* readOnly = mode.radio(ReadOnlyRadio, u"学習しない（読込専用）(&H)"_qs, values.LearnDicReadOnly, 1);
    Form& file = form.line(u"学習辞書(&Y):"_qs);
    learningFile = file.add(LearningFileBox, {}, new QLineEdit);
    // The path is stored only while the box is ticked. Unticking it leaves the former path in the
    // record, even when the text has been edited.
    file.tie([this] { learningFile->setText(QString::fromStdString(values.learningFile.string())); },
             [this] {
                 if (learns->isChecked())
                     values.learningFile = learningFile->text().toStdU16String();
             });
    auto* browse = button(BrowseButton, u"参照(&B)..."_qs, &CoptDictPage::browseLearning);
    file.add(browse);
    // The controls for mode and file follow the tick, so they cannot be used while the learning
    // dictionary is off.
    Form::enableWith(learns, {learn, readOnly, learningFile, browse});
}

// Gives the entry behind the selected row, or null without a selection or with a row beyond the
// order. With an order of {4, 1}, row 1 leads to dictionaries[1] and row 0 to dictionaries[4]. The
// pointer goes into the vector, so it must not be used after dictionaries have been added or
// removed.
CoptDictParam* CoptDictPage::chosen(const Side& side)
{
    const std::vector<std::size_t>& order = &side == &active ? values.active : values.available;
    const int row = side.list->currentRow();
    return row < 0 || row >= int(order.size()) ? nullptr : &values.dictionaries[order[std::size_t(row)]];
}

void CoptDictPage::showLists()
{
    for (const Side* side : {&available, &active}) {
        side->list->showDictionaries();
        // An existing selection stays. Without one, the active list starts at the dictionary named
        // in the options and the available list at its first row.
        if (side->list->currentRow() < 0)
            side->list->setCurrentRow(side == &active ? options.info.dictionary : 0);
    }
    // Called directly because an entry can change while the same row stays selected, and then no
    // selection signal can be relied on.
    updateActive();
    updateAvailable();
}

bool CoptDictPage::canRename(const Side& side, const CoptDictParam& entry) const
{
    // The share state is read from the selected row, so `entry` has to be the one that chosen()
    // gives for this side.
    const ShareStatus share = side.list->share(side.list->currentRow());
    // Three things must hold: a user dictionary, an entry that is not read-only, and a share that
    // is neither read-only nor missing. A dictionary that is not shared passes the last test.
    return isUserDictionary(entry) && !DictionaryLists::isReadOnly(entry.toEntry(), options.info.kind) &&
           share != ShareStatus::ReadOnly && share != ShareStatus::Missing;
}

void CoptDictPage::updateActive()
{
    const CoptDictParam* entry = chosen(active);
    const int row = active.list->currentRow();
    const bool isUser = entry && isUserDictionary(*entry);
    // Making a dictionary writable has the same conditions as renaming it, so one answer serves
    // both buttons.
    const bool canWrite = entry && canRename(active, *entry);
    const bool isWritable = entry && entry->kind == DictionaryKind::UserWritable;
    const bool offersWriting = canWrite && !isWritable;
    // The basic dictionary cannot leave the active list. release() tests this again.
    remove->setEnabled(entry && entry->kind != DictionaryKind::Basic);
    up->setEnabled(entry && row > 0);
    // With three entries, row 1 can go down as 2 < 3, but row 2 cannot as 3 < 3 fails.
    down->setEnabled(entry && row + 1 < int(values.active.size()));
    // The button shows what a click would do. A read-only user dictionary that may be written
    // offers writing, and a writable one offers reading only.
    writable->setText(offersWriting ? u"書込辞書(&W)"_qs : u"読込辞書(&I)"_qs);
    // Going back to reading depends on the entry alone. A writable dictionary whose share has
    // become read-only can therefore still be switched back.
    writable->setEnabled(offersWriting ||
                         (isWritable && !DictionaryLists::isReadOnly(entry->toEntry(), options.info.kind)));
    terminology->setText(entry && entry->terminology ? u"用語集解除(&T)"_qs : u"用語集指定(&T)"_qs);
    terminology->setEnabled(isUser);
    active.rename->setEnabled(canWrite);
    active.properties->setEnabled(entry);
    active.operation->setEnabled(isUser);
    active.colour->setEnabled(entry);
    // Without a selection the disabled button shows colour 0.
    active.colour->SetColor(entry ? entry->colour : 0);
}

void CoptDictPage::updateAvailable()
{
    const CoptDictParam* entry = chosen(available);
    // A full record takes no further dictionary into use, whichever row is selected.
    add->setEnabled(entry && !values.isFull());
    available.rename->setEnabled(entry && canRename(available, *entry));
    available.properties->setEnabled(entry);
    available.operation->setEnabled(entry && isUserDictionary(*entry));
    available.colour->setEnabled(entry);
    available.colour->SetColor(entry ? entry->colour : 0);
}

// The lists

void CoptDictPage::use()
{
    // The dictionary goes in at the selected active row, or at the front when none is selected.
    // Both rows are read before the lists change.
    const int from = available.list->currentRow(), to = std::max(0, active.list->currentRow());
    if (from < 0 || values.isFull())
        return;
    values.Use(std::size_t(from), std::size_t(to));
    showLists();
    // The selection stays at the same place for the next click. If row 4 of five was taken, four
    // remain and row 3 is selected. An emptied list gives -1.
    available.list->setCurrentRow(std::min(from, int(values.available.size()) - 1));
    active.list->setCurrentRow(to);
    active.list->setFocus();
}

void CoptDictPage::release()
{
    const int from = active.list->currentRow();
    const CoptDictParam* entry = chosen(active);
    if (!entry || entry->kind == DictionaryKind::Basic)
        return;
    // Release() reports where the dictionary now stands among the available ones, and that row is
    // selected below.
    const std::size_t to = values.Release(std::size_t(from));
    showLists();
    // The row that moved up into the gap is selected, or the new last one when the end was
    // released.
    active.list->setCurrentRow(std::min(from, int(values.active.size()) - 1));
    available.list->setCurrentRow(int(to));
    active.list->setFocus();
}

void CoptDictPage::move(int by)
{
    const int from = active.list->currentRow(), to = from + by;
    // Covers a missing selection and both ends of the list: row 0 moved by -1 gives -1 and is
    // ignored.
    if (from < 0 || to < 0 || to >= int(values.active.size()))
        return;
    // Only the indices change places. The entries stay where they are in `values.dictionaries`, so
    // the available order remains valid.
    std::swap(values.active[std::size_t(from)], values.active[std::size_t(to)]);
    showLists();
    active.list->setCurrentRow(to);
    active.list->setFocus();
}

void CoptDictPage::toggleWritable()
{
    if (const CoptDictParam* entry = chosen(active))
        values.SetWritable(std::size_t(active.list->currentRow()),
                           entry->kind == DictionaryKind::UserReadOnly);
    showLists();
    active.list->setFocus();
}

void CoptDictPage::toggleTerminology()
{
    if (CoptDictParam* entry = chosen(active); entry && entry->kind != DictionaryKind::Basic)
        entry->terminology = !entry->terminology;
    // The reload also brings the button text in line with the new mark.
    showLists();
    active.list->setFocus();
}

// Dictionaries

void CoptDictPage::rename(Side& side)
{
    CoptDictParam* entry = chosen(side);
    if (!entry)
        return;
    CsharedFileMgr& shared = CsharedFileMgr::GetInstance();
    const auto type = static_cast<SharedFileType>(options.info.kind);
    // User dictionaries are closed before access is awaited, so that the program's own use does
    // not stand in the way.
    shared.BroadcastCloseAllUserDict();
    // The wait applies only to a shared dictionary. If access does not come within the limit, the
    // user gets a message and the name dialog does not open.
    if (shared.IsExist(type, entry->path) && !shared.WaitForAccess(type, entry->path, 6000))
        return shared.ShowErrorMessageForAnotherClientUsing(type, entry->name, {});
    CoptDictRenameDlg dialog(this, options, values, *entry);
    if (!dialog.run())
        return;
    // The dialog has already carried out the renaming. This brings the page's record in line, and
    // cancelling the page does not undo it.
    entry->name = dialog.name();
    side.list->showDictionaries();
}

void CoptDictPage::showProperties(const Side& side)
{
    if (const CoptDictParam* entry = chosen(side))
        (void)CoptDictPropSheet(this, options, *entry).run();
}

void CoptDictPage::operate(const Side& side)
{
    const CoptDictParam* entry = chosen(side);
    if (!entry)
        return;
    // For a shared dictionary the operation works on the path in the network instead of the
    // downloaded copy. Otherwise it takes the entry's own path.
    const auto shared = CsharedFileMgr::GetInstance().GetInfoFromDownloadPath(
        static_cast<SharedFileType>(options.info.kind), entry->path);
    CdictOperationDlg dialog(this, options.documents.app, options.IsEJ(),
                             shared ? shared->networkPath : entry->path, entry->name);
    // Only a confirmed dialog with a valid result may change the record.
    if (dialog.run() && dialog.result().isValid)
        follow(side, dialog.result());
}

// The files have moved or gone: the settings follow at once, also when the user cancels the sheet.
void CoptDictPage::follow(const Side& side, const DfileOperationResult& result)
{
    // Dereferenced without a test: operate() has already made sure that this side has a chosen
    // entry.
    CoptDictParam& entry = *chosen(side);
    // A copy, because a move overwrites entry.path while the options still have to be told the old
    // one.
    const Path former = entry.path;
    if (result.code == DfileOperationResult::Code::Moved) {
        // A second destination takes precedence over the first when there is one.
        entry.path = result.secondDestination.empty() ? result.destination : result.secondDestination;
        entry.name = result.name;
        options.FollowDictionary(former, &entry);
    } else if (result.code == DfileOperationResult::Code::Deleted) {
        // The options are told first, then the entry leaves the page's record. `entry` refers into
        // the vector and must not be used after Remove().
        options.FollowDictionary(former, nullptr);
        // The distance from the start of the vector is the index: the third entry gives 2.
        values.Remove(std::size_t(&entry - values.dictionaries.data()));
    }
    showLists();
}

void CoptDictPage::createNew()
{
    CoptDictCreateDlg dialog(this, options, values);
    if (dialog.run())
        takeNew(dialog.made());
}

void CoptDictPage::takeNew(const CoptDictParam& entry)
{
    // The vector may grow here, so pointers from chosen() taken earlier are no longer valid.
    values.AddAvailable(entry);
    showLists();
    // Selecting the last row relies on the new dictionary standing at the end of the available
    // order.
    available.list->setCurrentRow(int(values.available.size()) - 1);
    available.list->setFocus();
}

void CoptDictPage::registerFile()
{
    const QString title = u"辞書の登録"_qs;
    const auto file = platform::askFile(this, {.title = title,
                                               .filters = dictionaryFilter(extension()),
                                               .defaultExtension = extension().mid(1),
                                               .start = options.info.directionFolder,
                                               .places = platform::reachableShares()});
    if (!file)
        return;
    // The filter for all files and a typed name let other endings through, so the ending is tested
    // again.
    if (!platform::equalNames(file->extension().string(), extension().toStdString())) {
        platform::showBox(this, {.text = u"指定されたファイルは、辞書ファイルではありません。"_qs,
                                 .icon = platform::BoxIcon::Warning,
                                 .title = title});
        return;
    }
    CoptDictParam entry;
    // The record holds paths without the ending. With it, FindPath() would be comparing two
    // different forms.
    entry.path = Path(*file).replace_extension();
    const SharedFilesPort* shared = isSharing ? options.documents.sharedFiles : nullptr;
    // The chosen file may lie on a share whose local copy is listed already. The path is turned
    // into its network form, and the copy belonging to that is looked up too.
    const auto copy = shared ? shared->localCopy(options.info.kind, shared->Local2UNCPath(entry.path))
                             : std::optional<Path>();
    if (values.FindPath(entry.path) || (copy && values.FindPath(*copy)))
        return CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Warning,
                                           MessageId::DictionaryAlreadyListed);
    // Only a result of 0 puts the dictionary into the list.
    if (options.RegisterDictionary(entry) == 0)
        takeNew(entry);
}

// The learning dictionary

void CoptDictPage::browseLearning()
{
    const QString ending = QString::fromStdString(DictionaryLists::learningExtension(options.info.kind));
    const auto file =
        platform::askFile(this, {.kind = platform::FileRequest::Kind::Save,
                                 .title = u"学習辞書指定"_qs,
                                 .filters = u"学習辞書 (*%1)|*%1|すべてのファイル|*||"_qs.arg(ending),
                                 .defaultExtension = ending.mid(1),
                                 .start = learningFile->text().toStdU16String(),
                                 .confirmOverwrite = false});
    if (file)
        learningFile->setText(QString::fromStdString(file->string()));
}

// What is wrong with the file; without an answer `file` is the whole path of a good one.
QString CoptDictPage::learningProblem(Path& file) const
{
    if (file.empty())
        return u"学習辞書のファイル名を入力してください。"_qs;
    // A relative name belongs to the user's folder, while an absolute path stays as it is.
    file = platform::normalPath(options.info.userFolder / file);
    if (!platform::isPlainFileName(file.filename().string()))
        return u"指定されたファイル名は無効です。\n正しいファイル名を指定してください。"_qs;
    const std::string ending = DictionaryLists::learningExtension(options.info.kind);
    // Appended and not replaced, so a dot within the name survives.
    if (!platform::equalNames(file.extension().string(), ending))
        file += ending;
    std::error_code ignored;
    // The twin has the same folder and stem but the ending of a user dictionary. If it exists, the
    // name is refused so that the two do not share a base name.
    const Path twin = Path(file).replace_extension(extension().toStdString());
    if (std::filesystem::exists(platform::resolveCase(twin), ignored))
        return u"同じファイル名のユーザー辞書が存在します。\n別のファイル名を指定してください。"_qs;
    // An existing path must not be a folder. For a new one, a trial file shows whether the folder
    // can be written, and it is removed at once.
    const bool isUsable = std::filesystem::exists(file, ignored)
                              ? !std::filesystem::is_directory(file, ignored)
                              : canMake(file);
    return isUsable ? QString()
                    : u"指定されたファイルにアクセスできません。\n別のファイル名を指定してください。"_qs;
}

bool CoptDictPage::isLearningFileGood()
{
    // An unused learning dictionary may have an empty or wrong name without keeping the user on
    // the page.
    if (!learns->isChecked())
        return true;
    Path file = learningFile->text().trimmed().replace(u'\\', u'/').toStdU16String();
    const QString problem = learningProblem(file);
    if (problem.isEmpty()) {
        // The function that stores the box's text neither trims nor completes it, so the checked
        // whole path has to stand in the box.
        learningFile->setText(QString::fromStdString(file.string()));
        return true;
    }
    platform::showBox(this, {.text = problem, .icon = platform::BoxIcon::Warning, .title = u"学習辞書"_qs});
    learningFile->setFocus();
    learningFile->selectAll();
    return false;
}

bool CoptDictPage::canLeave()
{
    // The file comes first: when it is refused, the base class is not asked and the focus stays in
    // the box.
    return isLearningFileGood() && RecordPage::canLeave();
}
