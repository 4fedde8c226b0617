// The categories that a new document's bookmarks can have.
#include "client/data/settings/app_param.h"
#include "client/data/settings/setting_keys.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

// Reads the bookmark categories from the store, an exchange file or the installation's defaults,
// and writes them back. Loading and the defaults share readCategories(), which tells a missing
// list from an empty one, so an empty list of the user's own is kept instead of giving way to the
// installation's.
constexpr std::string_view Section = "BOOKMARK_ENV";

// None when the store has no list; an empty list is one.
std::optional<std::vector<BookmarkCategory>> readCategories(const mavoretix::RegIniAccessor& store)
{
    const int count = store.GetInt(Section, "CategoryCount", -1);
    if (count == -1)
        return std::nullopt;
    // Entries count from 1 and stop at LongestStoredList, whatever the count claims. A count of 0
    // gives an empty list, and an entry without a name gets one with its number, as in "ブックマーク 2".
    std::vector<BookmarkCategory> categories;
    for (int i = 1; i <= std::min(count, LongestStoredList); ++i) {
        const std::string name = platform::toCp932(u"ブックマーク ").text + std::to_string(i);
        categories.push_back({store.GetString(Section, numberedKey("CategoryName", i), name),
                              ColorFromText(store.GetString(Section, numberedKey("CategoryColor", i), ""))});
    }
    return categories;
}

// In a file that was changed by hand: it would read as 0, an empty list.
bool isCountDamaged(const mavoretix::RegIniAccessor& store)
{
    const std::string count = store.GetString(Section, "CategoryCount", "");
    int number = 0;
    return !count.empty() && readNumbers(count, {&number, 1}) == 0;
}

} // namespace

std::optional<std::vector<BookmarkCategory>> CdataAppParam::LoadBookmarkCategoryDefaults() const
{
    auto categories = readCategories(defaultsFile);
    if (!categories)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::BookmarkCategoriesMissing);
    return categories;
}

void CdataAppParam::LoadBookmarkCategories(const Path& file)
{
    const auto ofInstallation = LoadBookmarkCategoryDefaults();
    const auto store = accessor(file);
    // A damaged count leaves the categories in memory as they are. With none in memory, loading
    // goes on.
    if (isCountDamaged(*store) && !bookmarkCategories.empty())
        return;
    if (auto stored = readCategories(*store))
        bookmarkCategories = std::move(*stored);
    else if (ofInstallation)
        bookmarkCategories = *ofInstallation;
}

void CdataAppParam::SaveBookmarkCategories(const Path& file)
{
    const auto store = accessor(file);
    const KeyWriter key(*store, Section);
    // Nothing here removes the entries of a longer, earlier list. The count written first keeps
    // readCategories() from reaching them.
    key("CategoryCount", static_cast<int>(bookmarkCategories.size()));
    for (int i = 1; const BookmarkCategory& category : bookmarkCategories) {
        key(numberedKey("CategoryName", i), category.name);
        key(numberedKey("CategoryColor", i), textFromColor(category.colour));
        ++i;
    }
}
