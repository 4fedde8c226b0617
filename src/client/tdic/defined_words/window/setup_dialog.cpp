/*
 * Shows a document's defined words in a list and edits them through a column of buttons, a context
 * menu and double clicks. The commands work on words, the dialog's own copy; fill() then renews
 * rows and count and calls updateControls(), which derives what is enabled from the check box, the
 * selection and a running paste. Clipboard text is read in a second thread, whose result comes
 * back through the event queue and is merged in the GUI thread. accept() stores the copy in the
 * document.
 */
#include "client/tdic/defined_words/window/setup_dialog.h"

#include "client/data/model/lost_characters.h"
#include "client/tdic/defined_words/clipboard_words.h"
#include "client/tdic/defined_words/window/defword_work.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog_items.h"
#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"

#include <QCheckBox>
#include <QClipboard>
#include <QDialogButtonBox>
#include <QGroupBox>
#include <QGuiApplication>
#include <QLabel>
#include <QMenu>
#include <QPushButton>
#include <QVBoxLayout>

#include <algorithm>
#include <thread>

using platform::BoxButton;
using platform::BoxIcon;
using platform::numbered;
using platform::toQString;

namespace {

// Numbers given to the buttons by numbered(), by which updateControls(), the context menu and the
// double click find them again.
enum Control : int {
    Extract = 6461,
    FindHeadword = 6508,
    ReadTranslations = 6465,
    Register = 6467,
    Change = 6469,
    Delete = 6471,
    Copy = 6473,
    PasteOrStop = 6475,
};

QFrame* separator(int id)
{
    auto* line = numbered(id, new QFrame);
    line->setFrameStyle(QFrame::HLine | QFrame::Sunken);
    return line;
}

} // namespace

// The thread is declared last and so destroyed first. Its destructor joins, and until then stopped
// and words, which the thread uses, are still there.
struct CdefwordSetupDlg::Paste
{
    std::atomic<bool> stopped = false;
    std::vector<CdataDefinedWordRecord> words;
    std::jthread thread;
};

// fill() comes last because its updateControls() looks up the buttons, OK among them, by number.
CdefwordSetupDlg::CdefwordSetupDlg(QWidget* owner, const DefwordDocument& document)
    : Dialog(owner, 798, u"定義語"_qs), document(document), words(document.words.words),
      use(numbered(6457, new QCheckBox(u"定義語を使用する(&U)"_qs))), count(numbered(6483, new QLabel)),
      list(numbered(6459, new platform::ReportList))
{
    auto* title = new QHBoxLayout;
    title->addWidget(new QLabel(u"文書名："_qs));
    auto* name = numbered(6477, new QLabel(document.title));
    // QLabel guesses the format by itself and would show a title with tags in it as rich text.
    name->setTextFormat(Qt::PlainText);
    title->addWidget(name, 1);

    auto* group = numbered(6524, new QGroupBox);
    auto* inside = new QHBoxLayout(group);
    addList(*inside);
    addButtonColumn(*inside);

    auto* notes = new QVBoxLayout;
    notes->addWidget(count);
    notes->addWidget(numbered(6482, new QLabel(u"この文書固有の訳語を定義します"_qs)));
    auto* bottom = new QHBoxLayout;
    bottom->addLayout(notes, 1);
    bottom->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}), 0, Qt::AlignBottom);

    auto* column = new QVBoxLayout(this);
    column->addLayout(title);
    column->addWidget(use);
    column->addWidget(group, 1);
    column->addLayout(bottom);
    setMinimumSize(500, 439);
    resize(680, 480);

    use->setChecked(document.words.isUsed);
    connect(use, &QCheckBox::toggled, this, &CdefwordSetupDlg::updateControls);
    fill();
}

// The thread uses the dialog and the document's features, so it has to end before they go. Calls
// it has already queued are dropped by Qt together with their receiver.
CdefwordSetupDlg::~CdefwordSetupDlg()
{
    stopPaste();
}

