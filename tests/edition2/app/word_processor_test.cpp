// The second edition with the add-in of a word processor, and its memory pane over the editor's sentence.
#include "client/data/document_settings/dictionary_lending.h"
#include "client/exp/window/control_bar.h"
#include "client/frames/child_frame.h"
#include "client/frames/memory_commands.h"
#include "edition2/second_edition.h"
#include "edition2/vorbe_frame.h"
#include "edition2/vorbe_parts.h"
#include "edition2/vorbe_view.h"
#include "outside/dictionary/dictionary_file.h"
#include "platform/bus/bus.h"
#include "platform/settings/settings_store.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/notices.h"
#include "tests/client/app/editor_fixture.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QProcess>
#include <gmock/gmock.h>

using namespace model;
using enum CommandId;

namespace {

// Runs the editor inside the test process and an add-in program as a child process, and checks
// what each gets from the other. A request goes out through addIn(), the editor answers it while
// the test's event loop runs, and the reply comes back as the program's printed output. What the
// editor made of the request is then read through source(), the view and hits(), the list in the
// memory pane. Translation and memory search go on after a request has been answered, so tests
// wait with isSearched() or qWaitFor before they rely on the list. Texts leave the view and the
// add-in as CP932 and are mostly compared as UTF-16.
class WordProcessorTest : public EditorTest
{
protected:
    WordProcessorTest() : EditorTest(secondEdition(), std::make_unique<VorbeParts>)
    {
        script.answerDialog(146, [](platform::Dialog&) { return true; }); // registration
        // The sentences sent by the tests are English, so the direction has to be set before the
        // first request.
        frame().SwitchTranslationMode(DirectionEJ);
    }

    VorbeFrame& frame() { return static_cast<VorbeFrame&>(*application->mainFrame()); }
    VorbeView& view() { return *frame().activeSentence(); }
    std::u16string source() { return platform::fromCp932(view().GetCurrentSideText(Side::Source)); }
    // Takes the first item view below the memory pane. The tests read row 0, column 1, which holds
    // the source sentence of the first hit.
    const QAbstractItemModel& hits()
    {
        return *frame().pane(WorkPane::Memory).findChild<QAbstractItemView*>()->model();
    }

