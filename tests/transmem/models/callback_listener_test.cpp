/*
 * Tests how the listener turns calls of the engine into events, and what the handlers leave in the
 * arguments into the number the engine gets back. The tests call the listener's methods
 * themselves, in place of the engine. Without a handler the answer is 0, and a handler that throws
 * makes it -3001.
 */
#include "transmem/models/callback_listener.h"

#include "tests/transmem/models/models_fixture.h"

using namespace mavo;

namespace {

// The engine's buffer for a translation of at most `bytes`.
std::u16string translated(TmCallbackListener& listener, std::uint32_t bytes, int* answer = nullptr)
{
    // The buffer starts as zeros, so the text read from it ends properly even if the listener
    // writes nothing. Its 2000 bytes are more than any limit passed here.
    std::vector<char16_t> buffer(1000);
    const int result =
        listener.Translating(mvtm::English, 99999, 1, u"text", 2, bytes, buffer.data(), 3, 4, nullptr);
    if (answer)
        *answer = result;
    return buffer.data();
}

} // namespace

TEST(CallbackListener, WithoutHandlersEverythingGoesOn)
{
    TmCallbackListener listener;
    EXPECT_EQ(listener.IsAbort(), 0);
    EXPECT_EQ(listener.Progress(50), 0);
    // Even an error code from the import is answered with 0 while nobody listens.
    EXPECT_EQ(listener.Importing(-1001, 0, 0, nullptr, nullptr, nullptr), 0);
    // Starts at a value other than 0, so that the 0 below must come from the call.
    int answer = -1;
    EXPECT_EQ(translated(listener, 100, &answer), u"");
    EXPECT_EQ(answer, 0);
}

TEST(CallbackListener, HandlersDecideAboutImportedLines)
{
    struct Case
    {
        bool isContinued, isOverwritten;
        int answer;
    };
    TmCallbackListener listener;
    Case now{};
    // The handler is connected once and reads the current case through the reference to now.
    listener.ImportingEvent.Connect([&](void* sender, TmImportingEventArgs* args) {
        EXPECT_EQ(sender, &listener);
        // The line number arrives in two halves: 5 is the low one and 1 the high one.
        EXPECT_EQ(args->LineNumber, (std::int64_t(1) << 32) + 5);
        EXPECT_EQ(args->LineText, u"line");
        EXPECT_FALSE(args->Entry);
        args->Continue = now.isContinued;
        args->Overwrite = now.isOverwritten;
    });
    // Continue gives 0 whatever Overwrite says. Without it, Overwrite gives 1, and neither of them
    // gives -3001.
    for (const Case& c : {Case{true, true, 0}, {true, false, 0}, {false, true, 1}, {false, false, -3001}}) {
        now = c;
        EXPECT_EQ(listener.Importing(mvtm::EntryExists, 5, 1, u"line", nullptr, nullptr), c.answer);
    }
}

TEST(CallbackListener, AFailingHandlerHearsOfItAndEndsTheWork)
{
    TmCallbackListener listener;
    std::vector<std::pair<std::string, int>> heard;
    // After throwing, the handler is called once more with Error set and Percent at 0. It must not
    // throw again then, or the second call could not be told from the first.
    listener.ProgressEvent.Connect([&](void*, TmProgressEventArgs* args) {
        heard.emplace_back(args->Error ? args->Error->what() : "", args->Percent);
        if (!args->Error)
            throw Exception(u"broken");
    });
    EXPECT_EQ(listener.Progress(7), -3001);
    EXPECT_THAT(heard, testing::ElementsAre(std::pair("", 7), std::pair("broken", 0)));

    // An exception from outside the program's own Exception type ends the work as well.
    listener.IsAbortEvent.Connect([](void*, TmIsAbortEventArgs*) { throw std::runtime_error("foreign"); });
    EXPECT_EQ(listener.IsAbort(), -3001);
}

TEST(CallbackListener, TranslationsFitTheBuffer)
{
    TmCallbackListener listener;
    std::u16string translation(600, u'訳');
    bool succeeds = true;
    listener.TranslatingEvent.Connect([&](void*, TmTranslatingEventArgs* args) {
        EXPECT_EQ(args->SourceLanguage, TmLanguage::English);
        EXPECT_EQ(args->TargetLanguage, TmLanguage::None) << "an unknown language";
        args->Translation = translation;
        args->Succeeded = succeeds;
    });
    // 600 characters need 1200 bytes; 1000 bytes have room for 500.
    EXPECT_EQ(translated(listener, 1000).size(), 500u) << "the size counts bytes";
    translation.resize(1);
    EXPECT_EQ(translated(listener, 1000), u"訳");
    int answer = 0;
    succeeds = false;
    translated(listener, 1000, &answer);
    EXPECT_EQ(answer, 1);
}
