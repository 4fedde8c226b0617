/*
 * Builds the dialog for registering many sentences in the translation memory, where the user picks
 * a scope and the conditions that its sentences must meet. The counts given for each scope decide
 * what can be chosen. A change of scope enables the conditions anew and refills the list of
 * bookmark categories, whose ticks are kept for each scope apart. What comes out is read from the
 * controls by choice(), and accept() does not close the dialog while no condition holds.
 */
#include "client/cmd/window/collect_entry_dialog.h"

#include "outside/kelpra/message_ids.h"
#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"

#include <QCheckBox>
#include <QDialogButtonBox>
#include <QGroupBox>
#include <QPushButton>
#include <QRadioButton>
#include <QVBoxLayout>

using platform::numbered;

namespace {

// Categories are bits of a mask, so those beyond the first 32 are not offered.
constexpr int MostCategories = 32;

// Category 0 gives 1, category 5 gives 32. The number must be from 0 to 31, which the loop in the
// constructor sees to.
model::BookmarkMask bitOf(int category)
{
    return model::BookmarkMask(1) << category;
}

// A disabled condition keeps its tick but does not count. The tick thus works again when a scope
// that has such sentences is chosen.
bool holds(const QCheckBox& condition)
{
    return condition.isEnabled() && condition.isChecked();
}

} // namespace

CtrmCollectEntryDlg::CtrmCollectEntryDlg(QWidget* owner, const DtrmEntryCounts& counts,
                                         const std::vector<BookmarkCategory>& categories)
    : Dialog(owner, 797, u"翻訳メモリ一括登録"_qs), counts(counts)
{
    // The bit is the position among all categories, not among the named ones. With the names "A",
    // "" and "C" the bits are 0 and 2; counting only the named would select the wrong category for
    // "C".
    for (int bit = 0; bit < std::min(int(categories.size()), MostCategories); ++bit)
        if (const std::string& name = categories[std::size_t(bit)].name; !name.empty())
            names.push_back({platform::toQString(name), bit});
    // Every scope starts with all its categories ticked. This also makes the entries that choice()
    // later reads with at(), which would throw without them.
    for (const BatchScope each : {BatchScope::Current, BatchScope::Selected, BatchScope::All})
        checked[each] = counts.of(each).categories;

    auto* column = new QVBoxLayout(this);
    makeScopes(*column);
    makeConditions(*column);
    column->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
    // Must come last, as it uses the conditions and the list that makeConditions creates.
    showScope(BatchScope::All);
}

void CtrmCollectEntryDlg::makeScopes(QLayout& column)
{
    auto* box = new QGroupBox(u"対象とする範囲"_qs, this);
    auto* lines = new QVBoxLayout(box);
    const std::tuple<int, QString, BatchScope> buttons[] = {
        {6441, u"すべての文(&A)"_qs, BatchScope::All},
        {6443, u"カレント文(&C)"_qs, BatchScope::Current},
        {6442, u"選択されている文(&S)"_qs, BatchScope::Selected},
    };
    for (const auto& [id, text, value] : buttons) {
        auto* button = numbered(id, new QRadioButton(text, box));
        button->setEnabled(!counts.of(value).isEmpty());
        button->setChecked(value == scope);
        // Connected after the first tick is set, because showScope must not run before the
        // conditions exist. A change of scope toggles two buttons; only the one switched on
        // counts.
        connect(button, &QRadioButton::toggled, this, [this, value = value](bool on) {
            if (on)
                showScope(value);
        });
        lines->addWidget(button);
    }
    column.addWidget(box);
}