void CdefwordSetupDlg::addList(QHBoxLayout& layout)
{
    const auto add = [this](const QString& title, auto textOf) {
        // A column keeps a function, not texts: each call reads words as they are then. The row
        // must exist, since GetAt() gives null behind the end, so fill() has to follow a change of
        // the count before the list asks for cells.
        list->addColumn({.title = title, .cell = [this, textOf](int row) {
                             return platform::ReportCell{
                                 .text = toQString(textOf(*words.GetAt(std::size_t(row))))};
                         }});
    };
    using Word = CdataDefinedWordRecord;
    add(u"見出し語"_qs, [](const Word& word) { return word.headword; });
    add(u"訳語"_qs, [](const Word& word) { return word.translation; });
    // The features are held by reference as long as the column lives. A code they lack is shown
    // with the name of the first feature.
    add(u"意味素性"_qs,
        [&features = document.features()](const Word& word) { return features.DefsemCodeToName(word.code); });
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    list->setDragEnabled(false);
    list->setContextMenuPolicy(Qt::CustomContextMenu);
    connect(list, &platform::ReportList::selected, this, &CdefwordSetupDlg::updateControls);
    // The list stays enabled during a paste, so the state of the button decides whether a double
    // click counts.
    connect(list, &QAbstractItemView::doubleClicked, this, [this] {
        if (platform::control<QPushButton>(*this, Change)->isEnabled())
            changeWord();
    });
    connect(list, &QWidget::customContextMenuRequested, this, &CdefwordSetupDlg::showMenu);
    layout.addWidget(list);
}

QPushButton* CdefwordSetupDlg::addButton(QVBoxLayout& column, int id, const QString& text, Action action)
{
    auto* button = numbered(id, new QPushButton(text));
    // Push buttons in a QDialog are auto-default, and Enter would press the one that has the
    // focus.
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, action);
    column.addWidget(button);
    return button;
}

void CdefwordSetupDlg::addButtonColumn(QHBoxLayout& layout)
{
    using Dlg = CdefwordSetupDlg;
    auto* column = new QVBoxLayout;
    addButton(*column, Extract, u"単語抽出(&E)"_qs, &Dlg::extract)
        ->setVisible(IsDefwordExtractAvailable(document.app()));
    addButton(*column, FindHeadword, u"文書内を検索(&S)"_qs, &Dlg::findInDocument);
    addButton(*column, ReadTranslations, u"訳語読み込み(&F)"_qs, &Dlg::readTranslations);
    column->addWidget(separator(6495));
    addButton(*column, Register, u"登録(&R)"_qs, &Dlg::registerWord);
    addButton(*column, Change, u"変更(&M)"_qs, &Dlg::changeWord);
    addButton(*column, Delete, u"削除(&D)"_qs, &Dlg::deleteWords);
    column->addWidget(separator(6497));
    addButton(*column, Copy, u"コピー(&C)"_qs, &Dlg::copyWords);
    addButton(*column, PasteOrStop, u"貼り付け(&V)"_qs, &Dlg::pasteOrStop);
    column->addStretch();
    layout.addLayout(column);
}

// Each entry takes text and state from its button and clicks it, so the menu needs no rules of its
// own; during a paste the last one reads 中止. click() does nothing on a disabled button, which
// covers a state that changes while the menu is open.
void CdefwordSetupDlg::showMenu(const QPoint& place)
{
    QMenu menu(this);
    const auto add = [&](CommandId id, int button) {
        const auto* same = platform::control<QPushButton>(*this, button);
        QAction* action = menu.addAction(same->text(), same, &QPushButton::click);
        action->setObjectName(QString::number(commandNumber(id)));
        action->setEnabled(same->isEnabled());
    };
    add(CommandId::AddDefinedWord, Register);
    add(CommandId::ChangeDefinedWord, Change);
    add(CommandId::DeleteDefinedWord, Delete);
    menu.addSeparator();
    add(CommandId::CopyDefinedWords, Copy);
    add(CommandId::PasteDefinedWords, PasteOrStop);
    menu.exec(list->viewport()->mapToGlobal(place));
}

