// Two translators use the same dictionaries and memories at the same time, and their editors are killed at
// any moment. GROUP_ROUNDS=200 plays the long game.
#include "tests/client/group/player.h"

#include "outside/tarnell/share_lock.h"
#include "outside/tarnell/shared_file_names.h"
#include "platform/files/file.h"
#include "platform/window/web_engine.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QProcess>
#include <QThread>
#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <random>
#include <set>
#include <utility>

using platform::Path;

namespace {

constexpr int Patience = 120'000; // milliseconds for one turn, on a busy computer
// LongestTurn bounds, in milliseconds, how long a round waits before it kills a player.
constexpr int TurnsInRound = 3, LongestTurn = 2000;

// One place at the table: a player process and the record of what it has reported. The player gets
// "go" on its input and answers line by line with "ready", "done", "stored" with file and entry,
// or "deleting" with a file. The record outlives the process, so the work of players killed long
// ago is still checked.
class Seat
{
public:
    // The parameter has been moved from when home is built, so the name is taken from the member,
    // which is declared before home and so is set first.
    Seat(QString name, const Path& game)
        : name(std::move(name)), home(game / this->name.toStdString()), game(game)
    {
        std::filesystem::create_directories(home / "tmp");
        // The player uses this folder as its XDG_RUNTIME_DIR, which must belong to its owner
        // alone.
        std::filesystem::permissions(home, std::filesystem::perms::owner_all);
    }
    ~Seat() { kill(); }

    void sitDown(unsigned seed)
    {
        process = std::make_unique<QProcess>();
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert(u"PLAYER"_qs, name);
        environment.insert(u"PLAYER_HOME"_qs, QString::fromStdString(home));
        environment.insert(u"TMPDIR"_qs, QString::fromStdString(home / "tmp"));
        process->setProcessEnvironment(environment);
        process->setProcessChannelMode(QProcess::ForwardedErrorChannel);
        // Starts this same program again; main() knows a player by the five arguments, the
        // program's name included.
        process->start(QCoreApplication::applicationFilePath(),
                       {u"--player"_qs, name, QString::fromStdString(game / "share"), QString::number(seed)});
        isNew = true;
    }
    bool isSeated() const { return process != nullptr; }
    // A player says "ready" once. One that stayed from the round before is not asked again, as the
    // wait would be in vain.
    bool isReady() { return !std::exchange(isNew, false) || waitFor("ready"); }
    void go()
    {
        // The turns are written ahead, so the player goes from one to the next without waiting for
        // the test.
        for (int i = 0; i < TurnsInRound; ++i)
            process->write("go\n");
    }
    bool hasFinished()
    {
        for (int i = 0; i < TurnsInRound; ++i)
            if (!waitFor("done"))
                return false;
        return true;
    }
    void kill()
    {
        if (!process)
            return;
        process->kill();
        process->waitForFinished();
        // What the player reported before its death still counts, so the rest of its output is
        // read before the process goes.
        readUpTo({});
        process.reset();
    }
    const QString name;
    std::vector<std::pair<std::string, std::string>> stored; // file, entry
    std::set<std::string> deleted;

private:
    // False: the player has gone, or does nothing any more.
    bool waitFor(const QByteArray& word)
    {
        QElapsedTimer time;
        time.start();
        while (!readUpTo(word)) {
            if (time.elapsed() > Patience || process->state() == QProcess::NotRunning)
                return false;
            // Short waits, so that Patience and the end of the process are looked at again and
            // again.
            process->waitForReadyRead(100);
        }
        return true;
    }
    // Reads whole lines up to the given word and records the reports on the way. Later lines stay
    // for the next call, and a line cut off by a kill is never taken for a report.
    bool readUpTo(const QByteArray& last)
    {
        while (process->canReadLine()) {
            const QByteArray line = process->readLine().trimmed();
            const QList<QByteArray> words = line.split(' ');
            if (words.front() == "stored")
                stored.emplace_back(words[1].toStdString(), words[2].toStdString());
            else if (words.front() == "deleting")
                deleted.insert(words[1].toStdString());
            else if (words.size() > 1)
                std::printf("%s: %s\n", name.toUtf8().constData(), line.constData());
            if (line == last)
                return true;
        }
        return false;
    }

    const Path home, game;
    std::unique_ptr<QProcess> process;
    bool isNew = false;
};

// A program that the killed one was just starting has its locks for a moment longer.
bool isSoonFree(const Path& file)
{
    constexpr int Moment = 5000; // milliseconds
    QElapsedTimer time;
    time.start();
    while (!ShareLock::isFree(file)) {
        if (time.elapsed() > Moment)
            return false;
        QThread::msleep(10);
    }
    return true;
}

class Group : public testing::Test
{
protected:
    Group()
    {
        for (const char* part : {"a", "b", "copies"})
            std::filesystem::create_directories(folder.path() / "share" / part);
    }

