/*
 * Runs TmSearcher on real memories, which each test fills with its own pairs, and checks the hits
 * and how a search ends. The fixture's search connects a handler that keeps the completion event
 * in end, so a test can look at both the returned results and the event. An empty result means
 * that nothing matched, while a null one means that the search failed or had nothing to work with.
 * Errors arrive in the event, and memories that could not be read are listed by GetFailures.
 */
#include "transmem/search/searcher.h"

#include "tests/transmem/memory_test.h"
#include "transmem/api/orlam_exports.h"
#include "transmem/models/error_texts.h"

#include <thread>

using namespace mavo;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class SearcherTest : public MemoryTest
{
protected:
    // What the last search told at its end.
    std::optional<TmSearchCompleteEventArgs> end;

    std::shared_ptr<TmResults> search(const std::shared_ptr<TmSearchParam>& param)
    {
        // Cleared first, so that a search without a completion event leaves it empty.
        end.reset();
        // The event is copied because the handler gets only a pointer to it. The handler stays
        // connected though the returned Connection is dropped; a param searched twice thus has
        // two, which both fill end.
        param->SearchComplete.Connect([this](void*, TmSearchCompleteEventArgs* args) { end = *args; });
        return searcher.Search(param);
    }
    TmSearcher searcher;
};

} // namespace

TEST_F(SearcherTest, HitsKnowTheirMemoriesAndRanges)
{
    const auto first = memoryOf("first", {{u"Press the button.", u"ボタンを押します。"}});
    const auto second = memoryOf("second", {{u"Press the big button.", u"大きいボタンを押します。"}});
    const auto param = makeParam({first, second}, u"Press the big button.", TmSearchType::Exact);
    param->SearchTypes.push_back(TmSearchType::Fuzzy);
    const auto results = search(param);
    ASSERT_TRUE(results);
    ASSERT_EQ(results->Count(), 2u);
    EXPECT_TRUE(end->Succeeded);
    EXPECT_EQ(end->Results, results);

    // The exact hit comes first although its memory is second in the list.
    const std::shared_ptr<TmResult> exact = results->At(0), similar = results->At(1);
    EXPECT_EQ(exact->GetMemoryPath(0), path("second.ty3"));
    EXPECT_EQ(similar->GetMemoryPath(0), path("first.ty3"));
    EXPECT_EQ(exact->GetScore(), 100);
    EXPECT_EQ(exact->GetText(TmLanguage::Japanese), u"大きいボタンを押します。");
    EXPECT_THAT(exact->GetSearchTypes(), ElementsAre(TmSearchType::Exact));
    EXPECT_EQ(ToHostTranType(exact), TmTranslationType::Exact);
    EXPECT_EQ(ToHostTranType(similar), TmTranslationType::Similar);
    EXPECT_EQ(ToHostTranType(nullptr), TmTranslationType::None);
    // An exact hit has no ranges to mark, and a language the pair lacks gives an empty list too.
    EXPECT_THAT(exact->GetMatchRanges(TmLanguage::English), ElementsAre());
    EXPECT_THAT(exact->GetMatchRanges(TmLanguage::French), ElementsAre());

    // The entry can be deleted through its result whatever happened to the order of the memories.
    second->DeleteEntry(exact->GetEntry(0)->GetId());
    EXPECT_EQ(second->GetEntryCount(), 0);
    EXPECT_EQ(exact->GetText(TmLanguage::English), u"Press the big button.") << "results keep what they show";
}

TEST_F(SearcherTest, KeywordsAreMarked)
{
    const auto memory = memoryOf("a", {{u"Open the file menu", u"ファイルメニューを開く"}});
    const auto param = makeParam({memory}, u"file open", TmSearchType::Keyword);
    // Without this the keyword open would not have to match Open.
    param->SearchOptions = {TmSearchOption::IgnoreCase};
    const auto results = search(param);
    ASSERT_EQ(results->Count(), 1u);
    std::vector<TmRange> inText;
    for (const TmKeywordRange& range : results->At(0)->GetKeywordRanges())
        inText.push_back(range.text);
    // A range is a start and a length: file begins at character 9 and is 4 long. The order of the
    // ranges is left open.
    EXPECT_THAT(inText, testing::UnorderedElementsAre(TmRange{9, 4}, TmRange{0, 4}));
    // A keyword hit does not count as a translation of the sentence, so the host is told None.
    EXPECT_EQ(ToHostTranType(results->At(0)), TmTranslationType::None);
}