void CdefwordSetupDlg::setWords(const CdataDefinedWordList& other)
{
    words = other;
    use->setChecked(true);
    // Needed after setChecked(), whose signal updates just the controls and is not sent at all
    // when the box was already checked.
    fill();
}

void CdefwordSetupDlg::fill()
{
    list->setRows(int(words.GetCount()));
    count->setText(u"件数：%1"_qs.arg(words.GetCount()));
    updateControls();
}

// A paste is merged into words at its end, so while it runs the column's other commands and OK are
// off; its own button stays on to stop it. Without the check mark OK remains, so that this choice
// can be stored too. With two rows selected and no paste, Delete and Copy are on, Change and
// FindHeadword off.
void CdefwordSetupDlg::updateControls()
{
    const std::size_t selected = list->selectedRows().size();
    const bool isOn = use->isChecked(), usable = isOn && !paste;
    const std::pair<int, bool> states[] = {
        {Extract, usable},
        {FindHeadword, usable && selected == 1},
        {ReadTranslations, usable && words.GetCount() > 0},
        {Register, usable},
        {Change, usable && selected == 1},
        {Delete, usable && selected > 0},
        {Copy, usable && selected > 0},
        {PasteOrStop, isOn},
        {ok, !paste},
    };
    for (const auto& [id, on] : states)
        platform::DlgEnableItem(this, id, on);
    list->setEnabled(isOn);
    platform::DlgSetItemText(this, PasteOrStop, paste ? u"中止"_qs : u"貼り付け(&V)"_qs);
}

// The rows are places in the filled list, so fill() comes first. The first one becomes the current
// row, which changeWord() and findInDocument() read; the others are added to the selection.
void CdefwordSetupDlg::select(const std::vector<std::size_t>& rows)
{
    list->clearSelection();
    if (rows.empty()) {
        list->scrollToTop();
        return;
    }
    list->setCurrentRow(int(rows.front()));
    for (const std::size_t row : rows)
        list->selectionModel()->select(list->model()->index(int(row), 0),
                                       QItemSelectionModel::Select | QItemSelectionModel::Rows);
    list->scrollTo(list->model()->index(int(rows.front()), 0));
}

// The buttons

void CdefwordSetupDlg::extract()
{
    const std::vector<std::string> terms = ExtractDefwords(this, document);
    if (terms.empty())
        return;
    AddDefwordCandidates(this, words, terms);
    fill();
    list->scrollToTop();
    ShowDefwordMessage(this, u"抽出処理が完了しました。"_qs, BoxIcon::Information);
}

// Searches from the caret's sentence on and then once more from sentence 1. With the caret in
// sentence 7 and nothing selected, a headword that occurs just in sentence 3 is missed by the
// first search and found by the second. The message comes when both fail.
void CdefwordSetupDlg::findInDocument()
{
    CqvDeskEdit& pane = document.pane;
    const int row = list->currentRow();
    if (row < 0 || words.GetAt(std::size_t(row))->headword.empty())
        return;
    const std::string headword = words.GetAt(std::size_t(row))->headword;
    pane.Activate();
    const auto startAt = [&pane](int sentence) {
        pane.ClearHighlights(true);
        pane.MoveCaret({model::atSentence(sentence), 0, model::Side::Source});
    };
    // The next one, when the last search has left its match selected.
    const model::Selection selection = pane.GetSelection();
    const int sentence = std::max(pane.GetCaretSentence(), 1);
    // ReadOnly is masked out and makes no difference. Any other selection than one of source text
    // within the caret's sentence sends the caret to the start of that sentence.
    if ((selection.flags & ~model::SelectionFlag::ReadOnly) != model::SelectionFlag::Source ||
        selection.first.line.n != sentence || selection.last.line.n != sentence)
        startAt(sentence);
    const CqvDeskEdit::FindRequest request{.options = FindOptions::Forward, .text = headword};
    if (pane.Find(request) > 0)
        return;
    pane.ScrollToSentence(1);
    startAt(1);
    if (pane.Find(request) <= 0)
        platform::showBox(this,
                          {.text = u"原文中に \"%1\" は見つかりませんでした。"_qs.arg(toQString(headword))});
}

