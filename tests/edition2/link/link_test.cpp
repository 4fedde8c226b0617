// The editor's end of the link with an add-in in a process of its own.
#include "edition2/link/client_comm_manager.h"

#include "outside/kelpra/kelpra.h"
#include "platform/system/system.h"

#include <gmock/gmock.h>

#include <sys/wait.h>

#include <atomic>
#include <cstdio>
#include <cstring>

using namespace std::chrono_literals;

namespace {

// Ends with its request; what it prints is read then.
class AddIn
{
public:
    // The shell parses the whole command line. The folder is quoted here, while the request is
    // passed as it is and brings its own quotes where a text contains spaces.
    explicit AddIn(const std::string& request)
        : output(popen((ADD_IN " '" + platform::runtimeFolder().native() + "' " + request).c_str(), "r"))
    {}
    // Closes the pipe of a program whose end() was not called, for instance after a failed
    // assertion. pclose waits for the program to end.
    ~AddIn()
    {
        if (output)
            pclose(output);
    }
    std::string end()
    {
        char text[5000] = "";
        // Reads until the program closes its output or the buffer is full, so the call blocks as
        // long as the add-in is at work.
        const std::size_t size = fread(text, 1, sizeof text, output);
        // The exchange leaves a null pointer, which keeps the destructor from closing the pipe a
        // second time. It also means that end() may be called once per object.
        const int status = pclose(std::exchange(output, nullptr));
        return status == 0 ? std::string(text, size) : "failed";
    }

private:
    FILE* output;
};

class LinkTest : public testing::Test
{
protected:
    void SetUp() override { ASSERT_TRUE(link.Open()); }

    // The next record for the editor.
    std::optional<DvorbeCommRecord> next()
    {
        const auto end = std::chrono::steady_clock::now() + 10s;
        while (std::chrono::steady_clock::now() < end) {
            std::this_thread::sleep_for(5ms);
            // The flag is cleared before Receive, so a notification that arrives during the call
            // is kept for the next round. A notification without a record just goes on waiting, up
            // to the ten seconds.
            if (notified.exchange(false))
                if (const auto record = link.Receive())
                    return record;
        }
        return std::nullopt;
    }
    // Send refuses while the record before has not been taken. Up to 1000 tries with pauses of 10
    // ms give the other side about ten seconds.
    bool sendSoon(const DvorbeCommRecord& record)
    {
        for (int tries = 0; tries < 1000; ++tries) {
            if (link.Send(record))
                return true;
            std::this_thread::sleep_for(10ms);
        }
        return false;
    }

