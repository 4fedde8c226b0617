// Ways of a translator's work through opening, saving, closing and crashes, played in the whole editor.
#include "client/app/automation_server.h"
#include "client/data/formats/encoding.h"
#include "places.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "tests/client/app/editor_fixture.h"
#include "tests/full_disk.h"

#include <QAbstractScrollArea>
#include <QApplication>
#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QFile>
#include <QLabel>
#include <QLineEdit>
#include <QMouseEvent>
#include <QProcess>
#include <gmock/gmock.h>
#include <qtestsupport_core.h>

using namespace model;
using platform::BoxButton;
using platform::Path;
using namespace std::string_literals;

namespace {

// Plays whole ways of work with documents, such as opening, saving, exporting, closing, recovering
// and being driven by scripts, and checks the files on disk, the modified state and the questions
// asked. The text is mostly changed directly rather than by the engine, because only its fate
// matters. Calling start() begins another session of the editor, after which documents are taken
// from application or open() again. Answers to questions are queued in script beforehand, and the
// number of boxes afterwards tells whether anything more was asked.
class DocumentFlowTest : public EditorTest
{
protected:
    // Puts a translation into sentence 1 without the engine. The text does not report the change
    // itself here: SetModified makes the document count as unsaved, on which the questions and
    // backups in these tests depend.
    static void translate(CqvDeskDoc& document, std::string_view translation)
    {
        text(document).SetText(atSentence(1), Side::Target, translation, CdataNBase::Action::New);
        text(document).SetModified();
    }
};

// Plays the part of a script that drives the editor from outside, but calls the server directly in
// the same process.
struct Scripting
{
    explicit Scripting(CqvDeskApp& application) : server(application) {}
    // In the returned array element 0 tells whether the request worked and element 1 holds the
    // value or the code. The answer is dereferenced at once, so the operation must be one that
    // gets an answer.
    QCborArray ask(const char* operation, const QCborArray& values)
    {
        return server.answer(QLatin1String("Automation.") + QLatin1String(operation), values)->toArray();
    }
    AutomationServer server;
};

TEST_F(DocumentFlowTest, ATextIsSavedAsATranslationFileBesideIt)
{
    const Path source = write("a.txt", "One sentence. Another one.");
    CqvDeskDoc* document = open(source);
    ASSERT_TRUE(document);
    // The title names the translation file before it exists. The text itself is never the target
    // of Save, and its content is compared again below.
    EXPECT_EQ(document->title(), u"a.erh"_qs);
    // There is nothing to save until the translation is changed.
    EXPECT_FALSE(document->frame()->view()->commandState(CommandId::Save).enabled.value());
    translate(*document, "X");
    ASSERT_TRUE(run(*document, CommandId::Save));
    EXPECT_FALSE(document->isModified());
    EXPECT_EQ(read(source), "One sentence. Another one.");

    start();
    EXPECT_EQ(application->recentFiles.all().front(), folder.path() / "a.erh");
    document = open(folder.path() / "a.erh");
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Target), "X");
    EXPECT_TRUE(script.boxes.empty());
}

// From an old archive: the name is no UTF-8.
TEST_F(DocumentFlowTest, AFileNameInAnotherCharacterSetIsAsGoodAsAnyOther)
{
    // The byte E9 alone is not valid UTF-8. The name must go through the title, the saved file and
    // the list of recent files byte for byte.
    CqvDeskDoc& document = openText("caf\xE9.txt", "One sentence.");
    translate(document, "X");
    ASSERT_TRUE(run(document, CommandId::Save));
    EXPECT_TRUE(document.frame()->toolTip().startsWith(QFile::decodeName(folder.path().c_str())));
    start();
    // Taken from the list after a new start, so the name has also survived being stored in the
    // settings.
    EXPECT_TRUE(open(application->recentFiles.all().front()));
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "caf\xE9.erh"));
}

TEST_F(DocumentFlowTest, BookmarksHaveTheCategoriesOfTheSettings)
{
    const auto& settings = application->settings.bookmarkCategories;
    // The categories must not be empty, or the comparison with a document that has none would
    // prove nothing.
    ASSERT_EQ(settings.size(), 5u);
    CqvDeskDoc& document = openText("a.txt", "One sentence. Another one.");
    EXPECT_EQ(text(document).GetCategories(), settings);

    // As earlier versions have saved it.
    text(document).SetCategories({});
    text(document).SetBookmark(atSentence(1), true, CdataNBase::Action::New);
    text(document).SetModified();
    ASSERT_TRUE(run(document, CommandId::Save));
    start();
    CqvDeskDoc* again = open(folder.path() / "a.erh");
    ASSERT_TRUE(again);
    // A file without categories gets those of the settings when it is read, and its bookmark
    // stays.
    EXPECT_EQ(text(*again).GetCategories(), application->settings.bookmarkCategories);
    EXPECT_TRUE(text(*again).IsBookmarked(atSentence(1)));
}

