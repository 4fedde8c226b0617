/*
 * Fills a filter box and a script box, remembers what was chosen in them and returns the matching
 * paths. Changing the direction reads the filter folder again and then shows the choice wanted for
 * that direction. Choices are held by name apart from the boxes, so refilling a box must not be
 * mistaken for a choice; signals are blocked meanwhile. Entry 0 of both boxes means "none", so a
 * path lies one place before its entry.
 */
#include "client/file/window/filter_boxes.h"

#include <QComboBox>
#include <QSignalBlocker>

#include <algorithm>

using platform::Path;

namespace {

const QString notApplied = u"適用しない"_qs;
// Indexed by direction, as wantedFilters is, so the order must match the direction constants.
const std::string filterKeys[] = {"FNameEJ", "FNameJE"}, scriptKey = "SName";

// A missing or unreadable folder gives an empty list instead of an exception.
std::vector<Path> filesIn(const Path& folder)
{
    std::vector<Path> files;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        if (std::error_code ignored; entry->is_regular_file(ignored))
            files.push_back(entry->path());
    }
    // Directory order is unspecified; sorting keeps the positions steady for settings that hold
    // just an index.
    std::ranges::sort(files);
    return files;
}

// Lists change between two uses, so choices are kept by name. Empty for "none".
std::string chosenName(const QComboBox& box)
{
    return box.currentIndex() < 1 ? std::string() : platform::toStored(Path(box.currentText().toStdString()));
}

// A name that is no longer in the box gives -1, which selectOrFirst turns into "none".
int placeOf(const QComboBox& box, const std::string& name)
{
    return name.empty() ? 0 : box.findText(QString::fromStdString(platform::fromStored(name).string()));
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
    // Gives the filter box its "none" entry before the handler is connected.
    setDirection(-1);
    connect(filters, &QComboBox::currentIndexChanged, this, [this] {
        // Records choices per direction, "none" as an empty name. Without a direction there is no
        // slot to write to.
        if (direction >= 0)
            wantedFilters[std::size_t(direction)] = chosenName(*this->filters);
    });
    scripts->addItem(notApplied);
    const int category = way == Way::Out ? CtoolScriptData::Output : CtoolScriptData::Input;
    for (const CtoolScriptData& script : tools.scripts()) {
        if (script.category != category)
            continue;
        scripts->addItem(QString::fromStdU16String(script.name));
        scriptFiles.push_back(script.path);
    }
}

void FilterBoxes::setDirection(int chosen)
{
    direction = chosen;
    filterFiles.clear();
    if (direction >= 0)
        filterFiles =
            filesIn(settings.GetUserSubPath(direction) / (way == Way::Out ? "postfilter" : "prefilter"));
    {
        // Clearing and refilling change the current index; unblocked, the handler would overwrite
        // the wanted name with "none".
        const QSignalBlocker notChosen(filters);
        filters->clear();
        filters->addItem(notApplied);
        for (const Path& file : filterFiles)
            filters->addItem(QString::fromStdString(file.filename().string()));
    }
    showWanted();
}

void FilterBoxes::showWanted()
{
    const QSignalBlocker notChosen(filters);
    const auto wanted = direction < 0 ? std::nullopt : wantedFilters[std::size_t(direction)];
    // The old index counts only while neither direction has a name. With a name for one direction
    // alone, the other shows "none", even if the index says 3.
    const bool hasNames = wantedFilters[0] || wantedFilters[1];
    selectOrFirst(*filters, wanted ? placeOf(*filters, *wanted) : hasNames ? 0 : wantedIndex);
}

void FilterBoxes::restore(const std::string& dialog, const std::string& number)
{
    // Tells a missing entry from an empty one: missing means never chosen, empty means that "none"
    // was chosen.
    const std::string never = "/"; // no file has this name
    const auto nameOf = [&](const std::string& key) -> std::optional<std::string> {
        std::string name = settings.GetDialogProfileString(dialog, key + number, never);
        return name == never ? std::nullopt : std::optional(std::move(name));
    };
    for (const int each : {DirectionEJ, DirectionJE})
        wantedFilters[std::size_t(each)] = nameOf(filterKeys[each]);
    wantedIndex = settings.GetDialogProfileInt(dialog, "FIdx" + number, 0);
    showWanted();

    const ProductKind product = settings.edition.product;
    const bool usesScript = product == ProductKind::Zub || product == ProductKind::Tormin;
    // The default of 1 selects the first script for these two products. The number is used only if
    // no name is stored.
    const int script = settings.GetDialogProfileInt(dialog, "SIdx" + number, usesScript ? 1 : 0);
    const std::optional<std::string> name = nameOf(scriptKey);
    selectOrFirst(*scripts, name ? placeOf(*scripts, *name) : script);
}

void FilterBoxes::store(const std::string& dialog, const std::string& number) const
{
    settings.WriteDialogProfileInt(dialog, "FIdx" + number, filters->currentIndex());
    for (const int each : {DirectionEJ, DirectionJE}) {
        std::optional<std::string> name = wantedFilters[std::size_t(each)];
        // An untouched box still has something on show, which is stored for the current direction.
        // The other direction is written only if it has a name.
        if (!name && each == direction)
            name = chosenName(*filters);
        if (name)
            settings.WriteDialogProfileString(dialog, filterKeys[each] + number, *name);
    }
    settings.WriteDialogProfileInt(dialog, "SIdx" + number, scripts->currentIndex());
    settings.WriteDialogProfileString(dialog, scriptKey + number, chosenName(*scripts));
}

FileFilter FilterBoxes::filter() const
{
    const int index = filters->currentIndex();
    if (!filters->isEnabled() || index < 1)
        return {};
    const std::u16string runner = way == Way::Out ? u"後処理フィルタ" : u"前処理フィルタ";
    // The list is held in a local variable because `found` points into it until the path is copied
    // out.
    const std::vector<CtoolScriptData> all = tools.scripts();
    const auto found = std::ranges::find(all, runner, &CtoolScriptData::name);
    return {filterFiles[std::size_t(index - 1)], found == all.end() ? Path() : found->path};
}

Path FilterBoxes::script() const
{
    const int index = scripts->currentIndex();
    return scripts->isEnabled() && index > 0 ? scriptFiles[std::size_t(index - 1)] : Path();
}
