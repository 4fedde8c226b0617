/*
 * Edits a list of categories in memory and remembers where each one came from. The list widget
 * owns the rows; adding and changing open the edit dialog, which gets the names already in use and
 * refuses a duplicate. After a change to the rows, showRows() must run, because the table only
 * knows their number and fetches the cells from `rows` by index. The combo box is separate and
 * just offers categories handed to it.
 */
#include "client/opt/window/bookmark_categories.h"

#include "client/data/model/text_model.h"
#include "client/opt/window/colour_button.h"
#include "outside/kelpra/kelpra.h"
#include "platform/window/fonts.h"
#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"

#include <QDialogButtonBox>
#include <QPushButton>
#include <QVBoxLayout>

using platform::ReportCell;

// The list

CbookmarkCategoryList::CbookmarkCategoryList(int listId, const Button& add, const Button& change,
                                             const Button& remove, QWidget* parent)
    : QWidget(parent), list(platform::numbered(listId, new platform::ReportList(this)))
{
    list->addColumn({.title = u"名称"_qs,
                     .cell =
                         [this](int row) {
                             return ReportCell{.text =
                                                   platform::toQString(rows[std::size_t(row)].category.name)};
                         },
                     .share = 3});
    list->addColumn({.title = u"カラー"_qs,
                     .cell =
                         [this](int row) {
                             return ReportCell{.picture = platform::colourPicture(platform::toQColor(
                                                   rows[std::size_t(row)].category.colour))};
                         },
                     .alignment = Qt::AlignHCenter});
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->addWidget(list);
    auto* foot = new QHBoxLayout;
    column->addLayout(foot);
    const auto makeButton = [&](const Button& button, void (CbookmarkCategoryList::*action)()) {
        auto* made = platform::numbered(button.id, new QPushButton(button.text, this));
        made->setAutoDefault(false);
        foot->addWidget(made);
        connect(made, &QPushButton::clicked, this, action);
        return made;
    };
    addButton = makeButton(add, &CbookmarkCategoryList::addCategory);
    changeButton = makeButton(change, &CbookmarkCategoryList::changeCategory);
    removeButton = makeButton(remove, &CbookmarkCategoryList::removeCategory);
    connect(list, &platform::ReportList::selected, this, &CbookmarkCategoryList::updateButtons);
    connect(list, &QAbstractItemView::doubleClicked, this, &CbookmarkCategoryList::changeCategory);
    // Comes last, as it uses all three buttons.
    updateButtons();
}

void CbookmarkCategoryList::setCategories(const std::vector<BookmarkCategory>& categories)
{
    rows.clear();
    // The size before each insertion is the place: 0 for the first, 1 for the second and so on.
    for (const BookmarkCategory& category : categories)
        rows.push_back({category, int(rows.size())});
    showRows();
}

std::vector<BookmarkCategory> CbookmarkCategoryList::categories() const
{
    std::vector<BookmarkCategory> result;
    for (const Row& row : rows)
        result.push_back(row.category);
    return result;
}

// Tells the caller how old places map to new ones. If A, B, C were set, B was removed and D added,
// the result is 0, 2, -1: place 1 is missing, so B is gone, and D is new. It runs parallel to
// categories().
std::vector<int> CbookmarkCategoryList::formerPlaces() const
{
    std::vector<int> places;
    for (const Row& row : rows)
        places.push_back(row.formerPlace);
    return places;
}

int CbookmarkCategoryList::currentRow() const
{
    return list->currentRow();
}

void CbookmarkCategoryList::showRows()
{
    list->setRows(int(rows.size()));
    updateButtons();
}

void CbookmarkCategoryList::updateButtons()
{
    const bool isChosen = list->currentRow() >= 0;
    // The upper limit is kept only by disabling this button; addCategory() doesn't check it again.
    addButton->setEnabled(rows.size() < model::MaxBookmarkCategories);
    changeButton->setEnabled(isChosen);
    // Stays enabled for the last category, so that removeCategory() can explain why it must
    // remain.
    removeButton->setEnabled(isChosen);
}

// The row being changed is left out, or keeping its own name would count as a duplicate. -1
// matches no row and gives all names.
std::vector<std::string> CbookmarkCategoryList::namesWithout(int row) const
{
    std::vector<std::string> names;
    for (int other = 0; other < int(rows.size()); ++other) {
        if (other != row)
            names.push_back(rows[std::size_t(other)].category.name);
    }
    return names;
}

