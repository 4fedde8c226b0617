/*
 * Lists the styles of one translation direction and loads whichever is selected into the
 * document's settings, so that browsing already changes them. Every change of the list ends in
 * fillList(), which copies the styles into rows, selects one and calls showSelected(); that loads
 * the style through select() and refreshes the preview. To get back, the dialog keeps the settings
 * and the style name from its opening, and a separate copy of settings that belong to no style.
 * Making, renaming and deleting styles takes effect at once and is not undone by cancelling.
 */
#include "client/tool/window/style_dialog.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/main_frame.h"
#include "client/frames/option_dialogs.h"
#include "client/tool/window/style_preview.h"
#include "platform/window/report_list.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QDialogButtonBox>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

#include <algorithm>

using platform::BoxButton;
using platform::BoxIcon;
using platform::numbered;
using platform::ReportCell;

CtoolTrsStyleDlg::CtoolTrsStyleDlg(CqvDeskMainFrame& frame, CdataDocParam& settings, Purpose purpose)
    : Dialog(&frame, 796,
             u"スタイル"_qs + (purpose == Purpose::Choose ? u"選択"_qs : QString()) +
                 (settings.direction == DirectionEJ ? u"(EJ)"_qs : u"(JE)"_qs)),
      frame(frame), settings(settings), styles(frame.services().settings.styles), purpose(purpose),
      styleBefore(settings.GetStyleInfoName()),
      settingsBefore(settings.documents.createDefaults(settings.direction))
{
    // Must be copied before fillList(), which loads a style over the settings.
    settingsBefore->CopyValues(settings);
    if (styleBefore == emptyStyleName())
        keepOwnSettings();
    makeControls();
    // Comes after makeControls(), because showSelected() uses the buttons and the preview.
    fillList(styleBefore);
}

CtoolTrsStyleDlg::~CtoolTrsStyleDlg() = default;

void CtoolTrsStyleDlg::makeControls()
{
    list = numbered(6447, new platform::ReportList(this));
    list->addColumn(
        {.title = u"スタイル名"_qs,
         .cell =
             [this](int row) { return ReportCell{platform::toQString(rows[std::size_t(row)].GetName())}; },
         .share = 3});
    list->addColumn({.title = u"種別"_qs, .cell = [this](int row) {
                         const CdataStyleInfo& style = rows[std::size_t(row)];
                         return ReportCell{QString::fromStdU16String(
                             styles.GetLocationText(style.GetName(), settings.direction))};
                     }});
    list->installEventFilter(this);
    connect(list, &platform::ReportList::selected, this, &CtoolTrsStyleDlg::showSelected);
    preview = new CtoolTrsStyleHtmlDlg(settings, this);

    auto* buttons = new QHBoxLayout;
    const auto button = [&](int id, const QString& text, void (CtoolTrsStyleDlg::*action)()) {
        auto* made = numbered(id, new QPushButton(text, this));
        // Otherwise Enter in the dialog could press one of these buttons instead of OK.
        made->setAutoDefault(false);
        made->setEnabled(purpose == Purpose::Edit);
        connect(made, &QPushButton::clicked, this, action);
        buttons->addWidget(made);
        return made;
    };
    button(6448, u"新規(&N)"_qs, &CtoolTrsStyleDlg::makeStyle);
    changeButton = button(6449, u"変更(&M)"_qs, &CtoolTrsStyleDlg::changeStyle);
    copyButton = button(6452, u"コピー(&C)"_qs, &CtoolTrsStyleDlg::copyStyle);
    deleteButton = button(6450, u"削除(&D)"_qs, &CtoolTrsStyleDlg::deleteStyle);
    if (purpose == Purpose::Edit)
        connect(list, &QAbstractItemView::doubleClicked, this, &CtoolTrsStyleDlg::changeStyle);

    auto* label = new QLabel(u"スタイル一覧(&S):"_qs, this);
    label->setBuddy(list);
    auto* left = new QVBoxLayout;
    left->addWidget(label);
    left->addWidget(list);
    left->addLayout(buttons);
    auto* sides = new QHBoxLayout;
    sides->addLayout(left, 2);
    sides->addWidget(preview, 3);
    auto* column = new QVBoxLayout(this);
    column->addLayout(sides, 1);
    column->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
    // When only choosing, the preview exists but stays hidden, so showSelected() can refresh it
    // without asking for the purpose.
    preview->setVisible(purpose == Purpose::Edit);
    resize(purpose == Purpose::Edit ? QSize(960, 560) : QSize(400, 420));
}