TEST_F(SearcherTest, NothingToSearchIsNoFailure)
{
    const auto memory = memoryOf("a", {});
    EXPECT_THROW(searcher.Search(nullptr), Exception);
    // Four outcomes to keep apart: no param throws, no memory gives null without an event, no
    // options give null with a successful event, and a search that matches nothing gives an empty
    // result.
    EXPECT_FALSE(search(makeParam({}, u"x", TmSearchType::Exact)));
    EXPECT_FALSE(end) << "no event without a memory";
    const auto param = makeParam({memory}, u"x", TmSearchType::Exact);
    param->SearchOptions.clear();
    EXPECT_FALSE(search(param));
    EXPECT_TRUE(end->Succeeded);
    const auto empty = search(makeParam({memory}, u"x", TmSearchType::Exact));
    ASSERT_TRUE(empty);
    EXPECT_EQ(empty->Count(), 0u);
}

TEST_F(SearcherTest, ErrorsOfTheEngineEndTheSearch)
{
    const auto memory = memoryOf("a", {{u"a", u"あ"}});
    const auto param = makeParam({memory}, u"a", TmSearchType::Exact);
    // The engine refuses this with -1001. Search does not throw; the code reaches the caller
    // inside the message of the event.
    param->Items = 0;
    EXPECT_FALSE(search(param));
    EXPECT_FALSE(end->Succeeded);
    EXPECT_EQ(end->Error->Message(), AppendSadrelErrorText(u"翻訳メモリからの検索に失敗しました。", -1001));
}

TEST_F(SearcherTest, ADamagedMemoryCostsOnlyItself)
{
    const auto good = memoryOf("good", {{u"one", u"一"}}), other = memoryOf("other", {{u"one", u"壱"}});
    const auto unreadable = memoryOf("unreadable", {{u"one", u"二"}});
    // Closed before its file is replaced, so that the search has to open the new content.
    unreadable->Close();
    // The file functions return something that is false on success.
    ASSERT_FALSE(platform::replaceFile(path("unreadable.ty3"), "this is no memory"));
    // This one opens, and its entries turn out to be lost.
    std::vector<std::pair<std::u16string, std::u16string>> pairs;
    // Many long entries, each with a filler character of its own, make the file large. It must
    // exceed 8192 bytes, or the fill below would begin past its end.
    for (int i = 0; i < 200; ++i)
        pairs.emplace_back(u"one " + std::u16string(100, static_cast<char16_t>(u'一' + i)), u"三");
    const auto damaged = memoryOf("damaged", pairs);
    damaged->Close();
    std::string content;
    ASSERT_FALSE(platform::readFile(path("damaged.ty3"), content));
    // The first 8192 bytes stay as they are, so the memory still opens and the loss shows only
    // when entries are read.
    std::fill(content.begin() + 8192, content.end(), '\x55');
    ASSERT_FALSE(platform::replaceFile(path("damaged.ty3"), content));
    std::filesystem::remove(path("damaged.en.tyi"));

    // The two bad memories stand between the good ones, so the search has to go on after each
    // failure to reach the last. The hits keep the order of the memories.
    const auto results = search(makeParam({good, damaged, unreadable, other}, u"one", TmSearchType::Exact));
    ASSERT_TRUE(results) << textOf(end->Error);
    ASSERT_EQ(results->Count(), 2u);
    EXPECT_EQ(results->At(0)->GetMemoryPath(0), path("good.ty3"));
    EXPECT_EQ(results->At(1)->GetMemoryPath(0), path("other.ty3"));
    std::vector<std::string> failures;
    for (const Exception& failure : searcher.GetFailures())
        failures.push_back(failure.what());
    // Each failure names the file of its memory; their order is left open.
    EXPECT_THAT(failures, testing::UnorderedElementsAre(HasSubstr(path("damaged.ty3").string()),
                                                        HasSubstr(path("unreadable.ty3").string())));
}

