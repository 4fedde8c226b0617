// Web search engines, and the histories of pages and keywords.
#include "client/data/settings/app_param.h"
#include "client/data/settings/setting_keys.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

constexpr std::string_view Section = "WEBSRCH";
constexpr int MostDefaultEngines = 30;
// Limits for the histories kept in memory: a tenth page or a twenty-first keyword pushes out the
// oldest.
constexpr std::size_t KeptPages = 9, KeptKeywords = 20;

std::vector<WebEngine> builtInEngines()
{
    const auto name = [](std::u16string_view text) { return platform::toCp932(text).text; };
    return {
        {name(u"Google（日本語）"), "https://www.google.co.jp/", "https://www.google.co.jp/search?q="},
        {name(u"Google（英語）"), "https://www.google.com/webhp?hl=en",
         "https://www.google.com/search?hl=en&q="},
        {name(u"Wikipedia（日本語）"), "https://ja.wikipedia.org/wiki/", "https://ja.wikipedia.org/wiki/"},
        {name(u"Wikipedia（英語）"), "https://en.wikipedia.org/wiki/", "https://en.wikipedia.org/wiki/"},
        {name(u"Yahoo（日本語）"), "https://www.yahoo.co.jp/", "https://search.yahoo.co.jp/search?p="},
        {name(u"Yahoo（英語）"), "https://www.yahoo.com/", "https://search.yahoo.com/search?p="},
    };
}

// Callers number the engines from 1, both in reading and in writing.
void engineKeys(const auto& key, int number, auto& engine)
{
    key(numberedKey("EngineName", number), engine.name);
    key(numberedKey("EngineURL1", number), engine.homePage);
    key(numberedKey("EngineURL2", number), engine.searchAddress);
    key(numberedKey("EngineKeywordEncode", number), engine.keywordEncoding);
}

void pageKeys(const auto& key, int number, auto& page)
{
    key(numberedKey("WebPageName", number), page.name);
    key(numberedKey("WebPageUrl", number), page.address);
}

void optionKeys(const auto& key, auto& record)
{
    key("HistoryWebPage", record.keepPages);
    key("HistoryKeyword", record.keepKeywords);
    key("CharSize", record.characterSize);
    key("StyleEJ", record.styles[0]);
    key("StyleJE", record.styles[1]);
    key("FixedWindow", record.fixedWindow);
}

// Up to the first without a name.
std::vector<WebEngine> readEngines(const KeyReader& key, int count)
{
    std::vector<WebEngine> engines;
    // The count is only an upper bound. With a count of 5 and no EngineName3, two engines are
    // returned and the later ones are ignored.
    for (int i = 1; i <= std::min(count, LongestStoredList); ++i) {
        WebEngine engine;
        engineKeys(key, i, engine);
        if (engine.name.empty())
            break;
        engines.push_back(std::move(engine));
    }
    return engines;
}

void savePages(mavoretix::RegIniAccessor& store, const WebSearchRecord& record)
{
    // With the history switched off, what was stored earlier is deleted as well, so no visited
    // pages remain in the store.
    if (!record.keepPages) {
        // The number of keys to delete comes from the store, since the list in memory may have
        // another length.
        const int stored = std::min(store.GetInt(Section, "WebPageCount", 0), LongestStoredList);
        for (int i = 1; i <= stored; ++i)
            for (const char* name : {"WebPageName", "WebPageUrl"})
                store.DeleteKey(Section, numberedKey(name, i));
        store.DeleteKey(Section, "WebPageCount");
        return;
    }
    const KeyWriter key(store, Section);
    const std::size_t count = std::min(record.pages.size(), KeptPages);
    // In memory the newest page is last, in the store it is number 1. Of three pages, pages[2] is
    // written first. LoadWebSearch() counts down to turn the order back.
    for (std::size_t i = 1; i <= count; ++i)
        pageKeys(key, static_cast<int>(i), record.pages[record.pages.size() - i]);
    key("WebPageCount", static_cast<int>(count));
}

void saveKeywords(mavoretix::RegIniAccessor& store, const WebSearchRecord& record)
{
    // As with the pages, switching off also deletes what is stored, here including the last
    // keyword.
    if (!record.keepKeywords) {
        const int stored = std::min(store.GetInt(Section, "KeywordCount", 0), LongestStoredList);
        for (int i = 1; i <= stored; ++i)
            store.DeleteKey(Section, numberedKey("Keyword", i));
        store.DeleteKey(Section, "KeywordCount");
        store.DeleteKey(Section, "PreKeyword");
        return;
    }
    const KeyWriter key(store, Section);
    // Keywords already stand newest first in memory, so they are written without turning the order
    // round.
    for (int i = 1; const std::string& keyword : record.keywords)
        key(numberedKey("Keyword", i++), keyword);
    key("KeywordCount", static_cast<int>(record.keywords.size()));
    key("PreKeyword", record.lastKeyword);
}

} // namespace