// The list

void CtoolTrsStyleDlg::fillList(const std::string& select)
{
    // Ends the life of what selected() pointed to. Callers therefore copy the name they need
    // before they come here.
    rows.clear();
    std::ranges::copy_if(styles.all(), std::back_inserter(rows), [this](const CdataStyleInfo& style) {
        return style.direction() == settings.direction;
    });
    list->setRows(int(rows.size()));
    const auto row = std::ranges::find(rows, select, &CdataStyleInfo::GetName);
    // An unknown name selects the first row: with rows A, B and C, "B" gives 1 and "X" gives 0.
    list->setCurrentRow(row == rows.end() ? 0 : int(row - rows.begin()));
    // Called directly, so that the style is loaded even if the list sees no change of row, as
    // after editing the same style.
    showSelected();
}

const CdataStyleInfo* CtoolTrsStyleDlg::selected() const
{
    const int row = list->currentRow();
    return row < 0 ? nullptr : &rows[std::size_t(row)];
}

void CtoolTrsStyleDlg::showSelected()
{
    const CdataStyleInfo* style = selected();
    const bool canEdit = style && purpose == Purpose::Edit;
    changeButton->setEnabled(canEdit);
    copyButton->setEnabled(canEdit);
    // Only styles flagged as the user's own can be deleted. The Delete key goes by this button's
    // state too, so the rule stands in one place.
    deleteButton->setEnabled(canEdit && style->flags() == StyleFlag::User);
    if (!style)
        return;
    select(style->GetName());
    preview->refresh();
}

// A style without dictionaries leaves those of the document: not those of the style that was looked at
// before.
void CtoolTrsStyleDlg::select(const std::string& style)
{
    const bool isOwn = ownSettings && style == emptyStyleName();
    // Each style is laid over the settings from the opening, never over the style seen last. The
    // document's own settings are complete and need no style on top.
    settings.CopyValues(isOwn ? *ownSettings : *settingsBefore);
    if (!isOwn)
        settings.SelectStyle(style, false);
}

void CtoolTrsStyleDlg::keepOwnSettings()
{
    // Replaces an earlier copy. From now on select() gives these values for the empty style name.
    ownSettings = settings.documents.createDefaults(settings.direction);
    ownSettings->CopyValues(settings);
}

bool CtoolTrsStyleDlg::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Delete &&
        deleteButton->isEnabled()) {
        deleteStyle();
        return true;
    }
    return Dialog::eventFilter(watched, event);
}

// What is done to styles

void CtoolTrsStyleDlg::makeStyle()
{
    // LoadDefaults() overwrites the settings in place, so a copy is needed for when the user
    // cancels.
    const std::unique_ptr<CdataDocParam> before = settings.documents.createDefaults(settings.direction);
    before->CopyValues(settings);
    settings.LoadDefaults(settings.window ? settings.window->connection() : nullptr);
    std::string name = styles.MakeUniqueName(platform::fromQString(u"新規"_qs), settings.direction, true);
    // The user may change the name in the settings dialog; the style is added under the one that
    // comes back.
    if (frame.options().editTranslation(settings, name, false)) {
        styles.Add(name, settings.direction, StyleFlag::User);
        fillList(name);
    } else {
        settings.CopyValues(*before);
        showSelected();
    }
}