void CdefwordSetupDlg::readTranslations()
{
    using Format = CdefwordAssignorWithFile::Format;
    platform::FileDialog dialog(this, {.title = u"訳振りファイル選択"_qs,
                                       .filters =
                                           u"テキスト ファイル (タブ区切り)(*.TSV *.TXT) |*.tsv;*.txt|"
                                           u"テキスト ファイル (カンマ区切り)(*.CSV *.TXT) |*.csv;*.txt||"_qs,
                                       .defaultExtension = u"tsv"_qs});
    const std::vector<platform::Path> files = dialog.run();
    if (files.empty())
        return;
    // The chosen filter decides, not the file's name, as both filters admit *.txt. 1 is the second
    // filter, that of commas.
    const Format format = dialog.chosenFilter() == 1 ? Format::Commas : Format::Tabs;
    const auto result = AssignDefwordsFromFile(this, document, words, files.front(), format);
    if (!result)
        return;
    words = result->words;
    fill();
    list->scrollToTop();
    const QString done = result->assigned ? u"%1件の項目に訳振りが行われました。"_qs.arg(result->assigned)
                                          : u"訳振りが行われた項目はありません。"_qs;
    ShowDefwordMessage(this, u"処理が完了しました。\n"_qs + done, BoxIcon::Information);
}

void CdefwordSetupDlg::registerWord()
{
    edit(CdefwordEditDlg::Mode::Register, {}, std::nullopt);
}

void CdefwordSetupDlg::changeWord()
{
    const auto place = std::size_t(list->currentRow());
    edit(CdefwordEditDlg::Mode::Change, *words.GetAt(place), place);
}

// place is the entry to replace, none when registering. A clash with another entry is settled
// first, and the limit is asked about just for a new word: replacing does not raise the count and
// works in a full list too.
void CdefwordSetupDlg::edit(CdefwordEditDlg::Mode mode, const CdataDefinedWordRecord& word,
                            std::optional<std::size_t> place)
{
    CdefwordEditDlg dialog(this, mode, document.app(), document.direction(), word);
    if (!dialog.run())
        return;
    const CdataDefinedWordRecord edited = dialog.word();
    const std::optional<std::size_t> same = words.IndexOf(edited.headword);
    if (same && same != place) {
        // The other word gives way, and so nothing is left of the edited one.
        if (ConfirmDefwordOverwrite(this, edited.headword)) {
            words.Assign(*same, edited);
            if (place)
                words.RemoveAt(*place);
        }
        // Looked up again because RemoveAt() moves later entries up: giving entry 2 the headword
        // of entry 5 writes 5, removes 2, and leaves the word at 4. If the user declines, this
        // finds the other word, which is then selected.
        place = words.IndexOf(edited.headword);
    } else if (place) {
        words.Assign(*place, edited);
    } else if (words.isFull()) {
        ShowDefwordLimitMessage(this);
    } else {
        place = words.GetCount();
        words.AddCopy(edited);
    }
    fill();
    // place is still empty when a full list took no new word; the first row is selected then.
    if (words.GetCount() > 0)
        select({place.value_or(0)});
    list->setFocus();
}

void CdefwordSetupDlg::deleteWords()
{
    if (platform::showBox(this, {.text = u"選択中の定義語を削除しますが、よろしいですか？"_qs,
                                 .icon = BoxIcon::Question,
                                 .buttons = {BoxButton::Yes, BoxButton::No},
                                 .title = u"定義語の削除"_qs}) != BoxButton::Yes)
        return;
    std::vector<int> rows = list->selectedRows();
    // From the bottom up, as a removal moves later entries: with rows 1 and 3, removing 1 first
    // would make 3 mean the former 4. This relies on selectedRows() being in ascending order.
    std::ranges::reverse(rows);
    for (const int row : rows)
        words.RemoveAt(std::size_t(row));
    list->clearSelection();
    fill();
    list->scrollToTop();
    list->setFocus();
}

