/*
 * Lets the user edit the keys of commands in a private copy, `keys`, taken from the manager when
 * the dialog opens; the manager itself is only read. Selections run as a chain of signals: a new
 * category refills the commands, a new command refills its keys, and those decide which key
 * buttons are enabled. Beside that chain, a key pressed in the key box is looked up in `keys` to
 * show which command holds it. Edits change `keys` first and then redraw from it, so the widgets
 * hold no state of their own that must be saved.
 */
#include "client/opt/window/accelerator_dialog.h"

#include "client/opt/window/accelerator_key_box.h"
#include "client/opt/window/accelerator_list_dialog.h"
#include "platform/window/command_ids.h"
#include "platform/window/standard_dialogs.h"

#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>
#include <QPushButton>

#include <algorithm>

using platform::BoxButton;
using platform::BoxIcon;
using platform::numbered;
using platform::PackedKey;

namespace {

// Pairs of a name and a pattern, separated by bars, with a double bar at the end.
const QString fileFilters = u"アクセラレータキーファイル (*.acl)|*.acl|すべてのファイル|*||"_qs;

// The label becomes a sibling of the control, so the control needs its parent before this call. As
// its buddy, the control gets the focus when the user presses the letter marked with & in the
// text.
QLabel* labelOf(QWidget* control, const QString& text)
{
    auto* label = new QLabel(text, control->parentWidget());
    label->setBuddy(control);
    return label;
}

// Room for a text of several lines that changes.
QLabel* textOf(int id, int lines, QWidget* parent)
{
    auto* label = numbered(id, new QLabel(parent));
    // Names and prompts are shown as they are, even if they contain something that looks like
    // markup.
    label->setTextFormat(Qt::PlainText);
    label->setWordWrap(true);
    label->setAlignment(Qt::AlignTop | Qt::AlignLeft);
    // Reserves the full height from the start: two lines with a spacing of 15 pixels take 30, also
    // while the text is empty, so the controls below don't jump when a text appears.
    label->setMinimumHeight(lines * label->fontMetrics().lineSpacing());
    return label;
}

} // namespace

CoptAccelDlg::CoptAccelDlg(QWidget* owner, const CoptAccelDataMgr& manager,
                           std::span<const CommandText> texts)
    : Dialog(owner, 743, u"アクセラレータキーの設定"_qs), manager(manager), texts(texts),
      keys(manager.current())
{
    // The order matters: the pointers to the controls have no value before makeControls(), and
    // refresh() relies on the signals connected there to fill the dependent lists.
    makeControls();
    layOut();
    refresh();
}

QPushButton* CoptAccelDlg::makeButton(int id, const QString& text, void (CoptAccelDlg::*action)())
{
    auto* button = numbered(id, new QPushButton(text, this));
    // Otherwise the button would become the default one when it gets the focus, and Enter would
    // press it instead of OK.
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, action);
    return button;
}

void CoptAccelDlg::makeControls()
{
    categoryList = numbered(6317, new QListWidget(this));
    commandList = numbered(6318, new QListWidget(this));
    keyBox = numbered(6319, new CoptAccelKeyEdit(this));
    assignButton = makeButton(6321, u"割り当て(&A)"_qs, &CoptAccelDlg::assignKey);
    keyList = numbered(6320, new QListWidget(this));
    constexpr int descriptionLines = 2, holderLines = 2;
    description = textOf(6326, descriptionLines, this);
    holderTitle = numbered(6325, new QLabel(u"現在の割り当て:"_qs, this));
    holder = textOf(6324, holderLines, this);
    deleteButton = makeButton(6322, u"削除(&R)"_qs, &CoptAccelDlg::deleteKey);
    topButton = makeButton(6376, u"先頭へ(&T)"_qs, &CoptAccelDlg::moveKeyToTop);
    // These two connections form the chain from category to command to keys. The slots ignore the
    // row in the signal and ask the lists themselves, so they can also be called directly.
    connect(categoryList, &QListWidget::currentRowChanged, this, &CoptAccelDlg::fillCommands);
    connect(commandList, &QListWidget::currentRowChanged, this, &CoptAccelDlg::showCommand);
    connect(keyList, &QListWidget::itemSelectionChanged, this, &CoptAccelDlg::updateKeyButtons);
    connect(keyBox, &CoptAccelKeyEdit::keyChanged, this, &CoptAccelDlg::showAssignment);
}

