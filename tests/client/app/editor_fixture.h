// The whole editor, as a translator has it before him, with the shipped engine.
#pragma once

#include "client/app/application.h"
#include "client/app/first_edition.h"
#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/settings/settings_store.h"
#include "platform/window/scripted_dialogs.h"

#include <QApplication>
#include <QTimer>
#include <gtest/gtest.h>
#include <qtestsupport_core.h>

#include <fstream>

// Starts the application for a test and drives it with scripted answers to its dialogs. The
// constructor runs the event loop once and then calls start(), which replaces a running
// application with a new one built from the same edition and parts maker. Tests put their files in
// a temporary folder, open them through the application and wait with isDone().
class EditorTest : public testing::Test
{
protected:
    using Path = platform::Path;

    using PartsMaker = std::function<std::unique_ptr<EditionParts>()>;
    explicit EditorTest(Edition edition = firstEdition(),
                        PartsMaker makeParts = std::make_unique<EditionParts>)
        : edition(std::move(edition)), makeParts(std::move(makeParts))
    {
        // While an earlier test's end of the program is in force, dialogs close at once.
        QTimer::singleShot(0, [] { QCoreApplication::exit(); });
        QApplication::exec();
        start();
    }
    ~EditorTest() override
    {
        // The application goes before the folder it may be running an engine from. That folder
        // lies among the settings, where the temporary folder's cleanup does not reach.
        application.reset();
        std::filesystem::remove_all(engines);
    }

    void start(const CommandLine& line = {})
    {
        // Assignment alone would keep the old application alive until the new one is built.
        application.reset();
        application = std::make_unique<CqvDeskApp>(edition, EDITOR_STAGE, makeParts());
        ASSERT_EQ(application->InitInstance(line), CqvDeskApp::Start::Running);
    }
    // A new start with an engine of the user's own for English.
    void useEngine(const std::string& answers)
    {
        std::filesystem::create_directories(engines);
        const Path program = engines / "ej";
        // Bash takes the first pattern that matches, so the given answers win over the general
        // reply. The id is cut from the request: {"id":7,"request":"translate"} leaves 7. The
        // temporary stream closes at the end of this statement, before the program is started.
        std::ofstream(program) << R"(#!/bin/bash
while read -r line; do
    id=${line##*\"id\":}; id=${id%%,*}; id=${id%%\}*}
    case $line in
)" << answers << R"(
    *'"request":"translate"'*) echo "{\"id\":$id,\"text\":\"fine\"}" ;;
    esac
done
)";
        std::filesystem::permissions(program, std::filesystem::perms::owner_all);
        start();
    }
    Path write(const char* name, std::string_view text) const
    {
        const Path file = folder.path() / name;
        EXPECT_FALSE(platform::replaceFile(file, text));
        return file;
    }
    static std::string read(const Path& file)
    {
        std::string text;
        EXPECT_FALSE(platform::readFile(file, text)) << file;
        return text;
    }
    CqvDeskDoc* open(const Path& file)
    {
        script.answerDialog(730, [](platform::Dialog&) { return true; });
        return dynamic_cast<CqvDeskDoc*>(application->OpenDocumentFile(file));
    }
    CqvDeskDoc& openText(const char* name, std::string_view content)
    {
        // A reference cannot stand for failure, so a file that does not open throws and ends the
        // test.
        CqvDeskDoc* document = open(write(name, content));
        if (!document)
            throw std::runtime_error("not opened");
        document->frame()->view()->setFocus();
        QApplication::processEvents();
        return *document;
    }
    static bool isDone(const CqvDeskDoc& document)
    {
        // Events are handled during the wait; after 30 seconds the result is false.
        return QTest::qWaitFor([&] { return !document.isTranslating(); }, 30'000);
    }
    static CdataNBase& text(CqvDeskDoc& document) { return document.GetEdit()->model(); }
    static bool run(CqvDeskDoc& document, CommandId id) { return document.frame()->view()->runCommand(id); }

    const Edition edition;
    const PartsMaker makeParts;
    const Path engines = platform::SettingsStore::folder() / "engines";
    platform::TemporaryFolder folder;
    platform::ScriptedDialogs script;
    std::unique_ptr<CqvDeskApp> application;
};