void CdefwordSetupDlg::copyWords()
{
    QGuiApplication::clipboard()->setText(
        toQString(WriteDefwordLines(words, list->selectedRows(), document.features())));
}

// Pasting

void CdefwordSetupDlg::pasteOrStop()
{
    if (paste) {
        stopPaste();
        updateControls();
        return;
    }
    // Words are kept in code page 932. Characters that do not fit are reported, and the paste goes
    // on without asking.
    const platform::NarrowText text =
        platform::toCp932(QGuiApplication::clipboard()->text().toStdU16String());
    if (text.lost > 0)
        ReportLostCharacters(text.lost, text.firstLost);
    // Set before updateControls(), which takes it as the sign of a running paste.
    paste = std::make_shared<Paste>();
    updateControls();
    // The thread gets its own copy of the text and a bare pointer to its Paste, which cannot go
    // first, since its destruction waits for the thread. With a shared pointer the thread could
    // become the last owner and have to join itself.
    paste->thread = std::jthread([this, work = paste.get(), weak = std::weak_ptr(paste), text = text.text,
                                  direction = document.direction(), &features = document.features()] {
        work->words = ReadDefwordLines(text, direction, features, work->stopped);
        QMetaObject::invokeMethod(
            this,
            [this, weak] {
                // The call of a stopped paste may still be queued; lock() then gives null, and a
                // newer paste is not taken for it. ended also keeps the words alive when
                // mergePasted() resets paste.
                const std::shared_ptr<Paste> ended = weak.lock();
                if (!ended || ended != paste)
                    return; // stopped meanwhile
                mergePasted(ended->words);
            },
            Qt::QueuedConnection);
    });
}

// The thread ends within a line.
void CdefwordSetupDlg::stopPaste()
{
    if (!paste)
        return;
    // Before the reset, which drops the Paste and waits for its thread in the GUI thread. Without
    // the flag the dialog would stand still until the whole text is read.
    paste->stopped = true;
    paste.reset();
}

void CdefwordSetupDlg::mergePasted(const std::vector<CdataDefinedWordRecord>& pasted)
{
    const auto ask = [this] {
        switch (ShowDefwordMessage(
            this, u"同じ見出し語で内容の異なる登録がありますが、上書きで貼り付けを行いますか？"_qs,
            BoxIcon::Question, {BoxButton::Yes, BoxButton::No, BoxButton::Cancel}, BoxButton::No)) {
        case BoxButton::Yes:
            return DefwordConflict::Overwrite;
        case BoxButton::No:
            return DefwordConflict::Keep;
        default:
            return DefwordConflict::Cancel;
        }
    };
    const std::optional<DefwordMerge> merge = MergeDefwords(words, pasted, document.features(), ask);
    if (merge && merge->wasFull)
        ShowDefwordLimitMessage(this);
    // Not before the merge: while its question is open, accept() must still refuse, or the words
    // would be stored without the result.
    paste.reset();
    if (merge && !merge->places.empty()) {
        words = merge->words;
        fill();
        select(merge->places);
    }
    // Also needed when nothing was merged and fill() did not run, as the button still reads 中止.
    updateControls();
    list->setFocus();
}

// Refuses during a paste even when called by other ways than the disabled button. changed() comes
// after both assignments, so that it finds the new state.
void CdefwordSetupDlg::accept()
{
    if (paste)
        return;
    document.words.words = words;
    document.words.isUsed = use->isChecked();
    document.changed();
    Dialog::accept();
}

void CdefwordSetupDlg::reject()
{
    stopPaste();
    Dialog::reject();
}