    // What all masters of a first name hold.
    std::map<std::string, std::string> masters() const
    {
        std::map<std::string, std::string> contents;
        for (const char* part : {"a", "b"})
            for (const char* extension : {".udc", ".ty3"})
                for (const Path& file :
                     platform::filesWithExtension(folder.path() / "share" / part, extension)) {
                    std::string content;
                    EXPECT_FALSE(platform::readFile(file, content)) << file;
                    // Files of the same first name in both folders are joined, so an entry may
                    // stand in any of them.
                    contents[firstName(file)] += content;
                    EXPECT_TRUE(isSoonFree(file)) << file << " is locked, and nobody works";
                }
        return contents;
    }
    void check() const
    {
        const auto contents = masters();
        const auto isDeleted = [&](const std::string& file) {
            // A deletion by either player excuses the entries of both in that file.
            return std::ranges::any_of(seats, [&](const Seat& seat) { return seat.deleted.contains(file); });
        };
        for (const Seat& seat : seats)
            for (const auto& [file, entry] : seat.stored) {
                if (isDeleted(file))
                    continue;
                const auto content = contents.find(file);
                EXPECT_TRUE(content != contents.end() && content->second.find(entry) != std::string::npos)
                    << entry << " is not in " << file;
                EXPECT_TRUE(!file.ends_with(OwnFile) ||
                            file.find(seat.name.toStdString()) != std::string::npos)
                    << seat.name.toStdString() << " wrote into " << file;
            }
    }

    // The folder comes before the seats: they need its path, and being destroyed first they kill
    // their players before it is removed.
    platform::TemporaryFolder folder;
    std::array<Seat, 2> seats{Seat(u"anna"_qs, folder.path()), Seat(u"ben"_qs, folder.path())};
};

TEST_F(Group, NoStoredEntryIsLostWhoeverIsKilled)
{
    const int rounds =
        qEnvironmentVariableIsSet("GROUP_ROUNDS") ? qEnvironmentVariableIntValue("GROUP_ROUNDS") : 10;
    // The seed stands in the trace of a failure. Giving it again repeats the random choices, but
    // not how the processes interleave.
    const unsigned seed = qEnvironmentVariableIsSet("GROUP_SEED")
                              ? unsigned(qEnvironmentVariableIntValue("GROUP_SEED"))
                              : std::random_device()() % 1'000'000;
    std::mt19937 random(seed);
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        SCOPED_TRACE("seed " + std::to_string(seed) + ", round " + std::to_string(round));
        // Only a seat emptied by a kill gets a new player; the other plays on with all it has
        // open.
        for (Seat& seat : seats)
            if (!seat.isSeated())
                seat.sitDown(unsigned(random()));
        for (Seat& seat : seats)
            ASSERT_TRUE(seat.isReady()) << seat.name.toStdString();
        for (Seat& seat : seats)
            seat.go();
        if (const bool isKilled = random() % 2; isKilled) {
            // Waits up to 1999 milliseconds, so the kill can fall anywhere in the turns.
            QThread::msleep(random() % LongestTurn);
            seats[random() % 2].kill();
        }
        for (Seat& seat : seats)
            EXPECT_TRUE(!seat.isSeated() || seat.hasFinished()) << seat.name.toStdString();
        // Checked only when the remaining players have finished their turns, so a file still
        // locked now was left so.
        check();
    }
    for (const Seat& seat : seats) {
        const auto words =
            std::ranges::count_if(seat.stored, [](auto& entry) { return entry.first[0] == 'd'; });
        std::printf("%s stored %zd words and %zd sentence pairs\n", seat.name.toUtf8().constData(), words,
                    std::ssize(seat.stored) - words);
    }
}

} // namespace

int main(int argc, char** argv)
{
    if (argc == 5 && std::string_view(argv[1]) == "--player") {
        const std::string home = std::getenv("PLAYER_HOME");
        // The environment must be complete before the web engine and the application start. The
        // home was copied into a string first, since setenv() may invalidate what getenv()
        // returned.
        setenv("EDITOR_SETTINGS_DIR", (home + "/settings").c_str(), 1);
        setenv("HOME", home.c_str(), 1);
        setenv("XDG_RUNTIME_DIR", home.c_str(), 1);
        platform::prepareWebEngine();
        const QApplication application(argc, argv);
        return play(argv[2], argv[3], unsigned(std::atoi(argv[4])));
    }
    testing::InitGoogleMock(&argc, argv);
    // The tests need no windows, but the application object must exist for applicationFilePath(),
    // with which the seats start their players.
    const QCoreApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
