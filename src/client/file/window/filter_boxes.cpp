#include "client/file/window/filter_boxes.h"

#include <QComboBox>
#include <QSignalBlocker>

#include <algorithm>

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

void selectOrFirst(QComboBox& box, int index)
{
    box.setCurrentIndex(index >= 0 && index < box.count() ? index : 0);
}

} // namespace

FilterBoxes::FilterBoxes(Way way, QComboBox* filters, QComboBox* scripts, CdataAppParam& settings,
                         ToolScripts& tools)
    : QObject(filters->parentWidget()), way(way), filters(filters), scripts(scripts), settings(settings),
      tools(tools)
{
    setDirection(-1);
    connect(filters, &QComboBox::currentIndexChanged, this, [this](int index) { wantedFilter = index; });
    scripts->addItem(notApplied);
    const int category = way == Way::Out ? CtoolScriptData::Output : CtoolScriptData::Input;
    for (const CtoolScriptData& script : tools.scripts()) {
        if (script.category != category)
            continue;
        scripts->addItem(QString::fromStdU16String(script.name));
        scriptFiles.push_back(script.path);
    }
}

void FilterBoxes::setDirection(int direction)
{
    filterFiles.clear();
    if (direction >= 0)
        filterFiles =
            filesIn(settings.GetUserSubPath(direction) / (way == Way::Out ? "postfilter" : "prefilter"));
    const QSignalBlocker notChosen(filters);
    filters->clear();
    filters->addItem(notApplied);
    for (const Path& file : filterFiles)
        filters->addItem(QString::fromStdString(file.filename().string()));
    selectOrFirst(*filters, wantedFilter);
}

void FilterBoxes::restore(const std::string& dialog, const std::string& number)
{
    wantedFilter = settings.GetDialogProfileInt(dialog, "FIdx" + number, 0);
    {
        const QSignalBlocker notChosen(filters);
        selectOrFirst(*filters, wantedFilter);
    }
    const ProductKind product = settings.edition.product;
    const bool usesScript = product == ProductKind::Zub || product == ProductKind::Tormin;
    selectOrFirst(*scripts, settings.GetDialogProfileInt(dialog, "SIdx" + number, usesScript ? 1 : 0));
}

void FilterBoxes::store(const std::string& dialog, const std::string& number) const
{
    settings.WriteDialogProfileInt(dialog, "FIdx" + number, wantedFilter);
    settings.WriteDialogProfileInt(dialog, "SIdx" + number, scripts->currentIndex());
}

FileFilter FilterBoxes::filter() const
{
    const int index = filters->currentIndex();
    if (!filters->isEnabled() || index < 1)
        return {};
    const std::u16string runner = way == Way::Out ? u"後処理フィルタ" : u"前処理フィルタ";
    const std::vector<CtoolScriptData> all = tools.scripts();
    const auto found = std::ranges::find(all, runner, &CtoolScriptData::name);
    return {filterFiles[std::size_t(index - 1)], found == all.end() ? Path() : found->path};
}

Path FilterBoxes::script() const
{
    const int index = scripts->currentIndex();
    return scripts->isEnabled() && index > 0 ? scriptFiles[std::size_t(index - 1)] : Path();
}