void CbookmarkCategoryList::addCategory()
{
    CbookmarkCategoryEditDlg dialog(this, std::nullopt, namesWithout(-1));
    if (!dialog.run())
        return;
    // Only the category is given, so `formerPlace` keeps its default, NewCategory.
    rows.push_back({dialog.category()});
    showRows();
}

void CbookmarkCategoryList::changeCategory()
{
    // A double click gets here as well, without passing the button that is disabled when nothing
    // is chosen.
    const int row = currentRow();
    if (row < 0)
        return;
    BookmarkCategory& category = rows[std::size_t(row)].category;
    CbookmarkCategoryEditDlg dialog(this, category, namesWithout(row));
    if (!dialog.run())
        return;
    // Replaces the category inside its row but not the former place, so a renamed category still
    // counts as the same one.
    category = dialog.category();
    showRows();
}

void CbookmarkCategoryList::removeCategory()
{
    // At least one category must remain, so the check comes before the erase.
    if (rows.size() <= 1) {
        CmsgApi::instance().Display(this, MessageKind::Box,
                                    u"これ以上分類の削除はできません。\n分類は少なくとも１つは必要です。");
        return;
    }
    if (const int row = currentRow(); row >= 0)
        rows.erase(rows.begin() + row);
    showRows();
    list->clearSelection(); // the neighbour was not chosen
    list->setFocus();
}

// A single category

CbookmarkCategoryEditDlg::CbookmarkCategoryEditDlg(QWidget* owner,
                                                   const std::optional<BookmarkCategory>& changed,
                                                   std::vector<std::string> taken)
    : Dialog(owner, 842, changed ? u"ブックマーク：分類の変更"_qs : u"ブックマーク：分類の追加"_qs),
      values(changed.value_or(BookmarkCategory())), takenNames(std::move(taken)), form(*this)
{
    constexpr int nameWidth = 240;
    QLineEdit* name = form.text(6638, u"名称(&N)："_qs, values.name, LongestName);
    name->setMinimumWidth(nameWidth);
    addColourButton(form, 6650, u"色(&C)："_qs, values.colour);
    form.add(addButtons({{ok, changed ? u"変更(&M)"_qs : u"作成(&M)"_qs}, {cancel, u"キャンセル"_qs}}));
    // Looked up by its id, so addButtons() has to come first.
    auto* okButton = platform::control<QPushButton>(*this, ok);
    connect(name, &QLineEdit::textChanged, okButton,
            [okButton](const QString& text) { okButton->setEnabled(!text.trimmed().isEmpty()); });
    // Sets the state before the first edit: a new category has no name yet and can't be confirmed,
    // a changed one brings its old name.
    okButton->setEnabled(changed.has_value());
    form.show();
}

// Checks the fields, copies them into `values`, trims the name and closes only if no other
// category has it. After a clash the dialog stays open; `values` then holds the refused name until
// the next OK overwrites it, which is why category() counts only after OK.
void CbookmarkCategoryEditDlg::accept()
{
    if (!form.isValid())
        return;
    form.take();
    // Trimmed before the comparison, so " Work " clashes with "Work". The comparison itself is
    // exact: "work" would be accepted.
    values.name = platform::fromQString(platform::toQString(values.name).trimmed());
    if (std::ranges::find(takenNames, values.name) == takenNames.end()) {
        Dialog::accept();
        return;
    }
    CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Warning,
                                u"同じ名称の分類が存在します。\n別の名称を指定して下さい。");
}

CbookmarkCategoryComboBox::CbookmarkCategoryComboBox(QWidget* parent) : QComboBox(parent)
{
    constexpr int shortestName = 8; // characters; longer ones are cut when there is no room
    // The width follows the minimum length below and not the longest name, so one long category
    // can't widen the whole window.
    setSizeAdjustPolicy(AdjustToMinimumContentsLengthWithIcon);
    setMinimumContentsLength(shortestName);
}

void CbookmarkCategoryComboBox::setCategories(const std::vector<BookmarkCategory>& categories, int current)
{
    clear();
    for (const BookmarkCategory& category : categories)
        addItem(platform::colourPicture(platform::toQColor(category.colour)),
                platform::toQString(category.name));
    // -1 leaves the box without a selection.
    setCurrentIndex(current);
}
