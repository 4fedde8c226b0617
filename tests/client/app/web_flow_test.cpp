// Web pages in the whole editor, from a server on this machine.
#include "client/app/web_windows.h"
#include "client/find/window/text_dialog.h"
#include "client/net/window/web_view.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/stored_text.h"
#include "tests/client/app/editor_fixture.h"

#include <QClipboard>
#include <QComboBox>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMimeData>
#include <QPrintDialog>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>
#include <QWebEngineView>
#include <gmock/gmock.h>

#include <csignal>

using enum CommandId;
using testing::HasSubstr;
using testing::Not;

namespace {

// Shows pages from a small local HTTP server in the editor's web windows and checks moving about,
// downloading, logging in, printing, finding, searching and translating. The fixture fills the
// server's pages and makes it the search engine in the settings; a test may add pages before it
// opens an address. The browser works in the background, so after each step the helpers poll with
// a time limit until the page, a command or a translation is in the state they expect. The list
// asked tells what the browser really requested.
class Server : public QTcpServer
{
public:
    Server()
    {
        // No port is given, so the system picks a free one, and serverPort() must be asked for it.
        EXPECT_TRUE(listen(QHostAddress::LocalHost));
        connect(this, &QTcpServer::newConnection, this, [this] {
            QTcpSocket* socket = nextPendingConnection();
            connect(socket, &QTcpSocket::readyRead, socket, [this, socket] { answer(*socket); });
            // The socket frees itself when the connection ends, so nothing else has to keep track
            // of it.
            connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        });
    }
    // The name has no slash in front: "next" gives the path "/next", and an empty name gives the
    // home page.
    std::string address(const std::string& name) const
    {
        return "http://127.0.0.1:" + std::to_string(serverPort()) + '/' + name;
    }

    std::map<QByteArray, QByteArray> pages; // by path
    // Every path in the order of the requests, with its query, unlike the keys above.
    std::vector<QByteArray> asked;

private:
    void answer(QTcpSocket& socket)
    {
        // The second word of the request line: "GET /next HTTP/1.1" gives "/next".
        const QByteArray request = socket.readAll(), path = request.split(' ').value(1);
        asked.push_back(path);
        // The query is cut off for the search, so "/search?q=cat" finds the page "/search".
        const auto page = pages.find(path.split('?').front());
        const QByteArray body = page == pages.end() ? "<title>none</title>nothing" : page->second;
        // The right name and password must come with the request; without them the browser is told
        // to ask for them.
        if (path == "/private" && !request.contains("Basic " + QByteArray("me:secret").toBase64()))
            socket.write("HTTP/1.1 401 Unauthorized\r\nWWW-Authenticate: Basic realm=\"Room\"\r\n");
        else
            socket.write(page == pages.end() ? "HTTP/1.1 404 Not Found\r\n" : "HTTP/1.1 200 OK\r\n");
        // A type that the browser can't show turns the page into a download.
        socket.write(path.endsWith(".bin") ? "Content-Type: application/octet-stream\r\n"
                                           : "Content-Type: text/html; charset=utf-8\r\n");
        // The length and the announced end go together: each connection carries one answer.
        socket.write("Connection: close\r\nContent-Length: " + QByteArray::number(body.size()) + "\r\n\r\n" +
                     body);
        // Qt sends what is still waiting to be written before it closes the connection.
        socket.disconnectFromHost();
    }
};

class WebFlowTest : public EditorTest
{
protected:
    WebFlowTest()
    {
        server.pages = {
            {"/", "<title>Home</title><p>The old <b>cat</b> sleeps.</p><p>A dog reads a book. The cat "
                  "sleeps.</p>"},
            {"/next", "<title>Next</title><p>Another page.</p>"},
            {"/ja", "<title>本</title><p>私は古い本を読む。</p>"},
        };
        WebSearchRecord& web = application->settings.web;
        web.engines = {{"Local", server.address(""), server.address("search?q=")}};
        web.engineIndex = 0;
        web.pages.clear();
        // The size that the menu calls large, as a test checks later.
        web.characterSize = 3;
    }