TEST_F(SearcherTest, AnotherThreadStopsASearch)
{
    std::vector<std::pair<std::u16string, std::u16string>> pairs;
    for (int i = 0; i < 300; ++i)
        pairs.emplace_back(u"one " + std::u16string(1, static_cast<char16_t>(u'一' + i)), u"一");
    const auto memory = memoryOf("a", pairs);
    const auto param = makeParam({memory}, u"*", TmSearchType::Wildcard);
    int reports = 0;
    // The thread is joined inside the handler, so the request is in place before the search goes
    // on, and one report is all there may be. RequestAbort must therefore not wait for the search
    // to end, or both would hang.
    const Connection stopping = param->SearchProgress.Connect([&](void*, TmSearchProgressEventArgs*) {
        ++reports;
        std::thread([this] { searcher.RequestAbort(); }).join();
    });
    EXPECT_FALSE(search(param));
    EXPECT_EQ(reports, 1);
    EXPECT_FALSE(end->Succeeded);
    // The code -3001 is how a stopped search is reported.
    EXPECT_EQ(end->Error->Message(), AppendSadrelErrorText(u"翻訳メモリからの検索に失敗しました。", -3001));

    // Disconnect is called on a copy because stopping is const; the copy stands for the same link.
    // Left connected, the handler would stop the next search too.
    Connection(stopping).Disconnect();
    EXPECT_TRUE(search(param)) << "the next search is a new one";
}

TEST_F(SearcherTest, AFailingHandlerIsTheReason)
{
    const auto memory = memoryOf("a", {{u"one", u"一"}});
    const auto param = makeParam({memory}, u"one", TmSearchType::Exact);
    // The exception must not leave Search. It becomes the error of the event with its own text,
    // without the general message about a failed search.
    param->SearchProgress.Connect([](void*, TmSearchProgressEventArgs*) { throw Exception(u"handler"); });
    EXPECT_FALSE(search(param));
    EXPECT_EQ(textOf(end->Error), "handler");
}

TEST_F(SearcherTest, HandlersTranslate)
{
    const auto memory = memoryOf("a", {{u"one", u"一"}});
    // The memory holds only "one", so the single hit for "two" must come from the handler's
    // translation.
    const auto param = makeParam({memory}, u"two", TmSearchType::Translate);
    param->SearchProgress.Connect([](void*, TmSearchProgressEventArgs* args) {
        // Text is optional, so it is tested before it is used.
        if (args->Text)
            args->Translation = std::u16string(*args->Text) + u" = 二";
    });
    const auto results = search(param);
    ASSERT_EQ(results->Count(), 1u);
    EXPECT_EQ(results->At(0)->GetText(TmLanguage::Japanese), u"two = 二");
}

TEST_F(SearcherTest, EqualPairsAreFoundExactly)
{
    // The translations differ only in width or case, so a loose comparison could return the wrong
    // pair.
    const auto memory = memoryOf("a", {{u"one", u"Ａ"}, {u"one", u"a"}, {u"one", u"A"}});
    const auto find = [&](const std::u16string& translation) {
        return FindExactTmEntry(memory, entry(u"one", translation), TmLanguage::English,
                                TmLanguage::Japanese);
    };
    ASSERT_TRUE(find(u"A"));
    EXPECT_EQ(find(u"A")->GetText(TmLanguage::Japanese), u"A");
    EXPECT_FALSE(find(u"b"));
    // An empty translation matches nothing, and a missing memory or entry gives null instead of
    // failing.
    EXPECT_FALSE(find(u""));
    EXPECT_FALSE(FindExactTmEntry(nullptr, nullptr, TmLanguage::English, TmLanguage::Japanese));
}