TEST_F(DocumentFlowTest, ThePreprocessedPasteGoesIntoTheDocumentAsSentences)
{
    CqvDeskDoc* document = open(write("a.txt", "First."));
    ASSERT_TRUE(document);
    QApplication::clipboard()->setText(u"One here. Two there."_qs);
    script.answerDialog(730, [](platform::Dialog&) { return true; });
    application->mainFrame()->activateWindow();
    document->frame()->view()->setFocus();
    QApplication::processEvents();
    ASSERT_TRUE(run(*document, CommandId::PastePreprocessed));
    // One sentence was there and the pasted text is split into two, which makes 3. The title
    // stays, so the paste went into this document and not into a new one.
    EXPECT_EQ(text(*document).GetSentCount(), 3);
    EXPECT_TRUE(document->isModified());
    EXPECT_EQ(document->title(), u"a.erh"_qs);
}

TEST_F(DocumentFlowTest, TheStatusLineFollowsTheCaretWhileTheMouseSelects)
{
    openText("a.txt", "One sentence. Another one.");
    auto* pane = qobject_cast<QAbstractScrollArea*>(QApplication::focusWidget());
    ASSERT_TRUE(pane);
    const auto* status = application->mainFrame()->findChild<QLabel*>(u"59143"_qs);
    // A scroll area receives its mouse events through the viewport, so they are sent there and not
    // to the pane. The left button counts as held in each of them, which makes the move a
    // selection.
    const auto send = [pane](QEvent::Type type, QPoint point) {
        QMouseEvent event(type, point, pane->mapToGlobal(point), Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(pane->viewport(), &event);
    };
    send(QEvent::MouseButtonPress, {60, 10});
    QTest::qWait(0);
    const QString before = status->text();
    send(QEvent::MouseMove, {200, 10});
    // The line is not brought up to date within the mouse event itself, so the test waits for a
    // different text.
    EXPECT_TRUE(QTest::qWaitFor([&] { return status->text() != before; })) << qPrintable(before);
    send(QEvent::MouseButtonRelease, {200, 10});
}

TEST_F(DocumentFlowTest, ASavedPairFileIsShownAsAPage)
{
    CqvDeskDoc* document = open(write("a.txt", "A cat."));
    ASSERT_TRUE(document);
    translate(*document, platform::toCp932(u"猫。").text);
    const Path pairs = folder.path() / "pairs.txt";
    // The desktop's opener, which only notes what it gets.
    const Path opener = write("xdg-open", "#!/bin/sh\nprintf %s \"$1\" >\"$0.told\"\n");
    std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
    const QByteArray path = qgetenv("PATH");
    // The folder stands first in the path, so this opener is found before that of the desktop.
    qputenv("PATH", (folder.path().string() + ":" + path.toStdString()).c_str());
    script.answerFileDialog([&](platform::FileDialog& dialog) {
        dialog.selectNameFilter(dialog.nameFilters().at(1));
        // Choosing the filter in code is no choice of a user, so the signal that the dialog's own
        // controls wait for is sent by hand.
        emit dialog.filterSelected(dialog.selectedNameFilter());
        platform::control<QComboBox>(dialog, 6440)->setCurrentIndex(FindSupportedCodePage(CodePage::Utf8));
        platform::control<QCheckBox>(dialog, 6422)->setChecked(true);
        return std::vector{pairs};
    });
    const bool ran = run(*document, CommandId::SaveAs);
    // Restored before the result is checked, because a failed ASSERT leaves the test at once and
    // later tests would inherit the changed path.
    qputenv("PATH", path);
    ASSERT_TRUE(ran);
    EXPECT_THAT(read(pairs), testing::HasSubstr("A cat.\r\n猫。"));
    // The inner read gives the name of the page that was handed to the opener, the outer one its
    // content. The pair file was asked for in UTF-8, but the page is in Shift_JIS and says so.
    const std::string page = read(read(folder.path() / "xdg-open.told"));
    EXPECT_THAT(platform::toUtf8(platform::fromCp932(page)),
                testing::AllOf(testing::HasSubstr("猫。"), testing::HasSubstr("原文"),
                               testing::HasSubstr("charset=Shift_JIS")));
}

TEST_F(DocumentFlowTest, QuotesAndAccentsOfEnglishTextsAreReadInTheirEncoding)
{
    CqvDeskDoc* document = open(write("a.txt", "He said \xE2\x80\x9Cyes\xE2\x80\x9D."));
    ASSERT_TRUE(document);
    // Copied into a string of its own, since the next open may change what the document holds.
    const std::string utf8Text(text(*document).GetText(atSentence(1), Side::Source));
    document = open(write("b.txt", "A caf\xE9 in Z\xFCrich is very expensive."));
    ASSERT_TRUE(document);
    // The bytes E9 and FC are no UTF-8 here and are read as accented letters, which then become
    // plain ones. Typographic quotes become straight ones in the same way.
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Source), "A cafe in Zurich is very expensive.");
    EXPECT_EQ(utf8Text, "He said \"yes\".");
}

