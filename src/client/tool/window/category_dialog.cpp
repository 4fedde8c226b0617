/*
 * Lets the user edit a copy of the document's categories and carries the result over when the
 * dialog is accepted. Until then the document is untouched, so cancelling needs no undoing.
 * accept() deletes first, then overwrites the categories that are left, then appends the new ones.
 */
#include "client/tool/window/category_dialog.h"

#include "client/data/model/text_model.h"
#include "client/opt/window/bookmark_categories.h"

#include <QDialogButtonBox>
#include <QGroupBox>
#include <QVBoxLayout>

CbookmarkCategoryDlg::CbookmarkCategoryDlg(QWidget* owner, CdataNBase& document)
    : Dialog(owner, 843, u"ブックマーク：分類の編集"_qs), document(document)
{
    auto* group = new QGroupBox(u"分類一覧："_qs, this);
    list = new CbookmarkCategoryList(6595, {6639, u"追加(&N)"_qs}, {6640, u"変更(&E)"_qs},
                                     {6641, u"削除(&D)"_qs}, group);
    list->setCategories(document.GetCategories());
    (new QVBoxLayout(group))->addWidget(list);
    auto* column = new QVBoxLayout(this);
    column->addWidget(group);
    column->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
}

void CbookmarkCategoryDlg::accept()
{
    const std::vector<BookmarkCategory> wanted = list->categories();
    const std::vector<int> formerPlaces = list->formerPlaces();
    int current = document.GetBookmarkCategory();
    // From the last one, so that the places of the others stay as they are.
    for (int place = int(document.GetCategories().size()) - 1; place >= 0; --place) {
        const bool isKept = std::ranges::count(formerPlaces, place) > 0;
        if (isKept || !document.DeleteCategory(place))
            continue; // the only one has a successor, which takes over its bookmarks
        // With places 0 to 3 and 1 deleted, a current 2 becomes 1; a deleted current one gives way
        // to 0.
        if (place == current)
            current = 0;
        else if (place < current)
            --current;
    }
    // Relies on the list holding the remaining categories first, in the document's order, and new
    // ones behind them.
    const auto firstNew = wanted.begin() + std::ssize(document.GetCategories());
    document.SetCategories({wanted.begin(), firstNew});
    for (auto category = firstNew; category != wanted.end(); ++category)
        document.AddCategory(category->name, category->colour);
    // Rows and places agree by now, so the list's row can be used as it is.
    document.SetBookmarkCategory(list->currentRow() >= 0 ? list->currentRow() : current);
    Dialog::accept();
}