void CoptAccelDlg::layOut()
{
    auto* grid = new QGridLayout(this);
    grid->addWidget(labelOf(categoryList, u"分類(&C):"_qs), 0, 0);
    // Both big lists span rows 1 to 5, beside the key box, the holder and the key list in the
    // third column. Only row 5 stretches, so extra height goes to the lists.
    grid->addWidget(categoryList, 1, 0, 5, 1);
    grid->addWidget(labelOf(commandList, u"コマンド(&O):"_qs), 0, 1);
    grid->addWidget(commandList, 1, 1, 5, 1);
    grid->addWidget(labelOf(keyBox, u"割り当てるキー(&N):"_qs), 0, 2);
    grid->addWidget(keyBox, 1, 2);
    grid->addWidget(assignButton, 1, 3);
    grid->addWidget(holderTitle, 2, 2, 1, 2);
    grid->addWidget(holder, 3, 2, 1, 2);
    grid->addWidget(labelOf(keyList, u"現在のキー(&U):"_qs), 4, 2);
    auto* keyButtons = new QVBoxLayout;
    keyButtons->addWidget(deleteButton);
    keyButtons->addWidget(topButton);
    keyButtons->addStretch();
    grid->addWidget(keyList, 5, 2);
    grid->addLayout(keyButtons, 5, 3);
    grid->addWidget(new QLabel(u"説明:"_qs, this), 6, 0);
    grid->addWidget(numbered(6567, new QLabel(u"※先頭のキーがメニューに表示されます。"_qs, this)), 6, 2, 1,
                    2);
    grid->addWidget(description, 7, 0, 1, 4);
    grid->setRowStretch(5, 1);
    grid->setColumnStretch(0, 2);
    grid->setColumnStretch(1, 4);
    grid->setColumnStretch(2, 3);

    auto* foot = new QHBoxLayout;
    foot->addWidget(makeButton(6377, u"一覧(&L)..."_qs, &CoptAccelDlg::showList));
    foot->addWidget(makeButton(6336, u"インポート(&I)..."_qs, &CoptAccelDlg::importKeys));
    foot->addWidget(makeButton(6337, u"エクスポート(&E)..."_qs, &CoptAccelDlg::exportKeys));
    foot->addWidget(makeButton(6323, u"リセット(&S)"_qs, &CoptAccelDlg::resetKeys));
    foot->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}), 1);
    grid->addLayout(foot, 8, 0, 1, 4);
    resize(820, 480);
}

// The lists

void CoptAccelDlg::refresh()
{
    // Clearing drops the current row to -1. Thus setCurrentRow(0) below is a change even if row 0
    // was current before, and its signal refills the commands and keys from the new data.
    categoryList->clear();
    for (const CoptAccelMenuParam& category : manager.commandNames().categories)
        categoryList->addItem(QString::fromStdU16String(category.name));
    categoryList->setCurrentRow(0);
    // Clearing the box emits no keyChanged(), so the holder and the assign button are updated by
    // hand.
    keyBox->ClearKey();
    showAssignment();
}

void CoptAccelDlg::fillCommands()
{
    // The old rows go before anything else, so that command() can't combine a row of the former
    // category with the new one. While the list is empty the current row is -1, and command()
    // gives null.
    commandList->clear();
    if (const int row = categoryList->currentRow(); row >= 0) {
        for (const CoptAccelMenuElement& element :
             manager.commandNames().categories[std::size_t(row)].elements)
            commandList->addItem(QString::fromStdU16String(element.text));
    }
    commandList->setCurrentRow(0);
}

// Translates the two current rows into an element of the manager's names. This works because the
// lists are filled in the order of those vectors, one item for each element; sorting or filtering
// a list would break it. Null if either list has no current row.
const CoptAccelMenuElement* CoptAccelDlg::command() const
{
    const int category = categoryList->currentRow(), row = commandList->currentRow();
    return category < 0 || row < 0
               ? nullptr
               : &manager.commandNames().categories[std::size_t(category)].elements[std::size_t(row)];
}