TEST_F(DocumentFlowTest, AnotherFileUnderTheNameIsReplacedOnlyAfterAQuestion)
{
    const Path earlier = write("a.erh", "earlier work");
    CqvDeskDoc* document = open(write("a.txt", "One sentence."));
    ASSERT_TRUE(document);
    translate(*document, "X");
    script.answerBox(BoxButton::No);
    run(*document, CommandId::Save); // then a name is asked for, and none given
    // With No neither the file nor the unsaved work is touched.
    EXPECT_EQ(read(earlier), "earlier work");
    EXPECT_TRUE(document->isModified());

    script.answerBox(BoxButton::Yes);
    run(*document, CommandId::Save);
    EXPECT_FALSE(document->isModified());
    EXPECT_EQ(script.boxes.size(), 2u);

    // Its own file now, until somebody else writes it.
    translate(*document, "Y");
    run(*document, CommandId::Save);
    // Two questions have been asked so far and this save adds none: the document wrote the file
    // itself and nobody has changed it since.
    EXPECT_EQ(script.boxes.size(), 2u);
    write("a.erh", "a colleague's");
    translate(*document, "Z");
    // The file now differs from what the document wrote last, so the question comes again although
    // the name is its own.
    script.answerBox(BoxButton::No);
    run(*document, CommandId::Save);
    EXPECT_EQ(read(earlier), "a colleague's");

    // Nothing is lost when it has gone.
    std::filesystem::remove(earlier);
    // No answer is queued here. A missing file holds nothing that could be lost, so it is simply
    // written again.
    run(*document, CommandId::Save);
    EXPECT_TRUE(std::filesystem::exists(earlier));
}

TEST_F(DocumentFlowTest, ClosingLosesNothing)
{
    CqvDeskDoc* document = open(write("a.txt", "One sentence."));
    ASSERT_TRUE(document);
    translate(*document, "X");
    // Becomes null when the window is destroyed, so the check below can tell whether it survived;
    // a plain pointer could not.
    const QPointer<CqvDeskChildFrame> window = document->frame();

    script.answerBox(BoxButton::Cancel);
    EXPECT_FALSE(application->mainFrame()->close());
    {
        // The disk is full only within this block. The user agrees to save, the saving fails, and
        // the window must stay open with its work instead of closing.
        const FullDisk disk;
        script.answerBox(BoxButton::Yes);
        window->close();
    }
    ASSERT_TRUE(window);
    EXPECT_TRUE(document->isModified());
    script.answerBox(BoxButton::Yes);
    EXPECT_TRUE(application->mainFrame()->close());
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "a.erh"));
}

TEST_F(DocumentFlowTest, ADocumentWhoseFileAnotherOneReplacedIsUnsaved)
{
    const Path source = write("a.txt", "One sentence.");
    CqvDeskDoc* first = open(source);
    ASSERT_TRUE(first);
    translate(*first, "X");
    ASSERT_TRUE(run(*first, CommandId::Save));
    CqvDeskDoc* second = open(source);
    ASSERT_TRUE(second);
    // The first document has become a.erh by its save, so opening the text again gives another
    // document that would be saved under the same name.
    ASSERT_NE(second, first);
    translate(*second, "Y");
    script.answerBox(BoxButton::Yes); // to replace it
    ASSERT_TRUE(run(*second, CommandId::Save));
    EXPECT_FALSE(second->isModified());
    // The file now holds the work of the second document, so what the first one shows exists
    // nowhere on disk.
    EXPECT_TRUE(first->isModified());
}

TEST_F(DocumentFlowTest, ADocumentWhoseTextAnExportReplacedIsUnsaved)
{
    const Path source = write("a.txt", "One sentence.");
    CqvDeskDoc* first = open(source);
    CqvDeskDoc* second = open(write("b.txt", "Another one."));
    ASSERT_TRUE(first && second);
    translate(*second, "Y");
    ASSERT_FALSE(first->isModified());
    // The export goes to the link, whose name differs from the open file. The editor has to notice
    // that both are the same file, which comparing the names would not show.
    const Path link = source.parent_path() / "link.txt";
    std::filesystem::create_symlink(source, link);
    ASSERT_TRUE(second->write(link, OpenType::TranslationText, "Shift_JIS"));
    EXPECT_TRUE(first->isModified());
}