    // Atomic because the link's callback may set it from another thread. It is declared before the
    // link and so destroyed after it, which keeps the callback's target alive as long as the link.
    std::atomic<bool> notified = false;
    CvorbeClientCommMgr link = {"RUK-VorbeV11", [this] { notified = true; }};
};

DvorbeCommRecord menuRequest(char what)
{
    DvorbeCommRecord record{.command = LinkCommand::Act, .length = 1};
    record.data[0] = what;
    return record;
}

TEST_F(LinkTest, CarriesTextsAndAnswers)
{
    AddIn addIn("translate 'Open the door.'");
    auto record = next();
    ASSERT_TRUE(record);
    EXPECT_EQ(record->command, LinkCommand::Translate);
    EXPECT_EQ(record->text(), "Open the door.");
    const auto atOnce = link.Receive(); // the add-in may have asked its question by now
    record = atOnce ? atOnce : next();
    ASSERT_TRUE(record);
    ASSERT_EQ(record->command, LinkCommand::GetTranslation) << "the sentence is taken once";
    // The answer repeats the id and command of the question. The length 4 counts the letters
    // without the terminating zero.
    DvorbeCommRecord answer{.requestId = record->requestId, .command = record->command, .length = 4};
    std::strcpy(answer.data.data(), "Tuer");
    EXPECT_TRUE(sendSoon(answer));
    EXPECT_EQ(addIn.end(), "Tuer\n");

    const std::string longest(5000, 'x');
    AddIn wordy("title " + longest);
    record = next();
    ASSERT_TRUE(record);
    // The text is cut to 4096 bytes, and the add-in still ends without an error.
    EXPECT_EQ(record->text().size(), 4096u);
    EXPECT_EQ(wordy.end(), "");
}

// One acknowledgement serves both directions.
TEST_F(LinkTest, LosesNothingWhenRequestsFollowAnswersAtOnce)
{
    constexpr int Sentences = 25;
    AddIn addIn("many " + std::to_string(Sentences));
    for (int number = 1; number <= Sentences; ++number) {
        // The two declarations are evaluated in order: the sentence comes first, then the question
        // for its translation.
        const auto sentence = next(), question = next();
        ASSERT_TRUE(sentence && question) << number;
        ASSERT_EQ(sentence->text(), std::to_string(number));
        ASSERT_EQ(question->command, LinkCommand::GetTranslation);
        DvorbeCommRecord answer{.requestId = question->requestId, .command = question->command};
        // copy() writes no terminating zero and returns the number of bytes, so "25" gives the
        // length 2.
        answer.length = std::uint32_t(sentence->text().copy(answer.data.data(), answer.data.size()));
        // Send and not sendSoon: once the question has been received, the answer must go through
        // at the first try, in all 25 rounds.
        ASSERT_TRUE(link.Send(answer)) << number;
    }
    EXPECT_EQ(addIn.end(), "");
}

TEST_F(LinkTest, TakesBackWhatNobodyReads)
{
    // No add-in is running, so this record stays unread. The second is refused at once, and the
    // third gets through after the link has given up the first. The listener then sees the 3
    // alone.
    EXPECT_TRUE(link.Send(menuRequest(1)));
    EXPECT_FALSE(link.Send(menuRequest(2))) << "one record at a time";
    EXPECT_TRUE(sendSoon(menuRequest(3)));
    AddIn addIn("listen");
    EXPECT_EQ(addIn.end(), "5 3\n");
}

TEST_F(LinkTest, LosesOneRequestToABrokenAddIn)
{
    for (const char* fault : {"die", "rubbish", "stall", "deaf"}) {
        SCOPED_TRACE(fault);
        AddIn broken(fault);
        if (std::strcmp(fault, "deaf") == 0) {
            // This fault shows when something is sent to the add-in, so it needs a record to
            // ignore.
            EXPECT_TRUE(sendSoon(menuRequest(1)));
        }
        if (std::strcmp(fault, "stall") == 0) {
            const auto late = next();
            ASSERT_TRUE(late);
            // The number is outside the requests used elsewhere in these tests, yet the record is
            // delivered like the others.
            EXPECT_EQ(int(late->command), 99);
        }
        EXPECT_EQ(broken.end(), "");
        // After every fault a working add-in must get its request through, with the same link
        // still open.
        AddIn sound("title fine");
        const auto record = next();
        ASSERT_TRUE(record);
        EXPECT_EQ(record->text(), "fine");
        EXPECT_EQ(sound.end(), "");
    }
}

// The add-in was there first, and its record is older than this editor.
TEST_F(LinkTest, BeginsAnewAfterTheEditorsEnd)
{
    // Holding the semaphore and the memory here keeps both in existence after Close(), as an
    // add-in that is still running would.
    platform::NamedSemaphore kept("RUK-VorbeV11.VorbeComm.Semaphore", 1, 1);
    platform::NamedMapping memory("RUK-VorbeV11.VorbeComm.FileMap", sizeof(DvorbeCommRecord));
    link.Close();
    EXPECT_FALSE(link.Send(menuRequest(1)));
    EXPECT_FALSE(link.Receive());
    // Leaves a record full of ones behind, with a request id that is not zero. Open() must wipe
    // it, or the link could take it for an unread record and refuse the Send below.
    std::memset(memory.data(), 1, sizeof(DvorbeCommRecord));
    ASSERT_TRUE(link.Open());
    EXPECT_EQ(static_cast<DvorbeCommRecord*>(memory.data())->requestId, 0u);
    EXPECT_TRUE(link.Send(menuRequest(1)));
}

TEST(Link, SaysWhatCannotBeHad)
{
    RecordingPresenter messages;
    CmsgApi::instance().setPresenter(&messages);
    // A mapping of the same name exists already and has 10 bytes, too few for a record, so opening
    // must fail with a message.
    const platform::NamedMapping other("x.VorbeComm.FileMap", 10);
    CvorbeClientCommMgr link("x", [] {});
    EXPECT_FALSE(link.Open());
    // Reset before the assertions, because a failing ASSERT leaves the function and the presenter
    // is a local object.
    CmsgApi::instance().setPresenter(nullptr);
    ASSERT_EQ(messages.shown().size(), 1u);
    EXPECT_EQ(messages.shown()[0].text, u"共有メモリのオープンに失敗しました。");
}

} // namespace