    // Needs an active web window. It is asked for anew each time, so the helpers follow the user
    // from window to window.
    CqvDeskViewHtml& view() const { return *application->webWindows()->active(); }
    QWebEnginePage& page() const { return *view().findChild<QWebEnginePage*>(); }
    bool isShown(const std::string& name) const
    {
        return QTest::qWaitFor(
            [&] {
                // The address alone changes too early; the page must also have finished loading
                // and have its commands ready.
                return page().url() == QUrl(QString::fromStdString(server.address(name))) &&
                       *view().commandState(SelectAll).enabled && !page().isLoading();
            },
            30'000);
    }
    // Command states follow the page with a delay, so one look right after a change would prove
    // nothing.
    bool become(CommandId id, bool on = true) const
    {
        return QTest::qWaitFor([&] { return *view().commandState(id).enabled == on; }, 10'000);
    }
    QVariant run(const QString& code) const
    {
        // The answer comes by a callback that may arrive after the time limit. Shared ownership
        // keeps its place alive until then; without an answer the result is an empty value.
        const auto result = std::make_shared<std::optional<QVariant>>();
        page().runJavaScript(code, [result](const QVariant& value) { *result = value; });
        (void)QTest::qWaitFor([&] { return result->has_value(); }, 10'000);
        return result->value_or(QVariant());
    }
    void select(const QString& element) const
    {
        run(u"getSelection().selectAllChildren(document.querySelector('%1'))"_qs.arg(element));
        ASSERT_TRUE(QTest::qWaitFor([&] { return page().hasSelection(); }, 10'000));
    }
    CqvDeskDoc* translated(const char* expected) const
    {
        const auto document = [this] {
            // Null while another kind of document is in front, such as the web page that the
            // translation started from.
            return dynamic_cast<CqvDeskDoc*>(application->mainFrame()->GetActiveDocument());
        };
        (void)QTest::qWaitFor(
            [&] {
                return document() && !document()->isTranslating() &&
                       document()->GetEdit()->model().GetDisplayText({1}, model::Side::Target) != "" &&
                       document()->title().contains(QString::fromLatin1(expected));
            },
            30'000);
        // Also returned after the time limit, so callers still have to check the text.
        return document();
    }

    Server server;
};

TEST_F(WebFlowTest, ProductSupportIsAPageOfTheInstallationUnlessTheSettingsNameAnother)
{
    ASSERT_TRUE(application->mainFrame()->runCommand(ProductSupport));
    EXPECT_TRUE(QTest::qWaitFor([&] { return page().title() == u"製品サポート"_qs; }, 30'000));
    // An address in the settings takes precedence over the installed page.
    application->settings.supportPage = server.address("next");
    ASSERT_TRUE(application->mainFrame()->runCommand(ProductSupport));
    EXPECT_TRUE(isShown("next"));
}

TEST_F(WebFlowTest, TheUserGoesThroughPages)
{
    ASSERT_TRUE(application->mainFrame()->runCommand(OpenWebSearchPage));
    ASSERT_TRUE(isShown(""));
    EXPECT_EQ(application->mainFrame()->GetActiveDocument()->title(), u"Home"_qs);
    EXPECT_TRUE(*view().commandState(WebTextLarge).checked); // the settings' size
    EXPECT_GT(page().zoomFactor(), 1);
    EXPECT_FALSE(*view().commandState(WebBack).enabled);
    EXPECT_FALSE(*view().commandState(Translate).enabled);

    view().Navigate(QString::fromStdString(server.address("next")));
    ASSERT_TRUE(isShown("next"));
    ASSERT_TRUE(view().runCommand(WebBack));
    ASSERT_TRUE(isShown(""));
    ASSERT_TRUE(view().runCommand(WebForward));
    ASSERT_TRUE(isShown("next"));
    // A reload keeps the address, so only a further request to the server proves that it happened.
    const std::size_t before = server.asked.size();
    ASSERT_TRUE(become(WebReload) && view().runCommand(WebReload));
    EXPECT_TRUE(QTest::qWaitFor([&] { return server.asked.size() > before; }, 10'000));
    ASSERT_TRUE(isShown("next"));

    // Home, Next, Home and Next again; the reload added nothing.
    ASSERT_EQ(application->settings.web.pages.size(), 4u); // the page shown again was the newest
    EXPECT_EQ(application->settings.web.pages.back(), (WebPage{"Next", server.address("next")}));
    // Counts back from the newest: 0 would be Next, and 1 is the home page before it.
    ASSERT_TRUE(view().runCommand(commandAt(FirstVisitedPage, 1)));
    ASSERT_TRUE(isShown(""));
}

TEST_F(WebFlowTest, APageLeadsNowhereButToTheWeb)
{
    application->webWindows()->openAddress(server.address(""));
    ASSERT_TRUE(isShown(""));
    const Path secret = write("secret.html", "<title>secret</title>secret");
    const QString file = u"file://"_qs + QString::fromStdString(secret.string());
    // Tried from inside a page by script: a local file, a page of the browser itself, a mail
    // address and a view of the source.
    for (const QString& address :
         {file, u"chrome://version"_qs, u"mailto:a@b.c"_qs, u"view-source:"_qs + page().url().toString()}) {
        run(u"location.href = '%1'"_qs.arg(address));
        // Nothing is supposed to happen, so there is no state to wait for and a fixed pause has to
        // do.
        QTest::qWait(300);
        EXPECT_EQ(page().title(), u"Home"_qs) << address.toStdString();
        EXPECT_TRUE(become(SelectAll)) << address.toStdString(); // the page is still there
    }
    // The user himself may.
    application->webWindows()->open(secret);
    ASSERT_TRUE(QTest::qWaitFor([&] { return page().title() == u"secret"_qs; }, 10'000));
    // Even a local page that the user opened may not read files by script, not even itself.
    run(u"window.answer = ''; fetch(location.href).then(() => answer = 'read', () => answer = 'refused')"_qs);
    QTest::qWait(300);
    EXPECT_EQ(run(u"answer"_qs), u"refused"_qs);
}

TEST_F(WebFlowTest, SaysWhyAPageIsNotThere)
{
    const auto says = [&](const QString& text) {
        return QTest::qWaitFor(
            [&] {
                // The message may be in any label of the window's frame, so all of them are
                // searched on each try.
                const QList<QLabel*> labels = view().frame().findChildren<QLabel*>();
                return std::ranges::any_of(labels,
                                           [&](const QLabel* label) { return label->text().contains(text); });
            },
            30'000);
    };
    application->webWindows()->openAddress(server.address("missing"));
    // SC is the status in hexadecimal: 404 is 0x194.
    EXPECT_TRUE(says(u"missing のページは見つかりません。(SC=194)"_qs));
    std::string closed;
    {
        // Lives just long enough to give a port that was free. At the end of the block it stops
        // listening, and the address is refused from then on.
        const Server other;
        closed = other.address("");
    }
    view().Navigate(QString::fromStdString(closed));
    EXPECT_TRUE(says(u" のページを表示できません。サーバーが接続を拒否しました。"_qs));
}

TEST_F(WebFlowTest, SavesTheFilesThatAPageOffers)
{
    // The length is given because the content has a zero byte in the middle, where a plain string
    // would end.
    server.pages["/data.bin"] = QByteArray("a\0b", 3);
    application->webWindows()->openAddress(server.address(""));
    ASSERT_TRUE(isShown(""));
    const Path file = folder.path() / "日本語.bin";
    script.answerFiles({file});
    const auto fetch = [&] { run(u"location.href = '/data.bin'"_qs); };
    fetch();
    // The file may exist before its content is complete, so its size is awaited as well.
    ASSERT_TRUE(QTest::qWaitFor([&] { return exists(file) && read(file).size() == 3; }, 10'000));
    EXPECT_EQ(read(file), std::string("a\0b", 3));
    EXPECT_EQ(script.fileDialogs.front().start.filename(), "data.bin");
    EXPECT_EQ(page().title(), u"Home"_qs);

    // One that the user does not want; and a page that insists gets nowhere.
    for (int i = 0; i < 8; ++i) {
        fetch();
        QTest::qWait(200);
    }
    // The dialog of the first download is counted too, so at least two of the eight repeated tries
    // must have been turned away without a question.
    EXPECT_LT(script.fileDialogs.size(), 8u);
}

TEST_F(WebFlowTest, LogsInWhereAServerWantsIt)
{
    server.pages["/private"] = "<title>Private</title><p>Welcome.</p>";
    const auto typePassword = [this](const QString& password) {
        script.answerDialog(0, [password](platform::Dialog& dialog) {
            platform::control<QLineEdit>(dialog, 1)->setText(u"me"_qs);
            platform::control<QLineEdit>(dialog, 2)->setText(password);
            return true;
        });
    };
    // Queued in the order of use: the wrong password brings a second refusal and thus a second
    // dialog, which gets the right one.
    typePassword(u"wrong"_qs);
    typePassword(u"secret"_qs);
    application->webWindows()->openAddress(server.address("private"));
    ASSERT_TRUE(isShown("private"));
    EXPECT_EQ(run(u"document.body.innerText.trim()"_qs), u"Welcome."_qs);
    EXPECT_EQ(script.dialogs.size(), 2u);
}

TEST_F(WebFlowTest, AWindowMayCloseWhileItsPageIsPrinted)
{
    // The script holds the page up for 1.5 seconds before printing, which leaves time to close the
    // window in the middle.
    server.pages["/slow"] = "<title>Slow</title><p>slow</p><script>onbeforeprint = () => {"
                            "const start = Date.now(); while (Date.now() - start < 1500); }</script>";
    QTimer printAtOnce;
    // The system's print dialog isn't among those that the script answers, so a timer looks for it
    // every 50 ms and accepts it.
    QObject::connect(&printAtOnce, &QTimer::timeout, [] {
        if (auto* dialog = qobject_cast<QPrintDialog*>(QApplication::activeModalWidget()))
            dialog->accept();
    });
    printAtOnce.start(50);
    for (const CommandId command : {PrintPreview, Print}) {
        application->webWindows()->openAddress(server.address("slow"));
        ASSERT_TRUE(isShown("slow"));
        ASSERT_TRUE(view().runCommand(command));
        // 700 ms falls within the 1.5 seconds, so the page is still busy when its window goes.
        QTest::qWait(700);
        view().frame().close();
        // Leaves the interrupted printing time to finish, so that any harm shows before the next
        // round.
        QTest::qWait(2500);
    }
    application->webWindows()->openAddress(server.address(""));
    EXPECT_TRUE(isShown(""));
}

TEST_F(WebFlowTest, APageIsWholeAgainAfterTheCrashOfItsProcess)
{
    server.pages["/busy"] = "<title>Busy</title><script>function work() {"
                            "const start = Date.now(); while (Date.now() - start < 3000); }</script>";
    application->webWindows()->openAddress(server.address("busy"));
    ASSERT_TRUE(isShown("busy"));
    // Not waited for: the page has to be busy for three seconds, so that the question about its
    // text is still open when the process dies.
    page().runJavaScript(u"work()"_qs);
    (void)view().commandState(TranslateWebSelection); // asks whether there is a text
    bool hasEnded = false;
    QObject::connect(&page(), &QWebEnginePage::renderProcessTerminated, &page(),
                     [&hasEnded] { hasEnded = true; });
    // With 0 the call below would hit the test's own process group.
    ASSERT_GT(page().renderProcessPid(), 0);
    ::kill(pid_t(page().renderProcessPid()), SIGKILL);
    ASSERT_TRUE(QTest::qWaitFor([&] { return hasEnded; }, 10'000));
    EXPECT_FALSE(*view().commandState(PrintPreview).enabled);
    // The page now has text and no script, so the commands that need text must come back after the
    // reload.
    server.pages["/busy"] = "<title>Busy</title><p>some text</p>";
    ASSERT_TRUE(become(WebReload) && view().runCommand(WebReload));
    EXPECT_TRUE(isShown("busy"));
    EXPECT_TRUE(become(TranslateWebSelection));
    EXPECT_TRUE(become(PrintPreview));
}

TEST_F(WebFlowTest, PrintsAndPreviewsTextAsText)
{
    // The forced break puts the two words on separate pages of the print.
    server.pages["/long"] = "<title>Long</title><p>first</p><p style='break-before:page'>second</p>";
    application->webWindows()->openAddress(server.address("long"));
    ASSERT_TRUE(isShown("long"));
    const Path file = folder.path() / "page.pdf";
    QTimer printIntoFile;
    QObject::connect(&printIntoFile, &QTimer::timeout, [&file] {
        auto* dialog = qobject_cast<QPrintDialog*>(QApplication::activeModalWidget());
        if (!dialog)
            return;
        // The field of Qt's print dialog for the name of the output file.
        dialog->findChild<QLineEdit*>(u"filename"_qs)->setText(QString::fromStdString(file.string()));
        dialog->accept();
    });
    printIntoFile.start(50);
    bool isPreviewed = false;
    script.answerDialog(0, [&isPreviewed](platform::Dialog& dialog) {
        isPreviewed = dialog.findChild<QWebEngineView*>();
        return true; // the user prints from there
    });
    ASSERT_TRUE(view().runCommand(PrintPreview));
    // The file is there before it is written, so an empty one doesn't count yet.
    ASSERT_TRUE(QTest::qWaitFor([&] { return exists(file) && file_size(file) > 0; }, 20'000));
    EXPECT_TRUE(isPreviewed);
    const Path text = folder.path() / "page.txt";
    ASSERT_EQ(platform::runProgram("pdftotext", {file.string(), "-"}, text, {std::chrono::seconds(10)}), 0);
    // Words can be taken out of the file only if they were printed as text and not as a picture.
    // The pattern also wants them in order, with no letters between them.
    EXPECT_THAT(read(text), testing::MatchesRegex("first[^a-z]+second[^a-z]+"));
    // Print is off during the job and has to come back.
    EXPECT_TRUE(become(Print));
}

TEST_F(WebFlowTest, WordsInFramesAreWords)
{
    server.pages["/frames"] =
        "<title>Frames</title><frameset cols='50%,50%'><frame src='next'><frame src='/'>"
        "</frameset>";
    application->webWindows()->openAddress(server.address("frames"));
    ASSERT_TRUE(isShown("frames"));
    // The outer page has no words of its own; those in its frames must count.
    EXPECT_TRUE(become(TranslateWebSelection));
    EXPECT_FALSE(*view().commandState(LookUpWebSelection).enabled);
    // frames[1] is the home page. The script may reach into it because both come from the same
    // server.
    run(u"const inner = frames[1]; inner.focus();"
        "inner.getSelection().selectAllChildren(inner.document.querySelector('b'))"_qs);
    ASSERT_TRUE(become(LookUpWebSelection));
    ASSERT_TRUE(view().runCommand(TranslateWebSelection));
    CqvDeskDoc* document = translated("WEB-EJ");
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetDisplayText({1}, model::Side::Source), "cat");
}

TEST_F(WebFlowTest, TheKeyInTheMenuPrintsThePage)
{
    ASSERT_TRUE(application->mainFrame()->runCommand(OpenWebSearchPage));
    ASSERT_TRUE(isShown(""));
    bool asked = false;
    QTimer watch;
    QObject::connect(&watch, &QTimer::timeout, [&asked] {
        if (auto* dialog = qobject_cast<QPrintDialog*>(QApplication::activeModalWidget())) {
            asked = true;
            dialog->reject();
        }
    });
    watch.start(50);
    // Without a focused widget the key goes to the view itself.
    QWidget* focus = QApplication::focusWidget();
    QKeyEvent key(QEvent::KeyPress, Qt::Key_P, Qt::ControlModifier, 0, 'P', 0);
    QApplication::sendEvent(focus ? focus : &view(), &key);
    EXPECT_TRUE(QTest::qWaitFor([&asked] { return asked; }, 10'000));
}

TEST_F(WebFlowTest, PagesHaveStylesOfTheirOwn)
{
    // Web pages take their style from here and not from the documents; this one ends sentences
    // politely, in ます.
    application->settings.web.styles[DirectionEJ] = platform::fromQString(u"ですます調"_qs);
    application->webWindows()->openAddress(server.address(""));
    ASSERT_TRUE(isShown(""));
    application->webWindows()->translate(u"A dog reads a book.");
    const CqvDeskDoc* document = translated("WEB-EJ");
    ASSERT_TRUE(document);
    const auto end = [&] {
        return platform::toQString(document->GetEdit()->model().GetDisplayText({1}, model::Side::Target));
    };
    EXPECT_TRUE(end().endsWith(u"ます。"_qs)) << end().toStdString();
    // The text is complete a little before the run is, and a new translation has to find the old
    // run finished.
    QTest::qWait(100); // the run ends completely
    const QString before = document->title();
    application->settings.web.styles[DirectionEJ] = platform::fromQString(u"標準"_qs);
    // The changed setting takes effect once it is announced.
    emit application->mainFrame()->environmentChanged();
    application->webWindows()->translate(u"A dog reads a book.");
    // The title has to change at once, or the wait below would accept the old translation as the
    // new one.
    ASSERT_NE(document->title(), before);
    ASSERT_EQ(translated("WEB-EJ"), document);
    EXPECT_FALSE(end().endsWith(u"ます。"_qs)) << end().toStdString();
}

TEST_F(WebFlowTest, TranslatesPagesAndSelectionsInTheirOwnWindow)
{
    application->webWindows()->openAddress(server.address(""));
    ASSERT_TRUE(isShown(""));
    auto* kept = new QMimeData;
    kept->setData(u"application/x-own"_qs, "kept");
    // The clipboard takes ownership of the object. Its own format shows later that translating a
    // selection leaves the clipboard as it was.
    QGuiApplication::clipboard()->setMimeData(kept);

    select(u"b"_qs);
    ASSERT_TRUE(become(TranslateWebSelection));
    ASSERT_TRUE(view().runCommand(TranslateWebSelection));
    CqvDeskDoc* document = translated("WEB-EJ");
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetDisplayText({1}, model::Side::Source), "cat");
    EXPECT_THAT(text(*document).GetDisplayText({1}, model::Side::Target),
                HasSubstr(platform::fromQString(u"猫"_qs)));
    EXPECT_EQ(QGuiApplication::clipboard()->mimeData()->data(u"application/x-own"_qs), "kept");

    // The whole page takes its place, also that of its preview, without a question: nobody has worked in it.
    QTest::qWait(100); // the run ends completely
    ASSERT_TRUE(document->frame()->view()->runCommand(PrintPreview));
    // In the preview the document has no edit view, so the next translation must bring one back
    // before its text can be read.
    ASSERT_FALSE(document->GetEdit());
    CqvDeskMainFrame& frame = *application->mainFrame();
    const auto goToPage = [&] {
        frame.activateSheet(
            *application->documentTemplate(CqvDeskChildFrame::WebPages).documents().front()->frame());
    };
    goToPage();
    // The selection has outlived the trip to the other window; after it is cleared, the same
    // command translates the whole page.
    ASSERT_TRUE(view().runCommand(LookUpWebSelection));
    view().clearSelection();
    const QString first = document->title();
    ASSERT_TRUE(view().runCommand(TranslateWebSelection));
    ASSERT_TRUE(QTest::qWaitFor([&] { return document->title() != first; }, 10'000));
    ASSERT_EQ(translated("WEB-EJ"), document);
    // The page has three sentences, against the one word translated before, in the same document.
    EXPECT_EQ(text(*document).GetSentCount(), 3);
    EXPECT_TRUE(script.boxes.empty());

    // What the user changes there is his.
    QTest::qWait(100); // the run ends completely
    text(*document).SetText({1}, model::Side::Target, "mine", model::Action::New);
    goToPage();
    // The text typed above makes the translation the user's work, so replacing it needs a
    // question, and Cancel keeps it.
    script.answerBox(platform::BoxButton::Cancel);
    ASSERT_TRUE(view().runCommand(TranslateWebSelection));
    ASSERT_TRUE(QTest::qWaitFor([&] { return !script.boxes.empty(); }, 10'000));
    EXPECT_EQ(text(*document).GetDisplayText({1}, model::Side::Target), "mine");
}

TEST_F(WebFlowTest, FindsTheNearestOfSeveralTexts)
{
    application->webWindows()->openAddress(server.address(""));
    ASSERT_TRUE(isShown(""));
    ASSERT_TRUE(view().runCommand(Find));
    auto* dialog = application->mainFrame()->findChild<CfindTextDlg*>();
    const QPoint place = dialog->pos() + QPoint(30, -20);
    dialog->move(place);
    dialog->close();
    // Gives the closed dialog time to go, which is why it is looked up again before its place is
    // compared.
    QTest::qWait(10);
    ASSERT_TRUE(view().runCommand(Find));
    dialog = application->mainFrame()->findChild<CfindTextDlg*>();
    EXPECT_EQ(dialog->pos(), place);
    const auto next = [&](CommandId id) {
        // The offset tells two equal words apart. If nothing moves, the wait ends after two
        // seconds and the old text is returned.
        const QString before = run(u"String(getSelection())+getSelection().anchorOffset"_qs).toString();
        EXPECT_TRUE(view().runCommand(id));
        (void)QTest::qWaitFor(
            [&] { return run(u"String(getSelection())+getSelection().anchorOffset"_qs) != before; }, 2'000);
        return run(u"String(getSelection())"_qs).toString().toStdString();
    };
    // On the page they follow as "old cat", "sleeps", "dog reads" and "sleeps". The nearest comes
    // first, whatever its place in the list, and "SLEEPS" matches without regard to case.
    emit dialog->searchWanted({.texts = {"dog reads", "old cat", "SLEEPS"}, .mode = 2});
    EXPECT_TRUE(
        QTest::qWaitFor([&] { return page().selectedText() == u"old cat"_qs; }, 10'000)); // in two elements
    EXPECT_EQ(next(FindNext), "sleeps");
    EXPECT_EQ(next(FindNext), "dog reads");
    EXPECT_EQ(next(FindNext), "sleeps");
    EXPECT_EQ(next(FindNext), "old cat"); // around the end
    EXPECT_EQ(next(FindPrevious), "sleeps");
    // "o" occurs only inside words and "SLEEPS" is written small on the page, so "A" is the first
    // match.
    emit dialog->searchWanted({.texts = {"o", "SLEEPS", "A"}, .mode = 0x26}); // whole words, as written
    EXPECT_TRUE(QTest::qWaitFor([&] { return page().selectedText() == u"A"_qs; }, 10'000));
}

TEST_F(WebFlowTest, SearchesForTheBoxAndTheSelection)
{
    server.pages["/search"] = "<title>Found</title><p>found</p>";
    application->webWindows()->openAddress(server.address(""));
    ASSERT_TRUE(isShown(""));
    select(u"b"_qs);
    ASSERT_TRUE(view().runCommand(WebSearch));
    ASSERT_TRUE(isShown("search?q=cat"));
    EXPECT_EQ(application->settings.web.keywords.front(), "cat");
    // With nothing selected the search takes the newest keyword, where the selection came first
    // before.
    application->mainFrame()->AddWebKeyword(platform::fromQString(u"表"_qs));
    view().clearSelection();
    ASSERT_TRUE(view().runCommand(WebSearch));
    // The character goes into the address as its three UTF-8 bytes, not as CP932.
    EXPECT_TRUE(isShown("search?q=%E8%A1%A8"));
}

} // namespace
