#include "platform/bus/bus.h"

#include "platform/system/system.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <QTimer>
#include <gmock/gmock.h>

#include <atomic>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace platform;
using testing::ElementsAre;

namespace {

template <class Condition> bool waitFor(Condition condition)
{
    for (int i = 0; i < 2000 && !condition(); ++i) {
        QCoreApplication::processEvents();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}

TEST(Bus, ABroadcastReachesAllOthersButNotItsSender)
{
    Bus sender("editor"), first("editor"), second("tool");
    std::vector<std::string> heard;
    for (Bus* bus : {&sender, &first, &second}) {
        QObject::connect(bus, &Bus::received, [&heard](const QString& name, const QCborArray& values) {
            heard.push_back((name + values.at(0).toString()).toStdString());
        });
    }
    EXPECT_EQ(sender.broadcast("CLOSE", {u"辞書"_qs}), 2);
    EXPECT_TRUE(waitFor([&] { return heard.size() == 2; }));
    EXPECT_THAT(heard, ElementsAre("CLOSE辞書", "CLOSE辞書"));
}

TEST(Bus, AQuestionGoesOnUntilSomebodyAnswers)
{
    Bus asker("script"), deaf("editor"), editor("editor"), other("tool");
    editor.setAnswerer([](const QString& name, const QCborArray& values) {
        return name == "add" ? QCborValue(values.at(0).toInteger() + values.at(1).toInteger()) : QCborValue();
    });
    other.setAnswerer([](const QString&, const QCborArray&) { return QCborValue("wrong program"); });
    std::optional<QCborValue> sum, unknown;
    std::atomic<bool> done = false;
    std::thread thread([&] {
        sum = asker.ask("editor", "add", {qint64(1) << 40, 2}, 2000);
        unknown = asker.ask("editor", "divide", {}, 2000);
        done = true;
    });
    EXPECT_TRUE(waitFor([&] { return done.load(); }));
    thread.join();
    ASSERT_TRUE(sum);
    EXPECT_EQ(sum->toInteger(), (qint64(1) << 40) + 2);
    EXPECT_FALSE(unknown);
}

// As when a script is stopped while the editor shows a dialog for it.
TEST(Bus, AnAskerCanGoBeforeTheAnswer)
{
    Bus editor("asked");
    int answers = 0;
    editor.setAnswerer([&](const QString&, const QCborArray&) {
        QEventLoop dialog;
        QTimer::singleShot(300, &dialog, &QEventLoop::quit);
        dialog.exec();
        return QCborValue(++answers);
    });
    std::thread asker([] {
        const QByteArray question = QCborValue(QCborArray{1, "dialog", QCborArray()}).toCbor();
        for (const auto& entry : std::filesystem::directory_iterator(runtimeFolder())) {
            if (!entry.path().filename().string().starts_with("asked-"))
                continue;
            QLocalSocket socket;
            socket.connectToServer(QString::fromStdString(entry.path().string()));
            std::this_thread::sleep_for(std::chrono::milliseconds(100)); // accepted, with nothing to read yet
            socket.write(QByteArray(1, char(question.size())) + QByteArray(3, 0) + question);
            socket.waitForBytesWritten(1000);
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
    });
    QEventLoop loop;
    QTimer::singleShot(1000, &loop, &QEventLoop::quit);
    loop.exec();
    asker.join();
    EXPECT_EQ(answers, 1);
}

TEST(Bus, AKilledProgramsSocketIsRemovedAndRubbishHurtsNobody)
{
    const pid_t child = fork();
    if (child == 0) {
        const Bus bus("victim");
        _exit(bus.isListening() ? 0 : 1); // leaves its socket behind, as a killed program does
    }
    int status = 0;
    waitpid(child, &status, 0);
    ASSERT_EQ(status, 0);
    const auto sockets = [] {
        int count = 0;
        for (const auto& entry : std::filesystem::directory_iterator(runtimeFolder()))
            count += entry.path().filename().string().starts_with("victim-");
        return count;
    };
    Bus sender("editor"), receiver("receiver");
    EXPECT_EQ(sockets(), 1);
    EXPECT_EQ(sender.broadcast("X"), 1);
    EXPECT_EQ(sockets(), 0);

    int heard = 0;
    QObject::connect(&receiver, &Bus::received, [&heard] { ++heard; });
    for (const QByteArray& rubbish :
         {QByteArray("\xFF\xFF\xFF\xFFxx", 6), QByteArray("\x03\0\0\0\xFF\xFF\xFF", 7)}) {
        for (const auto& entry : std::filesystem::directory_iterator(runtimeFolder())) {
            if (!entry.path().filename().string().starts_with("receiver-"))
                continue;
            QLocalSocket socket;
            socket.connectToServer(QString::fromStdString(entry.path().string()));
            ASSERT_TRUE(socket.waitForConnected(1000));
            socket.write(rubbish);
            socket.waitForBytesWritten(1000);
        }
    }
    sender.broadcast("Y");
    EXPECT_TRUE(waitFor([&] { return heard == 2; }));
}

} // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    const QCoreApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
