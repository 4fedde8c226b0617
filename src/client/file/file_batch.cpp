#include "client/file/file_batch.h"

#include <algorithm>

using platform::Path;

OutputType outputTypeOf(const FileBatch& batch, OpenType source)
{
    const bool isPage = batch.output == OutputType::TranslationText && source == OpenType::Html;
    return isPage ? OutputType::TranslationHtml : batch.output;
}

bool BatchOutputs::isTaken(const Path& path) const
{
    const auto isSame = [&](const Path& other) { return platform::samePath(path, other); };
    if (std::ranges::any_of(batch.files, isSame) || std::ranges::any_of(taken, isSame))
        return true;
    std::error_code error;
    return !batch.showsMessages && std::filesystem::exists(path, error);
}

Path BatchOutputs::take(std::size_t file, OutputType type)
{
    const Path& source = batch.files.at(file);
    const Path wanted = ReplaceExtensionByType(
        batch.folder.empty() ? source : batch.folder / source.filename(), batch.direction, type, product);
    Path path = wanted;
    for (int number = 2; isTaken(path); ++number) {
        path = wanted.parent_path() / wanted.stem();
        path += "(" + std::to_string(number) + ")" + wanted.extension().string();
    }
    taken.push_back(path);
    return path;
}
