#include "client/file/window/preparation_panel.h"

#include "client/data/formats/encoding.h"
#include "client/tdic/defined_words/word_tables.h"
#include "platform/window/dialog.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGridLayout>
#include <QGroupBox>
#include <QLabel>
#include <QRadioButton>
#include <QSignalBlocker>

#include <algorithm>

using platform::numbered;
using platform::Path;

namespace {

const QString notApplied = u"適用しない"_qs;

std::vector<Path> filesIn(const Path& folder)
{
    std::vector<Path> files;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        if (std::error_code ignored; entry->is_regular_file(ignored))
            files.push_back(entry->path());
    }
    std::ranges::sort(files);
    return files;
}

QComboBox* labelledBox(int id, QLabel* label, QWidget* parent)
{
    auto* box = numbered(id, new QComboBox(parent));
    box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    label->setBuddy(box);
    return box;
}

void selectOrFirst(QComboBox& box, int index)
{
    box.setCurrentIndex(index >= 0 && index < box.count() ? index : 0);
}

} // namespace

PreparationPanel::PreparationPanel(Use use, std::string dialog, CdataAppParam& settings, ToolScripts& scripts,
                                   QWidget* parent)
    : QObject(parent), use(use), dialog(std::move(dialog)), settings(settings), scripts(scripts),
      encodingLabel(numbered(6529, new QLabel(u"エンコード(&C):"_qs, parent))),
      filterLabel(numbered(6420, new QLabel(u"フィルタ(&F):"_qs, parent))),
      scriptLabel(numbered(6421, new QLabel(u"スクリプト(&S):"_qs, parent))),
      encodings(labelledBox(6440, encodingLabel, parent)), filters(labelledBox(6569, filterLabel, parent)),
      scriptBox(labelledBox(6570, scriptLabel, parent))
{
    if (use == Use::Open || use == Use::Count)
        addLanguage(parent);
    if (use == Use::Open) {
        definedWords = numbered(6571, new QCheckBox(u"定義語を抽出する(&D)"_qs, parent));
        definedWords->setChecked(settings.extractDefinedWords != 0);
        definedWords->setVisible(IsDefwordExtractAvailable(settings));
    }
    for (int i = 0; i < SupportedCodePageCount; ++i)
        encodings->addItem(QString::fromStdU16String(GetCharsetDisplayName(GetSupportedCodePage(i))));
    wantedFilter = settings.GetDialogProfileInt(this->dialog, "FIdx", 0);
    connect(filters, &QComboBox::currentIndexChanged, this, [this](int index) { wantedFilter = index; });
    fillFilters();
    fillScripts();
    const ProductKind product = settings.edition.product;
    const bool usesScript = product == ProductKind::Zub || product == ProductKind::Tormin;
    selectOrFirst(*scriptBox, settings.GetDialogProfileInt(this->dialog, "SIdx", usesScript ? 1 : 0));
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
    connect(english, &QRadioButton::clicked, this, [this] { setDirection(DirectionEJ); });
    connect(japanese, &QRadioButton::clicked, this, [this] { setDirection(DirectionJE); });
}

void PreparationPanel::addTo(QGridLayout& grid, int row, int column)
{
    if (directionGroup) {
        grid.addWidget(directionGroup, row++, column, 1, 2);
        QWidget* before = english;
        for (QWidget* next : std::initializer_list<QWidget*>{japanese, encodings, filters, scriptBox}) {
            QWidget::setTabOrder(before, next);
            before = next;
        }
    }
    for (const auto& [label, box] :
         {std::pair{encodingLabel, encodings}, {filterLabel, filters}, {scriptLabel, scriptBox}}) {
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

void PreparationPanel::setDirection(int direction)
{
    if (direction == chosenDirection)
        return;
    chosenDirection = direction;
    if (english && direction >= 0)
        (direction == DirectionEJ ? english : japanese)->setChecked(true);
    fillFilters();
}

int PreparationPanel::codePage() const
{
    return GetSupportedCodePage(std::max(encodings->currentIndex(), 0));
}

void PreparationPanel::setCodePage(int codePage)
{
    selectOrFirst(*encodings, FindSupportedCodePage(codePage));
}

void PreparationPanel::enableFor(OpenType type)
{
    const FilterUse filterUse = use == Use::Save ? FilterUse::Output : FilterUse::Input;
    enableFilters(IsOpenTypeAvailable(filterUse, type, settings.edition));
    enableEncoding(IsTextSourceType(type, settings.edition));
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

Path PreparationPanel::filterFolder() const
{
    if (chosenDirection < 0)
        return {};
    return settings.GetUserSubPath(chosenDirection) / (use == Use::Save ? "postfilter" : "prefilter");
}

void PreparationPanel::fillFilters()
{
    const Path folder = filterFolder();
    filterFiles = folder.empty() ? std::vector<Path>() : filesIn(folder);
    const QSignalBlocker notChosen(filters);
    filters->clear();
    filters->addItem(notApplied);
    for (const Path& file : filterFiles)
        filters->addItem(QString::fromStdString(file.filename().string()));
    selectOrFirst(*filters, wantedFilter);
}

void PreparationPanel::fillScripts()
{
    scriptBox->addItem(notApplied);
    const int category = use == Use::Save ? CtoolScriptData::Output : CtoolScriptData::Input;
    for (const CtoolScriptData& script : scripts.scripts()) {
        if (script.category != category)
            continue;
        scriptBox->addItem(QString::fromStdU16String(script.name));
        scriptFiles.push_back(script.path);
    }
}

FileFilter PreparationPanel::filter() const
{
    const int index = filters->currentIndex();
    if (!filters->isEnabled() || index < 1)
        return {};
    const std::u16string runner = use == Use::Save ? u"後処理フィルタ" : u"前処理フィルタ";
    const std::vector<CtoolScriptData> all = scripts.scripts();
    const auto found = std::ranges::find(all, runner, &CtoolScriptData::name);
    return {filterFiles[std::size_t(index - 1)], found == all.end() ? Path() : found->path};
}

Path PreparationPanel::script() const
{
    const int index = scriptBox->currentIndex();
    return scriptBox->isEnabled() && index > 0 ? scriptFiles[std::size_t(index - 1)] : Path();
}

bool PreparationPanel::extractsDefinedWords() const
{
    return definedWords && definedWords->isVisibleTo(definedWords->parentWidget()) &&
           definedWords->isEnabled() && definedWords->isChecked();
}

void PreparationPanel::store() const
{
    settings.WriteDialogProfileInt(dialog, "FIdx", wantedFilter);
    settings.WriteDialogProfileInt(dialog, "SIdx", scriptBox->currentIndex());
    if (definedWords)
        settings.extractDefinedWords =
            definedWords->isVisibleTo(definedWords->parentWidget()) && definedWords->isChecked();
}