TEST_F(DocumentFlowTest, AnExportIsNoSave)
{
    CqvDeskDoc* document = open(write("a.txt", "One sentence."));
    ASSERT_TRUE(document);
    translate(*document, "X");
    document->SetupBackup();
    const auto copies = [&] {
        return std::ranges::count_if(application->backupList().entries(), &BackupList::Entry::holdsWork);
    };
    // A backup copy with the unsaved work has to exist first, so that its survival can be checked
    // after the exports.
    ASSERT_TRUE(QTest::qWaitFor([&] { return copies() == 1; }));
    // None of these formats is the document's own, so after each of them the work still counts as
    // unsaved.
    for (const auto& [type, name] : {std::pair(OpenType::MemoryFile, "a.tmx"),
                                     {OpenType::CsvPairFile, "a.csv"},
                                     {OpenType::PairFile, "b.txt"},
                                     {OpenType::TranslationText, "c.txt"}}) {
        ASSERT_TRUE(application->files().execSaveProcess(
            *document,
            {.file = folder.path() / name, .direction = DirectionEJ, .type = type, .codePage = 932}));
        EXPECT_TRUE(document->isModified()) << name;
    }
    // Gives work that was put off until the next events a chance to run; only then does the number
    // of copies mean anything.
    QTest::qWait(0);
    EXPECT_EQ(copies(), 1);
    // The question at closing still comes, and Cancel keeps the window.
    script.answerBox(BoxButton::Cancel);
    EXPECT_FALSE(document->frame()->close());
}

TEST_F(DocumentFlowTest, RecoveredCopiesThatNobodyWantedCanStillBeOpened)
{
    CqvDeskDoc* document = open(write("a.txt", "One sentence."));
    ASSERT_TRUE(document);
    translate(*document, "X");
    // Leaves the copies on disk as a crash would, so that the next start finds them.
    application->leaveBackups();
    const Path copy = folder.path() / "$a.erh";
    EXPECT_TRUE(DocumentBackup::isUsed(copy));
    // Queued before start(), because the question about the copies is asked during or right after
    // it.
    script.answerBox(BoxButton::No);
    start();
    QTest::qWait(0);
    ASSERT_FALSE(script.boxes.empty());
    // After the refusal the last box names the copy, so that the user can find it.
    EXPECT_TRUE(script.boxes.back().text.contains(QString::fromStdString(copy.string())));
    EXPECT_FALSE(DocumentBackup::isUsed(copy)) << "the dialogs show it";
    document = open(copy);
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Target), "X");
}

TEST_F(DocumentFlowTest, ADamagedFileIsNotReplacedByWhatCouldBeRead)
{
    CqvDeskDoc* document = open(write("a.txt", "One sentence. Another one. A third one."));
    ASSERT_TRUE(document);
    translate(*document, "X");
    run(*document, CommandId::Save);
    const std::string whole = read(folder.path() / "a.erh");
    // Half of a good file: its beginning is intact and its end is missing.
    const Path damaged = write("b.erh", whole.substr(0, whole.size() / 2));
    document = open(damaged);
    // Both outcomes are accepted, refusing the file or showing what could be read. In the second
    // case Save must ask for a name rather than write the incomplete text over the file. No name
    // is given, so the size stays at half.
    if (document) {
        translate(*document, "Y");
        run(*document, CommandId::Save);
        EXPECT_EQ(script.fileDialogs.size(), 1u);
    }
    EXPECT_EQ(read(damaged).size(), whole.size() / 2);
}

TEST_F(DocumentFlowTest, TheNextStartOffersWhatACrashHasLeft)
{
    CqvDeskDoc* document = open(write("a.txt", "One sentence."));
    ASSERT_TRUE(document);
    translate(*document, "X");
    application->leaveBackups();

    CqvDeskDoc& untitled = static_cast<CqvDeskDoc&>(*application->OpenNewDocument(DirectionEJ));
    translate(untitled, "new");
    // Kept as a copy, because the document does not outlive the new start.
    const QString title = untitled.title();
    application->leaveBackups();

    script.answerBox(BoxButton::Yes);
    start();
    QTest::qWait(0);
    const auto hasTitle = [&](const CqvDeskDoc* each) { return each->title() == title; };
    (void)application->OpenNewDocument(DirectionEJ);
    // Another untitled document has just been opened. It must not take the title of the recovered
    // one, so exactly one document may have it.
    EXPECT_EQ(std::ranges::count_if(application->documents(), hasTitle), 1);
    for (CqvDeskDoc* each : application->documents()) {
        if (each->path() == folder.path() / "a.erh")
            application->mainFrame()->activateSheet(*each->frame());
    }
    document = dynamic_cast<CqvDeskDoc*>(application->mainFrame()->GetActiveDocument());
    ASSERT_TRUE(document);
    EXPECT_EQ(document->path(), folder.path() / "a.erh");
    // The recovered text is newer than anything on disk, so the document is unsaved although it
    // knows its path.
    EXPECT_TRUE(document->isModified());
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Target), "X");
    run(*document, CommandId::Save);
    EXPECT_FALSE(document->isModified());
    const std::size_t questions = script.boxes.size();
    start();
    QTest::qWait(0);
    // The work has been saved and no copy was left behind on purpose this time, so the start asks
    // nothing.
    EXPECT_EQ(script.boxes.size(), questions);
}

