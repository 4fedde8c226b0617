// The main window with documents that hold nothing but a text box, and an engine that answers from a script.
#pragma once

#include "client/frames/document_template.h"
#include "client/frames/main_frame.h"
#include "client/opt/data/accelerator_manager.h"
#include "platform/window/dialog.h"
#include "platform/window/scripted_dialogs.h"
#include "tests/client/data/document_settings/documents_fixture.h"

#include <QApplication>
#include <QComboBox>
#include <QLabel>
#include <QMenuBar>
#include <QProgressBar>
#include <QTextEdit>
#include <QTimer>
#include <QVBoxLayout>

// Opening and closing succeed or fail as the two flags say. They can be changed at any time,
// because they are read at each call.
class FakeDocument : public FrameDocument
{
public:
    bool opens = true, mayClose = true;
    int asked = 0;

    bool OnNewDocument() override { return opens; }
    bool OnOpenDocument(const platform::Path&) override { return opens; }
    bool SaveModified() override
    {
        // Counts the questions, so a test can tell whether a document was asked at all before it
        // closed.
        ++asked;
        return mayClose;
    }

protected:
    std::span<const Entry> commands() const override { return {}; }
};

class FakeView : public FrameView
{
public:
    explicit FakeView(CqvDeskChildFrame& frame) : FrameView(frame)
    {
        auto* layout = new QVBoxLayout(this);
        layout->setContentsMargins({});
        auto* text = new QTextEdit(this);
        layout->addWidget(text);
        // Focus given to the view lands in the text box, so the frame's focus widget is the proxy
        // and not the view.
        setFocusProxy(text);
    }

    bool translating = false;
    // The calls in the order they came, such as "from -1" and then "left".
    std::vector<std::string> told;

    // Never used, but there: a translation view that can do everything.
    CqvDeskEdit* GetEdit() const override { return reinterpret_cast<CqvDeskEdit*>(1); }
    QString caretText() const override { return u"原文     1 :    0"_qs; }
    bool isTranslating() const override { return translating; }
    void frameActivated(int previous) override { told.push_back("from " + std::to_string(previous)); }
    void frameDeactivated() override { told.push_back("left"); }

protected:
    std::span<const Entry> commands() const override { return {}; }
};

// Owns a whole program: data from DocumentsTest, an engine manager, keys, the frame and a template
// for each direction. It is also the command target that the frame is given, one that has no
// commands.
class FramesTest : public DocumentsTest, public CommandTarget
{
public:
    // A test starts with an open frame and calls openFrame() again if it needs another kind of
    // start.
    FramesTest() { openFrame(); }

    // As a new start of the program has it.
    void openFrame(CMorvaneManage::Servers servers = CMorvaneManage::Servers::Several)
    {
        // The frame holds references to the engine and to the program's data, so it has to go
        // before they are replaced. The templates still belong to the old frame until the loop
        // below renews them.
        frame.reset();
        engine.reset();
        startProgram();
        // Every connection made here is a ScriptedEngine, which engineOf() relies on for its cast.
        engine = std::make_unique<CMorvaneManage>(
            [](int direction, MorvaneClient& client, int) {
                return std::make_unique<ScriptedEngine>(direction, &client);
            },
            servers);
        (void)engine->Init({}, 1000, false, {});
        // Made before the frame, which gets a reference to it. The keys saved in user.acl are in
        // the home folder, where a later manager finds them.
        keys = std::make_unique<CoptAccelDataMgr>(edition.menus, edition.accelerators, home / "user.acl");
        frame = std::make_unique<CqvDeskMainFrame>(
            EditorServices{*app, *documents, *engine, *keys, *this, nullptr, memory});
        frame->SetPlacement(placement);
        for (int direction = 0; direction < 3; ++direction) {
            templates[direction] = std::make_unique<CqvMultiDocTemplate>(
                *frame, direction,
                DocumentMakers{[this] {
                                   // The lambda reads documentsOpen when a document is made, so a
                                   // test can change it after the frame was opened.
                                   auto document = std::make_unique<FakeDocument>();
                                   document->opens = documentsOpen;
                                   return document;
                               },
                               [](CqvDeskChildFrame& child) { return std::make_unique<FakeView>(child); }});
        }
    }

    CqvDeskChildFrame& open(int direction, const QString& title = {})
    {
        // The result is used without a check, so this is for documents that are expected to open.
        return *templates[direction]->OpenDocumentFile({.title = title})->frame();
    }
    // The cast holds because the templates create no other kind of view.
    static FakeView& viewOf(const CqvDeskChildFrame& child) { return static_cast<FakeView&>(*child.view()); }
    static ScriptedEngine& engineOf(CqvDeskChildFrame& child)
    {
        // Needs a document that has its connection; without one there is nothing to dereference.
        return static_cast<ScriptedEngine&>(*child.connection());
    }
    QStringList tabs() const
    {
        QStringList titles;
        for (const CexpWorksheet* sheet : frame->sheets())
            titles += sheet->windowTitle();
        return titles;
    }
    static void settle()
    {
        // Three steps: posted events first, then what is waiting from the system, then deferred
        // deletions. Those are asked for by type, because without a running event loop the calls
        // before leave them in the queue.
        QApplication::sendPostedEvents();
        QApplication::processEvents();
        QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    platform::ScriptedDialogs script;
    // Read when the frame is made, so a test with a memory module sets it and then calls
    // openFrame().
    MemoryAccess* memory = nullptr;
    bool documentsOpen = true;
    // Members are destroyed from the last to the first, so templates and frame go before the keys
    // and the engine that the frame refers to.
    std::unique_ptr<CMorvaneManage> engine;
    std::unique_ptr<CoptAccelDataMgr> keys;
    WindowPlacement placement{.normal = {0, 0, 1200, 800}};
    std::unique_ptr<CqvDeskMainFrame> frame;
    std::unique_ptr<CqvMultiDocTemplate> templates[3];

protected:
    std::span<const Entry> commands() const override { return {}; }
};