void CtoolTrsStyleDlg::changeStyle()
{
    const CdataStyleInfo* style = selected();
    if (!style)
        return;
    const std::string before = style->GetName();
    std::string name = before;
    const bool isConfirmed =
        frame.options().editTranslation(settings, name, style->flags() != StyleFlag::User);
    // Has to happen before fillList(), which would otherwise load the former own settings over
    // what was just edited.
    if (isConfirmed && name == emptyStyleName())
        keepOwnSettings();
    if (isConfirmed && name != before) {
        // Goes on with the name that renameStyle() gives back, which need not be the one asked
        // for.
        name = frame.options().renameStyle(before, name, settings.direction);
        // Without this, reject() would look for the old name, not find it, and leave the document
        // without its style.
        if (styleBefore == before)
            styleBefore = name;
    }
    // After a cancelled edit this loads the stored style again, over whatever the settings hold.
    fillList(name);
}

void CtoolTrsStyleDlg::copyStyle()
{
    const CdataStyleInfo* style = selected();
    if (!style)
        return;
    // The entry without flags stands for settings without a style, so the copy is named after
    // "current settings" instead.
    const std::string copied =
        style->flags() == StyleFlag::None ? platform::fromQString(u"現在の設定"_qs) : style->GetName();
    const std::string name = styles.MakeUniqueName(copied + platform::fromQString(u"のコピー"_qs),
                                                   settings.direction, false, "%s(%d)");
    const QString title = u"スタイルのコピー"_qs;
    if (!CdataStyleInfoList::IsValidNameLength(name)) {
        const QString text = u"次のスタイル名は長すぎるため処理を中断しました。(%1 バイトまで)\r\n\r\n%2"_qs;
        platform::showBox(this,
                          {.text = text.arg(CdataStyleInfoList::LongestName).arg(platform::toQString(name)),
                           .icon = BoxIcon::Warning,
                           .title = title});
        return;
    }
    // The settings already hold the selected style, so saving them under the new name makes the
    // copy. It is listed only once its file has been written.
    if (!settings.Save(styles.GetStyleFilePath(name, settings.direction))) {
        platform::showBox(
            this, {.text = u"スタイルを保存できませんでした。"_qs, .icon = BoxIcon::Warning, .title = title});
        return;
    }
    styles.Add(name, settings.direction, StyleFlag::User);
    fillList(name);
}

void CtoolTrsStyleDlg::deleteStyle()
{
    const CdataStyleInfo* style = selected();
    if (!style || style->flags() != StyleFlag::User)
        return;
    const std::string name = style->GetName();
    select(styleBefore); // the document only looks at the other one
    QString question = u"次のスタイルを削除してもよろしいですか？\r\n\r\n"_qs + platform::toQString(name);
    if (!frame.options().usersOfStyle(name, settings.direction).empty())
        question += u"\r\n\r\nこのスタイルを使用中の文書は、現在の設定のまま%1になります。"_qs.arg(
            platform::toQString(emptyStyleName()));
    const QString title = u"スタイルの削除"_qs;
    if (platform::showBox(this, {.text = question,
                                 .icon = BoxIcon::Question,
                                 .buttons = {BoxButton::Yes, BoxButton::No},
                                 .title = title}) != BoxButton::Yes) {
        // The settings hold styleBefore since the question was prepared; this loads the style of
        // the selected row again.
        showSelected();
        return;
    }
    if (!frame.options().deleteStyle(name, settings.direction)) {
        platform::showBox(
            this, {.text = u"スタイルを削除できませんでした。"_qs, .icon = BoxIcon::Warning, .title = title});
        showSelected();
        return;
    }
    // The document's own style is gone. Its values, still in the settings, are kept as settings
    // without a style, and fillList() below finds them under the empty name.
    if (styleBefore == name) {
        styleBefore = emptyStyleName();
        keepOwnSettings();
    }
    fillList(emptyStyleName());
}

void CtoolTrsStyleDlg::accept()
{
    // With a row selected, showSelected() has loaded its style already. Without one, the document
    // gets its former style back.
    if (!selected())
        select(styleBefore);
    Dialog::accept();
}

void CtoolTrsStyleDlg::reject()
{
    // The former style may have been deleted outside this dialog's own bookkeeping; then the
    // document goes on without a style.
    const bool isGone = !styles.Find(styleBefore, settings.direction, StyleFlag::Any);
    select(isGone ? emptyStyleName() : styleBefore);
    Dialog::reject();
}