TEST_F(DocumentFlowTest, ASecondStartHandsItsFilesOver)
{
    // The dialog for reading a text comes once for each of the two files.
    for (int i = 0; i < 2; ++i)
        script.answerDialog(730, [](platform::Dialog&) { return true; });
    write("a.txt", "One sentence.");
    write("-b.txt", "One sentence.");
    QProcess second;
    // The files are given without a folder, so the running editor has to look for them in the
    // directory of the second process and not in its own.
    second.setWorkingDirectory(QString::fromStdString(folder.path().string()));
    // The second name begins with a hyphen and must still be taken as a file, not as an option.
    second.start(QStringLiteral(EDITOR_STAGE "/bin/rukzem"), {u"a.txt"_qs, u"-b.txt"_qs});
    const auto titles = [this] {
        QStringList all;
        for (const CqvDeskDoc* document : application->documents())
            all << document->title();
        return all;
    };
    // The first editor runs in this process and can only answer while events are handled. qWaitFor
    // does that; simply blocking until the second process ends would leave it without a reply.
    EXPECT_TRUE(QTest::qWaitFor([&] { return titles().contains(u"-b.erh"_qs); }));
    EXPECT_TRUE(titles().contains(u"a.erh"_qs));
    EXPECT_TRUE(QTest::qWaitFor([&] { return second.state() == QProcess::NotRunning; }));
    EXPECT_EQ(second.exitCode(), 0);
}

TEST_F(DocumentFlowTest, ADeletedRecentFileLeavesTheList)
{
    const Path file = write("a.txt", "One sentence.");
    ASSERT_TRUE(open(file));
    std::filesystem::remove(file);
    // The command itself counts as carried out. What matters is that the entry is gone, whether or
    // not another one takes its place.
    EXPECT_TRUE(application->runCommand(CommandId::FirstRecentFile));
    EXPECT_TRUE(application->recentFiles.all().empty() || application->recentFiles.all().front() != file);
}

// Its name tells nothing, its content that it is a text.
TEST_F(DocumentFlowTest, ATextWithAnotherExtensionIsNeverWrittenOver)
{
    const Path source = write("notes.md", "One sentence.");
    // This takes the window that is empty at the start, so notes.md has to be opened while another
    // document is there.
    ASSERT_TRUE(open(write("a.txt", "Takes the empty window.")));
    CqvDeskDoc* document = open(source);
    ASSERT_TRUE(document);
    EXPECT_EQ(document->title(), u"notes.erh"_qs);
    translate(*document, "X");
    EXPECT_TRUE(run(*document, CommandId::Save));
    EXPECT_TRUE(script.boxes.empty());
    EXPECT_EQ(read(source), "One sentence.");
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "notes.erh"));
}

TEST_F(DocumentFlowTest, WhatFollowsADotInANameIsNoExtension)
{
    CqvDeskDoc& document = openText("a.txt", "One sentence.");
    translate(document, "yesterday");
    ASSERT_TRUE(run(document, CommandId::Save));
    const std::string yesterday = read(folder.path() / "a.erh");
    // The usual notion of an extension would see ".26" here. The ending must be added to the whole
    // name, not put in place of that part.
    const Path named = folder.path() / "minutes 2026.12.26";
    script.answerFileDialog([&](platform::FileDialog& dialog) {
        dialog.selectNameFilter(dialog.nameFilters().front());
        return std::vector{named};
    });
    ASSERT_TRUE(run(document, CommandId::SaveAs));
    const Path today = Path(named) += ".erh";
    EXPECT_EQ(document.path(), today);
    translate(document, "today");
    // A further save goes to the new file, which the unchanged content of a.erh confirms.
    ASSERT_TRUE(run(document, CommandId::Save));
    EXPECT_EQ(read(folder.path() / "a.erh"), yesterday);

    // As earlier versions have written it.
    for (const char* name : {"minutes 2026.12.27", "plan.txt"}) {
        start();
        // A translation file is recognised by its content, even under a name without the usual
        // ending or with that of a text.
        CqvDeskDoc* again = open(write(name, read(today)));
        ASSERT_TRUE(again) << name;
        EXPECT_EQ(text(*again).GetText(atSentence(1), Side::Target), "today");
    }
}

TEST_F(DocumentFlowTest, TheOpenDialogExaminesFilesOfAnyName)
{
    for (CqvDeskDoc* document : application->documents())
        document->frame()->close();
    // Writes the name into the dialog's field as a user would and gives back the document that is
    // active afterwards, which is null if there is none.
    const auto choose = [&](const Path& file) {
        script.answerFileDialog([file](platform::FileDialog& dialog) {
            dialog.findChild<QLineEdit*>(u"fileNameEdit"_qs)->setText(QString::fromStdString(file.string()));
            return std::vector{file};
        });
        application->files().Open();
        return dynamic_cast<CqvDeskDoc*>(application->mainFrame()->GetActiveDocument());
    };
    // Round 0 begins without a document. The English one opened at the end of it is there in round
    // 1, and its direction must not be taken over: the content decides for Japanese to English.
    for (int round = 0; round < 2; ++round) { // without a document, and with one of the other direction
        CqvDeskDoc* document = choose(write(round ? "README" : "1.log", "日本語の文書です。"));
        ASSERT_TRUE(document) << round;
        EXPECT_EQ(document->direction, DirectionJE);
        EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Source),
                  platform::toCp932(u"日本語の文書です。").text);
        openText("a.txt", "English.");
    }
    const std::size_t before = application->documents().size();
    script.boxes.clear();
    // The length is given because the text contains a zero byte, at which an ordinary literal
    // would end. Such a file is not opened as text, and a single box says so.
    choose(write("a.bin", std::string("a\0b\1", 4)));
    EXPECT_EQ(application->documents().size(), before);
    ASSERT_EQ(script.boxes.size(), 1u) << script.boxes[0].text.toStdString();
}

