/*
 * Checks how HostTranslation gets a translation from the host, either through an event sent to a
 * window or through a callback function. The window finds the request object in the event, fills
 * it in and calls SetDone, which ends the wait of the asking side. The request is made once from
 * the thread of the windows and once from another thread, and cancelling must end the wait as
 * well.
 */
#include "outside/morvane/engine_parameter.h"
#include "platform/text/cp932.h"
#include "transmem/api/search_notification.h"
#include "transmem/pane/host_translation.h"

#include <QApplication>
#include <gmock/gmock.h>

#include <thread>

namespace {

// Translates what it is asked for, as the editor does.
class Translator : public QWidget
{
public:
    // Must be set before a request arrives, because calling an empty std::function throws. The
    // fixture sets it and a test may replace it.
    std::function<void(CMorvaneParam&)> answer;

protected:
    bool event(QEvent* event) override
    {
        if (event->type() != SearchNotification::Number)
            return QWidget::event(event);
        // Passed by reference, so the asking side sees what the answer writes into the request.
        answer(*static_cast<CMorvaneParam*>(static_cast<SearchNotification*>(event)->parameter));
        return true;
    }
};

std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

} // namespace

class HostTranslationTest : public testing::Test
{
protected:
    HostTranslationTest()
    {
        window.answer = [this](CMorvaneParam& request) {
            asked = request.GetTranslateOriginalText();
            request.SetTranslateTexts({narrow(u"赤い x")});
            // The 3 is the last of the four bytes that 赤い takes. In characters that is 1, the
            // value expected in translated[3].
            request.SetTranslatePhraseTrs({{0, 0, 3}});
            request.SetResultCode(7);
            // Comes last, when the text, the phrases and the code are in place.
            translation.SetDone();
        };
    }
    Translator window;
    // Declared after the window it points to, so it is destroyed first.
    HostTranslation translation{{.notificationWindow = &window}};
    std::string asked;
};

// Positions are characters for the module and bytes for the editor.
TEST_F(HostTranslationTest, AsksTheEditorAndWaits)
{
    std::int16_t phrases[TmPositionListSize] = {1, 0, 0, 1}, translated[TmPositionListSize] = {1, 0, 0, 0};
    for (const bool isOwnThread : {false, true}) {
        mavo::TmSearchProgressEventArgs request;
        request.SourceLanguage = mavo::TmLanguage::Japanese;
        request.Text = u"赤い";
        request.Reserved2 = 0;
        // The arrays travel as plain integers, so they must stay alive until Answer has returned.
        request.Reserved3 = reinterpret_cast<std::intptr_t>(phrases);
        request.Reserved4 = reinterpret_cast<std::intptr_t>(translated);
        std::atomic<bool> isDone = false;
        const auto work = [&] {
            translation.Answer(request);
            isDone = true;
        };
        if (isOwnThread) {
            std::thread thread(work);
            // The window handles its event in this thread. Joining at once would block it, and the
            // worker would wait for an answer that cannot come.
            while (!isDone)
                QApplication::processEvents();
            thread.join();
        } else {
            work();
        }
        EXPECT_EQ(asked, narrow(u"赤い"));
        EXPECT_EQ(request.Result, 7);
        EXPECT_EQ(request.Translation, u"赤い x");
        EXPECT_EQ(request.Succeeded, true);
        EXPECT_EQ(phrases[3], 1);
        EXPECT_EQ(translated[3], 1);
    }
}

TEST_F(HostTranslationTest, EndsWhenThePaneGoes)
{
    // Cancels instead of answering; each call must then return -1 rather than go on waiting.
    window.answer = [this](CMorvaneParam&) { translation.Cancel(); };
    EXPECT_EQ(translation.HostTranslate("x", nullptr, nullptr, nullptr).result, -1);
    EXPECT_EQ(translation.HostTranslate("x", nullptr, nullptr, nullptr).result, -1);
}

TEST(HostTranslation, PrefersTheCallback)
{
    const auto translate = [](const char* text, int, const char*, const char*, int size, char* buffer,
                              std::int16_t*, std::int16_t*, void* data) {
        std::snprintf(buffer, std::size_t(size), "%s%s", text, static_cast<const char*>(data));
        return 3;
    };
    char data[] = "!";
    // The data pointer is handed through to the callback, which appends its "!" to the "x", and
    // the callback's return value becomes the result.
    HostTranslation translation({.callback = translate, .data = data});
    const HostTranslation::Text answer = translation.HostTranslate("x", nullptr, nullptr, nullptr);
    EXPECT_EQ(answer.result, 3);
    EXPECT_EQ(answer.text, "x!");
}