    // What the add-in prints.
    static std::u16string addIn(const QStringList& request)
    {
        QProcess program;
        program.start(ADD_IN, QStringList(platform::runtimeFolder().c_str()) + request);
        // qWaitFor keeps the event loop running while it waits. The editor lives in this same
        // process, so a blocking wait would keep it from answering and the add-in would not get
        // its reply.
        EXPECT_TRUE(QTest::qWaitFor([&] { return program.state() == QProcess::NotRunning; }, 60'000));
        EXPECT_EQ(program.exitCode(), 0) << program.readAllStandardError().toStdString();
        // trimmed() drops the line end that the program prints after its answer, so callers can
        // compare the bare text.
        const QByteArray output = program.readAllStandardOutput().trimmed();
        return platform::fromCp932({output.data(), std::size_t(output.size())});
    }
    // Both conditions are needed: the pane starts its search after a translation, so the end of
    // the translation alone says nothing about the hits.
    bool isSearched()
    {
        return QTest::qWaitFor(
            [&] { return !view().frame().isTranslating() && !frame().memory().isSearching(); }, 30'000);
    }
};

TEST_F(WordProcessorTest, ASentenceIsTranslatedRegisteredAndFoundAgain)
{
    EXPECT_EQ(addIn({"direction"}), u"English to Japanese");
    addIn({"title", "Report.docx"});
    EXPECT_EQ(view().frame().document()->title(), "Report.docx");

    const std::u16string translation = addIn({"translate", "The dog\r\nwaits."});
    // The line break inside the sentence, two characters, has become one space.
    EXPECT_EQ(source(), u"The dog waits.");
    EXPECT_NE(translation, u"");
    // Without this wait the empty list below would prove nothing, since the search might still be
    // running.
    ASSERT_TRUE(isSearched());
    EXPECT_EQ(hits().data(hits().index(0, 1)).toString(), "");
    addIn({"register"});
    // Lets queued work of the registration run before the next request.
    QApplication::processEvents();

    addIn({"translate", "The dogs wait."});
    // The new sentence differs from the registered one in two words, so this hit comes from a
    // similarity search and not from an equal text.
    ASSERT_TRUE(QTest::qWaitFor(
        [&] { return hits().data(hits().index(0, 1)).toString() == "The dog waits."; }, 30'000));
    EXPECT_EQ(source(), u"The dogs wait.");

    // The memory is asked although the pane still searches for the sentence before.
    EXPECT_TRUE(frame().commandTarget()->runCommand(SearchMemorySimilar));
    EXPECT_EQ(addIn({"translate", "The dog waits."}), translation);
    // Equal text alone would not show where the translation came from, because the pair registered
    // above holds that same translation. The origin is stored in the flags from bit 8 upwards, so
    // the enum value is shifted by 8 before it is compared under the mask.
    const std::uint16_t flags = view().GetEdit()->model().GetSentFlags(atSentence(1));
    EXPECT_EQ(flags & SentenceFlag::OriginMask, int(Origin::Exact) << 8);
}

TEST_F(WordProcessorTest, ATypedKeywordFindsThePairThatTheMenuRegistered)
{
    ASSERT_TRUE(view().InsertSourceSentence("Zebras have stripes."));
    ASSERT_TRUE(view().ReplaceCurrentSideText("zebras", Side::Target));
    EXPECT_TRUE(frame().commandTarget()->runCommand(RegisterMemoryPair));
    QApplication::processEvents();
    // Moves on to a sentence that has nothing in common with the keyword, so the hit below must
    // come from the typed word and not from the current sentence.
    ASSERT_TRUE(view().InsertSourceSentence("Another sentence."));

    auto& box = *frame().findChild<QComboBox*>("6700");
    // Setting the text is not the same as typing it: the Return key sent to the line edit below
    // stands for the user's confirmation.
    box.setEditText("stripes");
    QKeyEvent pressed(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier);
    QApplication::sendEvent(box.lineEdit(), &pressed);
    EXPECT_TRUE(QTest::qWaitFor(
        [&] { return hits().data(hits().index(0, 1)).toString() == "Zebras have stripes."; }, 30'000));
}

// The user has typed Enter, and a second one.
TEST_F(WordProcessorTest, RegisteringAnotherSentenceLeavesTheFirst)
{
    ASSERT_TRUE(view().InsertSourceSentence("The first."));
    ASSERT_TRUE(view().ReplaceCurrentSideText("one", Side::Target));
    CdataNBase& text = view().GetEdit()->model();
    // A negative result means that the insertion failed. The new pair lands behind the first
    // sentence, which is why the caret goes to sentence 2 next.
    ASSERT_GE(
        text.InsertSent(atSentence(1), CdataNBase::NewSentence{.source = "Lions roar.", .target = "lions"}),
        0);
    view().GetEdit()->MoveCaret({atSentence(2), 0, Side::Source});
    EXPECT_TRUE(frame().commandTarget()->runCommand(RegisterSentence));
    // After the command the first sentence is the current one again, and its translation has not
    // been replaced by that of the registered pair.
    EXPECT_EQ(source(), u"The first.");
    EXPECT_EQ(view().GetCurrentSideText(Side::Target), "one");
    // The search takes the current source. A hit with this very text shows that the pair at the
    // caret was registered, not the first sentence.
    ASSERT_TRUE(view().InsertSourceSentence("Lions roar."));
    EXPECT_TRUE(frame().commandTarget()->runCommand(SearchMemorySimilar));
    EXPECT_TRUE(
        QTest::qWaitFor([&] { return hits().data(hits().index(0, 1)).toString() == "Lions roar."; }, 30'000));
}

TEST_F(WordProcessorTest, ATranslationBelongsToItsSentence)
{
    // Adds a shell case to the test engine: a translation request containing "First" is answered
    // with "one" after a second. Other requests are not matched by this pattern.
    useEngine(R"(
    *'"request":"translate"'*First*) sleep 1; echo "{\"id\":$id,\"text\":\"one\"}" ;;)");
    frame().SwitchTranslationMode(DirectionEJ);
    // Comes back while the slow translation is still under way, so the next request meets an
    // unfinished one. The answer "one" must not be handed out for "Second.".
    addIn({"send", "First."});
    EXPECT_EQ(addIn({"translate", "Second."}), u"fine");
    EXPECT_EQ(source(), u"Second.");

    // Nor is there an answer for one that is too long, until the user sends what he sees.
    addIn({"send", QString(1025, u'x')});
    // The sentence of 1025 characters was not taken over, so the one before is still shown.
    EXPECT_EQ(source(), u"Second.");
    EXPECT_EQ(addIn({"fetch"}), u"none");
    EXPECT_TRUE(frame().commandTarget()->runCommand(SendTranslationToLink));
    // Takes the record that the menu command has put into the link, before the add-in asks for the
    // translation.
    addIn({"listen"});
    EXPECT_EQ(addIn({"fetch"}), u"fine");
}

TEST_F(WordProcessorTest, ItsUserHasNothingToDoInTheEditor)
{
    // Stands for the word processor's window: it holds the focus while the add-in works, so the
    // editor must manage without it.
    QWidget other;
    other.setFocusPolicy(Qt::StrongFocus);
    other.show();
    other.activateWindow();
    other.setFocus();
    ASSERT_TRUE(QTest::qWaitFor([&] { return QApplication::focusWidget() == &other; }, 5'000));
    EXPECT_NE(addIn({"translate", "Nobody looks."}), u"");
    // Returns true without a message box, so text that came in through the add-in does not make
    // the editor ask about saving.
    EXPECT_TRUE(view().frame().document()->SaveModified());
    EXPECT_TRUE(script.boxes.empty());

    // The memory pane searches after a translation, and takes no other search before that has ended; the pair
    // is registered all the same.
    EXPECT_TRUE(
        QTest::qWaitFor([&] { return frame().commandTarget()->runCommand(SearchMemorySimilar); }, 20'000));
    addIn({"register"});
    ASSERT_TRUE(isSearched());
    // A similar sentence brings up the first one as a hit, which proves that it was registered
    // although a search had just been started.
    EXPECT_NE(addIn({"translate", "Nobody looked."}), u"");
    EXPECT_TRUE(QTest::qWaitFor([&] { return hits().data(hits().index(0, 1)).toString() == "Nobody looks."; },
                                30'000));
}

TEST_F(WordProcessorTest, TheMenuAsksForWhatIsInTheDocument)
{
    // addIn() cannot be used here, since it returns when the program has ended. The menu command
    // has to be given while the add-in is still listening.
    QProcess program;
    program.start(ADD_IN, {platform::runtimeFolder().c_str(), "listen"});
    ASSERT_TRUE(program.waitForStarted());
    EXPECT_TRUE(frame().commandTarget()->runCommand(SendTranslationToLink));
    EXPECT_TRUE(QTest::qWaitFor([&] { return program.state() == QProcess::NotRunning; }, 20'000));
    // The add-in prints the command number and the first data byte. In link_test.cpp an Act record
    // with the byte 3 is printed as "5 3", so this menu command sent an Act record with the byte
    // 4.
    EXPECT_EQ(program.readAllStandardOutput(), "5 4\n");
}

TEST_F(WordProcessorTest, WithoutOneTheMenuSaysSo)
{
    for (const CommandId wish : {TakeSourceFromLink, SendTranslationToLink}) {
        // Clears the box of the round before, so that front() below belongs to this command.
        script.boxes.clear();
        EXPECT_TRUE(frame().commandTarget()->runCommand(wish));
        ASSERT_TRUE(QTest::qWaitFor([&] { return !script.boxes.empty(); }, 20'000));
        EXPECT_THAT(script.boxes.front().text.toStdString(), testing::HasSubstr("Wordが見つかりません"));
    }
}

// Its user never clicks into the editor.
TEST_F(WordProcessorTest, DictionariesThatAnotherProgramChangedAreOpenAgain)
{
    const CMorvaneDataDict* chosen =
        view().frame().documentSettings()->dictionaries.active.GetWriteUserDicInfo();
    ASSERT_TRUE(chosen);
    // The new file lies in the same folder, so the rename further down can replace the old one in
    // a single step.
    const platform::Path file = chosen->GetFile(DirectionEJ), newer = file.native() + "-new";
    // Opens the dictionary by its path for one entry and closes it on return, independently of the
    // editor's own use of the file.
    const auto addWord = [](const platform::Path& dictionary, const char* word, const char* translation) {
        const auto opened =
            dictionary::DictionaryFile::open(dictionary.string(), dictionary::DictionaryFile::Access::Write);
        ASSERT_TRUE(opened && opened->put(dictionary::Entry{.headword = word, .translation = translation}));
    };
    const auto translated = [](const char* sentence) {
        return platform::toUtf8(addIn({"translate", sentence}));
    };
    // This first word shows that the dictionary is in use at all. Otherwise its absence while the
    // dictionary is lent would mean nothing.
    addWord(file, "frobnicator", "調整装置");
    EXPECT_THAT(translated("The frobnicator is new."), testing::HasSubstr("調整装置"));

    // Held from before the broadcast until the new file is in place. It marks the time during
    // which another program changes the dictionaries.
    platform::FileLock change(platform::SettingsStore::folder() / "other.changes-dictionaries");
    ASSERT_TRUE(change.acquire(0));
    platform::Bus other(u"other"_qs);
    other.broadcast(QString::fromLatin1(platform::Broadcast::closeUserDictionaries));
    // The broadcast is handled by the event loop, so the file may be replaced only after the
    // editor reports its dictionaries as lent.
    ASSERT_TRUE(QTest::qWaitFor([] { return DictionaryLending::instance().isLent(); }, 20'000));
    // Translation goes on during the loan, just without the user's words.
    EXPECT_THAT(translated("The frobnicator is old."), testing::Not(testing::HasSubstr("調整装置")));

    // The word is added to a copy and the copy then renamed over the original, so a half-written
    // dictionary is not to be seen under the real name.
    std::filesystem::copy_file(file, newer);
    addWord(newer, "grozzle", "歯車");
    std::filesystem::rename(newer, file);
    change.release();
    // No focus change or click comes between the release and this request, so the request itself
    // must find the dictionaries open again, with the new content.
    EXPECT_THAT(translated("The grozzle is new."), testing::HasSubstr("歯車"));
}

TEST_F(WordProcessorTest, WordsOfTheSentenceBecomePatterns)
{
    // Finds the word by its byte offset in the CP932 text and puts the caret one byte behind its
    // start, that is inside the word. The command must find the word's limits itself, as there is
    // no selection.
    const auto run = [&](CommandId id, std::string_view word) {
        const int place = int(view().GetCurrentSideText(Side::Source).find(word));
        view().GetEdit()->MoveCaret({atSentence(1), place + 1, Side::Source});
        EXPECT_TRUE(frame().commandTarget()->runCommand(id));
        return source();
    };
    ASSERT_TRUE(view().InsertSourceSentence("Wait five minutes."));
    EXPECT_EQ(run(TagForMemory, "five"), u"Wait <$1=five> minutes.");
    // The caret stands behind the closing bracket: 5 bytes for "Wait " and 9 for the tag make 14.
    EXPECT_EQ(view().GetEdit()->GetCaretPos().unit, int(std::string_view("Wait <$1=five>").size()));
    EXPECT_EQ(run(NumberTagForMemory, "minutes"), u"Wait <$1=five> <$2#NUM=minutes>.");
    // The tag that stays keeps its number 2; removing a tag does not renumber the others.
    EXPECT_EQ(run(RemoveMemoryTag, "five"), u"Wait five <$2#NUM=minutes>.");
    ASSERT_TRUE(view().InsertSourceSentence(platform::toCp932(u"水とポンプを見る。").text));
    // Positions count bytes, and each of these characters takes two: the first two characters fill
    // 0 to 4, the three chosen ones 4 to 10.
    view().GetEdit()->SetSelection({atSentence(1), 4, Side::Source}, {atSentence(1), 10, Side::Source});
    EXPECT_TRUE(frame().commandTarget()->runCommand(TagForMemory));
    EXPECT_EQ(source(), u"水と<$1=ポンプ>を見る。");
    // 4 bytes before the tag, 4 for "<$1=", 6 for the word and 1 for ">" make 15.
    EXPECT_EQ(view().GetEdit()->GetCaretPos().unit, 15);
    ASSERT_TRUE(view().InsertSourceSentence("five<$1=m>"));
    // The new tag stands first but gets 2, because 1 is in use further on. Its word ends where the
    // other tag begins.
    EXPECT_EQ(run(NumberTagForMemory, "five"), u"<$2#NUM=five><$1=m>");
}

} // namespace
