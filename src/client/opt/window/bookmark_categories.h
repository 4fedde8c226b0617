// The categories that bookmarks are sorted into, each with a name and a colour: the list in which the user
// changes them, and the dialog for a single one. Both only edit; whoever shows them stores the result.
#pragma once

#include "client/data/bookmark_category.h"
#include "platform/window/form.h"

#include <QComboBox>

#include <optional>
#include <vector>

class QPushButton;

namespace platform {
class ReportList;
}

class CbookmarkCategoryList : public QWidget
{
    Q_OBJECT
public:
    static constexpr int NewCategory = -1;

    struct Button
    {
        int id;
        QString text;
    };
    CbookmarkCategoryList(int listId, const Button& add, const Button& change, const Button& remove,
                          QWidget* parent = nullptr);

    void setCategories(const std::vector<BookmarkCategory>& categories);
    std::vector<BookmarkCategory> categories() const;
    // The place that each had in setCategories(), or NewCategory.
    std::vector<int> formerPlaces() const;
    int currentRow() const; // -1: none

private:
    struct Row
    {
        BookmarkCategory category;
        int formerPlace = NewCategory;
    };
    std::vector<std::string> namesWithout(int row) const;
    void showRows();
    void updateButtons();
    void addCategory();
    void changeCategory();
    void removeCategory();

    std::vector<Row> rows;
    platform::ReportList* list;
    QPushButton *addButton, *changeButton, *removeButton;
};

class CbookmarkCategoryEditDlg : public platform::Dialog
{
    Q_OBJECT
public:
    static constexpr int LongestName = 128; // bytes

    // `changed`: none for a new category. `takenNames` are those of the others.
    CbookmarkCategoryEditDlg(QWidget* owner, const std::optional<BookmarkCategory>& changed,
                             std::vector<std::string> takenNames);

    const BookmarkCategory& category() const { return values; } // after OK
    void accept() override;

private:
    BookmarkCategory values;
    const std::vector<std::string> takenNames;
    platform::Form form;
};

// Offers the categories with their colours.
class CbookmarkCategoryComboBox : public QComboBox
{
    Q_OBJECT
public:
    explicit CbookmarkCategoryComboBox(QWidget* parent = nullptr);
    void setCategories(const std::vector<BookmarkCategory>& categories, int current);
};