TEST_F(DocumentFlowTest, NothingOfADocumentWorksOnTheNextOneInItsWindow)
{
    CqvDeskDoc& document = openText("a.txt", "One sentence.");
    // The reference is used across several files opened into the same window, so the settings
    // object has to stay the same and only its content may change.
    CdataDocParam& settings = *document.frame()->documentSettings();
    const auto words = [&] { return settings.definedWords->WriteBlock(); };
    const std::string none = words();
    const int usual = settings.mode.pattern;
    const std::string customers = "DFWD0000\1cat\nCustomer's word\n\n"s;
    const auto bring = [&] {
        settings.definedWords->ReadBlock(customers);
        // Negation gives 0 or 1 and always differs from the usual value, whatever that is.
        settings.mode.pattern = !usual;
    };
    bring();
    ASSERT_NE(words(), none);
    // Opens the new file in the same window. Words and pattern must go back to what a fresh
    // document has, or the work of one customer would colour the next.
    ASSERT_TRUE(application->files().openInto(document, {.file = write("b.txt", "Another."),
                                                         .direction = DirectionEJ,
                                                         .type = OpenType::Text,
                                                         .codePage = 932}));
    EXPECT_EQ(words(), none);
    EXPECT_EQ(settings.mode.pattern, usual);

    // Nor anything of one that was typed here.
    auto& typed = static_cast<CqvDeskDoc&>(*application->OpenNewDocument(DirectionEJ));
    translate(typed, "X");
    typed.frame()->documentSettings()->definedWords->ReadBlock(customers);
    ASSERT_TRUE(typed.saveAs(folder.path() / "typed.erh"));
    // Cleared after saving, the document counts as unused, so the next file opened takes its
    // window; originalFile below confirms that it did.
    typed.clear();
    ASSERT_TRUE(typed.isUnused());
    ASSERT_TRUE(open(write("e.txt", "Another.")));
    EXPECT_EQ(typed.originalFile(), folder.path() / "e.txt");
    EXPECT_EQ(typed.frame()->documentSettings()->definedWords->WriteBlock(), none);
    application->mainFrame()->activateSheet(*document.frame());

    // What the user has prepared for a batch works on all its files, and stays with the window.
    document.clear();
    document.endBatch({});
    bring();
    // From here on the words and the pattern set just before belong to the batch.
    document.beginBatch();
    for (const char* name : {"c.txt", "d.txt"}) {
        ASSERT_TRUE(application->files().openInto(
            document,
            {.file = write(name, "A."), .direction = DirectionEJ, .type = OpenType::Text, .codePage = 932}));
        EXPECT_NE(words(), none);
        // Both settings are spoilt after each file. The second file, and the end of the batch,
        // must bring the prepared ones back.
        settings.mode.pattern = usual;
        settings.definedWords->ReadBlock({});
    }
    document.endBatch({});
    EXPECT_NE(words(), none);
    EXPECT_EQ(settings.mode.pattern, !usual);
}

TEST_F(DocumentFlowTest, AFileHandedOverAtTheEndIsForTheNextStart)
{
    CqvDeskDoc& document = openText("a.txt", "One sentence.");
    translate(document, "X");
    application->openLater({.files = {"/b.txt", "/c.txt"}});
    application->openLater({.files = {"/d.txt"}, .prints = true, .printer = "laser"});
    // While the editor runs, the waiting files are still its own business; only closing turns them
    // into work for the next start.
    EXPECT_TRUE(application->leftForNextStart().empty());
    // The unsaved translation is given up here, so that closing is not held back.
    script.answerBox(BoxButton::No);
    EXPECT_TRUE(application->mainFrame()->close());
    const std::vector<CommandLine> left = application->leftForNextStart();
    ASSERT_EQ(left.size(), 2u);
    EXPECT_THAT(argumentsOf(left[0]), testing::ElementsAre("/b.txt", "/c.txt"));
    // The two requests stay apart, and the printing one becomes the arguments a new process needs:
    // the switch, the file and then the printer.
    EXPECT_THAT(argumentsOf(left[1]), testing::ElementsAre("/pt", "/d.txt", "laser"));
}