// The pointer leads into the engine list and ends its life when that list changes. An index beyond
// the list gives the first engine; an empty list gives null.
const WebEngine* WebSearchRecord::currentEngine() const
{
    if (engines.empty())
        return nullptr;
    const auto index = static_cast<std::size_t>(engineIndex); // a negative one becomes too large
    return &engines[index < engines.size() ? index : 0];
}

WebSearchRecord CdataAppParam::LoadWebSearchDefaults() const
{
    WebSearchRecord record;
    record.engineIndex =
        defaultsFile.GetInt(Section, "EngineIndex", 1); // from 1 in this file, from 0 in the store
    // Shifts to counting from 0: the default 1 becomes 0. A value of 0 or less stays, and
    // currentEngine() copes with it.
    if (record.engineIndex > 0)
        --record.engineIndex;
    const KeyReader key(defaultsFile, Section);
    record.engines = readEngines(key, MostDefaultEngines);
    // The built-in list steps in only when the file names no engine at all; the two are not mixed.
    if (record.engines.empty())
        record.engines = builtInEngines();
    // Set before the options are read, so that a missing StyleEJ or StyleJE keeps this name.
    record.styles.fill(platform::toCp932(u"標準").text);
    optionKeys(key, record);
    return record;
}

// Pages and keywords are appended to those in memory, so a second load into the same record would
// double them.
void CdataAppParam::LoadWebSearch(const Path& file)
{
    const auto store = accessor(file);
    const KeyReader key(*store, Section);
    key("EngineIndex", web.engineIndex);
    // Stored engines replace the whole default list. An empty result leaves the defaults in place.
    if (auto engines = readEngines(key, store->GetInt(Section, "EngineCount", 0)); !engines.empty())
        web.engines = std::move(engines);

    // Number 1 is the newest page. Counting down puts it at the end, where AddVisitedPage()
    // expects it.
    for (int i = std::min(store->GetInt(Section, "WebPageCount", 0), LongestStoredList); i > 0; --i) {
        WebPage page;
        pageKeys(key, i, page);
        // An entry that lacks its name or its address is skipped, and the rest still load.
        if (!page.name.empty() && !page.address.empty())
            web.pages.push_back(std::move(page));
    }
    const int keywords = std::min(store->GetInt(Section, "KeywordCount", 0), LongestStoredList);
    for (int i = 1; i <= keywords; ++i)
        if (std::string keyword = store->GetString(Section, numberedKey("Keyword", i), ""); !keyword.empty())
            web.keywords.push_back(std::move(keyword));
    key("PreKeyword", web.lastKeyword);
    optionKeys(key, web);
}

void CdataAppParam::SaveWebSearch(const Path& file)
{
    const auto store = accessor(file);
    const KeyWriter key(*store, Section);
    key("EngineIndex", web.engineIndex);
    key("EngineCount", static_cast<int>(web.engines.size()));
    for (int i = 1; const WebEngine& engine : web.engines)
        engineKeys(key, i++, engine);
    // A named file receives engines and options, but not the user's histories.
    if (file.empty()) {
        savePages(*store, web);
        saveKeywords(*store, web);
    }
    optionKeys(key, web);
}

void CdataAppParam::AddVisitedPage(const WebPage& page)
{
    // Just an immediate repeat is left out: visiting A, A, B, A gives A, B, A.
    if (!web.keepPages || (!web.pages.empty() && web.pages.back().address == page.address))
        return;
    web.pages.push_back(page);
    if (web.pages.size() > KeptPages)
        web.pages.erase(web.pages.begin());
}

// True means that the keyword is in the history, whether added now or earlier. A known one keeps
// its place. False means that it was blank or that keywords are not kept.
bool CdataAppParam::AddFindString(std::string_view typed)
{
    const std::string keyword(platform::trimSpaces(typed));
    if (keyword.empty() || !web.keepKeywords)
        return false;
    if (std::ranges::find(web.keywords, keyword) != web.keywords.end())
        return true;
    // Makes room for one at the front by cutting the oldest at the end. A longer list from the
    // store shrinks to 20 here as well.
    if (web.keywords.size() >= KeptKeywords)
        web.keywords.resize(KeptKeywords - 1);
    web.keywords.insert(web.keywords.begin(), keyword);
    return true;
}
