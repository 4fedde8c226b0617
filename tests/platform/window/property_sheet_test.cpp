/*
 * Checks a sheet of tabbed pages that are built when first shown and stored on OK. The fixture
 * adds four pages, which append their values to one shared vector when stored, so its contents
 * tell which pages were stored and in what order. run() opens the sheet with a scripted answer:
 * the user's actions take place inside it, then it is confirmed or cancelled.
 */
#include "platform/window/property_sheet.h"

#include "platform/window/scripted_dialogs.h"

#include <QScreen>
#include <QTabWidget>
#include <gmock/gmock.h>

using namespace platform;

namespace {

class Page : public PropertyPage
{
public:
    Page(int number, std::vector<int>& stored) : PropertyPage(number, QString::number(number)), stored(stored)
    {}
    bool canLeave() override { return isWilling; }
    void store() override
    {
        // The base class moves the control's content into value, so it must come before value is
        // recorded.
        PropertyPage::store();
        stored.push_back(value);
    }
    bool isWilling = true;
    int value = objectName().toInt();

private:
    // The control's number is 100 plus the page's initial value: page 2 gets 102.
    void build(Form& form) override { form.number(value + 100, u"値"_qs, value, 0, 99); }
    std::vector<int>& stored;
};

class PropertySheetTest : public testing::Test
{
protected:
    PropertySheetTest()
    {
        for (Page* page : pages)
            sheet.addPage(page);
    }
    bool run(const std::function<void()>& user, bool isAccepted = true)
    {
        ScriptedDialogs script;
        script.answerDialog(900, [&](Dialog&) {
            user();
            return isAccepted;
        });
        return sheet.run();
    }
    void choose(int tab) { sheet.findChild<QTabWidget*>()->setCurrentIndex(tab); }

    // The pages keep a reference to this vector, so it is declared before they are created.
    std::vector<int> stored;
    PropertySheet sheet{nullptr, 900, u"設定"_qs};
    std::array<Page*, 4> pages = {new Page(1, stored), new Page(2, stored), new Page(3, stored),
                                  new Page(4, stored)};
};

} // namespace

TEST_F(PropertySheetTest, OnlyPagesThatWereShownAreStoredInTheirOrder)
{
    sheet.setStartPage(2);
    EXPECT_TRUE(run([&] {
        EXPECT_EQ(sheet.activePage(), pages[2]);
        EXPECT_FALSE(pages[0]->isBuilt());
        choose(1);
        control<QSpinBox>(sheet, 102)->setValue(42);
        pages[2]->value = 7;
        // Without it the control would still hold 3, and storing would overwrite the 7.
        pages[2]->refresh();
    }));
    // Page 3 was shown first, but the values come in tab order; pages 1 and 4 were not shown and
    // are missing.
    EXPECT_THAT(stored, testing::ElementsAre(42, 7));
    EXPECT_EQ(sheet.pageIndex(), 1);
}

TEST_F(PropertySheetTest, APageMayRefuseToBeLeft)
{
    // There is no such page, so the sheet starts at the first one.
    sheet.setStartPage(99);
    EXPECT_FALSE(run([&] {
        pages[0]->isWilling = false;
        choose(3);
        EXPECT_EQ(sheet.pageIndex(), 0);
        EXPECT_TRUE(pages[0]->isVisibleTo(&sheet));
        EXPECT_FALSE(pages[3]->isBuilt());
    })) << "OK asks too";
    EXPECT_TRUE(stored.empty());
    // A cancelled run stores nothing either, although its page was shown.
    EXPECT_FALSE(run([] {}, false));
    EXPECT_TRUE(stored.empty());
}

TEST_F(PropertySheetTest, ALargerPageStaysOnTheScreen)
{
    EXPECT_TRUE(run([&] {
        sheet.show();
        const QRect screen = sheet.screen()->availableGeometry();
        // In the lower right corner any growth would leave the screen, so the sheet has to move
        // when the larger page appears.
        sheet.move(screen.right() - sheet.width(), screen.bottom() - sheet.height());
        pages[3]->setMinimumSize(screen.size() / 2);
        choose(3);
        EXPECT_TRUE(screen.contains(sheet.frameGeometry()));
    }));
}