TEST_F(DocumentFlowTest, ARecentFileStaysWhenThereIsNoWindowForIt)
{
    const Path file = write("a.txt", "One sentence.");
    ASSERT_TRUE(open(file));
    application->documents().front()->frame()->close();
    QTest::qWait(0);
    translate(static_cast<CqvDeskDoc&>(*application->OpenNewDocument(DirectionEJ)), "X");
    // One window is allowed and it holds unsaved work, so there is no place for the file.
    application->settings.engine.multiBootMax = 1;
    const std::size_t before = script.dialogs.size();
    EXPECT_TRUE(application->runCommand(CommandId::FirstRecentFile));
    // Unlike a deleted file, this one is still there, so its entry must stay. The user is told in
    // one box and sees no dialog for reading the file first.
    EXPECT_EQ(application->recentFiles.all().front(), file);
    EXPECT_EQ(script.dialogs.size(), before); // nothing is asked in vain
    EXPECT_EQ(script.boxes.size(), 1u);
}

TEST_F(DocumentFlowTest, ACrashCostsOnlyWhatWasTypedInTheLastMoment)
{
    CqvDeskDoc* document = open(write("a.txt", "One sentence."));
    ASSERT_TRUE(document);
    QTest::qWait(0);
    translate(*document, "X");
    const auto hasWork = [&] {
        const auto copies = application->backupList().entries();
        return std::ranges::any_of(copies, &BackupList::Entry::holdsWork);
    };
    // The copy is not made at the moment of the change, so nothing holds the work yet.
    EXPECT_FALSE(hasWork());
    // No backup is requested here; the editor must make it by itself within 20 seconds.
    EXPECT_TRUE(QTest::qWaitFor(hasWork, 20000)) << "the later, the slower the disk";
}

TEST_F(DocumentFlowTest, ScriptsOpenAndSaveDocuments)
{
    Scripting server(*application);
    const QCborValue editor = server.ask("Create", {u"Rukzem.App.11"_qs}).at(1);
    EXPECT_EQ(server.ask("Call", {editor, u"trmGetVersion"_qs}).at(1), 102);
    // A value that is not known is answered with an error code in place of the result.
    EXPECT_EQ(server.ask("Set", {editor, u"trpKind"_qs, u"xx"_qs}).at(1), 1001);
    // Names are found regardless of case, so this is the same property as the trpKind above.
    EXPECT_TRUE(server.ask("Set", {editor, u"TRPKIND"_qs, u"JE"_qs}).at(0).toBool());
    const QCborValue document = server.ask("Get", {editor, u"trpDoc"_qs}).at(1);
    // Asking again gives the same document, not another one.
    EXPECT_EQ(server.ask("Get", {editor, u"trpDoc"_qs}).at(1), document);

    const Path source = write("a.txt", platform::toCp932(u"最初の文。次の文。").text);
    const QString name = QString::fromStdString(source.string());
    EXPECT_EQ(server.ask("Call", {document, u"trmLoad"_qs, name, u"text"_qs, 0}).at(1), 1);
    EXPECT_EQ(server.ask("Get", {document, u"trpSentCount"_qs}).at(1), 2);
    const QString output = QString::fromStdString((folder.path() / "out.txt").string());
    EXPECT_EQ(server.ask("Call", {document, u"trmSave"_qs, output, u"ORG"_qs}).at(1), 1);
    // Saving the original text gives back the bytes that were loaded.
    EXPECT_EQ(read(folder.path() / "out.txt"), read(source));
    EXPECT_FALSE(server.ask("Get", {document, u"nonsense"_qs}).at(0).toBool());
    server.ask("Release", {document});
    // After the release the handle no longer leads to a document, so the request fails like the
    // one for an unknown name.
    EXPECT_FALSE(server.ask("Get", {document, u"trpTitle"_qs}).at(0).toBool());
}

TEST_F(DocumentFlowTest, WhatAScriptSavedIsNotAnotherFileToTheUser)
{
    CqvDeskDoc& document = openText("a.txt", "One sentence.");
    translate(document, "X");
    Scripting server(*application);
    const QCborValue editor = server.ask("Create", {u"Rukzem.App.11"_qs}).at(1);
    // With this kind trpDoc gives the document the user has open, and the script works on the
    // user's own text.
    server.ask("Set", {editor, u"trpDocType"_qs, u"opened"_qs});
    const QCborValue opened = server.ask("Get", {editor, u"trpDoc"_qs}).at(1);
    const QString own = QString::fromStdString(document.path().string());
    ASSERT_EQ(server.ask("Call", {opened, u"trmSave"_qs, own, u"trf"_qs}).at(1), 1);
    EXPECT_FALSE(document.isModified());
    translate(document, "Y");
    // The file was last written by way of the script. It must still count as the document's own,
    // or the user would be asked about replacing it.
    ASSERT_TRUE(run(document, CommandId::Save));
    EXPECT_FALSE(document.isModified());
    EXPECT_TRUE(script.boxes.empty());
}

