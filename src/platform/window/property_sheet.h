// Pages of settings behind tabs, with OK and Cancel.
//
//     class CoptEditorPage : public PropertyPage
//     {
//         void build(Form& form) override { form.check(6400, u"属性エリアを表示する(&L)"_qs,
//         values.attributes); }
//     };
//     PropertySheet sheet(owner, 900, u"環境設定"_qs);
//     sheet.addPage(new CoptEditorPage(756, u"書式"_qs));
//     sheet.addButton(7999, u"リセット(&X)"_qs);       // beside OK and Cancel
//     if (sheet.run()) ...                            // sheet.pageIndex() tells the page it was left on
//
// A page gets its controls when it is first shown. Neither a tab nor OK leaves a page that refuses; then OK
// lets each page that has controls take them, in the order of the tabs. What a page without controls has to
// store after a reset is its owner's business.
#pragma once

#include "platform/window/form.h"

#include <optional>

class QBoxLayout;
class QPushButton;
class QTabWidget;

namespace platform {

class PropertyPage : public QWidget
{
    Q_OBJECT
public:
    PropertyPage(int number, const QString& title); // the title stands on its tab

    bool isBuilt() const { return form.has_value(); }
    // False: the user has been told why, and the page stays.
    [[nodiscard]] virtual bool canLeave() { return form->isValid(); }
    virtual void store() { form->take(); } // after OK

    // The user does not see these controls, nor what has no others in it. They take and store their values
    // all the same. Before the page is first shown.
    void hideControls(std::vector<int> numbers) { hidden = std::move(numbers); }

    // The values have changed: shows them when there are controls.
    void refresh() const;

protected:
    virtual void build(Form&) = 0; // its values are shown afterwards

private:
    friend class PropertySheet;
    void prepare();
    void hide(QWidget& part);

    std::optional<Form> form;
    std::vector<int> hidden;
};

class PropertySheet : public Dialog
{
    Q_OBJECT
public:
    PropertySheet(QWidget* owner, int number, const QString& title);

    void addPage(PropertyPage*); // becomes a child of the sheet
    int pageCount() const { return int(pages.size()); }
    int pageIndex() const { return active; } // -1 before run()
    PropertyPage* activePage() const;
    void setStartPage(int index) { start = index; } // one that does not exist: the first

    QPushButton* addButton(int id, const QString& text); // after Cancel
    void addBeside(QWidget*);                            // before OK, from the left

    [[nodiscard]] bool run() override;
    void accept() override;

protected:
    // Asked before another page is shown, and before OK.
    [[nodiscard]] virtual bool mayLeavePage() { return activePage()->canLeave(); }

signals:
    void pageShown(platform::PropertyPage* page);

private:
    void tabChosen(int index);
    void showPage(int index);
    void stayOnScreen();

    QTabWidget* tabs;
    QBoxLayout* foot;
    QDialogButtonBox* buttons;
    std::vector<PropertyPage*> pages;
    int start = 0, active = -1;
};

} // namespace platform
