// The dictionaries of a document's direction: which it uses, in which order, and which one gets new words.
//
// The lists change the page's copy. Creating, registering and renaming a dictionary takes effect at once,
// also when the user cancels afterwards.
#pragma once

#include "client/opt/window/colour_button.h"
#include "client/opt/window/dictionary_list.h"
#include "client/opt/window/option_page.h"

struct DfileOperationResult;

// Works on `values`, the record that the base class holds. Both lists refer to it and to its two
// orders, so they see each change but have to be reloaded through showLists() to display it.
class CoptDictPage : public RecordPage<CoptDictData>
{
    Q_OBJECT
public:
    // Number identifies the page, the others its controls. They do not follow the layout or a
    // numeric order.
    enum : int {
        Number = 749,
        ActiveList = 6231,
        AvailableList = 6238,
        AddButton = 6239,
        RemoveButton = 6240,
        NewButton = 6241,
        RenameActiveButton = 6242,
        ActiveColour = 6243,
        UpButton = 6245,
        DownButton = 6246,
        WriteButton = 6247,
        ActivePropertiesButton = 6257,
        FileButton = 6258,
        RenameAvailableButton = 6259,
        AvailableColour = 6261,
        AvailablePropertiesButton = 6262,
        AvailableOperationButton = 6551,
        ActiveOperationButton = 6552,
        TerminologyButton = 6624,
        LearnCheck = 6109,
        LearnRadio = 6110,
        ReadOnlyRadio = 6111,
        LearningFileBox = 6112,
        BrowseButton = 6113,
    };

    explicit CoptDictPage(CoptDataMgr& options);

    void reset() override;
    [[nodiscard]] bool canLeave() override;

private:
    // One of the two lists with the buttons that both have.
    struct Side
    {
        // Null until makeSide() has run as part of build().
        CoptDictList* list = nullptr;
        CoptColorButton* colour = nullptr;
        QPushButton *rename = nullptr, *properties = nullptr, *operation = nullptr;
    };

    struct SideControls
    {
        // The ids and texts in which the two sides differ. makeSide() is called with a braced
        // list, so the order of these members matters.
        int list, colour, rename, properties, operation;
        QString title, colourTitle, renameText, propertiesText, operationText;
    };

    void build(platform::Form& form) override;
    QWidget* makeAvailable();
    QWidget* makeMoves();
    QWidget* makeActive();
    QWidget* makeSide(Side& side, const std::vector<std::size_t>& order, const SideControls& controls,
                      QPushButton* first, QPushButton* second);
    void buildLearning(platform::Form& form);
    QPushButton* button(int id, const QString& text, void (CoptDictPage::*action)());

    // Null when no row is selected. The pointer ends with the next change to the number of
    // dictionaries.
    CoptDictParam* chosen(const Side& side);
    void showLists();
    void updateActive();
    void updateAvailable();
    bool canRename(const Side& side, const CoptDictParam& entry) const;

    void use();
    void release();
    void move(int by);
    void moveUp() { move(-1); }
    void moveDown() { move(1); }
    void toggleWritable();
    void toggleTerminology();
    void rename(Side& side);
    void showProperties(const Side& side);
    void operate(const Side& side);
    // Needs a chosen entry on that side.
    void follow(const Side& side, const DfileOperationResult&);
    void createNew();
    void registerFile();
    // For a dictionary that has been created or registered already; it only enters the record
    // here.
    void takeNew(const CoptDictParam& entry);
    void browseLearning();

    QString extension() const; // of the direction's user dictionaries
    bool isLearningFileGood();
    // Completes `file` on the way, so the caller uses it only when the answer is empty.
    QString learningProblem(platform::Path& file) const;

    // Read once at construction, since columns and buttons are built by it.
    const bool isSharing;
    // The code tells the sides apart by their addresses, so a Side has to be passed by reference
    // and not copied.
    Side available, active;
    QPushButton *add = nullptr, *remove = nullptr, *up = nullptr, *down = nullptr, *writable = nullptr,
                *terminology = nullptr;
    QCheckBox* learns = nullptr;
    QLineEdit* learningFile = nullptr;
};