TEST_F(DocumentFlowTest, ScriptsAddToADocumentAndLeaveItsTranslations)
{
    CqvDeskDoc& document = openText("a.txt", "Old one. Old two.");
    translate(document, "X");
    Scripting server(*application);
    const QCborValue editor = server.ask("Create", {u"Rukzem.App.11"_qs}).at(1);
    server.ask("Set", {editor, u"trpDocType"_qs, u"opened"_qs});
    const QCborValue opened = server.ask("Get", {editor, u"trpDoc"_qs}).at(1);
    const auto name = [](const Path& file) { return QString::fromStdString(file.string()); };
    const QString source = name(write("e.txt", "New one."));
    const QString longer = name(write("j.txt", platform::toCp932(u"一。二。").text));

    const QString missing = name(folder.path() / "missing");
    EXPECT_EQ(server.ask("Call", {opened, u"trmLoadPair"_qs, source, missing}).at(1), 0);
    // The second file is missing, so the first must not be added alone: the count stays at 2.
    EXPECT_EQ(text(document).GetSentCount(), 2);
    EXPECT_EQ(server.ask("Call", {opened, u"trmLoadPair"_qs, source, longer}).at(1), 1);
    // The source has one sentence and the translation two. The longer side decides, so two pairs
    // follow the two old ones and sentence 3 holds the first of them.
    EXPECT_EQ(text(document).GetSentCount(), 4);
    EXPECT_EQ(text(document).GetText(atSentence(1), Side::Target), "X");
    EXPECT_EQ(text(document).GetText(atSentence(3), Side::Source), "New one.");
    EXPECT_EQ(text(document).GetText(atSentence(3), Side::Target), platform::toCp932(u"一。").text);

    // Position 0 puts the line before all others, so the old first sentence and its translation
    // "X" move to 2.
    EXPECT_EQ(server.ask("Call", {opened, u"trmLoadLine"_qs, source, 0}).at(1), 1);
    EXPECT_EQ(text(document).GetText(atSentence(1), Side::Source), "New one.");
    EXPECT_EQ(text(document).GetText(atSentence(2), Side::Target), "X");
}

// Sentence pairs from two texts in Unicode, in an editor that nobody sees.
TEST_F(DocumentFlowTest, AnEditorThatOnlyServesScriptsEndsWithThem)
{
    start({.isAutomated = true});
    // Noted before the scripts work, to be compared with what the next ordinary start reads.
    const int interval = application->settings.backupInterval;
    bool isClosed = false;
    QObject::connect(application->mainFrame(), &CqvDeskMainFrame::closed, [&] { isClosed = true; });
    Scripting server(*application);
    const QCborValue editor = server.ask("Create", {u"Rukzem.App.11"_qs}).at(1);
    const QCborValue window = server.ask("Get", {editor, u"trpWindow"_qs}).at(1);
    const QCborValue document = server.ask("Get", {editor, u"trpDoc"_qs}).at(1);
    EXPECT_EQ(server.ask("Get", {window, u"trpVisible"_qs}).at(1), 0);

    CdataNBase& pairs = text(*application->documents().at(0));
    const Path source = write("e.txt", "A caf\xC3\xA9. Another one.");
    const Path translation = write("j.txt", "\xE6\x96\x87\xE3\x80\x82");
    const auto load = [&](const Path& second) {
        return server.ask("Call", {document, u"trmLoadPair"_qs, QString::fromStdString(source.string()),
                                   QString::fromStdString(second.string())});
    };
    EXPECT_EQ(load(folder.path() / "missing").at(1), 0);
    // The source alone could have been read, but a pair needs both files, so the document stays
    // empty.
    EXPECT_TRUE(pairs.IsEmpty());
    EXPECT_EQ(load(translation).at(1), 1);
    EXPECT_EQ(pairs.GetText(atSentence(1), Side::Source), "A cafe.");
    EXPECT_EQ(pairs.GetText(atSentence(1), Side::Target), platform::toCp932(u"文。").text);

    // The document is declared unmodified, so the end need not wait for a question that nobody
    // could see.
    server.ask("Set", {document, u"trpModified"_qs, 0});
    server.ask("Call", {editor, u"trmExit"_qs, 0});
    EXPECT_TRUE(QTest::qWaitFor([&] { return isClosed; }));
    start();
    // Whatever a hidden editor does about backups must not end up in the user's settings.
    EXPECT_EQ(application->settings.backupInterval, interval);
}

// A later start finds the hidden editor, which is the user's then.
TEST_F(DocumentFlowTest, TheUserCanTakeOverAnEditorOfScripts)
{
    start({.isAutomated = true});
    // An editor for scripts makes no backups until a user takes it over.
    EXPECT_EQ(application->backupInterval(), 0);
    QProcess second;
    // Started without files, the second process has nothing to hand over. Its start alone makes
    // the hidden editor open a document, show its window and begin with backups, while the process
    // itself ends.
    second.start(QStringLiteral(EDITOR_STAGE "/bin/rukzem"), QStringList());
    EXPECT_TRUE(QTest::qWaitFor([&] { return !application->documents().empty(); }));
    EXPECT_TRUE(application->mainFrame()->isVisible());
    EXPECT_GT(application->backupInterval(), 0);
    EXPECT_TRUE(QTest::qWaitFor([&] { return second.state() == QProcess::NotRunning; }));
}

} // namespace
