// The part of a dialog where the user says which category new bookmarks get: one of the document's, or a new
// one. It becomes the document's current category with apply().
#pragma once

#include "client/data/bookmark_category.h"

#include <QObject>

class CbookmarkCategoryComboBox;
class CqvDeskEdit;
class QLineEdit;
class QRadioButton;

namespace platform {
class Form;
}

class BookmarkCategoryChoice : public QObject
{
    Q_OBJECT
public:
    // The pane is one of the document's. `existing` is the text of the first choice.
    BookmarkCategoryChoice(platform::Form& form, CqvDeskEdit& pane, const QString& existing, QWidget* owner);

    bool isComplete() const; // a new category has a name
    // After the form has taken its values. False: the user has been told why there is no such category.
    [[nodiscard]] bool apply();
    // Offers the document's categories.
    void refresh();

signals:
    void changed();

private:
    bool addCategory();

    CqvDeskEdit& pane;
    QWidget* const owner;
    bool isNew = false;
    BookmarkCategory created;
    CbookmarkCategoryComboBox* existing;
    QRadioButton *useExisting, *makeNew;
    QLineEdit* name;
};