void CoptAccelDlg::showCommand()
{
    // Without a chosen command the search is for CommandId::None. A command that has no entry in
    // `texts` gets an empty description.
    const CoptAccelMenuElement* chosen = command();
    const auto text =
        std::ranges::find(texts, chosen ? chosen->command : CommandId::None, &CommandText::command);
    description->setText(text == texts.end() ? QString() : QString::fromStdU16String(text->prompt));
    fillKeys(0);
}

// Rebuilds the key list from `keys` and selects the wanted row, or the last one if there are
// fewer. After the last of three keys is deleted, `selected` is 2 and the count 2, so row 1 is
// chosen. An empty list gives -1, which selects nothing.
void CoptAccelDlg::fillKeys(int selected)
{
    keyList->clear();
    const CoptAccelMenuElement* chosen = command();
    if (const CoptAccelParam* entry = chosen ? keys.FindParamByCommand(chosen->command) : nullptr) {
        for (const PackedKey key : entry->keys)
            keyList->addItem(QString::fromStdString(platform::keyText(key)));
    }
    keyList->setCurrentRow(std::min(selected, keyList->count() - 1));
    // Needed besides the signal: going from one command without keys to another changes no
    // selection, so nothing would be emitted.
    updateKeyButtons();
}

// A key can be deleted from any row, but moved to the top only from row 1 on, as row 0 is there
// already.
void CoptAccelDlg::updateKeyButtons()
{
    deleteButton->setEnabled(keyList->currentRow() >= 0);
    topButton->setEnabled(keyList->currentRow() > 0);
}

QString CoptAccelDlg::nameOf(CommandId id) const
{
    // A command may have several names; the first one stands for it. If it has none, its number is
    // shown so that the user can still tell which command holds the key.
    const std::vector<std::u16string> names = manager.commandNames().GetCommandNames(id);
    return names.empty() ? u"メニューに属していないコマンド\nコマンドID = %1"_qs.arg(commandNumber(id))
                         : QString::fromStdU16String(names.front());
}

void CoptAccelDlg::showAssignment()
{
    const PackedKey key = keyBox->GetAccelKey();
    // The search is in the working copy, so a key given or taken away in this dialog already
    // counts.
    const CoptAccelParam* owner = key ? keys.FindParamByKey(key) : nullptr;
    assignButton->setEnabled(key != 0);
    holder->setText(owner ? nameOf(owner->command) : QString());
    for (QLabel* label : {holderTitle, holder}) {
        QSizePolicy place = label->sizePolicy();
        // Hidden labels keep their space; otherwise the key list would move up and down as keys
        // are tried.
        place.setRetainSizeWhenHidden(true);
        label->setSizePolicy(place);
        label->setVisible(owner);
    }
}

// Keys of a command

void CoptAccelDlg::assignKey()
{
    const PackedKey key = keyBox->GetAccelKey();
    const CoptAccelMenuElement* chosen = command();
    // The assign button is disabled without a key, but not without a command, so both are checked
    // here.
    if (!key || !chosen)
        return;
    // A key that another command holds changes hands only after a Yes. If the chosen command
    // itself holds it, there is no question, and the code below merely selects it.
    if (const CoptAccelParam* owner = keys.FindParamByKey(key); owner && owner->command != chosen->command) {
        const QString question = u"指定されたキーは、すでに次のコマンドに割り当てられています。\n\n%1\n\n"
                                 u"割り当てますか?"_qs;
        if (platform::showBox(this, {.text = question.arg(nameOf(owner->command)),
                                     .icon = BoxIcon::Warning,
                                     .buttons = {BoxButton::Yes, BoxButton::No},
                                     .title = u"キー割り当て"_qs}) != BoxButton::Yes)
            return;
        // Must come before the key is added below, or it would be removed from the new command
        // too. `owner` isn't used after this.
        keys.RemoveKeyFromAll(key);
    }
    std::vector<PackedKey>& own = keys.FindOrAdd(chosen->command).keys;
    // Avoids duplicates: with the keys A and B, giving B again finds place 1 and leaves two keys,
    // while C is appended at place 2. insert() returns a valid iterator even if the vector had to
    // grow.
    auto place = std::ranges::find(own, key);
    if (place == own.end())
        place = own.insert(own.end(), key);
    fillKeys(int(place - own.begin()));
    keyBox->ClearKey();
    showAssignment();
}