void CtrmCollectEntryDlg::makeConditions(QLayout& column)
{
    const DtrmEntryCounts::Scope& whole = counts.of(BatchScope::All);
    auto* box = new QGroupBox(u"文の条件"_qs, this);
    auto* lines = new QVBoxLayout(box);
    const auto condition = [&](int id, const QString& text, int sentences) {
        auto* check = numbered(id, new QCheckBox(text, box));
        // Ticked at the start if the document has at least one such sentence, whatever the scope.
        check->setChecked(sentences > 0);
        lines->addWidget(check);
        return check;
    };
    withoutLock = condition(6446, u"ロック無し(&N)"_qs, whole.withoutLock);
    translationLock = condition(6444, u"翻訳ロック(&T)"_qs, whole.translationLock);
    userLock = condition(6445, u"ユーザーロック(&U)"_qs, whole.userLock);
    bookmarks = condition(6498, u"ブックマーク(&B)"_qs, whole.bookmarked);
    connect(bookmarks, &QCheckBox::toggled, this, &CtrmCollectEntryDlg::updateBookmarks);

    list = numbered(6649, new platform::ReportList(box));
    list->setShowGrid(true);
    // The cell reads rows and the scope's mask at the time it is asked, so neither is copied into
    // the list.
    list->addColumn({.title = u"名称"_qs, .cell = [this](int row) {
                         const DtrmBookmarkItem& item = rows[std::size_t(row)];
                         return platform::ReportCell{.text = item.name,
                                                     .checked = (checked[scope] & bitOf(item.bit)) != 0};
                     }});
    // The bit is flipped, not set from the signal's value, so this needs exactly one signal for
    // each change. With a mask of 5, a click on bit 2 gives 1 and the next one 5 again.
    connect(list, &platform::ReportList::checked, this,
            [this](int row, bool) { checked[scope] ^= bitOf(rows[std::size_t(row)].bit); });
    lines->addWidget(list);

    auto* buttons = new QHBoxLayout;
    all = numbered(6646, new QPushButton(u"全選択(&L)"_qs, box));
    none = numbered(6648, new QPushButton(u"全解除(&R)"_qs, box));
    connect(all, &QAbstractButton::clicked, this, [this] { checkAll(true); });
    connect(none, &QAbstractButton::clicked, this, [this] { checkAll(false); });
    buttons->addWidget(all);
    buttons->addWidget(none);
    buttons->addStretch();
    lines->addLayout(buttons);
    column.addWidget(box);
}

void CtrmCollectEntryDlg::showScope(BatchScope chosen)
{
    scope = chosen;
    const DtrmEntryCounts::Scope& sentences = counts.of(scope);
    withoutLock->setEnabled(sentences.withoutLock > 0);
    translationLock->setEnabled(sentences.translationLock > 0);
    userLock->setEnabled(sentences.userLock > 0);
    bookmarks->setEnabled(sentences.bookmarked > 0);
    // Only categories that occur in the scope get a row. The list must be told the new count right
    // after, since its cells index into rows.
    rows.clear();
    for (const DtrmBookmarkItem& item : names)
        if (sentences.categories & bitOf(item.bit))
            rows.push_back(item);
    list->setRows(int(rows.size()));
    // After bookmarks is enabled or disabled, because holds() looks at that state.
    updateBookmarks();
}

void CtrmCollectEntryDlg::updateBookmarks()
{
    for (QWidget* part : std::initializer_list<QWidget*>{list, all, none})
        part->setEnabled(holds(*bookmarks));
}

void CtrmCollectEntryDlg::checkAll(bool on)
{
    checked[scope] = on ? counts.of(scope).categories : 0;
    // The ticks were changed behind the list's back, so it is given its rows again to show them.
    list->setRows(int(rows.size()));
}

BatchChoice CtrmCollectEntryDlg::choice() const
{
    // Categories count only while the bookmark condition holds; their ticks stay stored otherwise.
    return {.scope = scope,
            .withoutLock = holds(*withoutLock),
            .translationLock = holds(*translationLock),
            .userLock = holds(*userLock),
            .categories = holds(*bookmarks) ? checked.at(scope) : 0};
}

void CtrmCollectEntryDlg::accept()
{
    const BatchChoice chosen = choice();
    // A ticked bookmark condition without a ticked category gives a mask of 0 and so does not
    // count as a condition.
    if (chosen.withoutLock || chosen.translationLock || chosen.userLock || chosen.categories) {
        Dialog::accept();
        return;
    }
    CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Warning,
                                MessageId::NoRegistrationCondition);
    // The dialog stays open, with the focus on the first condition that can be ticked in this
    // scope.
    for (QCheckBox* condition : {withoutLock, translationLock, userLock, bookmarks}) {
        if (condition->isEnabled()) {
            condition->setFocus();
            break;
        }
    }
}
