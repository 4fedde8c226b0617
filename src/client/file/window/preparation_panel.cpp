/*
 * Builds the rows that a dialog shows for a file's preparation and answers what they hold. The
 * constructor creates the widgets as children of the given parent, and addTo() puts them into its
 * grid. The filter and script boxes are left to FilterBoxes, which learns each change of direction
 * and restores and stores its choices under the dialog's section. Encoding, filter and script are
 * read from the widgets when asked for; only the direction has a field of its own, because it can
 * be unknown.
 */
#include "client/file/window/preparation_panel.h"

#include "client/data/formats/encoding.h"
#include "client/file/window/filter_boxes.h"
#include "client/tdic/defined_words/word_tables.h"
#include "platform/window/dialog.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QRadioButton>

#include <algorithm>

using platform::numbered;
using platform::Path;

namespace {

QComboBox* labelledBox(int id, QLabel* label, QWidget* parent)
{
    auto* box = numbered(id, new QComboBox(parent));
    box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    label->setBuddy(box);
    return box;
}

} // namespace

// Initialisation follows the order of declaration in the class: labels before boxes, boxes before
// filterBoxes. The initializers rely on this, since a box is made the buddy of its label and
// filterBoxes takes two of the boxes.
PreparationPanel::PreparationPanel(Use use, std::string dialog, CdataAppParam& settings, ToolScripts& scripts,
                                   QWidget* parent)
    : QObject(parent), use(use), dialog(std::move(dialog)), settings(settings),
      encodingLabel(numbered(6529, new QLabel(u"エンコード(&C):"_qs, parent))),
      filterLabel(numbered(6420, new QLabel(u"フィルタ(&F):"_qs, parent))),
      scriptLabel(numbered(6421, new QLabel(u"スクリプト(&S):"_qs, parent))),
      encodings(labelledBox(6440, encodingLabel, parent)), filters(labelledBox(6569, filterLabel, parent)),
      scriptBox(labelledBox(6570, scriptLabel, parent)),
      filterBoxes(new FilterBoxes(use == Use::Save ? FilterBoxes::Way::Out : FilterBoxes::Way::In, filters,
                                  scriptBox, settings, scripts))
{
    if (use == Use::Open || use == Use::Count)
        addLanguage(parent);
    if (use == Use::Open) {
        definedWords = numbered(6571, new QCheckBox(u"定義語を抽出する(&D)"_qs, parent));
        definedWords->setChecked(settings.extractDefinedWords != 0);
        definedWords->setVisible(IsDefwordExtractAvailable(settings));
    }
    // Entries stand in the order of the supported code pages, so an index in the box is also an
    // index for GetSupportedCodePage(); codePage() and setCodePage() depend on that.
    for (int i = 0; i < SupportedCodePageCount; ++i)
        encodings->addItem(QString::fromStdU16String(GetCharsetDisplayName(GetSupportedCodePage(i))));
    // The parameter of the same name has been moved from, so the member must be used.
    filterBoxes->restore(this->dialog);
}

void PreparationPanel::addLanguage(QWidget* parent)
{
    directionGroup = numbered(6419, new QGroupBox(u"翻訳種別"_qs, parent));
    english = numbered(6000, new QRadioButton(u"ＥＪ (英→日)(&E)"_qs, directionGroup));
    japanese = numbered(6001, new QRadioButton(u"ＪＥ (日→英)(&J)"_qs, directionGroup));
    auto* row = new QHBoxLayout(directionGroup);
    row->addWidget(english);
    row->addWidget(japanese);
    row->addStretch();
    // clicked comes only from the user, not from setChecked(), so setDirection() can check a
    // button without being called again.
    connect(english, &QRadioButton::clicked, this, [this] { setDirection(DirectionEJ); });
    connect(japanese, &QRadioButton::clicked, this, [this] { setDirection(DirectionJE); });
}

// With Use::Open and row 2, the direction group takes row 2 over both columns, encoding, filter
// and script take 3 to 5, and the check box 6.
void PreparationPanel::addTo(QGridLayout& grid, int row, int column)
{
    if (directionGroup) {
        grid.addWidget(directionGroup, row++, column, 1, 2);
        QWidget* before = english;
        // Tab order would otherwise follow creation, and the boxes are created before the
        // direction buttons that stand above them.
        for (QWidget* next : std::initializer_list<QWidget*>{japanese, encodings, filters, scriptBox}) {
            QWidget::setTabOrder(before, next);
            before = next;
        }
    }
    for (const auto& [label, box] :
         {std::pair{encodingLabel, encodings}, {filterLabel, filters}, {scriptLabel, scriptBox}}) {
        // Hidden and not just skipped: as children of the dialog they would otherwise appear
        // outside the grid.
        if (use == Use::Count && box != encodings) {
            label->hide();
            box->hide();
            continue;
        }
        grid.addWidget(label, row, column);
        grid.addWidget(box, row++, column + 1);
    }
    if (definedWords)
        grid.addWidget(definedWords, row, column + 1);
}

// A negative direction leaves the buttons as they are but is still passed to the filters.
void PreparationPanel::setDirection(int direction)
{
    if (direction == chosenDirection)
        return;
    chosenDirection = direction;
    if (english && direction >= 0)
        (direction == DirectionEJ ? english : japanese)->setChecked(true);
    filterBoxes->setDirection(direction);
}

int PreparationPanel::codePage() const
{
    // Without a selection the index is -1, which counts as the first entry.
    return GetSupportedCodePage(std::max(encodings->currentIndex(), 0));
}

void PreparationPanel::setCodePage(int codePage)
{
    encodings->setCurrentIndex(std::max(FindSupportedCodePage(codePage), 0));
}

void PreparationPanel::enableFor(OpenType type)
{
    const FilterUse filterUse = use == Use::Save ? FilterUse::Output : FilterUse::Input;
    enableFilters(IsOpenTypeAvailable(filterUse, type, settings.edition));
    enableEncoding(IsTextSourceType(type, settings.edition));
    // Only enabled or disabled, never unchecked, so the user's tick is back when a suitable type
    // is chosen again.
    if (definedWords)
        definedWords->setEnabled(IsDefwordExtractType(type));
}

std::vector<QWidget*> PreparationPanel::filterControls() const
{
    return {filterLabel, filters, scriptLabel, scriptBox};
}

void PreparationPanel::enableFilters(bool on)
{
    for (QWidget* widget : filterControls())
        widget->setEnabled(on);
}

void PreparationPanel::hideFilters()
{
    for (QWidget* widget : filterControls())
        widget->hide();
}

void PreparationPanel::enableEncoding(bool on)
{
    encodingLabel->setEnabled(on);
    encodings->setEnabled(on);
}

void PreparationPanel::enableDirection(bool on)
{
    directionGroup->setEnabled(on);
}

FileFilter PreparationPanel::filter() const
{
    return filterBoxes->filter();
}

Path PreparationPanel::script() const
{
    return filterBoxes->script();
}

bool PreparationPanel::extractsDefinedWords() const
{
    // isVisibleTo() asks whether the box was hidden itself; isVisible() would also be false once
    // the dialog is closed.
    return definedWords && definedWords->isVisibleTo(definedWords->parentWidget()) &&
           definedWords->isEnabled() && definedWords->isChecked();
}

void PreparationPanel::store() const
{
    filterBoxes->store(dialog);
    // Whether the box is enabled does not count here, unlike in extractsDefinedWords(): a file of
    // an unsuitable type must not erase the user's preference.
    if (definedWords)
        settings.extractDefinedWords =
            definedWords->isVisibleTo(definedWords->parentWidget()) && definedWords->isChecked();
}
