/*
 * Puts two radio buttons into a dialog's form, one for the document's categories and one for a new
 * category with name and colour, and makes the answer the document's current category. The form
 * writes the input into isNew and created, from which apply() works afterwards. refresh() loads
 * the list again and goes back to the first choice.
 */
#include "client/tool/window/category_choice.h"

#include "client/edit/desk_edit.h"
#include "client/opt/window/bookmark_categories.h"
#include "client/opt/window/colour_button.h"
#include "outside/kelpra/kelpra.h"

using platform::Form;

BookmarkCategoryChoice::BookmarkCategoryChoice(Form& form, CqvDeskEdit& pane, const QString& existingText,
                                               QWidget* owner)
    : QObject(owner), pane(pane), owner(owner)
{
    Form& group = form.group(u"分類："_qs);
    Form& first = group.line();
    useExisting = first.radio(6667, existingText, isNew, false);
    existing = first.add(6669, {}, new CbookmarkCategoryComboBox);
    existing->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    makeNew = group.radio(6668, u"新規作成(&M)："_qs, isNew, true);
    Form& second = group.line();
    name = second.text(6670, u"名称(&N)："_qs, created.name, CbookmarkCategoryEditDlg::LongestName);
    addColourButton(second, 6671, u"色(&C)："_qs, created.colour);
    Form::enableWith(useExisting, {existing});
    Form::enableWith(makeNew, {name->parentWidget()});
    connect(makeNew, &QRadioButton::toggled, this, &BookmarkCategoryChoice::changed);
    connect(name, &QLineEdit::textChanged, this, &BookmarkCategoryChoice::changed);
    refresh();
}

bool BookmarkCategoryChoice::isComplete() const
{
    // Asks the widgets themselves: isNew and created hold the input only once the form has taken
    // its values.
    return !makeNew->isChecked() || !name->text().isEmpty();
}

void BookmarkCategoryChoice::refresh()
{
    const CdataNBase& document = pane.model();
    existing->setCategories(document.GetCategories(), document.GetBookmarkCategory());
    useExisting->setChecked(true);
}

bool BookmarkCategoryChoice::addCategory()
{
    CdataNBase& document = pane.model();
    const int place = int(document.GetCategories().size());
    if (std::size_t(place) >= model::MaxBookmarkCategories) {
        CmsgApi::instance().Display(owner, MessageKind::Box | MessageKind::Warning,
                                    u"これ以上ブックマークの分類を作成することはできません。\n"
                                    u"作成可能な分類は32個までです。");
        return false;
    }
    // The number of categories before adding is the place of the new one: with 3 there, it gets
    // place 3. If AddCategory() refuses, the current category stays.
    return document.AddCategory(created.name, created.colour) && document.SetBookmarkCategory(place);
}

bool BookmarkCategoryChoice::apply()
{
    CdataNBase& document = pane.model();
    const int before = document.GetBookmarkCategory();
    if (isNew && !addCategory())
        return false;
    if (!isNew)
        document.SetBookmarkCategory(existing->currentIndex());
    // Choosing the category that was current already needs no redrawing, here or in the main
    // window.
    if (document.GetBookmarkCategory() != before) {
        pane.Redraw();
        pane.owner().refreshBookmarkCategories();
    }
    return true;
}