void CoptAccelDlg::deleteKey()
{
    const int row = keyList->currentRow();
    if (row < 0)
        return;
    // A current row in the key list implies a chosen command, since the list is filled only for
    // one. So command() isn't null here.
    std::vector<PackedKey>& own = keys.FindOrAdd(command()->command).keys;
    own.erase(own.begin() + row);
    // The same row now holds the next key, so repeated presses delete one after another;
    // fillKeys() steps back if the last one went.
    fillKeys(row);
    // The deleted key may be the one in the key box, whose holder must then disappear.
    showAssignment();
}

void CoptAccelDlg::moveKeyToTop()
{
    const int row = keyList->currentRow();
    if (row <= 0)
        return;
    std::vector<PackedKey>& own = keys.FindOrAdd(command()->command).keys;
    // Brings one key to the front and keeps the order of the others: A, B, C with row 2 becomes C,
    // A, B. A swap would give C, B, A.
    std::rotate(own.begin(), own.begin() + row, own.begin() + row + 1);
    fillKeys(0);
}

// All keys

void CoptAccelDlg::resetKeys()
{
    if (platform::showBox(this, {.text = u"アクセラレータキーの設定を初期状態へリセットします。\n"
                                         u"よろしいですか?"_qs,
                                 .icon = BoxIcon::Question,
                                 .buttons = {BoxButton::Yes, BoxButton::No},
                                 .title = u"アクセラレータキーの設定のリセット"_qs}) != BoxButton::Yes)
        return;
    // Replaces the working copy only, so Cancel still brings back the former keys.
    keys = manager.defaults();
    refresh();
}

void CoptAccelDlg::importKeys()
{
    const QString title = u"アクセラレータキーファイルのインポート"_qs;
    const auto file = platform::askFile(
        this, {.kind = platform::FileRequest::Kind::Open, .title = title, .filters = fileFilters});
    // The question comes only after a file was chosen; leaving the file dialog ends the import
    // silently.
    if (!file || platform::showBox(this, {.text = u"指定ファイルから読み込んだ内容を設定します。"
                                                  u"現在の設定内容は変更されます。\nよろしいですか?"_qs,
                                          .icon = BoxIcon::Question,
                                          .buttons = {BoxButton::Yes, BoxButton::No},
                                          .title = title}) != BoxButton::Yes)
        return;
    // Loaded into a separate object, so that a file that can't be read leaves the current keys
    // untouched.
    CoptAccelData imported;
    if (!CoptAccelDataMgr::LoadFile(*file, imported)) {
        platform::showBox(this, {.text = u"アクセラレータキーファイルを読み込めません。"_qs,
                                 .icon = BoxIcon::Error,
                                 .title = title});
        return;
    }
    keys = std::move(imported);
    refresh();
}

void CoptAccelDlg::exportKeys()
{
    const QString title = u"アクセラレータキーファイルのエクスポート"_qs;
    const auto file = platform::askFile(this, {.kind = platform::FileRequest::Kind::Save,
                                               .title = title,
                                               .filters = fileFilters,
                                               .defaultExtension = u"acl"_qs});
    // Writes the working copy, including changes not yet confirmed with OK. No file chosen means
    // no message.
    if (file && !CoptAccelDataMgr::SaveFile(*file, keys))
        platform::showBox(this, {.text = u"アクセラレータキーファイルを書き込めません。"_qs,
                                 .icon = BoxIcon::Error,
                                 .title = title});
}

// The list gets the working copy too. It is a temporary object that lives until run() returns.
void CoptAccelDlg::showList()
{
    (void)CoptAccelListDlg(this, keys, manager.commandNames()).run();
}
