// The current translation style of each direction, and the list of styles in the user's folders.
#include "client/data/settings/app_param.h"
#include "client/data/settings/counted_string.h"
#include "client/data/settings/setting_keys.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/system/time.h"

namespace {

// First text of a setup block. BuildSetupBlock() writes it, and ApplySetupBlock() takes a block
// without it for something else.
constexpr std::string_view SetupMark = "#SETUP#";
// Both lists run parallel to the setup array. The store nests its sections with a backslash, the
// defaults file uses a dot.
constexpr const char* sections[] = {"SETUP\\EJ", "SETUP\\JE"};
constexpr const char* defaultsSections[] = {"SETUP.EJ", "SETUP.JE"};

std::string now()
{
    return platform::formatDateTime(platform::localTime(platform::currentTime()), "yyyy/MM/dd HH:mm:ss");
}

} // namespace

// Runs before LoadSetup(), which keeps these names where the store has none.
void CdataAppParam::LoadSetupStyleNames()
{
    for (std::size_t d = 0; d < setup.size(); ++d)
        setup[d].style = defaultsFile.GetString(defaultsSections[d], "StyleName", emptyStyleName());
}

void CdataAppParam::LoadSetup(const Path& file)
{
    const auto store = accessor(file);
    for (std::size_t d = 0; d < setup.size(); ++d) {
        // An empty name counts as missing and leaves the current one.
        if (std::string style = store->GetString(sections[d], "StyleName", ""); !style.empty())
            setup[d].style = std::move(style);
        setup[d].updateTime = store->GetString(sections[d], "UpdateTime", setup[d].updateTime);
        // The first load without a stored time stamps the present one. It reaches the store with
        // the next SaveSetup().
        if (setup[d].updateTime.empty())
            setup[d].updateTime = now();
    }
}

void CdataAppParam::SaveSetup(const Path& file)
{
    const auto store = accessor(file);
    for (std::size_t d = 0; d < setup.size(); ++d) {
        const KeyWriter key(*store, sections[d]);
        key("StyleName", setup[d].style);
        key("UpdateTime", setup[d].updateTime);
    }
}

void CdataAppParam::SetStyleName(int direction, std::string_view name)
{
    // Takes the name unchecked, so callers test it first. at() throws for a direction outside the
    // array.
    setup.at(std::size_t(direction)).style = name;
}

void CdataAppParam::StampSetupUpdateTime(int direction)
{
    setup.at(std::size_t(direction)).updateTime = now();
}

// Three counted strings in this order: mark, style, update time. The style is the document's, the
// time that of the current setup. The mark has 7 letters and fills 12 bytes: 4 for the count, 7
// letters and the zero byte.
std::string CdataAppParam::BuildSetupBlock(int direction, std::string_view documentStyle) const
{
    BlockWriter writer;
    writer.PackString(SetupMark);
    writer.PackString(documentStyle);
    writer.PackString(setup.at(std::size_t(direction)).updateTime);
    return writer.block();
}

bool CdataAppParam::ApplySetupBlock(int direction, std::string_view block)
{
    BlockReader reader(block);
    const bool isSetup = reader.UnpackString() == SetupMark;
    // The style is read only behind a matching mark. The time that follows it is not used.
    const auto style = isSetup ? reader.UnpackString() : std::nullopt;
    if (!style) {
        // A block that cannot be read clears the style instead of leaving the previous one in
        // force.
        SetStyleName(direction, "");
        return false;
    }
    // The name comes from somebody else's file and becomes the name of one here.
    if (CdataStyleInfoList::IsValidName(*style) || *style == emptyStyleName())
        SetStyleName(direction, *style);
    // True says that the block was readable. A name that was refused still ends here, with the
    // current style unchanged.
    return true;
}

void CdataAppParam::ScanStyleFiles()
{
    const std::string none = emptyStyleName();
    for (const int direction : {DirectionEJ, DirectionJE}) {
        for (const Path& file :
             platform::filesWithExtension(GetUserStylePath(direction), EditorTables::styleExtension)) {
            const std::string name = platform::toStored(file.filename());
            // The length limit applies to the name without its extension, while the list holds the
            // full file name. The second test lets a repeated scan add just the new files.
            if (CdataStyleInfoList::IsValidNameLength(platform::toStored(file.stem())) &&
                !styles.ContainsFileName(name, direction))
                styles.AddFromFileName(name, direction, StyleFlag::User);
        }
        // The entry for no style must be in the list before the next check, which falls back to
        // it.
        if (!styles.Find(none, direction, StyleFlag::None))
            styles.Add(none, direction, StyleFlag::None);
        // The current style's file may have gone since the name was stored.
        if (!styles.Find(GetStyleName(direction), direction, StyleFlag::Any))
            SetStyleName(direction, none);
    }
}
