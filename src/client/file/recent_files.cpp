#include "client/file/recent_files.h"

#include "client/data/settings/app_param.h"

#include <algorithm>

using platform::Path;

namespace {

constexpr const char* Section = "Recent File List";

std::string keyOf(std::size_t place)
{
    return "File" + std::to_string(place + 1);
}

bool isTemporary(const Path& file)
{
    std::string extension = file.extension().string();
    std::ranges::transform(extension, extension.begin(), [](unsigned char c) { return std::tolower(c); });
    return extension == ".tmp" && file.filename().string().starts_with('$');
}

} // namespace

std::vector<Path> RecentFiles::all() const
{
    std::vector<Path> files;
    const auto store = settings.accessor();
    for (std::size_t place = 0; place < Most; ++place) {
        const std::string file = store->GetString(Section, keyOf(place), "");
        if (!file.empty())
            files.push_back(platform::fromStored(file));
    }
    return files;
}

void RecentFiles::add(const Path& file)
{
    std::error_code error;
    if (!settings.edition.features.recentFiles || isTemporary(file) || !std::filesystem::exists(file, error))
        return;
    std::vector<Path> files = all();
    std::erase(files, file);
    files.insert(files.begin(), file);
    files.resize(std::min(files.size(), Most));
    store(files);
}

void RecentFiles::remove(const Path& file)
{
    std::vector<Path> files = all();
    std::erase(files, file);
    store(files);
}

void RecentFiles::store(const std::vector<Path>& files)
{
    const auto store = settings.accessor();
    for (std::size_t place = 0; place < Most; ++place) {
        if (place < files.size())
            store->WriteString(Section, keyOf(place), platform::toStored(files[place]));
        else
            store->DeleteKey(Section, keyOf(place));
    }
}
